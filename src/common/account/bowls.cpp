/*
 * Finds the bowl that a fully grown one brings, and adds those still absent from a player's list.
 */
#include "common/account/bowls.h"

#include <algorithm>

#include "common/tables/aquarium_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/server_parameter.h"

int32_t NextBowl(int32_t bowl, int32_t level) {
    // A row for this level means that the bowl can still grow.
    if (RowsOf<DSAquarium_Setting>(bowl).AtLevel(level)) return 0;
    const auto& bowls = TableDataManager::TableOf<DSAquarium>();
    const auto own = std::ranges::find(bowls, bowl, &DSAquarium::Key);
    // The end is tested before std::next, which must not step beyond it.
    return own == bowls.end() || std::next(own) == bowls.end() ? 0 : std::next(own)->Key();
}

void AddNextBowls(std::vector<ServerParameter::Aquarium>& owned) {
    // An index stays valid when push_back moves the elements; an iterator would not.
    for (size_t i = 0; i < owned.size(); ++i) {  // what has come may itself bring one
        const int32_t next = NextBowl(owned[i].aquariumID, owned[i].level);
        if (next != 0 && std::ranges::find(owned, next, &ServerParameter::Aquarium::aquariumID) == owned.end())
            owned.push_back({.aquariumID = next, .level = 1});
    }
}
