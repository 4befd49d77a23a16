// What a server says of itself, as records that also travel in events.
#pragma once

#include "ServerFolders.h"

namespace companion
{

Block<LumetraServerInfo> serverInfo(Server& server);
Block<LumetraRipInfo> ripInfo(Server& server, int index);

std::string serverName(Server& server);

/// The server's time, which tests may have fixed.
struct ServerClock {
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;

    explicit ServerClock(Server& server);
    std::string date() const;  // YYYY-MM-DD
    std::string text() const;  // YYYYMMDDhhmmss, which sorts as a number
};

/// A device by index; a wrong one ends the call.
const Json& deviceAt(Server& server, int index);
/// A device by name or pretty name; null without one.
const Json* findDevice(Server& server, const std::string& name);
std::string deviceName(const Json& device);

}  // namespace companion
