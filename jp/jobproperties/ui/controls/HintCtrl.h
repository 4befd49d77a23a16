// A piece of advice in a speech balloon whose tail points up, near its right end. It stands in a sizer like
// any other child. Closing hides it, and the parent then gets wxEVT_COMMAND_HINT_CTRL_CLOSE.
#pragma once

#include <wx/bitmap.h>
#include <wx/panel.h>

wxDECLARE_EVENT(wxEVT_COMMAND_HINT_CTRL_CLOSE, wxCommandEvent);

class HintCtrl : public wxPanel
{
public:
    /// The text comes translated.
    HintCtrl(wxWindow* parent, const wxString& text);

private:
    void OnPaint(wxPaintEvent&);
    void OnCloseWindow(wxCloseEvent&);

    /// In the size of the window, from the first painting on.
    wxBitmap m_balloon;
};
