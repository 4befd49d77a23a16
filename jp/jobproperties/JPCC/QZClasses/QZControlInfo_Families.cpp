#include "QZControlInfo.h"
#include "jp/core/Pending.h"

bool QZControlInfo::ControlHasSubGroup(const String& /*keyword*/, const String& /*subGroup*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsImageShiftKey(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsClearCoatKey(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsSquareFoldTrimKey(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsEnhanceImageKey(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsMailMakingKey(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsAutoAjustmentKey(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsBalanceControls(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsPageRangeControl(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsScaleToFitKey(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsImageShiftSizeKey(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
String QZControlInfo::GetImageShiftSiblingKey(const String& /*keyword*/) const
{
    JP_PENDING(String());
}
String QZControlInfo::GetImageShiftUnitKey() const
{
    JP_PENDING(String());
}
bool QZControlInfo::IsImageShiftUnitKey(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
String QZControlInfo::GetImageShiftDefaultUnit() const
{
    JP_PENDING(String());
}
bool QZControlInfo::IsEnhanceImageRangeValueKey(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
String QZControlInfo::GetAPPEKey() const
{
    JP_PENDING(String());
}
bool QZControlInfo::GetValidDuplexOptionKey(String& /*key*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsCreaseUnitKey(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::GetCreaseUnitKeys(Strings& /*keys*/) const
{
    JP_PENDING();
}
bool QZControlInfo::IsJobVDPRangeDefined(String& /*range*/, int /*job*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsBannerPageSubGroup(const String& /*subGroup*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::GetImageShiftKeys(Strings& /*keys*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetUserAuthenticationKeys(Strings& /*keys*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetAccountingPopupKeys(Strings& /*keys*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetClearCoatKeys(Strings& /*keys*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetImageShiftSizeKeys(Strings& /*keys*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetVDPRangeKeys(Strings& /*keys*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetCDIPageRangeKeys(Strings& /*keys*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetPadPrintKeys(Strings& /*keys*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetOffsetKeys(Strings& /*keys*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetSlipSheetKeys(Strings& /*keys*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetCoverPageKeys(Strings& /*keys*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetBannerPageKeys(Strings& /*keys*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetSquareFoldTrimKeys(wxArrayString& /*keys*/) const
{
    JP_PENDING();
}
void QZControlInfo::Get3WayTrimKeys(wxArrayString& /*keys*/) const
{
    JP_PENDING();
}
