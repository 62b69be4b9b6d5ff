/*
 * Sells chosen amounts of several stacks at once for shells. Each slot reports its amount to
 * SetExchange, which keeps it in m_exchageInfo, redraws the grid and renews the total. OnSell
 * gathers the amounts by foodstuff, and once the user data is synced OnSold starts the screen
 * afresh and plays the collecting animation. Closing leads back to the pile.
 */
#include "kitchen/ui_whale_food_stuff_sell.h"

#include <algorithm>

#include "common/tables/whale_rows.h"
#include "economy/facility_requests.h"
#include "economy/quest_manager.h"
#include "engine/interface/recycling_grid.h"
#include "engine/scene_object.h"
#include "hud/massive_collecting_item_ui.h"
#include "kitchen/ui_whale_food_stuff.h"
#include "kitchen/ui_whale_food_stuff_slot.h"
#include "kitchen/whale_food_logic.h"
#include "player/item_container.h"
#include "ui/counting.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIWhaleFoodStuffSell);

void UIWhaleFoodStuffSell::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIWhaleFoodStuffSell::Hide>("Btn_Close");
    AddClickListener<&UIWhaleFoodStuffSell::OnSell>("Btn_Sell");
    m_loopGridView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIWhaleFoodStuffSell::OnShow() {
    UIBase::OnShow();
    Fill();
    SetText("ShellFishCountText", UserData::UserInventory->ShellFish().ToString());
}

void UIWhaleFoodStuffSell::Fill() {
    m_datas = FoodPile::Shown();
    m_exchageInfo.clear();
    ShowTotal(0);
    GetButton("Btn_Sell")->SetInteractable(false);
    FoodPile::ShowPlaces(*m_loopGridView, RecyclingView::Scroll::ToStart);
}

// A bird may have brought more.
void UIWhaleFoodStuffSell::OnRefresh() {
    // The exchange returns the old stacks and leaves the new ones in m_datas, so old is compared
    // with new. The amounts chosen so far stay in m_exchageInfo.
    if (std::exchange(m_datas, FoodPile::Shown()) != m_datas)
        FoodPile::ShowPlaces(*m_loopGridView, RecyclingView::Scroll::Keep);
}

SceneObject* UIWhaleFoodStuffSell::OnGetItemByIndex(int index) {
    if (index < 0 || index >= m_loopGridView->Count()) return nullptr;
    auto* slot = m_loopGridView->NewItem<UIWhaleFoodStuffSlot>("UIWhaleFoodStuffSlot");
    if (index < std::ssize(m_datas)) {
        const FoodPile::Stack& stack = m_datas[static_cast<size_t>(index)];
        const auto chosen = m_exchageInfo.find({stack.itemID, stack.before});
        // The stack is captured by value: m_datas may be replaced before the player answers, and a
        // reference into it would dangle.
        slot->SetExchangeStuff(stack, chosen == m_exchageInfo.end() ? 0 : chosen->second,
                               WhileThere(this, [this, stack](int32_t count) { SetExchange(stack, count); }));
    } else {
        slot->SetEmpty();
    }
    return slot->Owner();
}

void UIWhaleFoodStuffSell::SetExchange(const FoodPile::Stack& stack, int32_t value) {
    // An amount of 0 stays in the map; it adds nothing to the total, and OnSell passes over it.
    m_exchageInfo[{stack.itemID, stack.before}] = value;
    // Slots learn their amount in OnGetItemByIndex, so the map has to be changed before this.
    m_loopGridView->Redraw();
    int64_t total = 0;
    // Added up anew from all the choices, so a changed amount needs no correction: 12 at 5 and 3
    // at 20 make 120. The product is taken in 64 bits.
    for (const auto& [place, count] : m_exchageInfo)
        if (const auto* stuff = WhaleFoodLogic::GetFoodStuffData(place.first))
            total += int64_t(stuff->ExchangeItemValue) * count;
    GetButton("Btn_Sell")->SetInteractable(total > 0);
    ShowTotal(total);
}

void UIWhaleFoodStuffSell::ShowTotal(int64_t total) {
    // The exchange stores the new total and yields the former one, so UpdateCost gets both.
    GameUtil::UpdateCost(m_textList["ExchangeTotalCountText"], std::exchange(m_total, total), total);
}

void UIWhaleFoodStuffSell::OnSell() {
    std::map<int32_t, int32_t> sold;
    int32_t units = 0;
    for (const auto& [place, count] : m_exchageInfo) {
        if (count == 0) continue;
        // Stacks of the same foodstuff merge here: 10 from one and 5 from another are sold as 15.
        sold[place.first] += count;
        units += count;
    }
    // If the exchange is refused, the choices stay as they are.
    if (!WhaleFoodLogic::ExchangeFoodStuff(sold)) return;
    // The units are handed along because Fill clears the choices they were counted from.
    WebRequestAPI::SyncUserData(WhileThere(this, [this, units] { OnSold(units); }));
}

void UIWhaleFoodStuffSell::OnSold(int32_t units) {
    Fill();
    // Stays locked until the animation's callback below unlocks it. That callback does so whether
    // or not this screen still exists; only the text needs self.
    UIManager::Instance().SetScreenLock();
    constexpr int Shells = 10;
    MassiveCollectingItemUI::Action({UserData::UserInventory->ShellFishID()}, m_imageList["ShellFish_Start"]->Owner(),
                                    m_imageList["ShellFish_End"]->Owner(), Shells, [self = Ref(this), units] {
                                        UIManager::Instance().SetScreenUnlock();
                                        if (self)
                                            self->SetText("ShellFishCountText",
                                                          UserData::UserInventory->ShellFish().ToString());
                                        QuestManager::Instance().Count(QuestManager::QuestType::FoodStuffSell, units);
                                    });
}

void UIWhaleFoodStuffSell::Hide() {
    // Without this, a second call during closing would bring up the pile again.
    if (!IsShow() || IsClosing()) return;
    UIBase::Hide();
    UIManager::Instance().ShowUI<UIWhaleFoodStuff>();
}
