// The dictionaries in which a server keeps its own settings.
#pragma once

#include "CServerTicket.h"
#include "vrokvyxm.h"

namespace vyx_ap_internal_framework
{

inline constexpr char kSystemDictionary[] = "XJ7_SYSTEM";

/// `value` changes only when the dictionary has the key.
inline long ReadDictionary(CServerTicket& connection, const char* dictionary, const char* key, String& value)
{
    Text text;
    const long result = Call(VYXM_dictRead, connection.GetHandle(), dictionary, key, text.Out());
    if (text) value = connection.GetCodec().ConvertValue_ToUnicode(key, text.Get());
    return result;
}

}  // namespace vyx_ap_internal_framework
