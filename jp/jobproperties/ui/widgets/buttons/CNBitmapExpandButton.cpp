#include "CNBitmapExpandButton.h"

CNBitmapExpandButton::CNBitmapExpandButton(wxWindow* parent, int id, int direction, const wxSize& size,
                                           int arrowSize, const wxColour& arrowColour, const wxSize& stemSize)
    : CNBitmapButtonBase(
          parent, id,
          CNArrowBitmap(direction, true, size, arrowSize, arrowColour, wxNullColour, stemSize).GetBitmap())
{
    SetArrowBitmaps(false, direction, size, arrowSize, arrowColour, stemSize);
    accessibility::Expose(this, accessibility::Role::Disclosure, this);
}

void CNBitmapExpandButton::SetExpanded(bool expanded)
{
    SetArrowBitmaps(expanded, expanded ? kArrowDown : kArrowRight, m_arrowAreaSize, m_nArrowSize,
                    m_arrowColour, m_stemSize);
}

void CNBitmapExpandButton::SetArrowBitmaps(bool expanded, int direction, const wxSize& size, int arrowSize,
                                           const wxColour& arrowColour, const wxSize& stemSize)
{
    m_bExpanded = expanded;
    m_arrowAreaSize = size;
    m_nArrowSize = arrowSize;
    m_arrowColour = arrowColour;
    m_stemSize = stemSize;

    const auto arrowIn = [&](const wxColour& colour) {
        return CNArrowBitmap(direction, true, size, arrowSize, colour, wxNullColour, stemSize).GetBitmap();
    };
    SetBitmapLabel(arrowIn(arrowColour));
    SetHoverBitmap(arrowIn(*wxBLACK));
    accessibility::Announce(this, accessibility::Change::States);
}

unsigned CNBitmapExpandButton::GetAccessibleStates() const
{
    return accessibility::kExpandable | (m_bExpanded ? accessibility::kExpanded : 0u);
}
