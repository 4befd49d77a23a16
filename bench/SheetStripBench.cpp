// The strip of a perfect-bound book scrolls from its beginning to its end. The aim is a frame, 16 ms,
// whatever the number of pages; every tenth begins a chapter. Needs a display.

#include "jp/jobproperties/specialview/mixedmedia/strip/JPUIPBMMLogic.h"
#include "tests/windows/WindowTest.h"

#include <benchmark/benchmark.h>

#include <wx/frame.h>

namespace
{
void ScrollStrip(benchmark::State& state)
{
    ui_test::StartToolkit();
    auto* frame = new wxFrame(nullptr, wxID_ANY, {}, {}, wxSize(1200, 200));
    auto* strip = new JPUIPBMMLogic(frame, [] {});
    strip->SetSize(1200, 124);
    BookContents book;
    book.documentPages = static_cast<int>(state.range(0));
    book.sides = 2;
    for (int page = 1; page <= book.documentPages; page += 10)
        book.chapters.push_back(page);
    strip->ShowBook(book);
    ui_test::ShowAndActivate(frame);

    int page = 1;
    for (auto _ : state) {
        strip->Select({JPUIPBMMLogic::View::Pages, page});
        strip->Update();
        page = page % book.documentPages + 37;
        if (page > book.documentPages) page = 1;
    }
    frame->Destroy();
}
BENCHMARK(ScrollStrip)->Arg(50)->Arg(5000)->Unit(benchmark::kMillisecond);
}  // namespace
