/*
 * Handles selection, current row, keys and mouse for a list of groups that expand to rows. Rows
 * are numbered as they show, headers included; Locate turns such a number into a group and a row
 * within it, with a negative row for a header. The selection is kept in the groups' row flags,
 * while m_current and m_nAnchor are row numbers and have to be corrected when rows appear or
 * vanish. SetSelection and DeSelectAll repaint and announce; SelectItem, SelectRange and
 * ToggleByUser also send events to the owner.
 */
#include "CNVerticalHeaderCtrl.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/platform/gtk/Look.h"

#include <algorithm>

CNVerticalHeaderCtrl::CNVerticalHeaderCtrl(wxWindow* parent, int id, const wxPoint& pos, const wxSize& size,
                                           int style)
    : wxScrolledCanvas(parent, id, pos, size,
                       wxHSCROLL | wxVSCROLL | wxFULL_REPAINT_ON_RESIZE |
                           (style & kBorder ? wxBORDER_SIMPLE : wxBORDER_NONE)),
      m_headerFont(UIText::GetUIFont(nullptr)),
      m_nStyle(style)
{
    accessibility::Expose(this, accessibility::Role::Tree, nullptr, this);
    SetMinSize(size);
    SetBackgroundColour(platform::LookColor(wxSYS_COLOUR_WINDOW));
    // Also sets the row height and marks the scroll bars for their first calculation.
    SetSubHeaderFont(m_headerFont);
    SetCanFocus(HasStyle(kSelectable));
    // The arrow and page keys move the current row in OnKeyDown; the toolkit's own scrolling would
    // compete with that.
    DisableKeyboardScrolling();

    Bind(wxEVT_PAINT, &CNVerticalHeaderCtrl::OnPaint, this);
    Bind(wxEVT_MOTION, &CNVerticalHeaderCtrl::OnMouseMove, this);
    Bind(wxEVT_LEFT_DOWN, &CNVerticalHeaderCtrl::OnLeftDown, this);
    Bind(wxEVT_LEFT_DCLICK, &CNVerticalHeaderCtrl::OnLeftDown, this);
    Bind(wxEVT_KEY_DOWN, &CNVerticalHeaderCtrl::OnKeyDown, this);
    for (const auto& type : {wxEVT_SET_FOCUS, wxEVT_KILL_FOCUS})
        Bind(type, [this](wxFocusEvent& event) {
            event.Skip();
            // The keys need a row to act on. It becomes current without being selected.
            if (m_current < 0 && GetCount() > 0) SetCurrent(0);
            Refresh();
        });
}

void CNVerticalHeaderCtrl::OnRowsChanged()
{
    // In an empty list this gives -1, no current row.
    m_current = std::min(m_current, GetCount() - 1);
    // These are numbers of rows that may have moved, so neither a range nor the tip may go on from
    // them.
    m_nAnchor = m_nTipRow = -1;
    UnsetToolTip();
    m_bScrollBarsStale = true;
    Refresh();
    accessibility::Announce(this, accessibility::Change::Rows);
}

void CNVerticalHeaderCtrl::OnInternalIdle()
{
    // Once for all the rows that were added in one go.
    UpdateScrollBars();
    wxScrolledCanvas::OnInternalIdle();
}

void CNVerticalHeaderCtrl::ExpandCollapseGroup(int group)
{
    CNHeader* header = GetGroup(group);
    if (!header) return;
    // In a selectable list no row may stay selected out of sight. Otherwise the flags are marks,
    // and survive the collapse.
    if (HasStyle(kSelectable) && header->m_bExpanded) {
        header->m_vRowFlags.assign(header->m_vRowFlags.size(), false);
        ShowSelection();
    }
    // The place is noted before the change, because the rows below the group get new numbers. With
    // groups of 3 and 2 rows, both expanded, the second group's first row is row 5; once the first
    // group is collapsed, it is 1 + 0 + 1 = 2. A current row inside the toggled group moves to its
    // header.
    const Place current = Locate(m_current);
    HeaderGroups::ExpandCollapseGroup(group);
    if (current.group >= 0)
        m_current = FindGroupEntry(current.group) + (current.group == group ? 0 : current.subRow + 1);
}

void CNVerticalHeaderCtrl::ToggleByUser(int group)
{
    // Collapsing can only take rows out of the selection, so comparing the numbers is enough to
    // notice a change.
    const int selected = GetSelectedItemCount();
    ExpandCollapseGroup(group);
    if (GetSelectedItemCount() != selected) SelChanged();
    wxCommandEvent event(wxEVT_BUTTON, group);
    event.SetEventObject(this);
    HandleWindowEvent(event);
}

void CNVerticalHeaderCtrl::SetSelection(int row, bool select)
{
    const auto [group, subRow] = Locate(row);
    // A header has no flag, so ranges may run across headers without selecting them.
    if (subRow >= 0) m_vHeaders[group].m_vRowFlags[subRow] = select;
    ShowSelection();
}

void CNVerticalHeaderCtrl::DeSelectAll()
{
    for (CNHeader& header : m_vHeaders)
        header.m_vRowFlags.assign(header.m_vRowFlags.size(), false);
    ShowSelection();
}

// For a header this clears the selection and makes the header current; the keys rely on that when
// they pass one.
void CNVerticalHeaderCtrl::SelectItem(int row)
{
    DeSelectAll();
    SetSelection(row, true);
    SetCurrent(row);
    m_nAnchor = row;
    SelChanged();
}

void CNVerticalHeaderCtrl::SelectRange(int row, bool add)
{
    // The anchor stays where it is while the range changes: from anchor 2, Shift on row 5 selects
    // 2 to 5, and Shift on row 3 then selects 2 to 3. Without an anchor the range begins at the
    // row itself.
    if (m_nAnchor < 0) m_nAnchor = row;
    if (!add) DeSelectAll();
    for (int within = std::min(row, m_nAnchor); within <= std::max(row, m_nAnchor); ++within)
        SetSelection(within, true);
    SetCurrent(row);
    SelChanged();
}

// Positions count headers and the rows of collapsed groups too, unlike row numbers. With groups of
// 2 and 3 rows, the second row of the second group is at position 5.
int CNVerticalHeaderCtrl::GetSelections(wxArrayInt& positions) const
{
    // Without this style the flags are marks and not a selection.
    if (!HasStyle(kSelectable)) return 0;
    const size_t before = positions.size();
    int position = 0;
    for (const CNHeader& header : m_vHeaders) {
        ++position;
        for (const bool selected : header.m_vRowFlags) {
            if (selected) positions.push_back(position);
            ++position;
        }
    }
    return positions.size() - before;
}

int CNVerticalHeaderCtrl::GetSelectedItemCount() const
{
    wxArrayInt positions;
    return GetSelections(positions);
}

int CNVerticalHeaderCtrl::GetHeaderFocus() const
{
    return IsItemExpandable(m_current) ? FindGroupIndex(m_current) : wxNOT_FOUND;
}

void CNVerticalHeaderCtrl::SetCurrent(int row)
{
    m_current = row;
    ShowSelection();
}

void CNVerticalHeaderCtrl::ShowSelection()
{
    Refresh();
    accessibility::Announce(this, accessibility::Change::Selection);
}

void CNVerticalHeaderCtrl::SelChanged()
{
    SendCommand(this, wxEVT_LISTBOX);
}

void CNVerticalHeaderCtrl::OnLeftDown(wxMouseEvent& event)
{
    const int row = GetSelIndex(event.GetY());
    const bool header = IsItemExpandable(row);
    if (HasStyle(kSelectable)) SetFocus();
    // Measured from the origin, so that the arrow is still hit when the list is scrolled sideways.
    if (header && event.GetX() - GetOrigin().x < kArrowWidth) {
        PressAccessibleItem(row, 0);
        return;
    }
    if (!HasStyle(kSelectable)) {
        // The event is passed on as it is, with its position still in this window's coordinates.
        GetParent()->HandleWindowEvent(event);
        return;
    }
    if (row < 0) return;
    if (event.ShiftDown() && !header) return SelectRange(row, event.CmdDown());
    if (event.CmdDown() && !header) {
        SetSelection(row, !IsSelected(row));
        // The toggled row is also where a later Shift range begins.
        SetCurrent(m_nAnchor = row);
        return SelChanged();
    }
    // A selected row keeps the others selected.
    header || IsSelected(row) ? SetCurrent(row) : SelectItem(row);
}

/// -1 for a key that is not for moving.
int CNVerticalHeaderCtrl::GetKeyTarget(int keyCode) const
{
    // A page keeps one row of the old view, and moves by at least one row in a very low window.
    const int last = GetCount() - 1, page = std::max(1, GetCountPerPage() - 1);
    const std::pair<int, int> targets[] = {
        {WXK_UP, m_current - 1},
        {WXK_DOWN, m_current + 1},
        {WXK_PAGEUP, m_current - page},
        {WXK_PAGEDOWN, m_current + page},
        {WXK_HOME, 0},
        {WXK_END, last},
    };
    // Targets beyond the ends stop there: from row 3, a page of 9 upwards gives -6 and so row 0.
    // An empty list has no target.
    for (const auto& [key, row] : targets)
        if (key == keyCode && last >= 0) return std::clamp(row, 0, last);
    return wxNOT_FOUND;
}

/// As in any tree, and from a row back to its header.
void CNVerticalHeaderCtrl::FoldByKey(bool fold)
{
    const int group = FindGroupIndex(m_current);
    // On a row below a header, Left goes to the header and Right does nothing. On a header, the
    // key toggles only if the group isn't already as wanted.
    if (GetHeaderFocus() < 0) {
        if (fold && group >= 0) SelectItem(FindGroupEntry(group));
    } else if (IsItemExpanded(m_current) == fold) {
        ToggleByUser(group);
    }
}

void CNVerticalHeaderCtrl::OnKeyDown(wxKeyEvent& event)
{
    const int key = PlainKeyCode(event);
    if (key == WXK_SPACE && GetHeaderFocus() >= 0) return ToggleByUser(GetHeaderFocus());
    if (key == WXK_LEFT || key == WXK_RIGHT) return FoldByKey(key == WXK_LEFT);
    const int row = HasStyle(kSelectable) ? GetKeyTarget(key) : wxNOT_FOUND;
    if (row == wxNOT_FOUND) return event.Skip();
    // At either end a further press changes nothing and sends no event.
    if (row == m_current) return;
    EnsureVisible(row);
    event.ShiftDown() ? SelectRange(row, false) : SelectItem(row);
}

wxString CNVerticalHeaderCtrl::GetAccessibleColumnTitle(int) const
{
    return UILanguageManager::Localize("Group");
}

accessibility::Item CNVerticalHeaderCtrl::GetAccessibleItem(int row, int) const
{
    const bool header = IsItemExpandable(row);
    // The same flag is reported as checked, as selected or as both, depending on the style.
    const unsigned states = (header ? accessibility::kExpandable : 0u) |
                            (HasStyle(kMarks) && IsSelected(row) ? accessibility::kChecked : 0u) |
                            (IsItemExpanded(row) ? accessibility::kExpanded : 0u) |
                            (HasStyle(kSelectable) && IsSelected(row) ? accessibility::kSelected : 0u);
    return {accessibility::Role::TreeItem, GetRowText(row), states, GetRowRect(row) * GetClientRect(),
            header ? 0 : 1};
}

bool CNVerticalHeaderCtrl::PressAccessibleItem(int row, int)
{
    if (IsItemExpandable(row)) {
        // The header becomes current first, so a collapse leaves the current row on it.
        if (HasStyle(kSelectable)) SetCurrent(row);
        ToggleByUser(FindGroupIndex(row));
        return true;
    }
    if (HasStyle(kSelectable)) SelectItem(row);
    return HasStyle(kSelectable);
}

std::vector<int> CNVerticalHeaderCtrl::GetAccessibleSelectedRows() const
{
    wxArrayInt positions;
    GetSelections(positions);
    std::vector<int> rows;
    // A position inside a collapsed group has no row to report and is left out.
    for (const int position : positions)
        if (const int row = ConvertFlatIndex(position); row != wxNOT_FOUND) rows.push_back(row);
    return rows;
}
