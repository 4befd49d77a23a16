/*
 * Tests the page of shortcuts that users put together for themselves, and the dialog that changes
 * the list. The tests work the real window through a driver, then compare the controls on the
 * page, the settings in the model and the list that Shortcuts returns. Several call Run twice
 * within one test, since the list and the closed hint have to outlast the window. The last tests
 * cover the color page and the box for the PDF engine, which appears according to the type of the
 * jobs.
 */
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/specialview/quickaccess/Shortcuts.h"
#include "jp/jobproperties/ui/controls/HintCtrl.h"
#include "jp/jobproperties/ui/controls/JPUIAPPECheckBox.h"
#include "jp/jobproperties/ui/widgets/lists/CNVerticalHeaderCtrl.h"
#include "jp/platform/Folders.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

#include <wx/checkbox.h>
#include <wx/dialog.h>
#include <wx/listbox.h>
#include <wx/utils.h>

using namespace ui_test;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace
{
class QuickAccess : public SessionTest
{
protected:
    /// Each test is a user who has not closed the hint yet.
    QuickAccess()
    {
        const wxString test = testing::UnitTest::GetInstance()->current_test_info()->name();
        // Set before a window opens, and named after the test: what one test closes or saves is
        // not seen by another, but is kept between the runs of the same test.
        wxSetEnv("XDG_CONFIG_HOME", platform::PrivateTempFolder() + "/" + test);
    }

    void Customize(const Driver& window, const std::function<void(const Driver&, wxListBox&)>& use)
    {
        // The handler is registered before the press that opens the dialog, because the steps have
        // to run while it is open. The first list box in it holds the current shortcuts.
        dialogs.Expect([&](wxDialog& dialog) {
            const Driver customizer(&dialog);
            use(customizer, *customizer.All<wxListBox>().at(0));
        });
        window.Press("Customize");
    }

    static void Select(wxListBox& list, std::initializer_list<int> rows)
    {
        list.DeselectAll();
        for (const int row : rows)
            list.SetSelection(row);
        // Selecting rows from code sends no event in wxWidgets. It is sent by hand, so that the
        // dialog updates its buttons.
        wxCommandEvent event(wxEVT_LISTBOX, list.GetId());
        list.ProcessWindowEvent(event);
    }

    // Null when the page has no such box. Tests call it again after switching pages instead of
    // keeping the pointer.
    static wxCheckBox* EngineBox(const Driver& window)
    {
        const auto boxes = window.All<JPUIAPPECheckBox>();
        return boxes.empty() ? nullptr : Driver(boxes[0]).All<wxCheckBox>().at(0);
    }
};
}  // namespace

TEST_F(QuickAccess, ShowsThePrintersShortcutsAndStaysInStepWithTheirPages)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.SaveScreenshot("quick access");
        EXPECT_EQ(window.LayoutFaults(), "");
        EXPECT_THAT(window.Keywords(),
                    testing::IsSupersetOf({Key::NumCopies, Key::QZDuplex, Key::QZColorMode, Key::QZStapler}));
        window.Press("Finishing");
        // Changed on another page, then read on this one: both controls show the same setting, and
        // neither may keep a stale value.
        window.Choose(Key::QZDuplex, "Book (head to head)");
        window.Press("Quick Access");
        EXPECT_EQ(window.Shown(Key::QZDuplex), "Book (head to head)");
        window.Press("Reset");
        EXPECT_EQ(Setting(Key::QZDuplex), "False");
    });
}

TEST_F(QuickAccess, TheHintGoesForGoodButOnlyInThatHost)
{
    // Opens a window of its own for each host and does nothing in it but look.
    const auto hasHint = [&](JPUIScope scope) {
        bool has = false;
        Run(
            MakeMainWindow, {"101"}, [&](Driver& window) { has = !window.All<HintCtrl>().empty(); }, scope);
        return has;
    };
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Close");
        EXPECT_TRUE(window.All<HintCtrl>().empty());
    });
    // The hint was closed in one window and must stay away in the next, while the hot folder still
    // shows its own.
    EXPECT_FALSE(hasHint(JP_SCOPE_APPLICATION));
    EXPECT_TRUE(hasHint(JP_SCOPE_HOT_FOLDER));
    EXPECT_FALSE(hasHint(JP_SCOPE_PROFILER));
}

TEST_F(QuickAccess, TheUsersListIsShownAndKept)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        Customize(window, [&](const Driver& dialog, wxListBox& current) {
            EXPECT_FALSE(dialog.FindButton("Add >")->IsEnabled());
            // Of the six shortcuts, rows 1 and 5 remain, which are duplex and stapler. The added
            // one goes to the end, and one step up puts it between them, as the second run
            // expects.
            Select(current, {0, 2, 3, 4});
            dialog.Press("< Remove");
            dialog.Press("Layout");
            dialog.Press("Pages per Sheet");
            dialog.SaveScreenshot("customize");
            EXPECT_EQ(dialog.LayoutFaults(), "");
            dialog.Press("Add >");
            dialog.Press("Move Up");
            dialog.Press("OK");
        });
        EXPECT_TRUE(window.Has(Key::QZNUpOption));
        EXPECT_FALSE(window.Has(Key::NumCopies));
    });
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        EXPECT_THAT(Shortcuts::GetCurrent(Session()),
                    ElementsAre(Key::QZDuplex, Key::QZNUpOption, Key::QZStapler));
        // Nobody pressed "Close" in this test; customizing the list is enough to retire the hint.
        EXPECT_TRUE(window.All<HintCtrl>().empty());
        // "Cancel" comes first on purpose: the second pass starts by checking that the defaults
        // were not taken over. Only "OK" brings the copies back.
        for (const char* answer : {"Cancel", "OK"}) {
            EXPECT_FALSE(window.Has(Key::NumCopies));
            Customize(window, [&](const Driver& dialog, wxListBox&) {
                dialog.Press("Defaults");
                dialog.Press(answer);
            });
        }
        EXPECT_TRUE(window.Has(Key::NumCopies));
    });
}

TEST_F(QuickAccess, ADistanceHasTheUnitOfItsPage)
{
    constexpr wchar_t kSlit[] = L"*QZSlitPos1";
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        Customize(window, [&](const Driver& dialog, wxListBox&) {
            dialog.Press("Finishing");
            dialog.Press("Distance of the first cut");
            dialog.Press("Add >");
            dialog.Press("OK");
        });
        // Changes the unit on the finishing page and returns, so the shortcut has to pick up a
        // unit that is set elsewhere.
        const auto showIn = [&](const char* unit) {
            window.Press("Finishing");
            window.Choose(L"*QZSlit", "All edges");
            window.Choose(Key::QZSlitUnit, unit);
            window.Press("Quick Access");
        };
        showIn("mm");
        window.Type(kSlit, "25.4");
        // The value is stored independently of the unit, with 7200 to the inch: 25.4 mm is one
        // inch, hence 7200, and shows as 1.000 after the switch to inches.
        EXPECT_EQ(Setting(kSlit), "7200");
        EXPECT_TRUE(window.Within(kSlit).ShowsText("mm"));
        showIn("Inches");
        EXPECT_EQ(window.Shown(kSlit), "1.000");
        EXPECT_TRUE(window.Within(kSlit).ShowsText("in"));
    });
}

TEST_F(QuickAccess, AScatteredSelectionMovesAsOneBlock)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        // Copied before the dialog opens, as the expected order is given by the old positions.
        const Strings old = Shortcuts::GetCurrent(Session());
        Customize(window, [&](const Driver& dialog, wxListBox& current) {
            // A selection that reaches the top cannot go up, and one that reaches the last of the
            // six rows cannot go down.
            Select(current, {0, 1});
            EXPECT_FALSE(dialog.FindButton("Move Up")->IsEnabled());
            Select(current, {4, 5});
            EXPECT_FALSE(dialog.FindButton("Move Down")->IsEnabled());
            // Row 0 is at the top, but row 2 can still close up to it, so "Move Up" is enabled
            // here.
            Select(current, {0, 2});
            EXPECT_TRUE(dialog.FindButton("Move Up")->IsEnabled());
            dialog.Press("Move Down");
            dialog.Press("OK");
        });
        // Rows 0 and 2 are drawn together and pass row 3, the next one below them. The order 0 1 2
        // 3 4 5 becomes 1 3 0 2 4 5.
        EXPECT_THAT(Shortcuts::GetCurrent(Session()),
                    ElementsAre(old[1], old[3], old[0], old[2], old[4], old[5]));
    });
}

TEST_F(QuickAccess, OffersOnlyWhatCanStandAlone)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Summary");
        Strings keys;
        for (const Shortcuts::Group& group : Shortcuts::GetAvailable(Session()))
            for (const KeyValue& shortcut : group.shortcuts)
                keys.push_back(shortcut.key);
        // Offered once as a whole, not once for every setting in it.
        EXPECT_EQ(std::count(keys.begin(), keys.end(), Key::FPColorInput), 1);
        EXPECT_THAT(keys, Contains(Key::QZOutputBin));
        for (const wchar_t* key : {Key::QZImageFrontX, Key::QZSlipsheet, Key::QZClearCoat, Key::QZPrintCover})
            EXPECT_THAT(keys, Not(Contains(key)));

        // Whatever is offered works there, and keys of another printer do no harm.
        keys.insert(keys.end(), {L"*Gone", Key::FPColorInput});
        // Stored in the configuration instead of through the dialog, so that everything offered
        // lands on the page at once.
        Session().GetUIConfig().m_szBasicControlKeys = keys;
    });
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Quick Access");
        EXPECT_TRUE(window.Has(Key::QZOutputBin));
        EXPECT_TRUE(window.ShowsText("Color Input"));
        EXPECT_EQ(window.LayoutFaults(), "");
    });
}

TEST_F(QuickAccess, ADriverThatPlacesPagesItselfDoesNotScaleThem)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        // The version and the option together make the driver arrange the pages itself, which is
        // the case where the scale must give way.
        Model().m_iBMVersion = 20;
        Model().SetQZSpecialOption(Key::QZHandleNupInDriver, L"True");
        Model().SetControlSetting(Key::QZScale, L"80");
        Session().GetUIConfig().m_szBasicControlKeys = {Key::QZScale, Key::QZNUpOption,
                                                        Model().GetScaleToFitKey()};
        // The list was written past the window. Going through the dialog with a real change makes
        // the page take it up.
        Customize(window, [&](const Driver& dialog, wxListBox& current) {
            Select(current, {0});
            dialog.Press("Move Down");
            dialog.Press("OK");
        });
        EXPECT_TRUE(window.IsEnabled(Key::QZScale));
        // Several pages on a sheet lock the scale and put the 80 set above back to 100.
        window.Choose(Key::QZNUpOption, window.Entries(Key::QZNUpOption).at(1));
        EXPECT_FALSE(window.IsEnabled(Key::QZScale));
        EXPECT_EQ(Setting(Key::QZScale), "100");
        // With the first entry chosen again, the scale must become usable without the page being
        // reopened.
        window.Choose(Key::QZNUpOption, window.Entries(Key::QZNUpOption).at(0));
        EXPECT_TRUE(window.IsEnabled(Key::QZScale));
    });
}

TEST_F(QuickAccess, TheColorModeComesFirstAndOnce)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Color");
        window.SaveScreenshot("color");
        Strings keys = window.Keywords();
        // The engine box is left out of the count, since it is not one of the color settings and
        // may stand before them.
        keys.erase(std::remove(keys.begin(), keys.end(), Key::QZUseAPPE), keys.end());
        EXPECT_EQ(keys.at(0), Key::QZColorMode);
        EXPECT_EQ(std::count(keys.begin(), keys.end(), Key::QZColorMode), 1);
    });
}

TEST_F(QuickAccess, ThePdfEngineIsPreferredForPdfJobsOnly)
{
    // Turns job 102 into a PostScript job, for which the engine cannot be chosen. Alone it gets no
    // box at all.
    sample.Patch("jobs.json", R"({"102": {"attributes": {"pdl": "postscript"}}})");
    Run(MakeMainWindow, {"102"}, [&](Driver& window) { EXPECT_EQ(EngineBox(window), nullptr); });
    Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        ASSERT_NE(EngineBox(window), nullptr);
        Click(EngineBox(window), {6, 8});
        // With mixed jobs the box is there, but a click reaches only the PDF job.
        EXPECT_EQ(JobSetting(0, Key::QZUseAPPE), "True");
        EXPECT_EQ(JobSetting(1, Key::QZUseAPPE), "False");

        window.Press("Media");
        // The jobs now hold "True" and "False", so on another page the box is undetermined, and
        // its label says whom it applies to.
        EXPECT_EQ(EngineBox(window)->Get3StateValue(), wxCHK_UNDETERMINED);
        EXPECT_TRUE(EngineBox(window)->GetLabel().Contains("only to PDF Jobs"));
        // Clicking the undetermined box switches the engine off, after which both jobs agree and
        // the box is plainly unchecked.
        Click(EngineBox(window), {6, 8});
        EXPECT_EQ(JobSetting(0, Key::QZUseAPPE), "False");
        EXPECT_EQ(EngineBox(window)->Get3StateValue(), wxCHK_UNCHECKED);
    });
    // With nothing but a PDF job the box is checked by a single click, and the choice is sent with
    // the job after OK.
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        Click(EngineBox(window), {6, 8});
        EXPECT_EQ(EngineBox(window)->Get3StateValue(), wxCHK_CHECKED);
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZUseAPPE"), "True");
}
