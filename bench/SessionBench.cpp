// What a user waits for who edits many jobs at once: opening the session, one change, and saving.
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "tests/jp/jobproperties/jpmanager/SampleJobs.h"

#include <benchmark/benchmark.h>

namespace
{
void OpenChangeAndSave(benchmark::State& state)
{
    SampleJobs sample;
    // One plain job, and one with mixed media.
    sample.AddJobs({"101", "102"});
    const KeyValues jobs[] = {sample.GetOutgoing(0), sample.GetOutgoing(1)};
    sample.Open();

    for (auto _ : state) {
        for (int job = 0; job < state.range(0); ++job)
            sample.AddJob(jobs[job % 2]);
        const SampleJobs::Session session = sample.Open();
        if (session->GetModel().SetControlSetting(Key::NumCopies, L"5") != kOk || !session->SaveJobs())
            state.SkipWithError("the change was not saved");
    }
    state.SetComplexityN(state.range(0));
}
BENCHMARK(OpenChangeAndSave)
    ->Arg(1)
    ->Arg(25)
    ->Arg(100)
    ->Arg(400)
    ->Unit(benchmark::kMillisecond)
    ->Complexity();
}  // namespace
