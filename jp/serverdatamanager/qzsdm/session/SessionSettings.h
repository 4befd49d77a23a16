// What a host asked for when it opened a session, with the gaps filled.
#pragma once

#include "jp/core/String.h"

#include <vyxjp/sdm.h>

namespace sdm
{
struct SessionSettings {
    SessionSettings(const SDMSettings& settings, const wchar_t* controlScope);

    /// Empty for an offline session.
    String server;
    String user;
    String password;
    /// As servers name it: "de", not "de_DE".
    String locale;
    String encoding;
    /// Absolute. Temporary files lie in private folders below it.
    String tempPath;
    /// The host's own files; they serve every device.
    String ppdFile;
    String pddFile;
    String controlScope;
    unsigned long dataFlags;
    /// Seconds.
    long timeout;
};
}  // namespace sdm
