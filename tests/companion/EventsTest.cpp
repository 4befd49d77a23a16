// What subscribers receive, and that nothing comes after the end of a subscription.
#include "TestServer.h"

#include <chrono>
#include <condition_variable>
#include <functional>
#include <gtest/gtest.h>
#include <mutex>
#include <thread>

namespace
{

using namespace std::chrono_literals;

/// Collects what the callbacks report, one line per event.
class Received
{
public:
    // Callbacks may run on another thread than the test, so the lock guards m_lines, and each
    // added line wakes a waiting becomes() to compare again.
    void add(const std::string& line)
    {
        std::lock_guard lock(m_mutex);
        m_lines += line + "\n";
        m_changed.notify_all();
    }
    /// Whether this is all that arrived, at once or soon.
    bool becomes(const std::string& lines)
    {
        // The whole text is compared, not just its end, so a surplus or misplaced line lets the 5
        // s run out and the check fail. It returns at the first match and says nothing about lines
        // that come later.
        std::unique_lock lock(m_mutex);
        return m_changed.wait_for(lock, 5s, [&] { return m_lines == lines; });
    }
    std::string all()
    {
        std::lock_guard lock(m_mutex);
        return m_lines;
    }

private:
    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::string m_lines;
};

void onServer(LumetraServerEvent* event, void* user)
{
    // A part that the event lacks shows as "-", so an event of type 2 with only a rip reads
    // "server 2 - Rip".
    static_cast<Received*>(user)->add("server " + std::to_string(event->type) + " " +
                                      (event->server ? event->server->name : "-") + " " +
                                      (event->rip ? event->rip->name : "-"));
}
void onDevice(LumetraDeviceEvent* event, void* user)
{
    static_cast<Received*>(user)->add("device " + std::to_string(event->type) + " " + event->text + " " +
                                      event->deviceName);
}
void onUtility(LumetraUtilityEvent* event, void* user)
{
    static_cast<Received*>(user)->add(std::string("utility ") + event->name);
}
void onJob(LumetraJobEvent* event, void* user)
{
    // The count runs straight into the first key: "2title=Größe" means two attributes, the first
    // being the title. A set that is not null must hold at least one, as keys[0] is read.
    const LumetraAttributes* set = event->attributes;
    static_cast<Received*>(user)->add(
        "job " + std::to_string(event->type) + " " + event->jobId + " " +
        (set ? std::to_string(set->count) + set->keys[0] + "=" + set->values[0] : "-") + " " +
        event->server->serverName);
}

class EventsTest : public testing::Test
{
protected:
    TestServer server;
    Received received;
};

TEST_F(EventsTest, ListedEventsReachTheirCallbacks)
{
    Connected handle("press-mac");
    LumetraNBTicket tickets[3] = {};
    SERVER_getEventsEx(handle, onServer, &received, &tickets[0]);
    // Starts at a value other than the expected 0, so that the check below shows that
    // NB_checkTicket wrote it.
    float percent = 1;
    LumetraResult result = 0;
    NB_checkTicket(&tickets[0], &percent, nullptr, &result);
    EXPECT_EQ(0, percent);
    EXPECT_EQ(LUMETRA_RUNNING, result);

    // The array is left open here, so that later writes can repeat these three entries and append
    // more before the closing bracket.
    const std::string first =
        R"([{"kind": "server", "type": 0}, {"kind": "server", "type": 2, "rip": 0}, {"kind": "server", "type": 7})";
    write(server.copy("events.json", "press-mac"), first + "]");
    const std::string served = "server 0 Press server -\nserver 2 - Rip\nserver 7 - -\n";
    EXPECT_TRUE(received.becomes(served)) << received.all();

    // From here on server events have no subscriber, and the text in received can grow by device
    // and utility lines only.
    NB_cancel_block_destroy(&tickets[0]);
    DEV_getEventsEx(handle, onDevice, &received, &tickets[1]);
    SPECIAL_getUtilityEvents(handle, onUtility, &received, &tickets[2]);
    const std::string device = R"(, {"kind": "device", "type": 76, "text": "Größe", "device": 0})";
    write(server.copy("events.json", "press-mac"), first + device + "]");
    EXPECT_TRUE(received.becomes(served + "device 76 Größe press\n")) << received.all();
    // The list grows by one entry. Since "device 76" stands once in the expected text, entries
    // already reported are not sent again when the file is rewritten.
    write(server.copy("events.json", "press-mac"),
          first + device + R"(, {"kind": "device", "type": 51, "text": "Größe", "device": 1}])");
    // The same word comes as UTF-8 for type 76 but in Mac Roman for type 51, where 9A is ö and A7
    // is ß. The literal is split because the following "e" would be read as another hex digit.
    EXPECT_TRUE(received.becomes(served + "device 76 Größe press\ndevice 51 Gr\x9A\xA7"
                                          "e second\n"))
        << received.all();
    const std::string before = received.all();
    // Taken before the write, so that the 0.2 s of "after" must lie wholly within the measured
    // time.
    const auto start = std::chrono::steady_clock::now();
    write(server.copy("events.json", "press-mac"), R"([{"kind": "utility", "name": "U", "after": 0.2}])");
    EXPECT_TRUE(received.becomes(before + "utility U\n")) << "a shorter list starts again\n"
                                                          << received.all();
    EXPECT_GE(std::chrono::steady_clock::now() - start, 200ms);
}

TEST_F(EventsTest, AMistakeInOneEntryIsReportedAndLeavesTheOthers)
{
    // The source is written before connecting, while the message below names the copy that the
    // connection reads.
    write(server.source("events.json"),
          R"([{"kind": "utility", "name": 5}, {"kind": "utility", "name": "U"}])");
    testing::internal::CaptureStderr();
    Connected handle;
    LumetraNBTicket ticket = {};
    SPECIAL_getUtilityEvents(handle, onUtility, &received, &ticket);
    EXPECT_TRUE(received.becomes("utility U\n")) << received.all();
    // The path names the member "name" of entry 0. The text must match exactly, so the mistake may
    // be reported once only.
    EXPECT_EQ(server.copy("events.json").string() + ": /0/name: not a text\n",
              testing::internal::GetCapturedStderr());
}

TEST_F(EventsTest, ChangesOfJobsAreReportedToThoseWhoAskedForThem)
{
    Connected handle;
    Opened session(handle, JOBM_openSession, JOBM_closeSession);
    LumetraNBTicket ticket = {};
    // Those with this status, and only their title.
    JOBM_getFilteredEvents(session, 1, 1, Set{{"title", nullptr}, {"status", "DONE SPOOLING"}}, onJob,
                           &received, &ticket);
    EXPECT_TRUE(received.becomes("job 0 7 2title=Größe press\n")) << received.all();

    JOBM_setJobAttributes(session, "7", Set{{"title", "B"}}, nullptr);
    // No line is expected for this change. Had one come, it would stand before the line of the
    // action below, and the whole text could never match.
    JOBM_setJobAttributes(session, "master", Set{{"title", "C"}}, nullptr);
    const char* jobs[] = {"7"};
    JOBM_performAction(session, jobs, 1, {2, 0}, nullptr);
    EXPECT_TRUE(received.becomes("job 0 7 2title=Größe press\njob 3 7 2title=B press\njob 2 7 - press\n"))
        << received.all();
}

TEST_F(EventsTest, ALossIsReportedOnceAndEndsTheConnection)
{
    // The callback gets an address but no user pointer, and a lambda that converts to a function
    // pointer cannot capture. A static object can be used in it without capture.
    static Received losses;
    Connected handle, other;
    LumetraNBTicket monitor = {}, device = {};
    INIT_monitorServer(handle, 10, 20, &monitor);
    EXPECT_EQ(0, NB_registerCallback(&monitor, nullptr, [](char* address) { losses.add(address); }));
    DEV_getEventsEx(handle, onDevice, &received, &device);
    // The loss stands before the device entry, so the first subscription must end without seeing
    // "x". Both subscriptions write to received, and the single line expected below must come from
    // the second.
    write(server.copy("events.json"), R"([{"kind": "lost"}, {"kind": "device", "type": 76, "text": "x"}])");
    EXPECT_TRUE(losses.becomes("press\n"));
    // The loss belongs to the server and not to one handle: the other connection, which had no
    // monitor, is gone too.
    EXPECT_EQ(LUMETRA_NO_CONNECTION, INIT_serverIsReady(handle, nullptr));
    EXPECT_EQ(LUMETRA_NO_CONNECTION, INIT_serverIsReady(other, nullptr));

    // The entry acted, so callers can connect anew.
    Connected again;
    LumetraNBTicket ticket = {};
    DEV_getEventsEx(again, onDevice, &received, &ticket);
    EXPECT_TRUE(received.becomes("device 76 x press\n")) << received.all();
    EXPECT_EQ(0, INIT_serverIsReady(again, nullptr));
    EXPECT_EQ("press\n", losses.all());
}

TEST_F(EventsTest, NothingComesAfterTheEnd)
{
    struct Slow {
        // Written by the callback and read by the test on different threads, hence atomic.
        std::atomic<int> running{0}, calls{0};
    } slow;
    Connected handle;
    Opened session(handle, JOBM_openSession, JOBM_closeSession);
    LumetraNBTicket ticket = {};
    JOBM_getFilteredEvents(
        session, 1, 1, nullptr,
        [](LumetraJobEvent*, void* user) {
            auto& slow = *static_cast<Slow*>(user);
            ++slow.running;
            ++slow.calls;
            std::this_thread::sleep_for(100ms);
            --slow.running;
        },
        &slow, &ticket);
    // The cancel below must meet a callback that is in the middle of its 100 ms.
    while (!slow.running)
        std::this_thread::yield();
    // Has to return only after the running callback has finished, which the 0 in running proves.
    NB_cancel_block_destroy(&ticket);
    EXPECT_EQ(0, slow.running);
    JOBM_setJobAttributes(session, "7", Set{{"title", "B"}}, nullptr);
    // Leaves time for an event of the change above to arrive if the subscription were still alive.
    // One call in total means that nothing followed the first.
    std::this_thread::sleep_for(250ms);
    EXPECT_EQ(1, slow.calls);
}

TEST_F(EventsTest, ACallbackMayEndItsOwnSubscriptionAndConnection)
{
    struct Own {
        LumetraServerHandle* handle = nullptr;
        LumetraNBTicket ticket = {};
        Received received;
    } own;
    // Connected by hand, because the callback itself ends this connection.
    VYXM_connectUTF8("press", "", "", "", 9, 0, &own.handle, nullptr);
    Opened session(own.handle, JOBM_openSession, JOBM_closeSession);
    JOBM_getFilteredEvents(
        session, 1, 1, nullptr,
        [](LumetraJobEvent*, void* user) {
            auto& own = *static_cast<Own*>(user);
            // The call that waits for a running callback in the test above is made here from
            // inside one, so it must not wait for itself. "done" is added last and shows that both
            // calls returned.
            NB_cancel_block_destroy(&own.ticket);
            INIT_disconnect(own.handle, nullptr);
            own.received.add("done");
        },
        &own, &own.ticket);
    EXPECT_TRUE(own.received.becomes("done\n"));
}

TEST_F(EventsTest, ASlowSubscriptionBeginsByItself)
{
    Connected handle;
    // The delay is planned before the subscription, whose ticket nobody waits for: the event has
    // to arrive without further calls, and not before 200 ms.
    write(server.copy("faults.json"), R"([{"function": "DEV_getEventsEx", "ms": 200}])");
    write(server.copy("events.json"), R"([{"kind": "device", "type": 76, "text": "x"}])");
    LumetraNBTicket ticket = {};
    const auto start = std::chrono::steady_clock::now();
    EXPECT_EQ(0, DEV_getEventsEx(handle, onDevice, &received, &ticket));
    EXPECT_TRUE(received.becomes("device 76 x press\n"));
    EXPECT_GE(std::chrono::steady_clock::now() - start, 200ms);
}

}  // namespace
