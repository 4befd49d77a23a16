/*
 * Every body here passes JP_PENDING one value that fits its return type: kFailed in the int
 * methods and false in the bool ones. The parameters have no names, so no argument is read, and no
 * statement puts anything into the lists that are passed for results.
 */
#include "QZControlInfo.h"
#include "jp/core/Pending.h"

int QZControlInfo::SetControlsSettings(const KeyValues& /*settings*/, bool /*check*/, bool /*convert*/)
{
    JP_PENDING(kFailed);
}
// The answer false comes without an entry in `refused`, so an empty list there does not mean that
// all settings passed.
bool QZControlInfo::SettingsCanBeSet(const KeyValues& /*settings*/, KeyValues& /*refused*/) const
{
    JP_PENDING(false);
}
bool QZControlInfo::JobsControlValueCanBeSet(const KeyValue& /*setting*/) const
{
    JP_PENDING(false);
}
int QZControlInfo::GetControlsSettings(const Strings& /*keys*/, KeyValues& /*settings*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetControlsCurrentSettings(KeyValues& /*settings*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetPPDDefaults(KeyValues& /*settings*/) const
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::IsValidPPDValues(const KeyValues& /*settings*/) const
{
    JP_PENDING(false);
}
// A caller has to look at the result code before the list, since an empty list is also what a
// model without such keys would give.
int QZControlInfo::GetLockedKeys(Strings& /*keys*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetHiddenKeys(Strings& /*keys*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlsLocks(const Strings& /*keys*/, bool /*locked*/, bool /*alsoDefault*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetControlsShowHide(const Strings& /*keys*/, bool /*shown*/, bool /*alsoDefault*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetAllControlLocked(bool /*locked*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetAllControlsShowHide(bool /*shown*/)
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::IsAllControlsHidden() const
{
    JP_PENDING(false);
}
