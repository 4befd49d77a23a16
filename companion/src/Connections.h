// The open connections with their sessions. Callers hold only the addresses of their handle records and
// session numbers, so that a stale one is recognized without being read.
#pragma once

#include "ServerFolders.h"

#include <atomic>
#include <map>
#include <memory>
#include <vector>

namespace companion
{

/// One session of one service; each family has a type of its own.
struct Session {
    virtual ~Session() = default;
};

class Connection
{
public:
    Connection(std::shared_ptr<Server> server, LumetraServerHandle* handle, bool ownsHandle, int timeout);

    const std::shared_ptr<Server> server;
    LumetraServerHandle* const handle;
    const bool ownsHandle;     // whether the disconnect releases the handle's record
    std::atomic<int> timeout;  // seconds, as the caller set it

    /// Lost for good after a call without an answer. The caller still has to disconnect.
    std::atomic<bool> lost{false};
    std::atomic<bool> closed{false};
    bool stands() const { return !lost && !closed; }

    /// Takes a connection that was lost or closed off its server's count.
    void leave();

private:
    friend class ConnectionTable;
    std::atomic<bool> m_hasLeft{false};
    std::map<int32_t, std::shared_ptr<Session>> m_sessions;  // guarded by the table
};

class ConnectionTable
{
public:
    void add(const std::shared_ptr<Connection>& connection);
    std::shared_ptr<Connection> find(const LumetraServerHandle* handle);
    /// Finds a connection and closes it. The caller's records are left alone.
    std::shared_ptr<Connection> remove(const LumetraServerHandle* handle);
    std::vector<std::shared_ptr<Connection>> allTo(const Server& server);

    /// The session's number, or 0 when the connection was closed meanwhile.
    int32_t addSession(Connection& connection, std::shared_ptr<Session> session);
    std::shared_ptr<Session> findSession(Connection& connection, int32_t number);
    void removeSession(Connection& connection, int32_t number);

private:
    std::mutex m_mutex;
    std::map<const LumetraServerHandle*, std::shared_ptr<Connection>> m_connections;
    int32_t m_lastSession = 0;
};

ConnectionTable& connections();

/// Marks a connection as lost and ends its subscriptions, all but the monitors that report the loss. No lock
/// may be held.
void lose(const std::shared_ptr<Connection>& connection);

}  // namespace companion
