/*
 * Answers clients' questions about one window and carries out what they ask it to do. Queries pass
 * through GetWindow, so that `widget` and `items`, which are usually the window itself, are not
 * called once it is being destroyed. A Place is checked with Has before its item is fetched; the
 * rest builds on GetItem, which makes up a row from its cells. Presses are checked, queued on the
 * window and checked again when they run.
 */
#include "Answers.h"

#include <algorithm>

#include <wx/window.h>

namespace accessibility
{
namespace
{
GQuark GetAnswersKey()
{
    static const GQuark key = g_quark_from_static_string("vyxjp-accessibility-answers");
    return key;
}
}  // namespace

Answers* Answers::Of(AtkObject* object)
{
    return static_cast<Answers*>(g_object_get_qdata(G_OBJECT(object), GetAnswersKey()));
}

Answers* Answers::ForClient(void* object)
{
    Answers* answers = Of(ATK_OBJECT(object));
    if (!answers || answers->told.rowCount) return answers;
    // A count that is set, even to 0, marks that a client has asked. Count and selection are the
    // baseline for what is announced later.
    answers->told.rowCount = answers->GetRowCount();
    answers->told.selection = answers->GetSelection();
    return answers;
}

Answers& Answers::Make(AtkObject* object, wxWindow* window)
{
    if (Answers* known = Of(object)) return *known;
    auto* answers = new Answers(window);
    g_object_set_qdata_full(G_OBJECT(object), GetAnswersKey(), answers,
                            [](void* data) { delete static_cast<Answers*>(data); });
    // The window holds its widget, and that the object, until after this event.
    window->Bind(wxEVT_DESTROY, [answers, window](wxWindowDestroyEvent& event) {
        // Destroy events of child windows also travel up to this handler, and must not end the
        // answers of their parent.
        if (event.GetEventObject() == window) answers->OnWindowDestroyed();
        event.Skip();
    });
    return *answers;
}

void Answers::OnWindowDestroyed()
{
    m_window = nullptr;
    // The map is emptied before the first release, so nothing that a release sets off can find an
    // element there.
    for (const auto& [place, element] : std::exchange(elements, {}))
        g_object_unref(element);
}

wxWindow* Answers::GetWindow() const
{
    return m_window && !m_window->IsBeingDeleted() ? m_window : nullptr;
}

unsigned Answers::GetStates() const
{
    return GetWindow() && widget ? widget->GetAccessibleStates() : 0;
}

Number Answers::GetNumber() const
{
    return GetWindow() && widget ? widget->GetAccessibleNumber() : Number();
}

wxString Answers::GetValue() const
{
    return GetWindow() && widget ? widget->GetAccessibleValue() : wxString();
}

// ---------------------------------------------------------------------- Rows and columns

bool Answers::HasRows() const
{
    return GetWindow() && items && items->GetAccessibleRowCount() > 0;
}

int Answers::GetRowCount() const
{
    // Without rows the test for a value gives 1 or 0: a window showing "Red" has one row, an empty
    // one none.
    return HasRows() ? items->GetAccessibleRowCount() : !GetValue().empty();
}

int Answers::GetColumnCount() const
{
    return GetWindow() && items ? items->GetAccessibleColumnCount() : GetRowCount();
}

int Answers::GetCellCount(int row) const
{
    const int columns = GetColumnCount();
    // A list with one column has rows but no cells. Its title row still has one cell, since titles
    // are pressed singly.
    return columns > 1 || row == Place::kTitles ? columns : 0;
}

bool Answers::HasTitles() const
{
    for (int column = 0; role == Role::Table && column < GetColumnCount(); ++column)
        if (!GetColumnTitle(column).empty()) return true;
    return false;
}

wxString Answers::GetColumnTitle(int column) const
{
    // Once the window is gone the column count is 0, so `items` is not called.
    return items && column >= 0 && column < GetColumnCount() ? items->GetAccessibleColumnTitle(column)
                                                             : wxString();
}

wxString Answers::GetDescription(Place place) const
{
    if (place.row == Place::kTitles || !HasRows() || !Has(place)) return {};
    return place.IsCell() ? GetColumnTitle(place.column) : items->GetAccessibleRowNote(place.row);
}

bool Answers::Has(Place place) const
{
    const bool hasRow =
        place.row == Place::kTitles ? HasTitles() : place.row >= 0 && place.row < GetRowCount();
    return hasRow && place.column >= kWholeRow && place.column < GetCellCount(place.row);
}

Item Answers::GetCell(int row, int column) const
{
    if (row != Place::kTitles) return items->GetAccessibleItem(row, column);
    return {Role::ColumnHeader, GetColumnTitle(column), 0, items->GetAccessibleTitleRect(column)};
}

Item Answers::GetItem(Place place) const
{
    if (!Has(place)) return {};
    if (place.row != Place::kTitles && !HasRows())
        return {Role::ListItem, GetValue(), kSelected, m_window->GetClientRect()};
    if (place.IsCell()) return GetCell(place.row, place.column);

    // The first cell gives role, level and states; later ones add only their text, rectangle and
    // kSelected, so a disabled later cell does not disable the row. Cells "Tea", "" and "3" read
    // "Tea, 3".
    Item item = GetCell(place.row, 0);
    for (int column = 1; column < GetCellCount(place.row); ++column) {
        const Item cell = GetCell(place.row, column);
        if (!cell.text.empty()) item.text << (item.text.empty() ? "" : ", ") << cell.text;
        item.states |= cell.states & kSelected;
        item.rect.Union(cell.rect);
    }
    if (place.row == Place::kTitles) return {Role::Panel, {}, 0, item.rect};
    if (const wxString text = items->GetAccessibleRowText(place.row); !text.empty()) item.text = text;
    return item;
}

int Answers::FindRowAt(const wxPoint& point) const
{
    if (GetItem({Place::kTitles}).rect.Contains(point)) return Place::kTitles;
    if (!HasRows()) return -1;
    const auto [first, last] = items->GetAccessibleVisibleRows();
    // With the default range up to INT_MAX the row count ends the loop, before `row` could
    // overflow.
    for (int row = std::max(first, 0); row <= last && row < GetRowCount(); ++row)
        if (GetItem({row}).rect.Contains(point)) return row;
    return -1;
}

// ---------------------------------------------------------------------- Selection

Place Answers::GetCurrentPlace() const
{
    if (!HasRows()) return {GetRowCount() - 1};
    return {items->GetAccessibleCurrentRow(), items->GetAccessibleCurrentColumn()};
}

std::vector<int> Answers::GetSelectedRows() const
{
    // Zeros, as many as there are rows: {0} when the value stands as the one row, otherwise empty.
    return HasRows() ? items->GetAccessibleSelectedRows() : std::vector<int>(GetRowCount(), 0);
}

Answers::Selection Answers::GetSelection() const
{
    const Place current = GetCurrentPlace();
    // The text is part of the selection, so a current row that changes its text in place counts as
    // a change.
    return {current, GetItem(current).text, GetSelectedRows()};
}

// ---------------------------------------------------------------------- Acting

bool IsBlocked(GtkWidget* widget)
{
    GtkWidget* top = gtk_widget_get_toplevel(widget);
    if (!GTK_IS_WINDOW(top)) return true;
    GtkWidget* grab = gtk_window_group_get_current_grab(gtk_window_get_group(GTK_WINDOW(top)));
    // A grab within the same top-level window does not block; one held by another window of the
    // group does.
    return grab && gtk_widget_get_toplevel(grab) != top;
}

bool Answers::IsUsable() const
{
    if (!GetWindow() || !m_window->IsEnabled() || !m_window->IsShownOnScreen()) return false;
    // The open list of a drop-down does not block the drop-down itself.
    return (GetStates() & kExpanded) || !IsBlocked(m_window->GetHandle());
}

bool Answers::CanPress(Place place) const
{
    if (!IsUsable() || !Has(place)) return false;
    // The title row as a whole cannot be pressed, nor a value shown as a row. A kGray item can;
    // only kDisabled refuses.
    return place.row == Place::kTitles ? place.IsCell() : HasRows() && !(GetItem(place).states & kDisabled);
}

// A window drops the calls that wait for it when it is destroyed.

bool Answers::Press()
{
    if (!widget || !IsUsable()) return false;
    m_window->CallAfter([this] {
        // Checked again because a dialog may have opened since the client's call. The true it
        // received means queued, not done.
        if (IsUsable()) widget->PressAccessible();
    });
    return true;
}

bool Answers::Enter(double number)
{
    if (!widget || !IsUsable()) return false;
    m_window->CallAfter([this, number] {
        if (IsUsable()) widget->SetAccessibleNumber(number);
    });
    return true;
}

// A whole row is pressed at its first column: row 4 with kWholeRow becomes PressAccessibleItem(4,
// 0).
bool Answers::Press(Place place)
{
    if (!CanPress(place)) return false;
    m_window->CallAfter([this, place] {
        if (!CanPress(place)) return;
        if (place.row == Place::kTitles)
            items->PressAccessibleTitle(place.column);
        else
            items->PressAccessibleItem(place.row, std::max(place.column, 0));
    });
    return true;
}
}  // namespace accessibility
