#include "QZControlInfo.h"
#include "jp/core/Pending.h"

void QZControlInfo::DisableAllPackageDependentCtrls()
{
    JP_PENDING();
}
void QZControlInfo::SetGAFeatureJobsControls(bool /*ga1*/, bool /*ga2*/, bool /*pigmatch*/, bool /*trapping*/,
                                             bool /*unused*/, bool /*halftone*/)
{
    JP_PENDING();
}
void QZControlInfo::ShowPPFeatureJobsControls()
{
    JP_PENDING();
}
void QZControlInfo::ShowFeatureJobsControls(const String& /*featureKeyword*/)
{
    JP_PENDING();
}
void QZControlInfo::InitDynShowSplOptKeysfromPPD()
{
    JP_PENDING();
}
void QZControlInfo::GetDynamicControlServerKey(Strings& /*out*/) const
{
    JP_PENDING();
}
int QZControlInfo::InitServerBasedControlDisplay()
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::IsDispUIStrForSpecTonerFromPPDKey() const
{
    JP_PENDING(false);
}
void QZControlInfo::SetSpecTonerDispStrKeyValues(const Strings& /*keys*/, const Strings& /*values*/)
{
    JP_PENDING();
}
void QZControlInfo::GetSpecTonerDispStrFromKey(const String& /*key*/, String& /*text*/) const
{
    JP_PENDING();
}
bool QZControlInfo::IsSpecTonerDispStrKeyValueSetEmpty() const
{
    JP_PENDING(false);
}
void QZControlInfo::UpdateControlInfoWithDynamicStr(int /*station*/, const String& /*suffix*/)
{
    JP_PENDING();
}
void QZControlInfo::InitDuplicateControls()
{
    JP_PENDING();
}
QZOptionControl* QZControlInfo::CreateDuplicateControl(QZOptionControl* /*source*/, const String& /*keyword*/)
{
    JP_PENDING(nullptr);
}
void QZControlInfo::CreateUserCustomControl(const String& /*group*/, const String& /*subGroup*/,
                                            const String& /*keyword*/, const String& /*name*/)
{
    JP_PENDING();
}
void QZControlInfo::ConvertSystemKeyToPPDKey(KeyValues& /*list*/) const
{
    JP_PENDING();
}
