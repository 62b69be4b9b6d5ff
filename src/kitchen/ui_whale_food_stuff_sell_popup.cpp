/*
 * Asks how much of one stack to sell, by slider or by single steps, and passes the answer to the
 * opener's callback on OK. The slider and the buttons meet in OnValueChanged, the one place that
 * sets m_exchangeCount, checks its range and renews the texts. Closing without OK reports nothing.
 */
#include "kitchen/ui_whale_food_stuff_sell_popup.h"

#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "engine/interface/slider.h"
#include "kitchen/food_pile.h"
#include "kitchen/whale_food_logic.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIWhaleFoodStuffSellPopup);

UIWhaleFoodStuffSellPopup::UIArgument UIWhaleFoodStuffSellPopup::Sample() {
    // Needs at least one row in the table, as front() of an empty one is undefined.
    const int32_t first = TableDataManager::TableOf<DSWhale_Foodstuff>().Rows().front().ItemID;
    return {.m_stack = {.itemID = first, .count = 40}, .m_exchangeCount = 12};
}

void UIWhaleFoodStuffSellPopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIWhaleFoodStuffSellPopup::Hide>("Btn_Close");
    AddClickListener<&UIWhaleFoodStuffSellPopup::OnOk>("Btn_Ok");
    AddClickListener("Btn_Minus", "Step", [this] { Step(-1); });
    AddClickListener("Btn_Plus", "Step", [this] { Step(1); });
    m_slider = GetInChildren<Slider>(true);
    m_slider->SetOnChanged([this](float value) { OnValueChanged(value); });
}

void UIWhaleFoodStuffSellPopup::OnShow() {
    UIBase::OnShow();
    Fill();
}

void UIWhaleFoodStuffSellPopup::OnRefresh(ArgumentPtr argument) {
    UIBase::OnRefresh(std::move(argument));
    Fill();
}

void UIWhaleFoodStuffSellPopup::Fill() {
    const auto opened = GetArgument<UIArgument>();
    // Without an argument or a known foodstuff m_stuff is null, and then OnRefresh and
    // OnValueChanged do nothing either.
    m_stuff = opened ? WhaleFoodLogic::GetFoodStuffData(opened->m_stack.itemID) : nullptr;
    if (!m_stuff) return;
    SetItemIcon("StuffIcon", opened->m_stack.itemID);
    FoodPile::ShowGrade(*Owner(), opened->m_stack.itemID);
    // Set before any value, since OnValueChanged measures against it.
    m_maxCount = opened->m_stack.count;
    m_slider->SetRange(0, static_cast<float>(m_maxCount));
    m_slider->SetValue(static_cast<float>(opened->m_exchangeCount));
    // Called outright, so the texts are filled even if the slider reports no change.
    OnValueChanged(static_cast<float>(opened->m_exchangeCount));
}

// A bird may have brought more of it.
void UIWhaleFoodStuffSellPopup::OnRefresh() {
    const auto opened = GetArgument<UIArgument>();
    if (!m_stuff || !opened) return;
    for (const FoodPile::Stack& each : FoodPile::Stacks()) {
        // Several stacks can hold the same foodstuff, so the number before it has to match as
        // well.
        if (each.itemID != opened->m_stack.itemID || each.before != opened->m_stack.before) continue;
        if (std::exchange(m_maxCount, each.count) == each.count) return;
        m_slider->SetRange(0, static_cast<float>(m_maxCount));
        // The amount stays and only its limit moves: 12/40 becomes 12/45.
        OnValueChanged(static_cast<float>(m_exchangeCount));
    }
}

void UIWhaleFoodStuffSellPopup::OnValueChanged(float value) {
    if (value < 0 || value > static_cast<float>(m_maxCount) || !m_stuff) return;
    // Drops the fraction of a slider position: 12.9 counts as 12.
    m_exchangeCount = static_cast<int32_t>(value);
    SetText("CountText", std::to_string(m_exchangeCount) + "/" + std::to_string(m_maxCount));
    SetItemIcon("ExchangeIcon", m_stuff->ExchangeItemID);
    SetText("ExchangeValueText", GameUtil::InThousands(int64_t(m_exchangeCount) * m_stuff->ExchangeItemValue));
    GetButton("Btn_Minus")->SetInteractable(m_exchangeCount > 0);
    GetButton("Btn_Plus")->SetInteractable(m_exchangeCount < m_maxCount);
}

void UIWhaleFoodStuffSellPopup::Step(int32_t by) {
    OnValueChanged(static_cast<float>(m_exchangeCount + by));
    // Takes the amount that was accepted, not the one asked for: a step up at 40 of 40 asks for
    // 41, is refused, and the slider stays at 40.
    m_slider->SetValue(static_cast<float>(m_exchangeCount));
}

void UIWhaleFoodStuffSellPopup::OnOk() {
    const auto opened = GetArgument<UIArgument>();
    // 0 is reported too, which lets the player take back an earlier choice.
    if (opened && opened->m_callback) opened->m_callback(m_exchangeCount);
    Hide();
}
