// The road of a change, from a widget to the model and back to every window.
#include "TestControls.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/ui/controls/JPUIAPPECheckBox.h"
#include "jp/jobproperties/ui/controls/media/JPUITrimPageSize.h"
#include "tests/ThickCard.h"

using Changes = ControlsTest;

TEST_F(Changes, ReachAllJobsAndEveryOtherControlOfTheKeyword)
{
    Open({"101", "102"});
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    Group* other = AddContainer(new Group(Slot(), Window()));
    other->Make<Radios>(Key::QZDuplex);
    const Driver window = Show();
    EXPECT_EQ(window.Shown(Key::QZDuplex), "");
    EXPECT_EQ(Driver(other).Shown(Key::QZDuplex), "");
    other->updates.clear();

    window.Choose(Key::QZDuplex, kCalendar);
    EXPECT_EQ(JobSetting(0, Key::QZDuplex), "TopBottom");
    EXPECT_EQ(JobSetting(1, Key::QZDuplex), "TopBottom");
    EXPECT_EQ(Driver(other).Shown(Key::QZDuplex), kCalendar);

    Driver(other).Choose(Key::QZDuplex, "Off");
    EXPECT_EQ(window.Shown(Key::QZDuplex), "Off");
    EXPECT_THAT(other->updates, ElementsAre("*QZDuplex", "*QZDuplex by user"));
    EXPECT_THAT(changedKeys, ElementsAre(Key::QZDuplex, Key::QZDuplex));

    window.Choose(Key::QZDuplex, "Off");
    EXPECT_EQ(changedKeys.size(), 2u) << "the same value again is no change";
}

TEST_F(Changes, LeaveAJobItsOptionWhereItsOwnPrinterLacksTheNewOne)
{
    Open({"101", "109"});
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    const Driver window = Show();
    const auto former = JobSetting(1, Key::QZDuplex);
    window.Choose(Key::QZDuplex, kCalendar);
    EXPECT_EQ(JobSetting(0, Key::QZDuplex), "TopBottom");
    EXPECT_EQ(JobSetting(1, Key::QZDuplex), former);
    EXPECT_EQ(window.Shown(Key::QZDuplex), "");
}

TEST_F(Changes, ARefreshIsNeverTheUsersAct)
{
    Open({"101", "102"});
    Model().SetJobControlSetting(1, {Key::NumCopies, L"7"});
    Model().LoadSelectedJobs();
    Group* group = AddContainer(new Group(Slot(), Window()));
    Number* copies = group->Make<Number>(Key::NumCopies);
    Show();

    group->SetUISettings();
    group->UpdateControls({Key::NumCopies}, false);
    copies->SetUISetting(L"3");
    {
        const auto updating = copies->Updating();
        copies->SetUISetting(L"4");  // the inner guard must not end the outer one
        copies->SetUISelection(5L);
        EXPECT_EQ(copies->SetControlSetting(L"6"), kFailed);
    }
    group->SetUIInit(true);
    copies->SetUISelection(8L);
    group->SetUIInit(false);
    copies->Hide();
    copies->SetUISelection(9L);

    EXPECT_EQ(JobSetting(0, Key::NumCopies), "1");
    EXPECT_EQ(JobSetting(1, Key::NumCopies), "7");
    EXPECT_THAT(changedKeys, IsEmpty());
    EXPECT_THAT(group->updates, testing::Each("*num copies"));

    copies->Show();
    Driver(group).Type(Key::NumCopies, "25");
    EXPECT_EQ(Setting(Key::NumCopies), "25");
}

TEST_F(Changes, AControlInsideAnotherIsKnownByItselfAndSilencedWithIt)
{
    Open({"101"});
    auto* outer = Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    auto* inner = Container().Add(new Number(Slot(), outer, Key::NumCopies, UIFlag::None));
    outer->AddControl(inner);
    const Driver window = Show();
    {
        const auto updating = outer->Updating();
        inner->SetUISelection(5L);
    }
    EXPECT_EQ(Setting(Key::NumCopies), "1");
    window.Type(Key::NumCopies, "4");
    EXPECT_THAT(changedKeys, ElementsAre(Key::NumCopies));
}

TEST_F(Changes, ATextThatIsNoOptionIsRefusedAndTakenBack)
{
    Open({"102"});
    Make<JPUIChoice>(Key::QZDuplex, L"Sides", Strings{L"Off", kBook, L"Triplex"}, UIFlag::Row);
    const Driver window = Show();
    window.Choose(Key::QZDuplex, "Triplex");
    EXPECT_EQ(JobSetting(0, Key::QZDuplex), "TopTop");
    EXPECT_EQ(window.Shown(Key::QZDuplex), kBook);
    EXPECT_THAT(changedKeys, IsEmpty());
}

TEST_F(Changes, PreservingTheDocumentsSettingLeavesEachJobItsOwn)
{
    Open({"101", "102"});
    auto* duplex =
        Make<JPUIChoice>(Key::QZDuplex, L"Sides", Strings{kBook, Session().GetUnknownSettingName()}, 0);
    duplex->SetUnknownSetting(true);
    const Driver window = Show();
    EXPECT_EQ(window.Shown(Key::QZDuplex), "Preserve Document Setting");
    window.Choose(Key::QZDuplex, kBook);
    EXPECT_EQ(JobSetting(0, Key::QZDuplex), "TopTop");
    window.Choose(Key::QZDuplex, "Preserve Document Setting");
    EXPECT_EQ(JobSetting(0, Key::QZDuplex), "False");
    EXPECT_EQ(JobSetting(1, Key::QZDuplex), "TopTop");
}

TEST_F(Changes, PreservingTheDocumentsSettingAlsoLeavesAJobThePrintersDefault)
{
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZColorMode": "QZColorModeDEF"}},
                                  "102": {"attributes": {"QZColorMode": "Grayscale"}}})");
    Open({"101", "102"});
    auto* mode = Make<JPUIChoice>(Key::QZColorMode, L"Mode",
                                  Strings{L"Grayscale", Session().GetUnknownSettingName()}, 0);
    mode->SetUnknownSetting(true);
    const Driver window = Show();
    window.Choose(Key::QZColorMode, "Grayscale");
    EXPECT_EQ(JobSetting(0, Key::QZColorMode), "Grayscale");
    window.Choose(Key::QZColorMode, "Preserve Document Setting");
    EXPECT_EQ(JobSetting(0, Key::QZColorMode), "CMYK");
    EXPECT_TRUE(Session().SaveJobs());
    EXPECT_EQ(Outgoing("QZColorMode"), "") << "nothing to save";
}

TEST_F(Changes, AConflictIsSolvedOrLeavesEverythingAsItWas)
{
    struct Watched : JPUIChoice {
        using JPUIChoice::JPUIChoice;
        void OnConflictResolved() override { ++resolved; }
        int resolved = 0;
    };
    Open({"101"});
    Make<JPUIChoice>(Key::QZMediaType, UIFlag::Row);
    auto* duplex = Make<Watched>(Key::QZDuplex, UIFlag::Row);
    const Driver window = Show();
    window.Choose(Key::QZMediaType, "Transparency");
    changedKeys.clear();

    settingDialogs.CancelConflict();
    window.Choose(Key::QZDuplex, kBook);
    EXPECT_EQ(window.Shown(Key::QZDuplex), "Off");
    EXPECT_EQ(Setting(Key::QZDuplex), "False");
    EXPECT_THAT(changedKeys, IsEmpty());
    EXPECT_EQ(duplex->resolved, 0);

    settingDialogs.Solve({{Key::QZMediaType, L"Plain"}, {Key::QZDuplex, L"TopTop"}});
    window.Choose(Key::QZDuplex, kBook);
    EXPECT_EQ(window.Shown(Key::QZMediaType), "Plain");
    EXPECT_EQ(window.Shown(Key::QZDuplex), kBook);
    EXPECT_THAT(changedKeys, testing::IsSupersetOf({Key::QZMediaType, Key::QZDuplex}));
    EXPECT_EQ(duplex->resolved, 1);
    EXPECT_FALSE(duplex->GetDialogOn());
}

TEST_F(Changes, WhatThePreferredPrinterLacksIsToldAndTakenBack)
{
    Open({"101"});
    Model().CreateControl(L"FPMedia", UI_PICK_ONE, {}, {Key::QZVVPreference, L"Printer"}, false);
    Model().CreateControlOptions(Key::QZVVPreference, {{L"Second", L"100% proofer"}}, false);
    Model().SetControlCurrentSetting(Key::QZVVPreference, L"Second");
    auto* duplex = Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    Show();
    duplex->SetUISelection(kBook);

    EXPECT_FALSE(Container().HandleConstraint(duplex, kPrinterConflict));
    ASSERT_EQ(dialogs.messages.size(), 1u);
    EXPECT_EQ(dialogs.messages[0].text,
              "This option is not selectable because you have chosen the prefered printer 100% proofer.");
    EXPECT_EQ(duplex->GetUIText(), "Off");
}

TEST_F(Changes, ASwitchEnablesTheControlsThatTheDescriptionTiesToIt)
{
    Open({"101"});
    Make<JPUICheckBox>(Key::QZSlipsheet, UIFlag::CheckRow);
    Make<JPUIChoice>(Key::QZSlipSheetBoundary, UIFlag::Row);
    const Driver window = Show();
    EXPECT_FALSE(window.IsEnabled(Key::QZSlipSheetBoundary));
    window.Toggle(Key::QZSlipsheet);
    EXPECT_TRUE(window.IsEnabled(Key::QZSlipSheetBoundary));
    window.Toggle(Key::QZSlipsheet);
    EXPECT_FALSE(window.IsEnabled(Key::QZSlipSheetBoundary));
}

TEST_F(Changes, AnotherMediaTypeDropsTheCatalogEntry)
{
    Open({"101"});
    Make<JPUIChoice>(Key::QZMediaType, UIFlag::Row);
    for (const bool serverAllows : {true, false}) {
        Session().GetServer().m_bAllowCustomSizeWithPC = serverAllows;
        ASSERT_EQ(Model().SetControlSetting(Key::QZPCMID, L"22"), kOk);
        Show().Choose(Key::QZMediaType, serverAllows ? "Letterhead" : "Recycled");
        EXPECT_EQ(JobSetting(0, Key::QZPCMID), serverAllows ? "22" : "-1");
    }
    EXPECT_EQ(changedKeys.back(), Key::QZPCMID);
}

TEST_F(Changes, TheLoginOfAnotherSystemMakesTheUserAGuest)
{
    Open({"101"}, JP_SCOPE_DRIVER);
    Model().SetControlEnabled(Key::QZAllow3rdPartyUserAuth, true);
    for (const wchar_t* key : {Key::QZAllow3rdPartyUserAuth, Key::JPUserAuthWindows, Key::JPUserAuthGuest})
        Make<JPUICheckBox>(key, UIFlag::CheckRow);
    const Driver window = Show();
    window.Check(Key::QZAllow3rdPartyUserAuth);
    EXPECT_FALSE(window.IsChecked(Key::JPUserAuthWindows));
    EXPECT_TRUE(window.IsChecked(Key::JPUserAuthGuest));
    window.Check(Key::QZAllow3rdPartyUserAuth, false);
    EXPECT_TRUE(window.IsChecked(Key::JPUserAuthWindows));
    EXPECT_FALSE(window.IsChecked(Key::JPUserAuthGuest));
}

TEST_F(Changes, AnotherMasterEndsTheMappingThoughItsControlIsNotBuilt)
{
    Open({"101"});
    auto* master = Make<JPUIChoice>(Key::QZUseMaster, UIFlag::Row);
    ASSERT_EQ(Model().SetControlSetting(Key::QZEnhancedTJ, L"True"), kOk);
    Strings options;
    Model().GetControlOptionKeys(Key::QZUseMaster, options);
    ASSERT_TRUE(Container().SetControlSetting(master, options.at(1)));
    EXPECT_EQ(Setting(Key::QZEnhancedTJ), "False");
}

TEST_F(Changes, ADocumentSizeStandsOnlyIfThePrintSizeDoes)
{
    struct DocumentSize : JPUIChoice, DocumentSizeControl {
        using JPUIChoice::JPUIChoice;
        void TransferDocSizeConstraintsToSameAsPageSize() override { steps += "transfer "; }
        void ResetDocumentSizeControl() override { steps += "reset "; }
        std::string steps;
    };
    struct PrintSize : JPUIChoice {
        using JPUIChoice::JPUIChoice;
        int SetControlFromUI() override { return result; }
        int result = kConstrained;
    };
    Open({"101"});
    auto* document = Make<DocumentSize>(Key::PageSize, UIFlag::Row);
    auto* print = Make<PrintSize>(Key::QZPrintSize, UIFlag::Row);
    Show();
    const auto askForA3 = [document] {
        document->SetUISelection(L"A3");
        document->SetParentEvent(wxEVT_COMMAND_DOCUMENT_SIZE);
    };

    settingDialogs.CancelConflict();
    askForA3();
    EXPECT_EQ(settingDialogs.conflicts.at(0).documentSize, "A3");
    EXPECT_EQ(document->steps, "transfer reset ");
    EXPECT_EQ(document->GetUIText(), "A4");

    print->result = kOk;
    askForA3();
    EXPECT_EQ(Setting(Key::PageSize), "A3");
}

// Of these jobs only the second is two-sided.
TEST_F(Changes, ControlsThatWriteByThemselvesHeedTheConflictsOfEachJob)
{
    ThickenCard(sample);
    const std::string description = "descriptions/en/press.ppd";
    sample.Write(description, sample.Read(description) +
                                  "*UIConstraints: *QZUseAPPE True *QZDuplex TopTop\n"
                                  "*UIConstraints: *QZDuplex TopTop *QZUseAPPE True\n");
    Open({"101", "102"});
    auto* engine = Make<JPUIAPPECheckBox>(Key::QZUseAPPE);
    Model().SetControlSetting(Key::QZTrimmerCrossProcess, L"True");
    Make<JPUITrimPageSize>(Key::PageSize, true, UIFlag::Row | JPUITrimPageSize::kOfferCatalog);
    const Driver window = Show();
    engine->UpdateUIFromControl();
    window.Toggle(Key::QZUseAPPE);
    EXPECT_EQ(JobSetting(0, Key::QZUseAPPE) + JobSetting(1, Key::QZUseAPPE), "TrueFalse");

    settingDialogs.onPaperCatalog = [](JPPaperCatalog&, const String&) { return String(L"31"); };
    window.Choose(Key::PageSize, "Select From Paper Catalog...");
    EXPECT_NE(JobSetting(1, Key::QZPCMID), "31") << "a board is printed on one side";
}
