#include "common/tables/game_data_manager.h"

#include <fstream>

#include "common/tables/game_data_serializer.h"
#include "common/tables/row_type.h"
#include "common/tables/table.h"
#include "engine/log.h"
#include "engine/resources.h"

namespace {
void ReadRow(ReadStream& stream, const RowType& type, void* row) {
    for (const Column& column : type.columns)
        if (column.isText)
            GameDataSerializer::DeSerialize(stream, column.Text(row));
        else
            GameDataSerializer::DeSerialize(stream, column.Number(row));
}
}  // namespace

bool GameDataManager::LoadBinFile(std::string_view path, TableBase& table) {
    // Past the cache of resources: nobody needs the bytes once the rows are there.
    std::ifstream file(Resources::Root() / (std::string(path) + ".bytes"), std::ios::binary | std::ios::ate);
    std::string bytes(file ? static_cast<size_t>(file.tellg()) : 0, '\0');
    file.seekg(0);
    if (!file.read(bytes.data(), static_cast<std::streamsize>(bytes.size()))) {
        Log::Error("[Table] Load Table Fail / {}", path);
        return false;
    }
    return LoadFromMemory(bytes, table, path);
}

bool GameDataManager::LoadFromMemory(std::string_view bytes, TableBase& table, std::string_view name) {
    if (bytes.empty()) {
        Log::Error("[Table] Load Table Fail / {}", name);
        return false;
    }
    const RowType& type = table.Type();
    ReadStream stream{bytes};
    int32_t hash = 0, unused = 0;
    GameDataSerializer::DeSerialize(stream, hash);
    if (hash != type.info->hash) {
        Log::Error("[{}] is failed. TEMPLATE_VERSION mismatch. file hashcode : {} / code hashcode {}", type.name, hash,
                   type.info->hash);
        return false;
    }
    GameDataSerializer::DeSerialize(stream, unused);
    while (!stream.IsAtEnd()) {
        void* row = type.create();
        ReadRow(stream, type, row);
        if (table.Add(row)) continue;
        Log::Error("[Table] {} - Duplicated key found: {} at {}th data row", type.name, type.KeyOf(row),
                   table.RowCount());
        type.destroy(row);
    }
    if (stream.isCutShort) Log::Error("[Table] {} ends in the middle of its last row", type.name);
    return true;
}

std::string GameDataManager::Write(const TableBase& table) {
    const RowType& type = table.Type();
    std::string bytes;
    GameDataSerializer::Serialize(bytes, type.info->hash);
    GameDataSerializer::Serialize(bytes, static_cast<int32_t>(table.RowCount()));
    for (const void* row : table.AllRows())
        for (const Column& column : type.columns)
            if (column.isText)
                GameDataSerializer::Serialize(bytes, column.Text(row));
            else
                GameDataSerializer::Serialize(bytes, column.Number(row));
    return bytes;
}
