// Color services: profiles, device links and calibration data; the color settings of devices.
#include "Calls.h"
#include "DisplayStrings.h"
#include "ServerFacts.h"
#include "vrokvyx_color.h"

#include <cstring>

namespace companion
{

namespace
{

struct ColorServiceSession : Session {
};
struct ColorStringSession : Session {
    DisplayStrings strings;
    explicit ColorStringSession(DisplayStrings strings) : strings(std::move(strings)) {}
};

const Json& colorData(Server& server, const std::string& name)
{
    return member(server.read("color.json"), name);
}

/// The device links as a list of "ID.FIELD=value".
std::vector<std::string> deviceLinkTexts(Server& server)
{
    constexpr std::pair<const char*, const char*> kFields[] = {
        {"source", "SOURCE"},
        {"output", "OUTPUT"},
        {"space", "SOURCECOLORSPACE"},
    };
    std::vector<std::string> links;
    for (const Json& link : list(colorData(server, "device_links")))
        for (const auto& [name, field] : kFields)
            links.push_back(text(member(link, "id")) + '.' + field + '=' + text(member(link, name)));
    return links;
}

std::vector<std::string> colorList(Server& server, const std::string& name)
{
    if (name == "ICC.DEVICELINK") return deviceLinkTexts(server);
    return texts(require(colorData(server, "lists"), name, COLR_OBJECTERR));
}

e_color_status giveList(const char* function, LumetraSessionHandle* session, const char* name, char*** values,
                        int* count, LumetraNBTicket* ticket)
{
    clear(values, count);
    return call<ColorServiceSession>(function, session, ticket, in(name),
                                     [=](Server& server, ColorServiceSession&, const std::string& name) {
                                         const auto found = colorList(server, name);
                                         give(values, textList(found), count, found.size());
                                     });
}

// ---- Color settings ----

/// A cursor over the color keys of a device.
struct ColorKeySession : Session {
    ColorKeySession(std::string device, bool isSystem) : device(std::move(device)), isSystem(isSystem) {}

    const std::string device;
    const bool isSystem;  // shows system keys and factory defaults
    int position = -1;    // in the list of keys
    Json key;             // the current one, null for none
    size_t nextValue = 0;

    void moveTo(const Json& newKey)
    {
        key = newKey;
        nextValue = 0;
    }
};

/// The name under which a session shows a key; empty for one that it passes over.
std::string shownName(const ColorKeySession& session, const Json& key)
{
    const std::string name = session.isSystem ? text(member(key, "system")) : "*" + text(member(key, "key"));
    return name.size() < LUMETRA_COLOR_KEY_SIZE ? name : std::string();
}

const Json& colorDevice(Server& server, const ColorKeySession& session)
{
    const Json* device = findDevice(server, session.device);
    if (!device) throw Failure{LUMETRA_NOT_FOUND};
    return *device;
}

void moveToNext(Server& server, ColorKeySession& session)
{
    const Json& keys = list(member(colorDevice(server, session), "color_keys"));
    while (session.position + 1 < int(keys.size())) {
        const Json& key = keys[size_t(++session.position)];
        if (!shownName(session, key).empty()) return session.moveTo(key);
    }
    session.moveTo(nullptr);
    throw Failure{LUMETRA_NOT_FOUND};
}

void moveToKey(Server& server, ColorKeySession& session, const std::string& name)
{
    const Json& device = colorDevice(server, session);
    const std::string keyword = startsWith(name, "*") ? name.substr(1) : name;
    const Json& keys = list(member(device, "color_keys"));
    for (size_t i = 0; i < keys.size(); ++i) {
        if (member(keys[i], "key") != keyword && member(keys[i], "system") != name) continue;
        session.position = int(i);
        return session.moveTo(keys[i]);
    }
    const Json& value = require(member(device, "color_defaults"), keyword);
    session.moveTo({{"key", keyword}, {"system", keyword}, {"default", value}, {"factory", value}});
}

const Json& currentKey(const ColorKeySession& session)
{
    if (session.key.is_null()) throw Failure{LUMETRA_NOT_FOUND};
    return session.key;
}

Block<char> valueBlock(Server& server, const Json& key, const Json& value)
{
    return textBlock(server.encoding().toCaller(text(member(key, "key")), text(value)));
}

}  // namespace

}  // namespace companion

using namespace companion;

extern "C" {

e_color_status COLR_openSession(LumetraServerHandle* handle, const char* device, const char*, const char*,
                                const char*, const char*, const char*, LumetraSessionHandle* session,
                                LumetraNBTicket* ticket)
{
    return openSession(__func__, handle, session, ticket, in(device),
                       [](Server& server, const std::string& device) {
                           if (!findDevice(server, device)) throw Failure{COLR_DEV_NOT_CONFIGURED};
                           return std::make_shared<ColorServiceSession>();
                       });
}

e_color_status COLR_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession<ColorServiceSession>(__func__, session, ticket);
}

e_color_status COLR_getProperty(LumetraSessionHandle* session, const char* name, char** value,
                                LumetraNBTicket* ticket)
{
    clear(value);
    return call<ColorServiceSession>(
        __func__, session, ticket, in(name),
        [=](Server& server, ColorServiceSession&, const std::string& name) {
            give(value, textBlock(text(require(colorData(server, "properties"), name, COLR_OBJECTERR))));
        });
}

e_color_status COLR_getProperties(LumetraSessionHandle* session, const char* name, char*** values, int* count,
                                  LumetraNBTicket* ticket)
{
    return giveList(__func__, session, name, values, count, ticket);
}

e_color_status COLR_getList(LumetraSessionHandle* session, const char* name, char*** values, int* count,
                            LumetraNBTicket* ticket)
{
    return giveList(__func__, session, name, values, count, ticket);
}

e_color_status COLR_getBundleSourceEntries(LumetraSessionHandle* session, const char* bundle,
                                           const char* entry, const char* name, char*** entries, int* count,
                                           LumetraNBTicket* ticket)
{
    clear(entries, count);
    return call<ColorServiceSession>(__func__, session, ticket, in(bundle, entry, name),
                                     [=](Server& server, ColorServiceSession&, const std::string& bundle,
                                         const std::string& entry, const std::string& name) {
                                         const auto found =
                                             colorList(server, bundle + '/' + entry + '/' + name);
                                         give(entries, textList(found), count, found.size());
                                     });
}

e_color_status ICCM_mapDescriptionToProfile(LumetraSessionHandle* session, const char* description, char** id,
                                            LumetraNBTicket* ticket)
{
    clear(id);
    return call<ColorServiceSession>(
        __func__, session, ticket, in(description),
        [=](Server& server, ColorServiceSession&, const std::string& description) {
            const Json& profile = require(colorData(server, "profiles"), description, COLR_INVALID_PROFILE);
            give(id, textBlock(text(profile)));
        });
}

e_color_status ICCM_doesDeviceLinkProfileExist(LumetraSessionHandle* session, const char* source,
                                               const char* output, int, char** link, LumetraNBTicket* ticket)
{
    clear(link);
    return call<ColorServiceSession>(
        __func__, session, ticket, in(source, output),
        [=](Server& server, ColorServiceSession&, const std::string& source, const std::string& output) {
            for (const Json& candidate : list(colorData(server, "device_links"))) {
                if (member(candidate, "source") != source || member(candidate, "output") != output) continue;
                return give(link, textBlock(text(member(candidate, "id"))));
            }
            throw Failure{COLR_INVALID_PROFILE};
        });
}

e_color_status DSET_load(LumetraSessionHandle* session, const char* name, char** data,
                         LumetraNBTicket* ticket)
{
    clear(data);
    return call<ColorServiceSession>(
        __func__, session, ticket, in(name),
        [=](Server& server, ColorServiceSession&, const std::string& name) {
            constexpr size_t kBefore = 4, kAfter = 24;
            const std::string content = text(require(colorData(server, "data_sets"), name, COLR_OBJECTERR));
            auto block = allocate<char>(kBefore + content.size() + kAfter);
            std::memcpy(block.get() + kBefore, content.data(), content.size());
            give(data, std::move(block));
        });
}

e_color_status DSET_delete(LumetraSessionHandle* session, const char* name, LumetraNBTicket* ticket)
{
    return call<ColorServiceSession>(__func__, session, ticket, in(name),
                                     [](Server&, ColorServiceSession&, const std::string&) {});
}

LumetraResult CLDF_query_api_version(LumetraServerHandle* handle, int* major, int* minor,
                                     LumetraNBTicket* ticket)
{
    return call(__func__, handle, ticket, in(), [=](Server&) { give(major, 1, minor, 0); });
}

LumetraResult CLDF_openSession(LumetraServerHandle* handle, const char* device, int, int, int, int, int mode,
                               LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return openSession(__func__, handle, session, ticket, in(device, mode),
                       [](Server& server, const std::string& device, int mode) {
                           auto session = std::make_shared<ColorKeySession>(device, mode == 1);
                           colorDevice(server, *session);
                           return session;
                       });
}

LumetraResult CLDF_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession<ColorKeySession>(__func__, session, ticket);
}

LumetraResult CLDF_setNextKey(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return call<ColorKeySession>(__func__, session, ticket, in(), moveToNext);
}

LumetraResult CLDF_setCurrentKey(LumetraSessionHandle* session, const char* key, LumetraNBTicket* ticket)
{
    return call<ColorKeySession>(__func__, session, ticket, in(key), moveToKey);
}

LumetraResult CLDF_getCurrentKey(LumetraSessionHandle* session, char* key, LumetraNBTicket* ticket)
{
    return call<ColorKeySession>(__func__, session, ticket, in(), [=](Server&, ColorKeySession& session) {
        const std::string name = shownName(session, currentKey(session));
        if (name.empty()) throw Failure{LUMETRA_NOT_FOUND};
        giveText(key, name, LUMETRA_COLOR_KEY_SIZE);
    });
}

LumetraResult CLDF_getDefaultValue(LumetraSessionHandle* session, char** value, LumetraNBTicket* ticket)
{
    clear(value);
    return call<ColorKeySession>(
        __func__, session, ticket, in(), [=](Server& server, ColorKeySession& session) {
            const Json& key = currentKey(session);
            const Json& found = member(key, session.isSystem ? "factory" : "default");
            if (!found.is_null()) give(value, valueBlock(server, key, found));
        });
}

LumetraResult CLDF_getNextValue(LumetraSessionHandle* session, char** value, LumetraNBTicket* ticket)
{
    clear(value);
    return call<ColorKeySession>(__func__, session, ticket, in(),
                                 [=](Server& server, ColorKeySession& session) -> LumetraResult {
                                     const Json& key = currentKey(session);
                                     const Json& values = list(member(key, "values"));
                                     if (session.nextValue >= values.size()) return LUMETRA_NOT_FOUND;
                                     give(value, valueBlock(server, key, values[session.nextValue++]));
                                     if (session.nextValue == values.size()) return LUMETRA_LAST_VALUE;
                                     return LUMETRA_OK;
                                 });
}

LumetraResult L10N_openSession(LumetraServerHandle* handle, const char* device, const char* locale,
                               const char* encoding, LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return openSession(
        __func__, handle, session, ticket, in(device, locale, OrEmpty{encoding}),
        [](Server& server, const std::string& device, const std::string& locale,
           const std::string& encoding) {
            if (!findDevice(server, device)) throw Failure{LUMETRA_NOT_FOUND};
            return std::make_shared<ColorStringSession>(DisplayStrings(server, locale, encoding));
        });
}

LumetraResult L10N_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession<ColorStringSession>(__func__, session, ticket);
}

LumetraResult L10N_getString(LumetraSessionHandle* session, const char* key, char** text,
                             LumetraNBTicket* ticket)
{
    clear(text);
    return call<ColorStringSession>(__func__, session, ticket, in(key),
                                    [=](Server& server, ColorStringSession& session, const std::string& key) {
                                        give(text, session.strings.get(server, "", key));
                                    });
}
}
