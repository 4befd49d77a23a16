/*
 * Builds the address from the session's host and the given path and has the platform open it
 * outside the program.
 */
#include "ServerPages.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/Messages.h"
#include "jp/platform/Programs.h"

#include <wx/weakref.h>
#include <wx/window.h>

void OpenServerPage(long session, wxWindow* parent, const wxString& path)
{
    // Without a host the browser would take the path for one.
    const wxString host = GetControlData(session)->GetDataSourceName();
    // The failure callback may run after the window is gone; the weak reference is then null and
    // no message appears.
    platform::OpenOutside(
        host.empty() ? wxString() : "http://" + host + path, [parent = wxWeakRef<wxWindow>(parent)] {
            if (parent)
                ShowError(parent,
                          UILanguageManager::Localize(L"The web page of the server could not be opened."));
        });
}
