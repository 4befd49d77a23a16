/*
 * Brings the jobs into the window and keeps its controls in step with the selected ones. SetJobs
 * names them in the top panel, loads the selection and then opens a page if none is open yet.
 * LoadSelectedJobs hands the selection to the model first and then has the areas, settings and
 * buttons follow it. SettingChanged covers the other direction, after a control has changed a
 * setting.
 */
#include "FramePresets.h"
#include "JPFrame.h"
#include "jp/core/StrFmt.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/window/CBladeTool.h"
#include "jp/jobproperties/frame/window/JPTopPanel.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"

#include <algorithm>

void JPFrame::SetJobs()
{
    const JobManager& jobs = Session().GetJobManager();
    Strings names;
    for (int job = 0; job < jobs.GetJobCount(); ++job)
        names.push_back(jobs.GetJobName(job));
    if (names.size() > 1)
        JPDovrikAnalytics::Action("Multiple Jobs",
                                  {std::pair("numberOfJobs ", StrFmt::GetTxt(names.size()))});
    if (m_pTopPanel) m_pTopPanel->SetJobs(names);
    HoldPreset(true);
    // The hold spans the selection and the loading of the presets. It is released before the early
    // return below, so no path leaves the preset held.
    SelectJobs();
    if (m_pPresets && Session().GetUiType().printingDriver) m_pPresets->LoadJobPresets();
    HoldPreset(false);

    // Only now: a page is filled as it is built, and the jobs were not there before.
    if (!m_pBladeTool || m_groups.GetCurrentPanel()) return;
    const int remembered = Session().GetUiType().driver ? 0 : Session().GetUIConfig().m_iActivePanel;
    SelectGroupPanel(m_groups.GetOpeningIndex(remembered));
}

void JPFrame::SelectJob(int job)
{
    if (m_pTopPanel) m_pTopPanel->ChooseJob(job);
}

void JPFrame::SelectJobs()
{
    // A window without a top panel offers no choice, and the first job, 0, is taken.
    LoadSelectedJobs(m_pTopPanel ? m_pTopPanel->GetChosenJobs() : std::vector<int>{0});
}

void JPFrame::LoadSelectedJobs(const std::vector<int>& jobs)
{
    JPUISession& session = Session();
    QZControlInfo& model = session.GetModel();
    // The model must know the selection before it loads it, and the areas may be told only after
    // that, because they show what the model holds.
    model.SetJobSelected(jobs);
    session.GetUIConfig().m_bMultiJobSelected = jobs.size() > 1;
    session.GetUIManager().m_bImposedJobs = session.GetJobManager().GetJobsImposeFlag(jobs);
    model.LoadSelectedJobs();
    // Lives until the method returns, so the refreshes further down run under it too.
    const Showing showing(model);
    m_groups.ForEachArea([](JPGroupControlBase& area) { area.JobsLoaded(); });

    m_bookletModes.Remember();
    session.SetCurvePresetOptions(false);
    session.ResetQZOutProfileControlOption(false);
    UpdateUISettings();
    session.UpdateSizeNameUIOptions();
    session.EnableDisablePCRelatedControls();
    if (m_pCmdPanel) m_pCmdPanel->UpdateButtons();
}

void JPFrame::UpdateUISettings()
{
    // While an area is in front it alone is refreshed; the pages, the job overview and the message
    // are left as they are.
    if (JPGroupControlBase* inFront = m_groups.GetAreaInFront()) return inFront->ShowSettings();
    for (JPGroupPanel* panel : m_groups.GetPanels())
        panel->ShowSettings();
    UpdateJobOverviewSetting({}, {});
    UpdateCmdMessage();
}

void JPFrame::SettingChanged(const Strings& keywords)
{
    // The user may still cancel the dialog.
    if (m_groups.GetAreaInFront()) return;
    m_bookletModes.Remember();
    UpdateCmdMessage();
    if (m_pPresets) m_pPresets->SettingChanged(keywords);
    if (Session().GetUiType().embedded) Session().OnControlSettingChange(true, {});
}

void JPFrame::HoldPreset(bool hold)
{
    if (m_pPresets) m_pPresets->Hold(hold);
}

void JPFrame::EndPreset()
{
    if (m_pPresets) m_pPresets->ResetPreset();
}

void JPFrame::ShowEditPresetMessage(const String& text)
{
    m_strPresetMessage = text;
    UpdateCmdMessage();
}

void JPFrame::UpdateCmdMessage()
{
    if (!m_pCmdPanel || !Session().GetUiType().application) return;
    const std::vector<int> jobs = Session().GetSelectedJobs();
    // One selected job is enough for the notice, which takes precedence over the preset's message.
    // That message stays in its member and appears again once no selected job needs the rerip;
    // with no job selected any_of is false.
    const bool rerip =
        std::any_of(jobs.begin(), jobs.end(), [this](int job) { return Session().JobNeedsRerip(job); });
    m_pCmdPanel->ShowMessage(
        rerip ? UILanguageManager::Localize(L"Job will be processed again before printing.")
              : wxString(m_strPresetMessage));
}
