// What ties the library's windows to the host process.
#pragma once

class wxClassInfo;
class wxWindow;

void MakeMeTheFrontProcess();

/// Always null.
wxWindow* GetTopLevelWXWidget(wxWindow* window);

/// The parent window for one call of the host, made from what the host passed as its view.
struct wxWindowHandleHolder {
    /// A null view gives the toolkit's last top-level window, or null.
    wxWindow* SetupHandle(void* view, bool, wxClassInfo&);
    void CleanupHandle();

    void* m_view = nullptr;  ///< kept only by a holder that owns its window
    wxWindow* m_window = nullptr;
    bool m_ownsWindow = false;  ///< CleanupHandle ends the wrapping of the host's window
};
