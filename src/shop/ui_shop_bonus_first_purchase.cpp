/*
 * Shows the contents of a product in a grid, with a button that either claims them or only closes
 * the screen. PresentOf collects the contents from the package table, and OnShow copies them into
 * m_datas, from which the grid fills its cells by index. Claiming goes through ShopOffer, and the
 * screen hides before the goods are shown.
 */
#include "shop/ui_shop_bonus_first_purchase.h"

#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "hud/ui_item_slot.h"
#include "player/purchase_record.h"
#include "shop/shop_offer.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIShopBonusFirstPurchase);

namespace {
constexpr int32_t RibbonText = 20205;
}  // namespace

UIShopBonusFirstPurchase::UIArgument UIShopBonusFirstPurchase::PresentOf(int32_t productID) {
    UIArgument present{.m_productID = productID};
    for (const DSPackage_Setting& each : RowsOf<DSPackage_Setting>(productID))
        present.m_items.emplace_back(each.ItemID, BigInt::FromText(each.Count));
    return present;
}

void UIShopBonusFirstPurchase::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIShopBonusFirstPurchase::Hide>("Btn_Close");
    AddClickListener<&UIShopBonusFirstPurchase::Hide>("Btn_Ok");
    AddClickListener<&UIShopBonusFirstPurchase::OnPurchase>("Btn_Purchase");
    // Starts with no cells, as the contents are known only in OnShow.
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIShopBonusFirstPurchase::OnShow() {
    UIBase::OnShow();
    const auto present = GetArgument<UIArgument>();
    if (!present) return;
    m_product = TableDataManager::GetData<DSProducts>(present->m_productID);
    m_datas = present->m_items;
    // As many columns as items, within 1 to 3: two items get 2, five get 3, and an empty present
    // still gets 1.
    m_loopListView->SetColumns(std::clamp(static_cast<int>(m_datas.size()), 1, 3));
    m_loopListView->SetCount(static_cast<int>(m_datas.size()));
    // This one flag, the opposite of what the record answers, switches the buttons, the text and
    // the tied or untied picture together.
    const bool isEarned = !PurchaseRecord::CheckFirstPurchaseComplete("iap");
    GetButton("Btn_Ok")->Owner()->SetActive(!isEarned);
    GetButton("Btn_Purchase")->Owner()->SetActive(isEarned);
    SetText("DescText", Text(isEarned ? Words::ThankYou : RibbonText));
    SetActive("Tied", !isEarned);
    SetActive("Untied", isEarned);
}

SceneObject* UIShopBonusFirstPurchase::OnGetItemByIndex(int index) {
    // An index outside the contents gets no cell.
    if (index < 0 || index >= std::ssize(m_datas)) return nullptr;
    auto* slot = m_loopListView->NewItem<UIItemSlot>("UIItemSlot");
    const auto& [itemID, count] = m_datas[static_cast<size_t>(index)];
    slot->Set(itemID, count);
    return slot->Owner();
}

void UIShopBonusFirstPurchase::OnPurchase() {
    if (!m_product) return;
    const ShopOffer offer(m_product->Key());
    if (!offer.IsPaidWith("bought")) return;
    // The answer comes later, so the offer is copied and the screen held by a Ref. The goods are
    // shown even if the screen has gone by then.
    offer.Pay([offer, self = Ref(this)](const auto&, const WebRequestAPI::Items& given) {
        if (self) self->Hide();
        offer.ShowGiven(given);
    });
}
