/*
 * Keeps the mixed media settings of each job and those the window shows, and passes calls on to
 * the MMSettingData concerned. A job number picks an element of m_jobs, with its defaults at the
 * same place in m_jobDefaults, while kSelectedJobs picks m_current. Changes that go through
 * ForEachData or ForEachEntry with kSelectedJobs reach the selected jobs as well as m_current;
 * methods that call GetSettingData directly reach one data only. Saving a job takes two steps:
 * PrepareSaveJob converts its covers and FinishSaveJob brings back the state before the
 * conversion.
 */
#include "QZMixedMediaSettings.h"

#include "QZMixedMediaInfo.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"

#include <algorithm>

namespace
{
/// A tab after page 7 is one before page 8.
void PutBeforeNextPage(QZMMSetting& entry)
{
    // The range 3-5 becomes 4-6, and the entry turns into one that stands before its pages. A
    // range that cannot be read leaves the entry unchanged.
    PageRanges places;
    if (entry.IsInsertBefore() ||
        QZMMRange::RangeStringToRangeValues(entry.m_paperRange, places) != ERR_RANGE_NONE)
        return;
    for (VYXRANGE& place : places)
        place = VYXRANGE(place.minimum + 1, place.maximum + 1);
    entry.m_paperRange = entry.m_pageRange = QZMMRange::RangesToString(places);
    entry.m_insertBefore = true;
}
}  // namespace

// The owner needs its model by now, because the first step already uses it. The owner's flags
// decide which keys are collected: finishing, cover and tab keys are added only where they are
// offered.
QZMixedMediaSettings::QZMixedMediaSettings(QZMixedMediaInfo* owner)
    : m_owner(owner), m_initialEntries(std::make_shared<MMEntries>())
{
    // What an imposed cover starts from depends on the version.
    GetModel()->InitBookletVersion();
    AddControls(m_pageRangeKeys, L"MixedMedia");
    AddControls(m_blankInsertKeys, L"MMInsertion");
    AddControls(m_blankInsertKeys, L"MMBlank");
    if (m_owner->m_finishingSubsetsOffered) {
        AddControls(m_finishingKeys, L"MMFinish");
        // If the finishing cannot be set up from the model, the owner's offer is withdrawn here.
        m_owner->m_finishingSubsetsOffered = m_finishing.Init(GetModel());
    }
    if (m_owner->m_coverPages) AddControls(m_coverKeys, L"MMCover");
    if (m_owner->m_tabs) {
        AddControls(m_tabKeys, L"MMInsertion");
        AddControls(m_tabKeys, L"MMTab");
        AddTabPageControls();
    }
    AddPaperCatalog();
    CreateInitSettings();
    // The data of the window start from the same initial entries and finishing that CreateJob
    // gives to each job.
    for (MMSettingData* data : {&m_current, &m_default, &m_backup})
        data->Init(m_initialEntries, &m_finishing);
}

QZMixedMediaSettings::~QZMixedMediaSettings() = default;

QZControlInfo* QZMixedMediaSettings::GetModel() const
{
    return m_owner->m_model;
}

std::vector<int> QZMixedMediaSettings::GetSelectedJobs() const
{
    std::vector<int> jobs;
    GetModel()->GetJobSelected(jobs);
    return jobs;
}

// Runs the action on one job or, for kSelectedJobs, on each selected job and then on m_current.
// The result is that of the last call, so for kSelectedJobs it speaks for the window's data and
// the results of the jobs are lost. m_current must stay last: FindShownEntry looks up entries by
// what m_current holds, and a change there would make the index mean another entry. The return
// type is deduced, so this template has to be defined ahead of its callers.
template <typename Action>
auto QZMixedMediaSettings::ForEachData(int job, Action action)
{
    if (job == kSelectedJobs)
        for (const int selected : GetSelectedJobs())
            action(*GetSettingData(selected));
    return action(*GetSettingData(job));
}

// An index counts in m_current, and a selected job can have the same entry at another place, so it
// is translated for each data. If a job has no such entry the action gets kNoEntry and has to cope
// with it. With a job number the index is taken as that job's own.
template <typename Action>
auto QZMixedMediaSettings::ForEachEntry(int index, int job, Action action)
{
    return ForEachData(job, [&](MMSettingData& data) {
        return action(data, job == kSelectedJobs ? FindShownEntry(index, data) : index);
    });
}

// Finds the entry of a job that matches the one shown at index. It tries the same place first,
// then an equal entry elsewhere and, with no more than one loaded job, an entry of the same kind
// on the same pages. An index that m_current does not have gives kNoEntry.
int QZMixedMediaSettings::FindShownEntry(int index, const MMSettingData& data) const
{
    const QZMMSetting* shown = m_current.GetSetting(index);
    if (!shown) return kNoEntry;
    const QZMMSetting* beside = data.GetSetting(index);
    // Looking at the same place first keeps two equal entries apart, where a search could stop at
    // the other one.
    if (beside && shown->IsSame(*beside)) return index;
    const int same = data.GetSettingIndex(shown);
    // Of several jobs, each may have other media on the same pages, which the window does not show.
    if (same != kNoEntry || GetModel()->m_loadedJobs.size() > 1) return same;

    // Some operations change properties of the current data alone.
    const auto hasSamePages = [=](const QZMMSetting& entry) {
        // The properties are left out of this comparison on purpose, as they are what may differ
        // here.
        return entry.m_kind == shown->m_kind && entry.m_paperRange == shown->m_paperRange &&
               entry.m_insertBefore == shown->m_insertBefore;
    };
    if (beside && hasSamePages(*beside)) return index;
    const auto found = std::find_if(data.m_entries.begin(), data.m_entries.end(), hasSamePages);
    return found == data.m_entries.end() ? kNoEntry : static_cast<int>(found - data.m_entries.begin());
}

// ------------------------------------------------------------------------------------------------ Jobs

int QZMixedMediaSettings::CreateJob()
{
    // The new job's number is its place in m_jobs, so m_jobs and m_jobDefaults have to grow
    // together. Both start out equal, which is why a new job does not count as changed.
    MMSettingData data;
    data.Init(m_initialEntries, &m_finishing);
    data.m_engineTabShift = GetModel()->FindQZControlFromKeyword(Key::QZEngTabShift) != nullptr;
    m_jobs.push_back(data);
    m_jobDefaults.push_back(std::move(data));
    return kOk;
}

// Backups and saved copies are found by job number. They have to go with the jobs, or a later job
// with the same number would get the settings of a former one.
void QZMixedMediaSettings::DeleteMultiJobSettings()
{
    m_jobs.clear();
    m_jobDefaults.clear();
    m_jobBackups.clear();
    m_savedJobs.clear();
    m_currentJobs.clear();
}

void QZMixedMediaSettings::Reset()
{
    DeleteMultiJobSettings();
    m_pageOrder.clear();
    for (MMSettingData* data : {&m_current, &m_default, &m_backup})
        data->Reset();
}

// With m_currentJobs holding just 2, the window's data belong to job 2. With 1 and 2 they belong
// to neither alone.
bool QZMixedMediaSettings::IsCurrentDataOf(int job) const
{
    return job == kSelectedJobs || m_currentJobs == std::vector<int>{job};
}

// A number without a job makes at() throw. Do not keep the pointer across CreateJob or
// DeleteMultiJobSettings, which can move or remove the data.
MMSettingData* QZMixedMediaSettings::GetSettingData(int job)
{
    return job == kSelectedJobs ? &m_current : &m_jobs.at(job);
}

const MMSettingData* QZMixedMediaSettings::GetSettingData(int job) const
{
    return job == kSelectedJobs ? &m_current : &m_jobs.at(job);
}

MMSettingData* QZMixedMediaSettings::GetDefaultSettingData(int job)
{
    return job == kSelectedJobs ? &m_default : &m_jobDefaults.at(job);
}

const MMSettingData* QZMixedMediaSettings::GetDefaultSettingData(int job) const
{
    return job == kSelectedJobs ? &m_default : &m_jobDefaults.at(job);
}

// Only the jobs selected now get a copy of their own, and copies from an earlier backup are
// dropped.
void QZMixedMediaSettings::BackupSettings()
{
    m_backup.Copy(m_current);
    m_jobBackups.clear();
    for (const int job : GetSelectedJobs())
        m_jobBackups[job].Copy(*GetSettingData(job));
}

// A job without a copy of its own gets the backup of the window's data. That is also how m_current
// is restored, after the selected jobs.
void QZMixedMediaSettings::RestoreSettings(int job)
{
    const auto restore = [this](int restored) {
        const auto own = m_jobBackups.find(restored);
        GetSettingData(restored)->Copy(own == m_jobBackups.end() ? m_backup : own->second);
    };
    if (job == kSelectedJobs)
        for (const int selected : GetSelectedJobs())
            restore(selected);
    restore(job);
}

// A number outside the list does nothing, unlike in GetSettingData.
void QZMixedMediaSettings::RestoreDefaultSettings(int job)
{
    if (job >= 0 && job < static_cast<int>(m_jobs.size())) m_jobs[job].Copy(m_jobDefaults[job]);
}

// The order matters. The window's data go into the job if they belong to it alone, then the copy
// is taken, and only then are the covers converted. FinishSaveJob so keeps the latest changes and
// loses just the conversion. It must run before the same job is prepared again, or the copy could
// be made from converted data. For kSelectedJobs no copy is taken and m_current stays converted.
bool QZMixedMediaSettings::PrepareSaveJob(int job, int binding, bool duplex)
{
    if (job == kSelectedJobs) return m_current.ConvertCoverSettings(binding, duplex);
    MMSettingData& data = *GetSettingData(job);
    if (IsCurrentDataOf(job)) data.CopySettings(m_current);
    m_savedJobs[job] = data;
    return data.ConvertCoverSettings(binding, duplex);
}

// Without a saved copy nothing happens, so a second call does no harm. The copy is moved out and
// then removed.
void QZMixedMediaSettings::FinishSaveJob(int job)
{
    const auto saved = m_savedJobs.find(job);
    if (saved == m_savedJobs.end()) return;
    *GetSettingData(job) = std::move(saved->second);
    m_savedJobs.erase(saved);
}

// The defaults go through the same conversion as the settings; otherwise HasBeenChanged could take
// the conversion for a change. The result tells about the settings only.
bool QZMixedMediaSettings::PrepareStartJob(int job, int binding)
{
    PrepareStart(*GetDefaultSettingData(job), binding);  // Reset gives it back
    return PrepareStart(*GetSettingData(job), binding);
}

// After the covers, page ranges on tab stock are looked at: one with a page size that is allowed
// together with the insertion type Tab becomes a range of tab pages. An entry without a page size
// of its own stays as it is. The result reports the covers, not a change of kind.
bool QZMixedMediaSettings::PrepareStart(MMSettingData& data, int binding) const
{
    const bool converted = data.ConvertToCoverSettings(binding);
    for (QZMMSetting& entry : data.m_entries) {
        const String size = entry.GetProperty(Key::PageSize);
        if (entry.m_kind != MM_PAGE_RANGE || size.empty() ||
            !entry.GetProperty(Key::QZMediaType).Contains(L"Tabstock"))
            continue;
        bool blocked = false;
        // A failed check leaves the kind alone, just as a blocked size does.
        if (GetModel()->IsControlOptionConstrainedByOption({Key::PageSize, size}, {Key::QZMMInsType, L"Tab"},
                                                           blocked) == kOk &&
            !blocked)
            entry.m_kind = MM_TAB_PAGE_RANGE;
    }
    return converted;
}

// ------------------------------------------------------------------------------- Changes of every selected
// job

int QZMixedMediaSettings::SetTabNumCuts(int cuts, int job)
{
    ForEachData(job, [=](MMSettingData& data) { data.m_tabCuts = cuts; });
    return kOk;
}

void QZMixedMediaSettings::UpdateTabNums(int job)
{
    ForEachData(job, [](MMSettingData& data) { data.UpdateTabNums(); });
}

void QZMixedMediaSettings::ReorderTabs(int job)
{
    ForEachData(job, [](MMSettingData& data) { data.ReorderTabs(); });
}

// A job that lacks the shown entry receives kNoEntry in place of an index.
void QZMixedMediaSettings::DeleteSetting(int index, int job)
{
    ForEachEntry(index, job, [](MMSettingData& data, int own) { data.DeleteSetting(own); });
}

// Media ids count within one data. For a selected job each id is turned into an index in
// m_current, then into the matching entry of the job and from there into the job's own id. This
// relies on m_current still being whole, as ForEachData comes to it last.
bool QZMixedMediaSettings::DeleteMixedMedia(const wxArrayInt& mediaIds, int job)
{
    return ForEachData(job, [&](MMSettingData& data) {
        // Here the ids already belong to the data at hand and need no translation.
        if (job != kSelectedJobs || &data == &m_current) return data.DeleteMixedMedia(mediaIds);
        wxArrayInt own;
        for (const int id : mediaIds) {
            const bool cover = id == kFrontCoverId || id == kBackCoverId;
            // Cover ids mean the same in each data and pass unchanged. An entry that the job does
            // not have is left out of the list.
            const int index = cover ? kNoEntry : FindShownEntry(m_current.ConvertMediaIdToIndex(id), data);
            if (cover || index != kNoEntry) own.push_back(cover ? id : data.ConvertIndexToMediaId(index));
        }
        return data.DeleteMixedMedia(own);
    });
}

// The defaults lose these settings too, so the removal alone does not set a job apart from its
// defaults.
void QZMixedMediaSettings::DeleteFinishSubsetSettings(int job)
{
    if (job == kSelectedJobs)
        for (const int selected : GetSelectedJobs())
            DeleteFinishSubsetSettings(selected);
    GetSettingData(job)->DeleteFinishSubsetSettings();
    GetDefaultSettingData(job)->DeleteFinishSubsetSettings();
}

void QZMixedMediaSettings::SetSettingInvalid(int index, bool invalid, int job)
{
    ForEachEntry(index, job, [=](MMSettingData& data, int own) { data.SetSettingInvalid(own, invalid); });
}

void QZMixedMediaSettings::SetReplacePageRange(int index, const String& range, int job)
{
    ForEachEntry(index, job, [&](MMSettingData& data, int own) { data.SetReplaceRange(own, range); });
}

int QZMixedMediaSettings::SetFrontCoverSetting(const KeyValues& properties, int job)
{
    ForEachData(job, [&](MMSettingData& data) { data.m_frontCoverProperties = properties; });
    return kOk;
}

int QZMixedMediaSettings::SetBackCoverSetting(const KeyValues& properties, int job)
{
    ForEachData(job, [&](MMSettingData& data) { data.m_backCoverProperties = properties; });
    return kOk;
}

void QZMixedMediaSettings::UpdateFrontCoverSetting(bool on, int job)
{
    ForEachData(job, [=](MMSettingData& data) { data.UpdateCoverSetting(MM_FRONT_COVER, on); });
}

void QZMixedMediaSettings::UpdateBackCoverSetting(bool on, int job)
{
    ForEachData(job, [=](MMSettingData& data) { data.UpdateCoverSetting(MM_BACK_COVER, on); });
}

int QZMixedMediaSettings::SetTabSetting(const KeyValues& properties, int job)
{
    ForEachData(job, [&](MMSettingData& data) { data.m_tabProperties = properties; });
    return kOk;
}

// m_current comes first here, the other way round from ForEachData, because its answer decides
// whether the jobs are touched. No index has to be looked up for a new entry, so that order does
// no harm.
int QZMixedMediaSettings::AddSettingToData(enumMMSettingType kind, const KeyValues& properties,
                                           const String& range, bool insertBefore, int insertCount, int job)
{
    const auto add = [&](int to) {
        return GetSettingData(to)->AddSetting(kind, properties, range, insertBefore, insertCount);
    };
    // What the window refuses reaches no job.
    const int result = add(job);
    // The results of the single jobs are not passed on; the caller learns only what the window's
    // data said.
    if (job == kSelectedJobs && result == kOk)
        for (const int selected : GetSelectedJobs())
            add(selected);
    return result;
}

int QZMixedMediaSettings::AddSetting(enumMMSettingType kind, const KeyValues& properties, const String& range,
                                     bool insertBefore, int insertCount)
{
    return AddSettingToData(kind, properties, range, insertBefore, insertCount, kSelectedJobs);
}

// ForEachEntry changes the jobs before m_current, so the new range is checked beforehand and a
// refused one reaches no job. An empty range skips this check, and so does a call for one job,
// where the job's data decide.
int QZMixedMediaSettings::UpdateSetting(int index, const KeyValues& properties, const String& range,
                                        bool insertBefore, int insertCount, bool clearPageRange, int job)
{
    const QZMMSetting* shown = m_current.GetSetting(index);
    if (job == kSelectedJobs && shown && !range.empty() &&
        !m_current.IsValidRange(shown->m_kind, m_current.m_lastRangeCode, range, shown->m_paperRange))
        return kFailed;
    return ForEachEntry(index, job, [&](MMSettingData& data, int own) {
        return data.UpdateSetting(own, properties, range, insertBefore, insertCount, clearPageRange);
    });
}

void QZMixedMediaSettings::SetChapterSetting(const String& chapters, int job)
{
    ForEachData(job, [&](MMSettingData& data) { data.m_chapters = chapters; });
}

void QZMixedMediaSettings::SetFinishingSubset(bool on, int job)
{
    ForEachData(job, [=](MMSettingData& data) { data.m_finishingSubsets = on; });
}

void QZMixedMediaSettings::ApplyJobTemplate(const MMSettingData& preset, int job)
{
    ForEachData(job, [&](MMSettingData& data) { data.ApplyJobTemplate(preset); });
}

// The form goes to the defaults only, and the current settings stay as they are. With
// kSelectedJobs the result is that of the window's defaults.
int QZMixedMediaSettings::SetDefaultSettings(const KeyValues& form, int job)
{
    if (job == kSelectedJobs)
        for (const int selected : GetSelectedJobs())
            GetDefaultSettingData(selected)->SetSettings(form);
    return GetDefaultSettingData(job)->SetSettings(form);
}

// The answer is added to what has already holds, so the caller must set it beforehand and can
// collect over several calls. Once it is true, no further data are asked.
void QZMixedMediaSettings::HasPDFTab(bool& has, int job) const
{
    if (job == kSelectedJobs)
        for (const int selected : GetSelectedJobs())
            has = has || GetSettingData(selected)->HasPDFTab();
    has = has || GetSettingData(job)->HasPDFTab();
}

// ------------------------------------------------------------------------------------------------ One data

bool QZMixedMediaSettings::GetTabOrder(int job) const
{
    return GetSettingData(job)->GetTabOrder();
}

int QZMixedMediaSettings::GetTabNumCuts(int job) const
{
    return GetSettingData(job)->m_tabCuts;
}

bool QZMixedMediaSettings::GetSettingInvalid(int index, int job) const
{
    return GetSettingData(job)->GetSettingInvalid(index);
}

bool QZMixedMediaSettings::GetSetting(int index, enumMMSettingType& kind, KeyValues& properties,
                                      String& range, bool& insertBefore, int& insertCount, int job) const
{
    const MMSettingData& data = *GetSettingData(job);
    String pageRange;
    bool invalid = false;
    if (data.GetSetting(index, kind, properties, range, pageRange, insertBefore, insertCount, invalid) != kOk)
        return false;
    // Where sheets are counted, the caller gets the range in pages in place of the paper range.
    if (data.m_countSheets) range = pageRange;
    return true;
}

// The headers go in front of the entry's own properties. An index without an entry adds nothing
// and still gives kOk.
int QZMixedMediaSettings::GetMMSettingWithHeaders(int index, KeyValues& out, int job) const
{
    const MMSettingData& data = *GetSettingData(job);
    if (const QZMMSetting* entry = data.GetSetting(index)) {
        data.GetHeadersForMMSetting(entry->m_kind, out, entry->m_paperRange, entry->m_pageRange,
                                    entry->m_insertBefore, false, kNoEntry, entry->GetInsertCount());
        StrUtl::AppendSets(entry->m_properties, out, false);
    }
    return kOk;
}

// The first entry with an imposed cover counts. If there is none, properties comes back empty and
// kind keeps its value.
int QZMixedMediaSettings::GetBMCoverSetting(enumMMSettingType& kind, KeyValues& properties, int job) const
{
    properties.clear();
    for (const QZMMSetting& entry : GetSettingData(job)->m_entries) {
        if (!HasKey(entry.m_properties, Key::ImposeMMCover)) continue;
        kind = entry.m_kind;
        properties = entry.m_properties;
        return kOk;
    }
    return kFailed;
}

// Any kind other than the front cover gives the back cover.
int QZMixedMediaSettings::GetCoverSetting(enumMMSettingType kind, KeyValues& properties, int job) const
{
    const MMSettingData& data = *GetSettingData(job);
    properties = kind == MM_FRONT_COVER ? data.m_frontCoverProperties : data.m_backCoverProperties;
    return kOk;
}

int QZMixedMediaSettings::GetFrontCoverSetting(KeyValues& properties, int job) const
{
    return GetCoverSetting(MM_FRONT_COVER, properties, job);
}

int QZMixedMediaSettings::GetBackCoverSetting(KeyValues& properties, int job) const
{
    return GetCoverSetting(MM_BACK_COVER, properties, job);
}

int QZMixedMediaSettings::GetTabSetting(KeyValues& properties, int job) const
{
    properties = GetSettingData(job)->m_tabProperties;
    return kOk;
}

bool QZMixedMediaSettings::GetFrontCoverEnabled(int job) const
{
    return GetSettingData(job)->GetCoverEnabled(MM_FRONT_COVER);
}

bool QZMixedMediaSettings::GetBackCoverEnabled(int job) const
{
    return GetSettingData(job)->GetCoverEnabled(MM_BACK_COVER);
}

// With coversOnly the two covers are switched off and the entries are not cleared. Just one data
// is changed, so kSelectedJobs means m_current without the selected jobs.
void QZMixedMediaSettings::ResetMixedMedia(int job, bool coversOnly)
{
    MMSettingData& data = *GetSettingData(job);
    if (!coversOnly) return data.ClearSettings(true);
    data.UpdateCoverSetting(MM_FRONT_COVER, false);
    data.UpdateCoverSetting(MM_BACK_COVER, false);
}

bool QZMixedMediaSettings::EnablePadBackCover(bool on, int job)
{
    return GetSettingData(job)->EnablePadBackCover(on);
}

int QZMixedMediaSettings::GetPadBackCoverMediaIndex(int job) const
{
    return GetSettingData(job)->GetPadBackCoverMediaIndex();
}

bool QZMixedMediaSettings::HasSettings(int job) const
{
    return GetSettingData(job)->HasSettings();
}

bool QZMixedMediaSettings::HasFinishRanges(int job) const
{
    return GetSettingData(job)->HasFinishRanges();
}

bool QZMixedMediaSettings::HasDefaultSettings(int job) const
{
    return GetDefaultSettingData(job)->HasSettings();
}

// A plain comparison comes first. If it finds a difference, both sides are compared again with
// their tabs placed on the same stock, so that tabs which were merely placed do not count as a
// change. Without a measured stock the difference stands.
bool QZMixedMediaSettings::HasBeenChanged(int job) const
{
    const MMSettingData& former = *GetDefaultSettingData(job);
    const MMSettingData& now = *GetSettingData(job);
    if (former.IsSame(now)) return false;
    // Whoever has looked at the job has placed its tabs.
    TabStock stock;
    if (!MeasureTabStock(job, stock)) return true;
    // The data come in by value, so the tabs are placed on copies and neither the job nor its
    // defaults change.
    const auto withTabsPlaced = [&](MMSettingData data) {
        PlaceTabs(data.m_entries, data.m_tabProperties, data.m_tabCuts, stock);
        return data;
    };
    return !withTabsPlaced(former).IsSame(withTabsPlaced(now));
}

// Unlike SetDefaultSettings, this fills a single data and does not go on to the selected jobs.
int QZMixedMediaSettings::SetSettings(const KeyValues& form, int job)
{
    return GetSettingData(job)->SetSettings(form);
}

int QZMixedMediaSettings::GetSettings(KeyValues& out, int job, bool withIds) const
{
    return GetSettingData(job)->GetSettings(out, withIds);
}

int QZMixedMediaSettings::GetUnifiedMMSettings(KeyValues& out, int job) const
{
    return GetSettingData(job)->GetUnifiedMMSettings(out);
}

// Ids and indexes hold for one data only, so job has to be the one the number came from.
int QZMixedMediaSettings::ConvertMediaIdToIndex(int mediaId, int job) const
{
    return GetSettingData(job)->ConvertMediaIdToIndex(mediaId);
}

int QZMixedMediaSettings::ConvertIndexToMediaId(int index, int job) const
{
    return GetSettingData(job)->ConvertIndexToMediaId(index);
}

void QZMixedMediaSettings::ConvertJobSaddleCover(int job, const KeyValues& saddle)
{
    GetSettingData(job)->ConvertSaddleCover(saddle);
}

// Without an entry at index the result is false and properties keeps what it held.
bool QZMixedMediaSettings::GetPropSetting(int index, KeyValues& properties, int job, bool fromDefault) const
{
    const MMSettingData* data = fromDefault ? GetDefaultSettingData(job) : GetSettingData(job);
    const QZMMSetting* entry = data->GetSetting(index);
    if (entry) properties = entry->m_properties;
    return entry != nullptr;
}

// The whole list is replaced, not merged, so a caller who wants to change one property should
// start from what GetPropSetting gives. The selected jobs are not changed along with m_current.
bool QZMixedMediaSettings::SetPropSetting(int index, const KeyValues& properties, int job)
{
    QZMMSetting* entry = GetSettingData(job)->GetSetting(index);
    if (entry) entry->m_properties = properties;
    return entry != nullptr;
}

// ------------------------------------------------------------------------------------------ The current data

int QZMixedMediaSettings::GetFinishIDFromSettings(int& mediaId, const KeyValues& properties, bool add)
{
    // This works on m_current alone. A job gets the outcome when PrepareSaveJob copies the
    // window's data, which it does only if they belong to that job alone.
    return m_current.GetFinishIDFromSettings(mediaId, properties, add);
}

bool QZMixedMediaSettings::SetFinishRanges(const KeyValues& ranges)
{
    return m_current.SetFinishRanges(ranges);
}

bool QZMixedMediaSettings::GetFinishRanges(KeyValues& out, bool withIds) const
{
    return m_current.GetFinishRanges(out, withIds);
}

bool QZMixedMediaSettings::GetFinishSetKeyValues(KeyValues& out) const
{
    return m_current.GetFinishSetKeyValues(out);
}

// The numbers come from the pages handed in, not from any settings held here.
void QZMixedMediaSettings::GetPageTabNums(const wxArrayString& pages, wxArrayInt& numbers) const
{
    MMSettingData::GetPageTabNums(pages, numbers);
}

void QZMixedMediaSettings::ResetTabNums(const wxArrayInt& numbers, const wxArrayInt& mediaIds)
{
    m_current.ResetTabNums(numbers, mediaIds);
}

// The index counts in m_current, and the selected jobs are not changed.
int QZMixedMediaSettings::UpdateRangeSetting(enumMMSettingType kind, const KeyValues& properties,
                                             const String& range, int index)
{
    return m_current.UpdateRangeSetting(kind, properties, range, index);
}

bool QZMixedMediaSettings::ResetMediaRanges(const KeyValues& ranges)
{
    return m_current.ResetRanges(ranges);
}

bool QZMixedMediaSettings::ReorderMediaRanges(const KeyValues& ranges)
{
    return m_current.ReorderRanges(ranges);
}

bool QZMixedMediaSettings::SetMediaRanges(const KeyValues& ranges)
{
    return m_current.SetRanges(ranges);
}

// An entry is named by its media id here, not by an index.
bool QZMixedMediaSettings::SetMediaSetting(int mediaId, const KeyValue& property)
{
    return m_current.SetMediaSetting(mediaId, property);
}

bool QZMixedMediaSettings::AddMediaRanges(enumMMSettingType kind, const String& range, int* mediaIds,
                                          bool pdfTabPages)
{
    return m_current.AddSetting(kind, range, mediaIds, pdfTabPages);
}

bool QZMixedMediaSettings::UpdatePageDuplexRange(const String& mediaIds, const String& flags)
{
    return m_current.UpdatePageDuplexRange(mediaIds, flags);
}

int QZMixedMediaSettings::GetPageDuplexRange(String& text)
{
    return m_current.GetPageDuplexRange(text, Key::QZDuplex);
}

int QZMixedMediaSettings::SetPageDuplexRange(const String& sheets, const String& values, bool alsoPages)
{
    return m_current.SetPageDuplexRange(sheets, {Key::QZDuplex, values}, alsoPages);
}

bool QZMixedMediaSettings::GetMMSetting(int mediaId, KeyValues& out) const
{
    return m_current.GetMediaSetting(mediaId, out);
}

// Unlike SetChapterSetting, this leaves the selected jobs as they are.
void QZMixedMediaSettings::SetCurrentChapterSetting(const String& chapters)
{
    m_current.m_chapters = chapters;
}

bool QZMixedMediaSettings::GetCoverSettingSame() const
{
    return m_current.m_coverSettingsSame;
}

void QZMixedMediaSettings::SetCoverSettingSame(bool same)
{
    m_current.m_coverSettingsSame = same;
}

bool QZMixedMediaSettings::GetTabTextAttributeSame() const
{
    return m_current.m_tabTextSame;
}

void QZMixedMediaSettings::SetTabTextAttributeSame(bool same)
{
    m_current.m_tabTextSame = same;
}

void QZMixedMediaSettings::GetTabPageSetting(KeyValues& out) const
{
    GetTabPageInitSettings(out);
}

// Turns the inserted tabs of m_current into tab pages of the PDF and gives true if there was at
// least one. Each tab gets the next number, starting from 1 in the order of the entries, moves in
// front of the following page and has its values fitted to what PDF tabs allow. The selected jobs
// are not touched.
bool QZMixedMediaSettings::ConvertInsertTabsToPDFTabs()
{
    m_pageOrder.clear();
    const bool engineTabShift = m_owner->IsEngineTabShift({});
    KeyValues tabPage;
    m_current.GetInitSetting(MM_PDF_TAB, tabPage);
    // This object has to live to the end of the method, because the options are read in the loop
    // below.
    const ConstraintsSuspended off(*GetModel(), KeysOf(tabPage));

    // The tabs have mostly the same keywords.
    std::map<String, Strings> allowedKeys;
    const auto getAllowed = [&](const String& keyword) -> const Strings& {
        // Options are read once for each keyword. A keyword without options keeps an empty list,
        // which is remembered as well. The reference handed out stays valid, as a map does not
        // move its elements when others are added.
        const auto [row, isNew] = allowedKeys.try_emplace(keyword);
        KeyValues options;
        if (isNew && m_owner->GetPDFTabMediaOptions(keyword, options, engineTabShift) == kOk)
            for (const KeyValue& option : options)
                if (!option.key.empty()) row->second.push_back(option.key);
        return row->second;
    };

    int number = 0;
    for (QZMMSetting& entry : m_current.m_entries) {
        // An entry that already has a type is passed over and takes no number.
        if (entry.m_kind != MM_TAB_INSERT || HasKey(entry.m_properties, Key::Type)) continue;
        m_current.ConvertInsertTabsToPDFTabs(&entry, ++number);
        PutBeforeNextPage(entry);
        if (!engineTabShift) StrUtl::DeleteSet(entry.m_properties, Key::QZMMTabShift, false);
        // This comes after the conversion so that the properties it leaves behind are checked,
        // too.
        for (auto& [keyword, value] : entry.m_properties) {
            const Strings& allowed = getAllowed(keyword);
            // An empty list means that nothing is known about the keyword, so its value is kept.
            if (allowed.empty() || Has(allowed, value)) continue;
            const String current = GetModel()->GetSetting(keyword);
            // If A and B are allowed and the tab has C, it takes the job's setting when that is B,
            // but A when the job has D.
            value = Has(allowed, current) ? current : allowed.front();
        }
    }
    return number > 0;
}

// The key alone decides, whatever its value.
bool QZMixedMediaSettings::IsCoverSetting(const KeyValues& properties)
{
    return HasKey(properties, Key::QZMMCover);
}

bool QZMixedMediaSettings::IsSettingHeader(const String& key)
{
    return QZMMSetting::IsSettingHeader(key);
}

// ----------------------------------------------------------------------------------------------- Finishing

void QZMixedMediaSettings::GetFinishKeys(wxArrayString& out) const
{
    m_finishing.GetFinishKeys(out);
}

int QZMixedMediaSettings::GetFinishKeyType(const String& key) const
{
    return m_finishing.GetFinishKeyType(key);
}

String QZMixedMediaSettings::GetFinishSetKeyByFinishKey(const String& key, int n) const
{
    return m_finishing.GetFinishSetKeyByFinishKey(key, n);
}

// The settings are checked against the entries the window shows, not against those of a single
// job.
bool QZMixedMediaSettings::CheckNonUIFinishingConstraints(const KeyValues& settings, int* flags) const
{
    return m_finishing.IsConstrained(m_current.m_entries, settings, flags);
}
