// A client goes through all pages and dialogs, and finds that it can tell what everything is.

#include "Client.h"
#include "tests/SampleServer.h"

#include <gmock/gmock.h>
#include <regex>
#include <set>

using testing::AnyOf;
using testing::IsSupersetOf;
using testing::Not;

namespace
{
/// These lead to other programs, to dialogs of the desktop, or only to the server.
const std::set<std::string> kLeadingElsewhere = {"Print Summary...",           "Picker...",
                                                 "Check for driver update...", "Edit Impose Template...",
                                                 "Edit Workflow...",           "Update..."};

/// The fields that have no label of their own: the eye knows them by their neighbors.
const std::set<std::string> kUnlabelled = {"Hour",
                                           "Minute",
                                           "Second",
                                           "AM/PM",
                                           "Position of the slip sheets",
                                           "Counted in",
                                           "Cover Content",
                                           "Color set",
                                           "Binding",
                                           "Go To",
                                           "Gutter",
                                           "Finish Height",
                                           "Finish Width",
                                           "Body shift from the spine",
                                           "Body shift along the spine",
                                           "Cover shift from the spine",
                                           "Cover shift along the spine"};

// An empty value is accepted for the fields named here, since ExpectValues skips them.
const std::set<std::string> kEmptyAtFirst = {"Presets"};

/// An object, and what it answered.
struct Seen {
    Node node;
    // The name as it was when the view was taken, though the node itself stays live. ExploreSteps
    // needs the old names to see that a page has changed.
    std::string name;
    AtspiRole role;
};
using View = std::vector<Seen>;

// Keeps the order of Shown(), on which ExpectReadable relies when it names the object before a
// faulty one.
View Look(const Node& window)
{
    View view;
    for (const Node& node : window.Shown())
        view.push_back({node, node.Name(), node.Role()});
    return view;
}

// Roles that show what was entered or chosen but not what it is for, so that a label has to say
// it.
bool IsField(AtspiRole role)
{
    return testing::Value(role, AnyOf(ATSPI_ROLE_COMBO_BOX, ATSPI_ROLE_SPIN_BUTTON, ATSPI_ROLE_TEXT,
                                      ATSPI_ROLE_PASSWORD_TEXT, ATSPI_ROLE_SLIDER));
}

/// Without the blanks, line breaks and colons that labels get.
std::string Letters(const std::string& text)
{
    static const std::regex kOthers(R"([\s:])");
    return std::regex_replace(text, kOthers, "");
}

// Compares without blanks and colons, so a label "Media type:" and the name "Media type" both
// become "Mediatype". The label may be a part of a longer name, or may begin with the name and go
// on. An empty name would match the start of any label, so ExpectReadable tests for that
// separately.
bool IsWrittenIn(const View& view, const std::string& name)
{
    return std::any_of(view.begin(), view.end(), [letters = Letters(name)](const Seen& seen) {
        const bool showsName =
            testing::Value(seen.role, AnyOf(ATSPI_ROLE_LABEL, ATSPI_ROLE_CHECK_BOX, ATSPI_ROLE_RADIO_BUTTON));
        // Check boxes and radio buttons count as well, because their text can stand beside a field
        // in place of a label. An empty label must not count, since an empty string is found in
        // every name.
        const std::string label = showsName ? Letters(seen.name) : "";
        return !label.empty() && (letters.find(label) != std::string::npos || label.find(letters) == 0);
    });
}

// Reports with EXPECT throughout, so that one bad object does not hide those after it.
void ExpectReadable(const View& view)
{
    // Internal keywords must not be read out: an asterisk at the start with a letter, digit or
    // underscore behind it, or a word that begins with QZ, or with FP and another capital.
    // "QZStapler" is caught, "FPx" is not.
    static const std::regex kKeyword(R"(^\*\w|\bQZ|\bFP[A-Z])");
    // The text of a lock has to begin with its setting, as in "Staple: This value is unlocked.";
    // without that, nobody could tell the locks apart.
    static const std::regex kNamelessLock("^This value ");
    std::string before;
    for (const auto& [node, name, role] : view) {
        SCOPED_TRACE("role " + std::to_string(role) + " \"" + name + "\" after \"" + before + "\"");
        // Set only after the trace above has been built, which therefore names the previous object
        // that had a name.
        if (!name.empty()) before = name;
        EXPECT_FALSE(std::regex_search(name, kKeyword));
        EXPECT_FALSE(std::regex_search(name, kNamelessLock));
        EXPECT_TRUE(role != ATSPI_ROLE_PANEL || !node.HasRows());
        // Panels hand the focus on to what is in them.
        const bool isPanel = role == ATSPI_ROLE_PANEL || role == ATSPI_ROLE_SCROLL_PANE;
        // An empty panel that takes the focus is not skipped, and then fails for its role in the
        // next check.
        if (!node.Is(ATSPI_STATE_FOCUSABLE) || (isPanel && node.ChildCount() > 0)) continue;
        EXPECT_THAT(role, Not(AnyOf(ATSPI_ROLE_UNKNOWN, ATSPI_ROLE_PANEL, ATSPI_ROLE_FILLER)));
        EXPECT_NE(name, "");
        EXPECT_NE(node.Parent().Name(), name) << "it is spoken twice";
        // Fields in kUnlabelled are let off both checks below, but they still need a name and a
        // fitting role.
        if (IsField(role) && !kUnlabelled.count(name)) {
            EXPECT_TRUE(IsWrittenIn(view, name)) << "no label says so";
            EXPECT_EQ(node.Label(), "") << "it is spoken in place of the name";
        }
    }
}

// Text fields are left out, as they may rightly be empty. So are disabled fields.
void ExpectValues(const View& view)
{
    for (const auto& [node, name, role] : view) {
        const bool hasValue = role == ATSPI_ROLE_COMBO_BOX || role == ATSPI_ROLE_SPIN_BUTTON;
        if (!hasValue || kEmptyAtFirst.count(name) || !node.Is(ATSPI_STATE_SENSITIVE)) continue;
        EXPECT_NE(node.Value(), "") << name;
    }
}

// A test calls Start, explores pages or dialogs, and calls Finish. Explore reads a window and
// hands what promises a dialog to TryOpening; from there ExploreDialog and ExploreSteps lead back
// to Explore for the new window. This recursion ends because m_tried lets TryOpening open each
// name just once. What was reached is gathered in titles, so that a test can tell a thorough walk
// from one that found nothing.
class EveryWindow : public testing::Test
{
protected:
    // May be called again after Finish: emplace replaces the ended program, and window then
    // belongs to the new one. The titles and the names already tried are kept.
    void Start(std::vector<std::string> arguments)
    {
        arguments.insert(arguments.begin(), JP_HOST_PROGRAM);
        host.emplace(arguments);
        window = host->Window();
    }

    void Finish()
    {
        // After Cancel the program must print nothing, whatever the exploring has touched.
        window.Find(ATSPI_ROLE_PUSH_BUTTON, "Cancel").Press();
        EXPECT_EQ(host->Finish(), "");
    }

    /// With all that folds unfolded.
    View Read(const Node& top)
    {
        View view = Look(top);
        // Unfolding puts more objects on the screen, so the view is taken anew afterwards. There
        // is one round only: a fold that first appears within another is read but not opened.
        bool unfolded = false;
        for (const Seen& seen : view) {
            const Node& node = seen.node;
            // One that is already expanded has to be skipped, because a press would fold it again.
            if (seen.role != ATSPI_ROLE_TOGGLE_BUTTON || !node.Is(ATSPI_STATE_EXPANDABLE) ||
                node.Is(ATSPI_STATE_EXPANDED) || !node.Is(ATSPI_STATE_SENSITIVE))
                continue;
            EXPECT_TRUE(node.Press() && Await([&] { return node.Is(ATSPI_STATE_EXPANDED); })) << seen.name;
            unfolded = true;
        }
        if (unfolded) view = Look(top);
        ExpectReadable(view);
        ExpectValues(view);
        return view;
    }

    /// Reads it and the dialogs that it promises, by the buttons and entries that were not tried before.
    View Explore(const Node& top)
    {
        // The view is taken before any dialog opens. Its nodes can still be pressed later, since
        // ExploreDialog closes each dialog before the next one is tried.
        const View view = Read(top);
        for (const Seen& seen : view) {
            if (seen.role == ATSPI_ROLE_PUSH_BUTTON) TryOpening(seen.node, seen.name);
            // Commands stand at the ends of a list.
            const int count = seen.role == ATSPI_ROLE_COMBO_BOX ? seen.node.RowCount() : 0;
            // The set drops duplicates, and the condition drops what is out of range. Ten rows
            // give 0, 8 and 9; two give 0 and 1; one gives 0; with no rows nothing is tried.
            for (const int row : std::set<int>{0, count - 2, count - 1})
                if (row >= 0 && row < count) TryOpening(seen.node.Child(row), seen.node.Child(row).Name());
        }
        return view;
    }

    void TryOpening(const Node& node, const std::string& name)
    {
        if (!testing::Value(name, testing::EndsWith("...")) || kLeadingElsewhere.count(name)) return;
        // The order matters: the name is recorded only if the node is enabled, so one that is
        // disabled here can still be tried on another page. Since names alone are compared, a
        // second button with the same text is passed over even when it opens something else.
        if (node.Is(ATSPI_STATE_SENSITIVE) && m_tried.insert(name).second) ExploreDialog(node);
    }

    void ExploreDialog(const Node& opener)
    {
        const Node dialog = host->OpenedBy(opener);
        // Leaves only this function, and the test goes on with the next button.
        ASSERT_TRUE(dialog);
        SCOPED_TRACE(dialog.Name());
        titles.insert(dialog.Name());
        const View view = ExploreSteps(dialog);
        // In order of preference: Cancel comes first and OK last, so that a dialog is left without
        // taking over changes where it offers that. The buttons are looked up in the view of the
        // last step, which is the one on the screen.
        for (const char* button : {"Cancel", "Close", "No", "OK"})
            for (const Seen& seen : view)
                if (seen.role == ATSPI_ROLE_PUSH_BUTTON && seen.name == button) return Close(dialog, button);
        FAIL() << "nothing closes it";
    }

    /// Of a wizard; any other dialog has one.
    View ExploreSteps(const Node& dialog)
    {
        View view = Explore(dialog);
        const auto isNext = [](const Seen& seen) {
            return seen.role == ATSPI_ROLE_PUSH_BUTTON && seen.name == "Next >";
        };
        // Ends at the first page that shows no "Next >". The search has to start again each time,
        // because the iterator belongs to the view that is replaced below.
        for (auto next = std::find_if(view.begin(), view.end(), isNext); next != view.end();
             next = std::find_if(view.begin(), view.end(), isNext)) {
            const auto isSame = [](const Seen& a, const Seen& b) { return a.name == b.name; };
            // A press returns before the program has handled it, so this waits until the names
            // differ in number, order or text from those of the old page. Reading at once could
            // give the old page again.
            EXPECT_TRUE(next->node.Press() && Await([&] {
                            const View now = Look(dialog);
                            return !std::equal(now.begin(), now.end(), view.begin(), view.end(), isSame);
                        }));
            view = Explore(dialog);
        }
        return view;
    }

    void ExploreGroup(const std::string& group)
    {
        SCOPED_TRACE(group);
        ChooseGroup(window, group);
        titles.insert(group);
        Explore(window);
    }

    void ExploreAllGroups()
    {
        const Node bar = window.Find(ATSPI_ROLE_PAGE_TAB_LIST);
        // With an empty bar the loop below would do nothing and the test would pass.
        ASSERT_GT(bar.ChildCount(), 8);
        for (int i = 0; i < bar.ChildCount(); ++i)
            if (const Node tab = bar.Child(i); tab.Role() == ATSPI_ROLE_PAGE_TAB) ExploreGroup(tab.Name());
    }

    // Declared before the program, and therefore destroyed after it: the program never outlives
    // its server.
    SampleServer server;
    std::optional<Program> host;
    Node window;
    /// Of the pages and dialogs that were read.
    std::set<std::string> titles;

private:
    // Lasts for one test, including the programs that it starts one after the other.
    std::set<std::string> m_tried;
};
}  // namespace

TEST_F(EveryWindow, OfAnApplication)
{
    // Has to come before Start, so that the program finds the job with these attributes when it
    // opens it.
    server.Patch("jobs.json", R"({"101": {"attributes": {"pdl": "postscript", "QZUseMaster": "formU1",
        "QZEnhancedTJ": "True", "QZUseSPDMediaMapping": "True", "QZUseSPDOutputMapping": "True"}}})");
    Start({});
    ExploreAllGroups();
    // Shows that the walk did get to these dialogs; others may have been read too.
    EXPECT_THAT(titles, IsSupersetOf({"Custom Paper Size", "Customize Quick Access", "Define Mapping",
                                      "Paper Catalog", "Preview", "Set Page Device"}));
    Finish();
}

TEST_F(EveryWindow, OfADriver)
{
    Start({"--as", "driver"});
    ExploreAllGroups();
    EXPECT_THAT(titles, IsSupersetOf({"Add Watermark", "Save Preset", "Printer", "Tools", "About"}));
    Finish();
}

TEST_F(EveryWindow, OfTheCustomizationTool)
{
    Start({"--as", "customization"});
    ExploreAllGroups();
    Finish();
}

TEST_F(EveryWindow, OfBooklets)
{
    server.Patch("jobs.json", R"({"104": {"attributes": {"QZRIPBooklet": "Speed"}}})");
    for (const char* job : {"104", "105", "106"}) {
        Start({"--job", job});
        ExploreGroup("Layout");
        Finish();
    }
    // Asked once at the end, since titles gathers over the three programs. A dialog already opened
    // for one job is not opened again for the next.
    EXPECT_THAT(titles, IsSupersetOf({"Trim Angles", "Booklet Maker"}));
}

TEST_F(EveryWindow, OfOtherPrinters)
{
    const std::pair<const char*, std::vector<std::string>> pages[] = {
        {"201", {"Layout", "Finishing"}},
        {"203", {"Media"}},
        {"204", {"Color", "Specialty Colors"}},
    };
    for (const auto& [job, groups] : pages) {
        Start({"--server", "sample-studio", "--job", job});
        for (const std::string& group : groups)
            ExploreGroup(group);
        Finish();
    }
}

TEST_F(EveryWindow, OfSeveralJobsWithAConflict)
{
    Start({"--job", "101", "--job", "102"});
    ExploreGroup("Summary");
    ChooseGroup(window, "Media");
    // Called directly, because the entry does not end in "..." and TryOpening would ignore it.
    // Choosing it is what brings up the conflict.
    ExploreDialog(window.Find(ATSPI_ROLE_COMBO_BOX, "Media type").Row("Transparency"));
    EXPECT_THAT(titles, testing::Contains("Conflict"));
    Finish();
}

TEST_F(EveryWindow, OfTheSummarysEditors)
{
    Start({});
    ChooseGroup(window, "Summary");
    const Node table = window.Find(ATSPI_ROLE_TABLE);
    // The count before unfolding, to recognize when the rows of the group have been added. Looking
    // for them earlier could miss them.
    const int folded = table.RowCount();
    EXPECT_TRUE(table.Row("Media").Press() && Await([&] { return table.RowCount() > folded; }));
    for (const char* setting : {"Copies", "Media type", "Weight"}) {
        SCOPED_TRACE(setting);
        // The second cell of a row holds the value, and pressing it opens an editor in place.
        const Node editor = host->OpenedBy(table.Row(setting).Child(1));
        // Reads without exploring, so no entry of the editor is chosen, and it must itself show
        // the name of the setting.
        EXPECT_TRUE(IsWrittenIn(Read(editor), setting));
        PressKey(Key::Escape);
        // The next editor is opened only when this one has left the screen.
        EXPECT_TRUE(Await([&] { return !editor.Is(ATSPI_STATE_SHOWING); }));
    }
    Finish();
}

TEST_F(EveryWindow, OfTheColorSettings)
{
    Start({});
    ChooseGroup(window, "Summary");
    const Node table = window.Find(ATSPI_ROLE_TABLE);
    const int folded = table.RowCount();
    EXPECT_TRUE(table.Row("Color").Press() && Await([&] { return table.RowCount() > folded; }));
    ExploreDialog(table.Row("RGB source").Child(1));
    EXPECT_THAT(titles, testing::Contains("Advanced Edit"));
    Finish();
}

TEST_F(EveryWindow, OfMappings)
{
    server.Patch("jobs.json", R"({"101": {"attributes": {"pdl": "postscript", "QZUseSPDMediaMapping": "True",
        "QZUseSPDOutputMapping": "True"}}})");
    Start({});
    // Tells the first dialog, which gets a row and a failed OK, from the second. The increment
    // below comes after the comparison, so the later test for 1 means the same first dialog.
    int dialogs = 0;
    for (const char* group : {"Media", "Finishing"}) {
        ChooseGroup(window, group);
        for (const Seen& seen : Read(window)) {
            // Picked out by hand, since Explore would open just one of the buttons that share this
            // name.
            if (seen.role != ATSPI_ROLE_PUSH_BUTTON || seen.name != "Settings...") continue;
            if (!seen.node.Is(ATSPI_STATE_SENSITIVE)) continue;
            const Node dialog = host->OpenedBy(seen.node);
            // The table of media is empty at first.
            if (dialogs++ == 0) dialog.Find(ATSPI_ROLE_PUSH_BUTTON, "Add").Press();
            // Only waits: the fields of a row have to be there before the dialog is read.
            dialog.Find(ATSPI_ROLE_COMBO_BOX);
            Read(dialog);
            if (dialogs == 1) {
                // The new row says nothing yet, and that is read out.
                dialog.Find(ATSPI_ROLE_PUSH_BUTTON, "OK").Press();
                dialog.Find(ATSPI_ROLE_NOTIFICATION);
            }
            // The dialog is still open here, because OK was refused with the notification.
            Close(dialog, "Cancel");
        }
    }
    // Without the count, the test would pass if no button had been found.
    EXPECT_EQ(dialogs, 2);
    Finish();
}

TEST_F(EveryWindow, OfPresets)
{
    Start({"--as", "driver"});
    const Node presets = window.Find(ATSPI_ROLE_COMBO_BOX, "Presets");
    const Node naming = host->OpenedBy(presets.Row("Save Preset"));
    EXPECT_TRUE(naming.Find(ATSPI_ROLE_TEXT, "Preset Name").Type("Default"));
    // Saving as "Default" brings up another dialog and leaves this one open, so that a second name
    // can be typed. With "Flyer" the window closes.
    ExploreDialog(naming.Find(ATSPI_ROLE_PUSH_BUTTON, "Save"));
    EXPECT_TRUE(naming.Find(ATSPI_ROLE_TEXT, "Preset Name").Type("Flyer"));
    Close(naming, "Save");
    EXPECT_TRUE(Await([&] { return Letters(presets.Value()) == "Flyer"; }));

    const Node manager = host->OpenedBy(presets.Row("Manage Local Presets"));
    // Not ExploreDialog, which would close the manager that is still needed below.
    Explore(manager);
    ExploreDialog(manager.Find(ATSPI_ROLE_PUSH_BUTTON, "Delete"));

    // What is exported is a duplicate when it is imported.
    const auto chooseFile = [&](const char* command, const char* button) {
        const Node chooser = host->OpenedBy(manager.Find(ATSPI_ROLE_PUSH_BUTTON, command));
        // Its one action brings up the field for a path.
        for (const Seen& seen : Look(chooser))
            if (seen.role == ATSPI_ROLE_FILE_CHOOSER) seen.node.Press();
        EXPECT_TRUE(chooser.Find(ATSPI_ROLE_TEXT).Type(server.Local("presets.xml")));
        const Node accept = chooser.Find(ATSPI_ROLE_PUSH_BUTTON, button);
        // The button is enabled only once the chooser has taken in the path, and a press before
        // that would be lost.
        EXPECT_TRUE(Await([&] { return accept.Is(ATSPI_STATE_SENSITIVE); }));
        Close(chooser, button);
    };
    chooseFile("Export All", "Save");
    // Reads the file that the export has just written, so it has to come second.
    chooseFile("Import All", "Open");
    // Looked up by its title, because it comes after the chooser has closed and not in answer to a
    // press made here.
    const Node warning = host->Window("Import Local Presets");
    Read(warning);
    Close(warning, "No");

    Close(manager, "Close");
    EXPECT_THAT(titles, IsSupersetOf({"Error", "Rename Preset"}));
    Finish();
}
