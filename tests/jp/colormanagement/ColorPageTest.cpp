// The color mode and what belongs to it, in the real window.

#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/panels/color/ColorDialogs.h"
#include "jp/jobproperties/specialview/summary/SettingTexts.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "tests/windows/Pages.h"
#include "tests/windows/SessionTest.h"

#include <wx/button.h>
#include <wx/dialog.h>
#include <wx/radiobut.h>

using namespace ui_test;

namespace
{
// Fixture for tests that work in the main window on a sample session. The constructors are
// inherited so that a derived fixture can name another sample.
class ColorPage : public SessionTest
{
protected:
    using SessionTest::SessionTest;

    // Opens the main window for the jobs, goes to the color page with its sub-groups open, and
    // hands the window to the test's steps. The layout is examined afterwards, in the state in
    // which those steps left the page, even when they ended with OK. The result is that of Run,
    // such as JP_RETURN_SAVED.
    JPRETURN_CODE OnPage(const JobIds& jobs, const std::function<void(Driver&)>& use,
                         JPUIScope scope = JP_SCOPE_APPLICATION)
    {
        const auto open = [&](Driver& window) {
            window.Press("Color");
            OpenSubGroups(*JPFrame::Of(Slot())->GetGroupContainer().GetPanelOfKeyword(Key::QZColorMode));
            use(window);
            EXPECT_EQ(window.LayoutFaults(), "");
        };
        return Run(MakeMainWindow, jobs, open, scope);
    }

    // Compares the settings of the session, not what the controls show. A mismatch does not end
    // the loop, and the message names the key because the reported line is the same for all of
    // them.
    void ExpectSettings(const KeyValues& settings)
    {
        for (const KeyValue& setting : settings)
            EXPECT_EQ(Setting(setting.key), setting.value.utf8_string()) << setting.key;
    }
};

/// Job 204 is for a printer with gray ink, and with notes below the sources.
class ColorPageOfTheStudio : public ColorPage
{
protected:
    ColorPageOfTheStudio() : ColorPage("sample-studio") {}
};
}  // namespace

// Makes the same choice twice: answered with Cancel it must change nothing, answered with OK it
// must take the dependent settings along, so that QZCurveAdjust goes from contrast.crv to None.
TEST_F(ColorPage, AnotherModeTakesTheSettingsOfTheFormerOneWithIt)
{
    const KeyValues chosen = {
        {Key::QZColorMode, L"CMYK"}, {Key::QZRGBOverride, L"Monitor"}, {Key::QZCurveAdjust, L"contrast.crv"}};
    const KeyValues gray = {
        {Key::QZColorMode, L"Grayscale"}, {Key::QZRGBOverride, L"sRGB"}, {Key::QZCurveAdjust, L"None"}};
    const JPRETURN_CODE result = OnPage({"101"}, [&](Driver& window) {
        window.Choose(Key::QZRGBOverride, "Monitor");
        window.Choose(Key::QZCurveAdjust, "High contrast");
        window.Check(Key::QZProgressives);
        // The answer has to be queued before the choice is made, since the dialog opens while
        // Choose is still running.
        dialogs.Expect([](wxDialog& conflict) { Driver(&conflict).Press("Cancel"); });
        window.Choose(Key::QZColorMode, "Grayscale");
        ExpectSettings(chosen);
        EXPECT_EQ(window.Shown(Key::QZColorMode), "CMYK");

        dialogs.Expect([](wxDialog& conflict) { Driver(&conflict).Press("OK"); });
        window.Choose(Key::QZColorMode, "Grayscale");
        ExpectSettings(gray);
        EXPECT_EQ(window.Shown(Key::QZRGBOverride), "sRGB");
        EXPECT_FALSE(window.IsChecked(Key::QZProgressives));
        window.Press("OK");
    });
    EXPECT_EQ(result, JP_RETURN_SAVED);
    EXPECT_EQ(Outgoing("QZColorMode"), "Grayscale");
}

TEST_F(ColorPage, QuickAccessHasTheSameControlAndTheSameRules)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        // The override is written straight to the model, without a control. Choosing CMYK+ must
        // still take it back to sRGB, here with no dialog answer queued.
        Model().SetControlSetting(Key::QZRGBOverride, L"Monitor");
        EXPECT_EQ(window.Within(Key::QZColorMode).All<wxRadioButton>().size(), 4u);
        EXPECT_FALSE(window.IsEnabled(Key::QZProcessNColorants));
        window.Choose(Key::QZColorMode, "CMYK+");
        ExpectSettings({{Key::QZRGBOverride, L"sRGB"}});
        window.Choose(Key::QZProcessNColorants, "CMYK + orange");
        window.Press("Color");
        EXPECT_EQ(window.Shown(Key::QZColorMode), "CMYK+");
        EXPECT_EQ(window.Shown(Key::QZProcessNColorants), "CMYK + orange");
    });
}

TEST_F(ColorPage, TheExtraInksBelongToTheirMode)
{
    // Otherwise the media define the profile, whatever the inks.
    sample.Set("devices.json", "/0/color_defaults/USEMIXEDMEDIA", R"("OFF")");
    OnPage({"101"}, [&](Driver& window) {
        EXPECT_FALSE(window.IsEnabled(Key::QZProcessNColorants));
        window.Choose(Key::QZColorMode, "CMYK+");
        EXPECT_FALSE(window.IsEnabled(Key::QZProcessColorantsSpotOnly)) << "there are none yet";
        window.Choose(Key::QZProcessNColorants, "CMYK + orange");
        window.Check(Key::QZProcessColorantsSpotOnly);
        // The inks move the output profile as well: "CMYK + orange" is stored as CMYKOrange and
        // brings Sample Press Orange with it. Going back to CMYK below must undo both.
        ExpectSettings({{Key::QZColorMode, L"CMYKPLUS"},
                        {Key::QZProcessNColorants, L"CMYKOrange"},
                        {Key::QZProcessColorantsSpotOnly, L"True"},
                        {Key::QZOutProfile, L"Sample Press Orange"}});
        EXPECT_EQ(window.Shown(Key::QZOutProfile), "Sample Press with orange");
        EXPECT_EQ(window.Entries(Key::QZOutProfile).size(), 2u);
        window.SaveScreenshot("extra inks");

        window.Choose(Key::QZColorMode, "CMYK");
        ExpectSettings({{Key::QZProcessNColorants, L"None"},
                        {Key::QZProcessColorantsSpotOnly, L"False"},
                        {Key::QZOutProfile, L"Sample Press Coated"}});
    });
}

TEST_F(ColorPage, TheOutputProfileTellsItsCalibrationAndTheDeviceLinks)
{
    OnPage({"101"}, [&](Driver& window) {
        EXPECT_TRUE(window.ShowsText("Calibration is media defined"));
        // With this output profile device links come into effect and decide what some other
        // settings would. Those are disabled, while the sources stay open, as choosing another
        // source is the way out of a link.
        window.Choose(Key::QZOutProfile, "Sample Press coated");
        const Driver profile = window.Within(Key::QZOutProfile);
        EXPECT_TRUE(profile.ShowsText("Sample Press coated, 190 lpi"));
        EXPECT_TRUE(profile.ShowsText("03/18/24 08:30"));
        EXPECT_TRUE(profile.ShowsText("Device link"));
        for (const wchar_t* key :
             {Key::QZEmbeddedRGB, Key::QZColorRendDict, Key::QZSimSpeed, Key::QZPaperSim})
            EXPECT_FALSE(window.IsEnabled(key)) << key;
        for (const wchar_t* key : {Key::QZRGBOverride, Key::QZSimulation, Key::QZGrayColorRendDict})
            EXPECT_TRUE(window.IsEnabled(key)) << key;
        window.SaveScreenshot("device link");

        // Another RGB source ends the link for RGB only: QZColorRendDict is enabled again, but the
        // note stays until the simulation is changed too.
        window.Choose(Key::QZRGBOverride, "Monitor");
        EXPECT_TRUE(window.IsEnabled(Key::QZColorRendDict));
        EXPECT_TRUE(profile.ShowsText("Device link")) << "that of CMYK is still in effect";
        window.Choose(Key::QZSimulation, "SWOP Coated");
        EXPECT_TRUE(window.IsEnabled(Key::QZSimSpeed));
        EXPECT_FALSE(profile.ShowsText("Device link"));
    });
}

TEST_F(ColorPage, JobsKeepWhatTheyDoNotShare)
{
    sample.Patch("jobs.json", R"({"102": {"attributes": {"QZGlossAdjustment": "True", "QZGlossLevel": "3",
        "QZColorant1Enable": "True", "QZColorant1Area": "NonWhiteArea", "QZColorant1Text": "True",
        "QZSimulation": "ISO Uncoated"}}})");
    const JPRETURN_CODE result = OnPage({"101", "102"}, [&](Driver& window) {
        window.Choose(Key::QZColorMode, "Grayscale");
        window.Press("OK");
    });
    EXPECT_EQ(result, JP_RETURN_SAVED);
    // The attributes below are read from the sample after sending, so a failed send stops the test
    // here instead of causing a row of misleading mismatches.
    ASSERT_TRUE(sample.Send());
    EXPECT_EQ(sample.JobAttribute("101", "QZColorMode"), "Grayscale");
    for (const auto& [key, value] : {
             // Only the first element spells out std::pair. The type of the list is deduced from
             // it and the braced rows are converted to that type, so a row put in front needs it
             // as well.
             std::pair("QZColorMode", "Grayscale"),
             {"QZGlossAdjustment", "True"},
             {"QZGlossLevel", "3"},
             {"QZColorant1Area", "NonWhiteArea"},
             {"QZColorant1Text", "True"},
             {"QZSimulation", "ISO Uncoated"},
             {"RangeNum0", "1"},
         })
        EXPECT_EQ(sample.JobAttribute("102", key), value) << key;
}

TEST_F(ColorPage, AJobThatHasTheModeAlreadyKeepsWhatGoesWithIt)
{
    sample.Patch("jobs.json", R"({"102": {"attributes": {"QZColorMode": "Grayscale",
        "QZCurveAdjust": "newspaper.crv"}}})");
    OnPage({"101", "102"}, [&](Driver& window) {
        // For job 101 this is a change of mode, for job 102 it is not. What goes with a mode may
        // be reset only where the mode really changes, so job 102 keeps newspaper.crv.
        window.Choose(Key::QZColorMode, "Grayscale");
        EXPECT_EQ(JobSetting(0, Key::QZColorMode), "Grayscale");
        EXPECT_EQ(JobSetting(1, Key::QZCurveAdjust), "newspaper.crv");
    });
}

TEST_F(ColorPage, WhereTheModeIsOpenTheCurvesAreThoseThatSuitAnyInks)
{
    sample.Patch("jobs.json", R"({"102": {"attributes": {"QZColorMode": "Grayscale"}}})");
    OnPage({"101", "102"}, [&](Driver& window) {
        // One job is in CMYK and the other in Grayscale, so a curve made for either mode would not
        // suit both, and None is the sole entry left.
        EXPECT_EQ(window.Entries(Key::QZCurveAdjust), Strings{"None"});
        EXPECT_EQ(window.Shown(Key::QZCurveAdjust), "None");
        window.Choose(Key::QZColorMode, "CMYK");
        EXPECT_GT(window.Entries(Key::QZCurveAdjust).size(), 1u);
        window.Choose(Key::QZColorMode, "Printer's default");
        EXPECT_EQ(window.Shown(Key::QZCurveAdjust), "None");
    });
}

TEST_F(ColorPage, AProfileThatTheServerLacksKeepsItsName)
{
    OnPage({"111"}, [&](Driver& window) {
        // Used at the start and again after Reset. It reads the combo box itself, because the name
        // must be visible although the server has no such profile.
        const auto expectName = [&] {
            for (const wchar_t* key : {Key::QZRGBOverride, Key::QZSimulation, Key::QZOutProfile})
                EXPECT_EQ(window.Within(key).All<CNComboBoxBase>().at(0)->GetValue(), "Old press") << key;
        };
        expectName();
        window.SaveScreenshot("missing profiles");
        window.Choose(Key::QZSimulation, "SWOP Coated");
        EXPECT_EQ(window.Shown(Key::QZSimulation), "SWOP Coated");
        // A profile that the server knows has been chosen in between, so Reset must bring back a
        // name that the server cannot supply.
        window.Press("Reset");
        expectName();
    });
}

TEST_F(ColorPage, APrinterThatLacksASettingHasNoSayInIt)
{
    OnPage({"101", "109"}, [&](Driver& window) {
        window.Choose(Key::QZCurveAdjust, "High contrast");
        EXPECT_EQ(window.Shown(Key::QZCurveAdjust), "High contrast");
        // The second job has no trapping, as its empty text further down shows, so the state seen
        // here is that of the first job alone.
        EXPECT_TRUE(window.IsChecked(Key::QZTrapping));
        window.Toggle(Key::QZTrapping);
        EXPECT_FALSE(window.IsChecked(Key::QZTrapping));
        EXPECT_EQ(JobSetting(0, Key::QZTrapping), "False");

        JPFrame::Of(Slot())->LoadSelectedJobs({1});
        for (const auto& [key, name] :
             {std::pair(Key::QZOutProfile, "Plain paper"), {Key::QZPureBlack, "On"}})
            EXPECT_EQ(window.Within(key).All<CNComboBoxBase>().at(0)->GetValue(), name) << key;
        window.Choose(Key::QZColorMode, "CMYK+");
        EXPECT_EQ(window.Shown(Key::QZColorMode), "CMYK") << "no job has taken the other one";
        const SettingTexts texts(Session());
        EXPECT_EQ(texts.GetText(Key::QZOutProfile, 1), "Plain paper");
        EXPECT_EQ(texts.GetText(Key::QZTrapping, 1), "");

        // The list in the dialog must be made for the printer of the job that is now selected. Its
        // entries are names, while the job stores a value: "Coated paper" ends up as COATED.
        dialogs.Expect([](wxDialog& expert) {
            EXPECT_FALSE(Driver(&expert).ShowsText("is missing"));
            CNComboBoxBase& profiles = *Driver(&expert).All<CNComboBoxBase>().at(0);
            EXPECT_EQ(profiles.FindString("As defined by the medium"), wxNOT_FOUND) << "it is of the press";
            profiles.Choose(profiles.FindString("Coated paper"));
            Driver(&expert).Press("OK");
        });
        EditExpertColor(Slot(), wxTheApp->GetTopWindow(), Key::QZOutProfile);
        EXPECT_EQ(JobSetting(1, Key::QZOutProfile), "COATED");
    });
}

TEST_F(ColorPage, ResetInQuickAccessBringsBackWhatWentWithTheMode)
{
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZOutProfile": "Sample Press Coated",
        "QZRGBOverride": "Monitor", "QZCurveAdjust": "contrast.crv"}}})");
    const KeyValues ofJob = {{Key::QZColorMode, L"CMYK"},
                             {Key::QZOutProfile, L"Sample Press Coated"},
                             {Key::QZRGBOverride, L"Monitor"},
                             {Key::QZCurveAdjust, L"contrast.crv"}};
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        // Only the mode is chosen, yet the override goes to sRGB with it, so Reset has more to
        // undo than the one control that was used.
        window.Choose(Key::QZColorMode, "Grayscale");
        EXPECT_EQ(Setting(Key::QZRGBOverride), "sRGB");
        window.Press("Reset");
        ExpectSettings(ofJob);
        // This time the override changes by itself, with the mode untouched. The setting that the
        // first Reset brought back must now stay as it is.
        Model().SetControlSetting(Key::QZRGBOverride, L"sRGB");
        window.Press("Reset");
        EXPECT_EQ(Setting(Key::QZRGBOverride), "sRGB") << "it is no setting of this page";
    });
}

TEST_F(ColorPage, AnOlderPrinterHasTheOtherForm)
{
    sample.Patch("jobs.json", R"({"101": {"attributes": {"device index": "1", "device name": "office"}}})");
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Color");
        window.Choose(Key::QZRGBOverride, "Monitor");
        window.Choose(Key::QZColorMode, "Grayscale");
        EXPECT_EQ(window.Shown(Key::QZRGBOverride), "sRGB");
        // Monitor is chosen while the mode is still Grayscale. The change to Color must keep it,
        // whereas the change to Grayscale above replaced it with sRGB.
        window.Choose(Key::QZRGBOverride, "Monitor");
        window.Choose(Key::QZColorMode, "Color");
        EXPECT_EQ(window.Shown(Key::QZRGBOverride), "Monitor") << "in color the expert settings count";
        window.SaveScreenshot("office");
    });
}

TEST_F(ColorPage, WithCMYKAloneTheModeIsLockedAndHiddenWithTheExpertSettings)
{
    sample.Write("descriptions/en/press.ppd", sample.Read("descriptions/en/office.ppd"));
    const auto use = [&](Driver& window) {
        window.Press("Color");
        // Both start as the opposite of what is expected, so a getter that leaves its argument
        // alone makes the test fail.
        bool locked = false;
        bool shown = true;
        // The click is on the mode but the check is on the override, because the lock has to
        // spread to the expert settings. The same goes for hiding.
        window.ClickLock(Key::QZColorMode);
        Model().GetControlLocked(Key::QZRGBOverride, locked);
        EXPECT_TRUE(locked);
        window.ClickShowHide(Key::QZColorMode);
        Model().GetControlShowHide(Key::QZRGBOverride, shown);
        EXPECT_FALSE(shown);
        window.SaveScreenshot("office in the tool");
        // Only the hiding is taken back. The lock has not been clicked again, and in the
        // customization scope the mode must be enabled in spite of it.
        window.ClickShowHide(Key::QZColorMode);
        EXPECT_TRUE(window.IsEnabled(Key::QZColorMode));
    };
    Run(MakeMainWindow, {"101"}, use, JP_SCOPE_CUSTOMIZATION);
}

TEST_F(ColorPageOfTheStudio, GrayInkIsForGrayscale)
{
    OnPage({"204"}, [&](Driver& window) {
        EXPECT_FALSE(window.IsEnabled(Key::QZUseGrayInk));
        window.Choose(Key::QZColorMode, "Grayscale");
        window.Check(Key::QZUseGrayInk);
        EXPECT_EQ(Setting(Key::QZUseGrayInk), "True");
        window.SaveScreenshot("gray ink");
        // Gray ink was checked in the former mode. The change must clear the stored value and the
        // check box alike, or the two would contradict each other.
        window.Choose(Key::QZColorMode, "Color");
        EXPECT_EQ(Setting(Key::QZUseGrayInk), "False");
        EXPECT_FALSE(window.IsChecked(Key::QZUseGrayInk));
    });
}

TEST_F(ColorPageOfTheStudio, ASourceNamesItsDeviceLink)
{
    // The link joins an RGB source to an output profile, so the note needs both: it appears once
    // the output is chosen and goes when Monitor replaces the source.
    sample.Set("color.json", "/device_links",
               R"([{"id": "ICC0LR01", "source": "ICC0SR01", "output": "ICC0OC01", "space": "RGB"}])");
    OnPage({"204"}, [&](Driver& window) {
        window.Choose(Key::QZOutProfile, "Sample Press coated");
        EXPECT_TRUE(window.Within(Key::QZRGBOverride).ShowsText("is selected"));
        window.SaveScreenshot("noted link");
        window.Choose(Key::QZRGBOverride, "Monitor");
        EXPECT_FALSE(window.Within(Key::QZRGBOverride).ShowsText("is selected"));
    });
}
