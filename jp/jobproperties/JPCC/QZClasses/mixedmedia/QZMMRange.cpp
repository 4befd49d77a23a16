/*
 * Turns page range texts such as "1-3,7" into lists of ranges and back, and adds, removes and
 * intersects them. Most text methods parse their arguments, work on the lists and write the result
 * as text again. Where pages stand for insertions, a page may occur more than once, so those paths
 * go through single pages instead of merging. TakenPages holds the pages already given away as
 * ranges that never overlap, and checks a new text against them.
 */
#include "QZMMRange.h"

#include "jp/core/Numbers.h"

#include <algorithm>
#include <cwctype>
#include <unordered_set>

namespace
{
// Nine digits fit into a 32-bit int, so pages can be cast to int, and ReadNumber cannot overflow
// once ValidatePageLengths has passed the text.
constexpr size_t kMaxDigits = 9;
constexpr wchar_t kAll[] = L"*";
/// The last page of an open range while the number of pages is not known.
constexpr uint64_t kOpenEnd = 999999;

bool IsSeparator(wchar_t c)
{
    return c == L',' || c == L';';
}

/// Reads a range text from left to right. What it is asked for at the end of the text is a null character.
class RangeReader
{
public:
    // Keeps a reference: the text has to outlive the reader.
    explicit RangeReader(const std::wstring& text) : m_text(text) {}

    bool AtEnd() const { return m_position >= m_text.size(); }
    wchar_t Next(size_t ahead = 0) const
    {
        return m_position + ahead < m_text.size() ? m_text[m_position + ahead] : L'\0';
    }
    void Skip() { ++m_position; }

    uint64_t ReadNumber()
    {
        uint64_t number = 0;
        for (; IsDigit(Next()); Skip())
            number = number * 10 + static_cast<uint64_t>(Next() - L'0');
        return number;
    }

    /// One page or two, and the separator behind them; false when something is wrong there.
    bool ReadElement(VYXRANGE& range)
    {
        range.minimum = range.maximum = ReadNumber();
        const bool single = Next() != L'-';
        if (!single) {
            Skip();
            if (!IsDigit(Next())) return false;
            range.maximum = ReadNumber();
        }
        // A single page before a blank counts as complete and gets into the list; the blank itself
        // then stops the caller with ERR_RANGE_SYNTAX. Behind "1-3" a blank fails at once, and
        // that range is not added.
        if (AtEnd() || (single && std::iswspace(Next()))) return true;
        // A separator needs a digit right behind it, so "1," and "1,,2" fail here.
        if (!IsSeparator(Next()) || !IsDigit(Next(1))) return false;
        Skip();
        return true;
    }

private:
    const std::wstring& m_text;
    size_t m_position = 0;
};

// Drops the error code: of a faulty text, the ranges read before the fault are what remains.
PageRanges Parse(const wxString& text)
{
    PageRanges ranges;
    QZMMRange::RangeStringToRangeValues(text, ranges);
    return ranges;
}

/// The same pages in ascending ranges that neither touch nor overlap.
PageRanges Merge(PageRanges ranges)
{
    std::sort(ranges.begin(), ranges.end(),
              [](const VYXRANGE& a, const VYXRANGE& b) { return a.minimum < b.minimum; });
    PageRanges merged;
    for (const VYXRANGE& range : ranges) {
        // The + 1 joins neighbours as well: 1-3 and 4-5 become 1-5. The larger maximum is kept
        // because a range may lie inside the one before, as 2-3 in 1-9.
        if (!merged.empty() && range.minimum <= merged.back().maximum + 1)
            merged.back().maximum = std::max(merged.back().maximum, range.maximum);
        else
            merged.push_back(range);
    }
    return merged;
}

bool Overlap(const VYXRANGE& a, const VYXRANGE& b)
{
    return a.minimum <= b.maximum && b.minimum <= a.maximum;
}

/// One pass: a range joins the next one, and the joined range no other.
void JoinAdjacent(PageRanges& ranges)
{
    // "1-2,3-4,5-6" becomes "1-4,5-6": after a join the index moves on, past the joined range. The
    // next range may also lie in front, so "4-5,1-3" gives "1-5".
    for (size_t i = 0; i + 1 < ranges.size(); ++i) {
        VYXRANGE& range = ranges[i];
        const VYXRANGE next = ranges[i + 1];
        if (next.minimum != range.maximum + 1 && next.maximum + 1 != range.minimum) continue;
        range = {std::min(range.minimum, next.minimum), std::max(range.maximum, next.maximum)};
        ranges.erase(ranges.begin() + static_cast<std::ptrdiff_t>(i) + 1);
    }
}

ERR_RANGECODE CheckOrder(const PageRanges& ranges)
{
    // Compares only the last pages of neighbours: "4-6,1-2" is out of order, while "1-5,3-6"
    // passes here and is left to the overlap test in TakenPages::Check.
    const auto falls = [](const VYXRANGE& a, const VYXRANGE& b) { return b.maximum < a.maximum; };
    return std::adjacent_find(ranges.begin(), ranges.end(), falls) == ranges.end() ? ERR_RANGE_NONE
                                                                                   : ERR_RANGE_ORDER;
}
}  // namespace

ERR_RANGECODE QZMMRange::RangeStringToRangeValues(const wxString& text, PageRanges& ranges, bool zeroAllowed)
{
    if (text.empty()) return ERR_RANGE_EMPTY;
    if (!ValidatePageLengths(text)) return ERR_RANGE_BADPAGE;

    const std::wstring characters = text.ToStdWstring();
    // Ranges are added as they are read, so those before a fault stay in the list, and Parse
    // builds on that. Page 0 is tested before the syntax: "0-" gives ERR_RANGE_BADPAGE, "7-3"
    // ERR_RANGE_SYNTAX.
    for (RangeReader reader(characters); !reader.AtEnd();) {
        if (!IsDigit(reader.Next())) return ERR_RANGE_SYNTAX;
        VYXRANGE range;
        const bool complete = reader.ReadElement(range);
        if (range.minimum == 0 && !zeroAllowed) return ERR_RANGE_BADPAGE;
        if (!complete || range.minimum > range.maximum) return ERR_RANGE_SYNTAX;
        ranges.push_back(range);
    }
    return ERR_RANGE_NONE;
}

String QZMMRange::RangesToString(const PageRanges& ranges)
{
    std::wstring text;
    for (const VYXRANGE& range : ranges) {
        if (!text.empty()) text += L',';
        text += std::to_wstring(range.minimum);
        if (range.minimum != range.maximum) text += L'-' + std::to_wstring(range.maximum);
    }
    return text;
}

void QZMMRange::PagesToRanges(const wxArrayInt& pages, PageRanges& ranges, bool singles)
{
    int previous = -1;
    bool open = false;
    for (const int page : pages) {
        // A gap or a step back opens a new range, while a repeated page changes nothing: 1, 2, 2,
        // 3, 7 become 1-3 and 7. With `singles` each page is a range of its own.
        if (singles || page > previous + 1 || page < previous) {
            ranges.emplace_back(page, page);
            // Until this call has added a range, the last one in the list is the caller's, or
            // there is none, and must not be extended.
            open = true;
        } else if (open) {
            ranges.back().maximum = static_cast<uint64_t>(page);
        }
        previous = page;
    }
}

String QZMMRange::PagesToStringRange(const wxArrayInt& pages, bool singles)
{
    PageRanges ranges;
    PagesToRanges(pages, ranges, singles);
    return RangesToString(ranges);
}

void QZMMRange::RangeToSinglePages(const VYXRANGE& range, wxArrayInt& pages, bool keepDuplicates)
{
    RangesToSinglePages({range}, pages, keepDuplicates);
}

void QZMMRange::RangesToSinglePages(const PageRanges& ranges, wxArrayInt& pages, bool keepDuplicates)
{
    std::unordered_set<int> present;
    // Pages that the list held before the call count as duplicates too.
    if (!keepDuplicates) present.insert(pages.begin(), pages.end());
    for (const VYXRANGE& range : ranges) {
        for (uint64_t page = range.minimum; page <= range.maximum; ++page) {
            // The limit is on the whole list, with what it held before. Without it, a short text
            // such as "1-999999999" would fill the memory.
            if (pages.size() >= kMaxPages) return;
            if (keepDuplicates || present.insert(static_cast<int>(page)).second)
                pages.push_back(static_cast<int>(page));
        }
    }
}

void QZMMRange::RangesToSets(const PageRanges& ranges, wxArrayInt& pages)
{
    // Only the bounds: "3-7,9" gives 3, 7 and 9.
    for (const VYXRANGE& range : ranges) {
        pages.push_back(static_cast<int>(range.minimum));
        if (range.minimum != range.maximum) pages.push_back(static_cast<int>(range.maximum));
    }
}

bool QZMMRange::HasPage(const wxString& text, int page)
{
    const PageRanges ranges = Parse(text);
    const VYXRANGE single(page, page);
    return std::any_of(ranges.begin(), ranges.end(),
                       [&](const VYXRANGE& range) { return Overlap(range, single); });
}

String QZMMRange::IncludeRange(const wxString& text, const wxString& added, bool insertions)
{
    PageRanges ranges = Parse(text);
    const PageRanges addedRanges = Parse(added);
    if (!insertions) {
        ranges.insert(ranges.end(), addedRanges.begin(), addedRanges.end());
        return RangesToString(Merge(std::move(ranges)));
    }

    wxArrayInt pages;
    wxArrayInt addedPages;
    RangesToSinglePages(ranges, pages, true);
    RangesToSinglePages(addedRanges, addedPages, true);
    // Each page goes before the first larger one and so behind its equals: "3,5" with "3" added
    // gives "3,3,5".
    for (const int page : addedPages)
        pages.insert(std::find_if(pages.begin(), pages.end(), [page](int other) { return other > page; }),
                     page);
    return PagesToStringRange(pages, true);
}

String QZMMRange::ExcludeRange(const wxString& text, const wxString& removed, bool insertions)
{
    // Every occurrence of a removed page goes: "3,3,5" without "3" leaves "5".
    const PageRanges left = ExcludeSet(Parse(removed), Parse(text));
    if (!insertions) return RangesToString(Merge(left));

    // A page that occurs twice has two sheets beside it; both stay.
    wxArrayInt pages;
    RangesToSinglePages(left, pages, true);
    return PagesToStringRange(pages, true);
}

String QZMMRange::IncludeSet(const wxString& added, const wxString& target)
{
    if (added.empty()) return target;
    // The text for all pages has no numbers to parse and is handed on as it is.
    if (added == kAll) return added;
    PageRanges sets = Parse(target);
    for (const VYXRANGE& range : Parse(added)) {
        // Where the two overlap, the target's sets keep their bounds.
        for (const VYXRANGE& piece : ExcludeSet(sets, {range})) {
            const auto next = std::find_if(sets.begin(), sets.end(),
                                           [&](const VYXRANGE& set) { return set.minimum > piece.maximum; });
            sets.insert(next, piece);
        }
    }
    return RangesToString(sets);
}

String QZMMRange::ExcludeSet(const wxString& removed, const wxString& target, bool joinAdjacent)
{
    PageRanges sets = Parse(target);
    // Has to come before the removal, which could otherwise take away the pages at which two sets
    // meet.
    if (joinAdjacent) JoinAdjacent(sets);
    return RangesToString(ExcludeSet(Parse(removed), std::move(sets)));
}

String QZMMRange::CommonSet(const wxString& range, const wxString& target)
{
    return RangesToString(CommonSet(Parse(range), Parse(target)));
}

bool QZMMRange::HasIntersection(const wxString& a, const wxString& b)
{
    return !CommonSet(Parse(a), Parse(b)).empty();
}

PageRanges QZMMRange::ExcludeSet(const PageRanges& removed, PageRanges target)
{
    for (const VYXRANGE& gone : removed) {
        const auto touched = [&](const VYXRANGE& range) { return Overlap(range, gone); };
        auto range = std::find_if(target.begin(), target.end(), touched);
        while (range != target.end()) {
            // The pieces take the place of the range, so the order of the target stays: 1-9
            // without 4-5 becomes 1-3 and 6-9. The search goes on from the first piece, with the
            // iterators that erase and insert return, as the old ones are no longer valid.
            const PageRanges pieces = range->Exclude(gone);
            range = target.insert(target.erase(range), pieces.begin(), pieces.end());
            range = std::find_if(range, target.end(), touched);
        }
    }
    return target;
}

PageRanges QZMMRange::CommonSet(const PageRanges& range, const PageRanges& target)
{
    PageRanges common;
    for (const VYXRANGE& set : target) {
        PageRanges inside;
        for (const VYXRANGE& part : range)
            if (Overlap(set, part))
                inside.emplace_back(std::max(set.minimum, part.minimum), std::min(set.maximum, part.maximum));
        // Merged within one set of the target only, so its sets stay apart: "1-4,3-8" and the
        // target "2-3,4-6" give "2-3,4-6", not "2-6".
        inside = Merge(std::move(inside));
        common.insert(common.end(), inside.begin(), inside.end());
    }
    return common;
}

bool QZMMRange::ValidatePageLengths(const wxString& text)
{
    size_t digits = 0;
    for (const wchar_t c : text.ToStdWstring()) {
        // Counts each run of digits, leading zeros included; any other character starts the count
        // again.
        digits = IsDigit(c) ? digits + 1 : 0;
        if (digits > kMaxDigits) return false;
    }
    return true;
}

ERR_RANGECODE QZMMRange::CheckRange(const wxString& text, bool insertPosition)
{
    const std::wstring characters = text.ToStdWstring();
    if (characters.empty()) return ERR_RANGE_NONE;

    wchar_t previous = L',';
    for (const wchar_t c : characters) {
        // Stricter than the parser on characters, as it refuses semicolons and blanks, but looser
        // on hyphens: "5-" and "-5" pass here and fail in RangeStringToRangeValues. For an insert
        // position no hyphen is allowed.
        const bool hyphen = c == L'-' && !insertPosition && previous != L'-';
        if (!IsDigit(c) && c != L',' && !hyphen) return ERR_RANGE_BADCHAR;
        previous = c;
    }
    const bool misplacedComma = characters.front() == L',' || characters.back() == L',' ||
                                characters.find(L",,") != std::wstring::npos;
    return misplacedComma ? ERR_RANGE_BADPAGE : ERR_RANGE_NONE;
}

bool QZMMRange::IsValidInsertPage(const wxString& text, ERR_RANGECODE& code)
{
    // Accepted before any parsing, as the parser would refuse the hyphen; `code` keeps the value
    // it had.
    if (text == L"-1") return true;
    PageRanges ranges;
    code = RangeStringToRangeValues(text, ranges);
    if (code == ERR_RANGE_NONE) code = CheckRange(text, true);
    return code == ERR_RANGE_NONE;
}

ERR_RANGECODE QZMMRange::CheckRangeList(const wxString& text, const wxArrayString& others,
                                        const wxString& own) const
{
    TakenPages taken(m_lastPage);
    for (const wxString& other : others)
        if (other != own) taken.Add(other);
    return taken.Check(text);
}

String QZMMRange::ReadTyped(const wxString& text) const
{
    // With 20 as the last page, " 1 ; 3-" becomes "1,3-20": blanks go, the semicolon turns into a
    // comma, and the open range gets its end.
    std::wstring written;
    bool blank = false;
    for (const wchar_t c : text.ToStdWstring()) {
        if (std::iswspace(c)) {
            blank = true;
            continue;
        }
        // A blank between two numbers is no separator; the checks refuse it.
        if (blank && IsDigit(c) && !written.empty() && IsDigit(written.back())) written += L' ';
        blank = false;
        written += c == L';' ? L',' : c;
    }

    // Only a number alone between the last comma and the hyphen opens a range.
    if (written.empty() || written.back() != L'-') return written;
    const size_t hyphen = written.size() - 1;
    size_t start = hyphen;
    while (start > 0 && IsDigit(written[start - 1]))
        --start;
    const bool alone = start == 0 || written[start - 1] == L',';
    // "1-3-" and a lone "-" stay as typed, for the checks to refuse. So does a number of more than
    // nine digits, which might be too large for stoull.
    if (!alone || start == hyphen || hyphen - start > kMaxDigits) return written;
    const uint64_t first = std::stoull(written.substr(start, hyphen - start));
    const uint64_t last = m_lastPage == kNoLimit ? kOpenEnd : m_lastPage;
    // Beyond the end of the job it stays beyond it, and is refused for that.
    return written + std::to_wstring(std::max(first, last));
}

void TakenPages::Add(const wxString& text)
{
    for (VYXRANGE range : Parse(text)) {
        // Goes back from the last range that starts at or before the new one's end and takes in
        // each that overlaps: with 1-3 and 6-8 held, adding 3-6 leaves 1-8. As the held ranges
        // never overlap, the first that ends too early ends the search. Ranges that merely touch
        // stay separate.
        auto next = m_taken.upper_bound(range.maximum);
        while (next != m_taken.begin()) {
            const auto overlapped = std::prev(next);
            if (overlapped->second < range.minimum) break;
            range.minimum = std::min(range.minimum, overlapped->first);
            range.maximum = std::max(range.maximum, overlapped->second);
            next = m_taken.erase(overlapped);
        }
        m_taken.emplace_hint(next, range.minimum, range.maximum);
    }
}

ERR_RANGECODE TakenPages::Check(const wxString& text) const
{
    PageRanges ranges;
    ERR_RANGECODE code = QZMMRange::RangeStringToRangeValues(text, ranges);
    if (code == ERR_RANGE_NONE) code = CheckOrder(ranges);
    if (code != ERR_RANGE_NONE) return code;

    // From the last to the first, so that the first fault is the one that is named.
    uint64_t nextPage = QZMMRange::kNoLimit;
    for (auto range = ranges.rbegin(); range != ranges.rend(); ++range) {
        // An earlier range with a fault overwrites the code, one without leaves it. `nextPage` is
        // the lowest page of the ranges behind: in "5-9,8-12" it is 8 when 5-9 is reached, which
        // makes an overlap.
        if (range->maximum > m_lastPage)
            code = ERR_RANGE_OVERLIMIT;
        else if (nextPage <= range->maximum || !IsFree(*range))
            code = ERR_RANGE_OVERLAP;
        nextPage = std::min(nextPage, range->minimum);
    }
    return code;
}

bool TakenPages::IsFree(const VYXRANGE& range) const
{
    // One look is enough: the held ranges do not overlap, so if the last that starts at or before
    // the end of `range` lies wholly in front of it, all earlier ones do too. With 1-3 and 10-12
    // held, 5-8 is free because 3 is less than 5.
    const auto next = m_taken.upper_bound(range.maximum);
    return next == m_taken.begin() || std::prev(next)->second < range.minimum;
}
