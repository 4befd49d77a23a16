#include "QZControlInfo.h"
#include "jp/core/Pending.h"

void QZControlInfo::ClearSPDMapping(bool /*alsoBackup*/)
{
    JP_PENDING();
}
void QZControlInfo::GetSPDMediaMapping(int /*job*/, KeyValues& /*mapping*/) const
{
    JP_PENDING();
}
void QZControlInfo::UpdateSPDMediaMapping(int /*job*/, const KeyValues& /*mapping*/)
{
    JP_PENDING();
}
void QZControlInfo::GetSPDOutputBinMapping(int /*job*/, KeyValues& /*mapping*/) const
{
    JP_PENDING();
}
void QZControlInfo::UpdateSPDOutputBinMapping(int /*job*/, const KeyValues& /*mapping*/)
{
    JP_PENDING();
}
void QZControlInfo::SetSPDMappingFromJobSetting(const int& /*job*/, const KeyValues& /*settings*/)
{
    JP_PENDING();
}
void QZControlInfo::BackupJobsSPDMapping()
{
    JP_PENDING();
}
void QZControlInfo::ResetJobsSPDMapping(bool /*media*/)
{
    JP_PENDING();
}
void QZControlInfo::ResetSPDMappingToServerDefault()
{
    JP_PENDING();
}
bool QZControlInfo::IsSPDMediaMappingEnabled(int /*job*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::SetSPDMappingJobsControls(bool /*show*/)
{
    JP_PENDING();
}
void QZControlInfo::ClearEnTJMappingInfo()
{
    JP_PENDING();
}
void QZControlInfo::ResetEnTJMappingToDefault(const int& /*job*/)
{
    JP_PENDING();
}
void QZControlInfo::GetEnTJMappingInfo(int /*job*/, KeyValues& /*mapping*/) const
{
    JP_PENDING();
}
int QZControlInfo::UpdateEnTJMappingInfo(int /*job*/, const KeyValues& /*mapping*/)
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::SetEnTJValueToMapping(int /*job*/, bool /*on*/)
{
    JP_PENDING(false);
}
void QZControlInfo::SetEnTJMappingInfoFromJobSetting(const int& /*job*/, const KeyValues& /*settings*/)
{
    JP_PENDING();
}
void QZControlInfo::BackupJobsEnTJMappingInfo()
{
    JP_PENDING();
}
void QZControlInfo::ResetJobsEnTJMappingInfo(bool /*restore*/)
{
    JP_PENDING();
}
void QZControlInfo::ClearSlipSheetSettings(bool /*alsoBackup*/)
{
    JP_PENDING();
}
void QZControlInfo::GetSlipSheetSettings(int /*job*/, KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::UpdateSlipSheetSettings(int /*job*/, const KeyValues& /*settings*/)
{
    JP_PENDING();
}
void QZControlInfo::SetSlipSheetFromJobSetting(const int& /*job*/, const KeyValues& /*settings*/)
{
    JP_PENDING();
}
void QZControlInfo::BackupSlipSheetSettings()
{
    JP_PENDING();
}
void QZControlInfo::ResetSlipSheetSettings(bool /*restore*/)
{
    JP_PENDING();
}
void QZControlInfo::ResetSlipSheetToServerDefault()
{
    JP_PENDING();
}
void QZControlInfo::ConvertSlipSheetSettingsFromUI(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::AddSlipSheetKeyPrefix(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::RemoveSlipSheetKeyPrefix(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetSlipSheetValidSettings(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetConstrOpForSlipSheetFrqwithslipsheetBound(wxArrayString& /*options*/) const
{
    JP_PENDING();
}
void QZControlInfo::ClearCoverPageSettings(bool /*alsoBackup*/)
{
    JP_PENDING();
}
void QZControlInfo::GetCoverPageSettings(int /*job*/, KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::UpdateCoverPageSettings(int /*job*/, const KeyValues& /*settings*/)
{
    JP_PENDING();
}
void QZControlInfo::SetCoverPageFromJobSetting(const int& /*job*/, const KeyValues& /*settings*/)
{
    JP_PENDING();
}
void QZControlInfo::BackupCoverPageSettings()
{
    JP_PENDING();
}
void QZControlInfo::ResetCoverPageSettings(bool /*restore*/)
{
    JP_PENDING();
}
void QZControlInfo::ResetCoverPageToServerDefault()
{
    JP_PENDING();
}
void QZControlInfo::ConvertCoverPageSettingsFromUI(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::AddCoverPageKeyPrefix(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::RemoveCoverPageKeyPrefix(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetCoverPageValidSettings(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::ClearPadBackCoverSettings(bool /*alsoBackup*/)
{
    JP_PENDING();
}
void QZControlInfo::GetPadBackCoverSettings(int /*job*/, KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::UpdatePadBackCoverSettings(int /*job*/, const KeyValues& /*settings*/)
{
    JP_PENDING();
}
void QZControlInfo::SetPadBackCoverFromJobSetting(const int& /*job*/, const KeyValues& /*settings*/)
{
    JP_PENDING();
}
void QZControlInfo::BackupPadBackCoverSettings()
{
    JP_PENDING();
}
void QZControlInfo::ResetPadBackCoverSettings(bool /*restore*/)
{
    JP_PENDING();
}
void QZControlInfo::ResetPadBackCoverToServerDefault()
{
    JP_PENDING();
}
void QZControlInfo::ConvertPadBackCoverSettingsFromUI(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::AddPadCoverKeyPrefix(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::RemovePadCoverKeyPrefix(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetPadCoverValidSettings(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
bool QZControlInfo::IsWatermarkColorSupported() const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsWatermarkPositionSupported() const
{
    JP_PENDING(false);
}
QZWatermark* QZControlInfo::GetNewWatermark() const
{
    JP_PENDING(nullptr);
}
QZWatermark* QZControlInfo::GetWatermark(int /*number*/) const
{
    JP_PENDING(nullptr);
}
int QZControlInfo::GetWatermark(int /*number*/, String& /*settings*/) const
{
    JP_PENDING(kFailed);
}
void QZControlInfo::AddWatermarks(const Strings& /*settings*/)
{
    JP_PENDING();
}
void QZControlInfo::AddWatermark(QZWatermark* /*watermark*/)
{
    JP_PENDING();
}
void QZControlInfo::EditWatermark(int /*number*/)
{
    JP_PENDING();
}
void QZControlInfo::DeleteWatermark(int /*number*/)
{
    JP_PENDING();
}
