// Masters of variable-data jobs, classes of features, and scan sessions.
#include "Jobs.h"
#include "vrokgasetup.h"
#include "vrokglobobj.h"
#include "vrokscan.h"

#include <algorithm>
#include <cstdlib>

namespace companion
{

namespace
{

struct MasterSession : Session {
};
struct FeatureSession : Session {
};
struct ScanSession : Session {
};

constexpr const char* kDefaultCategory = "TJ1";

struct Master {
    Job job;
    std::string category;
    std::string number;
};

std::vector<Master> mastersOf(Server& server)
{
    std::vector<Master> masters;
    for (const Job& job : jobsOf(server)) {
        if (!equalsIgnoringCase(attributeText(job, "is tessel master?"), "yes")) continue;
        const std::string category = attributeText(job, "tessel category");
        masters.push_back({job, category.empty() ? kDefaultCategory : category,
                           attributeText(job, "tessel master number")});
    }
    return masters;
}

int numberOf(const Job& job)
{
    return std::atoi(attributeText(job, "PQM ID").c_str());
}

}  // namespace

}  // namespace companion

using namespace companion;

extern "C" {

LumetraResult GLOBOBJ_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                                  LumetraNBTicket* ticket)
{
    return openSession<MasterSession>(__func__, handle, session, ticket);
}

LumetraResult GLOBOBJ_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession<MasterSession>(__func__, session, ticket);
}

LumetraResult GLOBOBJ_GetObjList(LumetraSessionHandle* session, const LumetraObjPath* path,
                                 LumetraObjList** list, LumetraNBTicket* ticket)
{
    clear(list);
    return call<MasterSession>(
        __func__, session, ticket, in(path),
        [=](Server& server, MasterSession&, const std::vector<std::string>& path) {
            std::vector<std::string> numbers;
            for (const Master& master : mastersOf(server)) {
                const bool isKnown =
                    std::find(numbers.begin(), numbers.end(), master.number) != numbers.end();
                if (!isKnown && path == std::vector<std::string>{"Tessel", master.category})
                    numbers.push_back(master.number);
            }
            give(list, oneBlock([&](Arena& arena) {
                     auto* record = arena.record<LumetraObjList>();
                     record->texts = arena.texts(numbers);
                     record->count = int32_t(numbers.size());
                     return record;
                 }));
        });
}

LumetraResult GLOBOBJ_FreeList(LumetraServerHandle*, LumetraObjList* list, LumetraNBTicket*)
{
    lumetra_free(list);
    return LUMETRA_OK;
}

LumetraResult GLOBOBJ_GetJobsEx2(LumetraSessionHandle* session, const LumetraObjPath* path,
                                 LumetraObjJobs** jobs, LumetraNBTicket* ticket)
{
    clear(jobs);
    return call<MasterSession>(
        __func__, session, ticket, in(path),
        [=](Server& server, MasterSession&, const std::vector<std::string>& path) {
            std::vector<Job> found;
            for (const Master& master : mastersOf(server))
                if (path == std::vector<std::string>{"Tessel", master.category, master.number})
                    found.push_back(master.job);
            give(jobs, oneBlock([&](Arena& arena) {
                     auto* record = arena.record<LumetraObjJobs>();
                     record->jobs = arena.array<LumetraObjJob>(found.size());
                     for (const Job& job : found)
                         record->jobs[record->count++] = {
                             numberOf(job), arena.text(attributeText(job, "title")), arena.text(job.id)};
                     return record;
                 }));
        });
}

LumetraResult GLOBOBJ_FreeJobsEx2(LumetraServerHandle*, LumetraObjJobs* jobs, LumetraNBTicket*)
{
    lumetra_free(jobs);
    return LUMETRA_OK;
}

LumetraResult GLOBOBJ_JobIsMasterEx(LumetraServerHandle* handle, int number, LumetraNBTicket* ticket)
{
    return call(__func__, handle, ticket, in(number), [](Server& server, int number) {
        for (const Master& master : mastersOf(server))
            if (numberOf(master.job) == number) return LUMETRA_OK;
        return LUMETRA_NOT_FOUND;
    });
}

LumetraResult GLOBOBJ_FreePath(LumetraServerHandle*, LumetraObjPath* path, LumetraNBTicket*)
{
    if (!path) return LUMETRA_OK;
    freeStringList(path->texts, path->count);
    *path = {};
    return LUMETRA_OK;
}

LumetraResult GA_openSession(LumetraServerHandle* handle, LumetraSessionHandle* session,
                             LumetraNBTicket* ticket)
{
    return openSession<FeatureSession>(__func__, handle, session, ticket);
}

LumetraResult GA_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession<FeatureSession>(__func__, session, ticket);
}

LumetraResult GA_getFeatureClassValue(LumetraSessionHandle* session, const char* className, const char* name,
                                      char*** values, int* count, LumetraNBTicket* ticket)
{
    clear(values, count);
    return call<FeatureSession>(
        __func__, session, ticket, in(className, name),
        [=](Server& server, FeatureSession&, const std::string& className, const std::string& name) {
            const Json& classes = member(server.facts(), "feature_classes");
            const auto found = texts(require(member(classes, className), name));
            give(values, textList(found), count, found.size());
        });
}

LumetraResult SCAN_closeSession(LumetraSessionHandle* session, LumetraNBTicket* ticket)
{
    return closeSession<ScanSession>(__func__, session, ticket);
}
}
