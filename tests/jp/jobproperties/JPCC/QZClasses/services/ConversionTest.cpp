#include "JobsFixture.h"

namespace
{
constexpr char kDriverPress[] = R"(*PPD-Adobe: "4.3"
*OpenUI *PageSize/Page Size: PickOne
*DefaultPageSize: Letter
*PageSize A4/A4: ""
*PageSize Letter/Letter: ""
*CloseUI: *PageSize
*OpenUIVYX *QZPrintSize/Paper: PickOne
*DefaultQZPrintSize: SameAsPageSize
*QZPrintSize SameAsPageSize/Same: ""
*QZPrintSize A4/A4: ""
*CloseUIVYX: *QZPrintSize
*CustomPageSize True: ""
*ParamCustomPageSize Width: 1 points 283 936
*ParamCustomPageSize Height: 2 points 420 1382
)";

String Value(const KeyValues& settings, const wchar_t* key)
{
    const int index = StrUtl::FindKey(settings, key, false);
    return index < 0 ? String(L"absent") : settings[index].value;
}

class Conversion : public Jobs
{
};
}  // namespace

TEST_F(Conversion, SplitsACustomSizeIntoItsControls)
{
    KeyValues settings = {
        {L"PageSize", L"CustomPageSize0"}, {L"CustomPageSize", L"612 792"}, {L"QZTrimTop", L"10"}};
    m_model->ConvertSettingsToUI(settings);
    EXPECT_EQ(Value(settings, Key::PageSize), L"CustomPageSize0");
    EXPECT_EQ(Value(settings, Key::CustomPageSize), L"612 792");
    EXPECT_EQ(Value(settings, Key::QZCustomPrintSizeWidth), L"61200");
    EXPECT_EQ(Value(settings, Key::QZCustomPrintSizeHeight), L"79200");
    EXPECT_EQ(Value(settings, Key::QZCustomPrintSizeUnits), L"Point");
    EXPECT_EQ(Value(settings, L"*QZTrimTop"), L"28346");

    for (const wchar_t* noSize : {L"", L"False", L"wide"}) {
        settings = {{L"PageSize", L"A4"}, {L"CustomPageSize", noSize}};
        m_model->ConvertSettingsToUI(settings);
        EXPECT_EQ(settings, (KeyValues{{Key::PageSize, L"A4"}, {Key::CustomPageSize, noSize}}));
    }
}

TEST(ConversionForDrivers, KeepsDocumentAndPaperApart)
{
    const auto model = LoadModel(kDriverPress, SCOPE_DRIVER);
    KeyValues settings = {
        {L"PageSize", L"Custom"}, {L"CustomPageSize", L"500 700"}, {L"CustomPrintSize", L"600 800"}};
    const WrittenSettings written = model->ConvertSettingsToUI(settings);
    EXPECT_EQ(Value(settings, Key::PageSize), L"CustomPageSize0");
    EXPECT_EQ(Value(settings, Key::CustomPageSize), L"absent");
    EXPECT_EQ(Value(settings, Key::QZCustomDocumentSizeWidth), L"50000");
    EXPECT_EQ(Value(settings, Key::QZPrintSize), L"CustomPrintSize");
    EXPECT_EQ(Value(settings, Key::QZCustomPrintSizeWidth), L"60000");

    ASSERT_EQ(model->CreateJob(), kOk);
    model->SetJobProperties(0, settings, {}, true, written);
    KeyValues saved;
    KeyValues mixedMedia;
    model->GetJobProperties(0, saved, mixedMedia, false, false);
    EXPECT_EQ(Value(saved, Key::CustomPageSize), L"500.00 700.00");
    EXPECT_EQ(Value(saved, Key::CustomPrintSize), L"600.00 800.00");
    model->ConvertJobPropertiesFromUI(saved, mixedMedia, 0);
    EXPECT_EQ(Value(saved, Key::CustomPageSize), L"500 700") << "as the job wrote it";
}

TEST(ConversionForDrivers, UsesThePageSizeWithoutAPrintSize)
{
    const auto model = LoadModel(kPress, SCOPE_DRIVER);
    KeyValues settings = {{L"PageSize", L"CustomPageSize0"}, {L"CustomPageSize", L"500 700"}};
    const WrittenSettings written = model->ConvertSettingsToUI(settings);
    ASSERT_EQ(model->CreateJob(), kOk);
    model->SetJobProperties(0, settings, {}, true, written);
    KeyValues saved;
    KeyValues mixedMedia;
    model->GetJobProperties(0, saved, mixedMedia, false, false);
    EXPECT_EQ(Value(saved, Key::CustomPageSize), L"500.00 700.00");

    model->SetJobSelected({0});
    model->LoadSelectedJobs();
    KeyValues shown;
    model->GetControlsCurrentSettings(shown);
    EXPECT_EQ(Value(shown, Key::CustomPageSize), L"500.00 700.00");
}

// The option stays the same while the lengths change.
TEST(ConversionForDrivers, KnowsAnotherCustomSizeFromTheFormer)
{
    const auto model = LoadModel(kDriverPress, SCOPE_DRIVER);
    const wchar_t* const keys[][2] = {{Key::PageSize, Key::QZCustomDocumentSizeWidth},
                                      {Key::QZPrintSize, Key::QZCustomPrintSizeWidth}};
    for (int job = 0; job < 2; ++job) {
        model->CreateJob();
        KeyValues settings = {
            {L"PageSize", L"Custom"}, {L"CustomPageSize", L"500 700"}, {L"CustomPrintSize", L"600 800"}};
        const WrittenSettings written = model->ConvertSettingsToUI(settings);
        model->SetJobProperties(job, settings, {}, true, written);
    }
    model->SetJobSelected({0, 1});
    for (const auto& [size, width] : keys) {
        Strings changed;
        model->ControlsHaveBeencChanged(changed, 0);
        EXPECT_LT(StrUtl::FindString(changed, size), 0) << size;
        model->SetJobControlSetting(0, {width, L"55000"});
        model->ControlsHaveBeencChanged(changed, 0);
        EXPECT_GE(StrUtl::FindString(changed, size), 0) << size;

        model->LoadSelectedJobs();
        const String shown = model->GetSetting(size);
        EXPECT_EQ(shown, GetUnknownSetting()) << size;
    }
}

TEST(ConversionForServers, LeavesInstalledOptionsOut)
{
    for (const bool connected : {false, true}) {
        const auto model = NewModel(SCOPE_APPLICATION, connected);
        model->CreateControl(Key::InstallableOptions, UI_PICK_ONE, L"", {Key::QZFinisherOpt, L""}, true);
        KeyValues settings = {{L"QZFinisherOpt", L"FS100"}, {L"Other", L"x"}};
        model->ConvertSettingsToUI(settings);
        EXPECT_EQ(Value(settings, Key::QZFinisherOpt), connected ? L"absent" : L"FS100");
        EXPECT_EQ(Value(settings, L"*Other"), L"x");
    }
}

TEST_F(Conversion, RenamesPageSizesForServersWithASizeCatalog)
{
    KeyValues settings = {{Key::QZUserPageSize, L"old"},
                          {Key::PageSize, L"CustomPageSize0"},
                          {Key::CustomPageSize, L"500 700"}};
    const KeyValues before = settings;
    m_model->ConvertPageSizetoQZUserPageSize(settings);
    EXPECT_EQ(settings, before) << "no such server";

    m_model->m_sizeCatalogInUse = true;
    m_model->CreateControl(Key::FPMedia, UI_PICK_ONE, L"", {Key::QZUserPageSize, L""}, false);
    m_model->ConvertPageSizetoQZUserPageSize(settings);
    EXPECT_EQ(settings, (KeyValues{{Key::QZUserPageSize, L"CustomUserPageSize0"},
                                   {Key::CustomUserPageSize, L"500 700"}}));
    m_model->ConvertQZUserPageSizetoPageSize(settings);
    EXPECT_EQ(settings, KeyValues(before.begin() + 1, before.end()));

    settings = {KeyValue(Key::QZUserPageSize)};
    m_model->ConvertQZUserPageSizetoPageSize(settings);
    EXPECT_EQ(settings.size(), 1u);
    m_model->ConvertPageSizetoQZUserPageSize(settings);
    EXPECT_TRUE(settings.empty());
}

TEST_F(Conversion, FillsInAnAbsentPageSize)
{
    String size = L"A4";
    EXPECT_EQ(m_model->GetAbsentPaperSize(size), kFailed);
    EXPECT_EQ(size, L"A4");
    for (String absent : {String(), GetUnknownSetting()}) {
        EXPECT_EQ(m_model->GetAbsentPaperSize(absent), kOk);
        EXPECT_EQ(absent, L"Letter");
    }
}
