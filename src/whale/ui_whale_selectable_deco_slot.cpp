#include "whale/ui_whale_selectable_deco_slot.h"

#include <algorithm>

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/whale_deco.h"

REGISTER_COMPONENT(UIWhaleSelectableDecoSlot);

namespace {
constexpr int32_t ShareText = 95;
}

void UIWhaleSelectableDecoSlot::OnCreate() {
    UIComponent::OnCreate();
    SetClickListener("Btn_Action", [this] {
        if (const OnKey call = m_callback) call(m_key);  // which may fill this cell anew
    });
}

void UIWhaleSelectableDecoSlot::Set(int32_t key, OnKey callback) {
    m_key = key;
    m_callback = std::move(callback);
    SetEquipped(false);
    if (const auto* item = TableDataManager::GetData<DSItem>(key)) {
        SetIcon("Icon", item->Icon);
        GetImage("Icon")->SetColor(ItemData::GetIconColor(*item));
        SetText("NameText", Localization::GetText(item->Title_));
    }

    const BigInt held = UserData::UserInventory->GetCount(key);
    const bool isProp = TableDataManager::TableOf<DSWhale_Prop>().Find(key) != nullptr;
    SetOwned(held > 0);
    const BigInt left = held - UserData::UserWhaleDeco->m_datas.Count(key);
    SetText("CountText", held > 0 && isProp
                             ? GameUtil::Format(Text(ShareText), std::max(left, BigInt(0)).ToString(), held.ToString())
                             : "");
}

void UIWhaleSelectableDecoSlot::SetOwned(bool owned) {
    SetActive("Dimmed", !owned);
    SetActive("Locked", !owned);
    SetActive("Unlocked", owned);
    SetActive("ItemNew_Noti", owned && UserData::UserInventory->IsNew(m_key));
    const auto* price = owned ? nullptr : TableDataManager::TableOf<DSItem_Saleprice>().Find(m_key);
    SetActive("LockIcon", !owned && !price);
    SetActive("SalePrice", price != nullptr);
    if (!price) return;
    SetItemIcon("SalePriceIcon", price->SalePriceItemID);
    SetText("SalePriceText", GameUtil::BigInteger::GetUnit(BigInt::FromText(price->SalePriceValue)));
}

void UIWhaleSelectableDecoSlot::SetEquipped(bool equipped) { SetActive("Equipped", equipped); }
