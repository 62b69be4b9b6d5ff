/*
 * Keeps up to three wishes of the whale and the time of the next one. Load restores them and makes
 * up for the time away, Refill adds one when the time has come, and Done takes one off. AddQuest
 * and Done both set the time a full duration ahead, so the places fill one after the other.
 */
#include "player/food_quest.h"

#include <algorithm>

#include "common/account/guide_field.h"
#include "common/lottery_logic.h"
#include "common/tables/game_setting.h"
#include "common/tables/whale_rows.h"
#include "core/changes.h"
#include "data/localization.h"
#include "data/user_prefs.h"
#include "net/server_sync_time.h"
#include "player/user_guides.h"
#include "ui/game_notification_manager.h"

namespace {
constexpr const char* Key = "FoodQuestPrefs";
constexpr int32_t Version = 1;
constexpr int32_t FullText = 20008;

bool MayFeed() { return UserData::HasCompletedGuide(GuideField::Feeding); }
int32_t Duration() { return GameSetting::Int("FoodQuestUpadateDuration"); }
}  // namespace

void FoodQuest::Load() {
    const auto prefs = UserPrefs::LoadPref<FoodQuestPrefs>(Key, Version);
    const DateTime now = Now();
    m_datas.clear();
    const auto& wishes = TableDataManager::TableOf<DSWhale_Foodquest>();
    // Places aren't saved, only the rows in their order. The current size serves as the index,
    // which closes gaps: wishes from places 0 and 2 come back in 0 and 1.
    for (const LocalData& quest : prefs.m_localQuestData)  // a wish that is no more would hold its place for good
        if (m_datas.size() < MaxSlotSize && wishes.Find(quest.m_key))
            m_datas.Set(static_cast<int32_t>(m_datas.size()), quest);
    // The clock may have been ahead when it was saved.
    m_nextUpdateTime = std::min(DateTime::FromSaved(prefs.m_nextUpdateTime, now), now.AddSeconds(Duration()));
    if (m_datas.size() == MaxSlotSize) return;

    if (!MayFeed()) {
        m_datas.clear();
        m_nextUpdateTime = now;
        return;
    }
    // What the whale thought of meanwhile. AddQuest leaves alone what is taken.
    double periods = now.SecondsSince(m_nextUpdateTime) / std::max(1, Duration());
    // One wish for each full period since the time was due. With a duration of 600 seconds and
    // 1500 passed, that is 2.5 periods, so two free places are filled and the rest is dropped. The
    // periods are counted before the loop because AddQuest moves the time. A taken place uses up
    // none.
    for (int32_t index = 0; index < MaxSlotSize && periods >= 1; ++index) {
        if (m_datas.Contains(index)) continue;
        AddQuest(index);
        --periods;
    }
}

void FoodQuest::Save() const {
    FoodQuestPrefs prefs{m_nextUpdateTime.ToSaved(), {}};
    for (const auto& [index, quest] : m_datas) prefs.m_localQuestData.push_back(quest);
    UserPrefs::SavePref(Key, prefs, Version);
}

void FoodQuest::AddQuest(int32_t index) {
    if (m_datas.Contains(index)) return;
    const DSWhale_Foodquest* quest = LotteryLogic::AnyOf(TableDataManager::TableOf<DSWhale_Foodquest>());
    // With nothing to draw, the place stays free and the time as it was.
    if (!quest) return;
    LocalData chosen;
    chosen.m_key = quest->Key();
    m_datas.Set(index, chosen);
    Changes::Note(Change::Food);
    m_nextUpdateTime = Now().AddSeconds(Duration());
    if (m_datas.size() >= MaxSlotSize) GameNotificationManager::Toast(Text(FullText));
}

// The time is checked again for each place, since a successful AddQuest moves it ahead; otherwise
// one tick would fill all free places. Taken places leave it alone, so the loop gets on to the
// first free one.
void FoodQuest::Refill() {
    if (!MayFeed()) return;
    for (int32_t index = 0; index < MaxSlotSize; ++index)
        if (HasEnded(m_nextUpdateTime, Duration(), Now())) AddQuest(index);
}

// The wait starts over at the meal, so the freed place isn't filled at once by a time long past.
bool FoodQuest::Done(int32_t id) {
    m_nextUpdateTime = Now().AddSeconds(Duration());
    const auto quest = std::ranges::find_if(m_datas, [id](const auto& each) { return each.second.m_key == id; });
    // Two places may hold the same row, and only the first is removed. The cast passes a copy of
    // the key, which doesn't refer into the entry that is about to go.
    return quest != m_datas.end() && m_datas.Remove(int32_t(quest->first));
}

bool FoodQuest::HasQuestFood(int32_t foodID) const {
    return std::ranges::any_of(m_datas, [foodID](const auto& each) {
        // What is stored is the row of the wish, not the dish, so the dish has to be looked up.
        const DSWhale_Foodquest* quest = RowOf<DSWhale_Foodquest>(each.second.m_key);
        return quest && quest->FoodID == foodID;
    });
}
