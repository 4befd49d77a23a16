// Drawing operations that the owner-drawn widgets share. Each leaves pen, brush, font and text color as it
// found them.
#pragma once

#include <wx/bitmap.h>
#include <wx/dc.h>

class CUPaintDC
{
public:
    /// `topLine` adds a black line along the top edge.
    static void FillSolidRect(wxDC* dc, const wxRect& rect, const wxColour& color, bool topLine = false);
    static void Draw3dRect(wxDC* dc, const wxRect& rect, const wxColour& topLeft,
                           const wxColour& bottomRight);

    /// Aligned in the rectangle; with an angle, turned about the rectangle's top left corner.
    static void DrawText(wxDC* dc, const wxString& text, const wxRect& rect, int align, const wxFont* font,
                         const wxColour& color, wxRect* bounding = nullptr, double angle = 0);

    /// Stretches the bitmap along the rectangle: its outer thirds stay, the middle one repeats.
    static void bitmapFill(wxDC* dc, const wxBitmap& bitmap, const wxRect& rect, bool useMask,
                           bool horizontal);
    /// Repeats the bitmap in one row or column.
    static void bitmapRepeat(wxDC* dc, const wxBitmap& bitmap, const wxRect& rect, bool useMask,
                             bool horizontal);

    /// A dotted frame in the color of the current pen.
    static void DrawFocus(wxDC* dc, int x1, int y1, int x2, int y2);

    /// The initial color lies at the edge to which the direction points.
    static void DoGradientFillLinear(wxDC* dc, const wxRect& rect, const wxColour& initial,
                                     const wxColour& destination, wxDirection direction);
};

/// What the window shows in its client area.
wxBitmap CaptureWindow(wxWindow* window);
/// From light gray at the top to dark gray, as wide and as high as the display is wide. Made at the first
/// call.
const wxBitmap& GetFullScreenGradient();

/// The text, shortened with "..." at its end or in its middle to the rectangle's width.
wxString GetTruncateText(wxDC* dc, const wxString& text, const wxRect& rect, bool middle);
void DrawTextTruncate(wxDC* dc, const wxString& text, const wxRect& rect, int align, bool middle);

/// Likewise in the window's font; a text stays whole only if an ellipsis would still fit behind it.
wxString CUTruncateText(wxWindow* window, wxSize size, const wxString& text, bool middle);
/// Wraps at blanks. Lines of whole words end with a blank; a word wider than the width is split.
void CUDivideStrings(wxDC* dc, wxSize size, const wxString& text, wxArrayString& lines);
