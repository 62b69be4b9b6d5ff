/*
 * Turns CSV sheets into table rows and gathers what is wrong with them as lines of text, so that
 * one run can report many mistakes instead of stopping at the first. Reading fills one table at a
 * time and remembers for each row it keeps the line of the sheet it came from. Checking looks up
 * that line when it refuses a cell. It has to wait until all tables are read, because a reference
 * in one table is looked up in the rows of another.
 */
#include "tables/table_compiler.h"

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <set>

#include <fmt/format.h>

#include "common/game_util.h"
#include "common/tables/row_type.h"
#include "common/tables/table_data_manager.h"
#include "engine/resources.h"
#include "engine/words.h"
#include "tables/csv.h"

namespace {
// "ID[2]" is an element of "ID".
std::string_view WithoutIndex(std::string_view column) { return column.substr(0, column.find('[')); }

// The placeholders of a text: {0}, {1:0.00}.
std::set<std::string> Placeholders(std::string_view text) {
    std::set<std::string> found;
    // Each entry stops short of its closing brace: "{0} of {1:0.00}" gives "{0" and "{1:0.00".
    // Being a set, it ignores order and repeats, so a translation may move a placeholder or use it
    // twice. Without a closing brace the entry runs to the end of the text.
    for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1))
        found.emplace(text.substr(at, text.find('}', at) - at));
    return found;
}

// A line would break before a sign that belongs to what stands before it.
bool LosesSigns(std::string_view text) {
    // Only the plain blank is searched for, so "Wait !" is caught, while a no-break space, which
    // has other bytes, passes.
    for (size_t at = text.find(' '); at != text.npos; at = text.find(' ', at + 1))
        if (at + 1 < text.size() && std::string_view(":;!?%").find(text[at + 1]) != text.npos) return true;
    return false;
}

// "-5" passes; "", "-", "+5" and "1.5" don't. The digits are never converted, so no range is
// enforced here.
bool IsAmount(std::string_view cell) {
    const std::string_view digits = cell.substr(cell.starts_with('-') ? 1 : 0);
    return !digits.empty() && std::ranges::all_of(digits, [](char c) { return c >= '0' && c <= '9'; });
}

bool IsColour(std::string_view cell) {
    return (cell.size() == 6 || cell.size() == 8) &&
           cell.find_first_not_of("0123456789abcdefABCDEF") == std::string_view::npos;
}

// Whether what a cell names is there: a key of the other table, or a text in a column of it.
bool IsThere(const Column& column, const void* row, const TableBase& other, std::string_view otherColumn) {
    // Without a column the cell is looked up as a key, by text or by number to suit the column's
    // type. With one, both columns are read as text and the other table's rows are searched one by
    // one.
    if (otherColumn.empty())
        return !(column.isText ? other.Under(column.Text(row)) : other.Under(column.Number(row))).empty();
    const auto its = std::ranges::find(other.Type().columns, otherColumn, &Column::name);
    return std::ranges::any_of(other.AllRows(), [&](const void* each) { return its->Text(each) == column.Text(row); });
}

bool IsInAssets(std::string_view path) {
    namespace fs = std::filesystem;
    // The cell names a file without its extension: "icons/sword" matches icons/sword.png, but
    // "icons/sword.png" doesn't, since the stem there is just "sword".
    const fs::path file = Resources::Root() / path;
    // With an error code, a folder that can't be opened yields no entries instead of throwing, so
    // the cell is simply refused.
    std::error_code error;
    return std::ranges::any_of(fs::directory_iterator(file.parent_path(), error), [&](const fs::directory_entry& each) {
        return each.is_regular_file() && each.path().stem() == file.filename();
    });
}
}  // namespace

void TableCompiler::Refuse(const TableBase& table, int line, std::string_view column, std::string_view why) {
    m_mistakes.push_back(fmt::format("{}.csv:{}: {}: {}", table.Type().TableName(), line, column, why));
}
// For rows that Read has kept, as their line comes from m_lines.
void TableCompiler::Refuse(const TableBase& table, const void* row, std::string_view column, std::string_view why) {
    Refuse(table, m_lines[row], column, why);
}
void TableCompiler::Refuse(const TableBase& table, std::string_view why) {
    m_mistakes.push_back(fmt::format("{}.csv: {}", table.Type().TableName(), why));
}

void TableCompiler::Read(TableBase& table, std::string_view sheet) {
    const RowType& type = table.Type();
    std::vector<CsvRow> lines = ReadCsv(sheet);
    if (lines.empty()) return Refuse(table, "the first line must name the columns");

    const std::vector<std::string> names = std::move(lines.front().cells);
    std::vector<const Column*> columns;
    // Keeps columns parallel to names, so that a cell's index finds its column. A null marks a
    // heading without a field; if it is blank or starts with '#', it is a note and passes
    // silently.
    for (const std::string& name : names) {
        const auto found = std::ranges::find(type.columns, name, &Column::name);
        columns.push_back(found == type.columns.end() ? nullptr : &*found);
        if (!columns.back() && !name.empty() && !name.starts_with('#'))
            Refuse(table, 1, name, "there is no such column");
    }
    // Catches both a missing column (0) and a repeated one (2 or more).
    for (const Column& column : type.columns)
        if (std::ranges::count(names, column.name) != 1)
            Refuse(table, 1, column.name, "this column must stand here once");

    for (const CsvRow& line : std::span(lines).subspan(1)) {
        void* row = type.create();
        for (size_t i = 0; i < line.cells.size(); ++i) {
            const std::string& cell = line.cells[i];
            // Empty cells past the headings are let through, so trailing commas do no harm.
            if (i >= columns.size()) {
                if (!cell.empty())
                    Refuse(table, line.line, "-", fmt::format("\"{}\" stands beyond the last column", cell));
            } else if (!columns[i]) {
                continue;
            } else if (columns[i]->isText) {
                columns[i]->Text(row) = cell;
            } else if (!cell.empty()) {
                // An empty cell skips this and leaves the number as create() set it. The whole
                // cell must be used up: "12x" stops at the x, so rest differs from end and the
                // cell is refused, as are "+5" and " 5".
                const char* end = cell.data() + cell.size();
                const auto [rest, error] = std::from_chars(cell.data(), end, columns[i]->Number(row));
                if (error != std::errc() || rest != end)
                    Refuse(table, line.line, names[i], fmt::format("\"{}\" is not a whole number of 32 bits", cell));
            }
        }
        m_lines[row] = line.line;
        if (table.Add(row)) continue;
        // A refused row still belongs to this function. Its key is read and its entry in m_lines
        // dropped before it is destroyed, so no freed address stays behind as a key.
        Refuse(table, line.line, "Key", type.KeyOf(row) + " is there already");
        m_lines.erase(row);
        type.destroy(row);
    }
}

void TableCompiler::Check() {
    for (const TableBase* table : m_tables.DataList()) {
        for (const ColumnRule& rule : table->Type().info->rules) CheckRule(*table, rule);
        CheckTexts(*table);
    }
    CheckGameRules();
}

void TableCompiler::CheckRule(const TableBase& table, const ColumnRule& rule) {
    const std::vector<Word> names = SplitWords(rule.columns), words = SplitWords(rule.detail);
    // A reference to "Items.Name" splits into the table "Items" and the column "Name"; plain
    // "Items" leaves the column empty, which means the key.
    const size_t dot = rule.detail.find('.');
    const std::string_view otherColumn = dot == rule.detail.npos ? "" : rule.detail.substr(dot + 1);
    const TableBase* other = nullptr;
    for (const TableBase* each : m_tables.DataList())
        if (rule.kind == ColumnRule::Reference && each->Type().TableName() == rule.detail.substr(0, dot)) other = each;

    for (const Column& column : table.Type().columns) {
        // A rule for "ID" covers "ID[0]", "ID[1]" and so on.
        if (std::ranges::find(names, WithoutIndex(column.name), &Word::text) == names.end()) continue;
        for (const void* row : table.AllRows()) {
            const std::string cell = column.isText ? column.Text(row) : std::to_string(column.Number(row));
            const auto refuse = [&](std::string_view why) {
                Refuse(table, row, column.name, fmt::format("\"{}\" {}", cell, why));
            };
            switch (rule.kind) {
            case ColumnRule::Nothing:
                break;
            case ColumnRule::Reference:
                // Empty and 0 both mean that nothing is referred to.
                if (cell.empty() || cell == "0") break;
                if (!IsThere(column, row, *other, otherColumn)) refuse(fmt::format("is not in {}", rule.detail));
                break;
            case ColumnRule::Word:
                // Only the cell is lowered, so the rule's own words must be in lower case to
                // match. A "-" among them allows an empty cell.
                if (std::ranges::find(words, cell.empty() ? "-" : GameUtil::ToLower(cell), &Word::text) == words.end())
                    refuse(fmt::format("must be one of: {}", rule.detail));
                break;
            case ColumnRule::ExactWord:
                if (std::ranges::find(words, cell.empty() ? "-" : cell, &Word::text) == words.end())
                    refuse(fmt::format("must be one of these, to the letter: {}", rule.detail));
                break;
            case ColumnRule::Number:
                if (!IsAmount(cell)) refuse("must be an amount in decimal digits");
                break;
            case ColumnRule::Color:
                if (!IsColour(cell)) refuse("must be a colour in six or eight hexadecimal digits");
                break;
            case ColumnRule::Resource:
                if (!cell.empty() && !IsInAssets(cell)) refuse("is not in assets");
                break;
            }
        }
    }
}

// A text that one language has, all have, and with the same placeholders; no sign begins a line.
void TableCompiler::CheckTexts(const TableBase& table) {
    const std::vector<Column>& columns = table.Type().columns;
    for (size_t first = 0; first < columns.size(); ++first) {
        if (!columns[first].name.ends_with("_Kor")) continue;
        // A family is the "_Kor" column and those right after it, one for each field of
        // LocalizedText. The columns must therefore stand together, with English second.
        const size_t languages = TypeOf<LocalizedText>().fields.size();
        const std::span<const Column> family = std::span(columns).subspan(first, languages);
        for (const void* row : table.AllRows()) {
            const std::string& english = family[1].Text(row);
            for (const Column& column : family) {
                const std::string& text = column.Text(row);
                // English is the measure for the rest: if only English is filled, each other
                // language is refused, and English itself is not. A cell gets at most one refusal
                // here, as the later tests run only if the earlier ones pass.
                if (text.empty() != english.empty())
                    Refuse(table, row, column.name, "a text must be there in all languages or in none");
                else if (Placeholders(text) != Placeholders(english))
                    Refuse(table, row, column.name,
                           fmt::format("\"{}\" has other placeholders than \"{}\"", text, english));
                else if (LosesSigns(text))
                    Refuse(table, row, column.name, "a blank that doesn't break (U+00A0) has to stand before a sign");
            }
        }
    }
}
