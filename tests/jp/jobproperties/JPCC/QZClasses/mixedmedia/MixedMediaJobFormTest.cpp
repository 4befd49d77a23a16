/*
 * Checks how the mixed media settings of a job are translated between its data, the list that the
 * window edits and the numbered job form that goes to the server. A job writes its list with
 * GetSettings, ConvertSettingsFromUI turns that into the job form, ConvertSettingsToUI turns it
 * back, and SetSettings reads the list into a job. Further tests follow whole jobs through the
 * model, including the WrittenSettings record that preserves the server's own way of writing.
 * Flags set on the shared model change what the conversions produce, so they are set before
 * converting.
 */
#include "MixedMediaGenerator.h"
#include "MixedMediaModel.h"
#include "jp/core/CPCData.h"
#include "jp/jobproperties/JPCC/QZClasses/documents/XMLInfo.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/core/Translations.h"

#include <ctime>
#include <limits>

namespace
{
// A control with a float range, added to the description so that tests can send values with
// decimals such as 36.5 through the conversions.
constexpr char kTabShift[] = R"(*OpenUIVYX *QZMMTabImageX/Shift of tab images: FloatRange
*%VYXGroupName: "FPMedia"
*%VYXFlags: "MixedMedia"
*%VYXUnit: "Point"
*%VYXRange: "0 72"
*DefaultQZMMTabImageX: 36
*CloseUIVYX: *QZMMTabImageX
)";

/// What the window edits: the list form.
KeyValues WriteList(const MMSettingData& job)
{
    KeyValues list;
    job.GetSettings(list, false);
    return list;
}

// The list is taken by value because the conversion works in place; the caller's list stays as it
// was and can be compared later.
KeyValues ToJobForm(const QZMixedMediaInfo& info, KeyValues list)
{
    info.ConvertSettingsFromUI(list);
    return list;
}

KeyValues ToList(const QZMixedMediaInfo& info, KeyValues jobForm)
{
    info.ConvertSettingsToUI(jobForm);
    return jobForm;
}

/// The generator gives any text to any property. A custom size has two that belong together, and only a cover
/// says how it is printed.
void MakeReal(KeyValues& properties)
{
    // The random text just decides whether the entry has a custom size. It is then replaced by
    // real dimensions, and PageSize gets the matching name, as one without the other would not
    // survive the way through the job form.
    const bool isCustom = StrUtl::GetValue(properties, Key::CustomPageSize) != L"False";
    if (isCustom) StrUtl::SetValue(properties, {Key::PageSize, L"CustomPageSize0"});
    StrUtl::SetValue(properties, {Key::CustomPageSize, isCustom ? L"612.5 792" : L"False"});
    // A "*" stands for the document's own setting and is not written to the job form, so a cover
    // with that value could not come back as it was.
    if (StrUtl::GetValue(properties, Key::QZMMCover) == L"*")
        StrUtl::SetValue(properties, {Key::QZMMCover, L"PrintBoth"});
}

/// A tab of the document keeps what it asks for. What is numbered or named anew with each writing does not
/// count.
void LeaveAskedFor(QZMMSetting& entry)
{
    if (!QZMMSetting::IsPDFTab(entry.m_properties)) return;
    // These pairs carry keys alone, as the properties are to go whatever their values are. TabNum
    // shows why: WritesEntries puts in 9 and gets 1, because tabs are counted again in each job
    // form.
    const KeyValues madeAnew = {KeyValue(Key::TabNum),       KeyValue(Key::QZMMInsType),
                                KeyValue(Key::TotalCuts),    KeyValue(Key::JobTotalCuts),
                                KeyValue(Key::QZPCName),     KeyValue(Key::QZMMTabOrder),
                                KeyValue(Key::QZMMTabIndent)};
    StrUtl::DeleteSets(madeAnew, entry.m_properties);
    // Here the text is looked for among the values. Both "*" and "False" can mean that nothing was
    // asked for, so an entry that states them and one that leaves them out have to compare as
    // equal.
    StrUtl::DeleteSet(entry.m_properties, L"*", true);
    StrUtl::DeleteSet(entry.m_properties, L"False", true);
}
}  // namespace

TEST(MixedMediaJobForm, GivesBackTheSameJob)
{
    const MixedMediaJobs printer(0);
    // The job comes by value, since it is made real before the conversion and trimmed before the
    // comparison.
    const auto isGivenBack = [&](MMSettingData job) {
        MakeReal(job.m_tabProperties);
        for (QZMMSetting& entry : job.m_entries)
            MakeReal(entry.m_properties);
        const KeyValues written = ToJobForm(printer.info, WriteList(job));

        MMSettingData read = NewMixedMedia();
        // The last page and the padding of the back cover are copied over before SetSettings, so
        // that both jobs describe the same document.
        read.m_lastPage = job.m_lastPage;
        read.m_padBackCover = job.m_padBackCover;
        read.SetSettings(ToList(printer.info, written));
        // First the form itself is compared, in full: writing the job that was read must give the
        // same text again. The jobs are trimmed after this, so nothing that is trimmed escapes the
        // check.
        if (ToJobForm(printer.info, WriteList(read)) != written) return false;

        // Both jobs are trimmed in the same way, as a property removed from just one side would
        // look like a difference.
        for (MMSettingData* data : {&job, &read}) {
            // Only tabs use them.
            if (data->GetSettingCount(MM_TAB_INSERT) == 0) data->m_tabProperties.clear();
            for (QZMMSetting& entry : data->m_entries)
                LeaveAskedFor(entry);
        }
        return SameJob(job, read);
    };
    // Left-over tabs are written for servers that do not know tabs of the document.
    for (const bool serverKnowsTabs : {true, false}) {
        printer.model->m_bServerPDFSupport = serverKnowsTabs;
        // The same check runs on 300 random jobs for either kind of server.
        ForRandomJobs(300, isGivenBack);
    }
}

TEST(MixedMediaJobForm, WhatNobodyChangedGoesBackAsItCame)
{
    MixedMediaJobs printer(1, kTabShift);
    // The form has details that a plain conversion could easily change: the order of the
    // properties, the decimal in 36.5 and the names next to the media numbers.
    const KeyValues server = {{"ChaptersOn", "True"},
                              {"Chapters", "5,17"},
                              {"SubsetFinishing", "False"},
                              {"RangeNum0", "1"},
                              {"RangeProp0_0", "QZMMCover:PrintFront"},
                              {"RangeProp0_1", "QZPCMID:31"},
                              {"RangeProp0_2", "QZPCName:Cover card 250, A4"},
                              {"RangeNum1", "17-24"},
                              {"RangeProp1_0", "PageSize:A4"},
                              {"RangeProp1_1", "QZMMTabImageX:36.5"},
                              {"RangeProp1_2", "QZPCMID:-1"},
                              {"RangeProp1_3", "QZPCName:None"}};
    // The media names are read from the server's form before the conversion, while the form still
    // has its original shape.
    printer.model->m_mediaNames.Read(server);
    KeyValues settings;
    KeyValues mixedMedia = server;
    // The returned record goes along with the job into SetJobProperties.
    // ConvertJobPropertiesFromUI gets the number of the job, so that it can use the record of that
    // job when it writes the form.
    const WrittenSettings written = printer.model->ConvertJobPropertiesToUI(settings, mixedMedia, false);
    printer.model->SetJobProperties(0, settings, mixedMedia, true, written);
    // From here on both lists hold what the job gives back, not what was put in.
    printer.model->GetJobProperties(0, settings, mixedMedia, false, false);
    printer.model->ConvertJobPropertiesFromUI(settings, mixedMedia, 0);
    EXPECT_EQ(mixedMedia, server);
}

TEST(MixedMediaJobForm, EachJobKeepsItsOwnWayToWriteANumber)
{
    // Three ways to write nearly the same number. If the value were written from the number alone,
    // "36.50" would lose its last digit.
    const Strings texts = {L"36.504", L"36.50", L"36.5"};
    MixedMediaJobs printer(static_cast<int>(texts.size()), kTabShift);
    const auto makeJob = [&](int job) {
        return KeyValues{{L"RangeNum0", L"17-24"}, {L"RangeProp0_0", L"QZMMTabImageX:" + texts[job]}};
    };
    // The jobs are stored in one loop and read back in another. A record shared among the jobs
    // would by then hold the text of the last one, and the first two comparisons would fail.
    for (int job = 0; job < 3; ++job) {
        KeyValues settings;
        KeyValues mixedMedia = makeJob(job);
        const WrittenSettings written = printer.model->ConvertJobPropertiesToUI(settings, mixedMedia, false);
        printer.model->SetJobProperties(job, settings, mixedMedia, true, written);
    }
    for (int job = 0; job < 3; ++job) {
        KeyValues settings;
        KeyValues mixedMedia;
        printer.model->GetJobProperties(job, settings, mixedMedia, false, false);
        // The job number passed here picks the text to restore, so it has to be the number of the
        // job that was just read.
        printer.model->ConvertJobPropertiesFromUI(settings, mixedMedia, job);
        EXPECT_EQ(StrUtl::GetValue(mixedMedia, L"RangeProp0_0"), L"QZMMTabImageX:" + texts[job]);
    }
}

TEST(MixedMediaJobForm, FinishingSubsetsTravelToo)
{
    MixedMediaJobs printer(2);
    printer.Add(0, MM_PAGE_RANGE, L"1-4", L"A4");
    printer.Job(0).AddSetting(MM_FINISHING_SUBSET, {{Key::QZStapler, L"2Left"}}, L"", false, 1);
    // The second argument ends up in m_pageRange and the third in m_paperRange; the checks below
    // expect "2-3" and "3-6" in these fields.
    ASSERT_TRUE(printer.Job(0).AddFinishRange(2, L"2-3", L"3-6"));

    KeyValues settings;
    KeyValues mixedMedia;
    printer.model->GetJobProperties(0, settings, mixedMedia, false, true);
    printer.model->ConvertJobPropertiesFromUI(settings, mixedMedia, 0);
    // Mixed media properties found among the ordinary settings are moved over, because the way
    // back takes them from the mixed media list.
    for (const KeyValue& setting : settings)
        if (QZMixedMediaInfo::IsPropertyKey(setting.key)) mixedMedia.push_back(setting);
    // With the settings emptied, whatever reaches job 1 must have come from the mixed media list.
    settings.clear();
    const WrittenSettings written = printer.model->ConvertJobPropertiesToUI(settings, mixedMedia, false);
    printer.model->SetJobProperties(1, settings, mixedMedia, false, written);

    const QZMMSetting* subset = printer.Job(1).GetSetting(MM_FINISHING_SUBSET, 1);
    // The pointer is asserted because the lines below read through it.
    ASSERT_TRUE(subset);
    EXPECT_EQ(subset->m_paperRange, L"3-6");
    EXPECT_EQ(subset->m_pageRange, L"2-3");
    EXPECT_EQ(subset->GetProperty(Key::QZStapler), L"2Left");
    String pages;
    // The A4 pages may come back as one entry or as several, so their ranges are merged first. The
    // entries "1-2" and "3-4" would pass just as "1-4" does.
    for (const QZMMSetting& entry : printer.Job(1).m_entries)
        if (entry.GetProperty(Key::PageSize) == L"A4")
            pages = QZMMRange::IncludeRange(pages, entry.m_paperRange, false);
    EXPECT_EQ(pages, L"1-4");
}

TEST(MixedMediaJobForm, WritesEntries)
{
    const MixedMediaJobs printer(0);
    const struct {
        const char* name;
        // An entry starts at its range, which is PaperRange, Front or Back, and owns the settings
        // that follow until the next start. In the cover case InputSlot therefore belongs to
        // "Back", and QZMMCover to "Front".
        KeyValues list;
        // Entry n turns into RangeNum n followed by RangeProp n_m, where m starts at 0 again for
        // each entry. The text settings of a tab move to keys such as MM_A0_Align, and one
        // property of the entry names that group, here MM_A0.
        KeyValues jobForm;
    } cases[] = {
        {"nothing", {}, {}},
        {"any pages, and the document's own settings",
         {{"PaperRange", ""}, {Key::PageSize, "A4"}, {Key::InputSlot, "*"}, {Key::CustomPageSize, "False"}},
         {{"RangeNum0", "*"}, {"RangeProp0_0", "PageSize:A4"}}},
        {"sheets are named where they are others than the pages",
         {{"PaperRange", "3-5"}, {"PageRange", "3-5"}, {"PaperRange", "3-5"}, {"PageRange", "7"}},
         {{"RangeNum0", "3-5"}, {"RangeNum1", "3-5"}, {"RangeProp1_0", "PageRange:7"}}},
        {"a pre-printed cover leaves the other cover alone",
         {{"Back", "-1"},
          {Key::QZBookCoverInType, "PrePrinted"},
          {Key::InputSlot, "Tray2"},
          {"Front", "1"},
          {"PaperRange", "1"},
          {Key::QZMMCover, "None"}},
         {{"RangeNum0", "-1^"},
          {"RangeProp0_0", "QZMMInsType:Blank"},
          {"RangeProp0_1", "InputSlot:Tray2"},
          {"RangeProp0_2", "QZBookCoverInType:PrePrinted"},
          {"RangeNum1", "1"},
          {"RangeProp1_0", "QZMMCover:None"}}},
        {"tabs are numbered and have their text apart",
         {{"PaperRange", "^5"},
          {Key::QZMMInsType, "Tab"},
          {Key::TabNum, "9"},
          {Key::Text, ""},
          {Key::Align, "left"},
          {"PaperRange", "^7"},
          {Key::QZMMInsType, "Tab"},
          {Key::Text, "B"}},
         {{"RangeNum0", "^5"},
          {"RangeProp0_0", "TabNum:1"},
          {"RangeProp0_1", "QZMMInsType:Tab"},
          {"RangeProp0_2", "MM_A0"},
          {"MM_A0_Align", "left"},
          {"RangeNum1", "^7"},
          {"RangeProp1_0", "TabNum:2"},
          {"RangeProp1_1", "QZMMInsType:Tab"},
          {"RangeProp1_2", "MM_A1"},
          {"MM_A1_Text", "B"}}},
        {"chapters that differ among the jobs stay as they are",
         {{"Chapters", GetUnknownSetting()}, {"SubsetFinishing", "True"}},
         {{"SubsetFinishing", ""}}},
    };
    // Whole lists are compared, so the order counts. Some values are dropped or replaced on the
    // way: an empty PaperRange becomes "*", an empty Text disappears, and a PageRange equal to its
    // PaperRange is left out while the differing "7" is kept.
    for (const auto& [name, list, jobForm] : cases)
        EXPECT_EQ(ToJobForm(printer.info, list), jobForm) << name;
}

TEST(MixedMediaJobForm, ReadsFormsOfOthers)
{
    const MixedMediaJobs printer(0);
    const struct {
        const char* name;
        // Forms written elsewhere may be unordered or have gaps, so the entries are arranged by
        // number. RangeNum2 comes before RangeProp12_0, although it stands behind it in the form.
        KeyValues jobForm;
        // Entry 12 has properties but no range, and becomes a start with empty key and value. Its
        // "InputSlot:a:b" is split at the first colon, which leaves "a:b" as the value.
        KeyValues list;
    } cases[] = {
        {"what belongs to the job comes first, other settings go",
         {{"RangeNum0", "*"}, {"Chapters", "3"}, {"SubsetFinishing", "True"}, {"ChaptersOn", "True"}},
         {{"SubsetFinishing", "True"}, {"Chapters", "3"}, {"PaperRange", ""}}},
        {"entries in the order of their numbers, with gaps and without pages",
         {{"RangeProp12_0", "InputSlot:a:b"}, {"RangeNum2", "4"}, {"RangeNumber", "2"}},
         {{"PaperRange", "2"}, {"PaperRange", "4"}, {"", ""}, {Key::InputSlot, "a:b"}}},
        {"covers",
         {{"RangeNum0", "1"},
          {"RangeProp0_0", "QZMMCover:"},
          {"RangeNum1", "-1"},
          {"RangeProp1_0", "QZMMCover:"}},
         {{"Front", "1"}, {Key::QZMMCover, ""}, {"Back", "-1"}, {Key::QZMMCover, ""}}},
        {"the text of a tab, and one that no tab names",
         {{"MM_A1_Text", "lost"},
          {"MM_A0_Text", "A_B"},
          {"RangeNum0", "^5"},
          {"RangeProp0_0", "MM_A0"},
          {"RangeProp0_1", "QZMMInsType:Tab"}},
         {{"PaperRange", "^5"}, {Key::QZMMInsType, "Tab"}, {Key::Text, "A_B"}}},
        {"a custom size without its dimensions",
         {{"RangeNum0", "4"}, {"RangeProp0_0", "PageSize:CustomPageSize0"}},
         {{"PaperRange", "4"}, {Key::PageSize, "*"}}},
    };
    // A property QZMMCover makes a cover even if its value is empty: range "1" then starts with
    // "Front" and "-1" with "Back". Text that no entry refers to is lost, and a custom size
    // without dimensions falls back to "*".
    for (const auto& [name, jobForm, list] : cases)
        EXPECT_EQ(ToList(printer.info, jobForm), list) << name;
}

TEST(MixedMediaJobForm, FontsOfTabsHaveNamesInTheLanguageOfTheWindow)
{
    const MixedMediaJobs printer(0);
    const KeyValues jobForm = {
        {"RangeNum0", "^5"}, {"RangeProp0_0", "MM_A0"}, {"MM_A0_Font", "AdobeSongStd-Light"}};
    // The translations are set up before the two conversions that have to use them, and stay until
    // the end of the test.
    const Translations german("AdobeSongStd-Light\nSong\n");
    const KeyValues list = ToList(printer.info, jobForm);
    const KeyValues written = ToJobForm(printer.info, list);
    // The list shows the translated name, while the job form below must get the original font name
    // back, as the server knows nothing of the window's language.
    EXPECT_EQ(list.back(), KeyValue(Key::Font, L"Song"));
    EXPECT_EQ(written, jobForm);
}

TEST(MixedMediaJobForm, NamesThePrintSizeWhereTheServerAsksForIt)
{
    const MixedMediaJobs printer(0);
    printer.model->m_iBMVersion = 30;
    // The first entry has a custom size, the second a standard one. They differ in the form: a
    // custom size needs its dimensions as well, while "A4" is complete by itself.
    const KeyValues list = {{"PaperRange", "4"},
                            {Key::PageSize, "CustomPageSize0"},
                            {Key::CustomPageSize, "612 792"},
                            {"PaperRange", "5"},
                            {Key::PageSize, "A4"}};
    const struct {
        // These keys decide which sizes are written. With "NO" the entry carries both the print
        // size and the page size; in the other case the print size takes the place of the page
        // size.
        const char* keys;
        KeyValues jobForm;
    } cases[] = {
        {"NO",
         {{"RangeNum0", "4"},
          {"RangeProp0_0", "QZPrintSize:CustomPrintSize"},
          {"RangeProp0_1", "PageSize:CustomPageSize0"},
          {"RangeProp0_2", "CustomPrintSize:612 792"},
          {"RangeProp0_3", "CustomPageSize:612 792"},
          {"RangeNum1", "5"},
          {"RangeProp1_0", "QZPrintSize:A4"},
          {"RangeProp1_1", "PageSize:A4"}}},
        {"QZPrintSize:CustomPrintSize",
         {{"RangeNum0", "4"},
          {"RangeProp0_0", "QZPrintSize:CustomPrintSize"},
          {"RangeProp0_1", "CustomPrintSize:612 792"},
          {"RangeNum1", "5"},
          {"RangeProp1_0", "QZPrintSize:A4"}}},
    };
    for (const auto& [keys, jobForm] : cases) {
        // The keys must be set before either conversion, because the model is asked while
        // converting.
        printer.model->m_outputPaperSizeKeys = keys;
        EXPECT_EQ(ToJobForm(printer.info, list), jobForm) << keys;
        // Both forms lead back to the same list, so the window does not notice which one the
        // server uses.
        EXPECT_EQ(ToList(printer.info, jobForm), list) << keys;
    }
}

TEST(MixedMediaJobForm, LeftOverTabsAreKickedOut)
{
    const MixedMediaJobs printer(0);
    const auto convert = [&](const char* cuts, const char* tray) {
        // One tab at page 3, a cover at the last page and a document of 20 pages. The cuts tell
        // how many tabs make a full set, and the tray tells where unused ones go.
        const KeyValues list = {{"PaperRange", "3"},
                                {Key::JobTotalCuts, cuts},
                                {Key::Type, "TabPage"},
                                {Key::QZMediaType, "Tabstock"},
                                {Key::QZTabEjectTray, tray},
                                {"PaperRange", "-1"},
                                {Key::ImposeMMBkCover, "PrintAny"},
                                {"num pages", "20"}};
        return ToJobForm(printer.info, list);
    };
    // With three cuts and one tab used, 3 - 1 = 2 tabs are left over. They take the pages 20 and
    // 19, written from the back, so the cover at "-1" moves to 20 - 2 = 18. The added entries take
    // over the medium of the tab, get the tray as output bin and are not stapled.
    const KeyValues kickedOut = {{"RangeNum0", "3"},
                                 {"RangeProp0_0", "Type:TabPage"},
                                 {"RangeProp0_1", "JobTotalCuts:3"},
                                 {"RangeProp0_2", "QZMediaType:Tabstock"},
                                 {"RangeNum1", "18"},
                                 {"RangeProp1_0", "ImposeMMBkCover:PrintAny"},
                                 {"RangeNum2", "20"},
                                 {"RangeProp2_0", "Type:TabKickout"},
                                 {"RangeProp2_1", "QZMediaType:Tabstock"},
                                 {"RangeProp2_2", "QZOutputBin:Tray3"},
                                 {"RangeProp2_3", "QZStapler:False"},
                                 {"RangeNum3", "19"},
                                 {"RangeProp3_0", "Type:TabKickout"},
                                 {"RangeProp3_1", "QZMediaType:Tabstock"},
                                 {"RangeProp3_2", "QZOutputBin:Tray3"},
                                 {"RangeProp3_3", "QZStapler:False"}};
    EXPECT_EQ(convert("3", "Tray3"), kickedOut);
    // A set of one cut is used up by the one tab. What remains are the four settings of the tab
    // and the two of the cover.
    EXPECT_EQ(convert("1", "Tray3").size(), 6u) << "the set is full";
    // An absurd number of cuts must neither add entries nor keep the conversion busy for long.
    EXPECT_EQ(convert("999999999", "Tray3").size(), 6u) << "no such sets exist";
    // Both added entries lose their QZOutputBin property and nothing else, so 16 settings become
    // 14.
    EXPECT_EQ(convert("3", "*").size(), kickedOut.size() - 2) << "no tray for them";
    // The flag stays set on the shared model, so this case has to be the last one.
    printer.model->m_bEngineKickout = true;
    EXPECT_EQ(convert("3", "Tray3").size(), 6u) << "the printer does it";
}

TEST(MixedMediaJobForm, FamiliesBecomeMedia)
{
    auto model = NewModel();
    const std::string sizeNames =
        "*OpenUI *QZSizeName/Size: PickOne\n*%VYXFlags: \"MixedMedia\"\n*CloseUI: *QZSizeName\n";
    // The temporary file object lives until the end of the whole statement, and so throughout
    // LoadFile.
    ASSERT_EQ(model->LoadFile(TemporaryFile(kMixedMediaPrinter + sizeNames).Path()), kOk);
    model->m_paperCatalogKind = 1;
    model->InitControls(SCOPE_APPLICATION);
    // Page size and size name get the same value, so that a member of the family can be found by
    // its size.
    const auto fill = [](CPCFamilyData& data, const wchar_t* size) {
        data.m_mapColumnValues[L"DescriptiveName"] = {L"DescriptiveName", L"Board"};
        data.m_vecPPDKeyValues = {{Key::PageSize, size}, {Key::QZSizeName, size}};
    };
    CPCData board;
    // The family with the number 7 is A4 itself and has two members: 31 in A4 and 32 in A3.
    fill(board, L"A4");
    fill(board.m_mapFamilies[L"31"], L"A4");
    fill(board.m_mapFamilies[L"32"], L"A3");
    ASSERT_EQ(model->SetPCData({}, {{L"7", &board}}, true, true, nullptr, nullptr), kOk);
    const QZMixedMediaInfo& info = *model->GetMixedMediaInfo();

    const KeyValues ofWindow = {{"RangeNum0", "3"},
                                {"RangeProp0_0", "QZPCMID:7"},
                                {"RangeProp0_1", "MM_A0"},
                                {"RangeProp0_2", "QZSizeName:A3"},
                                {"RangeProp0_3", "QZPrintSize:A3"},
                                {"MM_A0_Text", "A"},
                                {"RangeNum1", "4"},
                                {"RangeProp1_0", "QZPCMID:-1"}};
    KeyValues list = ofWindow;
    // The window names family 7 and size A3, which fits member 32, so the server gets QZPCMID:32.
    // The family moves to QZPCMGID under the next free property number: 4 for the first entry and
    // 1 for the second, where -1 stays -1 in both.
    info.ConvertSettingForPCFamilyFromUI(list);
    const KeyValues ofServer = {{"RangeNum0", "3"},
                                {"MM_A0_Text", "A"},
                                {"RangeNum1", "4"},
                                {"RangeProp0_0", "QZPCMID:32"},
                                {"RangeProp0_1", "MM_A0"},
                                {"RangeProp0_2", "QZSizeName:A3"},
                                {"RangeProp0_3", "QZPrintSize:A3"},
                                {"RangeProp0_4", "QZPCMGID:7"},
                                {"RangeProp1_0", "QZPCMID:-1"},
                                {"RangeProp1_1", "QZPCMGID:-1"}};
    EXPECT_EQ(list, ofServer);
    std::map<String, KeyValues> families;
    // The result maps each family to the medium and size chosen for it. The entry without a medium
    // leaves no trace in the map.
    info.GetPCFamilySettings(list, families);
    EXPECT_EQ(families,
              (std::map<String, KeyValues>{{L"7", {{Key::QZPCMID, L"32"}, {Key::QZSizeName, L"A3"}}}}));

    info.ConvertSettingForPCFamilyToUI(list);
    // The conversions may rearrange the settings, so the contents are compared without regard to
    // order.
    EXPECT_TRUE(std::is_permutation(list.begin(), list.end(), ofWindow.begin(), ofWindow.end()));

    // A preset holds the window's form, its file the server's.
    const TemporaryFile file("<Presets></Presets>", "xml");
    ASSERT_EQ(model->CreateJobTemplate(L"Board", {}, ofServer, TMPLT_LOCAL), kOk);
    ASSERT_EQ(model->SaveJobTemplates(file.Path()), kOk);
    std::vector<PresetInfo> presets;
    ASSERT_EQ(model->GetPresetsFromFile(file.Path(), presets), kOk);
    // The search goes by value, because the property number in front of it may differ. Using at(0)
    // makes an empty list of presets end in an exception and not in undefined behaviour.
    EXPECT_GE(StrUtl::FindKey(presets.at(0).mixedMedia, L"QZPCMID:32", true), 0);
    EXPECT_GE(StrUtl::FindKey(presets.at(0).mixedMedia, L"QZPCMGID:7", true), 0);

    // No medium is no family, whatever the size; a custom size of the catalog goes by its dimensions.
    model->m_sizeCatalogInUse = true;
    model->SetSizeCatalogData({{L"Card", {{L"PaperDimension", L"300 450"}, {L"bCustom", L"True"}}}});
    // The properties stand here without any RangeNum, so this conversion has to work from the
    // property keys alone.
    list = {{"RangeProp0_0", "QZPCMID:-1"},
            {"RangeProp0_1", "QZSizeName:A3"},
            {"RangeProp1_0", "QZPrintSize:Card"}};
    info.ConvertSettingForPCFamilyFromUI(list);
    EXPECT_EQ(StrUtl::GetValue(list, L"RangeProp0_2"), L"QZPCMGID:-1");
    // "Card" is marked as custom in the catalog, so its dimensions are added as a property of
    // their own under the next free number.
    EXPECT_EQ(StrUtl::GetValue(list, L"RangeProp1_1"), L"CustomPrintSize:300 450");
    // The catalog is switched off again because the same model is used for the cover below.
    model->m_sizeCatalogInUse = false;

    // An imposed cover is as large as its medium; other entries keep their sizes.
    const KeyValues cover = ToJobForm(info, {{"PaperRange", "3"},
                                             {Key::PageSize, "A5"},
                                             {"Front", "1"},
                                             {Key::ImposeMMCover, "True"},
                                             {Key::PageSize, "Letter"},
                                             {Key::QZSizeName, "A3"},
                                             {Key::QZPCMID, "7"}});
    // Each entry starts with its range, so index 1 is the first property of the insert. In the
    // cover, index 2 is the range, 3 the mark and 4 the size, where "Letter" gives way to the A3
    // of the medium.
    EXPECT_EQ(cover[1].value, "PageSize:A5");
    EXPECT_EQ(cover[4].value, "PageSize:A3");
}

// Loading, one edit and writing take less than 20 ms for a thousand entries. What may not happen is that each
// entry is compared with all others: four times the entries then take sixteen times as long.
TEST(MixedMediaJobForm, TimeGrowsWithTheEntriesOnly)
{
    MixedMediaJobs printer(1);
    const auto makeJob = [](int entries) {
        KeyValues form;
        for (int n = 0; n < entries; ++n) {
            // The number runs on through the calls of one entry, so that its properties are
            // numbered 0, 1, 2.
            int m = 0;
            // Even numbers become tabs in front of a page and odd ones plain pages: entry 0 is
            // "^1", entry 1 is "2". Both kinds of conversion thus take part in the measurement.
            const bool tab = n % 2 == 0;
            form.emplace_back("RangeNum" + std::to_string(n), (tab ? "^" : "") + std::to_string(n + 1));
            for (const char* property : {tab ? "QZMMInsType:Tab" : "QZDuplex:TopTop", "PageSize:A4"})
                form.emplace_back(QZMixedMediaInfo::GetPropKey(n, m), property);
            if (!tab) continue;
            form.emplace_back(QZMixedMediaInfo::GetPropKey(n, m), QZMixedMediaInfo::GetTabAnnoKey(n));
            form.emplace_back(QZMixedMediaInfo::GetTabAnnoPropKey(Key::Text, n), "Tab");
        }
        return form;
    };
    const auto timeFor = [&](int entries) {
        const KeyValues form = makeJob(entries);
        std::clock_t best = std::numeric_limits<std::clock_t>::max();
        // The fastest of five runs counts, as disturbances from outside can make a run slower but
        // not faster.
        for (int i = 0; i < 5; ++i) {
            // The conversions change the list in place, so each run needs a fresh copy. It is made
            // before the clock starts.
            KeyValues job = form;
            const std::clock_t start = std::clock();
            printer.info.ConvertSettingsToUI(job);
            printer.settings.SetSettings(job, 0);
            // The edit hits an entry in the middle, so that a search from either end has to pass
            // about half of the entries.
            printer.Job(0).GetSetting(entries / 2)->SetProperty({Key::PageSize, L"A5"});
            job.clear();
            printer.settings.GetSettings(job, 0, false);
            printer.info.ConvertSettingsFromUI(job);
            best = std::min(best, std::clock() - start);
            // A run that lost its entries would look very fast. The written form must be larger
            // than the one read, since each tab gains at least its TabNum.
            EXPECT_GT(job.size(), form.size());
        }
        return static_cast<double>(best);
    };
    // The measurement is handed over as a function together with the base size of 500 entries, so
    // the comparison can call it for several sizes.
    EXPECT_TRUE(TimeGrowsWithEntriesOnly(timeFor, 500));
}
