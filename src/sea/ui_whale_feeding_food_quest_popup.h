#pragma once

#include "common/big_int.h"
#include "sea/feeding_popup.h"

// A dish that the whale has asked for, and the gold that it gives for it.
class UIWhaleFeedingFoodQuestPopup : public FeedingPopup {
public:
    struct UIArgument : Argument {
        int32_t m_questID = 0, m_foodID = 0;
    };
    static UIArgument Sample();
    void OnShow() override;

private:
    void ShowHeld() override;
    void OnFed() override { GetReward(); }
    void OnShortcut() override;
    void GetReward();
    BigInt Reward() const;

    int32_t m_questID = 0;
};
