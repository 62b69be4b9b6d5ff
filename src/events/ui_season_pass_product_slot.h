#pragma once

#include "ui/ui_component.h"

// Where the path begins, with the pass as long as the player hasn't bought it.
class UISeasonPassProductSlot : public UIComponent {
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnRefresh();

private:
    void OnPurchase();
};
