#include "CSDMDataXMLReader.h"

#include "SDMDataLocations.h"
#include "XmlEscapes.h"
#include "jp/core/StrFmt.h"
#include "jp/core/xml/XMLParser.h"

#include <cwchar>
#include <fstream>
#include <sstream>

#include <wx/filefn.h>

namespace
{
constexpr size_t kMostDevices = 100;

/// An element with its attributes decoded.
class Node
{
public:
    explicit Node(const XMLTag& tag) : m_tag(tag) {}

    /// Empty when it is missing.
    String Text(const wchar_t* name) const
    {
        const wchar_t* value = Find(name);
        return value ? DecodeXmlValue(value) : String();
    }
    bool Has(const wchar_t* name) const { return Find(name) != nullptr; }
    KeyValue Pair() const { return {Text(L"key"), Text(L"value")}; }

    // These leave the field alone when the attribute is missing.
    void Read(const wchar_t* name, String& field) const
    {
        if (Has(name)) field = Text(name);
    }
    void Read(const wchar_t* name, bool& field) const
    {
        if (Has(name)) field = Text(name) == L"yes";
    }
    template <typename Number>
    void Read(const wchar_t* name, Number& field) const
    {
        if (const wchar_t* value = Find(name)) field = static_cast<Number>(std::wcstol(value, nullptr, 10));
    }

    /// Calls `visit` with every child of that name.
    template <typename Visit>
    void Each(const wchar_t* name, Visit visit) const
    {
        for (const XMLTag* child = m_tag.Child(); child; child = child->Sibling())
            if (std::wcscmp(child->Name(), name) == 0) visit(Node(*child));
    }
    /// The same one level further down, whatever the elements between are called.
    template <typename Visit>
    void EachGrandchild(const wchar_t* name, Visit visit) const
    {
        for (const XMLTag* child = m_tag.Child(); child; child = child->Sibling())
            Node(*child).Each(name, visit);
    }

private:
    /// Of two attributes with one name the later one counts.
    const wchar_t* Find(const wchar_t* name) const
    {
        const auto& attributes = m_tag.Attributes();
        for (auto attribute = attributes.rbegin(); attribute != attributes.rend(); ++attribute)
            if (std::wcscmp(attribute->Name(), name) == 0) return attribute->Value();
        return nullptr;
    }

    const XMLTag& m_tag;
};

void AddKeyValue(KeyValues& list, KeyValue pair)
{
    if (!pair.key.empty() && !pair.value.empty()) list.push_back(std::move(pair));
}

/// The pairs below `parent` that have both a key and a value.
void ReadFullPairs(const Node& parent, const wchar_t* name, KeyValues& list)
{
    parent.EachGrandchild(name, [&](const Node& node) { AddKeyValue(list, node.Pair()); });
}

void ReadPairs(const Node& parent, const wchar_t* name, KeyValues& list)
{
    parent.Each(name, [&](const Node& node) { list.push_back(node.Pair()); });
}

void ReadConfiguration(const Node& node, CSDMData& data)
{
    node.Read(L"locale", data.m_strLocale);
    node.Read(L"encoding", data.m_strEncoding);
    node.Read(L"server", data.m_strServer);
    node.Read(L"username", data.m_strUserName);
    node.Read(L"appSessionID", data.m_strAppSessionID);
    node.Read(L"dataFlags", data.m_lDataFlags);
    node.Read(L"ControlScope", data.m_strControlScope);
    for (const LocationList& list : kLocationLists) {
        Strings& paths = data.*list.paths;
        for (size_t i = 0; i < kMostDevices; ++i) {
            const std::wstring name = std::wstring(list.attribute) + std::to_wstring(i);
            if (!node.Has(name.c_str())) continue;
            if (paths.size() <= i) paths.resize(i + 1);
            paths[i] = node.Text(name.c_str());
        }
    }
}

void ReadKeywords(const Node& parent, KeyValuesMap& keywords)
{
    parent.Each(L"PPDKeyword", [&](const Node& node) {
        if (node.Has(L"key")) ReadPairs(node, L"PPDKeyValue", keywords[node.Text(L"key")]);
    });
}

void ReadSize(const Node& node, KeyValuesMap& catalog)
{
    if (!node.Has(L"key")) return;
    // Every device repeats the one catalog.
    const auto [entry, isNew] = catalog.try_emplace(node.Text(L"key"));
    if (!isNew) return;
    KeyValues& columns = entry->second;
    node.Each(L"ColumnValue", [&](const Node& column) {
        if (KeyValue pair = column.Pair(); !pair.key.empty()) columns.push_back(std::move(pair));
    });
}

void ReadDevice(const Node& node, CSDMData& data)
{
    SDMDeviceData& device = data.m_vecDevices.emplace_back();
    node.Read(L"deviceID", device.m_lDeviceID);
    node.Read(L"deviceName", device.m_strDeviceName);
    node.EachGrandchild(L"DefaultKeyValue",
                        [&](const Node& pair) { device.m_vecPPDDefaults.push_back(pair.Pair()); });
    ReadFullPairs(node, L"InstalledOptions", device.m_vecInstalledOptions);
    node.Each(L"HuevantDynamic", [&](const Node& list) { ReadKeywords(list, device.m_mapHuevantDynamic); });
    node.Each(L"OutsidePPD", [&](const Node& list) {
        ReadKeywords(list, device.m_mapOutsidePPD);
        list.EachGrandchild(L"SizeCatalogInfo",
                            [&](const Node& size) { ReadSize(size, data.m_mapSizeCatalog); });
    });
}

/// The entry of the node's media id with the node's settings and columns added; null without an id.
template <typename Medium>
Medium* ReadMedium(const Node& node, std::map<String, Medium>& media)
{
    if (!node.Has(L"mid")) return nullptr;
    const size_t known = media.size();
    // The writer keeps the order of the map, so the end is the right place.
    Medium& medium = media.try_emplace(media.end(), node.Text(L"mid"))->second;
    if (media.size() > known) {
        medium.m_strName = node.Text(L"name");
        medium.m_bInTray = !node.Text(L"TrayNo").empty();
    }
    ReadPairs(node, L"PCPPDKeyValue", medium.m_vecPPDKeyValues);
    node.Each(L"ColumnValue", [&](const Node& column) {
        KeyValue pair = column.Pair();
        if (!pair.key.empty())
            medium.m_mapColumnValues.try_emplace(medium.m_mapColumnValues.end(), String(pair.key),
                                                 std::move(pair));
    });
    return &medium;
}

void ReadPaperCatalog(const Node& node, CSDMData& data, CSDMData::Media& media)
{
    node.Read(L"Checksum", data.m_lPCChecksum);
    node.Read(L"PCPaperSize", data.m_bPCPaperSize);
    node.Read(L"PCFamilySupported", data.m_bPCFamilySupported);
    node.Each(L"PCColumn", [&](const Node& column) {
        AddKeyValue(data.m_vecPCColumns, {column.Text(L"value"), column.Text(L"displayvalue")});
    });
    node.Each(L"PCMedia", [&](const Node& medium) {
        if (CPCData* entry = ReadMedium(medium, media))
            medium.EachGrandchild(L"PCFamilyAttributes",
                                  [&](const Node& family) { ReadMedium(family, entry->m_mapFamilies); });
    });
}

void ReadMaster(const Node& node, CSDMData& data)
{
    data.m_mapTJMasters.try_emplace(
        node.Text(L"jobID"),
        TJMasterInfo{node.Text(L"tjName"), node.Text(L"tjNumber"), node.Text(L"tjTitle")});
}

void ReadTray(const Node& node, CSDMData& data)
{
    int number = -1;
    CTrayData tray;
    node.Read(L"TrayNo", number);
    node.Read(L"TrayLevel", tray.m_nTrayLevel);
    node.Read(L"mid", tray.m_nMediaID);
    node.Read(L"TrayPPDKey", tray.m_strPPDKey);
    node.Read(L"TrayName", tray.m_strName);
    data.m_mapTrays.try_emplace(number, std::move(tray));
}

void ReadCurvePresets(const Node& node, CSDMData& data)
{
    if (node.Has(L"name")) ReadPairs(node, L"CurvePreset", data.m_mapCurvePresets[node.Text(L"name")]);
}

void ReadColorant(const Node& node, CSDMData& data)
{
    if (!node.Has(L"name")) return;
    const COutProfileData first{node.Text(L"DefaultProfileId"), {}};
    Strings& ids = data.m_mapOutProfiles.try_emplace(node.Text(L"name"), first).first->second.m_vecProfileIds;
    node.Each(L"ColorantProfiles", [&](const Node& profile) { ids.push_back(profile.Text(L"ProfileId")); });
}

CSDMData ReadDocument(const Node& root)
{
    CSDMData data;
    const auto into = [&data](void (*read)(const Node&, CSDMData&)) {
        return [&data, read](const Node& node) { read(node, data); };
    };
    root.Each(L"Configuration", into(ReadConfiguration));
    root.Each(L"Device", into(ReadDevice));
    const auto media = std::make_shared<CSDMData::Media>();
    root.Each(L"PaperCatalog", [&](const Node& node) { ReadPaperCatalog(node, data, *media); });
    data.m_mapPCData = media;
    root.EachGrandchild(L"TJMaster", into(ReadMaster));
    root.EachGrandchild(L"TrayRow", into(ReadTray));
    root.EachGrandchild(L"ColorModeOrProcessColor", into(ReadCurvePresets));
    root.EachGrandchild(L"ColorantName", into(ReadColorant));
    ReadFullPairs(root, L"NColor", data.m_vecNColors);
    ReadFullPairs(root, L"OutProfilesWithId", data.m_vecOutProfilesWithId);
    ReadFullPairs(root, L"LCDKEYS", data.m_vecLCDKeys);
    return data;
}
}  // namespace

bool CSDMDataXMLReader::ReadXML(const wchar_t* text)
{
    XMLParser parser;
    return text && parser.Translate(text, false) == 0 && ParseXMLData(&parser);
}

bool CSDMDataXMLReader::ParseXMLData(XMLParser* parser)
{
    if (!parser || !*parser->GetRoot()->Name()) return false;
    m_data = ReadDocument(Node(*parser->GetRoot()));
    return true;
}

bool CSDMDataXMLReader::ReadXMLFromFile(const String& path)
{
    if (!wxFileExists(path)) return false;
    std::ostringstream bytes;
    bytes << std::ifstream(StrFmt::String2string(path), std::ios::binary).rdbuf();
    return ReadXML(StrFmt::string2String(bytes.str()));
}
