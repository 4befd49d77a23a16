// The switch of the mapping of variable pages onto master pages. It needs a master, and a job of a kind that
// the server can take apart into records.
#pragma once

#include "jp/jobproperties/mappings/CheckBoxWithButtonControl.h"

class EnhancedTJControl : public CheckBoxWithButtonControl
{
public:
    EnhancedTJControl(long session, wxWindow* parent, const String& keyword);

    using CheckBoxWithButtonControl::SetUISelection;
    /// The box stays clear where no mapping can take effect.
    void SetUISelection(long checked) override;

private:
    bool IsValidEnTJJobType() const;
    bool IsValidMasterSelected() const;
    bool IsTJ1NoRecord() const;
    bool TakesEffect() const
    {
        return IsValidEnTJJobType() && IsValidMasterSelected() && !m_bServerHasNoRecords;
    }
    bool CanMap() override;
    bool EditMapping(int job) override;

    const bool m_bServerHasNoRecords;
};
