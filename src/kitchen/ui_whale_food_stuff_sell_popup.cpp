#include "kitchen/ui_whale_food_stuff_sell_popup.h"

#include "common/game_util.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "engine/interface/slider.h"
#include "kitchen/food_pile.h"
#include "kitchen/whale_food_logic.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIWhaleFoodStuffSellPopup);

UIWhaleFoodStuffSellPopup::UIArgument UIWhaleFoodStuffSellPopup::Sample() {
    return {
        .m_stuffID = TableDataManager::TableOf<DSWhale_Foodstuff>().Rows().front().ItemID,
        .m_exchangeCount = 12,
        .m_maxCount = 40,
    };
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
    const auto opened = GetArgument<UIArgument>();
    m_stuff = opened ? WhaleFoodLogic::GetFoodStuffData(opened->m_stuffID) : nullptr;
    if (!m_stuff) return;
    SetItemIcon("StuffIcon", opened->m_stuffID);
    FoodPile::ShowGrade(*Owner(), opened->m_stuffID);
    m_maxCount = opened->m_maxCount;
    m_slider->SetRange(0, static_cast<float>(m_maxCount));
    m_slider->SetValue(static_cast<float>(opened->m_exchangeCount));
    OnValueChanged(static_cast<float>(opened->m_exchangeCount));
}

void UIWhaleFoodStuffSellPopup::OnValueChanged(float value) {
    if (value < 0 || value > static_cast<float>(m_maxCount) || !m_stuff) return;
    m_exchangeCount = static_cast<int32_t>(value);
    SetText("CountText", std::to_string(m_exchangeCount) + "/" + std::to_string(m_maxCount));
    SetItemIcon("ExchangeIcon", m_stuff->ExchangeItemID);
    SetText("ExchangeValueText", GameUtil::InThousands(int64_t(m_exchangeCount) * m_stuff->ExchangeItemValue));
    GetButton("Btn_Minus")->SetInteractable(m_exchangeCount > 0);
    GetButton("Btn_Plus")->SetInteractable(m_exchangeCount < m_maxCount);
}

void UIWhaleFoodStuffSellPopup::Step(int32_t by) {
    OnValueChanged(static_cast<float>(m_exchangeCount + by));
    m_slider->SetValue(static_cast<float>(m_exchangeCount));
}

void UIWhaleFoodStuffSellPopup::OnOk() {
    const auto opened = GetArgument<UIArgument>();
    if (opened && opened->m_callback) opened->m_callback(m_exchangeCount);
    Hide();
}
