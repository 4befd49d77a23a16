/*
 * Checks the texts that explain an editor's state: the description of a single control, the
 * warning mark of a tile and the alert for the settings as a whole. Each test fills the fake,
 * builds an editor and compares with the literal wording, so rewording a message means changing it
 * here as well.
 */
#include "FakeColors.h"
#include "jp/colormanagement/coreui/ColorTexts.h"

#include <gtest/gtest.h>

namespace
{
// Turns an absent description into "(nothing)", so that a failure shows it apart from an empty
// text.
std::string Describe(const ColorEditor& editor, COLORCONTROLKEYS key)
{
    const auto description = DescribeControl(editor, key, ColorPart::Control);
    return description ? description->text.utf8_string() : "(nothing)";
}
}  // namespace

TEST(ColorTexts, FollowTheChoice)
{
    FakeColors colors;
    colors.current[CCK_SIMULATION] = L"NONE";
    colors.current[CCK_OUT_PROFILE] = L"Press 1";
    // In no option list, so no sentence describes the option itself. Only the note on Lab remains,
    // with the blank that would have separated the two.
    colors.current[CCK_COLOR_REND_DICT] = L"unheard of";
    const ColorEditor editor(colors);
    EXPECT_EQ(Describe(editor, CCK_SIMULATION),
              "CMYK source set to \"<NONE>\" by-passes conversion and uses calibration.");
    EXPECT_EQ(Describe(editor, CCK_COLOR_REND_DICT), " Applies to Lab conversion only.")
        << "with a device link";
    EXPECT_EQ(Describe(editor, CCK_SIM_SPEED), "(nothing)") << "it has no effect";
    EXPECT_EQ(Describe(editor, CCK_KONLY_GRAY_CMYK), "Custom processing is not applied.");
}

TEST(ColorTexts, AMissingProfileIsNamedAndKept)
{
    FakeColors colors;
    colors.current[CCK_OUT_PROFILE] = L"X";
    const ColorEditor editor(colors);
    EXPECT_TRUE(editor.IsMissing(CCK_OUT_PROFILE));
    // X matches no entry, so nothing is selected, yet the stored name is kept and can be shown.
    EXPECT_EQ(editor.GetSelection(CCK_OUT_PROFILE), -1);
    EXPECT_EQ(Describe(editor, CCK_OUT_PROFILE),
              "Uses selected profile for output conversions.\n\n"
              "The output profile specified in job properties is missing.\n"
              "Install or select a different output profile.\n\nThe missing profile name is: X.");
    EXPECT_TRUE(DescribeTile(editor, ColorTile::Output).isWarning);
    EXPECT_FALSE(DescribeTile(editor, ColorTile::RGB).isWarning);
    // The mark for differing jobs is in no list either, but must not be reported as a missing
    // profile.
    colors.current[CCK_OUT_PROFILE] = GetUnknownSetting();
    EXPECT_FALSE(ColorEditor(colors).IsMissing(CCK_OUT_PROFILE)) << "the jobs differ";
}

TEST(ColorTexts, WarnOfDeviceLinksAndOfWhatExcludesEachOther)
{
    FakeColors colors;
    colors.current[CCK_OUT_PROFILE] = L"Press 1";
    colors.current[CCK_KONLY_GRAY_RGB] = L"TEXTGRAPHICS";
    ColorEditor editor(colors);
    // Two line feeds make three lines.
    EXPECT_EQ(GetColorAlert(editor).Freq('\n'), 2) << "two links, and the grays";

    // ByMedium is the output of neither link, so both stay listed without effect.
    editor.Choose(CCK_OUT_PROFILE, L"ByMedium");
    editor.Choose(CCK_KONLY_GRAY_RGB, L"OFF");
    EXPECT_EQ(GetColorAlert(editor).utf8_string(),
              "To activate selected \"Device Link\", select its associated output profile.")
        << "once for both links";
    // With ordinary profiles listed again, no link waits for its output and the alert is empty.
    for (const COLORCONTROLKEYS source : kColorSources)
        editor.ListLinks(source, false);
    EXPECT_EQ(GetColorAlert(editor), "");
    editor.Switch(CCK_RGB_SEP, wxCHK_CHECKED);
    EXPECT_TRUE(GetColorAlert(editor).StartsWith("When \"Separate RGB/Lab"));
}
