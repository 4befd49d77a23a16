/*
 * Checks what the model works out for booklets: cover size, finished width, cuts at head and foot,
 * and the masters a job may use. The fixture loads a small printer description and selects two
 * jobs, so a control setting reaches both while a job setting reaches one. Number controls are
 * added by the tests as needed, and their whole numbers stand for decimals according to the
 * precision of the control. Expected values follow from Letter, 612 by 792 points, and Legal, 612
 * by 1008, the latter fed by its short edge.
 */
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZValueControl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/TrimSizes.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{
constexpr char kBookletPrinter[] = R"(*PPD-Adobe: "4.3"
*%VYXSpecialOption QZBookPBVer: "4.0"
*OpenUI *PageSize/Page Size: PickOne
*DefaultPageSize: Letter
*PageSize Letter/Letter: ""
*PageSize Legal/Legal: ""
*CloseUI: *PageSize
*PaperDimension Letter/Letter: "612 792"
*PaperDimension Legal/Legal: "612 1008"
*%PaperFeedDirection Legal: ShortEdge
*OpenUI *QZRIPBooklet/Booklet: PickOne
*DefaultQZRIPBooklet: False
*QZRIPBooklet False/Off: ""
*QZRIPBooklet TwoUp/Saddle: ""
*QZRIPBooklet WrapCoverBookL/Perfect: ""
*CloseUI: *QZRIPBooklet
*OpenUI *QZBookScaling/Scaling: PickOne
*DefaultQZBookScaling: Fit
*QZBookScaling Fit/Fit: ""
*QZBookScaling Own/Own: ""
*CloseUI: *QZBookScaling
*OpenUI *QZBookletCreep/Creep: PickOne
*DefaultQZBookletCreep: None
*QZBookletCreep None/None: ""
*QZBookletCreep Thick/Thick: ""
*CloseUI: *QZBookletCreep
*OpenUI *QZUseMaster/Master: PickOne
*DefaultQZUseMaster: None
*QZUseMaster None/None: ""
*QZUseMaster formU1/1: ""
*QZUseMaster formU2/2: ""
*QZUseMaster formU3/3: ""
*CloseUI: *QZUseMaster
*OpenUI *QZCreateMaster/Master: PickOne
*DefaultQZCreateMaster: None
*QZCreateMaster None/None: ""
*QZCreateMaster formC1/1: ""
*CloseUI: *QZCreateMaster
)";

class Booklets : public testing::Test
{
protected:
    // Both jobs are selected, so what is set on a control later applies to both of them.
    void SetUp() override
    {
        m_model->CreateJob();
        m_model->CreateJob();
        m_model->SetJobSelected({0, 1});
    }

    QZValueControl* AddNumber(const wchar_t* keyword, int precision, long minimum, long maximum, long value)
    {
        // The cast relies on the model making a value control for a float range.
        auto* control = static_cast<QZValueControl*>(
            m_model->CreateControl(Key::FPFinishing, UI_FLOAT_RANGE, L"", {keyword, L""}, false));
        control->m_precision = precision;
        control->SetRange(minimum, maximum);
        control->m_defaultSetting = control->m_setting = String(std::to_string(value));
        // The control is created after the two jobs, so it is given its entry for each of them
        // here, once the value is in place. Without these calls it would be out of step with the
        // other controls.
        control->CreateJob();
        control->CreateJob();
        return control;
    }

    String JobSetting(int job, const wchar_t* keyword)
    {
        KeyValue setting(keyword);
        m_model->GetJobControlSetting(job, setting);
        return setting.value;
    }

    std::unique_ptr<QZControlInfo> m_model = LoadModel(kBookletPrinter);
};
}  // namespace

TEST_F(Booklets, AreThoseOfAKnownType)
{
    EXPECT_FALSE(m_model->IsBookletJob(0));
    // A type that is not known, such as Origami, does not make a booklet, and neither does an
    // index without a job.
    m_model->FindSettingControl(Key::QZRIPBooklet)->m_jobSettings = {L"TwoUp", L"Origami"};
    EXPECT_TRUE(m_model->IsBookletJob(0));
    EXPECT_FALSE(m_model->IsBookletJob(1));
    EXPECT_FALSE(m_model->IsBookletJob(-1));

    // No margin control gives an empty key. When both exist, QZBookMargin is preferred, whichever
    // was added first does not matter here, as it comes second.
    EXPECT_EQ(m_model->GetBookMarginKey(), L"");
    AddNumber(Key::QZBookMarginFloatPoints, 0, 0, 0, 0);
    EXPECT_EQ(m_model->GetBookMarginKey(), Key::QZBookMarginFloatPoints);
    AddNumber(Key::QZBookMargin, 0, 0, 0, 0);
    EXPECT_EQ(m_model->GetBookMarginKey(), Key::QZBookMargin);
}

TEST_F(Booklets, TheCoverWrapsAroundTwoPagesAndTheSpine)
{
    // With three decimals, 500 is a spine of half a point.
    AddNumber(Key::QZBookSpineFloatPoints, 3, 0, 0, 500);
    const auto getSize = [this] { return m_model->GetBookletCoverSizeFromBodySize(L"Legal", -1); };
    // The jobs use Letter, and that counts rather than the Legal passed in: 2 * 612 + 0.5 =
    // 1224.5, by the 792 of the other side.
    EXPECT_EQ(getSize(), L"792.00 1224.50") << "the printer states no limits";
    m_model->m_szCoverWidth = {50000, 120000};
    m_model->m_szCoverHeight = {50000, 100000};
    // The limits are in hundredths of a point. 1224.5 is above 1200 and becomes 1200; in the next
    // case it is below 1300 and becomes 1400, so the upper limit is taken on either side.
    EXPECT_EQ(getSize(), L"792.00 1200.00");
    m_model->m_szCoverWidth = {130000, 140000};
    EXPECT_EQ(getSize(), L"792.00 1400.00");
    m_model->m_szCoverWidth = {0, 300000};
    // Without a common page size the size passed in is used. Legal is fed by its short edge, so
    // its 1008 is doubled: 2 * 1008 + 0.5 = 2016.5.
    m_model->SetControlCurrentSetting(Key::PageSize, GetUnknownSetting());
    EXPECT_EQ(getSize(), L"612.00 2016.50") << "the jobs differ";
}

TEST_F(Booklets, LoseTheSettingsOfOtherTypes)
{
    // A length that the description writes in another unit than the model.
    QZValueControl* shift = AddNumber(Key::QZBookBodyShiftH, 0, 0, 0, 7);
    m_model->SetControlUIType(Key::QZBookBodyShiftH, UI_UNIT_RANGE, L"Inch");
    // One inch is 72 points, and the job holds it in thousandths, which gives the 72000 expected
    // below.
    shift->SetPPDDefault(L"1", L"1");

    // Sets both values on the two selected jobs, then resets job 0 alone. Job 1 is left as the
    // witness that the reset does not spread.
    const auto save = [this](const wchar_t* type) {
        m_model->SetControlSetting(Key::QZRIPBooklet, type);
        m_model->SetControlSetting(Key::QZBookScaling, L"Own");
        m_model->SetControlSetting(Key::QZBookletCreep, L"Thick");
        m_model->ResetBookletMakerSettings(0);
        return JobSetting(0, Key::QZBookScaling) + L" " + JobSetting(0, Key::QZBookletCreep);
    };
    // No booklet loses nothing, a perfect bound one loses the creep, and a saddle stitched one
    // loses the scaling.
    EXPECT_EQ(save(L"False"), L"Own Thick");
    EXPECT_EQ(save(L"WrapCoverBookL"), L"Own None");
    EXPECT_EQ(save(L"TwoUp"), L"Fit Thick");
    EXPECT_EQ(JobSetting(0, Key::QZBookBodyShiftH), L"72000");
    EXPECT_EQ(JobSetting(1, Key::QZBookScaling), L"Own");
    // With this version the reset leaves the settings alone, even for a type that lost one before.
    m_model->m_iBMVersion = 30;
    EXPECT_EQ(save(L"TwoUp"), L"Own Thick");
}

TEST_F(Booklets, TheFinishedWidthFollowsPageAndTrimOfEachJob)
{
    QZValueControl* trim = AddNumber(Key::QZTrimFinishFloatWidth, 2, 500, 2000, 1000);
    QZValueControl* finish = AddNumber(Key::QZSquareFinishWidth, 2, 0, 0, 0);
    m_model->UpdateFinishSizeControl();
    // Half of Letter's 792 is 396 points, or 39600. The largest trim gives the least width and the
    // smallest trim the greatest.
    EXPECT_EQ(FoldedBooklet(*m_model, 0).GetWidths().least, 39600 - 2000);
    EXPECT_EQ(FoldedBooklet(*m_model, 0).GetWidths().most, 39600 - 500);
    EXPECT_THAT(finish->m_jobSettings.GetAll(), ElementsAre(L"38600", L"38600"));

    // The same 1000 now means a tenth of a point, and the width is written with four decimals too:
    // 396.0000 - 0.1000 is 3959000.
    trim->m_precision = 4;
    m_model->UpdateFinishSizeControl();
    EXPECT_EQ(finish->m_setting, L"3959000");

    trim->m_precision = 2;
    trim->m_jobSettings = {L"1500", L"600"};
    m_model->SetJobControlSetting(1, {Key::PageSize, L"Legal"});
    // The values above went straight to the jobs, so the selection is loaded again before the
    // update. Each job then counts for itself: 39600 - 1500 = 38100 for Letter and 50400 - 600 =
    // 49800 for Legal.
    m_model->LoadSelectedJobs();
    m_model->UpdateFinishSizeControl();
    EXPECT_THAT(finish->m_jobSettings.GetAll(), ElementsAre(L"38100", L"49800"));
}

TEST_F(Booklets, HeadAndFootAreCutAroundTheFinishedHeight)
{
    for (const wchar_t* keyword : {Key::QZTrimTop, Key::QZTrimBottom})
        AddNumber(keyword, 3, 0, 36000, 3600);
    const std::pair<const wchar_t*, const wchar_t*> limits[] = {
        {Key::QZHeadFootFinishSizeMin, L"200"},          {Key::QZHeadFootTrimMaxPaperSizeWidth, L"700"},
        {Key::QZHeadFootTrimMinPaperSizeHeight, L"283"}, {Key::QZHeadFootTrimMaxPaperSizeHeight, L"1010"},
        {Key::QZHeadFootMaxTrimAdjustment, L"10"},
    };
    for (const auto& [option, value] : limits)
        m_model->SetQZSpecialOption(option, value);
    // Fed by its long edge, Letter is 792 wide and exceeds the 700 allowed. Legal is 612 wide and
    // 1008 long, which lies within the limits.
    EXPECT_FALSE(HeadFootTrim(*m_model, 0).FitsPaper()) << "Letter is fed by its long edge";

    m_model->SetJobControlSetting(0, {Key::PageSize, L"Legal"});
    const HeadFootTrim trim(*m_model, 0);
    EXPECT_TRUE(trim.FitsPaper());
    // Each end may lose up to 36 points, so the height runs from 612 - 72 = 540 to 612, in
    // thousandths.
    EXPECT_EQ(trim.GetHeights().least, 540000);
    EXPECT_EQ(trim.GetHeights().most, 612000);
    // What is cut off is shared equally, and the shift moves part of it from head to foot. For
    // 572000 each end has 20000, and the shift of 20000 is held to the permitted 10, giving 10000
    // and 30000. For 548000 each end has 32000, so the head reaches its 36000 at a shift of -4000.
    // Heights out of range go to the nearest limit with no shift.
    const struct {
        long height, shift;
        const wchar_t *head, *foot, *keptHeight, *keptShift;
    } cases[] = {
        {604800, 0, L"3600", L"3600", L"604800", L"0"},
        {604800, 9000, L"0", L"7200", L"604800", L"3600"},
        {572000, 20000, L"10000", L"30000", L"572000", L"10000"},
        {548000, -10000, L"36000", L"28000", L"548000", L"-4000"},
        {611900, 2000, L"50", L"50", L"611900", L"0"},
        {700000, 2000, L"0", L"0", L"612000", L"0"},
        {1, 0, L"36000", L"36000", L"540000", L"0"},
    };
    for (const auto& row : cases)
        EXPECT_THAT(trim.GetSettings(row.height, row.shift),
                    ElementsAre(KeyValue(Key::QZTrimTop, row.head), KeyValue(Key::QZTrimBottom, row.foot),
                                KeyValue(Key::QZ3WayFinishWidth, row.keptHeight),
                                KeyValue(Key::QZ3WayTrimAdjustment, row.keptShift)))
            << "row " << &row - cases;
}

TEST_F(Booklets, CustomSizesAreThoseOfTheJob)
{
    const std::string printer = std::string(kBookletPrinter) + R"(*OpenUI *QZPrintSize/Paper Size: PickOne
*DefaultQZPrintSize: SameAsPageSize
*QZPrintSize SameAsPageSize/Same as document: ""
*CloseUI: *QZPrintSize
*CustomPageSize True: ""
*ParamCustomPageSize Width: 1 points 283 936
*ParamCustomPageSize Height: 2 points 420 1382
)";
    m_model = LoadModel(printer.c_str(), SCOPE_DRIVER);
    const KeyValue document(Key::PageSize, L"CustomPageSize0");
    const KeyValue print(Key::QZPrintSize, L"CustomPrintSize");
    m_model->CreateControlOptions(document.key, {KeyValue(document.value, document.value)}, false);
    m_model->CreateControlOptions(print.key, {KeyValue(print.value, print.value)}, false);
    // The model was replaced, so the jobs of the fixture went with the old one and have to be made
    // again.
    SetUp();
    m_model->SetCustomPageSizeSetting(L"500 700");
    m_model->SetCustomDocumentSizeSetting(L"400 600");
    const QZValueControl* finish = AddNumber(Key::QZSquareFinishWidth, 2, 0, 0, 0);

    m_model->SetControlSetting(print.key, print.value);
    m_model->UpdateFinishSizeControl();
    // The print size wins over the document: half of 700 is 350, and the cover is twice 700 by
    // 500. Once the print size follows the document, half of its 600 counts.
    EXPECT_EQ(finish->m_setting, L"35000");
    EXPECT_EQ(m_model->GetBookletCoverSizeFromBodySize({}, 0), L"500.00 1400.00");

    m_model->SetControlSetting(print.key, L"SameAsPageSize");
    m_model->SetControlSetting(document.key, document.value);
    m_model->UpdateFinishSizeControl();
    EXPECT_EQ(finish->m_setting, L"30000");
}

TEST_F(Booklets, AJobMayNameAMasterOfItsOwn)
{
    const auto getMasters = [this](const wchar_t* keyword) {
        Strings keys;
        m_model->GetControlOptionKeys(keyword, keys);
        return keys;
    };
    // Neither job names a master yet, so there is nothing to update.
    EXPECT_EQ(m_model->UpdateTesselMasters(0), kFailed);
    m_model->FindSettingControl(Key::QZUseMaster)->m_jobSettings = {L"formU2", L"None"};
    m_model->FindSettingControl(Key::QZCreateMaster)->m_jobSettings = {L"Invoice", L"None"};
    EXPECT_TRUE(m_model->IsUseTesselJob(0));
    EXPECT_FALSE(m_model->IsUseTesselJob(1));
    EXPECT_EQ(m_model->UpdateTesselMasters(0), kOk);
    // formU2 is among the options already, and the list stays as it is. Invoice is not, and it
    // takes the place of the whole list for creating masters.
    EXPECT_EQ(getMasters(Key::QZUseMaster).size(), 4u);
    EXPECT_THAT(getMasters(Key::QZCreateMaster), ElementsAre(L"Invoice"));
}

TEST_F(Booklets, MastersAreNumberedAndNamed)
{
    const auto getNames = [this] {
        Strings names;
        m_model->GetControlOptionNames(Key::QZUseMaster, names);
        return names;
    };
    // The key is the name and the value the number, so Letterhead belongs to the second master.
    const KeyValues masters = {{L"Letterhead", L"2"}};
    EXPECT_FALSE(m_model->UpdateTesselNames(masters, L"Free"));
    // The names are updated only while this flag is set, and a successful call uses it up.
    m_model->m_bUpdateTessel = true;
    EXPECT_TRUE(m_model->UpdateTesselNames(masters, L"Free"));
    EXPECT_THAT(getNames(), ElementsAre(L"None", L"1: Free", L"2: Letterhead", L"3: Free"));
    EXPECT_FALSE(m_model->UpdateTesselNames({}, L"Free")) << "asked once";

    // The leading blank is tolerated. Two masters are renamed and the third keeps its former name;
    // a repeated call changes nothing and says so.
    m_model->SetQZSpecialOption(Key::NumberOfTesselMasters, L" 2");
    EXPECT_TRUE(m_model->UpdateTesselControlOptionNames(Key::QZUseMaster, {}, L"Empty"));
    EXPECT_THAT(getNames(), ElementsAre(L"None", L"1: Empty", L"2: Empty", L"3: Free"));
    EXPECT_FALSE(m_model->UpdateTesselControlOptionNames(Key::QZUseMaster, {}, L"Empty"));
}
