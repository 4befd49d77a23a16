/*
 * Lays out notes at the left and command buttons at the right, and reports a pressed button to the
 * owner by its command. The kind of session decides at construction which notes and buttons exist,
 * so several member pointers can stay null and are tested before use. Later the owner calls
 * UpdateButtons when the selected jobs change, and ShowMessage for a warning. The job action menu
 * is built afresh from the state of the server and jobs each time it is opened.
 */
#include "JPCommandPanel.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/framework/Spacing.h"
#include "jp/platform/gtk/WindowPlace.h"
#include "toolkit/accessibility/Accessible.h"

#include <algorithm>

namespace
{
/// A picture and a small text. The text takes the room that there is, and asks for none.
std::pair<wxStaticBitmap*, wxStaticText*> AddNote(wxWindow* parent, wxSizer* notes, const wxBitmap& bitmap,
                                                  const wxString& text)
{
    auto* icon = new wxStaticBitmap(parent, wxID_ANY, bitmap);
    wxStaticText* label = UIText::CreateStaticUI(parent, text, true);
    // A minimum width of 1 keeps a long message from widening the dialog; the proportion of 1
    // below then gives the label the free width.
    label->SetMinSize({1, -1});
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    row->Add(icon, 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Related);
    row->Add(label, 1, wxALIGN_CENTER_VERTICAL);
    notes->Add(row, 0, wxEXPAND);
    return {icon, label};
}
}  // namespace

JPCommandPanel::JPCommandPanel(wxWindow* parent, JPUISession& session, std::function<void(Command)> run)
    : wxPanel(parent), m_session(session), m_run(std::move(run)), m_pNotes(new wxBoxSizer(wxVERTICAL))
{
    auto* buttons = new wxBoxSizer(wxHORIZONTAL);
    AddNotes(m_pNotes);
    AddButtons(buttons);
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    // The space is kept while the notes are hidden; otherwise the buttons would slide to the left.
    row->Add(m_pNotes, 1, wxALIGN_CENTER_VERTICAL | wxLEFT | wxRESERVE_SPACE_EVEN_IF_HIDDEN,
             Spacing::Controls);
    row->Add(buttons, 0, wxALIGN_CENTER_VERTICAL | wxALL, Spacing::Controls);
    SetSizer(row);

    // Window ids equal the Command values, and button events rise from the children to this panel,
    // so one handler serves all the buttons.
    Bind(wxEVT_BUTTON, [this](wxCommandEvent& event) { m_run(static_cast<Command>(event.GetId())); });
    Bind(wxEVT_SIZE, [this](wxSizeEvent&) {
        // Layout has to come first, since WrapMessage breaks the text at the label's new width.
        Layout();
        WrapMessage();
    });
}

// ---------------------------------------------------------------------- Notes

void JPCommandPanel::AddNotes(wxSizer* notes)
{
    const UiType& type = m_session.GetUiType();
    if (type.application) {
        std::tie(m_pMessageIcon, m_pCmdMessage) =
            AddNote(this, notes, SharedBitmaps::GetReripBitmap(true), {});
        // Hides what has been added so far, the empty message row. The fixed notes are added
        // afterwards and so start out visible.
        notes->ShowItems(false);
    }
    // These never change, so the dialog makes room for them.
    const auto addFixedNote = [&](CommonBitmap picture, const wxString& text) {
        wxString lines = text;
        // Fixed notes are broken at a set width of 400, as the panel has no useful size yet during
        // construction.
        UIText::SetMultiLines(this, lines, 400);
        AddNote(this, notes, SharedBitmaps::GetCommonBitmap(picture), lines)
            .second->SetMinSize(wxDefaultSize);
    };
    if (type.savesLocks && m_session.GetUIManager().AllowsLockControls())
        addFixedNote(CommonBitmap::LockWarning,
                     UILanguageManager::Localize1(L"Locking prevents users from changing values."));
    if (type.customization)
        addFixedNote(CommonBitmap::Shown,
                     UILanguageManager::Localize1(
                         L"Hiding prevents this key from being displayed to the user in the driver."));
}

void JPCommandPanel::ShowMessage(const wxString& text)
{
    // Sessions without the application type have no message label, and a repeated text needs no
    // work.
    if (!m_pCmdMessage || text == m_message) return;
    // The text is kept without line breaks, so that each change of size can break it anew.
    m_message = text;
    m_pNotes->ShowItems(!text.empty());
    // A label that was hidden has no current width until this layout, and WrapMessage needs it.
    Layout();
    WrapMessage();
}

void JPCommandPanel::WrapMessage()
{
    if (m_message.empty()) return;
    wxString lines = m_message;
    UIText::SetMultiLines(m_pCmdMessage, lines, m_pCmdMessage->GetSize().x);
    // Unchanged line breaks need no further layout.
    if (lines == m_pCmdMessage->GetLabelText()) return;
    m_pCmdMessage->SetLabelText(lines);
    Layout();
}

// ---------------------------------------------------------------------- Buttons

wxButton* JPCommandPanel::AddButton(wxSizer* row, Command command, const wxString& label)
{
    // The command doubles as the window id, which the handler in the constructor casts back.
    auto* button = new wxButton(this, command, label);
    row->Add(button, 0, wxLEFT, Spacing::Controls);
    return button;
}

void JPCommandPanel::AddButtons(wxSizer* row)
{
    const UiType& type = m_session.GetUiType();
    const QZControlInfo& model = m_session.GetModel();
    // Plan takes the place of both Print and the arrow for job actions, so m_pPrint and
    // m_pJobActions remain null in this case unless a print-only session adds Print below.
    if (type.application && model.m_bBidi && model.m_bMakeReady) {
        m_pPlan = AddButton(row, kPlan, UILanguageManager::Localize1(L"&Plan"));
    } else if (type.application) {
        m_pPrint = AddButton(row, kPrint, UILanguageManager::Localize1(L"&Print"));
        // The arrow is a third as wide as Print: 30 pixels beside a button of 90. It shows no
        // text, hence the accessible name.
        m_pJobActions =
            new wxBitmapButton(this, kJobActions, SharedBitmaps::GetNamedBitmap("JobActions_arrow"),
                               wxDefaultPosition, wxSize(m_pPrint->GetBestSize().x / 3, -1));
        accessibility::SetName(m_pJobActions, UILanguageManager::Localize(L"Job Actions"));
        row->Add(m_pJobActions, 0, wxEXPAND | wxLEFT, Spacing::Tight);
    }
    if (type.helpButton) AddButton(row, kHelp, UILanguageManager::Localize1(L"Help"));
    AddButton(row, kCancel, UILanguageManager::Localize1(L"&Cancel"));
    // A print-only session has no OK button; m_pOK stays null and GetDefaultButton falls back to
    // Print.
    if (type.onlyPrints)
        m_pPrint = AddButton(row, kPrint, UILanguageManager::Localize1(L"&Print"));
    else
        m_pOK = AddButton(row, kOK, UILanguageManager::Localize1(L"&OK"));
}

void JPCommandPanel::EnableOKButton(bool enable)
{
    if (m_pOK) m_pOK->Enable(enable);
}

void JPCommandPanel::UpdateButtons()
{
    const JobManager& jobs = m_session.GetJobManager();
    const std::vector<int> selected = m_session.GetSelectedJobs();
    // Accepts null, because Plan, Print and the arrow do not all exist in one session.
    const auto set = [&](wxButton* button, bool enable) {
        if (!button) return;
        // Without a job these buttons disappear, except in a session that only prints.
        button->Show(m_session.IsThereJob() || m_session.GetUiType().onlyPrints);
        button->Enable(enable);
    };
    const bool archived = jobs.AreLocalArchivedJobsAvailable(selected);
    // Archived jobs count as printable if they still exist; others are judged by CanJobsPrinted.
    // Print is also enabled when there is no job at all, and the arrow also for jobs that are
    // neither archived nor processed.
    const bool printable =
        archived ? jobs.AreLocalArchivedJobsExists(selected) : jobs.CanJobsPrinted(selected);
    set(m_pPlan, jobs.AreJobsReadyToPlan(selected));
    set(m_pPrint, printable || !m_session.IsThereJob());
    set(m_pJobActions, printable || (!archived && !jobs.AreJobsProcessed(selected)));
    // Buttons may have appeared or gone, so the row is arranged again.
    Layout();
}

// ---------------------------------------------------------------------- Job actions

std::vector<JPCommandPanel::JobAction> JPCommandPanel::GetJobActions() const
{
    const JPServer& server = m_session.GetServer();
    const JobManager& jobs = m_session.GetJobManager();
    wxString queue;
    jobs.GetQueue(queue);
    // Shared by the two actions that process and keep a job; they are pointless once the selected
    // jobs are processed.
    const bool canProcess =
        m_session.GetUiType().holdsProcessedJobs && !jobs.AreJobsProcessed(m_session.GetSelectedJobs());
    // The order of this table is the order in the menu. Each flag tells whether its action is
    // offered now; Hold, for instance, is left out when the queue is already "Held", in any letter
    // case.
    const std::pair<JobAction, bool> actions[] = {
        {{JOB_ACTION_PRINT_AND_HOLD, Localizable(L"Print and Hold")}, canProcess},
        {{JOB_ACTION_PRINT_AND_DELETE, Localizable(L"Print and Delete")}, server.m_bPrintAndDelete},
        {{JOB_ACTION_PROOF_PRINT, Localizable(L"Proof Print")},
         server.m_bProofPrint && !m_session.IsArchivedJob()},
        {{JOB_ACTION_HOLD, Localizable(L"Hold")}, queue.CmpNoCase(L"Held") != 0},
        {{JOB_ACTION_PROCESS_AND_HOLD, Localizable(L"Process and Hold")}, canProcess},
    };
    std::vector<JobAction> offered;
    for (const auto& [action, isOffered] : actions)
        if (isOffered) offered.push_back(action);
    return offered;
}

// The menu is placed by the Print button, so that button must exist; it is created together with
// the arrow that opens the menu.
std::optional<JPCommandPanel::JobAction> JPCommandPanel::ChooseJobAction()
{
    const std::vector<JobAction> actions = GetJobActions();
    // An empty menu is not opened.
    if (actions.empty()) return std::nullopt;
    wxMenu menu;
    for (const JobAction& action : actions)
        menu.Append(action.code, UILanguageManager::Localize1(action.name));
    // Beside the buttons: a second click on the arrow closes it, and must not choose from it.
    const int chosen =
        GetPopupMenuSelectionFromUser(menu, platform::FindMenuPlace(menu, *this, m_pPrint->GetRect()));
    // A menu closed without a choice returns wxID_NONE. It matches no entry as long as no action
    // code has that value, and the result is then empty.
    for (const JobAction& action : actions)
        if (action.code == chosen) return action;
    return std::nullopt;
}
