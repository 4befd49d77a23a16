#include "OneJobAtATime.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

OneJobAtATime::OneJobAtATime(QZControlInfo& model, std::vector<int> jobs)
    : m_model(model),
      m_jobs(std::move(jobs)),
      m_checks(!model.m_loadedJobs.empty()),
      m_loaded(model, model.m_loadedJobs)
{
    Strings keys;
    model.GetModelSettingControls(keys);
    for (const String& key : keys) {
        String value;
        if (model.GetControlCurrentSetting(key, value) >= 0 && IsUnknownSetting(value))
            m_differing.emplace_back(key, value);
    }
}

OneJobAtATime::~OneJobAtATime()
{
    KeyValues settings = m_differing;
    for (const String& key : m_written)
        StrUtl::SetOrAppend(settings, {key, m_model.FindSettingControl(key)->GetMultipleJobsSetting(m_jobs)});
    Show(settings);
}

void OneJobAtATime::TurnTo(int job)
{
    m_job = job;
    if (m_checks) m_model.m_loadedJobs = {job};
    Show(GetSettingsOf(job));
}

int OneJobAtATime::Write(const KeyValue& setting)
{
    const int result = m_model.SetJobControlSetting(m_job, setting);
    if (result < 0) return result;
    StrUtl::AppendKeys({setting.key}, m_written, true);
    Show({setting});
    return result;
}

Strings OneJobAtATime::GetDifferingKeys() const
{
    return KeysOf(m_differing);
}

KeyValues OneJobAtATime::GetSettingsOf(int job) const
{
    KeyValues settings = m_differing;
    for (const String& key : m_written)
        StrUtl::SetOrAppend(settings, KeyValue(key));
    for (KeyValue& setting : settings)
        m_model.GetJobControlSetting(job, setting);
    return settings;
}

std::vector<std::vector<int>> OneJobAtATime::GroupAlikeJobs() const
{
    std::vector<std::vector<int>> groups;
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

void OneJobAtATime::Show(const KeyValues& settings)
{
    const ChecksSuspended unchecked(m_model);
    for (const KeyValue& setting : settings)
        m_model.SetControlCurrentSetting(setting.key, setting.value);
}

int CheckInEachJob(QZControlInfo& model, const KeyValue& setting)
{
    QZSettingControl* control = model.FindOptionControl(setting.key);
    if (!control || model.m_loadedJobs.size() < 2) return kOk;
    std::vector<int> takers = model.m_loadedJobs;
    EraseIf(takers, [&](int job) { return !control->IsOffered(job, setting.value); });
    OneJobAtATime jobs(model, takers);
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
