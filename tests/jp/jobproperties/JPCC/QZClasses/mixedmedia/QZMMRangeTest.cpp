/*
 * Checks the functions that read, check, combine and write lists of pages such as "1-3,5". Typed
 * text is first brought into a plain form by ReadTyped; plain text is read into ranges, or checked
 * against the last page and the pages of other entries. The combining functions take and return
 * text and differ in what they join: pages, places where sheets are inserted, or sets of sheets
 * whose borders matter. Tables of texts and expected results cover nearly all of it.
 */
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMRange.h"

#include <gtest/gtest.h>

// Reading accepts order and overlap as they come, so "3,3" passes; judging them is left to
// CheckRangeList. Numbers may have nine digits but not ten. What remains after a syntax error
// depends on where it is found: "1 ,4" leaves page 1, "1, 4" leaves nothing.
TEST(QZMMRange, ReadsTexts)
{
    const struct {
        const char* text;
        ERR_RANGECODE code;
        const char* written;
    } cases[] = {
        {"5", ERR_RANGE_NONE, "5"},
        {"1-3,5", ERR_RANGE_NONE, "1-3,5"},
        {"1;3", ERR_RANGE_NONE, "1,3"},
        {"3,3", ERR_RANGE_NONE, "3,3"},
        {"123456789", ERR_RANGE_NONE, "123456789"},
        {"", ERR_RANGE_EMPTY, ""},
        {"0", ERR_RANGE_BADPAGE, ""},
        {"0-3", ERR_RANGE_BADPAGE, ""},
        {"7,1234567890", ERR_RANGE_BADPAGE, ""},
        {"99999999999999999", ERR_RANGE_BADPAGE, ""},
        {" 1", ERR_RANGE_SYNTAX, ""},
        {"1, 4", ERR_RANGE_SYNTAX, ""},
        {"1 ,4", ERR_RANGE_SYNTAX, "1"},
        {"1- 4", ERR_RANGE_SYNTAX, ""},
        {"3-1", ERR_RANGE_SYNTAX, ""},
        {"2,", ERR_RANGE_SYNTAX, ""},
        {"2-", ERR_RANGE_SYNTAX, ""},
        {"1-3-5", ERR_RANGE_SYNTAX, ""},
        {"1,,2", ERR_RANGE_SYNTAX, ""},
        {"7,5-2", ERR_RANGE_SYNTAX, "7"},
        {"abc", ERR_RANGE_SYNTAX, ""},
    };
    for (const auto& [text, code, written] : cases) {
        // New for each row, so that nothing read for one text is written out for the next.
        PageRanges ranges;
        EXPECT_EQ(QZMMRange::RangeStringToRangeValues(text, ranges), code) << text;
        EXPECT_EQ(QZMMRange::RangesToString(ranges), written) << text;
    }
    PageRanges ranges;
    // The last argument admits page 0, which the table above refuses.
    EXPECT_EQ(QZMMRange::RangeStringToRangeValues("0-3", ranges, true), ERR_RANGE_NONE);
}

// Blanks around separators go, semicolons become commas, and an open end such as "12-" is filled
// with the last page, or with 999999 if there is no limit. Text that makes no sense comes back
// with its fault, so a later check can still refuse it: "1 2" must not turn into page 12.
TEST(QZMMRange, ReadsWhatPeopleType)
{
    const struct {
        const char* typed;
        uint64_t lastPage;
        const char* written;
    } cases[] = {
        {"1, 4-7, 12-", 20, "1,4-7,12-20"},
        {" 1 ; 3 - 5 ", 20, "1,3-5"},
        {"12-", QZMMRange::kNoLimit, "12-999999"},
        {"30-", 20, "30-30"},  // over the limit, and said to be
        {"1 2", 20, "1 2"},    // never 12
        {"1-3-", 20, "1-3-"},
        {"-", 20, "-"},
        {"-1", 20, "-1"},
        {"", 20, ""},
        {"1234567890-", 20, "1234567890-"},
        {"a5-", 20, "a5-"},
        {"1,x7-", 20, "1,x7-"},
        {"1;2-", 20, "1,2-20"},
    };
    for (const auto& [typed, lastPage, written] : cases)
        EXPECT_EQ(QZMMRange(lastPage).ReadTyped(typed), written) << typed;
}

// The column own holds the pages of the entry being edited, which are taken out of the others:
// 7-10 is free once 8-9 is its own, but 7-15 still meets page 15.
TEST(QZMMRange, ChecksListsAgainstLimitAndOtherEntries)
{
    wxArrayString others;
    others.push_back("8-9");
    others.push_back("15");
    // Where a list has two faults the table fixes which one is told: "3,3,21" is an overlap
    // although 21 is over the limit. A smaller page after a larger one is a matter of order, as in
    // "5,3".
    const struct {
        const char* text;
        const char* own;
        ERR_RANGECODE code;
    } cases[] = {
        {"1-3,5", "", ERR_RANGE_NONE},   {"20", "", ERR_RANGE_NONE},
        {"21", "", ERR_RANGE_OVERLIMIT}, {"18-21", "", ERR_RANGE_OVERLIMIT},
        {"3,3", "", ERR_RANGE_OVERLAP},  {"3,1-5", "", ERR_RANGE_OVERLAP},
        {"5,3", "", ERR_RANGE_ORDER},    {"1-5,3", "", ERR_RANGE_ORDER},
        {"7-10", "", ERR_RANGE_OVERLAP}, {"9", "", ERR_RANGE_OVERLAP},
        {"7-10", "8-9", ERR_RANGE_NONE}, {"7-15", "8-9", ERR_RANGE_OVERLAP},
        {"10-14", "", ERR_RANGE_NONE},   {"3,3,21", "", ERR_RANGE_OVERLAP},
        {"1a", "", ERR_RANGE_SYNTAX},
    };
    for (const auto& [text, own, code] : cases)
        EXPECT_EQ(QZMMRange(20).CheckRangeList(text, others, own), code) << text;
    // Without a limit even the largest readable page passes.
    EXPECT_EQ(QZMMRange().CheckRangeList("999999999", others, ""), ERR_RANGE_NONE);
}

// A range makes no sense as a place to insert, so the hyphen is a bad character there. An empty
// text passes, whereas an empty part, as in "1,,2", does not.
TEST(QZMMRange, ChecksCharactersAndInsertPositions)
{
    const struct {
        const char* text;
        bool insert;
        ERR_RANGECODE code;
    } cases[] = {
        {"", true, ERR_RANGE_NONE},       {"2,7", true, ERR_RANGE_NONE},
        {"1-3", true, ERR_RANGE_BADCHAR}, {"1-3", false, ERR_RANGE_NONE},
        {"-3", false, ERR_RANGE_NONE},    {"1--3", false, ERR_RANGE_BADCHAR},
        {"1a", false, ERR_RANGE_BADCHAR}, {",1", false, ERR_RANGE_BADPAGE},
        {"1,", false, ERR_RANGE_BADPAGE}, {"1,,2", false, ERR_RANGE_BADPAGE},
    };
    for (const auto& [text, insert, code] : cases)
        EXPECT_EQ(QZMMRange::CheckRange(text, insert), code) << text;

    // Starts with a code that neither call below would give, to show that a valid position leaves
    // it alone.
    ERR_RANGECODE code = ERR_RANGE_ORDER;
    // The text "-1" is accepted as a whole, although a hyphen is refused in "2-7".
    EXPECT_TRUE(QZMMRange::IsValidInsertPage("-1", code));
    EXPECT_EQ(code, ERR_RANGE_ORDER);
    EXPECT_TRUE(QZMMRange::IsValidInsertPage("2,7", code));
    EXPECT_FALSE(QZMMRange::IsValidInsertPage("2-7", code));
    EXPECT_EQ(code, ERR_RANGE_BADCHAR);
}

// Pages form a plain set, so neighbours join and repeats vanish. Places may repeat, once for each
// sheet inserted there. Sets of sheets keep their borders.
TEST(QZMMRange, CombinesTexts)
{
    const auto include = [](const char* text, const char* added) {
        return QZMMRange::IncludeRange(text, added, false);
    };
    // Adding 9 and 4 to "2,9" gives "2,4,9,9": sorted, with both sheets at 9 kept.
    const auto includePlaces = [](const char* text, const char* added) {
        return QZMMRange::IncludeRange(text, added, true);
    };
    const auto exclude = [](const char* text, const char* removed) {
        return QZMMRange::ExcludeRange(text, removed, false);
    };
    const auto excludePlaces = [](const char* text, const char* removed) {
        return QZMMRange::ExcludeRange(text, removed, true);
    };
    // IncludeSet takes the added sheets first and the target second; the wrapper swaps them so
    // that the table reads alike in all rows.
    const auto includeSet = [](const char* target, const char* added) {
        return QZMMRange::IncludeSet(added, target);
    };
    const auto excludeSet = [](const char* target, const char* removed) {
        return QZMMRange::ExcludeSet(removed, target);
    };
    // Calls ExcludeSet with its third argument on, which may join sets even where nothing is
    // removed.
    const auto joinAndExclude = [](const char* target, const char* removed) {
        return QZMMRange::ExcludeSet(removed, target, true);
    };
    // The sets already in the target win: adding 1-9 to "3-4" fills in what is missing on both
    // sides and gives "1-2,3-4,5-9", and adding 3-8 to "1-4" adds 5-8.
    const struct {
        // A plain function pointer is enough because the lambdas above capture nothing; one with a
        // capture would not fit here.
        String (*combine)(const char*, const char*);
        const char* text;
        const char* other;
        const char* result;
    } cases[] = {
        {include, "3", "3", "3"},
        {include, "1,10", "5", "1,5,10"},
        {include, "5-7", "3,10", "3,5-7,10"},
        {include, "1-3", "4", "1-4"},
        {include, "1", "5-999999999", "1,5-999999999"},
        {includePlaces, "3", "3", "3,3"},
        {includePlaces, "2,9", "9,4", "2,4,9,9"},
        {exclude, "1-10", "4-5", "1-3,6-10"},
        {exclude, "1-3", "1-3", ""},
        {excludePlaces, "3,5,5", "3", "5,5"},  // both sheets after page 5 stay
        {excludeSet, "1-4,5-8", "5-8", "1-4"},
        {excludeSet, "1-10", "4-5", "1-3,6-10"},
        {excludeSet, "", "4-5", ""},
        {includeSet, "", "5-8", "5-8"},
        {includeSet, "", "*", "*"},  // all sheets
        {includeSet, "4-5", "1-2,7-8", "1-2,4-5,7-8"},
        {includeSet, "1-4", "5-8", "1-4,5-8"},
        {includeSet, "1-4", "3-8", "1-4,5-8"},
        {includeSet, "3-4", "1-9", "1-2,3-4,5-9"},
        {includeSet, "1-4,5-8", "5-8", "1-4,5-8"},
        {joinAndExclude, "1,2,3", "20", "1-2,3"},
    };
    for (const auto& [combine, text, other, result] : cases)
        EXPECT_EQ(combine(text, other), result) << text << " and " << other;

    EXPECT_TRUE(QZMMRange::HasIntersection("1-4,9", "7-9"));
    // Pages 5-8 lie exactly in the gap between 4 and 9, so touching on both sides is not yet a
    // common page.
    EXPECT_FALSE(QZMMRange::HasIntersection("1-4,9", "5-8"));
    EXPECT_FALSE(QZMMRange::HasIntersection("", "5-8"));
}

TEST(QZMMRange, GroupsPages)
{
    wxArrayInt pages;
    // Page 3 is in both ranges and must come out once, as the list of single pages below shows.
    QZMMRange::RangesToSinglePages({{1, 3}, {3, 5}}, pages, false);
    EXPECT_EQ(QZMMRange::PagesToStringRange(pages, false), "1-5");
    EXPECT_EQ(QZMMRange::PagesToStringRange(pages, true), "1,2,3,4,5");

    // A wild range must not eat the memory.
    QZMMRange::RangeToSinglePages({1, 999999999}, pages, true);
    // Written out in full, the range would need about four gigabytes for its numbers. The test
    // asks for the upper bound and not for which pages are kept.
    EXPECT_LE(pages.size(), QZMMRange::kMaxPages);
}
