// Connecting, handles and sessions, tickets, time-outs and lost connections, faults.
#include "TestServer.h"

#include <atomic>
#include <chrono>
#include <crypt.h>
#include <cstdlib>
#include <gtest/gtest.h>
#include <thread>

namespace
{

using std::chrono::milliseconds;
using std::chrono::seconds;
using std::chrono::steady_clock;

class ConnectionTest : public testing::Test
{
protected:
    LumetraResult connect(const char* user, const char* password)
    {
        LumetraServerHandle* handle = nullptr;
        const auto result =
            INIT_connectUTF8("press", user, password, "", "", "", 0, 0, 9, 0, 0, &handle, nullptr);
        EXPECT_EQ(result == 0, handle != nullptr);
        INIT_disconnect(handle, nullptr);
        return result;
    }

    TestServer server;
};

TEST_F(ConnectionTest, OnlyAddressesOfServersConnect)
{
    // The sample ships with the program, and needs no setting.
    unsetenv("VROK_SERVERS");
    const std::string tooLong(64, 'a');
    for (const auto& [address, expected] : std::initializer_list<std::pair<const char*, LumetraResult>>{
             {"sample", 0},
             {"127.0.0.1", 0},
             {"nowhere", LUMETRA_NO_CONNECTION},
             {"../sample", LUMETRA_NO_CONNECTION},
             {"..", LUMETRA_NO_CONNECTION},
             {"", LUMETRA_NO_CONNECTION},
             {tooLong.c_str(), LUMETRA_NO_CONNECTION},
             {nullptr, LUMETRA_BAD_ARGUMENT}}) {
        LumetraServerHandle* handle = nullptr;
        EXPECT_EQ(expected, VYXM_connectUTF8(address, "", "", "", 9, 0, &handle, nullptr))
            << (address ? address : "");
        INIT_disconnect(handle, nullptr);
    }
}

TEST_F(ConnectionTest, PasswordsAreCheckedAgainstHashes)
{
    crypt_data data = {};
    const std::string hash = crypt_r("geheim", "$6$salt", &data);
    write(server.source("users.json"),
          R"({"anna": {"password": ")" + hash + R"("}, "broken": {"password": "x"}})");
    EXPECT_EQ(0, connect("anna", "geheim"));
    EXPECT_EQ(LUMETRA_DENIED, connect("anna", "geheim "));
    EXPECT_EQ(LUMETRA_DENIED, connect("anna", ""));
    EXPECT_EQ(LUMETRA_DENIED, connect("berta", "geheim"));
    EXPECT_EQ(LUMETRA_DENIED, connect("broken", "x"));

    LumetraServerHandle record = {};
    EXPECT_EQ(LUMETRA_DENIED,
              INIT_connectToNonStandardServer("press", "anna", "", "", 0, 0, 9, &record, nullptr));
    EXPECT_EQ(nullptr, record.serverName);
    EXPECT_EQ(0, INIT_connectToNonStandardServer("press", "anna", "geheim", "", 0, 0, 9, &record, nullptr));
    EXPECT_STREQ("press", record.serverName);
    EXPECT_STREQ("anna", record.userName);
    EXPECT_STREQ("geheim", record.password);
    EXPECT_EQ(0, AUTH_verifyPasswordUTF8(&record, "anna", "geheim", nullptr));
    EXPECT_EQ(LUMETRA_DENIED, AUTH_verifyPasswordUTF8(&record, "anna", "no", nullptr));
    EXPECT_EQ(0, INIT_disconnectFromServer(&record, nullptr));
    EXPECT_EQ(nullptr, record.password);
}

TEST_F(ConnectionTest, StaleHandlesAndSessionsAreRecognized)
{
    LumetraServerHandle* handle = nullptr;
    VYXM_connectUTF8("press", "", "", "", 9, 0, &handle, nullptr);
    LumetraSessionHandle session = {}, empty = {};
    JOBM_openSession(handle, &session, nullptr);
    const LumetraSessionHandle copy = session;

    int count = 7;
    EXPECT_EQ(LUMETRA_BAD_ARGUMENT, JOBM_getNumJobs(&empty, &count, nullptr));
    EXPECT_EQ(LUMETRA_BAD_ARGUMENT, JOBM_getNumJobs(nullptr, &count, nullptr));
    EXPECT_EQ(LUMETRA_BAD_ARGUMENT, LP_getNumLogicalPrinters(&session, &count, nullptr))
        << "of another family";
    EXPECT_EQ(7, count);
    EXPECT_EQ(0, JOBM_getNumJobs(&session, &count, nullptr));
    EXPECT_EQ(0, JOBM_closeSession(&session, nullptr));
    EXPECT_EQ(nullptr, session.connection);
    EXPECT_EQ(LUMETRA_BAD_ARGUMENT, JOBM_closeSession(&session, nullptr));
    session = copy;
    EXPECT_EQ(LUMETRA_BAD_ARGUMENT, JOBM_getNumJobs(&session, &count, nullptr)) << "closed";

    EXPECT_EQ(0, INIT_disconnect(handle, nullptr));
    session = copy;
    EXPECT_EQ(LUMETRA_BAD_HANDLE, JOBM_getNumJobs(&session, &count, nullptr));
    EXPECT_EQ(LUMETRA_BAD_HANDLE, INIT_disconnect(handle, nullptr));
    EXPECT_EQ(LUMETRA_BAD_HANDLE, INIT_handleIsValid(handle, nullptr));
    EXPECT_EQ(LUMETRA_BAD_ARGUMENT, SCAN_closeSession(&empty, nullptr));
    char* value = nullptr;
    EXPECT_EQ(COLR_INVALID_HANDLE, COLR_getProperty(&session, "LIFETIME", &value, nullptr));
    EXPECT_EQ(COLR_INVALID_HANDLE, COLR_getProperty(&empty, "LIFETIME", &value, nullptr));
}

TEST_F(ConnectionTest, AFailureClearsPointersAndCountsAndKeepsNumbers)
{
    Connected handle;
    Opened session(handle, ATTR_openSession, ATTR_closeSession);
    char marker;
    char* text = &marker;
    char** list = &text;
    int count = 5, id = -1;
    EXPECT_EQ(LUMETRA_NOT_FOUND,
              ATTR_getAttributeValues(session, 0, "nothing", &list, nullptr, &count, nullptr));
    EXPECT_EQ(nullptr, list);
    EXPECT_EQ(0, count);
    EXPECT_EQ(LUMETRA_BAD_ARGUMENT, ATTR_getDefault(session, 0, nullptr, &text, nullptr));
    EXPECT_EQ(nullptr, text);
    EXPECT_EQ(LUMETRA_NOT_FOUND, VYXM_getPQMId(handle, "nothing", &id, nullptr));
    EXPECT_EQ(-1, id);
}

TEST_F(ConnectionTest, ReleaseFunctionsAcceptNull)
{
    char** list = nullptr;
    lumetra_free(nullptr);
    freeStringList(nullptr, 3);
    freeLumetraAttributes(nullptr);
    DISCOV_freeVexonList(&list, 1, nullptr);
    DISCOV_freeVexonList(nullptr, 1, nullptr);
    SERVER_freeInfo(nullptr, nullptr, nullptr);
    SERVER_freeRipInfo(nullptr, nullptr, nullptr);
    DEV_freeInfo(nullptr, nullptr, nullptr);
    ATTR_freeKey(nullptr, nullptr, nullptr);
    FONT_freeFontList(nullptr, nullptr, nullptr);
    FT_freeDirList(nullptr, nullptr, nullptr);
    PCAT_freeTrayInfo(nullptr, 1);
    PCAT_freeFamilyAttributes(nullptr, 1);
    PCAT_freeRows(nullptr, 1);
    GLOBOBJ_FreeList(nullptr, nullptr, nullptr);
    GLOBOBJ_FreeJobsEx2(nullptr, nullptr, nullptr);
    GLOBOBJ_FreePath(nullptr, nullptr, nullptr);
    EXPECT_STREQ("unknown result", trpc_enum_LumetraResult_get_description(1));
    EXPECT_STRNE("unknown result", trpc_enum_LumetraResult_get_description(LUMETRA_EXISTS));
}

TEST_F(ConnectionTest, DiscoveryFindsServersByAddress)
{
    write(server.source("../addresses.json"), R"({"127.0.0.1": {"folder": "press"}})");
    char** list = nullptr;
    int count = 0;
    EXPECT_EQ(0, DISCOV_getVexonListEx(1, &list, &count, "127.0.0.1", nullptr, nullptr));
    EXPECT_EQ(1, count);
    EXPECT_EQ(0, DISCOV_freeVexonList(&list, count, nullptr));
    EXPECT_EQ(nullptr, list);
    EXPECT_EQ(0, DISCOV_getVexonListEx(1, &list, &count, "192.0.2.1", nullptr, nullptr));
    EXPECT_EQ(0, count);
    for (const auto& [host, expected] : std::initializer_list<std::pair<const char*, int>>{
             {"LocalHost", 1}, {"127.1.2.3", 1}, {"::1", 1}, {"press", 0}}) {
        int local = -1;
        EXPECT_EQ(0, DISCOV_isHostLocal(host, &local, nullptr));
        EXPECT_EQ(expected, local) << host;
    }
}

// ---- Faults ----

TEST_F(ConnectionTest, FaultsCountTheirCalls)
{
    write(server.source("faults.json"),
          R"([{"function": "SERVER_getNum*", "skip": 1, "times": 1, "result": -9000}])");
    Connected handle;
    int count = 0;
    EXPECT_EQ(0, SERVER_getNumRips(handle, &count, nullptr));
    EXPECT_EQ(-9000, SERVER_getNumRips(handle, &count, nullptr));
    EXPECT_EQ(0, SERVER_getNumRips(handle, &count, nullptr));
    write(server.copy("faults.json"), R"([{"function": "SERVER_getNumRips", "times": 1, "result": -9001}])");
    EXPECT_EQ(-9001, SERVER_getNumRips(handle, &count, nullptr));
    EXPECT_EQ(0, SERVER_getNumRips(handle, &count, nullptr));
}

TEST_F(ConnectionTest, AMistakeInTheFaultsIsReportedAndCausesNone)
{
    for (const char* list :
         {R"([{"function": "*", "result": -2},])", R"([{"function": "*", "result": "-2"}])"}) {
        write(server.source("faults.json"), list);
        testing::internal::CaptureStderr();
        {
            Connected handle;
            EXPECT_EQ(0, INIT_serverIsReady(handle, nullptr));
        }
        const std::string report = testing::internal::GetCapturedStderr();
        EXPECT_NE(std::string::npos, report.find("faults.json")) << report;
        EXPECT_EQ(1, std::count(report.begin(), report.end(), '\n')) << report;
    }
}

TEST(EnvironmentFaults, HoldForEveryServer)
{
    // The setting is read once in a process, so this needs one of its own.
    const auto connectWithFault = [] {
        setenv("VROK_FAULTS", R"([{"function": "VYXM_connect", "result": -3}])", 1);
        const TestServer server;
        LumetraServerHandle record = {};
        return VYXM_connect("press", 9, 0, &record, nullptr);
    };
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    EXPECT_EXIT(std::exit(connectWithFault() == LUMETRA_DENIED ? 0 : 1), testing::ExitedWithCode(0), "");
}

TEST_F(ConnectionTest, ASlowCallReportsItsProgress)
{
    Connected handle;
    write(server.copy("faults.json"), R"([{"function": "SERVER_getNumRips", "ms": 400}])");
    int count = 0;
    LumetraNBTicket ticket = {};
    const auto start = steady_clock::now();
    EXPECT_EQ(0, SERVER_getNumRips(handle, &count, &ticket));
    const auto started = steady_clock::now();
    float percent = 0;
    LumetraResult result = 0;
    for (;;) {
        const float passed =
            100 * std::chrono::duration<float>(steady_clock::now() - started) / milliseconds(400);
        if (NB_checkTicket(&ticket, &percent, nullptr, &result) != 0 || result != LUMETRA_RUNNING) break;
        EXPECT_GT(percent, passed - 1);
        EXPECT_LT(percent, 100);
        EXPECT_EQ(0, count);
        std::this_thread::sleep_for(milliseconds(20));
    }
    EXPECT_GE(steady_clock::now() - start, milliseconds(400));
    EXPECT_EQ(0, result);
    EXPECT_EQ(1, count);
    NB_checkTicket(&ticket, &percent, nullptr, &result);
    EXPECT_EQ(100, percent) << "as often as it is asked";

    count = 0;
    SERVER_getNumRips(handle, &count, &ticket);
    const LumetraNBTicket copy = ticket;
    EXPECT_EQ(0, NB_cancel_block_destroy(&ticket));
    EXPECT_EQ(0u, ticket.operation);
    std::this_thread::sleep_for(milliseconds(450));
    ticket = copy;
    EXPECT_EQ(0, wait(ticket));
    EXPECT_EQ(0, count) << "a cancelled operation writes nothing";
}

TEST_F(ConnectionTest, ASilentServerLosesTheConnection)
{
    Connected handle;
    EXPECT_EQ(0, INIT_setTimeout(handle, 1, nullptr));
    write(server.copy("faults.json"), R"([{"function": "SERVER_getNumRips", "ms": -1}])");
    const auto start = steady_clock::now();
    int count = 0;
    EXPECT_EQ(LUMETRA_TIMEOUT, SERVER_getNumRips(handle, &count, nullptr));
    const auto passed = steady_clock::now() - start;
    EXPECT_GE(passed, seconds(1));
    EXPECT_LT(passed, seconds(20)) << "the usual time-out is thirty";
    EXPECT_EQ(LUMETRA_NO_CONNECTION, INIT_serverIsReady(handle, nullptr));
    EXPECT_EQ(0, INIT_handleIsValid(handle, nullptr));
}

TEST_F(ConnectionTest, TheRecordOfALostConnectionMayBeUsedAgain)
{
    LumetraServerHandle record = {};
    write(server.source("faults.json"), R"([{"function": "INIT_serverIsReady", "times": 1, "result": -9}])");
    ASSERT_EQ(0, VYXM_connect("press", 9, 0, &record, nullptr));
    EXPECT_EQ(LUMETRA_NO_CONNECTION, INIT_serverIsReady(&record, nullptr));
    for (char* text : {record.serverName, record.userName, record.password})
        lumetra_free(text);
    record = {};
    write(server.source("faults.json"), "[]");  // a new working copy: nobody else is connected
    ASSERT_EQ(0, VYXM_connect("press", 9, 0, &record, nullptr));
    EXPECT_EQ("[]", read(server.copy("faults.json")));
    EXPECT_EQ(0, INIT_serverIsReady(&record, nullptr));
    EXPECT_EQ(0, INIT_disconnect(&record, nullptr));
}

TEST_F(ConnectionTest, AWaitingCallFailsWhenItsConnectionEnds)
{
    for (const bool isClosed : {true, false}) {
        LumetraServerHandle* handle = nullptr;
        VYXM_connectUTF8("press", "", "", "", 9, 0, &handle, nullptr);
        write(server.copy("faults.json"), R"([{"function": "SERVER_getNumRips", "ms": 5000},
                                             {"function": "DEV_getNumDevices", "result": -9}])");
        LumetraNBTicket ticket = {};
        int count = 0;
        SERVER_getNumRips(handle, &count, &ticket);
        if (isClosed) {
            INIT_disconnect(handle, nullptr);
        } else {
            DEV_getNumDevices(handle, &count, nullptr);
        }
        EXPECT_EQ(LUMETRA_NO_CONNECTION, wait(ticket));
        EXPECT_EQ(0, count);
        NB_cancel_block_destroy(&ticket);
        EXPECT_EQ(isClosed ? LUMETRA_BAD_HANDLE : 0, INIT_disconnect(handle, nullptr));
    }
}

TEST_F(ConnectionTest, TicketsOfNoCallAreFinished)
{
    LumetraNBTicket ticket = {};
    EXPECT_EQ(0, wait(ticket));
    EXPECT_EQ(0, NB_cancel_block_destroy(nullptr));
    float percent;
    EXPECT_EQ(LUMETRA_BAD_ARGUMENT, NB_checkTicket(&ticket, &percent, nullptr, nullptr));
    EXPECT_EQ(LUMETRA_BAD_ARGUMENT, NB_registerCallback(&ticket, nullptr, [](char*) {}));
}

// ---- Threads ----

TEST_F(ConnectionTest, ManyThreadsShareAServer)
{
    Connected handle;
    Opened session(handle, JOBM_openSession, JOBM_closeSession);
    std::atomic<int> failures{0}, events{0};
    const auto expect = [&](LumetraResult result) { failures += result != 0; };
    std::vector<std::thread> threads;
    for (int thread = 0; thread < 8; ++thread)
        threads.emplace_back([&, thread] {
            const std::string key = "key" + std::to_string(thread);
            for (int i = 0; i < 20; ++i) {
                const std::string value = std::to_string(i);
                char* read = nullptr;
                LumetraNBTicket ticket = {}, subscription = {};
                const auto count = [](LumetraJobEvent*, void* events) {
                    ++*static_cast<std::atomic<int>*>(events);
                };
                expect(JOBM_getFilteredEvents(session, 1, 1, nullptr, count, &events, &subscription));
                expect(JOBM_setJobAttributes(session, "7", Set{{key, value.c_str()}}, &ticket));
                expect(wait(ticket));
                expect(JOBM_getJobAttribute(session, "7", key.c_str(), &read, nullptr));
                failures += take(read) != value;
                Connected own;
                Opened files(own, FT_openSession, FT_closeSession);
                expect(FT_getFile(files, "readme", server.local(key).c_str(), nullptr));
                // The jobs that exist come in any case.
                while (events == 0)
                    std::this_thread::yield();
                expect(NB_cancel_block_destroy(&subscription));
            }
        });
    for (auto& thread : threads)
        thread.join();
    EXPECT_EQ(0, failures);
}

}  // namespace
