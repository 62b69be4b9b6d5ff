#pragma once

#include "ui/ui_base.h"

// A price isn't covered: shows what is lacking, and one way to get it.
//
//     UINotEnoughItemPopup::Open(UINotEnoughItemPopup::Type::Gold);
class UINotEnoughItemPopup : public UIBase {
public:
    enum class Type { Stone, Gold, Heart };
    struct UIArgument : Argument {
        Type m_notEnoughType = Type::Stone;
        std::function<void()> m_callback;  // when the player goes to the shop
    };
    static UIArgument Sample();

    static void Open(Type type, std::function<void()> onShop = {});
    // For a price in any item. What no shop sells gets a passing message.
    static void Open(int32_t itemID, std::function<void()> onShop = {});

    void OnCreate() override;
    void OnShow() override;

private:
    void OnShop();
    void OnStone();
};
