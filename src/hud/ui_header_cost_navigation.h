#pragma once

#include "player/item_container.h"
#include "shop/ui_shop.h"

// Makes a counter lead to where there is more of its currency.
class UIHeaderCostNavigation : public UIComponent {
public:
    void OnClick();
    void OnCreate() override;
    FIELDS_AFTER(UIComponent, m_cost)

private:
    Routine InitShop(UIShop::DisplayType display);

    ItemContainer::CostType m_cost = ItemContainer::CostType::Water;
};
