// Structured values in an XML document of the toolkit: lists of pairs, of texts and of yes and no, each under
// an element of its own, and plain values as attributes.
//
// Names are compared exactly. A null node stands for the root where an operation says so; an element that is
// not there answers null, false or the default, and nothing changes.
#pragma once

#include "jp/core/String.h"

#include <memory>
#include <vector>

#include <wx/arrstr.h>
#include <wx/stream.h>
#include <wx/xml/xml.h>

class XMLJob
{
public:
    /// The path of a file, the text of a document, or nothing for an empty document. What cannot be read
    /// safely leaves the document empty.
    explicit XMLJob(const wxString& source);
    virtual ~XMLJob();
    XMLJob(const XMLJob&) = delete;
    XMLJob& operator=(const XMLJob&) = delete;

    // The document.
    /// A new root in place of the old one.
    wxXmlNode* Init(const wxString& name);
    void SetRoot(wxXmlNode* root);
    wxXmlNode* GetRoot() const;
    bool IsOk() const;
    bool Save(wxOutputStream& stream) const;
    bool Save(const wxString& path, int indentation) const;

    // Elements.
    /// Among the node and its later siblings; then, with `recursive`, below each child of the node.
    static wxXmlNode* FindXmlNode(wxXmlNode* node, const wxString& name, bool recursive);
    /// Null: the root.
    wxXmlNode* FindNode(const wxString& name, wxXmlNode* node, bool recursive) const;
    static wxXmlNode* NextNode(wxXmlNode* node, const wxString& name);
    static bool HasChild(wxXmlNode* node, const wxString& name);
    static wxXmlNode* AddChild(wxXmlNode* parent, const wxString& name, const wxArrayString& names,
                               const wxArrayString& values);
    /// Null: the root. Only a child of the node itself goes.
    bool RemoveChild(const wxString& name, wxXmlNode* node);

    // Attributes. An empty element name stands for the node itself.
    static bool AddProperties(wxXmlNode* node, const wxArrayString& names, const wxArrayString& values);
    bool AddNodeProperties(const wxString& element, const wxArrayString& names, const wxArrayString& values);
    /// In place of all that it had.
    static bool SetNodeProperties(wxXmlNode* node, const wxString& element, const wxArrayString& names,
                                  const wxArrayString& values);
    static bool UpdateNodeProperty(wxXmlNode* node, const wxString& element, const wxString& name,
                                   const wxString& value);
    bool DeleteNodeProperty(wxXmlNode* node, const wxString& element, const wxString& name);
    static void GetProperties(const wxXmlNode* node, wxArrayString& names, wxArrayString& values);
    /// One value for each name, empty where the attribute is missing.
    static void GetPropValues(const wxXmlNode* node, const wxArrayString& names, wxArrayString& values);
    void GetChildrenPropValues(const wxArrayString& names, wxArrayString& values,
                               const wxXmlNode* node) const;
    wxString GetPropVal(const wxString& name, const wxString& fallback, const wxXmlNode* node) const;

    // Values. Readers append; a text that does not begin with a number is 0.
    static wxString ValueToString(int value);
    static wxString ValueToString(double value);
    static void StringToValue(const wxString& text, int& value);
    static void StringToValue(const wxString& text, double& value);
    static void SetKeyValueSet(wxXmlNode* node, const wxString& name, const KeyValues& pairs);
    static void GetKeyValueSet(wxXmlNode* node, const wxString& name, KeyValues& pairs);
    static void SetStringArray(wxXmlNode* node, const wxString& name, const Strings& texts);
    static void GetStringArray(wxXmlNode* node, const wxString& name, Strings& texts);
    static void SetwxArrayString(wxXmlNode* node, const wxString& name, const wxArrayString& texts);
    static void GetwxArrayString(wxXmlNode* node, const wxString& name, wxArrayString& texts);
    static void SetBoolArray(wxXmlNode* node, const wxString& name, const std::vector<bool>& values);
    static void GetBoolArray(wxXmlNode* node, const wxString& name, std::vector<bool>& values);

    // Texts of several lines in one attribute.
    static void SetText(const wxArrayString& lines, wxString& text);
    /// The text ends as its last line.
    static void GetText(wxString& text, wxArrayString& lines);
    static void GetXMLText(const wxXmlNode* node, const wxString& name, wxArrayString& lines);
    static void SetXMLText(const wxString& text, wxString& out);

private:
    std::unique_ptr<wxXmlDocument> m_document;
};
