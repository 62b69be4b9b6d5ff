#pragma once

#include "kitchen/food_pile.h"
#include "ui/ui_component.h"

// A stack of the pile, a kind of foodstuff, or a stack that is up for sale.
class UIWhaleFoodStuffSlot : public UIComponent {
public:
    using OnChosen = std::function<void(int32_t count)>;

    void SetStuff(int32_t stuffID);
    void SetStuff(const FoodPile::Stack& stack);
    void SetExchangeStuff(const FoodPile::Stack& stack, int32_t exchangeCount, OnChosen callback);
    void SetEmpty();

    void OnCreate() override;

private:
    void OnTap();
    void Show(int32_t stuffID);

    FoodPile::Stack m_stack;
    int32_t m_exchangeCount = 0;
    bool m_exchange = false;
    OnChosen m_callback;
};
