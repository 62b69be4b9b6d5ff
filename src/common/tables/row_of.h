#pragma once

#include "common/tables/table_data_manager.h"

// The row of an item that may be of another kind: null then, and nothing is logged.
//     if (const auto* prop = RowOf<DSCharacter_Prop>(itemID)) …
template<class Row> const Row* RowOf(int32_t id) { return TableDataManager::TableOf<Row>().Find(id); }
