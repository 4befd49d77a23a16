#include "LinkFixture.h"
#include "jp/serverdatamanager/framework/link/Connector.h"

#include <future>
#include <sstream>

namespace
{
using Clock = std::chrono::steady_clock;
using namespace std::chrono_literals;

constexpr std::uint64_t kEverything = 0xffff;

/// All that a connect reads, as one text.
std::string Describe(const CDataSourceUserInfo& record)
{
    std::ostringstream text;
    text << record.m_serverInfo.m_sName << PrintToString(record.m_mapFeatures)
         << PrintToString(record.m_vecKeyMaps) << record.m_vecOutputCounters.size() << record.GetState();
    for (const stDevInfo& device : record.m_vecDevices)
        text << device.m_sName << device.m_sName2 << device.m_sStatusMessage << device.m_sErrorMessage
             << device.m_sSupportPhone;
    for (const stOptionsInfo& option : record.m_vecOptions)
        text << option.m_sName << option.m_sValue;
    return text.str();
}

class Connecting : public LinkTest
{
protected:
    int Timeout()
    {
        int seconds = 0;
        INIT_getTimeout(link->GetLumetraServerHandle(id).get(), &seconds, nullptr);
        return seconds;
    }

    static bool IsOpen(LumetraServerHandle* handle) { return INIT_handleIsValid(handle, nullptr) == 0; }
};
}  // namespace

TEST_F(Connecting, BlockingAndQueuedReadTheSame)
{
    for (const auto& [wanted, accepted] : {std::pair(L"de", L"de"), {L"fr", L"en"}}) {
        int devices = 0;
        String first, locale = wanted;
        ASSERT_EQ(link->BlockConnectJP(*ConnectRequest(), devices, first, locale), 0);
        EXPECT_EQ(devices, 2);
        EXPECT_EQ(first, "press");
        EXPECT_EQ(locale, accepted);
        const CDataSourceUserInfo blocking = Record();
        ASSERT_THAT(blocking.m_vecDevices, SizeIs(2));
        EXPECT_EQ(blocking.m_vecDevices[1].m_sName, "office");
        EXPECT_EQ(blocking.m_vecDevices[0].m_sSupportPhone, "+1 555 0100");
        EXPECT_EQ(blocking.m_vecDevices[0].m_sErrorMessage, "TRAY_2_LOW");
        EXPECT_THAT(blocking.m_vecOptions, SizeIs(4));
        ASSERT_EQ(link->DisconnectDataSource(id), 0);
        data.RemoveDataSource(id);

        ASSERT_EQ(Run(*ConnectRequest(wanted)), 0);
        EXPECT_EQ(Describe(Record()), Describe(blocking));
        EXPECT_EQ(link->GetLocale(id), accepted);
        EXPECT_EQ(link->GetServerEncoding(id), "UTF8");
        ASSERT_EQ(link->DisconnectDataSource(id), 0);
    }
}

TEST_F(Connecting, InstallableOptionsComeOneByOneFromAnOlderServer)
{
    ASSERT_EQ(Connect(), 0);
    const std::vector<KeyMap> atOnce = Record().m_vecKeyMaps;
    EXPECT_THAT(atOnce, ElementsAre(SizeIs(19), AllOf(SizeIs(4), Contains(Pair("QZFinisherOpt", "FS100")))));

    server.Fail("ATTR_getMultipleDefaults", -100);
    ASSERT_EQ(Connect(), 0);
    EXPECT_EQ(Record().m_vecKeyMaps, atOnce);
    ASSERT_EQ(Run(*ConnectRequest()), 0);
    EXPECT_EQ(Record().m_vecKeyMaps, atOnce);
}

TEST_F(Connecting, ADeviceWithoutOptionsKeepsItsIndex)
{
    server.Fail("ATTR_getAttributeKeys", -2, 2);
    server.Fail("DEV_getMessages", -4, 1);
    ASSERT_EQ(Run(*ConnectRequest()), 0);
    EXPECT_THAT(Record().m_vecKeyMaps, ElementsAre(IsEmpty(), SizeIs(4)));
    EXPECT_EQ(Record().m_vecDevices.at(1).m_sStatusMessage, "DEVICE_SLEEPING");
}

TEST_F(Connecting, AFailureLeavesNothingAndTheNextConnectWorks)
{
    const struct {
        const char* function;
        int fault, skip;
        long result;
    } kCases[] = {
        {"INIT_connect*", -3, 0, -3},          {"ATTR_openSession", -4, 0, -4},
        {"DEV_getNumDevices", -4, 0, -4},      {"LOCL_openSession", -34, 0, -34},
        {"LOCL_openSession", -4, 1, -4},       {"DEV_getInfo", -2, 0, -2},
        {"ATTR_getAttributeKeys", -9, 1, -9},  {"DEV_getMessages", -102, 0, -102},
        {"SERVER_getInfo", -4, 0, -3024},      {"JOBM_openSession", -4, 0, -4},
        {"FEAT_getFeatureOptions", -4, 0, -4},
    };
    for (const auto& row : kCases)
        for (const bool queued : {false, true}) {
            SCOPED_TRACE(Message() << row.function << (queued ? " queued" : ""));
            server.Fail(row.function, row.fault, 0, row.skip);
            EXPECT_EQ(queued ? Run(*ConnectRequest()) : Connect(), row.result);
            EXPECT_EQ(link->GetServerTicket(id), nullptr);
            EXPECT_EQ(Record().GetState(), kDataSourceNotConnected);

            server.ClearFaults();
            ASSERT_EQ(Connect(), 0);
            EXPECT_THAT(Record().m_vecKeyMaps, SizeIs(2));
            link->DisconnectDataSource(id);
        }
}

TEST_F(Connecting, AnOlderServerTakesTheOlderConnect)
{
    server.UseEncoding("MacRoman", 1);
    server.Patch("server.json", R"({"installed_options": null})");
    server.Fail("INIT_connectToNonStandardServer", -4, 1);
    EXPECT_EQ(Connect(), -4);
    ASSERT_EQ(Connect(), 0);
    EXPECT_EQ(link->GetServerFontEncoding(id), wxFONTENCODING_MACROMAN);
    EXPECT_TRUE(link->IsUTF8VersionGreaterThanOrEqualTo(id, 1));
    EXPECT_FALSE(link->IsUTF8VersionGreaterThanOrEqualTo(id, 2));
}

TEST_F(Connecting, ThePasswordIsChecked)
{
    server.AddUser("Zoë", "sécret");
    user = L"Zoë";
    password = L"wrong";
    EXPECT_EQ(Connect(), -3);
    password = L"sécret";
    ASSERT_EQ(Connect(), 0);
    EXPECT_EQ(link->ValidateServerUserAuth(id, user, L""), -3);
    EXPECT_EQ(link->ValidateServerUserAuth(id, user, password), 0);
}

TEST_F(Connecting, AllFlagsReadEnginesColumnsDrivesAndTheLogo)
{
    MakeLink(kEverything);
    ASSERT_EQ(Run(*ConnectRequest()), 0);
    const CDataSourceUserInfo record = Record();
    EXPECT_THAT(record.m_vecRips, ElementsAre(Field(&stRipInfo::m_sName, "Raster processor 1")));
    EXPECT_EQ(record.m_vecDevices.at(0).m_mediaTypes.GetDefaultVal(), "Tabstock");
    EXPECT_EQ(record.m_vecDevices.at(1).m_columns.GetColumnsScopeSans(), (Strings{"status", "time", "size"}));
    EXPECT_THAT(record.m_vecDrives, Contains(AllOf(Field(&CVexonDriveInfo::m_strName, String("not-scsi0")),
                                                   Field(&CVexonDriveInfo::m_nType, 2))));
    EXPECT_EQ(ReadFile(Utf8(record.m_strLogoFile)),
              server.Read("files/not-scsi0/Dovrik/bitmaps/oemlogo2.bmp"));
    EXPECT_NE(link->GetServerTicket(id)->GetSecondHandle(), link->GetServerTicket(id)->GetHandle());

    server.SendDeviceEvent(52, "Paper jam", 1);
    EXPECT_TRUE(Eventually([&] { return Record().m_vecDevices.at(1).m_sErrorMessage == "Paper jam"; }));
    String title;
    EXPECT_TRUE(Eventually([&] { return data.GetJobs().GetJobAttribute(id, L"101", L"title", title) == 0; }));
}

TEST_F(Connecting, OutsideAWindowTheDataManagerHearsOfALoss)
{
    SampleServer other("sample-server");
    id = L"sample-server";
    MakeLink(kEverything);
    ASSERT_EQ(Connect(), 0);
    other.LoseConnections();
    EXPECT_TRUE(Eventually([&] { return Record().GetState() == kDataSourceDisconnected; }));
    EXPECT_EQ(link->GetLastError(id), -9);
}

TEST_F(Connecting, ACancelEndsAWaitingConnectAtOnce)
{
    server.Delay("SERVER_getInfo", -1);
    const auto request = ConnectRequest();
    data.VerifyDataSourceNotInDB(id);
    auto result = std::async(std::launch::async, [&] { return Run(*request); });
    ASSERT_EQ(result.wait_for(200ms), std::future_status::timeout);
    request->m_nState = kRequestCancelling;
    ASSERT_EQ(result.wait_for(5s), std::future_status::ready);
    EXPECT_EQ(result.get(), -3018);
    EXPECT_EQ(link->GetServerTicket(id), nullptr);
    EXPECT_EQ(Record().GetState(), kDataSourceNotConnected);
}

TEST_F(Connecting, ACancelUndoesAConnectThatHasJustSucceeded)
{
    const auto request = ConnectRequest();
    request->Process();
    ASSERT_TRUE(Eventually([&] { return link->GetServerTicket(id) != nullptr; }));
    request->m_nState = kRequestCancelling;
    EXPECT_EQ(Run(*request), -3018);
    EXPECT_EQ(link->GetServerTicket(id), nullptr);
    EXPECT_EQ(Record().GetState(), kDataSourceDisconnected);
}

TEST_F(Connecting, TheLightConnectWaitsNoLongerThanItIsTold)
{
    ASSERT_EQ(Connect(L"de"), 0);
    link->DisconnectDataSource(id);

    server.Fail("INIT_serverIsReady", -1);
    auto start = Clock::now();
    ASSERT_EQ(link->BlockConnectJPLight(*ConnectRequest(L""), 1), 0);
    EXPECT_THAT(Clock::now() - start, AllOf(Ge(1s), Lt(5s)));
    EXPECT_EQ(link->GetLocale(id), "de");
    EXPECT_TRUE(link->IsUTF8VersionGreaterThanOrEqualTo(id, 7));
    EXPECT_EQ(data.GetFeature(id, L"JOB_PRESET"), String(L"YES"));
    String title;
    EXPECT_EQ(link->BlockGetJobAttribute(id, L"101", L"title", title), 0);

    server.ClearFaults();
    server.Fail("INIT_serverIsReady", -9);
    start = Clock::now();
    EXPECT_EQ(link->BlockConnectJPLight(*ConnectRequest(), 60), -9);
    EXPECT_LT(Clock::now() - start, 5s);
    EXPECT_EQ(Record().GetState(), kDataSourceConnected) << "the earlier connection still stands";
}

TEST_F(Connecting, TheLastUserAndTheLastBorrowerEndTheConnection)
{
    ASSERT_EQ(Connect(), 0);
    link->AddConnectionCount(id);
    auto lent = link->GetLumetraServerHandle(id);
    const auto converter = link->GetServerMBConv(id);
    LumetraServerHandle* handle = lent.get();

    EXPECT_EQ(link->DisconnectDataSource(id), 0);
    EXPECT_TRUE(link->IsConnected(id));
    EXPECT_EQ(link->DisconnectDataSource(id), 0);
    EXPECT_FALSE(link->IsConnected(id));
    EXPECT_EQ(Record().GetState(), kDataSourceDisconnected);
    EXPECT_EQ(link->DisconnectDataSource(id), -3003);

    EXPECT_TRUE(IsOpen(handle));
    lent.reset();
    EXPECT_FALSE(IsOpen(handle));
    EXPECT_EQ(wxString("é", *converter), L"é");
}

TEST_F(Connecting, ALostConnectionIsReplacedAndKeepsItsUsers)
{
    MakeLink(kWindowFlags, 1);
    ASSERT_EQ(Connect(), 0);
    server.Delay("DEV_getNumDevices", -1, 1);
    int count = 0;
    EXPECT_EQ(link->BlockGetDeviceCount(id, count), -102);
    EXPECT_EQ(link->BlockGetDeviceCount(id, count), -9);
    EXPECT_EQ(link->GetLastError(id), -102);

    ASSERT_EQ(Connect(), 0);
    EXPECT_EQ(link->GetLastError(id), 0);
    link->DisconnectDataSource(id);
    EXPECT_TRUE(link->IsConnected(id));

    LumetraServerHandle* handle = link->GetLumetraServerHandle(id).get();
    server.ClearFaults();
    server.Fail("DEV_getNumDevices", -9);
    EXPECT_EQ(link->BlockGetDeviceCount(id, count), -9);
    link->DisconnectDataSource(id);
    EXPECT_FALSE(IsOpen(handle)) << "or the frameworks keep the password";
}

TEST_F(Connecting, TheLongestTimeoutWins)
{
    ASSERT_EQ(Connect(), 0);
    const auto connection = link->GetServerTicket(id);
    std::optional<TimeoutGuard> previews(std::in_place, *connection, 90),
        saving(std::in_place, *connection, 180);
    EXPECT_EQ(Timeout(), 180);
    previews.reset();
    EXPECT_EQ(Timeout(), 180);
    saving.emplace(*connection, 6);
    EXPECT_EQ(Timeout(), 20);
    saving.reset();
    EXPECT_EQ(Timeout(), 20);
}

TEST(ConnectSteps, AreNamedByTheirNumbers)
{
    const std::pair<long, const char*> kCases[] = {
        {-1, " - kStepError"},
        {0, " - kStepConnect"},
        {37, " - kStepGetDeviceMsgFinalize"},
        {38, " - kStepSetDeviceDataFinalize"},
        {39, " - kStepGetServerData"},
        {62, " - kStepOpenSessionSCANFinalize"},
        {63, " - kStepConnectTransactionFinalize"},
        {64, " - step not described"},
    };
    for (const auto& [step, name] : kCases)
        EXPECT_EQ(GetStepTxt(step), name);
}
