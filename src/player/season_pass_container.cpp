/*
 * Keeps the day's season pass quests and merges the server's counts with those of the save file,
 * unless a reset makes the latter void. Load notes whose quests these are, and Save writes only
 * while that same player is signed in. Saved reads the file by itself and leaves the container
 * alone.
 */
#include "player/season_pass_container.h"

#include <algorithm>

#include "common/game_util.h"
#include "common/tables/whale_rows.h"
#include "common/wire/server_parameter.h"
#include "data/localization.h"
#include "data/user_prefs.h"
#include "net/server_sync_time.h"
#include "player/daily_reset.h"
#include "player/saved_count.h"
#include "player/user_data.h"

namespace {
constexpr const char* Key = "SeasonPassContainer";
constexpr int32_t Version = 1;

struct ContainerPrefs {
    uint64_t m_lastUpdateTime = 0;
    std::vector<SavedCount> m_localDatas;
    FIELDS(m_lastUpdateTime, m_localDatas)
};
}  // namespace

std::unique_ptr<SeasonPassQuestData> SeasonPassQuestData::Create(int32_t id, int32_t count, bool completed) {
    auto quest = std::make_unique<SeasonPassQuestData>();
    quest->Setup(id);
    quest->m_count = std::max(count, 0);
    quest->m_completed = completed;
    if (const DSWhale_Quest* kind = TableDataManager::GetData<DSWhale_Quest>(quest->Data->QuestID))
        quest->m_questType = QuestData::GetType(kind->Type);
    return quest;
}

void SeasonPassQuestData::Set(int32_t value) {
    if (!IsComplete()) m_count = value;
}
// At 8 of 10, 5 more add only the missing 2. Beyond the goal the difference turns negative, but
// Set then ignores the value.
void SeasonPassQuestData::Increse(int32_t times) { Set(std::min(times, Data->Value - m_count) + m_count); }

std::string SeasonPassQuestData::Title() const {
    return GameUtil::Format(Localization::GetText<DSWhale_Quest>(Data->QuestID, "Title_"), Data->Value);
}

void SeasonPassContainer::Load(const std::vector<ServerParameter::EventSeasonPassQuest>& datas, bool reset) {
    Clear();
    // Has to be set before the Save further down, which would otherwise write nothing for a new
    // player.
    m_player = UserData::Tag;
    auto prefs = UserPrefs::LoadPref<ContainerPrefs>(Key, Version);
    const DateTime now = Now();
    // Without a saved time counting begins now.
    m_lastUpdateTime = DateTime::FromSaved(prefs.m_lastUpdateTime, now);
    // The container is still empty here, so Save writes the new time with no counts. The old ones
    // are thus gone from the file even if the game ends before the next Save. Clearing prefs as
    // well keeps them out of the merge below.
    if (reset || UserData::DailyContentsResetCheck(m_lastUpdateTime)) {
        m_lastUpdateTime = now;
        prefs.m_localDatas.clear();
        Save();
    }
    // The higher count wins: 7 in the file and 5 from the server give 7. Whether the reward was
    // taken comes from the server alone. Quests that the server doesn't name are dropped, whatever
    // the file has of them.
    for (const ServerParameter::EventSeasonPassQuest& data : datas) {
        const int32_t count = SavedCount::Highest(prefs.m_localDatas, data.id, data.count);
        Add(SeasonPassQuestData::Create(data.id, count, data.completed));
    }
}

void SeasonPassContainer::Save() const {
    // After another player has signed in, a container that is still around must not overwrite the
    // file with its own counts.
    if (m_player != UserData::Tag) return;
    ContainerPrefs prefs{m_lastUpdateTime.ToSaved(), {}};
    for (const SeasonPassQuestData& quest : GetAll()) prefs.m_localDatas.push_back({quest.Key, quest.m_count});
    UserPrefs::SavePref(Key, prefs, Version);
}

std::vector<ServerParameter::EventSeasonPassQuest> SeasonPassContainer::Saved() {
    std::vector<ServerParameter::EventSeasonPassQuest> quests;
    for (const SavedCount& saved : UserPrefs::LoadPref<ContainerPrefs>(Key, Version).m_localDatas)
        quests.push_back({.id = saved.m_id, .count = saved.m_count});
    return quests;
}

// Quests that have reached their goal are still among these until they are claimed.
std::vector<SeasonPassQuestData*> SeasonPassContainer::Get(QuestData::QuestType type) const {
    std::vector<SeasonPassQuestData*> quests;
    for (SeasonPassQuestData& quest : GetAll())
        if (quest.m_questType == type && !quest.IsCompleted()) quests.push_back(&quest);
    return quests;
}
