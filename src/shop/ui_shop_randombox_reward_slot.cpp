#include "shop/ui_shop_randombox_reward_slot.h"

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "hud/growth_gauge.h"
#include "player/item_container.h"

REGISTER_COMPONENT(UIShopRandomboxRewardSlot);

void UIShopRandomboxRewardSlot::Set(const ServerParameter::Item& previous, const ServerParameter::Item& given,
                                    const BigInt& drawnBefore) {
    const int32_t itemID = given.itemID;
    const BigInt before = BigInt::FromText(previous.count) + drawnBefore;
    BigInt amount = BigInt::FromText(given.count);
    SetItemIcon("Icon", itemID);
    if (const auto* item = TableDataManager::GetData<DSItem>(itemID)) {
        GetImage("Icon")->SetColor(ItemData::GetIconColor(*item));
        if (m_textList.HasComponent("NameText")) SetText("NameText", Localization::GetText(item->Title_));
    }
    const Sprite* kind = GetItemType(itemID);
    GetImage("TypeIcon")->SetSprite(kind);
    SetActive("TypeIcon", kind != nullptr);
    SetActive("Noti_new", before == 0);
    for (const char* name : {"Owned", "Owned_Max", "ExchangeBubble", "GrowthRow", "Noti"})
        if (SceneObject* found = Owner()->Find(name)) found->SetActive(false);

    if (const auto* growth = TableDataManager::TableOf<DSNpc_Replacement>().Find(itemID)) {
        if (SceneObject* row = Owner()->Find("GrowthRow")) row->SetActive(true);
        amount = ShowGrowth(*this, *growth, before, amount);
    }
    SetText("CountText", GameUtil::CountText(amount));
}
