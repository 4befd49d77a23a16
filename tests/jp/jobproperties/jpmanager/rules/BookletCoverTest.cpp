/*
 * Checks that a booklet's cover stays consistent in the two places that hold it: the job's own
 * settings, read with Get, and a front or back cover entry among the mixed media, read with
 * GetEntry. A test prepares sample files if it needs to, opens jobs from them, puts a starting
 * state with Set or SetIn, makes the change in question with Change, EditEntry or ChangeOtherwise,
 * and compares both places. The order matters, since the rules judge a change by what stood before
 * it. BookletCover is asked for what the booklet offers, and two further fixtures repeat the idea
 * on a catalog of families and on covers without entries.
 */
#include "RulesTest.h"
#include "jp/core/Lists.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/BookletCover.h"
#include "tests/ThickCard.h"

#include <gmock/gmock.h>

using namespace Key;
using testing::ElementsAre;

namespace
{
class Covers : public Rules
{
protected:
    explicit Covers(const std::string& address = "sample") : Rules(address) {}

    /// The kinds of the entries, with the keywords of the cover's; finishing subsets do not count.
    std::vector<enumMMSettingType> GetEntries(int job = 0) const
    {
        // Kinds keep the order of m_entries and are not made unique, so a comparison with
        // ElementsAre also proves that there is no second cover and no leftover page range.
        std::vector<enumMMSettingType> kinds;
        for (const QZMMSetting& entry : Data(job).m_entries)
            if (entry.m_kind != MM_FINISHING_SUBSET) kinds.push_back(entry.m_kind);
        return kinds;
    }
    String GetEntry(const String& key, int job = 0) const
    {
        // The result of GetBMCoverSetting is not looked at, so this does not tell whether the job
        // has a cover at all. Use GetEntries for that question.
        enumMMSettingType kind{};
        KeyValues cover;
        Model().GetMixedMediaInfo()->GetBMCoverSetting(kind, cover, job);
        return StrUtl::GetValue(cover, key);
    }
    /// As in its dialog.
    void EditEntry(const KeyValues& properties) const
    {
        QZMixedMediaInfo& mixedMedia = *Model().GetMixedMediaInfo();
        enumMMSettingType kind{};
        KeyValues cover;
        // A fatal assertion needs a function that returns void, and it leaves only this helper:
        // the calling test goes on.
        ASSERT_TRUE(mixedMedia.GetBMCoverSetting(kind, cover, kSelectedJobs));
        // The edit is laid over the present cover, so properties that are not named keep their
        // values, as when only PageSize is given.
        StrUtl::SetValues(properties, cover);
        // A booklet has its cover as either a back or a front entry. The kind just read picks the
        // matching pair of calls, and the properties must be set before the update takes them to
        // the selected jobs.
        if (kind == MM_BACK_COVER) {
            mixedMedia.SetBackCoverSetting(cover);
            mixedMedia.m_settings->UpdateBackCoverSetting(true, kSelectedJobs);
        } else {
            mixedMedia.SetFrontCoverSetting(cover);
            mixedMedia.m_settings->UpdateFrontCoverSetting(true, kSelectedJobs);
        }
        // An edit of the entry changes no booklet setting by itself. Naming QZMMInUse as the
        // changed key makes the rules look at the entries and carry size, tray and medium over to
        // the job.
        GetRules().FollowChange({QZMMInUse}, {});
    }
    void AddPages(const String& range) const
    {
        KeyValues properties;
        // The initial properties of a page range are the base, so the new entry names no paper of
        // its own choice. AddSetting answers with a negative number on failure.
        Model().GetMixedMediaInfo()->m_settings->GetInitSettings(MM_PAGE_RANGE, properties);
        ASSERT_GE(Model().GetMixedMediaInfo()->AddSetting(MM_PAGE_RANGE, properties, range, false, 1), 0);
        // Without this the job's QZMMInUse would not yet tell of the new entry.
        Model().UpdateMixedMediaInUse();
    }
    /// It would cut a cover that is larger than the pages, and leave a smaller one.
    void RemoveSlitter()
    {
        std::string devices = sample.Read("devices.json");
        const std::string slitter = R"("QZSlitOpt": "Slit")";
        // Guards the replacement below: if the sample no longer had this text, the test would run
        // with the slitter still there and prove nothing. Only the first occurrence is replaced.
        // Call this before Open, as the tests here do.
        ASSERT_NE(devices.find(slitter), devices.npos);
        sample.Write("devices.json",
                     devices.replace(devices.find(slitter), slitter.size(), R"("QZSlitOpt": "False")"));
    }
    /// As a host or a preset does.
    void ChangeOtherwise(const KeyValue& setting) const
    {
        // The old value must be remembered before Set writes the new one, or there would be no
        // difference for FollowChangesSince to find.
        const SettingRules::Memory before = GetRules().Remember({setting.key});
        Set({setting});
        GetRules().FollowChangesSince(before);
    }
    BookletCover GetCover(int job = kSelectedJobs) const { return BookletCover(*session, job); }

private:
    const MMSettingData& Data(int job) const
    {
        // The pointer is used without a check, so the job must be one of those that were opened.
        return *Model().GetMixedMediaInfo()->m_settings->GetSettingData(job);
    }
};

/// The paper catalog has families of media, each in several sizes.
class FamilyCovers : public Covers
{
protected:
    FamilyCovers() : Covers("sample-families") {}
};

/// The booklet maker of version 3.1, whose covers are no entries.
class OlderCovers : public Rules
{
protected:
    OlderCovers() : Rules("sample-studio") {}
};
}  // namespace

TEST_F(Covers, EachTypeOfBookletBeginsWithItsOwn)
{
    const struct {
        const wchar_t* type;
        const wchar_t* cover;
        // The entries expected beside the three settings: a wrapped cover is a back cover entry,
        // that of TwoUp a front cover entry, and a type without a cover has an empty list.
        std::vector<enumMMSettingType> entries;
    } cases[] = {
        {L"TwoUp", L"True AnySide AnySide", {MM_FRONT_COVER}},
        {L"WrapCoverBookT", L"True Side1 Side2", {MM_BACK_COVER}},
        {L"NestSaddleR", L"False None None", {}},
        {L"TwoUpRight", L"True AnySide AnySide", {MM_FRONT_COVER}},
        {L"PerfectTop", L"False None None", {}},
        {L"WrapCoverBookL", L"True Side1 Side2", {MM_BACK_COVER}},
    };
    Open({"101"});
    for (const auto& row : cases) {
        // The job is not opened again between rows, so each type also has to clear away what the
        // one before it left. From TwoUp to WrapCoverBookT, for example, the front cover entry
        // must give way to a back cover entry.
        Change({QZRIPBooklet, row.type});
        EXPECT_EQ(Get(0, QZBookCoverEnabled) + " " + Get(0, QZBookFrCover) + " " + Get(0, QZBookBkCover),
                  row.cover)
            << row.type;
        EXPECT_EQ(GetEntries(), row.entries) << row.type;
        // A cover alone does not count as mixed media in use; that takes another entry, such as a
        // page range.
        EXPECT_EQ(Get(0, QZMMInUse), "False") << row.type;
        EXPECT_EQ(GetCover().IsDefined(), !row.entries.empty()) << row.type;
    }
    Change({QZRIPBooklet, "Speed"});
    EXPECT_THAT(GetEntries(), ElementsAre());
}

TEST_F(Covers, BooksThatAreBoundAtDifferentEdgesAllHaveOne)
{
    Open({"101", "106"});
    Change({QZRIPBooklet, "WrapCoverBookL"});
    // Only the second job changes, so the selection now holds a left and a right edge. The answers
    // for the selection stay true because both jobs are wrapped; one PerfectRight among them is
    // enough to make IsWrapped false.
    SetIn(1, {QZRIPBooklet, "WrapCoverBookR"});
    EXPECT_TRUE(GetCover().IsDefined());
    EXPECT_TRUE(GetCover().IsWrapped());
    SetIn(1, {QZRIPBooklet, "PerfectRight"});
    EXPECT_FALSE(GetCover().IsWrapped());
}

TEST_F(Covers, MixedMediaGoWithTheKindOfBookletButNotWithTheEdge)
{
    Open({"106"});
    EXPECT_EQ(GetCover().GetMedium(), "32");
    AddPages("3-5");
    // From one wrapped type to another only the edge differs, so the range 3-5 and medium 32 both
    // survive.
    Change({QZRIPBooklet, "WrapCoverBookR"});
    EXPECT_THAT(GetEntries(), testing::UnorderedElementsAre(MM_BACK_COVER, MM_PAGE_RANGE));
    EXPECT_EQ(GetEntry(QZPCMID), "32");
    EXPECT_EQ(Get(0, QZMMInUse), "True");

    Set({{QZBookCoverInType, "MultiPageNoSpine"}, {QZBookCoverTray, "Tray1"}, {QZOutputBin, "Tray1"}});
    // Perfect is another kind of booklet and has no cover, so both entries go. The range added
    // afterwards survives PerfectRight, where only the edge differs, and goes with NestSaddleL,
    // which is another kind again.
    Change({QZRIPBooklet, "Perfect"});
    EXPECT_THAT(GetEntries(), ElementsAre());
    EXPECT_EQ(Get(0, QZMMInUse), "False");
    AddPages("3-5");
    Change({QZRIPBooklet, "PerfectRight"});
    EXPECT_THAT(GetEntries(), ElementsAre(MM_PAGE_RANGE));
    Change({QZRIPBooklet, "NestSaddleL"});
    EXPECT_THAT(GetEntries(), ElementsAre());
}

TEST_F(Covers, APrePrintedOneHasNoPrintedSides)
{
    Open({"101"});
    Change({QZRIPBooklet, "TwoUp"});
    EXPECT_TRUE(GetRules().Allows(QZBookFrCover));
    Change({QZBookCoverInType, kPrePrinted});
    EXPECT_EQ(Get(0, QZBookFrCover) + Get(0, QZBookBkCover), "NoneNone");
    EXPECT_FALSE(GetRules().Allows(QZBookFrCover));
    EXPECT_FALSE(GetRules().Allows(QZBookBkCover));
    // The setting reads None while the cover is pre-printed, yet GetSide still answers with the
    // side that would be printed. The same AnySide returns to both settings when the cover is
    // printed again.
    EXPECT_EQ(GetCover().GetSide(QZBookFrCover), "AnySide");
    Change({QZBookCoverInType, "MultiPageNoSpine"});
    EXPECT_EQ(Get(0, QZBookFrCover) + Get(0, QZBookBkCover), "AnySideAnySide");
    EXPECT_TRUE(GetRules().Allows(QZBookBkCover));
}

TEST_F(Covers, OneThatWasSavedPrePrintedIsNoBlankSheetWhenItIsPrintedAgain)
{
    // The job has to carry the value both as its own attribute and as a property of its cover
    // entry, and before Open, so that the state comes from a saved job and not from a change that
    // the rules have seen.
    sample.Patch("jobs.json", R"({"105": {"attributes": {"QZBookCoverInType": "PrePrinted",
        "RangeProp0_5": "QZBookCoverInType:PrePrinted"}}})");
    Open({"105"});
    EXPECT_EQ(GetEntry(QZBookCoverInType), kPrePrinted);
    Change({QZBookCoverInType, "MultiPageNoSpine"});
    EXPECT_EQ(GetEntry(QZBookCoverInType) + GetEntry(QZMMCover), "PrintBoth");
    EXPECT_EQ(GetEntry(QZMediaType), "Gloss");
}

TEST_F(Covers, NoOtherEntryIsSavedAsAPrePrintedCover)
{
    Open({"105"});
    // A second entry beside the cover, which could wrongly take over the cover's property when the
    // job is saved.
    AddPages("5");
    Change({QZBookCoverInType, kPrePrinted});
    JobManager& jobs = session->GetJobManager();
    ASSERT_TRUE(jobs.SaveJob(0, true));
    Strings entries;
    for (const KeyValue& setting : jobs.GetJob(0)->GetOutgoingSettings())
        if (setting.value == L"QZBookCoverInType:PrePrinted") entries.push_back(setting.key.BeforeFirst('_'));
    EXPECT_THAT(entries, ElementsAre("RangeProp0"));
}

TEST_F(Covers, ASpineThatIsLeftToTheBinderHasNoWidth)
{
    const KeyValue ways[] = {{QZBookAutoSpine, "True"}, {QZRIPBooklet, "Perfect"}};
    for (const KeyValue& way : ways) {
        // Opened anew for each way, because the first one leaves a width of 0 and the second must
        // also start from 26500.
        Open({"106"});
        EXPECT_EQ(Get(0, QZBookAutoSpine) + " " + Get(0, QZBookSpineFloatPoints), "False 26500");
        Change(way);
        EXPECT_EQ(Get(0, QZBookAutoSpine) + " " + Get(0, QZBookSpineFloatPoints), "True 0") << way.key;
    }
}

TEST_F(Covers, TheEntryFollowsTheMediumUntilThePagesOutgrowIt)
{
    // With a slitter a medium smaller than the pages would be kept, and the medium could not be
    // outgrown below.
    RemoveSlitter();
    Open({"101"});
    Change({QZRIPBooklet, "TwoUp"});
    EXPECT_EQ(GetEntry(PageSize) + " " + GetEntry(QZPCMID), "A4 -1");
    Change({QZBookCoverTray, "Tray2"});
    EXPECT_EQ(GetEntry(QZBookCoverTray), "Tray2");

    // Medium 12 is an A3 sheet, so the entry takes that size while the pages are still A4. The
    // tray chosen before is not touched.
    Change({QZCoverSizePCMID, "12"});
    EXPECT_EQ(GetEntry(PageSize) + " " + GetEntry(QZPCMID), "A3 12");
    EXPECT_EQ(GetEntry(QZBookCoverTray), "Tray2");
    // Pages of 12x18 no longer fit on A3, so the medium is given up in the entry and in the job
    // alike, and the cover takes the size of the pages.
    Change({PageSize, "12x18"});
    EXPECT_EQ(GetEntry(PageSize) + " " + GetEntry(QZPCMID), "12x18 -1");
    EXPECT_EQ(Get(0, QZCoverSizePCMID), "-1");

    // The lengths must be there before CustomPageSize0 is chosen, since that name alone does not
    // say how large the page is.
    Model().SetCustomPageSizeSetting(L"700.00 900.00");
    Change({PageSize, "CustomPageSize0"});
    EXPECT_EQ(GetEntry(CustomPageSize), "700.00 900.00");
    Change({QZCoverSizePCMID, "12"});
    // A medium with a named size ends the custom one: the entry's CustomPageSize falls back to
    // False, so that it does not hold two sizes at once.
    EXPECT_EQ(GetEntry(PageSize) + " " + GetEntry(CustomPageSize), "A3 False");
}

TEST_F(Covers, OnlyOneThatWasMeantToBeSmallerStaysSoForTheSlitter)
{
    Open({"101"});
    Change({QZRIPBooklet, "TwoUp"});
    // Without a medium nobody asked for a smaller cover, so it grows with the pages even though
    // there is a slitter.
    for (const char* size : {"A3", "12x18"}) {
        Change({PageSize, size});
        EXPECT_EQ(GetEntry(PageSize), size);
    }
    Change({QZCoverSizePCMID, "12"});
    EXPECT_EQ(GetEntry(PageSize), "A3") << "its medium";
    // Here the medium was chosen, and the slitter can cut the pages down to it, so A3 and 12 stay.
    // Without the slitter the medium would be lost, as in the test above.
    Change({PageSize, "SRA3"});
    EXPECT_EQ(GetEntry(PageSize) + " " + GetEntry(QZPCMID), "A3 12");
}

TEST_F(Covers, WhatCameWithThePagesGoesWithThem)
{
    const auto getPaper = [this] { return GetEntry(PageSize) + " " + GetEntry(QZPCMID); };
    for (const JPUIScope scope : {JP_SCOPE_APPLICATION, JP_SCOPE_DRIVER}) {
        Open({"105"}, scope);
        // The cover had the size of the pages and shrinks with them. The edit to A3 below makes
        // its size a choice of its own, which the change to Letter must leave alone.
        Change({PageSize, "A4"});
        EXPECT_EQ(getPaper() + " " + GetEntry(QZMediaType), "A4 -1 Gloss") << scope;
        EditEntry({{PageSize, "A3"}});
        Change({PageSize, "Letter"});
        EXPECT_EQ(getPaper(), "A3 -1") << "the user wants it larger";
    }

    Open({"101"});
    Change({QZPCMID, "22"});
    Change({QZRIPBooklet, "TwoUp"});
    // Medium 22 is also that of the pages, and it comes from a host, not from the user's dialog.
    // It therefore counts as the pages' paper and follows them to 11.
    ChangeOtherwise({QZCoverSizePCMID, "22"});
    Change({QZPCMID, "11"});
    EXPECT_EQ(getPaper(), "A4 11");
    Change({PageSize, "A3"});
    EXPECT_EQ(getPaper() + " " + GetEntry(QZMediaType), "A3 -1 *");

    Change({QZPCMID, "22"});
    // The same value as before, but through the dialog. What decides is not whether cover and
    // pages have equal paper but how the cover got it: now 22 stays when the pages go to 11.
    EditEntry({{QZPCMID, "22"}, {PageSize, "A4"}});
    Change({QZPCMID, "11"});
    EXPECT_EQ(getPaper(), "A4 22") << "the user has chosen it";

    Open({"101"});
    Change({QZRIPBooklet, "WrapCoverBookL"});
    // A wrapped cover is larger than the page because it goes around the book. TwoUp wraps
    // nothing, so A3 is dropped for the A4 of the pages.
    EditEntry({{PageSize, "A3"}});
    ChangeOtherwise({QZRIPBooklet, "TwoUp"});
    EXPECT_EQ(getPaper(), "A4 -1") << "nothing is wrapped any more";
}

TEST_F(Covers, ThatOfABookletIsNoModelForTheNextOne)
{
    Open({"105"});
    Change({PageSize, "A4"});
    ChangeOtherwise({QZRIPBooklet, kFalse});
    EXPECT_THAT(GetEntries(), ElementsAre());
    QZMixedMediaSettings& mixedMedia = *Model().GetMixedMediaInfo()->m_settings;
    // Makes a fresh front cover directly, without the rules. If properties of the removed one had
    // been kept as a pattern, ImposeMMCover would show up in it.
    mixedMedia.UpdateFrontCoverSetting(true, 0);
    const QZMMSetting* cover = mixedMedia.GetSettingData(0)->GetFrontCoverSettingPtr();
    ASSERT_TRUE(cover);
    EXPECT_FALSE(HasKey(cover->m_properties, ImposeMMCover));
}

TEST_F(Covers, KeepTheirCard)
{
    // The card is changed in the sample files, so this has to come before the first Open.
    ThickenCard(sample);
    const auto getCard = [this] { return GetEntry(QZMediaType) + " " + GetEntry(QZMediaWeight); };
    Open({"105"});
    // Medium 32 is the source of the heavy card. Going on to TwoUpRight changes only the edge and
    // must not cost the cover its type or weight.
    Change({QZCoverSizePCMID, "32"});
    Change({QZRIPBooklet, "TwoUpRight"});
    EXPECT_EQ(getCard(), "Heavy ExtraHeavy") << "though the pages are stapled";

    sample.Patch("jobs.json", R"({"105": {"attributes": {"RangeProp0_4": "QZMediaWeight:ExtraHeavy"}}})");
    Open({"105"});
    ASSERT_EQ(getCard(), "Gloss ExtraHeavy");
    Change({QZRIPBooklet, "TwoUpRight"});
    EXPECT_EQ(getCard(), "Gloss ExtraHeavy") << "also without a medium of the catalog";

    Open({"106"});
    Change({QZBookCoverSize, "SameAsPageSize"});
    EXPECT_EQ(GetEntry(QZPCMID), "32") << "no size is none to which it must fit";

    Open({"106"});
    // The finished size counts only once trimming goes by it, so this comes before width and
    // height. The new size B4 then does not suit medium 32, which is dropped while type and weight
    // stay.
    Change({QZBookTrimType, "TrimByFinish"});
    Change({QZBookFinishWidth, "648000"});
    Change({QZBookFinishHeight, "432000"});
    EXPECT_EQ(Get(0, QZBookCoverSize) + " " + GetEntry(QZPCMID), "B4 -1");
    EXPECT_EQ(getCard(), "Heavy ExtraHeavy") << "only its size is another";
}

TEST_F(Covers, TheBookletFollowsAnEditedEntry)
{
    Open({"106"});
    // The opposite direction to most tests: the entry is edited first, and the job's cover size
    // and tray have to take over its values. The medium is cleared along with it, as 12x18 is a
    // size of its own.
    EditEntry({{QZPCMID, "-1"}, {PageSize, "12x18"}, {QZBookCoverTray, "Tray1"}});
    EXPECT_EQ(Get(0, QZBookCoverSize) + " " + Get(0, QZBookCoverTray), "12x18 Tray1");
    EXPECT_EQ(GetEntry(PageSize), "12x18");
}

TEST_F(Covers, EachJobKeepsItsOwn)
{
    Open({"105", "105"});
    SetIn(1, {QZBookCoverTray, "Tray2"});
    SetIn(1, {PageSize, "A4"});
    // An unrelated change to both jobs. It must not level what differs between them: tray and page
    // size stay Tray1 and A3 in the first job, Tray2 and A4 in the second.
    Change({QZBookletCreep, "Thick"});
    EXPECT_EQ(Get(0, QZBookCoverTray) + Get(1, QZBookCoverTray), "Tray1Tray2");
    EXPECT_EQ(Get(0, PageSize) + Get(1, PageSize), "A3A4");
    Change({QZBookFrCover, "Side1"});
    EXPECT_EQ(GetEntry(QZMediaType, 0) + GetEntry(QZMediaType, 1), "GlossGloss");

    // One gets another kind of cover, the other none.
    Open({"105", "106"});
    // Renewing the offers for two types at once must not turn one job's cover into the kind of the
    // other.
    GetRules().RenewOffers({QZRIPBooklet});
    EXPECT_THAT(GetEntries(0), ElementsAre(MM_FRONT_COVER));
    EXPECT_THAT(GetEntries(1), ElementsAre(MM_BACK_COVER));
    Change({QZBookCoverTray, "Tray2"});
    EXPECT_EQ(GetEntry(QZBookCoverTray, 0) + GetEntry(QZBookCoverTray, 1), "Tray2Tray2");
    EXPECT_EQ(GetEntry(QZMediaType, 0) + GetEntry(QZPCMID, 1), "Gloss32");
}

TEST_F(Covers, OfferWhatTheBookletAllows)
{
    Open({"101"});
    Change({QZRIPBooklet, "TwoUp"});
    EXPECT_THAT(GetCover().GetContents(), ElementsAre(CoverContent::Separate, CoverContent::PrePrinted));
    Change({QZRIPBooklet, "WrapCoverBookL"});
    EXPECT_THAT(GetCover().GetContents(),
                ElementsAre(CoverContent::Separate, CoverContent::Spread, CoverContent::PrePrinted));
    EXPECT_EQ(GetCover().GetSides(QZBookBkCover).front().key, "Blank");

    // GetOption gives the value to set for a content. For a spread it is SinglePageSpread at first
    // and TwoPageSpread once the inside front is printed too, so choosing the present content
    // again changes nothing.
    Change({QZBookCoverInType, GetCover().GetOption(CoverContent::Spread)});
    EXPECT_EQ(Get(0, QZBookCoverInType), "SinglePageSpread");
    EXPECT_FALSE(GetCover().CanSwitch(CoverFace::OutsideBack));
    Change(GetCover().Switch(CoverFace::InsideFront));
    EXPECT_EQ(Get(0, QZBookCoverInType), "TwoPageSpread");
    EXPECT_EQ(GetCover().GetOption(CoverContent::Spread), "TwoPageSpread");
}

TEST_F(Covers, AFaceIsSwitchedByItself)
{
    Open({"101"});
    Change({QZRIPBooklet, "WrapCoverBookL"});
    const struct {
        CoverFace face;
        const wchar_t* before;
        // For the front, Side1 is the outside; for the back it is Side2. Switching one face must
        // keep the other: Both with the inside front switched becomes Side1, and Side2 with the
        // inside back switched becomes Both.
        const wchar_t* after;
    } cases[] = {
        {CoverFace::InsideFront, L"Both", L"Side1"},    {CoverFace::InsideFront, L"Side1", L"Both"},
        {CoverFace::OutsideFront, L"Side1", L"Blank"},  {CoverFace::OutsideFront, L"AnySide", L"Side1"},
        {CoverFace::OutsideBack, L"None", L"Side2"},    {CoverFace::OutsideBack, L"Side2", L"Blank"},
        {CoverFace::InsideBack, L"Side2", L"Both"},     {CoverFace::InsideBack, L"Both", L"Side2"},
        {CoverFace::OutsideSpine, L"None", L"DocPage"}, {CoverFace::OutsideSpine, L"DocPage", L"None"},
    };
    for (const auto& row : cases) {
        // The face decides which setting holds it: front and back have one key each for two faces,
        // the spine has its own.
        const bool back = row.face == CoverFace::OutsideBack || row.face == CoverFace::InsideBack;
        const String key = row.face == CoverFace::OutsideSpine ? QZBookSpineContentType
                           : back                              ? QZBookBkCover
                                                               : QZBookFrCover;
        Set({{key, row.before}});
        const bool printed = GetCover().IsPrinted(row.face);
        // Switch only returns the change and leaves the job as it is, so it is applied with Set
        // before IsPrinted can answer the other way round.
        const KeyValue change = GetCover().Switch(row.face);
        EXPECT_EQ(change, KeyValue(key, row.after)) << "row " << &row - cases;
        Set({change});
        EXPECT_EQ(GetCover().IsPrinted(row.face), !printed) << "row " << &row - cases;
    }
}

TEST_F(Covers, APresetGivesAnotherJobTheSame)
{
    // The selection, the loaded settings and the loaded mixed media must all be of the same job,
    // or the template would be made from one job and applied to another.
    const auto select = [this](int job) {
        Model().SetJobSelected({job});
        Model().LoadSelectedJobs();
        Model().LoadMultipleJobsMixedMediaSettings({job});
    };
    for (const char* job : {"105", "106"}) {
        Open({job, "101"});
        select(0);
        AddPages("3-5");
        KeyValues settings;
        Strings keys;
        Model().GetSubGroupControls(FPLayout, FPBookletMaker, keys);
        for (const String& key : keys)
            settings.emplace_back(key, Get(0, key));
        ASSERT_EQ(Model().CreateJobTemplate("Book", "", 0, {}, false, TMPLT_LOCAL), kOk);
        // The expected values are read while the first job is still selected, before the template
        // is applied to the second.
        const std::vector<enumMMSettingType> entries = GetEntries();
        const String type = GetEntry(QZMediaType);
        const String medium = GetEntry(QZPCMID);
        // No window has prepared the first job, which has it in the entry alone.
        StrUtl::SetValue(settings, {QZCoverSizePCMID, medium});

        select(1);
        ASSERT_EQ(session->ApplyJobTemplate("Book", TMPLT_LOCAL), kOk);
        for (const KeyValue& setting : settings)
            EXPECT_EQ(Get(1, setting.key), setting.value) << setting.key;
        EXPECT_EQ(GetEntries(1), entries);
        EXPECT_EQ(GetEntry(QZMediaType, 1) + GetEntry(QZPCMID, 1), type + medium);
    }
}

TEST_F(OlderCovers, AreSwitchedByTheUser)
{
    Open({"201"});
    Change({QZRIPBooklet, "TwoUp"});
    // One object serves the whole test: it asks the session anew at each call, so IsDefined
    // follows the later changes.
    BookletCover cover(*session);
    EXPECT_TRUE(cover.HasSwitch());
    EXPECT_TRUE(cover.IsDefined());
    Change({QZBookCoverEnabled, "False"});
    EXPECT_FALSE(cover.IsDefined());
    EXPECT_EQ(Get(0, QZBookFrCover), "None");
    // A cover switched off stays off when only the edge changes. Switching it on again brings back
    // the sides with which TwoUp begins.
    Change({QZRIPBooklet, "TwoUpRight"});
    EXPECT_FALSE(cover.IsDefined());
    Change({QZBookCoverEnabled, "True"});
    EXPECT_EQ(Get(0, QZBookFrCover), "AnySide");
}

TEST_F(OlderCovers, AreAsLargeAsPagesAndSpineTogether)
{
    Open({"201"});
    Change({PageSize, "A5"});
    // An A5 page is about 420 by 595 points. Two side by side make 840, and the remaining 34 are
    // the spine. A spine of 5000, in thousandths of a point, gives 840 + 5 = 845.
    EXPECT_EQ(Get(0, QZBookCoverSize), "595.00 874.00");
    Change({QZBookSpineFloatPoints, "5000"});
    EXPECT_EQ(Get(0, QZBookCoverSize), "595.00 845.00");

    // Larger than needed: 13x19 inches are 936 by 1368 points. Two A4 pages take 842 by 1190 plus
    // the spine and still fit, so size and medium 31 stay. Two A3 pages are already 1684 wide, so
    // both are given up.
    Set({{QZBookCoverSize, "13x19"}});
    for (const KeyValue& trimming : {KeyValue(QZTUProfileCover, "A5 paperback"), {QZEngageQT861, "True"}}) {
        Change(trimming);
        EXPECT_EQ(Get(0, QZBookCoverSize), "13x19") << trimming.key;
    }
    Change({QZCoverSizePCMID, "31"});
    Change({PageSize, "A4"});
    EXPECT_EQ(Get(0, QZBookCoverSize) + " " + Get(0, QZCoverSizePCMID), "13x19 31");
    Change({PageSize, "A3"});
    EXPECT_NE(Get(0, QZBookCoverSize), "13x19") << "it is too small by now";
    EXPECT_EQ(Get(0, QZCoverSizePCMID), "-1");

    // Nothing goes around a TwoUp booklet, so the cover is as large as the page and the spine has
    // no width.
    Change({QZRIPBooklet, "TwoUp"});
    EXPECT_EQ(Get(0, QZBookCoverSize), "SameAsPageSize");
    EXPECT_EQ(Get(0, QZBookSpineFloatPoints), "0");

    Change({QZBookletCreep, "Thick"});
    Change({QZRIPBooklet, "WrapCoverBookL"});
    EXPECT_EQ(Get(0, QZBookletCreep), "False");
}

TEST_F(Covers, APrinterWithoutCoversMakesBookletsWithoutAny)
{
    Open({"109"});
    // The type has to be kept even though the printer can give it no cover; only the cover and its
    // contents are left out.
    Change({QZRIPBooklet, "TwoUpRight"});
    EXPECT_EQ(Get(0, QZRIPBooklet), "TwoUpRight");
    EXPECT_FALSE(GetCover().IsDefined());
    EXPECT_THAT(GetCover().GetContents(), ElementsAre());
}

TEST_F(Covers, GetAMediumBackOnlyWithTheColorThatItHas)
{
    for (const bool isEdited : {false, true}) {
        Open({"106"});
        // A5 does not suit medium 32, which goes while its card stays in the entry. Back on A4 the
        // medium is recognized by those properties, so a color edited to Pink in between prevents
        // it.
        Change({PageSize, "A5"});
        EXPECT_EQ(GetEntry(QZPCMID) + " " + GetEntry(QZMediaType), "-1 Heavy");
        if (isEdited) EditEntry({{QZMediaColor, "Pink"}});
        Change({PageSize, "A4"});
        EXPECT_EQ(GetEntry(QZPCMID), isEdited ? "-1" : "32");
    }
}

TEST_F(Covers, LeaveNoMediumToTheFormerBooklet)
{
    Open({"105"});
    Change({QZStapler, "False"});
    Change({QZRIPBooklet, "WrapCoverBookL"});
    // The edit reaches the job's QZCoverSizePCMID as well. It was meant for the wrapped cover, so
    // the next kind of booklet must start without it.
    EditEntry({{QZPCMID, "32"}});
    EXPECT_EQ(Get(0, QZCoverSizePCMID), "32");
    Change({QZRIPBooklet, "TwoUp"});
    EXPECT_EQ(Get(0, QZCoverSizePCMID), "-1");
}

TEST_F(FamilyCovers, AreOfOneMemberOfTheFamily)
{
    RemoveSlitter();
    Open({"101"});
    Change({QZRIPBooklet, "TwoUp"});
    // An identifier names a whole family here, and only the size name tells which member is meant.
    // It is put first, so that the change of the identifier finds both.
    Set({{QZCoverSizePCSizeName, "A3"}});
    Change({QZCoverSizePCMID, "100"});
    EXPECT_EQ(GetEntry(QZPCMID) + " " + GetEntry(QZSizeName) + " " + GetEntry(PageSize), "100 A3 A3");
    Change({QZBookCoverTray, "Tray2"});
    EXPECT_EQ(Get(0, QZCoverSizePCMID) + " " + Get(0, QZCoverSizePCSizeName), "100 A3");
    Change({PageSize, "SRA3"});
    EXPECT_EQ(Get(0, QZCoverSizePCMID) + " " + Get(0, QZCoverSizePCSizeName), "-1 -1") << "it is too small";
}

TEST_F(FamilyCovers, KeepAMediumThatTheJobNamesWithoutItsFamily)
{
    Open({"106"});
    // This changes the medium of the pages. The cover's own, 300 in A3, must not be replaced by
    // it.
    Change({QZPCMID, "100"});
    EXPECT_EQ(GetEntry(QZPCMID) + " " + GetEntry(QZSizeName) + " " + GetEntry(PageSize), "300 A3 A3");
}

TEST_F(FamilyCovers, GoAroundTheBookAlsoWhereOnlyTheFamilyIsNamed)
{
    // Only the family is given, so a member has to be found that goes around the book. That is A3
    // in family 100; family 200 has no A3 and gives SRA3.
    for (const auto& [family, size] : {std::pair<String, String>("100", "A3"), {"200", "SRA3"}}) {
        Open({"106"});
        Change({QZCoverSizePCMID, family});
        EXPECT_EQ(GetEntry(QZPCMID) + " " + GetEntry(PageSize), family + " " + size);
        EXPECT_EQ(Get(0, QZCoverSizePCSizeName), size);
    }
}

TEST_F(FamilyCovers, GetTheMediumOfThePagesBackWithTheirSize)
{
    Open({"101"});
    Set({{QZSizeName, "A4"}});
    Change({QZPCMID, "100"});
    Change({QZRIPBooklet, "TwoUp"});
    Set({{QZCoverSizePCSizeName, "A4"}});
    Set({{QZCoverSizePCMID, "100"}});
    // As a new booklet begins.
    SettingRules::Memory before = GetRules().Remember({QZCoverSizePCMID, QZCoverSizePCSizeName});
    // The remembered values of the first job are overwritten with no medium, so that
    // FollowChangesSince sees the medium and its size name as newly arrived although Set has
    // written them already.
    for (KeyValue& setting : before[0])
        setting.value = kNoMedium;
    GetRules().FollowChangesSince(before);

    const auto getCover = [this] { return GetEntry(QZPCMID) + " " + GetEntry(QZSizeName); };
    EXPECT_EQ(getCover(), "100 A4");
    Change({PageSize, "A3"});
    EXPECT_EQ(getCover(), "100 A3");
    // Family 100 is kept with a size that is marked as overridden, not lost. That is why A4
    // afterwards finds the member 100 A4 again.
    Change({PageSize, "SRA3"});
    EXPECT_EQ(getCover() + " " + GetEntry(PageSize), "100 custom_size_overide SRA3");
    Change({PageSize, "A4"});
    EXPECT_EQ(getCover(), "100 A4");
    EXPECT_EQ(Get(0, QZCoverSizePCMID), "100");
}

TEST_F(FamilyCovers, AndOtherEntriesAreAsLargeAsThePagesUnlessTheirSizeWasChosen)
{
    Open({"101"});
    const struct {
        KeyValues paper;
        // What the entry should read once the pages are A3: medium, size name, page size. An entry
        // of A4 like the pages grows with them, while SRA3 differs from them and counts as chosen.
        const char* onA3;
    } rows[] = {
        {{{QZPCMID, "100"}, {QZSizeName, "A4"}, {PageSize, "A4"}}, "100 A3 A3"},
        {{{QZPCMID, "100"}, {QZSizeName, "A4"}}, "100 A3 A3"},
        {{{QZPCMID, "200"}, {QZSizeName, "SRA3"}, {PageSize, "SRA3"}}, "200 SRA3 SRA3"},
        // The family has no A3.
        {{{QZPCMID, "200"}, {QZSizeName, "A4"}, {PageSize, "A4"}}, "-1 * *"},
        {{{QZPCMID, "-1"}, {QZSizeName, "-1"}, {PageSize, "A4"}}, "-1 -1 A4"},
    };
    QZMixedMediaInfo& mixedMedia = *Model().GetMixedMediaInfo();
    std::vector<std::string> onA3;
    for (const enumMMSettingType kind : {MM_PAGE_RANGE, MM_BLANK_INSERT})
        for (const auto& row : rows) {
            KeyValues properties;
            mixedMedia.m_settings->GetInitSettings(kind, properties);
            for (const KeyValue& setting : row.paper)
                StrUtl::SetOrAppend(properties, setting);
            // Each entry gets a page of its own, 1 to 10 over both kinds, because onA3 grows by
            // one per entry and is read before it does.
            const String page = StrFmt::GetTxt(static_cast<long>(onA3.size()) + 1);
            ASSERT_GE(mixedMedia.AddSetting(kind, properties, page, kind == MM_BLANK_INSERT, 1), 0);
            onA3.push_back(row.onA3);
        }
    Model().UpdateMixedMediaInUse();
    const auto getPapers = [&] {
        std::vector<std::string> papers;
        for (const QZMMSetting& entry : mixedMedia.m_settings->GetSettingData(0)->m_entries)
            if (entry.m_kind != MM_FINISHING_SUBSET)
                papers.push_back((entry.GetProperty(QZPCMID) + L" " + entry.GetProperty(QZSizeName) + L" " +
                                  entry.GetProperty(PageSize))
                                     .utf8_string());
        return papers;
    };
    const std::vector<std::string> before = getPapers();
    Change({PageSize, "A3"});
    EXPECT_THAT(getPapers(), testing::UnorderedElementsAreArray(onA3));
    // Going back must restore even what was lost on A3: the row that read -1 * * is 200 A4 A4
    // again. This comparison includes the order of the entries.
    Change({PageSize, "A4"});
    EXPECT_EQ(getPapers(), before);
}

TEST_F(FamilyCovers, AndSlipSheetsAndCoverPagesAreAsLargeAsThePages)
{
    Open({"101"});
    const KeyValues paper = {{QZPCMID, "200"}, {QZSizeName, "A4"}, {PageSize, "A4"}};
    Model().UpdateSlipSheetSettings(0, paper);
    Model().UpdateCoverPageSettings(0, paper);
    // The family has no A3.
    for (const auto& [pages, sheets] :
         {std::pair<String, String>("SRA3", "SRA3"), {"A4", "A4"}, {"A3", "A4"}, {"A4", "A4"}}) {
        // Pages of A4 come between the larger sizes, so A3 is reached with sheets of A4. They then
        // stay A4 on their medium, where an entry would give it up.
        Change({PageSize, pages});
        for (const auto get : {&QZControlInfo::GetSlipSheetSettings, &QZControlInfo::GetCoverPageSettings}) {
            KeyValues settings;
            (Model().*get)(0, settings);
            EXPECT_EQ(StrUtl::GetValue(settings, PageSize), sheets) << pages;
            EXPECT_EQ(StrUtl::GetValue(settings, QZSizeName), sheets) << pages;
        }
    }
}

TEST_F(FamilyCovers, AndPagesThatTheBinderReplacesStayOnTheirMedium)
{
    Open({"101"});
    Set({{QZPCMID, "200"}, {QZSizeName, "SRA3"}, {PageSize, "SRA3"}});
    const auto getPaper = [this] {
        return Get(0, QZPCMID) + " " + Get(0, QZSizeName) + " " + Get(0, PageSize);
    };
    // The pages must take another size for the wrapped booklet, but keep family 200 by moving to
    // its A4 member. Once the booklet is off, the former SRA3 returns.
    Change({QZRIPBooklet, "WrapCoverBookL"});
    EXPECT_EQ(getPaper(), "200 A4 A4");
    Change({QZRIPBooklet, "False"});
    EXPECT_EQ(getPaper(), "200 SRA3 SRA3");
}

TEST_F(FamilyCovers, KeepTheNameOfASizeWhoseLengthsADriverHasSavedToo)
{
    // The entry has both a size name and its lengths. The name must win on reading, or the size
    // would appear as a custom one.
    sample.Set("jobs.json", "/105/attributes/RangeProp0_2", R"("QZPrintSize:Folder 230 x 310")");
    sample.Set("jobs.json", "/105/attributes/RangeProp0_3", R"("CustomPrintSize:652 879")");
    Open({"105"});
    EXPECT_EQ(GetEntry(PageSize), "Folder 230 x 310");
}

TEST_F(FamilyCovers, AreHeldToWhatStandsAgainstTheirSizeAlsoWhereTheyDoNotNameIt)
{
    // This takes the place of one of the entry's properties, so that it no longer names a page
    // size; the first expectation makes sure of that. The constraint must still hold, judged by
    // the size that the cover really has.
    sample.Set("jobs.json", "/106/attributes/RangeProp0_2", R"("QZBookCoverTray:PBTray1")");
    Open({"106"});
    EXPECT_EQ(GetEntry(PageSize), kDocumentDefault);
    bool blocked = false;
    Model().IsControlOptionConstrained({L"*QZMailMaker", kTrue}, blocked);
    EXPECT_TRUE(blocked) << "it takes no large sheets";
}
