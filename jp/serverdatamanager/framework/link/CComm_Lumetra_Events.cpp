#include "CComm_Lumetra.h"
#include "Subscriptions.h"
#include "jp/core/Lists.h"
#include "jp/serverdatamanager/framework/data/Attributes.h"
#include "vrokvyxm.h"

namespace vyx_ap_internal_framework
{

long CComm_Lumetra::Remember(const EventToken& token, long result)
{
    if (result != kSuccess) return result;
    const std::lock_guard lock(m_callbackTicketsMutex);
    EraseIf(m_callbackTickets, [](const std::weak_ptr<Ticket>& ended) { return ended.expired(); });
    m_callbackTickets.push_back(token);
    return kSuccess;
}

void CComm_Lumetra::ReleaseCallbackTickets()
{
    std::unique_lock lock(m_callbackTicketsMutex);
    const auto tickets = std::exchange(m_callbackTickets, {});
    lock.unlock();
    for (const std::weak_ptr<Ticket>& ticket : tickets)
        if (const EventToken token = ticket.lock()) token->End();
}

long CComm_Lumetra::BlockRegisterForServerEvents(const String& server,
                                                 std::function<void(const LumetraServerEvent&)> callback,
                                                 EventToken& token)
{
    const long result = WithConnection(server, [&](CServerTicket& connection) {
        return Subscribe(std::move(callback), token, [&](auto deliver, void* user, Ticket& ticket) {
            return SERVER_getEventsEx(connection.GetHandle(), deliver, user, ticket);
        });
    });
    return Remember(token, result);
}

long CComm_Lumetra::BlockRegisterForDeviceEvents(const String& server,
                                                 std::function<void(const LumetraDeviceEvent&)> callback,
                                                 EventToken& token)
{
    const long result = WithConnection(server, [&](CServerTicket& connection) {
        return Subscribe(std::move(callback), token, [&](auto deliver, void* user, Ticket& ticket) {
            return DEV_getEvents2(connection.GetHandle(), deliver, user, nullptr, ticket);
        });
    });
    return Remember(token, result);
}

long CComm_Lumetra::BlockRegisterForUtilityEvents(const String& server,
                                                  std::function<void(const LumetraUtilityEvent&)> callback,
                                                  EventToken& token)
{
    const long result = WithConnection(server, [&](CServerTicket& connection) {
        return Subscribe(std::move(callback), token, [&](auto deliver, void* user, Ticket& ticket) {
            return SPECIAL_getUtilityEvents(connection.GetHandle(), deliver, user, ticket);
        });
    });
    return Remember(token, result);
}

long CComm_Lumetra::BlockRegisterForServerDisconnectEvents(const String& server,
                                                           std::function<void()> callback, EventToken& token)
{
    constexpr int kLimitSeconds = 60;
    const auto connection = GetServerTicket(server);
    if (!connection) return kDataSourceNotFound;
    const long result = WatchForLoss(connection, kLimitSeconds, std::move(callback), token);
    return Remember(token, connection->Note(result));
}

long CComm_Lumetra::BlockStartTesselEvent(const String& server,
                                          std::function<void(const LumetraJobEvent&)> callback,
                                          EventToken& token)
{
    const long result = WithJobs(server, [&](CServerTicket&, LumetraSessionHandle* jobs) {
        AttributeSet selection;
        selection.Add("status", "tessel master", true);
        return Subscribe(std::move(callback), token, [&](auto deliver, void* user, Ticket& ticket) {
            return JOBM_getFilteredEvents(jobs, 0, 0, selection.Get(), deliver, user, ticket);
        });
    });
    return Remember(token, result);
}

}  // namespace vyx_ap_internal_framework
