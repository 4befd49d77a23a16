/*
 * Measures how fast a generated printer description of about a million bytes is read: by the
 * statement reader alone, into a whole QZControlInfo, and by CUPS where it is available. Each
 * benchmark writes the text to disk through SampleFile before its loop and removes it at the end.
 * All of them report bytes per second for the same nominal size, so their rates can be compared
 * directly.
 */
#include "SampleDescription.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/description/QZStatementReader.h"

#include <benchmark/benchmark.h>
#include <cstdio>
#include <fstream>
#include <malloc.h>
#include <memory>

#ifdef JP_HAVE_CUPS
#include <cups/ppd.h>
#endif

namespace
{
constexpr size_t kSize = 1000000;

/// The sample as a file that goes with the measurement.
class SampleFile
{
public:
    // The temporary stream is closed at the end of this statement, so the file is complete before
    // anyone asks for its path.
    SampleFile() { std::ofstream(m_path, std::ios::binary) << MakeSampleDescription(kSize); }
    ~SampleFile() { std::remove(m_path); }
    const char* Path() const { return m_path; }

private:
    // A relative name shared by all benchmarks here, so two that run at once in one directory
    // would disturb each other.
    const char* const m_path = "bench_model.ppd";
};

// Heap bytes in use by the process. Large blocks are mapped outside the arenas and appear just in
// hblkhd, so both numbers are needed.
size_t MemoryInUse()
{
    const struct mallinfo2 memory = mallinfo2();
    return memory.uordblks + memory.hblkhd;
}

// Gives the model to the caller, or null when LoadFile reports anything but 0.
std::unique_ptr<QZControlInfo> Load(const char* path)
{
    auto model =
        std::make_unique<QZControlInfo>(false, false, SCOPE_APPLICATION, PDL_POSTSCRIPT, eLanguage(0), false);
    return model->LoadFile(path) == 0 ? std::move(model) : nullptr;
}

/// The first stage alone.
void ReadStatements(benchmark::State& state)
{
    const SampleFile file;
    for (auto _ : state) {
        // New containers in each pass keep results from piling up; freeing them is part of the
        // time.
        QZStatements statements;
        QZLoadError error;
        std::vector<QZLoadError> warnings;
        if (QZStatementReader::Read(file.Path(), wxConvUTF8, statements, error, warnings) != 0)
            state.SkipWithError("the sample is not read");
        benchmark::DoNotOptimize(statements);
    }
    state.SetBytesProcessed(state.iterations() * kSize);
}
BENCHMARK(ReadStatements)->Unit(benchmark::kMicrosecond);

/// A whole model from a description, and its end.
void LoadModel(benchmark::State& state)
{
    const SampleFile file;
    for (auto _ : state)
        if (!Load(file.Path())) state.SkipWithError("the sample is not read");
    state.SetBytesProcessed(state.iterations() * kSize);

    // Taken after the loop, so it costs no measured time. The model must still be alive at the
    // second reading: growth of 3,000,000 bytes is reported as 3.
    const size_t before = MemoryInUse();
    const auto model = Load(file.Path());
    state.counters["memory/file"] = static_cast<double>(MemoryInUse() - before) / kSize;
}
BENCHMARK(LoadModel)->Unit(benchmark::kMicrosecond);

#ifdef JP_HAVE_CUPS
#pragma GCC diagnostic ignored "-Wdeprecated-declarations"
void ReadWithCups(benchmark::State& state)
{
    const SampleFile file;
    for (auto _ : state) {
        ppd_file_t* description = ppdOpenFile(file.Path());
        if (!description) state.SkipWithError("the sample is not read");
        // Closing is timed as well, just as LoadModel includes the end of its model.
        ppdClose(description);
    }
    state.SetBytesProcessed(state.iterations() * kSize);
}
BENCHMARK(ReadWithCups)->Unit(benchmark::kMicrosecond);
#endif
}  // namespace
