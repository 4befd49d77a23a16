// The drop-down of the job's workflow. It offers "None", what the server has listed, and always the workflow
// that the job has, so that a server which does not answer takes nothing away.
#pragma once

#include "jp/jobproperties/ui/controls/lists/JPUIComboBox.h"
#include "jp/jobproperties/ui/framework/BoundToPage.h"

/// Neither empty, nor "None" in any form, nor left to each document.
bool NamesWorkflow(const String& setting);

class WorkflowChoice : public JPUIComboBox, public BoundToPage
{
public:
    /// `beforeChoice` runs when the user opens the list.
    WorkflowChoice(long session, wxWindow* parent, std::function<void()> beforeChoice);

    void SetWorkflows(const Strings& names);

    bool SetUIFromControl() override;
    bool DisplayStringToOptionKey(const String& display, String& key) override;
    bool OptionKeyToDisplayString(const String& key, String& display) override;
    void ResetItems(bool) override {}
    /// The button that the page has added is for editing the chosen workflow.
    void UpdateUIShowHide() override;

private:
    void OnShowDropDown(wxCommandEvent& event) override;

    const std::function<void()> m_beforeChoice;
    Strings m_names;
};
