// Changing settings in the real main window, and the conflicts that come of it.
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/specialview/conflict/ConflictResolver.h"
#include "jp/jobproperties/ui/framework/OneJobAtATime.h"
#include "jp/jobproperties/ui/widgets/lists/CNListCtrl.h"
#include "tests/windows/SessionTest.h"

#include <wx/dialog.h>

using namespace ui_test;

namespace
{
constexpr char kBook[] = "Book (head to head)";

class Conflicts : public SessionTest
{
protected:
    /// The rows of the dialog's n-th table, with "|" between the cells.
    static Strings Table(const Driver& dialog, size_t n)
    {
        const CNListCtrl& table = *dialog.All<CNListCtrl>().at(n);
        Strings rows(table.GetItemCount());
        for (size_t row = 0; row < rows.size(); ++row)
            for (int column = 0; column < table.GetColumnCount(); ++column)
                rows[row] << (column ? "|" : "") << table.GetColumnItemText(row, column);
        return rows;
    }

    /// As a master it could not be edited.
    void MakeJob104Plain()
    {
        sample.Patch("jobs.json", R"({"104": {"attributes": {"is tessel master?": null, "QZCreateMaster": null}}})");
    }

    void Answer(const wxString& button, const std::function<void(Driver&)>& look = {})
    {
        dialogs.Expect([=](wxDialog& shown) {
            Driver dialog(&shown);
            EXPECT_EQ(dialog.LayoutFaults(), "");
            if (look) look(dialog);
            dialog.Press(button);
        });
    }

    /// Those of any job, one line each.
    std::string ConflictsLeft() const
    {
        std::string found;
        Strings keys;
        Model().GetModelSettingControls(keys);
        OneJobAtATime jobs(Model(), Session().GetSelectedJobs());
        for (const int job : Session().GetSelectedJobs()) {
            jobs.TurnTo(job);
            for (const String& key : keys) {
                bool blocked = false;
                Model().IsControlOptionConstrained({key, JobSetting(job, key)}, blocked);
                if (blocked) found += std::to_string(job) + key.ToStdString() + "\n";
            }
        }
        return found;
    }

    std::optional<SettingDialogs::Solution> Provoke(const KeyValue& setting,
                                                    const SettingDialogs::Conflict& request)
    {
        EXPECT_EQ(Model().SetControlSetting(setting.key, setting.value), kConstrained);
        return SettingDialogs::Of(Slot()).ResolveConflict(Slot(), nullptr, request);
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
    EXPECT_EQ(Outgoing("QZDuplex"), "TopTop");
    EXPECT_EQ(Outgoing("QZStapler"), "2Left");
}

TEST_F(Conflicts, ANumberOutOfRangeKeepsTheWindowOpenOnOKButNotOnCancel)
{
    const JPRETURN_CODE result = Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Type(Key::NumCopies, "0");
        window.Press("OK");
        EXPECT_EQ(dialogs.messages.size(), 1u);
        window.Type(Key::NumCopies, "0");
        window.Press("Cancel");
    });
    EXPECT_EQ(result, JP_RETURN_CANCELLED);
    EXPECT_EQ(dialogs.messages.size(), 1u);
}

TEST_F(Conflicts, ScalingAProcessedJobWarnsAndCancelChangesNothing)
{
    const JPRETURN_CODE result = Run(MakeMainWindow, {"102"}, [&](Driver& window) {
        window.Press("Layout");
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
        window.Choose(Key::QZMediaType, "Transparency");
        Answer("Cancel");
        window.Choose(Key::QZDuplex, kBook);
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
            window.Choose(Key::QZOutputBin, "Stacker");
            window.Choose(Key::QZStapler, "In the fold");
            EXPECT_EQ(window.Shown(Key::QZOutputBin), "Booklet tray");
            window.Press("OK");
        },
        JP_SCOPE_DRIVER);
    EXPECT_EQ(Outgoing("QZOutputBin"), "Tray3");
    EXPECT_EQ(Outgoing("QZStapler"), "Center");
}

TEST_F(Conflicts, TheDialogSaysWhatStandsAgainstWhatAndOKSolvesIt)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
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
        EXPECT_EQ(Setting(Key::QZDuplex) + Setting(Key::QZStapler), "TopTop2Left");

        Answer("OK");
        window.Choose(Key::QZMediaType, "Transparency");
        EXPECT_EQ(window.Shown(Key::QZMediaType) + window.Shown(Key::QZDuplex), "TransparencyOff");
        EXPECT_EQ(JobSetting(0, Key::QZStapler), "False");
        EXPECT_EQ(ConflictsLeft(), "");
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
        EXPECT_EQ(ConflictsLeft(), "");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZDuplex", 0), "False");
    EXPECT_EQ(Outgoing("QZDuplex", 1), "");
}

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

TEST_F(Conflicts, MixedMediaGoOnlyAfterAWarning)
{
    for (const JobIds& jobs : {
             JobIds{"102" },
             JobIds{ "102", "101"}
    }) {
        Run(MakeMainWindow, jobs, [&](Driver& window) {
            // The job's tab is made of stock that cannot be punched.
            dialogs.messages.clear();
            dialogs.AnswerNext(wxID_CANCEL);
            Answer("OK", [&](Driver& dialog) {
                dialog.SaveScreenshot("conflict mixed media");
                EXPECT_EQ(Table(dialog, 1), Strings{"Mixed Media|On|Off"});
                dialog.Press("OK");
                EXPECT_EQ(JobSetting(0, Key::QZMMInUse), "True");
            });
            window.Press("Finishing");
            window.Choose(Key::QZPunchEdge, "2 holes, left");
            ASSERT_EQ(dialogs.messages.size(), 2u);
            EXPECT_EQ(dialogs.messages[0].text, "All mixed media settings will be deleted!");
            EXPECT_EQ(Setting(Key::QZPunchEdge), "2Left");
            EXPECT_EQ(JobSetting(0, Key::QZMMInUse), "False");
            EXPECT_EQ(ConflictsLeft(), "");
        });
    }
}

TEST_F(Conflicts, WhatCannotBeSolvedCanOnlyBeCancelled)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Choose(Key::QZDuplex, kBook);
        Model().SetJobControlEnabled(0, Key::QZDuplex, false);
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
        Answer("Cancel", [](Driver& dialog) { EXPECT_FALSE(dialog.FindButton("OK")); });
        EXPECT_FALSE(Provoke(automatic, {L"Conflict", {}, true, true}));

        const auto solution = Provoke(automatic, {L"Conflict", {}, false, false});
        ASSERT_TRUE(solution);
        EXPECT_EQ(solution->settings, (KeyValues{
                                          {Key::QZOutputBin, L"Tray3"},
                                          automatic
        }));
        EXPECT_EQ(Setting(Key::QZOutputBin) + Setting(Key::QZStapler), "Tray1False");

        const SettingsBackup former = {
            {Key::QZOutputBin, {L"Tray1"}},
            {Key::QZStapler,   {L"False"}}
        };
        EXPECT_EQ(Provoke(automatic, {L"Conflict", {}}).value().backup, former);
    });
}

TEST_F(Conflicts, EverySolutionOfThePressLeavesNoConflict)
{
    for (const JobIds& jobs : {
             JobIds{"102" },
             JobIds{ "101", "102"}
    }) {
        OpenSession(jobs);
        int solved = 0;
        for (const wchar_t* key :
             {Key::QZPunchEdge, Key::QZMediaType, Key::QZFold, Key::QZPCMID, Key::QZStapler, Key::QZDuplex,
              Key::QZMediaWeight, Key::QZOutputBin, Key::QZRIPBooklet}) {
            Strings options;
            Model().GetControlOptionKeys(key, options);
            for (const String& option : options) {
                if (CheckInEachJob(Model(), {key, option}) == kOk &&
                    Model().SetControlSetting(key, option) == kOk)
                    continue;
                ConflictResolver resolver(Session());
                if (!resolver.IsResolvable()) continue;
                resolver.Apply();
                ++solved;
                EXPECT_EQ(Setting(key), option.ToStdString());
                ASSERT_EQ(ConflictsLeft(), "") << String(key) << " " << option;
            }
        }
        EXPECT_GT(solved, 10);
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
                EXPECT_FALSE(dialog.ShowsText("click"));
                PressKey(WXK_ESCAPE);
            });
            EXPECT_FALSE(Provoke({Key::QZMediaType, L"Transparency"}, {L"Conflict", {}}));
        });
    }
}
