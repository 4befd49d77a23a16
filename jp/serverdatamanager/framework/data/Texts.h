// Reading the texts of the server frameworks.
#pragma once

#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"

#include <cstdlib>
#include <cstring>
#include <string>

namespace vyx_ap_internal_framework
{
/// A null text is empty.
inline std::string Narrow(const char* text)
{
    return text ? text : "";
}

/// From UTF-8; a null text is empty.
inline String Wide(const char* text)
{
    return text ? StrFmt::string2String(text, std::strlen(text)) : String();
}
inline String Wide(const std::string& text)
{
    return StrFmt::string2String(text);
}

inline std::string Utf8(const wxString& text)
{
    return StrFmt::String2string(text);
}

inline std::vector<std::string> Utf8List(const Strings& texts)
{
    std::vector<std::string> list;
    for (const String& text : texts)
        list.push_back(Utf8(text));
    return list;
}

inline bool IsYes(const wxString& text)
{
    return text.CmpNoCase(L"yes") == 0;
}
}  // namespace vyx_ap_internal_framework
