// The mixed media of everything that the window edits at one time: of each job, and of the current data,
// which the window shows.
//
//   Topic                                Source file
//   Jobs and their data                  QZMixedMediaSettings.cpp
//   Page order                           QZMixedMediaSettings_PageOrder.cpp
//   Several jobs at once                 QZMixedMediaSettings_MultiJob.cpp
//   What new entries start from          QZMixedMediaSettings_InitSettings.cpp
//   Where the text of a tab goes         QZMixedMediaSettings_TabPositions.cpp
//
// A job is an index from 0; -1 is the current data. Writing operations with -1 reach every selected job too,
// where the header says so. Job indexes are not checked: they are those of created jobs.
#pragma once

#include "MMSettingData.h"
#include "QZMMFinishing.h"

#include <map>
#include <memory>
#include <vector>

class QZControlInfo;
class QZMixedMediaInfo;

class QZMixedMediaSettings
{
public:
    /// The owner's switches decide which kinds of entries exist.
    explicit QZMixedMediaSettings(QZMixedMediaInfo* owner);
    ~QZMixedMediaSettings();
    QZMixedMediaSettings(const QZMixedMediaSettings&) = delete;
    QZMixedMediaSettings& operator=(const QZMixedMediaSettings&) = delete;

    // ------------------------------------------------------------------ Jobs and their data
    // (QZMixedMediaSettings.cpp)

    int CreateJob();
    void DeleteMultiJobSettings();
    /// No jobs, and empty data; what entries start from stays.
    void Reset();
    /// False while the window shows other jobs too, or none: the current data then lacks entries of the job.
    bool IsCurrentDataOf(int job) const;
    std::vector<int> GetCurrentJobs() const { return m_currentJobs; }
    MMSettingData* GetSettingData(int job);
    const MMSettingData* GetSettingData(int job) const;
    MMSettingData* GetDefaultSettingData(int job);
    const MMSettingData* GetDefaultSettingData(int job) const;

    // With job -1 these reach every selected job, then the current data, whose result counts.
    int SetTabNumCuts(int cuts, int job);
    void UpdateTabNums(int job);
    void ReorderTabs(int job);
    void DeleteSetting(int index, int job);
    bool DeleteMixedMedia(const wxArrayInt& mediaIds, int job);
    /// The defaults lose them too.
    void DeleteFinishSubsetSettings(int job);
    void SetSettingInvalid(int index, bool invalid, int job);
    void SetReplacePageRange(int index, const String& range, int job);
    int SetFrontCoverSetting(const KeyValues& properties, int job);
    int SetBackCoverSetting(const KeyValues& properties, int job);
    void UpdateFrontCoverSetting(bool on, int job);
    void UpdateBackCoverSetting(bool on, int job);
    int SetTabSetting(const KeyValues& properties, int job);
    int AddSettingToData(enumMMSettingType kind, const KeyValues& properties, const String& range,
                         bool insertBefore, int insertCount, int job);
    int AddSetting(enumMMSettingType kind, const KeyValues& properties, const String& range,
                   bool insertBefore, int insertCount);
    int UpdateSetting(int index, const KeyValues& properties, const String& range, bool insertBefore,
                      int insertCount, bool clearPageRange, int job);
    void SetChapterSetting(const String& chapters, int job);
    void SetFinishingSubset(bool on, int job);
    void ApplyJobTemplate(const MMSettingData& preset, int job);
    void RestoreSettings(int job);
    int SetDefaultSettings(const KeyValues& form, int job);
    /// `has` only ever becomes true.
    void HasPDFTab(bool& has, int job) const;

    // These work on one data, also for -1.
    bool GetTabOrder(int job) const;
    int GetTabNumCuts(int job) const;
    bool GetSettingInvalid(int index, int job) const;
    /// The range is the one that the data counts by.
    bool GetSetting(int index, enumMMSettingType& kind, KeyValues& properties, String& range,
                    bool& insertBefore, int& insertCount, int job) const;
    int GetMMSettingWithHeaders(int index, KeyValues& out, int job) const;
    /// The entry that carries the imposed cover of a booklet.
    int GetBMCoverSetting(enumMMSettingType& kind, KeyValues& properties, int job) const;
    int GetCoverSetting(enumMMSettingType kind, KeyValues& properties, int job) const;
    int GetFrontCoverSetting(KeyValues& properties, int job) const;
    int GetBackCoverSetting(KeyValues& properties, int job) const;
    int GetTabSetting(KeyValues& properties, int job) const;
    bool GetFrontCoverEnabled(int job) const;
    bool GetBackCoverEnabled(int job) const;
    void ResetMixedMedia(int job, bool coversOnly);
    bool EnablePadBackCover(bool on, int job);
    int GetPadBackCoverMediaIndex(int job) const;
    bool HasSettings(int job) const;
    bool HasFinishRanges(int job) const;
    bool HasDefaultSettings(int job) const;
    bool HasBeenChanged(int job) const;
    int SetSettings(const KeyValues& form, int job);
    int GetSettings(KeyValues& out, int job, bool withIds) const;
    int GetUnifiedMMSettings(KeyValues& out, int job) const;
    int ConvertMediaIdToIndex(int mediaId, int job) const;
    int ConvertIndexToMediaId(int index, int job) const;
    void ConvertJobSaddleCover(int job, const KeyValues& saddle);
    bool GetPropSetting(int index, KeyValues& properties, int job, bool fromDefault) const;
    bool SetPropSetting(int index, const KeyValues& properties, int job);

    // These work on the current data.
    int GetFinishIDFromSettings(int& mediaId, const KeyValues& properties, bool add);
    bool SetFinishRanges(const KeyValues& ranges);
    bool GetFinishRanges(KeyValues& out, bool withIds) const;
    bool GetFinishSetKeyValues(KeyValues& out) const;
    void GetPageTabNums(const wxArrayString& pages, wxArrayInt& numbers) const;
    void ResetTabNums(const wxArrayInt& numbers, const wxArrayInt& mediaIds);
    int UpdateRangeSetting(enumMMSettingType kind, const KeyValues& properties, const String& range,
                           int index);
    bool ResetMediaRanges(const KeyValues& ranges);
    bool ReorderMediaRanges(const KeyValues& ranges);
    bool SetMediaRanges(const KeyValues& ranges);
    bool SetMediaSetting(int mediaId, const KeyValue& property);
    bool AddMediaRanges(enumMMSettingType kind, const String& range, int* mediaIds, bool pdfTabPages);
    bool UpdatePageDuplexRange(const String& mediaIds, const String& flags);
    int GetPageDuplexRange(String& text);
    int SetPageDuplexRange(const String& sheets, const String& values, bool alsoPages);
    bool GetMMSetting(int mediaId, KeyValues& out) const;
    void SetCurrentChapterSetting(const String& chapters);
    bool GetCoverSettingSame() const;
    void SetCoverSettingSame(bool same);
    bool GetTabTextAttributeSame() const;
    void SetTabTextAttributeSame(bool same);
    void GetTabPageSetting(KeyValues& out) const;
    bool ConvertInsertTabsToPDFTabs();
    void BackupSettings();

    static bool IsCoverSetting(const KeyValues& properties);
    static bool IsSettingHeader(const String& key);
    void RestoreDefaultSettings(int job);
    /// `binding` is the job's imposition binding.
    bool PrepareSaveJob(int job, int binding, bool duplex);
    /// The job has been collected: it gets back the covers that people edit, for it may be saved again.
    void FinishSaveJob(int job);
    bool PrepareStartJob(int job, int binding);

    // The finishing record.
    void GetFinishKeys(wxArrayString& out) const;
    int GetFinishKeyType(const String& key) const;
    String GetFinishSetKeyByFinishKey(const String& key, int n) const;
    bool CheckNonUIFinishingConstraints(const KeyValues& settings, int* flags) const;

    // ------------------------------------------------------------------ Page order
    // (QZMixedMediaSettings_PageOrder.cpp)

    // The entries of the current data in the order of their pages; positions count from 1.
    void SortSettingsByPageOrder();
    static void PlaceSettingIndexByPageOrder(const MMEntries& entries, int index,
                                             std::vector<unsigned long>& startPages,
                                             std::vector<int>& pageOrder);
    bool GetSettingWithPageIndex(enumMMSettingType& kind, String& text, KeyValues& properties, int position,
                                 bool sizeOnly) const;
    int GetSettingIndexFromPageIndex(int position) const;

    // ------------------------------------------------------------------ Several jobs at once
    // (QZMixedMediaSettings_MultiJob.cpp)

    // A list of jobs is never empty.
    /// The current and the default data become what the jobs share.
    int LoadMultiJobSettings(const std::vector<int>& jobs);
    void GetJobsCommonSettings(const std::vector<int>& jobs);
    String GetMultiJobChapterSetting(const std::vector<int>& jobs) const;
    bool GetMultiJobFinishingSubset(const std::vector<int>& jobs) const;
    KeyValues GetMultiSettings(enumMMSettingType kind, const std::vector<int>& jobs) const;
    static int GetSettingFromData(const MMSettingData& data, enumMMSettingType kind, KeyValues& properties);
    /// For entry `index`, or a new one (-1), of every selected job.
    bool IsValidJobsPageRange(const String& range, int index);
    bool IsValidJobsFinishSet(const String& range, int index);
    bool SetJobMaxRange(int job, uint64_t limit, bool sheets);
    /// The current data's ranges count sheets.
    void SetForPages(bool countSheets);

    // ------------------------------------------------------------------ What new entries start from
    // (QZMixedMediaSettings_InitSettings.cpp)

    void AddControls(Strings& keys, const String& flag) const;
    void AddTabPageControls();
    void AddPaperCatalog();
    void CreateInitSettings();
    void CreateInitSetting(enumMMSettingType kind);
    void GetInitSettings(enumMMSettingType kind, KeyValues& out) const;
    void GetTabPageInitSettings(KeyValues& out) const;
    KeyValue GetInitSetting(const String& keyword) const;
    Strings GetProperties(enumMMSettingType kind) const;
    int GetCurrentInitSettings(enumMMSettingType kind, KeyValues& properties) const;
    int SetCurrentInitSettings(enumMMSettingType kind, const KeyValues& properties);
    /// Presets share them.
    const std::shared_ptr<MMEntries>& GetInitialEntries() const { return m_initialEntries; }

    // ------------------------------------------------------------------ Where the text of a tab goes
    // (QZMixedMediaSettings_TabPositions.cpp)

    // Whole points on the tab stock: y runs along the edge that carries the tabs.
    /// From the stock and the cuts of that job, whatever the window shows.
    void CalculateTabPosition(int job);
    /// The same for entries that belong to no job yet; stock and cuts are those of the window.
    void CalculateTabPosition(MMEntries& entries, const KeyValues& tabProperties) const;
    bool GetTabPosition(int cuts, int tabNumber, int lines, int alignment, int rotation, int* x, int* y,
                        int fontSize, int indent, bool firstToLast) const;
    static bool ComputeTabPosition(int cuts, int tabNumber, int width, int height, int alignment,
                                   int rotation, int* x, int* y, int fontSize, int indent, bool firstToLast,
                                   int margin, int lines);

    // ------------------------------------------------------------------ Fields that other classes read and
    // write

    // The keywords that the entries of each kind carry.
    Strings m_pageRangeKeys;
    Strings m_blankInsertKeys;
    Strings m_coverKeys;
    Strings m_tabKeys;
    Strings m_tabPageKeys;
    Strings m_finishingKeys;
    QZMMFinishing m_finishing;

private:
    struct TabStock {
        int width = 0;
        int height = 0;
        int margin = 0;
    };

    QZControlInfo* GetModel() const;
    bool PrepareStart(MMSettingData& data, int binding) const;
    bool MeasureTabStock(int job, TabStock& stock) const;
    void PlaceTabs(MMEntries& entries, const KeyValues& tabProperties, int cuts, const TabStock& stock) const;
    std::vector<int> GetSelectedJobs() const;
    /// For -1 each selected job, then the current data; the last result.
    template <typename Action>
    auto ForEachData(int job, Action action);
    /// The same for the entry that `index` names, which can stand at another place in each job.
    template <typename Action>
    auto ForEachEntry(int index, int job, Action action);
    int FindShownEntry(int index, const MMSettingData& data) const;
    using RangeCheck = bool (MMSettingData::*)(const String&, ERR_RANGECODE&, const String&) const;
    bool CheckJobsRange(RangeCheck check, const String& range, int index);

    QZMixedMediaInfo* m_owner;
    MMSettingData m_current;
    std::vector<int> m_currentJobs;
    /// The current data as it was loaded.
    MMSettingData m_default;
    // For a dialog that is cancelled: the current data, and each job that was selected.
    MMSettingData m_backup;
    std::map<int, MMSettingData> m_jobBackups;
    /// Between PrepareSaveJob and FinishSaveJob: the jobs as people edit them.
    std::map<int, MMSettingData> m_savedJobs;
    // Element j of both belongs to job j.
    std::vector<MMSettingData> m_jobs;
    std::vector<MMSettingData> m_jobDefaults;
    std::shared_ptr<MMEntries> m_initialEntries;
    /// Indexes of the current data's entries.
    std::vector<int> m_pageOrder;
};
