/*
 * Fetches paper catalog data through the PCAT calls and turns it into catalog entries. ReadEntries
 * and ReadFamilies build their result in a local map and hand it over through Commit;
 * CompleteEntries and CompleteFamilies then walk the same catalog and add a row of columns to what
 * they find. Setting keys are read once in a first pass and matched by position with the values of
 * each medium. Watch keeps the first loss or interruption in m_loss, which the loops test before
 * they go on.
 */
#include "CatalogReader.h"

#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrUtl.h"
#include "jp/serverdatamanager/framework/data/Interruption.h"
#include "vrokpcat.h"

#include <algorithm>
#include <cwchar>

namespace vyx_ap_internal_framework
{
namespace
{
constexpr char kInternalLocale[] = "internal";
constexpr wchar_t kTrayColumn[] = L"TrayNo";

/// A value that is there stays.
void AddColumn(CPCFamilyData& entry, const KeyValue& value)
{
    entry.m_mapColumnValues.emplace(value.key, value);
}

void SetName(CPCFamilyData& entry, const String& name)
{
    entry.m_strName = name;
    // Added before the columns of a row, so a DescriptiveName that comes with a row does not
    // replace it.
    AddColumn(entry, {L"DescriptiveName", name});
}

/// Width and height as the page has them, with the locale's decimal point.
String CustomPageSize(const String& dimension, const String& feedDirection)
{
    // Converted first, because swscanf below reads numbers with the decimal point of the C locale
    // in force.
    const String size = StrFmt::ConvertEngDecToLocaleDec(dimension);
    if (feedDirection != L"LEF") return size;
    // For "LEF" the two numbers change places: "8.5 11" becomes "11.000000 8.500000" where the
    // decimal point is a dot. A text without two numbers gives an empty size.
    float first = 0, second = 0;
    if (std::swscanf(size.wc_str(), L"%f %f", &first, &second) != 2) return {};
    return wxString::Format(L"%f %f", second, first);
}

void Commit(PCDataMap& read, const KeyValues& readColumns, PCDataMap& catalog, KeyValues& columns)
{
    // merge moves only ids that the catalog does not have yet; an entry that is already there
    // stays as it was.
    catalog.merge(read);
    StrUtl::AppendSets(readColumns, columns, false);
}
}  // namespace

// Only the handle is kept, not the ticket, so the caller has to hold the connection while the
// reader is in use. The locale is stored in the catalog's spelling, such as zh_CN for zh.
CatalogReader::CatalogReader(CServerTicket& connection)
    : m_handle(connection.GetHandle()), m_locale(GetPaperCatalogLocale(connection.GetTextLocale()))
{
}

long CatalogReader::Watch(long result)
{
    // An interruption is looked at before the result, so it wins when both come with the same
    // call. Once set, m_loss is not cleared, and a later pass with this reader ends with it too.
    // The caller still gets the plain result of its own request.
    if (!m_loss && Interruption::IsAsked()) m_loss = kRequestCancelled;
    if (m_loss == kSuccess) m_loss = OnlyLoss(result);
    return result;
}

// Single requests.

long CatalogReader::ReadColumns(KeyValues& columns)
{
    int count = 0;
    TextList keys(count), titles(count);
    const long result =
        Call(PCAT_getVisibleColumnNames, m_handle, Utf8(m_locale).c_str(), keys.Out(), titles.Out(), &count);
    for (int i = 0; i < keys.size(); ++i)
        columns.emplace_back(Wide(keys[i]), Wide(titles[i]));
    // Handed on without Watch: the passes stop at a failure here themselves, so m_loss is not
    // needed for it.
    return result;
}

long CatalogReader::ReadSettingKeys()
{
    int count = 0;
    TextList keys(count);
    const long result = Call(PCAT_getPPDKeys, m_handle, keys.Out(), &count);
    // The order of the keys matters, since ReadSettings pairs them with values by index. A second
    // call replaces them.
    m_settingKeys.clear();
    for (const char* key : keys)
        m_settingKeys.push_back(Wide(key));
    return result;
}

long CatalogReader::PrepareRows(Rows rows, Strings columns, const std::string& locale, RowQuery& query)
{
    query = {columns, locale, TextArray(columns), std::nullopt};
    // Row by row there is nothing to fetch yet, so this way sends no request and cannot fail.
    if (rows == kRowByRow) return kSuccess;

    // Ids and table go by the number of rows, names by the number of columns; the call sets both
    // counts.
    int rowCount = 0, columnCount = 0;
    NumberList ids(rowCount);
    Block<void> extra;
    TextList names(columnCount);
    OwnedList<LumetraPCRow, PCAT_freeRows> table(rowCount);
    if (const long result = Call(PCAT_getPCDataBase, m_handle, locale.c_str(), ids.Out(), extra.Out(),
                                 names.Out(), table.Out(), &rowCount, &columnCount))
        return result;

    // Index of each column in a table row. The server's order need not be that of the wanted
    // columns.
    std::map<String, int> places;
    for (int i = 0; i < names.size(); ++i)
        places.emplace(Wide(names[i]), i);
    // Made before the loop, so that a table without rows still counts as read and ReadRow does not
    // turn to the server.
    query.database.emplace();
    for (int i = 0; i < table.size(); ++i) {
        KeyValues row;
        for (const String& column : columns) {
            const auto place = places.find(column);
            // A column the table lacks, or a row without values, gives an empty text, so each
            // stored row has all wanted columns in their order.
            const bool known = place != places.end() && table[i].values;
            row.emplace_back(column, Wide(known ? table[i].values[place->second] : nullptr));
        }
        query.database->emplace(ids[i], std::move(row));
    }
    return kSuccess;
}

long CatalogReader::ReadRow(RowQuery& query, int media, KeyValues& row)
{
    // With the database at hand no request is sent. A medium that is not in it leaves the row
    // empty and is still a success.
    if (query.database) {
        const auto found = query.database->find(media);
        if (found != query.database->end()) row = found->second;
        return kSuccess;
    }
    int count = query.keys.size();
    TextList values(count);
    const long result = Call(PCAT_getRowForMID, m_handle, media, query.locale.c_str(), query.keys.Pointers(),
                             values.Out(), &count);
    // The call may change count, so only as many values are paired as there are both values and
    // wanted columns.
    for (int i = 0; i < std::min(values.size(), query.keys.size()); ++i)
        row.emplace_back(query.columns[i], Wide(values[i]));
    return Watch(result);
}

std::optional<String> CatalogReader::ReadInternal(int media, const char* column)
{
    Text value;
    Watch(Call(PCAT_getInternalValueForMID, m_handle, media, column, value.Out()));
    // Tells a missing value from an empty one. A failed request also gives none when it has set no
    // text; a loss is then found in m_loss.
    return value ? std::optional(Wide(value.Get())) : std::nullopt;
}

bool CatalogReader::ReadSettings(int media, const std::function<std::optional<String>()>& customSize,
                                 KeyValues& settings)
{
    const int keyCount = static_cast<int>(m_settingKeys.size());
    int count = keyCount;
    TextList values(count);
    // Values have no keys of their own, so with a different count they could land under the wrong
    // key. None is taken then, and the caller marks the entry or drops the member.
    if (Watch(Call(PCAT_getPPDValues, m_handle, media, values.Out(), &count)) || count != keyCount)
        return false;
    for (int i = 0; i < keyCount; ++i) {
        const KeyValue& setting = settings.emplace_back(m_settingKeys[i], Wide(values[i]));
        if (setting.key != L"PageSize" || !setting.value.Contains(L"CustomPageSize")) continue;
        // The append may move the elements of the list, so setting must not be used after it.
        if (const std::optional<String> size = customSize()) settings.emplace_back(L"CustomPageSize", *size);
    }
    return true;
}

long CatalogReader::ReadTrays(const String& locale, std::vector<std::pair<int, CTrayData>>& trays)
{
    int count = 0;
    OwnedList<LumetraPCTray*, PCAT_freeTrayInfo> list(count);
    const long result = Call(PCAT_getAllTrayInfo, m_handle, Utf8(locale).c_str(), list.Out(), &count);
    // The list can hold null pointers, which are passed over.
    for (const LumetraPCTray* tray : list)
        if (tray)
            trays.emplace_back(tray->number,
                               CTrayData{tray->paperLevel, tray->mediaId, Wide(tray->key), Wide(tray->name)});
    return Watch(result);
}

std::optional<std::map<int, String>> CatalogReader::ReadLoadedMedia()
{
    std::vector<std::pair<int, CTrayData>> trays;
    ReadTrays(m_locale, trays);
    // No trays must not look like trays without media: CompleteEntry asks for the tray column of
    // each medium when it gets none here. The result of ReadTrays is not needed, since Watch has
    // noted a loss.
    if (trays.empty()) return std::nullopt;
    std::map<int, String> loaded;
    for (const auto& [number, tray] : trays) {
        String& numbers = loaded[tray.m_nMediaID];
        // Numbers are joined in the order of the list: medium 7 in trays 1 and 3 gets "1,3".
        numbers << (numbers.empty() ? L"" : L",") << number;
    }
    return loaded;
}

// A catalog without families.

long CatalogReader::ReadEntries(PCDataMap& catalog, KeyValues& columns)
{
    KeyValues visible;
    int count = 0;
    NumberList ids(count);
    TextList names(count);
    // Each request is sent only when the one before it has succeeded, and the catalog is untouched
    // until Commit.
    long result = ReadColumns(visible);
    if (result == kSuccess) result = Call(PCAT_getMIDs, m_handle, ids.Out(), names.Out(), &count);
    if (result == kSuccess) result = ReadSettingKeys();
    if (result != kSuccess) return result;

    PCDataMap entries;
    for (int i = 0; i < ids.size() && !m_loss; ++i) {
        const int media = ids[i];
        const std::optional<String> published = ReadInternal(media, "Publish");
        // A medium for which the server tells nothing is kept; only a value that reads as 0 leaves
        // it out.
        if (published && LeadingNumber(*published) == 0) continue;

        // Costs up to two requests, which is why it is a callback that runs for custom sizes only.
        // Without a dimension the feed direction is not asked for, and without either there is no
        // size.
        const auto customSize = [&]() -> std::optional<String> {
            const auto dimension = ReadInternal(media, "Dimension");
            const auto feed = dimension ? ReadInternal(media, "FeedDirection") : std::nullopt;
            return feed ? std::optional(CustomPageSize(*dimension, *feed)) : std::nullopt;
        };
        CPCData entry;
        SetName(entry, Wide(names[i]));
        // Failed settings only mark the entry, which still goes into the catalog with its name.
        entry.m_bIncomplete = !ReadSettings(media, customSize, entry.m_vecPPDKeyValues);
        entries.emplace(StrFmt::GetTxt(media), std::move(entry));
    }
    if (!m_loss) Commit(entries, visible, catalog, columns);
    return m_loss;
}

long CatalogReader::CompleteEntry(RowQuery& query, const std::optional<std::map<int, String>>& trays,
                                  int media, CPCData& entry)
{
    if (trays) {
        entry.m_bInTray = trays->count(media) != 0;
    } else {
        RowQuery trayQuery;
        KeyValues trayRow;
        // The result can be ignored, because preparing for single rows sends no request.
        PrepareRows(kRowByRow, {kTrayColumn}, query.locale, trayQuery);
        ReadRow(trayQuery, media, trayRow);
        entry.m_bInTray = !StrUtl::GetValue(trayRow, kTrayColumn).empty();
    }

    KeyValues row;
    if (const long result = ReadRow(query, media, row)) return result;
    // Set in the row before its values are added, because AddColumn would keep an earlier value of
    // that column.
    if (trays && entry.m_bInTray) StrUtl::SetValue(row, {kTrayColumn, trays->at(media)});
    for (const KeyValue& value : row)
        AddColumn(entry, value);

    // An empty count is left out, while the two values below are added even when empty. Their
    // names begin with Internal so that they stand beside the row's own FeedDirection and
    // MediaColorName.
    if (const auto sets = ReadInternal(media, "MediaSetCount"); sets && !sets->empty())
        AddColumn(entry, {L"MediaSetCount", *sets});
    if (const auto feed = ReadInternal(media, "FeedDirection"))
        AddColumn(entry, {L"InternalFeedDirection", *feed});
    if (const auto color = ReadInternal(media, "MediaColorName"))
        AddColumn(entry, {L"InternalMediaColorName", *color});
    return kSuccess;
}

long CatalogReader::CompleteEntries(PCDataMap& catalog)
{
    KeyValues columns;
    if (const long result = ReadColumns(columns)) return result;
    RowQuery query;
    PrepareRows(kRowByRow, KeysOf(columns), Utf8(m_locale), query);
    const auto trays = ReadLoadedMedia();

    long failure = kSuccess;
    for (auto& [key, entry] : catalog) {
        if (m_loss) break;
        const long result = CompleteEntry(query, trays, LeadingInt(key), entry);
        // Or-ed, so that a mark from the first pass survives a good row.
        entry.m_bIncomplete |= result != kSuccess;
        if (failure == kSuccess) failure = result;
    }
    // A loss goes before the first failed row, since it also means that the remaining entries were
    // not visited.
    return m_loss ? m_loss : failure;
}

// A catalog with families.

bool CatalogReader::ReadMember(RowQuery& query, int media, CPCFamilyData& member)
{
    KeyValues row;
    // An empty row is a failure only when it was asked for singly. From the whole database it
    // means that the medium has no row there, and the member is kept.
    if (ReadRow(query, media, row) != kSuccess || (row.empty() && !query.database)) return false;
    for (const KeyValue& value : row) {
        if (value.key == L"SizeName")
            member.m_vecPPDKeyValues.emplace_back(L"QZSizeName", value.value);
        else if (value.key == L"MediaColorName" || value.key == L"FeedDirection")
            AddColumn(member, {L"Internal" + value.key, value.value});
        else if (value.key == L"MediaSetCount")
            AddColumn(member, value);
    }
    const auto customSize = [&] {
        // Both values are in the row already, so unlike in ReadEntries no further request is
        // needed.
        return CustomPageSize(StrUtl::GetValue(row, L"Dimension"), StrUtl::GetValue(row, L"FeedDirection"));
    };
    return ReadSettings(media, customSize, member.m_vecPPDKeyValues);
}

long CatalogReader::ReadFamilies(Rows rows, PCDataMap& catalog, KeyValues& columns)
{
    const Strings internalColumns = {L"Publish",       L"SizeName",       L"MediaSetCount",
                                     L"FeedDirection", L"MediaColorName", L"Dimension"};
    KeyValues visible;
    RowQuery query;
    int count = 0;
    NumberList ids(count);
    TextList names(count);
    OwnedList<LumetraPCFamily, PCAT_freeFamilyAttributes> members(count);
    long result = ReadColumns(visible);
    if (result == kSuccess)
        result = Call(PCAT_getFMIDs, m_handle, ids.Out(), names.Out(), members.Out(), &count);
    if (result == kSuccess) result = ReadSettingKeys();
    // Asked for in the internal locale, as CustomPageSize compares the feed direction with the
    // fixed word "LEF".
    if (result == kSuccess) result = PrepareRows(rows, internalColumns, kInternalLocale, query);
    if (result != kSuccess) return result;

    PCDataMap families;
    for (int i = 0; i < ids.size(); ++i) {
        CPCData family;
        SetName(family, Wide(names[i]));
        const LumetraPCFamily sizes = members[i];
        // A family without member ids gets no members but is still listed. After a loss the
        // remaining families pass through empty, and none of them is committed.
        for (int k = 0; sizes.memberIds && k < sizes.count && !m_loss; ++k) {
            CPCFamilyData member;
            SetName(member, family.m_strName);
            // A member that cannot be read is dropped, and its family is marked instead.
            if (!ReadMember(query, sizes.memberIds[k], member)) {
                family.m_bIncomplete = true;
                continue;
            }
            // The first member stands for its family.
            if (family.m_mapFamilies.empty()) {
                // The assignment below would overwrite the family's mark. If the first id failed
                // and the second was read, the mark set for the first has to be carried over in
                // the member.
                member.m_bIncomplete = family.m_bIncomplete;
                static_cast<CPCFamilyData&>(family) = member;
            }
            family.m_mapFamilies.emplace(StrFmt::GetTxt(sizes.memberIds[k]), std::move(member));
        }
        families.emplace(StrFmt::GetTxt(ids[i]), std::move(family));
    }
    if (!m_loss) Commit(families, visible, catalog, columns);
    return m_loss;
}

long CatalogReader::CompleteFamilies(Rows rows, PCDataMap& catalog, const KeyValues& columns)
{
    const auto trays = ReadLoadedMedia();
    RowQuery query;
    if (const long result = PrepareRows(rows, KeysOf(columns), Utf8(m_locale), query)) return result;

    long failure = kSuccess;
    for (auto& [id, family] : catalog) {
        // Starts from false, so that a repeated pass does not keep an old state; one loaded member
        // is enough to set it.
        family.m_bInTray = false;
        for (auto& [key, member] : family.m_mapFamilies) {
            if (m_loss) return m_loss;
            member.m_bInTray = trays && trays->count(LeadingInt(key));
            family.m_bInTray |= member.m_bInTray;

            KeyValues row;
            const long result = ReadRow(query, LeadingInt(key), row);
            // The first failure is kept as the result, and the members after it are still read.
            if (failure == kSuccess) failure = result;
            family.m_bIncomplete |= result != kSuccess;
            // The family keeps the values of the first member that has a row.
            for (const KeyValue& value : row) {
                AddColumn(member, value);
                AddColumn(family, value);
            }
        }
    }
    return m_loss ? m_loss : failure;
}

}  // namespace vyx_ap_internal_framework
