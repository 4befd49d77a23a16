// The one way to tell or ask the user something. Texts come translated; the buttons speak the session's
// language, and the box has the library's look.
#pragma once

#include <wx/defs.h>
#include <wx/string.h>

class wxWindow;

/// `style`: wxOK or wxYES_NO, perhaps with wxCANCEL, wxNO_DEFAULT and one wxICON_ flag. The answer is wxOK,
/// wxYES, wxNO or wxCANCEL. The parent may be any window, or null.
int ShowMessage(wxWindow* parent, const wxString& text, const wxString& caption, long style = wxOK);

/// Under the caption "Error".
void ShowError(wxWindow* parent, const wxString& text);
/// Under the caption "Warning".
void ShowWarning(wxWindow* parent, const wxString& text);
/// True for Yes alone.
bool AskYesNo(wxWindow* parent, const wxString& text, const wxString& caption);
