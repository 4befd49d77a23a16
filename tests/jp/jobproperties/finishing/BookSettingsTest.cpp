// How the finisher learns what a printer can do.
#include "jp/jobproperties/finishing/BookSettings.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

namespace
{
// Turns a printer description into finisher limits, and checks the words and units that job
// settings use. The text below is loaded as a model, read once into FinisherLimits, and each
// expectation leads back to one of its lines or to one that it leaves out.
constexpr char kBinder[] = R"(*PPD-Adobe: "4.3"
*%VYXSpecialOption *QZBookPBType: "FaceTrim"
*%VYXSpecialOption *QZBookBodyPaperWidthMin: "516.5"
*%VYXSpecialOption *QZBookBodyPaperWidthMax: "908"
*%VYXSpecialOption *QZBookOrientSupport: "BookLEF"
*%VYXSpecialOption *QZBookHWRatioMin: "1.2"
*%VYXSpecialOption *QZBookForceEqualWidth: "NoTrimOnly"
*%VYXSpecialOption *QZBookEqualHeadFoot: "True"
*OpenGroupVYX: FPLayout/Layout
*OpenUIVYX *QZBookFaceTrimValue/Face trim: FloatRange
*%VYXUnit: "Point"
*%VYXRange: "10 99.5"
*DefaultQZBookFaceTrimValue: 20.5
*CloseUIVYX: *QZBookFaceTrimValue
*CloseGroupVYX: FPLayout
)";
}  // namespace

TEST(BookSettings, ReadTheLimitsOfAPrinter)
{
    const std::optional<FinisherLimits> limits = ReadFinisherLimits(*LoadModel(kBinder));
    ASSERT_TRUE(limits);
    const auto& lengths = limits->lengths;
    EXPECT_FALSE(limits->trimsCoverAndBody);
    // A binder of the type FaceTrim does not cut head and foot, so their range ends at 0.
    EXPECT_EQ(lengths.headTrim.high, 0);
    EXPECT_EQ(lengths.faceTrim.low, 10);
    EXPECT_EQ(lengths.faceTrim.high, 99.5);
    EXPECT_EQ(lengths.faceTrim.initial, 20.5);
    EXPECT_EQ(lengths.bodyWidth.low, 516.5);
    EXPECT_EQ(lengths.bodyWidth.high, 908);
    // The text gives no body height, so the range stays wide open.
    EXPECT_GT(lengths.bodyHeight.high, 20000);
    // BookLEF speaks of the body alone: the cover is still fed by its short edge.
    EXPECT_EQ(limits->bodyFeed, FinisherLimits::kLongEdge);
    EXPECT_EQ(limits->coverFeed, FinisherLimits::kShortEdge);
    EXPECT_EQ(limits->bodyRatio.low, 1.2);
    EXPECT_TRUE(limits->sameWidthUntrimmed && !limits->sameWidthFaceTrimmed && limits->equalHeadFoot);
}

TEST(BookSettings, TranslateWordsAndUnits)
{
    EXPECT_EQ(GetTrim(L"TrimByValue"), TrimEntry::ByValue);
    // Words are compared with their case, and an unknown one means no trimming.
    EXPECT_EQ(GetTrim(L"trimbyvalue"), TrimEntry::None);
    // Lengths are kept in points, 72 to an inch: 10 / 25.4 * 72 = 28.3465.
    EXPECT_NEAR(getSpineWidth(L"10", L"mm"), 28.3465, 0.001);
    EXPECT_EQ(getSpineWidth(L"10", L"Inch"), 720);
    EXPECT_EQ(getSpineWidth(L"10", L"Point"), 10);
}
