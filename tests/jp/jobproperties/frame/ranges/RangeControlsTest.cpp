// The page range, N-up, scale, the ranges of features, masters and clear coat, in the real window.
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/PrintRange.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/ui/controls/ranges/JPUIPageRange.h"
#include "jp/jobproperties/ui/controls/ranges/PageSheetsRangeUI.h"
#include "jp/jobproperties/ui/framework/JPSpinButton.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "tests/windows/SessionTest.h"

#include <regex>

#include <wx/anybutton.h>
#include <wx/radiobut.h>
#include <wx/textctrl.h>

using namespace ui_test;

namespace
{
// The printer description within the sample data that tests rewrite to add options or conflicts.
constexpr char kDescription[] = "descriptions/en/press.ppd";

// Prepares jobs and the printer description in the sample data before the window opens. The checks
// then compare three views of a value: what the control shows, what the model holds (Setting,
// JobSetting) and what reaches the host (Outgoing).
class RangeControls : public SessionTest
{
protected:
    void Give(const std::string& job, const std::string& attributes)
    {
        // The attributes are merged into the job, so a second call adds to the first.
        // RecordsAreChosenBeforeTheyAreImposed relies on this when it adds a layout to a job that
        // is already set to impose.
        sample.Patch("jobs.json", "{\"" + job + "\": {\"attributes\": {" + attributes + "}}}");
    }
    void SendToOfficePrinter(const std::string& job)
    {
        // Index 1 is the same device whose defaults are changed under /1 in devices.json by the
        // test without clear coat.
        Give(job, R"("device index": "1", "device name": "office")");
    }
    void ReplaceInDescription(const std::string& pattern, const std::string& text)
    {
        // In the text, $& stands for the whole match and $1 for the first group. A pattern that
        // matches nothing leaves the description as it was without any failure here.
        sample.Write(kDescription, std::regex_replace(sample.Read(kDescription), std::regex(pattern), text));
    }
    JPRETURN_CODE Edit(const JobIds& jobs, const std::function<void(Driver&)>& use,
                       JPUIScope scope = JP_SCOPE_APPLICATION)
    {
        // OK is not pressed here, unlike in the Workflow tests. A window still open after use ends
        // as cancelled, as the test of the erased range expects.
        return Run(MakeMainWindow, jobs, use, scope);
    }
};

/// The labels of the radio buttons that can be used; the chosen one is marked with "*", also when it cannot.
std::string Radios(const Driver& control)
{
    std::string labels;
    for (const wxRadioButton* radio : control.All<wxRadioButton>())
        if (radio->IsEnabled() || radio->GetValue())
            labels += (radio->GetValue() ? "*" : "") + radio->GetLabelText().utf8_string() + " ";
    return labels;
}

bool CanPress(const Driver& window, const wxString& label)
{
    const wxWindow* button = window.FindButton(label);
    // A missing button fails the test even where the caller expects false, so a renamed label
    // cannot pass as a disabled button.
    EXPECT_TRUE(button) << label;
    return button && button->IsEnabled();
}

void TypeRange(const Driver& window, const String& key, const wxString& row, const wxString& text)
{
    // Choosing the row must put the focus into its text field, because TypeText names no control
    // and types wherever the focus is.
    window.Choose(key, row);
    TypeText(text);
}
}  // namespace

TEST(PrintRange, IsAnAscendingList)
{
    // Spaces around numbers, commas and dashes are allowed, and the end of a range may lie far
    // beyond the document.
    for (const char* text : {"1", "1-3", "1,4,5-20", "7-999999", " 1, 4 ,5 - 20 "})
        EXPECT_TRUE(IsValidPrintRange(text)) << text;
    // Numbers start at 1 and must rise across the whole list: "1-5,3" fails because 3 lies inside
    // the range before it. In "1 2" the space does not count as a separator.
    for (const char* text : {"", "0", "3-", "-3", "5-2", "4,2", "1-5,3", "1,,2", "1 2"})
        EXPECT_FALSE(IsValidPrintRange(text)) << text;
}

TEST_F(RangeControls, ARangeOfPagesOrAnOptionReachesTheHost)
{
    Edit({"101"}, [&](Driver& window) {
        window.Press("Job Info");
        EXPECT_EQ(Radios(window.Within(Key::QZPageRange)), "*All Even pages Odd pages Pages: ");
        TypeRange(window, Key::QZPageRange, "Pages:", "9");
        // A fixed option replaces the typed range: the 9 is gone from the setting.
        window.Choose(Key::QZPageRange, "Odd pages");
        EXPECT_EQ(Setting(Key::QZPageRange), "Odd");
        // The x is not accepted by the field and the spaces are dropped, so "1, 3 - x4" goes out
        // as "1,3-4" without a message.
        TypeRange(window, Key::QZPageRange, "Pages:", "1, 3 - x4");
        window.SaveScreenshot("range");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZPageRange"), "1,3-4");
    EXPECT_TRUE(dialogs.messages.empty());
}

TEST_F(RangeControls, ARangeThatIsNotValidHoldsItsJob)
{
    Edit({"101", "102"}, [&](Driver& window) {
        window.Press("Job Info");
        // The arrows that step from all selected jobs to a single one.
        JPSpinButton* arrows = window.All<JPSpinButton>().at(0);
        // In "4,1-2" the list goes backwards, so the click on the arrows is refused: one message
        // appears and both jobs stay selected.
        TypeRange(window, Key::QZPageRange, "Pages:", "4,1-2");
        Click(arrows);
        EXPECT_EQ(dialogs.messages.size(), 1u);
        EXPECT_EQ(Session().GetSelectedJobs(), (std::vector{0, 1}));
        EXPECT_EQ(window.All<CNChoice>().at(0)->GetStringSelection(), "All(2)");
        // Once the range is valid, the same click moves on to the first job alone.
        window.Type(Key::QZPageRange, "1-2,4");
        Click(arrows);
        EXPECT_EQ(Session().GetSelectedJobs(), std::vector{0});
    });
}

TEST_F(RangeControls, WithSeveralPagesOnASheetTheRangeCountsSheets)
{
    const JPRETURN_CODE result = Edit({"101"}, [&](Driver& window) {
        window.Press("Job Info");
        TypeRange(window, Key::QZPageRange, "Pages:", "1-3");
        window.Press("Layout");
        window.Choose(Key::QZNUpOption, "4");
        // Going to 4 and back to 1 must restore the range as pages. A range that stayed in sheets
        // would leave QZPageRange empty here.
        window.Choose(Key::QZNUpOption, "1");
        EXPECT_EQ(Setting(Key::QZPageRange), "1-3");
        window.Choose(Key::QZNUpOption, "4");
        window.Press("Left Vertical");
        window.SaveScreenshot("layout");
        window.Press("Job Info");
        EXPECT_EQ(Radios(window.Within(Key::QZPageRange)), "All Even pages Odd pages *Sheets: ");
        EXPECT_EQ(window.Shown(Key::QZPageRange), "1-3");
        // The static function has to give the same text as the control, although the range is now
        // stored under the keys for sheets and not under the key passed in.
        String text;
        JPUIPageRange::GetJobPageRangeUISetting(Slot(), 0, Key::QZPageRange, text);
        EXPECT_EQ(text, "1-3");
        window.Press("OK");
    });
    EXPECT_EQ(result, JP_RETURN_SAVED);
    // The number and the arrangement form one value: 4 with Left Vertical gives 4ULV.
    EXPECT_EQ(Outgoing("QZNUpOption"), "4ULV");
    EXPECT_EQ(Outgoing("QZOutPrintUnits"), "Sheets");
    EXPECT_EQ(Outgoing("QZOutPrintRange"), "1-3");
    // A range in sheets travels in the two QZOutPrint keywords, so nothing may be sent as pages as
    // well.
    EXPECT_EQ(Outgoing("QZPageRange"), "");
}

TEST_F(RangeControls, JobsWithDifferentRangesEachTakeTheirOwnToTheSheets)
{
    Give("101", R"("QZPageRange": "1-3")");
    Give("102", R"("QZPageRange": "5")");
    Edit({"101", "102"}, [&](Driver& window) {
        window.Press("Layout");
        window.Choose(Key::QZNUpOption, "4");
        // The conversion works job by job: 101 keeps 1-3 and 102 keeps 5, where a single shared
        // value would overwrite one of them.
        EXPECT_EQ(JobSetting(0, Key::QZOutPrintRange) + " " + JobSetting(1, Key::QZOutPrintRange), "1-3 5");
        EXPECT_EQ(Setting(Key::QZPageRange), "");
        window.Choose(Key::QZNUpOption, "1");
        EXPECT_EQ(JobSetting(0, Key::QZPageRange) + " " + JobSetting(1, Key::QZPageRange), "1-3 5");
    });
}

TEST_F(RangeControls, RecordsAreChosenBeforeTheyAreImposed)
{
    Give("101", R"("QZVDPImpose": "yes")");
    Edit({"101"}, [&](Driver& window) {
        window.Press("Job Info");
        EXPECT_EQ(Radios(window.Within(Key::QZPageRange)), "*All Even pages Odd pages Records: ");
        // What the job holds at first is remembered instead of being written into the test,
        // because choosing All has to put back exactly that.
        const String asItCame = Setting(Key::QZOutPrintUnits) + Setting(Key::QZOutPrintRange);
        TypeRange(window, Key::QZPageRange, "Records:", "2-5");
        EXPECT_EQ(Setting(Key::QZOutPrintUnits) + Setting(Key::QZOutPrintRange), "Records2-5");
        window.Choose(Key::QZPageRange, "All");
        EXPECT_EQ(Setting(Key::QZOutPrintUnits) + Setting(Key::QZOutPrintRange), asItCame);
    });
    // With a layout as well as imposing, the records go into the QZInpPrint pair and the output
    // range stays empty, because the two count different things.
    Give("101", R"("QZNUpOption": "2ULH")");
    Edit({"101"}, [&](Driver& window) {
        window.Press("Job Info");
        TypeRange(window, Key::QZPageRange, "Records:", "7");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZInpPrintUnits") + Outgoing("QZInpPrintRange"), "Records7");
    EXPECT_EQ(Outgoing("QZOutPrintRange"), "");
}

TEST_F(RangeControls, AnInvalidRangeIsToldOnceAndHoldsTheWindowOpen)
{
    const JPRETURN_CODE result = Edit({"101"}, [&](Driver& window) {
        window.Press("Job Info");
        TypeRange(window, Key::QZPageRange, "Pages:", "5-2");
        // Remembers the text field, so the loop can check that the focus comes back to it.
        wxWindow* field = wxWindow::FindFocus();
        size_t told = 0;
        // The empty string stands for the Tab key; the others are buttons. Each way of leaving the
        // field must add exactly one message, so a second one caused by the loss of focus would be
        // noticed.
        for (const char* button : {"", "OK", "Layout"}) {
            *button ? window.Press(button) : PressKey(WXK_TAB);
            Settle();
            EXPECT_EQ(dialogs.messages.size(), ++told) << button;
            EXPECT_EQ(wxWindow::FindFocus(), field) << button;
        }
        EXPECT_TRUE(dialogs.messages.at(0).text.StartsWith("The print range is not valid."));
        // Cancel has to work with the invalid range still in the field, and without another
        // message.
        window.Press("Cancel");
        EXPECT_EQ(dialogs.messages.size(), told);
    });
    EXPECT_EQ(result, JP_RETURN_CANCELLED);
}

TEST_F(RangeControls, ShowingChangesNoJob)
{
    // The values are chosen so that a control could be tempted to rewrite them: a range in pages
    // together with a layout of 4, and a percentage of 90 together with fitting.
    Give("101", R"("QZNUpOption": "4ULH", "QZPageRange": "1-3", "QZAutoScaling": "True", "QZScale": "90",
                   "QZImageWiseRange": "True", "QZImageWise_RangeType": "Pages", "QZImageWise_RangeValue": "2")");
    // Run for one job and for two, since controls that show several jobs could write a common
    // value back.
    for (const JobIds& jobs : {JobIds{"101"}, JobIds{"101", "102"}}) {
        Edit(jobs, [&](Driver& window) {
            for (const char* page : {"Job Info", "Layout", "Image", "OK"})
                window.Press(page);
        });
        // An empty Outgoing means that the attribute was not sent, while the settings below show
        // that the job still has its value.
        for (const char* key : {"QZPageRange", "QZOutPrintRange", "QZScale", "QZImageWise_RangeType"})
            EXPECT_EQ(Outgoing(key), "") << key;
        EXPECT_EQ(JobSetting(0, Key::QZImageWise_RangeValue), "2");
        EXPECT_EQ(JobSetting(0, Key::QZPageRange), "1-3");
    }
}

TEST_F(RangeControls, NUpOffersOnlyWhatThePrinterHas)
{
    Edit({"101"}, [&](Driver& window) {
        window.Press("Layout");
        EXPECT_FALSE(CanPress(window, "Left Horizontal"));
        window.Choose(Key::QZNUpOption, "4");
        EXPECT_TRUE(window.IsEnabled(Key::QZNUpBoundingBox));
        // Choosing a number alone takes the left horizontal arrangement.
        EXPECT_EQ(Setting(Key::QZNUpOption), "4ULH");
        window.Press("Right Vertical");
        EXPECT_EQ(Setting(Key::QZNUpOption), "4URV");
        window.Choose(Key::QZNUpOption, "2");
        // The printer has no right vertical arrangement for 2, so 4URV cannot become 2URV and
        // falls back to 2ULH.
        EXPECT_EQ(Setting(Key::QZNUpOption), "2ULH");
        EXPECT_FALSE(CanPress(window, "Right Vertical"));
        EXPECT_TRUE(CanPress(window, "Right Horizontal"));
        window.Choose(Key::QZNUpOption, "1");
        EXPECT_EQ(Setting(Key::QZNUpOption), "1UP");
    });
}

TEST_F(RangeControls, FittingThePagePutsThePercentageBack)
{
    Edit({"101"}, [&](Driver& window) {
        window.Press("Layout");
        // Both keywords lead to one and the same control, and there is no second one for the
        // percentage.
        EXPECT_EQ(window.Find(Key::QZScale), window.Find(Key::QZAutoScaling));
        EXPECT_EQ(window.Find(Key::QZScale, 1), nullptr);
        window.Type(Key::QZScale, "95");
        EXPECT_EQ(Setting(Key::QZScale), "95");
        window.Choose(Key::QZScale, "Scale to fit the paper");
        // Fitting sets the percentage to 100, but the control remembers the 95 for the way back.
        EXPECT_EQ(Setting(Key::QZAutoScaling) + Setting(Key::QZScale), "True100");
        EXPECT_FALSE(window.IsEnabled(Key::QZScale));
        // The button of the percentage has no label, so it is found by its position.
        Click(window.Within(Key::QZScale).All<wxRadioButton>().at(0));
        EXPECT_EQ(Setting(Key::QZScale), "95") << "as before";
        EXPECT_EQ(window.Shown(Key::QZScale), "95");
        // 5 is below the lowest percentage. The first OK shows a message and corrects it to 25,
        // and the second one saves.
        window.Type(Key::QZScale, "5");
        window.Press("OK");
        EXPECT_EQ(dialogs.messages.size(), 1u);
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZScale"), "25");
    EXPECT_EQ(JobSetting(0, Key::QZAutoScaling), "False");
}

TEST_F(RangeControls, APercentageEndsTheFittingOfAJobOfAnotherPrinter)
{
    // Each printer has a keyword of its own for it.
    Give("101", R"("QZAutoScaling": "True")");
    Give("109", R"("QZScaleToFit": "FitToPage")");
    // Both orders are tried, so that the result does not depend on which printer's job comes
    // first.
    for (const JobIds& jobs : {JobIds{"109", "101"}, JobIds{"101", "109"}}) {
        Edit(jobs, [&](Driver& window) {
            window.Press("Layout");
            Click(window.Within(Key::QZScale).All<wxRadioButton>().at(0));
            window.Type(Key::QZScale, "90");
            window.Press("OK");
        });
        for (const int job : {0, 1}) {
            EXPECT_EQ(Outgoing("QZScale", job), "90");
            // Fitting must be ended under the keyword of the job's own printer. In the first round
            // position 0 is job 109, so QZScaleToFit is checked there.
            EXPECT_EQ(Outgoing(jobs[job] == "101" ? "QZAutoScaling" : "QZScaleToFit", job), "False");
        }
    }
}

TEST_F(RangeControls, EachWayOfFittingHasAButton)
{
    // Keeps the matched line and adds a second way of fitting, Fill, below it.
    ReplaceInDescription(R"(\*QZAutoScaling True/On: "")", "$&\n*QZAutoScaling Fill/Fill the sheet: \"\"");
    // With three values the option can no longer be a Boolean, so its type is changed to PickOne.
    ReplaceInDescription("(QZAutoScaling/[^:]*): Boolean", "$1: PickOne");
    Give("101", R"("QZAutoScaling": "True")");
    Edit({"101", "102"}, [&](Driver& window) {
        window.Press("Layout");
        // Job 101 is fitted and job 102 has no such attribute, so no button is marked as chosen.
        EXPECT_EQ(Radios(window.Within(Key::QZScale)), " On Fill the sheet ");
        EXPECT_FALSE(window.IsEnabled(Key::QZScale));
        window.Choose(Key::QZScale, "Fill the sheet");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZAutoScaling", 0) + Outgoing("QZAutoScaling", 1), "FillFill");
}

TEST_F(RangeControls, EnhancementHasARangeThatFollowsTheLayout)
{
    Edit({"101"}, [&](Driver& window) {
        window.Press("Image");
        // Limited to this control. It is used again further down, after the window has been to the
        // Layout page and back.
        const Driver control = window.Within(Key::QZImageWiseRange);
        EXPECT_FALSE(CanPress(control, "All pages"));
        window.Toggle(Key::QZImageWiseRange);
        TypeRange(window, Key::QZImageWiseRange, "Pages:", "8");
        // Switching the enhancement off also drops its range: the 8 is gone.
        window.Toggle(Key::QZImageWiseRange);
        EXPECT_EQ(Setting(Key::QZImageWise_RangeType) + Setting(Key::QZImageWise_RangeValue), "AllPages");

        window.Toggle(Key::QZImageWiseRange);
        // The row is chosen without a range, so OK is refused with one message. The focus is then
        // in the empty field, which is why TypeText can follow directly.
        window.Choose(Key::QZImageWiseRange, "Pages:");
        window.Press("OK");
        EXPECT_EQ(dialogs.messages.size(), 1u);
        TypeText("3-5");
        window.SaveScreenshot("image");
        window.Press("Layout");
        // The new layout turns pages into sheets while the numbers stay, so "3-5" goes out with
        // the type Sheets.
        window.Choose(Key::QZNUpOption, "2");
        window.Press("Image");
        EXPECT_EQ(Radios(control), "All pages *Sheets: ");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZImageWiseRange"), "True");
    EXPECT_EQ(Outgoing("QZImageWise_RangeType") + Outgoing("QZImageWise_RangeValue"), "Sheets3-5");
}

TEST_F(RangeControls, JobsKeepTheirOwnRangesOfEnhancementWhenTheLayoutChanges)
{
    // Ends right after the colon, so each job can add its own quoted value.
    const std::string on =
        R"("QZImageWiseRange": "True", "QZImageWise_RangeType": "Pages", "QZImageWise_RangeValue": )";
    Give("101", on + "\"1\"");
    Give("102", on + "\"2\"");
    Edit({"101", "102"}, [&](Driver& window) {
        // The control is shown first with two jobs that differ. It must not write a common or
        // empty range when the layout changes the unit.
        window.Press("Image");
        window.Press("Layout");
        window.Choose(Key::QZNUpOption, "2");
        window.Press("OK");
    });
    EXPECT_TRUE(dialogs.messages.empty());
    // The type has changed and is read from what was sent; the value has not, so it is read from
    // the job.
    EXPECT_EQ(Outgoing("QZImageWise_RangeType", 0) + JobSetting(0, Key::QZImageWise_RangeValue), "Sheets1");
    EXPECT_EQ(Outgoing("QZImageWise_RangeType", 1) + JobSetting(1, Key::QZImageWise_RangeValue), "Sheets2");
}

TEST_F(RangeControls, JobsWhoseRangesOfSheetsDifferKeepThem)
{
    const std::string sheets = R"("QZNUpOption": "2ULH", "QZOutPrintUnits": "Sheets", "QZOutPrintRange": )";
    Give("101", sheets + "\"1\"");
    Give("102", sheets + "\"2-3\"");
    const JPRETURN_CODE result = Edit({"101", "102"}, [&](Driver& window) {
        window.Press("Job Info");
        // The field is empty because the jobs differ, not because a range is missing, so OK must
        // accept it without a message.
        EXPECT_EQ(window.Shown(Key::QZPageRange), "");
        window.Press("OK");
    });
    EXPECT_EQ(result, JP_RETURN_SAVED);
    EXPECT_TRUE(dialogs.messages.empty());
    // The two values are joined without a separator: "1" and then "2-3" give "12-3".
    EXPECT_EQ(JobSetting(0, Key::QZOutPrintRange) + JobSetting(1, Key::QZOutPrintRange), "12-3");
}

TEST_F(RangeControls, TheRangeOfEnhancementCountsWhatEachJobHasAfterAReset)
{
    const std::string on = R"("QZImageWiseRange": "True", "QZImageWise_RangeValue": "1", )";
    Give("101", on + R"("QZNUpOption": "4ULH", "QZImageWise_RangeType": "Sheets")");
    // Job 101 has a layout of 4 and counts sheets in both rounds. Job 102 counts pages with 1UP
    // and sheets with 2ULH.
    for (const auto& [layout, unit] : {std::pair("1UP", "Pages"), std::pair("2ULH", "Sheets")}) {
        Give("102", on + R"("QZNUpOption": ")" + layout + R"(", "QZImageWise_RangeType": ")" + unit + '"');
        Edit({"101", "102"}, [&](Driver& window) {
            window.Press("Image");
            window.Press("Layout");
            // A layout of 9 makes both jobs count sheets. Reset brings back their own layouts, and
            // the unit has to follow per job: with 1UP, job 102 returns to pages while job 101
            // stays with sheets.
            window.Choose(Key::QZNUpOption, "9");
            window.Press("Reset");
        });
        EXPECT_EQ(JobSetting(0, Key::QZImageWise_RangeType), "Sheets") << layout;
        EXPECT_EQ(JobSetting(1, Key::QZImageWise_RangeType), unit) << layout;
    }
}

TEST_F(RangeControls, AnErasedRangeOfEnhancementIsRefusedAlsoForSeveralJobs)
{
    const JPRETURN_CODE result = Edit({"101", "102"}, [&](Driver& window) {
        window.Press("Image");
        window.Toggle(Key::QZImageWiseRange);
        TypeRange(window, Key::QZImageWiseRange, "Pages:", "2");
        // Deletes the 2 that was just typed. An empty field left by the user is refused, unlike
        // one that is empty because the jobs differ, so the window is not saved.
        PressKey(WXK_BACK);
        window.Press("OK");
    });
    EXPECT_EQ(result, JP_RETURN_CANCELLED);
    EXPECT_EQ(dialogs.messages.size(), 1u);
}

TEST_F(RangeControls, HidingASwitchHidesWhatBelongsToIt)
{
    Edit(
        {"101"},
        [&](Driver& window) {
            window.Press("Layout");
            // The percentage and the fitting share one switch, so hiding the one has to take the
            // button of the other with it.
            window.ClickShowHide(Key::QZScale);
            EXPECT_FALSE(CanPress(window, "Scale to fit the paper"));
            window.Press("Image");
            window.ClickShowHide(Key::QZImageWiseRange);
            EXPECT_FALSE(window.IsEnabled(Key::QZImageWiseRange));
            window.SaveScreenshot("image in the tool");
            for (const wchar_t* key :
                 {Key::QZAutoScaling, Key::QZImageWise_RangeType, Key::QZImageWise_RangeValue}) {
                // Starts as true, so that a call which leaves it untouched fails the check below.
                bool shown = true;
                Model().GetControlShowHide(key, shown);
                EXPECT_FALSE(shown) << key;
            }
        },
        JP_SCOPE_CUSTOMIZATION);
}

TEST_F(RangeControls, InAHotFolderEachKeywordOfTheScaleHasItsLock)
{
    Edit(
        {"101"},
        [&](Driver& window) {
            window.Press("Layout");
            window.Choose(Key::QZScale, "Scale to fit the paper");
            window.SaveScreenshot("layout of a hot folder");
            // The first push button in the control is the lock of the fitting. Releasing it leaves
            // the percentage at 100, because that has a lock of its own.
            Click(window.Within(Key::QZAutoScaling).All<wxAnyButton>().at(0));
            EXPECT_EQ(Setting(Key::QZAutoScaling), "(differs)");
            EXPECT_EQ(Setting(Key::QZScale), "100");
            // With the fitting left open neither button is chosen, although both can be used.
            EXPECT_EQ(Radios(window.Within(Key::QZScale)), " Scale to fit the paper ");
        },
        JP_SCOPE_HOT_FOLDER);
}

TEST_F(RangeControls, AConflictThatIsSolvedKeepsWhatFollowsFromTheChoice)
{
    // Each conflict is written in both directions, so it is found whichever of the two options is
    // changed. The job below starts with QZDuplex at TopTop, so choosing either the fitting or the
    // even pages meets one.
    sample.Write(kDescription, sample.Read(kDescription) +
                                   "*UIConstraints: *QZAutoScaling True *QZDuplex TopTop\n"
                                   "*UIConstraints: *QZDuplex TopTop *QZAutoScaling True\n"
                                   "*UIConstraints: *QZPageRange Even *QZDuplex TopTop\n"
                                   "*UIConstraints: *QZDuplex TopTop *QZPageRange Even\n");
    Give("101", R"("QZNUpOption": "2ULH", "QZDuplex": "TopTop", "QZScale": "50", "QZOutPrintUnits": "Sheets",
                   "QZOutPrintRange": "1-2")");
    for (const bool solved : {false, true})
        Edit({"101"}, [&](Driver& window) {
            // Has to be set up before the choice, because the dialog opens while Choose is still
            // running.
            dialogs.Expect([&](wxDialog& conflict) { Driver(&conflict).Press(solved ? "OK" : "Cancel"); });
            window.Press("Layout");
            window.Choose(Key::QZScale, "Scale to fit the paper");
            // Fitting also sets the percentage to 100. If the conflict is cancelled, that
            // consequence has to be undone too, both in the model and on the screen; if it is
            // solved, it has to remain.
            EXPECT_EQ(Setting(Key::QZScale), solved ? "100" : "50");
            EXPECT_EQ(window.Shown(Key::QZScale), solved ? "100" : "50");
        });
    for (const bool solved : {false, true})
        Edit({"101"}, [&](Driver& window) {
            dialogs.Expect([&](wxDialog& conflict) { Driver(&conflict).Press(solved ? "OK" : "Cancel"); });
            window.Press("Job Info");
            window.Choose(Key::QZPageRange, "Even pages");
            // Even pages replace the range of sheets. Solving the conflict leaves that range
            // empty, while cancelling brings 1-2 back together with its button.
            EXPECT_EQ(Setting(Key::QZOutPrintRange), solved ? "" : "1-2");
            EXPECT_EQ(Radios(window.Within(Key::QZPageRange)),
                      solved ? "All *Even pages Odd pages Sheets: " : "All Even pages Odd pages *Sheets: ");
        });
}

TEST_F(RangeControls, AHotFolderCanLeaveARangeOfSheetsToTheDocument)
{
    Give("101", R"("QZNUpOption": "2ULH", "QZOutPrintUnits": "Sheets", "QZOutPrintRange": "1-2")");
    Edit(
        {"101"},
        [&](Driver& window) {
            window.Press("Job Info");
            EXPECT_EQ(window.Shown(Key::QZPageRange), "1-2");
            // The range is stored under the keywords for sheets, so the lock of the page range has
            // to clear those and not just its own key.
            window.ClickLock(Key::QZPageRange);
            EXPECT_EQ(Setting(Key::QZOutPrintRange), "");
        },
        JP_SCOPE_HOT_FOLDER);
}

TEST_F(RangeControls, ADriverAsksTheServerForItsPresentMasters)
{
    const auto use = [&](Driver& window) {
        window.Press("Variable Data");
        // The entry at position 1 is used because the first one is not a master; the same position
        // is checked in the second list below.
        window.Choose(Key::QZUseMaster, window.Entries(Key::QZUseMaster).at(1));
        // The title changes on the server while the window is open, so the lists are out of date
        // until Update is pressed.
        sample.Patch("jobs.json", R"({"104": {"attributes": {"title": "Invoice"}}})");
        window.Within(Key::QZUseMaster).Press("Update");
        EXPECT_TRUE(window.Shown(Key::QZUseMaster).Contains("Invoice")) << window.Shown(Key::QZUseMaster);
        EXPECT_TRUE(window.Entries(Key::QZCreateMaster).at(1).Contains("Invoice"));
        // The choice is kept by its ID, so a new title changes what is shown but not the setting.
        EXPECT_EQ(Setting(Key::QZUseMaster), "formU1");

        window.Within(Key::QZUseMaster).Press("Update");
        EXPECT_TRUE(dialogs.messages.empty()) << "nothing new is no failure";
        // Now the server's answer itself fails, and that has to be told, unlike an update which
        // finds nothing new.
        sample.Fail("JOBM_getNumJobs", -4);
        window.Within(Key::QZUseMaster).Press("Update");
        EXPECT_EQ(dialogs.messages.size(), 1u);
    };
    Edit({"101"}, use, JP_SCOPE_DRIVER);
}

TEST_F(RangeControls, APrinterWithoutFormsHasOneBlockForClearCoat)
{
    SendToOfficePrinter("101");
    Edit({"101"}, [&](Driver& window) {
        window.Press("Image");
        EXPECT_EQ(window.Find(Key::QZClearCoat, 1), nullptr);
        EXPECT_FALSE(CanPress(window, "Whole page"));
        window.Toggle(Key::QZClearCoat);
        // Switching on starts with the whole page. Chosen objects make no sense then, so their
        // switch is disabled until the spot color row is chosen.
        EXPECT_EQ(Setting(Key::QZClearCoat), "FullPrintArea");
        EXPECT_FALSE(window.IsEnabled(Key::QZTextClearCoat));

        window.Choose(Key::QZClearCoat, "Spot color and chosen objects");
        window.Toggle(Key::QZTextClearCoat);
        EXPECT_EQ(Setting(Key::QZClearCoat) + Setting(Key::QZTextClearCoat), "SpotColorTrue");
        EXPECT_TRUE(window.ShowsText("Automatically detects"));
        EXPECT_EQ(window.LayoutFaults(), "");
        window.SaveScreenshot("clear coat");

        window.Toggle(Key::QZClearCoat);
        // Switching the block off has to reset the objects too; otherwise text would still be
        // coated.
        EXPECT_EQ(Setting(Key::QZClearCoat) + Setting(Key::QZTextClearCoat), "NoneFalse");
    });
}

TEST_F(RangeControls, WithoutClearCoatInstalledThereIsNoBlock)
{
    SendToOfficePrinter("101");
    // The default of the device says that the option is not installed, so neither keyword may have
    // a control.
    sample.Set("devices.json", "/1/defaults/QZClearCoatOpt", "\"False\"");
    Edit({"101"}, [&](Driver& window) {
        window.Press("Image");
        EXPECT_FALSE(window.Has(Key::QZClearCoat));
        EXPECT_FALSE(window.Has(Key::QZTextClearCoat));
    });
}

TEST_F(RangeControls, TheirPagesHaveRoomForGerman)
{
    UseLanguage(wxLANGUAGE_GERMAN);
    Edit({"101"}, [&](Driver& window) {
        // The pages are opened by the names of their groups, because the labels on the buttons are
        // translated.
        for (const wchar_t* group : {L"FPJobInfo", L"FPLayout", L"FPImage"}) {
            Session().GetMainUI().SelectGroupPanel(String(group));
            Settle();
            window.SaveScreenshot(wxString("de ") + group);
            EXPECT_EQ(window.LayoutFaults(), "") << group;
        }
    });
}

namespace
{
// Tests the range control by itself, without the main window. The tests therefore change the
// layout through the model and call the control's methods directly.
class InkRange : public ControlsTest
{
protected:
    Driver ShowRange(const JobIds& jobs)
    {
        // The jobs must be open before the model can be set, and clear coat is switched on before
        // the control is made.
        Open(jobs);
        Model().SetControlSetting(Key::QZClearCoat, L"FullPrintArea");
        control = Make<PageSheetsRangeUI>(Key::QZClearDryInk_RangeType, Key::QZClearDryInk_RangeValue);
        return Show();
    }
    std::string Stored(int job) const
    {
        // Type and value are joined, so a range reads "Pages3-5" and a job without one reads
        // "AllPages" with an empty value.
        return JobSetting(job, Key::QZClearDryInk_RangeType) + JobSetting(job, Key::QZClearDryInk_RangeValue);
    }

    // Set by ShowRange, and null until then.
    PageSheetsRangeUI* control = nullptr;
};
}  // namespace

TEST_F(InkRange, PagesBecomeSheetsWhenTheLayoutChanges)
{
    const Driver window = ShowRange({"101"});
    TypeRange(window, Key::QZClearDryInk_RangeType, "Pages:", "3-5");
    EXPECT_EQ(Stored(0), "Pages3-5");
    Model().SetControlSetting(Key::QZNUpOption, L"2ULH");
    // There is no Layout page here to do it, so the test itself tells the session to convert the
    // ranges after changing the layout.
    Session().UpdateNupPageRange();
    EXPECT_EQ(Radios(window), "All pages *Sheets: ");
    EXPECT_EQ(Stored(0), "Sheets3-5");

    // Disabled, the control shows all pages, but it has to remember 3-5 and show it again when it
    // is enabled.
    control->EnableUI(false);
    EXPECT_EQ(Radios(window), "*All pages ");
    control->EnableUI(true);
    EXPECT_EQ(control->GetUIText(), "3-5");
}

TEST_F(InkRange, JobsThatDifferKeepTheirsUntilTheUserChooses)
{
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZClearDryInk_RangeType": "Pages",
                                                         "QZClearDryInk_RangeValue": "1"}}})");
    const Driver window = ShowRange({"101", "102"});
    // Job 101 has page 1 and job 102 has no range, so neither button is marked.
    EXPECT_EQ(Radios(window), "All pages Pages: ");
    // Writes the control back while nothing is chosen; this must not give both jobs the same
    // range.
    control->SetControlFromUI();
    EXPECT_EQ(Stored(0) + Stored(1), "Pages1AllPages");
    TypeRange(window, Key::QZClearDryInk_RangeType, "Pages:", "2");
    // Erasing the field does not erase the stored range: both jobs keep the 2 until another choice
    // is made.
    PressKey(WXK_BACK);
    EXPECT_EQ(Stored(0) + Stored(1), "Pages2Pages2");
    window.Choose(Key::QZClearDryInk_RangeType, "All pages");
    EXPECT_EQ(Stored(0) + Stored(1), "AllPagesAllPages");
}

TEST_F(InkRange, JobsWhoseLayoutsDifferCanHaveNoRange)
{
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZNUpOption": "2ULH"}}})");
    // With 2ULH one job would count sheets and the other pages, so one range cannot serve both and
    // all pages is what remains.
    EXPECT_EQ(Radios(ShowRange({"101", "102"})), "*All pages ");
}
