/*
 * Shows one thing from a box, with its name where the template has a place for it. The count on
 * show is what ShowPresent leaves over, which need not be the number that was given.
 */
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
    // Several of the same thing in one box build on each other: with 4 owned before and 3 already
    // drawn, this one is reckoned from 7.
    const BigInt before = BigInt::FromText(previous.count) + drawnBefore;
    const BigInt left = ShowPresent(*this, given.itemID, before, BigInt::FromText(given.count));
    SetText("CountText", GameUtil::CountText(left));
    const auto* item = TableDataManager::GetData<DSItem>(given.itemID);
    if (item && m_textList.HasComponent("NameText")) SetText("NameText", Localization::GetText(item->Title_));
}
