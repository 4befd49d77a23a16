/*
 * Drives the drop-down, the plain list and the pop-up window with simulated keys and mouse, and
 * checks the values and the events that reach the owner. A choice in the drop-down reports
 * "opened", "accepted" and "choice"; a list closed without one ends in "cancelled"; setters report
 * nothing. Events() returns what came since it was last asked, so each check covers the steps just
 * before it. Two tests at the end need no window: they pass geometry and time as plain numbers.
 */
#include "WidgetTest.h"
#include "jp/jobproperties/ui/widgets/CNPopup.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/jobproperties/ui/widgets/choice/CNListBox.h"
#include "jp/jobproperties/ui/widgets/fields/CNSpinCtrl.h"
#include "jp/jobproperties/ui/widgets/lists/CNListCtrl.h"

#include <wx/scrolwin.h>
#include <wx/sizer.h>
#include <wx/textctrl.h>

namespace
{
// Clicks aim at the middle of a row, so that rounding or a border does not hit its neighbor.
wxPoint Middle(const wxRect& rect)
{
    return rect.GetPosition() + rect.GetSize() / 2;
}

class ComboBox : public WidgetTest
{
protected:
    /// A3, A4, a rule, Letter (gray), Legal, Tabloid.
    ComboBox()
    {
        // Letter is grayed while it is still entry 2. The rule is then inserted at 2 and moves it
        // to 3, which gives A3 0, A4 1, rule 2, Letter 3, Legal 4, Tabloid 5. The tests count rows
        // this way.
        for (const char* text : {"A3", "A4", "Letter", "Legal", "Tabloid"})
            combo->Append(text);
        combo->SetSelection(1);
        combo->EnableItem(2, false);
        combo->AddSeparateLines(wxArrayInt(size_t{1}, 2));
        ShowWindow();
        Focus(combo);
    }

    // Needs an open list, so tests assert GetOpenList() first.
    void ClickRow(int row) { Click(combo->GetOpenList(), Middle(combo->GetOpenList()->GetItemRect(row))); }

    CNComboBox* combo = Add(new CNComboBox(Window(), kId));
    wxButton* other = AddButton();
};

TEST_F(ComboBox, KeysOnTheClosedFaceChooseAndPassTheRule)
{
    // Letter is made selectable here, which leaves the rule at 2 as the one row to be passed over.
    combo->EnableItem(3, true);
    // Each step starts where the last one ended: Down from A4 (1) passes the rule to Letter (3),
    // and Up passes it back. The first l finds Letter, the second goes on to Legal.
    const std::pair<int, const char*> steps[] = {
        {WXK_DOWN, "Letter"}, {WXK_UP, "A4"},  {WXK_END, "Tabloid"},
        {WXK_HOME, "A3"},     {'l', "Letter"}, {'l', "Legal"},
    };
    for (const auto& [key, text] : steps) {
        PressKey(key);
        EXPECT_EQ(combo->GetValue(), text);
        // Even a key on the closed face reports the opening and closing, so an owner that fills or
        // checks the entries on "opened" needs no second path.
        EXPECT_THAT(Events(), ElementsAre("opened", "accepted", "choice")) << text;
        EXPECT_EQ(lastId, kId);
    }
}

TEST_F(ComboBox, AKeyThatLeadsToAGrayEntryOpensTheListThere)
{
    // From A4 the next entry is Letter, which is gray. Keys do not choose it; the list opens with
    // the mark on row 3, and the user can go on from there.
    PressKey(WXK_DOWN);
    ASSERT_TRUE(combo->GetOpenList());
    EXPECT_EQ(combo->GetOpenList()->GetSelection(), 3);
    EXPECT_THAT(Events(), ElementsAre("opened"));
    PressKey(WXK_DOWN);
    PressKey(WXK_RETURN);
    EXPECT_EQ(combo->GetValue(), "Legal");
    EXPECT_THAT(Events(), ElementsAre("accepted", "choice"));
}

TEST_F(ComboBox, AKeyThatLeadsNowhereChoosesNothingAndKeepsTheFocus)
{
    // Tabloid is the last entry, so Down has no target. The pair of "opened" and "cancelled" must
    // leave the focus on the face, which Tab and Shift+Tab then confirm.
    combo->SetSelection(5);
    PressKey(WXK_DOWN);
    EXPECT_THAT(Events(), ElementsAre("opened", "cancelled"));
    EXPECT_TRUE(combo->HasFocus());
    PressKey(WXK_TAB);
    EXPECT_TRUE(other->HasFocus());
    PressKey(WXK_TAB, wxMOD_SHIFT);
    EXPECT_TRUE(combo->HasFocus());
}

TEST_F(ComboBox, TheOpenListTakesKeysAndSetsNothingBeforeReturn)
{
    PressKey(WXK_DOWN, wxMOD_ALT);
    ASSERT_TRUE(combo->GetOpenList());
    TypeText("leg");
    // Typing has moved the mark to Legal, but the value stays A4 until Return.
    EXPECT_EQ(combo->GetValue(), "A4");
    PressKey(WXK_RETURN);
    EXPECT_EQ(combo->GetValue(), "Legal");
    EXPECT_THAT(Events(), ElementsAre("opened", "accepted", "choice"));
    EXPECT_TRUE(combo->HasFocus());
    // The list is closed again, so Down chooses at once.
    PressKey(WXK_DOWN);
    EXPECT_EQ(combo->GetValue(), "Tabloid");
}

TEST_F(ComboBox, WhatIsTypedInTheOpenListGoesOnAfterABlank)
{
    for (const char* entry : {"Coated gloss", "Coated matt"})
        combo->Append(entry);
    PressKey(WXK_DOWN, wxMOD_ALT);
    // A space opens the closed list, yet within typed text it belongs to the word: "coated " fits
    // both new entries, and the m decides for "Coated matt".
    TypeText("coated m");
    PressKey(WXK_RETURN);
    EXPECT_EQ(combo->GetValue(), "Coated matt");
}

TEST_F(ComboBox, EscapeClosesTheListAndOnlyThenTheDialog)
{
    // wxWidgets turns Escape in a dialog into a click on this button. The first Escape must
    // therefore be used up by the list, and the second reaches the dialog.
    AddButton(wxID_CANCEL);
    PressKey(WXK_SPACE);
    PressKey(WXK_DOWN);
    PressKey(WXK_ESCAPE);
    EXPECT_EQ(combo->GetValue(), "A4");
    EXPECT_THAT(Events(), ElementsAre("opened", "cancelled"));
    PressKey(WXK_ESCAPE);
    EXPECT_THAT(Events(), ElementsAre("button"));
}

TEST_F(ComboBox, TheMouseChoosesAGrayEntryButNoRule)
{
    Click(combo);
    ASSERT_TRUE(combo->GetOpenList());
    // Row 2 is the rule: the click is swallowed and the list stays open. Row 3 is gray, but the
    // mouse may choose it, and it stays gray afterwards.
    ClickRow(2);
    ASSERT_TRUE(combo->GetOpenList());
    ClickRow(3);
    EXPECT_EQ(combo->GetValue(), "Letter");
    EXPECT_FALSE(combo->ItemEnabled(3));
    EXPECT_THAT(Events(), ElementsAre("opened", "accepted", "choice"));
}

TEST_F(ComboBox, AClickOutsideOnlyClosesTheList)
{
    // The first point lies on the face itself, where a click must not close the list and open it
    // again at once; the second lies far away from it.
    for (const wxPoint& point : {wxPoint(5, 5), wxPoint(600, 400)}) {
        Click(combo);
        Click(combo, point);
        EXPECT_FALSE(combo->GetOpenList());
        EXPECT_THAT(Events(), ElementsAre("opened", "cancelled"));
    }
}

TEST_F(ComboBox, EntriesThatChangeUnderTheOpenListCancelIt)
{
    Click(combo);
    // Moves the mark to the last entry without choosing it. The deletion then makes the row
    // numbers of the open list out of date, so it is cancelled and A4 stays, now as entry 0.
    PressKey(WXK_END);
    combo->Delete(0);
    Settle();
    EXPECT_EQ(combo->GetValue(), "A4");
    EXPECT_THAT(Events(), ElementsAre("opened", "cancelled"));
}

TEST_F(ComboBox, ItMayBeDestroyedWhileOpenAndByItsOwnEvent)
{
    Click(combo);
    // The list has to go together with its owner and without a "cancelled". The click on the other
    // button shows that no open list holds the mouse any more.
    combo->Destroy();
    Settle();
    Click(other);
    EXPECT_THAT(Events(), ElementsAre("opened", "button"));

    combo = new CNComboBox(Window(), kId);
    combo->Append("One");
    // Destroy() deletes a child window at once, here in the middle of Choose(). After sending this
    // event Choose() must notice that and neither use its members nor send "choice".
    Window()->Bind(wxEVT_COMMAND_DROPDOWN_CLOSED, [this](wxCommandEvent&) { combo->Destroy(); });
    combo->Choose(0);
    EXPECT_THAT(Events(), ElementsAre("opened"));
}

TEST_F(ComboBox, SettersAreSilentAndKeepTheSelectionWithItsEntry)
{
    // The search ignores case and finds Legal at 4. After the deletion of entry 0 the selection
    // moves to 3 with it, and the rule is at 1.
    combo->SetStringSelection("legal");
    combo->Delete(0);
    EXPECT_EQ(combo->GetSelection(), 3);
    EXPECT_FALSE(combo->IsSelectable(1));
    // A rule cannot be selected, so this call leaves Legal in place.
    combo->SetSelection(1);
    EXPECT_EQ(combo->GetValue(), "Legal");
    // A doubled ampersand is shown as a single one, and FindString() looks for the text as it is
    // shown.
    combo->SetString(3, "Black && White");
    EXPECT_EQ(combo->GetValue(), "Black & White");
    EXPECT_EQ(combo->FindString("Black & White"), 3);
    // A4 also fits when case is ignored and comes earlier, but an exact match goes first.
    const int lowerCase = combo->Append("a4");
    EXPECT_EQ(combo->FindString("a4"), lowerCase);
    // The selected entry itself goes, so nothing is selected; the neighbor does not take its
    // place.
    combo->Delete(3);
    EXPECT_EQ(combo->GetSelection(), wxNOT_FOUND);
    EXPECT_EQ(combo->GetValue(), "");
    Settle();
    EXPECT_THAT(Events(), IsEmpty());
}

TEST_F(ComboBox, DisabledItIgnoresEverybody)
{
    combo->Disable();
    Click(combo);
    EXPECT_FALSE(combo->Choose(0));
    EXPECT_THAT(Events(), IsEmpty());
}

TEST_F(ComboBox, ACutTextShowsWholeAsToolTipUnlessTheOwnerGaveOne)
{
    const auto tipOf = [this](const wxString& text) {
        // The pointer leaves before the text changes and comes back afterwards, so that the tip is
        // worked out anew for the new text.
        MoveMouse(other);
        combo->SetString(1, text);
        MoveMouse(combo);
        return combo->GetToolTipText();
    };
    const wxString longText(wxUniChar('W'), 60);
    EXPECT_EQ(tipOf(longText), longText);
    EXPECT_EQ(tipOf("A4"), "");
    combo->SetToolTip("Paper");
    // A tip set by the owner stays, even over a text that is cut.
    EXPECT_EQ(tipOf(longText), "Paper");
}

TEST_F(ComboBox, ALongListOpensAtItsSelection)
{
    for (int n = 0; n < 5000; ++n)
        combo->Append(wxString::Format("Paper %d", n));
    combo->SetSelection(4000);
    Click(combo);
    ASSERT_TRUE(combo->GetOpenList());
    // Row 4001 can be clicked next only because the list opens near its selection and not at the
    // top.
    EXPECT_TRUE(combo->GetOpenList()->IsRowVisible(4000));
    ClickRow(4001);
    EXPECT_EQ(combo->GetSelection(), 4001);
}

using Widgets = WidgetTest;

TEST_F(Widgets, TheWheelScrollsThePanelAndChangesNoValue)
{
    auto panel = Add(new wxScrolledWindow(Window(), wxID_ANY, wxDefaultPosition, wxSize(200, 100)));
    auto combo = new CNComboBox(panel, wxID_ANY, wxPoint(5, 40));
    auto spin = new CNSpinCtrl(panel, wxID_ANY, wxPoint(100, 40));
    combo->Append("One");
    combo->Append("Two");
    spin->ChangeValue(5);
    // Gives the panel 100 steps of 5 pixels, 500 in all for a height of 100, so it has room to
    // scroll.
    panel->SetScrollbars(0, 5, 0, 100);
    ShowWindow();
    // The type of the list is spelled out because the two pointers have different types.
    for (wxWindow* target : std::initializer_list<wxWindow*>{combo, spin->GetTextCtrl()}) {
        panel->Scroll(0, 0);
        Wheel(target, 1);
        EXPECT_GT(panel->GetViewStart().y, 0);
    }
    EXPECT_THAT(Events(), IsEmpty());
}

TEST_F(Widgets, TheWheelOverAListScrollsThePanelOnlyWhenTheListIsWhole)
{
    auto panel = Add(new wxScrolledWindow(Window(), wxID_ANY, wxDefaultPosition, wxSize(400, 200)));
    auto list = new CNListBox(panel, kId, wxPoint(5, 40), wxSize(100, 90));
    auto table = new CNListCtrl(panel, kId, wxPoint(120, 40), wxSize(200, 90));
    table->CreateListCtrlHeaders({1, "Name"}, {}, 100);
    panel->SetScrollbars(0, 5, 0, 100);
    ShowWindow();
    // Two rows fit into the height of 90, fifty do not. With two the wheel has nothing to move in
    // the list and must reach the panel; with fifty it scrolls the list and the panel stays.
    for (const int rows : {2, 50}) {
        list->Init(ListEntries(rows, {"One"}), wxNOT_FOUND);
        // Init() replaces the rows of the list, while the table keeps its two from the first round
        // and is filled up to fifty.
        while (table->GetItemCount() < rows)
            table->InsertItem(0, "One");
        std::vector<wxWindow*> targets = {list};
        // The wheel goes to the window under the pointer, so the header and the rows of the table
        // are each tried as a target.
        targets.insert(targets.end(), table->GetChildren().begin(), table->GetChildren().end());
        ASSERT_EQ(targets.size(), 3u) << "the table has a header and its rows";
        for (wxWindow* target : targets) {
            panel->Scroll(0, 0);
            Wheel(target, 1);
            EXPECT_EQ(panel->GetViewStart().y > 0, rows == 2) << target->GetClassInfo()->GetClassName();
        }
    }
    EXPECT_FALSE(list->IsRowVisible(0));
    EXPECT_GT(table->GetTopItem(), 0);
}

TEST_F(Widgets, TheChooserFieldOnlyAsksItsOwner)
{
    auto field = Add(new CNComboPopup(Window(), kId));
    field->Append("One");
    field->Append("Two");
    ShowWindow();
    // This field has no list of its own: it reports "opened" and leaves the choosing to its owner,
    // so its selection stays empty.
    Click(field);
    PressKey(WXK_DOWN);
    PressKey('t');
    EXPECT_THAT(Events(), ElementsAre("opened", "opened"));
    EXPECT_EQ(field->GetSelection(), wxNOT_FOUND);
}

TEST_F(Widgets, APlainListReportsOnlyTheUsersChoice)
{
    auto list = Add(new CNListBox(Window(), kId));
    list->Init({{"One"}, {"Two", false}, {"Three"}}, 0);
    ShowWindow();
    // The click chooses the gray row 1 and Down goes on to 2, one event each. Init() and
    // SetSelection() add none.
    Click(list, Middle(list->GetItemRect(1)));
    PressKey(WXK_DOWN);
    EXPECT_EQ(list->GetSelection(), 2);
    list->SetSelection(0);
    EXPECT_THAT(Events(), ElementsAre("list", "list"));
}

// A pop-up with a text field and a drop-down, built but not yet opened. The members are declared
// in the order they need: the two fields are created as children of the pop-up, and their order is
// also the Tab order.
class Popup : public WidgetTest
{
protected:
    Popup()
    {
        popup->SetSizer(new wxBoxSizer(wxVERTICAL));
        popup->GetSizer()->Add(text);
        popup->GetSizer()->Add(combo);
        combo->Append("One");
        combo->Append("Two");
        popup->Fit();
        ShowWindow();
    }

    wxButton* anchor = AddButton();
    CNPopup* popup = new CNPopup(Window());
    wxTextCtrl* text = new wxTextCtrl(popup, wxID_ANY);
    CNComboBox* combo = new CNComboBox(popup, wxID_ANY);
};

TEST_F(Popup, ItsFieldsTakeKeysAndAListOpensOverIt)
{
    popup->Open(anchor->GetScreenRect());
    // Nothing is clicked first: opening has to put the focus into the first field.
    TypeText("ab");
    EXPECT_EQ(text->GetValue(), "ab");
    EXPECT_TRUE(text->HasFocus());
    PressKey(WXK_TAB);
    PressKey(WXK_SPACE);
    ASSERT_TRUE(combo->GetOpenList());
    PressKey(WXK_END);
    // Return belongs to the open list and must not also close the pop-up beneath it.
    PressKey(WXK_RETURN);
    EXPECT_EQ(combo->GetValue(), "Two");
    EXPECT_TRUE(popup->IsOpen());

    Click(anchor, wxPoint(700, 500));
    // Only the pop-up's own end is in the log; the events of the drop-down inside it do not reach
    // the window.
    EXPECT_THAT(Events(), ElementsAre("cancelled"));
}

TEST_F(Popup, ItWaitsForADialogOverIt)
{
    popup->Open(anchor->GetScreenRect());
    Settle();
    wxDialog question(Window(), wxID_ANY, "Question", wxPoint(500, 500));
    auto ok = new wxButton(&question, wxID_OK);
    // Registered beforehand because ShowModal() does not return until the dialog is closed.
    dialogs.Expect([&](wxDialog&) { Click(ok); });
    EXPECT_EQ(question.ShowModal(), wxID_OK);
    // The dialog took the focus and the mouse, which must not count as a click outside the pop-up.
    // Return closes it only afterwards.
    EXPECT_TRUE(popup->IsOpen());
    PressKey(WXK_RETURN);
    EXPECT_TRUE(popup->IsEndedByReturn());
    EXPECT_THAT(Events(), ElementsAre("accepted"));
}

TEST_F(Popup, IsCancelledWhenTheDesktopTakesItAway)
{
    popup->Open(anchor->GetScreenRect());
    Settle();
    // As Wayland does for a click on another program.
    popup->Hide();
    Settle();
    EXPECT_FALSE(popup->IsOpen());
    EXPECT_THAT(Events(), ElementsAre("cancelled"));
}

TEST_F(Popup, AModalRunReturnsHowItEnded)
{
    for (const auto& [key, code] : {std::pair(WXK_RETURN, wxID_OK), std::pair(WXK_ESCAPE, wxID_CANCEL)}) {
        // ShowModal() blocks, so the key is queued first and pressed from within its event loop.
        // The capture is written key = key because C++17 does not allow capturing a structured
        // binding directly.
        popup->CallAfter([key = key] { PressKey(key); });
        EXPECT_EQ(popup->ShowModal(anchor->GetScreenRect()), code);
    }
    // Both runs have ended, so there is no pop-up left to cancel.
    EXPECT_FALSE(CNPopup::CancelTopmost());
}

TEST_F(Popup, ClosesByKeyAlsoWhenNothingInItCanBeChanged)
{
    CNPopup closed(Window());
    (new wxTextCtrl(new wxPanel(&closed), wxID_ANY))->Disable();
    closed.CallAfter([] { PressKey(WXK_ESCAPE); });
    closed.Open(anchor->GetScreenRect());
    Settle();
    EXPECT_FALSE(closed.IsOpen());
}

TEST(PopupPlace, StaysOnTheDisplay)
{
    const wxRect display(0, 0, 1920, 1000);
    // Below the anchor starts at 100 + 20 = 120. From x = 1800 a width of 200 would end at 2000,
    // so it moves left to 1920 - 200 = 1720.
    EXPECT_EQ(CNPopup::Place({1800, 100, 90, 20}, {200, 300}, display), wxRect(1720, 120, 200, 300));
    // Below would end at 900 + 300 = 1200, past 1000, so it goes above: 850 - 300 = 550.
    EXPECT_EQ(CNPopup::Place({10, 850, 90, 50}, {200, 300}, display), wxRect(10, 550, 200, 300));
    // A height of 700 fits on neither side, so the larger one wins and the height is cut to it:
    // here 600 below against 350 above, in the next case 600 above against 350 below.
    EXPECT_EQ(CNPopup::Place({10, 350, 90, 50}, {200, 700}, display), wxRect(10, 400, 200, 600));
    EXPECT_EQ(CNPopup::Place({10, 600, 90, 50}, {200, 700}, display), wxRect(10, 0, 200, 600));
    // A display need not begin at 0: this one reaches from 1000 to 2000, so there is room below
    // the anchor.
    EXPECT_EQ(CNPopup::Place({10, 1100, 90, 20}, {200, 300}, {0, 1000, 1920, 1000}),
              wxRect(10, 1120, 200, 300));
}

TEST(ListKeys, TypingContinuesAWordUntilAPause)
{
    const ListEntries entries = {{"10 mm"}, {"11 mm"}, {"12 mm"}, {"2 up"}};
    // The time is an argument, so the pause is simulated and the test does not wait.
    const auto start = ListKeys::Clock::now();
    ListKeys keys;
    // The search for 1 goes on from entry 3 and wraps round to 0. The 2 typed at once makes "12",
    // entry 2. One more makes "122", which fits nothing and leaves the selection alone. After two
    // seconds a new word begins, and 2 finds "2 up".
    EXPECT_EQ(keys.Type(entries, 3, '1', start), 0);
    EXPECT_EQ(keys.Type(entries, 0, '2', start), 2);
    EXPECT_EQ(keys.Type(entries, 2, '2', start), 2);
    EXPECT_EQ(keys.Type(entries, 2, '2', start + std::chrono::seconds(2)), 3);
    // An empty list gives -1, and in the next case the blanks before "Flyer" are ignored.
    EXPECT_EQ(keys.Type({}, -1, 'x', start), -1);
    EXPECT_EQ(ListKeys().Type({{""}, {"   Flyer"}}, -1, 'f', start), 1);
}
}  // namespace
