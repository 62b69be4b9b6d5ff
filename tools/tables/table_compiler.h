#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

class TableBase;
class TableDataManager;
struct ColumnRule;

// Turns the sheets of assets/tables into the rows of a TableDataManager and collects every mistake in them, each with
// its file, line and column, so that one run shows them all.
class TableCompiler {
public:
    explicit TableCompiler(TableDataManager& tables) : m_tables(tables) {}

    // The first line of a sheet names its columns, in any order; one that begins with # is a note to the reader.
    void Read(TableBase& table, std::string_view sheet);

    // Once all tables are read: the rules of their columns (TableInfo), texts that lack a language, and what the game's
    // code relies on (game_rules.cpp).
    void Check();

    // Notes a mistake in a row, or in a table as a whole.
    void Refuse(const TableBase& table, const void* row, std::string_view column, std::string_view why);
    void Refuse(const TableBase& table, std::string_view why);

    const std::vector<std::string>& Mistakes() const { return m_mistakes; }

private:
    void Refuse(const TableBase& table, int line, std::string_view column, std::string_view why);
    void CheckRule(const TableBase& table, const ColumnRule& rule);
    void CheckTexts(const TableBase& table);
    void CheckGameRules();

    TableDataManager& m_tables;
    std::unordered_map<const void*, int> m_lines;  // where each row stands in its sheet
    std::vector<std::string> m_mistakes;
};
