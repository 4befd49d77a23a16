// What the user does in the window, as events for a host's usage statistics. No host offers a sender, so
// nothing leaves the library. Main thread only.
#pragma once

#include <map>
#include <vector>

#include <wx/string.h>

class JPDovrikAnalytics
{
public:
    using Properties = std::map<wxString, wxString>;
    using Tags = std::vector<wxString>;

    /// `pane` is the key of a group, or empty.
    static void ButtonAction(const wxString& label, const wxString& pane);
    static void SelectPaneAction(const wxString& pane);
    static void Action(const wxString& category, const Properties& properties);

    /// A key that has no such name comes back as it is.
    static wxString GetViewName(const wxString& pane);

private:
    using Sender = void (*)(const wxString& category, const Properties&, const Tags&);

    static Sender GetSendAnalyticsSymbol() { return nullptr; }
    static void SendAnalyticsData(const wxString& category, const Properties& properties, Tags tags);
};
