// Life, saving, and questions about jobs.
#include "SessionParts.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ForeignSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/rules/TurnedSetting.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMData.h"

using namespace session;

// Opens a session on a device's model, runs its window or applies settings in place of it, and
// carries the result back into the jobs. The constructor joins the server, the model and the
// managers; CreateUIs then builds the window and ends in SaveJobs unless the jobs were planned,
// printed or cancelled. Printing and job actions share SendSelectedJobs, which saves before it
// sends. The small questions about jobs start from the model's selection and look the job objects
// up in the job manager. The model goes back to the server when the session ends, so EndUI must
// first undo what the session changed in it.
std::unique_ptr<JPUISession> JPUISession::Create(JPServer& server, JPUIScope scope, JobList jobs)
{
    QZControlInfo* model = server.StartUISession(jobs.empty() ? 0 : jobs.front()->m_iDevIndex);
    if (!model) return nullptr;
    if (scope == JP_SCOPE_APPLICATION && model->IsBrannoc()) scope = JP_SCOPE_APPLICATION_VARIANT;
    return std::unique_ptr<JPUISession>(new JPUISession(server, *model, scope, std::move(jobs)));
}

// Members are built in the order of their declaration: GetUiType() reads m_uiManager, so that one
// must stay declared ahead of m_jobManager. The job list is read for the index and the name here
// and moved away only in the body.
JPUISession::JPUISession(JPServer& server, QZControlInfo& model, JPUIScope scope, JobList jobs)
    : m_iDevIndex(jobs.empty() ? 0 : jobs.front()->m_iDevIndex),
      m_scope(scope),
      m_strGroupName(jobs.empty() ? String() : jobs.front()->m_strDeviceName),
      m_server(server),
      m_model(model),
      m_uiManager(std::make_unique<JPUIManager>(scope)),
      m_jobManager(std::make_unique<JobManager>(&model, GetUiType().id)),
      m_turnedSetting(std::make_unique<TurnedSetting>(*this)),
      m_uiConfig(std::make_unique<JPUIConfig>())
{
    const String name = GetUiType().driver ? m_uiManager->GetSessionName(model.m_strPPDName)
                                           : server.GetSDMData().m_strAppSessionID;
    // Must come before LoadUIConfig, which asks the resource manager for its file name.
    m_resourceManager = std::make_unique<JPResourceManager>(LibraryServices::Get().GetDataFolder(), name);
    m_jobManager->SetJobs(std::move(jobs));
    LoadUIConfig();
    model.m_bMixedMediaBooklet = model.IsBookletMixedMedia() && GetUiType().application;
}

// The job manager was given a pointer to the model, so it is destroyed by hand before the model
// goes back to the server. Left to the automatic destruction of members, it would go after that.
JPUISession::~JPUISession()
{
    EndUI();
    if (m_model.IsPCFamilySupported()) m_model.RemoveSizeNameOptionsConstraints();
    m_jobManager.reset();
    m_server.EndUISession(&m_model);
}

// May run twice, once for the host and again from the destructor. The window's state is asked
// before the UI manager ends, while there is still a window to ask.
void JPUISession::EndUI()
{
    // Media dialogs that run without the window leave these constraints off.
    if ((m_uiManager->HasMainUI() || m_jobManager->m_bPICUI) && !GetMainUI().IsOnScreen()) {
        m_model.DisableConstraints(Key::QZDuplex, Key::QZMMCover, false);
        m_model.DisableConstraints(Key::QZRIPBooklet, m_model.GetMixedMediaKey(), false);
    }
    m_uiManager->EndUI();
    // Off while the cover of a booklet had a medium of its own.
    m_model.DisableConstraints(Key::PageSize, Key::QZBookCoverTray, false);

    // The exchange empties the map as it hands it over, so a second EndUI does not write the old
    // states again.
    for (const auto& [keyword, enabled] : std::exchange(m_formerConstraints, {}))
        m_model.SetControlConstraintEnabled(keyword, enabled);
    m_model.ClearSPDMapping(true);
    m_model.ClearServerPresetInfo();
    m_model.ClearEnTJMappingInfo();
    m_model.ClearSlipSheetSettings(true);
    m_model.ClearCoverPageSettings(true);
    m_model.ClearPadBackCoverSettings(true);
    m_model.DeleteConstraints();
}

// The states found here are put back by EndUI.
void JPUISession::SetConstraintsForSession(const String& keyword, bool enabled)
{
    // The model is switched on every call, but emplace keeps the first state found for a keyword.
    // If a constraint was on and is set to false and then to true, the second call finds false,
    // yet the map still says true, and that is what EndUI restores.
    m_formerConstraints.emplace(keyword, m_model.SetControlConstraintEnabled(keyword, enabled));
    for (const auto& printer : m_jobManager->GetOtherPrinters())
        printer->SetConstraintsEnabled(keyword, enabled);
}

void JPUISession::setDisConnectServer()
{
    // A load that is running stands further down this very stack, so there is no waiting for it.
    m_server.m_bClosing = true;
}

// ---------------------------------------------------------------------- The window

JPRETURN_CODE JPUISession::CreateUIs(int slot, const JPUIInfo* info, wxWindow* parent, wxLanguage language,
                                     const SDMKeyValueList* initialSettings)
{
    // m_failed lets the caller tell a failure from a user who cancelled, as both give
    // JP_RETURN_CANCELLED. Each way through this method sets it anew.
    m_failed = !CreateDrvUIs(slot, info, parent, language);
    if (m_failed) return JP_RETURN_CANCELLED;

    // An empty list counts as no list, and the window is run.
    if (KeyValues settings = ToKeyValues(initialSettings); !settings.empty()) {
        if (!ApplyInitialSettings(std::move(settings))) return JP_RETURN_CANCELLED;
    } else {
        m_failed = !m_uiManager->HasMainUI();
        if (!GetMainUI().RunModally()) {
            m_jobManager->DropUnsavedImpositions();
            return JP_RETURN_CANCELLED;
        }
    }

    if (!GetUiType().embedded && GetMainUI().HasPlanned()) {
        // The host may have added others before the window was gone.
        UpdateJobsOnServer();
        return JP_RETURN_PLANNED;
    }
    // The jobs were saved on the way to the server by SendSelectedJobs, so they are not saved
    // again.
    if (GetMainUI().HasPrinted()) return JP_RETURN_PRINTED;
    m_failed = !SaveJobs();
    return m_failed ? JP_RETURN_CANCELLED : JP_RETURN_SAVED;
}

bool JPUISession::CreateDrvUIs(int slot, const JPUIInfo* info, wxWindow* parent, wxLanguage language)
{
    // The slot must be known before the windows are built, since they find their session through
    // it.
    m_sessionId = slot;
    if (!m_uiManager->CreateUIs(slot, info, parent, language, false)) return false;
    if (GetUiType().listsPresetTemplates) OfferPresetTemplates();
    GetMainUI().SetJobs();
    // Comes after SetJobs, because it does nothing when the window has already loaded jobs into
    // the model.
    ShowJobsWithoutWindow();
    return true;
}

void JPUISession::ShowJobsWithoutWindow()
{
    const std::vector<int> jobs = GetSelectedJobs();
    if (jobs.empty() || !m_model.m_loadedJobs.empty()) return;
    m_uiManager->m_bImposedJobs = m_jobManager->GetJobsImposeFlag(jobs);
    m_uiConfig->m_bMultiJobSelected = jobs.size() > 1;
    m_model.LoadSelectedJobs();
}

// Goes on after a refused setting: if the second of three fails, the third is still tried, but the
// result is false and CreateUIs saves nothing.
bool JPUISession::ApplyInitialSettings(KeyValues settings)
{
    AddStars(settings);
    TakePageSizeOfHost(m_model, settings);
    // Taken before the first setting is written, because EndPresetForHost compares the jobs with
    // it afterwards.
    const JobSnapshot asTheyWere(m_model);
    // Lasts until the method returns. Settings that arrive together may contradict each other
    // halfway through the list, while the later ones are still to come.
    const ConstraintsSuspended amongThemselves(m_model, KeysOf(settings));
    bool accepted = true;
    for (const KeyValue& setting : settings) {
        const int result = SetInitialSetting(setting);
        if (result >= 0) continue;
        // A conflict can be put to the user if there is a window. When the dialog solves it, the
        // setting counts as accepted; when the user declines, the result is false but m_failed
        // stays as it was, since that is a cancel and not an error.
        if (!IsConflict(result) || !m_uiManager->HasMainUI())
            m_failed = true;
        else if (GetMainUI().OpenConstraintDlg(nullptr))
            continue;
        accepted = false;
    }
    EndPresetForHost(asTheyWere);
    return accepted;
}

// Takes the setting by value, as its value is converted to the window's form below. Negative
// results are failures.
int JPUISession::SetInitialSetting(KeyValue setting)
{
    const bool isCustomSize = setting.key == m_model.GetCustomPaperSizeKey();
    std::vector<bool> allowed;
    // The custom size has no permission of its own and is judged by that of the paper size.
    m_jobManager->GetJobsControlEnabled(GetSelectedJobs(),
                                        isCustomSize ? m_model.GetPaperSizeKey() : setting.key, allowed);
    // One job that refuses is enough: with two jobs and the answers true and false, the count is 1
    // and the setting is forbidden for both.
    const bool forbidden = std::count(allowed.begin(), allowed.end(), false) > 0;

    if (isCustomSize) {
        if (setting.value == kNoCustomSize) return kOk;
        if (forbidden || !m_model.IsValidCustomSizeSetting(setting.value)) return kFailed;
        m_model.SetCustomPageSizeSetting(setting.value);
        return kOk;
    }

    m_model.ConvertSettingToUI(setting.key, setting.value);
    const bool isShown = HasControl(setting.key) && m_model.GetSetting(setting.key) == setting.value;
    // A forbidden setting still succeeds when the jobs have that value already, as nothing needs
    // to change.
    if (forbidden) return isShown ? kOk : kFailed;
    // The model would put another value in the place of one that it does not know.
    if (!isShown && (m_model.IsControlValidValue(setting) != kOk || IsOutOfRange(m_model, setting)))
        return kFailed;
    m_model.GetMultiJobInfo()->KeepChoice(setting);
    return isShown ? kOk : SetCheckedInEachJob(*this, setting);
}

wxWindow* JPUISession::CreateJobSummaryUI(wxWindow* parent, const KeyValues& groups)
{
    KeyValues settings;
    // Job 0 is the source, whatever is selected.
    m_jobManager->GetJobUIPropSettings(0, settings, m_server.GetServerDefaults(m_iDevIndex));

    std::vector<SummaryGroup> summary;
    for (const KeyValue& group : groups) {
        Strings keywords;
        GetUIGroupControlKeys(group.key, keywords, true);
        if (keywords.empty()) continue;

        // The reference holds for this round of the loop only; adding the next group may move the
        // vector's elements.
        SummaryGroup& section = summary.emplace_back(SummaryGroup{group, {}, {}});
        for (const String& keyword : keywords) {
            // Rows and values grow together, one of each per keyword, so that the same index in
            // both belongs to one setting.
            KeyToDisplayString(keyword, section.rows.emplace_back(keyword).value);
            m_model.GetControlOptionNameFromKey(keyword, StrUtl::GetValue(settings, keyword),
                                                section.values.emplace_back(), kSelectedJobs);
        }
    }
    return LibraryServices::Get().MakeSummary(m_sessionId, parent, summary);
}

// ---------------------------------------------------------------------- Saving

bool JPUISession::Fail(const wxString& message)
{
    GetMainUI().ShowError(message);
    return false;
}

bool JPUISession::FailForSecret()
{
    return Fail(UILanguageManager::Localize(
        L"The settings were not saved, because a password could not be encrypted."));
}

bool JPUISession::FailForJob(int job)
{
    return Fail(wxString::Format(UILanguageManager::Localize(L"The server did not accept the job \"%s\"."),
                                 m_jobManager->GetJobName(job)));
}

void JPUISession::UpdateJobsOnServer()
{
    m_server.ShowJobs(m_jobManager->GetJobs());
}

bool JPUISession::SaveJobs()
{
    const UiType& type = GetUiType();
    // Comes first: when a password cannot be encrypted, locks, tabs and watermarks are not written
    // and the server is not told.
    if (!m_jobManager->SaveJobs(type.changedOnly)) return FailForSecret();
    if (type.savesLocks) m_jobManager->SaveLocks();
    if (type.customization) {
        m_jobManager->SaveShowHideKeys();
        m_jobManager->SaveLockedTabs();
        m_jobManager->SaveHiddenTabs();
    }
    if (type.printingDriver) m_jobManager->SaveWatermarks();
    UpdateJobsOnServer();
    return true;
}

// Unlike SaveJobs, this writes either watermarks or locks: a driver that also saves locks gets its
// watermarks written here and not its locks. Hidden keys and tabs are left out.
bool JPUISession::PlanJobs()
{
    const UiType& type = GetUiType();
    if (!m_jobManager->PlanJobs(type.changedOnly)) return FailForSecret();
    if (type.driver)
        m_jobManager->SaveWatermarks();
    else if (type.savesLocks)
        m_jobManager->SaveLocks();
    UpdateJobsOnServer();
    return true;
}

/// Stops at the first job that fails: the user mends the cause and tries again, and must know which have
/// gone.
template <typename Send>
bool JPUISession::SendSelectedJobs(Send send)
{
    // The job objects are what goes to the server, so they must first take over the model's
    // settings.
    if (!SaveJobs()) return false;
    const std::vector<int> selected = GetSelectedJobs();
    // The window ends with this, and the host saves nothing then: what was changed in the others must not be
    // lost.
    for (int job = 0; job < m_jobManager->GetJobCount(); ++job) {
        // With jobs 0 to 3, job 1 selected and job 2 read-only, jobs 0 and 3 are stored here, and
        // job 1 follows in the loop below.
        const bool staysBehind =
            std::count(selected.begin(), selected.end(), job) == 0 && !IsJobReadOnly(job);
        if (staysBehind && !m_server.SavePrintJob(*m_jobManager->GetJob(job), false, false))
            return FailForJob(job);
    }
    for (const int job : selected)
        if (!send(job)) return FailForJob(job);
    return true;
}

bool JPUISession::PrintJobs()
{
    return SendSelectedJobs([this](int job) {
        return m_server.SavePrintJob(*m_jobManager->GetJob(job), m_jobManager->IsJobPrintable(job),
                                     JobNeedsRerip(job));
    });
}

bool JPUISession::PerformJobAction(int action)
{
    return SendSelectedJobs([&](int job) {
        return m_server.PerformJobAction(*m_jobManager->GetJob(job), action,
                                         m_jobManager->IsJobPrintable(job));
    });
}

// ---------------------------------------------------------------------- Questions about jobs

bool JPUISession::HasControl(const String& keyword) const
{
    return m_model.FindQZControlFromKeyword(keyword) != nullptr;
}

String JPUISession::GetPPDDefault(const String& keyword) const
{
    String value;
    m_model.GetControlPPDDefault(keyword, value);
    return value;
}

Strings JPUISession::GetOptionKeys(const String& keyword) const
{
    Strings options;
    m_model.GetControlOptionKeys(keyword, options);
    return options;
}

std::vector<int> JPUISession::GetSelectedJobs() const
{
    std::vector<int> jobs;
    m_model.GetJobSelected(jobs);
    return jobs;
}

QZControlInfo& JPUISession::GetPrinterOfSelection() const
{
    const std::vector<int> jobs = GetSelectedJobs();
    // With no job selected, the answer is the window's model too.
    return jobs.size() == 1 ? m_jobManager->TurnTo(jobs.front()).manager.GetModel() : m_model;
}

JPJob* JPUISession::GetFirstSelectedJob() const
{
    const std::vector<int> jobs = GetSelectedJobs();
    return jobs.empty() ? nullptr : m_jobManager->GetJob(jobs.front());
}

bool JPUISession::IsThereJob() const
{
    const int count = m_jobManager->GetJobCount();
    // No jobs give false, and two or more give true even when they are unnamed.
    return count == 1 ? !m_jobManager->GetJobName(0).empty() : count > 1;
}

bool JPUISession::IsMultiJobLoaded() const
{
    return GetSelectedJobs().size() > 1;
}

bool JPUISession::IsJobReadOnly(int job) const
{
    // An index that the manager does not know counts as not read-only.
    const JPJob* found = m_jobManager->GetJob(job);
    return found && found->m_bReadOnlyJob;
}

bool JPUISession::IsJobReadOnly() const
{
    return AnySelectedJob(&JPJob::m_bReadOnlyJob);
}

bool JPUISession::IsArchivedJob() const
{
    return AnySelectedJob(&JPJob::m_bArchived);
}

bool JPUISession::IsEditingForbidden() const
{
    return IsJobReadOnly() || AnySelectedJob(&JPJob::m_bGuestJob);
}

// The pointer to member lets one loop serve the different flags. Jobs that the manager cannot find
// are passed over.
bool JPUISession::AnySelectedJob(bool JPJob::*flag) const
{
    return AnyOf(GetSelectedJobs(), [&](int job) {
        const JPJob* found = m_jobManager->GetJob(job);
        return found && found->*flag;
    });
}

bool JPUISession::JobNeedsRerip(int job) const
{
    const JPJob* found = m_jobManager->GetJob(job);
    if (!found || !found->m_bRippedJob) return false;
    // The job's own printer has its own model and counts its jobs itself, so the question must use
    // own.job there and not the session's index.
    const JobPlace own = m_jobManager->TurnTo(job);
    return own.manager.GetModel().JobNeedsRerip(own.job);
}

bool JPUISession::IsLandscapeJob() const
{
    // Models without the first control are asked for the driver's orientation instead.
    return m_model.GetSetting(HasControl(Key::QZOrientation) ? Key::QZOrientation : Key::QZDrvOrientation) ==
           L"Landscape";
}

bool JPUISession::IsSequenceFormat(int job) const
{
    return m_model.IsMixedFinishEnabled(job) || m_model.IsPDFTabJob(job);
}

void JPUISession::GetJobTabInfo(const wxString& jobId, TabInfo& info) const
{
    const int job = m_jobManager->GetJobIndex(jobId);
    const QZMixedMediaInfo* mixedMedia = m_model.GetMixedMediaInfo();
    if (job < 0 || !mixedMedia) return;
    info = {mixedMedia->m_settings->GetTabNumCuts(job), mixedMedia->m_settings->GetTabOrder(job)};
}

String JPUISession::GetLogicalPrinterName() const
{
    const JPJob* job = GetFirstSelectedJob();
    return job ? job->GetLogicalPrinterName() : String();
}

int JPUISession::GetDovrikUserMode() const
{
    const JPJob* job = GetFirstSelectedJob();
    return job && job->m_bAdminJob ? 0 : -1;
}

void JPUISession::OnControlSettingChange(bool changed, const KeyValues& settings) const
{
    // Both the observer and its callback are optional.
    if (!m_notificationList || !m_notificationList->pfnSettingsChanged) return;
    // release() gives up the list, which from then on belongs to the host.
    m_notificationList->pfnSettingsChanged(m_notificationList->pUserData, changed,
                                           MakeHostsSettings(settings).release());
}

// ---------------------------------------------------------------------- What is kept of the windows

void JPUISession::LoadUIConfig()
{
    KeyValues pairs;
    m_model.LoadXMLUISettings(m_resourceManager->GetUIConfigFileName(), pairs);
    m_uiConfig->SetUIConfig(pairs);
    // Set after the stored values, so that a color from the model wins over them.
    if (long color = 0; m_model.GetConstraintTextColor(color)) m_uiConfig->m_clrConstraintText = color;
}

void JPUISession::SaveUIConfig()
{
    m_model.SaveXMLUISettings(m_resourceManager->GetUIConfigFileName(),
                              m_uiConfig->GetUIConfig(GetUiType().driver));
}

void JPUISession::SetUIConfigInfo(const wxPoint& position, const wxSize& size, bool jobOverview,
                                  int activePanel)
{
    JPUIConfig& config = *m_uiConfig;
    config.m_bJobOverview = jobOverview;
    config.m_iActivePanel = activePanel;
    // An embedded window is placed by its host, so just the overview flag and the panel are
    // remembered.
    if (GetUiType().embedded || !m_uiManager->HasMainUI()) return;

    config.m_bMaximized = GetMainUI().IsDialogMaximized();
    // Keeps the last normal bounds: a window stored at 800 by 600 and then maximized still has 800
    // by 600 to return to.
    if (config.m_bMaximized) return;
    config.m_mainPosition = position;
    config.m_mainSize = size;
}

wxPoint JPUISession::GetDialogPosition(const wxPoint& stored) const
{
    const SessionWindow& window = GetMainUI();
    // Both positions must pass. A dialog whose own place is on the primary display still gets the
    // default when the main window was stored on another one.
    const bool usable =
        window.IsOnPrimaryDisplay(m_uiConfig->m_mainPosition) && window.IsOnPrimaryDisplay(stored);
    return usable ? stored : wxPoint(wxDefaultCoord, wxDefaultCoord);
}
