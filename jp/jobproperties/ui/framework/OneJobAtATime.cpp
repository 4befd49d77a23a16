/*
 * Swaps the settings that differ among the selected jobs for those of a single job, so that the
 * model's constraint check gives that job's answer. The constructor collects the differing
 * settings, TurnTo shows one job's values, and the destructor shows the unknown ones again for all
 * jobs. CheckInEachJob builds on this and tries one job of each group of alike jobs. The model's
 * m_loadedJobs is the shared state: it says whose settings are shown, and while it is empty
 * nothing is checked.
 */
#include "OneJobAtATime.h"

#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

OneJobAtATime::OneJobAtATime(QZControlInfo& model, std::vector<int> jobs)
    : m_model(model), m_jobs(std::move(jobs))
{
    Strings keys;
    model.GetModelSettingControls(keys);
    for (const String& key : keys) {
        String value;
        // Settings that all jobs share need no swapping and are not collected.
        if (model.GetControlCurrentSetting(key, value) >= 0 && IsUnknownSetting(value))
            m_differing.emplace_back(key, value);
    }
}

OneJobAtATime::~OneJobAtATime()
{
    Show(m_differing, m_jobs);
}

void OneJobAtATime::TurnTo(int job)
{
    Show(GetSettingsOf(job), {job});
}

KeyValues OneJobAtATime::GetSettingsOf(int job) const
{
    KeyValues settings = m_differing;
    for (KeyValue& setting : settings)
        m_model.GetJobControlSetting(job, setting);
    return settings;
}

std::vector<std::vector<int>> OneJobAtATime::GroupAlikeJobs() const
{
    std::vector<std::vector<int>> groups;
    // The values are listed in the order of m_differing for every job, so equal lists mean alike
    // jobs. Jobs 1, 2 and 3 with A4, A3 and A4 give the groups {1, 3} and {2}.
    std::map<Strings, size_t> groupOfOptions;
    for (const int job : m_jobs) {
        Strings options;
        for (const KeyValue& setting : GetSettingsOf(job))
            if (m_model.FindOptionControl(setting.key)) options.push_back(setting.value);
        const auto [group, isNew] = groupOfOptions.emplace(std::move(options), groups.size());
        if (isNew) groups.emplace_back();
        groups[group->second].push_back(job);
    }
    return groups;
}

void OneJobAtATime::Show(const KeyValues& settings, const std::vector<int>& jobs)
{
    // Set before the guard is made: the guard takes this new list away and puts it back at the
    // end.
    m_model.m_loadedJobs = jobs;
    const ChecksSuspended unchecked(m_model);
    for (const KeyValue& setting : settings)
        m_model.SetControlCurrentSetting(setting.key, setting.value);
}

int CheckInEachJob(QZControlInfo& model, const KeyValue& setting)
{
    QZSettingControl* control = model.FindOptionControl(setting.key);
    // With a single job the current settings are already its own, so the ordinary check is enough.
    if (!control || model.m_loadedJobs.size() < 2) return kOk;
    OneJobAtATime jobs(model, model.m_loadedJobs);
    for (const std::vector<int>& alike : jobs.GroupAlikeJobs()) {
        jobs.TurnTo(alike.front());
        if (const int result = control->HandleConstraints(setting.value); result < 0) return result;
    }
    return kOk;
}

int SetCheckedInEachJob(QZControlInfo& model, const KeyValue& setting)
{
    const int conflict = CheckInEachJob(model, setting);
    return conflict < 0 ? conflict : model.SetControlSetting(setting.key, setting.value);
}

// Without loaded jobs nothing is checked.
ChecksSuspended::ChecksSuspended(QZControlInfo& model)
    : m_model(model), m_loadedJobs(std::exchange(model.m_loadedJobs, {}))
{
}

ChecksSuspended::~ChecksSuspended()
{
    m_model.m_loadedJobs = std::move(m_loadedJobs);
}
