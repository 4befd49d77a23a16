/*
 * Keeps the enabled state of a mapping's box and of its button in step with the settings.
 * SetUISelection, EnableUI and OnCheckBox let the base class act first and then call
 * EnableBoxAndButton, which works out both states afresh from what the base class now holds. A
 * click on the button runs the derived class's EditMapping, and only an answer of true is reported
 * to the window as a change.
 */
#include "CheckBoxWithButtonControl.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <wx/button.h>

CheckBoxWithButtonControl::CheckBoxWithButtonControl(long session, wxWindow* parent, const String& keyword,
                                                     const String& buttonLabel)
    : JPUICheckBox(session, parent, keyword, UIFlag::CheckRow)
{
    wxButton* button = AddButton(UILanguageManager::Localize1(buttonLabel), true, false);
    button->Disable();
    button->Bind(wxEVT_BUTTON, &CheckBoxWithButtonControl::OnEdit, this);
}

std::optional<int> CheckBoxWithButtonControl::GetSingleJob() const
{
    const std::vector<int> jobs = Session().GetSelectedJobs();
    return jobs.size() == 1 ? std::optional(jobs.front()) : std::nullopt;
}

void CheckBoxWithButtonControl::SetUISelection(long checked)
{
    JPUICheckBox::SetUISelection(checked);
    EnableBoxAndButton();
}

void CheckBoxWithButtonControl::EnableUI(bool enable)
{
    JPUICheckBox::EnableUI(enable);
    EnableBoxAndButton();
}

void CheckBoxWithButtonControl::EnableBoxAndButton()
{
    const bool shown = !Session().GetUiType().customization || GetControlShowHide();
    const bool usable = IsThisEnabled() && shown && CanMap();
    GetUIHandle()->Enable(usable);
    // The optional is tested for holding a job, not for its index, so job 0 enables the button
    // too.
    GetButton()->Enable(usable && IsChecked() && GetSingleJob());
}

void CheckBoxWithButtonControl::OnCheckBox(wxCommandEvent& event)
{
    JPUICheckBox::OnCheckBox(event);
    EnableBoxAndButton();
}

void CheckBoxWithButtonControl::OnEdit(wxCommandEvent&)
{
    {
        // The inner block ends dialogOn before the change is reported below.
        const auto dialogOn = DialogOn();
        const std::optional<int> job = GetSingleJob();
        if (!job || !EditMapping(*job)) return;
    }
    SetParentEvent(wxEVT_TEXT);
    Session().GetMainUI().SettingChanged({});
}
