#include "Views.h"

#include "Elements.h"
#include "Numbers.h"
#include "Tables.h"
#include "jp/platform/gtk/LookParts.h"

#include <algorithm>
#include <cstring>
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

bool IsInLibraryWindow(GtkWidget* widget)
{
    while (widget &&
           !gtk_style_context_has_class(gtk_widget_get_style_context(widget), platform::kLibraryClass))
        widget = gtk_widget_get_parent(widget);
    return widget != nullptr;
}

bool IsInLibraryWindow(AtkObject* object)
{
    return IsInLibraryWindow(gtk_accessible_get_widget(GTK_ACCESSIBLE(object)));
}

/// While the bus reads the tree, it holds views whose widgets go.
bool IsGone(void* object)
{
    return !gtk_accessible_get_widget(GTK_ACCESSIBLE(object));
}

// ---------------------------------------------------------------------- Every widget

const char* GetName(AtkObject* object)
{
    const char* name = Base(object).get_name(object);
    const Answers* answers = Answers::Of(object);
    if ((name && *name) || !answers || !answers->GetWindow()) return name;
    const wxString label = wxStripMenuCodes(answers->GetWindow()->GetLabel());
    return Lend(object, "vyxjp-name", label.empty() ? answers->GetWindow()->GetToolTipText() : label);
}

/// The name would be spoken twice where a tool tip is the name alone, or the name with a range.
const char* GetViewDescription(AtkObject* object)
{
    const char* text = Base(object).get_description(object);
    const char* name = atk_object_get_name(object);
    if (!text || !name || !*name || !g_str_has_prefix(text, name)) return text;
    const char* rest = text + strlen(name);
    if (!*rest) return nullptr;
    return g_str_has_prefix(rest, " (") ? rest + 1 : text;
}

AtkStateSet* RefViewStates(AtkObject* object)
{
    AtkStateSet* set = Base(object).ref_state_set(object);
    if (IsGone(object)) {
        // GTK has no states at all for some.
        if (!set) set = atk_state_set_new();
        atk_state_set_add_state(set, ATK_STATE_DEFUNCT);
        return set;
    }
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

int CountChildren(AtkObject* object)
{
    return IsGone(object) ? 0 : CountDrawnChildren(object) + Base(object).get_n_children(object);
}

AtkObject* RefChild(AtkObject* object, int index)
{
    const int drawn = CountDrawnChildren(object);
    if (index < 0 || IsGone(object)) return nullptr;
    if (index >= drawn) return Base(object).ref_child(object, index - drawn);
    return RefElement(object, {index < Answers::Of(object)->GetRowCount() ? index : Place::kTitles});
}

/// GTK takes any text that stands before a widget for its label. Here every widget has a name.
AtkRelationSet* RefRelations(AtkObject* object)
{
    if (IsGone(object)) return atk_relation_set_new();
    AtkRelationSet* set = Base(object).ref_relation_set(object);
    AtkRelation* label = atk_relation_set_get_relation_by_type(set, ATK_RELATION_LABELLED_BY);
    if (!label || !IsInLibraryWindow(object)) return set;
    // ATK still looks at what it has let go.
    g_object_ref(label);
    atk_relation_set_remove(set, label);
    g_object_unref(label);
    return set;
}

/// GTK takes the group that it knew out of the relations, even when it knew none.
AtkRelationSet* RefRadioRelations(AtkObject* object)
{
    atk_object_add_relationship(object, ATK_RELATION_MEMBER_OF, object);
    AtkRelation* known = atk_relation_set_get_relation_by_type(object->relation_set, ATK_RELATION_MEMBER_OF);
    g_object_ref(known);
    AtkRelationSet* set = RefRelations(object);
    g_object_unref(known);
    return set;
}

/// GTK tells only of the widget that was disabled itself, and clients keep what they heard of those within.
void TellWhetherEnabled(GtkWidget* widget, GtkStateFlags before, AtkObject* object)
{
    const bool enabled = gtk_widget_is_sensitive(widget);
    const bool wasEnabled = !(before & GTK_STATE_FLAG_INSENSITIVE);
    if (enabled == wasEnabled) return;
    for (const AtkStateType state : {ATK_STATE_SENSITIVE, ATK_STATE_ENABLED})
        atk_object_notify_state_change(object, state, enabled);
}

void Initialize(AtkObject* object, void* widget)
{
    Base(object).initialize(object, widget);
    g_signal_connect_object(widget, "state-flags-changed", G_CALLBACK(TellWhetherEnabled), object,
                            GConnectFlags());
}

/// The type of the object in the making, where the role asks for another than the widget's class.
GType g_chosenType = 0;

GObject* Construct(GType type, guint count, GObjectConstructParam* properties)
{
    const GObjectClass* base = G_OBJECT_CLASS(g_type_class_peek(g_type_parent(type)));
    return base->constructor(g_chosenType ? g_chosenType : type, count, properties);
}

void InitViewClass(void* data, void*)
{
    G_OBJECT_CLASS(data)->constructor = Construct;
    AtkObjectClass& type = *ATK_OBJECT_CLASS(data);
    type.initialize = Initialize;
    type.get_name = GetName;
    type.get_description = GetViewDescription;
    type.ref_state_set = RefViewStates;
    type.ref_relation_set = RefRelations;
    // A slider, say, never has any.
    if (!type.get_n_children) return;
    type.get_n_children = CountChildren;
    type.ref_child = RefChild;
}

// ---------------------------------------------------------------------- Windows

/// GTK knows only its own dialogs.
AtkRole GetWindowRole(AtkObject* object)
{
    const AtkRole role = Base(object).get_role(object);
    GtkWidget* widget = gtk_accessible_get_widget(GTK_ACCESSIBLE(object));
    const bool isDialog =
        widget && gtk_window_get_type_hint(GTK_WINDOW(widget)) == GDK_WINDOW_TYPE_HINT_DIALOG;
    return role == ATK_ROLE_FRAME && isDialog && IsInLibraryWindow(widget) ? ATK_ROLE_DIALOG : role;
}

void InitWindowClass(void* data, void*)
{
    InitViewClass(data, nullptr);
    ATK_OBJECT_CLASS(data)->get_role = GetWindowRole;
    ATK_OBJECT_CLASS(data)->get_attributes = [](AtkObject* object) {
        return IsGone(object) ? nullptr : Base(object).get_attributes(object);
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

// ---------------------------------------------------------------------- Scroll bars and sliders

AtkValueIface& BaseValue(AtkValue* object)
{
    return *static_cast<AtkValueIface*>(g_type_interface_peek_parent(ATK_VALUE_GET_IFACE(object)));
}

/// The bus keeps the scroll bars of closed lists, and GTK looks at them without asking whether they are
/// there.
void InitBarValue(void* data, void*)
{
    AtkValueIface& value = *static_cast<AtkValueIface*>(data);
    value.get_value_and_text = [](AtkValue* object, double* number, char** text) {
        *number = 0;
        if (text) *text = nullptr;
        if (!IsGone(object)) BaseValue(object).get_value_and_text(object, number, text);
    };
    value.get_range = [](AtkValue* object) {
        return IsGone(object) ? atk_range_new(0, 0, nullptr) : BaseValue(object).get_range(object);
    };
    value.get_increment = [](AtkValue* object) {
        return IsGone(object) ? 0 : BaseValue(object).get_increment(object);
    };
}

// ---------------------------------------------------------------------- GTK's own lists

void InitListCellClass(void* data, void*)
{
    ATK_OBJECT_CLASS(data)->ref_relation_set = [](AtkObject* object) {
        return IsGone(object) ? atk_relation_set_new() : Base(object).ref_relation_set(object);
    };
}

/// GTK has nothing at all where a cell has no header, and the bus expects a list.
void InitListCell(void* data, void*)
{
    static_cast<AtkTableCellIface*>(data)->get_row_header_cells = [](AtkTableCell*) {
        return g_ptr_array_new();
    };
}

/// Before its page is first shown, the list has no place on the screen.
void InitListCellPlace(void* data, void*)
{
    static_cast<AtkComponentIface*>(data)->get_extents = [](AtkComponent* cell, int* x, int* y, int* width,
                                                            int* height, AtkCoordType coordinates) {
        GtkWidget* list = gtk_accessible_get_widget(GTK_ACCESSIBLE(cell));
        *x = *y = *width = *height = -1;
        if (!list || !gtk_widget_get_realized(list)) return;
        auto* base =
            static_cast<AtkComponentIface*>(g_type_interface_peek_parent(ATK_COMPONENT_GET_IFACE(cell)));
        base->get_extents(cell, x, y, width, height, coordinates);
    };
}

// ---------------------------------------------------------------------- Types

GType Derive(GType accessible, const char* name, GClassInitFunc init)
{
    GTypeQuery base;
    g_type_query(accessible, &base);
    return g_type_register_static_simple(accessible, name, base.class_size, init, base.instance_size, nullptr,
                                         GTypeFlags());
}

/// The class is never released.
GtkWidgetClass* UseFor(GType widget, GType accessible)
{
    GtkWidgetClass* widgetClass = GTK_WIDGET_CLASS(g_type_class_ref(widget));
    gtk_widget_class_set_accessible_type(widgetClass, accessible);
    return widgetClass;
}

GtkWidgetClass* InstallButton(GType widget, GType accessible, const char* name,
                              GClassInitFunc init = InitViewClass)
{
    const GType type = Derive(accessible, name, init);
    AddInterface(type, ATK_TYPE_ACTION, InitButtonAction);
    return UseFor(widget, type);
}

GType DeriveArea(const char* name)
{
    const GType type = Derive(GTK_TYPE_CONTAINER_ACCESSIBLE, name, InitViewClass);
    AddInterface(type, ATK_TYPE_ACTION, InitAreaAction);
    AddInterface(type, ATK_TYPE_COMPONENT, InitAreaComponent);
    return type;
}

/// A client area with rows, or with a value that shows as one.
GType GetRowsType()
{
    static const GType type = [] {
        const GType rows = DeriveArea("VyxjpRows");
        AddInterface(rows, ATK_TYPE_SELECTION, InitSelection);
        AddInterface(rows, ATK_TYPE_TABLE, InitTable);
        return rows;
    }();
    return type;
}

GType GetNumberType()
{
    static const GType type = [] {
        const GType number = Derive(GTK_TYPE_ENTRY_ACCESSIBLE, "VyxjpNumber", InitViewClass);
        AddInterface(number, ATK_TYPE_VALUE, InitNumber);
        return number;
    }();
    return type;
}

/// 0 for that of the widget's class.
GType ChooseType(GtkWidget* widget, Role role)
{
    static constexpr Role kWithRows[] = {Role::ComboBox, Role::List,    Role::Table,
                                         Role::Tree,     Role::TabList, Role::Calendar};
    if (GTK_IS_ENTRY(widget)) return role == Role::SpinButton ? GetNumberType() : 0;
    const bool hasRows = std::count(std::begin(kWithRows), std::end(kWithRows), role);
    return hasRows && GTK_IS_FIXED(widget) ? GetRowsType() : 0;
}
}  // namespace

AtkObject* GetObjectFor(GtkWidget* widget, Role role)
{
    const GType type = ChooseType(widget, role);
    g_chosenType = type;
    AtkObject* object = gtk_widget_get_accessible(widget);
    g_chosenType = 0;
    wxASSERT_MSG(!type || G_OBJECT_TYPE(object) == type, "the window was spoken of before it was exposed");
    return object;
}

void InstallViews()
{
    static bool installed = false;
    const GType clientArea = installed ? 0 : g_type_from_name("wxPizza");
    if (!clientArea) return;
    installed = true;

    // Their own types derive from those that are replaced below, and must be set before.
    for (const GType widget :
         {GTK_TYPE_SPIN_BUTTON, GTK_TYPE_LINK_BUTTON, GTK_TYPE_SCALE_BUTTON, GTK_TYPE_LOCK_BUTTON})
        g_type_class_ref(widget);

    UseFor(clientArea, DeriveArea("VyxjpArea"));
    InstallButton(GTK_TYPE_RADIO_BUTTON, GTK_TYPE_RADIO_BUTTON_ACCESSIBLE, "VyxjpRadioButton",
                  [](void* data, void*) {
                      InitViewClass(data, nullptr);
                      ATK_OBJECT_CLASS(data)->ref_relation_set = RefRadioRelations;
                  });
    gtk_widget_class_set_accessible_role(
        InstallButton(GTK_TYPE_CHECK_BUTTON, GTK_TYPE_TOGGLE_BUTTON_ACCESSIBLE, "VyxjpCheckBox"),
        ATK_ROLE_CHECK_BOX);
    InstallButton(GTK_TYPE_BUTTON, GTK_TYPE_BUTTON_ACCESSIBLE, "VyxjpButton");
    UseFor(GTK_TYPE_WINDOW, Derive(GTK_TYPE_WINDOW_ACCESSIBLE, "VyxjpWindow", InitWindowClass));
    UseFor(GTK_TYPE_LABEL, Derive(GTK_TYPE_LABEL_ACCESSIBLE, "VyxjpLabel", InitViewClass));
    UseFor(GTK_TYPE_ENTRY, Derive(GTK_TYPE_ENTRY_ACCESSIBLE, "VyxjpEntry", InitViewClass));
    UseFor(GTK_TYPE_TEXT_VIEW, Derive(GTK_TYPE_TEXT_VIEW_ACCESSIBLE, "VyxjpText", InitViewClass));
    UseFor(GTK_TYPE_FRAME, Derive(GTK_TYPE_FRAME_ACCESSIBLE, "VyxjpFrame", InitViewClass));
    for (const auto& [widget, accessible, name] :
         {std::tuple(GTK_TYPE_SCALE, GTK_TYPE_SCALE_ACCESSIBLE, "VyxjpSlider"),
          std::tuple(GTK_TYPE_SCROLLBAR, GTK_TYPE_RANGE_ACCESSIBLE, "VyxjpScrollBar")}) {
        const GType bar = Derive(accessible, name, InitViewClass);
        AddInterface(bar, ATK_TYPE_VALUE, InitBarValue);
        UseFor(widget, bar);
    }

    const GType cell = Derive(GTK_TYPE_TEXT_CELL_ACCESSIBLE, "VyxjpListCell", InitListCellClass);
    AddInterface(cell, ATK_TYPE_TABLE_CELL, InitListCell);
    AddInterface(cell, ATK_TYPE_COMPONENT, InitListCellPlace);
    gtk_cell_renderer_class_set_accessible_type(
        GTK_CELL_RENDERER_CLASS(g_type_class_ref(GTK_TYPE_CELL_RENDERER_TEXT)), cell);
}
}  // namespace accessibility
