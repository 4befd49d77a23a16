// Reads the "SDMData" document into a record.
//
//     CSDMData data;
//     CSDMDataXMLReader(data).ReadXML(document);
#pragma once

#include "CSDMData.h"

class XMLParser;

/// Unknown elements and attributes are passed over. Of two entries with one key the first stays.
class CSDMDataXMLReader
{
public:
    explicit CSDMDataXMLReader(CSDMData& data) : m_data(data) {}

    /// Replaces the record by what the document holds. False, and the record untouched, for a null, empty or
    /// damaged text: half a catalog would pass for a whole one.
    bool ReadXML(const wchar_t* text);
    bool ReadXML(const String& text) { return ReadXML(text.wc_str()); }

    /// The same for a document that has been parsed.
    bool ParseXMLData(XMLParser* parser);

    /// The same for a file in UTF-8.
    bool ReadXMLFromFile(const String& path);

private:
    CSDMData& m_data;
};
