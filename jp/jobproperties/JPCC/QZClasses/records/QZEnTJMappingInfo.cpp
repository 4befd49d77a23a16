#include "QZEnTJMappingInfo.h"

#include "jp/core/Pending.h"
#include "jp/core/Results.h"

void QZEnTJMappingInfo::ClearMapping()
{
    JP_PENDING();
}

void QZEnTJMappingInfo::ClearCurrentMapping(const int& /*job*/)
{
    JP_PENDING();
}

void QZEnTJMappingInfo::SetMappingFromJobSetting(const int& /*job*/, const KeyValues& /*settings*/)
{
    JP_PENDING();
}

bool QZEnTJMappingInfo::FetchEnTJMappingFromJobSetting(const KeyValues& /*settings*/, bool& /*on*/,
                                                       int& /*varPages*/, int& /*totalPages*/,
                                                       std::vector<int>& /*variablePageMap*/,
                                                       std::vector<int>& /*masterPageMap*/,
                                                       bool /*keysWithoutStar*/)
{
    JP_PENDING(false);
}

void QZEnTJMappingInfo::GetDefaultMapping(int& /*varPages*/, int& /*totalPages*/,
                                          std::vector<int>& /*variablePageMap*/,
                                          std::vector<int>& /*masterPageMap*/)
{
    JP_PENDING();
}

void QZEnTJMappingInfo::ResetMappingToDefault(const int& /*job*/)
{
    JP_PENDING();
}

bool QZEnTJMappingInfo::GetMapping(int /*job*/, KeyValues& /*mapping*/) const
{
    JP_PENDING(false);
}

bool QZEnTJMappingInfo::SetEnTJToJob(const int& /*job*/, bool /*on*/)
{
    JP_PENDING(false);
}

bool QZEnTJMappingInfo::UpdateMapping(int /*job*/, const KeyValues& /*mapping*/)
{
    JP_PENDING(false);
}

void QZEnTJMappingInfo::AddMapping(int /*job*/, const KeyValues& /*mapping*/)
{
    JP_PENDING();
}

void QZEnTJMappingInfo::BackupMapping()
{
    JP_PENDING();
}

void QZEnTJMappingInfo::ResetMapping(int /*job*/, bool /*restore*/)
{
    JP_PENDING();
}
