/*
 * Carries calls on the control model to the separate records it holds for page-device mapping,
 * variable-data mapping, slip sheet, cover page, pad back cover and watermarks. Most methods hand
 * a member function of the record to Forward, which also covers a record that is absent. Resets
 * work on the selected jobs, calling the record once for each job that ForSelectedJobs passes.
 * Loading from job settings first fills the record and then has it back up that job. ResetRecords
 * is the entry by keyword: it finds the matching reset methods in a table and calls them on this
 * model.
 */
#include "QZMultiJobInfo.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZCoverPageInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZEnTJMappingInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZPadBackCoverInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZSPDMappingInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZSlipSheetInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZWatermarkInfo.h"

#include <functional>

namespace
{
/// Calls the record; a model without it, or not yet initialized, gives the neutral answer.
template <typename Record, typename Operation, typename... Arguments>
auto Forward(Record& record, Operation operation, Arguments&&... arguments)
{
    using Result = std::invoke_result_t<Operation, decltype(*record), Arguments...>;
    // Result() is value-initialized, so an absent record answers false for bool, nullptr for a
    // pointer and 0 for a number; for a void operation it does nothing. Output arguments are then
    // left exactly as the caller passed them. An operation whose failure code must be named cannot
    // rely on this and needs its own test of the record.
    return record ? std::invoke(operation, *record, std::forward<Arguments>(arguments)...) : Result();
}

// Ties a settings keyword to the model method that resets its record. All the methods must share
// the signature void(bool), but the flag means what the method makes of it: for page-device
// mapping it picks media or output bins, for the others it is passed on as restore.
struct RecordOfKeyword {
    const wchar_t* keyword;
    void (QZControlInfo::*reset)(bool);
    bool argument;
};
/// Media and output bins share one operation, which is told whether the media are meant.
constexpr RecordOfKeyword kRecords[] = {
    {Key::QZUseSPDMediaMapping, &QZControlInfo::ResetJobsSPDMapping, true},
    {Key::QZUseSPDOutputMapping, &QZControlInfo::ResetJobsSPDMapping, false},
    {Key::QZEnhancedTJ, &QZControlInfo::ResetJobsEnTJMappingInfo, true},
    {Key::QZPadCover, &QZControlInfo::ResetPadBackCoverSettings, true},
    {Key::QZCoverPagePaperCatalog, &QZControlInfo::ResetCoverPageSettings, true},
    {Key::QZSlipsheet, &QZControlInfo::ResetSlipSheetSettings, true},
};
}  // namespace

// Keywords that have no row in the table are ignored, so a caller may pass a mixed list.
void QZControlInfo::ResetRecords(const Strings& keywords)
{
    // The loop runs over the table, not over the keywords, so the resets follow table order and a
    // keyword listed twice still resets once. If both the media and the output mapping keywords
    // are present, ResetJobsSPDMapping runs twice, first with true and then with false, because
    // each call covers one half of the mapping.
    for (const RecordOfKeyword& record : kRecords)
        if (Has(keywords, record.keyword)) (this->*record.reset)(record.argument);
}

// ---------------------------------------------------------------------- Page-device mapping

void QZControlInfo::ClearSPDMapping(bool alsoBackup)
{
    Forward(m_spdMappingInfo, &QZSPDMappingInfo::ClearSPDMapping, alsoBackup);
}

// Without a record the mapping is not emptied; entries the caller had in it remain.
void QZControlInfo::GetSPDMediaMapping(int job, KeyValues& mapping) const
{
    Forward(m_spdMappingInfo, &QZSPDMappingInfo::GetMediaMapping, job, mapping);
}

void QZControlInfo::UpdateSPDMediaMapping(int job, const KeyValues& mapping)
{
    Forward(m_spdMappingInfo, &QZSPDMappingInfo::UpdateMediaMapping, job, mapping);
}

void QZControlInfo::GetSPDOutputBinMapping(int job, KeyValues& mapping) const
{
    Forward(m_spdMappingInfo, &QZSPDMappingInfo::GetOutputBinMapping, job, mapping);
}

void QZControlInfo::UpdateSPDOutputBinMapping(int job, const KeyValues& mapping)
{
    Forward(m_spdMappingInfo, &QZSPDMappingInfo::UpdateOutputBinMapping, job, mapping);
}

// Loads one job given by number, whether or not it is selected, unlike the resets below.
void QZControlInfo::SetSPDMappingFromJobSetting(const int& job, const KeyValues& settings)
{
    Forward(m_spdMappingInfo, &QZSPDMappingInfo::SetMappingFromJobSetting, job, settings);
    // The backup must come second, so that it is taken with the job's new mapping in place and not
    // with the one from before the load.
    Forward(m_spdMappingInfo, &QZSPDMappingInfo::BackupJob, job);
}

void QZControlInfo::BackupJobsSPDMapping()
{
    Forward(m_spdMappingInfo, &QZSPDMappingInfo::BackupSPDMapping);
}

// With true the media mapping of each selected job is reset, with false its output bin mapping. A
// full reset therefore takes two calls, which is why the keyword table has two rows for this
// method.
void QZControlInfo::ResetJobsSPDMapping(bool media)
{
    ForSelectedJobs(
        [&](int job) { Forward(m_spdMappingInfo, &QZSPDMappingInfo::ResetSPDMapping, job, media); });
}

// Takes no media flag, in contrast to ResetJobsSPDMapping: the record gets just the job number.
void QZControlInfo::ResetSPDMappingToServerDefault()
{
    ForSelectedJobs(
        [&](int job) { Forward(m_spdMappingInfo, &QZSPDMappingInfo::ResetSPDMappingToServerDefault, job); });
}

// Reads the job's setting and not the mapping record, so the answer does not depend on whether the
// record exists or has entries.
bool QZControlInfo::IsSPDMediaMappingEnabled(int job) const
{
    const String use = GetSetting(Key::QZUseSPDMediaMapping, job);
    // Three cases count as off: an empty value, kFalse in upper or lower case, and an unknown
    // setting. Any other text counts as on, so the value need not be a particular word for true.
    return !use.empty() && use.CompareNoCase(kFalse) != 0 && !IsUnknownSetting(use);
}

// Works in one direction: false hides both mapping controls, while true returns at once and does
// not bring back controls that were hidden before.
void QZControlInfo::SetSPDMappingJobsControls(bool show)
{
    if (show) return;
    SetControlHidden(Key::QZUseSPDMediaMapping, true);
    SetControlHidden(Key::QZUseSPDOutputMapping, true);
}

// ---------------------------------------------------------------------- Enhanced variable-data mapping

void QZControlInfo::ClearEnTJMappingInfo()
{
    Forward(m_enTJMappingInfo, &QZEnTJMappingInfo::ClearMapping);
}

void QZControlInfo::ResetEnTJMappingToDefault(const int& job)
{
    Forward(m_enTJMappingInfo, &QZEnTJMappingInfo::ResetMappingToDefault, job);
}

void QZControlInfo::GetEnTJMappingInfo(int job, KeyValues& mapping) const
{
    Forward(m_enTJMappingInfo, &QZEnTJMappingInfo::GetMapping, job, mapping);
}

// The result comes from the record; without one it is false, so a caller cannot tell a missing
// record from an update that returned false.
bool QZControlInfo::UpdateEnTJMappingInfo(int job, const KeyValues& mapping)
{
    return Forward(m_enTJMappingInfo, &QZEnTJMappingInfo::UpdateMapping, job, mapping);
}

// Passes the on state for a single job; false is also the answer when the model has no such
// record.
bool QZControlInfo::SetEnTJValueToMapping(int job, bool on)
{
    return Forward(m_enTJMappingInfo, &QZEnTJMappingInfo::SetEnTJToJob, job, on);
}

void QZControlInfo::SetEnTJMappingInfoFromJobSetting(const int& job, const KeyValues& settings)
{
    Forward(m_enTJMappingInfo, &QZEnTJMappingInfo::SetMappingFromJobSetting, job, settings);
    // Follows the load for the same reason as with the page-device mapping: the backup has to see
    // the values just set.
    Forward(m_enTJMappingInfo, &QZEnTJMappingInfo::BackupJob, job);
}

void QZControlInfo::BackupJobsEnTJMappingInfo()
{
    Forward(m_enTJMappingInfo, &QZEnTJMappingInfo::BackupMapping);
}

// The restore flag goes unchanged to the record for each selected job. ResetRecords calls this
// with true.
void QZControlInfo::ResetJobsEnTJMappingInfo(bool restore)
{
    ForSelectedJobs(
        [&](int job) { Forward(m_enTJMappingInfo, &QZEnTJMappingInfo::ResetMapping, job, restore); });
}

// ---------------------------------------------------------------------- Slip sheet

void QZControlInfo::ClearSlipSheetSettings(bool alsoBackup)
{
    // Slip sheet, cover page and pad back cover use the same QZMediaSelectionInfo operations on
    // three different members. A changed signature there affects all three sections, while a call
    // here touches the slip sheet record alone.
    Forward(m_slipSheetInfo, &QZMediaSelectionInfo::ClearMediaSelectionSettings, alsoBackup);
}

void QZControlInfo::GetSlipSheetSettings(int job, KeyValues& settings) const
{
    Forward(m_slipSheetInfo, &QZMediaSelectionInfo::GetMediaSelectionSettings, job, settings);
}

void QZControlInfo::UpdateSlipSheetSettings(int job, const KeyValues& settings)
{
    Forward(m_slipSheetInfo, &QZMediaSelectionInfo::UpdateMediaSelectionSettings, job, settings);
}

void QZControlInfo::SetSlipSheetFromJobSetting(const int& job, const KeyValues& settings)
{
    Forward(m_slipSheetInfo, &QZMediaSelectionInfo::SetMediaSelectionFromJobSetting, job, settings);
    // Backs up this one job only; BackupSlipSheetSettings passes no job number and leaves the
    // extent to the record.
    Forward(m_slipSheetInfo, &QZMediaSelectionInfo::BackupJob, job);
}

void QZControlInfo::BackupSlipSheetSettings()
{
    Forward(m_slipSheetInfo, &QZMediaSelectionInfo::BackupMediaSelectionSettings);
}

// Differs from ResetSlipSheetToServerDefault in the record operation it calls and in taking the
// restore flag; both go through the selected jobs.
void QZControlInfo::ResetSlipSheetSettings(bool restore)
{
    ForSelectedJobs([&](int job) {
        Forward(m_slipSheetInfo, &QZMediaSelectionInfo::ResetMediaSelectionSettings, job, restore);
    });
}

void QZControlInfo::ResetSlipSheetToServerDefault()
{
    ForSelectedJobs([&](int job) {
        Forward(m_slipSheetInfo, &QZMediaSelectionInfo::ResetMediaSelectionToServerDefault, job);
    });
}

// Converts the caller's list in place. Without a record the list keeps the values it came with,
// unconverted.
void QZControlInfo::ConvertSlipSheetSettingsFromUI(KeyValues& settings) const
{
    Forward(m_slipSheetInfo, &QZMediaSelectionInfo::ConvertSettingsFromUI, settings);
}

// Adding and removing the prefix also edit the list in place and are left to the record, so the
// prefix itself is not spelled out here. A missing record leaves the keys as they are.
void QZControlInfo::AddSlipSheetKeyPrefix(KeyValues& settings) const
{
    Forward(m_slipSheetInfo, &QZMediaSelectionInfo::AddMediaSelectionKeyPrefix, settings);
}

void QZControlInfo::RemoveSlipSheetKeyPrefix(KeyValues& settings) const
{
    Forward(m_slipSheetInfo, &QZMediaSelectionInfo::RemoveMediaSelectionKeyPrefix, settings);
}

void QZControlInfo::GetSlipSheetValidSettings(KeyValues& settings) const
{
    Forward(m_slipSheetInfo, &QZMediaSelectionInfo::GetValidSettings, settings);
}

// Does not consult the record. The three options are appended in this order, so an array that
// already has entries keeps them in front, and a second call on the same array adds the three
// again.
void QZControlInfo::GetConstrOpForSlipSheetFrqwithslipsheetBound(wxArrayString& options) const
{
    for (const wchar_t* option : {L"AfterJob", L"BeforeJob", L"BeforeAndAfter"})
        options.Add(option);
}

// ---------------------------------------------------------------------- Cover page

void QZControlInfo::ClearCoverPageSettings(bool alsoBackup)
{
    Forward(m_coverPageInfo, &QZMediaSelectionInfo::ClearMediaSelectionSettings, alsoBackup);
}

// Settings come back through the reference; there is no return value to show that the record was
// missing.
void QZControlInfo::GetCoverPageSettings(int job, KeyValues& settings) const
{
    Forward(m_coverPageInfo, &QZMediaSelectionInfo::GetMediaSelectionSettings, job, settings);
}

void QZControlInfo::UpdateCoverPageSettings(int job, const KeyValues& settings)
{
    Forward(m_coverPageInfo, &QZMediaSelectionInfo::UpdateMediaSelectionSettings, job, settings);
}

void QZControlInfo::SetCoverPageFromJobSetting(const int& job, const KeyValues& settings)
{
    Forward(m_coverPageInfo, &QZMediaSelectionInfo::SetMediaSelectionFromJobSetting, job, settings);
    // Set first, backup second, as for the slip sheet; swapping the two would back up the state
    // before the load.
    Forward(m_coverPageInfo, &QZMediaSelectionInfo::BackupJob, job);
}

void QZControlInfo::BackupCoverPageSettings()
{
    Forward(m_coverPageInfo, &QZMediaSelectionInfo::BackupMediaSelectionSettings);
}

// Reached with restore set to true when ResetRecords finds the cover page paper catalog keyword.
void QZControlInfo::ResetCoverPageSettings(bool restore)
{
    ForSelectedJobs([&](int job) {
        Forward(m_coverPageInfo, &QZMediaSelectionInfo::ResetMediaSelectionSettings, job, restore);
    });
}

void QZControlInfo::ResetCoverPageToServerDefault()
{
    ForSelectedJobs([&](int job) {
        Forward(m_coverPageInfo, &QZMediaSelectionInfo::ResetMediaSelectionToServerDefault, job);
    });
}

void QZControlInfo::ConvertCoverPageSettingsFromUI(KeyValues& settings) const
{
    Forward(m_coverPageInfo, &QZMediaSelectionInfo::ConvertSettingsFromUI, settings);
}

void QZControlInfo::AddCoverPageKeyPrefix(KeyValues& settings) const
{
    Forward(m_coverPageInfo, &QZMediaSelectionInfo::AddMediaSelectionKeyPrefix, settings);
}

void QZControlInfo::RemoveCoverPageKeyPrefix(KeyValues& settings) const
{
    Forward(m_coverPageInfo, &QZMediaSelectionInfo::RemoveMediaSelectionKeyPrefix, settings);
}

void QZControlInfo::GetCoverPageValidSettings(KeyValues& settings) const
{
    Forward(m_coverPageInfo, &QZMediaSelectionInfo::GetValidSettings, settings);
}

// ---------------------------------------------------------------------- Pad back cover

void QZControlInfo::ClearPadBackCoverSettings(bool alsoBackup)
{
    Forward(m_padBackCoverInfo, &QZMediaSelectionInfo::ClearMediaSelectionSettings, alsoBackup);
}

// A single job is read here, and the list is filled by the record.
void QZControlInfo::GetPadBackCoverSettings(int job, KeyValues& settings) const
{
    Forward(m_padBackCoverInfo, &QZMediaSelectionInfo::GetMediaSelectionSettings, job, settings);
}

void QZControlInfo::UpdatePadBackCoverSettings(int job, const KeyValues& settings)
{
    Forward(m_padBackCoverInfo, &QZMediaSelectionInfo::UpdateMediaSelectionSettings, job, settings);
}

void QZControlInfo::SetPadBackCoverFromJobSetting(const int& job, const KeyValues& settings)
{
    Forward(m_padBackCoverInfo, &QZMediaSelectionInfo::SetMediaSelectionFromJobSetting, job, settings);
    // The job number must be the same in both calls, since the backup is meant for the job that
    // was just loaded.
    Forward(m_padBackCoverInfo, &QZMediaSelectionInfo::BackupJob, job);
}

void QZControlInfo::BackupPadBackCoverSettings()
{
    Forward(m_padBackCoverInfo, &QZMediaSelectionInfo::BackupMediaSelectionSettings);
}

// The table reaches this method through the pad cover keyword with restore set to true.
void QZControlInfo::ResetPadBackCoverSettings(bool restore)
{
    ForSelectedJobs([&](int job) {
        Forward(m_padBackCoverInfo, &QZMediaSelectionInfo::ResetMediaSelectionSettings, job, restore);
    });
}

void QZControlInfo::ResetPadBackCoverToServerDefault()
{
    ForSelectedJobs([&](int job) {
        Forward(m_padBackCoverInfo, &QZMediaSelectionInfo::ResetMediaSelectionToServerDefault, job);
    });
}

void QZControlInfo::ConvertPadBackCoverSettingsFromUI(KeyValues& settings) const
{
    Forward(m_padBackCoverInfo, &QZMediaSelectionInfo::ConvertSettingsFromUI, settings);
}

void QZControlInfo::AddPadCoverKeyPrefix(KeyValues& settings) const
{
    Forward(m_padBackCoverInfo, &QZMediaSelectionInfo::AddMediaSelectionKeyPrefix, settings);
}

void QZControlInfo::RemovePadCoverKeyPrefix(KeyValues& settings) const
{
    Forward(m_padBackCoverInfo, &QZMediaSelectionInfo::RemoveMediaSelectionKeyPrefix, settings);
}

void QZControlInfo::GetPadCoverValidSettings(KeyValues& settings) const
{
    Forward(m_padBackCoverInfo, &QZMediaSelectionInfo::GetValidSettings, settings);
}

// ---------------------------------------------------------------------- Watermarks

bool QZControlInfo::IsWatermarkColorSupported() const
{
    // False stands both for a record that does not support colors and for a model without
    // watermarks.
    return Forward(m_watermarkInfo, &QZWatermarkInfo::IsColorSupported);
}

bool QZControlInfo::IsWatermarkPositionSupported() const
{
    return Forward(m_watermarkInfo, &QZWatermarkInfo::IsPositionSupported);
}

// The pointer is nullptr when the model has no watermark record, so callers have to test it.
QZWatermark* QZControlInfo::GetNewWatermark() const
{
    return Forward(m_watermarkInfo, &QZWatermarkInfo::GetNewWatermark);
}

QZWatermark* QZControlInfo::GetWatermark(int number) const
{
    // The record is tested by hand because its GetWatermark is overloaded: a bare
    // &QZWatermarkInfo::GetWatermark would not tell Forward which of the two is meant.
    return m_watermarkInfo ? m_watermarkInfo->GetWatermark(number) : nullptr;
}

int QZControlInfo::GetWatermark(int number, String& settings) const
{
    // Here the absent record must answer kFailed by name; the neutral answer of Forward would be a
    // plain int().
    return m_watermarkInfo ? m_watermarkInfo->GetWatermark(number, settings) : kFailed;
}

void QZControlInfo::AddWatermarks(const Strings& settings)
{
    Forward(m_watermarkInfo, &QZWatermarkInfo::AddWatermarks, settings);
}

void QZControlInfo::AddWatermark(QZWatermark* watermark)
{
    // Without a record the pointer is neither stored nor deleted here.
    if (m_watermarkInfo) m_watermarkInfo->AddWatermark(watermark);
}

void QZControlInfo::EditWatermark(int number)
{
    Forward(m_watermarkInfo, &QZWatermarkInfo::EditWatermark, number);
}

void QZControlInfo::DeleteWatermark(int number)
{
    Forward(m_watermarkInfo, &QZWatermarkInfo::DeleteWatermark, number);
}
