// Names from a server, a job or a host, as names of files.
#pragma once

#include <wx/string.h>

namespace platform
{
/// One component of a path that stands for this text and for no other.
wxString SafeFileName(const wxString& name);
}  // namespace platform
