// The pages about the server, help, what the Layout page does without imposition, and planning a job.

#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/groups/JPGroupPanelHeader.h"
#include "jp/jobproperties/frame/panels/server/PrinterStatus.h"
#include "jp/jobproperties/ui/support/DovrikHelper.h"
#include "jp/jobproperties/ui/support/OnlineHelpLauncher.h"
#include "jp/jobproperties/ui/widgets/displays/CNText.h"
#include "jp/platform/LibraryFile.h"
#include "jp/platform/Programs.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"
#include "tests/Scratch.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

#include <wx/bmpbuttn.h>
#include <wx/button.h>
#include <wx/dialog.h>
#include <wx/hyperlink.h>

using namespace ui_test;
using testing::ElementsAre;
using testing::EndsWith;

namespace
{
// Opens the main window on jobs of a sample server through Run, whose steps press, type and read
// as a user would, or calls the helpers for help, texts and supplies directly. Whatever the
// program wants to open goes to the list of opened targets instead of a browser, so tests can
// compare addresses and their order. Settings are read from the session, during the steps or after
// the window has closed. Environment variables that a test sets for the help are removed at its
// end.
class Pages : public SessionTest
{
protected:
    Pages()
    {
        // Put in place before a test runs, so that no test starts a browser by accident. True
        // reports the target as opened.
        platform::SetOpener([this](const wxString& target) {
            opened.push_back(target.utf8_string());
            return true;
        });
    }
    ~Pages() override
    {
        // The opener holds a pointer to this test, so it has to go before the test does.
        platform::SetOpener({});
        unsetenv("VYX_HELP_SERVER");
        unsetenv("VYX_PRODUCT_SERVER");
    }

    std::vector<std::string> opened;
};

/// What the host of a driver has locked, or made read-only.
class FixedBooklets : public Pages, public testing::WithParamInterface<std::tuple<std::string, bool>>
{
};
}  // namespace

TEST_F(Pages, PlanIsRefusedUntilProjectAndOrderAreTyped)
{
    const JPRETURN_CODE result = Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        // Refused with neither field filled, and again below with the project alone, which makes
        // two messages. Only the third press ends the window with its own return code.
        window.Press("Plan");
        window.Type(Key::QZMakeReadyProjectID, "P1");
        window.Press("Plan");
        EXPECT_EQ(dialogs.messages.size(), 2u);
        window.Type(Key::QZMakeReadyOrderID, "O1");
        window.Press("Plan");
    });
    EXPECT_EQ(result, JP_RETURN_PLANNED);
    EXPECT_EQ(Outgoing("QZMakeReadyProjectID"), "P1");
    EXPECT_EQ(Outgoing("QZMakeReadyOrderID"), "O1");
    EXPECT_EQ(Outgoing("QZMakeReadyState"), "SendingToPlan");
}

TEST_F(Pages, AHostStartsAndEndsABooklet)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Layout");
        // Called by the host while the page is open. The page must follow at once, without a press
        // by the user, both here and when the booklet is reset.
        EXPECT_TRUE(Session().SelectBooklet(2));
        EXPECT_EQ(window.Shown(Key::QZRIPBooklet), "Saddle, Left Binding");
        EXPECT_TRUE(Session().ResetPICBooklet());
        EXPECT_FALSE(window.Has(Key::QZRIPBooklet)) << "it shows the ordinary settings";
        EXPECT_EQ(Setting(Key::QZRIPBooklet), "False");
    });
}

TEST_P(FixedBooklets, StayWhatTheyAre)
{
    const auto& [job, readOnly] = GetParam();
    sample.Connect({SCOPE_DRIVER, "admin", "en"});
    sample.AddJobs({job});
    // Picks the member function by the parameter, so that locked and read-only keys go through the
    // same steps. The keys are set after connecting and adding the job but before the window is
    // built.
    const auto fix = readOnly ? &JPServer::JPSetReadOnlyKeys : &JPServer::JPSetLockedKeys;
    (sample.GetServer().*fix)(MakeSDMKeyList({"QZRIPBooklet"}).get(), 0);
    // Both names are given again in the capture, because they are structured bindings.
    const auto use = [&, job = job, readOnly = readOnly](Driver& window) {
        window.Press("Layout");
        window.SaveScreenshot("driver with a fixed booklet " + job + (readOnly ? " read only" : " locked"));
        const auto isEnabled = [&](const char* mode) { return window.FindButton(mode)->IsEnabled(); };
        EXPECT_FALSE(isEnabled("Normal"));
        EXPECT_FALSE(isEnabled("Gangup"));
        // Of the four cases only job 105 with a locked key leaves Booklet enabled. Read-only
        // disables it for both jobs, and so does the lock for job 101.
        EXPECT_EQ(isEnabled("Booklet"), job == "105" && !readOnly);
    };
    // No job is named, since it was added above, before its keys were set.
    Run(MakeMainWindow, {}, use, JP_SCOPE_DRIVER);
}

// Two jobs by two kinds of fixing make four tests.
INSTANTIATE_TEST_SUITE_P(OfDrivers, FixedBooklets,
                         testing::Combine(testing::Values("101", "105"), testing::Bool()));

TEST_F(Pages, WithoutThePaperCatalogACustomizedDriverMakesNoBooklet)
{
    Run(
        MakeMainWindow, {"101"},
        [&](Driver& window) {
            // The first click hides the paper catalog and must disable both modes. The second
            // shows it again, and they must come back, so the buttons follow the catalog both
            // ways.
            for (const bool enabled : {false, true}) {
                window.Press("Media");
                window.ClickShowHide(Key::QZPCMID);
                window.Press("Layout");
                for (const char* mode : {"Gangup", "Booklet"})
                    EXPECT_EQ(window.FindButton(mode)->IsEnabled(), enabled) << mode;
            }
        },
        JP_SCOPE_CUSTOMIZATION);
}

TEST_F(Pages, ResetOnLayoutTakesBackTheMediumOnlyWhereBookletsBringTheirOwn)
{
    // The page size is changed from A4 to A3 on Media and Reset is pressed on Layout. With 20 the
    // size stays A3, with 30 it goes back to A4.
    for (const auto& row : {std::pair(20, "A3"), std::pair(30, "A4")}) {
        Run(MakeMainWindow, {"101"}, [&](Driver& window) {
            // Set before the first page is used, as the rule for Reset depends on it.
            Model().m_iBMVersion = row.first;
            window.Press("Media");
            window.Choose(Key::PageSize, "A3");
            window.Press("Layout");
            window.Press("Reset");
            EXPECT_EQ(Setting(Key::PageSize), row.second) << "booklet maker " << row.first;
        });
    }
}

TEST_F(Pages, ResetOnLayoutTakesBackWhatFinishesABookletBesideOtherJobs)
{
    const struct {
        std::string booklet;
        String key;
        wxString entry;
    } rows[] = {
        {"105", Key::QZFold, "Half fold of the set"},
        {"106", Key::QZTUProfileBody, "A5 booklet trim"},
    };
    for (const auto& row : rows)
        Run(MakeMainWindow, {"101", row.booklet}, [&](Driver& window) {
            // Read before the choice, which applies to both jobs. Reset on Layout must return job
            // 1, the booklet, to this value, while job 0 keeps the chosen one.
            const std::string former = JobSetting(1, row.key);
            window.Press("Finishing");
            window.Choose(row.key, row.entry);
            const std::string chosen = JobSetting(1, row.key);
            window.Press("Layout");
            window.Press("Reset");
            EXPECT_EQ(JobSetting(1, row.key), former) << row.key;
            EXPECT_EQ(JobSetting(0, row.key), chosen) << row.key;
        });
}

TEST_F(Pages, ACustomizedDriverKeepsItsColorants)
{
    Run(
        MakeMainWindow, {"101"},
        [&](Driver& window) {
            window.Press("Color");
            // The color mode is fixed while a driver is customized, but the curves on the same
            // page stay open to change.
            EXPECT_FALSE(window.IsEnabled(Key::QZColorMode));
            EXPECT_TRUE(window.IsEnabled(Key::QZCurveAdjust));
        },
        JP_SCOPE_CUSTOMIZATION);
}

TEST_F(Pages, AnotherColorModeOffersItsOwnCurves)
{
    // It has two, which could be radio buttons.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZColorMode": "Grayscale"}}})");
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Color");
        // An assertion, because the rest means nothing unless the page begins with the two curves
        // of grayscale.
        ASSERT_EQ(window.Entries(Key::QZCurveAdjust).size(), 2u);
        // The list must be rebuilt for the new mode. Choosing by its label then has to store the
        // curve's file name.
        window.Choose(Key::QZColorMode, "CMYK");
        window.Choose(Key::QZCurveAdjust, "High contrast");
        EXPECT_EQ(Setting(Key::QZCurveAdjust), "contrast.crv");
    });
}

TEST_F(Pages, ADriversPaperSizeHasTheRulesOfThePageSize)
{
    Run(
        MakeMainWindow, {"102"},
        [&](Driver& window) {
            window.Press("Media");
            // SRA3 cannot be stapled as the job asks, so the choice raises a conflict. With OK the
            // size is taken and the staples give way, just as for the ordinary page size.
            dialogs.Expect([](wxDialog& conflict) { Driver(&conflict).Press("OK"); });
            window.Choose(Key::QZPrintSize, "SRA3");
        },
        JP_SCOPE_DRIVER);
    EXPECT_EQ(Setting(Key::QZPrintSize), "SRA3");
    EXPECT_NE(Setting(Key::QZStapler), "2Left");
}

TEST_F(Pages, ThePrinterPageShowsSuppliesAndUpdatesThem)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Printer");
        window.SaveScreenshot("printer");
        for (const char* text : {"Printer Status: Tray 2 is nearly empty", "Tray 2", "82%", "90%"})
            EXPECT_TRUE(window.ShowsText(text)) << text;
        EXPECT_EQ(window.FindButton("Reset"), nullptr);

        // No message remains on the device, but the tray is still nearly empty, so the status goes
        // on saying so. A real message, such as the jam below, takes its place.
        sample.GetServer().SetDeviceMessages("Printing", "");
        window.Press("Update");
        EXPECT_TRUE(window.ShowsText("Printer Status: Tray 2 is nearly empty")) << "it still is";

        sample.GetServer().SetDeviceMessages("Printing", "Paper jam");
        window.Press("Update");
        EXPECT_TRUE(window.ShowsText("Printer Status: Paper jam"));
    });
}

TEST_F(Pages, LevelsReadAsPercentOrAsAWord)
{
    const struct {
        int level;
        const char* text;
        bool low;
    } cases[] = {{10, "10%", false},     {9, "9%", true},      {0, "0%", true}, {-1, "Unknown", false},
                 {-2, "Unknown", false}, {-3, "Ready", false}, {-4, "0%", true}};
    for (const auto& row : cases) {
        EXPECT_EQ(SupplyLevel{row.level}.GetText(), row.text);
        EXPECT_EQ(SupplyLevel{row.level}.IsLow(), row.low) << row.level;
    }
}

TEST_F(Pages, ToolsOpenThePagesOfTheServerButNeverOneWithoutHost)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Tools");
        window.SaveScreenshot("tools");
        for (wxButton* button : window.All<wxButton>())
            if (button->GetLabel() == "Launch") Click(button);
        // With the server closing there is no host to build an address from. The press must lead
        // to a message and add nothing to the two targets already opened.
        sample.GetServer().m_bClosing = true;
        window.Press("Launch");
        sample.GetServer().m_bClosing = false;
    });
    EXPECT_THAT(opened, ElementsAre("http://sample/tintmarkhome", "http://sample"));
    EXPECT_EQ(dialogs.messages.size(), 1u);
}

TEST_F(Pages, ADriverHasAboutAndHelp)
{
    // Null takes the feature away, and its tool must then be missing from the page.
    sample.Patch("server.json", R"({"features": {"FEAT_ENABLE_TINTMARK_APP": null}})");
    Run(
        MakeMainWindow, {"101"},
        [&](Driver& window) {
            window.Press("Tools");
            EXPECT_FALSE(window.ShowsText("Tintmark"));
            window.Press("About");
            window.SaveScreenshot("about");
            EXPECT_EQ(window.LayoutFaults(), "");
            for (const char* text : {"PPD Version: 900_12_2024-03-18", "Sample Server", "312 / 465 GB"})
                EXPECT_TRUE(window.ShowsText(text)) << text;
            EXPECT_EQ(window.All<CNText>().at(0)->GetAccessibleItem(1, 0).text, "All rights reserved.");
            Click(window.All<wxHyperlinkCtrlBase>().at(0));
            window.Press("Help");
        },
        JP_SCOPE_DRIVER);
    // In the order of the clicks: first the link on the About page, then the help of the driver.
    EXPECT_THAT(opened, ElementsAre("http://sample", EndsWith("/HELP/en/Output/MacDriverHelp.htm")));
}

TEST_F(Pages, HelpThatNoBrowserShowsIsTold)
{
    const Scratch programs;
    // A program of the same name that always fails. It needs the right to be executed, or it would
    // not be started at all.
    std::filesystem::permissions(programs.Write("xdg-open", "#!/bin/sh\nexit 3\n"),
                                 std::filesystem::perms::owner_all);
    // Copied into a string, since the pointer from getenv may no longer hold once the variable is
    // set anew.
    const std::string path = getenv("PATH");
    // The folder goes in front, so this xdg-open is found before an installed one.
    setenv("PATH", (programs.path.string() + ":" + path).c_str(), 1);
    // Without the recording opener the real way is taken, which starts the program from the path.
    platform::SetOpener({});
    Run(
        MakeMainWindow, {"101"},
        [&](Driver& window) {
            window.Press("Help");
            // The failure is known only when the program has ended, so the message is waited for
            // while the window stays open.
            EXPECT_TRUE(WaitFor([&] { return !dialogs.messages.empty(); }));
        },
        JP_SCOPE_DRIVER);
    setenv("PATH", path.c_str(), 1);
    EXPECT_EQ(dialogs.messages.at(0).text, "The help could not be opened.");
}

TEST_F(Pages, TheyFitInGerman)
{
    UseLanguage(wxLANGUAGE_GERMAN);
    Run(
        MakeMainWindow, {"101"},
        [&](Driver& window) {
            for (const wchar_t* group :
                 {Key::FPColorant, Key::FPWorkflow, Key::FPPrinterStatus, Key::FPTools, Key::FPAbout}) {
                // Chosen by key, because the buttons carry German labels here.
                Session().GetMainUI().SelectGroupPanel(String(group));
                EXPECT_EQ(window.LayoutFaults(), "") << String(group);
                window.SaveScreenshot(wxString("de ") + group);
            }
        },
        JP_SCOPE_DRIVER);
}

TEST_F(Pages, HelpIsOnlineOnlyWithAnAddressAndANetwork)
{
    const struct {
        const char *language, *topic, *product, *online, *local;
    } cases[] = {
        {"en", "", "MacDriver", "https://p.invalid/vexondrivermac/6.5/en-us", "MacDriverHelp.htm"},
        {"de", "color", "Dovrik", "https://p.invalid/dovrik/help/color/6.0/de-de/", "LocalHelpPage.html"},
        {"ja", "x", "HF", "https://h.invalid/vexonhotfolders/3.6/ja-jp?context=x", "LocalHelpPage.html"},
        {"zh_HK", "", "BookletMaker", "https://h.invalid/VN.bookletmaker/6.x/en-us", "BookletMaker.htm"},
        {"nb_NO", "", "VRS", "https://h.invalid/vexonremotescan/6.2/no-no", "LocalHelpPage.html"},
    };
    for (const bool hasAddress : {false, true}) {
        // Neither an empty value nor the words "no address" count as an address, so the first
        // round expects the local pages.
        setenv("VYX_HELP_SERVER", hasAddress ? "https://h.invalid/" : "", 1);
        setenv("VYX_PRODUCT_SERVER", hasAddress ? "https://p.invalid" : "no address", 1);
        for (const auto& row : cases) {
            sample.services.languageShortName = row.language;
            OnlineHelpLauncher::LaunchOnlineHelp(nullptr, row.topic, row.product);
            // On a computer without a network the local page is right in both rounds, so the test
            // does not depend on one.
            EXPECT_THAT(opened.back(),
                        EndsWith(hasAddress && platform::NetworkAvailable() ? row.online : row.local));
        }
    }
}

TEST_F(Pages, HelpInMoreLanguagesMayBeAmongTheSupportFiles)
{
    const Scratch support;
    const std::string german = support.Write("BM_Help/de/Output/BookletMaker.htm");
    setenv("VYX_SUPPORT_DIR", support.path.c_str(), 1);
    // Both are looked up while the variable is set. German is found in the support folder.
    // Japanese is in neither place and falls back to the English help of the library folder.
    const wxString found = OnlineHelpLauncher::GetLocalHelpPath("BookletMaker", "de"),
                   english = OnlineHelpLauncher::GetLocalHelpPath("BookletMaker", "ja");
    unsetenv("VYX_SUPPORT_DIR");
    EXPECT_EQ(found, german);
    EXPECT_EQ(english, platform::LibraryFolder() + "/BM_Help/en/Output/BookletMaker.htm");
}

TEST_F(Pages, LongNamesAreCutWhereTheCallerSays)
{
    const wxString name = "Annual report of the print shop.pdf";
    const int whole = Window()->GetTextExtent(name).x;
    // The limit itself is not allowed: a name fits only if it is narrower. At its width plus one
    // it stays whole, and at exactly its width it is cut below.
    EXPECT_EQ(DovrikHelper::TruncateLongName(name, DovrikHelper::kAtEnd, Window(), whole + 1), name);
    for (const auto& [type, pattern] : {std::pair(DovrikHelper::kAtEnd, "Annual*..."),
                                        std::pair(DovrikHelper::kBeforeExtension, "Annual*....pdf"),
                                        std::pair(DovrikHelper::kInMiddle, "Annual*...*shop.pdf")}) {
        const wxString cut = DovrikHelper::TruncateLongName(name, type, Window(), whole);
        EXPECT_TRUE(cut.Matches(pattern)) << cut;
        EXPECT_LT(Window()->GetTextExtent(cut).x, whole);
    }
    EXPECT_EQ(DovrikHelper::WrapLongNameWithNewLine(name + "\nEnd", Window(), whole / 6).Freq('\n'), 4);
}

TEST_F(Pages, TheViewerGetsATextThatDoesNotEndEarly)
{
    const Scratch scratch;
    const std::string text(300, 'x');
    const wxString path = DovrikHelper::BuildParamFile(scratch.path.string(), text);
    EXPECT_TRUE(path.EndsWith("/235Param.txt"));
    const std::string content = ReadFile(path.ToStdString());
    EXPECT_EQ(content.rfind("<?vyx-viewer-exchange?>", 0), 0u);
    // The text is stored at no less than its length but not as it is, since no run of x may be
    // found. A zero byte would end it early for a reader of C strings.
    EXPECT_GE(content.size(), text.size());
    EXPECT_EQ(content.find('\0'), std::string::npos);
    EXPECT_EQ(content.find("xxx"), std::string::npos);
    // A folder that cannot be written to gives an empty path instead of an error.
    EXPECT_EQ(DovrikHelper::BuildParamFile("/no/such/folder", text), "");
}

TEST_F(Pages, AHelpButtonInATitleBarOpensTheHelp)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        auto* header = window.All<JPGroupPanelHeader>().at(0);
        header->AddHelpButton(JPGroupPanelHeader::kHelpCommand);
        // Lets the new button get its place in the title bar before it is clicked.
        Settle();
        Click(header->FindWindow(JPGroupPanelHeader::kHelpCommand));
        EXPECT_THAT(opened, ElementsAre(EndsWith("LocalHelpPage.html")));
    });
}

TEST_F(Pages, TextsAreWrappedInWholePiecesAndToAHeight)
{
    const int width = Window()->GetTextExtent("mmmm").x;
    EXPECT_EQ(DovrikHelper::WrapLongName("mmm", Window(), width), "mmm");
    // Exactly four m would be as wide as the limit, so three go on a line, and eight become 3, 3
    // and 2.
    EXPECT_EQ(DovrikHelper::WrapLongName("mmmmmmmm", Window(), width), "mmm\nmmm\nmm");
    // Room for two lines only, so the last two m are dropped.
    EXPECT_EQ(DovrikHelper::WrapLongName("mmmmmmmm", Window(), width, 2 * Window()->GetCharHeight()),
              "mmm\nmmm");
    // This one breaks at the hyphens alone. The six m in the middle are wider than the limit and
    // still stay in one piece, whereas the next call splits them and also turns the double blank
    // into one.
    EXPECT_EQ(DovrikHelper::WrapStringAscii("mm-mmmmmm-m", Window(), width), "mm-\nmmmmmm\n-m");
    EXPECT_EQ(DovrikHelper::WrapStringEx("mm  m mmmmmm", Window(), width, Window()->GetFont()),
              "mm m\nmmm\nmmm");
    wxString cut = "Notes: ";
    DovrikHelper::TruncateUptoMaxLine("First\nSecond\nThird.\"", 2, cut);
    // The text is added to what the variable holds. The second and last line keeps its six
    // characters: the S stays, and four dots and the closing quote replace the other five.
    EXPECT_EQ(cut, "Notes: First\nS....\"");
    cut.clear();
    DovrikHelper::TruncateUptoMaxLine("One", 2, cut);
    // A text with fewer lines than the limit adds nothing, so the caller has to use the original
    // then.
    EXPECT_EQ(cut, "");
}

TEST_F(Pages, ButtonsShowTheirIconAndLabel)
{
    wxBitmapButton button(Window(), wxID_ANY, wxBitmap(16, 10));
    wxBitmap icon(12, 12);
    DovrikHelper::AssignBitmaps(icon, "Add", button);
    // The short label leaves the picture at 80 by 15, while the long one below must widen it
    // beyond 100.
    EXPECT_EQ(button.GetBitmapLabel().GetSize(), wxSize(80, 15));
    DovrikHelper::BitmapsButton(icon, "A rather long label of a button", button);
    EXPECT_GT(button.GetBitmapLabel().GetWidth(), 100);
    EXPECT_TRUE(button.GetBitmapDisabled().IsOk());
}

TEST_F(Pages, ValuesOfJobsReadAsTheUserWritesThem)
{
    for (const auto& [value, text] :
         {std::pair(1.5f, "1.5"), std::pair(2.f, "2"), std::pair(100.25f, "100.25")})
        EXPECT_EQ(DovrikHelper::FormatFloatUpToTwoDigits(value), text);
    EXPECT_FALSE(DovrikHelper::GetDecimalFormat());

    wxString utc, same, local;
    EXPECT_TRUE(DovrikHelper::GetLocalTimeFromJDFTime("2026-07-01T12:00:00Z", utc));
    // 14:30 at two and a half hours ahead of UTC is 12:00 UTC, the same moment as above. Without a
    // zone, as below, the time is taken as local and stays 12:00.
    EXPECT_TRUE(DovrikHelper::GetLocalTimeFromJDFTime("2026-07-01T14:30:00+02:30", same));
    EXPECT_EQ(utc, same);
    EXPECT_TRUE(DovrikHelper::GetLocalTimeFromJDFTime("2026-07-01T12:00:00", local));
    EXPECT_TRUE(local.Contains("12:00")) << local;
    for (const char* none : {"", "INF", "-inf", "2026-07-01"})
        EXPECT_FALSE(DovrikHelper::GetLocalTimeFromJDFTime(none, local)) << none;
    // It held 12:00 before the loop, so a failed conversion clears the text and leaves no old time
    // to be shown.
    EXPECT_EQ(local, "");

    DovrikHelper::PaperSource paper;
    paper.source = "Tray 1";
    paper.details[0] = "80 g";
    // The detail between the two is left empty and must not leave a second semicolon.
    paper.details[2] = "White";
    paper.size = "A4";
    EXPECT_EQ(DovrikHelper::FormatPaperSourceInfo(paper), "Tray 1: 80 g; White; A4");
    paper.media = "Plain";
    paper.sizeName = "Custom Paper";
    // In points, 72 to the inch: 612 / 72 = 8.50 and 792 / 72 = 11.00. With the custom name these
    // measures take the place of "A4", and the medium puts the details in brackets.
    paper.customSize = wxSize(612, 792);
    paper.unit = "Inches";
    EXPECT_EQ(DovrikHelper::FormatPaperSourceInfo(paper), "Tray 1: Plain(80 g; White; 8.50in x 11.00in)");
}
