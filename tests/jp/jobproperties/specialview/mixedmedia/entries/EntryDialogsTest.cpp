// What people define in the dialogs, and what hosts read then.
#include "EntryDialogsTest.h"

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

#include <gmock/gmock.h>

using namespace ui_test;
using testing::Contains;
using testing::Not;

namespace
{
/// "^1 IsCover:True QZMMInsType:Blank ..." for entry n.
class EntryDialogs : public EntryDialogsTest
{
protected:
    // Joins the page range of entry n with the values of its properties, separated by spaces, as
    // the host reads them. Call it after Edit, because the main window's OK is what writes these
    // settings. An entry that does not exist gives an empty string, which tests use to show that
    // nothing more was written.
    std::string Entry(int n, int job = 0) const
    {
        std::string text = Outgoing("RangeNum" + std::to_string(n), job);
        // The underscore at the end keeps entry 1 from also collecting the properties of entry 10,
        // whose keys begin with RangeProp10_.
        const String prefix = "RangeProp" + std::to_string(n) + "_";
        for (const KeyValue& setting : sample.GetOutgoing(job))
            if (setting.key.StartsWith(prefix)) text += " " + setting.value.utf8_string();
        return text;
    }

    // Finds the first entry of the given kind by counting up until GetSetting returns null, and
    // gives the task that edits it. The ASSERT macros cannot be used here because they return
    // without a value, so a miss is recorded with ADD_FAILURE and MM_NONE is handed back.
    static EntryTask Editing(MixedMediaEditor& editor, enumMMSettingType kind)
    {
        for (int index = 0; editor.Data().GetSetting(index); ++index)
            if (editor.Data().GetSettingType(index) == kind) return editor.GetEditTask({index});
        ADD_FAILURE() << "No such entry: " << kind;
        return MM_NONE;
    }
};
}  // namespace

TEST_F(EntryDialogs, AHostIsOfferedOneMediumForJobsThatDiffer)
{
    Edit({"101", "101"}, [&](MixedMediaEditor& editor) {
        Model().SetJobControlSetting(1, {Key::QZMediaColor, "Yellow"});
        // The values shown for the selection are combined from the jobs, so they are loaded again
        // after one job was changed behind them. The next line makes sure that the two colors
        // really disagree.
        Model().LoadSelectedJobs();
        ASSERT_TRUE(IsUnknownSetting(Model().GetSetting(Key::QZMediaColor)));
        Session().GetUIConfig().m_bPICMode = true;
        // Cancel has to come first: it must leave Yellow in the second job, and OK then replaces
        // it with the default that the dialog showed.
        for (const char* end : {"Cancel", "OK"}) {
            dialogs.Expect([&](wxDialog& dialog) {
                Driver driver(&dialog);
                EXPECT_EQ(driver.Shown(Key::QZMediaColor), "Printer's default");
                driver.Press(end);
            });
            editor.OpenGlobalMediaUI(nullptr);
            EXPECT_EQ(Model().GetSetting(Key::QZMediaColor, 1),
                      end == std::string("OK") ? "QZMediaColorDEF" : "Yellow");
        }
        Session().GetUIConfig().m_bPICMode = false;
    });
}

TEST_F(EntryDialogs, PagesGetOtherMediaAndABadRangeChangesNothing)
{
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        Open(editor, MM_PAGE_RANGE, [&](Driver& dialog) {
            EXPECT_FALSE(dialog.FindButton("Add Definition")->IsEnabled());
            dialog.Type("PaperRange", "2-3");
            dialog.Choose(Key::QZMediaColor, "Yellow");
            dialog.Press("Add Definition");
            // An accepted definition empties the range, so the same dialog is ready for the next
            // one.
            EXPECT_EQ(dialog.Shown("PaperRange"), "");

            // Page 3 is already in 2-3, so this range overlaps it and is refused. The dialog must
            // keep the typed range and the color so that the user can correct them.
            dialog.Type("PaperRange", "3-4");
            dialog.Press("Add Definition");
            ASSERT_EQ(dialogs.messages.size(), 1u);
            EXPECT_EQ(dialogs.messages[0].text, "Page Defined Twice or More.");
            EXPECT_EQ(dialog.Shown("PaperRange"), "3-4");
            EXPECT_EQ(dialog.Shown(Key::QZMediaColor), "Yellow");
            dialog.Press("Close");
        });
    });
    EXPECT_EQ(Outgoing("QZMMInUse"), "True");
    EXPECT_THAT(Entry(0), testing::StartsWith("2-3"));
    EXPECT_THAT(Entry(0), testing::HasSubstr("QZMediaColor:Yellow"));
    EXPECT_EQ(Entry(1), "");
    // The color belongs to the pages of the entry and must not leak into the setting of the whole
    // document.
    EXPECT_NE(Outgoing("QZMediaColor"), "Yellow");
}

TEST_F(EntryDialogs, AnOpenRangeEndsWithTheDocument)
{
    // Jobs of different lengths share the entry only with an end that suits both.
    const std::pair<std::vector<std::string>, const char*> cases[] = {{{"101"}, "3-4"},
                                                                      {{"101", "111"}, "3-999999"}};
    // A structured binding cannot be captured by name in C++17, hence the copy of range in the
    // capture list. With job 101 alone the open range 3- is closed as 3-4, and with job 111 beside
    // it as 3-999999.
    for (const auto& [jobs, range] : cases)
        Edit(jobs, [&, range = range](MixedMediaEditor& editor) {
            EXPECT_TRUE(editor.WriteEntries(nullptr, MM_PAGE_RANGE, {{-1, {}, "3-"}}));
            EXPECT_EQ(editor.Data().m_entries.back().m_paperRange, range);
        });
}

TEST_F(EntryDialogs, AFrontCoverIsInsertedAndABlankEndsTheJob)
{
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        Open(editor, MM_FRONT_COVER, [&](Driver& dialog) {
            // The media controls stay disabled until a cover is checked, as there is no entry yet
            // that they could describe.
            EXPECT_FALSE(dialog.IsEnabled(Key::QZMediaColor));
            dialog.Check("Front");
            dialog.Choose(Key::QZBookCoverInType, "Insert");
            dialog.Press("OK");
        });
        Open(editor, MM_BLANK_INSERT, [&](Driver& dialog) {
            EXPECT_FALSE(dialog.FindButton("Insert")->IsEnabled());
            dialog.Choose("Insert", "After");
            dialog.Press("Last Page");
            dialog.Press("Insert");
            dialog.Press("Close");
        });
        // Opening the cover again checks the way back, from the stored entry to the controls.
        // Pressing OK without a change must also leave the entry as the expectations below
        // describe it.
        Open(editor, Editing(editor, MM_FRONT_COVER), [&](Driver& dialog) {
            EXPECT_TRUE(dialog.IsChecked("Front"));
            EXPECT_FALSE(dialog.IsChecked("Back"));
            EXPECT_EQ(dialog.Shown(Key::QZBookCoverInType), "Insert");
            dialog.Press("OK");
        });
    });
    // The caret before the number puts the sheet before page 1. A printed cover would begin with
    // "1 " instead, because it uses the page itself. In the same way "-1^" stands for a place
    // after the last page.
    EXPECT_THAT(Entry(0), testing::StartsWith("^1 "));
    for (const char* property : {"QZMMInsType:Blank", "IsCover:True", "QZBookCoverInType:PrePrinted"})
        EXPECT_THAT(Entry(0), testing::HasSubstr(property));
    EXPECT_THAT(Entry(1), testing::StartsWith("-1^"));
}

TEST_F(EntryDialogs, EachOfSeveralJobsKeepsItsOwn)
{
    // Saves job 102 once without a change, to learn what its own front cover looks like when
    // written. The lambda is called on the spot so that the result can be const.
    const std::string ownCover = [&] {
        Edit({"102"}, [](MixedMediaEditor&) {});
        return Entry(0);
    }();
    // The first job has no entries and the second brings its own cover and chapters. What is added
    // in the dialogs must reach both without replacing what the second one had.
    Edit({"101", "102"}, [&](MixedMediaEditor& editor) {
        Open(editor, MM_BLANK_INSERT, [&](Driver& dialog) {
            dialog.Type("PaperRange", "2");
            dialog.Press("Insert");
            dialog.Press("Close");
        });
        Open(editor, MM_BACK_COVER, [&](Driver& dialog) {
            dialog.Check("Back");
            dialog.Press("OK");
        });
    });
    EXPECT_EQ(Entry(0, 1), ownCover);
    EXPECT_EQ(Outgoing("Chapters", 1), "5,17");
    for (const int job : {0, 1}) {
        std::vector<std::string> places;
        // The new entries have different numbers in the two jobs, since the second one already has
        // some. So the places are collected first and then searched without regard to their order.
        // Numbers beyond the last entry add empty strings, which do no harm here.
        for (int n = 0; n < 6; ++n)
            places.push_back(Outgoing("RangeNum" + std::to_string(n), job));
        EXPECT_THAT(places, Contains("^2")) << job;
        EXPECT_THAT(places, Contains("-1")) << job;
    }
}

TEST_F(EntryDialogs, AnEditKeepsWhatHasNoControl)
{
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        // The entry is written directly because the dialog has no control for the count. Editing
        // the color afterwards must carry the count along, together with the range and the side:
        // three sheets before page 4 are written as 3*^4.
        EntryData blanks;
        blanks.range = "4";
        blanks.before = true;
        blanks.count = 3;
        ASSERT_TRUE(editor.WriteEntries(nullptr, MM_BLANK_INSERT, {blanks}));
        Open(editor, Editing(editor, MM_BLANK_INSERT), [&](Driver& dialog) {
            EXPECT_EQ(dialog.Shown("PaperRange"), "4");
            dialog.Choose(Key::QZMediaColor, "Blue");
            dialog.Press("Modify");
            dialog.Press("Close");
        });
    });
    EXPECT_THAT(Entry(0), testing::StartsWith("3*^4"));
    EXPECT_THAT(Entry(0), testing::HasSubstr("QZMediaColor:Blue"));
}

TEST_F(EntryDialogs, SheetsOfTheJobGetTheirMedia)
{
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        const auto blue = [](wxDialog& dialog) {
            Driver(&dialog).Choose(Key::QZMediaColor, "Blue");
            Driver(&dialog).Press("OK");
        };
        // The dialog is modal, so the call that opens it does not return before it is closed. What
        // should happen in it therefore has to be registered beforehand.
        dialogs.Expect(blue);
        Model().SetControlSetting(Key::QZSlipSheetPaperCatalog, L"Custom");
        editor.EditMediaSettings(nullptr, Key::QZSlipSheetPaperCatalog);
        dialogs.Expect(blue);
        Model().SetControlSetting(Key::QZCoverPagePaperCatalog, L"Custom");
        editor.EditMediaSettings(nullptr, Key::QZCoverPagePaperCatalog);
    });
    EXPECT_EQ(Outgoing("QZSlipSheetPaperCatalog"), "Custom");
    // Both sheets are set through the same color control, but each is written under a prefix of
    // its own, so neither overwrites the other or the color of the document.
    EXPECT_EQ(Outgoing("SlipSheet_QZMediaColor"), "Blue");
    EXPECT_EQ(Outgoing("CoverPage_QZMediaColor"), "Blue");
}

TEST_F(EntryDialogs, ASheetThatCannotTakeTheMediumOfTheDocumentGetsTheOneThatIsShown)
{
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        const KeyValue blank(Key::QZMMInsType, L"Blank");
        const KeyValue ofDocument(Key::QZMediaType, L"Transparency");
        // The two constraints state the conflict from both sides, so that blank sheets and
        // transparencies exclude each other whichever of them is set first.
        Model().AddConstraint(blank, ofDocument, true, false);
        Model().AddConstraint(ofDocument, blank, true, false);
        Model().SetControlSetting(ofDocument.key, ofDocument.value);
        Model().SetControlSetting(Key::QZSlipSheetPaperCatalog, L"Custom");
        // The dialog shows Plain in place of the forbidden Transparency, and OK is pressed without
        // touching it. The value shown must be written all the same, or the host would read
        // something other than what the user accepted.
        dialogs.Expect([](wxDialog& dialog) {
            EXPECT_EQ(Driver(&dialog).Shown(Key::QZMediaType), "Plain");
            Driver(&dialog).Press("OK");
        });
        editor.EditMediaSettings(nullptr, Key::QZSlipSheetPaperCatalog);
    });
    EXPECT_EQ(Outgoing("SlipSheet_QZMediaType"), "Plain");
}

TEST_F(EntryDialogs, AnImposedJobHasSheets)
{
    Edit({"110"}, [&](MixedMediaEditor& editor) {
        // The task is the ordinary page range, but an imposed job turns the wording from pages to
        // sheets. The type of hole is not open to choice here, though the media type is.
        dialogs.Expect([](wxDialog& dialog) {
            EXPECT_EQ(dialog.GetTitle(), "Sheet/Sheet Range Media");
            EXPECT_TRUE(Driver(&dialog).ShowsText("Define Media for Sheet(s)"));
            EXPECT_TRUE(Driver(&dialog).IsEnabled(Key::QZMediaType));
            EXPECT_FALSE(Driver(&dialog).IsEnabled(Key::QZMediaHoleType));
            dialog.Close();
        });
        editor.RunDialog(nullptr, MM_PAGE_RANGE);
    });
}

TEST_F(EntryDialogs, ACoverThatIsNoInsertAnyMoreCanBePrintedAgain)
{
    Edit({"102"}, [&](MixedMediaEditor& editor) {
        Open(editor, MM_FRONT_COVER, [&](Driver& covers) {
            // Choosing Insert disables the print side, because nothing is printed on an inserted
            // sheet. Going back to Separate Pages has to enable it again and let a new side be
            // chosen and saved.
            covers.Choose(Key::QZMMCover, "Back");
            covers.Choose(Key::QZBookCoverInType, "Insert");
            EXPECT_FALSE(covers.IsEnabled(Key::QZMMCover));
            covers.Choose(Key::QZBookCoverInType, "Separate Pages");
            EXPECT_TRUE(covers.IsEnabled(Key::QZMMCover));
            covers.Choose(Key::QZMMCover, "Both sides");
            covers.Press("OK");
        });
    });
    EXPECT_THAT(GetJob(), Contains(testing::HasSubstr(L"QZMMCover:PrintBoth")));
}

TEST_F(EntryDialogs, ACoverWithASpreadHasNoPrintSide)
{
    // The patch replaces a property of the stored cover, so it must be in place before Edit opens
    // the job.
    sample.Patch("jobs.json",
                 R"({"102": {"attributes": {"RangeProp0_3": "QZBookCoverInType:SinglePageSpread"}}})");
    Edit({"102"}, [&](MixedMediaEditor& editor) {
        Open(editor, Editing(editor, MM_FRONT_COVER), [&](Driver& dialog) {
            // The second argument counts from 0, so 1 asks for the second control of this key.
            // While the front cover is a spread it has none, and the one that is left belongs to
            // the back cover.
            EXPECT_FALSE(dialog.Find(Key::QZMMCover, 1)) << "only that of the back cover";
            dialog.Choose(Key::QZBookCoverInType, "Separate Pages");
            EXPECT_TRUE(dialog.Find(Key::QZMMCover, 1));
            dialog.Press("OK");
        });
    });
    // The side itself is left open. It matters just that the front cover has a print side again.
    EXPECT_THAT(Entry(0), testing::HasSubstr("QZMMCover:Print"));
}

TEST_F(EntryDialogs, TheBackCoverFollowsTheFront)
{
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        Open(editor, MM_FRONT_COVER, [&](Driver& dialog) {
            // Nothing is printed on inserted covers.
            const auto insertAndReturn = [&dialog] {
                dialog.Choose(Key::QZBookCoverInType, "Insert");
                EXPECT_FALSE(dialog.IsEnabled(Key::QZMMCover));
                dialog.Choose(Key::QZBookCoverInType, "Separate Pages");
                EXPECT_TRUE(dialog.IsEnabled(Key::QZMMCover));
            };
            dialog.Check("Front");
            // The same steps run once with the front cover alone and once more after both covers
            // were joined, as joining them must not break the way the print side is enabled.
            insertAndReturn();
            dialog.Check("Same");
            EXPECT_TRUE(dialog.IsChecked("Front"));
            EXPECT_TRUE(dialog.IsChecked("Back"));
            insertAndReturn();
            // With Same checked one choice serves both covers, so the side and the color set here
            // are expected in both entries below.
            dialog.Choose(Key::QZMMCover, "Front");
            dialog.Choose(Key::QZMediaColor, "Green");
            dialog.Press("OK");
        });
    });
    // The front cover is page 1, and -1 counts from the end for the back cover. There is no caret,
    // as both are printed pages and not inserts.
    EXPECT_THAT(Entry(0), testing::StartsWith("1 "));
    EXPECT_THAT(Entry(1), testing::StartsWith("-1 "));
    for (const int entry : {0, 1})
        EXPECT_THAT(Entry(entry), testing::HasSubstr("QZMediaColor:Green"));
    EXPECT_THAT(Entry(0), testing::HasSubstr("QZMMCover:PrintFront"));
    EXPECT_THAT(Entry(1), testing::HasSubstr("QZMMCover:PrintFront"));
}

TEST_F(EntryDialogs, BothCoversGetTheMediumThatTheFrontHadBefore)
{
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        Open(editor, MM_FRONT_COVER, [&](Driver& dialog) {
            dialog.Check("Front");
            // The size comes first because the list of media follows it, and the A3 card has to be
            // in the list to be chosen.
            dialog.Choose(Key::PageSize, "A3");
            dialog.Choose(Key::QZPCMID, "Cover card 250, A3");
            // Same is checked only after the medium was chosen, so the back cover must take over
            // the existing choice and not just later changes.
            dialog.Check("Same");
            dialog.Press("OK");
        });
    });
    for (const int entry : {0, 1})
        EXPECT_THAT(Entry(entry), testing::HasSubstr("QZPCMID:32"));
}

TEST_F(EntryDialogs, ACoverKeepsWhatItHasGotFromTheOtherSince)
{
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        Open(editor, MM_FRONT_COVER, [&](Driver& dialog) {
            for (const char* cover : {"Front", "Back"})
                dialog.Check(cover);
            dialog.Choose(Key::QZMediaColor, "Pink");
            // The second media type control belongs to the back cover. The pointer is used again
            // after Same was switched on and off, so the control has to survive that.
            JPUIBase* type = dialog.Find(Key::QZMediaType, 1);
            Driver(type).All<CNComboBoxBase>().front()->Choose(1);
            // Switching Same on gives the back cover the pink of the front, and switching it off
            // separates them again. The later change of the type must then build on what the back
            // cover received, and not on what it had before.
            for (const bool same : {true, false})
                dialog.Check("Same", same);
            Driver(type).All<CNComboBoxBase>().front()->Choose(2);
            dialog.Press("OK");
        });
    });
    EXPECT_THAT(Entry(1), testing::HasSubstr("Color:Pink"));
}

TEST_F(EntryDialogs, ABoundBookKeepsItsCoverInTheDialogOfAHost)
{
    Edit({"106"}, [](MixedMediaEditor&) {});
    const std::string cover = Entry(0);
    // Opens the back cover as a host would, lets the caller change something, and accepts. The
    // mode is set back before the main window is closed, so that it applies to this dialog alone.
    const auto accept = [&](const Use& choose) {
        Edit({"106"}, [&](MixedMediaEditor& editor) {
            Session().GetUIConfig().m_bPICMode = true;
            Open(editor, MM_BACK_COVER, [&](Driver& dialog) {
                choose(dialog);
                dialog.Press("OK");
            });
            Session().GetUIConfig().m_bPICMode = false;
        });
    };
    // Accepting without a change must give exactly the entry that the job had before. The second
    // call shows that a real change still gets through to the same entry.
    accept([](Driver&) {});
    EXPECT_EQ(Entry(0), cover);
    accept([](Driver& dialog) { dialog.Choose(Key::QZMediaColor, "Pink"); });
    EXPECT_THAT(Entry(0), testing::AllOf(testing::StartsWith("-1 "), testing::HasSubstr("Color:Pink")));
    EXPECT_EQ(Entry(1), "") << "a book has no front cover beside it";
}
