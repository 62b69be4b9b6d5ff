/*
 * Lists the foodstuffs of one grade and tells whether the whale's level already brings them. The
 * slots are made once, in OnCreate, while the lock is worked out anew each time the list is
 * enabled.
 */
#include "kitchen/ui_whale_food_stuff_list.h"

#include <algorithm>

#include "common/game_util.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/clone.h"
#include "engine/scene_object.h"
#include "kitchen/food_pile.h"
#include "kitchen/ui_whale_food_stuff_slot.h"
#include "player/user_data.h"

REGISTER_COMPONENT(UIWhaleFoodStuffList);

void UIWhaleFoodStuffList::OnCreate() {
    UIComponent::OnCreate();
    for (const DSWhale_Foodstuff& stuff : RowsOf<DSWhale_Foodstuff>(m_type))
        Clone(*m_prefab, m_prefab->Parent())->Need<UIWhaleFoodStuffSlot>().SetStuff(stuff.ItemID);
    // Only after the loop, so that the copies are taken from an active model.
    m_prefab->SetActive(false);
}

// Whenever it is looked at: the whale may have grown.
void UIWhaleFoodStuffList::OnEnable() {
    const auto* level = TableDataManager::GetData<DSWhale_Level>(UserData::Level);
    const auto grade =
        std::ranges::find_if(FoodPile::Grades, [this](auto each) { return GameUtil::IsSameWord(each, m_type); });
    if (!level || grade == std::end(FoodPile::Grades)) return;
    const auto index = static_cast<size_t>(grade - std::begin(FoodPile::Grades));
    const bool isLocked = level->FoodStuffRatio[index] <= 0;
    SetActive("Locked", isLocked);
    const auto levels = TableDataManager::TableOf<DSWhale_Level>().Rows();
    // Takes the first fitting row, which is the nearest level only while the rows are sorted by
    // level. At level 3, with a ratio above 0 from level 5 on, it finds 5.
    const auto opens = std::ranges::find_if(levels, [index](const DSWhale_Level& each) {
        return each.Key() > UserData::Level && each.FoodStuffRatio[index] > 0;
    });
    if (isLocked && opens != levels.end())
        SetText("UnlockText", GameUtil::Format(Text(Words::WhaleLevel), opens->Key()));
}
