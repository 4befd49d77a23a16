/*
 * Finds XML elements by name, either across a loaded document to copy out their attributes or
 * below a node the caller supplies.
 */
#include "XmlDocuments.h"

#include "SafeXml.h"

namespace
{
const wxXmlNode* FindFromRoot(const wxXmlNode* node, const wxString& name)
{
    // Walks the siblings of `node` as well, so the recursion passes just the first child.
    for (; node; node = node->GetNext()) {
        if (node->GetType() == wxXML_ELEMENT_NODE && node->GetName() == name) return node;
        if (const wxXmlNode* found = FindFromRoot(node->GetChildren(), name)) return found;
    }
    return nullptr;
}
}  // namespace

bool wxXmlDocumentWrapper::Load(const wxString& path)
{
    return SafeXml::LoadFile(path, m_document);
}

bool wxXmlDocumentWrapper::GetProperties(const wxString& name, std::map<wxString, wxString>& attributes) const
{
    const wxXmlNode* element = FindFromRoot(m_document.GetRoot(), name);
    if (!element) return false;
    // Merges into the caller's map: equal names are overwritten, other entries stay.
    for (const wxXmlAttribute* attribute = element->GetAttributes(); attribute;
         attribute = attribute->GetNext())
        attributes[attribute->GetName()] = attribute->GetValue();
    return true;
}

wxXmlNode* CXmlNodeHelper::Find(wxXmlNode* parent, const wxString& name, bool recursive)
{
    if (!parent) return nullptr;
    // Direct children come first: with children a (holding a b) and b, this returns the outer b,
    // whereas FindFromRoot would return the nested one.
    for (wxXmlNode* child = parent->GetChildren(); child; child = child->GetNext())
        if (child->GetType() == wxXML_ELEMENT_NODE && child->GetName() == name) return child;
    if (!recursive) return nullptr;
    for (wxXmlNode* child = parent->GetChildren(); child; child = child->GetNext())
        if (wxXmlNode* found = Find(child, name, true)) return found;
    return nullptr;
}
