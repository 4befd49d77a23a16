// What the tests know of the host that they run in.
#pragma once

#include "tests/Scratch.h"

enum class HostKind { kPlain, kGtk, kWx };

inline HostKind hostKind = HostKind::kPlain;
/// The host's own window, as it hands it to the library; null in a host without a toolkit.
inline void* hostWindow = nullptr;

/// From now on the library keeps the user's files here, and finds no plug-in.
struct ScratchHome : Scratch {
    ScratchHome()
    {
        for (const char* name : {"XDG_DATA_HOME", "XDG_CONFIG_HOME", "XDG_CACHE_HOME", "VYX_PLUGIN_DIR"})
            setenv(name, (path / name).c_str(), 1);
    }
};
