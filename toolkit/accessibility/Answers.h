// What is known of an exposed window. It hangs on the window's accessible object, and so outlives the window
// while a client still holds that object or one of its elements; it then answers nothing.
#pragma once

#include "AtkTerms.h"

#include <gtk/gtk.h>
#include <map>
#include <optional>

namespace accessibility
{
/// Where a drawn part stands.
struct Place {
    /// In place of a row: the one with the titles of the columns.
    static constexpr int kTitles = -2;

    int row;
    int column = kWholeRow;

    bool IsCell() const { return column != kWholeRow; }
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
    /// The same on a client's behalf: from now on the changes of its rows are announced.
    static Answers* ForClient(void* object);
    static Answers& Make(AtkObject* object, wxWindow* window);

    /// Null once it is being destroyed.
    wxWindow* GetWindow() const;
    unsigned GetStates() const;
    Number GetNumber() const;

    /// A window that has a value but no rows shows that value as its one row.
    int GetRowCount() const;
    int GetColumnCount() const;
    /// 0 where a row is not divided.
    int GetCellCount(int row) const;
    bool HasTitles() const;
    wxString GetColumnTitle(int column) const;
    /// Of a cell its column, of a row its note.
    wxString GetDescription(Place place) const;
    bool Has(Place place) const;
    /// The row of a table reads as all its cells.
    Item GetItem(Place place) const;
    /// For a point in client coordinates; -1 when none is there.
    int FindRowAt(const wxPoint& point) const;

    /// Its row is -1 when there is none.
    Place GetCurrentPlace() const;
    std::vector<int> GetSelectedRows() const;

    // These act when the client's call has returned, since what they set off may be a modal dialog. False
    // when the user could not press it either.
    bool Press();
    bool Press(Place place);
    bool Enter(double number);

    Role role = Role::Panel;
    Widget* widget = nullptr;
    Items* items = nullptr;

    struct Selection {
        Place current{-1};
        wxString text;
        std::vector<int> rows;

        bool operator==(const Selection& other) const
        {
            return std::tie(current.row, current.column, text, rows) ==
                   std::tie(other.current.row, other.current.column, other.text, other.rows);
        }
    };
    Selection GetSelection() const;

    /// What clients know; no count while none has asked.
    struct Told {
        unsigned states = 0;
        std::optional<int> rowCount;
        Selection selection;
    } told;
    /// What they are about to hear.
    struct Due {
        bool rows = false;
        bool selection = false;
    } due;

    /// Those that were asked for, each held until the window goes.
    std::map<Place, AtkObject*> elements;

private:
    explicit Answers(wxWindow* window) : m_window(window) {}
    void OnWindowDestroyed();
    bool HasRows() const;
    bool IsUsable() const;
    bool CanPress(Place place) const;
    wxString GetValue() const;
    Item GetCell(int row, int column) const;

    wxWindow* m_window;
};

/// A modal dialog or a pop-up keeps the user from the widget.
bool IsBlocked(GtkWidget* widget);
}  // namespace accessibility
