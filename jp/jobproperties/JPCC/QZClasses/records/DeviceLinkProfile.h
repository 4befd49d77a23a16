// One device-link profile of a server. Plain data.
#pragma once

#include "jp/core/String.h"

/// Joins a source profile with an output profile.
struct DeviceLinkProfile {
    String name;
    String sourceProfile;
    String outputProfile;
    bool cmyk = false;
};
