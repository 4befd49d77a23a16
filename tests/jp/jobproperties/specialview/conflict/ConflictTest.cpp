// Changing settings in the real main window, and the conflicts that come of it.
#include "JobsInConflict.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/booklet/offers/BookletModes.h"
#include "jp/jobproperties/frame/panels/summary/JPUIPopup.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"
#include "jp/jobproperties/specialview/catalog/JPPCListCtrl.h"
#include "jp/jobproperties/specialview/conflict/ConflictResolver.h"
#include "jp/jobproperties/ui/controls/lists/JPUIComboBox.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"
#include "jp/jobproperties/ui/framework/ScopedFlag.h"
#include "jp/jobproperties/ui/widgets/lists/CNListCtrl.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"
#include "tests/ThickCard.h"

#include <wx/dialog.h>

using namespace ui_test;
using testing::IsEmpty;

namespace
{
// Runs the real main window over sample jobs and checks how a choice that conflicts with other
// settings is explained, solved, cancelled and saved. A test first patches the sample, then opens
// the jobs, queues the answer to the dialog it awaits, and makes the choice that brings the dialog
// up. Inside the run it reads the controls and the model; once the window has closed it reads what
// went out to the host. The fixtures share one set of helpers and differ in the sample they start
// from. Later tests go past the window and use the resolver on the session itself.
constexpr char kBook[] = "Book (head to head)";

// Inherits the base constructors, so a derived fixture can hand over the name of another sample
// while plain tests take the default one.
class Conflicts : public JobsInConflict
{
protected:
    using JobsInConflict::JobsInConflict;

    /// The rows of the dialog's n-th table, with "|" between the cells.
    static Strings Table(const Driver& dialog, size_t n)
    {
        // A dialog with fewer tables makes at() throw, which fails the test instead of reading a
        // wrong control. In the conflict dialog table 0 holds what clashes, as setting and value,
        // and table 1 holds what a solution would change, as setting, present value and new value.
        const CNListCtrl& table = *dialog.All<CNListCtrl>().at(n);
        Strings rows(table.GetItemCount());
        // A row of three cells becomes one text such as "Duplex|Book (head to head)|Off", so a
        // whole table can be compared with a list of strings.
        for (size_t row = 0; row < rows.size(); ++row)
            for (int column = 0; column < table.GetColumnCount(); ++column)
                rows[row] << (column ? "|" : "") << table.GetColumnItemText(row, column);
        return rows;
    }

    /// As a master it could not be edited.
    void MakeJob104Plain()
    {
        sample.Patch("jobs.json",
                     R"({"104": {"attributes": {"is tessel master?": null, "QZCreateMaster": null}}})");
    }

    // Only queues the answer; the dialog comes later, so this must be called before the action
    // that provokes it. The look runs while the dialog is still open and before the button is
    // pressed, so it may read tables or even press buttons itself.
    void Answer(const wxString& button, const std::function<void(Driver&)>& look = {})
    {
        // Captured by value because the handler runs after this method has returned, when a look
        // passed as a temporary lambda would be gone.
        dialogs.Expect([=](wxDialog& shown) {
            Driver dialog(&shown);
            EXPECT_EQ(dialog.LayoutFaults(), "");
            // The default look is an empty function, and calling that would throw.
            if (look) look(dialog);
            dialog.Press(button);
        });
    }

    // Skips the controls: the model is given the value directly and has to refuse it as
    // constrained, then the dialogs are asked to deal with it. The result is empty if the user
    // gave up or if the request allowed no solution.
    std::optional<SettingDialogs::Solution> Provoke(const KeyValue& setting,
                                                    const SettingDialogs::Conflict& request)
    {
        EXPECT_EQ(Model().SetControlSetting(setting.key, setting.value), kConstrained);
        return SettingDialogs::Of(Slot()).ResolveConflict(Slot(), nullptr, request);
    }

    /// Chooses an option in a dialog that has a drop-down for it, accepts the solution of the conflict, and
    /// ends that dialog with the button.
    void SolveInDialog(const KeyValue& setting, const wxString& button)
    {
        // Hangs the dialog on the top-level window that has the focus, so one must be open when
        // this is called.
        JPDlgContainer dialog(Slot(), wxGetTopLevelParent(wxWindow::FindFocus()), L"Settings");
        auto* contents = new wxBoxSizer(wxVERTICAL);
        contents->Add(dialog.Add(new JPUIComboBox(Slot(), &dialog, setting.key, UIFlag::None)));
        dialog.SetContents(contents);
        dialog.SetUISettings();
        String name;
        // The drop-down is operated by its shown text while callers pass the stored key, so the
        // name is looked up first.
        Model().GetControlOptionName(setting.key, setting.value, name);
        // Two dialogs are nested here: this handler serves the settings dialog, and the answer
        // queued inside it serves the conflict dialog that the choice opens on top. Capturing by
        // reference holds because ShowModal returns before the locals end.
        dialogs.Expect([&](wxDialog& shown) {
            Answer("OK");
            Driver(&shown).Choose(setting.key, name);
            // The solution is already in the model while the outer dialog is open, so a Cancel
            // that follows has something to take back.
            EXPECT_EQ(Setting(setting.key), setting.value.ToStdString());
            Driver(&shown).Press(button);
        });
        dialog.ShowModal();
    }

    // Gives keys, not shown names, as the model offers them at this moment; the list can change
    // with other settings, as the curves do with the color mode.
    Strings Options(const String& key) const
    {
        Strings keys;
        Model().GetControlOptionKeys(key, keys);
        return keys;
    }

    /// Activates each row of the catalog that cannot be chosen; answers how many there are.
    int ExplainCatalog(const Driver& window)
    {
        // Counted inside the handler of the conflict dialog, so a row adds to it only if its
        // explanation really opened.
        int explained = 0;
        dialogs.Expect([&](wxDialog& shown) {
            const Driver catalog(&shown);
            JPPCListCtrl& list = *catalog.All<JPPCListCtrl>().at(0);
            for (int row = 0; row < list.GetItemCount(); ++row) {
                list.SelectRow(row);
                // An enabled OK means the row can be chosen, so there is nothing to explain.
                if (catalog.FindButton("OK")->IsEnabled()) continue;
                Answer("Cancel", [&](Driver& conflict) {
                    ++explained;
                    // One row would be the choice alone; at least one more has to say what stands
                    // against it.
                    EXPECT_GT(Table(conflict, 0).size(), 1u);
                });
                // Key presses go to the focused window, so the rows need the focus before Return
                // can activate the selected one.
                Focus(list.GetRowsWindow());
                PressKey(WXK_RETURN);
            }
            // Leaves the catalog without taking a medium, which lets callers check that looking
            // alone changed nothing.
            catalog.Press("Cancel");
        });
        window.Press("Select");
        return explained;
    }
};

// Runs the same helpers on another sample; nothing else differs.
class StudioConflicts : public Conflicts
{
protected:
    StudioConflicts() : Conflicts("sample-studio") {}
};

// Changes the sample already in the constructor, hence before a test body can open a window on it.
class FamilyConflicts : public Conflicts
{
protected:
    FamilyConflicts() : Conflicts("sample-families") { ThickenCard(sample); }

    /// Only then does the Media page open the catalog.
    void LetTheServerKnowPaperSizes()
    {
        sample.Set("server.json", "/dictionaries/XJ7_SYSTEM/OUTPUT_PAPER_SIZE_KEYS",
                   "\"PageSize:QZPrintSize\"");
        wxString devices = wxString::FromUTF8(sample.Read("devices.json"));
        // Replace returns the number of hits. Zero would mean that the text in the sample no
        // longer matches, and the file would be written back unchanged without notice.
        ASSERT_GT(devices.Replace(R"("name": "QZUserPageSize")", R"("name": "QZPrintSize")"), 0u);
        sample.Write("devices.json", devices.utf8_string());
    }

    // Packs medium, size name and weight into one text, such as "100|A4|Medium". A job without a
    // medium gives "-1||Medium": the id -1, an empty size name, and a weight that stands by
    // itself.
    std::string Medium(int job) const
    {
        return JobSetting(job, Key::QZPCMID) + "|" + JobSetting(job, Key::QZSizeName) + "|" +
               JobSetting(job, Key::QZMediaWeight);
    }
};
}  // namespace

TEST_F(Conflicts, CopiesDuplexAndStaplesReachTheHost)
{
    const JPRETURN_CODE result = Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Type(Key::NumCopies, "25");
        window.Choose(Key::QZDuplex, kBook);
        window.Choose(Key::QZStapler, "2 at the left");
        window.Press("OK");
    });
    EXPECT_EQ(result, JP_RETURN_SAVED);
    EXPECT_EQ(Outgoing("num copies"), "25");
    // The host gets stored keys and not the texts of the controls: "Book (head to head)" goes out
    // as "TopTop" and "2 at the left" as "2Left".
    EXPECT_EQ(Outgoing("QZDuplex"), "TopTop");
    EXPECT_EQ(Outgoing("QZStapler"), "2Left");
}

TEST_F(Conflicts, ANumberOutOfRangeKeepsTheWindowOpenOnOKButNotOnCancel)
{
    const JPRETURN_CODE result = Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Type(Key::NumCopies, "0");
        window.Press("OK");
        // One message and a window that is still there: the next line types into it again.
        EXPECT_EQ(dialogs.messages.size(), 1u);
        // The bad number is entered once more so that Cancel surely meets an invalid field.
        window.Type(Key::NumCopies, "0");
        window.Press("Cancel");
    });
    EXPECT_EQ(result, JP_RETURN_CANCELLED);
    // Still the one message from OK, so Cancel did not check the field.
    EXPECT_EQ(dialogs.messages.size(), 1u);
}

TEST_F(Conflicts, ScalingAProcessedJobWarnsAndCancelChangesNothing)
{
    const JPRETURN_CODE result = Run(MakeMainWindow, {"102"}, [&](Driver& window) {
        window.Press("Layout");
        // Looked for before the change too, or a warning that is shown all the time would pass.
        EXPECT_FALSE(window.ShowsText("processed again"));
        window.Type(Key::QZScale, "95");
        EXPECT_TRUE(window.ShowsText("processed again"));
        window.Press("Cancel");
    });
    EXPECT_EQ(result, JP_RETURN_CANCELLED);
    EXPECT_EQ(Outgoing("QZScale"), "");
}

TEST_F(Conflicts, CancellingAConflictKeepsTheFormerChoice)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        // Goes through without a question as duplex is still off; the clash arises with the next
        // choice, and it is that one which Cancel takes back.
        window.Choose(Key::QZMediaType, "Transparency");
        Answer("Cancel");
        window.Choose(Key::QZDuplex, kBook);
        // Reads the control, which has to return to "Off" along with the model.
        EXPECT_EQ(window.Shown(Key::QZDuplex), "Off");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZMediaType"), "Transparency");
    EXPECT_EQ(Outgoing("QZDuplex"), "");
}

TEST_F(Conflicts, WhatTheDescriptionSolvesByItselfShowsNoDialog)
{
    Run(
        MakeMainWindow, {"101"},
        [&](Driver& window) {
            window.Press("Finishing");
            // Moves the output away from the booklet tray first, so that the silent change made by
            // the staple can be seen.
            window.Choose(Key::QZOutputBin, "Stacker");
            window.Choose(Key::QZStapler, "In the fold");
            EXPECT_EQ(window.Shown(Key::QZOutputBin), "Booklet tray");
            // The staples are an order, the tray is not.
            Answer("Cancel");
            window.Choose(Key::QZOutputBin, "Stacker");
            window.Press("OK");
        },
        JP_SCOPE_DRIVER);
    // "Tray3" is the booklet tray. It goes out because the second choice of the stacker was
    // cancelled, and the staple in the fold stayed with it.
    EXPECT_EQ(Outgoing("QZOutputBin"), "Tray3");
    EXPECT_EQ(Outgoing("QZStapler"), "Center");
}

TEST_F(Conflicts, TheDialogSaysWhatStandsAgainstWhatAndOKSolvesIt)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        // Duplex and staple agree with each other and with plain paper, so the media type chosen
        // later is the single cause of the conflict. It heads table 0, and the two settings it
        // would switch off make up table 1.
        window.Choose(Key::QZDuplex, kBook);
        window.Choose(Key::QZStapler, "2 at the left");
        Answer("Cancel", [](Driver& dialog) {
            dialog.SaveScreenshot("conflict");
            EXPECT_EQ(Table(dialog, 0), (Strings{"Media type|Transparency", "Duplex|Book (head to head)",
                                                 "Staple|2 at the left"}));
            EXPECT_EQ(Table(dialog, 1),
                      (Strings{"Duplex|Book (head to head)|Off", "Staple|2 at the left|Off"}));
        });
        window.Choose(Key::QZMediaType, "Transparency");
        EXPECT_EQ(window.Shown(Key::QZMediaType), "Plain");
        // Both values are compared as one joined text, "TopTop" followed by "2Left"; other tests
        // do the same.
        EXPECT_EQ(Setting(Key::QZDuplex) + Setting(Key::QZStapler), "TopTop2Left");

        Answer("OK");
        window.Choose(Key::QZMediaType, "Transparency");
        EXPECT_EQ(window.Shown(Key::QZMediaType) + window.Shown(Key::QZDuplex), "TransparencyOff");
        // Off is stored as "False" for the staple, which is why the model is not compared with the
        // shown text.
        EXPECT_EQ(JobSetting(0, Key::QZStapler), "False");
        EXPECT_THAT(FindConflicts(), IsEmpty());
    });
}

TEST_F(Conflicts, OfSeveralJobsOnlyThoseInConflictChange)
{
    MakeJob104Plain();
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZDuplex": "TopTop", "QZStapler": "1UpLeftS"}},
                                  "104": {"attributes": {"QZStapler": "2Left", "QZOutputBin": "Tray2"}}})");
    Run(MakeMainWindow, {"101", "104"}, [&](Driver& window) {
        // The jobs share none of the settings that stand against it.
        Answer("OK", [](Driver& dialog) { EXPECT_EQ(Table(dialog, 1).size(), 3u); });
        window.Choose(Key::QZMediaType, "Transparency");
        EXPECT_EQ(Setting(Key::QZMediaType), "Transparency");
        EXPECT_EQ(window.Shown(Key::QZDuplex), "Off");
        EXPECT_THAT(FindConflicts(), IsEmpty());
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZDuplex", 0), "False");
    // The window shows "Off" for both jobs, yet nothing is sent for the second: an empty text is
    // what the tests expect for an attribute that the run left alone.
    EXPECT_EQ(Outgoing("QZDuplex", 1), "");
}

TEST_F(Conflicts, ABookletConflictsWithWhatOnlyOneJobHas)
{
    MakeJob104Plain();
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZNUpOption": "2ULH"}}})");
    Run(MakeMainWindow, {"101", "104"}, [&](Driver&) {
        Answer("OK");
        // Selected through the booklet modes instead of a control. The conflict dialog opens and
        // is answered inside this call, so true already means that the solution was accepted.
        EXPECT_TRUE(BookletModes(Session()).Select(LayoutMode::Booklet));
        EXPECT_EQ(Setting(Key::QZRIPBooklet), "TwoUp");
        EXPECT_THAT(FindConflicts(), IsEmpty());
    });
}

// Only the first job has a transparency, which duplex forbids. It goes to "Plain", while
// "Recycled" in the second allows duplex and has to survive; one common value for both jobs would
// fail here.
TEST_F(Conflicts, ASolutionLeavesTheOtherJobItsOwnValue)
{
    MakeJob104Plain();
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZMediaType": "Transparency"}},
                                  "104": {"attributes": {"QZMediaType": "Recycled"}}})");
    Run(MakeMainWindow, {"101", "104"}, [&](Driver& window) {
        Answer("OK");
        window.Choose(Key::QZDuplex, kBook);
        EXPECT_EQ(JobSetting(0, Key::QZMediaType) + " " + JobSetting(1, Key::QZMediaType), "Plain Recycled");
        EXPECT_EQ(Setting(Key::QZDuplex), "TopTop");
    });
}

TEST_F(Conflicts, ASolutionGivesEachJobItsLikeliestPaper)
{
    MakeJob104Plain();
    sample.Patch("jobs.json", R"({"101": {"attributes": {"PageSize": "Letter"}}})");
    Run(MakeMainWindow, {"101", "104"}, [&](Driver& window) {
        window.Press("Media");
        // Gives both jobs A3, which the staple without wire does not allow. The solution then has
        // to find a size for each: the first job returns to the "Letter" it was patched with, the
        // second gets "A4".
        window.Choose(Key::PageSize, "A3");
        window.Press("Finishing");
        Answer("OK");
        window.Choose(Key::QZStapler, "Without wire, top left");
        EXPECT_EQ(JobSetting(0, Key::PageSize) + " " + JobSetting(1, Key::PageSize), "Letter A4");
    });
    Run(MakeMainWindow, {"109"}, [&](Driver& window) {
        window.Press("Media");
        Answer("OK");
        window.Choose(Key::QZMediaType, "Envelope");
        EXPECT_EQ(Setting(Key::PageSize), "EnvDL") << "no size that only the server knows";
    });

    const KeyValues envelopes = {KeyValue(Key::QZMailMaker, L"True")};
    const KeyValues report = {KeyValue(Key::QZMediaType, L"Plain"),
                              KeyValue(Key::QZStapler, L"StapleFreeUpLeft")};
    // Both presets clash with the A3 of job 111. Each gets a run of its own, so the solution of
    // one cannot hide the conflict of the next, and each must be solved by the one change from A3
    // to A4.
    for (const KeyValues& preset : {envelopes, report})
        Run(
            MakeMainWindow, {"111"},
            [&](Driver&) {
                Model().CreateJobTemplate(L"Own", preset, {}, TMPLT_LOCAL);
                Answer("OK", [](Driver& dialog) {
                    EXPECT_EQ(Table(dialog, 1), Strings{"Paper size|A3|A4"}) << "no tab paper";
                });
                // Applying the template opens the conflict dialog, so the answer has to be queued
                // before; the scope must be the one the template was created in.
                EXPECT_EQ(Session().ApplyJobTemplate(L"Own", TMPLT_LOCAL), kOk);
                EXPECT_EQ(Setting(Key::QZPrintSize), "A4");
            },
            JP_SCOPE_DRIVER);
}

TEST_F(Conflicts, WhatTheDocumentsCameWithIsCheckedWhenItComesBack)
{
    sample.Patch("server.json", R"({"features": {"MakeReady": null}})");
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZStapler": "2Left"}}})");
    Run(
        MakeMainWindow, {"101", "111"},
        [&](Driver& window) {
            window.Press("Finishing");
            // With the staple off, the transparency is accepted by both jobs. "Preserve Document
            // Setting" then brings "2Left" back to the first job, where it clashes. Cancel leaves
            // "Off"; OK gives that job plain paper, while the second had no staple to bring back
            // and keeps its transparency.
            window.Choose(Key::QZStapler, "Off");
            window.Press("Media");
            window.Choose(Key::QZMediaType, "Transparency");
            window.Press("Finishing");
            Answer("Cancel");
            window.Choose(Key::QZStapler, "Preserve Document Setting");
            EXPECT_EQ(window.Shown(Key::QZStapler), "Off");
            Answer("OK");
            window.Choose(Key::QZStapler, "Preserve Document Setting");
            EXPECT_EQ(JobSetting(0, Key::QZStapler) + JobSetting(0, Key::QZMediaType), "2LeftPlain");
            EXPECT_EQ(JobSetting(1, Key::QZStapler) + JobSetting(1, Key::QZMediaType), "FalseTransparency");
        },
        JP_SCOPE_APPLICATION_VARIANT);
}

TEST_F(Conflicts, WhatASolutionChoosesForSomeJobsIsSavedAsChosen)
{
    MakeJob104Plain();
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZColorMode": "QZColorModeDEF"}}})");
    Run(MakeMainWindow, {"101", "104"}, [&](Driver& window) {
        // Changes one job behind the window's back; loading the selection again brings the
        // controls up to date before the color page is used.
        Model().SetJobControlSetting(0, {Key::QZColorMode, L"Grayscale"});
        Model().LoadSelectedJobs();
        Answer("OK");
        window.Press("Color");
        window.Check(Key::QZProgressives);
        EXPECT_EQ(JobSetting(0, Key::QZColorMode), "CMYK");
        window.Press("OK");
    });
    // The job arrived with a value that stands for the default. After a solution the mode must go
    // out by name, even if the default should mean the same.
    EXPECT_EQ(Outgoing("QZColorMode", 0), "CMYK") << "not the printer's default";
}

TEST_F(Conflicts, AJobThatCannotTakeAChoiceKeepsWhatItCameWith)
{
    sample.Patch("jobs.json", R"({"109": {"attributes": {"QZColorMode": "QZColorModeDEF"}}})");
    Run(MakeMainWindow, {"101", "109"}, [&](Driver& window) {
        window.Press("Color");
        window.Choose(Key::QZColorMode, "CMYK+");
        Answer("OK");
        window.Press("Media");
        window.Choose(Key::QZMediaType, "Transparency");
        Answer("OK");
        window.Press("Finishing");
        window.Choose(Key::QZDuplex, "Book (head to head)");
        // The first job gives up the transparency and gets its duplex; the second cannot and stays
        // at "False".
        EXPECT_EQ(JobSetting(0, Key::QZDuplex) + JobSetting(1, Key::QZDuplex), "TopTopFalse");
        window.Press("OK");
    });
    // The job kept its own color mode when "CMYK+" was chosen, and the two solutions after that
    // must not write one to it either.
    EXPECT_EQ(Outgoing("QZColorMode", 1), "");
}

TEST_F(Conflicts, MixedMediaGoOnlyAfterAWarning)
{
    // Job 102 comes first in both rounds, so index 0 is the job with mixed media whether it is
    // alone or not.
    for (const JobIds& jobs : {JobIds{"102"}, JobIds{"102", "101"}}) {
        Run(MakeMainWindow, jobs, [&](Driver& window) {
            // The job's tab is made of stock that only wire goes through.
            dialogs.messages.clear();
            // Refuses the first warning only. The OK pressed inside the look therefore fails, the
            // dialog stays open and the mixed media are still there; the OK that Answer presses
            // afterwards meets the second warning, which is accepted. That makes two messages.
            dialogs.AnswerNext(wxID_CANCEL);
            Answer("OK", [&](Driver& dialog) {
                dialog.SaveScreenshot("conflict mixed media");
                EXPECT_EQ(Table(dialog, 1), Strings{"Mixed Media|On|Off"});
                dialog.Press("OK");
                EXPECT_EQ(JobSetting(0, Key::QZMMInUse), "True");
            });
            window.Press("Finishing");
            window.Choose(Key::QZStapler, "Without wire, top left");
            // Fatal on purpose, because the next line reads the first message.
            ASSERT_EQ(dialogs.messages.size(), 2u);
            EXPECT_EQ(dialogs.messages[0].text, "All mixed media settings will be deleted!");
            EXPECT_EQ(Setting(Key::QZStapler), "StapleFreeUpLeft");
            EXPECT_EQ(JobSetting(0, Key::QZMMInUse), "False");
            EXPECT_THAT(FindConflicts(), IsEmpty());
        });
    }
}

TEST_F(Conflicts, ACoverThatForbidsAChoiceIsNamedAndGoes)
{
    sample.Patch("jobs.json", R"({"105": {"attributes": {"RangeProp0_3": "QZMediaType:Special"}}})");
    Run(MakeMainWindow, {"105"}, [&](Driver& window) {
        window.Press("Finishing");
        Answer("OK", [](Driver& dialog) {
            dialog.SaveScreenshot("conflict with a cover");
            // The cover has to be named as a whole, and the one change offered is to drop it.
            EXPECT_EQ(Table(dialog, 1), Strings{"Cover|On|Off"});
        });
        window.Choose(Key::QZStapler, "Wire stitch in the fold");
        EXPECT_EQ(Setting(Key::QZStapler) + Setting(Key::QZBookCoverEnabled), "StitchFalse");
        EXPECT_THAT(FindConflicts(), IsEmpty());
    });
}

TEST_F(Conflicts, ACoverTooHeavyToBePrintedOnBothSidesLeavesThePagesTheirDuplex)
{
    ThickenCard(sample);
    Run(MakeMainWindow, {"106"}, [&](Driver& window) {
        window.Press("Finishing");
        // No answer is queued, since the weight of the cover must not raise a question about the
        // duplex of the pages.
        window.Choose(Key::QZDuplex, "Calendar (head to foot)");
        EXPECT_EQ(Setting(Key::QZDuplex), "TopBottom");
    });
}

TEST_F(Conflicts, CancelOfADialogBringsBackTheMixedMediaThatASolutionInItDeleted)
{
    for (const JobIds& jobs : {JobIds{"102"}, JobIds{"102", "101"}}) {
        Run(MakeMainWindow, jobs, [](Driver& window) { window.Press("OK"); });
        // What goes out when nobody touches anything; after the Cancel below the job has to send
        // exactly this again.
        const KeyValues untouched = sample.GetOutgoing(0);

        Run(MakeMainWindow, jobs, [&](Driver& window) {
            SolveInDialog({Key::QZStapler, L"StapleFreeUpLeft"}, "Cancel");
            EXPECT_EQ(JobSetting(0, Key::QZMMInUse), "True");
            // The flag alone could come back without the tab behind it. Asking whether mixed media
            // block the staple shows that the tab itself takes part in the check again.
            bool blocked = false;
            Model().IsControlOptionConstrainedByMixedMedia({Key::QZStapler, L"StapleFreeUpLeft"}, blocked,
                                                           false);
            EXPECT_TRUE(blocked) << "the tab is there again";
            window.Press("OK");
        });
        EXPECT_EQ(sample.GetOutgoing(0), untouched);
        EXPECT_EQ(Outgoing("MM_A0_Text"), "Accounts");

        Run(MakeMainWindow, jobs, [&](Driver& window) {
            SolveInDialog({Key::QZStapler, L"StapleFreeUpLeft"}, "OK");
            window.Press("OK");
        });
        // "False" for the flag followed by an empty text: after OK the tab is no longer sent.
        EXPECT_EQ(Outgoing("QZMMInUse") + Outgoing("MM_A0_Text"), "False");
    }
}

TEST_F(Conflicts, EscapeInThePopUpOfTheSummaryTakesBackASolutionToo)
{
    sample.Patch("jobs.json", R"({"102": {"attributes": {"pdl": "postscript"}}})");
    Run(MakeMainWindow, {"102"}, [&](Driver& window) {
        const KeyValue mapping(Key::QZUseSPDOutputMapping, L"True");
        // The conflict is made by hand: the mapping is set against the staple and against mixed
        // media, and each constraint is added in both directions, so that it holds whichever of
        // the two is set last.
        Model().SetControlConstraintEnabled(mapping.key, true);
        for (const KeyValue& other :
             {KeyValue(Key::QZStapler, L"2Left"), KeyValue(Key::QZMMInUse, L"True")}) {
            Model().SetControlConstraintEnabled(other.key, true);
            Model().AddConstraint(mapping, other, true, false);
            Model().AddConstraint(other, mapping, true, false);
        }
        wxWindow* owner = window.FindButton("OK")->GetParent();
        const ScopedFlag simple(Session().GetUIConfig().m_bSimpleUI);
        JPUIPopup popup(Slot(), owner, mapping.key);
        // Run does not return while the popup is open, so the steps are put off until its event
        // loop is running.
        popup.CallAfter([&] {
            Settle();
            Answer("OK");
            Driver(&popup).Toggle(mapping.key);
            EXPECT_EQ(Setting(Key::QZStapler) + Setting(Key::QZMMInUse), "FalseFalse");
            EXPECT_TRUE(popup.IsOpen());
            // Closes the popup, which lets Run return. Everything that the solution did inside it
            // must be undone with it, not just the toggled setting.
            PressKey(WXK_ESCAPE);
        });
        popup.Run(owner->GetScreenRect());
        EXPECT_EQ(Setting(mapping.key) + Setting(Key::QZStapler) + Setting(Key::QZMMInUse), "False2LeftTrue");
    });
}

TEST_F(Conflicts, AnotherColorModeBringsItsCurvesAndProfileAndCancelTheFormerOnes)
{
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZColorMode": "Grayscale"}}})");
    Run(MakeMainWindow, {"101"}, [&](Driver&) {
        const Strings grayCurves = Options(Key::QZCurveAdjust);
        const std::string standard = Setting(Key::QZCurveAdjust) + Setting(Key::QZOutProfile);
        // The last curve and the last profile stand for a choice of the user's own. Were they the
        // standard ones, the test could not tell a restored value from a reset one, hence the
        // assertion below.
        Model().SetControlSetting(Key::QZCurveAdjust, grayCurves.back());
        Model().SetControlSetting(Key::QZOutProfile, Options(Key::QZOutProfile).back());
        const std::string own = Setting(Key::QZCurveAdjust) + Setting(Key::QZOutProfile);
        ASSERT_NE(own, standard);

        SolveInDialog({Key::QZPostFlight, L"ColorCodedJob"}, "Cancel");
        EXPECT_EQ(Setting(Key::QZColorMode), "Grayscale");
        EXPECT_EQ(Setting(Key::QZCurveAdjust) + Setting(Key::QZOutProfile), own);
        // The values could be right while the list still belongs to the other color mode, so the
        // options are compared as well.
        EXPECT_EQ(Options(Key::QZCurveAdjust), grayCurves);

        SolveInDialog({Key::QZPostFlight, L"ColorCodedJob"}, "OK");
        EXPECT_EQ(Setting(Key::QZColorMode), "CMYK");
        // The new mode starts with its standard curve and profile, which bear the same keys as
        // those read under grayscale, although the list of curves is another.
        EXPECT_EQ(Setting(Key::QZCurveAdjust) + Setting(Key::QZOutProfile), standard);
        EXPECT_NE(Options(Key::QZCurveAdjust), grayCurves);
    });
}

TEST_F(Conflicts, AJobThatKeepsItsColorModeKeepsItsProfile)
{
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZColorMode": "Grayscale"}}})");
    Run(MakeMainWindow, {"101", "102"}, [&](Driver&) {
        const std::string standard = Setting(Key::QZOutProfile);
        const String own = Options(Key::QZOutProfile).back();
        ASSERT_NE(own.ToStdString(), standard);
        // Set for both jobs. Only the first changes its color mode in the dialog and falls back to
        // the standard profile; the second keeps its mode and therefore this profile.
        Model().SetControlSetting(Key::QZOutProfile, own);
        SolveInDialog({Key::QZPostFlight, L"ColorCodedJob"}, "OK");
        EXPECT_EQ(JobSetting(0, Key::QZOutProfile), standard);
        EXPECT_EQ(JobSetting(1, Key::QZOutProfile), own.ToStdString());
        // What Setting answers when the selected jobs disagree.
        EXPECT_EQ(Setting(Key::QZOutProfile), "(differs)");
    });
}

// The first job turns gray and has to drop its progressives. The second was gray already, so the
// choice changes nothing there and must not reset its curve to the standard one, as a real change
// of mode does.
TEST_F(Conflicts, NothingFollowsInAJobThatHadTheValueBefore)
{
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZProgressives": "True"}},
        "102": {"attributes": {"QZColorMode": "Grayscale", "QZCurveAdjust": "newspaper.crv"}}})");
    Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        window.Press("Color");
        Answer("OK");
        window.Choose(Key::QZColorMode, "Grayscale");
        EXPECT_EQ(JobSetting(0, Key::QZProgressives), "False");
        EXPECT_EQ(JobSetting(1, Key::QZCurveAdjust), "newspaper.crv");
    });
}

TEST_F(Conflicts, NoSolutionChangesWhatTheHostHasMadeReadOnly)
{
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZDuplex": "TopTop", "QZOutputBin": "Tray2"}}})");
    // The keys can be locked only on a server that is connected and has its job. The test
    // therefore does both itself, and passes no job ids to Run.
    sample.Connect({SCOPE_DRIVER, "admin", "en"});
    sample.AddJobs({"101"});
    sample.GetServer().JPSetReadOnlyKeys(MakeSDMKeyList({"QZDuplex", "QZOutputBin"}).get());
    const auto use = [&](Driver& window) {
        // The dialog still explains the conflict but cannot offer a way out, because each solution
        // would have to touch a locked key.
        const auto refused = [](Driver& dialog) { EXPECT_FALSE(dialog.FindButton("OK")->IsEnabled()); };
        window.Press("Media");
        Answer("Cancel", refused);
        window.Choose(Key::QZMediaType, "Transparency");
        // Otherwise that is solved without a question.
        window.Press("Finishing");
        Answer("Cancel", refused);
        window.Choose(Key::QZStapler, "In the fold");
        EXPECT_EQ(Setting(Key::QZDuplex) + Setting(Key::QZOutputBin), "TopTopTray2");
    };
    Run(MakeMainWindow, {}, use, JP_SCOPE_DRIVER);
}

TEST_F(Conflicts, TheCatalogExplainsEachConflictAndChangesNoJob)
{
    ThickenCard(sample);
    for (const JobIds& jobs : {JobIds{"102"}, JobIds{"102", "101"}}) {
        // Gives the second job a duplex and a medium of its own, so that the catalog has conflicts
        // to weigh in both jobs.
        sample.Patch("jobs.json", R"({"101": {"attributes": {"QZDuplex": "TopTop", "QZPCMID": "22"}}})");
        Run(MakeMainWindow, jobs, [](Driver& window) { window.Press("OK"); });
        // The baseline comes from a run that only presses OK, so whatever differs later was caused
        // by the catalog.
        const KeyValues untouched = sample.GetOutgoing(0);
        Run(MakeMainWindow, jobs, [&](Driver& window) {
            window.Press("Media");
            EXPECT_GE(ExplainCatalog(window), 2);
            window.Press("OK");
        });
        EXPECT_EQ(sample.GetOutgoing(0), untouched);
    }
}

TEST_F(StudioConflicts, TheCatalogMarksForAJobWhatItMarksForTheJobAlone)
{
    std::vector<int> explained;
    for (const JobIds& jobs : {JobIds{"201"}, {"205", "201"}})
        Run(MakeMainWindow, jobs, [&](Driver& window) {
            // Selects the last job: index 0 when 201 is alone, index 1 when 205 is open before it.
            // The same job is thus examined in both rounds.
            JPFrame::Of(Slot())->LoadSelectedJobs({static_cast<int>(jobs.size()) - 1});
            window.Press("Media");
            const JobSnapshot before(Model());
            explained.push_back(ExplainCatalog(window));
            EXPECT_THAT(before.GetChanges(), IsEmpty());
        });
    // Without this, two rounds that explain nothing would count as equal.
    EXPECT_GT(explained[0], 0);
    EXPECT_EQ(explained[1], explained[0]);
}

TEST_F(FamilyConflicts, TheCatalogExplainsEachConflictAndKeepsTheMedium)
{
    LetTheServerKnowPaperSizes();
    Run(MakeMainWindow, {"102"}, [&](Driver& window) {
        window.Press("Media");
        // There must be a medium in use, or there would be nothing to lose while the catalog tries
        // the others.
        window.Choose(Key::QZPCMID, "Copy 80");
        const std::string medium = Medium(0);
        EXPECT_GE(ExplainCatalog(window), 3);
        EXPECT_EQ(Medium(0), medium);
    });
}

TEST_F(FamilyConflicts, AMediumThatASolutionDropsTakesItsSizeNameAlong)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Media");
        window.Choose(Key::QZPCMID, "Cover card 250");
        const std::string card = Medium(0);
        // Kept for the Cancel below, which has to restore the entries of the drop-down and its
        // enabled state along with the values.
        const Strings sizes = window.Entries(Key::QZSizeName);

        SolveInDialog({Key::QZDuplex, L"TopTop"}, "Cancel");
        EXPECT_EQ(Medium(0), card);
        EXPECT_EQ(window.Entries(Key::QZSizeName), sizes);
        EXPECT_EQ(window.Shown(Key::QZSizeName), "A4");
        EXPECT_TRUE(window.IsEnabled(Key::QZSizeName));

        window.Press("Finishing");
        Answer("OK", [](Driver& dialog) { dialog.SaveScreenshot("conflict with a family"); });
        window.Choose(Key::QZDuplex, kBook);
        EXPECT_EQ(Medium(0), "-1||Medium");
        EXPECT_THAT(FindConflicts(), IsEmpty());
        window.Press("Media");
        // A size name belongs to a medium, so without one the control is off; the weight can be
        // set freely again.
        EXPECT_FALSE(window.IsEnabled(Key::QZSizeName));
        EXPECT_TRUE(window.IsEnabled(Key::QZMediaWeight));
    });
}

TEST_F(FamilyConflicts, AMediumStaysInTheSizeThatASolutionGivesThePages)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Media");
        window.Choose(Key::QZPCMID, "Copy 80");
        window.Choose(Key::QZSizeName, "A3");
        window.Press("Finishing");
        Answer("OK");
        window.Choose(Key::QZStapler, "Without wire, top left");
        EXPECT_EQ(Setting(Key::PageSize), "A4");
        // The medium is not dropped: it changes to its A4 variant together with the pages, and the
        // staple no longer has anything against it.
        EXPECT_EQ(Medium(0), "100|A4|Medium");
        EXPECT_THAT(FindConflicts(), IsEmpty());
    });
}

TEST_F(FamilyConflicts, OfSeveralJobsOnlyTheOneInConflictLosesItsMedium)
{
    MakeJob104Plain();
    sample.Patch("jobs.json", R"({
        "101": {"attributes": {"QZPCMID": "31", "QZSizeName": "A4",
                               "QZMediaType": "Heavy", "QZMediaWeight": "ExtraHeavy"}},
        "104": {"attributes": {"QZPCMID": "11", "QZSizeName": "A4"}}})");
    Run(MakeMainWindow, {"101", "104"}, [&](Driver& window) {
        // The host knows single media and the model knows families: "31" is read as family 300 and
        // "11" as family 100, each with its size beside it.
        EXPECT_EQ(Medium(0), "300|A4|ExtraHeavy");
        Answer("OK");
        window.Choose(Key::QZDuplex, kBook);
        EXPECT_EQ(Medium(0), "-1||Medium");
        EXPECT_EQ(Medium(1), "100|A4|Medium");
    });
}

TEST_F(FamilyConflicts, AFamilyForbidsNothingThatItsPresentSizeAllows)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Media");
        window.Choose(Key::QZPCMID, "Copy 80");
        window.Choose(Key::QZSizeName, "A3");
        // Fits the A3 chosen just before. The check has to go by the size in use and not by the
        // other sizes of the family, so the model accepts it at once.
        const KeyValue largeOnly(Key::QZFold, L"HalfZFoldLargeMedia");
        EXPECT_EQ(Model().SetControlSetting(largeOnly.key, largeOnly.value), kOk);
        EXPECT_THAT(FindConflicts(), IsEmpty());
    });
}

TEST_F(FamilyConflicts, AFamilyOrASizeInConflictIsTakenWholeOrNotAtAll)
{
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZDuplex": "TopTop"}}})");
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Media");
        const std::string none = Medium(0);
        Answer("Cancel");
        window.Choose(Key::QZPCMID, "Cover card 250");
        EXPECT_EQ(Medium(0), none);
        Answer("OK");
        window.Choose(Key::QZPCMID, "Cover card 250");
        // The medium is taken with its size and weight, and the solution switches duplex off:
        // "300|A4|ExtraHeavy" followed by "False".
        EXPECT_EQ(Medium(0) + Setting(Key::QZDuplex), "300|A4|ExtraHeavyFalse");

        window.Choose(Key::QZPCMID, "Copy 80");
        // Accepted while the medium is A4; it is A3 that the staple forbids, so the next choice of
        // a size meets a conflict.
        ASSERT_EQ(Model().SetControlSetting(Key::QZStapler, L"StapleFreeUpLeft"), kOk);
        Answer("Cancel");
        window.Choose(Key::QZSizeName, "A3");
        // Size name and page size move together: both stay at A4 on Cancel and both become A3 on
        // OK.
        EXPECT_EQ(window.Shown(Key::QZSizeName) + window.Shown(Key::PageSize), "A4A4");
        Answer("OK", [](Driver& dialog) { dialog.SaveScreenshot("conflict with a size name"); });
        window.Choose(Key::QZSizeName, "A3");
        EXPECT_EQ(window.Shown(Key::QZSizeName) + window.Shown(Key::PageSize), "A3A3");
        EXPECT_THAT(FindConflicts(), IsEmpty());
        window.Press("OK");
    });
    // The family is turned back into a single medium on saving; "12" is the one sent for "Copy 80"
    // in A3.
    EXPECT_EQ(Outgoing("QZPCMID"), "12");
}

TEST_F(Conflicts, WhatCannotBeSolvedCanOnlyBeCancelled)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Choose(Key::QZDuplex, kBook);
        // Duplex is what would have to give way, and a disabled control cannot be changed, so no
        // solution is left.
        Model().SetJobControlEnabled(0, Key::QZDuplex, false);
        // Normally this takes Cancel away, as the second dialog shows. In the first there is no OK
        // either, so Cancel has to stay usable or the user could not leave.
        Session().m_bImposeTemplateSelected = true;
        Answer("Cancel", [](Driver& dialog) {
            EXPECT_FALSE(dialog.FindButton("OK")->IsEnabled());
            EXPECT_FALSE(dialog.ShowsText("click OK"));
        });
        window.Choose(Key::QZMediaType, "Transparency");
        EXPECT_EQ(Setting(Key::QZMediaType), "Plain");

        Model().SetJobControlEnabled(0, Key::QZDuplex, true);
        Answer("OK", [](Driver& dialog) {
            EXPECT_FALSE(dialog.FindButton("Cancel")->IsEnabled()) << "a template has been applied";
            // Must have no effect while Cancel is disabled. Answer presses OK afterwards, and the
            // transparency below proves that the dialog was not cancelled.
            PressKey(WXK_ESCAPE);
        });
        window.Choose(Key::QZMediaType, "Transparency");
        EXPECT_EQ(Setting(Key::QZMediaType), "Transparency");
    });
}

TEST_F(Conflicts, ExplainingOrAskingForASolutionChangesNoJob)
{
    Run(MakeMainWindow, {"101"}, [&](Driver&) {
        const KeyValue automatic(Key::QZStapler, L"Center");
        // With both flags set the dialog merely explains: it has no OK at all, and the call
        // returns no solution.
        Answer("Cancel", [](Driver& dialog) { EXPECT_FALSE(dialog.FindButton("OK")); });
        EXPECT_FALSE(Provoke(automatic, {L"Conflict", {}, true, true}));

        const auto solution = Provoke(automatic, {L"Conflict", {}, false, false});
        ASSERT_TRUE(solution);
        // With both flags off no dialog is awaited and the solution is only handed back. The
        // setting that makes way comes first and the choice last; the model still has "Tray1" and
        // no staple.
        EXPECT_EQ(solution->settings, (KeyValues{{Key::QZOutputBin, L"Tray3"}, automatic}));
        EXPECT_EQ(Setting(Key::QZOutputBin) + Setting(Key::QZStapler), "Tray1False");

        const JobSnapshot before(Model());
        // The default request applies the solution, and without a dialog, since the description
        // can solve this conflict by itself.
        EXPECT_TRUE(Provoke(automatic, {L"Conflict", {}}));
        EXPECT_THAT(before.GetChanges(), ::testing::UnorderedElementsAre(Key::QZOutputBin, Key::QZStapler));
    });
}

TEST_F(Conflicts, EverySolutionOfThePressLeavesNoConflict)
{
    for (const JobIds& jobs : {JobIds{"102"}, JobIds{"101", "102"}}) {
        OpenSession(jobs);
        int solved = 0;
        for (const wchar_t* key :
             {Key::QZPunchEdge, Key::QZMediaType, Key::QZFold, Key::QZPCMID, Key::QZStapler, Key::QZDuplex,
              Key::QZMediaWeight, Key::QZOutputBin, Key::QZRIPBooklet}) {
            Strings options;
            Model().GetControlOptionKeys(key, options);
            for (const String& option : options) {
                // The choice is checked before it is set, so one that is refused does not enter
                // the model here. Accepted options stay set, which means that later ones meet ever
                // different combinations.
                if (CheckInEachJob(Session(), {key, option}) == kOk &&
                    Model().SetControlSetting(key, option) == kOk)
                    continue;
                ConflictResolver resolver(Session());
                if (!resolver.IsResolvable()) continue;
                resolver.Apply();
                ++solved;
                EXPECT_EQ(Setting(key), option.ToStdString());
                ASSERT_THAT(FindConflicts(), IsEmpty()) << String(key) << " " << option;
            }
        }
        // Options without a solution are skipped, so this guards against a loop that tested next
        // to nothing.
        EXPECT_GT(solved, 10);
    }
}

TEST_F(Conflicts, AJobOfAnotherPrinterGetsTheSolutionOfItsOwn)
{
    // Only the office printer has this setting.
    sample.Patch("jobs.json", R"({"109": {"attributes": {"QZPunch": "2Left"}}})");
    // Opens the jobs, makes the choice, solves a conflict if there is one, saves, and returns what
    // went out under the id of each job. A job alone may well have no conflict where the pair has
    // one.
    const auto solve = [this](const JobIds& jobs, const KeyValue& choice) {
        OpenSession(jobs);
        if (IsConflict(SetCheckedInEachJob(Session(), choice))) {
            ConflictResolver resolver(Session(), L"A4");
            EXPECT_TRUE(resolver.IsResolvable()) << jobs.front() << " " << choice.value;
            for (const KeyValue& setting : resolver.GetConflicts()) {
                // Also holds for a setting that only the printer of another job knows; a blank
                // name would leave an empty row in the dialog.
                EXPECT_NE(resolver.GetName(setting.key), "");
                EXPECT_NE(resolver.GetValueText(setting), "") << setting.key;
            }
            resolver.Apply();
        }
        EXPECT_TRUE(Session().SaveJobs());
        std::map<std::string, KeyValues> saved;
        for (size_t job = 0; job < jobs.size(); ++job)
            saved[jobs[job]] = sample.GetOutgoing(static_cast<int>(job));
        return saved;
    };
    const std::pair<JobIds, KeyValue> cases[] = {
        // A booklet forbids the staple; the punched job is no label; the job's own paper goes.
        {{"109", "105"}, {Key::QZStapler, L"2Top"}},
        {{"101", "109"}, {Key::QZMediaType, L"Label"}},
        {{"109", "102"}, {Key::QZRIPBooklet, L"TwoUp"}},
    };
    // Each pair runs in both orders, and each job is then compared with a run of its own: three
    // pairs, two orders, and three calls of solve each make 18 sessions. The order of the
    // attributes does not matter.
    for (const auto& [ids, choice] : cases)
        for (const JobIds& jobs : {ids, {ids.rbegin(), ids.rend()}}) {
            const auto together = solve(jobs, choice);
            for (const std::string& job : jobs)
                EXPECT_THAT(together.at(job),
                            testing::UnorderedElementsAreArray(solve({job}, choice).at(job)))
                    << job << " with " << jobs.front() << " first";
        }
}

TEST_F(Conflicts, ResetGivesAJobOfAnotherPrinterBackWhatASolutionHasDropped)
{
    // Only the press has this setting.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZPunchEdge": "Left"}}})");
    Run(MakeMainWindow, {"109", "101"}, [&](Driver& window) {
        // Job 101 is the second here and belongs to another printer, so its value is read from its
        // own model and not from the one behind the window.
        const auto getPunch = [this] {
            const JobPlace own = Session().GetJobManager().TurnTo(1);
            return own.manager.GetModel().GetSetting(Key::QZPunchEdge, own.job);
        };
        ASSERT_TRUE(IsConflict(SetCheckedInEachJob(Session(), {Key::QZMediaType, L"Label"})));
        ConflictResolver(Session(), L"A4").Apply();
        EXPECT_EQ(getPunch(), "None");
        // The media type goes back first. With the label still in place, Reset on the finishing
        // page would raise a conflict over the punching, and no answer is queued for one.
        for (const char* page : {"Media", "Finishing"}) {
            window.Press(page);
            window.Press("Reset");
        }
        EXPECT_EQ(getPunch(), "Left");
    });
}

TEST_F(Conflicts, WhoReturnsToAStapleHasAnOutputThatTheJobsOwnPrinterAllows)
{
    for (const JobIds& jobs : {JobIds{"105"}, {"109", "105"}}) {
        const int job = static_cast<int>(jobs.size()) - 1;
        Run(MakeMainWindow, jobs, [&](Driver& window) {
            // Only the last job is selected, index 0 or 1, so the staple and the Reset concern it
            // alone.
            Session().GetMainUI().SelectJob(job);
            window.Press("Finishing");
            Answer("OK", [](Driver&) {});
            window.Choose(Key::QZStapler, "2 at the top");
            window.Press("Reset");
            // It has its booklet back, which was in conflict.
            Answer("OK", [](Driver&) {});
            window.Choose(Key::QZStapler, "2 at the top");
            // The second solution starts from a job that was reset and still has to reach an
            // output that fits the staple, whichever printer the first job belongs to.
            EXPECT_EQ(JobSetting(job, Key::QZOutputBin), "Tray1") << jobs.front();
        });
    }
}

TEST_F(Conflicts, ResetLeavesNoCoverToAJobOfAnotherPrinterThatIsABookNoMore)
{
    for (const JobIds& jobs : {JobIds{"106"}, {"109", "106"}}) {
        Run(MakeMainWindow, jobs, [&](Driver& window) {
            ASSERT_TRUE(IsConflict(SetCheckedInEachJob(Session(), {Key::QZStapler, L"2Left"})));
            ConflictResolver(Session(), L"A4").Apply();
            window.Press("Media");
            window.Press("Reset");
            window.Press("OK");
        });
        // Compared with "True" instead of "False", because an attribute that is not sent is just
        // as good.
        EXPECT_NE(Outgoing("QZMMInUse", static_cast<int>(jobs.size()) - 1), "True") << jobs.front();
    }
}

TEST_F(Conflicts, ResetAsksForAJobOfAnotherPrinterWhatItAsksForTheJobAlone)
{
    // Only the press has this setting. No label is punched or printed on both sides.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZPunchEdge": "Left"}},
                                  "109": {"attributes": {"QZDuplex": "False"}}})");
    for (const char* answer : {"OK", "Cancel"}) {
        std::vector<std::string> results;
        for (const JobIds& jobs : {JobIds{"101"}, {"109", "101"}})
            Run(MakeMainWindow, jobs, [&](Driver& window) {
                ASSERT_TRUE(IsConflict(SetCheckedInEachJob(Session(), {Key::QZMediaType, L"Label"})));
                ConflictResolver(Session(), L"A4").Apply();
                window.Press("Finishing");
                Answer(answer, [&](Driver& conflict) {
                    // Starts the record of this run from within the dialog. The values read after
                    // Reset are appended to it, so it holds the rows of the conflict and then the
                    // punching and the media type that remain.
                    results.push_back("");
                    for (const String& row : Table(conflict, 0))
                        results.back() += row.utf8_string() + "; ";
                });
                window.Press("Reset");
                const JobPlace own = Session().GetJobManager().TurnTo(static_cast<int>(jobs.size()) - 1);
                for (const wchar_t* key : {Key::QZPunchEdge, Key::QZMediaType})
                    results.back() += own.manager.GetModel().GetSetting(key, own.job).utf8_string() + " ";
            });
        ASSERT_EQ(results.size(), 2u) << answer;
        // The job alone sets the standard; beside a job of another printer it has to give the same
        // question and the same outcome, for OK as well as for Cancel.
        EXPECT_EQ(results.front(), results.back()) << answer;
    }
}

TEST_F(Conflicts, EntriesThatTheJobKeepsAreNamed)
{
    for (const auto& [job, choice, entries] :
         {std::tuple("107", KeyValue(Key::QZRIPBooklet, L"TwoUp"), "1-24, 25-40"),
          {"108", KeyValue(Key::QZMediaWeight, L"Light"), "7,13,19"}}) {
        OpenSession({job});
        ASSERT_TRUE(IsConflict(SetCheckedInEachJob(Session(), choice)));
        const ConflictResolver resolver(Session(), L"A4");
        EXPECT_FALSE(resolver.IsResolvable());
        EXPECT_THAT(resolver.GetChanges(), IsEmpty()) << "nothing that cannot be";
        // Entry 0 is the choice itself and entry 1 is what stands against it, given by its page
        // ranges or page numbers because the job keeps them.
        EXPECT_EQ(resolver.GetValueText(resolver.GetConflicts().at(1)), entries);
    }
}

TEST_F(Conflicts, WithoutAWayOutForOneJobNoneChanges)
{
    sample.Patch("jobs.json", R"({"106": {"attributes": {"RangeProp0_8": "QZBookCoverTray:PBTray1"}}})");
    const KeyValue choice(Key::InputSlot, L"PBTray1");
    for (const JobIds& jobs : {JobIds{"101"}, {"106", "101"}}) {
        OpenSession(jobs);
        const JobSnapshot before(Model());
        ASSERT_TRUE(IsConflict(SetCheckedInEachJob(Session(), choice)));
        const ConflictResolver resolver(Session(), L"A4");
        // Job 101 alone has a solution with changes to show. Beside 106, which has none, the whole
        // choice is unsolvable, and no change may be listed even for 101.
        EXPECT_EQ(resolver.IsResolvable(), jobs.size() == 1);
        EXPECT_EQ(resolver.GetChanges().empty(), jobs.size() > 1);
        // The resolver works the solution out without touching the jobs; they change when Apply is
        // called, which does not happen here.
        EXPECT_THAT(before.GetChanges(), IsEmpty());
    }
}

TEST_F(Conflicts, TheDialogFitsGermanAndJapanese)
{
    for (const wxLanguage language : {wxLANGUAGE_GERMAN, wxLANGUAGE_JAPANESE}) {
        UseLanguage(language);
        Run(MakeMainWindow, {"102"}, [&](Driver&) {
            dialogs.Expect([&](wxDialog& shown) {
                const Driver dialog(&shown);
                dialog.SaveScreenshot(wxString::Format("conflict %d", language));
                EXPECT_EQ(dialog.LayoutFaults(), "");
                // An English word that is left over would show that the hint was not translated.
                EXPECT_FALSE(dialog.ShowsText("click"));
                // Closes the dialog without relying on the label of a button, which may depend on
                // the language.
                PressKey(WXK_ESCAPE);
            });
            EXPECT_FALSE(Provoke({Key::QZMediaType, L"Transparency"}, {L"Conflict", {}}));
        });
    }
}
