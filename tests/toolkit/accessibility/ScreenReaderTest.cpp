// Work that is done through a client alone, in the windows of the host program.

#include "Client.h"
#include "SourceDir.h"
#include "tests/SampleServer.h"
#include "tests/ThickCard.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace
{
// Each test gets a server of its own, which outlives the Program that the test creates as a local
// variable.
class ScreenReader : public testing::Test
{
protected:
    SampleServer server;
};
}  // namespace

TEST_F(ScreenReader, ChangesASettingAndAnswersAConflict)
{
    Program host({JP_HOST_PROGRAM, "--job", "102"});
    const Node window = host.Window();
    ChooseGroup(window, "Media");
    const Node type = window.Find(ATSPI_ROLE_COMBO_BOX, "Media type");
    EXPECT_EQ(type.Value(), "Plain");

    const Node conflict = host.OpenedBy(type.Row("Transparency"));
    EXPECT_EQ(conflict.Name(), "Conflict");
    EXPECT_EQ(conflict.Role(), ATSPI_ROLE_DIALOG);
    // The description has to name both sides of the conflict, as it is what a client reads out
    // when the dialog opens.
    EXPECT_THAT(conflict.Description(), AllOf(HasSubstr("Media type Transparency"), HasSubstr("Staple Off")));
    // What lies behind the conflict does not answer.
    window.Find(ATSPI_ROLE_PUSH_BUTTON, "Cancel").Press();
    // Accepts the conflict's answer: the paper stays Transparency and stapling goes off, as the
    // output at the end shows.
    Close(conflict, "OK");

    // That the window still changes its page proves that the Cancel above was ignored.
    ChooseGroup(window, "Summary");
    const Node table = window.Find(ATSPI_ROLE_TABLE);
    const int folded = table.RowCount();
    // Presses the cell and not its row; either must unfold the group.
    EXPECT_TRUE(table.Row("Media").Child(0).Press());
    EXPECT_TRUE(Await([&] { return table.RowCount() > folded; }));
    const Node row = table.Row("Media type");
    EXPECT_THAT(row.Name(), HasSubstr("Transparency"));
    EXPECT_EQ(row.Child(1).Name(), "Transparency");

    // The row is still held while the window goes.
    window.Find(ATSPI_ROLE_PUSH_BUTTON, "OK").Press();
    EXPECT_THAT(host.Finish(), AllOf(HasSubstr("QZMediaType=Transparency"), HasSubstr("QZStapler=False")));
    // The program has ended, so the row has no action left and the press must fail rather than
    // hang or crash.
    EXPECT_FALSE(row.Press());
}

TEST_F(ScreenReader, HearsChangesAndCannotPressWhatIsDisabled)
{
    Program host({JP_HOST_PROGRAM, "--as", "virtual-printer"});
    const Node window = host.Window();
    // Has to exist before the first action whose event is expected.
    Listener listener({"object:state-changed:focused", "object:state-changed:checked",
                       "object:selection-changed", "object:active-descendant-changed"});
    ChooseGroup(window, "Finishing");
    // Hears also drops whatever came before the event, so the calls must follow the order in which
    // the events occur.
    EXPECT_TRUE(listener.Hears("object:active-descendant-changed: Finishing"));

    const Node staple = window.Find(ATSPI_ROLE_COMBO_BOX, "Staple");
    EXPECT_TRUE(staple.Focus());
    EXPECT_TRUE(listener.Hears("object:state-changed:focused: Staple"));
    // Chooses the third entry directly, without opening the list.
    EXPECT_TRUE(staple.Child(2).Press());
    EXPECT_TRUE(listener.Hears("object:selection-changed: Staple"));
    EXPECT_EQ(staple.Value(), staple.Child(2).Name());

    const Node lock = window.Find(ATSPI_ROLE_CHECK_BOX, "Staple: This value is unlocked.");
    EXPECT_TRUE(lock.Press());
    // The name of the lock tells its state, so it is found as "unlocked" but heard as "locked".
    EXPECT_TRUE(listener.Hears("object:state-changed:checked: Staple: This value is locked."));

    // There are no pads to count while no pads are made.
    const Node cover = window.Find(ATSPI_ROLE_CHECK_BOX, "Offset the pads");
    EXPECT_FALSE(cover.Is(ATSPI_STATE_SENSITIVE));
    // The result is not tested, since the bus confirms a press before the program sees it. Whether
    // it had an effect shows in the output, where the setting must not appear.
    cover.Press();
    window.Find(ATSPI_ROLE_PUSH_BUTTON, "OK").Press();
    EXPECT_THAT(host.Finish(), AllOf(HasSubstr("locked=QZStapler"), Not(HasSubstr("QZOffsetPad=True"))));
}

TEST_F(ScreenReader, TellsTheChosenPictureFromTheOthers)
{
    Program host({JP_HOST_PROGRAM});
    const Node window = host.Window();
    ChooseGroup(window, "Layout");
    EXPECT_TRUE(window.Find(ATSPI_ROLE_COMBO_BOX, "Pages per Sheet").Row("4").Press());
    const Node order = window.Find(ATSPI_ROLE_PANEL, "Page Order");
    const Node rows = order.Find(ATSPI_ROLE_RADIO_BUTTON, "Left Horizontal");
    const Node columns = order.Find(ATSPI_ROLE_RADIO_BUTTON, "Left Vertical");
    // The pictures are enabled only after the program has handled the choice of four pages.
    EXPECT_TRUE(Await([&] { return columns.Is(ATSPI_STATE_SENSITIVE); }));
    EXPECT_TRUE(rows.Is(ATSPI_STATE_CHECKED) && !columns.Is(ATSPI_STATE_CHECKED));
    EXPECT_TRUE(columns.Press() && Await([&] { return columns.Is(ATSPI_STATE_CHECKED); }));
    // Needs no waiting of its own: when one picture is checked, the other must already be
    // unchecked.
    EXPECT_FALSE(rows.Is(ATSPI_STATE_CHECKED));
    window.Find(ATSPI_ROLE_PUSH_BUTTON, "Cancel").Press();
    EXPECT_EQ(host.Finish(), "");
}

TEST_F(ScreenReader, EditsOneOfTwoJobsInTheSummary)
{
    Program host({JP_HOST_PROGRAM, "--job", "101", "--job", "102"});
    const Node window = host.Window();
    ChooseGroup(window, "Summary");
    const Node table = window.Find(ATSPI_ROLE_TABLE);
    const int folded = table.RowCount();
    // The table takes the focus first, because the focus is expected back on the edited cell once
    // the editor has closed.
    EXPECT_TRUE(table.Focus() && table.Row("Media").Press());
    EXPECT_TRUE(Await([&] { return table.RowCount() > folded; }));

    // Cell 0 names the setting, cell 1 belongs to job 101 and cell 2 to job 102.
    const Node cell = table.Row("Copies").Child(2);
    // The headers must differ, or a client could not tell whose value it is about to edit.
    EXPECT_NE(cell.OwnColumnHeader().Name(), table.ColumnHeader(1).Name());
    const std::string before = cell.Name();
    const Node editor = host.OpenedBy(cell);
    const Node copies = editor.Find(ATSPI_ROLE_SPIN_BUTTON, "Copies");
    EXPECT_EQ(copies.Value(), before);
    EXPECT_TRUE(copies.Type("17"));
    PressKey(Key::Return);
    // Waits for both, as the new value and the closing of the editor may arrive in either order.
    EXPECT_TRUE(Await([&] { return cell.Name() == "17" && !editor.Is(ATSPI_STATE_SHOWING); }));
    EXPECT_TRUE(Await([&] { return cell.Is(ATSPI_STATE_FOCUSED); }));

    window.Find(ATSPI_ROLE_PUSH_BUTTON, "OK").Press();
    // The server is asked only after the program has ended, when the change has been sent.
    host.Finish();
    EXPECT_EQ(server.JobAttribute("102", "num copies"), "17");
    EXPECT_NE(server.JobAttribute("101", "num copies"), "17");
}

TEST_F(ScreenReader, ReadsTheJobView)
{
    Program host({JP_HOST_PROGRAM, "--as", "driver"});
    const Node window = host.Window();
    ChooseGroup(window, "Media");
    const Node arrow = window.Find(ATSPI_ROLE_TOGGLE_BUTTON, "Job View: Media");
    EXPECT_TRUE(arrow.Press() && Await([&] { return arrow.Is(ATSPI_STATE_EXPANDED); }));

    std::string rows;
    // Shown leaves out the rows of lists, so the first row of each table is asked for explicitly.
    for (const Node& node : window.Shown())
        if (node.Role() == ATSPI_ROLE_TABLE) rows += node.Child(0).Name() + "\n";
    EXPECT_THAT(rows, HasSubstr("Plain"));
    window.Find(ATSPI_ROLE_PUSH_BUTTON, "Cancel").Press();
    EXPECT_EQ(host.Finish(), "");
}

TEST_F(ScreenReader, SortsACatalogOfThousandsAndChoosesFromIt)
{
    constexpr int kMedia = 5000;
    // A real entry serves as the pattern, so that the copies have all other values that the
    // catalog expects.
    auto entry = nlohmann::json::parse(*server.Get("catalog.json", "/entries/0"));
    auto entries = nlohmann::json::array();
    // The ids run from 10001 to 15000. All have five digits, so sorting the names as text gives
    // the order of the numbers.
    for (int id = 10001; id <= 10000 + kMedia; ++id) {
        entry["id"] = id;
        entry["name"] = entry["values"]["DescriptiveName"] = "Stock " + std::to_string(id);
        entries.push_back(entry);
    }
    server.Set("catalog.json", "/entries", entries.dump());

    Program host({JP_HOST_PROGRAM});
    const Node window = host.Window();
    ChooseGroup(window, "Media");
    const Node catalog = host.OpenedBy(window.Find(ATSPI_ROLE_PUSH_BUTTON, "Select..."));
    const Node list = catalog.Find(ATSPI_ROLE_TABLE, catalog.Name());
    // Stops here on a mismatch, since the rows below are addressed by this count.
    ASSERT_EQ(list.RowCount(), kMedia);
    EXPECT_FALSE(catalog.Find(ATSPI_ROLE_PUSH_BUTTON, "OK").Is(ATSPI_STATE_SENSITIVE))
        << "nothing is chosen yet";

    // Row 4999, counted from 0, which holds id 15000 before the sorting.
    const Node last = list.Child(kMedia - 1);
    EXPECT_THAT(last.Name(), AllOf(HasSubstr("Stock 15000, "), HasSubstr("Plain")));
    const Node name = last.Row("Stock");
    const Node title = name.OwnColumnHeader();
    EXPECT_EQ(title.Name(), "Name");
    Listener listener({"object:visible-data-changed"});
    // An event alone doesn't tell that it is sorted: the catalog also sends one when it opens.
    EXPECT_TRUE(title.Press() && Await([&] { return name.Name() == "Stock 10001"; }));
    EXPECT_TRUE(listener.Hears("object:visible-data-changed: " + catalog.Name()));

    // The last place now holds medium 10001, the id expected in the output.
    EXPECT_TRUE(last.Press());
    EXPECT_TRUE(Await([&] { return last.Is(ATSPI_STATE_SELECTED); }));
    Close(catalog, "OK");
    EXPECT_EQ(last.Name(), "") << "it was held while its dialog went";
    window.Find(ATSPI_ROLE_PUSH_BUTTON, "OK").Press();
    EXPECT_THAT(host.Finish(), HasSubstr("QZPCMID=10001"));
}

TEST_F(ScreenReader, IsToldWhichMediaOfTheCatalogConflict)
{
    ThickenCard(server);
    // The value is given as JSON, which is why the text carries its own quotes.
    server.Set("jobs.json", "/101/attributes/QZDuplex", R"("TopTop")");
    Program host({JP_HOST_PROGRAM});
    const Node window = host.Window();
    ChooseGroup(window, "Media");
    const Node catalog = host.OpenedBy(window.Find(ATSPI_ROLE_PUSH_BUTTON, "Select..."));
    const Node list = catalog.Find(ATSPI_ROLE_TABLE, catalog.Name());
    // A medium without a conflict must have no description; otherwise the word "Conflict" would
    // tell nothing.
    EXPECT_EQ(list.Row("Copy 80, A3").Description(), "");
    EXPECT_EQ(list.Row("Cover card 250, A4").Description(), "Conflict");
}

TEST_F(ScreenReader, IsNotMissedWhereThereIsNoBus)
{
    // On a display of its own, since ours tells where the bus is.
    const std::string script = R"(
        "$0" --as virtual-printer 2>&1 &
        xdotool search --sync --onlyvisible --name '^Job Properties$' windowfocus --sync >/dev/null
        while kill -0 $! 2>/dev/null; do xdotool key Escape; sleep 0.2; done
        wait $!)";
    // Holds the configuration file, and so must last until both programs have ended.
    const Scratch folder;
    // Names no directories of services, so this bus cannot start the accessibility bus on request.
    const std::string bare =
        folder.Write("bus.conf", R"(<busconfig><type>session</type><listen>unix:tmpdir=/tmp</listen>
        <policy context="default"><allow send_destination="*"/><allow receive_sender="*"/><allow own="*"/></policy>
        </busconfig>)");
    const std::vector<std::string> desktops[] = {
        {"env", "DBUS_SESSION_BUS_ADDRESS=disabled:"},
        // A session on which nobody offers the accessibility bus.
        {"dbus-run-session", "--config-file", bare, "--"},
    };
    // A copy, since the words are extended at both ends.
    for (std::vector<std::string> words : desktops) {
        words.insert(words.end(),
                     {JP_SOURCE_DIR "/tests/virtual_display", "sh", "-c", script, JP_HOST_PROGRAM});
        // Only what the host prints is of interest.
        words.insert(words.begin(), {"sh", "-c", "\"$@\" 2>/dev/null", "sh"});
        // Runs from the outside in: a shell that drops the errors of the tools, the desktop, the
        // virtual display, and the script with the host. Nothing may be printed, and Finish also
        // expects a good end.
        EXPECT_EQ(Program(words).Finish(), "") << testing::PrintToString(words);
    }
}
