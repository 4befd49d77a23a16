/*
 * Keeps a control's state and, for a control with a value, a setting, default and enabled flag per
 * job beside the one setting that is shown. SetSetting writes the shown setting and then the
 * selected jobs; LoadMultipleJobs goes the other way and derives the shown state from the jobs. A
 * new setting passes HandleConstraints, which derived classes can use to refuse it, and
 * SetValidSetting, which can adjust it. The job lists start empty, so CreateJobs has to run before
 * a job slot is accepted.
 */
#include "QZControl.h"

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCustomSizeInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

#include <algorithm>
#include <cassert>

namespace
{
constexpr wchar_t kFlagSeparator = L'|';

/// Position of the flag as a whole token.
size_t FindFlag(const String& flags, const String& flag)
{
    // An empty flag would match at position 0 of an empty string, and RemoveFlags would then erase
    // nothing and loop for ever.
    if (flag.empty()) return String::npos;
    const auto isEnd = [&](size_t position) {
        return position == flags.length() || flags[position] == kFlagSeparator;
    };
    // A hit inside a longer token is passed over: for B in "AB|B", position 1 follows an A and
    // fails, while position 3 lies between a separator and the end.
    size_t found = flags.find(flag);
    while (found != String::npos && !((found == 0 || isEnd(found - 1)) && isEnd(found + flag.length())))
        found = flags.find(flag, found + 1);
    return found;
}
}  // namespace

QZControl::QZControl(QZControlInfo* model, const String& keyword, const String& group, CTRL_UITYPE type,
                     const String& flags, const String& name)
    : m_model(model), m_keyword(keyword), m_group(group), m_name(name), m_uiType(type), m_flags(flags)
{
}

QZControl::~QZControl() = default;

void QZControl::Reset()
{
    m_enabled = m_defaultEnabled;
    if (m_resetClearsHidden) m_hidden = m_internal = false;
}

bool QZControl::HasFlags(const String& flag) const
{
    return FindFlag(m_flags, flag) != String::npos;
}

void QZControl::AddFlags(const String& flag)
{
    if (flag.empty() || HasFlags(flag)) return;
    if (!m_flags.empty()) m_flags += kFlagSeparator;
    m_flags += flag;
}

void QZControl::RemoveFlags(const String& flag)
{
    // Runs until no token is left, so repeated ones go too. Taking B from "A|B|C" finds 2, erases
    // two characters from position 1 and leaves "A|C"; for A the cut starts at 0 and takes the
    // separator behind it.
    for (size_t found = FindFlag(m_flags, flag); found != String::npos; found = FindFlag(m_flags, flag)) {
        // One separator goes with the token.
        const size_t start = found > 0 ? found - 1 : 0;
        m_flags.erase(start, flag.length() + 1);
    }
}

void QZSettingControl::Reset()
{
    QZControl::Reset();
    m_locked = m_defaultLocked = false;
    m_shown = m_defaultShown = true;
    // The default outlives the reset. With the job lists cleared below, IsJob refuses each slot
    // until CreateJobs runs again.
    m_setting = m_defaultSetting;
    m_jobSettings.Clear();
    m_jobDefaultSettings.Clear();
    m_jobEnabled.clear();
}

bool QZSettingControl::Enabled() const
{
    return m_enabled && GetDisablingKeys(kSelectedJobs).empty();
}

Strings QZSettingControl::GetDisablingKeys(int job) const
{
    Strings keys;
    for (const KeyValue& pair : m_disablingPairs) {
        const QZSettingControl* control = m_model->FindSettingControl(pair.key);
        // The slot has to be checked before the other control's job list is indexed. A keyword
        // without a setting control disables nothing.
        if (!control || (job != kSelectedJobs && !control->IsJob(job))) continue;
        const String& setting = job == kSelectedJobs ? control->m_setting : control->m_jobSettings[job];
        // A control that the job's printer lacks disables nothing, even if its stored setting
        // matches.
        if (setting == pair.value && control->IsOffered(job, {})) StrUtl::AppendKeys({pair.key}, keys, true);
    }
    return keys;
}

// ---------------------------------------------------------------------- Current and default setting

int QZSettingControl::GetDefaultSetting(String& value) const
{
    value = m_defaultSetting;
    return kOk;
}

int QZSettingControl::SetDefaultCurrentSetting(const String& value)
{
    m_defaultSetting = SetValidSetting(value);
    return kOk;
}

int QZSettingControl::GetOptionName(const String& value, String& name) const
{
    name = value;
    return kOk;
}

int QZSettingControl::GetOptionKey(const String& name, String& value, int /*duplicate*/) const
{
    value = name;
    return kOk;
}

int QZSettingControl::SetCurrentOption(const String& value)
{
    const int result = HandleConstraints(value);
    if (result < 0) return result;
    m_setting = SetValidSetting(value);
    return kOk;
}

int QZSettingControl::GetCurrentOption(String& value) const
{
    value = m_setting;
    return kOk;
}

int QZSettingControl::HandleConstraints(const String& /*value*/)
{
    return kOk;
}

int QZSettingControl::IsValidValue(const String& /*value*/) const
{
    return kOk;
}

int QZSettingControl::ConvertFromUI(String& /*value*/) const
{
    return kFailed;
}

int QZSettingControl::ConvertToUI(String& /*value*/) const
{
    return kFailed;
}

int QZSettingControl::SetSetting(const String& value)
{
    int result = SetCurrentOption(value);
    std::vector<int> jobs;
    m_model->GetJobSelected(jobs);
    bool keepsOwn = false;
    for (size_t i = 0; result >= 0 && i < jobs.size(); ++i) {
        result = SetJobSetting(jobs[i], value);
        // SetJobSetting reports success for a value that the job's printer lacks, so such jobs
        // have to be found here.
        keepsOwn = keepsOwn || !IsOffered(jobs[i], value);
    }
    // If A3 is set for two jobs and the second keeps A4 because its printer lacks A3, m_setting
    // goes from A3 to the values-differ marker.
    if (keepsOwn) m_setting = GetMultipleJobsSetting(jobs);
    return result;
}

int QZSettingControl::SetDefaultSetting(const String& value)
{
    int result = SetDefaultCurrentSetting(value);
    std::vector<int> jobs;
    m_model->GetJobSelected(jobs);
    for (size_t i = 0; result >= 0 && i < jobs.size(); ++i)
        result = SetJobDefaultSetting(jobs[i], value);
    return result;
}

int QZSettingControl::GetPPDDefault(KeyValue& option) const
{
    option = m_ppdDefault;
    return kOk;
}

int QZSettingControl::GetPPDDefaultKey(String& key) const
{
    key = m_ppdDefault.key;
    return kOk;
}

void QZSettingControl::SetPPDDefault(const String& key, const String& name)
{
    m_ppdDefault = KeyValue(key, name);
}

// ---------------------------------------------------------------------- Jobs

int QZSettingControl::CreateJobs(int count)
{
    // Setting and default start out equal, so HasBeenChanged finds no difference between them. The
    // three lists have to grow together, because IsJob looks only at the length of the first.
    m_jobSettings.Append(m_defaultSetting, count);
    m_jobDefaultSettings.Append(m_defaultSetting, count);
    m_jobEnabled.insert(m_jobEnabled.end(), count, m_enabled);
    return kOk;
}

int QZSettingControl::DeleteJob(int job)
{
    if (!IsJob(job)) return kFailed;
    // Jobs behind the erased one move down a slot in all three lists.
    m_jobSettings.Erase(job);
    m_jobDefaultSettings.Erase(job);
    m_jobEnabled.erase(m_jobEnabled.begin() + job);
    return kOk;
}

/// What the job came with is never refused.
bool QZSettingControl::IsOffered(int job, const String& value) const
{
    const QZMultiJobInfo* jobs = m_model->GetMultiJobInfo();
    // An empty value asks about the control itself, and for that question the job's default does
    // not count. Without a QZMultiJobInfo everything is offered.
    return !jobs || jobs->IsOffered(job, m_keyword, value) ||
           (!value.empty() && IsJob(job) && m_jobDefaultSettings[job] == value);
}

int QZSettingControl::GetJobSetting(int job, String& value) const
{
    if (!IsJob(job)) return kFailed;
    value = m_jobSettings[job];
    return kOk;
}

int QZSettingControl::SetJobSetting(int job, const String& value)
{
    assert(!m_model->m_isBeingShown);
    if (!IsJob(job)) return kFailed;
    if (!IsOffered(job, value)) return kOk;
    const int result = HandleConstraints(value);
    if (result < 0) return result;
    if (!m_jobSettings.SetIfKnown(job, value)) m_jobSettings.Set(job, SetValidSetting(value));
    return kOk;
}

int QZSettingControl::GetJobDefaultSetting(int job, String& value) const
{
    if (!IsJob(job)) return kFailed;
    value = m_jobDefaultSettings[job];
    return kOk;
}

int QZSettingControl::SetJobDefaultSetting(int job, const String& value)
{
    if (!IsJob(job)) return kFailed;
    if (!m_jobDefaultSettings.SetIfKnown(job, value)) m_jobDefaultSettings.Set(job, SetValidSetting(value));
    return kOk;
}

int QZSettingControl::GetJobEnabled(int job, bool& enabled) const
{
    if (!IsJob(job)) return kFailed;
    enabled = m_jobEnabled[job] && GetDisablingKeys(job).empty() && IsOffered(job, {});
    return kOk;
}

int QZSettingControl::SetJobEnabled(int job, bool enabled)
{
    if (!IsJob(job)) return kFailed;
    // A control disabled by default stays disabled in the job, whatever is asked for.
    m_jobEnabled[job] = enabled && m_defaultEnabled;
    return kOk;
}

String QZSettingControl::GetMultipleJobsSetting(const std::vector<int>& jobs) const
{
    if (jobs.empty()) return m_setting;
    // Static, because shared may still point to it after the loop.
    static const String unreadable;
    const String* shared = nullptr;
    for (const int job : jobs) {
        const String& setting = IsJob(job) ? m_jobSettings[job] : unreadable;
        if (shared && IsSameSetting(*shared, setting)) continue;
        // A printer that lacks the setting has no say.
        if (!IsOffered(job, {})) continue;
        // Reached when two jobs differ and both printers have the control. A4, A3, A4 gives A4 if
        // the middle printer lacks it, and the marker otherwise.
        if (shared) return GetUnknownSetting();
        shared = &setting;
    }
    return shared ? *shared : IsJob(jobs.front()) ? m_jobSettings[jobs.front()] : unreadable;
}

bool QZSettingControl::GetMultipleJobsEnabled(const std::vector<int>& jobs) const
{
    if (jobs.empty()) return Enabled();
    // Disabling pairs are left out: LoadMultipleJobs stores the result in m_enabled, and Enabled()
    // adds the pairs itself.
    const auto isOpen = [this](int job) { return IsJob(job) && m_jobEnabled[job]; };
    const auto isOffered = [this](int job) { return IsOffered(job, {}); };
    // The second test alone would be true when no printer has the control.
    return std::any_of(jobs.begin(), jobs.end(), isOffered) &&
           std::all_of(jobs.begin(), jobs.end(), [&](int job) { return isOpen(job) || !isOffered(job); });
}

void QZSettingControl::LoadMultipleJobs(const std::vector<int>& jobs)
{
    SetCurrentOption(GetMultipleJobsSetting(jobs));
    m_enabled = GetMultipleJobsEnabled(jobs);
}

int QZSettingControl::HasBeenChanged(int job, bool& changed) const
{
    if (!IsJob(job)) return kFailed;
    const String& setting = m_jobSettings[job];
    changed = !IsUnknownSetting(setting) && !IsSameSetting(setting, m_jobDefaultSettings[job]);
    if (changed) return kOk;
    // Another custom size is the same option.
    const QZCustomSizeInfo* customSize = m_model->FindCustomSizeInfo({m_keyword, setting});
    changed = customSize && customSize->HasBeenChanged(job);
    return kOk;
}

// ---------------------------------------------------------------------- For the window

int QZSettingControl::AddUpdateKeyValue(const String& key, const String& value)
{
    const KeyValue pair(key, value);
    if (StrUtl::FindKeyValue(m_updatePairs, pair) < 0) m_updatePairs.push_back(pair);
    return kOk;
}

int QZSettingControl::GetOptionIconId(const String& key, int& id) const
{
    // The first fitting row wins and a "*" row fits any key, so it has to stand last: with rows A,
    // *, B the key B would get the icon of "*".
    const auto found = std::find_if(m_icons.begin(), m_icons.end(), [&](const ICON_INFO& row) {
        return row.option == key || row.option == L"*";
    });
    if (found == m_icons.end()) return kFailed;
    id = found->icon;
    return kOk;
}
