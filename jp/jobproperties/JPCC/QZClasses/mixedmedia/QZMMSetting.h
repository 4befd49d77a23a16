// One entry of a job's mixed media: a cover, pages on other paper, an inserted sheet, a tab, or a part of the
// job with its own finishing. It names the pages, says what happens to them, and carries settings of its own.
#pragma once

#include "jp/core/String.h"

#include <vector>

enum enumMMSettingType : int {
    MM_NONE = 0,
    MM_FRONT_COVER = 1,
    MM_BACK_COVER = 2,
    MM_PAGE_RANGE = 3,      // pages on other media
    MM_TAB_PAGE_RANGE = 4,  // pages of the document printed on tabs
    MM_BLANK_INSERT = 5,
    MM_TAB = 6,  // what the tabs of a job share; never an entry
    MM_TAB_INSERT = 7,
    MM_PDF_TAB = 8,  // what a tab page starts from; never an entry
    MM_IMPOSED = 9,
    MM_IMPOSED_COVER = 10,
    MM_FINISHING_SUBSET = 11,
};

/// The value of a property that follows the document.
inline constexpr wchar_t kDocumentDefault[] = L"*";

class QZMMSetting
{
public:
    QZMMSetting() = default;
    /// A key "PageRange" is dropped from the properties; a finishing subset always has "*FinishSet".
    QZMMSetting(enumMMSettingType kind, KeyValues properties, const String& paperRange, bool insertBefore,
                int insertCount);

    /// In everything.
    bool operator==(const QZMMSetting& other) const;
    /// Media id, replace range and invalid flag do not count.
    bool IsSame(const QZMMSetting& other) const;
    /// Neither the tab's number nor "*FinishSet" counts.
    static bool IsSameSettings(const KeyValues& a, const KeyValues& b);

    /// An entry without any is not saved.
    bool HasPages() const { return !m_paperRange.empty() || !m_pageRange.empty(); }

    /// It adds sheets between the pages. A tab insert does unless its own "*Type" makes it a page.
    bool IsInsertionType(enumMMSettingType kind) const;
    bool IsInsertionType() const { return IsInsertionType(m_kind); }
    bool IsInsertBefore() const { return IsInsertionType() && m_insertBefore; }
    int GetInsertCount() const { return IsInsertionType() ? m_insertCount : 0; }
    bool IsCover() const { return m_kind == MM_FRONT_COVER || m_kind == MM_BACK_COVER; }
    /// A page of the document that is printed on a tab: "*Type" is "TabInsert" or "TabPage".
    static bool IsPDFTab(const KeyValues& properties);
    /// The blank sheet behind a pad.
    bool IsPadBackCover() const;

    String GetProperty(const String& key) const;
    /// Only a property that exists; false otherwise.
    bool SetSetting(const KeyValue& property);
    /// Adds the property when it is missing.
    void SetProperty(const KeyValue& property);
    /// 0 when there is none.
    int GetTabNum() const;
    void SetTabNum(int number);

    /// Takes pages out of a range text of this entry; whether it changed.
    bool DeleteRangeFrom(const String& removed, String& range) const;

    // Insert marks: "5^" is after page 5, "^5" before it, "5^*3" three sheets after it, "3*^5" three before
    // it.
    static String ConvertInsertRange(const String& range, bool insertBefore, int insertCount);
    static String RevertInsertRange(const String& range, bool& insertBefore);
    /// `insertCount` stays when the text has none.
    static String RevertInsertRange(const String& range, bool& insertBefore, int& insertCount);

    /// The keys that open a block in the list form of a job's mixed media.
    static bool IsSettingHeader(const String& key);
    /// "*": the entry takes the document's own setting.
    static bool IsDocumentDefaultSetting(const String& value) { return value == kDocumentDefault; }

    // The look of a tab's text: stored texts to choices of the window and back.
    static String TabFontColorToUI(const String& text);
    static String TabTextRotationToUI(const String& text);
    static String TabTextAlignmentToUI(const String& text);
    static String TabFontColorFromUI(int value);
    static String TabTextRotationFromUI(int value);
    static String TabTextAlignmentFromUI(int value);

    /// Its identity within the list; -1 until the list gives one.
    int m_mediaId = -1;
    enumMMSettingType m_kind = MM_NONE;
    /// The pages; for inserts, the pages beside which sheets go; for finishing subsets, one range for each
    /// set.
    String m_paperRange;
    /// The same, counted in sheets.
    String m_pageRange;
    /// Set where the pages of a booklet move the entry.
    String m_replaceRange;
    bool m_insertBefore = false;
    /// Sheets at each place.
    int m_insertCount = 0;
    /// Keys with their leading "*".
    KeyValues m_properties;
    /// A booklet has no place for it.
    bool m_invalid = false;
    /// Its size was ordered for it, and does not follow the pages.
    bool m_keepsSize = false;
};

using MMEntries = std::vector<QZMMSetting>;
