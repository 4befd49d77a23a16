// The color dialogs in the real window, worked as a person would.

#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/panels/color/ColorDialogs.h"
#include "jp/jobproperties/frame/window/JPTopPanel.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "tests/jp/jobproperties/frame/summary/SummaryTable.h"
#include "tests/windows/SessionTest.h"

#include <wx/checkbox.h>
#include <wx/dialog.h>
#include <wx/notebook.h>
#include <wx/radiobut.h>

using namespace ui_test;

namespace
{
/// One of the dialogs, as its user sees it.
class ShownColorDialog
{
public:
    // The driver searches the dialog anew on each call, so this object must not be used after the
    // dialog is gone.
    explicit ShownColorDialog(wxDialog& dialog) : sees(&dialog) {}

    CNComboBoxImage& List(const wxString& name) const
    {
        // Lists are found by their accessible name, the one a screen reader would say. A missing
        // list throws, so a test stops with the name instead of going on with a null pointer.
        for (CNComboBoxImage* list : sees.All<CNComboBoxImage>())
            if (accessibility::GetName(list) == name) return *list;
        throw std::out_of_range("no list " + name.utf8_string());
    }
    std::string Shown(const wxString& name) const { return List(name).GetValue().utf8_string(); }
    void Choose(const wxString& name, const wxString& entry) const
    {
        // The entry is looked up by its shown text, not by the value it stores. Choose has to
        // report success, which catches an entry that cannot be chosen.
        EXPECT_TRUE(List(name).Choose(List(name).FindString(entry))) << entry;
        Settle();
    }
    std::vector<wxString> MarkedEntries(const wxString& name, const wxString& mark) const
    {
        std::vector<wxString> marked;
        const CNComboBoxImage& list = List(name);
        // The mark is looked for in the accessible note of the row, not in its text, since a
        // conflict is told there.
        for (int i = 0; i < list.GetCount(); ++i)
            if (list.GetAccessibleRowNote(i).Contains(mark)) marked.push_back(list.GetString(i));
        return marked;
    }
    const wxCheckBox& Box(const wxString& label) const
    {
        // The cast is to a reference, so a button of that name that is not a check box throws
        // instead of giving null.
        return dynamic_cast<const wxCheckBox&>(*sees.FindButton(label));
    }
    void OpenPage(int page) const
    {
        // Pages count from 0. A dialog without a notebook makes at() throw.
        sees.All<wxNotebook>().at(0)->SetSelection(page);
        Settle();
    }
    int GetPage() const { return sees.All<wxNotebook>().at(0)->GetSelection(); }

    const Driver sees;
};

// Runs the main window with its summary table and opens the color dialogs from the cells. A test
// acts in callbacks, from the outside in: the window, the dialog that a cell opens, and at times a
// conflict dialog on top of it. Setting shows what the model holds at that moment, while Outgoing
// shows what would leave for the server.
class ColorJourneys : public SessionTest
{
protected:
    JPRETURN_CODE OnSummary(const JobIds& jobs, const std::function<void(Driver&, const SummaryTable&)>& use,
                            JPUIScope scope = JP_SCOPE_APPLICATION)
    {
        // Each test gets the table with its groups open, so that the row of a key can be found.
        // What comes back is how the main window ended; a test that cares must press OK in the
        // window itself.
        const auto open = [&](Driver& window) {
            window.Press("Summary");
            const SummaryTable table(window);
            table.OpenAll();
            use(window, table);
        };
        return Run(MakeMainWindow, jobs, open, scope);
    }

    /// `use` must close the dialog that the cell opens.
    void Edit(const SummaryTable& table, const String& key,
              const std::function<void(const ShownColorDialog&)>& use, int job = 0)
    {
        // The handler must be in place before the cell is pressed, because the dialog is worked
        // while that press is still under way.
        dialogs.Expect([&](wxDialog& dialog) {
            EXPECT_EQ(Driver(&dialog).LayoutFaults(), "");
            use(ShownColorDialog(dialog));
        });
        // Column 0 holds the names, so the job 0 stands in column 1.
        table.ui.PressAccessibleItem(table.Row(key), job + 1);
    }

    KeyValues Changes(int job = 0) const
    {
        // The mixed media settings are fetched because the call wants a place for them, but they
        // are not compared.
        KeyValues settings, mixedMedia;
        Model().GetJobProperties(job, settings, mixedMedia, true, false);
        return settings;
    }
};
}  // namespace

TEST_F(ColorJourneys, AMethodTakesPaperSimulationWithIt)
{
    const JPRETURN_CODE result = OnSummary({"101"}, [&](Driver& window, const SummaryTable& table) {
        Edit(table, Key::QZPaperSim, [&](const ShownColorDialog& dialog) {
            // The dialog opens with the focus on the control that belongs to the cell.
            EXPECT_EQ(wxWindow::FindFocus(), dialog.sees.FindButton("Paper simulation"));
            dialog.sees.Press("Paper simulation");
            dialog.sees.Press("Black point compensation");
            // A dialog writes to the model with each choice, not only on OK. Cancel therefore has
            // to take changes back, which several tests below check.
            EXPECT_EQ(Setting(Key::QZPaperSim), "ON") << "at once";
            dialog.sees.Press("OK");
        });
        EXPECT_EQ(Setting(Key::QZBlackPointCompCMYK), "True");
        Edit(table, Key::QZSimSpeed, [&](const ShownColorDialog& dialog) {
            dialog.sees.SaveScreenshot("advanced edit");
            // With both boxes on, three methods are marked as conflicting, yet they can still be
            // chosen. Choosing one settles the conflict by clearing and disabling the boxes.
            EXPECT_EQ(dialog.MarkedEntries("Processing method", "Conflicts").size(), 3u);
            dialog.Choose("Processing method", "Pure primaries");
            for (const char* label : {"Paper simulation", "Black point compensation"}) {
                EXPECT_FALSE(dialog.Box(label).GetValue()) << label;
                EXPECT_FALSE(dialog.Box(label).IsEnabled()) << label;
            }
            dialog.sees.Press("OK");
        });
        window.Press("OK");
    });
    EXPECT_EQ(result, JP_RETURN_SAVED);
    EXPECT_EQ(Outgoing("QZSimSpeed"), "FAST");
    // The two settings were ON and True before the method was chosen, so this shows that the later
    // choice wins in what is sent too.
    EXPECT_NE(Outgoing("QZPaperSim"), "ON");
    EXPECT_NE(Outgoing("QZBlackPointCompCMYK"), "True");
}

TEST_F(ColorJourneys, TheCellOpensItsPageAndRichBlackEndsOverprint)
{
    OnSummary({"101"}, [&](Driver&, const SummaryTable& table) {
        Edit(table, Key::QZBlkOvpCtrl, [&](const ShownColorDialog& dialog) {
            // The cell for overprint leads to the second page, not to the first.
            EXPECT_EQ(dialog.GetPage(), 1);
            dialog.Choose("Black overprint (for pure black)", "Text");
            // Overprint is given a value first; otherwise the OFF at the end would prove nothing.
            EXPECT_EQ(Setting(Key::QZBlkOvpCtrl), "TEXTONLY");
            dialog.Choose("Black text and graphics", "Rich black");
            // The list goes blank while the setting becomes OFF, so the shown text and the stored
            // value must be checked apart.
            EXPECT_EQ(dialog.Shown("Black overprint (for pure black)"), "");
            dialog.sees.Press("OK");
        });
        EXPECT_EQ(Setting(Key::QZPureBlack), "BLACKRICHON");
        EXPECT_EQ(Setting(Key::QZBlkOvpCtrl), "OFF");
    });
}

TEST_F(ColorJourneys, AnOutputProfileBringsDeviceLinksIntoEffect)
{
    OnSummary({"101"}, [&](Driver&, const SummaryTable& table) {
        const KeyValues before = Changes();
        Edit(table, Key::QZKOnlyGrayRGB, [&](const ShownColorDialog& dialog) {
            // The gray setting is changed first, so that choosing an output profile has something
            // to turn off.
            dialog.Choose("RGB", "Text and graphics");
            dialog.OpenPage(2);
            dialog.Choose("Default output profile", "Sample Press coated");
            EXPECT_EQ(Setting(Key::QZKOnlyGrayRGB), "OFF");
            dialog.OpenPage(0);
            const auto radios = dialog.sees.All<wxRadioButton>();
            // The second radio button switches from source profiles to device links. The same list
            // then shows a link, and the processing method no longer applies.
            Click(radios.at(1));
            EXPECT_EQ(dialog.Shown("CMYK source profile"), "ISO Coated for coated paper");
            EXPECT_FALSE(dialog.List("Processing method").IsEnabled());
            dialog.sees.Press("OK");
        });
        const KeyValues after = Changes();
        // The dialog has touched several controls, but in sum the job has just one setting more
        // than before. The text of the entry and the stored name differ in case, so the check
        // below uses the stored one.
        ASSERT_EQ(after.size(), before.size() + 1) << testing::PrintToString(after);
        EXPECT_EQ(Setting(Key::QZOutProfile), "Sample Press Coated");
    });
}

TEST_F(ColorJourneys, ACellChangesItsJobAlone)
{
    const JPRETURN_CODE result = OnSummary({"101", "102"}, [&](Driver& window, const SummaryTable& table) {
        // The last argument picks the second job. The same edit is cancelled first and then
        // confirmed, so the two runs differ in the button alone.
        const auto edit = [&](const char* button) {
            Edit(
                table, Key::QZSimulation,
                [&](const ShownColorDialog& dialog) {
                    dialog.Choose("CMYK source profile", "ISO Uncoated");
                    dialog.Choose("RGB source profile", "Monitor");
                    dialog.sees.Press(button);
                },
                1);
        };
        const KeyValues before = Changes(1);
        edit("Cancel");
        EXPECT_EQ(Changes(1), before);
        edit("OK");
        // With two jobs selected a value that is not the same in both has no single answer, and a
        // mark stands in its place.
        EXPECT_EQ(Setting(Key::QZSimulation), "(differs)");
        window.Press("OK");
    });
    EXPECT_EQ(result, JP_RETURN_SAVED);
    // The first job sends nothing for this key: an edit in one column must not turn the value of
    // the other job into a change.
    EXPECT_EQ(Outgoing("QZSimulation", 0), "");
    EXPECT_EQ(Outgoing("QZSimulation", 1), "ISO Uncoated");
    EXPECT_EQ(Outgoing("QZRGBOverride", 1), "Monitor");
    ASSERT_TRUE(sample.Send());
    // Changing colors must not drop the mixed media ranges that the job already had.
    EXPECT_EQ(sample.JobAttribute("102", "RangeNum0"), "1") << "its mixed media stay";
}

TEST_F(ColorJourneys, TheSummaryFollowsTheModeToo)
{
    OnSummary({"101", "102"}, [&](Driver&, const SummaryTable& table) {
        // Both jobs are given another RGB profile first. The mode then puts back sRGB in the
        // second job alone, and the first keeps its Monitor.
        Model().SetControlSetting(Key::QZRGBOverride, L"Monitor");
        table.Choose(Key::QZColorMode, 1, "Grayscale");
        EXPECT_EQ(JobSetting(0, Key::QZColorMode), "CMYK");
        EXPECT_EQ(JobSetting(0, Key::QZRGBOverride), "Monitor");
        EXPECT_EQ(JobSetting(1, Key::QZColorMode), "Grayscale");
        EXPECT_EQ(JobSetting(1, Key::QZRGBOverride), "sRGB");
        EXPECT_EQ(table.Text(Key::QZRGBOverride, 1), "sRGB");
    });
}

TEST_F(ColorJourneys, TheSummaryNamesWhatIsMadeForTheInksOfOneJob)
{
    // The job needs its inks before the window opens, so the sample is changed ahead of the run.
    // Both its profile and its curve belong to the set of inks with orange.
    sample.Patch("jobs.json", R"({"102": {"attributes": {"QZColorMode": "CMYKPLUS",
        "QZProcessNColorants": "CMYKOrange", "QZOutProfile": "Sample Press Orange",
        "QZCurveAdjust": "orange.crv"}}})");
    OnSummary({"101", "102"}, [&](Driver&, const SummaryTable& table) {
        EXPECT_EQ(table.Text(Key::QZOutProfile, 0), "As defined by the medium");
        // The stored name is Sample Press Orange; the table has to find its shown text among the
        // profiles for the inks of this job, not those of the first.
        EXPECT_EQ(table.Text(Key::QZOutProfile, 1), "Sample Press with orange");
        EXPECT_EQ(table.Text(Key::QZCurveAdjust, 1), "Orange boost");
    });
}

TEST_F(ColorJourneys, AFormThatIsChosenInTheSummaryNeedsItsNameToo)
{
    OnSummary({"101", "102"}, [&](Driver& window, const SummaryTable& table) {
        table.Choose(Key::QZClearCoat, 1, "Form");
        window.Press("OK");
        // The first OK is refused with one message and the window stays open, which is why the
        // name can still be typed and OK pressed again. The assertion stops here if there is no
        // message to look at.
        ASSERT_EQ(dialogs.messages.size(), 1u);
        EXPECT_TRUE(dialogs.messages[0].text.Contains("form name is blank"));
        window.Type(Key::QZClearCoatFormName, "F1");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZClearCoatFormName", 0), "");
    EXPECT_EQ(Outgoing("QZClearCoatFormName", 1), "F1");
}

TEST_F(ColorJourneys, CancelTakesBackTheSolutionOfAConflict)
{
    // Rich black does not go with this medium, so the choice below raises a conflict.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZMediaType": "Transparency"}}})");
    OnSummary({"101"}, [&](Driver&, const SummaryTable& table) {
        const KeyValues before = Changes();
        Edit(table, Key::QZPureBlack, [&](const ShownColorDialog& dialog) {
            // The conflict dialog opens within Choose, so its answer has to be arranged before
            // each choice. Refusing puts the list back to pure black; accepting changes the medium
            // as well.
            dialogs.Expect([](wxDialog& conflict) { Driver(&conflict).Press("Cancel"); });
            dialog.Choose("Black text and graphics", "Rich black");
            EXPECT_EQ(dialog.Shown("Black text and graphics"), "Pure black");
            dialogs.Expect([](wxDialog& conflict) { Driver(&conflict).Press("OK"); });
            dialog.Choose("Black text and graphics", "Rich black");
            EXPECT_NE(Setting(Key::QZMediaType), "Transparency");
            dialog.sees.Press("Cancel");
        });
        // Cancel must undo more than the dialog shows: the medium was changed by the solution and
        // is not one of its own controls.
        EXPECT_EQ(Setting(Key::QZMediaType), "Transparency");
        EXPECT_EQ(Changes(), before);
    });
}

TEST_F(ColorJourneys, AHotFolderLeavesTheRestToTheDocument)
{
    OnSummary(
        {"101"},
        [&](Driver&, const SummaryTable& table) {
            // In a hot folder a setting may be unknown, which leaves it to the document. The box
            // shows this as its third state.
            Model().SetControlSetting(Key::QZSpotColors, GetUnknownSetting());
            Edit(table, Key::QZColorRendDict, [&](const ShownColorDialog& dialog) {
                EXPECT_EQ(dialog.Box("Spot color matching").Get3StateValue(), wxCHK_UNDETERMINED);
                dialog.Choose("Rendering intent", "Photographic");
                for (const char* value : {"OFF", "ON"}) {
                    dialog.sees.Press("Spot color matching");
                    EXPECT_EQ(Setting(Key::QZSpotColors), value);
                }
                // The presses go round from unknown to OFF, to ON and back to unknown. The third
                // press is needed so that the hot folder ends without a say on spot colors.
                dialog.sees.Press("Spot color matching");
                dialog.sees.Press("OK");
            });
            EXPECT_EQ(Setting(Key::QZColorRendDict), "PHOTOGRAPHIC");
            EXPECT_TRUE(IsUnknownSetting(Model().GetSetting(Key::QZSpotColors)));
        },
        JP_SCOPE_HOT_FOLDER);
}

TEST_F(ColorJourneys, WhoSetsTheLocksCanStillEdit)
{
    OnSummary(
        {"101"},
        [&](Driver&, const SummaryTable& table) {
            // In this scope the locks are what the user is setting, so a locked control must stay
            // usable in the dialog.
            Model().SetControlLocked(Key::QZColorRendDict, true);
            Edit(table, Key::QZColorRendDict, [&](const ShownColorDialog& dialog) {
                EXPECT_TRUE(dialog.List("Rendering intent").IsEnabled());
                dialog.sees.Press("Cancel");
            });
        },
        JP_SCOPE_VIRTUAL_PRINTER);
}

TEST_F(ColorJourneys, AChoiceIsKeptAlsoWhereItIsThePrintersDefaultToday)
{
    // The job starts with the name for the printer's default and not with a profile, so that a
    // choice can be told from the default.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZSimulation": "QZSimulationDEF"}}})");
    for (const char* end : {"Cancel", "OK"}) {
        OnSummary({"101"}, [&](Driver& window, const SummaryTable& table) {
            Edit(table, Key::QZSimulation, [&](const ShownColorDialog& dialog) {
                dialog.Choose("CMYK source profile", "ISO Uncoated");
                // The choice goes away and comes back to ISO Coated. After OK that name must be
                // sent, so that the job keeps it if the default changes; after Cancel it must not.
                dialog.Choose("CMYK source profile", "ISO Coated");
                dialog.sees.Press(end);
            });
            window.Press("OK");
        });
        // The string is made on purpose: comparing two plain character pointers would compare
        // addresses, not texts.
        EXPECT_EQ(Outgoing("QZSimulation") == "ISO Coated", end == std::string("OK"));
    }
}

TEST_F(ColorJourneys, ServerDefaultsComeBackAfterAQuestion)
{
    OnSummary({"101"}, [&](Driver&, const SummaryTable& table) {
        Edit(table, Key::QZSimSpeed, [&](const ShownColorDialog& dialog) {
            dialog.Choose("Processing method", "Extended gamut");
            dialog.Choose("CMYK source profile", "ISO Uncoated");
            // The first question is answered with No, so the method must still be the one chosen.
            // No answer is arranged for the second press, and there the defaults do come back.
            dialogs.AnswerNext(wxID_NO);
            dialog.sees.Press("Server Defaults");
            EXPECT_EQ(Setting(Key::QZSimSpeed), "XGAM");
            dialog.sees.Press("Server Defaults");
            dialog.sees.Press("OK");
        });
        // The method and the source profile were changed above; the others must stand at their
        // defaults as well.
        for (const auto& [key, value] : {std::pair(Key::QZRGBOverride, "sRGB"),
                                         {Key::QZSimulation, "ISO Coated"},
                                         {Key::QZSimSpeed, "S4X4"},
                                         {Key::QZPureBlack, "BLACKPUREON"},
                                         {Key::QZOutProfile, "DEFAULT_MEDIA"}})
            EXPECT_EQ(Setting(key), value);
    });
}

TEST_F(ColorJourneys, ResetOfThePageUndoesTheDialogsChange)
{
    OnSummary({"101"}, [&](Driver& window, const SummaryTable& table) {
        // The value before the edit is kept, because the reset is to give back this one.
        const std::string source = Setting(Key::QZSimulation);
        Edit(table, Key::QZSimulation, [](const ShownColorDialog& dialog) {
            dialog.Choose("CMYK source profile", "SWOP Coated");
            dialog.sees.Press("OK");
        });
        EXPECT_NE(Setting(Key::QZSimulation), source);
        // Reset works on the page that is shown, so the color page has to be opened first. It must
        // undo a change that was already confirmed with OK in the dialog.
        window.Press("Color");
        window.Press("Reset");
        EXPECT_EQ(Setting(Key::QZSimulation), source);
    });
}

TEST_F(ColorJourneys, OnlyAChangeMarksThePreset)
{
    const auto use = [&](Driver& window) {
        CNChoice& preset = *Driver(window.All<JPTopPanel>().at(0)).All<CNChoice>().at(0);
        // The blanks in front belong to the text of the entry and are needed to find it.
        preset.Choose(preset.FindString("   Staff newsletter"));
        const auto edit = [&](const std::function<void(const ShownColorDialog&)>& change) {
            dialogs.Expect([&](wxDialog& dialog) {
                change(ShownColorDialog(dialog));
                Driver(&dialog).Press("OK");
            });
            // The dialog is opened directly, without the summary. The preset is read after it has
            // closed.
            EditExpertColor(Slot(), JPFrame::Of(Slot()));
            return preset.GetStringSelection();
        };
        // OK alone is no change, so the preset stays selected. One real change empties the
        // selection, since the job no longer matches the preset.
        EXPECT_EQ(edit([](const ShownColorDialog&) {}), "   Staff newsletter");
        EXPECT_EQ(
            edit([](const ShownColorDialog& dialog) { dialog.Choose("Rendering intent", "Photographic"); }),
            "");
    };
    Run(MakeMainWindow, {"101"}, use, JP_SCOPE_DRIVER);
}

TEST_F(ColorJourneys, AMissingProfileIsToldAndKept)
{
    OnSummary({"111"}, [&](Driver&, const SummaryTable& table) {
        const KeyValues before = Changes();
        EXPECT_EQ(table.Text(Key::QZSimulation, 0), "Old press");
        Edit(table, Key::QZSimulation, [&](const ShownColorDialog& dialog) {
            // The list has no entry for the missing profile and stays blank, so the name is told
            // in a text. OK must not take the blank list for a choice and overwrite the name.
            EXPECT_EQ(dialog.Shown("CMYK source profile"), "");
            EXPECT_TRUE(dialog.sees.ShowsText("The missing profile name is: Old press."));
            dialog.sees.SaveScreenshot("missing profile");
            dialog.sees.Press("OK");
        });
        EXPECT_EQ(Changes(), before);
        EXPECT_EQ(Setting(Key::QZSimulation), "Old press");
    });
}

TEST_F(ColorJourneys, TheFlowIsWorkedByKeyboardAndInGerman)
{
    UseLanguage(wxLANGUAGE_GERMAN);
    Run(MakeMainWindow, {"101"}, [&](Driver&) {
        // The same keys are pressed in both runs; only the last one differs. Escape must give
        // false and leave the job as it was, Return must give true and keep the changes.
        const auto open = [&](int lastKey) {
            dialogs.Expect([&](wxDialog& dialog) {
                const ShownColorDialog flow(dialog);
                EXPECT_EQ(flow.sees.LayoutFaults(), "");
                Focus(&flow.List("Ausgabeprofil"));
                PressKey(WXK_TAB);
                // One Tab from the output profile has to reach the button for the server defaults,
                // which fixes the tab order.
                EXPECT_EQ(wxWindow::FindFocus(), flow.sees.FindButton("Serverstandard"));
                Focus(&flow.List("CMYK-Quellprofil"));
                // Typing picks the entry that begins with this text, which is stored as MATCHCOPY.
                // The processing method is then shown blank.
                TypeText("Kopie");
                Focus(flow.sees.FindButton("Sonderfarben anpassen"));
                // The space bar works the box for spot colors, which ends as OFF.
                PressKey(WXK_SPACE);
                EXPECT_EQ(flow.Shown("CMYK-Verarbeitungsmethode"), "");
                flow.sees.SaveScreenshot("color flow");
                PressKey(lastKey);
            });
            return EditColorFlow(Slot(), wxGetTopLevelParent(wxWindow::FindFocus()));
        };
        const KeyValues before = Changes();
        EXPECT_FALSE(open(WXK_ESCAPE));
        EXPECT_EQ(Changes(), before);
        EXPECT_TRUE(open(WXK_RETURN));
        EXPECT_EQ(Setting(Key::QZSimulation), "MATCHCOPY");
        EXPECT_EQ(Setting(Key::QZSpotColors), "OFF");
    });
}

TEST_F(ColorJourneys, CancelOfTheInnerDialogLeavesWhatTheFlowHasChanged)
{
    Run(MakeMainWindow, {"101", "102"}, [&](Driver&) {
        dialogs.Expect([&](wxDialog& outer) {
            const ShownColorDialog flow(outer);
            flow.Choose("CMYK processing method", "Extended gamut");
            // The inner dialog is arranged while the outer one is open, just before the button
            // that opens it.
            dialogs.Expect([&](wxDialog& inner) {
                ShownColorDialog(inner).Choose("Processing method", "Pure primaries");
                Driver(&inner).Press("Cancel");
            });
            flow.sees.Press("Expert Settings");
            // The inner Cancel goes back to XGAM, the state in which that dialog was opened, and
            // not to the S4X4 of the job. Only the outer Cancel gives back S4X4.
            EXPECT_EQ(Setting(Key::QZSimSpeed), "XGAM");
            flow.sees.Press("Cancel");
        });
        EXPECT_FALSE(EditColorFlow(Slot(), wxGetTopLevelParent(wxWindow::FindFocus())));
        EXPECT_EQ(Setting(Key::QZSimSpeed), "S4X4");
    });
}

TEST_F(ColorJourneys, ThePointerExplainsLabelsAndDisabledControls)
{
    OnSummary({"101"}, [&](Driver&, const SummaryTable& table) {
        Edit(table, Key::QZBlkOvpCtrl, [&](const ShownColorDialog& dialog) {
            // Rich black disables the overprint list, so the help is tested on a control that
            // cannot be used.
            dialog.Choose("Black text and graphics", "Rich black");
            CNComboBoxImage& overprint = dialog.List("Black overprint (for pure black)");
            EXPECT_FALSE(overprint.IsEnabled());
            // The point is given in the parent's coordinates, 8 pixels above the top edge of the
            // list and 10 to the right, where its label is. The mouse is over the parent there,
            // not over the disabled list.
            MoveMouse(overprint.GetParent(), overprint.GetPosition() + wxPoint(10, -8));
            // The help does not appear at once, so the test waits for it.
            EXPECT_TRUE(WaitFor([&] { return dialog.sees.ShowsText("printed over a colored background"); }));
            dialog.sees.Press("Cancel");
        });
    });
}
