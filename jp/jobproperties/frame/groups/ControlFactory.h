// Which control shows a keyword. Each function makes it as a child of the request's parent, neither listed
// nor placed, or answers null.
#pragma once

#include "jp/core/String.h"
#include "jp/jobproperties/jpmanager/session/ControlType.h"

class JPGroupControlBase;
class JPUIBase;
class wxWindow;

struct ControlRequest {
    JPGroupControlBase& area;
    wxWindow* parent;
    const String& key;
    ControlType type;
    /// Those of UIFlag.
    int flags;
};

/// The controls that every area has, also the pages of the booklet maker.
JPUIBase* CreateGenericControl(const ControlRequest& request);
/// Those that only the groups of the main window add.
JPUIBase* CreateGroupControl(const ControlRequest& request);
