#include "CServerTicket.h"

#include "jp/serverdatamanager/framework/data/Interruption.h"

#include <algorithm>

namespace vyx_ap_internal_framework
{
namespace
{
/// Seconds that the calls which end a connection may take.
constexpr int kClosingTimeout = 2;

/// What the frameworks make of a time-out.
int Effective(int seconds)
{
    return seconds > 0 ? seconds : 30;
}
}  // namespace

CServerTicket::~CServerTicket()
{
    *m_ended = true;
    EndSubscriptions();
    if (GetHandle()) INIT_setTimeout(GetHandle(), kClosingTimeout, nullptr);
    if (!IsLost()) return;
    for (Session* session : {&m_attributes, &m_jobs, &m_accounting, &m_files})
        session->Abandon();
    for (Session& session : m_strings)
        session.Abandon();
}

String CServerTicket::GetFeature(const String& name) const
{
    const auto found = m_features.find(name);
    return found == m_features.end() ? String() : found->second;
}

LumetraServerHandle* CServerTicket::GetSecondHandle() const
{
    // Each thread needs its own copy of a shared future.
    const auto second = m_secondHandle;
    if (!second.valid()) return GetHandle();
    while (second.wait_for(Interruption::kInterval) != std::future_status::ready)
        if (Interruption::IsAsked()) return GetHandle();
    LumetraServerHandle* handle = second.get()->Get();
    return handle ? handle : GetHandle();
}

LumetraSessionHandle* CServerTicket::IfOpen(Session& session)
{
    return session.IsOpen() ? static_cast<LumetraSessionHandle*>(session) : nullptr;
}

LumetraSessionHandle* CServerTicket::GetLOCLSession(long device)
{
    return device >= 0 && device < long(m_strings.size()) ? IfOpen(m_strings[device]) : nullptr;
}

long CServerTicket::GetFTSession(LumetraSessionHandle*& session)
{
    const std::lock_guard lock(m_filesMutex);
    if (!m_files.IsOpen())
        if (const long result = Call(FT_openSession, GetHandle(), m_files)) return result;
    session = IfOpen(m_files);
    return session ? kSuccess : kNoSessionHandle;
}

long CServerTicket::Note(long result)
{
    // The first code tells how it was lost; every later call answers -9.
    if (IsConnectionLost(result) && !IsLost()) m_lastError = result;
    return result;
}

void CServerTicket::EndSubscriptions()
{
    std::vector<EventToken> ended;  // after the lock: each waits for its callback
    const std::lock_guard lock(m_subscriptionsMutex);
    ended.swap(m_subscriptions);
}

void CServerTicket::ApplyTimeout()
{
    const int wanted = m_wantedTimeouts.empty() ? 0 : *m_wantedTimeouts.rbegin();
    INIT_setTimeout(GetHandle(), std::max(wanted, Effective(m_usualTimeout)), nullptr);
}

TimeoutGuard::TimeoutGuard(CServerTicket& connection, int seconds) : m_connection(connection)
{
    const std::lock_guard lock(connection.m_timeoutMutex);
    m_wanted = connection.m_wantedTimeouts.insert(Effective(seconds));
    connection.ApplyTimeout();
}

TimeoutGuard::~TimeoutGuard()
{
    const std::lock_guard lock(m_connection.m_timeoutMutex);
    m_connection.m_wantedTimeouts.erase(m_wanted);
    m_connection.ApplyTimeout();
}

}  // namespace vyx_ap_internal_framework
