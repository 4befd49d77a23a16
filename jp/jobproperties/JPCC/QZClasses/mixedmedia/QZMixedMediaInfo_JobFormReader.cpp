#include "QZMixedMediaInfo.h"
#include "jp/core/Pending.h"
#include "jp/core/Results.h"

void QZMixedMediaInfo::ConvertSettingsToUI(KeyValues& /*list*/) const
{
    JP_PENDING();
}

void QZMixedMediaInfo::ConvertTabAnnotations(MixedMediaRanges& /*ranges*/,
                                             const KeyValues& /*annotations*/) const
{
    JP_PENDING();
}

MixedMediaRanges::iterator QZMixedMediaInfo::FindTabAtrtibute(MixedMediaRanges& ranges,
                                                              const String& /*group*/)
{
    JP_PENDING(ranges.end());
}

void QZMixedMediaInfo::ConvertMMSettings(MixedMediaRanges& /*ranges*/, KeyValues& /*out*/) const
{
    JP_PENDING();
}

void QZMixedMediaInfo::ConvertCustomPageSizeSettings(KeyValues& /*props*/) const
{
    JP_PENDING();
}
