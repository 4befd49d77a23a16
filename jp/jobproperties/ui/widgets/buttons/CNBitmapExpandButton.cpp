#include "CNBitmapExpandButton.h"

CNBitmapExpandButton::CNBitmapExpandButton(wxWindow* parent, int id, int direction, const wxSize& size,
                                           int arrowSize, const wxColour& arrowColor, const wxSize& stemSize)
    : CNBitmapButtonBase(
          parent, id,
          CNArrowBitmap(direction, true, size, arrowSize, arrowColor, wxNullColour, stemSize).GetBitmap())
{
    SetArrowBitmaps(false, direction, size, arrowSize, arrowColor, stemSize);
    accessibility::Expose(this, accessibility::Role::Disclosure, this);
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
