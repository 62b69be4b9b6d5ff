/*
 * Lets the player leaf through the moods in a carousel, where the middle card is tried out on the
 * island. OnShow builds the list and starts the carousel, which reports the nearest card to
 * UpdateSlot; this selects it, deselects the others shown and renews name, marks and price.
 * m_selectedMoodID follows the middle card, whereas UserData::SelectedMoodID is what Hide puts
 * back on the island, so a mood that was merely looked at doesn't stay.
 */
#include "hud/ui_mood.h"

#include "common/tables/general_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "core/island.h"
#include "data/localization.h"
#include "economy/facility_requests.h"
#include "hud/ui_mood_slot.h"
#include "player/item_container.h"
#include "player/user_mood.h"
#include "ui/price_tag.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIMood);

namespace {
bool IsWishReward(int32_t itemID) {
    return std::ranges::any_of(TableDataManager::TableOf<DSWhale_Questlist>().Rows(),
                               [itemID](const DSWhale_Questlist& wish) { return wish.RewardItemID == itemID; });
}
}  // namespace

void UIMood::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIMood::Hide>("Btn_Close");
    m_view->SetOnNearestChanged([this](int index) { UpdateSlot(index); });
}

void UIMood::OnShow() {
    UIBase::OnShow();
    // Hide turns them on again; the two calls belong together.
    if (Island* island = Island::Instance()) island->SetSurroundings(false);
    m_datas.clear();
    // The chosen mood goes to the front and the others keep the table's order: with 1, 2, 3 and 3
    // chosen, the list becomes 3, 1, 2. Pointers into the table are kept, not copies.
    for (const DSMood& mood : TableDataManager::TableOf<DSMood>())
        m_datas.insert(mood.Key() == UserData::SelectedMoodID ? m_datas.begin() : m_datas.end(), &mood);
    m_selectedMoodID = m_datas.empty() ? 0 : m_datas.front()->Key();
    m_view->Begin(static_cast<int>(m_datas.size()), [this](int index) { return OnUpdateLoopList(index); });
    UpdateSlot(0);
}

SceneObject* UIMood::OnUpdateLoopList(int index) {
    const DSMood& mood = *m_datas[static_cast<size_t>(index)];
    auto* slot = m_view->NewItem<UIMoodSlot>("UIMoodSlot");
    slot->Set(mood, mood.Key() == m_selectedMoodID, [this, index] { MoveToIndex(index); });
    return slot->Owner();
}

void UIMood::MoveToIndex(int index) { m_view->SnapTo(index); }

void UIMood::UpdateSlot(int index) {
    const SceneObject* chosen = m_view->ItemAt(index);
    // The carousel may have no card at this index, as with an empty list. Leaving here also keeps
    // m_datas from being read at an index it doesn't have.
    if (!chosen) return;
    for (SceneObject* each : m_view->ShownItems())
        if (each != chosen) each->Need<UIMoodSlot>().Deselect();
    const DSItem* item = chosen->Need<UIMoodSlot>().Select();
    m_selectedMoodID = m_datas[static_cast<size_t>(index)]->Key();
    if (item) SetText("NameText", Localization::GetText(item->Title_));
    const bool isOwned = UserData::UserInventory->Have(m_selectedMoodID, 1);
    SetActive("Noti", !isOwned);
    SetActive("FromWish", !isOwned && IsWishReward(m_selectedMoodID));
    ShowPrice();
}

// The price of one that is owned stays, but can't be paid again.
void UIMood::ShowPrice() {
    const auto* row = RowOf<DSItem_Saleprice>(m_selectedMoodID);
    SetActive("Saleprice", row != nullptr);
    // A mood without a sale price just loses the price display.
    if (!row) return;
    auto& price = GetButton("Btn_Saleprice")->Need<PriceTag>();
    price.Set(row->SalePriceItemID, BigInt::FromText(row->SalePriceValue));
    price.SetOpen(!UserData::UserInventory->Have(m_selectedMoodID, 1));
    // What was tapped counts, also if another card has come to the middle when the button has bounced.
    SetClickListener("Btn_Saleprice", [this, row] { OnPurchase(*row); });
}

bool UIMood::IsPayable(const DSItem_Saleprice& row) {
    const ItemContainer& inventory = *UserData::UserInventory;
    return !inventory.Have(row.Key(), 1) && inventory.Have(row.SalePriceItemID, BigInt::FromText(row.SalePriceValue));
}

void UIMood::OnPurchase(const DSItem_Saleprice& row) {
    // Asked again at the tap, since the button keeps its listener for an owned mood too. If it is
    // owned or the currency falls short, no request is sent.
    if (IsPayable(row)) WebRequestAPI::SalepriceItemBuy(row.Key());
}

void UIMood::OnRefresh() {
    UIBase::OnRefresh();
    m_view->Redraw();
    UpdateSlot(m_view->NearestIndex());  // it may have been bought, and is put on
}

void UIMood::Hide() {
    // A second call while the screen closes would otherwise repeat all that follows.
    if (!IsShow() || IsClosing()) return;
    UIBase::Hide();
    UserData::UserInventory->Check("mood");
    if (Island* island = Island::Instance()) {
        island->SetMood(UserData::SelectedMoodID);
        island->SetSurroundings(true);
    }
    UIManager::Instance().Clear<UIMood>();
}
