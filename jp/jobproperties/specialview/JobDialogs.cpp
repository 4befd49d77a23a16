#include "JobDialogs.h"

#include "jp/core/Pending.h"

std::optional<SettingDialogs::Solution> JobDialogs::ResolveConflict(long, wxWindow*, const Conflict&)
{
    JP_PENDING(std::nullopt);
}

bool JobDialogs::EditCustomSize(long, wxWindow*, const CustomSize&)
{
    JP_PENDING(false);
}

std::optional<String> JobDialogs::ChooseFromPaperCatalog(long, wxWindow*, JPPaperCatalog&, const String&)
{
    JP_PENDING(std::nullopt);
}
