#include "JobSnapshot.h"

#include "BorrowedModel.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZRecords.h"

struct JobSnapshot::State {
    struct Values {
        String key;
        String shown;
        /// By slot; jobs with the same value share its text.
        JobValues ofJobs;
    };
    /// What no keyword holds.
    struct Rest {
        std::optional<MMSettingData> mixedMedia;
        std::optional<SPDMapping> pageDevice;
        std::optional<EnTJMapping> variableData;
        std::optional<KeyValues> slipSheet;
        std::optional<KeyValues> coverPage;
        std::optional<KeyValues> padBackCover;
        WrittenSettings written;
    };

    std::vector<int> jobs;
    std::vector<Values> settings;
    std::map<int, Rest> rest;
    std::optional<MMSettingData> shownMixedMedia;
};

namespace
{
template <typename Info, typename Records>
auto CopyOf(const std::unique_ptr<Info>& info, Records records, int job)
{
    return info ? ((*info).*records).Copy(job) : decltype(((*info).*records).Copy(job))();
}

template <typename Info, typename Records, typename Copy>
void PutBack(const std::unique_ptr<Info>& info, Records records, int job, const Copy& copy)
{
    if (info) ((*info).*records).Put(job, copy);
}
}  // namespace

JobSnapshot::JobSnapshot(QZControlInfo& model) : m_model(&model)
{
    auto state = std::make_shared<State>();
    model.GetJobSelected(state->jobs);
    Strings keys;
    model.GetModelSettingControls(keys);
    for (const String& key : keys)
        if (const QZSettingControl* control = model.FindSettingControl(key); control && key != Key::QZMMInUse)
            state->settings.push_back({key, control->m_setting, control->m_jobSettings});
    const QZMixedMediaInfo* mixedMedia = model.GetMixedMediaInfo();
    if (mixedMedia) state->shownMixedMedia = *mixedMedia->m_settings->GetSettingData(kSelectedJobs);
    for (const int job : state->jobs) {
        State::Rest& rest = state->rest[job];
        if (mixedMedia) rest.mixedMedia = *mixedMedia->m_settings->GetSettingData(job);
        rest.pageDevice = CopyOf(model.m_spdMappingInfo, &QZSPDMappingInfo::m_mappings, job);
        rest.variableData = CopyOf(model.m_enTJMappingInfo, &QZEnTJMappingInfo::m_mappings, job);
        rest.slipSheet = CopyOf(model.m_slipSheetInfo, &QZMediaSelectionInfo::m_settings, job);
        rest.coverPage = CopyOf(model.m_coverPageInfo, &QZMediaSelectionInfo::m_settings, job);
        rest.padBackCover = CopyOf(model.m_padBackCoverInfo, &QZMediaSelectionInfo::m_settings, job);
        if (model.m_multiJobInfo && model.m_multiJobInfo->CheckJobIndex(job))
            rest.written = model.m_multiJobInfo->m_jobs[job].written;
    }
    m_state = std::move(state);
}

std::vector<int> JobSnapshot::GetJobs(int job) const
{
    return job == kSelectedJobs ? m_state->jobs : std::vector<int>{job};
}

Strings JobSnapshot::GetChanges(int job) const
{
    const std::vector<int> jobs = GetJobs(job);
    Strings changes;
    for (const State::Values& former : m_state->settings) {
        const QZSettingControl* control = m_model->FindSettingControl(former.key);
        if (!control) continue;
        const bool isChanged = jobs.empty() ? control->m_setting != former.shown : AnyOf(jobs, [&](int slot) {
            return control->IsJob(slot) && control->m_jobSettings[slot] != former.ofJobs[slot];
        });
        if (isChanged) changes.push_back(former.key);
    }
    const QZMixedMediaInfo* mixedMedia = m_model->GetMixedMediaInfo();
    if (mixedMedia && AnyOf(jobs, [&](int slot) {
            return !m_state->rest.at(slot).mixedMedia->IsSame(*mixedMedia->m_settings->GetSettingData(slot));
        }))
        changes.emplace_back(Key::QZMMInUse);
    return changes;
}

Strings JobSnapshot::Restore(int job) const
{
    QZControlInfo& model = *m_model;
    const std::vector<int> jobs = GetJobs(job);
    const Strings changes = GetChanges(job);
    const ChecksSuspended asTheyWere(model);
    Strings loaded;
    for (const State::Values& former : m_state->settings) {
        if (!Has(changes, former.key)) continue;
        loaded.push_back(former.key);
        if (jobs.empty()) model.SetControlSetting(former.key, former.shown);
        for (const int slot : jobs)
            model.SetJobControlSetting(slot, {former.key, former.ofJobs[slot]});
    }
    // Not the keyword of the mixed media: loading that would make what they are now their default.
    if (!jobs.empty()) model.LoadSelectedJobsControls(loaded);

    QZMixedMediaInfo* mixedMedia = model.GetMixedMediaInfo();
    for (const int slot : jobs) {
        const State::Rest& rest = m_state->rest.at(slot);
        if (mixedMedia) *mixedMedia->m_settings->GetSettingData(slot) = *rest.mixedMedia;
        PutBack(model.m_spdMappingInfo, &QZSPDMappingInfo::m_mappings, slot, rest.pageDevice);
        PutBack(model.m_enTJMappingInfo, &QZEnTJMappingInfo::m_mappings, slot, rest.variableData);
        PutBack(model.m_slipSheetInfo, &QZMediaSelectionInfo::m_settings, slot, rest.slipSheet);
        PutBack(model.m_coverPageInfo, &QZMediaSelectionInfo::m_settings, slot, rest.coverPage);
        PutBack(model.m_padBackCoverInfo, &QZMediaSelectionInfo::m_settings, slot, rest.padBackCover);
        if (model.m_multiJobInfo->CheckJobIndex(slot))
            model.m_multiJobInfo->m_jobs[slot].written = rest.written;
    }
    if (mixedMedia && jobs.size() == m_state->jobs.size()) {
        *mixedMedia->m_settings->GetSettingData(kSelectedJobs) = *m_state->shownMixedMedia;
        model.UpdateMixedMediaInUse();
        model.UpdateMixedFinishingInUse();
    }
    return changes;
}
