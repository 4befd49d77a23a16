/*
 * Builds the page that ties one job to a workflow of the server and sends what the user did there
 * when the window is confirmed. A pick in the drop-down runs through UpdateUI to OnWorkflowChosen,
 * which writes the folder into the job's settings. The edit button fetches the workflow's data
 * into a file and opens it in the editor. OnOKPrint then goes through m_changes, and
 * GetPendingAction compares the name set now with the stored one to find what the server is to be
 * told. GetChanges and GetSetting take no job number, so the selection decides whose state they
 * touch.
 */
#include "JPWorkflowControls.h"

#include "WorkflowChoice.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <algorithm>

#include <wx/button.h>
#include <wx/statbox.h>
#include <wx/utils.h>

namespace
{
/// Beside the name, what the page writes by itself.
const wchar_t* const kRecordKeys[] = {Key::QZWorkflowFolder, Key::QZRelaypathJobId, Key::QZRLNewJobID,
                                      Key::QZRLJobAction};

// What the print server is to do with the job.
constexpr wchar_t kSend[] = L"SendPDL";
// Set for a move, once the job has been duplicated into the other workflow.
constexpr wchar_t kChange[] = L"Change";
constexpr wchar_t kDelete[] = L"Delete";
// Written by OnWorkflowChosen when the choice names no workflow.
constexpr wchar_t kOff[] = L"Off";
}  // namespace

// ---------------------------------------------------------------------- Building

void JPWorkflowControls::AddControls(const Strings& keys)
{
    // The name gets the drop-down and the record keys are written by code, so neither may turn up
    // again as a plain control in the setup box.
    Strings others = WithoutHidden(keys);
    StrUtl::DeleteKey(others, Key::QZWorkflowName);
    for (const wchar_t* key : kRecordKeys)
        StrUtl::DeleteKey(others, key);
    AddChoice();
    AddSetup(others);
}

void JPWorkflowControls::AddChoice()
{
    // The list is fetched when it is first opened, not when the page is built, because the call
    // blocks. Without an address nothing is asked and m_bAsked stays false, so opening the list
    // after one was entered still fetches it.
    m_pChoice = Add(new WorkflowChoice(m_sessionId, this, [this] {
        if (!m_bAsked && !GetSetting(Key::QZIP).empty()) GetRelaypathProfiles();
    }));
    m_pChoice->AddButton(UILanguageManager::Localize(L"Edit Workflow"), true, false)
        ->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { EditWorkflow(); });
    GetLayoutSizer()->Add(m_pChoice, 0, wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Margin);
}

void JPWorkflowControls::AddSetup(const Strings& keys)
{
    auto* box = new wxStaticBoxSizer(wxVERTICAL, this, UILanguageManager::Localize(L"Flow Module Setup"));
    GetLayoutSizer()->Add(box, 0, wxLEFT, Spacing::Margin + JPUIBase::GetIconColumnWidth());
    box->AddSpacer(Spacing::Related);
    const wxSizerFlags place = wxSizerFlags().Border(wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Controls);

    // Keeps the icons off while the controls of the box are made; the box itself is indented by
    // the width of the icon column instead.
    const ScopedFlag noIcons(Session().GetUIConfig().m_bShowIcons, false);
    for (const String& key : keys)
        if (JPUIBase* control = Add(GetControlUI(box->GetStaticBox(), key, UIFlag::Row | UIFlag::SingleLine)))
            box->Add(control, place);

    m_pRetrieveButton =
        new wxButton(box->GetStaticBox(), wxID_ANY, UILanguageManager::Localize(L"Retrieve Workflows"));
    m_pRetrieveButton->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { GetRelaypathProfiles(); });
    box->Add(m_pRetrieveButton, place);
}

// ---------------------------------------------------------------------- States

int JPWorkflowControls::GetJob() const
{
    // Needs at least one selected job, since front() of an empty list is undefined.
    return Session().GetSelectedJobs().front();
}

String JPWorkflowControls::GetSetting(const String& key) const
{
    // Callers test only for an empty string, so an unknown setting must not get through as text.
    const String value = Model().GetSetting(key);
    return IsUnknownSetting(value) ? String() : value;
}

String JPWorkflowControls::GetStoredWorkflow()
{
    // What was sent goes before the job's default. If the job came with "A" and "B" was sent, a
    // second confirmation compares with "B" and finds nothing to do. An optional is needed because
    // the value sent may itself stand for no workflow.
    KeyValue original(Key::QZWorkflowName);
    Model().GetJobControlDefaultSetting(GetJob(), original);
    return GetChanges().sent.value_or(original.value);
}

const Workflow* JPWorkflowControls::FindWorkflow(const String& name) const
{
    // The pointer leads into m_workflows and is invalid as soon as GetRelaypathProfiles assigns a
    // new list.
    const auto found = std::find_if(m_workflows.begin(), m_workflows.end(),
                                    [&](const Workflow& workflow) { return workflow.name == name; });
    return found == m_workflows.end() ? nullptr : &*found;
}

void JPWorkflowControls::EnableUIs(bool enable)
{
    // Several jobs or a read-only job override the caller, and the retrieve button has to be set
    // by hand because it is not one of the group's controls.
    enable = enable && !Session().IsMultiJobLoaded() && !Session().IsJobReadOnly();
    JPGroupControls::EnableUIs(enable);
    m_pRetrieveButton->Enable(enable);
    if (Session().IsMultiJobLoaded())
        for (JPUIBase* control : GetControls())
            control->SetDisabledKeys({UILanguageManager::Localize1(L"multiple jobs selected")});
}

void JPWorkflowControls::UpdateUI(UIBase_X* changed, bool byUser)
{
    // Only a change by the user counts as a choice. A mere refresh must not set the chosen mark,
    // or confirming could send something the user never touched. The edit button is brought up to
    // date in both cases.
    if (changed != m_pChoice) return;
    if (byUser) OnWorkflowChosen();
    m_pChoice->UpdateUIShowHide();
}

void JPWorkflowControls::GetResetKeys(Strings& keys)
{
    // The folder has no control of its own but belongs to the name, so a reset of the name has to
    // take it along. The job action is added just for the window types where OnWorkflowChosen
    // writes it.
    JPGroupControls::GetResetKeys(keys);
    keys.emplace_back(Key::QZWorkflowFolder);
    if (Session().GetUiType().defersWorkflow) keys.emplace_back(Key::QZRLJobAction);
}

bool JPWorkflowControls::ResetJobsSettings(bool update)
{
    // Drops unsent edits along with the settings. The chosen and sent marks stay, so if "B" was
    // chosen and sent and the reset brings back "A", the next confirmation still sees the
    // difference.
    for (const int job : Session().GetSelectedJobs())
        m_changes[job].files.Clear();
    return JPGroupControls::ResetJobsSettings(update);
}

// ---------------------------------------------------------------------- Choosing and editing

std::unique_ptr<RelaypathClient> JPWorkflowControls::Connect()
{
    std::unique_ptr<RelaypathClient> client;
    {
        // The inner block ends the busy cursor before a message can appear.
        const wxBusyCursor waiting;
        client = std::make_unique<RelaypathClient>(GetSetting(Key::QZIP), GetSetting(Key::QZUserName),
                                                   GetSetting(Key::QZUserPassword));
    }
    if (client->IsOpen()) return client;
    ShowError(this,
              client->IsLoaded()
                  ? UILanguageManager::Localize(
                        L"The workflow server could not be reached. Check its address and the login.")
                  : UILanguageManager::Localize(L"The client of the workflow server is not installed."));
    return nullptr;
}

bool JPWorkflowControls::GetRelaypathProfiles()
{
    // Set before the attempt, so a failed one also counts and opening the list does not block
    // again on a server that is down. The retrieve button asks regardless of it.
    m_bAsked = true;
    const auto client = Connect();
    if (!client) return false;
    m_workflows = client->GetWorkflows();
    // Files fetched under the former list are dropped for every job, edited ones included, and are
    // fetched again when needed.
    for (auto& entry : m_changes)
        entry.second.files.Clear();

    Strings names;
    for (const Workflow& workflow : m_workflows)
        names.push_back(workflow.name);
    m_pChoice->SetWorkflows(names);
    return true;
}

void JPWorkflowControls::OnWorkflowChosen()
{
    GetChanges().chosen = true;
    const String name = GetSetting(Key::QZWorkflowName);
    // A listed workflow brings its folder. One the server has not listed, such as the job's own
    // while the server is silent, takes the folder from the job's defaults. With no workflow the
    // folder keeps its initial value.
    KeyValue folder(Key::QZWorkflowFolder);
    if (const Workflow* workflow = FindWorkflow(name))
        folder.value = workflow->folder;
    else if (NamesWorkflow(name))
        Model().GetJobControlDefaultSetting(GetJob(), folder);
    Model().SetControlSetting(folder.key, folder.value);
    // Not only when the window is confirmed: the view in a host has no buttons.
    if (Session().GetUiType().defersWorkflow)
        Model().SetControlSetting(Key::QZRLJobAction, NamesWorkflow(name) ? kSend : kOff);
}

bool JPWorkflowControls::GetRelaypathXMLFiles(const String& name)
{
    // A file that is already there is used as it stands, which keeps earlier edits. The reference
    // survives the call of GetRelaypathProfiles below, which clears the files but leaves the map
    // entries in place.
    WorkflowFiles& files = GetChanges().files;
    if (files.Exists(name)) return true;
    const String jobId = GetSetting(Key::QZRelaypathJobId);
    // As long as the name is the stored one, the job's own data is fetched by its id and no list
    // is needed. Another workflow is fetched by its data name, which only the list can give.
    const bool ofTheJob = !jobId.empty() && name == GetStoredWorkflow();
    if (!ofTheJob && m_workflows.empty() && !GetRelaypathProfiles()) return false;
    const auto client = Connect();
    if (!client) return false;

    // A name that is not in the list requests nothing and ends in the same message as a fetch that
    // brought no file.
    if (ofTheJob)
        client->GetJobData(jobId, files.GetPath(name));
    else if (const Workflow* workflow = FindWorkflow(name))
        client->GetModules(workflow->dataName, files.GetPath(name));
    if (files.Exists(name)) return true;
    ShowError(this, UILanguageManager::Localize(L"The workflow server has no data for this workflow."));
    return false;
}

void JPWorkflowControls::EditWorkflow()
{
    const String name = GetSetting(Key::QZWorkflowName);
    // A failed fetch has already shown its message, so this one is for the editor alone.
    if (GetRelaypathXMLFiles(name) && !GetChanges().files.Edit(name))
        ShowError(this, UILanguageManager::Localize(L"The workflow editor could not be started."));
}

// ---------------------------------------------------------------------- Confirming

JPWorkflowControls::Action JPWorkflowControls::GetPendingAction()
{
    // With "A" stored and a job id present, choosing "B" gives Move, editing "A" gives Update and
    // choosing none gives Delete. With nothing stored, choosing "B" gives Create. Picking "A"
    // again without an edit gives None.
    const String stored = GetStoredWorkflow();
    const String name = GetSetting(Key::QZWorkflowName);
    const bool edited = GetChanges().files.IsEdited(name);
    if (Session().GetUiType().defersWorkflow || (!GetChanges().chosen && !edited)) return Action::None;
    if (!NamesWorkflow(name)) return NamesWorkflow(stored) ? Action::Delete : Action::None;
    if (name == stored && !edited) return Action::None;
    // A job that has its workflow from a driver is not on that server yet.
    if (!NamesWorkflow(stored) || GetSetting(Key::QZRelaypathJobId).empty()) return Action::Create;
    return name == stored ? Action::Update : Action::Move;
}

bool JPWorkflowControls::OnOKPrint()
{
    // Stops at the first job that fails and brings it and this page to the front. Jobs sent before
    // it are not sent twice on the next confirmation, because their sent name then equals the
    // chosen one.
    for (const auto& entry : m_changes) {
        if (SendChanges(entry.first)) continue;
        Session().GetMainUI().SelectJob(entry.first);
        Session().GetMainUI().SelectGroupPanel(this);
        return false;
    }
    return true;
}

/// The user may have turned to other jobs since.
bool JPWorkflowControls::SendChanges(int job)
{
    // Has to stand before the first call that reads a setting or the changes, as those calls are
    // not told which job is meant.
    const ShownJobs onlyThis(Model(), {job});
    const Action action = GetPendingAction();
    if (action == Action::None) return true;
    if (!UploadRelaypathXMLFiles(action)) return false;
    // Recorded only after success, so a failure leaves the choice and the edited file for another
    // try. Clearing the files also takes away the edited mark.
    GetChanges().sent = GetSetting(Key::QZWorkflowName);
    GetChanges().files.Clear();
    return true;
}

bool JPWorkflowControls::UploadRelaypathXMLFiles(Action action)
{
    const auto client = Connect();
    if (!client) return false;
    const String jobId = GetSetting(Key::QZRelaypathJobId);
    const String folder = GetSetting(Key::QZWorkflowFolder);
    // For a workflow that was chosen but never fetched, this is a path without a file behind it.
    const String file = GetChanges().files.GetPath(GetSetting(Key::QZWorkflowName));

    if (action == Action::Update) {
        client->SetJobData(jobId, file);
        return true;
    }
    if (action == Action::Delete) {
        // A job without an id has no counterpart to delete, but its action is still set.
        if (!jobId.empty()) client->DeleteJob(jobId);
        Model().SetControlSetting(Key::QZRLJobAction, kDelete);
        return true;
    }

    const bool create = action == Action::Create;
    const String newId =
        create ? client->CreateJob(jobId, folder, Session().GetJobManager().GetJobName(GetJob()), file)
               : client->DuplicateJob(jobId, folder, file);
    // The id is the only sign of success, and nothing is written to the settings without it.
    if (newId.empty()) {
        ShowError(this, UILanguageManager::Localize(L"The workflow server has not taken the job."));
        return false;
    }
    Model().SetControlSetting(Key::QZRLJobAction, create ? kSend : kChange);
    Model().SetControlSetting(Key::QZRLNewJobID, newId);
    // After a create the new id becomes the job's own, so a later edit leads to Update and not to
    // a second Create. A move keeps the former id here and has the new one only in QZRLNewJobID.
    if (create) Model().SetControlSetting(Key::QZRelaypathJobId, newId);
    return true;
}
