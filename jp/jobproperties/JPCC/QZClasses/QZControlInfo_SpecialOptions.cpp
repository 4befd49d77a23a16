/*
 * Each body hands JP_PENDING one fixed value of its return type: kFailed, false, 0.0 or an empty
 * String, and nothing in the void methods. No key is looked up and no value is stored by a
 * statement here, so the getters do not reflect what was given to the setters.
 */
#include "QZControlInfo.h"
#include "jp/core/Pending.h"

int QZControlInfo::SetQZSpecialOption(const String& /*key*/, const String& /*value*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetCapAppOption(const String& /*key*/, const String& /*value*/)
{
    JP_PENDING(kFailed);
}
String QZControlInfo::GetSpecialOption(const String& /*key*/) const
{
    JP_PENDING(String());
}
void QZControlInfo::GetCDIVersion(String& /*version*/) const
{
    JP_PENDING();
}
void QZControlInfo::GetCDIMaxNValue(String& /*count*/) const
{
    JP_PENDING();
}
bool QZControlInfo::IsBrannoc() const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsEngineUserAuthSupported() const
{
    JP_PENDING(false);
}
void QZControlInfo::GetUseSpecialAlgorithmValue(String& /*value*/) const
{
    JP_PENDING();
}
bool QZControlInfo::IsOEMUseJPEncryptRequired() const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsAddLetterHeadMediaType() const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsShowPrinterStatusUI() const
{
    JP_PENDING(false);
}
bool QZControlInfo::IsShowMultiPunchDescription() const
{
    JP_PENDING(false);
}
String QZControlInfo::GetConsumableTypeName() const
{
    JP_PENDING(String());
}
// The number shares its int with the result codes, so a caller has to compare it with kFailed
// before treating it as a version.
int QZControlInfo::GetServerCodeBaseVersion() const
{
    JP_PENDING(kFailed);
}
// A double leaves no room for a failure code: 0.0 cannot be told from an option whose value is
// zero.
double QZControlInfo::GetValueFromSpecialOption(const String& /*key*/) const
{
    JP_PENDING(0.0);
}
void QZControlInfo::SetCDIHelpKeyValues(const Strings& /*keys*/, const Strings& /*texts*/)
{
    JP_PENDING();
}
void QZControlInfo::GetCDIHelpValueFromKey(const String& /*key*/, String& /*text*/) const
{
    JP_PENDING();
}
