#include "Events.h"

#include "ServerFacts.h"

#include <algorithm>

namespace companion
{

namespace
{

constexpr auto kTurn = std::chrono::milliseconds(200);
constexpr auto kPatience = std::chrono::seconds(5);
constexpr const char* kEvents = "events.json";

/// Device events of these types carry the key of a display string.
bool hasStringKey(int32_t deviceEvent)
{
    return deviceEvent == 76 || deviceEvent == 77;
}

struct StopAtUnload {
    ~StopAtUnload() { events().stop(); }
} stopAtUnload;

}  // namespace

Events& events()
{
    static Events& events = *new Events;  // never destroyed: calls may come until the process ends
    return events;
}

void Events::add(std::shared_ptr<Subscription> subscription)
{
    std::lock_guard lock(m_mutex);
    if (!subscription->connection->stands()) return;
    const uint64_t number = subscription->number;
    m_subscriptions[number] = std::move(subscription);
    m_hurry = true;
    m_changed.notify_all();
    if (m_running) return;
    if (m_thread.joinable()) m_thread.join();  // it ended from within a callback
    try {
        m_thread = std::thread([this] { run(); });
        m_running = true;
    } catch (...) {
        m_subscriptions.erase(number);
        throw;
    }
}

bool Events::has(uint64_t number)
{
    std::lock_guard lock(m_mutex);
    return m_subscriptions.count(number);
}

bool Events::setMonitorCallback(uint64_t number, void (*callback)(char*))
{
    std::lock_guard lock(m_mutex);
    const auto found = m_subscriptions.find(number);
    if (found == m_subscriptions.end() || !found->second->isMonitor) return false;
    found->second->lost = callback;
    return true;
}

void Events::end(uint64_t number)
{
    endAll([number](const Subscription& subscription) { return subscription.number == number; });
}

void Events::end(const Connection& connection, bool monitorsToo)
{
    endAll([&](const Subscription& subscription) {
        return subscription.connection.get() == &connection && (monitorsToo || !subscription.isMonitor);
    });
}

void Events::endAll(const Which& which)
{
    std::vector<std::shared_ptr<Subscription>> ended;
    std::thread finished;
    {
        std::unique_lock lock(m_mutex);
        for (auto i = m_subscriptions.begin(); i != m_subscriptions.end();) {
            if (which(*i->second)) {
                ended.push_back(std::move(i->second));
                i = m_subscriptions.erase(i);
            } else {
                ++i;
            }
        }
        if (ended.empty() || std::this_thread::get_id() == m_thread.get_id()) return;

        const auto limit = Clock::now() + kPatience;
        m_changed.wait_until(lock, limit, [&] {
            return std::none_of(ended.begin(), ended.end(),
                                [&](const auto& one) { return one.get() == m_called; });
        });
        if (!m_subscriptions.empty()) return;
        m_changed.notify_all();
        m_changed.wait_until(lock, limit, [&] { return !m_running || !m_subscriptions.empty(); });
        if (!m_running) finished = std::move(m_thread);
    }
    if (finished.joinable()) finished.join();
}

void Events::stop()
{
    endAll([](const Subscription&) { return true; });
    std::lock_guard lock(m_mutex);
    if (!m_thread.joinable()) return;
    if (m_running) {
        m_thread.detach();  // a callback does not return
    } else {
        m_thread.join();
    }
}

void Events::addJobNews(const Server& server,
                        const std::function<std::optional<JobNews>(const Selection&)>& make)
{
    std::lock_guard lock(m_mutex);
    for (const auto& [number, subscription] : m_subscriptions) {
        if (!subscription->job || subscription->connection->server.get() != &server) continue;
        if (auto news = make(*subscription->selection)) subscription->news.push_back(std::move(*news));
    }
    m_hurry = true;
    m_changed.notify_all();
}

void Events::hurry()
{
    std::lock_guard lock(m_mutex);
    m_hurry = true;
    m_changed.notify_all();
}

void Events::run()
{
    std::unique_lock lock(m_mutex);
    while (!m_subscriptions.empty()) {
        m_changed.wait_for(lock, kTurn, [&] { return m_hurry || m_subscriptions.empty(); });
        m_hurry = false;
        auto current = m_subscriptions;
        lock.unlock();
        for (const auto& [number, subscription] : current)
            deliver(subscription);
        current.clear();
        lock.lock();
    }
    m_running = false;
    m_changed.notify_all();
}

template <class Callback>
void Events::call(const std::shared_ptr<Subscription>& subscription, const Callback& callback)
{
    {
        std::lock_guard lock(m_mutex);
        if (!m_subscriptions.count(subscription->number)) return;
        m_called = subscription.get();
    }
    try {
        callback();
    } catch (...) {
        // A receiver's exception has nowhere to go, and would end the host.
    }
    std::lock_guard lock(m_mutex);
    m_called = nullptr;
    m_changed.notify_all();
}

void Events::deliver(const std::shared_ptr<Subscription>& subscription)
{
    if (Clock::now() < subscription->start) return;
    deliverListed(subscription);
    deliverJobNews(subscription);

    void (*lost)(char*) = nullptr;
    {
        std::lock_guard lock(m_mutex);
        if (subscription->connection->lost) lost = subscription->lost;
    }
    if (!lost) return;
    std::string address = subscription->connection->server->address;
    call(subscription, [&] { lost(address.data()); });
    end(subscription->number);
}

void Events::deliverListed(const std::shared_ptr<Subscription>& subscription)
{
    Server& server = *subscription->connection->server;
    Json entries;
    std::unique_lock lock(server.mutex);
    server.notice();
    try {
        entries = list(server.read(kEvents));
    } catch (const BadValue& error) {
        return server.report(error);
    } catch (const std::exception&) {
        return;  // reported when it was read; perhaps it is just being written
    }
    lock.unlock();

    const auto now = Clock::now();
    Log& log = m_logs[&server];
    if (entries.size() < log.firstSeen.size()) {
        log.firstSeen.clear();
        log.spent.clear();
        ++log.beginning;
    }
    log.firstSeen.resize(entries.size(), now);
    if (subscription->listBeginning != log.beginning) subscription->delivered.clear();
    subscription->listBeginning = log.beginning;

    for (size_t i = 0; i < entries.size(); ++i) {
        try {
            const std::chrono::duration<double> after(number<double>(member(entries[i], "after")));
            if (subscription->delivered.count(i) ||
                now < std::max(subscription->start, log.firstSeen[i]) + after)
                continue;
            subscription->delivered.insert(i);
            const bool actsOnce = member(entries[i], "kind") == "lost";
            if (!actsOnce || log.spent.insert(i).second) deliverEntry(subscription, entries[i]);
        } catch (const BadValue& error) {
            subscription->delivered.insert(i);
            std::lock_guard again(server.mutex);
            server.report(error);
            server.report(error, kEvents, entries);
        } catch (...) {
            subscription->delivered.insert(i);  // it names what does not exist
        }
    }
}

void Events::deliverEntry(const std::shared_ptr<Subscription>& subscription, const Json& entry)
{
    Server& server = *subscription->connection->server;
    const std::string kind = text(member(entry, "kind"));
    const auto type = number<int32_t>(member(entry, "type"));

    if (kind == "lost") {
        for (const auto& connection : connections().allTo(server))
            lose(connection);
    } else if (kind == "server" && subscription->server) {
        Block<LumetraServerInfo> info;
        Block<LumetraRipInfo> rip;
        {
            std::lock_guard lock(server.mutex);
            if (type == 0) info = serverInfo(server);
            if (type >= 1 && type <= 3) rip = ripInfo(server, number<int>(member(entry, "rip")));
        }
        LumetraServerEvent event{type, info.get(), rip.get()};
        call(subscription, [&] { subscription->server(&event); });
    } else if (kind == "device" && subscription->device) {
        std::string message = text(member(entry, "text"));
        std::string device;
        {
            std::lock_guard lock(server.mutex);
            if (!hasStringKey(type)) message = server.encoding().toCaller("", message);
            device = deviceName(deviceAt(server, number<int>(member(entry, "device"))));
        }
        LumetraDeviceEvent event{type, message.data(), device.data()};
        call(subscription, [&] { subscription->device(&event); });
    } else if (kind == "utility" && subscription->utility) {
        std::string name = text(member(entry, "name"));
        LumetraUtilityEvent event{name.data()};
        call(subscription, [&] { subscription->utility(&event); });
    }
}

void Events::deliverJobNews(const std::shared_ptr<Subscription>& subscription)
{
    for (;;) {
        JobNews news;
        {
            std::lock_guard lock(m_mutex);
            if (subscription->news.empty()) return;
            news = std::move(subscription->news.front());
            subscription->news.pop_front();
        }
        LumetraJobEvent event{
            news.type, news.job.data(), {}, news.attributes.get(), subscription->connection->handle};
        call(subscription, [&] { subscription->job(&event); });
    }
}

}  // namespace companion
