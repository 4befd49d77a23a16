// The one picture button, frameless, with a picture for each state. Mouse, keyboard, auto-repeat and screen
// readers all end in ButtonClicked, which sends wxEVT_BUTTON; a disabled button never gets there.
// Give it a tool tip or accessibility::SetName: it has no text of its own.
#pragma once

#include "toolkit/accessibility/Accessible.h"

#include <memory>

#include <wx/bmpbuttn.h>

class wxTimer;

/// The frame that GetBitmapWithRect draws.
enum RECT_TYPE { RECT_NONE, RECT_ROUNDED, RECT_SUNKEN, RECT_RAISED };

class CNBitmapButtonBase : public wxBitmapButton, public accessibility::Widget
{
public:
    /// The size is a minimum.
    CNBitmapButtonBase(wxWindow* parent, int id, const wxBitmap& bitmap, const wxSize& size = wxDefaultSize);
    ~CNBitmapButtonBase() override;

    // A state without a picture of its own shows the normal one, dimmed when disabled.
    void SetBitmapLabel(const wxBitmap& bitmap);
    /// Under the pointer, and with the focus.
    void SetHoverBitmap(const wxBitmap& bitmap);
    void SetPressedBitmap(const wxBitmap& bitmap);
    void SetDisabledBitmap(const wxBitmap& bitmap);
    /// While it is selected; without one, the pressed picture.
    void SetSelectedBitmap(const wxBitmap& bitmap);
    /// Once it has its pictures: the other states show the normal one on a button, raised under the pointer.
    void AppearAsButton();
    /// Repeated in a row under the normal picture, which then stands for every state.
    void SetCustomBackgroundBitmap(const wxBitmap& background);

    /// The held-down state of a button that toggles, or is one of a row. The owner sets it, a click does not.
    void SetSelected(bool selected);
    bool IsSelected() const { return m_bDown; }

    /// A held press clicks again after half a second, and then twenty times a second.
    void SetAutoRepeat(bool repeat);
    bool RepeatsItself() const { return m_bAutoRepeat; }
    void SetAcceptsFocus(bool accepts);
    bool AcceptsFocus() const override { return m_bAcceptsFocus && wxBitmapButton::AcceptsFocus(); }

    /// Clicks it as the user would; false when it is disabled.
    bool Click();

    /// The image centerd on the color, over a badge in the top right corner, within a frame. Either bitmap
    /// may be missing.
    static wxBitmap GetBitmapWithRect(const wxSize& size, const wxColour& backColor, const wxBitmap& image,
                                      const wxBitmap& badge, RECT_TYPE frame);

    unsigned GetAccessibleStates() const override;
    bool PressAccessible() override { return Click(); }

protected:
    virtual void ButtonClicked();
    bool TryBefore(wxEvent& event) override;

private:
    void ShowBitmaps();
    void OnRepeat();

    wxBitmap m_bmpNormal, m_bmpHover, m_bmpPressed, m_bmpDisabled, m_bmpSelected;
    bool m_bDown = false;
    bool m_bAcceptsFocus = true;
    bool m_bAutoRepeat = false;
    std::unique_ptr<wxTimer> m_pTimer;
};

class CUBitmapButton : public CNBitmapButtonBase
{
public:
    using CNBitmapButtonBase::CNBitmapButtonBase;
};

class CBmpButton : public CNBitmapButtonBase
{
public:
    using CNBitmapButtonBase::CNBitmapButtonBase;
};

/// A picture button whose text is painted into its pictures. The label is not drawn, but read out.
class AUTLTextBitmapButton : public CNBitmapButtonBase
{
public:
    AUTLTextBitmapButton(wxWindow* parent, int id, const wxPoint& pos, const wxSize& size);

    void SetLabel(const wxString& text) override;
    wxString GetLabel() const override { return m_label; }

private:
    wxString m_label;
};

/// A picture button that screen readers know as a check box. It too sends wxEVT_BUTTON; the owner then sets
/// picture and state.
class CNBitmapCheckBox : public CNBitmapButtonBase
{
public:
    CNBitmapCheckBox(wxWindow* parent, int id, const wxBitmap& bitmap, const wxSize& size = wxDefaultSize);

    void SetChecked(bool checked);
    bool IsChecked() const { return m_bChecked; }

    unsigned GetAccessibleStates() const override;

private:
    bool m_bChecked = false;
};
