// The tests run without a window manager. This starts one, for those that ask where windows open.
#pragma once

#include <wx/gdicmn.h>

class wxTopLevelWindow;

namespace ui_test
{
/// As long as it lives, it places and frames the windows of the display.
class WindowManager
{
public:
    WindowManager();
    ~WindowManager();
    WindowManager(const WindowManager&) = delete;
    WindowManager& operator=(const WindowManager&) = delete;

    /// Where the window really is, title bar included.
    wxPoint GetFramePosition(const wxTopLevelWindow& window) const;

private:
    int m_process = 0;
};
}  // namespace ui_test
