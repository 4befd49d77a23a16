#include "CComm_Lumetra.h"
#include "StringSession.h"
#include "jp/serverdatamanager/framework/data/Attributes.h"

namespace vyx_ap_internal_framework
{
namespace
{
// The flags of a size.
constexpr std::uint32_t kSizeUnpublished = 0x08;
constexpr std::uint32_t kSizeCustom = 0x10;

/// Calls `use(name, record)` for each key of a set.
template <class Use>
long ForEachKey(CServerTicket& connection, int device, const std::string& set, Use use)
{
    int count = 0;
    AttrKeyList keys(count);
    TextList texts(count);
    const long result = Call(ATTR_getAttributeKeysEx, connection.GetATTRSession(), device, set.c_str(),
                             keys.Out(), texts.Out(), &count);
    for (const LumetraAttrKey* key : keys)
        if (key && key->name) use(Wide(key->name), *key);
    return result;
}

/// Appends (option, display string) to the list that `listFor(key)` names; null leaves the key out.
template <class ListFor>
long ReadOptions(CServerTicket& connection, int device, const std::string& set, ListFor listFor)
{
    if (!connection.HasDevice(device)) return kNoDevices;
    StringSession strings(connection);
    if (const long result = strings.OpenOrShare(device)) return result;
    const long result =
        ForEachKey(connection, device, set, [&](const String& name, const LumetraAttrKey& key) {
            KeyValues* options = listFor(name);
            for (int i = 0; options && key.options && i < key.optionCount; ++i) {
                if (!key.options[i]) continue;
                const String option =
                    connection.GetCodec().ConvertValue_ToUnicode(key.name, key.options[i]->name);
                options->emplace_back(option, strings.Label(key.name, Utf8(option).c_str()));
            }
        });
    return result != kSuccess ? result : strings.GetLoss();
}

KeyValues DescribeSize(const String& displayName, std::uint32_t flags, const LumetraAttributes* attributes)
{
    KeyValues size = {{L"Name", displayName},
                      {L"bCustom", flags & kSizeCustom ? L"True" : L"False"},
                      {L"bUnpublish", flags & kSizeUnpublished ? L"True" : L"False"}};
    for (const RawAttribute& attribute : RawAttributes(attributes)) {
        KeyValue& pair = size.emplace_back(Wide(attribute.key), Wide(attribute.value));
        if (pair.key == L"ImageableArea" || pair.key == L"PaperDimension")
            pair.value = StrFmt::ConvertEngDecToLocaleDec(pair.value);
    }
    return size;
}

long ReadKey(LumetraSessionHandle* session, long device, const char* name, AttrKey& key)
{
    Text text;
    return Call(ATTR_getAttributeKey, session, static_cast<int>(device), name, key.Out(), text.Out());
}

long MixedMediaVersion(const AttrKey& key)
{
    for (const RawAttribute& attribute : RawAttributes(key ? key->attributes : nullptr)) {
        if (Narrow(attribute.key) != "version") continue;
        if (Narrow(attribute.value) == "12") return kMixedMediaVersion12;
        if (Narrow(attribute.value) == "13") return kMixedMediaVersion13;
        break;
    }
    return kMixedMediaOldProtocol;
}
}  // namespace

long CComm_Lumetra::BlockGetKeysOptionsOutsidePPD(const String& server, CDataDeviceKeys& keys,
                                                  bool updateOnly)
{
    return WithAttributes(server, [&](CServerTicket& connection, LumetraSessionHandle*) {
        return ReadOptions(connection, keys.m_nDeviceIndex, keys.m_strFlags, [&](const String& name) {
            KeyValues* options =
                updateOnly && !keys.m_mapKeyOptions.count(name) ? nullptr : &keys.m_mapKeyOptions[name];
            if (options) options->clear();
            return options;
        });
    });
}

long CComm_Lumetra::BlockGetKeysWithFlags(const String& server, const CDataDeviceKeys& keys, Strings& names)
{
    return WithAttributes(server, [&](CServerTicket& connection, LumetraSessionHandle*) {
        return ForEachKey(connection, keys.m_nDeviceIndex, keys.m_strFlags,
                          [&](const String& name, const LumetraAttrKey&) { names.push_back(name); });
    });
}

long CComm_Lumetra::BlockGetGetAttrKeyValues(const String& server, const String& key, KeyValues& options)
{
    return WithAttributes(server, [&](CServerTicket& connection, LumetraSessionHandle*) {
        return ReadOptions(connection, 0, "dynamic",
                           [&](const String& name) { return name.CmpNoCase(key) == 0 ? &options : nullptr; });
    });
}

long CComm_Lumetra::BlockGetSizeCatalogOptions(const String& server, long device, const String& key,
                                               std::map<String, KeyValues>& options)
{
    return WithAttributes(server, [&](CServerTicket& connection, LumetraSessionHandle* session) {
        const std::string keyName = Utf8(key);
        AttrKey sizes;
        StringSession strings(connection);
        long result = ReadKey(session, device, keyName.c_str(), sizes);
        if (result == kSuccess) result = strings.OpenOrShare(device);
        if (result != kSuccess || !sizes || !sizes->options) return result;

        // "QZUserPageSize" has the placeholder "CustomUserPageSize".
        const String placeholder = L"Custom" + key.substr(2);
        for (int i = 0; i < sizes->optionCount; ++i) {
            const LumetraAttrOption* size = sizes->options[i];
            if (!size || !size->attributes) continue;
            const std::uint32_t flags = sizes->optionFlags ? sizes->optionFlags[i] : 0;
            if (flags & kSizeCustom) {
                options.emplace(Wide(size->name), DescribeSize(Wide(size->name), flags, size->attributes));
                continue;
            }
            const String name = connection.GetCodec().ConvertValue_ToUnicode(keyName.c_str(), size->name);
            if (name == L"custom" || name == placeholder || name == L"CustomPrintSize") continue;
            const String label = strings.Label(keyName.c_str(), Utf8(name).c_str());
            options.emplace(name, DescribeSize(label, flags, size->attributes));
        }
        return strings.GetLoss();
    });
}

long CComm_Lumetra::BlockGetAttributeValues(const String& server, long device, const String& key,
                                            Strings& values)
{
    std::vector<int> flags;
    return BlockGetAttributeValuesEx(server, device, key, values, flags);
}

long CComm_Lumetra::BlockGetAttributeValuesEx(const String& server, long device, const String& key,
                                              Strings& values, std::vector<int>& flags)
{
    return WithAttributes(server, [&](CServerTicket& connection, LumetraSessionHandle* session) {
        const std::string name = Utf8(key);
        int count = 0;
        TextList texts(count);
        NumberList words(count);
        const long result = Call(ATTR_getAttributeValues, session, static_cast<int>(device), name.c_str(),
                                 texts.Out(), words.Out(), &count);
        if (result == kSuccess) values.clear();
        for (int i = 0; i < texts.size(); ++i) {
            values.push_back(connection.GetCodec().ConvertValue_ToUnicode(name.c_str(), texts[i]));
            flags.push_back(words[i]);
        }
        return result;
    });
}

long CComm_Lumetra::BlockGetDeviceMMSupportLevel(const String& server, long device, long& level)
{
    // A key that the device has enables these bits for these versions.
    constexpr long kNewer = kMixedMediaVersion12 | kMixedMediaVersion13;
    static constexpr struct {
        const char* key;
        long versions, bits;
    } kAbilities[] = {
        {"QZChapterSep", kMixedMediaOldProtocol,
         kMixedMediaChapters | kMixedMediaSubsetFinishing | kMixedMediaInsertion},
        {"QZEnableChapter", kNewer, kMixedMediaChapters},
        {"QZEnableSubsetFinishing", kNewer, kMixedMediaSubsetFinishing},
        {"QZEnableMixedMediaInsertion", kNewer, kMixedMediaInsertion},
        {"QZEnableMixedMediaTabs", kMixedMediaVersion13, kMixedMediaTabs},
    };
    return WithAttributes(server, [&](CServerTicket&, LumetraSessionHandle* session) {
        AttrKey key;
        long result = ReadKey(session, device, "QZMixedMedia", key);
        level = MixedMediaVersion(key);
        for (const auto& ability : kAbilities) {
            if (!(level & ability.versions) || IsConnectionLost(result)) continue;
            result = ReadKey(session, device, ability.key, key);
            if (result == kSuccess) level |= ability.bits;
        }
        return result;
    });
}

}  // namespace vyx_ap_internal_framework
