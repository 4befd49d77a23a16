// A bar or picture that follows the mouse during a drag. The parent makes it when the drag starts; from
// CreateUI on it holds the mouse. When the button goes up, or the mouse is taken away, the parent's handler
// gets a wxEVT_LEFT_UP, reads the floater's position and destroys it.
#pragma once

#include <wx/bitmap.h>
#include <wx/panel.h>

enum UIFLOATER_TYPE {
    /// The bar moves within its parent.
    UIFLOATER_BAR,
    /// The parent moves, and gets the motion events.
    UIFLOATER_WINDOW,
};

class UIFloater : public wxPanel
{
public:
    UIFloater(wxWindow* parent, UIFLOATER_TYPE type, const wxPoint& pos, int id);
    ~UIFloater() override;

    /// A black line. A vertical one moves sideways, from `limits.x` to `limits.y`.
    void CreateUI(int orient, int length, const wxSize& limits);
    void CreateUI(const wxBitmap& bitmap);

    /// Brings the value within the limits, and returns what it was.
    int GetLimitedValue(int& value) const;

    bool AcceptsFocus() const override { return false; }

private:
    void OnMouseMove(wxMouseEvent& event);
    void PassOn(wxMouseEvent event);

    UIFLOATER_TYPE m_nType;
    int m_nOrient = 0;
    int m_nMin = 0;
    int m_nMax = 0;
    wxPoint m_ptLastMouse;
    wxBitmap m_bitmap;
};
