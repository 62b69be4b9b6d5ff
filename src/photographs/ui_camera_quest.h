#pragma once

#include "common/big_int.h"
#include "ui/ui_base.h"

// Somebody would like a photograph. As long as the camera quest is due, photo mode shows what it pays; any picture
// completes it, and then the player takes the gold.
class UICameraQuest : public UIBase {
public:
    static void ShowWhenDue();

    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    void OnDestroy(Farewell why) override;

    // A picture was taken. The callback comes once: when the reward has been taken, too, or the panel goes without it.
    void CompleteQuest(std::function<void()> callback);

private:
    void OnReward();
    Routine Collect();
    void Answer();

    std::function<void()> m_callback;
    BigInt m_gainRewardValue;
};
