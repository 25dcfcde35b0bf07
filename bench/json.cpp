// A table of 30,000 rows (25 MB) from JSON into records, beside the parser alone on the same text.
#include <benchmark/benchmark.h>
#include <malloc.h>
#include <simdjson.h>

#include <algorithm>
#include <chrono>

#include "engine/record/json.h"
#include "engine/record/ordered_map.h"

namespace {

// Measures reading and writing a large table. One JSON text, built on first use and shared by both
// benchmarks, is read into a fresh table round after round while a bare simdjson parse of the same
// text takes turns with it, and the best times of the two are compared. The way back reads the
// text once and then measures the writing alone.
struct Row {
    int m_nidx = 0, m_btgrade = 0, m_btmainelemental = 0, m_btsubelemental = 0, m_brace = 0;
    std::string m_strname, m_strexplain, m_strpetico, m_strmodel;
    int m_nstr = 0, m_nitl = 0, m_ncon = 0, m_nagi = 0, m_ndef = 0;
    int m_nstrinc = 0, m_nitlinc = 0, m_nconinc = 0, m_nagiinc = 0, m_ndefinc = 0;
    float m_fscale = 0, m_fspeed = 0, m_frange = 0, m_fheight = 0;
    int64_t m_nexpbase = 0, m_nexpsum = 0;
    int m_nskill1 = 0, m_nskill2 = 0, m_nskill3 = 0, m_npiece = 0, m_nprice = 0, m_ncapture = 0;
    int m_bhungermin = 0, m_bhungermax = 0, m_bsatismin = 0, m_bsatismax = 0;
    std::vector<int> m_nevolution;
    int m_nvoice = 0, m_neffect = 0, m_nweight = 0, m_nlevelmax = 0;
    FIELDS(Row, m_nidx, m_btgrade, m_btmainelemental, m_btsubelemental, m_brace, m_strname, m_strexplain,
           m_strpetico, m_strmodel, m_nstr, m_nitl, m_ncon, m_nagi, m_ndef, m_nstrinc, m_nitlinc, m_nconinc,
           m_nagiinc, m_ndefinc, m_fscale, m_fspeed, m_frange, m_fheight, m_nexpbase, m_nexpsum, m_nskill1,
           m_nskill2, m_nskill3, m_npiece, m_nprice, m_ncapture, m_bhungermin, m_bhungermax, m_bsatismin,
           m_bsatismax, m_nevolution, m_nvoice, m_neffect, m_nweight, m_nlevelmax)
};

struct Table {
    OrderedMap<int, Row> rows;
    FIELDS(Table, rows)
};

const std::string& Text() {
    // Built at the first call and kept to the end of the program, so a benchmark has to call Text
    // once before its timing starts, as both do.
    static const std::string text = [] {
        Table table;
        for (int i = 0; i < 30000; ++i) {
            Row& row = table.rows[100001 + i];
            row.m_nidx = 100001 + i;
            row.m_strname = "숲의 여우 " + std::to_string(i);
            row.m_strexplain =
                "달이 밝은 밤에만 나타나는, 꼬리가 세 개인 여우. 눈 위에 발자국을 남기지 않으며, 노래를 "
                "들으면 춤을 춘다.";
            row.m_strpetico = std::to_string(i);
            row.m_strmodel = "pets/" + std::to_string(i);
            row.m_fscale = 0.75f;
            row.m_nstr = row.m_nitl = row.m_ncon = 12000 + i;
            // The LL makes this a 64-bit product: the last row gets 1,000,000,000 * 29,999, about
            // 3e13, far beyond an int.
            row.m_nexpsum = 1000000000LL * i;
            row.m_nevolution = {i, i + 1, i + 2};
        }
        return WriteJson(table);
    }();
    return text;
}

double Seconds(auto work) {
    auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// Both in turn, so that a busy machine slows them alike. `limit` is the best time of the parser alone,
// `ratio` how many times that the records took at their best.
void IntoRecords(benchmark::State& state) {
    // How fast the system hands out fresh memory is not the question here.
    mallopt(M_MMAP_THRESHOLD, 1 << 30);
    // Freed memory at the top of the heap goes back only once it exceeds 1 GiB, so a table's pages
    // serve the next round.
    mallopt(M_TRIM_THRESHOLD, 1 << 30);
    // simdjson reads a little beyond the end of its input and so needs padding; the copy is made
    // once, out of the time.
    simdjson::padded_string text(Text());
    simdjson::dom::parser parser;
    double limit = 1e9, best = 1e9;
    for (auto _ : state) {
        limit = std::min(limit, Seconds([&] { benchmark::DoNotOptimize(parser.parse(text).error()); }));
        // A new table each round, as reading into a filled one would be other work; building and
        // destroying it lies outside the measured time.
        Table table;
        bool isRead = false;
        double seconds = Seconds([&] { isRead = ReadJson(Text(), table); });
        if (!isRead || table.rows.size() != 30000) state.SkipWithError("did not read");
        best = std::min(best, seconds);
        state.SetIterationTime(seconds);
    }
    state.counters["MB"] = static_cast<double>(Text().size()) / 1e6;
    state.counters["limit_ms"] = limit * 1000;
    state.counters["best_ms"] = best * 1000;
    // Two minima, perhaps from different rounds: 10 ms for the parser and 25 ms for the records
    // give 2.5.
    state.counters["ratio"] = best / limit;
}

void FromRecords(benchmark::State& state) {
    Table table;
    ReadJson(Text(), table);
    for (auto _ : state) benchmark::DoNotOptimize(WriteJson(table));
}

BENCHMARK(IntoRecords)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(60);
BENCHMARK(FromRecords)->Unit(benchmark::kMillisecond);

}  // namespace
