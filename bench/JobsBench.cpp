// Many jobs in one window: load them into the model, change one setting of them all, read them back.
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include <benchmark/benchmark.h>
#include <numeric>

namespace
{
constexpr int kSettings = 300;
constexpr int kMappedMedia = 20;

void LoadChangeAndReadJobs(benchmark::State& state)
{
    QZControlInfo model(false, false, SCOPE_APPLICATION, PDL_POSTSCRIPT, eLanguage(0), false);
    KeyValues jobSettings;
    // Every setting is a choice of Off and On, and every job has On, so that setting one to Off
    // later is a real change.
    for (int i = 0; i < kSettings; ++i) {
        const String keyword = wxString::Format(L"*Setting%d", i);
        model.CreateControl(Key::FPFinishing, UI_PICK_ONE, L"", {keyword, L""}, false);
        model.CreateControlOptions(keyword, {{L"Off", L"Off"}, {L"On", L"On"}}, false);
        jobSettings.emplace_back(keyword, L"On");
    }
    for (const wchar_t* prefix : {L"SlipSheet_", L"CoverPage_", L"PadCover_"})
        jobSettings.emplace_back(String(prefix) + L"QZMediaType", L"Plain");
    // Adds 60 settings, from QZSPD_MediaType_00 to QZSPD_PCMID_19. With the 300 above and the
    // three prefixed ones, a job has 363.
    for (int row = 0; row < kMappedMedia; ++row)
        for (const char* column : {"MediaType", "MediaColor", "PCMID"})
            jobSettings.emplace_back(wxString::Format(L"QZSPD_%s_%02d", column, row), L"7");
    model.AddVYXKeyValue(L"QZMixedMedia", L"Dovrik");
    model.InitControls(SCOPE_APPLICATION);
    std::vector<int> jobs(state.range(0));
    // The jobs are numbered from 0, and the loop below calls CreateJob once for each number.
    std::iota(jobs.begin(), jobs.end(), 0);

    for ([[maybe_unused]] auto _ : state) {
        for (const int job : jobs) {
            model.CreateJob();
            // The conversion works on a copy, so that jobSettings keeps the server's form for the
            // calls that follow and for the next job.
            KeyValues settings = jobSettings;
            KeyValues mixedMedia;
            // Has to come before SetJobProperties, which takes the converted lists together with
            // this result.
            const WrittenSettings written = model.ConvertJobPropertiesToUI(settings, mixedMedia, false);
            model.SetJobProperties(job, settings, mixedMedia, true, written);
            model.SetSPDMappingFromJobSetting(job, jobSettings);
            model.SetEnTJMappingInfoFromJobSetting(job, jobSettings);
            model.SetPadBackCoverFromJobSetting(job, jobSettings);
            model.SetCoverPageFromJobSetting(job, jobSettings);
            model.SetSlipSheetFromJobSetting(job, jobSettings);
        }
        // The selection comes first: the jobs loaded here are the ones that the change to
        // *Setting7 is meant for.
        model.SetJobSelected(jobs);
        model.LoadSelectedJobs();
        model.SetControlSetting(L"*Setting7", L"Off");
        for (const int job : jobs) {
            KeyValues settings;
            KeyValues mixedMedia;
            model.GetJobProperties(job, settings, mixedMedia, false, true);
            model.ConvertJobPropertiesFromUI(settings, mixedMedia, job);
            // Keeps the compiler from dropping a result that nothing else reads.
            benchmark::DoNotOptimize(settings);
        }
        // Empties the model outside the timing. Without this the jobs of one iteration would still
        // be there in the next, which numbers its own from 0 again.
        state.PauseTiming();
        model.Reset();
        model.ClearSPDMapping(true);
        model.ClearEnTJMappingInfo();
        model.ClearPadBackCoverSettings(true);
        model.ClearCoverPageSettings(true);
        model.ClearSlipSheetSettings(true);
        state.ResumeTiming();
    }
    state.SetComplexityN(state.range(0));
}
// Runs with 25 jobs, the powers of two from 32 to 256, and 400. From these times the library fits
// how the cost grows with the number of jobs.
BENCHMARK(LoadChangeAndReadJobs)
    ->RangeMultiplier(2)
    ->Range(25, 400)
    ->Unit(benchmark::kMillisecond)
    ->Complexity();
}  // namespace
