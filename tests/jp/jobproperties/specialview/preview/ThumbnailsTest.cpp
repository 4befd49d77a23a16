// The window of thumbnails in the arrangements that only a derived window switches on.

#include "LongMaster.h"
#include "jp/jobproperties/specialview/preview/JPUIBitmaps.h"
#include "jp/platform/gtk/Look.h"
#include "tests/windows/SessionTest.h"

#include <wx/dc.h>
#include <wx/dialog.h>

using namespace ui_test;

namespace
{
// Differs from the pages, the tabs and the selection, so a single pixel proves that a header was
// drawn there.
const wxColour kHeaderColor(200, 215, 235);

/// Each chapter is a group, and a two-sided page shares its sheet with the next.
class Book : public JPUIBitmaps
{
public:
    // The base gets no pages and a picture height of 110. While its constructor runs, calls to
    // virtual functions do not reach Book, so groups and sheets could not be asked for yet; pages
    // added in the body below are arranged with the overrides in force.
    Book(wxWindow* parent, JPUISession& session, const wxString& job, std::vector<PageInfo> pages)
        : JPUIBitmaps(parent, session, job, {}, wxVERTICAL, {110, true, true})
    {
        SetMinSize({620, 560});
        // The workers that fetch them call the window, which must be whole by then.
        for (PageInfo& page : pages)
            InsertPage(std::move(page), -1);
    }

    // Pictures come from workers, so this waits for the item instead of looking once. False means
    // that it did not turn up in time.
    bool Holds(int item) const
    {
        return WaitFor([&] { return GetBitmaps().count(item) == 1; });
    }
    wxColour ColorAt(const wxPoint& point)
    {
        // Lets pending layout and painting finish first; otherwise the screenshot could show the
        // state before the last change.
        Settle();
        const wxImage screen = Screenshot(this);
        return {screen.GetRed(point.x, point.y), screen.GetGreen(point.x, point.y),
                screen.GetBlue(point.x, point.y)};
    }

    // No item is selected at -1. Tests set it directly, before the next repaint.
    int selected = -1;

private:
    const std::vector<PageInfo>& Pages() const { return GetPageControl().GetPages(); }

    // Item 0 appears only if it is marked as a chapter, but the layout starts a group there in any
    // case. A single mark at 4 therefore gives group 0 with items 0 to 3 and group 1 from 4 on.
    std::vector<int> GetGroupStarts() const override
    {
        std::vector<int> starts;
        for (int item = 0; item < GetAccessibleRowCount(); ++item)
            if (Pages()[item].chapterStart) starts.push_back(item);
        return starts;
    }
    std::vector<SheetInfo> GetSheetInfo() const override
    {
        std::vector<SheetInfo> sheets;
        // A two-sided page takes the next item as its back and the loop skips that one. The pages
        // of TwoChapters give the sheets 0/1, 2, 3, 4, 5/6 and 7/8, where a single number has an
        // empty back.
        for (int item = 0; item < GetAccessibleRowCount(); item += Pages()[item].IsDuplex() ? 2 : 1)
            sheets.push_back({item, Pages()[item].IsDuplex() ? item + 1 : SheetInfo::kEmpty});
        return sheets;
    }
    bool IsBitmapSelected(int item) const override { return item == selected; }
    wxBitmap GetSelectedBitmap(int item, const wxBitmap& picture) const override
    {
        // Only a tab has a highlighted form, with the ear on the right; other pages look the same
        // when selected.
        return Pages()[item].type == PAGE_TAB ? GetPageBitmapInfo().GetTabBitmap(item, false, true) : picture;
    }
    wxString GetBitmapMediaName(int item) const override
    {
        // The name for tabs is wider than a picture on purpose, so that the hit test has to deal
        // with a shortened text.
        return Pages()[item].type == PAGE_TAB ? "Five-cut tab stock, heavy, yellow" : "Plain";
    }
    // Measured from the top right corner of the picture: the two rightmost columns stay outside,
    // and the rectangle starts 3 below the top.
    wxRect GetBitmapExtraRect(int) const override { return {2, 3, 10, 10}; }
    void DrawMediaName(wxDC& dc, const wxString& name, const wxRect& place, int) const override
    {
        dc.DrawText(name, place.GetPosition());
    }
    void DrawGroupHeaders(wxDC& dc, const IndexRange& groups) const override
    {
        dc.SetPen(*wxGREY_PEN);
        dc.SetBrush(kHeaderColor);
        // The end of the range is exclusive, and an empty range draws nothing.
        for (int group = groups.first; group < groups.end; ++group)
            dc.DrawRectangle(GetHeaderRect(group));
    }
};

class Thumbnails : public SessionTest
{
protected:
    Book& Show(std::vector<PageInfo> pages)
    {
        InstallJpegHandler();
        // The job must have its pages before the session opens and reads it. The count is taken
        // here because the pages are moved away below.
        GiveMasterPages(sample, static_cast<int>(pages.size()));
        OpenSession({"101"});
        auto* book = Add(new Book(Window(), Session(), "104", std::move(pages)));
        ShowWindow();
        // The keys that the tests press go to the window with the focus.
        Focus(book);
        return *book;
    }

    /// Pages 1 and 2 on one sheet, a tab, page 3; a chapter of a blank sheet and four pages on two sheets.
    static std::vector<PageInfo> TwoChapters()
    {
        std::vector<PageInfo> pages(9);
        pages[2].type = PAGE_TAB;
        pages[4].type = PAGE_BLANK;
        pages[4].chapterStart = true;
        // Marks the fronts only; each back is the item that follows, so none of these may be the
        // last page.
        for (const int front : {0, 5, 7})
            pages[front].properties = {KeyValue(Key::QZDuplex, L"TopTop")};
        return pages;
    }

    static wxPoint Middle(const wxRect& rect) { return rect.GetPosition() + rect.GetSize() / 2; }
};
}  // namespace

TEST_F(Thumbnails, EachViewDrawsItsSheetsWhereTheHitTestFindsThem)
{
    Book& book = Show(TwoChapters());
    book.selected = 2;
    const wxColour tab(255, 255, 180);
    // The gap is the distance to the cell on the right of the tab. In the view of pages that is
    // page 3, which is white. In the other two it is the empty back of the tab's own sheet, 4 away
    // within a sheet and 20 away across spreads.
    const struct {
        ThumbnailView view;
        const char* name;
        /// To the right of the tab.
        wxColour neighbor;
        int gap;
    } views[] = {{ThumbnailView::Pages, "pages", *wxWHITE, 20},
                 {ThumbnailView::Sheets, "sheets", tab, 4},
                 {ThumbnailView::Spreads, "spreads", tab, 20}};
    for (const auto& view : views) {
        SCOPED_TRACE(view.name);
        book.SetView(view.view);
        // Waits for a page of each chapter, so that pictures which arrive later do not repaint the
        // window between the checks.
        ASSERT_TRUE(book.Holds(3) && book.Holds(8));
        const wxRect rect = book.GetBitmapRect(2);
        EXPECT_EQ(book.ColorAt(Middle(rect)), tab);
        // The last row of pixels belongs to the border that a selected tab gets.
        EXPECT_EQ(book.ColorAt({rect.x + 40, rect.GetBottom()}), platform::LookColor(wxSYS_COLOUR_HIGHLIGHT));
        // GetRight is the last column inside the picture, so this point lies 24 pixels into the
        // neighbor. At 110 high the ear is only about 14 wide, and the point is on the body even
        // where the ear is on the left.
        EXPECT_EQ(book.ColorAt({rect.GetRight() + view.gap + 25, rect.y + 80}), view.neighbor);
        EXPECT_EQ(book.ColorAt(Middle(book.GetHeaderRect(1))), kHeaderColor);
        EXPECT_EQ(book.GetMouseInfo(Middle(rect)).rect, rect);
        SaveScreenshot(&book, wxString("thumbnails as ") + view.name);
    }
}

TEST_F(Thumbnails, TheHitTestFindsTextsAndTheExtraRectangleAfterScrolling)
{
    std::vector<PageInfo> pages(41);
    pages[40].type = PAGE_TAB;
    Book& book = Show(pages);
    PressKey(WXK_END);
    const wxRect picture = book.GetBitmapRect(40);
    // Also shows that the rectangle is in window coordinates: in those of the whole layout the
    // last of 41 pages would lie far below the visible area.
    ASSERT_TRUE(book.GetClientRect().Contains(picture));

    const MouseInfo extra = book.GetMouseInfo(picture.GetTopRight() + wxPoint(-2, 3));
    EXPECT_TRUE(extra.item == 40 && extra.onExtraRect && extra.onBitmap);
    // One column further to the right is already part of the margin of two.
    EXPECT_FALSE(book.GetMouseInfo(picture.GetTopRight() + wxPoint(-1, 3)).onExtraRect);

    const MouseInfo title = book.GetMouseInfo({Middle(picture).x, picture.GetBottom() + 10});
    EXPECT_TRUE(title.onTitle && !title.onBitmap && !title.onMediaName);
    EXPECT_EQ(title.rect.width, book.GetTextExtent("Tab").x);
    // The title is centered and as wide as its text, so a point at the same height near the
    // picture's left edge misses it.
    EXPECT_FALSE(book.GetMouseInfo({picture.x + 2, title.rect.y}).onTitle);

    const MouseInfo name = book.GetMouseInfo({Middle(picture).x, title.rect.GetBottom() + 10});
    EXPECT_TRUE(name.onMediaName && !name.onTitle);
    // The full name would be wider than the picture; the rectangle covers only what is drawn.
    EXPECT_LE(name.rect.width, picture.width) << "shortened";
}

TEST_F(Thumbnails, TheKeysScrollDownAndTheRowsFollowTheWidth)
{
    Book& book = Show(std::vector<PageInfo>(101));
    const int top = book.GetBitmapRect(0).y;
    PressKey(WXK_RIGHT);
    PressKey(WXK_DOWN);
    // Both keys together move the content up by 20 and leave it where it is horizontally.
    EXPECT_EQ(book.GetBitmapRect(0).GetPosition(), wxPoint(20, top - 20));
    PressKey(WXK_PAGEDOWN);
    // A row holds five pages, so 15 is the first page of the fourth row.
    EXPECT_TRUE(WaitFor([&] { return book.GetVisibleItems().first == 15; }));
    PressKey(WXK_HOME);
    Wheel(&book, 1);
    // One step of the wheel scrolls by 120 pixels, counted from the top because of the key before.
    EXPECT_EQ(book.GetBitmapRect(0).y, top - 120);

    // At 110 high a page is 85 wide, so the fifth ends at 20 + 4 * 105 + 85 = 525 and a sixth
    // would end at 630, beyond the width of 620.
    EXPECT_EQ(book.GetBitmapRect(4).y, book.GetBitmapRect(0).y);
    book.SetMinSize({300, 560});
    // A new minimum size alone does not resize the window; this fits the window to it. At 300 two
    // pages end at 210, and the third would end at 315 and so starts the next row.
    Window()->GetSizer()->SetSizeHints(Window());
    EXPECT_TRUE(WaitFor([&] { return book.GetBitmapRect(2).x == 20; }));
}

TEST_F(Thumbnails, NeitherManyGroupsNorACollapsedOneAddToWhatIsFetchedAndHeld)
{
    std::vector<PageInfo> pages(5001);
    pages[2].chapterStart = true;
    // Adds 200 chapters. With the one at 2 and the pages before it there are 202 groups.
    for (int item = 4000; item < 5000; item += 5)
        pages[item].chapterStart = true;
    Book& book = Show(pages);
    ASSERT_TRUE(book.Holds(2));

    // Group 1 holds items 2 to 3999. Once it is collapsed, item 4000 moves up into view and has to
    // be fetched, while its own pictures are dropped.
    book.ExpandGroup(1, false);
    ASSERT_TRUE(book.Holds(4000));
    SaveScreenshot(&book, "thumbnails with a collapsed group");
    EXPECT_EQ(book.GetBitmaps().count(2), 0u);
    EXPECT_TRUE(book.GetAccessibleItem(2, 0).rect.IsEmpty());

    PressKey(WXK_END);
    ASSERT_TRUE(book.Holds(5000));
    // The range that is held has to count the pages near the end only, however many groups these
    // form.
    EXPECT_GT(book.GetBitmaps().begin()->first, 4850);
    wxArrayString files;
    Session().GetResourceManager().GetJobFileNames("104", files);
    EXPECT_LT(files.size(), 350u);

    // Collapses every group, so the height is that of the 202 headers and no item is left to show.
    book.Reset(false);
    EXPECT_EQ(book.GetLayout().GetSize().y, 202 * LayoutInfo::kHeaderHeight);
    EXPECT_EQ(book.GetVisibleItems().GetCount(), 0);
}

TEST_F(Thumbnails, PicturesAndCollapsedGroupsMoveWithTheirPages)
{
    Book& book = Show(TwoChapters());
    book.ExpandGroup(1, false);
    // Item 2 is a tab without a picture from the server, so it is not waited for.
    ASSERT_TRUE(book.Holds(0) && book.Holds(1) && book.Holds(3));
    const wxBitmap third = book.GetBitmaps().at(3);

    book.InsertPage({PAGE_BLANK}, 0);
    // Compares the shared bitmap data, not the pixels: the picture must have moved from 3 to 4
    // with its page, not been made again.
    EXPECT_TRUE(book.GetBitmaps().at(4).IsSameAs(third));
    EXPECT_EQ(book.GetBitmaps().count(0), 0u);
    book.DeletePage(1);
    // The first deletion shifts the next page to 1, so the same index removes both original first
    // pages. The kept picture goes from 4 to 2, and the chapter from 5 to 3.
    book.DeletePage(1);
    EXPECT_TRUE(book.GetBitmaps().at(2).IsSameAs(third));
    EXPECT_EQ(book.GetBitmaps().size(), 1u);
    EXPECT_EQ(book.GetLayout().GetGroups().at(1).items.first, 3);
    EXPECT_FALSE(book.GetLayout().GetGroups().at(1).expanded);

    // Twice as tall a paper halves the others.
    const SizeInfo tall = {61200, 2 * 79200};
    book.InsertPage({PAGE_BLANK, tall}, 0);
    ASSERT_TRUE(book.Holds(3));
    EXPECT_EQ(book.GetBitmaps().at(3).GetHeight(), 55);
}
