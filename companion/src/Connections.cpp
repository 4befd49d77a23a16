#include "Connections.h"

#include "Calls.h"
#include "Tickets.h"
#include "Users.h"
#include "vrokvyxm.h"

#include <cstring>
#include <unistd.h>

namespace companion
{

Connection::Connection(std::shared_ptr<Server> server, LumetraServerHandle* handle, bool ownsHandle,
                       int timeout)
    : server(std::move(server)), handle(handle), ownsHandle(ownsHandle), timeout(timeout)
{
}

void Connection::leave()
{
    if (!m_hasLeft.exchange(true)) --server->connections;
}

void ConnectionTable::add(const std::shared_ptr<Connection>& connection)
{
    remove(connection->handle);  // of a caller who reuses a record without a disconnect
    std::lock_guard lock(m_mutex);
    m_connections[connection->handle] = connection;
    ++connection->server->connections;
}

std::shared_ptr<Connection> ConnectionTable::find(const LumetraServerHandle* handle)
{
    std::lock_guard lock(m_mutex);
    const auto found = m_connections.find(handle);
    return found == m_connections.end() ? nullptr : found->second;
}

std::shared_ptr<Connection> ConnectionTable::remove(const LumetraServerHandle* handle)
{
    std::shared_ptr<Connection> connection;
    std::map<int32_t, std::shared_ptr<Session>> sessions;  // closed without the lock
    {
        std::lock_guard lock(m_mutex);
        const auto node = m_connections.extract(handle);
        if (!node) return nullptr;
        connection = node.mapped();
        connection->closed = true;
        connection->leave();
        sessions.swap(connection->m_sessions);
    }
    events().end(*connection, true);
    return connection;
}

std::vector<std::shared_ptr<Connection>> ConnectionTable::allTo(const Server& server)
{
    std::vector<std::shared_ptr<Connection>> result;
    std::lock_guard lock(m_mutex);
    for (const auto& [handle, connection] : m_connections)
        if (connection->server.get() == &server) result.push_back(connection);
    return result;
}

int32_t ConnectionTable::addSession(Connection& connection, std::shared_ptr<Session> session)
{
    std::lock_guard lock(m_mutex);
    if (connection.closed) throw Failure{LUMETRA_NO_CONNECTION};
    m_lastSession = m_lastSession % INT32_MAX + 1;
    connection.m_sessions[m_lastSession] = std::move(session);
    return m_lastSession;
}

std::shared_ptr<Session> ConnectionTable::findSession(Connection& connection, int32_t number)
{
    std::lock_guard lock(m_mutex);
    const auto found = connection.m_sessions.find(number);
    return found == connection.m_sessions.end() ? nullptr : found->second;
}

void ConnectionTable::removeSession(Connection& connection, int32_t number)
{
    std::lock_guard lock(m_mutex);
    connection.m_sessions.erase(number);
}

ConnectionTable& connections()
{
    static ConnectionTable& table =
        *new ConnectionTable;  // never destroyed: calls may come until the process ends
    return table;
}

void lose(const std::shared_ptr<Connection>& connection)
{
    if (connection->lost.exchange(true)) return;
    connection->leave();
    events().end(*connection, false);
    events().hurry();
}

namespace
{

struct Login {
    const char* address;
    const char* user = "";
    const char* password = "";
    int timeout;
    bool isTrusted;  // needs no password
};

/// Connects into the caller's record, or into a new one when there is none.
LumetraResult connect(const char* function, const Login& login, LumetraServerHandle* record,
                      LumetraServerHandle** newRecord, LumetraNBTicket* ticket)
{
    clear(newRecord);
    if (!login.address || (!record && !newRecord)) return LUMETRA_BAD_ARGUMENT;
    return guarded(function, [&] {
        // Callers drop lost connections without a disconnect, and their records' memory is used again.
        const auto previous = connections().find(record);
        if (previous && previous->lost) connections().remove(record);

        std::shared_ptr<Server> server;
        const LumetraResult selected = guarded(function, [&] {
            server = Server::select(login.address);
            return server ? LUMETRA_OK : LUMETRA_NO_CONNECTION;
        });
        const std::string user = keep(OrEmpty{login.user});
        const std::string password = keep(OrEmpty{login.password});
        const int timeout = login.timeout;
        const bool isTrusted = login.isTrusted;
        return travel(Trip(function, ticket, server, timeout), [=]() -> LumetraResult {
            if (selected) return selected;
            if (!isTrusted && !isPasswordOf(*server, user, password)) return LUMETRA_DENIED;
            auto name = textBlock(server->address), userName = textBlock(user), secret = textBlock(password);
            Block<LumetraServerHandle> allocated;
            if (!record) allocated = allocate<LumetraServerHandle>(1);
            LumetraServerHandle* handle = record ? record : allocated.get();
            connections().add(std::make_shared<Connection>(server, handle, !record, timeout));
            *handle = {name.release(), userName.release(), secret.release(), {}};
            if (!record) *newRecord = allocated.release();
            return LUMETRA_OK;
        });
    });
}

void wipe(char* secret)
{
    if (secret) explicit_bzero(secret, std::strlen(secret));
}

LumetraResult disconnect(const char* function, LumetraServerHandle* handle, LumetraNBTicket* ticket)
{
    return guarded(function, [&]() -> LumetraResult {
        const auto connection = connections().remove(handle);
        if (!connection) return LUMETRA_BAD_HANDLE;
        wipe(handle->password);
        for (char* text : {handle->serverName, handle->userName, handle->password})
            lumetra_free(text);
        handle->serverName = handle->userName = handle->password = nullptr;
        if (connection->ownsHandle) lumetra_free(handle);
        if (connection->lost) {
            if (ticket) endOperation(*ticket);
            return LUMETRA_OK;
        }
        return travel(Trip(function, ticket, connection->server, connection->timeout),
                      [] { return LUMETRA_OK; });
    });
}

/// For the calls that always end at once. An empty ticket stands for success.
template <class Work>
LumetraResult withoutFaults(const char* function, LumetraServerHandle* handle, LumetraNBTicket* ticket,
                            const Work& work)
{
    const Found found = find(function, handle);
    if (found.result) return found.result;
    if (ticket) endOperation(*ticket);
    return work(*found.connection);
}

bool isOwnName(const std::string& host)
{
    char own[256] = {};
    gethostname(own, sizeof own - 1);
    return startsWith(host, "127.") || host == "::1" || equalsIgnoringCase(host, "localhost") ||
           equalsIgnoringCase(host, own);
}

}  // namespace

}  // namespace companion

using namespace companion;

extern "C" {

LumetraResult INIT_connectUTF8(const char* address, const char* user, const char* password, const char*,
                               const char*, const char*, int, int, int timeout, int, int,
                               LumetraServerHandle** handle, LumetraNBTicket* ticket)
{
    return connect(__func__, {address, user, password, timeout, false}, nullptr, handle, ticket);
}

LumetraResult INIT_connectToNonStandardServer(const char* address, const char* user, const char* password,
                                              const char*, int, int, int timeout, LumetraServerHandle* handle,
                                              LumetraNBTicket* ticket)
{
    return connect(__func__, {address, user, password, timeout, false}, handle, nullptr, ticket);
}

LumetraResult VYXM_connectUTF8(const char* address, const char* user, const char*, const char*, int timeout,
                               int, LumetraServerHandle** handle, LumetraNBTicket* ticket)
{
    return connect(__func__, {address, user, "", timeout, true}, nullptr, handle, ticket);
}

LumetraResult VYXM_connect(const char* address, int timeout, int, LumetraServerHandle* handle,
                           LumetraNBTicket* ticket)
{
    return connect(__func__, {address, "", "", timeout, true}, handle, nullptr, ticket);
}

LumetraResult INIT_disconnect(LumetraServerHandle* handle, LumetraNBTicket* ticket)
{
    return disconnect(__func__, handle, ticket);
}

LumetraResult INIT_disconnectFromServer(LumetraServerHandle* handle, LumetraNBTicket* ticket)
{
    return disconnect(__func__, handle, ticket);
}

LumetraResult INIT_setTimeout(LumetraServerHandle* handle, int seconds, LumetraNBTicket* ticket)
{
    return withoutFaults(__func__, handle, ticket, [&](Connection& connection) {
        if (connection.lost) return LUMETRA_NO_CONNECTION;
        connection.timeout = seconds;
        return LUMETRA_OK;
    });
}

LumetraResult INIT_getTimeout(LumetraServerHandle* handle, int* seconds, LumetraNBTicket* ticket)
{
    return withoutFaults(__func__, handle, ticket, [&](Connection& connection) {
        if (connection.lost) return LUMETRA_NO_CONNECTION;
        give(seconds, connection.timeout.load());
        return LUMETRA_OK;
    });
}

LumetraResult INIT_handleIsValid(LumetraServerHandle* handle, LumetraNBTicket* ticket)
{
    return withoutFaults(__func__, handle, ticket, [](Connection&) { return LUMETRA_OK; });
}

LumetraResult INIT_serverIsReady(LumetraServerHandle* handle, LumetraNBTicket* ticket)
{
    return call(__func__, handle, ticket, in(), [](Server&) {});
}

LumetraResult INIT_monitorServer(LumetraServerHandle* handle, int, int, LumetraNBTicket* ticket)
{
    return subscribe(__func__, find(__func__, handle), ticket, in(),
                     [](Server&, Subscription& subscription) { subscription.isMonitor = true; });
}

LumetraResult DISCOV_getVexonListEx(int timeout, char*** list, int* count, const char* from, const char*,
                                    LumetraNBTicket* ticket)
{
    clear(list, count);
    if (!from) return LUMETRA_BAD_ARGUMENT;
    return guarded(__func__, [&, function = __func__] {
        const auto server = Server::select(from);
        return travel(Trip(function, ticket, server, timeout), [=] {
            std::vector<std::string> found;
            if (server) found.push_back(server->address);
            give(list, textList(found), count, found.size());
            return LUMETRA_OK;
        });
    });
}

LumetraResult DISCOV_freeVexonList(char*** list, int count, LumetraNBTicket*)
{
    if (!list) return LUMETRA_OK;
    freeStringList(*list, count);
    *list = nullptr;
    return LUMETRA_OK;
}

LumetraResult DISCOV_isHostLocal(const char* host, int* local, LumetraNBTicket* ticket)
{
    if (!host) return LUMETRA_BAD_ARGUMENT;
    return guarded(__func__, [&, function = __func__] {
        return travel(Trip(function, ticket, nullptr, 0), [local, host = std::string(host)] {
            give(local, int(isOwnName(host)));
            return LUMETRA_OK;
        });
    });
}
}
