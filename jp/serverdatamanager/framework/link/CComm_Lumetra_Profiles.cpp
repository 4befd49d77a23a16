// Color profiles, device links and single properties of the color service.
#include "CComm_Lumetra.h"
#include "ColorSession.h"
#include "vrokvyxm.h"

#include <limits>

namespace vyx_ap_internal_framework
{
namespace
{
struct DeviceLink {
    std::optional<String> source, output, sourceSpace;
};

/// By id, from entries such as "%ICC0LR01.SOURCE=ICC0SR01".
std::map<String, DeviceLink> ReadDeviceLinks(const std::vector<std::string>& entries)
{
    std::map<String, DeviceLink> links;
    for (const std::string& text : entries) {
        String entry = Wide(text);
        if (entry.StartsWith(L"%")) entry.erase(0, 1);
        const size_t idEnd = entry.find_first_of(L".=");
        if (!entry.StartsWith(L"ICC") || idEnd == String::npos) continue;
        const size_t fieldEnd = entry.find_first_of(L".=", idEnd + 1);
        if (fieldEnd == String::npos) continue;

        DeviceLink& link = links[entry.substr(0, idEnd)];
        const String field = entry.substr(idEnd + 1, fieldEnd - idEnd - 1),
                     value = entry.substr(fieldEnd + 1);
        if (field.CompareNoCase(L"SOURCE") == 0) link.source = value;
        if (field.CompareNoCase(L"OUTPUT") == 0) link.output = value;
        if (field.CompareNoCase(L"SOURCECOLORSPACE") == 0) link.sourceSpace = value;
    }
    return links;
}

/// What a refusal of the session means to the caller: nothing to read, or a failure.
enum class Refusal { kIgnore, kReport };

/// Runs `read(session)` on the server's first device.
template <class Read>
long ReadColor(CServerTicket& connection, const char* kind, Refusal refusal, Read read)
{
    std::string device;
    if (const long result = GetFirstPrettyDeviceName(connection, device)) return result;
    ColorSession color(connection);
    if (const e_color_status status = color.Open(device, kind))
        return refusal == Refusal::kReport ? ColorStatusAsResult(status) : kSuccess;
    read(color);
    return kSuccess;
}

void ReadProperty(ColorSession& color, const wxString& name, String& value)
{
    if (const auto found = color.Property(Utf8(name))) value = Wide(*found);
}

e_color_status ReadProperties(ColorSession& color, const wxString& name, Strings& values)
{
    const ColorTexts found = color.Properties(Utf8(name));
    for (const std::string& text : found.texts)
        values.push_back(Wide(text));
    return static_cast<e_color_status>(found.result);
}
}  // namespace

long CComm_Lumetra::BlockGetDeviceLinkProfile(const String& server, const String& device,
                                              const KeyValue& source, const KeyValue& output, String& profile)
{
    return WithColor(server, [&](CServerTicket& connection) -> long {
        ColorSession color(connection);
        if (color.OpenAsGuest(Utf8(device), m_settings.m_strGuestUser, m_settings.m_strGuestPassword))
            return kSuccess;
        std::string outputID, sourceID;
        if (const e_color_status status =
                color.MapDescription(ConvertICCProfileToMulitByte(output.value), outputID))
            return ConvertFromICCMerror(status);
        if (const e_color_status status =
                color.MapDescription(ConvertICCProfileToMulitByte(source.value), sourceID))
            return ConvertFromICCMerror(status);

        Text link;
        if (Call(ICCM_doesDeviceLinkProfileExist, color, sourceID.c_str(), outputID.c_str(),
                 std::numeric_limits<int>::max(), link.Out()) ||
            !link)
            return kSuccess;
        const String id = profile = Wide(link.Get());
        return GetDisplayStringWithContextFast(server, source.key, id, profile);
    });
}

long CComm_Lumetra::BlockGetAllDeviceLinkProfiles(const String& server, const String& device,
                                                  KeyValues& links)
{
    return WithColor(server, [&](CServerTicket& connection) -> long {
        ColorSession color(connection);
        if (const e_color_status status =
                color.OpenAsGuest(Utf8(device), m_settings.m_strGuestUser, m_settings.m_strGuestPassword))
            return ConvertFromICCMerror(status);
        const ColorTexts entries = color.Properties("ICC.DEVICELINK");
        if (entries.result) return ConvertFromICCMerror(static_cast<e_color_status>(entries.result));

        for (const auto& [id, link] : ReadDeviceLinks(entries.texts)) {
            if (!link.source || !link.output || !link.sourceSpace) continue;
            const String context =
                link.sourceSpace->CompareNoCase(L"CMYK") == 0 ? L"*QZSimulation" : L"*QZRGBOverride";
            const auto display = [&](const String& key) {
                String text;
                GetDisplayStringWithContextFast(server, context, key, text);
                return text;
            };
            links.emplace_back(display(id), display(*link.output) + L"\t" + display(*link.source) + L"\t" +
                                                *link.sourceSpace);
        }
        return kSuccess;
    });
}

long CComm_Lumetra::GetSpecialtyTonerColor(const String& server, String& value, const String& property)
{
    return WithColor(server, [&](CServerTicket& connection) {
        return ReadColor(connection, ColorSession::kSettings, Refusal::kReport,
                         [&](ColorSession& color) { ReadProperty(color, property, value); });
    });
}

long CComm_Lumetra::GetColorWithRBGValueFromServer(const String& server, Strings& values,
                                                   const String& property)
{
    return WithColor(server, [&](CServerTicket& connection) {
        return ReadColor(connection, ColorSession::kSettings, Refusal::kReport,
                         [&](ColorSession& color) { ReadProperties(color, property, values); });
    });
}

long CComm_Lumetra::GetColorProperty(const String& server, const String& name, String& value)
{
    return WithColor(server, [&](CServerTicket& connection) {
        return ReadColor(connection, ColorSession::kSystem, Refusal::kIgnore,
                         [&](ColorSession& color) { ReadProperty(color, name, value); });
    });
}

long CComm_Lumetra::GetOutputProfIdsForDescription(const String& server, const Strings& descriptions,
                                                   KeyValues& ids)
{
    return WithColor(server, [&](CServerTicket& connection) {
        return ReadColor(connection, ColorSession::kSettings, Refusal::kIgnore, [&](ColorSession& color) {
            for (const String& description : descriptions)
                if (std::string id; color.FindProfile(description, id) == COLR_OK)
                    ids.emplace_back(description, Wide(id));
        });
    });
}

long CComm_Lumetra::GetOutputProfIdForSelColorant(const String& server, const String& colorant, Strings& ids,
                                                  String& current)
{
    return WithColor(server, [&](CServerTicket& connection) {
        e_color_status status = COLR_OK;
        const auto read = [&](ColorSession& color) {
            status = ReadProperties(color, L"NCOLOR.PROFILES." + colorant, ids);
            if (status == COLR_OK)
                ReadProperty(color, L"SYSTEM.SETTINGS.CURRENT.OUTPUTPROFILE_" + colorant.Upper(), current);
        };
        const long result = ReadColor(connection, ColorSession::kSettings, Refusal::kIgnore, read);
        return result != kSuccess || MeansNone(status) ? result : ColorStatusAsResult(status);
    });
}

long CComm_Lumetra::BlockGetPQMId(const String& server, const String& job, int& id)
{
    return WithJobs(server, [&](CServerTicket& connection, LumetraSessionHandle*) -> long {
        int found = -1;
        const long result = Call(VYXM_getPQMId, connection.GetHandle(), Utf8(job).c_str(), &found);
        if (result == kSuccess || found < 0) id = found;
        return result;
    });
}
}  // namespace vyx_ap_internal_framework
