#include "QZMixedMediaInfo.h"
#include "jp/core/Pending.h"
#include "jp/core/Results.h"

void QZMixedMediaInfo::ConvertSettingForPCFamilyFromUI(KeyValues& /*list*/) const
{
    JP_PENDING();
}

void QZMixedMediaInfo::ConvertSettingForPCFamilyToUI(KeyValues& /*list*/) const
{
    JP_PENDING();
}

void QZMixedMediaInfo::GetPCFamilySettings(const KeyValues& /*list*/,
                                           std::map<String, KeyValues>& /*families*/) const
{
    JP_PENDING();
}
