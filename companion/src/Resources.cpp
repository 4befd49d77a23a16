// Printer descriptions, dictionaries, what the server knows of a job's document, and the resources that it
// keeps.
#include "Jobs.h"
#include "ServerFacts.h"
#include "vrokvyxm.h"

namespace companion
{

namespace
{

namespace fs = std::filesystem;

constexpr const char* kResources = "resources.json";
constexpr const char* kAttachments = "attachments/";

struct ResourceSession : Session {
};

/// Names that callers choose are only ever looked up in the content.
const Json& findResource(Server& server, const std::string& type, const std::string& name)
{
    return require(member(server.read(kResources), type), name);
}

const Json& settingsOf(const Json& resource)
{
    return member(resource, "settings");
}

/// Edits a resource that exists.
void changeResource(Server& server, const std::string& type, const std::string& name,
                    const std::function<void(Json& resource)>& edit)
{
    server.change(kResources, {type}, [&](Json& types) {
        require(member(types, type), name);
        edit(types[type][name]);
    });
}

// ---- Attached files ----

fs::path attachedFile(Server& server, const std::string& type, const std::string& name,
                      const std::string& file)
{
    return server.dataPath(text(require(member(findResource(server, type, name), "files"), file)));
}

/// Deletes an attached file that no resource names any more. Files outside the folder of attachments came
/// with the server and stay.
void discard(Server& server, const std::string& path)
{
    if (!startsWith(path, kAttachments)) return;
    for (const Json& resources : server.read(kResources))
        for (const Json& resource : resources)
            for (const Json& file : member(resource, "files"))
                if (file == path) return;
    fs::remove(server.dataPath(path));
}

void attachTo(Server& server, const std::string& type, const std::string& name, const std::string& file,
              const std::string& local)
{
    findResource(server, type, name);
    const std::string path = kAttachments + server.storeNumbered(local, kAttachments);
    std::string replaced;
    try {
        changeResource(server, type, name, [&](Json& resource) {
            Json& entry = openMember(resource, "files")[file];
            replaced = text(entry);
            entry = path;
        });
    } catch (...) {
        fs::remove(server.dataPath(path));
        throw;
    }
    discard(server, replaced);
}

}  // namespace

}  // namespace companion

using namespace companion;

extern "C" {

LumetraResult VYXM_getPPDEx(LumetraServerHandle* handle, int device, const char* kind, const char* locale,
                            const char* local, LumetraNBTicket* ticket)
{
    return call(__func__, handle, ticket, in(device, kind, locale, local),
                [](Server& server, int device, const std::string& kind, const std::string& locale,
                   const std::string& local) {
                    const Json& descriptions = member(deviceAt(server, device), "descriptions");
                    copyToCaller(server.dataPath(text(require(member(descriptions, kind), locale))), local);
                });
}

LumetraResult VYXM_dictRead(LumetraServerHandle* handle, const char* dictionary, const char* key,
                            char** value, LumetraNBTicket* ticket)
{
    clear(value);
    return call(__func__, handle, ticket, in(dictionary, key),
                [=](Server& server, const std::string& dictionary, const std::string& key) {
                    const ValueEncoding& encoding = server.encoding();
                    const Json& entries = member(member(server.facts(), "dictionaries"), dictionary);
                    give(value, textBlock(encoding.toCaller(key, text(require(entries, key)))));
                });
}

LumetraResult VYXM_getPQMId(LumetraServerHandle* handle, const char* job, int* id, LumetraNBTicket* ticket)
{
    return call(__func__, handle, ticket, in(job), [=](Server& server, const std::string& job) {
        const std::string found = attributeText(findJob(server, job), "PQM ID");
        if (!found.empty()) give(id, std::atoi(found.c_str()));
    });
}

LumetraResult VYXM_getJobPreparse(LumetraServerHandle* handle, const char* job, char*** keys, char*** values,
                                  int* count, LumetraNBTicket* ticket)
{
    clear(keys, values, count);
    return call(__func__, handle, ticket, in(job), [=](Server& server, const std::string& job) {
        const Json& preparse = object(member(*findJob(server, job).content, "preparse"));
        BlockList<char> names(preparse.size()), texts(preparse.size());
        for (const auto& [key, value] : preparse.items()) {
            names.add(textBlock(key));
            texts.add(textBlock(server.encoding().toCaller(key, text(value))));
        }
        give(keys, std::move(names), values, std::move(texts), count, preparse.size());
    });
}

LumetraResult RESMAN_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                                 LumetraNBTicket* ticket)
{
    return openSession<ResourceSession>(__func__, handle, session, ticket);
}

LumetraResult RESMAN_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession<ResourceSession>(__func__, session, ticket);
}

LumetraResult RESMAN_getResourceTypes(LumetraSessionHandle* session, char*** types, LumetraAttributes*** sets,
                                      int* count, LumetraNBTicket* ticket)
{
    clear(types, sets, count);
    return call<ResourceSession>(__func__, session, ticket, in(), [=](Server& server, ResourceSession&) {
        const Json& resources = object(server.read(kResources));
        BlockList<char> names(resources.size());
        BlockList<LumetraAttributes> empty(resources.size());
        for (const auto& [type, below] : resources.items()) {
            names.add(textBlock(type));
            empty.add(setBlock(nullptr, server.encoding()));
        }
        give(types, std::move(names), sets, std::move(empty), count, resources.size());
    });
}

LumetraResult RESMAN_getResourcesWithSelectedAttributes(LumetraSessionHandle* session, const char* type,
                                                        const LumetraAttributes* selection, char*** names,
                                                        LumetraAttributes*** sets, int* count,
                                                        LumetraNBTicket* ticket)
{
    clear(names, sets, count);
    return call<ResourceSession>(__func__, session, ticket, in(type, OrNone{selection}),
                                 [=](Server& server, ResourceSession&, const std::string& type,
                                     const std::optional<PassedSet>& passed) {
                                     const ValueEncoding& encoding = server.encoding();
                                     const Selection selection(passed, encoding);
                                     const Json& resources = object(member(server.read(kResources), type));
                                     BlockList<char> foundNames(resources.size());
                                     BlockList<LumetraAttributes> found(resources.size());
                                     int matches = 0;
                                     for (const auto& [name, resource] : resources.items()) {
                                         const Json& settings = settingsOf(resource);
                                         const auto selected = selection.apply(settings);
                                         if (!selected) continue;
                                         foundNames.add(textBlock(name));
                                         found.add(setBlock(*selected, encoding));
                                         ++matches;
                                     }
                                     if (matches)
                                         give(names, std::move(foundNames), sets, std::move(found), count,
                                              matches);
                                 });
}

LumetraResult RESMAN_getResourceSettings(LumetraSessionHandle* session, const char* type, const char* name,
                                         LumetraAttributes** set, LumetraNBTicket* ticket)
{
    clear(set);
    return call<ResourceSession>(
        __func__, session, ticket, in(type, name),
        [=](Server& server, ResourceSession&, const std::string& type, const std::string& name) {
            give(set, setBlock(settingsOf(findResource(server, type, name)), server.encoding()));
        });
}

LumetraResult RESMAN_getResourceSetting(LumetraSessionHandle* session, const char* type, const char* name,
                                        const char* key, char** value, LumetraNBTicket* ticket)
{
    clear(value);
    return call<ResourceSession>(__func__, session, ticket, in(type, name, key),
                                 [=](Server& server, ResourceSession&, const std::string& type,
                                     const std::string& name, const std::string& key) {
                                     const Json& settings = settingsOf(findResource(server, type, name));
                                     const std::string* found = valueOf(member(settings, key));
                                     if (!found) throw Failure{LUMETRA_NOT_FOUND};
                                     give(value, textBlock(server.encoding().toCaller(key, *found)));
                                 });
}

LumetraResult RESMAN_createResource(LumetraSessionHandle* session, const char* type, const char* name,
                                    const LumetraAttributes* set, LumetraNBTicket* ticket)
{
    return call<ResourceSession>(__func__, session, ticket, in(type, name, set),
                                 [](Server& server, ResourceSession&, const std::string& type,
                                    const std::string& name, const PassedSet& set) {
                                     server.change(kResources, {type}, [&](Json& types) {
                                         if (!member(member(types, type), name).is_null())
                                             throw Failure{LUMETRA_EXISTS};
                                         openMember(openMember(types, type), name)["settings"] =
                                             toJson(set, server.encoding());
                                     });
                                 });
}

LumetraResult RESMAN_editResourceSettings(LumetraSessionHandle* session, const char* type, const char* name,
                                          const LumetraAttributes* set, LumetraNBTicket* ticket)
{
    return call<ResourceSession>(__func__, session, ticket, in(type, name, set),
                                 [](Server& server, ResourceSession&, const std::string& type,
                                    const std::string& name, const PassedSet& set) {
                                     changeResource(server, type, name, [&](Json& resource) {
                                         resource["settings"] = toJson(set, server.encoding());
                                     });
                                 });
}

LumetraResult RESMAN_addFileEx(LumetraSessionHandle* session, const char* type, const char* name,
                               const char* local, int, const char* file, int* number, LumetraNBTicket* ticket)
{
    return call<ResourceSession>(
        __func__, session, ticket, in(type, name, local, file),
        [=](Server& server, ResourceSession&, const std::string& type, const std::string& name,
            const std::string& local, const std::string& file) {
            attachTo(server, type, name, file, local);
            give(number, 0);
        });
}

LumetraResult RESMAN_updateFileEx(LumetraSessionHandle* session, const char* type, const char* name,
                                  const char* file, int, const char* local, LumetraNBTicket* ticket)
{
    return call<ResourceSession>(
        __func__, session, ticket, in(type, name, file, local),
        [](Server& server, ResourceSession&, const std::string& type, const std::string& name,
           const std::string& file, const std::string& local) {
            attachedFile(server, type, name, file);
            attachTo(server, type, name, file, local);
        });
}

LumetraResult RESMAN_getFileEx(LumetraSessionHandle* session, const char* type, const char* name,
                               const char* local, int, const char* file, LumetraNBTicket* ticket)
{
    return call<ResourceSession>(
        __func__, session, ticket, in(type, name, local, file),
        [](Server& server, ResourceSession&, const std::string& type, const std::string& name,
           const std::string& local,
           const std::string& file) { copyToCaller(attachedFile(server, type, name, file), local); });
}

LumetraResult RESMAN_deleteFile(LumetraSessionHandle* session, const char* type, const char* name,
                                const char* file, LumetraNBTicket* ticket)
{
    return call<ResourceSession>(__func__, session, ticket, in(type, name, file),
                                 [](Server& server, ResourceSession&, const std::string& type,
                                    const std::string& name, const std::string& file) {
                                     std::string removed;
                                     changeResource(server, type, name, [&](Json& resource) {
                                         removed = text(require(member(resource, "files"), file));
                                         resource["files"].erase(file);
                                     });
                                     discard(server, removed);
                                 });
}

LumetraResult SPECIAL_getEventsEx2(LumetraSessionHandle* session,
                                   void (*callback)(LumetraJobSummaryEvent*, void*), void* user,
                                   LumetraNBTicket* ticket)
{
    return subscribe(__func__, find(__func__, session, isSession<JobSession>), ticket, callback, user);
}

LumetraResult SPECIAL_getUtilityEvents(LumetraServerHandle* handle,
                                       void (*callback)(LumetraUtilityEvent*, void*), void* user,
                                       LumetraNBTicket* ticket)
{
    return subscribe(__func__, find(__func__, handle), ticket, callback, user, &Subscription::utility);
}
}
