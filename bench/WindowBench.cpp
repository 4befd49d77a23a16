// What a user waits for in the main window, each until it is drawn: opening, a group that was not yet built,
// and a change. GTK's own print dialog is the yardstick for opening; the other aims are 100 and 16 ms, and
// twice that with 100 jobs and a catalog of 5,000. With 500 jobs of two printers, OK is to take a second and
// Reset half of one. Needs a display.
//
// A process's first window also pays for fonts, theme and pictures, so first is compared with first and later
// with later. Each kind opens in processes of its own, because GTK's dialog is slower in one that has shown
// our window. The clock starts with the toolkit running.

#include "LargeSample.h"
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/frame/booklet/dialogs/BookletDialogs.h"
#include "jp/jobproperties/frame/panels/color/ColorDialogs.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "tests/windows/Driver.h"

#include <benchmark/benchmark.h>
#include <cstdio>
#include <gtk/gtkunixprint.h>
#include <vyxjp/jpw2.h>

#include <wx/dialog.h>
#include <wx/modalhook.h>

namespace
{
using Clock = std::chrono::steady_clock;

/// Seconds from `start` until the window's next frame is painted.
double AwaitDrawing(GtkWidget* window, Clock::time_point start)
{
    bool drawn = false;
    const auto onDraw = +[](GtkWidget*, cairo_t*, bool* flag) -> gboolean { return !(*flag = true); };
    const gulong handler = g_signal_connect_after(window, "draw", G_CALLBACK(onDraw), &drawn);
    while (!drawn)
        g_main_context_iteration(nullptr, true);
    gdk_display_sync(gdk_display_get_default());
    g_signal_handler_disconnect(window, handler);
    return std::chrono::duration<double>(Clock::now() - start).count();
}

/// Seconds for the act and its drawing, from a window at rest.
template <typename Act>
double Time(wxWindow& window, Act act)
{
    ui_test::Settle();
    g_usleep(20000);  // GTK would otherwise wait for the end of the last frame's interval
    const Clock::time_point start = Clock::now();
    act();
    return AwaitDrawing(wxGetTopLevelParent(&window)->GetHandle(), start);
}

/// A host with a ready session on a server of the benchmark's size.
class Host : private wxModalDialogHook
{
public:
    Host(int jobs, int media, bool ofTwoPrinters = false)
    {
        for (const char* name : {"XDG_DATA_HOME", "XDG_CONFIG_HOME", "XDG_CACHE_HOME"})
            setenv(name, m_server.Local(name).c_str(), 1);
        GrowCatalog(m_server, media);
        m_jobs =
            L"<JPJobData><JobConfiguration PropertiesReadFromServer='true' "
            L"PropertiesWriteToServer='true'/><ListOfJobs>";
        for (const std::string& id : AddPlainJobs(m_server, jobs, ofTwoPrinters))
            m_jobs += L"<JobProperties JobID='" + std::wstring(id.begin(), id.end()) + L"'/>";
        m_jobs += L"</ListOfJobs></JPJobData>";

        void* connection = nullptr;
        JPW2DllLoad();
        JPW2BeginServerSession(L"<JPData><Configuration ServerIPAddress='sample' UserID='me'/></JPData>",
                               &m_session, nullptr, nullptr);
        JPW2GetLumetraServerHandle(m_session, &connection);  // it waits
        Register();
    }
    explicit Host(const benchmark::State& state) : Host(state.range(0), state.range(1)) {}
    ~Host() override { JPW2EndServerSession(m_session); }

    /// Hands the window to `use` and cancels it. The result is the seconds until it was drawn.
    double Open(std::function<void(JPFrame&)> use = [](JPFrame&) {})
    {
        m_use = std::move(use);
        m_start = Clock::now();
        int status = 0;
        const wchar_t* result = nullptr;
        if (JPWOpenUI(m_session, nullptr, m_jobs.c_str(), &status, &result) != 0)
            throw std::runtime_error("the window did not open");
        return m_opening;
    }

    /// The seconds from OK until the host has the jobs back, and the server too.
    double Save(const std::function<void(JPFrame&)>& change)
    {
        Clock::time_point start;
        m_answer = wxID_OK;
        Open([&](JPFrame& frame) {
            change(frame);
            start = Clock::now();
        });
        m_answer = wxID_CANCEL;
        return std::chrono::duration<double>(Clock::now() - start).count();
    }

    /// The same for a dialog over the window, from within `use`.
    double OpenOver(const std::function<void()>& open, std::function<void(wxDialog&)> useDialog = nullptr)
    {
        ui_test::Settle();
        m_isOverWindow = true;
        m_useDialog = std::move(useDialog);
        m_start = Clock::now();
        open();
        m_isOverWindow = false;
        return m_opening;
    }

private:
    int Enter(wxDialog* dialog) override
    {
        dialog->Show();
        m_opening = AwaitDrawing(dialog->GetHandle(), m_start);
        if (m_isOverWindow) {
            if (m_useDialog) m_useDialog(*dialog);
            return wxID_CANCEL;
        }
        JPFrame& frame = *ui_test::Driver(dialog).All<JPFrame>().at(0);
        m_use(frame);
        // The next window opens on the page that this one closes on.
        frame.SelectGroupPanel(0);
        return m_answer;
    }

    SampleServer m_server;
    void* m_session = nullptr;
    std::wstring m_jobs;
    std::function<void(JPFrame&)> m_use;
    Clock::time_point m_start;
    double m_opening = 0;
    int m_answer = wxID_CANCEL;
    bool m_isOverWindow = false;
    std::function<void(wxDialog&)> m_useDialog;
};

double OpenPrintDialog()
{
    gtk_init(nullptr, nullptr);
    const Clock::time_point start = Clock::now();
    GtkWidget* dialog = gtk_print_unix_dialog_new(nullptr, nullptr);
    gtk_widget_show(dialog);
    const double seconds = AwaitDrawing(dialog, start);
    gtk_widget_destroy(dialog);
    return seconds;
}

// This program opens windows by itself when it is called with: kOpen, how many, and for our window the
// numbers of jobs and media. It prints the nanoseconds of each.
const std::string kOpen = "--open";
constexpr double kNanoseconds = 1e9;

void OpenAndPrint(int count, const std::function<double()>& open)
{
    for (int i = 0; i < count; ++i)
        std::printf("%.0f\n", open() * kNanoseconds);
}

/// The seconds of each opening.
std::vector<double> OpenInNewProcess(int count, const std::string& sizes)
{
    const std::string command =
        "/proc/" + std::to_string(getpid()) + "/exe " + kOpen + ' ' + std::to_string(count) + ' ' + sizes;
    const std::unique_ptr<FILE, int (*)(FILE*)> child(popen(command.c_str(), "r"), pclose);
    std::vector<double> seconds;
    for (long nanoseconds = 0; child && std::fscanf(child.get(), "%ld", &nanoseconds) == 1;)
        seconds.push_back(nanoseconds / kNanoseconds);
    if (static_cast<int>(seconds.size()) != count) throw std::runtime_error("a window did not open");
    return seconds;
}

void TimeFirst(benchmark::State& state, const std::string& sizes)
{
    for (auto _ : state)
        state.SetIterationTime(OpenInNewProcess(1, sizes).front());
}

void TimeLater(benchmark::State& state, const std::string& sizes)
{
    const std::vector<double> seconds = OpenInNewProcess(1 + state.max_iterations, sizes);
    auto opening = seconds.begin();
    for (auto _ : state)
        state.SetIterationTime(*++opening);
}

using Timer = void (*)(benchmark::State&, const std::string& sizes);

void OpenWindow(benchmark::State& state, Timer timer)
{
    timer(state, std::to_string(state.range(0)) + ' ' + std::to_string(state.range(1)));
}

void OpenPrintDialogOfGtk(benchmark::State& state, Timer timer)
{
    timer(state, "");
}

/// The slowest of the groups, which the label names.
void ShowGroup(benchmark::State& state)
{
    Host host(state);
    for (auto _ : state) {
        std::pair<double, std::string> slowest;
        host.Open([&](JPFrame& frame) {
            for (int page = 1; page < static_cast<int>(frame.GetGroupContainer().GetPanels().size());
                 ++page) {
                const double seconds = Time(frame, [&] { frame.SelectGroupPanel(page); });
                slowest = std::max(slowest, {seconds, frame.GetSelectedPanelTitle().utf8_string()});
            }
        });
        state.SetIterationTime(slowest.first);
        state.SetLabel(slowest.second);
    }
}

long SessionOf(JPFrame& frame)
{
    return frame.GetGroupContainer().GetPanels().front()->GetControlUI()->GetSessionId();
}

/// Each time in a new window, with all its groups open.
void ShowSummary(benchmark::State& state)
{
    Host host(state);
    for (auto _ : state)
        host.Open([&](JPFrame& frame) {
            KeyValues pages;
            frame.GetUIGroups(pages);
            for (const KeyValue& page : pages)
                GetControlData(SessionOf(frame))->GetUIConfig().UpdateSummaryHeaderStatus(page.key, true);
            state.SetIterationTime(Time(frame, [&] { frame.SelectGroupPanel(String(Key::FPSummary)); }));
        });
}

/// Each time in a new window.
void OpenDialog(benchmark::State& state, const std::function<void(JPFrame&)>& open)
{
    Host host(1, 50);
    for (auto _ : state)
        host.Open([&](JPFrame& frame) { state.SetIterationTime(host.OpenOver([&] { open(frame); })); });
}

/// The slowest step of the wizard, for a book, which has most to show. The label names it.
void ShowBookletStep(benchmark::State& state)
{
    Host host(1, 50);
    for (auto _ : state) {
        std::pair<double, std::string> slowest;
        const auto walk = [&](wxDialog& wizard) {
            wxWindow* next = ui_test::Driver(&wizard).FindButton("Next >");
            for (const char* step : {"Cover & Content", "Size & Media", "Layout", "Finish"}) {
                const double seconds = Time(wizard, [&] { SendCommand(next, wxEVT_BUTTON); });
                slowest = std::max(slowest, {seconds, step});
            }
        };
        host.Open([&](JPFrame& frame) {
            frame.GetBookletModes().Select(LayoutMode::Booklet);
            GetControlData(SessionOf(frame))
                ->GetModel()
                .SetControlSetting(Key::QZRIPBooklet, L"WrapCoverBookL");
            const double opening = host.OpenOver([&] { RunBookletWizard(SessionOf(frame), &frame); }, walk);
            slowest = std::max(slowest, {opening, "Start"});
        });
        state.SetIterationTime(slowest.first);
        state.SetLabel(slowest.second);
    }
}

/// With all pages built.
void ChangeSetting(benchmark::State& state)
{
    Host(state).Open([&](JPFrame& frame) {
        frame.GetGroupContainer().BuildAllGroupPanelControls();
        frame.SelectGroupPanel(String(Key::FPFinishing));
        CNComboBoxBase& staples = *ui_test::Driver(&frame).Within(Key::QZStapler).All<CNComboBoxBase>().at(0);
        int choice = 1;
        for (auto _ : state)
            state.SetIterationTime(Time(frame, [&] { staples.Choose(choice = choice == 1 ? 2 : 1); }));
    });
}

constexpr int kManyJobs = 500;

void SaveManyJobs(benchmark::State& state)
{
    Host host(kManyJobs, 50, true);
    int copies = 1;
    for (auto _ : state)
        state.SetIterationTime(host.Save([&](JPFrame& frame) {
            QZControlInfo& model = GetControlData(SessionOf(frame))->GetModel();
            model.SetControlSetting(Key::NumCopies, StrFmt::GetTxt(++copies));
        }));
}

/// The slowest of the pages, which the label names.
void ResetManyJobs(benchmark::State& state)
{
    Host host(kManyJobs, 50, true);
    for (auto _ : state) {
        std::pair<double, std::string> slowest;
        host.Open([&](JPFrame& frame) {
            for (int page = 0; page < static_cast<int>(frame.GetGroupContainer().GetPanels().size());
                 ++page) {
                frame.SelectGroupPanel(page);
                wxWindow* reset = ui_test::Driver(&frame).FindButton("Reset");
                if (!reset) continue;
                const double seconds = Time(frame, [&] {
                    SendCommand(reset, wxEVT_BUTTON);
                    frame.Refresh();
                });
                slowest = std::max(slowest, {seconds, frame.GetSelectedPanelTitle().utf8_string()});
            }
        });
        state.SetIterationTime(slowest.first);
        state.SetLabel(slowest.second);
    }
}

void Timed(benchmark::internal::Benchmark* benchmark)
{
    benchmark->Iterations(8)->UseManualTime()->Unit(benchmark::kMillisecond);
}

void SmallAndLarge(benchmark::internal::Benchmark* benchmark)
{
    benchmark->Args({1, 50})->Args({100, 5000})->ArgNames({"jobs", "media"})->Apply(Timed);
}

BENCHMARK_CAPTURE(OpenWindow, first, TimeFirst)->Apply(SmallAndLarge);
BENCHMARK_CAPTURE(OpenPrintDialogOfGtk, first, TimeFirst)->Apply(Timed);
BENCHMARK_CAPTURE(OpenWindow, later, TimeLater)->Apply(SmallAndLarge);
BENCHMARK_CAPTURE(OpenPrintDialogOfGtk, later, TimeLater)->Apply(Timed);
BENCHMARK(ShowGroup)->Apply(SmallAndLarge);
BENCHMARK(ShowSummary)->Apply(SmallAndLarge);
BENCHMARK_CAPTURE(OpenDialog, color_settings, [](JPFrame& frame) {
    EditExpertColor(SessionOf(frame), &frame);
})->Apply(Timed);
BENCHMARK_CAPTURE(OpenDialog, color_flow, [](JPFrame& frame) {
    EditColorFlow(SessionOf(frame), &frame);
})->Apply(Timed);
BENCHMARK_CAPTURE(OpenDialog, booklet, [](JPFrame& frame) {
    EditInMode(SessionOf(frame), &frame, LayoutMode::Booklet);
})->Apply(Timed);
BENCHMARK_CAPTURE(OpenDialog, gangup, [](JPFrame& frame) {
    EditInMode(SessionOf(frame), &frame, LayoutMode::Gangup);
})->Apply(Timed);
BENCHMARK(ShowBookletStep)->Apply(Timed);
BENCHMARK(ChangeSetting)->Apply(SmallAndLarge);
BENCHMARK(SaveManyJobs)->Apply(Timed);
BENCHMARK(ResetManyJobs)->Apply(Timed);
}  // namespace

int main(int argc, char** argv)
{
    if (argc == 5 && argv[1] == kOpen) {
        Host host(std::stoi(argv[3]), std::stoi(argv[4]));
        OpenAndPrint(std::stoi(argv[2]), [&] { return host.Open(); });
    } else if (argc == 3 && argv[1] == kOpen) {
        OpenAndPrint(std::stoi(argv[2]), OpenPrintDialog);
    } else {
        benchmark::Initialize(&argc, argv);
        if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
        benchmark::RunSpecifiedBenchmarks();
    }
}
