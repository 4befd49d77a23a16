// The color settings of a device, in the form of the keys of a printer description; and its colorants.
#include "CComm_Lumetra.h"
#include "ColorSession.h"
#include "StringSession.h"

namespace vyx_ap_internal_framework
{
namespace
{
constexpr auto kMixedMediaKey = "USEMIXEDMEDIA";
// Compared with the leading number of the device's QZCodeBase; below it the spot color groups are
// not asked for.
constexpr long kFirstCodeBaseWithSpotColors = 6;

// Values of color profile keys need their own conversion, chosen by the key without its "*"; the
// others are plainly decoded.
String DecodeValue(const Codec& codec, const std::string& key, const std::string& value)
{
    return IsColorProfileKey(key) ? HandleColorProfileValues(value.c_str(), codec.GetConverter())
                                  : codec.Decode(value.c_str());
}

/// Ends after a key whose default cannot be read.
void ReadKeys(const Codec& codec, ColorKeyCursor& cursor, StringSession& strings, CDataDeviceKeys& keys,
              CDataDeviceKeysDefaultValues* defaults)
{
    // Tested before the cursor moves on, so the key whose default failed still gets its options.
    // It stays true when no defaults are wanted.
    bool readable = true;
    for (std::string keyword; readable && cursor.Next(keyword);) {
        // The keyword must not be empty, as substr(1) would throw. "*Key" is stored as "Key",
        // while the label below is looked up with the "*" still there.
        const std::string key = keyword.substr(1);  // without its "*"
        std::optional<std::string> value;
        if (defaults) readable = cursor.GetDefault(value);
        // A default already in the map is kept, since emplace does not overwrite.
        if (value) defaults->m_mapKeyDefaults.emplace(Wide(key), DecodeValue(codec, key, *value));

        // Assigning an empty list drops options left from an earlier read, so that repeated reads
        // do not pile up duplicates.
        KeyValues& options = keys.m_mapKeyOptions[Wide(key)] = {};
        for (const std::string& received : cursor.GetValues()) {
            const String option = DecodeValue(codec, key, received);
            options.emplace_back(option, strings.Label(keyword.c_str(), Utf8(option).c_str()));
        }
    }
}

/// (description, display text); none for a group that is hidden or holds no substitute colors.
std::optional<KeyValue> ReadSpotColorGroup(const std::vector<std::string>& properties)
{
    KeyValue option;
    bool visible = false, excluded = false;
    for (const std::string& text : properties) {
        const auto property = ParsePropertyString(text);
        if (!property) continue;
        if (property->key == L"DESC") option = {property->value, property->value};
        // One SUBTYPE other than SUBSTITUTE rules the group out for good; a group without any
        // SUBTYPE is not ruled out. VISIBLE works the other way round: without a YES the group is
        // hidden.
        if (property->key == L"SUBTYPE") excluded |= property->value != L"SUBSTITUTE";
        if (property->key == L"VISIBLE") visible |= property->value == L"YES";
    }
    option.key.StartsWith(L"ICC:///", &option.value);
    return visible && !excluded ? std::optional(option) : std::nullopt;
}

// Has no result to return: on a failure the key QZSpotPriority is simply not written.
void ReadSpotColorOptions(CServerTicket& connection, CDataDeviceKeys& keys)
{
    std::string device;
    ColorSession color(connection);
    if (GetFirstPrettyDeviceName(connection, device) ||
        color.Open(device, ColorSession::kSystem, Utf8(connection.GetTextLocale())))
        return;
    const ColorTexts groups = color.Properties("SPOT.PRIORITIES");
    if (groups.result) return;

    // Gathered apart from the keys, so that a failure halfway leaves no partial list there.
    KeyValues options;
    for (const std::string& group : groups.texts) {
        const ColorTexts properties = color.Properties("ICC.NAMEDCOLOR." + group);
        // A status that means "none" leaves the group without properties, hence not visible and
        // skipped. Another failure gives up the whole list.
        if (properties.result && !MeansNone(properties.result)) return;
        if (const auto option = ReadSpotColorGroup(properties.texts)) options.push_back(*option);
    }
    keys.m_mapKeyOptions[L"QZSpotPriority"] = std::move(options);
}
}  // namespace

// The keys outside the printer description come first; if they fail, the color keys are not read.
long CComm_Lumetra::BlockGetDynamicKeysOptions(const String& server, CDataDeviceKeys& keys,
                                               CDataDeviceKeysDefaultValues* defaults)
{
    keys.m_strFlags = "dynamic";
    const long result = BlockGetKeysOptionsOutsidePPD(server, keys, false);
    return result ? result : BlockGetHuevantKeys(server, keys, defaults);
}

// Reads the options of the color keys, and their defaults unless that pointer is null. The device
// index in the keys must be one that the server has.
long CComm_Lumetra::BlockGetHuevantKeys(const String& server, CDataDeviceKeys& keys,
                                        CDataDeviceKeysDefaultValues* defaults)
{
    return WithColor(server, [&](CServerTicket& connection) -> long {
        const int device = keys.m_nDeviceIndex;
        if (!connection.HasDevice(device)) return kNoDevices;
        StringSession strings(connection);
        if (const long result = strings.OpenOrShare(device)) return result;

        ColorKeyCursor cursor(connection);
        cursor.Open(connection.GetDeviceNames()[device], ColorKeyCursor::kKeywords);
        // CanWalk decides here, not the result of Open: without a cursor to walk, the steps below
        // still run.
        if (cursor.CanWalk()) ReadKeys(connection.GetCodec(), cursor, strings, keys, defaults);
        // Asked for by name, in case the walk did not come to it. A default found by the walk
        // wins, as emplace keeps it.
        if (std::optional<std::string> value;
            defaults && cursor.MoveTo(kMixedMediaKey) && cursor.GetDefault(value) && value)
            defaults->m_mapKeyDefaults.emplace(Wide(kMixedMediaKey),
                                               connection.GetCodec().Decode(value->c_str()));

        Strings codeBase;
        BlockGetAttributeValues(server, device, L"QZCodeBase", codeBase);
        // Without a code base the device is taken to have no spot color groups to offer.
        if (!codeBase.empty() && LeadingNumber(codeBase.front()) >= kFirstCodeBaseWithSpotColors)
            ReadSpotColorOptions(connection, keys);
        return kSuccess;
    });
}

long CComm_Lumetra::BlockGetColorKeysFactoryDefaultValues(const String& server, int device,
                                                          KeyValues& defaults)
{
    return WithColor(server, [&](CServerTicket& connection) -> long {
        if (!connection.HasDevice(device)) return kNoDevices;
        const std::string& name = connection.GetDeviceNames()[device];
        ColorKeyCursor cursor(connection);
        if (!cursor.CanWalk()) return kSuccess;
        cursor.Open(name, ColorKeyCursor::kFactoryDefaults);
        ColorStrings strings(connection);
        if (const long result = strings.Open(name)) return result;

        // Switched off by the first system profile value that has no string; from then on the
        // values are given as plain text without further lookups.
        bool translate = true;
        std::optional<std::string> value;
        // A default that cannot be read ends the walk, and the defaults gathered so far are
        // returned as a success. A key that merely has none is passed over.
        for (std::string key; cursor.Next(key) && cursor.GetDefault(value);) {
            if (!value) continue;
            const String plain = connection.GetCodec().Decode(value->c_str());
            std::optional<String> text;
            if (translate && IsColorProfileSystemKey(key))
                translate = (text = strings.Get(Utf8(plain))).has_value();
            defaults.emplace_back(Wide(key), text.value_or(plain));
        }
        return kSuccess;
    });
}

// Clears the options first, so after a failure to open or list they are empty. A status that means
// "none" is a success with no options.
long CComm_Lumetra::BlockGetNColorOptions(const String& server, KeyValues& options, bool withCMYK)
{
    return WithColor(server, [&](CServerTicket& connection) -> long {
        options.clear();
        std::string device;
        if (const long result = GetFirstPrettyDeviceName(connection, device)) return result;
        ColorSession color(connection);
        if (const e_color_status status = color.Open(device, ColorSession::kSettings))
            return MeansNone(status) ? kSuccess : ColorStatusAsResult(status);

        const ColorTexts colorants = color.List("NCOLOR.PROFILES");
        if (colorants.result && !MeansNone(colorants.result))
            return ColorStatusAsResult(static_cast<e_color_status>(colorants.result));
        Strings keys, labels;
        for (const std::string& name : colorants.texts) {
            const String colorant = Wide(name);
            if (!withCMYK && colorant.CompareNoCase(L"CMYK") == 0) continue;
            // The name doubles as the label until a better one is found. Options and keys grow in
            // step, so label i below belongs to option i.
            options.emplace_back(colorant, colorant);
            keys.push_back(colorant + L"_colorname");
        }
        // Labels are a nicety: if they cannot be had, the colorants keep their own names and the
        // call succeeds.
        if (keys.empty() ||
            GetUTF8DisplayStringsWithContextFast(server, 0, Strings(keys.size()), keys, labels))
            return kSuccess;
        // The list of labels may be shorter than that of the options, and an empty label does not
        // replace a name.
        for (size_t i = 0; i < options.size() && i < labels.size(); ++i)
            if (!labels[i].empty()) options[i].value = labels[i];
        return kSuccess;
    });
}

// CMYK is included. The first colorant whose profiles cannot be read ends the call, with those
// before it already in the map.
long CComm_Lumetra::BlockGetNColorProfiles(const String& server, OutProfileMap& profiles)
{
    return WithColor(server, [&](CServerTicket&) -> long {
        KeyValues colorants;
        if (const long result = BlockGetNColorOptions(server, colorants, true)) return result;
        for (const KeyValue& colorant : colorants) {
            COutProfileData data;
            if (const long result = GetOutputProfIdForSelColorant(server, colorant.key, data.m_vecProfileIds,
                                                                  data.m_strDefaultProfileId))
                return result;
            // A colorant without profiles gets no entry.
            if (!data.m_vecProfileIds.empty()) profiles.emplace(colorant.key, std::move(data));
        }
        return kSuccess;
    });
}
}  // namespace vyx_ap_internal_framework
