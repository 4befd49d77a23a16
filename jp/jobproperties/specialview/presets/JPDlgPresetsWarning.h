// Asks whether a preset that is being imported shall replace the one of its name. It ends with wxID_YES,
// wxID_NO or, to stop the import, wxID_CANCEL.
#pragma once

#include "jp/jobproperties/ui/framework/UIDlgContainer.h"

class wxCheckBox;

class JPDlgPresetsWarning : public UIDlgContainer
{
public:
    JPDlgPresetsWarning(wxWindow* parent, const String& presetName);

    /// The answer holds for the duplicates to come, too.
    bool AppliesToAll() const;

private:
    wxSizer* CreateButtons();

    wxCheckBox* m_pApplyToAll = nullptr;
};
