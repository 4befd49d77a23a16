// Each drawn widget by itself, in the window of WidgetStage.cpp.

#include "Client.h"

#include <cstring>
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

namespace
{
// Each test starts the stage program anew, finds widgets by role and name, acts on them as a
// client and at last calls Finish, which closes the dialog. What the handlers printed is then
// compared as a whole, so an action that ought to do nothing shows up if it did something.
class WidgetsForAClient : public testing::Test
{
protected:
    Node Button(const std::string& name) const { return window.Find(ATSPI_ROLE_PUSH_BUTTON, name); }
    void Press(const std::string& name) const { EXPECT_TRUE(Button(name).Press()) << name; }

    // Asks what lies on the screen at the node's centre, which ties its rectangle to the answer
    // for a point. A covered or misplaced node yields another.
    Node AtMiddleOf(const Node& node) const
    {
        const AtspiRect rect = node.Rect();
        return window.At(rect.x + rect.width / 2, rect.y + rect.height / 2);
    }

    /// What the widgets have reported.
    std::string Finish()
    {
        // OK ends the dialog, after which the program prints its last line, the count. A program
        // that ended early fails for want of it.
        Button("OK").Press();
        const std::string output = stage.Finish();
        // Searched from the end. From "sort by 2\nrows asked 37\n" the test gets back "sort by
        // 2\n" and rowsAsked is 37, as stoi stops at the line break.
        const size_t count = output.rfind(kRowsAsked);
        EXPECT_NE(count, std::string::npos);
        if (count != std::string::npos) rowsAsked = std::stoi(output.substr(count + std::strlen(kRowsAsked)));
        return output.substr(0, count);
    }

    static constexpr char kRowsAsked[] = "rows asked ";
    // Declared ahead of the window, which is looked up in the running program when it is
    // initialized.
    Program stage{{JP_WIDGET_STAGE}};
    const Node window = stage.Window("Stage");
    int rowsAsked = 0;
};
}  // namespace

TEST_F(WidgetsForAClient, ALongListIsATableWhoseRowsAreMadeOnDemand)
{
    const Node list = window.Find(ATSPI_ROLE_TABLE, "Media");
    EXPECT_EQ(list.RowCount(), 5000);
    EXPECT_EQ(list.ColumnCount(), 3);

    const Node row = list.Child(4321);
    EXPECT_EQ(row.Role(), ATSPI_ROLE_TABLE_ROW);
    EXPECT_EQ(row.Name(), "a4321, b4321, c4321");
    EXPECT_EQ(row.IndexInParent(), 4321);
    EXPECT_FALSE(row.Is(ATSPI_STATE_SHOWING));

    const Node cell = list.Cell(4321, 1);
    EXPECT_EQ(cell.Name(), "b4321");
    EXPECT_TRUE(cell == row.Child(1) && cell.Parent() == row && row.Parent() == list);
    EXPECT_EQ(cell.OwnColumnHeader().Name(), "Weight of the medium") << "whole, though its column cuts it";
    // One past the last row and one past the last column: both yield no node.
    EXPECT_FALSE(list.Cell(5000, 0) || list.Cell(0, 3));

    // Its place follows the scrolling.
    EXPECT_TRUE(row.Press());
    EXPECT_TRUE(Await([&] { return row.Is(ATSPI_STATE_SHOWING) && row.Is(ATSPI_STATE_SELECTED); }));
    EXPECT_EQ(cell.Rect().x, list.Rect().x + 100);
    EXPECT_EQ(AtMiddleOf(cell).Name(), "b4321");

    const Node title = list.ColumnHeader(2);
    EXPECT_EQ(title.Role(), ATSPI_ROLE_TABLE_COLUMN_HEADER);
    // The first two columns take 100 + 50. The titles lie above the list's own rectangle, touching
    // its top edge.
    EXPECT_EQ(title.Rect().x, list.Rect().x + 150);
    EXPECT_EQ(title.Rect().y + title.Rect().height, list.Rect().y);
    // The rows are children 0 to 4999, and the header that holds the titles comes after them.
    EXPECT_TRUE(title.Parent() == list.Child(5000));
    EXPECT_TRUE(title.Press());

    EXPECT_EQ(Finish(), "sort by 2\n");
    // Out of 5000: asking about a list must not make it go through its rows.
    EXPECT_LT(rowsAsked, 100);
}

TEST_F(WidgetsForAClient, AListAnnouncesItsSelectionAndItsCount)
{
    const Node list = window.Find(ATSPI_ROLE_TABLE, "Media");
    // Listening starts before the first action, or an early event would be lost.
    Listener listener({"object:selection-changed", "object:active-descendant-changed", "object:row-inserted",
                       "object:row-deleted", "object:state-changed:focused"});
    EXPECT_TRUE(list.Focus());
    EXPECT_TRUE(listener.Hears("object:state-changed:focused: Media"));
    EXPECT_TRUE(list.Child(1).Press());
    EXPECT_TRUE(listener.Hears("object:active-descendant-changed: a1, b1, c1"));
    EXPECT_TRUE(list.Child(1).Is(ATSPI_STATE_FOCUSED));

    Press("Select two");
    EXPECT_TRUE(listener.Hears("object:selection-changed: Media"));
    // Row 1 was selected by the press above, and the button adds rows 2 and 4 without clearing it.
    EXPECT_THAT(list.Selected(), ElementsAre("a1, b1, c1", "a2, b2, c2", "a4, b4, c4"));

    Press("Grow");
    EXPECT_TRUE(listener.Hears("object:row-inserted: Media"));
    // The first new row and how many there are.
    EXPECT_EQ(listener.details, std::pair(5000, 10));

    // The last of 5010 rows, kept while the list shrinks to 3. What is left of it has no name, and
    // pressing it must not reach another row.
    const Node last = list.Child(5009);
    Press("Shrink");
    EXPECT_TRUE(listener.Hears("object:row-deleted: Media"));
    // Rows 3 to 5009 go, which is 5010 - 3 = 5007.
    EXPECT_EQ(listener.details, std::pair(3, 5007));
    EXPECT_EQ(last.Name(), "");
    last.Press();
    EXPECT_EQ(Finish(), "");
}

TEST_F(WidgetsForAClient, AnElementLivesAsLongAsItsWindow)
{
    const Node list = window.Find(ATSPI_ROLE_TABLE, "Media");
    const Node cell = list.Cell(2, 1);
    // The bus forgets a row after fifteen seconds unless its list holds it, and sweeps when another is asked.
    EXPECT_FALSE(Await([&] { return cell.Name() != "b2" || !list.Cell(3, 0); }, 18));

    Press("Replace");
    // A list that is gone answers with no rows or with a number below zero.
    EXPECT_TRUE(Await([&] { return list.RowCount() <= 0; }));
    const Node other = window.Find(ATSPI_ROLE_TABLE, "Media");
    EXPECT_EQ(other.RowCount(), 7);
    EXPECT_FALSE(other.Cell(2, 1) == cell) << "though the list has the same id";
    EXPECT_EQ(cell.Name(), "");
    cell.Press();
    EXPECT_EQ(Finish(), "");
}

TEST_F(WidgetsForAClient, AGroupedListIsATreeThatFolds)
{
    const Node tree = window.Find(ATSPI_ROLE_TREE_TABLE, "Settings");
    const Node paper = tree.Row("Paper");
    const Node weight = tree.Row("Weight");
    EXPECT_TRUE(paper.Is(ATSPI_STATE_EXPANDABLE) && paper.Is(ATSPI_STATE_EXPANDED));
    EXPECT_FALSE(weight.Is(ATSPI_STATE_EXPANDABLE));
    // The two levels are strings, "1" and "2", put together.
    EXPECT_EQ(paper.Attribute("level") + weight.Attribute("level"), "12");
    EXPECT_EQ(AtMiddleOf(weight).Name(), "Weight");

    Listener listener({"object:state-changed:expanded", "object:selection-changed"});
    Press("Select last");
    EXPECT_TRUE(listener.Hears("object:selection-changed: Settings"));
    EXPECT_THAT(tree.Selected(), ElementsAre("Staple"));

    EXPECT_TRUE(paper.Press());
    EXPECT_TRUE(listener.Hears("object:state-changed:expanded: Paper"));
    // 0 tells that the state ended, so the row folded.
    EXPECT_EQ(listener.details.first, 0);
    // Size and Weight are hidden, leaving Paper, Finish and Staple.
    EXPECT_EQ(tree.RowCount(), 3);
    EXPECT_EQ(weight.Name(), "Staple") << "it stands for the third row, whatever is there";
    // The selection stays with the entry while its row moves from 4 to 2.
    EXPECT_THAT(tree.Selected(), ElementsAre("Staple"));
    EXPECT_EQ(Finish(), "");
}

TEST_F(WidgetsForAClient, AFirstDescriptionIsTold)
{
    const Node tree = window.Find(ATSPI_ROLE_TREE_TABLE, "Settings");
    // Without this first question the later answer could be fetched fresh and would prove nothing
    // about the event.
    EXPECT_EQ(tree.Description(), "") << "the client remembers this";
    Listener listener({"object:property-change:accessible-description"});
    Press("Explain");
    EXPECT_TRUE(listener.Hears("object:property-change:accessible-description: Settings"));
    EXPECT_EQ(tree.Description(), "For the whole job");
    EXPECT_EQ(Finish(), "");
}

TEST_F(WidgetsForAClient, ADropDownIsAComboBoxWithAList)
{
    const Node fold = window.Find(ATSPI_ROLE_COMBO_BOX, "Fold");
    EXPECT_EQ(fold.Value(), "None");
    EXPECT_EQ(fold.Description(), "How sheets are folded");
    // The line stands before Heading, so it takes the place of child 2.
    EXPECT_EQ(fold.Child(2).Role(), ATSPI_ROLE_SEPARATOR);
    EXPECT_FALSE(fold.Row("Heading").Is(ATSPI_STATE_SENSITIVE));
    // Neither the line nor the heading may be chosen. The single line of output at the end proves
    // that these presses did nothing.
    fold.Child(2).Press();
    fold.Row("Heading").Press();
    EXPECT_TRUE(fold.Row("None").Is(ATSPI_STATE_SENSITIVE));
    EXPECT_EQ(fold.Row("None").Description(), "");
    // Being gray does not keep it from being chosen, as the press further down shows.
    EXPECT_FALSE(fold.Row("Half").Is(ATSPI_STATE_SENSITIVE)) << "it is gray";
    EXPECT_EQ(fold.Row("Half").Description(), "Conflict");

    Listener listener({"object:state-changed:expanded", "object:selection-changed"});
    const Node cancelled = stage.OpenedBy(fold);
    EXPECT_TRUE(listener.Hears("object:state-changed:expanded: Fold"));
    EXPECT_EQ(cancelled.Find(ATSPI_ROLE_LIST, "Fold").Value(), "None");
    // The open list has the mouse.
    Press("Black & white");
    // The second press closes the list without a choice. The button pressed meanwhile reports
    // nothing.
    EXPECT_TRUE(fold.Press());
    EXPECT_TRUE(Await([&] { return !fold.Is(ATSPI_STATE_EXPANDED); }));

    EXPECT_TRUE(stage.OpenedBy(fold).Find(ATSPI_ROLE_LIST, "Fold").Row("Half").Press());
    EXPECT_TRUE(Await([&] { return fold.Value() == "Half"; }));

    Press("Disable");
    EXPECT_TRUE(Await([&] { return !fold.Is(ATSPI_STATE_SENSITIVE); }));
    // A disabled drop-down must not take this choice either, so no second line follows.
    fold.Row("None").Press();
    EXPECT_EQ(Finish(), "fold Half\n");
}

TEST_F(WidgetsForAClient, ARefreshThatChangesNothingIsSilent)
{
    const Node fold = window.Find(ATSPI_ROLE_COMBO_BOX, "Fold");
    EXPECT_EQ(fold.Value(), "None");
    EXPECT_GT(window.Find(ATSPI_ROLE_TREE_TABLE, "Settings").RowCount(), 0);
    Listener listener({"object:selection-changed"});
    Press("Refresh");
    // Serves as a marker: its event is sure to come, and if none was passed over before it,
    // Refresh sent none.
    Press("Select last");
    EXPECT_TRUE(listener.Hears("object:selection-changed: Settings"));
    EXPECT_EQ(listener.passedOver, 0);
    EXPECT_EQ(Finish(), "");
}

TEST_F(WidgetsForAClient, WhatTheKeysDoIsAnnounced)
{
    const Node fold = window.Find(ATSPI_ROLE_COMBO_BOX, "Fold");
    Listener listener({"object:state-changed:focused", "object:active-descendant-changed"});
    EXPECT_TRUE(fold.Focus() && listener.Hears("object:state-changed:focused: Fold"));

    const Node list = stage.OpenedBy(fold).Find(ATSPI_ROLE_LIST);
    // The open list has the same name as the drop-down, so the event alone would not tell them
    // apart.
    EXPECT_TRUE(listener.Hears("object:state-changed:focused: Fold") && list.Is(ATSPI_STATE_FOCUSED));
    PressKey(Key::Down);
    EXPECT_TRUE(listener.Hears("object:active-descendant-changed: Half"));
    PressKey(Key::Return);
    EXPECT_TRUE(Await([&] { return fold.Value() == "Half" && fold.Is(ATSPI_STATE_FOCUSED); }));
    // Disable is the button created right after the drop-down, so it is next in the tab order.
    PressKey(Key::Tab);
    EXPECT_TRUE(listener.Hears("object:state-changed:focused: Disable"));
    EXPECT_EQ(Finish(), "fold Half\n");
}

TEST_F(WidgetsForAClient, ANumberIsReadAnnouncedAndEntered)
{
    const Node copies = window.Find(ATSPI_ROLE_SPIN_BUTTON, "Copies");
    EXPECT_EQ(copies.Value(), "4");
    EXPECT_EQ(copies.Number(), 4);
    Listener listener({"object:property-change:accessible-value"});
    Press("More");
    EXPECT_TRUE(listener.Hears("object:property-change:accessible-value: Copies"));
    EXPECT_EQ(copies.Number(), 5);
    EXPECT_TRUE(copies.Enter(17));
    EXPECT_TRUE(Await([&] { return copies.Value() == "17"; }));

    const Node minute = window.Find(ATSPI_ROLE_SPIN_BUTTON, "Minute");
    EXPECT_EQ(minute.Number(), 20);
    EXPECT_EQ(minute.Label(), "") << "the colon before it is no label";
    EXPECT_EQ(Finish(), "");
}

TEST_F(WidgetsForAClient, WhatIsDisabledWithItsPanelIsToldSo)
{
    const Node copies = window.Find(ATSPI_ROLE_SPIN_BUTTON, "Copies");
    // Each round ends with a press that flips the state: enabled at first, then disabled, then
    // enabled again.
    for (const bool enabled : {true, false, true}) {
        // The client asks once, and then relies on what it hears.
        EXPECT_TRUE(Await([&] { return copies.Is(ATSPI_STATE_SENSITIVE) == enabled; }));
        EXPECT_EQ(copies.Is(ATSPI_STATE_ENABLED), enabled);
        Press("Lock");
    }
    EXPECT_EQ(Finish(), "");
}

TEST_F(WidgetsForAClient, ATextIsReadLineByLine)
{
    Listener listener({"object:state-changed:focused", "object:active-descendant-changed"});
    const Node text = window.Find(ATSPI_ROLE_LIST, "Chosen");
    EXPECT_TRUE(text.Focus() && listener.Hears("object:state-changed:focused: Chosen"));
    // The rule between these lines is skipped, and the tab after the colon is read as a space.
    for (const char* line : {"Binding", "Edge: Left"}) {
        PressKey(Key::Down);
        EXPECT_TRUE(listener.Hears(std::string("object:active-descendant-changed: ") + line));
    }
    EXPECT_EQ(Finish(), "");
}

TEST_F(WidgetsForAClient, ADateIsPicked)
{
    Listener listener({"object:selection-changed"});
    const Node date = window.Find(ATSPI_ROLE_COMBO_BOX, "Date");
    EXPECT_EQ(date.Label(), "");
    EXPECT_THAT(date.Value(), HasSubstr("15"));
    const Node calendar = stage.OpenedBy(date);
    const Node days = calendar.Find(ATSPI_ROLE_CALENDAR, "June 2030");
    // The names of the seven weekdays and the thirty days of June.
    EXPECT_EQ(days.ChildCount(), 7 + 30);
    EXPECT_EQ(days.Value(), "15");
    EXPECT_EQ(days.Row("15").Description(), "Sat, June 2030");
    EXPECT_EQ(days.Child(0).Role(), ATSPI_ROLE_LABEL) << "the name of a weekday";

    const Node next = calendar.Find(ATSPI_ROLE_PUSH_BUTTON, "Next Month");
    EXPECT_FALSE(next.Is(ATSPI_STATE_EXPANDABLE));
    EXPECT_TRUE(next.Press());
    EXPECT_TRUE(Await([&] { return days.Name() == "July 2030"; }));
    // June has no such day, so finding it also shows that the rows follow the month.
    EXPECT_TRUE(days.Row("31").Press());
    EXPECT_TRUE(listener.Hears("object:selection-changed: Date"));
    EXPECT_THAT(date.Value(), HasSubstr("31"));
    EXPECT_EQ(Finish(), "date 2030-07-31\n");
}

TEST_F(WidgetsForAClient, PicturesHaveRolesAndOnlyEnabledOnesArePressed)
{
    EXPECT_EQ(AtMiddleOf(window.Find(ATSPI_ROLE_IMAGE, "Sheet")).Name(), "Sheet");
    Press("Black & white");
    // It is disabled, so the result of the press is not checked; the output tells that it had no
    // effect.
    window.Find(ATSPI_ROLE_CHECK_BOX, "Lock").Press();

    const Node arrow = window.Find(ATSPI_ROLE_TOGGLE_BUTTON, "Details");
    EXPECT_TRUE(arrow.Is(ATSPI_STATE_EXPANDABLE) && !arrow.Is(ATSPI_STATE_EXPANDED));
    Listener listener({"object:state-changed:expanded"});
    EXPECT_TRUE(arrow.Press());
    EXPECT_TRUE(listener.Hears("object:state-changed:expanded: Details"));
    EXPECT_TRUE(arrow.Is(ATSPI_STATE_EXPANDED));
    EXPECT_EQ(Finish(), "painted\n");
}

TEST_F(WidgetsForAClient, NothingIsPressedBehindAMessage)
{
    const Node message = stage.OpenedBy(Button("Ask"));
    EXPECT_EQ(message.Name(), "Question");
    message.Find(ATSPI_ROLE_LABEL, "Is this read?");
    EXPECT_EQ(message.Description(), "Is this read?") << "it is spoken when the message opens";
    // The press itself is accepted, as Press demands, but the button behind the message must not
    // act on it.
    Press("Black & white");
    window.Find(ATSPI_ROLE_COMBO_BOX, "Fold").Row("Half").Press();
    Close(message, "No");
    EXPECT_EQ(Finish(), "");
}

TEST_F(WidgetsForAClient, EveryChildLeadsBackToItsParent)
{
    // Fifty children of a node are enough, as the long list has over 5000.
    for (const Node& node : window.Shown())
        for (int i = 0, count = std::min(node.ChildCount(), 50); i < count; ++i) {
            const Node child = node.Child(i);
            EXPECT_TRUE(child.Parent() == node) << child.Name() << " in " << node.Name();
        }
    EXPECT_EQ(Finish(), "");
}
