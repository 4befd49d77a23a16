// The editor of mixed media, which needs no page of the window.

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/specialview/jobview/PageTexts.h"
#include "jp/jobproperties/specialview/mixedmedia/EntryTexts.h"
#include "jp/jobproperties/specialview/mixedmedia/HostCovers.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

#include <wx/dialog.h>

using namespace ui_test;
using testing::Contains;

namespace
{
// Edit hands a test the session's editor inside a running window and then presses OK, so the tests
// can read through Outgoing what the job sends. Tests that need the window itself call Run
// directly.
class MixedMediaEditing : public SessionTest
{
protected:
    /// The window never shows its Media page. OK ends it.
    void Edit(const JobIds& jobs, const std::function<void(MixedMediaEditor&)>& edit)
    {
        Run(MakeMainWindow, jobs, [&](Driver& window) {
            edit(*MixedMediaEditor::Of(Session()));
            window.Press("OK");
        });
    }

    // An index of -1 makes a new entry; the index of an existing one edits that entry.
    static EntryData Pages(const String& range, const String& color, int index = -1)
    {
        EntryData entry;
        entry.index = index;
        entry.range = range;
        entry.properties = {{Key::QZMediaColor, color}};
        return entry;
    }
};
}  // namespace

TEST_F(MixedMediaEditing, ARangeIsWrittenAndABadOneChangesNothing)
{
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        EXPECT_TRUE(editor.WriteEntries(nullptr, MM_PAGE_RANGE, {Pages("2-3", "Yellow")}));
        size_t refused = 9;
        // Page 3 of "3-4" is already in the entry "2-3". The first range, "1", would be fine, yet
        // it is not written either: the list is taken as a whole or not at all.
        EXPECT_FALSE(editor.WriteEntries(nullptr, MM_PAGE_RANGE, {Pages("1", "Blue"), Pages("3-4", "Blue")},
                                         &refused));
        // The position in the list counts from 0, so 1 is the second entry. The 9 before the call
        // shows that it was really set.
        EXPECT_EQ(refused, 1u);
        EXPECT_EQ(editor.Data().GetSettingCount(MM_PAGE_RANGE), 1);
        ASSERT_EQ(dialogs.messages.size(), 1u);
        EXPECT_EQ(dialogs.messages[0].text, "Page Defined Twice or More.");

        // An edit keeps what it does not name.
        const int index = editor.Data().ConvertMediaIdToIndex(editor.GetLastMediaId());
        EntryData edit = Pages({}, "Blue", index);
        // Replaces the properties, so "Blue" is gone and the edit names only the media type. The
        // empty range counts as not named too, which is why "Yellow" and "2-3" remain.
        edit.properties = {{Key::QZMediaType, L"Gloss"}};
        EXPECT_TRUE(editor.WriteEntries(nullptr, MM_PAGE_RANGE, {edit}));
        EXPECT_EQ(editor.Data().GetSetting(index)->GetProperty(Key::QZMediaColor), L"Yellow");
        EXPECT_EQ(editor.Data().GetSetting(index)->m_paperRange, L"2-3");
    });
    EXPECT_EQ(Outgoing("QZMMInUse"), "True");
    EXPECT_EQ(Outgoing("RangeNum0"), "2-3");
    EXPECT_EQ(JobSetting(0, Key::QZMediaColor), "QZMediaColorDEF") << "the job's own";
}

TEST_F(MixedMediaEditing, SeveralJobsGetABlankAndKeepTheirOwn)
{
    Edit({"101", "102"}, [&](MixedMediaEditor& editor) {
        EntryData blank;
        blank.range = "2";
        blank.before = true;
        EXPECT_TRUE(editor.WriteEntries(nullptr, MM_BLANK_INSERT, {blank}));
    });
    // The same blank lands at a different number in each job: job 101 had no entries, so it
    // becomes 0, while job 102 already had 0 to 2, so it becomes 3.
    EXPECT_EQ(Outgoing("RangeNum0", 0), "^2");
    EXPECT_EQ(Outgoing("RangeNum0", 1), "1");
    EXPECT_EQ(Outgoing("RangeNum3", 1), "^2");
    EXPECT_EQ(Outgoing("Chapters", 1), "5,17");
}

TEST_F(MixedMediaEditing, ABookletKeepsItsCoverAmongOtherJobs)
{
    Edit({"101", "105"}, [&](const MixedMediaEditor& editor) {
        // Job 105 restricts the whole selection: page entries stay possible, covers and tabs do
        // not.
        EXPECT_TRUE(editor.GetAllowed().entries);
        EXPECT_FALSE(editor.GetAllowed().coversAndTabs);
    });
}

TEST_F(MixedMediaEditing, AnEntryOfSeveralJobsIsOfferedWhatEachOfThemAllows)
{
    // The staple has to be in the sample before a window reads the job.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZStapler": "2Left"}}})");
    const auto getTypes = [this](const JobIds& jobs) {
        Strings names, keys;
        Edit(jobs, [&](const MixedMediaEditor& editor) {
            // Names and keys are parallel lists, so they must be equally long.
            editor.GetConstraintFreeOptionNames(MM_PAGE_RANGE, Key::QZMediaType, names, keys);
            EXPECT_EQ(names.size(), keys.size());
        });
        return keys;
    };
    EXPECT_THAT(getTypes({"111"}), Contains(L"Transparency"));
    const Strings ofStapled = getTypes({"101"});
    EXPECT_THAT(ofStapled, testing::Not(Contains(L"Transparency")));
    // Job 111 alone would allow transparencies, but the stapled job takes them away for both.
    // Asking in either order shows that the first job does not decide.
    EXPECT_EQ(getTypes({"101", "111"}), ofStapled);
    EXPECT_EQ(getTypes({"111", "101"}), ofStapled);
}

TEST_F(MixedMediaEditing, OtherEntriesDoNotBlockANewTab)
{
    Edit({"102"}, [&](MixedMediaEditor& editor) {
        EntryData tab;
        tab.range = "5";
        tab.before = true;
        tab.properties = {{Key::Text, L"Board"}};
        EXPECT_TRUE(editor.WriteEntries(nullptr, MM_TAB_INSERT, {tab}));
    });
    std::vector<std::string> numbers;
    for (const char* key : {"MM_A0_Text", "MM_A1_Text"})
        numbers.push_back(Outgoing(key));
    // Job 102 already holds the tab "Accounts". Which of the two gets number 0 does not matter,
    // only that both are sent.
    EXPECT_THAT(numbers, testing::UnorderedElementsAre("Board", "Accounts"));
}

TEST_F(MixedMediaEditing, AConflictThatIsLeftDeletesNothing)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        MixedMediaEditor& editor = *MixedMediaEditor::Of(Session());
        Model().SetControlSetting(Key::QZMailMaker, L"True");
        // Without this setting there would be no conflict and the dialogs expected below would not
        // come.
        ASSERT_EQ(Setting(Key::QZMailMaker), "True");
        // The answer must be prepared before WriteEntries, which opens the dialog. Cancel makes
        // the call fail and keeps both sides as they were; OK, further down, gives up the setting
        // for the entry.
        dialogs.Expect([](wxDialog& conflict) { Driver(&conflict).Press("Cancel"); });
        EXPECT_FALSE(editor.WriteEntries(nullptr, MM_PAGE_RANGE, {Pages("2-3", "Yellow")}));
        EXPECT_EQ(Setting(Key::QZMailMaker), "True");
        dialogs.Expect([](wxDialog& conflict) { Driver(&conflict).Press("OK"); });
        EXPECT_TRUE(editor.WriteEntries(nullptr, MM_PAGE_RANGE, {Pages("2-3", "Yellow")}));
        EXPECT_EQ(Setting(Key::QZMailMaker), "False");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("RangeNum0"), "2-3");
}

TEST_F(MixedMediaEditing, CoversAsNumbers)
{
    Edit({"101"}, [&](MixedMediaEditor& editor) {
        // Starts at a value that is none of the modes expected here, so None must have been
        // written by the call.
        int front = 9;
        int back = 9;
        editor.GetCoversDefined(&front, &back);
        EXPECT_EQ(front, HostCovers::None);
        EXPECT_EQ(back, HostCovers::None);
        editor.SetCoversDefined(HostCovers::Front, HostCovers::Both);
        editor.GetCoversDefined(&front, &back);
        EXPECT_EQ(front, HostCovers::Front);
        EXPECT_EQ(back, HostCovers::Both);
        editor.SetCoversOn(true);
        EXPECT_EQ(editor.Data().m_entries.size(), 3u) << "with the finishing subset of the whole job";

        const HostCovers covers(Model());
        const KeyValues prePrinted = {{Key::QZBookCoverInType, L"PrePrinted"},
                                      {Key::QZMMCover, L"PrintBoth"}};
        // Both properties are present, and the pre-printed type outweighs the printing on both
        // sides.
        EXPECT_EQ(covers.GetMode(prePrinted, MM_FRONT_COVER), HostCovers::PrePrinted);
    });
    // The covers go out as ranges: "1" for the front and "-1", the last page, for the back.
    EXPECT_EQ(Outgoing("RangeNum0"), "1");
    EXPECT_EQ(Outgoing("RangeNum1"), "-1");
}

TEST_F(MixedMediaEditing, EntriesReadAsPeopleSay)
{
    // Texts need only an open session, no window.
    OpenSession({"102"});
    const EntryTexts texts(Session());
    // The caret stands on the side of the page where the insert is not: "^5" is before 5 and "5^"
    // after it. A number with an asterisk in front is the count, and -1 is the last page.
    EXPECT_EQ(DescribeMixedMedia(Session(), MM_BLANK_INSERT, "^-1"), "Blank before last page");
    EXPECT_EQ(DescribeMixedMedia(Session(), MM_BLANK_INSERT, "2*^5"), "2 Blank before 5");
    EXPECT_EQ(DescribeMixedMedia(Session(), MM_BLANK_INSERT, "^01"), "Blank after front cover");
    EXPECT_EQ(DescribeMixedMedia(Session(), MM_TAB_INSERT, "5^"), "Tab after 5");
    EXPECT_EQ(DescribeMixedMedia(Session(), MM_PAGE_RANGE, "1-3,5"), "1-3,5");
    EXPECT_EQ(texts.GetValue("PaperRange", "^5"), "Before 5");
    // The asterisk has a text for the media type, but none for the size name.
    EXPECT_EQ(texts.GetValue(Key::QZMediaType, "*"), "Document Setting");
    EXPECT_EQ(texts.GetValue(Key::QZSizeName, "*"), "");
    EXPECT_EQ(texts.GetValue(Key::Color, "0.00:1.00:0.00"), "Green");
    EXPECT_EQ(texts.GetValue(Key::Color, "0:0:1"), "Blue");
    // 72000 units make an inch, so 36000 read as 0.500.
    EXPECT_EQ(texts.GetValue(Key::QZMMTabIndent, "36000"), "0.500 in");
    EXPECT_EQ(texts.GetRangeError(ERR_RANGE_OVERLIMIT), "Over limit!");
    // Empty parts, 0 and "x" are dropped, and blanks and leading zeros are cut, so "007" becomes
    // 7.
    EXPECT_EQ(MixedMediaEditor::ReadChapters("1,,0, 5,007,x,"), "1,5,7");

    EXPECT_EQ(DescribeMixedMedia(Session(), MM_BLANK_INSERT, "-1^"), "Blank after last page");
    // The same range reads differently by job, so the session is opened anew; texts belongs to the
    // earlier one and is not used after this.
    OpenSession({"106"});
    EXPECT_EQ(DescribeMixedMedia(Session(), MM_BLANK_INSERT, "-1^"), "Blank before back cover");
}
