// A client of the accessibility bus, and the programs that it reads.
#pragma once

#include "tests/Scratch.h"

#include <atspi/atspi.h>
#include <functional>
#include <gio/gio.h>
#include <memory>
#include <optional>
#include <string>
#include <vector>

/// Handles the bus until the condition holds; false when the time is up.
[[nodiscard]] bool Await(const std::function<bool()>& condition, int seconds = 30);

/// An object on the bus, or none. One that has gone answers nothing.
class Node
{
public:
    /// Takes the reference.
    explicit Node(AtspiAccessible* object = nullptr);
    explicit operator bool() const { return m_object != nullptr; }
    bool operator==(const Node& other) const { return m_object.get() == other.m_object.get(); }

    std::string Name() const;
    std::string Description() const;
    AtspiRole Role() const;
    bool Is(AtspiStateType state) const;
    std::string Attribute(const char* name) const;
    /// The text that is said to stand beside it, in place of its name.
    std::string Label() const;
    /// The text of a field, or the selected entry of a drop-down.
    std::string Value() const;
    /// Of a number field; none when it offers no number.
    std::optional<double> Number() const;
    bool Enter(double number) const;
    /// It offers rows or a selection, though it may have none.
    bool HasRows() const;
    /// The names of the selected rows.
    std::vector<std::string> Selected() const;

    Node Parent() const;
    int IndexInParent() const;
    int ChildCount() const;
    Node Child(int index) const;

    // In screen coordinates.
    AtspiRect Rect() const;
    /// The innermost object within it at the point, which may be itself.
    Node At(int x, int y) const;

    // Of a table.
    int RowCount() const;
    int ColumnCount() const;
    Node Cell(int row, int column) const;
    Node ColumnHeader(int column) const;
    /// Of a cell.
    Node OwnColumnHeader() const;

    /// False only when it has no action: the bus confirms a press before the program sees it. The program
    /// handles presses in their order.
    bool Press() const;
    bool Focus() const;
    bool Type(const std::string& text) const;

    /// It and all that is on the screen within it; not the rows of lists.
    std::vector<Node> Shown() const;
    /// Waits for it. An empty name stands for any.
    Node Find(AtspiRole role, const std::string& name = {}) const;
    /// The row of a list, bar or drop-down whose text begins so.
    Node Row(const std::string& text) const;

private:
    /// Calls a function of one of the object's interfaces; a default result when the object lacks that.
    template <typename Interface, typename Call>
    auto Ask(Interface* (*getInterface)(AtspiAccessible*), Call call) const;

    std::shared_ptr<AtspiAccessible> m_object;
};

/// It has a home of its own, and the server that a SampleServer has prepared.
class Program
{
public:
    explicit Program(const std::vector<std::string>& words);
    ~Program();

    /// Those on the screen, the oldest first.
    std::vector<Node> Windows() const;
    /// Waits for it; none when it does not come.
    Node Window(const std::string& title = "Job Properties") const;
    /// Does something that opens a dialog or a pop-up, and waits for that.
    Node OpenedBy(const Node& pressed) const;
    /// Waits for its end, and expects it to be a good and quiet one. What it has printed.
    std::string Finish();

private:
    Scratch m_home;
    GSubprocess* m_process;
};

/// By the symbols of X.
enum class Key { Return = 0xFF0D, Escape = 0xFF1B, Down = 0xFF54, Tab = 0xFF09 };
void PressKey(Key key);

/// Presses the button, and waits until the window has gone.
void Close(const Node& window, const std::string& button);
void ChooseGroup(const Node& window, const std::string& group);

/// Lists the events of some kinds as "kind: name of the object".
class Listener
{
public:
    explicit Listener(std::vector<const char*> kinds);
    ~Listener();
    /// Forgets that event and all before it.
    [[nodiscard]] bool Hears(const std::string& event);

    /// The two numbers that came with the event heard last.
    std::pair<int, int> details;
    /// How many others had come before it.
    int passedOver = 0;

private:
    struct Event {
        std::string kind;
        Node subject;
        std::pair<int, int> details;
    };

    std::vector<const char*> m_kinds;
    std::vector<Event> m_events;
    AtspiEventListener* m_listener;
};
