/*
 * Builds radio rows for a derived control, shows a stored key and text in them, and checks the
 * typed range. The derived class takes a grid from CreateGrid, fills it with AddChoice and
 * AddRange, and then calls AddRows. A row's place in m_rows serves as its button's index in
 * m_radios, so the two must grow in step. UpdateUIShowHide works out the state of buttons and
 * fields from the selection, and runs after a row is shown, a button is clicked or the control is
 * enabled.
 */
#include "JPUIRangeRows.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/PrintRange.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/radiobut.h>
#include <wx/stattext.h>

namespace
{
constexpr int kFieldWidth = 150;

wxString GetHint()
{
    return UILanguageManager::Localize(
        L"Enter print range separated by commas and in ascending order (e.g. 1, 4, 5-20).");
}
}  // namespace

// ---------------------------------------------------------------------- Building

wxFlexGridSizer* JPUIRangeRows::CreateGrid(int columns)
{
    return new wxFlexGridSizer(columns, Spacing::Related, Spacing::Related);
}

void JPUIRangeRows::AddChoice(wxSizer& grid, const String& key, const String& label)
{
    m_rows.push_back({key, CreateRadios({label}).front(), nullptr});
    grid.Add(m_rows.back().radio, 0, wxALIGN_CENTER_VERTICAL);
}

// AddChoice appends the row with a null field; the field is filled in at the end through
// m_rows.back(), so no other row may be added in between.
void JPUIRangeRows::AddRange(wxSizer& grid, const String& key, const String& label)
{
    AddChoice(grid, key, label + UILanguageManager::Localize(L":"));
    auto* field = new CNTextCtrl(this, wxID_ANY, wxDefaultPosition, {kFieldWidth, wxDefaultCoord},
                                 IsSimpleUI() ? wxTE_PROCESS_ENTER : 0);
    CNTextCtrl::SetNumValidator(field, wxArrayString(1, ",- "));
    accessibility::SetName(field, label);
    grid.Add(field, 0, wxALIGN_CENTER_VERTICAL);
    m_rows.back().field = field;
}

// The grid must already hold its cells: its minimum width, or 150 if that is larger, is the width
// given for the hint.
void JPUIRangeRows::AddRows(wxSizer* frame, wxSizer* grid)
{
    m_hint = CreateStaticUI(this, {}, true);
    wxString text = GetHint();
    SetMultiLinesLocale(m_hint, text, std::max(grid->GetMinSize().x, kFieldWidth));
    m_hint->SetLabelText(text);

    frame->Add(grid, 0, wxALL, Spacing::Related);
    frame->Add(m_hint, 0, wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Related);
    AddSizer(frame, wxTOP | wxBOTTOM, Spacing::Tight);
}

// ---------------------------------------------------------------------- Showing

bool JPUIRangeRows::ShowChoice(const String& key)
{
    return ShowRow(key, false, {});
}

bool JPUIRangeRows::ShowRange(const String& key, const String& text)
{
    return ShowRow(key, true, IsUnknownSetting(text) ? String() : text);
}

// A key may stand in a plain row and in a row with a field, so withField takes part in the match.
bool JPUIRangeRows::ShowRow(const String& key, bool withField, const String& text)
{
    const auto row = std::find_if(m_rows.begin(), m_rows.end(), [&](const Row& other) {
        return (other.field != nullptr) == withField && other.key.CompareNoCase(key) == 0;
    });
    // Without a match this index is the number of rows, one past the last. The selection has to be
    // set before UpdateUIShowHide, which reads it and empties the fields of all other rows.
    m_radios.SetSelection(static_cast<int>(row - m_rows.begin()));
    if (row != m_rows.end() && row->field) row->field->ChangeValue(text);
    UpdateUIShowHide();
    return row != m_rows.end();
}

// The pointer leads into m_rows, so a row added later can make it invalid.
const JPUIRangeRows::Row* JPUIRangeRows::GetChosenRow() const
{
    const int index = m_radios.GetSelection();
    return index == wxNOT_FOUND ? nullptr : &m_rows[index];
}

CNTextCtrl* JPUIRangeRows::GetSelectedRangeControl() const
{
    const Row* row = GetChosenRow();
    return row ? row->field : nullptr;
}

void JPUIRangeRows::GetUISelection(wxString& text)
{
    const CNTextCtrl* field = GetSelectedRangeControl();
    text = field ? WithoutBlanks(field->GetValue()) : String();
}

void JPUIRangeRows::EnableUI(bool enable)
{
    // The base goes first, so that the state of the single rows has the last word.
    JPUIBaseControl::EnableUI(enable);
    UpdateUIShowHide();
}

bool JPUIRangeRows::AreRowsInUse()
{
    return !IsHiddenInTool();
}

void JPUIRangeRows::UpdateUIShowHide()
{
    const bool inUse = AreRowsInUse();
    if (m_hint) m_hint->Enable(inUse);
    const Row* chosen = GetChosenRow();
    for (const Row& row : m_rows) {
        row.radio->Enable(inUse && IsOpen(row));
        if (!row.field) continue;
        // Also in a closed row: what the job came with can be seen and corrected.
        row.field->Enable(inUse && &row == chosen);
        // A typed range does not survive a change of row: enter 3-5, choose another row and come
        // back, and the field is empty. ChangeValue sends no text event.
        if (&row != chosen) row.field->ChangeValue({});
    }
}

void JPUIRangeRows::OnRadioButton(wxCommandEvent& event)
{
    // The field must be enabled before it can take the focus.
    UpdateUIShowHide();
    if (CNTextCtrl* field = GetSelectedRangeControl()) field->SetFocus();
    event.Skip();
}

// ---------------------------------------------------------------------- The check

bool JPUIRangeRows::IsCurrentSettingValid()
{
    const CNTextCtrl* field = GetSelectedRangeControl();
    return !field || IsValidPrintRange(field->GetValue());
}

bool JPUIRangeRows::ValidateSetting(wxWindow** bad)
{
    // While a message of this control is open, a second check fails quietly instead of opening
    // another.
    if (GetDialogOn()) return false;
    CNTextCtrl* field = GetSelectedRangeControl();
    // What the user cannot correct must not hold the window open.
    if (!field || !field->IsEnabled() || IsCurrentSettingValid()) return true;

    if (bad) *bad = field;
    TellInvalidRange();
    if (!IsSimpleUI()) Session().GetMainUI().SelectGroupPanel(this);
    field->SetFocus();
    field->SelectAll();
    return false;
}

void JPUIRangeRows::TellInvalidRange()
{
    // This local lives until the message has been closed.
    const auto dialogOn = DialogOn();
    ShowError(this, UILanguageManager::Localize(L"The print range is not valid.") + L" " + GetHint());
}

void JPUIRangeRows::OnKillFocus(wxFocusEvent& event)
{
    if (IsSimpleUI() || event.GetEventObject() != GetSelectedRangeControl()) return;
    // OK makes the same check, and a message now would swallow the click.
    wxWindow* next = event.GetWindow();
    if (!IsDescendant(next) && next->GetId() != wxID_OK) ValidateSetting(nullptr);
}
