/*
 * Operates the feature sub-groups the way a user would and checks the controls together with the
 * job settings behind them. The FeatureSubGroups tests open the main window on sample jobs through
 * Run or Edit and act inside a lambda that receives a Driver. The UserAuthentication tests build
 * only the login panel and one related check box in ShowPanel, then work on the Driver it returns.
 * Setting and JobSetting are compared while jobs are being edited, Outgoing once a save has taken
 * place. Shown gives a length in the chosen unit, whereas image shift settings hold hundredths of
 * a point.
 */
#include "SubGroupsTest.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/frame/subgroups/JPUIUserAuth.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/platform/User.h"

#include <wx/dialog.h>
#include <wx/utils.h>

using namespace ui_test;
using namespace Key;

namespace
{
class FeatureSubGroups : public SubGroupsTest
{
protected:
    // Visits thirteen sub-groups in one window. ASSERT_TRUE returns from the lambda, so a
    // sub-group that cannot be shown ends the loop, while a layout fault is reported and the loop
    // goes on. The language is only a suffix that keeps the screenshots apart; it does not switch
    // anything.
    void CheckLayouts(const String& language)
    {
        Run(MakeMainWindow, {"101"}, [&](Driver& window) {
            for (const String subGroup :
                 {FPImageShift, FPPopupAccounting, FPColorGradation, FPPadPrinting, FPSlipSheet, FPOffsetJobs,
                  FPCoverPage, FPMailMaking, FPFold, FPCrease, FPSlit, FPTrim, FPFinisherProfile}) {
                JPFeatureControls* area = Show(window, subGroup);
                ASSERT_TRUE(area) << subGroup;
                window.SaveScreenshot(subGroup + " " + language);
                EXPECT_EQ(Driver(area).LayoutFaults(), "") << subGroup;
            }
        });
    }
};

/// The panel of the driver's embedded view.
class UserAuthentication : public ControlsTest
{
protected:
    // Every test of this fixture starts here. The check box is a control of its own outside the
    // panel, which lets a test see how the two act on each other.
    Driver ShowPanel()
    {
        Open({"101"}, JP_SCOPE_EMBEDDED);
        Make<JPUICheckBox>(QZAllow3rdPartyUserAuth, UIFlag::CheckRow);
        auto* panel = new JPUIUserAuth(Slot(), Window(), {FPUserAuthentication, "Login"},
                                       {QZUserAuthName, QZUserAuthPwd});
        // A scroll rate of zero turns scrolling off in both directions.
        AddContainer(panel)->SetScrollRate(0, 0);
        return Show();
    }
    // Messages pile up over several calls, so the last one is read. An empty string means that no
    // message has been recorded at all.
    String Validate(const Driver& window)
    {
        window.Press("Validate");
        return dialogs.messages.empty() ? String() : String(dialogs.messages.back().text);
    }
};
}  // namespace

TEST_F(FeatureSubGroups, AreLaidOutWell)
{
    CheckLayouts("en");
}

TEST_F(FeatureSubGroups, AreLaidOutWellInGerman)
{
    // The language has to be set before CheckLayouts, because the window is made inside its Run.
    UseLanguage(wxLANGUAGE_GERMAN);
    CheckLayouts("de");
}

TEST_F(FeatureSubGroups, AnAlignedImageShiftMirrorsTheFront)
{
    Edit(FPImageShift, [&](Driver& shift) {
        // The offsets stay disabled until QZImageFlag is on, so the switch has to come before any
        // typing.
        EXPECT_FALSE(shift.IsEnabled(QZImageFrontX));
        shift.Check(QZImageFlag);
        shift.Check(QZImageAlign);
        shift.Choose(QZImageUnit, "mm");
        shift.Type(QZImageFrontX, "2");
        // Aligning negates the horizontal offset for the back and takes that field away from the
        // user.
        EXPECT_EQ(shift.Shown(QZImageBackX), "-2.00");
        EXPECT_FALSE(shift.IsEnabled(QZImageBackX));
    });
    EXPECT_EQ(Outgoing("QZImageFlag"), "True");
    EXPECT_EQ(Outgoing("QZImageAlign"), "True");
    // 2 mm / 25.4 * 7200 = 566.9, which is stored rounded as 567 hundredths of a point.
    EXPECT_EQ(Outgoing("QZImageFrontX"), "567");
    EXPECT_EQ(Outgoing("QZImageBackX"), "-567");
}

TEST_F(FeatureSubGroups, ArrowsNudgeInTheChosenUnitAndTheSwitchResets)
{
    Edit(FPImageShift, [&](Driver& shift) {
        std::vector<wxWindow*> arrows;
        // The arrows are the only controls here without a key, so they are told apart by their
        // position in the list. The count of eight is asserted first because the indexes up to 7
        // depend on it.
        for (JPUIBase* control : shift.All<JPUIBase>())
            if (control->GetKey().empty()) arrows.push_back(control->GetUIHandle());
        ASSERT_EQ(arrows.size(), 8u);
        wxWindow* frontUp = arrows[0];
        wxWindow* frontLeft = arrows[1];

        // Remembered before any change, so that the reset can be compared with the unit the job
        // came with.
        const String unit = shift.Shown(QZImageUnit);
        shift.Check(QZImageFlag);
        shift.Choose(QZImageUnit, "Inches");
        EXPECT_TRUE(shift.ShowsText("(-1.00 - 1.00)"));
        // One click moves by 0.01 inch, which is 0.72 points or 72 in the setting; left is
        // negative.
        Click(frontLeft);
        EXPECT_EQ(Setting(QZImageFrontX), "-72");
        // One inch is already the upper end of the range, so the click upwards leaves 7200 instead
        // of going to 7272.
        shift.Type(QZImageFrontY, "1");
        Click(frontUp);
        EXPECT_EQ(Setting(QZImageFrontY), "7200");

        // A change of unit converts the number shown and not the length: 7200 hundredths are 72.00
        // points.
        shift.Choose(QZImageUnit, "Points");
        EXPECT_EQ(shift.Shown(QZImageFrontY), "72.00");
        shift.Check(QZImageAlign);
        EXPECT_FALSE(arrows[7]->IsEnabled());

        // Switching off resets the offsets, the unit and the alignment, and disables the arrows
        // again.
        shift.Check(QZImageFlag, false);
        EXPECT_EQ(Setting(QZImageBackY), "0");
        EXPECT_EQ(shift.Shown(QZImageFrontY), "0.00");
        EXPECT_EQ(shift.Shown(QZImageUnit), unit);
        EXPECT_FALSE(shift.IsChecked(QZImageAlign));
        EXPECT_FALSE(frontUp->IsEnabled());
    });
}

TEST_F(FeatureSubGroups, SwitchesEnableAndResetTheirDependants)
{
    // An empty entry means that the dependant is a check box to be ticked; otherwise it is a list
    // and the entry is chosen. The last column is the job's value after the switch is off: the
    // banner source falls back from the template to Document, while QZOffsetPad keeps True.
    const struct {
        String subGroup;
        Strings switches;
        String dependant, entry, afterwards;
    } cases[] = {
        {FPColorGradation, {QZGradation}, QZCorrection, "Manual", "False"},
        {FPMailMaking, {QZMailMaker, QZEnvelopeEncloseSheet}, "*QZEnvelopeInsert1", "", "False"},
        {FPPopupAccounting, {QZDisplayJobTracking}, QZAccountShowLast, "", "False"},
        {FPCoverPage, {QZBannerPage}, QZBannerSource, "Template", "Document"},
        {FPOffsetJobs, {QZOffsetWithinJob}, QZOffsetBoundary, "Sets", "Sets"},
        {FPSlipSheet, {QZSlipsheet}, QZSlipSheetBoundary, "Before the job", "BeforeJob"},
        {FPPadPrinting, {QZPadPrinting}, QZOffsetPad, "", "True"},
    };
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        for (const auto& row : cases) {
            SCOPED_TRACE(row.subGroup.ToStdString());
            JPFeatureControls* shown = Show(window, row.subGroup);
            ASSERT_TRUE(shown);
            const Driver area(shown);
            for (const String& key : row.switches) {
                // Tested before each switch, so with the two switches of mail making the first
                // alone must not enable the dependant.
                EXPECT_FALSE(area.IsEnabled(row.dependant));
                area.Check(key);
            }
            if (row.entry.empty())
                area.Check(row.dependant);
            else
                area.Choose(row.dependant, row.entry);
            // Only the first switch is turned off; for mail making that has to be enough although
            // the second was ticked too.
            area.Check(row.switches.front(), false);
            EXPECT_FALSE(area.IsEnabled(row.dependant));
            EXPECT_EQ(JobSetting(0, row.dependant), row.afterwards);
        }
    });
}

TEST_F(FeatureSubGroups, ABannerFromTheDocumentComesAfterTheJob)
{
    Edit(FPCoverPage, [&](Driver& banner) {
        banner.Check(QZBannerPage);
        banner.Choose(QZBannerSource, "Template");
        banner.Choose(QZPrintCover, "Before the job");
        EXPECT_TRUE(banner.IsEnabled(QZCoverPagePaperCatalog));
        // Choosing this template takes the choice of paper away, which the template source alone
        // had left open.
        banner.Choose(QZBannerTemplates, "Modern");
        EXPECT_FALSE(banner.IsEnabled(QZCoverPagePaperCatalog));

        // The document as source overrides the position chosen above and locks it, so Before the
        // job must not reach the saved job.
        banner.Choose(QZBannerSource, "Pages of the document");
        EXPECT_EQ(banner.Shown(QZPrintCover), "After the job");
        EXPECT_FALSE(banner.IsEnabled(QZPrintCover));
        banner.Type(QZBannerPageCount, "3");
    });
    EXPECT_EQ(Outgoing("QZPrintCover"), "AfterJob");
    EXPECT_EQ(Outgoing("QZBannerPageCount"), "3");
}

TEST_F(FeatureSubGroups, ShowingLeavesDifferingJobsAlone)
{
    // Values chosen to differ from job 101, including dependants whose switch is not set here,
    // such as QZImageAlign without QZImageFlag. A panel that tidied up on being shown would alter
    // them.
    const KeyValues second = {{"QZGradation", "True"},          {"QZCorrection", "Manual"},
                              {"QZDisplayJobTracking", "True"}, {"QZAccountShowLast", "True"},
                              {"QZImageAlign", "True"},         {"QZImageFrontX", "300"},
                              {"QZEnvelopeInsert1", "True"},    {"QZBannerTemplates", "Modern"}};
    KeyValues job = sample.FetchJob("102");
    for (const KeyValue& setting : second)
        StrUtl::SetOrAppend(job, setting);
    sample.AddJobs({"101"});
    sample.AddJob(job);

    // The list of jobs is empty because both were added to the sample by hand above.
    Run(MakeMainWindow, {}, [&](Driver& window) {
        for (const String subGroup :
             {FPColorGradation, FPPopupAccounting, FPImageShift, FPMailMaking, FPCoverPage})
            EXPECT_TRUE(Show(window, subGroup));
        for (const KeyValue& setting : second) {
            EXPECT_EQ(JobSetting(1, "*" + setting.key), setting.value) << setting.key;
            EXPECT_EQ(Setting("*" + setting.key), "(differs)") << setting.key;
        }
        // With alignment on and a front offset of 300, mirroring would give -300. It must not
        // happen merely because the panel was shown.
        EXPECT_EQ(JobSetting(1, QZImageBackX), "0");
    });
}

TEST_F(FeatureSubGroups, OneLockStandsForTheWholeFeature)
{
    // Each row names the control whose lock is clicked and another one of the same feature that
    // has to follow it.
    const struct {
        JPUIScope scope;
        String subGroup, lock, other;
    } cases[] = {
        {JP_SCOPE_CUSTOMIZATION, FPImageShift, QZImageFlag, QZImageBackY},
        {JP_SCOPE_CUSTOMIZATION, FPUserAuthentication, JPUserAuthWindows, QZUserAuthPwd},
        {JP_SCOPE_CUSTOMIZATION, FPPopupAccounting, QZDisplayJobTracking, QZAccountShowLast},
        {JP_SCOPE_CUSTOMIZATION, FPFold, QZFold, QZDummyCrease},
        {JP_SCOPE_CUSTOMIZATION, FPSlit, QZSlit, QZBodySlit},
        {JP_SCOPE_CUSTOMIZATION, FPTrim, QZTrimmer, QZTrimTop},
        {JP_SCOPE_VIRTUAL_PRINTER, FPCoverPage, QZBannerPage, QZPrintCover},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.subGroup.ToStdString());
        Run(
            MakeMainWindow, {"101"},
            [&](Driver& window) {
                ASSERT_TRUE(Show(window, row.subGroup));
                window.ClickLock(row.lock);
                // Starts as false so that the lock has to be reported to pass. It is true
                // afterwards, so the check for hiding below cannot pass on a leftover value
                // either.
                bool state = false;
                Model().GetControlLocked(row.other, state);
                EXPECT_TRUE(state);
                if (row.scope != JP_SCOPE_CUSTOMIZATION) return;

                window.ClickShowHide(row.lock);
                Model().GetControlShowHide(row.other, state);
                EXPECT_FALSE(state);
                window.SaveScreenshot(row.subGroup + " locked");
            },
            row.scope);
    }
}

TEST_F(FeatureSubGroups, TheCustomizationToolCannotEditSome)
{
    Run(
        MakeMainWindow, {"101"},
        [&](Driver& window) {
            // Has to stand before the first Show, as it is about a control whose page has not been
            // opened.
            EXPECT_FALSE(window.IsEnabled(QZColorMode)) << "in Quick Access, before its page was seen";
            const KeyValues switches = {{FPPadPrinting, QZPadPrinting},
                                        {FPSlipSheet, QZSlipsheet},
                                        {FPMailMaking, QZMailMaker},
                                        {FPUserAuthentication, JPUserAuthGuest}};
            for (const auto& [subGroup, key] : switches) {
                JPFeatureControls* area = Show(window, subGroup);
                ASSERT_TRUE(area) << subGroup;
                EXPECT_FALSE(Driver(area).IsEnabled(key)) << key;
            }
            // The same fold offers QZDummyCrease in the ordinary window, as the finisher tests
            // show; in this scope it is left out.
            const Driver fold(Show(window, FPFold));
            fold.Choose(QZFold, "Half fold of the set");
            EXPECT_FALSE(fold.Has(QZDummyCrease));
        },
        JP_SCOPE_CUSTOMIZATION);
}

TEST_F(UserAuthentication, EachKindOfLoginFillsAndDisablesTheFields)
{
    const Driver window = ShowPanel();
    window.SaveScreenshot("login");
    EXPECT_EQ(window.LayoutFaults(), "");
    EXPECT_EQ(window.Shown(QZUserAuthName), platform::UserName());
    // The panel displays the system's user name without writing it to the setting.
    EXPECT_EQ(Setting(QZUserAuthName), "");
    EXPECT_FALSE(window.IsEnabled(JPUserAuthGuest));

    window.Check(JPUserAuthWindows, false);
    // No field is named, so this passes only if unticking the Windows login has moved the focus to
    // the password.
    TypeText("secret");
    EXPECT_EQ(Setting(QZUserAuthPwd), "secret");

    window.Check(JPUserAuthGuest);
    EXPECT_EQ(Setting(QZUserAuthName), "guest");
    EXPECT_EQ(Setting(QZUserAuthPwd), "");
    EXPECT_FALSE(window.IsEnabled(JPUserAuthWindows));
    EXPECT_TRUE(Validate(window).Contains("However,you do not have any"));

    // Guest has to go first, because the Windows login is disabled while it is ticked.
    window.Check(JPUserAuthGuest, false);
    window.Check(JPUserAuthWindows);
    EXPECT_EQ(Setting(QZUserAuthName), platform::UserName());
    EXPECT_EQ(Setting(QZUserAuthPwd), "quilbent");
    EXPECT_FALSE(window.IsEnabled(QZUserAuthPwd));
    EXPECT_TRUE(Validate(window).Contains("Color printing"));
}

TEST_F(UserAuthentication, ASavedJobNamesTheUserWhomThePanelShows)
{
    const Driver window = ShowPanel();
    // The setting is still empty at this point, yet the save has to fill in the name on display.
    ASSERT_TRUE(Session().SaveJobs());
    EXPECT_EQ(Outgoing("QZUserAuthName"), platform::UserName());
    window.Check(JPUserAuthWindows, false);
    window.Type(QZUserAuthName, "Ann");
    ASSERT_TRUE(Session().SaveJobs());
    EXPECT_EQ(Outgoing("QZUserAuthName"), "Ann");
}

TEST_F(UserAuthentication, TheServerSaysWhatTheUserMayPrint)
{
    const Driver window = ShowPanel();
    // The name and password can be typed only once the Windows login is off.
    window.Check(JPUserAuthWindows, false);
    sample.AddUser("Ann", "secret");
    window.Type(QZUserAuthName, "Ann");
    window.Type(QZUserAuthPwd, "wrong");
    EXPECT_TRUE(Validate(window).Contains("incorrect"));
    window.Type(QZUserAuthPwd, "secret");
    EXPECT_TRUE(Validate(window).Contains("B&W printing\nColor printing"));
    // A failing check must be told apart from a wrong password, so a different message is
    // expected.
    sample.Fail("AUTH_*", -9);
    EXPECT_TRUE(Validate(window).Contains("could not check"));
}

TEST_F(UserAuthentication, TheLoginOfAnotherSystemGoesWithAGuestOnly)
{
    const Driver window = ShowPanel();
    window.Check(QZAllow3rdPartyUserAuth);
    EXPECT_TRUE(window.IsChecked(JPUserAuthGuest));
    EXPECT_EQ(Setting(QZUserAuthName), "guest");
    EXPECT_FALSE(window.FindButton("Validate")->IsEnabled());

    // Giving up the other system's login returns to the Windows login, not to a state without any
    // choice.
    window.Check(QZAllow3rdPartyUserAuth, false);
    EXPECT_FALSE(window.IsChecked(JPUserAuthGuest));
    EXPECT_TRUE(window.IsChecked(JPUserAuthWindows));

    // The link also works backwards: giving up the guest clears the other system's login and
    // brings Validate back.
    window.Check(QZAllow3rdPartyUserAuth);
    window.Check(JPUserAuthGuest, false);
    EXPECT_FALSE(window.IsChecked(QZAllow3rdPartyUserAuth));
    EXPECT_TRUE(window.FindButton("Validate")->IsEnabled());
}
