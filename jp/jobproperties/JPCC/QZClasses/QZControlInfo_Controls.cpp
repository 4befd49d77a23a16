#include "QZControlInfo.h"
#include "jp/core/Pending.h"

int QZControlInfo::GetControlCurrentSetting(const String& /*keyword*/, String& /*value*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlCurrentSetting(const String& /*keyword*/, const String& /*value*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlSetting(const String& /*keyword*/, const String& /*value*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlDefaultSetting(const String& /*keyword*/, String& /*value*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlDefaultSetting(const String& /*keyword*/, const String& /*value*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlPPDDefault(const String& /*keyword*/, String& /*value*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::IsControlValidValue(const KeyValue& /*setting*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::ControlSettingHasBeenChanged(const String& /*keyword*/, int /*job*/,
                                                bool& /*changed*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::AddContorolUpdateKeyValue(const String& /*keyword*/, const KeyValue& /*pair*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlUpdateKeyValues(const String& /*keyword*/, KeyValues& /*pairs*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlRange(const String& /*keyword*/, const KeyValue& /*range*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetMaxNumCopies(long /*maximum*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetTextControlMaxLength(const String& /*keyword*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlEnabled(const String& /*keyword*/, bool& /*enabled*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlEnabled(const String& /*keyword*/, bool /*enabled*/)
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::IsControlHidden(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
int QZControlInfo::SetControlHidden(const String& /*keyword*/, bool /*hidden*/)
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::IsControlInternal(const String& /*keyword*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::InitInstallableOptionControl(const String& /*keyword*/, bool /*enabled*/)
{
    JP_PENDING();
}
int QZControlInfo::SetControlReset(const String& /*keyword*/, bool /*clearsHidden*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlLocked(const String& /*keyword*/, bool& /*locked*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlLocked(const String& /*keyword*/, bool /*locked*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlDefaultLocked(const String& /*keyword*/, bool& /*locked*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlDefaultLocked(const String& /*keyword*/, bool /*locked*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlShowHide(const String& /*keyword*/, bool& /*shown*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlShowHide(const String& /*keyword*/, bool /*shown*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlDefaultShown(const String& /*keyword*/, bool& /*shown*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlDefaultShown(const String& /*keyword*/, bool /*shown*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlUIType(const String& /*keyword*/) const
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::GetControlUIInfo(const String& /*keyword*/, bool& /*hidden*/, int& /*type*/) const
{
    JP_PENDING(false);
}
int QZControlInfo::SetControlUIType(const String& /*keyword*/, CTRL_UITYPE /*type*/, const String& /*unit*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlName(const String& /*keyword*/, const String& /*name*/)
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::ControlHasFlag(const String& /*keyword*/, const String& /*flag*/) const
{
    JP_PENDING(false);
}
String QZControlInfo::GetControlFlags(const String& /*keyword*/) const
{
    JP_PENDING(String());
}
void QZControlInfo::GetControlsWithPPDFlag(Strings& /*out*/, const String& /*flag*/) const
{
    JP_PENDING();
}
int QZControlInfo::GetControlOptionCount(const String& /*keyword*/, int& /*count*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlOptionByIndex(const String& /*keyword*/, int /*index*/, String& /*key*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlOptionName(const String& /*keyword*/, const String& /*key*/,
                                        String& /*name*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlOptionNameFromKey(const String& /*keyword*/, const String& /*key*/,
                                               String& /*name*/, int /*job*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlOptionKeyFromName(const String& /*keyword*/, const String& /*name*/,
                                               String& /*key*/, int /*job*/, int /*duplicate*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlOptionNames(const String& /*keyword*/, Strings& /*names*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlInstalledOptionKeys(const String& /*keyword*/, Strings& /*keys*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlOptionName(const String& /*keyword*/, const String& /*key*/,
                                        const String& /*name*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlOptionEnabled(const String& /*keyword*/, const String& /*key*/,
                                           bool& /*enabled*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlOptionEnabled(const String& /*keyword*/, const String& /*key*/, bool /*enabled*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlOptionAvailableBits(const KeyValue& /*option*/, int /*bits*/)
{
    JP_PENDING(kFailed);
}
String QZControlInfo::GetPrinterDefaultOption(const String& /*keyword*/) const
{
    JP_PENDING(String());
}
int QZControlInfo::EnableControlPrinterDefault(const String& /*keyword*/, bool /*enabled*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::AddPrinterDefault(const String& /*keyword*/, bool /*atFront*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::CreateControlOptions(const String& /*keyword*/, const KeyValues& /*options*/,
                                        bool /*record*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::UpdateControlOptions(const String& /*keyword*/, const KeyValues& /*options*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetPrinterIndex(int& /*index*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetMappedOptionKeys(const String& /*keyword*/, KeyValues& /*options*/) const
{
    JP_PENDING(kFailed);
}
