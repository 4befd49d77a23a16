// The strip of a perfect-bound book, within the panel of mixed media.

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/specialview/mixedmedia/panel/EntryList.h"
#include "jp/jobproperties/specialview/mixedmedia/panel/JPUIMixedMedia.h"
#include "jp/jobproperties/specialview/mixedmedia/strip/JPUIBookletMixedMedia.h"
#include "jp/jobproperties/ui/widgets/FieldLook.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

#include <wx/dialog.h>
#include <wx/sizer.h>

using namespace ui_test;

namespace
{
// Open prepares a job and its entries, shows the panel in a modal dialog and runs the test body
// inside it. The tests then read the strip by its selection, whose number also serves as the row
// of its accessible items.
class SheetStripTest : public SessionTest
{
protected:
    /// The panel as the booklet maker has it, on a book with a wrap cover.
    void Open(const std::function<void(Driver&, JPUIPBMMLogic&)>& use)
    {
        // The sample job is changed and added back before the window runs. Both page counts are
        // set to 40 so that they agree.
        KeyValues job = sample.FetchJob("101");
        for (const wchar_t* count : {L"OrigPageCount", Attribute::PageCount})
            StrUtl::SetOrAppend(job, {count, "40"});
        sample.AddJob(job);
        Run(MakeMainWindow, {}, [&](Driver&) {
            // The cover and both entries are written before the panel is built, so the strip
            // starts out with them.
            Model().SetControlSetting(Key::QZRIPBooklet, "WrapCoverBookL");
            MixedMediaEditor& editor = *MixedMediaEditor::Of(Session());
            EntryData range;
            range.range = "3-4";
            range.properties = {{Key::QZMediaColor, "Yellow"}};
            EXPECT_TRUE(editor.WriteEntries(nullptr, MM_PAGE_RANGE, {range}));
            EntryData blank;
            blank.range = "6";
            blank.before = true;
            // Two sheets, so that stepping from one inserted sheet to the next can be tested.
            blank.count = 2;
            EXPECT_TRUE(editor.WriteEntries(nullptr, MM_BLANK_INSERT, {blank}));

            // The dialog lives on the stack, and wxWidgets destroys the sizer and the panel along
            // with it, so neither is deleted here.
            wxDialog page(nullptr, wxID_ANY, {});
            page.SetSizer(new wxBoxSizer(wxVERTICAL));
            auto* panel = new JPUIMixedMedia(editor, &page, JPUIMixedMedia::Place::Booklet);
            page.GetSizer()->Add(panel, 1, wxEXPAND);
            // The strip must be too narrow for the whole book, since one test expects it to have
            // scrolled at the end.
            page.SetSize(760, 680);
            // The handler is registered before ShowModal, which does not return until the dialog
            // ends.
            dialogs.Expect([&](wxDialog& shown) {
                Driver driver(&shown);
                use(driver, *driver.All<JPUIPBMMLogic>().at(0));
                // Ends the modal loop. A fatal assertion inside the test body returns from that
                // lambda alone, so this line is still reached.
                shown.EndModal(wxID_CANCEL);
            });
            page.ShowModal();
        });
    }

    // Reads the first column of a row as UTF-8, so that the matchers can work on a std::string.
    static std::string Text(const JPUIPBMMLogic& strip, int row)
    {
        return strip.GetAccessibleItem(row, 0).text.utf8_string();
    }
};
}  // namespace

TEST_F(SheetStripTest, TheUserStepsThroughTheBook)
{
    Open([](Driver& page, JPUIPBMMLogic& strip) {
        page.SaveScreenshot("strip");
        EXPECT_EQ(page.LayoutFaults(), "");
        // Selection numbers start at 1, so the last one equals the number of rows.
        const int sheets = strip.GetAccessibleRowCount();
        Focus(&strip);
        PressKey(WXK_HOME);
        EXPECT_EQ(strip.GetSelection().number, 1) << "the cover";
        PressKey(WXK_RIGHT);
        EXPECT_EQ(strip.GetSelection().number, 2);
        PressKey(WXK_END);
        EXPECT_EQ(strip.GetSelection().number, sheets);
        // Going to the end has to bring the last sheet into view, which moves the first visible
        // slot away from 0.
        EXPECT_GT(strip.GetFirstSlot(), 0);
        EXPECT_FALSE(strip.CanStep(JPUIPBMMLogic::Step::Next));
        // The button scrolls the strip back to its beginning.
        page.Press("First");
        EXPECT_EQ(strip.GetFirstSlot(), 0);
    });
}

TEST_F(SheetStripTest, TheUserStepsThroughTheEntries)
{
    Open([](Driver& page, JPUIPBMMLogic& strip) {
        page.Press("Next Entry");
        // A range is selected by its first page, so 3-4 gives the number 3.
        EXPECT_EQ(strip.GetSelection().kind, JPUIPBMMLogic::View::Pages);
        EXPECT_EQ(strip.GetSelection().number, 3);
        page.Press("Next Entry");
        EXPECT_THAT(Text(strip, strip.GetSelection().number), testing::HasSubstr("Blank"));
        const long inserted = strip.GetSelection().number;
        page.Press("Next Entry");
        // The third press goes on to the second inserted sheet. No entry is left after it, so the
        // button must be disabled.
        EXPECT_EQ(strip.GetSelection().number, inserted + 1);
        EXPECT_FALSE(page.FindButton("Next Entry")->IsEnabled());
        page.SaveScreenshot("strip entry");
    });
}

TEST_F(SheetStripTest, ItGoesToTheChosenEntry)
{
    Open([](Driver& page, JPUIPBMMLogic& strip) {
        auto& list = *page.All<EntryList>().at(0);
        // Finds a row by its exact text and activates it through the accessibility interface,
        // without needing its position on the screen. The search ends at the item count, so the
        // text has to match what the list shows.
        const auto choose = [&](const char* entry) {
            int row = 0;
            while (row < list.GetItemCount() && list.GetColumnItemText(row, 0) != entry)
                ++row;
            list.PressAccessibleItem(row, 0);
            Settle();
        };
        choose("3-4");
        EXPECT_EQ(strip.GetSelection().kind, JPUIPBMMLogic::View::Pages);
        EXPECT_EQ(strip.GetSelection().number, 3);
        choose("2 Blank before 6");
        EXPECT_THAT(Text(strip, strip.GetSelection().number), testing::HasSubstr("Blank"));
        const long inserted = strip.GetSelection().number;
        page.Press("Next Entry");
        // Stepping continues from the chosen entry. Starting over would lead to page 3 instead.
        EXPECT_EQ(strip.GetSelection().number, inserted + 1) << "from there";
    });
}

TEST_F(SheetStripTest, ItFollowsTheCoverOnItsPage)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Layout");
        window.Press("Booklet");
        window.Choose(Key::QZRIPBooklet, "1-up Perfect");
        // The reference is taken once and read after later choices, so the page has to keep this
        // strip and not build another.
        const JPUIPBMMLogic& strip = *window.All<JPUIPBMMLogic>().at(0);
        for (const wxWindow* field : window.All<CNTextCtrl>())
            EXPECT_EQ(field->GetSize().y, kFieldHeight) << "also where the page is already shown";
        window.Choose(Key::QZBookFrCover, "Outside");
        // The count is taken with one page on the front cover. "Both sides" moves a second one out
        // of the body, which must save exactly one row.
        const int sheets = strip.GetAccessibleRowCount();
        window.Choose(Key::QZBookFrCover, "Both sides");
        EXPECT_EQ(strip.GetAccessibleRowCount(), sheets - 1) << "another page is on the cover";
    });
}

// Repeats the layout check with other languages, whose texts differ in length and script.
class SheetStripIn : public SheetStripTest, public testing::WithParamInterface<wxLanguage>
{
};

TEST_P(SheetStripIn, ItsTextsHaveRoom)
{
    // The language is set before Open, because the panel takes its texts while it is built.
    UseLanguage(GetParam());
    Open([](Driver& page, JPUIPBMMLogic&) {
        page.SaveScreenshot(wxString::Format("strip %d", static_cast<int>(GetParam())));
        EXPECT_EQ(page.LayoutFaults(), "");
    });
}

// The English texts are checked for layout by the test that steps through the book.
INSTANTIATE_TEST_SUITE_P(Languages, SheetStripIn, testing::Values(wxLANGUAGE_GERMAN, wxLANGUAGE_JAPANESE));
