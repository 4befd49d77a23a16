#include "CNVisualElement.h"

#include "toolkit/accessibility/Accessible.h"

#include <wx/dcclient.h>

CNVisualElement::CNVisualElement(wxWindow* parent, int id, const wxBitmap& main, const wxBitmap& overlay)
    : wxPanel(parent, id, wxDefaultPosition, wxDefaultSize, wxBORDER_NONE)
{
    SetCanFocus(false);
    SetBitmap(main, overlay);
    accessibility::Expose(this, accessibility::Role::Image);
    Bind(wxEVT_PAINT, &CNVisualElement::OnPaint, this);
}

void CNVisualElement::SetBitmap(const wxBitmap& main, const wxBitmap& overlay)
{
    m_bmpMain = main;
    m_bmpOverlay = overlay;
    if (main.IsOk()) {
        SetSizeHints(main.GetSize(), main.GetSize());
        SetSize(main.GetSize());
    }
    Refresh();
}

void CNVisualElement::SetBitmap(const wxBitmap* main)
{
    m_bmpMain = main ? *main : wxBitmap();
    Refresh();
}

void CNVisualElement::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    if (!m_bmpMain.IsOk()) return;
    dc.DrawBitmap(m_bmpMain, 0, 0);
    if (m_bmpOverlay.IsOk())
        dc.DrawBitmap(m_bmpOverlay,
                      wxRect(m_bmpOverlay.GetSize()).CenterIn(m_bmpMain.GetSize()).GetPosition());
}
