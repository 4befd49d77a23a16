#include "QZMixedMediaInfo.h"
#include "jp/core/Pending.h"
#include "jp/core/Results.h"

void QZMixedMediaInfo::ConvertSettingsFromUI(KeyValues& /*list*/, bool /*flag*/) const
{
    JP_PENDING();
}

bool QZMixedMediaInfo::IsCoverInsert(KeyValues& /*list*/, int /*end*/, int /*start*/)
{
    JP_PENDING(false);
}
