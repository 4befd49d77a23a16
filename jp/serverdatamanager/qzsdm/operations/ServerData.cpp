// The session's record: handing it out, completing it, refreshing it.
#include "Answers.h"
#include "jp/core/StrUtl.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLWriter.h"

#include <cwchar>

namespace sdm
{
namespace
{
long CheckDevice(const CSDMToAP::Record& data, unsigned long device)
{
    if (!data) return SDM_ERR_NO_DATA;
    return device < data->m_vecDevices.size() ? SDM_OK : SDM_ERR_DEVICE;
}

bool HasDefaults(const SDMDeviceData& device, const std::map<String, String>& defaults)
{
    return std::all_of(defaults.begin(), defaults.end(), [&](const auto& entry) {
        return StrUtl::FindKeyValue(device.m_vecPPDDefaults, {entry.first, entry.second}) >= 0;
    });
}
}  // namespace

long GetServerData(CSDMToAP& session, wchar_t** document)
{
    const CSDMToAP::Record data = session.Data();
    return data ? Store(CSDMDataXMLWriter(*data).WriteXMLChanges(), document) : SDM_ERR_NO_DATA;
}

long GetPPDDefaults(CSDMToAP& session, unsigned long device, SDMKeyValueList* list)
{
    if (session.Server().empty()) return SDM_ERR_NO_SERVER;
    if (const long state = session.CheckState()) return state;
    const CSDMToAP::Record data = session.Data();
    if (const long result = CheckDevice(data, device)) return result;
    const SDMDeviceData& known = data->m_vecDevices[device];

    const KeyValues asked = ToKeyValues(list);
    if (asked.empty()) return SDM_OK;
    ap::CDataDeviceKeysDefaultValues query{{}, DeviceIndex(device)};
    for (const KeyValue& pair : asked) {
        const bool isKnown = HasKey(known.m_vecPPDDefaults, pair.key);
        query.m_mapKeyDefaults.try_emplace(pair.key, isKnown ? pair.value : String());
    }
    if (const long result = session.WithConnection(CSDMToAP::Reconnect::kWhenNotConnected, [&] {
            return Processor().BlockGetKeysDefaultValues(session.Server(), query);
        }))
        return result;

    for (size_t i = 0; i < asked.size(); ++i)
        Store(query.m_mapKeyDefaults[asked[i].key], &list->pKeyValues[i].pszValue);
    if (HasDefaults(known, query.m_mapKeyDefaults)) return SDM_OK;
    return session.Change([&](CSDMData& copy) {
        refresh::MergeDefaults(query.m_mapKeyDefaults, copy.m_vecDevices[device]);
        return SDM_OK;
    });
}

long UpdateOpenUIData(CSDMToAP& session)
{
    if (!session.Server().empty())
        if (const long result = session.Refresh(refresh::Occasion::kOpenWindow).result)
            return ap::IsConnectionLost(result) ? SDM_ERR_CONNECT_FAILED : result;
    session.DeliverData();
    return session.Data() ? SDM_OK : SDM_ERR_NO_DATA;
}

long UpdateOutsidePPDOptions(CSDMToAP& session, const wchar_t* name, unsigned long device, wchar_t** keys)
{
    if (const long result = CheckDevice(session.Data(), device)) return result;
    ap::CDataDeviceKeys query{ap::Utf8(name), DeviceIndex(device), {}};
    for (auto* key = reinterpret_cast<const wchar_t*>(keys); *key; key += std::wcslen(key) + 1)
        query.m_mapKeyOptions[key];
    if (const long result = session.WithConnection(CSDMToAP::Reconnect::kWhenNotConnected, [&] {
            return Processor().BlockGetKeysOptionsOutsidePPD(session.Server(), query, true);
        }))
        return result;

    KeyValuesMap found;
    for (auto& [key, options] : query.m_mapKeyOptions)
        if (!options.empty()) found[key] = std::move(options);
    if (found.empty()) return SDM_OK;
    return session.Change([&](CSDMData& copy) {
        copy.m_vecDevices[device].m_mapOutsidePPD = std::move(found);
        return SDM_OK;
    });
}

long GetOutsidePPDOptions(CSDMToAP& session, unsigned long device, const wchar_t* key,
                          SDMKeyValueList** options)
{
    const CSDMToAP::Record data = session.Data();
    if (const long result = CheckDevice(data, device)) return result;
    const KeyValuesMap& known = data->m_vecDevices[device].m_mapOutsidePPD;
    const auto entry = known.find(key);
    return entry == known.end() ? SDM_ERR_NOT_FOUND : Store(entry->second, options);
}

long UpdateTesselMasters(CSDMToAP& session, wchar_t** document)
{
    if (!session.Data()) return SDM_ERR_ARGUMENT;
    CSDMData part;
    part.m_strServer = session.Server();
    if (const long result = refresh::UpdateTesselMasters(part)) return result;
    return Store(CSDMDataXMLWriter(part).WriteXMLChanges(), document);
}

long UpdateHuevantOptions(CSDMToAP& session, int device, wchar_t** document)
{
    const CSDMToAP::Record data = session.Data();
    if (!data) return SDM_ERR_ARGUMENT;
    if (const long result = CheckDevice(data, device)) return result;
    CSDMData part;
    part.m_strServer = session.Server();
    part.InitDeviceData(device + 1, String());
    if (const long result = refresh::UpdateDeviceHuevantOptions(part, device)) return result;
    return Store(CSDMDataXMLWriter(part).WriteXMLChanges(CSDMDataXMLWriter::kDeviceColorOptions, device),
                 document);
}
}  // namespace sdm
