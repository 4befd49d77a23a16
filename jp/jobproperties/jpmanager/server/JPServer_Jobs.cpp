#include "JPServer.h"
#include "ServerTable.h"
#include "jp/core/Lists.h"
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMData.h"
#include "jp/serverdatamanager/qzsdm/memory/UntouchedEntries.h"

#include <algorithm>
#include <utility>

namespace
{
struct JobAction {
    JobActionCode code;
    enumSDMJobAction ofServer;
    bool prints;
};
constexpr JobAction kJobActions[] = {
    {JOB_ACTION_PRINT, SDM_ACTION_PRINT, true},
    {JOB_ACTION_PRINT_AND_HOLD, SDM_ACTION_PRINT_AND_HOLD, true},
    {JOB_ACTION_PRINT_AND_DELETE, SDM_ACTION_PRINT_AND_DELETE, true},
    {JOB_ACTION_PROCESS_AND_HOLD, SDM_ACTION_PROCESS, false},
    {JOB_ACTION_PROOF_PRINT, SDM_ACTION_PROOF_PRINT, true},
    {JOB_ACTION_HOLD, SDM_ACTION_HOLD, false},
};

Strings GetColumn(const SDMKeyValueList* list, bool values)
{
    Strings column;
    StrUtl::GetStringArray(ToKeyValues(list), column, values);
    return column;
}

Strings GetKeywords(const SDMKeyValueList* list)
{
    Strings keywords = GetColumn(list, false);
    std::transform(keywords.begin(), keywords.end(), keywords.begin(), WithStar);
    return keywords;
}

/// The controls may show other jobs, or several.
bool IsConstrainedForJob(const QZControlInfo& model, const KeyValue& option, int job)
{
    bool constrained = false;
    if (model.m_loadedJobs == std::vector<int>{job}) {
        model.IsControlOptionConstrained(option, constrained);
        return constrained;
    }
    const QZOptionControl* control = model.FindOptionControl(option.key);
    const QZOption* found = control ? control->GetOptionByOptionKeyword(option.value) : nullptr;
    if (!found) return false;

    KeyValues settings;
    model.GetMultiJobInfo()->GetJobControlsSettings(job, settings, false);
    model.IsControlOptionConstrainedBySettings(option, settings, constrained);
    if (!constrained) model.IsControlOptionConstrainedByInstallableOptions(option, constrained);
    const QZMixedMediaInfo* mixedMedia = model.GetMixedMediaInfo();
    return constrained ||
           (mixedMedia && mixedMedia->IsJobOptionConstrained(found, job, control, nullptr, false));
}
}  // namespace

// ---------------------------------------------------------------------- The list

void JPServer::AddJob(int sessionId, const SDMKeyValueList* attributes, int* index)
{
    if (!attributes) return;
    std::shared_ptr<JPJob> job =
        JobInfo::CreateJob(sessionId, ToKeyValues(attributes), m_pSDMData->m_strUserName, m_JobData);
    if (job->m_bPCLJob) {
        const bool lastIsPCL = !m_szControllers.empty() && m_szControllers.back().model->m_qzPDL == PDL_PCL;
        const int count = static_cast<int>(m_szControllers.size());
        job->m_iDevIndex = lastIsPCL ? count - 1 : count + GetValidDevIndex(job->m_iDevIndex);
    }
    if (job->m_bTJMasterJob && m_JobData.m_bNoVDPImposeUIForTJ1) job->m_bVDPJob = false;
    if (index) *index = static_cast<int>(m_jobs.added.size());
    Add(std::move(job));
}

void JPServer::Add(std::shared_ptr<JPJob> job)
{
    m_jobs.added.push_back(std::move(job));
    m_jobs.shown = m_jobs.added;
}

JobList JPServer::TakeJobs()
{
    if (HasNewJobs()) m_jobs.shown = std::exchange(m_jobs.added, std::exchange(m_jobs.waiting, {}));
    return m_jobs.shown;
}

JPJob* JPServer::GetJob(int job) const
{
    return static_cast<size_t>(job) < GetJobs().size() ? GetJobs()[job].get() : nullptr;
}

// ---------------------------------------------------------------------- To the host and to the server

KeyValues JPServer::GetJobKeyValues(const JPJob& job) const
{
    KeyValues settings = job.GetOutgoingSettings();
    const QZControlInfo* model = GetModel(job.m_iDevIndex);
    // That of a PCL job is its session's.
    for (const Controller& own : m_szPrivateControllers)
        if (!model && own.device == job.m_iDevIndex) model = own.model.get();
    if (model) MergeExtraSettings(*model, job.m_szExtraSettings, job.GetOutgoingSettings(), settings);
    return settings;
}

void JPServer::JPGetJobKeyValues(int job, wchar_t** jobId, SDMKeyValueList** settings) const
{
    if (!GetJob(job)) return;
    if (settings) GetKeyValueList(GetJobKeyValues(*GetJob(job)), settings);
    if (jobId) *jobId = GetSDMString(GetJob(job)->m_strID);
}

bool JPServer::SaveJobWithID(JPJob& job, const wxString& jobId)
{
    const bool itself = jobId == job.m_strID;
    std::optional<UntouchedEntries> untouched;
    if (itself) {
        KeyValues settings = job.m_szEntries;
        StrUtl::DeleteSets(GetRecords(settings), settings);
        untouched.emplace(GetRecords(job.m_szEntries), std::move(settings));
    }
    const KeyValues settings = GetJobKeyValues(job);
    if (!m_table->Succeeds(Slot::PrintSave, jobId.wc_str(), MakeSDMList(settings).get())) return false;
    if (itself) job.SetSent(settings);
    return true;
}

bool JPServer::SavePrintJob(JPJob& job, bool print, bool rerip)
{
    return SaveJobWithID(job, job.m_strID) &&
           (!print || m_table->Succeeds(Slot::PrintJob, job.m_strID.wc_str(), rerip));
}

bool JPServer::PerformJobAction(JPJob& job, int action, bool printable)
{
    if (!SavePrintJob(job, false, false)) return false;
    for (const JobAction& known : kJobActions)
        if (known.code == action && (printable || !known.prints))
            return m_table->Succeeds(Slot::PerformJobAction, job.m_strID.wc_str(), known.ofServer, true);
    return true;
}

// ---------------------------------------------------------------------- The host's restrictions

void JPServer::SetNames(Strings JPJob::*list, const Strings& names, int job)
{
    if (GetJob(job)) GetJob(job)->*list = names;
}

void JPServer::GetNames(Strings JPJob::*list, bool withoutStar, SDMKeyValueList** out, int job) const
{
    if (!out || !GetJob(job)) return;
    Strings names = GetJob(job)->*list;
    if (withoutStar) std::transform(names.begin(), names.end(), names.begin(), WithoutStar);
    *out = MakeSDMKeyList(names).release();
}

void JPServer::JPSetLockedKeys(const SDMKeyValueList* list, int job)
{
    if (!list) return;
    Strings keywords = GetKeywords(list);
    if (const QZControlInfo* model = GetModel(0)) {
        // What saving adds to the locks of the window's controls.
        StrUtl::DeleteKey(keywords, model->GetScaleToFitKey());
        if (Has(keywords, Key::QZUserPageSize) || Has(keywords, Key::QZPrintSize))
            StrUtl::AppendKeys({Key::PageSize}, keywords, true);
        StrUtl::DeleteKey(keywords, Key::QZUserPageSize);
    }
    SetNames(&JPJob::m_szLocks, keywords, job);
}

void JPServer::JPSetReadOnlyKeys(const SDMKeyValueList* list, int job)
{
    if (!list || !GetModel(0)) return;
    Strings keywords = GetKeywords(list);
    if (m_Scope == SCOPE_DRIVER && (Has(keywords, Key::PageSize) || Has(keywords, Key::QZPrintSize)))
        StrUtl::AppendKeys({Key::PageSize, Key::QZPrintSize}, keywords, true);
    SetNames(&JPJob::m_szLocks, keywords, job);
    SetNames(&JPJob::m_szReadOnlyKeys, keywords, job);
}

void JPServer::JPSetVeiledKeys(const SDMKeyValueList* list, int job)
{
    if (!list || !GetModel(0)) return;
    SetNames(&JPJob::m_szVeiledKeys, GetKeywords(list), job);
}

/// As a model is lent: one that another session has must stay as it is.
void JPServer::RestrictModel(QZControlInfo& model) const
{
    if (!GetJob(0)) return;
    for (const String& keyword : GetJob(0)->m_szReadOnlyKeys)
        model.SetControlEnabled(keyword, false);
    for (const String& keyword : GetJob(0)->m_szVeiledKeys)
        model.SetControlHidden(keyword, true);
}

void JPServer::JPSetHiddenKeys(const SDMKeyValueList* list, int job)
{
    if (!list) return;
    Strings keywords = GetKeywords(list);
    if (GetModel(0)) StrUtl::DeleteKey(keywords, GetModel(0)->GetScaleToFitKey());
    SetNames(&JPJob::m_szHiddenKeys, keywords, job);
}

void JPServer::JPSetLockedTabs(const SDMKeyValueList* list, int job)
{
    if (list) SetNames(&JPJob::m_szLockedTabs, GetColumn(list, false), job);
}

void JPServer::JPSetHiddenTabs(const SDMKeyValueList* list, int job)
{
    if (list) SetNames(&JPJob::m_szHiddenTabs, GetColumn(list, false), job);
}

void JPServer::JPSetWatermarks(const SDMKeyValueList* list, int job)
{
    if (list) SetNames(&JPJob::m_szWatermarks, GetColumn(list, true), job);
}

void JPServer::JPGetLockedKeys(SDMKeyValueList** out, int job) const
{
    GetNames(&JPJob::m_szLocks, true, out, job);
}

void JPServer::JPGetHiddenKeys(SDMKeyValueList** out, int job) const
{
    GetNames(&JPJob::m_szHiddenKeys, true, out, job);
}

void JPServer::JPGetLockedTabs(SDMKeyValueList** out, int job) const
{
    GetNames(&JPJob::m_szLockedTabs, false, out, job);
}

void JPServer::JPGetHiddenTabs(SDMKeyValueList** out, int job) const
{
    GetNames(&JPJob::m_szHiddenTabs, false, out, job);
}

void JPServer::JPGetWatermarks(SDMKeyValueList** out, int job) const
{
    if (!GetJob(job)) return;
    KeyValues numbered;
    for (const String& watermark : GetJob(job)->m_szWatermarks)
        numbered.emplace_back(StrFmt::GetTxt(numbered.size()), watermark);
    GetKeyValueList(numbered, out);
}

// ---------------------------------------------------------------------- Questions to the first model

bool JPServer::IsBookletKey(const wchar_t* keyword) const
{
    return GetModel(0) && GetModel(0)->IsBookletKey(keyword);
}

bool JPServer::IsKeyValueConstrained(const JPUIScope& scope, const SDMKeyValue* pair, int job)
{
    if (!pair || !GetJob(job) || !GetModel(0)) return false;
    KeyValues setting = {{WithStar(pair->pszKey), pair->pszValue}};
    GetModel(0)->ConvertQZUserPageSizetoPageSize(setting);
    const KeyValue option = setting.front();
    std::vector<int> selected;
    GetModel(0)->GetJobSelected(selected);
    if (!selected.empty() && GetModel(0)->GetMultiJobInfo()->CheckJobIndex(job))
        return IsConstrainedForJob(*GetModel(0), option, job);

    // No session has loaded the job, so a short one does.
    QZControlInfo* model = StartUISession(0);
    if (!model) return false;
    const UiType uiType = UiType::FromScope(scope);
    KeyValues settings;
    KeyValues mixedMedia;
    for (const KeyValue& installed : GetInstallableOptions(0))
        model->SetControlSetting(WithStar(installed.key), installed.value);
    model->CreateJob();
    JobManager(model, uiType.id).GetJobUISettings(GetJob(job), settings, mixedMedia, GetServerDefaults(0));
    model->SetJobProperties(0, settings, mixedMedia, !uiType.printingDriver);
    model->SetJobSelected({0});
    model->LoadSelectedJobs();
    const bool constrained = IsConstrainedForJob(*model, option, 0);

    EndUISession(model);
    return constrained;
}
