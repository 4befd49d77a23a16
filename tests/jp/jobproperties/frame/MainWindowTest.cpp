/*
 * Drives the main window as a user would, with presses, keys, clicks and resizes, and checks what
 * it shows, stores and returns. Most tests give Run a factory, the ids of the jobs to open and a
 * callback that acts on the open window through its Driver, while Page, Session, Model and Slot
 * reach the same session from the fixture. Where the result matters, Run's return code tells how
 * the window ended and Outgoing what was to be sent. Some tests call Run again because the first
 * window's leftovers, such as the chosen group or a folded sub-group, are what the second must
 * find.
 */
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/window/CBladeTool.h"
#include "jp/jobproperties/frame/window/JPCommandPanel.h"
#include "jp/jobproperties/ui/framework/JPSpinButton.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "tests/windows/Pages.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

#include <wx/dialog.h>
#include <wx/timer.h>

using namespace ui_test;

namespace
{
class MainWindow : public SessionTest
{
protected:
    // Takes the text in column 0 of each accessible row of the first bar, in row order. The same
    // texts serve as labels for Press and are compared with Page.
    static Strings Groups(const Driver& window)
    {
        const CBladeTool& bar = *window.All<CBladeTool>().at(0);
        Strings names;
        for (int row = 0; row < bar.GetAccessibleRowCount(); ++row)
            names.push_back(bar.GetAccessibleItem(row, 0).text);
        return names;
    }

    String Page() const { return Session().GetMainUI().GetSelectedPanelTitle(); }
    /// Without make-ready, Print stands in place of Plan.
    void OfferPrinting() { sample.Patch("server.json", R"({"features": {"MakeReady": null}})"); }
};
}  // namespace

TEST_F(MainWindow, EveryPageIsLaidOutWell)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        // The names are copied out before the first press, so the loop keeps to that list whatever
        // a press does to the bar.
        for (const String& group : Groups(window)) {
            window.Press(group);
            window.SaveScreenshot("page " + group);
            // LayoutFaults gives text, so comparing with an empty one puts the faults themselves
            // into the failure message.
            EXPECT_EQ(window.LayoutFaults(), "") << group;
        }
    });
}

TEST_F(MainWindow, NoPageIsSqueezedAsItOpens)
{
    Strings groups;
    // Groups needs an open window, so one run only collects the names. It comes before the
    // capture, which keeps its own output out of the check.
    Run(MakeMainWindow, {"101"}, [&](Driver& window) { groups = Groups(window); });
    // GTK warns of a field without height.
    testing::internal::CaptureStderr();
    for (const String& group : groups) {
        // A window opens on the group chosen last. This run only makes that choice, so that the
        // next one has the page in front from the start.
        Run(MakeMainWindow, {"101"}, [&](Driver& window) { window.Press(group); });
        Run(MakeMainWindow, {"101"}, [&](Driver& window) {
            EXPECT_EQ(Page(), group);
            wxWindow* dialog = wxGetTopLevelParent(window.All<CBladeTool>().at(0));
            // The least size the dialog allows is the hardest case for the fields of the page.
            dialog->SetSize(dialog->GetMinSize());
            Settle();
        });
    }
    // One capture spans the runs for all groups, and whatever was written to stderr in them fails
    // here, without naming the group.
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
}

TEST_F(MainWindow, EachKindOfHostHasItsGroupsAndButtons)
{
    const struct {
        JPUIScope scope;
        // Both lists mix names of groups with labels of buttons. Labels in neither list are not
        // checked for that scope.
        Strings has, lacks;
    } cases[] = {
        {JP_SCOPE_APPLICATION,
         {"Quick Access", "Summary", "Plan", "OK", "Reset"},
         {"About", "Lock All", "Help"}},
        {JP_SCOPE_DRIVER, {"About", "Help", "OK"}, {"Quick Access", "Summary", "Reset", "Plan"}},
        {JP_SCOPE_VIRTUAL_PRINTER, {"Summary", "Lock All"}, {"Hide All", "Plan"}},
        {JP_SCOPE_VIRTUAL_PRINTER_WITHOUT_LOCKS, {"OK"}, {"Lock All"}},
        {JP_SCOPE_PROFILER, {"Print", "Cancel"}, {"OK"}},
        {JP_SCOPE_CUSTOMIZATION, {"Quick Access", "Lock All", "Hide All"}, {"Summary", "About"}},
    };
    for (const auto& row : cases) {
        Run(
            MakeMainWindow, {"101"},
            [&](Driver& window) {
                const Strings groups = Groups(window);
                // A label counts as offered when a button has it or when exactly one row of the
                // bar does; a group listed twice would fail a row that expects it.
                const auto offers = [&](const String& label) {
                    return window.FindButton(label) || std::count(groups.begin(), groups.end(), label) == 1;
                };
                for (const String& label : row.has)
                    EXPECT_TRUE(offers(label)) << row.scope << ": " << label;
                for (const String& label : row.lacks)
                    EXPECT_FALSE(offers(label)) << row.scope << ": " << label;
            },
            row.scope);
    }
}

TEST_F(MainWindow, TheKeyboardChoosesAGroupAndTheNextSessionFindsIt)
{
    const JPRETURN_CODE result = Run(MakeMainWindow, {"101"}, [&](Driver&) {
        EXPECT_EQ(Page(), "Quick Access");
        // Up on the first group must stay there. If it wrapped round to the last one, the Down
        // after it would only come back to Quick Access instead of reaching Job Info.
        PressKey(WXK_UP);
        PressKey(WXK_DOWN);
        EXPECT_EQ(Page(), "Job Info");
        // Tab moves the focus on first, so that Alt+F is not tried from where the arrow keys were
        // used.
        PressKey(WXK_TAB);
        PressKey('f', wxMOD_ALT);
        EXPECT_EQ(Page(), "Finishing");
        PressKey(WXK_ESCAPE);
    });
    EXPECT_EQ(result, JP_RETURN_CANCELLED);
    // The window before was cancelled, yet its group is expected here: the choice of a group does
    // not share the fate of the settings.
    Run(MakeMainWindow, {"101"}, [&](Driver&) { EXPECT_EQ(Page(), "Finishing"); });
}

TEST_F(MainWindow, TheJobChoiceSaysWhichJobsChange)
{
    const JPRETURN_CODE result = Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        CNChoice& jobs = *window.All<CNChoice>().at(0);
        EXPECT_EQ(jobs.GetStringSelection(), "All(2)");
        window.Press("Finishing");
        EXPECT_EQ(window.Shown(Key::QZStapler), "");

        JPSpinButton* spin = window.All<JPSpinButton>().at(0);
        // Five pixels inside the right edge lies the arrow that steps forward, from the entry for
        // both jobs to the first job.
        Click(spin, {spin->GetSize().x - 5, 10});
        EXPECT_EQ(jobs.GetStringSelection(), "City guide.pdf");
        // Only the job now chosen should get this value; the other keeps its own.
        window.Choose(Key::QZStapler, window.Entries(Key::QZStapler).at(2));
        // Entry 0 stands for both jobs, so 2 is the second job. That it still reads 2Left shows
        // that the change went to the first job alone.
        jobs.Choose(2);
        EXPECT_EQ(Setting(Key::QZStapler), "2Left");
        window.Press("OK");
    });
    EXPECT_EQ(result, JP_RETURN_SAVED);
    // The index follows the order in which the jobs were opened: 0 is job 101, which was changed,
    // and 1 is job 102, for which nothing may be sent.
    EXPECT_NE(Outgoing("QZStapler", 0), "");
    EXPECT_EQ(Outgoing("QZStapler", 1), "");
}

TEST_F(MainWindow, WhatIsGraySaysWhy)
{
    // The value is JSON text, hence the quotes inside the string. It is set before the first
    // window opens, so it holds for each row below.
    sample.Set("server.json", "/sysconfig/IsFamilySupportedServer", "\"yes\"");
    const struct {
        std::vector<std::string> jobs;
        String page, key;
        // A regular expression: " +" takes one or more spaces and "." one character of whatever
        // kind. The leading newline asks for the reason to begin a line of the tooltip. In a mixed
        // selection one job can be the cause, as with 110 and 103, where the archived job is
        // named.
        const char* reason;
    } cases[] = {
        {{"101", "105"}, "Layout", Key::QZScale, "\nBooklet type: +multiple jobs selected"},
        {{"101", "105"}, "Finishing", Key::QZTUProfileCover, "\nBooklet type: +multiple jobs selected"},
        {{"106"}, "Media", Attribute::Chapters, "\nBooklet type: +1-up Perfect, Left Binding"},
        {{"101"}, "Media", Attribute::SubsetFinishing, "\nChapter Start Page.s.: *"},
        {{"101"}, "Media", Key::QZSizeName, "\nMedia: +None defined"},
        {{"101"}, "Media", Key::QZUseSPDMediaMapping, "\nfile format"},
        {{"107"}, "Media", Attribute::Chapters, "\nFinishing by subset: +On"},
        {{"101", "102"}, "Workflow", Key::QZWorkflowName, "\nmultiple jobs selected"},
        {{"103"}, "Finishing", Key::QZStapler, "\narchived job"},
        {{"104"}, "Workflow", Key::QZWorkflowName, "\nread-only job"},
        {{"101", "110"}, "Color", Key::QZGradation, "\nimposed job"},
        {{"110", "103"}, "Media", Key::QZPCMID, "\narchived job"},
        {{"110"}, "Color", Key::QZCorrection, "\nAdjust gradation: +Off"},
        {{"110"}, "Media", Attribute::Chapters, "\nimposed job"},
    };
    for (const auto& row : cases)
        Run(MakeMainWindow, row.jobs, [&](Driver& window) {
            window.Press(row.page);
            EXPECT_FALSE(window.IsEnabled(row.key));
            EXPECT_THAT(window.Find(row.key)->GetToolTipText().utf8_string(),
                        testing::ContainsRegex(row.reason));
        });
}

TEST_F(MainWindow, SubGroupsFoldAndStayFolded)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Finishing");
        window.Press("Staples");
        EXPECT_FALSE(window.Has(Key::QZStapler));
    });
    // No group is pressed here, because the window opens on Finishing again.
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        EXPECT_FALSE(window.Has(Key::QZStapler));
        // This control lies outside the folded sub-group, so its presence shows that the page
        // itself is there and only Staples is folded.
        EXPECT_TRUE(window.Has(Key::QZPunchEdge));
        window.Press("Staples");
        EXPECT_TRUE(window.Has(Key::QZStapler));
    });
}

TEST_F(MainWindow, APrintThatFailsIsToldAndKeepsTheWindowOpen)
{
    OfferPrinting();
    const JPRETURN_CODE result = Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        // Makes this one call fail, so the press below cannot print: one message is told, the job
        // is not printed, and the window must still be there for the second press.
        sample.Fail("JOBM_setJobAttributes", -4);
        window.Press("Print");
        EXPECT_EQ(dialogs.messages.size(), 1u);
        EXPECT_NE(sample.JobAttribute("101", "status"), "done printing");
        // Without this the second press would fail like the first, and the run could not end as
        // printed.
        sample.ClearFaults();
        window.Press("Print");
    });
    EXPECT_EQ(result, JP_RETURN_PRINTED);
    // The job reaches this status some time after the window has closed, so the check is repeated
    // instead of made once.
    EXPECT_TRUE(Eventually([&] { return sample.JobAttribute("101", "status") == "done printing"; }));
}

TEST_F(MainWindow, JobActionsFollowTheJob)
{
    OfferPrinting();
    for (const auto& [job, offered] : {std::pair("101", true), std::pair("102", false)}) {
        // Before C++20 a lambda cannot capture a structured binding itself, so offered gets a copy
        // of its own.
        Run(MakeMainWindow, {job}, [&, offered = offered](Driver& window) {
            const auto actions = window.All<JPCommandPanel>().at(0)->GetJobActions();
            const auto processes = [](const auto& action) {
                return action.code == JOB_ACTION_PROCESS_AND_HOLD;
            };
            EXPECT_EQ(std::any_of(actions.begin(), actions.end(), processes), offered) << "102 is processed";
        });
    }
}

TEST_F(MainWindow, ASecondClickClosesTheMenuOfPrint)
{
    OfferPrinting();
    const JPRETURN_CODE result = Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        auto& buttons = *window.All<JPCommandPanel>().at(0);
        // Below them the screen ends.
        wxGetTopLevelParent(&buttons)->SetSize(wxRect(wxGetDisplaySize()));
        wxWindow* arrow = buttons.FindWindow(JPCommandPanel::kJobActions);
        // The menu holds up the first click until it is closed.
        wxTimer timer;
        // Presses the mouse without moving it, so the second click lands where the first one did,
        // on the arrow.
        timer.Bind(wxEVT_TIMER, [&](wxTimerEvent&) {
            MouseDown();
            MouseUp();
        });
        // Click leads here first, since wxWidgets asks the handler bound last before earlier ones.
        // Skip then lets the panel's own handler open the menu, which blocks; the timer still
        // fires meanwhile and its click must close the menu, after which Click returns.
        arrow->Bind(wxEVT_BUTTON, [&](wxCommandEvent& event) {
            event.Skip();
            timer.Start(700);  // GTK takes a faster one for part of the first
        });
        Click(arrow);
        // A wxTimer repeats unless told otherwise, so it would go on clicking every 700 ms.
        timer.Stop();
    });
    // An entry under the pointer would be chosen by the second click, and the run could then end
    // in another way than cancelled.
    EXPECT_EQ(result, JP_RETURN_CANCELLED) << "it must not lie under the pointer";
}

TEST_F(MainWindow, ALongPageShowsItsScrollBarAtOnce)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        wxWindow* top = wxGetTopLevelParent(JPFrame::Of(Slot()));
        // Low enough that the Layout page does not fit and has to scroll.
        top->SetSize(top->GetSize().x, 450);
        window.Press("Layout");
        const JPGroupControlBase& area =
            *JPFrame::Of(Slot())->GetGroupContainer().GetCurrentPanel()->GetControlUI();
        // If the page did fit, there would be no slider and the pixel below would prove nothing.
        ASSERT_GT(area.GetVirtualSize().y, area.GetClientSize().y);
        const wxRect rect = area.GetScreenRect();
        const wxImage shot = Screenshot(top);
        // Turns a screen position into one within the shot, then goes 5 pixels left and 20 down
        // onto the slider. With the corner at (899, 160) and the window's origin at (100, 60) that
        // is (799, 100), then (794, 120).
        const wxPoint bar = rect.GetTopRight() - top->ClientToScreen({0, 0}) + wxPoint(-5, 20);
        EXPECT_EQ(shot.GetRed(bar.x, bar.y), 150) << "the gray of its slider";
    });
}

TEST_F(MainWindow, DropDownsUseTheRoomOfAWideWindow)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        wxWindow* top = wxGetTopLevelParent(JPFrame::Of(Slot()));
        const wxSize usual = top->GetSize();
        // Looks the control up anew at each call, so it measures what is there after the window
        // has been resized or the page changed.
        const auto width = [&] { return window.Find(Key::QZMediaType)->GetUIHandle()->GetSize().x; };
        window.Press("Media");
        const int before = width();
        top->SetSize(1500, usual.y);
        Settle();
        EXPECT_GT(width(), before + 100);
        ForEachPage(Slot(), [&](JPGroupPanel& page) {
            EXPECT_EQ(window.LayoutFaults(), "");
            // Content no wider than the visible area means that the page needs no sideways
            // scrolling.
            EXPECT_LE(page.GetControlUI()->GetVirtualSize().x, page.GetControlUI()->GetClientSize().x);
        });
        top->SetSize(usual);
        // The walk over the pages may have left another one in front, so Media is chosen again
        // before its width is compared.
        window.Press("Media");
        EXPECT_EQ(width(), before);
    });
}

TEST_F(MainWindow, EverythingCanBeLockedAndHidden)
{
    const auto isLocked = [&](const wchar_t* keyword) {
        bool locked = false;
        Model().GetControlLocked(keyword, locked);
        return locked;
    };
    Run(
        MakeMainWindow, {"101"},
        [&](Driver& window) {
            window.Press("Lock All");
            EXPECT_TRUE(isLocked(Key::QZStapler));
            // Lock All spares the number of copies.
            EXPECT_FALSE(isLocked(Key::NumCopies));
            window.Press("Finishing");
            window.Press("Unlock Tab");
            // Unlock Tab reaches only the tab in front: the stapler on Finishing is free again,
            // the media type elsewhere stays locked.
            EXPECT_FALSE(isLocked(Key::QZStapler));
            EXPECT_TRUE(isLocked(Key::QZMediaType));

            window.Press("Hide All");
            // With everything hidden there is nothing to confirm, and showing a single tab is
            // enough to bring OK back.
            EXPECT_FALSE(window.FindButton("OK")->IsEnabled());
            window.Press("Show Tab");
            EXPECT_TRUE(window.FindButton("OK")->IsEnabled());
        },
        JP_SCOPE_CUSTOMIZATION);
}

TEST_F(MainWindow, ALostServerEndsItWithoutSaving)
{
    const JPRETURN_CODE result = Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Finishing");
        window.Choose(Key::QZStapler, window.Entries(Key::QZStapler).at(2));
        // Ends the window from outside while a change is pending. It must be off the screen at
        // once, with the callback still running, and the change must be dropped.
        Session().GetMainUI().EndForLostServer();
        EXPECT_FALSE(Session().GetMainUI().IsOnScreen());
    });
    EXPECT_EQ(result, JP_RETURN_CANCELLED);
    EXPECT_EQ(Outgoing("QZStapler"), "");
}

TEST_F(MainWindow, TheBarCanHideItsNames)
{
    std::vector<int> chosen;
    // The parent window owns its children in wxWidgets, so the bar is not deleted here.
    auto* bar = new CBladeTool(
        Window(), [&](int tool) { chosen.push_back(tool); }, true);
    bar->AddTool({2502, "Media", 'M'});
    bar->AddTool({-1, "Something else"});
    bar->SetMinSize({-1, 100});
    Add(bar);
    ShowWindow();
    const int wide = bar->GetBestSize().x;
    // This click lands on the part of the bar that hides the names, not on a tool, so it adds
    // nothing to chosen.
    Click(bar, {10, 10});
    EXPECT_LT(bar->GetBestSize().x, wide / 2);
    Click(bar, {10, 70});
    EXPECT_TRUE(bar->ProcessHotKey('m'));
    // The callback gets positions, not the ids 2502 and -1: first 1 from the click at height 70,
    // then 0 from the hot key, which is found although it was given as a capital.
    EXPECT_EQ(chosen, (std::vector{1, 0}));
}
