/*
 * Keeps the open servers in a list whose index is the handle, and connects each with the callbacks
 * of its host's table. A server is stored before its callback is registered, and the callback is
 * taken back before the server leaves the list. Only the main thread changes the list, and it does
 * so under m_lock; its own reads need no lock, while the setters of device messages take it for
 * their whole call.
 */
#include "JPServerManager.h"

#include "JPCtrlData.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/serverdatamanager/qzsdm/memory/OwnTables.h"

#include <algorithm>
#include <cstdint>

namespace
{
// The lowest nVersion at which the callback's member is read; below it the pointer isn't even
// looked at.
constexpr int kVersionWithDataCallback = 1;
constexpr int kVersionWithStatusCallback = 2;

// Place 0 has the null pointer as its handle, so null is a valid handle and no sign of failure.
size_t ToIndex(void* handle)
{
    return reinterpret_cast<uintptr_t>(handle);
}

/// Of a host's own table.
void RegisterDataCallback(const SDMFuncList* table, SDMServerDataCallback callback, void* handle)
{
    if (OwnTables::Contains(table)) return;
    if (table && table->nVersion >= kVersionWithDataCallback && table->RegisterServerDataCallback)
        table->RegisterServerDataCallback(table->pOwner, callback, handle);
}

/// The connection may outlive its server object, whose handle then goes to another.
void UnregisterCallbacks(const SDMFuncList* table, void* handle)
{
    if (OwnTables::Contains(table)) return;
    RegisterDataCallback(table, nullptr, handle);
    if (table && table->nVersion >= kVersionWithStatusCallback && table->RegisterDeviceStatusCallback)
        table->RegisterDeviceStatusCallback(table->pOwner, nullptr, handle);
}
}  // namespace

JPServerManager::JPServerManager() = default;
JPServerManager::~JPServerManager() = default;

void* JPServerManager::AddServer(const SDMFuncList* table, SDMServerDataCallback callback)
{
    // With places 0 and 2 taken, 1 is used again; with none free, `index` equals the size and the
    // list grows by one.
    const auto free =
        std::find_if(m_places.begin(), m_places.end(), [](const Place& p) { return !p.server; });
    const size_t index = free - m_places.begin();
    void* handle = reinterpret_cast<void*>(index);
    // Built before the lock is taken, so that other threads don't wait for the constructor.
    Place place{std::make_unique<JPServer>(handle, table), table};
    {
        const std::lock_guard lock(m_lock);
        if (index == m_places.size()) m_places.emplace_back();
        m_places[index] = std::move(place);
    }
    // Outside the lock, which isn't recursive: a table that calls back at once can then find the
    // server and set its messages.
    RegisterDataCallback(table, callback, handle);
    return handle;
}

void JPServerManager::DeleteServer(void* handle)
{
    // A second call for the same handle ends here, as the place is already empty.
    if (!GetServer(handle)) return;
    const SDMFuncList* table = m_places[ToIndex(handle)].table;
    UnregisterCallbacks(table, handle);
    Place leaving;  // destroyed after the lock is given back
    {
        const std::lock_guard lock(m_lock);
        // The place is emptied but never erased, or the handles behind it would name other
        // servers.
        std::swap(leaving, m_places[ToIndex(handle)]);
    }
    // Another server may read from the same table.
    for (size_t i = 0; i < m_places.size(); ++i)
        if (table && m_places[i].table == table)
            RegisterDataCallback(table, &JPCtrlData::ServerDataCallback, reinterpret_cast<void*>(i));
}

bool JPServerManager::IsEmpty() const
{
    return std::all_of(m_places.begin(), m_places.end(), [](const Place& place) { return !place.server; });
}

JPServer* JPServerManager::GetServer(void* handle) const
{
    // The index is unsigned, so this one comparison also stops a handle made from a negative
    // number.
    return ToIndex(handle) < m_places.size() ? m_places[ToIndex(handle)].server.get() : nullptr;
}

// Unlike GetServer, this also answers for a place whose server is gone.
int JPServerManager::GetServerIndex(void* handle) const
{
    return ToIndex(handle) < m_places.size() ? static_cast<int>(ToIndex(handle)) : -1;
}

// Takes no lock itself, because SetDeviceMessagesOf calls it with m_lock held. An emptied place
// has no table, so the result holds no null.
std::vector<JPServer*> JPServerManager::GetServersOf(const void* owner) const
{
    std::vector<JPServer*> servers;
    for (const Place& place : m_places)
        if (place.table && place.table->pOwner == owner) servers.push_back(place.server.get());
    return servers;
}

void JPServerManager::SetDeviceMessages(void* handle, const wchar_t* status, const wchar_t* error)
{
    // Held until the messages are set, so that DeleteServer can't destroy the server meanwhile.
    const std::lock_guard lock(m_lock);
    if (JPServer* server = GetServer(handle)) server->SetDeviceMessages(String(status), String(error));
}

void JPServerManager::SetDeviceMessagesOf(const void* owner, const wchar_t* status, const wchar_t* error)
{
    const std::lock_guard lock(m_lock);
    for (JPServer* server : GetServersOf(owner))
        server->SetDeviceMessages(String(status), String(error));
}
