/*
 * Exercises how settings of printer controls exclude one another and what is proposed when a wish
 * is refused. The fixture builds a small model by hand; the tests add constraints, change settings
 * and ask whether an option is blocked. A refused setting leaves a record of the conflict in the
 * model, and GetConstraintInfo turns that record into the opponents and the changes that would
 * help. Two tests with random input check that constraints name existing options only, and that a
 * way out is found exactly when a full search finds one.
 */
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/mixedmedia/MixedMediaModel.h"

#include <gmock/gmock.h>
#include <random>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
constexpr wchar_t kSides[] = L"*Sides";
constexpr wchar_t kFinisher[] = L"*Finisher";

/// Paper, sides and staples, and a finisher that may be installed. One job is loaded.
class Constraints : public testing::Test
{
protected:
    void SetUp() override
    {
        Create(kPaper, {L"Plain", L"Heavy", L"Film"});
        Create(kSides, {L"False", L"Both"});
        Create(kStaple, {L"False", L"Left", L"Top"});
        Create(kFinisher, {L"None", L"Big"}, true);
        // Constraints refuse a setting only while jobs are loaded. The index alone is enough for
        // that; no job is created.
        m_model->m_loadedJobs = {0};
    }

    // The first option becomes both the default and the present setting, so the list must not be
    // empty. The setting is written straight into the control and no constraint is consulted.
    void Create(const String& keyword, const Strings& options, bool installable = false)
    {
        m_model->CreateControl(Key::FPMedia, UI_PICK_ONE, L"", {keyword, keyword}, installable);
        for (const String& option : options)
            m_model->FindOptionControl(keyword)->AddOption({option, option}, false);
        m_model->FindOptionControl(keyword)->SetPPDDefault(options.front(), options.front());
        m_model->FindOptionControl(keyword)->m_setting = options.front();
    }

    // Blocks in both directions: each of the two options gets a constraint that names the other.
    // With false as the third argument only b would be blocked by a.
    void Block(const KeyValue& a, const KeyValue& b) { m_model->AddConstraint(a, b, true, false); }

    int Set(const String& keyword, const String& option)
    {
        return m_model->SetControlCurrentSetting(keyword, option);
    }

    // Asks under the present settings and changes none of them. Both control and option must
    // exist, or the expectation fails.
    bool IsBlocked(const String& keyword, const String& option)
    {
        bool blocked = false;
        EXPECT_EQ(m_model->IsControlOptionConstrained({keyword, option}, blocked), kOk);
        return blocked;
    }

    // The option must exist, since the result of the lookup is dereferenced unchecked. Option
    // below can be used to ask for one that may be gone.
    size_t CountConstraints(const String& keyword, const String& option)
    {
        return m_model->FindOptionControl(keyword)->GetOptionByOptionKeyword(option)->GetConstraints().size();
    }

    QZOption* Option(const String& keyword, const String& option)
    {
        return m_model->FindOptionControl(keyword)->GetOptionByOptionKeyword(option);
    }

    std::unique_ptr<QZControlInfo> m_model = NewModel();
    KeyValues m_conflict;
    KeyValues m_changes;
};
}  // namespace

TEST_F(Constraints, RefuseASettingWhileJobsAreLoaded)
{
    Block({kSides, L"Both"}, {kPaper, L"Film"});
    EXPECT_EQ(Set(kSides, L"Both"), kOk);
    EXPECT_EQ(Set(kPaper, L"Film"), kConstrained);
    EXPECT_EQ(Set(kPaper, L"film"), kConstrained) << "the same option";
    const String value = m_model->GetSetting(kPaper);
    EXPECT_EQ(value, L"Plain");

    m_model->SetControlConstraintEnabled(kSides, false);
    EXPECT_EQ(Set(kPaper, L"Film"), kOk) << "the other control's constraint handling is off";
    m_model->SetControlConstraintEnabled(kSides, true);
    // Film is set by now. Without the return to Plain the last call would find its option already
    // in place and show nothing about the missing job.
    Set(kPaper, L"Plain");
    m_model->m_loadedJobs.clear();
    EXPECT_EQ(Set(kPaper, L"Film"), kOk);
}

TEST_F(Constraints, AWholeControlBlocksUnlessItIsOff)
{
    // An empty option key stands for the control as a whole, except for the option that means off,
    // here False. That holds for the blocking side, in this line, as well as for the blocked side,
    // in the next.
    EXPECT_EQ(m_model->AddConstraint({kStaple, L""}, {kPaper, L"Film"}, false, false), kOk);
    EXPECT_EQ(m_model->AddConstraint({kFinisher, L"None"}, {kStaple, L""}, false, false), kOk);
    EXPECT_FALSE(IsBlocked(kPaper, L"Film"));
    EXPECT_FALSE(IsBlocked(kStaple, L"False"));
    EXPECT_TRUE(IsBlocked(kStaple, L"Left"));
    // With the finisher at None every staple option but False is blocked, so False alone remains
    // in the list.
    Strings installed;
    m_model->GetControlInstalledOptionKeys(kStaple, installed);
    EXPECT_THAT(installed, ElementsAre(L"False"));

    // Big lifts the constraint that None imposed, so Top can be set. Staples are then no longer
    // off, and so Film becomes blocked in turn.
    Set(kFinisher, L"Big");
    EXPECT_EQ(Set(kStaple, L"Top"), kOk);
    EXPECT_TRUE(IsBlocked(kPaper, L"Film"));
    EXPECT_EQ(m_model->AddConstraint({kStaple, L"Gone"}, {kPaper, L"Film"}, false, false), kFailed);
}

TEST_F(Constraints, OneConditionGroupMustHold)
{
    Block({kSides, L"Both"}, {kPaper, L"Film"});
    QZConstraint* constraint = Option(kPaper, L"Film")->GetConstraintPtr({kSides, L"Both"});
    ASSERT_TRUE(constraint);
    const auto condition = [this](const String& keyword, const String& option) {
        return QZConstraint::Group{{m_model->FindOptionControl(keyword), Option(keyword, option)}};
    };
    // Each call adds an alternative group. The constraint acts when Sides is Both and at least one
    // group holds, here staples at Left or at Top; as long as they are False it rests.
    constraint->SetExtraActives(condition(kStaple, L"Left"));
    constraint->SetExtraActives(condition(kStaple, L"Top"));
    Set(kSides, L"Both");
    EXPECT_FALSE(IsBlocked(kPaper, L"Film"));
    Set(kStaple, L"Top");
    EXPECT_TRUE(IsBlocked(kPaper, L"Film"));

    // A condition can no longer hold when its option has gone.
    m_model->UpdateControlOptions(kStaple, {{L"Top", L"Top"}});
    EXPECT_FALSE(IsBlocked(kPaper, L"Film"));
    // The constraint must go together with its last group. Left behind without a condition, it
    // would block Film whenever Sides is Both.
    EXPECT_EQ(CountConstraints(kPaper, L"Film"), 0u);
}

TEST_F(Constraints, OptionsThatAreNotOfferedLoseConditionsToo)
{
    m_model->AddExtraActiveConstraints({{kStaple, L"Left"}, {kSides, L"Both"}, {kPaper, L"Film"}});
    QZOptionControl* paper = m_model->FindOptionControl(kPaper);
    const std::vector<QZOption*> all = paper->GetOptions();
    // Only Plain is offered from here on, while Film still exists outside the list. Removing the
    // staple options must reach its constraint too, which shows once the copied list is put back.
    paper->SetOptionOrder({all.front()});
    m_model->UpdateControlOptions(kStaple, {});
    paper->SetOptionOrder(all);
    EXPECT_EQ(CountConstraints(kPaper, L"Film"), 0u);
}

TEST_F(Constraints, AnOptionThatBlocksItselfIsNeverAvailable)
{
    Block({kPaper, L"Film"}, {kPaper, L"Film"});
    // Both directions end at the same option here, yet only one constraint may be stored.
    EXPECT_EQ(CountConstraints(kPaper, L"Film"), 1u);
    EXPECT_EQ(Set(kPaper, L"Film"), kConstrained);
    // No change of another control helps, and changing Paper would give up the wish itself.
    EXPECT_FALSE(m_model->GetConstraintInfo(m_conflict, m_changes));
    EXPECT_THAT(m_changes, IsEmpty());
    m_model->DisableConstraints(kPaper, kPaper, true);
    EXPECT_FALSE(IsBlocked(kPaper, L"Film"));
}

TEST_F(Constraints, WouldBeSettingsCanBeTested)
{
    Block({kSides, L"Both"}, {kPaper, L"Film"});
    const auto isBlockedBy = [this](const KeyValues& settings) {
        // Starts as true, so that the second expectation proves that the call really writes its
        // answer.
        bool blocked = true;
        m_model->IsControlOptionConstrainedBySettings({kPaper, L"Film"}, settings, blocked);
        return blocked;
    };
    EXPECT_TRUE(isBlockedBy({{kStaple, L"Left"}, {kSides, L"Both"}}));
    // An empty option, an unknown one and the tested option itself must not count as opponents.
    EXPECT_FALSE(isBlockedBy({{kSides, L""}, {kPaper, L"Film"}, {kSides, L"Gone"}}));
}

TEST_F(Constraints, SwitchingTwiceRestoresTheFormerState)
{
    Block({kSides, L"Both"}, {kPaper, L"Film"});
    Set(kSides, L"Both");
    // The call swaps: it applies the given state and hands back the former one. False goes in and
    // true comes out, so repeating the call with the same variable switches the constraint on
    // again.
    bool state = false;
    EXPECT_EQ(m_model->EnableControlOptionConstraints({kPaper, L"Film"}, {kSides, L"Both"}, state, true),
              kOk);
    EXPECT_TRUE(state);
    EXPECT_FALSE(IsBlocked(kPaper, L"Film"));
    EXPECT_FALSE(Option(kSides, L"Both")->GetConstraints().front()->m_enabled) << "both directions";
    EXPECT_EQ(m_model->EnableControlOptionConstraints({kPaper, L"Film"}, {kSides, L"Both"}, state, true),
              kOk);
    EXPECT_TRUE(IsBlocked(kPaper, L"Film"));
    // No constraint links Film with Left, so there is nothing to switch.
    EXPECT_EQ(m_model->EnableControlOptionConstraints({kPaper, L"Film"}, {kStaple, L"Left"}, state, true),
              kFailed);

    std::vector<bool> saved;
    m_model->SetControlConstraintEnabled(kStaple, false);
    m_model->SetControlsConstraintEnabled({kSides, kStaple, L"*Unknown"}, saved, false);
    EXPECT_FALSE(IsBlocked(kPaper, L"Film"));
    // The saved flags carry no keywords, so the list must be the same and in the same order as
    // when they were saved. Staple was off before and must stay off; the unknown keyword must not
    // shift the others.
    m_model->RestoreControlsConstraintEnabled({kSides, kStaple, L"*Unknown"}, saved);
    EXPECT_TRUE(m_model->GetControlConstraintEnabled(kSides));
    EXPECT_FALSE(m_model->GetControlConstraintEnabled(kStaple));
}

TEST_F(Constraints, BorrowedOnesStayWithTheLender)
{
    Block({kSides, L"Both"}, {kPaper, L"Film"});
    Block({kStaple, L"Left"}, {kPaper, L"Film"});
    Block({kStaple, L"Top"}, {kSides, L"Both"});
    QZOption* borrower = Option(kSides, L"Both");
    // Two at this point: one with Film and one with staples at Top.
    const size_t own = borrower->GetConstraints().size();

    m_model->SaveControlOptoinConstraints(kSides, L"Both");
    // Sides Both now also has what blocks Film. Staples at Left were no obstacle to it before, but
    // are one as long as the loan lasts.
    m_model->SetOptionExtendedConstraints(borrower, {kPaper, L"Film"}, {kSides});
    Set(kStaple, L"Left");
    EXPECT_TRUE(IsBlocked(kSides, L"Both"));
    m_model->RestoreControlOptoinConstraints(kSides, L"Both");
    EXPECT_EQ(borrower->GetConstraints().size(), own);
    // Film still has its two constraints, with Both and with Left. Restoring the borrower must let
    // go of the borrowed ones without deleting them.
    EXPECT_EQ(CountConstraints(kPaper, L"Film"), 2u);

    // The lender goes first.
    m_model->SaveControlOptoinConstraints(kSides, L"Both");
    m_model->SetOptionExtendedConstraints(borrower, {kPaper, L"Film"}, {});
    // Borrowed constraints must vanish from the borrower as soon as the options of the lender are
    // deleted, or it would keep pointers to what is gone.
    m_model->FindOptionControl(kPaper)->DeleteAllOptions();
    EXPECT_FALSE(IsBlocked(kSides, L"Both"));
    Block({kStaple, L"False"}, {kSides, L"Both"});
    m_model->RestoreControlOptoinConstraints(kSides, L"Both");
    // Two were saved, with Film and with Top. The first went with the options of Paper, and the
    // one with staples at False came after the saving, so Top alone is left.
    EXPECT_EQ(CountConstraints(kSides, L"Both"), 1u) << "what was saved, without the lender's side";
}

TEST_F(Constraints, TheConflictRecordOutlivesTheOptions)
{
    Block({kSides, L"Both"}, {kPaper, L"Film"});
    Set(kSides, L"Both");
    ASSERT_EQ(Set(kPaper, L"Film"), kConstrained);
    QZConstraint* blocking = Option(kPaper, L"Film")->GetConstraints().front();
    // The second call replaces a record that already names this constraint, which is the moment
    // when a record that owned it would delete it.
    m_model->SetConstraintInfo(blocking, blocking);
    m_model->SetConstraintInfo(blocking, blocking);
    EXPECT_TRUE(IsBlocked(kPaper, L"Film")) << "the record deletes nothing that belongs to an option";

    m_model->FindOptionControl(kSides)->DeleteAllOptions();
    // The record names a constraint whose opponent has gone. It must report no conflict rather
    // than follow the old pointers.
    EXPECT_FALSE(m_model->GetConstraintInfo(m_conflict, m_changes));
    EXPECT_THAT(m_conflict, IsEmpty());
}

TEST_F(Constraints, OnlyTemporaryOnesEndWithTheSession)
{
    Create(Key::PageSize, {L"A4", L"A3"});
    Create(Key::QZPrintSize, {L"SameAsPageSize", L"A4"});
    Block({Key::PageSize, L"A3"}, {kStaple, L"Left"});
    Block({Key::QZPrintSize, L"SameAsPageSize"}, {kStaple, L"Left"});
    // A temporary constraint that blocks Film while Sides is False. It lasts until
    // DeleteConstraints.
    Option(kPaper, L"Film")
        ->AddConstraint(new QZConstraint(m_model.get(), {kSides, L"False"}, true, true, true));

    m_model->CreateSameAsPageSizeConstraints(L"A3");
    // One is its own with staples at Left, the other is taken over from A3. Removing them again
    // must leave its own in place, although both name the same staple option.
    EXPECT_EQ(CountConstraints(Key::QZPrintSize, L"SameAsPageSize"), 2u);
    m_model->RemoveConstraintsFromSameAsPageSize(L"A3");
    EXPECT_EQ(CountConstraints(Key::QZPrintSize, L"SameAsPageSize"), 1u);
    EXPECT_EQ(CountConstraints(kStaple, L"Left"), 2u);

    m_model->CreateSameAsPageSizeConstraints(L"A3");
    EXPECT_TRUE(IsBlocked(kPaper, L"Film"));
    // Ends the temporary constraints, both the one on Film and those taken over from A3. The
    // permanent ones stay: two on Left, from A3 and SameAsPageSize, and one on A3.
    m_model->DeleteConstraints();
    EXPECT_FALSE(IsBlocked(kPaper, L"Film"));
    EXPECT_EQ(CountConstraints(kStaple, L"Left"), 2u);
    EXPECT_EQ(CountConstraints(Key::PageSize, L"A3"), 1u);
}

TEST_F(Constraints, ThePrintSizeTakesTheConditionsOfThePageSize)
{
    Create(Key::PageSize, {L"A4", L"A3"});
    Create(Key::QZPrintSize, {L"SameAsPageSize", L"A4"});
    m_model->AddExtraActiveConstraints({{kSides, L"Both"}, {kStaple, L"Left"}, {Key::PageSize, L"A3"}});
    m_model->CreateSameAsPageSizeConstraints(L"A3");
    // The page size stands at A4, so the constraint of A3 itself does not act. What counts is the
    // copy on SameAsPageSize, the present print size, and it has to wait for Sides Both like its
    // model.
    EXPECT_FALSE(IsBlocked(kStaple, L"Left"));
    Set(kSides, L"Both");
    EXPECT_TRUE(IsBlocked(kStaple, L"Left"));
}

TEST_F(Constraints, AConstraintMayBeSolvedWithoutAsking)
{
    m_model->AddConstraint({kSides, L"Both"}, {kPaper, L"Film"}, false, true);
    // The mark belongs to the one direction that was added, Film blocked by Both. The reverse
    // direction does not exist, and an unknown option gives false as well.
    EXPECT_TRUE(m_model->IsAutoSolvedConstraint({kPaper, L"Film"}, {kSides, L"Both"}));
    EXPECT_FALSE(m_model->IsAutoSolvedConstraint({kSides, L"Both"}, {kPaper, L"Film"}));
    EXPECT_FALSE(m_model->IsAutoSolvedConstraint({kPaper, L"Gone"}, {kSides, L"Both"}));
}

TEST_F(Constraints, TheColorOfBlockedOptions)
{
    // The start value shows that without a color in the description the variable is left alone.
    long color = 7;
    EXPECT_FALSE(m_model->GetConstraintTextColor(color));
    EXPECT_EQ(color, 7);
    m_model->SetQZSpecialOption(Key::QZConstraintTextRGB, L"RGB(256,1,255)");
    EXPECT_TRUE(m_model->GetConstraintTextColor(color));
    // Red is in the lowest byte. 256 keeps only its low eight bits and becomes 0, green 1 gives
    // 0x000100 and blue 255 gives 0xff0000.
    EXPECT_EQ(color, 0xff0100);
}

/// Options come and go while constraints name them, lend and borrow.
TEST_F(Constraints, NameOnlyWhatExists)
{
    const Strings keywords = {kPaper, kSides, kStaple};
    const Strings keys = {L"False", L"a", L"b", L"c"};
    for (const String& keyword : keywords)
        for (const String& key : keys)
            m_model->CreateControlOptions(keyword, {{key, key}}, false);
    std::mt19937 random(7);
    const auto pick = [&](const Strings& list) { return list[random() % list.size()]; };
    const auto pair = [&] { return KeyValue(pick(keywords), pick(keys)); };

    // The changes below hold these two by reference, so each step only has to draw new pairs
    // before it calls one of them.
    KeyValue a;
    KeyValue b;
    std::vector<std::pair<String, KeyValues>> saved;
    // Any change may follow any other, and the pairs may name options that an earlier step
    // deleted. Option then gives null, so the calls that take its result have to cope with null
    // too.
    const std::function<void()> changes[] = {
        [&] { m_model->AddConstraint(a, b, true, false); },
        [&] {
            m_model->AddConstraint({a.key, L""}, b, true, false);
        },
        [&] {
            m_model->AddExtraActiveConstraints({a, b, pair()});
        },
        [&] { m_model->AddControlOptionConstraints(a, b); },
        [&] { m_model->SetOptionExtendedConstraints(Option(a.key, a.value), b, {}); },
        [&] { m_model->SaveControlOptoinConstraints(a.key, a.value); },
        [&] { m_model->RestoreControlOptoinConstraints(a.key, a.value); },
        [&] { m_model->RemoveOptionConstraints(Option(a.key, a.value)); },
        [&] { m_model->SetConstraintInfo(a, b); },
        [&] {
            m_model->CreateControlOptions(a.key, {KeyValue(a.value), KeyValue(b.value)}, false);
        },
        [&] {
            m_model->SetControlDynamicOptions(a.key, {KeyValue(a.value), KeyValue(b.value)}, saved);
        },
        [&] { m_model->FindOptionControl(a.key)->DeleteOption(random() % 4); },
        [&] {
            m_model->FindOptionControl(a.key)->OfferOptions({KeyValue(a.value), KeyValue(b.value)});
        },
    };

    for (int step = 0; step < 20000; ++step) {
        a = pair();
        b = pair();
        changes[random() % std::size(changes)]();
        // Keeps the present settings moving and produces refusals, so that the search for a way
        // out also runs over constraints that have just been changed.
        Set(b.key, b.value);
        m_conflict.clear();
        m_model->GetConstraintInfo(m_conflict, m_changes);

        const KeyValue checked = pair();
        const QZOption* owner = Option(checked.key, checked.value);
        if (!owner) continue;
        for (const QZConstraint* constraint : owner->GetConstraints()) {
            ASSERT_TRUE(constraint->m_control);
            if (!constraint->m_option) continue;
            // Compares the pointers, not the keys: a constraint must name the very option that its
            // control finds now. An option deleted and created again under the same key would
            // otherwise pass unnoticed.
            ASSERT_EQ(Option(constraint->GetControlKeyword(), constraint->GetOptionKey()),
                      constraint->m_option);
        }
    }
}

// ---------------------------------------------------------------------- Ways out

TEST_F(Constraints, OneChangeIsProposed)
{
    Block({kSides, L"Both"}, {kPaper, L"Film"});
    Set(kSides, L"Both");
    bool blocked = false;
    // Asks about Film without trying to set it. The conflict is recorded all the same, so
    // GetConstraintInfo can answer below.
    EXPECT_EQ(m_model->GetControlOptionConstrainingInfo({kPaper, L"Film"}, m_changes, blocked), kOk);
    EXPECT_TRUE(blocked);
    EXPECT_THAT(m_changes, ElementsAre(KeyValue(kSides, L"Both"), KeyValue(kSides, L"False")));
    EXPECT_TRUE(m_model->GetConstraintInfo(m_conflict, m_changes));
    EXPECT_THAT(m_conflict, ElementsAre(KeyValue(kPaper, L"Film"), KeyValue(kSides, L"Both")));

    // A single opponent that must not be changed is enough to leave the conflict without a way
    // out.
    Option(kPaper, L"Film")->GetConstraints().front()->m_resolvable = false;
    Set(kPaper, L"Film");
    EXPECT_FALSE(m_model->GetConstraintInfo(m_conflict, m_changes));
}

TEST_F(Constraints, AChangeMayEntailAnother)
{
    // Film wants no staple at the left; with the other places, sides must be False.
    Block({kPaper, L"Film"}, {kStaple, L"Left"});
    Block({kPaper, L"Film"}, {kStaple, L"False"});
    Block({kStaple, L"Top"}, {kSides, L"Both"});
    Set(kStaple, L"Left");
    Set(kSides, L"Both");
    ASSERT_EQ(Set(kPaper, L"Film"), kConstrained);
    EXPECT_TRUE(m_model->GetConstraintInfo(m_conflict, m_changes));
    // Film excludes Left and False, so Top is the only place left. Top excludes Sides Both, which
    // brings in the second pair; in each pair the present setting comes before the proposed one.
    EXPECT_THAT(m_changes, ElementsAre(KeyValue(kStaple, L"Left"), KeyValue(kStaple, L"Top"),
                                       KeyValue(kSides, L"Both"), KeyValue(kSides, L"False")));
}

TEST_F(Constraints, InstalledHardwareDoesNotChange)
{
    Block({kFinisher, L"None"}, {kStaple, L"Left"});
    ASSERT_EQ(Set(kStaple, L"Left"), kConstrained);
    // Big would end the conflict, but an installable option is never part of a proposal. The
    // conflict itself is still named.
    EXPECT_FALSE(m_model->GetConstraintInfo(m_conflict, m_changes));
    EXPECT_THAT(m_conflict, ElementsAre(KeyValue(kStaple, L"Left"), KeyValue(kFinisher, L"None")));
    EXPECT_THAT(m_changes, IsEmpty());
}

TEST(ConstraintsOfJobs, MixedMediaIsGivenUpForASetting)
{
    MixedMediaJobs jobs(1,
                        "*%VYXValue QZMixedMediaEnforceConstraints: Dovrik\n"
                        "*UIConstraints: *PageSize A5 *QZDuplex TopTop\n"
                        "*UIConstraints: *PageSize A5 *QZMMInsType Tab\n");
    jobs.Add(0, MM_FRONT_COVER, L"1", L"A5");
    jobs.model->SetJobControlSetting(0, {Key::QZMMInUse, L"True"});
    // The job's own page size differs from A5, so the conflict with A5 comes from the cover alone.
    // That is why mixed media as a whole appears as the opponent below, and not the page size.
    jobs.model->SetJobControlSetting(0, {Key::PageSize, L"9x11"});
    jobs.Show({0});

    KeyValues conflict;
    KeyValues changes;
    EXPECT_EQ(jobs.model->SetControlSetting(Key::QZDuplex, L"TopTop"), kConstrained);
    EXPECT_TRUE(jobs.model->GetConstraintInfo(conflict, changes));
    EXPECT_THAT(conflict, ElementsAre(KeyValue(Key::QZDuplex, L"TopTop"), KeyValue(Key::QZMMInUse, L"True")));
    EXPECT_THAT(changes, ElementsAre(KeyValue(Key::QZMMInUse, L"True"), KeyValue(Key::QZMMInUse, L"False")));

    String free;
    // A result of 1 means that an entry excludes the wanted value, and free then receives one that
    // is possible. False fits the cover, so the last call gives 0.
    EXPECT_EQ(jobs.model->MixedMediaConstraintDuplex(0, L"TopTop", free), 1);
    EXPECT_EQ(free, L"False");
    EXPECT_EQ(jobs.model->MixedMediaConstraintDuplex(0, L"False", free), 0);

    // Nobody gives up the other entries to insert a tab.
    EXPECT_EQ(jobs.model->SetControlSetting(Key::QZMMInsType, L"Tab"), kConstrained);
    changes.clear();
    jobs.model->GetConstraintInfo(conflict, changes);
    EXPECT_THAT(changes, IsEmpty());
}

TEST_F(Constraints, TheSearchEnds)
{
    // No two inserts may have the same color, and there are more inserts than colors: each dead end shows
    // only after nearly all colors are given away.
    constexpr int kInserts = 30;
    constexpr int kColors = 20;
    Strings inserts;
    Strings colors;
    for (int i = 0; i < kColors; ++i)
        colors.push_back(wxString::Format(L"Color%d", i));
    // 435 pairs of inserts times 20 colors make 8700 calls to Block. Trying out all assignments
    // would not end in any useful time, so the search must give up by itself.
    for (int i = 0; i < kInserts; ++i) {
        inserts.push_back(wxString::Format(L"*Insert%02d", i));
        Create(inserts.back(), colors);
        for (int other = 0; other < i; ++other)
            for (const String& color : colors)
                Block({inserts[i], color}, {inserts[other], color});
    }
    // All inserts start with the first color, so even the present setting of the first one is
    // refused.
    ASSERT_EQ(Set(inserts[0], colors[0]), kConstrained);
    EXPECT_FALSE(m_model->GetConstraintInfo(m_conflict, m_changes));
    // The refused insert and its 29 opponents, since each of the others has the same color.
    EXPECT_EQ(m_conflict.size(), static_cast<size_t>(kInserts));
    EXPECT_THAT(m_changes, IsEmpty());
}

/// Small random models: a way out is found exactly when there is one, and it works.
TEST(ConstraintHandler, FindsAWayWheneverThereIsOne)
{
    constexpr int kControls = 5;
    constexpr int kOptions = 3;
    // The digit at index 2 of a keyword, and at index 1 of an option key, is read back further
    // down. Both counts must therefore stay at ten or below.
    const auto keyword = [](int control) { return String(wxString::Format(L"*C%d", control)); };
    const auto key = [](int option) { return String(wxString::Format(L"o%d", option)); };
    std::mt19937 random(1);
    const auto pick = [&](int count) { return static_cast<int>(random() % count); };
    int solved = 0;
    int refused = 0;

    for (int round = 0; round < 1500; ++round) {
        auto model = NewModel();
        // A second record of the constraints, kept apart from the model. It is filled
        // symmetrically even when the model gets only one direction, because two settings exclude
        // each other either way.
        bool excludes[kControls][kOptions][kControls][kOptions] = {};
        for (int control = 0; control < kControls; ++control) {
            model->CreateControl(Key::FPMedia, UI_PICK_ONE, L"", {keyword(control), L""}, false);
            for (int option = 0; option < kOptions; ++option)
                model->FindOptionControl(keyword(control))->AddOption({key(option), L""}, false);
            model->SetControlCurrentSetting(keyword(control), key(0));
        }
        for (int i = 0; i < 30; ++i) {
            const int a = pick(kControls), b = pick(kControls), x = pick(kOptions), y = pick(kOptions);
            if (a == b || (x == 0 && y == 0)) continue;  // the present settings agree
            model->AddConstraint({keyword(a), key(x)}, {keyword(b), key(y)}, pick(2) == 0, false);
            excludes[a][x][b][y] = excludes[b][y][a][x] = true;
        }

        // Gives 1 or 2 but never 0, the present option of control 0, so the wish is always a
        // change.
        const int wanted = 1 + pick(kOptions - 1);
        int options[kControls] = {wanted};
        // Looks at each pair once, with b below a, which is enough because the table is symmetric.
        const auto agree = [&] {
            for (int a = 0; a < kControls; ++a)
                for (int b = 0; b < a; ++b)
                    if (excludes[a][options[a]][b][options[b]]) return false;
            return true;
        };
        bool exists = false;
        // Tries all 3 to the power of 4 choices for the other four controls, reading the counter
        // as digits to base 3. Combination 5 gives control 1 option 2, control 2 option 1 and the
        // rest 0. The 81 must follow if the number of controls or options changes.
        for (int combination = 0; combination < 81 && !exists; ++combination) {
            for (int control = 1, rest = combination; control < kControls; ++control, rest /= kOptions)
                options[control] = rest % kOptions;
            exists = agree();
        }

        // The record is made by hand, even if no constraint links the two settings, so that each
        // round starts a search with control 0 held at the wanted option.
        model->SetConstraintInfo({keyword(1), key(0)}, {keyword(0), key(wanted)});
        KeyValues conflict;
        KeyValues changes;
        ASSERT_EQ(model->GetConstraintInfo(conflict, changes), exists) << "round " << round;
        (exists ? solved : refused)++;
        if (!exists) continue;
        // The full search left its last combination here. The other controls go back to their
        // present option 0 before the proposed changes are applied; control 0 keeps the wish.
        std::fill(std::begin(options) + 1, std::end(options), 0);
        for (size_t i = 1; i < changes.size(); i += 2) {
            const int control = changes[i].key[2].GetValue() - '0';
            ASSERT_NE(control, 0) << "the user's choice stays";
            options[control] = changes[i].value[1].GetValue() - '0';
        }
        // The proposal must end every conflict in the model, including those that its own changes
        // would bring about, not just the recorded one.
        ASSERT_TRUE(agree()) << "round " << round;
    }
    // Both outcomes must occur often enough, or the rounds would test only one side of the claim.
    EXPECT_GT(solved, 100);
    EXPECT_GT(refused, 100);
}
