#include "QZMixedMediaInfo.h"
#include "jp/core/Pending.h"
#include "jp/core/Results.h"

bool QZMixedMediaInfo::IsConstraintEnabled() const
{
    JP_PENDING(false);
}

bool QZMixedMediaInfo::IsInUse() const
{
    JP_PENDING(false);
}

bool QZMixedMediaInfo::IsOptionConstrainedByMixedMedia(const QZOption* /*option*/,
                                                       const QZControl* /*control*/, QZConstraint** /*out*/,
                                                       bool /*checkOwnControl*/) const
{
    JP_PENDING(false);
}

bool QZMixedMediaInfo::IsJobOptionConstrained(const QZOption* /*option*/, int /*job*/,
                                              const QZControl* /*control*/, QZConstraint** /*out*/,
                                              bool /*checkOwnControl*/) const
{
    JP_PENDING(false);
}

bool QZMixedMediaInfo::IsOptionConstrainedByInsertionType(const QZOption* /*option*/, const String& /*type*/,
                                                          QZConstraint** /*out*/) const
{
    JP_PENDING(false);
}

bool QZMixedMediaInfo::IsOptionConstrainedBySettings(const QZOption* /*option*/, const QZControl* /*control*/,
                                                     const KeyValues& /*settings*/, QZConstraint** /*out*/,
                                                     bool /*insertionConstrained*/,
                                                     bool /*checkOwnControl*/) const
{
    JP_PENDING(false);
}

void QZMixedMediaInfo::CreateSettingsConstraints(int /*job*/, bool /*useDefaults*/)
{
    JP_PENDING();
}

void QZMixedMediaInfo::RestoreSettingsConstraints()
{
    JP_PENDING();
}

bool QZMixedMediaInfo::CheckNonUIFinishingConstraints(int /*mediaId*/, KeyValues /*settings*/,
                                                      int* /*flags*/) const
{
    JP_PENDING(false);
}

int QZMixedMediaInfo::RestoreInsertionType()
{
    JP_PENDING(kFailed);
}

bool QZMixedMediaInfo::GetBMCoverSetting(enumMMSettingType& /*kind*/, KeyValues& /*settings*/,
                                         int /*job*/) const
{
    JP_PENDING(false);
}

void QZMixedMediaInfo::ApplyJobTemplate(const MMSettingData& /*preset*/)
{
    JP_PENDING();
}

void QZMixedMediaInfo::DeleteSetting(int /*index*/)
{
    JP_PENDING();
}

void QZMixedMediaInfo::DeleteFinishSubsetSettings(int /*job*/)
{
    JP_PENDING();
}
