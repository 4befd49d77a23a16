// Clear coat, the inks of the stations and the gloss, as an operator sets them.
#include "SubGroupsTest.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/frame/panels/color/JPSpecialtyColorPanel.h"

#include <wx/dialog.h>
#include <wx/stattext.h>

using namespace ui_test;
using namespace Key;

namespace
{
constexpr wchar_t kEnable1[] = L"*QZColorant1Enable";

// ShowStation brings up the page and narrows the driver to the block of one station, so that
// labels which occur at both stations are looked for in the right one. ExpectSaved compares what
// the jobs send out after OK, not what the window shows.
class InkPanels : public SubGroupsTest
{
protected:
    using SubGroupsTest::SubGroupsTest;

    /// A driver for the block of a station.
    Driver ShowStation(Driver& window, int station = 1) const
    {
        // The page has to be opened before its block is looked up, since it is built only when it
        // is first shown.
        window.Press("Specialty Colors");
        return window.Within(wxString::Format("*QZColorant%dArea", station));
    }
    void ExpectSaved(const std::vector<std::pair<const char*, const char*>>& settings) const
    {
        // EXPECT rather than ASSERT, so one wrong value does not hide the others, and the key in
        // the message tells which one it was.
        for (const auto& [key, value] : settings)
            EXPECT_EQ(Outgoing(key), value) << key;
    }
};

class StudioInkPanels : public InkPanels
{
protected:
    // The sample name goes up through the inherited constructors to SessionTest. Jobs 201 to 205
    // are opened only with this fixture.
    StudioInkPanels() : InkPanels("sample-studio") {}
};
}  // namespace

TEST_F(InkPanels, AStationCoatsTheTextOfSomePages)
{
    // Kept apart from pressing OK, so that the same steps can run under both scopes below.
    const auto edit = [&](Driver& window) {
        const Driver ink = ShowStation(window);
        // This also guards the second pass of the loop: if the first pass had left its settings in
        // the sample, the area would already be enabled here.
        EXPECT_FALSE(ink.IsEnabled(QZColorant1Area));
        EXPECT_TRUE(ink.ShowsText("not used for this job"));
        ink.Toggle(kEnable1);
        ink.Press("Printed objects");
        EXPECT_TRUE(ink.ShowsText(
            "Puts this ink where the document has its spot color, and on the objects that are checked."));
        // The object boxes belong to "Printed objects", which is saved as NonWhiteArea. Checking
        // one changes the explanation from the general sentence to one that names the object.
        ink.Toggle(QZColorant1Text);
        EXPECT_TRUE(ink.ShowsText("Puts clear ink on text."));
        ink.Press("Pages:");
        // The pages are typed into the control of the range type, but they are saved under a key
        // of their own: the type becomes "Pages" and the value "2-3".
        ink.Type(QZColorant1_RangeType, "2-3");
        EXPECT_TRUE(ink.ShowsText("Only these pages"));
        ink.Type(QZColorant1_LimitCoverage, "60");
        EXPECT_TRUE(ink.ShowsText("The more is covered"));
        window.SaveScreenshot("station");
        EXPECT_EQ(window.LayoutFaults(), "");
    };
    // Both hosts must send the same six settings, so the expectation is the same for both passes.
    for (const JPUIScope scope : {JP_SCOPE_DRIVER, JP_SCOPE_APPLICATION}) {
        const auto editAndSave = [&](Driver& window) {
            edit(window);
            window.Press("OK");
        };
        Run(MakeMainWindow, {"101"}, editAndSave, scope);
        ExpectSaved({
            {"QZColorant1Enable", "True"},
            {"QZColorant1Area", "NonWhiteArea"},
            {"QZColorant1Text", "True"},
            {"QZColorant1_RangeType", "Pages"},
            {"QZColorant1_RangeValue", "2-3"},
            {"QZColorant1_LimitCoverage", "60"},
        });
    }
}

TEST_F(InkPanels, TheRangeFollowsTheLayoutAndResetRestoresAll)
{
    // The settings go straight into the model, which lets the test change the layout while no
    // control of the ink page exists. The rule must therefore work without that page.
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        // The page of the inks is not built yet.
        for (const wxString setting : {"*QZColorant1Enable=True", "*QZColorant1Area=NonWhiteArea",
                                       "*QZColorant1_RangeType=Pages", "*QZColorant1_RangeValue=2"})
            Model().SetControlSetting(setting.BeforeFirst('='), setting.AfterFirst('='));
        Session().GetMainUI().SelectGroupPanel(String(FPLayout));
        // Another entry than the first puts several pages on a sheet, and a range counted in pages
        // then has to be counted in sheets.
        window.Choose(QZNUpOption, window.Entries(QZNUpOption).at(1));
        // Read before ShowStation, so the new type cannot come from building the ink page.
        EXPECT_EQ(Setting(QZColorant1_RangeType), "Sheets");

        const Driver ink = ShowStation(window);
        EXPECT_TRUE(ink.FindButton("Sheets:")->IsEnabled());
        EXPECT_FALSE(ink.FindButton("Pages:")->IsEnabled());
        window.Press("Reset");
        // The four values are joined to be compared at once. The expected text has no "2" in it,
        // so the range typed earlier must be gone along with its type.
        EXPECT_EQ(Setting(kEnable1) + Setting(QZColorant1Area) + Setting(QZColorant1_RangeType) +
                      Setting(QZColorant1_RangeValue),
                  "FalseNoneAllPages");
        EXPECT_FALSE(ink.IsEnabled(QZColorant1_LimitCoverage));
    });
}

TEST_F(InkPanels, AnAreaThatTheUserLeavesAgainTakesItsPagesAlong)
{
    // The job starts with white ink at station 2 and "Under CMYK" as its area. Patching comes
    // before Run, because the jobs are read when the session opens.
    sample.Patch("jobs.json",
                 R"({"101": {"attributes": {"QZColorant2Enable": "True", "QZColorant2Rip": "White",
                                                         "QZColorant2Area": "CMYKArea"}}})");
    const auto edit = [&](Driver& window) {
        const Driver ink = ShowStation(window, 2);
        // The range is entered while "Whole page" is chosen. Going back to "Under CMYK" must drop
        // 1-3, or the job would be sent with a limit that belongs to an area no longer in use.
        ink.Press("Whole page");
        ink.Press("Pages:");
        ink.Type(L"*QZColorant2_RangeType", "1-3");
        ink.Press("Under CMYK");
        window.Press("OK");
    };
    Run(MakeMainWindow, {"101"}, edit);
    // Both parts must be empty: a type without a value, or a value without a type, would fail as
    // well.
    EXPECT_EQ(Outgoing("QZColorant2_RangeType") + Outgoing("QZColorant2_RangeValue"), "") << "all pages";
}

TEST_F(InkPanels, AnInkThatAllJobsUseByNowIsNotCalledUnused)
{
    // Only job 101 is patched, so the two selected jobs disagree about station 1. As long as one
    // of them leaves the ink off, the note stays.
    sample.Patch(
        "jobs.json",
        R"({"101": {"attributes": {"QZColorant1Enable": "True", "QZColorant1Area": "FullPrintArea"}}})");
    Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        const Driver ink = ShowStation(window);
        EXPECT_TRUE(ink.ShowsText("not used for this job"));
        // One click on the undecided switch turns the ink on in both jobs, and the note has to
        // follow at once, without the page being opened again.
        ink.Toggle(kEnable1);
        EXPECT_FALSE(ink.ShowsText("not used for this job"));
    });
}

TEST_F(InkPanels, AFormInThePrinterNeedsAName)
{
    const auto edit = [&](Driver& window) {
        const Driver coat(Show(window, FPClearCoat));
        // The choices of the clear coat decide which controls exist at all: the form's control is
        // absent at first, and the box for text comes with "Printed area" and goes with "Form".
        EXPECT_FALSE(coat.Has(QZClearCoatTessel));
        coat.Choose(QZClearCoat, "Printed area");
        EXPECT_TRUE(coat.Has(QZTextClearCoat));
        EXPECT_TRUE(coat.ShowsText("Apply clear coat to:"));
        coat.Choose(QZClearCoat, "Form");
        EXPECT_FALSE(coat.Has(QZTextClearCoat));
        EXPECT_FALSE(coat.IsEnabled(QZClearCoatPass));
        EXPECT_EQ(window.LayoutFaults(), "");
        window.SaveScreenshot("form");

        // The first OK is refused because the form has no name. The window stays open, so the same
        // driver can type one and press OK again.
        window.Press("OK");
        // ASSERT leaves just this lambda. It keeps messages[0] from being read when no message
        // came.
        ASSERT_EQ(dialogs.messages.size(), 1u);
        EXPECT_TRUE(dialogs.messages[0].text.Contains("form name is blank"));
        coat.Type(QZClearCoatFormName, "F1");
        window.Press("OK");
    };
    // The result shows that the second OK went through. "Form" is stored as UseTessel.
    EXPECT_EQ(Run(MakeMainWindow, {"101"}, edit), JP_RETURN_SAVED);
    ExpectSaved({
        {"QZClearCoat", "UseTessel"},
        {"QZClearCoatFormName", "F1"},
    });
}

TEST_F(InkPanels, TheGlossGoesWithAMediumFromTheCatalog)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        const Driver gloss(Show(window, FPGlossLevel));
        EXPECT_FALSE(gloss.IsEnabled(QZGlossLevel));
        // The level can be typed only once the adjustment is on, so the order of these two steps
        // matters.
        gloss.Toggle(QZGlossAdjustment);
        gloss.Type(QZGlossLevel, "3");
        EXPECT_EQ(Setting(QZGlossAdjustment) + Setting(QZGlossLevel), "True3");
        window.SaveScreenshot("gloss");
        EXPECT_EQ(window.LayoutFaults(), "");
        window.Choose(QZPCMID, window.Entries(QZPCMID).at(1));
        // Choosing a medium from the catalog withdraws the adjustment: "True" and "3" turn into
        // "False" and "0", and the switch itself is locked.
        EXPECT_EQ(Setting(QZGlossAdjustment) + Setting(QZGlossLevel), "False0");
        EXPECT_FALSE(gloss.IsEnabled(QZGlossAdjustment));
    });
}

TEST_F(InkPanels, JobsThatDifferKeepWhatTheUserDoesNotTouch)
{
    sample.Patch("jobs.json", R"({
        "101": {"attributes": {"QZColorant1Enable": "True", "QZColorant1Area": "NonWhiteArea",
                               "QZColorant1Text": "True", "QZGlossAdjustment": "True", "QZGlossLevel": "2"}},
        "102": {"attributes": {"QZColorant1Enable": "True", "QZColorant1Area": "NonWhiteArea",
                               "QZColorant1Image": "True", "QZColorant2Enable": "True",
                               "QZColorant2Area": "FullPrintArea"}}})");
    // These are the settings in which the two jobs differ. QZColorant1Graphic is not among them,
    // since the test changes it on purpose.
    const Strings keys = {QZColorant1Text, QZColorant1Image,  L"*QZColorant2Enable",
                          QZColorant2Area, QZGlossAdjustment, QZGlossLevel};
    const auto read = [&](int job) {
        std::string values;
        // The blank after each value keeps neighbours apart and makes an empty value count.
        for (const String& key : keys)
            values += JobSetting(job, key) + " ";
        return values;
    };
    Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        // Taken before a page of inks or gloss is shown, so that a page which writes its mixed
        // state back while it is being built is caught too.
        const std::string first = read(0), second = read(1);
        ShowStation(window, 2);
        const Driver ink = ShowStation(window);
        ink.Toggle(QZColorant1Graphic);
        Show(window, FPGlossLevel);
        // The one setting that was touched reaches both jobs, whereas text, image, station 2 and
        // gloss keep their own values in each.
        EXPECT_EQ(JobSetting(0, QZColorant1Graphic) + JobSetting(1, QZColorant1Graphic), "TrueTrue");
        EXPECT_EQ(read(0), first);
        EXPECT_EQ(read(1), second);
    });
}

TEST_F(StudioInkPanels, EachVersionShowsWhatItsInksHave)
{
    // The names in "shown" are separated by blanks and lack the prefix "*QZ", which is added when
    // they are looked up. "missing" holds a single name.
    const struct {
        const char *job, *page, *shown, *missing;
    } cases[] = {
        {"201", "Image", "TextClearCoat ClearDryInk_RangeType", "ClearDryInk_GlossReduction"},
        {"202", "Specialty Colors", "Colorant1Image Colorant2Pass Colorant_NoTonerLimit", "Colorant2Text"},
        {"203", "Specialty Colors", "Colorant1Text Colorant2Image Colorant_NoTonerLimit", "Colorant1Image"},
        {"204", "Specialty Colors", "Colorant1PrintOrder Colorant1Text", "Colorant2Area"},
        {"205", "Specialty Colors", "Colorant1Enable Colorant1Optimised Colorant2Enable", "Colorant1Text"},
    };
    for (const auto& row : cases) {
        // Names the job in a failure, since the rows share the same lines.
        SCOPED_TRACE(row.job);
        Run(MakeMainWindow, {row.job}, [&](Driver& window) {
            window.Press(row.page);
            for (const wxString& key : wxSplit(row.shown, ' '))
                EXPECT_TRUE(window.Has("*QZ" + key)) << key;
            EXPECT_FALSE(window.Has(L"*QZ" + wxString(row.missing)));
            EXPECT_EQ(window.LayoutFaults(), "");
            window.SaveScreenshot(wxString("inks of ") + row.job);
        });
    }
}
