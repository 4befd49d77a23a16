/*
 * Arranges a single row of controls above the pages: a job chooser, toggles for all locks or all
 * visibility, a logo and the presets. The session type decides which of them are made. The
 * drop-down list and the spin button show the same entry, m_nEntry, and both go through
 * ChooseEntry, which asks the owner before it changes anything. SetJobs fills the list, and
 * GetChosenJobs translates the entry back into job indexes.
 */
#include "JPTopPanel.h"

#include "jp/core/StrFmt.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/framework/JPSpinButton.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/framework/Spacing.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

#include <numeric>

#include <wx/spinbutt.h>
#include <wx/statline.h>

namespace
{
constexpr int kJobChoiceWidth = 280;
constexpr int kPresetsWidth = 250;

wxSizerFlags InRow()
{
    // There is no left border; the gap between neighbours comes from the right border of the one
    // before.
    return wxSizerFlags().CenterVertical().Border(wxTOP | wxBOTTOM | wxRIGHT, Spacing::Related);
}
}  // namespace

JPTopPanel::JPTopPanel(wxWindow* parent, const JPUISession& session, Actions actions)
    : wxPanel(parent), m_actions(std::move(actions))
{
    SetSizer(new wxBoxSizer(wxHORIZONTAL));
    GetSizer()->AddSpacer(Spacing::Controls);
    const UiType& type = session.GetUiType();
    if (type.application) AddJobChoice();
    if (type.savesLocks && session.GetUIManager().AllowsLockControls())
        AddToggle(Localizable(L"Lock All"), Localizable(L"Unlock All"), m_actions.lockAll);
    // The button starts with hiding, so its first click passes true; the action expects the
    // opposite sense and gets it negated.
    if (type.customization)
        AddToggle(Localizable(L"Hide All"), Localizable(L"Show All"),
                  [this](bool hide) { m_actions.showAll(!hide); });
    if (type.embedded) AddLogo();
}

void JPTopPanel::AddLabel(const wxString& text)
{
    GetSizer()->Add(UIText::CreateStaticUI(this, text + UILanguageManager::Localize(L":")), InRow());
}

void JPTopPanel::AddToggle(const wchar_t* first, const wchar_t* second, std::function<void(bool)> action)
{
    auto* button = new wxButton(this, wxID_ANY, UILanguageManager::Localize1(first));
    GetSizer()->Add(button, InRow());
    // Captured copies are const in a lambda, so the state that changes lies behind a shared
    // pointer, which also keeps it alive with the handler.
    button->Bind(wxEVT_BUTTON, [=, isFirst = std::make_shared<bool>(true)](wxCommandEvent&) {
        // Passes the old state and flips it. The first click on "Lock All" passes true and the
        // label becomes "Unlock All"; the next passes false and the first label returns.
        action(std::exchange(*isFirst, !*isFirst));
        button->SetLabel(UILanguageManager::Localize1(*isFirst ? first : second));
        // The two labels can differ in width.
        Layout();
    });
}

void JPTopPanel::AddLogo()
{
    GetSizer()->Add(
        new wxStaticBitmap(this, wxID_ANY, SharedBitmaps::GetCommonBitmap(CommonBitmap::VexonLogo)), InRow());
    GetSizer()->Add(new wxStaticLine(this, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxLI_VERTICAL), 0,
                    wxEXPAND);
}

void JPTopPanel::AddPresets(const std::function<wxWindow*(wxWindow*, int)>& make)
{
    const wxString label = UILanguageManager::Localize(L"Presets");
    // Takes up the free width, which pushes the presets to the right end. Controls added later
    // would stand to the right of them.
    GetSizer()->AddStretchSpacer();
    AddLabel(label);
    wxWindow* chooser = make(this, kPresetsWidth);
    accessibility::SetName(chooser, label);
    GetSizer()->Add(chooser, InRow());
    // InRow has already left Spacing::Related at the right, so just the rest of the outer margin
    // is added.
    GetSizer()->AddSpacer(Spacing::Controls - Spacing::Related);
}

// ---------------------------------------------------------------------- Jobs

void JPTopPanel::AddJobChoice()
{
    const wxString label = UILanguageManager::Localize(L"Job");
    AddLabel(label);
    m_pJobChoice = new CNChoice(this, wxID_ANY, wxDefaultPosition, wxSize(kJobChoiceWidth, -1));
    accessibility::SetName(m_pJobChoice, label);
    GetSizer()->Add(m_pJobChoice, InRow());
    m_pJobSpin = new JPSpinButton(this, wxID_ANY, m_pJobChoice->GetBestSize().y);
    GetSizer()->Add(m_pJobSpin, InRow());

    m_pJobChoice->Bind(wxEVT_CHOICE, [this](wxCommandEvent&) { ChooseEntry(m_pJobChoice->GetSelection()); });
    // Bound to the panel, which the spin button's events reach by rising from child to parent.
    Bind(wxEVT_SPIN, [this](wxSpinEvent& event) { ChooseEntry(event.GetPosition()); });
}

void JPTopPanel::SetJobs(const Strings& names)
{
    if (!m_pJobChoice) return;
    m_pJobChoice->DeleteAll();
    // With several jobs, entry 0 stands for all of them, for example "All(3)", and the jobs follow
    // from entry 1. A single job gets no such entry and is itself entry 0.
    if (names.size() > 1)
        m_pJobChoice->Append(UILanguageManager::Localize1(L"All") + L"(" + StrFmt::GetTxt(names.size()) +
                             L")");
    for (const String& name : names)
        m_pJobChoice->Append(wxControl::EscapeMnemonics(name));
    // Starts again at the first entry without asking or telling the owner.
    m_nEntry = 0;
    m_pJobChoice->SetSelection(m_nEntry);
    // An empty list would give -1 as the upper end, so it is held at 0.
    m_pJobSpin->SetRange(0, std::max(m_pJobChoice->GetCount() - 1, 0));
    m_pJobSpin->SetValue(m_nEntry);
    m_pJobSpin->Enable(names.size() > 1);
}

std::vector<int> JPTopPanel::GetChosenJobs() const
{
    // With fewer than two entries there is no entry for all, and the answer is job 0, even for an
    // empty list.
    if (!m_pJobChoice || m_pJobChoice->GetCount() < 2) return {0};
    // Job indexes lie one below the entries: entry 1 is job 0.
    if (m_nEntry > 0) return {m_nEntry - 1};
    // For entry 0, three jobs make four entries and the result is 0, 1, 2.
    std::vector<int> jobs(m_pJobChoice->GetCount() - 1);
    std::iota(jobs.begin(), jobs.end(), 0);
    return jobs;
}

void JPTopPanel::ChooseJob(int job)
{
    // Out-of-range jobs are ignored. So is job 0 of a single job, since 0 + 1 is not below a count
    // of 1, and it is selected already.
    if (m_pJobChoice && job >= 0 && job + 1 < m_pJobChoice->GetCount()) ChooseEntry(job + 1);
}

void JPTopPanel::ChooseEntry(int entry)
{
    // The owner is asked only if the entry really changes, and may refuse.
    const bool leaves = entry != m_nEntry && m_actions.mayLeaveJobs();
    if (leaves) m_nEntry = entry;
    // Both controls are set in either case: they follow each other after a change and go back to
    // the old entry after a refusal.
    m_pJobChoice->SetSelection(m_nEntry);
    m_pJobSpin->SetValue(m_nEntry);
    // Comes last, so that GetChosenJobs already gives the new jobs when the owner asks.
    if (leaves) m_actions.chooseJobs();
}
