// A panel that shows one bitmap at exactly its size, with a second one centerd over it. Unlike a static
// bitmap it gets mouse events.
#pragma once

#include <wx/bitmap.h>
#include <wx/panel.h>

class CNVisualElement : public wxPanel
{
public:
    CNVisualElement(wxWindow* parent, int id, const wxBitmap& main = wxNullBitmap,
                    const wxBitmap& overlay = wxNullBitmap);

    /// Takes the main bitmap's size.
    void SetBitmap(const wxBitmap& main, const wxBitmap& overlay);
    /// Keeps its size and its overlay.
    void SetBitmap(const wxBitmap* main);

    bool AcceptsFocus() const override { return false; }

private:
    void OnPaint(wxPaintEvent&);

    wxBitmap m_bmpMain;
    wxBitmap m_bmpOverlay;
};
