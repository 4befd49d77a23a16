/*
 * Keeps one connection and a user count for each server name, and reports the resulting state to
 * the data manager. AddTicket makes or replaces an entry, the user methods move its count, and
 * RemoveUser may erase it. One mutex guards both maps and is still held while a state is reported,
 * so reports arrive in the order of the changes. EndSubscriptions is called without it.
 */
#include "CServerTickets.h"

#include "jp/serverdatamanager/framework/data/DataMgr.h"

namespace vyx_ap_internal_framework
{

CServerTickets::~CServerTickets()
{
    // A connection that is lent out may outlive the data manager.
    for (auto& [server, entry] : m_entries)
        entry.connection->EndSubscriptions();
}

std::shared_ptr<CServerTicket> CServerTickets::Find(const String& server) const
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_entries.find(server);
    return found == m_entries.end() ? nullptr : found->second.connection;
}

String CServerTickets::GetLastLocale(const String& server) const
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_lastLocales.find(server);
    return found == m_lastLocales.end() ? String(L"en") : found->second;
}

void CServerTickets::AddTicket(std::shared_ptr<CServerTicket> connection)
{
    const String server = connection->GetServerName();
    // First, or the earlier one's loss could still be reported for the new one.
    if (const auto earlier = Find(server)) earlier->EndSubscriptions();

    // Taken only now, because Find locks the same mutex, which is not recursive.
    const std::lock_guard lock(m_mutex);
    m_lastLocales[server] = connection->GetLocale();
    Entry& entry = m_entries[server];
    ++entry.users;
    // The replaced connection moves into the parameter, which outlives the lock guard, so it is
    // released after the mutex.
    entry.connection.swap(connection);
    m_data.SetDataSrcConnectionState(server, kDataSourceConnected);
}

void CServerTickets::NoteFailedConnect(const String& server)
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_entries.find(server);
    const bool served = found != m_entries.end() && !found->second.connection->IsLost();
    m_data.SetDataSrcConnectionState(server, served ? kDataSourceConnected : kDataSourceNotConnected);
}

long CServerTickets::AddUser(const String& server)
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_entries.find(server);
    if (found == m_entries.end()) return kDataSourceNotFound;
    ++found->second.users;
    return kSuccess;
}

long CServerTickets::ForgetUser(const String& server)
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_entries.find(server);
    if (found == m_entries.end()) return kDataSourceNotFound;
    found->second.users = std::max(found->second.users - 1, 0);
    return kSuccess;
}

long CServerTickets::RemoveUser(const String& server)
{
    std::unique_lock lock(m_mutex);
    const auto found = m_entries.find(server);
    if (found == m_entries.end()) return kDataSourceNotFound;
    // ForgetUser may have left the count at 0; it then falls to -1 here and the entry goes all the
    // same.
    if (--found->second.users > 0) return kSuccess;

    const std::shared_ptr<CServerTicket> connection = std::move(found->second.connection);
    m_entries.erase(found);
    const long result = m_data.SetDataSrcConnectionState(server, kDataSourceDisconnected);
    // connection is declared after lock and would be destroyed before it, so the mutex has to be
    // freed by hand first.
    lock.unlock();
    connection->EndSubscriptions();
    return result;
}

}  // namespace vyx_ap_internal_framework
