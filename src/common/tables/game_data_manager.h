#pragma once

#include <string>
#include <string_view>

class TableBase;

// Reads a table file into a table: the version of its column layout, a number that nobody reads, then row after row
// to the end of the file.
class GameDataManager {
public:
    // The file of a resource path ("Binary/Item"). False, with one error line, when it isn't there or was made for
    // another layout; the table is then as it was. A file that was cut short gives all its rows, what is missing in the
    // last one read as zero, and one error line.
    static bool LoadBinFile(std::string_view path, TableBase& table);
    static bool LoadFromMemory(std::string_view bytes, TableBase& table, std::string_view name = {});
    // The file of a table with these rows, as LoadFromMemory reads it.
    static std::string Write(const TableBase& table);
};
