/*
 * Fills one cell of the food grid from an item key and hands that key to the callback on a tap.
 */
#include "sea/ui_whale_selectable_food_slot.h"

#include "common/tables/item_rows.h"
#include "data/localization.h"
#include "kitchen/whale_food_logic.h"
#include "player/food_quest.h"
#include "player/item_container.h"
#include "player/quest_container.h"
#include "ui/ellipsised_text.h"

REGISTER_COMPONENT(UIWhaleSelectableFoodSlot);

void UIWhaleSelectableFoodSlot::Set(int32_t key, std::function<void(int32_t key)> callback) {
    SetItemIcon("Icon", key);
    const auto* item = TableDataManager::GetData<DSItem>(key);
    if (item) GameUtil::SetEllipsisedText(m_textList["NameText"], Localization::GetText(item->Title_));
    const bool isRare = WhaleFoodLogic::IsRare(key);
    // Both are set each time, since a slot that the grid reuses may still show the other one.
    SetActive("Blur_Special", isRare);
    SetActive("Blur", !isRare);
    SetText("CountText", UserData::UserInventory->GetCount(key).ToString());
    SetActive("QuestIcon", UserData::UserQuest->m_foodQuests->HasQuestFood(key));
    // The listener owns the callback from here on, so it outlives this call.
    SetClickListener("Btn_Action", [key, callback = std::move(callback)] { callback(key); });
}
