// A client of the accessibility bus, and the host program that it reads.
#pragma once

#include "tests/Scratch.h"

#include <atspi/atspi.h>
#include <functional>
#include <gio/gio.h>
#include <memory>
#include <string>
#include <vector>

/// Handles the bus until the condition holds; false when the time is up.
[[nodiscard]] bool Eventually(const std::function<bool()>& condition, int seconds = 30);

/// An object on the bus, or none. One that has gone answers nothing.
class Node
{
public:
    /// Takes the reference.
    explicit Node(AtspiAccessible* object = nullptr);
    explicit operator bool() const { return m_object != nullptr; }

    std::string Name() const;
    AtspiRole Role() const;
    bool Is(AtspiStateType state) const;
    int ChildCount() const;
    Node Child(int index) const;
    /// The text of a field, or the selected entry of a drop-down.
    std::string Value() const;
    bool Press() const;
    bool Focus() const;

    /// It and all that is on the screen within it; not the rows of lists.
    std::vector<Node> Shown() const;
    /// Waits for it. An empty name stands for any.
    Node Find(AtspiRole role, const std::string& name = {}) const;
    /// The row of a list, bar or drop-down whose text begins so.
    Node Row(const std::string& text) const;

private:
    std::shared_ptr<AtspiAccessible> m_object;
};

class HostProgram
{
public:
    explicit HostProgram(std::vector<std::string> arguments = {});
    ~HostProgram();

    /// Waits for it; none when it does not come.
    Node Window(const std::string& title = "Job Properties") const;
    /// Waits for its end, and expects it to be a good and quiet one. What it has printed.
    std::string Finish();

private:
    Scratch m_home;
    GSubprocess* m_process;
};

/// Lists the events of some kinds as "kind: name of the object".
class Listener
{
public:
    explicit Listener(std::vector<const char*> kinds);
    ~Listener();
    [[nodiscard]] bool Hears(const std::string& event);

private:
    std::vector<const char*> m_kinds;
    std::vector<std::pair<std::string, Node>> m_events;
    AtspiEventListener* m_listener;
};
