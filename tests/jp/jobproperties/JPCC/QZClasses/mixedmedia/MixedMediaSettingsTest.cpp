/*
 * Checks how entries travel between the jobs and the window, which is job -1. Show loads what the
 * selected jobs share; edits made through the settings then change the window's data and the
 * matching entries of those jobs, while other entries and other jobs must stay untouched. Further
 * tests cover cancelling, saving and starting a job, the page order of the list, the conversion of
 * tabs and the initial properties. Two tests work with random jobs or random edits, the rest with
 * small fixed ones. Entry 0 of a job is its subset for the whole job, so the entries a test adds
 * count from 1.
 */
#include "MixedMediaGenerator.h"
#include "MixedMediaModel.h"
#include "jp/core/StrUtl.h"

#include <functional>
#include <gtest/gtest.h>

namespace
{
// Turns the data into the key and value list that SetDefaultSettings takes, so a job can be
// written out and read in again.
KeyValues Form(const MMSettingData& data)
{
    KeyValues form;
    data.GetSettings(form, false);
    return form;
}
}  // namespace

// Sends random jobs through text form, defaults, job and window, and compares at the end. Then one
// entry is added and deleted again, which must lead back to the same job.
TEST(MixedMediaSettings, JobsGoThroughTheWindowWithoutLoss)
{
    MixedMediaJobs jobs(1);
    const auto initialEntries = TestInitialEntries();
    // The initial properties are set once before the loop and hold for all 200 jobs.
    for (const QZMMSetting& initial : *initialEntries)
        jobs.settings.SetCurrentInitSettings(initial.m_kind, initial.m_properties);
    ForRandomJobs(200, [&](const MMSettingData& job) {
        jobs.settings.SetDefaultSettings(Form(job), 0);
        // The padding of the back cover is copied by hand, and before the defaults are restored,
        // so that job 0 receives it together with the rest.
        jobs.settings.GetDefaultSettingData(0)->m_padBackCover = job.m_padBackCover;
        jobs.settings.RestoreDefaultSettings(0);
        jobs.Show({0});
        // Loading must give the same content and must also not count as a change by the user.
        const bool loaded = SameJob(job, jobs.Job(-1)) && !jobs.settings.HasBeenChanged(-1);

        KeyValues properties;
        jobs.settings.GetCurrentInitSettings(MM_BLANK_INSERT, properties);
        jobs.settings.AddSetting(MM_BLANK_INSERT, properties, L"150", true, 2);
        // The position is worked out from the untouched random job, which still has the entries
        // from before the insertion. If the new entry went elsewhere, the deletion below would hit
        // another one and the comparison would fail.
        const int added = MMSettingData::GetSettingPosition(MM_BLANK_INSERT, job.m_entries);
        // Two sheets at one place are a single entry, so the count grows by one and not by two.
        const bool edited = jobs.Job(0).m_entries.size() == job.m_entries.size() + 1;
        // Deleting through the window must restore both copies, hence the comparison with job 0
        // and with job -1.
        jobs.settings.DeleteSetting(added, -1);
        return loaded && edited && SameJob(job, jobs.Job(0)) && SameJob(job, jobs.Job(-1));
    });
}

// An entry counts as shared when its pages and properties agree, wherever it stands in each list.
TEST(MixedMediaSettings, SeveralJobsShowWhatTheyShare)
{
    MixedMediaJobs jobs(2);
    for (const int job : {0, 1})
        jobs.Job(job).m_chapters = L"1,5";
    // Only one of the two jobs uses subsets, so the window must show them as off.
    jobs.Job(1).m_finishingSubsets = true;
    jobs.Add(0, MM_FRONT_COVER, L"1");
    jobs.Add(0, MM_PAGE_RANGE, L"3-4", L"A4");
    jobs.Add(0, MM_TAB_INSERT, L"7");
    // Page 9 comes first here, which moves the cover to entry 2, while it is entry 1 in job 0.
    jobs.Add(1, MM_PAGE_RANGE, L"9");
    jobs.Add(1, MM_FRONT_COVER, L"1");
    jobs.Add(1, MM_PAGE_RANGE, L"3-4", L"A3");
    jobs.Add(1, MM_TAB_INSERT, L"7");

    jobs.Show({0, 1});
    // Pages 3-4 are in both jobs, but on A4 in one and on A3 in the other, and page 9 is in one
    // job. That leaves the cover and the tab.
    EXPECT_EQ(jobs.Pages(-1), "1 7");
    EXPECT_EQ(jobs.Job(-1).m_chapters, L"1,5");
    EXPECT_FALSE(jobs.Job(-1).m_finishingSubsets);
    EXPECT_FALSE(jobs.settings.HasBeenChanged(-1));

    jobs.Job(1).m_chapters = L"1,7";
    // The tab entries themselves stay equal, but the tab properties of the jobs now differ, and so
    // tab 7 drops out of what is shared.
    StrUtl::SetValue(jobs.Job(1).m_tabProperties, {Key::PageSize, L"9x11"});
    // The window holds a loaded copy, so the changes made directly to job 1 show after loading
    // again.
    jobs.Show({0, 1});
    EXPECT_EQ(jobs.Pages(-1), "1");
    // Chapters that differ get the mark for an unknown setting instead of the text of either job.
    EXPECT_TRUE(IsUnknownSetting(jobs.Job(-1).m_chapters));
}

// The same entry stands at another place in each job, and has another id.
TEST(MixedMediaSettings, EditsReachTheSameEntryOfEachJob)
{
    using Settings = QZMixedMediaSettings;
    // Deletes by id, the other way to name an entry; the list may hold several ids, here it is
    // one.
    const auto deleteId = [](Settings& settings, int id) {
        wxArrayInt ids;
        ids.push_back(id);
        settings.DeleteMixedMedia(ids, -1);
    };
    // Gives entry 2 of the window new pages and a new size in one call, so the jobs have to find
    // their entry by its old content.
    const auto change = [](Settings& settings) {
        settings.UpdateSetting(2, {{Key::PageSize, L"A4"}}, L"2", true, 1, false, -1);
    };
    const auto deleteShown = [](Settings& settings) { settings.DeleteSetting(2, -1); };
    const auto deleteOne = [](Settings& settings) { settings.DeleteSetting(2, 0); };
    // The id is asked for at the time of the edit, because it belongs to the window's entry of
    // these very jobs.
    const auto deleteByID = [=](Settings& settings) {
        deleteId(settings, settings.ConvertIndexToMediaId(2, -1));
    };
    // The front cover has a fixed id, so no index is converted, although the cover is entry 1 in
    // one job and entry 2 in the other.
    const auto deleteCover = [=](Settings& settings) { deleteId(settings, kFrontCoverId); };
    // Each row names the pages expected afterwards in job 0, in job 1 and in the window. In the
    // last row the index counts within job 0, where entry 2 is page 5; job 1 and the window keep
    // all they had.
    const struct {
        const char* name;
        std::function<void(Settings&)> edit;
        const char *first, *second, *shown;
    } cases[] = {
        {"delete", deleteShown, "1 5", "9 1", "1"},
        {"delete by id", deleteByID, "1 5", "9 1", "1"},
        {"delete the cover", deleteCover, "5 3-4", "9 3-4", "3-4"},
        {"other pages", change, "1 5 2", "9 1 2", "1 2"},
        {"one job only", deleteOne, "1 3-4", "9 1 3-4", "1 3-4"},
    };
    for (const auto& c : cases) {
        // Each case gets new jobs, so no edit builds on the one before.
        MixedMediaJobs jobs(2);
        jobs.Add(0, MM_FRONT_COVER, L"1");
        jobs.Add(0, MM_PAGE_RANGE, L"5");
        jobs.Add(0, MM_PAGE_RANGE, L"3-4");
        jobs.Add(1, MM_PAGE_RANGE, L"9");
        jobs.Add(1, MM_FRONT_COVER, L"1");
        jobs.Add(1, MM_PAGE_RANGE, L"3-4");
        // Pages 5 and 9 are not shared, so 3-4 is entry 2 in the window but entry 3 in both jobs.
        // Using the window's index on a job would hit page 5 or the cover.
        jobs.Show({0, 1});
        // The edits name entry 2 by its index and would mean something else if the window showed
        // another list.
        ASSERT_EQ(jobs.Pages(-1), "1 3-4");
        c.edit(jobs.settings);
        EXPECT_EQ(jobs.Pages(0), c.first) << c.name;
        EXPECT_EQ(jobs.Pages(1), c.second) << c.name;
        EXPECT_EQ(jobs.Pages(-1), c.shown) << c.name;
    }
}

// A range must fit the window's entries, the page limit and also the entries of selected jobs that
// the window does not show.
TEST(MixedMediaSettings, RefusedPagesReachNoJob)
{
    MixedMediaJobs jobs(2);
    for (const int job : {0, 1})
        jobs.Add(job, MM_PAGE_RANGE, L"3");
    // Different media and a page that job 0 lacks: this entry stays out of the window but still
    // occupies page 7.
    jobs.Add(1, MM_PAGE_RANGE, L"7", L"A3", true);
    jobs.Show({0, 1});
    jobs.settings.SetJobMaxRange(-1, 10, false);

    // Page 11 is one beyond the limit of 10. Adding and changing both have to fail before any job
    // is touched.
    EXPECT_EQ(jobs.settings.AddSetting(MM_PAGE_RANGE, {}, L"11", true, 1), kFailed);
    EXPECT_EQ(jobs.settings.UpdateSetting(1, {}, L"11", true, 1, false, -1), kFailed);
    EXPECT_EQ(jobs.Job(-1).m_lastRangeCode, ERR_RANGE_OVERLIMIT);
    EXPECT_EQ(jobs.Pages(0), "3");

    // One of the jobs prints page 7 on other media.
    EXPECT_TRUE(jobs.settings.IsValidJobsPageRange(L"2-4", 1));
    // The second argument names the entry being edited, whose own pages do not count. With entry 1
    // left out, 2-4 is free; with -1 nothing is left out and page 3 is in the way.
    EXPECT_FALSE(jobs.settings.IsValidJobsPageRange(L"2-4", -1));
    // Page 7 is not visible in the window, yet 6-8 is refused because job 1 uses it.
    EXPECT_FALSE(jobs.settings.IsValidJobsPageRange(L"6-8", 1));
    EXPECT_EQ(jobs.Job(-1).m_lastRangeCode, ERR_RANGE_OVERLAP);

    // That job keeps its own page 7, whatever becomes of the one in the window.
    jobs.settings.AddSetting(MM_PAGE_RANGE, {}, L"7", true, 1);
    EXPECT_EQ(jobs.Pages(0), "3 7");
    // Entry 2 of the window is the page 7 just added. It goes from job 0, while the A3 entry of
    // job 1 is a different one and stays.
    jobs.settings.DeleteSetting(2, -1);
    EXPECT_EQ(jobs.Pages(0), "3");
    EXPECT_EQ(jobs.Pages(1), "3 7");
}

// Covers the places where data of the window could spill into a job: cancelling, saving, finishing
// ranges and the switch for mixed media.
TEST(MixedMediaSettings, EachJobKeepsItsOwnEntries)
{
    MixedMediaJobs jobs(3);
    jobs.Add(0, MM_PAGE_RANGE, L"3");
    jobs.Add(1, MM_PAGE_RANGE, L"5");
    jobs.Add(2, MM_PAGE_RANGE, L"7");

    // A dialog that is cancelled.
    jobs.Show({0, 1});
    // The backup has to be taken before the first edit, since edits reach the selected jobs at
    // once and not when the dialog closes.
    jobs.settings.BackupSettings();
    jobs.settings.AddSetting(MM_BLANK_INSERT, {}, L"1", true, 1);
    EXPECT_EQ(jobs.Pages(0), "3 1");
    jobs.settings.RestoreSettings(-1);
    EXPECT_EQ(jobs.Pages(0), "3");
    EXPECT_EQ(jobs.Pages(1), "5");
    // Pages 3 and 5 have nothing in common, so the window is empty again as it was after loading.
    EXPECT_EQ(jobs.Pages(-1), "");

    // Jobs are saved one after another, also those that were not selected.
    for (const int job : {0, 1, 2})
        jobs.settings.PrepareSaveJob(job, 1, false);
    EXPECT_EQ(jobs.Pages(0), "3");
    EXPECT_EQ(jobs.Pages(1), "5");
    // Job 2 was not selected, and saving it must not replace its page with the window's empty
    // list.
    EXPECT_EQ(jobs.Pages(2), "7");

    for (const int job : {0, 1}) {
        // The two jobs get different sheets for the same entry 0, so an answer taken from the
        // wrong job would be noticed.
        const String sheets = job == 0 ? L"1-4" : L"5-8";
        jobs.Job(job).AddFinishRange(0, sheets, sheets);
        KeyValues sets;
        jobs.info.GetFinishSetKeyValues(sets, job);
        EXPECT_EQ(StrUtl::GetValue(sets, L"SheetRange0"), sheets);
    }

    // The use of mixed media is a matter of each job.
    jobs.model->UpdateMixedMediaInUse();
    jobs.info.SetMixedMediaInUse(-1);
    for (const int job : {0, 1}) {
        // Carries the key in and the value out; it starts without a value, so the "True" below
        // comes from the job.
        KeyValue inUse(Key::QZMMInUse);
        jobs.model->GetJobControlSetting(job, inUse);
        EXPECT_EQ(inUse.value, L"True") << job;
    }
}

// Saving merges both covers into one entry, and a second save meets the merged form. It must
// recognize it and not lose the back side.
TEST(MixedMediaSettings, SavingTwiceGivesTheSameCovers)
{
    MixedMediaJobs jobs(1);
    jobs.Add(0, MM_FRONT_COVER, L"1");
    jobs.Add(0, MM_BACK_COVER, L"-1");
    // The two sides are set differently, so that a mix-up of front and back would show.
    jobs.Job(0).m_entries[1].SetProperty({Key::QZMMCover, L"PrintFront"});
    jobs.Job(0).m_entries[2].SetProperty({Key::QZMMCover, L"PrintBack"});
    jobs.Show({0});
    for (int times = 0; times < 2; ++times) {
        EXPECT_TRUE(jobs.settings.PrepareSaveJob(0, 3, false));
        // Entry 1 is read next, hence the assertion. The page list "1" also proves that the
        // separate back cover "-1" is gone.
        ASSERT_EQ(jobs.Pages(0), "1");
        const QZMMSetting& cover = jobs.Job(0).m_entries[1];
        // The merged entry says that both covers exist, and two further keys keep how each one is
        // printed.
        EXPECT_EQ(cover.GetProperty(Key::QZMMCover), L"PrintBoth");
        EXPECT_EQ(cover.GetProperty(Key::ImposeMMFrCover), L"PrintFront");
        EXPECT_EQ(cover.GetProperty(Key::ImposeMMBkCover), L"PrintBack");
    }
    // Starting a job undoes the merging: the one entry becomes a front cover on page 1 and a back
    // cover on -1 again.
    EXPECT_TRUE(jobs.settings.PrepareStartJob(0, 3));
    EXPECT_EQ(jobs.Pages(0), "1 -1");
}

// Whatever people do, entries that the window does not show, and jobs that are not selected, stay as they
// are.
TEST(MixedMediaSettings, EditsLoseNoEntry)
{
    // One generator serves all rounds, so what a round does depends on the draws of the rounds
    // before it.
    MixedMediaGenerator random(3);
    for (int round = 0; round < 40; ++round) {
        MixedMediaJobs jobs(3);
        QZMixedMediaSettings& settings = jobs.settings;
        // Follows the selection made in the model, because the checks below need to know which
        // jobs an edit may change.
        std::vector<int> selected = {0};
        jobs.Show(selected);
        // Up counts from 1, so this gives 0 up to the number of entries. The highest value is one
        // past the last entry, which the edits must bear as well.
        const auto anyEntry = [&] {
            return random.Up(static_cast<int>(jobs.Job(-1).m_entries.size()) + 1) - 1;
        };
        // One to three pages starting at 1 to 12: first 5 and a draw of 2 give 5-6. So small a
        // span makes overlaps and refused ranges frequent.
        const auto anyPages = [&] {
            const int first = random.Up(12);
            return QZMMRange::RangesToString({VYXRANGE(first, first + random.Up(3) - 1)});
        };
        // Two sizes are enough to make entries with the same pages equal in some jobs and
        // different in others.
        const auto anyProperties = [&](enumMMSettingType kind) {
            KeyValues properties;
            settings.GetCurrentInitSettings(kind, properties);
            StrUtl::SetValue(properties, {Key::PageSize, random.Chance(2) ? L"A4" : L"A3"});
            return properties;
        };
        // Saves all three jobs, selected or not, and returns what each would write. The controls
        // are dropped, and the properties are compared.
        const auto save = [&] {
            std::vector<KeyValues> saved(3);
            for (const int job : {0, 1, 2}) {
                KeyValues controls;
                jobs.model->PrepareSavePICJob(job, 3, false);
                jobs.model->GetJobProperties(job, controls, saved[job], false, true);
            }
            return saved;
        };
        const auto addPages = [&] {
            settings.AddSetting(MM_PAGE_RANGE, anyProperties(MM_PAGE_RANGE), anyPages(), true, 1);
        };
        const auto insertSheets = [&] {
            settings.AddSetting(MM_BLANK_INSERT, anyProperties(MM_BLANK_INSERT), StrFmt::GetTxt(random.Up(9)),
                                random.Chance(2), random.Up(3));
        };
        // The numbers and the order of the tabs are brought up to date after the insertion, when
        // the new tab is already in the list.
        const auto insertTab = [&] {
            settings.AddSetting(MM_TAB_INSERT, anyProperties(MM_TAB_INSERT), StrFmt::GetTxt(random.Up(9)),
                                random.Chance(2), 1);
            settings.UpdateTabNums(-1);
            settings.ReorderTabs(-1);
        };
        const auto switchFrontCover = [&] { settings.UpdateFrontCoverSetting(random.Chance(2), -1); };
        const auto switchBackCover = [&] { settings.UpdateBackCoverSetting(random.Chance(2), -1); };
        // Entries of other kinds are left alone, since the pages drawn may be a range such as 5-6,
        // which is no place for an inserted sheet.
        const auto change = [&] {
            const int index = anyEntry();
            if (jobs.Job(-1).GetSettingType(index) == MM_PAGE_RANGE)
                settings.UpdateSetting(index, anyProperties(MM_PAGE_RANGE), anyPages(), true, 1, true, -1);
        };
        const auto deleteEntry = [&] {
            const int index = anyEntry();
            // Entry 0 is the subset of the whole job and is not for deleting.
            if (index > 0) settings.DeleteSetting(index, -1);
        };
        // Saving may rewrite entries, as it does with covers; the second pass has to give the same
        // result from the rewritten ones.
        const auto saveTwice = [&] { EXPECT_EQ(save(), save()); };
        const std::pair<const char*, std::function<void()>> edits[] = {
            {"add pages", addPages},           {"insert sheets", insertSheets}, {"insert a tab", insertTab},
            {"front cover", switchFrontCover}, {"back cover", switchBackCover}, {"change", change},
            {"delete", deleteEntry},           {"save twice", saveTwice},
        };

        // Collects the steps of this round, which a failure prints so that it can be followed by
        // hand.
        std::string history;
        // The first failure ends the steps, so the history stops at the step that caused it. The
        // failure stays set, and later rounds run no steps either.
        for (int step = 0; step < 40 && !::testing::Test::HasFailure(); ++step) {
            if (random.Chance(4)) {
                // Gives neighbouring jobs starting with 0 or 1, such as {0}, {1, 2} or {0, 1, 2},
                // and at least one job.
                selected = {random.Up(2) - 1};
                for (int next = selected[0] + 1; next <= 2 && random.Chance(2); ++next)
                    selected.push_back(next);
                jobs.Show(selected);
                history += "select " + std::to_string(selected.size()) + "; ";
            }
            // Taken after any new selection and before the edit, as copies, because the edit
            // changes the jobs in place.
            std::vector<MMSettingData> before;
            for (const int job : {0, 1, 2})
                before.push_back(jobs.Job(job));
            // What the window showed before the edit decides which entries count as hidden;
            // afterwards it may show others.
            const MMSettingData shown = jobs.Job(-1);

            const auto& [name, edit] = edits[random.Up(static_cast<int>(std::size(edits))) - 1];
            const bool cancel = random.Chance(4);
            history += std::string(name) + (cancel ? " and cancel; " : "; ");
            if (cancel) settings.BackupSettings();
            edit();
            if (cancel) settings.RestoreSettings(-1);

            for (const int job : {0, 1, 2}) {
                // A job may differ when it was selected and the edit was not cancelled; otherwise
                // it must equal its copy.
                const bool edited =
                    !cancel && std::find(selected.begin(), selected.end(), job) != selected.end();
                EXPECT_TRUE(edited || jobs.Job(job).IsSame(before[job])) << job << ": " << history;
                for (const QZMMSetting& entry : before[job].m_entries) {
                    // An entry that the window did not show must survive even in an edited job.
                    // Covers are excepted, as switching them is meant for the cover of each job,
                    // whatever it looks like.
                    const bool hidden = !shown.HasSetting(entry) && !entry.IsCover();
                    EXPECT_TRUE(!hidden || jobs.Job(job).HasSetting(entry)) << job << ": " << history;
                }
            }
            // With a single job selected nothing can be hidden, so the window and the job must
            // agree after each step, a cancelled one too.
            EXPECT_TRUE(selected.size() > 1 || jobs.Job(selected[0]).IsSame(jobs.Job(-1))) << history;
        }
    }
}

// A page range becomes a range of tabs when its media is tab stock and its size is one for tabs.
// Rows two to four each lack one of these.
TEST(MixedMediaSettings, OpensTabStockAsTabs)
{
    MixedMediaJobs jobs(1);
    const struct {
        // The first row uses a media name that the printer does not list, so the word within the
        // name is what counts.
        const wchar_t *range, *size, *media;
        enumMMSettingType kind;
    } cases[] = {
        {L"1", L"9x11", L"MyTabstockWhite", MM_TAB_PAGE_RANGE},
        {L"2", L"9x11", L"Plain", MM_PAGE_RANGE},
        {L"3", L"Letter", L"Tabstock", MM_PAGE_RANGE},
        {L"4", L"", L"Tabstock", MM_PAGE_RANGE},
    };
    for (const auto& c : cases) {
        jobs.Add(0, MM_PAGE_RANGE, c.range, c.size);
        // Set on the stored entry, because Add takes a page size but no media.
        jobs.Job(0).m_entries.back().SetProperty({Key::QZMediaType, c.media});
    }
    jobs.settings.PrepareStartJob(0, 0);
    // Case 0 is entry 1, behind the subset of the whole job.
    for (size_t i = 0; i < std::size(cases); ++i)
        EXPECT_EQ(jobs.Job(0).m_entries[i + 1].m_kind, cases[i].kind) << i;
}

// The list in page order is separate from the stored order: the entries keep their indexes, and a
// position in the list leads to an index.
TEST(MixedMediaSettings, ListsEntriesInTheOrderOfTheirPages)
{
    // No job is needed, since sorting and asking work on the window's data.
    MixedMediaJobs jobs(0);
    jobs.Add(-1, MM_BACK_COVER, L"-1");
    jobs.Add(-1, MM_BLANK_INSERT, L"5");
    jobs.Add(-1, MM_PAGE_RANGE, L"3-4");
    // Stands before page 5, while the blank sheet of entry 2 comes after it, so the two must not
    // share a place in the order.
    jobs.Add(-1, MM_TAB_INSERT, L"5", L"", true);
    jobs.Add(-1, MM_FRONT_COVER, L"1");
    jobs.settings.SortSettingsByPageOrder();

    std::string order;
    // Runs past both ends. Position 1 is the front cover, entry 5; position 2 is entry 0 for the
    // whole job; then come pages 3-4, the tab, the blank sheet and the back cover.
    for (int position = 0; position <= 8; ++position)
        order += std::to_string(jobs.settings.GetSettingIndexFromPageIndex(position)) + " ";
    EXPECT_EQ(order, "-1 5 0 3 4 2 1 -1 -1 ");

    enumMMSettingType kind = MM_NONE;
    String text;
    KeyValues properties;
    ASSERT_TRUE(jobs.settings.GetSettingWithPageIndex(kind, text, properties, 4, false));
    // Position 4 is the tab, and the "^" marks a place before the page.
    EXPECT_EQ(text, L"^5");
    EXPECT_EQ(properties.front(), KeyValue(L"TotalCuts", L"5"));
    // The tab was added without a size, so the text asked for with true has to come from the tab
    // properties of the job.
    StrUtl::SetValue(jobs.Job(-1).m_tabProperties, {Key::PageSize, L"9x11"});
    ASSERT_TRUE(jobs.settings.GetSettingWithPageIndex(kind, text, properties, 4, true));
    EXPECT_EQ(text, L"9x11");
    // Six positions are in use, so position 7 has no entry and the call says so.
    EXPECT_FALSE(jobs.settings.GetSettingWithPageIndex(kind, text, properties, 7, false));
}

TEST(MixedMediaSettings, InsertedTabsBecomePagesOfThePDF)
{
    // The job's own media does not go with the tabs.
    MixedMediaJobs jobs(0, "*UIConstraints: *QZMediaType Plain *PageSize LetterTab\n");
    // Both entries take this size, the one added with "*" as well as the one with an empty size.
    StrUtl::SetValue(jobs.Job(-1).m_tabProperties, {Key::PageSize, L"LetterTab"});
    jobs.Add(-1, MM_TAB_INSERT, L"3,7");
    jobs.Add(-1, MM_TAB_INSERT, L"9", L"", true);
    EXPECT_TRUE(jobs.settings.ConvertInsertTabsToPDFTabs());
    // After the first call no inserted tab is left, so a second one reports that nothing was
    // converted.
    EXPECT_FALSE(jobs.settings.ConvertInsertTabsToPDFTabs());
    // A tab after page 3 is the same as one before page 4, so "3,7" becomes "4,8". The tab that
    // already stood before page 9 keeps its number.
    EXPECT_EQ(jobs.Pages(-1), "4,8 9");
    for (const int tab : {1, 2}) {
        const QZMMSetting& entry = jobs.Job(-1).m_entries[tab];
        EXPECT_TRUE(entry.IsInsertBefore());
        // Numbers count entries and not places: the first entry has two places, but the next one
        // still gets number 2.
        EXPECT_EQ(entry.GetTabNum(), tab);
        EXPECT_EQ(entry.GetProperty(Key::PageSize), L"LetterTab");
        // What the entry left to the document is spelled out.
        EXPECT_EQ(entry.GetProperty(Key::QZMediaType), L"Plain");
    }
}

TEST(MixedMediaSettings, NewEntriesStartFromThePrinter)
{
    MixedMediaJobs jobs(0);
    // Joins keys and values into one text, so the comparison covers the order of the properties
    // too.
    const auto initial = [&](enumMMSettingType kind) {
        KeyValues properties;
        jobs.settings.GetInitSettings(kind, properties);
        std::string text;
        for (const KeyValue& property : properties)
            text += property.key.utf8_string() + "=" + property.value.utf8_string() + " ";
        return text;
    };
    const std::string media = "*InputSlot=* *PageSize=* *CustomPageSize=False *QZMediaType=* *QZPCMID=-1 ";
    EXPECT_EQ(initial(MM_BLANK_INSERT), media);
    EXPECT_EQ(initial(MM_IMPOSED_COVER), "*ImposeMMCover=True *QZMMCover=PrintBoth " + media);
    // Differs from inserted sheets by the duplex key, because the printer flags that option for
    // mixed media but not for insertion.
    EXPECT_EQ(initial(MM_PAGE_RANGE),
              "*InputSlot=* *PageSize=* *CustomPageSize=False *QZDuplex=* *QZMediaType=* *QZPCMID=-1 ");
    jobs.Add(-1, MM_TAB_INSERT, L"7");
    // Looks at the start of the text alone. One tab exists, so the next one is proposed with
    // number 2.
    EXPECT_EQ(initial(MM_TAB_INSERT).rfind("*TabNum=2 *Text= *Font=Helvetica *Fontsize=12 ", 0), 0u);
}
