// The preview of a document of 5,001 pages: opening it, scrolling while the server takes a second for each
// page, and how many pictures it holds and fetches. Needs a display.
#include "jp/jobproperties/specialview/preview/JPDlgTabPreview.h"
#include "jp/jobproperties/specialview/preview/UIBitmaps.h"
#include "tests/jp/jobproperties/jpmanager/SampleJobs.h"
#include "tests/jp/jobproperties/specialview/preview/LongMaster.h"
#include "tests/windows/Driver.h"

#include <benchmark/benchmark.h>

#include <wx/app.h>

namespace
{
constexpr int kPages = 5001;

// The pages are given to the sample before the session opens. The session is declared last and so
// is destroyed before the sample it came from.
struct Master {
    explicit Master(int pages)
    {
        ui_test::StartToolkit();
        InstallJpegHandler();
        GiveMasterPages(sample, pages);
        session = sample.Open({"101"});
    }

    SampleJobs sample;
    SampleJobs::Session session;
};

// A preview tab that can be used as soon as it is constructed. It takes its session from the
// Master, so declare it after the Master and let it go first.
class Preview : public JPDlgTabPreview
{
public:
    explicit Preview(const Master& master) : JPDlgTabPreview(master.session->m_sessionId, nullptr, "104")
    {
        Show();
        strip = ui_test::Driver(this).All<UIBitmaps>().at(0);
        // The strip gets its visible items while events are handled, so the constructor keeps the
        // event loop turning until there are some.
        while (strip->GetVisibleItems().GetCount() == 0)
            wxTheApp->Yield();
    }

    /// Until it is drawn, and the pages there are asked for.
    void JumpTo(int page)
    {
        // The leading 1L makes the product a long: a range of 600,000 times page 4985 is
        // 2,991,000,000, too much for an int, and gives position 598,080. The division by kPages
        // fits just documents of that length, which both callers use.
        strip->Scroll(static_cast<int>(1L * strip->GetScrollRange(wxHORIZONTAL) * page / kPages), 0);
        wxTheApp->ProcessPendingEvents();
        // Paints at once instead of waiting for the event loop to get to it.
        strip->Update();
    }

    UIBitmaps* strip = nullptr;
};

void OpenAndClose(benchmark::State& state)
{
    Master master(static_cast<int>(state.range(0)));
    // Set after the session has opened, so the delay does not slow down the setup.
    master.sample.Delay("FT_getFile", 1000);
    // The preview lives for one pass, so its destruction is timed along with its opening.
    for (auto _ : state)
        const Preview preview(master);
}
BENCHMARK(OpenAndClose)->Arg(5)->Arg(kPages)->Iterations(10)->UseRealTime()->Unit(benchmark::kMillisecond);

void ScrollWhileTheServerIsSlow(benchmark::State& state)
{
    Master master(kPages);
    master.sample.Delay("FT_getFile", 1000);
    Preview preview(master);
    int page = 0;
    for (auto _ : state)
        preview.JumpTo(page = (page + 997) % kPages);
}
BENCHMARK(ScrollWhileTheServerIsSlow)->Iterations(200)->UseRealTime()->Unit(benchmark::kMillisecond);

// Runs without the delay of the other benchmarks, and times a jump until the last visible page has
// its picture.
void JumpUntilThePagesShow(benchmark::State& state)
{
    const Master master(kPages);
    Preview preview(master);
    const auto& held = preview.strip->GetBitmaps();
    int page = 0;
    size_t mostHeld = 0;
    for (auto _ : state) {
        // Goes to 997, 1994, 2991, 3988, 4985, then 981. The step shares no factor with 5001, so
        // no page comes twice within these passes.
        preview.JumpTo(page = (page + 997) % kPages);
        // The end of the visible range is exclusive, hence the - 1.
        if (!ui_test::WaitFor([&] { return held.count(preview.strip->GetVisibleItems().end - 1) == 1; }))
            state.SkipWithError("the pages do not come");

        // Outside the clock, further pictures get time to arrive before the peak is taken.
        // Reaching 20 is no condition, so the result is dropped.
        state.PauseTiming();
        (void)ui_test::WaitFor([&] { return held.size() >= 20; });
        mostHeld = std::max(mostHeld, held.size());
        state.ResumeTiming();
    }
    wxArrayString files;
    master.session->GetResourceManager().GetJobFileNames("104", files);
    state.counters["most held"] = static_cast<double>(mostHeld);
    // kAvgIterations divides by the number of passes: 200 files after 10 jumps are shown as 20.
    state.counters["fetched per jump"] =
        benchmark::Counter(static_cast<double>(files.size()), benchmark::Counter::kAvgIterations);
}
BENCHMARK(JumpUntilThePagesShow)->Iterations(10)->UseRealTime()->Unit(benchmark::kMillisecond);
}  // namespace
