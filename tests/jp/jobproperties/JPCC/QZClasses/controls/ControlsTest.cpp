/*
 * Checks how setting controls store, convert and report values, both through the model by keyword
 * and on the control found there. The fixture builds two yes-no settings, a float range and a
 * note; the range gets a unit only when a test asks for it. Values then pass through conversion,
 * limits, flags and the copies kept for each job, which is addressed by its index. The last test
 * loads a printer description instead and spreads one change over selected jobs.
 */
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZValueControl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/CUnitConvert.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

namespace
{
constexpr wchar_t kTrim[] = L"*Trim";
constexpr wchar_t kPad[] = L"*Pad";
constexpr wchar_t kCover[] = L"*Cover";

/// A yes-no setting with its cover, a trim length in millimeters and a note.
class Controls : public testing::Test
{
protected:
    void SetUp() override
    {
        for (const wchar_t* keyword : {kPad, kCover}) {
            m_model->CreateControl(Key::FPFinishing, UI_BOOLEAN, L"Rerip|ImposeLater", {keyword, L""}, false);
            m_model->CreateControlOptions(keyword, {{L"False", L"No"}, {L"True", L"Yes"}}, false);
            m_model->SetControlCurrentSetting(keyword, L"False");
        }
        m_model->CreateControl(Key::FPFinishing, UI_FLOAT_RANGE, L"", {kTrim, L""}, false);
        m_model->CreateControl(Key::FPFinishing, UI_NOTE, L"", {Key::Notes1, L""}, false);
    }

    // The cast and the dereference are unchecked: kTrim must exist as a value control, which SetUp
    // ensures by creating it first.
    QZValueControl& Trim() { return static_cast<QZValueControl&>(*m_model->FindSettingControl(kTrim)); }

    /// 0 to 12.5 millimeters, shown with one decimal place.
    void UseMillimeters()
    {
        // With one decimal place the range counts tenths, so 125 is 12.5. Precision and range come
        // before the unit, because the switch to UI_UNIT_RANGE converts the limits already present
        // into thousandths of a point.
        Trim().m_precision = 1;
        Trim().SetRange(0, 125);
        m_model->SetControlUIType(kTrim, UI_UNIT_RANGE, L"MM");
    }

    std::unique_ptr<QZControlInfo> m_model = NewModel();
};
}  // namespace

TEST(UnitConvert, RoundsHalfAwayFromZero)
{
    // Values are hundredths of their unit: 61200 is 612 points, and 612 / 72 is 8.5 inches, or
    // 850. 210 millimeters are 595.2756 points and round to 59528. An unknown unit returns the
    // number unchanged.
    const struct {
        long value;
        const wchar_t* from;
        const wchar_t* to;
        long expected;
    } cases[] = {
        {61200, L"Point", L"Inch", 850}, {61200, L"Point", L"MM", 21590}, {21590, L"MM", L"Point", 61200},
        {21000, L"MM", L"Point", 59528}, {29700, L"MM", L"Point", 84189}, {850, L"Inch", L"Point", 61200},
        {850, L"Inch", L"MM", 21590},    {21590, L"MM", L"Inch", 850},    {-61200, L"Point", L"MM", -21590},
        {100, L"Point", L"MM", 35},      {100, L"Point", L"Point", 100},  {100, L"Point", L"Mile", 100},
    };
    for (const auto& row : cases)
        EXPECT_EQ(CUnitConvert::ConvertUnits(row.value, row.from, row.to), row.expected) << row.value;
}

TEST_F(Controls, LengthsSurviveTheWayThroughPoints)
{
    UseMillimeters();
    EXPECT_EQ(Trim().m_maximum, 35433);
    EXPECT_EQ(Trim().m_floatMaximum, 35433);

    String value = L"3.5";
    // ConvertToUI goes from the readable text to the stored number, in place: 3.5 / 25.4 * 72 is
    // 9.921 points, hence "9921".
    EXPECT_EQ(Trim().ConvertToUI(value), kOk);
    EXPECT_EQ(value, L"9921");
    // One step of 0.1 millimeters is about 283 thousandths of a point, so rounding to whole
    // thousandths cannot merge two neighbors and each text has to come back exactly.
    for (int tenths = 0; tenths <= 125; ++tenths) {
        const String text = wxString::Format(L"%d.%d", tenths / 10, tenths % 10);
        value = text;
        Trim().ConvertToUI(value);
        EXPECT_EQ(Trim().IsValidValue(value), kOk) << text;
        Trim().ConvertFromUI(value);
        EXPECT_EQ(value, text);
    }
}

TEST_F(Controls, WhatIsNoLengthStaysAsItIs)
{
    String value = L"3.5";
    EXPECT_EQ(Trim().ConvertToUI(value), kFailed) << "no unit, so both forms are the same";
    UseMillimeters();
    // None of these texts holds a number, so they must pass through unchanged instead of turning
    // into 0.
    for (const String& text : {String(), GetUnknownSetting(), String(L"wide")}) {
        value = text;
        Trim().ConvertToUI(value);
        Trim().ConvertFromUI(value);
        EXPECT_EQ(value, text);
        EXPECT_EQ(Trim().SetValidSetting(value), text);
    }
}

TEST_F(Controls, UnitsRescaleTheValuesOfAllJobs)
{
    // Default and job are set up before the unit arrives, so two copies of the number need
    // converting. "35" with one decimal place is 3.5 millimeters.
    Trim().SetDefaultCurrentSetting(L"35");
    Trim().CreateJob();
    UseMillimeters();
    String value;
    Trim().GetJobSetting(0, value);
    EXPECT_EQ(value, L"9921");
    Trim().GetDefaultSetting(value);
    EXPECT_EQ(value, L"9921");
}

TEST_F(Controls, ValuesOutsideTheRangeAreKeptButInvalid)
{
    EXPECT_EQ(m_model->SetControlRange(kTrim, {L"1", L"999"}), kOk);
    // Storing strips the blanks but does not enforce the limit of 999; whether a value is in range
    // is a separate question to IsControlValidValue.
    m_model->SetControlCurrentSetting(kTrim, L" 1200 ");
    const String value = m_model->GetSetting(kTrim);
    EXPECT_EQ(value, L"1200");
    EXPECT_EQ(m_model->IsControlValidValue({kTrim, value}), kFailed);
    EXPECT_EQ(m_model->IsControlValidValue({kTrim, L"12.5"}), kFailed);
    EXPECT_EQ(m_model->IsControlValidValue({kTrim, L"999"}), kOk);
    EXPECT_TRUE(Trim().IsSameSetting(L"012", L"12.0"));
    // Two words that are read as numbers would both give 0 and look equal, so text needs a
    // comparison of its own.
    EXPECT_FALSE(Trim().IsSameSetting(L"wide", L"narrow"));
}

TEST_F(Controls, NotesAreCutToTheirLength)
{
    static_cast<QZNoteControl*>(m_model->FindSettingControl(Key::Notes1))->m_maxLength = 4;
    EXPECT_EQ(m_model->GetTextControlMaxLength(Key::Notes1), 4);
    m_model->SetControlCurrentSetting(Key::Notes1, L"Urgent");
    const String value = m_model->GetSetting(Key::Notes1);
    EXPECT_EQ(value, L"Urge");
}

TEST_F(Controls, FlagsAreWholeTokens)
{
    EXPECT_TRUE(m_model->ControlHasFlag(kPad, L"Rerip"));
    // "Impose" is the beginning of "ImposeLater" but not a flag here, so a plain substring search
    // would give the wrong answer.
    EXPECT_FALSE(m_model->ControlHasFlag(kPad, L"Impose"));
    EXPECT_FALSE(m_model->ControlHasFlag(kPad, L""));

    QZControl* pad = m_model->FindQZControlFromKeyword(kPad);
    pad->AddFlags(L"Impose");
    pad->AddFlags(L"Impose");
    EXPECT_EQ(pad->m_flags, L"Rerip|ImposeLater|Impose");
    // The list shrinks to "Rerip|Impose", then to "Impose"; the missing flag changes nothing, and
    // the last removal leaves no separator behind.
    for (const wchar_t* flag : {L"ImposeLater", L"Rerip", L"Missing", L"Impose"})
        pad->RemoveFlags(flag);
    EXPECT_EQ(pad->m_flags, L"");
}

TEST_F(Controls, AnotherSettingDisables)
{
    // kCover is disabled while kPad is "False". GetControlEnabled looks at the current setting of
    // kPad, GetJobEnabled at its setting in the same job, so both controls need their jobs.
    m_model->SetControlDisabledKeyValue(kCover, {{kPad, L"False"}});
    QZSettingControl* pad = m_model->FindSettingControl(kPad);
    QZSettingControl* cover = m_model->FindSettingControl(kCover);
    for (QZSettingControl* control : {pad, cover}) {
        control->CreateJob();
        control->CreateJob();
    }
    pad->SetJobSetting(0, L"True");
    pad->SetJobSetting(1, L"False");

    bool enabled = true;
    m_model->GetControlEnabled(kCover, enabled);
    EXPECT_FALSE(enabled);
    m_model->SetControlCurrentSetting(kPad, L"True");
    m_model->GetControlEnabled(kCover, enabled);
    EXPECT_TRUE(enabled);

    cover->GetJobEnabled(0, enabled);
    EXPECT_TRUE(enabled);
    cover->GetJobEnabled(1, enabled);
    EXPECT_FALSE(enabled);
    EXPECT_EQ(cover->GetJobEnabled(2, enabled), kFailed);

    // The default outranks the job: job 0 is enabled by its own flag and by kPad being "True", and
    // still counts as disabled.
    cover->m_defaultEnabled = false;
    cover->SetJobEnabled(0, true);
    EXPECT_FALSE(cover->GetMultipleJobsEnabled({0}));
}

TEST_F(Controls, JobsThatDifferShowTheMarker)
{
    QZSettingControl* pad = m_model->FindSettingControl(kPad);
    pad->CreateJob();
    pad->CreateJob();
    pad->SetJobSetting(0, L"true");
    EXPECT_EQ(pad->GetMultipleJobsSetting({0}), L"True");
    EXPECT_TRUE(IsUnknownSetting(pad->GetMultipleJobsSetting({0, 1})));
    // A job that does not exist counts as a difference, while an empty selection falls back to the
    // control's own setting.
    EXPECT_TRUE(IsUnknownSetting(pad->GetMultipleJobsSetting({0, 7})));
    EXPECT_EQ(pad->GetMultipleJobsSetting({}), L"False");

    // The former job 1 moves down to index 0, so index 1 is gone. It was never given a setting and
    // reads as empty text, not as the current "False".
    pad->DeleteJob(0);
    EXPECT_EQ(pad->GetMultipleJobsSetting({0}), L"");
    EXPECT_EQ(pad->DeleteJob(1), kFailed);
}

TEST_F(Controls, ResetReturnsToTheDefaults)
{
    // The hidden state of an installable option outlasts Reset, while kCover loses both its hidden
    // and its locked state.
    m_model->InitInstallableOptionControl(kPad, true);
    m_model->SetControlHidden(kCover, true);
    m_model->SetControlLocked(kCover, true);
    m_model->SetControlDefaultSetting(kCover, L"True");
    for (const wchar_t* keyword : {kPad, kCover}) {
        m_model->FindSettingControl(keyword)->CreateJob();
        m_model->FindSettingControl(keyword)->Reset();
        EXPECT_FALSE(m_model->FindSettingControl(keyword)->IsJob(0));
    }
    EXPECT_TRUE(m_model->IsControlHidden(kPad)) << "installable options stay hidden";
    EXPECT_FALSE(m_model->IsControlHidden(kCover));
    bool locked = true;
    m_model->GetControlLocked(kCover, locked);
    EXPECT_FALSE(locked);
    const String value = m_model->GetSetting(kCover);
    EXPECT_EQ(value, L"True");
}

TEST_F(Controls, AnUnknownKeywordChangesNothing)
{
    constexpr wchar_t unknown[] = L"*Unknown";
    // The outputs start with recognizable values, because a failing getter must leave them alone.
    String value = L"kept";
    bool flag = true;
    int number = 7;
    EXPECT_EQ(m_model->GetControlCurrentSetting(unknown, value), kFailed);
    EXPECT_EQ(m_model->GetControlLocked(unknown, flag), kFailed);
    EXPECT_EQ(m_model->GetControlOptionCount(kTrim, number), kFailed) << "not an option control";
    EXPECT_EQ(m_model->SetControlRange(kPad, {L"1", L"2"}), kFailed) << "not a value control";
    EXPECT_EQ(value, L"kept");
    EXPECT_TRUE(flag);
    EXPECT_EQ(number, 7);
    EXPECT_TRUE(m_model->IsControlHidden(unknown));
    EXPECT_FALSE(m_model->IsControlInternal(unknown));
    EXPECT_FALSE(m_model->GetControlUIInfo(unknown, flag, number));
    EXPECT_EQ(m_model->GetControlUIType(unknown), 0);
    EXPECT_EQ(m_model->GetTextControlMaxLength(kTrim), 0);
}

TEST(ControlsOfJobs, AChangeReachesTheSelectedJobs)
{
    const auto model = LoadModel(R"PPD(*PPD-Adobe: "4.3"
*OpenUI *PageSize/Size: PickOne
*DefaultPageSize: A4
*PageSize A4/A4: ""
*PageSize A3/A3: ""
*CloseUI: *PageSize
*CustomPageSize True: ""
*ParamCustomPageSize Width: 1 points 240 936
*ParamCustomPageSize Height: 2 points 240 936
)PPD");
    for (int i = 0; i < 3; ++i)
        model->CreateJob();
    // The selection is out of order and skips job 1, which therefore keeps the default A4 and
    // stays enabled.
    model->SetJobSelected({2, 0});
    EXPECT_EQ(model->SetControlSetting(Key::PageSize, L"CustomPageSize0"), kOk);
    model->SetControlEnabled(Key::PageSize, false);

    const QZSettingControl* size = model->FindSettingControl(Key::PageSize);
    EXPECT_EQ(size->m_jobSettings.GetAll(), (Strings{L"CustomPageSize0", L"A4", L"CustomPageSize0"}));
    EXPECT_EQ(size->m_jobEnabled, (std::vector<bool>{false, true, false}));

    // Two custom sizes are the same option, but not the same size.
    EXPECT_EQ(size->GetMultipleJobsSetting({0, 2}), L"CustomPageSize0");
    model->FindSettingControl(Key::PageSize)->SetJobDefaultSetting(2, L"CustomPageSize0");
    bool changed = true;
    size->HasBeenChanged(2, changed);
    EXPECT_FALSE(changed) << "the size itself is the default one";
    // The width lives in a control of its own. Both jobs still have the setting "CustomPageSize0",
    // yet they now differ in size.
    model->FindSettingControl(Key::QZCustomPrintSizeWidth)->SetJobSetting(2, L"30000");
    EXPECT_TRUE(IsUnknownSetting(size->GetMultipleJobsSetting({0, 2})));
    size->HasBeenChanged(2, changed);
    EXPECT_TRUE(changed);
}
