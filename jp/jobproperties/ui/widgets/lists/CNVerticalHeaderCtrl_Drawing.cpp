/*
 * Measures, scrolls and paints the list, whose rows all have the same height. GetOrigin gives the
 * place of the first row, and painting, hit testing and row rectangles start from it, so they
 * agree whether the scroll bars or the owner move the list. Changes of the content just mark the
 * scroll bars as stale; UpdateScrollBars recalculates them at idle time or when EnsureVisible
 * needs them.
 */
#include "CNVerticalHeaderCtrl.h"
#include "jp/jobproperties/ui/drawing/CNArrowBitmap.h"
#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/platform/gtk/Look.h"

#include <algorithm>

#include <wx/dcclient.h>

using platform::LookColor;

namespace
{
constexpr int kLabelIndent = 26;
constexpr int kMarkIndent = 6;
constexpr int kRightMargin = 6;
constexpr int kRowPadding = 4;
constexpr int kArrowBox = 10;
constexpr int kArrowLines = 5;

// Moves the left edge inwards; the right edge stays.
wxRect Indented(wxRect rect, int indent)
{
    rect.x += indent;
    rect.width -= indent;
    return rect;
}
}  // namespace

void CNVerticalHeaderCtrl::SetSubHeaderFont(const wxFont& font)
{
    SetFont(font);
    // The character height is that of the font just set, so SetFont has to come first.
    m_nRowHeight = GetCharHeight() + kRowPadding;
    OnRowsChanged();
}

int CNVerticalHeaderCtrl::GetTotalWidth() const
{
    int widest = 0;
    for (const CNHeader& header : m_vHeaders) {
        int title = 0;
        // Titles are measured in the header font, the labels below in the window's own font, as
        // they are drawn.
        GetTextExtent(header.m_kvGroup.value, &title, nullptr, nullptr, nullptr, &m_headerFont);
        widest = std::max(widest, kArrowWidth + title + kRightMargin);
        // Labels count only while they show, so the width can change when a group is expanded or
        // collapsed.
        if (!header.m_bExpanded || header.m_vSubHeaders.empty()) continue;
        const auto labelAt = [&](size_t i) -> const wxString& { return header.m_vSubHeaders[i].value; };
        const int labels = UIText::GetStringsMaxWidth(header.m_vSubHeaders.size(), labelAt, this);
        widest = std::max(widest, kLabelIndent + labels + kRightMargin);
    }
    return widest;
}

void CNVerticalHeaderCtrl::UpdateScrollBars()
{
    if (!m_bScrollBarsStale) return;
    m_bScrollBarsStale = false;
    const bool across = HasStyle(kScrollHorizontally), down = HasStyle(kScrollVertically);
    // One scroll step is one row, which lets EnsureVisible use row numbers as scroll positions. A
    // rate of 0 turns a direction off.
    SetScrollRate(across ? m_nRowHeight : 0, down ? m_nRowHeight : 0);
    SetVirtualSize(across ? GetTotalWidth() : 0, down ? GetTotalHeight() : 0);
}

int CNVerticalHeaderCtrl::GetCountPerPage() const
{
    // Whole rows only; a window lower than one row gives 0, which callers have to allow for.
    return GetClientSize().y / m_nRowHeight;
}

/// Where the first row starts, in client coordinates.
wxPoint CNVerticalHeaderCtrl::GetOrigin() const
{
    // Without vertical scroll bars the owner's offset and position count: an offset of 20,
    // scrolled by 3 rows of 18, gives 20 - 54 = -34.
    return CalcScrolledPosition(wxPoint(0, HasStyle(kScrollVertically) ? 0 : m_nTopOffset - m_nScrollY));
}

wxRect CNVerticalHeaderCtrl::GetRowRect(int row) const
{
    const wxPoint origin = GetOrigin();
    return {origin.x, origin.y + row * m_nRowHeight, GetClientSize().x - origin.x, m_nRowHeight};
}

int CNVerticalHeaderCtrl::GetSelIndex(int y) const
{
    const int below = y - GetOrigin().y;
    // A negative distance has to be refused before the division, which rounds towards zero and
    // would turn -5 into row 0. Rows hidden above the limit can't be hit.
    if (y < m_nTopLimit || below < 0 || below >= GetTotalHeight()) return wxNOT_FOUND;
    return below / m_nRowHeight;
}

void CNVerticalHeaderCtrl::EnsureVisible(int row)
{
    // With an outdated range the scrolling could stop short of rows that were just added.
    UpdateScrollBars();
    const int top = GetViewStart().y;
    // Scrolls no further than needed. With 10 rows to a page, row 25 allows a top from 16 to 25: a
    // top of 5 becomes 16, and 20 stays. The inner minimum keeps the bounds in order when not even
    // one row fits. The -1 leaves the horizontal position alone.
    Scroll(-1, std::clamp(top, std::min(row, row - GetCountPerPage() + 1), row));
}

void CNVerticalHeaderCtrl::SetScrollYPos(int position)
{
    if (m_nScrollY == position * m_nRowHeight) return;
    m_nScrollY = position * m_nRowHeight;
    Refresh();
}

void CNVerticalHeaderCtrl::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    const wxSize size = GetClientSize();
    // The height is kept at 1 or more, even when the limit lies below the window.
    const wxDCClipper clipper(dc, wxRect(0, m_nTopLimit, size.x, std::max(1, size.y - m_nTopLimit)));
    const int count = GetCount();
    // Begins with the first row that shows, even in part: an origin of -34 with rows of 18 gives
    // row 1, which starts at -16.
    for (int row = std::max(0, -GetOrigin().y / m_nRowHeight); row < count; ++row) {
        const wxRect rect = GetRowRect(row);
        if (rect.y >= size.y) break;
        const auto [group, subRow] = Locate(row);
        if (subRow < 0)
            DrawHeader(dc, m_vHeaders[group], rect);
        else
            DrawSubHeader(dc, m_vHeaders[group], subRow, rect);

        // Each row draws the line above itself, so the last one needs another below.
        if (HasStyle(kLines)) CUPaintDC::FillSolidRect(&dc, wxRect(0, rect.y, size.x, 1), m_lineColor);
        if (HasStyle(kLines) && row == count - 1)
            CUPaintDC::FillSolidRect(&dc, wxRect(0, rect.GetBottom(), size.x, 1), m_lineColor);
        if (row == m_current && HasFocus()) {
            dc.SetPen(LookColor(wxSYS_COLOUR_WINDOWTEXT));
            CUPaintDC::DrawFocus(&dc, 0, rect.y, size.x - 1, rect.GetBottom());
        }
    }
}

void CNVerticalHeaderCtrl::DrawHeader(wxDC& dc, const CNHeader& group, const wxRect& rect) const
{
    CUPaintDC::FillSolidRect(&dc, rect, m_headerColor);
    dc.SetPen(wxColour(100, 100, 100));
    // The arrow is centred in the row: at a height of 21 it starts (21 - 10) / 2 = 5 below the
    // top.
    CNArrowBitmap::DrawArrow(dc, group.m_bExpanded ? kArrowDown : kArrowRight, wxSize(kArrowBox, kArrowBox),
                             kArrowLines, rect.GetPosition() + wxPoint(3, (rect.height - kArrowBox) / 2));
    CUPaintDC::DrawText(&dc, group.m_kvGroup.value, Indented(rect, kArrowWidth), wxALIGN_CENTER_VERTICAL,
                        &m_headerFont,
                        LookColor(IsEnabled() ? wxSYS_COLOUR_WINDOWTEXT : wxSYS_COLOUR_GRAYTEXT));
}

void CNVerticalHeaderCtrl::DrawSubHeader(wxDC& dc, const CNHeader& group, int subRow,
                                         const wxRect& rect) const
{
    // One flag serves two styles: it highlights the row in a selectable list, and shows the bitmap
    // in a list with marks.
    const bool flagged = group.m_vRowFlags[subRow];
    const bool selected = flagged && HasStyle(kSelectable);
    if (selected)
        CUPaintDC::FillSolidRect(&dc, rect,
                                 LookColor(IsEnabled() ? wxSYS_COLOUR_HIGHLIGHT : wxSYS_COLOUR_BTNSHADOW));
    if (flagged && HasStyle(kMarks) && m_markBitmap.IsOk())
        dc.DrawBitmap(m_markBitmap, rect.x + kMarkIndent, rect.y + 1, true);

    const wxRect room = Indented(rect, kLabelIndent);
    const wxFont font = GetFont();
    wxString label = group.m_vSubHeaders[subRow].value;
    // Works on a copy of the label, so the content keeps the whole text for the tool tip.
    if (!HasStyle(kScrollHorizontally)) UIText::GetDottedText(label, room.width, this);
    CUPaintDC::DrawText(&dc, label, room, wxALIGN_CENTER_VERTICAL, &font,
                        selected ? LookColor(wxSYS_COLOUR_HIGHLIGHTTEXT) : m_textColor);
}

wxString CNVerticalHeaderCtrl::GetRowToolTip(int row) const
{
    const auto [group, subRow] = Locate(row);
    if (subRow >= 0) {
        const wxString label = GetRowText(row);
        // Compares with the room that DrawSubHeader has when the list isn't scrolled sideways. In
        // a window 200 wide that is 174, so a label of 180 gets a tip and one of 100 gets none.
        return GetTextExtent(label).x >= GetClientSize().x - kLabelIndent ? label : wxString();
    }
    wxArrayString labels;
    if (group >= 0 && !m_vHeaders[group].m_bExpanded)
        for (const KeyValue& subHeader : m_vHeaders[group].m_vSubHeaders)
            labels.push_back(subHeader.value);
    // The null character turns escaping off, so that labels appear in the tip unaltered.
    return wxJoin(labels, '\n', '\0');
}

void CNVerticalHeaderCtrl::OnMouseMove(wxMouseEvent& event)
{
    event.Skip();
    const int row = GetSelIndex(event.GetY());
    // Moving within a row leaves its tip alone. Outside the rows the code goes on and removes it.
    if (row == m_nTipRow && row != wxNOT_FOUND) return;
    m_nTipRow = row;
    const wxString tip = GetRowToolTip(row);
    tip.empty() ? UnsetToolTip() : SetToolTip(tip);
}
