/*
 * Shows the player's achievements as a recycled list of rows. Only ids are kept, so a row reads
 * the current state of its achievement each time it is filled. Opening the screen starts at the
 * top, while a refresh leaves the player where they had scrolled to.
 */
#include "events/ui_achievement.h"

#include "events/ui_achievement_slot.h"
#include "player/achievements_container.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIAchievement);

void UIAchievement::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIAchievement::Hide>("Btn_Close");
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIAchievement::OnShow() {
    UIBase::OnShow();
    Fill(RecyclingList::Scroll::ToStart);
}

void UIAchievement::OnRefresh() {
    UIBase::OnRefresh();
    Fill(RecyclingList::Scroll::Keep);
}

// The ids have to be complete and sorted before SetCount, because the rows index into them.
void UIAchievement::Fill(RecyclingList::Scroll scroll) {
    m_datas.clear();
    for (const AchievementsData& each : UserData::UserAchievements->GetAll()) m_datas.push_back(each.Key);
    std::ranges::sort(m_datas, {}, [](int32_t id) { return UserData::UserAchievements->Get(id)->Data->Order; });
    m_loopListView->SetCount(static_cast<int>(m_datas.size()), scroll);
}

SceneObject* UIAchievement::OnGetItemByIndex(int index) {
    auto* slot = m_loopListView->NewItem<UIAchievementSlot>("UIDoingAchievementSlot");
    slot->SetDoingAchievement(m_datas[static_cast<size_t>(index)]);
    return slot->Owner();
}
