/*
 * Shows the advertisement shop: opening it runs the same refresh as later updates, which has its
 * slots looked at again and writes the player's current advertisement points into ItemCountText.
 */
#include "shop/ui_advertisement_shop.h"

#include "common/game_util.h"
#include "player/item_container.h"
#include "shop/ui_advertisement_shop_slot.h"
#include "ui/look_again.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIAdvertisementShop);

void UIAdvertisementShop::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIAdvertisementShop::Hide>("Btn_Close");
}

void UIAdvertisementShop::OnShow() {
    UIBase::OnShow();
    OnRefresh();
}

void UIAdvertisementShop::OnRefresh() {
    UIBase::OnRefresh();
    LookAgain<UIAdvertisementShopSlot>(*Owner(), true);
    SetText("ItemCountText", GameUtil::BigInteger::GetUnit(UserData::UserInventory->AdvertisementPoint()));
}
