#include "RulesTest.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"

using namespace Key;

namespace
{
class TrimmerRules : public Rules
{
protected:
    /// A length as the job saves it.
    String GetMillimeters(int job, const String& key) const
    {
        String value = Get(job, key);
        Model().ConvertSettingFromUI(key, value);
        return value;
    }
    void SetStrip(const String& millimeters) const
    {
        String value = millimeters;
        Model().ConvertSettingToUI(QZTrimFinishFloatWidth, value);
        Change({QZTrimFinishFloatWidth, value});
    }
};
}  // namespace

TEST_F(TrimmerRules, EachJobHasTheWidthThatItsPaperLeaves)
{
    Open({"101", "101"});
    SetIn(1, {PageSize, "A3"});
    Change({QZTrimmer, "True"});
    SetStrip("5");
    EXPECT_EQ(GetMillimeters(0, QZSquareFinishWidth), "143.52");
    EXPECT_EQ(GetMillimeters(1, QZSquareFinishWidth), "205.07");
    EXPECT_EQ(GetRules().GetDisablingKeys(QZSquareFinishWidth), Strings{PageSize}) << "no width suits both";
    EXPECT_TRUE(GetRules().Allows(QZSquareFinishWidth, 1));

    Change({PageSize, "A4"});
    EXPECT_EQ(GetMillimeters(1, QZSquareFinishWidth), "143.52");
    EXPECT_TRUE(GetRules().Allows(QZSquareFinishWidth));
}

TEST_F(TrimmerRules, AnUntrimmedJobKeepsItsNumbers)
{
    Open({"101"});
    const String before = Get(0, QZSquareFinishWidth);
    Change({PageSize, "A3"});
    EXPECT_EQ(Get(0, QZSquareFinishWidth), before);
}

TEST_F(TrimmerRules, SwitchedOffItKeepsStripAndWidth)
{
    Open({"101"});
    Change({QZTrimmer, "True"});
    Change({QZSquareFinishWidth, "381600"});
    const String strip = Get(0, QZTrimFinishFloatWidth);
    Change({QZTrimmer, "False"});
    EXPECT_EQ(Get(0, QZTrimFinishFloatWidth), strip);
}

TEST_F(TrimmerRules, SwitchedOnAgainItCutsThePaperThatWasChosenForIt)
{
    Open({"101"});
    Change({QZTrimmerCrossProcess, "True"});
    Change({PageSize, "Letter"});
    const String height = Get(0, QZ3WayFinishWidth);
    Change({QZTrimmerCrossProcess, "False"});
    Change({QZTrimmerCrossProcess, "True"});
    EXPECT_EQ(Get(0, PageSize), "Letter");
    EXPECT_EQ(Get(0, QZ3WayFinishWidth), height);
}

TEST_F(TrimmerRules, SwitchedOnAgainItReplacesAPaperThatItDoesNotTake)
{
    Open({"101"});
    Change({QZTrimmerCrossProcess, "True"});
    const String height = Get(0, QZ3WayFinishWidth);
    Change({PageSize, "Letter"});
    Change({QZTrimmerCrossProcess, "False"});
    Change({PageSize, "A3"});
    Change({QZPCMID, "12"});
    Change({QZTrimmerCrossProcess, "True"});
    EXPECT_EQ(Get(0, PageSize) + " " + Get(0, QZPCMID), "A4 -1") << "the medium comes in A3";
    EXPECT_EQ(Get(0, QZ3WayFinishWidth), height);
    Change({QZTrimmerCrossProcess, "False"});
    EXPECT_EQ(Get(0, PageSize) + " " + Get(0, QZPCMID), "A3 12");
}

TEST_F(TrimmerRules, ThreeSidesTakeThePaperFromTheMedia)
{
    Open({"101", "101"});
    SetIn(1, {PageSize, "A3"});
    Change({QZTrimmerCrossProcess, "True"});
    EXPECT_EQ(Get(1, PageSize), "A4") << "the trimmer takes no A3";
    for (const int job : {0, 1})
        EXPECT_EQ(GetMillimeters(job, QZ3WayFinishWidth), "297.03");
    for (const wchar_t* key : {PageSize, QZPCMID})
        EXPECT_EQ(GetRules().GetDisablingKeys(key), Strings{QZTrimmerCrossProcess}) << key;
    EXPECT_FALSE(GetRules().Allows(QZTrimTop)) << "it follows from height and shift";

    Change({QZTrimmerCrossProcess, "False"});
    EXPECT_EQ(GetMillimeters(0, QZTrimTop), "3.50");
    EXPECT_EQ(Get(0, QZ3WayFinishWidth), "0");
    EXPECT_TRUE(GetRules().Allows(PageSize));
}

TEST_F(TrimmerRules, FieldsLearnOfEachChangeOfTheirRange)
{
    Open({"101"});
    Change({QZTrimmerCrossProcess, "True"});
    const long height = LeadingNumber(Get(0, QZ3WayFinishWidth));
    const String lengths[] = {QZSquareFinishWidth, QZ3WayFinishWidth, QZ3WayTrimAdjustment};
    for (const KeyValue& change : {KeyValue(QZ3WayFinishWidth, StrFmt::GetTxt(height - 2835)),
                                   {QZTrimmerCrossProcess, "False"},
                                   {PageSize, "A3"}}) {
        std::vector<std::optional<TrimRange>> before;
        for (const String& length : lengths)
            before.push_back(GetRules().GetRange(length));
        Strings changed = Change(change);
        changed.push_back(change.key);
        Strings told;
        for (const String& key : changed)
            StrUtl::AppendKeys(GetRules().GetDependants(key), told, true);
        bool isChanged = false;
        for (size_t i = 0; i < before.size(); ++i) {
            const std::optional<TrimRange> now = GetRules().GetRange(lengths[i]);
            if (now->least == before[i]->least && now->most == before[i]->most) continue;
            isChanged = true;
            EXPECT_TRUE(Has(told, lengths[i])) << change.key << " changes the range of " << lengths[i];
        }
        EXPECT_TRUE(isChanged) << change.key;
    }
}

TEST_F(TrimmerRules, ThreeSidesTurnCustomPagesAsTheyTurnNamedOnes)
{
    for (const bool inDriver : {false, true}) {
        session.reset();
        if (inDriver) sample.Connect({SCOPE_DRIVER});
        Open({"101"}, inDriver ? JP_SCOPE_DRIVER : JP_SCOPE_APPLICATION);
        Model().SetCustomPageSizeSetting("595.28 841.89");
        Set({{Model().GetPaperSizeKey(), Model().GetCustomPaperSizeOptionKey()}});
        Change({QZTrimmerCrossProcess, "True"});
        EXPECT_EQ(GetMillimeters(0, QZ3WayFinishWidth), inDriver ? "210.00" : "297.00");
    }
}

TEST_F(TrimmerRules, ThreeSidesFixThePaperOnAnyPrinter)
{
    Replace("press", "QZ3WayTrimAdjustment", "QZSomething");
    Open({"101"});
    Change({QZTrimmerCrossProcess, "True"});
    EXPECT_FALSE(GetRules().Allows(PageSize));
    EXPECT_FALSE(GetRules().Allows(QZPCMID));
}

TEST_F(TrimmerRules, AnEngagedUnitShiftsACoverWithAProfile)
{
    Open({"101"});
    Set({{QZRIPBooklet, "WrapCoverBookL"}});
    EXPECT_TRUE(GetRules().Allows(QZTUProfileCover));
    Change({QZEngageQT861, "True"});
    EXPECT_EQ(GetMillimeters(0, QZBookCoverShiftH), "0.00");
    Change({QZTUProfileCover, "A4 report trim"});
    EXPECT_EQ(GetMillimeters(0, QZBookCoverShiftH), "-14.17");
}

TEST_F(TrimmerRules, AUnitThatIsAlwaysEngagedShiftsItToo)
{
    Replace("press", "QZEngageQT861", "QZSomething");
    Open({"101"});
    Set({{QZRIPBooklet, "WrapCoverBookL"}});
    Change({QZTUProfileCover, "A4 report trim"});
    EXPECT_EQ(GetMillimeters(0, QZBookCoverShiftH), "-14.17");
}

TEST_F(TrimmerRules, APresetIsFollowedToo)
{
    Open({"101"});
    const SettingRules::Memory before = GetRules().Remember({QZTrimmer, PageSize});
    Set({{PageSize, "A3"}, {QZTrimmer, "True"}});
    EXPECT_EQ(GetRules().FollowChangesSince(before), Strings{QZSquareFinishWidth});
    EXPECT_EQ(GetMillimeters(0, QZSquareFinishWidth), "208.07");
}

TEST_F(TrimmerRules, AJobOfOthersShowsWhatItsTrimsLeave)
{
    const std::string trims = "/101/attributes/";
    sample.Set("jobs.json", trims + "QZTrimmerCrossProcess", "\"True\"");
    sample.Set("jobs.json", trims + "QZTrimTop", "\"4\"");
    sample.Set("jobs.json", trims + "QZTrimBottom", "\"6\"");
    Open({"101"});
    EXPECT_EQ(GetMillimeters(0, QZ3WayFinishWidth), "287.03");
    EXPECT_EQ(GetMillimeters(0, QZ3WayTrimAdjustment), "1.00");
    EXPECT_FALSE(session->GetModel().GetMultiJobInfo()->IsChangedSinceSave(QZ3WayFinishWidth, 0));

    Change({QZ3WayFinishWidth, StrFmt::GetTxt(wxAtol(Get(0, QZ3WayFinishWidth)) - 2835)});
    EXPECT_EQ(GetMillimeters(0, QZTrimTop), "4.50");
    EXPECT_EQ(GetMillimeters(0, QZTrimBottom), "6.50");
}

TEST_F(TrimmerRules, AFinishedSizeThatNobodyChangesGoesBackAsItCame)
{
    sample.Set("jobs.json", "/101/attributes/QZTrimmer", "\"True\"");
    sample.Set("jobs.json", "/101/attributes/QZSquareFinishWidth", "\"77\"");
    for (const JPUIScope scope : {JP_SCOPE_APPLICATION, JP_SCOPE_HOT_FOLDER}) {
        Open({"101"}, scope);
        EXPECT_EQ(GetMillimeters(0, QZSquareFinishWidth), "146.52");
        ASSERT_TRUE(session->SaveJobs());
        const String saved = GetAttribute(sample.GetOutgoing(), QZSquareFinishWidth);
        EXPECT_EQ(saved, scope == JP_SCOPE_APPLICATION ? "" : "77") << "only changes go back to the server";
    }
}
