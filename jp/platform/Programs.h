// Handing pages and files to the desktop, and questions about the network.
#pragma once

#include <functional>

#include <wx/string.h>

namespace platform
{
/// Opens a web address or a local file with the user's program for it. Where there is none, `failed` is
/// called: at once, or by the main loop when the desktop has found out.
void OpenOutside(const wxString& target, std::function<void()> failed);
/// For tests: receives the targets instead of the desktop, and answers whether they opened; an empty function
/// ends that.
void SetOpener(std::function<bool(const wxString&)> opener);

// Proxies are "host:port", or empty when there is none.
/// From the environment, for "https" or "http".
wxString SystemProxy(const char* scheme);
/// What the desktop's settings, automatic ones included, say for this address.
wxString AutomaticProxy(const char* url);

/// What the system knows; nothing is sent.
bool NetworkAvailable();
}  // namespace platform
