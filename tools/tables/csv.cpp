/*
 * Walks through the text once, with a flag for being inside quotes, and closes a row at each line
 * break outside them.
 */
#include "tables/csv.h"

#include <algorithm>

std::vector<CsvRow> ReadCsv(std::string_view text) {
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    std::vector<CsvRow> rows;
    CsvRow row{1, {""}};
    int line = 1;
    bool quoted = false;
    const auto endRow = [&] {
        const bool isEmpty = std::ranges::all_of(row.cells, &std::string::empty);
        if (!isEmpty && !row.cells.front().starts_with('#')) rows.push_back(std::move(row));
        // There is one cell from the start, so front() and back() are valid.
        row = {line, {""}};
    };
    for (size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        // Counted before endRow, which gives the next row this number, and inside quotes, too.
        if (c == '\n') ++line;
        if (c == '"' && quoted && i + 1 < text.size() && text[i + 1] == '"')
            row.cells.back() += text[++i];
        else if (c == '"')
            quoted = !quoted;
        else if (quoted)
            row.cells.back() += c;
        else if (c == ',')
            row.cells.emplace_back();
        else if (c == '\n')
            endRow();
        else if (c != '\r')
            row.cells.back() += c;
    }
    // The last line may lack its line break.
    endRow();
    return rows;
}
