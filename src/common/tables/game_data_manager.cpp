/*
 * Turns the bytes of a table file into rows and back, led by the columns of a RowType rather than
 * by code for each table. Loading checks the version, passes over the second number, then asks for
 * a place, fills it and hands the row on until the bytes or the places run out. Writing follows
 * the same order, so a change to one direction needs the same change in the other.
 */
#include "common/tables/game_data_manager.h"

#include <stdexcept>

#include "common/tables/game_data_serializer.h"
#include "common/tables/table.h"
#include "engine/log.h"
#include "engine/resources.h"

namespace {
void ReadRow(ReadStream& stream, const RowType& type, void* row) {
    for (const Column& column : type.columns)
        if (column.isText) {
            GameDataSerializer::DeSerialize(stream, column.Text(row));
        } else if (column.isByte) {
            // The row keeps this value as an int32_t, but the file has one byte for it; reading
            // straight into the member would take four and shift all that follows.
            uint8_t number = 0;
            GameDataSerializer::DeSerialize(stream, number);
            column.Number(row) = number;
        } else {
            GameDataSerializer::DeSerialize(stream, column.Number(row));
        }
}

void WriteRow(std::string& bytes, const RowType& type, const void* row) {
    for (const Column& column : type.columns)
        if (column.isText) {
            GameDataSerializer::Serialize(bytes, column.Text(row));
        } else if (column.isByte) {
            const auto number = static_cast<uint8_t>(column.Number(row));
            // The cast wraps, so the comparison finds what was lost: 256 becomes 0 and -1 becomes
            // 255, and both throw.
            if (number != column.Number(row)) throw std::overflow_error(type.KeyOf(row) + " doesn't fit a byte");
            GameDataSerializer::Serialize(bytes, number);
        } else {
            GameDataSerializer::Serialize(bytes, column.Number(row));
        }
}
}  // namespace

std::optional<std::string> GameDataManager::ReadFile(std::string_view path) {
    // Past the cache of resources: nobody needs the bytes once the rows are there.
    auto stream = GameDataSerializer::ReadFileStream(Resources::Root() / (std::string(path) + ".bytes"));
    if (stream) return std::move(stream->file);
    Log::Error("[Table] Load Table Fail / {}", path);
    return std::nullopt;
}

bool GameDataManager::Read(std::string_view bytes, const RowType& type, std::string_view name,
                           const std::function<void*()>& nextRow, const std::function<void(void* row)>& onRow) {
    if (bytes.empty()) {
        Log::Error("[Table] Load Table Fail / {}", name);
        return false;
    }
    ReadStream stream{bytes};
    if (!BinaryTemplateDataAttribute::Validate(stream, type)) return false;
    int32_t unused = 0;
    // Write puts the number of rows here. The loop goes by the end of the bytes instead, so this
    // only moves the stream on.
    GameDataSerializer::DeSerialize(stream, unused);
    while (!stream.IsAtEnd()) {
        // Null ends the reading even with bytes left; that is how a record without a key takes one
        // row at most.
        void* row = nextRow();
        if (!row) break;
        ReadRow(stream, type, row);
        if (onRow) onRow(row);
    }
    if (stream.isCutShort) Log::Error("[Table] {} ends in the middle of its last row", type.name);
    return true;
}

bool GameDataManager::LoadFromMemory(std::string_view bytes, TableBase& table, std::string_view name) {
    const RowType& type = table.Type();
    // Add needs the key, which is there only once the row has been read. A row that it turns down
    // is destroyed here, after the message has taken the key from it.
    return Read(bytes, type, name, type.create, [&](void* row) {
        if (table.Add(row)) return;
        Log::Error("[Table] {} - Duplicated key found: {} at {}th data row", type.name, type.KeyOf(row),
                   table.RowCount());
        type.destroy(row);
    });
}

std::string GameDataManager::Write(const TableBase& table) {
    const RowType& type = table.Type();
    std::string bytes;
    GameDataSerializer::WriteFileHeader(bytes, BinaryTemplateDataAttribute::GetTemplateHashCode(type),
                                        static_cast<int32_t>(table.RowCount()));
    for (const void* row : table.AllRows()) WriteRow(bytes, type, row);
    return bytes;
}
