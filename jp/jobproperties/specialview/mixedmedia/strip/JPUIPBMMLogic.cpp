/*
 * Shows a book as two lines of boxes, sheets and pages, in which the user steps, scrolls and
 * drags. Places are counted in slots: a page takes one, a sheet of the body two, and
 * BookPagination turns numbers into slots and back. ShowBook and SetView paginate first and scroll
 * afterwards, because ScrollTo limits m_first by the new slot count. Keys go through GoTo,
 * GetTarget and GetStep to Select, which scrolls if needed and reports through m_selected.
 * Painting and the rows for screen readers are worked out on demand from m_first, m_view and
 * m_selection.
 */
#include "JPUIPBMMLogic.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"

#include <climits>

#include <wx/dcbuffer.h>
#include <wx/scrolbar.h>

namespace
{
constexpr int kSlotWidth = 48;
// A front and a back, so that a sheet lines up with its two pages in the other line.
constexpr int kSheetWidth = 2 * kSlotWidth;
constexpr int kLineHeight = 60;
constexpr int kSecondLine = 64;
constexpr int kHeight = kSecondLine + kLineHeight;
constexpr int kGapAfterCover = 12;
constexpr int kFold = 10;

const wxColour kOutline(200, 200, 200);
const wxColour kBlankSide(122, 122, 122);
const wxColour kInserted(255, 255, 0);
const wxColour kSelected(25, 230, 255);
const wxColour kRibbon(206, 154, 119);

/// A bookmark at the top of the page.
void DrawChapterMark(wxDC& dc, const wxRect& box)
{
    const wxDCPenChanger pen(dc, wxPen(kRibbon.ChangeLightness(70)));
    const wxDCBrushChanger brush(dc, kRibbon);
    const wxPoint corners[] = {{0, 0}, {9, 0}, {9, 18}, {4, 13}, {0, 18}};
    dc.DrawPolygon(std::size(corners), corners, box.x + 4, box.y);
}

/// A folded corner stands for print on both sides.
void DrawFoldedSheet(wxDC& dc, const wxRect& box)
{
    const wxPoint corners[] = {
        {kFold, 0}, {box.width - 1, 0}, {box.width - 1, box.height - 1}, {0, box.height - 1}, {0, kFold}};
    dc.DrawPolygon(std::size(corners), corners, box.x, box.y);
    // Together with the slanted edge of the polygon these two lines make the triangle of the flap.
    dc.DrawLine(box.x + kFold, box.y, box.x + kFold, box.y + kFold);
    dc.DrawLine(box.x, box.y + kFold, box.x + kFold, box.y + kFold);
}
}  // namespace

JPUIPBMMLogic::JPUIPBMMLogic(wxWindow* parent, std::function<void()> selected)
    : wxWindow(parent, wxID_ANY, wxDefaultPosition, wxSize(-1, kHeight), wxFULL_REPAINT_ON_RESIZE),
      m_selected(std::move(selected)),
      m_scroll(new wxScrollBar(parent, wxID_ANY))
{
    // The wxAutoBufferedPaintDC in OnPaint needs this style; OnPaint then has to clear the
    // background itself.
    SetBackgroundStyle(wxBG_STYLE_PAINT);
    SetBackgroundColour(parent->GetBackgroundColour());
    accessibility::Expose(this, accessibility::Role::List, nullptr, this);
    m_scroll->DisableFocusFromKeyboard();

    Bind(wxEVT_PAINT, &JPUIPBMMLogic::OnPaint, this);
    Bind(wxEVT_KEY_DOWN, &JPUIPBMMLogic::OnKeyDown, this);
    Bind(wxEVT_LEFT_DOWN, &JPUIPBMMLogic::OnMouse, this);
    Bind(wxEVT_MOTION, &JPUIPBMMLogic::OnMouse, this);
    Bind(wxEVT_SIZE, [this](wxSizeEvent& event) {
        event.Skip();
        // A new width changes how many slots fit, so the limit of m_first and the scroll bar are
        // worked out again.
        ScrollTo(m_first);
    });
    for (const auto type : {wxEVT_SET_FOCUS, wxEVT_KILL_FOCUS})
        Bind(type, [this](wxFocusEvent& event) {
            event.Skip();
            Refresh();
        });
    for (const auto type : {wxEVT_SCROLL_THUMBTRACK, wxEVT_SCROLL_CHANGED})
        m_scroll->Bind(type, [this](wxScrollEvent& event) { ScrollTo(event.GetPosition()); });
}

void JPUIPBMMLogic::ShowBook(const BookContents& book)
{
    // Kept because SetView paginates the same contents again.
    m_contents = book;
    m_book.Paginate(m_contents, m_view == View::Pages);
    m_selection = {};
    ScrollTo(m_first);
    accessibility::Announce(this, accessibility::Change::Rows);
    m_selected();
}

// The selection survives because it is held as a number. Its slot may change, since the page view
// splits the cover and puts the back behind the body.
void JPUIPBMMLogic::SetView(View view)
{
    if (view == m_view) return;
    m_view = view;
    m_book.Paginate(m_contents, m_view == View::Pages);
    ScrollTo(m_first);
    const Selection selection = m_selection;
    // Select brings the old selection into sight and reports it. With nothing selected it returns
    // false and the report is made here, so m_selected is called once either way.
    if (!Select(selection)) m_selected();
    accessibility::Announce(this, accessibility::Change::Rows);
}

// ---------------------------------------------------------------------- Steps

long JPUIPBMMLogic::GetStepCount() const
{
    return m_view == View::Pages ? m_contents.GetPageCount() : m_book.GetSheetCount();
}

JPUIPBMMLogic::Selection JPUIPBMMLogic::GetStep(long step) const
{
    // A cover that is numbered last still comes first in the steps: with 5 sheets, steps 0 to 4
    // give the sheets 5, 1, 2, 3, 4.
    if (m_view == View::Pages || !m_contents.coverLast) return {m_view, step + 1};
    return {m_view, step == 0 ? m_book.GetSheetCount() : step};
}

long JPUIPBMMLogic::FindStep(long number) const
{
    if (m_view == View::Pages || !m_contents.coverLast) return number - 1;
    // Reverses GetStep: of 5 sheets, 5 % 5 gives step 0 and 3 % 5 gives step 3. The book must have
    // sheets, as their count is the divisor.
    return number % m_book.GetSheetCount();
}

long JPUIPBMMLogic::GetCurrentStep() const
{
    // A selection of the other kind counts as none, for example a page that is still selected in
    // the sheet view.
    return m_selection.kind == m_view && m_selection.number > 0 ? FindStep(m_selection.number) : -1;
}

long JPUIPBMMLogic::GetTarget(Step step) const
{
    const long current = GetCurrentStep();
    const long last = GetStepCount() - 1;
    switch (step) {
        case Step::First:
            // In an empty book `last` is -1, and so is the result.
            return current == 0 ? -1 : std::min(last, 0L);
        case Step::Previous:
            return current - 1 >= 0 ? current - 1 : -1;
        case Step::Next:
            return current >= 0 && current < last ? current + 1 : -1;
        case Step::Last:
            return current == last ? -1 : last;
    }
    return -1;
}

void JPUIPBMMLogic::GoTo(Step step)
{
    if (const long target = GetTarget(step); target >= 0) Select(GetStep(target));
}

bool JPUIPBMMLogic::Select(const Selection& selection)
{
    // Number 0 means no selection and is not looked up. The slot is found before m_selection
    // changes, so a failed call leaves the old selection in place.
    const long slot = selection.number > 0 ? GetSlot(selection) : -1;
    if (slot < 0) return false;
    m_selection = selection;
    const wxRect rect = GetRect(selection);
    if (rect.x < 0 || rect.GetRight() >= GetClientSize().x) {
        // Dividing by the sheet width gives half the slots that fit, which puts the selection near
        // the middle. At 672 pixels that is 7: slot 50 gives 43, and for a sheet the even slot 42.
        // ScrollTo corrects values beyond either end.
        const long middle = slot - GetClientSize().x / kSheetWidth;
        ScrollTo(selection.kind == View::Sheets ? middle - middle % 2 : middle);
    }
    Refresh();
    accessibility::Announce(this, accessibility::Change::Selection);
    m_selected();
    return true;
}

void JPUIPBMMLogic::Unselect()
{
    m_selection = {};
    Refresh();
    accessibility::Announce(this, accessibility::Change::Selection);
    m_selected();
}

// ---------------------------------------------------------------------- Places

long JPUIPBMMLogic::GetSlot(const Selection& selection) const
{
    return selection.kind == View::Sheets ? m_book.SheetToUIIndex(selection.number)
                                          : m_book.PageToUIIndex(static_cast<int>(selection.number));
}

int JPUIPBMMLogic::GetSlotsInSight() const
{
    // The gap is taken off even when the cover is out of sight, so the count does not depend on
    // m_first: 500 pixels give 488 / 48 = 10 slots. With at least 1, paging still moves the strip
    // in a very narrow window.
    return std::max(1, (GetClientSize().x - kGapAfterCover) / kSlotWidth);
}

void JPUIPBMMLogic::ScrollTo(long slot)
{
    const int sight = GetSlotsInSight();
    const long total = m_book.GetSlotCount();
    // The strip stops when its last slot is in sight: of 25 slots with 10 in sight, m_first is at
    // most 15. A strip that fits stays at 0.
    m_first = std::clamp(slot, 0L, std::max(0L, total - sight));
    m_scroll->SetScrollbar(static_cast<int>(m_first), sight, static_cast<int>(total), sight);
    m_scroll->Show(total > sight);
    Refresh();
}

int JPUIPBMMLogic::GetLeft(long slot) const
{
    // The gap shows while part of the cover is in sight and moves just the slots behind it. With a
    // cover of 4 slots and m_first at 0, slot 4 lies at 192 + 12 = 204.
    const bool behindCover = m_first < m_book.GetCoverSlots() && slot >= m_book.GetCoverSlots();
    const long left = (slot - m_first) * kSlotWidth + (behindCover ? kGapAfterCover : 0);
    // Keeps far slots within 16 bits. A slot 1000 places ahead would lie at 48000 and gets 32767.
    return static_cast<int>(std::clamp<long>(left, SHRT_MIN, SHRT_MAX));
}

int JPUIPBMMLogic::GetTop(View line) const
{
    return line == m_view ? 0 : kSecondLine;
}

wxRect JPUIPBMMLogic::GetRect(const Selection& selection) const
{
    const long slot = GetSlot(selection);
    // Paginate adds the cover first, so a sheet at slot 0 is the cover's, which can be wider than
    // two slots.
    const bool isCover = selection.kind == View::Sheets && slot == 0;
    const int width = selection.kind == View::Pages ? kSlotWidth
                      : isCover                     ? static_cast<int>(m_book.GetCoverSlots()) * kSlotWidth
                                                    : kSheetWidth;
    return {GetLeft(slot), GetTop(selection.kind), width, kLineHeight};
}

// ---------------------------------------------------------------------- Drawing

void JPUIPBMMLogic::OnPaint(wxPaintEvent&)
{
    wxAutoBufferedPaintDC dc(this);
    dc.SetBackground(GetBackgroundColour());
    dc.Clear();
    dc.SetFont(GetFont());
    // DrawSheets and DrawPages rely on this pen and brush; where they need others, changers
    // restore these afterwards.
    dc.SetPen(wxPen(kOutline));
    dc.SetBrush(*wxWHITE_BRUSH);
    DrawSheets(dc);
    DrawPages(dc);
    // Drawn after the boxes, which would otherwise paint over it, and without a fill, which would
    // hide the labels.
    if (m_selection.number > 0) {
        dc.SetPen(wxPen(kSelected, 2));
        dc.SetBrush(*wxTRANSPARENT_BRUSH);
        dc.DrawRectangle(GetRect(m_selection).Deflate(1));
    }
    if (HasFocus()) {
        dc.SetPen(*wxBLACK_PEN);
        CUPaintDC::DrawFocus(&dc, 0, 0, GetClientSize().x - 1, GetClientSize().y - 1);
    }
}

void JPUIPBMMLogic::DrawSheets(wxDC& dc) const
{
    const auto& runs = m_book.GetRuns();
    // FindRun gives -1 for an empty book; the index then becomes 0 and the loop ends at once.
    for (size_t i = std::max(0, m_book.FindRun(m_first)); i < runs.size(); ++i) {
        const InsertPagination& run = *runs[i];
        // When the strip begins on the back of a sheet, the sheet is still drawn whole, with its
        // left edge at -48. For later runs the difference is negative and becomes 0.
        long sheet = run.GetInsideSheetNo(std::max(0L, m_first - run.m_firstSlot));
        for (; sheet < run.GetSheetNums(); ++sheet) {
            const int left = GetLeft(run.m_firstSlot + 2 * sheet);
            // Slots ascend from left to right, so nothing after this one can be in sight.
            if (left >= GetClientSize().x) return;
            const long slots = run.IsCover() ? run.GetNumSlots() : 2;
            DrawSheet(dc, run, run.m_firstSheet + sheet,
                      {left, GetTop(View::Sheets), static_cast<int>(slots) * kSlotWidth, kLineHeight});
        }
    }
}

void JPUIPBMMLogic::DrawSheet(wxDC& dc, const InsertPagination& run, long sheet, const wxRect& box) const
{
    // The color of an insert goes before the folded corner, even if the run is two-sided.
    if (run.IsInsert()) {
        const wxDCBrushChanger brush(dc, kInserted);
        dc.DrawRectangle(box);
    } else if (run.IsTwoSided()) {
        DrawFoldedSheet(dc, box);
    } else {
        dc.DrawRectangle(box);
    }
    wxString label = std::to_wstring(sheet);
    if (run.IsCover()) {
        const wxString cover = UILanguageManager::Localize1(L"Cover");
        label = run.IsInsert() ? cover : label + L" " + cover;
    }
    dc.DrawLabel(label, box, wxALIGN_CENTER);
}

void JPUIPBMMLogic::DrawPages(wxDC& dc) const
{
    const auto& runs = m_book.GetRuns();
    for (size_t i = std::max(0, m_book.FindRun(m_first)); i < runs.size(); ++i) {
        const InsertPagination& run = *runs[i];
        for (long slot = std::max(0L, m_first - run.m_firstSlot); slot < run.GetNumSlots(); ++slot) {
            const wxRect box(GetLeft(run.m_firstSlot + slot), GetTop(View::Pages), kSlotWidth, kLineHeight);
            if (box.x >= GetClientSize().x) return;
            dc.DrawRectangle(box);
            const InsertPagination::Slot side = run.GetSlot(slot);
            // Page 0 marks a side without a page, which gets a dotted inner frame in place of a
            // number.
            if (side.page == 0) {
                const wxDCPenChanger pen(dc, wxPen(kBlankSide, 1, wxPENSTYLE_DOT));
                dc.DrawRectangle(wxRect(box).Deflate(3));
            } else {
                dc.DrawLabel(std::to_wstring(side.page), box, wxALIGN_CENTER);
            }
            if (side.chapterStart) DrawChapterMark(dc, box);
        }
    }
}

// ---------------------------------------------------------------------- Input

void JPUIPBMMLogic::OnKeyDown(wxKeyEvent& event)
{
    switch (PlainKeyCode(event)) {
        case WXK_LEFT:
            return GoTo(Step::Previous);
        case WXK_RIGHT:
            // The first press finds the beginning.
            return GoTo(GetCurrentStep() < 0 ? Step::First : Step::Next);
        case WXK_HOME:
            return GoTo(Step::First);
        case WXK_END:
            return GoTo(Step::Last);
        case WXK_PAGEUP:
            return ScrollTo(m_first - GetSlotsInSight());
        case WXK_PAGEDOWN:
            return ScrollTo(m_first + GetSlotsInSight());
        default:
            event.Skip();
    }
}

void JPUIPBMMLogic::OnMouse(wxMouseEvent& event)
{
    event.Skip();
    if (event.LeftDown()) {
        SetFocus();
        m_dragX = event.GetX();
    }
    // The division drops the fraction, so moves under 48 pixels add up against an unchanged
    // m_dragX. A drag from 300 to 200 scrolls 2 slots ahead and goes on from 200.
    const int slots = (m_dragX - event.GetX()) / kSlotWidth;
    if (!event.Dragging() || !event.LeftIsDown() || slots == 0) return;
    m_dragX = event.GetX();
    ScrollTo(m_first + slots);
}

// ---------------------------------------------------------------------- Screen readers

int JPUIPBMMLogic::GetAccessibleRowCount() const
{
    return static_cast<int>(std::min<long>(GetStepCount(), INT_MAX));
}

std::pair<int, int> JPUIPBMMLogic::GetAccessibleVisibleRows() const
{
    // An empty range, its first above its last, which remains when no row is in sight.
    std::pair rows(GetAccessibleRowCount(), -1);
    // One slot more than fits, since the one at the right edge may be partly visible.
    const long end = std::min(m_book.GetSlotCount(), m_first + GetSlotsInSight() + 1);
    for (long slot = m_first; slot < end; ++slot) {
        const InsertPagination& run = *m_book.GetRuns()[m_book.FindRun(slot)];
        const long number =
            m_view == View::Sheets ? m_book.GetSheetOfSlot(slot) : run.GetSlot(slot - run.m_firstSlot).page;
        if (number == 0) continue;
        const int row = static_cast<int>(FindStep(number));
        rows = {std::min(rows.first, row), std::max(rows.second, row)};
    }
    return rows;
}

wxString JPUIPBMMLogic::Describe(const Selection& selection) const
{
    const auto sheetText = [](long sheet) {
        return UILanguageManager::Localize1(L"Sheet") + L" " + std::to_wstring(sheet);
    };
    const long slot = GetSlot(selection);
    if (selection.kind == View::Pages)
        return UILanguageManager::Localize(L"Page") + L" " + std::to_wstring(selection.number) + L", " +
               sheetText(m_book.GetSheetOfSlot(slot));

    const InsertPagination& run = *m_book.GetRuns()[m_book.FindRun(slot)];
    wxString pages;
    const long first = slot - run.m_firstSlot;
    // Sides without a page are skipped, and a sheet with no page at all is called blank. One with
    // pages 5 and 6 reads like "Sheet 3, Pages 5 6".
    for (long side = first; side < first + (run.IsCover() ? run.GetNumSlots() : 2); ++side)
        if (const int page = run.GetSlot(side).page) pages += L" " + std::to_wstring(page);
    wxString text = sheetText(selection.number);
    if (run.IsCover()) text += L", " + UILanguageManager::Localize1(L"Cover");
    return text + L", " +
           (pages.empty() ? UILanguageManager::Localize(L"Blank")
                          : UILanguageManager::Localize(L"Pages") + pages);
}

accessibility::Item JPUIPBMMLogic::GetAccessibleItem(int row, int) const
{
    const Selection step = GetStep(row);
    // Cut to the window, so a row out of sight has an empty rectangle.
    const wxRect rect = GetRect(step).Intersect(wxRect(GetClientSize()));
    return {accessibility::Role::ListItem, Describe(step),
            row == GetAccessibleCurrentRow() ? accessibility::State::kSelected : 0u, rect};
}
