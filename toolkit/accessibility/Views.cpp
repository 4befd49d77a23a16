#include "Views.h"

#include "Elements.h"
#include "jp/platform/gtk/LookParts.h"

#include <gtk/gtk-a11y.h>

#include <wx/window.h>

namespace accessibility
{
namespace
{
/// Nothing derives from our types.
AtkObjectClass& Base(void* object)
{
    return *ATK_OBJECT_CLASS(g_type_class_peek_parent(G_OBJECT_GET_CLASS(object)));
}

int GetRowCount(void* object)
{
    const Answers* answers = Answers::Of(ATK_OBJECT(object));
    return answers ? answers->GetRowCount() : 0;
}

int GetCurrentRow(void* object)
{
    const Answers* answers = Answers::Of(ATK_OBJECT(object));
    return answers ? answers->GetCurrentRow() : -1;
}

const char* GetName(AtkObject* object)
{
    const char* name = Base(object).get_name(object);
    const Answers* answers = Answers::Of(object);
    if ((name && *name) || !answers || !answers->GetWindow()) return name;
    const wxString label = wxStripMenuCodes(answers->GetWindow()->GetLabel());
    g_object_set_data_full(
        G_OBJECT(object), "vyxjp-name",
        g_strdup((label.empty() ? answers->GetWindow()->GetToolTipText() : label).utf8_str()), g_free);
    return static_cast<const char*>(g_object_get_data(G_OBJECT(object), "vyxjp-name"));
}

AtkStateSet* RefStates(AtkObject* object)
{
    AtkStateSet* set = Base(object).ref_state_set(object);
    const Answers* answers = Answers::Of(object);
    if (!answers) return set;
    ForEachAtkState(answers->GetStates(), [set](AtkStateType state, bool on) {
        if (on) atk_state_set_add_state(set, state);
    });
    // Or the bus would fetch every row of every list beforehand.
    if (answers->items) atk_state_set_add_state(set, ATK_STATE_MANAGES_DESCENDANTS);
    return set;
}

void InitClass(void* data, void*)
{
    AtkObjectClass& type = *ATK_OBJECT_CLASS(data);
    type.get_name = GetName;
    type.ref_state_set = RefStates;
    // The drawn rows stand before the real children.
    type.get_n_children = [](AtkObject* object) {
        return GetRowCount(object) + Base(object).get_n_children(object);
    };
    type.ref_child = [](AtkObject* object, int index) {
        const int rows = GetRowCount(object);
        return index >= 0 && index < rows ? RefElement(object, {index})
                                          : Base(object).ref_child(object, index - rows);
    };
}

// ---------------------------------------------------------------------- Client areas

void InitAreaAction(void* data, void*)
{
    AtkActionIface& action = *static_cast<AtkActionIface*>(data);
    action.get_n_actions = [](AtkAction* object) -> int {
        const Answers* answers = Answers::Of(ATK_OBJECT(object));
        return answers && answers->widget;
    };
    action.get_name = [](AtkAction* object, int index) {
        return index >= 0 && index < atk_action_get_n_actions(object) ? kPressAction : nullptr;
    };
    action.get_localized_name = action.get_name;
    action.do_action = [](AtkAction* object, int index) -> gboolean {
        Answers* answers = Answers::Of(ATK_OBJECT(object));
        return index == 0 && answers && answers->Press();
    };
}

void InitSelection(void* data, void*)
{
    AtkSelectionIface& selection = *static_cast<AtkSelectionIface*>(data);
    selection.get_selection_count = [](AtkSelection* object) -> int { return GetCurrentRow(object) >= 0; };
    selection.is_child_selected = [](AtkSelection* object, int row) -> gboolean {
        return row >= 0 && row == GetCurrentRow(object);
    };
    selection.ref_selection = [](AtkSelection* object, int index) {
        const int row = GetCurrentRow(object);
        return index == 0 && row >= 0 ? RefElement(ATK_OBJECT(object), {row}) : nullptr;
    };
    selection.add_selection = [](AtkSelection* object, int row) -> gboolean {
        Answers* answers = Answers::Of(ATK_OBJECT(object));
        return answers && answers->Press({row});
    };
}

// ---------------------------------------------------------------------- Buttons

bool IsInLibraryWindow(GtkWidget* widget)
{
    while (widget &&
           !gtk_style_context_has_class(gtk_widget_get_style_context(widget), platform::kLibraryClass))
        widget = gtk_widget_get_parent(widget);
    return widget != nullptr;
}

bool CanClick(GtkWidget* button)
{
    return gtk_widget_is_sensitive(button) && gtk_widget_get_mapped(button);
}

/// GTK clicks within the client's call. A dialog that the click opens would then be deaf to the client.
gboolean ClickLater(AtkAction* object, int index)
{
    GtkWidget* button = gtk_accessible_get_widget(GTK_ACCESSIBLE(object));
    if (!button || !IsInLibraryWindow(button)) {
        auto* base = static_cast<AtkActionIface*>(g_type_interface_peek_parent(ATK_ACTION_GET_IFACE(object)));
        return base->do_action(object, index);
    }
    if (index != 0 || !CanClick(button)) return false;
    const auto click = [](void* widget) -> gboolean {
        if (CanClick(GTK_WIDGET(widget))) gtk_button_clicked(GTK_BUTTON(widget));
        return G_SOURCE_REMOVE;
    };
    g_idle_add_full(G_PRIORITY_DEFAULT, click, g_object_ref(button), g_object_unref);
    return true;
}

void InitButtonAction(void* data, void*)
{
    static_cast<AtkActionIface*>(data)->do_action = ClickLater;
}

// ---------------------------------------------------------------------- Types

void AddInterface(GType type, GType interface, GInterfaceInitFunc init)
{
    const GInterfaceInfo info = {init, nullptr, nullptr};
    g_type_add_interface_static(type, interface, &info);
}

GType Derive(GType widget, GType accessible)
{
    GTypeQuery base;
    g_type_query(accessible, &base);
    const wxString name = wxString("Vyxjp") + g_type_name(widget) + "Accessible";
    return g_type_register_static_simple(accessible, g_intern_string(name.utf8_str()), base.class_size,
                                         InitClass, base.instance_size, nullptr, GTypeFlags());
}

/// The class is never released.
GtkWidgetClass* UseFor(GType widget, GType accessible)
{
    GtkWidgetClass* widgetClass = GTK_WIDGET_CLASS(g_type_class_ref(widget));
    gtk_widget_class_set_accessible_type(widgetClass, accessible);
    return widgetClass;
}

GtkWidgetClass* InstallButton(GType widget, GType accessible)
{
    const GType type = Derive(widget, accessible);
    AddInterface(type, ATK_TYPE_ACTION, InitButtonAction);
    return UseFor(widget, type);
}
}  // namespace

void InstallViews()
{
    static bool installed = false;
    const GType clientArea = installed ? 0 : g_type_from_name("wxPizza");
    if (!clientArea) return;
    installed = true;

    const GType area = Derive(clientArea, GTK_TYPE_CONTAINER_ACCESSIBLE);
    AddInterface(area, ATK_TYPE_ACTION, InitAreaAction);
    AddInterface(area, ATK_TYPE_SELECTION, InitSelection);
    UseFor(clientArea, area);

    InstallButton(GTK_TYPE_RADIO_BUTTON, GTK_TYPE_RADIO_BUTTON_ACCESSIBLE);
    gtk_widget_class_set_accessible_role(
        InstallButton(GTK_TYPE_CHECK_BUTTON, GTK_TYPE_TOGGLE_BUTTON_ACCESSIBLE), ATK_ROLE_CHECK_BOX);
    InstallButton(GTK_TYPE_BUTTON, GTK_TYPE_BUTTON_ACCESSIBLE);
}
}  // namespace accessibility
