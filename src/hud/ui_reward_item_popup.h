#pragma once

#include "ui/ui_game_notification_base.h"

// Shows one item that was just received. The letters of a helper also fill the gauge towards the next one; those that
// nobody needs any more are paid out as something else.
class UIRewardItemPopup : public UIGameNotificationBase {
public:
    static ArgumentPtr Sample();

    void OnCreate() override;
    void OnShow() override;
    void Hide() override;
};
