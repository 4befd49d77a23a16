// A host with a window of its own edits mixed media through the public functions.

#include "HostFixture.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "tests/windows/Driver.h"

#include <array>

#include <wx/dialog.h>

namespace
{
// Works with the library's real main window and real dialogs, unlike the scripted window of the
// base. One session is connected for the whole test, and jobs are opened in it one after another
// or side by side.
class HostMedia : public HostTest
{
protected:
    // The base gets true so that the display variables stay, which the toolkit needs.
    // MakeMainWindow replaces the factory that the base had set, before the session is connected.
    // The base also remembers the session and ends it.
    explicit HostMedia(const std::string& address = "sample") : HostTest(true, address.c_str())
    {
        ui_test::StartToolkit();
        services->makeWindow = MakeMainWindow;
        session = Connect(Connection(wxString(address).ToStdWstring()));
    }

    // A failed ASSERT leaves just this helper, not the test that called it. To open another job,
    // the tests first close the UI session that an earlier Prepare opened.
    void Prepare(const wchar_t* job)
    {
        ASSERT_EQ(JPW2NewJPJob(session, job), 0);
        ASSERT_EQ(JPW2PreparePICUI(session, nullptr, JP_JOB_UNIT_MM), 0);
    }

    // The id is that of an entry, or -1 for the whole job; 0 reads the finishing set of the whole
    // job. The list belongs to the SDMList, so it is converted before that goes out of scope.
    KeyValues GetSetting(int id) const
    {
        SDMList settings;
        EXPECT_EQ(JPW2GetMMSetting(session, id, settings.Out()), 0);
        return ToKeyValues(settings.get());
    }

    /// The first entry of that kind of insert.
    int FindInsert(const String& type) const
    {
        SDMList ranges;
        EXPECT_EQ(JPW2GetMediaRanges(session, ranges.Out()), 0);
        // The list is flat, so each MediaId is looked up by itself to learn its kind of insert.
        // When none matches the test fails, and the -1 that is returned would mean the whole job
        // to other calls.
        for (const KeyValue& pair : ToKeyValues(ranges.get()))
            if (long id = 0; pair.key == L"MediaId" && pair.value.ToLong(&id) &&
                             StrUtl::GetValue(GetSetting(id), L"*QZMMInsType") == type)
                return id;
        ADD_FAILURE() << "no insert of type " << type;
        return -1;
    }

    /// The functions of the inner interface take this.
    static int Slot()
    {
        int slot = 0;
        // Takes the first slot that is in use, which is right as long as one session is open. With
        // no session it returns kSlotCount, which is no slot.
        while (slot < JPCtrlData::kSlotCount && !GetControlData(slot))
            ++slot;
        return slot;
    }

    // Saving is part of the question: whatever was changed so far is written to the server before
    // the attribute is read. Checks that follow can therefore read server.JobAttribute directly,
    // and a value that must be seen before the save has to be fetched before this call.
    std::string Saved(const std::string& job, const std::string& key)
    {
        EXPECT_EQ(JPW2SaveJob(session, wxString(job).wc_str(), nullptr), 0);
        return server.JobAttribute(job, key);
    }

    /// The entry's id, or what else the dialog writes there.
    int OpenDialog(MEDIA_UI_TYPE type, const std::function<void(const ui_test::Driver&)>& use,
                   std::array<int, 3> items = {-1}, JPW_RETURN_VALUE expected = JPW_ACCEPTED)
    {
        // The handler must be in place before the call below, which returns only when the dialog
        // has been closed. The items go in and come back in the same array; the default is -1
        // followed by zeros, and the first element is the answer.
        dialogs.Expect([&](wxDialog& dialog) { use(ui_test::Driver(&dialog)); });
        JPW_RETURN_VALUE result = -1;
        EXPECT_EQ(JPW2OpenMediaUI(session, nullptr, type, items.data(), &result), 0) << type;
        EXPECT_EQ(result, expected) << type;
        return items[0];
    }

    void* session = nullptr;
    ui_test::Dialogs dialogs;
};

class HostMediaOfStudio : public HostMedia
{
protected:
    HostMediaOfStudio() : HostMedia("sample-studio") {}
};

/// On each of the two catalogs.
class HostMediaOn : public HostMedia, public testing::WithParamInterface<const char*>
{
protected:
    // GetParam is a static function of Google Test, so it can be called here although the
    // parameter interface is a base that is constructed after HostMedia.
    HostMediaOn() : HostMedia(GetParam()) {}
};
}  // namespace

// Covers defined as 1 and 4 are read back as 1 and 4, and switching covers on afterwards does not
// reset them. On the server the front cover is the range 1 with PrintFront, the back cover the
// range -1 with PrintBoth.
TEST_F(HostMedia, CoversComeBackAsTheyWereDefined)
{
    Prepare(L"101");
    // Starting at 9 proves that the call writes the zeros itself.
    int front = 9;
    int back = 9;
    EXPECT_EQ(JPW2GetCoversDefined(session, &front, &back), 0);
    EXPECT_EQ(std::pair(front, back), std::pair(0, 0));
    EXPECT_EQ(JPW2SetCoversDefined(session, 1, 4), 0);
    EXPECT_EQ(JPW2GetCoversDefined(session, &front, &back), 0);
    EXPECT_EQ(std::pair(front, back), std::pair(1, 4));
    EXPECT_EQ(JPW2SetCoversOn(session, true), 0);
    EXPECT_EQ(Saved("101", "RangeNum0"), "1");
    EXPECT_EQ(Saved("101", "RangeNum1"), "-1");
    std::vector<std::string> values;
    for (const auto& [key, value] : server.JobAttributes("101"))
        values.push_back(key.substr(0, key.find('_')) + " " + value);
    EXPECT_THAT(values,
                testing::IsSupersetOf({"RangeProp0 QZMMCover:PrintFront", "RangeProp1 QZMMCover:PrintBoth"}));
}

// Job 203 is on a printer without covers, so three ways of asking for one agree: not available,
// not added, not switched on. Job 201 is a bound book, where switching covers on succeeds and
// switching them off is refused.
TEST_F(HostMediaOfStudio, APrinterWithoutCoversGetsNone)
{
    Prepare(L"203");
    EXPECT_EQ(JPW2IsMediaAvailable(session, L"FrontCover"), 0);
    EXPECT_EQ(JPW2AddMediaRanges(session, L"FrontCover", L"1", nullptr), JPW2_FAILED);
    EXPECT_EQ(JPW2SetCoversOn(session, true), JPW2_FAILED);
    JPW2SetPICParentWnd(session, nullptr);
    JPW2CloseUISession(session);
    Prepare(L"201");
    EXPECT_EQ(JPW2SetCoversOn(session, true), 0) << "a bound book has one";
    EXPECT_EQ(JPW2SetCoversOn(session, false), JPW2_FAILED);
}

// Two sizes are refused before the one that fits is set. That SRA3 is then taken and saved shows
// that a refusal does not block the next attempt.
TEST_F(HostMediaOfStudio, ABookGetsNoCoverThatDoesNotReachAroundIt)
{
    Prepare(L"201");
    for (const wchar_t* size : {L"A4", L"700.00 900.00"})
        EXPECT_EQ(JPW2SetJobControlSetting(session, L"201", Key::QZBookCoverSize, size), JPW2_FAILED);
    EXPECT_EQ(JPW2SetJobControlSetting(session, L"201", Key::QZBookCoverSize, L"SRA3"), 0);
    EXPECT_EQ(Saved("201", "QZBookCoverSize"), "SRA3");
}

// A cover's size can be reached through the job's own keyword, the entry's page size and the
// entry's medium. Each of these roads must refuse a paper that the binder does not take, and a
// size set on the entry must also arrive in the job's QZBookCoverSize.
TEST_F(HostMedia, NorOneThatTheBinderDoesNotTake)
{
    constexpr int kCover = 2;
    Prepare(L"106");
    EXPECT_EQ(JPW2SetJobControlSetting(session, L"106", Key::QZBookCoverSize, L"A4"), JPW2_FAILED);
    for (const KeyValue& paper : {KeyValue(Key::PageSize, L"A4"), {Key::QZPCMID, L"31"}})
        EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList({paper}).get(), kCover), JPW2_FAILED) << paper.key;
    EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList({{Key::PageSize, L"SRA3"}}).get(), kCover), 0);
    EXPECT_EQ(Saved("106", "QZBookCoverSize"), "SRA3") << "as its entry";
}

// Covers that come from the server must be as open to change as new ones. The first part does it
// in the dialog, where choosing Back turns the front cover from 1 into 2 and leaves the back cover
// at 4. The second part does it through the public function.
TEST_F(HostMedia, SavedCoversCanBeDefinedAnew)
{
    Prepare(L"101");
    EXPECT_EQ(JPW2SetCoversDefined(session, 1, 4), 0);
    EXPECT_EQ(JPW2SaveJob(session, L"101", nullptr), 0);
    JPW2SetPICParentWnd(session, nullptr);
    JPW2CloseUISession(session);

    Prepare(L"101");
    const auto getCovers = [this] {
        std::pair<int, int> covers;
        EXPECT_EQ(JPW2GetCoversDefined(session, &covers.first, &covers.second), 0);
        return covers;
    };
    const auto change = [](const ui_test::Driver& dialog) {
        dialog.Choose(Key::QZMMCover, "Back");
        dialog.Press("OK");
    };
    OpenDialog(MEDIA_UI_FRONT_COVER, change);
    EXPECT_EQ(getCovers(), std::pair(2, 4));
    // Each pair replaces the one before, and 0 means no cover on that side. The step from (4, 1)
    // to (2, 0) drops the back cover, and (0, 4) brings it back while the front one goes.
    for (const auto& covers : {std::pair(4, 1), {2, 0}, {0, 4}}) {
        EXPECT_EQ(JPW2SetCoversDefined(session, covers.first, covers.second), 0);
        EXPECT_EQ(getCovers(), covers);
    }
}

// A new page size of the job is carried into the entry of the cover, while the cover's own media
// type stays Gloss.
TEST_F(HostMedia, TheCoverOfABookletIsAsLargeAsItsPages)
{
    Prepare(L"105");
    EXPECT_EQ(JPW2SetJobControlSetting(session, L"105", L"*PageSize", L"A4"), 0);
    EXPECT_EQ(Saved("105", "RangeProp0_2"), "PageSize:A4");
    EXPECT_EQ(Saved("105", "RangeProp0_3"), "QZMediaType:Gloss");
}

// Job 105 is folded and loses its cover, so the back cover reads 0. Job 106 is bound, the call
// fails and the back cover still reads 1. The front argument may be null when just the other one
// is wanted.
TEST_F(HostMedia, AFoldedBookletMayGiveUpItsCoverAndABoundOneKeepsIt)
{
    for (const auto& [job, result, back] : {std::tuple(L"105", 0L, 0), {L"106", long{JPW2_FAILED}, 1}}) {
        Prepare(job);
        EXPECT_EQ(JPW2SetCoversOn(session, false), result);
        int now = 9;
        EXPECT_EQ(JPW2GetCoversDefined(session, nullptr, &now), 0);
        EXPECT_EQ(now, back);
        JPW2SetPICParentWnd(session, nullptr);
        JPW2CloseUISession(session);
    }
}

// Five public calls can end a cover, and each is tried on the folded job 105 and on the bound job
// 106. They must agree both in what they return and in what the server holds after a save.
TEST_F(HostMedia, WhicheverWayAHostEndsTheCoverOfABookletTheJobIsTheSame)
{
    const SDMList noCover = MakeSDMList({{Key::QZBookCoverEnabled, kFalse}});
    const std::function<long(const wchar_t*)> ways[] = {
        [this](auto job) { return JPW2SetJobControlSetting(session, job, Key::QZBookCoverEnabled, kFalse); },
        [&](auto job) { return JPW2SetJobProperties(session, job, noCover.get(), nullptr); },
        [&](auto job) { return JPW2UpdateJob(session, job, noCover.get()); },
        [this](auto) { return JPW2SetCoversOn(session, false); },
        [this](auto) { return JPW2SetCoversDefined(session, 0, 0); },
    };
    const std::string jobs = server.Read("jobs.json");
    // Whole attribute maps are collected in sets. Equal maps fall together, so a size of 1 at the
    // end means that all five ways left the same job behind, whatever its attributes are.
    std::set<std::map<std::string, std::string>> folded, bound;
    for (const auto& end : ways)
        for (const wchar_t* job : {L"105", L"106"}) {
            const bool isFolded = String(job) == L"105";
            // Puts the jobs back as they were. Without it the second way would start from a
            // booklet whose cover the first one had already ended.
            server.Write("jobs.json", jobs);
            Prepare(job);
            EXPECT_EQ(end(job), isFolded ? 0 : JPW2_FAILED);
            EXPECT_EQ(Saved(String(job).utf8_string(), "RangeNum0"), isFolded ? "" : "-1");
            (isFolded ? folded : bound).insert(server.JobAttributes(String(job).utf8_string()));
            JPW2SetPICParentWnd(session, nullptr);
            JPW2CloseUISession(session);
        }
    EXPECT_THAT(folded, testing::SizeIs(1));
    EXPECT_THAT(bound, testing::SizeIs(1));
}

// Each pair is defined, saved and read again in a new UI session: one cover, two different ones,
// none, and two alike. The cover of a booklet is not mixed media, so QZMMInUse must not become
// True for any of them.
TEST_F(HostMedia, TheNextSessionReadsTheCoversOfABookletAsTheyWereDefined)
{
    std::pair<int, int> covers(0, 0);
    for (const auto& defined : {std::pair(1, 0), {1, 2}, {0, 0}, {4, 4}}) {
        Prepare(L"105");
        EXPECT_EQ(JPW2GetCoversDefined(session, &covers.first, &covers.second), 0);
        EXPECT_EQ(JPW2SetCoversDefined(session, defined.first, defined.second), 0);
        EXPECT_NE(Saved("105", "QZMMInUse"), "True") << "the cover is none";
        JPW2SetPICParentWnd(session, nullptr);
        JPW2CloseUISession(session);
        Prepare(L"105");
        EXPECT_EQ(JPW2GetCoversDefined(session, &covers.first, &covers.second), 0);
        EXPECT_EQ(covers, defined);
        JPW2SetPICParentWnd(session, nullptr);
        JPW2CloseUISession(session);
    }
}

// Booklet keywords of the job describe the same covers as entries 2 and 3. After each choice the
// entries are read at once, then the job is saved and opened again, and the entries must say the
// same as before. The choices add up, since the job is not put back between them.
TEST_F(HostMedia, WhatAHostChoosesForABookletItsCoversHaveAtOnce)
{
    const auto read = [this] {
        std::pair<int, int> printed(0, 0);
        EXPECT_EQ(JPW2GetCoversDefined(session, &printed.first, &printed.second), 0);
        return printed;
    };
    const auto reopen = [this](const wchar_t* job) {
        EXPECT_EQ(JPW2SaveJob(session, job, nullptr), 0);
        JPW2SetPICParentWnd(session, nullptr);
        JPW2CloseUISession(session);
        Prepare(job);
    };
    Prepare(L"105");
    for (const KeyValue& choice :
         {KeyValue(Key::QZBookFrCover, L"Side1"), KeyValue(Key::QZCoverSizePCMID, L"22"),
          KeyValue(Key::QZBookCoverTray, L"Tray2"), KeyValue(Key::QZBookCoverInType, kPrePrinted)}) {
        SCOPED_TRACE(choice.key);
        EXPECT_EQ(JPW2SetJobControlSetting(session, L"105", choice.key.wc_str(), choice.value.wc_str()), 0);
        const auto printed = read();
        const std::array covers = {GetSetting(2), GetSetting(3)};
        for (const KeyValues& cover : covers) {
            if (choice.key == Key::QZCoverSizePCMID) {
                EXPECT_EQ(StrUtl::GetValue(cover, Key::QZPCMID), L"22");
            }
            if (choice.key == Key::QZBookCoverTray) {
                EXPECT_EQ(StrUtl::GetValue(cover, Key::InputSlot), L"Tray2");
            }
        }
        reopen(L"105");
        EXPECT_EQ(read(), printed);
        // Entry ids start at 2 and the array at 0, so entry 2 is compared with covers[0] and entry
        // 3 with covers[1].
        for (const int id : {2, 3})
            for (const wchar_t* key : {Key::QZMMCover, Key::QZPCMID, Key::InputSlot})
                EXPECT_EQ(StrUtl::GetValue(GetSetting(id), key), StrUtl::GetValue(covers[id - 2], key))
                    << key;
    }
    EXPECT_EQ(read(), std::pair(5, 5));
    // The other direction: a tray given to one cover entry becomes the cover tray of the whole
    // booklet.
    EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList({{Key::InputSlot, L"Tray1"}}).get(), 2), 0);
    EXPECT_EQ(Saved("105", "QZBookCoverTray"), "Tray1");

    JPW2SetPICParentWnd(session, nullptr);
    JPW2CloseUISession(session);
    Prepare(L"101");
    // A job that is turned into a booklet in this session, instead of being stored as one, must
    // also keep its covers after a save.
    EXPECT_EQ(JPW2SetJobControlSetting(session, L"101", Key::QZRIPBooklet, L"TwoUp"), 0);
    const auto printed = read();
    reopen(L"101");
    EXPECT_EQ(read(), printed);
}

// Adding a cover to a folded booklet replaces the paper of the sheet that both covers share. The
// Gloss of the stored cover is gone from entries 2 and 3 alike, and the side that was added is
// saved as None, that is, not printed.
TEST_F(HostMedia, ACoverThatIsAddedToAFoldedBookletIsThatOfTheBooklet)
{
    for (const auto& [type, side] :
         {std::pair(L"FrontCover", "QZBookFrCover"), {L"BackCover", "QZBookBkCover"}}) {
        // Set anew in each round, as the first round saves the job without Gloss. The inner quotes
        // are needed because the value is JSON text.
        server.Set("jobs.json", "/105/attributes/RangeProp0_3", R"("QZMediaType:Gloss")");
        Prepare(L"105");
        EXPECT_EQ(JPW2AddMediaRanges(session, type, L"", nullptr), 0);
        for (const int id : {2, 3})
            EXPECT_EQ(StrUtl::GetValue(GetSetting(id), Key::QZMediaType), L"*") << "they are one sheet";
        EXPECT_EQ(Saved("105", side), "None") << "as it says";
        EXPECT_NE(server.JobAttribute("105", "QZMMInUse"), "True");
        EXPECT_EQ(server.JobAttribute("105", "RangeProp0_3").find("Gloss"), std::string::npos);
        JPW2SetPICParentWnd(session, nullptr);
        JPW2CloseUISession(session);
    }
}

// Naming entry 2 for deletion is refused for a booklet, while a reset of everything succeeds and
// passes over its cover. RangeNum0 is compared with what the server held before.
TEST_F(HostMedia, DeletingMixedMediaLeavesABookletItsCover)
{
    for (const wchar_t* job : {L"105", L"106"}) {
        Prepare(job);
        const auto before = server.JobAttributes(String(job).utf8_string());
        // The first element is the number of ids that follow it, here one id, 2.
        int cover[] = {1, 2};
        EXPECT_EQ(JPW2ResetMixedMedia(session, false, cover), JPW2_FAILED);
        EXPECT_EQ(JPW2ResetMixedMedia(session, false, nullptr), 0);
        EXPECT_EQ(Saved(String(job).utf8_string(), "RangeNum0"), before.at("RangeNum0"));
        JPW2SetPICParentWnd(session, nullptr);
        JPW2CloseUISession(session);
    }
}

// The settings of the bound job 106 are given to the folded job 105. The list read from 106
// outlives the UI session it came from, as it belongs to the SDMList.
TEST_F(HostMedia, ABookletBecomesTheOtherWhoseSettingsAreCopied)
{
    Prepare(L"106");
    SDMList book;
    ASSERT_EQ(JPW2GetJobProperties(session, L"106", book.Out()), 0);
    JPW2SetPICParentWnd(session, nullptr);
    JPW2CloseUISession(session);
    Prepare(L"105");
    EXPECT_EQ(JPW2SetJobProperties(session, L"105", book.get(), nullptr), 0);
    // A folded booklet has two cover entries and a bound one has one. After the copy there must be
    // a single range, -1, and nothing left that starts with ImposeMMFrCover.
    EXPECT_EQ(Saved("105", "RangeNum0"), "-1") << "one cover, around the pages";
    EXPECT_EQ(server.JobAttribute("105", "RangeNum1"), "");
    for (const auto& [key, value] : server.JobAttributes("105"))
        EXPECT_THAT(value, testing::Not(testing::StartsWith("ImposeMMFrCover"))) << key;
}

// With QZMailMaker on, inserts, covers and chapter starts each bring up a question. Cancel must
// make the call fail and leave the job without mixed media. The handler is registered for each
// call, since each opens a dialog of its own.
TEST_F(HostMedia, WhatForbidsMixedMediaIsAskedForEachKindOfEntry)
{
    Prepare(L"101");
    ASSERT_EQ(JPW2SetJobControlSetting(session, L"101", L"*QZMailMaker", L"True"), 0);
    const std::function<long()> ways[] = {
        [this] { return JPW2AddMediaRanges(session, L"Blank", L"3", nullptr); },
        [this] { return JPW2SetCoversOn(session, true); },
        [this] { return JPW2SetChapterStarts(session, L"3"); },
    };
    for (const auto& add : ways) {
        dialogs.Expect([](wxDialog& dialog) { ui_test::Driver(&dialog).Press("Cancel"); });
        EXPECT_EQ(add(), JPW2_FAILED);
    }
    EXPECT_NE(Saved("101", "QZMMInUse"), "True");
}

// A list of settings can hold values that do not go together, and the call settles them without a
// dialog. The rows for job 101 build on each other: the second makes it a booklet with staples in
// the center, which moves the output from the named Tray2 to Tray3, and the third undoes the
// booklet and ends at Tray1.
TEST_F(HostMedia, AListEntailsWhatNeedsNoQuestion)
{
    const std::tuple<const wchar_t*, KeyValues, const char*> rows[] = {
        {L"101", {{Key::QZStapler, L"2Left"}, {Key::QZOutputBin, L"Tray2"}}, "Tray2"},
        // Neither the former staples nor a tray that is named as it is stands against new ones.
        {L"101",
         {{Key::QZRIPBooklet, L"TwoUp"}, {Key::QZStapler, L"Center"}, {Key::QZOutputBin, L"Tray2"}},
         "Tray3"},
        {L"101",
         {{Key::QZRIPBooklet, kFalse}, {Key::QZStapler, L"2Left"}, {Key::QZOutputBin, L"Tray3"}},
         "Tray1"},
        {L"106",
         {{Key::QZRIPBooklet, kFalse}, {Key::QZOutputBin, L"Tray2"}, {Key::QZStapler, L"2Left"}},
         "Tray2"},
    };
    for (const auto& [job, list, bin] : rows) {
        Prepare(job);
        EXPECT_EQ(JPW2SetJobProperties(session, job, MakeSDMList(list).get(), nullptr), 0);
        EXPECT_EQ(Saved(String(job).utf8_string(), "QZOutputBin"), bin);
        JPW2SetPICParentWnd(session, nullptr);
        JPW2CloseUISession(session);
    }
}

// Staples in the center are refused for a job that is no booklet. The whole list must then have no
// effect, not even its output tray, which comparing all settings before and after shows.
TEST_F(HostMedia, WhatAListChangesStaysSo)
{
    Prepare(L"101");
    SDMList before, after;
    ASSERT_EQ(JPW2GetJobProperties(session, L"101", before.Out()), 0);
    const SDMList stapled = MakeSDMList({{Key::QZStapler, L"Center"}, {Key::QZOutputBin, L"Tray2"}});
    EXPECT_EQ(JPW2SetJobProperties(session, L"101", stapled.get(), nullptr), JPW2_FAILED);
    EXPECT_EQ(JPW2UpdateJob(session, L"101", stapled.get()), JPW2_FAILED);
    ASSERT_EQ(JPW2GetJobProperties(session, L"101", after.Out()), 0);
    EXPECT_EQ(ToKeyValues(after.get()), ToKeyValues(before.get()));

    // The list makes the job a booklet and declines the cover at once. The cover that a booklet
    // may bring along must not override what the same list says.
    const SDMList booklet = MakeSDMList({{Key::QZRIPBooklet, L"TwoUp"}, {Key::QZBookCoverEnabled, kFalse}});
    EXPECT_EQ(JPW2SetJobProperties(session, L"101", booklet.get(), nullptr), 0);
    EXPECT_EQ(Saved("101", "QZBookCoverEnabled"), "False");
    EXPECT_EQ(server.JobAttribute("101", "RangeNum0"), "");
}

// The color is given to entry 3 alone, in an array that holds the count 1 and then the id. The key
// is left open in the check, because it does not matter under which range the color is saved.
TEST_F(HostMedia, TheCoversOfAFoldedBookletAreOneSheet)
{
    Prepare(L"105");
    unsigned back[] = {1, 3};
    EXPECT_EQ(JPW2AddMediaRanges(session, L"@SetQZMediaColor", L"Yellow", back), 0);
    EXPECT_EQ(JPW2SaveJob(session, L"105", nullptr), 0);
    EXPECT_THAT(server.JobAttributes("105"),
                testing::Contains(testing::Pair(testing::_, "QZMediaColor:Yellow")));
}

// Both ways of making covers fail on a read-only job, while reading still works. The pair starts
// at 9 so that the zeros are known to come from the call.
TEST_F(HostMedia, AReadOnlyJobGetsNoCovers)
{
    Prepare(L"103");
    EXPECT_EQ(JPW2SetCoversOn(session, true), JPW2_FAILED);
    EXPECT_EQ(JPW2SetCoversDefined(session, 1, 1), JPW2_FAILED);
    std::pair<int, int> covers(9, 9);
    EXPECT_EQ(JPW2GetCoversDefined(session, &covers.first, &covers.second), 0);
    EXPECT_EQ(covers, std::pair(0, 0));
}

// Switching the keyword off removes the stored ranges too, so that nothing is left on the server
// that would contradict it.
TEST_F(HostMedia, MixedMediaCanBeSwitchedOff)
{
    Prepare(L"102");
    EXPECT_EQ(JPW2SetJobControlSetting(session, L"102", L"*QZMMInUse", L"False"), 0);
    EXPECT_EQ(Saved("102", "RangeNum0"), "");
    EXPECT_NE(Saved("102", "QZMMInUse"), "True");
}

// An open range such as 2- has no end as long as the number of papers is unknown, so inserts
// refuse it. Once the host has said that there are 4, the same range becomes ^2,^3,^4. A back
// cover needs no range from the host, and gets -1.
TEST_F(HostMedia, SheetsNeedAPlaceAndTabsANumber)
{
    Prepare(L"101");
    for (const wchar_t* type : {L"Blank", L"Tab", L"TabPage"})
        EXPECT_EQ(JPW2AddMediaRanges(session, type, L"2-", nullptr), JPW2_FAILED) << "up to where?";
    EXPECT_EQ(JPW2AddMediaRanges(session, L"Tab", L"1-99999", nullptr), JPW2_FAILED);
    EXPECT_EQ(JPW2SetMaxNumPapers(session, 4, false), 0);
    EXPECT_EQ(JPW2AddMediaRanges(session, L"Blank", L"2-", nullptr), 0);
    EXPECT_EQ(JPW2AddMediaRanges(session, L"BackCover", L"", nullptr), 0) << "it has its own";
    EXPECT_EQ(Saved("101", "RangeNum0"), "^2,^3,^4");
    EXPECT_EQ(server.JobAttribute("101", "RangeNum1"), "-1");
}

// A caret before the number puts the sheet before that page, one after the number puts it behind.
// The entry starts with ^5, so 20^ is refused and ^20 joins it.
TEST_F(HostMedia, AllSheetsOfAnEntryLieOnTheSameSideOfTheirPages)
{
    Prepare(L"101");
    // In the calls that add ranges, the first element says how many ids there is room for or how
    // many are named, and the second one receives the new id.
    unsigned ids[] = {1, 0};
    EXPECT_EQ(JPW2AddMediaRanges(session, L"Blank", L"5", ids), 0);
    const JPMMRange after = {L"20^", ids[1]};
    EXPECT_EQ(JPW2SetSheetMediaRanges(session, &after, 1, false, nullptr), JPW2_FAILED);
    const JPMMRange before = {L"^20", ids[1]};
    EXPECT_EQ(JPW2SetSheetMediaRanges(session, &before, 1, false, nullptr), 0);
    EXPECT_EQ(Saved("101", "RangeNum0"), "^5,^20");
}

// Switching off parts that are finished apart inside a list does not end them, and the duplex in
// that list gives way to them, although the call returns 0. The single setting after it is what
// ends them, and then their ranges and staples vanish from the server.
TEST_F(HostMedia, PartsThatAreFinishedApartEndWithTheirSwitch)
{
    Prepare(L"107");
    const KeyValues ofPlainJob = {{Key::QZSubsetFinishingInUse, kFalse}, {Key::QZDuplex, kFalse}};
    EXPECT_EQ(JPW2SetJobProperties(session, L"107", MakeSDMList(ofPlainJob).get(), nullptr), 0);
    EXPECT_EQ(Saved("107", "QZDuplex"), "TopTop") << "their sheets are counted";
    EXPECT_EQ(JPW2SetJobControlSetting(session, L"107", Key::QZSubsetFinishingInUse, kFalse), 0);
    EXPECT_EQ(Saved("107", "QZSubsetFinishingInUse"), "False");
    for (const char* key : {"RangeNum0", "PageRange0", "StapleSet0"})
        EXPECT_EQ(server.JobAttribute("107", key), "") << key;
}

// A host may copy all settings of one job to another. The list of job 101, which has no entries,
// must not delete the entries of the jobs it is given to, so RangeNum0 is still there after each
// save.
TEST_F(HostMedia, TheSettingsOfAPlainJobEndNobodysMixedMedia)
{
    Prepare(L"101");
    SDMList plain;
    ASSERT_EQ(JPW2GetJobProperties(session, L"101", plain.Out()), 0);
    JPW2SetPICParentWnd(session, nullptr);
    JPW2CloseUISession(session);
    for (const wchar_t* job : {L"102", L"107", L"108"}) {
        Prepare(job);
        EXPECT_EQ(JPW2SetJobProperties(session, job, plain.get(), nullptr), 0);
        EXPECT_NE(Saved(String(job).utf8_string(), "RangeNum0"), "") << String(job);
        JPW2SetPICParentWnd(session, nullptr);
        JPW2CloseUISession(session);
    }
}

// An entry is added to a booklet and mixed media is switched off again. The page entry goes, the
// cover stays, and the attributes are exactly those from before.
TEST_F(HostMedia, ABookletKeepsItsCoverWithoutMixedMedia)
{
    Prepare(L"105");
    const auto before = server.JobAttributes("105");
    EXPECT_EQ(JPW2AddMediaRanges(session, L"Page", L"3", nullptr), 0);
    EXPECT_EQ(JPW2SetJobControlSetting(session, L"105", Key::QZMMInUse, L"False"), 0);
    EXPECT_EQ(JPW2SaveJob(session, L"105", nullptr), 0);
    EXPECT_THAT(server.JobAttributes("105"), testing::ContainerEq(before));
}

// Follows one entry through its life: added for the sheets 2-3, changed by a setter name, changed
// by a full list, described in a tooltip and saved together with a chapter start.
TEST_F(HostMedia, EntriesAreAddedChangedAndDescribed)
{
    Prepare(L"101");
    for (const wchar_t* type : {L"Page", L"TabInsert", L"TabPage"})
        EXPECT_EQ(JPW2IsMediaAvailable(session, type), 1) << type;
    EXPECT_EQ(JPW2SetMediaUIInfo(session, MEDIA_UI_FOR_SHEETS, L"2-3", L""), 0);
    unsigned ids[] = {1, 0};
    ASSERT_EQ(JPW2AddMediaRanges(session, L"Page", L"2-3", ids), 0);
    const int id = ids[1];

    // The same kind of array now names an existing entry. A kind that starts with @Set changes the
    // setting of that name in the named entries, and the range argument carries the value.
    unsigned named[] = {1, ids[1]};
    EXPECT_EQ(JPW2AddMediaRanges(session, L"@SetQZMediaColor", L"Yellow", named), 0);
    EXPECT_EQ(StrUtl::GetValue(GetSetting(id), L"*QZMediaColor"), "Yellow");
    // Restoring is for entries that are gone; this one still exists, so the call must fail.
    EXPECT_NE(JPW2AddMediaRanges(session, L"RestorePage", L"2-3", named), 0) << "it is there";

    KeyValues settings = GetSetting(id);
    StrUtl::SetOrAppend(settings, {L"*QZMediaColor", L"Blue"});
    EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList(settings).get(), id), 0);
    wchar_t* tip = nullptr;
    EXPECT_EQ(JPW2GetMixedMediaToolTips(session, id, L"", &tip), 0);
    EXPECT_THAT(wxString(tip).utf8_string(), testing::HasSubstr("Blue"));
    EXPECT_THAT(wxString(tip).utf8_string(), testing::Not(testing::HasSubstr("Size of the medium")));
    JPW2SDMFree(tip);
    constexpr int kWholeJob = -1;
    EXPECT_EQ(JPW2GetMixedMediaToolTips(session, kWholeJob, L"", &tip), 0);
    JPW2SDMFree(tip);
    // No entry has the next id. The pointer still holds the text freed above, so the null that is
    // checked afterwards shows that a failing call resets it.
    EXPECT_NE(JPW2GetMixedMediaToolTips(session, id + 1, L"", &tip), 0) << "there is no such entry";
    EXPECT_EQ(tip, nullptr);

    EXPECT_EQ(JPW2SetChapterStarts(session, L"3"), 0);

    EXPECT_EQ(Saved("101", "QZMMInUse"), "True");
    EXPECT_EQ(Saved("101", "RangeNum0"), "2-3");
    EXPECT_EQ(Saved("101", "Chapters"), "3");
}

// Entries go to the job that was added first, here 101. They must survive a setting made on each
// of the two jobs and the switching off of the constraints.
TEST_F(HostMedia, EntriesOutlastWhatElseTheHostSets)
{
    ASSERT_EQ(JPW2NewJPJob(session, L"101"), 0);
    Prepare(L"102");
    EXPECT_EQ(JPW2AddMediaRanges(session, L"Page", L"2-3", nullptr), 0);
    for (const wchar_t* job : {L"101", L"102"})
        EXPECT_EQ(JPW2SetJobControlSetting(session, job, Key::NumCopies, L"5"), 0);
    JPW2SetJobControlSetting(session, L"101", L"*QZ|ConstraintEnable", L"False");
    EXPECT_EQ(Saved("101", "RangeNum0"), "2-3");
}

// The job of interest is saved once as the second of two and once alone, and the attributes on the
// server must be the same. This covers settings that could leak from the first job and entries
// that could be lost or kept wrongly.
TEST_F(HostMedia, AJobIsSavedBesideAnotherAsItIsAlone)
{
    const std::string jobs = server.Read("jobs.json");
    const auto save = [&](std::initializer_list<const wchar_t*> ids, const KeyValue& change) {
        // Both runs must start from the same stored jobs, otherwise the second would compare with
        // what the first has saved.
        server.Write("jobs.json", jobs);
        for (const wchar_t* id : ids)
            EXPECT_EQ(JPW2NewJPJob(session, id), 0);
        EXPECT_EQ(JPW2PreparePICUI(session, nullptr, 0), 0);
        // The last id is the job that is changed and saved. An initializer_list has no back
        // function, and the list must not be empty.
        const String last = *(ids.end() - 1);
        EXPECT_EQ(
            JPW2SetJobControlSetting(session, last.wc_str(), change.key.wc_str(), change.value.wc_str()), 0);
        EXPECT_EQ(JPW2SaveJob(session, last.wc_str(), nullptr), 0);
        JPW2SetPICParentWnd(session, nullptr);
        JPW2CloseUISession(session);
        return server.JobAttributes(last.utf8_string());
    };
    // A booklet's cover, parts that are finished apart, and jobs of two printers.
    const std::tuple<const wchar_t*, const wchar_t*, KeyValue> cases[] = {
        {L"101", L"105", {Key::QZDuplex, kFalse}},
        {L"101", L"107", {Key::QZDuplex, kFalse}},
        {L"101", L"109", {Key::NumCopies, L"5"}},
        {L"109", L"102", {Key::PageSize, L"A5"}},
        {L"109", L"105", {Key::QZDuplex, kFalse}},
        // Entries, such parts and tab pages; ended by the host.
        {L"101", L"102", {Key::QZMMInUse, kFalse}},
        {L"101", L"107", {Key::QZMMInUse, kFalse}},
        {L"101", L"108", {Key::QZMMInUse, kFalse}},
        {L"109", L"102", {Key::QZMMInUse, kFalse}},
        {L"109", L"107", {Key::QZMMInUse, kFalse}},
        {L"109", L"108", {Key::QZMMInUse, kFalse}},
    };
    for (const auto& [first, job, change] : cases) {
        const auto together = save({first, job}, change);
        EXPECT_THAT(together, testing::ContainerEq(save({job}, change)))
            << String(job) << " beside " << String(first);
        // Equal results could both be wrong, so for the rows that end mixed media the ranges must
        // also be gone.
        if (change.key == Key::QZMMInUse) {
            EXPECT_EQ(together.count("RangeNum0"), 0) << String(job);
        }
    }
}

// Job 102 is added first and gets the new entry. Saving job 107 afterwards must write exactly what
// was there before.
TEST_F(HostMedia, AnotherJobsEntriesTouchNothing)
{
    for (const wchar_t* job : {L"102", L"107"})
        ASSERT_EQ(JPW2NewJPJob(session, job), 0);
    ASSERT_EQ(JPW2PreparePICUI(session, nullptr, 0), 0);
    const auto before = server.JobAttributes("107");
    EXPECT_EQ(JPW2AddMediaRanges(session, L"Page", L"2-3", nullptr), 0);
    EXPECT_EQ(JPW2SaveJob(session, L"107", nullptr), 0);
    EXPECT_THAT(server.JobAttributes("107"), testing::ContainerEq(before));
}

// Switching mixed media or separate finishing on has no meaning without entries. As a single
// setting it is refused; inside a list it is passed over, and the rest of the list still counts.
// So the copies become 5 and no other attribute changes.
TEST_F(HostMedia, OnlyEntriesPutMixedMediaInUse)
{
    const std::pair<std::vector<const wchar_t*>, const wchar_t*> cases[] = {
        {{L"101"}, Key::QZMMInUse},
        {{L"106", L"101"}, Key::QZMMInUse},
        {{L"109", L"101"}, Key::QZMMInUse},
        {{L"102"}, Key::QZSubsetFinishingInUse},
    };
    for (const auto& [jobs, key] : cases) {
        SCOPED_TRACE(testing::Message() << String(jobs.back()) << " " << String(key));
        for (const wchar_t* job : jobs)
            EXPECT_EQ(JPW2NewJPJob(session, job), 0);
        EXPECT_EQ(JPW2PreparePICUI(session, nullptr, 0), 0);
        const std::string id = String(jobs.back()).utf8_string();
        // Read anew for each row, because job 101 is saved in several of them and nothing puts it
        // back.
        auto expected = server.JobAttributes(id);
        expected["num copies"] = "5";
        EXPECT_EQ(JPW2SetJobControlSetting(session, jobs.back(), key, L"True"), JPW2_FAILED);
        // As in the list of a job that has entries.
        const SDMList list = MakeSDMList({{key, kTrue}, {Key::NumCopies, L"5"}});
        EXPECT_EQ(JPW2SetJobProperties(session, jobs.back(), list.get(), nullptr), 0);
        EXPECT_EQ(JPW2SaveJob(session, jobs.back(), nullptr), 0);
        EXPECT_THAT(server.JobAttributes(id), testing::ContainerEq(expected));
        JPW2SetPICParentWnd(session, nullptr);
        JPW2CloseUISession(session);
    }
}

// A medium brings a size and a color of its own. If the same call names another size or color, the
// job is left with no medium, -1, but keeps what else the medium brought: 22 with A3 ends as -1
// and Gloss. Medium 32 goes together with A3 and stays.
TEST_F(HostMedia, ASizeOrColorEndsTheMediumThatTheSameCallNames)
{
    Prepare(L"101");
    unsigned entry[] = {1, 0};
    ASSERT_EQ(JPW2AddMediaRanges(session, L"Page", L"2", entry), 0);
    const struct {
        KeyValues named;
        const wchar_t* medium;
        const wchar_t* type;
    } rows[] = {
        {{{Key::QZPCMID, L"22"}, {Key::PageSize, L"A3"}}, L"-1", L"Gloss"},
        {{{Key::QZPCMID, L"32"}, {Key::PageSize, L"A3"}}, L"32", L"Heavy"},
        {{{Key::QZPCMID, L"22"}, {Key::QZMediaColor, L"Yellow"}}, L"-1", L"Gloss"},
    };
    for (const auto& row : rows)
        for (const int id : {-1, static_cast<int>(entry[1])}) {
            SCOPED_TRACE(testing::Message() << id << " " << testing::PrintToString(row.named));
            EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList(row.named).get(), id), 0);
            const KeyValues now = GetSetting(id);
            EXPECT_EQ(StrUtl::GetValue(now, Key::QZPCMID), row.medium);
            EXPECT_EQ(StrUtl::GetValue(now, Key::QZMediaType), row.type);
        }
    JPW2SetPICParentWnd(session, nullptr);
    JPW2CloseUISession(session);

    // Also where the host's dialogs show another job.
    for (const auto& jobs : {std::vector{L"101"}, {L"102", L"101"}, {L"109", L"101"}})
        for (const auto& row : rows) {
            for (const wchar_t* job : jobs)
                ASSERT_EQ(JPW2NewJPJob(session, job), 0);
            ASSERT_EQ(JPW2PreparePICUI(session, nullptr, 0), 0);
            EXPECT_EQ(JPW2UpdateJob(session, L"101", MakeSDMList(row.named).get()), 0);
            SDMList now;
            EXPECT_EQ(JPW2GetJobProperties(session, L"101", now.Out()), 0);
            EXPECT_EQ(StrUtl::GetValue(ToKeyValues(now.get()), Key::QZPCMID), row.medium);
            EXPECT_EQ(StrUtl::GetValue(ToKeyValues(now.get()), Key::QZMediaType), row.type);
            JPW2SetPICParentWnd(session, nullptr);
            JPW2CloseUISession(session);
        }
}

// A host may read everything and write it back unchanged. Each job first gets inserts behind its
// own entries and is saved; then settings and ranges are handed back, and the server must hold the
// same attributes as after that first save.
TEST_F(HostMedia, WhatAHostReadsItMayHandBack)
{
    for (const wchar_t* job : {L"101", L"102", L"105", L"106", L"107", L"108", L"110", L"111"}) {
        const std::string id = wxString(job).utf8_string();
        SCOPED_TRACE(id);
        Prepare(job);
        for (const auto& [kind, places] : {std::pair(L"Blank", L"-1"), {L"Blank", L"7,12"}})
            EXPECT_EQ(JPW2AddMediaRanges(session, kind, places, nullptr), 0);
        EXPECT_EQ(JPW2SaveJob(session, job, nullptr), 0);
        const std::map<std::string, std::string> before = server.JobAttributes(id);

        SDMList ranges;
        EXPECT_EQ(JPW2GetMediaRanges(session, ranges.Out()), 0);
        const KeyValues read = ToKeyValues(ranges.get());
        std::vector<JPMMRange> places;
        const wchar_t* place = nullptr;
        const auto handBack = [&](int entry) {
            EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList(GetSetting(entry)).get(), entry), 0) << entry;
        };
        handBack(-1);
        for (const KeyValue& pair : read) {
            // In the flat list the range comes before the id it belongs to, so it is remembered
            // until the id appears. The pointer refers to text inside the list read above, which
            // must stay alive until the ranges have been set.
            if (pair.key == L"PaperRange") place = pair.value.wc_str();
            if (long entry = 0; pair.key == L"MediaId" && pair.value.ToLong(&entry)) {
                handBack(entry);
                places.push_back({place, static_cast<unsigned>(entry)});
            }
        }
        // Adding ranges that are already there and replacing all ranges by the same ones must both
        // change nothing.
        for (const bool reset : {false, true}) {
            EXPECT_EQ(JPW2SetSheetMediaRanges(session, places.data(), places.size(), reset, nullptr), 0);
            EXPECT_EQ(JPW2SaveJob(session, job, nullptr), 0);
            EXPECT_THAT(server.JobAttributes(id), testing::ContainerEq(before)) << reset;
        }
        JPW2SetPICParentWnd(session, nullptr);
        EXPECT_EQ(JPW2CloseUISession(session), 0);
    }
}

// Three roads lead the settings of a job back into it: one keyword at a time, as a list, and as an
// update. Whatever road is taken, nothing on the server may change.
TEST_F(HostMedia, AJobWhoseSettingsComeBackAsTheyWereReadStaysAsItIs)
{
    const auto oneByOne = [this](const wchar_t* job, const SDMKeyValueList* settings) {
        for (const KeyValue& setting : ToKeyValues(settings)) {
            // The list also holds keywords that have no control in the model; these cannot be set
            // one by one and are skipped.
            if (!GetControlData(Slot())->GetModel().FindSettingControl(setting.key)) continue;
            EXPECT_EQ(JPW2SetJobControlSetting(session, job, setting.key.wc_str(), setting.value.wc_str()), 0)
                << setting.key << " " << setting.value;
        }
        return 0L;
    };
    const auto asList = [this](const wchar_t* job, const SDMKeyValueList* settings) {
        return JPW2SetJobProperties(session, job, settings, nullptr);
    };
    const auto asUpdate = [this](const wchar_t* job, const SDMKeyValueList* settings) {
        return JPW2UpdateJob(session, job, settings);
    };
    const std::function<long(const wchar_t*, const SDMKeyValueList*)> roads[] = {oneByOne, asList, asUpdate};
    // Covers of booklets, profiles that the server no longer offers, and a job beside that of another
    // printer.
    for (const auto& jobs : {std::vector{L"105"}, {L"106"}, {L"108"}, {L"111"}, {L"101", L"109"}}) {
        const wchar_t* job = jobs.back();
        const std::string id = wxString(job).utf8_string();
        for (const auto& handBack : roads) {
            // The loop variable refers to an element of the array, so subtracting the start gives
            // its index: 0 for one by one, 1 for the list, 2 for the update.
            SCOPED_TRACE(id + " by road " + std::to_string(&handBack - roads));
            for (const wchar_t* added : jobs)
                EXPECT_EQ(JPW2NewJPJob(session, added), 0);
            ASSERT_EQ(JPW2PreparePICUI(session, nullptr, 0), 0);
            // The job is saved once untouched, so that the comparison starts from what a save
            // writes and not from what was stored before.
            EXPECT_EQ(JPW2SaveJob(session, job, nullptr), 0);
            const std::map<std::string, std::string> before = server.JobAttributes(id);
            SDMList settings;
            EXPECT_EQ(JPW2GetJobProperties(session, job, settings.Out()), 0);
            EXPECT_EQ(handBack(job, settings.get()), 0);
            EXPECT_EQ(JPW2SaveJob(session, job, nullptr), 0);
            EXPECT_THAT(server.JobAttributes(id), testing::ContainerEq(before));
            JPW2SetPICParentWnd(session, nullptr);
            EXPECT_EQ(JPW2CloseUISession(session), 0);
        }
    }
}

// Job 102 gets a front cover on page 1, and exactly one cover may exist afterwards. The ids filled
// by the first call name the new entry in the second.
TEST_F(HostMedia, ACoverTakesThePlaceOfTheFormerOne)
{
    Prepare(L"102");
    unsigned ids[] = {1, 0};
    EXPECT_EQ(JPW2AddMediaRanges(session, L"FrontCover", L"1", ids), 0);
    EXPECT_EQ(JPW2AddMediaRanges(session, L"@SetQZMediaColor", L"Yellow", ids), 0);
    int covers = 0;
    // The comma makes the save happen first; the attributes are read after it. Each value that
    // starts with QZMMCover: adds 1 to the count.
    for (const auto& [key, value] : (Saved("102", "RangeNum0"), server.JobAttributes("102")))
        covers += value.rfind("QZMMCover:", 0) == 0;
    EXPECT_EQ(covers, 1);
    EXPECT_EQ(Saved("102", "RangeNum1"), "17-24") << "the others stay";
}

// The refused call names a place in a form that tabs do not take. An existing tab must still have
// exactly the settings it had before.
TEST_F(HostMedia, ATabThatIsRefusedLeavesTheOthersAsTheyWere)
{
    Prepare(L"102");
    const int tab = FindInsert(L"Tab");
    const KeyValues before = GetSetting(tab);
    EXPECT_NE(JPW2AddMediaRanges(session, L"Tab", L"^3", nullptr), 0);
    EXPECT_EQ(GetSetting(tab), before);
}

// An entry without pages can be filled later just by its id. Without an array to receive the id
// the host could not reach it, so that call fails; with one it succeeds, and sheet 2 is given to
// the entry afterwards.
TEST_F(HostMedia, AnEntryMayGetItsPagesLaterIfTheHostCanNameIt)
{
    Prepare(L"101");
    EXPECT_NE(JPW2AddMediaRanges(session, L"Page", L"", nullptr), 0);
    unsigned ids[] = {1, 0};
    EXPECT_EQ(JPW2AddMediaRanges(session, L"Page", L"", ids), 0);
    EXPECT_EQ(JPW2SetSheetMedia(session, 2, ids[1]), 0);
    EXPECT_EQ(Saved("101", "RangeNum0"), "2");
}

// Three settings make no sense to a printer: a keyword without its asterisk, a value that the
// keyword does not have, and an empty value. The call accepts them and passes over them, so the
// entry reads as before. An impossible staple position, in contrast, gets no finishing id.
TEST_F(HostMedia, AnEntryIsSavedWithNothingThatThePrinterCannotRead)
{
    Prepare(L"101");
    unsigned ids[] = {1, 0};
    ASSERT_EQ(JPW2AddMediaRanges(session, L"Page", L"2", ids), 0);
    const KeyValues before = GetSetting(ids[1]);
    for (const KeyValues& settings : {KeyValues{{L"QZMediaType", L"Gloss"}},
                                      {{Key::QZMediaType, L"Heavy"}},
                                      {{Key::QZMediaType, String()}}})
        EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList(settings).get(), ids[1]), 0);
    EXPECT_EQ(GetSetting(ids[1]), before);

    unsigned finishing = 0;
    const SDMList impossible = MakeSDMList({{Key::QZStapler, L"Nonsense"}});
    EXPECT_NE(JPW2GetFinishIDFromSettings(session, &finishing, impossible.get(), true), 0);
}

// The cover keeps the first range, -1, and the new entries follow it. The place 9 of the insert is
// saved as ^9, that is, before page 9.
TEST_F(HostMedia, ABoundBookTakesPagesAndInserts)
{
    Prepare(L"106");
    for (const auto& [kind, place] : {std::pair(L"Page", L"5-6"), {L"Blank", L"9"}})
        EXPECT_EQ(JPW2AddMediaRanges(session, kind, place, nullptr), 0);
    EXPECT_EQ(Saved("106", "RangeNum0"), "-1") << "its cover";
    EXPECT_EQ(Saved("106", "RangeNum1"), "5-6");
    EXPECT_EQ(Saved("106", "RangeNum2"), "^9");
}

TEST_F(HostMedia, ATabMayGetItsPageLaterToo)
{
    Prepare(L"101");
    unsigned page[] = {1, 0}, tab[] = {1, 0};
    ASSERT_EQ(JPW2AddMediaRanges(session, L"Page", L"2", page), 0);
    // The array starts with the id of the page entry. The call must put a new id over it, so that
    // the tab does not end up in the entry of the pages.
    tab[1] = page[1];
    ASSERT_EQ(JPW2AddMediaRanges(session, L"TabPage", L"", tab), 0);
    EXPECT_NE(tab[1], page[1]);
    EXPECT_EQ(JPW2SetSheetMedia(session, 3, tab[1]), 0);
    EXPECT_EQ(Saved("101", "RangeNum0"), "2");
    EXPECT_EQ(Saved("101", "RangeNum1"), "3");
}

// Job 102 has inserted tabs and job 108 has tab pages, and a job keeps to one of the two kinds.
// The other kind is refused, while one more of its own is accepted.
TEST_F(HostMedia, TabsOfAnotherKindAreRefusedAsTheJobWouldLoseItsOwn)
{
    for (const auto& [job, other, own] :
         {std::tuple(L"102", L"TabPage", L"Tab"), {L"108", L"Tab", L"TabPage"}}) {
        Prepare(job);
        unsigned ids[] = {1, 0};
        EXPECT_NE(JPW2AddMediaRanges(session, other, L"9", ids), 0) << job;
        EXPECT_EQ(JPW2AddMediaRanges(session, own, L"9", ids), 0) << job;
    }
}

TEST_F(HostMedia, TabsMayTakeThePlaceOfTabPages)
{
    Prepare(L"108");
    SDMList ranges;
    EXPECT_EQ(JPW2GetMediaRanges(session, ranges.Out()), 0);
    // The array for the reset starts with a count, which is known only when all ids are collected.
    // A 0 holds its place, and the size less one replaces it: with two ids the array ends as 2 and
    // then the two ids.
    std::vector<int> old = {0};
    for (const KeyValue& pair : ToKeyValues(ranges.get()))
        if (long id = 0; pair.key == L"MediaId" && pair.value.ToLong(&id)) old.push_back(id);
    old[0] = static_cast<int>(old.size()) - 1;
    EXPECT_EQ(JPW2ResetMixedMedia(session, false, old.data()), 0);
    EXPECT_EQ(JPW2AddMediaRanges(session, L"Tab", L"9", nullptr), 0);
    EXPECT_EQ(Saved("108", "RangeNum0"), "^9");
}

// Changing a color, a size or a type alters the entry, and the list read earlier must undo that
// completely, including the medium id. A list that names a medium with its own matching values
// thus differs from one that contradicts it.
TEST_F(HostMedia, AnEntryThatComesBackAsItWasReadHasItsMediumAgain)
{
    Prepare(L"102");
    for (const KeyValue& change :
         {KeyValue(Key::QZMediaColor, L"Blue"), {Key::PageSize, L"A3"}, {Key::QZMediaType, L"Matte"}}) {
        const KeyValues before = GetSetting(3);
        EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList({change}).get(), 3), 0);
        EXPECT_NE(GetSetting(3), before);
        EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList(before).get(), 3), 0);
        EXPECT_EQ(GetSetting(3), before) << change.key;
    }
}

// The entry first gets a color and a duplex of its own. The host then sends back the full list
// with a medium in it and the duplex set to an asterisk, which leaves it to the document. The
// medium must be taken although the rest of the old list comes along.
TEST_P(HostMediaOn, AMediumIsTakenAlsoBesideWhatIsLeftToTheDocumentAgain)
{
    Prepare(L"101");
    unsigned entry[] = {1, 0};
    ASSERT_EQ(JPW2AddMediaRanges(session, L"Page", L"2", entry), 0);
    const int id = static_cast<int>(entry[1]);
    const KeyValues own = {{Key::QZMediaColor, L"Yellow"}, {Key::QZDuplex, L"TopTop"}};
    ASSERT_EQ(JPW2SetMMSetting(session, MakeSDMList(own).get(), id), 0);
    KeyValues list = GetSetting(id);
    const wchar_t* medium = GetParam() == std::string("sample") ? L"22" : L"200";
    StrUtl::SetValues({{Key::QZPCMID, medium}, {Key::QZDuplex, L"*"}}, list);
    EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList(list).get(), id), 0);
    EXPECT_EQ(StrUtl::GetValue(GetSetting(id), Key::QZPCMID), medium);
}

// Medium 11 alone would resize the sheets of the imposed job 110, so all three calls refuse it.
// They are tried twice, because a refusal that left something behind could let the second attempt
// pass. With the size A4 named beside it, the medium is accepted.
TEST_P(HostMediaOn, NoMediumResizesTheSheetsOfAnImposedJobHoweverOftenAHostAsks)
{
    Prepare(L"110");
    const SDMList medium = MakeSDMList({{Key::QZPCMID, L"11"}});
    for (int attempt = 0; attempt < 2; ++attempt) {
        EXPECT_EQ(JPW2SetJobControlSetting(session, L"110", Key::QZPCMID, L"11"), JPW2_FAILED);
        EXPECT_EQ(JPW2SetJobProperties(session, L"110", medium.get(), nullptr), JPW2_FAILED);
        EXPECT_EQ(JPW2UpdateJob(session, L"110", medium.get()), JPW2_FAILED);
    }
    const SDMList withItsSize = MakeSDMList({{Key::QZPCMID, L"11"}, {Key::PageSize, L"A4"}});
    EXPECT_EQ(JPW2SetJobProperties(session, L"110", withItsSize.get(), nullptr), 0);
}

TEST_F(HostMedia, ABookWhoseCoverComesBackIsCutAsBefore)
{
    Prepare(L"106");
    const KeyValues before = GetSetting(2);
    EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList({{Key::PageSize, L"12x18"}}).get(), 2), 0);
    EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList(before).get(), 2), 0);
    // Nothing has been saved yet, so this is still the trim from before both changes. The save in
    // the next line writes what they left, and the two values must agree.
    const std::string trim = server.JobAttribute("106", "QZBookFaceTrimValue");
    EXPECT_EQ(Saved("106", "QZBookCoverSize"), "A3") << "as its medium";
    EXPECT_EQ(server.JobAttribute("106", "QZBookFaceTrimValue"), trim);
}

TEST_F(HostMedia, WhatAnEntryOfItsKindCannotHaveIsRefused)
{
    Prepare(L"102");
    // Each row has the id of an entry, or -1 for the whole job, and a setting that it cannot have.
    // The call must fail and the settings must stay as they were. This differs from values the
    // printer cannot read, some of which are passed over in silence.
    for (const auto& [id, wanted] : {std::pair(2, KeyValue(Key::QZColorMode, L"Grayscale")),
                                     {3, {Key::PageSize, L"CustomPageSize0"}},  // without its lengths
                                     {-1, {L"*MediaType", L"Gloss"}},           // of no printer
                                     {3, {L"*MediaType", L"Gloss"}},
                                     {3, {L"*Text", L"Prices"}},
                                     {2, {Key::QZPCMID, L"Gloss"}},
                                     {-1, {Key::QZPCMID, L"Gloss"}},
                                     {4, {Key::QZMMCover, L"PrintBoth"}}}) {
        const KeyValues before = GetSetting(id);
        EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList({wanted}).get(), id), JPW2_FAILED) << wanted.key;
        EXPECT_EQ(GetSetting(id), before);
    }
    const KeyValue stock(Key::QZMediaColor, L"Blue");
    EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList({stock}).get(), 4), 0);
    EXPECT_GE(StrUtl::FindKeyValue(GetSetting(4), stock), 0) << "of all tabs";
    // An asterisk leaves the color mode to the document, so it asks nothing of entry 2, which
    // refused Grayscale above. The color beside it is applied.
    const KeyValues asForPages = {{Key::QZColorMode, L"*"}, {Key::QZMediaColor, L"Blue"}};
    EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList(asForPages).get(), 2), 0);
    EXPECT_EQ(StrUtl::GetValue(GetSetting(2), Key::QZMediaColor), L"Blue");
}

// While the trimmer's cross process is on, 13x19 is refused, and so is medium 31, which has that
// size. A5 passes. With the process off again, the same 13x19 is accepted, so the refusal depends
// on the trimmer and not on the size alone.
TEST_F(HostMediaOfStudio, APaperThatTheTrimmerDoesNotTakeIsRefused)
{
    Prepare(L"201");
    const auto set = [this](const wchar_t* key, const wchar_t* value) {
        return JPW2SetJobProperties(session, L"201", MakeSDMList({{key, value}}).get(), nullptr);
    };
    EXPECT_EQ(set(Key::QZTrimmerCrossProcess, L"True"), 0);
    EXPECT_EQ(set(Key::PageSize, L"13x19"), JPW2_FAILED);
    EXPECT_EQ(set(Key::QZPCMID, L"31"), JPW2_FAILED) << "it is as large";
    EXPECT_EQ(set(Key::PageSize, L"A5"), 0);
    EXPECT_EQ(set(Key::QZTrimmerCrossProcess, L"False"), 0);
    EXPECT_EQ(set(Key::PageSize, L"13x19"), 0);
}

// The ranges hold letters, run backwards or name page 0. Adding them fails at once.
// JPW2SetMediaUIInfo still accepts them, and it is the opening of the dialog that fails; no dialog
// is expected here, and nothing is saved.
TEST_F(HostMedia, ARangeThatNamesNoPagesIsRefused)
{
    Prepare(L"101");
    for (const wchar_t* range : {L"a5-", L"1,x7-", L"3-1", L"0"}) {
        unsigned ids[] = {1, 0};
        EXPECT_NE(JPW2AddMediaRanges(session, L"Page", range, ids), 0) << range;
        for (const MEDIA_UI_TYPE type : {MEDIA_UI_PAGE, MEDIA_UI_BLANK}) {
            EXPECT_EQ(JPW2SetMediaUIInfo(session, MEDIA_UI_FOR_SHEETS, range, L""), 0);
            int id = -1;
            JPW_RETURN_VALUE result = -1;
            EXPECT_NE(JPW2OpenMediaUI(session, nullptr, type, &id, &result), 0) << range;
        }
    }
    EXPECT_EQ(Saved("101", "RangeNum0"), "");
}

// A bad range that is already stored must not keep the job from opening. The entry with the tab is
// still found beside it.
TEST_F(HostMedia, AStoredRangeThatNamesNoPagesIsLeftOut)
{
    for (const char* range : {R"("a5-")", R"("1,x7-")"}) {
        server.Set("jobs.json", "/102/attributes/RangeNum1", range);
        Prepare(L"102");
        EXPECT_NE(FindInsert("Tab"), -1) << range;
        EXPECT_EQ(JPW2CloseUISession(session), 0);
    }
}

// Entries give up pages that another one takes. From 17-24 the dialog takes 17-18 and leaves
// 19-24. Then 18 and 24 go to a new entry and sheet 20 to the one from the dialog, which leaves
// 19,21-23 in the first, 17,20 in the second and 18,24 in the third.
TEST_F(HostMedia, APageHasOneMedium)
{
    Prepare(L"102");
    ASSERT_EQ(JPW2SetMediaUIInfo(session, MEDIA_UI_FOR_SHEETS, L"17-18", L""), 0);
    const int buff = OpenDialog(MEDIA_UI_PAGE, [](const ui_test::Driver& dialog) {
        dialog.Choose(Key::QZMediaColor, "Buff");
        dialog.Press("OK");
    });
    EXPECT_EQ(Saved("102", "RangeNum1"), "19-24");
    EXPECT_EQ(Saved("102", "RangeNum3"), "17-18");

    unsigned ids[] = {1, 0};
    EXPECT_EQ(JPW2AddMediaRanges(session, L"Page", L"18,24", ids), 0);
    EXPECT_EQ(JPW2SetSheetMedia(session, 20, buff), 0);
    EXPECT_EQ(Saved("102", "RangeNum1"), "19,21-23");
    EXPECT_EQ(Saved("102", "RangeNum3"), "17,20");
    EXPECT_EQ(Saved("102", "RangeNum4"), "18,24");
    for (const auto& [key, value] : server.JobAttributes("102"))
        EXPECT_THAT(value, testing::Not(testing::StartsWith("PageRange"))) << key;
}

TEST_F(HostMedia, EachTabHasItsOwnPlace)
{
    Prepare(L"102");
    // The job already has a tab at 25. The call without pages succeeds, but its entry has no place
    // and is not saved. The others come out in page order, one range for each tab, even though 5
    // and 12 were given together.
    for (const wchar_t* pages : {L"30", L"5,12", L""}) {
        unsigned ids[] = {1, 0};
        EXPECT_EQ(JPW2AddMediaRanges(session, L"Tab", pages, ids), 0);
    }
    JPW2SaveJob(session, L"102", nullptr);
    std::vector<std::string> tabs;
    std::set<std::string> places;
    for (int n = 0; n < 8; ++n)
        if (const std::string range = server.JobAttribute("102", "RangeNum" + std::to_string(n));
            range.rfind('^', 0) == 0) {
            // The number of tabs found so far is the index of this one, so the coordinate must be
            // read before the range is added to the list. As many different coordinates as tabs
            // means that no two of them share a place.
            places.insert(server.JobAttribute("102", "MM_A" + std::to_string(tabs.size()) + "_Coord"));
            tabs.push_back(range);
        }
    EXPECT_THAT(tabs, testing::ElementsAre("^5", "^12", "^25", "^30"));
    EXPECT_EQ(places.size(), tabs.size());

    // Places belong to the position of a tab and not to its entry. When a tab is deleted the rest
    // move up, so the coordinate of the first position is the same as before.
    const std::string first = server.JobAttribute("102", "MM_A0_Coord");
    int deleted[] = {1, FindInsert(L"Tab")};
    EXPECT_EQ(JPW2ResetMixedMedia(session, false, deleted), 0);
    EXPECT_EQ(Saved("102", "MM_A0_Coord"), first) << "the next one is the first now";
}

// A list with one keyword changes that keyword and leaves the rest of the entry alone: the tab
// keeps its size, type and font when just its text is set.
TEST_F(HostMedia, AnEntryKeepsWhatTheHostDoesNotName)
{
    Prepare(L"102");
    const int tab = FindInsert(L"Tab");
    EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList({{L"*Text", L"2026"}}).get(), tab), 0);
    const KeyValues settings = GetSetting(tab);
    for (const auto& [key, value] : {std::pair(L"*Text", L"2026"),
                                     {L"*PageSize", L"A4Tab"},
                                     {L"*QZMediaType", L"Tabstock"},
                                     {L"*Font", L"Helvetica"}})
        EXPECT_EQ(StrUtl::GetValue(settings, key), value);

    // The entry before the tab holds pages. Another tray does not contradict the medium, so 22
    // stays, unlike with another size or color.
    const int pages = tab - 1;
    EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList({{L"*InputSlot", L"Tray2"}}).get(), pages), 0);
    EXPECT_EQ(StrUtl::GetValue(GetSetting(pages), L"*InputSlot"), "Tray2");
    EXPECT_EQ(StrUtl::GetValue(GetSetting(pages), L"*QZPCMID"), "22");
}

TEST_F(HostMedia, AFinishingSetIsRead)
{
    Prepare(L"107");
    SDMList sets;
    EXPECT_EQ(JPW2GetFinishSets(session, sets.Out()), 0);
    EXPECT_FALSE(ToKeyValues(sets.get()).empty());
}

// Without an id the dialog makes a new entry for the sheets that were set beforehand. With the id
// of that entry it opens on Yellow, and Blue replaces it there, so there is one range on the
// server and not two.
TEST_F(HostMedia, PagesGetTheirMediaInTheDialog)
{
    Prepare(L"101");
    ASSERT_EQ(JPW2SetMediaUIInfo(session, MEDIA_UI_FOR_SHEETS, L"2-3", L""), 0);
    const int id = OpenDialog(MEDIA_UI_PAGE, [](const ui_test::Driver& dialog) {
        dialog.Choose(Key::QZMediaColor, "Yellow");
        dialog.Press("OK");
    });
    EXPECT_EQ(StrUtl::GetValue(GetSetting(id), L"*QZMediaColor"), "Yellow");

    ASSERT_EQ(JPW2SetMediaUIInfo(session, MEDIA_UI_FOR_SHEETS, L"2-3", L""), 0);
    const auto blue = [](const ui_test::Driver& dialog) {
        EXPECT_EQ(dialog.Shown(Key::QZMediaColor), "Yellow");
        dialog.Choose(Key::QZMediaColor, "Blue");
        dialog.Press("OK");
    };
    const int other = OpenDialog(MEDIA_UI_PAGE, blue, {id});
    EXPECT_EQ(StrUtl::GetValue(GetSetting(other), L"*QZMediaColor"), "Blue");
    EXPECT_EQ(Saved("101", "RangeNum0"), "2-3");
    EXPECT_EQ(Saved("101", "RangeNum1"), "") << "edited, not joined by another";
}

// The dialog starts from one-sided sheets, and a medium is chosen that does not allow printing on
// both sides. That concerns the sheets 2-3, so the duplex of the job must remain TopTop.
TEST_F(HostMedia, TheDuplexOfADialogIsNotThatOfTheJob)
{
    Prepare(L"102");
    ASSERT_EQ(JPW2SetMediaUIInfo(session, MEDIA_UI_FOR_SHEETS, L"2-3", L"False"), 0);
    OpenDialog(MEDIA_UI_PAGE, [](const ui_test::Driver& dialog) {
        dialog.Choose(Key::QZMediaType, "Tab stock");  // which cannot be printed on both sides
        dialog.Choose(Key::QZMediaWeight, L"Heavy (106-300 g/m\u00b2)");
        dialog.Press("OK");
    });
    EXPECT_EQ(Saved("102", "QZDuplex"), "TopTop");
}

TEST_P(HostMediaOn, TheCoverOfASavedBookletIsOfTheMediumThatItSays)
{
    // The second step works on the job that the first one saved, after it has been opened again. A
    // new page size leaves the cover at medium 22 in one catalog and leads to 21 in the other; the
    // saved id must say which.
    const std::pair<KeyValues, const char*> steps[] = {
        {{{Key::QZRIPBooklet, L"TwoUp"}, {Key::QZCoverSizePCMID, L"22"}}, "22"},
        {{{Key::PageSize, L"SRA3"}}, GetParam() == std::string("sample") ? "22" : "21"}};
    for (const auto& [settings, medium] : steps) {
        Prepare(L"101");
        EXPECT_EQ(JPW2SetJobProperties(session, L"101", MakeSDMList(settings).get(), nullptr), 0);
        EXPECT_EQ(Saved("101", "QZCoverSizePCMID"), medium);
        JPW2CloseUISession(session);
    }
}

// Each type of dialog is opened on both catalogs, checked for faults in its layout and left with
// Escape. The settings of the job are compared once at the end, so a change made by any of them
// would show.
TEST_P(HostMediaOn, EveryDialogOpensAndCancelChangesNothing)
{
    Prepare(L"102");
    SDMList before;
    ASSERT_EQ(JPW2GetJobProperties(session, L"102", before.Out()), 0);
    for (const MEDIA_UI_TYPE type :
         {MEDIA_UI_GLOBAL, MEDIA_UI_FRONT_COVER, MEDIA_UI_BACK_COVER, MEDIA_UI_PAGE, MEDIA_UI_BLANK,
          MEDIA_UI_TAB, MEDIA_UI_EXCEPTIONS, MEDIA_UI_CATALOG_ALL, MEDIA_UI_CATALOG_BLANK,
          MEDIA_UI_CATALOG_RANGE, MEDIA_UI_CATALOG_TAB}) {
        JPW2SetMediaUIInfo(session, MEDIA_UI_FOR_SHEETS, L"2-3", L"");
        const auto cancel = [&](const ui_test::Driver& dialog) {
            // The catalog is part of the name, so the pictures of the second run do not replace
            // those of the first.
            dialog.SaveScreenshot(std::string(GetParam()) + " host dialog " + std::to_string(type));
            EXPECT_EQ(dialog.LayoutFaults(), "") << type;
            ui_test::PressKey(WXK_ESCAPE);
        };
        OpenDialog(type, cancel, {-1}, JPW_NOT_ACCEPTED);
    }
    SDMList after;
    ASSERT_EQ(JPW2GetJobProperties(session, L"102", after.Out()), 0);
    EXPECT_EQ(ToKeyValues(after.get()), ToKeyValues(before.get()));
}

TEST_P(HostMediaOn, TheCatalogOpensOnWhatTheHostHadChosen)
{
    Prepare(L"101");
    // One step down leaves the entry that the dialog opens on, so the id that comes back was
    // really chosen. Opened again with that id and closed with OK, the dialog must return it
    // unchanged.
    const int item = OpenDialog(MEDIA_UI_CATALOG_ALL, [](const ui_test::Driver&) {
        ui_test::PressKey(WXK_DOWN);
        ui_test::PressKey(WXK_RETURN);
    });
    const auto accept = [](const ui_test::Driver& dialog) { dialog.Press("OK"); };
    EXPECT_EQ(OpenDialog(MEDIA_UI_CATALOG_ALL, accept, {item}), item);
}

// The stored job breaks a rule from the start. Cancel must bring its settings back as they were
// read, instead of correcting them on the way.
TEST_F(HostMedia, CancelGivesBackAlsoWhatTheRulesForbid)
{
    Prepare(L"108");  // its sheets are thinner than its mixed media allow
    SDMList before;
    ASSERT_EQ(JPW2GetJobProperties(session, L"108", before.Out()), 0);
    const auto change = [](const ui_test::Driver& dialog) {
        dialog.Choose(Key::QZMediaColor, "Blue");
        dialog.Press("Cancel");
    };
    OpenDialog(MEDIA_UI_GLOBAL, change, {-1}, JPW_NOT_ACCEPTED);
    SDMList after;
    ASSERT_EQ(JPW2GetJobProperties(session, L"108", after.Out()), 0);
    EXPECT_EQ(ToKeyValues(after.get()), ToKeyValues(before.get()));
}

// Each step sets one keyword and checks what it entails for the others. The steps build on each
// other: medium 22 brings back A4 and ends the custom size that the step before had set, and
// another type then ends the medium.
TEST_P(HostMediaOn, WhatAHostChoosesInAnEntryDecidesAboutTheRest)
{
    Prepare(L"101");
    unsigned ids[] = {1, 0};
    ASSERT_EQ(JPW2AddMediaRanges(session, L"Page", L"2-3", ids), 0);
    // With families, the medium 11 is read back as 100, and a new size picks another size of the
    // family instead of ending the medium.
    const bool families = GetParam() != std::string("sample");
    const KeyValue none(Key::QZPCMID, kNoMedium);
    const std::pair<KeyValue, KeyValues> steps[] = {
        {{Key::QZPCMID, L"11"},
         {{Key::QZPCMID, families ? L"100" : L"11"},
          {Key::PageSize, L"A4"},
          {Key::QZMediaType, L"Plain"},
          {Key::QZMediaWeight, L"Medium"}}},
        {{Key::PageSize, L"A3"},
         {{Key::PageSize, L"A3"}, families ? KeyValue(Key::QZSizeName, L"A3") : none}},
        {{Key::CustomPageSize, L"500 700"}, {{Key::PageSize, L"CustomPageSize0"}, none}},
        {{Key::QZPCMID, L"22"},
         {{Key::PageSize, L"A4"}, {Key::CustomPageSize, L"False"}, {Key::QZMediaType, L"Gloss"}}},
        {{Key::QZMediaType, L"Plain"}, {{Key::QZMediaWeight, L"Heavy"}, none}},
        {{Key::CustomPageSize, L"500 700"}, {{Key::PageSize, L"CustomPageSize0"}}},
        {{Key::PageSize, L"A4"}, {{Key::CustomPageSize, L"False"}}},
    };
    for (const bool byName : {false, true}) {
        for (const auto& [choice, expected] : steps) {
            // The asterisk is cut off and the prefix put before the rest, so *PageSize becomes
            // @SetPageSize. The second round repeats the steps through these names and must give
            // the same results as the lists did.
            const String setter = L"@Set" + choice.key.Mid(1);
            EXPECT_EQ(byName ? JPW2AddMediaRanges(session, setter.wc_str(), choice.value.wc_str(), ids)
                             : JPW2SetMMSetting(session, MakeSDMList({choice}).get(), ids[1]),
                      0)
                << choice.key;
            EXPECT_THAT(GetSetting(ids[1]), testing::IsSupersetOf(expected)) << choice.key;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Catalogs, HostMediaOn, testing::Values("sample", "sample-families"));

TEST_F(HostMedia, TabsGetTheirTextsInTheDialog)
{
    Prepare(L"102");
    const int tab = FindInsert(L"Tab");
    // This type takes a count and then the ids of the tabs, here one. OK without a change must
    // keep the text that the tab had.
    OpenDialog(MEDIA_UI_TAB_ATTRIBUTES,
               [](const ui_test::Driver& dialog) {
                   dialog.SaveScreenshot("host dialog tab texts");
                   dialog.Press("OK");
               },
               {1, tab});
    EXPECT_EQ(Saved("102", "MM_A0_Text"), "Accounts");
}

// Goes from the offered finishing keys to an id for one combination, checks it against limits,
// puts it on pages and reads it back, and at last sees that an outdated list does not undo it.
TEST_F(HostMedia, FinishingSetsAreDefined)
{
    Prepare(L"101");
    SDMList subGroups;
    EXPECT_EQ(JPW2GetFinishSubGroups(session, subGroups.Out()), 0);
    ASSERT_FALSE(ToKeyValues(subGroups.get()).empty());
    SDMList keys;
    EXPECT_EQ(JPW2GetKeysInSubGroup(session, L"FPStaple", keys.Out()), 0);
    JPW_FINISH_TYPE type = 0;
    EXPECT_EQ(JPW2GetFinishType(session, L"*QZStapler", L"2Left", &type), 0);

    unsigned id = 0;
    const KeyValues stapled = {{L"*QZStapler", L"2Left"}};
    // The first set is that of the whole job.
    for (const int job : {-1, 0}) {
        for (const wchar_t* staples : {L"2Left", L"False"}) {
            const KeyValue stapler(L"*QZStapler", staples);
            EXPECT_EQ(JPW2SetMMSetting(session, MakeSDMList({stapler}).get(), job), 0);
            EXPECT_EQ(StrUtl::GetValue(GetSetting(0), stapler.key), staples);
        }
    }
    const SDMList paper = MakeSDMList({{Key::QZMediaType, L"Gloss"}});
    EXPECT_EQ(JPW2SetMMSetting(session, paper.get(), 0), JPW2_FAILED) << "no set has one";
    EXPECT_EQ(JPW2SetSheetMedia(session, 1, 0), JPW2_FAILED);
    ASSERT_EQ(JPW2GetFinishIDFromSettings(session, &id, MakeSDMList(stapled).get(), true), 0);
    SDMList settings;
    JPW2GetSettingsFromFinishID(session, id, settings.Out());
    EXPECT_EQ(StrUtl::GetValue(ToKeyValues(settings.get()), L"*QZStapler"), "2Left");
    int mediaId = 0;
    EXPECT_EQ(JPW2GetMediaIDFromFinishID(session, id, &mediaId), 0);
    EXPECT_EQ(mediaId, -1) << "only a Z-fold needs another sheet";
    for (const auto& [sheets, fit] : {std::pair(L"4", true), std::pair(L"5000", false)}) {
        // The call succeeds for both counts; the answer is in the limits, which are 0 for 4 sheets
        // and not 0 for 5000.
        const SDMList asked = MakeSDMList({{L"SheetCount", sheets}});
        int limits = -1;
        EXPECT_EQ(JPW2CheckNonUIFinishingConstraints(session, id, asked.get(), &limits), 0);
        EXPECT_EQ(limits == 0, fit) << limits;
    }

    const JPFinishSet set{L"1-2", nullptr, L"1-4", static_cast<int>(id)};
    EXPECT_EQ(JPW2SetFinishSets(session, &set), 0);
    SDMList sets;
    EXPECT_EQ(JPW2GetFinishSets(session, sets.Out()), 0);
    const KeyValues read = ToKeyValues(sets.get());
    EXPECT_EQ(StrUtl::GetValue(read, L"PageRange"), "1-2");
    EXPECT_EQ(StrUtl::GetValue(read, L"PaperRange"), "1-4");
    EXPECT_EQ(StrUtl::GetValue(read, L"*QZStapler"), "2Left");

    // An id that does not exist and a range that names no pages are refused, and the set defined
    // above is read again unchanged.
    for (const JPFinishSet& wrong : {JPFinishSet{L"1-2", nullptr, L"3-4", static_cast<int>(id) + 1},
                                     JPFinishSet{L"a5-", nullptr, L"3-4", static_cast<int>(id)}})
        EXPECT_EQ(JPW2SetFinishSets(session, &wrong), JPW2_FAILED);
    EXPECT_EQ(JPW2GetFinishSets(session, sets.Out()), 0);
    EXPECT_EQ(ToKeyValues(sets.get()), read);
    // The host had read its list before.
    const KeyValues ofPlainJob = {{Key::QZSubsetFinishingInUse, kFalse}, {Key::QZDuplex, L"TopTop"}};
    EXPECT_EQ(JPW2SetJobProperties(session, L"101", MakeSDMList(ofPlainJob).get(), nullptr), 0);
    EXPECT_EQ(Saved("101", "QZDuplex"), "TopTop");
    // The attributes on the server are named the other way round than the list: what is read as
    // PageRange 1-2 is saved as SheetRange0, and PaperRange 1-4 as PageRange0.
    EXPECT_EQ(Saved("101", "SheetRange0"), "1-2");
    EXPECT_EQ(Saved("101", "PageRange0"), "1-4");
}

TEST_F(HostMedia, SheetsGetTheirMediaById)
{
    Prepare(L"101");
    EXPECT_EQ(JPW2SetMaxNumPapers(session, 8, true), 0);
    SDMList offered;
    EXPECT_EQ(JPW2GetMMProperties(session, L"Page", offered.Out()), 0);
    EXPECT_FALSE(StrUtl::GetValue(ToKeyValues(offered.get()), L"*QZMediaColor").empty());
    // The call gets the array and its length, and joins neighbors: 1, 2, 3 and 5 become 1-3,5. The
    // host has to free the text.
    const int pages[] = {1, 2, 3, 5};
    wchar_t* range = nullptr;
    EXPECT_EQ(JPW2GetMMRangeString(session, pages, 4, false, &range), 0);
    EXPECT_EQ(wxString(range), "1-3,5");

    unsigned ids[] = {1, 0};
    ASSERT_EQ(JPW2AddMediaRanges(session, L"Page", range, ids), 0);
    JPW2SDMFree(range);
    const JPMMRange other{L"6-7", ids[1]};
    // With the reset flag the given ranges replace the old ones, so the entry now has 6-7 in place
    // of 1-3,5.
    EXPECT_EQ(JPW2SetSheetMediaRanges(session, &other, 1, true, nullptr), 0);
    SDMList ranges;
    EXPECT_EQ(JPW2GetMediaRanges(session, ranges.Out()), 0);
    EXPECT_EQ(StrUtl::GetValue(ToKeyValues(ranges.get()), L"PaperRange"), "6-7");
    EXPECT_EQ(StrUtl::GetValue(ToKeyValues(ranges.get()), L"MediaId"), std::to_string(ids[1]));

    // One row has a range that names no pages, the other an id that no entry has. Both must fail
    // with and without the reset, and the ranges checked further down show that the failed resets
    // deleted nothing.
    for (const JPMMRange& wrong : {JPMMRange{L"a5-", ids[1]}, JPMMRange{L"5", 77}})
        for (const bool reset : {false, true})
            EXPECT_EQ(JPW2SetSheetMediaRanges(session, &wrong, 1, reset, nullptr), JPW2_FAILED);
    EXPECT_EQ(JPW2SetSheetMedia(session, 6, static_cast<unsigned>(-1)), JPW2_FAILED) << "only a reset can";
    for (const wchar_t* chapters : {L"a5-", L"5,x7", L"0"})
        EXPECT_EQ(JPW2SetChapterStarts(session, chapters), JPW2_FAILED);

    EXPECT_EQ(JPW2SetSheetMedia(session, 4, ids[1]), 0);
    EXPECT_EQ(JPW2GetMediaRanges(session, ranges.Out()), 0);
    EXPECT_EQ(StrUtl::GetValue(ToKeyValues(ranges.get()), L"PaperRange"), "4,6-7")
        << "the sheet joins the others";

    // JPW2SetMediaUIInfo takes the text without judging it. The values are checked when
    // JPW2SetPageDuplexRange uses them, so this one fails and the next one, with TopTop, succeeds.
    ASSERT_EQ(JPW2SetMediaUIInfo(session, MEDIA_UI_FOR_PAGES, L"2-3", L"False,Nonsense"), 0);
    EXPECT_EQ(JPW2SetPageDuplexRange(session, false), JPW2_FAILED);
    ASSERT_EQ(JPW2SetMediaUIInfo(session, MEDIA_UI_FOR_PAGES, L"2-3", L"TopTop"), 0);
    EXPECT_EQ(JPW2SetPageDuplexRange(session, false), 0);
    EXPECT_EQ(JPW2GetPageDuplexRange(session, &range), 0);
    EXPECT_NE(wxString(range), "");
    JPW2SDMFree(range);

    EXPECT_EQ(JPW2ResetMixedMedia(session, false, nullptr), 0);
    SDMList none;
    JPW2GetMediaRanges(session, none.Out());
    EXPECT_EQ(StrUtl::GetValue(ToKeyValues(none.get()), L"PaperRange"), "");
}

TEST_F(HostMedia, TabsGetNewNumbers)
{
    Prepare(L"102");
    const int tab = FindInsert(L"Tab");
    // Both arrays start with their count, and the number at each position goes to the id at the
    // same position. The inner function JP2ResetTabNums takes the slot instead of the session and
    // does the same.
    const int numbers[] = {1, 3};
    const int ids[] = {1, tab};
    EXPECT_EQ(JPW2ResetTabNums(session, numbers, ids), 0);
    EXPECT_EQ(StrUtl::GetValue(GetSetting(tab), L"*TabNum"), "3");
    EXPECT_EQ(JP2ResetTabNums(Slot(), std::array{1, 4}.data(), ids), 0);
    EXPECT_EQ(StrUtl::GetValue(GetSetting(tab), L"*TabNum"), "4");
}

// These functions return 1 for success, unlike most of the calls above. The session and the slot
// versions must offer the same list.
TEST_F(HostMedia, TabPagesAreOfferedWhatGoesTogether)
{
    Prepare(L"101");
    SDMList offered;
    int selected = -1;
    ASSERT_EQ(JPW2GetPDFTabMediaOptions(session, L"*PageSize", offered.Out(), &selected), 1);
    EXPECT_THAT(KeysOf(ToKeyValues(offered.get())), testing::Contains("A4Tab"));
    SDMList same;
    ASSERT_EQ(JP2GetPDFTabMediaOptions(Slot(), L"*PageSize", same.Out(), &selected), 1);
    EXPECT_EQ(ToKeyValues(same.get()), ToKeyValues(offered.get()));

    const KeyValues current = {{L"*QZDuplex", L"TopTop"}, {L"*QZMediaType", L"Tabstock"}};
    SDMText blocked;
    SDMList fitting;
    int isCatalog = -1;
    ASSERT_EQ(JPW2ChangingPDFTabMedia(session, L"*PageSize", L"A4Tab", MakeSDMList(current).get(),
                                      blocked.Out(), fitting.Out(), &isCatalog),
              1);
    // The flag says what the last list holds. For a size it is 1 and the list has the media that
    // fit, with id and name. For a medium, as in the call below, it is 0 and the list has the
    // settings that come with it.
    EXPECT_EQ(isCatalog, 1) << "the medium brings its size along";
    EXPECT_STREQ(blocked.get(), L"*QZDuplex,");
    EXPECT_THAT(ToKeyValues(fitting.get()), testing::ElementsAre(KeyValue(L"41", L"Copy tabs 160, A4")));
    SDMList settings;
    ASSERT_EQ(
        JP2ChangingPDFTabMedia(Slot(), L"*QZPCMID", L"41", nullptr, nullptr, settings.Out(), &isCatalog), 1);
    EXPECT_EQ(isCatalog, 0);
    EXPECT_EQ(StrUtl::GetValue(ToKeyValues(settings.get()), L"*PageSize"), "A4Tab");
    EXPECT_EQ(StrUtl::GetValue(ToKeyValues(settings.get()), Key::TotalCuts), "5");
}

// Position and id must lead to each other: the position found for 41 gives 41 again, and the id at
// position 0 gives 0, once through the session and once through the slot.
TEST_F(HostMedia, CatalogEntriesAreFoundByPositionAndById)
{
    Prepare(L"101");
    int index = -1;
    ASSERT_EQ(JPW2GetPaperCatalogItemIndex(session, L"41", &index), 1);
    SDMText id;
    EXPECT_TRUE(JPW2GetPaperCatalogItemKey(session, index, id.Out()));
    EXPECT_STREQ(id.get(), L"41");
    EXPECT_TRUE(JP2GetPaperCatalogItemKey(Slot(), 0, id.Out()));
    int first = -1;
    EXPECT_EQ(JP2GetPaperCatalogItemIndex(Slot(), id.get(), &first), 1);
    EXPECT_EQ(first, 0);
}

// The question is asked for the whole job, -1. It allows TopTop until an entry gets
// transparencies; then the call returns 1 and names False as what remains possible. Asking for
// False itself meets no objection.
TEST_F(HostMedia, MediaThatCannotBeTurnedForbidDuplex)
{
    Prepare(L"101");
    SDMText possible;
    EXPECT_EQ(JPW2MixedMediaConstraintDuplex(session, -1, L"TopTop", possible.Out()), 0);
    unsigned ids[] = {1, 0};
    ASSERT_EQ(JPW2AddMediaRanges(session, L"Page", L"2-3", ids), 0);
    const KeyValues film = {{L"*QZMediaType", L"Transparency"}};
    ASSERT_EQ(JPW2SetMMSetting(session, MakeSDMList(film).get(), ids[1]), 0);
    EXPECT_EQ(JPW2MixedMediaConstraintDuplex(session, -1, L"TopTop", possible.Out()), 1);
    EXPECT_STREQ(possible.get(), L"False");
    EXPECT_EQ(JP2MixedMediaConstraintDuplex(Slot(), -1, L"False", possible.Out()), 0);
}

// The function works in both directions and the flag tells which size was given. A4 is the
// document's size and leads to the sheet A3; A3 is the sheet and leads back to A4. The flag is
// true from the first call, so the second must clear it.
TEST_F(HostMedia, AFoldedSheetHasTwiceTheSize)
{
    Prepare(L"101");
    SDMText other;
    bool isDocument = false;
    ASSERT_EQ(JPW2GetZFoldPPDSheetSizeInfo(session, L"A4", other.Out(), &isDocument), 0);
    EXPECT_TRUE(isDocument);
    EXPECT_STREQ(other.get(), L"A3");
    ASSERT_EQ(JP22GetZFoldPPDSheetSizeInfo(Slot(), L"A3", other.Out(), &isDocument), 0);
    EXPECT_FALSE(isDocument);
    EXPECT_STREQ(other.get(), L"A4");
}
