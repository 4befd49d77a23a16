// Every control of the sample press where it meets the rest of the window: its shortcut, other jobs, a
// cancelled conflict, Reset, locks.

#include "Moves.h"
#include "Picture.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/specialview/quickaccess/Shortcuts.h"
#include "tests/windows/Pages.h"
#include "tests/windows/SessionTest.h"

#include <wx/dialog.h>

using namespace ui_test;

namespace
{
class Meetings : public SessionTest
{
protected:
    explicit Meetings(const std::string& address = "sample") : SessionTest(address) {}

    // Each keyword gets the values of the selected jobs strung together in quotes. If one job has
    // A4 and the next A3, the text is 'A4''A3', so a value that moves from one job to the other
    // shows up too, and an empty one still leaves its quotes.
    Texts SettingsOfJobs() const
    {
        Strings keys;
        Model().GetModelSettingControls(keys);
        Texts settings;
        for (const String& key : keys)
            for (const int job : Session().GetSelectedJobs())
                settings[key.utf8_string()] += "'" + JobSetting(job, key) + "'";
        return settings;
    }

    // Takes picture and settings, lets the window read everything anew, and takes them again. A
    // control that missed the last change is corrected by that refresh and so differs; a setting
    // that differs was written merely by showing it.
    void ExpectNoControlLeftBehind(const String& after)
    {
        const Texts shown = PictureOf(Slot());
        const Texts settings = SettingsOfJobs();
        Session().GetMainUI().UpdateUISettings();
        EXPECT_EQ(Differences(shown, PictureOf(Slot())), "") << "after " << after;
        EXPECT_EQ(Differences(settings, SettingsOfJobs()), "") << "showing has written, after " << after;
    }

    void AnswerConflicts(const wxString& button)
    {
        // The handler is kept for dialogs still to come, so it holds a copy of the button's name.
        // The button is pressed only in a conflict where it exists and is enabled; otherwise the
        // dialog is cancelled.
        dialogs.AllowAny([this, button](wxDialog& dialog) {
            const wxWindow* wanted = Driver(&dialog).FindButton(button);
            const bool conflict = dialog.GetTitle().StartsWith("Conflict");
            const wxString answer = conflict && wanted && wanted->IsEnabled() ? button : "Cancel";
            m_cancelled = answer == "Cancel";
            // Adds 1 only for a conflict. m_cancelled is also set when some other dialog is
            // cancelled.
            cancelledConflicts += conflict && m_cancelled;
            Driver(&dialog).Press(answer);
        });
    }

    void ChangeEachControl(JPGroupPanel& page, const Strings& except = {})
    {
        for (JPUIBase* control : ControlsOf(page)) {
            // A change can take others away.
            if (Has(except, control->GetKey()) || !dynamic_cast<wxWindow*>(control)->IsShownOnScreen())
                continue;
            const Texts before = SettingsOfJobs();
            m_cancelled = false;
            // Asked after each move. A cancelled dialog must have left the settings as they were;
            // changes is then empty, so the next move is tried. The exchange clears the flag, so
            // that one cancel is not counted for a later move as well.
            const bool changed = MoveUntil(*control, [&] {
                const std::string changes = Differences(before, SettingsOfJobs());
                if (std::exchange(m_cancelled, false)) {
                    EXPECT_EQ(changes, "") << "cancelled: " << control->GetKey();
                    ExpectNoControlLeftBehind("cancelling " + control->GetKey());
                }
                return !changes.empty();
            });
            if (changed) ExpectNoControlLeftBehind(control->GetKey());
            changedControls += changed;
        }
    }

    Texts ValuesOf(JPGroupPanel& page) const
    {
        Texts values;
        for (JPUIBase* control : ControlsOf(page))
            values[control->GetKey().utf8_string()] = Values(*control);
        return values;
    }

    void ChangeAndReset(const JobIds& jobs, JPUIScope scope)
    {
        const auto use = [&](Driver&) {
            std::map<JPGroupPanel*, Texts> atFirst;
            // All pages are read before the first change, so each Reset is measured against the
            // untouched state and not against what work on an earlier page has left.
            ForEachPage(Slot(), [&](JPGroupPanel& page) { atFirst[&page] = ValuesOf(page); });
            ForEachPage(Slot(), [&](JPGroupPanel& page) {
                if (!Driver(&page).FindButton("Reset")) return;
                ChangeEachControl(page);
                Driver(&page).Press("Reset");
                ExpectNoControlLeftBehind(L"Reset");
                EXPECT_EQ(Differences(atFirst[&page], ValuesOf(page)), "") << "after Reset";
            });
        };
        Run(MakeMainWindow, jobs, use, scope);
        // Guards against a run that passes because hardly a control could be moved.
        EXPECT_GT(changedControls, 40);
    }

    void ExpectNothingUsable(const std::function<bool(JPUIBase&)>& concerns)
    {
        int examined = 0;
        ForEachPage(Slot(), [&](JPGroupPanel& page) {
            for (JPUIBase* control : ControlsOf(page)) {
                if (!concerns(*control)) continue;
                EXPECT_EQ(Usable(*control), "") << control->GetKey();
                ++examined;
            }
        });
        // Without this, a filter that matches nothing, or pages that were not built, would pass
        // unnoticed.
        EXPECT_GT(examined, 50);
    }

    // Adds up over all the runs of one test, since the fixture lives as long as the test does.
    int changedControls = 0;
    int cancelledConflicts = 0;

private:
    // Set while a dialog is answered, read and cleared after the move that brought the dialog up.
    bool m_cancelled = false;
};

class MeetingsOfFamilies : public Meetings
{
protected:
    MeetingsOfFamilies() : Meetings("sample-families") {}
};
}  // namespace

TEST_F(Meetings, AShortcutAndItsControlStayInStep)
{
    AnswerConflicts("OK");
    Run(MakeMainWindow, {"101"}, [&](Driver&) {
        JPFrame::Of(Slot())->GetGroupContainer().BuildAllGroupPanelControls();
        // A reference into the configuration, so the list is replaced in place; the next window
        // then opens with all available shortcuts.
        Strings& shortcuts = Session().GetUIConfig().m_szBasicControlKeys;
        shortcuts.clear();
        for (const Shortcuts::Group& group : Shortcuts::GetAvailable(Session()))
            for (const KeyValue& shortcut : group.shortcuts)
                shortcuts.push_back(shortcut.key);
    });
    Run(MakeMainWindow, {"101"}, [&](Driver&) {
        // The picture covers only pages that are built. Without this, the controls that the
        // shortcuts stand for would be missing from the comparison.
        JPFrame::Of(Slot())->GetGroupContainer().BuildAllGroupPanelControls();
        JPGroupPanel& quickAccess = *JPFrame::Of(Slot())->GetGroupContainer().GetPanels().front();
        JPFrame::Of(Slot())->SelectGroupPanel(&quickAccess);
        // Controls that are not on the screen are skipped, so folded ones would go untested.
        OpenSubGroups(quickAccess);
        ChangeEachControl(quickAccess);
    });
    EXPECT_GT(changedControls, 50);
}

TEST_F(Meetings, JobsThatDifferLoseNothingToACancelledConflictAndGetTheirOwnBackOnReset)
{
    AnswerConflicts("Cancel");
    ChangeAndReset({"101", "102"}, JP_SCOPE_APPLICATION);
    // Proves that the sample does bring up conflicts; otherwise cancelling them would not have
    // been tested.
    EXPECT_GT(cancelledConflicts, 0);
}

TEST_F(MeetingsOfFamilies, AConflictOfOneJobOnResetLeavesTheMediaOfAllInTheWindow)
{
    AnswerConflicts("OK");
    Run(MakeMainWindow, {"104", "106"}, [&](Driver& window) {
        window.Press("Media");
        // Sets the value for one of the two jobs, past the controls, so the window has to be
        // refreshed before it goes on.
        ASSERT_TRUE(Session().SetPICJobSetting(L"106", {Key::QZPCMID, "300"}));
        Session().GetMainUI().UpdateUISettings();
        window.Press("Finishing");
        window.Press("Reset");
        ExpectNoControlLeftBehind("Reset");
    });
}

TEST_F(MeetingsOfFamilies, EachSizeOfAFamilyIsChosenAsIfItWereTheFirst)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        window.Press("Media");
        window.Choose(Key::QZPCMID, "Copy 80");
        // Letter is chosen only to be replaced: A3, coming second, must take effect as fully as a
        // first choice.
        for (const char* size : {"Letter", "A3"})
            window.Choose(Key::QZSizeName, size);
        EXPECT_EQ(Model().GetSetting(Key::PageSize), "A3");
        window.Press("OK");
    });
}

TEST_F(Meetings, AHotFolderFollowsEachSolvedConflictAndReset)
{
    AnswerConflicts("OK");
    ChangeAndReset({"101"}, JP_SCOPE_HOT_FOLDER);
}

TEST_F(Meetings, AnOfficePrinterFollowsEachSolvedConflictAndReset)
{
    AnswerConflicts("OK");
    ChangeAndReset({"109"}, JP_SCOPE_APPLICATION);
}

TEST_F(Meetings, TheBookletMakerFollowsEachChange)
{
    AnswerConflicts("OK");
    for (const char* trim : {"By amount", "By finish size"})
        Run(MakeMainWindow, {"106"}, [&](Driver& window) {
            window.Press("Layout");
            window.Choose(Key::QZBookTrimType, trim);
            // Only the page in front is worked on. The two excluded keywords are left alone
            // because moving them could undo the trim chosen above, on which this run depends.
            for (JPGroupPanel* page : JPFrame::Of(Slot())->GetGroupContainer().GetPanels())
                if (page->IsShown()) ChangeEachControl(*page, {Key::QZRIPBooklet, Key::QZBookTrimType});
        });
    EXPECT_GT(changedControls, 20);
}

TEST_F(Meetings, ADriversUserCanUseNothingThatIsLocked)
{
    const auto use = [&](Driver&) {
        Strings keys;
        Model().GetModelSettingControls(keys);
        for (const String& key : keys)
            Model().SetControlLocked(key, true);
        // The locks were set in the model directly, so the controls have to be told.
        Session().GetMainUI().UpdateUISettings();
        ExpectNothingUsable([](JPUIBase&) { return true; });
    };
    Run(MakeMainWindow, {"101"}, use, JP_SCOPE_DRIVER);
}

TEST_F(Meetings, TheToolCanEditNothingThatItHides)
{
    const auto use = [&](Driver& window) {
        window.Press("Hide All");
        // Counts only controls that are hidden and that IsDMTUnSupported does not rule out; the
        // others may stay usable.
        ExpectNothingUsable(
            [](JPUIBase& control) { return !control.GetControlShowHide() && !control.IsDMTUnSupported(); });
    };
    Run(MakeMainWindow, {"101"}, use, JP_SCOPE_CUSTOMIZATION);
}

TEST_F(Meetings, NothingOfAnArchivedJobCanBeUsed)
{
    Run(MakeMainWindow, {"103"}, [&](Driver&) { ExpectNothingUsable([](JPUIBase&) { return true; }); });
}
