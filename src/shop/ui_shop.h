#pragma once

#include "ui/ui_base.h"

// What money, moonstones and tickets buy.
class UIShop : public UIBase {
public:
    enum class DisplayType { Package, GameMoney, Ticket, RandomBox };

    // Opens it there once it can sell; see SetDisplay.
    static void Open(DisplayType type, float verticalNormalizedPosition);
    // Turns to a tab, from its upper end (1) to its lower one (0).
    void SetDisplay(DisplayType, float /*verticalNormalizedPosition*/) {}
};
