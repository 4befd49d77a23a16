/*
 * Checks which switch closes a setting and which values follow when another one changes, for one
 * job and for several at once. A test opens jobs and writes values, either with Set and SetIn,
 * which run no rules, or with Change, which does; then it compares the values and the lists of
 * changed keys. A question without a job index concerns the open jobs together, one with an index
 * just that job. What is altered in the sample has to be there before Open. The last test needs no
 * session and looks only at how numbered keywords are matched.
 */
#include "RulesTest.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/rules/RuleTables.h"

using namespace Key;

TEST_F(Rules, NameTheSwitchThatDisablesASetting)
{
    // The rows combine these step by step. With the banner alone, QZPrintCover is closed by the
    // source. With Templates as the source, the number of pages is closed instead, and the paper
    // depends on the template and on where the cover goes.
    const KeyValue banner(QZBannerPage, "True");
    const KeyValue templates(QZBannerSource, "Templates");
    const KeyValue cover(QZPrintCover, "BeforeJob");
    const struct {
        KeyValues settings;
        String key, reason;
    } cases[] = {
        {{}, QZImageUnit, QZImageFlag},
        {{{QZImageFlag, "True"}}, QZImageBackX, ""},
        {{{QZImageFlag, "True"}, {QZImageAlign, "True"}}, QZImageBackY, QZImageAlign},
        {{{QZImageFlag, "True"}, {QZImageAlign, "True"}}, QZImageFrontY, ""},
        {{}, QZCentering, QZRIPBooklet},
        {{}, QZRIPBooklet, ""},
        {{{QZRIPBooklet, "TwoUp"}}, QZCentering, ""},
        {{}, QZCorrection, QZGradation},
        {{{QZImagePosition, "True"}}, QZCorrection, ""},
        {{}, QZSheetsInPad, QZPadPrinting},
        {{{QZPadPrinting, "True"}}, QZPadBackCoverTray, QZPadCover},
        {{{QZPadPrinting, "True"}, {QZPadCover, "True"}}, QZPadBackCoverTray, ""},
        {{{QZUseMaster, "formU1"}}, QZPadPrinting, QZUseMaster},
        {{{QZUseMaster, "formU1"}}, QZNUpOption, QZUseMaster},
        {{{QZUseMaster, "None"}}, QZNUpOption, ""},
        {{}, QZCoverPagePaperCatalog, QZBannerPage},
        {{banner}, QZCoverPagePaperCatalog, ""},
        {{banner}, QZPrintCover, QZBannerSource},
        {{banner, templates}, QZBannerPageCount, QZBannerSource},
        {{banner, templates}, QZCoverPagePaperCatalog, QZBannerTemplates},
        {{banner, templates, cover}, QZCoverPagePaperCatalog, ""},
        {{banner, templates, cover, {QZBannerTemplates, "Modern"}},
         QZCoverPagePaperCatalog,
         QZBannerTemplates},
        {{}, QZEnvelopeEncloseSheet, QZMailMaker},
        {{{QZMailMaker, "True"}}, "*QZEnvelopeInsert2", QZEnvelopeEncloseSheet},
        {{{QZDisplayJobTracking, "True"}, {QZAccountSetting, "AlwaysUseLast"}},
         QZAccountShowLast,
         QZAccountSetting},
        // Without the login panel these are ordinary settings.
        {{{JPUserAuthGuest, "True"}}, QZUserAuthPwd, ""},
    };
    // Each row begins with a new session, so its settings are the only ones changed.
    for (const auto& row : cases) {
        Open({"101"});
        Set(row.settings);
        // An empty reason in the table means that no key may be named, that is, the setting is
        // open.
        const Strings reasons = row.reason.empty() ? Strings() : Strings{row.reason};
        EXPECT_EQ(GetRules().GetDisablingKeys(row.key), reasons) << "row " << &row - cases;
        // With a single job open, the question for all jobs and the one for job 0 must have the
        // same answer.
        EXPECT_EQ(GetRules().GetDisablingKeys(row.key, 0), reasons) << "row " << &row - cases;
    }
}

TEST_F(Rules, WhatPlacesNormalPagesIsDisabledWhileSomeOfTheJobsAreBooklets)
{
    Open({"101", "105"});
    // Job 105 is a booklet and closes the scale for both together, while job 101 on its own still
    // allows it.
    EXPECT_EQ(GetRules().GetDisablingKeys(QZScale), Strings{QZRIPBooklet});
    EXPECT_TRUE(GetRules().Allows(QZScale, 0));
}

TEST_F(Rules, OneJobWithoutABookletDisablesItsSettingsForAllButNotForEach)
{
    Open({"101", "101"});
    SetIn(1, {QZRIPBooklet, "TwoUp"});
    // These rules are kept while the jobs change below. The last answer differs from the first, so
    // they must read the model anew and not remember what they found.
    const SettingRules rules = GetRules();
    EXPECT_FALSE(rules.Allows(QZCentering));
    EXPECT_TRUE(rules.Allows(QZCentering, 1));

    // The two jobs now have different kinds of booklet, which is enough: the centering needs a
    // booklet in each job, not the same one.
    SetIn(0, {QZRIPBooklet, "TwoUpRight"});
    EXPECT_TRUE(rules.Allows(QZCentering));
}

TEST_F(Rules, EachJobMirrorsItsOwnFront)
{
    Open({"101", "102"});
    // Both jobs get the same back and top position; only the first then gets a horizontal one of
    // its own.
    Set({{QZImageFlag, "True"}, {QZImageBackX, "70"}, {QZImageFrontY, "-100"}});
    SetIn(0, {QZImageFrontX, "-25"});
    // Alignment mirrors the horizontal position and copies the vertical one: -25 in front gives 25
    // on the back, and -100 stays -100. The 70 written before is lost in both jobs.
    Change({QZImageAlign, "True"});
    EXPECT_EQ(Get(0, QZImageBackX), "25");
    EXPECT_EQ(Get(1, QZImageBackX), "0");
    EXPECT_EQ(Get(1, QZImageBackY), "-100");

    // What differs is left to each job.
    Change({QZImageFlag, "False"});
    // The horizontal position differs between the jobs and is kept at -25, while the vertical one,
    // -100 in both, goes back to 0.
    EXPECT_EQ(Get(0, QZImageFrontX), "-25");
    EXPECT_EQ(Get(0, QZImageFrontY), "0");
}

TEST_F(Rules, TheCorrectionIsResetOnlyInJobsThatAdjustNothing)
{
    Open({"101", "102"});
    Set({{QZGradation, "True"}, {QZCorrection, "Manual"}});
    // This adjustment also keeps the correction open, so the second job has no reason to lose its
    // "Manual" when the gradation ends.
    SetIn(1, {QZImagePosition, "True"});
    // The key is reported although only one of the two jobs was changed.
    EXPECT_EQ(Change({QZGradation, "False"}), Strings{QZCorrection});
    EXPECT_EQ(Get(0, QZCorrection), "False");
    EXPECT_EQ(Get(1, QZCorrection), "Manual");
}

TEST_F(Rules, AHotFolderLeavesTheWholeBannerToTheDocumentOrNoneOfIt)
{
    Open({"101"}, JP_SCOPE_HOT_FOLDER);
    // In a hot folder a setting can be left unknown, and the parts of the banner then become
    // unknown with it.
    Change({QZBannerPage, GetUnknownSetting()});
    EXPECT_TRUE(IsUnknownSetting(Get(0, QZBannerSource)));
    EXPECT_TRUE(IsUnknownSetting(Get(0, QZBannerPageCount)));

    Set({{QZBannerTemplates, "Modern"}});
    // Switching the banner off brings the source back from unknown to "Document" but does not
    // touch the chosen template.
    Change({QZBannerPage, "False"});
    EXPECT_EQ(Get(0, QZBannerSource), "Document");
    EXPECT_EQ(Get(0, QZBannerTemplates), "Modern");
}

TEST_F(Rules, ABannerPageMadeOfPagesOfTheDocumentIsPrinted)
{
    // The expected source and position are the same in both scopes, although a hot folder can also
    // leave them unknown.
    for (const JPUIScope scope : {JP_SCOPE_APPLICATION, JP_SCOPE_HOT_FOLDER}) {
        Open({"101"}, scope);
        Change({QZBannerPage, "True"});
        EXPECT_EQ(Get(0, QZBannerSource) + " " + Get(0, QZPrintCover), "Document AfterJob") << scope;
    }
}

TEST_F(Rules, EveryRowForAChangeTakesItsTurnAndSoDoWhatItChangedItself)
{
    Open({"101"}, JP_SCOPE_EMBEDDED);
    // The switch of another system changes the two kinds of login, and these change name and password.
    EXPECT_EQ(Change({QZAllow3rdPartyUserAuth, "True"}),
              (Strings{JPUserAuthWindows, JPUserAuthGuest, QZUserAuthName}));
    // The name is reached in two steps: the switch turns on the guest login, and that login enters
    // its name.
    EXPECT_EQ(Get(0, QZUserAuthName), "guest");

    // Each of the two ends the other, and nothing goes round in circles.
    Open({"101"}, JP_SCOPE_EMBEDDED);
    // Set runs no rules, so this state can be built directly, with the other system and the guest
    // login both on.
    Set({{QZAllow3rdPartyUserAuth, "True"}, {JPUserAuthGuest, "True"}, {JPUserAuthWindows, "False"}});
    // Ending the guest login ends the other system as well, but must not turn the Windows login on
    // again in its place.
    Change({JPUserAuthGuest, "False"});
    EXPECT_EQ(Get(0, QZAllow3rdPartyUserAuth), "False");
    EXPECT_EQ(Get(0, JPUserAuthWindows), "False");
}

TEST_F(Rules, EachJobTakesItsOwnRangeAlongToTheSheets)
{
    Open({"101", "102"});
    const String pages = Model().GetPageRangeKey();
    SetIn(0, {pages, "1-2"});
    SetIn(1, {pages, "3"});
    SetIn(1, {QZImageWise_RangeType, "Pages"});
    // The range of pages becomes the range of sheets with its text unchanged, "1-2" in one job and
    // "3" in the other. Only the second job had chosen pages for QZImageWise_RangeType, so only
    // there the unit changes.
    Change({QZNUpOption, "2ULH"});
    EXPECT_EQ(Get(0, QZOutPrintRange), "1-2");
    EXPECT_EQ(Get(1, QZOutPrintRange), "3");
    EXPECT_EQ(Get(0, QZImageWise_RangeType), "AllPages");
    EXPECT_EQ(Get(1, QZImageWise_RangeType), "Sheets");
}

TEST_F(Rules, ChosenSheetsAreCountedAsPagesWhenTheFormerLayoutIsBack)
{
    Open({"101"});
    // The layout is read before the first change, as the test has to return to exactly this one.
    const String former(Get(0, QZNUpOption));
    Change({QZNUpOption, "2ULH"});
    Change({QZImageWise_RangeType, "Sheets"});
    Set({{QZOutPrintUnits, "Sheets"}, {QZOutPrintRange, "1-2"}});
    // The numbers are taken over as they stand: sheets 1-2 become pages 1-2, not the pages that
    // were on these sheets. The range of sheets is emptied, so that only one of the two is in
    // force.
    Change({QZNUpOption, former});
    EXPECT_EQ(Get(0, Model().GetPageRangeKey()), "1-2");
    EXPECT_EQ(Get(0, QZOutPrintRange), "");
    EXPECT_EQ(Get(0, QZImageWise_RangeType), "Pages");
}

TEST_F(Rules, PadsAreFinishedAsAWholeAlsoWhenTheyAreSwitchedOnAgain)
{
    // The stored job already has pads when it is opened, so that switching them on later is a
    // return and not a first choice.
    sample.Set("jobs.json", "/101/attributes/QZPadPrinting", "\"True\"");
    Open({"101"});
    Change({QZPadPrinting, "False"});
    QZMixedMediaSettings& settings = *Model().GetMixedMediaInfo()->m_settings;
    // The finishing of subsets is set while the pads are off; switching the pads on must reset it,
    // even though it was written for the selected jobs and is read from job 0.
    settings.GetSettingData(kSelectedJobs)->m_finishingSubsets = true;
    Change({QZPadPrinting, "True"});
    EXPECT_FALSE(settings.GetSettingData(0)->m_finishingSubsets);
}

TEST_F(Rules, PagesAreChosenInPlaceOfSheets)
{
    Open({"101"});
    Set({{QZOutPrintUnits, "Sheets"}, {QZOutPrintRange, "1-2"}});
    // A choice of pages, here by a word and not by numbers, empties both the unit and the range of
    // the sheets.
    Change({Model().GetPageRangeKey(), "Even"});
    EXPECT_EQ(Get(0, QZOutPrintUnits), "");
    EXPECT_EQ(Get(0, QZOutPrintRange), "");
}

TEST_F(Rules, FittingThePagesToThePaperEndsTheirScalingByAPercentage)
{
    for (const char* job : {"101", "109"}) {
        Open({job});
        // Which setting fits the pages depends on the job, and so does the value that turns it on.
        const String fitting = Model().GetScaleToFitKey();
        const String way = fitting == QZScaleToFit ? "FitToPage" : "True";
        // Set lets 50 percent and fitting stand side by side, which Change would not.
        Set({{QZScale, "50"}, {fitting, way}});
        // Only turning the fitting on resets the scale. Turning it off leaves the 50 alone, but
        // the 60 chosen afterwards becomes 100.
        Change({fitting, "False"});
        EXPECT_EQ(Get(0, QZScale), "50") << job;
        Change({QZScale, "60"});
        Change({fitting, way});
        EXPECT_EQ(Get(0, QZScale), "100") << job;
    }
}

TEST_F(Rules, NumbersBeginAnewWithTheirSwitch)
{
    // The line put into the description names QZSplitToRecNum as something that QZSplitToRec
    // updates. The text that was searched for follows it, so the default is kept.
    Replace("press", "*DefaultQZSplitToRec:", "*%VYXUpdate: \"*QZSplitToRecNum\"\n*DefaultQZSplitToRec:");
    Open({"101"});
    Set({{QZSlipsheet, "True"}, {QZSlipSheetFreq, "7"}, {QZSplitToRecNum, "4"}});
    // The first number goes from 7 to 1 when its switch is turned off, the second from 4 to 1 when
    // its switch is turned on.
    Change({QZSlipsheet, "False"});
    EXPECT_EQ(Get(0, QZSlipSheetFreq), "1");
    Change({QZSplitToRec, "True"});
    EXPECT_EQ(Get(0, QZSplitToRecNum), "1");
}

TEST_F(Rules, AnotherMasterEndsTheMappingOfEachJob)
{
    // Each pass adds a master and its mapping to one stored job, so both already have them when
    // they are opened together.
    for (const char* job : {"101", "102"})
        sample.Patch("jobs.json",
                     std::string(R"({")") + job +
                         R"(": {"attributes": {"QZUseMaster": "formU1", "QZEnhancedTJ": "True"}}})");
    Open({"101", "102"});
    Change({QZUseMaster, "formU2"});
    for (const int job : {0, 1})
        EXPECT_EQ(Get(job, QZEnhancedTJ), "False") << job;
}

TEST_F(Rules, JobsLoseTheirCatalogEntryOnlyWithAPropertyThatItFixes)
{
    // One job and two equal jobs take turns, since the entry must be kept or lost in the same way
    // for a group.
    for (const std::vector<std::string>& jobs : {std::vector<std::string>{"101"}, {"101", "101"}}) {
        Open(jobs);
        Change({QZPCMID, "22"});
        // The entry does not fix how the sheets are printed, so 22 stays. It does fix the type of
        // the medium, and with the change to "Recycled" the entry goes to -1.
        Change({QZMediaPrinted, "LetterHead"});
        for (size_t job = 0; job < jobs.size(); ++job)
            EXPECT_EQ(Get(job, QZPCMID), "22") << jobs.size() << " jobs";
        Change({QZMediaType, "Recycled"});
        for (size_t job = 0; job < jobs.size(); ++job)
            EXPECT_EQ(Get(job, QZPCMID), "-1") << jobs.size() << " jobs";
    }
}

TEST_F(Rules, ACustomSizeReachesNoJobWhosePrinterCannotPrintIt)
{
    for (const bool isChoice : {true, false}) {
        Open({"101", "109"});
        const String former = Get(1, PageSize);
        // The state before the change is needed to give the second job its former size back.
        const SettingRules::Memory before = GetRules().Remember({PageSize});
        Set({{PageSize, Model().GetCustomPaperSizeOptionKey()}});
        Model().SetCustomPageSizeSetting("900.00 1300.00");
        // Both ways to run the rules must have the same result: the one told which setting
        // changed, and the one that finds it by comparing with the memory.
        isChoice ? GetRules().FollowChange({PageSize}, before) : GetRules().FollowChangesSince(before);
        EXPECT_EQ(Get(0, PageSize), Model().GetCustomPaperSizeOptionKey());
        EXPECT_EQ(Get(1, PageSize), former) << isChoice;
    }
}

TEST_F(Rules, OnlyDriversPrintOnAnotherSizeThanThatOfThePages)
{
    // The raw string keeps the quotes that a JSON string needs.
    sample.Set("jobs.json", "/101/attributes/QZPrintSize", R"("A3")");
    const struct {
        CTRL_SCOPE scope;
        JPUIScope host;
        const char *shown, *printSize;
    } hosts[] = {{SCOPE_APPLICATION, JP_SCOPE_APPLICATION, "A3", "SameAsPageSize"},
                 {SCOPE_DRIVER, JP_SCOPE_DRIVER, "A4", "A3"}};
    for (const auto& row : hosts) {
        // The session is closed before the sample is connected for another scope.
        session.reset();
        sample.Connect({row.scope});
        Open({"101"}, row.host);
        EXPECT_EQ(Get(0, PageSize), row.shown);
        for (const char* size : {"Letter", "A5"}) {
            // An application shows A3 as the size of the pages, and another choice sets the print
            // size to SameAsPageSize. A driver shows A4 and keeps printing on A3.
            Change({PageSize, size});
            EXPECT_EQ(Get(0, QZPrintSize), row.printSize) << size;
        }
        // With the first size chosen again, the print size is A3 in both, so the application has
        // to bring back a value that it had replaced.
        Change({PageSize, row.shown});
        EXPECT_EQ(Get(0, QZPrintSize), "A3") << "as it was";
    }
}

TEST_F(Rules, ASnapshotKnowsWhatTheyHaveWritten)
{
    Open({"101"});
    Set({{QZGradation, "True"}, {QZCorrection, "Manual"}});
    Set({{QZGradation, "False"}});
    // The snapshot is taken after the gradation is off, so the correction reset by the rules is
    // the one difference that it can find.
    const JobSnapshot before(Model());
    GetRules().FollowChange({QZGradation}, {});
    EXPECT_EQ(before.GetChanges(), Strings{QZCorrection});
    EXPECT_EQ(Get(0, QZCorrection), "False");
}

TEST_F(Rules, WhatManyChangesEntailConcernsOnlyTheJobsAndTheSettingsThatTheyLeftOpen)
{
    Open({"101", "101"});
    Set({{QZMailMaker, "True"},
         {QZEnvelopeEncloseSheet, "True"},
         {"*QZEnvelopeInsert1", "True"},
         {"*QZEnvelopeInsert2", "True"}});
    // The second job has no enclosed sheet from here on, so the common change below is none for
    // it.
    SetIn(1, {QZEnvelopeEncloseSheet, "False"});
    // Both keys named here count as changed deliberately, even the first insert, whose value is
    // not touched afterwards.
    const SettingRules::Memory before = GetRules().Remember({QZEnvelopeEncloseSheet, "*QZEnvelopeInsert1"});
    Set({{QZEnvelopeEncloseSheet, "False"}});
    // Only the first job loses its second insert. Its first insert was remembered and stays True,
    // and the second job keeps its second insert because nothing changed there.
    EXPECT_EQ(GetRules().FollowChangesSince(before), Strings{"*QZEnvelopeInsert2"});
    EXPECT_EQ(Get(0, "*QZEnvelopeInsert1"), "True");
    EXPECT_EQ(Get(0, "*QZEnvelopeInsert2"), "False");
    EXPECT_EQ(Get(1, "*QZEnvelopeInsert2"), "True");
}

TEST(NumberedKeywords, BelongToTheFamilyThatNamesTheirStation)
{
    const struct {
        const char *family, *key, *number;
    } cases[] = {
        {"*QZColorant#Area", "*QZColorant1Area", "1"},
        {"*QZColorant#Area", "*QZColorant12Area", "12"},
        {"*QZColorant#Area", "*QZColorantArea", "none"},
        {"*QZColorant#Area", "*QZColorant1Pass", "none"},
        {"*QZColorant#Area", "*QZColorantXArea", "none"},
        {"*QZDuplex", "*QZDuplex", ""},
        {"*QZDuplex", "*QZDuplex1", "none"},
    };
    // The '#' stands for one or more digits, and the rest of the keyword must match. "none" is
    // written for no match, whereas the empty number is a match for a family without '#'.
    for (const auto& row : cases)
        EXPECT_EQ(rules::FindNumber(row.family, row.key).value_or("none"), row.number) << row.key;
}
