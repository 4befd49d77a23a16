// The way into the window layer, for the library that stands above it.
#pragma once

#include "jp/jobproperties/jpmanager/SessionWindow.h"

/// Empty and not shown. The toolkit must be running.
SessionWindow* MakeMainWindow(const WindowRequest& request);
