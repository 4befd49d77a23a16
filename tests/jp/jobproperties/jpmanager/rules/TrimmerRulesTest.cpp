#include "RulesTest.h"

using namespace Key;

namespace
{
class TrimmerRules : public Rules
{
protected:
    /// A length as the job saves it.
    String GetMillimetres(int job, const String& key) const
    {
        String value = Get(job, key);
        Model().ConvertSettingFromUI(key, value);
        return value;
    }
    void SetStrip(const String& millimetres) const
    {
        String value = millimetres;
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
    EXPECT_EQ(GetMillimetres(0, QZSquareFinishWidth), "143.52");
    EXPECT_EQ(GetMillimetres(1, QZSquareFinishWidth), "205.07");
    EXPECT_EQ(GetRules().GetDisablingKeys(QZSquareFinishWidth), Strings{PageSize}) << "no width suits both";
    EXPECT_TRUE(GetRules().Allows(QZSquareFinishWidth, 1));

    Change({PageSize, "A4"});
    EXPECT_EQ(GetMillimetres(1, QZSquareFinishWidth), "143.52");
    EXPECT_TRUE(GetRules().Allows(QZSquareFinishWidth));
}

TEST_F(TrimmerRules, AnUntrimmedJobKeepsItsNumbers)
{
    Open({"101"});
    const String before = Get(0, QZSquareFinishWidth);
    Change({PageSize, "A3"});
    EXPECT_EQ(Get(0, QZSquareFinishWidth), before);
}

TEST_F(TrimmerRules, ThreeSidesTakeThePaperFromTheMedia)
{
    Open({"101", "101"});
    SetIn(1, {PageSize, "A3"});
    Change({QZTrimmerCrossProcess, "True"});
    EXPECT_EQ(Get(1, PageSize), "A4") << "the trimmer takes no A3";
    for (const int job : {0, 1})
        EXPECT_EQ(GetMillimetres(job, QZ3WayFinishWidth), "297.03");
    for (const wchar_t* key : {PageSize, QZPCMID})
        EXPECT_EQ(GetRules().GetDisablingKeys(key), Strings{QZTrimmerCrossProcess}) << key;
    EXPECT_FALSE(GetRules().Allows(QZTrimTop)) << "it follows from height and shift";

    Change({QZTrimmerCrossProcess, "False"});
    EXPECT_EQ(GetMillimetres(0, QZTrimTop), "3.50");
    EXPECT_EQ(Get(0, QZ3WayFinishWidth), "0");
    EXPECT_TRUE(GetRules().Allows(PageSize));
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
    Set({
        {QZRIPBooklet, "WrapCoverBookL"}
    });
    EXPECT_TRUE(GetRules().Allows(QZTUProfileCover));
    Change({QZEngageQT861, "True"});
    EXPECT_EQ(GetMillimetres(0, QZBookCoverShiftH), "0.00");
    Change({QZTUProfileCover, "A4 report trim"});
    EXPECT_EQ(GetMillimetres(0, QZBookCoverShiftH), "-14.17");
}

TEST_F(TrimmerRules, AUnitThatIsAlwaysEngagedShiftsItToo)
{
    Replace("press", "QZEngageQT861", "QZSomething");
    Open({"101"});
    Set({
        {QZRIPBooklet, "WrapCoverBookL"}
    });
    Change({QZTUProfileCover, "A4 report trim"});
    EXPECT_EQ(GetMillimetres(0, QZBookCoverShiftH), "-14.17");
}

TEST_F(TrimmerRules, APresetIsFollowedToo)
{
    Open({"101"});
    const SettingRules::Memory before = GetRules().Remember({QZTrimmer, PageSize});
    Set({
        {PageSize,  "A3"  },
        {QZTrimmer, "True"}
    });
    EXPECT_EQ(GetRules().FollowChangesSince(before), Strings{QZSquareFinishWidth});
    EXPECT_EQ(GetMillimetres(0, QZSquareFinishWidth), "208.07");
}
