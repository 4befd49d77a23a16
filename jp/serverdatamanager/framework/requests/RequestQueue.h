// The queue of named requests, with the thread that steps them.
//
// Each pass gives every request one step, in the order of their arrival; those with priority come first.
// Passes follow each other at once while a request advances. Framework tickets give no signal, so requests
// that wait for one are polled, at first every millisecond and then more and more rarely. With an empty queue
// the thread sleeps.
#pragma once

#include "jp/serverdatamanager/framework/data/UserRequest.h"

#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>

namespace vyx_ap_internal_framework
{
struct RequestOptions {
    /// Of the requests of one kind for the same server, each begins when the earlier ones have ended.
    enum Turn { kAtOnce, kConnections, kJobActions } turn = kAtOnce;
    /// It goes on at shut-down, where others are cancelled, but for five seconds at most.
    bool mustRun = false;
};

/// Any thread may call it, also a step.
class CRequestQueue
{
public:
    CRequestQueue();
    /// Ends all requests and joins the thread.
    ~CRequestQueue();

    /// The request's id; they count from 1. kTerminating once the queue shuts down.
    long Add(std::shared_ptr<CUserRequest> request, RequestOptions options = {});

    // An id is known until its end has been told, or it is cancelled or forgotten; then: kRequestNotFound.
    /// Percent, 0 only before the first step and 100 only after success; else the code that ended it.
    long GetProgress(long id);
    /// The request's result. By then no step touches it any more, and what its steps held is released. It is
    /// cancelled when the thread's Interruption asks for that.
    long Wait(long id);
    long Cancel(long id);
    /// The request runs on; nobody will ask about it.
    void Forget(long id);

private:
    struct Entry;
    using Entries = std::vector<std::shared_ptr<Entry>>;

    void Run();
    void CancelAll(bool alsoThoseThatMustRun);
    /// Whether a request has advanced.
    bool Pass(const Entries& entries);
    void End(const std::shared_ptr<Entry>& entry);

    std::mutex m_mutex;
    std::condition_variable m_work;
    std::condition_variable m_ended;
    Entries m_queue;
    std::map<long, std::shared_ptr<Entry>> m_mapRequests;
    long m_nLastRequestID = 0;
    /// A request has come or was cancelled since the last pass began.
    bool m_bNews = false;
    bool m_bDone = false;
    /// When it is done.
    std::chrono::steady_clock::time_point m_end;
    std::thread m_thread;
};
}  // namespace vyx_ap_internal_framework
