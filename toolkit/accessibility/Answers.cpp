#include "Answers.h"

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

Answers& Answers::Make(AtkObject* object, wxWindow* window)
{
    if (Answers* known = Of(object)) return *known;
    auto* answers = new Answers(window);
    g_object_set_qdata_full(G_OBJECT(object), GetAnswersKey(), answers,
                            [](void* data) { delete static_cast<Answers*>(data); });
    // The window holds its widget, and that the object, until after this event.
    window->Bind(wxEVT_DESTROY, [answers, window](wxWindowDestroyEvent& event) {
        if (event.GetEventObject() == window) answers->m_window = nullptr;
        event.Skip();
    });
    return *answers;
}

wxWindow* Answers::GetWindow() const
{
    return m_window && !m_window->IsBeingDeleted() ? m_window : nullptr;
}

bool Answers::IsUsable() const
{
    return GetWindow() && m_window->IsEnabled() && m_window->IsShownOnScreen();
}

unsigned Answers::GetStates() const
{
    return GetWindow() && widget ? widget->GetAccessibleStates() : 0;
}

wxString Answers::GetValue() const
{
    if (!GetWindow()) return {};
    return widget ? widget->GetAccessibleValue() : value;
}

// ---------------------------------------------------------------------- Rows

bool Answers::HasRows() const
{
    return GetWindow() && items && items->GetAccessibleRowCount() > 0;
}

int Answers::GetRowCount() const
{
    return HasRows() ? items->GetAccessibleRowCount() : !GetValue().empty();
}

int Answers::GetCellCount() const
{
    const int columns = HasRows() ? items->GetAccessibleColumnCount() : 0;
    return columns > 1 ? columns : 0;
}

int Answers::GetCurrentRow() const
{
    return HasRows() ? items->GetAccessibleCurrentRow() : GetRowCount() - 1;
}

bool Answers::Has(Place place) const
{
    return place.row >= 0 && place.row < GetRowCount() && place.column < GetCellCount();
}

Item Answers::GetItem(Place place) const
{
    if (!Has(place)) return {};
    if (!HasRows()) return {Role::ListItem, GetValue(), kSelected, m_window->GetClientRect()};

    Item item = items->GetAccessibleItem(place.row, std::max(place.column, 0));
    if (place.column != Place::kWholeRow) return item;
    for (int column = 1; column < GetCellCount(); ++column) {
        const Item cell = items->GetAccessibleItem(place.row, column);
        if (!cell.text.empty()) item.text << (item.text.empty() ? "" : ", ") << cell.text;
        item.rect.Union(cell.rect);
    }
    return item;
}

wxString Answers::GetColumnTitle(int column) const
{
    return column >= 0 && column < GetCellCount() ? items->GetAccessibleColumnTitle(column) : wxString();
}

// ---------------------------------------------------------------------- Acting

// A window drops the calls that wait for it when it is destroyed.

bool Answers::Press()
{
    if (!widget || !IsUsable()) return false;
    m_window->CallAfter([this] {
        if (IsUsable()) widget->PressAccessible();
    });
    return true;
}

bool Answers::Press(Place place)
{
    const auto canPress = [this, place] { return IsUsable() && HasRows() && Has(place); };
    if (!canPress()) return false;
    m_window->CallAfter([this, place, canPress] {
        if (canPress()) items->PressAccessibleItem(place.row, std::max(place.column, 0));
    });
    return true;
}

// ---------------------------------------------------------------------- Names of the bus

AtkRole ToAtkRole(Role role)
{
    static constexpr std::pair<Role, AtkRole> kRoles[] = {
        {Role::Label,        ATK_ROLE_LABEL        },
        {Role::Image,        ATK_ROLE_IMAGE        },
        {Role::Button,       ATK_ROLE_PUSH_BUTTON  },
        {Role::ToggleButton, ATK_ROLE_TOGGLE_BUTTON},
        {Role::CheckBox,     ATK_ROLE_CHECK_BOX    },
        {Role::RadioButton,  ATK_ROLE_RADIO_BUTTON },
        {Role::Disclosure,   ATK_ROLE_TOGGLE_BUTTON},
        {Role::ComboBox,     ATK_ROLE_COMBO_BOX    },
        {Role::SpinButton,   ATK_ROLE_SPIN_BUTTON  },
        {Role::TextField,    ATK_ROLE_TEXT         },
        {Role::List,         ATK_ROLE_LIST         },
        {Role::ListItem,     ATK_ROLE_LIST_ITEM    },
        {Role::Table,        ATK_ROLE_TABLE        },
        {Role::Cell,         ATK_ROLE_TABLE_CELL   },
        {Role::Tree,         ATK_ROLE_TREE_TABLE   },
        {Role::TreeItem,     ATK_ROLE_TREE_ITEM    },
        {Role::TabList,      ATK_ROLE_PAGE_TAB_LIST},
        {Role::Tab,          ATK_ROLE_PAGE_TAB     },
        {Role::Calendar,     ATK_ROLE_CALENDAR     },
    };
    for (const auto& [ours, theirs] : kRoles)
        if (ours == role) return theirs;
    return ATK_ROLE_PANEL;
}

void ForEachAtkState(unsigned states, const std::function<void(AtkStateType, bool)>& visit)
{
    visit(ATK_STATE_CHECKED, states & kChecked);
    visit(ATK_STATE_SELECTED, states & kSelected);
    visit(ATK_STATE_EXPANDABLE, states & kExpandable);
    visit(ATK_STATE_EXPANDED, states & kExpanded);
}
}  // namespace accessibility
