// The box below the color settings that explains what the user points at, or warns.
#pragma once

#include <wx/panel.h>

class CNStaticBitmap;
class wxStaticText;

class DescriptionBox : public wxPanel
{
public:
    /// It keeps room for this many lines, so that no text moves the window's contents.
    DescriptionBox(wxWindow* parent, int width, int lines);

    void SetMessage(const wxString& text) { ShowText(text, false); }
    void SetAlert(const wxString& text) { ShowText(text, true); }

private:
    void ShowText(const wxString& text, bool alert);

    const int m_width;
    wxString m_shown;
    CNStaticBitmap* const m_icon;
    wxStaticText* const m_text;
};
