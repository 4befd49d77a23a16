// The numbers, looks and places of tabs, as the tab dialog keeps them.

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/specialview/mixedmedia/tabs/TabRecords.h"
#include "tests/jp/core/PrintString.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{
KeyValues DefaultSettings()
{
    KeyValues settings;
    VYX_TEXT_ATTRIBUTES().GetSettings(settings);
    return settings;
}

// The default argument is evaluated at each call, so every entry moves in a settings list of its
// own.
QZMMSetting Tab(const char* page, KeyValues properties = DefaultSettings())
{
    return {MM_TAB_INSERT, std::move(properties), page, true, 1};
}

std::vector<int> Positions(const TabRecords& tabs)
{
    std::vector<int> positions;
    for (int i = 0; i < tabs.GetCount(); ++i)
        positions.push_back(tabs.Get(i).m_position);
    return positions;
}
}  // namespace

// Places count in sets of five after the job's tabs. With four in the job, the first new one takes
// place 5 and the next wraps to 1, while the range counts on to "^7".
TEST(TabRecords, NewTabsFollowThoseOfTheJob)
{
    TabRecords tabs;
    tabs.Insert(3, 4, DefaultSettings());
    EXPECT_THAT(Positions(tabs), ElementsAre(5, 1, 2));
    EXPECT_EQ(tabs.Get(0).GetRange(), "^5");
    EXPECT_EQ(tabs.Get(2).GetRange(), "^7");

    // Their pages decide as soon as one changes.
    const MMEntries job = {Tab("2"), Tab("9"), Tab("30"), Tab("40")};
    tabs.UpdatePositions(job);
    EXPECT_THAT(Positions(tabs), ElementsAre(2, 3, 4));
    tabs.Get(1).m_page = "35";
    tabs.UpdatePositions(job);
    // Page 35 sorts behind 2, the two other new tabs, 9 and 30, so that tab is the sixth and wraps
    // to place 1.
    EXPECT_THAT(Positions(tabs), ElementsAre(2, 1, 3));
    tabs.SetTabsInSet(0);
    tabs.UpdatePositions();
    EXPECT_THAT(Positions(tabs), ElementsAre(1, 2, 3));
}

TEST(TabRecords, AnEntryKeepsWhatTheUserLeavesAlone)
{
    // Edit gets the index in the job, but records count from 0: record 0 is job[1] and record 1 is
    // job[2].
    const MMEntries job = {Tab("7"), Tab("3,5", {{Key::TabNum, "1"}, {Key::Rotation, "180"}}), Tab("-1")};
    TabRecords tabs;
    tabs.Edit(1, job[1]);
    tabs.Edit(2, job[2]);
    EXPECT_TRUE(tabs.GetChangedSettings(0).empty());
    EXPECT_FALSE(tabs.Get(0).HasMoved());
    EXPECT_EQ(tabs.FindBadPage(), -1) << "places that no field takes";

    tabs.Get(0).m_text = "Board";
    const KeyValues changed = tabs.GetChangedSettings(0);
    ASSERT_EQ(changed.size(), 1u);
    EXPECT_EQ(changed[0].value, "Board");

    // The untouched "-1" of this record passed above, but a page entered anew has to be a usable
    // one.
    for (const char* bad : {"", "0"}) {
        tabs.Get(1).m_page = bad;
        EXPECT_EQ(tabs.FindBadPage(), 1);
    }
}

TEST(TabRecords, AllTabsCanHaveOneLook)
{
    TabRecords tabs;
    tabs.Insert(2, 0, DefaultSettings());
    EXPECT_TRUE(tabs.HaveSameAttributes());
    tabs.SetAttributes(0, {"Times", "9", TAB_ROTATE_90, TAB_LEFT, TAB_RED});
    EXPECT_FALSE(tabs.HaveSameAttributes());
    EXPECT_TRUE(tabs.HasOwnAttributes(1));

    // From here the tabs share the look of tab 0, so a change to tab 0 reaches tab 2 as well.
    tabs.SetSameAttributes(true);
    EXPECT_FALSE(tabs.HasOwnAttributes(1));
    tabs.Insert(1, 0, DefaultSettings());
    EXPECT_EQ(tabs.Get(2).m_attributes.m_font, "Times") << "also those that come later";
    tabs.SetAttributes(0, VYX_TEXT_ATTRIBUTES());
    EXPECT_TRUE(tabs.HaveSameAttributes());
    EXPECT_EQ(StrUtl::GetValue(tabs.GetChangedSettings(2), Key::Font), "Helvetica");
}
