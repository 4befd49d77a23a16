// The job cache and the job log: the jobs of every data source, as its events have told of them.
// Any thread may call them.
#pragma once

#include "JobInfo.h"
#include "JobViews.h"

#include <map>
#include <mutex>

namespace vyx_ap_internal_framework
{
class CDataJobs
{
public:
    explicit CDataJobs(CDictionary& dictionary) : m_dictionary(dictionary) {}

    /// The event's data source; empty for a kind of event that means nothing here.
    String Update(const LumetraJobEvent& event);

    /// A job that is known stays as it is.
    void AddJob(const String& source, const String& job, const LumetraAttributes* attributes);
    void UpdateJob(const String& source, const String& job, const LumetraAttributes* attributes);
    void RemoveJob(const String& source, const String& job);
    void RemoveJobs(const String& source);

    /// kDataSourceNotFound without jobs of that source, kJobNotFound.
    long GetJobProperties(const String& source, const String& job, KeyValues& out, int& deviceIndex,
                          String& pdl) const;
    /// Also kJobAttributeNotFound, for an empty value too.
    long GetJobAttribute(const String& source, const String& job, const String& key, String& value) const;
    /// One row for each job of the view, with one value for each column. An empty source stands for all.
    std::vector<Strings> GetJobs(const String& source, const Strings& columns,
                                 const CDataViewInfo& view) const;

protected:
    using Jobs = std::map<String, CJobInfo>;

    /// Calls `use` with the jobs of the source, under the lock. A source that has none yet gets an entry.
    template <class Use>
    void Change(const String& source, Use use)
    {
        const std::lock_guard lock(m_mutex);
        use(m_mapJobs[source]);
    }

    /// A job that is known stays as it is.
    void Insert(Jobs& jobs, const String& source, const String& job,
                const LumetraAttributes* attributes) const;

private:
    long Find(const String& source, const String& job, const CJobInfo*& found) const;

    CDictionary& m_dictionary;
    mutable std::mutex m_mutex;
    std::map<String, Jobs> m_mapJobs;
};

/// Its job ids are the numbers of the accounting records.
class CDataJobLog : public CDataJobs
{
public:
    using CDataJobs::CDataJobs;

    String Update(const LumetraExtendedAccountingEvent& event);
    /// One record under its number. The source; nothing without a record.
    String Add(const String& source, int index, const LumetraAttributes* record);
    /// A list of records as the server keeps them, all at once. Their positions are their numbers; a number
    /// that is known keeps its record. A null one is passed over.
    void AddJobs(const String& source, const std::vector<const LumetraAttributes*>& records);
};
}  // namespace vyx_ap_internal_framework
