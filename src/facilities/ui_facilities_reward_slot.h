#pragma once

#include "ui/ui_component.h"

struct DSFacilities;
struct DSItem;

// Something that a new facility brings: an item, whoever works there, or room for inhabitants.
class UIFacilitiesRewardSlot : public UIComponent {
public:
    void SetItem(int32_t itemID, const std::string& count);
    void SetWorker(int32_t workerID);
    void SetIncresePopulation(int32_t count);

    // Everything that one brings, in a row: more entries are copies of the first, which itself isn't shown.
    static void ShowAll(const DSFacilities& row, UIFacilitiesRewardSlot& first,
                        std::vector<Ref<UIFacilitiesRewardSlot>>& slots);

    void OnCreate() override;

private:
    void Show(const Sprite* icon, std::string text);

    const DSItem* m_item = nullptr;
};
