// Reads the paper catalog of a server in two passes: first the entries with their settings, then their
// columns.
//
// What the server lacks of one entry does not stop a pass; a lost connection does, and is its result.
#pragma once

#include "CServerTicket.h"

namespace vyx_ap_internal_framework
{

class CatalogReader
{
public:
    /// Where the rows of a catalog with families come from.
    enum Rows { kRowByRow, kWholeDatabase };

    explicit CatalogReader(CServerTicket& connection);

    // First passes: they change nothing when they fail.
    /// Without the entries that are not published.
    long ReadEntries(PCDataMap& catalog, KeyValues& columns);
    long ReadFamilies(Rows rows, PCDataMap& catalog, KeyValues& columns);

    // Second passes: the result is that of the first row which could not be read.
    long CompleteEntries(PCDataMap& catalog);
    long CompleteFamilies(Rows rows, PCDataMap& catalog, const KeyValues& columns);

    /// `locale` is that of their names.
    long ReadTrays(const String& locale, std::vector<std::pair<int, CTrayData>>& trays);

private:
    /// The columns that are wanted of each row, and the locale of their values.
    struct RowQuery {
        Strings columns;
        std::string locale;
        TextArray keys;
        /// By media id, when all rows were read at once.
        std::optional<std::map<int, KeyValues>> database;
    };

    long ReadColumns(KeyValues& columns);
    long ReadSettingKeys();
    long PrepareRows(Rows rows, Strings columns, const std::string& locale, RowQuery& query);
    long ReadRow(RowQuery& query, int media, KeyValues& row);
    /// None when the server has none.
    std::optional<String> ReadInternal(int media, const char* column);
    /// `customSize` is asked only for a medium of a custom size.
    bool ReadSettings(int media, const std::function<std::optional<String>()>& customSize,
                      KeyValues& settings);
    bool ReadMember(RowQuery& query, int media, CPCFamilyData& member);
    long CompleteEntry(RowQuery& query, const std::optional<std::map<int, String>>& trays, int media,
                       CPCData& entry);
    /// By media id, the numbers of the trays that hold it; none when the server tells of no trays.
    std::optional<std::map<int, String>> ReadLoadedMedia();
    /// Hands the result on, and remembers a loss or an interruption.
    long Watch(long result);

    LumetraServerHandle* const m_handle;
    const String m_locale;
    Strings m_settingKeys;
    long m_loss = kSuccess;
};

}  // namespace vyx_ap_internal_framework
