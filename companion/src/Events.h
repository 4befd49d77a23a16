// Subscriptions to what servers report of themselves. One thread serves them all; it holds no lock while a
// callback runs, so callbacks may call any function.
#pragma once

#include "Connections.h"

#include <chrono>
#include <condition_variable>
#include <deque>
#include <set>
#include <thread>

namespace companion
{

struct JobNews {
    LumetraJobEventType type;
    std::string job;
    Block<LumetraAttributes> attributes;
};

struct Subscription {
    using Clock = std::chrono::steady_clock;

    uint64_t number;
    std::shared_ptr<Connection> connection;
    Clock::time_point start = Clock::now();  // nothing is delivered earlier

    // What the subscriber receives; of most kinds nothing ever comes.
    std::function<void(LumetraServerEvent*)> server;
    std::function<void(LumetraDeviceEvent*)> device;
    std::function<void(LumetraUtilityEvent*)> utility;
    std::function<void(LumetraJobEvent*)> job;
    bool isMonitor = false;

    // Guarded by the events' lock.
    void (*lost)(char* address) = nullptr;  // a monitor's
    std::optional<Selection> selection;     // of jobs
    std::deque<JobNews> news;

    // Used by the events' thread only.
    std::set<size_t> delivered;  // positions in the server's list of events
    int listBeginning = 0;
};

class Events
{
public:
    void add(std::shared_ptr<Subscription> subscription);
    bool has(uint64_t number);
    bool setMonitorCallback(uint64_t number, void (*callback)(char*));

    /// Nothing is delivered to an ended subscription any more. Waits for its running callback, but not for
    /// ever: that may be waiting for a lock of the caller.
    void end(uint64_t number);
    void end(const Connection& connection, bool monitorsToo);

    /// Queues what `make` returns for each subscription to the server's jobs.
    void addJobNews(const Server& server,
                    const std::function<std::optional<JobNews>(const Selection&)>& make);
    /// Delivers without waiting for the next turn.
    void hurry();
    /// Ends all subscriptions and the thread, before the library's code goes away.
    void stop();

private:
    using Clock = Subscription::Clock;
    using Which = std::function<bool(const Subscription&)>;

    /// How far a server's list of events has been seen.
    struct Log {
        std::vector<Clock::time_point> firstSeen;
        std::set<size_t> spent;  // entries that act once
        int beginning = 0;       // counts how often the list started again
    };

    void endAll(const Which& which);
    void run();
    void deliver(const std::shared_ptr<Subscription>& subscription);
    void deliverListed(const std::shared_ptr<Subscription>& subscription);
    void deliverEntry(const std::shared_ptr<Subscription>& subscription, const Json& entry);
    void deliverJobNews(const std::shared_ptr<Subscription>& subscription);
    template <class Callback>
    void call(const std::shared_ptr<Subscription>& subscription, const Callback& callback);

    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::map<uint64_t, std::shared_ptr<Subscription>> m_subscriptions;
    const Subscription* m_called = nullptr;  // whose callback runs
    bool m_hurry = false;
    bool m_running = false;
    std::thread m_thread;

    std::map<const Server*, Log> m_logs;  // used by the thread only
};

Events& events();

}  // namespace companion
