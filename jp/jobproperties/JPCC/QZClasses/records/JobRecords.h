// What a record of the feature model keeps for each job, and the copy to which a job can go back.
#pragma once

#include <map>
#include <optional>
#include <utility>

template <typename Record>
class JobRecords
{
public:
    void Clear(bool alsoBackup)
    {
        m_current.clear();
        if (alsoBackup) m_backup.clear();
    }
    void Forget(int job) { m_current.erase(job); }

    /// Null when the job has none.
    Record* Find(int job) { return Find(m_current, job); }
    const Record* Find(int job) const { return Find(m_current, job); }
    const Record* FindBackup(int job) const { return Find(m_backup, job); }

    /// A job that has a record keeps it.
    void Add(int job, Record record) { m_current.emplace(job, std::move(record)); }
    /// Made when the job has none.
    Record& Get(int job) { return m_current[job]; }

    /// What Put takes to bring the job back to this moment.
    std::optional<Record> Copy(int job) const
    {
        const Record* current = Find(job);
        return current ? std::optional(*current) : std::nullopt;
    }
    void Put(int job, const std::optional<Record>& record)
    {
        if (record)
            m_current[job] = *record;
        else
            Forget(job);
    }

    void Backup() { m_backup = m_current; }
    void Backup(int job)
    {
        if (const Record* current = Find(job)) m_backup[job] = *current;
    }

private:
    template <typename Records>
    static auto Find(Records& records, int job) -> decltype(&records.begin()->second)
    {
        const auto found = records.find(job);
        return found == records.end() ? nullptr : &found->second;
    }

    std::map<int, Record> m_current;
    std::map<int, Record> m_backup;
};
