/*
 * Shows what a dish does as an icon that unfolds into words. SetBuff and SetStatus differ only in
 * the table that gives the icon; both end in Show, which also folds the slot. OnTap moves between
 * the two sizes.
 */
#include "sea/ui_whale_feeding_food_buff_slot.h"

#include "common/tables/aquarium_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "engine/interface/rect.h"
#include "engine/scene_object.h"
#include "engine/tween.h"
#include "player/buff_container.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIWhaleFeedingFoodBuffSlot);

void UIWhaleFeedingFoodBuffSlot::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIWhaleFeedingFoodBuffSlot::OnTap>("Buff");
    m_rt = &Owner()->Need<Rect>();
    // The size that the layout gives is the folded one, so it has to be read before a tap changes
    // it.
    m_sizeDelta = m_rt->OwnSize();
}

void UIWhaleFeedingFoodBuffSlot::SetBuff(int32_t foodID, int32_t buffID) {
    const auto* buff = TableDataManager::GetData<DSBuff>(buffID);
    Show(buff ? buff->Icon : "", foodID);
}

void UIWhaleFeedingFoodBuffSlot::SetStatus(int32_t foodID, int32_t statusID) {
    const auto* skill = TableDataManager::GetData<DSWhale_Status>(statusID);
    Show(skill ? skill->Icon : "", foodID);
}

void UIWhaleFeedingFoodBuffSlot::Show(std::string_view icon, int32_t foodID) {
    SetIcon("BuffIcon", icon);
    const auto* food = TableDataManager::GetData<DSWhale_Food>(foodID);
    SetText("BuffText", food ? Localization::GetText(food->Desc_) : "");
    m_textList["BuffText"]->Owner()->SetActive(false);
    Tweens::Kill(m_rt.Get());
    // A slot set anew while unfolded would otherwise stay wide, and the next tap would fold it.
    m_rt->SetSize(m_sizeDelta);
}

void UIWhaleFeedingFoodBuffSlot::OnTap() {
    constexpr float UnfoldSeconds = 0.25f;
    // In mid-tween the size equals neither end and would count as folded, hence the lock until
    // onEnd.
    const bool unfolds = m_rt->OwnSize() != m_expansion;
    SceneObject* words = m_textList["BuffText"]->Owner();
    // The words go before the slot shrinks, but come only once it has its full size.
    if (!unfolds) words->SetActive(false);
    UIManager::Instance().SetScreenLock();
    Tweens::To<&Rect::OwnSize, &Rect::SetSize>(m_rt.Get(), unfolds ? m_expansion : m_sizeDelta, UnfoldSeconds,
                                               {.onEnd = [words, unfolds] {
                                                   if (unfolds) words->SetActive(true);
                                                   UIManager::Instance().SetScreenUnlock();
                                               }});
}
