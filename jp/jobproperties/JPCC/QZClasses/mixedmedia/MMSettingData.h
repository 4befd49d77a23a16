// All mixed media of one job: its entries in order, and what they share.
//
//   Topic                                Source file
//   Entries                              MMSettingData.cpp
//   Finishing subsets, entry headers     MMSettingData_Headers.cpp
//   The list form                        MMSettingData_ListForm.cpp
//   Finishing folded into the entries    MMSettingData_Unified.cpp
//   Tabs, and edits of one entry         MMSettingData_Tabs.cpp
//   Covers                               MMSettingData_Covers.cpp
//   Sheets with a duplex of their own    MMSettingData_Duplex.cpp
//
// A copy is independent of its original; both share the initial entries. Results are 0 or 0x80000000 where
// they are numbers. An index or a media id that names no entry changes nothing and gives the neutral answer.
// Output lists grow. Properties of an entry are (keyword, value); the value "*" stands for the document's own
// setting.
#pragma once

#include "QZMMRange.h"
#include "QZMMSetting.h"
#include "jp/core/Results.h"

#include <cstdint>
#include <memory>

class InsertedSheets;
class QZMMFinishing;

/// Media ids that stand for the covers.
constexpr int kFrontCoverId = -3;
constexpr int kBackCoverId = -4;
/// In place of a position or a media id.
constexpr int kNoEntry = -1;

// Keys of the list form.
inline constexpr wchar_t kPageRange[] = L"PageRange";
inline constexpr wchar_t kSheetRange[] = L"SheetRange";

class MMSettingData
{
public:
    /// One finishing subset stands for the whole job: there is always one.
    MMSettingData();

    // ------------------------------------------------------------------ Entries (MMSettingData.cpp)

    /// `initialEntries` hold what new entries of each kind start from; all jobs of a model share them.
    /// `finishing` is borrowed and may be null.
    void Init(std::shared_ptr<MMEntries> initialEntries, const QZMMFinishing* finishing);
    void InitSettings();
    /// As constructed; the initial entries stay.
    void Reset();
    /// No entries, chapters or finishing subsets; `reinit` also reads the initial properties again.
    void ClearSettings(bool reinit);
    /// Empties the list and forgets the initial entries.
    void Delete();

    /// Replaces `properties`; they stay when the kind has none.
    int GetInitSetting(enumMMSettingType kind, KeyValues& properties) const;
    /// Seen by every job of the model.
    int SetInitSetting(enumMMSettingType kind, const KeyValues& properties);

    /// Refused ranges leave the list as it was and their code in m_lastRangeCode.
    int AddSetting(enumMMSettingType kind, const KeyValues& properties, const String& paperRange,
                   bool insertBefore, int insertCount);
    /// The way of host programs. `mediaIds`: the number of slots, then the slots, each in and out.
    bool AddSetting(enumMMSettingType kind, const String& range, int* mediaIds, bool pdfTabPages);
    /// The index of the new entry.
    int AddNewSetting(enumMMSettingType kind, const KeyValues& properties, const String& range);
    /// The range joins an entry with these properties, or a new one that also has those of the model entry.
    int UpdateRangeSetting(enumMMSettingType kind, const KeyValues& properties, const String& range,
                           int modelIndex);
    void UpdateMediaIdFromIndex(enumMMSettingType kind, int index, int* mediaId);
    bool AddRange(int index, const String& range);
    bool SetMediaSetting(int mediaId, const KeyValue& property);
    /// Pairs of range and media id; Reset empties the ranges of all other entries first.
    bool SetRanges(const KeyValues& ranges);
    bool ResetRanges(const KeyValues& ranges);
    /// Pairs of range and entry indexes: the entries come last, in this order, with these ranges.
    bool ReorderRanges(const KeyValues& ranges);
    /// One such pair. An entry that moves whole leaves an empty place of the kind MM_NONE.
    void Reorder(const String& range, const String& indexes, MMEntries& out);

    /// Valid until the list changes.
    QZMMSetting* GetSetting(int index);
    const QZMMSetting* GetSetting(int index) const;
    int GetSetting(int index, enumMMSettingType& kind, KeyValues& properties, String& paperRange,
                   String& pageRange, bool& insertBefore, int& insertCount, bool& invalid) const;
    /// The n-th entry of the kind.
    QZMMSetting* GetSetting(enumMMSettingType kind, int n);
    int GetSettingIndex(const QZMMSetting* entry) const;
    enumMMSettingType GetSettingType(int index) const;
    int GetSettingCount(enumMMSettingType kind) const;
    int GetTypeSettingCount(enumMMSettingType kind) const { return GetSettingCount(kind); }
    int GetFrontCoverSettingIdx() const { return FindKind(MM_FRONT_COVER); }
    int GetBackCoverSettingIdx() const { return FindKind(MM_BACK_COVER); }
    QZMMSetting* GetFrontCoverSettingPtr() { return GetSetting(GetFrontCoverSettingIdx()); }
    QZMMSetting* GetBackCoverSettingPtr() { return GetSetting(GetBackCoverSettingIdx()); }
    bool GetCoverEnabled(enumMMSettingType kind) const { return FindKind(kind) >= 0; }
    int ConvertMediaIdToIndex(int mediaId) const;
    int ConvertIndexToMediaId(int index) const;
    static int GetPadBackCoverIndex(const MMEntries& entries);
    int GetPadBackCoverMediaIndex() const { return GetPadBackCoverIndex(m_entries); }
    int FindSetting(enumMMSettingType kind, const KeyValues& properties) const;
    int FindSettingFromPage(int page, enumMMSettingType kind) const;
    static bool FindSameSetting(const MMEntries& list, const QZMMSetting& entry);
    bool HasSetting(const QZMMSetting& entry) const { return FindSameSetting(m_entries, entry); }

    bool IsSame(const MMSettingData& other) const;
    /// In everything.
    bool operator==(const MMSettingData& other) const;
    static bool IsSameSetting(const MMEntries& a, const MMEntries& b);
    /// More than the bare finishing subset of the whole job.
    bool HasSettings() const;
    bool HasChapterSetting(const String& chapters) const { return m_chapters == chapters; }
    bool HasFinishingSetting(bool on) const { return m_finishingSubsets == on; }

    /// Entries and what they share; limits and initial entries stay.
    void Copy(const MMSettingData& other);
    void CopySettings(const MMSettingData& other);
    void DeleteSetting(int index);
    /// Media ids, or kFrontCoverId and kBackCoverId.
    bool DeleteMixedMedia(const wxArrayInt& mediaIds);

    // Where entries go, and which ranges they may have.
    /// Covers go before the cover of their kind, all others last, but before the pad back cover.
    static int GetSettingPosition(enumMMSettingType kind, const MMEntries& entries);
    /// `own` is the range that the entry has now.
    bool IsValidRange(enumMMSettingType kind, ERR_RANGECODE& code, const String& range,
                      const String& own) const;
    bool IsValidPageRange(const String& range, ERR_RANGECODE& code, const String& own) const;
    bool IsValidFinishSet(const String& range, ERR_RANGECODE& code, const String& own) const;
    /// The last page, or the last sheet while ranges count sheets.
    uint64_t GetLimit() const { return m_countSheets ? m_lastSheet : m_lastPage; }

    // ------------------------------------------------------------------ Finishing subsets, entry headers
    // (MMSettingData_Headers.cpp)

    // The ranges of a finishing subset are sets: of sheets in the page range, of pages in the paper range.

    /// Two pairs for each subset: (page sets, media id), (sheet sets, unused). Changes nothing when an id
    /// names no subset. Id -1 is that of the whole job, or of all when there are no sets.
    bool SetFinishRanges(const KeyValues& ranges);
    /// The sets leave every other subset. Index -1 empties all.
    bool AddFinishRange(int index, const String& sheetSets, const String& pageSets);
    void UpdateFinishRanges(const String& sheetSets, const String& pageSets);
    bool GetFinishRanges(KeyValues& out, bool withIds) const;
    bool HasFinishRanges() const;
    void DeleteFinishSubsetSettings();
    /// The numbered keys that a job carries: "*StapleSet0", "SheetRange0", "PageRange0". Unused numbers are
    /// empty.
    bool GetFinishSetKeyValues(KeyValues& out) const;

    static String GetSettingHeader(enumMMSettingType kind);
    /// The lines before an entry's properties; false, and none, when both ranges are empty.
    bool GetHeadersForMMSetting(enumMMSettingType kind, KeyValues& out, String paperRange, String pageRange,
                                bool insertBefore, bool withId, int index, int insertCount) const;
    KeyValues GetTabPropSettings() const;
    /// A PDF tab begins with its number of tabs and its type.
    void GetPDFTabExtraSettings(KeyValues& properties) const;
    /// The blocks of all entries except finishing subsets.
    void GetCurrentSettings(KeyValues& out, bool withIds) const;

    // ------------------------------------------------------------------ The list form
    // (MMSettingData_ListForm.cpp)

    // The whole mixed media of a job as one list: "Chapters", "SubsetFinishing", then a block for each entry.
    // The window, presets and jobs exchange it. A block opens with "Front", "Back" or "PaperRange".

    int GetSettings(KeyValues& out, bool withIds) const;
    /// Reads what it can; a block with an impossible range is left out.
    int SetSettings(const KeyValues& form);
    /// Copies the keys up to the next header; the index of the last one, or the size of the form at its end.
    static int ExtractSetting(const KeyValues& form, int start, KeyValues& block);
    bool HasFinishSettings(const KeyValues& block) const;
    /// Moves finishing keys; their number.
    int ExtractFinishSettings(KeyValues& block, KeyValues& finishing) const;
    void InitPDFTabKickoutTray(const KeyValue& tray);

    bool GetMediaSetting(int mediaId, KeyValues& out) const;
    bool GetFinishSetting(int mediaId, KeyValues& out) const;
    int GetFinishIDFromSettings(int& mediaId, const KeyValues& properties, bool add);
    void SetReplaceRange(int index, const String& range);
    bool GetSettingInvalid(int index) const;
    void SetSettingInvalid(int index, bool invalid);
    bool HasPDFTab() const;
    /// The tab insert becomes tab number `number` of a job with PDF tabs.
    bool ConvertInsertTabsToPDFTabs(QZMMSetting* entry, int number);
    /// True when the pad back cover was the job's only mixed media and is switched off.
    bool EnablePadBackCover(bool on);

    // ------------------------------------------------------------------ Finishing folded into the entries
    // (MMSettingData_Unified.cpp)

    /// The list form in which pages with their own media and their own finishing carry both.
    int GetUnifiedMMSettings(KeyValues& out) const;
    void MergeFinishMM(MMEntries& merged) const;

    // ------------------------------------------------------------------ Tabs, and edits of one entry
    // (MMSettingData_Tabs.cpp)

    /// An empty range changes only the properties. A refused range leaves the entry as it is, but a new
    /// number of tabs in a set holds by then.
    int UpdateSetting(int index, const KeyValues& properties, const String& paperRange, bool insertBefore,
                      int insertCount, bool clearPageRange);
    /// Sets the value, or appends the pair.
    static void UpdateSetting(KeyValues& list, const KeyValue& property);
    /// The tabs with their indexes; valid until the list changes.
    void GetTabs(std::vector<QZMMSetting*>& tabs, wxArrayInt& indexes);
    /// By number, within the places that tabs have.
    void ReorderTabs();
    void ResetTabNums(const wxArrayInt& numbers, const wxArrayInt& mediaIds);
    /// One number for each page text ("^5": before page 5), counted from 1 in the order of the pages.
    static void GetPageTabNums(const wxArrayString& pages, wxArrayInt& numbers);
    void SetTabNumsWithPages(const wxArrayString& pages);
    void UpdateTabNums();
    /// True: first to last.
    bool GetTabOrder() const;
    int ApplyJobTemplate(const MMSettingData& source);

    // ------------------------------------------------------------------ Covers (MMSettingData_Covers.cpp)

    void UpdateCoverSetting(enumMMSettingType kind, bool on);
    /// Makes the front cover from the booklet cover settings of a job.
    void ConvertSaddleCover(const KeyValues& saddle);
    /// How an entry names what the settings of a folded booklet say of its cover: its content, and the
    /// printed sides of its front and its back.
    static KeyValues GetPrintedSides(const KeyValues& saddle);
    /// What "*QZBookFrCover" or "*QZBookBkCover" is for a cover with this "*QZMMCover".
    static String GetSideOfBooklet(const String& printMode);
    void ConvertImposeCover(int binding, QZMMSetting* cover, bool duplex);
    /// Before a job is saved: both covers become one imposed cover, where the binding asks for it.
    bool ConvertCoverSettings(int binding, bool duplex);
    /// When a job is opened: the reverse.
    bool ConvertToCoverSettings(int binding);

    // ------------------------------------------------------------------ Sheets with a duplex of their own
    // (MMSettingData_Duplex.cpp)

    /// Lines "3-5=False"; entries that only said this are deleted.
    int GetPageDuplexRange(String& text, const String& keyword);
    /// One value for each sheet; the last one serves the rest.
    int SetPageDuplexRange(const String& sheets, const KeyValue& values, bool alsoPages);
    bool UpdatePageDuplexRange(const String& mediaIds, const String& flags);

    // ------------------------------------------------------------------ Fields that other classes read and
    // write

    /// Why AddSetting refused the last range.
    ERR_RANGECODE m_lastRangeCode = ERR_RANGE_NONE;
    /// First pages of the chapters, a range text.
    String m_chapters;
    /// Each chapter is finished by itself.
    bool m_finishingSubsets = false;
    bool m_coverSettingsSame = false;
    bool m_tabTextSame = false;
    /// Tabs in one set.
    int m_tabCuts = 5;
    KeyValues m_tabProperties;
    KeyValues m_frontCoverProperties;
    KeyValues m_backCoverProperties;
    std::shared_ptr<MMEntries> m_initialEntries;
    MMEntries m_entries;
    /// The one of the catalog that the cover of a booklet has from the pages. Empty: nothing has changed yet.
    String m_mediumOfPages;
    uint64_t m_lastPage = QZMMRange::kNoLimit;
    uint64_t m_lastSheet = QZMMRange::kNoLimit;
    /// Ranges are those counted in sheets.
    bool m_countSheets = false;
    const QZMMFinishing* m_finishing = nullptr;
    int m_nextMediaId = 0;
    /// MM_TAB_INSERT, or MM_TAB_PAGE_RANGE once the job has PDF tabs.
    enumMMSettingType m_tabKind = MM_TAB_INSERT;
    bool m_padBackCover = false;
    /// Numbered finishing sets that the job came with; those that it has no more are written empty.
    int m_storedFinishSets = 0;
    /// The printer itself shifts images onto tabs.
    bool m_engineTabShift = false;

private:
    /// Reads the blocks of one list form.
    class FormReader;

    /// Keeps `taken` up to date, so that a thousand entries are added without looking at all of them each
    /// time.
    int AddSetting(enumMMSettingType kind, KeyValues properties, const String& paperRange, bool insertBefore,
                   int insertCount, TakenPages& taken);
    /// The pages that a page range may not name; the range `own` does not count.
    TakenPages GetTakenPages(const String& own, uint64_t limit) const;
    void InsertEntry(QZMMSetting entry, int position);
    void AddFinishingSubset();
    /// Of a host's range: a sheet is inserted at each of its pages, or at the end of the job.
    String GetPlaces(const String& range) const;
    /// Last, but before the pad back cover.
    static int GetEndPosition(const MMEntries& entries);
    int FindKind(enumMMSettingType kind) const;
    String& CurrentRange(QZMMSetting& entry) const;
    const String& CurrentRange(const QZMMSetting& entry) const;
    /// An entry that has the same pages in both counts keeps them the same.
    void SetCurrentRange(QZMMSetting& entry, const String& range) const;
    /// Out of all page ranges but one, since a page has one medium. Sheets may be shared.
    void TakePages(const String& range, const QZMMSetting* except = nullptr);
    KeyValues GetFinishSettings(int index) const;
    void AppendTabProperties(KeyValues& out) const;

    /// The sheet leaves its entry for one with this property; the page on it goes along.
    void SetSheetValue(int sheet, const KeyValue& property, bool alsoPage);

    // Steps of MergeFinishMM.
    /// `rest`: a copy of this data, which is used up.
    void MergeFinishMM(MMSettingData& rest, MMEntries& merged) const;
    /// Pages with both a finishing and a media of their own move to `overlaps`.
    void SplitOverlaps(MMEntries& overlaps);
    /// The place in `overlaps` of the pages that have the properties of both entries.
    size_t FindOverlap(int first, int second, MMEntries& overlaps) const;
    /// One piece for each range of the entry, which stands at `index` of this list.
    void AppendPieces(QZMMSetting entry, int index, const InsertedSheets& inserted, MMEntries& pieces) const;
};
