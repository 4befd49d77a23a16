// The option lists that a device's printer description does not carry.
#include "Refresh.h"
#include "Server.h"
#include "jp/core/StrUtl.h"

#include <vyxjp/sdm.h>

namespace sdm::refresh
{
namespace
{
constexpr wchar_t kControlBar[] = L"QZControlBar";

/// A device that fails does not keep the others from being read, unless the connection is lost.
long ForEachDevice(CSDMData& data, long (*refresh)(CSDMData&, int device))
{
    if (data.m_vecDevices.empty()) return SDM_ERR_ARGUMENT;
    long failure = SDM_OK;
    for (size_t device = 0; device < data.m_vecDevices.size() && !ap::IsConnectionLost(failure); ++device)
        if (const long result = refresh(data, static_cast<int>(device))) failure = result;
    return failure;
}

void AppendNames(const Strings& names, KeyValues& options)
{
    for (const String& name : names)
        options.emplace_back(name, name);
}

long UpdateDeviceDynamicOptions(CSDMData& data, int device)
{
    ap::CDataDeviceKeys keys{{}, device, {}};
    ap::CDataDeviceKeysDefaultValues defaults{{}, device};
    if (const long result = Processor().BlockGetDynamicKeysOptions(data.m_strServer, keys, &defaults))
        return result;
    SDMDeviceData& record = data.m_vecDevices[device];
    MergeDefaults(defaults.m_mapKeyDefaults, record);
    record.m_mapHuevantDynamic.clear();
    for (auto& [keyword, options] : keys.m_mapKeyOptions)
        if (!options.empty()) record.m_mapHuevantDynamic[keyword] = std::move(options);
    return SDM_OK;
}

long UpdateDeviceControlBarOptions(CSDMData& data, int device)
{
    KeyValuesMap& dynamic = data.m_vecDevices[device].m_mapHuevantDynamic;
    const auto list = dynamic.find(kControlBar);
    if (list == dynamic.end()) return SDM_OK;

    Strings names;
    if (const long result = Processor().BlockGetControlBarOptions(data.m_strServer, names, device))
        return result;
    ap::CDataDeviceKeys keys{"dynamic", device, {{kControlBar, {}}}};
    if (const long result = Processor().BlockGetKeysOptionsOutsidePPD(data.m_strServer, keys, true))
        return result;

    list->second.clear();
    for (const KeyValue& option : keys.m_mapKeyOptions[kControlBar])
        if (option.key.CompareNoCase(L"True") == 0 || option.key.CompareNoCase(L"False") == 0)
            list->second.push_back(option);
    AppendNames(names, list->second);
    return SDM_OK;
}

long UpdateQT861DeviceProfileOptions(CSDMData& data, int device)
{
    Strings names;
    if (const long result = Processor().BlockGetDeviceProfileNamesList(data.m_strServer, names, device))
        return result;
    KeyValues options;
    AppendNames(names, options);
    for (const wchar_t* keyword : {L"QZTUProfileBody", L"QZTUProfileCover"})
        data.m_vecDevices[device].m_mapHuevantDynamic[keyword] = options;
    return SDM_OK;
}

/// The record has one size catalog, so the last device that has user page sizes decides.
long UpdateDeviceUserPageSizeOptions(CSDMData& data, int device)
{
    const String& server = data.m_strServer;
    if (!Processor().IsServerFeatureSupported(server, L"USER_DEFINED_PAGESIZE") &&
        DeviceAttributes(server, device).Text(L"USER_DEFINED_SUBSTRATESIZE") != L"ON")
        return SDM_OK;

    String outputKeys;
    Processor().GetServerValueFromDict(server, device, outputKeys, L"OUTPUT_PAPER_SIZE_KEYS");
    const bool byPrintSize = !outputKeys.empty() && outputKeys.CompareNoCase(L"NO") != 0;
    KeyValuesMap catalog;
    const long result = Processor().BlockGetSizeCatalogOptions(
        server, device, byPrintSize ? L"QZPrintSize" : L"QZUserPageSize", catalog);
    if (result == SDM_OK) data.m_mapSizeCatalog = std::move(catalog);
    return result;
}
}  // namespace

void MergeDefaults(const std::map<String, String>& defaults, SDMDeviceData& device)
{
    for (const auto& [key, value] : defaults)
        StrUtl::SetOrAppend(device.m_vecPPDDefaults, {key, value});
}

long UpdateInstallableOptions(CSDMData& data)
{
    ap::CDataSourceUserInfo info;
    if (const long result = Processor().GetDataSourceInfo(data.m_strServer, info)) return result;
    std::vector<ap::KeyMap>& maps = info.m_vecKeyMaps;
    for (size_t device = 0; device < maps.size(); ++device)
        if (const long result = Processor().BlockUpdateDefaultOptions(data.m_strServer,
                                                                      static_cast<int>(device), maps[device]))
            return result;

    maps.resize(data.m_vecDevices.size());
    for (size_t device = 0; device < maps.size(); ++device) {
        KeyValues& installed = data.m_vecDevices[device].m_vecInstalledOptions;
        installed.clear();
        for (const auto& [key, value] : maps[device])
            installed.emplace_back(ap::Wide(key), ap::Wide(value));
    }
    return SDM_OK;
}

long UpdateDynamicOptions(CSDMData& data)
{
    return ForEachDevice(data, UpdateDeviceDynamicOptions);
}

long UpdateDeviceHuevantOptions(CSDMData& data, int device)
{
    ap::CDataDeviceKeys keys{{}, device, {}};
    ap::CDataDeviceKeysDefaultValues defaults{{}, device};
    if (const long result = Processor().BlockGetHuevantKeys(data.m_strServer, keys, &defaults)) return result;
    SDMDeviceData& record = data.m_vecDevices[device];
    for (auto& [keyword, options] : keys.m_mapKeyOptions)
        record.m_mapHuevantDynamic[keyword] = std::move(options);
    MergeDefaults(defaults.m_mapKeyDefaults, record);
    return SDM_OK;
}

long UpdateHuevantOptions(CSDMData& data)
{
    return ForEachDevice(data, UpdateDeviceHuevantOptions);
}

long UpdateControlBarOptions(CSDMData& data)
{
    return ForEachDevice(data, UpdateDeviceControlBarOptions);
}

long UpdateQT861ProfileOptions(CSDMData& data)
{
    return ForEachDevice(data, UpdateQT861DeviceProfileOptions);
}

long UpdateUserPageSizeOptions(CSDMData& data)
{
    return ForEachDevice(data, UpdateDeviceUserPageSizeOptions);
}
}  // namespace sdm::refresh
