/*
 * Shows one recipe as a dish, either in full with quest mark, name, count and lock, or as little
 * more than a picture. Both ways keep the recipe's address in m_data before ShowDish reads it, so
 * the recipe has to outlive the slot's use of it. A tap hands that recipe to the callback given to
 * Set.
 */
#include "kitchen/ui_whale_food_slot.h"

#include "common/tables/item_rows.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "kitchen/whale_food_logic.h"
#include "player/food_quest.h"
#include "player/item_container.h"
#include "player/quest_container.h"
#include "ui/ellipsised_text.h"

REGISTER_COMPONENT(UIWhaleFoodSlot);

void UIWhaleFoodSlot::OnCreate() {
    UIComponent::OnCreate();
    // A slot laid out without this button gets no listener and so can't be tapped.
    if (!m_buttonList.HasComponent("Btn_Action")) return;
    SetClickListener("Btn_Action", [this] {
        if (m_callback) m_callback(*m_data);
    });
}

void UIWhaleFoodSlot::Set(const DSWhale_Recipe& recipe, OnRecipe callback) {
    m_data = &recipe;
    m_callback = std::move(callback);
    ShowDish();
    ShowIf("QuestIcon", UserData::UserQuest->m_foodQuests->HasQuestFood(recipe.RecipeItemID));
    const auto* dish = TableDataManager::GetData<DSItem>(recipe.RecipeItemID);
    if (dish) GameUtil::SetEllipsisedText(m_textList["NameText"], Localization::GetText(dish->Title_));
    SetText("CountText", UserData::UserInventory->GetCount(recipe.RecipeItemID).ToString());
    SetActive("Locked", WhaleFoodLogic::MaxRecipedCount(recipe) < 1);
}

void UIWhaleFoodSlot::SetTooltip(const DSWhale_Recipe& recipe) {
    m_data = &recipe;
    ShowDish();
    SetActive("Select", WhaleFoodLogic::MaxRecipedCount(recipe) >= 1);
}

void UIWhaleFoodSlot::ShowDish() {
    const bool isRare = WhaleFoodLogic::IsRare(m_data->RecipeItemID);
    ShowIf("Blur_Rare", isRare);
    ShowIf("Blur_Normal", !isRare);
    SetItemIcon("Icon", m_data->RecipeItemID);
}

void UIWhaleFoodSlot::ShowIf(std::string_view image, bool shown) {
    // Images the layout lacks are passed over, so one class serves differently built slots.
    if (m_imageList.HasComponent(image)) SetActive(image, shown);
}
