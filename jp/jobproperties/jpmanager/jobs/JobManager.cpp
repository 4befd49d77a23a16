#include "JobManager.h"

#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

#include <algorithm>

#include <wx/filefn.h>

namespace
{
/// The field of a job, or an empty value without one.
template <typename Value>
Value FieldOf(const JPJob* job, Value JPJob::*field)
{
    return job ? job->*field : Value();
}
}  // namespace

JobManager::JobManager(QZControlInfo* model, JP_UI_TYPE uiType) : m_pControlInfo(model), m_uiType(uiType) {}

JobManager::~JobManager() = default;

void JobManager::SetJobs(JobList jobs)
{
    m_szJobs = std::move(jobs);
    m_loaded.assign(m_szJobs.size(), {});
    m_printers.clear();
}

OtherPrinter* JobManager::FindOtherPrinter(int job) const
{
    const auto other = m_printers.find(job);
    return other == m_printers.end() ? nullptr : other->second.get();
}

JobPlace JobManager::TurnTo(int job)
{
    OtherPrinter* printer = FindOtherPrinter(job);
    return printer ? printer->TurnTo(job) : JobPlace{*this, job};
}

std::set<std::shared_ptr<OtherPrinter>> JobManager::GetOtherPrinters() const
{
    std::set<std::shared_ptr<OtherPrinter>> printers;
    for (const auto& [job, printer] : m_printers)
        printers.insert(printer);
    return printers;
}

void JobManager::StartChanges()
{
    for (const auto& printer : GetOtherPrinters())
        printer->StartChanges();
}

// ---------------------------------------------------------------------- The model's view of a job

JobManager::Indexes JobManager::GetSelectedJobs() const
{
    Indexes jobs;
    m_pControlInfo->GetJobSelected(jobs);
    return jobs;
}

const QZControlInfo& JobManager::GetPrinter(int job) const
{
    return m_pControlInfo->GetMultiJobInfo()->GetPrinter(job);
}

String JobManager::GetJobValue(int job, const String& keyword) const
{
    KeyValue setting(keyword);
    m_pControlInfo->GetJobControlSetting(job, setting);
    return setting.value;
}

bool JobManager::IsChanged(int job, const String& keyword) const
{
    bool changed = false;
    m_pControlInfo->ControlSettingHasBeenChanged(keyword, job, changed);
    return changed;
}

// ---------------------------------------------------------------------- One job

JPJob* JobManager::GetJob(int job) const
{
    return job >= 0 && job < GetJobCount() ? m_szJobs[job].get() : nullptr;
}

int JobManager::GetJobIndex(const wxString& id) const
{
    const auto found =
        std::find_if(m_szJobs.begin(), m_szJobs.end(), [&](const auto& job) { return job->m_strID == id; });
    return found == m_szJobs.end() ? -1 : static_cast<int>(found - m_szJobs.begin());
}

String JobManager::GetJobID(int job) const
{
    return FieldOf(GetJob(job), &JPJob::m_strID);
}

String JobManager::GetJobName(int job) const
{
    return FieldOf(GetJob(job), &JPJob::m_strName);
}

String JobManager::GetJobType(int job) const
{
    return FieldOf(GetJob(job), &JPJob::m_strType);
}

int JobManager::GetJobOriginalNumPages(int job) const
{
    return GetJob(job) ? GetJob(job)->m_iOriginalNumPages : -1;
}

String JobManager::GetDocumentSize(int job) const
{
    if (job != kSelectedJobs) return FieldOf(GetJob(job), &JPJob::m_strDocSize);
    String common;
    for (const int selected : GetSelectedJobs()) {
        const String size = FieldOf(GetJob(selected), &JPJob::m_strDocSize);
        if (!common.empty() && size != common) return {};
        common = size;
    }
    return common;
}

Strings JobManager::GetLocks(int job) const
{
    return FieldOf(GetJob(job), &JPJob::m_szLocks);
}

Strings JobManager::GetShowHideKeys(int job) const
{
    return FieldOf(GetJob(job), &JPJob::m_szHiddenKeys);
}

bool JobManager::IsJobProcessed(const wxString& id) const
{
    return FieldOf(GetJob(GetJobIndex(id)), &JPJob::m_bRippedJob);
}

bool JobManager::IsJobPrintable(int job) const
{
    const JPJob* found = GetJob(job);
    return found && !(found->m_bRippedJob && found->m_bTJMasterJob);
}

bool JobManager::IsJobReadyToPlan(int job) const
{
    const JPJob* found = GetJob(job);
    return found && !found->m_bTJMasterJob && !found->m_bReadOnlyJob && found->IsReadyToPlan();
}

bool JobManager::IsJobTesselDisabled(int job) const
{
    return FieldOf(GetJob(job), &JPJob::m_bTJDisabled);
}

bool JobManager::IsLocalArchivedJob(int job) const
{
    const JPJob* found = GetJob(job);
    return found && found->m_bArchived && found->m_bLocalArchive;
}

bool JobManager::IsLocalArchivedJobExists(int job) const
{
    return IsLocalArchivedJob(job) && wxDirExists(GetJob(job)->m_strLocalArchivePath);
}

// ---------------------------------------------------------------------- Several jobs

bool JobManager::CanJobsPrinted(const Indexes& jobs) const
{
    return AnyOf(jobs, [this](int job) { return IsJobPrintable(job); });
}

bool JobManager::AreJobsReadyToPlan(const Indexes& jobs) const
{
    return AnyOf(jobs, [this](int job) { return IsJobReadyToPlan(job); });
}

bool JobManager::AreJobsProcessed(const Indexes& jobs) const
{
    return AnyOf(jobs, [this](int job) { return FieldOf(GetJob(job), &JPJob::m_bRippedJob); });
}

bool JobManager::AreLocalArchivedJobsAvailable(const Indexes& jobs) const
{
    return AnyOf(jobs, [this](int job) { return IsLocalArchivedJob(job); });
}

bool JobManager::AreLocalArchivedJobsExists(const Indexes& jobs) const
{
    const auto last =
        std::find_if(jobs.rbegin(), jobs.rend(), [this](int job) { return IsLocalArchivedJob(job); });
    return last != jobs.rend() && IsLocalArchivedJobExists(*last);
}

bool JobManager::GetJobsImposeFlag(const Indexes& jobs) const
{
    return !jobs.empty() &&
           !AnyOf(jobs, [this](int job) { return GetJob(job) && !GetJob(job)->m_bImposedJob; });
}

bool JobManager::GetJobsVDPFlag(const Indexes& jobs) const
{
    const auto isPlain = [this](int job) {
        return GetJob(job) && !m_pControlInfo->IsSplitToRecJob(job) &&
               !GetJob(job)->IsTesselVDPJob(GetJobValue(job, Key::QZUseMaster));
    };
    return !jobs.empty() && !AnyOf(jobs, isPlain);
}

// ---------------------------------------------------------------------- The selected jobs

bool JobManager::GetBM4EngineSpineWidth(wxString& width) const
{
    width.clear();
    for (const int job : GetSelectedJobs()) {
        if (!GetJob(job)) continue;
        wxString own;
        if (!GetJob(job)->GetBM4EngineSpineWidth(own) || (!width.empty() && own != width)) return false;
        width = own;
    }
    return true;
}

bool JobManager::IsBM4EngineSpineAvailable() const
{
    return !AnyOf(GetSelectedJobs(), [this](int job) {
        wxString width;
        return !GetJob(job) || !GetJob(job)->GetBM4EngineSpineWidth(width) || width.empty();
    });
}

void JobManager::GetQueue(wxString& queue) const
{
    const Indexes jobs = GetSelectedJobs();
    if (jobs.empty() || !GetJob(jobs.front())) return;
    const String& status = GetJob(jobs.front())->m_strJobStatus;
    queue = status == L"done printing" ? L"Printed" : status == L"archived" ? L"Archived" : L"Held";
}
