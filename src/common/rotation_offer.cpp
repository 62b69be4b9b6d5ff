#include "common/rotation_offer.h"

#include "common/tables/table_data_manager.h"

const DSRotation_Shop_Setting* RotationOffer(const std::vector<ServerParameter::RotationShopProduct>& display,
                                             int32_t place) {
    const auto& places = TableDataManager::TableOf<DSRotation_Shop>();
    const auto index = static_cast<size_t>(place);
    if (place < 0 || index >= display.size() || index >= places.size()) return nullptr;
    for (const auto& offer : TableDataManager::TableOf<DSRotation_Shop_Setting>().Find(places[index].Setting))
        if (offer.Index == display[index].index) return &offer;
    return nullptr;
}
