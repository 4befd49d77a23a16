#include "CSDMDataXMLWriter.h"

#include "SDMDataLocations.h"
#include "XmlEscapes.h"
#include "jp/core/AtomicFile.h"

namespace
{
using Writer = CSDMDataXMLWriter;

/// Writes its start tag when it is made and its end tag when it goes. Attributes come before children.
class Element
{
public:
    Element(std::wstring& text, const wchar_t* name) : m_text(text), m_name(name) { Open(); }
    Element(Element& parent, const wchar_t* name)
        : m_text(parent.m_text), m_name(name), m_indent(parent.m_indent + 2)
    {
        if (!std::exchange(parent.m_hasChildren, true)) m_text += L">\n";
        Open();
    }
    Element(const Element&) = delete;

    ~Element()
    {
        if (m_hasChildren)
            m_text.append(m_indent, L' ').append(L"</").append(m_name).append(L">\n");
        else
            m_text += L"/>\n";
    }

    Element& Text(const wchar_t* name, const wxString& value)
    {
        AppendXmlAttribute(m_text, name, value);
        return *this;
    }
    Element& Number(const wchar_t* name, long value) { return Text(name, std::to_wstring(value)); }
    Element& Flag(const wchar_t* name, bool value) { return Text(name, value ? L"yes" : L"no"); }

private:
    void Open() { m_text.append(m_indent, L' ').append(1, L'<').append(m_name); }

    std::wstring& m_text;
    const wchar_t* m_name;
    size_t m_indent = 0;
    bool m_hasChildren = false;
};

bool IsSelected(size_t position, int device)
{
    return device == Writer::kAllDevices || position == static_cast<size_t>(device);
}

void WritePair(Element& parent, const wchar_t* name, const KeyValue& pair)
{
    Element(parent, name).Text(L"key", pair.key).Text(L"value", pair.value);
}

void WritePairs(Element& parent, const wchar_t* name, const KeyValues& pairs)
{
    for (const KeyValue& pair : pairs)
        WritePair(parent, name, pair);
}

void WriteList(Element& parent, const wchar_t* name, const wchar_t* pairName, const KeyValues& pairs)
{
    Element list(parent, name);
    WritePairs(list, pairName, pairs);
}

void WriteConfiguration(Element& root, const CSDMData& data, unsigned long sections, int device)
{
    Element element(root, L"Configuration");
    element.Text(L"locale", data.m_strLocale).Text(L"encoding", data.m_strEncoding);
    if (sections & Writer::kLocations) {
        for (const LocationList& list : kLocationLists) {
            const Strings& paths = data.*list.paths;
            for (size_t i = 0; i < paths.size(); ++i)
                if (IsSelected(i, device))
                    element.Text((std::wstring(list.attribute) + std::to_wstring(i)).c_str(), paths[i]);
        }
    }
    if (sections & Writer::kConnection) {
        element.Text(L"server", data.m_strServer).Text(L"username", data.m_strUserName);
        element.Text(L"appSessionID", data.m_strAppSessionID).Text(L"ControlScope", data.m_strControlScope);
    }
}

void WriteKeywords(Element& parent, const KeyValuesMap& keywords)
{
    for (const auto& [keyword, options] : keywords)
        if (!options.empty())
            WritePairs(Element(parent, L"PPDKeyword").Text(L"key", keyword), L"PPDKeyValue", options);
}

void WriteDevice(Element& root, const CSDMData& data, const SDMDeviceData& device, Writer::Section run)
{
    Element element(root, L"Device");
    element.Text(L"deviceName", device.m_strDeviceName).Number(L"deviceID", device.m_lDeviceID);
    WriteList(element, L"PPDDefaults", L"DefaultKeyValue", device.m_vecPPDDefaults);
    if (run != Writer::kDeviceOutsideOptions) {
        Element dynamic(element, L"HuevantDynamic");
        WriteKeywords(dynamic, device.m_mapHuevantDynamic);
    }
    if (run != Writer::kDeviceColorOptions) {
        Element outside(element, L"OutsidePPD");
        WriteKeywords(outside, device.m_mapOutsidePPD);
        Element catalog(outside, L"SizeCatalog");
        for (const auto& [key, columns] : data.m_mapSizeCatalog)
            WritePairs(Element(catalog, L"SizeCatalogInfo").Text(L"key", key), L"ColumnValue", columns);
    }
    if (run == Writer::kDevices)
        WriteList(element, L"InstallableOptions", L"InstalledOptions", device.m_vecInstalledOptions);
}

void WriteMasters(Element& root, const CSDMData& data)
{
    Element list(root, L"TesselMasters");
    for (const auto& [job, master] : data.m_mapTJMasters) {
        Element element(list, L"TJMaster");
        element.Text(L"jobID", job).Text(L"tjName", master.m_strName);
        element.Text(L"tjNumber", master.m_strNumber).Text(L"tjTitle", master.m_strTitle);
    }
}

void WriteMedium(Element& element, const CPCFamilyData& medium)
{
    WritePairs(element, L"PCPPDKeyValue", medium.m_vecPPDKeyValues);
    for (const auto& column : medium.m_mapColumnValues)
        WritePair(element, L"ColumnValue", column.second);
}

void WritePaperCatalog(Element& root, const CSDMData& data)
{
    Element catalog(root, L"PaperCatalog");
    catalog.Number(L"Checksum", data.m_lPCChecksum).Flag(L"PCPaperSize", data.m_bPCPaperSize);
    catalog.Flag(L"PCFamilySupported", data.m_bPCFamilySupported);
    for (const KeyValue& column : data.m_vecPCColumns)
        Element(catalog, L"PCColumn").Text(L"value", column.key).Text(L"displayvalue", column.value);
    for (const auto& [id, entry] : *data.m_mapPCData) {
        Element element(catalog, L"PCMedia");
        element.Text(L"mid", id).Text(L"name", entry.m_strName).Text(L"TrayNo", entry.m_bInTray ? L"1" : L"");
        WriteMedium(element, entry);
        Element families(element, L"PCFamilyInfo");
        // The sizes of a medium all go by the medium's name.
        for (const auto& [familyId, family] : entry.m_mapFamilies)
            WriteMedium(Element(families, L"PCFamilyAttributes")
                            .Text(L"mid", familyId)
                            .Text(L"name", entry.m_strName),
                        family);
    }
}

void WriteTrays(Element& root, const CSDMData& data)
{
    Element list(root, L"TrayInfo");
    for (const auto& [number, tray] : data.m_mapTrays) {
        Element row(list, L"TrayRow");
        row.Number(L"TrayNo", number).Number(L"TrayLevel", tray.m_nTrayLevel).Number(L"mid", tray.m_nMediaID);
        row.Text(L"TrayName", tray.m_strName).Text(L"TrayPPDKey", tray.m_strPPDKey);
    }
}

void WriteCurvePresets(Element& root, const CSDMData& data)
{
    Element list(root, L"CurvePreset");
    for (const auto& [mode, presets] : data.m_mapCurvePresets)
        WritePairs(Element(list, L"ColorModeOrProcessColor").Text(L"name", mode), L"CurvePreset", presets);
}

void WriteNColorProfiles(Element& root, const CSDMData& data)
{
    Element list(root, L"NColorProfiles");
    for (const auto& [name, profiles] : data.m_mapOutProfiles) {
        Element colorant(list, L"ColorantName");
        colorant.Text(L"name", name).Text(L"DefaultProfileId", profiles.m_strDefaultProfileId);
        for (const String& id : profiles.m_vecProfileIds)
            Element(colorant, L"ColorantProfiles").Text(L"ProfileId", id);
    }
}

void WriteSections(Element& root, const CSDMData& data, unsigned long sections, int device)
{
    WriteConfiguration(root, data, sections, device);
    for (const auto run : {Writer::kDevices, Writer::kDeviceColorOptions, Writer::kDeviceOutsideOptions})
        for (size_t i = 0; i < data.m_vecDevices.size(); ++i)
            if ((sections & run) && IsSelected(i, device)) WriteDevice(root, data, data.m_vecDevices[i], run);
    if (sections & Writer::kMasters) WriteMasters(root, data);
    if (sections & Writer::kPaperCatalog) WritePaperCatalog(root, data);
    if (sections & Writer::kTrays) WriteTrays(root, data);
    if (sections & Writer::kCurvePresets) WriteCurvePresets(root, data);
    if (sections & Writer::kNColors) WriteList(root, L"NColor", L"NColor", data.m_vecNColors);
    if (sections & Writer::kOutProfileIds)
        WriteList(root, L"OutProfilesWithId", L"OutProfilesWithId", data.m_vecOutProfilesWithId);
    if (sections & Writer::kNColorProfiles) WriteNColorProfiles(root, data);
    if (sections & Writer::kLCDKeys) WriteList(root, L"LCDKEYS", L"LCDKEYS", data.m_vecLCDKeys);
}

String WriteDocument(const CSDMData& data, unsigned long sections, int device, const std::wstring& encoding)
{
    std::wstring text = L"<?xml version=\"1.0\" encoding=\"" + encoding + L"\"?>\n";
    {
        Element root(text, L"SDMData");
        WriteSections(root, data, sections, device);
    }
    return text;
}
}  // namespace

String CSDMDataXMLWriter::WriteXMLChanges(unsigned long sections, int device) const
{
    return WriteDocument(m_data, sections, device, L"UTF-16");
}

bool CSDMDataXMLWriter::SaveXMLToFile(const String& path, unsigned long sections, int device) const
{
    AtomicFile file(path);
    return file.IsOpened() && file.Write(WriteDocument(m_data, sections, device, L"UTF-8")) && file.Commit();
}
