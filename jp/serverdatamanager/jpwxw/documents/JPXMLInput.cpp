#include "JPXMLInput.h"

#include "jp/core/Numbers.h"
#include "jp/core/StrUtl.h"
#include "jp/core/xml/XMLParser.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/serverdatamanager/qzsdm/data/XmlEscapes.h"

#include <cwchar>
#include <string_view>

#include <wx/xml/xml.h>

namespace
{
// ---- The hot-folder host does not escape the quotes in what its users have typed.

constexpr const wchar_t* kTypedKeys[] = {L"Notes1", L"Notes2", L"Instruct", L"QZSizeName"};

String GetAPPSessionIDValue(const std::wstring& text)
{
    constexpr std::wstring_view opening = L"AppSessionID=\"";
    size_t start = text.find(opening);
    if (start == text.npos) return {};
    start += opening.size();
    return text.substr(start, text.find(L'"', start) - start);
}

void EscapeQuotesInValue(std::wstring& text, const std::wstring& key)
{
    const std::wstring opening = L'"' + key + L"\" value=\"";
    size_t start = text.find(opening);
    if (start == text.npos) return;
    start += opening.size();
    const size_t end = std::min(text.find(L"\" />", start), text.find(L"\"/>", start));
    if (end == text.npos) return;

    String value = text.substr(start, end - start);
    value.Replace(L"\"", L"&quot;", true);
    text.replace(start, end - start, value.ToStdWstring());
}

void HandleQuoteInXMLJobDataBuf(std::wstring& text)
{
    if (GetAPPSessionIDValue(text).CompareNoCase(L"HF") != 0) return;
    for (const wchar_t* key : kTypedKeys)
        EscapeQuotesInValue(text, key);
}

// ---- Elements count by their depth, their name and their parent's name.

constexpr struct {
    const wchar_t* attribute;
    String CJPXMLInputData::*field;
} kConfigurationTexts[] = {
    {L"Locale", &CJPXMLInputData::locale},
    {L"Encoding", &CJPXMLInputData::encoding},
    {L"ServerIPAddress", &CJPXMLInputData::serverAddress},
    {L"UserID", &CJPXMLInputData::user},
    {L"Pswd", &CJPXMLInputData::password},
    {L"AppSessionID", &CJPXMLInputData::appSessionId},
    {L"TemporaryPath", &CJPXMLInputData::temporaryFolder},
    {L"DeviceName", &CJPXMLInputData::deviceName},
    {L"Flags", &CJPXMLInputData::flags},
    {L"WindowCaption", &CJPXMLInputData::windowCaption},
    {L"MainWindowLabel", &CJPXMLInputData::mainWindowLabel},
    {L"DefaultTabSel", &CJPXMLInputData::defaultTab},
    {L"UIScope", &CJPXMLInputData::uiScope},
    {L"MaxNumCopies", &CJPXMLInputData::maxCopies},
};

constexpr struct {
    const wchar_t* attribute;
    bool CJPXMLInputData::*flag;
} kConfigurationFlags[] = {
    {L"PropertiesReadFromServer", &CJPXMLInputData::readFromServer},
    {L"PropertiesWriteToServer", &CJPXMLInputData::writeToServer},
    {L"UseConnection", &CJPXMLInputData::useConnection},
    {L"GetOutsidePPDSettings", &CJPXMLInputData::getOutsidePPDSettings},
};

// Documents come as text, or as the tree of a host that has parsed its own.

bool Is(const XMLTag& tag, const wchar_t* name)
{
    return std::wcscmp(tag.Name(), name) == 0;
}

bool Is(const wxXmlNode& node, const wchar_t* name)
{
    return node.GetName() == name;
}

/// Leaves the value alone when there is no such attribute.
void ReadAttribute(const XMLTag& tag, const wchar_t* name, String& value)
{
    if (String raw; tag.GetAttributeValue(name, raw)) value = DecodeXmlValue(raw.wc_str());
}

void ReadAttribute(const wxXmlNode& node, const wchar_t* name, String& value)
{
    if (wxString text; node.GetAttribute(name, &text)) value = text;
}

const XMLTag& ParentOf(const XMLTag& tag)
{
    return *tag.Parent();
}

const wxXmlNode& ParentOf(const wxXmlNode& node)
{
    return *node.GetParent();
}

template <typename Visit>
void ForEachChild(const XMLTag& tag, Visit visit)
{
    for (const XMLTag* child = tag.Child(); child; child = child->Sibling())
        visit(*child);
}

template <typename Visit>
void ForEachChild(const wxXmlNode& node, Visit visit)
{
    for (const wxXmlNode* child = node.GetChildren(); child; child = child->GetNext())
        if (child->GetType() == wxXML_ELEMENT_NODE) visit(*child);
}

template <typename Element>
String Attribute(const Element& tag, const wchar_t* name)
{
    String value;
    ReadAttribute(tag, name, value);
    return value;
}

template <typename Element>
class CJPXMLInputVisitor
{
public:
    explicit CJPXMLInputVisitor(CJPXMLInputData& record) : m_record(record) {}

    void ReadNodeInfo(const Element& tag, int level)
    {
        SaveXMLNode(tag, level);
        if (level == kSettingLevel) return;
        ForEachChild(tag, [&](const Element& child) { ReadNodeInfo(child, level + 1); });
    }

private:
    static constexpr bool kWithImposition = std::is_same_v<Element, XMLTag>;
    enum Level { kRootLevel, kConfigurationLevel, kJobLevel, kSettingLevel };

    void SaveXMLNode(const Element& tag, int level)
    {
        switch (level) {
            case kRootLevel:
                if (Is(tag, L"JPData") || Is(tag, L"JPJobData") || Is(tag, L"JPServerData"))
                    m_record.version = Attribute(tag, L"version");
                break;
            case kConfigurationLevel:
                if (Is(tag, L"Configuration") || Is(tag, L"JobConfiguration")) ReadConfiguration(tag);
                break;
            case kJobLevel:
                if (Is(tag, L"JobProperties")) ReadJob(tag);
                if (Is(tag, L"KeyValue") && Is(ParentOf(tag), L"ListOfLockedVPkeys")) ReadLockedKey(tag);
                break;
            case kSettingLevel:
                if (Is(tag, L"KeyValue") && (Is(ParentOf(tag), L"JobProperties") ||
                                             (kWithImposition && Is(ParentOf(tag), L"ImposeProperties"))))
                    ReadSetting(tag);
                break;
        }
    }

    void ReadConfiguration(const Element& tag)
    {
        for (const auto& [attribute, field] : kConfigurationTexts)
            ReadAttribute(tag, attribute, m_record.*field);
        for (const auto& [attribute, flag] : kConfigurationFlags)
            m_record.*flag |= Attribute(tag, attribute).CompareNoCase(L"true") == 0;
    }

    void ReadJob(const Element& tag)
    {
        m_record.jobs.push_back({Attribute(tag, L"JobID"),
                                 Attribute(tag, L"title"),
                                 Attribute(tag, L"PPDFileName"),
                                 {},
                                 LeadingNumber(Attribute(tag, L"Flags"))});
    }

    void ReadLockedKey(const Element& tag)
    {
        if (String key = Attribute(tag, L"value"); !key.empty())
            m_record.lockedKeys.push_back(std::move(key));
    }

    void ReadSetting(const Element& tag)
    {
        String key = Attribute(tag, L"key");
        if (key.empty() || m_record.jobs.empty()) return;
        KeyValues& settings = m_record.jobs.back().settings;
        // For imposition, a result repeats the sizes of the job in a form that is not the job's own.
        if (Is(ParentOf(tag), L"ImposeProperties") && HasKey(settings, key)) return;
        settings.emplace_back(std::move(key), Attribute(tag, L"value"));
    }

    CJPXMLInputData& m_record;
};
}  // namespace

long LoadXMLBuffer(const wchar_t* text, CJPXMLInputData& record)
{
    if (!text) return kNoDocument;
    record = {};
    if (!*text) return kNoDocument;

    std::wstring repaired = text;
    HandleQuoteInXMLJobDataBuf(repaired);
    XMLParser parser;
    parser.Translate(repaired.c_str(), false);
    CJPXMLInputVisitor<XMLTag>(record).ReadNodeInfo(*parser.GetRoot(), 0);
    return 0;
}

long LoadXMLDocument(const wxXmlDocument& document, CJPXMLInputData& record)
{
    record = {};
    if (!document.IsOk()) return kNoDocument;
    CJPXMLInputVisitor<wxXmlNode>(record).ReadNodeInfo(*document.GetRoot(), 0);
    return 0;
}
