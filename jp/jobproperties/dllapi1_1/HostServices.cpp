/*
 * Turns the host's view into a parent window for one call: SetupHandle makes it, CleanupHandle
 * gives it back and empties the holder for the next.
 */
#include "HostServices.h"

#include "jp/platform/gtk/HostWindow.h"

#include <wx/debug.h>

void MakeMeTheFrontProcess()
{
    platform::BringHostToFront();
}

wxWindow* GetTopLevelWXWidget(wxWindow*)
{
    return nullptr;
}

wxWindow* wxWindowHandleHolder::SetupHandle(void* view, bool, wxClassInfo&)
{
    wxASSERT(!m_window);
    m_window = platform::HostParent(view);
    if (m_ownsWindow) m_view = view;
    return m_window;
}

void wxWindowHandleHolder::CleanupHandle()
{
    // The reset clears m_ownsWindow too, so an owner sets it anew before the next SetupHandle.
    if (m_window && m_ownsWindow) platform::ReleaseHostParent(m_view);
    *this = {};
}
