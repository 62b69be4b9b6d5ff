#pragma once

#include <vector>

#include "common/tables/game_data.h"

// A column of a table as its file has it: texts and whole numbers, in order, the key first.
struct Column {
    std::string name;  // "Title_Kor", "CapabilityID[0]"
    uint32_t offset = 0;
    bool isText = false;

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

std::vector<Column> ColumnsOf(const Type& type, const void* row, const void* key, bool textKey);

template<class T> const RowType& RowTypeOf() {
    static const RowType type = [] {
        const T row;
        const void* key = nullptr;
        constexpr bool textKey = std::is_base_of_v<GameData_StrKey, T>;
        if constexpr (textKey)
            key = &row.stringIndex;
        else
            key = &row.intIndex;
        return RowType{TypeName<T>(), &T::Table, ColumnsOf(TypeOf<T>(), &row, key, textKey),
                       []() -> void* { return new T; }, [](void* old) { delete static_cast<T*>(old); }};
    }();
    return type;
}
