#include "QZControlInfo.h"
#include "jp/core/Pending.h"

void QZControlInfo::GetLockedTabs(Strings& /*names*/) const
{
    JP_PENDING();
}
void QZControlInfo::SetLockedTabs(const std::set<String>& /*names*/)
{
    JP_PENDING();
}
void QZControlInfo::GetHiddenTabs(Strings& /*names*/) const
{
    JP_PENDING();
}
void QZControlInfo::SetHiddenTabs(const std::set<String>& /*names*/)
{
    JP_PENDING();
}
void QZControlInfo::SetTabLockUnlockState(String /*name*/, bool /*lock*/)
{
    JP_PENDING();
}
bool QZControlInfo::GetTabLockUnlockState(String /*name*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::BackupTabLockUnlockState(String /*name*/, bool /*lock*/)
{
    JP_PENDING();
}
bool QZControlInfo::GetDefaultTabLockUnlockState(String /*name*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::InitTabsLockUnlockState(const Strings& /*names*/, bool /*lock*/)
{
    JP_PENDING();
}
void QZControlInfo::SetTabShowHideState(String /*name*/, bool /*hide*/)
{
    JP_PENDING();
}
bool QZControlInfo::GetTabShowHideState(String /*name*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::BackupTabShowHideState(String /*name*/, bool /*hide*/)
{
    JP_PENDING();
}
bool QZControlInfo::GetDefaultTabShowHideState(String /*name*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::InitTabsShowHideState(const Strings& /*names*/, bool /*hide*/)
{
    JP_PENDING();
}
