// Counts threads that nobody joins, so that whoever ends what they use can wait for them.
#pragma once

#include <chrono>
#include <condition_variable>
#include <mutex>

namespace vyx_ap_internal_framework
{
/// Any thread may call it.
class CMgrAPThreads
{
public:
    void IncreaseThreadCounter()
    {
        Change([this] { ++m_nThreads; });
    }
    /// The thread's last act.
    void DecreaseThreadCounter()
    {
        Change([this] { --m_nThreads; });
    }

    /// Tells the threads that look at IsExiting to end.
    void SetExitSignal()
    {
        Change([this] { m_bExit = true; });
    }
    bool IsExiting() const
    {
        const std::lock_guard lock(m_mutex);
        return m_bExit;
    }
    /// False when some are still running after that time.
    bool WaitForThreadsToExit(std::chrono::milliseconds limit = std::chrono::seconds(3))
    {
        std::unique_lock lock(m_mutex);
        return m_changed.wait_for(lock, limit, [this] { return m_nThreads == 0; });
    }

private:
    template <class Work>
    void Change(Work work)
    {
        const std::lock_guard lock(m_mutex);
        work();
        // Under the lock: the waiting thread may destroy this object as soon as it has it.
        m_changed.notify_all();
    }

    mutable std::mutex m_mutex;
    std::condition_variable m_changed;
    unsigned long m_nThreads = 0;
    bool m_bExit = false;
};
}  // namespace vyx_ap_internal_framework
