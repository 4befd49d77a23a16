/*
 * Fills a drop-down with a keyword's options, keeps its selection in step with the setting and
 * grays the entries that constraints block. Entries are plain texts; their option keys are looked
 * up again from the text whenever a constraint has to be tested. Sorting is put off:
 * m_bResortItems records the request, and SortIfDue serves it when the list opens, a text is
 * selected or the entries are marked. Marks go by index, so sorting has to come before marking.
 * Opening the list tests against the job's settings, while the mixed-media overloads test against
 * settings handed in.
 */
#include "JPUIComboBox.h"

#include "OptionOrder.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"
#include "jp/jobproperties/jpmanager/rules/ColorBlock.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

#include <algorithm>
#include <set>

JPUIComboBox::JPUIComboBox(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIBaseControl(session, parent, keyword, flags | UIFlag::DropDown)
{
    if (!HasUIFlag(UIFlag::NoWidget)) AddCNComboBox(GetModelOptions());
}

JPUIComboBox::JPUIComboBox(long session, wxWindow* parent, const String& keyword, const String& label,
                           const Strings& options, int flags)
    : JPUIBaseControl(session, parent, keyword, label, flags | UIFlag::DropDown)
{
    if (!HasUIFlag(UIFlag::NoWidget)) AddCNComboBox(options);
}

Strings JPUIComboBox::GetModelOptions()
{
    Strings names = GetOptionNames(IsUnknownSettingAllowed());
    // Those of the server come in no order.
    if (IsColorProfile(m_strKey)) SortOptionNames(names);
    return names;
}

void JPUIComboBox::AddCNComboBox(const Strings& options)
{
    SetComboBox(CreateCNComboBoxControl(options));
    AddControl(m_pCombo);
}

// The other methods use m_pCombo without a null check, so this has to run during construction.
void JPUIComboBox::SetComboBox(CNComboBoxBase* combo)
{
    m_pCombo = combo;
    Bind(wxEVT_COMMAND_CNTEXTARROW_DROPDOWN, &JPUIComboBox::OnShowDropDown, this);
    Bind(wxEVT_COMMAND_DROPDOWN_CLOSED, &JPUIComboBox::OnCloseDropDown, this);
}

// ---------------------------------------------------------------------- The selection

bool JPUIComboBox::SetUIFromControl()
{
    const bool shown = JPUIBaseControl::SetUIFromControl();
    // What follows is for a setting that is known but matches no entry.
    if (m_pCombo->GetSelection() != wxNOT_FOUND || IsSettingUnknown()) return shown;
    // An option of the job's own printer, or a profile that the server has no more.
    const std::vector<int> jobs = Session().GetSelectedJobs();
    String text;
    // The first selected job is asked for the name. Without a job or a name, a color profile shows
    // its raw setting, and for other keywords the text is left as it is.
    if (jobs.empty() || Model().GetControlOptionNameFromKey(m_strKey, GetSetting(), text, jobs.front()) < 0)
        text = IsColorProfile(m_strKey) ? GetSetting() : String();
    if (!text.empty()) m_pCombo->SetValue(text);
    return shown;
}

void JPUIComboBox::SetUISelection(long index)
{
    m_pCombo->SetSelection(static_cast<int>(index));
}

void JPUIComboBox::SetUISelection(const wxString& text)
{
    // Before anybody sees the entries: a screen reader does so without opening the list.
    SortIfDue();
    m_pCombo->SetStringSelection(text);
}

long JPUIComboBox::GetUISelection()
{
    return m_pCombo->GetSelection();
}

void JPUIComboBox::GetUISelection(wxString& text)
{
    text = m_pCombo->GetStringSelection();
}

bool JPUIComboBox::IsSelectable(int index)
{
    return m_pCombo->IsSelectable(index);
}

int JPUIComboBox::FindString(const wxString& text) const
{
    return m_pCombo->FindString(text);
}

void JPUIComboBox::OnShowDropDown(wxCommandEvent&)
{
    // ResetItems sorts too, but it is skipped in the mixed-media dialog, where the entries still
    // have to be in order.
    SortIfDue();
    if (!m_bMMDialog) ResetItems(false);
    SetDialogOn(true);
}

void JPUIComboBox::OnCloseDropDown(wxCommandEvent&)
{
    SetDialogOn(false);
}

// ---------------------------------------------------------------------- The entries

void JPUIComboBox::GetOptions(Strings& options, int start)
{
    for (int index = std::max(start, 0); index < m_pCombo->GetCount(); ++index)
        options.emplace_back(m_pCombo->GetString(index));
}

void JPUIComboBox::SetOptions(const Strings& options, bool resize)
{
    const bool wasSelected = m_pCombo->GetSelection() != wxNOT_FOUND;
    const wxString selected = m_pCombo->GetStringSelection();
    // Index 0 is the fallback for a selected text that is gone. With B selected, new options C, B
    // give index 1, and C, D give 0. Where nothing was selected, nothing will be.
    int selection = wasSelected ? 0 : wxNOT_FOUND;

    m_pCombo->DeleteAll();
    for (const String& option : options) {
        // A single ampersand would be taken for a mnemonic, so "A & B" is appended as "A && B".
        // The comparison below uses the plain text.
        const int index = m_pCombo->Append(wxControl::EscapeMnemonics(option));
        if (wasSelected && option == selected) selection = index;
    }
    if (resize) ResizeUI();
    m_pCombo->SetSelection(selection);
}

// Overwrites entries in place, then cuts the surplus from the end. With five entries, a start of 2
// and two options, entries 2 and 3 get new texts and entry 4 is deleted. A start outside the list
// moves to its nearer end.
void JPUIComboBox::ReplaceOptions(const Strings& options, int start)
{
    const int formerWidth = m_pCombo->GetMaxWidth();
    int index = std::clamp(start, 0, m_pCombo->GetCount());
    for (const String& option : options)
        m_pCombo->SetString(index++, wxControl::EscapeMnemonics(option));
    while (m_pCombo->GetCount() > index)
        m_pCombo->Delete(m_pCombo->GetCount() - 1);
    // The control is resized only when the entries became wider; narrower ones leave its width
    // alone.
    if (m_pCombo->GetMaxWidth() > formerWidth) ResizeUI();
}

void JPUIComboBox::ResetOptions()
{
    SetOptions(GetModelOptions(), true);
    Reload();
}

void JPUIComboBox::ResetCurvePresetItems()
{
    if (m_strKey.CompareNoCase(Key::QZCurveAdjust) == 0) RenewOptions();
}

void JPUIComboBox::RenewOptions()
{
    m_bResortItems = true;
    ReplaceOptions(GetModelOptions(), 0);
}

void JPUIComboBox::SortIfDue()
{
    // The request is cleared as it is tested, so it is served once. SetOptions rebuilds the
    // entries, so indexes taken and marks set before this call no longer hold.
    if (!std::exchange(m_bResortItems, false)) return;
    Strings texts;
    GetOptions(texts, 0);
    SortOptionNames(texts);
    SetOptions(texts, false);
}

void JPUIComboBox::SetUIWidth(int width)
{
    m_pCombo->SetWidth(width);
}

void JPUIComboBox::ResizeUI()
{
    Strings texts;
    GetOptions(texts, 0);
    wxSize size = wxDefaultSize;
    SetComboBoxWidth(texts, size);
    m_pCombo->SetWidth(size.x);
}

bool JPUIComboBox::SetComboBoxWidth(const Strings& labels, wxSize& size)
{
    // Their entries change all the time, and the width shall not.
    if (m_strKey != Key::QZPCMID && m_strKey != Key::QZSizeName)
        return JPUIBase::SetComboBoxWidth(labels, size);
    size.x = Spacing::WidestChoice;
    return true;
}

// ---------------------------------------------------------------------- Gray entries

String JPUIComboBox::GetEntryKey(int index)
{
    String key;
    return DisplayStringToOptionKey(m_pCombo->GetString(index), key) ? key : String();
}

Strings JPUIComboBox::GetEntryKeys()
{
    Strings keys;
    for (int index = 0; index < m_pCombo->GetCount(); ++index)
        keys.push_back(GetEntryKey(index));
    return keys;
}

void JPUIComboBox::MarkEntry(int index, const String& key, bool blocked)
{
    m_pCombo->EnableItem(index, !blocked);
    wxColour color;
    GetOptionColor(key, color);
    m_pCombo->SetListItemBackgroundColor(index, color);
}

void JPUIComboBox::ResetItems(bool currentOnly)
{
    SortIfDue();
    const auto examine = [this](int index, const String& key) {
        // An entry that names no option cannot be tested and keeps its look.
        if (!key.empty()) MarkEntry(index, key, IsBlocked({m_strKey, key}));
    };
    if (!currentOnly) {
        int index = 0;
        for (const String& key : GetEntryKeys())
            examine(index++, key);
    } else if (const int selection = m_pCombo->GetSelection(); selection != wxNOT_FOUND) {
        examine(selection, GetEntryKey(selection));
    }
}

// Finds a key for each entry and leaves the marking to the other overload. An entry such as the
// document default names no real option; when it is the current text, it takes the job's own
// setting as its key, so that it can become gray too.
bool JPUIComboBox::ResetMMItems(const KeyValues& settings, const wxString& currentText)
{
    Strings keys = GetEntryKeys();
    // Of several jobs, one whose setting is forbidden is enough.
    std::set<String> ofJobs;
    for (const int job : Session().GetSelectedJobs())
        ofJobs.insert(Model().GetSetting(m_strKey, job));
    KeyValues others = settings;
    // The keyword's own value is no constraint on its other options.
    StrUtl::DeleteSet(others, m_strKey, false);
    const auto blocked = std::find_if(ofJobs.begin(), ofJobs.end(),
                                      [&](const String& value) { return IsBlockedBy(others, value); });
    // With jobs set to A and B, of which only B is blocked, the entry is tested as B. If none is
    // blocked, the control's own setting is used.
    const String own = blocked == ofJobs.end() ? GetSetting() : *blocked;
    const auto isOption = [](const String& key) {
        return !key.empty() && !QZMMSetting::IsDocumentDefaultSetting(key);
    };
    for (size_t index = 0; index < keys.size(); ++index)
        if (!isOption(keys[index]) && m_pCombo->GetString(static_cast<int>(index)) == currentText)
            keys[index] = own;
    return ResetMMItems(settings, keys);
}

bool JPUIComboBox::ResetMMItems(const KeyValues& settings, const Strings& optionKeys)
{
    KeyValues others;
    // Taken by value, because the document default is replaced in the copy while the caller's list
    // stays as it is.
    for (KeyValue setting : settings) {
        if (setting.key == m_strKey) continue;
        // The document default stands for what the model has now, and the options are tested
        // against that value.
        if (QZMMSetting::IsDocumentDefaultSetting(setting.value))
            Model().GetControlCurrentSetting(setting.key, setting.value);
        others.push_back(setting);
    }

    bool anyBlocked = false;
    // Does not stop at the first blocked entry: free ones have to be marked as well, to undo an
    // earlier graying. Keys and entries match by position.
    for (size_t index = 0; index < optionKeys.size(); ++index) {
        if (optionKeys[index].empty()) continue;
        const bool blocked = IsBlockedBy(others, optionKeys[index]);
        MarkEntry(static_cast<int>(index), optionKeys[index], blocked);
        anyBlocked = anyBlocked || blocked;
    }
    return anyBlocked;
}

bool JPUIComboBox::IsBlockedBy(const KeyValues& settings, const String& key) const
{
    return std::any_of(settings.begin(), settings.end(), [&](const KeyValue& setting) {
        // Starts as false for each setting, so one that leaves it untouched blocks nothing;
        // neither does an empty list.
        bool blocked = false;
        Model().IsControlOptionConstrainedByOption({m_strKey, key}, setting, blocked);
        return blocked;
    });
}
