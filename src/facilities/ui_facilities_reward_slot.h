#pragma once

#include "hud/ui_item_slot.h"
#include "ui/copied_rows.h"

struct DSFacilities;

// Something that a new facility brings: an item, whoever works there, or room for inhabitants.
class UIFacilitiesRewardSlot : public UIItemSlot {
public:
    void SetWorker(int32_t workerID);
    void SetIncresePopulation(int32_t count);

    // Everything that one brings, in a row.
    static void ShowAll(const DSFacilities& row, UIFacilitiesRewardSlot& first,
                        CopiedRows<UIFacilitiesRewardSlot>& slots);
};
