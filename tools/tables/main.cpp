#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>

#include <unistd.h>

#include "common/tables/game_data_manager.h"
#include "common/tables/game_data_serializer.h"
#include "common/tables/row_type.h"
#include "common/tables/table_data_manager.h"
#include "engine/resources.h"
#include "tables/table_compiler.h"

namespace fs = std::filesystem;

// brinefold-tables SHEETS BINARIES: compiles a folder of .csv files into the files that the game reads. What their rows
// name lies beside that folder. Nothing is written while there is a mistake anywhere.
int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "usage: brinefold-tables FOLDER-OF-SHEETS FOLDER-OF-BINARIES\n");
        return 2;
    }
    const fs::path sheets = arguments[1], binaries = arguments[2];
    Resources::SetRoot(sheets.parent_path());
    TableDataManager tables;
    TableCompiler compiler(tables);
    for (TableBase* table : tables.DataList()) {
        std::ifstream file(sheets / (std::string(table->Type().TableName()) + ".csv"), std::ios::binary);
        if (file)
            compiler.Read(*table, std::string(std::istreambuf_iterator<char>(file), {}));
        else
            compiler.Refuse(*table, "the file is missing");
    }
    compiler.Check();
    for (const std::string& mistake : compiler.Mistakes()) std::fprintf(stderr, "%s\n", mistake.c_str());
    if (!compiler.Mistakes().empty()) return 1;

    fs::create_directories(binaries);
    for (const TableBase* table : tables.DataList()) {
        const fs::path file = binaries / (std::string(table->Type().TableName()) + ".bytes");
        const std::string bytes = GameDataManager::Write(*table);
        // A game that starts meanwhile reads the old table or the new one.
        const fs::path fresh = file.string() + "." + std::to_string(getpid());
        const auto stream = GameDataSerializer::WriteFileStream(fresh);
        if (stream) (*stream << bytes).flush();
        std::error_code failure;
        if (stream && *stream) fs::rename(fresh, file, failure);
        if (!stream || !*stream || failure) {
            std::fprintf(stderr, "%s: can't be written\n", file.c_str());
            return 1;
        }
    }
}
