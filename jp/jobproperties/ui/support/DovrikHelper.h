// Texts that are made to fit a width in pixels, as new strings, and labels as the pictures of a button.
#pragma once

#include <wx/string.h>

class wxBitmapButton;
class wxFont;
class wxWindow;

class DovrikHelper
{
public:
    enum TruncateType { kAtEnd, kBeforeExtension, kInMiddle };

    /// With dots in place of what does not fit; kBeforeExtension keeps the last three characters. Without a
    /// font, the window's is used.
    static wxString TruncateLongName(const wxString& text, TruncateType type, const wxWindow* window,
                                     int width, const wxFont* font = nullptr);
    /// By words; by characters in Japanese and Chinese, and where a word is too long.
    static wxString WrapString(const wxString& text, const wxWindow* window, int width);
    /// Each paragraph keeps three lines, or two when there are more than five, and ends with a line break.
    static wxString WrapLongNameWithNewLine(const wxString& text, const wxWindow* window, int width);

    /// In bold, black and grey, as the button's normal and disabled picture.
    static void AssignBitmaps(const wxString& label, wxBitmapButton& button);
};
