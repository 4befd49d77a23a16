// What a user waits for whose server has a large paper catalog: the Media page and the catalog dialog, each
// until it is drawn. Needs a display.
#include "LargeSample.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/specialview/catalog/JPDlgPaperCatalog.h"
#include "jp/jobproperties/specialview/catalog/JPPCListCtrl.h"
#include "tests/jp/jobproperties/jpmanager/SampleJobs.h"
#include "tests/windows/Driver.h"

#include <benchmark/benchmark.h>

namespace
{
using ui_test::Settle;

/// The main window of one job, on the screen, for a server whose catalog has that many media.
class LargeCatalog
{
public:
    // The order matters: the catalog has to grow before Open connects to the server, and the
    // window factory has to be in place before CreateDrvUIs builds the window.
    LargeCatalog(int count, bool families) : m_sample(families ? "sample-families" : "sample")
    {
        ui_test::StartToolkit();
        GrowCatalog(m_sample, count);
        m_sample.services.makeWindow = MakeMainWindow;
        m_session = m_sample.Open({"102"});
        m_session->CreateDrvUIs(Slot(), nullptr, nullptr, wxLANGUAGE_ENGLISH_US);
        ui_test::ShowAndActivate(Window());
    }
    // Ends the window while the session and the sample still exist; after this the members go in
    // reverse order, the session before the server it came from.
    ~LargeCatalog() { m_session->GetUIManager().EndUI(); }

    JPUISession& Session() const { return *m_session; }
    int Slot() const { return m_session->m_sessionId; }
    // The main UI is reached through an interface, so a cast finds its window first and then the
    // frame around it.
    wxWindow* Window() const { return wxGetTopLevelParent(dynamic_cast<wxWindow*>(&m_session->GetMainUI())); }

private:
    SampleJobs m_sample;
    SampleJobs::Session m_session;
};

// Reports the time of one iteration by hand, so that callers can prepare and clean up inside their
// loop without it being counted. It must run once per iteration, in a benchmark registered with
// UseManualTime.
template <typename Work>
void Time(benchmark::State& state, Work work)
{
    const auto start = std::chrono::steady_clock::now();
    work();
    // Lets the window finish its pending work before the clock is read, since the wait lasts until
    // everything is drawn.
    Settle();
    state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
}

// Each time with a new connection, since only the first page of a window sorts its catalog.
void MediaPage(benchmark::State& state)
{
    for (auto _ : state) {
        // Opening and closing the window lies outside Time, so only the change to the Media page
        // counts.
        const LargeCatalog catalog(state.range(0), state.range(1));
        Time(state, [&] { catalog.Session().GetMainUI().SelectGroupPanel(String(L"FPMedia")); });
        if (!ui_test::Driver(catalog.Window()).Has(Key::QZPCMID))
            state.SkipWithError("the page did not show");
    }
}

void OpenCatalogDialog(benchmark::State& state)
{
    const LargeCatalog server(state.range(0), state.range(1));
    for (auto _ : state) {
        // Optionals, so that both objects are made inside the timed work and yet outlive it. The
        // dialog is declared second and destroyed first, since it is built on the catalog. Their
        // destruction is not timed.
        std::optional<JPPaperCatalog> catalog;
        std::optional<JPDlgPaperCatalog> dialog;
        Time(state, [&] {
            dialog.emplace(server.Slot(), server.Window(), catalog.emplace(server.Session()), L"22");
            dialog->Show();
        });
        state.counters["rows"] = static_cast<double>(catalog->m_rows.size());
    }
}

void FilterCatalogBySize(benchmark::State& state)
{
    const LargeCatalog server(state.range(0), state.range(1));
    // One catalog serves all iterations, so every pass after the first filters a catalog that
    // already has these filters.
    JPPaperCatalog catalog(server.Session());
    for (auto _ : state)
        Time(state, [&] { catalog.SetFilters({50000, 70000}, {80000, 90000}, true); });
}

void FilterCatalogByDropDown(benchmark::State& state)
{
    const LargeCatalog server(state.range(0), state.range(1));
    Strings keys;
    server.Session().GetModel().GetControlOptionKeys(Key::QZPCMID, keys);
    // One offer for each paper that the model lists, so the work grows with the catalog.
    std::vector<JPPaperCatalog::Offer> offers;
    for (const String& key : keys)
        offers.push_back({key});
    for (auto _ : state) {
        // Made anew in each iteration, outside the timing, so that no pass starts from the result
        // of the one before.
        JPPaperCatalog catalog(server.Session());
        Time(state, [&] { catalog.SetMixedMedia(offers, {true, true}); });
    }
}

void SortCatalogDialog(benchmark::State& state)
{
    const LargeCatalog server(state.range(0), state.range(1));
    const JPPaperCatalog catalog(server.Session());
    JPDlgPaperCatalog dialog(server.Slot(), server.Window(), catalog, L"22");
    ui_test::ShowAndActivate(&dialog);
    // The list is found by its type inside the dialog; at() throws if there is none, instead of
    // letting the benchmark run on nothing.
    JPPCListCtrl& list = *ui_test::Driver(&dialog).All<JPPCListCtrl>().at(0);
    for (auto _ : state)
        Time(state, [&] { list.SortBy(1); });
}

// Gives each benchmark four runs, 50 or 5,000 media, each without and with families. The order of
// the lists matters: media arrives as range(0) and families as range(1).
void Catalogs(benchmark::internal::Benchmark* benchmark)
{
    const std::vector<int64_t> media = {50, 5000};
    const std::vector<int64_t> families = {false, true};
    benchmark->ArgsProduct({media, families})->ArgNames({"media", "families"});
    // The number of iterations is fixed because the library would otherwise repeat until enough
    // manual time has added up, and the preparation, which that time leaves out, can take far
    // longer.
    benchmark->Iterations(5)->UseManualTime()->Unit(benchmark::kMillisecond);
}
BENCHMARK(MediaPage)->Apply(Catalogs);
BENCHMARK(OpenCatalogDialog)->Apply(Catalogs);
BENCHMARK(FilterCatalogBySize)->Apply(Catalogs);
BENCHMARK(FilterCatalogByDropDown)->Apply(Catalogs);
BENCHMARK(SortCatalogDialog)->Apply(Catalogs);
}  // namespace
