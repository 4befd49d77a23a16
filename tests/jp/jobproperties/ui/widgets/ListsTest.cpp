/*
 * Checks the grouped list, first as bare data and then as a control under mouse and keyboard,
 * followed by the column list, the text display and the drag bar. The grouped list has two ways of
 * counting: rows are what is showing, while positions also count the entries of closed groups, and
 * headers count in both. Fill gives the grouped tests the same two groups with the first one
 * closed, so rows and positions differ until it is opened.
 */
#include "WidgetTest.h"
#include "jp/jobproperties/ui/widgets/displays/CNText.h"
#include "jp/jobproperties/ui/widgets/displays/UIFloater.h"
#include "jp/jobproperties/ui/widgets/lists/CNListCtrl.h"
#include "jp/jobproperties/ui/widgets/lists/CNVerticalHeaderCtrl.h"

namespace
{
/// Media (collapsed): Size, Type, Tray. Layout: Duplex, Size, Scale.
void Fill(HeaderGroups& groups)
{
    // "Size" stands in both groups, so only the keys mSize and lSize tell the two apart.
    for (const char* label : {"Size", "Type", "Tray"})
        groups.AddString("Media", label, String("m") + label);
    for (const char* label : {"Duplex", "Size", "Scale"})
        groups.AddString("Layout", label, String("l") + label);
    // Groups start open and this call switches the state, so a second call opens Media again.
    groups.ExpandCollapseGroup(0);
}

TEST(HeaderGroups, RowsCountWhatShowsAndPositionsEverything)
{
    HeaderGroups groups;
    Fill(groups);
    // Rows are Media, Layout, Duplex, Size, Scale. Positions run from 0 to 7, with Layout at 4 and
    // Duplex at 5, which is row 2. Position 2 is hidden in Media and has no row.
    EXPECT_EQ(groups.GetCount(), 5);
    EXPECT_EQ(groups.GetKeyValue(5).key, "lDuplex");
    EXPECT_EQ(groups.ConvertFlatIndex(5), 2);
    EXPECT_EQ(groups.ConvertFlatIndex(2), wxNOT_FOUND);
    EXPECT_EQ(groups.FindGroupIndex(4), 1);
    EXPECT_EQ(groups.FindGroupIndex(5), wxNOT_FOUND);
    int group = 0;
    // The answer is a row: the hidden Size in Media is passed over, and group changes from 0 to 1.
    EXPECT_EQ(groups.FindControlEntry("Size", group), 3);
    EXPECT_EQ(group, 1);
}

TEST(HeaderGroups, DeletingTakesTheRightOneOfEqualLabelsWithItsSettings)
{
    HeaderGroups groups;
    Fill(groups);
    groups.ExpandCollapseGroup(0);
    EXPECT_FALSE(groups.SetGroupSettings(1, 0, {"On", "A4", "100"}, {true, true, false}));
    groups.SetGroupAllowEdit(1, 0, {false, false, true});
    // Position 6 is Size in Layout. Scale moves up into its place and must bring its own "100",
    // its false flag and its permission to be edited.
    groups.Delete(wxArrayInt(size_t{1}, 6));
    EXPECT_EQ(groups.FindGroupControlEntryKey("mSize", 0), 0);
    EXPECT_EQ(groups.FindGroupControlEntryKey("lSize", 1), wxNOT_FOUND);
    String text;
    bool flag = true;
    groups.GetItemSetting(1, 1, 0, text, flag);
    EXPECT_EQ(text, "100");
    EXPECT_FALSE(flag);
    EXPECT_TRUE(groups.IsAllowedToEdit(6, 0));
    EXPECT_FALSE(groups.IsAllowedToEdit(4, 0));
}

class GroupedList : public WidgetTest
{
protected:
    GroupedList()
    {
        Fill(*list);
        ShowWindow();
    }

    // Takes a row, whereas Selected() returns positions. The usual x lies on the text; 8 lies on
    // the part of a header that opens and closes the group.
    void ClickRow(int row, int modifiers = wxMOD_NONE, int x = 60)
    {
        Click(list, wxPoint(x, list->GetRowRect(row).y + 5), modifiers);
    }

    std::vector<int> Selected() const
    {
        wxArrayInt positions;
        list->GetSelections(positions);
        return {positions.begin(), positions.end()};
    }

    CNVerticalHeaderCtrl* list =
        Add(new CNVerticalHeaderCtrl(Window(), kId, wxDefaultPosition, wxSize(160, 110), 99));
};

TEST_F(GroupedList, TheMouseSelectsOneSeveralOrARange)
{
    ClickRow(2);
    ClickRow(4, wxMOD_SHIFT);
    EXPECT_THAT(Selected(), ElementsAre(5, 6, 7));
    ClickRow(3, wxMOD_CONTROL);
    // A plain click on a row that is already among the selected ones keeps the others and sends
    // nothing, hence three events for four clicks.
    ClickRow(2);
    EXPECT_THAT(Selected(), ElementsAre(5, 7));
    EXPECT_THAT(Events(), ElementsAre("list", "list", "list"));

    // Closing Layout hides the selected entries, so the selection empties and is reported before
    // the button event.
    ClickRow(1, wxMOD_NONE, 8);
    EXPECT_THAT(Selected(), IsEmpty());
    EXPECT_THAT(Events(), ElementsAre("list", "button"));
    EXPECT_EQ(lastId, 1);
}

TEST_F(GroupedList, TheKeyboardExpandsSelectsAndScrolls)
{
    EXPECT_EQ(list->GetRowToolTip(0), "Size\nType\nTray");
    Focus(list);
    PressKey(WXK_SPACE);
    EXPECT_EQ(list->GetCount(), 8);
    PressKey(WXK_DOWN);
    PressKey(WXK_DOWN, wxMOD_SHIFT);
    PressKey(WXK_DOWN, wxMOD_SHIFT);
    // The range shrinks back towards where it began: 1 to 3 becomes 1 to 2.
    PressKey(WXK_UP, wxMOD_SHIFT);
    EXPECT_THAT(Selected(), ElementsAre(1, 2));
    PressKey(WXK_END);
    EXPECT_THAT(Selected(), ElementsAre(7));
    EXPECT_LT(list->GetRowRect(7).GetBottom(), list->GetClientSize().y);
    // The list has scrolled by now, so the click also shows that row rectangles follow the
    // scrolling.
    ClickRow(6);
    EXPECT_THAT(Selected(), ElementsAre(6));
}

TEST_F(GroupedList, ArrowsOpenAndCloseGroups)
{
    Focus(list);
    PressKey(WXK_RIGHT);
    EXPECT_EQ(list->GetCount(), 8);
    PressKey(WXK_DOWN);
    // From an entry, Left goes to its header. The next one closes the group, and the third changes
    // nothing and keeps the focus in the list.
    PressKey(WXK_LEFT);
    EXPECT_EQ(list->GetHeaderFocus(), 0);
    PressKey(WXK_LEFT);
    PressKey(WXK_LEFT);
    EXPECT_EQ(list->GetCount(), 5);
    EXPECT_TRUE(list->HasFocus());
}

TEST_F(GroupedList, TheToolTipOfAGroupGoesAsItOpens)
{
    MoveMouse(list, {50, 5});
    MoveMouse(list, {60, 5});
    EXPECT_EQ(list->GetToolTipText(), "Size\nType\nTray");
    Focus(list);
    // The pointer stays where it is, so the text must go without another mouse move.
    PressKey(WXK_SPACE);
    EXPECT_EQ(list->GetToolTipText(), "");
}

using Lists = WidgetTest;

TEST_F(Lists, TitlesAreShortenedToTheirColumnsAndComeBack)
{
    auto list = Add(new CNListCtrl(Window(), kId, wxDefaultPosition, wxSize(300, 120)));
    list->CreateListCtrlHeaders(wxSplit("Media weight in grams,Name", ','), wxArrayInt(size_t{1}, 60), 80);
    list->InsertItem(0, "80");
    list->SetItem(0, 1, "Plain");
    int paints = 0;
    // Set before the window is shown, so that the first painting is counted.
    list->m_bSendPaintingEvent = true;
    Window()->Bind(wxEVT_COMMAND_LISTCTRL_PAINTING, [&](wxCommandEvent&) { ++paints; });
    ShowWindow();
    EXPECT_GT(paints, 0);
    EXPECT_TRUE(list->GetColumnText(0).EndsWith("..."));
    EXPECT_EQ(list->GetColumnItemText(0, 1), "Plain");
    EXPECT_EQ(list->GetColumnItemText(1, 0), "");
    // Column 0 is 60 wide and column 1 takes the default 80, so it ends at 140. Beyond that the
    // answer is 2, the number of columns.
    EXPECT_EQ(list->GetColumnFromXPos(61), 1);
    EXPECT_EQ(list->GetColumnFromXPos(141), 2);

    Click(list->GetRowsWindow(), list->GetAccessibleItem(0, 1).rect.GetPosition() + wxPoint(3, 3));
    EXPECT_EQ(list->GetAccessibleItem(0, 1).states, accessibility::kSelected);

    list->DeleteColumn(1);
    list->SetColumnWidth(0, 200);
    Settle();
    // The whole title is back, so shortening must not overwrite the title that was given.
    EXPECT_EQ(list->GetColumnText(0), "Media weight in grams");
}

TEST_F(Lists, StillTextScrollsAndMovingTextRestsUnderThePointer)
{
    auto text = Add(new CNText(Window(), kId, wxDefaultPosition, wxSize(200, 60)));
    text->m_arrLines = wxArrayString();
    text->m_arrLines.Add("Line", 20);
    text->UpdateUI();
    ShowWindow();
    Wheel(text, 2);
    EXPECT_LT(text->GetTextOrigin().y, 0);

    text->m_nMotion = wxVERTICAL;
    text->UpdateUI();
    const int start = text->GetTextOrigin().y;
    const auto moved = [&] { return text->GetTextOrigin().y < start; };
    // The pointer still rests on the text after the wheel, which holds the motion until it is
    // moved away.
    EXPECT_FALSE(WaitFor(moved, std::chrono::milliseconds(200)));
    MoveMouse(Window(), wxPoint(-20, -20));
    EXPECT_TRUE(WaitFor(moved));
}

TEST_F(Lists, TheDragBarStaysWithinItsLimits)
{
    auto panel = Add(new wxPanel(Window(), wxID_ANY, wxDefaultPosition, wxSize(400, 50)));
    ShowWindow();
    UIFloater* bar = nullptr;
    int droppedAt = -1;
    panel->Bind(wxEVT_LEFT_DOWN, [&](wxMouseEvent& event) {
        bar = new UIFloater(panel, UIFLOATER_BAR, wxPoint(event.GetX(), 0), wxID_ANY);
        bar->CreateUI(wxVERTICAL, 50, wxSize(40, 300));
    });
    panel->Bind(wxEVT_LEFT_UP, [&](wxMouseEvent&) {
        // The position has to be read before the bar is destroyed.
        droppedAt = bar->GetPosition().x;
        bar->Destroy();
    });
    MoveMouse(panel);
    MouseDown();
    MoveMouse(panel, wxPoint(10, 20));
    // The limits are 40 and 300: a pointer at 10 leaves the bar at 40, and one at 500 leaves it at
    // 300.
    EXPECT_EQ(bar->GetPosition(), wxPoint(40, 0));
    MoveMouse(panel, wxPoint(500, 20));
    MouseUp();
    EXPECT_EQ(droppedAt, 300);
}
}  // namespace
