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
    void UpdateUIFromControl() override;
    void UpdateControlSetting() override;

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
    /// The job's mapping is saved only while it knows that it is on.
    void SetEnTJValueToMapping();

    const bool m_bServerHasNoRecords;
};
