// Texts that name pages or sheets: "1-3,5". People type them, jobs store them, print servers read them.
//
// Two families of operations combine such texts. Range operations see sets of pages: "1-3,4" is "1-4". Set
// operations keep each range as a unit, such as one stapled set: "1-4,5-8" is not "1-8".
#pragma once

#include "jp/core/VyxRange.h"

#include <cstdint>
#include <map>
#include <vector>

#include <wx/arrstr.h>
#include <wx/dynarray.h>

/// Why a text is refused.
enum ERR_RANGECODE : int {
    ERR_RANGE_NONE = 0,
    ERR_RANGE_EMPTY = 1,
    ERR_RANGE_BADCHAR = 2,
    ERR_RANGE_BADPAGE = 3,
    ERR_RANGE_SYNTAX = 4,
    ERR_RANGE_OVERLAP = 5,
    ERR_RANGE_OVERLIMIT = 6,
    ERR_RANGE_ORDER = 7,
};

using PageRanges = std::vector<VYXRANGE>;

/// Combining operations take a text that cannot be read whole up to its first error; check it before.
class QZMMRange
{
public:
    static constexpr uint64_t kNoLimit = ~uint64_t(0);

    /// The last page that a checked range may reach.
    explicit QZMMRange(uint64_t lastPage = kNoLimit) : m_lastPage(lastPage) {}

    // Texts, ranges and pages. Output lists grow.
    static ERR_RANGECODE RangeStringToRangeValues(const wxString& text, PageRanges& ranges,
                                                  bool zeroAllowed = false);
    static String RangesToString(const PageRanges& ranges);
    /// Ascending pages; `singles`: every page becomes a range of its own.
    static void PagesToRanges(const wxArrayInt& pages, PageRanges& ranges, bool singles);
    static String PagesToStringRange(const wxArrayInt& pages, bool singles);
    /// At most kMaxPages pages of one range.
    static void RangeToSinglePages(const VYXRANGE& range, wxArrayInt& pages, bool keepDuplicates);
    static void RangesToSinglePages(const PageRanges& ranges, wxArrayInt& pages, bool keepDuplicates);
    /// The bounds of each range.
    static void RangesToSets(const PageRanges& ranges, wxArrayInt& pages);

    static bool HasPage(const wxString& text, int page);

    // Sets of pages. An insertion list names the places of inserted sheets: single pages, also repeated ones.
    static String IncludeRange(const wxString& text, const wxString& added, bool insertions);
    static String ExcludeRange(const wxString& text, const wxString& removed, bool insertions);

    // Ranges as units.
    static String IncludeSet(const wxString& added, const wxString& target);
    static String ExcludeSet(const wxString& removed, const wxString& target, bool joinAdjacent = false);
    /// The parts of `target` that lie inside `range`.
    static String CommonSet(const wxString& range, const wxString& target);
    static bool HasIntersection(const wxString& a, const wxString& b);
    // The same for ranges that have been read: for many steps with a long list.
    static PageRanges ExcludeSet(const PageRanges& removed, PageRanges target);
    static PageRanges CommonSet(const PageRanges& range, const PageRanges& target);

    // Checks.
    /// No number has more than nine digits.
    static bool ValidatePageLengths(const wxString& text);
    static ERR_RANGECODE CheckRange(const wxString& text, bool insertPosition);
    /// "-1", or a list of single pages. `code` stays for "-1".
    static bool IsValidInsertPage(const wxString& text, ERR_RANGECODE& code);
    /// `others` are the texts of the other entries; those equal to `own` do not count.
    ERR_RANGECODE CheckRangeList(const wxString& text, const wxArrayString& others,
                                 const wxString& own) const;

    /// What people type, in the written form: blanks beside commas and hyphens go, and an open end ("12-")
    /// reaches the last page. What cannot be understood stays as it is, for the checks to refuse.
    String ReadTyped(const wxString& text) const;

    static constexpr uint64_t kMaxPages = 1000000;

private:
    uint64_t m_lastPage;
};

/// Pages that are taken already. It answers for one text after another without looking at every entry again.
class TakenPages
{
public:
    explicit TakenPages(uint64_t lastPage) : m_lastPage(lastPage) {}

    void Add(const wxString& text);
    ERR_RANGECODE Check(const wxString& text) const;
    bool IsFree(const VYXRANGE& range) const;

private:
    uint64_t m_lastPage;
    /// First page to last page; no two overlap.
    std::map<uint64_t, uint64_t> m_taken;
};
