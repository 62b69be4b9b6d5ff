#pragma once

#include <vector>

#include "common/tables/game_data.h"

// A column of a table as its file has it: texts and whole numbers, in order, the key first.
struct Column {
    std::string name;  // "Title_Kor", "CapabilityID[0]"
    uint32_t offset = 0;
    bool isText = false;
    bool isByte = false;  // only as much of a number is in the file

    std::string& Text(void* row) const { return *reinterpret_cast<std::string*>(static_cast<char*>(row) + offset); }
    int32_t& Number(void* row) const { return *reinterpret_cast<int32_t*>(static_cast<char*>(row) + offset); }
    const std::string& Text(const void* row) const { return Text(const_cast<void*>(row)); }
    int32_t Number(const void* row) const { return Number(const_cast<void*>(row)); }
};

// A row class at run time: what the table reader and the table compiler need to know of it.
struct RowType {
    std::string_view name;  // "DSItem"
    const TableInfo* info = nullptr;
    std::vector<Column> columns;
    void* (*create)() = nullptr;
    void (*destroy)(void*) = nullptr;

    std::string_view TableName() const { return name.substr(2); }
    // The key of a row, as text.
    std::string KeyOf(const void* row) const;
};

// What begins each row in a file; nothing where the row has no key.
struct KeyColumn {
    const void* at = nullptr;
    bool isText = false;
    bool isByte = false;
};
std::vector<Column> ColumnsOf(const Type& type, const void* row, const KeyColumn& key);

template<class T> const RowType& RowTypeOf() {
    static const RowType type = [] {
        const T row;
        KeyColumn key;
        if constexpr (std::is_base_of_v<GameData_StrKey, T>)
            key = {&row.stringIndex, true, false};
        else if constexpr (std::is_base_of_v<GameData_ByteKey, T>)
            key = {&row.byteIndex, false, true};
        else if constexpr (!std::is_base_of_v<GameDataWithoutKey, T>)
            key = {&row.intIndex, false, false};
        return RowType{TypeName<T>(), &T::Table, ColumnsOf(TypeOf<T>(), &row, key), []() -> void* { return new T; },
                       [](void* old) { delete static_cast<T*>(old); }};
    }();
    return type;
}

struct ReadStream;
// The version of a column layout, with which every table file begins.
struct BinaryTemplateDataAttribute {
    // Reads it. False, with an error line, when the row class doesn't know it.
    static bool Validate(ReadStream& stream, const RowType& type);
    static int32_t GetTemplateHashCode(const RowType& type) { return type.info->hash; }
};
