/*
 * Keeps for each job an on/off switch, two page counts and two page lists, read from key and value
 * settings and turned back into them on request. Every way in goes through Read, which uses
 * keywords without the star for job settings and with it for the other callers. The switch and the
 * pages are handled apart: resetting to the default or to the backup replaces the pages and leaves
 * the switch alone. BackupMapping has to run before ResetMapping can restore anything.
 */
#include "QZEnTJMappingInfo.h"

#include "CSPDDataProvider.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

namespace
{
EnTJMapping Read(const KeyValues& settings, bool keysWithoutStar)
{
    EnTJMapping mapping;
    QZEnTJMappingInfo::FetchEnTJMappingFromJobSetting(settings, mapping.on, mapping.varPagesPerRecord,
                                                      mapping.totalPagesInRecord, mapping.variablePageMap,
                                                      mapping.masterPageMap, keysWithoutStar);
    return mapping;
}

/// All but the switch, which follows its check box.
void CopyPages(const EnTJMapping& from, EnTJMapping& to)
{
    // The whole record is assigned and the switch put back, so a field added to EnTJMapping later
    // is copied as well.
    const bool on = to.on;
    to = from;
    to.on = on;
}
}  // namespace

void QZEnTJMappingInfo::ClearMapping()
{
    m_mappings.Clear(true);
}

void QZEnTJMappingInfo::ClearCurrentMapping(const int& job)
{
    m_mappings.Forget(job);
}

void QZEnTJMappingInfo::SetMappingFromJobSetting(const int& job, const KeyValues& settings)
{
    m_mappings.Add(job, Read(settings, true));
}

bool QZEnTJMappingInfo::FetchEnTJMappingFromJobSetting(const KeyValues& settings, bool& on, int& varPages,
                                                       int& totalPages, std::vector<int>& variablePageMap,
                                                       std::vector<int>& masterPageMap, bool keysWithoutStar)
{
    // Adding 1 moves the start of the keyword past its star.
    const int onIndex = StrUtl::FindKey(settings, Key::QZEnhancedTJ + (keysWithoutStar ? 1 : 0), false);
    // Without the key the caller's value stays as it was.
    if (onIndex >= 0) on = settings[onIndex].value.CmpNoCase(kTrue) == 0;
    // The result is true even when the default had to step in, so it does not tell where the pages
    // came from.
    if (!CSPDDataProvider::ReadEnTJPages(settings, varPages, totalPages, variablePageMap, masterPageMap,
                                         keysWithoutStar))
        GetDefaultMapping(varPages, totalPages, variablePageMap, masterPageMap);
    return true;
}

void QZEnTJMappingInfo::GetDefaultMapping(int& varPages, int& totalPages, std::vector<int>& variablePageMap,
                                          std::vector<int>& masterPageMap)
{
    varPages = 1;
    totalPages = 1;
    // Appends and does not clear, so the lists should come in empty.
    variablePageMap.push_back(1);
    masterPageMap.push_back(1);
}

void QZEnTJMappingInfo::ResetMappingToDefault(const int& job)
{
    // An empty list holds no pages, which leaves the default of one page in one record. A job
    // without a mapping does not get one.
    if (EnTJMapping* mapping = m_mappings.Find(job)) CopyPages(Read({}, false), *mapping);
}

bool QZEnTJMappingInfo::GetMapping(int job, KeyValues& mapping) const
{
    const EnTJMapping* found = m_mappings.Find(job);
    if (!found) return false;
    // The master pages come before the variable pages here, the reverse of ReadEnTJPages; both are
    // lists of int, so the compiler would not notice a swap.
    CSPDDataProvider::ConvertEnTJMappingToKeyValueSet(found->on, found->varPagesPerRecord,
                                                      found->totalPagesInRecord, found->masterPageMap,
                                                      found->variablePageMap, mapping);
    return true;
}

bool QZEnTJMappingInfo::SetEnTJToJob(const int& job, bool on)
{
    if (EnTJMapping* mapping = m_mappings.Find(job)) mapping->on = on;
    return true;
}

bool QZEnTJMappingInfo::UpdateMapping(int job, const KeyValues& mapping)
{
    // An empty list is refused so that it cannot overwrite the job's mapping with the default;
    // AddMapping has no such check.
    if (mapping.empty()) return false;
    m_mappings.Get(job) = Read(mapping, false);
    return true;
}

void QZEnTJMappingInfo::AddMapping(int job, const KeyValues& mapping)
{
    m_mappings.Add(job, Read(mapping, false));
}

void QZEnTJMappingInfo::BackupMapping()
{
    m_mappings.Backup();
}

void QZEnTJMappingInfo::ResetMapping(int job, bool restore)
{
    if (!restore) return;
    EnTJMapping* const current = m_mappings.Find(job);
    const EnTJMapping* backup = m_mappings.FindBackup(job);
    // A job without a mapping in the backup loses the one it has now.
    if (current && backup)
        CopyPages(*backup, *current);
    else
        m_mappings.Forget(job);
}
