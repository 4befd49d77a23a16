#include "ServerPages.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/Messages.h"
#include "jp/platform/Programs.h"

void OpenServerPage(long session, wxWindow* parent, const wxString& path)
{
    // Without a host the browser would take the path for one.
    const wxString host = GetControlData(session)->GetDataSourceName();
    if (host.empty() || !platform::OpenOutside("http://" + host + path))
        ShowError(parent, UILanguageManager::Localize(L"The web page of the server could not be opened."));
}
