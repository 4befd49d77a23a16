/*
 * Keeps a list of sizes in which one entry stands for any custom size, and translates between that
 * entry, its option key and the actual lengths. The key is the same for all custom sizes, so the
 * lengths travel beside it: from the model into the entry on a refresh, and from the entry to the
 * model when a setting is written. The index of the entry and its size must be found again
 * whenever the list is replaced. Derived controls redirect the lengths by overriding the methods
 * that read, write and remember them.
 */
#include "JPUIPageSize.h"

#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

#include <wx/button.h>
#include <wx/stattext.h>

namespace
{
/// A length that differs among the jobs reads as 0.
bool HasLengths(const String& text)
{
    // The range serves as a pair of numbers here. For example, \"612 792\" passes, while \"0 792\"
    // does not, and neither does \"0 0\".
    VYXRANGE size;
    size.SetRange(text);
    return size.minimum > 0 && size.maximum > 0;
}
}  // namespace

JPUIPageSize::JPUIPageSize(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIMediaComboBox(session, parent, keyword, flags)
{
    // Where the button and the text go is decided from the row flag here, not from the flags of
    // the caller.
    InitUI(UIFlag::Row);
}

JPUIPageSize::JPUIPageSize(long session, wxWindow* parent, const String& keyword, const String& label,
                           const Strings& options, int flags)
    : JPUIMediaComboBox(session, parent, keyword, label, options, flags)
{
    InitUI(flags);
}

void JPUIPageSize::InitUI(int flags)
{
    // Without a drop-down nothing more is built. The custom entry then stays wxNOT_FOUND, which
    // the other methods test before they use it.
    if (!GetComboBoxHandle()) return;
    // Has to be filled before FindCustomEntry, which looks up the size of the entry in it.
    m_customSizeMap = Model().m_szCustomPageSizeMaps;
    FindCustomEntry();

    const bool below = !(flags & UIFlag::ExtrasBeside);
    // Where fixed sizes are prescribed there is nothing to type, so the button is left out
    // altogether. ShowButton copes with its absence.
    if (m_customSizeMap.empty()) {
        AddButton(UILanguageManager::Localize1(L"Custom"), true, below)
            ->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { EditCustomSize(); });
        // The button exists even when the model has no keyword for a custom width, but is hidden
        // then. The print size goes by its own test.
        const bool hasCustomSizes = Model().FindQZControlFromKeyword(Model().GetCustomPageSizeWidthKey());
        ShowButton(m_strKey == Key::QZPrintSize ? Session().isCustomPrintSizePresent() : hasCustomSizes);
    }
    if (Session().GetUiType().id == UITYPE_APPLICATION &&
        Session().GetServer().IsRipToDocFeatureSupported()) {
        m_pDocumentSize = AddStaticTextCtl({}, true, below);
        ShowText(false);
    }
}

void JPUIPageSize::ShowButton(bool show)
{
    if (GetButton()) GetButton()->Show(show);
}

void JPUIPageSize::ShowText(bool show)
{
    if (m_pDocumentSize) m_pDocumentSize->Show(show);
}

void JPUIPageSize::SetTextControlLabel()
{
    if (!m_pDocumentSize) return;
    const String size = Session().GetJobDocumentSize(kSelectedJobs);
    // Tries the names in turn: that of a page size, then the display text of a custom size, then
    // the raw lengths. With several jobs, or without a size, the first condition fails and
    // \"Unknown\" stays.
    String name = UILanguageManager::Localize(L"Unknown");
    if (!size.empty() && !Session().IsMultiJobLoaded() &&
        Model().GetControlOptionNameFromKey(Key::PageSize, size, name, kSelectedJobs) < 0 &&
        !Model().GetCustomPageSizeDisplayString({kPageSize.size, kPageSize.customOption}, name, size,
                                                kSelectedJobs))
        name = size;

    const wxString label =
        UILanguageManager::Localize(L"Document size") + UILanguageManager::Localize(L":") + L" " + name;
    // An unchanged label ends here, which spares a new layout on every refresh.
    if (label == m_pDocumentSize->GetLabelText()) return;
    m_pDocumentSize->SetLabelText(label);
    accessibility::SetDescription(GetUIHandle(), label);
    InvalidateBestSize();
    if (IsShownOnScreen()) LayoutParent(this);
}

// ---------------------------------------------------------------------- The custom entry

String JPUIPageSize::GetCustomSizeOptionKey() const
{
    return (HasKey(Key::PageSize) ? kPageSize : kPrintSize).customOption;
}

int JPUIPageSize::CountSizes() const
{
    // The entry for differing values stands last if it is shown. With five entries of which the
    // last is that one, the count is 4, and index 3 is the last real size.
    const CNComboBoxBase& combo = *GetComboBoxHandle();
    const bool endsWithUnknown =
        m_bUnknownShown && combo.GetString(combo.GetCount() - 1) == GetUnknownSettingName();
    return combo.GetCount() - (endsWithUnknown ? 1 : 0);
}

void JPUIPageSize::FindCustomEntry()
{
    CNComboBoxBase& combo = *GetComboBoxHandle();
    // Cleared before the search, because DisplayStringToOptionKey compares texts with the entry at
    // this index. After the list was replaced, the old index would point at some other entry.
    m_nCustomEntry = wxNOT_FOUND;
    // A custom option that has never had a size may have no name either.
    if (combo.GetString(CountSizes() - 1).empty()) combo.Delete(CountSizes() - 1);

    // Searches from the end, so the last of several entries with the custom option is taken.
    for (int entry = CountSizes() - 1; entry >= 0; --entry) {
        String key;
        if (!DisplayStringToOptionKey(combo.GetString(entry), key) || key != GetCustomSizeOptionKey())
            continue;
        m_nCustomEntry = entry;
        m_strCustomSize = StrUtl::GetValue(m_customSizeMap, combo.GetString(entry));
        // A size from the map goes before that of the model, as the text of such an entry is tied
        // to it.
        if (m_strCustomSize.empty()) m_strCustomSize = GetCustomSettingFromControlInfo();
        return;
    }
}

void JPUIPageSize::SetOptions(const Strings& options, bool resize)
{
    JPUIMediaComboBox::SetOptions(options, resize);
    // The base has just replaced the entries, so the index and the size found earlier no longer
    // hold.
    FindCustomEntry();
}

bool JPUIPageSize::IsCustomEntrySelected()
{
    // The first test is needed: without a custom entry and without a selection both numbers are
    // wxNOT_FOUND, and the comparison alone would be true.
    return m_nCustomEntry != wxNOT_FOUND && GetUISelection() == m_nCustomEntry;
}

String JPUIPageSize::GetCustomSizeName(const String& size) const
{
    String name;
    // Lengths of 0 are never named, so jobs with different custom sizes show plain \"Custom\".
    if (HasLengths(size) &&
        Model().GetControlOptionNameFromKey(Key::CustomPageSize, size, name, kSelectedJobs) >= 0)
        return name;
    return UILanguageManager::Localize1(L"Custom");
}

String JPUIPageSize::GetCustomSizeText() const
{
    // Goes by the selected entry when its text is in the map, and otherwise by the size that the
    // custom entry took on last.
    const String mapped = StrUtl::GetValue(m_customSizeMap, GetComboBoxHandle()->GetStringSelection());
    return mapped.empty() ? m_strCustomSize : mapped;
}

void JPUIPageSize::OfferCustomSize(const String& size)
{
    // With a map each text stands for a fixed size, so an entry must not be renamed.
    if (!m_customSizeMap.empty()) return;
    m_strCustomSize = size;
    if (m_nCustomEntry != wxNOT_FOUND)
        GetComboBoxHandle()->SetString(m_nCustomEntry, GetCustomSizeName(size));
}

void JPUIPageSize::UpdateCustomPageSize(const String& size)
{
    CNComboBoxBase& combo = *GetComboBoxHandle();
    const String name = GetCustomSizeName(size);
    m_strCustomSize = size;
    // Conflicts and the summary name the option as the model does: by the size of the jobs.
    if (!m_bMMDialog) Model().SetControlOptionName(m_strKey, GetCustomSizeOptionKey(), name);

    if (m_nCustomEntry == wxNOT_FOUND) {
        // If the entry for differing values stands last, the custom entry takes its place and that
        // one is appended again. From A, B, Unknown the index becomes 2, and the list ends as A,
        // B, custom, Unknown.
        m_nCustomEntry = CountSizes();
        if (m_nCustomEntry < combo.GetCount()) combo.Append(GetUnknownSettingName());
    }
    if (combo.GetString(m_nCustomEntry) != name) combo.SetString(m_nCustomEntry, name);
    combo.SetSelection(m_nCustomEntry);
}

// ---------------------------------------------------------------------- From the model

String JPUIPageSize::GetCustomSettingFromControlInfo() const
{
    // An entry has a size of its own.
    if (m_bMMDialog) return m_strCustomSize;
    return Model().GetCustomPageSizeSetting(kSelectedJobs);
}

void JPUIPageSize::UpdateJPUIConfig(const String& size)
{
    Session().GetUIConfig().SetCustomPageSize(size);
}

bool JPUIPageSize::SetUIFromControl()
{
    Model().ValidateAndHandlePageSize();
    // This selects the custom entry even if the setting is another size. The base runs afterwards
    // and has the last word on the selection.
    if (m_nCustomEntry != wxNOT_FOUND) UpdateCustomPageSize(GetCustomSettingFromControlInfo());
    if (!IsSimpleUI()) SetTextControlLabel();
    return JPUIMediaComboBox::SetUIFromControl();
}

bool JPUIPageSize::SetUISetting(const wxString& key)
{
    // Marks the control as updating for the whole call. OptionKeyToDisplayString moves the custom
    // entry to a new size only in that state, and SetControlSetting leaves out the question about
    // the binder.
    const auto updating = Updating();
    return JPUIMediaComboBox::SetUISetting(key);
}

bool JPUIPageSize::OptionKeyToDisplayString(const String& key, String& display)
{
    if (key != GetCustomSizeOptionKey()) return JPUIMediaComboBox::OptionKeyToDisplayString(key, display);
    // The text is input as well as output. One that begins with a digit, such as \"612 792\", is
    // taken as the size; an empty one or a name leads to the size in the model.
    const bool bringsSize = !display.empty() && wxIsdigit(display[0]);
    const String size = bringsSize ? display : GetCustomSettingFromControlInfo();
    if (IsUpdating()) {
        UpdateCustomPageSize(size);
        // What an entry has is not what the user has typed last.
        if (!m_bMMDialog && HasLengths(size)) UpdateJPUIConfig(size);
    }
    display = GetCustomSizeName(size);
    return true;
}

// ---------------------------------------------------------------------- To the model

bool JPUIPageSize::DisplayStringToOptionKey(const String& display, String& key)
{
    // The text of the custom entry and the names in the map come first, then the ordinary options.
    // Last, a text that the model knows as the name of a custom size also leads to the custom
    // option.
    const bool isCustomEntry =
        m_nCustomEntry != wxNOT_FOUND && display == GetComboBoxHandle()->GetString(m_nCustomEntry);
    if (!isCustomEntry && !::HasKey(m_customSizeMap, display)) {
        if (JPUIMediaComboBox::DisplayStringToOptionKey(display, key)) return true;
        String size;
        if (Model().GetControlOptionKeyFromName(Key::CustomPageSize, display, size, kSelectedJobs, 0) < 0)
            return false;
    }
    key = GetCustomSizeOptionKey();
    return true;
}

bool JPUIPageSize::IsSettingChanged(const String& value)
{
    // Going from \"500 700\" to \"600 700\" leaves the option key as it is, so the base alone
    // would see no change. The lengths are compared for that reason.
    const bool otherSize =
        value == GetCustomSizeOptionKey() && GetCustomSizeText() != GetCustomSettingFromControlInfo();
    return otherSize || JPUIMediaComboBox::IsSettingChanged(value);
}

int JPUIPageSize::SetControlSetting(const String& value)
{
    // Only the paper size of the jobs concerns the binder, not an entry of mixed media. The check
    // comes before the base call, so a refusal leaves the setting unwritten.
    const bool isOfJobs = !m_bMMDialog && m_strKey == Model().GetPaperSizeKey();
    const String size = value == GetCustomSizeOptionKey() ? GetCustomSizeText() : value;
    if (isOfJobs && !IsUpdating() && IsSettingChanged(value) && IsRefusedByBinder(size)) return kFailed;
    return JPUIMediaComboBox::SetControlSetting(value);
}

void JPUIPageSize::SetCustomSettingToControlInfo(const String& size)
{
    Model().SetCustomPageSizeSetting(size);
}

void JPUIPageSize::WriteBeside()
{
    const String size = GetCustomSizeText();
    String option;
    // Goes by the option that the list shows. Lengths of 0 are not written, as they would wipe out
    // the differing sizes of several jobs.
    if (GetUISetting(option) && option == GetCustomSizeOptionKey() && HasLengths(size))
        SetCustomSettingToControlInfo(size);
}

void JPUIPageSize::UpdateControlSetting()
{
    const String size = GetCustomSizeText();
    // Unlike WriteBeside this goes by the stored option, whatever the list shows. The lengths are
    // written before the base updates the setting.
    if (GetSetting() == GetCustomSizeOptionKey() && HasLengths(size)) SetCustomSettingToControlInfo(size);
    JPUIMediaComboBox::UpdateControlSetting();
}

bool JPUIPageSize::EditCustomSize()
{
    String start = m_strCustomSize;
    // When the entry has no usable lengths, for example because the jobs differ, the dialog starts
    // from the size of the first selected job.
    if (const std::vector<int> jobs = Session().GetSelectedJobs(); !HasLengths(start) && !jobs.empty())
        start = Model().GetCustomPageSizeSetting(jobs.front());

    const std::optional<String> size = OpenCustomSizeUI(start, GetSubject());
    if (!size) return false;
    // The entry must hold the new size before it is reported, because the container writes what
    // the control shows.
    UpdateCustomPageSize(*size);
    ReportCustomSize();

    // The user has not accepted what the size entails.
    if (!IsCustomEntrySelected()) Reload();
    return true;
}
