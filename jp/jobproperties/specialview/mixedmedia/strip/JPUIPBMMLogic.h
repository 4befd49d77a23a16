// The drawn strip: the sheets of a book in one line, their pages in the other. Only what is in sight is
// drawn. It scrolls by slots, also when it is dragged, and the arrow keys go from sheet to sheet or from page
// to page.
#pragma once

#include "Pagination.h"
#include "toolkit/accessibility/Accessible.h"

#include <functional>

#include <wx/window.h>

class wxDC;
class wxScrollBar;

class JPUIPBMMLogic : public wxWindow, public accessibility::Items
{
public:
    /// The user steps through the ones or the others, which also have the upper line.
    enum class View { Sheets, Pages };
    struct Selection {
        View kind = View::Sheets;
        /// Of the sheet or the page; 0 for none.
        long number = 0;
    };
    enum class Step { First, Previous, Next, Last };

    /// `selected` is called after each change of the selection.
    JPUIPBMMLogic(wxWindow* parent, std::function<void()> selected);
    /// A child of the same parent, which places it below.
    wxScrollBar* GetScrollBar() const { return m_scroll; }

    /// Nothing is selected afterwards.
    void ShowBook(const BookContents& book);
    void SetView(View view);
    View GetView() const { return m_view; }
    const BookPagination& GetBook() const { return m_book; }

    /// Brings it into sight; false, and no change, when the book has no such sheet or page.
    bool Select(const Selection& selection);
    void Unselect();
    const Selection& GetSelection() const { return m_selection; }
    bool CanStep(Step step) const { return GetTarget(step) >= 0; }
    void GoTo(Step step);
    /// The first slot in sight.
    long GetFirstSlot() const { return m_first; }

    // accessibility::Items: a row for each sheet, or for each page.
    int GetAccessibleRowCount() const override;
    accessibility::Item GetAccessibleItem(int row, int column) const override;
    std::pair<int, int> GetAccessibleVisibleRows() const override;
    int GetAccessibleCurrentRow() const override { return static_cast<int>(GetCurrentStep()); }

private:
    // The user's steps count from 0, with the cover's sheet first.
    long GetStepCount() const;
    Selection GetStep(long step) const;
    /// That of a sheet or page of the view.
    long FindStep(long number) const;
    /// -1 when none of them is selected.
    long GetCurrentStep() const;
    /// -1 when the user cannot go there.
    long GetTarget(Step step) const;

    long GetSlot(const Selection& selection) const;
    int GetSlotsInSight() const;
    void ScrollTo(long slot);
    /// The left edge of a slot, which may lie out of sight.
    int GetLeft(long slot) const;
    int GetTop(View line) const;
    wxRect GetRect(const Selection& selection) const;
    wxString Describe(const Selection& selection) const;

    void OnPaint(wxPaintEvent&);
    void DrawSheets(wxDC& dc) const;
    void DrawSheet(wxDC& dc, const InsertPagination& run, long sheet, const wxRect& box) const;
    void DrawPages(wxDC& dc) const;
    void OnKeyDown(wxKeyEvent& event);
    void OnMouse(wxMouseEvent& event);

    const std::function<void()> m_selected;
    BookContents m_contents;
    BookPagination m_book;
    View m_view = View::Sheets;
    Selection m_selection;
    long m_first = 0;
    /// Where the drag began, or has last moved the strip.
    int m_dragX = 0;
    wxScrollBar* m_scroll;
};
