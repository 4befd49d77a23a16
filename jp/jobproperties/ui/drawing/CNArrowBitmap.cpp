/*
 * Draws a triangular arrow, with or without a stem, either into a bitmap of its own or onto a
 * given device context. The constructor prepares a transparent or filled bitmap and sets the pen,
 * from which DrawArrow takes its color. One set of formulas serves all four directions.
 */
#include "CNArrowBitmap.h"

#include <algorithm>

#include <wx/dcmemory.h>
#include <wx/image.h>

namespace
{
bool IsSideways(int direction)
{
    return direction == kArrowLeft || direction == kArrowRight;
}
}  // namespace

CNArrowBitmap::CNArrowBitmap(int direction, bool enabled, const wxSize& size, int arrowSize,
                             const wxColour& arrowColor, const wxColour& backColor, const wxSize& stemSize)
{
    // The stem lengthens the bitmap only in the direction of the arrow.
    wxSize whole = size + (IsSideways(direction) ? wxSize(stemSize.x, 0) : wxSize(0, stemSize.y));
    // A bitmap without width or height would not be valid.
    whole.IncTo(wxSize(1, 1));
    wxImage transparent(whole);
    transparent.InitAlpha();
    std::fill_n(transparent.GetAlpha(), whole.x * whole.y, wxALPHA_TRANSPARENT);
    m_bitmap = wxBitmap(transparent);

    wxMemoryDC dc(m_bitmap);
    if (backColor.IsOk()) {
        dc.SetBackground(backColor);
        dc.Clear();
    }
    dc.SetPen(enabled ? arrowColor : wxColour(128, 128, 128));
    DrawArrow(dc, direction, size, arrowSize, wxPoint(0, 0), false, stemSize);
}

void CNArrowBitmap::DrawArrow(wxDC& dc, int direction, const wxSize& size, int arrowSize,
                              const wxPoint& origin, bool withStem, const wxSize& stemSize)
{
    if (direction < kArrowLeft || direction > kArrowDown) return;

    // Everything is reckoned along the arrow (x) and across it (y).
    const bool sideways = IsSideways(direction);
    // Swaps x and y for vertical arrows. Applied twice it gives the original, so it serves both to
    // enter the arrow's coordinates and to leave them.
    const auto turned = [sideways](const wxSize& s) { return sideways ? s : wxSize(s.y, s.x); };
    const wxSize area = turned(size), stem = turned(stemSize);
    const bool tipFirst = direction == kArrowLeft || direction == kArrowUp;
    const int margin = (area.x - arrowSize) / 2;
    // For a size of 16, an arrow of 5 and no stem, the margin is 5. The tip is then at 4 if it
    // comes first, otherwise at 10.
    const int tip = std::max(0, tipFirst ? margin - 1 : area.x + stem.x - margin - 1);
    const int axis = std::max(0, area.y / 2 - 1);

    // Rectangles, because lines would have soft ends.
    const wxDCBrushChanger brush(dc, dc.GetPen().GetColour());
    // The brush has to copy the pen's color before the pen becomes transparent. Both changers
    // restore the old state on return.
    const wxDCPenChanger pen(dc, *wxTRANSPARENT_PEN);
    const auto fill = [&](int fromTip, int length, int across, int thickness) {
        const int along = tipFirst ? tip + fromTip : tip - fromTip - length + 1;
        const wxSize corner = turned(wxSize(along, across));
        dc.DrawRectangle(origin + corner, turned(wxSize(length, thickness)));
    };
    for (int line = 0; line < arrowSize; ++line)
        fill(line, 1, axis - line, 2 * line + 2);

    const bool sized = stemSize != wxSize(0, 0);
    const int length = sized ? stem.x : area.x - arrowSize;
    const int half = sized ? stem.y / 2 : 3;
    // The stem begins right behind the last line of the head. A stem size other than zero draws it
    // even without withStem.
    if ((sized || withStem) && length > 0) fill(arrowSize, length, axis - half / 2, half + half / 2);
}
