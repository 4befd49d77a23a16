/*
 * Shows entries as rows of a wxVListBox, which asks for each row's height and has it painted. It
 * works in two ways, by m_bCloseOnClick. As a plain list, a press chooses a row and wxEVT_LISTBOX
 * tells of a changed selection. In a popup, the selection follows the pointer silently, and
 * releasing the button sends the event and closes the popup with wxID_OK, whose owner then reads
 * the selection. SetSelection tells only screen readers; Choose also sends the event.
 */
#include "CNListBox.h"

#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/widgets/CNPopup.h"
#include "jp/jobproperties/ui/widgets/FieldLook.h"
#include "jp/jobproperties/ui/widgets/PageWheel.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/platform/gtk/Look.h"

#include <algorithm>

#include <wx/dc.h>

using platform::LookColor;

namespace
{
constexpr int kItemIndent = 6;
constexpr int kItemPadding = 5;
constexpr int kSeparatorHeight = 7;
constexpr int kBestRows = 10;
}  // namespace

CNListBox::CNListBox(wxWindow* parent, int id, const wxPoint& pos, const wxSize& size, long style)
    : wxVListBox(parent, id, pos, size, style)
{
    // Sets m_itemHeight too, which measuring, painting and paging rely on.
    SetFont(parent->GetFont());
    SetBackgroundColour(LookColor(wxSYS_COLOUR_WINDOW));
    SetMinSize(size);
    accessibility::Expose(this, accessibility::Role::List, nullptr, this);

    ScrollPageWhenWhole(this, this);
    Bind(wxEVT_KEY_DOWN, &CNListBox::OnKeyDown, this);
    Bind(wxEVT_CHAR, &CNListBox::OnChar, this);
    for (const auto& type : {wxEVT_MOTION, wxEVT_LEFT_DOWN, wxEVT_LEFT_DCLICK, wxEVT_LEFT_UP})
        Bind(type, &CNListBox::OnMouse, this);
    // The focus frame is painted only while the list has the focus, so both changes need a
    // repaint.
    for (const auto& type : {wxEVT_SET_FOCUS, wxEVT_KILL_FOCUS})
        Bind(type, [this](wxFocusEvent& event) {
            event.Skip();
            Refresh();
        });
}

bool CNListBox::SetFont(const wxFont& font)
{
    const bool changed = wxVListBox::SetFont(font);
    // The row height follows the font: a character height of 15 gives rows of 20. A font set past
    // this method would leave the old height.
    m_itemHeight = GetCharHeight() + kItemPadding;
    return changed;
}

void CNListBox::Init(ListEntries items, int selection)
{
    // Clears through the base class, without telling screen readers. Otherwise an old index could
    // lie beyond the new rows, or equal the new selection and make SetSelection return early.
    wxVListBox::SetSelection(wxNOT_FOUND);
    m_vItems = std::move(items);
    const auto hasPicture = [](const CNListDataJP& item) { return item.m_picture.IsOk(); };
    // One picture makes room in all rows, so that their texts line up.
    m_pictureRoom = std::any_of(m_vItems.begin(), m_vItems.end(), hasPicture) ? kEntryPictureRoom : 0;
    SetItemCount(m_vItems.size());
    SetSelection(selection);
    InvalidateBestSize();
    Refresh();
    accessibility::Announce(this, accessibility::Change::Rows);
}

void CNListBox::AppendItem(const wxString& text)
{
    m_vItems.emplace_back(text);
    SetItemCount(m_vItems.size());
    InvalidateBestSize();
    accessibility::Announce(this, accessibility::Change::Rows);
}

wxString CNListBox::GetString(int index) const
{
    return Has(index) ? m_vItems[index].m_strText : wxString();
}

void CNListBox::SetSelection(int index)
{
    // Any index outside the list means no selection.
    if (!Has(index)) index = wxNOT_FOUND;
    if (index == GetSelection()) return;
    wxVListBox::SetSelection(index);
    accessibility::Announce(this, accessibility::Change::Selection);
}

void CNListBox::EnableItem(int index, bool enable)
{
    if (!Has(index)) return;
    m_vItems[index].m_bEnabled = enable;
    RefreshRow(index);
}

bool CNListBox::ItemEnabled(int index) const
{
    // True outside the list, whereas the combo box says false there.
    return !Has(index) || m_vItems[index].m_bEnabled;
}

void CNListBox::SetItemBackColor(int index, const wxColour& color)
{
    if (!Has(index)) return;
    m_vItems[index].m_color = color;
    RefreshRow(index);
}

wxSize CNListBox::GetSizeForRows(int maxRows) const
{
    const auto textAt = [this](size_t i) -> const wxString& { return m_vItems[i].m_strText; };
    // Two of the three indents are the margins that OnDrawItem leaves at the sides, the third is
    // spare: a text of 100 pixels without pictures gives 118.
    wxSize size(UIText::GetStringsMaxWidth(m_vItems.size(), textAt, this) + 3 * kItemIndent + m_pictureRoom,
                0);
    for (int row = 0; row < std::min(GetCount(), maxRows); ++row)
        size.y += OnMeasureItem(row);
    // Rows beyond maxRows bring a scroll bar, which would otherwise cover part of the texts.
    if (GetCount() > maxRows) size.x += wxSystemSettings::GetMetric(wxSYS_VSCROLL_X, this);
    // An empty list is still one row high.
    size.IncTo(wxSize(0, m_itemHeight));
    return size;
}

wxSize CNListBox::DoGetBestClientSize() const
{
    return GetSizeForRows(kBestRows);
}

wxCoord CNListBox::OnMeasureItem(size_t index) const
{
    return Has(index) && m_vItems[index].IsSeparator() ? kSeparatorHeight : m_itemHeight;
}

void CNListBox::OnDrawBackground(wxDC& dc, const wxRect& rect, size_t index) const
{
    const wxColour selected = LookColor(IsEnabled() ? wxSYS_COLOUR_HIGHLIGHT : wxSYS_COLOUR_ACTIVEBORDER);
    // The selection hides an entry's own color, and is gray when the whole list is disabled.
    const wxColour& color = IsSelected(index) ? selected : m_vItems[index].m_color;
    if (color.IsOk()) CUPaintDC::FillSolidRect(&dc, rect, color);
    // Without a selection the frame goes round row 0, so that the focus can be seen. In a popup
    // the highlight alone marks the row.
    if (m_bCloseOnClick || !HasFocus() || static_cast<int>(index) != std::max(0, GetSelection())) return;
    dc.SetPen(LookColor(wxSYS_COLOUR_WINDOWTEXT));
    CUPaintDC::DrawFocus(&dc, rect.x, rect.y, rect.GetRight(), rect.GetBottom());
}

void CNListBox::OnDrawItem(wxDC& dc, const wxRect& rect, size_t index) const
{
    const CNListDataJP& item = m_vItems[index];
    if (item.IsSeparator()) {
        const wxRect rule(rect.x, rect.y + rect.height / 2, rect.width, 1);
        return CUPaintDC::FillSolidRect(&dc, rule, LookColor(wxSYS_COLOUR_ACTIVEBORDER));
    }
    const wxColour selected =
        LookColor(item.m_bEnabled ? wxSYS_COLOUR_HIGHLIGHTTEXT : wxSYS_COLOUR_ACTIVEBORDER);
    // Headings get the disabled look as well, but m_disabledColor replaces it only for disabled
    // entries, and only while the list itself is enabled.
    wxColour plain = FieldTextColor(this, IsEnabled() && item.m_bEnabled && item.m_bSelectable);
    if (IsEnabled() && !item.m_bEnabled && m_disabledColor.IsOk()) plain = m_disabledColor;
    wxRect room = rect.Deflate(kItemIndent, 0);
    if (item.m_picture.IsOk())
        dc.DrawBitmap(item.m_picture, room.x, room.y + (room.height - item.m_picture.GetHeight()) / 2, true);
    room.x += m_pictureRoom;
    room.width -= m_pictureRoom;
    wxString text = item.m_strText;
    // A row has one line, so a line break would push the text out of it.
    text.Replace("\n", " ");
    UIText::GetDottedText(text, room.width, this);
    dc.SetFont(GetFont());
    dc.SetTextForeground(IsSelected(index) && IsEnabled() ? selected : plain);
    dc.DrawLabel(text, room, wxALIGN_CENTER_VERTICAL);
}

int CNListBox::SelectableAt(const wxPoint& point) const
{
    // VirtualHitTest looks at the height only, so a point beside the list has to be ruled out
    // first. Headings and rules count as no row.
    const int row = GetClientRect().Contains(point) ? VirtualHitTest(point.y) : wxNOT_FOUND;
    return Has(row) && m_vItems[row].m_bSelectable ? row : wxNOT_FOUND;
}

void CNListBox::Choose(int index)
{
    // The row already selected sends nothing. Whether a row is selectable is for the caller to
    // check.
    if (index == GetSelection() || !Has(index)) return;
    SetSelection(index);
    SendCommand(this, wxEVT_LISTBOX, GetString(index), index);
}

void CNListBox::AcceptPopup()
{
    // In an ordinary window the cast gives null and nothing happens.
    if (auto popup = dynamic_cast<CNPopup*>(wxGetTopLevelParent(this))) popup->ClosePopup(wxID_OK);
}

void CNListBox::OnKeyDown(wxKeyEvent& event)
{
    const int key = PlainKeyCode(event);
    // One row less than fits, so that a row stays in view as a landmark: 200 pixels with rows of
    // 20 give a step of 9. A very low list still moves by 1.
    const int pageRows = std::max(1, GetClientSize().y / m_itemHeight - 1);
    const bool accepts = key == WXK_TAB || key == WXK_F4 || key == WXK_SPACE ||
                         (event.AltDown() && (key == WXK_UP || key == WXK_DOWN));
    // The toolkit would take the blank for a click on the entry.
    if (key == WXK_SPACE && m_keys.IsTyping())
        Choose(m_keys.Type(m_vItems, GetSelection(), ' '));
    else if (m_bCloseOnClick && accepts)
        AcceptPopup();
    else if (ListKeys::IsMoveKey(key))
        Choose(ListKeys::Move(m_vItems, GetSelection(), key, pageRows));
    else
        event.Skip();
}

void CNListBox::OnChar(wxKeyEvent& event)
{
    if (IsTypedCharacter(event))
        Choose(m_keys.Type(m_vItems, GetSelection(), event.GetUnicodeKey()));
    else
        event.Skip();
}

void CNListBox::OnMouse(wxMouseEvent& event)
{
    // Nothing in here is skipped, so the base class does not handle the same press a second time.
    const int row = SelectableAt(event.GetPosition());
    if (row == wxNOT_FOUND) return;
    if (m_bCloseOnClick) {
        // Selecting a half-visible row scrolls, which would put the next one under the pointer.
        if (event.LeftUp() || GetItemRect(row).GetBottom() < GetClientSize().y) SetSelection(row);
        if (event.LeftUp()) PressAccessibleItem(row, 0);
    } else if (event.LeftDown() || event.LeftDClick()) {
        SetFocus();
        // The first press of a double click has chosen the row by now. If the second one lands on
        // another row, it only chooses that one.
        if (event.LeftDClick() && row == GetSelection())
            SendCommand(this, wxEVT_LISTBOX_DCLICK, GetString(row), row);
        else
            Choose(row);
    }
}

accessibility::Item CNListBox::GetAccessibleItem(int row, int) const
{
    return m_vItems[row].ToAccessibleItem(row == GetSelection(), GetItemRect(row));
}

std::pair<int, int> CNListBox::GetAccessibleVisibleRows() const
{
    // GetVisibleRowsEnd is one past the last row, while this pair includes it: 5 and 15 become 5
    // and 14. The cast comes before the subtraction, as an unsigned 0 would wrap round.
    return {GetVisibleRowsBegin(), static_cast<int>(GetVisibleRowsEnd()) - 1};
}

bool CNListBox::PressAccessibleItem(int row, int)
{
    if (!m_vItems[row].m_bSelectable) return false;
    if (!m_bCloseOnClick) {
        Choose(row);
        return true;
    }
    // Unlike Choose, this sends the event for the row already selected too, so picking the same
    // entry again still counts. The selection must be set before the popup closes, since its owner
    // reads it then.
    SetSelection(row);
    SendCommand(this, wxEVT_LISTBOX, GetString(row), row);
    AcceptPopup();
    return true;
}
