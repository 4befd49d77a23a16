/*
 * Divides a book into runs of sheets that are alike and gives each run its first slot and first
 * sheet number. Paginate builds the list from the cover, the body and the inserted sheets, and Add
 * chains each run to the one before, so the order of the calls fixes the order on the strip. The
 * lookups then find the run for a slot, sheet or page and add the place within it. They return -1
 * for what the book does not have.
 */
#include "Pagination.h"

#include "jp/core/Lists.h"

#include <set>

namespace
{
long CountSheets(int firstPage, int lastPage, int sides)
{
    // Rounds up: pages 5 to 9 on two sides need (4 + 2) / 2 = 3 sheets. The subtraction is done in
    // long to avoid an overflow of int.
    return (long{lastPage} - firstPage + sides) / sides;
}

/// The pages on the faces of the cover, which are the first and the last of the document.
struct CoverPages {
    explicit CoverPages(const BookContents& book)
        : firstOfBody(book.GetAfterFrontCoverPage()), lastOfBody(book.GetBeforeBackCoverPage() - 1)
    {
        const auto& printed = book.cover.printed;
        int page = 1;
        const auto take = [&](BookCover::Face face, int least, int most) {
            // An unprinted face gets 0 and uses up no page, so with just the inner front printed
            // the front is {0, 1}.
            if (!printed[face]) return 0;
            const int taken = page++;
            // A short document has no page for every face.
            return taken >= least && taken <= most ? taken : 0;
        };
        for (const auto face : {BookCover::OuterFront, BookCover::InnerFront})
            front.push_back(take(face, 1, book.GetPageCount()));
        if (!book.cover.separate) return;
        // The back faces count on from the body. Their least page is firstOfBody, so that in a
        // short document they cannot take a page of the front again.
        page = lastOfBody + 1;
        for (const auto face : {BookCover::InnerBack, BookCover::OuterBack})
            back.push_back(take(face, firstOfBody, book.GetPageCount()));
        hasSpine = printed[BookCover::Spine];
        spine = take(BookCover::Spine, firstOfBody, book.GetPageCount());
    }

    const int firstOfBody;
    const int lastOfBody;
    std::vector<int> front;
    std::vector<int> back;
    bool hasSpine = false;
    int spine = 0;
};

bool Covers(const PageSpans& spans, int page)
{
    // Looks just at the last span that begins at or before the page, so the spans must be sorted
    // and must not overlap. With 3-5 and 9-12, page 7 is tested against 3-5 and is not covered.
    const auto next = std::upper_bound(spans.begin(), spans.end(), page,
                                       [](int page, const PageSpan& span) { return page < span.first; });
    return next != spans.begin() && page <= std::prev(next)->last;
}

/// The pages of the body with which a new run begins.
std::set<int> GetRunStarts(const BookContents& book)
{
    std::set<int> starts(book.chapters.begin(), book.chapters.end());
    for (const auto& insert : book.inserts)
        starts.insert(insert.first);
    for (const PageSpans* spans : {&book.ranges, &book.otherSides})
        for (const PageSpan& span : *spans) {
            starts.insert(span.first);
            // The page after a span begins a run too, so that no run reaches across the end of a
            // span.
            starts.insert(span.last + 1);
        }
    return starts;
}
}  // namespace

// ---------------------------------------------------------------------- The runs

Pagination::Pagination(int firstPage, int lastPage, int sides, bool chapterStart)
    : InsertPagination(sides, CountSheets(firstPage, lastPage, sides)),
      m_firstPage(firstPage),
      m_lastPage(lastPage),
      m_chapterStart(chapterStart)
{
}

InsertPagination::Slot Pagination::GetSlot(long slot) const
{
    // The back of a one-sided sheet is blank, and so may be that of the last sheet.
    if (!IsTwoSided() && slot % 2 == 1) return {};
    // A one-sided run from page 10 has page 12 in slot 4 and a blank back in slot 5.
    const long page = m_firstPage + (IsTwoSided() ? slot : slot / 2);
    if (page > m_lastPage) return {};
    return {static_cast<int>(page), m_chapterStart && slot == 0};
}

std::optional<long> Pagination::FindPage(int page) const
{
    if (page < m_firstPage || page > m_lastPage) return std::nullopt;
    return (long{page} - m_firstPage) * (IsTwoSided() ? 1 : 2);
}

CoverPagination::CoverPagination(std::vector<int> pages, int sides, bool blank)
    : InsertPagination(sides, 1), m_pages(std::move(pages)), m_blank(blank)
{
}

std::optional<long> CoverPagination::FindPage(int page) const
{
    const auto found = std::find(m_pages.begin(), m_pages.end(), page);
    // Blank faces are stored as 0, so 0 must not be found as a page.
    if (page == 0 || found == m_pages.end()) return std::nullopt;
    return found - m_pages.begin();
}

// ---------------------------------------------------------------------- The book

void BookPagination::Add(std::unique_ptr<InsertPagination> run, long& nextSheet)
{
    // Has to come before the push, as GetSlotCount reads the end of the last run in the list.
    run->m_firstSlot = GetSlotCount();
    run->m_firstSheet = nextSheet;
    nextSheet += run->GetSheetNums();
    m_runs.push_back(std::move(run));
}

void BookPagination::Paginate(const BookContents& book, bool splitCover)
{
    m_runs.clear();
    // Its pointers lead to runs that m_runs owned and has just deleted.
    m_inserted.clear();
    m_sheets = 0;
    if (book.GetPageCount() < 1) return;

    const CoverPages cover(book);
    std::vector<int> faces = cover.front;
    if (!splitCover) {
        if (cover.hasSpine) faces.push_back(cover.spine);
        faces.insert(faces.end(), cover.back.begin(), cover.back.end());
    }
    const bool blank = !book.cover.separate && book.cover.GetFrontPages() == 0;
    long nextSheet = 1;
    Add(std::make_unique<CoverPagination>(faces, book.sides, blank), nextSheet);
    // The body then starts at sheet 1, and the cover gets its number after the body: with 4 sheets
    // in the body it becomes sheet 5.
    if (book.coverLast) nextSheet = 1;

    const std::set<int> starts = GetRunStarts(book);
    const std::set<int> chapters(book.chapters.begin(), book.chapters.end());
    const auto addInserted = [&](int page) {
        const auto insert = book.inserts.find(page);
        if (insert == book.inserts.end()) return;
        Add(std::make_unique<InsertPagination>(book.sides, insert->second), nextSheet);
        m_inserted[page] = m_runs.back().get();
    };
    for (int page = cover.firstOfBody; page <= cover.lastOfBody;) {
        // Finds the next start after this page, so the loop always moves on. A body of 3 to 10
        // with starts 5 and 8 gives the runs 3-4, 5-7 and 8-10.
        const auto next = starts.upper_bound(page);
        const int last = next == starts.end() ? cover.lastOfBody : std::min(cover.lastOfBody, *next - 1);
        // Turns 1 into 2 and 2 into 1. Testing the first page is enough, because the spans'
        // borders are starts of runs.
        const int sides = Covers(book.otherSides, page) ? 3 - book.sides : book.sides;
        addInserted(page);
        Add(std::make_unique<Pagination>(page, last, sides, chapters.count(page) > 0), nextSheet);
        page = last + 1;
    }
    // Sheets inserted behind the last page of the body, which the loop does not reach.
    addInserted(cover.lastOfBody + 1);

    if (book.coverLast) m_runs.front()->m_firstSheet = nextSheet++;
    m_sheets = nextSheet - 1;
    if (!splitCover || cover.back.empty()) return;

    faces = cover.back;
    if (cover.hasSpine) faces.push_back(cover.spine);
    // A copy of the number, so the back shares the sheet of the front and m_sheets does not grow.
    long coverSheet = m_runs.front()->m_firstSheet;
    Add(std::make_unique<CoverPagination>(faces, book.sides, false), coverSheet);
}

long BookPagination::GetSlotCount() const
{
    return m_runs.empty() ? 0 : m_runs.back()->m_firstSlot + m_runs.back()->GetNumSlots();
}

int BookPagination::FindRun(long slot) const
{
    if (slot < 0 || slot >= GetSlotCount()) return -1;
    const auto next = std::upper_bound(m_runs.begin(), m_runs.end(), slot,
                                       [](long slot, const auto& run) { return slot < run->m_firstSlot; });
    // The run before the first one that starts later: with starts 0, 4 and 10, slot 7 belongs to
    // run 1.
    return static_cast<int>(next - m_runs.begin()) - 1;
}

long BookPagination::GetSheetOfSlot(long slot) const
{
    const int run = FindRun(slot);
    if (run < 0) return -1;
    return m_runs[run]->m_firstSheet + m_runs[run]->GetInsideSheetNo(slot - m_runs[run]->m_firstSlot);
}

long BookPagination::SheetToUIIndex(long sheet) const
{
    // Sheet numbers need not ascend along the strip, so the runs are searched in turn. For a split
    // cover this finds the front.
    for (const auto& run : m_runs)
        if (sheet >= run->m_firstSheet && sheet < run->m_firstSheet + run->GetSheetNums())
            return run->m_firstSlot + 2 * (sheet - run->m_firstSheet);
    return -1;
}

long BookPagination::PageToUIIndex(int page) const
{
    for (const auto& run : m_runs)
        if (const auto slot = run->FindPage(page)) return run->m_firstSlot + *slot;
    return -1;
}

long BookPagination::GetPageSheet(int page) const
{
    // An unknown page gives slot -1, for which GetSheetOfSlot returns -1 as well.
    return GetSheetOfSlot(PageToUIIndex(page));
}

long BookPagination::GetInsertedSheet(int beforePage, long n) const
{
    const auto run = m_inserted.find(beforePage);
    // `n` counts from 0 among the sheets inserted before that page.
    if (run == m_inserted.end() || n < 0 || n >= run->second->GetSheetNums()) return -1;
    return run->second->m_firstSheet + n;
}
