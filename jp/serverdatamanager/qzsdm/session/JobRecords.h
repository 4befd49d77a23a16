// What a session keeps of the jobs that it has read, for the next time that they are saved. Any thread may
// call it.
#pragma once

#include "jp/core/String.h"

#include <map>
#include <mutex>
#include <optional>

namespace sdm
{
class JobRecords
{
public:
    struct Job {
        /// The attributes that are saved as a whole, as they were handed out last or saved after that; none
        /// for a job that has not been read.
        std::optional<KeyValues> entries;
        /// The server may have its settings without the imposition file that belongs to them.
        bool lacksFile = false;
    };

    Job Get(const String& job) const
    {
        const std::lock_guard lock(m_mutex);
        const auto found = m_jobs.find(job);
        return found == m_jobs.end() ? Job() : found->second;
    }

    void SetEntries(const String& job, KeyValues entries)
    {
        const std::lock_guard lock(m_mutex);
        m_jobs[job].entries = std::move(entries);
    }

    void SetLacksFile(const String& job, bool lacksFile)
    {
        const std::lock_guard lock(m_mutex);
        m_jobs[job].lacksFile = lacksFile;
    }

private:
    mutable std::mutex m_mutex;
    std::map<String, Job> m_jobs;
};
}  // namespace sdm
