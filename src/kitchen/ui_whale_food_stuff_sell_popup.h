/*
 * Lets the player choose how much of one stack to sell: the opener passes in the stack and the
 * amount so far, and gets the new amount through the callback.
 */
#pragma once

#include "kitchen/food_pile.h"
#include "ui/ui_base.h"

class Slider;
struct DSWhale_Foodstuff;

// How much of a stack is sold.
class UIWhaleFoodStuffSellPopup : public UIBase {
public:
    struct UIArgument : Argument {
        FoodPile::Stack m_stack;
        int32_t m_exchangeCount = 0;
        std::function<void(int32_t count)> m_callback;
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnRefresh() override;

private:
    void Fill();
    void OnValueChanged(float value);
    void Step(int32_t by);
    void OnOk();

    // Null until Fill has found the foodstuff.
    const DSWhale_Foodstuff* m_stuff = nullptr;
    int32_t m_exchangeCount = 0, m_maxCount = 0;
    Ref<Slider> m_slider;
};
