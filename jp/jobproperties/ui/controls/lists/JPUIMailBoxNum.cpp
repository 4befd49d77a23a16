/*
 * Turns the selection of a list that allows several lines into comma-separated numbers and back. A
 * line's position is its mailbox number, so both directions use positions as numbers; the line for
 * the unknown setting, where shown, follows at position 100. That line excludes the mailboxes:
 * SetUISelection and OnSelectItem both record whether it is selected, and OnSelectItem compares
 * the record with the new selection to tell which side was chosen last.
 */
#include "JPUIMailBoxNum.h"

#include "jp/core/StrFmt.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMRange.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <algorithm>

#include <wx/listbox.h>

namespace
{
constexpr int kMailboxes = 100;
/// The line behind the mailboxes, where the list has it.
constexpr int kUnknownLine = kMailboxes;
constexpr int kLinesHigh = 10;
}  // namespace

JPUIMailBoxNum::JPUIMailBoxNum(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIBaseControl(session, parent, keyword, flags)
{
    const Strings lines = GetLines();
    const wxSize size(Spacing::WidestChoice, kLinesHigh * GetUICharHeight(this) + Spacing::Controls);
    m_list =
        new wxListBox(this, GetUIId(), wxDefaultPosition, size, 0, nullptr, wxLB_EXTENDED | wxLB_HSCROLL);
    m_list->Append(std::vector<wxString>(lines.begin(), lines.end()));
    m_list->SetToolTip(GetRangeTip(0, kMailboxes - 1));
    m_list->Bind(wxEVT_LISTBOX, &JPUIMailBoxNum::OnSelectItem, this);
    AddControl(m_list);
}

Strings JPUIMailBoxNum::GetLines()
{
    const bool named = Session().GetServer().IsMailBoxNameFeatureSupported();
    KeyValues names;
    if (named) Session().GetMailBoxNamesFromServer(names);
    // Cuts or pads the names to 100, so that names[number] below exists even when the server sends
    // fewer.
    names.resize(kMailboxes);

    Strings lines;
    for (int number = 0; number < kMailboxes; ++number) {
        lines.push_back(StrFmt::GetTxt(number));
        if (named) lines.back() += UILanguageManager::Localize(L": ") + names[number].value;
    }
    if (IsUnknownSettingAllowed()) SetUnknownSetting(lines);
    return lines;
}

void JPUIMailBoxNum::SetUISelection(const wxString& text)
{
    m_list->DeselectAll();
    // Selecting by program sends no wxEVT_LISTBOX, so the flag is set here and not left to
    // OnSelectItem.
    m_bUnknownSelected = m_bUnknownShown && text == GetUnknownSettingName();
    if (m_bUnknownSelected) {
        m_list->Select(kUnknownLine);
        m_list->EnsureVisible(kUnknownLine);
        return;
    }

    PageRanges ranges;
    QZMMRange::RangeStringToRangeValues(text, ranges, true);
    int first = 0;
    // Runs downwards so that `first` ends at the lowest selected mailbox: "3,5,12" sets it to 12,
    // 5 and then 3, and the list scrolls to 3. Without a match it stays 0.
    for (int number = kMailboxes - 1; number >= 0; --number) {
        const auto holds = [=](const VYXRANGE& range) { return range.Contains(number); };
        if (std::none_of(ranges.begin(), ranges.end(), holds)) continue;
        m_list->Select(number);
        first = number;
    }
    m_list->EnsureVisible(first);
}

void JPUIMailBoxNum::GetUISelection(wxString& text)
{
    wxArrayInt selected;
    m_list->GetSelections(selected);
    text.clear();
    for (const int number : selected) {
        if (number == kUnknownLine)
            text = GetUnknownSettingName();
        else
            text << (text.empty() ? L"" : L",") << number;
    }
}

// Whichever was selected last stays: mailboxes, or the line that stands for none of them.
void JPUIMailBoxNum::OnSelectItem(wxCommandEvent& event)
{
    event.Skip();
    // Without that line there is no position 100 to ask about.
    if (!m_bUnknownShown) return;
    wxArrayInt selected;
    // If 100 was selected and 4 is added, the flag is true and 100 goes. If 4 was selected and 100
    // is added, the flag is false and only 100 stays.
    if (m_list->GetSelections(selected) > 1 && m_list->IsSelected(kUnknownLine)) {
        if (m_bUnknownSelected)
            m_list->Deselect(kUnknownLine);
        else
            m_list->DeselectAll(kUnknownLine);
    }
    m_bUnknownSelected = m_list->IsSelected(kUnknownLine);
}
