#include "SettingDialogs.h"

#include "jp/jobproperties/jpmanager/session/JPUISession.h"

namespace
{
class NoDialogs : public SettingDialogs
{
public:
    std::optional<Solution> ResolveConflict(long, wxWindow*, const Conflict&) override { return {}; }
    std::optional<String> EditCustomSize(long, wxWindow*, const CustomSize&) override { return {}; }
    std::optional<String> ChooseFromPaperCatalog(long, wxWindow*, JPPaperCatalog&, const String&) override
    {
        return {};
    }
};
}  // namespace

SettingDialogs& SettingDialogs::Of(long session)
{
    static NoDialogs none;
    SettingDialogs* dialogs = GetControlData(session)->m_pSettingDialogs;
    return dialogs ? *dialogs : none;
}
