// Builds the bitmaps of buttons that carry a caption: text as a transparent bitmap, one bitmap over another.
#pragma once

#include <wx/arrstr.h>
#include <wx/bitmap.h>
#include <wx/colour.h>
#include <wx/font.h>

enum class ButtonLook { Flat, Raised, Pressed, Selected };

class VYXBitmapFactory
{
public:
    /// The overlay blended over the base with its top left corner at `pos`, in the base's size. Not OK when
    /// either is not.
    static wxBitmap MergeBitmaps(const wxBitmap& base, const wxBitmap& overlay, const wxPoint& pos);
    /// Blended toward the color: 1 leaves the picture, 0 its outline alone.
    static wxBitmap CreateDisabledBitmap(const wxBitmap& bitmap, const wxColour& color, float factor);
    /// The picture in the middle of a drawn button; the flat one is only as large. Transparent around it.
    static wxBitmap CreateButtonBitmap(const wxBitmap& picture, ButtonLook look);

    /// All pixels have the color; their alpha is the text. A size of -1 follows the text; for a given width
    /// the font shrinks, down to 7 pixels. `pos` is the point to which `align` (wxALIGN_ flags) refers; -1
    /// stands for the bitmap's edge or middle.
    static wxBitmap CreateTextBitmap(const wxSize& size, const wxPoint& pos, const wxFont& font,
                                     const wxArrayString& lines, const wxColour& color, long align,
                                     int lineSpacing);
    static wxBitmap CreateTextBitmap(const wxSize& size, const wxPoint& pos, const wxFont& font,
                                     const wxString& text, const wxColour& color, long align,
                                     int lineSpacing);
};
