#include "Views.h"

#include "Elements.h"
#include "Tables.h"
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

const char* GetName(AtkObject* object)
{
    const char* name = Base(object).get_name(object);
    const Answers* answers = Answers::Of(object);
    if ((name && *name) || !answers || !answers->GetWindow()) return name;
    const wxString label = wxStripMenuCodes(answers->GetWindow()->GetLabel());
    return Lend(object, "vyxjp-name", label.empty() ? answers->GetWindow()->GetToolTipText() : label);
}

AtkStateSet* RefViewStates(AtkObject* object)
{
    AtkStateSet* set = Base(object).ref_state_set(object);
    const Answers* answers = Answers::ForClient(object);
    if (!answers) return set;
    for (const auto& [ours, theirs] : kAtkStates)
        if (answers->GetStates() & ours) atk_state_set_add_state(set, theirs);
    // Or the bus would fetch every row of every list beforehand, and keep it.
    if (answers->items || atk_object_get_role(object) == ATK_ROLE_COMBO_BOX)
        atk_state_set_add_state(set, ATK_STATE_MANAGES_DESCENDANTS);
    return set;
}

/// The drawn rows, and then the row of titles, stand before the real children.
int CountDrawnChildren(AtkObject* object)
{
    const Answers* answers = Answers::ForClient(object);
    return answers ? answers->GetRowCount() + answers->HasTitles() : 0;
}

AtkObject* RefChild(AtkObject* object, int index)
{
    const int drawn = CountDrawnChildren(object);
    if (index < 0) return nullptr;
    if (index >= drawn) return Base(object).ref_child(object, index - drawn);
    return RefElement(object, {index < Answers::Of(object)->GetRowCount() ? index : Place::kTitles});
}

void InitViewClass(void* data, void*)
{
    AtkObjectClass& type = *ATK_OBJECT_CLASS(data);
    type.get_name = GetName;
    type.ref_state_set = RefViewStates;
    type.get_n_children = [](AtkObject* object) {
        return CountDrawnChildren(object) + Base(object).get_n_children(object);
    };
    type.ref_child = RefChild;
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

/// ATK's own search would make an element of every row.
AtkObject* RefChildAt(AtkComponent* component, int x, int y, AtkCoordType coordinates)
{
    AtkObject* object = ATK_OBJECT(component);
    for (int i = 0, count = Base(object).get_n_children(object); i < count; ++i) {
        AtkObject* child = Base(object).ref_child(object, i);
        GtkWidget* widget = gtk_accessible_get_widget(GTK_ACCESSIBLE(child));
        if (widget && gtk_widget_get_mapped(widget) &&
            atk_component_contains(ATK_COMPONENT(child), x, y, coordinates))
            return child;
        g_object_unref(child);
    }
    const Answers* answers = Answers::ForClient(object);
    if (!answers) return nullptr;
    wxPoint origin;
    int width = 0, height = 0;
    atk_component_get_extents(component, &origin.x, &origin.y, &width, &height, coordinates);
    return RefElement(object, {answers->FindRowAt(wxPoint(x, y) - origin)});
}

void InitAreaComponent(void* data, void*)
{
    static_cast<AtkComponentIface*>(data)->ref_accessible_at_point = RefChildAt;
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
    return gtk_widget_is_sensitive(button) && gtk_widget_get_mapped(button) && !IsBlocked(button);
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

GType Derive(GType widget, GType accessible)
{
    GTypeQuery base;
    g_type_query(accessible, &base);
    const wxString name = wxString("Vyxjp") + g_type_name(widget) + "Accessible";
    return g_type_register_static_simple(accessible, g_intern_string(name.utf8_str()), base.class_size,
                                         InitViewClass, base.instance_size, nullptr, GTypeFlags());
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
    AddInterface(area, ATK_TYPE_COMPONENT, InitAreaComponent);
    AddInterface(area, ATK_TYPE_SELECTION, InitSelection);
    AddInterface(area, ATK_TYPE_TABLE, InitTable);
    UseFor(clientArea, area);

    InstallButton(GTK_TYPE_RADIO_BUTTON, GTK_TYPE_RADIO_BUTTON_ACCESSIBLE);
    gtk_widget_class_set_accessible_role(
        InstallButton(GTK_TYPE_CHECK_BUTTON, GTK_TYPE_TOGGLE_BUTTON_ACCESSIBLE), ATK_ROLE_CHECK_BOX);
    InstallButton(GTK_TYPE_BUTTON, GTK_TYPE_BUTTON_ACCESSIBLE);
}
}  // namespace accessibility
