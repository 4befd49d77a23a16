// The connections of the link by server name, each with the number of its users. Any thread may call it.
#pragma once

#include "CServerTicket.h"

namespace vyx_ap_internal_framework
{
class CDataMgr;

/// Keeps the data manager's connection states in step with its own changes. Nothing here calls a server while
/// the lock is held: a connection that is dropped closes afterwards, with its last holder.
class CServerTickets
{
public:
    explicit CServerTickets(CDataMgr& data) : m_data(data) {}
    ~CServerTickets();

    /// Null for an unknown server.
    std::shared_ptr<CServerTicket> Find(const String& server) const;
    /// That of the last connect to this server, also after its disconnect; else "en".
    String GetLastLocale(const String& server) const;

    /// Takes the place of an earlier connection to the server, and takes over its users. Whoever has
    /// connected is one more.
    void AddTicket(std::shared_ptr<CServerTicket> connection);
    /// A connect has failed: the source is not connected, unless an earlier connection still serves it.
    void NoteFailedConnect(const String& server);

    long AddUser(const String& server);
    /// The connection stays, also without a user.
    long ForgetUser(const String& server);
    /// The last user's leaving ends the connection.
    long RemoveUser(const String& server);

private:
    struct Entry {
        std::shared_ptr<CServerTicket> connection;
        int users = 0;
    };

    CDataMgr& m_data;
    mutable std::mutex m_mutex;
    std::map<String, Entry> m_entries;
    std::map<String, String> m_lastLocales;
};

}  // namespace vyx_ap_internal_framework
