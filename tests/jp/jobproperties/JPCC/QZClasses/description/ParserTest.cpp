/*
 * Checks how the text of a description becomes a model: controls, groups, values, constraints and
 * fields, and which mistakes are refused, reported or passed over. A temporary file is written and
 * loaded, and the small helpers then ask the model for settings, option keys and blocked options.
 * The SamplePress tests share one rich description, while the others use short texts made for a
 * single rule. Errors make LoadFile fail and leave no controls behind; warnings leave the load
 * successful and drop only the faulty part.
 */
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZValueControl.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

namespace
{
// One description with many kinds of statement, whose details the tests below depend on.
// QZMixedMedia appears twice for different hosts, Chicago is listed and then removed, and the
// default of QZDuplex is not among its option lines. The Letter code runs over two lines and
// closes with *End, and one group text carries its umlaut as a hexadecimal run. Adding a control,
// a group or a constraint here changes the expected counts and lists.
const char kSamplePress[] = R"PPD(*PPD-Adobe: "4.3"
*FormatVersion: "4.3"
*LanguageVersion: German
*LanguageEncoding: ISOLatin1
*PCFileName: "SAMPLE1.PPD"
*Manufacturer: "VYX"
*ModelName: "Sample Press"
*ColorDevice: True
*DefaultFont: Helvetica
*Font Helvetica: Standard "(001.000)" Standard ROM
*Font Chicago: Standard "(001.000)" Standard ROM
*%VYXRemoveFont Chicago: True
*% CapApp Project Id: 4711
*% PPD Last Modified: 2015-03-02
*%VYXValue QZMixedMedia: driver
*%VYXValue QZMixedMedia: Dovrik
*%VYXValue QZEnableMixedMediaTabs: Dovrik
*%VYXValue version: 20
*%VYXSpecialOption *QZBookPBVer: "4.0"
*%VYXSpecialOption *QZCodeBase: "6"
*%QZShortcut: *QZDuplex
*%QZShortcut: *QZ_COPIES
*%VYXGroup FPMedia/Medien: "2502 M"
*%VYXGroup FPFinishing/Endverarbeitung: ""
*%VYXSubGroup FPFinishing|FPStapler/Heften: ""
*%VYXSubGroup FPFinishing|FPSlipSheet/Trennbl<e4>tter: "Align"

*OpenGroup: FPMedia/Medien
*OpenUI *PageSize/Seitenformat: PickOne
*DefaultPageSize: A4
*PageSize A4/A4: "<</PageSize [595 842]>> setpagedevice"
*PageSize Letter/US Letter: "<</PageSize [612 792]>>
setpagedevice"
*End
*PageSize A3/A3: ""
*CloseUI: *PageSize
*OpenUI *QZMediaType/Medientyp: PickOne
*%VYXFlags: "MediaKey|MixedMedia|MMCover"
*DefaultQZMediaType: Plain
*QZMediaType Plain/Normalpapier: ""
*QZMediaType Heavy/Karton: ""
*CloseUI: *QZMediaType
*CloseGroup: FPMedia
*PaperDimension A4/A4: "595 842"
*PaperDimension Letter/US Letter: "612 792"
*PaperDimension A3/A3: "842 1191"
*ImageableArea A4/A4: "12 12 583 830"
*ImageableArea Letter/US Letter: "12 12 600 780"
*ImageableArea A3/A3: "12 12 830 1179"
*%PaperFeedDirection A4: LongEdge
*%PaperFeedDirection A3: ShortEdge
*HWMargins: 12 12 12 12
*CustomPageSize True: "pop pop pop pop pop"
*ParamCustomPageSize Width: 1 points 283 936
*ParamCustomPageSize Height: 2 points 420 1382
*%ParamCustomCoverSize Width: 1 points 400 1400
*%ParamCustomCoverSize Height: 2 points 400 936

*OpenUIVYX *QZ_COPIES/Exemplare: Range
*%VYXGroupName: "FPMedia"
*%VYXRange: "1 9999"
*DefaultQZ_COPIES: 1
*CloseUIVYX: *QZ_COPIES
*OpenUIVYX *QZDuplex/Duplex: PickOne
*%VYXGroupName: "FPFinishing"
*%VYXFlags: "Rerip|Impose|RadioButton"
*DefaultQZDuplex: QZDuplexDEF/Druckerstandard
*QZDuplex False/Aus: ""
*QZDuplex TopTop/Buch: ""
*CloseUIVYX: *QZDuplex
*OpenUIVYX *QZStapler/Hefter: PickOne
*%VYXGroupName: "FPFinishing|FPStapler"
*%VYXFlags: "MMFinish"
*%VYXIcon: "False=4020|2Left=4023"
*DefaultQZStapler: False
*QZStapler False/Aus: ""
*QZStapler 2Left/2 links: ""
*CloseUIVYX: *QZStapler
*OpenUIVYX *QZSlipsheet/Trennblatt: Boolean
*%VYXGroupName: "FPFinishing|FPSlipSheet"
*%VYXUpdate: "*QZSlipSheetFreq"
*DefaultQZSlipsheet: False
*QZSlipsheet False/Nein: ""
*QZSlipsheet True/Ja: ""
*CloseUIVYX: *QZSlipsheet
*OpenUIVYX *QZSlipSheetFreq/Alle n Blatt: Range
*%VYXGroupName: "FPFinishing|FPSlipSheet"
*%VYXRange: "1 999 1"
*%VYXDisabledBy: "*QZSlipsheet=False"
*DefaultQZSlipSheetFreq: 1
*CloseUIVYX: *QZSlipSheetFreq
*OpenUIVYX *QZTrimTop/Beschnitt oben: FloatRange
*%VYXGroupName: "FPFinishing"
*%VYXUnit: "MM"
*%VYXRange: "0 12.5"
*DefaultQZTrimTop: 3.5
*CloseUIVYX: *QZTrimTop
*OpenUIVYX *QZNotes1/Notiz: Note
*%VYXGroupName: "FPMedia"
*%VYXMaxLength: "64"
*DefaultQZNotes1: ""
*CloseUIVYX: *QZNotes1

*OpenGroup: InstallableOptions/Installierte Optionen
*OpenUI *QZFinisherOpt/Finisher: PickOne
*DefaultQZFinisherOpt: None
*QZFinisherOpt None/Keiner: ""
*QZFinisherOpt FS100/FS100: ""
*CloseUI: *QZFinisherOpt
*CloseGroup: InstallableOptions
*UIConstraints: *QZFinisherOpt None *QZStapler
*UIConstraints: *QZMediaType Heavy *QZDuplex TopTop
*UIConstraints: *QZDuplex TopTop *QZMediaType Heavy
*%VYXUIConstraints Both|Auto: "*PageSize A3 *QZStapler 2Left | *QZDuplex TopTop"
)PPD";

String Setting(const QZControlInfo& model, const String& keyword)
{
    // The text "no control" keeps a missing control apart from one whose setting is empty, as that
    // of QZNotes1 is.
    const QZSettingControl* control = model.FindSettingControl(keyword);
    return control ? control->m_setting : String(L"no control");
}

Strings OptionKeys(const QZControlInfo& model, const String& keyword)
{
    Strings keys;
    model.GetControlOptionKeys(keyword, keys);
    return keys;
}

/// What would block the option in the present settings.
bool IsBlocked(const QZControlInfo& model, const String& keyword, const String& option)
{
    // The keyword must name an option control of the model, because the pointer is used at once.
    // The answer depends on the current settings of the other controls, so tests change m_setting
    // and ask again.
    bool blocked = false;
    EXPECT_EQ(model.FindOptionControl(keyword)->IsOptionConstrained(option, blocked), kOk);
    return blocked;
}

size_t CountControls(const QZControlInfo& model)
{
    std::vector<QZControl*> controls;
    model.GetAllControls(controls);
    return controls.size();
}
}  // namespace

/// The file is in ISO 8859-1 and says so.
class SamplePress : public testing::Test
{
protected:
    // The scope is set before loading, because statements meant for another host are sorted out by
    // it. GoogleTest builds a new fixture for each test, so a setting changed in one does not
    // reach the next.
    SamplePress() : m_model(NewModel(SCOPE_DRIVER))
    {
        const TemporaryFile file(kSamplePress);
        // EXPECT is used since the ASSERT macros return from the function, which a constructor
        // does not allow. Each warning counts as a failure, so the sample has to stay free of
        // them.
        EXPECT_EQ(m_model->LoadFile(file.Path()), kOk) << m_model->GetLoadError().GetMessage();
        for (const QZLoadError& warning : m_model->GetLoadWarnings())
            ADD_FAILURE() << warning.GetMessage();
    }

    std::unique_ptr<QZControlInfo> m_model;
};

TEST_F(SamplePress, HasItsControlsInTheirGroups)
{
    // The description itself opens ten controls, including the installable one; the custom page
    // and cover sizes add a width and a height each.
    EXPECT_EQ(CountControls(*m_model), 14u);  // with the four of custom sizes

    KeyValues groups;
    // InstallableOptions is absent from this list although its control exists, which the later
    // IsInstallableInfoControl check confirms.
    m_model->GetGroups(groups, false);
    EXPECT_EQ(groups, (KeyValues{{L"FPMedia", L"Medien"}, {L"FPFinishing", L"Endverarbeitung"}}));
    KeyValues boxes;
    m_model->GetSubGroups(Key::FPFinishing, boxes);
    EXPECT_EQ(boxes, (KeyValues{{L"FPStapler", L"Heften"}, {L"FPSlipSheet", L"Trennbl\u00e4tter"}}));
    EXPECT_EQ(m_model->GetSubGroupBoxFlags(Key::FPFinishing, Key::FPSlipSheet), L"Align");

    // Both controls name the box in the form "FPFinishing|FPSlipSheet", and their order is that of
    // the description.
    Strings keywords;
    m_model->GetSubGroupControls(Key::FPFinishing, Key::FPSlipSheet, keywords);
    EXPECT_EQ(keywords, (Strings{Key::QZSlipsheet, Key::QZSlipSheetFreq}));
    EXPECT_TRUE(m_model->IsInstallableInfoControl(Key::QZFinisherOpt));
    EXPECT_TRUE(m_model->GetLocStrings().empty());  // the texts are German already
}

TEST_F(SamplePress, HoldsValuesInTheModelsForm)
{
    EXPECT_EQ(Setting(*m_model, Key::PageSize), L"A4");
    // The custom size gets an option of its own behind the named sizes. The printer default of
    // QZDuplex is put in front of the options that are written out.
    EXPECT_EQ(OptionKeys(*m_model, Key::PageSize), (Strings{L"A4", L"Letter", L"A3", L"CustomPageSize0"}));
    EXPECT_EQ(OptionKeys(*m_model, Key::QZDuplex), (Strings{L"QZDuplexDEF", L"False", L"TopTop"}));
    EXPECT_EQ(Setting(*m_model, Key::QZDuplex), L"QZDuplexDEF");
    // A length in millimetres is held in thousandths of a point: 3.5 / 25.4 * 72 is 9.921 points,
    // so 9921. The upper bound of 12.5 mm becomes 35433 in the same way.
    EXPECT_EQ(Setting(*m_model, Key::QZTrimTop), L"9921");
    EXPECT_EQ(Setting(*m_model, L"*QZNotes1"), L"");

    struct Range {
        const wchar_t* keyword;
        KeyValue bounds;
        // The number of decimal places held in the whole-number value. The custom width has two,
        // so 283 points are stored as 28300, while counts such as the copies have none.
        int places;
    } ranges[] = {
        {Key::NumCopies, {L"1", L"9999"}, 0},
        {Key::QZSlipSheetFreq, {L"1", L"999"}, 0},
        {Key::QZTrimTop, {L"0", L"35433"}, 3},
        {Key::QZCustomPrintSizeWidth, {L"28300", L"93600"}, 2},
    };
    for (const Range& expected : ranges) {
        KeyValue bounds;
        int increment = 0;
        // Starts at an impossible value, so that a call that leaves it untouched cannot pass for
        // one that reports 0 places.
        int places = -1;
        EXPECT_EQ(m_model->GetControlRange(expected.keyword, bounds, increment, &places), kOk);
        EXPECT_EQ(bounds, expected.bounds) << String(expected.keyword);
        EXPECT_EQ(places, expected.places) << String(expected.keyword);
    }
    // The default can still be had in the unit of the description, so 9921 goes back to 3.5.
    String value;
    m_model->FindSettingControl(Key::QZTrimTop)->GetPPDDefaultKey(value);
    EXPECT_EQ(value, L"3.5");
}

TEST_F(SamplePress, BlocksWhatItsConstraintsName)
{
    // The constraint names QZStapler without an option and holds while the finisher is None. It
    // blocks 2Left but not False, as a constraint on a whole control leaves its switched-off value
    // free.
    EXPECT_TRUE(IsBlocked(*m_model, Key::QZStapler, L"2Left"));
    EXPECT_FALSE(IsBlocked(*m_model, Key::QZStapler, L"False"));
    m_model->FindSettingControl(Key::QZFinisherOpt)->m_setting = L"FS100";
    EXPECT_FALSE(IsBlocked(*m_model, Key::QZStapler, L"2Left"));

    // The size alone does not block the stapler, because the constraint has a further condition
    // after the bar. Only when QZDuplex is also at TopTop does A3 rule out 2Left.
    m_model->FindSettingControl(Key::PageSize)->m_setting = L"A3";
    EXPECT_FALSE(IsBlocked(*m_model, Key::QZStapler, L"2Left"));
    m_model->FindSettingControl(Key::QZDuplex)->m_setting = L"TopTop";
    EXPECT_TRUE(IsBlocked(*m_model, Key::QZStapler, L"2Left"));
    // The same constraint is marked Both and also works the other way round: with 2Left and TopTop
    // set, A3 is now the blocked option.
    m_model->FindSettingControl(Key::QZStapler)->m_setting = L"2Left";
    EXPECT_TRUE(IsBlocked(*m_model, Key::PageSize, L"A3"));
}

TEST_F(SamplePress, FillsTheFieldsOfTheModel)
{
    EXPECT_EQ(m_model->m_strPPDName, L"SAMPLE1.PPD");
    EXPECT_EQ(m_model->m_strDefaultFont, L"Helvetica");
    // Chicago has a *Font line too, but *%VYXRemoveFont takes it out again.
    EXPECT_EQ(m_model->m_fonts, Strings{L"Helvetica"});
    EXPECT_TRUE(m_model->m_bColorDevice);
    // Cover sizes are held in hundredths of a point, so 400 to 1400 points become 40000 to 140000.
    EXPECT_EQ(m_model->m_szCoverWidth, VYXRANGE(40000, 140000));
    // The shortcut is written as QZ_COPIES in the description, but the model lists it under
    // Key::NumCopies.
    EXPECT_EQ(m_model->m_szQZShortCutKeys, (Strings{Key::QZDuplex, Key::NumCopies}));
    EXPECT_EQ(StrUtl::GetValue(m_model->m_szPaperDimensions, L"Letter"), L"612 792");
    // LongEdge is stored as 0 and ShortEdge as 1. Letter has no feed direction in the sample and
    // therefore no entry.
    EXPECT_EQ(m_model->m_szShortEdgeFeed, (KeyValues{{L"A4", L"0"}, {L"A3", L"1"}}));
    EXPECT_EQ(m_model->GetSpecialOption(Key::QZBookPBVer), L"4.0");
    EXPECT_EQ(StrUtl::GetValue(m_model->m_capAppOptions, L"CapApp Project Id"), L"4711");
    // The second QZMixedMedia statement is for another host and must not replace the value for
    // this one.
    EXPECT_EQ(m_model->GetAttrValueString(L"QZMixedMedia"), L"driver");
    EXPECT_EQ(m_model->GetAttrValueString(L"QZEnableMixedMediaTabs"), L"");  // another host's
}

/// As the makers of other printers write them.
TEST(Parser, ReadsPlainDescriptions)
{
    // Mixes in statements that give the model nothing to show, such as queries, printer code and
    // symbol values. None of them may cause a warning.
    const TemporaryFile file(R"PPD(*PPD-Adobe: "4.3"
*% A comment with *OpenUI in it.
*LanguageVersion: English
*Product: "(Office Laser)"
*JCLBegin: "<1B>%-12345X@PJL JOB<0A>"
*OpenUI *PageSize/Media Size: PickOne
*OrderDependency: 10 AnySetup *PageSize
*DefaultPageSize: Letter
*PageSize Letter/US Letter: "<</PageSize[612 792]/ImagingBBox null>>setpagedevice"
*PageSize A4: "<</PageSize[595 842]/ImagingBBox null>>setpagedevice"
*?PageSize: "save currentpagedevice /PageSize get aload pop"
*CloseUI: *PageSize
*OpenUI *PageRegion: PickOne
*DefaultPageRegion: Letter
*PageRegion Letter/US Letter: "<</PageSize[612 792]>>setpagedevice"
*CloseUI: *PageRegion
*DefaultImageableArea: Letter
*ImageableArea Letter/US Letter: "18 18 594 774"
*DefaultColorSpace: Gray
*JCLOpenUI *JCLEconomode/Toner Saving: Boolean
*DefaultJCLEconomode: False
*JCLEconomode True/On: "@PJL SET ECONOMODE=ON<0A>"
*JCLEconomode False/Off: "@PJL SET ECONOMODE=OFF<0A>"
*JCLCloseUI: *JCLEconomode
*OpenGroup: InstallableOptions/Options Installed
*OpenUI *Option1/Duplexer: Boolean
*DefaultOption1: False
*Option1 True/Installed: ""
*Option1 False/Not Installed: ""
*CloseUI: *Option1
*CloseGroup: InstallableOptions
*OpenUI *Duplex/2-Sided: PickOne
*DefaultDuplex: None
*Duplex None/Off: "<</Duplex false>>setpagedevice"
*Duplex DuplexNoTumble/Long Edge: "<</Duplex true/Tumble false>>setpagedevice
% over two lines"
*End
*CloseUI: *Duplex
*UIConstraints: *Option1 False *Duplex
*UIConstraints: *PageRegion Letter *Duplex DuplexNoTumble
*NonUIConstraints: *Product Laser *Duplex
*Font Courier: Standard "(002.004S)" Standard ROM
*SymbolValue ^x: "unused"
)PPD");
    auto model = NewModel();
    ASSERT_EQ(model->LoadFile(file.Path()), kOk) << model->GetLoadError().GetMessage();
    for (const QZLoadError& warning : model->GetLoadWarnings())
        ADD_FAILURE() << warning.GetMessage();

    // The text opens five controls, but PageRegion gets none of its own. The constraint that names
    // it must still pass without a warning.
    EXPECT_EQ(CountControls(*model), 4u);
    EXPECT_EQ(Setting(*model, L"*PageSize"), L"Letter");
    EXPECT_EQ(Setting(*model, L"*JCLEconomode"), L"False");
    String name;
    // A4 is written without a text, so its key serves as its name.
    model->FindOptionControl(L"*PageSize")->GetOptionName(L"A4", name);
    EXPECT_EQ(name, L"A4");
    // The duplexer is not installed by default, and the constraint on the whole Duplex control
    // then blocks DuplexNoTumble while None stays available.
    EXPECT_TRUE(IsBlocked(*model, L"*Duplex", L"DuplexNoTumble"));
    EXPECT_FALSE(IsBlocked(*model, L"*Duplex", L"None"));
}

/// One message with its line, and nothing built.
TEST(Parser, APlainDescriptionShowsControlsWithoutGroupOrEnd)
{
    const auto model = LoadModel(R"(*PPD-Adobe: "4.3"
*OpenGroup: Paper
*OpenUI *Fold/Fold: Boolean
*OpenUI *Tray/Tray: PickOne
*Tray Upper: ""
*CloseUI: *Tray
*CloseGroup: Paper
*OpenUI *PageSize/Size: PickOne
*PageSize A4: ""
*CloseUI: *PageSize
)");
    ASSERT_EQ(model->GetLoadWarnings().size(), 1u);
    EXPECT_EQ(model->GetLoadWarnings()[0].line, 4);
    // Fold has no option lines at all, yet a Boolean accepts True.
    EXPECT_EQ(model->IsControlValidValue({L"*Fold", L"True"}), kOk);
    // A control outside any group goes to "General", which is listed before the group Paper
    // although Paper comes first in the text.
    KeyValue group;
    model->GetControlGroup(L"*PageSize", group);
    EXPECT_EQ(group.key, L"General");
    KeyValues shown;
    model->GetGroups(shown, false);
    ASSERT_EQ(shown.size(), 2u);
    EXPECT_EQ(shown[0].key, L"General");
}

TEST(Parser, RefusesBrokenDescriptions)
{
    const struct {
        const char* name;
        const char* text;
        int line;
    } cases[] = {
        {"block left open", "*PPD-Adobe: \"4.3\"\n*OpenGroup: G/G\n*OpenUI *A/A: PickOne\n*CloseUI: *A\n", 2},
        {"another keyword closed", "*PPD-Adobe: \"4.3\"\n*OpenUI *A/A: PickOne\n*A x: \"\"\n*CloseUI: *B\n",
         4},
        {"nothing to close", "*PPD-Adobe: \"4.3\"\n*CloseGroup: G\n", 2},
        {"last control open", "*PPD-Adobe: \"4.3\"\n*OpenUI *A/A: PickOne\n*OpenUI *B/B: PickOne\n", 3},
        {"open quote", "*PPD-Adobe: \"4.3\"\n*OpenUI *A/A: PickOne\n*A x/X: \"code\n*CloseUI: *A\n", 3},
        {"no description", "a letter to a friend\n", 0},
    };
    for (const auto& test : cases) {
        const TemporaryFile file(test.text);
        auto model = NewModel();
        EXPECT_EQ(model->LoadFile(file.Path()), kFailed) << test.name;
        EXPECT_EQ(model->GetLoadError().line, test.line) << test.name;
        EXPECT_EQ(model->GetLoadError().file, file.Path()) << test.name;
        EXPECT_FALSE(model->GetLoadError().text.empty()) << test.name;
        EXPECT_EQ(CountControls(*model), 0u) << test.name;

        // A refused file leaves the model usable, so a good one can be loaded into it afterwards.
        // Once that has succeeded, a further load is refused, even of the same file.
        const TemporaryFile good("*PPD-Adobe: \"4.3\"\n*OpenUI *A/A: Boolean\n*CloseUI: *A\n");
        EXPECT_EQ(model->LoadFile(good.Path()), kOk) << test.name;
        EXPECT_EQ(model->LoadFile(good.Path()), kFailed) << "a second description";
    }
}

/// What is wrong in itself is left out with a warning at its line; the rest stands.
TEST(Parser, LeavesOutWhatItCannotUse)
{
    // Each entry is wrong by itself: an unknown control or option, a reversed, overflowing or
    // fractional range, an attribute that does not suit the control, or a second definition of *A.
    // A constraint with one bad part is dropped as a whole. If "*A x *A y | *A" lost just its last
    // condition, *A at x would block y.
    const char* statements[] = {
        "*UIConstraints: *A x *A nothing",
        "*UIConstraints: *Unknown x *A x",
        "*UIConstraints: *A x *A y *A x",
        "*%VYXUIConstraints Sometimes: \"*A x *A y\"",
        "*%VYXUIConstraints: \"*A x *A y | *A\"",
        "*DefaultA: z",
        "*DefaultQZUnknown: z",
        "*%VYXFlags *Unknown: \"Rerip\"",
        "*%VYXFlags: \"Rerip\"",
        "*%VYXRange *N: \"9 1\"",
        "*%VYXRange *N: \"1 99999999999999999999\"",
        "*%VYXRange *N: \"1.5 3\"",
        "*%VYXRange *A: \"1 3\"",
        "*%VYXUnit *N: \"MM\"",
        "*%VYXPrecision *N: \"7\"",
        "*%VYXUIType *A: \"34\"",
        "*%VYXIcon *A: \"unknown=4023\"",
        "*%VYXAvailableBits *A: \"x\"",
        "*DefaultN: many",
        "*ParamCustomPageSize Width: 1 points 900 10",
        "*OpenUI *A/Again: PickOne\n*A z/Z: \"\"\n*CloseUI: *A",
    };
    for (const char* statement : statements) {
        const TemporaryFile file(
            std::string("*PPD-Adobe: \"4.3\"\n"
                        "*OpenUI *A/A: PickOne\n*A x/X: \"\"\n*A y/Y: \"\"\n*CloseUI: *A\n"
                        "*OpenUIVYX *N/N: Range\n*CloseUIVYX: *N\n") +
            statement + "\n");
        auto model = NewModel();
        EXPECT_EQ(model->LoadFile(file.Path()), kOk) << statement;
        ASSERT_EQ(model->GetLoadWarnings().size(), 1u) << statement;
        EXPECT_EQ(model->GetLoadWarnings()[0].line, 8) << statement;
        // These values are what the description gives without the extra statement: the first
        // option for *A and 0 for *N. They show that nothing of the statement got through.
        EXPECT_EQ(Setting(*model, L"*A"), L"x") << statement;
        EXPECT_EQ(OptionKeys(*model, L"*A"), (Strings{L"x", L"y"})) << statement;
        EXPECT_EQ(Setting(*model, L"*N"), L"0") << statement;
        EXPECT_FALSE(IsBlocked(*model, L"*A", L"y")) << statement;
    }
}

TEST(Parser, AttributesMayNameThePrinterDefault)
{
    // ADEF appears only as the default and has no option line. The icon and bit statements may
    // still name it without a warning, and it becomes the first option.
    const TemporaryFile file(
        "*PPD-Adobe: \"4.3\"\n"
        "*OpenUI *A/A: PickOne\n*DefaultA: ADEF/As the printer is set\n*A x/X: \"\"\n*CloseUI: *A\n"
        "*%VYXIcon *A: \"ADEF=4000|x=4007\"\n"
        "*%VYXAvailableBits *A: \"ADEF=5\"\n");
    auto model = NewModel();
    ASSERT_EQ(model->LoadFile(file.Path()), kOk);
    for (const QZLoadError& warning : model->GetLoadWarnings())
        ADD_FAILURE() << warning.GetMessage();
    EXPECT_EQ(model->FindOptionControl(L"*A")->GetOptions().front()->m_availableBits, 5);
}

TEST(Parser, JoinsRepeatedConstraints)
{
    // Neither control has a default, so both stand at x. The plain constraint blocks y of *B
    // outright, while the conditional one also requires *B to be at y already and so does not
    // block here.
    const char* const controls =
        "*PPD-Adobe: \"4.3\"\n"
        "*OpenUI *A/A: PickOne\n*A x: \"\"\n*A y: \"\"\n*CloseUI: *A\n"
        "*OpenUI *B/B: PickOne\n*B x: \"\"\n*B y: \"\"\n*CloseUI: *B\n";
    const std::string always = "*UIConstraints: *A x *B y\n";
    const std::string sometimes = "*%VYXUIConstraints: \"*A x *B y | *B y\"\n";
    // Repeats of the same pair end up as one constraint. When a plain and a conditional one meet,
    // the plain one decides in either order, since the pair is then forbidden whatever the
    // condition says.
    const struct {
        std::string constraints;
        bool blocks;
    } cases[] = {
        {always + always, true},
        {sometimes + sometimes, false},
        {always + sometimes, true},
        {sometimes + always, true},
    };
    for (const auto& test : cases) {
        const TemporaryFile file(controls + test.constraints);
        auto model = NewModel();
        ASSERT_EQ(model->LoadFile(file.Path()), kOk);
        EXPECT_EQ(IsBlocked(*model, L"*B", L"y"), test.blocks) << test.constraints;
        EXPECT_EQ(model->FindOptionControl(L"*B")->GetOptionByOptionKeyword(L"y")->GetConstraints().size(),
                  1u);
    }
}

TEST(Parser, KnowsTheLanguageOfThePrinterByTheFileName)
{
    // The extension alone differs between the two files, and the upper-case one must be recognized
    // too. For PCL the default font of the description is not taken over, so the field stays
    // empty.
    const struct {
        const char* extension;
        QZ_PDL language;
        const wchar_t* font;
    } cases[] = {
        {"ppd", PDL_POSTSCRIPT, L"Helvetica"},
        {"PDD", PDL_PCL, L""},
    };
    for (const auto& test : cases) {
        const TemporaryFile file("*PPD-Adobe: \"4.3\"\n*DefaultFont: Helvetica\n", test.extension);
        auto model = NewModel();
        ASSERT_EQ(model->LoadFile(file.Path()), kOk);
        EXPECT_EQ(model->m_qzPDL, test.language) << test.extension;
        EXPECT_EQ(model->m_strDefaultFont, test.font) << test.extension;
    }
}

TEST(Parser, HidesControlsFromHosts)
{
    // Three ways of hiding: for a named host, by a flag that concerns the driver, and for every
    // host. The expectations below differ by scope for *A and *B, but not for *C.
    const char* const text = R"PPD(*PPD-Adobe: "4.3"
*OpenUI *A/A: Boolean
*%VYXHidden: "driver"
*CloseUI: *A
*OpenUI *B/B: Boolean
*%VYXFlags: "NoVexonDriverUI"
*CloseUI: *B
*OpenUI *C/C: Boolean
*%VYXHidden: "True"
*CloseUI: *C
)PPD";
    for (const CTRL_SCOPE scope : {SCOPE_DRIVER, SCOPE_APPLICATION}) {
        const auto model = LoadModel(text, scope);
        // Reset runs first, so the test also shows that hiding by the description outlasts a new
        // session.
        model->Reset();
        EXPECT_EQ(model->FindQZControlFromKeyword(L"*A")->m_hidden, scope == SCOPE_DRIVER);
        EXPECT_EQ(model->FindQZControlFromKeyword(L"*B")->m_hidden, scope == SCOPE_DRIVER);
        EXPECT_TRUE(model->FindQZControlFromKeyword(L"*C")->m_hidden);
    }
}

/// One entry is read after another, and a context stands for the next one only.
TEST(Parser, ListsEnglishTextsForTranslation)
{
    const auto model = LoadModel(R"PPD(*PPD-Adobe: "4.3"
*OpenGroup: FPMedia/Media
*OpenSubGroup: Box/A Box
*OpenUI *A/Name: PickOne
*A x/Option: ""
*CloseUI: *A
*CloseSubGroup: Box
*CloseGroup: FPMedia
)PPD");
    // An entry with a key and no text is a context. FPMedia precedes the box that lies in it, and
    // *A precedes its option x. The sample press gives an empty list instead, because its texts
    // are already German.
    EXPECT_EQ(model->GetLocStrings(), (KeyValues{{L"FPMedia", L"Media"},
                                                 {L"FPMedia"},
                                                 {L"Box", L"A Box"},
                                                 {L"*A", L"Name"},
                                                 {L"*A"},
                                                 {L"x", L"Option"}}));
}
