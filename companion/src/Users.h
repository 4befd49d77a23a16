// Who may use a server.
#pragma once

#include "ServerFolders.h"

namespace companion
{

/// False for an unknown user too.
bool isPasswordOf(Server& server, const std::string& user, const std::string& password);

}  // namespace companion
