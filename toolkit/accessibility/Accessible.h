// What a window tells screen readers about itself. Native controls need a name at most; a drawn one derives
// from Widget or Items and calls Expose once. Nothing is asked or made before a client wants it, so all of
// this is cheap to call. Main thread only.
#pragma once

#include <climits>
#include <utility>
#include <vector>

#include <wx/gdicmn.h>
#include <wx/string.h>

class wxNotebook;
class wxWindow;

namespace accessibility
{
enum class Role {
    Panel,
    Label,
    Image,
    Button,
    ToggleButton,
    CheckBox,
    RadioButton,
    Disclosure,
    ComboBox,
    SpinButton,
    TextField,
    List,
    ListItem,
    Table,
    Cell,
    ColumnHeader,
    Separator,
    Tree,
    TreeItem,
    TabList,
    Tab,
    Calendar,
    /// A text that is read out as it appears.
    Notification,
};

/// Bits. Whether a window is enabled, shown or focused is read from the window itself.
enum State : unsigned {
    kChecked = 1,
    kSelected = 2,
    kExpandable = 4,
    kExpanded = 8,
    /// Of an item: it cannot be pressed.
    kDisabled = 16,
    /// Of an item: it looks disabled, but can be pressed.
    kGray = 32,
};

/// What the arrow keys change.
struct Number {
    double value = 0;
    double least = 0;
    double greatest = 0;
};

/// A window whose value or state only it knows.
class Widget
{
public:
    virtual wxString GetAccessibleValue() const { return {}; }
    /// Of a spin button, whose text is read besides.
    virtual Number GetAccessibleNumber() const { return {}; }
    /// As if the user had entered it.
    virtual void SetAccessibleNumber(double /*value*/) {}
    virtual unsigned GetAccessibleStates() const { return 0; }
    /// What a click would do; false when there is nothing to press. Never called on a disabled window.
    virtual bool PressAccessible() { return false; }

protected:
    ~Widget() = default;
};

/// One row of a list or bar, or one cell of a table.
struct Item {
    Role role = Role::ListItem;
    wxString text;
    unsigned states = 0;
    /// In the window's client coordinates; empty while the item is not on the screen.
    wxRect rect;
    /// 0 for a row at the top of a tree.
    int level = 0;
};

/// In place of a column.
inline constexpr int kWholeRow = -1;

/// A window that draws its rows itself. Rows and columns that are passed in lie within the counts.
class Items
{
public:
    virtual int GetAccessibleRowCount() const = 0;
    virtual int GetAccessibleColumnCount() const { return 1; }
    virtual Item GetAccessibleItem(int row, int column) const = 0;
    /// The row in one breath, where reading all its cells would say too little in too many words.
    virtual wxString GetAccessibleRowText(int /*row*/) const { return {}; }
    /// What the row says by a color or a picture alone.
    virtual wxString GetAccessibleRowNote(int /*row*/) const { return {}; }
    /// What a click on the item would do, with the events of a click; false when that is nothing.
    virtual bool PressAccessibleItem(int /*row*/, int /*column*/) { return false; }
    /// The first and the last row that may be on the screen. For long lists, to spare asking all.
    virtual std::pair<int, int> GetAccessibleVisibleRows() const { return {0, INT_MAX}; }

    /// The row on which the keyboard acts, or -1.
    virtual int GetAccessibleCurrentRow() const { return -1; }
    /// Where the keyboard moves from cell to cell.
    virtual int GetAccessibleCurrentColumn() const { return kWholeRow; }
    /// In rising order; by default the current row.
    virtual std::vector<int> GetAccessibleSelectedRows() const;

    virtual wxString GetAccessibleColumnTitle(int /*column*/) const { return {}; }
    /// In the window's client coordinates, though it may lie outside.
    virtual wxRect GetAccessibleTitleRect(int /*column*/) const { return {}; }
    virtual void PressAccessibleTitle(int /*column*/) {}

protected:
    ~Items() = default;
};

/// Gives any window a role, and those who answer for it: usually the window itself. They are asked until the
/// window is destroyed. It comes before all else that is said here of the window.
void Expose(wxWindow* window, Role role, Widget* widget = nullptr, Items* items = nullptr);

/// The name that a sighted user reads beside the window. Without one, its label or else its tool tip counts.
void SetName(wxWindow* window, const wxString& name);
wxString GetName(wxWindow* window);
/// What is spoken besides, when the window is reached or opens.
void SetDescription(wxWindow* window, const wxString& text);
/// In a composite window one child takes the focus: names given to the whole go to that child.
void SetSpeakingPart(wxWindow* composite, wxWindow* part);

/// To be called before the pages go: of each that has gone, GTK tells clients a last state, and looks for it
/// on the tab that is no more.
void HideTabs(wxNotebook* pages);

enum class Change {
    Value,
    States,
    /// The selected rows or the current row.
    Selection,
    /// Rows came, went or have other texts.
    Rows,
};

/// With each change, whether the user made it or the program. Clients hear of a run of them once, afterwards.
void Announce(wxWindow* window, Change change);
}  // namespace accessibility
