// The jobs whose last save has left them without their imposition file. Any thread may call it.
#pragma once

#include "jp/core/String.h"

#include <mutex>
#include <set>

namespace sdm
{
class JobRecords
{
public:
    bool LacksFile(const String& job) const
    {
        const std::lock_guard lock(m_mutex);
        return m_jobs.count(job) > 0;
    }

    void SetLacksFile(const String& job, bool lacksFile)
    {
        const std::lock_guard lock(m_mutex);
        if (lacksFile)
            m_jobs.insert(job);
        else
            m_jobs.erase(job);
    }

private:
    mutable std::mutex m_mutex;
    std::set<String> m_jobs;
};
}  // namespace sdm
