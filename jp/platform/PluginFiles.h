// Where plug-ins are looked for, and how their code stays in memory.
#pragma once

#include <wx/string.h>

namespace platform
{
/// The first file that exists of "plugins" beside the library and the machine's plug-in folders; when none
/// exists, the first of these paths. VYX_PLUGIN_DIR names one folder in place of them all.
wxString PluginFile(const wxString& folder, const wxString& name);

/// Closing this loaded module then leaves its code in memory. Plug-ins with windows need it: the toolkit
/// keeps pointers into them.
void KeepLoaded(const wxString& path);
}  // namespace platform
