// What the lists for the papers of a booklet offer, and what a choice means.
#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/frame/booklet/offers/BookBinder.h"
#include "jp/jobproperties/frame/booklet/offers/BookPapers.h"
#include "tests/jp/jobproperties/jpmanager/rules/RulesTest.h"

#include <gmock/gmock.h>

using namespace Key;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;

namespace
{
// Entries that are commands are left out, because they stand for no paper. The order of the list
// is kept, and RememberTheFiveCoverSizesThatWereUsedLast relies on it.
Strings ValuesOf(const BookPapers& papers)
{
    Strings values;
    for (const BookPapers::Entry& entry : papers.GetEntries())
        if (!entry.IsCommand()) values.push_back(entry.value);
    return values;
}

// The index counts in the very list that was handed to FindSelected, so the value is taken from
// that same list. A negative index means that nothing is selected and gives an empty string.
String SelectedIn(const BookPapers& papers)
{
    const std::vector<BookPapers::Entry> entries = papers.GetEntries();
    const int selected = papers.FindSelected(entries);
    return selected < 0 ? String() : entries[selected].value;
}

class PressPapers : public Rules
{
};

/// A printer that computes the size of the cover.
class StudioPapers : public Rules
{
protected:
    StudioPapers() : Rules("sample-studio") {}

    // Puts the size among those used last and then sets it, as two separate steps. Only the first
    // setting that Choose returns is applied, which is the cover size itself; Choose must return
    // at least one.
    void Choose(const CoverPapers& papers, const String& size)
    {
        const KeyValues settings = papers.Choose({BookPapers::Entry::CustomSize, {}, size});
        papers.Remember(settings.front().value);
        Set({settings.front()});
    }
    /// As the dialogs ask for sizes and media.
    bool TakesAsCover(const String& size)
    {
        // Asks by name, with 0 for both measures. ASaddleCoverCoversTheBodyUnlessItIsSlit asks by
        // measures too, as for a medium.
        return GetBookPaper(*session, PaperKind::Cover).check(size, 0, 0, false) == BookPaper::Verdict::Fits;
    }
};
}  // namespace

TEST_F(PressPapers, OfferWhatTheBookCanBeMadeOf)
{
    Open({"101", "101"});
    // Made once and used through all the changes below, so each call of GetEntries has to look at
    // the jobs anew.
    const BodyPapers body(*session);
    EXPECT_THAT(ValuesOf(body), Contains("A5"));

    Change({QZRIPBooklet, "WrapCoverBookL"});
    Change({PageSize, "A5"});
    // One name is left even when no paper fits, so a size of 1 means that there is nothing to
    // choose.
    EXPECT_EQ(GetBookPaper(*session, PaperKind::Cover).sizeNames.size(), 1) << "no option fits";
    Change({PageSize, "A4"});
    // A book that is trimmed needs paper beyond its finish size: SRA4 is offered for the body and
    // SRA3 for the cover, but A4 no longer for the cover.
    Change({QZBookTrimType, "TrimByFinish"});
    EXPECT_THAT(ValuesOf(body), Contains("SRA4"));
    EXPECT_THAT(ValuesOf(body), Not(Contains("A3")));
    EXPECT_THAT(ValuesOf(CoverPapers(*session)), Contains("SRA3"));
    EXPECT_THAT(ValuesOf(CoverPapers(*session)), Not(Contains("A4")));

    // One book that needs a larger paper is enough.
    SetIn(1, {QZBookFinishWidth, "850000"});
    EXPECT_THAT(ValuesOf(body), Not(Contains("Letter")));
    EXPECT_FALSE(BookBinder(*session).LacksPaper());
    SetIn(1, {QZBookFinishWidth, "300000"});
    // A new binder is made after the width has changed. Its range starts above the 300000 just
    // set, which is why no paper is left, and reaches beyond 780000.
    const BookBinder binder(*session);
    EXPECT_TRUE(binder.LacksPaper());
    EXPECT_GT(binder.GetFinishRange(QZBookFinishWidth).least, 300000);
    EXPECT_GT(binder.GetFinishRange(QZBookFinishWidth).most, 780000);
    // What the jobs have shows all the same.
    EXPECT_EQ(SelectedIn(body), "A4");
}

TEST_F(PressPapers, ASaddleCoverCoversTheBodyUnlessItIsSlit)
{
    // With a slitter the cover may be larger or smaller than the body, without one only larger,
    // and only if the dynamic option is on. In the last case nothing but the size of the body
    // itself is left.
    const struct {
        const char* slitter;
        const char* dynamic;
        bool larger, smaller;
    } cases[] = {
        {"\"Slit\"", "False", true, true},
        {"\"None\"", "True", true, false},
        {"\"None\"", "False", false, false},
    };
    for (const auto& row : cases) {
        // The session is dropped before the printer is changed and connected again, so that each
        // case starts from its own defaults. The slitter is written as JSON, hence the inner
        // quotes.
        session.reset();
        sample.Set("devices.json", "/0/defaults/QZSlitOpt", row.slitter);
        sample.Connect();
        Open({"101"});
        Change({QZRIPBooklet, "TwoUp"});
        for (KeyValue& option : Model().m_szQZSpecialOptions)
            if (option.key == QZBookSaddleCoverDynamic) option.value = row.dynamic;
        const BookPaper paper = GetBookPaper(*session, PaperKind::Cover);
        const Strings& names = paper.sizeNames;
        EXPECT_THAT(names, Contains("A4"));
        EXPECT_EQ(Has(names, "A3"), row.larger) << row.slitter << row.dynamic;
        EXPECT_EQ(Has(names, "A5"), row.smaller) << row.slitter << row.dynamic;
        // The media of the catalog too.
        const auto takes = [&](double width, double height) {
            return paper.check(L"", width, height, false) == BookPaper::Verdict::Fits;
        };
        // In points, 595 x 842 is A4, 842 x 1191 is A3 and 420 x 595 is A5. The measures must give
        // the same verdicts as the names above.
        EXPECT_TRUE(takes(595, 842));
        EXPECT_EQ(takes(842, 1191), row.larger) << row.slitter << row.dynamic;
        EXPECT_EQ(takes(420, 595), row.smaller) << row.slitter << row.dynamic;

        // No named paper has exactly 700 x 900 points, so a cover can only be a larger one, such
        // as A3 with 842 x 1191. Where larger is not allowed, the list is down to its single
        // entry.
        Model().SetCustomPageSizeSetting(L"700.00 900.00");
        Change({PageSize, "CustomPageSize0"});
        const BookPaper ofCustomBody = GetBookPaper(*session, PaperKind::Cover);
        EXPECT_EQ(ofCustomBody.sizeNames.size() == 1, !row.larger) << row.slitter << row.dynamic;
    }
}

TEST_F(PressPapers, ACustomSizeIsNamedAlikeWhetherTheDocumentHasItOrNot)
{
    // The document is once A4 and once of the very size that is chosen. Both times the selected
    // entry must be of the kind CustomSize.
    for (const char* document : {"A4", "700.00 900.00"}) {
        session.reset();
        sample.Set("jobs.json", "/109/preparse", "{\"*PageSize\": \"" + std::string(document) + "\"}");
        sample.Connect();
        Open({"109"});
        Model().SetCustomPageSizeSetting(L"700.00 900.00");
        Change({PageSize, "CustomPageSize0"});
        const std::vector<BookPapers::Entry> entries = BodyPapers(*session).GetEntries();
        const int selected = BodyPapers(*session).FindSelected(entries);
        // The index is used right below, so the test has to stop if nothing is selected.
        ASSERT_GE(selected, 0) << document;
        EXPECT_EQ(entries[selected].kind, BookPapers::Entry::CustomSize) << document;
    }
}

TEST_F(PressPapers, ADriverPrintsOnACustomPaper)
{
    sample.Connect({SCOPE_DRIVER});
    Open({"101"}, JP_SCOPE_DRIVER);
    Change({QZRIPBooklet, "TwoUp"});
    const BodyPapers body(*session);
    // In a driver the body is chosen by the print size. A custom one takes two settings, one that
    // names it as custom and one that carries the measures. Choose only returns them and changes
    // nothing in the job.
    EXPECT_EQ(body.GetKey(), QZPrintSize);
    EXPECT_EQ(body.Choose({BookPapers::Entry::CustomSize, {}, "720.00 1008.00"}),
              (KeyValues{{QZPrintSize, "CustomPrintSize"}, {CustomPrintSize, "720.00 1008.00"}}));

    Open({"106"}, JP_SCOPE_DRIVER);
    Change({QZPrintSize, "A5"});
    EXPECT_THAT(ValuesOf(BodyPapers(*session)), Contains("SameAsPageSize")) << "as before";
}

TEST_F(StudioPapers, RememberTheFiveCoverSizesThatWereUsedLast)
{
    Open({"201"});
    Change({QZRIPBooklet, "WrapCoverBookL"});
    const CoverPapers cover(*session);
    // Set without Remember, so this size must not turn up in the list.
    Set({{QZBookCoverSize, "900.00 1300.00"}});
    for (const char* size : {"901.00 1300.00", "902.00 1300.00", "903.00 1300.00", "904.00 1300.00",
                             "905.00 1300.00", "906.00 1300.00"})
        Choose(cover, size);
    // Six sizes were chosen and five are kept: 901 was the first and has dropped out. The newest
    // stands at the top.
    const Strings newestFirst = {"906.00 1300.00", "905.00 1300.00", "904.00 1300.00", "903.00 1300.00",
                                 "902.00 1300.00"};
    EXPECT_EQ(session->GetUIConfig().m_szBookletCustomCoverSizes, newestFirst);
    EXPECT_EQ(ValuesOf(cover), newestFirst);

    // One of them keeps its place.
    Choose(cover, "903.00 1300.00");
    EXPECT_EQ(ValuesOf(cover), newestFirst);
    EXPECT_EQ(SelectedIn(cover), "903.00 1300.00");

    // They reach around the pages, which are A4.
    EXPECT_EQ(cover.GetRanges().width.minimum, 84200u);
    EXPECT_GE(cover.GetRanges().height.minimum, 2 * 59500u);
    // 700 x 1000 is below both minimums. It stays in the configuration, but it is not offered for
    // this book.
    session->GetUIConfig().m_szBookletCustomCoverSizes.back() = L"700.00 1000.00";
    EXPECT_THAT(ValuesOf(cover), Not(Contains("700.00 1000.00"))) << "it was for another book";
    EXPECT_FALSE(TakesAsCover("A4"));
    EXPECT_TRUE(TakesAsCover("SRA3"));
}

TEST_F(StudioPapers, KeepANamedCoverSizeInReach)
{
    Open({"201"});
    const CoverPapers cover(*session);
    // The test only means something if the named size is the one the job starts with.
    ASSERT_EQ(SelectedIn(cover), "13x19");
    Choose(cover, "900.00 1300.00");
    EXPECT_THAT(ValuesOf(cover), Contains("13x19"));
}
