// Single calls to the server frameworks once the server's files are loaded. The windows above make thousands
// of them, so a call without faults is to take less than 100 microseconds.
#include "vrok10.h"
#include "vrokpcat.h"
#include "vrokvyxm.h"

#include <benchmark/benchmark.h>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

namespace
{

/// The sample server in a working folder of its own.
struct Sample {
    // mkdtemp replaces the six X characters in place, so from then on this string holds the real
    // path, which the destructor and WholeCatalog use.
    std::string work = (std::filesystem::temp_directory_path() / "companion-bench-XXXXXX").string();
    LumetraServerHandle* handle = nullptr;
    LumetraSessionHandle attributes = {}, strings = {}, jobs = {}, resources = {};

    Sample()
    {
        // Set before the connect, so that the server works in this folder from the start.
        setenv("VROK_WORK", mkdtemp(work.data()), 1);
        // Calls return zero for success, so any other result ends the program here.
        if (VYXM_connectUTF8("sample", "", "", "", 20, 0, &handle, nullptr)) std::abort();
        ATTR_openSession(handle, &attributes, nullptr);
        LOCL_openSession(handle, 0, "en", "UTF8", &strings, nullptr);
        JOBM_openSession(handle, &jobs, nullptr);
        RESMAN_openSession(handle, &resources, nullptr);
    }
    // Disconnects first, so that the folder is not removed under a server still in use.
    ~Sample()
    {
        INIT_disconnect(handle, nullptr);
        std::filesystem::remove_all(work);
    }
};

// Connects on the first call and then stays connected until the program ends. All benchmarks share
// this one server, so a benchmark that changes its files has to put them back.
Sample& sample()
{
    static Sample sample;
    return sample;
}

// Runs the call on the shared server and reports any result other than zero as an error. The first
// call to sample() may connect, and that falls into the loop of whichever benchmark runs first.
template <class Call>
void measure(benchmark::State& state, const Call& call)
{
    for (auto _ : state)
        if (call(sample())) state.SkipWithError("the call failed");
}

void ServerIsReady(benchmark::State& state)
{
    measure(state, [](Sample& s) { return INIT_serverIsReady(s.handle, nullptr); });
}
BENCHMARK(ServerIsReady);

void AttributeDefault(benchmark::State& state)
{
    measure(state, [](Sample& s) {
        // Starts as null and is freed in every iteration, as the string belongs to the caller. The
        // release is therefore part of the measured time.
        char* value = nullptr;
        const auto result = ATTR_getDefault(&s.attributes, 0, "QZPunchOpt", &value, nullptr);
        lumetra_free(value);
        return result;
    });
}
BENCHMARK(AttributeDefault);

void DisplayString(benchmark::State& state)
{
    measure(state, [](Sample& s) {
        char* text = nullptr;
        const auto result = LOCL_getStringWithContext(&s.strings, "PageSize", "A4", &text, nullptr);
        lumetra_free(text);
        return result;
    });
}
BENCHMARK(DisplayString);

void JobAttributes(benchmark::State& state)
{
    measure(state, [](Sample& s) {
        LumetraAttributes* set = nullptr;
        const auto result = JOBM_getJobAttributes(&s.jobs, "102", &set, nullptr);
        freeLumetraAttributes(set);
        return result;
    });
}
BENCHMARK(JobAttributes);

void CatalogRow(benchmark::State& state)
{
    measure(state, [](Sample& s) {
        const char* columns[] = {"DescriptiveName", "Weight", "MediaColorName", "TrayNo"};
        char** values = nullptr;
        // Goes in as the number of columns asked for, and is passed by address; its value after
        // the call tells freeStringList how many strings to release.
        int count = 4;
        const auto result = PCAT_getRowForMID(s.handle, 11, "en", columns, &values, &count, nullptr);
        freeStringList(values, count);
        return result;
    });
}
BENCHMARK(CatalogRow);

/// What a window asks while it loads a catalog of so many entries.
void WholeCatalog(benchmark::State& state)
{
    // The entries are written as JSON text, with a comma before each but the first and ids running
    // from 1 without gaps, so that the loop below can ask for every id.
    std::string entries;
    for (int id = 1; id <= state.range(0); ++id)
        entries += (id > 1 ? ",{\"id\":" : "{\"id\":") + std::to_string(id) +
                   R"(,"name":"Copy","values":{"Publish":"1","Weight":"80"},"ppd":{"PageSize":"A4"}})";
    // Calling sample() here also makes sure that the server and its folder exist before the file
    // is moved.
    const auto catalog = std::filesystem::path(sample().work) / "sample/catalog.json";
    const auto saved = catalog.string() + ".saved";
    // The original is kept under another name, since the other benchmarks need it back.
    std::filesystem::rename(catalog, saved);
    // The stream closes at the end of the statement, so the file is complete before the first
    // request.
    std::ofstream(catalog) << R"({"ppd_keys":["PageSize"],"entries":[)" << entries << "]}";
    measure(state, [&](Sample& s) {
        LumetraResult result = LUMETRA_OK;
        // One iteration covers the whole catalog: three requests for each entry, 15,000 for 5,000
        // entries. It ends at the first failure, which measure then reports.
        for (int id = 1; id <= state.range(0) && !result; ++id) {
            const char* columns[] = {"Weight", "TrayNo"};
            char **settings = nullptr, **row = nullptr, *publish = nullptr;
            int settingCount = 0, columnCount = 2;
            result = PCAT_getInternalValueForMID(s.handle, id, "Publish", &publish, nullptr);
            if (!result) result = PCAT_getPPDValues(s.handle, id, &settings, &settingCount, nullptr);
            if (!result) result = PCAT_getRowForMID(s.handle, id, "en", columns, &row, &columnCount, nullptr);
            lumetra_free(publish);
            freeStringList(settings, settingCount);
            freeStringList(row, columnCount);
        }
        return result;
    });
    // Renaming over the large catalog replaces it with the original.
    std::filesystem::rename(saved, catalog);
}
BENCHMARK(WholeCatalog)->Arg(500)->Arg(5000)->Unit(benchmark::kMillisecond);

/// What somebody waits for who saves hundreds of jobs at once: the disk only now and then.
void WriteJobAttribute(benchmark::State& state)
{
    // Modifiable arrays, because the attribute set takes plain char pointers. The set only points
    // to them, so they have to live until measure returns.
    char key[] = "Notes1", value[] = "note", *keys[] = {key}, *values[] = {value};
    const LumetraAttributes set = {keys, values, nullptr, nullptr, 1};
    measure(state, [&](Sample& s) { return JOBM_setJobAttributes(&s.jobs, "102", &set, nullptr); });
}
BENCHMARK(WriteJobAttribute);

}  // namespace
