// Display strings as the sessions of two services give them.
#pragma once

#include "ServerFolders.h"

namespace companion
{

struct DisplayStrings {
    std::string locale;
    std::string encoding;

    /// Ends the call when the server lacks the locale or the encoding is unknown. An empty encoding is the
    /// server's.
    DisplayStrings(Server& server, const std::string& locale, const std::string& encoding);

    /// Null without one. Callers write contexts with and without their leading "*".
    Block<char> find(Server& server, const std::string& context, const std::string& key) const;
    /// The same, but a missing text ends the call.
    Block<char> get(Server& server, const std::string& context, const std::string& key) const;
};

}  // namespace companion
