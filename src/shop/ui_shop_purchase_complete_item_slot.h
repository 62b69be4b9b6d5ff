#pragma once

#include "common/wire/server_parameter.h"
#include "ui/ui_component.h"

// One of the presents that a purchase has brought.
class UIShopPurchaseCompleteItemSlot : public UIComponent {
public:
    void SetItem(int32_t itemID, const std::string& count);

    // Presents spring up one after the other, as large as all of them have room for, and then what comes after them.
    // Those for which there is no cell aren't shown.
    using Slots = std::vector<Ref<UIShopPurchaseCompleteItemSlot>>;
    static Slots Below(const SceneObject& screen);
    static void ShowAll(const Slots& slots, const std::vector<ServerParameter::Item>& given, SceneObject& afterwards);
};
