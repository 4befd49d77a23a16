// Printing, holding, deleting and the other things that are done to jobs.
#include "Answers.h"
#include "jp/core/StrUtl.h"

namespace sdm
{
namespace
{
/// The server's number for each action from SDM_ACTION_NONE on. That for processing and printing is the
/// second of its two steps.
constexpr int kServerActions[] = {-1, 0, 12, 11, 7, 7, 2, 0, 1, 1, 9, 3, 5, 6, 16, 15, 17, 18, 19};
static_assert(std::size(kServerActions) == SDM_ACTION_PRESS_QUEUE - SDM_ACTION_NONE);

/// An unknown action counts as processing, which leaves the job held.
ap::enumJobAction ConvertJobAction(long action)
{
    const bool isKnown = action >= SDM_ACTION_NONE && action < SDM_ACTION_PRESS_QUEUE;
    return isKnown ? static_cast<ap::enumJobAction>(kServerActions[action - SDM_ACTION_NONE])
                   : ap::kJobActionRipHold;
}

/// A job that comes back from the archive has a new id.
long UnarchiveJobs(const String& server, Strings& jobs)
{
    for (String& job : jobs) {
        String archived, newId;
        Processor().BlockGetJobAttribute(server, job, L"is archived?", archived);
        if (!ap::IsYes(archived)) continue;
        if (const long result = Processor().BlockUnarchiveJob(server, job, newId)) return result;
        job = newId;
    }
    return SDM_OK;
}

/// The one road of all actions. `perform` takes the jobs and a number of the server, `pressQueue` the jobs.
template <typename Perform, typename PressQueue>
long ActOnJobs(const String& server, Strings jobs, long action, Perform perform, PressQueue pressQueue)
{
    if (const long result = UnarchiveJobs(server, jobs)) return result;
    if (action == SDM_ACTION_PRESS_QUEUE || action == SDM_ACTION_PRESS_QUEUE_FLAGGED) return pressQueue(jobs);
    if (action == SDM_ACTION_PROCESS_AND_PRINT)
        if (const long result = perform(jobs, ap::kJobActionRipHold)) return result;
    return perform(jobs, ConvertJobAction(action));
}

long Perform(const String& server, Strings ids, enumSDMJobAction action, bool wait)
{
    const auto perform = [&](const Strings& jobs, ap::enumJobAction code) {
        return Processor().PerformJobsAction(server, jobs, code, wait);
    };
    const auto pressQueue = [&](const Strings& jobs) {
        const bool flag = action == SDM_ACTION_PRESS_QUEUE_FLAGGED;
        long failure = SDM_OK;
        for (const String& job : jobs)
            if (const long result = Processor().BlockPerformPressQueueJobAction(server, job, flag, false))
                failure = result;
        return failure;
    };
    return ActOnJobs(server, std::move(ids), action, perform, pressQueue);
}

bool AreJobsGiven(wchar_t** jobs, const long* count)
{
    return count && (jobs || *count < 1);
}
}  // namespace

long PerformJobAction(CSDMToAP& session, const wchar_t* job, enumSDMJobAction action, bool wait)
{
    return Perform(session.Server(), {job}, action, wait);
}

long PerformJobsAction(CSDMToAP& session, wchar_t** jobs, enumSDMJobAction action, bool wait, long* count)
{
    if (!AreJobsGiven(jobs, count)) return SDM_ERR_ARGUMENT;
    return Perform(session.Server(), ToStrings(jobs, *count), action, wait);
}

long PrintJob(CSDMToAP& session, const wchar_t* job, bool)
{
    return PerformJobAction(session, job, SDM_ACTION_PRINT, true);
}

long UnarchiveJob(CSDMToAP& session, const wchar_t* job, wchar_t** newId)
{
    String id;
    const long result = Processor().BlockUnarchiveJob(session.Server(), job, id);
    return result ? result : Store(id, newId);
}

long ApplyJEJobsTemplate(CSDMToAP& session, wchar_t** jobs, long action, long jobTemplate, long* count)
{
    if (!AreJobsGiven(jobs, count)) return SDM_ERR_ARGUMENT;
    const auto apply = [&](const Strings& ids, long code, bool pressQueue = false) {
        return Processor().BlockApplyJEJobsTemplate(session.Server(), ids, code, jobTemplate, pressQueue);
    };
    return ActOnJobs(session.Server(), ToStrings(jobs, *count), action, apply,
                     [&](const Strings& ids) { return apply(ids, action, true); });
}

long DownloadJob(CSDMToAP& session, const KeyValues& parameters, wchar_t** newId)
{
    static constexpr std::pair<const wchar_t*, enumSDMJobAction> kActions[] = {
        {L"process", SDM_ACTION_PROCESS},
        {L"print", SDM_ACTION_PRINT},
        {L"printanddelete", SDM_ACTION_PRINT_AND_DELETE},
    };

    String job;
    if (Processor().BlockDownloadJob(session.Server(), StrUtl::GetValue(parameters, L"Source"),
                                     StrUtl::GetValue(parameters, L"Name"), L"hold", job) != SDM_OK)
        return SDM_ERR_FAILED;
    if (!newId) return SDM_OK;
    Store(job, newId);
    for (const auto& [name, action] : kActions)
        if (StrUtl::GetValue(parameters, L"Action") == name)
            return Perform(session.Server(), {job}, action, true);
    return SDM_OK;
}
}  // namespace sdm
