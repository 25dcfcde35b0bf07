// Reading the static tables of a world 100 times as large as the sample, beside the mere parsing of the same
// texts. The first must stay below three times the second.
#include <benchmark/benchmark.h>
#include <simdjson.h>

#include <map>
#include <string>

#include "data/tables/static_tables.h"
#include "engine/record/json.h"
#include "tools/check/documents.h"

namespace {

constexpr int TIMES = 100;

std::string Key(std::string_view key, int copy) {
    if (copy == 0) return std::string(key);
    const bool isNumber = key.find_first_not_of("0123456789") == key.npos && key.size() < 10;
    if (!isNumber) return std::string(key) + "#" + std::to_string(copy);
    // Far from all others: ids have up to eight digits, and those below a million stay short.
    return std::to_string((std::stoll(std::string(key)) + copy * 20'000'003LL) % 2'000'000'000);
}

std::string Enlarge(const std::string& document) {
    simdjson::dom::parser parser;
    std::string text = "{";
    for (auto [member, rows] : parser.parse(document).get_object()) {
        text += (text.size() > 1 ? ",\"" : "\"") + std::string(member) + "\":{";
        for (int copy = 0; copy < TIMES; ++copy)
            for (auto [key, row] : rows.get_object())
                text +=
                    (text.back() == '{' ? "" : ",") + WriteJson(Key(key, copy)) + ":" + simdjson::minify(row);
        text += "}";
    }
    return text + "}";
}

const TableDocuments& LargeWorld() {
    static const TableDocuments documents = [] {
        TableDocuments sample = ReadTableDocuments(std::filesystem::path(SOURCE_DIR) / "content/tables");
        for (auto& [asset, text] : sample) text = Enlarge(text);
        return sample;
    }();
    return documents;
}

void CountBytes(benchmark::State& state) {
    size_t bytes = 0;
    for (const auto& [asset, text] : LargeWorld()) bytes += text.size();
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * bytes));
}

void ReadTables(benchmark::State& state) {
    const TableDocuments& documents = LargeWorld();
    for (auto _ : state) {
        StaticTables tables;
        for (const auto* list : {&GameTables(), &StringTables()})
            for (const TableAsset& table : *list) {
                std::string error;
                if (!table.read(tables, documents.at(std::string(table.asset)), &error))
                    return state.SkipWithError(error.c_str());
            }
        // What is let go of at the end belongs to the next load.
        state.PauseTiming();
        tables = {};
        state.ResumeTiming();
    }
    CountBytes(state);
}
BENCHMARK(ReadTables)->Unit(benchmark::kMillisecond);

void OnlyParse(benchmark::State& state) {
    simdjson::dom::parser parser;
    for (auto _ : state)
        for (const auto& [asset, text] : LargeWorld()) benchmark::DoNotOptimize(parser.parse(text).error());
    CountBytes(state);
}
BENCHMARK(OnlyParse)->Unit(benchmark::kMillisecond);

}  // namespace
