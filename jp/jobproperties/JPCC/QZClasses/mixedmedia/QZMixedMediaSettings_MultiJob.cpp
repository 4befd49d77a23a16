/*
 * Shows the settings of several selected jobs as one set, and checks or changes values across
 * those jobs. Loading fills m_current with what the jobs have in common and leaves a neutral or
 * initial value where they differ; m_default then gets the same content. The range checks go the
 * other way: they start from an entry shown in m_current and find its counterpart in each job.
 * Every job number passed in must have setting data, because the result of the lookup is used
 * directly.
 */
#include "QZMixedMediaInfo.h"
#include "QZMixedMediaSettings.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include <algorithm>

int QZMixedMediaSettings::LoadMultiJobSettings(const std::vector<int>& jobs)
{
    // Leaves before anything is changed. The code below reads jobs.front(), so the list may not be
    // empty.
    if (jobs.empty()) return kFailed;
    m_currentJobs = jobs;
    m_current.ClearSettings(true);
    m_current.m_padBackCover = false;
    // These values are what remains if the jobs disagree, so they must be set before
    // GetJobsCommonSettings, which overwrites a field just when all jobs share it.
    m_current.m_chapters = GetMultiJobChapterSetting(jobs);
    m_current.m_finishingSubsets = GetMultiJobFinishingSubset(jobs);
    if (m_owner->m_tabs) m_current.m_tabProperties = GetMultiSettings(MM_TAB, jobs);
    GetJobsCommonSettings(jobs);
    // Copied last, so that m_default holds the finished common settings and not the half-filled
    // ones.
    m_default.Copy(m_current);
    return kOk;
}

void QZMixedMediaSettings::GetJobsCommonSettings(const std::vector<int>& jobs)
{
    const MMSettingData& first = *GetSettingData(jobs.front());
    // A single job has nothing to be compared with, so its data replaces everything set so far.
    if (jobs.size() == 1) return m_current.Copy(first);

    std::vector<const MMSettingData*> others;
    for (size_t i = 1; i < jobs.size(); ++i)
        others.push_back(GetSettingData(jobs[i]));
    const auto allOthers = [&](auto test) { return std::all_of(others.begin(), others.end(), test); };
    // Takes a pointer to a field and works for any type with ==. With tab cuts of 5, 5 and 3 the
    // jobs differ, and m_current keeps the value it had.
    const auto takeCommon = [&](auto field) {
        if (allOthers([&](const MMSettingData* data) { return data->*field == first.*field; }))
            m_current.*field = first.*field;
    };
    takeCommon(&MMSettingData::m_chapters);
    takeCommon(&MMSettingData::m_finishingSubsets);
    takeCommon(&MMSettingData::m_tabKind);
    takeCommon(&MMSettingData::m_tabCuts);
    takeCommon(&MMSettingData::m_padBackCover);
    takeCommon(&MMSettingData::m_engineTabShift);

    // A tab insert is printed on the stock that the tab properties describe. Equal inserts on
    // different stock are therefore not common to the jobs.
    const bool sameTabs = allOthers([&](const MMSettingData* data) {
        return QZMMSetting::IsSameSettings(first.m_tabProperties, data->m_tabProperties);
    });
    MMEntries& shown = m_current.m_entries;
    for (int i = 0; const QZMMSetting* entry = first.GetSetting(i); ++i) {
        // The same index is tried first, then the whole job, so the jobs may hold an entry at
        // different places.
        const auto hasEntry = [&](const MMSettingData* data) {
            const QZMMSetting* beside = data->GetSetting(i);
            return (beside && entry->IsSame(*beside)) || data->HasSetting(*entry);
        };
        if ((entry->m_kind == MM_TAB_INSERT && !sameTabs) || !allOthers(hasEntry)) continue;
        // The finishing subset of the whole job takes the place of the empty one.
        if (i == 0 && entry->m_kind == MM_FINISHING_SUBSET) shown.clear();
        shown.push_back(*entry);
    }
    // The copies still carry the ids of the first job. New ones from the counter of m_current keep
    // them distinct within the shown list.
    for (QZMMSetting& entry : shown)
        entry.m_mediaId = m_current.m_nextMediaId++;
}

String QZMixedMediaSettings::GetMultiJobChapterSetting(const std::vector<int>& jobs) const
{
    const String& chapters = GetSettingData(jobs.front())->m_chapters;
    const bool same = std::all_of(jobs.begin(), jobs.end(),
                                  [&](int job) { return GetSettingData(job)->HasChapterSetting(chapters); });
    return same ? chapters : GetUnknownSetting();
}

bool QZMixedMediaSettings::GetMultiJobFinishingSubset(const std::vector<int>& jobs) const
{
    // One job without finishing subsets is enough to turn the common value off.
    return std::all_of(jobs.begin(), jobs.end(),
                       [this](int job) { return GetSettingData(job)->m_finishingSubsets; });
}

KeyValues QZMixedMediaSettings::GetMultiSettings(enumMMSettingType kind, const std::vector<int>& jobs) const
{
    KeyValues shared;
    KeyValues initial;
    GetInitSettings(kind, initial);
    // This fails for kinds other than tabs and covers, which then get the initial values.
    if (GetSettingFromData(*GetSettingData(jobs.front()), kind, shared) != kOk) return initial;

    const bool same = std::all_of(jobs.begin(), jobs.end(), [&](int job) {
        KeyValues other;
        // The result needs no test, since success depends on the kind alone and the first job has
        // already passed.
        GetSettingFromData(*GetSettingData(job), kind, other);
        return QZMMSetting::IsSameSettings(shared, other);
    });
    // Where the jobs differ, the initial values are merged into the properties of the first job.
    if (!same) StrUtl::AppendSets(initial, shared, true);
    return shared;
}

int QZMixedMediaSettings::GetSettingFromData(const MMSettingData& data, enumMMSettingType kind,
                                             KeyValues& properties)
{
    switch (kind) {
        case MM_TAB:
            properties = data.m_tabProperties;
            return kOk;
        case MM_FRONT_COVER:
            properties = data.m_frontCoverProperties;
            return kOk;
        case MM_BACK_COVER:
            properties = data.m_backCoverProperties;
            return kOk;
        default:
            // `properties` is left untouched for a kind that has no property list of its own.
            return kFailed;
    }
}

bool QZMixedMediaSettings::IsValidJobsPageRange(const String& range, int index)
{
    return CheckJobsRange(&MMSettingData::IsValidPageRange, range, index);
}

bool QZMixedMediaSettings::IsValidJobsFinishSet(const String& range, int index)
{
    return CheckJobsRange(&MMSettingData::IsValidFinishSet, range, index);
}

bool QZMixedMediaSettings::CheckJobsRange(RangeCheck check, const String& range, int index)
{
    for (const int job : GetSelectedJobs()) {
        const MMSettingData& data = *GetSettingData(job);
        // `index` counts in the shown list and has to be translated, as the same entry may stand
        // elsewhere in this job. A negative index means a new range without an entry.
        const QZMMSetting* entry = data.GetSetting(FindShownEntry(index, data));
        // A job that lacks the shown entry has nothing to check and does not block the others.
        if (!entry && index >= 0) continue;
        ERR_RANGECODE code = ERR_RANGE_NONE;
        // The present range of the entry goes along with the new one; for a new entry it is empty.
        if ((data.*check)(range, code, entry ? entry->m_paperRange : String())) continue;
        // The first job that refuses ends the check, and its code is kept for the caller to read.
        // After success m_lastRangeCode still holds its earlier value.
        m_current.m_lastRangeCode = code;
        return false;
    }
    return true;
}

bool QZMixedMediaSettings::SetJobMaxRange(int job, uint64_t limit, bool sheets)
{
    const auto field = sheets ? &MMSettingData::m_lastSheet : &MMSettingData::m_lastPage;
    // The limit goes to the shown data and to the job. After calls for several jobs m_current
    // holds the limit of the last call.
    m_current.*field = limit;
    GetSettingData(job)->*field = limit;
    return true;
}

void QZMixedMediaSettings::SetForPages(bool countSheets)
{
    // GetSettingWithPageIndex reads this to choose between the page range and the paper range of
    // an entry.
    m_current.m_countSheets = countSheets;
}
