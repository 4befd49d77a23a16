/*
 * Checks what a choice in ColorEditor does to settings held in memory: which values are written,
 * which others follow, which entries stay usable and how device links are resolved. Most rules are
 * rows of one table, each with starting values, an action and the complete difference expected
 * afterwards, so an unwanted side effect fails just as a missing one does. The remaining tests
 * cover declined conflicts, defaults, nested dialogs, links that share a name, and the ColorFlow
 * derived from an editor. Starting values go into the fake before the editor is built on it.
 */
#include "FakeColors.h"
#include "jp/colormanagement/coreui/ColorFlow.h"
#include "tests/jp/core/PrintString.h"

#include <gtest/gtest.h>

namespace
{
using Values = std::vector<std::pair<COLORCONTROLKEYS, String>>;

// `jobs` is laid over the defaults of FakeColors, so a row lists just what departs from them.
// Empty `changes` also demand that nothing was written in between.
struct Case {
    const char* name;
    Values jobs;
    std::function<void(ColorEditor&)> act;
    /// All that differs from `jobs` afterwards.
    Values changes;
};

// Overwrites the listed keys and leaves the others alone. It builds both the starting state and
// the expected one, so the two can differ by a row's `changes` alone.
void Set(ColorPresetData& data, const Values& values)
{
    for (const auto& [key, value] : values)
        data[key] = value;
}

class ColorRules : public testing::TestWithParam<Case>
{
};

// Delays the choice until the row runs. The lambda copies the pointer and not the text, so
// `option` has to outlive the table, as string literals do.
std::function<void(ColorEditor&)> Choose(COLORCONTROLKEYS key, const wchar_t* option)
{
    return [=](ColorEditor& editor) { editor.Choose(key, option); };
}

std::function<void(ColorEditor&)> Tick(COLORCONTROLKEYS key)
{
    return [=](ColorEditor& editor) { editor.Switch(key, wxCHK_CHECKED); };
}

// clang-format off
const Case kCases[] = {
    {"OpeningWritesNothing",
     {{CCK_SIM_SPEED, L"BETR"}, {CCK_BLACK_POINT_COMP_CMYK, L"on"}, {CCK_PURE_BLACK, L"BLACKNORMAL"}, {CCK_BLK_OVP_CTRL, L"TEXTONLY"}},
     [](ColorEditor&) {}, {}},
    {"AMethodWithoutPaperSimulationSwitchesItOff",
     {{CCK_PAPER_SIM, L"on"}, {CCK_BLACK_POINT_COMP_CMYK, L"on"}},
     Choose(CCK_SIM_SPEED, L"FAST"),
     {{CCK_SIM_SPEED, L"FAST"}, {CCK_PAPER_SIM, L"off"}, {CCK_BLACK_POINT_COMP_CMYK, L"off"}}},
    {"WithoutSourceProfileTheMethodStaysInTheJob",
     {{CCK_SIM_SPEED, L"BETR"}, {CCK_EMBEDDED_CMYK, L"on"}},
     Choose(CCK_SIMULATION, L"MATCHCOPY"),
     {{CCK_SIMULATION, L"MATCHCOPY"}, {CCK_EMBEDDED_CMYK, L"off"}}},
    {"TheMethodStartsAnewWithASourceProfile",
     {{CCK_SIMULATION, L"NONE"}, {CCK_SIM_SPEED, L"BETR"}},
     Choose(CCK_SIMULATION, L"Uncoated"),
     {{CCK_SIMULATION, L"Uncoated"}, {CCK_SIM_SPEED, L"S4X4"}}},
    {"RichBlackCannotBeOverprinted",
     {{CCK_BLK_OVP_CTRL, L"TEXTONLY"}},
     Choose(CCK_PURE_BLACK, L"BLACKRICHON"),
     {{CCK_PURE_BLACK, L"BLACKRICHON"}, {CCK_BLK_OVP_CTRL, L"OFF"}}},
    {"SeparationAndGrayExcludeEachOther",
     {{CCK_KONLY_GRAY_RGB, L"TEXTGRAPHICS"}, {CCK_RGB_SEP, L"on"}},
     [](ColorEditor& editor) {
         // These jobs start with both settings on. Gray is locked meanwhile, but separation must
         // stay enabled, or there would be no way out of the conflict.
         EXPECT_FALSE(editor.IsEnabled(CCK_KONLY_GRAY_RGB));
         EXPECT_TRUE(editor.IsEnabled(CCK_RGB_SEP)) << "a job that has both can be mended";
         // Gray keeps TEXTGRAPHICS: the row expects a change of CCK_RGB_SEP alone.
         editor.Switch(CCK_RGB_SEP, wxCHK_UNCHECKED);
     },
     {{CCK_RGB_SEP, L"off"}}},
    {"ADeviceLinkInEffectSwitchesGraysOff",
     {{CCK_KONLY_GRAY_RGB, L"TEXTGRAPHICS"}, {CCK_KONLY_GRAY_CMYK, L"TEXTGRAPHICS"}, {CCK_EMBEDDED_RGB, L"on"}},
     Choose(CCK_OUT_PROFILE, L"Press 1"),
     {{CCK_OUT_PROFILE, L"Press 1"}, {CCK_KONLY_GRAY_RGB, L"OFF"}, {CCK_KONLY_GRAY_CMYK, L"OFF"}, {CCK_EMBEDDED_RGB, L"off"}}},
    {"WhatDiffersAmongTheJobsStays",
     {{CCK_PAPER_SIM, GetUnknownSetting()}},
     Choose(CCK_SIM_SPEED, L"FAST"), {{CCK_SIM_SPEED, L"FAST"}}},
    {"WhatEachDocumentKeepsTriggersNoRule",
     {{CCK_SIM_SPEED, GetUnknownSetting()}},
     Tick(CCK_PAPER_SIM), {{CCK_PAPER_SIM, L"on"}}},
    {"ALinkIsWrittenAsItsSource",
     {},
     [](ColorEditor& editor) {
         // The default source is Coated, from which C1 starts. Once links are listed, the same
         // stored value therefore shows under the link's name.
         editor.ListLinks(CCK_SIMULATION, true);
         EXPECT_EQ(editor.GetValueName(CCK_SIMULATION), "C1");
         // Entry 1 is C2, which leads from Uncoated to Press 2. What gets stored is its source,
         // Uncoated. The output remains ByMedium, so the link is chosen but not in effect.
         editor.Choose(CCK_SIMULATION, editor.GetEntries(CCK_SIMULATION).at(1).key);
         EXPECT_FALSE(editor.IsLinked(CCK_SIMULATION)) << "the output profile is another";
     },
     {{CCK_SIMULATION, L"Uncoated"}}},
    {"TwoLinksGoToOneOutput",
     {{CCK_OUT_PROFILE, L"Press 1"}},
     [](ColorEditor& editor) {
         // Nobody called ListLinks here: with Press 1 as output, the default sources sRGB and
         // Coated match R1 and C1, and both lists show links from the start.
         EXPECT_TRUE(editor.ListsLinks(CCK_SIMULATION) && editor.ListsLinks(CCK_RGB_OVERRIDE));
         // C2 leads to Press 2, so it cannot be picked while the output is Press 1.
         EXPECT_FALSE(editor.GetEntries(CCK_SIMULATION).at(1).usable);
         // The CMYK source follows the output: C2 is the link to Press 2, so Uncoated replaces
         // Coated. For RGB there is just R1, which leads to Press 1, so sRGB stays and its link
         // becomes unusable.
         editor.Choose(CCK_OUT_PROFILE, L"Press 2");
         EXPECT_EQ(editor.GetValueName(CCK_SIMULATION), "C2");
         EXPECT_FALSE(editor.GetEntries(CCK_RGB_OVERRIDE).at(0).usable) << "no link leads there";
     },
     {{CCK_OUT_PROFILE, L"Press 2"}, {CCK_SIMULATION, L"Uncoated"}}},
};
// clang-format on
}  // namespace

TEST_P(ColorRules, Hold)
{
    const Case& row = GetParam();
    FakeColors colors;
    Set(colors.current, row.jobs);
    // Taken before the editor exists, so anything its constructor wrote would count as a
    // difference too.
    ColorPresetData expected = colors.current;
    Set(expected, row.changes);
    ColorEditor editor(colors);
    row.act(editor);
    EXPECT_EQ(colors.current, expected);
    // Catches a value that was changed and then put back, which the comparison of end states
    // cannot see.
    EXPECT_EQ(colors.writes > 0, !row.changes.empty());
}

// GoogleTest accepts only unique names of letters, digits and underscores here, so each row's
// `name` must be a single word.
INSTANTIATE_TEST_SUITE_P(All, ColorRules, testing::ValuesIn(kCases),
                         [](const auto& row) { return std::string(row.param.name); });

TEST(ColorEditor, ADeclinedConflictLeavesWhatWouldFollow)
{
    FakeColors colors;
    colors.current[CCK_BLK_OVP_CTRL] = L"TEXTONLY";
    // The fake now reports this option as constrained and refuses to store it, as if the user had
    // said no.
    colors.forbidden = L"BLACKRICHON";
    ColorEditor editor(colors);
    EXPECT_TRUE(editor.GetEntries(CCK_PURE_BLACK).at(1).constrained);
    // If accepted, rich black would also switch overprinting to OFF, as the table shows. Since
    // black stays at BLACKPUREON, that consequence must not happen either.
    editor.Choose(CCK_PURE_BLACK, L"BLACKRICHON");
    EXPECT_EQ(editor.GetValue(CCK_PURE_BLACK), "BLACKPUREON");
    EXPECT_EQ(editor.GetValue(CCK_BLK_OVP_CTRL), "TEXTONLY");
}

TEST(ColorEditor, DefaultsReplaceOnlyWhatHasOne)
{
    FakeColors colors;
    colors.current[CCK_SIM_SPEED] = L"FAST";
    colors.current[CCK_SPOT_COLORS] = L"on";
    // An empty default means that there is none, so the job's own "on" has to survive.
    colors.defaults[CCK_SPOT_COLORS].clear();
    ColorEditor editor(colors);
    // Set after the editor was built: defaults must be fetched when they are applied, not
    // remembered from the start.
    colors.defaults[CCK_OUT_PROFILE] = L"Press 2";
    editor.SetServerDefaults();
    EXPECT_EQ(colors.current[CCK_OUT_PROFILE], "Press 2") << "that of this moment";
    EXPECT_EQ(colors.current[CCK_SIM_SPEED], "S4X4");
    EXPECT_EQ(colors.current[CCK_SPOT_COLORS], "on");
}

TEST(ColorEditor, ACancelledDialogLeavesTheChoiceOfDeviceLinks)
{
    FakeColors colors;
    ColorEditor editor(colors);
    // The two calls of Begin nest, and each End(false) goes back to the state at its own Begin.
    // The inner one undoes the RGB list and leaves the CMYK list showing links; the outer one
    // undoes that too.
    editor.Begin(nullptr);
    editor.ListLinks(CCK_SIMULATION, true);
    ASSERT_FALSE(editor.IsLinked(CCK_SIMULATION)) << "it waits for its output profile";
    editor.Begin(nullptr);
    editor.ListLinks(CCK_RGB_OVERRIDE, true);
    editor.End(false);
    EXPECT_TRUE(editor.ListsLinks(CCK_SIMULATION));
    EXPECT_FALSE(editor.ListsLinks(CCK_RGB_OVERRIDE));
    editor.End(false);
    EXPECT_FALSE(editor.ListsLinks(CCK_SIMULATION));
}

TEST(ColorEditor, LinksCanHaveOneName)
{
    FakeColors colors;
    // The last field marks CMYK links. The RGB list therefore holds the second and third, and its
    // entry 1 is the one from Monitor to Press 2.
    colors.container.deviceLinks = {
        {L"Link", L"Uncoated", L"Press 1", true},
        {L"Link", L"sRGB", L"Press 1", false},
        {L"Link", L"Monitor", L"Press 2", false},
    };
    ColorEditor editor(colors);
    editor.ListLinks(CCK_RGB_OVERRIDE, true);
    editor.Choose(CCK_RGB_OVERRIDE, editor.GetEntries(CCK_RGB_OVERRIDE).at(1).key);
    EXPECT_EQ(colors.current[CCK_RGB_OVERRIDE], "Monitor");
    // Must come from the entry's key, because the name "Link" would also fit entry 0.
    EXPECT_EQ(editor.GetSelection(CCK_RGB_OVERRIDE), 1);
    editor.Choose(CCK_OUT_PROFILE, L"Press 2");
    EXPECT_TRUE(editor.IsLinked(CCK_RGB_OVERRIDE));
}

TEST(ColorEditor, SourcesWithoutProfileAreSetApart)
{
    // `position` is where the rule goes between profiles and entries without one. NONE, MATCHCOPY,
    // A, B gives 2, and so does A, B, NONE, MATCHCOPY. No rule is -1, as for A, B or an empty
    // list. An RGB list gets one after a leading NONE, but none in the row where NONE follows a
    // profile.
    const struct {
        Strings keys;
        bool cmyk;
        int position;
    } kLists[] = {
        {{L"NONE", L"MATCHCOPY", L"A", L"B"}, true, 2},
        {{L"A", L"B", L"NONE", L"MATCHCOPY"}, true, 2},
        {{L"NONE", L"MATCHCOPY"}, true, 0},
        {{L"SIMNONE"}, true, 1},
        {{L"A", L"B", L"SIMNONE"}, true, 2},
        {{L"A", L"B"}, true, -1},
        {{}, true, -1},
        {{L"NONE", L"A"}, false, 1},
        {{L"A", L"NONE", L"MATCHCOPY"}, false, -1},
    };
    for (const auto& list : kLists)
        EXPECT_EQ(FindSourceRule(list.keys, list.cmyk), list.position) << testing::PrintToString(list.keys);
}

TEST(ColorEditor, TheFlowFollowsTheSettings)
{
    using Cmyk = ColorFlow::Cmyk;
    // The defaults fill in what a row omits. Press 1 thus links both sources, sRGB by R1 and
    // Coated by C1, while Press 2 links neither, as C2 starts from Uncoated.
    const struct {
        Values values;
        Cmyk cmyk;
        bool cmykLinked, rgbLinked, spotMatched;
    } kFlows[] = {
        {{}, Cmyk::Converted, false, false, false},
        {{{CCK_SPOT_COLORS, L"on"}, {CCK_SIMULATION, L"NONE"}}, Cmyk::Calibrated, false, false, true},
        {{{CCK_SIMULATION, L"MATCHCOPY"}}, Cmyk::AsItIs, false, false, false},
        {{{CCK_OUT_PROFILE, L"Press 1"}}, Cmyk::Converted, true, true, false},
        {{{CCK_OUT_PROFILE, L"Press 2"}}, Cmyk::Converted, false, false, false},
    };
    for (const auto& row : kFlows) {
        FakeColors colors;
        Set(colors.current, row.values);
        // The editor is a temporary that is gone after this statement, so the flow must hold its
        // own values for the checks below.
        const ColorFlow flow{ColorEditor(colors)};
        EXPECT_EQ(flow.cmyk, row.cmyk);
        EXPECT_EQ(flow.cmykLinked, row.cmykLinked);
        EXPECT_EQ(flow.rgbLinked, row.rgbLinked);
        EXPECT_EQ(flow.spotMatched, row.spotMatched);
    }
}
