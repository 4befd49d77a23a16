/*
 * Holds the entries and the selected index, and builds a popup with a list only when one is
 * needed. Each choice is bracketed by BeginChoice, which lets the owner change the entries, and
 * EndChoice, which sets the selection and reports it. The mouse way runs from OpenDropDown through
 * ShowList to OnPopupClosed; keys go through ChooseByKey, which may skip the list. The open list
 * works on its own copy of the entries, so a change to them either closes it or is passed on to
 * it. Owner handlers may destroy the control, hence the weak references.
 */
#include "CNComboBox.h"

#include "CNListBox.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/widgets/CNPopup.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/platform/gtk/Look.h"

#include <algorithm>
#include <utility>

#include <wx/sizer.h>
#include <wx/weakref.h>

namespace
{
constexpr int kLeastWidth = 60;
constexpr int kGreatestWidth = 180;
constexpr int kGreatestListWidth = 700;
constexpr int kListRows = 20;
constexpr int kListBorder = 1;

wxString Shown(wxString label)
{
    CNComboBoxBase::RemoveAmp(label);
    return label;
}
}  // namespace

CNComboBoxBase::CNComboBoxBase(wxWindow* parent, int id, const wxPoint& pos, const wxSize& size)
    : CNTextArrow(parent, id, pos, size)
{
    // During the base constructor a virtual call cannot reach this class's DoGetBestSize, so a
    // size cached there must go.
    InvalidateBestSize();
    accessibility::Expose(this, accessibility::Role::ComboBox, this, this);
    Bind(wxEVT_COMMAND_DROPDOWN_CLOSED, &CNComboBoxBase::OnPopupClosed, this);
    Bind(wxEVT_CHAR, [this](wxKeyEvent& event) {
        event.Skip(!IsTypedCharacter(event) || !OnLetter(event.GetUnicodeKey()));
    });
}

void CNComboBoxBase::RemoveAmp(wxString& text)
{
    text.Replace("&&", "&");
}

void CNComboBoxBase::EntriesChanged()
{
    // What the open list shows is no longer there to be chosen.
    if (m_popup) m_popup->ClosePopup(wxID_CANCEL);
    // With the list forgotten, OnPopupClosed reads no row from it and reports a cancel, since its
    // row numbers may no longer fit m_entries.
    m_list = nullptr;
    ShowSelection();
    InvalidateBestSize();
    accessibility::Announce(this, accessibility::Change::Rows);
}

int CNComboBoxBase::Append(const wxString& text, bool enable)
{
    m_entries.emplace_back(Shown(text), enable);
    EntriesChanged();
    return GetCount() - 1;
}

void CNComboBoxBase::SetString(int n, const wxString& text)
{
    // The appended entry gets the next free index, not n: with three entries, SetString(7, text)
    // makes entry 3.
    if (!Has(n)) {
        Append(text);
        return;
    }
    EnableItem(n, true);
    const wxString shown = Shown(text);
    // The same text again leaves an open list open; the entry has been enabled by then.
    if (shown == m_entries[n].m_strText) return;
    m_entries[n].m_strText = shown;
    EntriesChanged();
}

void CNComboBoxBase::Delete(int n)
{
    if (!Has(n)) return;
    m_entries.erase(m_entries.begin() + n);
    // The order matters little as -1 is never above n. With selection 4, deleting entry 2 makes it
    // 3, so the same entry stays selected.
    if (m_selection == n) m_selection = wxNOT_FOUND;
    if (m_selection > n) --m_selection;
    EntriesChanged();
}

void CNComboBoxBase::DeleteAll()
{
    m_entries.clear();
    m_selection = wxNOT_FOUND;
    EntriesChanged();
}

wxString CNComboBoxBase::GetString(int n) const
{
    return Has(n) ? m_entries[n].m_strText : wxString();
}

int CNComboBoxBase::FindString(const wxString& text) const
{
    // The text is tried as given before its ampersands are folded, so "A && B" first finds an
    // entry that really shows two of them, and then one that shows "A & B".
    const wxString shown = Shown(text);
    for (const wxString* exact : {&text, &shown})
        if (const int n = FindEntry(m_entries, *exact); n != wxNOT_FOUND) return n;
    for (int n = 0; n < GetCount(); ++n)
        if (m_entries[n].m_strText.IsSameAs(shown, false)) return n;
    return wxNOT_FOUND;
}

void CNComboBoxBase::SetSelection(int n)
{
    // IsSelectable is true outside the list, so -1 gets past this line and clears the selection.
    // Only a heading or rule stops here.
    if (!IsSelectable(n)) return;
    m_selection = Has(n) ? n : wxNOT_FOUND;
    ShowSelection();
}

void CNComboBoxBase::ShowSelection()
{
    SetValue(GetStringSelection());
    CNTextArrow::SetPicture(Has(m_selection) ? m_entries[m_selection].m_picture : wxNullBitmap);
}

void CNComboBoxBase::SetPictureOf(int n, const wxBitmap& picture, const wxString& note)
{
    if (!Has(n)) return;
    m_entries[n].m_picture = picture;
    m_entries[n].m_pictureNote = note;
    if (n == m_selection) ShowSelection();
}

wxString CNComboBoxImage::GetAccessibleValue() const
{
    const int selection = GetSelection();
    // GetAccessibleRowNote does not check its row, so it must not be asked without a selection. A
    // value "Red" with the note "paused" reads "Red, paused".
    const wxString note = selection == wxNOT_FOUND ? wxString() : GetAccessibleRowNote(selection);
    return note.empty() ? GetValue() : GetValue() + ", " + note;
}

bool CNComboBoxBase::SetStringSelection(const wxString& text)
{
    const int n = FindString(text);
    // For a heading the result is true, as the text exists, but the selection stays as it was.
    SetSelection(n);
    return n != wxNOT_FOUND;
}

void CNComboBoxBase::EnableItem(int n, bool enable)
{
    if (Has(n)) m_entries[n].m_bEnabled = enable;
    // The open list has its own copy of the entry. Passing the change on keeps the list open, so
    // an owner can enable entries while it is shown.
    if (m_list) m_list->EnableItem(n, enable);
}

bool CNComboBoxBase::ItemEnabled(int n) const
{
    return Has(n) && m_entries[n].m_bEnabled;
}

void CNComboBoxBase::SetListItemBackgroundColor(int n, const wxColour& color)
{
    if (Has(n)) m_entries[n].m_color = color;
}

void CNComboBoxBase::AddSeparateLines(const wxArrayInt& positions)
{
    CNListDataJP rule("---");
    rule.m_bSelectable = false;
    // Each position counts the rules inserted before it. With A, B, C, B selected and positions 1
    // and 3, the list becomes A, rule, B, rule, C, and the selection moves from 1 to 2 with its
    // entry.
    for (int position : positions) {
        position = std::clamp(position, 0, GetCount());
        m_entries.insert(m_entries.begin() + position, rule);
        if (m_selection >= position) ++m_selection;
    }
    EntriesChanged();
}

void CNComboBoxBase::AddUnSelectable(const wxArrayInt& positions)
{
    for (int n : positions)
        if (Has(n)) m_entries[n].m_bSelectable = false;
    EntriesChanged();
}

bool CNComboBoxBase::IsSelectable(int n) const
{
    // True outside the list for the sake of SetSelection; whoever needs a real entry must ask Has
    // as well.
    return !Has(n) || m_entries[n].m_bSelectable;
}

int CNComboBoxBase::GetMaxWidth() const
{
    const auto textAt = [this](size_t n) -> const wxString& { return m_entries[n].m_strText; };
    return UIText::GetStringsMaxWidth(m_entries.size(), textAt, this);
}

void CNComboBoxBase::SetWidth(int width)
{
    if (width == GetMinWidth()) return;
    SetMinSize(wxSize(width, GetMinHeight()));
    LayoutAncestors(this);
}

wxSize CNComboBoxBase::DoGetBestSize() const
{
    // A width that was set wins and is not clamped. Otherwise texts that need 40 pixels give 60,
    // and texts that need 250 give 180.
    const int width = GetMinWidth() > 0
                          ? GetMinWidth()
                          : std::clamp(GetWidthForText(GetMaxWidth()), kLeastWidth, kGreatestWidth);
    return {width, CNTextArrow::DoGetBestSize().y};
}

bool CNComboBoxBase::BeginChoice()
{
    // The reference turns null when the handler destroys this window; the caller must then touch
    // no member.
    const wxWeakRef<wxWindow> alive(this);
    SendCommand(this, wxEVT_COMMAND_CNTEXTARROW_DROPDOWN);
    return alive;
}

void CNComboBoxBase::EndChoice(int n)
{
    // Checked anew, because the owner's handler may have removed the entry or disabled the control
    // since the choice began. A gray entry passes; wxNOT_FOUND becomes a cancel.
    const bool chosen = Has(n) && IsSelectable(n) && IsEnabled();
    if (chosen) SetSelection(n);

    const wxWeakRef<wxWindow> alive(this);
    wxCommandEvent closed(wxEVT_COMMAND_DROPDOWN_CLOSED, chosen ? wxID_OK : wxID_CANCEL);
    closed.SetEventObject(this);
    HandleWindowEvent(closed);
    // Text and index are read after the closed handler has run, so the event carries what is
    // selected by then.
    if (chosen && alive) SendCommand(this, wxEVT_CHOICE, GetStringSelection(), m_selection);
}

bool CNComboBoxBase::Choose(int n)
{
    if (!IsEnabled() || !Has(n) || !IsSelectable(n)) return false;
    // An open list takes the choice itself, so that its popup closes and EndChoice runs once, by
    // way of OnPopupClosed.
    if (m_list) return m_list->PressAccessibleItem(n, 0);
    if (BeginChoice()) EndChoice(n);
    return true;
}

void CNComboBoxBase::OpenDropDown()
{
    if (BeginChoice()) ShowList(m_selection);
}

void CNComboBoxBase::ShowList(int current)
{
    m_popup = new CNPopup(this);
    m_popup->SetBackgroundColour(platform::LookColor(wxSYS_COLOUR_BTNSHADOW));
    m_list = new CNListBox(m_popup, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxBORDER_NONE);
    accessibility::SetName(m_list, accessibility::GetName(this));
    m_list->SetFont(GetFont());
    m_list->SetCloseOnClick(true);
    m_list->SetDisabledColor(m_disabledColor);
    // No selection yet: it is set at the end, when the popup has its final size and the row has
    // been scrolled into place.
    m_list->Init(m_entries, wxNOT_FOUND);
    m_list->SetMinSize(wxSize(1, 1));

    auto sizer = new wxBoxSizer(wxVERTICAL);
    sizer->Add(m_list, 1, wxEXPAND | wxALL, kListBorder);
    m_popup->SetSizer(sizer);
    wxSize size = m_list->GetSizeForRows(kListRows) + 2 * wxSize(kListBorder, kListBorder);
    // The cap of 700 holds for the list's own width, but the popup is never narrower than the
    // control. For a control of 150, texts that need 90 give 150, and texts that need 900 give
    // 700.
    size.x = std::max(GetSize().x, std::min(size.x, kGreatestListWidth));
    m_popup->SetSize(size);
    m_popup->Open(GetScreenRect(), m_list);

    const int rowsShown = m_list->GetSize().y / m_list->GetItemHeight();
    // Puts the current row near the middle: with 20 rows shown and row 50 current, row 40 comes
    // first. Near the top, or with no selection, it starts at row 0.
    if (GetCount() > rowsShown) m_list->ScrollToRow(std::max(0, current - rowsShown / 2));
    m_list->SetSelection(current);
    SetDropDownShown(true);
}

void CNComboBoxBase::OnPopupClosed(wxCommandEvent& event)
{
    // EndChoice sends the same event type from this control. That one, and any from another
    // window, goes on to the owner.
    if (!m_popup || event.GetEventObject() != m_popup) return event.Skip();
    // Must be read before the popup is destroyed with its list. The row under the pointer counts
    // only with wxID_OK, so a cancel leaves m_selection alone.
    const int chosen = m_list && event.GetId() == wxID_OK ? m_list->GetSelection() : wxNOT_FOUND;
    m_list = nullptr;
    std::exchange(m_popup, nullptr)->Destroy();
    SetDropDownShown(false);
    // Comes last, with the popup already gone, because its handlers may open the list again or
    // destroy this control.
    EndChoice(chosen);
}

void CNComboBoxBase::ChooseByKey(const std::function<int()>& target)
{
    // The owner may change the entries first.
    if (IsDropDownShown() || !BeginChoice()) return;
    // The target is worked out only now, from the entries as the owner left them. A key that leads
    // nowhere new still ends the choice, as a cancel, so each opening event has its closing one.
    const int n = target();
    if (n == m_selection) return EndChoice(wxNOT_FOUND);
    if (ItemEnabled(n) && !GetString(n).EndsWith("...")) return EndChoice(n);
    // Such an entry brings up a dialog, whose Cancel leads back: nobody could step past it.
    ShowList(n);
    m_list->ContinueTyping(m_keys);
}

bool CNComboBoxBase::OnKey(const wxKeyEvent& event)
{
    const int key = PlainKeyCode(event);
    // Unused here, the blank is left to OnLetter as part of the word being typed.
    if (key == WXK_SPACE && m_keys.IsTyping()) return false;
    if (!ListKeys::IsMoveKey(key) || event.HasModifiers()) return CNTextArrow::OnKey(event);
    ChooseByKey([&] { return ListKeys::Move(m_entries, m_selection, key, kListRows / 2); });
    return true;
}

bool CNComboBoxBase::OnLetter(wxUniChar letter)
{
    ChooseByKey([&] { return m_keys.Type(m_entries, m_selection, letter); });
    return true;
}

accessibility::Item CNComboBoxBase::GetAccessibleItem(int row, int) const
{
    // The row must exist. The closed face has no place on the screen for it, hence the empty
    // rectangle.
    return m_entries[row].ToAccessibleItem(row == m_selection, {});
}
