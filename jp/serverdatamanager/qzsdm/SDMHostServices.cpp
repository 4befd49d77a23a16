#include "SDMHostServices.h"

#include "jp/platform/LibraryFile.h"

#include <atomic>

namespace
{
std::atomic<SDMHostServices*> installed{nullptr};
}

bool SDMHostServices::IsLionDriver()
{
    return platform::IsDriverExtensionFolder(platform::LibraryFolder());
}

void SDMHostServices::Install(SDMHostServices* services)
{
    installed = services;
}

SDMHostServices& SDMHostServices::Get()
{
    static SDMHostServices none;
    SDMHostServices* services = installed;
    return services ? *services : none;
}
