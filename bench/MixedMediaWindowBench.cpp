// A job with many entries of mixed media in the main window: showing the list, and taking one more entry. The
// aims for 1,000 entries are 100 and 50 ms. Needs a display.

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "tests/jp/jobproperties/jpmanager/SampleJobs.h"
#include "tests/windows/Driver.h"

#include <benchmark/benchmark.h>

#include <wx/toplevel.h>

namespace
{
// Keeps a main window open over a session of job 101 whose book has the wanted number of entries.
// All of this is set up in the constructor, before a benchmark's loop begins, so it is not timed.
class LongBook
{
public:
    explicit LongBook(int entries)
    {
        ui_test::StartToolkit();
        // Set before the session opens, so that it is in place when CreateDrvUIs builds the
        // window.
        m_sample.services.makeWindow = MakeMainWindow;
        m_session = m_sample.Open({"101"});
        m_session->CreateDrvUIs(m_session->m_sessionId, nullptr, nullptr, wxLANGUAGE_ENGLISH_US);
        wxWindow* window = wxGetTopLevelParent(dynamic_cast<wxWindow*>(&m_session->GetMainUI()));
        ui_test::ShowAndActivate(window);
        m_session->GetMainUI().SelectGroupPanel(String(Key::FPMedia));
        std::vector<EntryData> blanks(entries);
        // Ranges count from 1: with 10 entries they run from "1" to "10".
        for (int i = 0; i < entries; ++i)
            blanks[i].range = std::to_wstring(i + 1);
        Editor().WriteEntries(nullptr, MM_BLANK_INSERT, blanks);
        ui_test::Settle();
    }

    // The UI ends here, while the session is still alive. The members go afterwards in reverse
    // order, the session before the sample that opened it.
    ~LongBook() { m_session->GetUIManager().EndUI(); }

    MixedMediaEditor& Editor() const { return *MixedMediaEditor::Of(*m_session); }

private:
    SampleJobs m_sample;
    SampleJobs::Session m_session;
};

void ShowEntries(benchmark::State& state)
{
    const LongBook book(static_cast<int>(state.range(0)));
    for (auto _ : state) {
        book.Editor().ShowInViews();
        // Settling belongs to the timed part, so work that the call above leaves to the event loop
        // is counted too.
        ui_test::Settle();
    }
}

void AddEntry(benchmark::State& state)
{
    const LongBook book(static_cast<int>(state.range(0)));
    EntryData blank;
    blank.range = L"3";
    for (auto _ : state) {
        // The entries stay in the book from pass to pass, so the list grows while it is measured.
        book.Editor().WriteEntries(nullptr, MM_BLANK_INSERT, {blank});
        ui_test::Settle();
    }
}

BENCHMARK(ShowEntries)->Arg(10)->Arg(1000)->Unit(benchmark::kMillisecond);
// The fixed 20 passes bound that growth: a book of 1,000 entries ends with 20 more, not with a
// number that depends on the machine's speed.
BENCHMARK(AddEntry)->Arg(10)->Arg(1000)->Unit(benchmark::kMillisecond)->Iterations(20);
}  // namespace
