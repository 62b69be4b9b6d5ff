#pragma once

#include "ui/copied_rows.h"
#include "ui/ui_base.h"

// One of the presents that a new resident has brought.
class UICharacterGrowthUpCompleteSlot : public UIComponent {
public:
    void SetItem(int32_t itemID, const std::string& count);
};

// Somebody has grown up: who it is, and what they have brought. It hides how they are put onto the lane.
class UICharacterGrowthUpComplete : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_characterID = 0, m_skinID = 0;
        std::string m_nickname;
        int32_t m_packageID = 0;
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;

    FIELDS_AFTER(UIBase, m_rewardPrefab)

private:
    void SetRewards(int32_t packageID);

    Ref<UICharacterGrowthUpCompleteSlot> m_rewardPrefab;
    CopiedRows<UICharacterGrowthUpCompleteSlot> m_rewardSlots;
};
