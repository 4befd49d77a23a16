// The registry: every control of a model by keyword, and their arrangement in groups (tabs of the window) and
// sub-groups (boxes).
#pragma once

#include "QZControl.h"

#include <map>
#include <memory>
#include <unordered_map>
#include <vector>

/// An unknown group gives 0x80000000 (0, empty or false where the result is no code), and nothing is
/// appended.
class QZGroupControl
{
public:
    QZGroupControl();
    ~QZGroupControl();

    // Controls.
    QZControl* FindControl(const String& keyword) const;
    /// Takes the control over; false, and not taken, when the keyword exists. A missing group is created.
    bool AddControl(QZControl* control, bool installable);
    void GetAllControls(std::vector<QZControl*>& out) const;
    void GetSettingControls(Strings& out, bool withInstallable) const;
    void GetControlsWithPPDFlag(Strings& out, const String& flag) const;
    int GetControlGroup(const String& keyword, KeyValue& group) const;
    int GetControlGroupSubGroup(const String& keyword, KeyValue& group, KeyValue& subGroup) const;

    // Groups.
    int GetGroup(const String& key) const;
    /// An existing group only gets the name.
    int CreateGroup(const KeyValue& group, bool atFront);
    /// Icon and hot-key letter in place of the known ones; 0 keeps them.
    void SetGroupLook(const String& key, int icon, char hotKey);
    int RemoveGroup(const String& key);
    int GetGroups(KeyValues& out, bool withWindowOnly) const;
    int GetGroupControls(const String& group, Strings& out, bool ownOnly) const;
    int GetGroupSettingsControlKeys(const String& group, Strings& out, bool withSubGroups) const;
    char GetGroupHotKey(const String& group) const;
    int GetGroupIconId(const String& group, int& id) const;
    int SetGroupName(const String& group, const String& name);
    /// Key of the window-only group with that icon; empty when the icon belongs to none.
    static String GetWindowGroupKey(int icon);

    // Sub-groups.
    int CreateSubGroup(const String& group, const KeyValue& subGroup, const String& boxFlags);
    int GetSubGroups(const String& group, KeyValues& out) const;
    int IsSubGroupExistUnderGroup(const String& group, const String& subGroup) const;
    int GetSubGroupControls(const String& group, const String& subGroup, Strings& out) const;
    String GetSubGroupBoxFlags(const String& group, const String& subGroup) const;
    int GetSubGroupName(const String& group, const String& subGroup, String& name) const;
    int SetSubGroupName(const String& group, const String& subGroup, const String& name);

    // Keyword families.
    void GetImageShiftKeys(Strings& out) const;
    void GetClearCoatKeys(Strings& out) const;
    void GetUserAuthenticationKeys(Strings& out) const;
    void GetAccountingPopupKeys(Strings& out) const;

private:
    struct Group;
    const Group* FindGroup(const String& key) const;
    Group* FindGroup(const String& key);
    Group& ProvideGroup(const String& key);

    // The order of keywords is the order of several lists; look-up by keyword is the model's hottest path, so
    // an index stands beside the map.
    std::map<String, std::unique_ptr<QZControl>> m_controls;
    std::unordered_map<String, QZControl*> m_byKeyword;
    std::vector<std::unique_ptr<Group>> m_groups;
};
