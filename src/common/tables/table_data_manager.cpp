/*
 * Fills and empties the tables that GAME_TABLES lists, by way of m_dataList, which lets it treat
 * them alike as TableBase. Load takes the file name from each table's RowType, "Binary/Item" for
 * DSItem, and stops at the first failure with the status still at Loading.
 */
#include "common/tables/table_data_manager.h"

#include "common/tables/aquarium_rows.h"
#include "common/tables/event_rows.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_data_manager.h"
#include "common/tables/general_rows.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/row_type.h"
#include "common/tables/whale_rows.h"
#include "engine/log.h"

template class Singleton<TableDataManager>;

// Stops the build when the kind in the list differs from Rows in the row class, because Add goes
// by the one and the choice of UniqueTable or GroupedTable by the other.
#define CHECK_KIND(kind, name) static_assert(DS##name::Table.rows == Rows::kind);
GAME_TABLES(CHECK_KIND)

#define LIST_TABLE(kind, name) &m_table##name,
TableDataManager::TableDataManager() : m_dataList{GAME_TABLES(LIST_TABLE)} {}
TableDataManager::~TableDataManager() = default;

bool TableDataManager::Load(bool reload) {
    if (reload) ClearData();
    m_status = eStatus::Loading;
    for (TableBase* table : m_dataList)
        if (table->RowCount() == 0 &&
            !GameDataManager::LoadBinFile("Binary/" + std::string(table->Type().TableName()), *table))
            return false;
    m_status = eStatus::Loaded;
    return true;
}

void TableDataManager::ClearData() {
    m_status = eStatus::UnLoaded;
    for (TableBase* table : m_dataList) table->Clear();
}

void TableDataManager::ItemDataLiveSetting() {
    for (void* row : m_tableItem.AllRows()) static_cast<DSItem*>(row)->Live = 1;
}

void TableDataManager::LogMissing(const TableBase& table, int32_t key, int32_t index) {
    // The string from to_string picks the string_view overload, so this doesn't call itself.
    LogMissing(table, std::to_string(key), index);
}
void TableDataManager::LogMissing(const TableBase& table, std::string_view key, int32_t index) {
    Log::Error("TableDataManager.GetData<T>() : {} {} : there is no such row at {}", table.Type().name, key, index);
}
