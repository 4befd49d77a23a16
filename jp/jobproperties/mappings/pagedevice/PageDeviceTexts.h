// What both dialogs of the page-device mapping say.
#pragma once

#include <wx/string.h>

class wxSizer;
class wxWindow;

wxString GetPageDeviceTitle();
/// The advice, which comes translated, and the footnote for what is marked with "*".
wxSizer* CreatePageDeviceNotes(wxWindow* parent, const wxString& advice);
