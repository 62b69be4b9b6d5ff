#include "kitchen/ui_whale_food_stuff_slot.h"

#include <fmt/format.h>

#include "common/tables/whale_rows.h"
#include "engine/scene_object.h"
#include "kitchen/food_pile.h"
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
    if (!m_exchange) return UIWhaleFoodStuffTooltip::Open(m_stuffID, false);
    UIManager::Instance().ShowUI<UIWhaleFoodStuffSellPopup>({
        .m_stuffID = m_stuffID,
        .m_exchangeCount = m_exchangeCount,
        .m_maxCount = m_maxCount,
        .m_callback = [index = m_index, callback = m_callback](int32_t count) { callback(index, count); },
    });
}

void UIWhaleFoodStuffSlot::Show(int32_t stuffID) {
    m_stuffID = stuffID;
    GetButton("ItemSlot")->Owner()->SetActive(true);
    SetItemIcon("Icon", stuffID);
    FoodPile::ShowGrade(*Owner(), stuffID);
}

void UIWhaleFoodStuffSlot::SetStuff(int32_t stuffID) {
    m_exchange = false;
    Show(stuffID);
    SetText("CountText", "");
}

void UIWhaleFoodStuffSlot::SetStuff(int32_t index, int32_t stuffID, int32_t count) {
    m_exchange = false;
    m_index = index;
    m_maxCount = count;
    Show(stuffID);
    SetText("CountText", std::to_string(count));
}

void UIWhaleFoodStuffSlot::SetExchangeStuff(int32_t index, int32_t stuffID, int32_t exchangeCount, int32_t count,
                                            OnChosen callback) {
    m_exchange = true;
    m_index = index;
    m_maxCount = count;
    m_exchangeCount = exchangeCount;
    m_callback = std::move(callback);
    Show(stuffID);
    SetActive("Selected", exchangeCount > 0);
    SetText("CountText", fmt::format(fmt::runtime(exchangeCount > 0 ? "<color=#FFD541>{}</color>/{}" : "{}/{}"),
                                     exchangeCount, count));
    if (const DSWhale_Foodstuff* price = WhaleFoodLogic::GetFoodStuffData(stuffID)) {
        SetItemIcon("ExchangeItemIcon", price->ExchangeItemID);
        SetText("ExchangeItemValue", std::to_string(price->ExchangeItemValue));
    }
}

void UIWhaleFoodStuffSlot::SetEmpty() {
    if (m_imageList.HasComponent("Selected")) SetActive("Selected", false);
    GetButton("ItemSlot")->Owner()->SetActive(false);
}
