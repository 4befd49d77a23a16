// One connection to a print server: its handle, its sessions and the way its texts travel.
//
// The connect fills the record before anybody else sees it. From then on any thread may use it, and holds it
// by std::shared_ptr meanwhile: the last holder closes the sessions and disconnects.
#pragma once

#include "Codec.h"
#include "Owners.h"
#include "jp/serverdatamanager/framework/data/Queries.h"
#include "jp/serverdatamanager/framework/data/TextLocale.h"

#include <atomic>
#include <deque>
#include <future>
#include <map>
#include <mutex>
#include <set>

namespace vyx_ap_internal_framework
{

class CServerTicket
{
public:
    explicit CServerTicket(const String& server) : m_server(server) {}
    ~CServerTicket();

    const String& GetServerName() const { return m_server; }
    /// The locale that the server accepted.
    const String& GetLocale() const { return m_locale; }
    /// The locale that this thread wants the texts in.
    const String& GetTextLocale() const { return TextLocale::Get().empty() ? m_locale : TextLocale::Get(); }
    const Codec& GetCodec() const { return m_codec; }
    /// In UTF-8, by device index.
    const std::vector<std::string>& GetDeviceNames() const { return m_deviceNames; }
    bool HasDevice(long device) const { return device >= 0 && device < long(m_deviceNames.size()); }
    /// Empty when the server lacks the feature.
    String GetFeature(const String& name) const;
    /// Made by the light connect: the data manager knows nothing of the server but its features.
    bool IsLight() const { return m_light; }

    LumetraServerHandle* GetHandle() const { return m_handle.Get(); }
    /// The second connection, waiting until it stands; the first where there is no second.
    LumetraServerHandle* GetSecondHandle() const;

    // The sessions that last as long as the connection; null when the connect did not open them.
    LumetraSessionHandle* GetATTRSession() { return IfOpen(m_attributes); }
    LumetraSessionHandle* GetJOBMSession() { return IfOpen(m_jobs); }
    LumetraSessionHandle* GetACCTSession() { return IfOpen(m_accounting); }
    /// Its texts come in the server's encoding.
    LumetraSessionHandle* GetLOCLSession(long device);
    /// Opened at first need.
    long GetFTSession(LumetraSessionHandle*& session);

    long GetLastError() const { return m_lastError; }
    void SetLastError(long code) { m_lastError = code; }
    bool IsLost() const { return IsConnectionLost(m_lastError); }
    /// Hands a call's result on, and keeps it as the last error when it says that the server is gone.
    long Note(long result);

    /// Ends those by which the connect keeps the data manager informed.
    void EndSubscriptions();

private:
    friend class Connector;
    friend class TimeoutGuard;

    static LumetraSessionHandle* IfOpen(Session& session);
    /// With m_timeoutMutex held.
    void ApplyTimeout();

    const String m_server;
    String m_locale;
    Codec m_codec;
    std::vector<std::string> m_deviceNames;
    std::map<String, String> m_features;
    bool m_light = false;
    std::atomic<long> m_lastError{0};

    ServerHandle m_handle;
    /// Breaks off the second connect; shared with it.
    const std::shared_ptr<std::atomic<bool>> m_ended = std::make_shared<std::atomic<bool>>(false);
    std::shared_future<std::unique_ptr<ServerHandle>> m_secondHandle;

    Session m_attributes{ATTR_closeSession};
    Session m_jobs{JOBM_closeSession};
    Session m_accounting{ACCT_closeSession};
    std::deque<Session> m_strings;

    std::mutex m_filesMutex;
    Session m_files{FT_closeSession};

    std::mutex m_timeoutMutex;
    int m_usualTimeout = 0;
    std::multiset<int> m_wantedTimeouts;

    std::mutex m_subscriptionsMutex;
    std::vector<EventToken> m_subscriptions;
};

/// For a call whose failure does not matter, unless the server is gone.
inline long OnlyLoss(long result)
{
    return IsConnectionLost(result) ? result : kSuccess;
}

/// For a call whose failures all have one code, unless the server is gone.
inline long LossOr(long result, long code)
{
    return result == kSuccess || IsConnectionLost(result) ? result : code;
}

/// Gives the calls on a connection at least this many seconds. The time-out belongs to the whole connection,
/// and running into it loses the connection; so among all guards and the usual value the longest wins.
class TimeoutGuard
{
public:
    TimeoutGuard(CServerTicket& connection, int seconds);
    ~TimeoutGuard();
    TimeoutGuard(const TimeoutGuard&) = delete;
    TimeoutGuard& operator=(const TimeoutGuard&) = delete;

private:
    CServerTicket& m_connection;
    std::multiset<int>::iterator m_wanted;
};

}  // namespace vyx_ap_internal_framework
