#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZTabText.h"

#include <gtest/gtest.h>

TEST(QZMMSetting, KeepsOnlyProperties)
{
    const QZMMSetting page(MM_PAGE_RANGE,
                           {{L"PageRange", L"3"}, {Key::QZDuplex, L"False"}, {L"PageRange", L"4"}}, L"1-3",
                           true, 1);
    EXPECT_EQ(page.m_properties, KeyValues({{Key::QZDuplex, L"False"}}));
    EXPECT_EQ(QZMMSetting(MM_FINISHING_SUBSET, {}, String(), false, 0).m_properties,
              KeyValues({{Key::FinishSet, L"True"}}));
}

TEST(QZMMSetting, ComparesWhatMatters)
{
    using Properties = KeyValues;
    const struct {
        const char* name;
        Properties a, b;
        bool same;
    } cases[] = {
        {"the tab's number",
         {{Key::TabNum, L"1"}, {Key::Text, L"A"}},
         {{Key::TabNum, L"2"}, {Key::Text, L"A"}},
         true},
        {"the finishing marker", {{Key::FinishSet, L"True"}}, {}, true},
        {"another order", {{L"*A", L"1"}, {L"*B", L"2"}}, {{L"*B", L"2"}, {L"*A", L"1"}}, true},
        {"a value", {{L"*A", L"1"}}, {{L"*A", L"2"}}, false},
        {"one property more", {{L"*A", L"1"}}, {{L"*A", L"1"}, {L"*B", L""}}, false},
        {"another key", {{L"*A", L""}}, {{L"*B", L"2"}}, false},
        {"a key that repeats", {{L"*A", L"1"}, {L"*A", L"2"}}, {{L"*A", L"1"}, {L"*A", L"2"}}, true},
    };
    for (const auto& [name, a, b, same] : cases) {
        EXPECT_EQ(QZMMSetting::IsSameSettings(a, b), same) << name;
        EXPECT_EQ(QZMMSetting::IsSameSettings(b, a), same) << name;
    }
}

TEST(QZMMSetting, TabPagesAreNoInsertions)
{
    const QZMMSetting tab(MM_TAB_INSERT, {{Key::Type, L"TabPage"}}, L"5", true, 3);
    EXPECT_FALSE(tab.IsInsertionType());
    EXPECT_FALSE(tab.IsInsertBefore());
    EXPECT_EQ(tab.GetInsertCount(), 0);
    EXPECT_TRUE(QZMMSetting().IsInsertionType(MM_TAB_INSERT));
}

TEST(QZMMSetting, MarksAndUnmarksPlaces)
{
    const struct {
        const char* range;
        bool before;
        int count;
        const char* marked;
    } cases[] = {
        {"5", false, 1, "5^"},   {"3,7", true, 1, "^3,^7"},         {"5", true, 3, "3*^5"},
        {"5", false, 3, "5^*3"}, {"3,7", false, 12, "3^*12,7^*12"}, {"3,7", true, 12, "12*^3,12*^7"},
        {"-1", false, 1, "-1^"},
    };
    for (const auto& [range, before, count, marked] : cases) {
        EXPECT_EQ(QZMMSetting::ConvertInsertRange(range, before, count), marked);
        bool readBefore = !before;
        int readCount = 1;
        EXPECT_EQ(QZMMSetting::RevertInsertRange(marked, readBefore, readCount), range);
        EXPECT_EQ(readBefore, before) << marked;
        EXPECT_EQ(readCount, count) << marked;
    }
    bool before = true;
    int count = 7;
    EXPECT_EQ(QZMMSetting::RevertInsertRange("4-6", before, count), "4-6");
    EXPECT_FALSE(before);
    EXPECT_EQ(count, 7);
    EXPECT_EQ(QZMMSetting::RevertInsertRange("*^", before, count), "*");
}

TEST(QZTabText, TurnsStoredTextsIntoChoices)
{
    EXPECT_EQ(QZMMSetting::TabFontColorToUI("1.00:1.00:0.00"), "1");
    EXPECT_EQ(QZMMSetting::TabTextRotationToUI("180"), "180");
    EXPECT_EQ(QZMMSetting::TabTextRotationFromUI(7), "270");

    VYX_TEXT_ATTRIBUTES look("Times", "9", TAB_ROTATE_90, TAB_RIGHT, TAB_BLUE);
    KeyValues list;
    look.GetSettings(list);
    VYX_TEXT_ATTRIBUTES read;
    read.SetSettings(list);
    EXPECT_EQ(read.m_font, "Times");
    EXPECT_EQ(read.m_color, TAB_BLUE);
    EXPECT_EQ(read.m_rotation, TAB_ROTATE_90);
    EXPECT_EQ(read.m_alignment, TAB_RIGHT);

    read.SetSettings({});
    EXPECT_TRUE(read.m_font.empty());
    EXPECT_EQ(read.m_rotation, TAB_ROTATE_0);
    EXPECT_EQ(read.m_alignment, TAB_CENTER);
}
