#include "jp/platform/Paths.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLWriter.h"
#include "jp/serverdatamanager/qzsdm/refresh/Server.h"
#include "jp/serverdatamanager/qzsdm/session/SessionList.h"
#include "tests/jp/serverdatamanager/qzsdm/TestSession.h"

#include <thread>

using namespace std::chrono_literals;
using platform::ToPath;
using testing::Contains;
using testing::HasSubstr;

namespace
{
/// Counts the calls of its callback.
struct Ticket : SDMNBTicket {
    Ticket()
        : SDMNBTicket{false, 0, 0, [](SDMNBTicket* self) { ++static_cast<Ticket*>(self)->calls; }, nullptr}
    {
    }
    bool HasEnded()
    {
        return Eventually([this] { return !__atomic_load_n(&bBusy, __ATOMIC_ACQUIRE); });
    }
    std::atomic<int> calls{0};
};

using Connect = ServerTest;
}  // namespace

TEST_F(Connect, ReadsTheWholeServer)
{
    const TestSession session;
    ASSERT_EQ(session.result, SDM_OK);
    const CSDMData data = session.Data();
    EXPECT_EQ(data.m_strAppSessionID, L"Sample Server");
    EXPECT_EQ(data.m_strControlScope, L"Driver");
    ASSERT_EQ(data.m_vecDevices.size(), 2u);
    EXPECT_EQ(ReadFile(ToPath(data.m_vecPPDLocations[1])), server.Read("descriptions/en/office.ppd"));
    EXPECT_EQ(ReadFile(ToPath(data.m_vecPDDLocations[0])), server.Read("descriptions/en/press-pcl.pdd"));

    const SDMDeviceData& press = data.m_vecDevices[0];
    EXPECT_THAT(press.m_vecInstalledOptions, Contains(KeyValue(L"QZFinisherOpt", L"PB300")));
    EXPECT_EQ(Keys(press.m_mapHuevantDynamic.at(L"QZControlBar")),
              (Strings{L"False", L"True", L"Density wedge", L"Register marks"}));
    EXPECT_THAT(Keys(press.m_mapHuevantDynamic.at(L"QZTUProfileCover")), Contains(L"A5 booklet trim"));
    EXPECT_EQ(data.m_mapPCData->size(), 8u);
    EXPECT_FALSE(data.m_bPCFamilySupported);
    EXPECT_EQ(data.m_mapTrays.at(2).m_nMediaID, 21);
    EXPECT_EQ(data.m_mapTJMasters.at(L"104").m_strNumber, L"1");
    EXPECT_EQ(data.m_mapSizeCatalog.count(L"Flyer"), 1u);
    EXPECT_FALSE(data.m_mapCurvePresets.at(L"CMYK").empty());
    EXPECT_EQ(Keys(data.m_vecNColors), Strings{L"CMYKOrange"});
    EXPECT_THAT(data.m_vecOutProfilesWithId, Contains(KeyValue(L"Sample Press Coated", L"ICC0OC01")));
    EXPECT_EQ(data.m_mapOutProfiles.at(L"CMYKOrange").m_strDefaultProfileId, L"ICC0OO01");
    EXPECT_EQ(session.Data().m_mapPCData->size(), 8u) << "the document is there as often as it is asked for";

    SDMText address;
    EXPECT_EQ(SDMGetServerIp(session.handle, address.Out()), SDM_OK);
    EXPECT_EQ(address.get(), std::wstring(L"sample"));
}

TEST_F(Connect, DataFlagsChooseWhatIsRead)
{
    SDMSettings settings = SettingsFor("sample", SDM_DATA_DESCRIPTIONS);
    SetField(settings.szPPDPath, "/own/Printer.ppd");
    const CSDMData data = TestSession(settings).Data();
    EXPECT_EQ(data.m_vecPPDLocations, Strings(2, L"/own/Printer.ppd"));
    EXPECT_TRUE(data.m_mapPCData->empty() && data.m_mapTrays.empty() && data.m_mapTJMasters.empty());
    EXPECT_TRUE(data.m_vecDevices[0].m_vecInstalledOptions.empty());
    EXPECT_FALSE(data.m_mapCurvePresets.empty());
}

TEST_F(Connect, DescriptionsComeInTheHostsLanguageOrInEnglish)
{
    for (const auto& [asked, language] : {std::pair("de_DE.UTF-8", "de"), std::pair("fr", "en")}) {
        SDMSettings settings = SettingsFor("sample");
        SetField(settings.szLocale, asked);
        const TestSession session(settings);
        const CSDMData data = session.Data();
        EXPECT_EQ(data.m_strLocale, language);
        EXPECT_EQ(ReadFile(ToPath(data.m_vecPPDLocations[0])),
                  server.Read(std::string("descriptions/") + language + "/press.ppd"));
    }
}

TEST_F(Connect, EachSessionOfAServerHasItsOwnLanguage)
{
    const auto texts = [](const TestSession& session) {
        constexpr unsigned long kOfThisSession = CSDMDataXMLWriter::kLocations;
        return CSDMDataXMLWriter(session.Data())
            .WriteXMLChanges(CSDMDataXMLWriter::kEverything & ~kOfThisSession);
    };
    SDMSettings german = SettingsFor("sample");
    SetField(german.szLocale, "de");
    const String alone = texts(TestSession(german));
    const TestSession first;
    EXPECT_EQ(texts(TestSession(german)), alone);
    EXPECT_NE(texts(first), alone);

    for (const auto& [asked, language] : {std::pair("de", "de"), std::pair("fr", "en")}) {
        SDMSettings settings = SettingsFor("sample");
        SetField(settings.szLocale, asked);
        const TestSession second(settings);
        EXPECT_EQ(second.Data().m_strLocale, language);
        EXPECT_EQ(ReadFile(ToPath(second.Data().m_vecPPDLocations[0])),
                  server.Read(std::string("descriptions/") + language + "/press.ppd"));
    }
    EXPECT_EQ(first.Data().m_strLocale, L"en");
}

TEST_F(Connect, LocalesAreKnownByTheNamesThatServersUse)
{
    const std::pair<const char*, const wchar_t*> rows[] = {
        {"", L"en"},         {"de_AT", L"de"}, {"en-gb", L"en_GB"},
        {"ko_KR", L"ko_KR"}, {"ko", L"ko_KR"}, {"cs_CZ.UTF-8", L"cs_CZ"},
    };
    for (const auto& [asked, name] : rows) {
        SDMSettings settings = SettingsFor("");
        SetField(settings.szLocale, asked);
        EXPECT_EQ(TestSession(settings).Data().m_strLocale, name) << asked;
    }
}

TEST_F(Connect, AServerThatDoesNotAnswerHoldsUpNobody)
{
    server.Delay("VYXM_connectUTF8", -1);
    SDMSettings settings = SettingsFor("sample");
    settings.ulTimeout = 60;
    Ticket ticket;
    const TestSession session(settings, &ticket);
    std::this_thread::sleep_for(50ms);
    const auto start = std::chrono::steady_clock::now();
    SDMTerminate(session.handle);
    EXPECT_LT(std::chrono::steady_clock::now() - start, 5s);
}

TEST_F(Connect, TheProcessMayEndMeanwhile)
{
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    server.Delay("PCAT_*", 2);
    for (const auto delay : {1ms, 50ms, 150ms}) {
        const auto leave = [&] {
            // Never freed, and known to the search for leaks in optimized builds too.
            static Ticket* volatile ticket = new Ticket;
            static TestSession* volatile session = new TestSession(SettingsFor("sample"), ticket);
            std::this_thread::sleep_for(delay);
            std::exit(session->handle ? 0 : 1);
        };
        EXPECT_EXIT(leave(), testing::ExitedWithCode(0), "");
    }
}

TEST_F(Connect, DownloadsLieInAFolderOfTheirOwnAndGoWithTheSession)
{
    const Scratch scratch;
    SDMSettings settings = SettingsFor("sample");
    SetField(settings.szTempPath, scratch.path / "new");
    TestSession first(settings);
    const TestSession second(settings);
    const auto file = ToPath(first.Data().m_vecPPDLocations[0]);
    EXPECT_EQ(file.parent_path().parent_path(), scratch.path / "new");

    EXPECT_EQ(SDMDisconnect(first.handle), SDM_OK);
    EXPECT_FALSE(exists(file.parent_path()));
    EXPECT_EQ(first.table.PrintJob(first.handle, L"101", false), SDM_ERR_NOT_STARTED);

    EXPECT_TRUE(exists(ToPath(second.Data().m_vecPPDLocations[0])));
    EXPECT_EQ(second.Data().m_strAppSessionID, L"Sample Server");
    EXPECT_EQ(second.table.PrintJob(second.handle, L"101", false), SDM_OK);
}

TEST_F(Connect, InTwoStepsForAHostThatLearnsTheLoginLate)
{
    server.AddUser("Operator", "right");
    void* handle = nullptr;
    ASSERT_EQ(SDMBeginSession("sample", &handle), SDM_OK);
    SDMSetUserData(handle, &server);
    SDMFuncList table{};
    ASSERT_EQ(SDMFreeFuncList(handle, &table), SDM_OK);
    EXPECT_EQ(table.pOwner, handle);
    SDMList job;
    EXPECT_EQ(SDMGetJobProperties(handle, "101", job.Out()), SDM_ERR_NOT_STARTED);

    SDMAppSettings settings{};
    settings.ulDataFlags = SDM_DATA_TRAYS;
    EXPECT_NE(SDMConnect(handle, &settings, "Operator", "wrong", nullptr), SDM_OK);
    EXPECT_EQ(SDMConnect(handle, &settings, "Operator", "right", nullptr), SDM_OK);
    EXPECT_EQ(SDMGetJobProperties(handle, "101", job.Out()), SDM_OK);
    void* data = nullptr;
    SDMGetUserData(handle, &data);
    EXPECT_EQ(data, &server);

    EXPECT_EQ(SDMConnect(handle, &settings, std::string(600, 'x').c_str(), "", nullptr), SDM_ERR_ARGUMENT);
    EXPECT_EQ(SDMEndSession(handle), SDM_OK);
    EXPECT_EQ(SDMConnect(handle, &settings, "", "", nullptr), SDM_ERR_ARGUMENT);
    EXPECT_EQ(host.toolkitStarts, 0);
}

TEST_F(Connect, AnewWithAnotherLoginKeepsWhatTheSessionWasTold)
{
    SDMSettings given{};
    std::strcpy(given.szServer, "sample");
    std::strcpy(given.szPPDPath, "/own.ppd");
    void* handle = nullptr;
    ASSERT_EQ(SDMInitializeWithScope(&given, nullptr, nullptr, &handle, CSDMData::kApplicationScope), SDM_OK);
    static std::atomic<int> calls;
    calls = 0;
    const auto count = [](void*, const wchar_t*, const wchar_t*) -> long { return ++calls, SDM_OK; };
    sdm::SessionList::Find(handle)->Events().RegisterDeviceStatusCallback(count, nullptr);

    SDMAppSettings settings{};
    ASSERT_EQ(SDMConnect(handle, &settings, "", "", nullptr), SDM_OK);
    const auto session = sdm::SessionList::Find(handle);
    EXPECT_EQ(session->Data()->m_strControlScope, CSDMData::kApplicationScope);
    EXPECT_EQ(session->Data()->m_vecPPDLocations.front(), "/own.ppd");
    server.SendDeviceEvent(76, "DEVICE_SLEEPING");
    EXPECT_TRUE(Eventually([] { return calls > 0; }));
    SDMTerminate(handle);
}

TEST_F(Connect, TheServersOwnFilesForTheWindowAreFetched)
{
    const TestSession session;
    const auto live = sdm::SessionList::Find(session.handle);
    CSDMData data = *live->Data();
    sdm::DescriptionFiles files(live->Settings());
    using File = sdm::DescriptionFiles::JSONFile;
    ASSERT_EQ(files.DownloadJSONFiles(data, File::kSpecialtyColors), SDM_OK);
    ASSERT_EQ(files.DownloadJSONFiles(data, File::kUIConfiguration), SDM_OK);
    ASSERT_EQ(data.m_vecUIConfLocations.size(), 2u);
    EXPECT_EQ(ReadFile(ToPath(data.m_vecSpclLocations[1])),
              server.Read("files/not-scsi0/dev0/SpecialtyTab/SpecialityGenericUI.json"));
    EXPECT_EQ(ReadFile(ToPath(data.m_vecUIConfLocations[0])),
              server.Read("files/not-scsi0/dev0/JPUIConfig/JPUIConfiguration.json"));

    server.Fail("FT_getFile*", -4);
    const Strings before = data.m_vecUIConfLocations;
    EXPECT_EQ(files.DownloadJSONFiles(data, File::kUIConfiguration), sdm::DescriptionFiles::kNoJSONFile);
    EXPECT_EQ(data.m_vecUIConfLocations, before);
    EXPECT_TRUE(exists(ToPath(before[0])));
}

TEST_F(Connect, FailuresEndTheAttemptWithTheirCode)
{
    struct Case {
        const char* address;
        const char* function;
        int fault;
        long result;
        const char* step;
    };
    const Case cases[] = {
        {"nowhere", nullptr, 0, -9, "=6 "},
        {"sample", "VYXM_getPPDEx", -2, SDM_ERR_PPD_DOWNLOAD, "=ERR_PDL_GET_PPD_FAILED 1 "},
        {"sample", "PCAT_getChecksum", -9, -9, "=12 "},
        {"sample", "PCAT_getAllTrayInfo", -102, -102, "exception="},
    };
    for (const Case& row : cases) {
        SCOPED_TRACE(row.step);
        server.ClearFaults();
        if (row.function) server.Fail(row.function, row.fault);
        testing::internal::CaptureStderr();
        Ticket ticket;
        const TestSession session(SettingsFor(row.address), &ticket);
        EXPECT_TRUE(ticket.HasEnded());
        EXPECT_THAT(testing::internal::GetCapturedStderr(), HasSubstr(row.step));
        EXPECT_EQ(std::make_tuple(ticket.nProgress, ticket.lResult, ticket.calls.load()),
                  std::make_tuple(-1, row.result, 1));
        SDMText text;
        EXPECT_EQ(session.table.GetServerData(session.handle, text.Out()), SDM_ERR_CONNECT_FAILED);
        EXPECT_EQ(session.table.GetCalibration(session.handle, L"", text.Out(), text.Out()),
                  SDM_ERR_NO_SERVER_HANDLE);
    }
    server.ClearFaults();
    EXPECT_EQ(TestSession().result, SDM_OK);
    EXPECT_FALSE(sdm::Processor().IsConnected(L"sample"))
        << "no failed session kept its share of the connection";
    EXPECT_EQ(host.toolkitStarts, 0);
}

TEST_F(Connect, AnErrorOfOptionalDataIsNoFailure)
{
    server.Fail("RESMAN_*", -4);
    server.Fail("PCAT_*", -4);
    const TestSession session;
    EXPECT_EQ(session.result, SDM_OK);
    EXPECT_TRUE(session.Data().m_mapPCData->empty());
}

TEST_F(Connect, AnUnknownEncodingStillGivesASessionToEnd)
{
    SDMSettings settings = SettingsFor("sample");
    SetField(settings.szEncoding, "Klingon");
    const TestSession session(settings);
    EXPECT_EQ(session.result, SDM_ERR_ENCODING);
    EXPECT_EQ(SDMTerminate(session.handle), SDM_OK);
}

TEST_F(Connect, ASecondSessionNeedsItsOwnGoodLogin)
{
    server.AddUser("Ann", "a<\"b&");
    const auto login = [](const char* password) {
        SDMSettings settings = SettingsFor("sample");
        SetField(settings.szUser, "Ann");
        SetField(settings.szPassword, password);
        return settings;
    };
    const TestSession ann(login("a<\"b&"));
    ASSERT_EQ(ann.result, SDM_OK);
    EXPECT_NE(TestSession(login("guess")).result, SDM_OK);

    SDMText user, password, document;
    const TestSession anonymous;
    ASSERT_EQ(anonymous.table.GetLumetraUserNamePwd(anonymous.handle, user.Out(), password.Out()), SDM_OK);
    EXPECT_STREQ(password.get(), L"");

    ASSERT_EQ(SDMGetServerConnectionXML(ann.handle, document.Out()), SDM_OK);
    EXPECT_THAT(
        String(document.get()).utf8_string(),
        HasSubstr(R"(ServerIPAddress="sample" DeviceName="press" UserID="Ann" Pswd="a&lt;&quot;b&amp;" )"));
}

TEST_F(Connect, CallsWaitForTheAttempt)
{
    server.Delay("VYXM_getPPDEx", 300, 1);
    Ticket ticket;
    const TestSession session(SettingsFor("sample"), &ticket);
    EXPECT_EQ(SDMWaitForConnection(session.handle, 0ms), SDM_ERR_CONNECTING);
    EXPECT_EQ(session.table.GetPPDDefaults(session.handle, 0, MakeSDMList({}).get()), SDM_ERR_CONNECTING);
    const auto live = sdm::SessionList::Find(session.handle);
    long code = SDM_OK;
    EXPECT_TRUE(live->IsStillConnecting(code) && !live->IsConnectFinished(code));
    EXPECT_EQ(code, SDM_ERR_CONNECTING);

    SDMText memory;
    ASSERT_EQ(session.table.GetServerInfo(session.handle, SDM_INFO_MEMORY, memory.Out()), 1);
    EXPECT_STREQ(memory.get(), L"32768");
    ASSERT_TRUE(ticket.HasEnded());
    EXPECT_EQ(std::make_tuple(ticket.nProgress, ticket.lResult, ticket.calls.load()),
              std::make_tuple(100, 0L, 1));
    EXPECT_TRUE(live->IsConnectFinished(code) && !live->IsStillConnecting(code));
}

TEST_F(Connect, ACallThatWaitedInVainSaysSo)
{
    server.Write("faults.json", R"([{"function": "VYXM_getPPDEx", "ms": 300, "result": -2}])");
    Ticket ticket;
    const TestSession session(SettingsFor("sample"), &ticket);
    EXPECT_EQ(session.table.PrintJob(session.handle, L"101", false), SDM_ERR_WAIT_FAILED);
}

TEST_F(Connect, ASessionCanBeEndedWhileItConnectsAndTheLibraryStartedAgain)
{
    server.Delay("PCAT_*", 300);
    for (const auto delay : {0ms, 5ms, 150ms}) {
        Ticket ticket;
        const TestSession session(SettingsFor("sample"), &ticket);
        std::this_thread::sleep_for(delay);
        const auto start = std::chrono::steady_clock::now();
        SDMTerminate(session.handle);
        EXPECT_LT(std::chrono::steady_clock::now() - start, 6s) << "the whole catalog would take 15 s";
        EXPECT_EQ(ticket.calls, 0);
        SDMDllEnd();
    }
    server.ClearFaults();
    EXPECT_EQ(TestSession().Data().m_mapPCData->size(), 8u);
}

TEST_F(Connect, TheTicketsCallbackMayEndTheSession)
{
    struct Ending {
        void* handle = nullptr;
        std::atomic<long> result{-1};
    } ending;
    const auto end = [](SDMNBTicket* ticket) {
        Ending& own = *static_cast<Ending*>(ticket->pUserData);
        const long result = SDMTerminate(own.handle);
        delete ticket;
        own.result = result;
    };
    SDMSettings settings = SettingsFor("sample");
    SDMInitialize(&settings, nullptr, new SDMNBTicket{false, 0, 0, end, &ending}, &ending.handle);
    EXPECT_TRUE(Eventually([&] { return ending.result == SDM_OK; }));
}

TEST_F(Connect, EndingTheLibraryEarlySparesLiveSessions)
{
    const TestSession session;
    for (const auto end : {SDMDllEnd, SDMDllEndEx}) {
        EXPECT_EQ(end(), SDM_OK);
        EXPECT_TRUE(session.table.IsServerFeatureSupported(session.handle, L"JOB_PRESET"));
    }
}

TEST_F(Connect, AnOfflineSessionIsReadyAtOnce)
{
    SDMSettings settings = SettingsFor("");
    SetField(settings.szPPDPath, "/own/Drücker.ppd");
    Ticket ticket;
    const TestSession session(settings, &ticket);
    EXPECT_EQ(std::make_tuple(session.result, ticket.nProgress, ticket.calls.load()),
              std::make_tuple(0L, 100, 1));
    EXPECT_EQ(session.Data().m_vecPPDLocations, Strings{L"/own/Drücker.ppd"});
    EXPECT_EQ(session.Data().m_vecDevices.size(), 1u);

    SDMText text;
    SDMList list;
    EXPECT_FALSE(session.table.GetServerFeatureValue(session.handle, L"MAXCOPIES", text.Out()));
    ASSERT_TRUE(session.table.GetServerFeatureValue(session.handle, L"DBPROVERSION", text.Out()));
    EXPECT_STREQ(text.get(), L"100");
    EXPECT_EQ(SDMGetServerIp(session.handle, text.Out()), SDM_ERR_NO_DATA);
    EXPECT_NE(SDMGetJobProperties(session.handle, "101", list.Out()), SDM_OK);
    EXPECT_EQ(session.table.UpdateOpenUIData(session.handle), SDM_OK);
}

TEST(ConvertResult, OnlyTheProcessorsCodesChange)
{
    const std::pair<long, long> cases[] = {{0, 0},         {-3004, 7100}, {-3069, 7165}, {-4000, 8096},
                                           {-3036, -3036}, {6107, 6107},  {-9, -9}};
    for (const auto& [result, converted] : cases)
        EXPECT_EQ(sdm::ConvertResult(result), converted);
}
