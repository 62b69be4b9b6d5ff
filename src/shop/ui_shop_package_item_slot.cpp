/*
 * Fills one cell of a package's contents from its settings row: icon, count and, where the
 * template has room for them, name, type icon and subtitle. Set keeps the item's row, and a later
 * tap hands that row to the tooltip. If the tooltip declines it, the tap counts as one on the
 * package banner above, if the cell lies in one.
 */
#include "shop/ui_shop_package_item_slot.h"

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "shop/ui_shop_package_slot.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIShopPackageItemSlot);

void UIShopPackageItemSlot::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIShopPackageItemSlot::OnTooltip>("Btn_Action");
}

void UIShopPackageItemSlot::Set(const DSPackage_Setting& setting) {
    m_item = TableDataManager::GetData<DSItem>(setting.ItemID);
    SetItemIcon("ItemIcon", setting.ItemID);
    SetText("ItemValueText", "x" + setting.Count);
    if (m_textList.HasComponent("ItemNameText"))
        SetText("ItemNameText", m_item ? Localization::GetText(m_item->Title_) : "");
    if (m_imageList.HasComponent("TypeIcon")) {
        const Sprite* type = GetItemType(setting.ItemID);
        GetImage("TypeIcon")->SetSprite(type);
        SetActive("TypeIcon", type != nullptr);
    }
    // The subtitle comes last, because a template without it ends here. An empty text hides it.
    if (!m_imageList.HasComponent("SubTitle")) return;
    const std::string& subtitle = Localization::GetText(setting.Desc_);
    SetActive("SubTitle", !subtitle.empty());
    SetText("SubTitleText", subtitle);
}

// What can't be looked at by itself belongs to the banner that it lies on.
void UIShopPackageItemSlot::OnTooltip() {
    if (UIManager::Instance().ShowItemTooltip(m_item)) return;
    if (auto* banner = Owner()->GetInParents<UIShopPackageSlot>()) banner->OnPurchase();
}
