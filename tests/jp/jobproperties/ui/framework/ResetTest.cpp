// Reset, backup and restore. The defaults of a job are the settings with which it was opened.
#include "TestControls.h"
#include "jp/jobproperties/ui/framework/RestoreBackup.h"

class Reset : public ControlsTest
{
protected:
    void Set(int job, const String& key, const String& value)
    {
        ASSERT_EQ(Model().SetJobControlSetting(job, {key, value}), kOk) << key;
        Model().LoadSelectedJobs();
    }
    /// A job that is two-sided and stapled by default, and now is neither, on a medium that allows neither.
    void OpenOnTransparencies()
    {
        sample.AddJob({
            {L"title",     L"Report"},
            {L"QZDuplex",  L"TopTop"},
            {L"QZStapler", L"2Left" }
        });
        sample.AddJob({
            {L"title",    L"Flyer"    },
            {L"QZDuplex", L"TopBottom"}
        });
        Open({});
        Set(0, Key::QZDuplex, L"False");
        Set(0, Key::QZStapler, L"False");
        Set(0, Key::QZMediaType, L"Transparency");
        Set(0, Key::NumCopies, L"5");
        Set(1, Key::QZDuplex, L"False");
    }
};

TEST_F(Reset, EachJobGetsItsOwnDefaultsOfTheKeywordsThatAreShown)
{
    Open({"101", "102"});
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    const Driver window = Show();
    window.Choose(Key::QZDuplex, kCalendar);
    Model().SetControlSetting(Key::NumCopies, L"5");

    Container().ResetJobsSettings(true);
    EXPECT_EQ(JobSetting(0, Key::QZDuplex), "False");
    EXPECT_EQ(JobSetting(1, Key::QZDuplex), "TopTop");
    EXPECT_EQ(window.Shown(Key::QZDuplex), "");
    EXPECT_EQ(Setting(Key::NumCopies), "5");
    EXPECT_TRUE(Model().GetControlConstraintEnabled(Key::QZDuplex));
    EXPECT_THAT(Model().m_loadedJobs, ElementsAre(0, 1));
}

TEST_F(Reset, TheSolutionOfAConflictIsPartOfIt)
{
    OpenOnTransparencies();
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    Group* media = AddContainer(new Group(Slot(), Window()));
    media->Make<JPUIChoice>(Key::QZMediaType);
    const Driver window = Show();

    settingDialogs.Solve({
        {Key::QZDuplex,    L"TopTop"},
        {Key::QZMediaType, L"Plain" }
    });
    Container().ResetJobsSettings(true);
    EXPECT_EQ(settingDialogs.conflicts.at(0).title, "Conflict: Report");
    EXPECT_EQ(JobSetting(0, Key::QZDuplex), "TopTop");
    EXPECT_EQ(window.Shown(Key::QZMediaType), "Plain");
    EXPECT_TRUE(Model().GetControlConstraintEnabled(Key::QZMediaType));
}

TEST_F(Reset, CancellingASecondConflictAlsoUndoesTheFirstSolutionButNotOtherJobs)
{
    OpenOnTransparencies();
    Set(0, Key::QZMediaType, L"Plain");
    Set(0, Key::QZUserRotate180, L"True");
    ASSERT_EQ(Model().AddConstraint({Key::QZUserRotate180, L"True"}, {Key::QZDuplex, L"TopTop"}, true, false),
              kOk);
    Set(0, Key::QZPunchEdge, L"Right");
    Make<Number>(Key::NumCopies, UIFlag::Row);
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    Make<JPUIChoice>(Key::QZStapler, UIFlag::Row);
    Show();

    settingDialogs.Solve({
        {Key::QZUserRotate180, L"False" },
        {Key::QZDuplex,        L"TopTop"}
    });
    settingDialogs.CancelConflict();
    Container().ResetJobsSettings(true);
    EXPECT_EQ(JobSetting(0, Key::NumCopies), "5");
    EXPECT_EQ(JobSetting(0, Key::QZDuplex), "False");
    EXPECT_EQ(JobSetting(0, Key::QZUserRotate180), "True");
    EXPECT_EQ(JobSetting(0, Key::QZStapler), "False");
    EXPECT_EQ(JobSetting(1, Key::QZDuplex), "TopBottom");
}

TEST_F(Reset, AMappingGoesBackOnlyWithItsOwnKeyword)
{
    Open({"101"});
    const KeyValues mapping = {KeyValue(L"QZSPD_TraySwitch_00", L"Tray1"),
                               KeyValue(L"QZSPD_OutputBin_00", L"Tray2")};
    const auto outputBins = [&] {
        KeyValues stored;
        Model().GetSPDOutputBinMapping(0, stored);
        return stored;
    };
    Model().UpdateSPDOutputBinMapping(0, {});
    Model().BackupJobsSPDMapping();
    Model().UpdateSPDOutputBinMapping(0, mapping);
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    Show();
    Container().ResetJobsSettings(true);
    EXPECT_EQ(outputBins(), mapping);
    Make<JPUIChoice>(Key::QZUseSPDOutputMapping, UIFlag::Row);
    Container().ResetJobsSettings(true);
    EXPECT_TRUE(outputBins().empty());
}

TEST_F(Reset, AVirtualPrinterGetsItsLocksBack)
{
    Open({"101"}, JP_SCOPE_VIRTUAL_PRINTER);
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    const Driver window = Show();
    window.ClickLock(Key::QZDuplex);
    Container().ResetJobsSettings(true);
    EXPECT_NE(window.FindButton("This value is unlocked."), nullptr);
}

TEST_F(Reset, ABackupKeepsTheFirstValuesOfEachJob)
{
    Open({"101", "102"});
    SettingsBackup backup;
    for (const wchar_t* key : {Key::QZDuplex, L"", L"*NoSuchKeyword"})
        Container().BackupSetting(key, backup);
    Model().SetControlSetting(Key::QZDuplex, L"TopBottom");
    Container().BackupSetting(Key::QZDuplex, backup);
    backup[Key::NumCopies] = {L"3"};  // fewer values than jobs

    RestoreBackup(Session(), backup);
    EXPECT_EQ(JobSetting(0, Key::QZDuplex), "False");
    EXPECT_EQ(JobSetting(1, Key::QZDuplex), "TopTop");
    EXPECT_EQ(Setting(Key::QZDuplex), "(differs)");
    EXPECT_EQ(JobSetting(0, Key::NumCopies), "3");
    EXPECT_EQ(JobSetting(1, Key::NumCopies), "1");
}

TEST_F(Reset, ABackupComesBackEvenWhereItConflicts)
{
    Open({"101"});
    Set(0, Key::QZMediaType, L"Transparency");
    RestoreBackup(Session(), {
                                 {Key::PageSize, {L"A3"}    },
                                 {Key::QZDuplex, {L"TopTop"}}
    });
    for (const auto& [key, value] : {
             std::pair(Key::PageSize, "A3"), {Key::QZDuplex, "TopTop"}
    }) {
        EXPECT_EQ(JobSetting(0, key), value);
        EXPECT_EQ(Setting(key), value) << "is what the window shows";
    }
}
