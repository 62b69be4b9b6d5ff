/*
 * Shows the rewards for the affection level of all residents together and lets the player collect
 * them. UIAffectionRewards gathers its slots when created and passes each refresh on to them. A
 * slot first moves on to the reward it should show, then fills in its level, package, bar and
 * state. Pressing its button asks the server, and the answer sets off the flying package.
 */
#include "residents_ui/ui_affection_rewards.h"

#include <algorithm>

#include "actors/character_requests.h"
#include "common/account/affection.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "hud/massive_collecting_item_ui.h"
#include "player/character_container.h"

REGISTER_COMPONENT(UIAffectionRewards);
REGISTER_COMPONENT(UIAffectionRewardSlot);

namespace {
constexpr int32_t SlotCount = 5;

bool IsTaken(int32_t rewardID) {
    return std::ranges::find(UserData::UserRewardedAffection, rewardID) != UserData::UserRewardedAffection.end();
}
}  // namespace

void UIAffectionRewards::OnCreate() {
    UIComponent::OnCreate();
    for (UIAffectionRewardSlot* slot : Owner()->GetAllInChildren<UIAffectionRewardSlot>(true))
        m_slots.emplace_back(slot);
}

void UIAffectionRewards::OnRefresh() {
    SetText("TotalAffection", std::to_string(UserData::UserCharacter->TotalAffectionLevel()));
    for (const Ref<UIAffectionRewardSlot>& slot : m_slots) slot->OnRefresh();
}

void UIAffectionRewardSlot::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIAffectionRewardSlot::OnGetReward>("Active");
}

void UIAffectionRewardSlot::OnRefresh() {
    const int32_t levels = UserData::UserCharacter->TotalAffectionLevel();
    // Comes first because it may change m_rewardID, which everything below reads.
    MoveOn(levels);
    const auto* reward = TableDataManager::GetData<DSCharacter_Affection_Rewards>(m_rewardID);
    if (!reward) return;
    const int32_t needed = LevelsForReward(m_rewardID);
    SetText("AffectionCount", std::to_string(needed));
    if (const auto* package = TableDataManager::GetData<DSPackage>(reward->RewardPackageID)) {
        for (const Ref<Image>& icon : m_icons) icon->SetSprite(GetSprite(package->Icon));
        for (const Ref<Label>& count : m_counts) count->SetText(Localization::GetText(package->Title_));
    }
    // The level at which the stretch for this reward begins. If 30 are needed and the reward spans
    // 10, it begins at 20, and level 25 fills half the bar.
    const int32_t before = needed - reward->Affection;
    const bool isReached = levels >= needed, isTaken = IsTaken(m_rewardID);
    m_imageList["ProgressBar"]->SetFillAmount(
        isReached
            ? 1
            : std::clamp(static_cast<float>(levels - before) / static_cast<float>(reward->Affection), 0.0f, 1.0f));
    // The button is there just between reaching the reward and taking it.
    SetActive("Active", isReached && !isTaken);
    SetActive("Off", !isReached);
    SetActive("On", isTaken);
}

// To its place behind the last five that are all taken, if there is one.
void UIAffectionRewardSlot::MoveOn(int32_t levels) {
    const auto& rewards = TableDataManager::TableOf<DSCharacter_Affection_Rewards>();
    const auto count = static_cast<int32_t>(rewards.size());
    // Groups begin at 1, 6, 11 and so on, and the last one that is over decides. With 12 rewards
    // and the first ten over, slot 2 goes to 12, while slot 3 finds no 13 and stays at 8. An
    // incomplete last group isn't looked at.
    for (int32_t first = 1; first + SlotCount - 1 <= count; first += SlotCount) {
        bool isOver = true;
        for (int32_t id = first; id < first + SlotCount; ++id)
            isOver = isOver && LevelsForReward(id - 1) <= levels && IsTaken(id);
        if (isOver && rewards.Find(first + SlotCount - 1 + m_index)) m_rewardID = first + SlotCount - 1 + m_index;
    }
}

void UIAffectionRewardSlot::OnGetReward() {
    WebRequestAPI::GetAffectionReward(
        m_rewardID, WhileThere(this, [this, id = m_rewardID] {
            MassiveCollectingItemUI::FlyPackage(
                TableDataManager::GetData<DSCharacter_Affection_Rewards>(id)->RewardPackageID,
                GetButton("Active")->Owner()->Position());
        }));
}
