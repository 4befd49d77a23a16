// Jobs with a thousand entries of mixed media: load one, edit it in one place, write it for the server. And
// the options that a window offers for an entry.
#include "tests/jp/jobproperties/JPCC/QZClasses/mixedmedia/MixedMediaModel.h"

#include <algorithm>
#include <benchmark/benchmark.h>

namespace
{
constexpr int kEntries = 1000;
/// Room between two entries, so that no page ranges overlap.
constexpr int kPages = 4;
// Used in turn, so that neighbouring entries differ in size. A3 is not among them, which makes the
// edit in LoadEditAndWrite a real change.
constexpr const wchar_t* kSizes[] = {L"Letter", L"A4", L"A5"};

using Kinds = std::vector<enumMMSettingType>;

/// A job as its server keeps it.
struct StoredJob {
    KeyValues settings;
    KeyValues mixedMedia;
};

// Reads job 0 from the model and converts it to the server's form. MakeJob uses it to produce the
// input, and LoadEditAndWrite to time the writing.
StoredJob Write(MixedMediaJobs& printer)
{
    StoredJob job;
    printer.model->GetJobProperties(0, job.settings, job.mixedMedia, false, true);
    printer.model->ConvertJobPropertiesFromUI(job.settings, job.mixedMedia, 0);
    return job;
}

/// Every third set of pages is stapled, every other third not.
void AddFinishingSubsets(MMSettingData& job, int entries)
{
    // Remainder 0 gives the stapled sets and 1 those with stapling off; entries with remainder 2
    // are in neither. Each of the two becomes one entry with a long list of ranges.
    for (const int remainder : {0, 1}) {
        PageRanges sets;
        // Covers three of the four pages that belong to an entry: for remainder 1, entries 1 and 4
        // give pages 5 to 7 and 17 to 19.
        for (int i = remainder; i < entries; i += 3)
            sets.emplace_back(i * kPages + 1, i * kPages + 3);
        const String text = QZMMRange::RangesToString(sets);
        const wchar_t* const stapled = remainder == 0 ? L"2Left" : L"False";
        job.AddSetting(MM_FINISHING_SUBSET, {{Key::QZStapler, stapled}}, String(), false, 1);
        // Refers to the entry just added by its index, the last one, so nothing may be added
        // between these two calls.
        job.AddFinishRange(static_cast<int>(job.m_entries.size()) - 1, text, text);
    }
}

/// The entries take the kinds in turn.
StoredJob MakeJob(int entries, const Kinds& kinds, bool finishingSubsets)
{
    // The job is built in a model of its own, and only its stored form is returned, so the timed
    // model starts without it.
    MixedMediaJobs printer(1);
    MMSettingData& job = printer.Job(0);
    for (int i = 0; i < entries; ++i) {
        const enumMMSettingType kind = kinds[i % kinds.size()];
        KeyValues properties;
        // Starts from the initial settings of the kind; the lines below then replace the ones that
        // are to vary.
        job.GetInitSetting(kind, properties);
        StrUtl::SetValue(properties, {Key::PageSize, kSizes[i % std::size(kSizes)]});
        StrUtl::SetValue(properties, {Key::QZMediaType, i % 5 == 0 ? L"Heavy" : L"Plain"});
        StrUtl::SetValue(properties, {Key::Text, L"Chapter"});
        // Entry 2 starts at page 9. As a page range it covers 9 and 10, and as an insert it names
        // page 9 alone.
        const int page = i * kPages + 1;
        const VYXRANGE pages(page, kind == MM_PAGE_RANGE ? page + 1 : page);
        job.AddSetting(kind, properties, QZMMRange::RangesToString({pages}), true, 1);
    }
    // Added last, so that the sets come after the entries whose pages they cover.
    if (finishingSubsets) AddFinishingSubsets(job, entries);
    return Write(printer);
}

void LoadEditAndWrite(benchmark::State& state, const Kinds& kinds, bool finishingSubsets)
{
    const int entries = static_cast<int>(state.range(0));
    StoredJob stored = MakeJob(entries, kinds, finishingSubsets);
    // The server forgets settings that come back empty: finishing sets that the job has no more.
    const auto isEmpty = [](const KeyValue& setting) { return setting.value.empty(); };
    stored.settings.erase(std::remove_if(stored.settings.begin(), stored.settings.end(), isEmpty),
                          stored.settings.end());
    // The other finishing sets belong to both lists.
    stored.mixedMedia.insert(stored.mixedMedia.end(), stored.settings.begin(), stored.settings.end());
    MixedMediaJobs printer(1);
    for ([[maybe_unused]] auto _ : state) {
        state.PauseTiming();
        // A new copy for each iteration, since loading converts the lists in place. Copying is not
        // timed.
        StoredJob job = stored;
        state.ResumeTiming();
        const WrittenSettings written =
            printer.model->ConvertJobPropertiesToUI(job.settings, job.mixedMedia, false);
        printer.model->SetJobProperties(0, job.settings, job.mixedMedia, true, written);

        // The middle of the job, so that the edit has many entries on both sides: 1,000 entries
        // give index 500.
        const int edited = static_cast<int>(printer.Job(0).m_entries.size()) / 2;
        KeyValues properties;
        String range;
        bool before = false;
        int count = 0;
        // Reads the entry as it is, so that the update passes its range, position and count back
        // unchanged and only the page size differs.
        printer.info.GetSetting(edited, properties, range, before, count, 0);
        StrUtl::SetValue(properties, {Key::PageSize, L"A3"});
        if (printer.settings.UpdateSetting(edited, properties, range, before, count, false, 0) != kOk)
            state.SkipWithError("the edit is refused");

        // Writing belongs to the timed work. Each entry has to leave at least one setting in the
        // list, so a shorter list means that some were dropped.
        if (Write(printer).mixedMedia.size() < static_cast<size_t>(entries))
            state.SkipWithError("entries are lost");
    }
    state.SetComplexityN(entries);
}

/// A catalog of paper in which every second medium has a constraint.
void OfferOptions(benchmark::State& state)
{
    std::string description =
        "*OpenUIVYX *Paper/Paper: PickOne\n*%VYXGroupName: \"FPMedia\"\n*DefaultPaper: P0\n";
    std::string constraints;
    // Collects the constraints apart from the options, because they have to follow the end of the
    // control's block.
    for (int i = 0; i < state.range(0); ++i) {
        const std::string option = "*Paper P" + std::to_string(i);
        description += option + "/Paper: \"\"\n";
        // The odd media are excluded for blank inserts: P1, P3 and so on, 500 of 1,000.
        if (i % 2 == 1) constraints += "*UIConstraints: *QZMMInsType Blank " + option + "\n";
    }
    MixedMediaJobs printer(1, description + "*CloseUIVYX: *Paper\n" + constraints);
    printer.Show({0});
    for ([[maybe_unused]] auto _ : state) {
        Strings names;
        Strings keys;
        printer.info.GetBlankPageConstraintFreeControlOptionNames(L"*Paper", names, keys);
        // The even half remains, and one key more is expected: 501 for 1,000 media. The check
        // holds for even counts, as both registered ones are.
        if (keys.size() != static_cast<size_t>(state.range(0)) / 2 + 1) state.SkipWithError("wrong options");
    }
}
BENCHMARK(OfferOptions)->Arg(kEntries)->Arg(4 * kEntries)->Unit(benchmark::kMillisecond);

// Initializing this constant registers the benchmarks before main runs. That allows names put
// together at run time: four mixes of kinds, each without and with finishing subsets, and each in
// two sizes, which makes 16 runs.
const bool registered = [] {
    const std::pair<const char*, Kinds> jobs[] = {
        {"page ranges", {MM_PAGE_RANGE}},
        {"inserted sheets", {MM_BLANK_INSERT}},
        {"tabs", {MM_TAB_INSERT}},
        {"all kinds", {MM_PAGE_RANGE, MM_BLANK_INSERT, MM_TAB_INSERT}},
    };
    for (const auto& [name, kinds] : jobs)
        for (const bool subsets : {false, true})
            benchmark::RegisterBenchmark(
                (std::string("LoadEditAndWrite/") + name + (subsets ? ", finishing subsets" : "")).c_str(),
                LoadEditAndWrite, kinds, subsets)
                ->Arg(kEntries)
                ->Arg(4 * kEntries)
                ->Unit(benchmark::kMillisecond);
    return true;
}();
}  // namespace
