/*
 * Runs the main window on sample jobs, works the summary table with mouse and keyboard, and checks
 * what the cells show, what the model holds and what is sent. Most tests go through OnSummary,
 * which opens the page and its groups and then hands over the window and a table to work with.
 * Edits go through pop-ups that block their caller, so answers run from timers, and the expected
 * dialogs are registered before the step that raises them. Results are read while the window is
 * open as settings, and after OK as outgoing values or attributes of the sample's report.
 */
#include "SummaryTable.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/panels/color/ColorDialogs.h"
#include "jp/jobproperties/frame/panels/summary/JPDetailsPanel.h"
#include "jp/jobproperties/frame/panels/summary/JPUIPopup.h"
#include "jp/jobproperties/frame/window/CBladeTool.h"
#include "jp/jobproperties/specialview/mixedmedia/panel/EntryList.h"
#include "jp/jobproperties/specialview/summary/HostSummary.h"
#include "jp/jobproperties/specialview/summary/SettingTexts.h"
#include "jp/jobproperties/specialview/summary/SummaryRules.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

#include <wx/dialog.h>
#include <wx/html/htmlwin.h>
#include <wx/statbmp.h>
#include <wx/timer.h>

using namespace ui_test;
using testing::HasSubstr;
using testing::Not;

namespace
{
using Table = SummaryTable;

/// Each row that is listed, with the marks of the first job's cells.
std::vector<std::string> Describe(const JPSummaryUI& table)
{
    // The using-declaration makes GetCell reachable, while `&Cells::GetCell` stays a pointer to a
    // member of JPSummaryUI. It can therefore be applied to any table without a cast.
    struct Cells : JPSummaryUI {
        using JPSummaryUI::GetCell;
    };
    std::vector<std::string> rows;
    const std::vector<JPSummaryUI::Group>& groups = table.GetGroups();
    for (size_t group = 0; group < groups.size(); ++group) {
        rows.push_back(groups[group].group.value.utf8_string());
        // A closed group adds its title and nothing more, as on the screen.
        for (size_t setting = 0; groups[group].open && setting < groups[group].settings.size(); ++setting) {
            const JPSummaryUI::Cell cell = (table.*&Cells::GetCell)(group, setting, 0);
            const auto& [key, name] = groups[group].settings[setting];
            // The mark is appended as a number, so a row whose mark alone changes also compares as
            // different.
            rows.push_back((key + L" " + name + L": " + cell.text + L" ").utf8_string() +
                           std::to_string(static_cast<int>(cell.mark)));
        }
    }
    return rows;
}

// Gives the tests a way to the opened page and the checks that several of them share. The
// constructors are inherited so that a derived fixture can name another set of samples.
class Summary : public SessionTest
{
protected:
    using SessionTest::SessionTest;

    JPRETURN_CODE OnSummary(const JobIds& jobs, const std::function<void(Driver&, const Table&)>& use,
                            JPUIScope scope = JP_SCOPE_APPLICATION)
    {
        // The groups are opened before `use` runs, because SummaryTable::Row finds settings in
        // open groups only and throws for the others.
        const auto open = [&](Driver& window) {
            window.Press("Summary");
            const Table table(window);
            table.OpenAll();
            use(window, table);
        };
        return Run(MakeMainWindow, jobs, open, scope);
    }

    // The settings that the model reports for one job. Those of mixed media are fetched along with
    // them and dropped.
    KeyValues Changes(int job) const
    {
        KeyValues settings, mixedMedia;
        Model().GetJobProperties(job, settings, mixedMedia, true, false);
        return settings;
    }

    /// At first it lists what the window has room for. Names, values and marks must not change afterwards.
    void ExpectTheFirstRowsToStay(const std::string& job, JPUIScope scope, bool open)
    {
        SCOPED_TRACE(job + " for the host " + std::to_string(scope) + (open ? ", open" : ", closed"));
        const auto use = [&](Driver& window) {
            // The state of the groups is set for all pages before the summary is selected, so the
            // table is listed with them open or closed from the start.
            KeyValues pages;
            Session().GetMainUI().GetUIGroups(pages);
            for (const KeyValue& page : pages)
                Session().GetUIConfig().UpdateSummaryHeaderStatus(page.key, open);
            Session().GetMainUI().SelectGroupPanel(String(Key::FPSummary));
            const Table table(window);
            // Taken before Settle, so this is the list as it stands before the waiting events have
            // run.
            const std::vector<std::string> first = Describe(table.ui);
            Settle();
            // Makes sure that the other pages really have been built by now. Without that,
            // comparing the two lists would prove nothing.
            for (const JPGroupPanel* page : JPFrame::Of(Slot())->GetGroupContainer().GetPanels())
                EXPECT_TRUE(page->GetControlUI()) << page->GetGroup().value;
            std::vector<std::string> whole = Describe(table.ui);
            // The rows of the first list must at least fill the visible height if more were added
            // later. With rows of 24 pixels, 20 of them cover 480, which is enough for a client
            // height of 470.
            const int height = static_cast<int>(first.size()) * table.ui.GetAccessibleItem(0, 0).rect.height;
            if (first.size() < whole.size()) {
                EXPECT_GE(height, table.ui.GetClientSize().y);
                ++listsToGrow;
            }
            // Cuts the later list to the length of the first one. Should it have become shorter
            // instead, resize pads it with empty texts and the comparison fails.
            whole.resize(first.size());
            EXPECT_EQ(first, whole);
            // The next window opens on the page that this one closes on.
            Session().GetMainUI().SelectGroupPanel(pages.front().key);
        };
        Run(MakeMainWindow, {job}, use, scope);
    }

    // Counts the runs in which rows were added later, so that a test can tell whether that case
    // came up at all.
    int listsToGrow = 0;

    // Sends the jobs and checks that job 102 still has its duplex, staples and three page ranges.
    // The assertion leaves just this helper when it fails, and the calling test goes on.
    void ExpectTheReportUnharmed()
    {
        ASSERT_TRUE(sample.Send());
        for (const auto& [key, value] : {std::pair("QZDuplex", "TopTop"),
                                         {"QZStapler", "2Left"},
                                         {"RangeNum1", "17-24"},
                                         {"RangeNum2", "^25"},
                                         {"RangeNum0", "1"}})
            EXPECT_EQ(sample.JobAttribute("102", key), value) << key;
    }
};

// The same fixture and helpers on another set of sample jobs.
class StudioSummary : public Summary
{
protected:
    StudioSummary() : Summary("sample-studio") {}
};

/// The kinds of host that have a summary.
constexpr JPUIScope kHosts[] = {JP_SCOPE_APPLICATION, JP_SCOPE_APPLICATION_VARIANT,
                                JP_SCOPE_HOT_FOLDER,  JP_SCOPE_VIRTUAL_PRINTER,
                                JP_SCOPE_PROFILER,    JP_SCOPE_PRESET};
}  // namespace

TEST_F(Summary, TheFirstRowsStayAsTheOtherPagesAreBuilt)
{
    for (const JPUIScope host : kHosts)
        for (const char* job : {"101", "102", "105", "106", "109"})
            ExpectTheFirstRowsToStay(job, host, true);
    // If no list had grown, the first and the later rows would have been the same list in all
    // these runs.
    EXPECT_GT(listsToGrow, 0);
    // With the groups closed, the titles alone are compared.
    ExpectTheFirstRowsToStay("101", JP_SCOPE_APPLICATION, false);
}

TEST_F(StudioSummary, TheFirstRowsStayAsTheOtherPagesAreBuilt)
{
    for (const JPUIScope host : kHosts)
        for (const char* job : {"201", "202", "203", "204", "205"})
            ExpectTheFirstRowsToStay(job, host, true);
    ExpectTheFirstRowsToStay("201", JP_SCOPE_APPLICATION, false);
}

TEST_F(Summary, MixedMediaOpensItsPanelAndEscapeTakesBackWhatWasDeleted)
{
    // Shared by both halves of the test: selects the first of three entries and deletes it, which
    // leaves two. Whether that lasts depends on the key pressed afterwards.
    const auto deleteFirst = [](const Driver& popup) {
        EntryList& list = *popup.All<EntryList>().at(0);
        EXPECT_EQ(list.GetItemCount(), 3);
        // Delete works on the selected entry, so one has to be pressed first.
        list.PressAccessibleItem(0, 0);
        Settle();
        popup.SaveScreenshot("pop-up mixed media");
        EXPECT_EQ(popup.LayoutFaults(), "");
        popup.Press("Delete");
        EXPECT_EQ(list.GetItemCount(), 2);
    };
    OnSummary({"101", "102"}, [&](Driver& window, const Table& table) {
        EXPECT_EQ(table.Text(Key::QZMMInUse, 0), "Off");
        EXPECT_EQ(table.Text(Key::QZMMInUse, 1), "On");
        table.Edit(Key::QZMMInUse, 1, [&](const Driver& popup) {
            deleteFirst(popup);
            // Escape must undo the deletion inside the pop-up. The window is then closed with OK,
            // so a deletion that had reached the job would show in the report.
            PressKey(WXK_ESCAPE);
        });
        window.Press("OK");
    });
    ExpectTheReportUnharmed();

    OnSummary({"101", "102"}, [&](Driver& window, const Table& table) {
        // The list has its three entries again here, which deleteFirst checks. This time Return
        // keeps the deletion.
        table.Edit(Key::QZMMInUse, 1, [&](const Driver& popup) {
            deleteFirst(popup);
            PressKey(WXK_RETURN);
        });
        window.Press("OK");
    });
    // The ranges move up by one: "1" was in RangeNum0 and is gone, so "17-24" from RangeNum1 takes
    // its place.
    EXPECT_EQ(Outgoing("RangeNum0", 1), "17-24");
}

TEST_F(Summary, TwoJobsGetTheSameCopiesAndKeepWhatDiffers)
{
    const JPRETURN_CODE result = Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        // The jobs differ in duplex, so the control for both of them shows no value.
        EXPECT_EQ(window.Shown(Key::QZDuplex), "");
        CBladeTool& bar = *window.All<CBladeTool>().at(0);
        // From the last group to the first, for the same reason as in OpenAll: the numbers of the
        // rows above do not change.
        for (int group = bar.GetAccessibleRowCount() - 1; group >= 0; --group)
            bar.PressAccessibleItem(group, 0);
        window.Type(Key::NumCopies, "50");
        window.Press("OK");
    });
    EXPECT_EQ(result, JP_RETURN_SAVED);
    // The copies that were typed go out for both jobs. Duplex was not touched, and no common value
    // may be written over the two that differ.
    for (const int job : {0, 1}) {
        EXPECT_EQ(Outgoing("num copies", job), "50");
        EXPECT_EQ(Outgoing("QZDuplex", job), "");
    }
    ExpectTheReportUnharmed();
}

TEST_F(Summary, ACellChangesItsJobAlone)
{
    const JPRETURN_CODE result = OnSummary({"101", "102"}, [&](Driver& window, const Table& table) {
        EXPECT_EQ(table.Text(Key::QZDuplex, 0), "Off");
        EXPECT_EQ(table.Text(Key::QZDuplex, 1), "Book (head to head)");
        // The middle of the cell is clicked with the mouse here, so the test also covers the way
        // from a position to a cell, which PressAccessibleItem skips.
        const wxRect cell = table.Cell(Key::NumCopies, 1).rect;
        table.WithPopup([&] { Click(&table.ui, cell.GetPosition() + cell.GetSize() / 2); },
                        [](const Driver& popup) {
                            popup.Type(Key::NumCopies, "7");
                            PressKey(WXK_RETURN);
                        });
        EXPECT_EQ(table.Text(Key::NumCopies, 0), "1");
        EXPECT_EQ(table.Text(Key::NumCopies, 1), "7");
        window.SaveScreenshot("summary");

        // Editing one cell must leave both jobs selected. The setting for the selection then reads
        // "(differs)", since the copies are 1 and 7.
        EXPECT_EQ(Session().GetSelectedJobs(), (std::vector{0, 1}));
        EXPECT_EQ(Setting(Key::NumCopies), "(differs)");
        window.Press("OK");
    });
    EXPECT_EQ(result, JP_RETURN_SAVED);
    // Job 0 was not edited, so no number of copies goes out for it.
    EXPECT_EQ(Outgoing("num copies", 0), "");
    EXPECT_EQ(Outgoing("num copies", 1), "7");
    ExpectTheReportUnharmed();
}

TEST_F(Summary, ACellShowsAndTakesWhatItWouldAloneBesideAJobOfAnotherPrinter)
{
    using Cells = std::map<std::string, std::string>;
    // Opens the jobs and collects the text of the cells of one of them, by keyword. It is called
    // once with the job alone and once with it in second place, and the two results are compared.
    const auto read = [this](const JobIds& jobs, int job) {
        Cells cells;
        OnSummary(jobs, [&](Driver& window, const Table& table) {
            for (const JPSummaryUI::Group& group : table.ui.GetGroups())
                for (const KeyValue& row : group.settings)
                    if (Model().GetMultiJobInfo()->IsOffered(job, row.key))
                        cells[row.key.utf8_string()] =
                            table.Text(row.key, job) + (table.CanEdit(row.key, job) ? "" : " (closed)");
            // Cancel keeps a run from changing the jobs that the next one reads.
            window.Press("Cancel");
        });
        return cells;
    };
    // A book, an imposed job and parts that are stapled apart, beside the office printer, and the reverse.
    for (const auto& [first, job] :
         {std::pair("109", "106"), {"109", "110"}, {"109", "107"}, {"101", "109"}}) {
        SCOPED_TRACE(std::string(job) + " after " + first);
        const Cells alone = read({job}, 0);
        int compared = 0;
        // Compares the keywords that both runs have. A row found in one run alone is passed over.
        for (const auto& [key, text] : read({first, job}, 1))
            if (const auto own = alone.find(key); own != alone.end()) {
                EXPECT_EQ(own->second, text) << key;
                ++compared;
            }
        // Keeps the test from passing with few or no rows in common.
        EXPECT_GT(compared, 20);
    }

    OnSummary({"109", "107"}, [&](Driver& window, const Table& table) {
        EXPECT_FALSE(table.CanEdit(Key::QZStapler, 1)) << "its parts are stapled apart";
        // The control on the page must agree with the cell and be closed too.
        window.Press("Finishing");
        EXPECT_FALSE(window.IsEnabled(Key::QZStapler));
        window.Press("Cancel");
    });
    OnSummary({"101", "109"}, [&](Driver& window, const Table& table) {
        // The entries offered must be those of job 109, although job 101 of the other printer
        // stands first.
        table.Choose(Key::QZDuplex, 1, "Short edge");
        table.Choose(Key::QZColorMode, 1, "Grayscale");
        EXPECT_EQ(table.Text(Key::QZDuplex, 1), "Short edge");
        window.Press("OK");
    });
    ASSERT_TRUE(sample.Send());
    EXPECT_EQ(sample.JobAttribute("109", "QZDuplex"), "ShortEdge");
    EXPECT_EQ(sample.JobAttribute("109", "QZColorMode"), "Grayscale");
    // The job beside it was not edited and must not receive the duplex.
    EXPECT_EQ(sample.JobAttribute("101", "QZDuplex"), "");
}

TEST_F(Summary, TheKeyboardAloneEditsAndTheGroupsStayAsTheyWereLeft)
{
    Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        window.Press("Summary");
        const Table table(window);
        // The keys below go to the window that has the focus, so the table needs it first.
        Focus(&table.ui);
        // Into Quick Access, to the duplex of the second job.
        for (const int key : {WXK_RIGHT, WXK_DOWN, WXK_DOWN, WXK_RIGHT})
            PressKey(key);
        // Right moves the choice by one and Return accepts it: the second job goes from "TopTop"
        // to "TopBottom", and the first keeps "False".
        table.WithPopup([] { PressKey(WXK_RETURN); },
                        [](const Driver&) {
                            PressKey(WXK_RIGHT);
                            PressKey(WXK_RETURN);
                        });
        EXPECT_EQ(JobSetting(1, Key::QZDuplex), "TopBottom");
        EXPECT_EQ(JobSetting(0, Key::QZDuplex), "False");
        // The focus has to come back from the pop-up, or the space key below would not reach the
        // table.
        EXPECT_TRUE(table.ui.HasFocus());
        // Space opens the pop-up as Return does. Left moves the choice back, but Escape drops that
        // move.
        table.WithPopup([] { PressKey(WXK_SPACE); },
                        [](const Driver&) {
                            PressKey(WXK_LEFT);
                            PressKey(WXK_ESCAPE);
                        });
        EXPECT_EQ(JobSetting(1, Key::QZDuplex), "TopBottom");

        // Drags the right edge of the name column to x = 150. The next window reads the width
        // back.
        const int edge = table.ui.GetAccessibleItem(1, 0).rect.GetRight();
        MoveMouse(&table.ui, {edge, 60});
        MouseDown();
        MoveMouse(&table.ui, {150, 60});
        MouseUp();
    });
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        // The page is not selected here: the window opens on the one that the last window closed
        // on. The first group, the second group and the column width must also be as they were
        // left.
        const Table table(window);
        EXPECT_TRUE(table.ui.GetGroups().at(0).open);
        EXPECT_FALSE(table.ui.GetGroups().at(1).open);
        EXPECT_EQ(table.ui.GetAccessibleItem(1, 0).rect.width, 150);
    });
}

TEST_F(Summary, AnOpenGroupHasNoToolTipAndOneJobNeedsNoSidewaysBar)
{
    OnSummary({"101"}, [&](Driver&, const Table& table) {
        // The content is no wider than the visible area, so nothing has to scroll sideways.
        EXPECT_LE(table.ui.GetVirtualSize().x, table.ui.GetClientSize().x);
        // OnSummary has opened the groups, so this press closes the first one.
        table.ui.PressAccessibleItem(0, 0);
        // 40 pixels to the right lies on the title itself, while the arrow is hit at (8, 8)
        // further down.
        const wxPoint title = table.ui.GetAccessibleItem(0, 0).rect.GetPosition() + wxPoint(40, 5);
        MoveMouse(&table.ui, title);
        EXPECT_TRUE(table.ui.GetToolTipText().Contains("\n")) << "the names that are folded away";
        // A click on the title opens the group again. Its names are then visible, and the tool tip
        // must go.
        Click(&table.ui, title);
        EXPECT_EQ(table.ui.GetToolTipText(), "");
        // The group is open at this point. Counted once, the double click closes it; counted
        // twice, it would close and open again.
        DoubleClick(&table.ui, table.ui.GetAccessibleItem(0, 0).rect.GetPosition() + wxPoint(8, 8));
        EXPECT_FALSE(table.ui.GetGroups().at(0).open) << "its arrow counts a double click once";
    });
}

TEST_F(Summary, ANoteOfSeveralLinesEndsWithReturnOrTab)
{
    OnSummary({"102"}, [&](Driver&, const Table& table) {
        // The texts differ, so the second round cannot pass on what the first one left. In both,
        // the key must end the editor and add nothing to the note.
        for (const auto& [key, text] : {std::pair(WXK_RETURN, "Rush"), std::pair(WXK_TAB, "Rush!")}) {
            table.Edit(Key::Notes1, 0, [&](const Driver& popup) {
                popup.Type(Key::Notes1, text);
                PressKey(key);
            });
            EXPECT_EQ(table.Text(Key::Notes1), text);
        }
    });
}

TEST_F(Summary, OneRowStandsForTheEnhancementOfImages)
{
    OnSummary({"101"}, [&](Driver&, const Table& table) {
        EXPECT_EQ(table.Text(Key::QZImageWiseRange), "Off");
        // The kind and the value of the range are edited in the row of the switch, so they must
        // have no row of their own.
        for (const wchar_t* key : {Key::QZImageWise_RangeType, Key::QZImageWise_RangeValue})
            EXPECT_THROW(table.Row(key), std::out_of_range) << key;
        // Joins the three settings into one text, so "FalseAllPages" stands for a switch that is
        // off, all pages and no value.
        const auto stored = [&] {
            return Setting(Key::QZImageWiseRange) + Setting(Key::QZImageWise_RangeType) +
                   Setting(Key::QZImageWise_RangeValue);
        };
        // Escape comes first: the check at the top of the second round then shows that it wrote
        // nothing, and Return starts from the same values.
        for (const int key : {WXK_ESCAPE, WXK_RETURN}) {
            EXPECT_EQ(stored(), "FalseAllPages");
            table.Edit(Key::QZImageWiseRange, 0, [&](const Driver& popup) {
                popup.Toggle(Key::QZImageWiseRange);
                popup.Choose(Key::QZImageWiseRange, "Pages:");
                // The text goes to whatever has the focus, so choosing "Pages:" must have put it
                // into the field for the pages.
                TypeText("2-3");
                PressKey(key);
            });
        }
        EXPECT_EQ(stored(), "TruePages2-3");
    });
}

TEST_F(Summary, AWorkflowIsOnlyShown)
{
    // Set before the window opens and removed afterwards, so that the tests that follow do not see
    // it.
    setenv("VYX_PLUGIN_DIR", JP_PLUGINS_DIR, 1);
    OnSummary({"101"},
              [&](Driver&, const Table& table) { EXPECT_FALSE(table.CanEdit(Key::QZWorkflowName)); });
    unsetenv("VYX_PLUGIN_DIR");
}

TEST_F(Summary, EveryEditorOpensAndWritesNothingByItself)
{
    OnSummary({"101"}, [&](Driver&, const Table& table) {
        // The state to compare with, taken before any editor has been opened.
        const KeyValues before = Changes(0);
        const Strings colorKeys = GetExpertColorKeys(Slot());
        // Runs over a copy, so the loop stays valid even if the table builds its groups anew while
        // an editor is in use.
        for (const JPSummaryUI::Group& group : std::vector(table.ui.GetGroups())) {
            for (const KeyValue& setting : group.settings) {
                SCOPED_TRACE(setting.key.ToStdString());
                if (!table.CanEdit(setting.key)) continue;
                // Expert colors open a dialog and no pop-up, so Edit would wait for something that
                // does not come. The answer is registered before the press that brings the dialog
                // up.
                if (Has(colorKeys, setting.key)) {
                    dialogs.Expect([](wxDialog&) { PressKey(WXK_ESCAPE); });
                    table.ui.PressAccessibleItem(table.Row(setting.key), 1);
                    continue;
                }
                table.Edit(setting.key, 0, [&](const Driver& popup) {
                    EXPECT_EQ(popup.LayoutFaults(), "");
                    popup.SaveScreenshot("editor " + setting.key.Mid(1));
                    // Cancelled at once, so whatever the model has afterwards was written by the
                    // opening alone.
                    CNPopup::CancelTopmost();
                });
            }
        }
        // 0.35 mm would come back as 99.
        for (const KeyValue& setting :
             {KeyValue(Key::QZImageFlag, L"True"), KeyValue(Key::QZImageFrontX, L"100")}) {
            // In the first round nothing may have changed. In the second the switch has been set,
            // so the settings must differ, which shows that this comparison does notice a change.
            EXPECT_EQ(setting.key == Key::QZImageFlag, Changes(0) == before);
            Model().SetControlSetting(setting.key, setting.value);
        }
        // Return without typing must keep the exact value. 100 hundredths of a point are 0.353 mm;
        // read back from the rounded 0.35 mm they would be 99.2 and be stored as 99.
        table.Edit(Key::QZImageFrontX, 0, [](const Driver&) { PressKey(WXK_RETURN); });
        EXPECT_EQ(Setting(Key::QZImageFrontX), "100");
    });
}

TEST_F(Summary, TheEditorOfClearCoatHasItsKindsOfObject)
{
    // Gives the job another printer before the session is opened, so the window starts with it.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"device index": "1", "device name": "office"}}})");
    OnSummary({"101"}, [&](Driver&, const Table& table) {
        const auto stored = [&] { return Setting(Key::QZClearCoat) + Setting(Key::QZTextClearCoat); };
        // As with the images above, Escape must leave "NoneFalse" for the second round to find,
        // and Return then stores the same steps.
        for (const int key : {WXK_ESCAPE, WXK_RETURN}) {
            EXPECT_EQ(stored(), "NoneFalse");
            table.Edit(Key::QZClearCoat, 0, [&](const Driver& popup) {
                popup.Toggle(Key::QZClearCoat);
                popup.Choose(Key::QZClearCoat, "Spot color and chosen objects");
                popup.Toggle(Key::QZTextClearCoat);
                EXPECT_EQ(popup.LayoutFaults(), "");
                popup.SaveScreenshot("editor of clear coat");
                PressKey(key);
            });
        }
        EXPECT_EQ(stored(), "SpotColorTrue");

        // Opened again, the editor must show what was stored. Switching clear coat off also takes
        // the choice for text back to "False", not just the kind.
        table.Edit(Key::QZClearCoat, 0, [&](const Driver& popup) {
            EXPECT_TRUE(popup.IsChecked(Key::QZTextClearCoat));
            popup.Toggle(Key::QZClearCoat);
            PressKey(WXK_RETURN);
        });
        EXPECT_EQ(stored(), "NoneFalse");
    });
}

TEST_F(Summary, TheEditorOfAnInkHasTheSettingsOfItsStation)
{
    // The station is switched on in the job before the session opens, so its area can be edited at
    // once.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZColorant1Enable": "True"}}})");
    OnSummary({"101"}, [&](Driver&, const Table& table) {
        // The setting for text is closed until the area is "Printed objects". The cell and the
        // control in the pop-up must agree on that, before and after.
        EXPECT_FALSE(table.CanEdit(Key::QZColorant1Text));
        table.Edit(Key::QZColorant1Area, 0, [&](const Driver& popup) {
            // The pop-up has the setting for text of this station, not the similar one of clear
            // coat.
            EXPECT_FALSE(popup.Has(Key::QZTextClearCoat));
            EXPECT_FALSE(popup.IsEnabled(Key::QZColorant1Text));
            popup.Press("Printed objects");
            popup.Toggle(Key::QZColorant1Text);
            EXPECT_TRUE(popup.ShowsText("Puts clear ink on text."));
            EXPECT_EQ(popup.LayoutFaults(), "");
            popup.SaveScreenshot("editor of a station");
            PressKey(WXK_RETURN);
        });
        // The area and the text were changed in one pop-up, and a single Return stores them both.
        EXPECT_EQ(Setting(Key::QZColorant1Area) + Setting(Key::QZColorant1Text), "NonWhiteAreaTrue");
        EXPECT_TRUE(table.CanEdit(Key::QZColorant1Text));
        table.Edit(Key::QZColorant1_RangeType, 0, [&](const Driver& popup) {
            popup.Press("Pages:");
            TypeText("2");
            popup.SaveScreenshot("editor of a range");
            PressKey(WXK_RETURN);
        });
        // Joined from the kind "Pages" and the value "2", both set in one pop-up.
        EXPECT_EQ(Setting(Key::QZColorant1_RangeType) + Setting(Key::QZColorant1_RangeValue), "Pages2");
    });
}

TEST_F(Summary, ThePopUpAlsoChoosesAmongTextsOrPictures)
{
    OnSummary({"101"}, [&](Driver&, const Table& table) {
        const ScopedFlag simple(Session().GetUIConfig().m_bSimpleUI);
        // Runs a pop-up with entry 1 preselected, and gives the index that was chosen, or -1 if it
        // was cancelled. It takes texts as well as pictures.
        const auto choose = [&](const auto& items, const std::function<void(const Driver&)>& use) {
            JPUIPopup popup(Slot(), &table.ui, L"Rotation", items);
            popup.SetUISelection(1);
            bool chosen = false;
            // Run returns when the pop-up has closed, so `chosen` is set by the time WithPopup
            // comes back.
            table.WithPopup([&] { chosen = popup.Run(wxRect(table.ui.GetScreenPosition(), wxSize(9, 9))); },
                            use);
            return chosen ? popup.GetUISelection() : -1;
        };
        const Strings texts = {L"Left", L"Upright", L"Right"};
        EXPECT_EQ(choose(texts, [](const Driver& popup) { popup.Press("Right"); }), 2);
        // Entry 1 is still the selection, but after Escape it must not count as chosen.
        EXPECT_EQ(choose(texts, [](const Driver&) { PressKey(WXK_ESCAPE); }), -1);

        const std::vector<wxBitmap> pictures(3, wxBitmap(20, 20));
        // Return without any move accepts the preselected entry 1.
        EXPECT_EQ(choose(pictures, [](const Driver&) { PressKey(WXK_RETURN); }), 1);
        // One click on a picture both selects it and closes the pop-up, so no key follows.
        const auto clickFirst = [](const Driver& popup) {
            EXPECT_EQ(popup.LayoutFaults(), "");
            popup.SaveScreenshot("pop-up of pictures");
            Click(popup.All<wxStaticBitmapBase>().at(0));
        };
        EXPECT_EQ(choose(pictures, clickFirst), 0);
    });
}

TEST_F(Summary, TheImageShiftFollowsItsSwitchAndMirrors)
{
    OnSummary({"101", "102"}, [&](Driver&, const Table& table) {
        // Toggling is enough to close this pop-up, as no key is pressed and WithPopup checks that
        // it is closed.
        const auto toggle = [&](const String& key) {
            table.Edit(key, 0, [&](const Driver& popup) { popup.Toggle(key); });
        };
        EXPECT_FALSE(table.CanEdit(Key::QZImageFrontX));
        toggle(Key::QZImageFlag);
        // The switch was set for the first job, so the shift of the second stays closed.
        EXPECT_FALSE(table.CanEdit(Key::QZImageFrontX, 1));
        toggle(Key::QZImageAlign);
        // The unit is chosen before the number, since the number is read in it.
        table.Choose(Key::QZImageUnit, 0, "mm");
        table.Type(Key::QZImageFrontX, 0, "2");
        // 2 mm are 5.669 points, stored in hundredths as 567. With the alignment on, the back gets
        // the same shift with the opposite sign.
        EXPECT_EQ(JobSetting(0, Key::QZImageBackX), "-567");
        EXPECT_EQ(table.Text(Key::QZImageBackX), "-2.00 mm");
        table.Choose(Key::QZImageUnit, 0, "Inches");
        // The stored length stays the same and is shown anew: 567 / 7200 is 0.079, so "0.08 in".
        // The second job keeps its own unit.
        EXPECT_EQ(table.Text(Key::QZImageFrontX), "0.08 in");
        EXPECT_EQ(table.Text(Key::QZImageFrontX, 1), "0.00 Points");
        toggle(Key::QZImageFlag);
        // Switching the shift off sets the distance back to 0 and does not merely close the cell.
        EXPECT_EQ(JobSetting(0, Key::QZImageFrontX), "0");
    });
}

TEST_F(Summary, ADistanceIsReadAndTypedInTheUnitBesideIt)
{
    constexpr wchar_t kSlit[] = L"*QZSlitPos1";
    OnSummary({"101", "102"}, [&](Driver&, const Table& table) {
        table.Choose(L"*QZSlit", 0, "All edges");
        table.Choose(Key::QZSlitUnit, 0, "mm");
        table.Type(kSlit, 0, "20");
        // 20 mm are 56.69 points, stored in hundredths as 5669. A change of unit then changes the
        // text alone, from "20.0 mm" to "56.69 Points".
        EXPECT_EQ(JobSetting(0, kSlit), "5669");
        EXPECT_EQ(table.Text(kSlit), "20.0 mm");
        table.Choose(Key::QZSlitUnit, 0, "Points");
        EXPECT_EQ(table.Text(kSlit), "56.69 Points");
    });
}

TEST_F(Summary, AStripGivesTheFinishedWidth)
{
    // The width of the strip opens with the trimmer, so the order matters: switch it on first,
    // then type. Once the strip has a width, the trim at the top is closed.
    const auto edit = [&](Driver& window, const Table& table) {
        Model().SetDefaultUnit(L"MM");
        EXPECT_FALSE(table.CanEdit(Key::QZTrimFinishFloatWidth));
        table.Edit(Key::QZTrimmer, 0, [](const Driver& popup) { popup.Toggle(Key::QZTrimmer); });
        table.Type(Key::QZTrimFinishFloatWidth, 0, "5");
        EXPECT_FALSE(table.CanEdit(Key::QZTrimTop));
        window.Press("OK");
    };
    EXPECT_EQ(OnSummary({"101"}, edit), JP_RETURN_SAVED);
    EXPECT_EQ(Outgoing("QZTrimFinishFloatWidth"), "5.00");
    // The finished width goes out along with the strip, though nobody typed it: 143.52 and the
    // strip of 5.00 make 148.52.
    EXPECT_EQ(Outgoing("QZSquareFinishWidth"), "143.52");
}

TEST_F(Summary, WhatFollowsAChangeConcernsItsJobAlone)
{
    OnSummary({"101", "102"}, [&](Driver&, const Table& table) {
        const auto toggleGradation = [&](int job) {
            table.Edit(Key::QZGradation, job, [](const Driver& popup) { popup.Toggle(Key::QZGradation); });
        };
        // Brings both jobs to the same state, so that a difference later on can come only from the
        // one toggle below.
        for (const int job : {0, 1}) {
            toggleGradation(job);
            table.Choose(Key::QZCorrection, job, "Manual");
        }
        // Without gradation the correction of the first job falls back to "False" and its cell
        // closes. The second job keeps "Manual" and stays open.
        toggleGradation(0);
        EXPECT_EQ(JobSetting(0, Key::QZCorrection) + JobSetting(1, Key::QZCorrection), "FalseManual");
        EXPECT_FALSE(table.CanEdit(Key::QZCorrection));
        EXPECT_TRUE(table.CanEdit(Key::QZCorrection, 1));
    });
}

TEST_F(Summary, AConflictIsSolvedOrCancelledForThatJob)
{
    OnSummary({"101", "102"}, [&](Driver&, const Table& table) {
        // Cancel comes first and must leave the duplex as it was, which the check at the top of
        // the second round confirms. OK then solves the same conflict by switching duplex off.
        for (const char* answer : {"Cancel", "OK"}) {
            EXPECT_EQ(JobSetting(1, Key::QZDuplex), "TopTop");
            // Registered before the choice, because the dialog comes up while the choice is being
            // made.
            dialogs.Expect([&](wxDialog& conflict) { Driver(&conflict).Press(answer); });
            table.Choose(Key::QZMediaType, 1, "Transparency");
            // Solving a conflict for one job must not leave that job selected alone.
            EXPECT_EQ(Session().GetSelectedJobs(), (std::vector{0, 1}));
        }
        EXPECT_EQ(table.Text(Key::QZMediaType, 1), "Transparency");
        EXPECT_EQ(table.Text(Key::QZDuplex, 1), "Off");
        EXPECT_NE(table.Text(Key::QZMediaType, 0), "Transparency");
    });
}

TEST_F(Summary, TheCatalogAndTheSizeAreChosenInPlace)
{
    OnSummary({"101", "102"}, [&](Driver&, const Table& table) {
        table.Choose(Key::PageSize, 0, "A3");
        EXPECT_EQ(JobSetting(0, Key::PageSize), "A3");
        // An entry of the catalog brings its own type and size, so the A3 chosen before becomes
        // A4. The other job must not get the type.
        table.Choose(Key::QZPCMID, 0, "Coated gloss 170, A4");
        EXPECT_EQ(JobSetting(0, Key::QZMediaType), "Gloss");
        EXPECT_EQ(table.Text(Key::PageSize, 0), "A4");
        EXPECT_NE(JobSetting(1, Key::QZMediaType), "Gloss");
    });
}

TEST_F(Summary, AValueThatIsNotValidKeepsTheEditorOpen)
{
    OnSummary({"101"}, [&](Driver&, const Table& table) {
        const auto typeNoCopies = [&] {
            table.Edit(Key::NumCopies, 0, [&](const Driver& popup) {
                popup.Type(Key::NumCopies, "0");
                PressKey(WXK_RETURN);
            });
        };
        // A value other than the usual 1, so that the last check can tell "kept" from "reset".
        Model().SetControlSetting(Key::NumCopies, L"3");
        // WithPopup stops its timer at the first pop-up. The editor that comes back after the
        // message needs this second timer to cancel it, or the press would not return.
        bool cameBack = false;
        wxTimer timer;
        timer.Bind(wxEVT_TIMER, [&](wxTimerEvent&) {
            if (!dialogs.messages.empty() && CNPopup::CancelTopmost()) cameBack = true;
        });
        timer.Start(1);
        typeNoCopies();
        EXPECT_TRUE(cameBack);
        // Neither the refused 0 nor the cancelled editor may change the 3 that was set before.
        EXPECT_EQ(Setting(Key::NumCopies), "3");
    });
}

TEST_F(Summary, ALengthOutOfRangeComesBackAsTheNearestOne)
{
    OnSummary({"101"}, [&](Driver&, const Table& table) {
        Model().SetDefaultUnit(L"Inch");
        table.Edit(Key::QZTrimmer, 0, [](const Driver& popup) { popup.Toggle(Key::QZTrimmer); });
        // Counts how often the editor comes back after the message. The first time Return accepts
        // the corrected length; a further time means that it was not accepted, and the editor is
        // cancelled so that the test ends.
        int returns = 0;
        wxTimer timer;
        timer.Bind(wxEVT_TIMER, [&](wxTimerEvent&) {
            if (dialogs.messages.empty() || !table.FindPopup()) return;
            if (++returns > 1) return void(CNPopup::CancelTopmost());
            PressKey(WXK_RETURN);
        });
        // A tick that finds the pop-up open counts as a return, so 50 ms give the Return key time
        // to close it first.
        timer.Start(50);
        table.Type(Key::QZTrimFinishFloatWidth, 0, "5");
        EXPECT_EQ(returns, 1) << "Return does not accept it";
        EXPECT_EQ(dialogs.messages.size(), 1u);
        // 5 inches are beyond the range, and the editor offers the limit instead: 0.787 in, which
        // is about 20 mm.
        EXPECT_EQ(table.Text(Key::QZTrimFinishFloatWidth), "0.787 in");
    });
}

TEST_F(Summary, WhatCannotBeChangedHasNoEditor)
{
    OnSummary({"103"}, [&](Driver&, const Table& table) { EXPECT_FALSE(table.CanEdit(Key::QZDuplex)); });

    OpenSession({"101"});
    // Each case makes one setting for the first job and asks whether another may then be edited.
    // The settings add up from case to case, so their order matters. "UseTessel", for example,
    // opens the choice of the tessel and closes those for text and for the pass.
    const struct {
        KeyValue setting;
        String key;
        bool allowed;
    } cases[] = {
        {{Key::QZBannerPage, L"True"}, Key::QZBannerSource, false},
        {{Key::QZTrimmer, L"False"}, Key::QZSpineBurnishing, false},
        {{Key::QZClearCoat, L"NonWhiteArea"}, Key::QZTextClearCoat, true},
        {{Key::QZClearCoat, L"UseTessel"}, Key::QZTextClearCoat, false},
        {{Key::QZClearCoat, L"UseTessel"}, Key::QZClearCoatTessel, true},
        {{Key::QZClearCoat, L"UseTessel"}, Key::QZClearCoatPass, false},
    };
    for (const auto& row : cases) {
        // A negative result means that the setting was not taken, and the answer of the rules
        // would then say nothing about the case.
        ASSERT_GE(Model().SetJobControlSetting(0, row.setting), 0) << row.setting.key;
        EXPECT_EQ(SummaryRules(Session()).IsAllowedToEdit(row.key, 0), row.allowed) << row.key;
    }
}

TEST_F(Summary, TextsNeedNoWindow)
{
    // 720 by 864 points are 10 by 12 inches, which is why the text of the size must contain "12"
    // below.
    sample.Patch("jobs.json",
                 R"({"101": {"attributes": {"PageSize": "custom", "CustomPageSize": "720 864"}}})");
    OpenSession({"101", "102"});
    Session().SetDefaultUnit(L"Inch");
    const SettingTexts texts(Session());
    // One asterisk for each character, so four here.
    EXPECT_EQ(texts.GetText(Key::DeptPassword, L"1234", 0), "****");
    // A value that is unknown gives an empty text, while FindText gives nullopt for one that the
    // setting does not have.
    EXPECT_EQ(texts.GetText(Key::QZDuplex, GetUnknownSetting(), 0), "");
    EXPECT_EQ(texts.FindText(Key::QZDuplex, L"Nonsense", 0), std::nullopt);
    EXPECT_THAT(texts.GetText(Key::PageSize, 0).ToStdString(), HasSubstr("12"));
    EXPECT_EQ(texts.GetText(Key::PageSize, 1), "A4");
    EXPECT_EQ(texts.GetText(Key::QZRIPBooklet, L"TwoUpRight", 0), "Saddle, Right Binding");
    EXPECT_EQ(texts.GetText(Key::QZRIPBooklet, L"Double", 0), "Gang-up, step and repeat");
    // Without a value the text is that of the job's own setting; the two calls above ask about a
    // value that the job need not have.
    EXPECT_EQ(texts.GetText(Key::QZRIPBooklet, 0), "None");
}

TEST_F(Summary, ThePrintoutMasksPasswordsAndEscapesNames)
{
    // The title and the note contain characters that HTML would take as markup.
    sample.Patch("jobs.json",
                 R"({"101": {"attributes": {"title": "<img src=x> & co.pdf", "Notes1": "a <b>"}}})");
    // Declared outside, as the printout is examined after the window has closed.
    wxString html;
    OnSummary({"101", "102"}, [&](Driver& window, const Table& table) {
        Model().SetControlSetting(Key::DeptPassword, L"471147");
        EXPECT_EQ(table.Text(Key::DeptPassword), "******");
        html = window.All<JPDetailsPanel>().at(0)->BuildHTML();
    });

    // Reads the page back through an HTML window. Markup that was not escaped would be taken as
    // tags and be missing from the text, so finding "<img src=x>" there shows that it was escaped.
    auto* page = Add(new wxHtmlWindow(Window(), wxID_ANY, wxDefaultPosition, {600, 700}));
    page->SetPage(html);
    ShowWindow();
    SaveScreenshot(Window(), "printout");
    const std::string printed = page->ToText().utf8_string();
    for (const char* text : {"Job: <img src=x> & co.pdf", "Notes 1: a <b>", "Annual report.pdf",
                             "Duplex: Off", "Duplex: Book (head to head)", "******", "Staples"})
        EXPECT_THAT(printed, HasSubstr(text));
    // The masked form was found above; the number itself must not appear anywhere in the text
    // either.
    EXPECT_THAT(printed, Not(HasSubstr("471147")));
}

TEST_F(Summary, ThePrintoutCountsThePagesOrSheetsOfEachJobWhicheverIsChosen)
{
    OnSummary({"102", "110"}, [&](Driver& window, const Table&) {
        // Selects the second job alone. The printout must still use the wording for pages,
        // although the session is in its mode for sheets, as the last check confirms.
        Session().GetMainUI().SelectJob(1);
        const std::string html = window.All<JPDetailsPanel>().at(0)->BuildHTML().utf8_string();
        EXPECT_THAT(html, HasSubstr("Page Range"));
        EXPECT_THAT(html, Not(HasSubstr("Sheet Range")));
        EXPECT_TRUE(Session().IsImposeSheetUI());
    });
}

TEST_F(Summary, ItIsLaidOutForGermanAndForManyJobs)
{
    // Set before the window is made, so that its texts are built in German.
    UseLanguage(wxLANGUAGE_GERMAN);
    // The same job twelve times, which gives the columns 1 to 12 beside the names.
    Run(MakeMainWindow, JobIds(12, "101"), [&](Driver& window) {
        window.SaveScreenshot("quick access in German");
        EXPECT_EQ(window.LayoutFaults(), "");
        Session().GetMainUI().SelectGroupPanel(String(Key::FPSummary));
        // Shows that the German texts are really in use, without which the check of the layout
        // would mean little.
        EXPECT_EQ(SettingTexts(Session()).GetText(Key::QZWorkflowName, L"None", 0), "Ohne");
        const Table table(window);
        table.OpenAll();
        Focus(&table.ui);
        // Goes to the last row and then right to the last job, so the screenshot shows the far
        // corner of the table.
        PressKey(WXK_END);
        for (int job = 0; job < 12; ++job)
            PressKey(WXK_RIGHT);
        window.SaveScreenshot("summary in German");
        const int last = table.ui.GetAccessibleRowCount() - 1;
        // The last cell must be as high as the row above it, and at least 120 wide: many jobs must
        // not squeeze the columns.
        EXPECT_EQ(table.ui.GetAccessibleItem(last, 12).rect.height,
                  table.ui.GetAccessibleItem(last - 1, 0).rect.height);
        EXPECT_GE(table.ui.GetAccessibleItem(last, 12).rect.width, 120);
    });
}

TEST_F(Summary, AHostsListIsUpdatedByLabelOrByKeyword)
{
    OpenSession({"102"});
    // Replaces the factory before CreateJobSummaryUI is called. That makes the cast to HostSummary
    // below valid.
    sample.services.makeSummary = [](int slot, wxWindow* parent, const std::vector<SummaryGroup>& groups) {
        return new HostSummary(slot, parent, groups);
    };
    KeyValues groups;
    Model().GetGroups(groups, false);
    auto* ofJob = Add(static_cast<HostSummary*>(Session().CreateJobSummaryUI(Window(), groups)));
    // A summary with a group and a label of the host's own, with no job behind it.
    auto* own = Add(new HostSummary(Slot(), Window(), {{{L"g", L"Order"}, {{L"Due", L"Due"}}, {L"Monday"}}}));
    ShowWindow();
    SaveScreenshot(Window(), "summary of a host");

    EXPECT_EQ(Table(*ofJob).Text(Key::QZDuplex), "Book (head to head)");
    EXPECT_FALSE(Table(*ofJob).CanEdit(Key::QZDuplex));
    // The keyword is given without the leading asterisk here, and the value is shown as the text
    // of that setting.
    EXPECT_TRUE(ofJob->UpdateSettings({KeyValue(L"QZDuplex", L"TopBottom")}));
    EXPECT_EQ(Table(*ofJob).Text(Key::QZDuplex), "Calendar (head to foot)");
    EXPECT_TRUE(ofJob->UpdateSettings({KeyValue(L"DeptPassword", L"12345")}));
    // Checks that nothing but asterisks is shown, and leaves their number open.
    EXPECT_THAT(Table(*ofJob).Text(Key::DeptPassword), testing::MatchesRegex("\\*+"));

    EXPECT_TRUE(own->UpdateSettings({KeyValue(L"Due", L"Friday")}));
    // A label that the list does not have is refused and reported as false, and "Due" keeps its
    // new value.
    EXPECT_FALSE(own->UpdateSettings({KeyValue(L"Paid", L"No")}));
    EXPECT_EQ(Table(*own).Text(L"Due"), "Friday");
}
