// What the quick-access page shows, and what the user may put there. A shortcut is the keyword of a setting,
// or the key of a sub-group.
#pragma once

#include "jp/core/String.h"

class JPUISession;

namespace Shortcuts
{
/// Those of the printer description that name a setting.
Strings GetDefaults(const JPUISession& session);
/// The user's list, else the defaults.
Strings GetCurrent(const JPUISession& session);
/// Empty for a hidden setting, and for a key that the printer does not know.
String GetName(const JPUISession& session, const String& key);

/// False for the settings that make sense only together with the rest of their sub-group.
bool IsCustomizedAllowed(const JPUISession& session, const String& key);

struct Group {
    String name;
    /// (key, name).
    KeyValues shortcuts;
};
/// What the pages of the main window show, which must all be built. Groups with nothing to offer are left
/// out.
std::vector<Group> GetAvailable(const JPUISession& session);
}  // namespace Shortcuts
