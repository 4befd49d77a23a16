// The paper catalog with its families, the input trays, and the system configuration.
#include "Calls.h"
#include "vrokpcat.h"

#include <algorithm>
#include <cstdlib>

namespace companion
{

namespace
{

constexpr const char* kTrayColumn = "TrayNo";

using Value = std::optional<std::string>;

const Json& catalog(Server& server, const std::string& name)
{
    return member(server.read("catalog.json"), name);
}

const Json& findMedia(Server& server, int id)
{
    const Json* entry = server.media(id);
    if (!entry) throw Failure{LUMETRA_NOT_FOUND};
    return *entry;
}

/// An id, which is a text where it is the name of a member.
int idOf(const Json& value)
{
    return value.is_string() ? std::atoi(text(value).c_str()) : number<int>(value);
}

/// Turns what the server holds into what users of a locale read.
class Localizer
{
public:
    Localizer(Server& server, const std::string& locale)
        : m_isInternal(locale == "internal"), m_own(server.strings(locale)), m_english(server.strings("en"))
    {
    }

    std::string operator()(const std::string& context, const std::string& value) const
    {
        if (m_isInternal) return value;
        const std::string* found = m_own.find(context, value);
        if (!found) found = m_english.find(context, value);
        return found ? *found : value;
    }

private:
    const bool m_isInternal;
    const StringTable& m_own;
    const StringTable& m_english;
};

/// The internal values of entries. Which trays hold an entry is never stored with it.
class MediaValues
{
public:
    explicit MediaValues(Server& server)
    {
        for (const Json& tray : list(server.read("trays.json"))) {
            std::string& numbers = m_trays[number<int>(member(tray, "media"))];
            numbers += (numbers.empty() ? "" : ",") + std::to_string(number<int>(member(tray, "number")));
        }
    }

    Value find(const Json& entry, const std::string& column) const
    {
        if (column == kTrayColumn) {
            const auto trays = m_trays.find(number<int>(member(entry, "id")));
            return trays == m_trays.end() ? Value() : trays->second;
        }
        const Json& value = member(member(entry, "values"), column);
        return value.is_null() ? Value() : text(value);
    }

private:
    std::map<int, std::string> m_trays;
};

std::vector<Value> rowOf(const Json& entry, const std::vector<std::string>& columns,
                         const MediaValues& values, const Localizer& localize)
{
    std::vector<Value> row;
    for (const auto& column : columns) {
        Value value = values.find(entry, column);
        if (value) value = localize(column, *value);
        row.push_back(std::move(value));
    }
    return row;
}

/// Every column that any entry has.
std::vector<std::string> allColumns(const Json& entries)
{
    std::vector<std::string> columns;
    for (const Json& entry : entries)
        for (const auto& [column, value] : object(member(entry, "values")).items())
            if (std::find(columns.begin(), columns.end(), column) == columns.end()) columns.push_back(column);
    columns.push_back(kTrayColumn);
    return columns;
}

char** fillRow(Arena& arena, const std::vector<Value>& row)
{
    auto** values = arena.array<char*>(row.size());
    for (size_t i = 0; i < row.size(); ++i)
        if (row[i]) values[i] = arena.text(*row[i]);
    return values;
}

std::vector<int> idsOf(const Json& entries)
{
    std::vector<int> ids;
    for (const Json& entry : entries)
        ids.push_back(number<int>(member(entry, "id")));
    return ids;
}

/// Ids of the entries of each family.
std::map<int, std::vector<int>> membersOf(const Json& entries)
{
    std::map<int, std::vector<int>> members;
    for (const Json& entry : entries)
        if (const Json& family = member(entry, "family"); !family.is_null())
            members[idOf(family)].push_back(number<int>(member(entry, "id")));
    return members;
}

}  // namespace

}  // namespace companion

using namespace companion;

extern "C" {

LumetraResult PCAT_getVersionString(LumetraServerHandle* handle, char** version, LumetraNBTicket* ticket)
{
    clear(version);
    return call(__func__, handle, ticket, in(),
                [=](Server& server) { give(version, textBlock(text(catalog(server, "version")))); });
}

LumetraResult PCAT_getChecksum(LumetraServerHandle* handle, int* checksum, LumetraNBTicket* ticket)
{
    return call(__func__, handle, ticket, in(),
                [=](Server& server) { give(checksum, server.checksum("catalog.json")); });
}

LumetraResult PCAT_getSysConfigProperty(LumetraServerHandle* handle, const char* name, char** value,
                                        LumetraNBTicket* ticket)
{
    clear(value);
    return call(__func__, handle, ticket, in(name), [=](Server& server, const std::string& name) {
        give(value, textBlock(text(require(member(server.facts(), "sysconfig"), name))));
    });
}

LumetraResult PCAT_getVisibleColumnNames(LumetraServerHandle* handle, const char* locale, char*** keys,
                                         char*** titles, int* count, LumetraNBTicket* ticket)
{
    clear(keys, titles, count);
    return call(__func__, handle, ticket, in(locale), [=](Server& server, const std::string& locale) {
        const Localizer localize(server, locale);
        const Json& columns = list(catalog(server, "columns"));
        const auto keyOf = [](const Json& column) { return text(member(column, "key")); };
        const auto titleOf = [&](const Json& column) {
            const std::string title = text(member(column, "title"));
            const std::string shown = localize("PaperCatalogColumn", keyOf(column));
            return shown == keyOf(column) ? title : shown;
        };
        give(keys, textList(columns, keyOf), titles, textList(columns, titleOf), count, columns.size());
    });
}

LumetraResult PCAT_getPPDKeys(LumetraServerHandle* handle, char*** keys, int* count, LumetraNBTicket* ticket)
{
    clear(keys, count);
    return call(__func__, handle, ticket, in(), [=](Server& server) {
        const auto found = texts(catalog(server, "ppd_keys"));
        give(keys, textList(found), count, found.size());
    });
}

LumetraResult PCAT_getMIDs(LumetraServerHandle* handle, int** ids, char*** names, int* count,
                           LumetraNBTicket* ticket)
{
    clear(ids, names, count);
    return call(__func__, handle, ticket, in(), [=](Server& server) {
        const Json& entries = list(catalog(server, "entries"));
        const auto nameOf = [](const Json& entry) { return text(member(entry, "name")); };
        give(ids, numberArray(idsOf(entries)), names, textList(entries, nameOf), count, entries.size());
    });
}

LumetraResult PCAT_getFMIDs(LumetraServerHandle* handle, int** ids, char*** names, LumetraPCFamily** members,
                            int* count, LumetraNBTicket* ticket)
{
    clear(ids, names, members, count);
    return call(__func__, handle, ticket, in(), [=](Server& server) {
        auto byFamily = membersOf(list(catalog(server, "entries")));
        std::vector<int> familyIds;
        std::vector<std::string> familyNames;
        std::vector<std::vector<int>> memberIds;
        for (const auto& [id, name] : object(catalog(server, "families")).items()) {
            familyIds.push_back(std::atoi(id.c_str()));
            familyNames.push_back(text(name));
            memberIds.push_back(byFamily[familyIds.back()]);
        }
        auto records = oneBlock([&](Arena& arena) {
            auto* families = arena.array<LumetraPCFamily>(memberIds.size());
            for (size_t i = 0; i < memberIds.size(); ++i) {
                families[i].count = int32_t(memberIds[i].size());
                families[i].memberIds = arena.array<int32_t>(memberIds[i].size());
                std::copy(memberIds[i].begin(), memberIds[i].end(), families[i].memberIds);
            }
            return families;
        });
        give(ids, numberArray(familyIds), names, textList(familyNames), members, std::move(records), count,
             familyIds.size());
    });
}

LumetraResult PCAT_getPPDValues(LumetraServerHandle* handle, int media, char*** values, int* count,
                                LumetraNBTicket* ticket)
{
    clear(values, count);
    return call(__func__, handle, ticket, in(media), [=](Server& server, int media) {
        const auto keys = texts(catalog(server, "ppd_keys"));
        const Json& settings = member(findMedia(server, media), "ppd");
        give(values, textList(keys, [&](const std::string& key) { return text(member(settings, key)); }),
             count, keys.size());
    });
}

LumetraResult PCAT_getInternalValueForMID(LumetraServerHandle* handle, int media, const char* column,
                                          char** value, LumetraNBTicket* ticket)
{
    clear(value);
    return call(__func__, handle, ticket, in(media, column),
                [=](Server& server, int media, const std::string& column) {
                    const Value found = MediaValues(server).find(findMedia(server, media), column);
                    if (!found) throw Failure{LUMETRA_NOT_FOUND};
                    give(value, textBlock(*found));
                });
}

LumetraResult PCAT_getRowForMID(LumetraServerHandle* handle, int media, const char* locale,
                                const char* const* columns, char*** values, int* count,
                                LumetraNBTicket* ticket)
{
    const int asked = count ? *count : 0;
    clear(values, count);
    return call(
        __func__, handle, ticket, in(media, locale, TextArray{columns, asked}),
        [=](Server& server, int media, const std::string& locale, const std::vector<std::string>& columns) {
            const auto row =
                rowOf(findMedia(server, media), columns, MediaValues(server), Localizer(server, locale));
            BlockList<char> found(row.size());
            for (const Value& value : row)
                found.add(value ? textBlock(*value) : nullptr);
            give(values, std::move(found), count, row.size());
        });
}

LumetraResult PCAT_getPCDataBase(LumetraServerHandle* handle, const char* locale, int** ids, void** extra,
                                 char*** columns, LumetraPCRow** rows, int* rowCount, int* columnCount,
                                 LumetraNBTicket* ticket)
{
    clear(ids, extra, columns, rows, rowCount, columnCount);
    return call(__func__, handle, ticket, in(locale), [=](Server& server, const std::string& locale) {
        const Json& entries = list(catalog(server, "entries"));
        const Localizer localize(server, locale);
        const MediaValues values(server);
        const auto names = allColumns(entries);
        std::vector<std::vector<Value>> table;
        for (const Json& entry : entries)
            table.push_back(rowOf(entry, names, values, localize));
        auto records = oneBlock([&](Arena& arena) {
            auto* first = arena.array<LumetraPCRow>(table.size());
            for (size_t i = 0; i < table.size(); ++i)
                first[i].values = fillRow(arena, table[i]);
            return first;
        });
        give(ids, numberArray(idsOf(entries)), columns, textList(names), rows, std::move(records), rowCount,
             table.size(), columnCount, names.size());
    });
}

LumetraResult PCAT_getAllTrayInfo(LumetraServerHandle* handle, const char* locale, LumetraPCTray*** trays,
                                  int* count, LumetraNBTicket* ticket)
{
    clear(trays, count);
    return call(__func__, handle, ticket, in(locale), [=](Server& server, const std::string& locale) {
        const Localizer localize(server, locale);
        const Json& found = list(server.read("trays.json"));
        give(trays, oneBlock([&](Arena& arena) {
                 auto** records = arena.array<LumetraPCTray*>(found.size());
                 for (size_t i = 0; i < found.size(); ++i) {
                     const std::string key = text(member(found[i], "key"));
                     const std::string name = localize("InputSlot", key);
                     auto* record = records[i] = arena.record<LumetraPCTray>();
                     record->number = number<int32_t>(member(found[i], "number"));
                     record->key = arena.text(key);
                     record->name = arena.text(name == key ? text(member(found[i], "name")) : name);
                     record->paperLevel = number<int32_t>(member(found[i], "level"));
                     record->mediaId = number<int32_t>(member(found[i], "media"));
                 }
                 return records;
             }),
             count, found.size());
    });
}

void PCAT_freeTrayInfo(LumetraPCTray** trays, int)
{
    lumetra_free(trays);
}

void PCAT_freeFamilyAttributes(LumetraPCFamily* families, int)
{
    lumetra_free(families);
}

void PCAT_freeRows(LumetraPCRow* rows, int)
{
    lumetra_free(rows);
}
}
