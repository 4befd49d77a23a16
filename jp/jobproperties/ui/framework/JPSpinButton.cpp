/*
 * Steps a number through a range and reports each step to the parent. TryBefore notes which half
 * the mouse pressed, and ButtonClicked uses that direction once and then sets it back to up.
 */
#include "JPSpinButton.h"

#include "SharedBitmaps.h"
#include "jp/core/UILanguageManager.h"

#include <wx/spinbutt.h>

JPSpinButton::JPSpinButton(wxWindow* parent, int id, int leastHeight)
    : CUBitmapButton(parent, id, SharedBitmaps::GetNamedBitmap("jobspin_normal"),
                     {wxDefaultCoord, leastHeight})
{
    SetDisabledBitmap(SharedBitmaps::GetNamedBitmap("jobspin_disabled"));
    SetAcceptsFocus(false);
    accessibility::SetName(this, UILanguageManager::Localize(L"Next job"));
}

void JPSpinButton::SetRange(int min, int max)
{
    m_nMin = min;
    // A maximum below the minimum shrinks the range to the minimum alone, because std::clamp
    // requires ordered limits.
    m_nMax = std::max(min, max);
    m_nValue = std::clamp(m_nValue, m_nMin, m_nMax);
}

void JPSpinButton::SetValue(int value)
{
    if (value >= m_nMin && value <= m_nMax) m_nValue = value;
}

bool JPSpinButton::TryBefore(wxEvent& event)
{
    if (event.GetEventType() == wxEVT_LEFT_DOWN || event.GetEventType() == wxEVT_LEFT_DCLICK) {
        // In a button 40 wide, x = 19 goes down and x = 20 goes up.
        m_bUp = static_cast<wxMouseEvent&>(event).GetX() >= GetSize().x / 2;
        SetPressedBitmap(
            SharedBitmaps::GetNamedBitmap(m_bUp ? "jobspin_right_pressed" : "jobspin_left_pressed"));
    }
    return CUBitmapButton::TryBefore(event);
}

void JPSpinButton::ButtonClicked()
{
    // A press without the mouse, by a screen reader, goes up.
    if (std::exchange(m_bUp, true))
        m_nValue = m_nValue == m_nMax ? m_nMin : m_nValue + 1;
    else
        m_nValue = m_nValue == m_nMin ? m_nMax : m_nValue - 1;

    // The event carries the value after the step: in a range of 0 to 4, going up from 4 reports 0.
    // SetValue sends no event.
    wxSpinEvent step(wxEVT_SPIN, GetId());
    step.SetPosition(m_nValue);
    step.SetEventObject(this);
    GetParent()->ProcessWindowEvent(step);
}
