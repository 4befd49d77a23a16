// The frame and arrows of the drawn fields, which match the native ones in the library's look.
#pragma once

#include <wx/gdicmn.h>

class wxColour;
class wxDC;
class wxWindow;

constexpr int kFieldHeight = 22;

struct FieldState {
    bool enabled = true;
    bool focused = false;
    bool hover = false;
    bool pressed = false;
};

void DrawFieldFrame(wxDC& dc, const wxRect& rect, const FieldState& state);
/// A small triangle in the middle of the rectangle.
void DrawFieldArrow(wxDC& dc, const wxRect& rect, bool up, bool enabled);
/// Black, gray when disabled, or the color that was given to this very window.
wxColour FieldTextColor(const wxWindow* window, bool enabled);
