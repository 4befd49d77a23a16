/*
 * Keeps what the selected jobs have at one moment, to find out later what has changed, to put it
 * back, or to carry the changes to a job of another model. A state has three parts: the values of
 * the settings, records that no keyword holds, and mixed media. It is filled in the constructor
 * and only read afterwards, so snapshots can share the parts that stay the same, and comparisons
 * can begin with the pointers. GetChanges, Restore and CopyChanges compare it with the live model,
 * which therefore has to outlive the snapshot.
 */
#include "JobSnapshot.h"

#include "BorrowedModel.h"
#include "JobEntries.h"
#include "SheetPaper.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ForeignSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZRecords.h"

#include <algorithm>

struct JobSnapshot::State {
    // One setting with its values in the jobs. Snapshots share these by pointer as long as nothing
    // in them changes.
    struct Values {
        String key;
        /// Only where no job is selected.
        String shown;
        /// By slot; jobs with the same value share its text.
        JobValues ofJobs;
    };
    /// What no keyword holds.
    struct Records {
        Records(const QZControlInfo& model, int job);
        void PutInto(QZControlInfo& model, int job) const;
        bool operator==(const Records& other) const;
        /// Without the name of its preset, which ends with any change.
        bool HasSameContent(const Records& other) const;
        /// Those that differ between the two.
        void TakeChanges(const Records& former, const Records& now);
        /// Calls it for each record: the field here, the part of the model, and the jobs' records in that.
        template <typename Use>
        static void ForEach(const Use& use);

        // These five are the ones ForEach visits. They stay empty where the model lacks the part
        // concerned.
        std::optional<SPDMapping> pageDevice;
        std::optional<EnTJMapping> variableData;
        std::optional<KeyValues> slipSheet;
        std::optional<KeyValues> coverPage;
        std::optional<KeyValues> padBackCover;
        // This and the server preset are not visited by ForEach, so each method below has to deal
        // with them by itself.
        std::optional<WrittenSettings> written;
        std::optional<KeyValues> serverPreset;
    };

    std::vector<int> jobs;
    // In the order in which the model lists its controls; the constructor and IsSame pair two
    // snapshots by place.
    std::vector<std::shared_ptr<const Values>> settings;
    /// By slot.
    std::map<int, Records> records;
    /// The same, and what the window shows of them all.
    std::map<int, std::shared_ptr<const MMSettingData>> mixedMedia;
};

namespace
{
// Covers the size itself as well as its width and height, which have keywords of their own.
// CopyChanges has to leave out all three together.
bool IsOfCustomSize(const QZControlInfo& model, const KeyValue& setting)
{
    return model.IsCustomPageSizeSetting(setting) || setting.key == model.GetCustomPageSizeWidthKey() ||
           setting.key == model.GetCustomPageSizeHeightKey();
}

/// Printers may count a length in other units.
String GetValueFor(const QZControlInfo& to, const KeyValue& setting, const QZControlInfo& from)
{
    // The steps cannot be swapped: the value is first put into the other printer's terms, then
    // taken out of the units of the one and into those of the other. If the first conversion
    // fails, the translated value is used as it is.
    String value = Translate(setting, from, to);
    if (from.ConvertSettingFromUI(setting.key, value) == kOk) to.ConvertSettingToUI(setting.key, value);
    return value;
}
}  // namespace

// The one list that reading, writing, comparing and merging share: a record added here takes part
// in all four. The last three lines have the same member of the same type, but each in another
// part of the model.
template <typename Use>
void JobSnapshot::State::Records::ForEach(const Use& use)
{
    use(&Records::pageDevice, &QZControlInfo::m_spdMappingInfo, &QZSPDMappingInfo::m_mappings);
    use(&Records::variableData, &QZControlInfo::m_enTJMappingInfo, &QZEnTJMappingInfo::m_mappings);
    use(&Records::slipSheet, &QZControlInfo::m_slipSheetInfo, &QZMediaSelectionInfo::m_settings);
    use(&Records::coverPage, &QZControlInfo::m_coverPageInfo, &QZMediaSelectionInfo::m_settings);
    use(&Records::padBackCover, &QZControlInfo::m_padBackCoverInfo, &QZMediaSelectionInfo::m_settings);
}

JobSnapshot::State::Records::Records(const QZControlInfo& model, int job)
{
    ForEach([&](auto record, auto info, auto ofJobs) {
        if (const auto& part = model.*info) this->*record = ((*part).*ofJobs).Copy(job);
    });
    // The index is checked before the job is looked up, so a job unknown to the multi-job info
    // just gets no written settings.
    if (model.m_multiJobInfo && model.m_multiJobInfo->CheckJobIndex(job))
        written = model.m_multiJobInfo->m_jobs[job].written;
    if (KeyValues preset; model.RetrieveJobServerPreset(job, preset)) serverPreset = preset;
}

void JobSnapshot::State::Records::PutInto(QZControlInfo& model, int job) const
{
    ForEach([&](auto record, auto info, auto ofJobs) {
        if (const auto& part = model.*info) ((*part).*ofJobs).Put(job, this->*record);
    });
    // Filled in only if the constructor found the multi-job info and a valid index, so neither is
    // tested again. The model must be the one it was read from.
    if (written) model.m_multiJobInfo->m_jobs[job].written = *written;
    // Erased first because emplace leaves an existing entry as it is. This also removes a preset
    // that the job did not have at the time.
    model.m_serverPresets.erase(job);
    if (serverPreset) model.m_serverPresets.emplace(job, *serverPreset);
}

bool JobSnapshot::State::Records::operator==(const Records& other) const
{
    return HasSameContent(other) && serverPreset == other.serverPreset;
}

// IsSame uses this, so that two states which differ only in the preset's name count as equal.
// IsCurrent uses operator== and notices the name.
bool JobSnapshot::State::Records::HasSameContent(const Records& other) const
{
    bool isSame = written == other.written;
    ForEach([&](auto record, auto, auto) { isSame = isSame && this->*record == other.*record; });
    return isSame;
}

void JobSnapshot::State::Records::TakeChanges(const Records& former, const Records& now)
{
    // The trailing pack swallows the two pointers that ForEach passes besides, so the same lambda
    // also serves for the preset, which has none. Written settings are not taken over here.
    const auto take = [&](auto record, auto...) {
        if (!(now.*record == former.*record)) this->*record = now.*record;
    };
    ForEach(take);
    take(&Records::serverPreset);
}

// The former snapshot serves only to save memory and later comparisons; the content is the same
// without it.
JobSnapshot::JobSnapshot(QZControlInfo& model, const JobSnapshot* former) : m_model(&model)
{
    auto state = std::make_shared<State>();
    model.GetJobSelected(state->jobs);
    Strings keys;
    model.GetModelSettingControls(keys);
    for (String& key : keys) {
        const QZSettingControl* control = model.FindSettingControl(key);
        // Mixed media is kept as data of its own further down, and GetChanges reports this keyword
        // from there.
        if (!control || key == Key::QZMMInUse) continue;
        // The former entry is looked for at the same place only. If the list of controls has
        // shifted, the keys differ and new entries are made: less is shared, but nothing is wrong.
        const size_t place = state->settings.size();
        const auto kept =
            former && place < former->m_state->settings.size() ? former->m_state->settings[place] : nullptr;
        const String shown = state->jobs.empty() ? control->m_setting : String();
        const bool isSame =
            kept && kept->key == key && kept->shown == shown && kept->ofJobs.IsCopyOf(control->m_jobSettings);
        state->settings.push_back(isSame ? kept
                                         : std::make_shared<const State::Values>(
                                               State::Values{std::move(key), shown, control->m_jobSettings}));
    }
    for (const int job : state->jobs)
        state->records.emplace(job, State::Records(model, job));
    if (const QZMixedMediaInfo* mixedMedia = model.GetMixedMediaInfo()) {
        const auto keep = [&](int slot) {
            const MMSettingData& now = *mixedMedia->m_settings->GetSettingData(slot);
            std::shared_ptr<const MMSettingData>& kept = state->mixedMedia[slot];
            if (former && former->m_state->mixedMedia.count(slot))
                kept = former->m_state->mixedMedia.at(slot);
            // Keeps the former object when its content is equal, so that IsSame can stop at the
            // pointers. A slot that is new, or has changed, gets a copy of its own.
            if (!kept || !(*kept == now)) kept = std::make_shared<const MMSettingData>(now);
        };
        // The data shown for the whole selection are kept too, since Restore puts them back
        // exactly instead of working them out again.
        keep(kSelectedJobs);
        std::for_each(state->jobs.begin(), state->jobs.end(), keep);
    }
    m_state = std::move(state);
}

std::vector<int> JobSnapshot::GetJobs(int job) const
{
    return job == kSelectedJobs ? m_state->jobs : std::vector<int>{job};
}

Strings JobSnapshot::GetChanges(const std::vector<int>& jobs) const
{
    Strings changes;
    for (const auto& kept : m_state->settings) {
        const State::Values& former = *kept;
        const QZSettingControl* control = m_model->FindSettingControl(former.key);
        // A quick way out: values that are still a copy of the kept ones need no comparison job by
        // job. It holds only when jobs are given, as without them the shown value counts.
        if (!control || (!jobs.empty() && control->m_jobSettings.IsCopyOf(former.ofJobs))) continue;
        const bool isChanged = jobs.empty() ? control->m_setting != former.shown : AnyOf(jobs, [&](int slot) {
            // The job must be asked for first: it may no longer be among those the control has
            // values for.
            return control->IsJob(slot) && control->m_jobSettings[slot] != former.ofJobs[slot];
        });
        if (isChanged) changes.push_back(former.key);
    }
    // Changed entries, medium or tabs all appear under this one keyword. With no jobs given, mixed
    // media is not examined here.
    if (AnyOf(jobs, [this](int slot) { return HasOtherEntries(slot); })) changes.emplace_back(Key::QZMMInUse);
    return changes;
}

bool JobSnapshot::HasOtherEntries(int job) const
{
    const QZMixedMediaInfo* mixedMedia = m_model->GetMixedMediaInfo();
    const auto former = m_state->mixedMedia.find(job);
    // A slot that the snapshot does not have counts as different; a printer without mixed media
    // never does.
    return mixedMedia && (former == m_state->mixedMedia.end() ||
                          !former->second->IsSame(*mixedMedia->m_settings->GetSettingData(job)));
}

bool JobSnapshot::IsCurrent() const
{
    // Reads the records anew from the model for each job that was selected at the time, whatever
    // is selected now.
    const auto isSame = [this](const auto& ofJob) {
        return ofJob.second == State::Records(*m_model, ofJob.first);
    };
    return std::all_of(m_state->records.begin(), m_state->records.end(), isSame) && GetChanges().empty() &&
           !HasOtherEntries(kSelectedJobs);
}

bool JobSnapshot::IsSame(const JobSnapshot& other, int job) const
{
    // From cheap to costly: the same object, the same shared values, and only then the text for
    // this job. Settings are paired by place and the keys are not compared, so both snapshots have
    // to list the same controls.
    const auto isSame = [job](const auto& one, const auto& another) {
        return one == another || one->ofJobs.IsCopyOf(another->ofJobs) ||
               one->ofJobs[job] == another->ofJobs[job];
    };
    const State& another = *other.m_state;
    // Of a single job, what the window shows is the newest.
    const int slot =
        m_state->jobs == std::vector<int>{job} && another.jobs == m_state->jobs ? kSelectedJobs : job;
    const auto hasSameEntries = [&] {
        const auto& one = m_state->mixedMedia.at(slot);
        const auto& other = another.mixedMedia.at(slot);
        return one == other || one->IsSame(*other);
    };
    // A job that is missing from either snapshot is not the same. This test stands before the
    // mixed media, whose slots are looked up with at(), which throws for a job that was not kept.
    const auto records = m_state->records.find(job);
    return m_state == other.m_state ||
           (records != m_state->records.end() && another.records.count(job) &&
            records->second.HasSameContent(another.records.at(job)) &&
            std::equal(m_state->settings.begin(), m_state->settings.end(), another.settings.begin(),
                       another.settings.end(), isSame) &&
            (m_state->mixedMedia.empty() || hasSameEntries()));
}

Strings JobSnapshot::Restore(const std::vector<int>& jobs) const
{
    QZControlInfo& model = *m_model;
    // Has to come before anything is written, as it compares with the live model. It is also the
    // result.
    const Strings changes = GetChanges(jobs);
    const ChecksSuspended asTheyWere(model);
    Strings loaded;
    for (const auto& kept : m_state->settings) {
        const State::Values& former = *kept;
        if (!Has(changes, former.key)) continue;
        loaded.push_back(former.key);
        // Without a selected job the shown value is all there is; otherwise each job gets its own.
        if (jobs.empty()) model.SetControlSetting(former.key, former.shown);
        for (const int slot : jobs)
            model.SetJobControlSetting(slot, {former.key, former.ofJobs[slot]});
    }
    // Not the keyword of the mixed media: loading that would make what they are now their default.
    if (!jobs.empty()) model.LoadSelectedJobsControls(loaded);

    QZMixedMediaInfo* mixedMedia = model.GetMixedMediaInfo();
    for (const int slot : jobs) {
        // The jobs must have been selected when the snapshot was taken, as at() throws for others.
        if (mixedMedia) *mixedMedia->m_settings->GetSettingData(slot) = *m_state->mixedMedia.at(slot);
        m_state->records.at(slot).PutInto(model, slot);
    }
    std::vector<int> selected;
    model.GetJobSelected(selected);
    // Only if the whole selection goes back, and is still the selection, do the kept common data
    // fit again. With jobs 1 and 2 kept but only 1 restored, they would not match the jobs any
    // more.
    if (mixedMedia && jobs.size() == m_state->jobs.size() && selected == m_state->jobs) {
        *mixedMedia->m_settings->GetSettingData(kSelectedJobs) = *m_state->mixedMedia.at(kSelectedJobs);
        model.UpdateMixedMediaInUse();
    } else if (mixedMedia) {
        // Here the common data are worked out from the jobs as they are now, including those that
        // were not restored.
        JobEntries entries(model);
        for (const int slot : jobs)
            entries.Set(slot, *m_state->mixedMedia.at(slot));
        entries.Show();
    }
    return changes;
}

Strings JobSnapshot::CopyChanges(int job, QZControlInfo& to) const
{
    const QZControlInfo& from = *m_model;
    const ChecksSuspended unchecked(to);
    const WrittenSettings& written = from.m_multiJobInfo->m_jobs[job].written;
    // Asked once for the whole size. If the other printer cannot take it, size, width and height
    // are all left out, so that no half of it arrives.
    const bool takesCustomSize = to.IsValidCustomSizeSetting(from.GetCustomPageSizeSetting(job));
    std::vector<int> selected;
    to.GetJobSelected(selected);
    // The other model must have a job selected, as front() needs one. The first takes the records
    // and the mixed media.
    const int toJob = selected.front();
    // Neither the cover of a booklet nor what belongs to the document is dropped.
    bool mayEndMixedMedia = false;
    to.GetJobControlEnabled(toJob, Key::QZMMInUse, mayEndMixedMedia);
    // There is something to end only while mixed media is in use there, and its control must be
    // enabled for the job.
    mayEndMixedMedia = mayEndMixedMedia && to.GetSetting(Key::QZMMInUse) == kTrue;
    Strings changes;
    for (const KeyValue& setting : written.ofOwnPrinter) {
        const bool endsMixedMedia = setting == KeyValue(Key::QZMMInUse, kFalse);
        // Settings that this model has a control for are dealt with in the next loop, by
        // comparison. The end of mixed media is the exception, because the snapshot does not keep
        // that keyword among its settings.
        if (!endsMixedMedia && from.FindSettingControl(setting.key)) continue;
        changes.push_back(setting.key);
        if (!endsMixedMedia)
            to.SetControlSetting(setting.key, setting.value);
        else if (mayEndMixedMedia)
            to.ResetMixedMedia(kSelectedJobs, false);
    }
    for (const auto& kept : m_state->settings) {
        const State::Values& former = *kept;
        const QZSettingControl* control = from.FindSettingControl(former.key);
        if (!control || !control->IsJob(job)) continue;
        const KeyValue setting(former.key, control->m_jobSettings[job]);
        if (!takesCustomSize && IsOfCustomSize(from, setting)) continue;
        // Only what has changed since the snapshot is carried over; in everything else the other
        // job keeps its own values.
        if (setting.value != former.ofJobs[job]) {
            to.SetControlSetting(setting.key, GetValueFor(to, setting, from));
            changes.push_back(setting.key);
        }
        // Stands outside the test above: a value that was chosen on purpose is recorded as a
        // choice even if it equals the former one.
        if (written.IsChosen(setting.key)) to.GetMultiJobInfo()->KeepChoice(setting);
    }

    // Read after the loop on purpose. PutInto also writes back the job's written settings, so a
    // copy taken earlier would undo what has been added to them meanwhile.
    State::Records records(to, toJob);
    records.TakeChanges(m_state->records.at(job), State::Records(from, job));
    records.PutInto(to, toJob);

    JobEntries entries(to);
    std::optional<MMSettingData> mixedMedia = entries.Find(toJob);
    // Both printers need mixed media; if either has none, the settings and records copied so far
    // are the result.
    if (!mixedMedia || !from.GetMixedMediaInfo()) return changes;
    const MMSettingData& former = *m_state->mixedMedia.at(job);
    const MMSettingData& now = *from.GetMixedMediaInfo()->m_settings->GetSettingData(job);
    // The medium of the pages is compared by itself. If neither has changed, Set is not called,
    // and the other job's mixed media stays untouched.
    if (now.IsSame(former) && now.m_mediumOfPages == former.m_mediumOfPages) return changes;
    // Without keepsOwn, a changed field wins over what the other job has there, while entries that
    // this job alone has are kept.
    TakeChanges(former, now, *mixedMedia);
    entries.Set(toJob, *mixedMedia);
    entries.Show();
    changes.emplace_back(Key::QZMMInUse);
    return changes;
}
