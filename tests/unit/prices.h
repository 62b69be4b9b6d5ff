#pragma once

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"

// What things cost today, so that a test holds at any price.
inline int32_t PriceOf(int32_t item) {
    return std::stoi(TableDataManager::GetData<DSItem_Saleprice>(item)->SalePriceValue);
}
inline int32_t PriceOfProduct(int32_t product) {
    return std::stoi(TableDataManager::GetData<DSProducts>(product)->PaymentValue);
}
