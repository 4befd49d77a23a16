/*
 * Extends the toolkit's list with fitted column titles, cell geometry and an interface for screen
 * readers. Before the rows are painted, AdjustHeaders shortens titles to the column widths and
 * keeps each whole title next to the shown one in m_titles, which is indexed by column. That index
 * has to match the columns, so the whole titles are put back before a column is inserted or
 * deleted. Changes of rows and selection are announced for the child window that draws the rows,
 * and the rectangles given to screen readers use that window's coordinates.
 */
#include "CNListCtrl.h"

#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/widgets/PageWheel.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"

#include <algorithm>

namespace
{
/// What the header keeps free on both sides of a title.
constexpr int kTitleMargins = 10;
}  // namespace

CNListCtrl::CNListCtrl(wxWindow* parent, int id, const wxPoint& pos, const wxSize& size, long style)
    : wxListCtrl(parent, id, pos, size, style & wxBORDER_MASK ? style : style | wxBORDER_SIMPLE)
{
    accessibility::Expose(GetRowsWindow(), accessibility::Role::Table, nullptr, this);
    accessibility::SetSpeakingPart(this, GetRowsWindow());
    for (wxWindow* part : GetChildren())
        ScrollPageWhenWhole(this, part);
    GetRowsWindow()->Bind(wxEVT_PAINT, [this](wxPaintEvent& event) { OnPaint(event); });
    // The toolkit would begin with the second row, and do nothing before the new window has the focus.
    GetRowsWindow()->Bind(wxEVT_CHAR, [this](wxKeyEvent& event) {
        // Gives the first row the focus state alone; it is not selected yet.
        if (GetAccessibleCurrentRow() < 0 && GetItemCount() > 0)
            SetItemState(0, wxLIST_STATE_FOCUSED, wxLIST_STATE_FOCUSED);
        const int row = GetAccessibleCurrentRow();
        // Down with nothing selected chooses the current row instead of moving on: with the focus
        // on row 0, the first press selects row 0 and the next one goes to row 1.
        const bool begins = PlainKeyCode(event) == WXK_DOWN && !event.HasModifiers() && row >= 0 &&
                            GetSelectedItemCount() == 0;
        // A key that was used here must not reach the toolkit as well, or it would move a row
        // further.
        event.Skip(!begins);
        if (begins) PressAccessibleItem(row, 0);
    });
}

void CNListCtrl::CreateListCtrlHeaders(const wxArrayString& titles, const wxArrayInt& widths,
                                       int defaultWidth)
{
    for (size_t col = 0; col < titles.size(); ++col) {
        // Widths may be fewer than titles: three titles with widths 80 and 0 and a default of 60
        // give 80, 60 and 60.
        const int width = col < widths.size() && widths[col] > 0 ? widths[col] : defaultWidth;
        wxListItem column;
        column.SetText(titles[col]);
        column.SetAlign(wxLIST_FORMAT_LEFT);
        if (width != -1) column.SetWidth(width);
        InsertColumn(col, column);
    }
}

long CNListCtrl::DoInsertColumn(long col, const wxListItem& info)
{
    RestoreTitles();
    return wxListCtrl::DoInsertColumn(col, info);
}

bool CNListCtrl::DeleteColumn(int col)
{
    RestoreTitles();
    return wxListCtrl::DeleteColumn(col);
}

void CNListCtrl::SetItemCount(long count)
{
    wxListCtrl::SetItemCount(count);
    accessibility::Announce(GetRowsWindow(), accessibility::Change::Rows);
}

// Has to run while the indices in m_titles still fit the columns; afterwards a record could be
// compared with its neighbour's title. The next paint shortens the titles again.
void CNListCtrl::RestoreTitles()
{
    // A title that the owner has replaced counts as its own original, so it is left alone here.
    for (size_t col = 0; col < m_titles.size(); ++col)
        if (GetOriginalColumnText(col) != GetColumnText(col)) SetColumnText(col, m_titles[col].whole);
    m_titles.clear();
}

wxString CNListCtrl::GetColumnText(long col) const
{
    wxListItem column;
    column.SetMask(wxLIST_MASK_TEXT);
    return col >= 0 && col < GetColumnCount() && GetColumn(col, column) ? column.GetText() : wxString();
}

void CNListCtrl::SetColumnText(long col, const wxString& text)
{
    wxListItem column;
    column.SetText(text);
    SetColumn(col, column);
}

wxString CNListCtrl::GetOriginalColumnText(long col) const
{
    // A title other than the one that was put there has been set by the owner since.
    const wxString shown = GetColumnText(col);
    // A negative column becomes a huge number in the cast and fails the comparison, so m_titles is
    // not read for it.
    const bool known = static_cast<size_t>(col) < m_titles.size() && m_titles[col].shown == shown;
    return known ? m_titles[col].whole : shown;
}

// Starts from the whole title each time, so that a widened column gets back what was cut off.
// OnPaint calls this and repaints after a change; since a title that already fits is not set
// again, the second pass returns false and the repainting ends.
bool CNListCtrl::AdjustHeaders()
{
    bool changed = false;
    m_titles.resize(GetColumnCount());
    for (int col = 0; col < GetColumnCount(); ++col) {
        const wxString whole = GetOriginalColumnText(col);
        wxString shown = whole;
        UIText::GetDottedText(shown, GetColumnWidth(col) - kTitleMargins, this);
        m_titles[col] = {whole, shown};
        if (shown == GetColumnText(col)) continue;
        SetColumnText(col, shown);
        changed = true;
    }
    return changed;
}

wxString CNListCtrl::GetColumnItemText(long row, long col) const
{
    // Uses the accessible column count, which is at least 1, so column 0 also gives the text of a
    // list without columns.
    const bool exists = row >= 0 && row < GetItemCount() && col >= 0 && col < GetAccessibleColumnCount();
    return exists ? GetItemText(row, col) : wxString();
}

int CNListCtrl::GetColumnFromXPos(int x) const
{
    // The left edge of the first column, negative once the list is scrolled to the right. Scrolled
    // by 20 with columns of 50 and 80, the edges are at 30 and 110, so x = 40 is in column 1.
    int edge = CalcScrolledPosition(wxPoint(0, 0)).x;
    for (int col = 0; col < GetColumnCount(); ++col) {
        edge += GetColumnWidth(col);
        if (x < edge) return col;
    }
    return GetColumnCount();
}

void CNListCtrl::GetCellPos(int row, int col, wxPoint& pt) const
{
    wxRect rect;
    // For a row that doesn't exist the rectangle stays empty at 0, 0, and the position is counted
    // from there.
    if (row >= 0 && row < GetItemCount()) GetItemRect(row, rect);
    pt = rect.GetPosition();
    // A column beyond the last gives the right end of the columns.
    for (int before = 0; before < std::min(col, GetColumnCount()); ++before)
        pt.x += GetColumnWidth(before);
    pt.x = std::max(0, pt.x);
}

void CNListCtrl::OnPaint(wxPaintEvent& event)
{
    // Lets the toolkit paint the rows once this handler is done.
    event.Skip();
    // The repaint is put off until the current paint event has been handled.
    if (AdjustHeaders()) CallAfter([this] { Refresh(); });
    if (m_bSendPaintingEvent) SendCommand(this, wxEVT_COMMAND_LISTCTRL_PAINTING);
}

bool CNListCtrl::TryBefore(wxEvent& event)
{
    // Here, because the owner's handlers need not pass these on.
    const wxEventType type = event.GetEventType();
    if (type == wxEVT_LIST_ITEM_SELECTED || type == wxEVT_LIST_ITEM_DESELECTED ||
        type == wxEVT_LIST_ITEM_FOCUSED)
        accessibility::Announce(GetRowsWindow(), accessibility::Change::Selection);
    if (type == wxEVT_LIST_INSERT_ITEM || type == wxEVT_LIST_DELETE_ITEM ||
        type == wxEVT_LIST_DELETE_ALL_ITEMS)
        accessibility::Announce(GetRowsWindow(), accessibility::Change::Rows);
    // The announcements don't consume the event; it goes on to the usual handlers.
    return wxListCtrl::TryBefore(event);
}

int CNListCtrl::GetAccessibleColumnCount() const
{
    return std::max(1, GetColumnCount());
}

accessibility::Item CNListCtrl::GetAccessibleItem(int row, int column) const
{
    accessibility::Item item{accessibility::Role::Cell, GetColumnItemText(row, column), 0, {}};
    if (GetItemState(row, wxLIST_STATE_SELECTED)) item.states = accessibility::kSelected;
    // The toolkit counts from the top of the header.
    GetSubItemRect(row, InReportView() && GetColumnCount() > 0 ? column : wxLIST_GETSUBITEMRECT_WHOLEITEM,
                   item.rect);
    // From the list's coordinates to those of the rows window, which lies below the header.
    item.rect.Offset(-GetRowsWindow()->GetPosition());
    // A cell that is scrolled out of view ends with an empty rectangle.
    item.rect.Intersect(GetRowsWindow()->GetClientRect());
    return item;
}

int CNListCtrl::GetAccessibleCurrentRow() const
{
    return GetNextItem(-1, wxLIST_NEXT_ALL, wxLIST_STATE_FOCUSED);
}

// Makes the row the only selected one and the current one, also in a list that allows several. The
// selected rows are collected first, so deselecting them doesn't disturb the search for the next.
bool CNListCtrl::PressAccessibleItem(int row, int)
{
    for (const int other : GetAccessibleSelectedRows())
        if (other != row) SetItemState(other, 0, wxLIST_STATE_SELECTED);
    constexpr long kChosen = wxLIST_STATE_SELECTED | wxLIST_STATE_FOCUSED;
    EnsureVisible(row);
    return SetItemState(row, kChosen, kChosen);
}

std::pair<int, int> CNListCtrl::GetAccessibleVisibleRows() const
{
    if (!InReportView()) return Items::GetAccessibleVisibleRows();
    // One more than a page: the rows at the edges may show in part.
    return {GetTopItem(), GetTopItem() + GetCountPerPage() + 1};
}

std::vector<int> CNListCtrl::GetAccessibleSelectedRows() const
{
    std::vector<int> rows;
    for (long row = -1; (row = GetNextItem(row, wxLIST_NEXT_ALL, wxLIST_STATE_SELECTED)) != -1;)
        rows.push_back(row);
    return rows;
}

// In the coordinates of the rows window, like the cells, so a title has a negative y: under a
// header 24 high it reaches from -24 to 0.
wxRect CNListCtrl::GetAccessibleTitleRect(int column) const
{
    if (!HasHeader() || column >= GetColumnCount()) return {};
    const wxWindow& rows = *GetRowsWindow();
    const int height = rows.GetPosition().y;
    int left = CalcScrolledPosition(wxPoint(0, 0)).x;
    for (int before = 0; before < column; ++before)
        left += GetColumnWidth(before);
    // The product of two rectangles is their intersection; it cuts off what is scrolled out at the
    // sides.
    return wxRect(left, -height, GetColumnWidth(column), height) *
           wxRect(0, -height, rows.GetClientSize().x, height);
}

// Sends the event of a click on the title, so the owner's handler for sorting or the like runs as
// it would for the mouse.
void CNListCtrl::PressAccessibleTitle(int column)
{
    if (!HasHeader()) return;
    wxListEvent click(wxEVT_LIST_COL_CLICK, GetId());
    click.SetEventObject(this);
    click.SetColumn(column);
    HandleWindowEvent(click);
}
