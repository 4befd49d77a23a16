// The small pair of arrows beside a field. It never takes the focus; a held press repeats.
#pragma once

#include <functional>

#include <wx/timer.h>
#include <wx/window.h>

class SpinArrows : public wxWindow
{
public:
    SpinArrows(wxWindow* parent, std::function<void(bool up)> step);

    bool AcceptsFocus() const override { return false; }

private:
    void OnPaint(wxPaintEvent&);
    void OnPress(wxMouseEvent& event);
    void OnRepeat(wxTimerEvent&);
    void Release();

    std::function<void(bool)> m_step;
    wxTimer m_repeat;
    bool m_pressed = false;
    bool m_up = false;
};
