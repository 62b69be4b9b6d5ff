#pragma once

#include "hud/ui_item_slot.h"

struct DSFacilities;

// Something that a new facility brings: an item, whoever works there, or room for inhabitants.
class UIFacilitiesRewardSlot : public UIItemSlot {
public:
    void SetWorker(int32_t workerID);
    void SetIncresePopulation(int32_t count);

    // Everything that one brings, in a row: more entries are copies of the first, which itself isn't shown.
    static void ShowAll(const DSFacilities& row, UIFacilitiesRewardSlot& first,
                        std::vector<Ref<UIFacilitiesRewardSlot>>& slots);
};
