#pragma once

#include <cstddef>
#include <iterator>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

struct RowType;
template<class T> const RowType& RowTypeOf();

// Rows in the order of their file: for (const DSItem& item : items) …; items[3]; items.back().
template<class T> class RowList {
public:
    class Iterator {
    public:
        using iterator_category = std::random_access_iterator_tag;
        using value_type = T;
        using difference_type = ptrdiff_t;
        using pointer = const T*;
        using reference = const T&;

        Iterator() = default;
        explicit Iterator(void* const* at) : m_at(at) {}
        const T& operator*() const { return *static_cast<const T*>(*m_at); }
        const T* operator->() const { return static_cast<const T*>(*m_at); }
        const T& operator[](ptrdiff_t n) const { return *static_cast<const T*>(m_at[n]); }
        Iterator& operator++() { return ++m_at, *this; }
        Iterator operator++(int) { return Iterator(m_at++); }
        Iterator& operator--() { return --m_at, *this; }
        Iterator operator--(int) { return Iterator(m_at--); }
        Iterator& operator+=(ptrdiff_t n) { return m_at += n, *this; }
        Iterator& operator-=(ptrdiff_t n) { return m_at -= n, *this; }
        friend Iterator operator+(Iterator a, ptrdiff_t n) { return a += n; }
        friend Iterator operator+(ptrdiff_t n, Iterator a) { return a += n; }
        friend Iterator operator-(Iterator a, ptrdiff_t n) { return a -= n; }
        friend ptrdiff_t operator-(Iterator a, Iterator b) { return a.m_at - b.m_at; }
        friend auto operator<=>(Iterator, Iterator) = default;

    private:
        void* const* m_at = nullptr;
    };

    RowList() = default;
    explicit RowList(std::span<void* const> rows) : m_rows(rows) {}
    Iterator begin() const { return Iterator(m_rows.data()); }
    Iterator end() const { return Iterator(m_rows.data() + m_rows.size()); }
    size_t size() const { return m_rows.size(); }
    bool empty() const { return m_rows.empty(); }
    const T& operator[](size_t n) const { return begin()[static_cast<ptrdiff_t>(n)]; }
    const T& front() const { return *begin(); }
    const T& back() const { return *(end() - 1); }
    // The first row of a level, where each has its own row; null when there is none.
    const T* AtLevel(int32_t level) const {
        for (const T& row : *this)
            if (row.Level == level) return &row;
        return nullptr;
    }

private:
    std::span<void* const> m_rows;
};

// The rows of one table, by key and in file order. Rows stay where they are until the table is cleared.
class TableBase {
public:
    explicit TableBase(const RowType& type) : m_type(type) {}
    ~TableBase() { Clear(); }
    TableBase(const TableBase&) = delete;
    TableBase& operator=(const TableBase&) = delete;

    const RowType& Type() const { return m_type; }
    size_t RowCount() const { return m_rows.size(); }
    // Takes the row, which its RowType made. False, and the row stays the caller's, when the table has one row for each
    // key and has that one already.
    bool Add(void* row);
    void Clear();

    std::span<void* const> AllRows() const { return {m_rows.data(), m_rows.size()}; }
    // What stands under a key: the rows of a group, or the one row. Empty when there is nothing.
    std::span<void* const> Under(int32_t key) const { return Under(m_byNumber.find(key), m_byNumber.end()); }
    std::span<void* const> Under(std::string_view key) const { return Under(m_byText.find(key), m_byText.end()); }
    // The row at the index of a group; in a table of unique keys the index says nothing. Null when there is none.
    template<class Key> const void* Find(const Key& key, int32_t index) const {
        const std::span<void* const> rows = Under(key);
        if (rows.empty() || m_groups.empty()) return rows.empty() ? nullptr : rows.front();
        return index >= 0 && static_cast<size_t>(index) < rows.size() ? rows[static_cast<size_t>(index)] : nullptr;
    }
    size_t GroupCount() const { return m_groups.size(); }

protected:
    template<class Iterator> std::span<void* const> Under(Iterator found, Iterator end) const {
        if (found == end) return {};
        if (m_groups.empty()) return {&m_rows[found->second], 1};
        const std::vector<void*>& group = m_groups[found->second];
        return {group.data(), group.size()};
    }

    const RowType& m_type;
    std::vector<void*> m_rows;
    std::vector<std::vector<void*>> m_groups;  // in the order of their first rows; none in a table of unique keys
    // Where a key's row stands in m_rows, or its group in m_groups. Text keys lie in the rows.
    std::unordered_map<int32_t, size_t> m_byNumber;
    std::unordered_map<std::string_view, size_t> m_byText;
};

// A table with one row for each key.
template<class T> class UniqueTable : public TableBase {
public:
    UniqueTable() : TableBase(RowTypeOf<T>()) {}
    using TableBase::Find;
    // Null when there is no such row.
    template<class Key> const T* Find(const Key& key) const {
        const std::span<void* const> rows = Under(key);
        return rows.empty() ? nullptr : static_cast<const T*>(rows.front());
    }
    RowList<T> Rows() const { return RowList<T>(AllRows()); }
    auto begin() const { return Rows().begin(); }
    auto end() const { return Rows().end(); }
    size_t size() const { return m_rows.size(); }
    bool empty() const { return m_rows.empty(); }
    const T& operator[](size_t n) const { return Rows()[n]; }
    const T& back() const { return Rows().back(); }
};

// A table with any number of rows under a key.
template<class T> class GroupedTable : public TableBase {
public:
    GroupedTable() : TableBase(RowTypeOf<T>()) {}
    using TableBase::Find;
    // The rows under a key; empty when there are none.
    template<class Key> RowList<T> Find(const Key& key) const { return RowList<T>(Under(key)); }
    RowList<T> Rows() const { return RowList<T>(AllRows()); }
    // The groups in the order of their first rows.
    RowList<T> Group(size_t n) const { return RowList<T>(m_groups[n]); }
};
