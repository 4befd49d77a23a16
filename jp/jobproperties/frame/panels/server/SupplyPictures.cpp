/*
 * Draws the small pictures of a tray and a toner cartridge in memory, on the background of the
 * page so that they blend in. Both take the level as a SupplyLevel and follow its idea of empty.
 */
#include "SupplyPictures.h"

#include <algorithm>

#include <wx/dcmemory.h>

namespace
{
/// A sheet seen from the front and above, with its back edge at this height.
void DrawDiamond(wxDC& dc, int y)
{
    const wxPoint corners[] = {{9, 0}, {40, 0}, {31, 9}, {0, 9}};
    dc.DrawPolygon(WXSIZEOF(corners), corners, 0, y);
}

// An unknown or "Ready" level is negative but not empty, so it falls into the first step and shows
// two sheets.
int CountSheets(SupplyLevel level)
{
    if (level.IsEmpty()) return 0;
    if (level.percent <= 25) return 2;
    return level.percent <= 75 ? 3 : 4;
}

template <typename Draw>
wxBitmap DrawBitmap(const wxSize& size, const wxColour& background, Draw draw)
{
    wxBitmap bitmap(size);
    wxMemoryDC dc(bitmap);
    dc.SetBackground(background);
    dc.Clear();
    draw(dc);
    // The bitmap has to be released from the device context before others use it.
    dc.SelectObject(wxNullBitmap);
    return bitmap;
}
}  // namespace

wxBitmap CreateTrayBitmap(SupplyLevel level, const wxColour& background)
{
    constexpr int kFloor = 12;
    constexpr int kSheetStep = 3;
    constexpr int kFull = 4;
    return DrawBitmap({41, 24}, background, [&](wxDC& dc) {
        const wxPen wire(wxColour(190, 190, 190));
        dc.SetPen(wire);
        dc.SetBrush(*wxTRANSPARENT_BRUSH);
        DrawDiamond(dc, kFloor);
        dc.DrawLine(9, 0, 9, kFloor);

        const int sheets = CountSheets(level);
        dc.SetPen(*wxBLACK_PEN);
        dc.SetBrush(*wxWHITE_BRUSH);
        // Painted from the bottom up, at heights 12, 9, 6 and 3, so that a higher sheet covers the
        // lower ones. The rear edge of the tray is drawn before and the front edges after, which
        // puts the paper inside.
        for (int sheet = 0; sheet < sheets; ++sheet)
            DrawDiamond(dc, kFloor - sheet * kSheetStep);

        dc.SetPen(wire);
        dc.SetBrush(*wxTRANSPARENT_BRUSH);
        // A full stack would be crossed by the upper rim, so the rim is left out.
        if (sheets < kFull) DrawDiamond(dc, 0);
        for (const wxPoint& top : {wxPoint(40, 0), wxPoint(0, 9), wxPoint(31, 9)})
            dc.DrawLine(top, top + wxSize(0, kFloor));
    });
}

wxBitmap CreateTonerBitmap(const TonerStatus& toner, const wxColour& background)
{
    return DrawBitmap({16, 64}, background, [&](wxDC& dc) {
        const wxPoint outline[] = {{0, 4}, {8, 4}, {12, 0}, {15, 0}, {15, 63}, {0, 63}};
        dc.SetPen(*wxBLACK_PEN);
        dc.SetBrush(background);
        dc.DrawPolygon(WXSIZEOF(outline), outline);

        wxRect column(2, 8, 12, 54);
        dc.SetPen(*wxTRANSPARENT_PEN);
        dc.SetBrush(*wxWHITE_BRUSH);
        dc.DrawRectangle(column);

        // With an edge, so that white and clear toners show too.
        dc.SetPen(toner.color.ChangeLightness(70));
        dc.SetBrush(toner.color);
        dc.DrawEllipse(2, 0, 4, 4);
        // The white column is 54 high. At 75 percent, 25 * 54 / 100 gives 13 used, so the fill
        // starts at 21 and is 41 high. Levels above 100 count as full; negative ones are already
        // dropped by GetTonerStatus.
        const int used = (100 - std::min(toner.level.percent, 100)) * column.height / 100;
        column.y += used;
        column.height -= used;
        if (!toner.level.IsEmpty()) dc.DrawRectangle(column);
    });
}
