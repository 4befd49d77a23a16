// Thin helpers over the toolkit's XML documents.
#pragma once

#include <map>

#include <wx/xml/xml.h>

class wxXmlDocumentWrapper
{
public:
    /// Loads quietly; false when the file is missing or does not parse.
    bool Load(const wxString& path);

    /// Copies the attributes of the first element of that name, the root first and then depth first.
    bool GetProperties(const wxString& name, std::map<wxString, wxString>& attributes) const;

private:
    wxXmlDocument m_document;
};

class CXmlNodeHelper
{
public:
    /// The first element child of that name; then, with `recursive`, the first below each child in order.
    static wxXmlNode* Find(wxXmlNode* parent, const wxString& name, bool recursive);
};
