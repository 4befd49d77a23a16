// Perfect-bound books on the press, whose binder trims. Lengths are thousandths of a point.
#include "RulesTest.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"

#include <gmock/gmock.h>

using namespace Key;
using testing::Contains;
using testing::Not;

namespace
{
/// Jobs have hundredths.
constexpr long kRounding = 10;

// Turns jobs into perfect-bound books and reads their lengths back as numbers. The checks allow a
// deviation because 595.276 points become 595.28 in a job, which is 4 thousandths off.
class BinderRules : public Rules
{
protected:
    /// Each on A4, with trims of 18 points.
    void OpenBooks(const std::vector<std::string>& jobs, const String& trimType = "TrimByValue")
    {
        // The binding comes before the trim type, since trims belong to a book.
        Open(jobs);
        Change({QZRIPBooklet, "WrapCoverBookL"});
        Change({QZBookTrimType, trimType});
    }
    // Text that is not a number gives 0, so a missing length looks like a trim of nothing.
    long Length(const String& key, int job = 0) const { return wxAtol(Get(job, key)); }
    // A key without a range gives -1 for both ends, which no test here expects as a limit.
    TrimRange Range(const String& key) const { return GetRules().GetRange(key).value_or(TrimRange{-1, -1}); }
    void ExpectLengths(long head, long foot, long face, long width, long height, int job = 0) const
    {
        EXPECT_NEAR(Length(QZBookHeadTrimValue, job), head, kRounding);
        EXPECT_NEAR(Length(QZBookFootTrimValue, job), foot, kRounding);
        EXPECT_NEAR(Length(QZBookFaceTrimValue, job), face, kRounding);
        EXPECT_NEAR(Length(QZBookFinishWidth, job), width, kRounding);
        EXPECT_NEAR(Length(QZBookFinishHeight, job), height, kRounding);
    }
};
}  // namespace

// Head and foot come off the long side, the face off the short one: 841890 - 18000 - 18000 =
// 805890 and 595276 - 18000 = 577276. After the changes it is 841890 - 20000 - 18000 = 803890 and
// 595276 - 25000 = 570276.
TEST_F(BinderRules, TheFinishedSizeFollowsTheTrims)
{
    OpenBooks({"101"});
    // A4 is 841.890 x 595.276 points.
    ExpectLengths(18000, 18000, 18000, 805890, 577276);
    Change({QZBookHeadTrimValue, "20000"});
    Change({QZBookFaceTrimValue, "25000"});
    ExpectLengths(20000, 18000, 25000, 803890, 570276);
}

TEST_F(BinderRules, AShiftKeepsHeadPlusFoot)
{
    const struct {
        String key, value;
        long head, foot;
    } steps[] = {
        {QZBookHeadTrimValue, "24000", 24000, 26000},
        {QZBookFootTrimValue, "14000", 36000, 14000},
        {QZBookFootTrimValue, "30500", 19500, 30500},
    };
    // A job that comes with its shift on has never told what head and foot were together.
    OpenBooks({"101"});
    // Has to come before the shift. Head and foot are then 32000 + 18000 = 50000 together, and the
    // steps divide that: a head of 24000 leaves a foot of 26000. With the shift already on, the
    // sum would have stayed at 36000.
    Change({QZBookHeadTrimValue, "32000"});
    Change({QZBookTrimShift, "True"});
    for (const auto& step : steps) {
        Change({step.key, step.value});
        EXPECT_EQ(Length(QZBookHeadTrimValue), step.head) << step.key;
        EXPECT_EQ(Length(QZBookFootTrimValue), step.foot) << step.key;
    }
    // The other one would leave its range.
    EXPECT_EQ(Range(QZBookHeadTrimValue).least, 14000);
    EXPECT_EQ(Range(QZBookHeadTrimValue).most, 36000);
}

TEST_F(BinderRules, TrimsThatAreNotCutStayForLater)
{
    OpenBooks({"101"});
    Change({QZBookHeadTrimValue, "20000"});
    Change({QZBookFaceTrimOnly, "True"});
    EXPECT_EQ(Range(QZBookHeadTrimValue).most, 0);
    // Head and foot keep their values but no longer count: the width is the full 841890 of the
    // paper, while the height still loses the 18000 of the face.
    ExpectLengths(20000, 18000, 18000, 841890, 577276);

    // Only trims that are given by themselves can be those of the face alone.
    Change({QZBookTrimType, "None"});
    EXPECT_EQ(Get(0, QZBookFaceTrimOnly), "False");
    Change({QZBookTrimType, "TrimByValue"});
    // The same lengths as before the detour. The full width shows that trimming the face alone is
    // in force again, without being chosen a second time.
    ExpectLengths(20000, 18000, 18000, 841890, 577276);
}

// Here the finished size is entered and the trims follow: 841890 - 780000 leaves 61890 for head
// and foot together. A width of 850000 is more than A4 has, so the paper has to grow.
TEST_F(BinderRules, AFinishedSizeAsksForItsPaper)
{
    OpenBooks({"101"}, "TrimByFinish");
    Change({QZBookFinishWidth, "780000"});
    EXPECT_EQ(Get(0, PageSize), "A4");
    EXPECT_NEAR(Length(QZBookHeadTrimValue) + Length(QZBookFootTrimValue), 61890, kRounding);

    // A larger paper wants a larger cover.
    EXPECT_THAT(Change({QZBookFinishWidth, "850000"}), Contains(PageSize));
    EXPECT_EQ(Get(0, PageSize), "SRA4");
    EXPECT_EQ(Get(0, QZBookCoverSize), "13x19");

    // No paper can be cut to that, and the job keeps what it has.
    EXPECT_THAT(Change({QZBookFinishWidth, "300000"}), Not(Contains(PageSize)));
    EXPECT_EQ(Get(0, PageSize), "SRA4");
}

// The cover lies around the pages and needs twice their size: A3 for A4, Tabloid for Letter.
TEST_F(BinderRules, AnotherPaperTakesItsCoverAlong)
{
    OpenBooks({"101"}, "None");
    EXPECT_EQ(Get(0, QZBookCoverSize), "A3");
    Change({PageSize, "Letter"});
    EXPECT_EQ(Get(0, QZBookCoverSize), "Tabloid");
    // The user's own choice stays.
    Change({QZBookCoverSize, "A3"});
    EXPECT_EQ(Get(0, QZBookCoverSize), "A3");
}

TEST_F(BinderRules, PagesThatCameTooLargeForTheBinderStay)
{
    // The path leads to one value in the JSON file, and the new value is JSON itself, hence the
    // inner quotes. It has to be there before the job is opened.
    sample.Set("jobs.json", "/106/attributes/PageSize", "\"B4\"");
    const KeyValue edits[] = {{QZBookTrimType, "None"},          {QZBookTrimType, "TrimByValue"},
                              {QZBookFaceTrimValue, "40000"},    {QZBookCoverSize, "SRA3"},
                              {QZBookSpineFloatPoints, "30000"}, {QZBookTrimType, "TrimByFinish"}};
    Open({"106"});
    for (const KeyValue& edit : edits) {
        Change(edit);
        EXPECT_EQ(Get(0, PageSize), "B4") << edit.key << " " << edit.value;
    }
    // Entering a finished size is the edit that may replace B4. 780000 x 560000 fits into A4 with
    // something left to cut, so A4 it becomes.
    Change({QZBookFinishWidth, "780000"});
    Change({QZBookFinishHeight, "560000"});
    EXPECT_EQ(Get(0, PageSize), "A4") << "a finished size asks for its paper";
}

TEST_F(BinderRules, ATrimProfilePutsNoBookOnTabs)
{
    Open({"111"});
    // The profile comes before the binding, so it is the later change to a book that has to end up
    // on plain A4.
    Change({QZTUProfileBody, "A5 booklet trim"});
    session->GetModel().HandleConstraintsForQT861();
    Change({QZRIPBooklet, "WrapCoverBookL"});
    EXPECT_EQ(Get(0, PageSize), "A4");
}

TEST_F(BinderRules, ALargerCoverIsCutMore)
{
    OpenBooks({"101"});
    // What it extends beyond the body comes on top, and the book stays as it is.
    Change({QZBookCoverSize, "SRA3"});
    // SRA3 is 1275.591 x 907.087 points, A3 is 1190.551 x 841.890. Half of the difference is added
    // at each edge: 18000 + 32598 = 50598 at head and foot, and 18000 + 42520, about 60519, at the
    // face.
    ExpectLengths(50598, 50598, 60519, 805890, 577276);
    Change({QZBookFaceTrimValue, "70000"});
    // Of the 70000, some 42520 are cover alone. The pages lose the other 27480, which leaves about
    // 567795 of 595276.
    ExpectLengths(50598, 50598, 70000, 805890, 567795);
}

// The trims stay and the finished size follows the paper. A5 is 595.28 x 419.53 points: less 20 +
// 30 the width is 545.28, and less 30 the height is 389.53. Going back to A4 has to restore the
// first size.
TEST_F(BinderRules, OtherPagesAreCutLikeTheFormerOnes)
{
    Open({"106"});
    ExpectLengths(20000, 30000, 30000, 791890, 565276);
    Change({PageSize, "A5"});
    EXPECT_NEAR(Length(QZBookFinishWidth), 545280, kRounding);
    EXPECT_NEAR(Length(QZBookFinishHeight), 389530, kRounding);
    Change({PageSize, "A4"});
    EXPECT_NEAR(Length(QZBookFinishWidth), 791890, kRounding);
    EXPECT_NEAR(Length(QZBookFinishHeight), 565276, kRounding);
}

TEST_F(BinderRules, ACoverWhoseBackIsNotCutStaysAsItIsWhenOtherThingsChange)
{
    Replace("press", "\"CoverAndBodyTrim\"", "\"FaceTrim\"");
    OpenBooks({"101"});
    Change({QZBookCoverSize, "SRA3"});
    Change({QZBookFaceTrimValue, "70000"});
    const long face = Length(QZBookFaceTrimValue);
    const long height = Length(QZBookFinishHeight);
    EXPECT_EQ(face, 70000);
    // Switching the shift several times shows a value that creeps. What the cover has beyond the
    // pages must not be added again at each change, so the tolerance is a single thousandth here.
    for (const char* shift : {"True", "False", "True"}) {
        Change({QZBookTrimShift, shift});
        EXPECT_NEAR(Length(QZBookFaceTrimValue), face, 1);
        EXPECT_NEAR(Length(QZBookFinishHeight), height, 1);
    }
}

// Change reaches both books, SetIn one of them. The same face trim of 30000 leaves 595276 - 30000
// = 565276 of A4, but 612000 - 30000 = 582000 of Letter.
TEST_F(BinderRules, EachBookIsBoundByItself)
{
    OpenBooks({"101", "101"});
    SetIn(1, {PageSize, "Letter"});
    SetIn(1, {QZBookCoverSize, "Tabloid"});
    Change({QZBookFaceTrimValue, "30000"});
    ExpectLengths(18000, 18000, 30000, 805890, 565276, 0);
    ExpectLengths(18000, 18000, 30000, 756000, 582000, 1);

    // With another sum in each, there is no head trim that suits both.
    SetIn(0, {QZBookHeadTrimValue, "100000"});
    SetIn(0, {QZBookFootTrimValue, "100000"});
    Change({QZBookTrimShift, "True"});
    EXPECT_TRUE(Range(QZBookHeadTrimValue).IsEmpty());
    EXPECT_FALSE(GetRules().Allows(QZBookHeadTrimValue));
    EXPECT_TRUE(GetRules().Allows(QZBookFaceTrimValue));
}

// The digits follow the order of the keys. "000111" for TrimByFinish thus means that shift,
// finished width and angle can be entered, but none of the trims nor the choice of the face alone.
TEST_F(BinderRules, TheWayToTrimSaysWhatCanBeEntered)
{
    const String keys[] = {QZBookHeadTrimValue, QZBookFaceTrimValue, QZBookFaceTrimOnly,
                           QZBookTrimShift,     QZBookFinishWidth,   QZBookHeadTrimAngle};
    const struct {
        const char* type;
        const char* faceOnly;
        const char* allowed;  // one digit for each key
    } cases[] = {
        {"None", "False", "000000"},         {"MinTrim", "False", "000001"},
        {"TrimByFinish", "False", "000111"}, {"TrimByValue", "False", "111101"},
        {"TrimByValue", "True", "011001"},
    };
    OpenBooks({"101"});
    for (const auto& row : cases) {
        Change({QZBookTrimType, row.type});
        // Set after the type, because a type other than TrimByValue takes this choice back.
        Change({QZBookFaceTrimOnly, row.faceOnly});
        std::string allowed;
        for (const String& key : keys)
            allowed += GetRules().Allows(key) ? '1' : '0';
        EXPECT_EQ(allowed, row.allowed) << row.type << " " << row.faceOnly;
    }
}

TEST_F(BinderRules, ABinderThatCutsOnlyTheFaceAsksForNothingElse)
{
    Replace("press", "\"CoverAndBodyTrim\"", "\"FaceTrim\"");
    OpenBooks({"101"});
    for (const wchar_t* key : {QZBookHeadTrimValue, QZBookFootTrimValue, QZBookTrimShift})
        EXPECT_EQ(GetRules().GetDisablingKeys(key), Strings{QZRIPBooklet}) << key;
    EXPECT_TRUE(GetRules().Allows(QZBookFaceTrimValue));
}

TEST_F(BinderRules, APresetWithoutAPaperOfItsOwnGetsOneThatCanBeCut)
{
    sample.Connect({SCOPE_DRIVER});
    Open({"101"}, JP_SCOPE_DRIVER);
    const KeyValues preset = {{QZPrintSize, "SameAsPageSize"},  {QZRIPBooklet, "WrapCoverBookL"},
                              {QZBookTrimType, "TrimByFinish"}, {QZBookCoverSize, "13x19"},
                              {QZBookFinishWidth, "841890"},    {QZBookFinishHeight, "595270"}};
    // The memory has to be taken before the preset is written. Set puts the values in together,
    // and the rules then follow from the difference, so that they judge the complete preset and
    // not a half-applied one.
    const SettingRules::Memory before = GetRules().Remember(KeysOf(preset));
    Set(preset);
    GetRules().FollowChangesSince(before);
    EXPECT_EQ(Get(0, QZPrintSize), "SRA4") << "A4 cannot be cut to A4";
    EXPECT_EQ(Get(0, QZBookFinishWidth), "841890");
}

// Shrinking to the finished size needs one. The smallest trim still leaves such a size, while no
// trim at all does not, and then the scaling goes back to "None".
TEST_F(BinderRules, PagesAreNotScaledToASizeThatTheBookLoses)
{
    OpenBooks({"101"});
    Change({QZBookScaling, "ShrinkToFinish"});
    Change({QZBookTrimType, "MinTrim"});
    EXPECT_EQ(Get(0, QZBookScaling), "ShrinkToFinish");
    Change({QZBookTrimType, "None"});
    EXPECT_EQ(Get(0, QZBookScaling), "None");
}

// A millimeter is 72 / 25.4 points, about 2834.6 thousandths. 2829 is just below it and 2835 just
// above.
TEST_F(BinderRules, ASpineOfAMillimeterCanBeCreased)
{
    OpenBooks({"101"});
    Set({{QZBookSpineFloatPoints, "2829"}});
    EXPECT_FALSE(GetRules().Allows(QZCrease));
    Set({{QZBookSpineFloatPoints, "2835"}});
    EXPECT_TRUE(GetRules().Allows(QZCrease));
    const KeyValue ends[] = {{QZBookSpineFloatPoints, "2829"}, {QZRIPBooklet, "TwoUp"}};
    for (const KeyValue& end : ends) {
        // Restores a creased spine before each of the two ends, since the first has already
        // switched the crease off. Leaving the perfect binding comes last because it is not undone
        // here.
        Set({{QZBookSpineFloatPoints, "2835"}, {QZCrease, "Perfect"}});
        Change(end);
        EXPECT_EQ(Get(0, QZCrease), "False") << "nobody could take it off: " << end.key;
    }
}

// The job brings a finished size of 300 points that contradicts its trims. With trims by value
// these decide: 841890 - 50000 = 791890 and 595276 - 30000 = 565276.
TEST_F(BinderRules, ABookOfOthersIsAsLargeAsItsTrimsLeaveIt)
{
    for (const char* key : {"QZBookFinishWidth", "QZBookFinishHeight"})
        sample.Set("jobs.json", std::string("/106/attributes/") + key, "\"300\"");
    sample.Set("jobs.json", "/106/attributes/QZBookTrimShift", "\"True\"");
    Open({"106"});
    ExpectLengths(20000, 30000, 30000, 791890, 565276);
    Change({QZBookHeadTrimValue, "24000"});
    ExpectLengths(24000, 26000, 30000, 791890, 565276);

    // With TrimByFinish it is the other way round, and the size in the job decides: 841890 -
    // 790000 = 51890 for head and foot, 595276 - 560000 = 35276 for the face. The file has points,
    // the checks thousandths.
    sample.Set("jobs.json", "/106/attributes/QZBookTrimType", "\"TrimByFinish\"");
    sample.Set("jobs.json", "/106/attributes/QZBookFinishWidth", "\"790\"");
    sample.Set("jobs.json", "/106/attributes/QZBookFinishHeight", "\"560\"");
    Open({"106"});
    EXPECT_NEAR(Length(QZBookHeadTrimValue) + Length(QZBookFootTrimValue), 51890, kRounding);
    EXPECT_NEAR(Length(QZBookFaceTrimValue), 35276, kRounding);
}

TEST_F(BinderRules, SheetsWithAPaperOfTheirOwnGoWithThePages)
{
    sample.Patch("jobs.json", R"({"106": {"attributes": {
        "QZMMInUse": "True",
        "RangeNum1": "10-12", "RangeProp1_0": "PageSize:A4", "RangeProp1_1": "QZPCMID:22",
        "RangeNum2": "20", "RangeProp2_0": "PageSize:A3", "RangeProp2_1": "QZMediaColor:Green",
        "RangeNum3": "30", "RangeProp3_0": "QZPCMID:22"}}})");
    // Writes paper and catalog number of the page ranges in a row, so that one text comparison
    // covers them together with their order.
    const auto getPapers = [this] {
        String papers;
        for (const QZMMSetting& entry : Model().GetMixedMediaInfo()->m_settings->GetSettingData(0)->m_entries)
            if (entry.m_kind == MM_PAGE_RANGE)
                papers += entry.GetProperty(PageSize) + " " + entry.GetProperty(QZPCMID) + "; ";
        return papers;
    };
    Open({"106"});
    const String asTheyCame = getPapers();
    Change({PageSize, "Letter"});
    // With Letter pages the sheets give up their own size and number. Choosing A4 again has to
    // bring back what they came with, so the former values must not be lost in between.
    EXPECT_EQ(getPapers(), "* -1; * -1; * -1; ") << "a sheet in A3 would fold to A4";
    Change({PageSize, "A4"});
    EXPECT_EQ(getPapers(), asTheyCame);
}
