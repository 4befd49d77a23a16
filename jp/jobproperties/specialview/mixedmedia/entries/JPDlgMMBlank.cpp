/*
 * Asks where blank sheets go and on which medium, and writes that as a blank insert entry. The
 * place has two forms, the range text with a before flag that the entry stores and the state of
 * three controls; ShowPlace and GetPlace convert between them, and EnablePlace keeps the controls
 * in step. If the task brings a range, these controls are not built, m_position stays null, and
 * saving goes through SetHostRange.
 */
#include "JPDlgMMBlank.h"

#include "JPUIMedia.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/ui/controls/JPUIChoice.h"
#include "jp/jobproperties/ui/controls/radios/JPUIRadioButton.h"
#include "jp/jobproperties/ui/controls/texts/JPUIEditText.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"

namespace
{
// Serves both as the key of the position control and as the open key reported while a page number
// is missing.
constexpr wchar_t kPosition[] = L"Blank";
constexpr wchar_t kFirstPage[] = L"1";
constexpr wchar_t kLastPage[] = L"-1";
/// In a book page 1 follows the cover, before which no sheet goes.
constexpr wchar_t kAfterCover[] = L"01";
constexpr int kNumberWidth = 90;

// In the order of the choices in CreatePlace, because the values are used as selection indexes.
enum Side { kBefore, kAfter };
}  // namespace

JPDlgMMBlank::JPDlgMMBlank(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task)
    : JPDlgMixedMedia(editor, parent, task,
                      task.IsEdit() ? UILanguageManager::Localize(L"Edit Blank")
                                    : UILanguageManager::Localize(L"Insert Blank"),
                      editor.Session().GetUIConfig().m_blankDialogPosition)
{
    auto* contents = new wxBoxSizer(wxVERTICAL);
    if (task.range.empty())
        CreatePlace(*contents);
    else
        AddTitle(*contents, UILanguageManager::Localize(L"Define Media for Blank Paper(s) Before"),
                 task.range);
    m_media = &AddMedia(*contents, MM_BLANK_INSERT);
    SetContents(contents);
    // Without the place controls there is only the host's fixed range to fill, so the dialog isn't
    // kept open for further entries.
    if (m_position)
        StayOpen(task.IsEdit() ? UILanguageManager::Localize1(L"Modify")
                               : UILanguageManager::Localize1(L"Insert"));
    if (task.IsEdit()) ShowEntry();
    Start();
    if (m_number) m_number->GetTextCtrl()->SetFocus();
}

void JPDlgMMBlank::CreatePlace(wxSizer& sizer)
{
    const bool sheets = Session().IsImposeSheetUI();
    const wxString number =
        sheets ? UILanguageManager::Localize1(L"Sheet Number") : UILanguageManager::Localize1(L"Page Number");
    // Must follow the order of the enum Position, which indexes this list and the radio buttons.
    // In a book the first and last texts are replaced below.
    Strings positions = {
        sheets ? UILanguageManager::Localize1(L"First Sheet") : UILanguageManager::Localize1(L"First Page"),
        number,
        sheets ? UILanguageManager::Localize1(L"Last Sheet") : UILanguageManager::Localize1(L"Last Page")};
    if (m_task.inBook) {
        positions[First] = UILanguageManager::Localize1(L"After Front Cover");
        positions[Last] = UILanguageManager::Localize1(L"Before Back Cover");
    }

    auto* row = new wxBoxSizer(wxHORIZONTAL);
    const auto add = [&](JPUIBase* control) {
        row->Add(control, 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Controls);
    };
    m_side =
        Add(new JPUIChoice(m_sessionId, this, L"Insert", UILanguageManager::Localize1(L"Insert"),
                           {UILanguageManager::Localize1(L"Before"), UILanguageManager::Localize1(L"After")},
                           UIFlag::LabelInLine));
    add(m_side);
    m_position = Add(new JPUIRadioButton(
        m_sessionId, this, kPosition, UILanguageManager::Localize1(L"Insert"), positions, UIFlag::NoLabel));
    add(m_position);
    m_number = Add(new JPUIEditText(m_sessionId, this, L"PaperRange", number, UIFlag::NoLabel));
    CNTextCtrl::SetNumValidator(m_number->GetTextCtrl(), wxArrayString(1, L","));
    m_number->GetTextCtrl()->SetMinSize(wxSize(kNumberWidth, -1));
    add(m_number);
    sizer.Add(row);
    // An empty place selects "Before" and the number position with an empty field.
    ShowPlace({});
}

// ---------------------------------------------------------------------- The place

void JPDlgMMBlank::ShowPlace(const Place& place)
{
    // In a book "01" loses its zero and selects First, while a plain "1" selects Number with 1 in
    // the field. Outside a book "1" selects First. "-1" selects Last in both.
    String range = place.range;
    const bool afterCover = range.StartsWith(L"0");
    if (afterCover) range.erase(0, 1);
    Position position = Number;
    if (range == kFirstPage && (afterCover || !m_task.inBook)) position = First;
    if (range == kLastPage) position = Last;

    const auto updating = m_position->Updating();
    m_side->SetUISelection(long{place.before ? kBefore : kAfter});
    m_position->SetUISelection(long{position});
    m_number->SetUISelection(position == Number ? range : String());
    // Comes last because it reads the position that has just been selected.
    EnablePlace();
}

JPDlgMMBlank::Place JPDlgMMBlank::GetPlace() const
{
    const bool before = m_side->GetUISelection() == kBefore;
    switch (m_position->GetUISelection()) {
        case First:
            // In a book the first place is fixed, so the side control is ignored and "01" with
            // before is returned, the form ShowPlace reads back as First.
            return m_task.inBook ? Place{kAfterCover, true} : Place{kFirstPage, before};
        case Last:
            // In a book this means after the last page, which is in front of the back cover.
            return {kLastPage, !m_task.inBook && before};
        default:
            return {m_number->GetUIText(), before};
    }
}

void JPDlgMMBlank::EnablePlace()
{
    // The number field is cleared when another position is chosen, so no stale number stays
    // behind. In a book the side can only be chosen beside a number, since the other two positions
    // fix it.
    const bool byNumber = m_position->GetUISelection() == Number;
    m_number->EnableUI(byNumber);
    if (!byNumber) m_number->SetUISelection(wxString());
    m_side->EnableUI(byNumber || !m_task.inBook);
}

void JPDlgMMBlank::OnChange(JPUIBase& control)
{
    if (&control == m_position) EnablePlace();
}

Strings JPDlgMMBlank::GetOpenKeys() const
{
    Strings open = JPDlgMixedMedia::GetOpenKeys();
    // First and Last bring a range of their own, so this reports only an empty number field.
    if (m_position && GetPlace().range.empty()) open.emplace_back(kPosition);
    return open;
}

// ---------------------------------------------------------------------- The entry

void JPDlgMMBlank::ShowEntry()
{
    KeyValues properties;
    Place place;
    // m_count is read along with the rest though no control shows it, so that saving an edited
    // entry writes the same count back.
    m_editor.MixedMedia().GetBlankPageSetting(GetEditIndex(), properties, place.range, place.before, m_count,
                                              kSelectedJobs);
    m_media->ShowSettings(properties);
    if (m_position) ShowPlace(place);
}

bool JPDlgMMBlank::SaveSettings()
{
    EntryData entry;
    entry.index = GetEditIndex();
    // The host's range stands as given, and the full settings are passed for new and edited
    // entries alike.
    if (!m_position)
        return m_editor.SetHostRange(MM_BLANK_INSERT, m_media->GetSettings(), m_task.range, entry.index);

    const Place place = GetPlace();
    // A new entry has an index below 0 and takes all that is shown; an edited one is given only
    // what the user changed.
    entry.properties = entry.index < 0 ? m_media->GetSettings() : m_media->GetChangedSettings();
    entry.range = place.range;
    entry.before = place.before;
    entry.count = m_count;
    if (!m_editor.WriteEntries(this, MM_BLANK_INSERT, {entry})) {
        // The dialog stays open after a refusal, and the cursor returns to the number if it can be
        // edited.
        if (m_number->IsEnabled()) m_number->GetTextCtrl()->SetFocus();
        return false;
    }
    // The dialog can save more than once, so the next round of changes is measured from here.
    m_media->TakeShownAsUnchanged();
    return true;
}

void JPDlgMMBlank::SaveLocation(const wxPoint& position)
{
    Session().GetUIConfig().m_blankDialogPosition = position;
}
