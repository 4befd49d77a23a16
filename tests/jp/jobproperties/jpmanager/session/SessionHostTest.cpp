// Hosts that drive a session piece by piece.
#include "ScriptedWindow.h"
#include "jp/core/Numbers.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"
#include "tests/jp/jobproperties/jpmanager/MockPanel.h"

#include <clocale>
#include <regex>
#include <set>

using testing::_;
using testing::Contains;
using testing::ElementsAre;
using testing::Not;
using testing::Return;

namespace
{
// Gives each test a sample server, a mocked media panel and a scripted window, while the session
// itself is opened by the test. Most tests go through Prepare; those that need a scope, several
// jobs or a session without the panel open it themselves.
class HostSession : public testing::Test
{
protected:
    // Opens one job and prepares the host's UI. The panel has to be in the window before
    // PreparePICUI. A failed ASSERT leaves just this helper and not the test that called it.
    void Prepare(const std::string& job)
    {
        window.panel = &panel;
        session = sample.Open({job});
        ASSERT_TRUE(session->PreparePICUI(nullptr, nullptr));
    }

    // Reads the properties as a host gets them, through the C list, and turns them into pairs. The
    // copy outlives the list, so a test can change it and hand it back.
    KeyValues Properties(const wchar_t* job)
    {
        SDMList list;
        EXPECT_TRUE(session->GetPICJobProperties(job, list.Out()));
        return ToKeyValues(list.get());
    }

    QZMixedMediaSettings& Entries() { return *session->GetModel().GetMixedMediaInfo()->m_settings; }

    // The order of these members matters: the window registers itself with the sample, so the
    // sample comes first. They are destroyed from the bottom up, which ends the session before the
    // window and the panel that it uses.
    SampleJobs sample;
    testing::NiceMock<MockPanel> panel;
    ScriptedWindow window{sample};
    SampleJobs::Session session;
};

TEST_F(HostSession, ADialogRunsOverTheHostsWindowAndEndsTheRequest)
{
    Prepare("102");
    // The UI can be prepared once for a session; a second attempt is turned down.
    EXPECT_FALSE(session->PreparePICUI(nullptr, nullptr));
    // Two distinct addresses are enough here, since the mock just compares the pointers and no
    // real window is ever opened.
    int windows[2];
    wxWindow* const usual = reinterpret_cast<wxWindow*>(&windows[0]);
    wxWindow* const parent = reinterpret_cast<wxWindow*>(&windows[1]);
    session->SetPICParentWnd(usual);

    int mediaId = Entries().ConvertIndexToMediaId(1, -1);
    // The order is the point: the dialog gets its own parent before it runs, and the usual one is
    // set again at the end, even though the user cancels.
    const testing::InSequence inOrder;
    EXPECT_CALL(panel, SetDialogParent(parent));
    EXPECT_CALL(panel, EditSetting(1)).WillOnce(Return(false));
    EXPECT_CALL(panel, GetLastMediaId()).WillOnce(Return(77));
    EXPECT_CALL(panel, RestorePICSettings());
    EXPECT_CALL(panel, SetDialogParent(usual));
    JPRETURN_CODE code = -1;
    // Cancelling is a result, not a failure: the call returns true, the code says cancelled, and
    // the id is replaced by the 77 that the panel names.
    EXPECT_TRUE(session->OpenPageMediaUI(parent, &mediaId, &code));
    EXPECT_EQ(code, JP_RETURN_CANCELLED);
    EXPECT_EQ(mediaId, 77);
}

TEST_F(HostSession, ABookletKeepsBothCoversInPagesOfAnotherSize)
{
    Prepare("105");
    // Reads the kinds of the entries afresh at each call, so that the comparison sees what the new
    // page size has made of the list.
    const auto covers = [&] {
        std::vector<int> kinds;
        for (const QZMMSetting& entry : Entries().GetSettingData(0)->m_entries)
            kinds.push_back(entry.m_kind);
        return kinds;
    };
    const std::vector<int> before = covers();
    // Makes sure that both covers are there at the start; otherwise two lists without covers would
    // pass as equal.
    ASSERT_THAT(before, testing::IsSupersetOf({int(MM_FRONT_COVER), int(MM_BACK_COVER)}));
    EXPECT_TRUE(session->SetPICJobSetting(L"105", {Key::PageSize, L"A4"}));
    EXPECT_EQ(covers(), before);
}

TEST_F(HostSession, WithoutThePanelNothingOpensAndNothingIsWritten)
{
    // The session is opened without PreparePICUI. The calls have to fail without touching their
    // outputs, which is why the code starts at -1 and the list is checked afterwards.
    session = sample.Open({"102"});
    JPRETURN_CODE code = -1;
    int mediaId = -1;
    SDMList list;
    EXPECT_FALSE(session->OpenPageMediaUI(nullptr, &mediaId, &code));
    EXPECT_FALSE(session->OpenGlobalMediaUI(nullptr, &code));
    EXPECT_FALSE(session->GetPICMediaRanges(list.Out()));
    EXPECT_FALSE(session->SetPICJobSetting(L"102", {Key::QZMMInsType, L"Tab"}));
    EXPECT_EQ(code, -1);
    EXPECT_FALSE(list);
}

TEST_F(HostSession, APageSizeIsAnOptionOrTwoLengths)
{
    Prepare("101");
    // Two lengths make a custom size and are stored with two decimals, so "600 800" becomes
    // "600.00 800.00". A name such as A3 selects an option instead.
    EXPECT_TRUE(session->SetPICJobSetting(L"101", {Key::PageSize, L"600 800"}));
    EXPECT_EQ(Value(Properties(L"101"), Key::CustomUserPageSize), "600.00 800.00");
    EXPECT_TRUE(session->SetPICJobSetting(L"101", {Key::PageSize, L"A3"}));
    EXPECT_EQ(Value(Properties(L"101"), Key::QZUserPageSize), "A3");
    // Choosing the custom option by its name brings no lengths along. The session has to use the
    // last ones, 600 by 800, even though A3 was set in between.
    for (const KeyValue& shown : {KeyValue(Key::PageSize, L"CustomPageSize0"),
                                  KeyValue(Key::QZUserPageSize, L"CustomUserPageSize0")}) {
        EXPECT_TRUE(session->SetPICJobSetting(L"101", shown));
        EXPECT_EQ(Value(Properties(L"101"), Key::CustomUserPageSize), "600.00 800.00");
    }
    const KeyValue lengths(Key::CustomUserPageSize, L"500.00 700.00");
    // New lengths count in a complete list, where they stand beside the page size that was read,
    // as well as in a list of their own.
    KeyValues whole = Properties(L"101");
    EXPECT_TRUE(StrUtl::SetValue(whole, lengths));
    for (const KeyValues& list : {whole, KeyValues{lengths}}) {
        // Returns to 600 by 800 in each round, so that the second list cannot pass on the result
        // of the first.
        EXPECT_TRUE(session->SetPICJobSetting(L"101", {Key::PageSize, L"600 800"}));
        bool interactive = false;
        EXPECT_TRUE(session->SetPICJobProperties(L"101", MakeSDMList(list).get(), interactive));
        EXPECT_EQ(Value(Properties(L"101"), lengths.key), "500.00 700.00");
    }
    bool interactive = false;
    const SDMList impossible = MakeSDMList({{lengths.key, L"9999 9999"}});
    EXPECT_FALSE(session->SetPICJobProperties(L"101", impossible.get(), interactive));
    EXPECT_FALSE(session->SetPICJobSetting(L"101", {L"*QZNothing", L"True"}));
    SDMList list;
    EXPECT_FALSE(session->GetPICJobProperties(L"999", list.Out()));
}

TEST_F(HostSession, LengthsBesideAnOptionAreThoseOfAFormerSize)
{
    Prepare("109");
    const String size = session->GetModel().GetSetting(Key::PageSize);
    // The opposite case: here the list names an option that is not the custom one, so the lengths
    // beside it are leftovers and must not turn A4 into a custom size.
    const SDMList list =
        MakeSDMList({{Key::QZUserPageSize, L"A4"}, {Key::CustomUserPageSize, L"600.00 800.00"}});
    bool interactive = false;
    EXPECT_TRUE(session->SetPICJobProperties(L"109", list.get(), interactive));
    EXPECT_EQ(session->GetModel().GetSetting(Key::PageSize), size);
}

TEST_F(HostSession, PagesThatABinderDoesNotTakeAreRefused)
{
    Prepare("106");
    // One named size and two pairs of lengths are refused by both ways of setting. The size and
    // the booklet have to stay as they were, so a refusal may not leave a half-made change.
    for (const wchar_t* size : {L"A3", L"930 700", L"640 595"}) {
        SCOPED_TRACE(String(size));
        EXPECT_FALSE(session->SetPICJobSetting(L"106", {Key::PageSize, size}));
        bool interactive = false;
        EXPECT_FALSE(
            session->SetPICJobProperties(L"106", MakeSDMList({{Key::PageSize, size}}).get(), interactive));
        EXPECT_EQ(Value(Properties(L"106"), Key::QZUserPageSize), "A4");
        EXPECT_EQ(Value(Properties(L"106"), Key::QZRIPBooklet), "WrapCoverBookL");
    }
    // These go through, which shows where the limits lie: with 595 on one side, 800 on the other
    // is accepted while 640 was not.
    for (const wchar_t* size : {L"Letter", L"800 595"})
        EXPECT_TRUE(session->SetPICJobSetting(L"106", {Key::PageSize, size})) << String(size);
}

TEST_F(HostSession, LengthsHaveAPointInEveryLocale)
{
    Prepare("101");
    // The locale may not be installed on the machine, in which case there is no decimal comma to
    // test with and the test is skipped.
    if (!std::setlocale(LC_NUMERIC, "de_DE.UTF-8")) GTEST_SKIP() << "no locale with a decimal comma";
    // Makes the mocked panel name PageSize as its property, through its second argument, so that
    // GetMMSetting has something to answer.
    ON_CALL(panel, GetProperties(_, _))
        .WillByDefault(testing::DoAll(testing::SetArgReferee<1>(Strings{Key::PageSize}), Return(kOk)));
    EXPECT_TRUE(session->SetPICJobSetting(L"101", {Key::PageSize, L"600.50 800.00"}));
    SDMList settings, sheets;
    EXPECT_TRUE(session->GetMMSetting(-1, settings.Out()));
    EXPECT_EQ(Value(ToKeyValues(settings.get()), Key::CustomPageSize), "600.50 800.00");
    EXPECT_EQ(Value(Properties(L"101"), Key::CustomUserPageSize), "600.50 800.00");

    const wchar_t* size = L"A4";
    EXPECT_TRUE(session->GetSheetSizeInfo(1, &size, sheets.Out(), false));
    // Sheet sizes are plain numbers with blanks between them, so a comma anywhere would come from
    // the locale.
    for (const KeyValue& pair : ToKeyValues(sheets.get()))
        EXPECT_EQ((pair.key + pair.value).find(L','), String::npos) << pair.key << " " << pair.value;

    KeyValues book, medium, cover;
    EXPECT_TRUE(session->AddBookTrimValues(L"TrimByValue", {}, book));
    EXPECT_TRUE(session->AddPaperCatalogSettings(L"23", false, medium));
    EXPECT_EQ(Value(medium, Key::CustomPageSize), "879.00 652.00");
    EXPECT_TRUE(session->AddCoverMixedMediaSetting(
        {{Key::PageSize, L"CustomPageSize0"}, {Key::CustomPageSize, L"300.50 400.50"}}, false, cover));
    // Commas may occur in these values as separators in text. Just one between two digits is taken
    // as a decimal comma.
    for (const KeyValues& settings : {book, cover})
        for (const KeyValue& setting : settings)
            EXPECT_FALSE(std::regex_search(setting.value.ToStdWstring(), std::wregex(L"[0-9],[0-9]")))
                << setting.key << " " << setting.value;
    // setlocale changes the whole process, so the tests that follow would otherwise write their
    // numbers with commas.
    std::setlocale(LC_NUMERIC, "C");
}

TEST_F(HostSession, ADriversDocumentHasACustomSizeOfItsOwn)
{
    sample.Connect({SCOPE_DRIVER});
    session = sample.Open({"101"}, JP_SCOPE_DRIVER);
    // Saves and returns both custom sizes in one text: that of the document and that of the paper.
    // A driver keeps the two apart.
    const auto getSizes = [&] {
        EXPECT_TRUE(session->SaveJobs());
        const KeyValues saved = sample.GetOutgoing();
        return Value(saved, L"CustomUserPageSize") + " on " + Value(saved, L"CustomPrintSize");
    };
    ASSERT_TRUE(session->SetAllOrNone({{Key::PageSize, L"CustomPageSize0"},
                                       {Key::CustomPageSize, L"500 600"},
                                       {Key::QZPrintSize, L"CustomPrintSize"},
                                       {Key::CustomPrintSize, L"300 500"}}));
    EXPECT_EQ(getSizes(), "500.00 600.00 on 300.00 500.00");
    // A change of the page size may move just the first pair, from 500 by 600 to 600 by 800. The
    // paper stays at 300 by 500.
    ASSERT_TRUE(session->SetPICJobSetting(L"101", {Key::PageSize, L"600 800"}));
    EXPECT_EQ(getSizes(), "600.00 800.00 on 300.00 500.00");
}

TEST_F(HostSession, WhatFollowsInTheWindowFollowsForAHost)
{
    const auto open = [&] { session = sample.Open({"101"}); };
    // The flag is taken by value, because SetPICJobProperties writes its answer into it and the
    // caller's choice should stay as it was.
    const auto set = [&](KeyValues settings, bool interactive = false) {
        return session->SetPICJobProperties(L"101", MakeSDMList(settings).get(), interactive);
    };
    // Type and weight are the same in both cases, Gloss and Heavy; what differs is whether the job
    // still names a medium and which size it has.
    const auto expectPaper = [&](const char* medium, const char* size) {
        EXPECT_EQ(Shown(session, Key::QZMediaType), "Gloss");
        EXPECT_EQ(Shown(session, Key::QZMediaWeight), "Heavy");
        EXPECT_EQ(Shown(session, Key::PageSize), size);
        EXPECT_EQ(Shown(session, Key::QZPCMID), medium);
    };
    open();
    EXPECT_TRUE(session->SetPICJobSetting(L"101", {Key::QZPCMID, L"21"}));
    expectPaper("21", "SRA3");
    for (const bool interactive : {false, true}) {
        open();
        // Medium 21 is SRA3, and the A3 behind it contradicts that. The size wins and the medium
        // becomes -1, but the type and weight that it has brought stay.
        EXPECT_TRUE(set({{Key::QZPCMID, L"21"}, {Key::PageSize, L"A3"}}, interactive));
        expectPaper("-1", "A3");
    }

    EXPECT_TRUE(session->SetPICJobSetting(L"101", {Key::QZTrimmer, kTrue}));
    // The width for the square finish depends on the paper, so it is kept here for A3 and has to
    // be smaller once the page is A4.
    const String ofA3 = session->GetModel().GetSetting(Key::QZSquareFinishWidth);
    EXPECT_TRUE(session->SetPICJobSetting(L"101", {Key::PageSize, L"A4"}));
    EXPECT_EQ(Shown(session, Key::QZPCMID), "-1") << "the medium has another size";
    EXPECT_LT(LeadingNumber(session->GetModel().GetSetting(Key::QZSquareFinishWidth)), LeadingNumber(ofA3));

    // Both sizes go by the same custom option, so a check for a changed option name would miss the
    // second one. Two different widths in the set prove that the lengths themselves are compared.
    std::set<String> widths;
    for (const wchar_t* size : {L"600 800", L"600 900"}) {
        EXPECT_TRUE(session->SetPICJobSetting(L"101", {Key::PageSize, size}));
        widths.insert(session->GetModel().GetSetting(Key::QZSquareFinishWidth));
    }
    EXPECT_EQ(widths.size(), 2u) << "another custom size is another paper";
}

TEST_F(HostSession, AWholeListSetBackEntailsWhatItsOneChangeDoes)
{
    const struct {
        const wchar_t* job;
        KeyValue change;
        const char* size;
    } cases[] = {
        {L"101", {Key::QZPCMID, L"21"}, "SRA3"},
        {L"101", {Key::QZUserPageSize, L"SRA3"}, "SRA3"},
        {L"106", {Key::QZPCMID, L"22"}, "A4"},
        {L"106", {Key::QZUserPageSize, L"Letter"}, "Letter"},
    };
    for (const auto& row : cases) {
        // Opens the job anew and makes one change, either by itself or inside the complete list
        // that was just read. The complete list still carries the old values of what depends on
        // the change, and these must not undo its effects.
        const auto save = [&](bool wholeList) {
            session = sample.Open({String(row.job).ToStdString()});
            KeyValues list = Properties(row.job);
            EXPECT_TRUE(StrUtl::SetValue(list, row.change));
            bool interactive = false;
            EXPECT_TRUE(wholeList
                            ? session->SetPICJobProperties(row.job, MakeSDMList(list).get(), interactive)
                            : session->SetPICJobSetting(row.job, row.change));
            EXPECT_TRUE(session->SaveJobs());
            return sample.GetOutgoing();
        };
        const KeyValues alone = save(false);
        // Pins the result of the single change to a known size, since two equal results could
        // otherwise both be wrong.
        EXPECT_EQ(Value(alone, L"QZUserPageSize"), row.size);
        EXPECT_EQ(save(true), alone) << String(row.job) << " " << row.change.key;
    }
}

TEST_F(HostSession, AValueTakesThePlaceOfThePrintersDefaultThatEqualsIt)
{
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZColorMode": "QZColorModeDEF"}}})");
    // The job starts with the printer's default, and both names have to be stored as they were
    // given. Treating CMYK as no change because it equals the default would lose the host's
    // choice.
    for (const char* mode : {"QZColorModeDEF", "CMYK"}) {
        const KeyValue setting(Key::QZColorMode, mode);
        for (bool interactive : {false, true}) {
            session = sample.Open({"101"});
            EXPECT_TRUE(session->SetPICJobProperties(L"101", MakeSDMList({setting}).get(), interactive));
            EXPECT_EQ(Value(Properties(L"101"), setting.key), mode);
        }
        session = sample.Open({"101"});
        EXPECT_TRUE(session->SetPICJobSetting(L"101", setting));
        EXPECT_EQ(Value(Properties(L"101"), setting.key), mode);
    }
}

TEST_F(HostSession, AMediumThatTheJobCannotTakeIsRefused)
{
    session = sample.Open({"102"});
    // Medium 21 does not go with the staple of this job, and no dialog is asked, so the setting is
    // refused.
    EXPECT_FALSE(session->SetPICJobSetting(L"102", {Key::QZPCMID, L"21"})) << "the job is stapled";
    // A list is taken as a whole or not at all: the copies come before the medium and would be
    // valid, but they stay at 1 because the medium fails.
    EXPECT_FALSE(session->SetAllOrNone({{Key::NumCopies, L"7"}, {Key::QZPCMID, L"21"}}));
    EXPECT_EQ(Shown(session, Key::QZPCMID), "-1");
    EXPECT_EQ(Shown(session, Key::QZMediaWeight), "Medium");
    EXPECT_EQ(Shown(session, Key::NumCopies), "1");
}

TEST_F(HostSession, ARangeIsAnAscendingListWhoeverSetsIt)
{
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZPageRange": "7-6"}}})");
    session = sample.Open({"101"});
    QZControlInfo& model = session->GetModel();
    for (const wchar_t* key : {Key::QZPageRange, Key::QZOutPrintRange, Key::QZImageWise_RangeValue,
                               Key::QZClearDryInk_RangeValue, Key::QZColorant1_RangeValue}) {
        const std::string stored = Shown(session, key);
        // One range runs backwards, one lists its pages in falling order, one overlaps itself and
        // one has no end.
        for (const wchar_t* range : {L"5-3", L"4,2", L"1-5,3", L"3-"}) {
            SCOPED_TRACE(testing::Message() << String(key) << " " << String(range));
            const KeyValue setting(key, range);
            EXPECT_FALSE(session->SetPICJobSetting(L"101", setting));
            for (bool interactive : {false, true})
                EXPECT_FALSE(session->SetPICJobProperties(L"101", MakeSDMList({setting}).get(), interactive));
            // A job template is one more way in. Applying it succeeds, but the bad range in it
            // must not reach the job, so the stored value is compared afterwards.
            ASSERT_EQ(model.CreateJobTemplate(range, {setting}, {}, TMPLT_LOCAL), kOk);
            EXPECT_EQ(session->ApplyJobTemplate(range, TMPLT_LOCAL), kOk);
            // The same ranges serve as template names for the next key, so the template has to go
            // before its name is used again.
            model.DeleteJobTemplate(range, TMPLT_LOCAL);
            EXPECT_EQ(Shown(session, key), stored);
        }
    }
    EXPECT_EQ(Value(Properties(L"101"), Key::QZPageRange), "7-6") << "what a job came with is kept";

    // A valid range is tidied up as it is stored: "1, 3 - 5" loses its blanks and becomes "1,3-5".
    // A word such as Even is accepted as well.
    EXPECT_TRUE(session->SetPICJobSetting(L"101", {Key::QZPageRange, L"1, 3 - 5"}));
    EXPECT_EQ(Shown(session, Key::QZPageRange), "1,3-5");
    EXPECT_TRUE(session->SetPICJobSetting(L"101", {Key::QZPageRange, L"Even"}));
}

TEST(HotFolder, ItsColorsAreThoseOfTheServer)
{
    SampleJobs sample;
    sample.AddJob({{L"PageSize", L"A4"}});
    const SampleJobs::Session session = sample.Open(JP_SCOPE_HOT_FOLDER);
    Choose(session, Key::NumCopies, L"2");
    ASSERT_TRUE(session->SaveJobs());
    Strings keys;
    session->GetModel().GetHuevantExpertKeys(keys, false);
    const KeyValues outgoing = sample.GetOutgoing();
    // Takes each color key that the model knows and asks whether the value that was saved for it
    // is valid on this server, so a value that came from elsewhere would show up.
    for (const String& key : keys) {
        const KeyValue setting(key, GetAttribute(outgoing, key));
        EXPECT_EQ(session->GetModel().IsControlValidValue(setting), kOk) << key << " " << setting.value;
    }
}

TEST(HostOfFamilies, ANamedMediumIsThatOfTheJob)
{
    SampleJobs sample("sample-families");
    const KeyValue family(Key::QZPCMID, L"200");
    const struct {
        KeyValues settings;
        const char* medium;
        const char* size;
        const char* sizeName;
    } rows[] = {{{{Key::PageSize, L"SRA3"}, family}, "21", "SRA3", "SRA3"},
                {{family}, "22", "A4", "A4"},
                {{{Key::QZPCMID, L"21"}}, "21", "SRA3", "SRA3"},
                {{{Key::QZPCMID, L"21"}, {Key::QZPCMID, L"-1"}, {Key::QZPCMID, L"22"}}, "22", "A4", "A4"},
                {{family, {Key::PageSize, L"SRA3"}}, "21", "SRA3", "SRA3"},
                {{family, {Key::QZSizeName, L"SRA3"}}, "21", "SRA3", "SRA3"},
                {{family, {Key::PageSize, L"A5"}}, "-1", "A5", "custom_size_overide"},
                // The family has SRA3 first, which no corner staple goes through.
                {{family, {Key::QZStapler, L"1UpLeftH"}}, "22", "A4", "A4"},
                {{{Key::QZStapler, L"1UpLeftH"}, family}, "22", "A4", "A4"}};
    // Family 200 has medium 21 in SRA3 and 22 in A4. The family alone takes the size of the job
    // and gives 22; with SRA3 before or after it, the result is 21. A5 is not among its sizes, so
    // the medium becomes -1 and the size name says custom, yet the weight stays Heavy.
    for (const auto& [settings, medium, size, sizeName] : rows) {
        SCOPED_TRACE(testing::Message() << size << " " << settings.size());
        const SampleJobs::Session session = sample.Open({"101"});
        // The settings go in one by one, so each has to work on what the previous one left. In the
        // row with 21, -1 and 22, the last one decides.
        for (const KeyValue& setting : settings)
            EXPECT_TRUE(session->SetPICJobSetting(L"101", setting));
        ASSERT_TRUE(session->SaveJobs());
        const KeyValues job = sample.GetOutgoing();
        EXPECT_EQ(Value(job, L"QZPCMID"), medium);
        EXPECT_EQ(Value(job, L"QZUserPageSize"), size);
        EXPECT_EQ(Value(job, L"QZSizeName"), sizeName);
        EXPECT_EQ(Value(job, L"QZMediaWeight"), "Heavy");
    }
}

TEST(HostOfFamilies, TheSizeInAListDecidesWhichMediumOfTheFamilyItIs)
{
    SampleJobs sample("sample-families");
    const KeyValue ofA4(Key::QZSizeName, L"A4");
    const struct {
        KeyValues medium;
        const char *size, *member, *sizeName;
    } rows[] = {{{{Key::QZPCMID, L"200"}}, "A5", "-1", "custom_size_overide"},
                {{{Key::QZPCMID, L"22"}}, "A5", "-1", "custom_size_overide"},
                {{{Key::QZPCMID, L"22"}, ofA4}, "A5", "-1", "custom_size_overide"},
                {{{Key::QZPCMID, L"22"}}, "SRA3", "21", "SRA3"},
                {{{Key::QZPCMID, L"22"}, ofA4}, "SRA3", "21", "SRA3"},
                {{{Key::QZPCMID, L"22"}, ofA4}, "A4", "22", "A4"},
                {{{Key::QZPCMID, L"200"}}, "652 879", "23", "230 x 310 mm"},
                {{{Key::QZPCMID, L"200"}}, "879 652", "23", "230 x 310 mm"}};
    for (const bool isAsked : {false, true})
        for (const auto& [medium, size, member, sizeName] : rows) {
            SCOPED_TRACE(testing::Message() << medium.size() << " " << size << " " << isAsked);
            KeyValues list = medium;
            // The page size is put at the end of the list and overrules what stands before it:
            // medium 22 with the size name A4 and a page of SRA3 gives medium 21.
            list.emplace_back(Key::PageSize, size);
            const SampleJobs::Session session = sample.Open({"101"});
            bool interactive = isAsked;
            EXPECT_TRUE(session->SetPICJobProperties(L"101", MakeSDMList(list).get(), interactive));
            ASSERT_TRUE(session->SaveJobs());
            const KeyValues job = sample.GetOutgoing();
            EXPECT_EQ(Value(job, L"QZPCMID"), member);
            EXPECT_EQ(Value(job, L"QZPCMGID"), "200");
            EXPECT_EQ(Value(job, L"QZSizeName"), sizeName);
            const std::string own = Value(job, L"QZUserPageSize");
            // A custom page is compared by its lengths, a named one by its name. The expression
            // turns "879 652" into "879.00 652.00" and leaves A5 alone. Medium 23 is found with
            // the edges either way round, but the page keeps the order in which it was given.
            EXPECT_EQ(own == "CustomUserPageSize0" ? Value(job, L"CustomUserPageSize") : own,
                      std::regex_replace(size, std::regex(R"((\d+) (\d+))"), "$1.00 $2.00"));
        }
}

TEST(HostOfFamilies, OneBesideASizeOfItsOwnEndsOnlyWhenNoMediumIsNamed)
{
    SampleJobs sample("sample-families");
    const KeyValue none(Key::QZPCMID, L"-1"), size(Key::PageSize, L"A4");
    // This state comes first in each row: A5 is not a size of family 200, so the job has the
    // family but the medium -1.
    const KeyValues order = {{Key::QZPCMID, L"200"}, {Key::PageSize, L"A5"}};
    const struct {
        KeyValues list;
        const char *medium, *family;
    } rows[] = {{{none}, "", ""},
                {{none, size}, "", ""},
                {{none, {Key::QZPCMGID, L"200"}, size}, "22", "200"},
                {order, "-1", "200"}};
    // The value -1 therefore has two meanings. Beside the number of the family it belongs to a
    // size, so A4 leads to medium 22; without the family it ends the connection to the catalog.
    for (const auto& [list, medium, family] : rows) {
        const SampleJobs::Session session = sample.Open({"101"});
        EXPECT_TRUE(session->SetAllOrNone(order));
        EXPECT_TRUE(session->SetAllOrNone(list));
        ASSERT_TRUE(session->SaveJobs());
        const KeyValues job = sample.GetOutgoing();
        EXPECT_EQ(Value(job, L"QZPCMID"), medium) << list.size();
        EXPECT_EQ(Value(job, L"QZPCMGID"), family) << list.size();
    }
}

TEST(HostOfFamilies, ASizeNameBringsItsSizeAlsoBesideWhatEndsTheMedium)
{
    SampleJobs sample("sample-families");
    for (const auto& [sizeName, size] : {std::pair(L"SRA3", "SRA3"), {L"", "A4"}}) {
        const SampleJobs::Session session = sample.Open({"101"});
        EXPECT_TRUE(session->SetPICJobSetting(L"101", {Key::QZPCMID, L"200"}));
        // Another color ends the medium, as the family does not govern a paper that has been
        // changed. The size name in the same list still has to be carried out, so SRA3 changes the
        // page although the medium is -1.
        EXPECT_TRUE(session->SetAllOrNone({{Key::QZSizeName, sizeName}, {Key::QZMediaColor, L"Blue"}}));
        EXPECT_EQ(session->GetModel().GetSetting(Key::QZPCMID), "-1");
        EXPECT_EQ(session->GetModel().GetSetting(Key::PageSize), size);
    }
}

TEST(HostOfFamilies, ASizeThatTheFamilyLacksIsRefused)
{
    SampleJobs sample("sample-families");
    const SampleJobs::Session session = sample.Open({"101"});
    // The size name is refused in one list with the family as well as later on its own, when the
    // family comes from the job. The last lines repeat this for the cover, which has a medium and
    // a size name of its own.
    EXPECT_FALSE(session->SetAllOrNone({{Key::QZPCMID, L"200"}, {Key::QZSizeName, L"A3"}}));
    EXPECT_TRUE(session->SetPICJobSetting(L"101", {Key::QZPCMID, L"200"}));
    EXPECT_FALSE(session->SetPICJobSetting(L"101", {Key::QZSizeName, L"A3"}));
    EXPECT_TRUE(session->SetAllOrNone({{Key::QZRIPBooklet, L"TwoUp"}, {Key::QZCoverSizePCMID, L"200"}}));
    EXPECT_FALSE(session->SetAllOrNone({{Key::QZCoverSizePCSizeName, L"A3"}}));
}

TEST(HostOfFamilies, ACoverIsOfTheMediumThatIsNamedOnEachRoad)
{
    const struct {
        const char *server, *booklet, *named, *medium, *size;
    } rows[] = {{"sample-studio", "WrapCoverBookL", "21", "21", "SRA3"},
                {"sample-studio", "WrapCoverBookL", "12", nullptr, nullptr},
                {"sample-families", "TwoUp", "21", "21", ""},
                {"sample-families", "TwoUp", "200", "22", ""},
                {"sample-families", "WrapCoverBookL", "300", "32", "A3"},
                {"sample-server", "WrapCoverBookL", "32", "32", "A3"},
                // Too small for the pages, and too large for the binder.
                {"sample-server", "WrapCoverBookL", "31", nullptr, nullptr},
                {"sample-server", "WrapCoverBookL", "21", nullptr, nullptr}};
    // A row without a medium expects a refusal. In the others the stored medium can differ from
    // the named one: 200 is a family and gives 22 for the cover, 300 gives 32.
    for (const auto& row : rows) {
        SampleJobs sample(row.server);
        const char* const job = row.server == std::string("sample-studio") ? "201" : "101";
        const String id = job;
        const KeyValue booklet(Key::QZRIPBooklet, row.booklet), medium(Key::QZCoverSizePCMID, row.named);
        const SDMList list = MakeSDMList({booklet, medium});
        bool isAsked = false;
        // The first way sets booklet and cover medium in one list, the second one after the other.
        // The && ends the second way as soon as the booklet is refused.
        const std::function<bool(JPUISession&)> roads[] = {
            [&](JPUISession& session) {
                return session.SetPICJobProperties(id.wc_str(), list.get(), isAsked);
            },
            [&](JPUISession& session) {
                return session.SetPICJobSetting(id.wc_str(), booklet) &&
                       session.SetPICJobSetting(id.wc_str(), medium);
            }};
        for (const auto& set : roads) {
            // The last number is the index of the way, taken from the distance between the two
            // addresses, so a failure tells which of them it was.
            SCOPED_TRACE(testing::Message() << row.booklet << " " << row.named << " " << (&set - roads));
            const SampleJobs::Session session = sample.Open({job});
            EXPECT_EQ(set(*session), row.medium != nullptr);
            if (!row.medium) continue;
            ASSERT_TRUE(session->SaveJobs());
            const KeyValues saved = sample.GetOutgoing();
            EXPECT_EQ(Value(saved, L"QZCoverSizePCMID"), row.medium);
            EXPECT_EQ(Value(saved, L"QZBookCoverSize"), row.size);
        }
    }
}

TEST(HostOfFamilies, ACoverHasTheSizeOfItsMediumAfterEachCall)
{
    const KeyValue saddle(Key::QZRIPBooklet, L"TwoUp"), gloss(Key::QZCoverSizePCMID, L"22");
    const KeyValues card = {{gloss.key, L"300"}, {Key::QZCoverSizePCSizeName, L"A3"}};
    const struct {
        const char *server, *job;
        KeyValues first, second;
        bool isTaken;
        const char *medium, *entry;
    } rows[] = {
        {"sample-families", "101", {saddle, gloss}, {{gloss.key, L"21"}}, true, "21", "QZPCMID:21"},
        {"sample-families", "105", card, card, true, "32", "QZPCMID:32"},
        // As it was read before the first call.
        {"sample-families",
         "106",
         {{Key::QZBookCoverTray, L"Tray1"}},
         {{gloss.key, L"300"}, {Key::QZCoverSizePCSizeName, L"-1"}},
         true,
         "32",
         "QZPCMID:32"},
        {"sample-server", "106", {}, {{Key::PageSize, L"A5"}, {gloss.key, L"12"}}, false, "", ""},
        {"sample-families", "101", {{Key::PageSize, L"SRA3"}, saddle}, {{gloss.key, L"100"}}, false, "", ""},
        {"sample-studio", "201", {{gloss.key, L"21"}}, {{Key::QZBookCoverSize, L"13x19"}}, true, "-1", ""}};
    // The second call has to replace what the first has made of the cover: 22 followed by 21 must
    // leave medium 21 both in the job's setting and in its media entry.
    for (const auto& row : rows) {
        SCOPED_TRACE(row.server);
        SampleJobs sample(row.server);
        const SampleJobs::Session session = sample.Open({row.job});
        // A row without a first call starts from the job as it was read; the others must get their
        // first list accepted before the second one means anything.
        EXPECT_TRUE(row.first.empty() || session->SetAllOrNone(row.first));
        EXPECT_EQ(session->SetAllOrNone(row.second), row.isTaken);
        if (!row.isTaken) continue;
        ASSERT_TRUE(session->SaveJobs());
        const KeyValues saved = sample.GetOutgoing();
        EXPECT_EQ(Value(saved, L"QZCoverSizePCMID"), row.medium);
        // Looks for the entry by its value, because the key carries a running number that depends
        // on the other properties.
        const auto isEntry = [&](const KeyValue& setting) { return setting.value == String(row.entry); };
        EXPECT_TRUE(row.entry == std::string() || std::any_of(saved.begin(), saved.end(), isEntry));
    }
}

TEST(HostOfFamilies, AStapledJobTakesAFamilyInItsOwnSize)
{
    SampleJobs sample("sample-families");
    const KeyValue family(Key::QZPCMID, L"200");
    const SDMList list = MakeSDMList({family});
    bool isAsked = true;
    // Three ways to set the same family: one setting, a list that is taken as a whole, and a list
    // from a host that may be asked about conflicts.
    const std::function<bool(JPUISession&)> roads[] = {
        [&](JPUISession& session) { return session.SetPICJobSetting(L"102", family); },
        [&](JPUISession& session) { return session.SetAllOrNone({family}); },
        [&](JPUISession& session) { return session.SetPICJobProperties(L"102", list.get(), isAsked); }};
    for (const auto& set : roads) {
        const SampleJobs::Session session = sample.Open({"102"});
        EXPECT_TRUE(set(*session));
        // The staple decides which member of the family it is: 22 goes through the stapler, so the
        // job keeps its 2Left and nobody has to give way.
        EXPECT_EQ(Shown(session, Key::QZStapler), "2Left");
        ASSERT_TRUE(session->SaveJobs());
        EXPECT_EQ(Value(sample.GetOutgoing(), L"QZPCMID"), "22");
    }
}

TEST_F(HostSession, ACoverMayHaveACustomSize)
{
    Prepare("106");
    // The value consists of two lengths and not the name of an option. It is still checked against
    // what can be made: a cover of 1 by 1 is refused.
    EXPECT_TRUE(session->SetPICJobSetting(L"106", {Key::QZBookCoverSize, L"860.00 1230.00"}));
    EXPECT_EQ(Shown(session, Key::QZBookCoverSize), "860.00 1230.00");
    EXPECT_FALSE(session->SetPICJobSetting(L"106", {Key::QZBookCoverSize, L"1 1"}));
}

TEST_F(HostSession, NoPageSizeMeansThatOfTheJobsOwnDocument)
{
    // Job 111 is the second of the two, so the call has to find it by its id and not simply take
    // the first.
    session = sample.Open({"101", "111"});
    for (const wchar_t* size : {L"A5", L""})
        EXPECT_TRUE(session->SetPICJobSetting(L"111", {Key::PageSize, size}));
    EXPECT_EQ(Value(Properties(L"111"), Key::QZUserPageSize), "A3");
}

TEST_F(HostSession, AListOfSettingsSaysWhetherAConflictIsLeft)
{
    Prepare("102");
    const SDMList settings = MakeSDMList({{Key::QZRIPBooklet, L"TwoUp"}, {Key::NumCopies, L"4"}});
    // The flag works both ways: going in, true allows the session to ask the user; coming out,
    // true says that a conflict is left.
    bool interactive = true;
    EXPECT_TRUE(session->SetPICJobProperties(L"102", settings.get(), interactive));
    EXPECT_TRUE(interactive);
    // The scripted dialog was opened once and gave up, as its default answer is false. The
    // settings are kept all the same, so the copies are 4.
    EXPECT_EQ(window.conflicts, 1);
    EXPECT_EQ(Shown(session, Key::NumCopies), "4");

    interactive = true;
    // Now the user solves the conflict, so the flag comes back false.
    window.resolve = [] { return true; };
    const SDMList more = MakeSDMList({{Key::QZRIPBooklet, L"TwoUp"}, {Key::NumCopies, L"5"}});
    EXPECT_TRUE(session->SetPICJobProperties(L"102", more.get(), interactive));
    EXPECT_FALSE(interactive);
    EXPECT_EQ(Shown(session, Key::NumCopies), "5");

    interactive = false;
    EXPECT_FALSE(session->SetPICJobProperties(L"102", settings.get(), interactive))
        << "a conflict that nobody is asked about refuses the list";
    // Still two: without permission to ask, no dialog opens and the list is refused, so the copies
    // stay at 5 instead of going back to 4.
    EXPECT_EQ(window.conflicts, 2);
    EXPECT_EQ(Shown(session, Key::NumCopies), "5");
}

TEST_F(HostSession, SavesAJobWithWhatThePrinterDoesNotKnow)
{
    Prepare("102");
    const SDMList imposition = MakeSDMList({KeyValue(L"*QZImpLayout", L"2up")});
    ASSERT_TRUE(
        session->UpdateImposeJob(L"102", MakeSDMList({{Key::NumCopies, L"9"}, {Key::QZDuplex, L""}}).get()));

    // The first attempt to save fails on the server. The changes have to stay in the session, so
    // that the second attempt, with the same imposition, still sends the 9 copies.
    sample.Fail("JOBM_setJobAttributes", -4);
    EXPECT_FALSE(session->SaveImposeJob(L"102", imposition.get()));
    sample.ClearFaults();
    ASSERT_TRUE(session->SaveImposeJob(L"102", imposition.get()));
    EXPECT_EQ(sample.JobAttribute("102", "num copies"), "9");
    EXPECT_EQ(sample.JobAttribute("102", "QZImpLayout"), "2up");
    EXPECT_EQ(sample.JobAttribute("102", "QZDuplex"), "TopTop");
    // The host goes on editing the cover that it had.
    EXPECT_TRUE(Entries().GetFrontCoverEnabled(-1));
    EXPECT_TRUE(Entries().GetFrontCoverEnabled(0));
}

TEST_F(HostSession, TheCoverOfABookStaysItsOwn)
{
    const std::string cover = sample.JobAttribute("106", "RangeProp0_0");
    // Fixes what the sample holds, so that the comparison after saving means something.
    ASSERT_EQ(cover, "ImposeMMCover:True");
    Prepare("106");
    ASSERT_TRUE(session->SetPICJobSetting(L"106", {Key::NumCopies, L"3"}));
    // Neither the change of the copies nor the saving concerns the cover, so its entry has to come
    // out with the same properties in the same places.
    ASSERT_TRUE(session->SaveImposeJob(L"106", nullptr));
    EXPECT_EQ(sample.JobAttribute("106", "RangeProp0_0"), cover);
    EXPECT_EQ(sample.JobAttribute("106", "RangeProp0_1"), "QZMMCover:PrintFront");
}

TEST_F(HostSession, TheOthersOfSeveralJobsStayOutOfIt)
{
    sample.Set("jobs.json", "/102/attributes/logical printer", R"("Coated")");
    session = sample.Open({"101", "102"});
    ASSERT_EQ(session->ApplyJobTemplate(L"Staff newsletter", TMPLT_SERVER), kOk);
    EXPECT_EQ(Value(Properties(L"102"), L"LP path"), "Coated");

    // Saves the second job alone. The loop then asks by position, where 0 is job 101 and 1 is job
    // 102: the first must keep the preset that was applied.
    ASSERT_TRUE(session->SaveImposeJob(L"102", nullptr));
    for (const auto& [job, preset] : {std::pair(0, "Staff newsletter"), {1, ""}}) {
        KeyValues identity;
        session->GetModel().RetrieveJobServerPreset(job, identity);
        EXPECT_EQ(Value(identity, Attribute::PresetName), preset) << job;
    }
}

TEST_F(HostSession, ARefusedListLeavesEachJobItsOwn)
{
    session = sample.Open({"101", "102"});
    // The staple would be valid, but -4 copies are not, so the whole list is undone. The two jobs
    // had different staples before, and each has to get its own back rather than a common value.
    EXPECT_FALSE(session->SetAllOrNone({{Key::QZStapler, L"1UpLeftS"}, {Key::NumCopies, L"-4"}}));
    EXPECT_EQ(session->GetModel().GetSetting(Key::QZStapler, 0), "False");
    EXPECT_EQ(session->GetModel().GetSetting(Key::QZStapler, 1), "2Left");
}

TEST_F(HostSession, ReadsAndDeletesEntries)
{
    Prepare("102");
    // Index 1 is looked up for its id, because entries are addressed by id from here on and not by
    // their place in the list.
    const int mediaId = Entries().ConvertIndexToMediaId(1, -1);
    SDMList list;
    ASSERT_TRUE(session->GetMMSetting(mediaId, list.Out()));
    EXPECT_EQ(Value(ToKeyValues(list.get()), Key::QZPCMID), "22");
    EXPECT_FALSE(session->IsTabMedia(mediaId));
    EXPECT_FALSE(session->IsTabMedia(9999));

    const int ids[] = {1, mediaId};
    EXPECT_TRUE(session->DeleteMixedMedia(ids));
    // The same id finds nothing any more, which proves that this entry was deleted and not
    // another.
    EXPECT_FALSE(session->GetMMSetting(mediaId, list.Out()));
}

TEST_F(HostSession, KnowsTabStock)
{
    Prepare("101");
    // Adds a tab for page 2 behind the entry that stands for the job. The call returns a position,
    // and a negative one means that the entry was refused.
    ASSERT_GE(Entries().AddSetting(MM_PAGE_RANGE, {{Key::PageSize, L"A4Tab"}, {Key::QZMediaType, L"*"}}, L"2",
                                   false, 1),
              0);
    // The first entry stands for the job.
    EXPECT_FALSE(session->IsMixedMediaTab(0));
    EXPECT_TRUE(session->IsMixedMediaTab(1));

    SDMList options;
    int selected = -1;
    ASSERT_TRUE(session->GetPDFTabMediaOptions(Key::PageSize, options.Out(), &selected));
    const KeyValues sizes = ToKeyValues(options.get());
    EXPECT_NE(Value(sizes, L"A4Tab"), "");
    // The position must have been filled in: if it were still -1, at() would throw. The selected
    // option may not be the star that stands for no particular choice.
    EXPECT_NE(sizes.at(selected).value, String(L"*"));
    // The query must leave the constraints of the page size switched on for the editing that
    // follows.
    EXPECT_TRUE(session->GetModel().GetControlConstraintEnabled(Key::PageSize));
}

TEST_F(HostSession, DescribesSheetsAndOptions)
{
    session = sample.Open({"101"});
    SDMList list;
    const wchar_t* sizes[] = {L"Letter"};
    ASSERT_TRUE(session->GetSheetSizeInfo(1, sizes, list.Out(), false));
    // The key is the sheet and the value the area that can be printed. Letter is 612 by 792 points
    // with a margin of 12, so the area runs from 12, 12 to 600, 780.
    EXPECT_THAT(ToKeyValues(list.get()), ElementsAre(KeyValue(L"612.0 792.0", L"12.0 12.0 600.0 780.0"), _));

    // Here lengths are turned into names. One point less in height is no longer A4, and neither
    // this nor the null pointer is an error: each keeps its place in the answer without a name.
    const wchar_t* dimensions[] = {L"595 842", L"595 841", nullptr};
    ASSERT_TRUE(session->GetSheetSizeInfo(3, dimensions, list.Out(), true));
    EXPECT_THAT(ToKeyValues(list.get()), ElementsAre(KeyValue(L"", L"A4"), KeyValue(), KeyValue()));
    // ToKeyValues turns a null into an empty text, so the raw list has to be looked at to see that
    // the key is really null.
    EXPECT_EQ(list->pKeyValues[0].pszKey, nullptr);

    const wchar_t* keywords[] = {Key::PageSize, Key::PageSize};
    const wchar_t* options[] = {L"B5", L"B99"};
    ASSERT_TRUE(session->GetControlOptionNames(2, keywords, options, list.Out()));
    EXPECT_EQ(ToKeyValues(list.get()).front(), KeyValue(L"B5", L"B5 (JIS)"));
    // An unknown option leaves a pair of null pointers in its place, so the answers still match
    // the questions by position.
    EXPECT_TRUE(!list->pKeyValues[1].pszKey && !list->pKeyValues[1].pszValue);

    Choose(session, Key::PageSize, L"Postcard");
    // With a postcard as the page, the answer lists the staple options that are still allowed: no
    // staple remains, two on the left do not.
    ASSERT_TRUE(session->GetControlConstraintFreeOptions(Key::QZStapler, Key::PageSize, list.Out()));
    EXPECT_THAT(ToKeyValues(list.get()), Contains(KeyValue(Key::QZStapler, L"False")));
    EXPECT_THAT(ToKeyValues(list.get()), Not(Contains(KeyValue(Key::QZStapler, L"2Left"))));
}

TEST_F(HostSession, ExpandsAMediumAndMakesACoverOfIt)
{
    session = sample.Open({"101"});
    KeyValues medium;
    EXPECT_FALSE(session->AddPaperCatalogSettings(L"Papyrus", true, medium));
    // The medium is named by its catalog name here and not by its number; the comma within it
    // belongs to the name. The number 21 comes first in the answer.
    ASSERT_TRUE(session->AddPaperCatalogSettings(L"Coated gloss 170, SRA3", true, medium));
    EXPECT_EQ(medium.front(), KeyValue(Key::QZPCMID, L"21"));
    EXPECT_EQ(Value(medium, Key::CustomPageSize), "False");

    KeyValues entry;
    ASSERT_TRUE(session->AddCoverMixedMediaSetting(medium, false, entry));
    EXPECT_EQ(entry.front(), KeyValue(L"RangeNum0", L"-1"));
    Strings properties;
    // The first pair is the range; the properties follow and are numbered from 0 without a gap, so
    // the pair at position 3 has the key RangeProp0_2.
    for (size_t i = 1; i < entry.size(); ++i) {
        EXPECT_EQ(entry[i].key, String(wxString::Format(L"RangeProp0_%zu", i - 1)));
        properties.push_back(entry[i].value);
    }
    // A property with a star says nothing about the paper and has no place in the entry of a
    // cover.
    EXPECT_THAT(properties, testing::IsSupersetOf({String(L"PageSize:SRA3"), String(L"QZMediaType:Gloss")}));
    EXPECT_THAT(properties,
                Not(Contains(testing::Truly([](const String& text) { return text.EndsWith(L":*"); }))));
}

TEST_F(HostSession, GetsWhatTheBinderMakesOfABook)
{
    session = sample.Open({"101"});
    // The list already holds an old trim value. The call has to replace it and not add a second
    // one, since a reader would find the old value first.
    KeyValues out = {KeyValue(L"QZBookFaceTrimValue", L"old")};
    const KeyValue faceTrim(Key::QZBookFaceTrimValue, L"20.5");
    ASSERT_TRUE(session->AddBookTrimValues(L"TrimByValue", {faceTrim}, out));
    EXPECT_EQ(out.front(), KeyValue(L"QZBookFaceTrimValue", L"20.500000"));
    EXPECT_EQ(Value(out, L"PageSize") + " " + Value(out, L"CustomPageSize"), "CustomPageSize0 516.00 396.00");

    const KeyValue cover(Key::QZBookCoverSize, L"SRA3");
    ASSERT_TRUE(session->AddBookTrimValues(L"MinTrim", {KeyValue(Key::PageSize, L"A4"), cover}, out = {}));
    EXPECT_EQ(Value(out, L"PageSize"), "") << "what the host has chosen is not answered";
    // The same cover of SRA3 that was accepted for pages of A4 is refused for pages of SRA3.
    EXPECT_FALSE(session->AddBookTrimValues(L"MinTrim", {KeyValue(Key::PageSize, L"SRA3"), cover}, out));
}
}  // namespace
