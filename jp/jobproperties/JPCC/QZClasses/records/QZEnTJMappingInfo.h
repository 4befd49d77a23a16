// Enhanced variable data: for every page of a finished record, which page of the master and which variable
// page it carries. Settings and presets hold it as five entries; the conversions are those of
// CSPDDataProvider.
#pragma once

#include "JobRecords.h"
#include "jp/core/String.h"

#include <vector>

struct EnTJMapping {
    bool on = false;
    int varPagesPerRecord = 1;
    int totalPagesInRecord = 1;
    /// By position: the page of the master, from 1.
    std::vector<int> masterPageMap;
    /// By position: the variable page, from 1; 0: none.
    std::vector<int> variablePageMap;

    bool operator==(const EnTJMapping& other) const
    {
        return on == other.on && varPagesPerRecord == other.varPagesPerRecord &&
               totalPagesInRecord == other.totalPagesInRecord && masterPageMap == other.masterPageMap &&
               variablePageMap == other.variablePageMap;
    }
};

class QZEnTJMappingInfo
{
public:
    virtual ~QZEnTJMappingInfo() = default;

    void ClearMapping();
    void ClearCurrentMapping(const int& job);
    /// Keys without "*"; a job that has a mapping keeps it.
    void SetMappingFromJobSetting(const int& job, const KeyValues& settings);
    /// One page, unless the settings hold a whole mapping.
    static bool FetchEnTJMappingFromJobSetting(const KeyValues& settings, bool& on, int& varPages,
                                               int& totalPages, std::vector<int>& variablePageMap,
                                               std::vector<int>& masterPageMap, bool keysWithoutStar);
    /// Appends to the lists.
    static void GetDefaultMapping(int& varPages, int& totalPages, std::vector<int>& variablePageMap,
                                  std::vector<int>& masterPageMap);
    /// Stays on or off.
    void ResetMappingToDefault(const int& job);

    bool GetMapping(int job, KeyValues& mapping) const;
    bool SetEnTJToJob(const int& job, bool on);
    bool UpdateMapping(int job, const KeyValues& mapping);
    void AddMapping(int job, const KeyValues& mapping);

    void BackupMapping();
    void BackupJob(int job) { m_mappings.Backup(job); }
    /// With `restore` the pages of the backup come back; without a backup the mapping goes.
    void ResetMapping(int job, bool restore);

private:
    friend class JobSnapshot;

    JobRecords<EnTJMapping> m_mappings;
};
