/*
 * Fits the color controls of the model to what the server and the jobs supply: inks, curve
 * presets, output profiles and expert settings. Colorant stations are reached through keywords
 * built from their number. Curve presets are stored by SetCurvePresetData and reach the control
 * through InitCurvedPresetOptions or SetCurvePresetOptions, so the data must be set first. Expert
 * questions go to m_huevantExpertInfo, which may be absent; those methods then do nothing or give
 * an empty, false or failed result.
 */
#include "jp/core/COutProfileData.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZHuevantExpertInfo.h"

#include <algorithm>
#include <cwchar>

namespace
{
/// Colorant stations are numbered from 1.
int GetStationCount(const QZControlInfo& model)
{
    String count;
    model.GetCDIMaxNValue(count);
    return LeadingInt(count);
}

String GetStationKey(int station, const wchar_t* part)
{
    // Station 3 with the part "Rip" gives the value of Key::QZColorant followed by "3Rip".
    return Key::QZColorant + StrFmt::GetTxt(station) + part;
}

/// Options that stay keep their constraints.
void ReplaceOptions(QZControlInfo& model, const wchar_t* keyword, const KeyValues& options)
{
    // Replacing the list fills constraints with pairs of an option and its rules. These can be put
    // back once the new options are in place, so the order of the two steps matters.
    std::vector<std::pair<String, KeyValues>> constraints;
    model.SetControlDynamicOptions(keyword, options, constraints);
    for (const auto& ofOption : constraints)
        model.SetControlConstraint(keyword, ofOption, {});
}

/// Those that every list has.
KeyValues GetCommonCurves(const std::map<String, KeyValues>& presets)
{
    // Starts with the curves of the first entry and drops those missing elsewhere: the lists A, B
    // and B, C leave B. Labels come from the first entry, and no presets give an empty list.
    KeyValues common = presets.empty() ? KeyValues() : presets.begin()->second;
    for (const auto& [inks, curves] : presets)
        EraseIf(common, [&curves = curves](const KeyValue& curve) { return !HasKey(curves, curve.key); });
    return common;
}
}  // namespace

// ---------------------------------------------------------------------- Colorant stations

void QZControlInfo::InitQZColorantRipCtrl()
{
    const int stations = GetStationCount(*this);
    for (int station = 1; station <= stations; ++station)
        SetControlHidden(GetStationKey(station, L"Rip"), true);
}

void QZControlInfo::SetQZColorantRipFromQZColorantOpt()
{
    const int stations = GetStationCount(*this);
    for (int station = 1; station <= stations; ++station) {
        // The "Opt" value of a station goes to the "Rip" setting of the selected jobs. Stations
        // whose value cannot be read are passed over, and the loop goes on with the next.
        KeyValue rip(GetStationKey(station, L"Rip"));
        if (GetControlCurrentSetting(GetStationKey(station, L"Opt"), rip.value) != kOk) continue;
        ForSelectedJobs([&](int job) { SetJobControlSetting(job, rip); });
    }
}

void QZControlInfo::GetColorantInstallableOpt(const String& keyword, String& option) const
{
    GetControlCurrentSetting(keyword, option);
}

void QZControlInfo::SetNColorProfilesInfo(const std::map<String, COutProfileData*>& profiles)
{
    // The model keeps copies, so the caller's data may go afterwards. emplace does not overwrite:
    // a colorant that is already there keeps its earlier profiles.
    for (const auto& [colorant, data] : profiles)
        if (data) m_colorantProfiles.emplace(colorant, std::make_unique<COutProfileData>(*data));
}

void QZControlInfo::GetOutputProfileIdsForSelectedColorant(const String& colorant, Strings& profiles,
                                                           String& defaultProfile) const
{
    const auto found = m_colorantProfiles.find(colorant);
    // For an unknown colorant both results stay as the caller passed them.
    if (found == m_colorantProfiles.end()) return;
    profiles = found->second->m_vecProfileIds;
    defaultProfile = found->second->m_strDefaultProfileId;
}

// ---------------------------------------------------------------------- Curve presets

void QZControlInfo::SetCurvePresetData(const std::map<String, KeyValues>& presets)
{
    m_curvePresets = presets;
}

void QZControlInfo::InitCurvedPresetOptions()
{
    // Merges the curves of the modes into one list. With no presets the control keeps its options,
    // whereas SetCurvePresetOptions can leave it with an empty list.
    KeyValues presets;
    for (const auto& [mode, ofMode] : m_curvePresets)
        StrUtl::AppendSets(ofMode, presets, false);
    if (!presets.empty()) ReplaceOptions(*this, Key::QZCurveAdjust, presets);
}

void QZControlInfo::SetCurvePresetOptions()
{
    String inks = GetSetting(Key::QZColorMode);
    // CMYKPLUS does not say which inks are meant, so the value of QZProcessNColorants takes its
    // place as the key into m_curvePresets.
    if (inks.CompareNoCase(L"CMYKPLUS") == 0) GetControlCurrentSetting(Key::QZProcessNColorants, inks);
    // Jobs can differ in their inks, and leave the mode to the printer or to the document.
    const bool isOpen = IsUnknownSetting(inks) || inks == GetPrinterDefaultOption(Key::QZColorMode);
    const auto found = m_curvePresets.find(inks);
    KeyValues curves;
    // An open mode gets the curves that fit whichever of the known inks are used in the end. A
    // known mode without presets gets none, so curves of the former mode do not linger.
    if (isOpen)
        curves = GetCommonCurves(m_curvePresets);
    else if (found != m_curvePresets.end())
        curves = found->second;
    ReplaceOptions(*this, Key::QZCurveAdjust, curves);
}

// ---------------------------------------------------------------------- Output profiles

void QZControlInfo::SetOutProfilesWithId(const KeyValues& profiles)
{
    m_outProfilesWithId = profiles;
}

void QZControlInfo::GetColorOutputProfilesWithProfileIds(KeyValues& profiles) const
{
    // This list comes from SetOutProfilesWithId; SetColorOutputProfilesWithProfileIds passes its
    // list to the expert record instead. An empty list leaves the argument untouched.
    if (!m_outProfilesWithId.empty()) profiles = m_outProfilesWithId;
}

void QZControlInfo::SetColorOutputProfilesWithProfileIds(KeyValues& profiles)
{
    if (m_huevantExpertInfo) m_huevantExpertInfo->SetColorOutputProfilesWithProfileIds(profiles);
}

void QZControlInfo::BackupAllOutputProfilesOptName(KeyValues& profiles)
{
    if (m_huevantExpertInfo) m_huevantExpertInfo->BackupAllOutputProfilesOptName(profiles);
}

void QZControlInfo::GetAllOutputProfiles(KeyValues& profiles) const
{
    if (m_huevantExpertInfo) profiles = m_huevantExpertInfo->GetAllOutputProfiles();
}

String QZControlInfo::GetMediaDefinedOutputProfile(KeyValue& option) const
{
    // An empty keyword tells the caller that option was not filled. GetDefaultSpotPriority answers
    // in the same way.
    if (!m_huevantExpertInfo) return {};
    option = m_huevantExpertInfo->GetMediaDefinedOutputProfile();
    return Key::QZOutProfile;
}

// ---------------------------------------------------------------------- Expert color settings

String QZControlInfo::GetColorModeKey() const
{
    return m_huevantExpertInfo ? Key::QZColorMode : L"";
}

bool QZControlInfo::IsCMYKPLUSSupported() const
{
    Strings modes;
    GetControlOptionKeys(Key::QZColorMode, modes);
    // Either sign is enough: the option CMYKPLUS or the mere presence of the curve control.
    return Has(modes, L"CMYKPLUS") || FindQZControlFromKeyword(Key::QZCurveAdjust);
}

void QZControlInfo::GetHuevantExpertKeys(Strings& keys, bool withDynamic) const
{
    if (m_huevantExpertInfo) m_huevantExpertInfo->GetKeys(keys, withDynamic);
}

void QZControlInfo::GetHuevantExpertKeysWithFlag(Strings& keys, const String& flag) const
{
    if (m_huevantExpertInfo) m_huevantExpertInfo->GetKeysWithFlag(keys, flag);
}

bool QZControlInfo::IsHuevantExpertColorMode(const String& mode) const
{
    return m_huevantExpertInfo && m_huevantExpertInfo->IsExpertColorMode(mode);
}

int QZControlInfo::SetHuevantServerDefaults(KeyValues& defaults)
{
    return m_huevantExpertInfo ? m_huevantExpertInfo->SetServerDefaults(defaults) : kFailed;
}

void QZControlInfo::SetHuevantControlsHidden()
{
    Strings keys;
    GetHuevantExpertKeys(keys, false);
    for (const String& key : keys)
        SetControlHidden(key, true);
}

void QZControlInfo::SetDeviceLink(const KeyValues& links)
{
    if (m_huevantExpertInfo) m_huevantExpertInfo->SetDeviceLink(links);
}

bool QZControlInfo::IsCombinationDeviceLink(const String& source, const String& output, wxString& name) const
{
    return m_huevantExpertInfo && m_huevantExpertInfo->IsCombinationDeviceLink(source, output, name);
}

String QZControlInfo::GetDefaultSpotPriority(KeyValue& option) const
{
    if (!m_huevantExpertInfo) return {};
    option = m_huevantExpertInfo->GetDefaultSpotPriority();
    return Key::QZSpotPriority;
}
