// The open servers, by handle. A handle is a place in the list, carried in a pointer; the first free place is
// used again.
#pragma once

#include <memory>
#include <mutex>
#include <vector>
#include <vyxjp/sdm.h>

class JPServer;

/// For the host's main thread, but for the setters of device messages.
class JPServerManager
{
public:
    JPServerManager();
    ~JPServerManager();

    /// The table is borrowed until DeleteServer, and may be null. `callback` gets the handle with each new
    /// server-data document of a host's own table.
    void* AddServer(const SDMFuncList* table, SDMServerDataCallback callback);
    void DeleteServer(void* handle);
    bool IsEmpty() const;

    /// Null for a handle that names none.
    JPServer* GetServer(void* handle) const;
    /// -1 for a handle beyond the list.
    int GetServerIndex(void* handle) const;
    /// Those that read from this session of the server data manager.
    std::vector<JPServer*> GetServersOf(const void* owner) const;

    // From any thread; they never wait for a window.
    void SetDeviceMessages(void* handle, const wchar_t* status, const wchar_t* error);
    void SetDeviceMessagesOf(const void* owner, const wchar_t* status, const wchar_t* error);

private:
    struct Place {
        std::unique_ptr<JPServer> server;
        const SDMFuncList* table = nullptr;
    };

    /// The main thread holds it to change the list, other threads to read it.
    std::mutex m_lock;
    std::vector<Place> m_places;
};
