/*
 * Tests the job view, a pair of panels that shows a page picture and the mixed media of one job,
 * or names and values of several jobs side by side. RunOpen opens the view through the driver's
 * window, while AddView builds it by hand for several jobs. Cell texts and positions are read
 * through the panels' accessibility interface, and pictures are compared pixel by pixel. Some
 * tests change the model directly and then have to tell the view to update. The last two skip the
 * window's panels and examine the pictures that GetPageBitmap draws.
 */
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaSettings.h"
#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/specialview/jobview/JPUIJobOverview.h"
#include "jp/jobproperties/specialview/jobview/JPUIJobViewPanel1.h"
#include "jp/jobproperties/specialview/jobview/JPUIJobViewPanel2.h"
#include "jp/jobproperties/specialview/jobview/PagePicture.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/specialview/mixedmedia/panel/EntryList.h"
#include "jp/jobproperties/ui/framework/JPPanelHeader.h"
#include "tests/jp/jobproperties/jpmanager/MockPanel.h"
#include "tests/windows/SessionTest.h"

#include <wx/dialog.h>
#include <wx/menu.h>

using namespace ui_test;
using testing::ElementsAre;
using testing::HasSubstr;

namespace
{
// Collects the ways to open the view and the helpers that turn its cells and pictures into values
// that can be compared.
class JobView : public SessionTest
{
protected:
    /// A driver's window with the view open.
    void RunOpen(const std::string& job,
                 const std::function<void(Driver&, JPUIJobViewPanel1&, JPUIJobViewPanel2&)>& use)
    {
        Run(
            MakeMainWindow, {job},
            [&](Driver& window) {
                // The group comes first, because the header of the view carries the name of the
                // selected group and is pressed by that label.
                window.Press("Finishing");
                window.Press("Job View: Finishing");
                use(window, *window.All<JPUIJobViewPanel1>().at(0), *window.All<JPUIJobViewPanel2>().at(0));
            },
            JP_SCOPE_DRIVER);
    }

    /// No host shows the view for several jobs, so the test puts one into the application's window.
    JPUIJobOverview& AddView()
    {
        Session().GetUIConfig().m_bJobOverview = true;
        JPFrame& frame = *JPFrame::Of(Slot());
        // The frame is the parent and deletes the view with its other children, so the test must
        // not.
        auto* view = new JPUIJobOverview(Slot(), &frame);
        frame.GetGroupContainer().GetCurrentPanel()->GetContainingSizer()->Add(view, 0, wxEXPAND);
        // The view gets its jobs first and then the group whose settings it shows, as no host does
        // this for it here.
        view->UpdateJobs();
        view->SetCurrentGroupUI(frame.GetGroupContainer().GetCurrentPanel()->GetControlUI(),
                                frame.GetSelectedPanelTitle());
        // Adding to a sizer does not arrange anything by itself; without this the view would have
        // no proper place or size.
        frame.Layout();
        Settle();
        return *view;
    }

    // Goes down one column before the next, so two jobs give both values of the first setting,
    // then both of the second. With a title, columns with other titles are skipped; without one,
    // every cell is returned.
    static std::vector<std::string> Cells(const accessibility::Items& panel, const wxString& title = {})
    {
        std::vector<std::string> texts;
        for (int column = 0; column < panel.GetAccessibleColumnCount(); ++column)
            for (int row = 0; row < panel.GetAccessibleRowCount(); ++row)
                if (title.empty() || panel.GetAccessibleColumnTitle(column) == title)
                    texts.push_back(panel.GetAccessibleItem(row, column).text.utf8_string());
        return texts;
    }

    // Uses the first column and the rectangle the panel reports at the moment, so the result
    // changes with scrolling.
    static wxPoint MiddleOf(const accessibility::Items& panel, int row)
    {
        const wxRect rect = panel.GetAccessibleItem(row, 0).rect;
        return rect.GetPosition() + rect.GetSize() / 2;
    }

    // The sizes are compared first, since std::equal would otherwise read past the end of a
    // smaller second image. Each pixel has three bytes; transparency is not compared.
    static bool AreSame(const wxImage& a, const wxImage& b)
    {
        return a.GetSize() == b.GetSize() &&
               std::equal(a.GetData(), a.GetData() + 3 * a.GetWidth() * a.GetHeight(), b.GetData());
    }

    /// In which ninths of the sheet the page looks other than a plain one, row by row.
    static std::string Marks(const PAGEINFO& page, bool mirrored)
    {
        // The same plain sheet serves for front and back, and pixels are read at equal
        // coordinates, so both pictures must have the same size.
        const wxImage plain = GetPageBitmap({}, false).ConvertToImage();
        const wxImage image = GetPageBitmap(page, mirrored).ConvertToImage();
        std::string marks = "... ... ...";
        for (int y = 0; y < image.GetHeight(); ++y)
            for (int x = 0; x < image.GetWidth(); ++x)
                if (image.GetRed(x, y) != plain.GetRed(x, y))
                    marks[3 * y / image.GetHeight() * 4 + 3 * x / image.GetWidth()] = 'x';
        return marks;
    }
};
}  // namespace

TEST_F(JobView, OnlyADriverHasItAndItStaysAsItWasLeft)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) { EXPECT_TRUE(window.All<JPUIJobOverview>().empty()); });
    RunOpen("101", [&](Driver& window, JPUIJobViewPanel1& page, JPUIJobViewPanel2& strip) {
        EXPECT_EQ(page.GetTitle(), "Body + Finishing");
        EXPECT_EQ(strip.GetTitle(), "Media Exceptions");
        EXPECT_TRUE(Cells(strip).empty());
        EXPECT_EQ(window.LayoutFaults(), "");
        window.SaveScreenshot("job view plain");
        // The view goes away with a group that has none, yet it still counts as open for the next
        // window.
        window.Press("About");
        EXPECT_TRUE(window.All<JPUIJobOverview>().empty());
    });
    Run(
        MakeMainWindow, {"101"},
        [&](Driver& window) {
            // Nothing is pressed to open the view in this second window, so finding both panels
            // shows that the state was kept.
            EXPECT_EQ(window.All<JPUIJobViewBase>().size(), 2u);
            window.Press("Media");
            // The header now names the media group, and pressing it closes the view.
            window.Press("Job View: Media");
            EXPECT_TRUE(window.All<JPUIJobViewBase>().empty());
        },
        JP_SCOPE_DRIVER);
}

TEST_F(JobView, ThePictureAndItsTipFollowTheUsersChanges)
{
    RunOpen("101", [&](Driver& window, JPUIJobViewPanel1& page, JPUIJobViewPanel2&) {
        const wxImage before = Screenshot(&page);
        const Strings staples = window.Entries(Key::QZStapler);
        window.Choose(Key::QZStapler, staples.at(2));
        // The picture is redrawn some time after the choice, so the test polls instead of
        // comparing at once.
        EXPECT_TRUE(WaitFor([&] { return !AreSame(Screenshot(&page), before); }));
        // Going back to the first entry must restore the very same pixels, which also relies on
        // the job starting with that entry.
        window.Choose(Key::QZStapler, staples.at(0));
        EXPECT_TRUE(WaitFor([&] { return AreSame(Screenshot(&page), before); }));

        window.Choose(Key::QZStapler, staples.at(2));
        MoveMouse(&page.GetPageArea());
        EXPECT_TRUE(WaitFor([&] { return page.GetPageArea().GetToolTipText().Contains(staples.at(2)); }));
        // The toolkit reports a pointer that jumps only with its next move.
        MoveMouse(&page.GetPageArea(), {6, 6});
        // This point lies in the corner, away from the sheet, where the tip has to disappear.
        MoveMouse(&page.GetPageArea(), {5, 5});
        EXPECT_TRUE(WaitFor([&] { return page.GetPageArea().GetToolTipText().empty(); }));
    });
}

TEST_F(JobView, MixedMediaShowsWithoutItsPanel)
{
    RunOpen("102", [&](Driver& window, JPUIJobViewPanel1&, JPUIJobViewPanel2& strip) {
        window.SaveScreenshot("job view mixed");
        EXPECT_THAT(Cells(strip), ElementsAre("Front Cover", "17-24", "Tab before 25"));
        EXPECT_THAT(strip.GetTooltip(MiddleOf(strip, 0)).utf8_string(), HasSubstr("Coated gloss 170"));
        // The tip starts with the same text as the cell and lists the paper's properties below it.
        EXPECT_THAT(strip.GetTooltip(MiddleOf(strip, 1)).utf8_string(),
                    testing::ContainsRegex("^17-24\n.*Page size: +A4\n"));
        // A point outside the entries has no tip.
        EXPECT_EQ(strip.GetTooltip({2, 2}), "");

        // A strict mock fails on any call that is not expected, so the menu's items may do nothing
        // beyond the two calls below.
        testing::StrictMock<MockPanel> panel;
        // Cell 2 of the strip counts from zero, while the page index 3 for the same entry counts
        // from one.
        const int tab = Model().GetMixedMediaSettingIndexFromPageIndex(3);
        EXPECT_CALL(panel, ShowEntry(tab));
        EXPECT_CALL(panel, EditSetting(tab));
        const std::unique_ptr<wxMenu> menu = strip.MakeMenu(panel, 2);
        // Sends every item's event without showing the menu. Together they must lead to one
        // ShowEntry and one EditSetting for the tab.
        for (const wxMenuItem* item : menu->GetMenuItems())
            menu->SendEvent(item->GetId());
    });
}

TEST_F(JobView, ABookletHasOneCover)
{
    for (const char* job : {"105", "106"})
        RunOpen(job, [&](Driver& window, JPUIJobViewPanel1&, JPUIJobViewPanel2& strip) {
            EXPECT_THAT(Cells(strip), ElementsAre("Cover")) << job;
            // The next window has the view as this one leaves it.
            window.Press("Job View: Finishing");
        });
}

TEST_F(JobView, ItsMenuFindsANewEntryWhereverItIsListed)
{
    RunOpen("102", [&](Driver& window, JPUIJobViewPanel1&, JPUIJobViewPanel2& strip) {
        MixedMediaEditor& editor = *MixedMediaEditor::Of(Session());
        // Adds an entry through the editor's own dialog. The handler is queued first, because
        // RunDialog does not return before the dialog is closed.
        const auto add = [&](enumMMSettingType kind, const wxString& pages, const wxString& button) {
            dialogs.Expect([=](wxDialog& dialog) {
                const Driver entry(&dialog);
                entry.Type("PaperRange", pages);
                entry.Press(button);
                entry.Press("Close");
            });
            editor.RunDialog(nullptr, kind);
        };
        add(MM_PAGE_RANGE, "5-6", "Add Definition");
        // Added last but listed ahead of 5-6, so a cell's place in the strip says nothing about
        // the order of adding. The menu has to find the right entry all the same.
        add(MM_BLANK_INSERT, "2", "Insert");
        EXPECT_THAT(Cells(strip),
                    ElementsAre("Front Cover", "Blank before 2", "5-6", "17-24", "Tab before 25"));

        const std::pair<int, const char*> entries[] = {
            {1, "2"},
            {2, "5-6"},
        };
        for (const auto& [cell, pages] : entries) {
            // A name from a structured binding cannot be captured directly before C++20, hence the
            // copy with an initializer.
            dialogs.Expect([pages = pages](wxDialog& dialog) {
                EXPECT_EQ(Driver(&dialog).Shown("PaperRange"), pages);
                PressKey(WXK_ESCAPE);
            });
            const std::unique_ptr<wxMenu> menu = strip.MakeMenu(editor, cell);
            // The second item opens the entry's dialog, where the page range tells which entry was
            // found.
            menu->SendEvent(menu->FindItemByPosition(1)->GetId());
        }
        const std::unique_ptr<wxMenu> menu = strip.MakeMenu(editor, 2);
        // The first item selects the entry in the panel's list. It is the third one listed, so its
        // index is looked up with 3.
        menu->SendEvent(menu->FindItemByPosition(0)->GetId());
        const EntryList& list = *window.All<EntryList>().at(0);
        EXPECT_EQ(list.GetSelectedEntries(), std::vector{Model().GetMixedMediaSettingIndexFromPageIndex(3)});
    });
}

TEST_F(JobView, ItSpeaksGerman)
{
    UseLanguage(wxLANGUAGE_GERMAN);
    Run(
        MakeMainWindow, {"102"},
        [&](Driver& window) {
            // RunOpen presses English labels, so the header is toggled through its object here.
            window.All<JPPanelHeader>().back()->Toggle();
            Session().GetMainUI().SelectGroupPanel(String(L"FPVDP"));
            Settle();
            EXPECT_THAT(Cells(*window.All<JPUIJobViewPanel2>().at(0)),
                        testing::Contains(testing::EndsWith(" vor 25")));
            EXPECT_EQ(window.LayoutFaults(), "");
            window.SaveScreenshot("job view german");
        },
        JP_SCOPE_DRIVER);
}

TEST_F(JobView, ShowingKeepsTheFinishingSubsets)
{
    RunOpen("102", [&](Driver&, JPUIJobViewPanel1&, JPUIJobViewPanel2& strip) {
        // A reference to the model's own entries, so what is added here is what the view gets to
        // read.
        MMEntries& entries = Model().GetMixedMediaInfo()->m_settings->GetSettingData(-1)->m_entries;
        QZMMSetting& subset = entries.emplace_back();
        subset.m_kind = MM_FINISHING_SUBSET;
        subset.m_paperRange = subset.m_pageRange = L"3-6";
        // The subset is complete by now and not touched again, as growing a container such as a
        // vector may move its elements.
        QZMMSetting& blank = entries.emplace_back();
        blank.m_kind = MM_BLANK_INSERT;
        blank.m_paperRange = blank.m_pageRange = L"2";
        blank.m_insertBefore = true;
        blank.m_insertCount = 2;

        // The entries were added behind the view's back, so it has to be told that the mixed media
        // changed.
        Session().UpdateJobOverviewSetting(Model().GetMixedMediaKey());
        // The subset 3-6 has no cell, and the count of 2 stands in front of the blank's text.
        EXPECT_THAT(Cells(strip), ElementsAre("Front Cover", "2 Blank before 2", "17-24", "Tab before 25"));
        // Three entries came with the job and two were added. Leaving the subset out of the strip
        // must not remove it from the model.
        EXPECT_EQ(entries.size(), 5u);
    });
}

TEST_F(JobView, SeveralJobsStandInColumnsEachWithItsOwnValue)
{
    Run(MakeMainWindow, {"101", "102"}, [&](Driver& window) {
        window.Press("Finishing");
        JPUIJobOverview& view = AddView();
        JPUIJobViewPanel1& names = *window.All<JPUIJobViewPanel1>().at(0);
        JPUIJobViewPanel2& values = *window.All<JPUIJobViewPanel2>().at(0);
        window.SaveScreenshot("job view several");
        EXPECT_EQ(names.GetTitle(), "Jobs: ");
        EXPECT_THAT(Cells(names), ElementsAre("City guide.pdf", testing::_));

        const String title = window.Find(Key::QZStapler)->GetUIName();
        const std::vector<std::string> before = Cells(values, title);
        ASSERT_EQ(before.size(), 2u);
        // The jobs must differ to begin with, or a view that repeats one job's value would pass.
        EXPECT_NE(before[0], before[1]);
        // An update with a single space as the value must leave the cells as they are.
        view.UpdateJobOverviewSetting(Key::QZStapler, L" ");
        EXPECT_EQ(Cells(values, title), before);

        const String off = window.Entries(Key::QZStapler).at(0);
        // With both jobs selected, the choice applies to both, so the two cells must end up with
        // the same text.
        window.Choose(Key::QZStapler, off);
        view.UpdateJobOverviewSetting(Key::QZStapler, L"False");
        EXPECT_THAT(Cells(values, title), ElementsAre(off.utf8_string(), off.utf8_string()));

        // A double click on the second name narrows the selection to that job, whose index is 1.
        DoubleClick(&names.GetPageArea(), MiddleOf(names, 1));
        EXPECT_THAT(Session().GetSelectedJobs(), ElementsAre(1));
    });
}

TEST_F(JobView, TheNamesStayLevelWithTheirValues)
{
    // Twenty copies of one job make the list longer than the view can show, so that there is
    // something to scroll.
    Run(MakeMainWindow, JobIds(20, "101"), [&](Driver& window) {
        window.Press("Finishing");
        AddView();
        JPUIJobViewPanel1& names = *window.All<JPUIJobViewPanel1>().at(0);
        JPUIJobViewPanel2& values = *window.All<JPUIJobViewPanel2>().at(0);
        const wxImage before = Screenshot(&names);
        // Scrolls the values alone; the names have to follow.
        values.GetPageArea().Scroll(0, 15);
        EXPECT_TRUE(WaitFor([&] { return !AreSame(Screenshot(&names), before); }));
        // A row that has been scrolled out of sight reports an empty rectangle. Row 9 must still
        // be visible, or the comparison of the two heights would prove nothing.
        EXPECT_TRUE(names.GetAccessibleItem(0, 0).rect.IsEmpty());
        EXPECT_GT(MiddleOf(names, 9).y, 0);
        EXPECT_EQ(MiddleOf(names, 9).y, MiddleOf(values, 9).y);
    });
}

TEST_F(JobView, StaplesAndHolesStandInTheirPlacesOnBothSides)
{
    // Each row gives the icons and the expected marks in three groups, from the top of the sheet
    // to the bottom. The back swaps left and right within a group, so "x.. ... x.." becomes "..x
    // ... ..x", while a mark in the middle column stays. In the last row the marks of staple and
    // punch add up.
    const struct {
        int staple, punch, holes;
        const char *front, *back;
    } cases[] = {
        {4020, -1, 0, "... ... ...", "... ... ..."}, {4054, -1, 0, "... ... ...", "... ... ..."},
        {4023, -1, 0, "x.. ... x..", "..x ... ..x"}, {4034, -1, 0, "..x ... ...", "x.. ... ..."},
        {4044, -1, 0, "... x.. ...", "... ..x ..."}, {4047, -1, 0, "... ... .x.", "... ... .x."},
        {4052, -1, 0, "... ... x..", "... ... ..x"}, {-1, 3211, 2, "x.. ... x..", "..x ... ..x"},
        {-1, 3213, 3, "..x ..x ..x", "x.. x.. x.."}, {4039, 3221, 2, "xxx ... x..", "xxx ... ..x"},
    };
    for (const auto& row : cases) {
        PAGEINFO page;
        page.m_iStaplerIcon = row.staple;
        page.m_iPunchIcon = row.punch;
        page.m_iPunchHoles = row.holes;
        EXPECT_EQ(Marks(page, false), row.front) << row.staple << " " << row.punch;
        EXPECT_EQ(Marks(page, true), row.back) << row.staple << " " << row.punch;
    }
}

TEST_F(JobView, TheBackOfAPageBoundAtTheShortEdgeIsUpsideDown)
{
    const auto picture = [](const PAGEINFO& page, bool back) {
        return GetPageBitmap(page, back).ConvertToImage();
    };
    PAGEINFO page;
    page.m_iDuplex = DUPLEX_SHORT_EDGE;
    const wxImage upright = picture(page, false);
    // For binding at the short edge the back is drawn turned by 180 degrees. Rotating the page as
    // well makes a full turn, so the back then matches the upright front and the front no longer
    // does.
    EXPECT_FALSE(AreSame(picture(page, true), upright));
    page.m_bRotate180 = true;
    EXPECT_TRUE(AreSame(picture(page, true), upright));
    EXPECT_FALSE(AreSame(picture(page, false), upright));
}
