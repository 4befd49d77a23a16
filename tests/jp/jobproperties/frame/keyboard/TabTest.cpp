// Everything can be reached without a mouse, and the user sees where the keys will act.
#include "Keyboard.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/booklet/pictures/DrawnParts.h"
#include "jp/jobproperties/frame/window/CBladeTool.h"
#include "jp/jobproperties/specialview/mixedmedia/strip/JPUIPBMMLogic.h"
#include "jp/jobproperties/specialview/mixedmedia/strip/SheetTabs.h"
#include "jp/jobproperties/specialview/summary/JPSummaryUI.h"
#include "jp/jobproperties/ui/framework/JPSpinButton.h"
#include "jp/jobproperties/ui/widgets/buttons/CNBitmapExpandButton.h"
#include "jp/jobproperties/ui/widgets/choice/CNTextArrow.h"
#include "jp/platform/gtk/Look.h"
#include "tests/windows/SessionTest.h"

#include <set>

#include <wx/button.h>
#include <wx/checkbox.h>
#include <wx/dialog.h>
#include <wx/hyperlink.h>
#include <wx/listbox.h>
#include <wx/listctrl.h>
#include <wx/radiobut.h>
#include <wx/slider.h>
#include <wx/textctrl.h>
#include <wx/vlbox.h>

using namespace ui_test;

namespace
{
template <typename... Kinds>
bool IsAnyOf(const wxWindow* window)
{
    // Folds over ||, so one matching cast is enough. Classes derived from a listed kind match too,
    // and a null window gives false.
    return (dynamic_cast<const Kinds*>(window) || ...);
}

bool TakesInput(const wxWindow* window)
{
    // The choice beside the spin button does the same.
    return window->IsEnabled() && !IsAnyOf<JPSpinButton>(window) &&
           IsAnyOf<wxAnyButton, wxCheckBox, wxRadioButton, wxTextCtrl, wxSlider, CNTextArrow, CBladeTool,
                   DrawnParts, JPSummaryUI, SheetTabs, JPUIPBMMLogic, wxHyperlinkCtrlBase, wxListBox,
                   wxListCtrl, wxVListBox>(window);
}

/// Of a group of radio buttons Tab visits the chosen one, or else all.
const wxWindow* StopOf(const wxWindow* window)
{
    const auto* radio = dynamic_cast<const wxRadioButton*>(window);
    // With A, B and C in a group and B chosen, all three give B, so they count as one stop. With
    // none chosen, each stands for itself. For any other window radio is null, the loop is skipped
    // and the window itself comes back.
    for (radio = radio ? radio->GetFirstInGroup() : nullptr; radio; radio = radio->GetNextInGroup())
        if (radio->GetValue() && radio->IsShown()) return radio;
    return window;
}

std::string Describe(const wxWindow* window)
{
    // Climbs to the nearest UIBase_X, or else to the top-level window, whose name tells where on
    // the page the widget sits.
    const wxWindow* control = window;
    while (!control->IsTopLevel() && !IsAnyOf<UIBase_X>(control))
        control = control->GetParent();
    return typeid(*window).name() +
           (" \"" + window->GetLabel() + "\" in " + control->GetName()).utf8_string();
}

bool IsInSight(const wxWindow* window)
{
    const wxPoint corner = window->GetScreenPosition();
    // Tests a point two pixels inside the corner against the window and its parents below the top
    // level. A widget that is scrolled out of its page therefore fails, even though it counts as
    // shown.
    for (const wxWindow* around = window; !around->IsTopLevel(); around = around->GetParent())
        if (!around->GetScreenRect().Contains(corner + wxPoint(2, 2))) return false;
    return true;
}

/// Texts of several lines have their caret, and lists mark their current row.
bool ShowsFocus(wxWindow* window)
{
    const auto* text = dynamic_cast<wxTextCtrl*>(window);
    // Only single-line texts and the kinds listed here go on to the picture; the rest pass
    // unchecked.
    if (text ? text->IsMultiLine()
             : !IsAnyOf<wxAnyButton, wxCheckBox, wxRadioButton, CNTextArrow, wxHyperlinkCtrlBase>(window))
        return true;
    constexpr int kLeastPixels = 8;
    // A round ring blends with what is around it.
    constexpr int kBlur = 40;
    const wxColour ring = platform::LookColor(wxSYS_COLOUR_HIGHLIGHT);
    const wxImage shot = Screenshot(window);
    int pixels = 0;
    for (int x = 0; x < shot.GetWidth(); ++x)
        for (int y = 0; y < shot.GetHeight(); ++y)
            pixels += std::abs(shot.GetRed(x, y) - ring.Red()) < kBlur &&
                      std::abs(shot.GetBlue(x, y) - ring.Blue()) < kBlur;
    return pixels >= kLeastPixels;
}

/// Presses Tab until the focus is back, and then goes the same way backwards.
void ExpectTabComesRound(const Driver& window)
{
    wxWindow* const start = wxWindow::FindFocus();
    ASSERT_TRUE(start) << "nothing has the focus";
    std::vector<const wxWindow*> stops;
    // For stops A, B and C, Tab is pressed three times and the loop ends with the focus on A
    // again. The test for empty lets the first round in, where the focus is still on the start.
    // Stops are compared through StopOf, so coming back to another button of the first group also
    // closes the circle.
    for (wxWindow* focus = start; stops.empty() || StopOf(focus) != stops.front();
         focus = wxWindow::FindFocus()) {
        // A lost focus comes through StopOf as null, which differs from the first stop, so it
        // lands here and does not end the loop as a success.
        ASSERT_TRUE(focus) << "the focus is lost after " << Describe(stops.back());
        // A repeat of any stop but the first means that Tab circles in a part of the window.
        // Without this check the loop would not end.
        ASSERT_EQ(std::count(stops.begin(), stops.end(), StopOf(focus)), 0)
            << "caught at " << Describe(focus);
        stops.push_back(StopOf(focus));
        // A scrolling window may take the focus although it is not among the inputs, since the
        // arrows can move it.
        EXPECT_TRUE(TakesInput(focus) || IsAnyOf<wxScrollHelper>(focus))
            << "nothing to do at " << Describe(focus);
        EXPECT_TRUE(IsInSight(focus) && ShowsFocus(focus)) << "no focus to be seen at " << Describe(focus);
        PressKey(WXK_TAB);
    }
    // StopOf is applied here too, so a radio button that is not chosen counts as visited when the
    // chosen one of its group was.
    for (const wxWindow* widget : window.All<wxWindow>())
        EXPECT_TRUE(!TakesInput(widget) || std::count(stops.begin(), stops.end(), StopOf(widget)))
            << "Tab passes " << Describe(widget);
    // The focus is on the first stop again, so Shift+Tab has to give C, B, A for the stops A, B,
    // C. This leaves the focus where the walk began.
    for (auto stop = stops.rbegin(); stop != stops.rend(); ++stop) {
        PressKey(WXK_TAB, wxMOD_SHIFT);
        ASSERT_EQ(StopOf(wxWindow::FindFocus()), *stop) << "Shift+Tab misses " << Describe(*stop);
    }
}

/// All steps of a wizard, too.
void WalkDialog(wxDialog& dialog)
{
    const Keyboard keys(&dialog);
    const wxWindow* byReturn = dialog.GetDefaultItem();
    EXPECT_TRUE(byReturn && byReturn->IsShown()) << "Return does nothing in " << dialog.GetTitle();
    ExpectTabComesRound(keys.sees);
    // Looked up again after each step, so the loop ends at the step that has no such button, and
    // each step gets its own round.
    while (keys.sees.FindButton("Next >")) {
        keys.Press("Next >");
        SCOPED_TRACE(Describe(wxWindow::FindFocus()));
        ExpectTabComesRound(keys.sees);
    }
    // Closes the dialog by key as well. WalkDialogs then expects the focus back on the button that
    // opened it.
    PressKey(WXK_ESCAPE);
}

void Toggle(const wxCheckBox* box)
{
    // Without the check, Space would act on whatever has the focus when Tab fails to arrive.
    if (Keyboard::TabTo(box)) PressKey(WXK_SPACE);
}

/// Tab must also visit what was disabled as the page opened.
void WalkWithEverythingSwitchedOn(const Driver& window)
{
    std::vector<const wxCheckBox*> switches;
    for (const wxCheckBox* box : window.All<wxCheckBox>()) {
        // Asked when the turn of the box comes, so one that an earlier tick has enabled is still
        // ticked. Boxes that were on already are not recorded and stay on.
        if (!box->IsEnabled() || box->GetValue()) continue;
        Toggle(box);
        switches.push_back(box);
    }
    // If nothing was ticked, the page is as the round before saw it, and a second one would show
    // nothing new.
    if (!switches.empty()) ExpectTabComesRound(window);
    // Backwards, because a box may depend on one ticked before it: clearing the first one first
    // could disable the second while it is still on. A box that is off or disabled by now is left
    // alone.
    for (auto box = switches.rbegin(); box != switches.rend(); ++box)
        if ((*box)->IsEnabled() && (*box)->GetValue()) Toggle(*box);
}

void UnfoldAll(const Driver& window)
{
    for (const CNBitmapExpandButton* arrow : window.All<CNBitmapExpandButton>()) {
        // Space goes to folded arrows only. The check below also catches an arrow that Tab did not
        // reach.
        if (!arrow->IsExpanded() && Keyboard::TabTo(arrow)) PressKey(WXK_SPACE);
        EXPECT_TRUE(arrow->IsExpanded()) << Describe(arrow);
    }
}

// Walks the pages of the main window by keyboard. WalkPages opens a window and takes its pages
// through the same steps. The labels in m_opened last as long as the fixture object, which is one
// test, so a dialog that several pages or windows offer is walked once per test.
class Keys : public SessionTest
{
protected:
    explicit Keys(const std::string& address = "sample") : SessionTest(address) {}

    static Strings Pages(const Driver& window)
    {
        // at(0) throws if the window has no group bar, which fails the test here. The names come
        // from column 0, where MoveTo looks by default.
        const CBladeTool& bar = *window.All<CBladeTool>().at(0);
        Strings names;
        for (int row = 0; row < bar.GetAccessibleRowCount(); ++row)
            names.push_back(bar.GetAccessibleItem(row, 0).text);
        return names;
    }

    KeyValues Changes() const
    {
        // The call fills both lists, but the comparison in WalkPages sees the settings alone.
        KeyValues settings, mixedMedia;
        Model().GetJobProperties(0, settings, mixedMedia, true, false);
        return settings;
    }

    /// Those that no other page has shown.
    void WalkDialogs(const Driver& window)
    {
        for (const wxButton* button : window.All<wxButton>()) {
            const wxString label = button->GetLabelText();
            // The insertion comes last in the condition, so a label is recorded only when its
            // dialog is about to open. A button that is disabled on this page can still be walked
            // on a later one.
            if (!button->IsEnabled() || !label.EndsWith("...") || !m_opened.insert(label).second) continue;
            SCOPED_TRACE(label.utf8_string());
            // Set before the press, because the dialog opens in answer to it.
            dialogs.Expect(WalkDialog);
            Keyboard(window).Press(label);
            EXPECT_TRUE(WaitFor([button] { return button->HasFocus(); }));
        }
    }

    void WalkPages(const JobIds& jobs, JPUIScope scope, const Strings& only = {})
    {
        const auto walk = [&](Driver& window) {
            // An empty list stands for all pages that the bar of this window has.
            for (const String& page : only.empty() ? Pages(window) : only) {
                SCOPED_TRACE(page.utf8_string());
                // Taken before the page opens, so that opening, unfolding, tabbing and the dialogs
                // all fall under the check below. Ticking boxes may well change settings, so that
                // part comes after it.
                const KeyValues before = Changes();
                Keyboard(window).OpenPage(page);
                UnfoldAll(window);
                ExpectTabComesRound(window);
                WalkDialogs(window);
                EXPECT_EQ(Changes(), before);
                WalkWithEverythingSwitchedOn(window);
            }
        };
        Run(MakeMainWindow, jobs, walk, scope);
        EXPECT_TRUE(dialogs.messages.empty());
    }

private:
    /// These two lead out of the library.
    std::set<wxString> m_opened = {"Print Summary...", "Check for driver update..."};
};

class StudioKeys : public Keys
{
protected:
    StudioKeys() : Keys("sample-studio") {}
};
}  // namespace

TEST_F(Keys, TabComesRoundOnEveryPageAndChangesNothing)
{
    // Patched before the window opens, so that the job comes up with these attributes.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"pdl": "postscript", "QZUseMaster": "formU1",
        "QZEnhancedTJ": "True", "QZUseSPDMediaMapping": "True", "QZImageFlag": "True"}}})");
    WalkPages({"101"}, JP_SCOPE_APPLICATION);
}

TEST_F(Keys, TabComesRoundInWhatOtherWindowsAdd)
{
    // The three windows share m_opened, so a dialog walked in one of them is not walked again in
    // the next.
    WalkPages({"101", "102"}, JP_SCOPE_APPLICATION, {"Quick Access"});
    WalkPages({"101"}, JP_SCOPE_DRIVER, {"Job Info", "Job Stamps", "About"});
    WalkPages({"101"}, JP_SCOPE_CUSTOMIZATION, {"Media"});
}

TEST_F(Keys, TabComesRoundInBookletsAndGangupPrinting)
{
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZRIPBooklet": "Speed"}}})");
    // A window for each job, not one for all three. The patch touches job 101 only; the others
    // come as the sample has them.
    for (const char* job : {"101", "105", "106"})
        WalkPages({job}, JP_SCOPE_APPLICATION, {"Layout"});
}

TEST_F(Keys, TabComesRoundAmongMixedMediaAndFinishingSets)
{
    for (const char* job : {"102", "107"})
        WalkPages({job}, JP_SCOPE_APPLICATION, {"Media"});
}

TEST_F(StudioKeys, TabComesRoundInWhatOtherPrintersAdd)
{
    WalkPages({"201"}, JP_SCOPE_APPLICATION, {"Layout", "Finishing"});
    WalkPages({"204"}, JP_SCOPE_APPLICATION, {"Color", "Specialty Colors"});
}

TEST_F(Keys, ReachWhatHasJustOpened)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        // In the group bar to "Layout", past the title bar to the modes, and in "Booklet" to the next type.
        PressAtOnce({WXK_DOWN, WXK_DOWN, WXK_DOWN, WXK_TAB, WXK_TAB, WXK_TAB, WXK_RIGHT, WXK_RIGHT, WXK_TAB,
                     WXK_DOWN});
        // The last key changes the type, so this text depends on all the keys before it having
        // landed in the right place.
        EXPECT_EQ(window.Shown(Key::QZRIPBooklet), "Nested Saddle, Left Binding");
    });
}

TEST_F(Keys, GoToTheDialogThatTheyOpen)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Media");
        // The search is limited to the control of this key, so a button with the same label
        // elsewhere on the page is not taken.
        Focus(Driver(window.Find(Key::QZPCMID)).FindButton("Select..."));
        // Runs if a dialog is still open after the keys. It records the failure and ends the
        // dialog, as a modal dialog left open would hold up the test.
        dialogs.AllowAny([](wxDialog& dialog) {
            ADD_FAILURE() << "the last key did not close it";
            dialog.EndModal(wxID_CANCEL);
        });
        // Space opens the dialog, and the other three are meant for its list. If they went to the
        // window behind it, the setting would not become "22".
        PressAtOnce({WXK_SPACE, WXK_DOWN, WXK_DOWN, WXK_RETURN});
        EXPECT_EQ(Setting(Key::QZPCMID), "22");
    });
}

TEST_F(Keys, AnEnterBeforeAQuestionSavesNothing)
{
    Run(MakeMainWindow, {"105"}, [&](Driver& window) {
        window.Press("Media");
        Focus(window.Find(Key::QZMediaType)->GetUIHandle());
        dialogs.Expect([](wxDialog& conflict) { Driver(&conflict).Press("Cancel"); });
        // "Tab stock" forbids the booklet, so the list opens there.
        PressAtOnce({'t', WXK_RETURN, WXK_RETURN});
        // The question was cancelled, so the old value has to stand in spite of both Returns.
        EXPECT_EQ(Setting(Key::QZMediaType), "Plain");
        window.Press("Cancel");
    });
}

TEST_F(Keys, EachGroupHasAKeyThatNoButtonPromises)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        KeyValues groups;
        Session().GetMainUI().GetUIGroups(groups);
        wxString letters;
        for (const KeyValue& group : groups) {
            letters += static_cast<char>(wxTolower(Model().GetGroupHotKey(group.key)));
            // Takes the letter just added. If two groups shared one, the title check would fail
            // for one of them.
            PressKey(letters.Last().GetValue(), wxMOD_ALT);
            ASSERT_EQ(Session().GetMainUI().GetSelectedPanelTitle(), group.value);
        }
        for (const wxButton* button : window.All<wxButton>())
            for (const wxUniChar letter : letters)
                EXPECT_FALSE(button->GetLabel().Lower().Contains("&" + wxString(letter)))
                    << button->GetLabel();
    });
}

TEST_F(Keys, ArrowsPassGrayEntriesWithoutAConflict)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        const Keyboard keys(window);
        keys.Choose(Key::QZDuplex, "Book (head to head)");
        keys.Choose(Key::QZMediaType, "Colored");
        // Sent without a Tab, since Choose has already brought the focus to this drop-down.
        for (const int key : {WXK_DOWN, WXK_DOWN, WXK_RETURN})
            PressKey(key);
        EXPECT_EQ(Setting(Key::QZMediaType), "Gloss") << "\"Heavy\" lies between";
    });
}

TEST_F(Keys, TheWheelScrollsThePageAlsoOverANoteAndOnlyDownwards)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Job Info");
        JPUIBase* note = window.Find(Key::Notes1);
        // A cast to a reference throws if the container does not scroll, so the test stops here
        // and not at a null pointer.
        auto& page = dynamic_cast<wxScrolledWindow&>(*note->GetUIContainer()->GetControlContainer());
        EXPECT_LE(page.GetScrollLines(wxHORIZONTAL), 1);
        // The wheel turns over the note and not over the page, yet it is the page that has to move
        // from its top at 0.
        Wheel(note->GetUIHandle(), 1);
        EXPECT_GT(page.GetViewStart().y, 0);
    });
}

TEST_F(Keys, AScrolledPageStaysWhereItIsWhenAControlGetsTheFocus)
{
    Run(MakeMainWindow, {"107"}, [&](Driver& window) {
        window.Press("Finishing");
        JPUIBase* last = window.Find(Key::QZMailMaker);
        const wxWindow* neighbor = window.Find(Key::QZBannerPage);
        // Brings the control into view before the place is noted, so that the focus gives no
        // reason to scroll.
        UIBase_X::MakeVisible(last->GetUIContainer()->GetControlContainer(), last);
        Settle();
        // The neighbor moves with the page, so its place on the screen shows any scrolling.
        const wxPoint place = neighbor->GetScreenPosition();
        Focus(last->GetUIHandle());
        Settle();
        EXPECT_EQ(neighbor->GetScreenPosition(), place);
    });
}
