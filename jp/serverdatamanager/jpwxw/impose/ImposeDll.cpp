/*
 * Finds the plug-in's shared library, opens it and looks up its entry points by name. `loaded`
 * keeps one object for the process, and Load shares its ownership with the callers. Unload gives
 * up only the process's share, so the destructor closes the library when the last owner lets go.
 */
#include "ImposeDll.h"

#include "jp/platform/Paths.h"
#include "jp/platform/PluginFiles.h"

#include <cstdio>
#include <dlfcn.h>

namespace
{
std::shared_ptr<const ImposeDll> loaded;

template <typename Function>
bool LookUp(void* module, const char* name, Function& function)
{
    // The type comes from the member that is filled; `dlsym` checks only the name, not the
    // signature.
    function = reinterpret_cast<Function>(dlsym(module, name));
    return function != nullptr;
}
}  // namespace

wxString GetPICDllFullPathName()
{
    return platform::PluginFile("Impose", "imposemain.so");
}

bool PICInstalled()
{
    return platform::Exists(platform::ToPath(GetPICDllFullPathName()));
}

std::shared_ptr<const ImposeDll> ImposeDll::Load()
{
    if (loaded || !PICInstalled()) return loaded;

    const wxString path = GetPICDllFullPathName();
    const auto dll = std::make_shared<ImposeDll>();
    // RTLD_NOW makes unresolved functions fail here rather than at a later call; RTLD_LOCAL keeps
    // the library's symbols from serving others.
    dll->m_module = dlopen(path.utf8_str(), RTLD_NOW | RTLD_LOCAL);
    if (!dll->m_module || !dll->InitializeFunctions()) {
        // Can be null, which "%s" must not get. On return, `dll` goes and closes a module that was
        // opened but lacks an entry point.
        const char* reason = dlerror();
        std::fprintf(stderr, "dlerror: %s\n", reason ? reason : "");
        return nullptr;
    }
    platform::KeepLoaded(path);
    return loaded = dll;
}

void ImposeDll::Unload()
{
    loaded.reset();
}

ImposeDll::~ImposeDll()
{
    if (m_module) dlclose(m_module);
}

bool ImposeDll::InitializeFunctions()
{
    // The result is ignored because this entry point is optional. The two names at the end of the
    // chain must exist, but their addresses are not kept.
    LookUp(m_module, "SetImposeUnit", setUnit);
    return LookUp(m_module, "ImposeCreateInstance", createInstance) &&
           LookUp(m_module, "ImposeDeleteInstance", deleteInstance) &&
           LookUp(m_module, "ImposeSetJPJobHandle", setJobHandle) &&
           LookUp(m_module, "ImposeOpenTemplateUI", openTemplateUI) &&
           LookUp(m_module, "ImposeOpenUI", openUI) &&
           LookUp(m_module, "ImposeEnumerateTemplate", enumerateTemplates) &&
           LookUp(m_module, "ImposePopulateTemplate", populateTemplate) &&
           LookUp(m_module, "ImposeSetTemplate", setTemplate) &&
           LookUp(m_module, "ImposeUploadFileToServer", uploadFile) &&
           LookUp(m_module, "ImposeSetCustomTemplateFolder", setCustomTemplateFolder) &&
           dlsym(m_module, "ImposeGetTemplate") && dlsym(m_module, "ImposeCanModifyJob");
}
