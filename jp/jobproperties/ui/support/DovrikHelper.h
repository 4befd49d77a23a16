// Texts that are made to fit a width in pixels, as new strings, labels as the pictures of a button, and
// values of jobs as the user reads them.
#pragma once

#include <wx/gdicmn.h>
#include <wx/string.h>

class wxBitmap;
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

    /// By characters. Of a limited height only the lines that fit are returned.
    static wxString WrapLongName(const wxString& text, const wxWindow* window, int width, int height = -1);
    /// Likewise, but runs of Latin letters stay together.
    static wxString WrapStringAscii(const wxString& text, const wxWindow* window, int width, int height = -1);
    /// By words in that font; a word that is too long is split.
    static wxString WrapStringEx(const wxString& text, const wxWindow* window, int width, const wxFont& font);
    /// Appends a text of more lines than that, cut to them, with dots before a closing full stop or quotation
    /// mark.
    static void TruncateUptoMaxLine(const wxString& text, int maxLines, wxString& out);

    /// In bold, black and gray, as the button's normal and disabled picture.
    static void AssignBitmaps(const wxString& label, wxBitmapButton& button);
    /// The same with an icon on its right.
    static void AssignBitmaps(const wxBitmap& icon, const wxString& label, wxBitmapButton& button);
    /// In the plain font, behind an icon.
    static void BitmapsButton(const wxBitmap& icon, const wxString& label, wxBitmapButton& button);

    /// "1.5" for 1.50 and "2" for 2.00, with the locale's decimal mark.
    static wxString FormatFloatUpToTwoDigits(float value);
    /// The locale's decimal mark is a comma.
    static bool GetDecimalFormat();
    /// False, and an empty text, for "INF", "-INF" and what is no time.
    static bool GetLocalTimeFromJDFTime(const wxString& jdf, wxString& text);

    /// Writes a text for the separate viewer into the folder, scrambled, and returns the file's path; empty
    /// when that fails.
    static wxString BuildParamFile(const wxString& folder, const wxString& text);

    struct PaperSource {
        wxString source;
        wxString media;
        /// The first always shows.
        wxString details[3];
        wxString size;
        wxString sizeName;
        /// In points, for the size name "Custom Paper".
        wxSize customSize;
        wxString unit;
    };
    /// "Tray 1: Plain(80 g; White; A4)".
    static wxString FormatPaperSourceInfo(const PaperSource& paper);
};
