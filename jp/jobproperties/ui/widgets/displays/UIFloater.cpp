#include "UIFloater.h"

#include <algorithm>

#include <wx/dcclient.h>
#include <wx/image.h>

namespace
{
constexpr int kLineWidth = 2;
}  // namespace

UIFloater::UIFloater(wxWindow* parent, UIFLOATER_TYPE type, const wxPoint& pos, int id)
    : wxPanel(parent, id, pos, wxDefaultSize, wxBORDER_NONE),
      m_nType(type),
      m_ptLastMouse(wxGetMousePosition())
{
    Bind(wxEVT_MOTION, &UIFloater::OnMouseMove, this);
    Bind(wxEVT_LEFT_UP, [this](wxMouseEvent& event) { PassOn(event); });
    Bind(wxEVT_MOUSE_CAPTURE_LOST, [this](wxMouseCaptureLostEvent&) { PassOn(wxMouseEvent(wxEVT_LEFT_UP)); });
    Bind(wxEVT_PAINT, [this](wxPaintEvent&) {
        wxPaintDC dc(this);
        if (m_bitmap.IsOk()) dc.DrawBitmap(m_bitmap, 0, 0);
    });
}

UIFloater::~UIFloater()
{
    if (HasCapture()) ReleaseMouse();
}

void UIFloater::CreateUI(int orient, int length, const wxSize& limits)
{
    m_nOrient = orient;
    m_nMin = limits.x;
    m_nMax = std::max(limits.x, limits.y);
    length = std::max(1, length);
    const bool vertical = orient == wxVERTICAL;
    SetCursor(vertical ? wxCURSOR_SIZEWE : wxCURSOR_SIZENS);
    CreateUI(wxBitmap(wxImage(vertical ? wxSize(kLineWidth, length) : wxSize(length, kLineWidth))));
}

void UIFloater::CreateUI(const wxBitmap& bitmap)
{
    m_bitmap = bitmap;
    SetSize(bitmap.GetSize());
    Raise();
    if (!HasCapture()) CaptureMouse();
}

int UIFloater::GetLimitedValue(int& value) const
{
    const int before = value;
    value = std::clamp(value, m_nMin, m_nMax);
    return before;
}

void UIFloater::OnMouseMove(wxMouseEvent& event)
{
    const wxPoint mouse = wxGetMousePosition();
    if (m_nType == UIFLOATER_BAR) {
        wxPoint inParent = GetParent()->ScreenToClient(mouse);
        GetLimitedValue(m_nOrient == wxVERTICAL ? inParent.x : inParent.y);
        Move(m_nOrient == wxVERTICAL ? wxPoint(inParent.x, GetPosition().y)
                                     : wxPoint(GetPosition().x, inParent.y));
    } else if (mouse != m_ptLastMouse) {
        GetParent()->Move(GetParent()->GetPosition() + mouse - m_ptLastMouse);
        m_ptLastMouse = mouse;
        PassOn(event);
    }
}

/// Queued, because the parent destroys the floater when the button goes up.
void UIFloater::PassOn(wxMouseEvent event)
{
    if (event.LeftUp() && HasCapture()) ReleaseMouse();
    event.SetPosition(GetParent()->ScreenToClient(wxGetMousePosition()));
    event.SetEventObject(this);
    wxQueueEvent(GetParent()->GetEventHandler(), event.Clone());
}
