// The system's own small XML reader: for server data, host documents, presets and window settings.
#pragma once

#include "jp/core/String.h"

#include <deque>
#include <memory_resource>
#include <vector>

/// A document that nests its elements more deeply is refused.
constexpr int kMaxXmlDepth = 256;

class XMLAttribute
{
public:
    XMLAttribute(const wchar_t* name, const wchar_t* value) : m_name(name), m_value(value) {}

    const wchar_t* Name() const { return m_name; }
    const wchar_t* Value() const { return m_value; }
    bool HasName(const String& name) const { return name == m_name; }

private:
    const wchar_t* m_name;
    const wchar_t* m_value;
};

/// One element. It belongs to its parser, and so does everything it hands out.
class XMLTag
{
public:
    const wchar_t* Name() const { return m_name; }
    bool HasName(const String& name) const { return name == m_name; }
    const wchar_t* Content() const { return m_content; }
    const std::vector<XMLAttribute>& Attributes() const { return m_attributes; }

    XMLTag* Parent() const { return m_parent; }
    XMLTag* Child() const { return m_child; }
    XMLTag* Sibling() const { return m_sibling; }

    /// False, and the value unchanged, when there is no such attribute.
    bool GetAttributeValue(const String& name, String& value) const;

private:
    friend class XMLReader;

    const wchar_t* m_name = L"";
    const wchar_t* m_content = L"";
    std::vector<XMLAttribute> m_attributes;
    XMLTag* m_parent = nullptr;
    XMLTag* m_child = nullptr;
    XMLTag* m_sibling = nullptr;
};

/// Reads one text and owns its tree. After a syntax error the elements read so far remain usable.
/// Entities of a document type are never defined, no other file is opened, and nesting is limited.
class XMLParser
{
public:
    XMLParser() = default;
    XMLParser(const XMLParser&) = delete;
    XMLParser& operator=(const XMLParser&) = delete;

    /// 0, or 0x80000000 for a syntax error. Afterwards there is a root in every case.
    int Translate(const wchar_t* text, bool decodeEntities);

    /// Null before the first `Translate`.
    XMLTag* GetRoot() { return m_tags.empty() ? nullptr : &m_tags.front(); }

    /// Line of the syntax error, counted from 1; 0 when there was none.
    int GetErrorLine() const { return m_errorLine; }

private:
    std::deque<XMLTag> m_tags;
    std::pmr::monotonic_buffer_resource m_texts;  ///< all names, values and contents
    int m_errorLine = 0;
};
