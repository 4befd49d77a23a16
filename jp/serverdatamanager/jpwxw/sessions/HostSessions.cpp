#include "HostSessions.h"

#include <cstdint>

namespace
{
/// Never destroyed: when the process ends, the layers below may have gone already.
std::map<void*, std::unique_ptr<CJPW1_1>>& Sessions()
{
    static auto& sessions = *new std::map<void*, std::unique_ptr<CJPW1_1>>;
    return sessions;
}

/// Far from the small numbers that are the handles of servers.
uintptr_t lastHandle = 0x10000;
}  // namespace

const std::map<void*, std::unique_ptr<CJPW1_1>>& HostSessions::All()
{
    return Sessions();
}

void* HostSessions::Add(std::unique_ptr<CJPW1_1> session)
{
    void* handle = reinterpret_cast<void*>(++lastHandle);
    Sessions()[handle] = std::move(session);
    return handle;
}

CJPW1_1* HostSessions::Find(void* handle)
{
    const auto found = Sessions().find(handle);
    return found == Sessions().end() ? nullptr : found->second.get();
}

CJPW1_1* HostSessions::FindBySDM(const void* sdm)
{
    for (const auto& [handle, session] : Sessions())
        if (sdm && session->GetSDM() == sdm) return session.get();
    return nullptr;
}

void HostSessions::DisconnectAll()
{
    // A host that is told of it may end other sessions at once.
    std::vector<void*> handles;
    for (const auto& [handle, session] : Sessions())
        handles.push_back(handle);
    for (void* handle : handles)
        Call<CJPW1_1>(handle, 0, 0, [](CJPW1_1& session) {
            if (!session.IsDisconnected()) session.SetDisconnect();
            return 0;
        });
}

bool HostSessions::End(void* handle)
{
    const CJPW1_1* session = Find(handle);
    if (!session || session->m_nCalls > 0) return false;
    // Out of the list before it goes: its plug-in may call back while it is deleted.
    Sessions().extract(handle);
    return true;
}
