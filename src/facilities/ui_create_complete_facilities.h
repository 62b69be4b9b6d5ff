#pragma once

#include "facilities/ui_facilities_reward_slot.h"
#include "ui/copied_rows.h"
#include "ui/ui_base.h"

// A facility has just been built: its name, and what came with it, below the view of the house itself.
class UICreateCompleteFacilities : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_facilitiesId = 0;
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;

    FIELDS_AFTER(UIBase, m_rewardPrefab)

private:
    void SetRewards(const DSFacilities& row);

    Ref<UIFacilitiesRewardSlot> m_rewardPrefab;
    CopiedRows<UIFacilitiesRewardSlot> m_rewardSlots;
};
