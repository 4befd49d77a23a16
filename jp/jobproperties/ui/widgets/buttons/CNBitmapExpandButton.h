// A picture button that shows an arrow: the disclosure triangle of a header, the month arrows of the
// calendar.
#pragma once

#include "CNBitmapButtonBase.h"
#include "jp/jobproperties/ui/drawing/CNArrowBitmap.h"

class CNBitmapExpandButton : public CNBitmapButtonBase
{
public:
    /// The defaults make the arrow of a collapsed header. Its background is transparent.
    CNBitmapExpandButton(wxWindow* parent, int id, int direction = kArrowRight,
                         const wxSize& size = wxSize(10, 10), int arrowSize = 5,
                         const wxColour& arrowColor = wxColour(100, 100, 100),
                         const wxSize& stemSize = wxSize(0, 0));

    /// Points down or right. The owner calls it; a click only sends wxEVT_BUTTON.
    void SetExpanded(bool expanded);
    bool IsExpanded() const { return m_bExpanded; }

    void SetArrowBitmaps(bool expanded, int direction, const wxSize& size, int arrowSize,
                         const wxColour& arrowColor, const wxSize& stemSize);

    unsigned GetAccessibleStates() const override;

protected:
    /// A double click counts once, or it would fold what it has just opened; not so while it repeats itself.
    void ButtonClicked() override;

private:
    bool m_bExpanded = false;
    bool m_bSecondClick = false;
    wxSize m_arrowAreaSize;
    int m_nArrowSize = 0;
    wxColour m_arrowColor;
    wxSize m_stemSize;
};
