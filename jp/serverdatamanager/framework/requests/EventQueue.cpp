#include "EventQueue.h"

#include <algorithm>

namespace vyx_ap_internal_framework
{
CEventQueue::CEventQueue(CPublisher& publisher) : m_publisher(publisher), m_thread(&CEventQueue::Run, this) {}

CEventQueue::~CEventQueue()
{
    {
        const std::lock_guard lock(m_mutex);
        m_bDone = true;
    }
    m_work.notify_one();
    m_thread.join();
}

void CEventQueue::SetInterval(std::chrono::duration<double> interval)
{
    const std::lock_guard lock(m_mutex);
    m_interval = interval;
}

void CEventQueue::Add(const CEvent& event)
{
    const std::lock_guard lock(m_mutex);
    if (std::any_of(m_events.begin(), m_events.end(),
                    [&](const CEvent& queued) { return event.Repeats(queued); }))
        return;
    m_events.push_back(event);
    m_work.notify_one();
}

void CEventQueue::Run()
{
    std::unique_lock lock(m_mutex);
    for (;;) {
        m_work.wait(lock, [&] { return m_bDone || !m_events.empty(); });
        for (size_t waiting = m_events.size(); waiting > 0 && !m_bDone; --waiting) {
            const CEvent event = std::move(m_events.front());
            m_events.pop_front();
            lock.unlock();
            m_publisher.PublishUpdate(event);
            lock.lock();
        }
        if (m_work.wait_for(lock, m_interval, [this] { return m_bDone; })) return;
    }
}
}  // namespace vyx_ap_internal_framework
