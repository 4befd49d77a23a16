#include "Client.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace
{
std::string Take(char* text)
{
    const std::string copy = text ? text : "";
    g_free(text);
    return copy;
}
}  // namespace

bool Eventually(const std::function<bool()>& condition, int seconds)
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
    return m_object ? std::max(atspi_accessible_get_child_count(m_object.get(), nullptr), 0) : 0;
}

Node Node::Child(int index) const
{
    return Node(m_object ? atspi_accessible_get_child_at_index(m_object.get(), index, nullptr) : nullptr);
}

std::string Node::Value() const
{
    if (!m_object) return "";
    if (g_autoptr(GObject) text = G_OBJECT(atspi_accessible_get_text_iface(m_object.get())))
        return Take(atspi_text_get_text(ATSPI_TEXT(text), 0, -1, nullptr));
    g_autoptr(GObject) selection = G_OBJECT(atspi_accessible_get_selection_iface(m_object.get()));
    return selection ? Node(atspi_selection_get_selected_child(ATSPI_SELECTION(selection), 0, nullptr)).Name()
                     : "";
}

bool Node::Press() const
{
    g_autoptr(GObject) action =
        m_object ? G_OBJECT(atspi_accessible_get_action_iface(m_object.get())) : nullptr;
    return action && atspi_action_do_action(ATSPI_ACTION(action), 0, nullptr);
}

bool Node::Focus() const
{
    g_autoptr(GObject) component =
        m_object ? G_OBJECT(atspi_accessible_get_component_iface(m_object.get())) : nullptr;
    return component && atspi_component_grab_focus(ATSPI_COMPONENT(component), nullptr);
}

std::vector<Node> Node::Shown() const
{
    // What is scrolled out of sight is visible, though not showing.
    if (!Is(ATSPI_STATE_VISIBLE)) return {};
    std::vector<Node> nodes = {*this};
    for (int i = 0, count = Is(ATSPI_STATE_MANAGES_DESCENDANTS) ? 0 : ChildCount(); i < count; ++i)
        for (Node& node : Child(i).Shown())
            nodes.push_back(std::move(node));
    return nodes;
}

Node Node::Find(AtspiRole role, const std::string& name) const
{
    Node found;
    const auto search = [&] {
        for (const Node& node : Shown())
            if (node.Role() == role && (name.empty() || node.Name() == name)) return bool(found = node);
        return false;
    };
    EXPECT_TRUE(m_object && Eventually(search)) << "no " << Take(atspi_role_get_name(role)) << " " << name;
    return found;
}

Node Node::Row(const std::string& text) const
{
    for (int i = 0, count = ChildCount(); i < count; ++i)
        if (Node row = Child(i); row.Name().rfind(text, 0) == 0) return row;
    ADD_FAILURE() << Name() << " has no row " << text;
    return Node();
}

// ---------------------------------------------------------------------- HostProgram

HostProgram::HostProgram(std::vector<std::string> arguments)
{
    atspi_init();
    atspi_set_timeout(30000, 30000);
    std::vector<const char*> words = {JP_HOST_PROGRAM};
    for (const std::string& argument : arguments)
        words.push_back(argument.c_str());
    words.push_back(nullptr);

    g_autoptr(GSubprocessLauncher) launcher = g_subprocess_launcher_new(
        GSubprocessFlags(G_SUBPROCESS_FLAGS_STDOUT_PIPE | G_SUBPROCESS_FLAGS_STDERR_PIPE));
    for (const char* variable : {"HOME", "TMPDIR", "VROK_WORK", "XDG_CACHE_HOME", "XDG_CONFIG_HOME",
                                 "XDG_DATA_HOME", "XDG_STATE_HOME"})
        g_subprocess_launcher_setenv(launcher, variable, m_home.path.c_str(), true);
    g_subprocess_launcher_unsetenv(launcher, "NO_AT_BRIDGE");
    m_process = g_subprocess_launcher_spawnv(launcher, words.data(), nullptr);
}

HostProgram::~HostProgram()
{
    g_subprocess_force_exit(m_process);
    g_subprocess_wait(m_process, nullptr, nullptr);
    g_object_unref(m_process);
}

Node HostProgram::Window(const std::string& title) const
{
    Node found;
    const auto search = [&] {
        const Node desktop(atspi_get_desktop(0));
        for (int i = 0; i < desktop.ChildCount(); ++i) {
            const Node program = desktop.Child(i);
            for (int j = 0; j < program.ChildCount(); ++j)
                if (Node window = program.Child(j); window.Name() == title && window.Is(ATSPI_STATE_SHOWING))
                    return bool(found = window);
        }
        return false;
    };
    EXPECT_TRUE(Eventually(search)) << "no window " << title;
    return found;
}

std::string HostProgram::Finish()
{
    if (!Eventually([this] { return !g_subprocess_get_identifier(m_process); }))
        g_subprocess_force_exit(m_process);
    char* output = nullptr;
    char* errors = nullptr;
    g_subprocess_communicate_utf8(m_process, nullptr, nullptr, &output, &errors, nullptr);
    EXPECT_TRUE(g_subprocess_get_successful(m_process));
    std::istringstream lines(Take(errors));
    // A debug build names what is not built yet.
    for (std::string line; std::getline(lines, line);)
        EXPECT_EQ(line.rfind("pending: ", 0), 0u) << line;
    return Take(output);
}

// ---------------------------------------------------------------------- Listener

Listener::Listener(std::vector<const char*> kinds) : m_kinds(std::move(kinds))
{
    const auto record = [](AtspiEvent* event, void* self) {
        const bool names = G_VALUE_HOLDS_OBJECT(&event->any_data);
        void* subject = names ? g_value_get_object(&event->any_data) : event->source;
        if (subject)
            static_cast<Listener*>(self)->m_events.emplace_back(
                event->type, Node(ATSPI_ACCESSIBLE(g_object_ref(subject))));
        g_boxed_free(ATSPI_TYPE_EVENT, event);
    };
    m_listener = atspi_event_listener_new(record, this, nullptr);
    for (const char* kind : m_kinds)
        atspi_event_listener_register(m_listener, kind, nullptr);
}

Listener::~Listener()
{
    for (const char* kind : m_kinds)
        atspi_event_listener_deregister(m_listener, kind, nullptr);
    g_object_unref(m_listener);
}

bool Listener::Hears(const std::string& event)
{
    return Eventually(
        [&] {
            const auto events = std::exchange(m_events, {});
            return std::any_of(events.begin(), events.end(), [&](const auto& heard) {
                return heard.first + ": " + heard.second.Name() == event;
            });
        },
        10);
}
