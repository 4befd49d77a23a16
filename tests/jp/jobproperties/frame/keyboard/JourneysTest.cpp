// What the people of a print shop do all day, from the opening of the window to what the host reads back.
#include "Keyboard.h"
#include "SourceDir.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/booklet/pictures/DrawnParts.h"
#include "jp/jobproperties/frame/window/JPTopPanel.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/specialview/summary/JPSummaryUI.h"
#include "jp/jobproperties/ui/widgets/CNPopup.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/jobproperties/ui/widgets/choice/CNListBox.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"
#include "jp/jobproperties/ui/widgets/fields/CNSpinCtrl.h"
#include "jp/jobproperties/ui/widgets/lists/CNListCtrl.h"
#include "jp/platform/Paths.h"
#include "tests/ThickCard.h"
#include "tests/windows/SessionTest.h"

#include <wx/filedlg.h>
#include <wx/timer.h>

using namespace ui_test;

namespace
{
// Plays whole working sessions through the keyboard and then checks the return code and the
// settings that go out for a job. Save adds a press of OK to a test's steps and passes them to
// Work, which runs the main window through Run and lets Finish wait until the steps have closed
// it. InDialog does the same for a dialog opened on the way: it registers the steps first and then
// opens it. The outgoing settings are read by the job's position among the opened ones, not by its
// id.
constexpr char kBook[] = "Book (head to head)";
constexpr char kTwoStaples[] = "2 at the left";

class Journeys : public SessionTest
{
protected:
    using Steps = std::function<void(const Keyboard&)>;

    /// The default button shows itself pressed for a moment before it acts.
    static void Finish(wxDialog& dialog, const Steps& steps)
    {
        // The steps themselves must close the dialog; this only waits for it and reports its title
        // if it stays open.
        steps(Keyboard(&dialog));
        EXPECT_TRUE(WaitFor([&] { return !dialog.IsModal(); })) << dialog.GetTitle() << " stays open";
    }

    /// The steps close the window.
    JPRETURN_CODE Work(const JobIds& jobs, const Steps& steps, JPUIScope scope = JP_SCOPE_APPLICATION)
    {
        const auto use = [&](Driver& window) { Finish(*window.All<wxDialog>().at(0), steps); };
        return Run(MakeMainWindow, jobs, use, scope);
    }
    /// And then OK.
    void Save(const JobIds& jobs, const Steps& steps, JPUIScope scope = JP_SCOPE_APPLICATION)
    {
        // For steps that leave the window open. Steps that end with Return or Escape close it
        // themselves and go to Work directly.
        const auto confirm = [&](const Keyboard& keys) {
            steps(keys);
            keys.Press("OK");
        };
        EXPECT_EQ(Work(jobs, confirm, scope), JP_RETURN_SAVED);
    }

    /// `open` brings up a dialog, which the steps close.
    void InDialog(const std::function<void()>& open, const Steps& steps)
    {
        // Shared, and the steps copied, because the handler is kept by dialogs and could run after
        // this function has given up waiting.
        const auto done = std::make_shared<bool>();
        // Has to come before open, which may not return until the dialog is closed.
        dialogs.Expect([done, steps](wxDialog& dialog) {
            Finish(dialog, steps);
            *done = true;
        });
        open();
        EXPECT_TRUE(WaitFor([&] { return *done; }));
        Settle();
    }
    void InDialogOf(const Keyboard& keys, const wxString& button, const Steps& steps)
    {
        InDialog([&] { keys.Press(button); }, steps);
    }
    static Steps Hit(int key)
    {
        return [key](const Keyboard&) { PressKey(key); };
    }

    void TypeFileName(const Keyboard& keys, const wxString& button, const wxString& path)
    {
        // The toolkit announces a file dialog twice.
        dialogs.Expect([](wxDialog&) {});
        InDialogOf(keys, button, [&](const Keyboard& dialog) {
            auto* files = dialog.sees.All<wxFileDialog>().at(0);
            // When saving, Ctrl+A selects the proposed name so that the path replaces it; when
            // opening, Ctrl+L brings up the GTK chooser's field for a path.
            PressKey(files->HasFdFlag(wxFD_SAVE) ? 'A' : 'L', wxMOD_CONTROL);
            TypeText(path);
            // The chooser takes no Return before it has read the folder.
            EXPECT_TRUE(WaitFor([&] {
                // Return is pressed again each round until the dialog closes, with up to a second
                // for it to take effect.
                PressKey(WXK_RETURN);
                return WaitFor([&] { return !files->IsModal(); }, std::chrono::seconds(1));
            }));
        });
    }

    void ExpectOutgoing(const std::vector<std::pair<const char*, const char*>>& settings, int job = 0) const
    {
        for (const auto& [key, value] : settings)
            EXPECT_EQ(Outgoing(key, job), value) << key << " of job " << job;
    }
    void ExpectTheReportUnharmed()
    {
        // The attributes of job 102 are read only after Send has succeeded. Copies are missing
        // from the list because the tests that call this change them.
        ASSERT_TRUE(sample.Send());
        const std::pair<const char*, const char*> kept[] = {
            {"QZDuplex", "TopTop"}, {"QZStapler", "2Left"}, {"RangeNum0", "1"},
            {"RangeNum1", "17-24"}, {"RangeNum2", "^25"},
        };
        for (const auto& [key, value] : kept)
            EXPECT_EQ(sample.JobAttribute("102", key), value) << key;
    }
};

CNComboBoxBase* PresetChooser(const Keyboard& keys)
{
    return Driver(keys.sees.All<JPTopPanel>().at(0)).All<CNComboBoxBase>().at(0);
}

/// Return opens the editor of the table's current cell, and comes back when the steps have closed it.
void EditCell(JPSummaryUI& table, const std::function<void()>& steps)
{
    // The steps run from a timer because the press of Return may not come back while the editor is
    // open. The handler uses locals by reference, so the function waits for the timer to stop
    // before it leaves.
    wxTimer timer;
    timer.Bind(wxEVT_TIMER, [&](wxTimerEvent&) {
        for (wxWindow* child : table.GetChildren()) {
            auto* editor = dynamic_cast<CNPopup*>(child);
            if (!editor || !editor->IsOpen()) continue;
            // Before Settle and the steps, which let events through: another tick would start the
            // steps a second time.
            timer.Stop();
            Settle();
            steps();
            EXPECT_FALSE(editor->IsOpen());
            // Closes an editor that the steps left open, so a failed test does not hang, and
            // leaves the loop over children that closing may have changed.
            return editor->ClosePopup(wxID_CANCEL);
        }
    });
    timer.Start(1);
    PressKey(WXK_RETURN);
    EXPECT_TRUE(WaitFor([&] { return !timer.IsRunning(); }));
}
}  // namespace

// ---------------------------------------------------------------------- The pages

TEST_F(Journeys, CopiesDuplexAndStaples)
{
    Save({"101"}, [](const Keyboard& keys) {
        keys.Type(Key::NumCopies, "25");
        keys.Choose(Key::QZDuplex, kBook);
        keys.Choose(Key::QZStapler, kTwoStaples);
    });
    // The lists show labels, the host gets values: "Book (head to head)" goes out as TopTop, "2 at
    // the left" as 2Left.
    ExpectOutgoing({{"num copies", "25"}, {"QZDuplex", "TopTop"}, {"QZStapler", "2Left"}});
}

TEST_F(Journeys, AMediumBringsItsSettings)
{
    Save({"101"}, [](const Keyboard& keys) {
        keys.OpenPage("Media");
        keys.Choose(Key::QZPCMID, "Coated gloss 170, SRA3");
        EXPECT_TRUE(keys.IsOn(Key::QZPCMID));
    });
    // Only the medium is chosen by hand; type, weight and page size follow from it.
    ExpectOutgoing({{"QZPCMID", "21"},
                    {"QZMediaType", "Gloss"},
                    {"QZMediaWeight", "Heavy"},
                    {"QZUserPageSize", "SRA3"}});
}

TEST_F(Journeys, ACancelledConflictKeepsTheFirstChoice)
{
    Save({"101"}, [&](const Keyboard& keys) {
        keys.Choose(Key::QZMediaType, "Transparency");
        // Escape takes back the choice of duplex, not the medium type that it clashes with.
        InDialog([&] { keys.Choose(Key::QZDuplex, kBook); }, Hit(WXK_ESCAPE));
        EXPECT_EQ(keys.sees.Shown(Key::QZDuplex), "Off");
        EXPECT_TRUE(keys.IsOn(Key::QZDuplex));
    });
    ExpectOutgoing({{"QZMediaType", "Transparency"}, {"QZDuplex", ""}});
}

TEST_F(Journeys, TheRangeOfFourPagesPerSheetCountsSheets)
{
    const JPRETURN_CODE result = Work({"101"}, [](const Keyboard& keys) {
        keys.OpenPage("Layout");
        keys.Choose(Key::QZNUpOption, "4");
        keys.Press("Left Vertical");
        keys.OpenPage("Job Info");
        keys.Choose(Key::QZPageRange, "Sheets:");
        // Typed without going to a field first: choosing the range type has already moved the
        // focus there. Return then confirms the window, so there is no press of OK.
        TypeText("1-3");
        PressKey(WXK_RETURN);
    });
    EXPECT_EQ(result, JP_RETURN_SAVED);
    ExpectOutgoing({{"QZNUpOption", "4ULV"}, {"QZOutPrintUnits", "Sheets"}, {"QZOutPrintRange", "1-3"}});
}

TEST_F(Journeys, AnAlignedImageShift)
{
    const JPRETURN_CODE result = Work({"101"}, [](const Keyboard& keys) {
        keys.OpenPage("Layout");
        keys.Toggle(Key::QZImageFlag);
        keys.Toggle(Key::QZImageAlign);
        keys.Choose(Key::QZImageUnit, "mm");
        keys.Type(Key::QZImageFrontX, "2");
        PressKey(WXK_RETURN);
    });
    EXPECT_EQ(result, JP_RETURN_SAVED);
    // 2 mm are 2 / 25.4 * 72 = 5.669 points, kept in hundredths: 567. Alignment gives the back the
    // same shift with the sign reversed.
    ExpectOutgoing({{"QZImageFlag", "True"},
                    {"QZImageAlign", "True"},
                    {"QZImageFrontX", "567"},
                    {"QZImageBackX", "-567"}});
}

TEST_F(Journeys, TwoJobsGetTheSameCopiesAndKeepWhatDiffers)
{
    Save({"101", "102"}, [](const Keyboard& keys) {
        EXPECT_EQ(keys.sees.Shown(Key::QZDuplex), "");
        // Leaves the page and returns, so the jobs' differing values have to survive a change of
        // page.
        keys.OpenPage("Summary");
        keys.OpenPage("Quick Access");
        keys.Type(Key::NumCopies, "50");
    });
    for (const int job : {0, 1})
        ExpectOutgoing({{"num copies", "50"}, {"QZDuplex", ""}, {"QZStapler", ""}}, job);
    ExpectTheReportUnharmed();
}

TEST_F(Journeys, ScalingAProcessedJobWarnsAndEscapeChangesNothing)
{
    const JPRETURN_CODE result = Work({"102"}, [](const Keyboard& keys) {
        keys.OpenPage("Layout");
        // Checked before and after typing, so the warning is known to come from the new scale.
        EXPECT_FALSE(keys.sees.ShowsText("processed again"));
        keys.Type(Key::QZScale, "95");
        EXPECT_TRUE(keys.sees.ShowsText("processed again"));
        PressKey(WXK_ESCAPE);
    });
    EXPECT_EQ(result, JP_RETURN_CANCELLED);
    ExpectOutgoing({{"QZScale", ""}});
}

TEST_F(Journeys, ARefusedPlanLeadsToWhatIsMissing)
{
    const JPRETURN_CODE result = Work({"101"}, [&](const Keyboard& keys) {
        // Each refusal shows a message and puts the focus on the missing entry, so the text can be
        // typed at once: P1 for the project, then O1 for the order. The third press goes through.
        for (const char* id : {"P1", "O1"}) {
            keys.Press("Plan");
            TypeText(id);
        }
        EXPECT_EQ(dialogs.messages.size(), 2u);
        keys.Press("Plan");
    });
    EXPECT_EQ(result, JP_RETURN_PLANNED);
    ExpectOutgoing({{"QZMakeReadyProjectID", "P1"},
                    {"QZMakeReadyOrderID", "O1"},
                    {"QZMakeReadyState", "SendingToPlan"}});
}

// ---------------------------------------------------------------------- The dialogs

TEST_F(Journeys, StaplesInTheFoldFindTheirBinWithoutADialog)
{
    const auto steps = [](const Keyboard& keys) {
        keys.OpenPage("Finishing");
        // A bin is set first so that the stapler has something to correct: Stacker becomes Tray3
        // with no dialog to answer.
        keys.Choose(Key::QZOutputBin, "Stacker");
        keys.Choose(Key::QZStapler, "In the fold");
    };
    Save({"101"}, steps, JP_SCOPE_DRIVER);
    ExpectOutgoing({{"QZStapler", "Center"}, {"QZOutputBin", "Tray3"}});
}

TEST_F(Journeys, AConflictIsCancelledAndThenSolved)
{
    const auto steps = [&](const Keyboard& keys) {
        keys.OpenPage("Finishing");
        keys.Choose(Key::QZDuplex, kBook);
        keys.Choose(Key::QZStapler, kTwoStaples);
        keys.OpenPage("Media");
        // The same clash twice: Escape keeps the three settings as they were, Return accepts the
        // solution, which switches duplex and staples off for the transparency.
        const auto provoke = [&] { keys.Choose(Key::QZMediaType, "Transparency"); };
        InDialog(provoke, Hit(WXK_ESCAPE));
        EXPECT_EQ(Setting(Key::QZMediaType) + Setting(Key::QZDuplex) + Setting(Key::QZStapler),
                  "PlainTopTop2Left");
        InDialog(provoke, Hit(WXK_RETURN));
        EXPECT_TRUE(keys.IsOn(Key::QZMediaType));
    };
    Save({"101"}, steps, JP_SCOPE_DRIVER);
    ExpectOutgoing({{"QZMediaType", "Transparency"}, {"QZDuplex", "False"}, {"QZStapler", "False"}});
}

TEST_F(Journeys, TheCatalogExplainsOneMediumAndGivesAnother)
{
    ThickenCard(sample);
    // The column with the media names; GetItemText without a column reads the first one, the
    // trays.
    constexpr int kNames = 1;
    Save({"101"}, [&](const Keyboard& keys) {
        keys.Choose(Key::QZDuplex, kBook);
        keys.OpenPage("Media");
        InDialogOf(keys, "Select", [&](const Keyboard& catalog) {
            const CNListCtrl& list = *catalog.sees.All<CNListCtrl>().at(0);
            EXPECT_EQ(list.GetItemCount(), 8);
            Keyboard::MoveTo(list, "Copy 80, A4", kNames);
            EXPECT_EQ(list.GetItemText(list.GetAccessibleCurrentRow()), "Tray 1, Tray 3 (large capacity)");
            Keyboard::MoveTo(list, "Cover card 250, A4", kNames);
            // Return on the card opens a dialog instead of choosing it. The second Return closes
            // that dialog, and the medium and duplex must be unchanged.
            InDialog([] { PressKey(WXK_RETURN); }, Hit(WXK_RETURN));
            EXPECT_EQ(Setting(Key::QZPCMID) + Setting(Key::QZDuplex), "-1TopTop");
            Keyboard::MoveTo(list, "Coated gloss 170, A4", kNames);
            PressKey(WXK_RETURN);
        });
    });
    ExpectOutgoing({{"QZPCMID", "22"}, {"QZMediaType", "Gloss"}, {"QZDuplex", "TopTop"}});
}

TEST_F(Journeys, ReturnOpensAnEntryOfMixedMedia)
{
    const auto steps = [&](const Keyboard& keys) {
        keys.OpenPage("Media");
        const CNListCtrl& entries = *keys.sees.All<CNListCtrl>().at(0);
        Keyboard::TabTo(&entries);
        Keyboard::MoveTo(entries, "17-24");
        // Escape closes the entry's dialog alone; the list keeps its place, and it takes the
        // second Escape to cancel the window.
        InDialog([] { PressKey(WXK_RETURN); }, Hit(WXK_ESCAPE));
        EXPECT_EQ(entries.GetItemText(entries.GetAccessibleCurrentRow()), "17-24");
        PressKey(WXK_ESCAPE);
    };
    EXPECT_EQ(Work({"102"}, steps), JP_RETURN_CANCELLED);
}

TEST_F(Journeys, APresetIsSavedRenamedExportedDeletedAndImported)
{
    // Opened ahead of Save because the path of the presets file comes from the session, and the
    // file must be there before the window is used.
    OpenSession({"101"}, JP_SCOPE_DRIVER);
    std::filesystem::copy_file(JP_SOURCE_DIR "/samples/user/presets.xml",
                               platform::ToPath(Session().GetResourceManager().GetPresetsFileName()));
    std::filesystem::create_directories(sample.Local(""));
    const String exported = platform::ToText(sample.Local("mine.xml"));
    const auto name = [](const wxString& text) {
        // Copies the text, as these steps outlive the call that makes them.
        return [text](const Keyboard&) {
            TypeText(text);
            PressKey(WXK_RETURN);
        };
    };
    const auto manage = [&](const Keyboard& manager) {
        const CNListBox& list = *manager.sees.All<CNListBox>().at(0);
        InDialogOf(manager, "Rename", name("Leaflet"));
        TypeFileName(manager, "Export All", exported);
        manager.Press("Delete");
        EXPECT_EQ(list.FindString("Leaflet"), wxNOT_FOUND);
        // The file holds the other presets as well.
        dialogs.AllowAny([](wxDialog& duplicate) { Keyboard(&duplicate).Press("No"); });
        TypeFileName(manager, "Import All", exported);
        EXPECT_TRUE(WaitFor([&] { return list.FindString("Leaflet") != wxNOT_FOUND; }));
        PressKey(WXK_ESCAPE);
    };
    const auto first = [&](const Keyboard& keys) {
        CNComboBoxBase* chooser = PresetChooser(keys);
        Keyboard::Choose(chooser, "Draft on recycled paper");
        keys.OpenPage("Finishing");
        keys.Choose(Key::QZDuplex, "Off");
        // After a change by hand the settings no longer match the preset, so the chooser drops its
        // name.
        EXPECT_EQ(chooser->GetValue(), "");
        InDialog([&] { Keyboard::Choose(chooser, "Save Preset..."); }, name("Flyer"));
        InDialog([&] { Keyboard::Choose(chooser, "Manage Local Presets..."); }, manage);
    };
    Save({"101"}, first, JP_SCOPE_DRIVER);

    const auto next = [](const Keyboard& keys) { Keyboard::Choose(PresetChooser(keys), "Leaflet"); };
    Save({"101"}, next, JP_SCOPE_DRIVER);
    // Recycled and Grayscale come from the draft preset, duplex off from the change made before
    // Flyer was saved, so Leaflet carried both through rename, export and import.
    ExpectOutgoing({{"QZMediaType", "Recycled"}, {"QZColorMode", "Grayscale"}, {"QZDuplex", "False"}});
}

TEST_F(Journeys, AnInkCoatsSomePages)
{
    const auto steps = [](const Keyboard& keys) {
        keys.OpenPage("Specialty Colors");
        keys.Toggle(L"*QZColorant1Enable");
        // Looks for the button only at the ink's area setting; its label goes out as NonWhiteArea.
        keys.Within(Key::QZColorant1Area).Press("Printed objects");
        keys.Toggle(Key::QZColorant1Text);
        keys.Choose(Key::QZColorant1_RangeType, "Pages:");
        TypeText("2-3");
        keys.Type(Key::QZColorant1_LimitCoverage, "60");
    };
    Save({"101"}, steps);
    ExpectOutgoing({
        {"QZColorant1Area", "NonWhiteArea"},
        {"QZColorant1Text", "True"},
        {"QZColorant1_RangeValue", "2-3"},
        {"QZColorant1_LimitCoverage", "60"},
    });
}

TEST_F(Journeys, AWatermarkIsAddedAndACancelledEditChangesNothing)
{
    // Position among the editor's CNSpinCtrl fields, so a field added before it shifts the number.
    constexpr int kAngle = 1;
    const auto steps = [&](const Keyboard& keys) {
        Session().SetDefaultUnit(L"Point");
        keys.OpenPage("Job Stamps");
        InDialogOf(keys, "New", [](const Keyboard& editor) {
            TypeText("DRAFT");
            Keyboard::Type(editor.sees.All<CNSpinCtrl>().at(kAngle), "45");
            editor.Press("Use custom color");
            editor.Press("Relative to center");
            Keyboard::Type(editor.sees.All<CNFloatSpinCtrl>().at(0), "1");
            PressKey(WXK_RETURN);
        });
        InDialogOf(keys, "Edit", [](const Keyboard&) {
            // The edit is typed and dropped, so the stored watermark must still end in DRAFT.
            TypeText("x");
            PressKey(WXK_ESCAPE);
        });
    };
    Save({"101"}, steps, JP_SCOPE_DRIVER);
    ExpectOutgoing({{"QZ_WATERMARK", "1"}});
    EXPECT_EQ(Session().GetJobManager().GetJobs().at(0)->m_szWatermarks,
              Strings{"0,72,0,120,120,120,0,0,0,450,400,0,72,Helvetica,DRAFT"});
}

TEST_F(Journeys, ACustomSizeIsRefusedAndThenTaken)
{
    const auto type = [&](const Keyboard& size, const wxString& width) {
        // The unit comes first, because the numbers typed after it are read in that unit.
        size.Press("Millimeters");
        size.Type(Model().GetCustomPageSizeHeightKey(), "310");
        size.Type(Model().GetCustomPageSizeWidthKey(), width);
    };
    Save({"101"}, [&](const Keyboard& keys) {
        InDialogOf(keys, "Custom", [&](const Keyboard& size) {
            type(size, "400");
            PressKey(WXK_RETURN);
            // A width of 400 is refused with a message and the dialog stays open, hence the
            // Escape.
            EXPECT_TRUE(WaitFor([&] { return dialogs.messages.size() == 1; }));
            PressKey(WXK_ESCAPE);
        });
        EXPECT_EQ(keys.sees.Shown(Key::PageSize), "A4");
        InDialogOf(keys, "Custom", [&](const Keyboard& size) {
            type(size, "230");
            // Changing the unit must convert the sizes, not reinterpret them: 230 / 25.4 * 72 =
            // 651.97 points and 310 / 25.4 * 72 = 878.74.
            size.Press("Inches");
            PressKey(WXK_RETURN);
        });
    });
    ExpectOutgoing({{"CustomUserPageSize", "651.97 878.74"}});
}

TEST_F(Journeys, ACellOfTheSummaryChangesItsJobAlone)
{
    Save({"101", "102"}, [](const Keyboard& keys) {
        keys.OpenPage("Summary");
        JPSummaryUI& table = *keys.sees.All<JPSummaryUI>().at(0);
        Keyboard::TabTo(&table);
        // Column 0 holds the names and each job has a column after it. This goes to job 101; the
        // second press further down goes to 102.
        PressKey(WXK_RIGHT);
        Keyboard::MoveTo(table, "Duplex");
        const int duplex = table.GetAccessibleCurrentRow();
        EXPECT_NE(table.GetAccessibleItem(duplex, 1).text, table.GetAccessibleItem(duplex, 2).text);
        Keyboard::MoveTo(table, "Copies");
        PressKey(WXK_RIGHT);
        EditCell(table, [] {
            TypeText("7");
            PressKey(WXK_RETURN);
        });
        EXPECT_TRUE(table.HasFocus());
    });
    ExpectOutgoing({{"num copies", ""}}, 0);
    ExpectOutgoing({{"num copies", "7"}}, 1);
    ExpectTheReportUnharmed();
}

TEST_F(Journeys, ABookIsMadeInTheWizard)
{
    Save({"101"}, [&](const Keyboard& keys) {
        keys.OpenPage("Layout");
        keys.Press("Booklet");
        InDialogOf(keys, "Launch Wizard", [](const Keyboard& wizard) {
            // Moving to an edge already chooses it, while a cover face needs Space as well.
            const auto pick = [&](const DrawnParts* picture, const char* part) {
                Keyboard::TabTo(picture);
                Keyboard::MoveTo(*picture, part);
            };
            wizard.Choose(Key::QZRIPBooklet, "1-up Perfect");
            pick(wizard.sees.All<DrawnParts>().at(0), "Top");
            wizard.Press("Next >");
            pick(wizard.sees.All<DrawnParts>().at(0), "Inside, Print Front Cover");
            PressKey(WXK_SPACE);
            for (int step = 0; step < 3; ++step)
                wizard.Press("Next >");
            PressKey(WXK_RETURN);
        });
    });
    // The T at the end of the value is the edge chosen in the picture, and Both is the front cover
    // with its inside switched on.
    ExpectOutgoing({{"QZRIPBooklet", "WrapCoverBookT"}, {"QZBookFrCover", "Both"}});
}

TEST_F(Journeys, VariablePagesAndMediaAreMapped)
{
    // Only such a job asks for media of its own.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"pdl": "postscript"}}})");
    Save({"101"}, [&](const Keyboard& keys) {
        keys.OpenPage("Variable Data");
        keys.Choose(Key::QZUseMaster, "1: Letterhead master.pdf");
        InDialogOf(keys, "Preview Master", Hit(WXK_ESCAPE));
        keys.Toggle(Key::QZEnhancedTJ);
        InDialogOf(keys, "Define Mapping", [](const Keyboard& record) {
            // OK is disabled until the dialog is ready, so typing waits for it.
            EXPECT_TRUE(WaitFor([&] { return record.sees.FindButton("OK")->IsEnabled(); }));
            Keyboard::Type(record.sees.All<CNSpinCtrl>().at(1), "2");
            record.Press("Continue");
            record.Press("Up");
            record.Press("OK");
        });

        keys.OpenPage("Media");
        keys.Toggle(Key::QZUseSPDMediaMapping);
        InDialogOf(keys.Within(Key::QZUseSPDMediaMapping), "Settings", [](const Keyboard& mapping) {
            mapping.Press("Add");
            size_t column = 0;
            for (const char* entry : {"Plain", "White", "Copy 80, A4"})
                Keyboard::Choose(mapping.sees.All<CNComboBoxBase>().at(column++), entry);
            PressKey(WXK_RETURN);
        });
    });
    // The medium goes out in the mapping's own key, 11 in QZSPD_PCMID_00, and not as the job's
    // QZPCMID.
    ExpectOutgoing({{"QZUseMaster", "formU1"},
                    {"QZEnTJVariablePageMap", "0 1 "},
                    {"QZSPD_PCMID_00", "11"},
                    {"QZPCMID", ""}});
}
