#include "QZMixedMediaInfo.h"
#include "jp/core/Pending.h"
#include "jp/core/Results.h"

bool QZMixedMediaInfo::IsPropKey(const String& /*key*/, const String& /*prefix*/)
{
    JP_PENDING(false);
}

bool QZMixedMediaInfo::IsPropertyKey(const String& /*key*/)
{
    JP_PENDING(false);
}

String QZMixedMediaInfo::GetRangeKey(int& /*n*/)
{
    JP_PENDING(String());
}

String QZMixedMediaInfo::GetPropKey(int /*n*/, int& /*m*/)
{
    JP_PENDING(String());
}

String QZMixedMediaInfo::GetPropValue(const String& /*key*/, const String& /*value*/)
{
    JP_PENDING(String());
}

String QZMixedMediaInfo::GetTabAnnoKey(int /*t*/)
{
    JP_PENDING(String());
}

String QZMixedMediaInfo::GetTabAnnoPropKey(const String& /*key*/, int /*t*/)
{
    JP_PENDING(String());
}

bool QZMixedMediaInfo::IsTabAnnoKey(const String& /*key*/)
{
    JP_PENDING(false);
}

int QZMixedMediaInfo::GetSettingIndex(const String& /*key*/, const String& /*prefix*/,
                                      const String& /*other*/)
{
    JP_PENDING(kFailed);
}

int QZMixedMediaInfo::FindLastPropArrayIndex(int /*n*/, const KeyValues& /*list*/)
{
    JP_PENDING(kFailed);
}

int QZMixedMediaInfo::FindOverlapedPageRange(int /*start*/, const String& /*range*/,
                                             const KeyValues& /*list*/)
{
    JP_PENDING(kFailed);
}

int QZMixedMediaInfo::GetFinishKeyType(const String& /*key*/) const
{
    JP_PENDING(kFailed);
}

String QZMixedMediaInfo::GetFinishSetKeyByFinishKey(const String& /*key*/, int /*n*/) const
{
    JP_PENDING(String());
}
