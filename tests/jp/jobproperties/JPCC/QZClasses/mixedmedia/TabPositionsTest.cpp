#include "MixedMediaModel.h"

#include <gtest/gtest.h>

TEST(TabPositions, PlacesTheTextOnItsTab)
{
    const struct {
        const char* name;
        int cuts, tab, alignment, rotation, fontSize, lines;
        bool firstToLast;
        int x, y;
    } cases[] = {
        {"first tab", 5, 1, 1, 270, 12, 1, true, 588, 683},
        {"second tab", 5, 2, 1, 270, 12, 1, true, 588, 539},
        {"the next set", 5, 6, 1, 270, 12, 1, true, 588, 683},
        {"last to first", 5, 1, 1, 270, 12, 1, false, 588, 107},
        {"upright", 5, 1, 1, 0, 12, 1, true, 594, 677},
        {"a negative rotation", 5, 1, 1, -90, 12, 1, true, 588, 683},
        {"more than a full turn", 5, 1, 1, 630, 12, 1, true, 588, 683},
        {"text too high for a tab", 5, 1, 1, 270, 24, 2, true, 588, 683},
        {"the other end of the tab", 5, 1, 0, 270, 12, 1, true, 588, 741},
    };
    for (const auto& c : cases) {
        int x = 0;
        int y = 0;
        EXPECT_TRUE(QZMixedMediaSettings::ComputeTabPosition(c.cuts, c.tab, 612, 792, c.alignment, c.rotation,
                                                             &x, &y, c.fontSize, 36, c.firstToLast, 0,
                                                             c.lines))
            << c.name;
        EXPECT_EQ(x, c.x) << c.name;
        EXPECT_EQ(y, c.y) << c.name;
    }
}

TEST(TabPositions, RefusesImpossibleTabs)
{
    int x = 5;
    int y = 5;
    const auto compute = [&](int cuts, int tab, int width, int alignment, bool firstToLast) {
        return QZMixedMediaSettings::ComputeTabPosition(cuts, tab, width, 792, alignment, 270, &x, &y, 12, 36,
                                                        firstToLast, 0, 1);
    };
    EXPECT_FALSE(compute(0, 1, 612, 1, true));
    EXPECT_FALSE(compute(0, 1, 612, 1, false));
    EXPECT_FALSE(compute(5, 0, 612, 1, true));
    EXPECT_FALSE(compute(5, 1, -1, 1, true));
    EXPECT_FALSE(compute(5, 1, 612, 3, true));
    EXPECT_EQ(x, 5);
    EXPECT_EQ(y, 5);
}

TEST(TabPositions, FollowTheTabStock)
{
    const struct {
        const char* name;
        const wchar_t *size, *customSize, *indent;
        const char* coordinates;
    } cases[] = {
        {"a size without known margins", L"Letter", L"False", L"36", "588:683"},
        {"the document's size", L"*", L"False", L"36", "588:683"},
        {"a size with margins", L"A4", L"False", L"36", "571:728"},
        {"a custom size", L"CustomPageSize0", L"612 792", L"36", "588:683"},
        {"no indent", L"Letter", L"False", L"0", "588:712"},
        {"an unknown size", L"Moon", L"False", L"36", "old"},
    };
    for (const auto& c : cases) {
        MixedMediaJobs jobs(1, "*ImageableArea A4/A4: \"12 12 583 830\"\n");
        // The window shows another job, with other tabs.
        MMSettingData& shown = *jobs.settings.GetSettingData(-1);
        shown.m_tabProperties = {KeyValue(Key::PageSize, L"A3")};
        shown.m_tabCuts = 3;
        jobs.model->SetJobControlSetting(0, {Key::PageSize, L"Letter"});
        jobs.Job(0).m_tabProperties = {
            {Key::PageSize, c.size}, {Key::CustomPageSize, c.customSize}, {Key::QZMMTabIndent, c.indent}};
        KeyValues tab;
        jobs.Job(0).GetInitSetting(MM_TAB_INSERT, tab);
        StrUtl::SetValue(tab, {Key::Coord, L"old"});
        jobs.Job(0).AddSetting(MM_TAB_INSERT, tab, L"5", false, 1);
        jobs.settings.CalculateTabPosition(0);
        EXPECT_EQ(jobs.Job(0).m_entries[1].GetProperty(Key::Coord), c.coordinates) << c.name;

        // Entries of no job are for what the window shows.
        shown = jobs.Job(0);
        MMEntries loose = shown.m_entries;
        loose[1].SetProperty({Key::Coord, L"old"});
        jobs.settings.CalculateTabPosition(loose, shown.m_tabProperties);
        EXPECT_EQ(loose[1].GetProperty(Key::Coord), c.coordinates) << c.name;
    }
}
