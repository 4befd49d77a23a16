// The switch of a mapping, with a button beside it that opens the mapping's dialog. A mapping belongs to one
// job, so the button works only while the box is checked and a single job is selected.
#pragma once

#include "jp/jobproperties/ui/controls/JPUICheckBox.h"

#include <optional>

class CheckBoxWithButtonControl : public JPUICheckBox
{
public:
    ControlKind GetUIType() const override { return ControlKind::CheckBoxWithButton; }
    using JPUICheckBox::SetUISelection;
    void SetUISelection(long checked) override;
    void EnableUI(bool enable) override;
    /// The customization tool has hidden or shown the keyword.
    void UpdateUIShowHide() override { EnableBoxAndButton(); }

protected:
    /// The label is in English.
    CheckBoxWithButtonControl(long session, wxWindow* parent, const String& keyword,
                              const String& buttonLabel);

    /// Runs the dialog; true when the job has a new mapping.
    virtual bool EditMapping(int job) = 0;
    /// False holds the box disabled.
    virtual bool CanMap() { return true; }
    /// By all that they depend on.
    virtual void EnableBoxAndButton();
    std::optional<int> GetSingleJob() const;

    void OnCheckBox(wxCommandEvent& event) override;

private:
    void OnEdit(wxCommandEvent& event);
};
