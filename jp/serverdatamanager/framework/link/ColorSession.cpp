#include "ColorSession.h"

#include "jp/core/StrFmt.h"

#include <cstring>

namespace vyx_ap_internal_framework
{
namespace
{
constexpr size_t kDataSetHeaderSize = 4;

/// `call(texts, count)` fetches the list.
template <class Call>
ColorTexts Fetch(Call call)
{
    int count = 0;
    TextList list(count);
    ColorTexts fetched{call(list.Out(), &count), {}};
    for (const char* text : list)
        if (text) fetched.texts.push_back(text);
    return fetched;
}
}  // namespace

long GetFirstPrettyDeviceName(CServerTicket& connection, std::string& name)
{
    const ColorTexts names = Fetch([&](char*** texts, int* count) {
        return Call(DEV_getPrettyDeviceNameList, connection.GetHandle(), texts, count);
    });
    if (names.result) return names.result;
    if (names.texts.empty()) return kNoDevices;
    name = names.texts.front();
    return kSuccess;
}

long ColorStatusAsResult(e_color_status status)
{
    return IsConnectionLost(status) ? ConvertFromICCMerror(status) : status;
}

std::optional<KeyValue> ParsePropertyString(const std::string& text)
{
    const size_t sign = text.find('=');
    if (sign == 0 || sign == std::string::npos) return std::nullopt;
    return KeyValue(Wide(text.substr(0, sign)), Wide(text.substr(sign + 1)));
}

e_color_status ColorSession::Open(const std::string& device, const char* kind, const std::string& locale)
{
    LumetraServerHandle* handle = m_connection.GetHandle();
    return Call(COLR_openSession, handle, device.c_str(), kind, "ADMIN", locale.c_str(), handle->userName,
                handle->password, m_session);
}

e_color_status ColorSession::OpenAsGuest(const std::string& device, const String& user,
                                         const String& password)
{
    return Call(COLR_openSession, m_connection.GetHandle(), device.c_str(), kSettings, "GUEST",
                Utf8(m_connection.GetTextLocale()).c_str(), Utf8(user).c_str(), Utf8(password).c_str(),
                m_session);
}

std::optional<std::string> ColorSession::Property(const std::string& name)
{
    Text value;
    if (Call(COLR_getProperty, m_session, name.c_str(), value.Out()) != COLR_OK || !value)
        return std::nullopt;
    return value.Get();
}

ColorTexts ColorSession::Properties(const std::string& name)
{
    return Fetch([&](char*** texts, int* count) {
        return Call(COLR_getProperties, m_session, name.c_str(), texts, count);
    });
}

ColorTexts ColorSession::List(const std::string& name)
{
    return Fetch(
        [&](char*** texts, int* count) { return Call(COLR_getList, m_session, name.c_str(), texts, count); });
}

ColorTexts ColorSession::BundleSourceEntries(const char* bundle, const char* entry, const std::string& name)
{
    return Fetch([&](char*** texts, int* count) {
        return Call(COLR_getBundleSourceEntries, m_session, bundle, entry, name.c_str(), texts, count);
    });
}

std::optional<std::string> ColorSession::DataSet(const std::string& name)
{
    Text data;
    if (Call(DSET_load, m_session, name.c_str(), data.Out()) != COLR_OK || !data) return std::nullopt;
    Call(DSET_delete, m_session, name.c_str());
    return data.Get() + kDataSetHeaderSize;
}

e_color_status ColorSession::MapDescription(const std::string& description, std::string& id)
{
    Text found;
    const e_color_status status =
        Call(ICCM_mapDescriptionToProfile, m_session, description.c_str(), found.Out());
    id = Narrow(found.Get());
    return status;
}

e_color_status ColorSession::FindProfile(const String& description, std::string& id)
{
    const std::string plain = Utf8(description);
    return MapDescription(plain, id) == COLR_OK ? COLR_OK : MapDescription(kUtf8Mark + plain, id);
}

long ColorStrings::Open(const std::string& device)
{
    const auto open = [&](const String& encoding) {
        return Call(L10N_openSession, m_connection.GetHandle(), device.c_str(),
                    Utf8(m_connection.GetTextLocale()).c_str(), Utf8(encoding).c_str(), m_session);
    };
    const long result = open(L"UTF8");
    if (result == kSuccess || IsConnectionLost(result)) return result;
    m_utf8 = false;
    return open(m_connection.GetCodec().GetEncodingName());
}

std::optional<String> ColorStrings::Get(const std::string& key)
{
    Text found;
    if (!IsOpen() || Call(L10N_getString, m_session, key.c_str(), found.Out()) != kSuccess || !found)
        return std::nullopt;
    if (IsUtf8String(found.Get())) return Wide(found.Get() + std::strlen(kUtf8Mark));
    return m_utf8 ? Wide(found.Get()) : m_connection.GetCodec().Decode(found.Get());
}

String ColorStrings::Translate(const std::string& key)
{
    return Get(key).value_or(Wide(key));
}

long ColorKeyCursor::Open(const std::string& device, Mode mode)
{
    return Call(CLDF_openSession, m_connection.GetHandle(), device.c_str(), 0, 0, 0, 0, mode, m_session);
}

bool ColorKeyCursor::CanWalk()
{
    int major = -1, minor = -1;
    Call(CLDF_query_api_version, m_connection.GetHandle(), &major, &minor);
    return major != -1 && minor != -1;
}

bool ColorKeyCursor::Next(std::string& key)
{
    char name[LUMETRA_COLOR_KEY_SIZE + 1] = {};
    if (Call(CLDF_setNextKey, m_session) != kSuccess || Call(CLDF_getCurrentKey, m_session, name) != kSuccess)
        return false;
    key = name;
    return !key.empty();
}

bool ColorKeyCursor::MoveTo(const std::string& key)
{
    return Call(CLDF_setCurrentKey, m_session, key.c_str()) == kSuccess;
}

bool ColorKeyCursor::GetDefault(std::optional<std::string>& value)
{
    Text found;
    const long result = Call(CLDF_getDefaultValue, m_session, found.Out());
    value = found ? std::optional<std::string>(found.Get()) : std::nullopt;
    return result == kSuccess;
}

std::vector<std::string> ColorKeyCursor::GetValues()
{
    std::vector<std::string> values;
    for (long result = kSuccess; result == kSuccess;) {
        Text value;
        result = Call(CLDF_getNextValue, m_session, value.Out());
        if (value && (result == kSuccess || result == LUMETRA_LAST_VALUE)) values.push_back(value.Get());
    }
    return values;
}
}  // namespace vyx_ap_internal_framework
