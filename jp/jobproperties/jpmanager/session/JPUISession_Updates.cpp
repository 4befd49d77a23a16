// Controls whose options, value or enabled state follow other settings.
#include "SessionParts.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZHuevantExpertInfo.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"

using namespace session;

namespace
{
/// Keeps the upper end.
void SetRangeStart(QZControlInfo& model, const String& keyword, const String& minimum)
{
    // The pair holds the lower end in its key and the upper end in its value: 1 to 50 with a
    // minimum of 5 becomes 5 to 50. A control without a range is left alone.
    KeyValue range;
    int increment = 0;
    if (model.GetControlRange(keyword, range, increment, nullptr) == kOk)
        model.SetControlRange(keyword, {minimum, range.value});
}
}  // namespace

// Brings the window in line with settings that have already changed. The main UI hears of a user's
// change first, as one list; then the controls and their dependents are refreshed key by key, and
// the job view last.
void JPUISession::ShowChanges(const Strings& keywords, bool byUser, wxWindow* source)
{
    if (keywords.empty()) return;
    if (byUser) GetMainUI().SettingChanged(keywords);
    const Showing showing(m_model);
    for (const String& keyword : keywords) {
        AddSummaryUpdateKey(keyword);
        UpdateUIFromControl(keyword, source);
        UpdateControlUpdateKeys(keyword);
    }
    // With more than one, the job view reads all that it shows, but only once.
    UpdateJobOverviewSetting(keywords.size() == 1 ? keywords.front() : String());
}

void JPUISession::UpdateUIFromControl(const String& keyword, wxWindow* source, int skippedPanel)
{
    // Held here as well as in ShowChanges, since other methods call this one directly.
    const Showing showing(m_model);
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
        // Starts as false, so a dependent for which the model sets no answer is handled as
        // disabled.
        bool enabled = false;
        m_model.GetControlEnabled(dependent.key, enabled);
        if (enabled)
            GetMainUI().EnableControlUI(dependent.key);
        else
            DisableDependentControl(dependent);
    }
}

// Settles which value a disabled control is to show and refreshes it. An unknown value is left
// alone where the keyword allows one, and nothing is refreshed then; elsewhere the PPD default
// takes its place.
void JPUISession::DisableDependentControl(const KeyValue& dependent)
{
    const String& keyword = dependent.key;
    String value = dependent.value;
    if (IsUnknownSetting(value)) {
        if (IsUnknownSettingAllowed(keyword)) return;
        value = GetPPDDefault(keyword);
    }

    // The range moves before the control is refreshed, so that the refresh already meets the new
    // lower end.
    if (keyword == Key::QZSplitToRecNum) SetRangeStart(m_model, keyword, value);
    // The name serves as a test: for a value without an option name the first refresh is skipped,
    // while the call below it still runs.
    if (String name; m_model.GetControlOptionNameFromKey(keyword, value, name, kSelectedJobs) >= 0)
        UpdateUIFromControl(keyword);
    GetMainUI().EnableControlUI(keyword);
}

// ---------------------------------------------------------------------- Page ranges

void JPUISession::UpdateNupPageRange()
{
    // Runs the rules as if the template had just changed, with no former values handed over.
    SettingRules(*this).FollowChange({Key::QZImposeTemplate}, {});
}

void JPUISession::UpdatePageRangeUI()
{
    UpdateUIFromControl(Key::QZClearDryInk_RangeType);
}

void JPUISession::UpdatePageRangeUIForSpecialtyToner()
{
    // Stations count from 1, and the number becomes part of the keyword: station 2 gives
    // QZColorant, then 2, then _RangeType.
    for (int station = 1, count = GetStationCount(); station <= count; ++station)
        UpdateUIFromControl(Key::QZColorant + StrFmt::GetTxt(station) + L"_RangeType");
}

void JPUISession::UpdateImageEnhanceRange()
{
    UpdateUIFromControl(Key::QZImageWiseRange);
}

// ---------------------------------------------------------------------- Color and image

void JPUISession::UpdateAutoAdjustmentControl()
{
    GetMainUI().EnableControlUI(Key::QZCorrection);
}

void JPUISession::SetCurvePresetOptions(bool reset)
{
    if (!HasControl(Key::QZCurveAdjust)) return;
    m_model.SetCurvePresetOptions();
    // Set after the options are rebuilt and before the refresh, which would otherwise show the
    // former value.
    if (reset) m_model.SetControlSetting(Key::QZCurveAdjust, GetPPDDefault(Key::QZCurveAdjust));
    UpdateUIFromControl(Key::QZCurveAdjust);
}

Strings JPUISession::GetOutputProfileIds(int job, String& defaultId) const
{
    // The job's own colorants count only when its color mode is the one beyond CMYK; in other
    // modes the server is asked for CMYK.
    const bool extended = SameNoCase(m_model.GetSetting(Key::QZColorMode, job), kMoreThanCMYK);
    Strings ids;
    m_server.GetOutputProfileIdsForSelectedColorant(
        extended ? m_model.GetSetting(Key::QZProcessNColorants, job) : String(L"CMYK"), ids, defaultId);
    return ids;
}

// Starts from the server default, which is empty without expert info. If that is DEFAULT_MEDIA, or
// no mode beyond CMYK is offered, it stands. Otherwise the default for the job's colorants
// replaces it, provided that its id belongs to a listed profile.
String JPUISession::GetDefaultOutputProfile(int job) const
{
    const QZHuevantExpertInfo* expert = m_model.GetHuevantExpertInfo();
    const String profile = expert ? expert->GetServerDefault(Key::QZOutProfile) : String();
    if (SameNoCase(profile, L"DEFAULT_MEDIA") || !Has(GetOptionKeys(Key::QZColorMode), kMoreThanCMYK))
        return profile;

    String defaultId;
    GetOutputProfileIds(job, defaultId);
    KeyValues profileIds;
    m_model.GetColorOutputProfilesWithProfileIds(profileIds);
    // The pairs hold the profile in the key and its id in the value, so the search goes over the
    // values.
    const int ofColorants = defaultId.empty() ? -1 : StrUtl::FindKey(profileIds, defaultId, true);
    return ofColorants < 0 ? profile : profileIds[ofColorants].key;
}

/// (option, name).
KeyValues JPUISession::GetOutputProfilesOfColorants() const
{
    KeyValues options;
    KeyValue ofMedium;
    m_model.GetMediaDefinedOutputProfile(ofMedium);
    if (!ofMedium.value.empty()) options.push_back(ofMedium);

    KeyValues profileIds;
    m_model.GetColorOutputProfilesWithProfileIds(profileIds);
    KeyValues names;
    m_model.GetAllOutputProfiles(names);
    String defaultId;
    // Goes from the server's id to the profile and from there to its name; an id missing from
    // either list is dropped. The medium's profile, if there is one, stays in front.
    for (const String& id : GetOutputProfileIds(kSelectedJobs, defaultId)) {
        const int profile = StrUtl::FindKey(profileIds, id, true);
        const int name = profile < 0 ? -1 : StrUtl::FindKey(names, profileIds[profile].key, false);
        if (name >= 0) options.push_back(names[name]);
    }
    return options;
}

void JPUISession::ResetQZOutProfileControlOption(bool reset)
{
    if (!HasControl(Key::QZOutProfile)) return;
    // Asks which color modes the control offers, not which one is set. Without the one beyond CMYK
    // the options stay as they are.
    if (Has(GetOptionKeys(Key::QZColorMode), kMoreThanCMYK)) {
        std::vector<std::pair<String, KeyValues>> noConstraints;
        m_model.SetControlDynamicOptions(Key::QZOutProfile, GetOutputProfilesOfColorants(), noConstraints);
    }
    if (reset) m_model.SetControlSetting(Key::QZOutProfile, GetDefaultOutputProfile(kSelectedJobs));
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
    // `states` is read and written: on entry it says what to enable, on return it holds what the
    // calls gave back. An option without a value stands for its whole control, which is switched
    // once; later entries of that keyword keep their state.
    Strings switched;
    for (size_t i = 0; i < std::min(options.size(), states.size()); ++i) {
        const KeyValue& option = options[i];
        if (option.value.empty()) {
            if (Has(switched, option.key)) continue;
            switched.push_back(option.key);
            states[i] = m_model.SetControlConstraintEnabled(option.key, states[i]);
        } else if (i < others.size()) {
            // A copy, because an element of std::vector<bool> is a proxy and cannot bind to a bool
            // reference.
            bool state = states[i];
            // If the model fails to enable such a constraint although it is wanted, one is added,
            // and its state comes back as false.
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

    // The given values are laid over the cover's present ones, so that the write below keeps the
    // rest.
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
        // Filtering may leave a conflict with one side, and the first remaining change then fills
        // in: {A, B} with B filtered and changes of {C} becomes {A, C}. With no change left, {A}
        // alone is no conflict and the result is false.
        if (conflict.size() < 2 && !changes.empty()) conflict.push_back(changes.front());
    }
    return conflict.size() > 1;
}
