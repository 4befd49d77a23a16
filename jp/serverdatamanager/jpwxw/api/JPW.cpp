// The functions of <vyxjp/jpw.h>.

#include "jp/serverdatamanager/jpwxw/sessions/HostSessions.h"
#include "jp/serverdatamanager/jpwxw/sessions/ServerHooks.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

namespace
{
template <typename Work>
long OnHostSession(void* handle, Work work) noexcept
{
    return HostSessions::Call<CJPW1_1>(handle, JPW_NO_SESSION, JPW_NO_SESSION, work);
}

__attribute__((constructor)) void OnLoad()
{
    InstallServerHooks();
}
}  // namespace

long JPWDllLoad()
{
    return 0;
}

long JPWDllUnLoad()
{
    JP1_1DllEnd();
    SDMDllEnd();
    return 0;
}

long JPWBeginSession(const wchar_t* connectionDocument, void** session)
{
    if (!session) return SDM_ERR_ARGUMENT;
    *session = nullptr;
    return Guarded(SDM_ERR_FAILED, [&] {
        *session = HostSessions::Add(std::make_unique<CJPW1_1>());
        return HostSessions::Find(*session)->BeginSession(connectionDocument);
    });
}

long JPWOpenUI(void* session, void* parent, const wchar_t* jobDocument, int* status, const wchar_t** result)
{
    if (!status || !result) return JPW_NO_SESSION;
    bool disconnectedMeanwhile = false;
    const long outcome = OnHostSession(session, [&](CJPW1_1& s) {
        if (s.IsDisconnected()) return JPW_NO_SESSION;
        const long opened = s.OpenUI(parent, jobDocument, *status, *result);
        disconnectedMeanwhile = opened == JPW_NO_SESSION && s.IsDisconnected();
        return opened;
    });
    if (disconnectedMeanwhile) JPWEndSession(session);
    return outcome;
}

long JPWDisconnect(void* session)
{
    return OnHostSession(session, [](CJPW1_1& s) {
        s.SetDisconnect();
        return 0;
    });
}

long JPWEndSession(void* session)
{
    return Guarded(JPW_NO_SESSION, [&] { return HostSessions::End(session) ? 0 : JPW_NO_SESSION; });
}

long JPWFreeMemory(void* session, void* block)
{
    return OnHostSession(session, [&](CJPW1_1&) {
        SDMFree(block);
        return 0;
    });
}
