/*
 * Checks how a change of one color setting carries over to others, and which settings leave
 * another without effect. A test opens sample jobs, puts values that differ from the defaults with
 * Set or SetIn, and then makes the change with Change, so that a reset can be told from a value
 * that was there before. Change also returns the keys of the settings that were changed along with
 * it. Device links and disabling keys are asked for directly, without a change.
 */
#include "RulesTest.h"
#include "jp/jobproperties/jpmanager/rules/ColorBlock.h"

using namespace Key;

TEST_F(Rules, AColorModeResetsTheExpertSettings)
{
    const struct {
        const char* mode;
        const char* blackPoint;
    } cases[] = {
        {"Grayscale", "True"},
        {"CMYKPLUS", "True"},
        // That leaves all to the printer.
        {"QZColorModeDEF", "False"},
    };
    for (const auto& row : cases) {
        // Opened anew for each mode, so that a reset made by the row before cannot pass for one of
        // this row.
        Open({"101"});
        Set({{QZRGBOverride, "Monitor"}, {QZColorRendDict, "PHOTOGRAPHIC"}, {QZBlackPointCompCMYK, "True"}});
        Change({QZColorMode, row.mode});
        EXPECT_EQ(Get(0, QZRGBOverride), "sRGB") << row.mode;
        EXPECT_EQ(Get(0, QZColorRendDict), "PRESENTATION") << row.mode;
        // It starts as True in each row, so the first two modes show that it is on afterwards and
        // only the last one that it is switched off.
        EXPECT_EQ(Get(0, QZBlackPointCompCMYK), row.blackPoint) << row.mode;
    }
}

TEST_F(Rules, WhatTheServerHasNoDefaultForTakesThatOfTheDescription)
{
    Open({"101"});
    Set({{QZSpotPriority, "GROUP1"}});
    Change({QZColorMode, "Grayscale"});
    EXPECT_EQ(Get(0, QZSpotPriority), "Default");
}

TEST_F(Rules, AColorModeLeavesAloneWhatDiffersAndWhatIsLeftToTheDocument)
{
    Open({"101", "102"});
    // Now the two jobs differ in this setting, and the reset must not level them. The curve is
    // reset all the same, because it does not suit the new mode.
    SetIn(1, {QZRGBOverride, "Monitor"});
    SetIn(1, {QZCurveAdjust, "contrast.crv"});
    Change({QZColorMode, "Grayscale"});
    EXPECT_EQ(Get(1, QZRGBOverride), "Monitor");
    EXPECT_EQ(Get(1, QZCurveAdjust), "None") << "curves are made for one mode";

    Open({"101"}, JP_SCOPE_HOT_FOLDER);
    // In a hot folder a setting may be left to the document, which is stored as unknown. A reset
    // would turn that into a fixed value, so even the curve stays as it is.
    for (const wchar_t* key : {QZRGBOverride, QZCurveAdjust, QZOutProfile})
        Set({KeyValue(key, GetUnknownSetting())});
    Change({QZColorMode, "Grayscale"});
    for (const wchar_t* key : {QZRGBOverride, QZCurveAdjust, QZOutProfile})
        EXPECT_TRUE(IsUnknownSetting(Get(0, key))) << key;
}

TEST_F(Rules, ADeviceLinkCountsForItsOwnColorSpace)
{
    Open({"101"});
    Set({{QZOutProfile, "Sample Press Coated"}});
    // A link is written as profile, source and color space, parted by tabs. This one names sRGB
    // but is for CMYK, so the RGB block must not find it. The profile is matched without regard to
    // case: coated here, Coated in the setting.
    Model().SetDeviceLink({{"Link", "Sample Press coated\tsRGB\tCMYK"}});
    EXPECT_FALSE(kRgbBlock.FindDeviceLink(Model()));
    Model().SetDeviceLink({{"Link", "Sample Press coated\tsRGB\tRGB"}});
    EXPECT_TRUE(kRgbBlock.FindDeviceLink(Model()));
    // Gray has no color space of its own among the links: one for CMYK serves it as well as one
    // for GRAY.
    for (const char* space : {"CMYK", "GRAY"}) {
        Model().SetDeviceLink({{"Link", String("Sample Press coated\tGamma 2.2\t") + space}});
        EXPECT_TRUE(kGrayBlock.FindDeviceLink(Model())) << space;
    }
}

TEST_F(Rules, TheColorInputDisablesWhatHasNoEffect)
{
    const KeyValue coated(QZOutProfile, "Sample Press Coated");
    const struct {
        KeyValues settings;
        String key, reason;
    } cases[] = {
        {{}, QZColorRendDict, ""},
        {{coated}, QZColorRendDict, QZRGBOverride},
        {{coated}, QZRGBOverride, ""},
        {{coated, {QZRGBOverride, "Monitor"}}, QZColorRendDict, ""},
        {{coated}, QZGrayColorRendDict, ""},
        {{{QZSimulation, "MATCHCOPY"}}, QZSimSpeed, QZSimulation},
        {{{QZSpotColors, "OFF"}}, QZSpotPriority, QZSpotColors},
        {{{QZSimSpeed, "FAST"}}, QZPaperSim, QZSimSpeed},
        {{{QZSimSpeed, "FAST"}}, QZBlackPointCompCMYK, QZSimSpeed},
        {{{QZCMYKColorRendDict, "ABSOLUTE"}}, QZBlackPointCompCMYK, QZCMYKColorRendDict},
        {{{QZCMYKColorRendDict, "ABSOLUTE"}}, QZPaperSim, ""},
        {{{QZProcessNColorants, "CMYKOrange"}}, QZProcessNColorants, QZColorMode},
        {{{QZColorMode, "CMYKPLUS"}}, QZProcessNColorants, ""},
        {{{QZColorMode, "CMYKPLUS"}}, QZProcessColorantsSpotOnly, QZProcessNColorants},
    };
    for (const auto& row : cases) {
        Open({"101"});
        Set(row.settings);
        // An empty reason stands for no disabling key at all, so the setting is available.
        // Otherwise exactly one key is expected: FAST in QZSimSpeed, for example, is the only
        // reason against QZPaperSim.
        EXPECT_EQ(GetRules().GetDisablingKeys(row.key), row.reason.empty() ? Strings() : Strings{row.reason})
            << "row " << &row - cases;
    }
}

TEST_F(Rules, BlackPointCompensationGoesWithTheIntentThatKnowsIt)
{
    Open({"101", "102"});
    const KeyValues on = {{QZBlackPointCompCMYK, "True"}, {QZPaperSim, "ON"}};
    Set(on);
    // The second job has no source profile to simulate. The same intent is then given to both
    // jobs, but only the first has its compensation switched off; paper simulation stays on there.
    SetIn(1, {QZSimulation, "NONE"});
    Change({QZCMYKColorRendDict, "ABSOLUTE"});
    EXPECT_EQ(Get(0, QZBlackPointCompCMYK), "False");
    EXPECT_EQ(Get(0, QZPaperSim), "ON");
    EXPECT_EQ(Get(1, QZBlackPointCompCMYK), "True") << "without a source profile nothing is processed";
}

TEST_F(Rules, APrinterWithCMYKAloneKeepsTheExpertSettingsInColor)
{
    // Moves the job to the second device before it is opened.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"device index": "1", "device name": "office"}}})");
    Open({"101"});
    Set({{QZColorMode, "Grayscale"}, {QZRGBOverride, "MONITOR"}});
    // Nothing else changes on the way to color, so the list is empty. The opposite way, to
    // Grayscale, does reset the RGB source and reports it.
    EXPECT_EQ(Change({QZColorMode, "CMYK"}), Strings());
    Open({"101"});
    Set({{QZColorMode, "CMYK"}, {QZRGBOverride, "MONITOR"}});
    EXPECT_EQ(Change({QZColorMode, "Grayscale"}), Strings{QZRGBOverride});
}
