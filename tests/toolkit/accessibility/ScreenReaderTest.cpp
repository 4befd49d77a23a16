#include "Client.h"

#include <gmock/gmock.h>
#include <regex>

using testing::HasSubstr;
using testing::Not;

namespace
{
void ChooseGroup(const Node& window, const std::string& group)
{
    const Node bar = window.Find(ATSPI_ROLE_PAGE_TAB_LIST);
    EXPECT_TRUE(bar.Row(group).Press());
    EXPECT_TRUE(Eventually([&] { return bar.Value() == group; })) << group;
}

void Choose(const Node& window, const std::string& setting, const std::string& entry)
{
    EXPECT_TRUE(window.Find(ATSPI_ROLE_COMBO_BOX, setting).Row(entry).Press());
}

/// What takes the focus has a role, and a name that is no keyword.
void ExpectReadable(const Node& window, const std::string& where)
{
    std::string before;
    for (const Node& node : window.Shown()) {
        const std::string name = node.Name();
        const AtspiRole role = node.Role();
        // Panels hand the focus on to what is in them.
        const bool holdsOthers =
            (role == ATSPI_ROLE_PANEL || role == ATSPI_ROLE_SCROLL_PANE) && node.ChildCount() > 0;
        if (node.Is(ATSPI_STATE_FOCUSABLE) && !holdsOthers) {
            SCOPED_TRACE(where + ": role " + std::to_string(role) + " after \"" + before + "\"");
            EXPECT_THAT(role, Not(testing::AnyOf(ATSPI_ROLE_UNKNOWN, ATSPI_ROLE_PANEL, ATSPI_ROLE_FILLER)));
            EXPECT_NE(name, "");
            EXPECT_FALSE(std::regex_search(name, std::regex(R"(^\*|^QZ|^FP[A-Z])"))) << name;
        }
        if (!name.empty()) before = name;
    }
}
}  // namespace

TEST(ScreenReader, FindsARoleAndANameOnEveryPage)
{
    for (const char* kind : {"application", "driver", "customisation"}) {
        HostProgram host({"--as", kind});
        const Node window = host.Window();
        const Node bar = window.Find(ATSPI_ROLE_PAGE_TAB_LIST);
        ASSERT_GT(bar.ChildCount(), 8);
        for (int i = 0; i < bar.ChildCount(); ++i) {
            const std::string group = bar.Child(i).Name();
            ChooseGroup(window, group);
            ExpectReadable(window, std::string(kind) + ", " + group);
        }
        window.Find(ATSPI_ROLE_PUSH_BUTTON, "Cancel").Press();
        EXPECT_EQ(host.Finish(), "");
    }
}

TEST(ScreenReader, ChangesASettingAndAnswersAConflict)
{
    HostProgram host({"--job", "102"});
    const Node window = host.Window();
    ChooseGroup(window, "Media");
    EXPECT_EQ(window.Find(ATSPI_ROLE_COMBO_BOX, "Media type").Value(), "Plain");
    Choose(window, "Media type", "Transparency");

    const Node conflict = host.Window("Conflict");
    ExpectReadable(conflict, "the conflict");
    EXPECT_TRUE(conflict.Find(ATSPI_ROLE_PUSH_BUTTON, "OK").Press());
    EXPECT_TRUE(Eventually([&] { return !conflict.Is(ATSPI_STATE_SHOWING); }));

    ChooseGroup(window, "Summary");
    const Node table = window.Find(ATSPI_ROLE_TABLE);
    const int folded = table.ChildCount();
    EXPECT_TRUE(table.Row("Media").Child(0).Press());
    EXPECT_TRUE(Eventually([&] { return table.ChildCount() > folded; }));
    const Node row = table.Row("Media type");
    EXPECT_THAT(row.Name(), HasSubstr("Transparency"));
    EXPECT_EQ(row.Child(1).Name(), "Transparency");

    // The row is still held while the window goes.
    window.Find(ATSPI_ROLE_PUSH_BUTTON, "OK").Press();
    EXPECT_THAT(host.Finish(),
                testing::AllOf(HasSubstr("QZMediaType=Transparency"), HasSubstr("QZStapler=False")));
    EXPECT_FALSE(row.Press());
}

TEST(ScreenReader, HearsChangesAndCannotPressWhatIsDisabled)
{
    HostProgram host({"--as", "virtual-printer"});
    const Node window = host.Window();
    Listener listener({"object:state-changed:focused", "object:state-changed:checked",
                       "object:selection-changed", "object:active-descendant-changed"});
    ChooseGroup(window, "Finishing");
    EXPECT_TRUE(listener.Hears("object:active-descendant-changed: Finishing"));

    const Node staple = window.Find(ATSPI_ROLE_COMBO_BOX, "Staple");
    EXPECT_TRUE(staple.Focus());
    EXPECT_TRUE(listener.Hears("object:state-changed:focused: Staple"));
    EXPECT_TRUE(staple.Child(2).Press());
    EXPECT_TRUE(listener.Hears("object:selection-changed: Staple"));
    EXPECT_EQ(staple.Value(), staple.Child(2).Name());

    const Node lock = window.Find(ATSPI_ROLE_CHECK_BOX, "Staple: This value is unlocked.");
    EXPECT_TRUE(lock.Press());
    EXPECT_TRUE(listener.Hears("object:state-changed:checked: Staple: This value is locked."));

    // There are no pads to count while no pads are made.
    const Node cover = window.Find(ATSPI_ROLE_CHECK_BOX, "Offset the pads");
    EXPECT_FALSE(cover.Is(ATSPI_STATE_SENSITIVE));
    cover.Press();
    window.Find(ATSPI_ROLE_PUSH_BUTTON, "OK").Press();
    EXPECT_THAT(host.Finish(),
                testing::AllOf(HasSubstr("locked=QZStapler"), Not(HasSubstr("QZOffsetPad=True"))));
}
