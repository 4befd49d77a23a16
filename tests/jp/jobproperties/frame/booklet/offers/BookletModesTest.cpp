/*
 * Switches jobs between plain pages, gang-up and booklet, and checks what each mode brings back,
 * takes over or leaves alone. Every test opens sample jobs, which couples a fresh BookletModes to
 * the session, then alternates changes of settings with Select and compares the jobs before and
 * after. Most comparisons use a map of the whole job, mixed media included, so a side effect on
 * some other setting is noticed too. What a mode remembers lives in the BookletModes object and
 * ends with Forget or with the next Open.
 */
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/frame/booklet/offers/BookletModes.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/ui/controls/media/CatalogMedium.h"
#include "jp/jobproperties/ui/framework/RestoreJobs.h"
#include "tests/jp/jobproperties/jpmanager/rules/RulesTest.h"

using namespace Key;

namespace
{
class Modes : public Rules
{
protected:
    // Hides the Open of the base class, so that no test can forget the modes. They are made after
    // the jobs are open, as they work on the session, and replacing them drops all that the former
    // ones remembered.
    void Open(const std::vector<std::string>& jobs, JPUIScope scope = JP_SCOPE_APPLICATION)
    {
        Rules::Open(jobs, scope);
        modes.emplace(*session);
    }
    // Saves the jobs at each call, so it is more than a look at the settings. A failed save is
    // reported, but the value is still returned.
    String Outgoing(const String& key) const
    {
        EXPECT_TRUE(session->SaveJobs());
        return StrUtl::GetValue(sample.GetOutgoing(), key);
    }
    /// The whole job as it would go out now.
    std::map<String, String> GetJob(int job) const
    {
        std::map<String, String> all;
        Strings keys;
        Model().GetModelSettingControls(keys);
        for (const String& key : keys)
            all[key] = Get(job, key);
        KeyValues mixedMedia;
        Model().GetJobMixedMediaSettings(job, mixedMedia);
        // The same key can occur in several entries, so its position is added to the name.
        // Otherwise a later value would overwrite an earlier one. This also makes the map grow
        // with each entry, which some tests use to notice one too many.
        for (size_t i = 0; i < mixedMedia.size(); ++i)
            all[mixedMedia[i].key + std::to_string(i)] = mixedMedia[i].value;
        return all;
    }

    /// As from the catalog, with all that it brings.
    void PrintOn(const char* medium) const
    {
        // The change is enclosed by Begin and End, so that it counts as one choice by the user.
        // The choice is moved into End and cannot be used after that.
        TurnedSetting::Choice choice = session->GetTurnedSetting().Begin(QZPCMID);
        Strings keywords = CatalogMedium::GetKeywords(*session);
        keywords.push_back(QZPCMID);
        // The old values must be taken before the medium is set, because FollowChangesSince
        // compares with them. The medium itself is added to the keywords, or its own change would
        // be overlooked.
        const SettingRules::Memory before = GetRules().Remember(keywords);
        Set({{QZPCMID, medium}});
        session->PopulatePaperCatalog(medium, true);
        GetRules().FollowChangesSince(before);
        session->GetTurnedSetting().End(std::move(choice), true);
    }
    String GetPaper() const
    {
        // Gives one line to compare, in the order medium, size, type, weight and coat: "-1 A4
        // Plain Medium None" is plain A4 without a medium from the catalog.
        String paper = Get(0, QZPCMID);
        for (const wchar_t* key : {PageSize, QZMediaType, QZMediaWeight, QZMediaCoatType})
            paper += L" " + Get(0, key);
        return paper;
    }

    // Optional, because there is no session to work on before Open.
    std::optional<BookletModes> modes;
};
}  // namespace

TEST_F(Modes, ABookletIsFoundAsItWasLeft)
{
    Open({"101"});
    SetIn(0, {QZScale, "50"});
    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    EXPECT_EQ(Get(0, QZScale), "100") << "nobody would see that its pages are scaled";
    EXPECT_EQ(Get(0, QZRIPBooklet), "TwoUp");
    EXPECT_EQ(Get(0, QZBookCoverEnabled), "True");
    // From here on the booklet is changed by the user and no longer just looked at, so it has to
    // come back as a whole.
    Change({QZBookletCreep, "Thick"});
    Change({QZBookMarginFloatPoints, "1800"});
    Change({QZBookFrCover, "Both"});
    Model().SetCustomPageSizeSetting("720 1008");
    Change({PageSize, "CustomPageSize0"});
    const auto booklet = GetJob(0);
    EXPECT_EQ(Outgoing("RangeNum0"), "1");
    EXPECT_EQ(Outgoing("RangeProp0_0"), "ImposeMMCover:True");
    EXPECT_EQ(Get(0, QZMMInUse), "False");

    ASSERT_TRUE(modes->Select(LayoutMode::Normal));
    EXPECT_EQ(Get(0, QZRIPBooklet), "False");
    EXPECT_EQ(Get(0, QZBookletCreep), "False");
    EXPECT_EQ(Outgoing("RangeNum0"), "");

    // Both the size and the measures behind the custom size are changed among the pages. The
    // booklet must bring back its own 720 x 1008 all the same.
    Change({PageSize, "A3"});
    Model().SetCustomPageSizeSetting("500 600");

    ASSERT_TRUE(modes->Select(LayoutMode::Gangup));
    EXPECT_EQ(Get(0, QZRIPBooklet), "Speed");
    EXPECT_EQ(Get(0, QZBookletCreep), "False");
    EXPECT_EQ(Outgoing("RangeNum0"), "");

    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    EXPECT_EQ(GetJob(0), booklet);
    // Forget drops what was remembered so far, but leaving the booklet remembers it anew. Hence
    // the second Forget once the pages are shown, after which the booklet starts without its thick
    // creep.
    modes->Forget();
    ASSERT_TRUE(modes->Select(LayoutMode::Normal));
    Change({NumCopies, "3"});
    modes->Forget();
    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    EXPECT_EQ(Get(0, QZBookletCreep), "False");
}

TEST_F(Modes, WhoComesBackToABookKeepsTheSheetsThatFoldToItAndNoOthers)
{
    // There are two ways out of the book and back: by its type alone, or by the mode. The second
    // also changes the paper in between, and the A4 of the book must return regardless.
    for (const bool byType : {true, false}) {
        SCOPED_TRACE(byType);
        Open({"106"});
        const String type(Get(0, QZRIPBooklet));
        if (byType) {
            Change({QZRIPBooklet, "False"});
        } else {
            ASSERT_TRUE(modes->Select(LayoutMode::Normal));
            Change({PageSize, "Letter"});
        }
        QZMixedMediaInfo& mixedMedia = *Model().GetMixedMediaInfo();
        // A sheet of A3 folds to two pages of A4 and may stay in the book, while Legal does not
        // and must go. A negative result would mean that the entry was not added, and the test
        // would prove nothing.
        ASSERT_GE(mixedMedia.AddSetting(MM_PAGE_RANGE, {{PageSize, "A3"}}, L"5", false, 1), 0);
        ASSERT_GE(mixedMedia.AddSetting(MM_PAGE_RANGE, {{PageSize, "Legal"}}, L"6", false, 1), 0);
        if (byType)
            Change({QZRIPBooklet, type});
        else
            ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
        EXPECT_EQ(Get(0, PageSize), "A4");
        EXPECT_EQ(Outgoing("RangeProp0_0"), "PageSize:A3");
        EXPECT_EQ(Outgoing("RangeProp1_0"), "");
    }
}

TEST_F(Modes, ASheetIsFittedToTheBookOnlyWhenItsPagesAreThere)
{
    Open({"106"});
    const String type(Get(0, QZRIPBooklet));
    for (const KeyValue& choice :
         KeyValues{{QZRIPBooklet, "False"}, {PageSize, "SRA3"}, {PageSize, "Letter"}})
        Change(choice);
    // Tabloid folds to Letter, but not to the A4 the book had before. As the user has chosen
    // Letter for the pages, the book keeps that, and the sheet has to be judged by it.
    ASSERT_GE(Model().GetMixedMediaInfo()->AddSetting(MM_PAGE_RANGE, {{PageSize, "Tabloid"}}, L"5", false, 1),
              0);
    Change({QZRIPBooklet, type});
    EXPECT_EQ(Get(0, PageSize), "Letter");
    EXPECT_EQ(Outgoing("RangeProp0_0"), "PageSize:Tabloid");
}

TEST_F(Modes, WhatABookletDoesNotTakeEndsInItAndIsThereAgainAfterwards)
{
    const auto getEntries = [this] {
        // Taken on its own, because the entries of the booklet and those of the pages are compared
        // separately.
        KeyValues entries;
        Model().GetJobMixedMediaSettings(0, entries);
        return entries;
    };
    for (const char* job : {"105", "106"}) {
        SCOPED_TRACE(job);
        Open({job});
        const KeyValues ofBooklet = getEntries();
        ASSERT_TRUE(modes->Select(LayoutMode::Normal));
        Change({QZScale, "50"});
        ASSERT_GE(
            Model().GetMixedMediaInfo()->AddSetting(MM_FRONT_COVER, {{QZMediaColor, "Pink"}}, L"1", true, 1),
            0);
        const KeyValues ofPages = getEntries();
        // Twice, so that a state which survives only the first change of mode is found out. Each
        // time the scale and the entries have to change together: 100 with those of the booklet,
        // 50 with those of the pages.
        for (int look = 0; look < 2; ++look) {
            ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
            EXPECT_EQ(Get(0, QZScale), "100");
            EXPECT_EQ(getEntries(), ofBooklet);
            ASSERT_TRUE(modes->Select(LayoutMode::Normal));
            EXPECT_EQ(Get(0, QZScale), "50");
            EXPECT_EQ(getEntries(), ofPages);
        }
    }
}

TEST_F(Modes, ABoundBookComesBackWithoutWhatNoBinderTakes)
{
    Open({"106"});
    const auto book = GetJob(0);
    // Perfect is a type in which A3 and a saddle crease can be chosen. Going back to the first
    // type by the setting alone has to give the crease and the paper that the book had.
    Change({QZRIPBooklet, "Perfect"});
    Change({PageSize, "A3"});
    Change({QZCrease, "Saddle"});
    Change({QZRIPBooklet, book.at(QZRIPBooklet)});
    for (const wchar_t* key : {QZCrease, PageSize})
        EXPECT_EQ(Get(0, key), book.at(key));
}

TEST_F(Modes, ABookletThatAConflictHasEndedStaysSoWhenAnEarlierChoiceIsTakenBack)
{
    Open({"105"});
    // With a master, the user can make no booklets.
    Change({QZUseMaster, "formU3"});
    // Kept as a copy, to be put back once the booklet has ended.
    const String medium(Get(0, QZMediaType));
    Change({QZMediaType, "Recycled"});
    Change({QZRIPBooklet, "False"});
    const auto pages = GetJob(0);
    // Taking back the medium returns to an earlier state of the job, in which there still was a
    // booklet. It must not come back with it.
    Change({QZMediaType, medium});
    EXPECT_EQ(GetJob(0).at(QZRIPBooklet), "False");
    // The number of settings is enough here: an entry for a cover would add keys of its own to the
    // map.
    EXPECT_EQ(GetJob(0).size(), pages.size()) << "the cover of the booklet has come back";
}

TEST_F(Modes, ABookletHasItsMediumBackWithAllThatBelongsToIt)
{
    Open({"101"});
    const auto printOn = [&](const char* medium, const char* type, const char* weight) {
        Set({{QZPCMID, medium}, {QZMediaType, type}, {QZMediaWeight, weight}});
    };
    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    printOn("12", "Gloss", "Heavy");
    // The medium was set directly, so the modes are told to take note of it before the booklet is
    // left.
    modes->Remember();
    ASSERT_TRUE(modes->Select(LayoutMode::Normal));
    printOn("11", "Plain", "Medium");
    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    EXPECT_EQ(Get(0, QZPCMID) + " " + Get(0, QZMediaType) + " " + Get(0, QZMediaWeight), "12 Gloss Heavy");
}

TEST_F(Modes, ABookletWithoutAMediumComesBackWithNothingOfThatOfThePages)
{
    Open({"101"});
    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    Change({QZBookletCreep, "Thick"});
    const auto booklet = GetJob(0);
    ASSERT_TRUE(modes->Select(LayoutMode::Normal));
    // The type and the weight came with medium 22 here, so the booklet, which has no medium, takes
    // none of the three.
    Set({{QZPCMID, "22"}, {QZMediaType, "Gloss"}, {QZMediaWeight, "Heavy"}});
    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    EXPECT_EQ(GetJob(0), booklet);

    Open({"101"});
    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    ASSERT_TRUE(modes->Select(LayoutMode::Normal));
    // Here the type is chosen by itself, without a medium. It belongs to the job and therefore
    // follows into the booklet.
    Change({QZMediaType, "Gloss"});
    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    EXPECT_EQ(Get(0, QZMediaType), "Gloss") << "chosen for the job, in whichever mode";
}

TEST_F(Modes, AModeThatWasOnlyLookedAtTakesWhatIsChosenAfterwards)
{
    // The mode is entered and left without a change. It then has nothing of its own to defend
    // against the TopTop and A3 chosen later, unlike in ABookletIsFoundAsItWasLeft.
    for (const LayoutMode mode : {LayoutMode::Booklet, LayoutMode::Gangup}) {
        Open({"101"});
        modes.emplace(*session);
        ASSERT_TRUE(modes->Select(mode));
        ASSERT_TRUE(modes->Select(LayoutMode::Normal));
        Change({QZDuplex, "TopTop"});
        Change({PageSize, "A3"});
        ASSERT_TRUE(modes->Select(mode));
        EXPECT_EQ(Get(0, QZDuplex) + " " + Get(0, PageSize), "TopTop A3");
    }
}

TEST_F(Modes, NoPaperStaysOfAMediumThatIsTakenOff)
{
    // Each of these makes a step that runs only later, in the loop below. The inner lambda
    // therefore copies its argument, as the parameter is gone by then.
    const auto enter = [this](LayoutMode mode) { return [=] { ASSERT_TRUE(modes->Select(mode)); }; };
    const auto printOn = [this](const char* medium) { return [=] { PrintOn(medium); }; };
    const auto resize = [this](const char* size) { return [=] { Change({PageSize, size}); }; };
    const auto normal = enter(LayoutMode::Normal);
    const auto gangup = enter(LayoutMode::Gangup);
    const auto booklet = enter(LayoutMode::Booklet);
    // The preset takes the medium off with -1 and names a plain paper of its own.
    const auto plainPreset = [this] {
        Model().CreateJobTemplate(L"Plain",
                                  {KeyValue(QZPCMID, L"-1"), KeyValue(QZMediaType, L"Plain"),
                                   KeyValue(QZMediaWeight, L"Medium"), KeyValue(QZMediaCoatType, L"None")},
                                  {}, TMPLT_LOCAL);
        ASSERT_EQ(session->ApplyJobTemplate(L"Plain", TMPLT_LOCAL), kOk);
    };
    // Each row is a way to lose a medium, followed by the paper that must be left. In the fourth,
    // medium 11 does not come in Tabloid: the booklet in A4 is resized and must end with "-1
    // Tabloid Plain Medium None", with neither the number nor the kind of paper of medium 11.
    const struct {
        const char* what;
        const char* job;
        std::vector<std::function<void()>> acts;
        const char* paper;
    } ways[] = {
        {"no binder takes it", "106", {gangup, printOn("21"), booklet}, "-1 A4 Plain Medium None"},
        {"nor after a look at another mode",
         "106",
         {gangup, normal, printOn("21"), gangup, booklet},
         "-1 A4 Plain Medium None"},
        {"a preset did that, and its name alone is chosen again",
         "101",
         {printOn("22"), plainPreset,
          [this] {
              Change({QZPCMID, "22"});
          }},
         "22 A4 Plain Medium None"},
        {"it does not come in the size that is chosen again",
         "101",
         {printOn("11"), resize("Tabloid"), resize("A4"), booklet, resize("Tabloid")},
         "-1 Tabloid Plain Medium None"},
        {"the pages had its size before",
         "102",
         {printOn("11"), resize("A3"), printOn("12"), resize("A4")},
         "-1 A4 Plain Medium None"},
    };
    for (const auto& way : ways) {
        SCOPED_TRACE(way.what);
        Open({way.job});
        for (const auto& act : way.acts) {
            // The modes take note after each step, so the medium has been remembered before it is
            // taken off. That is what might bring it back by mistake.
            act();
            modes->Remember();
        }
        EXPECT_EQ(GetPaper(), String(way.paper));
    }
}

TEST_F(Modes, ARefusedModeLeavesTheWholeJob)
{
    Open({"102", "101"});
    // The second job gets settings of its own, to show whether it was touched before the first one
    // refused.
    SetIn(1, {QZBookletCreep, "Thick"});
    SetIn(1, {QZCrease, "Saddle"});
    const auto first = GetJob(0);
    const auto second = GetJob(1);
    // The staples of one job stand against it, and nobody solves that.
    ASSERT_FALSE(modes->Select(LayoutMode::Booklet));
    // One job that cannot follow holds back all of them, and the mode stays what it was.
    EXPECT_EQ(GetJob(0), first);
    EXPECT_EQ(GetJob(1), second);
    EXPECT_EQ(modes->GetMode(), LayoutMode::Normal);
}

TEST_F(Modes, EachJobHasABookletOfItsOwn)
{
    Open({"101", "101"});
    // The same job is open twice, so any difference between the two booklets comes from what is
    // set here.
    SetIn(1, {QZDuplex, "TopTop"});
    SetIn(1, {PageSize, "A3"});
    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    EXPECT_EQ(Get(0, PageSize) + " " + Get(0, QZDuplex), "A4 False");
    EXPECT_EQ(Get(1, PageSize) + " " + Get(1, QZDuplex), "A3 TopTop");
    SetIn(1, {QZBookletCreep, "Thick"});
    // Taken with the thick creep in the second job only, which must neither spread to the first
    // nor get lost on the way through the pages.
    const auto first = GetJob(0);
    const auto second = GetJob(1);
    ASSERT_TRUE(modes->Select(LayoutMode::Normal));
    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    EXPECT_EQ(GetJob(0), first);
    EXPECT_EQ(GetJob(1), second);
}

TEST_F(Modes, WhoIsInAModeAlreadyKeepsAllWhenOthersEnterIt)
{
    sample.Patch("jobs.json", R"({"105": {"attributes": {"QZPCMID": "12"}},
                                  "111": {"attributes": {"QZCrease": "Saddle"}}})");
    // The first job of each row is in the mode already and must not change in any setting. The
    // second one enters it and gets the type named at the end.
    const std::tuple<const char*, const char*, LayoutMode, const char*> rows[] = {
        {"105", "101", LayoutMode::Booklet, "TwoUp"}, {"111", "105", LayoutMode::Normal, "False"}};
    for (const auto& [present, other, mode, type] : rows) {
        SCOPED_TRACE(present);
        Open({present, other});
        const auto before = GetJob(0);
        ASSERT_TRUE(modes->Select(mode));
        EXPECT_EQ(GetJob(0), before);
        EXPECT_EQ(Get(1, QZRIPBooklet), type);
        // The new job gets a cover exactly when the mode is the booklet.
        EXPECT_EQ(Get(1, QZBookCoverEnabled) == kTrue, mode == LayoutMode::Booklet);
    }

    // Bound at another edge, it only gets the common type.
    Open({"105", "101"});
    // The edge is the only thing in the way of a common type, so TwoUpRight becomes TwoUp while
    // the creep, the margin and the tray remain.
    SetIn(0, {QZRIPBooklet, "TwoUpRight"});
    const auto before = GetJob(0);
    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    EXPECT_EQ(Get(0, QZRIPBooklet), "TwoUp");
    for (const wchar_t* key : {QZBookletCreep, QZBookletReduce, QZBookMarginFloatPoints, QZBookCoverTray})
        EXPECT_EQ(Get(0, key), before.at(key));
}

TEST_F(Modes, DuplexJobsStaySoWhateverTheirPrintersCallIt)
{
    Open({"105", "109"});
    ASSERT_TRUE(modes->Select(LayoutMode::Normal));
    SetIn(0, {QZDuplex, "TopTop"});
    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    // The two printers have different names for printing on both sides, so the value of one job
    // must not be copied to the other.
    EXPECT_EQ(Get(0, QZDuplex) + " " + Get(1, QZDuplex), "TopTop LongEdge");
}

TEST_F(Modes, ThePaperOfThePagesBecomesThatOfTheCover)
{
    Open({"101"});
    // Set before the booklet exists. It must then show both as the medium of the cover and in the
    // entry that the cover has among the mixed media.
    Set({{QZPCMID, "12"}});
    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    EXPECT_EQ(Get(0, QZCoverSizePCMID), "12");
    KeyValues mixedMedia;
    Model().GetJobMixedMediaSettings(0, mixedMedia);
    EXPECT_EQ(StrUtl::GetValue(mixedMedia, QZPCMID), "12");
}

TEST_F(Modes, TheCoversOfADocumentComeBackAfterItWasABooklet)
{
    const auto getEntries = [this] {
        KeyValues entries;
        Model().GetJobMixedMediaSettings(0, entries);
        return entries;
    };
    Open({"101"});
    QZMixedMediaSettings& settings = *Model().GetMixedMediaInfo()->m_settings;
    KeyValues cover;
    // Starts from the initial settings of a front cover, so that only the color is set apart.
    // UpdateMixedMediaInUse comes last, when the entry is there to be counted.
    settings.GetInitSettings(MM_FRONT_COVER, cover);
    StrUtl::SetValue(cover, {QZMediaColor, "Pink"});
    Model().GetMixedMediaInfo()->SetFrontCoverSetting(cover);
    settings.UpdateFrontCoverSetting(true, kSelectedJobs);
    Model().UpdateMixedMediaInUse();
    const KeyValues before = getEntries();

    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    ASSERT_TRUE(modes->Select(LayoutMode::Normal));
    EXPECT_EQ(getEntries(), before);
    // The flag has to return with the entries, since the booklet works with it switched off.
    EXPECT_EQ(Get(0, QZMMInUse), "True");
}

TEST_F(Modes, ACoverThatAConflictHasTakenComesBackWithTheBooklet)
{
    Open({"105"});
    Change({QZBookletCreep, "Thick"});
    // Stands in for the conflict. The cover returns with the booklet, but the creep that the user
    // chose before must not be reset along with it.
    Change({QZBookCoverEnabled, "False"});
    ASSERT_TRUE(modes->Select(LayoutMode::Normal));
    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    EXPECT_EQ(Get(0, QZBookCoverEnabled) + " " + Get(0, QZBookFrCover), "True AnySide");
    EXPECT_EQ(Get(0, QZBookletCreep), "Thick");
}

TEST_F(Modes, CancelOfADialogGivesBackTheWholeJob)
{
    Open({"105"});
    // An unusual scale for a booklet: entering the mode would set it to 100, so restoring must
    // give back the values as they were and not enter the mode again.
    SetIn(0, {QZScale, "50"});
    const auto before = GetJob(0);
    const JobSnapshot backup(Model());
    Change({QZRIPBooklet, "NestSaddleR"});
    Change({QZBookCoverTray, "Tray2"});
    Change({PageSize, "A3"});
    // Makes sure that the job really has changed, or the restore would have nothing to do.
    ASSERT_NE(GetJob(0), before);
    RestoreJobs(*session, backup);
    EXPECT_EQ(GetJob(0), before);
}

TEST_F(Modes, ALookAtABoundBookLeavesThePaper)
{
    Open({"111"});
    // The book needs A4, while the pages are in A3. The smaller paper belongs to the book only and
    // must not remain after either look.
    for (int look = 0; look < 2; ++look) {
        ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
        Change({QZRIPBooklet, "WrapCoverBookL"});
        EXPECT_EQ(Get(0, PageSize), "A4") << "no binder takes pages in A3";
        ASSERT_TRUE(modes->Select(LayoutMode::Normal));
        EXPECT_EQ(Get(0, PageSize), "A3");
    }
}

TEST_F(Modes, EachLookLeavesWhatTheUserHasChosen)
{
    Open({"101"});
    Change({QZCrease, "Saddle"});
    // With two values in turn, the second must not be replaced by what was remembered during the
    // first.
    for (const char* duplex : {"TopTop", "TopBottom"}) {
        Change({QZDuplex, duplex});
        for (const LayoutMode mode : {LayoutMode::Booklet, LayoutMode::Gangup}) {
            ASSERT_TRUE(modes->Select(mode));
            ASSERT_TRUE(modes->Select(LayoutMode::Normal));
            EXPECT_EQ(Get(0, QZDuplex), duplex);
            EXPECT_EQ(Get(0, QZCrease), "Saddle");
        }
    }
}

TEST_F(Modes, ALockedBookletStaysOne)
{
    Open({"105"});
    EXPECT_TRUE(modes->Allows(LayoutMode::Normal));
    // Locked after the job was opened, so Allows has to look at the locks at each call. Leaving
    // the booklet would change the locked setting; staying in it changes nothing.
    sample.GetServer().GetJobs()[0]->m_szLocks = {QZRIPBooklet};
    EXPECT_FALSE(modes->Allows(LayoutMode::Normal));
    EXPECT_TRUE(modes->Allows(LayoutMode::Booklet));
}

TEST_F(Modes, AnImposedJobIsNoBookletWhereItsImpositionCannotBeTakenOff)
{
    // Job 110 is the imposed one. A single job that cannot follow is enough to withhold the mode
    // from both.
    Open({"110", "101"});
    EXPECT_FALSE(modes->Allows(LayoutMode::Booklet));
    EXPECT_TRUE(modes->Allows(LayoutMode::Normal));
}

TEST_F(Modes, ACustomizedDriverWithoutMediaOffersNoNewBooklets)
{
    Open({"101"}, JP_SCOPE_CUSTOMIZATION);
    EXPECT_TRUE(modes->Allows(LayoutMode::Booklet));
    // Without the control for media, no mode can be entered other than the present one.
    Model().SetControlShowHide(QZPCMID, false);
    EXPECT_TRUE(modes->Allows(LayoutMode::Normal));
    EXPECT_FALSE(modes->Allows(LayoutMode::Booklet));
    EXPECT_FALSE(modes->Allows(LayoutMode::Gangup));
    // Once the driver has a booklet, that is its present mode, so the same question gets the other
    // answer.
    Change({QZRIPBooklet, "TwoUp"});
    EXPECT_TRUE(modes->Allows(LayoutMode::Booklet));
}

TEST_F(Modes, SeveralBookletsComeBackEachAsItsOwnKind)
{
    Open({"105", "106"});
    // Remembers both jobs, whose booklets are of different kinds. An empty list of changes at the
    // end means that neither took over the type of the other.
    const JobSnapshot before(Model());
    ASSERT_TRUE(modes->Select(LayoutMode::Normal));
    EXPECT_EQ(Get(1, QZRIPBooklet), "False");
    ASSERT_TRUE(modes->Select(LayoutMode::Booklet));
    EXPECT_EQ(before.GetChanges(), Strings());
}

TEST_F(Modes, OfSeveralBookletsOnlyWhatTheUserChangesChanges)
{
    Open({"105", "105"});
    SetIn(1, {PageSize, "A4"});
    SetIn(1, {QZBookCoverTray, "Tray2"});
    // Copies, in which the one expected change is entered by hand. Comparing the whole jobs with
    // them shows that the paper and the tray of the second were not levelled with those of the
    // first.
    auto first = GetJob(0);
    auto second = GetJob(1);
    Change({QZBookletCreep, "Thick"});
    first[QZBookletCreep] = second[QZBookletCreep] = "Thick";
    EXPECT_EQ(GetJob(0), first);
    EXPECT_EQ(GetJob(1), second);
}
