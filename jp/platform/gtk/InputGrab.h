// Mouse and keyboard for a pop-up window, as a menu has them. The toolkit's transient pop-up takes the mouse
// alone, so text fields in it never get the focus, and it keeps the mouse while a dialog is open over it.
#pragma once

#include <functional>

class wxWindow;

namespace platform
{
class InputGrab
{
public:
    /// Shows the pop-up, since Wayland wants that in one step with the grab. `onOutside` is called for a
    /// click outside it, which reaches nobody else in the program, when the desktop takes the input away, and
    /// when the pop-up's owner is hidden; it may delete this object. While a modal dialog or another pop-up
    /// is open over it, the input is theirs.
    InputGrab(wxWindow* popup, std::function<void()> onOutside);
    ~InputGrab();

    InputGrab(const InputGrab&) = delete;
    InputGrab& operator=(const InputGrab&) = delete;

    /// A window that opened later, a dialog say, has the input meanwhile.
    bool IsCovered() const { return !m_hasDevices; }

private:
    struct Signals;

    void TakeDevices();
    void ReleaseDevices();

    wxWindow* m_popup;
    std::function<void()> m_onOutside;
    bool m_hasDevices = false;
};
}  // namespace platform
