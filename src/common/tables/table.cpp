/*
 * Indexes rows by their first column and owns those it accepted until Clear destroys them.
 */
#include "common/tables/table.h"

#include "common/tables/row_type.h"

bool TableBase::Add(void* row) {
    const Column& key = m_type.columns.front();
    const bool unique = m_type.info->rows == Rows::Unique;
    // The slot that a new key would get. Grouped keys 7, 9, 7 go to groups 0, 1, 0.
    const size_t next = unique ? m_rows.size() : m_groups.size();
    const auto place = [&](auto& index, const auto& value) {
        const auto [at, isNew] = index.emplace(value, next);
        if (unique) return isNew;
        if (isNew) m_groups.emplace_back();
        m_groups[at->second].push_back(row);
        return true;
    };
    if (!(key.isText ? place(m_byText, key.Text(row)) : place(m_byNumber, key.Number(row)))) return false;
    m_rows.push_back(row);
    return true;
}

void TableBase::Clear() {
    m_byNumber.clear();
    // These keys are views into the rows, so they go before the rows do.
    m_byText.clear();
    m_groups.clear();
    for (void* row : m_rows) m_type.destroy(row);
    m_rows.clear();
}
