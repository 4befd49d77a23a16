// The panel on the Media page, as a person works it.

#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/specialview/mixedmedia/panel/EntryList.h"
#include "jp/jobproperties/specialview/mixedmedia/panel/JPUIFinishSubset.h"
#include "jp/jobproperties/specialview/mixedmedia/panel/JPUIMixedMedia.h"
#include "tests/jp/jobproperties/frame/summary/SummaryTable.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

using namespace ui_test;
using testing::ElementsAre;

namespace
{
// Most tests open the page with Show, work the panel through Driver as a person would, and read
// the list back with Rows. What is saved is checked through Outgoing once Run has ended. The
// references returned here belong to the window and must not outlive the callback of Run.
class MixedMediaPage : public SessionTest
{
protected:
    /// The panel, scrolled into sight; `window` is the main window.
    JPUIMixedMedia& Show(Driver& window) const
    {
        // The page has to be open and settled before its panel is looked up; at(0) throws if there
        // is none.
        window.Press("Media");
        Settle();
        JPUIMixedMedia& panel = *window.All<JPUIMixedMedia>().at(0);
        panel.SetUIVisible(panel.GetControlContainer());
        Settle();
        return panel;
    }

    // The list is looked up anew at each call, so no test holds on to it.
    static EntryList& List(JPUIMixedMedia& panel) { return *Driver(&panel).All<EntryList>().at(0); }

    static std::vector<std::string> Rows(JPUIMixedMedia& panel)
    {
        std::vector<std::string> rows;
        // Only the first column, the one that names the entry, is compared.
        for (int row = 0; row < List(panel).GetItemCount(); ++row)
            rows.push_back(List(panel).GetColumnItemText(row, 0).utf8_string());
        return rows;
    }

    static bool IsEnabled(JPUIMixedMedia& panel, const wxString& button)
    {
        const wxWindow* found = Driver(&panel).FindButton(button);
        // A button that is not there counts as disabled.
        return found && found->IsEnabled();
    }

    static void Select(JPUIMixedMedia& panel, int row)
    {
        // Pressed through the accessible item, which needs no mouse position. Settling afterwards
        // lets Edit and Delete follow the selection.
        List(panel).PressAccessibleItem(row, 0);
        Settle();
    }

    void InsertBlankBeforePage2(const Driver& window)
    {
        // The answers are prepared first, since the press below opens the dialog. Insert leaves it
        // open for further entries, so it must be closed as well.
        dialogs.Expect([](wxDialog& dialog) {
            const Driver insert(&dialog);
            insert.Type("PaperRange", "2");
            insert.Press("Insert");
            insert.Press("Close");
        });
        window.Press("New Insert");
    }
};
}  // namespace

TEST_F(MixedMediaPage, TheEntriesAreListedFilteredAndDeleted)
{
    const int result = Run(MakeMainWindow, {"102"}, [&](Driver& window) {
        JPUIMixedMedia& panel = Show(window);
        const Driver inside(&panel);
        window.SaveScreenshot("mixed media");
        EXPECT_EQ(inside.LayoutFaults(), "");
        EXPECT_THAT(Rows(panel), ElementsAre("Front Cover", "17-24", "Tab before 25"));
        EXPECT_EQ(List(panel).GetAccessibleRowText(0),
                  L"Front Cover, Page size: A4, Coating: Gloss, both sides, Media color: White, Media type: "
                  L"Coated, gloss, Weight: Heavy (106-300 g/m²), Media: Coated gloss 170, A4, Cover: Front");
        EXPECT_EQ(inside.Shown(L"Chapters"), "5,17");
        // Nothing is selected yet, so there is nothing to edit or delete.
        EXPECT_FALSE(IsEnabled(panel, "Edit"));
        EXPECT_FALSE(IsEnabled(panel, "Delete"));

        inside.Toggle(L"ShowTab");
        // Hiding one kind of entry also clears the box for all of them; checking that one again
        // brings the tabs back below.
        EXPECT_FALSE(inside.IsChecked(L"ShowAll"));
        EXPECT_THAT(Rows(panel), ElementsAre("Front Cover", "17-24"));
        // A second panel on the same editor takes over the filter set in the first. It is deleted
        // by hand, before the filter changes again.
        auto* popUp = new JPUIMixedMedia(*MixedMediaEditor::Of(Session()), panel.GetParent(),
                                         JPUIMixedMedia::Place::PopUp);
        EXPECT_THAT(Rows(*popUp), ElementsAre("Front Cover", "17-24")) << "the same filter";
        delete popUp;
        inside.Toggle(L"ShowAll");
        EXPECT_TRUE(inside.IsChecked(L"ShowTab"));

        Select(panel, 1);
        EXPECT_TRUE(IsEnabled(panel, "Edit"));
        window.Press("Delete");
        EXPECT_THAT(Rows(panel), ElementsAre("Front Cover", "Tab before 25"));
        // The selection goes with the deleted row, so a second press could not delete its
        // neighbour.
        EXPECT_FALSE(IsEnabled(panel, "Delete"));
        // Row 1 is now the tab, as the page range above it is gone.
        Select(panel, 1);
        window.Press("Delete");
        EXPECT_THAT(Rows(panel), ElementsAre("Front Cover"));
        window.Press("OK");
    });
    EXPECT_EQ(result, JP_RETURN_SAVED);
    EXPECT_EQ(Outgoing("RangeNum0"), "1");
    // The front cover is left as number 0 and the deleted entries leave nothing behind at 1.
    EXPECT_EQ(Outgoing("RangeNum1"), "");
}

TEST_F(MixedMediaPage, ChaptersBecomeFinishingSets)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        JPUIMixedMedia& panel = Show(window);
        const Driver inside(&panel);
        EXPECT_EQ(Rows(panel).size(), 0u);
        // Without chapters there is nothing to divide into sets, so the box can be checked only
        // after the typing below.
        EXPECT_FALSE(inside.IsEnabled(L"SubsetFinishing"));
        inside.Type(L"Chapters", "1,3");
        inside.Check(L"SubsetFinishing");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("Chapters"), "1,3");
    EXPECT_EQ(Outgoing("SubsetFinishing"), "True");
}

TEST_F(MixedMediaPage, WithoutChaptersTheirFinishingSetsAreOff)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        const Driver inside(&Show(window));
        inside.Type(L"Chapters", "1,3");
        inside.Check(L"SubsetFinishing");
        // Replaces the whole text. Going from one list of chapters to another must not count as
        // emptying the field on the way.
        inside.Type(L"Chapters", "1,4");
        Settle();
        EXPECT_TRUE(inside.IsChecked(L"SubsetFinishing")) << "typed over, not emptied";
        inside.Type(L"Chapters", "");
        Settle();
        // New chapters do not bring the sets back: once switched off by the empty field, they stay
        // off.
        inside.Type(L"Chapters", "5");
        EXPECT_FALSE(inside.IsChecked(L"SubsetFinishing"));
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("Chapters"), "5");
    // Accepts both an explicit "False" and a setting that is not sent.
    EXPECT_NE(Outgoing("SubsetFinishing"), "True");
}

TEST_F(MixedMediaPage, TheListIsAsWideAsTheUserHasSet)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        // Set before the page is opened; the list must then have exactly this width in pixels.
        Session().GetUIConfig().m_iMixedMediaListCtrlWidth = 430;
        EXPECT_EQ(List(Show(window)).GetSize().x, 430);
    });
}

TEST_F(MixedMediaPage, SinglePagesBeginChaptersAndLeaveEntries)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        JPUIMixedMedia& panel = Show(window);
        // Each call switches a page on or off: 3 and 1 are added, the second 3 removes the first,
        // and 5 is added, which leaves "1,5" in order.
        for (const int page : {3, 1, 3, 5})
            panel.SetChapter(page);
        EXPECT_EQ(Driver(&panel).Shown(L"Chapters"), "1,5");

        MixedMediaEditor& editor = *MixedMediaEditor::Of(Session());
        editor.WriteEntries(&panel, MM_PAGE_RANGE, {{-1, {}, "1-3,5"}});
        // Taking 2 out of "1-3,5" splits the range, so the one entry becomes "1,3,5".
        panel.DeletePageRange(2);
        EXPECT_THAT(Rows(panel), ElementsAre("1,3,5"));
        // Page 2 is in no entry any more, so this changes nothing. The loop then takes the
        // remaining pages, and the entry disappears with its last one.
        panel.DeletePageRange(2);
        for (const int page : {1, 3, 5})
            panel.DeletePageRange(page);
        EXPECT_THAT(Rows(panel), ElementsAre());
    });
}

TEST_F(MixedMediaPage, ChaptersStayWhenTheirConflictIsLeft)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        const Driver inside(&Show(window));
        Model().SetControlSetting(Key::QZMailMaker, L"True");
        // Must stand before the typing, as that is what raises the conflict. Cancel puts the field
        // back to what it was, here empty.
        dialogs.Expect([](wxDialog& conflict) { Driver(&conflict).Press("Cancel"); });
        inside.Type(L"Chapters", "3");
        EXPECT_EQ(inside.Shown(L"Chapters"), "");
    });
}

TEST_F(MixedMediaPage, AChapterThatBeginsOnNoPageIsTold)
{
    Run(MakeMainWindow, {"102"}, [&](Driver& window) {
        const Driver inside(&Show(window));
        inside.Type(L"Chapters", "0");
        // Leaving the field is enough to have its content checked.
        PressKey(WXK_TAB);
        // Stops here if no message came, since the next line reads the first one.
        ASSERT_EQ(dialogs.messages.size(), 1u);
        EXPECT_EQ(dialogs.messages[0].text, "Page Number");
        // The middle number is too large for a 32-bit int, while 5 and 17 alone would be accepted.
        inside.Type(L"Chapters", "5,99999999999,17");
        // The refused chapters keep the window open, which is why typing can go on after the
        // second message.
        window.Press("OK");
        EXPECT_EQ(dialogs.messages.size(), 2u);
        // Empty parts are no error: they are dropped, "5,7" is saved and no third message appears.
        inside.Type(L"Chapters", "5,,7,");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("Chapters"), "5,7");
    EXPECT_EQ(dialogs.messages.size(), 2u);
}

TEST_F(MixedMediaPage, PadsHaveNoFinishingSets)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        const Driver inside(&Show(window));
        inside.Type(L"Chapters", "1,3");
        inside.Check(L"SubsetFinishing");
        // Set in the model and not by a click, so the two steps below have to do the rest: the
        // rules switch off what depends on it, then the window shows the new state.
        ASSERT_GE(Model().SetControlSetting(Key::QZPadPrinting, L"True"), 0);
        SettingRules(Session()).FollowChange({Key::QZPadPrinting}, {});
        Session().GetMainUI().UpdateUIFromControl(Key::QZPadPrinting);
        EXPECT_FALSE(inside.IsChecked(L"SubsetFinishing"));
        EXPECT_FALSE(inside.IsEnabled(L"SubsetFinishing"));
        window.Press("OK");
    });
    EXPECT_NE(Outgoing("SubsetFinishing"), "True");
}

TEST_F(MixedMediaPage, SeveralJobsShowNothingThatTheyDoNotShare)
{
    Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        JPUIMixedMedia& panel = Show(window);
        window.SaveScreenshot("mixed media several");
        // Job 102 alone would show three rows and "5,17", but job 101 has neither, so both places
        // stay empty. New entries can still be added to both.
        EXPECT_EQ(Rows(panel).size(), 0u);
        EXPECT_EQ(Driver(&panel).Shown(L"Chapters"), "");
        EXPECT_TRUE(IsEnabled(panel, "New Insert"));
        window.Press("OK");
    });
    // OK without an edit must not write the empty display into the jobs.
    EXPECT_EQ(Outgoing("Chapters", 1), "5,17");
    EXPECT_EQ(Outgoing("RangeNum2", 1), "^25");
}

TEST_F(MixedMediaPage, ItFollowsTheJob)
{
    struct Case {
        const char* job;
        bool notice;
        const wchar_t* newRange;
        bool enabled;
    };
    // A notice goes with a disabled button, but job 110 shows that the button can be disabled
    // without one. There it also carries another label, as sheets are counted instead of pages.
    for (const Case& expected : {Case{"107", true, L"New Page Range", false},    // finishing sets
                                 Case{"108", true, L"New Page Range", false},    // pages on tabs
                                 Case{"110", false, L"New Sheet Range", false},  // imposed
                                 Case{"101", false, L"New Page Range", true}}) {
        Run(MakeMainWindow, {expected.job}, [&](Driver& window) {
            JPUIMixedMedia& panel = Show(window);
            window.SaveScreenshot(wxString("mixed media ") + expected.job);
            // The notice counts as shown if at least one such panel exists.
            EXPECT_EQ(!Driver(&panel).All<JPUIFinishSubset>().empty(), expected.notice) << expected.job;
            EXPECT_EQ(IsEnabled(panel, expected.newRange), expected.enabled) << expected.job;
            EXPECT_EQ(Driver(&panel).LayoutFaults(), "") << expected.job;
        });
    }
}

TEST_F(MixedMediaPage, FinishingSetsOfAnotherToolAreRemoved)
{
    Run(MakeMainWindow, {"107"}, [&](Driver& window) {
        window.Press("Finishing");
        Settle();
        // The notice stands on this page too, and the settings it concerns are locked until the
        // sets are removed.
        EXPECT_EQ(window.All<JPUIFinishSubset>().size(), 1u);
        EXPECT_FALSE(window.IsEnabled(Key::QZStapler));
        EXPECT_FALSE(window.IsEnabled(Key::QZDuplex)) << "the parts are counted in sheets";
        window.SaveScreenshot("finishing notice");
        JPUIMixedMedia& panel = Show(window);
        window.Press("Remove Vexon Stackwell/Folvane Data");
        Settle();
        EXPECT_TRUE(IsEnabled(panel, "New Page Range"));
        EXPECT_EQ(Driver(&panel).All<JPUIFinishSubset>().size(), 0u);
        // Removed on the Media page, the sets must also release the controls of the page opened
        // earlier.
        window.Press("Finishing");
        Settle();
        EXPECT_TRUE(window.IsEnabled(Key::QZStapler));
        EXPECT_TRUE(window.IsEnabled(Key::QZDuplex));
        EXPECT_EQ(window.All<JPUIFinishSubset>().size(), 0u);
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZSubsetFinishingInUse"), "False");
    // The page entry goes together with the finishing sets.
    EXPECT_EQ(Outgoing("RangeNum0"), "");

    // The job starts with its sets again, and Reset must bring them back after they were removed
    // but not yet saved.
    Run(MakeMainWindow, {"107"}, [&](Driver& window) {
        Show(window);
        window.Press("Remove Vexon Stackwell/Folvane Data");
        window.Press("Reset");
        EXPECT_EQ(window.All<JPUIFinishSubset>().size(), 1u);
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZSubsetFinishingInUse"), "True");
    // The details of the sets are back as well, not just the flag.
    EXPECT_EQ(Outgoing("StapleSet0"), "1-12");
}

TEST_F(MixedMediaPage, ResetGivesEachJobItsOwnBack)
{
    Run(MakeMainWindow, {"102"}, [&](Driver& window) {
        JPUIMixedMedia& panel = Show(window);
        Select(panel, 0);
        window.Press("Delete");
        EXPECT_EQ(Rows(panel).size(), 2u);
        window.Press("Reset");
        Settle();
        // Waits for Settle, then expects the deleted cover in its old place.
        EXPECT_THAT(Rows(panel), ElementsAre("Front Cover", "17-24", "Tab before 25"));
    });
    Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        Show(window);
        // Goes into both jobs, so Reset has to undo it in each from that job's own state and not
        // from a common one.
        InsertBlankBeforePage2(window);
        window.Press("Reset");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("RangeNum0", 0), "");
    EXPECT_EQ(Outgoing("RangeNum0", 1), "1");
    EXPECT_EQ(Outgoing("RangeNum2", 1), "^25");
    // Job 102 had entries 0 to 2; an inserted blank left over would stand here at 3.
    EXPECT_EQ(Outgoing("RangeNum3", 1), "");
    EXPECT_EQ(Outgoing("Chapters", 1), "5,17");
}

TEST_F(MixedMediaPage, ThePopupOfTheSummaryEditsOneJob)
{
    for (const bool keep : {false, true}) {
        Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
            window.Press("Summary");
            const SummaryTable table(window);
            table.OpenAll();
            // The 1 picks the second job, 102, so the pop-up lists entries although the two jobs
            // share none.
            table.Edit(Key::QZMMInUse, 1, [&](const Driver& popup) {
                JPUIMixedMedia& panel = *popup.All<JPUIMixedMedia>().at(0);
                EXPECT_THAT(Rows(panel), ElementsAre("Front Cover", "17-24", "Tab before 25"));
                InsertBlankBeforePage2(popup);
                EXPECT_EQ(Rows(panel).size(), 4u);
                // Row 0 is the front cover. Three rows plus the blank make four, and three are
                // left after the deletion.
                Select(panel, 0);
                popup.Press("Delete");
                popup.SaveScreenshot("mixed media pop-up");
                EXPECT_EQ(Rows(panel).size(), 3u);
                // Return keeps the edits of the pop-up and Escape drops them; the main window is
                // closed with OK in both cases.
                PressKey(keep ? WXK_RETURN : WXK_ESCAPE);
            });
            window.Press("OK");
        });
        EXPECT_EQ(Outgoing("RangeNum0", 0), "");
        const std::vector<std::string> saved = {Outgoing("RangeNum0", 1), Outgoing("RangeNum1", 1),
                                                Outgoing("RangeNum2", 1)};
        // Kept, the blank "^2" has taken the place of the cover "1"; dropped, the cover is still
        // there. The order is left open, as entries may be renumbered.
        EXPECT_THAT(saved, testing::UnorderedElementsAre("17-24", "^25", keep ? "^2" : "1"));
    }
}

TEST_F(MixedMediaPage, ItSpeaksGermanAndJapanese)
{
    for (const auto& [language, name] :
         {std::pair(wxLANGUAGE_GERMAN, "german"), std::pair(wxLANGUAGE_JAPANESE, "japanese")}) {
        // Must precede Run, so that the window is built in that language.
        UseLanguage(language);
        // A structured binding cannot be captured by reference in C++17, so name gets a copy of
        // its own.
        Run(MakeMainWindow, {"102"}, [&, name = name](Driver& window) {
            // Show presses "Media" by its English label, which is translated here, so the page is
            // selected by its key.
            Session().GetMainUI().SelectGroupPanel(String(Key::FPMedia));
            Settle();
            JPUIMixedMedia& panel = *window.All<JPUIMixedMedia>().at(0);
            panel.SetUIVisible(panel.GetControlContainer());
            Settle();
            window.SaveScreenshot(wxString("mixed media ") + name);
            // Longer words or other glyphs must not upset the layout of the panel.
            EXPECT_EQ(Driver(&panel).LayoutFaults(), "") << name;
        });
    }
}
