/*
 * Keeps the quests, merges the server's counts with those of the device, and tells whether there
 * is room for more and when the next camera quest comes. Load has to run before the slots or the
 * camera time are asked for, as it reads their sizes and duration from the settings. Save writes
 * the counts and the camera time, and has the food quests save themselves.
 */
#include "player/quest_container.h"

#include <algorithm>

#include "common/account/quests.h"
#include "common/tables/game_setting.h"
#include "common/tables/whale_rows.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "net/server_sync_time.h"
#include "player/food_quest.h"
#include "player/saved_count.h"

namespace {
constexpr std::string_view Section = "QuestContainer";
constexpr int32_t Version = 1;

struct ContainerPrefs {
    int64_t m_nextCameraQuest = 0;
    std::vector<SavedCount> m_localDatas;
    FIELDS(m_nextCameraQuest, m_localDatas)
};
}  // namespace

std::shared_ptr<QuestContainer> UserData::UserQuest = OfPlayer(UserQuest);
int32_t UserData::IncreaseQuestSlot = OfPlayer(IncreaseQuestSlot);
int32_t UserData::LastSyncCameraRewardCount = OfPlayer(LastSyncCameraRewardCount);

// Constructor and destructor stand here because the header only declares FoodQuest, and a
// unique_ptr can't delete an incomplete type.
QuestContainer::QuestContainer() = default;
QuestContainer::~QuestContainer() = default;

std::vector<QuestData*> QuestContainer::Get(QuestData::QuestType type) const {
    std::vector<QuestData*> quests;
    for (QuestData& quest : GetAll())
        if (quest.m_questType == type && !quest.m_completed) quests.push_back(&quest);
    return quests;
}

// The highest id, not the number of quests: ids 1, 2 and 7 give 7. Quests whose reward was taken
// count too.
int32_t QuestContainer::LastQuestIndex() const {
    int32_t last = 0;
    for (const int32_t id : GetKeys()) last = std::max(last, id);
    return last;
}

std::vector<const DSWhale_Questlist*> QuestContainer::NextQuestList(int32_t count) const {
    return NextQuests([this](int32_t id) { return Get(id) != nullptr; }, count);
}

// A quest that has reached its goal still fills its slot until the reward is taken. With 3 slots
// and 1 extra, 3 open quests leave room, 4 don't.
bool QuestContainer::HasExpired() const {
    const auto open = std::ranges::count_if(GetAll(), [](const QuestData& quest) { return !quest.m_completed; });
    return open < QuestSlotSize + UserData::IncreaseQuestSlot;
}

bool QuestContainer::IsCameraQuestDue() const {
    return HasEnded(m_nextCameraQuest, GameSetting::Int("CameraQuestDuration"), Now());
}

// Each empty place costs one full duration, so two empty places give twice the setting. Without
// food quests all places count as empty.
int32_t QuestContainer::FullStackFoodQuestTimeRemaining() const {
    const auto held = static_cast<int32_t>(m_foodQuests ? m_foodQuests->m_datas.size() : 0);
    return GameSetting::Int("FoodQuestUpadateDuration") * (FoodQuest::MaxSlotSize - held);
}

void QuestContainer::Load(const std::vector<ServerParameter::Quest>& datas) {
    Clear();
    MaxQuestSlotSize = GameSetting::Int("MaxQuestSlotSize");
    QuestSlotSize = GameSetting::Int("DefaultQuestSlotSize");
    const auto prefs = UserPrefs::LoadPref<ContainerPrefs>(Section, Version);
    // One duration from now is the latest that is allowed. With 600 seconds, a saved time 900
    // seconds ahead becomes 600, while one 200 seconds ahead is kept. A saved 0 means that there
    // is none.
    m_nextCameraQuest = Now().AddSeconds(GameSetting::Int("CameraQuestDuration"));
    if (prefs.m_nextCameraQuest != 0)  // the clock may have been ahead when it was saved
        m_nextCameraQuest =
            std::min(m_nextCameraQuest, DateTime::FromUnixSeconds(static_cast<double>(prefs.m_nextCameraQuest)));
    for (const ServerParameter::Quest& data : datas) {
        const int32_t count = SavedCount::Highest(prefs.m_localDatas, data.questID, data.count);
        Add(QuestData::Create(data.questID, count, data.completed));
    }
    // The food quests are read from the file just once. A later Load keeps those in memory, with
    // whatever has changed in them since the last Save.
    if (m_foodQuests) return;
    m_foodQuests = std::make_unique<FoodQuest>();
    m_foodQuests->Load();
}

void QuestContainer::Save() const {
    ContainerPrefs prefs{m_nextCameraQuest.ToWholeUnixSeconds(), {}};
    for (const QuestData& quest : GetAll()) prefs.m_localDatas.push_back({quest.Key, quest.Count});
    UserPrefs::SavePref(Section, prefs, Version);
    if (m_foodQuests) m_foodQuests->Save();
}
