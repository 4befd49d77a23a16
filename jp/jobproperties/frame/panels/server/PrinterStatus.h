// The trays and toners of a server's printer, with the texts that the Printer page shows for them.
#pragma once

#include "jp/core/String.h"

#include <wx/colour.h>

class JPServer;

/// Percent; below zero the printer has not measured it.
struct SupplyLevel {
    int percent;

    /// "75%", "Ready" or "Unknown".
    wxString GetText() const;
    /// Nearly or wholly used up.
    bool IsLow() const;
    /// A number that has no meaning counts as empty.
    bool IsEmpty() const;
};

struct TrayStatus {
    wxString name;
    wxString size;
    wxString type;
    wxString weight;
    SupplyLevel level;
};

struct TonerStatus {
    wxString name;
    wxColour color;
    SupplyLevel level;
};

// Both are empty when the server does not say.
std::vector<TrayStatus> GetTrayStatus(const JPServer& server);
/// Without those whose level is not known.
std::vector<TonerStatus> GetTonerStatus(const JPServer& server);

/// "Printer Status: " and the status, else the message, else "Idle".
wxString GetDisplayedDeviceStatusMessage(const wxString& message, const wxString& status);
