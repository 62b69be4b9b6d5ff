#pragma once

#include "ui/ui_component.h"

class UIAffectionRewardSlot;

// The presents of the album, for the affection of all residents together: five at a time.
class UIAffectionRewards : public UIComponent {
public:
    void OnCreate() override;
    void OnRefresh();

private:
    std::vector<Ref<UIAffectionRewardSlot>> m_slots;
};

// One of the five. Once all of them are taken, it turns to its place among the next.
class UIAffectionRewardSlot : public UIComponent {
public:
    void OnCreate() override;
    void OnRefresh();

    FIELDS_AFTER(UIComponent, m_index, m_rewardID, m_icons, m_counts)

private:
    void MoveOn(int32_t levels);
    void OnGetReward();

    int32_t m_index = 0;  // from 1 to 5
    int32_t m_rewardID = 0;
    std::vector<Ref<Image>> m_icons;
    std::vector<Ref<Label>> m_counts;  // the name of what is in it
};
