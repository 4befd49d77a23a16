// What a session hears from its server, and whom it tells.
#pragma once

#include "jp/serverdatamanager/framework/data/Queries.h"
#include "lumetra_types.h"

#include <functional>
#include <mutex>
#include <vyxjp/sdm.h>

struct CSDMData;

namespace sdm
{
/// Any thread may call it.
class SessionEvents
{
public:
    /// `handle` is the session's, for SDMHostServices. The functions run on the frameworks' event thread.
    SessionEvents(void* handle, String server, std::function<String()> getLocale,
                  std::function<void()> stopPolling, std::function<void()> serverLost);

    /// Listens to the connection that exists now, in place of any before it.
    void Subscribe();
    /// The same for a session that has subscribed before, if the connection is another one now.
    void Follow();
    /// Also listens for new job tags, from now on. The function runs on the frameworks' event thread. A
    /// second call changes nothing.
    long RegisterForUtilityEvents(std::function<void()> tagsChanged);
    /// For good. Afterwards no event is being handled.
    void Unsubscribe();

    /// Whether the loss of the server is to be told; at first it is.
    void WatchConnection(bool watch);
    bool IsWatchingConnection() const;
    bool HasEnded() const;

    // Those of the host; the library hears of the same without them.
    void RegisterServerDataCallback(SDMServerDataCallback callback, void* user);
    /// Waits for a call of the previous one that is under way.
    void RegisterDeviceStatusCallback(SDMDeviceStatusCallback callback, void* user);

    /// For a session that takes the place of another, which has ended.
    void TakeCallbacks(const SessionEvents& former);

    /// Hands over the record's document, on the calling thread.
    void DeliverServerData(const CSDMData& data);

    /// Whether this thread is inside a device-status callback, of whatever session.
    static bool IsInDeviceCall();

private:
    using Tokens = std::vector<vyx_ap_internal_framework::EventToken>;

    void DeviceEventCallback(const LumetraDeviceEvent& event);
    long SubscribeToTags(vyx_ap_internal_framework::EventToken& token);

    void* const m_handle;
    const String m_server;
    const std::function<String()> m_getLocale;
    const std::function<void()> m_stopPolling;
    const std::function<void()> m_serverLost;

    /// Held during a call of the device-status callback, which may itself register.
    std::recursive_mutex m_deviceCall;

    mutable std::mutex m_mutex;
    /// Null until somebody wants to know; never changed afterwards.
    std::function<void()> m_tagsChanged;
    bool m_ended = false;
    bool m_watching = true;
    SDMServerDataCallback m_pfnServerDataCallback = nullptr;
    SDMDeviceStatusCallback m_pfnDeviceStatusCallback = nullptr;
    void* m_pCallbackUserData = nullptr;
    Tokens m_tokens;
    /// What the tokens belong to.
    std::weak_ptr<const void> m_connection;
};
}  // namespace sdm
