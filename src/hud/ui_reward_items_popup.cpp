/*
 * Shows a list of received items in a grid, with texts and a callback taken from the argument.
 * OnCreate binds the grid to OnGetItemByIndex while it is still empty; OnShow copies the items and
 * then sets the count. The callback is kept until the button is pressed.
 */
#include "hud/ui_reward_items_popup.h"

#include "data/localization.h"
#include "data/words.h"
#include "engine/interface/recycling_grid.h"
#include "hud/ui_item_slot.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIRewardItemsPopup);

UIRewardItemsPopup::UIArgument UIRewardItemsPopup::Sample() {
    return {
        .m_titleText = Text(Words::ThankYou),
        .m_messageText = Text(Words::QuestDone),
        .m_btnText = Text(Words::TakeIt),
        .m_items = {{3, 20}, {2, 1'500'000}, {2012001, 1}},
    };
}

void UIRewardItemsPopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIRewardItemsPopup::OnOk>("Btn_Ok");
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIRewardItemsPopup::OnShow() {
    UIBase::OnShow();
    const auto presents = GetArgument<UIArgument>();
    if (!presents) return;
    m_callback = presents->m_callback;
    SetText("TitleText", presents->m_titleText);
    SetText("DescText", presents->m_messageText);
    SetText("BtnText", presents->m_btnText);
    // The grid reads m_datas by index, so the new items must be in place before the count is set
    // below.
    m_datas = presents->m_items;
    // Two items give 2 columns, seven give 3, and an empty list still gives 1.
    m_loopListView->SetColumns(std::clamp(static_cast<int>(m_datas.size()), 1, 3));  // few stand in the middle
    m_loopListView->SetCount(static_cast<int>(m_datas.size()));
}

SceneObject* UIRewardItemsPopup::OnGetItemByIndex(int index) {
    if (index < 0 || index >= static_cast<int>(m_datas.size())) return nullptr;
    auto* slot = m_loopListView->NewItem<UIItemSlot>("UIItemSlot");
    const auto& [itemID, count] = m_datas[static_cast<size_t>(index)];
    slot->Set(itemID, count);
    return slot->Owner();
}

void UIRewardItemsPopup::OnOk() {
    Hide();
    // The member is emptied before the call, so a callback that opens this popup again can leave a
    // new one there.
    if (const auto callback = std::exchange(m_callback, nullptr)) callback();
}
