// Reset, backup and restore. The defaults of a job are the settings with which it was opened.
#include "TestControls.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/ui/framework/RestoreJobs.h"

class Reset : public ControlsTest
{
protected:
    // Writes the value into one job and then loads the selected jobs again, so that the window's
    // settings match what the job now holds. In a void helper ASSERT_EQ leaves just the helper:
    // after a failed write nothing is reloaded and the test runs on.
    void Set(int job, const String& key, const String& value)
    {
        ASSERT_EQ(Model().SetJobControlSetting(job, {key, value}), kOk) << key;
        Model().LoadSelectedJobs();
    }
    /// A job that is two-sided and stapled by default, and now is neither, on a medium that allows neither.
    void OpenOnTransparencies()
    {
        // What AddJob gives is in place before Open and so counts as the default; the Set calls
        // after it are changes that a reset has to take back.
        sample.AddJob({{L"title", L"Report"}, {L"QZDuplex", L"TopTop"}, {L"QZStapler", L"2Left"}});
        sample.AddJob({{L"title", L"Flyer"}, {L"QZDuplex", L"TopBottom"}});
        Open({});
        Set(0, Key::QZDuplex, L"False");
        Set(0, Key::QZStapler, L"False");
        // The medium comes last, when both duplex and stapler are off. In another order a step
        // would ask for a pair that this medium forbids.
        Set(0, Key::QZMediaType, L"Transparency");
        // Conflicts with nothing. A test that cancels looks here to see whether the job was put
        // back as a whole.
        Set(0, Key::NumCopies, L"5");
        // The second job is changed too but keeps its medium, so its reset to TopBottom meets no
        // conflict.
        Set(1, Key::QZDuplex, L"False");
    }
};

TEST_F(Reset, EachJobGetsItsOwnDefaultsOfTheKeywordsThatAreShown)
{
    Open({"101", "102"});
    // NumCopies gets no control, so its 5 has to outlive the reset.
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    const Driver window = Show();
    window.Choose(Key::QZDuplex, kCalendar);
    Model().SetControlSetting(Key::NumCopies, L"5");

    Container().ResetJobsSettings(true);
    EXPECT_EQ(JobSetting(0, Key::QZDuplex), "False");
    EXPECT_EQ(JobSetting(1, Key::QZDuplex), "TopTop");
    // The jobs now hold False and TopTop, and a field shows no text for values that differ.
    EXPECT_EQ(window.Shown(Key::QZDuplex), "");
    EXPECT_EQ(Setting(Key::NumCopies), "5");
    // Whatever the reset does to the checks while it works, they must be on again for the keyword
    // afterwards, and both jobs must still be loaded.
    EXPECT_TRUE(Model().GetControlConstraintEnabled(Key::QZDuplex));
    EXPECT_THAT(Model().m_loadedJobs, ElementsAre(0, 1));
}

TEST_F(Reset, AJobThatNobodyHasTouchedStaysAsItCame)
{
    // The 7 was there at opening, so it is the default of this job. Resetting the slip sheet
    // keyword beside it must not replace it with a general one.
    sample.AddJob({{L"QZSlipSheetFreq", L"7"}});
    Open({});
    Make<JPUIChoice>(Key::QZSlipsheet, UIFlag::Row);
    Make<Number>(Key::QZSlipSheetFreq, UIFlag::Row);
    Show();
    Container().ResetJobsSettings(true);
    EXPECT_EQ(JobSetting(0, Key::QZSlipSheetFreq), "7");
}

TEST_F(Reset, TheSolutionOfAConflictIsPartOfIt)
{
    OpenOnTransparencies();
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    // The medium sits in a column inside the container that is reset, so its field is updated only
    // if the solution reaches nested controls as well.
    Group* media = AddContainer(new Group(Slot(), Window()));
    media->Make<JPUIChoice>(Key::QZMediaType);
    const Driver window = Show();

    // The answer is queued before the reset that raises the conflict: going back to TopTop on
    // transparencies is impossible, so the solution changes the medium as well.
    settingDialogs.Solve({{Key::QZDuplex, L"TopTop"}, {Key::QZMediaType, L"Plain"}});
    Container().ResetJobsSettings(true);
    EXPECT_EQ(settingDialogs.conflicts.at(0).title, "Conflict: Report");
    EXPECT_EQ(JobSetting(0, Key::QZDuplex), "TopTop");
    EXPECT_EQ(window.Shown(Key::QZMediaType), "Plain");
    EXPECT_TRUE(Model().GetControlConstraintEnabled(Key::QZMediaType));
}

TEST_F(Reset, AJobOfAnotherPrinterAsksThatOneForConflicts)
{
    sample.AddJob({{L"title", L"Report"}});
    // The device index ties this job to a second printer. Its duplex value is LongEdge where the
    // jobs of the first have TopTop, so the conflict can be found only with the rules of its own
    // printer.
    sample.AddJob({{L"title", L"Letter"}, {L"device index", L"1"}, {L"QZDuplex", L"LongEdge"}});
    Open({});
    Set(1, Key::QZDuplex, L"False");
    Set(1, Key::QZMediaType, L"Transparency");
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    Show();
    // The first reset is cancelled and leaves the job at False. That keeps the conflict alive for
    // the second reset, whose entry is therefore conflicts.at(1).
    settingDialogs.CancelConflict();
    Container().ResetJobsSettings(true);
    EXPECT_EQ(JobSetting(1, Key::QZDuplex), "False");
    settingDialogs.Solve({{Key::QZDuplex, L"LongEdge"}, {Key::QZMediaType, L"Plain"}});
    Container().ResetJobsSettings(true);
    EXPECT_EQ(settingDialogs.conflicts.at(1).title, "Conflict: Letter");
    EXPECT_EQ(JobSetting(1, Key::QZDuplex), "LongEdge");
    EXPECT_EQ(JobSetting(1, Key::QZMediaType), "Plain");
}

TEST_F(Reset, WhatFollowsFromASolutionFollowsHereToo)
{
    OpenOnTransparencies();
    // Both jobs carry the same curve, so that the end shows which of them lost it.
    for (const int job : {0, 1})
        Set(job, Key::QZCurveAdjust, L"contrast.crv");
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    Show();
    // Grayscale is part of the solution for job 0 alone. The change of color mode takes the curve
    // of that job with it, while job 1 goes back to TopBottom without a conflict and keeps its
    // curve.
    settingDialogs.Solve(
        {{Key::QZDuplex, L"TopTop"}, {Key::QZMediaType, L"Plain"}, {Key::QZColorMode, L"Grayscale"}});
    Container().ResetJobsSettings(true);
    EXPECT_EQ(JobSetting(0, Key::QZColorMode), "Grayscale");
    EXPECT_NE(JobSetting(0, Key::QZCurveAdjust), "contrast.crv");
    EXPECT_EQ(JobSetting(1, Key::QZCurveAdjust), "contrast.crv");
}

TEST_F(Reset, CancellingASecondConflictAlsoUndoesTheFirstSolutionButNotOtherJobs)
{
    OpenOnTransparencies();
    // With plain paper the transparency no longer stands in the way, and the conflicts are those
    // set up next: rotation against duplex TopTop, and the punch edge against the stapler default
    // 2Left.
    Set(0, Key::QZMediaType, L"Plain");
    Set(0, Key::QZUserRotate180, L"True");
    ASSERT_EQ(Model().AddConstraint({Key::QZUserRotate180, L"True"}, {Key::QZDuplex, L"TopTop"}, true, false),
              kOk);
    Set(0, Key::QZPunchEdge, L"Right");
    Make<Number>(Key::NumCopies, UIFlag::Row);
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    Make<JPUIChoice>(Key::QZStapler, UIFlag::Row);
    Show();

    // Answers are used up in the order in which they are queued: the duplex conflict is solved,
    // the stapler conflict cancelled.
    settingDialogs.Solve({{Key::QZUserRotate180, L"False"}, {Key::QZDuplex, L"TopTop"}});
    settingDialogs.CancelConflict();
    Container().ResetJobsSettings(true);
    // Cancelling puts job 0 back to its state before the reset: 5 copies, although that keyword
    // had no conflict, and rotation True, although the first solution had turned it off.
    EXPECT_EQ(JobSetting(0, Key::NumCopies), "5");
    EXPECT_EQ(JobSetting(0, Key::QZDuplex), "False");
    EXPECT_EQ(JobSetting(0, Key::QZUserRotate180), "True");
    EXPECT_EQ(JobSetting(0, Key::QZStapler), "False");
    // Job 1 had no conflict, so the cancel of job 0 must not take its reset back.
    EXPECT_EQ(JobSetting(1, Key::QZDuplex), "TopBottom");
}

TEST_F(Reset, ACancelledJobKeepsWhatNoKeywordHolds)
{
    OpenOnTransparencies();
    // Clears the mapping, backs up that empty state and only then stores Tray2. Empty is thus what
    // a reset goes back to, and Tray2 is the change.
    for (const int job : {0, 1})
        Model().UpdateSPDOutputBinMapping(job, {});
    Model().BackupJobsSPDMapping();
    for (const int job : {0, 1})
        Model().UpdateSPDOutputBinMapping(job, {KeyValue(L"QZSPD_OutputBin_00", L"Tray2")});
    // The duplex control provokes the conflict in job 0; the other is the keyword with which the
    // mapping is reset.
    for (const wchar_t* key : {Key::QZDuplex, Key::QZUseSPDOutputMapping})
        Make<JPUIChoice>(key, UIFlag::Row);
    Show();
    settingDialogs.CancelConflict();
    Container().ResetJobsSettings(true);
    for (const int job : {0, 1}) {
        KeyValues mapping;
        Model().GetSPDOutputBinMapping(job, mapping);
        // Job 0 was cancelled and still has Tray2, so empty() is false; job 1 was reset to the
        // empty backup, so it is true.
        EXPECT_EQ(mapping.empty(), job == 1) << job;
    }
}

TEST_F(Reset, WhatGoesWithTheColorModeGoesBackInTheSameJobAlone)
{
    Open({"101", "102"});
    Set(0, Key::QZColorMode, L"Grayscale");
    // The color mode of job 1 was not changed. If its reset were carried out all the same, the
    // curve would be dropped along with it.
    Set(1, Key::QZCurveAdjust, L"contrast.crv");
    Make<JPUIChoice>(Key::QZColorMode, UIFlag::Row);
    Show();
    Container().ResetJobsSettings(true);
    EXPECT_EQ(JobSetting(0, Key::QZColorMode), "CMYK");
    EXPECT_EQ(JobSetting(1, Key::QZCurveAdjust), "contrast.crv");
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
    // The backup has to be made between the two updates: it records the empty mapping as the one
    // to go back to.
    Model().UpdateSPDOutputBinMapping(0, {});
    Model().BackupJobsSPDMapping();
    Model().UpdateSPDOutputBinMapping(0, mapping);
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    Show();
    Container().ResetJobsSettings(true);
    // With nothing but a duplex control in the container the mapping stays. Once the control of
    // its own keyword is added, the next reset clears it.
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
    // The click locks the value, so the tool tip for the unlocked state can be found again only if
    // the reset restores locks as well as values.
    window.ClickLock(Key::QZDuplex);
    Container().ResetJobsSettings(true);
    EXPECT_NE(window.FindButton("This value is unlocked."), nullptr);
}

TEST_F(Reset, ASnapshotGivesEachJobItsOwnBack)
{
    Open({"101", "102"});
    const JobSnapshot before(Model());
    Model().SetControlSetting(Key::QZDuplex, L"TopBottom");
    // Slip sheets are stored apart from the keywords, so GetChanges() names duplex alone;
    // RestoreJobs has to bring them back nevertheless.
    Model().UpdateSlipSheetSettings(1, {KeyValue(L"*QZMediaType", L"Recycled")});
    EXPECT_EQ(before.GetChanges(), Strings{Key::QZDuplex});
    // Restores job 0 by itself; job 1 still has the TopBottom that was written to both.
    before.Restore(0);
    EXPECT_EQ(JobSetting(1, Key::QZDuplex), "TopBottom");

    RestoreJobs(Session(), before);
    KeyValues slipSheet;
    Model().GetSlipSheetSettings(1, slipSheet);
    EXPECT_TRUE(slipSheet.empty());
    EXPECT_EQ(JobSetting(0, Key::QZDuplex), "False");
    EXPECT_EQ(JobSetting(1, Key::QZDuplex), "TopTop");
    // The jobs are back at False and TopTop, and the loaded setting must show that too, not just
    // the jobs.
    EXPECT_EQ(Setting(Key::QZDuplex), "(differs)");
    EXPECT_EQ(JobSetting(0, Key::NumCopies), "1");
    EXPECT_EQ(JobSetting(1, Key::NumCopies), "1");
}

TEST_F(Reset, ASnapshotComesBackEvenWhereItConflicts)
{
    Open({"101"});
    {
        // Holds the checks off until the end of the block, so that A3, duplex and transparency can
        // be stored together. The snapshot is taken after the block, when the checks are on again.
        const ChecksSuspended unchecked(Model());
        // The first element spells out std::pair so that the type of the list can be deduced; the
        // braces after it convert to the same type.
        for (const auto& [key, value] : {std::pair(Key::PageSize, L"A3"),
                                         {Key::QZDuplex, L"TopTop"},
                                         {Key::QZMediaType, L"Transparency"}})
            ASSERT_EQ(Model().SetJobControlSetting(0, {key, value}), kOk);
    }
    Model().LoadSelectedJobs();
    const JobSnapshot before(Model());
    // Moves two of the three values away with the checks on. Restoring then has to write back a
    // combination that a normal change would be refused.
    Set(0, Key::PageSize, L"A4");
    Set(0, Key::QZDuplex, L"False");
    RestoreJobs(Session(), before);
    for (const auto& [key, value] : {std::pair(Key::PageSize, "A3"), {Key::QZDuplex, "TopTop"}}) {
        EXPECT_EQ(JobSetting(0, key), value);
        EXPECT_EQ(Setting(key), value) << "is what the window shows";
    }
}
