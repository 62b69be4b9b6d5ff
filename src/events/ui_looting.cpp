/*
 * Shows how many bottles the player has and which products they can buy. OnShow and OnRefresh
 * redraw the same parts, but OnShow scrolls the list to its start and OnRefresh keeps its place.
 * Fill collects the available products in m_datas, and the grid then asks OnGetItemByIndex for a
 * slot by its index in that list. Clicking a slot opens a preview of its product.
 */
#include "events/ui_looting.h"

#include "common/game_util.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "engine/interface/recycling_grid.h"
#include "events/event_end.h"
#include "player/game_event.h"
#include "player/item_container.h"
#include "player/purchase_record.h"
#include "shop/store_gate.h"
#include "ui/price_tag.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "whale/ui_whale_preview_popup.h"

REGISTER_SCREEN(UILooting);
REGISTER_COMPONENT(UILootingRewardSlot);

void UILooting::OnCreate() {
    UIBase::OnCreate();
    SetClickListener("Btn_Info", [] { UIManager::Instance().ShowUI("UILootingGuidePopup"); });
    AddClickListener<&UILooting::Hide>("Btn_Close");
    AddClickListener<&UILooting::OnShop>("Btn_Shop");
    // Starts with no items; the real count arrives with Fill, each time the screen is shown or
    // refreshed.
    m_loopGridView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UILooting::OnShow() {
    UIBase::OnShow();
    SetText("Expired", EventEndText(m_eventID));
    ShowBottles();
    Fill(RecyclingView::Scroll::ToStart);
}

void UILooting::OnRefresh() {
    UIBase::OnRefresh();
    SetText("Expired", EventEndText(m_eventID));
    ShowBottles();
    Fill(RecyclingView::Scroll::Keep);
}

void UILooting::Fill(RecyclingView::Scroll scroll) {
    // The list is rebuilt before SetCount, because the grid's indices point into it. A product
    // that can't be purchased any more drops out here.
    m_datas.clear();
    for (const DSProducts_Display& each : RowsOf<DSProducts_Display>(m_key))
        if (PurchaseRecord::AvailablePurchase(each.ProductID)) m_datas.push_back(each.ProductID);
    m_loopGridView->SetCount(static_cast<int>(m_datas.size()), scroll);
}

// As many lie on the beach as the player has, while there is room.
void UILooting::ShowBottles() {
    const int32_t item = GameSetting::EventInt("LootingRewardItemID");
    const BigInt count = UserData::UserInventory->GetCount(item);
    SetItemIcon("ItemIcon", item);
    SetText("ItemCountText", GameUtil::BigInteger::GetUnit(count));
    int32_t place = 0;
    // The place is compared first and raised afterwards: with a count of 3, the bottles at places
    // 0, 1 and 2 show and the one at 3 doesn't. A count beyond the number of bottles shows them
    // all.
    for (SceneObject* bottle : Owner()->Need("Bottles").Children()) bottle->SetActive(count > place++);
}

SceneObject* UILooting::OnGetItemByIndex(int index) {
    auto* slot = m_loopGridView->NewItem<UILootingRewardSlot>("UILootingRewardSlot");
    slot->Set(m_datas[static_cast<size_t>(index)]);
    return slot->Owner();
}

void UILooting::OnShop() {
    PassStoreGate(*this, "Btn_Shop", [] { UIManager::Instance().ShowUI("UILootingShop"); });
}

void UILootingRewardSlot::OnCreate() {
    UIComponent::OnCreate();
    // Both buttons lead to the preview, even the one that carries the price, so a click in the
    // list buys nothing by itself.
    for (const char* name : {"Btn_Action", "Btn_Look"}) AddClickListener<&UILootingRewardSlot::OnAction>(name);
}

void UILootingRewardSlot::Set(int32_t productID) {
    m_productID = productID;
    const auto* package = TableDataManager::GetData<DSPackage>(productID);
    const auto* product = TableDataManager::GetData<DSProducts>(productID);
    if (!package || !product) return;
    SetIcon("Btn_LookIcon", package->Icon);
    GetButton("Btn_Action")->Need<PriceTag>().Set(product->SubstituteItemID, product->SubstituteItemValue);
}

void UILootingRewardSlot::OnAction() {
    const auto contents = RowsOf<DSPackage_Setting>(m_productID);
    // The preview is given the package's first item, so a product without contents opens nothing.
    if (contents.empty()) return;
    UIManager::Instance().ShowUI<UIWhalePreviewPopup>(
        {.m_item = TableDataManager::GetData<DSItem>(contents[0].ItemID), .m_productID = m_productID});
}
