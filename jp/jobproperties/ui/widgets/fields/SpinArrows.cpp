/*
 * Draws two stacked arrow halves and turns presses on them into calls of the owner's step
 * function, with true for up. OnPress steps at once and starts a one-shot timer; OnRepeat then
 * rearms it and steps again until Release stops it. The pressed flag and the direction chosen at
 * the press are shared with the painting.
 */
#include "SpinArrows.h"

#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/widgets/FieldLook.h"
#include "jp/jobproperties/ui/widgets/buttons/AutoRepeat.h"
#include "jp/platform/gtk/Look.h"

#include <wx/dcclient.h>

namespace
{
constexpr int kWidth = 15;
}  // namespace

SpinArrows::SpinArrows(wxWindow* parent, std::function<void(bool)> step)
    : wxWindow(parent, wxID_ANY, wxDefaultPosition, wxSize(kWidth, kFieldHeight), wxFULL_REPAINT_ON_RESIZE),
      m_step(std::move(step)),
      m_repeat(this)
{
    SetCanFocus(false);
    Bind(wxEVT_PAINT, &SpinArrows::OnPaint, this);
    Bind(wxEVT_TIMER, &SpinArrows::OnRepeat, this);
    Bind(wxEVT_LEFT_DOWN, &SpinArrows::OnPress, this);
    Bind(wxEVT_LEFT_DCLICK, &SpinArrows::OnPress, this);
    Bind(wxEVT_LEFT_UP, [this](wxMouseEvent&) { Release(); });
    Bind(wxEVT_LEAVE_WINDOW, [this](wxMouseEvent&) { Release(); });
}

void SpinArrows::OnPress(wxMouseEvent& event)
{
    // GTK reports the second press of a double click twice.
    if (m_pressed && event.LeftDClick()) return;
    m_pressed = true;
    m_up = event.GetY() < GetClientSize().y / 2;
    // The timer is armed before the step, because the step runs the owner's code: a release that
    // arrives during it can then still stop the repeat.
    m_repeat.StartOnce(AutoRepeat::kDelay);
    Refresh();
    m_step(m_up);
}

void SpinArrows::OnRepeat(wxTimerEvent&)
{
    // The release may have gone to a dialog that the last step opened.
    if (!IsEnabled() || !wxGetMouseState().LeftIsDown()) return Release();
    m_repeat.StartOnce(AutoRepeat::kPeriod);
    m_step(m_up);
}

void SpinArrows::Release()
{
    // Leaving the window without a press also ends up here, and needs no repaint.
    if (!m_pressed) return;
    m_pressed = false;
    m_repeat.Stop();
    Refresh();
}

void SpinArrows::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    const wxRect whole = GetClientRect();
    const int middle = whole.height / 2;
    for (const bool up : {true, false}) {
        // The lower half takes the odd pixel: a height of 21 gives 10 above and 11 below.
        wxRect half(0, up ? 0 : middle, whole.width, up ? middle : whole.height - middle);
        const wxDCClipper clipper(dc, half);
        // The frame is that of the whole control, clipped to one half, so that the halves share
        // one border but differ in their pressed look.
        DrawFieldFrame(dc, whole, {IsEnabled(), false, false, m_pressed && up == m_up});
        if (up) half.Offset(0, 1);
        DrawFieldArrow(dc, half, up, IsEnabled());
    }
    CUPaintDC::FillSolidRect(&dc, wxRect(1, middle, whole.width - 2, 1),
                             platform::LookColor(wxSYS_COLOUR_ACTIVEBORDER));
}
