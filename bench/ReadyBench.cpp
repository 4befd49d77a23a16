// How long a host waits from the beginning of a session on the sample server until it is ready. The aim is
// 200 ms.

#include <benchmark/benchmark.h>
#include <vyxjp/jpw2.h>

namespace
{
void BeginUntilReady(benchmark::State& state)
{
    const wchar_t* document = L"<JPData><Configuration ServerIPAddress='sample' UserID='me'/></JPData>";
    for (auto _ : state) {
        void* session = nullptr;
        void* connection = nullptr;
        JPW2DllLoad();
        JPW2BeginServerSession(document, &session, nullptr, nullptr);
        JPW2GetLumetraServerHandle(session, &connection);  // it waits
        if (!JPW2ServerReady(session)) state.SkipWithError("The sample server cannot be reached.");

        state.PauseTiming();
        JPW2EndServerSession(session);
        JPW2DllUnLoad();
        state.ResumeTiming();
    }
}
BENCHMARK(BeginUntilReady)->Unit(benchmark::kMillisecond)->UseRealTime()->MeasureProcessCPUTime();
}  // namespace
