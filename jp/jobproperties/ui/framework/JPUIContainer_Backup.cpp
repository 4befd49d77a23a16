// Saving the settings of the selected jobs, and writing them back.
#include "JPDlgContainer.h"
#include "JPUIContainer.h"
#include "RestoreBackup.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

struct MixedMediaBackup {
    /// By job; -1 is what the window shows.
    std::map<int, MMSettingData> data;
};

namespace
{
void RestoreMixedMedia(QZControlInfo& model, const MixedMediaBackup& backup)
{
    for (const auto& [job, data] : backup.data)
        *model.GetMixedMediaInfo()->m_settings->GetSettingData(job) = data;
    model.UpdateMixedMediaInUse();
    model.UpdateMixedFinishingInUse();
}

/// Jobs beyond the saved values keep what they have.
void WriteBack(JPUISession& session, const String& key, const Strings& values)
{
    const std::vector<int> jobs = session.GetSelectedJobs();
    if (jobs.empty() && !values.empty()) session.GetModel().SetControlSetting(key, values.front());
    for (size_t i = 0; i < std::min(jobs.size(), values.size()); ++i)
        session.GetModel().SetJobControlSetting(jobs[i], {key, values[i]});
}
}  // namespace

void BackUpSetting(const JPUISession& session, const String& key, SettingsBackup& backup)
{
    if (key.empty() || backup.count(key)) return;
    // Its value follows from the entries.
    if (key == Key::QZMMInUse && session.GetModel().GetMixedMediaInfo())
        return BackUpMixedMedia(session, backup);
    Strings& values = backup[key];
    const std::vector<int> jobs = session.GetSelectedJobs();
    KeyValue setting(key);
    for (const int job : jobs)
        if (session.GetModel().GetJobControlSetting(job, setting) >= 0) values.push_back(setting.value);
    if (jobs.empty() && session.GetModel().GetControlCurrentSetting(key, setting.value) >= 0)
        values.push_back(setting.value);
}

void BackUpMixedMedia(const JPUISession& session, SettingsBackup& backup)
{
    const QZMixedMediaInfo* info = session.GetModel().GetMixedMediaInfo();
    if (!info || backup.mixedMedia) return;
    auto saved = std::make_shared<MixedMediaBackup>();
    std::vector<int> jobs = session.GetSelectedJobs();
    jobs.push_back(kSelectedJobs);
    for (const int job : jobs)
        saved->data.emplace(job, *info->m_settings->GetSettingData(job));
    backup.mixedMedia = std::move(saved);
}

void RestoreBackup(JPUISession& session, const SettingsBackup& backup)
{
    // Not the keyword of the mixed media: loading that would make what they are now their default.
    Strings saved;
    for (const auto& entry : backup)
        saved.push_back(entry.first);
    {
        const ChecksSuspended asTheyWere(session.GetModel());
        for (const auto& [key, values] : backup)
            WriteBack(session, key, values);
        // The window's current settings follow those of the jobs.
        session.GetModel().LoadSelectedJobsControls(saved);
        if (backup.mixedMedia) RestoreMixedMedia(session.GetModel(), *backup.mixedMedia);
    }
    SettingRules(session).RenewOffers(saved);
    Strings keys;
    JPUIContainer::GetBackupKeys(keys, backup);
    for (const String& key : keys)
        session.GetMainUI().UpdateUIFromControl(key);
    session.UpdateJobOverviewSetting({});
}

void KeepWhatHasChanged(const JPUISession& session, SettingsBackup& backup)
{
    for (auto saved = backup.begin(); saved != backup.end();) {
        SettingsBackup now;
        BackUpSetting(session, saved->first, now);
        saved = now[saved->first] == saved->second ? backup.erase(saved) : std::next(saved);
    }
    if (!backup.mixedMedia) return;
    const std::map<int, MMSettingData>& data = backup.mixedMedia->data;
    const auto isSame = [&](const auto& job) {
        return job.second.IsSame(
            *session.GetModel().GetMixedMediaInfo()->m_settings->GetSettingData(job.first));
    };
    if (std::all_of(data.begin(), data.end(), isSame)) backup.mixedMedia.reset();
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

void JPUIContainer::UpdateBackupSettings(const SettingsBackup& more, SettingsBackup& backup)
{
    backup.insert(more.begin(), more.end());
    if (!backup.mixedMedia) backup.mixedMedia = more.mixedMedia;
}

void JPUIContainer::KeepForCancel(const SettingsBackup& replaced)
{
    if (JPDlgContainer* dialog = JPDlgContainer::Of(this)) dialog->UpdateBackupSettings(replaced);
}

void JPUIContainer::GetBackupKeys(Strings& keys, const SettingsBackup& backup)
{
    for (const auto& entry : backup)
        keys.push_back(entry.first);
    if (backup.mixedMedia) keys.emplace_back(Key::QZMMInUse);
}
