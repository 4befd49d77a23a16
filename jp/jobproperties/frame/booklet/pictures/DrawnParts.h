// The base of the pictures that can be clicked: a window that draws parts, of which the user chooses or
// switches one with the mouse, with the arrow keys and Space, or through a screen reader.
#pragma once

#include "toolkit/accessibility/Accessible.h"

#include <wx/window.h>

class wxDC;

class DrawnParts : public wxWindow, public accessibility::Items
{
public:
    // A screen reader may ask while the derived class is not made yet, or no more.
    int GetAccessibleRowCount() const override { return 0; }
    /// Where the part lies, what it is called, and whether it can be pressed.
    accessibility::Item GetAccessibleItem(int /*part*/, int /*column*/) const override { return {}; }
    int GetAccessibleCurrentRow() const override { return m_current; }
    bool PressAccessibleItem(int part, int column) override;

protected:
    DrawnParts(wxWindow* parent, const wxString& name);

    virtual void Draw(wxDC& dc) = 0;
    /// The user pressed a part that is not disabled.
    virtual void Press(int part) = 0;
    /// The arrow keys press the part to which they lead, as in a group of radio buttons.
    virtual bool PressesWithArrows() const { return false; }

    /// To be called after the parts have changed.
    void PartsChanged();
    /// Where the keyboard acts.
    void SetCurrent(int part);
    /// The part under the pointer, if it can be pressed; else -1.
    int GetHovered() const { return m_hovered; }

private:
    bool CanPress(int part) const;
    int FindPart(const wxPoint& point) const;
    void OnPaint(wxPaintEvent&);
    void OnMouse(wxMouseEvent& event);
    void OnKeyDown(wxKeyEvent& event);
    /// To the next part that can be pressed; false when there is none.
    bool Step(int by);

    int m_current = 0;
    int m_hovered = -1;
};
