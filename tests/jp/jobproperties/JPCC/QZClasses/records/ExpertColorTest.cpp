#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZHuevantExpertInfo.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

namespace
{
constexpr char kExpertPrinter[] = R"(*PPD-Adobe: "4.3"
*OpenUI *QZColorMode/Color mode: PickOne
*DefaultQZColorMode: CMYK
*QZColorMode CMYK/CMYK: ""
*QZColorMode Gray/Grayscale: ""
*CloseUI: *QZColorMode
*OpenUI *QZSimulation/Simulation: PickOne
*DefaultQZSimulation: QZSimulationDEF
*QZSimulation QZSimulationDEF/Printer's default: ""
*QZSimulation NONE/None: ""
*QZSimulation SWOP/SWOP: ""
*CloseUI: *QZSimulation
*OpenUI *QZSimSpeed/Method: PickOne
*DefaultQZSimSpeed: FAST
*QZSimSpeed FAST/Quick: ""
*QZSimSpeed BETR/Full: ""
*CloseUI: *QZSimSpeed
*OpenUI *QZPaperSim/Paper: PickOne
*DefaultQZPaperSim: Off
*QZPaperSim Off/Off: ""
*QZPaperSim On/On: ""
*CloseUI: *QZPaperSim
*OpenUI *QZOutProfile/Output profile: PickOne
*DefaultQZOutProfile: P1
*QZOutProfile DEFAULT_MEDIA/By medium: ""
*QZOutProfile P1/Coated: ""
*CloseUI: *QZOutProfile
*UIConstraints: *QZSimSpeed BETR *QZSimulation NONE
*UIConstraints: *QZSimSpeed BETR *QZSimulation SWOP
)";

class ExpertColor : public testing::Test
{
protected:
    ExpertColor()
    {
        const TemporaryFile file(kExpertPrinter);
        m_model->LoadFile(file.Path());
        m_model->InitDuplicateControls();
        m_model->InitControls(SCOPE_APPLICATION);
    }

    QZHuevantExpertInfo& Record() { return *m_model->GetHuevantExpertInfo(); }

    bool Blocks(const KeyValue& testing, const KeyValue& tested)
    {
        bool blocked = false;
        m_model->IsControlOptionConstrainedByOption(tested, testing, blocked);
        return blocked;
    }

    std::unique_ptr<QZControlInfo> m_model = NewModel(SCOPE_APPLICATION, true);
};
}  // namespace

TEST_F(ExpertColor, KnowsItsControls)
{
    Strings keys;
    Record().GetKeys(keys, false);
    EXPECT_EQ(keys, (Strings{L"*QZSimulation", L"*QZSimSpeed", L"*QZPaperSim", L"*QZOutProfile"}));
    m_model->FindQZControlFromKeyword(L"*QZPaperSim")->AddFlags(L"Dynamic");
    Record().GetKeys(keys, true);
    EXPECT_EQ(keys, Strings{L"*QZPaperSim"});
    EXPECT_EQ(Record().ConfirmPropertyKey(L"*QZColorMode"), kFailed);
    EXPECT_EQ(Record().GetBlackOverprintKeyword(), L"*QZBlkOvpStyle");
    EXPECT_EQ(Record().GetMediaDefinedOutputProfile(), KeyValue(L"DEFAULT_MEDIA", L"By medium"));

    for (const auto& [flag, count] : std::initializer_list<std::pair<const wchar_t*, size_t>>{
             {L"RGB", 4}, {L"CMYK", 6}, {L"SpotColor", 1}, {L"GrayScale", 0}}) {
        keys.clear();
        Record().GetKeysWithFlag(keys, flag);
        EXPECT_EQ(keys.size(), count) << flag;
    }
}

TEST_F(ExpertColor, HasRulesOfItsOwn)
{
    const KeyValue full(L"*QZSimSpeed", L"BETR");
    EXPECT_FALSE(Blocks(full, {L"*QZSimulation", L"NONE"}));
    EXPECT_TRUE(Blocks(full, {L"*QZSimulation", L"SWOP"}));
    EXPECT_FALSE(Blocks(full, {L"*QZPaperSim", L"On"}));
    Record().InitConstraints(true);
    Record().InitConstraints(true);
    EXPECT_TRUE(Blocks(full, {L"*QZPaperSim", L"On"}));
}

TEST_F(ExpertColor, PutsTheServersDefaultInPlaceOfThePrinters)
{
    KeyValues defaults = {{L"*QZColorMode", L"Sepia"},
                          {L"*QZSimulation", L"qzsimulationdef"},
                          {L"*QZOutProfile", L"P1"},
                          {L"USEMIXEDMEDIA", L"ON"}};
    Record().SetServerDefaults(defaults);
    EXPECT_EQ(defaults, (KeyValues{{L"*QZColorMode", L"CMYK"},
                                   {L"*QZSimulation", L"NONE"},
                                   {L"*QZOutProfile", L"DEFAULT_MEDIA"},
                                   {L"USEMIXEDMEDIA", L"ON"}}));
    EXPECT_EQ(Record().GetServerDefault(L"*QZOutProfile"), L"DEFAULT_MEDIA");
    EXPECT_EQ(Record().GetServerDefault(L"*QZSimSpeed"), L"");

    const auto converted = [&](const wchar_t* mode) {
        KeyValues settings = {{L"*QZColorMode", mode},
                              {L"*QZSimulation", L"QZSimulationDEF"},
                              {L"*QZPaperSim", L"QZPaperSimDEF"},
                              {L"*QZDuplex", L"QZDuplexDEF"}};
        Record().ConvertSettings(settings);
        return settings[0].value + L" " + settings[1].value + L" " + settings[2].value + L" " +
               settings[3].value;
    };
    EXPECT_EQ(converted(L"QZColorModeDEF"), L"CMYK NONE QZPaperSimDEF QZDuplexDEF");
    EXPECT_EQ(converted(L"Gray"), L"Gray QZSimulationDEF QZPaperSimDEF QZDuplexDEF");
}

TEST_F(ExpertColor, NamesProfiles)
{
    Record().SetColorOutputProfilesWithProfileIds({{L"Coated", L"12"}, {L"Plain", L"%13"}});
    KeyValues settings = {{L"OUTPUTPROFILE", L"12"}, {L"outputprofile", L"13"}, {L"CMYKSIMSTYLE", L"%12"}};
    Record().ConvertSystemKeyToPPDKey(settings);
    EXPECT_EQ(
        settings,
        (KeyValues{{L"*QZOutProfile", L"Coated"}, {L"outputprofile", L"Plain"}, {L"*QZSimSpeed", L"%12"}}));

    Record().SetDeviceLink({{L"Two parts", L"Coated\tSWOP"},
                            {L"Four parts", L"Coated\tSWOP\tcmyk\tmore"},
                            {L"Link", L"Coated\t\tSWOP\tcmyk"}});
    wxString name;
    EXPECT_FALSE(Record().IsCombinationDeviceLink(L"Coated", L"SWOP", name));
    EXPECT_FALSE(Record().IsCombinationDeviceLink(L"swop", L"Coated", name));
    ASSERT_TRUE(Record().IsCombinationDeviceLink(L"SWOP", L"Coated", name));
    EXPECT_EQ(name, "Link");
    std::vector<DeviceLinkProfile> links;
    Record().GetDeviceLink(links);
    ASSERT_EQ(links.size(), 1u);
    EXPECT_TRUE(links[0].cmyk);

    KeyValues simulations;
    Record().GetMappedOptionKeys(L"*QZOutProfile", simulations);
    EXPECT_TRUE(simulations.empty());
    Record().GetMappedOptionKeys(L"*QZSimulation", simulations);
    EXPECT_EQ(StrUtl::GetValue(simulations, L"Japan Color"), L"JCOLOR");
}
