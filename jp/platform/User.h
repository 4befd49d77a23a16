// The person who runs this process, as the operating system knows them.
#pragma once

#include <wx/string.h>

namespace platform
{
/// The full name; the login name for an account that has none.
wxString UserName();

/// The login name or the full name.
bool IsOwnName(const wxString& name);
}  // namespace platform
