#include "CComm_Lumetra.h"
#include "Dictionaries.h"
#include "Resources.h"
#include "StringSession.h"
#include "jp/core/StrUtl.h"

namespace vyx_ap_internal_framework
{
namespace
{
/// From this UTF-8 level on, a device's messages are keys of display strings.
constexpr int kMessageKeysLevel = 3;

enum DeviceEventKind { kStatusText = 51, kErrorText = 52, kStatusKey = 76, kErrorKey = 77 };
}  // namespace

long CComm_Lumetra::BlockGetVYXEngineKickout(const String& server, String& value)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        String device;
        long result = ReadDictionary(connection, kSystemDictionary, "DEFAULTDEVICE", device);
        if (result == kSuccess)
            result = ReadDictionary(connection, Utf8(device).c_str(), "QZEngTabKickOut", value);
        return LossOr(result, kNotImplemented);
    });
}

long CComm_Lumetra::BlockGetVYXServerNum(const String& server, String& value)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        return LossOr(ReadDictionary(connection, kSystemDictionary, "VYXSYSVERNUM", value), kNotImplemented);
    });
}

long CComm_Lumetra::BlockGetVYXSystemVersion(const String& server, String& value)
{
    constexpr int kCurrent = 0x1;
    Strings versions;
    std::vector<int> flags;
    const long result = BlockGetAttributeValuesEx(server, 0, L"VYXSYSVER", versions, flags);
    for (size_t i = 0; i < versions.size(); ++i)
        if (flags[i] & kCurrent) value = versions[i];
    return result == kDataSourceNotFound ? result : LossOr(result, kNotImplemented);
}

long CComm_Lumetra::BlockGetDeviceCount(const String& server, int& count)
{
    count = 0;
    return WithConnection(server, [&](CServerTicket& connection) {
        return Call(DEV_getNumDevices, connection.GetHandle(), &count);
    });
}

long CComm_Lumetra::GetServerDiskSpaceInfo(const String& server, long long& totalBytes, long long& freeBytes)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        std::int64_t free = 0, total = 0;
        const long result = Call(SERVER_getDiskInfo, connection.GetHandle(), &free, &total);
        totalBytes = total;
        freeBytes = free;
        return result;
    });
}

long CComm_Lumetra::BlockGetDeviceMailBoxNames(const String& server, int device, KeyValues& mailboxes)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        if (mailboxes.empty()) return kNoRequestData;
        StringSession strings(connection);
        if (const long result = strings.Open(device, "en")) return result;
        Strings keys, names;
        StrUtl::GetStringArray(mailboxes, keys, false);
        const long result = strings.Get(Strings(keys.size(), L"QZMailboxNum"), keys, names);
        for (size_t i = 0; i < names.size() && i < mailboxes.size(); ++i)
            mailboxes[i].value = names[i];
        return result;
    });
}

long CComm_Lumetra::BlockGetDeviceProfileNamesList(const String& server, Strings& names, int device)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        AttributeSet selection;
        selection.Add("is public?", "yes");
        selection.Add("is editable?", "yes");
        // A server without such finishers need not know the type.
        return OnlyLoss(GetResourceNames(connection, "fim", std::move(selection), device, names));
    });
}

long CComm_Lumetra::BlockGetDeviceCurrentEvents(const String& server, long device, String& status,
                                                String& error)
{
    status.clear();
    error.clear();
    return WithConnection(server, [&](CServerTicket& connection) {
        int count = 0;
        NumberList kinds(count);
        TextList texts(count);
        long result = Call(DEV_getCurrentEvents2, connection.GetHandle(), static_cast<int>(device),
                           kinds.Out(), texts.Out(), &count, 0);
        const bool asKeys = connection.GetCodec().IsUTF8VersionGreaterThanOrEqualTo(kMessageKeysLevel);
        // The newest of each kind counts.
        for (int i = texts.size() - 1; i >= 0 && result == kSuccess; --i) {
            String* message = kinds[i] == (asKeys ? kStatusKey : kStatusText) ? &status
                              : kinds[i] == (asKeys ? kErrorKey : kErrorText) ? &error
                                                                              : nullptr;
            if (!message || !message->empty()) continue;
            if (asKeys)
                result = OnlyLoss(GetUTF8TranslationFromServer(server, device, {}, Wide(texts[i]), *message));
            else
                *message = connection.GetCodec().Decode(texts[i]);
        }
        return result;
    });
}

}  // namespace vyx_ap_internal_framework
