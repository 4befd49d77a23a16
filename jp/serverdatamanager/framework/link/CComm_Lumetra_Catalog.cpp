/*
 * Answers questions about a server's paper catalog by running a short function on its connection
 * through WithConnection. Version, checksum and single configuration values come straight from
 * PCAT calls, while entries, families and trays are left to CatalogReader. Entries and families
 * are read in two stages that share the caller's map: one call fills the map and the columns, and
 * its "Full" counterpart completes the entries of that map. The family calls come in two pairs,
 * one for each reading mode of CatalogReader, and both stages of a pair use the same mode.
 */
#include "CComm_Lumetra.h"
#include "CatalogReader.h"
#include "vrokpcat.h"

namespace vyx_ap_internal_framework
{

long CComm_Lumetra::BlockGetPCVersion(const String& server, String& version)
{
    const auto read = [&](CServerTicket& connection) {
        Text text;
        const long result = Call(PCAT_getVersionString, connection.GetHandle(), text.Out());
        // Set whatever the result, so a caller must look at the result before using the version.
        version = Wide(text.Get());
        return result;
    };
    return WithConnection(server, read, kSuccess);
}

long CComm_Lumetra::BlockGetPCChecksum(const String& server, int& checksum)
{
    const auto read = [&](CServerTicket& connection) {
        return Call(PCAT_getChecksum, connection.GetHandle(), &checksum);
    };
    return WithConnection(server, read, kSuccess);
}

long CComm_Lumetra::BlockGetPCData(const String& server, PCDataMap& catalog, KeyValues& columns)
{
    const auto read = [&](CServerTicket& connection) {
        return CatalogReader(connection).ReadEntries(catalog, columns);
    };
    return WithConnection(server, read, kSuccess);
}

// The columns are accepted but not used; completing families, by contrast, does need them.
long CComm_Lumetra::BlockGetFullPCData(const String& server, PCDataMap& catalog, const KeyValues&)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        return CatalogReader(connection).CompleteEntries(catalog);
    });
}

long CComm_Lumetra::BlockGetPCFamilyData(const String& server, PCDataMap& catalog, KeyValues& columns)
{
    const auto read = [&](CServerTicket& connection) {
        return CatalogReader(connection).ReadFamilies(CatalogReader::kRowByRow, catalog, columns);
    };
    return WithConnection(server, read, kSuccess);
}

// Takes the map and columns of BlockGetPCFamilyData, which reads in the same row-by-row mode.
long CComm_Lumetra::BlockGetFullPCFamilyData(const String& server, PCDataMap& catalog,
                                             const KeyValues& columns)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        return CatalogReader(connection).CompleteFamilies(CatalogReader::kRowByRow, catalog, columns);
    });
}

long CComm_Lumetra::BlockGetPCFamilyDataEx(const String& server, PCDataMap& catalog, KeyValues& columns)
{
    const auto read = [&](CServerTicket& connection) {
        return CatalogReader(connection).ReadFamilies(CatalogReader::kWholeDatabase, catalog, columns);
    };
    return WithConnection(server, read, kSuccess);
}

// The second stage to BlockGetPCFamilyDataEx, likewise over the whole database.
long CComm_Lumetra::BlockGetFullPCFamilyDataEx(const String& server, PCDataMap& catalog,
                                               const KeyValues& columns)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        return CatalogReader(connection).CompleteFamilies(CatalogReader::kWholeDatabase, catalog, columns);
    });
}

long CComm_Lumetra::BlockGetAllPCTrayInfo(const String& server, TrayMap& trays)
{
    const auto read = [&](CServerTicket& connection) {
        std::vector<std::pair<int, CTrayData>> found;
        const long result = CatalogReader(connection).ReadTrays(connection.GetTextLocale(), found);
        // Done before the result is judged, so trays found ahead of a failure still reach the
        // caller.
        trays.insert(found.begin(), found.end());
        // A server without a tray list has no trays; any other failure must not pass for that.
        return result == LUMETRA_UNSUPPORTED ? kSuccess : result;
    };
    return WithConnection(server, read, kSuccess);
}

long CComm_Lumetra::BlockGetValueFromSysConfig(const String& server, const String& name, String& value)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        Text text;
        const long result =
            Call(PCAT_getSysConfigProperty, connection.GetHandle(), Utf8(name).c_str(), text.Out());
        // Without an answer the value stays as the caller set it, which lets callers pass in a
        // default.
        if (text) value = Wide(text.Get());
        return result;
    });
}

long CComm_Lumetra::BlockGetPCOptPaperEnabled(const String& server, bool& enabled)
{
    // The default for a server that returns no text for the property, so optional paper sizes
    // count as enabled unless the server says otherwise.
    String value = L"yes";
    const long result = BlockGetValueFromSysConfig(server, L"OptionalPaperSize", value);
    // The comparison is exact: "YES" or "true" would count as disabled.
    enabled = value == L"yes";
    return result == kDataSourceNotFound ? result : LossOr(result, kNotImplemented);
}

}  // namespace vyx_ap_internal_framework
