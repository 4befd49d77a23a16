/*
 * Looks up the defaults of settings that the caller names as keys of a map, whose values are
 * replaced where a source has an answer. BlockGetKeysDefaultValues runs four readers in turn over
 * one map: device attributes, color settings, feature classes and the mixed media key, so their
 * order decides which source wins. The other methods look up keys one by one through ReadDefault
 * and ReadDictionary, and some fall back from one to the other. A lost connection ends the work
 * early, while other failures mostly let it go on to the next key or source.
 */
#include "CComm_Lumetra.h"
#include "Dictionaries.h"
#include "vrokgasetup.h"
#include "vrokvyx_color.h"

namespace vyx_ap_internal_framework
{
namespace
{
using Defaults = std::map<String, String>;

/// `value` changes only when the device has a default for the key.
long ReadDefault(CServerTicket& connection, int device, const std::string& key, String& value)
{
    Text text;
    const long result = Call(ATTR_getDefault, connection.GetATTRSession(), device, key.c_str(), text.Out());
    if (text) value = connection.GetCodec().ConvertValue_ToUnicode(key.c_str(), text.Get());
    return result;
}

long ReadAttributeDefaults(CServerTicket& connection, int device, Defaults& defaults)
{
    TextArray keyArray;
    // The map is sorted and its keys do not change here, so position i means the same key in this
    // loop, in the server's answer and in the loop below.
    for (const auto& [key, value] : defaults)
        keyArray.Add(Utf8(key));
    char** keys = keyArray.Pointers();
    int count = 0;
    TextList values(count);
    Block<void> extra;
    const long result = Call(ATTR_getAvailableDefaults, connection.GetATTRSession(), device, keys,
                             values.Out(), extra.Out(), keyArray.size(), &count);
    int i = 0;
    for (auto& [key, value] : defaults) {
        // Without an answer for the key, the value from the caller remains.
        if (values[i]) value = connection.GetCodec().ConvertValue_ToUnicode(keys[i], values[i]);
        // Older servers answer only one key at a time.
        if (result == LUMETRA_UNSUPPORTED)
            if (const long loss = OnlyLoss(ReadDefault(connection, device, keys[i], value))) return loss;
        ++i;
    }
    return result;
}

// The caller owns the session. The device must exist, as its name is taken by index;
// BlockGetKeysDefaultValues checks that before the readers run.
long OpenColorSettings(CServerTicket& connection, int device, Session& session)
{
    constexpr int kCurrentDefaults = 2;
    return Call(CLDF_openSession, connection.GetHandle(), connection.GetDeviceNames()[device].c_str(), 0, 0,
                0, 0, kCurrentDefaults, session);
}

/// Of the key at which the session stands, if it is one of those wanted.
long ReadColorDefault(const Codec& codec, Session& session, const char* key, Defaults& defaults)
{
    // Keys that nobody asked for are passed over without a request for their value.
    const auto wanted = defaults.find(Wide(key));
    if (wanted == defaults.end()) return kSuccess;
    Text text;
    const long result = Call(CLDF_getDefaultValue, session, text.Out());
    if (text) wanted->second = codec.ConvertValue_ToUnicode(key, text.Get());
    return result;
}

long ReadColorDefaults(CServerTicket& connection, int device, Defaults& defaults)
{
    int major = -1, minor = -1;
    long result = Call(CLDF_query_api_version, connection.GetHandle(), &major, &minor);
    // Still -1 means that the server reported no version of the color interface, so no session is
    // tried.
    if (major == -1 || minor == -1) return result;

    Session session(CLDF_closeSession);
    result = OpenColorSettings(connection, device, session);
    // There is no count of keys: the walk ends when moving to the next key no longer succeeds. The
    // result after a full walk is therefore that of the last move, which the caller passes through
    // OnlyLoss.
    while (result == kSuccess) {
        // Zeroed anew for each key, with one character more than the key size so that the text
        // stays terminated.
        char starredKey[LUMETRA_COLOR_KEY_SIZE + 1] = {};
        result = Call(CLDF_setNextKey, session);
        if (result == kSuccess) result = Call(CLDF_getCurrentKey, session, starredKey);
        // Skips the "*", as the wanted keys are without it. OnlyLoss keeps one unreadable value
        // from ending the walk.
        if (result == kSuccess)
            result = OnlyLoss(ReadColorDefault(connection.GetCodec(), session, starredKey + 1, defaults));
    }
    return result;
}

// The device is not needed, but the parameter stays so that all four readers can stand in one
// list.
long ReadFeatureClasses(CServerTicket& connection, int, Defaults& defaults)
{
    Session session(GA_closeSession);
    if (const long result = Call(GA_openSession, connection.GetHandle(), session)) return result;
    const auto read = [&](const char* featureClass, const wchar_t* key) {
        int count = 0;
        TextList values(count);
        const long result =
            Call(GA_getFeatureClassValue, session, featureClass, "ENABLED", values.Out(), &count);
        // "YES" becomes "True" and another value "False"; with no values the default is untouched.
        // The assignment adds the key if the caller did not ask for it, as can happen with
        // QZTrapping.
        if (values.size() > 0) defaults[key] = Narrow(values[0]) == "YES" ? L"True" : L"False";
        return OnlyLoss(result);
    };

    // Where the control bar is a choice among several, the class does not say which.
    const auto bar = defaults.find(L"QZControlBar");
    // CompareNoCase gives 0 for equal texts, so the class is asked only when the value so far is
    // True or False. This relies on the attribute and color readers having run before.
    if (bar != defaults.end() &&
        (!bar->second.CompareNoCase(L"True") || !bar->second.CompareNoCase(L"False")))
        if (const long loss = read("CONTROLBAR", L"QZControlBar")) return loss;
    return read("TRAPPING", L"QZTrapping");
}

long ReadMixedMediaDefault(CServerTicket& connection, int device, Defaults& defaults)
{
    constexpr char kKey[] = "USEMIXEDMEDIA";
    if (!defaults.count(kKey)) return kSuccess;
    Session session(CLDF_closeSession);
    long result = OpenColorSettings(connection, device, session);
    // Goes straight to the key instead of walking, and names it without a "*".
    if (result == kSuccess) result = Call(CLDF_setCurrentKey, session, kKey);
    return result != kSuccess ? result : ReadColorDefault(connection.GetCodec(), session, kKey, defaults);
}
}  // namespace

// Succeeds even if sources have failed, as long as OnlyLoss reports nothing; keys without an
// answer keep the values that the caller passed in.
long CComm_Lumetra::BlockGetKeysDefaultValues(const String& server, CDataDeviceKeysDefaultValues& defaults)
{
    return WithAttributes(server, [&](CServerTicket& connection, LumetraSessionHandle*) {
        if (!connection.HasDevice(defaults.m_nDeviceIndex)) return kNoDevices;
        // A later source overrides an earlier one, and a server need not have them all.
        for (const auto read :
             {ReadAttributeDefaults, ReadColorDefaults, ReadFeatureClasses, ReadMixedMediaDefault})
            if (const long loss =
                    OnlyLoss(read(connection, defaults.m_nDeviceIndex, defaults.m_mapKeyDefaults)))
                return loss;
        return kSuccess;
    });
}

long CComm_Lumetra::BlockUpdateDefaultOptions(const String& server, int device,
                                              std::map<std::string, std::string>& options)
{
    const auto read = [&](CServerTicket& connection) -> long {
        if (!connection.GetATTRSession()) return LUMETRA_BAD_ARGUMENT;
        long result = kSuccess;
        for (auto& [key, value] : options) {
            // An empty key ends the call, but options before it have already been updated.
            if (key.empty()) return LUMETRA_BAD_ARGUMENT;
            String text = Wide(value);
            result = ReadDefault(connection, device, key, text);
            if (result == kSuccess) value = Utf8(text);
            // Other failures go on to the next key, so the result returned is that of the last key
            // tried and not a summary.
            if (IsConnectionLost(result)) break;
        }
        return result;
    };
    return WithConnection(server, read, LUMETRA_BAD_ARGUMENT);
}

long CComm_Lumetra::BlockUpdateDefaultOptionsFromSysdict(const String& server,
                                                         std::map<std::string, std::string>& options)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        long result = kSuccess;
        for (auto& [key, value] : options) {
            // Starts from the current value because the text is written back below whatever the
            // result.
            String text = Wide(value);
            result = ReadDictionary(connection, kSystemDictionary, key.c_str(), text);
            value = Utf8(text);
            if (IsConnectionLost(result)) break;
        }
        return result;
    });
}

long CComm_Lumetra::GetServerValueFromDict(const String& server, int device, String& value, const String& key)
{
    value.clear();
    return WithConnection(server, [&](CServerTicket& connection) {
        const long result = ReadDictionary(connection, kSystemDictionary, Utf8(key).c_str(), value);
        // The system dictionary comes first. The device's default is asked only if the dictionary
        // fails while the connection still stands.
        if (result == kSuccess || IsConnectionLost(result)) return result;
        return ReadDefault(connection, device, Utf8(key), value);
    });
}

long CComm_Lumetra::GetAPPEServerDefault(const String& server, int device, bool& enabled)
{
    enabled = false;
    return WithConnection(server, [&](CServerTicket& connection) {
        constexpr char kKey[] = "APPE_enable";
        String value;
        long result = ReadDefault(connection, device, kKey, value);
        // The reverse order of GetServerValueFromDict: here the device's default comes first and
        // the dictionary is the fallback.
        if (result != kSuccess && !IsConnectionLost(result))
            result = ReadDictionary(connection, kSystemDictionary, kKey, value);
        // Worked out even after a failure, from whatever value was read; "true" counts in any case
        // of letters.
        enabled = IsYes(value) || value.CompareNoCase(L"true") == 0;
        return result;
    });
}

}  // namespace vyx_ap_internal_framework
