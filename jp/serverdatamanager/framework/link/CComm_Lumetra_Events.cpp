#include "CComm_Lumetra.h"
#include "Subscriptions.h"
#include "jp/serverdatamanager/framework/data/Attributes.h"
#include "vrokvyxm.h"

namespace vyx_ap_internal_framework
{

long CComm_Lumetra::BlockRegisterForServerEvents(const String& server,
                                                 std::function<void(const LumetraServerEvent&)> callback,
                                                 EventToken& token)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        return Subscribe(std::move(callback), token, [&](auto deliver, void* user, Ticket& ticket) {
            return SERVER_getEventsEx(connection.GetHandle(), deliver, user, ticket);
        });
    });
}

long CComm_Lumetra::BlockRegisterForDeviceEvents(const String& server,
                                                 std::function<void(const LumetraDeviceEvent&)> callback,
                                                 EventToken& token)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        return Subscribe(std::move(callback), token, [&](auto deliver, void* user, Ticket& ticket) {
            return DEV_getEvents2(connection.GetHandle(), deliver, user, nullptr, ticket);
        });
    });
}

long CComm_Lumetra::BlockRegisterForUtilityEvents(const String& server,
                                                  std::function<void(const LumetraUtilityEvent&)> callback,
                                                  EventToken& token)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        return Subscribe(std::move(callback), token, [&](auto deliver, void* user, Ticket& ticket) {
            return SPECIAL_getUtilityEvents(connection.GetHandle(), deliver, user, ticket);
        });
    });
}

long CComm_Lumetra::BlockRegisterForServerDisconnectEvents(const String& server,
                                                           std::function<void()> callback, EventToken& token)
{
    constexpr int kLimitSeconds = 60;
    const auto connection = GetServerTicket(server);
    if (!connection) return kDataSourceNotFound;
    return connection->Note(WatchForLoss(connection, kLimitSeconds, std::move(callback), token));
}

long CComm_Lumetra::BlockStartTesselEvent(const String& server,
                                          std::function<void(const LumetraJobEvent&)> callback,
                                          EventToken& token)
{
    return WithJobs(server, [&](CServerTicket&, LumetraSessionHandle* jobs) {
        AttributeSet selection;
        selection.Add("status", "tessel master", true);
        return Subscribe(std::move(callback), token, [&](auto deliver, void* user, Ticket& ticket) {
            return JOBM_getFilteredEvents(jobs, 0, 0, selection.Get(), deliver, user, ticket);
        });
    });
}

}  // namespace vyx_ap_internal_framework
