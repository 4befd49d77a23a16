#include "QZControlInfo.h"
#include "jp/core/Pending.h"

int QZControlInfo::ConvertSettingToUI(const String& /*keyword*/, String& /*value*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::ConvertSettingFromUI(const String& /*keyword*/, String& /*value*/) const
{
    JP_PENDING(kFailed);
}
void QZControlInfo::ConvertSettingsToUI(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::ConvertJobPropertiesToUI(KeyValues& /*settings*/, KeyValues& /*mixedMedia*/,
                                             bool /*openEndedRange*/) const
{
    JP_PENDING();
}
void QZControlInfo::ConvertJobPropertiesFromUI(KeyValues& /*settings*/, KeyValues& /*mixedMedia*/,
                                               bool /*flag*/) const
{
    JP_PENDING();
}
void QZControlInfo::ConvertMixedMediaSettings(KeyValues& /*mixedMedia*/, bool /*flag*/) const
{
    JP_PENDING();
}
void QZControlInfo::ConvertPageSizetoQZUserPageSize(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
void QZControlInfo::ConvertQZUserPageSizetoPageSize(KeyValues& /*settings*/) const
{
    JP_PENDING();
}
int QZControlInfo::GetAbsentPaperSize(String& /*size*/) const
{
    JP_PENDING(kFailed);
}
void QZControlInfo::ConvertJobSaddleCoverToMixedMedia(int /*job*/)
{
    JP_PENDING();
}
