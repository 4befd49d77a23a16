// What the entries of mixed media do to a perfect-bound book.

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/jpmanager/jobs/BookEntries.h"
#include "jp/jobproperties/specialview/mixedmedia/strip/Pagination.h"
#include "tests/jp/core/PrintString.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{
// Settings of the job that the entries are measured against. A range repeating these values
// changes nothing, so the cases further down differ from them on purpose.
const KeyValues kJob = {{Key::QZDuplex, "TopTop"}, {Key::QZMediaColor, "White"}, {Key::QZColorMode, "CMYK"}};

// Stands in for the job when BookEntries asks for a setting. A keyword that is not in kJob yields
// an empty string.
String GetJobValue(const String& keyword)
{
    for (const KeyValue& setting : kJob)
        if (setting.key == keyword) return setting.value;
    return {};
}

// The number of pages is known and there is no cover, so page 1 lies in the body unless a case
// sets a cover afterwards.
BookContents BookOf(int pages)
{
    BookContents book;
    book.documentPages = pages;
    book.sides = 2;
    return book;
}

// The last two values, the side of the page and the number of sheets, mean something for inserts;
// a range passes false and 0.
QZMMSetting Range(const char* pages, KeyValues properties)
{
    return {MM_PAGE_RANGE, std::move(properties), pages, false, 0};
}

// The place may be a page, a list such as "0,5", 0 for the front or a negative number counted from
// the end.
QZMMSetting Blank(const char* place, bool before, int sheets = 1)
{
    return {MM_BLANK_INSERT, {}, place, before, sheets};
}
}  // namespace

TEST(BookEntries, InsertedSheetsHaveTheirPlaces)
{
    // The inserts are keyed by the page they lie in front of. One sheet after page 5 therefore
    // becomes {6, 1}, and in a book of 10 pages the key 11 means behind the last page. In a
    // replacement "^" before the number means before that page and "^" after it means after; two
    // sheets behind the cover read "2*^01".
    const struct {
        const char* name;
        QZMMSetting entry;
        bool frontCover;
        std::map<int, long> inserts;
        bool invalid;
        const char* replacement;
    } cases[] = {
        {"before a page", Blank("5", true, 3), false, {{5, 3}}, false, ""},
        {"after a page", Blank("5", false), false, {{6, 1}}, false, ""},
        {"behind the front cover", Blank("0", false), false, {{1, 1}}, false, "^01"},
        {"the same, as it is stored", Blank("01", true, 2), true, {{3, 2}}, false, ""},
        {"after a page of the cover", Blank("2", false, 2), true, {{3, 2}}, false, "2*^01"},
        {"on the cover", Blank("1", false), true, {{2, 1}}, true, ""},
        {"before the back cover", Blank("-1", false), false, {{11, 1}}, false, ""},
        {"before a page beyond", Blank("11", true), false, {{11, 1}}, false, "-1^"},
        {"after a page beyond", Blank("11", false), false, {{12, 1}}, true, ""},
        {"at several places", Blank("0,5", false), false, {{1, 1}, {6, 1}}, false, "^01,5^"},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.name);
        BookContents book = BookOf(10);
        // The cover has to be set before BookEntries is built, because the places depend on it.
        // TwoPageSpread takes pages 1 and 2, so "01" comes out as page 3, and a sheet after page 1
        // would fall inside the cover and is marked invalid.
        if (row.frontCover) book.cover = ReadBookCover("TwoPageSpread", {}, {}, {});
        const BookEntries entries({row.entry}, GetJobValue, book);
        EXPECT_EQ(book.inserts, row.inserts);
        // One entry has one mark, even with several places such as "0,5". The check is fatal
        // because the next lines index the first mark.
        ASSERT_EQ(entries.GetMarks().size(), 1u);
        EXPECT_EQ(entries.GetMarks()[0].invalid, row.invalid);
        EXPECT_EQ(entries.GetMarks()[0].replacement, row.replacement);
    }
}

TEST(BookEntries, RangesBeginWithASheetWhereTheirSettingsDiffer)
{
    const KeyValue yellow(Key::QZMediaColor, "Yellow");
    const KeyValue oneSided(Key::QZDuplex, "False");
    // Spans that touch are joined when the settings that need a new sheet agree: 3-4 and 5-6
    // become 3-6, and a different color mode does not part 1-3 from 4-9. Yellow beside one-sided
    // stays two spans, sorted by page though entered in reverse. TopBottom differs from the job's
    // TopTop but still prints two sides, so otherSides stays empty.
    const struct {
        const char* name;
        MMEntries entries;
        PageSpans ranges;
        PageSpans otherSides;
    } cases[] = {
        {"as the job", {Range("1-3", {{Key::QZMediaColor, "White"}, {Key::QZDuplex, "*"}})}, {}, {}},
        {"side by side", {Range("3-4,5-6", {yellow})}, {{3, 6}}, {}},
        {"alike but for color",
         {Range("1-3", {yellow}), Range("4-9", {yellow, {Key::QZColorMode, "Gray"}})},
         {{1, 9}},
         {}},
        {"with other settings",
         {Range("4-9", {yellow}), Range("1-3", {oneSided})},
         {{1, 3}, {4, 9}},
         {{1, 3}}},
        {"turned, but two-sided", {Range("1-3", {{Key::QZDuplex, "TopBottom"}})}, {{1, 3}}, {}},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.name);
        BookContents book = BookOf(10);
        // Building the object is what fills the ranges and otherSides of the book; nothing else is
        // asked of it here.
        const BookEntries entries(row.entries, GetJobValue, book);
        EXPECT_EQ(book.ranges, row.ranges);
        EXPECT_EQ(book.otherSides, row.otherSides);
    }
}

TEST(BookEntries, TheUserStepsThroughThemInTheirOrder)
{
    BookContents contents = BookOf(20);
    // Both blanks end up in front of page 6, two sheets from the first and one from the last, in
    // the order of the entries.
    const BookEntries entries({Blank("5", false, 2), Range("1-3,5", {}), Blank("6", true)}, GetJobValue,
                              contents);
    BookPagination book;
    // Paginate comes after the entries are built, since their constructor puts the inserts into
    // the contents.
    book.Paginate(contents, false);

    std::vector<std::string> stops;
    // The numbers are indexes of entries in the order to visit: the range with its two stops, then
    // the last blank, then the first. A stop on inserted sheets also needs the count of sheets
    // that precede it at the same place. For the blank before 6 that is 2, which leads to sheet 6
    // instead of 4.
    for (const BookStop& stop : entries.GetStops({1, 2, 0}))
        stops.push_back(stop.pages.ToStdString() + " at sheet " +
                        std::to_string(stop.sheets ? book.GetInsertedSheet(stop.page, stop.before)
                                                   : book.GetPageSheet(stop.page)));
    // Pages 1 to 5 are the sheets 1 to 3; page 6 follows on sheet 7.
    EXPECT_THAT(stops, ElementsAre("1-3 at sheet 1", "5 at sheet 3", "6 at sheet 6", "5 at sheet 4"));
    EXPECT_EQ(book.GetPageSheet(6), 7);
}

TEST(BookContents, TheCoverFollowsTheJob)
{
    // The spread types fix the number of front pages whatever the other values say. For
    // MultiPageNoSpine the sides count: "Both" gives two pages, one side gives one, and a spine
    // with "Text" adds a page at the back even when the back itself is "None".
    const struct {
        const char* type;
        const char* front;
        const char* back;
        const char* spine;
        int frontPages;
        int backPages;
    } cases[] = {
        {"None", "Both", "Both", "Text", 0, 0},
        {"SinglePageSpread", "None", "None", "Text", 1, 0},
        {"TwoPageSpread", "None", "None", "Text", 2, 0},
        {"MultiPageNoSpine", "Both", "Side2", "None", 2, 1},
        {"MultiPageNoSpine", "Side1", "None", "Text", 1, 1},
        {"MultiPageNoSpine", "Side1", "None", "", 1, 0},
    };
    for (const auto& row : cases) {
        const BookCover cover = ReadBookCover(row.type, row.front, row.back, row.spine);
        EXPECT_EQ(cover.GetFrontPages(), row.frontPages) << row.type << row.front;
        EXPECT_EQ(cover.GetBackPages(), row.backPages) << row.type << row.front;
    }
    // Spaces around a number are skipped, while letters, empty parts, a signed number and 0 are
    // dropped.
    EXPECT_THAT(ReadChapterPages("3, 7,x,,+9,0,12"), ElementsAre(3, 7, 12));
}
