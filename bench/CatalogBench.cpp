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

// A media setting and how many options it gets, named Choice0 up to one less than that number.
struct Control {
    const char* keyword;
    int options;
};
constexpr Control kMediaControls[] = {
    {"QZMediaType", 30},    {"QZMediaWeight", 12},  {"QZMediaColor", 20},
    {"QZMediaCoatType", 8}, {"QZMediaHoleType", 6}, {"QZMediaPrinted", 2},
};
// The options of these are excluded by size and media options in MakeDescription, which uses only
// the first two of them.
constexpr const char* kFinishing[] = {"QZStapler", "QZFold", "QZDuplex"};

std::string Number(int number)
{
    return std::to_string(number);
}

// Appends one pick-one block in PPD syntax. The options are numbered from 0 and Choice0 is the
// default, so Fill can name any option by number as long as it stays below the count given here.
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
    // The dimensions grow with the number, so that each size is unique: Choice6 is 406 by 606, the
    // size that FindCustomSize asks for.
    for (int size = 0; size < kSizes; ++size)
        text += "*PaperDimension Choice" + Number(size) + ": \"" + Number(400 + size) + " " +
                Number(600 + size) + "\"\n";
    // Even options exclude the stapler and odd ones the fold, and the excluded choice runs through
    // 1, 4 and 7. Option 0 gives QZStapler Choice1, option 3 gives QZFold Choice4, option 6 gives
    // QZStapler Choice7. FindUnconstrained selects the first two of these pairs, so changing the
    // arithmetic changes what it counts.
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

// Builds the model by way of a file, since the description is loaded from a path. The working
// folder must therefore be writable. A description that does not load ends the program, as no
// measurement would mean anything.
std::unique_ptr<QZControlInfo> MakeModel()
{
    const char* const path = "bench_catalog.ppd";
    // The stream is a temporary, so the file is flushed and closed at the end of this statement,
    // before LoadFile reads it.
    std::ofstream(path, std::ios::binary) << MakeDescription();
    auto model =
        std::make_unique<QZControlInfo>(false, false, SCOPE_APPLICATION, PDL_POSTSCRIPT, eLanguage(0), false);
    if (model->LoadFile(path) != kOk) std::abort();
    std::remove(path);
    model->InitDuplicateControls();
    model->InitControls(SCOPE_APPLICATION);
    return model;
}

// Fills a family or one of its entries; both have the same kind of record. The family number
// decides the tray flag, the column values and the media choices, while the size number decides
// the feed direction, the size name and the page size.
void Fill(CPCFamilyData& record, int family, int size, const String& name)
{
    record.m_strName = name;
    // True for families 0, 50, 100 and so on up to 350, which is 8 of the 400.
    record.m_bInTray = family % 50 == 0;
    record.m_mapColumnValues[L"DescriptiveName"] = {L"DescriptiveName", name};
    record.m_mapColumnValues[L"InternalFeedDirection"] = {L"FeedDirection", size % 2 ? L"LEF" : L"SEF"};
    // Starts at 2 because the two columns above count towards kColumns.
    for (int column = 2; column < kColumns; ++column) {
        const String key = L"Column" + StrFmt::GetTxt(column);
        record.m_mapColumnValues[key] = {key, L"Value " + StrFmt::GetTxt(family * column)};
    }
    const auto choice = [](int option) { return L"Choice" + StrFmt::GetTxt(option); };
    record.m_vecPPDKeyValues.emplace_back(L"QZSizeName", L"Size " + StrFmt::GetTxt(size));
    record.m_vecPPDKeyValues.emplace_back(L"PageSize", choice(size));
    // The remainder keeps each choice within the options that MakeDescription wrote: family 45
    // gets Choice15 of the 30 media types and Choice9 of the 12 weights.
    for (const Control& control : kMediaControls)
        record.m_vecPPDKeyValues.emplace_back(control.keyword, choice(family % control.options));
}

// The catalog data as the model is given it: a map from family id to a record that this struct
// owns.
struct Server {
    // A deque, because data points into it: adding at the end leaves the existing records where
    // they are, which a vector does not promise.
    std::deque<CPCData> records;
    std::map<String, const CPCData*> data;

    Server()
    {
        for (int family = 0; family < kFamilies; ++family) {
            // Starting at 100000 gives all ids six digits, so that their order as text is also
            // their order as numbers.
            const String id = StrFmt::GetTxt(100000 + family);
            CPCData& record = records.emplace_back();
            Fill(record, family, family % kSizes, L"Family " + id);
            data[id] = &record;
        }
        // Deals the entries out to the families in rounds, so families 0 to 199 get 13 entries and
        // the others 12. Each round moves the size on by one: entry 805 belongs to family 5 in
        // round 2 and has size 7. With fewer rounds than sizes, no family has the same size twice.
        for (int entry = 0; entry < kEntries; ++entry) {
            const int family = entry % kFamilies;
            Fill(records[family].m_mapFamilies[StrFmt::GetTxt(entry)], family,
                 (family + entry / kFamilies) % kSizes, L"Medium " + StrFmt::GetTxt(entry));
        }
    }
};

struct Sample {
    // Declared before the catalog, which takes a pointer to it; the model is thus made first and
    // destroyed last.
    std::unique_ptr<QZControlInfo> model = MakeModel();
    Server server;
    QZPaperCatalogFamilyInfo catalog{model.get()};

    Sample()
    {
        Load();
        // Stops at once if the catalog is not complete, so that no benchmark times a search
        // through a partly loaded one.
        if (catalog.GetNumberItems() != kFamilies || catalog.GetFamilyItemKey(kEntries - 1).empty())
            std::abort();
    }
    void Load()
    {
        catalog.SetHeaders({{L"DescriptiveName", L"Name"}});
        catalog.SetData(server.data);
        catalog.SetOptions();
        catalog.SetConstraints(nullptr, nullptr);
    }
};

// The sample has loaded its catalog once when the loop starts, so each timed pass loads the same
// data again into a catalog in use. Writing and parsing the description is not counted.
void LoadCatalog(benchmark::State& state)
{
    Sample sample;
    for (auto _ : state)
        sample.Load();
}
BENCHMARK(LoadCatalog)->Unit(benchmark::kMillisecond);

/// How many entries the test finds, family by family.
template <typename Test>
void Find(benchmark::State& state, Test test)
{
    const Sample sample;
    // Reset in each pass, so that the counter reports the matches of one pass and does not grow
    // with the number of iterations.
    size_t found = 0;
    for (auto _ : state) {
        found = 0;
        for (int family = 0; family < kFamilies; ++family)
            found += test(sample.catalog, sample.catalog.GetItemKey(family));
    }
    state.counters["found"] = found;
}

void FindSetting(benchmark::State& state, const KeyValue& setting, bool custom)
{
    const VYXRANGE any(0, 1000000);
    Find(state, [&](const QZPaperCatalogFamilyInfo& catalog, const String& family) {
        // New for each family, so that its size is the count of that family alone.
        Strings names;
        catalog.GetSizeNameOptionsWithSetting(family, setting, custom, any, any, true, names);
        return names.size();
    });
}

void FindPageSize(benchmark::State& state)
{
    // Choice7 is spread over neighbouring families, for example entry 7 in family 7 and entry 406
    // in family 6.
    FindSetting(state, {Key::PageSize, L"Choice7"}, false);
}
BENCHMARK(FindPageSize)->Unit(benchmark::kMillisecond);

void FindCustomSize(benchmark::State& state)
{
    // The dimensions that the description gives for Choice6, passed as a custom size instead of an
    // option.
    FindSetting(state, {Key::PageSize, L"406 606"}, true);
}
BENCHMARK(FindCustomSize)->Unit(benchmark::kMillisecond);

void FindInTrays(benchmark::State& state)
{
    Find(state, [](const QZPaperCatalogFamilyInfo& catalog, const String& family) {
        return catalog.IsItemInTray(family);
    });
}
BENCHMARK(FindInTrays)->Unit(benchmark::kMillisecond);

void FindUnconstrained(benchmark::State& state)
{
    const Sample sample;
    // Both choices occur in the constraints of MakeDescription: QZStapler Choice1 excludes options
    // 0, 18, 36 and 54, and QZFold Choice4 excludes 3, 21, 39 and 57, as far as a setting has
    // them. They are set once, before the timing.
    sample.model->SetControlCurrentSetting(Key::QZStapler, L"Choice1");
    sample.model->SetControlCurrentSetting(Key::QZFold, L"Choice4");
    size_t found = 0;
    for (auto _ : state) {
        found = 0;
        // Goes by row over all entries, not by family as Find does.
        for (int row = 0; row < kEntries; ++row)
            found += !sample.catalog.IsItemConstrained(sample.catalog.GetFamilyItemKey(row));
    }
    state.counters["found"] = found;
}
BENCHMARK(FindUnconstrained)->Unit(benchmark::kMillisecond);
}  // namespace
