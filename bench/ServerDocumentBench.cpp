// A record with a paper catalog of 5,000 entries, on its way to a model: copied, written and read.
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLReader.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLWriter.h"

#include <benchmark/benchmark.h>

namespace
{
constexpr int kEntries = 5000;
constexpr int kColumns = 12;
constexpr int kSettings = 5;

// Fills the catalog with 60,000 column values and 25,000 settings in all. The values differ by
// entry and column: id 4999 has 54989 in its last column.
CSDMData LargeRecord()
{
    CSDMData::Media media;
    for (int id = 0; id < kEntries; ++id) {
        // Looking up a new id creates its entry, which is then filled in place.
        CPCData& entry = media[std::to_wstring(id)];
        entry.m_strName = L"Coated gloss " + std::to_wstring(id);
        for (int i = 0; i < kColumns; ++i) {
            const String column = L"MediaColumn" + std::to_wstring(i);
            entry.m_mapColumnValues[column] = KeyValue(column, std::to_wstring(id * i));
        }
        for (int i = 0; i < kSettings; ++i)
            entry.m_vecPPDKeyValues.emplace_back(L"QZMedia" + std::to_wstring(i), L"Plain");
    }
    CSDMData data;
    // The catalog is moved in, which spares a copy of it; `media` is not used afterwards.
    data.UpdatePCData(std::move(media), {}, CSDMData::kNoChecksum, true);
    return data;
}

void CopyRecord(benchmark::State& state)
{
    const CSDMData data = LargeRecord();
    // The copy is a temporary, so each pass also pays for destroying it.
    for (auto _ : state)
        benchmark::DoNotOptimize(CSDMData(data));
}

void WriteDocument(benchmark::State& state)
{
    const CSDMData data = LargeRecord();
    // The record is built once before the loop, while a new writer is made for each document.
    for (auto _ : state)
        benchmark::DoNotOptimize(CSDMDataXMLWriter(data).WriteXMLChanges());
}

void ReadDocument(benchmark::State& state)
{
    // Written once, outside the timed loop. The temporary record lives until the end of this
    // statement, so the writer can use it throughout.
    const String document = CSDMDataXMLWriter(LargeRecord()).WriteXMLChanges();
    for (auto _ : state) {
        // An empty record for each pass, so that reading never meets the entries of the pass
        // before.
        CSDMData data;
        if (!CSDMDataXMLReader(data).ReadXML(document)) state.SkipWithError("the document was not read");
    }
}
}  // namespace

BENCHMARK(CopyRecord)->Unit(benchmark::kMillisecond);
BENCHMARK(WriteDocument)->Unit(benchmark::kMillisecond);
BENCHMARK(ReadDocument)->Unit(benchmark::kMillisecond);
