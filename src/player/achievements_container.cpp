/*
 * Builds the player's achievements from the server's levels and the higher of the server's and the
 * saved counts. Each is tied to the table row of its level, which gives its goal. Only the counts
 * are saved here.
 */
#include "player/achievements_container.h"

#include <algorithm>

#include "common/game_util.h"
#include "common/wire/server_parameter.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "player/saved_count.h"

namespace {
constexpr const char* Section = "AchievementsContainer";
constexpr int32_t Version = 1;

struct ContainerPrefs {
    std::vector<SavedCount> m_localDatas;
    FIELDS(m_localDatas)
};

RowList<DSWhale_Achievementslist> LevelsOf(const DSWhale_Achievements& achievement) {
    return RowsOf<DSWhale_Achievementslist>(achievement.Type);
}
}  // namespace

std::shared_ptr<AchievementsContainer> UserData::UserAchievements = OfPlayer(UserAchievements);

std::unique_ptr<AchievementsData> AchievementsData::Create(int32_t id, int32_t level, int32_t count) {
    auto achievement = std::make_unique<AchievementsData>();
    achievement->Setup(id);
    achievement->m_level = level;
    achievement->m_count = std::max(count, 0);
    achievement->m_achievementsType = GameUtil::EnumOf<AchievementsType>(achievement->Data->Type);
    const auto levels = LevelsOf(*achievement->Data);
    // Past the last level there is no row, so the last one serves: with levels 1 to 3, a player at
    // 4 gets the row of 3. Only the local level changes; m_level stays 4, by which IsMaxLevel
    // knows that all are done.
    if (achievement->IsMaxLevel()) level = levels.empty() ? 0 : levels.back().Level;
    achievement->m_setting = levels.AtLevel(level);
    return achievement;
}

bool AchievementsData::IsMaxLevel() const {
    // Also true when the tables have no levels for this type.
    return std::ranges::all_of(LevelsOf(*Data), [this](const auto& each) { return each.Level < m_level; });
}

std::string AchievementsData::Title() const {
    return GameUtil::Format(Localization::GetText(Data->Title_), m_setting ? m_setting->Value : 0);
}

void AchievementsContainer::Load(const std::vector<ServerParameter::Achievements>& datas) {
    Clear();
    const auto prefs = UserPrefs::LoadPref<ContainerPrefs>(Section, Version);
    for (const ServerParameter::Achievements& data : datas) {
        // An ID that the tables lack is passed over, as there would be no row to set it up with.
        if (!TableDataManager::HasData<DSWhale_Achievements>(data.achievementsID)) continue;
        // With 12 saved and 10 from the server, 12 is kept.
        const int32_t count = SavedCount::Highest(prefs.m_localDatas, data.achievementsID, data.count);
        Add(AchievementsData::Create(data.achievementsID, data.level, count));
    }
}

void AchievementsContainer::Save() const {
    ContainerPrefs prefs;
    for (const AchievementsData& each : GetAll()) prefs.m_localDatas.push_back({each.Key, each.m_count});
    UserPrefs::SavePref(Section, prefs, Version);
}

AchievementsData* AchievementsContainer::Get(AchievementsData::AchievementsType type) const {
    for (AchievementsData& achievement : GetAll())
        if (achievement.m_achievementsType == type) return &achievement;
    return nullptr;
}

bool AchievementsContainer::HasExpired() const {
    // Compares the tables with what was loaded: a single row without its achievement is enough.
    return std::ranges::any_of(TableDataManager::TableOf<DSWhale_Achievements>(),
                               [this](const DSWhale_Achievements& each) { return !Has(each.Key()); });
}
