#include "DataJobs.h"

#include "ResultCodes.h"
#include "Texts.h"

namespace vyx_ap_internal_framework
{
namespace
{
// Kinds of event beside those that the frameworks name.
constexpr LumetraJobEventType kJobStateChanged = 6, kJobListBegins = 8, kJobListEnds = 9;
constexpr int kLogRecordAdded = 0, kLogNotice = 2;

String SourceOf(const LumetraServerHandle* server)
{
    return Wide(server ? server->serverName : nullptr);
}
}  // namespace

String CDataJobs::Update(const LumetraJobEvent& event)
{
    const String source = SourceOf(event.server), job = Wide(event.jobId);
    switch (event.type) {
        case LUMETRA_JOB_PRESENT:
        case LUMETRA_JOB_ADDED:
            AddJob(source, job, event.attributes);
            return source;
        case LUMETRA_JOB_CHANGED:
        case kJobStateChanged:
            UpdateJob(source, job, event.attributes);
            return source;
        case LUMETRA_JOB_REMOVED:
            RemoveJob(source, job);
            return source;
        case kJobListBegins:
        case kJobListEnds:
            return source;
        default:
            return {};
    }
}

void CDataJobs::AddJob(const String& source, const String& job, const LumetraAttributes* attributes)
{
    Change(source, [&](Jobs& jobs) { Insert(jobs, source, job, attributes); });
}

void CDataJobs::Insert(Jobs& jobs, const String& source, const String& job,
                       const LumetraAttributes* attributes) const
{
    const auto [entry, isNew] = jobs.try_emplace(job, m_dictionary, attributes);
    if (isNew) entry->second.SetDataSourceID(m_dictionary, source);
}

void CDataJobs::UpdateJob(const String& source, const String& job, const LumetraAttributes* attributes)
{
    const std::lock_guard lock(m_mutex);
    const auto jobs = m_mapJobs.find(source);
    if (jobs == m_mapJobs.end()) return;
    const auto known = jobs->second.find(job);
    if (known != jobs->second.end()) known->second.Update(CJobInfo(m_dictionary, attributes));
}

void CDataJobs::RemoveJob(const String& source, const String& job)
{
    const std::lock_guard lock(m_mutex);
    const auto jobs = m_mapJobs.find(source);
    if (jobs != m_mapJobs.end()) jobs->second.erase(job);
}

void CDataJobs::RemoveJobs(const String& source)
{
    const std::lock_guard lock(m_mutex);
    m_mapJobs.erase(source);
}

long CDataJobs::Find(const String& source, const String& job, const CJobInfo*& found) const
{
    const auto jobs = m_mapJobs.find(source);
    if (jobs == m_mapJobs.end()) return kDataSourceNotFound;
    const auto known = jobs->second.find(job);
    if (known == jobs->second.end()) return kJobNotFound;
    found = &known->second;
    return kSuccess;
}

long CDataJobs::GetJobProperties(const String& source, const String& job, KeyValues& out, int& deviceIndex,
                                 String& pdl) const
{
    const std::lock_guard lock(m_mutex);
    const CJobInfo* info = nullptr;
    if (const long result = Find(source, job, info)) return result;
    info->GetProperties(out, deviceIndex, pdl);
    return kSuccess;
}

long CDataJobs::GetJobAttribute(const String& source, const String& job, const String& key,
                                String& value) const
{
    const std::lock_guard lock(m_mutex);
    const CJobInfo* info = nullptr;
    if (const long result = Find(source, job, info)) return result;
    value = info->GetValue(key);
    return value.empty() ? kJobAttributeNotFound : kSuccess;
}

std::vector<Strings> CDataJobs::GetJobs(const String& source, const Strings& columns,
                                        const CDataViewInfo& view) const
{
    const std::lock_guard lock(m_mutex);
    std::vector<const CJobInfo*> visible;
    for (const auto& [id, jobs] : m_mapJobs) {
        if (!source.empty() && id != source) continue;
        for (const auto& job : jobs)
            if (IsVisible(view, job.second)) visible.push_back(&job.second);
    }
    SortView(view, visible);

    std::vector<Strings> rows;
    for (const CJobInfo* job : visible) {
        Strings& row = rows.emplace_back();
        for (const String& column : columns)
            row.push_back(job->GetValue(column));
    }
    return rows;
}

String CDataJobLog::Update(const LumetraExtendedAccountingEvent& event)
{
    const String source = SourceOf(event.server);
    if (event.type == kLogRecordAdded) AddJob(source, StrFmt::GetTxt(event.recordNumber), event.attributes);
    return event.type == kLogRecordAdded || event.type == kLogNotice ? source : String();
}

String CDataJobLog::Add(const String& source, int index, const LumetraAttributes* record)
{
    if (!record) return {};
    AddJob(source, StrFmt::GetTxt(static_cast<long>(index)), record);
    return source;
}

void CDataJobLog::AddJobs(const String& source, const std::vector<const LumetraAttributes*>& records)
{
    Change(source, [&](Jobs& jobs) {
        for (size_t i = 0; i < records.size(); ++i)
            if (records[i]) Insert(jobs, source, StrFmt::GetTxt(static_cast<long>(i)), records[i]);
    });
}
}  // namespace vyx_ap_internal_framework
