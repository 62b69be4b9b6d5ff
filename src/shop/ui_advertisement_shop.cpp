#include "shop/ui_advertisement_shop.h"

#include "common/game_util.h"
#include "core/changes.h"
#include "player/item_container.h"
#include "shop/ui_advertisement_shop_slot.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIAdvertisementShop);

void UIAdvertisementShop::OnCreate() {
    UIBase::OnCreate();
    Follow({Change::Shop});
    AddClickListener<&UIAdvertisementShop::Hide>("Btn_Close");
}

void UIAdvertisementShop::OnShow() {
    UIBase::OnShow();
    OnRefresh();
}

// Offers look anew whether they can be had when they are switched on, those that had hidden themselves, too.
void UIAdvertisementShop::OnRefresh() {
    UIBase::OnRefresh();
    for (UIAdvertisementShopSlot* offer : Owner()->GetAllInChildren<UIAdvertisementShopSlot>(true)) {
        offer->Owner()->SetActive(false);
        offer->Owner()->SetActive(true);
    }
    SetText("ItemCountText", GameUtil::BigInteger::GetUnit(UserData::UserInventory->AdvertisementPoint()));
}
