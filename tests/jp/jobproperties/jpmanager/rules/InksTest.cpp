// What each kind of printer offers for its inks, and what an area opens and closes.
#include "RulesTest.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/jpmanager/rules/Inks.h"

using namespace Key;

namespace
{
constexpr wchar_t kArea1[] = L"*QZColorant1Area";
constexpr wchar_t kArea2[] = L"*QZColorant2Area";

// SetAll only writes values, as Set does, and runs none of the rules that follow a choice. A test
// that wants the consequences uses Change.
class Inks : public Rules
{
protected:
    using Rules::Rules;

    /// "Colorant1Area=None ClearCoat=None", without the "*QZ" of all these keywords.
    void SetAll(const wxString& settings) const
    {
        // A doubled blank or one at the end of a literal gives an empty piece, which is skipped.
        // The setting is split at its first '=', so a value may contain another one but no blank.
        for (const wxString& setting : wxSplit(settings, ' '))
            if (!setting.empty()) Set({KeyValue(L"*QZ" + setting.BeforeFirst('='), setting.AfterFirst('='))});
    }
    /// The values one after the other.
    String GetAll(int job, const wxString& keys) const
    {
        // An empty value leaves two blanks side by side: "AllPages  60" is a range type, an empty
        // range value and a limit.
        String values;
        for (const wxString& key : wxSplit(keys, ' '))
            values += Get(job, L"*QZ" + key) + L" ";
        // Trim works on the right end, so empty values at the end vanish from the result.
        return values.Trim();
    }

    /// The settings of the ink that can be used; the others in brackets.
    String Describe(const String& area) const
    {
        String text;
        for (const Ink::Setting& setting : Ink(*session, area).GetSettings()) {
            // Mid(1) drops the asterisk in front of the keyword.
            String name = setting.key.Mid(1);
            // The longer prefixes must come first, and StartsWith changes the name only if the
            // prefix matches. "QZColorant1Text" becomes "Text"; if "QZColorant" were tried before
            // "QZColorant1", it would become "1Text".
            for (const wchar_t* common :
                 {L"QZColorant1", L"QZColorant2", L"QZColorant", L"QZClearDryInk", L"QZ"})
                name.StartsWith(common, &name);
            // The rules are asked for the job at index 0, not for all open jobs together.
            text += GetRules().Allows(setting.key, 0) ? name + L" " : L"[" + name + L"] ";
        }
        return text.Trim();
    }
};

// The jobs 201 to 205 in these tests belong to the address that this fixture passes on, the jobs
// 101 and 102 to the default one of Rules.
class StudioInks : public Inks
{
protected:
    StudioInks() : Inks("sample-studio") {}
};
}  // namespace

TEST_F(StudioInks, AnAreaOpensTheSettingsThatGoWithIt)
{
    // Both the order and the brackets count. For job 202, NonWhiteArea opens the four kinds of
    // content and leaves the coverage closed; WithWhiteArea with Colorant_NoTonerLimit=True closes
    // the four and opens the coverage. A setting missing from the text is one that Ink does not
    // list for that printer.
    const struct {
        const char *job, *settings, *ink, *expected;
    } cases[] = {
        {"201", "ClearCoat=NonWhiteArea", "*QZClearCoat",
         "TextClearCoat GraphicClearCoat ImageClearCoat SpotColorClearCoat _RangeType _LimitCoverage"},
        {"201", "ClearCoat=SpotColor", "*QZClearCoat",
         "[TextClearCoat] [GraphicClearCoat] [ImageClearCoat] [SpotColorClearCoat] [_RangeType] "
         "_LimitCoverage"},
        {"202", "Colorant1Area=NonWhiteArea", "*QZColorant1Area",
         "Text Graphic Image Spot _RangeType _NoTonerLimit [_LimitCoverage]"},
        {"202", "Colorant1Area=WithWhiteArea Colorant_NoTonerLimit=True", "*QZColorant1Area",
         "[Text] [Graphic] [Image] [Spot] _RangeType _NoTonerLimit _LimitCoverage"},
        {"202", "Colorant1Area=None Colorant2Area=FullPrintArea", "*QZColorant1Area",
         "[Text] [Graphic] [Image] [Spot] [_RangeType] [_NoTonerLimit] [_LimitCoverage]"},
        {"202", "Colorant2Area=FullPrintArea", "*QZColorant2Area", "Pass _RangeType"},
        {"202", "Colorant2Area=NonWhiteArea", "*QZColorant2Area", "[Pass] _RangeType"},
        {"203", "Colorant1Area=NonWhiteArea Colorant_NoTonerLimit=True", "*QZColorant1Area",
         "Text Graphic Spot _RangeType _LimitCoverage"},
        {"203", "Colorant1Area=None Colorant2Area=None", "*QZColorant2Area",
         "[Text] [Graphic] [Image] [Spot] [_RangeType] [_NoTonerLimit] [_LimitCoverage]"},
        {"204", "Colorant1Area=ReplaceCMYK", "*QZColorant1Area",
         "PrintOrder [Text] [Graphic] [Image] [Spot] _RangeType"},
        {"204", "Colorant1Area=DoNotApply", "*QZColorant1Area",
         "[PrintOrder] [Text] [Graphic] [Image] [Spot] [_RangeType]"},
        {"205", "Colorant1Area=CMYKArea", "*QZColorant1Area", "Enable Optimised"},
        {"205", "Colorant1Enable=False", "*QZColorant1Area", "Enable [Optimised]"},
    };
    for (const auto& row : cases) {
        // A new session for each row keeps the choices of one row out of the next, as job 202
        // alone appears in five of them.
        Open({row.job});
        SetAll(row.settings);
        EXPECT_EQ(Describe(row.ink), row.expected) << row.job << ": " << row.settings;
    }
}

TEST_F(Inks, AStationOfThePressIsOpenWhileItIsUsed)
{
    Open({"101"});
    SetAll("Colorant1Enable=True Colorant1Area=CMYKArea");
    EXPECT_EQ(Describe(kArea1),
              "Enable [Pass] [Text] [Graphic] [Image] [Spot] [_RangeType] _NoTonerLimit "
              "_LimitCoverage Invert Knockout");
    // Nothing follows from this write, so the area is not reset by a rule here. The reason given
    // for the closed text setting must still be the switch and not the area.
    SetAll("Colorant1Enable=False");
    EXPECT_EQ(GetRules().GetDisablingKeys(QZColorant1Text), Strings{L"*QZColorant1Enable"});
    EXPECT_FALSE(GetRules().Allows(kArea1));
    // The limit is one for both.
    EXPECT_FALSE(GetRules().Allows(QZColorant_NoTonerLimit));
    // The first station is still off, so it is the second one alone that opens the common setting
    // again.
    SetAll("Colorant2Enable=True Colorant2Area=FullPrintArea");
    EXPECT_TRUE(GetRules().Allows(QZColorant_NoTonerLimit));
    EXPECT_TRUE(Describe(kArea2).Contains("Optimised")) << "white under colors";
}

TEST_F(Inks, WhatAChoiceClosesGoesBackInEachJob)
{
    Open({"101", "102"});
    SetAll(
        "Colorant1Enable=True Colorant1Area=NonWhiteArea Colorant1Text=True Colorant1_RangeType=Pages "
        "Colorant1_RangeValue=2-3 Colorant1_LimitCoverage=60 Colorant1Invert=True");
    // The second job comes from another area than the first, yet both must lose the same details
    // when the common choice is made.
    SetIn(1, {kArea1, "FullPrintArea"});
    Change({kArea1, "CMYKArea"});
    const wxString details =
        "Colorant1Text Colorant1_RangeType Colorant1_RangeValue Colorant1_LimitCoverage Colorant1Invert";
    // CMYKArea takes back the text (True to False), the range type (Pages to AllPages) and the
    // range value (2-3 to empty, hence the two blanks). The coverage of 60 and the inversion stay,
    // as they are open for this area too.
    EXPECT_EQ(GetAll(0, details), "False AllPages  60 True");
    EXPECT_EQ(GetAll(1, details), "False AllPages  60 True");
    // The switch takes back what the change of area had left alone: the area goes to None, the
    // coverage from 60 to 100 and the inversion to False.
    Change({L"*QZColorant1Enable", "False"});
    EXPECT_EQ(GetAll(0, "Colorant1Area Colorant1_LimitCoverage Colorant1Invert"), "None 100 False");
}

TEST_F(StudioInks, SelectiveWhiteKeepsItsAreaForTheNextTime)
{
    Open({"205"});
    // An empty list means that no other setting followed, unlike in job 101, where the same switch
    // sets the area to None.
    EXPECT_TRUE(Change({L"*QZColorant1Enable", "False"}).empty());
    EXPECT_EQ(GetAll(0, "Colorant1Area Colorant1Optimised"), "CMYKArea True");
    Change({L"*QZColorant1Enable", "True"});
    // The optimisation survived the switch, but it goes with CMYKArea and is the one setting
    // reported when the area changes.
    EXPECT_EQ(Change({kArea1, "FullPrintArea"}), Strings{L"*QZColorant1Optimised"});
}

TEST_F(StudioInks, AStationLeavesTheOtherAlone)
{
    Open({"203"});
    // Both stations are in use and share Colorant_NoTonerLimit. Closing the first must therefore
    // leave this switch at True and the second station's coverage at 50.
    SetAll(
        "Colorant1Area=NonWhiteArea Colorant2Area=NonWhiteArea Colorant_NoTonerLimit=True "
        "Colorant2_LimitCoverage=50");
    Change({kArea1, "None"});
    EXPECT_EQ(GetAll(0, "Colorant_NoTonerLimit Colorant2_LimitCoverage"), "True 50");
    // The shared switch, once off, closes the coverage of the second station, which goes back from
    // 50 to 100.
    Change({QZColorant_NoTonerLimit, "False"});
    EXPECT_EQ(GetAll(0, "Colorant2_LimitCoverage"), "100");
}

TEST_F(StudioInks, WhoChoosesAnAreaBackHasNoRangeWhereItHasNoEffect)
{
    Open({"202"});
    // The area has already been None and back before a range is entered, so the last choice of
    // None returns to a value that was chosen earlier in this session.
    Change({kArea1, "None"});
    Change({kArea1, "NonWhiteArea"});
    Change({QZColorant1_RangeType, "Pages"});
    Change({QZColorant1_RangeValue, "2"});
    Change({kArea1, "None"});
    // The range value is empty again, and GetAll trims its blank away, so only the range type is
    // left to compare.
    EXPECT_EQ(GetAll(0, "Colorant1_RangeType Colorant1_RangeValue"), "AllPages");
}

TEST_F(StudioInks, WithoutAChoiceOfLimitTheCoverageIsOpen)
{
    // The value is itself JSON text, hence the inner quotes. It has to be in place before Open,
    // which reads the device with its defaults.
    sample.Set("devices.json", "/2/defaults/QZColorant2Opt", "\"Silver\"");
    Open({"203"});
    // _NoTonerLimit is not in the list at all, so there is no switch that could close the
    // coverage, and it must be open.
    EXPECT_EQ(Describe(kArea1), "Text Graphic Spot _RangeType _LimitCoverage");
}

TEST_F(StudioInks, OlderPrintersIgnoreASwitch)
{
    // The new text ends with the line that it replaces, so the text setting stays and the switch
    // is put in front of it, with False as its default.
    Replace("color", "*OpenUI *QZColorant1Text",
            "*OpenUI *QZColorant1Enable/Use this color: Boolean\n*DefaultQZColorant1Enable: False\n"
            "*QZColorant1Enable False/Off: \"\"\n*QZColorant1Enable True/On: \"\"\n"
            "*CloseUI: *QZColorant1Enable\n*OpenUI *QZColorant1Text");
    Open({"202"});
    // The area is in use while the added switch is still at its default. The list below names no
    // "Enable", and the area and the ink count as open and used all the same.
    SetAll("Colorant1Area=WithWhiteArea");
    EXPECT_EQ(Describe(kArea1), "[Text] [Graphic] [Image] [Spot] _RangeType _NoTonerLimit [_LimitCoverage]");
    EXPECT_TRUE(GetRules().Allows(kArea1));
    EXPECT_TRUE(Ink(*session, kArea1).IsUsed());
    // Turning the switch on must not touch any other setting either.
    EXPECT_EQ(Change({L"*QZColorant1Enable", "True"}), Strings());
}

TEST_F(Inks, AStationWithoutSwitchIsLimitedWhateverThePrinterAllows)
{
    // Each occurrence of the keyword is renamed, so the first station has an area in this
    // description but no longer a switch.
    Replace("press", "QZColorant1Enable", "QZSomething");
    Open({"101"});
    SetAll("Colorant1Area=FullPrintArea Colorant_NoTonerLimit=False");
    // The coverage stays open although Colorant_NoTonerLimit is False.
    EXPECT_TRUE(GetRules().Allows(QZColorant1_LimitCoverage));
}

TEST_F(StudioInks, StationsNeedNotBeNumberedInARow)
{
    // The second station becomes the third and leaves a gap at 2. QZCDI_MaxN is raised with it, so
    // that it still reaches the highest number in use.
    Replace("foil", "QZColorant2", "QZColorant3");
    Replace("foil", "QZCDI_MaxN: \"2\"", "QZCDI_MaxN: \"3\"");
    Open({"203"});
    // The dependants of the shared switch must include station 3, so a search that stops at the
    // first missing number would fail here.
    EXPECT_TRUE(Has(GetRules().GetDependants(QZColorant_NoTonerLimit), L"*QZColorant3_LimitCoverage"));
}

TEST_F(StudioInks, PlainCoatHasWhateverElseThePrinterOffers)
{
    // A keyword that no rule table needs to know is put before the range type; the replaced line
    // is repeated at the end so that it is kept.
    Replace("book", "*OpenUI *QZClearDryInk_RangeType",
            "*OpenUI *QZClearDryInk_Matte/Matte: Boolean\n*DefaultQZClearDryInk_Matte: False\n"
            "*QZClearDryInk_Matte False/Off: \"\"\n*QZClearDryInk_Matte True/On: \"\"\n"
            "*CloseUI: *QZClearDryInk_Matte\n*OpenUI *QZClearDryInk_RangeType");
    Open({"201"});
    // The added setting comes last and is open, even where the coverage listed before it is
    // closed.
    EXPECT_TRUE(Describe(QZClearCoat).EndsWith("_LimitCoverage] _Matte")) << Describe(QZClearCoat);
}

TEST_F(StudioInks, GoldDoesNotCoverTheWholePage)
{
    Open({"203"});
    // Both inks are in the same job, so the missing area depends on the ink in the station and not
    // on the printer as a whole.
    EXPECT_FALSE(Has(Ink(*session, kArea1).GetAreas(), "FullPrintArea"));
    EXPECT_TRUE(Has(Ink(*session, kArea2).GetAreas(), "FullPrintArea"));
}

TEST_F(Inks, EachJobCountsThePagesOfAnInkInItsOwnUnit)
{
    Open({"101", "102"});
    // Each job has chosen pages for a different ink, so a unit taken from one job and written to
    // both would show at once.
    SetIn(0, {QZColorant1_RangeType, "Pages"});
    SetIn(1, {QZClearDryInk_RangeType, "Pages"});
    // With this layout "Pages" becomes "Sheets" in the job that had chosen it, while "AllPages"
    // stays as it is.
    Change({QZNUpOption, "2ULH"});
    EXPECT_EQ(GetAll(0, "Colorant1_RangeType ClearDryInk_RangeType"), "Sheets AllPages");
    EXPECT_EQ(GetAll(1, "Colorant1_RangeType ClearDryInk_RangeType"), "AllPages Sheets");
}

TEST_F(Inks, TheHelpIsOnWhatHasJustChanged)
{
    Open({"101"});
    // The same Ink is asked before and after the settings change, so its answers have to follow
    // the current values of the session.
    const Ink clear(*session, kArea1);
    for (const wchar_t* key : {kArea1, QZColorant1_RangeType})
        EXPECT_EQ(clear.GetHelpKey(key), "SPECIALTYTONERS_QUORVEL_ENABLE_FALSE_HELP_CLEAR") << key;
    SetAll(
        "Colorant1Enable=True Colorant1Area=NonWhiteArea Colorant1_RangeType=Pages Colorant1Spot=True "
        "Colorant1Invert=True");
    // The topic is the middle part of the key. The text setting gets the topic of the spot colors,
    // because Colorant1Spot is the one of its group that was set. Knockout and the common limit
    // were not set and fall back to the topic of the area.
    const KeyValues cases = {
        {kArea1, "NONWHITEAREA"},
        {QZColorant1Text, "QZSPOTCOLOR"},
        {QZColorant1_RangeType, "RANGETYPE_PAGES"},
        {QZColorant1_LimitCoverage, "LIMITCOVERAGE"},
        {L"*QZColorant1Invert", "INVERT"},
        {L"*QZColorant1Knockout", "NONWHITEAREA"},
        {QZColorant_NoTonerLimit, "NONWHITEAREA"},
    };
    for (const auto& [key, topic] : cases) {
        EXPECT_EQ(clear.GetHelpKey(key), "SPECIALTYTONERS_" + topic + "_HELP_CLEAR") << key;
        String text;
        // A key of the right form is not enough: the strings of the server must hold a text for
        // it.
        session->GetCDIHelpString(clear.GetHelpKey(key), text);
        EXPECT_NE(text, "") << key;
    }
}

TEST_F(StudioInks, OlderPrintersHaveHelpTextsOfTheirOwn)
{
    const struct {
        const char *job, *ink, *setting, *key;
    } cases[] = {
        {"201", "*QZClearCoat", "*QZClearCoat", "QZCLEARCOAT_NONE"},
        {"201", "*QZClearCoat", "*QZClearDryInk_LimitCoverage", "QZCLEARDRYINK_LIMITCOVERAGE"},
        {"202", "*QZColorant1Area", "*QZColorant1Text", "SPECIALTYTONERS_QZIMAGE_HELP_CLEAR"},
        {"202", "*QZColorant2Area", "*QZColorant2Pass", "SPECIALTYTONERS_1PASS_HELP_WHITE"},
        {"203", "*QZColorant1Area", "*QZColorant1Text", "SPECIALTYTONERS_QZTEXT_HELP_GOLD"},
        {"204", "*QZColorant1Area", "*QZColorant1_RangeType",
         "SPECIALTYTONERS_RANGETYPE_ALLPAGES_HELP_WHITE"},
        {"205", "*QZColorant1Area", "*QZColorant1Optimised", "SPECIALTYTONERS_CMYKAREA_HELP_WHITE"},
    };
    // Nothing is set here, so the keys come from the values with which each job opens. Those of
    // the clear coat are built from its own keywords, the others end in the kind of ink, such as
    // WHITE or GOLD.
    for (const auto& row : cases) {
        Open({row.job});
        const String key = Ink(*session, row.ink).GetHelpKey(row.setting);
        EXPECT_EQ(key, row.key);
        String text;
        session->GetCDIHelpString(key, text);
        EXPECT_NE(text, "") << key;
    }
}

TEST_F(StudioInks, UnusedInksAndPassesAreExplainedInPlaceOfTheArea)
{
    // In the second row the two passes take precedence over FullPrintArea. In the third the area
    // forbids a choice of passes, so the area is explained.
    const struct {
        const char *job, *settings, *ink, *key;
    } cases[] = {
        {"205", "Colorant1Enable=False", "*QZColorant1Area",
         "SPECIALTYTONERS_QUORVEL_ENABLE_FALSE_HELP_WHITE"},
        {"202", "Colorant2Area=FullPrintArea Colorant2Pass=Two", "*QZColorant2Area",
         "SPECIALTYTONERS_2PASS_HELP_WHITE"},
        {"202", "Colorant2Area=NonWhiteArea", "*QZColorant2Area", "SPECIALTYTONERS_NONWHITEAREA_HELP_WHITE"},
    };
    for (const auto& row : cases) {
        Open({row.job});
        SetAll(row.settings);
        const String key = Ink(*session, row.ink).GetHelpKey(row.ink);
        EXPECT_EQ(key, row.key);
        String text;
        session->GetCDIHelpString(key, text);
        EXPECT_NE(text, "") << key;
    }
}

TEST_F(StudioInks, AServerWithoutATextForUnusedInksExplainsTheArea)
{
    // The null takes this one text out of the strings, and it has to be done before the session is
    // opened.
    sample.Patch("strings/en.json", R"({"": {"SPECIALTYTONERS_QUORVEL_ENABLE_FALSE_HELP_WHITE": null}})");
    Open({"205"});
    SetAll("Colorant1Enable=False");
    // Job 205 keeps its area when the switch is off, so there is still a CMYKArea to explain.
    EXPECT_EQ(Ink(*session, kArea1).GetHelpKey(kArea1), "SPECIALTYTONERS_CMYKAREA_HELP_WHITE");
}

TEST_F(StudioInks, AnotherPrintersInkIsNotTakenForTheOneShown)
{
    // The same station has clear ink in one printer and gold in the other.
    Open({"202", "203"});
    // Without an index the question is about both jobs, and the reason is the option that differs
    // between their printers. With an index, 202 is job 0 and 203 is job 1.
    EXPECT_EQ(GetRules().GetDisablingKeys(kArea1), Strings{L"*QZColorant1Opt"});
    EXPECT_TRUE(GetRules().Allows(kArea1, 0));
    EXPECT_FALSE(GetRules().Allows(kArea1, 1));
}

TEST_F(Inks, TheGlossOfAMediumFromTheCatalogIsFixed)
{
    Open({"101"});
    EXPECT_FALSE(GetRules().Allows(QZGlossLevel));
    // The level depends on the adjustment: closed before it is on, open after.
    SetAll("GlossAdjustment=True GlossLevel=3");
    EXPECT_TRUE(GetRules().Allows(QZGlossLevel));
    // The catalog entry resets both settings, the level from 3 to 0, and is then named as the
    // reason why the adjustment is closed.
    Change({QZPCMID, "22"});
    EXPECT_EQ(GetAll(0, "GlossAdjustment GlossLevel"), "False 0");
    EXPECT_EQ(GetRules().GetDisablingKeys(QZGlossAdjustment), Strings{QZPCMID});
    // A job may come with both.
    SetAll("GlossAdjustment=True");
    // SetAll writes the adjustment in spite of the catalog entry. The level must not open just
    // because its own switch is on.
    EXPECT_FALSE(GetRules().Allows(QZGlossLevel));
}

TEST_F(Inks, ClearCoatTakesItsShapeFromAFormOrFromItsName)
{
    Open({"101"});
    SetAll("ClearCoat=NonWhiteArea ClearCoatPass=Two TextClearCoat=True");
    // UseTessel opens the name of a form and closes the passes, which go from Two to None, and the
    // text goes from True to False.
    Change({QZClearCoat, "UseTessel"});
    EXPECT_EQ(GetAll(0, "ClearCoatPass TextClearCoat"), "None False");
    EXPECT_TRUE(GetRules().Allows(QZClearCoatFormName));
    EXPECT_FALSE(GetRules().Allows(QZClearCoatPass));
    SetAll("ClearCoatFormName=F1");
    // A chosen form turns this round: the name F1 is emptied and closed, and the passes are open
    // again.
    Change({QZClearCoatTessel, "formU1"});
    EXPECT_EQ(GetAll(0, "ClearCoatFormName"), "");
    EXPECT_FALSE(GetRules().Allows(QZClearCoatFormName));
    EXPECT_TRUE(GetRules().Allows(QZClearCoatPass));
}
