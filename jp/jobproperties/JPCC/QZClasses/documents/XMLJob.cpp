#include "XMLJob.h"

#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/xml/SafeXml.h"
#include "jp/core/xml/XmlDocuments.h"

#include <algorithm>
#include <cwchar>

#include <wx/filename.h>
#include <wx/log.h>

namespace
{
constexpr wchar_t kLineSeparator[] = L"\\n";
constexpr wchar_t kEscapedSeparator[] = L"&n;";

/// The node itself, or the element of that name.
wxXmlNode* Target(wxXmlNode* node, const wxString& element)
{
    return element.empty() ? node : XMLJob::FindXmlNode(node, element, true);
}

wxXmlAttribute* FindAttribute(const wxXmlNode* node, const wxString& name)
{
    wxXmlAttribute* attribute = node ? node->GetAttributes() : nullptr;
    while (attribute && attribute->GetName() != name)
        attribute = attribute->GetNext();
    return attribute;
}

/// Adds many attributes; the toolkit's own operation starts at the first one each time.
class AttributeWriter
{
public:
    explicit AttributeWriter(wxXmlNode* node) : m_node(node), m_last(node->GetAttributes())
    {
        while (m_last && m_last->GetNext())
            m_last = m_last->GetNext();
    }

    void Add(const wxString& name, const wxString& value)
    {
        auto* attribute = new wxXmlAttribute(name, value);
        if (m_last)
            m_last->SetNext(attribute);
        else
            m_node->SetAttributes(attribute);
        m_last = attribute;
    }

private:
    wxXmlNode* m_node;
    wxXmlAttribute* m_last;
};

wxString EntryName(size_t index)
{
    return wxString::Format("Key%d", static_cast<int>(index));
}
}  // namespace

// ---------------------------------------------------------------------- The document

XMLJob::XMLJob(const wxString& source) : m_document(std::make_unique<wxXmlDocument>())
{
    if (source.empty()) return;
    if (wxFileName::FileExists(source))
        SafeXml::LoadFile(source, *m_document);
    else
        SafeXml::LoadText(StrFmt::String2string(source), *m_document);
}

XMLJob::~XMLJob() = default;

wxXmlNode* XMLJob::Init(const wxString& name)
{
    SetRoot(new wxXmlNode(wxXML_ELEMENT_NODE, name));
    return GetRoot();
}

void XMLJob::SetRoot(wxXmlNode* root)
{
    if (root != GetRoot()) delete m_document->DetachRoot();
    m_document->SetRoot(root);
}

wxXmlNode* XMLJob::GetRoot() const
{
    return m_document->GetRoot();
}

bool XMLJob::IsOk() const
{
    return GetRoot() != nullptr;
}

bool XMLJob::Save(wxOutputStream& stream) const
{
    return IsOk() && m_document->Save(stream, 2);
}

bool XMLJob::Save(const wxString& path, int indentation) const
{
    const wxLogNull quiet;
    return IsOk() && m_document->Save(path, indentation);
}

// ---------------------------------------------------------------------- Elements

wxXmlNode* XMLJob::FindXmlNode(wxXmlNode* node, const wxString& name, bool recursive)
{
    for (wxXmlNode* sibling = node; sibling; sibling = sibling->GetNext())
        if (sibling->GetType() == wxXML_ELEMENT_NODE && sibling->GetName() == name) return sibling;
    return recursive ? CXmlNodeHelper::Find(node, name, true) : nullptr;
}

wxXmlNode* XMLJob::FindNode(const wxString& name, wxXmlNode* node, bool recursive) const
{
    return FindXmlNode(node ? node : GetRoot(), name, recursive);
}

wxXmlNode* XMLJob::NextNode(wxXmlNode* node, const wxString& name)
{
    while (node && node->GetName() != name)
        node = node->GetNext();
    return node;
}

bool XMLJob::HasChild(wxXmlNode* node, const wxString& name)
{
    return FindXmlNode(node, name, true) != nullptr;
}

wxXmlNode* XMLJob::AddChild(wxXmlNode* parent, const wxString& name, const wxArrayString& names,
                            const wxArrayString& values)
{
    if (!parent) return nullptr;
    auto* child = new wxXmlNode(wxXML_ELEMENT_NODE, name);
    SetNodeProperties(child, {}, names, values);
    parent->AddChild(child);
    return child;
}

bool XMLJob::RemoveChild(const wxString& name, wxXmlNode* node)
{
    if (!node) node = GetRoot();
    wxXmlNode* child = FindXmlNode(node, name, true);
    if (!child || child->GetParent() != node || !node->RemoveChild(child)) return false;
    delete child;
    return true;
}

// ---------------------------------------------------------------------- Attributes

bool XMLJob::AddProperties(wxXmlNode* node, const wxArrayString& names, const wxArrayString& values)
{
    if (!node) return false;
    AttributeWriter attributes(node);
    for (size_t i = 0; i < names.size(); ++i)
        attributes.Add(names[i], i < values.size() ? values[i] : wxString());
    return true;
}

bool XMLJob::AddNodeProperties(const wxString& element, const wxArrayString& names,
                               const wxArrayString& values)
{
    return AddProperties(FindNode(element, nullptr, true), names, values);
}

bool XMLJob::SetNodeProperties(wxXmlNode* node, const wxString& element, const wxArrayString& names,
                               const wxArrayString& values)
{
    wxXmlNode* target = Target(node, element);
    if (!target) return false;
    while (wxXmlAttribute* first = target->GetAttributes()) {
        target->SetAttributes(first->GetNext());
        delete first;
    }
    return AddProperties(target, names, values);
}

bool XMLJob::UpdateNodeProperty(wxXmlNode* node, const wxString& element, const wxString& name,
                                const wxString& value)
{
    wxXmlAttribute* attribute = FindAttribute(Target(node, element), name);
    if (!attribute) return false;
    attribute->SetValue(value);
    return true;
}

bool XMLJob::DeleteNodeProperty(wxXmlNode* node, const wxString& element, const wxString& name)
{
    wxXmlNode* target = Target(node ? node : GetRoot(), element);
    return target && target->DeleteAttribute(name);
}

void XMLJob::GetProperties(const wxXmlNode* node, wxArrayString& names, wxArrayString& values)
{
    for (const wxXmlAttribute* a = node ? node->GetAttributes() : nullptr; a; a = a->GetNext()) {
        names.push_back(a->GetName());
        values.push_back(a->GetValue());
    }
}

void XMLJob::GetPropValues(const wxXmlNode* node, const wxArrayString& names, wxArrayString& values)
{
    for (const wxString& name : names) {
        const wxXmlAttribute* attribute = FindAttribute(node, name);
        values.push_back(attribute ? attribute->GetValue() : wxString());
    }
}

void XMLJob::GetChildrenPropValues(const wxArrayString& names, wxArrayString& values,
                                   const wxXmlNode* node) const
{
    if (!node) node = GetRoot();
    for (const wxXmlNode* child = node ? node->GetChildren() : nullptr; child; child = child->GetNext())
        GetPropValues(child, names, values);
}

wxString XMLJob::GetPropVal(const wxString& name, const wxString& fallback, const wxXmlNode* node) const
{
    const wxXmlAttribute* attribute = FindAttribute(node ? node : GetRoot(), name);
    return attribute ? attribute->GetValue() : fallback;
}

// ---------------------------------------------------------------------- Values

wxString XMLJob::ValueToString(int value)
{
    return wxString::Format("%d", value);
}

wxString XMLJob::ValueToString(double value)
{
    return StrFmt::GetConvertValue(wxString::Format(L"%.6f", value));
}

void XMLJob::StringToValue(const wxString& text, int& value)
{
    value = LeadingInt(text);
}

void XMLJob::StringToValue(const wxString& text, double& value)
{
    if (!text.ToCDouble(&value)) value = 0;
}

void XMLJob::SetKeyValueSet(wxXmlNode* node, const wxString& name, const KeyValues& pairs)
{
    wxXmlNode* list = AddChild(node, name, {}, {});
    if (!list) return;
    AttributeWriter entries(list);
    for (size_t i = 0; i < pairs.size(); ++i)
        entries.Add(EntryName(i), wxString::Format("%d ", static_cast<int>(pairs[i].key.size())) +
                                      pairs[i].key + pairs[i].value);
}

void XMLJob::GetKeyValueSet(wxXmlNode* node, const wxString& name, KeyValues& pairs)
{
    const wxXmlNode* list = FindXmlNode(node, name, true);
    for (const wxXmlAttribute* a = list ? list->GetAttributes() : nullptr; a; a = a->GetNext()) {
        const String text = a->GetValue();
        const size_t blank = text.find(L' ');
        const size_t start = blank == wxString::npos ? 0 : blank + 1;
        const size_t length = static_cast<size_t>(std::max(LeadingInt(text), 0));
        pairs.emplace_back(text.substr(start, length), text.substr(start + length));
    }
}

void XMLJob::SetStringArray(wxXmlNode* node, const wxString& name, const Strings& texts)
{
    KeyValues pairs;
    for (size_t i = 0; i < texts.size(); ++i)
        pairs.emplace_back(EntryName(i), texts[i]);
    SetKeyValueSet(node, name, pairs);
}

void XMLJob::GetStringArray(wxXmlNode* node, const wxString& name, Strings& texts)
{
    KeyValues pairs;
    GetKeyValueSet(node, name, pairs);
    for (const KeyValue& pair : pairs)
        texts.push_back(pair.value);
}

void XMLJob::SetwxArrayString(wxXmlNode* node, const wxString& name, const wxArrayString& texts)
{
    SetStringArray(node, name, Strings(texts.begin(), texts.end()));
}

void XMLJob::GetwxArrayString(wxXmlNode* node, const wxString& name, wxArrayString& texts)
{
    Strings read;
    GetStringArray(node, name, read);
    for (const String& text : read)
        texts.push_back(text);
}

void XMLJob::SetBoolArray(wxXmlNode* node, const wxString& name, const std::vector<bool>& values)
{
    Strings texts;
    for (const bool value : values)
        texts.push_back(value ? L"1" : L"0");
    SetStringArray(node, name, texts);
}

void XMLJob::GetBoolArray(wxXmlNode* node, const wxString& name, std::vector<bool>& values)
{
    Strings texts;
    GetStringArray(node, name, texts);
    for (const String& text : texts)
        values.push_back(LeadingInt(text) != 0);
}

// ---------------------------------------------------------------------- Texts of several lines

void XMLJob::SetText(const wxArrayString& lines, wxString& text)
{
    text.clear();
    for (size_t i = 0; i < lines.size(); ++i) {
        wxString line = lines[i];
        line.Replace(kLineSeparator, kEscapedSeparator);
        text += (i > 0 ? kLineSeparator : L"") + line;
    }
}

void XMLJob::GetText(wxString& text, wxArrayString& lines)
{
    const size_t separatorLength = std::wcslen(kLineSeparator);
    while (!text.empty()) {
        const size_t end = text.find(kLineSeparator);
        wxString line = text.substr(0, end);
        line.Replace(kEscapedSeparator, kLineSeparator);
        lines.push_back(line);
        if (end == wxString::npos) break;
        text.erase(0, end + separatorLength);
    }
}

void XMLJob::GetXMLText(const wxXmlNode* node, const wxString& name, wxArrayString& lines)
{
    const wxXmlAttribute* attribute = FindAttribute(node, name);
    wxString text = attribute ? attribute->GetValue() : wxString();
    GetText(text, lines);
}

void XMLJob::SetXMLText(const wxString& /*text*/, wxString& out)
{
    out.clear();
}
