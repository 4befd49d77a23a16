#include "jp/core/COutProfileData.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
constexpr char kColorPrinter[] = R"(*PPD-Adobe: "4.3"
*%VYXSpecialOption QZCDI_MaxN: "2"
*OpenUI *QZCurveAdjust/Curve: PickOne
*DefaultQZCurveAdjust: None
*QZCurveAdjust None/None: ""
*CloseUI: *QZCurveAdjust
*OpenUI *QZProcessNColorants/Colorants: PickOne
*DefaultQZProcessNColorants: Orange
*QZProcessNColorants Orange/Orange: ""
*CloseUI: *QZProcessNColorants
*OpenUI *QZColorant1Opt/Station 1: PickOne
*DefaultQZColorant1Opt: Gold
*QZColorant1Opt Gold/Gold: ""
*CloseUI: *QZColorant1Opt
*OpenUI *QZColorant1Rip/Station 1: PickOne
*DefaultQZColorant1Rip: None
*QZColorant1Rip None/None: ""
*QZColorant1Rip Gold/Gold: ""
*CloseUI: *QZColorant1Rip
)";

Strings Curves(const QZControlInfo& model)
{
    Strings keys;
    model.GetControlOptionKeys(Key::QZCurveAdjust, keys);
    return keys;
}
}  // namespace

TEST(Color, SelectedJobsGetTheInstalledColorants)
{
    const auto model = LoadModel(kColorPrinter);
    for (int job = 0; job < 3; ++job)
        model->CreateJob();
    model->SetJobSelected({1, 2});
    model->InitQZColorantRipCtrl();
    EXPECT_TRUE(model->IsControlHidden(L"*QZColorant1Rip"));
    model->SetQZColorantRipFromQZColorantOpt();
    for (int job = 0; job < 3; ++job) {
        KeyValue rip(L"*QZColorant1Rip");
        model->GetJobControlSetting(job, rip);
        EXPECT_EQ(rip.value, job == 0 ? L"None" : L"Gold") << job;
    }
}

TEST(Color, NobodyCountsToADamagedNumberOfStations)
{
    std::string damaged = kColorPrinter;
    damaged.replace(damaged.find("\"2\""), 3, "\"2000000000\"");
    String count;
    LoadModel(damaged.c_str())->GetCDIMaxNValue(count);
    EXPECT_EQ(count, "100");
}

TEST(Color, CurvesFollowTheColorMode)
{
    const auto model = LoadModel(kColorPrinter);
    model->CreateControl(Key::FPColor, UI_PICK_ONE, L"", {Key::QZColorMode, L""}, false);
    model->InitCurvedPresetOptions();
    EXPECT_THAT(Curves(*model), ElementsAre(L"None")) << "the server has sent no presets";
    model->SetCurvePresetData(
        {{L"CMYK", {{L"Soft", L"Soft"}, {L"Hard", L"Hard"}}}, {L"Orange", {{L"Warm", L"Warm"}}}});
    model->InitCurvedPresetOptions();
    EXPECT_THAT(Curves(*model), ElementsAre(L"Soft", L"Hard", L"Warm"));

    const std::pair<const wchar_t*, Strings> cases[] = {
        {L"CMYK", {L"Soft", L"Hard"}},
        {L"cmykplus", {L"Warm"}},
        {L"Gray", {}},
    };
    for (const auto& [mode, curves] : cases) {
        model->FindSettingControl(Key::QZColorMode)->m_setting = mode;
        model->SetCurvePresetOptions();
        EXPECT_EQ(Curves(*model), curves) << mode;
    }
}

TEST(Color, ProfilesOfAColorantAreKept)
{
    const auto model = NewModel();
    COutProfileData first{L"1", {L"1", L"2"}};
    COutProfileData second{L"3", {L"3"}};
    model->SetNColorProfilesInfo({{L"Gold", &first}});
    model->SetNColorProfilesInfo({{L"Gold", &second}});
    Strings profiles;
    String standard;
    model->GetOutputProfileIdsForSelectedColorant(L"Gold", profiles, standard);
    EXPECT_THAT(profiles, ElementsAre(L"1", L"2"));
    EXPECT_EQ(standard, L"1");
    model->GetOutputProfileIdsForSelectedColorant(L"Silver", profiles, standard);
    EXPECT_EQ(standard, L"1");

    KeyValues list = {{L"a", L"b"}};
    model->GetColorOutputProfilesWithProfileIds(list);
    EXPECT_EQ(list.size(), 1u) << "none are stored";
}

TEST(Color, AModelWithoutExpertSettingsAnswersNeutrally)
{
    const auto model = NewModel();
    KeyValues defaults;
    KeyValue option;
    EXPECT_EQ(model->GetColorModeKey(), L"");
    EXPECT_EQ(model->SetHuevantServerDefaults(defaults), kFailed);
    EXPECT_EQ(model->GetDefaultSpotPriority(option), L"");
    EXPECT_FALSE(model->IsHuevantExpertColorMode(L"CMYK"));
}
