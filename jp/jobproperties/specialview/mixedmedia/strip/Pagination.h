// The sheets of a perfect-bound book, in the order in which they lie in the strip: the cover, then pages and
// inserted sheets; seen page by page, the back of the cover comes last. The book holds runs of sheets, not
// pages, so that its length costs nothing. No window is involved.
//
// Each sheet takes two slots, its front and its back; a cover takes one for each of its faces.
#pragma once

#include "jp/jobproperties/jpmanager/jobs/BookContents.h"

#include <memory>
#include <optional>
#include <vector>

/// A run of inserted sheets, and the base of the other runs.
class InsertPagination
{
public:
    struct Slot {
        /// 0 for a side without a page.
        int page = 0;
        bool chapterStart = false;

        bool operator==(const Slot& other) const
        {
            return page == other.page && chapterStart == other.chapterStart;
        }
    };

    InsertPagination(int sides, long sheets) : m_sides(sides), m_sheets(sheets) {}
    virtual ~InsertPagination() = default;

    /// Sheets without pages of the document.
    virtual bool IsInsert() const { return true; }
    virtual bool IsCover() const { return false; }
    virtual long GetNumSlots() const { return 2 * m_sheets; }
    long GetSheetNums() const { return m_sheets; }
    /// Which of its sheets a slot belongs to.
    virtual long GetInsideSheetNo(long slot) const { return slot / 2; }
    virtual Slot GetSlot(long /*slot*/) const { return {}; }
    /// Nothing when the page lies elsewhere.
    virtual std::optional<long> FindPage(int /*page*/) const { return std::nullopt; }
    bool IsTwoSided() const { return m_sides == 2; }

    // Where the run lies.
    long m_firstSheet = 1;
    long m_firstSlot = 0;

protected:
    const int m_sides;

private:
    const long m_sheets;
};

/// A run of pages.
class Pagination : public InsertPagination
{
public:
    Pagination(int firstPage, int lastPage, int sides, bool chapterStart);

    bool IsInsert() const override { return false; }
    Slot GetSlot(long slot) const override;
    std::optional<long> FindPage(int page) const override;

private:
    const int m_firstPage;
    const int m_lastPage;
    const bool m_chapterStart;
};

/// The cover, or its front or back alone.
class CoverPagination : public InsertPagination
{
public:
    /// A page for each face; 0 for none.
    CoverPagination(std::vector<int> pages, int sides, bool blank);

    bool IsInsert() const override { return m_blank; }
    bool IsCover() const override { return true; }
    long GetNumSlots() const override { return static_cast<long>(m_pages.size()); }
    long GetInsideSheetNo(long) const override { return 0; }
    Slot GetSlot(long slot) const override { return {m_pages[slot], false}; }
    std::optional<long> FindPage(int page) const override;

private:
    const std::vector<int> m_pages;
    const bool m_blank;
};

class BookPagination
{
public:
    /// `splitCover`: the back of the cover lies behind the last page.
    void Paginate(const BookContents& book, bool splitCover);

    const std::vector<std::unique_ptr<InsertPagination>>& GetRuns() const { return m_runs; }
    long GetSheetCount() const { return m_sheets; }
    long GetSlotCount() const;
    /// 0 without a cover.
    long GetCoverSlots() const { return m_runs.empty() ? 0 : m_runs.front()->GetNumSlots(); }

    /// The position of the run in which a slot lies; -1 outside the book.
    int FindRun(long slot) const;
    long GetSheetOfSlot(long slot) const;
    // These give a slot, or -1 when the book has no such page or sheet.
    long SheetToUIIndex(long sheet) const;
    long PageToUIIndex(int page) const;
    /// The sheet that holds the page, or -1.
    long GetPageSheet(int page) const;
    /// The n-th of the sheets that are inserted before a page, from 0; -1 when there are fewer.
    long GetInsertedSheet(int beforePage, long n) const;

private:
    void Add(std::unique_ptr<InsertPagination> run, long& nextSheet);

    std::vector<std::unique_ptr<InsertPagination>> m_runs;
    /// The runs of inserted sheets, by the page behind them.
    std::map<int, const InsertPagination*> m_inserted;
    long m_sheets = 0;
};
