// The model's preparation, before any window exists.
#include "ColorantTexts.h"
#include "OtherPrinterSession.h"
#include "SessionParts.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

using namespace session;

namespace
{
constexpr wchar_t kClear[] = L"Clear";

constexpr const wchar_t* kStandardPackageControls[] = {
    Key::QZHTScreen, Key::QZMltClrPrntMap, Key::QZSubstColors, Key::QZPaperSim,     Key::QZProgressives,
    Key::QZTrapping, Key::QZCompOverprint, Key::QZPigmatch,    Key::QZSpotPriority, Key::QZCompOverprintWSpot,
};

/// The finisher's lengths begin in the unit that the host has asked for.
KeyValues WithUnitOfHost(const QZControlInfo& model, KeyValues defaults)
{
    const String unit = model.GetCustomPageSizeDefaultUnit();
    if (unit != kInch && unit != kMillimeter) return defaults;
    for (const wchar_t* key : {Key::QZCreaseUnit, Key::QZSlitUnit})
        StrUtl::SetOrAppend(defaults, {key, unit == kInch ? L"Inches" : kMillimeter});
    return defaults;
}

void Hide(QZControlInfo& model, const Strings& keywords)
{
    for (const String& keyword : keywords)
        model.SetControlHidden(keyword, true);
}
}  // namespace

void JPUISession::SetUIData()
{
    if (std::exchange(m_prepared, true)) return;

    // First what the server has sent, so that equipment that was installed meanwhile counts.
    m_server.CheckNewData(&m_model);
    SetInstallableOptions();
    m_model.SetMixedMediaTabDisabled(m_server.m_JobData.m_bTabsDisabled);

    if (QZMultiJobInfo* jobs = m_model.GetMultiJobInfo()) jobs->CreateJobs(m_jobManager->GetJobCount());
    InitCustomSizes();
    m_jobManager->SetJobsData(SetPrintersOfJobs(), IsImposeUIOn());

    PrepareDispStrForSpecToner();
    InitColorOutputProfiles();
    InitCurvePresetOptions();
    InitSizeNameOptions();
    if (GetUiType().followsPackages) ShowControlsOfPackages();
    m_model.InitQZColorantRipCtrl();
    m_model.SetQZColorantRipFromQZColorantOpt();
    HideUnavailableControls();

    for (const wchar_t* profile : {Key::QZTUProfileBody, Key::QZTUProfileCover})
        m_model.SetControlOptionName(profile, L"None", UILanguageManager::Localize(L"None"));
    m_jobManager->StartChanges();
}

std::map<int, KeyValues> JPUISession::SetPrintersOfJobs()
{
    std::map<int, KeyValues> defaults;
    std::map<int, std::vector<int>> others;
    for (int job = 0; job < m_jobManager->GetJobCount(); ++job) {
        const int device = m_jobManager->GetJob(job)->m_iDevIndex;
        if (device != m_iDevIndex) others[device].push_back(job);
        if (!defaults.count(device))
            defaults[device] = WithUnitOfHost(m_model, m_server.GetServerDefaults(device));
    }
    for (const auto& [device, jobs] : others)
        OtherPrinterSession::Open(*this, jobs);
    return defaults;
}

void JPUISession::SetInstallableOptions()
{
    KeyValues installed = GetInstallableOptionKeyValueSet();
    AddStars(installed);
    if (!HasKey(installed, Key::QZColorant1Opt) && IsShowSpecColTabForClear())
        installed.emplace_back(Key::QZColorant1Opt, kClear);
    for (const KeyValue& option : installed)
        m_model.SetControlSetting(option.key, option.value);
}

void JPUISession::PrepareDispStrForSpecToner()
{
    if (m_model.IsDispUIStrForSpecTonerFromPPDKey() || !HasColorantStations()) return;

    if (m_model.IsSpecTonerDispStrKeyValueSetEmpty()) {
        const KeyValues texts = GetColorantTexts(m_model);
        Strings values;
        StrUtl::GetStringArray(texts, values, true);
        m_model.SetSpecTonerDispStrKeyValues(KeysOf(texts), values);
    }

    const KeyValues installed = GetInstallableOptionKeyValueSet();
    for (int station = 1, count = GetStationCount(); station <= count; ++station)
        m_model.UpdateControlInfoWithDynamicStr(station, StrUtl::GetValue(installed, GetStationKey(station)));
    if (IsShowSpecColTabForClear()) m_model.UpdateControlInfoWithDynamicStr(1, kClear);
}

void JPUISession::InitColorOutputProfiles()
{
    const Strings options = GetOptionKeys(Key::QZOutProfile);
    KeyValues names;
    for (const String& option : options)
        m_model.GetControlOptionName(Key::QZOutProfile, option, names.emplace_back(option).value);
    m_model.BackupAllOutputProfilesOptName(names);

    KeyValues ids;
    m_server.GetOutputProfIdsForOptKeys(options, ids);
    m_model.SetColorOutputProfilesWithProfileIds(ids);
}

void JPUISession::InitCurvePresetOptions()
{
    m_model.InitCurvedPresetOptions();
}

void JPUISession::InitSizeNameOptions()
{
    m_model.InitSizeNameOptions(m_server.m_bAllowCustomSizeWithPC);
}

void JPUISession::ShowControlsOfPackages()
{
    // Without a line to the server, only the printer description can say what there is.
    const bool connected = m_model.m_bBidi;
    const auto has = [&](const wchar_t* feature) {
        return connected && m_server.IsServerFeatureSupported(feature);
    };
    const bool trapping =
        !connected || m_server.m_JobData.m_bTrapping || m_model.GetSetting(Key::QZTrappingOpt) == kTrue;
    const bool pigmatch = m_server.m_JobData.m_bPigmatch ||
                          (!connected && m_model.GetSpecialOption(Key::QZPigmatchAvailable) == kTrue);
    const bool halftone = (has(L"GA1_HALFTONE") || has(L"GA2_HALFTONE")) && !has(L"BlackAndWhite");
    const bool showStandard = m_model.GetSpecialOption(Key::QZShowStandardPackageControls) == kTrue;

    m_model.DisableAllPackageDependentCtrls();
    if (showStandard)
        for (const wchar_t* keyword : kStandardPackageControls)
            m_model.SetControlHidden(keyword, false);
    m_model.SetGAFeatureJobsControls(has(L"GA_FEATURE_SET"), has(L"GA2_FEATURE_SET"), pigmatch, trapping,
                                     true, halftone);
    if (!showStandard && (has(L"GA_EMBEDDED_PLUS") || has(L"GA_EMBEDDED")))
        m_model.SetControlHidden(Key::QZMltClrPrntMap, false);

    m_model.ShowPPFeatureJobsControls();
    m_model.ShowFeatureJobsControls(Key::QZEmbeddedPackageOpt);
    if (connected) m_model.ShowFeatureJobsControls(Key::QZGAEmbeddedFeatureOpt);
    m_model.InitServerBasedControlDisplay();

    if (GetUiType().printingDriver) {
        m_model.CreateSameAsPageSizeConstraints(m_model.GetSetting(Key::PageSize, 0));
        // They hold as long as the document is printed in its own size. Another paper has its own.
        if (m_model.FindQZControlFromKeyword(Key::QZPrintSize))
            SetConstraintsForSession(Key::PageSize, false);
    }
    m_model.SetSPDMappingJobsControls(m_model.m_bSPDEnabled);
}

void JPUISession::HideUnavailableControls()
{
    if (Strings veiled; IsCustomizedDriver(veiled, 0)) Hide(m_model, veiled);
    Hide(m_model, {Key::QZColorantHelpKey, Key::QZColorantDispString});

    if (!m_model.m_bBidi) {
        if (GetUiType().driver) Hide(m_model, {Key::QZCurveAdjust, Key::QZSizeName});
        m_model.SetHuevantControlsHidden();
    }
    if (!m_model.m_bBidi || !IsQT861Installed()) {
        Strings finisherProfile{Key::QZEngageQT861};
        m_model.GetSubGroupControls(Key::FPFinishing, Key::FPFinisherProfile, finisherProfile);
        Hide(m_model, finisherProfile);
    }
}

bool JPUISession::IsCustomizedDriver(Strings& keywords, int job) const
{
    const JPJob* found = m_jobManager->GetJob(job);
    if (!GetUiType().driver || !found) return false;
    keywords = found->m_szVeiledKeys;
    return !keywords.empty();
}
