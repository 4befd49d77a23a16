/*
 * Checks the options of pick-one controls: how they are found, added, ordered, replaced and
 * deleted, and what happens to the constraints between them. A constraint is visible from both of
 * its options, so a change to one control is often verified by asking the other what blocks it.
 * Replacing options hands the old constraints back to the caller, who can set them again on the
 * new ones.
 */
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
class OptionControl : public testing::Test
{
protected:
    void SetUp() override
    {
        Create(kPaper,
               {{L"Plain", L"Plain"}, {L"Coated", L"Glossy"}, {L"Photo", L"Glossy"}, {L"Board", L"Board"}});
        Create(kStaple, {{L"False", L"No"}, {L"Left", L"2 Left"}, {L"Top", L"Top corner"}});
    }

    void Create(const String& keyword, const KeyValues& options)
    {
        // The first option becomes the current setting, so the list of options must not be empty.
        m_model->CreateControl(Key::FPMedia, UI_PICK_ONE, L"", {keyword, keyword}, false);
        m_model->CreateControlOptions(keyword, options, false);
        m_model->SetControlCurrentSetting(keyword, options.front().key);
    }

    Strings Keys(const String& keyword)
    {
        Strings keys;
        m_model->GetControlOptionKeys(keyword, keys);
        return keys;
    }

    KeyValues Blocking(const String& keyword, const String& option)
    {
        KeyValues pairs;
        m_model->GetControlOptionConstrainingControls({keyword, option}, pairs);
        return pairs;
    }

    std::unique_ptr<QZControlInfo> m_model = NewModel();
};
}  // namespace

TEST_F(OptionControl, FindsOptionsByNameAndKey)
{
    String key;
    // The last argument tells how many matches to skip: "Glossy" names options 1 and 2, so 1 gives
    // index 2 and the key "Photo". With 2 there is no match left, and the key is emptied.
    EXPECT_EQ(m_model->GetControlOptionKeyFromName(kPaper, L"Glossy", key, -1, 1), 2);
    EXPECT_EQ(key, L"Photo");
    EXPECT_EQ(m_model->GetControlOptionKeyFromName(kPaper, L"Glossy", key, -1, 2), kFailed);
    EXPECT_EQ(key, L"");
    EXPECT_EQ(m_model->GetControlOptionKeyFromName(kStaple, L"NO", key, -1, 0), 0)
        << "yes and no in any case";
    EXPECT_EQ(m_model->GetControlOptionKeyFromName(kStaple, L"2 LEFT", key, -1, 0), kFailed);

    m_model->SetControlCurrentSetting(kStaple, L"left");
    const String value = m_model->GetSetting(kStaple);
    EXPECT_EQ(value, L"Left");
}

TEST_F(OptionControl, NewOptionsJoinThePresentOnes)
{
    // An unknown key is appended, while a known one takes the new name and keeps its place.
    m_model->CreateControlOptions(kPaper, {{L"Film", L"Film"}, {L"Board", L"Cardboard"}}, false);
    EXPECT_THAT(Keys(kPaper), ElementsAre(L"Plain", L"Coated", L"Photo", L"Board", L"Film"));
    String name;
    m_model->GetControlOptionName(kPaper, L"Board", name);
    EXPECT_EQ(name, L"Cardboard");

    EXPECT_EQ(m_model->UpdateControlOptions(kPaper, {{L"Film", L"Film"}}), kOk);
    EXPECT_THAT(Keys(kPaper), ElementsAre(L"Film"));
}

TEST_F(OptionControl, DeletedOptionsLeaveNoTrace)
{
    m_model->AddConstraint({kPaper, L"Coated"}, {kStaple, L"Left"}, true, false);
    m_model->AddConstraint({kPaper, L"Board"}, {kStaple, L"Left"}, true, false);
    QZOptionControl* paper = m_model->FindOptionControl(kPaper);
    // The second "Coated" gets index 4. Deleting index 1 removes the first one along with its
    // constraint, and the lookup by key must then find the other. Four options remain, so index 4
    // no longer exists.
    EXPECT_EQ(paper->AddOption({L"Coated", L"Again"}, false), kOk);
    EXPECT_EQ(paper->DeleteOption(1), kOk);
    EXPECT_EQ(paper->GetOptionByOptionKeyword(L"Coated")->m_name, L"Again") << "the one that is left";
    EXPECT_THAT(Blocking(kStaple, L"Left"), ElementsAre(KeyValue(kPaper, L"Board")));
    EXPECT_EQ(paper->DeleteOption(4), kFailed);
    EXPECT_EQ(paper->DeleteAllOptions(), kOk);
    EXPECT_THAT(Blocking(kStaple, L"Left"), IsEmpty());
}

TEST_F(OptionControl, ARepeatedKeyIsFoundWhileOptionsAreLeftOut)
{
    QZOptionControl* paper = m_model->FindOptionControl(kPaper);
    paper->AddOption({L"Coated", L"Again"}, false);
    // The new order leaves out "Plain" and names the first "Coated" twice: Coated, Photo, Board,
    // Again, Coated. Four options result. Deleting index 0 leaves the "Coated" called Again at
    // index 2, which is deleted next. "Plain" is not listed but still exists and can be looked up.
    std::vector<QZOption*> order = paper->GetOptions();
    order.erase(order.begin());
    order.push_back(order.front());
    paper->SetOptionOrder(order);
    EXPECT_EQ(Keys(kPaper).size(), order.size() - 1) << "each option once";
    EXPECT_EQ(paper->DeleteOption(0), kOk);
    ASSERT_TRUE(paper->GetOptionByOptionKeyword(L"Coated"));
    EXPECT_EQ(paper->DeleteOption(2), kOk);
    EXPECT_THAT(Keys(kPaper), ElementsAre(L"Photo", L"Board"));
    EXPECT_TRUE(paper->GetOptionByOptionKeyword(L"Plain")) << "comes back with the next order";
}

TEST_F(OptionControl, ReplacedOptionsKeepWhatTheyBlock)
{
    m_model->AddConstraint({kPaper, L"Board"}, {kStaple, L"Left"}, true, false);
    m_model->AddConstraint({kPaper, L"Plain"}, {kStaple, L"Top"}, true, false);
    const KeyValues server = {{L"Board", L"Board"}, {L"Film", L"Film"}};
    // The second round replaces options that already carry restored constraints, which must
    // neither double nor vanish. "Plain" is not among the new options, so its saved constraint
    // finds no option to return to and "Top" ends up blocked by nothing.
    for (int round = 0; round < 2; ++round) {
        std::vector<std::pair<String, KeyValues>> saved;
        EXPECT_EQ(m_model->SetControlDynamicOptions(kPaper, server, saved), kOk);
        for (const auto& constraints : saved)
            m_model->SetControlConstraint(kPaper, constraints, L"");
        EXPECT_THAT(Blocking(kPaper, L"Board"), ElementsAre(KeyValue(kStaple, L"Left")));
        EXPECT_THAT(Blocking(kStaple, L"Left"), ElementsAre(KeyValue(kPaper, L"Board")));
        EXPECT_THAT(Blocking(kStaple, L"Top"), IsEmpty());
    }
    const String value = m_model->GetSetting(kPaper);
    EXPECT_EQ(value, L"Plain") << "the setting stays, also without its option";
}

TEST_F(OptionControl, ThousandsOfOptionsCanBeReplaced)
{
    KeyValues catalog;
    KeyValues others;
    for (int i = 0; i < 4000; ++i)
        catalog.emplace_back(StrFmt::GetTxt(i), L"Paper");
    for (int i = 0; i < 20; ++i)
        others.emplace_back(StrFmt::GetTxt(i), L"Finishing");
    Create(L"*Catalog", catalog);
    Create(L"*Finishing", others);
    // This makes 4000 * 20 = 80000 constraints. One entry is saved for each old option, and option
    // "19" of the other control lists the ten papers whose keys remain even before the saved
    // entries are set again.
    for (const KeyValue& paper : catalog)
        for (const KeyValue& other : others)
            m_model->AddConstraint({L"*Catalog", paper.key}, {L"*Finishing", other.key}, true, false);

    catalog.resize(10);
    std::vector<std::pair<String, KeyValues>> saved;
    m_model->SetControlDynamicOptions(L"*Catalog", catalog, saved);
    EXPECT_EQ(saved.size(), 4000u);
    EXPECT_EQ(Blocking(L"*Finishing", L"19").size(), 10u);
}

TEST_F(OptionControl, ServerConstraintsNameWhatExists)
{
    // The repeated pair must count once, and the pairs with a missing option or a missing control
    // must be skipped without failing the call.
    const KeyValues blocking = {
        {kStaple, L"Left"}, {kStaple, L"Left"}, {kStaple, L"Gone"}, {L"*Unknown", L"Left"}};
    EXPECT_EQ(m_model->SetControlConstraint(kPaper, {L"Board", blocking}, L""), kOk);
    EXPECT_THAT(Blocking(kPaper, L"Board"), ElementsAre(KeyValue(kStaple, L"Left")));

    // The server may send a key as the bytes of its text.
    m_model->CreateControlOptions(kPaper, {{L"EFBBBF4BC3B6", L"K\xf6"}}, false);
    // The last argument is the prefix that marks a key written as bytes. The option is found by
    // its plain text but remains registered under the long key, which later queries have to use.
    EXPECT_EQ(m_model->SetControlConstraint(kPaper, {L"K\xf6", blocking}, L"EFBBBF"), kOk);
    EXPECT_EQ(Blocking(kPaper, L"EFBBBF4BC3B6").size(), 1u);
    EXPECT_EQ(m_model->SetControlConstraint(kPaper, {L"Unknown", blocking}, L"EFBBBF"), kFailed);
}

TEST_F(OptionControl, OnePrinterOfSeveralLacksAnOption)
{
    Create(Key::QZVVPreference, {{L"First", L"First"}, {L"Second", L"Second"}});
    // The bits follow the order of the options of QZVVPreference: 1 sets just the lowest bit, so
    // "First" has the option and "Second" lacks it. The general question says no while "First" is
    // current, and the question about "Second" says yes.
    m_model->SetControlOptionAvailableBits({kStaple, L"Top"}, 1);
    bool blocked = true;
    m_model->IsControlOptionConstrained({kStaple, L"Top"}, blocked);
    EXPECT_FALSE(blocked);
    m_model->IsControlOptionConstrainedByOption({kStaple, L"Top"}, {Key::QZVVPreference, L"Second"}, blocked);
    EXPECT_TRUE(blocked);

    m_model->SetControlCurrentSetting(Key::QZVVPreference, L"Second");
    m_model->m_loadedJobs = {0};
    EXPECT_EQ(m_model->SetControlCurrentSetting(kStaple, L"Top"), kPrinterConflict);
    KeyValues conflict;
    KeyValues changes;
    EXPECT_TRUE(m_model->GetConstraintInfo(conflict, changes));
    EXPECT_THAT(conflict, ElementsAre(KeyValue(kStaple, L"Top"), KeyValue(Key::QZVVPreference, L"Second")));
    // Changes come as pairs of the present and the proposed setting: go from "Second" back to
    // "First".
    EXPECT_THAT(changes, ElementsAre(KeyValue(Key::QZVVPreference, L"Second"),
                                     KeyValue(Key::QZVVPreference, L"First")));
}

TEST_F(OptionControl, PageRangesAreValuesToo)
{
    // The control stands outside the model's list and merely points to the model, which outlives
    // it as a member of the fixture. A text that is no option key is its own name, but must be a
    // page range to be valid.
    QZPageRangeControl pages(m_model.get(), Key::QZPageRange, L"", UI_PAGE_RANGE, L"", L"");
    pages.AddOption({L"All", L"All pages"}, false);
    String text;
    EXPECT_EQ(pages.GetOptionName(L"All", text), kOk);
    EXPECT_EQ(text, L"All pages");
    EXPECT_EQ(pages.GetOptionName(L"1-4,7", text), kOk);
    EXPECT_EQ(text, L"1-4,7");
    EXPECT_EQ(pages.IsValidValue(L"1-4,7"), kOk);
    EXPECT_EQ(pages.IsValidValue(L"some"), kFailed);
}
