// What a user waits for who looks at many jobs side by side, each until it is drawn. Needs a display.
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/specialview/summary/JPSummaryUI.h"
#include "tests/jp/jobproperties/jpmanager/SampleJobs.h"
#include "tests/windows/Driver.h"

#include <benchmark/benchmark.h>
#include <glib.h>

namespace
{
/// The main window on the screen, on its first page; all groups of its summary are open.
class ManyJobs
{
public:
    explicit ManyJobs(int count)
    {
        ui_test::StartToolkit();
        const KeyValues jobs[] = {m_sample.FetchJob("101"), m_sample.FetchJob("102")};
        for (int job = 0; job < count; ++job)
            m_sample.AddJob(jobs[job % 2]);
        m_sample.services.makeWindow = MakeMainWindow;
        m_session = m_sample.Open();
        m_session->CreateDrvUIs(m_session->m_sessionId, nullptr, nullptr, wxLANGUAGE_ENGLISH_US);
        KeyValues groups;
        m_session->GetMainUI().GetUIGroups(groups);
        for (const KeyValue& group : groups)
            m_session->GetUIConfig().UpdateSummaryHeaderStatus(group.key, true);
        ui_test::ShowAndActivate(Window());
    }
    ~ManyJobs() { m_session->GetUIManager().EndUI(); }

    JPSummaryUI& OpenSummary() const
    {
        m_session->GetMainUI().SelectGroupPanel(String(Key::FPSummary));
        JPSummaryUI& table = *ui_test::Driver(Window()).All<JPSummaryUI>().at(0);
        Draw(table);
        return table;
    }

    static void Draw(wxWindow& window)
    {
        bool drawn = false;
        const auto onPaint = [&](wxPaintEvent& event) {
            event.Skip();
            drawn = true;
        };
        window.Bind(wxEVT_PAINT, onPaint);
        window.Refresh();
        // One event at a time: the table has the other pages built as soon as it is drawn.
        while (!drawn)
            g_main_context_iteration(nullptr, true);
        window.Unbind(wxEVT_PAINT, onPaint);
    }

private:
    wxWindow* Window() const { return wxGetTopLevelParent(dynamic_cast<wxWindow*>(&m_session->GetMainUI())); }

    SampleJobs m_sample;
    SampleJobs::Session m_session;
};

// The first time, with the pages whose rows it shows.
void OpenSummary(benchmark::State& state)
{
    for (auto _ : state) {
        const ManyJobs jobs(state.range(0));
        const auto start = std::chrono::steady_clock::now();
        jobs.OpenSummary();
        state.SetIterationTime(
            std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
}
BENCHMARK(OpenSummary)->Arg(1)->Arg(100)->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);

void RedrawSummary(benchmark::State& state)
{
    const ManyJobs jobs(state.range(0));
    JPSummaryUI& table = jobs.OpenSummary();
    for (auto _ : state)
        ManyJobs::Draw(table);
}
BENCHMARK(RedrawSummary)->Arg(1)->Arg(100)->Iterations(20)->Unit(benchmark::kMillisecond);
}  // namespace
