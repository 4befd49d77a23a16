/*
 * Reads one input both as a job ticket and as an XML document, then takes the document through the
 * conversions and the change writer. No result is compared.
 */
#include "jp/core/StrFmt.h"
#include "jp/serverdatamanager/jpwxw/documents/HostRecords.h"
#include "jp/serverdatamanager/jpwxw/documents/JPXMLWriter.h"
#include "jp/serverdatamanager/jpwxw/documents/JobTicket.h"

#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    const String text = StrFmt::string2String(reinterpret_cast<const char*>(data), size);
    JobTicket::Read(text.wc_str());

    CJPXMLInputData document;
    // The steps below run even when the text could not be loaded.
    LoadXMLBuffer(text.wc_str(), document);
    MakeSDMSettings(document);
    MakeUIInfo(document);
    CJPXMLWriter writer;
    for (const stJPjobInfo& job : document.jobs)
        writer.AddJobKeyValues(job.id, job.settings);
    String result;
    writer.WriteChanges(result);
    return 0;
}
