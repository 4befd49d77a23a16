// The medium that each job uses for the back cover of its pads; see QZMediaSelectionInfo.h for the two forms.
#pragma once

#include "JobRecords.h"
#include "jp/core/String.h"

class QZControlInfo;

class QZPadBackCoverInfo
{
public:
    explicit QZPadBackCoverInfo(QZControlInfo* model) : m_model(model) {}
    virtual ~QZPadBackCoverInfo() = default;

    // Settings by job, in the form of the window.
    void ClearPadBackCoverSettings(bool alsoBackup);
    void ClearCurrentPadBackCoverSettings(const int& job);
    /// A job that has settings keeps them.
    void SetPadBackCoverFromJobSetting(const int& job, const KeyValues& jobSettings);
    bool GetPadBackCoverSettings(int job, KeyValues& settings) const;
    bool UpdatePadBackCoverSettings(int job, const KeyValues& settings);
    void BackupPadBackCoverSettings();
    void ResetPadBackCoverSettings(int job, bool restore);
    void ResetPadBackCoverToServerDefault(int job);

    // Between the two forms.
    void FetchPadBackCoverFromJobSetting(const KeyValues& jobSettings, KeyValues& out) const;
    void ConvertSettingsToUI(KeyValues& settings) const;
    void ConvertSettingsFromUI(KeyValues& settings) const;
    void AddPadCoverKeyPrefix(KeyValues& settings) const;
    void RemovePadCoverKeyPrefix(KeyValues& settings) const;
    /// Drops what is not set.
    void GetValidSettings(KeyValues& settings) const;

private:
    QZControlInfo* m_model;
    JobRecords<KeyValues> m_settings;
};
