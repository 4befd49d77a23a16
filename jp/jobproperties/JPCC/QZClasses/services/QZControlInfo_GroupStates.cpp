#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

namespace
{
using Names = std::set<String>;

void Append(const Names& names, Strings& out)
{
    out.insert(out.end(), names.begin(), names.end());
}

void Set(Names& names, const String& name, bool in)
{
    if (in)
        names.insert(name);
    else
        names.erase(name);
}

bool Has(const Names& names, const String& name)
{
    return names.count(name) > 0;
}
}  // namespace

// ---------------------------------------------------------------------- Locked

void QZControlInfo::GetLockedTabs(Strings& names) const
{
    Append(m_lockedTabs, names);
}

void QZControlInfo::SetLockedTabs(const std::set<String>& names)
{
    m_lockedTabs = names;
}

void QZControlInfo::SetTabLockUnlockState(String name, bool lock)
{
    Set(m_lockedTabs, name, lock);
}

bool QZControlInfo::GetTabLockUnlockState(String name) const
{
    return Has(m_lockedTabs, name);
}

void QZControlInfo::BackupTabLockUnlockState(String name, bool lock)
{
    if (lock) m_defaultLockedTabs.insert(name);
}

bool QZControlInfo::GetDefaultTabLockUnlockState(String name) const
{
    return Has(m_defaultLockedTabs, name);
}

void QZControlInfo::InitTabsLockUnlockState(const Strings& names, bool lock)
{
    for (const String& name : names) {
        SetTabLockUnlockState(name, lock);
        BackupTabLockUnlockState(name, lock);
    }
}

// ---------------------------------------------------------------------- Hidden

void QZControlInfo::GetHiddenTabs(Strings& names) const
{
    Append(m_hiddenTabs, names);
}

void QZControlInfo::SetHiddenTabs(const std::set<String>& names)
{
    m_hiddenTabs = names;
}

void QZControlInfo::SetTabShowHideState(String name, bool hide)
{
    Set(m_hiddenTabs, name, hide);
}

bool QZControlInfo::GetTabShowHideState(String name) const
{
    return Has(m_hiddenTabs, name);
}

void QZControlInfo::BackupTabShowHideState(String name, bool hide)
{
    if (hide) m_defaultHiddenTabs.insert(name);
}

bool QZControlInfo::GetDefaultTabShowHideState(String name) const
{
    return Has(m_defaultHiddenTabs, name);
}

void QZControlInfo::InitTabsShowHideState(const Strings& names, bool hide)
{
    for (const String& name : names) {
        SetTabShowHideState(name, hide);
        BackupTabShowHideState(name, hide);
    }
}
