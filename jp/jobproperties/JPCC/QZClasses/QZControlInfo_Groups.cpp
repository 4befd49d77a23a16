#include "QZControlInfo.h"
#include "jp/core/Pending.h"

int QZControlInfo::GetControlIconInfo(const String& /*keyword*/, std::vector<ICON_INFO>& /*rows*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::ControlHasIcon(const String& /*keyword*/, bool& /*has*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlOptionIconId(const String& /*keyword*/, const String& /*key*/, int& /*id*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetGroupIconId(const String& /*group*/, int& /*id*/) const
{
    JP_PENDING(kFailed);
}
char QZControlInfo::GetGroupHotKey(const String& /*group*/) const
{
    JP_PENDING(0);
}
int QZControlInfo::CreateGroup(const KeyValue& /*group*/, bool /*atFront*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::RemoveGroup(const String& /*group*/)
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::FindGroup(const String& /*group*/) const
{
    JP_PENDING(false);
}
int QZControlInfo::GetGroups(KeyValues& /*out*/, bool /*withWindowOnly*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetGroupControls(const String& /*group*/, Strings& /*out*/, bool /*ownOnly*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetGroupSettingsControlKeys(const String& /*group*/, Strings& /*out*/,
                                               bool /*withSubGroups*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetSubGroupControls(const String& /*group*/, const String& /*subGroup*/,
                                       Strings& /*out*/) const
{
    JP_PENDING(kFailed);
}
void QZControlInfo::GetAllControls(std::vector<QZControl*>& /*out*/) const
{
    JP_PENDING();
}
int QZControlInfo::GetControlGroup(const String& /*keyword*/, KeyValue& /*group*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlGroupSubGroup(const String& /*keyword*/, KeyValue& /*group*/,
                                           KeyValue& /*subGroup*/) const
{
    JP_PENDING(kFailed);
}
void QZControlInfo::CreateSubGroup(const String& /*group*/, const KeyValue& /*subGroup*/,
                                   const String& /*boxFlags*/)
{
    JP_PENDING();
}
int QZControlInfo::GetSubGroups(const String& /*group*/, KeyValues& /*out*/) const
{
    JP_PENDING(kFailed);
}
String QZControlInfo::GetSubGroupBoxFlags(const String& /*group*/, const String& /*subGroup*/) const
{
    JP_PENDING(String());
}
int QZControlInfo::GetSubGroupName(const String& /*group*/, const String& /*subGroup*/,
                                   String& /*name*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetGroupName(const String& /*group*/, const String& /*name*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetSubGroupName(const String& /*group*/, const String& /*subGroup*/,
                                   const String& /*name*/)
{
    JP_PENDING(kFailed);
}
void QZControlInfo::AddLocStrings(const KeyValue& /*entry*/)
{
    JP_PENDING();
}
void QZControlInfo::SetLocalizeString(const String& /*context*/, const String& /*key*/,
                                      const String& /*text*/)
{
    JP_PENDING();
}
void QZControlInfo::ClearLocalString()
{
    JP_PENDING();
}
int QZControlInfo::AddVYXKeyValue(const String& /*flag*/, const String& /*scope*/)
{
    JP_PENDING(kFailed);
}
String QZControlInfo::GetScopedAttrValueString(const String& /*flag*/, const String& /*scope*/) const
{
    JP_PENDING(String());
}
void QZControlInfo::RemoveUnnecessaryFont(const String& /*name*/)
{
    JP_PENDING();
}
void QZControlInfo::PrepareStartPICJob(int /*first*/, int /*second*/)
{
    JP_PENDING();
}
void QZControlInfo::PrepareSavePICJob(int /*first*/, int /*second*/, bool /*flag*/)
{
    JP_PENDING();
}
