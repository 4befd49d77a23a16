// The medium that each job uses for one kind of extra sheet.
//
// The window edits plain settings ("*PageSize"); in the job's list each key carries the prefix of its record
// in place of the "*" ("CoverPage_PageSize"), and a few derived entries stand beside them.
#pragma once

#include "JobRecords.h"
#include "jp/core/String.h"

class QZControlInfo;

class QZMediaSelectionInfo
{
public:
    explicit QZMediaSelectionInfo(QZControlInfo* model) : m_model(model) {}
    virtual ~QZMediaSelectionInfo() = default;

    virtual String GetKeyPredecessor() const = 0;

    // Settings by job, in the form of the window.
    void ClearMediaSelectionSettings(bool alsoBackup);
    void ClearCurrentMediaSelectionSettings(const int& job);
    /// A job that has settings keeps them.
    void SetMediaSelectionFromJobSetting(const int& job, const KeyValues& jobSettings);
    bool GetMediaSelectionSettings(int job, KeyValues& settings) const;
    bool UpdateMediaSelectionSettings(int job, const KeyValues& settings);
    void BackupMediaSelectionSettings();
    void BackupJob(int job) { m_settings.Backup(job); }
    void ResetMediaSelectionSettings(int job, bool restore);
    void ResetMediaSelectionToServerDefault(int job);

    // Between the two forms.
    void FetchMediaSelectionFromJobSetting(const KeyValues& jobSettings, KeyValues& out) const;
    void ConvertSettingsToUI(KeyValues& settings) const;
    void ConvertSettingsFromUI(KeyValues& settings) const;
    void AddMediaSelectionKeyPrefix(KeyValues& settings) const;
    void RemoveMediaSelectionKeyPrefix(KeyValues& settings) const;
    /// Drops what is not set.
    void GetValidSettings(KeyValues& settings) const;

private:
    friend class JobSnapshot;

    /// The size of a catalog medium goes with it, in the catalogs' own form.
    virtual bool FollowsCatalogs() const { return true; }
    /// `rest` is what follows the prefix; a preset has a "*" before it.
    bool HasPrefix(const String& key, String& rest) const;

    QZControlInfo* m_model;
    JobRecords<KeyValues> m_settings;
};
