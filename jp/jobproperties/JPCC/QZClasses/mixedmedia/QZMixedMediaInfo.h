// The mixed-media feature of one feature model: what the printer description switches on, which options an
// entry may take beside the job's other settings, and the form in which mixed media travels to and from the
// server.
//
//   Topic                                    Source file
//   The feature, in-use flags, entries       QZMixedMediaInfo.cpp
//   Options without conflicts                QZMixedMediaInfo_FreeOptions.cpp
//   Z-fold sizes                             QZMixedMediaInfo_ZFold.cpp
//   Tab media and insertion type             QZMixedMediaInfo_Tabs.cpp
//   Entry settings without conflicts         QZMixedMediaInfo_FreeSettings.cpp
//   The job form: its keys                   QZMixedMediaInfo_JobForm.cpp
//   The job form: writing it                 QZMixedMediaInfo_JobFormWriter.cpp
//   The job form: kick-out of left-over tabs QZMixedMediaInfo_Kickout.cpp
//   The job form: reading it                 QZMixedMediaInfo_JobFormReader.cpp
//   The job form: families of the catalog    QZMixedMediaInfo_Families.cpp
//   What the entries forbid the job          QZMixedMediaInfo_Constraints.cpp
//   Options for each kind of entry           QZMixedMediaInfo_OptionLists.cpp
//
// Results are 0 or 0x80000000 where they are numbers. A job is an index from 0; -1 is what the window edits.
// Output lists grow.
#pragma once

#include "QZMMSetting.h"
#include "QZMixedMediaSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"

#include <map>
#include <memory>
#include <vector>

#include <wx/dynarray.h>

class QZConstraint;
class QZControl;
class QZControlInfo;
class QZOption;
class WrittenSettings;

/// One entry of the job form while its items are collected.
struct MixedMediaSetting {
    KeyValue header;
    KeyValues props;
};

/// By the number of the entry.
using MixedMediaRanges = std::map<int, MixedMediaSetting>;

class QZMixedMediaInfo
{
public:
    // ------------------------------------------------------------------ The feature, in-use flags, entries
    // (QZMixedMediaInfo.cpp)

    /// `switches`: a switch is on when the value under its name is not empty. The model is borrowed.
    QZMixedMediaInfo(QZControlInfo* model, const KeyValues& switches);
    ~QZMixedMediaInfo();
    QZMixedMediaInfo(const QZMixedMediaInfo&) = delete;
    QZMixedMediaInfo& operator=(const QZMixedMediaInfo&) = delete;

    void Reset();
    /// What entries carry and no dialog shows, with its default.
    static void GetExtraKeys(KeyValues& keys);
    void InitExtraKeys();
    void InitConstraints(QZControl* control, const Strings& flags);
    String GetPaperSizeKey() const;
    String GetCustomPaperSizeKey() const;
    static bool IsFinishSetKey(const String& key);
    /// Indexes of the pairs that belong to finishing sets.
    static wxArrayInt GetFinishSetKeys(const KeyValues& settings);
    int GetProperties(enumMMSettingType kind, Strings& keys) const;
    int GetPageRangeProperties(Strings& keys) const;
    int GetBlankPageProperties(Strings& keys) const;
    int GetCoverProperties(Strings& keys) const;
    int GetTabProperties(Strings& keys) const;

    // "*QZMMInUse" and "*QZSubsetFinishingInUse" follow the entries.
    bool IsEnabled() const;
    bool GetMixedMediaInUse(int job) const;
    int SetMixedMediaInUse(int job);
    int SetDefaultMixedMediaInUse(int job);
    int SetMixedFinishingInUse(int job);
    /// Switching mixed media on conflicts with another setting.
    bool CheckConstraint();

    // Chapters and finishing subsets: without effect while their switch is off.
    int GetChapterSetting(String& chapters) const;
    void SetChapterSetting(const String& chapters, int job);
    void SetCurrentChapterSetting(const String& chapters);
    int GetFinishingSubset(bool& on) const;
    void SetFinishingSubset(bool on, int job);

    // Entries.
    /// The range comes with its insert marks.
    bool GetSetting(int index, enumMMSettingType& kind, KeyValues& properties, String& range, int job) const;
    int GetSetting(int index, KeyValues& properties, String& range, bool& insertBefore, int& insertCount,
                   int job) const;
    int GetBlankPageSetting(int index, KeyValues& properties, String& range, bool& insertBefore,
                            int& insertCount, int job) const;
    int GetPageRangeSetting(int index, KeyValues& properties, String& range, int insertCount) const;
    int GetTabPageSetting(int index, KeyValues& properties, String& range, bool& insertBefore,
                          int insertCount) const;
    int AddSetting(enumMMSettingType kind, const KeyValues& properties, const String& range,
                   bool insertBefore, int insertCount);
    int AddPageSetting(enumMMSettingType kind, const KeyValues& properties, const String& range,
                       bool insertBefore, int insertCount);
    int UpdateSetting(int index, const KeyValues& properties, const String& range, bool insertBefore,
                      int insertCount, bool clearPageRange, int job);
    int GetFrontCoverSetting(KeyValues& properties, int job) const;
    int GetBackCoverSetting(KeyValues& properties, int job) const;
    int SetFrontCoverSetting(const KeyValues& properties);
    int SetBackCoverSetting(const KeyValues& properties);
    int GetTabSetting(KeyValues& properties, int job) const;
    int SetTabSetting(const KeyValues& properties, int job);
    bool GetTabTextAttributeSame() const;
    void SetTabTextAttributeSame(bool same);
    bool GetCoverSettingSame() const;
    void SetCoverSettingSame(bool same);
    void SetTabNumCuts(int cuts);
    bool GetFrontCoverEnabled(int job) const;
    bool GetBackCoverEnabled(int job) const;
    void ResetMixedMedia(int job, bool coversOnly);
    int UpdateRangeSetting(enumMMSettingType kind, const KeyValues& properties, const String& range,
                           int index);
    bool ResetMediaRanges(const KeyValues& ranges);
    bool ReorderMediaRanges(const KeyValues& ranges);
    bool SetMediaRanges(const KeyValues& ranges);
    bool SetMediaSetting(int mediaId, const KeyValue& property);
    int AddMediaRanges(enumMMSettingType kind, const String& range, int* mediaIds, bool pdfTabPages);
    bool ConvertInsertTabsToPDFTabs();
    bool GetMMSetting(int mediaId, KeyValues& properties) const;
    int GetFinishIDFromSettings(int& mediaId, const KeyValues& properties, bool add);
    bool SetFinishRanges(const KeyValues& ranges);
    bool GetFinishRanges(KeyValues& out, bool withIds) const;
    int GetFinishSetKeyValues(KeyValues& out, int job) const;

    // ------------------------------------------------------------------ Options without conflicts
    // (QZMixedMediaInfo_FreeOptions.cpp)

    // Names and keys are parallel lists. The name "*" with the key "-1" stands for the document's own
    // setting.

    /// `extra` stands for the kind of the entry and may be null.
    int GetConstraintFreeControlOptionNames(const String& keyword, Strings& names, Strings& keys,
                                            QZOption* extra, bool familyTabTest) const;
    /// (option key, display name).
    int GetPDFTabMediaOptions(const String& keyword, KeyValues& options, bool engineTabShift) const;

    // ------------------------------------------------------------------ Z-fold sizes
    // (QZMixedMediaInfo_ZFold.cpp)

    void MatchZFoldSizes(const String& keyword, Strings& names);
    /// The sheets in a bound book are as large as its pages, or fold to their size.
    void KeepSizesOfBook(const String& keyword, Strings& names, Strings& keys);
    void ResetZFoldMizedMedia(int* indexes, int job);

    // ------------------------------------------------------------------ Tab media and insertion type
    // (QZMixedMediaInfo_Tabs.cpp)

    /// The option of "*QZMMInsType": "None", "Blank" or "Tab".
    QZOption* GetInsertionOption(const String& key) const;
    QZOption* GetTabConstraintOption(const String& keyword) const;
    int SetControlInsertionType(const String& value, bool constraintsOn);
    /// An empty list stands for the keywords of tab pages.
    bool IsEngineTabShift(const Strings& keywords) const;
    bool IsTabPageSize(const KeyValue& pageSize) const;
    /// `height` in hundredths of a point; -1: any.
    String GetDefaultTabPageSize(int height) const;
    String GetDefaultTabMedia() const;

    // ------------------------------------------------------------------ Entry settings without conflicts
    // (QZMixedMediaInfo_FreeSettings.cpp)

    int GetMixedMediaConstraintFreeSettings(enumMMSettingType kind, KeyValues& properties, bool valuesDiffer);
    int GetTabRangeConstraintFreeSettings(KeyValues& properties, long height);
    bool UpdateInitSettings(enumMMSettingType kind);

    // ------------------------------------------------------------------ The job form: its keys
    // (QZMixedMediaInfo_JobForm.cpp)

    // "RangeNum0" names the pages of entry 0, "RangeProp0_2" holds a property of it, "MM_A0_Text" belongs to
    // a tab.

    static bool IsPropKey(const String& key, const String& prefix);
    static bool IsPropertyKey(const String& key);
    /// Raises the counter first.
    static String GetRangeKey(int& n);
    /// Raises the counter `m` afterwards.
    static String GetPropKey(int n, int& m);
    static String GetPropValue(const String& key, const String& value);
    static String GetTabAnnoKey(int t);
    static String GetTabAnnoPropKey(const String& key, int t);
    static bool IsTabAnnoKey(const String& key);
    static int GetSettingIndex(const String& key, const String& prefix, const String& other);
    /// The end of the entry's properties, which stand together from the first one on; -1 without that one.
    static int FindLastPropArrayIndex(int n, const KeyValues& list);
    /// From index `start` on; inserted sheets do not count.
    static int FindOverlapedPageRange(int start, const String& range, const KeyValues& list);
    int GetFinishKeyType(const String& key) const;
    String GetFinishSetKeyByFinishKey(const String& key, int n) const;

    // ------------------------------------------------------------------ The job form: writing it
    // (QZMixedMediaInfo_JobFormWriter.cpp)

    /// The list form becomes the job form. What nobody has changed goes back as the job wrote it.
    void ConvertSettingsFromUI(KeyValues& list, int job = kSelectedJobs) const;
    /// The properties from `start` on belong to a pre-printed cover; the one that says so moves to their end.
    static bool IsCoverInsert(KeyValues& list, int end, int start);

    // ------------------------------------------------------------------ The job form: kick-out of left-over
    // tabs (QZMixedMediaInfo_Kickout.cpp)

    /// A set of tabs is always used up: the printer ejects those that the job has no pages for.
    void AddPDFKickoutMixedMedia(int tabCount, int cutsPerBank, int lastEntry, int lastTabEntry,
                                 const KeyValue& ejectTray, const String& pageCount,
                                 KeyValues& jobForm) const;

    // ------------------------------------------------------------------ The job form: reading it
    // (QZMixedMediaInfo_JobFormReader.cpp)

    /// The job form becomes the list form. `written` receives the texts that the model would write in another
    /// way.
    void ConvertSettingsToUI(KeyValues& list, WrittenSettings* written = nullptr) const;
    void ConvertTabAnnotations(MixedMediaRanges& ranges, const KeyValues& annotations) const;
    void ConvertMMSettings(MixedMediaRanges& ranges, KeyValues& out,
                           WrittenSettings* written = nullptr) const;
    void ConvertCustomPageSizeSettings(KeyValues& props) const;

    // ------------------------------------------------------------------ The job form: families of the
    // catalog (QZMixedMediaInfo_Families.cpp)

    // The window names a medium by its family and a size, the server by its own id. These work on the job
    // form.

    void ConvertSettingForPCFamilyFromUI(KeyValues& list) const;
    void ConvertSettingForPCFamilyToUI(KeyValues& list) const;
    /// The media and sizes that the entries use, by family.
    void GetPCFamilySettings(const KeyValues& list, std::map<String, KeyValues>& families) const;

    // ------------------------------------------------------------------ What the entries forbid the job
    // (QZMixedMediaInfo_Constraints.cpp)

    bool IsConstraintEnabled() const;
    bool IsInUse() const;
    /// `checkOwnControl` false: an entry with a choice of its own never blocks another option of that
    /// control.
    bool IsOptionConstrainedByMixedMedia(const QZOption* option, const QZControl* control, QZConstraint** out,
                                         bool checkOwnControl) const;
    bool IsJobOptionConstrained(const QZOption* option, int job, const QZControl* control, QZConstraint** out,
                                bool checkOwnControl) const;
    bool IsOptionConstrainedByInsertionType(const QZOption* option, const String& type,
                                            QZConstraint** out) const;
    bool IsOptionConstrainedBySettings(const QZOption* option, const QZControl* control,
                                       const KeyValues& settings, QZConstraint** out,
                                       bool insertionConstrained, bool checkOwnControl) const;
    /// Until the restore, "*QZMMInUse" blocks what the job's entries block. The pair does not nest.
    void CreateSettingsConstraints(int job, bool useDefaults);
    void RestoreSettingsConstraints();
    /// `flags` receives FinishLimit bits; see QZMMFinishing::IsConstrained.
    bool CheckNonUIFinishingConstraints(int mediaId, KeyValues settings, int* flags) const;
    int RestoreInsertionType();
    bool GetBMCoverSetting(enumMMSettingType& kind, KeyValues& settings, int job) const;
    void ApplyJobTemplate(const MMSettingData& preset);
    void DeleteSetting(int index);
    void DeleteFinishSubsetSettings(int job);

    // ------------------------------------------------------------------ Options for each kind of entry
    // (QZMixedMediaInfo_OptionLists.cpp)

    int GetPageRangeConstraintFreeControlOptionNames(const String& keyword, Strings& names, Strings& keys,
                                                     const enumMMSettingType& kind);
    int GetBlankPageConstraintFreeControlOptionNames(const String& keyword, Strings& names, Strings& keys);
    int GetCoverConstraintFreeControlOptionNames(const String& keyword, Strings& names, Strings& keys);
    int GetTabConstraintFreeControlOptionNames(const String& keyword, Strings& names, Strings& keys);
    /// One candidate for each pair of `settings` that the others do not block. One pass: where a setting has
    /// none, it keeps its first candidate and the setting before it takes another.
    int GetConstraintFreeSettings(const std::vector<Strings>& candidates, wxArrayInt& start,
                                  KeyValues& settings);
    /// `kinds`, as bits: 1 cover, 2 page range, 4 blank insert, 8 tab.
    void GetHeaders(Strings& headers, int kinds, bool display) const;
    /// Names of tab properties, which have no control; 1 when there is one.
    static int KeyToDisplayString(const String& key, String& name);

    // ------------------------------------------------------------------ Fields that other classes read and
    // write

    // What the printer description switches on.
    bool m_chapters = true;
    bool m_subsetFinishing = true;
    /// Also off when no finishing setting may vary within a job.
    bool m_finishingSubsetsOffered = false;
    bool m_coverPages = true;
    bool m_tabs = true;
    bool m_insertion = true;
    bool m_enforceConstraints = false;
    /// Mixed media inside a booklet.
    bool m_booklet = false;

    QZControlInfo* const m_model;
    /// Null only without a model.
    std::unique_ptr<QZMixedMediaSettings> m_settings;
};
