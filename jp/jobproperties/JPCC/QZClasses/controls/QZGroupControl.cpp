/*
 * Owns the controls by keyword and files each in a group and, through its m_subGroup key, in a box
 * within that group. AddControl takes the control over and makes a group that is still missing;
 * the group queries then collect keywords from the group's own list, in the order of adding. The
 * order of m_groups matters, because hot keys are dealt out along it. Icons and wanted letters
 * come from a table of known groups; other groups start with a shared icon and no wanted letter.
 */
#include "QZGroupControl.h"

#include "QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

#include <algorithm>
#include <cwctype>

namespace
{
constexpr int kOtherGroupIcon = 2512;

struct KnownGroup {
    const wchar_t* key;
    int icon;
    char hotKey;
    /// Made by the window, not by the description.
    bool windowOnly;
};

// Icons have to be unique in this table, because IsWindowOnly and GetWindowGroupKey look rows up
// by icon.
constexpr KnownGroup kKnownGroups[] = {
    {Key::FPBasic, 2500, 'Q', true},         {Key::FPJobInfo, 2501, 'J', false},
    {Key::FPMedia, 2502, 'M', false},        {Key::FPLayout, 2503, 'L', false},
    {Key::FPColor, 2504, 'C', false},        {Key::FPImage, 2505, 'I', false},
    {Key::FPFinishing, 2506, 'F', false},    {Key::FPVDP, 2507, 'V', false},
    {Key::FPStamping, 2508, 'G', false},     {Key::FPSummary, 2509, 'S', true},
    {Key::FPWorkflow, 2510, 'W', false},     {Key::FPGorvel, 2511, 'B', false},
    {Key::FPPrinterStatus, 2514, 'P', true}, {Key::FPAbout, 2515, 'A', true},
    {Key::FPColorant, 2516, 'N', false},     {Key::FPTools, 2519, 'T', true},
};

bool IsWindowOnly(int icon)
{
    return std::any_of(std::begin(kKnownGroups), std::end(kKnownGroups),
                       [icon](const KnownGroup& row) { return row.windowOnly && row.icon == icon; });
}

/// Letters that are taken.
class HotKeys
{
public:
    bool Take(wchar_t letter)
    {
        // Upper case comes first, so that m and M count as one letter. The range test below then
        // keeps the index within 0 to 25.
        letter = std::towupper(letter);
        if (letter < L'A' || letter > L'Z' || m_taken[letter - L'A']) return false;
        return m_taken[letter - L'A'] = true;
    }

    /// The first free letter of the name, else of the alphabet; 0 when none is left.
    char TakeFor(const String& name)
    {
        // The alphabet behind the name is the fallback: with M taken, Media gives E, and a name
        // without a free letter gets the first free one from A on.
        for (const wchar_t letter : name.ToStdWstring() + L"ABCDEFGHIJKLMNOPQRSTUVWXYZ")
            if (Take(letter)) return static_cast<char>(std::towupper(letter));
        return 0;
    }

private:
    bool m_taken[26] = {};
};
}  // namespace

struct QZGroupControl::Group {
    struct SubGroup {
        String key;
        String name;
        String boxFlags;
    };

    explicit Group(const KeyValue& keyAndName) : key(keyAndName.key), name(keyAndName.value)
    {
        hidden = key == Key::InstallableOptions || key == Key::Common;
        const auto known = std::find_if(std::begin(kKnownGroups), std::end(kKnownGroups),
                                        [this](const KnownGroup& row) { return key == row.key; });
        if (known == std::end(kKnownGroups)) return;
        icon = known->icon;
        hotKey = known->hotKey;
    }

    const SubGroup* FindSubGroup(const String& subKey) const
    {
        const auto found = std::find_if(subGroups.begin(), subGroups.end(),
                                        [&](const SubGroup& subGroup) { return subGroup.key == subKey; });
        return found == subGroups.end() ? nullptr : &*found;
    }
    SubGroup* FindSubGroup(const String& subKey)
    {
        return const_cast<SubGroup*>(static_cast<const Group*>(this)->FindSubGroup(subKey));
    }

    /// The keywords of the controls that pass the test.
    template <typename Test>
    void GetKeywords(Strings& out, Test test) const
    {
        for (const QZControl* control : controls)
            if (test(*control)) out.push_back(control->m_keyword);
    }

    String key;
    String name;
    int icon = kOtherGroupIcon;
    /// The letter that the group asks for; 0: any.
    char hotKey = 0;
    bool hidden = false;
    std::vector<SubGroup> subGroups;
    std::vector<QZControl*> controls;
};

QZGroupControl::QZGroupControl() = default;

QZGroupControl::~QZGroupControl()
{
    // This runs before the members are destroyed, so the controls still exist while constraints
    // are dropped. The cast needs IsOptionControl to be true only for classes derived from
    // QZOptionControl.
    for (const auto& [keyword, control] : m_controls)
        if (control->IsOptionControl()) static_cast<QZOptionControl&>(*control).RemoveAllConstraints();
}

// ---------------------------------------------------------------------- Controls

QZControl* QZGroupControl::FindControl(const String& keyword) const
{
    const auto found = m_byKeyword.find(keyword);
    return found == m_byKeyword.end() ? nullptr : found->second;
}

bool QZGroupControl::AddControl(QZControl* control, bool installable)
{
    const auto [place, isNew] = m_controls.try_emplace(control->m_keyword);
    // A keyword already present keeps its control, and the new one is not taken over: it still
    // belongs to the caller.
    if (!isNew) return false;
    place->second.reset(control);
    m_byKeyword.emplace(place->first, control);
    if (installable) control->m_group = Key::InstallableOptions;
    // Filing happens once. A later change of m_group alone would move the control for
    // GetControlGroup but not for GetGroupControls, which reads the group's list.
    ProvideGroup(control->m_group).controls.push_back(control);
    return true;
}

void QZGroupControl::GetAllControls(std::vector<QZControl*>& out) const
{
    for (const auto& [keyword, control] : m_controls)
        out.push_back(control.get());
}

void QZGroupControl::GetSettingControls(Strings& out, bool withInstallable) const
{
    for (const auto& group : m_groups)
        if (withInstallable || group->key != Key::InstallableOptions)
            group->GetKeywords(out, [](const QZControl& control) { return control.GetSettingType() != 0; });
}

void QZGroupControl::GetControlsWithPPDFlag(Strings& out, const String& flag) const
{
    for (const auto& [keyword, control] : m_controls)
        if (control->HasFlags(flag)) out.push_back(keyword);
}

int QZGroupControl::GetControlGroup(const String& keyword, KeyValue& group) const
{
    const QZControl* control = FindControl(keyword);
    const Group* found = control ? FindGroup(control->m_group) : nullptr;
    if (!found) return kFailed;
    group = KeyValue(found->key, found->name);
    return kOk;
}

int QZGroupControl::GetControlGroupSubGroup(const String& keyword, KeyValue& group, KeyValue& subGroup) const
{
    if (GetControlGroup(keyword, group) != kOk) return kFailed;
    // Success above means that the control and its group both exist, so neither pointer is null
    // here. A control without a known sub-group gives an empty pair and still kOk.
    const Group::SubGroup* found = FindGroup(group.key)->FindSubGroup(FindControl(keyword)->m_subGroup);
    subGroup = found ? KeyValue(found->key, found->name) : KeyValue();
    return kOk;
}

// ---------------------------------------------------------------------- Groups

const QZGroupControl::Group* QZGroupControl::FindGroup(const String& key) const
{
    const int position = GetGroup(key);
    return position < 0 ? nullptr : m_groups[position].get();
}

QZGroupControl::Group* QZGroupControl::FindGroup(const String& key)
{
    return const_cast<Group*>(static_cast<const QZGroupControl*>(this)->FindGroup(key));
}

QZGroupControl::Group& QZGroupControl::ProvideGroup(const String& key)
{
    if (Group* group = FindGroup(key)) return *group;
    // The key serves as the name until CreateGroup or SetGroupName gives another. Appending, not
    // inserting in front, is what makes back() the new group.
    CreateGroup(KeyValue(key, key), false);
    return *m_groups.back();
}

int QZGroupControl::GetGroup(const String& key) const
{
    const auto found =
        std::find_if(m_groups.begin(), m_groups.end(), [&](const auto& group) { return group->key == key; });
    return found == m_groups.end() ? -1 : static_cast<int>(found - m_groups.begin());
}

int QZGroupControl::CreateGroup(const KeyValue& group, bool atFront)
{
    // For a known key only the name changes: place, icon, letter and controls stay, and atFront
    // has no effect.
    if (Group* present = FindGroup(group.key))
        present->name = group.value;
    else
        m_groups.insert(atFront ? m_groups.begin() : m_groups.end(), std::make_unique<Group>(group));
    return kOk;
}

void QZGroupControl::SetGroupLook(const String& key, int icon, char hotKey)
{
    Group* group = FindGroup(key);
    if (!group) return;
    // Zero leaves the present value. GetGroups tells window-only groups by their icon, so a new
    // icon can also change whether the group is listed.
    if (icon) group->icon = icon;
    if (hotKey) group->hotKey = hotKey;
}

int QZGroupControl::RemoveGroup(const String& key)
{
    const int position = GetGroup(key);
    // The controls stay in m_controls, but GetControlGroup then fails for those that name this
    // group. A key that is not found is no error.
    if (position >= 0) m_groups.erase(m_groups.begin() + position);
    return kOk;
}

int QZGroupControl::GetGroups(KeyValues& out, bool withWindowOnly) const
{
    // Window-only groups depend on withWindowOnly alone, the others on hidden alone: icon 2500 is
    // listed only on request, icon 2502 whenever its group is not hidden.
    for (const auto& group : m_groups)
        if (IsWindowOnly(group->icon) ? withWindowOnly : !group->hidden)
            out.emplace_back(group->key, group->name);
    return kOk;
}

int QZGroupControl::GetGroupControls(const String& group, Strings& out, bool ownOnly) const
{
    const Group* found = FindGroup(group);
    if (!found) return kFailed;
    found->GetKeywords(out, [=](const QZControl& control) { return !ownOnly || control.m_subGroup.empty(); });
    return kOk;
}

int QZGroupControl::GetGroupSettingsControlKeys(const String& group, Strings& out, bool withSubGroups) const
{
    const Group* found = FindGroup(group);
    if (!found) return kFailed;
    found->GetKeywords(out, [=](const QZControl& control) {
        return control.GetSettingType() != SETTING_NONE && (withSubGroups || control.m_subGroup.empty());
    });
    return kOk;
}

char QZGroupControl::GetGroupHotKey(const String& group) const
{
    // Groups that ask for a letter come first, in the order of the window; the others take what is left.
    HotKeys letters;
    // Letters are dealt out anew at each call, so the answer depends on the order and names of the
    // groups. A group whose wanted letter is gone joins those that want none.
    std::vector<const Group*> undecided;
    for (const auto& other : m_groups) {
        if (!other->hotKey || !letters.Take(other->hotKey))
            undecided.push_back(other.get());
        else if (other->key == group)
            return static_cast<char>(std::towupper(other->hotKey));
    }
    // Earlier groups have to take their letters too, though only one group is asked about: with T
    // and R free, Tray gets T and Trim then gets R.
    for (const Group* other : undecided) {
        if (other->hidden) continue;
        const char letter = letters.TakeFor(other->name);
        if (other->key == group) return letter;
    }
    return 0;
}

int QZGroupControl::GetGroupIconId(const String& group, int& id) const
{
    const Group* found = FindGroup(group);
    if (!found) return kFailed;
    id = found->icon;
    return kOk;
}

int QZGroupControl::SetGroupName(const String& group, const String& name)
{
    Group* found = FindGroup(group);
    if (!found) return kFailed;
    found->name = name;
    return kOk;
}

String QZGroupControl::GetWindowGroupKey(int icon)
{
    // Icon 2500 gives Key::FPBasic; 2502 gives an empty string, since its row is not window-only.
    for (const KnownGroup& row : kKnownGroups)
        if (row.windowOnly && row.icon == icon) return row.key;
    return {};
}

// ---------------------------------------------------------------------- Sub-groups

int QZGroupControl::CreateSubGroup(const String& group, const KeyValue& subGroup, const String& boxFlags)
{
    Group* found = FindGroup(group);
    if (!found) return kFailed;
    Group::SubGroup* present = found->FindSubGroup(subGroup.key);
    // An existing sub-group is overwritten and keeps its position. The pointer is used at once,
    // because a growing list may move its entries.
    if (!present) present = &found->subGroups.emplace_back();
    *present = {subGroup.key, subGroup.value, boxFlags};
    return kOk;
}

int QZGroupControl::GetSubGroups(const String& group, KeyValues& out) const
{
    const Group* found = FindGroup(group);
    if (!found) return kFailed;
    for (const Group::SubGroup& subGroup : found->subGroups)
        out.emplace_back(subGroup.key, subGroup.name);
    return kOk;
}

int QZGroupControl::IsSubGroupExistUnderGroup(const String& group, const String& subGroup) const
{
    const Group* found = FindGroup(group);
    return found && found->FindSubGroup(subGroup) ? kOk : kFailed;
}

int QZGroupControl::GetSubGroupControls(const String& group, const String& subGroup, Strings& out) const
{
    const Group* found = FindGroup(group);
    if (!found) return kFailed;
    // Compares the controls' own keys and does not ask whether the sub-group was created. A key
    // that no control names gives kOk and no keywords; an empty one gives the controls directly in
    // the group.
    found->GetKeywords(out, [&](const QZControl& control) { return control.m_subGroup == subGroup; });
    return kOk;
}

String QZGroupControl::GetSubGroupBoxFlags(const String& group, const String& subGroup) const
{
    const Group* found = FindGroup(group);
    const Group::SubGroup* box = found ? found->FindSubGroup(subGroup) : nullptr;
    return box ? box->boxFlags : String();
}

int QZGroupControl::GetSubGroupName(const String& group, const String& subGroup, String& name) const
{
    const Group* found = FindGroup(group);
    const Group::SubGroup* box = found ? found->FindSubGroup(subGroup) : nullptr;
    if (!box) return kFailed;
    name = box->name;
    return kOk;
}

int QZGroupControl::SetSubGroupName(const String& group, const String& subGroup, const String& name)
{
    Group* found = FindGroup(group);
    Group::SubGroup* box = found ? found->FindSubGroup(subGroup) : nullptr;
    if (!box) return kFailed;
    box->name = name;
    return kOk;
}

// ---------------------------------------------------------------------- Keyword families

void QZGroupControl::GetImageShiftKeys(Strings& out) const
{
    // The first place is filled even without the control, by an empty string, so that the six keys
    // behind it keep their positions: QZImageAlign comes second either way.
    out.push_back(FindControl(Key::QZImageFlag) ? Key::QZImageFlag : L"");
    out.insert(out.end(), {Key::QZImageAlign, Key::QZImageUnit, Key::QZImageFrontX, Key::QZImageFrontY,
                           Key::QZImageBackX, Key::QZImageBackY});
}

void QZGroupControl::GetClearCoatKeys(Strings& out) const
{
    // These keys are appended whether or not such controls exist, so a caller has to look each one
    // up.
    out.insert(out.end(), {Key::QZClearCoat, Key::QZTextClearCoat, Key::QZGraphicClearCoat,
                           Key::QZImageClearCoat, Key::QZSpotColorClearCoat});
}

void QZGroupControl::GetUserAuthenticationKeys(Strings& out) const
{
    out.insert(out.end(), {Key::QZUserAuthName, Key::QZUserAuthPwd});
}

void QZGroupControl::GetAccountingPopupKeys(Strings& out) const
{
    out.emplace_back(Key::QZAccountSetting);
}
