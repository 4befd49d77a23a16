/*
 * Translates this library's roles and states into ATK's, and wraps a few GObject chores that the
 * ATK callbacks share. ToAtkRole looks a role up in a fixed table, TellStates signals just the
 * state bits that differ, and Lend ties a text's lifetime to an object.
 */
#include "AtkTerms.h"

namespace accessibility
{
AtkRole ToAtkRole(Role role)
{
    static constexpr std::pair<Role, AtkRole> kRoles[] = {
        {Role::Label, ATK_ROLE_LABEL},
        {Role::Image, ATK_ROLE_IMAGE},
        {Role::Button, ATK_ROLE_PUSH_BUTTON},
        {Role::ToggleButton, ATK_ROLE_TOGGLE_BUTTON},
        {Role::CheckBox, ATK_ROLE_CHECK_BOX},
        {Role::RadioButton, ATK_ROLE_RADIO_BUTTON},
        {Role::Disclosure, ATK_ROLE_TOGGLE_BUTTON},
        {Role::ComboBox, ATK_ROLE_COMBO_BOX},
        {Role::SpinButton, ATK_ROLE_SPIN_BUTTON},
        {Role::TextField, ATK_ROLE_TEXT},
        {Role::List, ATK_ROLE_LIST},
        {Role::ListItem, ATK_ROLE_LIST_ITEM},
        {Role::Table, ATK_ROLE_TABLE},
        {Role::Cell, ATK_ROLE_TABLE_CELL},
        {Role::ColumnHeader, ATK_ROLE_TABLE_COLUMN_HEADER},
        {Role::Separator, ATK_ROLE_SEPARATOR},
        {Role::Tree, ATK_ROLE_TREE_TABLE},
        {Role::TreeItem, ATK_ROLE_TREE_ITEM},
        {Role::TabList, ATK_ROLE_PAGE_TAB_LIST},
        {Role::Tab, ATK_ROLE_PAGE_TAB},
        {Role::Calendar, ATK_ROLE_CALENDAR},
        {Role::Notification, ATK_ROLE_NOTIFICATION},
    };
    for (const auto& [ours, theirs] : kRoles)
        if (ours == role) return theirs;
    // A role without an entry above, such as Role::Panel, ends here.
    return ATK_ROLE_PANEL;
}

void TellStates(AtkObject* object, unsigned& told, unsigned states)
{
    // XOR leaves the bits that differ: going from kChecked to kSelected signals checked off and
    // selected on. The new states are stored before any signal goes out.
    const unsigned changed = std::exchange(told, states) ^ states;
    for (const auto& [ours, theirs] : kAtkStates)
        if (changed & ours) atk_object_notify_state_change(object, theirs, (states & ours) != 0);
}

const char* Lend(void* object, const char* key, const wxString& text)
{
    char* copy = g_strdup(text.utf8_str());
    // Storing under a key already in use frees the earlier copy, so a pointer lent before under
    // that key dangles from here on.
    g_object_set_data_full(G_OBJECT(object), key, copy, g_free);
    return copy;
}

void AddInterface(GType type, GType interface, GInterfaceInitFunc init)
{
    const GInterfaceInfo info = {init, nullptr, nullptr};
    g_type_add_interface_static(type, interface, &info);
}
}  // namespace accessibility
