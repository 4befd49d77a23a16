// The font and language of the user interface, which last from one session to the next, and pictures from
// disk. Main thread only.
#pragma once

#include <wx/bitmap.h>
#include <wx/font.h>
#include <wx/language.h>

class wxWindow;

class UIResourceManager
{
public:
    /// Each session calls it before it builds windows. One face serves all languages; the language decides
    /// about line breaks, the clock and the order of words in tips.
    static void SetUIFontInfo(const wxLanguage& language);
    /// "ja" for Japanese; "en" until a session has told its language.
    static wxString GetLanguageCode();

    /// The font is lowered to the window's size when that is smaller.
    static void SetUIFont(const wxFont& font, wxWindow* window);
    /// VYXFont_Default until another is set.
    static wxFont GetUIFont();

    /// The file exists as named, or with the type's extension added.
    static bool IsBitmapFileAvailable(const wxString& name, wxBitmapType type);
    /// Not OK when the file is missing or unreadable; nothing is reported.
    static wxBitmap LoadBitmapFromFile(const wxString& name, const wxSize& size = wxDefaultSize,
                                       wxBitmapType type = wxBITMAP_TYPE_PNG);
};
