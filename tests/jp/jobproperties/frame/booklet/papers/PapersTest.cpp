/*
 * Drives the main window as a user would and checks which papers a booklet's body and cover may
 * take, and what reaches the model and the server. A test starts a session on sample jobs through
 * Run, mostly by way of Edit, which opens the Layout page first; the three fixtures differ in the
 * sample they load. Inside the session it works on the window and compares with Setting,
 * JobSetting or Model(); Outgoing is read after the session, when OK has sent the changes. A
 * dialog needs its answer registered with dialogs.Expect before the action that opens it, and a
 * dialog opened from another gets its answer inside the outer handler. Sizes are in points, while
 * trims and finish sizes are held in the model as thousandths of a point.
 */
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"
#include "jp/jobproperties/ui/widgets/lists/CNListCtrl.h"
#include "tests/ThickCard.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

#include <wx/button.h>

using namespace ui_test;
using namespace Key;
using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace
{
/// Job 106 is a perfect-bound book on A4 with a cover on A3, trimmed by amounts; job 105 is a saddle booklet.
class BookletPapers : public SessionTest
{
protected:
    // The address selects the set of sample data, so a derived fixture changes the server and jobs
    // just by passing another one. The default lets TEST_F construct the fixture without
    // arguments.
    explicit BookletPapers(const std::string& address = "sample") : SessionTest(address) {}

    // Opens the jobs in one session and hands over the window with Layout already shown, which
    // PressEdit relies on to find its buttons. The position of a job in `jobs` is the index that
    // JobSetting takes later. The result of Run is dropped, so a test that needs it calls Run
    // itself.
    void Edit(const JobIds& jobs, const std::function<void(Driver&)>& use,
              JPUIScope scope = JP_SCOPE_APPLICATION)
    {
        const auto onLayout = [&](Driver& window) {
            window.Press("Layout");
            use(window);
        };
        Run(MakeMainWindow, jobs, onLayout, scope);
    }
    /// The n-th "Edit...": that of the body, then that of the cover.
    void PressEdit(const Driver& window, size_t n, const std::function<void(Driver&)>& answer)
    {
        // Registered before the click below, because the click opens the dialog. Capturing by
        // reference is enough here, since `n` and `answer` outlive the click.
        dialogs.Expect([&](wxDialog& dialog) {
            Driver driver(&dialog);
            driver.SaveScreenshot(n == 0 ? "booklet body paper" : "booklet cover paper");
            answer(driver);
        });
        // The buttons have no key of their own to look up, so they are told apart by their exact
        // label and their order in the window. Another button labelled "Edit..." ahead of these
        // would shift the meaning of `n`.
        std::vector<wxButton*> edits = window.All<wxButton>();
        edits.erase(
            std::remove_if(edits.begin(), edits.end(),
                           [](const wxButton* button) { return button->GetLabelText() != "Edit..."; }),
            edits.end());
        // Guards the index below. A failing ASSERT leaves just this helper, so the calling test
        // goes on without the dialog having been answered.
        ASSERT_GT(edits.size(), n);
        Click(edits[n]);
    }
};

/// Before version 40, covers have a medium and a tray on the page.
class OlderBookletPapers : public BookletPapers
{
protected:
    OlderBookletPapers() : BookletPapers("sample-studio") {}
};

// Uses a sample in which a catalog medium can be chosen without fixing one size, so size and
// medium can be changed apart from each other.
class FamilyBookletPapers : public BookletPapers
{
protected:
    FamilyBookletPapers() : BookletPapers("sample-families") {}

    /// From the catalog, for the pages. `answer` is for the conflict that follows, if any.
    void ChooseFirstMedium(const Driver& window, const std::function<void(wxDialog&)>& answer = {})
    {
        // Focus has to be on the list before the key is sent, as HOME goes to the focused control
        // and moves the selection to the first row.
        dialogs.Expect([](wxDialog& dialog) {
            const Driver catalog(&dialog);
            Focus(catalog.All<CNListCtrl>().at(0));
            PressKey(WXK_HOME);
            catalog.Press("OK");
        });
        // Handlers answer dialogs in the order they are registered, so the one for the conflict
        // has to follow the one for the catalog. Without an answer none is registered, and the
        // caller thereby states that no conflict is due.
        if (answer) dialogs.Expect(answer);
        window.Choose(PageSize, "Select From Paper Catalog...");
    }
};
}  // namespace

// Follows one constraint, A3 pages against Tray2 for the cover, through a session: in force at
// first, lifted while the cover has its own medium, back with "Same as body", and back again after
// a session that was cancelled while it was lifted.
TEST_F(OlderBookletPapers, ACoverWithAMediumOfItsOwnMayComeFromAnyTray)
{
    // Asks the model itself and not the window, so it can also be called after Run has returned.
    // The answer comes back through `blocked`, which starts as false.
    const auto isTied = [&] {
        bool blocked = false;
        Model().IsControlOptionConstrainedByOption({QZBookCoverTray, L"Tray2"}, {PageSize, L"A3"}, blocked);
        return blocked;
    };
    sample.Patch("jobs.json",
                 R"({"201": {"attributes": {"QZRIPBooklet": "TwoUp", "QZBookCoverEnabled": "True"}}})");
    Run(MakeMainWindow, {"201"}, [&](Driver& window) {
        // Added before Layout is opened, so the page meets the constraint from the start and the
        // first check proves that it holds.
        Model().AddConstraint({PageSize, L"A3"}, {QZBookCoverTray, L"Tray2"}, true, false);
        window.Press("Layout");
        EXPECT_TRUE(isTied());
        const auto chooseMedium = [&] {
            dialogs.Expect([](wxDialog& dialog) {
                Driver catalog(&dialog);
                Focus(catalog.All<CNListCtrl>().at(0));
                PressKey(WXK_HOME);
                catalog.Press("OK");
            });
            window.Choose(QZCoverSizePCMID, "Select From Paper Catalog...");
        };
        chooseMedium();
        EXPECT_NE(Setting(QZCoverSizePCMID), "-1");
        EXPECT_FALSE(isTied());
        window.SaveScreenshot("booklet cover medium");
        window.Choose(QZCoverSizePCMID, "Same as body");
        EXPECT_TRUE(isTied());
        // Chosen a second time on purpose: the session now ends with the constraint lifted, so the
        // check after EndUI shows that it is restored and not merely that it was left alone.
        chooseMedium();
        window.Press("Cancel");
    });
    // The next session of the connection has the same model.
    Session().EndUI();
    EXPECT_TRUE(isTied());
}

TEST_F(OlderBookletPapers, ACoverThatIsNoEntryYetKeepsItsSizeInANewerDialog)
{
    // Raises the booklet version of the older sample to 40, which gives the job the "Edit..."
    // dialogs while its cover data stays that of the older sample.
    sample.Patch("server.json", R"({"features": {"BOOKLETVERSION": "40"}})");
    Edit({"201"}, [&](Driver& window) {
        PressEdit(window, 1, [](Driver& cover) {
            // In the dialog for the cover, PageSize stands for the size of the cover. Its value is
            // written to QZBookCoverSize, as the check after the dialog shows.
            EXPECT_EQ(cover.Shown(PageSize), "13 x 19 in");
            EXPECT_THAT(cover.Entries(PageSize), Not(Contains(String("A5"))));
            cover.Press("OK");
        });
        EXPECT_EQ(Setting(QZBookCoverSize), "13x19");
        window.Press("Cancel");
    });
}

// Checks that choosing the binder as the source of the cover closes the output bin, and that
// resetting the booklet opens it again.
TEST_F(BookletPapers, ACoverAtTheBinderFixesTheOutputBin)
{
    Edit({"106"}, [&](Driver& window) {
        // The bin is on another page, so the helper goes there and comes back. Returning to Layout
        // matters, because PressEdit looks for the buttons of that page.
        const auto isBinEnabled = [&] {
            window.Press("Finishing");
            const bool isEnabled = window.IsEnabled(Key::QZOutputBin);
            window.Press("Layout");
            return isEnabled;
        };
        EXPECT_TRUE(isBinEnabled());
        PressEdit(window, 1, [](const Driver& cover) {
            cover.Choose(Key::QZBookCoverTray, "Laid in at the binder");
            cover.Press("OK");
        });
        EXPECT_FALSE(isBinEnabled());
        EXPECT_TRUE(Session().ResetPICBooklet());
        EXPECT_TRUE(isBinEnabled());
    });
}

TEST_F(BookletPapers, LookingWritesNothing)
{
    // Lists the settings of both jobs as "key=value", so a failing comparison names the setting
    // that moved. Each job is read by itself, as the two jobs differ and a joint value could hide
    // a change in one of them.
    const auto read = [&] {
        std::vector<std::string> settings;
        Strings keys;
        Model().GetModelSettingControls(keys);
        for (const String& key : keys)
            for (int job : {0, 1})
                settings.push_back((key + L"=").ToStdString() + JobSetting(job, key));
        return settings;
    };
    // A trimmed book whose trims are not those of its papers, and a saddle booklet.
    Edit({"106", "105"}, [&](Driver& window) {
        const std::vector<std::string> before = read();
        for (const wchar_t* page : {L"Media", L"Finishing", L"Layout"})
            window.Press(page);
        // Compared twice: once after the pages were merely shown, and again after OK, because
        // writing could happen at either moment.
        EXPECT_EQ(read(), before);
        window.Press("OK");
        EXPECT_EQ(read(), before);
    });
}

TEST_F(BookletPapers, ABookOffersWhatTheBinderTakes)
{
    Edit({"106"}, [&](Driver& window) {
        EXPECT_THAT(window.Entries(PageSize), Contains(String("Letter")));
        EXPECT_THAT(window.Entries(PageSize), Not(Contains(String("A3"))));
        // SRA3 is larger than the A3 that the cover had. The finish width checked below remains
        // 791900, which is 791.9 points, so the larger sheet is absorbed by the trims and not by
        // the book.
        window.Choose(QZBookCoverSize, "SRA3");
        EXPECT_EQ(Setting(QZBookCoverSize), "SRA3");
        // The cover is cut more, and the book stays as it was.
        EXPECT_EQ(Setting(QZBookHeadTrimValue), "52590");
        EXPECT_EQ(Setting(QZBookFinishWidth), "791900");

        dialogs.Expect([&](wxDialog& dialog) {
            Driver catalog(&dialog);
            auto* media = catalog.All<CNListCtrl>().at(0);
            ASSERT_EQ(media->GetItemCount(), 3);
            // A heavy cover may lie around pages that are printed on both sides.
            for (int row = 0; row < 3; ++row)
                EXPECT_EQ(media->GetAccessibleRowNote(row), "") << row;
            Focus(media);
            // END selects the last of the three media. It brings both its size and its number, so
            // the cover goes from SRA3 without a medium to A3 with medium 32.
            PressKey(WXK_END);
            catalog.Press("OK");
        });
        window.Choose(QZBookCoverSize, "Select From Paper Catalog...");
        EXPECT_EQ(Setting(QZBookCoverSize), "A3");
        EXPECT_EQ(Setting(QZCoverSizePCMID), "32");
        window.Press("Cancel");
    });
}

// Repeats the rule of the binder on pages other than Layout, where A3 is still in the list and can
// be chosen. The choice is then refused with a message, and both the control and the model go back
// to A4.
TEST_F(BookletPapers, OtherPagesRefuseWhatTheBinderDoesNotTake)
{
    for (const wxString page : {"Media", "Quick Access"}) {
        SCOPED_TRACE(page.ToStdString());
        Run(MakeMainWindow, {"106"}, [&](Driver& window) {
            window.Press(page);
            // Clears the messages first, so that exactly one message belongs to this choice.
            // Control and model are both checked, since a refusal that restored one of them would
            // leave the window showing a size the job does not have.
            const auto expectRefusal = [&](const std::function<void()>& choose) {
                dialogs.messages.clear();
                choose();
                ASSERT_EQ(dialogs.messages.size(), 1u);
                EXPECT_THAT(dialogs.messages[0].text.ToStdString(), HasSubstr("pages of this size"));
                EXPECT_EQ(window.Shown(PageSize), "A4");
                EXPECT_EQ(Setting(PageSize), "A4");
            };
            expectRefusal([&] { window.Choose(PageSize, "A3"); });
            // Just the Media page is asked for a medium here. The medium is SRA3, so it is refused
            // on account of its size like the plain A3 above.
            if (page == "Media") expectRefusal([&] { window.Choose(QZPCMID, "Coated gloss 170, SRA3"); });
            // Keeps the height at 595 and varies the width: 640 by 595 is refused and 800 by 595
            // is taken, so the shape of the sheet decides and not just its being a custom size.
            const auto type = [&](const char* width) {
                dialogs.Expect([width, this](wxDialog& dialog) {
                    Driver size(&dialog);
                    size.Type(Model().GetCustomPageSizeHeightKey(), "595");
                    size.Type(Model().GetCustomPageSizeWidthKey(), width);
                    size.Press("OK");
                });
                window.Press("Custom");
            };
            expectRefusal([&] { type("640"); });
            dialogs.messages.clear();
            type("800");
            EXPECT_EQ(Model().GetCustomPageSizeSetting(0), "800.00 595.00");
            window.Choose(PageSize, "Letter");
            EXPECT_EQ(Setting(PageSize), "Letter");
            EXPECT_THAT(dialogs.messages, IsEmpty());
            // The refusals and the accepted sizes have left the kind of booklet alone; a page that
            // solved the conflict by giving up the perfect binding would fail here.
            EXPECT_EQ(Setting(QZRIPBooklet), "WrapCoverBookL");
            window.Press("Cancel");
        });
    }
}

// A size that the binder does not take is refused when it is chosen, but a job that arrives with
// it is left as it is, even when other settings are changed and sent.
TEST_F(BookletPapers, ABookThatCameWithPagesOfSuchASizeKeepsThem)
{
    sample.Patch("jobs.json", R"({"106": {"attributes": {"PageSize": "A3"}}})");
    const auto use = [&](Driver& window) {
        window.Press("Media");
        EXPECT_EQ(window.Shown(PageSize), "A3");
        // Chooses the size that is already set. This has to count as no change, or the refusal
        // would fire for a value that the user did not bring in.
        window.Choose(PageSize, "A3");
        window.Press("Quick Access");
        // Changes something unrelated, so that OK has a reason to send the job. The checks below
        // can then tell the settings that were sent from those that were not.
        window.Type(NumCopies, "4");
        window.Press("OK");
    };
    EXPECT_EQ(Run(MakeMainWindow, {"106"}, use), 0);
    EXPECT_THAT(dialogs.messages, IsEmpty());
    EXPECT_EQ(JobSetting(0, PageSize), "A3");
    EXPECT_EQ(Outgoing("num copies"), "4");
    // Outgoing gives an empty string for a setting that was not sent.
    EXPECT_EQ(Outgoing("QZUserPageSize"), "") << "only changes are sent";
    EXPECT_EQ(Outgoing("QZBookFinishWidth"), "791.89");
}

// An insert switches the job to mixed media, seen in QZMMInUse. The list of papers for the body is
// compared as a whole, so both missing and added entries would show.
TEST_F(BookletPapers, AnInsertedSheetLeavesTheOfferOfPapersAsItWas)
{
    Edit({"106"}, [&](Driver& window) {
        const Strings papers = window.Entries(PageSize);
        dialogs.Expect([](wxDialog& dialog) {
            const Driver insert(&dialog);
            insert.Type("PaperRange", "5");
            insert.Press("Insert");
            insert.Press("Close");
        });
        window.Press("New Insert...");
        EXPECT_EQ(Setting(QZMMInUse), "True");
        EXPECT_EQ(window.Entries(PageSize), papers);
        window.Press("Cancel");
    });
}

// Enters custom sizes by three routes, from the list, from the dialog of the body and from the
// list again, and checks that the finish height follows each time.
TEST_F(BookletPapers, ACustomPaperMustKeepTheProportions)
{
    Edit({"106"}, [&](Driver& window) {
        dialogs.Expect([&](wxDialog& dialog) {
            Driver size(&dialog);
            // The first OK is refused with the message about the aspect ratio and the dialog stays
            // open, so the second width is typed into the same dialog. The accepted 800 adds no
            // second message.
            size.Type(Model().GetCustomPageSizeWidthKey(), "640");
            size.Press("OK");
            size.Type(Model().GetCustomPageSizeWidthKey(), "800");
            size.Press("OK");
        });
        window.Choose(PageSize, "Custom Paper Size...");
        ASSERT_EQ(dialogs.messages.size(), 1u);
        EXPECT_THAT(dialogs.messages[0].text.ToStdString(), HasSubstr("aspect ratio"));
        EXPECT_EQ(Setting(PageSize), "CustomPageSize0");
        EXPECT_EQ(Model().GetCustomPageSizeSetting(0), "800.00 595.00");
        // The finish height is the height of the sheet less 30 points of trim: 595 gives 565000,
        // and below 585 gives 555000 and 590 gives 560000.
        EXPECT_EQ(Setting(QZBookFinishHeight), "565000");

        PressEdit(window, 0, [&](Driver& body) {
            dialogs.Expect([&](wxDialog& dialog) {
                Driver size(&dialog);
                // Types the height alone. The width of 800 from before has to be there already
                // when the dialog opens, as the expected "800.00 585.00" shows.
                size.Type(Model().GetCustomPageSizeHeightKey(), "585");
                size.Press("OK");
            });
            body.Press("Custom");
            body.Press("OK");
        });
        EXPECT_EQ(Model().GetCustomPageSizeSetting(0), "800.00 585.00");
        EXPECT_EQ(Setting(QZBookFinishHeight), "555000");

        dialogs.Expect([&](wxDialog& dialog) {
            Driver size(&dialog);
            size.Type(Model().GetCustomPageSizeHeightKey(), "590");
            size.Press("OK");
        });
        window.Choose(PageSize, "Custom Paper Size...");
        EXPECT_EQ(Setting(QZBookFinishHeight), "560000");
        window.Press("Cancel");
    });
}

TEST_F(BookletPapers, ALengthThatCanOnlyBeOneNumberIsClosed)
{
    Edit({"106"}, [&](Driver& window) {
        // Without trims the cover has to match the pages along the spine. That side is then fixed
        // at 841.89, the long side of A4, and the dialog closes it and leaves the other side open.
        window.Choose(QZBookTrimType, "None");
        dialogs.Expect([&](wxDialog& dialog) {
            Driver size(&dialog);
            EXPECT_FALSE(size.IsEnabled(Model().GetCustomPageSizeWidthKey())) << "that of the pages";
            size.Type(Model().GetCustomPageSizeHeightKey(), "1200");
            size.Press("OK");
        });
        window.Choose(QZBookCoverSize, "Custom Paper Size...");
        EXPECT_EQ(Setting(QZBookCoverSize), "841.89 1200.00");
        window.Press("Cancel");
    });
}

TEST_F(BookletPapers, BodyAndCoverMayBothHaveACustomSize)
{
    const auto type = [this](const char* width, const char* height) {
        // Captures by value, because `type` returns before the dialog opens. References to its
        // parameters would be dangling when the handler runs.
        dialogs.Expect([=](wxDialog& dialog) {
            Driver size(&dialog);
            size.Type(Model().GetCustomPageSizeWidthKey(), width);
            size.Type(Model().GetCustomPageSizeHeightKey(), height);
            size.Press("OK");
        });
    };
    Edit({"106"}, [&](Driver& window) {
        type("842", "596");
        window.Choose(PageSize, "Custom Paper Size...");
        // The two sizes are stored differently: the body has the name CustomPageSize0 with its
        // numbers kept apart in the model, while the cover holds its numbers in the setting
        // itself. The value is saved here to prove that later cover sizes do not overwrite it.
        const std::string body = Model().GetCustomPageSizeSetting(0).ToStdString();
        EXPECT_EQ(body, "842.00 596.00");
        type("850", "1219");
        window.Choose(QZBookCoverSize, "Custom Paper Size...");
        EXPECT_EQ(Setting(QZBookCoverSize), "850.00 1219.00");

        PressEdit(window, 1, [&](Driver& cover) {
            type("852", "1220");
            cover.Press("Custom");
            cover.Press("OK");
        });
        EXPECT_EQ(Setting(QZBookCoverSize), "852.00 1220.00");
        EXPECT_EQ(Setting(PageSize) + " " + Model().GetCustomPageSizeSetting(0).ToStdString(),
                  "CustomPageSize0 " + body);
        EXPECT_TRUE(dialogs.messages.empty());
        window.Press("Cancel");
    });
}

TEST_F(BookletPapers, ACustomBodySizeSurvivesTheConflictThatItCauses)
{
    Edit({"106"}, [&](Driver& window) {
        const std::string cover = Setting(QZBookCoverSize);
        const KeyValue medium(QZMediaType, String(Setting(QZMediaType)));
        // Sets the custom size and the present media type against each other in both directions,
        // so the conflict arises whichever of the two is looked at first.
        Model().AddConstraint({PageSize, L"CustomPageSize0"}, medium, true, false);
        Model().AddConstraint(medium, {PageSize, L"CustomPageSize0"}, true, false);
        dialogs.Expect([&](wxDialog& dialog) {
            // Registered from within the size dialog and before its OK, because accepting the size
            // is what leads to the conflict.
            dialogs.Expect([](wxDialog& conflict) {
                EXPECT_TRUE(conflict.GetTitle().StartsWith("Conflict")) << conflict.GetTitle();
                Driver(&conflict).Press("OK");
            });
            Driver size(&dialog);
            // The width stays at the 842 that the dialog begins with, so the result is 842 by 596.
            // The conflict must then be solved by giving up the media type, with the typed numbers
            // and the cover untouched.
            size.Type(Model().GetCustomPageSizeHeightKey(), "596");
            size.Press("OK");
        });
        window.Choose(PageSize, "Custom Paper Size...");
        EXPECT_EQ(Setting(PageSize), "CustomPageSize0");
        EXPECT_EQ(Model().GetCustomPageSizeSetting(0), "842.00 596.00");
        EXPECT_NE(Setting(QZMediaType), medium.value.utf8_string());
        EXPECT_EQ(Setting(QZBookCoverSize), cover);
        window.Press("Cancel");
    });
}

TEST_F(BookletPapers, ACustomSizeBeginsWithOneThatTheBinderTakes)
{
    Edit({"106"}, [&](Driver& window) {
        for (const size_t paper : {0, 1})
            PressEdit(window, paper, [&](Driver& dialog) {
                // Accepts the numbers the dialog opens with, so the test sees the starting values
                // themselves. They are the present paper in whole points: A4 of 841.89 by 595.28
                // becomes 842 by 595, and A3 of 841.89 by 1190.55 becomes 842 by 1191.
                dialogs.Expect([](wxDialog& size) { Driver(&size).Press("OK"); });
                dialog.Press("Custom");
                dialog.Press("OK");
            });
        EXPECT_EQ(Model().GetCustomPageSizeSetting(0), "842.00 595.00") << "the A4 that it was";
        EXPECT_EQ(Setting(QZBookCoverSize), "842.00 1191.00") << "the A3 that it was";
        window.Press("Cancel");
    });
}

TEST_F(OlderBookletPapers, ACustomSizeBeginsWithTheSidesOfThePages)
{
    Run(MakeMainWindow, {"201"}, [&](Driver& window) {
        window.Press("Layout");
        window.Choose(PageSize, "Letter");
        // Read after Letter has been chosen, as that choice may itself change the cover. What is
        // compared is thus the effect of the custom size alone.
        const std::string cover = Setting(QZBookCoverSize);
        dialogs.Expect([](wxDialog& size) { Driver(&size).Press("OK"); });
        window.Choose(PageSize, "Custom Paper Size...");
        EXPECT_EQ(Setting(PageSize), "CustomPageSize0");
        EXPECT_EQ(Setting(QZBookCoverSize), cover) << "it goes around the same pages";
        window.Press("Cancel");
    });
}

// Changing a paper and changing it back must leave no trace, including in trims and finish sizes
// that were adapted on the way. The snapshot is compared once after the cover has returned and
// once after the body has.
TEST_F(BookletPapers, ABookIsAsItWasWithItsFormerSizes)
{
    Edit({"106"}, [&](Driver& window) {
        const JobSnapshot before(Model());
        // One answer is enough for the three choices in the loop, since the custom entry is the
        // one that opens a dialog.
        dialogs.Expect([](wxDialog& size) { Driver(&size).Press("OK"); });
        for (const char* size : {"SRA3", "Custom Paper Size...", "A3"})
            window.Choose(QZBookCoverSize, size);
        EXPECT_EQ(before.GetChanges(), Strings());

        PressEdit(window, 0, [](const Driver& body) {
            body.Choose(PageSize, "Letter");
            body.Press("OK");
        });
        window.Choose(PageSize, "A4");
        EXPECT_EQ(before.GetChanges(), Strings());
    });
}

TEST_F(BookletPapers, AMediumOfTheCatalogBringsItsSizeAndCover)
{
    Edit({"106"}, [&](Driver& window) {
        window.Choose(QZBookTrimType, "None");
        window.Choose(PageSize, "Letter");
        // With no trims the cover follows the body at twice its size: Letter brings Tabloid, and
        // the A4 medium chosen below brings A3.
        EXPECT_EQ(Setting(QZBookCoverSize), "Tabloid");
        dialogs.Expect([&](wxDialog& dialog) {
            Driver catalog(&dialog);
            auto* media = catalog.All<CNListCtrl>().at(0);
            Focus(media);
            PressKey(WXK_HOME);
            catalog.Press("OK");
        });
        window.Choose(PageSize, "Select From Paper Catalog...");
        EXPECT_TRUE(window.ShowsText("Coated gloss 170, A4"));
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZPCMID"), "22");
    EXPECT_EQ(JobSetting(0, PageSize), "A4");
    EXPECT_EQ(Outgoing("QZBookCoverSize"), "A3");
}

// Checks the dialogs in turn: Cancel discards a custom size that was already accepted one level
// deeper, and OK writes the changed values for the body and then for the cover.
TEST_F(BookletPapers, TheDialogsForBodyAndCoverWriteTheWholeMedium)
{
    Edit({"106"}, [&](Driver& window) {
        PressEdit(window, 0, [&](Driver& body) {
            dialogs.Expect([&](wxDialog& size) {
                Driver(&size).Type(Model().GetCustomPageSizeWidthKey(), "800");
                Driver(&size).Press("OK");
            });
            body.Press("Custom");
            body.Press("Cancel");
        });
        // The width of 800 was confirmed in the inner dialog but cancelled in the outer one, so
        // the numbers are still the 612 by 792 they were before.
        EXPECT_EQ(Setting(PageSize) + " " + Model().GetCustomPageSizeSetting(0).ToStdString(),
                  "A4 612.00 792.00");
        PressEdit(window, 0, [&](Driver& body) {
            EXPECT_THAT(body.Entries(QZMediaWeight), Not(Contains(String("Preserve Document Setting"))));
            body.Choose(QZMediaWeight, L"Light (52-63 g/m²)");
            body.Press("OK");
        });
        PressEdit(window, 1, [&](Driver& cover) {
            // Size and medium of the cover are shown under the keys of the body, while the tray
            // has a key of its own. The dialog maps the first two to the cover settings.
            EXPECT_EQ(cover.Shown(PageSize), "A3");
            EXPECT_EQ(cover.Shown(QZPCMID), "Cover card 250, A3");
            cover.Choose(QZBookCoverTray, "Tray 3 (large capacity)");
            cover.Press("OK");
        });
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZMediaWeight"), "Light");
    EXPECT_EQ(Outgoing("QZBookCoverTray"), "Tray3");
    EXPECT_EQ(JobSetting(0, QZBookCoverSize), "A3");
}

TEST_F(BookletPapers, OkWithoutAChangeLeavesTheJobAsItCame)
{
    // Covers both ways of reaching a cover: two "Edit..." buttons for the perfect-bound book, and
    // "Define Cover..." for the saddle booklet, which needs a second session.
    Edit({"106"}, [&](Driver& window) {
        const JobSnapshot before(Model());
        for (const size_t paper : {0, 1})
            PressEdit(window, paper, [](Driver& dialog) { dialog.Press("OK"); });
        EXPECT_THAT(before.GetChanges(), IsEmpty());
    });
    Edit({"105"}, [&](Driver& window) {
        const JobSnapshot before(Model());
        dialogs.Expect([](wxDialog& cover) { Driver(&cover).Press("OK"); });
        window.Press("Define Cover...");
        EXPECT_THAT(before.GetChanges(), IsEmpty());
    });
}

TEST_F(BookletPapers, EachOfSeveralBooksKeepsTheCoverThatNobodyChanges)
{
    // Turns job 101 into a perfect-bound book with a cover, so that both selected jobs have one.
    // Their covers still differ: medium 32 for job 106 and none, given as -1, for job 101.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZRIPBooklet": "WrapCoverBookL",
        "QZBookCoverEnabled": "True"}}})");
    Edit({"106", "101"}, [&](Driver& window) {
        const JobSnapshot before(Model());
        PressEdit(window, 1, [](Driver& cover) { cover.Press("OK"); });
        EXPECT_THAT(before.GetChanges(), IsEmpty());
        PressEdit(window, 1, [](Driver& cover) {
            cover.Choose(QZBookCoverTray, "Tray 3 (large capacity)");
            cover.Press("OK");
        });
        // Only the tray was touched, so it is written to both jobs. The differing cover media must
        // stay apart and not be replaced by the value of one job.
        EXPECT_EQ(JobSetting(0, QZBookCoverTray) + " " + JobSetting(1, QZBookCoverTray), "Tray3 Tray3");
        EXPECT_EQ(JobSetting(0, QZCoverSizePCMID) + " " + JobSetting(1, QZCoverSizePCMID), "32 -1");
        window.Press("Cancel");
    });
}

TEST_F(BookletPapers, AHotFolderLeavesTheMediumToItsDocuments)
{
    const auto use = [&](Driver& window) {
        wxWindow* page = window.Find(QZRIPBooklet);
        // Climbs to the scrolled page around the control. The loop has no other end, so the
        // control must lie inside a wxScrolledWindow. Comparing the virtual with the client width
        // then tells whether the page would need to scroll sideways.
        while (!dynamic_cast<wxScrolledWindow*>(page))
            page = page->GetParent();
        EXPECT_LE(page->GetVirtualSize().x, page->GetClientSize().x) << "the locks need room";
        window.SaveScreenshot("hot folder book");
        PressEdit(window, 0, [](Driver& body) {
            // This entry exists for a hot folder, whereas the same dialog in the application does
            // not offer it. Choosing it leaves the setting without a single value, read back as
            // "(differs)".
            body.Choose(QZMediaWeight, "Preserve Document Setting");
            body.Press("OK");
        });
        EXPECT_EQ(Setting(QZMediaWeight), "(differs)");
        window.Press("OK");
    };
    Edit({"106"}, use, JP_SCOPE_HOT_FOLDER);
}

TEST_F(BookletPapers, ASizeWithoutPaperRefusesOk)
{
    Edit({"106"}, [&](Driver& window) {
        window.Choose(QZBookTrimType, "By finish size");
        // In inches, of which an arrow takes the next quarter.
        Focus(window.Find(QZBookFinishWidth));
        // Goes from 791.9 points, just under 11 inches, up to the next quarter, which is 11 inches
        // or 792 points. A step of a full quarter from the old value would give another number.
        PressKey(WXK_UP);
        EXPECT_EQ(Setting(QZBookFinishWidth), "792000");
        // The tab leaves the field and so completes the entry. 3 inches is too small, yet nothing
        // is reported until OK, which lets a user pass through unfinished values.
        window.Type(QZBookFinishWidth, "3\t");
        EXPECT_TRUE(dialogs.messages.empty());
        window.Press("OK");
        ASSERT_EQ(dialogs.messages.size(), 1u);
        EXPECT_THAT(dialogs.messages[0].text.ToStdString(), HasSubstr("must be between"));
        window.SaveScreenshot("booklet without paper");
        // OK was refused and the window is still open, so the value can be corrected and OK
        // pressed again. 11 inches is sent as 792.00.
        window.Type(QZBookFinishWidth, "11\t");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZBookFinishWidth"), "792.00");
}

// Angles are stored in whole millimeters whatever unit is shown: 0.08 inches is 2.03 millimeters
// and becomes 2, and -3 entered in millimeters stays -3.
TEST_F(BookletPapers, TrimAnglesAreMillimetersInAnyUnit)
{
    Edit({"106"}, [&](Driver& window) {
        const auto enter = [&](const wxString& angle, const wxString& button) {
            dialogs.Expect([=](wxDialog& dialog) {
                Driver angles(&dialog);
                angles.Type(QZBookHeadTrimAngle, angle);
                angles.SaveScreenshot("trim angles");
                angles.Press(button);
            });
            window.Press("Trim Angles");
        };
        enter("0.08", "OK");
        EXPECT_EQ(Setting(QZBookHeadTrimAngle), "2");
        // 0.16 inches would be about 4 millimeters, so a value written in spite of Cancel would
        // differ from the 2 checked below.
        enter("0.16", "Cancel");
        EXPECT_EQ(Setting(QZBookHeadTrimAngle), "2");
        window.Press("Millimeters");
        enter("-3", "OK");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZBookHeadTrimAngle"), "-3");
}

TEST_F(BookletPapers, ASaddleCoverIsDefinedInItsDialog)
{
    Edit({"105"}, [&](Driver& window) {
        EXPECT_TRUE(window.ShowsText(L"Coated, gloss, Heavy (106-300 g/m²)")) << "it has no medium yet";
        dialogs.Expect([&](wxDialog& dialog) {
            Driver cover(&dialog);
            cover.SaveScreenshot("saddle cover");
            // Chosen under QZPCMID, the key of the body, but sent as QZCoverSizePCMID, as the
            // check after the session shows.
            cover.Choose(QZPCMID, "Cover card 250, A3");
            cover.Press("OK");
        });
        window.Press("Define Cover");
        window.SaveScreenshot("saddle");
        EXPECT_TRUE(window.ShowsText("Cover card 250, A3"));
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZCoverSizePCMID"), "32");
}

// A change from perfect binding to saddle drops what belonged to the old cover and binder: the
// cover medium becomes -1, the tray AutoSelect and the output bin Tray1.
TEST_F(BookletPapers, ABookThatIsFoldedAndNotBoundLeavesItsCoverAndTheBinder)
{
    Edit({"106"}, [&](Driver& window) {
        window.Choose(QZRIPBooklet, "Saddle");
        EXPECT_FALSE(window.ShowsText("Cover card 250, A3")) << "for the book, with its spine";
        window.Press("OK");
    });
    EXPECT_EQ(JobSetting(0, QZCoverSizePCMID), "-1");
    EXPECT_EQ(Outgoing("QZBookCoverTray"), "AutoSelect");
    EXPECT_EQ(Outgoing("QZOutputBin"), "Tray1");
}

TEST_F(BookletPapers, ACoverTakesAWholeMediumOfTheCatalogThatTheFoldAllows)
{
    // Done before the session starts, so that the catalog is loaded with the altered card. It
    // gives the card the extra heavy weight expected in the first dialog.
    ThickenCard(sample);
    Edit({"105"}, [&](Driver& window) {
        dialogs.Expect([&](wxDialog& dialog) {
            Driver cover(&dialog);
            cover.Choose(QZPCMID, "Cover card 250, A3");
            EXPECT_EQ(cover.Shown(QZMediaWeight), L"Extra heavy (301-350 g/m²)");
            cover.Press("Cancel");
        });
        window.Press("Define Cover");

        // Set between two openings of the dialog, as its list of media is judged when it is
        // opened. With the half fold the heavy card drops out and the lighter A3 paper remains.
        Model().SetControlSetting(QZFold, L"HalfFold");
        dialogs.Expect([&](wxDialog& dialog) {
            Driver cover(&dialog);
            cover.SaveScreenshot("saddle cover with a fold");
            EXPECT_THAT(cover.Entries(QZPCMID), Contains(String(L"Copy 80, A3")));
            EXPECT_THAT(cover.Entries(QZPCMID), Not(Contains(String(L"Cover card 250, A3"))));
            cover.Press("Cancel");
        });
        window.Press("Define Cover");
    });
}

TEST_F(BookletPapers, AHiddenCoverCannotBeDefined)
{
    const auto use = [&](Driver& window) {
        EXPECT_TRUE(window.FindButton("Define Cover")->IsEnabled());
        Model().SetAllControlsShowHide(false);
        Session().GetMainUI().UpdateUISettings();
        // Leaves the Layout page and returns, so that the button is examined after the page has
        // been shown again with the controls hidden.
        window.Press("Media");
        window.Press("Layout");
        window.SaveScreenshot("hidden booklet");
        EXPECT_FALSE(window.FindButton("Define Cover")->IsEnabled());
        window.Press("Cancel");
    };
    Edit({"105"}, use, JP_SCOPE_CUSTOMIZATION);
}

TEST_F(FamilyBookletPapers, AMediumOfTheMediaPageCanBeReplaced)
{
    Edit({"106"}, [&](Driver& window) {
        window.Press("Media");
        window.Choose(QZPCMID, "Copy 80");
        // On the Media page the medium closes the size, but on Layout the size stays open. That is
        // needed there, because the same list also leads to the catalog with which the medium is
        // replaced.
        EXPECT_FALSE(window.IsEnabled(PageSize));
        window.Press("Layout");
        ASSERT_TRUE(window.IsEnabled(PageSize));
        window.SaveScreenshot("booklet on a medium of a family");
        ChooseFirstMedium(window);
        EXPECT_EQ(Setting(QZPCMID), "200");
        EXPECT_TRUE(window.IsEnabled(PageSize));
        window.Choose(PageSize, "Letter");
        EXPECT_EQ(Setting(PageSize), "Letter");
        // Choosing another size by hand gives up the catalog medium, hence -1, but keeps its
        // properties such as Gloss. The two settings are joined so that one comparison covers
        // both.
        EXPECT_EQ(Setting(QZPCMID) + Setting(QZMediaType), "-1Gloss") << "the same paper in another size";
        PressEdit(window, 0, [](const Driver& body) {
            body.Choose(PageSize, "Executive");
            body.Press("OK");
        });
        EXPECT_EQ(Setting(QZPCMID) + Setting(PageSize), "-1Executive") << "the medium has no such size";
        window.Choose(PageSize, "Letter");
        window.Press("Media");
        EXPECT_EQ(window.Shown(QZPCMID), "None defined");
        EXPECT_TRUE(window.IsEnabled(QZMediaType));
        window.Press("OK");
    });
    EXPECT_EQ(JobSetting(0, PageSize), "Letter");
}

TEST_F(FamilyBookletPapers, TheMediaPageNamesTheSizeOfAMediumFromTheWizard)
{
    Edit({"106"}, [&](Driver& window) {
        // Shows the Media page once before the wizard runs, so the later visit tests that the page
        // takes up a medium chosen elsewhere and does not keep its former size.
        window.Press("Media");
        window.Press("Layout");
        dialogs.Expect([&](wxDialog& dialog) {
            const Driver wizard(&dialog);
            wizard.Choose(QZRIPBooklet, "Nested Saddle");
            wizard.Press("Next >");
            // Called while the wizard is open, so the catalog is opened from the wizard and its
            // answer is registered inside the handler of the wizard.
            ChooseFirstMedium(wizard);
            for (const char* button : {"Next >", "Next >", "Finish"})
                wizard.Press(button);
        });
        window.Press("Launch Wizard");
        EXPECT_EQ(Setting(QZPCMID), "200");
        window.Press("Media");
        EXPECT_EQ(Setting(QZSizeName), "SRA3");
        EXPECT_EQ(window.Shown(QZSizeName), "SRA3");
        window.Press("Cancel");
    });
}

TEST_F(FamilyBookletPapers, AMediumThatOnlySomeJobsCanHaveOpensTheConflict)
{
    Edit({"101", "102"}, [&](Driver& window) {
        window.Press("Gangup");
        const auto chooseWith = [&](const char* answer) {
            // Passes an answer for the conflict, which opens after the catalog because one of the
            // selected jobs cannot simply take the medium. Cancel must leave both jobs as they
            // were, and OK must give the medium to both.
            ChooseFirstMedium(window, [answer](wxDialog& conflict) {
                const Driver driver(&conflict);
                driver.SaveScreenshot("conflict of a catalog medium");
                driver.Press(answer);
            });
        };
        const auto media = [&] {
            return std::vector<String>{JobSetting(0, QZPCMID), JobSetting(1, QZPCMID)};
        };
        const std::vector<String> before = media();
        chooseWith("Cancel");
        EXPECT_EQ(media(), before);
        chooseWith("OK");
        EXPECT_EQ(media(), (std::vector<String>{L"200", L"200"}));
        window.Press("OK");
    });
}

// In the scope of a driver a custom paper goes to the print size and not to the page size. It is
// entered in inches and sent in points: 10 by 14 inches is 720 by 1008.
TEST_F(BookletPapers, ADriversCustomPaperIsThatOfThePrint)
{
    const auto use = [&](Driver& window) {
        window.Press("Booklet");
        dialogs.Expect([&](wxDialog& dialog) {
            Driver size(&dialog);
            size.Press("Inches");
            size.Type(Model().GetCustomPageSizeWidthKey(), "10");
            size.Type(Model().GetCustomPageSizeHeightKey(), "14");
            size.Press("OK");
        });
        window.Choose(QZPrintSize, "Custom Paper Size...");
        window.SaveScreenshot("booklet of a driver");
        window.Press("OK");
    };
    Edit({"101"}, use, JP_SCOPE_DRIVER);
    EXPECT_EQ(Outgoing("QZPrintSize"), "CustomPrintSize");
    EXPECT_EQ(Outgoing("CustomPrintSize"), "720.00 1008.00");
}

TEST_F(BookletPapers, TheAnglesFitInGerman)
{
    // Has to come before the window is built, since its labels are made in the language then in
    // force. Buttons are found by label, so the test presses the German ones from here on.
    UseLanguage(wxLANGUAGE_GERMAN);
    Edit({"106"}, [&](Driver& window) {
        dialogs.Expect([&](wxDialog& dialog) {
            Driver angles(&dialog);
            angles.SaveScreenshot("de angles");
            EXPECT_EQ(angles.LayoutFaults(), "");
            angles.Press("Abbrechen");
        });
        window.Press(UILanguageManager::Localize("Trim Angles"));
        window.Press("Abbrechen");
    });
}
