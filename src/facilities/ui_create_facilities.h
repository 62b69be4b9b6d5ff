#pragma once

#include "facilities/ui_facilities_reward_slot.h"
#include "ui/copied_rows.h"
#include "ui/ui_base.h"

// Shows a facility that has yet to be built, what it costs and brings, and builds it.
class UICreateFacilities : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_facilitiesId = 0;
    };
    static UIArgument Sample();

    // Opens it for the facility of that type, unless that one is built already.
    static bool OpenIfMissing(std::string_view type);

    void OnCreate() override;
    bool AndroidFunc_GoBack() override;
    void OnShow() override;

    const DSFacilities* m_facilities = nullptr;
    FIELDS_AFTER(UIBase, m_rewardPrefab)

private:
    void OnCreateFacilities();
    void OnLocked();
    void OnNotEnough();
    void SetRewards();
    void ShowCost();
    bool IsPossible() const;  // nothing else has to be there first

    Ref<UIFacilitiesRewardSlot> m_rewardPrefab;
    CopiedRows<UIFacilitiesRewardSlot> m_rewardSlots;
};
