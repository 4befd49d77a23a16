/*
 * Handles a table of foldable groups with a column of names and one or more columns of values.
 * SetContents takes the groups, and ListRows flattens those that are open into m_rows, the list by
 * which a row number is understood everywhere else. Mouse, keyboard and screen reader all arrive
 * at a Place, a row with a column, and from there at SetCurrent or Activate. Activate folds a
 * group or opens the editor for a cell. Whatever changes the open groups has to run ListRows
 * again, or row numbers would point to the wrong settings.
 */
#include "JPSummaryUI.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/platform/gtk/Look.h"

#include <algorithm>

JPSummaryUI::JPSummaryUI(long session, wxWindow* parent)
    : wxScrolledCanvas(parent, wxID_ANY, wxDefaultPosition, wxDefaultSize,
                       wxHSCROLL | wxVSCROLL | wxBORDER_NONE | wxFULL_REPAINT_ON_RESIZE),
      m_sessionId(session),
      m_chosenNamesWidth(GetControlData(session)->GetUIConfig().m_iSummaryGroupHeaderWidth)
{
    SetFont(VYXFont_Default());
    SetBackgroundColour(platform::LookColor(wxSYS_COLOUR_WINDOW));
    // Part of the picture stays in place, so it cannot be shifted as a whole.
    EnableScrolling(false, false);
    // The arrow and page keys move the current cell in OnKeyDown instead.
    DisableKeyboardScrolling();
    accessibility::Expose(this, accessibility::Role::Table, nullptr, this);
    accessibility::SetName(this, UILanguageManager::Localize1(L"Summary"));

    Bind(wxEVT_PAINT, &JPSummaryUI::OnPaint, this);
    Bind(wxEVT_LEFT_DOWN, &JPSummaryUI::OnLeftDown, this);
    // The second press of a double click arrives as this event instead of a left-down, so without
    // it quick clicks on a setting would be lost.
    Bind(wxEVT_LEFT_DCLICK, &JPSummaryUI::OnLeftDown, this);
    Bind(wxEVT_LEFT_UP, &JPSummaryUI::OnLeftUp, this);
    Bind(wxEVT_MOTION, &JPSummaryUI::OnMouseMove, this);
    // wxWidgets demands a handler in a window that captures the mouse. There is nothing to undo,
    // since a drag is recognized by HasCapture alone.
    Bind(wxEVT_MOUSE_CAPTURE_LOST, [](wxMouseCaptureLostEvent&) {});
    Bind(wxEVT_KEY_DOWN, &JPSummaryUI::OnKeyDown, this);
    Bind(wxEVT_SIZE, [this](wxSizeEvent& event) {
        event.Skip();
        UpdateGeometry();
    });
    for (const auto& type : {wxEVT_SET_FOCUS, wxEVT_KILL_FOCUS})
        Bind(type, [this](wxFocusEvent& event) {
            event.Skip();
            Refresh();
        });
}

// ---------------------------------------------------------------------- Contents

void JPSummaryUI::SetContents(std::vector<Group> groups, Strings columnTitles)
{
    m_groups = std::move(groups);
    m_titles = std::move(columnTitles);
    // A caller without titles, such as HostSummary, still gets one column of values, with an empty
    // title.
    if (m_titles.empty()) m_titles.emplace_back();
    // The new contents may have fewer columns: with two of them, a current column of 4 becomes 1.
    m_current.column = std::min(m_current.column, GetColumnCount() - 1);
    MeasureTexts();
    ListRows();
}

// Gives each group a row of its own, with -1 as the setting, followed by its settings if it is
// open. An open group of two and a folded one make {0,-1}, {0,0}, {0,1}, {1,-1}.
void JPSummaryUI::ListRows()
{
    m_rows.clear();
    for (int group = 0; group < static_cast<int>(m_groups.size()); ++group) {
        const int shown = m_groups[group].open ? static_cast<int>(m_groups[group].settings.size()) : 0;
        for (int setting = -1; setting < shown; ++setting)
            m_rows.push_back({group, setting});
    }
    // Without rows the upper limit is -1 and the result 0, a case std::clamp does not permit. The
    // current row is then no valid index, so code that uses it has to check m_rows first.
    m_current.row = std::max(0, std::min(m_current.row, GetAccessibleRowCount() - 1));
    UpdateGeometry();
    UpdateCells();
}

void JPSummaryUI::UpdateCells()
{
    Refresh();
    // Screen readers are told only while the table can be seen.
    if (IsShownOnScreen()) accessibility::Announce(this, accessibility::Change::Rows);
}

// Folding changes the rows below the group alone, so `row` still means the same group after
// ListRows.
void JPSummaryUI::ToggleGroup(int row)
{
    Group& group = m_groups[m_rows[row].group];
    group.open = !group.open;
    // A group without a key cannot be recognized later, so its state is not remembered.
    if (!group.group.key.empty())
        GetControlData(m_sessionId)->GetUIConfig().UpdateSummaryHeaderStatus(group.group.key, group.open);
    ListRows();
    UnsetToolTip();  // it named what was folded
    // First the last setting is brought into view, then the group's own row. The second call wins
    // if the group is taller than the window, so its heading stays visible.
    if (group.open) EnsureVisible({row + static_cast<int>(group.settings.size()), kNames});
    EnsureVisible({row, kNames});
}

// Returns whether something happened: a group was folded or unfolded, or an editor was opened.
// Names and cells without a mark only become current.
bool JPSummaryUI::Activate(const Place& place)
{
    const Row row = m_rows[place.row];
    SetCurrent(place);
    if (row.IsGroup()) {
        ToggleGroup(place.row);
        return true;
    }
    if (place.column == kNames || GetCell(row.group, row.setting, place.column).mark == Mark::None)
        return false;
    // Taken after SetCurrent, which may have scrolled the cell to another position.
    wxRect cell = GetCellRect(place);
    cell.SetPosition(ClientToScreen(cell.GetPosition()));
    UnsetToolTip();
    // The key is copied, so it outlives the groups should the edit lead to new contents.
    Edit(String(m_groups[row.group].settings[row.setting].key), place.column, cell);
    return true;
}

// Accepts rows beyond either end, which lets the keyboard code add and subtract freely: of five
// rows, 7 becomes 4 and -1 becomes 0. There must be at least one row.
void JPSummaryUI::SetCurrent(const Place& place)
{
    m_current.row = std::clamp(place.row, 0, GetAccessibleRowCount() - 1);
    const bool onGroup = m_rows[m_current.row].IsGroup();
    // On a group or a name the column is kept as it was, so moving past a heading with the arrow
    // keys returns to the same column.
    if (place.column != kNames && !onGroup) m_current.column = std::min(place.column, GetColumnCount() - 1);
    EnsureVisible({m_current.row, onGroup ? kNames : m_current.column});
    Refresh();
    accessibility::Announce(this, accessibility::Change::Selection);
}

// ---------------------------------------------------------------------- Mouse

bool JPSummaryUI::IsOnBoundary(const wxPoint& point) const
{
    constexpr int kReach = 2;
    // Five pixels can be grabbed: with names 200 wide, those from 198 to 202.
    return std::abs(point.x - m_namesWidth) <= kReach;
}

void JPSummaryUI::OnLeftDown(wxMouseEvent& event)
{
    SetFocus();
    // Clears what an earlier press left behind, so that releasing after a drag of the boundary
    // activates nothing.
    m_pressed.reset();
    if (IsOnBoundary(event.GetPosition())) {
        if (!HasCapture()) CaptureMouse();
        return;
    }
    const std::optional<Place> place = FindPlace(event.GetPosition());
    if (!place || place->row == kTitles) return;
    // A setting waits for the release of the button, whereas a group folds on the press.
    if (!m_rows[place->row].IsGroup()) m_pressed = place;
    // The first half of a double click has folded the group already.
    else if (event.LeftDown())
        Activate(*place);
}

void JPSummaryUI::OnLeftUp(wxMouseEvent& event)
{
    if (HasCapture()) ReleaseMouse();
    // Emptied before Activate runs, so the press is used once. Moving to another cell before the
    // release cancels it.
    const std::optional<Place> pressed = std::exchange(m_pressed, std::nullopt);
    if (pressed && pressed == FindPlace(event.GetPosition())) Activate(*pressed);
}

void JPSummaryUI::OnMouseMove(wxMouseEvent& event)
{
    if (HasCapture()) {
        m_chosenNamesWidth = std::max(event.GetX(), 1);
        UpdateGeometry();
        // What is kept is the width that UpdateGeometry has arrived at, not the raw position of
        // the mouse.
        GetControlData(m_sessionId)->GetUIConfig().m_iSummaryGroupHeaderWidth = m_namesWidth;
        Refresh();
        return;
    }
    SetCursor(IsOnBoundary(event.GetPosition()) ? wxCursor(wxCURSOR_SIZEWE) : wxNullCursor);
    const std::optional<Place> place = FindPlace(event.GetPosition());
    const wxString tip = place ? GetTip(*place) : wxString();
    // Touched only when the text changes, so that moving within a cell does not restart the tip.
    if (tip != GetToolTipText()) tip.empty() ? UnsetToolTip() : SetToolTip(tip);
}

// ---------------------------------------------------------------------- Keyboard

void JPSummaryUI::OnKeyDown(wxKeyEvent& event)
{
    // Keys with a modifier are passed on, and the check for rows protects the lookups by m_current
    // below.
    if (m_rows.empty() || event.HasAnyModifiers()) return event.Skip();
    // A copy, which SetCurrent does not alter while it changes m_current.
    const auto [row, column] = m_current;
    switch (const int key = PlainKeyCode(event)) {
        case WXK_UP:
            return SetCurrent({row - 1, column});
        case WXK_DOWN:
            return SetCurrent({row + 1, column});
        case WXK_PAGEUP:
            return SetCurrent({row - GetRowsPerPage(), column});
        case WXK_PAGEDOWN:
            return SetCurrent({row + GetRowsPerPage(), column});
        case WXK_HOME:
            return SetCurrent({0, column});
        case WXK_END:
            // One past the last row, which SetCurrent brings back to the last.
            return SetCurrent({GetAccessibleRowCount(), column});
        case WXK_LEFT:
        case WXK_RIGHT:
            if (!m_rows[row].IsGroup())
                return SetCurrent({row, std::max(0, column + (key == WXK_LEFT ? -1 : 1))});
            // Left folds an open group and Right unfolds a folded one; the other two combinations
            // do nothing.
            if (m_groups[m_rows[row].group].open == (key == WXK_LEFT)) ToggleGroup(row);
            return;
        case WXK_RETURN:
        case WXK_SPACE:
        case WXK_F2:
            Activate({row, column});
            return;
        default:
            event.Skip();
    }
}

// ---------------------------------------------------------------------- Screen readers

wxString JPSummaryUI::GetAccessibleColumnTitle(int column) const
{
    return column == 0 ? String() : m_titles[column - 1];
}

accessibility::Item JPSummaryUI::GetAccessibleItem(int row, int column) const
{
    using namespace accessibility;
    // Screen readers count the names as column 0, so columns here are one less than theirs. The
    // other accessible methods shift in the same way.
    const Place place{row, column - 1};
    const bool isGroup = m_rows[row].IsGroup();
    unsigned states =
        row == m_current.row && place.column == (isGroup ? kNames : m_current.column) ? kSelected : 0u;
    if (isGroup && place.column == kNames)
        states |= kExpandable | (m_groups[m_rows[row].group].open ? kExpanded : 0u);
    else if (!isGroup && place.column != kNames &&
             GetCell(m_rows[row].group, m_rows[row].setting, place.column).mark == Mark::None)
        states |= kDisabled;

    // Titles and names stay in place while the values scroll beneath them, so a cell is reported
    // with just the part that is not covered.
    const int left = place.column == kNames ? 0 : m_namesWidth;
    const wxRect view(wxPoint(left, m_titlesHeight), GetClientRect().GetBottomRight());
    return {Role::Cell, GetText(place), states, GetCellRect(place).Intersect(view), isGroup ? 0 : 1};
}

int JPSummaryUI::GetAccessibleCurrentColumn() const
{
    // With one job there is no cell to move to, and the whole row says more.
    const bool onCell = GetColumnCount() > 1 && !m_rows.empty() && !m_rows[m_current.row].IsGroup();
    return onCell ? m_current.column + 1 : accessibility::kWholeRow;
}

wxRect JPSummaryUI::GetAccessibleTitleRect(int column) const
{
    // For wxRect the asterisk means intersection, which cuts the title to the visible area.
    return GetCellRect({kTitles, column - 1}) * GetClientRect();
}

bool JPSummaryUI::PressAccessibleItem(int row, int column)
{
    return Activate({row, column - 1});
}
