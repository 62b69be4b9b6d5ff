/*
 * Measures loading the tables and, separately, reading the same files into memory without parsing
 * them. The difference between the two tells roughly what parsing and building the rows costs.
 */
#include <fstream>
#include <iterator>

#include <benchmark/benchmark.h>

#include "common/tables/row_type.h"
#include "common/tables/table_data_manager.h"
#include "engine/resources.h"

// All tables of the game, as the splash screen loads them.
static void LoadAllTables(benchmark::State& state) {
    TableDataManager tables;
    for (auto _ : state)
        if (!tables.Load(true)) state.SkipWithError("the tables can't be read");
}
BENCHMARK(LoadAllTables)->Unit(benchmark::kMillisecond);

// What of it is only reading the files.
static void ReadAllTableFiles(benchmark::State& state) {
    // Nothing is loaded into it; it only supplies the list of tables, whose type names give the
    // file names.
    const TableDataManager tables;
    size_t bytes = 0;
    for (auto _ : state)
        for (const TableBase* table : tables.DataList()) {
            std::ifstream file(Resources::Root() / "Binary" / (std::string(table->Type().TableName()) + ".bytes"),
                               std::ios::binary | std::ios::ate);
            // The file was opened at its end, so the position is its size.
            std::string content(static_cast<size_t>(file.tellg()), '\0');
            file.seekg(0).read(content.data(), static_cast<std::streamsize>(content.size()));
            bytes += content.size();
        }
    state.SetBytesProcessed(static_cast<int64_t>(bytes));
}
BENCHMARK(ReadAllTableFiles)->Unit(benchmark::kMillisecond);
