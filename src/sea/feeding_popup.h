#pragma once

#include "ui/ui_base.h"

class ClipPlayer;
class UIWhaleFeedingFoodBuffSlot;

// A dish, before the whale gets it. What follows when it has eaten is for each popup to say.
class FeedingPopup : public UIBase {
public:
    void OnCreate() override;
    void OnRefresh() override { ShowHeld(); }
    void Hide() override;

    FIELDS_AFTER(UIBase, m_animation)

protected:
    void ShowFood(int32_t foodID);
    virtual void ShowHeld();          // whether the player has any
    virtual void OnFed() { Hide(); }  // the server has confirmed it; the screen is locked until afterwards
    virtual void OnShortcut() = 0;    // the player has none: the way to the kitchen

    int32_t m_foodID = 0;

private:
    void OnFeeding();
    Routine Feed();
    void Send();

    Ref<ClipPlayer> m_animation;  // WhaleFeedFood
    Ref<UIWhaleFeedingFoodBuffSlot> m_buffSlot;
};
