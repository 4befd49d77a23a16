/*
 * Loads one small printer description into a fresh model for each test and checks how paper sizes
 * are recognised, measured, named and limited. The description is chosen so that its sizes differ
 * in what they declare: one lacks a dimension, one has a feed direction, one has an imageable
 * area. Measures come back as whole hundredths of the unit asked for, while custom sizes go in as
 * text in points. Several tests run the same text once for the driver and once for the
 * application, because the scope decides which keyword stands for the paper.
 */
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{
// The gaps matter to the tests: Executive has no PaperDimension and so cannot be measured, only A4
// has a feed direction, and only Letter has an ImageableArea. The custom ranges are 283 to 936
// points in width and 420 to 1382 in height.
constexpr char kPageSizePrinter[] = R"(*PPD-Adobe: "4.3"
*HWMargins: 12 12 12 12
*OpenUI *PageSize/Page Size: PickOne
*DefaultPageSize: Letter
*PageSize Letter/Letter: ""
*PageSize A4/A4: ""
*PageSize Executive/Executive: ""
*CloseUI: *PageSize
*OpenUI *QZPrintSize/Paper Size: PickOne
*DefaultQZPrintSize: SameAsPageSize
*QZPrintSize SameAsPageSize/Same as document: ""
*QZPrintSize Letter/Letter: ""
*CloseUI: *QZPrintSize
*PaperDimension Letter/Letter: "612 792"
*PaperDimension A4/A4: "595.28 841.89"
*%PaperFeedDirection A4: ShortEdge
*ImageableArea Letter/Letter: "18 18 594 774"
*CustomPageSize True: ""
*ParamCustomPageSize Width: 1 points 283 936
*ParamCustomPageSize Height: 2 points 420 1382
)";

// Result and both measures are compared as one value, so a failing row reports all three together.
struct Measured {
    int result;
    long width;
    long height;

    bool operator==(const Measured& other) const
    {
        return result == other.result && width == other.width && height == other.height;
    }
};

// GoogleTest finds this by argument-dependent lookup, so it has to stay in the same namespace as
// Measured; otherwise failures would print raw bytes.
void PrintTo(const Measured& size, std::ostream* out)
{
    *out << size.result << ": " << size.width << " x " << size.height;
}
}  // namespace

TEST(PageSizes, TheDriverHasAnotherPaperThanTheDocument)
{
    const auto driver = LoadModel(kPageSizePrinter, SCOPE_DRIVER);
    EXPECT_EQ(driver->GetPaperSizeKey(), Key::QZPrintSize);
    EXPECT_EQ(driver->GetCustomPaperSizeKey(), Key::CustomPrintSize);
    EXPECT_EQ(driver->GetCustomPaperSizeOptionKey(), L"CustomPrintSize");
    const auto application = LoadModel(kPageSizePrinter);
    EXPECT_EQ(application->GetPaperSizeKey(), Key::PageSize);
    EXPECT_EQ(application->GetCustomPaperSizeKey(), Key::CustomPageSize);
    EXPECT_EQ(application->GetCustomPaperSizeOptionKey(), L"CustomPageSize0");

    // The driver accepts CustomPageSize0 under either keyword, but CustomPrintSize only under
    // QZPrintSize. The application knows just the first row, and a named size such as Letter is
    // custom for neither.
    const struct {
        KeyValue setting;
        bool inDriver;
        bool inApplication;
    } cases[] = {
        {{Key::PageSize, L"CustomPageSize0"}, true, true},
        {{Key::QZPrintSize, L"CustomPageSize0"}, true, false},
        {{Key::QZPrintSize, L"CustomPrintSize"}, true, false},
        {{Key::PageSize, L"CustomPrintSize"}, false, false},
        {{Key::PageSize, L"Letter"}, false, false},
    };
    for (const auto& row : cases) {
        EXPECT_EQ(driver->IsCustomPageSizeSetting(row.setting), row.inDriver) << row.setting.value;
        EXPECT_EQ(application->IsCustomPageSizeSetting(row.setting), row.inApplication) << row.setting.value;
    }
}

TEST(PageSizes, AreMeasured)
{
    const auto model = LoadModel(kPageSizePrinter);
    // Has to come before the table runs: the CustomPageSize0 row measures what is set here, so 500
    // x 700.5 points become 50000 x 70050.
    model->SetCustomPageSizeSetting(L"500 700.5");
    // Letter is 612 x 792 points, which is 8.5 x 11 inches (850 x 1100) or 215.9 x 279.4 mm (21590
    // x 27940). With feed, the ShortEdge entry turns A4 round. A size given as text has no such
    // entry and comes back with the shorter side first, so "792.5 612" gives 61200 x 79250,
    // whereas without feed it stays as written.
    const struct {
        const wchar_t* size;
        const wchar_t* unit;
        Measured expected;
        Measured withFeed;
    } cases[] = {
        {L"Letter", L"Point", {0, 61200, 79200}, {0, 61200, 79200}},
        {L"Letter", L"Inch", {0, 850, 1100}, {0, 850, 1100}},
        {L"Letter", L"MM", {0, 21590, 27940}, {0, 21590, 27940}},
        {L"A4", L"Point", {0, 59528, 84189}, {0, 84189, 59528}},
        {L"CustomPageSize0", L"Point", {0, 50000, 70050}, {0, 50000, 70050}},
        {L"612x792", L"Point", {0, 61200, 79200}, {0, 61200, 79200}},
        {L"792.5 612", L"Point", {0, 79250, 61200}, {0, 61200, 79250}},
        {L"Executive", L"Point", {kFailed, -1, -1}, {kFailed, -1, -1}},
        {L"", L"Point", {kFailed, -1, -1}, {kFailed, -1, -1}},
    };
    for (const auto& row : cases) {
        Measured size = {0, -1, -1};
        size.result = model->GetPaperSizeDimension(row.size, size.width, size.height, row.unit);
        EXPECT_EQ(size, row.expected) << row.size;
        // Set back before the second call, or measures left by the first could make a call that
        // writes nothing look right.
        size = {0, -1, -1};
        size.result = model->GetPaperSizeDimensionWithFeed(row.size, size.width, size.height, row.unit);
        EXPECT_EQ(size, row.withFeed) << row.size;
    }
}

TEST(PageSizes, AreFoundByTheirMeasures)
{
    const auto model = LoadModel(kPageSizePrinter);
    // A side may be off by less than 300 hundredths, that is 3 points: 61499 is 299 away from the
    // 61200 of Letter and matches, 61500 is exactly 300 away and does not. A4 is found only as it
    // is fed, with 84189 as the width, and not upright.
    const struct {
        long width;
        long height;
        const wchar_t* name;
    } cases[] = {
        {61250, 79150, L"Letter"}, {61499, 79200, L"Letter"}, {61500, 79200, L""},
        {84189, 59528, L"A4"},     {59528, 84189, L""},
    };
    for (const auto& row : cases) {
        String name;
        const int result = model->GetPaperNameFromSize(row.width, row.height, name);
        EXPECT_EQ(name, row.name) << row.width;
        EXPECT_EQ(result, name.empty() ? kFailed : kOk) << row.width;
    }
}

TEST(PageSizes, HaveAnImageableArea)
{
    const auto model = LoadModel(kPageSizePrinter);
    long width = -1;
    long height = -1;
    // The two values are the right and top edges of the area, 594 and 774 points, not the
    // distances between its edges, which would be 576 and 756.
    EXPECT_EQ(model->GetImageableArea(L"Letter", width, height, L"Point"), kOk);
    EXPECT_THAT((std::vector{width, height}), ElementsAre(59400, 77400));
    EXPECT_EQ(model->GetImageableArea(L"CustomPageSize0", width, height, L"Point"), kOk);
    EXPECT_THAT((std::vector{width, height}), ElementsAre(1200, 0));
    // A4 has no ImageableArea. The call fails and also sets both values to zero; the width still
    // held 1200 from the call before, so this shows that old values do not survive a failure.
    EXPECT_EQ(model->GetImageableArea(L"A4", width, height, L"Point"), kFailed);
    EXPECT_THAT((std::vector{width, height}), ElementsAre(0, 0));

    long area[4];
    EXPECT_EQ(model->GetImageableAreaEx(L"Letter", area[0], area[1], area[2], area[3], L"Point"), kOk);
    EXPECT_THAT(area, ElementsAre(1800, 1800, 59400, 77400));
}

TEST(PageSizes, RangesAreLentToADialog)
{
    const auto model = LoadModel(kPageSizePrinter);
    // The limits belong to the range: 283 is the smallest width and 1382 the largest height, and a
    // hundredth of a point less in width is refused.
    EXPECT_TRUE(model->IsValidPaperSize(L"283 1382"));
    EXPECT_FALSE(model->IsValidPaperSize(L"282.99 1382"));

    VYXRANGE width(10000, 20000);
    VYXRANGE height(30000, 40000);
    // The call swaps: the model takes the ranges passed in, and the two arguments receive those it
    // had, here 283 to 936 and 420 to 1382 points in hundredths. Passing the same variables a
    // second time therefore restores the printer's limits.
    model->SetCustomPrintSizeRange(width, height);
    EXPECT_EQ(width, VYXRANGE(28300, 93600));
    EXPECT_EQ(height, VYXRANGE(42000, 138200));
    // The lent ranges are 100 to 200 points wide and 300 to 400 high. The same numbers in the
    // other order fail, so a size is not turned to make it fit.
    EXPECT_TRUE(model->IsValidCustomSizeSetting(L"150 350"));
    EXPECT_FALSE(model->IsValidCustomSizeSetting(L"350 150"));
    model->SetCustomPrintSizeRange(width, height);
    EXPECT_EQ(width, VYXRANGE(10000, 20000));
    EXPECT_FALSE(model->IsValidCustomSizeSetting(L"150 350"));
}

TEST(PageSizes, AreNamedInTheUnitOfTheUser)
{
    const auto model = LoadModel(kPageSizePrinter, SCOPE_DRIVER);
    EXPECT_EQ(model->GetDefaultUnit(), L"Inch") << "nobody measures paper in points";
    model->SetDefaultUnit(L"MM");
    EXPECT_EQ(model->GetDefaultUnit(), L"MM");

    model->SetCustomPageSizeSetting(L"612 792");
    // The question mark shows that a setting which is no custom size leaves the name alone. For
    // the custom one, 612 points / 72 x 25.4 gives 215.90 mm and 792 points give 279.40.
    String name = L"?";
    EXPECT_FALSE(model->GetCustomPageSizeDisplayString({Key::PageSize, L"A4"}, name, L"*", -1));
    EXPECT_EQ(name, L"?");
    EXPECT_TRUE(model->GetCustomPageSizeDisplayString({Key::PageSize, L"CustomPageSize0"}, name, L"*", -1));
    EXPECT_EQ(name, L"215.90 x 279.40 Millimeters");
}

TEST(PageSizes, TheDriverTakesTheCustomSizeOfTheDocument)
{
    const auto model = LoadModel(kPageSizePrinter, SCOPE_DRIVER);
    const KeyValues job = {
        {Key::PageSize, L"Custom"}, {Key::CustomPageSize, L"500 700"}, {Key::QZDuplex, L"False"}};
    // The call edits its argument in place, so each half of the test starts from a copy of the
    // job. PageSize and CustomPageSize are taken out, unrelated settings stay, and the size is
    // appended as a unit and two numbers in hundredths of a point.
    KeyValues settings = job;
    model->SetCustomDocumentSizeOption(settings);
    EXPECT_THAT(settings, ElementsAre(KeyValue(Key::QZDuplex, L"False"),
                                      KeyValue(Key::QZCustomDocumentSizeUnits, L"Point"),
                                      KeyValue(Key::QZCustomDocumentSizeWidth, L"50000"),
                                      KeyValue(Key::QZCustomDocumentSizeHeight, L"70000")));
    String current;
    String name;
    // The size leaves the list but is kept by the model: the page size control now stands on the
    // custom option, whose name is built from 500 and 700.
    model->GetControlCurrentSetting(Key::PageSize, current);
    model->GetControlOptionName(Key::PageSize, L"CustomPageSize0", name);
    EXPECT_EQ(current, L"CustomPageSize0");
    EXPECT_EQ(name, L"500.00 x 700.00 Points");

    settings = job;
    LoadModel(kPageSizePrinter)->SetCustomDocumentSizeOption(settings);
    EXPECT_EQ(settings, job) << "only the driver has sizes of documents";
}
