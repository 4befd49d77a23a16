// The face of every drop-down: one line of read-only text and an arrow. By itself it opens nothing: a click,
// Space, F4 or Down queue wxEVT_COMMAND_CNTEXTARROW_DROPDOWN, on which the owner opens what it likes. A text
// that is cut shows whole as the tool tip. The wheel passes it by.
#pragma once

#include "jp/jobproperties/ui/widgets/WidgetEvents.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/bitmap.h>
#include <wx/control.h>

class CNTextArrow : public wxControl, public accessibility::Widget
{
public:
    CNTextArrow(wxWindow* parent, int id, const wxPoint& pos = wxDefaultPosition,
                const wxSize& size = wxDefaultSize);

    /// Sends no event.
    void SetValue(const wxString& text);
    const wxString& GetValue() const { return m_text; }
    /// Before the text; wxNullBitmap for none.
    void SetPicture(const wxBitmap& picture);

    /// Does what a click does.
    void ShowDropDown();
    /// The owner tells while its pop-up is open: the face then looks pressed and does not ask again.
    void SetDropDownShown(bool shown);
    bool IsDropDownShown() const { return m_bDropDownShown; }

    /// The width that the face needs around a text of this width.
    static int GetWidthForText(int textWidth);

    bool Enable(bool enable = true) override;
    wxVisualAttributes GetDefaultAttributes() const override;
    bool HasTransparentBackground() override { return true; }

    wxString GetAccessibleValue() const override { return m_text; }
    unsigned GetAccessibleStates() const override;
    bool PressAccessible() override;

protected:
    /// Called after the click or key has been handled.
    virtual void OpenDropDown();
    /// True when the key was used.
    virtual bool OnKey(const wxKeyEvent& event);

    wxSize DoGetBestSize() const override;

private:
    void OnPaint(wxPaintEvent&);
    void SetHover(bool hover);
    wxRect GetTextRect() const;
    void UpdateCutTextTip();

    wxString m_text;
    wxBitmap m_picture;
    /// The tool tip, if it was set here and not by the owner.
    wxString m_cutTextTip;
    bool m_bHover = false;
    bool m_bDropDownShown = false;
};
