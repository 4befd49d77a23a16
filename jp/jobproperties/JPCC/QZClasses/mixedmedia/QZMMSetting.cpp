/*
 * Holds one mixed media entry and translates its texts between their stored, marked and window
 * forms. The constructor takes two special keys out of the given properties, and the comparisons
 * decide which of the remaining differences matter. ConvertInsertRange and RevertInsertRange are a
 * pair: one writes side and count of inserted sheets into a range text, the other reads them back
 * and returns the plain pages. The functions for the look of a tab's text share small tables,
 * whose first rows serve as fallbacks.
 */
#include "QZMMSetting.h"

#include "QZMMRange.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

#include <algorithm>
#include <cwctype>
#include <string_view>
#include <tuple>

#include <wx/arrstr.h>

namespace
{
constexpr wchar_t kMark[] = L"^";
constexpr wchar_t kTimes[] = L"*";

constexpr std::wstring_view kHeaders[] = {L"PaperRange", L"Front", L"Back", L"Chapters", L"SubsetFinishing"};

struct Choice {
    int value;
    const wchar_t* text;
};

// The first row serves every value that no row has.
constexpr Choice kColors[] = {
    {0, L"0.00:0.00:0.00"},
    {1, L"1.00:0.00:0.00"},
    {2, L"0.00:1.00:0.00"},
    {3, L"0.00:0.00:1.00"},
};
constexpr Choice kRotations[] = {
    {0, L"270"},
    {1, L"90"},
    {2, L"0"},
};
// Center comes first although its value is 1: TextOf falls back to this row, and so does
// TabTextAlignmentToUI for a text it does not find. Sorting the rows by value would turn unknown
// alignments into left.
constexpr Choice kAlignments[] = {
    {1, L"center"},
    {0, L"left"},
    {2, L"right"},
};

template <size_t N>
String TextOf(const Choice (&choices)[N], int value)
{
    const auto found = std::find_if(std::begin(choices), std::end(choices),
                                    [=](const Choice& row) { return row.value == value; });
    return found == std::end(choices) ? choices[0].text : found->text;
}

// The constructor adds this key to finishing subsets by itself, so having it or not must not make
// two lists of settings differ.
bool Counts(const KeyValue& property)
{
    return property.key != Key::FinishSet;
}

/// Every property of `a` but the tab's number has the same value in `b`.
bool HasValuesOf(const KeyValues& a, const KeyValues& b)
{
    // Values are looked up by key, so the order of the lists does not matter. Keys that only `b`
    // has go unseen here, which is why IsSameSettings asks in both directions.
    return std::all_of(a.begin(), a.end(), [&](const KeyValue& property) {
        return !Counts(property) || property.key == Key::TabNum ||
               StrUtl::GetValue(a, property.key) == StrUtl::GetValue(b, property.key);
    });
}

/// Where the number that ends at `end` begins.
size_t NumberStart(const std::wstring& text, size_t end)
{
    // For "5,3*" and an `end` of 3 it stops at 2, where the "3" stands. Without a digit before
    // `end` it returns `end` itself, which means that there is no number.
    while (end > 0 && std::iswdigit(text[end - 1]))
        --end;
    return end;
}
}  // namespace

// m_keepsSize is worked out from the member m_properties, because the parameter has been moved
// from by then. Members are initialised in the order of the class, so it has to stay declared
// after m_properties.
QZMMSetting::QZMMSetting(enumMMSettingType kind, KeyValues properties, const String& paperRange,
                         bool insertBefore, int insertCount)
    : m_kind(kind),
      m_paperRange(paperRange),
      m_insertBefore(insertBefore),
      m_insertCount(insertCount),
      m_properties(std::move(properties)),
      m_keepsSize(HasKey(m_properties, Key::KeepsSize))
{
    for (const wchar_t* key : {L"PageRange", Key::KeepsSize})
        StrUtl::DeleteSet(m_properties, key, false);
    if (kind == MM_FINISHING_SUBSET && !HasKey(m_properties, Key::FinishSet))
        m_properties.emplace_back(Key::FinishSet, kTrue);
}

bool QZMMSetting::operator==(const QZMMSetting& other) const
{
    // The properties are compared as lists, so the same settings in another order make two entries
    // unequal here, while IsSame accepts them.
    const auto all = [](const QZMMSetting& entry) {
        return std::tie(entry.m_mediaId, entry.m_kind, entry.m_paperRange, entry.m_pageRange,
                        entry.m_replaceRange, entry.m_insertBefore, entry.m_insertCount, entry.m_properties,
                        entry.m_invalid);
    };
    return all(*this) == all(other);
}

bool QZMMSetting::IsSame(const QZMMSetting& other) const
{
    // GetInsertCount gives 0 for an entry that inserts nothing, so a leftover count of 2 on a page
    // range does not set it apart from one with 0.
    return m_kind == other.m_kind && m_paperRange == other.m_paperRange && m_pageRange == other.m_pageRange &&
           m_insertBefore == other.m_insertBefore && GetInsertCount() == other.GetInsertCount() &&
           IsSameSettings(m_properties, other.m_properties);
}

bool QZMMSetting::IsSameSettings(const KeyValues& a, const KeyValues& b)
{
    if (a == b) return true;
    return std::count_if(a.begin(), a.end(), Counts) == std::count_if(b.begin(), b.end(), Counts) &&
           HasValuesOf(a, b) && HasValuesOf(b, a);
}

bool QZMMSetting::IsInsertionType(enumMMSettingType kind) const
{
    return kind == MM_BLANK_INSERT || (kind == MM_TAB_INSERT && !IsPDFTab(m_properties));
}

bool QZMMSetting::IsPDFTab(const KeyValues& properties)
{
    // Asked of every tab, again and again.
    static const String key = Key::Type;
    const int type = StrUtl::FindKey(properties, key, false);
    return type >= 0 && (properties[type].value == L"TabInsert" || properties[type].value == L"TabPage");
}

bool QZMMSetting::IsPadBackCover() const
{
    return GetProperty(Key::Padding) == L"BackCover";
}

String QZMMSetting::GetProperty(const String& key) const
{
    return StrUtl::GetValue(m_properties, key);
}

bool QZMMSetting::SetSetting(const KeyValue& property)
{
    return StrUtl::SetValue(m_properties, property);
}

void QZMMSetting::SetProperty(const KeyValue& property)
{
    if (!SetSetting(property)) m_properties.push_back(property);
}

int QZMMSetting::GetTabNum() const
{
    return LeadingInt(GetProperty(Key::TabNum));
}

void QZMMSetting::SetTabNum(int number)
{
    SetProperty({Key::TabNum, StrFmt::GetTxt(number)});
}

bool QZMMSetting::DeleteRangeFrom(const String& removed, String& range) const
{
    // The entry's type decides how the text is read, since places of inserted sheets may repeat.
    // The comparison is one of texts and has to come before `range` is overwritten.
    const String left = QZMMRange::ExcludeRange(range, removed, IsInsertionType());
    const bool changed = left != range;
    range = left;
    return changed;
}

String QZMMSetting::ConvertInsertRange(const String& range, bool insertBefore, int insertCount)
{
    String mark = kMark;
    if (insertCount > 1) {
        const String count = StrFmt::GetTxt(insertCount);
        mark = insertBefore ? count + kTimes + kMark : String(kMark) + kTimes + count;
    }

    if (range.empty()) return range;
    // Each separator carries the mark of one neighbour, and the return adds the mark still lacking
    // at the open end. "5,9" with three sheets after becomes "5^*3,9" and then "5^*3,9^*3"; with
    // three before, it ends as "3*^5,3*^9".
    const String separator = insertBefore ? L"," + mark : mark + L",";
    String places = range;
    places.Replace(L",", separator.wc_str(), true);
    return insertBefore ? mark + places : places + mark;
}

String QZMMSetting::RevertInsertRange(const String& range, bool& insertBefore)
{
    int ignored = 0;
    return RevertInsertRange(range, insertBefore, ignored);
}

String QZMMSetting::RevertInsertRange(const String& range, bool& insertBefore, int& insertCount)
{
    const std::wstring& text = range.ToStdWstring();
    const size_t mark = text.find(kMark);
    // The first mark speaks for the whole text. In "3*^5" it follows a "*" and in "^5" it opens
    // the text, so both mean before; in "5^*3" it follows the page. A text without a mark counts
    // as after.
    insertBefore = mark != std::wstring::npos && (mark == 0 || text[mark - 1] == kTimes[0]);

    // A "*" at the very start has no count in front of it, so the search begins at 1. The side
    // must be known by now: the count stands left of the star in "3*^5" and right of it in "5^*3".
    const size_t times = text.find(kTimes, 1);
    if (times != std::wstring::npos)
        insertCount = LeadingInt(text.substr(insertBefore ? NumberStart(text, times) : times + 1));

    std::wstring plain;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] != kMark[0]) {
            plain += text[i];
            continue;
        }
        if (i + 1 < text.size() && text[i + 1] == kTimes[0]) {
            // Skips the star and the digits behind it, so "5^*3,9^*3" leaves "5,9".
            for (++i; i + 1 < text.size() && std::iswdigit(text[i + 1]);)
                ++i;
        } else if (!plain.empty() && plain.back() == kTimes[0]) {
            // A bare "*" is the document's default, not a count.
            const size_t count = NumberStart(plain, plain.size() - 1);
            // In "5,3*^9" `plain` is "5,3*" when the mark is reached; the count starts at 2, and
            // the cut leaves "5," for the 9 to follow.
            if (count < plain.size() - 1) plain.erase(count);
        }
    }
    return plain;
}

bool QZMMSetting::IsSettingHeader(const String& key)
{
    // The whole name has to match, so a key with a leading "*" is no header.
    const std::wstring_view name = key.ToStdWstring();
    return std::find(std::begin(kHeaders), std::end(kHeaders), name) != std::end(kHeaders);
}

String QZMMSetting::TabFontColorToUI(const String& text)
{
    int position = 0;
    // The zero character turns off the escape handling of wxSplit.
    for (const wxString& component : wxSplit(text, L':', L'\0')) {
        ++position;
        double share = 0;
        StrFmt::GetNumber(component, share);
        // The first component that is exactly 1 names the choice: "0.00:1.00:0.00" gives "2". A
        // color without such a component ends as "0".
        if (share == 1.0) return StrFmt::GetTxt(position);
    }
    return L"0";
}

String QZMMSetting::TabTextRotationToUI(const String& text)
{
    // An angle outside the table is handed on as its own number: "90" becomes "1", but "180" stays
    // "180".
    const int degrees = LeadingInt(text);
    for (const Choice& row : kRotations)
        if (LeadingInt(row.text) == degrees) return StrFmt::GetTxt(row.value);
    return StrFmt::GetTxt(degrees);
}

String QZMMSetting::TabTextAlignmentToUI(const String& text)
{
    for (const Choice& row : kAlignments)
        if (text == row.text) return StrFmt::GetTxt(row.value);
    return StrFmt::GetTxt(kAlignments[0].value);
}

String QZMMSetting::TabFontColorFromUI(int value)
{
    return TextOf(kColors, value);
}

String QZMMSetting::TabTextRotationFromUI(int value)
{
    // Value 1 gives "90"; a value that no row has, such as 7, gives "270".
    return TextOf(kRotations, value);
}

String QZMMSetting::TabTextAlignmentFromUI(int value)
{
    return TextOf(kAlignments, value);
}
