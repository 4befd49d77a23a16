// Controls whose options, value or enabled state follow other settings.
#include "SessionParts.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMRange.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZHuevantExpertInfo.h"

using namespace session;

namespace
{
/// Keeps the upper end.
void SetRangeStart(QZControlInfo& model, const String& keyword, const String& minimum)
{
    KeyValue range;
    int increment = 0;
    if (model.GetControlRange(keyword, range, increment, nullptr) == kOk)
        model.SetControlRange(keyword, {minimum, range.value});
}
}  // namespace

void JPUISession::UpdateUIFromControl(const String& keyword, wxWindow* source, int skippedPanel)
{
    GetMainUI().UpdateUIFromControl(keyword, source, skippedPanel);
}

void JPUISession::UpdateControlShowHide(const String& keyword, bool shown)
{
    GetMainUI().UpdateControlShowHide(keyword, shown);
}

void JPUISession::UpdateControlLocked(const String& keyword, bool locked)
{
    GetMainUI().UpdateControlLocked(keyword, locked);
}

void JPUISession::AddSummaryUpdateKey(const String& keyword)
{
    GetMainUI().AddSummaryUpdateKey(keyword);
}

void JPUISession::UpdateJobOverviewSetting(const String& keyword)
{
    GetMainUI().UpdateJobOverviewSetting(keyword, m_model.GetSetting(keyword));
}

void JPUISession::UpdateControlUpdateKeys(const String& keyword)
{
    KeyValues dependents;
    m_model.GetControlUpdateKeyValues(keyword, dependents);
    for (const KeyValue& dependent : dependents) {
        bool enabled = false;
        m_model.GetControlEnabled(dependent.key, enabled);
        if (!enabled) {
            DisableDependentControl(dependent);
            continue;
        }
        if (dependent.key == Key::QZSplitToRecNum) {
            m_model.SetControlSetting(dependent.key, L"1");
            UpdateUIFromControl(dependent.key);
        }
        GetMainUI().EnableControlUI(dependent.key);
    }
}

void JPUISession::DisableDependentControl(const KeyValue& dependent)
{
    const String& keyword = dependent.key;
    String value = dependent.value;
    if (IsUnknownSetting(value)) {
        if (IsUnknownSettingAllowed(keyword)) return;
        value = GetPPDDefault(keyword);
    }

    if (keyword == Key::QZSplitToRecNum) SetRangeStart(m_model, keyword, value);
    if (String name; m_model.GetControlOptionNameFromKey(keyword, value, name, kSelectedJobs) >= 0)
        UpdateUIFromControl(keyword);
    if (keyword == Key::QZSlipSheetFreq) {
        m_model.SetControlSetting(keyword, GetPPDDefault(keyword));
        UpdateUIFromControl(keyword);
    }
    GetMainUI().EnableControlUI(keyword);
}

// ---------------------------------------------------------------------- Page ranges

void JPUISession::UpdateNupPageRange()
{
    const String pageRangeKey = m_model.GetPageRangeKey();
    const std::vector<int> jobs = GetSelectedJobs();
    if (IsUnknownSetting(m_model.GetSetting(pageRangeKey)) ||
        IsUnknownSetting(m_model.GetSetting(Key::QZOutPrintRange))) {
        // Each job takes its own range along.
        const Strings keys = {pageRangeKey,         Key::QZInpPrintUnits, Key::QZInpPrintRange,
                              Key::QZOutPrintUnits, Key::QZOutPrintRange, Key::QZRIPBooklet};
        for (const int job : jobs) {
            m_model.SetJobSelected({job});
            m_model.LoadSelectedJobsControls(keys);
            MovePageRange();
        }
        m_model.SetJobSelected(jobs);
        m_model.LoadSelectedJobsControls(keys);
    } else {
        MovePageRange();
    }
    UpdateUIFromControl(pageRangeKey);
}

/// To the keyword that counts what the selected jobs have.
void JPUISession::MovePageRange()
{
    const String pageRangeKey = m_model.GetPageRangeKey();
    const bool imposed = IsImpose();
    const bool countsSheets = imposed || IsVDP();
    const bool booklet = m_model.m_iBMVersion >= kBookletMaker3 && m_model.IsBookletJob(kSelectedJobs);
    if (!imposed && booklet != countsSheets) return;

    const String range = m_model.GetSetting(countsSheets ? pageRangeKey : String(Key::QZOutPrintRange));
    if (!IsDefinite(range)) return;
    if (countsSheets && QZMMRange().CheckRangeList(range, {}, {}) != ERR_RANGE_NONE) return;

    m_model.SetControlSetting(Key::QZInpPrintUnits, countsSheets ? L"None" : L"");
    m_model.SetControlSetting(Key::QZOutPrintUnits, countsSheets ? L"Sheets" : L"");
    m_model.SetControlSetting(Key::QZInpPrintRange, {});
    m_model.SetControlSetting(Key::QZOutPrintRange, countsSheets ? range : String());
    m_model.SetControlSetting(pageRangeKey, countsSheets ? String() : range);
}

void JPUISession::UpdatePageRangeUI()
{
    GetMainUI().UpdateRangeControl(Key::QZClearDryInk_RangeType);
}

void JPUISession::UpdatePageRangeUIForSpecialtyToner()
{
    for (int station = 1, count = GetStationCount(); station <= count; ++station)
        GetMainUI().UpdateRangeControl(Key::QZColorant + StrFmt::GetTxt(station) + L"_RangeType");
}

void JPUISession::UpdateImageEnhanceRange()
{
    UpdateUIFromControl(Key::QZImageWiseRange);
    GetMainUI().SetControlFromUI(Key::QZImageWiseRange);
}

// ---------------------------------------------------------------------- Colour and image

void JPUISession::UpdateAutoAdjustmentControl()
{
    if (!HasControl(Key::QZCorrection)) return;
    const String gradation = m_model.GetSetting(Key::QZGradation);
    const String position = m_model.GetSetting(Key::QZImagePosition);
    const auto isOff = [](const String& value) { return value == kFalse || IsUnknownSetting(value); };
    const bool adjusts = !(isOff(gradation) && isOff(position)) && !(gradation.empty() && position.empty());

    if (!adjusts) m_model.SetControlCurrentSetting(Key::QZCorrection, GetPPDDefault(Key::QZCorrection));
    const bool enabled = adjusts && !IsEditingForbidden();
    m_model.SetControlEnabled(Key::QZCorrection, enabled);
    GetMainUI().EnableUIs(Key::QZCorrection, enabled);
}

void JPUISession::SetCurvePresetOptions(bool reset)
{
    if (!HasControl(Key::QZCurveAdjust)) return;
    m_model.SetCurvePresetOptions();
    if (reset) m_model.SetControlSetting(Key::QZCurveAdjust, GetPPDDefault(Key::QZCurveAdjust));
    UpdateUIFromControl(Key::QZCurveAdjust);
}

/// (option, name). The server's default for these colourants replaces `defaultProfile`.
KeyValues JPUISession::GetOutputProfilesOfColourants(String& defaultProfile) const
{
    const bool extended = SameNoCase(m_model.GetSetting(Key::QZColorMode), kMoreThanCMYK);
    Strings ids;
    String defaultId;
    m_server.GetOutputProfileIdsForSelectedColorant(
        extended ? m_model.GetSetting(Key::QZProcessNColorants) : String(L"CMYK"), ids, defaultId);

    KeyValues profileIds;
    m_model.GetColorOutputProfilesWithProfileIds(profileIds);
    const int serverDefault = defaultId.empty() ? -1 : StrUtl::FindKey(profileIds, defaultId, true);
    if (serverDefault >= 0 && !SameNoCase(defaultProfile, L"DEFAULT_MEDIA"))
        defaultProfile = profileIds[serverDefault].key;

    KeyValues options;
    KeyValue ofMedium;
    m_model.GetMediaDefinedOutputProfile(ofMedium);
    if (!ofMedium.value.empty()) options.push_back(ofMedium);

    KeyValues names;
    m_model.GetAllOutputProfiles(names);
    for (const String& id : ids) {
        const int profile = StrUtl::FindKey(profileIds, id, true);
        const int name = profile < 0 ? -1 : StrUtl::FindKey(names, profileIds[profile].key, false);
        if (name >= 0) options.push_back(names[name]);
    }
    return options;
}

void JPUISession::ResetQZOutProfileControlOption(bool reset)
{
    if (!HasControl(Key::QZOutProfile)) return;
    const QZHuevantExpertInfo* expert = m_model.GetHuevantExpertInfo();
    String defaultProfile = expert ? expert->GetServerDefault(Key::QZOutProfile) : String();

    if (Has(GetOptionKeys(Key::QZColorMode), kMoreThanCMYK)) {
        std::vector<std::pair<String, KeyValues>> noConstraints;
        m_model.SetControlDynamicOptions(Key::QZOutProfile, GetOutputProfilesOfColourants(defaultProfile),
                                         noConstraints);
    }
    if (reset) m_model.SetControlSetting(Key::QZOutProfile, defaultProfile);
    UpdateUIFromControl(Key::QZOutProfile);
}

void JPUISession::ResetEnTJMappingToDefaultMapping(int job)
{
    m_model.ResetEnTJMappingToDefault(job);
}

// ---------------------------------------------------------------------- Booklet covers and conflicts

void JPUISession::SetBookletCoverDynamicConstraints(const KeyValues& options, const KeyValues& others,
                                                    std::vector<bool>& states)
{
    Strings switched;
    for (size_t i = 0; i < std::min(options.size(), states.size()); ++i) {
        const KeyValue& option = options[i];
        if (option.value.empty()) {
            if (Has(switched, option.key)) continue;
            switched.push_back(option.key);
            states[i] = m_model.SetControlConstraintEnabled(option.key, states[i]);
        } else if (i < others.size()) {
            bool state = states[i];
            if (m_model.EnableControlOptionConstraints(option, others[i], state, true) != kOk && state) {
                m_model.AddConstraint(option, others[i], true, false);
                state = false;
            }
            states[i] = state;
        }
    }
}

bool JPUISession::UpdateCoverMixedMediaSetting(const KeyValues& settings)
{
    QZMixedMediaInfo* mixedMedia = m_model.GetMixedMediaInfo();
    enumMMSettingType kind = MM_NONE;
    KeyValues cover;
    if (!mixedMedia || !mixedMedia->GetBMCoverSetting(kind, cover, kSelectedJobs)) return false;

    StrUtl::SetValues(settings, cover);
    if (kind == MM_FRONT_COVER) {
        mixedMedia->SetFrontCoverSetting(cover);
        mixedMedia->m_settings->UpdateFrontCoverSetting(true, kSelectedJobs);
    } else {
        mixedMedia->SetBackCoverSetting(cover);
        mixedMedia->m_settings->UpdateBackCoverSetting(true, kSelectedJobs);
    }
    return true;
}

bool JPUISession::GetConstraintInfo(KeyValues& conflict, KeyValues& changes)
{
    if (!m_model.GetConstraintInfo(conflict, changes)) return false;
    if (!m_szConstraintFilterKeys.empty()) {
        const auto isFiltered = [this](const KeyValue& setting) {
            return Has(m_szConstraintFilterKeys, setting.key);
        };
        EraseIf(changes, isFiltered);
        EraseIf(conflict, isFiltered);
        if (conflict.size() < 2 && !changes.empty()) conflict.push_back(changes.front());
    }
    return conflict.size() > 1;
}
