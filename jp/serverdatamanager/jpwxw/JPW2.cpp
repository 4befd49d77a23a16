#include "vyxjp/jpw2.h"

#include "jp/core/Pending.h"

extern "C" {

long JPW2DllLoad(void)
{
    return 0;
}

long JPW2DllUnLoad(void)
{
    // Nothing is started yet that outlives a session.
    return 0;
}

long JPW2BeginServerSession(const wchar_t*, void** session, JPW2PICFuncList**, _JPWTicket*)
{
    if (!session) return JPW2_NO_OUTPUT;
    *session = nullptr;
    JP_PENDING(JPW2_FAILED);
}

bool JPW2ServerReady(void*)
{
    JP_PENDING(false);
}

long JPW2EndServerSession(void* session)
{
    if (!session) return JPW2_REFUSED;
    JP_PENDING(JPW2_REFUSED);
}

}  // extern "C"
