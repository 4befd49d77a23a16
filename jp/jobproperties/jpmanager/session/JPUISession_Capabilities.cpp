// What the server and the printer's equipment can do.
#include "SessionParts.h"
#include "jp/core/Numbers.h"

using namespace session;

namespace
{
// Versions of the specialty colorants.
constexpr int kFirstVersionWithStations = 20;
constexpr int kLastVersionWithHighGloss = 39;

constexpr wchar_t kSquareFoldFinisher[] = L"QZOpt_Finisher_QS309_317";
}  // namespace

String JPUISession::GetDataSourceName() const
{
    return m_server.GetDataSourceName();
}

KeyValues JPUISession::GetInstallableOptionKeyValueSet() const
{
    return m_server.GetInstallableOptions(m_iDevIndex);
}

bool JPUISession::HasInstallableOption(const wchar_t* key, const wchar_t* value) const
{
    return AnyOf(GetInstallableOptionKeyValueSet(), [&](const KeyValue& option) {
        return option.key.CompareNoCase(key) == 0 && option.value.CompareNoCase(value) == 0;
    });
}

double JPUISession::GetValueFromSpecialOption(const String& key) const
{
    return m_model.GetValueFromSpecialOption(key);
}

bool JPUISession::GetMailBoxNamesFromServer(KeyValues& names) const
{
    return HasControl(Key::QZMailboxNum) && m_server.GetMailBoxNames(m_iDevIndex, names) == kOk;
}

void JPUISession::GetNonVexonCalibrationInfo(bool& supported, wxString& text) const
{
    text.clear();
    supported = m_server.IsServerFeatureSupported(L"NON_VEXON_CALIBRATION");
    if (supported) m_server.GetNonVexonCalibrationInfo(text);
}

// ---------------------------------------------------------------------- Finishers

bool JPUISession::IsSlitterInstalled() const
{
    return HasInstallableOption(L"QZSlitOpt", L"Slit");
}

bool JPUISession::IsQC274Installed() const
{
    return HasInstallableOption(L"QZCreaseOpt", L"ON");
}

bool JPUISession::IsQS326Installed() const
{
    return HasInstallableOption(kSquareFoldFinisher, L"QS326");
}

bool JPUISession::IsQS317Installed() const
{
    return HasInstallableOption(kSquareFoldFinisher, kTrue);
}

bool JPUISession::IsQF538Installed() const
{
    return HasInstallableOption(L"QZSquareFoldOpt", L"Squarefold");
}

bool JPUISession::IsQT861Installed() const
{
    return HasInstallableOption(L"QZTrimmerProfileOpt", kTrue);
}

bool JPUISession::IsBM4EngineSpineSupported() const
{
    return HasKey(m_model.m_szQZSpecialOptions, Key::QZBookPBEngineSpineWidth);
}

// ---------------------------------------------------------------------- Colorants

int JPUISession::GetColorantVersion() const
{
    String version;
    m_model.GetCDIVersion(version);
    return LeadingInt(version);
}

bool JPUISession::HasColorantStations() const
{
    return GetColorantVersion() >= kFirstVersionWithStations;
}

int JPUISession::GetStationCount() const
{
    String count;
    m_model.GetCDIMaxNValue(count);
    return LeadingInt(count);
}

String JPUISession::GetStationKey(int station)
{
    return WithoutStar(Key::QZColorant) + StrFmt::GetTxt(station) + L"Opt";
}

bool JPUISession::HasStationWith(const wchar_t* colorant) const
{
    if (!HasColorantStations()) return false;
    const KeyValues installed = GetInstallableOptionKeyValueSet();
    for (int station = GetStationCount(); station > 0; --station)
        if (SameNoCase(StrUtl::GetValue(installed, GetStationKey(station)), colorant)) return true;
    return false;
}

bool JPUISession::IsClearCoatInstalled(int station) const
{
    const String key = GetStationKey(station);
    const auto fillsStation = [&](const KeyValue& option) {
        return SameNoCase(option.key, key) && !SameNoCase(option.value, kFalse) &&
               !SameNoCase(option.value, L"CustomRed");
    };
    return HasInstallableOption(L"QZClearCoatOpt", kTrue) ||
           AnyOf(GetInstallableOptionKeyValueSet(), fillsStation) || IsShowSpecColTabForClear();
}

bool JPUISession::IsShowSpecColTabForClear() const
{
    return SameNoCase(m_model.GetSpecialOption(Key::QZSpecialtyColorLicense), kTrue) &&
           m_server.IsServerFeatureSupported(L"CLEAR_TONER_UPGRADE_CAPABLE");
}

bool JPUISession::IsSpecialTonerSupported() const
{
    if (!HasColorantStations()) return false;
    for (int station = GetStationCount(); station > 0; --station)
        if (IsClearCoatInstalled(station)) return true;
    return false;
}

bool JPUISession::IsHighGlossClearInstalled() const
{
    return GetColorantVersion() <= kLastVersionWithHighGloss && HasStationWith(L"CLEAR");
}

bool JPUISession::IsSpecialTonerInstalled() const
{
    return HasStationWith(L"Special");
}

bool JPUISession::IsPrintOrderSupported() const
{
    return HasInstallableOption(L"QZAutoTwoPass", kTrue);
}

bool JPUISession::IsCMYKPLUSSupported() const
{
    return m_model.IsCMYKPLUSSupported();
}

bool JPUISession::IsGlossLevelGroupSupported() const
{
    Strings keywords;
    m_model.GetSubGroupControls(Key::FPMedia, Key::FPGlossLevel, keywords);
    return Has(keywords, Key::QZGlossAdjustment);
}

// ---------------------------------------------------------------------- Interpreters and variable data

bool JPUISession::IsAPPEEnabled() const
{
    return m_model.m_bAPPEEnabled;
}

/// Older servers cannot process tab pages with that interpreter.
bool JPUISession::IsAPPEUIEnabled() const
{
    return !m_model.IsPDFTabJob(kSelectedJobs) || m_server.IsOstrel4OrHigher() ||
           m_server.GetStackwellTabVersion() > 1;
}

bool JPUISession::IsBasicXPSDrvr() const
{
    return m_model.GetSpecialOption(Key::QZIsBasicXPSDrvr) == kTrue;
}

bool JPUISession::IsVDPEnabled() const
{
    return m_server.m_JobData.m_bVDPRangeEnabled;
}

bool JPUISession::IsVDPJob() const
{
    return m_jobManager->GetJobsVDPFlag(GetSelectedJobs());
}

String JPUISession::GetTJMasterJobID(const String& masterKey) const
{
    return m_server.GetTJMasterJobID(&m_model, masterKey);
}

void JPUISession::PreviewMaster(wxWindow* parent, const String& masterKey)
{
    GetMainUI().PreviewMaster(parent, GetTJMasterJobID(masterKey));
}
