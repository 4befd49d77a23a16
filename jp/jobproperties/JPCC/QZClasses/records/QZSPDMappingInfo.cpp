#include "QZSPDMappingInfo.h"

#include "jp/core/Pending.h"
#include "jp/core/Results.h"

void QZSPDMappingInfo::ClearSPDMapping(bool /*alsoBackup*/)
{
    JP_PENDING();
}

void QZSPDMappingInfo::SetMappingFromJobSetting(const int& /*job*/, const KeyValues& /*settings*/)
{
    JP_PENDING();
}

void QZSPDMappingInfo::FetchMediaMappingFromJobSetting(const KeyValues& /*settings*/, KeyValues& /*out*/)
{
    JP_PENDING();
}

void QZSPDMappingInfo::FetchOutputMappingFromJobSetting(const KeyValues& /*settings*/, KeyValues& /*out*/)
{
    JP_PENDING();
}

bool QZSPDMappingInfo::GetMediaMapping(int /*job*/, KeyValues& /*mapping*/) const
{
    JP_PENDING(false);
}

bool QZSPDMappingInfo::GetOutputBinMapping(int /*job*/, KeyValues& /*mapping*/) const
{
    JP_PENDING(false);
}

bool QZSPDMappingInfo::UpdateMediaMapping(int /*job*/, const KeyValues& /*mapping*/)
{
    JP_PENDING(false);
}

bool QZSPDMappingInfo::UpdateOutputBinMapping(int /*job*/, const KeyValues& /*mapping*/)
{
    JP_PENDING(false);
}

void QZSPDMappingInfo::BackupSPDMapping()
{
    JP_PENDING();
}

void QZSPDMappingInfo::ResetSPDMapping(int /*job*/, bool /*media*/)
{
    JP_PENDING();
}

void QZSPDMappingInfo::ResetSPDMappingToServerDefault(int /*job*/)
{
    JP_PENDING();
}
