// The sessions that hosts hold. A handle is a number that is never given twice, so that an ended or foreign
// one names nothing. Main thread only.
#pragma once

#include "CJPW1_1.h"
#include "jp/jobproperties/dllapi1_1/api/EntryPoint.h"

#include <map>
#include <memory>
#include <vector>

namespace HostSessions
{
/// By handle.
const std::map<void*, std::unique_ptr<CJPW1_1>>& All();
/// The session's handle.
void* Add(std::unique_ptr<CJPW1_1> session);
/// Null when there is none.
CJPW1_1* Find(void* handle);
/// By the handle of its server data manager.
CJPW1_1* FindBySDM(const void* sdm);
/// Appends the handles of the sessions of that class, in the order in which they began.
template <typename Session>
void GetAllServers(std::vector<void*>& handles)
{
    for (const auto& [handle, session] : All())
        if (dynamic_cast<const Session*>(session.get())) handles.push_back(handle);
}
/// False when there is none, and while a call on it is under way.
bool End(void* handle);
/// They are still the hosts' to end.
void DisconnectAll();

/// One call of a host on a session of that class, which lasts meanwhile: what `work` answers, `refusal` when
/// the handle names no such session, `failure` in place of an exception.
template <typename Session, typename Work>
long Call(void* handle, long refusal, long failure, Work work) noexcept
{
    return Guarded(failure, [&]() -> long {
        const auto session = dynamic_cast<Session*>(Find(handle));
        if (!session) return refusal;
        struct Count {
            int& calls;
            ~Count() { --calls; }
        } const count{++session->m_nCalls};
        return work(*session);
    });
}
}  // namespace HostSessions
