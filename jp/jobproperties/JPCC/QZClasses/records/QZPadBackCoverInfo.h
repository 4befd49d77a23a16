// The medium that each job uses for the back cover of its pads.
#pragma once

#include "QZMediaSelectionInfo.h"

// Specialises the media selection for the back cover of pads: it supplies the key prefix, opts out
// of the catalogs and forwards its own method names to the base. It adds no state, so the settings
// and backups live in the base's records.
class QZPadBackCoverInfo : public QZMediaSelectionInfo
{
public:
    using QZMediaSelectionInfo::QZMediaSelectionInfo;
    // The base builds and recognises keys with this text, so "*PageSize" is stored in the job as
    // "PadCover_PageSize".
    String GetKeyPredecessor() const override { return L"PadCover_"; }

    // The operations of the base under the names of this record.
    void ClearPadBackCoverSettings(bool alsoBackup) { ClearMediaSelectionSettings(alsoBackup); }
    void ClearCurrentPadBackCoverSettings(const int& job) { ClearCurrentMediaSelectionSettings(job); }
    void SetPadBackCoverFromJobSetting(const int& job, const KeyValues& jobSettings)
    {
        SetMediaSelectionFromJobSetting(job, jobSettings);
    }
    bool GetPadBackCoverSettings(int job, KeyValues& settings) const
    {
        return GetMediaSelectionSettings(job, settings);
    }
    bool UpdatePadBackCoverSettings(int job, const KeyValues& settings)
    {
        return UpdateMediaSelectionSettings(job, settings);
    }
    void BackupPadBackCoverSettings() { BackupMediaSelectionSettings(); }
    void ResetPadBackCoverSettings(int job, bool restore) { ResetMediaSelectionSettings(job, restore); }
    void ResetPadBackCoverToServerDefault(int job) { ResetMediaSelectionToServerDefault(job); }
    void FetchPadBackCoverFromJobSetting(const KeyValues& jobSettings, KeyValues& out) const
    {
        FetchMediaSelectionFromJobSetting(jobSettings, out);
    }
    void AddPadCoverKeyPrefix(KeyValues& settings) const { AddMediaSelectionKeyPrefix(settings); }
    void RemovePadCoverKeyPrefix(KeyValues& settings) const { RemoveMediaSelectionKeyPrefix(settings); }

private:
    // With false, the base's conversions keep a custom size as it was entered and skip both
    // UseFamilyOfMedium and ConvertPCFMIdtoPCMId.
    bool FollowsCatalogs() const override { return false; }
};
