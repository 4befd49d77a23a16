/*
 * Checks which controls the user gets to see, depending on the chosen feature set, the embedded
 * package and the answers of the server, and which names the server gives to colorants. The
 * fixture starts with the package controls hidden; a test then writes a choice into a control,
 * calls the model to show what belongs to it, and compares the visible keywords. The tests at the
 * end cover controls that the model adds by itself, a page size derived from another control and
 * the login switches.
 */
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace
{
/// A control for every keyword, and what is visible of them.
class Packages : public testing::Test
{
protected:
    void SetUp() override
    {
        for (const wchar_t* keyword :
             {Key::QZHotFolder, Key::QZPigmatch, Key::QZControlBar, Key::QZRasterEdit, Key::QZSubstColors,
              Key::QZHTScreen, Key::QZSoftProof, Key::QZTrapping, Key::QZSpotPriority, Key::QZMltClrPrntMap})
            Create(keyword, L"");
        Create(Key::QZPaperSim, L"Column|DriverUserDisplayHidden");
        // The flag ties the control to package PP9 of QZEmbeddedPackageOpt, which the table of
        // embedded packages below relies on.
        Create(Key::QZGradation, L"QZEmbeddedPackageOpt_PP9");
        Create(Key::QZGAFeaturesOpt, L"");
        Create(Key::QZEmbeddedPackageOpt, L"");
        // Runs after the controls are created, since it acts on those the model already has.
        m_model->DisableAllPackageDependentCtrls();
        m_model->SetControlHidden(Key::QZGradation, true);
    }

    QZOptionControl* Create(const String& keyword, const String& flags)
    {
        // The cast holds because all controls made here are of the pick-one kind. The keyword also
        // serves as the name, so a control that was never renamed can be recognized by it.
        return static_cast<QZOptionControl*>(
            m_model->CreateControl(Key::FPColor, UI_PICK_ONE, flags, {keyword, keyword}, false));
    }

    void Choose(const wchar_t* keyword, const wchar_t* package)
    {
        // Writes the setting directly, without going through the model's setters, so that
        // visibility changes only with the calls a test makes afterwards. The control has to
        // exist, as the pointer is used unchecked.
        m_model->FindSettingControl(keyword)->m_setting = package;
    }

    Strings Visible()
    {
        Strings keywords;
        m_model->GetSettingControls(keywords, true);
        Strings visible;
        // The controls ending in "Opt" hold the choice itself and are left out, so that the lists
        // name only what the choice reveals.
        for (const String& keyword : keywords)
            if (!m_model->IsControlHidden(keyword) && !keyword.EndsWith(L"Opt")) visible.push_back(keyword);
        return visible;
    }

    std::unique_ptr<QZControlInfo> m_model = NewModel();
};
}  // namespace

TEST_F(Packages, TheChosenFeatureSetCounts)
{
    EXPECT_THAT(Visible(), IsEmpty());
    Choose(Key::QZGAFeaturesOpt, L"GA2");
    m_model->SetGAFeatureJobsControls(true, false, false, false, true, true);
    EXPECT_THAT(Visible(), UnorderedElementsAre(Key::QZControlBar, Key::QZHTScreen, Key::QZMltClrPrntMap,
                                                Key::QZRasterEdit, Key::QZSoftProof, Key::QZTrapping));
    // Hides everything again, so that the second list owes nothing to the first feature set.
    m_model->DisableAllPackageDependentCtrls();
    Choose(Key::QZGAFeaturesOpt, L"GA1");
    m_model->SetGAFeatureJobsControls(false, true, true, false, true, false);
    EXPECT_THAT(Visible(), UnorderedElementsAre(Key::QZHotFolder, Key::QZSoftProof, Key::QZSpotPriority,
                                                Key::QZSubstColors, Key::QZTrapping));
}

TEST_F(Packages, WhatBelongsToBothSetsStaysHiddenWithoutThem)
{
    m_model->SetGAFeatureJobsControls(false, false, false, false, true, true);
    for (const wchar_t* keyword : {Key::QZHTScreen, Key::QZSoftProof, Key::QZRasterEdit})
        m_model->FindQZControlFromKeyword(keyword)->Reset();
    // All three controls are reset alike, but only QZRasterEdit becomes visible. QZHTScreen and
    // QZSoftProof stay hidden as long as no feature set is chosen.
    EXPECT_THAT(Visible(), ElementsAre(Key::QZRasterEdit));
}

TEST_F(Packages, AnEmbeddedPackageShowsItsControls)
{
    const struct {
        const wchar_t* package;
        Strings visible;
    } cases[] = {
        {L"PP1", {Key::QZControlBar}},
        {L"PP2", {Key::QZHTScreen, Key::QZMltClrPrntMap}},
        {L"PP9", {Key::QZGradation}},
        {L"None", {}},
    };
    for (const auto& row : cases) {
        // Every row starts from hidden controls, because the model is shared by the whole loop.
        // QZGradation is hidden by a call of its own, as in SetUp.
        m_model->DisableAllPackageDependentCtrls();
        m_model->SetControlHidden(Key::QZGradation, true);
        Choose(Key::QZEmbeddedPackageOpt, row.package);
        m_model->ShowPPFeatureJobsControls();
        m_model->ShowFeatureJobsControls(Key::QZEmbeddedPackageOpt);
        // The comparison includes the order, so the rows list their keywords in the order in which
        // the model returns them.
        EXPECT_EQ(Visible(), row.visible) << row.package;
    }
}

TEST_F(Packages, TheServerHidesWhatItCannotDo)
{
    // *A and *C share the server key "first". The answers "false" and "0" hide a control, while
    // "YES" and an empty answer leave it visible.
    const struct {
        const wchar_t* keyword;
        const wchar_t* serverKey;
        const wchar_t* answer;
        bool visible;
    } cases[] = {
        {L"*A", L"first", L"false", false}, {L"*B", L"second", L"YES", true},
        {L"*C", L"first", L"false", false}, {L"*D", L"third", L"", true},
        {L"*E", L"fourth", L"0", false},
    };
    for (const auto& row : cases) {
        Create(row.keyword, L"Column|CommandDyn");
        // The special option named after the control, such as *A_dyn, holds the key under which
        // the server is asked. These options must be in place before InitDynShowSplOptKeysfromPPD
        // collects them.
        m_model->SetQZSpecialOption(String(row.keyword) + L"_dyn", row.serverKey);
        m_model->m_dynamicServerValues.emplace_back(row.serverKey, row.answer);
    }
    m_model->InitDynShowSplOptKeysfromPPD();
    Strings keys;
    m_model->GetDynamicControlServerKey(keys);
    // The shared key is asked for once, at the place where it first appeared, so five controls
    // give four keys.
    EXPECT_THAT(keys, ElementsAre(L"first", L"second", L"third", L"fourth"));

    EXPECT_EQ(m_model->InitServerBasedControlDisplay(), kOk);
    for (const auto& row : cases)
        EXPECT_EQ(m_model->IsControlHidden(row.keyword), !row.visible) << row.keyword;
}

TEST_F(Packages, ColorantsAreNamedByTheServer)
{
    Create(L"*QZColorant2Area", L"")->CreateOptions({{L"Full", L"Full"}, {L"Spot", L"Spot"}});
    Create(L"*QZColorant2_LimitCoverage", L"");
    // Keys and texts belong together by position. The first key is written in lower case and is
    // still found for *QZColorant2Area.
    m_model->SetSpecTonerDispStrKeyValues(
        {L"qzcolorantarea_Gold", L"QZColorantArea_Full_Gold", L"QZColorantArea_LimitCoverage_Gold"},
        {L"Gold", L"Gold everywhere", L"Less gold"});
    const auto getName = [this](const wchar_t* keyword) {
        return m_model->FindQZControlFromKeyword(keyword)->m_name;
    };
    m_model->UpdateControlInfoWithDynamicStr(2, L"Clear");
    // There is no text for "Clear", so the control keeps the name it was created with.
    EXPECT_EQ(getName(L"*QZColorant2Area"), L"*QZColorant2Area");
    m_model->UpdateControlInfoWithDynamicStr(2, L"Gold");
    EXPECT_EQ(getName(L"*QZColorant2Area"), L"Gold");
    EXPECT_EQ(getName(L"*QZColorant2_LimitCoverage"), L"Less gold");
    Strings options;
    m_model->GetControlOptionNames(L"*QZColorant2Area", options);
    // Only the option Full has a text for Gold; Spot has none and keeps its own name.
    EXPECT_THAT(options, ElementsAre(L"Gold everywhere", L"Spot"));
}

TEST(DuplicateControls, ThePageSizeIsMadeFromThatOfTheServer)
{
    // The description has no *PageSize at all. The model has to make one from *QZUserPageSize,
    // with its sizes, its default A3 and a custom size added at the end.
    const auto model = LoadModel(R"(*PPD-Adobe: "4.3"
*OpenUI *QZUserPageSize/Page Size: PickOne
*DefaultQZUserPageSize: A3
*QZUserPageSize A4/A4: ""
*QZUserPageSize A3/A3: ""
*CloseUI: *QZUserPageSize
*OpenUI *QZFold/Fold: PickOne
*DefaultQZFold: None
*QZFold None/Off: ""
*QZFold Z/Z: ""
*CloseUI: *QZFold
*UIConstraints: *QZFold Z *QZUserPageSize A4
)");
    EXPECT_TRUE(model->m_sizeCatalogInUse);
    Strings sizes;
    model->GetControlOptionKeys(Key::PageSize, sizes);
    EXPECT_THAT(sizes, ElementsAre(L"A4", L"A3", L"CustomPageSize0"));
    const String size = model->GetSetting(Key::PageSize);
    EXPECT_EQ(size, L"A3");

    bool blocked = false;
    model->SetControlCurrentSetting(Key::QZFold, L"Z");
    // The constraint is written for *QZUserPageSize only, yet it has to hold for the derived page
    // size, first seen from the size and then from the fold.
    model->IsControlOptionConstrained({Key::PageSize, L"A4"}, blocked);
    EXPECT_TRUE(blocked);
    model->SetControlCurrentSetting(Key::PageSize, L"A4");
    model->IsControlOptionConstrained({Key::QZFold, L"Z"}, blocked);
    EXPECT_TRUE(blocked);
}

TEST(DuplicateControls, ALoginSwitchIsAdded)
{
    const auto model = NewModel();
    for (const wchar_t* keyword : {Key::JPUserAuthWindows, Key::JPUserAuthGuest}) {
        model->CreateUserCustomControl(Key::FPJobInfo, Key::FPUserAuthentication, keyword, L"Name");
        const String value = model->GetSetting(keyword);
        // This compares pointers and not text, which works because keyword was taken from the same
        // constants. The Windows login starts switched on and the guest login switched off.
        EXPECT_EQ(value, keyword == Key::JPUserAuthWindows ? L"True" : L"False");
        EXPECT_TRUE(model->ControlHasSubGroup(keyword, Key::FPUserAuthentication));
    }
}
