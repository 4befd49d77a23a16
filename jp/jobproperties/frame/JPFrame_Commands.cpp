/*
 * Checks, commits and carries out what the user asks for with the buttons, and locks or hides all
 * settings at once. RunCommand takes a command through a chain that stops at the first failure:
 * the pages validate, then commit, then the session prints or plans, and only then does the dialog
 * end. RunJobAction does the same with a choice in between. The flags m_bPrinted and m_bPlanned
 * are set only after the session has succeeded, and outlast the dialog's end for HasPrinted and
 * HasPlanned to report.
 */
#include "JPFrame.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/frame/subgroups/JPClearCoatControls.h"
#include "jp/jobproperties/frame/window/JPDialogBox.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"
#include "jp/jobproperties/ui/support/OnlineHelpLauncher.h"

#include <optional>

void JPFrame::ShowBookletMakerHelps(wxWindow* parent)
{
    OnlineHelpLauncher::LaunchOnlineHelp(parent, {}, "BookletMaker");
}

/// Where something fails, the user has been told and the dialog stays open.
void JPFrame::RunCommand(JPCommandPanel::Command command)
{
    // Commands come from the command panel, which exists only in a dialog, so m_pDialog is used
    // below without a test.
    switch (command) {
        case JPCommandPanel::kCancel:
            RecordButton("Cancel");
            return CloseCancel();
        case JPCommandPanel::kHelp:
            return OnlineHelpLauncher::LaunchOnlineHelp(this, {}, "MacDriver");
        case JPCommandPanel::kJobActions:
            return RunJobAction();
        case JPCommandPanel::kOK:
            if (!ValidateSettings() || !CommitPages()) return;
            break;
        case JPCommandPanel::kPrint:
            RecordButton("Print");
            if (!ValidateSettings() || !CommitPages() || !Session().PrintJobs()) return;
            m_bPrinted = true;
            break;
        case JPCommandPanel::kPlan:
            // The order matters: nothing is committed before both checks have passed, and nothing
            // is planned before all pages have committed.
            if (!ValidatePlanSettings() || !ValidateSettings() || !CommitPages() || !Session().PlanJobs())
                return;
            // A plan counts as printed too, so HasPrinted alone does not tell the two apart.
            m_bPrinted = m_bPlanned = true;
            break;
    }
    // The server may have gone while a message was shown.
    if (m_pDialog->IsModal()) m_pDialog->EndModal(wxID_OK);
}

void JPFrame::RunJobAction()
{
    if (!ValidateSettings()) return;
    const std::optional<JPCommandPanel::JobAction> action = m_pCmdPanel->ChooseJobAction();
    // The dialog may have been ended while the choice was open, and then the action must not be
    // carried out. Pages are committed only after this point, so giving up the choice changes
    // nothing.
    if (!action || !m_pDialog->IsModal()) return;
    RecordButton(action->name);
    if (!CommitPages() || !Session().PerformJobAction(action->code)) return;
    m_bPrinted = true;
    if (m_pDialog->IsModal()) m_pDialog->EndModal(wxID_OK);
}

void JPFrame::CloseCancel()
{
    UIContainer_X::CloseDropDown();
    // EndModal may only be called on a dialog that is running modally.
    if (m_pDialog && m_pDialog->IsModal()) m_pDialog->EndModal(wxID_CANCEL);
}

void JPFrame::RecordButton(const wxString& label) const
{
    const JPGroupPanel* panel = m_groups.GetCurrentPanel();
    JPDovrikAnalytics::ButtonAction(label, panel ? panel->GetGroup().key : String());
}

// ---------------------------------------------------------------------- Before the dialog ends

bool JPFrame::Validate(bool (JPGroupControlBase::*check)())
{
    for (JPGroupPanel* panel : m_groups.GetPanels()) {
        JPGroupControlBase* area = panel->GetControlUI();
        // A page that has not been built has no controls and passes unchecked. Callers that depend
        // on a certain page therefore build it first.
        if (!area || (area->*check)()) continue;
        // Brings the refusing page to the front; the pages after it are not checked.
        SelectGroupPanel(panel);
        return false;
    }
    return true;
}

bool JPFrame::ValidateSettings()
{
    // The summary and Quick Access offer the form, and only its page the name.
    if (JPClearCoatControls::FindJobWithoutForm(Session()))
        if (JPGroupPanel* panel = m_groups.GetPanelOfKeyword(Key::QZClearCoat)) panel->Build();
    return Validate(&JPGroupControlBase::ValidateSettings);
}

bool JPFrame::ValidateCurrentPage()
{
    const JPGroupPanel* current = m_groups.GetCurrentPanel();
    // Counts on the page in front having been built, unlike Validate, which can meet pages without
    // controls.
    return !current || current->GetControlUI()->ValidateSettings();
}

bool JPFrame::ValidatePlanSettings()
{
    // A plan needs these two, whether or not the user has looked at their page.
    for (const wchar_t* keyword : {Key::QZMakeReadyProjectID, Key::QZMakeReadyOrderID})
        if (JPGroupPanel* panel = m_groups.GetPanelOfKeyword(keyword)) panel->Build();
    return Validate(&JPGroupControlBase::ValidatePlanSettings);
}

bool JPFrame::CommitPages()
{
    bool done = true;
    // After the first failure the remaining areas are still visited, but their OnOKPrint is no
    // longer called. Those before it have already done their part, and it is not taken back.
    m_groups.ForEachArea([&](JPGroupControlBase& area) { done = done && area.OnOKPrint(); });
    return done;
}

// ---------------------------------------------------------------------- Locking and hiding everything

void JPFrame::LockAll(bool lock)
{
    RecordButton(lock ? "Lock All" : "Unlock All");
    QZControlInfo& model = Session().GetModel();
    model.SetAllControlLocked(lock);
    // Has to follow the call for all controls, which would lock it again: even after "Lock All"
    // the number of copies can be changed.
    model.SetControlLocked(Key::NumCopies, false);
    for (JPGroupPanel* panel : m_groups.GetPanels()) {
        const String& group = panel->GetGroup().key;
        if (Session().GetUiType().customization && group != Key::FPBasic)
            model.SetTabLockUnlockState(group, lock);
        // Refreshes each page after the model has changed, whether or not the group's own state
        // was recorded.
        panel->ShowSettings();
    }
}

void JPFrame::ShowHideAll(bool show)
{
    QZControlInfo& model = Session().GetModel();
    model.SetAllControlsShowHide(show);
    for (JPGroupPanel* panel : m_groups.GetPanels()) {
        if (panel->GetGroup().key != Key::FPBasic) model.SetTabShowHideState(panel->GetGroup().key, !show);
        panel->ShowSettings();
    }
    EnableOKButton(show);
}

void JPFrame::EnableOKButton(bool enable)
{
    // A host's view has no command panel, and the call then does nothing.
    if (m_pCmdPanel) m_pCmdPanel->EnableOKButton(enable);
}
