#include "SDMHostServices.h"

#include "jp/platform/LibraryFile.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMData.h"

#include <atomic>

namespace
{
std::atomic<SDMHostServices*> installed{nullptr};
}

bool SDMHostServices::IsLionDriver()
{
    return platform::IsDriverExtensionFolder(platform::LibraryFolder());
}

long SDMHostServices::GetHeldCatalog(SDMServerDataCallback, void*)
{
    return CSDMData::kNoChecksum;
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
