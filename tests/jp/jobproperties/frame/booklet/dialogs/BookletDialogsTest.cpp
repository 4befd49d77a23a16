// The wizard and the other dialogs for booklets, worked as a person would.

#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletSummary.h"
#include "jp/jobproperties/ui/widgets/lists/CNListCtrl.h"
#include "tests/jp/jobproperties/frame/summary/SummaryTable.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

#include <wx/dialog.h>
#include <wx/notebook.h>

using namespace ui_test;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace
{
// Tests put their work into nested callbacks: OnPage runs the whole window and hands over a
// Driver, and InWizard runs the wizard from inside that callback. What the jobs were sent is
// checked after OnPage has returned, since the window has been saved only then.
class BookletDialogs : public SessionTest
{
protected:
    /// The window on one of its pages, which is closed with OK.
    void OnPage(const char* page, const JobIds& jobs, const std::function<void(Driver&)>& use)
    {
        // The page is opened by its label before `use` runs, and OK is pressed after it. So `use`
        // must leave the window open, with every dialog it started closed again.
        const auto work = [&](Driver& window) {
            window.Press(page);
            use(window);
            window.Press("OK");
        };
        // A window that ends in another way than by saving fails here, so the tests that cancel a
        // dialog still save the window behind it.
        EXPECT_EQ(Run(MakeMainWindow, jobs, work), JP_RETURN_SAVED);
    }

    /// `use` must close the wizard.
    void InWizard(const Driver& window, const std::function<void(const Driver&)>& use)
    {
        // The handler has to be in place before the button is pressed, because the wizard opens
        // during that press. Once `use` is done, a dialog that is still modal tells that the test
        // forgot to finish or cancel it.
        dialogs.Expect([&](wxDialog& dialog) {
            use(Driver(&dialog));
            EXPECT_FALSE(dialog.IsModal());
        });
        window.Press("Launch Wizard");
    }

    /// The row of the booklet in the summary.
    static void ChooseInSummary(const Driver& window, int job, const char* entry)
    {
        // All groups are opened first, so that the row of the booklet can be reached for the given
        // job. A dialog that the entry brings up must have been announced with dialogs.Expect
        // before.
        const SummaryTable table(window);
        table.OpenAll();
        table.Edit(Key::QZRIPBooklet, job, [&](const Driver& popup) { popup.Press(entry); });
    }

    // Job is the position in the list that OnPage was given, not the name of the job: with {"101",
    // "105"}, 1 stands for 105. Each key is checked by itself, so one run reports all that differ.
    void ExpectOutgoing(const std::map<std::string, std::string>& settings, int job = 0) const
    {
        for (const auto& [key, value] : settings)
            EXPECT_EQ(Outgoing(key, job), value) << key;
    }
};

// The same label may come several times: it is looked for anew at each press, on whichever step is
// shown by then.
void PressOften(const Driver& wizard, std::initializer_list<const char*> buttons)
{
    for (const char* button : buttons)
        wizard.Press(button);
}

/// On the last step.
std::string GetSummary(const Driver& wizard)
{
    // Every line gets its own line end, so that a test can match up to the end of a value, as with
    // " mm\n" or "\tLetter\n". Without a summary on the page, at(0) throws.
    std::string lines;
    for (const wxString& line : wizard.All<BookletSummary>().at(0)->m_arrLines)
        lines += line.utf8_string() + "\n";
    return lines;
}
}  // namespace

// ---------------------------------------------------------------------- The wizard

TEST_F(BookletDialogs, TheStepOfTheCoverIsLeftOutForABookletWithoutOne)
{
    // One "Next >" leads from the welcome straight to the subset, and one "< Back" returns to the
    // welcome, so the cover is passed over in both directions. Four steps remain, which is why
    // three times "Next >" is enough before "Finish".
    OnPage("Layout", {"101"}, [&](const Driver& window) {
        window.Press("Booklet");
        InWizard(window, [&](const Driver& wizard) {
            wizard.Choose(Key::QZRIPBooklet, "Nested Saddle");
            wizard.Press("Right");
            wizard.Press("Next >");
            wizard.Choose(Model().GetBookSubsetKey(), "8");
            wizard.Press("< Back");
            EXPECT_TRUE(wizard.ShowsText("Welcome"));
            PressOften(wizard, {"Next >", "Next >", "Next >", "Finish"});
        });
    });
    // The kind and the edge go out as one value: "Nested Saddle" and "Right" make NestSaddleR. The
    // cover is switched off together with what would be printed on either side of it.
    ExpectOutgoing({{"QZRIPBooklet", "NestSaddleR"},
                    {"QZBMNumPage", "8"},
                    {"QZBookCoverEnabled", "False"},
                    {"QZBookFrCover", "None"},
                    {"QZBookBkCover", "None"}});
}

TEST_F(BookletDialogs, ABookIsMadeStepByStep)
{
    // This book has a cover, so there are five steps: welcome, cover, paper, layout and summary.
    OnPage("Layout", {"101"}, [&](const Driver& window) {
        window.Press("Booklet");
        InWizard(window, [&](const Driver& wizard) {
            wizard.Choose(Key::QZRIPBooklet, "1-up Perfect");
            wizard.Press("Top");
            wizard.Press("Next >");
            // A press switches a face over and does not just turn it on. The front is pressed
            // inside only and goes out as Both, so its outside was on before; the back is pressed
            // on both faces and goes out as Side1 alone.
            for (const char* face : {"Inside, Print Front Cover", "Inside, Print Back Cover",
                                     "Outside, Print Back Cover", "Print Spine"})
                wizard.Press(face);
            PressOften(wizard, {"Next >", "Next >"});
            EXPECT_TRUE(wizard.ShowsText("Select body scaling & alignment:"));
            wizard.SaveScreenshot("wizard layout");
            wizard.Press("Next >");
            EXPECT_TRUE(wizard.ShowsText("1-up Perfect Booklet"));
            wizard.Press("Finish");
        });
        // Read after "Finish" but before OK, so the page behind the wizard must have taken over
        // the new type by itself.
        EXPECT_EQ(window.Shown(Key::QZRIPBooklet), "1-up Perfect, Top Binding") << "the page follows";
    });
    ExpectOutgoing({{"QZRIPBooklet", "WrapCoverBookT"},
                    {"QZBookFrCover", "Both"},
                    {"QZBookBkCover", "Side1"},
                    {"QZBookSpineContentType", "DocPage"},
                    {"RangeNum0", "-1"}});
}

TEST_F(BookletDialogs, OnlyCoversThatThePrinterCanPrintAreOffered)
{
    // Job 105 is a booklet already, so the wizard can be launched without a press on "Booklet"
    // first.
    OnPage("Layout", {"105"}, [&](const Driver& window) {
        // Hidden before the wizard opens, so that its step for the cover finds the control missing
        // from the start.
        Model().SetControlHidden(Key::QZBookBkCover, true);
        InWizard(window, [&](const Driver& wizard) {
            wizard.Press("Next >");
            EXPECT_TRUE(wizard.FindButton("Print Front Cover"));
            EXPECT_FALSE(wizard.FindButton("Print Back Cover"));
            PressKey(WXK_ESCAPE);
        });
    });
}

TEST_F(BookletDialogs, TheUnitHoldsOnEveryPage)
{
    // Needs a page with a radio button of this label, because the result of the cast is used
    // unchecked.
    const auto isMetric = [](const Driver& page) {
        return dynamic_cast<wxRadioButton*>(page.FindButton("Millimeters"))->GetValue();
    };
    // The unit travels both ways: millimeters from the window into the wizard, then inches from
    // one step to the next and back to the window.
    OnPage("Layout", {"106"}, [&](const Driver& window) {
        window.Press("Millimeters");
        InWizard(window, [&](const Driver& wizard) {
            wizard.Press("Next >");
            EXPECT_TRUE(isMetric(wizard));
            wizard.Press("Inches");
            wizard.Press("Next >");
            EXPECT_FALSE(isMetric(wizard));
            PressKey(WXK_ESCAPE);
        });
        // Escape has cancelled the wizard, yet the unit chosen in it stays. It is a matter of
        // display and not one of the settings that a cancel gives back.
        EXPECT_FALSE(isMetric(window));
    });
}

TEST_F(BookletDialogs, TheLastStepListsWhatTheOthersWouldShowNow)
{
    // The summary is visited twice in one run of the wizard, so a list that was filled only once
    // would fail. Nested Saddle has no step for the cover and takes three times "Next >"; 1-up
    // Perfect has one and takes four, with the unit changed on the way.
    OnPage("Layout", {"101"}, [&](const Driver& window) {
        window.Press("Booklet");
        InWizard(window, [&](const Driver& wizard) {
            wizard.Choose(Key::QZRIPBooklet, "Nested Saddle");
            PressOften(wizard, {"Next >", "Next >", "Next >"});
            EXPECT_THAT(GetSummary(wizard), Not(HasSubstr("Cover & Content")));
            PressOften(wizard, {"< Back", "< Back", "< Back"});
            wizard.Choose(Key::QZRIPBooklet, "1-up Perfect");
            PressOften(wizard, {"Next >", "Millimeters", "Next >", "Next >", "Next >"});
            EXPECT_THAT(GetSummary(wizard), AllOf(HasSubstr("Cover & Content"), HasSubstr(" mm\n")));
            PressKey(WXK_ESCAPE);
        });
    });
}

TEST_F(BookletDialogs, TheLastStepTellsWhereASpreadIsPrinted)
{
    // The job is patched before the window opens and so arrives as a bound book with a spread on
    // its cover. That needs no press on "Booklet".
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZRIPBooklet": "WrapCoverBookL",
        "QZBookCoverEnabled": "True", "QZBookCoverInType": "TwoPageSpread"}}})");
    OnPage("Layout", {"101"}, [&](const Driver& window) {
        InWizard(window, [&](const Driver& wizard) {
            // Four times, because the step of the cover is among them.
            PressOften(wizard, {"Next >", "Next >", "Next >", "Next >"});
            EXPECT_THAT(GetSummary(wizard), HasSubstr("Print:\tBoth sides of the cover\n"));
            PressKey(WXK_ESCAPE);
        });
    });
}

TEST_F(BookletDialogs, TheLastStepNamesThePaperOfTheCover)
{
    // Job 105 describes its cover by the kind of media, job 106 by a paper with a name and a size.
    // The first text has no line end, so more may follow it on that line.
    for (const auto& [job, row] : {std::pair("105", "Cover Media:\tCoated, gloss, Heavy"),
                                   std::pair("106", "Cover Paper Size:\tCover card 250, A3\n")})
        OnPage("Layout", {job}, [&, expected = row](const Driver& window) {
            // The text comes in as `expected`, because before C++20 a lambda cannot capture a
            // structured binding such as `row` directly.
            InWizard(window, [&](const Driver& wizard) {
                PressOften(wizard, {"Next >", "Next >", "Next >", "Next >"});
                EXPECT_THAT(GetSummary(wizard), HasSubstr(expected));
                PressKey(WXK_ESCAPE);
            });
        });
}

TEST_F(BookletDialogs, CancelGivesBackTheWholeJob)
{
    // A staple in the fold, for one.
    dialogs.AllowAny([](wxDialog& conflict) { Driver(&conflict).Press("OK"); });
    // One job is a saddle booklet and the other a bound book, so the cancel has to restore both
    // kinds.
    for (const char* job : {"105", "106"}) {
        SCOPED_TRACE(job);
        // Fetched before the window opens, as the state that the job must have again at the end.
        const KeyValues before = sample.FetchJob(job);
        OnPage("Layout", {job}, [&](const Driver& window) {
            InWizard(window, [&](const Driver& wizard) {
                // Either way the cover loses its entry among the mixed media.
                wizard.Choose(Key::QZRIPBooklet, "Nested Saddle");
                // Each step changes something else, the edge, the paper and the alignment, so that
                // a cancel which restores only the last step is found out. With Nested Saddle
                // there is no step for the cover, and the next one is that of the paper.
                wizard.Press("Top");
                wizard.Press("Next >");
                wizard.Choose(Key::PageSize, "SRA3");
                wizard.Press("Next >");
                wizard.Press("Centered");
                PressKey(WXK_ESCAPE);
            });
        });
        // The window was saved although the wizard was cancelled, so the job really is sent again.
        // If that failed, the comparison below would prove nothing.
        ASSERT_TRUE(sample.Send());
        EXPECT_EQ(sample.FetchJob(job), before);
    }
}

TEST_F(BookletDialogs, EachJobKeepsWhatTheUserHasNotChanged)
{
    // The first job differs from 105 in its tray, paper and creep. Only the creep is touched in
    // the wizard, so it alone may become the same for both.
    sample.Patch("jobs.json",
                 R"({"101": {"attributes": {"QZRIPBooklet": "TwoUp", "QZBookCoverEnabled": "True",
        "QZDuplex": "TopTop", "PageSize": "SRA3", "QZBookCoverTray": "Tray2", "QZBookletCreep": "Plain"}}})");
    OnPage("Layout", {"101", "105"}, [&](const Driver& window) {
        InWizard(window, [&](const Driver& wizard) {
            PressOften(wizard, {"Next >", "Next >", "Next >"});
            wizard.Choose(Key::QZBookletCreep, "Thick paper");
            PressOften(wizard, {"Next >", "Finish"});
        });
    });
    // Plain has given way to Thick, while Tray2 and SRA3 of the first job stay beside Tray1 and A3
    // of the second.
    ExpectOutgoing({{"QZBookletCreep", "Thick"}, {"QZBookCoverTray", "Tray2"}});
    ExpectOutgoing({{"QZBookletCreep", "Thick"}, {"QZBookCoverTray", "Tray1"}}, 1);
    EXPECT_EQ(JobSetting(0, Key::PageSize), "SRA3");
    EXPECT_EQ(JobSetting(1, Key::PageSize), "A3");
}

TEST_F(BookletDialogs, WhatAFurtherKeyTakesBackIsShownToo)
{
    OnPage("Layout", {"106"}, [&](const Driver& window) {
        InWizard(window, [&](const Driver& wizard) {
            PressOften(wizard, {"Next >", "Next >"});
            wizard.Choose(Key::QZBookTrimType, "By finish size");
            // Taken after the trim has been chosen, so that only the typing can account for a
            // difference.
            const String cover = wizard.Shown(Key::QZBookCoverSize);
            // The height is worked out at each key. "6" alone gives another cover, and ".85"
            // completes it to 6.85, which must lead back to the first one. So the second result
            // must not depend on what the first key had changed.
            wizard.Type(Key::QZBookFinishHeight, "6");
            EXPECT_NE(wizard.Shown(Key::QZBookCoverSize), cover);
            TypeText(".85");
            EXPECT_EQ(wizard.Shown(Key::QZBookCoverSize), cover);
            PressKey(WXK_ESCAPE);
        });
    });
}

TEST_F(BookletDialogs, AFinishSizeWithoutPaperHoldsTheWizard)
{
    OnPage("Layout", {"106"}, [&](const Driver& window) {
        InWizard(window, [&](const Driver& wizard) {
            // The first "Next >" shows the cover and the next one the paper, where the finish size
            // is entered.
            wizard.Press("Next >");
            EXPECT_TRUE(wizard.ShowsText("0.37 Inches")) << "the width that the binder has detected";
            wizard.SaveScreenshot("cover of a book");
            wizard.Press("Next >");
            wizard.Choose(Key::QZBookTrimType, "By finish size");
            wizard.Type(Key::QZBookFinishWidth, "5");
            wizard.Press("Next >");
            // Exactly one message since the test began, so none of the earlier steps may have
            // brought one up either.
            ASSERT_EQ(dialogs.messages.size(), 1u);
            // The field is still there, so "Next >" has not left the step.
            EXPECT_TRUE(wizard.Has(Key::QZBookFinishWidth)) << "it stays";
            PressKey(WXK_ESCAPE);
        });
    });
}

// ---------------------------------------------------------------------- From the summary

TEST_F(BookletDialogs, TheSummaryGangsUpOneJobAlone)
{
    // Two jobs are open, but only the first is ganged up. The first round is cancelled and must
    // leave its type at False; the second is confirmed.
    OnPage("Summary", {"101", "104"}, [&](const Driver& window) {
        dialogs.Expect([](wxDialog& dialog) {
            const Driver gangUp(&dialog);
            gangUp.SaveScreenshot("gang-up");
            gangUp.Choose(Key::QZRIPBooklet, "Gang-up, step and repeat");
            PressKey(WXK_ESCAPE);
        });
        ChooseInSummary(window, 0, "Gang-up Print...");
        EXPECT_EQ(JobSetting(0, Key::QZRIPBooklet), "False");

        dialogs.Expect([&](wxDialog& dialog) {
            const Driver gangUp(&dialog);
            gangUp.Choose(Key::QZRIPBooklet, "Gang-up, step and repeat");
            // The catalog opens out of the gang-up dialog, while the handler of that one is still
            // running. Its own handler is therefore announced inside, just before the choice that
            // opens it.
            dialogs.Expect([](wxDialog& dialog) {
                const Driver catalog(&dialog);
                CNListCtrl& media = *catalog.All<CNListCtrl>().at(0);
                // The medium is looked up by its text, so the order of the catalog does not
                // matter.
                for (int row = 0; row < media.GetItemCount(); ++row)
                    if (media.GetItemText(row, 1) == "Copy 80, A3") media.PressAccessibleItem(row, 0);
                catalog.Press("OK");
            });
            gangUp.Choose(Key::PageSize, "Select From Paper Catalog...");
            gangUp.Press("OK");
        });
        ChooseInSummary(window, 0, "Gang-up Print...");
    });
    // The one choice in the catalog brings both the number of the medium and its size. The job
    // beside it must not have become a gang-up.
    ExpectOutgoing({{"QZRIPBooklet", "Double"}, {"QZPCMID", "12"}, {"QZUserPageSize", "A3"}});
    EXPECT_NE(Outgoing("QZRIPBooklet", 1), "Double");
}

TEST_F(BookletDialogs, ACancelledConflictLeavesTheJobAsItWas)
{
    const KeyValues before = sample.FetchJob("102");
    OnPage("Summary", {"102"}, [&](const Driver& window) {
        // Only this one dialog is announced, the conflict. It comes up instead of the booklet,
        // which must not open once "Cancel" is pressed.
        dialogs.Expect([](wxDialog& conflict) { Driver(&conflict).Press("Cancel"); });
        ChooseInSummary(window, 0, "Booklet...");
    });
    ASSERT_TRUE(sample.Send());
    EXPECT_EQ(sample.FetchJob("102"), before);
}

TEST_F(BookletDialogs, BothTabsShowTheSameBooklet)
{
    OnPage("Summary", {"101"}, [&](const Driver& window) {
        // The first tab works in steps and has "Next >" but no "OK"; the second shows all at once
        // and has it the other way round. Choices are made on both in turn and must be seen on the
        // other.
        dialogs.Expect([&](wxDialog& dialog) {
            const Driver maker(&dialog);
            maker.SaveScreenshot("basic");
            maker.Choose(Key::QZRIPBooklet, "Perfect");
            EXPECT_FALSE(maker.FindButton("OK"));
            PressOften(maker, {"Next >", "Next >", "Next >"});
            maker.All<wxNotebook>().at(0)->SetSelection(1);
            Settle();
            maker.SaveScreenshot("advanced");
            EXPECT_FALSE(maker.FindButton("Next >"));
            EXPECT_EQ(maker.Shown(Key::QZRIPBooklet), "Perfect, Left Binding");
            maker.Choose(Key::PageSize, "Letter");
            maker.All<wxNotebook>().at(0)->SetSelection(0);
            Settle();
            // Letter was chosen on the second tab, after the steps of the first had been gone
            // through, so the summary has to be drawn up again.
            EXPECT_THAT(GetSummary(maker), HasSubstr("\tLetter\n"));
            maker.All<wxNotebook>().at(0)->SetSelection(1);
            Settle();
            // Only the edge is chosen here. The type stays Perfect, as the row of the summary
            // shows afterwards.
            maker.Choose(Key::QZRIPBooklet, "Right Binding");
            maker.Press("OK");
        });
        ChooseInSummary(window, 0, "Booklet...");
        EXPECT_EQ(SummaryTable(window).Text(Key::QZRIPBooklet), "Perfect, Right Binding");

        // It opens where it was closed.
        dialogs.Expect([&](wxDialog& dialog) {
            EXPECT_TRUE(Driver(&dialog).FindButton("OK"));
            PressKey(WXK_ESCAPE);
        });
        ChooseInSummary(window, 0, "Booklet...");
        // No dialog is announced, since "None" ends the booklet directly.
        ChooseInSummary(window, 0, "None");
    });
    EXPECT_EQ(JobSetting(0, Key::QZRIPBooklet), "False");
}
