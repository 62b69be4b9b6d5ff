/*
 * Explains one foodstuff, with its grade, text, amount owned and the dishes that need it, and
 * offers a way to the kitchen. Fill sets what depends on the foodstuff alone and ends in the
 * OnRefresh without an argument, which renews the amount and the dishes and can run by itself. The
 * dish slots come from the layout and are only moved between the normal and the tutorial part.
 */
#include "kitchen/ui_whale_food_stuff_tooltip.h"

#include <algorithm>

#include "common/tables/item_rows.h"
#include "common/tables/whale_rows.h"
#include "core/island.h"
#include "data/localization.h"
#include "engine/interface/rect.h"
#include "engine/scene_object.h"
#include "kitchen/food_pile.h"
#include "kitchen/ui_whale_food_craft.h"
#include "kitchen/ui_whale_food_slot.h"
#include "kitchen/ui_whale_food_stuff.h"
#include "kitchen/whale_food_logic.h"
#include "player/item_container.h"
#include "tutorial/guide.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIWhaleFoodStuffTooltip);

UIWhaleFoodStuffTooltip::UIArgument UIWhaleFoodStuffTooltip::Sample() {
    return {.m_stuffID = TableDataManager::TableOf<DSWhale_Foodstuff>().Rows().front().ItemID};
}

void UIWhaleFoodStuffTooltip::Open(int32_t stuffID, bool disableShortcut) {
    if (stuffID == 0) return;
    UIManager::Instance().ShowUI<UIWhaleFoodStuffTooltip>({.m_stuffID = stuffID, .m_disableShortcut = disableShortcut});
}

void UIWhaleFoodStuffTooltip::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIWhaleFoodStuffTooltip::Hide>("Btn_Close");
    AddClickListener<&UIWhaleFoodStuffTooltip::OnFoodCraft>("Btn_Ok");
    // Gathered once; the layout thus sets how many dishes can be shown, and the references hold
    // when MoveSlots changes the parents.
    for (UIWhaleFoodSlot* slot : Owner()->GetAllInChildren<UIWhaleFoodSlot>(true)) m_slots.emplace_back(slot);
}

void UIWhaleFoodStuffTooltip::OnShow() {
    UIBase::OnShow();
    Fill();
}

void UIWhaleFoodStuffTooltip::OnRefresh(ArgumentPtr argument) {
    UIBase::OnRefresh(std::move(argument));
    Fill();
}

void UIWhaleFoodStuffTooltip::Fill() {
    const auto opened = GetArgument<UIArgument>();
    const int32_t stuffID = opened ? opened->m_stuffID : 0;
    const auto* item = TableDataManager::GetData<DSItem>(stuffID);
    if (!item) return;
    // Goes through all the grades, so that the mark of the foodstuff shown before goes out.
    for (const std::string_view grade : FoodPile::Grades) SetActive(grade, FoodPile::IsOfGrade(stuffID, grade));
    SetItemIcon("StuffIcon", stuffID);
    SetActive("Tutorial", false);
    SetText("TitleText", Localization::GetText(item->Title_));
    SetText("DescText", Localization::GetText(item->Desc_));
    GetButton("Btn_Ok")->Owner()->SetActive(!opened->m_disableShortcut);
    // Brings the slots back in case SetTutorial had moved them.
    MoveSlots("Rect");
    OnRefresh();
}

// A bird may bring more.
void UIWhaleFoodStuffTooltip::OnRefresh() {
    const auto opened = GetArgument<UIArgument>();
    if (!opened) return;
    const int32_t stuffID = opened->m_stuffID;
    SetText("CountText", GameUtil::InThousands(UserData::UserInventory->GetCount(stuffID).ToInt32()));
    const auto recipes = WhaleFoodLogic::Sorted([stuffID](const DSWhale_Recipe& recipe) {
        // It is enough that the foodstuff is one of the ingredients.
        return std::ranges::find(recipe.IngredientItemID, stuffID) != recipe.IngredientItemID.end();
    });
    // With 6 slots, 4 recipes fill the first 4 and hide the other 2; of 8 recipes the last 2
    // aren't shown.
    for (size_t i = 0; i < m_slots.size(); ++i) {
        m_slots[i]->Owner()->SetActive(i < recipes.size());
        if (i < recipes.size()) m_slots[i]->SetTooltip(*recipes[i]);
    }
}

void UIWhaleFoodStuffTooltip::MoveSlots(std::string_view place) {
    // Keeping the local pose gives each slot the same place relative to its new parent as it had
    // in the old one.
    for (const Ref<UIWhaleFoodSlot>& slot : m_slots)
        slot->Owner()->SetParent(m_imageList[place]->Owner(), Keep::LocalPose);
}

// Has to come after Fill, which would switch this part off and move the slots back. Btn_Ok has to
// be visible, so the tooltip is opened with its shortcut.
void UIWhaleFoodStuffTooltip::SetTutorial() {
    SetActive("Tutorial", true);
    MoveSlots("Tutorial");
    Guide::PointAt(*GetButton("Btn_Ok")->Owner());
}

void UIWhaleFoodStuffTooltip::OnFoodCraft() {
    Hide();
    // The pile may still be open below the tooltip, so it is closed too before the kitchen opens.
    UIManager::Instance().Hide<UIWhaleFoodStuff>();
    UIWhaleFoodCraft::Open();
}
