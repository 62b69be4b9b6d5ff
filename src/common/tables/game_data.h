#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

#include "common/tables/localized_text.h"
#include "engine/reflect.h"

// What all table rows are made of. A row class is the one description of its table: the members that its FIELDS line
// names are the columns in the order of the file, and Table says how the rows are kept and what their cells may hold.
// The reader of the game and the compiler of the tables (tools/tables) both follow it.
//
//     // What a dish is cooked from.
//     struct DSWhale_Recipe : GameData_IntKey {
//         int32_t RecipeItemID = 0;
//         std::array<int32_t, 5> IngredientItemID{}, IngredientItemCount{};
//         FIELDS(RecipeItemID, IngredientItemID, IngredientItemCount)
//         static constexpr TableInfo Table{Rows::Unique, 0x3DDC1825, Refers("RecipeItemID", "Item")};
//     };
//
// Columns are int32_t, std::string, arrays of int32_t (columns ID[0], ID[1] …; two arrays of one length that follow
// each other are pairs and stand interleaved) and LocalizedText (14 columns).

struct GameData_IntKey {
    int32_t intIndex = 0;
    int32_t Key() const { return intIndex; }
};
struct GameData_StrKey {
    std::string stringIndex;
    const std::string& Key() const { return stringIndex; }
};

struct GameData_ByteKey {
    int32_t byteIndex = 0;  // one byte in the file
    uint8_t Key() const { return static_cast<uint8_t>(byteIndex); }
};
// The one row of a file that holds nothing else.
struct GameDataWithoutKey {};

enum class Rows : uint8_t {
    Unique,   // one row for each key
    Grouped,  // any number of rows under a key
};

// What the table compiler demands of the cells of one or more columns, whose names are parted by blanks.
struct ColumnRule {
    enum Kind : uint8_t { Nothing, Reference, Word, ExactWord, Number, Color, Resource } kind = Nothing;
    std::string_view columns;
    std::string_view detail;
};
// The key of a row (or of a group) of another table, or what stands in a column of it ("Facilities.Type"). 0 or an
// empty cell names none.
constexpr ColumnRule Refers(std::string_view columns, std::string_view table) {
    return {ColumnRule::Reference, columns, table};
}
// One of these words, in any case; "-" allows an empty cell.
constexpr ColumnRule OneOf(std::string_view columns, std::string_view words) {
    return {ColumnRule::Word, columns, words};
}
// To the letter.
constexpr ColumnRule Exactly(std::string_view columns, std::string_view words) {
    return {ColumnRule::ExactWord, columns, words};
}
// Decimal digits of any length.
constexpr ColumnRule Amount(std::string_view columns) { return {ColumnRule::Number, columns, {}}; }
// Six or eight hexadecimal digits.
constexpr ColumnRule Colour(std::string_view columns) { return {ColumnRule::Color, columns, {}}; }
// The path of something in assets/, without its extension. An empty cell names none.
constexpr ColumnRule Resource(std::string_view columns) { return {ColumnRule::Resource, columns, {}}; }

struct TableInfo {
    template<std::same_as<ColumnRule>... Rules>
    constexpr TableInfo(Rows rows, uint32_t hash, Rules... all)
        : rows(rows), hash(static_cast<int32_t>(hash)), rules{all...} {}
    // When the same columns were made under other versions, too: {Rows::Unique, {0x3DDC1825, 0x0E515F32}}. New files
    // get the first one.
    template<size_t count, std::same_as<ColumnRule>... Rules>
    constexpr TableInfo(Rows rows, const uint32_t (&hashes)[count], Rules... all) : TableInfo(rows, hashes[0], all...) {
        for (size_t i = 1; i < count; ++i) otherHashes[i - 1] = static_cast<int32_t>(hashes[i]);
    }
    constexpr bool Accepts(int32_t version) const {
        for (const int32_t other : otherHashes)
            if (other != 0 && other == version) return true;
        return version == hash;
    }

    Rows rows;
    int32_t hash;  // the version of the column layout; a file made for another one is refused
    std::array<int32_t, 3> otherHashes{};
    std::array<ColumnRule, 8> rules{};
};
