#include "QZMixedMediaInfo.h"
#include "jp/core/Pending.h"
#include "jp/core/Results.h"

int QZMixedMediaInfo::GetPageRangeConstraintFreeControlOptionNames(const String& /*keyword*/,
                                                                   Strings& /*names*/, Strings& /*keys*/,
                                                                   const enumMMSettingType& /*kind*/)
{
    JP_PENDING(kFailed);
}

int QZMixedMediaInfo::GetBlankPageConstraintFreeControlOptionNames(const String& /*keyword*/,
                                                                   Strings& /*names*/, Strings& /*keys*/)
{
    JP_PENDING(kFailed);
}

int QZMixedMediaInfo::GetCoverConstraintFreeControlOptionNames(const String& /*keyword*/, Strings& /*names*/,
                                                               Strings& /*keys*/)
{
    JP_PENDING(kFailed);
}

int QZMixedMediaInfo::GetTabConstraintFreeControlOptionNames(const String& /*keyword*/, Strings& /*names*/,
                                                             Strings& /*keys*/)
{
    JP_PENDING(kFailed);
}

void QZMixedMediaInfo::ExtraConstraintFilter(const String& /*keyword*/, Strings& /*names*/)
{
    JP_PENDING();
}

int QZMixedMediaInfo::GetConstraintFreeSettings(const std::vector<Strings>& /*candidates*/,
                                                wxArrayInt& /*start*/, KeyValues& /*settings*/)
{
    JP_PENDING(kFailed);
}

void QZMixedMediaInfo::GetHeaders(Strings& /*headers*/, int /*kinds*/, bool /*display*/) const
{
    JP_PENDING();
}

int QZMixedMediaInfo::KeyToDisplayString(const String& /*key*/, String& /*name*/)
{
    JP_PENDING(kFailed);
}
