// The queue of update events, with the thread that publishes them. With an empty queue the thread sleeps.
#pragma once

#include "Publisher.h"

#include <condition_variable>
#include <deque>
#include <thread>

namespace vyx_ap_internal_framework
{
class CEventQueue
{
public:
    explicit CEventQueue(CPublisher& publisher);
    /// Drops what has not been published, and joins the thread.
    ~CEventQueue();

    /// How long events gather after some were published. At first there is no such pause.
    void SetInterval(std::chrono::duration<double> interval);
    /// An event that repeats one which still waits is dropped. Any thread may call it.
    void Add(const CEvent& event);

private:
    void Run();

    CPublisher& m_publisher;
    std::mutex m_mutex;
    std::condition_variable m_work;
    std::deque<CEvent> m_events;
    std::chrono::duration<double> m_interval{0};
    bool m_bDone = false;
    std::thread m_thread;
};
}  // namespace vyx_ap_internal_framework
