#include "CComm_Lumetra.h"
#include "StringSession.h"

#include <algorithm>

namespace vyx_ap_internal_framework
{
namespace
{
/// Operators name these options themselves, so their texts may lie outside the server's encoding.
bool NeedsUtf8(const String& context)
{
    constexpr const wchar_t* kContexts[] = {L"*QZRGBOverride", L"*QZSimulation", L"PageSize",
                                            L"InputSlot",      L"QZMediaType",   L"QZMediaWeight"};
    return std::any_of(std::begin(kContexts), std::end(kContexts),
                       [&](const wchar_t* name) { return context.CompareNoCase(name) == 0; });
}

long GetInOwnSession(CServerTicket& connection, long device, const char* locale, const String& context,
                     const String& key, String& text)
{
    StringSession strings(connection);
    if (const long result = strings.Open(device, locale)) return result;
    return strings.Get(Utf8(context).c_str(), Utf8(key).c_str(), text);
}
}  // namespace

long CComm_Lumetra::GetDisplayStringFast(const String& server, const String& key, String& text)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        StringSession strings(connection);
        if (const long result = strings.Share(0)) return result;
        return strings.Get(nullptr, Utf8(key).c_str(), text);
    });
}

long CComm_Lumetra::GetDisplayStringWithContextFast(const String& server, const String& context,
                                                    const String& key, String& text)
{
    return GetDisplayStringWithContextFastEx(server, 0, context, key, text);
}

long CComm_Lumetra::GetDisplayStringWithContextFastEx(const String& server, long device,
                                                      const String& context, const String& key, String& text)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        StringSession strings(connection);
        long result = strings.Share(device);
        if (result == kSuccess && NeedsUtf8(context)) result = strings.OpenOrShare(device);
        if (result != kSuccess) return result;
        result = strings.Get(Utf8(context).c_str(), Utf8(key).c_str(), text);
        return result == LUMETRA_NO_TEXT ? strings.Get(nullptr, Utf8(key).c_str(), text) : result;
    });
}

long CComm_Lumetra::GetDisplayStringWithContextFastExWithEngLocale(const String& server, long device,
                                                                   const String& context, const String& key,
                                                                   String& text)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        return GetInOwnSession(connection, device, "en", context, key, text);
    });
}

long CComm_Lumetra::GetUTF8DisplayStringWithContextFast(const String& server, long device,
                                                        const String& context, const String& key,
                                                        String& text)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        return GetInOwnSession(connection, device, nullptr, context, key, text);
    });
}

long CComm_Lumetra::GetUTF8TranslationFromServer(const String& server, long device, const String& context,
                                                 const String& key, String& text)
{
    if (!key.empty()) return GetUTF8DisplayStringWithContextFast(server, device, context, key, text);
    text.clear();
    return kSuccess;
}

long CComm_Lumetra::GetDisplayStringsWithContextFast(const String& server, long device,
                                                     const Strings& contexts, const Strings& keys,
                                                     Strings& texts)
{
    if (keys.empty()) return kNoRequestData;
    return WithConnection(server, [&](CServerTicket& connection) {
        StringSession strings(connection);
        if (const long result = strings.OpenOrShare(device)) return result;
        return strings.Get(contexts, keys, texts);
    });
}

long CComm_Lumetra::GetUTF8DisplayStringsWithContextFast(const String& server, long device,
                                                         const Strings& contexts, const Strings& keys,
                                                         Strings& texts)
{
    if (keys.empty()) return kNoRequestData;
    return WithConnection(server, [&](CServerTicket& connection) {
        StringSession strings(connection);
        if (const long result = strings.Open(device)) return result;
        return strings.Get(contexts, keys, texts);
    });
}

bool CComm_Lumetra::HasLocale(const String& server, const String& locale)
{
    return WithConnection(server, [&](CServerTicket& connection) {
               return StringSession(connection).Open(0, Utf8(locale).c_str());
           }) != LUMETRA_NO_LOCALE;
}

long CComm_Lumetra::BlockGetServerDefaultLocale(const String& server, String& locale)
{
    const auto read = [&](CServerTicket& connection) {
        Text name;
        const long result = Call(LOCL_getDefaultLocale, connection.GetHandle(), name.Out());
        locale = Wide(name.Get());
        return result;
    };
    return WithConnection(server, read, kSuccess);
}

}  // namespace vyx_ap_internal_framework
