// "Compensate creep" with a list of the ways to do it. The box stands for the option that does nothing.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class CNComboBoxBase;
class wxCheckBox;

class CreepChoice : public JPUIBaseControl
{
public:
    CreepChoice(long session, wxWindow* parent, int flags);

    void EnableUI(bool enable) override;
    bool SetUISetting(const wxString& option) override;
    bool GetUISetting(wxString& option) override;
    using JPUIBaseControl::GetUISelection;
    using JPUIBaseControl::SetUISelection;
    void GetUISelection(wxString& name) override;

protected:
    void OnCheckBox(wxCommandEvent& event) override;

private:
    void EnableList();

    /// Without the one that does nothing.
    KeyValues m_ways;
    wxCheckBox* m_box = nullptr;
    CNComboBoxBase* m_list = nullptr;
};
