// What the operations share: handing an answer to a C caller. A lack of memory is thrown.
#pragma once

#include "Operations.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"
#include "jp/serverdatamanager/qzsdm/refresh/Server.h"
#include "jp/serverdatamanager/qzsdm/session/CSDMToAP.h"

#include <climits>

namespace sdm
{
inline long Store(const wxString& text, wchar_t** out)
{
    *out = MakeSDMText(text).release();
    return SDM_OK;
}

inline long Store(const KeyValues& pairs, SDMKeyValueList** out)
{
    *out = MakeSDMList(pairs).release();
    return SDM_OK;
}

/// Leaves `out` alone for an empty text or list.
template <typename Answer, typename Out>
long StoreIfAny(const Answer& answer, Out** out)
{
    return answer.empty() ? SDM_OK : Store(answer, out);
}

/// An index that is too large for the server link must not wrap round to a real device.
inline int DeviceIndex(unsigned long device)
{
    return static_cast<int>(std::min<unsigned long>(device, INT_MAX));
}

/// For the operations that do not tell why they failed.
inline long OkOrFailed(long result)
{
    return result == SDM_OK ? SDM_OK : SDM_ERR_FAILED;
}
}  // namespace sdm
