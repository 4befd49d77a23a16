// What a window tells screen readers about itself. Native controls need a name at most; a drawn one derives
// from Widget or Items and calls Expose once. Nothing is asked or made before a client wants it, so all of
// this is cheap to call. Main thread only.
#pragma once

#include <wx/gdicmn.h>
#include <wx/string.h>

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
    Tree,
    TreeItem,
    TabList,
    Tab,
    Calendar,
};

/// Bits. Whether a window is enabled, shown or focused is read from the window itself.
enum State : unsigned {
    kChecked = 1,
    kSelected = 2,
    kExpandable = 4,
    kExpanded = 8,
    kDisabled = 16,
};

/// A window whose value or state only it knows.
class Widget
{
public:
    virtual wxString GetAccessibleValue() const { return {}; }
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

/// A window that draws its rows itself. Rows and columns that are passed in lie within the counts.
class Items
{
public:
    virtual int GetAccessibleRowCount() const = 0;
    virtual int GetAccessibleColumnCount() const { return 1; }
    virtual wxString GetAccessibleColumnTitle(int /*column*/) const { return {}; }
    virtual Item GetAccessibleItem(int row, int column) const = 0;
    /// The row on which the keyboard acts, or -1.
    virtual int GetAccessibleCurrentRow() const { return -1; }
    /// What a click on the item would do, with the events of a click; false when that is nothing.
    virtual bool PressAccessibleItem(int /*row*/, int /*column*/) { return false; }

protected:
    ~Items() = default;
};

/// Gives any window a role, and those who answer for it: usually the window itself. They are asked until the
/// window is destroyed.
void Expose(wxWindow* window, Role role, Widget* widget = nullptr, Items* items = nullptr);

/// The name that a sighted user reads beside the window. Without one, its label or else its tool tip counts.
void SetName(wxWindow* window, const wxString& name);
/// For a window that is no Widget. Announces the change.
void SetValue(wxWindow* window, const wxString& value);
/// In a composite window one child takes the focus: names given to the whole go to that child.
void SetSpeakingPart(wxWindow* composite, wxWindow* part);

enum class Change {
    Value,
    States,
    /// The selected rows or the current row.
    Selection,
    /// Rows came, went or have other texts.
    Rows,
};

/// After each change, whether the user made it or the program.
void Announce(wxWindow* window, Change change);
}  // namespace accessibility
