#include "RequestQueue.h"

#include "jp/serverdatamanager/framework/data/Interruption.h"

#include <algorithm>
#include <set>

namespace vyx_ap_internal_framework
{
namespace
{
constexpr std::chrono::milliseconds kFirstPause(1), kLongestPause(20);
constexpr std::chrono::seconds kShutDownLimit(5);

/// Whether it has moved on to another step.
bool Step(CUserRequest& request, bool cancelled)
{
    const int before = request.m_nStep;
    try {
        // The progress check sees the mark, and undoes the steps so far.
        if (cancelled) request.m_nState = kRequestCancelling;
        request.m_nResult = request.Process();
    } catch (...) {
        request.m_nResult = kLumetraException;
    }
    if (cancelled) request.m_nResult = kRequestCancelled;
    return request.m_nStep != before;
}
}  // namespace

struct CRequestQueue::Entry {
    void Cancel()
    {
        cancelled = true;
        request->m_nState = kRequestCancelling;
    }

    std::shared_ptr<CUserRequest> request;
    RequestOptions options;
    /// The request's state tells a step that waits; but a step may also overwrite it.
    std::atomic<bool> cancelled{false};
    /// A step may set the progress to its end before it has its result.
    bool ended = false;
};

CRequestQueue::CRequestQueue() : m_thread(&CRequestQueue::Run, this) {}

CRequestQueue::~CRequestQueue()
{
    {
        const std::lock_guard lock(m_mutex);
        CancelAll(false);
        m_end = std::chrono::steady_clock::now() + kShutDownLimit;
        m_bDone = m_bNews = true;
    }
    m_work.notify_one();
    m_thread.join();
}

void CRequestQueue::CancelAll(bool alsoThoseThatMustRun)
{
    for (const auto& entry : m_queue)
        if (alsoThoseThatMustRun || !entry->options.mustRun) entry->Cancel();
}

long CRequestQueue::Add(std::shared_ptr<CUserRequest> request, RequestOptions options)
{
    const auto entry = std::make_shared<Entry>();
    entry->request = std::move(request);
    entry->options = std::move(options);

    const std::lock_guard lock(m_mutex);
    if (m_bDone) return kTerminating;
    const auto isOrdinary = [](const auto& queued) { return !queued->request->m_bPriority; };
    const bool first = entry->request->m_bPriority;
    m_queue.insert(first ? std::find_if(m_queue.begin(), m_queue.end(), isOrdinary) : m_queue.end(), entry);
    m_mapRequests.emplace(++m_nLastRequestID, entry);
    m_bNews = true;
    m_work.notify_one();
    return m_nLastRequestID;
}

long CRequestQueue::GetProgress(long id)
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_mapRequests.find(id);
    if (found == m_mapRequests.end()) return kRequestNotFound;
    const CUserRequest& request = *found->second->request;
    if (!found->second->ended)
        return std::clamp(request.m_nProgress.load(), request.m_nState == kRequestNew ? 0 : 1,
                          CUserRequest::kComplete - 1);
    const long result = request.m_nResult;
    m_mapRequests.erase(found);
    return result == kSuccess ? CUserRequest::kComplete : result;
}

long CRequestQueue::Wait(long id)
{
    std::unique_lock lock(m_mutex);
    const auto found = m_mapRequests.find(id);
    if (found == m_mapRequests.end()) return kRequestNotFound;
    const std::shared_ptr<Entry> entry = found->second;
    while (!m_ended.wait_for(lock, kLongestPause, [&] { return entry->ended; })) {
        if (!Interruption::IsAsked()) continue;
        entry->Cancel();
        m_bNews = true;
        m_work.notify_one();
    }
    m_mapRequests.erase(id);
    return entry->request->m_nResult;
}

long CRequestQueue::Cancel(long id)
{
    const std::lock_guard lock(m_mutex);
    const auto found = m_mapRequests.find(id);
    if (found == m_mapRequests.end()) return kRequestNotFound;
    found->second->Cancel();
    m_mapRequests.erase(found);
    m_bNews = true;
    m_work.notify_one();
    return kSuccess;
}

void CRequestQueue::Forget(long id)
{
    const std::lock_guard lock(m_mutex);
    m_mapRequests.erase(id);
}

void CRequestQueue::Run()
{
    auto pause = kFirstPause;
    std::unique_lock lock(m_mutex);
    for (;;) {
        m_work.wait(lock, [&] { return m_bDone || !m_queue.empty(); });
        if (m_queue.empty()) return;
        if (m_bDone && std::chrono::steady_clock::now() >= m_end) CancelAll(true);
        m_bNews = false;
        const Entries entries = m_queue;

        lock.unlock();
        const bool advanced = Pass(entries);
        lock.lock();

        if (advanced || m_work.wait_for(lock, pause, [&] { return m_bNews; }))
            pause = kFirstPause;
        else
            pause = std::min(2 * pause, kLongestPause);
    }
}

bool CRequestQueue::Pass(const Entries& entries)
{
    bool advanced = false;
    std::set<std::pair<RequestOptions::Turn, String>> busy;
    for (const auto& entry : entries) {
        CUserRequest& request = *entry->request;
        const bool cancelled = entry->cancelled;
        const std::pair turn(entry->options.turn, request.m_strDataSource);
        if (!cancelled && busy.count(turn)) continue;

        advanced |= Step(request, cancelled);
        if (request.HasEnded()) {
            End(entry);
            advanced = true;
        } else if (entry->options.turn != RequestOptions::kAtOnce) {
            busy.insert(turn);
        }
    }
    return advanced;
}

void CRequestQueue::End(const std::shared_ptr<Entry>& entry)
{
    // The action holds tickets and a connection, the payload perhaps a password; an id may be kept for long.
    entry->request->m_pAction.reset();
    entry->request->m_pData.reset();

    const std::lock_guard lock(m_mutex);
    entry->ended = true;
    m_queue.erase(std::find(m_queue.begin(), m_queue.end(), entry));
    m_ended.notify_all();
}
}  // namespace vyx_ap_internal_framework
