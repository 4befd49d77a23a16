// The dialogs that controls open, which lie above them.
#pragma once

#include "jp/jobproperties/ui/framework/SettingDialogs.h"

// Lets controls open the conflict, paper size and catalog dialogs through the SettingDialogs
// interface, without depending on the dialog classes themselves. It keeps no state of its own.
class JobDialogs : public SettingDialogs
{
public:
    std::optional<Solution> ResolveConflict(long session, wxWindow* parent,
                                            const Conflict& conflict) override;
    std::optional<String> EditCustomSize(long session, wxWindow* parent, const CustomSize& request) override;
    std::optional<String> ChooseFromPaperCatalog(long session, wxWindow* parent, JPPaperCatalog& catalog,
                                                 const String& selection) override;
};
