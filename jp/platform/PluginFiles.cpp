#include "PluginFiles.h"

#include "LibraryFile.h"
#include "Paths.h"

#include <cstdlib>
#include <dlfcn.h>

wxString platform::PluginFile(const wxString& folder, const wxString& name)
{
    const wxString below = "/" + folder + "/" + name;
    // Not read with raised rights: whoever starts such a program must not choose the code that it runs.
    if (const char* only = secure_getenv("VYX_PLUGIN_DIR"); only && *only)
        return wxString::FromUTF8(only) + below;

    const wxString first = LibraryFolder() + "/plugins" + below;
    for (const wxString& file : {first, "/usr/local/lib/vyx" + below, "/usr/lib/vyx" + below})
        if (Exists(ToPath(file))) return file;
    return first;
}

void platform::KeepLoaded(const wxString& path)
{
    // The handle is given back at once; what counts is the mark that it leaves on the module.
    if (void* module = dlopen(path.utf8_str(), RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE)) dlclose(module);
}
