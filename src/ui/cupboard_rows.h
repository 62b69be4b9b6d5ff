#pragma once

#include <cstdint>
#include <span>
#include <vector>

// A row in the list of a cupboard (style cupboard): a heading, or items side by side.
struct CupboardRow {
    enum class SlotType : uint8_t { PossessionLabel, PossessionSlots, NotPossessedLabel, NotPossessedSlots };

    SlotType m_slotType;
    std::vector<int32_t> m_keys;  // none in a heading

    // What the player has, and below it what is missing, five in a row. A group without items has no heading.
    static std::vector<CupboardRow> Of(std::span<const int32_t> owned, std::span<const int32_t> missing);
};
