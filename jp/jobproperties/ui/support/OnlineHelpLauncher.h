// Opens help in the user's browser: the pages beside the library, or the maker's online help where its
// address is set and the network is up.
//
// The addresses come from the environment and begin with "http://" or "https://": VYX_HELP_SERVER for the
// manuals, VYX_PRODUCT_SERVER for the server that forwards to the help of a product. Main thread only.
#pragma once

#include <wx/string.h>

class wxWindow;

class OnlineHelpLauncher
{
public:
    /// `product` is "MacDriver", "BookletMaker", "Dovrik", "HF" or "VRS"; the topic may be empty. Says over
    /// `parent` when there is no such page, or no browser.
    static void LaunchOnlineHelp(wxWindow* parent, const wxString& topic, const wxString& product);

    /// "de-de" for the language "de" or "de_AT"; "en-us" for one without online help.
    static wxString GetLocaleForOnlineHelp(const wxString& language);
    /// The product's own page in that language or in English, else the general one; empty when none is there.
    static wxString GetLocalHelpPath(const wxString& product, const wxString& language);
};

/// "host:port" of the system's proxy for the address; empty when there is none.
wxString GetProxyDetails(const char* url);
