// A paper catalog of 5,000 entries in 400 families: loading it, and finding the entries that fit.
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZPaperCatalogFamilyInfo.h"

#include <benchmark/benchmark.h>
#include <cstdio>
#include <deque>
#include <fstream>

namespace
{
constexpr int kFamilies = 400;
constexpr int kEntries = 5000;
constexpr int kSizes = 60;
constexpr int kColumns = 12;

struct Control {
    const char* keyword;
    int options;
};
constexpr Control kMediaControls[] = {
    {"QZMediaType",     30},
    {"QZMediaWeight",   12},
    {"QZMediaColor",    20},
    {"QZMediaCoatType", 8 },
    {"QZMediaHoleType", 6 },
    {"QZMediaPrinted",  2 },
};
constexpr const char* kFinishing[] = {"QZStapler", "QZFold", "QZDuplex"};

std::string Number(int number)
{
    return std::to_string(number);
}

void AddControl(std::string& text, const std::string& keyword, int options, const char* flags)
{
    text += "*OpenUI *" + keyword + "/" + keyword + ": PickOne\n*%VYXFlags: \"" + flags + "\"\n";
    text += "*Default" + keyword + ": Choice0\n";
    for (int option = 0; option < options; ++option)
        text += "*" + keyword + " Choice" + Number(option) + "/Choice " + Number(option) + ": \"\"\n";
    text += "*CloseUI: *" + keyword + "\n";
}

/// Every third option of a media setting, and every third size, goes without some kind of finishing.
std::string MakeDescription()
{
    std::string text = "*PPD-Adobe: \"4.3\"\n";
    text += "*OpenUI *QZPCMID/Paper catalog: PickOne\n*QZPCMID -1/None: \"\"\n*CloseUI: *QZPCMID\n";
    AddControl(text, "PageSize", kSizes, "MediaKey");
    for (const Control& control : kMediaControls)
        AddControl(text, control.keyword, control.options, "MediaKey");
    for (const char* keyword : kFinishing)
        AddControl(text, keyword, 10, "");

    text += "*CustomPageSize True: \"\"\n*ParamCustomPageSize Width: 1 points 200 2000\n";
    text += "*ParamCustomPageSize Height: 2 points 200 3000\n";
    for (int size = 0; size < kSizes; ++size)
        text += "*PaperDimension Choice" + Number(size) + ": \"" + Number(400 + size) + " " +
                Number(600 + size) + "\"\n";
    const auto exclude = [&](const std::string& keyword, int options) {
        for (int option = 0; option < options; option += 3)
            text += std::string("*UIConstraints: *") + kFinishing[option % 2] + " Choice" +
                    Number(1 + option % 9) + " *" + keyword + " Choice" + Number(option) + "\n";
    };
    exclude("PageSize", kSizes);
    for (const Control& control : kMediaControls)
        exclude(control.keyword, control.options);
    return text;
}

std::unique_ptr<QZControlInfo> MakeModel()
{
    const char* const path = "bench_catalog.ppd";
    std::ofstream(path, std::ios::binary) << MakeDescription();
    auto model =
        std::make_unique<QZControlInfo>(false, false, SCOPE_APPLICATION, PDL_POSTSCRIPT, eLanguage(0), false);
    if (model->LoadFile(path) != kOk) std::abort();
    std::remove(path);
    model->InitDuplicateControls();
    model->InitControls(SCOPE_APPLICATION);
    return model;
}

void Fill(CPCFamilyData& record, int family, int size, const String& name)
{
    record.m_strName = name;
    record.m_bInTray = family % 50 == 0;
    record.m_mapColumnValues[L"DescriptiveName"] = {L"DescriptiveName", name};
    record.m_mapColumnValues[L"InternalFeedDirection"] = {L"FeedDirection", size % 2 ? L"LEF" : L"SEF"};
    for (int column = 2; column < kColumns; ++column) {
        const String key = L"Column" + StrFmt::GetTxt(column);
        record.m_mapColumnValues[key] = {key, L"Value " + StrFmt::GetTxt(family * column)};
    }
    const auto choice = [](int option) { return L"Choice" + StrFmt::GetTxt(option); };
    record.m_vecPPDKeyValues.emplace_back(L"QZSizeName", L"Size " + StrFmt::GetTxt(size));
    record.m_vecPPDKeyValues.emplace_back(L"PageSize", choice(size));
    for (const Control& control : kMediaControls)
        record.m_vecPPDKeyValues.emplace_back(control.keyword, choice(family % control.options));
}

struct Server {
    std::deque<CPCData> records;
    std::map<String, CPCData*> data;

    Server()
    {
        for (int family = 0; family < kFamilies; ++family) {
            const String id = StrFmt::GetTxt(100000 + family);
            CPCData& record = records.emplace_back();
            Fill(record, family, family % kSizes, L"Family " + id);
            data[id] = &record;
        }
        for (int entry = 0; entry < kEntries; ++entry) {
            const int family = entry % kFamilies;
            Fill(records[family].m_mapFamilies[StrFmt::GetTxt(entry)], family,
                 (family + entry / kFamilies) % kSizes, L"Medium " + StrFmt::GetTxt(entry));
        }
    }
};

void Load(QZPaperCatalogFamilyInfo& catalog, const Server& server)
{
    catalog.SetHeaders({
        {L"DescriptiveName", L"Name"}
    });
    catalog.SetData(server.data);
    catalog.SetOptions();
    catalog.SetConstraints(nullptr, nullptr);
}

class Catalog : public benchmark::Fixture
{
public:
    void SetUp(const benchmark::State&) override
    {
        Load(m_catalog, m_server);
        if (m_catalog.GetNumberItems() != kFamilies || m_catalog.GetFamilyItemKey(kEntries - 1).empty())
            std::fprintf(stderr, "the catalog is not complete\n");
    }

protected:
    /// How many entries the test accepts, family by family.
    template <typename Test>
    void Count(benchmark::State& state, Test test)
    {
        int64_t found = 0;
        for (auto _ : state) {
            found = 0;
            for (int family = 0; family < kFamilies; ++family)
                found += test(m_catalog.GetItemKey(family));
            benchmark::DoNotOptimize(found);
        }
        state.counters["found"] = found;
    }

    const VYXRANGE m_any{0, 1000000};
    std::unique_ptr<QZControlInfo> m_model = MakeModel();
    Server m_server;
    QZPaperCatalogFamilyInfo m_catalog{m_model.get()};
};

BENCHMARK_DEFINE_F(Catalog, Loads)(benchmark::State& state)
{
    for (auto _ : state)
        Load(m_catalog, m_server);
}
BENCHMARK_REGISTER_F(Catalog, Loads)->Unit(benchmark::kMillisecond);

BENCHMARK_DEFINE_F(Catalog, FindsPageSize)(benchmark::State& state)
{
    Count(state, [this](const String& family) {
        Strings names;
        m_catalog.GetSizeNameOptionsWithSetting(family, {Key::PageSize, L"Choice7"}, false, m_any, m_any,
                                                true, names);
        return names.size();
    });
}
BENCHMARK_REGISTER_F(Catalog, FindsPageSize)->Unit(benchmark::kMillisecond);

BENCHMARK_DEFINE_F(Catalog, FindsCustomSize)(benchmark::State& state)
{
    Count(state, [this](const String& family) {
        Strings names;
        m_catalog.GetSizeNameOptionsWithSetting(family, {Key::PageSize, L"407 607"}, true, m_any, m_any,
                                                false, names);
        return names.size();
    });
}
BENCHMARK_REGISTER_F(Catalog, FindsCustomSize)->Unit(benchmark::kMillisecond);

BENCHMARK_DEFINE_F(Catalog, FindsWhatIsInATray)(benchmark::State& state)
{
    Count(state, [this](const String& family) { return m_catalog.IsItemInTray(family); });
}
BENCHMARK_REGISTER_F(Catalog, FindsWhatIsInATray)->Unit(benchmark::kMillisecond);

BENCHMARK_DEFINE_F(Catalog, FindsWhatNothingExcludes)(benchmark::State& state)
{
    m_model->SetControlCurrentSetting(Key::QZStapler, L"Choice1");
    m_model->SetControlCurrentSetting(Key::QZFold, L"Choice4");
    int64_t found = 0;
    for (auto _ : state) {
        found = 0;
        for (int row = 0; row < kEntries; ++row)
            found += !m_catalog.IsItemConstrained(m_catalog.GetFamilyItemKey(row));
        benchmark::DoNotOptimize(found);
    }
    state.counters["found"] = found;
}
BENCHMARK_REGISTER_F(Catalog, FindsWhatNothingExcludes)->Unit(benchmark::kMillisecond);
}  // namespace
