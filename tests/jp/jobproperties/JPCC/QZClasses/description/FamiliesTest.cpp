/*
 * Checks questions the model answers about related controls, special options, translated names and
 * the states of tabs. Most tests start from an empty model and add just the controls that matter,
 * because a family is recognized by which members exist and are visible. Missing members, unknown
 * names and unreadable values are part of the input, so the fallback answers are fixed here as
 * well.
 */
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

namespace
{
QZControl* AddControl(QZControlInfo& model, const String& keyword, CTRL_UITYPE type,
                      const String& group = L"G", const String& subGroup = {})
{
    QZControl* control = model.CreateControl(group, type, {}, {keyword, keyword}, false);
    // CreateControl can return null, so the subgroup is set only on a control that exists, and
    // callers get the null passed on.
    if (control) control->m_subGroup = subGroup;
    return control;
}
}  // namespace

TEST(SpecialOptions, AreReadByKind)
{
    auto model = NewModel();
    EXPECT_TRUE(model->IsShowPrinterStatusUI());
    EXPECT_FALSE(model->IsEngineUserAuthSupported());
    // Numbers are read from the start of the text, so "3x" gives 3, and the later "9" does not
    // replace it. A number option that cannot be read gives 0.0, while one that was never set
    // gives -1.0.
    for (const KeyValue& option : KeyValues{
             {Key::QZCodeBase, L"3x"},
             {Key::QZCodeBase, L"9"},  // the first one counts
             {Key::QZDisplayDeviceStatus, L"false"},
             {Key::UseSpecialAlgorithm, L""},
             {L"*two", L"2.5"},
             {L"*text", L"abc"},
         })
        model->SetQZSpecialOption(option.key, option.value);

    EXPECT_EQ(model->GetServerCodeBaseVersion(), 3);
    EXPECT_FALSE(model->IsCodeBaseTarvaneAndAbove());
    EXPECT_FALSE(model->IsShowPrinterStatusUI());
    EXPECT_TRUE(model->IsEngineUserAuthSupported());
    EXPECT_EQ(model->GetValueFromSpecialOption(L"*two"), 2.5);
    EXPECT_EQ(model->GetValueFromSpecialOption(L"*text"), 0.0);
    EXPECT_EQ(model->GetValueFromSpecialOption(L"*nothing"), -1.0);
}

TEST(SpecialOptions, FindHelpByPartOfAKey)
{
    auto model = NewModel();
    model->SetCDIHelpKeyValues({L"Help_Gold", L"Help_White"}, {L"gold", L"white"});
    // The second call adds to the first. It has three keys but two values, so "c" is found with an
    // empty text.
    model->SetCDIHelpKeyValues({L"a", L"b", L"c"}, {L"1", L"2"});
    String text = L"unchanged";
    // The question must be a part of a stored key: "White" is in "Help_White", but no key contains
    // "Gold ink", and the output stays untouched.
    model->GetCDIHelpValueFromKey(L"Gold ink", text);
    EXPECT_EQ(text, L"unchanged");
    model->GetCDIHelpValueFromKey(L"White", text);
    EXPECT_EQ(text, L"white");
    model->GetCDIHelpValueFromKey(L"c", text);
    EXPECT_EQ(text, L"");
}

TEST(Families, OfTrimsCountOnlyWhenComplete)
{
    auto model = NewModel();
    for (const wchar_t* keyword :
         {Key::QZTrimmerCrossProcess, Key::QZTrimTop, Key::QZ3WayFinishWidth, Key::QZ3WayTrimAdjustment})
        AddControl(*model, keyword, UI_FLOAT_RANGE);
    wxArrayString keys;
    model->Get3WayTrimKeys(keys);
    EXPECT_TRUE(keys.empty());

    // The fifth member completes the family; with four the list stays empty rather than partial.
    AddControl(*model, Key::QZTrimBottom, UI_FLOAT_RANGE);
    model->Get3WayTrimKeys(keys);
    EXPECT_EQ(keys.size(), 5u);
    // A list that is not empty is taken as the keys to test. One name without a control is enough
    // to empty it, although the other five exist.
    keys.push_back("*Unknown");
    model->Get3WayTrimKeys(keys);
    EXPECT_TRUE(keys.empty());
}

TEST(Families, OfCreasesFollowAVisibleUnit)
{
    auto model = NewModel();
    const auto add = [&](const wchar_t* keyword, CTRL_UITYPE type) {
        return AddControl(*model, keyword, type, Key::FPFinishing, Key::FPCrease);
    };
    add(Key::QZCreasePos1, UI_FLOAT_RANGE);
    add(Key::QZCreasePos2, UI_FLOAT_RANGE)->m_hidden = true;
    add(Key::QZCreaseType, UI_PICK_ONE);
    EXPECT_FALSE(model->IsCreaseUnitKey(Key::QZCreasePos1));

    // The unit makes the visible position a member of the family. The hidden position and the type
    // stay out, although they share the subgroup.
    QZControl* unit = add(Key::QZCreaseUnit, UI_PICK_ONE);
    Strings keys;
    model->GetCreaseUnitKeys(keys);
    EXPECT_EQ(keys, Strings{Key::QZCreasePos1});
    EXPECT_TRUE(model->IsCreaseUnitKey(Key::QZCreasePos1));
    EXPECT_FALSE(model->IsCreaseUnitKey(Key::QZCreasePos2));
    EXPECT_FALSE(model->IsCreaseUnitKey(Key::QZCreaseType));

    // A hidden unit no longer counts for the positions, but its own key is still recognized.
    unit->m_hidden = true;
    EXPECT_FALSE(model->IsCreaseUnitKey(Key::QZCreasePos1));
    EXPECT_TRUE(model->IsCreaseUnitKey(Key::QZCreaseUnit));
}

TEST(Families, AnswerForMissingControls)
{
    auto model = NewModel();
    EXPECT_TRUE(model->IsPageRangeControl(L""));
    EXPECT_FALSE(model->IsScaleToFitKey(L""));
    EXPECT_EQ(model->GetImageShiftDefaultUnit(), L"");
    EXPECT_EQ(model->GetImageShiftSiblingKey(Key::QZImageBackY), Key::QZImageFrontY);
    EXPECT_FALSE(model->IsBannerPageSubGroup(Key::FPCoverPage));

    String key = L"unchanged";
    auto* duplex = static_cast<QZOptionControl*>(AddControl(*model, Key::QZDuplex, UI_PICK_ONE));
    duplex->AddOption({L"False", L"Off"}, false);
    // "False" alone is no valid duplex choice; the answer becomes true once another option exists.
    EXPECT_FALSE(model->GetValidDuplexOptionKey(key));
    duplex->AddOption({L"TopTop", L"Book"}, false);
    EXPECT_TRUE(model->GetValidDuplexOptionKey(key));
    EXPECT_EQ(key, L"TopTop");
}

TEST(Groups, AndTheirControlsTakeTranslatedNames)
{
    auto model = NewModel();
    model->CreateGroup({L"FPLayout", L"Layout"}, false);
    model->CreateSubGroup(L"FPLayout", {L"Box", L"Box"}, {});
    auto* watermark =
        static_cast<QZOptionControl*>(AddControl(*model, Key::QZ_WATERMARK, UI_INDEX_LIST, L"FPLayout"));
    watermark->AddOption({L"1", L"Draft"}, false);

    // The first argument names the parent: none for a group or a control, the control for an
    // option, the group for a subgroup. Unknown names are ignored. The watermark option is
    // returned in brackets, unlike the other names.
    model->SetLocalizeString({}, L"FPLayout", L"Anordnung");
    model->SetLocalizeString({}, Key::QZ_WATERMARK, L"Wasserzeichen");
    model->SetLocalizeString(Key::QZ_WATERMARK, L"1", L"Entwurf");
    model->SetLocalizeString(L"FPLayout", L"Box", L"Kasten");
    model->SetLocalizeString(L"nowhere", L"nothing", L"nichts");

    KeyValues groups;
    model->GetGroups(groups, false);
    EXPECT_EQ(groups, (KeyValues{{L"FPLayout", L"Anordnung"}}));
    String name;
    model->GetSubGroupName(L"FPLayout", L"Box", name);
    EXPECT_EQ(name, L"Kasten");
    EXPECT_EQ(watermark->m_name, L"Wasserzeichen");
    watermark->GetOptionName(L"1", name);
    EXPECT_EQ(name, L"[Entwurf]");
}

TEST(Groups, SwitchFeaturesForHosts)
{
    QZControlInfo converting(true, false, SCOPE_DRIVER, PDL_POSTSCRIPT, eLanguage(0), false);
    converting.AddVYXKeyValue(L"QZMixedMediaInsertion", L"driver");
    // The scope matches in any case and is returned as it was asked for, while the attribute name
    // has to match exactly. The same pair has no effect on a model from NewModel().
    EXPECT_EQ(converting.GetScopedAttrValueString(L"QZEnableMixedMediaInsertion", L"DRIVER"), L"DRIVER");
    EXPECT_EQ(converting.GetScopedAttrValueString(L"qzenablemixedmediainsertion", L"driver"), L"");

    auto model = NewModel();
    model->AddVYXKeyValue(L"QZMixedMediaInsertion", L"driver");
    EXPECT_EQ(model->GetScopedAttrValueString(L"QZEnableMixedMediaInsertion", L"driver"), L"");

    for (const wchar_t* font : {L"Courier", L"COURIER", L"Times"})
        model->AddFont(font);
    // The spelling is ignored when searching, but just the first match goes, so "COURIER" stays.
    model->RemoveUnnecessaryFont(L"courier");
    EXPECT_EQ(model->m_fonts, (Strings{L"COURIER", L"Times"}));
}

TEST(GroupStates, RememberHowJobsCame)
{
    auto model = NewModel();
    // The first call for a tab also fixes its default: "A" is unlocked by the second call, but its
    // default remains locked. "D" never came through this method, so its default is unlocked
    // although it is locked now. Hiding "C" is a separate state that the second call leaves alone.
    model->InitTabsLockUnlockState({L"B", L"A"}, true);
    model->SetTabLockUnlockState(L"B", false);
    model->SetTabShowHideState(L"C", false);
    model->InitTabsLockUnlockState({L"A"}, false);
    model->SetTabLockUnlockState(L"D", true);
    Strings locked;
    model->GetLockedTabs(locked);
    EXPECT_EQ(locked, Strings{L"D"});
    EXPECT_TRUE(model->GetDefaultTabLockUnlockState(L"A"));
    EXPECT_FALSE(model->GetDefaultTabLockUnlockState(L"D"));
    EXPECT_FALSE(model->GetTabShowHideState(L"C"));
}
