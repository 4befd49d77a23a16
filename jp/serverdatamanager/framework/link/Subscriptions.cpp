#include "Subscriptions.h"

#include "jp/serverdatamanager/framework/data/Interruption.h"

#include <algorithm>

namespace vyx_ap_internal_framework
{
namespace
{
/// Seconds between two looks of the frameworks at a server.
constexpr int kMonitorInterval = 10;

class Watch
{
public:
    Watch(const std::shared_ptr<CServerTicket>& connection, std::function<void()> callback)
        : m_address(Utf8(connection->GetServerName())),
          m_connection(connection),
          m_callback(std::move(callback))
    {
    }

    void OnLoss(const char* address)
    {
        if (m_address != address || !IsLost()) return;
        const std::lock_guard lock(m_mutex);
        if (const auto callback = std::exchange(m_callback, nullptr)) callback();
    }

    void End()
    {
        m_ended = true;
        const std::lock_guard lock(m_mutex);
        m_callback = nullptr;
    }
    bool HasEnded() const { return m_ended; }

private:
    /// The loss may be that of another connection to the same address.
    bool IsLost() const
    {
        const auto connection = m_connection.lock();
        return connection &&
               IsConnectionLost(connection->Note(Call(INIT_serverIsReady, connection->GetHandle())));
    }

    const std::string m_address;
    const std::weak_ptr<CServerTicket> m_connection;
    std::atomic<bool> m_ended{false};
    std::recursive_mutex m_mutex;  // a callback may end its own watch
    std::function<void()> m_callback;
};

/// The frameworks tell a monitor's callback nothing but an address, so it must find the watches itself.
class Watches
{
public:
    static Watches& All()
    {
        static Watches& all = *new Watches;  // never destroyed: tokens may end after the statics have
        return all;
    }

    void Add(std::shared_ptr<Watch> watch)
    {
        const std::lock_guard lock(m_mutex);
        m_watches.insert(std::move(watch));
    }

    void Remove(const std::shared_ptr<Watch>& watch)
    {
        const std::lock_guard lock(m_mutex);
        m_watches.erase(watch);
    }

    std::set<std::shared_ptr<Watch>> Copy()
    {
        const std::lock_guard lock(m_mutex);
        return m_watches;
    }

private:
    std::mutex m_mutex;
    std::set<std::shared_ptr<Watch>> m_watches;
};

void HCallbackMonitorServer(char* address)
{
    if (!address) return;
    const auto watches = Watches::All().Copy();
    // The end of a watch waits for this callback, which may be asking another one's server. That one gets a
    // callback of its own.
    const Interruption ended([&] {
        return std::any_of(watches.begin(), watches.end(),
                           [](const auto& watch) { return watch->HasEnded(); });
    });
    for (const auto& watch : watches)
        watch->OnLoss(address);
}

struct Monitor {
    explicit Monitor(std::shared_ptr<Watch> watch) : watch(watch) { Watches::All().Add(std::move(watch)); }
    ~Monitor()
    {
        Watches::All().Remove(watch);
        watch->End();
    }

    const std::shared_ptr<Watch> watch;
    Ticket ticket;
};
}  // namespace

long WatchForLoss(const std::shared_ptr<CServerTicket>& connection, int limit, std::function<void()> callback,
                  EventToken& token)
{
    if (!callback) return kNullParameter;
    const auto monitor = std::make_shared<Monitor>(std::make_shared<Watch>(connection, std::move(callback)));
    long result = INIT_monitorServer(connection->GetHandle(), kMonitorInterval, limit, monitor->ticket);
    if (result == kSuccess) result = GetRefusal(monitor->ticket);
    if (result == kSuccess) result = NB_registerCallback(monitor->ticket, nullptr, HCallbackMonitorServer);
    if (result == kSuccess) token = {monitor, &monitor->ticket};
    return result;
}

}  // namespace vyx_ap_internal_framework
