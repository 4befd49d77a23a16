/*
 * Reads a print server's descriptions, catalogs, trays, colour data, presets and jobs through a C
 * interface, and hands them on as the program's own strings, pairs and maps. Calls work on
 * m_connection directly or on a session that an Opened object gets from a matching pair of open
 * and close functions. Everything the library allocates is copied first and then released, single
 * texts and lists by the two Take functions. Most reads do not look at the result code: outputs
 * start as null or zero, so a call that leaves them alone yields an empty value. SetJob is the one
 * method that changes a job, and it reads the job before it writes.
 */
#include "PrintServer.h"

#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"

#include <algorithm>

namespace
{
// Fills the ticket position of direct calls. The functions that open sessions pass on the ticket
// they are given instead.
constexpr LumetraNBTicket* kWait = nullptr;

// What a call returned, released.
String Take(char* text)
{
    // Copies before the release, so the pointer is dead for the caller afterwards. Null becomes an
    // empty string.
    const String result = text ? StrFmt::string2String(text) : String();
    lumetra_free(text);
    return result;
}

Strings Take(char** texts, int count)
{
    // Null entries become empty strings instead of being skipped, because many callers match two
    // lists by position.
    Strings result;
    for (int i = 0; i < count; ++i)
        result.push_back(texts[i] ? StrFmt::string2String(texts[i]) : String());
    freeStringList(texts, count);
    return result;
}

// The result is a temporary, so its c_str() holds only to the end of the full expression. That is
// enough within one call; a pointer needed for longer must come from a named string.
std::string Utf8(const String& text)
{
    return text.utf8_string();
}

/// Texts as the functions take them.
class TextArray
{
public:
    explicit TextArray(const Strings& texts)
    {
        // Two loops on purpose: while m_texts grows it may move its strings, and pointers taken
        // during the first loop could then point to old places.
        for (const String& text : texts)
            m_texts.push_back(Utf8(text));
        for (const std::string& text : m_texts)
            m_pointers.push_back(const_cast<char*>(text.c_str()));
    }
    // A copy's pointers would still lead into the strings of the original.
    TextArray(const TextArray&) = delete;
    // The array belongs to this object, so the object must be a named variable that outlives the
    // call. The functions ask for char**, which is why the constructor casts const away.
    char** Get() { return m_pointers.data(); }
    int Count() const { return int(m_pointers.size()); }

private:
    std::vector<std::string> m_texts;
    // Points into m_texts, entry by entry; neither list may change after construction.
    std::vector<char*> m_pointers;
};

// Keeps the order and number of the set's entries, on which GetPreset relies to match flags with
// settings. A null set gives an empty list, a null value an empty string. The set stays the
// caller's to release.
KeyValues Pairs(const LumetraAttributes* set)
{
    KeyValues result;
    for (int i = 0; set && i < set->count; ++i)
        result.emplace_back(StrFmt::string2String(set->keys[i]),
                            set->values[i] ? StrFmt::string2String(set->values[i]) : String());
    return result;
}

Strings Keys(const KeyValues& pairs)
{
    Strings keys;
    StrUtl::GetStringArray(pairs, keys, false);
    return keys;
}

// A text that is not found shows as its key between plus signs, so Gloss would become +++Gloss+++.
// This keeps the entry in the list and makes the gap visible.
String GetDisplayText(LumetraSessionHandle* texts, const std::string& context, const String& key)
{
    char* text = nullptr;
    const bool found =
        LOCL_getStringWithContext(texts, context.c_str(), Utf8(key).c_str(), &text, kWait) == LUMETRA_OK;
    return found ? Take(text) : L"+++" + key + L"+++";
}

// The numbered entries are recognized by their beginning, so RangeNum0 and RangeProp0_1 both
// count; the other names must match in full. SetJob removes exactly the keys that pass here.
bool IsMixedMedia(const String& key)
{
    return key.StartsWith(L"RangeNum") || key.StartsWith(L"RangeProp") || key.StartsWith(L"MM_A") ||
           key == L"ChaptersOn" || key == L"SubsetFinishing" || key == L"Chapters" || key == L"QZMMInUse";
}

/// Width and height of a medium that is fed with its long edge first change places.
String GetCustomSize(const String& dimension, const String& feedDirection)
{
    // Swaps around the first space: "297 420" with LEF becomes "420 297". Any other feed direction
    // leaves the text as it is.
    return feedDirection == L"LEF" ? dimension.AfterFirst(' ') + L" " + dimension.BeforeFirst(' ')
                                   : wxString(dimension);
}
}  // namespace

// ---------------------------------------------------------------------- Sessions

Opened PrintServer::OpenTexts()
{
    // Wraps the call in the three-parameter form that Opened expects and adds the device, language
    // and encoding.
    const auto open = [this](LumetraServerHandle* server, LumetraSessionHandle* session,
                             LumetraNBTicket* ticket) {
        return LOCL_openSession(server, m_device, m_locale.c_str(), "UTF8", session, ticket);
    };
    return {m_connection, open, LOCL_closeSession};
}

// This interface wants the device by name, so the opener first looks the name up on the same
// server handle, using m_device as the index into the list.
Opened PrintServer::OpenColour()
{
    const auto open = [this](LumetraServerHandle* server, LumetraSessionHandle* session,
                             LumetraNBTicket* ticket) {
        char** names = nullptr;
        int count = 0;
        DEV_getPrettyDeviceNameList(server, &names, &count, ticket);
        // at() throws if the list is shorter than the index, for instance when the call returned
        // no names. The string is named so that its c_str() lasts through the next call.
        const std::string name = Utf8(Take(names, count).at(m_device));
        return COLR_openSession(server, name.c_str(), "SYST", "ADMIN", m_locale.c_str(), "", "", session,
                                ticket);
    };
    return {m_connection, open, COLR_closeSession};
}

// ---------------------------------------------------------------------- Single values

bool PrintServer::DownloadDescription(const std::string& path)
{
    // Success is reported to the caller here, as there is no returned value that could be empty
    // instead.
    return VYXM_getPPDEx(m_connection, m_device, "PPD", m_locale.c_str(), path.c_str(), kWait) == LUMETRA_OK;
}

String PrintServer::GetFeature(const std::string& name)
{
    char** names = nullptr;
    char** values = nullptr;
    int count = 0;
    FEAT_getFeatureList(m_connection, &names, &values, &count, kWait);
    KeyValues features;
    // Names and values are parallel lists with one count. Take gets the count by value, so it can
    // be used for both.
    StrUtl::GetSetArray(Take(names, count), Take(values, count), features);
    return StrUtl::GetValue(features, StrFmt::string2String(name));
}

// The system dictionary goes first, and the device's default attribute is asked only if that
// fails. If neither sets the value, the result is an empty string.
String PrintServer::GetValue(const std::string& key)
{
    char* value = nullptr;
    if (VYXM_dictRead(m_connection, "XJ7_SYSTEM", key.c_str(), &value, kWait) != LUMETRA_OK) {
        Opened attributes = OpenAttributes();
        ATTR_getDefault(attributes, m_device, key.c_str(), &value, kWait);
    }
    return Take(value);
}

KeyValues PrintServer::GetDefaults(const Strings& keys)
{
    Opened attributes = OpenAttributes();
    TextArray names(keys);
    char** values = nullptr;
    int count = 0;
    ATTR_getMultipleDefaults(attributes, m_device, names.Get(), &values, names.Count(), &count, kWait);
    Strings texts = Take(values, count);
    // Brings the list to one text per key, even if the server returned fewer or none: three keys
    // and no values give three pairs with empty texts.
    texts.resize(keys.size());
    KeyValues defaults;
    StrUtl::GetSetArray(keys, texts, defaults);
    return defaults;
}

bool PrintServer::HasFamilies()
{
    char* value = nullptr;
    PCAT_getSysConfigProperty(m_connection, "IsFamilySupportedServer", &value, kWait);
    // Only the exact text "yes" counts, so a missing property means a server without families.
    return Take(value) == L"yes";
}

KeyValues PrintServer::GetInstalledOptions()
{
    Opened attributes = OpenAttributes();
    char** keys = nullptr;
    int count = 0;
    // Asks for the keys of one group only; the two null arguments decline further outputs. The
    // values then come from GetDefaults, which opens its own session.
    ATTR_getAttributeKeys(attributes, m_device, "fpinstallableoptions", &keys, nullptr, nullptr, &count,
                          kWait);
    return GetDefaults(Take(keys, count));
}

// ---------------------------------------------------------------------- Sizes, media, trays

std::map<String, KeyValues> PrintServer::GetSizeCatalog()
{
    // Single bits of the option flags that are tested separately, so a size can be custom and
    // unpublished at once, as with 0x18.
    constexpr uint32_t kCustom = 0x10;
    constexpr uint32_t kNotPublished = 0x08;
    Opened attributes = OpenAttributes();
    Opened texts = OpenTexts();
    std::map<String, KeyValues> sizes;
    LumetraAttrKey* key = nullptr;
    ATTR_getAttributeKey(attributes, m_device, "QZUserPageSize", &key, nullptr, kWait);
    // A null key ends the loop at once and gives an empty catalog.
    for (int i = 0; key && i < key->optionCount; ++i) {
        const String name = StrFmt::string2String(key->options[i]->name);
        const uint32_t flags = key->optionFlags[i];
        // Custom sizes show their own name. Looking them up like the others would show a name
        // without a text between plus signs.
        KeyValues size = {
            {L"Name",                               flags & kCustom ? name : GetDisplayText(texts, "QZUserPageSize", name)},
            {L"bCustom",                                flags & kCustom ? L"True" : L"False"                                                                            },
            {L"bUnpublish",flags & kNotPublished ? L"True" : L"False"},
        };
        StrUtl::AppendSets(Pairs(key->options[i]->attributes), size, false);
        sizes.emplace(name, size);
    }
    // Names and attributes point into the key until here, so it is released only after all of them
    // have been copied.
    ATTR_freeKey(nullptr, key, kWait);
    return sizes;
}

// Pairs the key of each visible column with its title in the current language. ReadMedium uses
// only the keys, to ask for the row of each medium.
KeyValues PrintServer::GetCatalogColumns()
{
    char** keys = nullptr;
    char** titles = nullptr;
    int count = 0;
    PCAT_getVisibleColumnNames(m_connection, m_locale.c_str(), &keys, &titles, &count, kWait);
    KeyValues columns;
    StrUtl::GetSetArray(Take(keys, count), Take(titles, count), columns);
    return columns;
}

// Fills a medium from three sources: single internal values, the row of visible columns and the
// printer settings. The caller must set m_strName before, because it is copied into the columns
// here.
void PrintServer::ReadMedium(int id, const KeyValues& columns, CPCFamilyData& medium)
{
    const auto getInternal = [&](const char* column) {
        char* value = nullptr;
        PCAT_getInternalValueForMID(m_connection, id, column, &value, kWait);
        return Take(value);
    };
    const auto add = [&](const String& column, const KeyValue& value) {
        medium.m_mapColumnValues.emplace(column, value);
    };
    add(L"DescriptiveName", {L"DescriptiveName", medium.m_strName});
    add(L"MediaSetCount", {L"MediaSetCount", getInternal("MediaSetCount")});
    // Internal values are read without a language, the row below with one. The separate column
    // names keep the raw direction and colour name apart from the columns shown to the user.
    add(L"InternalFeedDirection", {L"FeedDirection", getInternal("FeedDirection")});
    add(L"InternalMediaColorName", {L"MediaColorName", getInternal("MediaColorName")});

    TextArray names(Keys(columns));
    char** values = nullptr;
    // Goes into the call as the number of names asked for and is then used as the number of values
    // to take.
    int count = names.Count();
    PCAT_getRowForMID(m_connection, id, m_locale.c_str(), names.Get(), &values, &count, kWait);
    KeyValues row;
    StrUtl::GetSetArray(Keys(columns), Take(values, count), row);
    for (const KeyValue& value : row)
        add(value.key, value);
    // Taken from the row just read, so it depends on TrayNo being among the columns that were
    // passed in.
    medium.m_bInTray = !StrUtl::GetValue(row, L"TrayNo").empty();

    char** keys = nullptr;
    PCAT_getPPDKeys(m_connection, &keys, &count, kWait);
    // Keywords and the values of this medium come from two calls and are matched by position. The
    // variables values and count are used again, which works because Take has already released the
    // earlier list.
    const Strings keywords = Take(keys, count);
    PCAT_getPPDValues(m_connection, id, &values, &count, kWait);
    KeyValues settings;
    StrUtl::GetSetArray(keywords, Take(values, count), settings);
    for (const KeyValue& setting : settings) {
        medium.m_vecPPDKeyValues.push_back(setting);
        // The keyword alone does not tell how large a custom page is, so its measures follow as a
        // separate entry, made from the internal dimension and turned for LEF.
        if (setting.key == L"PageSize" && setting.value.Contains(L"CustomPageSize"))
            medium.m_vecPPDKeyValues.emplace_back(
                L"CustomPageSize", GetCustomSize(getInternal("Dimension"), getInternal("FeedDirection")));
    }
}

// Keyed by the id as text. Without families each medium is an entry of its own; with families the
// entry is the family, and its media are kept inside by their own ids.
std::map<String, CPCData> PrintServer::GetCatalog()
{
    const KeyValues columns = GetCatalogColumns();
    std::map<String, CPCData> catalog;
    int* ids = nullptr;
    char** names = nullptr;
    int count = 0;
    if (!HasFamilies()) {
        PCAT_getMIDs(m_connection, &ids, &names, &count, kWait);
        const Strings texts = Take(names, count);
        for (int i = 0; i < count; ++i) {
            char* published = nullptr;
            PCAT_getInternalValueForMID(m_connection, ids[i], "Publish", &published, kWait);
            // Only a plain "0" leaves a medium out; an empty answer keeps it. The check stands
            // before catalog[...], which would create an entry just by being used.
            if (Take(published) == L"0") continue;
            CPCData& medium = catalog[StrFmt::GetTxt(ids[i])];
            medium.m_strName = texts[i];
            ReadMedium(ids[i], columns, medium);
        }
        // The names were released by Take, but the ids are a plain array and are needed until the
        // loop ends.
        lumetra_free(ids);
        return catalog;
    }

    LumetraPCFamily* families = nullptr;
    PCAT_getFMIDs(m_connection, &ids, &names, &families, &count, kWait);
    const Strings texts = Take(names, count);
    for (int i = 0; i < count; ++i) {
        CPCData& family = catalog[StrFmt::GetTxt(ids[i])];
        for (int member = 0; member < families[i].count; ++member) {
            const int id = families[i].memberIds[member];
            CPCFamilyData& medium = family.m_mapFamilies[StrFmt::GetTxt(id)];
            // Members have no names of their own in this list, so they take the family's. It has
            // to be set before ReadMedium, which copies it.
            medium.m_strName = texts[i];
            char* size = nullptr;
            PCAT_getInternalValueForMID(m_connection, id, "SizeName", &size, kWait);
            medium.m_vecPPDKeyValues.emplace_back(L"QZSizeName", Take(size));
            ReadMedium(id, columns, medium);
            // The family shows what its first medium has.
            const bool inTray = family.m_bInTray || medium.m_bInTray;
            // Assigns only the part that family and medium have in common, so the map of members,
            // which medium itself lives in, is kept. It also overwrites m_bInTray, which is why
            // that was worked out before and is put back below. With a first medium outside and a
            // second inside a tray, the family shows the first one's data and still counts as
            // loaded.
            if (member == 0) static_cast<CPCFamilyData&>(family) = medium;
            family.m_bInTray = inTray;
        }
    }
    // Needs the count that the call returned, so count must not be used for anything else in
    // between.
    PCAT_freeFamilyAttributes(families, count);
    lumetra_free(ids);
    return catalog;
}

// Keyed by the tray's own number, not by its place in the list; a repeated number would replace
// the earlier tray. Texts are copied before the records are released.
std::map<int, CTrayData> PrintServer::GetTrays()
{
    LumetraPCTray** records = nullptr;
    int count = 0;
    PCAT_getAllTrayInfo(m_connection, m_locale.c_str(), &records, &count, kWait);
    std::map<int, CTrayData> trays;
    for (int i = 0; i < count; ++i) {
        const LumetraPCTray& tray = *records[i];
        trays[tray.number] = {tray.paperLevel, tray.mediaId, StrFmt::string2String(tray.key),
                              StrFmt::string2String(tray.name)};
    }
    PCAT_freeTrayInfo(records, count);
    return trays;
}

// ---------------------------------------------------------------------- Colour

PrintServer::ColourSettings PrintServer::GetColourSettings()
{
    // As in OpenColour the session is opened by device name, but the name comes from the other
    // list of names.
    const auto open = [this](LumetraServerHandle* server, LumetraSessionHandle* session,
                             LumetraNBTicket* ticket) {
        char** names = nullptr;
        int count = 0;
        DEV_getDeviceNameList(server, &names, &count, ticket);
        const std::string name = Utf8(Take(names, count).at(m_device));
        return CLDF_openSession(server, name.c_str(), 0, 0, 0, 0, 2, session, ticket);
    };
    // The session remembers a current key, and the calls for defaults and values refer to it.
    // Moving on while a key's values are still being read would mix two keys.
    Opened cursor(m_connection, open, CLDF_closeSession);
    Opened texts = OpenTexts();
    ColourSettings settings;
    char key[LUMETRA_COLOUR_KEY_SIZE];
    char* value = nullptr;
    while (CLDF_setNextKey(cursor, kWait) == LUMETRA_OK &&
           CLDF_getCurrentKey(cursor, key, kWait) == LUMETRA_OK) {
        // The stored keyword leaves out the first character, while the text lookup below takes the
        // key in full as its context.
        const String keyword = key + 1;
        CLDF_getDefaultValue(cursor, &value, kWait);
        settings.defaults.emplace_back(keyword, Take(value));
        LumetraResult result = LUMETRA_OK;
        // The result is tested only at the next turn, so a value that arrives together with a
        // final code is still stored. No value at all ends the loop at once.
        while (result == LUMETRA_OK) {
            result = CLDF_getNextValue(cursor, &value, kWait);
            if (!value) break;
            const String option = Take(value);
            settings.options[keyword].emplace_back(option, GetDisplayText(texts, key, option));
        }
    }
    // This key is addressed by name after the walk, and only its default is kept, without a list
    // of options.
    if (CLDF_setCurrentKey(cursor, "USEMIXEDMEDIA", kWait) == LUMETRA_OK) {
        CLDF_getDefaultValue(cursor, &value, kWait);
        settings.defaults.emplace_back(L"USEMIXEDMEDIA", Take(value));
    }
    return settings;
}

KeyValues PrintServer::GetProcessColorants()
{
    Opened colour = OpenColour();
    Opened texts = OpenTexts();
    char** names = nullptr;
    int count = 0;
    COLR_getList(colour, "NCOLOR.PROFILES", &names, &count, kWait);
    KeyValues colorants;
    for (const String& name : Take(names, count))
        if (name != L"CMYK") colorants.emplace_back(name, GetDisplayText(texts, "", name + L"_colorname"));
    return colorants;
}

std::map<String, COutProfileData> PrintServer::GetProfilesOfColorants()
{
    Strings colorants = Keys(GetProcessColorants());
    // Puts back the CMYK that GetProcessColorants skips, so that it gets its profiles too.
    colorants.push_back(L"CMYK");
    Opened colour = OpenColour();
    std::map<String, COutProfileData> profiles;
    for (const String& colorant : colorants) {
        char* current = nullptr;
        char** ids = nullptr;
        int count = 0;
        // The list is asked for with the colorant's name as it is, the current profile with the
        // name in capitals.
        COLR_getList(colour, ("NCOLOR.PROFILES." + Utf8(colorant)).c_str(), &ids, &count, kWait);
        COLR_getProperty(colour, ("SYSTEM.SETTINGS.CURRENT.OUTPUTPROFILE_" + Utf8(colorant.Upper())).c_str(),
                         &current, kWait);
        profiles[colorant] = {Take(current), Take(ids, count)};
    }
    return profiles;
}

KeyValues PrintServer::GetProfileIds(const KeyValues& names)
{
    Opened colour = OpenColour();
    KeyValues ids;
    for (const KeyValue& name : names) {
        char* id = nullptr;
        // Names without a profile are left out, so the result can be shorter than the input and
        // must be read by key, not by position.
        if (ICCM_mapDescriptionToProfile(colour, Utf8(name.key).c_str(), &id, kWait) == COLR_OK)
            ids.emplace_back(name.key, Take(id));
    }
    return ids;
}

KeyValues PrintServer::GetCurvePresets(const char* mode, const char* colorants)
{
    Opened resources = OpenResources();
    Opened texts = OpenTexts();
    KeyValues presets;
    // Two requests, the presets that cannot be removed first, so these stand before the others in
    // the result.
    for (const char* removable : {"no", "yes"}) {
        // The first three entries carry the values to select by. The last two have none and are
        // read from each returned set below.
        const Set selection = {
            {"colorMode",                     mode     },
            {"NColorants",                    colorants},
            {"is removable?",                 removable},
            {"displayName",                   nullptr  },
            {"/resman file/curvepreset/path", nullptr  },
        };
        char** names = nullptr;
        LumetraAttributes** sets = nullptr;
        int count = 0;
        RESMAN_getResourcesWithSelectedAttributes(resources, "curvepreset", selection, &names, &sets, &count,
                                                  kWait);
        const Strings titles = Take(names, count);
        for (int i = 0; i < count; ++i) {
            const KeyValues preset = Pairs(sets[i]);
            // Only the part after the last slash is kept, so "/a/b/x" gives "x" as the key of the
            // preset.
            const String file = StrUtl::GetValue(preset, L"/resman file/curvepreset/path").AfterLast('/');
            // Shipped presets are named through the display texts, the others by the title that
            // the server returned.
            const bool shipped = StrUtl::GetValue(preset, L"is removable?") == L"no";
            presets.emplace_back(
                file,
                shipped ? GetDisplayText(texts, "", StrUtl::GetValue(preset, L"displayName")) : titles[i]);
            freeLumetraAttributes(sets[i]);
        }
        // Each set was released in the loop, so only the array that held them is left.
        lumetra_free(sets);
    }
    return presets;
}

std::map<String, KeyValues> PrintServer::GetCurvePresets()
{
    std::map<String, KeyValues> presets = {
        {L"CMYK",      GetCurvePresets("CMYK",      "None")},
        {L"Grayscale", GetCurvePresets("Grayscale", "None")},
    };
    // The two fixed entries use "None" as colorants; each further set of colorants shares one mode
    // and is told apart by its name.
    for (const KeyValue& colorants : GetProcessColorants())
        presets[colorants.key] = GetCurvePresets("CMYKPLUS", Utf8(colorants.key).c_str());
    return presets;
}

// ---------------------------------------------------------------------- Presets and jobs

KeyValues PrintServer::GetPreset(const std::string& name, Strings& locked)
{
    Opened resources = OpenResources();
    LumetraAttributes* preset = nullptr;
    RESMAN_getResourceSettings(resources, "preset", name.c_str(), &preset, kWait);
    KeyValues settings;
    for (int i = 0; preset && i < preset->count; ++i) {
        const LumetraAttributes* nested = preset->nested[i];
        // The std::string makes this a comparison of texts instead of addresses. Entries without a
        // nested set are passed over.
        if (preset->keys[i] != std::string("jobsettings") || !nested) continue;
        settings = Pairs(nested);
        // Flags and settings share their index because Pairs skips nothing. Keys are added to
        // locked without emptying it, so the caller should pass an empty list.
        for (int setting = 0; setting < nested->count; ++setting)
            if (nested->flags[setting]) locked.push_back(settings[setting].key);
    }
    freeLumetraAttributes(preset);
    return settings;
}

KeyValues PrintServer::GetJob(const std::string& id)
{
    // These two functions already have the form that Opened expects, so no wrapper is needed.
    Opened jobs(m_connection, JOBM_openSession, JOBM_closeSession);
    LumetraAttributes* set = nullptr;
    JOBM_getJobAttributes(jobs, id.c_str(), &set, kWait);
    const KeyValues settings = Pairs(set);
    freeLumetraAttributes(set);
    return settings;
}

bool PrintServer::SetJob(const std::string& id, const KeyValues& settings)
{
    // Entries that the user deleted must go, so all old ones are removed first.
    KeyValues written;
    // Each old mixed media key enters with an empty value. A RangeNum1 that is missing from the
    // new settings is therefore sent empty instead of staying in the job.
    for (const KeyValue& attribute : GetJob(id))
        if (IsMixedMedia(attribute.key)) written.emplace_back(attribute.key);
    // The new settings come after the emptied keys; the other way round, the empty values could
    // displace them.
    StrUtl::AppendSets(settings, written, false);

    Strings texts;
    StrUtl::GetStringArray(written, texts, true);
    // Keys and texts are both made from written, in the same order, so that they match by index in
    // the set.
    TextArray keys(Keys(written));
    TextArray values(texts);
    // The set only borrows its pointers from keys and values, so both must live until the call is
    // done, and the set must not go to freeLumetraAttributes.
    const LumetraAttributes set = {keys.Get(), values.Get(), nullptr, nullptr, keys.Count()};
    Opened jobs(m_connection, JOBM_openSession, JOBM_closeSession);
    return JOBM_setJobAttributes(jobs, id.c_str(), &set, kWait) == LUMETRA_OK;
}
