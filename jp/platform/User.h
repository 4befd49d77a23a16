// The person who runs this process, as the operating system knows them.
#pragma once

#include <wx/string.h>

namespace platform
{
/// The full name; the login name for an account that has none.
wxString UserName();

/// The login name or the full name.
bool IsOwnName(const wxString& name);

// Numbers that each program keeps for its user, in its SettingsFile of that vendor.

/// False, and `value` as it was, when there is no such number.
bool GetRegistryValue_CurrentUser(const wxString& vendor, const wxString& key, long& value);
bool SetRegistryValue_CurrentUser(const wxString& vendor, const wxString& key, long value);
}  // namespace platform
