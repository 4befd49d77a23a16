// Prints the summary's document behind the system's print dialog. What the user chooses there holds for the
// next print too.
#pragma once

#include <wx/cmndata.h>

class wxWindow;

class SummaryPrinter
{
public:
    /// Begins with the system's default set-up.
    SummaryPrinter();

    /// False when it has failed, which the caller must tell; a user who cancels is no failure.
    bool Print(wxWindow* parent, const wxString& html);

private:
    wxPrintData m_printData;
};
