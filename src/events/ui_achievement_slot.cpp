/*
 * Fills one row of the achievement list and claims its reward. Rows are reused, so filling one
 * sets every text, state and listener again, and the claim works with the key it was given rather
 * than with what the row shows.
 */
#include "events/ui_achievement_slot.h"

#include "common/game_util.h"
#include "data/localization.h"
#include "events/achievements_requests.h"
#include "hud/massive_collecting_item_ui.h"
#include "player/achievements_container.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIAchievementSlot);

void UIAchievementSlot::SetDoingAchievement(int32_t key) {
    constexpr int32_t LevelText = 20355;
    const AchievementsData& achievement = *UserData::UserAchievements->Get(key);
    // There may be no row for the level. The goal is then 0, the reward empty and the level number
    // comes from the achievement itself.
    const DSWhale_Achievementslist* level = achievement.GetSetting();
    const int32_t goal = level ? level->Value : 0;
    SetText("LevelText", GameUtil::Format(Text(LevelText), level ? level->Level : achievement.m_level));
    SetText("NameText", achievement.Title());
    // A count of 3 with a goal of 10 fills 0.3 of the bar. The lower bound of 1 keeps a goal of 0
    // from dividing by zero.
    GetImage("ProgressBar")
        ->SetFillAmount(static_cast<float>(achievement.m_count) / static_cast<float>(std::max(goal, 1)));
    SetActive("Reached", achievement.IsClaimable());
    SetText("ProgressText", fmt::format("{}/{}", achievement.m_count, goal));
    SetItemIcon("RewardIcon", level ? level->RewardItemID : 0);
    SetText("RewardText", level ? GameUtil::InThousands(level->RewardItemCount) : "");
    SetActive("Completed", achievement.IsMaxLevel());
    GetButton("Btn_Complete")->Owner()->SetActive(!achievement.IsMaxLevel());
    GetButton("Btn_Complete")->SetInteractable(achievement.IsClaimable());
    GetButton("Btn_Complete")->SetShines(achievement.IsClaimable());
    SetClickListener("Btn_Complete", [this, key] { OnComplete(key); });
}

void UIAchievementSlot::OnComplete(int32_t key) {
    const AchievementsData* achievement = UserData::UserAchievements->Get(key);
    if (!achievement || !achievement->IsClaimable()) return UIManager::Instance().Refresh<class UIAchievement>();
    // Reward and place are read before the request, since by the time of the reply the achievement
    // may be at another level and the row elsewhere.
    const int32_t reward = achievement->GetSetting()->RewardItemID;
    const glm::vec3 place = GetImage("RewardIcon")->Owner()->Position();
    WebRequestAPI::CompleteAchievements(key, [reward, place] { MassiveCollectingItemUI::Action(reward, place, 10); });
}
