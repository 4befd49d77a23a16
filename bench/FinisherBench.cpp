// What a user waits for who trims a perfect-bound book: one trim, and the question for every paper of a list.
#include "jp/jobproperties/finishing/PBFinisher.h"

#include <benchmark/benchmark.h>

namespace
{
PBFinisher OpenBook()
{
    PBFinisher finisher{FinisherLimits()};
    BookChanges changes;
    finisher.switchEntryType(TrimEntry::ByValue);
    finisher.resetPaperSize(PaperKind::Body, {L"A4", 595, 842}, changes);
    finisher.resetPaperSize(PaperKind::Cover, {L"SRA3", 907, 1276, true}, changes);
    return finisher;
}

void EnterATrim(benchmark::State& state)
{
    PBFinisher finisher = OpenBook();
    double trim = 50;
    for (auto _ : state) {
        trim = 110 - trim;
        benchmark::DoNotOptimize(finisher.setData({{BookField::HeadTrim, trim}}));
    }
}
BENCHMARK(EnterATrim);

void CheckAPaper(benchmark::State& state)
{
    PBFinisher finisher = OpenBook();
    for (auto _ : state) {
        NamedPaper paper{L"USGovR", 756, 576};
        benchmark::DoNotOptimize(finisher.isPaperSizeOK(PaperKind::Body, paper));
    }
}
BENCHMARK(CheckAPaper);
}  // namespace
