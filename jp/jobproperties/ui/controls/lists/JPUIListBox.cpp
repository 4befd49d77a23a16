/*
 * Shows a keyword's options in an open list and grays those that are blocked. Since no opening
 * event exists to wait for, the sorting that is due and the graying happen each time the setting
 * is shown. Changing the options rebuilds the entries and carries the selected text over.
 */
#include "JPUIListBox.h"

#include "OptionOrder.h"
#include "jp/jobproperties/ui/widgets/choice/CNListBox.h"

namespace
{
constexpr int kRows = 10;
constexpr int kGreatestWidth = 400;
}  // namespace

JPUIListBox::JPUIListBox(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIBaseControl(session, parent, keyword, flags),
      m_list(CreateListBoxControl(GetOptionNames(IsUnknownSettingAllowed())))
{
    AddList();
}

JPUIListBox::JPUIListBox(long session, wxWindow* parent, const String& keyword, const String& label,
                         const Strings& items, int flags)
    : JPUIBaseControl(session, parent, keyword, label, flags), m_list(CreateListBoxControl(items))
{
    AddList();
}

void JPUIListBox::AddList()
{
    AddControl(m_list);
    SetBestSize(kRows);
}

void JPUIListBox::SetBestSize(int rows)
{
    wxSize size = m_list->GetSizeForRows(rows) + m_list->GetWindowBorderSize();
    // The width stays between the widest choice and 400, however long the texts are; a text of 600
    // still gives 400.
    size.x = std::clamp(size.x, Spacing::WidestChoice, kGreatestWidth);
    m_list->SetMinSize(size);
    InvalidateBestSize();
}

void JPUIListBox::SetUISelection(long index)
{
    m_list->SetSelection(static_cast<int>(index));
}

void JPUIListBox::SetUISelection(const wxString& text)
{
    m_list->SetSelection(m_list->FindString(text));
}

long JPUIListBox::GetUISelection()
{
    return m_list->GetSelection();
}

void JPUIListBox::GetUISelection(wxString& text)
{
    text = m_list->GetString(m_list->GetSelection());
}

bool JPUIListBox::SetUIFromControl()
{
    // Comes before the setting is shown, because a sort that is due rebuilds the entries and moves
    // their indexes.
    ResetItems(false);
    return JPUIBaseControl::SetUIFromControl();
}

void JPUIListBox::GetOptions(Strings& options, int start)
{
    for (int index = std::max(start, 0); index < m_list->GetCount(); ++index)
        options.emplace_back(m_list->GetString(index));
}

void JPUIListBox::SetOptions(const Strings& options, bool resize)
{
    ListEntries entries(options.begin(), options.end());
    // Worked out before Init replaces the old entries, from which the selected text is read.
    const int selection = GetUISelection() == wxNOT_FOUND ? wxNOT_FOUND : FindEntry(entries, GetUIText());
    m_list->Init(std::move(entries), selection);
    if (resize) SetBestSize(kRows);
}

void JPUIListBox::ResetOptions()
{
    SetOptions(GetOptionNames(IsUnknownSettingAllowed()), true);
    Reload();
}

// The parameter is ignored: each entry is examined, not just the current one. Sorting precedes the
// marks, which go by index.
void JPUIListBox::ResetItems(bool)
{
    if (std::exchange(m_bResortItems, false)) {
        Strings texts;
        GetOptions(texts, 0);
        SortOptionNames(texts);
        SetOptions(texts, false);
    }
    for (int index = 0; index < m_list->GetCount(); ++index) {
        String key;
        // A text that leads to no option key is never blocked, so its entry stays enabled.
        const bool blocked =
            DisplayStringToOptionKey(m_list->GetString(index), key) && IsBlocked({m_strKey, key});
        m_list->EnableItem(index, !blocked);
    }
}
