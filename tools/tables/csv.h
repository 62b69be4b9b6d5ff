#pragma once

#include <string>
#include <string_view>
#include <vector>

// One line of a spreadsheet, and where it begins in the file.
struct CsvRow {
    int line = 0;
    std::vector<std::string> cells;
};

// Reads what spreadsheets save as CSV in UTF-8: cells parted by commas, quoted where they hold a comma, a quote or a
// line break. Empty lines are left out, and those whose first cell begins with #.
std::vector<CsvRow> ReadCsv(std::string_view text);
