// Booklets where they meet the rest of the window: other jobs, presets, other modes.

#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/window/JPTopPanel.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "tests/windows/Pages.h"
#include "tests/windows/SessionTest.h"

#include <wx/dialog.h>

using namespace ui_test;

namespace
{
// Fixture for tests that go beyond a single Layout page. A test hands Edit a callback that works
// the open window, and reads values with Setting and Model inside it or GetBook and Outgoing once
// it has closed.
class BookletMeetings : public SessionTest
{
protected:
    // Runs the main window on the given jobs, lets the callback act and then presses OK. Checks
    // inside the callback therefore see the settings before they are saved. A callback must leave
    // the window in a state that OK accepts, as any result but JP_RETURN_SAVED fails the test.
    void Edit(const JobIds& jobs, const std::function<void(Driver&)>& use,
              JPUIScope scope = JP_SCOPE_APPLICATION)
    {
        const auto work = [&](Driver& window) {
            use(window);
            window.Press("OK");
        };
        EXPECT_EQ(Run(MakeMainWindow, jobs, work, scope), JP_RETURN_SAVED);
    }

    // Picks a preset by its visible name from the last combo box of the top panel. An entry that
    // opens a dialog, such as "Save Preset...", needs its answer queued with dialogs.Expect before
    // this call.
    static void ChoosePreset(const Driver& window, const wxString& name)
    {
        CNComboBoxBase* presets = Driver(window.All<JPTopPanel>().at(0)).All<CNComboBoxBase>().back();
        // The search runs from the end, so the last of several equal names wins. With three
        // entries it tries 2, 1 and 0 and ends at -1 if none matches; an empty list starts at -1.
        int entry = presets->GetCount() - 1;
        // Those of the user are indented.
        while (entry >= 0 && presets->GetString(entry).Strip(wxString::both) != name)
            --entry;
        // A failure leaves this helper alone, and the calling test goes on without the preset.
        ASSERT_GE(entry, 0) << name;
        presets->Choose(entry);
        Settle();
    }

    // Collects the booklet settings by key, so that two jobs can be compared with one EXPECT_EQ
    // and regardless of the order of the keys.
    std::map<std::string, std::string> GetBook() const
    {
        Strings keys;
        Model().GetSubGroupControls(Key::FPLayout, Key::FPBookletMaker, keys);
        std::map<std::string, std::string> book;
        for (const String& key : keys)
            book[key.utf8_string()] = Setting(key);
        // These two are not taken from the model's group but from the outgoing job, which is why
        // the callers wait until Edit has returned.
        for (const char* key : {"RangeNum0", "RangeNum1"})
            book[key] = Outgoing(key);
        return book;
    }
};
}  // namespace

TEST_F(BookletMeetings, JobsOfUnlikeBookletsShareNoModeUntilOneIsChosen)
{
    // Both jobs are open at once. Since their booklets differ, neither button may claim to be the
    // common mode until one is pressed.
    Edit({"105", "106"}, [&](Driver& window) {
        window.Press("Layout");
        for (const char* mode : {"Normal", "Booklet"})
            EXPECT_FALSE(dynamic_cast<wxRadioButton*>(window.FindButton(mode))->GetValue()) << mode;
        window.Press("Normal");
        EXPECT_EQ(Setting(Key::QZRIPBooklet), "False");
        EXPECT_TRUE(dynamic_cast<wxRadioButton*>(window.FindButton("Normal"))->GetValue());
    });
}

TEST_F(BookletMeetings, APresetMakesTheSameBookOfAnotherJob)
{
    // The first run stores the book of job 106 as the preset "History"; the loop below applies it
    // to two other jobs.
    Edit(
        {"106"},
        [&](Driver& window) {
            dialogs.Expect([](wxDialog&) {
                TypeText("History");
                PressKey(WXK_RETURN);
            });
            ChoosePreset(window, "Save Preset...");
        },
        JP_SCOPE_DRIVER);
    // Has to be read before the loop opens another job.
    auto book = GetBook();
    // It came with the card of its cover in the entry alone.
    book["*QZCoverSizePCMID"] = "32";
    // Both jobs must end up with the book of 106, whatever booklet settings they had themselves.
    for (const char* job : {"101", "105"}) {
        Edit(
            {job}, [&](Driver& window) { ChoosePreset(window, "History"); }, JP_SCOPE_DRIVER);
        EXPECT_EQ(GetBook(), book) << job;
    }
}

TEST_F(BookletMeetings, AJobWithDefaultsRemembersNoBookletAlsoWhereNobodyHasOpenedThePage)
{
    // Drives the modes directly and never presses "Layout", because the memory of a booklet must
    // not depend on that page. Normal puts the booklet of 105 aside, the default preset must drop
    // it, and the return to Booklet then finds no creep.
    const auto use = [&](Driver& window) {
        BookletModes& modes = JPFrame::Of(Slot())->GetBookletModes();
        modes.Select(LayoutMode::Normal);
        ChoosePreset(window, "Default");
        modes.Select(LayoutMode::Booklet);
        EXPECT_EQ(Setting(Key::QZBookletCreep), "False");
    };
    Edit({"105"}, use, JP_SCOPE_DRIVER);
}

TEST_F(BookletMeetings, ABookletThatAPresetHasEndedIsFoundAsItWasLeft)
{
    // "Plain" is saved before "Booklet" is pressed, so applying it later ends the booklet. Unlike
    // the default preset in the test above, it must not wipe what was set: pressing "Booklet"
    // again brings the creep back as "Thick", the stored value of "Thick paper".
    const auto use = [&](Driver& window) {
        dialogs.Expect([](wxDialog&) {
            TypeText("Plain");
            PressKey(WXK_RETURN);
        });
        ChoosePreset(window, "Save Preset...");
        window.Press("Layout");
        window.Press("Booklet");
        window.Check(Key::QZBookletCreep);
        window.Choose(Key::QZBookletCreep, "Thick paper");
        ChoosePreset(window, "Plain");
        EXPECT_EQ(Setting(Key::QZRIPBooklet), "False");
        window.Press("Booklet");
        EXPECT_EQ(Setting(Key::QZBookletCreep), "Thick");
    };
    Edit({"101"}, use, JP_SCOPE_DRIVER);
}

TEST_F(BookletMeetings, ResetBringsBackTheCoverAndLeavesNoFoldBehind)
{
    // Fills a new container on every call, so an earlier result stays as it was while the window
    // changes.
    const auto getMedia = [this] {
        KeyValues media;
        Model().GetJobMixedMediaSettings(0, media);
        return media;
    };
    for (const char* job : {"105", "106"})
        Edit({job}, [&](Driver& window) {
            const KeyValues asItCame = getMedia();
            window.Press("Layout");
            window.Press("Normal");
            // Without this check the one after "Reset" would also pass if leaving the booklet had
            // changed nothing.
            EXPECT_NE(getMedia(), asItCame) << job;
            window.Press("Reset");
            EXPECT_EQ(getMedia(), asItCame) << job;
        });
    Edit({"101"}, [&](Driver& window) {
        window.Press("Layout");
        window.Press("Booklet");
        window.Choose(Key::QZFold, "Half fold of the set");
        window.Toggle(Key::QZDummyCrease);
        window.Press("Reset");
        // The crease is checked too, although the test sets just the fold and the dummy crease.
        for (const wchar_t* key : {Key::QZFold, Key::QZCrease, Key::QZDummyCrease})
            EXPECT_EQ(Setting(key), "False") << String(key);
    });
}

TEST_F(BookletMeetings, ResetGivesEachOfTwoBookletsItsOwnBack)
{
    // Runs in both orders, so that the result cannot hang on which job comes first.
    for (const JobIds& jobs : {JobIds{"105", "106"}, JobIds{"106", "105"}})
        Edit(jobs, [&](Driver& window) {
            // Taken before the first press, as GetChanges compares with the state at this moment.
            const JobSnapshot asTheyCame(Model());
            window.Press("Layout");
            window.Press("Booklet");
            // Pressing "Booklet" on two unlike booklets already alters something, which gives
            // "Reset" real work to do.
            EXPECT_FALSE(asTheyCame.GetChanges().empty());
            window.Press("Reset");
            EXPECT_EQ(asTheyCame.GetChanges(), Strings());
        });
}

TEST_F(BookletMeetings, ResetBringsBackTheOutputBinOfABookWhateverWasChosenSinceItEnded)
{
    Edit({"106"}, [&](Driver& window) {
        const JobSnapshot asItCame(Model());
        window.Press("Layout");
        window.Choose(Key::QZRIPBooklet, "Saddle");
        window.Choose(Key::QZBookCoverInType, "Pre-Printed");
        // Proves that the bin has moved before "Reset" is asked to bring it back.
        EXPECT_NE(Setting(Key::QZOutputBin), "Outbin12");
        window.Press("Reset");
        EXPECT_EQ(asItCame.GetChanges(), Strings());
    });
}

TEST_F(BookletMeetings, ResetBringsBackTheDuplexThatTheJobsDidNotShare)
{
    // The duplex is not read by name. If a job failed to get its own value back, the snapshot
    // would list it as a change.
    Edit({"105", "101"}, [&](Driver& window) {
        const JobSnapshot asTheyCame(Model());
        window.Press("Layout");
        window.Press("Booklet");
        window.Press("Reset");
        EXPECT_EQ(asTheyCame.GetChanges(), Strings());
    });
}

TEST_F(BookletMeetings, ResetTakesBackTheInsertsOfAWrappedBook)
{
    Edit({"106"}, [&](Driver& window) {
        window.Press("Layout");
        // Answers the insert dialog with page 10, and is queued first because "New Insert" opens
        // it.
        dialogs.Expect([](wxDialog& dialog) {
            Driver(&dialog).Type(L"PaperRange", "10");
            Driver(&dialog).Press("Insert");
            Driver(&dialog).Press("Close");
        });
        window.Press("New Insert");
        EXPECT_EQ(Setting(Key::QZMMInUse), "True");
        window.Press("Reset");
        EXPECT_EQ(Setting(Key::QZMMInUse), "False");
    });
    EXPECT_EQ(Outgoing("RangeNum1"), "");
    // The range that the job brought along must survive, so the outgoing one is compared with the
    // sample file.
    EXPECT_EQ(sample.Get("jobs.json", "/106/attributes/RangeNum0"), Outgoing("RangeNum0"));
}

TEST_F(BookletMeetings, ABookWithAThinSpineOpensWithoutCreases)
{
    // The patch comes before the window opens, since the first check is about the state on
    // opening. The spine is stored in points: 2.80 is too thin for creases, while the 0.2 inches
    // typed later make 14.4.
    sample.Patch("jobs.json", R"({"106": {"attributes": {"QZBookSpineFloatPoints": "2.80"}}})");
    Edit({"106"}, [&](Driver& window) {
        window.Press("Layout");
        EXPECT_FALSE(window.IsEnabled(Key::QZCrease));
        window.Type(Key::QZBookSpineFloatPoints, "0.2");
        EXPECT_TRUE(window.IsEnabled(Key::QZCrease));
    });
}

TEST_F(BookletMeetings, TheGutterKeepsItsOwnUnitWhenTheWizardIsCancelled)
{
    Edit({"109"}, [&](Driver& window) {
        window.Press("Layout");
        window.Press("Booklet");
        // Asked of the model once the booklet is on, and used below to look for the unit buttons
        // of this field alone.
        const String gutter = Model().GetBookMarginKey();
        // Tries both units, so that a fallback to one fixed unit after "Cancel" would be noticed.
        for (const char* unit : {"Millimeters", "Inches"}) {
            window.Choose(gutter, unit);
            dialogs.Expect([](wxDialog& wizard) { Driver(&wizard).Press("Cancel"); });
            window.Press("Launch Wizard");
            EXPECT_TRUE(dynamic_cast<wxRadioButton*>(window.Within(gutter).FindButton(unit))->GetValue());
        }
    });
}
