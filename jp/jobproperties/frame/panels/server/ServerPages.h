// The web pages of a session's server.
#pragma once

#include <wx/string.h>

class wxWindow;

/// Opens one in the user's browser, or says over `parent` that it cannot. `path` is empty or begins with "/".
void OpenServerPage(long session, wxWindow* parent, const wxString& path = {});
