#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace GameUtil {
// Reads what older Korean spreadsheets export: one row a line, cells parted by any of the separators, no quotes, in the
// code page of Korean Windows. The tables of the game are read by tools/tables.
class CSVHelper {
public:
    // Throws std::runtime_error when the file can't be read.
    CSVHelper(const std::filesystem::path& path, std::string_view separator);

    // That cell of the first row whose first cell begins with the key; empty when there is none.
    std::string GetValue(std::string_view key, size_t index) const;

private:
    std::vector<std::vector<std::string>> m_rows;
};
}  // namespace GameUtil
