// What a user waits for before a server's window can be built: the connect and the printer descriptions.
#include "jp/serverdatamanager/framework/data/Texts.h"
#include "jp/serverdatamanager/framework/requests/ApplicationProcessor.h"
#include "tests/SampleServer.h"

#include <benchmark/benchmark.h>
#include <thread>

using namespace vyx_ap_internal_framework;

namespace
{
// A client with a private sample server. The processor is declared last and so destroyed first,
// while the server is still there. The benchmarks take any result other than zero as a failure.
struct Client {
    Client()
    {
        stAppSettings settings;
        settings.m_ulFlags = 0x1000034b;  // those of a job-properties window
        settings.m_strTempPath = Wide(server.Local("").string());
        processor.Initialize(kProtocolLumetra, &settings);
    }

    long ConnectBlocking()
    {
        String name, firstDevice, locale = L"de";
        int devices = 0;
        return processor.BlockConnectJP(id, L"Prepress", L"", name, devices, firstDevice, locale);
    }

    long ConnectQueued()
    {
        // The source has to be known under its id before Connect can refer to it.
        processor.AddDataSrc(id);
        return processor.Connect(id, L"Prepress", L"", true);
    }

    long FetchDescriptions()
    {
        // Fetches two descriptions of device 0 and one of device 1, and returns the code of the
        // first failure. Only the first pair names its type; the others in the list take theirs
        // from it.
        for (const auto& [device, kind] : {std::pair(0, "PPD"), {0, "pcl"}, {1, "PPD"}})
            if (const long result =
                    processor.GetPPDFile(id, {server.Local("description"), device, kind, "de"}, true))
                return result;
        return kSuccess;
    }

    const String id = L"sample";
    SampleServer server;
    CApplicationProcessor processor;
};

// The way to connect comes in as a member pointer, so both ways share one loop. Each iteration
// ends with a disconnect, so the next has to connect again. The conditions stop at the first
// failure, and the break then leaves the loop.
void ConnectFetchAndDisconnect(benchmark::State& state, long (Client::*connect)())
{
    Client client;
    for (auto _ : state)
        if ((client.*connect)() || client.FetchDescriptions() ||
            client.processor.Disconnect(client.id, true)) {
            state.SkipWithError("the sample server failed");
            break;
        }
}
// Real time, because the processor time of this thread would leave out the time it spends waiting.
BENCHMARK_CAPTURE(ConnectFetchAndDisconnect, Blocking, &Client::ConnectBlocking)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ConnectFetchAndDisconnect, Queued, &Client::ConnectQueued)
    ->UseRealTime()
    ->Unit(benchmark::kMillisecond);

/// Its processor time is that of all threads.
void IdleConnection(benchmark::State& state)
{
    Client client;
    if (client.ConnectBlocking()) return state.SkipWithError("the sample server failed");
    for (auto _ : state)
        std::this_thread::sleep_for(std::chrono::seconds(1));
}
// A single iteration is one second of sleep, so the processor time reads as load per second: 10 ms
// would mean one percent of a core.
BENCHMARK(IdleConnection)->MeasureProcessCPUTime()->Iterations(1)->Unit(benchmark::kMillisecond);
}  // namespace
