/*
 * Measures, lays out and paints a table whose names and titles stay fixed over a scrolling body.
 * MeasureTexts derives the row height and the preferred widths from the font and the texts;
 * UpdateGeometry turns them into actual widths and the virtual size, so it has to run after them.
 * GetCellRect and FindPlace translate between cells and client coordinates, with the scrolling
 * counted in, and the painting methods and tips build on the first. OnPaint works out which rows
 * and columns are in view, so that GetCell is asked for these alone, and the fixed parts go on top
 * last.
 */
#include "JPSummaryUI.h"
#include "jp/jobproperties/ui/drawing/CNArrowBitmap.h"
#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/framework/UIContainer_X.h"
#include "jp/platform/gtk/Look.h"

#include <algorithm>

#include <wx/dcclient.h>

using platform::LookColor;

namespace
{
constexpr int kRowPadding = 8;
constexpr int kNarrowestColumn = 120;
/// For the sake of its title; a column that has the room grows further.
constexpr int kWidestColumn = 220;
// What the boundary between names and values leaves to each side.
constexpr int kLeastOfNames = 20;
constexpr int kLeastOfValues = 30;
constexpr int kArrowBox = 10;
// Kept free at the right of a value, beyond the padding, so that its text stays clear of the mark.
// In a cell 120 wide that starts at 0, the text ends at 100 and the mark's box begins at 105.
constexpr int kMarkRoom = 14;

// As wxColour takes them.
constexpr unsigned long kRule = 0xAAAAAA;
// wxColour reads such a number as 0xBBGGRR. These are greys with three equal bytes, so the order
// makes no difference; for a real colour it would.
constexpr unsigned long kLightRule = 0xE4E4E4;
constexpr unsigned long kGroupRow = 0xF0F0F0;
constexpr unsigned long kArrow = 0x646464;

void Fill(wxDC& dc, const wxRect& rect, unsigned long color)
{
    CUPaintDC::FillSolidRect(&dc, rect, wxColour(color));
}

void DrawRuleBelow(wxDC& dc, const wxRect& rect, unsigned long color)
{
    // GetBottom is the last line of pixels inside the rectangle: 23 for one of height 24 at 0. The
    // rule thus belongs to its own cell, and painting the next row does not cover it.
    Fill(dc, {rect.x, rect.GetBottom(), rect.width, 1}, color);
}

void DrawRuleAfter(wxDC& dc, const wxRect& rect, unsigned long color)
{
    Fill(dc, {rect.GetRight(), rect.y, 1, rect.height}, color);
}

wxRect Inset(const wxRect& rect, int left, int right)
{
    return {rect.x + left, rect.y, rect.width - left - right, rect.height};
}

/// In one line, shortened to the room.
void DrawLine(wxDC& dc, wxString text, const wxRect& room, wxSystemColour color = wxSYS_COLOUR_WINDOWTEXT)
{
    // After the padding, the mark and an icon a narrow cell may have no room left, even a negative
    // one.
    if (text.empty() || room.width <= 0) return;
    text.Replace("\n", " ");
    // Shortens the text in place. The font must already be set in the DC, as the text is measured
    // and drawn with it.
    UIText::GetDottedText(dc, text, room.width);
    dc.SetTextForeground(LookColor(color));
    dc.DrawText(text, room.x, room.y + (room.height - dc.GetCharHeight()) / 2);
}

/// At the left of the room; the answer is what remains of that.
wxRect DrawIcon(wxDC& dc, CommonBitmap picture, const wxRect& room)
{
    constexpr int kGap = 4;
    const wxBitmap& icon = SharedBitmaps::GetCommonBitmap(picture);
    dc.DrawBitmap(icon, room.x, room.y + (room.height - icon.GetHeight()) / 2, true);
    // A picture 16 wide takes 20 from the left of the room, so the text that follows starts after
    // the gap.
    return Inset(room, icon.GetWidth() + kGap, 0);
}

void DrawArrow(wxDC& dc, ArrowDirection direction, int lines, int x, const wxRect& row)
{
    dc.SetPen(wxColour(kArrow));
    CNArrowBitmap::DrawArrow(dc, direction, {kArrowBox, kArrowBox}, lines,
                             {x, row.y + (row.height - kArrowBox) / 2});
}

void DrawMark(wxDC& dc, JPSummaryUI::Mark mark, const wxRect& cell)
{
    using Mark = JPSummaryUI::Mark;
    // A 4 by 4 square for a field sits 3 from this edge, which centres it in the 10 that an arrow
    // takes. Mark::None passes both tests below and draws nothing.
    const int x = cell.GetRight() - kMarkRoom;
    if (mark == Mark::List || mark == Mark::Dialog)
        DrawArrow(dc, mark == Mark::List ? kArrowDown : kArrowRight, 4, x, cell);
    else if (mark == Mark::Field)
        Fill(dc, wxRect(x + 3, cell.y + cell.height / 2 - 2, 4, 4), kArrow);
}
}  // namespace

// ---------------------------------------------------------------------- Geometry

int JPSummaryUI::GetRowHeight() const
{
    return GetCharHeight() + kRowPadding;
}

void JPSummaryUI::MeasureTexts()
{
    m_rowHeight = GetRowHeight();
    const bool titled =
        std::any_of(m_titles.begin(), m_titles.end(), [](auto& title) { return !title.empty(); });
    m_titlesHeight = titled ? m_rowHeight + kPadding : 0;
    // One vertical step is exactly one row. OnPaint and EnsureVisible depend on that: the view
    // start counts rows, and the first row in view is never cut off by the titles.
    SetScrollRate(UIContainer_X::kScrollStep, m_rowHeight);

    wxArrayString names;
    for (const Group& group : m_groups) {
        names.push_back(group.group.value);
        for (const KeyValue& setting : group.settings)
            names.push_back(setting.value);
    }
    // The names of closed groups are measured too, so folding a group does not change the width of
    // the column.
    m_bestNamesWidth = kNameIndent + UIText::GetStringsMaxWidth(names, this) + 2 * kPadding;
    const auto titleAt = [this](size_t column) -> const wxString& { return m_titles[column]; };
    // The mark's room is reserved on both sides. A title of 60 needs 100 and gets the least, 120;
    // one of 200 needs 240, is held to 220 and may be shortened.
    const int title = UIText::GetStringsMaxWidth(m_titles.size(), titleAt, this) + 2 * (kPadding + kMarkRoom);
    m_bestColumnWidth = std::clamp(title, kNarrowestColumn, kWidestColumn);
    // wxWidgets keeps the best size once it has been computed; without this call
    // DoGetBestClientSize would not be asked again.
    InvalidateBestSize();
}

void JPSummaryUI::UpdateGeometry()
{
    // FitColumns divides by the number of columns, so it must not run without any.
    if (m_titles.empty()) return;
    const int width = GetClientSize().x;
    FitColumns(width);
    // The bar at the side, which has just come or gone, changes the room.
    if (GetClientSize().x != width) FitColumns(GetClientSize().x);
}

void JPSummaryUI::FitColumns(int width)
{
    // With a width of 600 and names that need 400, the names get 300. Three columns then have 100
    // each, less than the 120 they need at least, so the table becomes 660 wide and scrolls
    // sideways. A single column just takes the 300 that are left.
    const int wanted = m_chosenNamesWidth > 0 ? m_chosenNamesWidth : std::min(m_bestNamesWidth, width / 2);
    // The lower limit is applied last and wins in a very narrow window.
    m_namesWidth = std::max(kLeastOfNames, std::min(wanted, width - kLeastOfValues));
    m_columnWidth =
        std::max(GetColumnCount() > 1 ? m_bestColumnWidth : 1, (width - m_namesWidth) / GetColumnCount());
    // The titles take the place of whole rows, or the last row could not be reached.
    const int rows = GetAccessibleRowCount() + (m_titlesHeight + m_rowHeight - 1) / m_rowHeight;
    // Rounded up: titles of 30 over rows of 24 count as two rows. Setting the size can show or
    // hide a scroll bar, which is why UpdateGeometry compares the width afterwards.
    SetVirtualSize(m_namesWidth + GetColumnCount() * m_columnWidth, rows * m_rowHeight);
}

wxSize JPSummaryUI::DoGetBestClientSize() const
{
    constexpr int kBestRows = 20;
    return {m_bestNamesWidth + kWidestColumn,
            m_titlesHeight + std::min(GetAccessibleRowCount(), kBestRows) * m_rowHeight};
}

int JPSummaryUI::GetRowsPerPage() const
{
    // Whole rows only, but at least one, which also keeps the limits in EnsureVisible in order.
    return std::max(1, (GetClientSize().y - m_titlesHeight) / m_rowHeight);
}

wxRect JPSummaryUI::GetCellRect(const Place& place) const
{
    // For kNames or kTitles, both -1, the position computed here is meaningless along that axis;
    // the two lines below replace it with the fixed place, which ignores the scrolling.
    wxRect rect(CalcScrolledPosition(
                    {m_namesWidth + place.column * m_columnWidth, m_titlesHeight + place.row * m_rowHeight}),
                wxSize(m_columnWidth, m_rowHeight));
    if (place.column == kNames) rect = {0, rect.y, m_namesWidth, rect.height};
    if (place.row == kTitles) rect = {rect.x, 0, rect.width, m_titlesHeight};
    return rect;
}

std::optional<JPSummaryUI::Place> JPSummaryUI::FindPlace(const wxPoint& point) const
{
    const wxPoint inCells = CalcUnscrolledPosition(point) - wxPoint(m_namesWidth, m_titlesHeight);
    // The fixed parts are tested with the unscrolled point, since they do not move. With titles of
    // 30, rows of 24 and two rows scrolled away, a point at 60 gives (60 + 48 - 30) / 24, row 3.
    const Place place{point.y < m_titlesHeight ? kTitles : inCells.y / m_rowHeight,
                      point.x < m_namesWidth ? kNames : inCells.x / m_columnWidth};
    if (place.row >= GetAccessibleRowCount() || place.column >= GetColumnCount()) return std::nullopt;
    return place;
}

void JPSummaryUI::EnsureVisible(const Place& place)
{
    wxPoint start = GetViewStart();
    // Moves no further than needed. With 11 rows to a page and the view at 0, row 15 brings it to
    // 5, where that row is the last whole one.
    start.y = std::clamp(start.y, place.row - GetRowsPerPage() + 1, place.row);
    if (place.column != kNames) {
        const int left = place.column * m_columnWidth;
        // How far the view must be scrolled for the right edge to show: column 2 of width 120
        // beside 300 of room gives 240 + 120 - 300 = 60. That is rounded up to whole steps, but
        // the left edge has priority when the column is wider than the room.
        const int hidden = left + m_columnWidth - (GetClientSize().x - m_namesWidth);
        start.x = std::min(
            std::max(start.x, (hidden + UIContainer_X::kScrollStep - 1) / UIContainer_X::kScrollStep),
            left / UIContainer_X::kScrollStep);
    }
    Scroll(start);
}

// ---------------------------------------------------------------------- Texts

String JPSummaryUI::GetText(const Place& place) const
{
    // The row must exist in m_rows, or be kTitles, which is handled before anything is indexed.
    // The corner of names and titles has no text.
    if (place.row == kTitles) return place.column == kNames ? String() : m_titles[place.column];
    const Row& row = m_rows[place.row];
    const Group& group = m_groups[row.group];
    if (place.column == kNames) return row.IsGroup() ? group.group.value : group.settings[row.setting].value;
    return row.IsGroup() ? String() : GetCell(row.group, row.setting, place.column).text;
}

/// The names in a closed group, and whatever may have been shortened.
wxString JPSummaryUI::GetTip(const Place& place) const
{
    if (place.row != kTitles && m_rows[place.row].IsGroup()) {
        const Group& group = m_groups[m_rows[place.row].group];
        wxString names;
        for (const KeyValue& setting : group.settings)
            names << (names.empty() ? "" : "\n") << setting.value;
        return group.open ? wxString() : names;
    }
    const wxString text = GetText(place);
    // The 36 added are the insets of a name. A name of 170 in a column of 200 makes 206 and gets a
    // tip; one that only just fits gets it as well.
    return GetTextExtent(text).x + kNameIndent + kPadding >= GetCellRect(place).width ? text : wxString();
}

// ---------------------------------------------------------------------- Drawing

void JPSummaryUI::OnPaint(wxPaintEvent&)
{
    // Made before the early return, because wxWidgets expects a paint handler to create one even
    // if it draws nothing. It is not prepared for scrolling: GetCellRect already subtracts that,
    // and doing both would shift the cells twice.
    wxPaintDC dc(this);
    if (m_titles.empty()) return;
    const wxPoint scrolled = CalcUnscrolledPosition({0, 0});
    const int firstColumn = scrolled.x / m_columnWidth;
    const int lastColumn =
        std::min(GetColumnCount() - 1, (scrolled.x + GetClientSize().x - m_namesWidth) / m_columnWidth);
    const int firstRow = scrolled.y / m_rowHeight;
    // One row more than fits whole, for the one cut off at the bottom.
    const int endRow = std::min(GetAccessibleRowCount(), firstRow + GetRowsPerPage() + 1);

    for (int row = firstRow; row < endRow; ++row)
        m_rows[row].IsGroup() ? DrawGroup(dc, row) : DrawSetting(dc, row, firstColumn, lastColumn);
    // Before the titles, so that they cover the frame of a current row that has scrolled up
    // beneath them.
    if (HasFocus() && !m_rows.empty()) DrawFocus(dc);
    if (m_titlesHeight > 0) DrawTitles(dc, firstColumn, lastColumn);
}

void JPSummaryUI::DrawTitles(wxDC& dc, int firstColumn, int lastColumn) const
{
    const wxRect all(0, 0, GetClientSize().x, m_titlesHeight);
    CUPaintDC::FillSolidRect(&dc, all, GetBackgroundColour());
    dc.SetFont(VYXFont_DefaultBold());
    for (int column = firstColumn; column <= lastColumn; ++column) {
        const wxRect cell = GetCellRect({kTitles, column});
        wxRect room = Inset(cell, kPadding, kPadding);
        if (NeedsRerip(column)) room = DrawIcon(dc, CommonBitmap::Rerip, room);
        DrawLine(dc, m_titles[column], room);
        DrawRuleAfter(dc, cell, kLightRule);
    }
    // The corner comes after the titles of the columns, to cover one that has scrolled partly
    // under it; the rule below comes last, to run across both.
    const wxRect corner = GetCellRect({kTitles, kNames});
    CUPaintDC::FillSolidRect(&dc, corner, GetBackgroundColour());
    DrawRuleAfter(dc, corner, kRule);
    DrawRuleBelow(dc, all, kRule);
}

void JPSummaryUI::DrawGroup(wxDC& dc, int row) const
{
    const Group& group = m_groups[m_rows[row].group];
    // The rectangle of the names stays at 0, so a group's row spans the window and does not move
    // sideways.
    wxRect rect = GetCellRect({row, kNames});
    rect.width = GetClientSize().x;
    Fill(dc, rect, kGroupRow);
    DrawRuleBelow(dc, rect, kLightRule);
    DrawArrow(dc, group.open ? kArrowDown : kArrowRight, 5, kPadding, rect);
    dc.SetFont(VYXFont_DefaultBold());
    DrawLine(dc, group.group.value, Inset(rect, kTitleIndent, kPadding));
}

void JPSummaryUI::DrawSetting(wxDC& dc, int row, int firstColumn, int lastColumn) const
{
    dc.SetFont(GetFont());
    for (int column = firstColumn; column <= lastColumn; ++column) {
        const Cell cell = GetCell(m_rows[row].group, m_rows[row].setting, column);
        const wxRect rect = GetCellRect({row, column});
        wxRect room = Inset(rect, kPadding, kPadding + kMarkRoom);
        if (cell.locked) room = DrawIcon(dc, CommonBitmap::SmallLock, room);
        DrawLine(dc, cell.text, room);
        DrawMark(dc, cell.mark, rect);
        DrawRuleAfter(dc, rect, kLightRule);
        DrawRuleBelow(dc, rect, kLightRule);
    }
    // Over the column that has scrolled beneath it.
    const wxRect name = GetCellRect({row, kNames});
    CUPaintDC::FillSolidRect(&dc, name, GetBackgroundColour());
    DrawLine(dc, GetText({row, kNames}), Inset(name, kNameIndent, kPadding));
    DrawRuleBelow(dc, name, kLightRule);
    DrawRuleAfter(dc, name, kRule);
}

void JPSummaryUI::DrawFocus(wxDC& dc) const
{
    wxRect rect = GetCellRect(m_current);
    if (m_rows[m_current.row].IsGroup())
        rect = {0, rect.y, GetClientSize().x, rect.height};
    else if (rect.x < m_namesWidth)
        rect = Inset(rect, m_namesWidth - rect.x, 0);
    if (rect.IsEmpty()) return;
    dc.SetPen(LookColor(wxSYS_COLOUR_HIGHLIGHT));
    dc.SetBrush(*wxTRANSPARENT_BRUSH);
    dc.DrawRectangle(rect);
}
