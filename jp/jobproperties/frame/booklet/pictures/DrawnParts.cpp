/*
 * Gives a window of drawn parts its mouse, keyboard and screen reader handling. Derived classes
 * describe the parts through GetAccessibleItem, and its rectangle and disabled state steer
 * everything here. Clicks, Space and screen readers go through PressAccessibleItem; arrow keys go
 * through Step. Derived classes must call PartsChanged after a change, or the hovered and current
 * part may no longer fit.
 */
#include "DrawnParts.h"

#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"

#include <wx/dcclient.h>

DrawnParts::DrawnParts(wxWindow* parent, const wxString& name)
    : wxWindow(parent, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxFULL_REPAINT_ON_RESIZE)
{
    accessibility::Expose(this, accessibility::Role::List, nullptr, this);
    accessibility::SetName(this, name);

    Bind(wxEVT_PAINT, &DrawnParts::OnPaint, this);
    Bind(wxEVT_KEY_DOWN, &DrawnParts::OnKeyDown, this);
    for (const auto type : {wxEVT_LEFT_DOWN, wxEVT_LEFT_UP, wxEVT_MOTION, wxEVT_LEAVE_WINDOW})
        Bind(type, &DrawnParts::OnMouse, this);
    // The focus frame is drawn only while the window has the focus, so both events need a repaint.
    for (const auto type : {wxEVT_SET_FOCUS, wxEVT_KILL_FOCUS})
        Bind(type, [this](wxFocusEvent& event) {
            event.Skip();
            Refresh();
        });
}

// ---------------------------------------------------------------------- Parts

bool DrawnParts::CanPress(int part) const
{
    return IsThisEnabled() && !(GetAccessibleItem(part, 0).states & accessibility::kDisabled);
}

int DrawnParts::FindPart(const wxPoint& point) const
{
    // The first part that contains the point decides; if it is disabled, the answer is -1.
    for (int part = 0; part < GetAccessibleRowCount(); ++part)
        if (GetAccessibleItem(part, 0).rect.Contains(point)) return CanPress(part) ? part : -1;
    return -1;
}

void DrawnParts::PartsChanged()
{
    m_hovered = -1;
    // The keyboard stays where it can do something.
    if (m_current >= GetAccessibleRowCount()) m_current = 0;
    // Looks forward first, then back. If no other part can be pressed either, the current one
    // stays.
    if (!CanPress(m_current) && !Step(1)) Step(-1);
    Refresh();
    accessibility::Announce(this, accessibility::Change::Rows);
}

void DrawnParts::SetCurrent(int part)
{
    if (part == m_current) return;
    m_current = part;
    Refresh();
    accessibility::Announce(this, accessibility::Change::Selection);
}

bool DrawnParts::PressAccessibleItem(int part, int)
{
    if (!CanPress(part)) return false;
    // Made current before the press, because Press may change the parts and make this index stale.
    SetCurrent(part);
    Press(part);
    return true;
}

// ---------------------------------------------------------------------- Drawing and input

void DrawnParts::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    dc.SetFont(GetFont());
    Draw(dc);
    if (!HasFocus()) return;
    const wxRect part = GetAccessibleItem(m_current, 0).rect.Deflate(3);
    dc.SetPen(*wxBLACK_PEN);
    CUPaintDC::DrawFocus(&dc, part.x, part.y, part.GetRight(), part.GetBottom());
}

void DrawnParts::OnMouse(wxMouseEvent& event)
{
    event.Skip();
    const int part = event.Leaving() ? -1 : FindPart(event.GetPosition());
    // A repaint is needed only when the pointer crosses into another part, not on each motion.
    if (part != m_hovered) {
        m_hovered = part;
        SetCursor(part < 0 ? wxNullCursor : wxCursor(wxCURSOR_HAND));
        Refresh();
    }
    if (event.LeftDown()) SetFocus();
    if (event.LeftUp() && part >= 0) PressAccessibleItem(part, 0);
}

bool DrawnParts::Step(int by)
{
    // There is no wrapping: past either end m_current stays as it is and false is returned, so
    // OnKeyDown presses nothing.
    int part = m_current + by;
    while (part >= 0 && part < GetAccessibleRowCount() && !CanPress(part))
        part += by;
    if (part < 0 || part >= GetAccessibleRowCount()) return false;
    SetCurrent(part);
    return true;
}

void DrawnParts::OnKeyDown(wxKeyEvent& event)
{
    const int key = PlainKeyCode(event);
    const bool back = key == WXK_LEFT || key == WXK_UP;
    if (back || key == WXK_RIGHT || key == WXK_DOWN) {
        if (Step(back ? -1 : 1) && PressesWithArrows()) Press(m_current);
    } else if (key == WXK_SPACE) {
        PressAccessibleItem(m_current, 0);
    } else {
        event.Skip();
    }
}
