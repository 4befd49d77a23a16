// The color dialogs for the selected jobs. They need no control: the summary opens them too.
#pragma once

#include "jp/core/String.h"

class wxWindow;

/// Those that "Advanced Edit" shows for this printer; none without a connected server.
Strings GetExpertColorKeys(long session);
/// "Advanced Edit", at this setting. False when the user cancels.
bool EditExpertColor(long session, wxWindow* parent, const String& keyword = {});
/// "Color Management".
bool EditColorFlow(long session, wxWindow* parent);
