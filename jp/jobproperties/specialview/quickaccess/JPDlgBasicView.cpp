/*
 * Runs a dialog with two lists: grouped shortcuts on offer at the left, the user's ordered ones at
 * the right. InitUI fills both from a list of keys, and the commands then carry rows across or
 * shift them within the right list. That list exists twice, as rows of the control and as
 * m_arrCurrentKeys, and an index has to mean the same shortcut in both, so TakeSelection and
 * Insert change the two together. Button handlers finish with UpdateButtons, which derives the
 * enabled states from the selections. Closing with OK compares the keys with those at the start
 * and stores them if they differ.
 */
#include "JPDlgBasicView.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"
#include "jp/jobproperties/ui/widgets/lists/CNVerticalHeaderCtrl.h"

#include <algorithm>

#include <wx/button.h>
#include <wx/listbox.h>
#include <wx/stattext.h>

namespace
{
// Shared by both lists, so that the two columns come out equally large.
const wxSize kKeywordListSize(230, 300);

wxString Localize(const wchar_t* label)
{
    return UILanguageManager::Localize1(label);
}
}  // namespace

JPDlgBasicView::JPDlgBasicView(long session, wxWindow* parent)
    : JPDlgContainer(session, parent, Localize(L"Customize Quick Access")),
      m_groups(Shortcuts::GetAvailable(Session()))
{
    // The controls have to exist before InitUI, which fills the lists and updates the buttons.
    CreateUI();
    InitUI(Shortcuts::GetCurrent(Session()));
    // Copied after InitUI has dropped the keys without a name, so that such a drop alone does not
    // count as a change in Save.
    m_keysAtStart = m_arrCurrentKeys;
    m_pAvailableList->SetFocus();
    AdjustPosition();
}

// ---------------------------------------------------------------------- The window

wxButton* JPDlgBasicView::MakeButton(const wxString& label, std::function<void()> action)
{
    auto* button = new wxButton(this, wxID_ANY, label);
    // The action changes lists from code, and wxListBox sends no selection event for that, so the
    // button states are brought up to date here after it.
    button->Bind(wxEVT_BUTTON, [this, action = std::move(action)](wxCommandEvent&) {
        action();
        UpdateButtons();
    });
    return button;
}

void JPDlgBasicView::CreateUI()
{
    using List = CNVerticalHeaderCtrl;
    wxStaticText* availableTitle = UIText::CreateStaticUI(this, Localize(L"Available Shortcuts"));
    m_pAvailableList =
        new List(this, wxID_ANY, wxDefaultPosition, kKeywordListSize,
                 List::kBorder | List::kSelectable | List::kScrollHorizontally | List::kScrollVertically);
    m_pAvailableList->m_textColor = *wxBLACK;
    m_pAdd = MakeButton(Localize(L"&Add") + " >", [this] { AddTo(); });
    m_pRemove = MakeButton("< " + Localize(L"Remove"), [this] { RemoveFrom(); });
    wxStaticText* currentTitle = UIText::CreateStaticUI(this, Localize(L"Current Shortcuts"));
    // With wxLB_EXTENDED several rows can be selected at once, which is why the commands work on
    // blocks of rows.
    m_pCurrentList = new wxListBox(this, wxID_ANY, wxDefaultPosition, kKeywordListSize, 0, nullptr,
                                   wxLB_EXTENDED | wxLB_HSCROLL);
    m_pMoveUp = MakeButton(Localize(L"Move Up"), [this] { MoveSel(true); });
    m_pMoveDown = MakeButton(Localize(L"Move Down"), [this] { MoveSel(false); });
    // Refills both lists but leaves m_keysAtStart alone, so going back to the defaults is saved if
    // they differ from the keys the dialog opened with.
    wxButton* defaults = MakeButton(UILanguageManager::Localize1(L"&Defaults"),
                                    [this] { InitUI(Shortcuts::GetDefaults(Session())); });

    accessibility::SetName(m_pAvailableList, availableTitle->GetLabelText());
    accessibility::SetName(m_pCurrentList, currentTitle->GetLabelText());
    // Command events travel from a control up to its parents, so a binding on the dialog hears a
    // list inside it.
    Bind(wxEVT_LISTBOX, [this](wxCommandEvent&) { UpdateButtons(); });
    // Folding a group deselects its rows.
    m_pAvailableList->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { UpdateButtons(); });

    auto* between = new wxBoxSizer(wxVERTICAL);
    between->Add(m_pAdd, 0, wxEXPAND | wxBOTTOM, Spacing::Controls);
    between->Add(m_pRemove, 0, wxEXPAND);
    auto* moves = new wxBoxSizer(wxHORIZONTAL);
    moves->Add(m_pMoveUp, 1);
    moves->AddSpacer(Spacing::Related);
    moves->Add(m_pMoveDown, 1);

    // Three columns, filled row by row: the titles, then the lists with Add and Remove between
    // them, then the move buttons under the right list. The empty spacers hold the unused cells;
    // without them the later items would slide to the left.
    auto* grid = new wxFlexGridSizer(3, Spacing::Related, Spacing::Controls);
    grid->Add(availableTitle);
    grid->AddSpacer(0);
    grid->Add(currentTitle);
    grid->Add(m_pAvailableList, 0, wxEXPAND);
    grid->Add(between, 0, wxALIGN_CENTER_VERTICAL);
    grid->Add(m_pCurrentList, 0, wxEXPAND);
    grid->AddSpacer(0);
    grid->AddSpacer(0);
    grid->Add(moves, 0, wxEXPAND);

    auto* extra = new wxBoxSizer(wxHORIZONTAL);
    extra->Add(defaults);
    SetContents(grid, extra);
}

// Replaces the contents of both lists. The current one comes first, because the available one
// leaves out what m_arrCurrentKeys holds.
void JPDlgBasicView::InitUI(const Strings& keys)
{
    m_arrCurrentKeys.clear();
    m_pCurrentList->Clear();
    for (const String& key : keys) {
        const String name = Shortcuts::GetName(Session(), key);
        // Skipped before either copy of the list grows, so that row and key index stay equal.
        if (name.empty()) continue;
        m_arrCurrentKeys.push_back(key);
        m_pCurrentList->Append(name);
    }

    m_pAvailableList->Clear();
    for (const Shortcuts::Group& group : m_groups) {
        m_pAvailableList->AddGroup({{}, group.name}, false);
        for (const KeyValue& shortcut : group.shortcuts)
            if (!Has(m_arrCurrentKeys, shortcut.key))
                m_pAvailableList->AddString(group.name, shortcut.value, shortcut.key);
    }
    UpdateButtons();
}

// Searches the groups for the key, since a row of the current list does not record where it came
// from. GetAvailable puts a key in one group at most, so at most one row is added.
void JPDlgBasicView::AddAvailable(const String& key)
{
    for (const Shortcuts::Group& group : m_groups)
        if (const int index = StrUtl::FindKey(group.shortcuts, key, false); index >= 0)
            m_pAvailableList->AddString(group.name, group.shortcuts[index].value, key);
}

void JPDlgBasicView::UpdateButtons()
{
    const auto enable = [this](wxButton* button, bool enabled) {
        // A disabled button cannot keep the keyboard focus, so the focus moves to the current list
        // first.
        if (!enabled && button->HasFocus()) m_pCurrentList->SetFocus();
        button->Enable(enabled);
    };
    const std::vector<int> rows = GetSelection();
    const int count = static_cast<int>(rows.size());
    enable(m_pAdd, m_pAvailableList->GetSelectedItemCount() > 0);
    enable(m_pRemove, count > 0);
    // The rows are ascending and distinct, so the last one equals count - 1 exactly when they fill
    // the top. Rows 0 and 1 cannot go up (1 == 2 - 1), while 0 and 2 can, because moving closes
    // the gap.
    enable(m_pMoveUp, count > 0 && rows.back() != count - 1);
    // The same test at the bottom: of five rows, 3 and 4 are a block at the end, as 3 == 5 - 2.
    enable(m_pMoveDown, count > 0 && rows.front() != static_cast<int>(m_arrCurrentKeys.size()) - count);
}

// ---------------------------------------------------------------------- The current list

std::vector<int> JPDlgBasicView::GetSelection() const
{
    wxArrayInt selected;
    m_pCurrentList->GetSelections(selected);
    std::vector<int> rows(selected.begin(), selected.end());
    // TakeSelection and the uses of front() and back() depend on this order.
    std::sort(rows.begin(), rows.end());
    return rows;
}

// Removes the selected rows from the control and from the keys, and returns them in their order as
// key and shown name, ready for Insert.
KeyValues JPDlgBasicView::TakeSelection()
{
    KeyValues taken;
    for (const int selected : GetSelection()) {
        // Each row taken so far has moved the later ones up by one. With 1 and 3 selected, the
        // second is found at 3 - 1 = 2.
        const int row = selected - static_cast<int>(taken.size());
        taken.emplace_back(m_arrCurrentKeys[row], m_pCurrentList->GetString(row));
        m_arrCurrentKeys.erase(m_arrCurrentKeys.begin() + row);
        m_pCurrentList->Delete(row);
    }
    // The toolkit selects a neighbor in place of a deleted row.
    m_pCurrentList->DeselectAll();
    return taken;
}

void JPDlgBasicView::Insert(const KeyValues& shortcuts, int position)
{
    // MoveSel can ask for a place outside the list: rows 0 and 2 moved up give -1, which becomes
    // 0.
    int row = std::clamp(position, 0, static_cast<int>(m_arrCurrentKeys.size()));
    for (const KeyValue& shortcut : shortcuts) {
        m_arrCurrentKeys.insert(m_arrCurrentKeys.begin() + row, shortcut.key);
        m_pCurrentList->Insert(shortcut.value, row);
        m_pCurrentList->SetSelection(row++);
    }
}

// ---------------------------------------------------------------------- Commands

void JPDlgBasicView::AddTo()
{
    // The positions are read once and the rows deleted last, as the keys and names still have to
    // be fetched by those positions.
    wxArrayInt positions;
    m_pAvailableList->GetSelections(positions);
    KeyValues shortcuts;
    for (const int position : positions)
        shortcuts.push_back(m_pAvailableList->GetKeyValue(position));
    Insert(shortcuts, static_cast<int>(m_arrCurrentKeys.size()));
    m_pAvailableList->Delete(positions);
}

void JPDlgBasicView::RemoveFrom()
{
    for (const KeyValue& shortcut : TakeSelection())
        AddAvailable(shortcut.key);
}

void JPDlgBasicView::MoveSel(bool up)
{
    const std::vector<int> rows = GetSelection();
    if (rows.empty()) return;
    // Counted in the list as it is without the selected rows. Of A B C D E with B and D selected,
    // down gives 3 - 2 + 2 = 3, and inserting at 3 into A C E makes A C E B D. Up gives 1 - 1 = 0,
    // hence B D A C E.
    const int position = up ? rows.front() - 1 : rows.back() - static_cast<int>(rows.size()) + 2;
    // The position is worked out beforehand, because TakeSelection clears the selection it is
    // based on.
    Insert(TakeSelection(), position);
}

bool JPDlgBasicView::Save()
{
    // The order counts too, so a mere move is a change.
    if (m_arrCurrentKeys == m_keysAtStart) return false;
    Session().GetUIConfig().m_szBasicControlKeys = m_arrCurrentKeys;

    wxString keys;
    // The comma goes before a key once there is text, so two keys become "A,B" with none at the
    // end.
    for (const String& key : m_arrCurrentKeys)
        keys << (keys.empty() ? "" : ",") << key;
    if (!keys.empty()) JPDovrikAnalytics::Action("Quick Access", {{"controls", keys}});
    return true;
}

bool JPDlgBasicView::OnDialogClose(int code)
{
    // No setting of a job is edited here, so there is nothing to publish or to restore.
    return UIDlgContainer::OnDialogClose(code == wxID_OK && Save() ? wxID_OK : wxID_CANCEL);
}
