/*
 * Shows one quest of the season and claims its reward. SetQuest keeps the key and fills the row; a
 * tap leads to OnComplete, which looks the quest up again by that key instead of keeping a pointer
 * to it. The request carries a step that moves the season's list and hands the reward icon to the
 * callback.
 */
#include "events/ui_season_pass_quest_slot.h"

#include <algorithm>

#include "events/season_pass_requests.h"
#include "events/ui_season_pass.h"
#include "player/game_event.h"
#include "player/season_pass_container.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UISeasonPassQuestSlot);

namespace {
// Null while there is no record of the season; both callers test for it.
const SeasonPassQuestData* Find(int32_t quest) {
    return GameEvent::UserEventSeasonPass ? GameEvent::UserEventSeasonPass->m_doing->Get(quest) : nullptr;
}
}  // namespace

void UISeasonPassQuestSlot::SetQuest(int32_t key, OnClaimed callback) {
    m_key = key;
    m_callback = std::move(callback);
    const SeasonPassQuestData* quest = Find(key);
    if (!quest) return;
    const int32_t goal = quest->Data->Value;
    SetText("NameText", quest->Title());
    // A goal of 0 must not become the divisor, hence at least 1: 3 of 5 fills 0.6.
    GetImage("ProgressBar")->SetFillAmount(static_cast<float>(quest->m_count) / static_cast<float>(std::max(goal, 1)));
    SetActive("Reached", quest->IsComplete());
    SetText("ProgressText", fmt::format("{}/{}", quest->m_count, goal));
    SetItemIcon("RewardIcon", quest->Data->RewardItemID);
    SetText("RewardText", std::to_string(quest->Data->RewardItemCount));
    GetButton("Btn_Complete")->SetInteractable(quest->IsComplete());
    GetButton("Btn_Complete")->SetShines(quest->IsComplete());
    SetClickListener("Btn_Complete", [this] { OnComplete(); });
}

void UISeasonPassQuestSlot::OnComplete() {
    const SeasonPassQuestData* quest = Find(m_key);
    // A quest that is gone or can't be claimed sends nothing; the season is redrawn instead.
    if (!quest || !quest->IsClaimable()) return UIManager::Instance().Refresh<UISeasonPass>();
    // Switched off before the request goes out, so that a second tap doesn't send another.
    GetButton("Btn_Complete")->SetInteractable(false);
    // The level is taken now, to be compared later: at 4 now and 5 then, the list moves to 4.
    // Everything is captured by value, so the step doesn't need this slot to live on.
    const auto prepare = [before = GameEvent::ProgressOfSeason().level, key = m_key, callback = m_callback,
                          icon = Ref(GetImage("RewardIcon")->Owner())] {
        auto* season = UIManager::Instance().GetUI<UISeasonPass>();
        // To the present that was reached first.
        if (season && GameEvent::ProgressOfSeason().level != before) season->MoveToLevel(before);
        if (icon && callback) callback(key, icon.Get());
    };
    WebRequestAPI::CompleteSeasonPassQuest(m_key, prepare, {});
}
