#pragma once

#include <concepts>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "common/tables/row_type.h"

class TableBase;

// Reads a table file: the version of its column layout, a number that nobody reads, then row after row to the end of
// the file. They go into a table, where they are found by their keys, behind those of a plain list, or into the one
// record of a file without keys, which stays as it is when the file has none:
//     std::vector<DSItem> items;
//     GameDataManager::LoadBinFile("Binary/Item", items);
class GameDataManager {
public:
    // The file of a resource path ("Binary/Item"). False, with one error line, when it isn't there or was made for
    // another layout; what it should go into is then as it was. A file that was cut short gives all its rows, what is
    // missing in the last one read as zero, and one error line.
    template<class Container> static bool LoadBinFile(std::string_view path, Container& container) {
        const auto bytes = ReadFile(path);
        return bytes && LoadFromMemory(*bytes, container, path);
    }
    static bool LoadFromMemory(std::string_view bytes, TableBase& table, std::string_view name = {});
    template<class T>
    static bool LoadFromMemory(std::string_view bytes, std::vector<T>& list, std::string_view name = {}) {
        return Read(bytes, RowTypeOf<T>(), name, [&list]() -> void* { return &list.emplace_back(); });
    }
    template<std::derived_from<GameDataWithoutKey> T>
    static bool LoadFromMemory(std::string_view bytes, T& data, std::string_view name = {}) {
        return Read(bytes, RowTypeOf<T>(), name, [next = &data]() mutable { return std::exchange(next, nullptr); });
    }

    // The file of a table with these rows, as LoadFromMemory reads it.
    static std::string Write(const TableBase& table);

private:
    static std::optional<std::string> ReadFile(std::string_view path);
    // Asks for the place of each row before it is read, until there is none.
    static bool Read(std::string_view bytes, const RowType& type, std::string_view name,
                     const std::function<void*()>& nextRow, const std::function<void(void* row)>& onRow = {});
};
