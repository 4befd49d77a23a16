#include "QZControlInfo.h"
#include "jp/core/Pending.h"

String QZControlInfo::GetColorModeKey() const
{
    JP_PENDING(String());
}
void QZControlInfo::InitQZColorantRipCtrl()
{
    JP_PENDING();
}
void QZControlInfo::SetQZColorantRipFromQZColorantOpt()
{
    JP_PENDING();
}
void QZControlInfo::GetColorantInstallableOpt(const String& /*keyword*/, String& /*option*/) const
{
    JP_PENDING();
}
void QZControlInfo::SetNColorProfilesInfo(const std::map<String, COutProfileData*>& /*profiles*/)
{
    JP_PENDING();
}
void QZControlInfo::GetOutputProfileIdsForSelectedColorant(const String& /*colorant*/, Strings& /*profiles*/,
                                                           String& /*defaultProfile*/) const
{
    JP_PENDING();
}
void QZControlInfo::SetOutProfilesWithId(const KeyValues& /*profiles*/)
{
    JP_PENDING();
}
void QZControlInfo::GetColorOutputProfilesWithProfileIds(KeyValues& /*profiles*/) const
{
    JP_PENDING();
}
void QZControlInfo::SetColorOutputProfilesWithProfileIds(KeyValues& /*profiles*/)
{
    JP_PENDING();
}
void QZControlInfo::BackupAllOutputProfilesOptName(KeyValues& /*profiles*/)
{
    JP_PENDING();
}
void QZControlInfo::GetAllOutputProfiles(KeyValues& /*profiles*/) const
{
    JP_PENDING();
}
void QZControlInfo::SetCurvePresetData(const std::map<String, KeyValues>& /*presets*/)
{
    JP_PENDING();
}
void QZControlInfo::InitCurvedPresetOptions()
{
    JP_PENDING();
}
void QZControlInfo::SetCurvePresetOptions()
{
    JP_PENDING();
}
void QZControlInfo::GetHuevantExpertKeys(Strings& /*keys*/, bool /*withDynamic*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetHuevantExpertKeysWithFlag(Strings& /*keys*/, const String& /*flag*/) const
{
    JP_PENDING();
}
bool QZControlInfo::IsHuevantExpertColorMode(const String& /*mode*/) const
{
    JP_PENDING(false);
}
int QZControlInfo::SetHuevantServerDefaults(KeyValues& /*defaults*/)
{
    JP_PENDING(kFailed);
}
void QZControlInfo::SetHuevantControlsHidden()
{
    JP_PENDING();
}
void QZControlInfo::SetDeviceLink(const KeyValues& /*links*/)
{
    JP_PENDING();
}
bool QZControlInfo::IsCombinationDeviceLink(const String& /*source*/, const String& /*output*/,
                                            wxString& /*name*/) const
{
    JP_PENDING(false);
}
String QZControlInfo::GetDefaultSpotPriority(KeyValue& /*option*/) const
{
    JP_PENDING(String());
}
String QZControlInfo::GetMediaDefinedOutputProfile(KeyValue& /*option*/) const
{
    JP_PENDING(String());
}
