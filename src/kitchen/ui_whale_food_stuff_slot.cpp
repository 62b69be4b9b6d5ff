/*
 * Draws one place of a grid or list as a stack, a kind of foodstuff, an offer for sale or nothing,
 * and answers taps on it. The setters that fill it record the stack and m_exchange, by which OnTap
 * later chooses between the tooltip and the sale popup.
 */
#include "kitchen/ui_whale_food_stuff_slot.h"

#include <fmt/format.h>

#include "common/tables/whale_rows.h"
#include "engine/scene_object.h"
#include "kitchen/ui_whale_food_stuff_sell_popup.h"
#include "kitchen/ui_whale_food_stuff_tooltip.h"
#include "kitchen/whale_food_logic.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIWhaleFoodStuffSlot);

void UIWhaleFoodStuffSlot::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIWhaleFoodStuffSlot::OnTap>("ItemSlot");
}

void UIWhaleFoodStuffSlot::OnTap() {
    if (!m_exchange) return UIWhaleFoodStuffTooltip::Open(m_stack.itemID, false);
    // The callback is copied, not moved, so the same slot can open the popup again.
    UIManager::Instance().ShowUI<UIWhaleFoodStuffSellPopup>({
        .m_stack = m_stack,
        .m_exchangeCount = m_exchangeCount,
        .m_callback = m_callback,
    });
}

void UIWhaleFoodStuffSlot::Show(int32_t stuffID) {
    // Undoes SetEmpty, for a slot that was empty before.
    GetButton("ItemSlot")->Owner()->SetActive(true);
    SetItemIcon("Icon", stuffID);
    FoodPile::ShowGrade(*Owner(), stuffID);
}

void UIWhaleFoodStuffSlot::SetStuff(int32_t stuffID) {
    m_exchange = false;
    // A kind has no amount; its ID is all that a tap needs.
    m_stack = {.itemID = stuffID};
    Show(stuffID);
    SetText("CountText", "");
}

void UIWhaleFoodStuffSlot::SetStuff(const FoodPile::Stack& stack) {
    m_exchange = false;
    m_stack = stack;
    Show(stack.itemID);
    SetText("CountText", std::to_string(stack.count));
}

void UIWhaleFoodStuffSlot::SetExchangeStuff(const FoodPile::Stack& stack, int32_t exchangeCount, OnChosen callback) {
    m_exchange = true;
    m_stack = stack;
    m_exchangeCount = exchangeCount;
    m_callback = std::move(callback);
    Show(stack.itemID);
    SetActive("Selected", exchangeCount > 0);
    // The format is chosen while running, which fmt accepts only through fmt::runtime. 12 of 40
    // reads 12/40 with the 12 coloured, 0 of 40 a plain 0/40.
    SetText("CountText", fmt::format(fmt::runtime(exchangeCount > 0 ? "<color=#FFD541>{}</color>/{}" : "{}/{}"),
                                     exchangeCount, stack.count));
    if (const DSWhale_Foodstuff* price = WhaleFoodLogic::GetFoodStuffData(stack.itemID)) {
        SetItemIcon("ExchangeItemIcon", price->ExchangeItemID);
        SetText("ExchangeItemValue", std::to_string(price->ExchangeItemValue));
    }
}

void UIWhaleFoodStuffSlot::SetEmpty() {
    // Slots that are never for sale may lack this image, hence the check.
    if (m_imageList.HasComponent("Selected")) SetActive("Selected", false);
    // Hides the button itself, so an empty place leaves nothing to tap.
    GetButton("ItemSlot")->Owner()->SetActive(false);
}
