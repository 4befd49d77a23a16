#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCustomSizeInfo.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <clocale>

namespace
{
constexpr char kCustomSizePrinter[] = R"(*PPD-Adobe: "4.3"
*OpenUI *PageSize/Page Size: PickOne
*DefaultPageSize: Letter
*PageSize A4/A4: ""
*PageSize Letter/Letter: ""
*CloseUI: *PageSize
*PaperDimension A4/A4: "595.28 841.89"
*PaperDimension Letter/Letter: "612 792"
*CustomPageSize True: ""
*ParamCustomPageSize Width: 1 points 283 936
*ParamCustomPageSize Height: 2 points 420 1382
)";

class CustomSize : public testing::Test
{
protected:
    void SetUp() override
    {
        ASSERT_NE(m_model->FindQZControlFromKeyword(Key::QZCustomPrintSizeWidth), nullptr);
        ASSERT_NE(m_size, nullptr);
    }

    std::unique_ptr<QZControlInfo> m_model = LoadModel(kCustomSizePrinter);
    QZCustomSizeInfo* m_size = m_model->GetCustomPageSizeInfo();
};
}  // namespace

TEST(CustomSizeText, IsReadAsPeopleWriteIt)
{
    struct Case {
        const wchar_t* text;
        const wchar_t* unit;
        const wchar_t* separator;
        long width;
        long height;
    };
    const Case cases[] = {
        {L"612 792", L"Point", L" ", 61200, 79200},
        {L"8.5 11", L"Inch", L" ", 61200, 79200},
        {L"8,5 11", L"Inch", L" ", 61200, 79200},
        {L"210 297", L"MM", L" ", 59528, 84189},
        {L"8.567 11", L"Inch", L" ", 61632, 79200},
        {L"8.50 x 11.00 Inches", L"Inch", L"x", 61200, 79200},
        {L"8.5 x 11 Inches", L"Inch", L"x", 61200, 79200},
        {L"99999999999999999999 1", L"Point", L" ", 100000000000000, 100},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(wxString(c.text).utf8_string());
        long width = 0;
        long height = 0;
        EXPECT_TRUE(QZCustomSizeInfo::SetSetting(c.text, width, height, c.unit, L"Point", c.separator));
        EXPECT_EQ(width, c.width);
        EXPECT_EQ(height, c.height);
    }

    long width = 7;
    long height = 8;
    EXPECT_FALSE(QZCustomSizeInfo::SetSetting(L"612", width, height, L"Point", L"Point", L" "));
    EXPECT_EQ(width, 7);
    EXPECT_EQ(QZCustomSizeInfo::GetSetting(61200, 79200, L"Point", L"Inch", L" x "), L"8.50 x 11.00");
}

TEST_F(CustomSize, StartsAsLetterInPoints)
{
    EXPECT_EQ(m_size->GetSizeString(L" ", L"", -1), L"612.00 792.00");
    EXPECT_EQ(m_size->GetDefaultSetting(-1), L"612.00 792.00");
    EXPECT_EQ(m_size->GetCurrentUnit(-1), L"Point");
    EXPECT_FALSE(m_size->HasBeenChanged(-1));
    Strings units;
    m_model->GetControlOptionNames(m_size->GetUnitKey(), units);
    EXPECT_EQ(units, (Strings{L"Inches", L"Millimeters", L"Points"}));
}

TEST_F(CustomSize, NameLeadsBackToSetting)
{
    m_size->SetDefaultUnit(L"Inch");
    String name;
    ASSERT_EQ(m_size->GetControlOptionNameFromKey(L"612.00 792.00", name, -1), kOk);
    EXPECT_EQ(name, L"8.50 x 11.00 Inches");
    String setting;
    ASSERT_EQ(m_size->GetControlOptionKeyFromName(name, setting, -1), kOk);
    EXPECT_EQ(setting, L"612.00 792.00");

    for (const wchar_t* wrong : {L"612", L"", L"A4", L"8 x 11 Miles"}) {
        EXPECT_EQ(m_size->GetDisplayString(wrong, L"Inch", name), kFailed);
        EXPECT_EQ(m_size->GetControlOptionKeyFromName(wrong, setting, -1), kFailed);
    }
    EXPECT_EQ(setting, L"612.00 792.00");
}

TEST_F(CustomSize, IsShownWithTheDecimalPointOfTheUser)
{
    if (!std::setlocale(LC_NUMERIC, "de_DE.UTF-8")) GTEST_SKIP() << "no locale with a decimal comma";
    String name;
    String setting;
    m_size->GetDisplayString(L"612.5 792.25", L"Point", name);
    m_size->GetControlOptionKeyFromName(name, setting, -1);
    const bool valid = m_size->IsValidSetting(setting);
    std::setlocale(LC_NUMERIC, "C");
    EXPECT_EQ(name, L"612,50 x 792,25 Points");
    EXPECT_EQ(setting, L"612,50 792,25");
    EXPECT_TRUE(valid);
}

// Whatever unit the user looks at in between, the text that was typed comes back.
TEST_F(CustomSize, LengthSurvivesEveryChangeOfUnit)
{
    const wchar_t* const units[] = {L"Point", L"MM", L"Inch"};
    const long firstTyped[] = {40001, 14112, 556};  // in hundredths; within the ranges in each unit
    for (int typed = 0; typed < 3; ++typed) {
        for (long step = 0; step < 300; ++step) {
            const long width = firstTyped[typed] + step;
            const String text =
                QZCustomSizeInfo::GetSetting(width, width * 3 / 2, units[typed], units[typed], L" ");
            m_size->SetSizeString(text, units[typed], -1);
            for (const wchar_t* shown : {units[2], units[1], units[0], units[2]}) {
                m_size->SetSizeString(m_size->GetSizeString(L" ", shown, -1), shown, -1);
                String name;
                String setting;
                m_size->GetDisplayString(m_size->GetSizeString(L" ", L"Point", -1), shown, name);
                ASSERT_EQ(m_size->GetControlOptionKeyFromName(name, setting, -1), kOk);
                m_size->SetSizeString(setting, L"Point", -1);
            }
            ASSERT_EQ(m_size->GetSizeString(L" ", units[typed], -1), text);
        }
    }
}

TEST_F(CustomSize, SettingAndWindowPairs)
{
    KeyValues pairs;
    EXPECT_FALSE(m_size->ConvertSettingToUI(L"False", pairs));
    EXPECT_FALSE(m_size->ConvertSettingToUI(GetUnknownSetting(), pairs));
    EXPECT_TRUE(pairs.empty());

    ASSERT_TRUE(m_size->ConvertSettingToUI(L"2000.00 500.50", pairs));
    const KeyValues expected = {{Key::QZCustomPrintSizeUnits, L"Point"},
                                {Key::QZCustomPrintSizeWidth, L"93600"},
                                {Key::QZCustomPrintSizeHeight, L"50050"}};
    EXPECT_EQ(pairs, expected);

    pairs.insert(pairs.begin(), KeyValue(Key::QZDuplex, L"False"));
    pairs.insert(pairs.begin() + 2, KeyValue(Key::QZMediaType, L"Plain"));
    m_size->ConvertSettingFromUI(pairs, 1);
    EXPECT_EQ(pairs, (KeyValues{{Key::QZDuplex, L"False"},
                                {Key::CustomPageSize, L"936.00 500.50"},
                                {Key::QZMediaType, L"Plain"}}));
}

TEST_F(CustomSize, KnowsTheRanges)
{
    EXPECT_TRUE(m_size->IsValidSetting(L"283 420"));
    EXPECT_TRUE(m_size->IsValidSetting(L"936.00 1382.00"));
    EXPECT_FALSE(m_size->IsValidSetting(L"282.99 420"));
    EXPECT_FALSE(m_size->IsValidSetting(L"612 1382.01"));
    EXPECT_FALSE(m_size->IsValidSetting(L"612"));
    EXPECT_FALSE(m_size->IsValidSetting(L""));
}

TEST(CustomSizeWithoutPageSize, HasNoUnitControl)
{
    const auto model = LoadModel("*PPD-Adobe: \"4.3\"\n");
    const QZCustomSizeInfo size({L"*W", L"*H", L"*U"}, model.get());
    EXPECT_EQ(model->FindQZControlFromKeyword(L"*U"), nullptr);
    EXPECT_EQ(size.GetCurrentUnit(-1), L"Point");
}
