#pragma once

#include "player/item_container.h"
#include "ui/ui_component.h"

// Makes a counter lead to where there is more of its currency.
class UIHeaderCostNavigation : public UIComponent {
public:
    void OnClick();
    void OnCreate() override;
    FIELDS_AFTER(UIComponent, m_cost)

private:
    ItemContainer::CostType m_cost = ItemContainer::CostType::Water;
};
