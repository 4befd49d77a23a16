/*
 * Checks constraints that come from rules beyond the plain ones of a printer file: booklet rules
 * written as text, a table for cover settings, creasing, and a finisher profile. The fixture
 * builds a model by hand from controls that start on False, so a condition is unmet until a test
 * switches it on. Tests then feed in a rule, change current settings and ask either whether an
 * option is blocked now or whether a constraint between two options exists at all. The two differ,
 * since a conditional constraint can exist without blocking.
 */
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletConstraints.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
constexpr wchar_t kBooklet[] = L"*Booklet";
constexpr wchar_t kSides[] = L"*Sides";
constexpr wchar_t kTray[] = L"*Tray";

class SpecialRules : public testing::Test
{
protected:
    void SetUp() override
    {
        for (const wchar_t* keyword : {kBooklet, kSides, kTray, Key::QZBookCoverInType})
            Create(keyword, {L"False", L"True"});
    }

    // The first option becomes both the default and the current setting, so the list must not be
    // empty.
    void Create(const String& keyword, const Strings& options)
    {
        m_model->CreateControl(Key::FPFinishing, UI_PICK_ONE, L"", {keyword, L""}, false);
        for (const String& option : options)
            m_model->FindOptionControl(keyword)->AddOption({option, L""}, false);
        m_model->FindOptionControl(keyword)->SetPPDDefault(options.front(), L"");
        m_model->SetControlCurrentSetting(keyword, options.front());
    }

    // Rules add up: each call appends one and has the model read its whole list again, including
    // the rules of earlier calls in the same test.
    void Read(const wchar_t* rule)
    {
        m_model->m_szQZSpecialOptions.emplace_back(Key::QZBookExtraConditions, rule);
        m_model->HandleSpecialConstraints();
    }

    // Asks only about the option True, so a control tested with this needs an option of that name.
    // That is why one test below gives even PageSize such an option.
    bool IsBlocked(const String& keyword)
    {
        bool blocked = false;
        m_model->IsControlOptionConstrained({keyword, L"True"}, blocked);
        return blocked;
    }

    // The constraint is stored with the blocked option and found there by the controlling pair;
    // the result is null if there is none. The blocked control must exist and have the option
    // True.
    const QZConstraint* Constraint(const String& controlling, const String& blocked)
    {
        const QZOption* option = m_model->FindOptionControl(blocked)->GetOptionByOptionKeyword(L"True");
        return option->GetConstraintPtr({controlling, L"True"});
    }

    std::unique_ptr<QZControlInfo> m_model = NewModel();
};
}  // namespace

TEST(BookletRule, IsReadAsFarAsItGoes)
{
    // The number of conditions counts the pairs inside the inner brackets; pairs after them are
    // targets. A keyword gets its star only if it lacks one. In text that breaks off, a pair
    // counts only once its closing mark is reached: "remove((A,a|B" still yields A, but
    // "remove((A,a" yields no pair, though the action is known. Without an opening bracket there
    // is no action either.
    const struct {
        const wchar_t* text;
        const wchar_t* action;
        const wchar_t* pairs;
        size_t conditions;
    } cases[] = {
        {L"add-for-cover((A,a|*B,b)) (C,c)", L"add-for-cover", L"*A=a *B=b *C=c ", 2},
        {L"remove((A,a|B,b|C,c))", L"remove", L"*A=a *B=b *C=c ", 3},
        {L"remove((A,a|B", L"remove", L"*A=a ", 1},
        {L"remove((A,a", L"remove", L"", 0},
        {L"remove((A,a)) (B,b", L"remove", L"*A=a ", 1},
        {L"remove", L"", L"", 0},
        {L"(", L"", L"", 0},
        {L"", L"", L"", 0},
    };
    for (const auto& row : cases) {
        const BookletRule rule(row.text);
        String pairs;
        for (const KeyValue& pair : rule.pairs)
            pairs += pair.key + L"=" + pair.value + L" ";
        EXPECT_EQ(rule.action, row.action) << row.text;
        EXPECT_EQ(pairs, row.pairs) << row.text;
        EXPECT_EQ(rule.conditions, row.conditions) << row.text;
    }
}

TEST_F(SpecialRules, TwoSettingsExcludeEachOtherOnCondition)
{
    Read(L"remove-for-body((Booklet,True|Gone,True)) (Sides,True)");
    // The conditions name Gone, for which there is no control, so nothing is created, not even
    // between the two settings that do exist.
    EXPECT_FALSE(Constraint(kBooklet, kSides)) << "the pair before the last does not exist";
    // The last condition and the target exclude each other, and the condition before them decides
    // when: with Sides on True, Tray is blocked only once Booklet is True as well.
    Read(L"remove-for-body((Booklet,True|Sides,True)) (Tray,True)");
    m_model->SetControlCurrentSetting(kSides, L"True");
    EXPECT_FALSE(IsBlocked(kTray));
    m_model->SetControlCurrentSetting(kBooklet, L"True");
    EXPECT_TRUE(IsBlocked(kTray));
    // Looked up the other way round, with Tray as the controlling side: the exclusion is entered
    // in both directions.
    EXPECT_TRUE(Constraint(kTray, kSides)->m_resolvable);

    // With a single condition there is nothing left to wait for, and Booklet, still on True,
    // blocks at once. A constraint on the cover type is marked as not resolvable, unlike the one
    // above.
    Read(L"remove-for-body((Booklet,True)) (QZBookCoverInType,True)");
    EXPECT_TRUE(IsBlocked(Key::QZBookCoverInType));
    EXPECT_FALSE(Constraint(kBooklet, Key::QZBookCoverInType)->m_resolvable);
}

TEST_F(SpecialRules, TheCoverTypeBlocksMixedMedia)
{
    Read(L"add-for-mixedmedia((Booklet,True|QZBookCoverInType,True)) (Tray,True)");
    m_model->CreateBookletCoverInTypeConstraints();
    m_model->SetControlCurrentSetting(Key::QZBookCoverInType, L"True");
    // The cover type alone is not enough; Booklet has to be True too before the tray is blocked.
    EXPECT_FALSE(IsBlocked(kTray));
    m_model->SetControlCurrentSetting(kBooklet, L"True");
    EXPECT_TRUE(IsBlocked(kTray));

    // The new pair becomes a constraint next to those from the rules. The rule is read again
    // during this call, and the count shows that its entry is replaced and not added once more.
    m_model->HandleConstraints({{kSides, L"True"}, {kBooklet, L"True"}});
    EXPECT_TRUE(Constraint(kSides, kBooklet));
    EXPECT_EQ(m_model->m_szConstraintControlOptions.size(), 1u) << "read anew, not twice";
}

TEST_F(SpecialRules, CoverSettingsSwitchConstraints)
{
    KeyValues first;
    KeyValues second;
    std::vector<bool> state;
    // Without a table the call fails and leaves the lists empty.
    EXPECT_EQ(m_model->GetBookletCoverDynamicConstraints(first, second, state), kFailed);
    EXPECT_THAT(first, IsEmpty());

    const KeyValue booklet(kBooklet, L"True");
    const KeyValue sides(kSides, L"True");
    const KeyValue tray(kTray, L"True");
    const KeyValue perfect(L"*PerfectCover", L"True");
    m_model->SetBookLetCoverDynamicConstraintsTable(
        {
            {booklet, perfect, sides, tray},  // all pairs, released
            {perfect, tray, sides},           // the last two, enforced
            {sides, tray},                    // the same once more
            {sides, booklet, tray},           // does not apply
        },
        {true, false, false, true});
    KeyValues current;
    // Only settings with a control are returned, each once: *PerfectCover has none, and Sides
    // starts two rows.
    m_model->GetPreConditionKeyValues(current);
    EXPECT_THAT(current, ElementsAre(KeyValue(kBooklet, L"False"), KeyValue(kSides, L"False")));

    m_model->SetControlCurrentSetting(kBooklet, L"True");
    // The three lists run in parallel. The first row has four settings and gives 4 x 3 / 2 = 6
    // pairs with state false. The second adds its last two with state true, and the third would
    // repeat that pair and adds nothing. The fourth begins with Sides, which is False. InputSlot
    // and QZDuplex close the lists with no partner.
    EXPECT_EQ(m_model->GetBookletCoverDynamicConstraints(first, second, state), kOk);
    EXPECT_THAT(first, ElementsAre(booklet, booklet, booklet, perfect, perfect, sides, tray,
                                   KeyValue(Key::InputSlot), KeyValue(Key::QZDuplex)));
    EXPECT_THAT(second, ElementsAre(perfect, sides, tray, sides, tray, tray, sides, KeyValue(), KeyValue()));
    EXPECT_THAT(state, ElementsAre(false, false, false, false, false, false, true, false, false));
}

TEST_F(SpecialRules, TheDummyCreaseFollowsTheSaddleCrease)
{
    Create(Key::QZDummyCrease, {L"False", L"True"});
    // QZCrease does not exist yet at this point, and the call has to cope with that. The
    // constraints on its Saddle option come later and are expected on the dummy crease after
    // InitControls.
    m_model->AddSaddleConstraints();
    Create(Key::QZCrease, {L"None", L"Saddle"});
    m_model->AddConstraint({kSides, L"True"}, {Key::QZCrease, L"Saddle"}, false, false);
    // The tray is given without an option, yet the entry made for the dummy crease is found on its
    // option True, and choosing that option blocks the crease.
    m_model->AddConstraint({kTray, L""}, {Key::QZCrease, L"Saddle"}, false, false);
    m_model->InitControls(SCOPE_APPLICATION);
    EXPECT_TRUE(Constraint(kSides, Key::QZDummyCrease));
    EXPECT_TRUE(Constraint(Key::QZDummyCrease, kSides));
    EXPECT_TRUE(Constraint(Key::QZDummyCrease, kTray));
    m_model->SetControlCurrentSetting(kTray, L"True");
    EXPECT_TRUE(IsBlocked(Key::QZDummyCrease));
}

TEST_F(SpecialRules, AFinisherProfileReleasesThePageSize)
{
    Create(Key::PageSize, {L"A4", L"True"});
    Create(Key::QZTUProfileCover, {L"Standard", L"Slim"});
    m_model->AddConstraint({kSides, L"True"}, {Key::PageSize, L"True"}, true, false);
    m_model->AddConstraint({Key::PageSize, L""}, {kTray, L"True"}, false, false);
    m_model->SetControlCurrentSetting(kSides, L"True");

    for (const bool isChosen : {true, false}) {
        // The profile name is compared without regard to case, so "standard" counts as the default
        // Standard. Slim lifts the constraints on PageSize and those that come from it; going back
        // puts both in force again.
        m_model->SetControlCurrentSetting(Key::QZTUProfileCover, isChosen ? L"Slim" : L"standard");
        m_model->HandleConstraintsForQT861();
        EXPECT_EQ(IsBlocked(Key::PageSize), !isChosen);
        EXPECT_EQ(IsBlocked(kTray), !isChosen);
    }
    // An unknown profile is not a chosen one, so the page size stays blocked.
    m_model->SetControlCurrentSetting(Key::QZTUProfileCover, GetUnknownSetting());
    m_model->HandleConstraintsForQT861();
    EXPECT_TRUE(IsBlocked(Key::PageSize));
}
