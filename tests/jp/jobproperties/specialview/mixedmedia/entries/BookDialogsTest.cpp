// What only the booklet maker asks of the dialogs.
#include "EntryDialogsTest.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"

#include <gmock/gmock.h>

using namespace ui_test;
using testing::ElementsAre;

namespace
{
// Runs the entry dialogs under a booklet maker's paper rules, which ForBook hands to a task as a
// pointer to the fixture's own paper. The tests cover what such a task offers and refuses, where
// the focus starts, and how a blank sheet placed between the covers is written and then read back
// for editing.
class BookDialogs : public EntryDialogsTest
{
protected:
    BookDialogs()
    {
        // Only A3 is wide enough for the cover.
        paper.check = [](const String&, double width, double height, bool) {
            // Taking the longer side makes the orientation irrelevant. In points the long side of
            // A3 is about 1191 and passes, while that of A4 is about 842 and gives WrongRatio.
            return std::max(width, height) > 1000 ? BookPaper::Verdict::Fits : BookPaper::Verdict::WrongRatio;
        };
        paper.sizeNames = {L"A3"};
    }

    EntryTask ForBook(enumMMSettingType kind) const
    {
        EntryTask task(kind);
        // The task holds just a pointer, so the paper has to outlive the dialog. As a member of
        // the fixture it does.
        task.book = &paper;
        return task;
    }

    BookPaper paper;
};
}  // namespace

TEST_F(BookDialogs, OfferWhatTheBinderTakes)
{
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        Model().SetControlSetting(Key::QZRIPBooklet, L"WrapCoverBookL");
        ASSERT_EQ(Setting(Key::QZRIPBooklet), "WrapCoverBookL");
        Open(editor, ForBook(MM_IMPOSED_COVER), [&](Driver& dialog) {
            dialog.SaveScreenshot("book cover");
            EXPECT_THAT(dialog.Entries(Key::PageSize), ElementsAre(String("A3")));
            for (const String& medium : dialog.Entries(Key::QZPCMID))
                EXPECT_FALSE(medium.Contains(L"A4")) << medium;
            dialog.Press("Cancel");
        });
        // Choosing a cover raised no message, so the single message counted below comes from the
        // custom size.
        EXPECT_TRUE(dialogs.messages.empty());
        Open(editor, ForBook(MM_IMPOSED), [&](Driver& dialog) {
            dialogs.Expect([&](wxDialog& size) {
                Driver typed(&size);
                typed.Type(Model().GetCustomPageSizeWidthKey(), "300");
                typed.Press("OK");
                // The refused size leaves its dialog open after OK, so it has to be cancelled
                // before the entry dialog can go on.
                typed.Press("Cancel");
            });
            dialog.Press("Custom");
            ASSERT_EQ(dialogs.messages.size(), 1u);
            EXPECT_TRUE(dialogs.messages[0].text.Contains("aspect ratio"));
            dialog.Press("Cancel");
        });
    });
}

TEST_F(BookDialogs, ACoverBeginsWithItsSize)
{
    Edit({"105"}, [&](MixedMediaEditor& editor) {
        Open(editor, ForBook(MM_IMPOSED_COVER), [&](Driver& dialog) {
            EXPECT_TRUE(dialog.Find(Key::PageSize)->GetUIHandle()->HasFocus());
            dialog.Press("Cancel");
        });
    });
}

TEST_F(BookDialogs, SheetsGoBetweenTheCovers)
{
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        EntryTask task(MM_BLANK_INSERT);
        task.inBook = true;
        Open(editor, task, [&](Driver& dialog) {
            dialog.Press("After Front Cover");
            // Insert names both the choice between before and after and the button that writes the
            // entry. A place beside a cover already settles the first, so it is disabled, while
            // the button pressed next still works.
            EXPECT_FALSE(dialog.IsEnabled("Insert"));
            dialog.Press("Insert");
            dialog.Press("Close");
        });
        task = editor.GetEditTask({editor.Data().ConvertMediaIdToIndex(editor.GetLastMediaId())});
        ASSERT_EQ(task.kind, MM_BLANK_INSERT);
        // GetEditTask replaced the whole task, including the flag set for the first dialog, so it
        // must be set again.
        task.inBook = true;
        Open(editor, task, [&](Driver& dialog) {
            EXPECT_EQ(dialog.Shown("Blank"), "After Front Cover");
            EXPECT_FALSE(dialog.IsEnabled("PaperRange"));
            dialog.Press("Close");
        });
    });
}
