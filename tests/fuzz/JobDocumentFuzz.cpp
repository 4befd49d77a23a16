/*
 * Collects key-value pairs from whatever XML the loader accepts; refused text returns early,
 * before the root is used.
 */
#include "jp/core/xml/SafeXml.h"
#include "jp/jobproperties/JPCC/QZClasses/documents/XMLJob.h"

#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    wxXmlDocument document;
    if (!SafeXml::LoadText(std::string(reinterpret_cast<const char*>(data), size), document)) return 0;
    KeyValues pairs;
    XMLJob::GetKeyValueSet(document.GetRoot(), document.GetRoot()->GetName(), pairs);
    return 0;
}
