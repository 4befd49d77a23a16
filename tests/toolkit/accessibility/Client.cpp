/*
 * Starts a program and works it through the AT-SPI accessibility tree, as a user of assistive
 * technology would. Program launches the process and finds its windows as Node objects; from there
 * a test searches, reads and presses. An empty Node answers with empty values instead of crashing,
 * so a failed search is reported once and the test runs on. Whatever needs time goes through
 * Await, which also runs the main context that delivers events to Listener. A Program has to exist
 * first, since its constructor sets up the display connection and AT-SPI.
 */
#include "Client.h"

#include <algorithm>
#include <gtest/gtest.h>

// Last, because of its macros.
#include <X11/Xlib.h>

namespace
{
// Copies a text that the caller owns and frees the original; null becomes an empty string.
std::string Take(char* text)
{
    const std::string copy = text ? text : "";
    g_free(text);
    return copy;
}
}  // namespace

// Tries the condition about every 10 ms until it holds or the time is up, and at least once even
// for 0 seconds. Pending events are handled before each try, so the condition sees what a listener
// has just recorded.
bool Await(const std::function<bool()>& condition, int seconds)
{
    const gint64 end = g_get_monotonic_time() + seconds * G_TIME_SPAN_SECOND;
    do {
        while (g_main_context_iteration(nullptr, false)) {
        }
        if (condition()) return true;
        g_usleep(10000);
    } while (g_get_monotonic_time() < end);
    return false;
}

// ---------------------------------------------------------------------- Node

Node::Node(AtspiAccessible* object)
{
    // Takes over the caller's reference without adding one, so a borrowed object must be
    // referenced first. For null nothing is stored, as the deleter would otherwise be called with
    // it.
    if (object) m_object.reset(object, g_object_unref);
}

std::string Node::Name() const
{
    return m_object ? Take(atspi_accessible_get_name(m_object.get(), nullptr)) : "";
}

AtspiRole Node::Role() const
{
    return m_object ? atspi_accessible_get_role(m_object.get(), nullptr) : ATSPI_ROLE_INVALID;
}

bool Node::Is(AtspiStateType state) const
{
    if (!m_object) return false;
    g_autoptr(GObject) states = G_OBJECT(atspi_accessible_get_state_set(m_object.get()));
    return atspi_state_set_contains(ATSPI_STATE_SET(states), state);
}

int Node::ChildCount() const
{
    // A failed call reports -1, which becomes 0 so that loops over the children simply do not run.
    return m_object ? std::max(atspi_accessible_get_child_count(m_object.get(), nullptr), 0) : 0;
}

Node Node::Child(int index) const
{
    return Node(m_object ? atspi_accessible_get_child_at_index(m_object.get(), index, nullptr) : nullptr);
}

// Gets an interface of the object, hands it to the call and releases it afterwards. Without an
// object or such an interface, the result is the empty value of the call's type: false, 0, an
// empty text or an empty Node.
template <typename Interface, typename Call>
auto Node::Ask(Interface* (*getInterface)(AtspiAccessible*), Call call) const
{
    const std::unique_ptr<Interface, void (*)(void*)> interface(
        m_object ? getInterface(m_object.get()) : nullptr, g_object_unref);
    return interface ? call(interface.get()) : decltype(call(interface.get()))();
}

std::string Node::Description() const
{
    return m_object ? Take(atspi_accessible_get_description(m_object.get(), nullptr)) : "";
}

std::string Node::Attribute(const char* name) const
{
    g_autoptr(GHashTable) all = m_object ? atspi_accessible_get_attributes(m_object.get(), nullptr) : nullptr;
    const void* value = all ? g_hash_table_lookup(all, name) : nullptr;
    // The text belongs to the table, and it is copied into the result before the table is
    // released.
    return value ? static_cast<const char*>(value) : "";
}

// Joins the names of the objects that label this one, taking the first target of each such
// relation.
std::string Node::Label() const
{
    g_autoptr(GArray) relations =
        m_object ? atspi_accessible_get_relation_set(m_object.get(), nullptr) : nullptr;
    std::string label;
    for (guint i = 0; relations && i < relations->len; ++i) {
        g_autoptr(GObject) relation = g_array_index(relations, GObject*, i);
        if (atspi_relation_get_relation_type(ATSPI_RELATION(relation)) == ATSPI_RELATION_LABELLED_BY)
            label += Node(atspi_relation_get_target(ATSPI_RELATION(relation), 0)).Name();
    }
    return label;
}

// An object without a value gives nullopt, which tells it from one whose value is 0.
std::optional<double> Node::Number() const
{
    return Ask(atspi_accessible_get_value_iface, [](AtspiValue* value) {
        return std::optional(atspi_value_get_current_value(value, nullptr));
    });
}

bool Node::Enter(double number) const
{
    return Ask(atspi_accessible_get_value_iface, [number](AtspiValue* value) {
        return atspi_value_set_current_value(value, number, nullptr) != 0;
    });
}

// Either interface will do. The calls only return true, so what counts is whether the interface
// exists.
bool Node::HasRows() const
{
    return Ask(atspi_accessible_get_table_iface, [](AtspiTable*) { return true; }) ||
           Ask(atspi_accessible_get_selection_iface, [](AtspiSelection*) { return true; });
}

// The first selected entry goes before the text. Without a selection it is the whole text, -1
// standing for its end.
std::string Node::Value() const
{
    const std::vector<std::string> selected = Selected();
    if (!selected.empty()) return selected.front();
    return Ask(atspi_accessible_get_text_iface,
               [](AtspiText* text) { return Take(atspi_text_get_text(text, 0, -1, nullptr)); });
}

std::vector<std::string> Node::Selected() const
{
    return Ask(atspi_accessible_get_selection_iface, [](AtspiSelection* selection) {
        std::vector<std::string> names;
        for (int i = 0, count = atspi_selection_get_n_selected_children(selection, nullptr); i < count; ++i)
            names.push_back(Node(atspi_selection_get_selected_child(selection, i, nullptr)).Name());
        return names;
    });
}

Node Node::Parent() const
{
    return Node(m_object ? atspi_accessible_get_parent(m_object.get(), nullptr) : nullptr);
}

int Node::IndexInParent() const
{
    return m_object ? atspi_accessible_get_index_in_parent(m_object.get(), nullptr) : -1;
}

AtspiRect Node::Rect() const
{
    return Ask(atspi_accessible_get_component_iface, [](AtspiComponent* component) {
        g_autofree AtspiRect* rect = atspi_component_get_extents(component, ATSPI_COORD_TYPE_SCREEN, nullptr);
        return rect ? *rect : AtspiRect();
    });
}

// Descends from child to child at the point, in screen coordinates, until an object names none
// there; that one is the answer.
Node Node::At(int x, int y) const
{
    const Node child = Ask(atspi_accessible_get_component_iface, [&](AtspiComponent* component) {
        return Node(
            atspi_component_get_accessible_at_point(component, x, y, ATSPI_COORD_TYPE_SCREEN, nullptr));
    });
    return child ? child.At(x, y) : *this;
}

int Node::RowCount() const
{
    return Ask(atspi_accessible_get_table_iface,
               [](AtspiTable* table) { return atspi_table_get_n_rows(table, nullptr); });
}

int Node::ColumnCount() const
{
    return Ask(atspi_accessible_get_table_iface,
               [](AtspiTable* table) { return atspi_table_get_n_columns(table, nullptr); });
}

Node Node::Cell(int row, int column) const
{
    return Ask(atspi_accessible_get_table_iface, [&](AtspiTable* table) {
        return Node(atspi_table_get_accessible_at(table, row, column, nullptr));
    });
}

Node Node::ColumnHeader(int column) const
{
    return Ask(atspi_accessible_get_table_iface, [&](AtspiTable* table) {
        return Node(atspi_table_get_column_header(table, column, nullptr));
    });
}

Node Node::OwnColumnHeader() const
{
    return Ask(atspi_accessible_get_table_cell, [](AtspiTableCell* cell) {
        g_autoptr(GPtrArray) headers = atspi_table_cell_get_column_header_cells(cell, nullptr);
        // Answers only if there is exactly one header. The element is borrowed from the array, so
        // it gets a reference for the Node to take over.
        return Node(headers && headers->len == 1 ? ATSPI_ACCESSIBLE(g_object_ref(headers->pdata[0]))
                                                 : nullptr);
    });
}

// Performs the first action of the object; false if it has none.
bool Node::Press() const
{
    return Ask(atspi_accessible_get_action_iface,
               [](AtspiAction* action) { return atspi_action_do_action(action, 0, nullptr); });
}

bool Node::Focus() const
{
    return Ask(atspi_accessible_get_component_iface,
               [](AtspiComponent* component) { return atspi_component_grab_focus(component, nullptr); });
}

bool Node::Type(const std::string& text) const
{
    return Ask(atspi_accessible_get_editable_text_iface, [&](AtspiEditableText* field) {
        return atspi_editable_text_set_text_contents(field, text.c_str(), nullptr);
    });
}

// Lists this object and then its descendants, depth first. An object that is not visible is left
// out with everything below it.
std::vector<Node> Node::Shown() const
{
    // What is scrolled out of sight is visible, though not showing.
    if (!Is(ATSPI_STATE_VISIBLE)) return {};
    std::vector<Node> nodes = {*this};
    // An object that manages its descendants may have a great many, so its children are not
    // listed. Reach them with Row, Child or Cell.
    for (int i = 0, count = Is(ATSPI_STATE_MANAGES_DESCENDANTS) ? 0 : ChildCount(); i < count; ++i)
        for (Node& node : Child(i).Shown())
            nodes.push_back(std::move(node));
    return nodes;
}

Node Node::Find(AtspiRole role, const std::string& name) const
{
    Node found;
    // Walks the tree anew at each try, because it may change meanwhile. An empty name accepts the
    // first object of the role.
    const auto search = [&] {
        for (const Node& node : Shown())
            if (node.Role() == role && (name.empty() || node.Name() == name)) return bool(found = node);
        return false;
    };
    // An empty Node fails at once without waiting. The failure does not end the test; the caller
    // gets an empty Node.
    EXPECT_TRUE(m_object && Await(search)) << "no " << Take(atspi_role_get_name(role)) << " " << name;
    return found;
}

Node Node::Row(const std::string& text) const
{
    std::string others;
    for (int i = 0, count = ChildCount(); i < count; ++i) {
        const Node row = Child(i);
        const std::string name = row.Name();
        // The beginning of the name is enough, and the first match wins: "Tray" finds "Tray1".
        // Unlike Find, this does not wait for a row to appear.
        if (name.rfind(text, 0) == 0) return row;
        others += "\n" + name;
    }
    ADD_FAILURE() << Name() << " has no row " << text << " among:" << others;
    return Node();
}

// ---------------------------------------------------------------------- Program

Program::Program(const std::vector<std::string>& words)
{
    // The display resets whenever its last client leaves, and turns away whoever comes meanwhile.
    static const Display* const display = XOpenDisplay(nullptr);
    EXPECT_TRUE(display);
    atspi_init();
    // In milliseconds: a call may take 30 seconds, and so may a program that is just starting.
    atspi_set_timeout(30000, 30000);
    std::vector<const char*> arguments;
    for (const std::string& word : words)
        arguments.push_back(word.c_str());
    // The list must end with null. Its pointers belong to the words, which outlive the launch.
    arguments.push_back(nullptr);

    g_autoptr(GSubprocessLauncher) launcher = g_subprocess_launcher_new(
        GSubprocessFlags(G_SUBPROCESS_FLAGS_STDOUT_PIPE | G_SUBPROCESS_FLAGS_STDERR_PIPE));
    for (const char* variable :
         {"HOME", "TMPDIR", "XDG_CACHE_HOME", "XDG_CONFIG_HOME", "XDG_DATA_HOME", "XDG_STATE_HOME"})
        g_subprocess_launcher_setenv(launcher, variable, m_home.path.c_str(), true);
    // With this variable set, GTK would not connect to the accessibility bus and no window could
    // be found.
    g_subprocess_launcher_unsetenv(launcher, "NO_AT_BRIDGE");
    m_process = g_subprocess_launcher_spawnv(launcher, arguments.data(), nullptr);
}

Program::~Program()
{
    g_subprocess_force_exit(m_process);
    // Waits for the end of the process, so it no longer uses its home directory when that member
    // is destroyed after this body.
    g_subprocess_wait(m_process, nullptr, nullptr);
    g_object_unref(m_process);
}

// Collects the showing windows of every program on the desktop, not just of the one started here.
std::vector<Node> Program::Windows() const
{
    std::vector<Node> windows;
    const Node desktop(atspi_get_desktop(0));
    for (int i = 0; i < desktop.ChildCount(); ++i) {
        const Node program = desktop.Child(i);
        for (int j = 0; j < program.ChildCount(); ++j)
            if (Node window = program.Child(j); window.Is(ATSPI_STATE_SHOWING)) windows.push_back(window);
    }
    return windows;
}

Node Program::Window(const std::string& title) const
{
    Node found;
    const auto search = [&] {
        for (const Node& window : Windows())
            if (window.Name() == title) return bool(found = window);
        return false;
    };
    EXPECT_TRUE(Await(search)) << "no window " << title;
    return found;
}

Node Program::OpenedBy(const Node& pressed) const
{
    // Windows and name are read before the press: the press may open the window at once, and the
    // pressed object may vanish with it.
    const std::vector<Node> before = Windows();
    const std::string name = pressed.Name();
    Node opened;
    const auto search = [&] {
        for (const Node& window : Windows())
            if (!std::count(before.begin(), before.end(), window)) return bool(opened = window);
        return false;
    };
    EXPECT_TRUE(pressed.Press() && Await(search)) << name << " opens nothing";
    return opened;
}

// Waits until the program ends by itself, so it must have been told to close before. Success and
// an empty error output are expected; what it printed is returned.
std::string Program::Finish()
{
    char* output = nullptr;
    char* errors = nullptr;
    g_subprocess_communicate_utf8(m_process, nullptr, nullptr, &output, &errors, nullptr);
    EXPECT_TRUE(g_subprocess_get_successful(m_process));
    EXPECT_EQ(Take(errors), "");
    return Take(output);
}

void PressKey(Key key)
{
    // The key is given as a keysym, not as a key code. No window is named, so it goes to whatever
    // has the keyboard focus.
    EXPECT_TRUE(atspi_generate_keyboard_event(static_cast<long>(key), nullptr, ATSPI_KEY_SYM, nullptr));
}

void Close(const Node& window, const std::string& button)
{
    EXPECT_TRUE(window.Find(ATSPI_ROLE_PUSH_BUTTON, button).Press()) << button;
    EXPECT_TRUE(Await([&] { return !window.Is(ATSPI_STATE_SHOWING); })) << window.Name() << " stays open";
}

void ChooseGroup(const Node& window, const std::string& group)
{
    const Node bar = window.Find(ATSPI_ROLE_PAGE_TAB_LIST);
    EXPECT_TRUE(bar.Row(group).Press());
    // Row accepts the beginning of a name, but here it must be equal. "Pa" would press a tab
    // "Paper" and then wait in vain.
    EXPECT_TRUE(Await([&] { return bar.Value() == group; })) << group;
}

// ---------------------------------------------------------------------- Listener

Listener::Listener(std::vector<const char*> kinds) : m_kinds(std::move(kinds))
{
    const auto record = [](AtspiEvent* event, void* self) {
        // If the event carries an object, that is its subject; otherwise it is the source that
        // sent it.
        const bool names = G_VALUE_HOLDS_OBJECT(&event->any_data);
        void* subject = names ? g_value_get_object(&event->any_data) : event->source;
        if (subject)
            static_cast<Listener*>(self)->m_events.push_back({event->type,
                                                              Node(ATSPI_ACCESSIBLE(g_object_ref(subject))),
                                                              {event->detail1, event->detail2}});
        // The callback owns the event. The subject has its own reference by now and outlives it.
        g_boxed_free(ATSPI_TYPE_EVENT, event);
    };
    // The address of this object is handed to the callback, so the object must stay where it is
    // while registered.
    m_listener = atspi_event_listener_new(record, this, nullptr);
    for (const char* kind : m_kinds)
        atspi_event_listener_register(m_listener, kind, nullptr);
}

Listener::~Listener()
{
    // Every kind is deregistered before the listener goes, so no event is recorded into a
    // destroyed object. The kinds are bare pointers and must stay valid until here.
    for (const char* kind : m_kinds)
        atspi_event_listener_deregister(m_listener, kind, nullptr);
    g_object_unref(m_listener);
}

// Takes events in the order they came until one reads "kind: name" as asked. Those before it are
// dropped and counted, so calls must follow the order of the events.
bool Listener::Hears(const std::string& event)
{
    passedOver = 0;
    // Asking for a name lets more events in.
    const auto search = [&] {
        while (!m_events.empty()) {
            // Copied and removed before its name is asked for, since that may append to the list
            // and move its elements.
            const Event heard = m_events.front();
            m_events.erase(m_events.begin());
            details = heard.details;
            if (heard.kind + ": " + heard.subject.Name() == event) return true;
            ++passedOver;
        }
        return false;
    };
    return Await(search, 20);
}
