/*
 * Each member body here is a single JP_PENDING line, and the parameter names are commented out
 * because no body reads them. The two members that return bool hand the macro false, while the
 * others hand it nothing. No settings are read or changed by code in this file; the records by
 * job, their backup and the conversion between key forms are in the base class,
 * QZMediaSelectionInfo.
 */
#include "QZPadBackCoverInfo.h"

#include "jp/core/Pending.h"
#include "jp/core/Results.h"

void QZPadBackCoverInfo::ClearPadBackCoverSettings(bool /*alsoBackup*/)
{
    JP_PENDING();
}

void QZPadBackCoverInfo::ClearCurrentPadBackCoverSettings(const int& /*job*/)
{
    JP_PENDING();
}

void QZPadBackCoverInfo::SetPadBackCoverFromJobSetting(const int& /*job*/, const KeyValues& /*jobSettings*/)
{
    JP_PENDING();
}

bool QZPadBackCoverInfo::GetPadBackCoverSettings(int /*job*/, KeyValues& /*settings*/) const
{
    // In the base, false from this lookup means that the job has no record.
    JP_PENDING(false);
}

bool QZPadBackCoverInfo::UpdatePadBackCoverSettings(int /*job*/, const KeyValues& /*settings*/)
{
    JP_PENDING(false);
}

void QZPadBackCoverInfo::BackupPadBackCoverSettings()
{
    JP_PENDING();
}

void QZPadBackCoverInfo::ResetPadBackCoverSettings(int /*job*/, bool /*restore*/)
{
    JP_PENDING();
}

void QZPadBackCoverInfo::ResetPadBackCoverToServerDefault(int /*job*/)
{
    JP_PENDING();
}

void QZPadBackCoverInfo::FetchPadBackCoverFromJobSetting(const KeyValues& /*jobSettings*/,
                                                         KeyValues& /*out*/) const
{
    JP_PENDING();
}

void QZPadBackCoverInfo::ConvertSettingsToUI(KeyValues& /*settings*/) const
{
    JP_PENDING();
}

void QZPadBackCoverInfo::ConvertSettingsFromUI(KeyValues& /*settings*/) const
{
    JP_PENDING();
}

void QZPadBackCoverInfo::AddPadCoverKeyPrefix(KeyValues& /*settings*/) const
{
    JP_PENDING();
}

void QZPadBackCoverInfo::RemovePadCoverKeyPrefix(KeyValues& /*settings*/) const
{
    JP_PENDING();
}

void QZPadBackCoverInfo::GetValidSettings(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
