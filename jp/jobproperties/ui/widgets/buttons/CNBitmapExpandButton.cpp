/*
 * Draws the same arrow twice, in the given color for the normal state and in black for hover. It
 * keeps the geometry, so that SetExpanded can redraw with only the direction changed. Clicks pass
 * through ButtonClicked, which drops the second half of a double click by a flag that the mouse
 * handlers set.
 */
#include "CNBitmapExpandButton.h"

CNBitmapExpandButton::CNBitmapExpandButton(wxWindow* parent, int id, int direction, const wxSize& size,
                                           int arrowSize, const wxColour& arrowColor, const wxSize& stemSize)
    : CNBitmapButtonBase(
          parent, id,
          CNArrowBitmap(direction, true, size, arrowSize, arrowColor, wxNullColour, stemSize).GetBitmap())
{
    SetArrowBitmaps(false, direction, size, arrowSize, arrowColor, stemSize);
    accessibility::Expose(this, accessibility::Role::Disclosure, this);
    // A plain press or leaving the window clears the flag, and only a double click sets it. Skip
    // lets the button's own mouse handling go on.
    for (const auto& type : {wxEVT_LEFT_DOWN, wxEVT_LEFT_DCLICK, wxEVT_LEAVE_WINDOW})
        Bind(type, [this](wxMouseEvent& event) {
            event.Skip();
            m_bSecondClick = event.LeftDClick();
        });
}

void CNBitmapExpandButton::ButtonClicked()
{
    // The exchange uses the flag up, so one double click drops one click: press and release send,
    // the second press sets the flag, its release sends nothing.
    if (!std::exchange(m_bSecondClick, false) || RepeatsItself()) CNBitmapButtonBase::ButtonClicked();
}

void CNBitmapExpandButton::SetExpanded(bool expanded)
{
    SetArrowBitmaps(expanded, expanded ? kArrowDown : kArrowRight, m_arrowAreaSize, m_nArrowSize,
                    m_arrowColor, m_stemSize);
}

void CNBitmapExpandButton::SetArrowBitmaps(bool expanded, int direction, const wxSize& size, int arrowSize,
                                           const wxColour& arrowColor, const wxSize& stemSize)
{
    m_bExpanded = expanded;
    m_arrowAreaSize = size;
    m_nArrowSize = arrowSize;
    m_arrowColor = arrowColor;
    m_stemSize = stemSize;

    const auto arrowIn = [&](const wxColour& color) {
        return CNArrowBitmap(direction, true, size, arrowSize, color, wxNullColour, stemSize).GetBitmap();
    };
    SetBitmapLabel(arrowIn(arrowColor));
    SetHoverBitmap(arrowIn(*wxBLACK));
    accessibility::Announce(this, accessibility::Change::States);
}

unsigned CNBitmapExpandButton::GetAccessibleStates() const
{
    return accessibility::kExpandable | (m_bExpanded ? accessibility::kExpanded : 0u);
}
