// The paper catalog, from the server or from its cache file.
#include "Refresh.h"
#include "Server.h"
#include "jp/platform/FileNames.h"
#include "jp/platform/Folders.h"
#include "jp/serverdatamanager/qzsdm/SDMHostServices.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLReader.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLWriter.h"

namespace sdm::refresh
{
namespace
{
bool HasPaperCatalog(const String& server)
{
    return Processor().IsServerFeatureSupported(server, L"PRODUCTION1_PAPER_CATALOG") ||
           Processor().IsServerFeatureSupported(server, L"NONPPP_PAPER_CATALOG");
}

bool IsPaperCatalogUpdateNeeded(const CSDMData& data, long checksum)
{
    // A server without checksums is read once.
    return checksum != data.m_lPCChecksum || (checksum == CSDMData::kNoChecksum && data.m_mapPCData->empty());
}

/// A medium that cannot be read stays as it was known. False when there is none.
bool KeepUnreadableMedia(const CSDMData::Media& known, ap::PCDataMap& entries)
{
    bool found = false;
    for (auto& [id, entry] : entries) {
        if (!entry.m_bIncomplete) continue;
        found = true;
        if (const auto former = known.find(id); former != known.end()) entry = former->second;
    }
    return found;
}

long FetchCatalog(CSDMData& data, long checksum)
{
    ap::CApplicationProcessor& processor = Processor();
    const String& server = data.m_strServer;

    String familyServer;
    long result = processor.GetValueFromSysConfig(server, L"IsFamilySupportedServer", familyServer);
    if (ap::IsConnectionLost(result)) return result;
    const bool inFamilies = result == SDM_OK && ap::IsYes(familyServer);

    bool paperSize = true;
    if (!inFamilies) processor.BlockGetPCOptPaperEnabled(server, paperSize);

    // The first pass makes the entries, the second fills their columns.
    ap::PCDataMap entries;
    KeyValues columns;
    result = inFamilies ? processor.BlockGetPCFamilyData(server, entries, columns)
                        : processor.BlockGetPCData(server, entries, columns);
    if (result != SDM_OK) return result;
    result = inFamilies ? processor.BlockGetFullPCFamilyData(server, entries, columns)
                        : processor.BlockGetFullPCData(server, entries, columns);
    if (ap::IsConnectionLost(result) || result == ap::kRequestCancelled) return result;

    // Without its checksum, a catalog that is not whole is read again by the next window.
    const bool isWhole = result == SDM_OK && !KeepUnreadableMedia(*data.m_mapPCData, entries);
    data.UpdatePCData(std::move(entries), std::move(columns), isWhole ? checksum : CSDMData::kNoChecksum,
                      paperSize);
    data.m_bPCFamilySupported = inFamilies;
    return SDM_OK;
}

/// The session id is the name that the server gives itself.
String GetPCCacheSessionFileName(const String& sessionId)
{
    return platform::CacheFolder() + L"/PCCache_" + platform::SafeFileName(sessionId) + L".txt";
}

long UpdatePaperCatalogFromFile(CSDMData& data, long checksum)
{
    const String path = GetPCCacheSessionFileName(data.m_strAppSessionID);
    CSDMData cached;
    if (CSDMDataXMLReader(cached).ReadXMLFromFile(path) && cached.m_lPCChecksum == checksum &&
        cached.m_strLocale == data.m_strLocale) {
        data.TakePCData(cached);
        return SDM_OK;
    }
    const long result = FetchCatalog(data, checksum);
    if (result == SDM_OK && data.HasCatalogOf(checksum))
        CSDMDataXMLWriter(data).SaveXMLToFile(path, CSDMDataXMLWriter::kPaperCatalog);
    return result;
}
}  // namespace

long UpdatePaperCatalog(CSDMData& data)
{
    if (!HasPaperCatalog(data.m_strServer)) return SDM_OK;
    int checksum = CSDMData::kNoChecksum;
    if (const long result = Processor().BlockGetPCChecksum(data.m_strServer, checksum)) return result;
    if (!IsPaperCatalogUpdateNeeded(data, checksum)) return SDM_OK;

    const bool cached = checksum != CSDMData::kNoChecksum &&
                        (SDMHostServices::Get().IsLionDriver() || Processor().IsHalvorn());
    return cached ? UpdatePaperCatalogFromFile(data, checksum) : FetchCatalog(data, checksum);
}
}  // namespace sdm::refresh
