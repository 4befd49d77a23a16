#include "Elements.h"

#include <wx/window.h>

namespace accessibility
{
namespace
{
struct Element {
    AtkObject object;
    /// Held.
    AtkObject* owner;
    Place place;

    Answers& GetAnswers() const { return *Answers::Of(owner); }
    Item GetItem() const { return GetAnswers().GetItem(place); }
    bool IsCell() const { return place.column != Place::kWholeRow; }
    int GetCellCount() const
    {
        return IsCell() || !GetAnswers().Has(place) ? 0 : GetAnswers().GetCellCount();
    }
};

Element& Self(void* object)
{
    return *static_cast<Element*>(object);
}

/// The caller borrows the text, so the object keeps it.
const char* Keep(char*& field, const wxString& text)
{
    g_free(field);
    return field = g_strdup(text.utf8_str());
}

AtkRole GetRole(AtkObject* object)
{
    const Element& element = Self(object);
    if (element.GetCellCount() > 0) return ATK_ROLE_TABLE_ROW;
    const Role role = element.GetItem().role;
    const bool isPlain = role == Role::ListItem || role == Role::TreeItem;
    return element.IsCell() && isPlain ? ATK_ROLE_TABLE_CELL : ToAtkRole(role);
}

AtkStateSet* RefStates(AtkObject* object)
{
    const Element& element = Self(object);
    const Answers& answers = element.GetAnswers();
    AtkStateSet* set = atk_state_set_new();
    const auto add = [set](AtkStateType state, bool on) {
        if (on) atk_state_set_add_state(set, state);
    };
    add(ATK_STATE_DEFUNCT, !answers.Has(element.place));
    if (!answers.Has(element.place)) return set;

    const Item item = element.GetItem();
    ForEachAtkState(item.states, add);
    // Clients keep no copy of what is transient.
    for (const AtkStateType state :
         {ATK_STATE_TRANSIENT, ATK_STATE_VISIBLE, ATK_STATE_SELECTABLE, ATK_STATE_FOCUSABLE})
        add(state, true);
    add(ATK_STATE_SHOWING, !item.rect.IsEmpty() && answers.GetWindow()->IsShownOnScreen());
    add(ATK_STATE_SENSITIVE, answers.GetWindow()->IsEnabled());
    add(ATK_STATE_ENABLED, answers.GetWindow()->IsEnabled() && !(item.states & kDisabled));
    add(ATK_STATE_FOCUSED,
        !element.IsCell() && answers.GetWindow()->HasFocus() && answers.GetCurrentRow() == element.place.row);
    return set;
}

AtkAttributeSet* GetAttributes(AtkObject* object)
{
    const Item item = Self(object).GetItem();
    if (item.level == 0 && !(item.states & kExpandable)) return nullptr;
    auto* level = g_new(AtkAttribute, 1);
    *level = {g_strdup("level"), g_strdup_printf("%d", item.level + 1)};
    return g_slist_append(nullptr, level);
}

void Finalize(GObject* object)
{
    Element& element = Self(object);
    element.GetAnswers().elements.erase(element.place);
    g_object_unref(element.owner);
    G_OBJECT_CLASS(g_type_class_peek(ATK_TYPE_OBJECT))->finalize(object);
}

void InitClass(void* data, void*)
{
    G_OBJECT_CLASS(data)->finalize = Finalize;
    AtkObjectClass& type = *ATK_OBJECT_CLASS(data);
    type.get_name = [](AtkObject* object) { return Keep(object->name, Self(object).GetItem().text); };
    type.get_description = [](AtkObject* object) {
        return Keep(object->description, Self(object).GetAnswers().GetColumnTitle(Self(object).place.column));
    };
    type.get_role = GetRole;
    type.ref_state_set = RefStates;
    type.get_attributes = GetAttributes;
    type.get_index_in_parent = [](AtkObject* object) {
        return Self(object).IsCell() ? Self(object).place.column : Self(object).place.row;
    };
    type.get_n_children = [](AtkObject* object) { return Self(object).GetCellCount(); };
    type.ref_child = [](AtkObject* object, int index) -> AtkObject* {
        const Element& row = Self(object);
        return index >= 0 && index < row.GetCellCount() ? RefElement(row.owner, {row.place.row, index})
                                                        : nullptr;
    };
}

void GetExtents(AtkComponent* component, int* x, int* y, int* width, int* height, AtkCoordType coordinates)
{
    const wxRect rect = Self(component).GetItem().rect;
    *x = *y = *width = *height = -1;
    if (rect.IsEmpty()) return;
    atk_component_get_extents(ATK_COMPONENT(Self(component).owner), x, y, width, height, coordinates);
    *x += rect.x;
    *y += rect.y;
    *width = rect.width;
    *height = rect.height;
}

void InitAction(void* data, void*)
{
    AtkActionIface& action = *static_cast<AtkActionIface*>(data);
    action.get_n_actions = [](AtkAction*) { return 1; };
    action.get_name = [](AtkAction*, int index) { return index == 0 ? kPressAction : nullptr; };
    action.get_localized_name = action.get_name;
    action.do_action = [](AtkAction* object, int index) -> gboolean {
        return index == 0 && Self(object).GetAnswers().Press(Self(object).place);
    };
}

GType RegisterType()
{
    const GType type = g_type_register_static_simple(ATK_TYPE_OBJECT, "VyxjpElement", sizeof(AtkObjectClass),
                                                     InitClass, sizeof(Element), nullptr, GTypeFlags());
    const GInterfaceInfo component = {
        [](void* data, void*) { static_cast<AtkComponentIface*>(data)->get_extents = GetExtents; }, nullptr,
        nullptr};
    const GInterfaceInfo action = {InitAction, nullptr, nullptr};
    g_type_add_interface_static(type, ATK_TYPE_COMPONENT, &component);
    g_type_add_interface_static(type, ATK_TYPE_ACTION, &action);
    return type;
}
}  // namespace

AtkObject* RefElement(AtkObject* owner, Place place)
{
    static const GType type = RegisterType();
    Answers& answers = *Answers::Of(owner);
    if (!answers.Has(place)) return nullptr;
    if (const auto known = answers.elements.find(place); known != answers.elements.end())
        return g_object_ref(known->second);

    auto* element = static_cast<Element*>(g_object_new(type, nullptr));
    element->owner = g_object_ref(owner);
    element->place = place;
    // Set directly: to a client the part has been there all along.
    element->object.accessible_parent =
        element->IsCell() ? RefElement(owner, {place.row}) : g_object_ref(owner);
    return answers.elements[place] = &element->object;
}
}  // namespace accessibility
