/*
 * Fills a list cell with an item's icon and name, and shows whether it is owned, for sale or
 * locked. ShowItem comes before SetOwned, which looks up the price by the stored key.
 */
#include "hud/ui_garment_slot.h"

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "player/item_container.h"
#include "ui/price_tag.h"

void UIGarmentSlot::TellOf(std::string_view button, const OnKey& callback) {
    // The callback is captured by reference, so it must live as long as the cell can be tapped.
    // The copy keeps the function alive during its own call.
    SetClickListener(button, [this, &callback] {
        if (const OnKey call = callback) call(m_key);  // which may fill this cell anew
    });
}

void UIGarmentSlot::ShowItem(int32_t key) {
    // The key is stored even when no item has it, and the old icon and name then stay.
    m_key = key;
    const auto* item = TableDataManager::GetData<DSItem>(key);
    if (!item) return;
    SetIcon("Icon", item->Icon);
    GetImage("Icon")->SetColor(ItemData::GetIconColor(*item));
    SetText("NameText", Localization::GetText(item->Title_));
}

void UIGarmentSlot::SetOwned(bool owned) {
    for (const char* name : {"Dimmed", "Locked"}) SetActive(name, !owned);
    SetActive("Unlocked", owned);
    // Without a row in the price table, an item not owned shows the lock instead of a price.
    const auto* price = owned ? nullptr : RowOf<DSItem_Saleprice>(m_key);
    SetActive("LockIcon", !owned && !price);
    SetActive("SalePrice", price);
    if (price)
        GetImage("SalePrice")->Need<PriceTag>().Set(price->SalePriceItemID, BigInt::FromText(price->SalePriceValue));
}

void UIGarmentSlot::ShowShare(const BigInt& left, const BigInt& all) {
    constexpr int32_t ShareText = 95;
    SetText("CountText", GameUtil::Format(Text(ShareText), left.ToString(), all.ToString()));
}
