/*
 * Checks what a model makes of a description once its controls are set up for a host: their UI
 * types, pictures, booklet version and extra information, and what Reset puts back. Control writes
 * the control blocks and Description the header, so a test needs to spell out just the statements
 * it is about, then loads the text and asks the model by keyword. The scope given on loading
 * matters, since the driver and the application get different answers from the same text.
 */
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

namespace
{
CTRL_UITYPE TypeOf(const QZControlInfo& model, const String& keyword)
{
    // A keyword without a control gives UI_NONE, so a table can expect absence in the same way as
    // a type.
    const QZControl* control = model.FindQZControlFromKeyword(keyword);
    return control ? control->m_uiType : UI_NONE;
}

// Each "%s" stands for the keyword. No default is written, so the first option becomes the
// setting; the Reset test relies on this when it expects *A to stand at "a".
std::string Control(const std::string& name, const std::string& options = "*%s a: \"\"\n*%s b: \"\"\n")
{
    // The search restarts at the beginning after each replacement, so the loop ends only if the
    // name does not itself contain "%s".
    std::string text = "*OpenUI *%s: PickOne\n" + options + "*CloseUI: *%s\n";
    for (size_t at; (at = text.find("%s")) != std::string::npos;)
        text.replace(at, 2, name);
    return text;
}

std::string Description(const std::string& statements)
{
    return "*PPD-Adobe: \"4.3\"\n" + statements;
}
}  // namespace

TEST(InitControls, GivesMixedMediaToTheHostsThatAreNamed)
{
    const std::string text = Description(
        "*%VYXValue QZMixedMedia: driver\n"
        "*%VYXValue QZEnableMixedMediaTabs: Dovrik\n"
        "*%VYXValue QZEnableChapter: Driver\n");
    // "Driver" matches this host in spite of its capital and is stored as "driver". A value for
    // another host leaves its entry in place with an empty value, so entries 0 and 4 can be read
    // by index.
    const auto driver = LoadModel(text.c_str(), SCOPE_DRIVER);
    ASSERT_TRUE(driver->GetMixedMediaInfo());
    EXPECT_EQ(driver->m_szMMSettings[0], KeyValue(L"QZEnableChapter", L"driver"));
    EXPECT_EQ(driver->m_szMMSettings[4], KeyValue(L"QZEnableMixedMediaTabs", L""));
    EXPECT_TRUE(driver->GetWatermarkInfo());

    const auto application = LoadModel(text.c_str(), SCOPE_APPLICATION);
    EXPECT_FALSE(application->GetMixedMediaInfo());
    EXPECT_FALSE(application->GetWatermarkInfo());
}

TEST(InitControls, FindsTheBookletVersion)
{
    // A version such as 4.0 becomes 40. The explicit QZBookPBVer outranks BookletMaker2, which
    // alone gives 20, and a version already in the model outranks both: 31 stays 31 although the
    // description says 4.0. The option name is accepted with or without its asterisk.
    const struct {
        const char* statements;
        int fromServer;
        int version;
    } cases[] = {
        {"", 0, 0},
        {"*%VYXSpecialOption *BookletMaker2: \"True\"\n", 0, 20},
        {"*%VYXSpecialOption BookletMaker3: \"True\"\n", 0, 30},
        {"*%VYXSpecialOption *BookletMaker2: \"True\"\n*%VYXSpecialOption *QZBookPBVer: 4.0\n", 0, 40},
        {"*%VYXSpecialOption *QZBookPBVer: \"4.0\"\n", 31, 31},
    };
    for (const auto& test : cases) {
        const TemporaryFile file(Description(test.statements));
        // The model is loaded step by step because m_iBMVersion must be filled in before
        // InitControls, which takes the version from the description only where the field is still
        // 0.
        auto model = NewModel();
        ASSERT_EQ(model->LoadFile(file.Path()), kOk);
        model->m_iBMVersion = test.fromServer;
        model->InitControls(SCOPE_APPLICATION);
        EXPECT_EQ(model->m_iBMVersion, test.version) << test.statements;
    }
}

TEST(InitControls, GivesKeywordsTheirOwnLook)
{
    const std::string text =
        Description(Control("PageSize") + Control("QZPrintSize") + Control("QZColorant12Area") +
                    Control("QZColorantNoArea") + Control("QZNUpOption") +
                    "*%VYXUIType *QZNUpOption: \"4\"\n" + Control("QZDuplex"));
    // The colorant keyword needs a number in the middle: QZColorant12Area gets the special type,
    // QZColorantNoArea stays an ordinary pick-one control. PageSize depends on the host, being the
    // document size for the driver and the page size for the application.
    const auto driver = LoadModel(text.c_str(), SCOPE_DRIVER);
    EXPECT_EQ(TypeOf(*driver, Key::PageSize), UI_DOCUMENT_SIZE);
    EXPECT_EQ(TypeOf(*driver, Key::QZPrintSize), UI_PAGE_SIZE);
    EXPECT_EQ(TypeOf(*driver, L"*QZColorant12Area"), UI_CLEAR_DRY_INK);
    EXPECT_EQ(TypeOf(*driver, L"*QZColorantNoArea"), UI_PICK_ONE);
    EXPECT_EQ(TypeOf(*driver, Key::QZNUpOption), UI_LIST);
    EXPECT_EQ(TypeOf(*driver, Key::QZDuplex), UI_PICK_ONE);
    EXPECT_EQ(TypeOf(*LoadModel(text.c_str(), SCOPE_APPLICATION), Key::PageSize), UI_PAGE_SIZE);
}

TEST(InitControls, JoinsTheScalingControls)
{
    const std::string scale = "*OpenUIVYX *QZScale: Range\n*%VYXRange: \"25 400\"\n*CloseUIVYX: *QZScale\n";
    const std::string three = "*%s a: \"\"\n*%s b: \"\"\n*%s c: \"\"\n";
    // The two controls are joined only when a visible QZScale is present. With QZAutoScaling the
    // number of options decides: two give UI_SCALE_TO_FIT, three give UI_SCALE. Hiding QZScale, or
    // leaving it out, returns the partner to UI_PICK_ONE.
    const struct {
        std::string controls;
        const wchar_t* fit;
        CTRL_UITYPE fitType;
        CTRL_UITYPE scaleType;
    } cases[] = {
        {scale + Control("QZAutoScaling"), Key::QZAutoScaling, UI_SCALE_TO_FIT, UI_SCALE_TO_FIT},
        {scale + Control("QZAutoScaling", three), Key::QZAutoScaling, UI_SCALE, UI_SCALE},
        {scale + Control("QZScaleToFit"), Key::QZScaleToFit, UI_SCALE, UI_SCALE},
        {scale + Control("QZScaleToFit") + "*%VYXHidden *QZScale: \"True\"\n", Key::QZScaleToFit, UI_PICK_ONE,
         UI_RANGE},
        {Control("QZScaleToFit"), Key::QZScaleToFit, UI_PICK_ONE, UI_NONE},
    };
    for (const auto& test : cases) {
        const auto model = LoadModel(Description(test.controls).c_str());
        EXPECT_EQ(TypeOf(*model, test.fit), test.fitType) << test.controls;
        EXPECT_EQ(TypeOf(*model, Key::QZScale), test.scaleType) << test.controls;
    }
}

TEST(InitControls, GivesOptionsTheirPictures)
{
    const auto model = LoadModel(Description(Control("QZStapler", "*%s 2Left: \"\"\n*%s Stitch: \"\"\n") +
                                             "*%VYXIcon *QZStapler: \"2Left=7\"\n" +
                                             Control("QZPunchHoleType", "*%s None: \"\"\n*%s 2Top: \"\"\n") +
                                             Control("QZUserAuthName") + Control("A"))
                                     .c_str());
    // An icon from the description goes before the built-in one, so 2Left gives 7. An icon of 0 in
    // this table means that the call must fail, either because the option is unknown or because
    // nothing supplies a picture for it.
    const struct {
        const wchar_t* keyword;
        const wchar_t* option;
        int icon;
    } cases[] = {
        {Key::QZStapler, L"2Left", 7},
        {Key::QZStapler, L"Stitch", 4022},
        {Key::QZStapler, L"unknown", 0},
        {Key::QZPunchHoleType, L"None", 4098},
        {Key::QZPunchHoleType, L"2Top", 3212},
        {Key::QZUserAuthName, L"a", 4001},
        {L"*A", L"a", 0},
    };
    for (const auto& test : cases) {
        int icon = 0;
        EXPECT_EQ(model->GetControlOptionIconId(test.keyword, test.option, icon), test.icon ? kOk : kFailed);
        EXPECT_EQ(icon, test.icon) << String(test.keyword) << String(test.option);
    }
}

TEST(InitControls, OffersExpertColorsWithCmyk)
{
    EXPECT_FALSE(LoadModel(Description(Control("QZColorMode")).c_str())->GetHuevantExpertInfo());
    EXPECT_TRUE(
        LoadModel(Description(Control("QZColorMode", "*%s CMYK: \"\"\n")).c_str())->GetHuevantExpertInfo());

    // An output profile is enough for the expert information even without a color mode in the
    // description. The model then holds a QZColorMode of its own, which must still be hidden and
    // internal after Reset.
    const auto model = LoadModel(Description(Control("QZOutProfile")).c_str());
    EXPECT_TRUE(model->GetHuevantExpertInfo());
    model->Reset();
    const QZControl* mode = model->FindQZControlFromKeyword(Key::QZColorMode);
    ASSERT_TRUE(mode);
    EXPECT_TRUE(mode->m_hidden && mode->m_internal);
}

TEST(Reset, MakesTheModelReadyForTheNextSession)
{
    // The constraint is written in both directions, so that each of the two options has exactly
    // one control that can block it.
    const auto model = LoadModel(Description(Control("QZUseMaster") + Control("A") +
                                             "*UIConstraints: *QZUseMaster b *A b\n"
                                             "*UIConstraints: *A b *QZUseMaster b\n")
                                     .c_str());
    for (int job = 0; job < 2; ++job)
        model->CreateJob();
    model->m_loadedJobs = {0, 1};
    model->InitTabsLockUnlockState({L"FPMedia"}, true);
    // "Invoice" is no option of the description. It is given to job 1 before the masters are
    // updated, so the later check of the keys shows that only "a" and "b" remain after Reset.
    model->FindSettingControl(Key::QZUseMaster)->m_jobSettings.Set(1, L"Invoice");
    EXPECT_EQ(model->UpdateTesselMasters(1), kOk);
    model->FindSettingControl(L"*A")->m_setting = L"b";

    model->Reset();
    EXPECT_EQ(model->FindSettingControl(L"*A")->m_setting, L"a");
    EXPECT_FALSE(model->FindSettingControl(L"*A")->IsJob(0));
    EXPECT_TRUE(model->m_loadedJobs.empty());
    // Job numbers start again at 0, although two jobs existed before.
    EXPECT_EQ(model->CreateJob(), 0);
    EXPECT_FALSE(model->GetTabLockUnlockState(L"FPMedia"));
    EXPECT_FALSE(model->GetDefaultTabLockUnlockState(L"FPMedia"));
    Strings masters;
    model->GetControlOptionKeys(Key::QZUseMaster, masters);
    EXPECT_EQ(masters, (Strings{L"a", L"b"}));
    // Exactly one blocking control is expected for either option, so Reset may neither lose the
    // constraints nor add them a second time.
    for (const KeyValue& option : {KeyValue(L"*A", L"b"), KeyValue(Key::QZUseMaster, L"b")}) {
        KeyValues blocking;
        model->GetControlOptionConstrainingControls(option, blocking);
        EXPECT_EQ(blocking.size(), 1u) << option.key;
    }
}
