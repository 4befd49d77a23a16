/*
 * Makes the ATK objects for the drawn parts of an owner and answers clients' questions about them.
 * GetElement creates an element the first time a place is asked for and files it in the owner's
 * Answers; RefElement adds a reference for the caller. An element holds little more than its
 * owner, its place and the states last told, so its callbacks fetch the current item through
 * Answers on each call. ATK reaches those callbacks through the class and interface tables filled
 * in here. Cells outside the title row get a derived type that also answers as a table cell.
 */
#include "Elements.h"

#include <wx/window.h>

namespace accessibility
{
namespace
{
struct Element {
    // Must stay first: GObject and ATK treat a pointer to the element as a pointer to this base.
    AtkObject object;
    /// Held.
    AtkObject* owner;
    Place place;
    unsigned toldStates;

    Answers& GetAnswers() const { return *Answers::Of(owner); }
    Item GetItem() const { return GetAnswers().GetItem(place); }
    int GetCellCount() const
    {
        // A cell has no children of its own, and a row that is no longer there is not asked for
        // its count.
        return place.IsCell() || !GetAnswers().Has(place) ? 0 : GetAnswers().GetCellCount(place.row);
    }
};

Element& Self(void* object)
{
    // The cast is unchecked, so pass nothing but instances of the two types registered below.
    // Interface pointers such as AtkComponent* are the same address.
    return *static_cast<Element*>(object);
}

/// Texts and rules are only there to be read.
bool IsInert(Role role)
{
    return role == Role::Label || role == Role::Separator || role == Role::Panel;
}

// ---------------------------------------------------------------------- What every element answers

AtkRole GetRole(AtkObject* object)
{
    const Element& element = Self(object);
    // A divided row is a table row whatever its item says. The title row is left out and takes the
    // role of its item.
    if (element.place.row != Place::kTitles && element.GetCellCount() > 0) return ATK_ROLE_TABLE_ROW;
    const Role role = element.GetItem().role;
    const bool isPlain = role == Role::ListItem || role == Role::TreeItem;
    // A cell with a plain item role becomes a table cell, while one with a role of its own, such
    // as a check box, keeps it.
    return element.place.IsCell() && isPlain ? ATK_ROLE_TABLE_CELL : ToAtkRole(role);
}

AtkStateSet* RefElementStates(AtkObject* object)
{
    const Place place = Self(object).place;
    const Answers& answers = Self(object).GetAnswers();
    AtkStateSet* set = atk_state_set_new();
    const auto add = [set](AtkStateType state, bool on) {
        if (on) atk_state_set_add_state(set, state);
    };
    // Clients keep no copy of what is transient.
    add(ATK_STATE_TRANSIENT, true);
    add(ATK_STATE_DEFUNCT, !answers.Has(place));
    // Nothing more can be asked about a place that is gone, so its set ends with transient and
    // defunct.
    if (!answers.Has(place)) return set;

    const Item item = answers.GetItem(place);
    const wxWindow& window = *answers.GetWindow();
    const Place current = answers.GetCurrentPlace();
    const bool sensitive = window.IsEnabled() && !(item.states & (kDisabled | kGray));
    const bool selectable = place.row != Place::kTitles && !IsInert(item.role);
    for (const auto& [ours, theirs] : kAtkStates)
        add(theirs, item.states & ours);
    add(ATK_STATE_VISIBLE, true);
    // An item with an empty rectangle still counts as visible, but not as showing.
    add(ATK_STATE_SHOWING, !item.rect.IsEmpty() && window.IsShownOnScreen());
    add(ATK_STATE_SENSITIVE, sensitive);
    add(ATK_STATE_ENABLED, sensitive);
    add(ATK_STATE_SELECTABLE, selectable);
    add(ATK_STATE_FOCUSABLE, selectable);
    // Row and column must both match, so while a cell is current, the row around it does not
    // report focus.
    add(ATK_STATE_FOCUSED, window.HasFocus() && current.row == place.row && current.column == place.column);
    return set;
}

AtkAttributeSet* GetAttributes(AtkObject* object)
{
    const Item item = Self(object).GetItem();
    // A flat item gets no level. Levels count from 0 here and from 1 for clients: an expandable
    // item at level 0 reports "1", one at level 2 reports "3".
    if (item.level == 0 && !(item.states & kExpandable)) return nullptr;
    auto* level = g_new(AtkAttribute, 1);
    *level = {g_strdup("level"), g_strdup_printf("%d", item.level + 1)};
    return g_slist_append(nullptr, level);
}

const char* GetDescription(AtkObject* object)
{
    return Lend(object, "vyxjp-description", Self(object).GetAnswers().GetDescription(Self(object).place));
}

int GetIndexInParent(AtkObject* object)
{
    const Place place = Self(object).place;
    if (place.IsCell()) return place.column;
    // The title row comes after the drawn rows: with 5 rows, numbered 0 to 4, its index is 5. This
    // has to agree with the order in which the owner hands out its children.
    return place.row == Place::kTitles ? Self(object).GetAnswers().GetRowCount() : place.row;
}

void InitElementClass(void* data, void*)
{
    G_OBJECT_CLASS(data)->finalize = [](GObject* object) {
        g_object_unref(Self(object).owner);
        // ATK's class is named outright, not looked up as the parent of the object's class. The
        // cell type inherits this function, and for a cell that parent would be the element type,
        // which would lead straight back here.
        G_OBJECT_CLASS(g_type_class_peek(ATK_TYPE_OBJECT))->finalize(object);
    };
    AtkObjectClass& type = *ATK_OBJECT_CLASS(data);
    type.get_name = [](AtkObject* object) { return Lend(object, "vyxjp-name", Self(object).GetItem().text); };
    type.get_description = GetDescription;
    type.get_role = GetRole;
    type.ref_state_set = RefElementStates;
    type.get_attributes = GetAttributes;
    type.get_index_in_parent = GetIndexInParent;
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
    // The item's rectangle is relative to the owner. With the owner at (100, 50) and the item at
    // (10, 20), the answer is (110, 70); the owner's size is then overwritten by the item's. An
    // empty rectangle leaves all four values at -1.
    atk_component_get_extents(ATK_COMPONENT(Self(component).owner), x, y, width, height, coordinates);
    *x += rect.x;
    *y += rect.y;
    *width = rect.width;
    *height = rect.height;
}

void InitComponent(void* data, void*)
{
    static_cast<AtkComponentIface*>(data)->get_extents = GetExtents;
}

void InitAction(void* data, void*)
{
    AtkActionIface& action = *static_cast<AtkActionIface*>(data);
    action.get_n_actions = [](AtkAction* object) -> int { return !IsInert(Self(object).GetItem().role); };
    action.get_name = [](AtkAction*, int index) { return index == 0 ? kPressAction : nullptr; };
    action.get_localized_name = action.get_name;
    action.do_action = [](AtkAction* object, int index) -> gboolean {
        // Asking for the action count first keeps inert parts from being pressed. The result is
        // whatever Press reports.
        return index == 0 && atk_action_get_n_actions(object) > 0 &&
               Self(object).GetAnswers().Press(Self(object).place);
    };
}

// ---------------------------------------------------------------------- What cells answer besides

GPtrArray* ListElement(AtkObject* owner, Place place)
{
    // The array owns the reference that RefElement returns and drops it when freed. A missing part
    // gives an empty array, not null.
    GPtrArray* list = g_ptr_array_new_with_free_func(g_object_unref);
    if (AtkObject* element = RefElement(owner, place)) g_ptr_array_add(list, element);
    return list;
}

void InitTableCell(void* data, void*)
{
    AtkTableCellIface& cell = *static_cast<AtkTableCellIface*>(data);
    cell.get_table = [](AtkTableCell* object) { return g_object_ref(Self(object).owner); };
    cell.get_position = [](AtkTableCell* object, int* row, int* column) -> gboolean {
        *row = Self(object).place.row;
        *column = Self(object).place.column;
        return true;
    };
    cell.get_row_span = cell.get_column_span = [](AtkTableCell*) { return 1; };
    cell.get_column_header_cells = [](AtkTableCell* object) {
        return ListElement(Self(object).owner, {Place::kTitles, Self(object).place.column});
    };
    // The first cell says what its row is about.
    cell.get_row_header_cells = [](AtkTableCell* object) {
        // For row 4, column 2 the header is the element at row 4, column 0. The first cell is not
        // named as its own header; it asks for row -1 instead.
        const auto [row, column] = Self(object).place;
        return ListElement(Self(object).owner, {column > 0 ? row : -1, 0});
    };
}

// ---------------------------------------------------------------------- Types

GType RegisterElementType()
{
    const GType type =
        g_type_register_static_simple(ATK_TYPE_OBJECT, "VyxjpElement", sizeof(AtkObjectClass),
                                      InitElementClass, sizeof(Element), nullptr, GTypeFlags());
    AddInterface(type, ATK_TYPE_COMPONENT, InitComponent);
    AddInterface(type, ATK_TYPE_ACTION, InitAction);
    return type;
}

GType RegisterCellType(GType element)
{
    // No class init is needed: a derived GObject class starts as a copy of its parent's, and it
    // inherits the component and action interfaces too.
    const GType type = g_type_register_static_simple(element, "VyxjpCell", sizeof(AtkObjectClass), nullptr,
                                                     sizeof(Element), nullptr, GTypeFlags());
    AddInterface(type, ATK_TYPE_TABLE_CELL, InitTableCell);
    return type;
}

GType GetType(Place place)
{
    static const GType element = RegisterElementType();
    static const GType cell = RegisterCellType(element);
    // Title cells stay plain elements, so they do not claim a position among the table's cells.
    return place.IsCell() && place.row != Place::kTitles ? cell : element;
}
}  // namespace

AtkObject* GetElement(AtkObject* owner, Place place)
{
    Answers& answers = *Answers::Of(owner);
    if (!answers.Has(place)) return nullptr;
    if (const auto known = answers.elements.find(place); known != answers.elements.end())
        return known->second;

    // GObject allocates the element without running a C++ constructor, so the fields are filled in
    // by hand. For a cell, this also makes the element of its row, which becomes its parent.
    auto* element = static_cast<Element*>(g_object_new(GetType(place), nullptr));
    element->owner = g_object_ref(owner);
    element->place = place;
    // The present states count as told, so the first TellElementStates signals just what changes
    // after this.
    element->toldStates = element->GetItem().states;
    // Set directly: to a client the part has been there all along.
    element->object.accessible_parent = place.IsCell() ? RefElement(owner, {place.row}) : g_object_ref(owner);
    // The map keeps the reference that came with creation, and the caller merely borrows the
    // pointer.
    return answers.elements[place] = &element->object;
}

AtkObject* RefElement(AtkObject* owner, Place place)
{
    AtkObject* element = GetElement(owner, place);
    return element ? g_object_ref(element) : nullptr;
}

void TellElementStates(AtkObject* element)
{
    TellStates(element, Self(element).toldStates, Self(element).GetItem().states);
}
}  // namespace accessibility
