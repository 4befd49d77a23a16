// Folds, creases, slits and trims, as an operator sets them.
#include "SubGroupsTest.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/frame/subgroups/finishing/FinisherPanels.h"

#include <wx/dialog.h>

using namespace ui_test;
using namespace Key;

namespace
{
// Shared helpers for tests on the finishing sub-groups. The inherited constructors let a derived
// fixture name another sample, while the tests of this class use the default one.
class FinisherPanels : public SubGroupsTest
{
protected:
    using SubGroupsTest::SubGroupsTest;

    /// (key without "*", value) of the saved job.
    void ExpectSaved(const std::vector<std::pair<const char*, const char*>>& settings) const
    {
        // Compares text exactly, so the number of decimals counts: 5 does not match 5.00.
        for (const auto& [key, value] : settings)
            EXPECT_EQ(Outgoing(key), value) << key;
    }
    // Brings the trim panel to the front and puts it in millimeters, so that expected numbers do
    // not depend on the default unit. ResetUIUnit must follow SetDefaultUnit, as the panel is
    // already there and has to take up the new unit.
    Driver ShowTrims(Driver& window) const
    {
        JPFeatureControls* panel = Show(window, FPTrim);
        Model().SetDefaultUnit(kMillimeter);
        panel->ResetUIUnit();
        return Driver(panel);
    }
};

class StudioPanels : public FinisherPanels
{
protected:
    // TEST_F creates its fixture without arguments, so the sample's name is fixed here.
    StudioPanels() : FinisherPanels("sample-studio") {}
};

/// The short forms of the panels.
class BookletForms : public ControlsTest
{
};

// Runs the studio tests once for each language; GetParam tells which one is in use.
class StudioInLanguage : public StudioPanels, public testing::WithParamInterface<wxLanguage>
{
};
INSTANTIATE_TEST_SUITE_P(Each, StudioInLanguage,
                         testing::Values(wxLANGUAGE_ENGLISH_US, wxLANGUAGE_GERMAN, wxLANGUAGE_JAPANESE));
}  // namespace

// ---------------------------------------------------------------------- Trims

TEST_F(FinisherPanels, TheFinishedWidthFollowsStripAndPaper)
{
    // The paper is chosen through a different key in each scope, so the same steps run once for
    // each.
    const struct {
        JPUIScope scope;
        String paper;
    } cases[] = {{JP_SCOPE_APPLICATION, PageSize}, {JP_SCOPE_DRIVER, QZPrintSize}};
    for (const auto& row : cases) {
        const auto edit = [&](Driver& window) {
            const Driver trims = ShowTrims(window);
            EXPECT_FALSE(trims.IsEnabled(QZTrimFinishFloatWidth));
            trims.Check(QZTrimmer);
            // A booklet page is half of the A4 sheet's 297 mm, that is 148.5. A finished width of
            // 140 leaves a strip of 8.5, and a strip of 5 leaves a width of 143.5.
            trims.Type(QZSquareFinishWidth, "140");
            EXPECT_EQ(trims.Shown(QZTrimFinishFloatWidth), "8.5");
            trims.Type(QZTrimFinishFloatWidth, "5");
            EXPECT_EQ(trims.Shown(QZSquareFinishWidth), "143.5");
            // The limits match strips from 20 down to 2 mm: 148.5 - 20 = 128.5 and 148.5 - 2 =
            // 146.5.
            EXPECT_TRUE(trims.ShowsText("(128.5-146.5)"));

            window.Press("Media");
            // The strip of 5 mm is what survives a change of paper, and the width is worked out
            // again: half of A3 is about 210.1, less 5 gives 205.1. The limits move along with it.
            window.Choose(row.paper, "A3");
            // The returned Driver is not needed, because trims still refers to the same panel
            // after the visit to the media page.
            ShowTrims(window);
            EXPECT_EQ(trims.Shown(QZSquareFinishWidth), "205.1");
            EXPECT_TRUE(trims.ShowsText("(190.1-208.1)"));
            window.SaveScreenshot("trimmed booklet");
            window.Press("OK");
        };
        EXPECT_EQ(Run(MakeMainWindow, {"101"}, edit, row.scope), JP_RETURN_SAVED);
        ExpectSaved(
            {{"QZTrimmer", "True"}, {"QZTrimFinishFloatWidth", "5.00"}, {"QZSquareFinishWidth", "205.07"}});
    }
}

TEST_F(FinisherPanels, ThePictureNamesWhatIsCutAndJobsOnOtherPapersShareNoWidth)
{
    Run(MakeMainWindow, {"101", "105"}, [&](Driver& window) {
        const Driver trims = ShowTrims(window);
        // The two jobs lie on different papers and so have no common width; the field stays empty
        // instead of showing that of the first job.
        EXPECT_EQ(trims.Shown(QZSquareFinishWidth), "");
        EXPECT_FALSE(trims.ShowsText("Top Trim"));
        // The names of the cut edges appear in the picture only once the switch is on.
        trims.Check(QZTrimmerCrossProcess);
        EXPECT_TRUE(trims.ShowsText("Top Trim"));
        EXPECT_EQ(trims.LayoutFaults(), "");
    });
}

TEST_F(FinisherPanels, ALengthOfSeveralJobsThatIsEmptiedWaitsForTheNext)
{
    Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        const Driver trims = ShowTrims(window);
        trims.Check(QZTrimmer);
        // The empty text in the middle is the point: the field must stay empty and not jump back
        // to 140 before the next number is typed.
        for (const char* width : {"140", "", "135"}) {
            trims.Type(QZSquareFinishWidth, width);
            EXPECT_EQ(trims.Shown(QZSquareFinishWidth), width);
        }
        window.Press("OK");
    });
    ExpectSaved({{"QZSquareFinishWidth", "135.00"}});
}

TEST_F(FinisherPanels, ThreeSidesAreTrimmedAroundTheHeight)
{
    const auto edit = [&](Driver& window) {
        const Driver trims = ShowTrims(window);
        trims.Check(QZTrimmerCrossProcess);
        // Without any trim the finished height is the full long side of A4, so the head trim
        // starts at 0.0.
        EXPECT_EQ(trims.Shown(QZ3WayFinishWidth), "297.0");
        EXPECT_TRUE(trims.ShowsText("Head trim: 0.0 Millimeters (0.0 - 12.5)"));
        // 297 - 287 leaves 10 mm, 5 at each end. The adjustment of 2 moves the cut, which makes 3
        // at the head and 7 at the foot.
        trims.Type(QZ3WayFinishWidth, "287");
        trims.Type(QZ3WayTrimAdjustment, "2");
        EXPECT_TRUE(trims.ShowsText("Head trim: 3.0 Mill"));
        EXPECT_TRUE(trims.ShowsText("Foot trim: 7.0 Mill"));
        window.SaveScreenshot("three sides");
        // Only the display changes: 7.01 / 25.4 = 0.276. The saved values below are still in
        // millimeters.
        trims.Within(QZ3WayTrimAdjustment).Press("Inches");
        EXPECT_TRUE(trims.ShowsText("Foot trim: 0.276 Inches"));
        window.Press("OK");
    };
    EXPECT_EQ(Run(MakeMainWindow, {"101"}, edit), JP_RETURN_SAVED);
    // The sheet is a little longer than 297 mm, so the hundredths show up here: 3.01 + 7.01 +
    // 287.00 = 297.02.
    const std::vector<std::pair<const char*, const char*>> saved = {{"QZTrimTop", "3.01"},
                                                                    {"QZTrimBottom", "7.01"},
                                                                    {"QZ3WayFinishWidth", "287.00"},
                                                                    {"QZ3WayTrimAdjustment", "2.00"}};
    ExpectSaved(saved);

    // The job comes back as it went, whichever page is opened first.
    ASSERT_TRUE(sample.Send());
    // Both orders are tried because opening a page could recalculate lengths or take over the page
    // size. The second round starts from the job that the first one sent back.
    for (const bool mediaFirst : {true, false}) {
        const auto look = [&](Driver& window) {
            if (mediaFirst) window.Press("Media");
            const Driver trims = ShowTrims(window);
            EXPECT_TRUE(trims.ShowsText("Foot trim: 7.0 Mill"));
            // While three sides are trimmed, the page size is chosen on the trim panel and locked
            // on the media page, so that only one of the two can change it.
            EXPECT_TRUE(trims.IsEnabled(PageSize));
            window.Press("Media");
            EXPECT_FALSE(window.IsEnabled(PageSize));
            EXPECT_FALSE(window.IsEnabled(QZPCMID));
            window.Press("OK");
        };
        EXPECT_EQ(Run(MakeMainWindow, {"101"}, look), JP_RETURN_SAVED);
        ASSERT_TRUE(sample.Send());
        // Compared as text, so that rounding which crept in by opening and saving would be
        // noticed.
        for (const auto& [key, value] : saved)
            EXPECT_EQ(sample.JobAttribute("101", key), value) << key;
    }
}

TEST_F(FinisherPanels, AResetGivesThePageSizeBackToTheMedia)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        const Driver trims = ShowTrims(window);
        trims.Check(QZTrimmerCrossProcess);
        EXPECT_TRUE(trims.IsEnabled(PageSize));
        window.Press("Reset");
        // The reset brings back 3.5, not the 0.0 that turning the switch on gives for the same
        // job.
        EXPECT_TRUE(trims.ShowsText("Head trim: 3.5 Mill"));
        // With the switch reset, the page size is disabled here and must be free again on the
        // media page.
        EXPECT_FALSE(trims.IsEnabled(PageSize));
        window.Press("Media");
        EXPECT_TRUE(window.IsEnabled(PageSize));
    });
}

TEST_F(FinisherPanels, ASheetThatTheTrimmerCannotTakeIsReplacedWhenTheUserAgrees)
{
    const auto edit = [&](Driver& window) {
        window.Press("Media");
        window.Choose(PageSize, "A3");
        const Driver trims = ShowTrims(window);
        // The answer counts for the next question only. Refusing has to undo the tick and keep A3.
        dialogs.AnswerNext(wxID_NO);
        trims.Check(QZTrimmerCrossProcess);
        EXPECT_FALSE(trims.IsChecked(QZTrimmerCrossProcess));
        EXPECT_EQ(trims.Shown(PageSize), "A3");
        // No answer is queued this time and the question is agreed to, so the sheet becomes A4.
        // Two messages in total show that each attempt asked once.
        trims.Check(QZTrimmerCrossProcess);
        EXPECT_EQ(dialogs.messages.size(), 2u);
        dialogs.messages.clear();
        EXPECT_EQ(trims.Shown(PageSize), "A4");
        const Strings sizes = trims.Entries(PageSize);
        // A sheet that the trimmer cannot take must not be offered again while the switch is on.
        EXPECT_EQ(std::count(sizes.begin(), sizes.end(), L"A3"), 0);
        trims.Choose(PageSize, "Letter");
        // The finished height follows the new sheet: Letter is 11 inches long, and 11 * 25.4 =
        // 279.4.
        EXPECT_EQ(trims.Shown(QZ3WayFinishWidth), "279.4");
        window.Press("OK");
    };
    EXPECT_EQ(Run(MakeMainWindow, {"101"}, edit), JP_RETURN_SAVED);
}

TEST_F(StudioPanels, TheLeastTrimsAreThoseOfThePrinter)
{
    const auto edit = [&](Driver& window) {
        window.Press("Media");
        window.Choose(PageSize, "A3");
        const Driver trims = ShowTrims(window);
        EXPECT_FALSE(trims.Has(QZTrimmer));
        trims.Check(QZTrimmerCrossProcess);
        // This printer's smallest trim is 2.0 instead of 0.0, and the head starts at that limit.
        // The foot does the same, as the saved 2.00 below confirms.
        EXPECT_TRUE(trims.ShowsText("Head trim: 2.0 Millimeters (2.0 - 12.5)"));
        window.SaveScreenshot("three sides alone");
        EXPECT_EQ(trims.LayoutFaults(), "");
        window.Press("OK");
    };
    EXPECT_EQ(Run(MakeMainWindow, {"201"}, edit), JP_RETURN_SAVED);
    EXPECT_EQ(Outgoing("QZTrimBottom"), "2.00");
}

// The two jobs have opposite trimming: 201 offers QZTrimmerCrossProcess without QZTrimmer, and 202
// lacks it but has QZSquareFinishWidth.
TEST_P(StudioInLanguage, PanelsShowWhatThePrinterHas)
{
    if (GetParam() != wxLANGUAGE_ENGLISH_US) UseLanguage(GetParam());
    const struct {
        const char* job;
        Strings subGroups, shown, missing;
    } cases[] = {
        {"201",
         {FPTrim, FPFold, FPFinisherProfile},
         {QZTrimmerCrossProcess, QZFold},
         {QZTrimmer, QZPressAdjustment}},
        {"202", {FPTrim, FPCrease}, {QZSquareFinishWidth, QZCreasePos1}, {QZTrimmerCrossProcess}},
    };
    for (const auto& row : cases) {
        const auto look = [&](Driver& window) {
            for (const String& subGroup : row.subGroups) {
                const Driver panel(Show(window, subGroup));
                EXPECT_EQ(panel.LayoutFaults(), "") << subGroup;
                // The language number is part of the name, so the runs do not overwrite each
                // other's pictures.
                window.SaveScreenshot(
                    wxString::Format("studio %s %s %d", row.job, subGroup, int(GetParam())));
            }
            // Searched in the whole window after all sub-groups of the row were shown, as the keys
            // of one row belong to different panels.
            for (const String& key : row.shown)
                EXPECT_TRUE(window.Has(key)) << key;
            for (const String& key : row.missing)
                EXPECT_FALSE(window.Has(key)) << key;
        };
        Run(MakeMainWindow, {row.job}, look);
    }
}

// ---------------------------------------------------------------------- Folds, creases, slits

TEST_F(FinisherPanels, TheCreaseInTheFoldIsACrease)
{
    const auto edit = [&](Driver& window) {
        const Driver fold(Show(window, FPFold));
        // The two folds have different extras: the pressed spine brings the adjustment, the plain
        // half fold brings the crease.
        fold.Choose(QZFold, "Half fold, pressed spine");
        EXPECT_TRUE(fold.Has(QZPressAdjustment));
        EXPECT_FALSE(fold.Has(QZDummyCrease));
        fold.Choose(QZFold, "Half fold of the set");
        EXPECT_FALSE(fold.Has(QZPressAdjustment));
        // Ticking the crease in the fold panel writes the setting of the crease panel as well.
        fold.Check(QZDummyCrease);
        EXPECT_EQ(Setting(QZCrease), "Saddle");

        const Driver crease(Show(window, FPCrease));
        EXPECT_FALSE(crease.Has(QZCreaseType));
        // The job holds one crease only. Choosing another here must therefore clear the tick made
        // in the fold panel, which is checked after the save.
        crease.Choose(QZCrease, "Perfect-bound book");
        EXPECT_TRUE(crease.Has(QZCreaseType));
        window.SaveScreenshot("crease of a book");
        window.Press("OK");
    };
    EXPECT_EQ(Run(MakeMainWindow, {"101"}, edit), JP_RETURN_SAVED);
    EXPECT_EQ(Outgoing("QZCrease"), "Perfect");
    EXPECT_EQ(JobSetting(0, QZDummyCrease), "False");
}

TEST_F(FinisherPanels, ACancelledConflictLeavesBothCreases)
{
    Run(MakeMainWindow, {"102"}, [&](Driver& window) {
        const Driver crease(Show(window, FPCrease));
        const std::string before = Setting(QZCrease) + Setting(QZDummyCrease);
        // The handler must be in place before the choice, because the conflict dialog opens while
        // Choose is still running.
        dialogs.Expect([](wxDialog& conflict) { Driver(&conflict).Press("Cancel"); });
        crease.Choose(QZCrease, "Perfect-bound book");
        // Both settings are joined and compared at once, so a cancelled choice that changed only
        // one of them would still be caught.
        EXPECT_EQ(Setting(QZCrease) + Setting(QZDummyCrease), before) << "the job is stapled";
    });
}

TEST_F(FinisherPanels, LengthsFollowTheUnit)
{
    const auto edit = [&](Driver& window) {
        const Driver crease(Show(window, FPCrease));
        crease.Choose(QZCrease, "Perfect-bound book");
        crease.Choose(QZCreaseUnit, "Inches");
        crease.Type(QZCreasePos1, "1");
        const Driver slit(Show(window, FPSlit));
        slit.Choose(L"*QZSlit", "All edges");
        slit.Choose(QZSlitUnit, "mm");
        // 25.4 mm are one inch, so the change to points has to show 72.00.
        slit.Type(L"*QZSlitPos2", "25.4");
        slit.Choose(QZSlitUnit, "Points");
        EXPECT_EQ(slit.Shown(L"*QZSlitPos2"), "72.00");
        window.Press("OK");
    };
    // Creases and slits are saved in hundredths of a point whatever the unit: one inch is 7200 in
    // both. The unit is saved beside the length.
    EXPECT_EQ(Run(MakeMainWindow, {"101"}, edit), JP_RETURN_SAVED);
    ExpectSaved({{"QZCreaseUnit", "Inches"},
                 {"QZCreasePos1", "7200"},
                 {"QZSlitUnit", "Points"},
                 {"QZSlitPos2", "7200"}});
}

TEST_F(FinisherPanels, TheCoverHasAProfileInAWrappedBookOnly)
{
    Edit(FPFinisherProfile, [&](Driver& profiles) {
        EXPECT_FALSE(profiles.IsEnabled(QZTUProfileCover));
        profiles.Choose(QZTUProfileBody, "A4 report trim");
    });
    EXPECT_EQ(Outgoing("QZTUProfileBody"), "A4 report trim");
}

// ---------------------------------------------------------------------- In the booklet maker

TEST_F(BookletForms, ShowWhatABookletNeeds)
{
    Open({"101"});
    // The booklet has to be set before the panels are made and shown. If the setting were refused,
    // the test would stop here.
    ASSERT_EQ(Model().SetControlSetting(QZRIPBooklet, "WrapCoverBookL"), kOk);
    // The four panels stand in one window, each in its own container with scrolling turned off.
    const auto add = [this](JPFeatureControls* panel) { AddContainer(panel)->SetScrollRate(0, 0); };
    add(new JPUIFold(Slot(), Window(), {FPFold, "Fold"}, {QZFold, QZPressAdjustment, QZDummyCrease},
                     FinisherForm::Booklet));
    add(new JPUITrim(Slot(), Window(), {FPTrim, "Trim"}, {QZTrimmer, QZSpineBurnishing}));
    add(new JPUICrease(Slot(), Window(), {FPCrease, "Crease"},
                       {QZCrease, QZCreaseType, QZCreasePos1, QZCreaseUnit}, FinisherForm::Booklet));
    add(new JPUIFinisherProfile(Slot(), Window(), {FPFinisherProfile, "Trimmer Unit"},
                                {QZTUProfileBody, QZTUProfileCover, QZSlitUnit}, FinisherForm::Booklet));
    const Driver window = Show();
    window.SaveScreenshot("short forms");
    EXPECT_EQ(window.LayoutFaults(), "");
    // The short form offers a reduced list, so the entries are compared in full and in order.
    EXPECT_EQ(window.Entries(QZFold), (Strings{"Off", "Half fold of the set", "Half fold, pressed spine"}));
    EXPECT_EQ(window.Entries(QZCrease), (Strings{"Off", "Perfect-bound book"}));
    // These keys were handed to the constructors above and must still be left out.
    EXPECT_FALSE(window.Has(QZSpineBurnishing));
    EXPECT_FALSE(window.Has(QZCreasePos1));
    EXPECT_FALSE(window.Has(QZSlitUnit)) << "others of the sub-group are on the finishing page";

    // The body profile is locked until QZEngageQT861 is ticked, a control that comes with the
    // short forms without being in the key lists above.
    EXPECT_FALSE(window.IsEnabled(QZTUProfileBody));
    window.Check(QZEngageQT861);
    EXPECT_TRUE(window.IsEnabled(QZTUProfileBody));
}
