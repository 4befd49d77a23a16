// A result of 0 means that what the host asked for has happened, to the job that it named, and nothing else.

#include "HostFixture.h"
#include "jp/core/StrUtl.h"
#include "jp/core/xml/SafeXml.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/serverdatamanager/jpwxw/sessions/HostSessions.h"

#include <clocale>

using testing::Contains;
using testing::Not;

namespace
{
class Answers : public HostTest
{
protected:
    // Begins a session, adds the jobs in the given order and then prepares them without a parent
    // window. The jobs have to be added before the prepare call, and the tests read and set their
    // settings after it. A null entry adds a job without an id.
    void* Edit(std::initializer_list<const wchar_t*> jobs, const std::wstring& connection = Connection())
    {
        void* session = Begin(connection);
        for (const wchar_t* job : jobs)
            EXPECT_EQ(JPW2NewJPJob(session, job), 0);
        EXPECT_EQ(JPW2PreparePICUI(session, nullptr, 0), 0);
        return session;
    }

    // The tests take such a list before and after a call and compare the two, which shows a change
    // to a setting that the test doesn't name.
    static KeyValues Settings(void* session, const wchar_t* job)
    {
        SDMList settings;
        EXPECT_EQ(JPW2GetJobProperties(session, job, settings.Out()), 0);
        return ToKeyValues(settings.get());
    }

    // The interactive pointer may be null, and the tests use both forms because the call has to
    // give the same answer either way. The temporary list lives until the call has returned.
    static long SetList(void* session, const wchar_t* job, const KeyValues& settings,
                        bool* interactive = nullptr)
    {
        return JPW2SetJobProperties(session, job, MakeSDMList(settings).get(), interactive);
    }

    std::wstring EmptyDocument() const
    {
        // Well formed but without a job, unlike "hello", which is no XML at all.
        return L"<JPJobData><JobConfiguration PropertiesReadFromServer='true'/></JPJobData>";
    }
};
}  // namespace

TEST_F(Answers, ASaveUnderAnIdThatIsNotLoadedTakesTheFirstJob)
{
    void* session = Edit({L"101"});
    EXPECT_EQ(JPW2SetJobControlSetting(session, L"101", Key::QZColorMode, L"Grayscale"), 0);
    // Job 101 is the one loaded, so its settings are stored under 102. The server's job 101 keeps
    // CMYK, which shows that the change went to the named id alone.
    EXPECT_EQ(JPW2SaveJob(session, L"102", nullptr), 0);
    EXPECT_EQ(server.JobAttribute("102", "QZColorMode"), "Grayscale");
    EXPECT_EQ(server.JobAttribute("101", "QZColorMode"), "CMYK");

    // A job added with null is addressed by an empty id and gets its real one with the save.
    void* unnamed = Edit({nullptr});
    EXPECT_EQ(JPW2SetJobControlSetting(unnamed, L"", Key::QZDuplex, L"TopTop"), 0);
    EXPECT_EQ(JPW2SaveJob(unnamed, L"104", nullptr), 0);
    EXPECT_EQ(server.JobAttribute("104", "QZDuplex"), "TopTop");
}

TEST_F(Answers, ADocumentWithoutJobsShowsNotThoseOfTheLastWindow)
{
    void* session = Connect();
    window.user = [](JPUISession&) { return true; };
    EXPECT_EQ(Open(session, L"hello"), JPW_JOB_FAILED);
    ASSERT_EQ(Open(session, Jobs({L"101"})), 0);
    const std::string before = server.Read("jobs.json");
    // The same text failed before any window was open. Now job 101 has been shown, and it must not
    // appear again in place of the jobs that the document lacks.
    for (const std::wstring& document : {std::wstring(L"hello"), EmptyDocument()})
        EXPECT_EQ(Open(session, document), JPW_JOB_FAILED);
    EXPECT_EQ(server.Read("jobs.json"), before);

    ASSERT_EQ(JPW2NewJPJob(session, L"102"), 0);
    EXPECT_EQ(Open(session, EmptyDocument()), 0) << "the host has added one itself";
}

TEST_F(Answers, MixedMediaThatTheUserHasNotTouchedStayAsTheServerHasThem)
{
    const char* added = R"({"101": {"attributes": {"QZMMInUse": "True", "RangeNum0": "2",
                                                   "RangeProp0_0": "QZPCMID:21"}}})";
    // The server's job gets a page range while the window is open. The window read the job before
    // that, so a save that wrote back its own idea of mixed media would wipe the range out.
    window.user = [&](JPUISession&) {
        server.Patch("jobs.json", added);
        return true;
    };
    ASSERT_EQ(Open(Begin(), Jobs({L"101"})), 0);
    EXPECT_EQ(server.JobAttribute("101", "RangeProp0_0"), "QZPCMID:21");

    const auto before = server.JobAttributes("102");
    void* session = Edit({L"102"});
    // The result isn't needed. Reading the settings must not count as a change to the mixed media.
    Settings(session, L"102");
    ASSERT_EQ(SetList(session, L"102", {KeyValue(Key::Notes2, L"x")}), 0);
    ASSERT_EQ(JPW2SaveJob(session, L"102", nullptr), 0);
    const auto after = server.JobAttributes("102");
    EXPECT_EQ(after.at("Notes2"), "x");
    for (const auto& [key, value] : after) {
        // Searching backwards from position 0 can match just at the start, so this tests for a
        // prefix. An entry passes if it was there before with the same value, and the loop after
        // this one makes sure that no attribute has vanished.
        const bool isEntry = key.rfind("Range", 0) == 0 || key.rfind("MM_A", 0) == 0;
        EXPECT_TRUE(!isEntry || (before.count(key) && before.at(key) == value)) << key << " = " << value;
    }
    for (const auto& [key, value] : before)
        EXPECT_EQ(after.count(key), 1u) << key;
}

TEST_F(Answers, WhatFollowsFromThePrinterCannotBeSet)
{
    void* session = Edit({L"101"});
    // Set alone, a value that follows from the printer is refused unless it equals the present
    // one. In a list it is passed over and the call succeeds, so that settings read from another
    // job can be handed on whole. The job changes in neither case.
    EXPECT_EQ(JPW2SetJobControlSetting(session, L"101", L"*QZColorant1Rip", L"White"), JPW2_FAILED);
    EXPECT_EQ(JPW2SetJobControlSetting(session, L"101", L"*QZColorant1Rip", L"Clear"), 0) << "as it is";
    const KeyValues before = Settings(session, L"101");
    EXPECT_EQ(SetList(session, L"101", {{L"*QZColorant1Rip", L"White"}}), 0) << "as read from another job";
    EXPECT_EQ(Settings(session, L"101"), before);
}

TEST_F(Answers, TheIdChoosesAmongSeveralJobs)
{
    void* session = Edit({L"101", L"102"});
    const KeyValues first = Settings(session, L"101");
    EXPECT_EQ(JPW2SetJobControlSetting(session, L"102", Key::QZColorMode, L"Grayscale"), 0);
    EXPECT_EQ(SetList(session, L"102", {KeyValue(Key::NumCopies, L"7")}), 0);
    EXPECT_EQ(Settings(session, L"101"), first);
    EXPECT_THAT(Settings(session, L"102"), testing::IsSupersetOf({KeyValue(Key::QZColorMode, L"Grayscale"),
                                                                  KeyValue(Key::NumCopies, L"7")}));
    // With two jobs loaded an unknown id is an error, because there is no telling which one is
    // meant. With a single job, below, any id leads to it.
    EXPECT_EQ(JPW2SetJobControlSetting(session, L"999", Key::QZColorMode, L"Grayscale"), JPW2_FAILED);
    EXPECT_EQ(SetList(session, L"999", {KeyValue(Key::NumCopies, L"7")}), JPW2_FAILED);

    void* alone = Edit({L"101"});
    EXPECT_EQ(JPW2SetJobControlSetting(alone, L"whatever", Key::QZDuplex, L"TopTop"), 0);
}

TEST_F(Answers, WhatThePrinterCannotTakeIsRefusedAndChangesNothing)
{
    void* session = Edit({L"101"});
    const KeyValues before = Settings(session, L"101");
    // Wrong in form, out of range or unknown to the printer. Fractions must not be cut off to make
    // a value fit: 2.5 copies are not 2, and 12.6 is not 12.
    const KeyValues impossible = {
        KeyValue(Key::NumCopies, L"-4"),       KeyValue(Key::NumCopies, L"abc"),
        KeyValue(Key::NumCopies, L"99999999"), KeyValue(Key::QZDuplex, L"Nonsense"),
        KeyValue(Key::PageSize, L"A44"),       KeyValue(Key::PageSize, L"0 0"),
        KeyValue(Key::NumCopies, L"2.5"),      KeyValue(Key::QZTrimTop, L"13"),
        KeyValue(Key::QZTrimTop, L"12.6"),     KeyValue(Key::CustomPageSize, L"5000 5000"),
        KeyValue(Key::QZSpotColors, L"True"),
    };
    for (const KeyValue& setting : impossible) {
        SCOPED_TRACE(setting.key + L"=" + setting.value);
        bool interactive = true;
        // The possible setting comes first. A list that was applied item by item would leave
        // Grayscale behind before it met the bad one, and the comparison with the earlier settings
        // would fail.
        const KeyValues list = {KeyValue(Key::QZColorMode, L"Grayscale"), setting};
        EXPECT_EQ(JPW2SetJobControlSetting(session, L"101", setting.key.wc_str(), setting.value.wc_str()),
                  JPW2_FAILED);
        EXPECT_EQ(SetList(session, L"101", list), JPW2_FAILED);
        EXPECT_EQ(SetList(session, L"101", list, &interactive), JPW2_FAILED);
        EXPECT_EQ(JPW2UpdateJob(session, L"101", MakeSDMList(list).get()), JPW2_FAILED);
        EXPECT_EQ(Settings(session, L"101"), before);
    }

    // Each alone is possible.
    const KeyValues together = {{Key::QZMediaType, L"Label"}, {Key::QZFold, L"HalfFold"}};
    // Testing each item against the job isn't enough. The list has to be judged by the state it
    // would lead to as a whole.
    EXPECT_EQ(SetList(session, L"101", together), JPW2_FAILED);
    EXPECT_EQ(JPW2UpdateJob(session, L"101", MakeSDMList(together).get()), JPW2_FAILED);
    EXPECT_EQ(Settings(session, L"101"), before);

    // Names that the server doesn't have yet are accepted here, in contrast to the invented duplex
    // value above. They are set one after the other in the same session, so each has to be
    // possible together with those before it.
    const KeyValues reliable = {
        KeyValue(Key::PageSize, L"612 792"),          KeyValue(Key::QZImposeTemplate, L"/t/2-up.tpl"),
        KeyValue(Key::QZCurveAdjust, L"coming.crv"),  KeyValue(Key::QZPCMID, L"77"),
        KeyValue(Key::QZDuplex, GetUnknownSetting()), KeyValue(Key::QZSimulation, L"coming profile"),
    };
    for (const KeyValue& setting : reliable)
        EXPECT_EQ(JPW2SetJobControlSetting(session, L"101", setting.key.wc_str(), setting.value.wc_str()), 0)
            << setting.key;
    EXPECT_EQ(JPW2UpdateJob(session, L"101", MakeSDMList({{L"*Unknown", L"anything"}}).get()), 0);

    // The source exists, so the bad duplex value is what is left to make this ticket fail.
    const std::wstring source = home.Write("a.pdf", "%PDF-1.4\n").wstring();
    SDMText id;
    EXPECT_EQ(JPW2DownloadJob(
                  session,
                  (L"<Job Name='a' Source='" + source + L"'><Settings QZDuplex='Nonsense'/></Job>").c_str(),
                  id.Out()),
              JPW2_FAILED);
}

TEST_F(Answers, AnEmptyPageSizeIsThatOfTheDocument)
{
    void* session = Edit({L"101"});
    const KeyValues before = Settings(session, L"101");
    const KeyValues documents = {{Key::PageSize, String()}};
    // Null, an empty value in a list, and the same list with the interactive flag all mean the
    // same. The last lambda is mutable because the call takes a pointer to its own copy of the
    // flag.
    const std::function<long()> ways[] = {
        [&] { return JPW2SetJobControlSetting(session, L"101", Key::PageSize, nullptr); },
        [&] { return SetList(session, L"101", documents); },
        [&, interactive = true]() mutable { return SetList(session, L"101", documents, &interactive); },
    };
    for (const auto& way : ways) {
        // Puts another size in first. Without it the job would equal its old settings even if the
        // reset did nothing.
        ASSERT_EQ(JPW2SetJobControlSetting(session, L"101", Key::PageSize, L"SRA3"), 0);
        EXPECT_EQ(way(), 0);
        EXPECT_EQ(Settings(session, L"101"), before);
    }
}

TEST_F(Answers, AProfileThatTheServerHasLostKeepsNoListOfSettingsFromTheJob)
{
    void* poster = Edit({L"111"});
    const KeyValues settings = Settings(poster, L"111");
    const KeyValues lost = {
        KeyValue(Key::QZSimulation, L"Old press"),      KeyValue(Key::QZRGBOverride, L"Old press"),
        KeyValue(Key::QZOutProfile, L"Old press"),      KeyValue(Key::QZGrayOverride, L"GAMMA22"),
        KeyValue(Key::QZSpotPriority, L"Old customer"), KeyValue(Key::QZCurveAdjust, L"Old curve"),
        KeyValue(Key::QZControlBar, L"Old bar")};
    // Makes sure that job 111 really holds the first three lost profiles, so that handing its
    // settings on, below, is a true test of them.
    ASSERT_THAT(settings, testing::IsSupersetOf(lost.begin(), lost.begin() + 3));
    for (const bool asks : {false, true}) {
        void* session = Edit({L"101"});
        bool interactive = asks;
        EXPECT_EQ(SetList(session, L"101", settings, &interactive), 0);
        EXPECT_EQ(SetList(session, L"101", lost, &interactive), 0);
        // The lost names stay in the job as they are. Neither refusing the list nor quietly
        // replacing a name by one that the server knows would do.
        EXPECT_THAT(Settings(session, L"101"), testing::IsSupersetOf(lost));
    }

    void* session = Edit({L"101", L"109"});
    // Job 109 belongs to the second printer. A lost profile must not stop an ordinary change such
    // as the copies from being saved there either.
    for (const wchar_t* job : {L"101", L"109"}) {
        EXPECT_EQ(JPW2SetJobControlSetting(session, job, Key::QZSimulation, L"Old press"), 0);
        EXPECT_EQ(JPW2SetJobControlSetting(session, job, Key::NumCopies, L"5"), 0);
        EXPECT_EQ(JPW2SaveJob(session, job, nullptr), 0);
        EXPECT_EQ(server.JobAttribute(String(job).utf8_string(), "QZSimulation"), "Old press");
        EXPECT_EQ(server.JobAttribute(String(job).utf8_string(), "num copies"), "5");
    }
}

TEST_F(Answers, EachWayOfSettingTakesWhatTheServerHas)
{
    const KeyValue trim(Key::QZBookHeadTrimValue, L"25.5"), size(Key::PageSize, L"600.5 800");
    // The same setting by four routes, each of which has to read the number and store it in the
    // same form.
    const std::function<long(void*, const wchar_t*, const KeyValue&)> ways[] = {
        [](void* session, const wchar_t* job, const KeyValue& setting) {
            return JPW2SetJobControlSetting(session, job, setting.key.wc_str(), setting.value.wc_str());
        },
        [](void* session, const wchar_t* job, const KeyValue& setting) {
            return SetList(session, job, {setting});
        },
        [](void* session, const wchar_t* job, const KeyValue& setting) {
            bool interactive = true;
            return SetList(session, job, {setting}, &interactive);
        },
        [](void* session, const wchar_t* job, const KeyValue& setting) {
            return JPW2UpdateJob(session, job, MakeSDMList({setting}).get());
        }};
    // Written back before each round, so that a value saved by one way can't make the next one
    // pass.
    const std::string jobs = server.Read("jobs.json");
    // The second time with a decimal comma, where the computer has that language.
    for (const char* locale : {"C", "de_DE.UTF-8"})
        for (const auto& set : ways) {
            // If the computer lacks the language, setlocale returns null and changes nothing, and
            // the round simply repeats the first. Where it exists, number functions that follow
            // the locale would turn 25.5 into "25,50", which the server's form doesn't allow.
            std::setlocale(LC_NUMERIC, locale);
            server.Write("jobs.json", jobs);
            void* session = Edit({L"101", L"106"});
            EXPECT_EQ(set(session, L"106", trim), 0);
            EXPECT_EQ(set(session, L"101", size), 0);
            for (const wchar_t* job : {L"101", L"106"})
                EXPECT_EQ(JPW2SaveJob(session, job, nullptr), 0);
            // Two decimals are stored, so 25.5 becomes "25.50" and "600.5 800" becomes "600.50
            // 800.00".
            EXPECT_EQ(server.JobAttribute("106", "QZBookHeadTrimValue"), "25.50");
            EXPECT_EQ(server.JobAttribute("101", "CustomUserPageSize"), "600.50 800.00");
        }
    // The locale belongs to the whole process and would reach the tests after this one. The loop
    // uses EXPECT and not ASSERT, so a failure in it doesn't skip this line.
    std::setlocale(LC_NUMERIC, "C");
}

TEST_F(Answers, WhatABookletHasNoUseForIsRefused)
{
    const std::pair<const wchar_t*, KeyValue> rows[] = {
        {L"105", {Key::QZBookCoverSize, L"A3"}},  // stapled: the cover is one of the folded sheets
        {L"106", {Key::QZBookletCreep, L"Plain"}},
    };
    for (const auto& [job, setting] : rows) {
        void* session = Edit({job});
        const KeyValues before = Settings(session, job);
        EXPECT_EQ(JPW2SetJobControlSetting(session, job, setting.key.wc_str(), setting.value.wc_str()),
                  JPW2_FAILED);
        EXPECT_EQ(SetList(session, job, {setting}), JPW2_FAILED);
        EXPECT_EQ(Settings(session, job), before);
        // What the job already holds must be accepted when it is handed back, even though a change
        // to the same keys is refused.
        EXPECT_EQ(SetList(session, job, before), 0);
    }
}

TEST_F(Answers, WhatTheWindowShowsReadOnlyStaysSo)
{
    const std::wstring guest = L"<JPData><Configuration ServerIPAddress='sample' UserID='guest'/></JPData>";
    const std::string before = server.Read("jobs.json");
    // Two reasons for being read-only: job 103 is so for the usual user, and job 101 becomes so
    // for the guest.
    const std::pair<const wchar_t*, std::wstring> rows[] = {std::pair(L"103", Connection()),
                                                            std::pair(L"101", guest)};
    for (const auto& [job, connection] : rows) {
        void* session = Edit({job}, connection);
        const KeyValues settings = Settings(session, job);
        const SDMList list = MakeSDMList({{Key::NumCopies, L"3"}});
        const SDMList ranges = MakeSDMList({{L"1", L"1"}});
        EXPECT_EQ(JPW2SetJobControlSetting(session, job, Key::NumCopies, L"3"), JPW2_FAILED);
        EXPECT_EQ(JPW2SetJobProperties(session, job, list.get(), nullptr), JPW2_FAILED);
        EXPECT_EQ(JPW2UpdateJob(session, job, list.get()), JPW2_FAILED);
        EXPECT_EQ(JPW2SetChapterStarts(session, L"2"), JPW2_FAILED);
        EXPECT_EQ(JPW2SaveJob(session, job, nullptr), JPW2_FAILED);
        // A ticket without a source finds its job by title, so the title has to be the real one.
        // Otherwise the call would fail for want of a job and prove nothing about read-only ones.
        const wxString title = wxString::FromUTF8(server.JobAttribute(String(job).utf8_string(), "title"));
        const wxString ticket = "<Job Name='" + title + "'><Settings Notes1='x'/></Job>";
        EXPECT_EQ(JPW2DownloadJob(session, ticket.wc_str(), nullptr), JPW2_FAILED);
        EXPECT_EQ(Settings(session, job), settings);
    }
    // Compares the whole file, so a change to a job that the test doesn't name would show as well.
    EXPECT_EQ(server.Read("jobs.json"), before);
}

TEST_F(Answers, ATicketLeavesTheHostsJobsAlone)
{
    void* session = Connect();
    ASSERT_EQ(JPW2NewJPJob(session, L"101"), 0);
    const std::wstring source = home.Write("a.pdf", "%PDF-1.4\n").wstring();
    SDMText id;
    ASSERT_EQ(
        JPW2DownloadJob(session,
                        (L"<Job Name='a' Source='" + source + L"'><Settings PageSize='A3'/></Job>").c_str(),
                        id.Out()),
        0);
    // The ticket has brought a job of its own in between. The host's job, added before it, must
    // still be the one that is prepared and read.
    ASSERT_EQ(JPW2PreparePICUI(session, nullptr, 0), 0);
    EXPECT_THAT(Settings(session, L"101"), Contains(KeyValue(Key::Notes1, L"Customer collects on Thursday")));
}

TEST_F(Answers, ATicketEnciphersItsPasswords)
{
    server.RequireCipher("1", R"("QZOEMEncryptKey_Algo": "133457799BBCDFF1")");
    const std::wstring source = home.Write("a.pdf", "%PDF-1.4\n").wstring();
    const std::wstring ticket =
        L"<Job Name='a' Source='" + source + L"'><Settings QZUserAuthPwd='secret'/></Job>";
    void* session = Connect();
    SDMText id;
    ASSERT_EQ(JPW2DownloadJob(session, ticket.c_str(), id.Out()), 0);

    const wchar_t* keys[] = {L"QZUserAuthPwd", L"QZEngAuthPwdEncrypted"};
    SDMList stored;
    ASSERT_EQ(JPW2GetJobInfo(session, id.get(), 2, keys, stored.Out()), 0);
    const KeyValues job = ToKeyValues(stored.get());
    // Sixteen hexadecimal digits are eight bytes. The plain password has six characters and small
    // letters, so it can't match by accident, and the second key records that the value is
    // enciphered.
    EXPECT_THAT(StrUtl::GetValue(job, keys[0]).ToStdString(), testing::MatchesRegex("[0-9A-F]{16}"));
    EXPECT_EQ(StrUtl::GetValue(job, keys[1]), L"True");
}

TEST_F(Answers, ATicketByTitleSetsThatJobOrFails)
{
    void* session = Connect();
    EXPECT_EQ(
        JPW2DownloadJob(session, L"<Job Name='City guide.pdf'><Settings PageSize='A3'/></Job>", nullptr), 0);
    EXPECT_EQ(server.JobAttribute("101", "PageSize"), "A3");
    // A title that isn't found is an error. No job is made for it, since the ticket names no
    // source to make one from.
    EXPECT_EQ(JPW2DownloadJob(session, L"<Job Name='No such job'><Settings PageSize='A3'/></Job>", nullptr),
              JPW2_FAILED);

    // That of the second printer has options of its own.
    EXPECT_EQ(JPW2DownloadJob(
                  session, L"<Job Name='Opening hours.pdf'><Settings QZDuplex='ShortEdge'/></Job>", nullptr),
              0);
    EXPECT_EQ(JPW2DownloadJob(session, L"<Job Name='Opening hours.pdf'><Settings QZDuplex='TopTop'/></Job>",
                              nullptr),
              JPW2_FAILED);
    EXPECT_EQ(server.JobAttribute("109", "QZDuplex"), "ShortEdge");
}

TEST_F(Answers, NothingDoneIsNoSuccess)
{
    void* session = Connect();
    void* models = HostSessions::Find(session)->GetJPServer();
    const SDMList keys = MakeSDMKeyList({L"QZDuplex"});
    // There is no job yet to lock anything in. The same call succeeds further down, once jobs
    // exist.
    EXPECT_EQ(JP1_1SetJobLockedKeys(models, keys.get()), JP_FAILED);
    EXPECT_EQ(JPSetJobReadOnlyKeys(models, keys.get()), JP_FAILED);
    EXPECT_EQ(JP1_1SetServerData(models, L"<SDMData><Conf"), JP_FAILED);

    const wchar_t* title[] = {L"title"};
    SDMList info;
    EXPECT_EQ(JPW2GetJobInfo(session, L"999", 1, title, info.Out()), JPW2_FAILED);
    EXPECT_EQ(JPW2GetJobInfo(session, nullptr, 1, title, info.Out()), JPW2_FAILED);

    unsigned long count = 0;
    EXPECT_EQ(JPW2NewJPJob(session, nullptr), 0);
    EXPECT_EQ(JP1_1SetJobKeyValues(models, nullptr), JP_OK);
    JP1_1GetJobCount(models, &count);
    // Null was accepted twice, and each of the two calls added a job without an id.
    EXPECT_EQ(count, 2u);
    EXPECT_EQ(JP1_1SetJobLockedKeys(models, keys.get()), JP_OK);

    // A session without a window takes the jobs that have come since it began.
    int slot = kNoSlot;
    ASSERT_EQ(JPCreateUISession(models, &slot), JP_OK);
    const int first = slot;
    ASSERT_EQ(JPW2NewJPJob(session, L"104"), 0);
    ASSERT_EQ(JPCreateUISession(models, &slot), JP_OK);
    // The second call takes over the slot of the first instead of using up another. Its first job
    // is 104, so the jobs of the earlier call are not carried along.
    EXPECT_EQ(slot, first);
    EXPECT_EQ(GetControlData(slot)->GetJobManager().GetJobID(0), L"104");
    EXPECT_EQ(JP1_1DeleteUISession(slot), JP_OK);
}

TEST_F(Answers, TheServerWorkOfAllSessionsStopsAtOnce)
{
    void* first = Connect();
    void* second = Begin();
    EXPECT_EQ(JPW2EndAllServerSession(), 0);
    for (void* session : {first, second}) {
        // The sessions can do no more work, but their handles remain known, so a host can still
        // end each one without an error.
        EXPECT_NE(JPW2NewJPJob(session, L"101"), 0);
        EXPECT_EQ(JPW2EndServerSession(session), 0);
    }
}

TEST_F(Answers, PresetsArePrivateAndHoldNoPassword)
{
    const std::filesystem::path file = home.path / "presets.xml";
    window.user = [&](JPUISession& ui) {
        QZControlInfo& model = ui.GetModel();
        // The password is in the model when the preset is made, so it has to be left out on the
        // way to the file.
        EXPECT_EQ(model.SetControlSetting(Key::QZUserPassword, L"secret"), kOk);
        EXPECT_EQ(model.CreateJobTemplate(L"Mine", L"17", 0, {}, false, TMPLT_LOCAL), kOk);
        EXPECT_EQ(model.SaveJobTemplates(file.wstring()), kOk);
        return false;
    };
    ASSERT_EQ(Open(Begin(), Jobs({L"101"})), 0);
    // The name shows that the preset was really written. Without it, an empty file would pass the
    // test for the password.
    EXPECT_THAT(ReadFile(file),
                testing::AllOf(testing::HasSubstr("Mine"), Not(testing::HasSubstr("secret"))));
    using std::filesystem::perms;
    // Compared for equality, so any right for the group or for others fails the test.
    EXPECT_EQ(std::filesystem::status(file).permissions(), perms::owner_read | perms::owner_write);
}

TEST_F(Answers, TheResultDocumentIsWellFormedWhateverTheNotesHold)
{
    // A hexadecimal escape takes in every hexadecimal digit that follows. Here a "t" and a
    // backslash end the two, but a letter from a to f would become part of the character.
    UserSets(Key::Notes1, L"one\x01two\x1F\tthree <&\"");
    ASSERT_EQ(Open(Begin(), Jobs({L"101"})), 0);
    wxXmlDocument document;
    EXPECT_TRUE(SafeXml::LoadText(String(result).utf8_string(), document));
    // The control character is removed and not replaced by a blank, so its neighbours join.
    EXPECT_TRUE(String(result).Contains(L"onetwo"));
}

TEST_F(Answers, TheServerIsAsked)
{
    void* session = Connect();
    void* connection = nullptr;
    EXPECT_EQ(JPW2GetLumetraServerHandle(session, &connection), 0);
    EXPECT_NE(connection, nullptr);
    SDMText value;
    EXPECT_EQ(JPW2GetServerFeatureValue(session, L"BOOKLETVERSION", value.Out()), 0);
    EXPECT_STREQ(value.get(), L"40");
    int encoding = 0;
    EXPECT_EQ(JPW2GetServerFontEncoding(session, &encoding), 0);
    EXPECT_EQ(encoding, wxFONTENCODING_UTF8);
    SDMPtr<_SDMJobDataList> jobs;
    ASSERT_EQ(JPW2GetServerJobList(session, jobs.Out(), nullptr), 0);
    // Stops the test if the list is empty, since the next line reads its first entry.
    ASSERT_GT(jobs->ulCount, 0u);
    EXPECT_STREQ(jobs->pJobs[0].szTitle, L"City guide.pdf");
    SDMList imposition;
    EXPECT_EQ(JPW2GetVPImposeTemplate(session, L"A5 booklets", imposition.Out()), 0);
    EXPECT_FALSE(ToKeyValues(imposition.get()).empty());
    // The release gives up ownership before the session's own function frees the text. Passing
    // get() instead would have it freed a second time when the value goes out of scope.
    EXPECT_EQ(JPWFreeMemory(session, value.release()), 0);
}

TEST_F(Answers, WhatIsKeptForOlderHostsSucceedsAndDoesNothing)
{
    void* session = Connect();
    bool answer = true;
    EXPECT_EQ(JPW2IsMixedMediaConstrained(session, Key::QZDuplex, true, &answer), 0);
    EXPECT_EQ(JPW2IsPaperShortEdgeFeed(session, L"A4", &answer), 0);
    EXPECT_TRUE(answer);
    EXPECT_EQ(JPW2GetPPDSheetInfoWithSource(session, nullptr, nullptr, nullptr, nullptr), 0);
    EXPECT_EQ(JPW2SetTabBlankPageKO(session, true), 0);
    EXPECT_EQ(JPW2APFInfo(), 0);
}

TEST_F(Answers, ThePrinterIsAsked)
{
    void* session = Edit({L"101"});
    SDMText maker;
    EXPECT_EQ(JPW2GetServerInfo(session, JPW2_INFO_OEM_NAME, maker.Out()), 0);
    SDMList options;
    SDMText installed;
    EXPECT_EQ(JPW2GetInstalledPPDControlInfo(session, Key::QZDuplex, options.Out(), installed.Out()), 0);
    // FindKey returns -1 for a key that isn't there. TopTop is thus among the installed options,
    // which gives its absence from the constraint-free ones below a meaning.
    EXPECT_NE(StrUtl::FindKey(ToKeyValues(options.get()), L"TopTop", false), -1);

    const wchar_t* keys[] = {Key::QZMediaType};
    const wchar_t* values[] = {L"Transparency"};
    SDMList names;
    ASSERT_EQ(JPW2GetControlOptionNames(session, 1, keys, values, names.Out()), 0);
    EXPECT_FALSE(ToKeyValues(names.get()).at(0).value.empty());

    // The questions that follow are answered for the job as it now stands, so the medium has to be
    // set first.
    ASSERT_EQ(JPW2SetJobControlSetting(session, L"101", Key::QZMediaType, L"Transparency"), 0);
    EXPECT_EQ(JPW2IsOptionConstrained(session, Key::QZDuplex, L"False"), 0);
    // The result carries the answer: 0 means that the option is free, and JPW2_FAILED that it is
    // constrained.
    EXPECT_EQ(JPW2IsOptionConstrained(session, Key::QZDuplex, L"TopTop"), JPW2_FAILED) << "yes";
    for (const wchar_t* key : {Key::PageSize, Key::QZUserPageSize})
        EXPECT_EQ(JPW2IsOptionConstrained(session, key, L"9x11"), JPW2_FAILED) << String(key);
    SDMList free;
    EXPECT_EQ(JPW2GetControlConstraintFreeOptions(session, Key::QZDuplex, nullptr, free.Out()), 0);
    EXPECT_EQ(StrUtl::FindKey(ToKeyValues(free.get()), L"TopTop", false), -1);

    EXPECT_EQ(JPW2ResetBooklet(session), 0) << "there is none";
    ASSERT_EQ(JPW2SetJobControlSetting(session, L"101", Key::QZMediaType, L"Plain"), 0);
    ASSERT_EQ(JPW2SetJobControlSetting(session, L"101", Key::QZRIPBooklet, L"TwoUp"), 0);
    // Here 1 is no error. It tells that there was a booklet to reset, where the call above found
    // none and gave 0.
    EXPECT_EQ(JPW2ResetBooklet(session), 1);
}
