#include "UIScroll.h"

#include <wx/settings.h>
#include <wx/sizer.h>

namespace
{
int BarThickness(bool vertical)
{
    return wxSystemSettings::GetMetric(vertical ? wxSYS_VSCROLL_X : wxSYS_HSCROLL_Y);
}

wxSize StripSize(const wxSize& size, bool vertical)
{
    return vertical ? wxSize(BarThickness(true) + 2, size.y) : wxSize(size.x, BarThickness(false) + 3);
}
}  // namespace

UIScroll::UIScroll(wxWindow* parent, const wxPoint& pos, const wxSize& size, long orient)
    : UIContainer_X(parent, {}, pos, StripSize(size, orient == wxVERTICAL),
                    orient == wxVERTICAL ? wxVSCROLL : wxHSCROLL),
      m_bVertical(orient == wxVERTICAL)
{
    SetScrollRate(m_bVertical ? 0 : kScrollStep, m_bVertical ? kScrollStep : 0);
    SetSizer(new wxBoxSizer(wxVERTICAL));
    for (const auto& type : {wxEVT_SCROLLWIN_TOP, wxEVT_SCROLLWIN_BOTTOM, wxEVT_SCROLLWIN_LINEUP,
                             wxEVT_SCROLLWIN_LINEDOWN, wxEVT_SCROLLWIN_PAGEUP, wxEVT_SCROLLWIN_PAGEDOWN,
                             wxEVT_SCROLLWIN_THUMBTRACK, wxEVT_SCROLLWIN_THUMBRELEASE})
        Bind(type, &UIScroll::OnScroll, this);
}

void UIScroll::SetScrollSize(int length)
{
    if (m_bVertical)
        UpdateScrollBars(BarThickness(true), length);
    else
        UpdateScrollBars(length, BarThickness(false));
}

void UIScroll::UpdateSize(int length)
{
    SetSize(m_bVertical ? wxSize(GetSize().x, length) : wxSize(length, GetSize().y));
}

void UIScroll::OnScroll(wxScrollWinEvent& event)
{
    if (m_bHandleScroll) HandleOnScroll(event);
    if (!m_pTarget) return;
    wxScrollWinEvent forwarded(event);
    m_pTarget->ProcessWindowEvent(forwarded);
}
