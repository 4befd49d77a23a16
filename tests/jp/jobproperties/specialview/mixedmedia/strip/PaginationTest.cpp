// Which sheet lies where in a perfect-bound book.

#include "jp/jobproperties/specialview/mixedmedia/strip/Pagination.h"

#include <gtest/gtest.h>

namespace
{
using Faces = std::array<bool, BookCover::kFaceCount>;
// With five printed faces the cover takes the first two and the last three pages, so a book of 20
// pages keeps 3 to 17 for its body.
const BookCover kAllFaces{Faces{true, true, true, true, true}, true};
// Two faces at the front take pages 1 and 2, and the body begins with page 3.
const BookCover kFront{Faces{true, true, false, false, false}, false};

// No cover is set, so the cover shows up in the results as a run of empty slots.
BookContents Book(int pages, int sides = 2)
{
    BookContents book;
    book.documentPages = pages;
    book.sides = sides;
    return book;
}

/// "6(- -) 1(1 2) 2(3 -)": the sheet of each run's beginning, and its slots; "+" marks inserted sheets, "^"
/// the start of a chapter.
std::string Describe(const BookPagination& book)
{
    std::string text;
    for (const auto& run : book.GetRuns()) {
        if (!text.empty()) text += ' ';
        // The cover without printed faces also reports itself as an insert, hence the "+" on the
        // first run of many cases.
        text += std::to_string(run->m_firstSheet) + (run->IsInsert() ? "+(" : "(");
        for (long slot = 0; slot < run->GetNumSlots(); ++slot) {
            const InsertPagination::Slot side = run->GetSlot(slot);
            if (slot > 0) text += ' ';
            // Page 0 stands for an empty side. The parentheses are needed because + binds tighter
            // than the conditional operator.
            text += (side.chapterStart ? "^" : "") + (side.page ? std::to_string(side.page) : "-");
        }
        text += ')';
    }
    return text;
}

// The result is read after a temporary book such as Book(3, 1) is gone, so a pagination must not
// refer back to its contents.
BookPagination Paginate(const BookContents& book, bool split = false)
{
    BookPagination pagination;
    pagination.Paginate(book, split);
    return pagination;
}
}  // namespace

TEST(Pagination, RunsBeginWithASheet)
{
    // Runs are listed in the order they lie in the book, which is why the cover comes first even
    // when its sheet has the last number. A run starts on a fresh sheet, so the side before it may
    // stay empty: a chapter on page 4 leaves the back of page 3 blank and begins sheet 3. Both
    // parts of a split cover share one sheet number and count once.
    struct {
        const char* name;
        BookContents book;
        bool split;
        const char* runs;
        long sheets;
    } cases[] = {
        {"the cover is numbered last", Book(10), false, "6+(- -) 1(1 2 3 4 5 6 7 8 9 10)", 6},
        {"the cover is numbered first", Book(10), false, "1+(- -) 2(1 2 3 4 5 6 7 8 9 10)", 6},
        {"one side", Book(3, 1), false, "4+(- -) 1(1 - 2 - 3 -)", 4},
        {"an odd number of pages", Book(5), false, "4+(- -) 1(1 2 3 4 5 -)", 4},
        {"a chapter", Book(6), false, "5+(- -) 1(1 2 3 -) 3(^4 5 6 -)", 5},
        {"inserted sheets", Book(6), false, "6+(- -) 1(1 2) 2+(- - - -) 4(3 4 5 6)", 6},
        {"a sheet behind the body", Book(2), false, "3+(- -) 1(1 2) 2+(- -)", 3},
        {"pages with other sides", Book(6), false, "5+(- -) 1(1 2) 2(3 - 4 -) 4(5 6)", 5},
        {"pages on other media", Book(10), false, "7+(- -) 1(1 2 3 -) 3(4 5 6 -) 5(7 8 9 10)", 7},
        {"a cover in one piece", Book(20), false,
         "9(1 2 20 18 19) 1(3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 -)", 9},
        {"a cover in two pieces", Book(20), true,
         "9(1 2) 1(3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 -) 9(18 19 20)", 9},
        {"a spread cover", Book(4), true, "2(1 2) 1(3 4)", 2},
        {"fewer pages than faces", Book(2), false, "1(1 2 - - -)", 1},
        {"an unknown number of pages", Book(-1), false, "3+(- -) 1(1 2 3 -)", 3},
        {"nothing is known", Book(0), false, "", 0},
    };
    // The books are adjusted by the index of their row, so a row added in the middle shifts the
    // numbers below.
    cases[1].book.coverLast = false;
    cases[4].book.chapters = {4};
    cases[5].book.inserts = {{3, 2}};
    // In a book of two pages, 3 is the place behind the last page and gets its sheet; the insert
    // at 9 lies further out and yields no run.
    cases[6].book.inserts = {{3, 1}, {9, 1}};
    // Pages 3 and 4 become one-sided in a two-sided book, each with an empty back: "3 - 4 -".
    cases[7].book.ranges = cases[7].book.otherSides = {{3, 4}};
    // A sheet begins at page 4 and again at page 7, right after the span, so the backs of 3 and 6
    // stay empty.
    cases[8].book.ranges = {{4, 6}};
    cases[9].book.cover = cases[10].book.cover = cases[12].book.cover = kAllFaces;
    cases[11].book.cover = kFront;
    // With the number of pages unknown, the highest page named is what gives the body its length.
    cases[13].book.highestPage = 3;

    for (const auto& row : cases) {
        SCOPED_TRACE(row.name);
        const BookPagination book = Paginate(row.book, row.split);
        EXPECT_EQ(Describe(book), row.runs);
        EXPECT_EQ(book.GetSheetCount(), row.sheets);
    }
}

TEST(Pagination, PagesAndSheetsAreFound)
{
    BookContents contents = Book(10);
    contents.inserts = {{3, 2}};
    const BookPagination book = Paginate(contents);
    // cover 0-1, pages 1-2, two sheets 4-7, pages 3-10
    EXPECT_EQ(book.PageToUIIndex(3), 8);
    EXPECT_EQ(book.GetPageSheet(3), 4);
    EXPECT_EQ(book.GetPageSheet(11), -1);
    EXPECT_EQ(book.SheetToUIIndex(4), 8);
    // The cover has the last sheet number, 8, but the first slot. Sheet 9 is past the end and
    // gives -1.
    EXPECT_EQ(book.SheetToUIIndex(8), 0) << "the cover";
    EXPECT_EQ(book.SheetToUIIndex(9), -1);
    EXPECT_EQ(book.GetInsertedSheet(3, 0), 2);
    EXPECT_EQ(book.GetInsertedSheet(3, 1), 3);
    // Two sheets lie before page 3, so offsets 0 and 1 exist and 2 does not.
    EXPECT_EQ(book.GetInsertedSheet(3, 2), -1);
    EXPECT_EQ(book.GetSheetOfSlot(7), 3);
    // The slots run from 0 to 15, which makes 16 the first one outside.
    EXPECT_EQ(book.FindRun(16), -1);

    const BookPagination oneSided = Paginate(Book(3, 1));
    EXPECT_EQ(oneSided.GetPageSheet(3), 3);

    contents = Book(20);
    contents.cover = kAllFaces;
    // In one piece, page 20 sits directly behind the two front faces. Split, it is the last slot:
    // 2 for the front, 16 for the body with its blank side, then 18, 19 and 20.
    EXPECT_EQ(Paginate(contents).PageToUIIndex(20), 2);
    EXPECT_EQ(Paginate(contents, true).PageToUIIndex(20), 20);
}

TEST(Pagination, ALongDocumentCostsNothing)
{
    // The runs have to compute their slots instead of storing them, or a billion pages would
    // exhaust memory. Two runs suffice, the cover and the body. Page n lies at slot 2 + 2(n - 1) =
    // 2n, here 1999999998, which still fits a 32-bit long.
    constexpr int kPages = 999999999;
    BookContents contents = Book(-1, 1);
    contents.highestPage = kPages;
    const BookPagination book = Paginate(contents);
    EXPECT_EQ(book.GetRuns().size(), 2u);
    EXPECT_EQ(book.GetPageSheet(kPages), kPages);
    EXPECT_EQ(book.PageToUIIndex(kPages), 2L * kPages);
}
