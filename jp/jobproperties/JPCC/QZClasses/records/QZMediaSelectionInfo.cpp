#include "QZMediaSelectionInfo.h"

#include "jp/core/Pending.h"
#include "jp/core/Results.h"

void QZMediaSelectionInfo::ClearMediaSelectionSettings(bool /*alsoBackup*/)
{
    JP_PENDING();
}

void QZMediaSelectionInfo::ClearCurrentMediaSelectionSettings(const int& /*job*/)
{
    JP_PENDING();
}

void QZMediaSelectionInfo::SetMediaSelectionFromJobSetting(const int& /*job*/,
                                                           const KeyValues& /*jobSettings*/)
{
    JP_PENDING();
}

bool QZMediaSelectionInfo::GetMediaSelectionSettings(int /*job*/, KeyValues& /*settings*/) const
{
    JP_PENDING(false);
}

bool QZMediaSelectionInfo::UpdateMediaSelectionSettings(int /*job*/, const KeyValues& /*settings*/)
{
    JP_PENDING(false);
}

void QZMediaSelectionInfo::BackupMediaSelectionSettings()
{
    JP_PENDING();
}

void QZMediaSelectionInfo::ResetMediaSelectionSettings(int /*job*/, bool /*restore*/)
{
    JP_PENDING();
}

void QZMediaSelectionInfo::ResetMediaSelectionToServerDefault(int /*job*/)
{
    JP_PENDING();
}

void QZMediaSelectionInfo::FetchMediaSelectionFromJobSetting(const KeyValues& /*jobSettings*/,
                                                             KeyValues& /*out*/) const
{
    JP_PENDING();
}

void QZMediaSelectionInfo::ConvertSettingsToUI(KeyValues& /*settings*/) const
{
    JP_PENDING();
}

void QZMediaSelectionInfo::ConvertSettingsFromUI(KeyValues& /*settings*/) const
{
    JP_PENDING();
}

void QZMediaSelectionInfo::AddMediaSelectionKeyPrefix(KeyValues& /*settings*/) const
{
    JP_PENDING();
}

void QZMediaSelectionInfo::RemoveMediaSelectionKeyPrefix(KeyValues& /*settings*/) const
{
    JP_PENDING();
}

void QZMediaSelectionInfo::GetValidSettings(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
