#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/records/CSPDDataProvider.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZEnTJMappingInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZSPDMappingInfo.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

namespace
{
KeyValues MediaRows(int first, int end)
{
    KeyValues rows;
    for (int row = first; row < end; ++row) {
        wxString keys[3];
        CSPDDataProvider::FormatSPDMediaMappingKeys(row, keys[0], keys[1], keys[2]);
        for (const wxString& key : keys)
            rows.emplace_back(key, wxString::Format("%d", row));
    }
    return rows;
}

KeyValues Joined(KeyValues a, const KeyValues& b)
{
    StrUtl::AppendSets(b, a, false);
    return a;
}

KeyValues Fetch(void (*read)(const KeyValues&, KeyValues&), const KeyValues& settings)
{
    KeyValues rows;
    read(settings, rows);
    return rows;
}

const KeyValues kTrays = {{L"QZSPD_TraySwitch_00", L"Tray1"},
                          {L"QZSPD_OutputBin_00", L"Top"},
                          {L"QZSPD_TraySwitch_01", L"Tray2"},
                          {L"QZSPD_OutputBin_01", L"Side"}};

/// Variable pages 1 and 2 on the first and last of three pages.
const KeyValues kThreePages = {{L"*QZEnhancedTJ", L"True"},
                               {L"*QZEnTJVarPagesPerRecord", L"2"},
                               {L"*QZEnTJTotalPagesInRecord", L"3"},
                               {L"*QZEnTJVariablePageMap", L"1 0 2 "},
                               {L"*QZEnTJMasterPageMap", L"1 2 1 "}};
const KeyValues kOnePage = {{L"*QZEnhancedTJ", L"True"},
                            {L"*QZEnTJVarPagesPerRecord", L"1"},
                            {L"*QZEnTJTotalPagesInRecord", L"1"},
                            {L"*QZEnTJVariablePageMap", L"1 "},
                            {L"*QZEnTJMasterPageMap", L"1 "}};

KeyValues Mapping(const QZEnTJMappingInfo& store, int job)
{
    KeyValues mapping;
    return store.GetMapping(job, mapping) ? mapping : KeyValues{KeyValue(L"none")};
}
}  // namespace

// ---------------------------------------------------------------------- Page-device mapping

TEST(PageDeviceMapping, ReadsWholeRowsUpToTheFirstGap)
{
    const auto media = &QZSPDMappingInfo::FetchMediaMappingFromJobSetting;
    EXPECT_EQ(Fetch(media, Joined(MediaRows(0, 2), MediaRows(3, 4))), MediaRows(0, 2));
    EXPECT_EQ(Fetch(media, MediaRows(0, 101)), MediaRows(0, 100));
    KeyValues broken = MediaRows(0, 3);
    broken.erase(broken.begin() + 4);
    EXPECT_EQ(Fetch(media, broken), MediaRows(0, 1));
    EXPECT_EQ(MediaRows(7, 8)[0].key, L"QZSPD_MediaType_07");
    EXPECT_EQ(MediaRows(12, 13)[2].key, L"QZSPD_PCMID_12");

    const auto output = &QZSPDMappingInfo::FetchOutputMappingFromJobSetting;
    EXPECT_EQ(Fetch(output, kTrays), kTrays);
    EXPECT_TRUE(Fetch(output, {kTrays.begin() + 2, kTrays.end()}).empty());
}

TEST(PageDeviceMapping, GoesBackOneListAtATime)
{
    QZSPDMappingInfo store;
    store.SetMappingFromJobSetting(1, Joined(MediaRows(0, 2), kTrays));
    store.SetMappingFromJobSetting(1, {});
    store.BackupSPDMapping();
    store.UpdateOutputBinMapping(1, {});
    store.UpdateMediaMapping(1, MediaRows(0, 1));
    store.ResetSPDMapping(1, true);
    KeyValues media;
    KeyValues output = kTrays;
    EXPECT_TRUE(store.GetMediaMapping(1, media));
    EXPECT_TRUE(store.GetOutputBinMapping(1, output));
    EXPECT_EQ(media, MediaRows(0, 2));
    EXPECT_TRUE(output.empty());
    store.ResetSPDMapping(1, false);
    store.GetOutputBinMapping(1, output);
    EXPECT_EQ(output, kTrays);

    store.ResetSPDMappingToServerDefault(1);
    EXPECT_TRUE(store.GetMediaMapping(1, media));
    EXPECT_TRUE(media.empty());

    store.ClearSPDMapping(false);
    store.ResetSPDMapping(1, true);
    EXPECT_FALSE(store.GetMediaMapping(1, media));
    store.UpdateMediaMapping(1, {});
    store.ResetSPDMapping(1, true);
    store.GetMediaMapping(1, media);
    EXPECT_EQ(media, MediaRows(0, 2)) << "the backup is that of the loaded job";
}

TEST(PageDeviceMapping, ConvertsRows)
{
    const std::vector<CSPDMediaRowData> rows = {{{L"Plain", L"Red"}, L"7"}, {{L"Heavy", L"Ignore"}, L"-1"}};
    KeyValues list;
    CSPDDataProvider::ConvertSPDMediaMappingToKeyValueSet(list, rows);
    list.emplace_back(L"QZSPD_MediaType_02", L"incomplete");
    std::vector<CSPDMediaRowData> read(5);
    CSPDDataProvider::ConvertSPDMediaMappingToVector(list, read);
    EXPECT_EQ(read, rows);
    EXPECT_EQ(rows[0], (CSPDMediaRowData{{L"Heavy", L"Buff"}, L"7"})) << "no entry is mapped twice";
}

TEST(PageDeviceMapping, OffersNamesAndBins)
{
    constexpr char kBins[] = R"(*PPD-Adobe: "4.3"
*%VYXSpecialOption *QZAddLetterHeadMediaType: "True"
*OpenUI *QZOutputBin/Bin: PickOne
*DefaultQZOutputBin: Top
*QZOutputBin Top/Upper: ""
*QZOutputBin Stacker/Large stacker: ""
*CloseUI: *QZOutputBin
*OpenGroup: InstallableOptions/Options Installed
*OpenUI *QZFinisherOpt/Finisher: PickOne
*DefaultQZFinisherOpt: None
*QZFinisherOpt None/None: ""
*QZFinisherOpt Big/Big: ""
*CloseUI: *QZFinisherOpt
*CloseGroup: InstallableOptions
*UIConstraints: *QZFinisherOpt None *QZOutputBin Stacker
*UIConstraints: *QZOutputBin Stacker *QZFinisherOpt None
)";
    const auto model = LoadModel(kBins);
    EXPECT_EQ(CSPDDataProvider::GetOutputTrayOptions(*model), wxArrayString(1, wxString("Upper")));

    const TemporaryFile custom(R"([MediaColor]
custom1=Sand
custom2="\"Off\" white"
[MediaType]
custom7=Cork $HOME
custom2=Felt\\Wool
)",
                               "txt");
    const wxArrayString types = CSPDDataProvider::GetMediaType(*model, custom.Path());
    const wxArrayString colors = CSPDDataProvider::GetMediaColor(custom.Path());
    ASSERT_EQ(types.size(), 17u);
    EXPECT_EQ(types[12], "Letterhead");
    EXPECT_EQ(types[13], "Cork $HOME");
    EXPECT_EQ(types[14], "Felt\\Wool");
    EXPECT_EQ(types.Last(), "Custom...");
    ASSERT_EQ(colors.size(), 14u);
    EXPECT_EQ(colors[10], "Sand");
    EXPECT_EQ(colors[11], "\"Off\" white");
    EXPECT_EQ(CSPDDataProvider::GetMediaColor("/no/such/file").size(), 12u);
}

TEST(JobSettings, LoseTheirTabs)
{
    const KeyValues rest = {{L"QZDuplex", L"False"},
                            {L"RangeNum1", L"^5"},
                            {L"RangeProp1_0", L"QZPCMID:"},
                            {L"RangeNum13", L"^7"},
                            {L"RangeProp13_0", L"QZPCMID:"}};
    KeyValues settings = Joined({{L"RangeNum3", L"^5"},
                                 {L"RangeProp3_0", L"TabNum:1"},
                                 {L"RangeProp3_1", L"MM_A0"},
                                 {L"MM_A0_Text", L"Chapter"},
                                 {L"RangeNum2", L"^12"},
                                 {L"RangeProp2_0", L"TabNum:2"}},
                                rest);
    CSPDDataProvider::RemoveTabKeysFromJobSettings(settings);
    EXPECT_EQ(settings, rest);
}

// ---------------------------------------------------------------------- Enhanced variable data

TEST(VariableDataMapping, TravelsAsFiveEntries)
{
    KeyValues written;
    CSPDDataProvider::ConvertEnTJMappingToKeyValueSet(true, 2, 3, {1, 2, 1}, {1, 0, 2}, written);
    EXPECT_EQ(written, kThreePages);
    written.clear();
    CSPDDataProvider::ConvertEnTJMappingToKeyValueSet(false, 2, 3, {1, 2, 1}, {1, 0, 2}, written);
    EXPECT_EQ(written, (KeyValues{{Key::QZEnhancedTJ, L"False"}}));

    KeyValues read = kThreePages;
    StrUtl::SetValue(read, {L"*QZEnhancedTJ", L"TRUE"});
    StrUtl::SetValue(read, {L"*QZEnTJVarPagesPerRecord", L"2a"});
    StrUtl::SetValue(read, {L"*QZEnTJMasterPageMap", L"1 x 99999999999 2"});
    EnTJMapping mapping;
    const auto convert = [&](bool keysWithoutStar) {
        return CSPDDataProvider::ConvertKeyValueSetToEnTJMapping(
            read, mapping.on, mapping.varPagesPerRecord, mapping.totalPagesInRecord, mapping.variablePageMap,
            mapping.masterPageMap, keysWithoutStar);
    };
    EXPECT_FALSE(convert(true));
    EXPECT_TRUE(mapping.variablePageMap.empty());
    EXPECT_TRUE(convert(false));
    EXPECT_TRUE(mapping.on);
    EXPECT_EQ(mapping.varPagesPerRecord, 1);
    EXPECT_EQ(mapping.totalPagesInRecord, 3);
    EXPECT_EQ(mapping.variablePageMap, (std::vector<int>{1, 0, 2}));
    EXPECT_EQ(mapping.masterPageMap, (std::vector<int>{1, 2}));
    read.pop_back();
    EXPECT_FALSE(convert(false));
}

TEST(VariableDataMapping, IsKeptForEachJob)
{
    QZEnTJMappingInfo store;
    EXPECT_FALSE(store.UpdateMapping(0, {}));
    store.SetMappingFromJobSetting(0, {{L"QZEnhancedTJ", L"True"}});
    EXPECT_EQ(Mapping(store, 0), kOnePage) << "not a whole mapping";
    KeyValues plain = kThreePages;
    CSPDDataProvider::RemovePrefixFromSetting(plain);
    store.SetMappingFromJobSetting(0, plain);
    EXPECT_EQ(Mapping(store, 0), kOnePage) << "a job keeps its mapping";
    store.ClearCurrentMapping(0);
    store.SetMappingFromJobSetting(0, plain);
    EXPECT_EQ(Mapping(store, 0), kThreePages);

    store.SetEnTJToJob(0, false);
    store.BackupMapping();
    store.SetEnTJToJob(0, true);
    store.ResetMappingToDefault(0);
    EXPECT_EQ(Mapping(store, 0), kOnePage) << "still on";
    store.ResetMapping(0, false);
    EXPECT_EQ(Mapping(store, 0), kOnePage);
    store.ResetMapping(0, true);
    EXPECT_EQ(Mapping(store, 0), kThreePages) << "the switch follows its check box";
}

TEST(VariableDataMapping, OfOtherJobsSurvivesAReset)
{
    QZEnTJMappingInfo store;
    store.UpdateMapping(0, kThreePages);
    store.BackupMapping();
    store.UpdateMapping(1, kThreePages);
    store.ResetMapping(1, false);
    EXPECT_EQ(Mapping(store, 1), kThreePages);
    store.ResetMapping(1, true);
    EXPECT_EQ(Mapping(store, 1), KeyValues{KeyValue(L"none")}) << "it had none when it was loaded";
    EXPECT_EQ(Mapping(store, 0), kThreePages);
}
