/*
 * Lays out two lists of keys as one list of rows, the owned group first, each group led by its
 * heading.
 */
#include "ui/cupboard_rows.h"

#include <algorithm>

std::vector<CupboardRow> CupboardRow::Of(std::span<const int32_t> owned, std::span<const int32_t> missing) {
    constexpr size_t Columns = 5;
    std::vector<CupboardRow> rows;
    const auto append = [&](std::span<const int32_t> keys, SlotType label, SlotType slots) {
        if (!keys.empty()) rows.push_back({label, {}});
        while (!keys.empty()) {
            // The last row takes what is left: 7 keys give a row of 5 and one of 2.
            const auto row = keys.first(std::min(Columns, keys.size()));
            rows.push_back({slots, {row.begin(), row.end()}});
            keys = keys.subspan(row.size());
        }
    };
    append(owned, SlotType::PossessionLabel, SlotType::PossessionSlots);
    append(missing, SlotType::NotPossessedLabel, SlotType::NotPossessedSlots);
    return rows;
}
