#include "CComm_Lumetra.h"
#include "Resources.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/TemplateFiles.h"
#include "vrokvyxm.h"

#include <algorithm>
#include <cstring>

namespace vyx_ap_internal_framework
{
namespace
{
constexpr char kPreset[] = "preset";
constexpr char kJobSettings[] = "jobsettings";
constexpr char kImposeSettings[] = "imposesettings";
constexpr char kTemplateFileKind[] = "template file";

bool IsImposeKey(const String& key)
{
    return key.StartsWith(L"QZImp") || IsOneOf(key, {L"ImposeFile.JobFile", L"TmplDispName", L"QZBackCover",
                                                     L"QZCreepDir", L"QZGangupStyle", L"QZFrontCover"});
}

bool IsPageSizePrintSizeKey(const String& key)
{
    return IsOneOf(key, {L"PageSize", L"QZPrintSize", L"CustomPageSize", L"CustomPrintSize"});
}

/// The print size follows the page size.
void UpdatePageSizePrintSizeKeys(KeyValues& sizes)
{
    String size = StrUtl::GetValue(sizes, L"PageSize");
    if (size == L"CustomPageSize0") size = L"CustomPrintSize";
    if (!size.empty()) StrUtl::SetValue(sizes, {L"QZPrintSize", size});
    const String custom = StrUtl::GetValue(sizes, L"CustomPageSize");
    if (!custom.empty()) StrUtl::SetValue(sizes, {L"CustomPrintSize", custom});
}

/// The local path of the template file; empty when the settings name none, or the default.
std::string TemplatePath(const KeyValues& imposeSettings)
{
    std::string path;
    for (const KeyValue& setting : imposeSettings)
        if (setting.key == L"QZImposeTemplate" && !setting.value.empty() &&
            setting.value != L"DefTemplateOpt")
            path = Utf8(setting.value);
    return path;
}

/// Where the entries of a preset go.
struct PresetLists {
    KeyValues &job, &lockedJob, &impose, &lockedImpose, &attributes;
};

long ReadPreset(ResourceSession& session, const Codec& codec, const std::string& name,
                const PresetLists& lists)
{
    ReceivedSet preset;
    const long result = Call(RESMAN_getResourceSettings, session, kPreset, name.c_str(), preset.Out());
    const auto decode = [&](const RawAttribute& entry) {
        return KeyValue(Wide(entry.key), codec.ConvertValue_ToUnicode(entry.key, entry.value));
    };
    const auto extract = [&](const LumetraAttributes* settings, KeyValues& unlocked, KeyValues& locked) {
        for (const RawAttribute& setting : RawAttributes(settings))
            (setting.flag ? locked : unlocked).push_back(decode(setting));
    };
    for (const RawAttribute& entry : RawAttributes(preset.Get())) {
        if (std::strcmp(entry.key, kJobSettings) == 0)
            extract(entry.nested, lists.job, lists.lockedJob);
        else if (std::strcmp(entry.key, kImposeSettings) == 0)
            extract(entry.nested, lists.impose, lists.lockedImpose);
        else
            lists.attributes.push_back(decode(entry));
    }
    return result;
}

long AddSettings(AttributeSet& preset, const char* key, const char* value, const KeyValues& settings,
                 const Codec& codec)
{
    AttributeSet nested;
    for (const KeyValue& setting : settings) {
        const std::string name = Utf8(setting.key);
        std::optional<std::string> encoded = codec.ConvertValue_FromUnicode(name, setting.value);
        if (!encoded) return kEncodingNotSupported;
        nested.Add(name, std::move(encoded));
    }
    if (settings.empty())
        preset.Add(key, value);
    else
        preset.Add(key, value, false, std::move(nested));
    return kSuccess;
}

/// The name of the device with this index, as the logical printers tell it, in the server's encoding.
std::optional<std::string> GetGroupName(LumetraServerHandle* handle, const std::string& device)
{
    Session printers(LP_closeSession);
    int count = 0;
    SetList sets(count);
    TextList names(count);
    if (Call(LP_openSession, handle, printers) == LUMETRA_OK)
        Call(LP_getLogicalPrinterAttributesList, printers, sets.Out(), names.Out(), &count);

    for (const LumetraAttributes* set : sets) {
        const auto find = [&](const char* key) -> std::optional<std::string> {
            for (const RawAttribute& attribute : RawAttributes(set))
                if (attribute.value && Wide(attribute.key).CmpNoCase(key) == 0) return attribute.value;
            return std::nullopt;
        };
        if (find("device index") == device) return find("device name");
    }
    return std::nullopt;
}

long BuildPreset(CServerTicket& connection, const KeyValues& job, const KeyValues& impose, int device,
                 AttributeSet& preset)
{
    const Codec& codec = connection.GetCodec();
    preset.Add("resman description", "");
    if (const long result = AddSettings(preset, kJobSettings, "", job, codec)) return result;
    const char* hasTemplate = TemplatePath(impose).empty() ? "" : "1";
    if (const long result = AddSettings(preset, kImposeSettings, hasTemplate, impose, codec)) return result;
    for (const char* key : {"is public?", "is editable?", "is removable?"})
        preset.Add(key, "yes");
    if (device != 0) {
        preset.Add("device index", std::to_string(device));
        preset.Add("device name", GetGroupName(connection.GetHandle(), std::to_string(device)));
    }
    return kSuccess;
}

long AttachTemplate(ResourceSession& session, const std::string& name, const std::string& path)
{
    int number = 0;
    return Call(RESMAN_addFileEx, session, kPreset, name.c_str(), path.c_str(), 1, kTemplateFileKind,
                &number);
}

/// A path that is no file here is one on the server or on another client, so the preset may well have no
/// template file although its earlier settings named one.
long UpdateImposeTemplateFile(ResourceSession& session, const std::string& name, const std::string& path,
                              const std::string& previous)
{
    if (path.empty() && previous.empty()) return kSuccess;
    if (path.empty()) {
        const long result = Call(RESMAN_deleteFile, session, kPreset, name.c_str(), kTemplateFileKind);
        return result == LUMETRA_NOT_FOUND ? kSuccess : result;
    }
    // Also under the same path: the file may have changed, or the last upload may have failed.
    if (!TemplateFiles::MayUpload(Wide(path))) return kSuccess;
    if (!previous.empty()) {
        const long result =
            Call(RESMAN_updateFileEx, session, kPreset, name.c_str(), kTemplateFileKind, 1, path.c_str());
        if (result != LUMETRA_NOT_FOUND) return result;
    }
    return AttachTemplate(session, name, path);
}

/// It names a file that may not go, and has not had that template before.
bool LacksTemplate(ResourceSession& session, const Codec& codec, const std::string& name,
                   const std::string& path)
{
    if (!TemplateFiles::IsWithheld(Wide(path))) return false;
    KeyValues impose, unused;
    ReadPreset(session, codec, name, {unused, unused, impose, impose, unused});
    return TemplatePath(impose) != path;
}

template <class Work>
long WithResources(CServerTicket& connection, Work work)
{
    ResourceSession session(connection);
    const long result = session.Open();
    return result != kSuccess ? result : work(session);
}
}  // namespace

void CComm_Lumetra::SplitJobSettings(const KeyValues& settings, KeyValues& jobSettings,
                                     KeyValues& imposeSettings)
{
    KeyValues sizes, imposition;
    for (const KeyValue& setting : settings) {
        (IsImposeKey(setting.key) ? imposition : jobSettings).push_back(setting);
        if (IsPageSizePrintSizeKey(setting.key)) sizes.push_back(setting);
    }
    UpdatePageSizePrintSizeKeys(sizes);
    StrUtl::AppendSets(sizes, imposeSettings, false);
    StrUtl::AppendSets(imposition, imposeSettings, false);
}

long CComm_Lumetra::BlockGetServerPresetNamesList(const String& server, Strings& names, int device)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        AttributeSet selection;
        selection.Add("is public?", "yes");
        return GetResourceNames(connection, kPreset, std::move(selection), device, names);
    });
}

long CComm_Lumetra::BlockGetServerPresetDataByName(const String& server, const String& name,
                                                   KeyValues& jobSettings, KeyValues& imposeSettings,
                                                   KeyValues& attributes)
{
    return BlockGetServerPresetLockedDataByName(server, name, jobSettings, jobSettings, imposeSettings,
                                                imposeSettings, attributes);
}

long CComm_Lumetra::BlockGetServerPresetLockedDataByName(const String& server, const String& name,
                                                         KeyValues& jobSettings, KeyValues& lockedJobSettings,
                                                         KeyValues& imposeSettings,
                                                         KeyValues& lockedImposeSettings,
                                                         KeyValues& attributes)
{
    const PresetLists lists{jobSettings, lockedJobSettings, imposeSettings, lockedImposeSettings, attributes};
    return WithConnection(server, [&](CServerTicket& connection) {
        return WithResources(connection, [&](ResourceSession& session) {
            return ReadPreset(session, connection.GetCodec(), Utf8(name), lists);
        });
    });
}

long CComm_Lumetra::BlockGetServerPresetImposeTemplate(const String& server, const String& name,
                                                       const String& file)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        return WithResources(connection, [&](ResourceSession& session) {
            const long result = Call(RESMAN_getFileEx, session, kPreset, Utf8(name).c_str(),
                                     Utf8(file).c_str(), 1, kTemplateFileKind);
            return result == LUMETRA_NOT_FOUND ? kSuccess : result;
        });
    });
}

long CComm_Lumetra::BlockUploadImposeTemplate(const String& server, const String& name, const String& file)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        return WithResources(connection, [&](ResourceSession& session) {
            return AttachTemplate(session, Utf8(name), Utf8(file));
        });
    });
}

long CComm_Lumetra::BlockAddServerPreset(const String& server, const String& name, const KeyValues& settings,
                                         int device)
{
    TemplateFiles::Send(settings);
    KeyValues job, impose;
    SplitJobSettings(settings, job, impose);
    const std::string id = Utf8(name);
    return WithConnection(server, [&](CServerTicket& connection) {
        AttributeSet preset;
        if (const long result = BuildPreset(connection, job, impose, device, preset)) return result;
        return WithResources(connection, [&](ResourceSession& session) -> long {
            if (LacksTemplate(session, connection.GetCodec(), id, TemplatePath(impose)))
                return LUMETRA_DENIED;
            KeyValues earlier, unused;
            long result = Call(RESMAN_createResource, session, kPreset, id.c_str(), preset.Get());
            if (result == LUMETRA_EXISTS) {
                result = ReadPreset(session, connection.GetCodec(), id,
                                    {unused, unused, earlier, earlier, unused});
                if (result == kSuccess)
                    result = Call(RESMAN_editResourceSettings, session, kPreset, id.c_str(), preset.Get());
            }
            if (result != kSuccess) return result;
            return UpdateImposeTemplateFile(session, id, TemplatePath(impose), TemplatePath(earlier));
        });
    });
}

}  // namespace vyx_ap_internal_framework
