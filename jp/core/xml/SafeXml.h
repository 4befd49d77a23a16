// Loads XML documents that others wrote. The toolkit's parser follows what a document says of itself: its
// encoding, its document type with entities that grow without end, any depth of elements. What needs such
// things is refused here before that parser sees it.
#pragma once

#include <string>

#include <wx/xml/xml.h>

namespace SafeXml
{
/// False, and the document unchanged, for a text that is no well-formed XML in UTF-8, has a document type or
/// nests its elements too deeply.
bool LoadText(const std::string& text, wxXmlDocument& document);
bool LoadFile(const wxString& path, wxXmlDocument& document);
}  // namespace SafeXml
