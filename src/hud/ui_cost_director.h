#pragma once

#include "common/big_int.h"
#include "ui/ui_base.h"

class UINextFacilitiesTracking;

// Shows how much the player has of each currency, and what the island makes in a second. It looks twice a second, and
// counts up or down to what has changed. Labels that a template leaves out are left out here, too.
class UICostDirector : public UIBase {
public:
    // Holds the numbers until what was collected has flown to its counter.
    static inline bool Pause = false;

    void OnEnable() override;
    void OnDisable() override;

    void UpdateWater();
    void UpdateGold();
    void UpdateHeart();
    void UpdateShellFish();
    void UpdateStone();

    // Something of that currency has landed: its icon hops so many times, and sparks.
    void DoCostScale(int32_t itemID, int count);

    // Runs a label from one amount to another, both as players read them ("1.2A"), in the unit of the first.
    static void UpdateCost(Label* label, const std::string& src, const std::string& dest, const std::string& suffix);
    // The two halves of such an amount.
    static float GetValue(std::string_view value);
    static std::string GetSuffix(std::string_view value);

    FIELDS_AFTER(UIBase, m_goldText, m_goldRegenPerSecondText, m_heartText, m_waterText, m_shellFishText, m_stoneText,
                 m_tracker)
    Ref<UINextFacilitiesTracking> m_tracker;  // what could be built next, where a template has it

private:
    Routine OnUpdate();
    void ShowGoldRate() const;

    Ref<Label> m_goldText, m_goldRegenPerSecondText, m_heartText, m_waterText, m_shellFishText, m_stoneText;
    BigInt m_gold, m_heart, m_water, m_shellfish, m_stone;  // what the labels show
    RoutineHandle m_update;
};
