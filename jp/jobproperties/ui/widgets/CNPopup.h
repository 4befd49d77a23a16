// The one pop-up: a frameless window that takes mouse and keyboard until it closes. Its content are its
// children, whose command events end here. Escape cancels it, Return accepts it, a click outside does either.
// A dialog or another pop-up may open over it; it waits meanwhile.
//
// However it closes, its owner (the parent) then gets one queued wxEVT_COMMAND_DROPDOWN_CLOSED whose id is
// wxID_OK or wxID_CANCEL and whose object is the pop-up. The handler may destroy it.
#pragma once

#include "WidgetEvents.h"

#include <memory>

#include <wx/popupwin.h>

class wxEventLoopBase;
namespace platform
{
class InputGrab;
}

class CNPopup : public wxPopupWindow
{
public:
    explicit CNPopup(wxWindow* owner);
    ~CNPopup() override;

    /// Shows it in its present size below the anchor (screen coordinates), or above it when there is more
    /// room. The first child that takes the focus gets it, unless another is named.
    void Open(const wxRect& anchor, wxWindow* focus = nullptr);
    /// Opens it and waits. The end code is returned in place of the event.
    int ShowModal(const wxRect& anchor, wxWindow* focus = nullptr);
    /// Does nothing when it is not open.
    void ClosePopup(int code);

    bool IsOpen() const { return m_grab != nullptr; }
    bool IsEndedByReturn() const { return m_bEndedByReturn; }

    /// Cancels the pop-up that opened last; false when none is open.
    static bool CancelTopmost();

    /// Where a pop-up of this size lies, for a display with this area. Its height may be cut.
    static wxRect Place(const wxRect& anchor, const wxSize& size, const wxRect& display);

protected:
    /// Whether a click outside cancels; otherwise it accepts.
    virtual bool IsMouseCancelable() const { return true; }
    /// Sees every key before the children do; true when it used it. This one handles Escape and Return.
    virtual bool OnPopupKey(const wxKeyEvent& event);

private:
    std::unique_ptr<platform::InputGrab> m_grab;
    wxEventLoopBase* m_modalLoop = nullptr;
    bool m_bEndedByReturn = false;
};
