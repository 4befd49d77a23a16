// Saving the settings of the selected jobs, and writing them back.
#include "ConstraintsSuspended.h"
#include "JPUIContainer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

namespace
{
/// A conflict of any job, or else the last result. Jobs beyond the saved values keep what they have.
int WriteBack(JPUISession& session, const String& key, const Strings& values)
{
    const std::vector<int> jobs = session.GetSelectedJobs();
    if (jobs.empty()) return values.empty() ? kOk : session.GetModel().SetControlSetting(key, values.front());
    int result = kOk;
    for (size_t i = 0; i < std::min(jobs.size(), values.size()); ++i) {
        const int written = session.GetModel().SetJobControlSetting(jobs[i], {key, values[i]});
        if (!IsConflict(result)) result = written;
    }
    return result;
}
}  // namespace

void BackUpSetting(const JPUISession& session, const String& key, SettingsBackup& backup)
{
    if (key.empty() || backup.count(key)) return;
    Strings& values = backup[key];
    const std::vector<int> jobs = session.GetSelectedJobs();
    KeyValue setting(key);
    for (const int job : jobs)
        if (session.GetModel().GetJobControlSetting(job, setting) >= 0) values.push_back(setting.value);
    if (jobs.empty() && session.GetModel().GetControlCurrentSetting(key, setting.value) >= 0)
        values.push_back(setting.value);
}

void JPUIContainer::BackupSetting(const String& key, SettingsBackup& backup) const
{
    BackUpSetting(Session(), key, backup);
}

void JPUIContainer::BackupSettings(SettingsBackup& backup) const
{
    // A composite control writes all its keywords, not only the first.
    Strings keys;
    for (const JPUIBase* control : GetControls())
        control->GetKeys(keys);
    for (const String& key : keys)
        if (Model().FindSettingControl(key)) BackupSetting(key, backup);
}

void JPUIContainer::BackupSettings(const Strings& keys, SettingsBackup& backup) const
{
    for (const String& key : keys)
        BackupSetting(key, backup);
}

void JPUIContainer::UpdateBackupSettings(const SettingsBackup& more, SettingsBackup& backup)
{
    backup.insert(more.begin(), more.end());
}

void JPUIContainer::GetBackupKeys(Strings& keys, const SettingsBackup& backup)
{
    for (const auto& entry : backup)
        keys.push_back(entry.first);
}

bool JPUIContainer::RestoreControlsSettings(const SettingsBackup& backup)
{
    Strings keys;
    GetBackupKeys(keys, backup);
    bool restored = true;
    {
        const ConstraintsSuspended suspended(Model(), keys);
        SettingsBackup snapshot;
        BackupSettings(keys, snapshot);
        // A solved conflict adds to the backup of a dialog, which may be this very one.
        for (const auto& [key, values] : SettingsBackup(backup)) {
            restored = !IsConflict(WriteBack(Session(), key, values)) || OpenConstraintDlg(this, false);
            if (!restored) break;
        }
        if (!restored) RestoreSettings_NoConstraintsHandled(snapshot);
    }
    LoadSelectedJobsControls(keys);
    UpdateControls(keys, false);
    return restored;
}

void JPUIContainer::RestoreSettings_NoConstraintsHandled(const SettingsBackup& backup)
{
    for (const auto& [key, values] : backup)
        WriteBack(Session(), key, values);
}

// The model checks a value as it loads it, against current settings that are about to be replaced too.
void JPUIContainer::LoadSelectedJobsControls(const Strings& keys)
{
    const ConstraintsSuspended suspended(Model(), keys);
    Model().LoadSelectedJobsControls(keys);
}
