// What is known of an exposed window. It hangs on the window's accessible object, and so outlives the window
// while a client still holds that object or one of its elements; it then answers nothing.
#pragma once

#include "Accessible.h"

#include <atk/atk.h>
#include <functional>
#include <map>

namespace accessibility
{
/// Where a drawn part stands; a whole row has no column.
struct Place {
    static constexpr int kWholeRow = -1;

    int row;
    int column = kWholeRow;

    bool operator<(const Place& other) const
    {
        return std::tie(row, column) < std::tie(other.row, other.column);
    }
};

class Answers
{
public:
    /// Null for an object that GTK answers for alone.
    static Answers* Of(AtkObject* object);
    static Answers& Make(AtkObject* object, wxWindow* window);

    /// Null once it is being destroyed.
    wxWindow* GetWindow() const;
    /// On the screen and enabled.
    bool IsUsable() const;

    unsigned GetStates() const;
    /// A window that has a value but no rows shows that value as its one row.
    int GetRowCount() const;
    /// 0 where a row has no cells.
    int GetCellCount() const;
    int GetCurrentRow() const;
    bool Has(Place place) const;
    /// The row of a table reads as all its cells.
    Item GetItem(Place place) const;
    wxString GetColumnTitle(int column) const;

    // These act when the client's call has returned, since what they set off may be a modal dialog. False
    // when there is nothing to press.
    bool Press();
    bool Press(Place place);

    Widget* widget = nullptr;
    Items* items = nullptr;
    wxString value;
    /// What clients were told last.
    unsigned announcedStates = 0;
    /// Those that somebody holds; they leave by themselves.
    std::map<Place, AtkObject*> elements;

private:
    explicit Answers(wxWindow* window) : m_window(window) {}
    bool HasRows() const;
    wxString GetValue() const;

    wxWindow* m_window;
};

AtkRole ToAtkRole(Role role);
/// Calls `visit(state, on)` for each state that the bits speak of.
void ForEachAtkState(unsigned states, const std::function<void(AtkStateType, bool)>& visit);
}  // namespace accessibility
