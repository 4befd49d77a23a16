/*
 * Carries changes in mixed media from one state to another, and stores them job by job.
 * TakeChanges compares a former and a present state field by field and entry by entry, and applies
 * the difference to a third. JobEntries gives out a copy with Find, takes it back with Set, and
 * with Show, after the last Set, brings the data that the window shows for the whole selection up
 * to date. Those data have a slot of their own, kSelectedJobs, which has to agree with the job's
 * slot while one job is shown alone.
 */
#include "JobEntries.h"

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"

#include <algorithm>

namespace
{
// With former 1 and now 2, an own value of 1 becomes 2. An own value of 5 also becomes 2, but
// stays 5 with keepsOwn. Where former and now agree, own is left alone.
template <typename Value>
void Take(const Value& former, const Value& now, Value& own, bool keepsOwn)
{
    if (now != former && (!keepsOwn || own == former)) own = now;
}

void TakeProperties(const QZMMSetting& former, const QZMMSetting& now, QZMMSetting& own, bool keepsOwn)
{
    Take(former.m_insertCount, now.m_insertCount, own.m_insertCount, keepsOwn);
    for (const auto& [key, value] : now.m_properties) {
        String changed = own.GetProperty(key);
        Take(former.GetProperty(key), value, changed, keepsOwn);
        // Written only on a real change, so that comparing does not add a property the entry never
        // had.
        if (changed != own.GetProperty(key)) own.SetProperty({key, changed});
    }
}

/// Those that are gone by now stay so.
MMEntries TakeChangedEntries(const MMEntries& former, const MMEntries& now, const MMEntries& own,
                             bool keepsOwn)
{
    MMEntries entries;
    for (const QZMMSetting& entry : now) {
        const QZMMSetting* before = FindOnSamePages(former, entry);
        const QZMMSetting* present = FindOnSamePages(own, entry);
        // It was there before, but own has dropped it since; a change to it must not bring it
        // back.
        if (before && !present) continue;
        // The own entry is the base where there is one, so its other differences survive. An entry
        // that is new in now is copied whole, unless own already has one on the same pages, which
        // then stays as it is.
        entries.push_back(present ? *present : entry);
        if (before) TakeProperties(*before, entry, entries.back(), keepsOwn);
    }
    // What own alone has is put in at the place for its kind among the entries collected so far.
    // An entry that former has and now lacks is not added again: this is how a removal gets
    // across, even with keepsOwn.
    for (const QZMMSetting& entry : own)
        if (!FindOnSamePages(former, entry) && !FindOnSamePages(now, entry))
            entries.insert(entries.begin() + MMSettingData::GetSettingPosition(entry.m_kind, entries), entry);
    return entries;
}
}  // namespace

bool IsBookletCover(const QZMMSetting& entry)
{
    return HasKey(entry.m_properties, Key::ImposeMMCover);
}

// Kind, pages, insert position and booklet cover make up the identity of an entry. Moving one to
// other pages therefore looks like a removal and an addition. The pointer goes into the list and
// ends with the next change to it.
const QZMMSetting* FindOnSamePages(const MMEntries& entries, const QZMMSetting& entry)
{
    const auto found = std::find_if(entries.begin(), entries.end(), [&](const QZMMSetting& other) {
        return other.m_kind == entry.m_kind && other.m_paperRange == entry.m_paperRange &&
               other.m_insertBefore == entry.m_insertBefore && IsBookletCover(other) == IsBookletCover(entry);
    });
    return found == entries.end() ? nullptr : &*found;
}

void ChangeEntry(const KeyValues& properties, QZMMSetting& entry, MMSettingData& mixedMedia)
{
    // What it does not have, such as the size name of a medium, it leaves open.
    for (const KeyValue& property : properties)
        entry.SetProperty({property.key, property.value.empty() ? String(kDocumentDefault) : property.value});
    // The cover's properties are also kept outside the list of entries, so they remain when the
    // entry goes. With nothing changed they are not touched.
    if (properties.empty() || !entry.IsCover()) return;
    (entry.m_kind == MM_FRONT_COVER ? mixedMedia.m_frontCoverProperties : mixedMedia.m_backCoverProperties) =
        entry.m_properties;
}

void TakeChanges(const MMSettingData& former, const MMSettingData& now, MMSettingData& own, bool keepsOwn)
{
    MMSettingData changed = own;
    // Works through pointers to members. A field not named below keeps its own value, so a new one
    // that should be carried over needs a line here.
    const auto take = [&](auto field) { Take(former.*field, now.*field, changed.*field, keepsOwn); };
    take(&MMSettingData::m_chapters);
    take(&MMSettingData::m_finishingSubsets);
    take(&MMSettingData::m_tabKind);
    take(&MMSettingData::m_tabCuts);
    take(&MMSettingData::m_padBackCover);
    take(&MMSettingData::m_tabProperties);
    take(&MMSettingData::m_frontCoverProperties);
    take(&MMSettingData::m_backCoverProperties);
    // With the same entries on both sides, own keeps its list untouched, in its order.
    if (!MMSettingData::IsSameSetting(former.m_entries, now.m_entries))
        changed.m_entries = TakeChangedEntries(former.m_entries, now.m_entries, own.m_entries, keepsOwn);
    own.Copy(changed);
    // Handled apart from Copy, as it is in JobEntries::Set.
    Take(former.m_mediumOfPages, now.m_mediumOfPages, own.m_mediumOfPages, keepsOwn);
}

bool JobEntries::IsShownAlone(int job) const
{
    return m_model.GetMixedMediaInfo()->m_settings->IsCurrentDataOf(job);
}

// A reference to the stored data, not a copy. The printer must have mixed media, which Find tests
// and this does not.
MMSettingData& JobEntries::Get(int job) const
{
    return *m_model.GetMixedMediaInfo()->m_settings->GetSettingData(job);
}

std::optional<MMSettingData> JobEntries::Find(int job) const
{
    if (!m_model.GetMixedMediaInfo()) return std::nullopt;
    MMSettingData mixedMedia = Get(job);
    // Of a single job, the window's own data are the newest.
    if (IsShownAlone(job)) mixedMedia.Copy(Get(kSelectedJobs));
    return mixedMedia;
}

// Call it only for a job for which Find gave a value. The window's slot is written too when the
// job is shown alone; otherwise the next Find would return the older data from there.
void JobEntries::Set(int job, const MMSettingData& mixedMedia)
{
    m_isChanged = true;
    Get(job).Copy(mixedMedia);
    Get(job).m_mediumOfPages = mixedMedia.m_mediumOfPages;
    if (IsShownAlone(job)) Get(kSelectedJobs).Copy(mixedMedia);
}

void JobEntries::Show()
{
    if (!m_isChanged) return;
    QZMixedMediaSettings& settings = *m_model.GetMixedMediaInfo()->m_settings;
    // Several jobs need their common data worked out anew. For a single one, Set has written the
    // window's slot already.
    if (const std::vector<int> jobs = settings.GetCurrentJobs(); jobs.size() > 1) {
        // What they came with stays what it was.
        const MMSettingData asLoaded = *settings.GetDefaultSettingData(kSelectedJobs);
        settings.LoadMultiJobSettings(jobs);
        *settings.GetDefaultSettingData(kSelectedJobs) = asLoaded;
    }
    m_model.UpdateMixedMediaInUse();
    // A further call does nothing until the next Set.
    m_isChanged = false;
}
