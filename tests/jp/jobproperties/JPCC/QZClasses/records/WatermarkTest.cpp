/*
 * Checks watermarks as text records, as positions under a scale and as numbered options that jobs
 * refer to. The first tests work on a single record; the fixture loads a model whose printer
 * description says nothing about watermarks, so that the controls found there are ones the model
 * added. Options and watermarks share one numbering, with 0 for none, and adding, editing,
 * deleting and resetting have to keep the two and the choices of the jobs in step.
 */
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZWatermarkInfo.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

namespace
{
constexpr char kColorPrinter[] = R"(*PPD-Adobe: "4.3"
*ColorDevice: True
*DefaultFont: MyriadPro-Regular
*OpenUI *PageSize/Page Size: PickOne
*DefaultPageSize: Letter
*PageSize Letter/Letter: ""
*CloseUI: *PageSize
)";

// Thirteen numbers, then the font, then the text. It is also what a new watermark looks like on
// this printer, with the font taken from the default font of the description.
constexpr wchar_t kSample[] = L"0,0,0,120,120,120,0,0,0,0,400,0,72,MyriadPro-Regular,SAMPLE";

class Watermarks : public testing::Test
{
protected:
    void Add(std::initializer_list<const wchar_t*> texts)
    {
        for (const wchar_t* text : texts) {
            QZWatermark* watermark = m_model->GetNewWatermark();
            watermark->m_text = text;
            // The watermark is not freed here once it has been added. BringTheirControls never
            // adds the one it asks for and so has to hold it itself.
            m_model->AddWatermark(watermark);
        }
    }

    /// "0=None" and so on.
    KeyValues Options()
    {
        KeyValues options;
        for (const QZOption* option : m_model->FindOptionControl(Key::QZ_WATERMARK)->GetOptions())
            options.emplace_back(option->m_key, option->m_name);
        return options;
    }

    std::unique_ptr<QZControlInfo> m_model = LoadModel(kColorPrinter, SCOPE_DRIVER);
};

// Starts from a record with font and text already set, so the result shows which parts the given
// settings replaced and which they left alone.
String Rewritten(const wchar_t* settings, int factor)
{
    QZWatermark watermark(L"Font", 0, factor);
    watermark.m_text = L"before";
    watermark.SetSettings(settings);
    return watermark.GetSettings();
}
}  // namespace

TEST(Watermark, TravelsAsText)
{
    struct Case {
        const wchar_t* given;
        const wchar_t* written;
    };
    // Text may contain commas, because it runs to the end. Missing or empty text keeps the former
    // one; an empty font replaces the former one, but a missing font does not. Odd numbers are
    // brought into range: -455 becomes -450, 600 becomes 700, 9pt is read as 9, and 256 in the
    // fifth field carries over as 1 into the fourth.
    for (const Case& c :
         {Case{kSample, kSample},
          Case{L"1,-7,12,1,2,3,1,0,1,-450,700,1,8,,COPY, DO NOT FILE",
               L"1,-7,12,1,2,3,1,0,1,-450,700,1,8,,COPY, DO NOT FILE"},
          Case{L"2, +3,x,0,256,0,2,9,2,-455,600,3,9pt,F,T", L"0,3,0,1,0,0,0,0,0,-450,700,1,9,F,T"},
          Case{L"1,2,3,4,5,6,1,0,1,90,700,1,13", L"1,2,3,4,5,6,1,0,1,90,700,1,13,Font,before"},
          Case{L"1,2,3,4,5,6,1,0,1,90,700,1,13,F,", L"1,2,3,4,5,6,1,0,1,90,700,1,13,F,before"},
          Case{L"", L"0,0,0,0,0,0,0,0,0,0,400,0,72,Font,before"}})
        for (const int factor : {1, 100})
            EXPECT_EQ(Rewritten(c.given, factor), c.written) << factor;

    // Numbers that no host should send.
    Rewritten(L"9,99999999999999999999,-99999999999,4000000000,-1,0,0,0,0,2147483647,1,1,1,F,T", 100);
}

TEST(Watermark, ScalesItsPosition)
{
    QZWatermark watermark({}, 0, 100);
    // Positions are held multiplied by the factor and divided again for the text, with halves
    // rounded away from zero: 150 gives 2, -150 gives -2 and 149 gives 1.
    watermark.m_x = 150;
    watermark.m_y = -150;
    EXPECT_TRUE(watermark.GetSettings().StartsWith(L"0,2,-2,"));
    watermark.m_x = 149;
    EXPECT_TRUE(watermark.GetSettings().StartsWith(L"0,1,-2,"));
    // Changing the factor cuts off instead of rounding, so -150 becomes -1. Setting the same
    // factor again must not scale a second time.
    watermark.SetFactor(1);
    watermark.SetFactor(1);
    EXPECT_EQ(watermark.m_x, 1);
    EXPECT_EQ(watermark.m_y, -1);
    watermark.SetFactor(100);
    // The 49 lost on the way down does not come back.
    EXPECT_EQ(watermark.m_x, 100);
    watermark.m_x = 7;
    watermark.m_y = -3;
    // Treats the numbers as unscaled and multiplies them by the factor, so 7 and -3 are what the
    // text then says.
    watermark.AdjustXYPos();
    EXPECT_TRUE(watermark.GetSettings().StartsWith(L"0,7,-3,"));
}

TEST_F(Watermarks, BringTheirControls)
{
    EXPECT_EQ(Options(), (KeyValues{{L"0", L"None"}}));
    for (const auto& [keyword, standard] :
         KeyValues{{Key::QZ_WATERMARK, L"0"}, {Key::QZ_WATERMARK_FIRSTPAGEONLY, L"False"}}) {
        String value;
        m_model->GetControlPPDDefault(keyword, value);
        EXPECT_EQ(value, standard);
        KeyValue group;
        KeyValue subGroup;
        m_model->GetControlGroupSubGroup(keyword, group, subGroup);
        EXPECT_EQ(group, KeyValue(Key::FPStamping, L"Stamping"));
        EXPECT_EQ(subGroup.key, L"");
    }
    EXPECT_FALSE(m_model->FindQZControlFromKeyword(Key::QZ_WATERMARK_TRANSPARENT));
    EXPECT_TRUE(m_model->IsWatermarkColorSupported());
    EXPECT_TRUE(m_model->IsWatermarkPositionSupported());

    std::unique_ptr<QZWatermark> watermark(m_model->GetNewWatermark());
    watermark->m_text = L"SAMPLE";
    EXPECT_EQ(watermark->GetSettings(), kSample);
}

TEST_F(Watermarks, JoinAnExistingGroup)
{
    // When the description already has the stamping group, the watermark controls go into a
    // subgroup of it instead of making the group themselves.
    const std::string withGroup = std::string(kColorPrinter) + "*%VYXGroup FPStamping/Marks: \"\"\n";
    m_model = LoadModel(withGroup.c_str(), SCOPE_DRIVER);
    KeyValue group;
    KeyValue subGroup;
    m_model->GetControlGroupSubGroup(Key::QZ_WATERMARK, group, subGroup);
    EXPECT_EQ(subGroup, KeyValue(Key::FPWatermark, L"Watermark"));
}

TEST_F(Watermarks, AreNumberedLikeTheirOptions)
{
    m_model->AddWatermarks({L"1,2,3,4,5,6,0,0,0,0,400,0,9,F,Draft"});
    Add({L"Copy", L"Draft", L"Proof"});
    // Numbers run from 1 to 4 here, so these three name no watermark. Reading fails and leaves the
    // text alone, while editing and deleting do nothing.
    for (const int none : {-1, 0, 5}) {
        String settings = L"untouched";
        EXPECT_EQ(m_model->GetWatermark(none), nullptr);
        EXPECT_EQ(m_model->GetWatermark(none, settings), kFailed);
        EXPECT_EQ(settings, L"untouched");
        m_model->EditWatermark(none);
        m_model->DeleteWatermark(none);
    }
    // Of two watermarks with the same text the first is found, and case counts.
    EXPECT_EQ(m_model->GetWatermarkInfo()->GetWatermarkIndex(L"Draft"), 1);
    EXPECT_EQ(m_model->GetWatermarkInfo()->GetWatermarkIndex(L"DRAFT"), -1);

    // Changing the text alone does not reach the option list; EditWatermark carries it over into
    // the name of option 2.
    m_model->GetWatermark(2)->m_text = L"Secret";
    m_model->EditWatermark(2);
    EXPECT_EQ(Options(),
              (KeyValues{
                  {L"0", L"None"}, {L"1", L"Draft"}, {L"2", L"Secret"}, {L"3", L"Draft"}, {L"4", L"Proof"}}));

    // Jobs keep the watermark that they chose.
    std::vector<int> jobs;
    for (const wchar_t* chosen : {L"0", L"1", L"2", L"4"}) {
        // The index of the new job is the count of jobs so far, which has to be noted before it
        // grows.
        jobs.push_back(static_cast<int>(jobs.size()));
        m_model->CreateJob();
        m_model->SetJobControlSetting(jobs.back(), {Key::QZ_WATERMARK, chosen});
    }
    m_model->SetControlCurrentSetting(Key::QZ_WATERMARK, L"4");
    // Whoever chose 2 falls back to 0, higher numbers move down by one and lower ones stay. The
    // choices 0, 1, 2, 4 thus become 0, 1, 0, 3, and the current setting goes from 4 to 3.
    m_model->DeleteWatermark(2);
    EXPECT_EQ(Options(), (KeyValues{{L"0", L"None"}, {L"1", L"Draft"}, {L"2", L"Draft"}, {L"3", L"Proof"}}));
    Strings chosen(1);
    m_model->GetControlCurrentSetting(Key::QZ_WATERMARK, chosen[0]);
    for (const int job : jobs) {
        KeyValue setting(Key::QZ_WATERMARK);
        m_model->GetJobControlSetting(job, setting);
        chosen.push_back(setting.value);
    }
    EXPECT_EQ(chosen, (Strings{L"3", L"0", L"1", L"0", L"3"}));

    // The default points at a watermark that the reset removes, so it has to go back to 0 as well.
    // The second reset checks that an empty list is no trouble.
    m_model->SetControlDefaultSetting(Key::QZ_WATERMARK, L"2");
    m_model->Reset();
    m_model->Reset();
    EXPECT_EQ(Options().size(), 1u);
    String standard;
    m_model->GetControlDefaultSetting(Key::QZ_WATERMARK, standard);
    EXPECT_EQ(standard, L"0") << "the next session has watermarks of its own";
}
