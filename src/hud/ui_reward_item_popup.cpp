/*
 * Fills the popup for one received item from its notification argument: icon, title, a mark for
 * new items, and the count. Sample builds such an argument, and OnShow reads it back. When there
 * is no argument or the item has no row in the table, OnShow returns early and the widgets stay as
 * they were.
 */
#include "hud/ui_reward_item_popup.h"

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "hud/growth_gauge.h"
#include "player/item_container.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIRewardItemPopup);

UIBase::ArgumentPtr UIRewardItemPopup::Sample() {
    return std::make_shared<RewardItemNotificationArgument>(UserData::UserInventory->StoneID(), 0, 120);
}

void UIRewardItemPopup::OnCreate() {
    UIGameNotificationBase::OnCreate();
    AddClickListener<&UIRewardItemPopup::Hide>("Btn_Ok");
}

void UIRewardItemPopup::OnShow() {
    UIGameNotificationBase::OnShow();
    const auto reward = GetArgument<RewardItemNotificationArgument>();
    const DSItem* item = reward ? TableDataManager::GetData<DSItem>(reward->m_itemID) : nullptr;
    if (!item) return;
    SetItemIcon("ItemIcon", reward->m_itemID);
    SetText("TitleText", Localization::GetText(item->Title_));
    // New means that all the player owns came with this reward, so the inventory must already hold
    // it: owning 5 after a gain of 5 shows the mark, owning 8 doesn't.
    SetActive("Noti_new", UserData::UserInventory->GetCount(reward->m_itemID) == reward->m_increase);
    for (const char* name : {"Owned", "Owned_Max", "ExchangeBubble"}) SetActive(name, false);

    // Without a replacement row the gauge's parent is hidden and the plain increase is printed;
    // with one, the count comes from ShowGrowth.
    const auto* letter = RowOf<DSNpc_Replacement>(reward->m_itemID);
    Ref(GetImage("Gauge")->Owner()->Parent())->SetActive(letter);
    const BigInt count =
        letter ? ShowGrowth(*this, *letter, reward->m_previous, reward->m_increase) : reward->m_increase;
    SetText("CountText", GameUtil::CountText(count));
}

void UIRewardItemPopup::Hide() { HideAndTell(); }
