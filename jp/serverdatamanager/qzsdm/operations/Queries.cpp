// Small facts of the server: features, identity, attributes and dictionary values.
#include "Answers.h"
#include "jp/core/StrUtl.h"

namespace sdm
{
namespace
{
std::optional<String> FeatureText(const String& server, const wchar_t* feature)
{
    String value;
    if (!Processor().GetServerFeatureValue(server, feature, value) || value.empty()) return std::nullopt;
    return value;
}

String DiskText(const String& server, JPSERVERINFO item, const ap::stServerInfo& info)
{
    long long total = 0, free = 0;
    if (Processor().BlockGetServerDiskSpaceInfo(server, total, free) == SDM_OK)
        return std::to_wstring(item == SDM_INFO_DISK_FREE ? free : total);
    return std::to_wstring(static_cast<int>(item == SDM_INFO_DISK_FREE ? info.m_nValue1 : info.m_nValue2));
}

std::optional<String> InfoText(const CSDMToAP& session, JPSERVERINFO item, const ap::stServerInfo& info)
{
    constexpr int kFirstNumber = 7;
    const std::string* const texts[] = {&info.m_sName, &info.m_sInfo2, &info.m_sInfo3, &info.m_sInfo4,
                                        &info.m_sInfo5};
    const long numbers[] = {static_cast<int>(info.m_nValue3), static_cast<int>(info.m_nValue4),
                            info.m_nValue5, info.m_nValue6};
    const wchar_t* const features[] = {L"product family", L"operating system", L"pcl support",
                                       L"postscript support", L"Huevant"};

    if (item < SDM_INFO_NAME) return std::nullopt;
    if (item < SDM_INFO_DISK_FREE) return ap::Wide(*texts[item]);
    if (item < kFirstNumber) return DiskText(session.Server(), item, info);
    if (item < SDM_INFO_PRODUCT_FAMILY) return std::to_wstring(numbers[item - kFirstNumber]);
    if (item < SDM_INFO_MEMORY)
        return FeatureText(session.Server(), features[item - SDM_INFO_PRODUCT_FAMILY]);
    switch (item) {
        case SDM_INFO_MEMORY:
            return session.Texts().physMemSize;
        case SDM_INFO_SERVER_NUMBER:
            return session.Texts().serverNum;
        case SDM_INFO_ENGINE_KICKOUT:
            return session.Texts().engineKickout;
        case SDM_INFO_SYSTEM_VERSION:
            return session.Texts().systemVersion;
    }
    return std::nullopt;
}
}  // namespace

bool IsServerFeatureSupported(CSDMToAP& session, const wchar_t* feature)
{
    return Processor().IsServerFeatureSupported(session.Server(), feature);
}

bool GetServerFeatureValue(CSDMToAP& session, const wchar_t* feature, wchar_t** value)
{
    // Without a server every function of the booklet maker is on offer.
    String text = L"100";
    const bool known = session.Server().empty()
                           ? String(feature) == L"DBPROVERSION"
                           : Processor().GetServerFeatureValue(session.Server(), feature, text);
    if (known) Store(text, value);
    return known;
}

bool IsLocalHost(CSDMToAP&, const wchar_t* host)
{
    return ap::IsLocalHost(host);
}

bool IsPCTrayAssociationSupported(CSDMToAP& session)
{
    const auto has = [&](const wchar_t* feature) {
        return Processor().IsServerFeatureSupported(session.Server(), feature);
    };
    return (has(L"PRODUCTION1_PAPER_CATALOG") && has(L"PC_TrayAssociation")) ||
           (has(L"NONPPP_PAPER_CATALOG") && has(L"PC_NONPPP_TrayAssociation"));
}

long GetServerInfo(CSDMToAP& session, JPSERVERINFO item, wchar_t** text)
{
    ap::CDataSourceUserInfo source;
    if (Processor().GetDataSourceInfo(session.Server(), source) != SDM_OK) return false;
    const std::optional<String> answer = InfoText(session, item, source.m_serverInfo);
    if (answer) Store(*answer, text);
    return answer.has_value();
}

long GetAttributeSingleAsString(CSDMToAP& session, int device, wchar_t** value, const wchar_t* key)
{
    String text;
    const long result = DeviceAttributes(session.Server(), device).GetAttributeSingleAsString(key, text);
    return result ? result : Store(text, value);
}

bool GetAttributeValue(CSDMToAP& session, unsigned long device, const wchar_t* attribute, wchar_t** value)
{
    return GetAttributeSingleAsString(session, DeviceIndex(device), value, attribute) == SDM_OK;
}

bool GetAttributeValues(CSDMToAP& session, unsigned long device, const wchar_t* attribute, wchar_t** value,
                        wchar_t*** values, int* count)
{
    String text;
    Strings all;
    if (DeviceAttributes(session.Server(), DeviceIndex(device))
            .GetAttributeMultipleAsString(attribute, text, all))
        return false;
    SDMText inEffect = MakeSDMText(text);
    *values = MakeCallocTexts(all);
    *count = static_cast<int>(all.size());
    *value = inEffect.release();
    return true;
}

long GetAPPEServerDefault(CSDMToAP& session, int device, bool* enabled)
{
    return Processor().GetAPPEServerDefault(session.Server(), device, *enabled);
}

long GetServerValueFromDict(CSDMToAP& session, int device, wchar_t** value, const wchar_t* key)
{
    String text;
    const long result = Processor().GetServerValueFromDict(session.Server(), device, text, key);
    return result ? result : Store(text, value);
}

long GetDynKeyServerValuesFromDict(CSDMToAP& session, unsigned long device, SDMKeyValueList** values,
                                   long* count)
{
    const String& server = session.Server();
    const int index = DeviceIndex(device);
    Strings keys;
    if (const long result = Processor().BlockGetKeysWithFlags(server, {"CommandDyn", index, {}}, keys))
        return result;

    KeyValues pairs;
    for (const String& key : keys) {
        const String option = DeviceAttributes(server, index).GetSpecialOptionForKey(key);
        if (HasKey(pairs, option)) continue;
        String value;
        if (Processor().GetServerValueFromDict(server, index, value, option) != SDM_OK) value.clear();
        pairs.emplace_back(option, value);
    }
    *count = static_cast<long>(pairs.size());
    return StoreIfAny(pairs, values);
}
}  // namespace sdm
