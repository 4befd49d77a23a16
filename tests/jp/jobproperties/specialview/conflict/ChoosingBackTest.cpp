// Whoever chooses another value, and then the former one again, has the job that he had.
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/specialview/conflict/ConflictResolver.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

using namespace Key;

namespace
{
class ChoosingBack : public ui_test::SessionTest, public testing::WithParamInterface<const char*>
{
protected:
    bool Offers(const String& key) const
    {
        bool enabled = false;
        Model().GetControlEnabled(key, enabled);
        return enabled && Model().FindOptionControl(key) && !Model().IsControlHidden(key) &&
               SettingRules(Session()).Allows(key);
    }
    /// False where the user would be asked.
    bool Choose(const KeyValue& setting) const
    {
        const SettingRules rules(Session());
        const SettingRules::Memory before = rules.Remember({setting.key});
        if (SetCheckedInEachJob(Session(), setting) < 0) {
            ConflictResolver conflict(Session());
            if (!conflict.IsAutoSolved()) return false;
            conflict.Apply();
        }
        rules.FollowChange({setting.key}, before);
        return true;
    }
    /// What it is printed on.
    String GetCover() const
    {
        enumMMSettingType kind{};
        KeyValues cover;
        Model().GetMixedMediaInfo()->GetBMCoverSetting(kind, cover, 0);
        const String size = StrUtl::GetValue(cover, PageSize);
        String text = size == kDocumentDefault ? Model().GetSetting(QZBookCoverSize) : size;
        for (const wchar_t* key : {QZMediaType, QZMediaWeight, QZPCMID})
            text += L" " + StrUtl::GetValue(cover, key);
        return text;
    }
};
}  // namespace

TEST_P(ChoosingBack, LeavesTheJobAsItWas)
{
    OpenSession({GetParam()});
    const JobSnapshot before(Model());
    const String cover = GetCover();
    Strings keys;
    Model().GetModelSettingControls(keys);
    EraseIf(keys, [this](const String& key) { return !Offers(key); });
    int choices = 0;
    for (const String& key : keys) {
        const String former = Model().GetSetting(key);
        // These repeat what the entry of the cover says, or what it leaves to them.
        Strings others = {QZMMInUse, QZCoverSizePCMID, QZCoverSizePCSizeName};
        // Each kind of cover begins with its own sides.
        if (Has({QZRIPBooklet, QZBookCoverEnabled}, key))
            others.insert(others.end(), {QZBookFrCover, QZBookBkCover});
        Strings options;
        Model().GetControlOptionKeys(key, options);
        for (const String& option : options) {
            if (option != former && Choose({key, option}) && Choose({key, former})) {
                ++choices;
                Strings changes = before.GetChanges();
                EraseIf(changes, [&](const String& change) { return Has(others, change); });
                EXPECT_THAT(changes, testing::IsEmpty()) << key << ", " << option;
                EXPECT_EQ(GetCover(), cover) << key << ", " << option;
            }
            before.Restore();
        }
    }
    EXPECT_GT(choices, 100);
}
INSTANTIATE_TEST_SUITE_P(OfSampleJobs, ChoosingBack, testing::Values("101", "102", "105", "106"));
