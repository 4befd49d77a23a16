/*
 * Draws the frame, arrow and text color of a field from the state passed in; nothing is kept
 * between calls.
 */
#include "FieldLook.h"

#include "jp/platform/gtk/Look.h"

#include <wx/dc.h>
#include <wx/window.h>

using platform::LookColor;

void DrawFieldFrame(wxDC& dc, const wxRect& rect, const FieldState& state)
{
    constexpr double kCornerRadius = 3;
    const wxColour pressed(216, 216, 216);
    // A disabled field has the same fill as one under the mouse. Pressed goes before both.
    const wxColour resting =
        LookColor(state.hover || !state.enabled ? wxSYS_COLOUR_3DLIGHT : wxSYS_COLOUR_WINDOW);
    dc.SetBrush(state.pressed ? pressed : resting);
    dc.SetPen(LookColor(state.focused && state.enabled ? wxSYS_COLOUR_HIGHLIGHT : wxSYS_COLOUR_BTNSHADOW));
    dc.DrawRoundedRectangle(rect, kCornerRadius);
    if (!state.focused || !state.enabled) return;
    // A second outline one pixel further in makes the highlighted border thicker; without a brush
    // it leaves the fill as it is.
    dc.SetBrush(*wxTRANSPARENT_BRUSH);
    dc.DrawRoundedRectangle(rect.Deflate(1, 1), kCornerRadius - 1);
}

void DrawFieldArrow(wxDC& dc, const wxRect& rect, bool up, bool enabled)
{
    constexpr int kLines = 4;
    const wxRect box = wxRect(0, 0, 2 * kLines - 1, kLines).CenterIn(rect);
    dc.SetPen(*wxTRANSPARENT_PEN);
    dc.SetBrush(enabled ? wxColour(70, 70, 70) : LookColor(wxSYS_COLOUR_BTNSHADOW));
    // The rows are 7, 5, 3 and 1 pixels wide. An arrow that points up is built from the bottom row
    // upwards.
    for (int line = 0; line < kLines; ++line)
        dc.DrawRectangle(box.x + line, up ? box.GetBottom() - line : box.y + line, box.width - 2 * line, 1);
}

wxColour FieldTextColor(const wxWindow* window, bool enabled)
{
    if (!enabled) return LookColor(wxSYS_COLOUR_GRAYTEXT);
    return window->UseForegroundColour() ? window->GetForegroundColour() : LookColor(wxSYS_COLOUR_WINDOWTEXT);
}
