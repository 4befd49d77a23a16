/*
 * Checks how a group control arranges controls into groups and subgroups and lists them again. The
 * fixture adds controls in an order that differs from both the alphabet and the order of the
 * groups, so each listing shows which order it follows. Later tests move a control, add groups of
 * the window and compare hot keys.
 */
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZGroupControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZValueControl.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <gmock/gmock.h>
#include <set>

using testing::ElementsAre;

namespace
{
class GroupControl : public testing::Test
{
protected:
    void SetUp() override
    {
        m_groups.CreateGroup({Key::FPMedia, L"Media"}, false);
        m_groups.CreateGroup({Key::FPFinishing, L"Finishing"}, false);
        m_groups.CreateSubGroup(Key::FPFinishing, {Key::FPFold, L"Fold"}, L"Align");
        Add(L"*Zebra", Key::FPFinishing);
        Add(L"*Apple", Key::FPFinishing, Key::FPFold);
        Add(L"*Paper", Key::FPMedia);
        Add(L"*Stapler", Key::FPMedia, L"", true);
        // Controls are handed over as raw pointers and not deleted here, so m_groups owns those it
        // accepts. This one has no setting and must be absent from the setting lists.
        m_groups.AddControl(new QZControl(nullptr, L"*Plain", Key::FPMedia, UI_NONE, L"", L""), false);
    }

    void Add(const String& keyword, const String& group, const String& subGroup = L"",
             bool installable = false)
    {
        auto* control = new QZNoteControl(nullptr, keyword, group, UI_NOTE, L"Impose", L"");
        control->m_subGroup = subGroup;
        ASSERT_TRUE(m_groups.AddControl(control, installable));
    }

    QZGroupControl m_groups;
};
}  // namespace

TEST_F(GroupControl, ListsControlsInTheirOrder)
{
    Strings keys;
    // Groups come in the order of their creation, and controls of a subgroup follow those directly
    // in the group. The installable "*Stapler" comes last although its group is the first one,
    // whereas the search by flag sorts by keyword.
    m_groups.GetSettingControls(keys, false);
    EXPECT_THAT(keys, ElementsAre(L"*Paper", L"*Zebra", L"*Apple"));
    keys.clear();
    m_groups.GetSettingControls(keys, true);
    EXPECT_THAT(keys, ElementsAre(L"*Paper", L"*Zebra", L"*Apple", L"*Stapler"));
    keys.clear();
    m_groups.GetControlsWithPPDFlag(keys, L"Impose");
    EXPECT_THAT(keys, ElementsAre(L"*Apple", L"*Paper", L"*Stapler", L"*Zebra"));
    keys.clear();
    m_groups.GetGroupControls(Key::FPFinishing, keys, true);
    EXPECT_THAT(keys, ElementsAre(L"*Zebra"));

    // A keyword can be added once. The rejected control stays with the caller, hence the
    // unique_ptr.
    const auto again = std::make_unique<QZControl>(nullptr, L"*Paper", L"", UI_NONE, L"", L"");
    EXPECT_FALSE(m_groups.AddControl(again.get(), false));
}

TEST_F(GroupControl, SubGroupsFollowTheControls)
{
    // Membership is read from the control at each query, so changing the field moves "*Zebra"
    // without adding it again.
    m_groups.FindControl(L"*Zebra")->m_subGroup = Key::FPFold;
    Strings keys;
    m_groups.GetSubGroupControls(Key::FPFinishing, Key::FPFold, keys);
    EXPECT_THAT(keys, ElementsAre(L"*Zebra", L"*Apple"));
    KeyValue group;
    KeyValue subGroup;
    EXPECT_EQ(m_groups.GetControlGroupSubGroup(L"*Zebra", group, subGroup), kOk);
    EXPECT_EQ(group, KeyValue(Key::FPFinishing, L"Finishing"));
    EXPECT_EQ(subGroup, KeyValue(Key::FPFold, L"Fold"));
    EXPECT_EQ(m_groups.GetSubGroupBoxFlags(Key::FPFinishing, Key::FPFold), L"Align");
    EXPECT_EQ(m_groups.GetSubGroupControls(L"Unknown", Key::FPFold, keys), kFailed);
}

TEST_F(GroupControl, TheWindowAddsItsOwnGroupsOnce)
{
    // The second call must not add a duplicate. Groups of the window come before the others and
    // are left out when the flag is false.
    for (int i = 0; i < 2; ++i)
        m_groups.CreateGroup({QZGroupControl::GetWindowGroupKey(2500), L"Quick access"}, true);
    KeyValues groups;
    m_groups.GetGroups(groups, true);
    EXPECT_THAT(groups, ElementsAre(KeyValue(Key::FPBasic, L"Quick access"), KeyValue(Key::FPMedia, L"Media"),
                                    KeyValue(Key::FPFinishing, L"Finishing")));
    groups.clear();
    m_groups.GetGroups(groups, false);
    EXPECT_EQ(groups.size(), 2u);
}

TEST_F(GroupControl, NoHotKeyServesTwoGroups)
{
    m_groups.CreateGroup({L"MyMix", L"Mixing"}, true);
    m_groups.CreateGroup({L"MyMore", L"M!"}, false);
    m_groups.CreateGroup({L"MyFilm", L"Film"}, false);
    m_groups.SetGroupLook(L"MyFilm", 0, 'f');
    KeyValues groups;
    m_groups.GetGroups(groups, true);
    std::set<char> letters;
    for (const KeyValue& group : groups)
        letters.insert(m_groups.GetGroupHotKey(group.key));
    EXPECT_EQ(letters.size(), groups.size());
    EXPECT_EQ(m_groups.GetGroupHotKey(Key::FPMedia), 'M');
    EXPECT_EQ(m_groups.GetGroupHotKey(L"MyMix"), 'I');
    EXPECT_EQ(m_groups.GetGroupHotKey(L"Unknown"), 0);
}
