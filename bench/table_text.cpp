/*
 * Times the reading of a table of 5000 rows from CSV text into plain structs. The text is built
 * once, and each round has SchemeEngine parse it and pass a reader to Table, which copies the
 * cells out by row and column.
 */
#include "base/text/table_text.h"

#include <benchmark/benchmark.h>

#include <vector>

#include "base/text/csv.h"
#include "base/text/format.h"

using namespace VoBase;

namespace {

// The fields stand in the order of the columns, which OnCSVLoad reads by the numbers 0 to 4.
struct Row {
    uint32_t nID;
    std::string szName;
    int32_t nRange;
    float fSpeed;
    bool bIsShot;
};

struct Table : ISchemeLoadSink {
    bool OnCSVLoad(const CSVReader& reader, int32_t) override {
        rows.reserve(reader.mRowCount);
        for (int32_t i = 0; i < reader.mRowCount; ++i) {
            rows.push_back({reader.GetUInt(i, 0), std::string(reader.GetString(i, 1)), reader.GetInt(i, 2),
                            reader.GetFloat(i, 3), reader.GetBool(i, 4)});
        }
        return true;
    }
    bool OnXMLLoad(const VoXMLReader&, int32_t) override { return false; }

    std::vector<Row> rows;
};

void ReadTableText(benchmark::State& state, const char* name) {
    std::string text = "编号,名字,距离,速度,射门\nnID,szName,nRange,fSpeed,bIsShot\n,,,,\nuint,string,int,float,bool\n";
    // Row 2, for example, gets the range 2 * 7 - 900 = -886 and the speed 0.5; ranges are negative
    // up to row 128.
    for (int i = 0; i < 5000; ++i)
        text += Format("{0},skill {0} of a hero,{1},{2},{3}\r\n", i, i * 7 - 900, i * 0.25, i % 2 == 0);
    for (auto _ : state) {
        // New in each round, so the rows' allocation and release are timed as well.
        Table table;
        if (!SchemeEngine::Instance().LoadCSV(name, text, table, 0)) state.SkipWithError("the table doesn't load");
        benchmark::DoNotOptimize(table.rows.data());
    }
    state.SetBytesProcessed(state.iterations() * std::ssize(text));
}
// Both cases read the same text, so a difference between them comes from the name passed to
// LoadCSV.
BENCHMARK_CAPTURE(ReadTableText, Plain, "skill")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(ReadTableText, Quoted, "language")->Unit(benchmark::kMicrosecond);

}  // namespace
