/*
 * Keeps a media list and an output bin list for each job, cut out of the job's settings, with a
 * backup to return to. SetMappingFromJobSetting builds a record through the two Fetch methods; the
 * getters and Update methods then read or replace one list at a time. A backup has to exist before
 * ResetSPDMapping can restore anything.
 */
#include "QZSPDMappingInfo.h"

#include "CSPDDataProvider.h"
#include "jp/core/StrUtl.h"

namespace
{
constexpr int kMaxRows = 100;
constexpr int kTrays = 4;

/// False, and nothing appended, unless every key is there.
bool AppendRow(const KeyValues& settings, const Strings& keys, KeyValues& out)
{
    // The row is gathered apart, since a key may turn out to be missing after earlier ones were
    // found.
    KeyValues row;
    for (const String& key : keys) {
        const int index = StrUtl::FindKey(settings, key, false);
        if (index < 0) return false;
        row.push_back(settings[index]);
    }
    StrUtl::AppendSets(row, out, false);
    return true;
}
}  // namespace

void QZSPDMappingInfo::ClearSPDMapping(bool alsoBackup)
{
    m_mappings.Clear(alsoBackup);
}

void QZSPDMappingInfo::SetMappingFromJobSetting(const int& job, const KeyValues& settings)
{
    SPDMapping mapping;
    FetchMediaMappingFromJobSetting(settings, mapping.media);
    FetchOutputMappingFromJobSetting(settings, mapping.output);
    m_mappings.Add(job, std::move(mapping));
}

// Stops at the first incomplete row: if the settings hold rows 0, 1 and 3, out gains rows 0 and 1,
// and row 3 is not looked at.
void QZSPDMappingInfo::FetchMediaMappingFromJobSetting(const KeyValues& settings, KeyValues& out)
{
    for (int row = 0; row < kMaxRows; ++row) {
        wxString type;
        wxString color;
        wxString catalogId;
        CSPDDataProvider::FormatSPDMediaMappingKeys(row, type, color, catalogId);
        if (!AppendRow(settings, {type, color, catalogId}, out)) return;
    }
}

void QZSPDMappingInfo::FetchOutputMappingFromJobSetting(const KeyValues& settings, KeyValues& out)
{
    for (int tray = 0; tray < kTrays; ++tray) {
        wxString traySwitch;
        wxString bin;
        CSPDDataProvider::FormatSPDOutputBinMappingKeys(tray, traySwitch, bin);
        if (!AppendRow(settings, {traySwitch, bin}, out)) return;
    }
}

// False means that the job has no record, and mapping is left alone. A record with an empty list
// still returns true.
bool QZSPDMappingInfo::GetMediaMapping(int job, KeyValues& mapping) const
{
    const SPDMapping* found = m_mappings.Find(job);
    if (found) mapping = found->media;
    return found != nullptr;
}

bool QZSPDMappingInfo::GetOutputBinMapping(int job, KeyValues& mapping) const
{
    const SPDMapping* found = m_mappings.Find(job);
    if (found) mapping = found->output;
    return found != nullptr;
}

bool QZSPDMappingInfo::UpdateMediaMapping(int job, const KeyValues& mapping)
{
    // Replaces the whole media list without merging; the output list stays.
    m_mappings.Get(job).media = mapping;
    return true;
}

bool QZSPDMappingInfo::UpdateOutputBinMapping(int job, const KeyValues& mapping)
{
    m_mappings.Get(job).output = mapping;
    return true;
}

void QZSPDMappingInfo::BackupSPDMapping()
{
    m_mappings.Backup();
}

void QZSPDMappingInfo::ResetSPDMapping(int job, bool media)
{
    SPDMapping* const current = m_mappings.Find(job);
    const SPDMapping* backup = m_mappings.FindBackup(job);
    if (!current || !backup) return;
    if (media)
        current->media = backup->media;
    else
        current->output = backup->output;
}

void QZSPDMappingInfo::ResetSPDMappingToServerDefault(int job)
{
    // Empties both lists but keeps the record, so the getters still return true and a later
    // SetMappingFromJobSetting does not fill it again.
    if (SPDMapping* mapping = m_mappings.Find(job)) *mapping = {};
}
