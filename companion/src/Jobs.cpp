#include "Jobs.h"

#include "ServerFacts.h"

#include <algorithm>
#include <cstdlib>
#include <fstream>

namespace companion
{

namespace fs = std::filesystem;

namespace
{

constexpr const char* kJobs = "jobs.json";
constexpr const char* kId = "ID";
constexpr const char* kTwin = "utf8";

/// Settings whose UTF-8 twins are part of a full read, since the server's encoding may lack their characters.
constexpr const char* kTwinKeys[] = {"title", "username"};

struct AccountingSession : Session {
};

/// The key under which an attribute is stored: twins are not.
std::string storedKey(const std::string& key)
{
    return startsWith(key, kTwin) ? key.substr(std::strlen(kTwin)) : key;
}

Json allAttributes(const Job& job, const ValueEncoding& encoding)
{
    Json all = {{kId, job.id}};
    for (const auto& [key, entry] : checkedSet(member(*job.content, "attributes")).items())
        if (key != kId) all[key] = entry;
    if (encoding.isUtf8()) return all;
    for (const std::string key : kTwinKeys)
        if (const Json twin = attributeOf(job, key); !twin.is_null()) all[kTwin + key] = twin;
    return all;
}

std::optional<Json> select(const Job& job, const Selection& selection, const ValueEncoding& encoding)
{
    const auto find = [&](const std::string& key) -> std::optional<Json> {
        Json entry = attributeOf(job, key);
        if (entry.is_null()) return std::nullopt;
        return entry;
    };
    return selection.apply(find, [&] { return allAttributes(job, encoding); });
}

std::optional<JobNews> newsOf(Server& server, LumetraJobEventType type, const Job& job,
                              const Selection& selection)
{
    const auto attributes = select(job, selection, server.encoding());
    if (!attributes) return std::nullopt;
    const bool isGone = type == LUMETRA_JOB_REMOVED;
    return JobNews{type, job.id, isGone ? nullptr : setBlock(*attributes, server.encoding())};
}

void report(Server& server, LumetraJobEventType type, const Job& job)
{
    events().addJobNews(server,
                        [&](const Selection& selection) { return newsOf(server, type, job, selection); });
}

/// Edits a job's attributes. Another process may have removed the job.
void changeJob(Server& server, const std::string& id, const std::function<void(Json& attributes)>& edit)
{
    server.change(kJobs, {id}, [&](Json& jobs) {
        if (!isSafeName(id) || !jobs.contains(id)) throw Failure{LUMETRA_NOT_FOUND};
        edit(openMember(jobs[id], "attributes"));
    });
    report(server, LUMETRA_JOB_CHANGED, findJob(server, id));
}

/// At most `max` jobs from a position on.
std::vector<Job> someJobs(Server& server, int start, int max)
{
    std::vector<Job> jobs = jobsOf(server);
    const size_t first = std::min(jobs.size(), size_t(std::max(start, 0)));
    const size_t count = std::min(jobs.size() - first, size_t(std::max(max, 0)));
    return {jobs.begin() + long(first), jobs.begin() + long(first + count)};
}

/// Where the server keeps the files of a job.
std::string folderOf(const std::string& id)
{
    return "jobs/" + id;
}

/// Takes the next free number: the new job's folder reserves it, also against other processes.
std::string reserveId(Server& server)
{
    long last = 0;
    for (const Job& job : jobsOf(server))
        if (job.id.find_first_not_of("0123456789") == std::string::npos && job.id.size() < 10)
            last = std::max(last, std::atol(job.id.c_str()));
    for (;;) {
        const std::string id = std::to_string(++last);
        if (server.makeFolder(server.serverPath(folderOf(id)))) return id;
    }
}

// ---- Actions ----

struct ActionEffect {
    int code;
    const char* status;
    bool hasRaster;
};
constexpr ActionEffect kActionEffects[] = {
    {0, "done ripping", true},   {1, "done printing", false},  {7, "done spooling", false},
    {9, "done printing", false}, {11, "done printing", false}, {12, "done printing", false},
};

bool isRemoval(int action)
{
    return action == 2 || action == 16;
}

void removeJob(Server& server, const std::string& id)
{
    const Json content = *findJob(server, id).content;
    const fs::path folder = server.serverPath(folderOf(id));
    server.change(kJobs, {id}, [&](Json& jobs) {
        if (!jobs.erase(id)) throw Failure{LUMETRA_NOT_FOUND};
    });
    fs::remove_all(folder);
    report(server, LUMETRA_JOB_REMOVED, {id, &content});
}

void act(Server& server, const std::string& id, int action)
{
    findJob(server, id);
    if (isRemoval(action)) return removeJob(server, id);
    for (const auto& effect : kActionEffects) {
        if (action != effect.code) continue;
        changeJob(server, id, [&](Json& attributes) {
            attributes["status"] = effect.status;
            if (effect.hasRaster) attributes["has disk raster?"] = "yes";
        });
    }
}

/// Lets a job's page images follow its files to another folder.
void movePages(Json& job, const std::string& oldFolder, const std::string& newFolder)
{
    if (!job.contains("pages")) return;
    const std::string prefix = "/" + oldFolder + "/";
    for (Json& page : job["pages"])
        if (const std::string image = text(member(page, "image")); startsWith(image, prefix))
            page["image"] = "/" + newFolder + "/" + image.substr(prefix.size());
}

/// Gives an archived job a new id, under which its files move too.
std::string unarchive(Server& server, const std::string& id)
{
    const Json old = *findJob(server, id).content;
    const fs::path oldFolder = server.serverPath(folderOf(id));
    const std::string newId = reserveId(server);
    server.change(kJobs, {id, newId}, [&](Json& jobs) {
        require(jobs, id);
        Json& job = jobs[id];
        Json& attributes = openMember(job, "attributes");
        attributes["is archived?"] = "no";
        attributes["status"] = "done spooling";
        movePages(job, folderOf(id), folderOf(newId));
        Json moved = std::move(job);
        jobs.erase(id);
        jobs[newId] = std::move(moved);
    });
    if (fs::exists(oldFolder)) fs::rename(oldFolder, server.serverPath(folderOf(newId)));
    report(server, LUMETRA_JOB_REMOVED, {id, &old});
    report(server, LUMETRA_JOB_ADDED, findJob(server, newId));
    return newId;
}

/// An entry with one value, or with a nested set of several.
LumetraAttributes* fillValues(Arena& arena, const std::string& key, const std::vector<std::string>& values)
{
    Json set = {{key, nullptr}};
    if (values.size() == 1) {
        set[key] = values[0];
        return fillSet(arena, set, ValueEncoding());
    }
    auto* record = fillSet(arena, set, ValueEncoding());
    auto* nested = record->nested[0] = arena.record<LumetraAttributes>();
    nested->count = int32_t(values.size());
    nested->keys = arena.texts(std::vector<std::string>(values.size(), key));
    nested->values = arena.texts(values);
    nested->flags = arena.array<uint8_t>(values.size());
    nested->nested = arena.array<LumetraAttributes*>(values.size());
    return record;
}

// ---- Previews ----

LumetraResult givePreview(const char* function, LumetraSessionHandle* session, const char* job, int page,
                          char* name, int* orientation, LumetraNBTicket* ticket)
{
    return call<JobSession>(function, session, ticket, in(job, page),
                            [=](Server& server, JobSession&, const std::string& job, int page) {
                                const Json& pages = member(*findJob(server, job).content, "pages");
                                const Json& entry = at(pages, page - 1);
                                giveText(name, text(require(entry, "image")), LUMETRA_PREVIEW_NAME_SIZE);
                                give(orientation, number<int>(member(entry, "orientation")));
                            });
}

// ---- New jobs ----

/// A job on its way to the server. Unless it is kept, nothing of it stays.
struct Upload : Session {
    Upload(std::string id, fs::path folder, Json attributes)
        : id(std::move(id)), folder(std::move(folder)), attributes(std::move(attributes))
    {
    }
    ~Upload()
    {
        std::error_code ignored;
        if (!isKept) fs::remove_all(folder, ignored);
    }
    fs::path document() const { return folder / "document"; }

    const std::string id;
    const fs::path folder;
    Json attributes;
    bool hasArrived = false;
    bool isKept = false;
};

std::shared_ptr<Upload> startUpload(Server& server, const std::string& title, const std::string& user)
{
    const std::string id = reserveId(server);
    const ServerClock clock(server);
    Json attributes = {
        {"title", title},       {"username", user}, {"vexon", serverName(server)}, {"date", clock.date()},
        {"time", clock.text()}, {"size", "0"},      {"status", "done spooling"},   {"pdl", "unknown"},
        {"PQM ID", id}};
    return std::make_shared<Upload>(id, server.serverPath(folderOf(id)), std::move(attributes));
}

const char* documentType(const fs::path& document)
{
    struct Signature {
        const char* beginning;
        const char* type;
    };
    // PCL documents begin with an escape sequence, often within PJL, which begins with one too.
    constexpr Signature kSignatures[] = {
        {"%PDF", "pdf"}, {"%!", "postscript"}, {"\x1B", "pcl"}, {"II*", "tiff"}, {"MM", "tiff"},
    };
    char bytes[8] = {};
    std::ifstream(document, std::ios::binary).read(bytes, sizeof bytes - 1);
    for (const auto& signature : kSignatures)
        if (startsWith(bytes, signature.beginning)) return signature.type;
    return "unknown";
}

void keepUpload(Server& server, Upload& upload)
{
    if (!upload.hasArrived) return;
    upload.attributes["size"] = std::to_string(fs::file_size(upload.document()));
    upload.attributes["pdl"] = documentType(upload.document());
    server.change(kJobs, {upload.id}, [&](Json& jobs) {
        jobs[upload.id] = {{"attributes", upload.attributes}};
    });
    upload.isKept = true;
    report(server, LUMETRA_JOB_ADDED, findJob(server, upload.id));
}

}  // namespace

std::vector<Job> jobsOf(Server& server)
{
    std::vector<Job> jobs;
    for (const auto& [id, content] : object(server.read(kJobs)).items())
        if (isSafeName(id)) jobs.push_back({id, &content});
    return jobs;
}

Job findJob(Server& server, const std::string& id)
{
    const Json& content = member(server.read(kJobs), id);
    if (content.is_null() || !isSafeName(id)) throw Failure{LUMETRA_NOT_FOUND};
    return {id, &content};
}

Json attributeOf(const Job& job, const std::string& key)
{
    const std::string stored = storedKey(key);
    return stored == kId ? Json(job.id) : checkedEntry(member(member(*job.content, "attributes"), stored));
}

std::string attributeText(const Job& job, const std::string& key)
{
    const Json entry = attributeOf(job, key);
    const std::string* value = valueOf(entry);
    return value ? *value : std::string();
}

}  // namespace companion

using namespace companion;

extern "C" {

LumetraResult JOBM_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                               LumetraNBTicket* ticket)
{
    return openSession<JobSession>(__func__, handle, session, ticket);
}

LumetraResult JOBM_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession<JobSession>(__func__, session, ticket);
}

LumetraResult JOBM_getNumJobs(LumetraSessionHandle* session, int* count, LumetraNBTicket* ticket)
{
    return call<JobSession>(__func__, session, ticket, in(),
                            [=](Server& server, JobSession&) { give(count, jobsOf(server).size()); });
}

LumetraResult JOBM_getJobList(LumetraSessionHandle* session, int start, int max, char** ids, int* count,
                              LumetraNBTicket* ticket)
{
    clear(count);
    return call<JobSession>(__func__, session, ticket, in(start, max),
                            [=](Server& server, JobSession&, int start, int max) {
                                const auto jobs = someJobs(server, start, max);
                                for (size_t i = 0; i < jobs.size(); ++i)
                                    if (ids) giveText(ids[i], jobs[i].id, LUMETRA_JOB_ID_SIZE);
                                give(count, jobs.size());
                            });
}

LumetraResult JOBM_getJobListWithSelectedAttributes(LumetraSessionHandle* session, int start, int max,
                                                    char** ids, const LumetraAttributes* selection,
                                                    LumetraAttributes*** sets, int* count,
                                                    LumetraNBTicket* ticket)
{
    clear(sets, count);
    return call<JobSession>(
        __func__, session, ticket, in(start, max, OrNone{selection}),
        [=](Server& server, JobSession&, int start, int max, const std::optional<PassedSet>& passed) {
            const ValueEncoding& encoding = server.encoding();
            const Selection selection(passed, encoding);
            const auto jobs = someJobs(server, start, max);
            BlockList<LumetraAttributes> found(jobs.size());
            std::vector<std::string> foundIds;
            for (const Job& job : jobs) {
                const auto attributes = select(job, selection, encoding);
                if (!attributes) continue;
                found.add(setBlock(*attributes, encoding));
                foundIds.push_back(job.id);
            }
            if (foundIds.empty()) return;
            for (size_t i = 0; ids && i < foundIds.size(); ++i)
                giveText(ids[i], foundIds[i], LUMETRA_JOB_ID_SIZE);
            give(sets, std::move(found), count, foundIds.size());
        });
}

LumetraResult JOBM_getJobAttribute(LumetraSessionHandle* session, const char* job, const char* key,
                                   char** value, LumetraNBTicket* ticket)
{
    clear(value);
    return call<JobSession>(__func__, session, ticket, in(job, key),
                            [=](Server& server, JobSession&, const std::string& job, const std::string& key) {
                                const Json entry = attributeOf(findJob(server, job), key);
                                const std::string* found = valueOf(entry);
                                if (!found) throw Failure{LUMETRA_NOT_FOUND};
                                give(value, textBlock(server.encoding().toCaller(key, *found)));
                            });
}

LumetraResult JOBM_getJobAttributes(LumetraSessionHandle* session, const char* job, LumetraAttributes** set,
                                    LumetraNBTicket* ticket)
{
    clear(set);
    return call<JobSession>(__func__, session, ticket, in(job),
                            [=](Server& server, JobSession&, const std::string& job) {
                                const ValueEncoding& encoding = server.encoding();
                                give(set, setBlock(allAttributes(findJob(server, job), encoding), encoding));
                            });
}

LumetraResult JOBM_getJobKeyAttributes(LumetraSessionHandle* session, const char* job, const char* key,
                                       LumetraAttributes** set, LumetraNBTicket* ticket)
{
    clear(set);
    return call<JobSession>(__func__, session, ticket, in(job, key),
                            [=](Server& server, JobSession&, const std::string& job, const std::string& key) {
                                const Json& content = *findJob(server, job).content;
                                const auto values = texts(require(member(content, "key_attributes"), key));
                                give(set,
                                     oneBlock([&](Arena& arena) { return fillValues(arena, key, values); }));
                            });
}

LumetraResult JOBM_setJobAttributes(LumetraSessionHandle* session, const char* job,
                                    const LumetraAttributes* set, LumetraNBTicket* ticket)
{
    return call<JobSession>(__func__, session, ticket, in(job, set),
                            [](Server& server, JobSession&, const std::string& job, const PassedSet& set) {
                                changeJob(server, job, [&](Json& attributes) {
                                    for (const auto& entry : set.entries) {
                                        const std::string key = storedKey(entry.key);
                                        if (key == kId) continue;
                                        const bool isRemoval =
                                            !entry.nested && (!entry.value || entry.value->empty());
                                        if (isRemoval) {
                                            attributes.erase(key);
                                        } else {
                                            attributes[key] = toJson(entry, server.encoding());
                                        }
                                    }
                                });
                            });
}

LumetraResult JOBM_performAction(LumetraSessionHandle* session, const char* const* jobs, int count,
                                 LumetraJobAction action, LumetraNBTicket* ticket)
{
    return call<JobSession>(
        __func__, session, ticket, in(TextArray{jobs, count}, action.code),
        [](Server& server, JobSession&, const std::vector<std::string>& jobs, int action) {
            for (const auto& job : jobs)
                act(server, job, action);
        });
}

LumetraResult JOBM_recallAndRerip(LumetraSessionHandle* session, const char* job, int, int,
                                  LumetraNBTicket* ticket)
{
    return call<JobSession>(__func__, session, ticket, in(job),
                            [](Server& server, JobSession&, const std::string& job) { act(server, job, 0); });
}

LumetraResult JOBM_unarchiveJob(LumetraSessionHandle* session, const char* job, char** newId,
                                LumetraNBTicket* ticket)
{
    clear(newId);
    return call<JobSession>(__func__, session, ticket, in(job),
                            [=](Server& server, JobSession&, const std::string& job) {
                                give(newId, textBlock(unarchive(server, job)));
                            });
}

LumetraResult JOBM_getNumPages(LumetraSessionHandle* session, const char* job, int* count,
                               LumetraNBTicket* ticket)
{
    return call<JobSession>(__func__, session, ticket, in(job),
                            [=](Server& server, JobSession&, const std::string& job) {
                                give(count, list(member(*findJob(server, job).content, "pages")).size());
                            });
}

LumetraResult JOBM_getPreviewFilename(LumetraSessionHandle* session, const char* job, int page, int, int, int,
                                      double, int, char* name, LumetraNBTicket* ticket)
{
    return givePreview(__func__, session, job, page, name, nullptr, ticket);
}

LumetraResult JOBM_getPreviewFilename2(LumetraSessionHandle* session, const char* job, int page, int, int,
                                       int, double, int, char* name, int* orientation,
                                       LumetraNBTicket* ticket)
{
    return givePreview(__func__, session, job, page, name, orientation, ticket);
}

LumetraResult JOBM_getFilteredEvents(LumetraSessionHandle* session, int present, int,
                                     const LumetraAttributes* selection,
                                     void (*callback)(LumetraJobEvent*, void*), void* user,
                                     LumetraNBTicket* ticket)
{
    return subscribe(
        __func__, find(__func__, session, isSession<JobSession>), ticket, in(callback, OrNone{selection}),
        [=](Server& server, Subscription& subscription, void (*callback)(LumetraJobEvent*, void*),
            const std::optional<PassedSet>& selection) {
            subscription.job = [=](LumetraJobEvent* event) { callback(event, user); };
            subscription.selection.emplace(selection, server.encoding());
            if (!present) return;
            for (const Job& job : jobsOf(server))
                if (auto news = newsOf(server, LUMETRA_JOB_PRESENT, job, *subscription.selection))
                    subscription.news.push_back(std::move(*news));
        });
}

LumetraResult ACCT_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                               LumetraNBTicket* ticket)
{
    return openSession<AccountingSession>(__func__, handle, session, ticket);
}

LumetraResult ACCT_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession<AccountingSession>(__func__, session, ticket);
}

LumetraResult ACCT_getEventsWithSelectedAttributes(LumetraSessionHandle* session,
                                                   void (*callback)(LumetraExtendedAccountingEvent*, void*),
                                                   void* user, const LumetraAttributes*,
                                                   LumetraNBTicket* ticket)
{
    return subscribe(__func__, find(__func__, session, isSession<AccountingSession>), ticket, callback, user);
}

LumetraResult DL_openSession(LumetraServerHandle* handle, const char* queue, const char* name,
                             const char* user, LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return openSession(__func__, handle, session, ticket, in(OrEmpty{queue}, OrEmpty{name}, OrEmpty{user}),
                       [](Server& server, const std::string&, const std::string& name,
                          const std::string& user) { return startUpload(server, name, user); });
}

LumetraResult DL_getJobID(LumetraSessionHandle* session, char* id, LumetraNBTicket* ticket)
{
    return call<Upload>(__func__, session, ticket, in(),
                        [=](Server&, Upload& upload) { giveText(id, upload.id, LUMETRA_NEW_JOB_ID_SIZE); });
}

LumetraResult DL_writeFile(LumetraSessionHandle* session, const char* path, LumetraNBTicket* ticket)
{
    return call<Upload>(__func__, session, ticket, in(path),
                        [](Server& server, Upload& upload, const std::string& path) {
                            upload.hasArrived = false;
                            server.store(path, upload.document());
                            upload.hasArrived = true;
                        });
}

LumetraResult DL_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession(__func__, session, ticket, isSession<Upload>, [](Server& server, Session& upload) {
        keepUpload(server, static_cast<Upload&>(upload));
    });
}
}
