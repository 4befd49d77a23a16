/*
 * Tests that a mixed-media job can be written as a form, an ordered list of key and value pairs,
 * and read back without loss. In a form the order counts: a header such as PaperRange opens a
 * block, and the properties after it belong to it. Random jobs check the way there and back,
 * tables and single cases check particular forms, and the timing tests check that the work grows
 * with the number of entries. Where writing may cut entries into pieces, Effect compares what
 * happens to each page in place of the entries themselves.
 */
#include "MixedMediaGenerator.h"
#include "MixedMediaModel.h"
#include "jp/core/StrUtl.h"

#include <ctime>
#include <gtest/gtest.h>
#include <limits>

namespace
{
MMSettingData ReadForm(const KeyValues& form, const MMSettingData& like = NewMixedMedia())
{
    MMSettingData data = NewMixedMedia();
    // The last page and the back cover switch are taken over from the compared job before the form
    // is read, so that the reading starts from the same limits as the original.
    data.m_lastPage = like.m_lastPage;
    data.m_padBackCover = like.m_padBackCover;
    data.SetSettings(form);
    return data;
}

KeyValues WriteForm(const MMSettingData& data)
{
    KeyValues form;
    data.GetSettings(form, false);
    return form;
}

// Works on its own copy. Only keys are compared and std::sort does not keep the order of equal
// ones, so a key that occurs twice with different values could come out either way.
KeyValues Sorted(KeyValues properties)
{
    std::sort(properties.begin(), properties.end(),
              [](const KeyValue& a, const KeyValue& b) { return a.key < b.key; });
    return properties;
}

/// What the job does: to each page, by its media and by its finishing; and at each place where sheets go in.
struct Effect {
    // If two media entries have the same page, the later one in the list wins.
    std::map<int, KeyValues> media;
    // Kept apart from the media, because a page can have one entry for its medium and another for
    // its staples.
    std::map<int, KeyValues> finishing;
    std::map<enumMMSettingType, KeyValues> covers;
    // One line of text for each place, so the same sheet put in twice counts twice. Sorting the
    // lines makes the order of the entries irrelevant.
    Strings insertions;

    explicit Effect(const MMSettingData& job)
    {
        for (const QZMMSetting& entry : job.m_entries) {
            if (entry.IsCover())
                covers[entry.m_kind] = Sorted(entry.m_properties);
            else if (entry.IsInsertionType())
                AddInsertion(entry);
            else
                AddPages(entry);
        }
        std::sort(insertions.begin(), insertions.end());
    }

    bool operator==(const Effect& other) const
    {
        return media == other.media && finishing == other.finishing && covers == other.covers &&
               insertions == other.insertions;
    }

private:
    void AddPages(const QZMMSetting& entry)
    {
        auto& pages = entry.m_kind == MM_FINISHING_SUBSET ? finishing : media;
        // Pages after kLastPage are not compared. The ranges made here end before it: finishing
        // starts at page 100 at the latest and ends by page 140.
        for (int page = 1; page <= MixedMediaGenerator::kLastPage; ++page)
            if (QZMMRange::HasPage(entry.m_paperRange, page)) pages[page] = Sorted(entry.m_properties);
    }

    void AddInsertion(const QZMMSetting& entry)
    {
        wxString text;
        for (const KeyValue& property : Sorted(entry.m_properties))
            text += property.key + L"=" + property.value + L"|";
        // The escape character '\0' turns escaping off, so the text is cut at every comma. An
        // entry for "5,5,6" gives three lines, the same as three entries for one place each.
        for (const wxString& place : wxSplit(entry.m_paperRange, L',', L'\0'))
            insertions.push_back(place + (entry.m_insertBefore ? L" before " : L" after ") +
                                 StrFmt::GetTxt(entry.m_insertCount) + L" " + text);
    }
};
}  // namespace

TEST(MixedMediaForm, GivesBackTheSameJob)
{
    // The job is also passed as `like`, so a difference can only come from the form.
    ForRandomJobs(500, [](const MMSettingData& job) { return SameJob(job, ReadForm(WriteForm(job), job)); });
}

TEST(MixedMediaForm, UnifiedFormKeepsWhatTheJobDoes)
{
    MixedMediaGenerator generator(7);
    for (int i = 0; i < 200; ++i) {
        MMSettingData job = generator.Next();
        // Finishing is laid over the media without regard to them.
        for (const char* staple : {"TopLeft", "TopRight"}) {
            // Added without pages first; AddFinishRange then gives the set its range.
            job.AddSetting(MM_FINISHING_SUBSET, {{Key::QZStapler, staple}}, String(), false, 1);
            const int first = generator.Up(100);
            const String pages = QZMMRange::RangesToString({VYXRANGE(first, first + generator.Up(40))});
            // Finds the entry just added: the last one, or the one before it if the job has a back
            // cover pad, which stays at the end. With six entries that is index 5, or 4 with a
            // pad.
            job.AddFinishRange(
                static_cast<int>(job.m_entries.size()) - 1 - (job.GetPadBackCoverMediaIndex() >= 0), pages,
                pages);
        }

        KeyValues form;
        job.GetFinishSetKeyValues(form);
        KeyValues unified;
        job.GetUnifiedMMSettings(unified);
        // The ranges of the finishing sets come first in the form and the blocks of entries behind
        // them.
        StrUtl::AppendSets(unified, form, false);
        const MMSettingData read = ReadForm(form, job);
        // SameJob would be too strict here, as the unified form may split an entry where the
        // finishing changes.
        ASSERT_TRUE(Effect(read) == Effect(job)) << i << ": " << Describe(job) << "\n" << Describe(read);
    }
}

TEST(MixedMediaForm, SplitsMediaWhereFinishingChanges)
{
    MMSettingData data = NewMixedMedia();
    data.AddSetting(MM_FINISHING_SUBSET, {{Key::QZStapler, L"TopLeft"}}, "1-4", false, 1);
    data.AddSetting(MM_PAGE_RANGE, {{Key::QZMediaType, L"Thick"}}, "3-6", true, 1);
    const MMSettingData before = data;
    KeyValues form;
    data.GetUnifiedMMSettings(form);
    // Splitting happens in the form only; the job itself keeps its two entries.
    EXPECT_TRUE(data.IsSame(before));

    Strings ranges;
    for (const KeyValue& line : form)
        if (line.key == "PaperRange") ranges.push_back(line.value);
    // Pages 5-6 have only the thick paper, 3-4 have thick paper and staples, and 1-2 have only the
    // staples. The pieces are expected from the last pages to the first.
    EXPECT_EQ(ranges, Strings({"5-6", "3-4", "1-2"}));
}

TEST(MixedMediaForm, ReadsFormsOfOthers)
{
    const struct {
        const char* name;
        KeyValues form;
        // Expected entries as "kind:pages", where the kind is the number of its enumMMSettingType
        // value, so renumbering that type changes these texts. A front cover gets page 1 even if
        // the form says 7, and the range 9-3 is dropped together with its block, which leaves only
        // "3:5".
        const char* entries;
    } cases[] = {
        {"nothing", {{"Chapters", ""}, {"SubsetFinishing", ""}}, ""},
        {"covers have fixed pages",
         {{"Front", "7"}, {Key::QZMMCover, "None"}, {"Back", ""}, {Key::QZMMCover, "None"}},
         "1:1 2:-1"},
        {"a pre-printed cover",
         {{"PaperRange", "-1^"}, {Key::QZMMInsType, "Blank"}, {Key::QZBookCoverInType, "PrePrinted"}},
         "2:-1"},
        {"a header without a block",
         {{"PaperRange", "1-3"}, {"PaperRange", "5"}, {Key::QZDuplex, "False"}},
         "3:5"},
        {"an impossible range",
         {{"PaperRange", "9-3"}, {Key::QZDuplex, "False"}, {"PaperRange", "5"}, {Key::QZDuplex, "False"}},
         "3:5"},
        {"an unknown block", {{"Unknown", "1"}, {Key::QZDuplex, "False"}}, ""},
        {"a blank sheet whose pages were left out",
         {{"PaperRange", ""}, {"PageRange", "5^*3"}, {Key::QZMMInsType, "Blank"}},
         "5:5"},
        {"a pad", {{"PaperRange", "*^"}, {Key::QZMMInsType, "Blank"}, {Key::Padding, "BackCover"}}, "5:-1"},
    };
    for (const auto& [name, form, entries] : cases) {
        wxString text;
        const MMSettingData data = ReadForm(form);
        // Entry 0 is there in an empty job too, so the entries read from the form start at 1.
        for (size_t i = 1; i < data.m_entries.size(); ++i)
            text += wxString::Format("%d:%s ", static_cast<int>(data.m_entries[i].m_kind),
                                     data.m_entries[i].m_paperRange);
        EXPECT_EQ(text.Trim(), entries) << name;
    }
}

// A job keeps what it is not told to drop.
TEST(MixedMediaForm, DropsFinishingSetsThatAreNoLongerUsed)
{
    // Two pages go on each sheet: pages 1-4 are sheets 1-2, and so on. The one stapled block
    // covers pages 1-12 and so all three sets, which are joined in set 0 as "1-2,3-4,5-6".
    const MMSettingData data = ReadForm({{"PageRange0", "1-4"},
                                         {"SheetRange0", "1-2"},
                                         {"PageRange1", "5-8"},
                                         {"SheetRange1", "3-4"},
                                         {"PageRange2", "9-12"},
                                         {"SheetRange2", "5-6"},
                                         {"PaperRange", "1-12"},
                                         {Key::QZStapler, "TopLeft"}});
    KeyValues sets;
    data.GetFinishSetKeyValues(sets);
    EXPECT_EQ(StrUtl::GetValue(sets, "*StapleSet0"), "1-2,3-4,5-6");
    for (const char* key : {"*StapleSet2", "SheetRange2", "PageRange2"}) {
        const int index = StrUtl::FindKey(sets, key, false);
        // The keys of the unused set have to be present with an empty value; leaving them out
        // would not tell the receiver to drop the old set.
        ASSERT_GE(index, 0) << key;
        EXPECT_EQ(sets[index].value, "") << key;
    }
}

TEST(MixedMediaForm, KeepsPDFTabsWhole)
{
    const KeyValues form = {{"Chapters", ""},           {"SubsetFinishing", ""},   {"PaperRange", "7"},
                            {"PageRange", "4"},         {Key::JobTotalCuts, "12"}, {Key::Type, "TabPage"},
                            {L"*Anything", "a"},        {"PaperRange", ""},        {Key::Type, "TabKickout"},
                            {Key::QZOutputBin, "Tray3"}};
    const MMSettingData data = ReadForm(form);
    // Entry 0 and one tab: the second block, with the type TabKickout, only names the tray and
    // makes no entry.
    ASSERT_EQ(data.m_entries.size(), 2u);
    EXPECT_EQ(data.m_tabKind, MM_TAB_PAGE_RANGE);
    EXPECT_EQ(data.m_tabCuts, 12);
    // The first seven pairs come back unchanged and in order, the unknown "*Anything" among them.
    // The last three are written as a single QZTabEjectTray.
    KeyValues expected(form.begin(), form.begin() + 7);
    expected.emplace_back(Key::QZTabEjectTray, "Tray3");
    EXPECT_EQ(WriteForm(data), expected);
}

// Runs the action five times and returns the shortest time, which is the least disturbed one. The
// result is in clock ticks, good for comparing runs with each other. The action must be able to
// run again on what its last run left behind.
template <typename Action>
double MeasureBestTime(Action action)
{
    std::clock_t best = std::numeric_limits<std::clock_t>::max();
    for (int i = 0; i < 5; ++i) {
        const std::clock_t start = std::clock();  // other processes do not count
        action();
        best = std::min(best, std::clock() - start);
    }
    return static_cast<double>(best);
}

TEST(MixedMediaForm, TimeGrowsWithTheEntriesOnly)
{
    const auto timeFor = [](int entries) {
        MMSettingData job = NewMixedMedia();
        KeyValues initial;
        job.GetInitSetting(MM_PAGE_RANGE, initial);
        KeyValues form;
        for (int i = 0; i < entries; ++i) {
            // Entry 0 has pages 1-2, entry 1 has 4-5, and so on. The free page between them keeps
            // the ranges from joining, and page 3 is what the update below moves the middle entry
            // to.
            form.emplace_back("PaperRange", QZMMRange::RangesToString({VYXRANGE(3 * i + 1, 3 * i + 2)}));
            StrUtl::AppendSets(initial, form, false);
        }
        return MeasureBestTime([&] {
            // Reads the form afresh in each run, so that the changes made below start again from
            // the same entries.
            job.SetSettings(form);
            EXPECT_EQ(job.UpdateSetting(entries / 2, initial, "3", true, 1, true), kOk);
            KeyValues written = WriteForm(job);
            job.GetFinishSetKeyValues(written);
            const String pages = QZMMRange::RangesToString({VYXRANGE(1, 3 * entries)});
            EXPECT_TRUE(job.AddFinishRange(0, pages, pages));
            job.GetUnifiedMMSettings(written);
        });
    };
    EXPECT_TRUE(TimeGrowsWithEntriesOnly(timeFor, 1000));
}

TEST(MixedMediaForm, TimeGrowsWithTheFinishedSheetsOnly)
{
    const auto timeFor = [](int entries) {
        MMSettingData job = NewMixedMedia();
        KeyValues form;
        PageRanges sets;
        for (int i = 0; i < entries; ++i) {
            const int page = 2 * i + 1;
            form.emplace_back("PaperRange", L"^" + StrFmt::GetTxt(page));
            form.emplace_back(Key::QZMMInsType, "Blank");
            // Every fourth entry starts a stapled range: pages 1-2, then 9-10, then 17-18. The
            // number of ranges thus grows with the entries.
            if (i % 4 == 0) sets.emplace_back(page, page + 1);
        }
        job.SetSettings(form);
        EXPECT_EQ(job.AddSetting(MM_FINISHING_SUBSET, {{Key::QZStapler, "2Left"}}, "", false, 1), kOk);
        const String text = QZMMRange::RangesToString(sets);
        // Entry 0 and the blank sheets come before it, so the finishing entry has the index
        // entries + 1.
        EXPECT_TRUE(job.AddFinishRange(entries + 1, text, text));
        return MeasureBestTime([&] {
            KeyValues written;
            job.GetUnifiedMMSettings(written);
            job.GetFinishSetKeyValues(written);
            MMSettingData read = NewMixedMedia();
            read.SetSettings(written);
            EXPECT_EQ(read.GetSettingCount(MM_BLANK_INSERT), entries);
            EXPECT_EQ(read.GetSetting(MM_FINISHING_SUBSET, 1)->m_paperRange, text);
        });
    };
    EXPECT_TRUE(TimeGrowsWithEntriesOnly(timeFor, 1000));
}

TEST(MixedMediaForm, KeepsTabPagesWithinAPageRange)
{
    // Page 4 lies inside the range 3-5, so the entry added second meets the first one. Both orders
    // have to come through writing and reading with the same pages and sizes.
    for (const bool tabFirst : {false, true}) {
        MixedMediaJobs jobs(2);
        const auto addTab = [&] {
            EXPECT_TRUE(jobs.Job(0).AddSetting(MM_TAB_PAGE_RANGE, L"4", nullptr, false));
        };
        if (tabFirst) addTab();
        jobs.Add(0, MM_PAGE_RANGE, L"3-5", L"A4");
        if (!tabFirst) addTab();

        KeyValues list;
        jobs.Job(0).GetSettings(list, false);
        jobs.Job(1).SetSettings(list);
        EXPECT_EQ(jobs.Pages(1), jobs.Pages(0));
        for (size_t i = 1; i < jobs.Job(0).m_entries.size(); ++i)
            EXPECT_EQ(jobs.Job(1).m_entries[i].GetProperty(Key::PageSize),
                      jobs.Job(0).m_entries[i].GetProperty(Key::PageSize));
    }
}
