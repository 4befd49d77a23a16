#include "ServerFacts.h"

#include "Calls.h"

#include <cstdio>
#include <ctime>

namespace companion
{

Block<LumetraServerInfo> serverInfo(Server& server)
{
    const std::vector<std::string> info = texts(member(server.facts(), "info"));
    const Json& numbers = member(server.facts(), "numbers");
    const auto textAt = [&](size_t i) { return i < info.size() ? info[i] : std::string(); };
    return oneBlock([&](Arena& arena) {
        auto* record = arena.record<LumetraServerInfo>();
        record->name = arena.text(textAt(0));
        record->version = arena.text(textAt(1));
        for (size_t i = 0; i < 3; ++i)
            record->texts[i] = arena.text(textAt(2 + i));
        for (size_t i = 0; i < 4; ++i)
            record->numbers[i] = numberAt<uint32_t>(numbers, i);
        for (size_t i = 0; i < 2; ++i)
            record->largeNumbers[i] = numberAt<int64_t>(numbers, 4 + i);
        return record;
    });
}

Block<LumetraRipInfo> ripInfo(Server& server, int index)
{
    const Json& rip = at(member(server.facts(), "rips"), index);
    return oneBlock([&](Arena& arena) {
        auto* record = arena.record<LumetraRipInfo>();
        record->number = number<int32_t>(member(rip, "number"));
        record->state = number<int32_t>(member(rip, "state"));
        record->name = arena.text(text(member(rip, "name")));
        record->value = number<int32_t>(member(rip, "value"));
        record->text = arena.text(text(member(rip, "text")));
        return record;
    });
}

std::string serverName(Server& server)
{
    const Json& info = list(member(server.facts(), "info"));
    return info.empty() ? std::string() : text(info[0]);
}

ServerClock::ServerClock(Server& server)
{
    const Json& clock = member(server.facts(), "clock");
    const std::string fixed = companion::text(clock);
    if (!fixed.empty()) {
        const char* form = "%4d%2d%2d%2d%2d%2d";
        if (std::sscanf(fixed.c_str(), form, &year, &month, &day, &hour, &minute, &second) != 6)
            throw BadValue(clock, "not a time");
        return;
    }
    const std::time_t now = std::time(nullptr);
    std::tm local;
    localtime_r(&now, &local);
    year = local.tm_year + 1900;
    month = local.tm_mon + 1;
    day = local.tm_mday;
    hour = local.tm_hour;
    minute = local.tm_min;
    second = local.tm_sec;
}

std::string ServerClock::date() const
{
    char text[40];
    std::snprintf(text, sizeof text, "%04d-%02d-%02d", year, month, day);
    return text;
}

std::string ServerClock::text() const
{
    char text[80];
    std::snprintf(text, sizeof text, "%04d%02d%02d%02d%02d%02d", year, month, day, hour, minute, second);
    return text;
}

const Json& deviceAt(Server& server, int index)
{
    return at(server.read("devices.json"), index);
}

std::string deviceName(const Json& device)
{
    return text(member(device, "name"));
}

namespace
{

std::string prettyName(const Json& device)
{
    const Json& name = member(device, "pretty_name");
    return name.is_null() ? deviceName(device) : text(name);
}

LumetraResult giveMembers(const Json& members, char*** names, char*** values, int* count)
{
    BlockList<char> keys(members.size()), texts(members.size());
    for (const auto& [name, value] : object(members).items()) {
        keys.add(textBlock(name));
        texts.add(textBlock(text(value)));
    }
    give(names, std::move(keys), values, std::move(texts), count, members.size());
    return LUMETRA_OK;
}

struct DeviceMessages {
    std::string status;
    std::string error;
};

DeviceMessages messagesOf(Server& server, int device)
{
    const std::vector<std::string> messages = texts(member(deviceAt(server, device), "messages"));
    return {messages.size() > 0 ? messages[0] : "", messages.size() > 1 ? messages[1] : ""};
}

/// Whether device messages are keys of display strings.
bool hasMessageKeys(Server& server)
{
    return std::atoi(server.feature("UTF8_VERSION").c_str()) >= 3;
}

}  // namespace

const Json* findDevice(Server& server, const std::string& name)
{
    for (const Json& device : list(server.read("devices.json")))
        if (name == deviceName(device) || name == prettyName(device)) return &device;
    return nullptr;
}

}  // namespace companion

using namespace companion;

extern "C" {

LumetraResult SERVER_getInfo(LumetraServerHandle* handle, LumetraServerInfo** info, LumetraNBTicket* ticket)
{
    clear(info);
    return call(__func__, handle, ticket, in(), [=](Server& server) { give(info, serverInfo(server)); });
}

LumetraResult SERVER_freeInfo(LumetraServerHandle*, LumetraServerInfo* info, LumetraNBTicket*)
{
    lumetra_free(info);
    return LUMETRA_OK;
}

LumetraResult SERVER_getNumRips(LumetraServerHandle* handle, int* count, LumetraNBTicket* ticket)
{
    return call(__func__, handle, ticket, in(),
                [=](Server& server) { give(count, list(member(server.facts(), "rips")).size()); });
}

LumetraResult SERVER_getRipInfo(LumetraServerHandle* handle, int index, LumetraRipInfo** info,
                                LumetraNBTicket* ticket)
{
    clear(info);
    return call(__func__, handle, ticket, in(index),
                [=](Server& server, int index) { give(info, ripInfo(server, index)); });
}

LumetraResult SERVER_freeRipInfo(LumetraServerHandle*, LumetraRipInfo* info, LumetraNBTicket*)
{
    lumetra_free(info);
    return LUMETRA_OK;
}

LumetraResult SERVER_getDiskInfo(LumetraServerHandle* handle, int64_t* freeBytes, int64_t* totalBytes,
                                 LumetraNBTicket* ticket)
{
    return call(__func__, handle, ticket, in(), [=](Server& server) {
        const Json& disk = member(server.facts(), "disk");
        give(freeBytes, numberAt<int64_t>(disk, 0), totalBytes, numberAt<int64_t>(disk, 1));
    });
}

LumetraResult SERVER_getSystemDate(LumetraServerHandle* handle, int* month, int* day, int* year,
                                   LumetraNBTicket* ticket)
{
    return call(__func__, handle, ticket, in(), [=](Server& server) {
        const ServerClock clock(server);
        give(month, clock.month, day, clock.day, year, clock.year - 2000);
    });
}

LumetraResult SERVER_getSystemTime(LumetraServerHandle* handle, int* hour, int* minute,
                                   LumetraNBTicket* ticket)
{
    return call(__func__, handle, ticket, in(), [=](Server& server) {
        const ServerClock clock(server);
        give(hour, clock.hour, minute, clock.minute);
    });
}

LumetraResult SERVER_getEventsEx(LumetraServerHandle* handle, void (*callback)(LumetraServerEvent*, void*),
                                 void* user, LumetraNBTicket* ticket)
{
    return subscribe(__func__, find(__func__, handle), ticket, callback, user, &Subscription::server);
}

LumetraResult FEAT_getFeatureList(LumetraServerHandle* handle, char*** names, char*** values, int* count,
                                  LumetraNBTicket* ticket)
{
    clear(names, values, count);
    return call(__func__, handle, ticket, in(), [=](Server& server) {
        return giveMembers(member(server.facts(), "features"), names, values, count);
    });
}

LumetraResult FEAT_getFeatureOptions(LumetraServerHandle* handle, char*** names, char*** values, int* count,
                                     LumetraNBTicket* ticket)
{
    clear(names, values, count);
    return call(__func__, handle, ticket, in(), [=](Server& server) {
        return giveMembers(require(server.facts(), "installed_options", LUMETRA_UNSUPPORTED), names, values,
                           count);
    });
}

LumetraResult DEV_getNumDevices(LumetraServerHandle* handle, int* count, LumetraNBTicket* ticket)
{
    return call(__func__, handle, ticket, in(),
                [=](Server& server) { give(count, list(server.read("devices.json")).size()); });
}

LumetraResult DEV_getDeviceNameList(LumetraServerHandle* handle, char*** names, int* count,
                                    LumetraNBTicket* ticket)
{
    clear(names, count);
    return call(__func__, handle, ticket, in(), [=](Server& server) {
        const Json& devices = list(server.read("devices.json"));
        give(names, textList(devices, deviceName), count, devices.size());
    });
}

LumetraResult DEV_getPrettyDeviceNameList(LumetraServerHandle* handle, char*** names, int* count,
                                          LumetraNBTicket* ticket)
{
    clear(names, count);
    return call(__func__, handle, ticket, in(), [=](Server& server) {
        const Json& devices = list(server.read("devices.json"));
        give(names, textList(devices, prettyName), count, devices.size());
    });
}

LumetraResult DEV_getInfo(LumetraServerHandle* handle, int device, LumetraDeviceInfo** info,
                          LumetraNBTicket* ticket)
{
    clear(info);
    return call(__func__, handle, ticket, in(device), [=](Server& server, int index) {
        const Json& device = deviceAt(server, index);
        give(info, oneBlock([&](Arena& arena) {
                 auto* record = arena.record<LumetraDeviceInfo>();
                 record->number = number<int32_t>(member(device, "number"));
                 record->kind = number<int32_t>(member(device, "kind"));
                 record->name = arena.text(deviceName(device));
                 record->secondName = arena.text(text(member(device, "second_name")));
                 for (size_t i = 0; i < 2; ++i)
                     record->numbers[i] = numberAt<int64_t>(member(device, "numbers"), i);
                 return record;
             }));
    });
}

LumetraResult DEV_freeInfo(LumetraServerHandle*, LumetraDeviceInfo* info, LumetraNBTicket*)
{
    lumetra_free(info);
    return LUMETRA_OK;
}

LumetraResult DEV_getMessages(LumetraServerHandle* handle, int device, char** status, char** error,
                              LumetraNBTicket* ticket)
{
    clear(status, error);
    return call(__func__, handle, ticket, in(device), [=](Server& server, int device) {
        const DeviceMessages messages = messagesOf(server, device);
        const auto block = [&](const std::string& message) {
            return message.empty() ? nullptr : textBlock(server.encoding().toCaller("", message));
        };
        give(status, block(messages.status), error, block(messages.error));
    });
}

LumetraResult DEV_getCurrentEvents2(LumetraServerHandle* handle, int device, int** kinds, char*** texts,
                                    int* count, int, LumetraNBTicket* ticket)
{
    clear(kinds, texts, count);
    return call(__func__, handle, ticket, in(device), [=](Server& server, int device) {
        const DeviceMessages messages = messagesOf(server, device);
        const bool areKeys = hasMessageKeys(server);
        std::vector<int> types;
        BlockList<char> values(2);
        const auto add = [&](const std::string& message, int keyType, int textType) {
            if (message.empty()) return;
            types.push_back(areKeys ? keyType : textType);
            values.add(textBlock(areKeys ? message : server.encoding().toCaller("", message)));
        };
        add(messages.status, 76, 51);
        add(messages.error, 77, 52);
        if (types.empty()) return;
        give(kinds, numberArray(types), texts, std::move(values), count, types.size());
    });
}

LumetraResult DEV_getEventsEx(LumetraServerHandle* handle, void (*callback)(LumetraDeviceEvent*, void*),
                              void* user, LumetraNBTicket* ticket)
{
    return subscribe(__func__, find(__func__, handle), ticket, callback, user, &Subscription::device);
}

LumetraResult DEV_getEvents2(LumetraServerHandle* handle, void (*callback)(LumetraDeviceEvent*, void*),
                             void* user, void*, LumetraNBTicket* ticket)
{
    return subscribe(__func__, find(__func__, handle), ticket, callback, user, &Subscription::device);
}
}
