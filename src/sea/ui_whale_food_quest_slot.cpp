/*
 * Shows one food quest as its dish with 1/1 or 0/1, and opens the quest's popup on a tap.
 */
#include "sea/ui_whale_food_quest_slot.h"

#include "common/tables/whale_rows.h"
#include "player/item_container.h"
#include "sea/ui_whale_feeding_food.h"
#include "sea/ui_whale_feeding_food_quest_popup.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIWhaleFoodQuestSlot);

void UIWhaleFoodQuestSlot::Set(const FoodQuest::LocalData& quest) {
    const auto* row = TableDataManager::GetData<DSWhale_Foodquest>(quest.m_key);
    // Without a row the slot keeps what it had, its listener included.
    if (!row) return;
    SetItemIcon("Icon", row->FoodID);
    const bool isReady = UserData::UserInventory->Has(row->FoodID);
    SetText("QuestText", isReady ? "1/1" : "0/1");
    SetActive("Ready", isReady);
    // Keeps copies of both ids, as the quest behind the reference may be gone by the time of a
    // tap.
    SetClickListener("Quest", [questID = quest.m_key, foodID = row->FoodID] {
        UIWhaleFeedingFood::StepAside();
        UIManager::Instance().ShowUI<UIWhaleFeedingFoodQuestPopup>({.m_questID = questID, .m_foodID = foodID});
    });
}
