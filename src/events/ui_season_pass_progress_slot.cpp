/*
 * Draws one level of the season path with its free and its paid reward. The progress slot works
 * out how far the path is lit and whether each side is taken or locked, then hands that to its two
 * reward slots. A reward slot keeps what it was given until the tap, which claims the reward,
 * shows its item or offers the pass.
 */
#include "events/ui_season_pass_progress_slot.h"

#include <algorithm>

#include "common/tables/event_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "events/season_pass_requests.h"
#include "events/ui_season_pass_purchase_popup.h"
#include "hud/massive_collecting_item_ui.h"
#include "player/game_event.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UISeasonPassRewardSlot);
REGISTER_COMPONENT(UISeasonPassProgressSlot);

void UISeasonPassRewardSlot::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UISeasonPassRewardSlot::OnRewardGet>("Btn_Get");
}

void UISeasonPassRewardSlot::Set(int32_t level, bool pay, int32_t packageID, bool rewarded, bool locked) {
    m_level = level;
    m_pay = pay;
    // Decides what a tap does: a reward that is taken or locked can't be claimed.
    m_active = !rewarded && !locked;
    const auto contents = RowsOf<DSPackage_Setting>(packageID);
    // The tooltip is about the first item of the package; with no contents there is none.
    m_item = contents.empty() ? nullptr : TableDataManager::GetData<DSItem>(contents[0].ItemID);
    if (const auto* package = TableDataManager::GetData<DSPackage>(packageID)) {
        SetIcon("RewardItemIcon", package->Icon);
        SetText("RewardItemText", Localization::GetText(package->Title_));
    }
    SetActive("Locked", locked);
    SetActive("Active", m_active);
    SetActive("Completed", rewarded);
    // Whoever has the pass only waits for the level, as for the presents on the other side.
    if (pay)
        for (const char* sign : {"Glass", "Lock"}) SetActive(sign, !GameEvent::HasSeasonPass());
}

void UISeasonPassRewardSlot::OnRewardGet() {
    if (!m_active) {
        // The tooltip goes first. The pass is offered if no tooltip came up, and just on the paid
        // side.
        if (m_item && UIManager::Instance().ShowItemTooltip(m_item)) return;
        if (m_pay && !GameEvent::HasSeasonPass()) UISeasonPassPurchasePopup::Open();
        return;
    }
    // Taken before the request, because the recycled row may stand elsewhere or show another level
    // when the answer arrives.
    const glm::vec3 place = GetImage("RewardItemIcon")->Owner()->Position();
    WebRequestAPI::SeasonPassRewardGet(m_level, m_pay, [place](const std::vector<int32_t>& items) {
        MassiveCollectingItemUI::Action(items, place, 10);
    });
}

void UISeasonPassProgressSlot::Set(int32_t level, int32_t currentLevel) {
    for (const char* number : {"OnText", "OffText"}) SetText(number, std::to_string(level));
    SetActive("Round_On", currentLevel >= level);
    SetActive("Round_Off", currentLevel < level);
    SetActive("Here", currentLevel == level);

    const SeasonProgress progress = GameEvent::ProgressOfSeason();
    // At level 4 with a share of 0.3, the gauge of level 4 and those before it are full, level 5
    // stands at 0.3 and level 6 at 0.
    GetImage("Guage")->SetFillAmount(currentLevel >= level ? 1 : currentLevel + 1 < level ? 0 : progress.Share());
    // Even levels are mirrored, so that the way swings from side to side.
    m_way->SetLocalScale({level % 2 == 0 ? -1 : 1, 1, 1});
    const bool isLast = level == TableDataManager::TableOf<DSSeasonpass_Setting>().back().Key();
    SetActive("ToSun", isLast);
    SetActive("ToSunLit", isLast && currentLevel >= level);

    const auto* step = TableDataManager::GetData<DSSeasonpass_Setting>(level);
    if (!step) return;
    const auto taken = GameEvent::TakenOfSeason(level);
    const bool isReached = progress.IsReached(level);
    m_free->Set(level, false, step->Free, taken.m_free, !isReached);
    // The paid side needs both the level and the pass; the free side above needs the level alone.
    m_pay->Set(level, true, step->Pay, taken.m_pay, !isReached || !GameEvent::HasSeasonPass());
}
