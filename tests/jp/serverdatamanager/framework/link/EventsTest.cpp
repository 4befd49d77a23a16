#include "LinkFixture.h"

namespace
{
using Events = ConnectedTest;
}

TEST_F(Events, ALossIsToldByTheCallAndOnceToEachWatcher)
{
    std::atomic<int> first = 0, second = 0, gone = 0;
    EventToken tokens[3];
    ASSERT_EQ(link->BlockRegisterForServerDisconnectEvents(
                  id, [&] { ++first; }, tokens[0]),
              0);
    ASSERT_EQ(link->BlockRegisterForServerDisconnectEvents(
                  id, [&] { ++gone; }, tokens[1]),
              0);
    ASSERT_EQ(link->BlockRegisterForServerDisconnectEvents(
                  id, [&] { ++second; }, tokens[2]),
              0);
    tokens[1].reset();

    TrayMap trays;
    ASSERT_EQ(link->BlockGetAllPCTrayInfo(id, trays), 0);
    EXPECT_EQ(trays[2].m_nTrayLevel, 5);
    server.Fail("PCAT_getAllTrayInfo", -9, 1);
    EXPECT_EQ(link->BlockGetAllPCTrayInfo(id, trays), -9);
    EXPECT_TRUE(Eventually([&] { return first && second; }));

    ASSERT_EQ(Connect(), 0);
    EXPECT_EQ(link->BlockGetAllPCTrayInfo(id, trays), 0);

    // An event of the new connection comes after every callback for the old one.
    std::atomic<bool> heard = false;
    ASSERT_EQ(link->BlockRegisterForUtilityEvents(
                  id, [&](const auto&) { heard = true; }, tokens[1]),
              0);
    server.SendEvent(R"({"kind": "utility", "name": "later"})");
    ASSERT_TRUE(Eventually([&] { return heard.load(); }));
    EXPECT_EQ(std::tuple(first.load(), second.load(), gone.load()), std::tuple(1, 1, 0));
}

TEST_F(Events, ReachOnlyThoseWhoStillHoldTheirToken)
{
    std::atomic<int> staying = 0, leaving = 0, once = 0, serverType = 0;
    EventToken left, ownEnd, kept, serverToken;
    ASSERT_EQ(link->BlockRegisterForDeviceEvents(
                  id, [&](const auto&) { ++leaving; }, left),
              0);
    const auto endItself = [&](const auto&) {
        ownEnd.reset();
        ++once;
    };
    ASSERT_EQ(link->BlockRegisterForDeviceEvents(id, endItself, ownEnd), 0);
    ASSERT_EQ(link->BlockRegisterForDeviceEvents(
                  id, [&](const auto&) { ++staying; }, kept),
              0);
    ASSERT_EQ(link->BlockRegisterForServerEvents(
                  id, [&](const auto& event) { serverType = event.type; }, serverToken),
              0);
    left.reset();

    server.SendDeviceEvent(76, "DEVICE_READY");
    server.SendDeviceEvent(77, "TRAY_2_LOW");
    server.SendEvent(R"({"kind": "server", "type": 7})");
    ASSERT_TRUE(Eventually([&] { return staying == 2 && serverType == 7 && once; }));
    EXPECT_EQ(leaving, 0);
    EXPECT_EQ(once, 1);
}

TEST_F(Events, OneCallEndsAllRegistrations)
{
    std::atomic<int> heard = 0;
    EventToken tokens[3];
    const auto hear = [&](const auto&) { ++heard; };
    ASSERT_EQ(link->BlockRegisterForDeviceEvents(id, hear, tokens[0]), 0);
    ASSERT_EQ(link->BlockRegisterForDeviceEvents(id, hear, tokens[1]), 0);
    tokens[1].reset();
    link->ReleaseCallbackTickets();
    ASSERT_EQ(link->BlockRegisterForDeviceEvents(id, hear, tokens[2]), 0);
    server.SendDeviceEvent(76, "DEVICE_READY");
    ASSERT_TRUE(Eventually([&] { return heard > 0; }));
    for (EventToken& token : tokens)
        token.reset();
    EXPECT_EQ(heard, 1);
}

TEST_F(Events, ARefusedSubscriptionIsTold)
{
    server.Fail("DEV_getEvents*", -4);
    EventToken token;
    EXPECT_EQ(link->BlockRegisterForDeviceEvents(
                  id, [](const auto&) {}, token),
              -4);
    EXPECT_EQ(token, nullptr);

    link->DisconnectDataSource(id);
    server.Fail("ATTR_getEventsEx", -4);
    for (const auto flag : {kFlagDeviceEvents, kFlagAttributeEvents}) {
        MakeLink(kWindowFlags | flag);
        EXPECT_EQ(Connect(), -4);
        EXPECT_EQ(Record().GetState(), kDataSourceNotConnected);
    }
}

TEST_F(Events, OfMastersLeaveOtherJobsOut)
{
    std::mutex mutex;
    std::vector<std::string> jobs;
    const auto note = [&](const LumetraJobEvent& event) {
        const std::lock_guard lock(mutex);
        jobs.push_back(event.jobId);
    };
    EventToken token;
    ASSERT_EQ(link->BlockStartTesselEvent(id, note, token), 0);
    link->BlockSetJobAttributes(id, L"101", {{L"Notes1", L"changed"}});
    link->BlockSetJobAttributes(id, L"104", {{L"status", L"tessel master"}});
    EXPECT_TRUE(Eventually([&] {
        const std::lock_guard lock(mutex);
        return jobs == std::vector<std::string>{"104"};
    }));
}
