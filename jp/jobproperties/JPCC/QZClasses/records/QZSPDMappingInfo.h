// Page-device mapping: which paper a job's request for a medium gets, and which output bin its request for a
// tray.
//
// Both lists are kept for each job in the form of the job's settings: rows of (type, color, catalog entry),
// rows of (tray switch, output bin); the keys are those of CSPDDataProvider.
#pragma once

#include "JobRecords.h"
#include "jp/core/String.h"

struct SPDMapping {
    KeyValues media;
    KeyValues output;

    bool operator==(const SPDMapping& other) const { return media == other.media && output == other.output; }
};

class QZSPDMappingInfo
{
public:
    virtual ~QZSPDMappingInfo() = default;

    void ClearSPDMapping(bool alsoBackup);
    /// A job that has a mapping keeps it.
    void SetMappingFromJobSetting(const int& job, const KeyValues& settings);
    /// Appends whole rows, up to the first gap.
    static void FetchMediaMappingFromJobSetting(const KeyValues& settings, KeyValues& out);
    static void FetchOutputMappingFromJobSetting(const KeyValues& settings, KeyValues& out);

    bool GetMediaMapping(int job, KeyValues& mapping) const;
    bool GetOutputBinMapping(int job, KeyValues& mapping) const;
    bool UpdateMediaMapping(int job, const KeyValues& mapping);
    bool UpdateOutputBinMapping(int job, const KeyValues& mapping);

    void BackupSPDMapping();
    void BackupJob(int job) { m_mappings.Backup(job); }
    /// One of the two lists, from the backup.
    void ResetSPDMapping(int job, bool media);
    /// No mapping.
    void ResetSPDMappingToServerDefault(int job);

private:
    friend class JobSnapshot;

    JobRecords<SPDMapping> m_mappings;
};
