#include "jp/core/StrFmt.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLReader.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLWriter.h"

#include <cstdint>
#include <cstdlib>

// Whatever could be read can be written, and reads back as the same.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size)
{
    CSDMData data;
    if (!CSDMDataXMLReader(data).ReadXML(StrFmt::string2String(reinterpret_cast<const char*>(bytes), size)))
        return 0;
    const String document = CSDMDataXMLWriter(data).WriteXMLChanges();
    CSDMData again;
    if (!CSDMDataXMLReader(again).ReadXML(document) || CSDMDataXMLWriter(again).WriteXMLChanges() != document)
        std::abort();
    return 0;
}
