/*
 * Carries locks, hidden settings, tab states and watermarks between the jobs and the control
 * model. SetRestrictionsToUI loads the model from one job; the save methods read the model back
 * and write to all jobs. Locks are worked out per job, because a booklet needs others, while the
 * remaining lists are the same for every job.
 */
#include "JobManager.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include <algorithm>

namespace
{
// Replaces the list instead of adding to it, so an empty value clears what the jobs had.
void SetInAll(const JobList& jobs, Strings JPJob::*list, const Strings& value)
{
    for (const auto& job : jobs)
        (*job).*list = value;
}
}  // namespace

void JobManager::SetRestrictionsToUI(const JPJob& job)
{
    m_pControlInfo->SetControlsLocks(job.m_szLocks, true, true);
    m_pControlInfo->SetControlsShowHide(job.m_szHiddenKeys, false, true);
    m_pControlInfo->InitTabsLockUnlockState(job.m_szLockedTabs, true);
    m_pControlInfo->InitTabsShowHideState(job.m_szHiddenTabs, true);
}

/// A lock holds only together with those of the settings that could get round it.
Strings JobManager::GetLocksToSave(int job) const
{
    const QZControlInfo& model = *m_pControlInfo;
    Strings locks;
    model.GetLockedKeys(locks);
    // Looks at the list as it stands at the time of the call, so the order of the steps below
    // counts. A booklet adds Key::QZPCMID, for example, and the last test then brings in the name
    // and family of the medium as well.
    const auto has = [&](const String& keyword) { return Has(locks, keyword); };
    const auto add = [&](const Strings& keywords) { StrUtl::AppendKeys(keywords, locks, true); };

    if (has(Key::QZScale) && !model.GetScaleToFitKey().empty()) locks.push_back(model.GetScaleToFitKey());
    if (model.IsBookletJob(job)) {
        Strings booklet = {model.GetPaperSizeKey(), Key::QZPCMID, Key::QZRIPBooklet, Key::QZDuplex};
        model.GetSubGroupControls(Key::FPLayout, Key::FPBookletMaker, booklet);
        add(booklet);
    } else {
        EraseIf(locks, [&](const String& keyword) { return model.IsBookletKey(keyword); });
    }
    if (has(Key::PageSize)) {
        // With a size catalog in use, the lock moves to the user page size: a list of only
        // Key::PageSize ends as Key::QZUserPageSize and Key::QZPrintSize.
        if (model.m_sizeCatalogInUse && model.FindQZControlFromKeyword(Key::QZUserPageSize)) {
            StrUtl::DeleteKey(locks, Key::PageSize);
            add({Key::QZUserPageSize});
        }
        add({Key::QZPrintSize});
    } else if (!m_uiType.driver) {
        // Only a driver's print size has a lock of its own; here it would bring that of the page size back.
        StrUtl::DeleteKey(locks, Key::QZPrintSize);
    }
    if (model.IsPCFamilySupported() && has(Key::QZPCMID)) add({Key::QZPCName, Key::QZPCMGID});
    return locks;
}

void JobManager::SaveLocks()
{
    for (int job = 0; job < GetJobCount(); ++job)
        m_szJobs[job]->m_szLocks = GetLocksToSave(job);
}

void JobManager::SaveShowHideKeys()
{
    Strings keywords;
    m_pControlInfo->GetHiddenKeys(keywords);
    SetInAll(m_szJobs, &JPJob::m_szHiddenKeys, keywords);
}

void JobManager::SaveLockedTabs()
{
    Strings tabs;
    m_pControlInfo->GetLockedTabs(tabs);
    SetInAll(m_szJobs, &JPJob::m_szLockedTabs, tabs);
}

void JobManager::SaveHiddenTabs()
{
    Strings tabs;
    m_pControlInfo->GetHiddenTabs(tabs);
    SetInAll(m_szJobs, &JPJob::m_szHiddenTabs, tabs);
}

void JobManager::SaveWatermarks()
{
    Strings records;
    // Records are numbered from 1, and the count so far gives the next number. With two
    // watermarks, numbers 1 and 2 succeed and 3 ends the loop.
    for (String record; m_pControlInfo->GetWatermark(static_cast<int>(records.size()) + 1, record) == kOk;
         record.clear())
        records.push_back(record);
    SetInAll(m_szJobs, &JPJob::m_szWatermarks, records);
}
