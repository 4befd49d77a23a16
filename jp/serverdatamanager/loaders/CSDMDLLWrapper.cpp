#include "CSDMDLLWrapper.h"

#include "jp/platform/LibraryFile.h"
#include "jp/platform/Paths.h"
#include "jp/platform/PluginFiles.h"

#include <dlfcn.h>

namespace
{
wxString FindModule()
{
    const wxString name = "jpwx1_1.so";
    const wxString beside = platform::LibraryFolder() + "/" + name;
    return platform::Exists(platform::ToPath(beside)) ? beside : platform::PluginFile("lib", name);
}
}  // namespace

CSDMDLLWrapper::~CSDMDLLWrapper()
{
    if (m_module) dlclose(m_module);
}

bool CSDMDLLWrapper::Load()
{
    if (!m_module) m_module = dlopen(FindModule().utf8_str(), RTLD_NOW | RTLD_LOCAL);
    const auto find = [this](const char* name, auto& function) {
        function.address = reinterpret_cast<decltype(function.address)>(dlsym(m_module, name));
        return function.address != nullptr;
    };
    return m_module && find("SDMInitialize", SDMInitialize) && find("SDMTerminate", SDMTerminate) &&
           find("SDMGetJobProperties", SDMGetJobProperties) &&
           find("SDMSaveJobProperties", SDMSaveJobProperties) && find("SDMAllocMemory", SDMAllocMemory) &&
           find("SDMFreeMemory", SDMFreeMemory) && find("SDMDllEnd", SDMDllEnd);
}
