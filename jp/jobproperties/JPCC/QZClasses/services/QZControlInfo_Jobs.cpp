#include "QZMultiJobInfo.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"

#include <algorithm>

namespace
{
void DisableSubGroup(QZControlInfo& model, const std::vector<int>& jobs, const String& group,
                     const String& subGroup, const std::vector<bool>& enabled)
{
    Strings keys;
    model.GetSubGroupControls(group, subGroup, keys);
    model.DisabledJobsControls(jobs, keys, enabled);
}
}  // namespace

// ---------------------------------------------------------------------- Slots and whole lists

int QZControlInfo::CreateJob()
{
    return m_multiJobInfo ? m_multiJobInfo->CreateJob() : kFailed;
}

int QZControlInfo::SetJobProperties(int job, const KeyValues& settings, const KeyValues& mixedMedia,
                                    bool alsoDefault, const WrittenSettings& written)
{
    return m_multiJobInfo ? m_multiJobInfo->SetJobSettings(job, settings, mixedMedia, alsoDefault, written)
                          : kFailed;
}

int QZControlInfo::SetJobDefaultProperties(int job, const KeyValues& settings, const KeyValues& mixedMedia)
{
    return m_multiJobInfo ? m_multiJobInfo->SetJobDefaultSettings(job, settings, mixedMedia) : kFailed;
}

int QZControlInfo::GetJobProperties(int job, KeyValues& settings, KeyValues& mixedMedia, bool changedOnly,
                                    bool unified) const
{
    return m_multiJobInfo ? m_multiJobInfo->GetJobSettings(job, settings, mixedMedia, changedOnly, unified)
                          : kFailed;
}

bool QZControlInfo::JobNeedsRerip(int job) const
{
    return m_multiJobInfo && m_multiJobInfo->JobNeedsRerip(job);
}

void QZControlInfo::ControlsHaveBeencChanged(Strings& keys, int job) const
{
    if (m_multiJobInfo) m_multiJobInfo->ControlsHaveBeencChanged(keys, job);
}

// ---------------------------------------------------------------------- One control of one job

int QZControlInfo::GetJobControlSetting(int job, KeyValue& setting) const
{
    const QZSettingControl* control = FindSettingControl(setting.key);
    return control ? control->GetJobSetting(job, setting.value) : kFailed;
}

int QZControlInfo::SetJobControlSetting(int job, const KeyValue& setting)
{
    QZSettingControl* control = FindSettingControl(setting.key);
    return control ? control->SetJobSetting(job, setting.value) : kFailed;
}

int QZControlInfo::GetJobControlDefaultSetting(int job, KeyValue& setting) const
{
    const QZSettingControl* control = FindSettingControl(setting.key);
    return control ? control->GetJobDefaultSetting(job, setting.value) : kFailed;
}

int QZControlInfo::SetJobControlDefaultSetting(int job, const KeyValue& setting)
{
    QZSettingControl* control = FindSettingControl(setting.key);
    return control ? control->SetJobDefaultSetting(job, setting.value) : kFailed;
}

int QZControlInfo::GetJobControlEnabled(int job, const String& keyword, bool& enabled) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->GetJobEnabled(job, enabled) : kFailed;
}

int QZControlInfo::SetJobControlEnabled(int job, const String& keyword, bool enabled)
{
    QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->SetJobEnabled(job, enabled) : kFailed;
}

// ---------------------------------------------------------------------- Selection

void QZControlInfo::SetJobSelected(const std::vector<int>& jobs)
{
    if (m_multiJobInfo) m_multiJobInfo->SetSelectedJobs(jobs);
}

void QZControlInfo::GetJobSelected(std::vector<int>& jobs) const
{
    if (m_multiJobInfo) jobs = m_multiJobInfo->GetSelectedJobs();
}

void QZControlInfo::LoadSelectedJobs()
{
    std::vector<int> jobs;
    GetJobSelected(jobs);
    Strings keys;
    GetModelSettingControls(keys);

    // What the jobs have is shown even where it conflicts.
    m_loadedJobs.clear();
    LoadMultipleJobsControls(jobs, keys);
    m_loadedJobs = jobs;
    HandleConstraintsForQT861();
}

void QZControlInfo::LoadMultipleJobsControls(const std::vector<int>& jobs, const Strings& keys)
{
    for (const String& key : keys)
        if (QZSettingControl* control = FindSettingControl(key)) control->LoadMultipleJobs(jobs);
    if (m_mixedMediaInfo && Has(keys, Key::QZMMInUse)) LoadMultipleJobsMixedMediaSettings(jobs);
}

void QZControlInfo::LoadSelectedJobsControls(const Strings& keys)
{
    if (m_multiJobInfo) LoadMultipleJobsControls(m_multiJobInfo->GetSelectedJobs(), keys);
}

// ---------------------------------------------------------------------- Enabled states of several jobs

int QZControlInfo::SetJobsControlEnabled(const std::vector<int>& jobs, const String& keyword,
                                         const std::vector<bool>& enabled, bool disableOnly)
{
    const size_t count = std::min(jobs.size(), enabled.size());
    QZSettingControl* control = FindSettingControl(keyword);
    for (size_t i = 0; control && i < count; ++i)
        if (!disableOnly || !enabled[i]) control->SetJobEnabled(jobs[i], enabled[i]);
    return kOk;
}

void QZControlInfo::DisabledJobsControls(const std::vector<int>& jobs, const Strings& keys,
                                         const std::vector<bool>& enabled)
{
    for (const String& key : keys)
        SetJobsControlEnabled(jobs, key, enabled, true);
}

void QZControlInfo::SetPadPrintingEnabled(const std::vector<int>& jobs, const std::vector<bool>& enabled)
{
    DisableSubGroup(*this, jobs, Key::FPFinishing, Key::FPPadPrinting, enabled);
}

void QZControlInfo::SetCoverPageEnabled(const std::vector<int>& jobs, const std::vector<bool>& enabled)
{
    DisableSubGroup(*this, jobs, Key::FPFinishing, Key::FPCoverPage, enabled);
}

void QZControlInfo::SetSlipSheetEnabled(const std::vector<int>& jobs, const std::vector<bool>& enabled)
{
    DisableSubGroup(*this, jobs, Key::FPFinishing, Key::FPSlipSheet, enabled);
}

void QZControlInfo::SetBookletEnabled(const std::vector<int>& jobs, const std::vector<bool>& enabled)
{
    DisableSubGroup(*this, jobs, Key::FPLayout, Key::FPBookletMaker, enabled);
}

void QZControlInfo::SetTesselEnabled(const std::vector<int>& jobs, const std::vector<bool>& enabled)
{
    Strings keys;
    GetTesselKeys(keys);
    DisabledJobsControls(jobs, keys, enabled);
}

void QZControlInfo::SetSplitToRecordEnabled(const std::vector<int>& jobs, const std::vector<bool>& enabled)
{
    Strings keys;
    GetSplitToRecKeys(keys);
    DisabledJobsControls(jobs, keys, enabled);
}

int QZControlInfo::SetJobsControlSPDMappingEnabled(const std::vector<int>& jobs,
                                                   const std::vector<bool>& enabled)
{
    SetJobsControlEnabled(jobs, Key::QZUseSPDMediaMapping, enabled, false);
    SetJobsControlEnabled(jobs, Key::QZUseSPDOutputMapping, enabled, false);
    return kOk;
}
