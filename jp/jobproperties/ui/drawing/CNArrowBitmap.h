// A solid triangular arrow, with a stem if wanted: on any drawing context, or as a bitmap.
#pragma once

#include <wx/bitmap.h>
#include <wx/colour.h>

class wxDC;

enum ArrowDirection { kArrowNone, kArrowLeft, kArrowRight, kArrowUp, kArrowDown };

class CNArrowBitmap
{
public:
    /// The bitmap is the area, grown by the stem's length. A background that is not OK is transparent; a
    /// disabled arrow is gray.
    CNArrowBitmap(int direction, bool enabled, const wxSize& size, int arrowSize, const wxColour& arrowColor,
                  const wxColour& backColor = wxNullColour, const wxSize& stemSize = wxSize(0, 0));

    const wxBitmap& GetBitmap() const { return m_bitmap; }

    /// Draws in the color of the context's pen, centerd in the area of `size` at `origin`. `arrowSize` is
    /// the number of lines from the tip to the base. A stem without a size fills the rest of the area.
    static void DrawArrow(wxDC& dc, int direction, const wxSize& size, int arrowSize, const wxPoint& origin,
                          bool withStem = false, const wxSize& stemSize = wxSize(0, 0));

private:
    wxBitmap m_bitmap;
};
