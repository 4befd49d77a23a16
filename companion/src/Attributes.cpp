// Attribute keys, values and defaults of devices; display strings; fonts.
#include "Calls.h"
#include "DisplayStrings.h"
#include "ServerFacts.h"

namespace companion
{

DisplayStrings::DisplayStrings(Server& server, const std::string& locale, const std::string& encoding)
    : locale(locale), encoding(encoding.empty() ? server.encoding().name() : encoding)
{
    if (!server.hasLocale(locale)) throw Failure{LUMETRA_NO_LOCALE};
    if (!isEncoding(this->encoding)) throw Failure{LUMETRA_NO_ENCODING};
}

Block<char> DisplayStrings::find(Server& server, const std::string& context, const std::string& key) const
{
    const bool hasStar = startsWith(context, "*");
    const std::string* found = server.strings(locale).find(hasStar ? context.substr(1) : context, key);
    return found ? textBlock(encode(*found, encoding)) : nullptr;
}

Block<char> DisplayStrings::get(Server& server, const std::string& context, const std::string& key) const
{
    auto found = find(server, context, key);
    if (!found) throw Failure{LUMETRA_NO_TEXT};
    return found;
}

namespace
{

struct AttributeSession : Session {
};
struct FontSession : Session {
};
struct StringSession : Session {
    DisplayStrings strings;
    explicit StringSession(DisplayStrings strings) : strings(std::move(strings)) {}
};

/// The flag of a size that an operator has defined. The name of such a size is always in UTF-8.
constexpr uint32_t kCustomSize = 0x10;

Block<LumetraAttrKey> keyBlock(const Json& key, const ValueEncoding& encoding)
{
    const std::string keyName = text(member(key, "name"));
    const Json& options = list(member(key, "options"));
    return oneBlock([&](Arena& arena) {
        auto* record = arena.record<LumetraAttrKey>();
        record->name = arena.text(keyName);
        record->attributes = fillSet(arena, member(key, "attributes"), encoding);
        record->optionCount = int32_t(options.size());
        record->optionFlags = arena.array<uint32_t>(options.size());
        record->options = arena.array<LumetraAttrOption*>(options.size());
        for (size_t i = 0; i < options.size(); ++i) {
            const std::string name = text(member(options[i], "name"));
            const Json& attributes = member(options[i], "attributes");
            const uint32_t flags = record->optionFlags[i] = number<uint32_t>(member(options[i], "flags"));
            auto* option = record->options[i] = arena.record<LumetraAttrOption>();
            // An option is a value of its key.
            option->name = arena.text(flags & kCustomSize ? name : encoding.toCaller(keyName, name));
            if (!attributes.is_null()) option->attributes = fillSet(arena, attributes, encoding);
        }
        return record;
    });
}

std::vector<const Json*> keysOfScope(Server& server, int device, const std::string& scope)
{
    std::vector<const Json*> keys;
    for (const Json& key : list(member(deviceAt(server, device), "keys"))) {
        const Json& scopes = list(member(key, "scopes"));
        if (std::find(scopes.begin(), scopes.end(), scope) != scopes.end()) keys.push_back(&key);
    }
    return keys;
}

Block<LumetraFontInfo> fontArray(const std::vector<const Json*>& fonts)
{
    return oneBlock([&](Arena& arena) {
        auto* records = arena.array<LumetraFontInfo>(fonts.size());
        for (size_t i = 0; i < fonts.size(); ++i) {
            const Json& font = *fonts[i];
            const Json& numbers = member(font, "numbers");
            records[i].name = arena.text(text(member(font, "name")));
            records[i].text = arena.text(text(member(font, "text")));
            records[i].number = numberAt<uint32_t>(numbers, 0);
            records[i].style = number<uint32_t>(member(font, "style"));
            for (size_t n = 0; n < 3; ++n)
                records[i].furtherNumbers[n] = numberAt<uint32_t>(numbers, 1 + n);
        }
        return records;
    });
}

/// One value per key, null for an unknown one; no list at all when none is known.
void giveDefaults(Server& server, int device, const std::vector<std::string>& keys, char*** values,
                  int* count)
{
    const Json& defaults = member(deviceAt(server, device), "defaults");
    BlockList<char> found(keys.size());
    bool isAnyKnown = false;
    for (const auto& key : keys) {
        const Json& value = member(defaults, key);
        isAnyKnown |= !value.is_null();
        found.add(value.is_null() ? nullptr : textBlock(server.encoding().toCaller(key, text(value))));
    }
    if (isAnyKnown) give(values, std::move(found), count, keys.size());
}

}  // namespace

}  // namespace companion

using namespace companion;

extern "C" {

LumetraResult ATTR_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                               LumetraNBTicket* ticket)
{
    return openSession<AttributeSession>(__func__, handle, session, ticket);
}

LumetraResult ATTR_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession<AttributeSession>(__func__, session, ticket);
}

LumetraResult ATTR_getAttributeKey(LumetraSessionHandle* session, int device, const char* key,
                                   LumetraAttrKey** record, char** text, LumetraNBTicket* ticket)
{
    clear(record, text);
    return call<AttributeSession>(
        __func__, session, ticket, in(device, key),
        [=](Server& server, AttributeSession&, int device, const std::string& name) {
            for (const Json& key : list(member(deviceAt(server, device), "keys"))) {
                if (member(key, "name") != name) continue;
                give(record, keyBlock(key, server.encoding()));
                return LUMETRA_OK;
            }
            return LUMETRA_NOT_FOUND;
        });
}

LumetraResult ATTR_freeKey(const void*, LumetraAttrKey* key, LumetraNBTicket*)
{
    lumetra_free(key);
    return LUMETRA_OK;
}

LumetraResult ATTR_getAttributeKeys(LumetraSessionHandle* session, int device, const char* scope,
                                    char*** keys, char*** texts, int** words, int* count,
                                    LumetraNBTicket* ticket)
{
    clear(keys, texts, words, count);
    return call<AttributeSession>(
        __func__, session, ticket, in(device, scope),
        [=](Server& server, AttributeSession&, int device, const std::string& scope) {
            const auto found = keysOfScope(server, device, scope);
            if (found.empty()) throw Failure{LUMETRA_NOT_FOUND};
            give(keys, textList(found, [](const Json* key) { return text(member(*key, "name")); }),  //
                 texts, textList(found, [](const Json*) { return ""; }), count, found.size());
        });
}

LumetraResult ATTR_getAttributeKeysEx(LumetraSessionHandle* session, int device, const char* flag,
                                      LumetraAttrKey*** keys, char*** texts, int* count,
                                      LumetraNBTicket* ticket)
{
    clear(keys, texts, count);
    return call<AttributeSession>(
        __func__, session, ticket, in(device, flag),
        [=](Server& server, AttributeSession&, int device, const std::string& flag) {
            const auto found = keysOfScope(server, device, flag);
            if (found.empty()) return;
            BlockList<LumetraAttrKey> records(found.size());
            for (const Json* key : found)
                records.add(keyBlock(*key, server.encoding()));
            give(keys, std::move(records), texts, allocate<char*>(found.size()), count, found.size());
        });
}

LumetraResult ATTR_getAttributeValues(LumetraSessionHandle* session, int device, const char* key,
                                      char*** values, int** flags, int* count, LumetraNBTicket* ticket)
{
    clear(values, flags, count);
    return call<AttributeSession>(
        __func__, session, ticket, in(device, key),
        [=](Server& server, AttributeSession&, int device, const std::string& key) {
            const Json& entry = require(member(deviceAt(server, device), "attributes"), key);
            const Json single = Json::array({entry});
            const Json& entries = entry.is_string() ? single : list(entry);
            BlockList<char> texts(entries.size());
            std::vector<int> words;
            for (const Json& value : entries) {
                const bool hasWord = value.is_array();
                texts.add(textBlock(server.encoding().toCaller(key, text(hasWord ? at(value, 0) : value))));
                words.push_back(hasWord ? number<int>(at(value, 1)) : words.empty());
            }
            give(values, std::move(texts), flags, numberArray(words), count, entries.size());
        });
}

LumetraResult ATTR_getDefault(LumetraSessionHandle* session, int device, const char* key, char** value,
                              LumetraNBTicket* ticket)
{
    clear(value);
    return call<AttributeSession>(__func__, session, ticket, in(device, key),
                                  [=](Server& server, AttributeSession&, int device, const std::string& key) {
                                      const Json& found =
                                          require(member(deviceAt(server, device), "defaults"), key);
                                      give(value, textBlock(server.encoding().toCaller(key, text(found))));
                                  });
}

LumetraResult ATTR_getMultipleDefaults(LumetraSessionHandle* session, int device, const char* const* keys,
                                       char*** values, int keyCount, int* count, LumetraNBTicket* ticket)
{
    clear(values, count);
    return call<AttributeSession>(
        __func__, session, ticket, in(device, TextArray{keys, keyCount}),
        [=](Server& server, AttributeSession&, int device, const std::vector<std::string>& keys) {
            giveDefaults(server, device, keys, values, count);
        });
}

LumetraResult ATTR_getAvailableDefaults(LumetraSessionHandle* session, int device, const char* const* keys,
                                        char*** values, void** extra, int keyCount, int* count,
                                        LumetraNBTicket* ticket)
{
    clear(values, extra, count);
    return call<AttributeSession>(
        __func__, session, ticket, in(device, TextArray{keys, keyCount}),
        [=](Server& server, AttributeSession&, int device, const std::vector<std::string>& keys) {
            giveDefaults(server, device, keys, values, count);
        });
}

LumetraResult ATTR_getEventsEx(LumetraServerHandle* handle, void (*callback)(LumetraAttrEvent*, void*),
                               void* user, LumetraNBTicket* ticket)
{
    return subscribe(__func__, find(__func__, handle), ticket, callback, user);
}

LumetraResult LOCL_openSession(LumetraServerHandle* handle, int device, const char* locale,
                               const char* encoding, LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return openSession(
        __func__, handle, session, ticket, in(device, locale, OrEmpty{encoding}),
        [](Server& server, int device, const std::string& locale, const std::string& encoding) {
            deviceAt(server, device);
            return std::make_shared<StringSession>(DisplayStrings(server, locale, encoding));
        });
}

LumetraResult LOCL_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession<StringSession>(__func__, session, ticket);
}

LumetraResult LOCL_getString(LumetraSessionHandle* session, const char* key, char** text,
                             LumetraNBTicket* ticket)
{
    clear(text);
    return call<StringSession>(__func__, session, ticket, in(key),
                               [=](Server& server, StringSession& session, const std::string& key) {
                                   give(text, session.strings.get(server, "", key));
                               });
}

LumetraResult LOCL_getStringWithContext(LumetraSessionHandle* session, const char* context, const char* key,
                                        char** text, LumetraNBTicket* ticket)
{
    clear(text);
    return call<StringSession>(
        __func__, session, ticket, in(OrEmpty{context}, key),
        [=](Server& server, StringSession& session, const std::string& context, const std::string& key) {
            give(text, session.strings.get(server, context, key));
        });
}

LumetraResult LOCL_getStringsWithContext(LumetraSessionHandle* session, const char* const* contexts,
                                         const char* const* keys, char*** texts, int* count,
                                         LumetraNBTicket* ticket)
{
    const int asked = count ? *count : 0;
    clear(texts, count);
    return call<StringSession>(
        __func__, session, ticket, in(TextArray{contexts, asked}, TextArray{keys, asked}),
        [=](Server& server, StringSession& session, const std::vector<std::string>& contexts,
            const std::vector<std::string>& keys) {
            BlockList<char> found(keys.size());
            for (size_t i = 0; i < keys.size(); ++i)
                found.add(session.strings.find(server, contexts[i], keys[i]));
            give(texts, std::move(found), count, keys.size());
        });
}

LumetraResult LOCL_cacheStrings(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return call<StringSession>(__func__, session, ticket, in(), [](Server&, StringSession&) {});
}

LumetraResult LOCL_getTree(LumetraSessionHandle* session, void** first, void** second, void** third,
                           LumetraNBTicket* ticket)
{
    clear(first, second, third);
    return call<StringSession>(__func__, session, ticket, in(),
                               [](Server&, StringSession&) { return LUMETRA_UNSUPPORTED; });
}

LumetraResult LOCL_getDefaultEncoding(LumetraServerHandle* handle, char** name, LumetraNBTicket* ticket)
{
    clear(name);
    return call(__func__, handle, ticket, in(),
                [=](Server& server) { give(name, textBlock(server.encoding().name())); });
}

LumetraResult LOCL_getDefaultLocale(LumetraServerHandle* handle, char** name, LumetraNBTicket* ticket)
{
    clear(name);
    return call(__func__, handle, ticket, in(), [=](Server& server) {
        const std::string locale = text(member(server.facts(), "locale"));
        give(name, textBlock(locale.empty() ? "en" : locale));
    });
}

LumetraResult FONT_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                               LumetraNBTicket* ticket)
{
    return openSession<FontSession>(__func__, handle, session, ticket);
}

LumetraResult FONT_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession<FontSession>(__func__, session, ticket);
}

LumetraResult FONT_getFontList(LumetraSessionHandle* session, int device, int format, int,
                               LumetraFontInfo** fonts, int* count, LumetraNBTicket* ticket)
{
    clear(fonts, count);
    return call<FontSession>(__func__, session, ticket, in(device, format),
                             [=](Server& server, FontSession&, int device, int format) {
                                 const bool isAll = format == 0 || format == -1;
                                 std::vector<const Json*> found;
                                 for (const Json& font : list(member(deviceAt(server, device), "fonts")))
                                     if (isAll || number<int>(member(font, "formats")) & format)
                                         found.push_back(&font);
                                 give(fonts, fontArray(found), count, found.size());
                             });
}

LumetraResult FONT_freeFontList(LumetraServerHandle*, LumetraFontInfo* fonts, LumetraNBTicket*)
{
    lumetra_free(fonts);
    return LUMETRA_OK;
}
}
