#include "common/account/quests.h"

#include <algorithm>

#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "common/wire/web_response.h"

void FillQuests(WebResponse::UserAccount& account) {
    // Two levels of the whale open a slot each, which the game counts by itself: the account has only those beyond.
    const int byLevel = (account.level >= GameSetting::Int("FirstSlotIncreaseLevel") ? 1 : 0) +
                        (account.level >= GameSetting::Int("SecondSlotIncreaseLevel") ? 1 : 0);
    auto& quests = account.userQuest;
    int64_t free = GameSetting::Int("DefaultQuestSlotSize") + byLevel + account.increaseQuestSlot -
                   std::ranges::count(quests, false, &ServerParameter::Quest::completed);
    int32_t last = 0;
    for (const ServerParameter::Quest& quest : quests) last = std::max(last, quest.questID);
    for (const DSWhale_Questlist& next : TableDataManager::TableOf<DSWhale_Questlist>()) {
        if (free <= 0) return;
        if (next.Key() <= last) continue;
        quests.push_back({.questID = next.Key()});
        --free;
    }
}

void FillAchievements(WebResponse::UserAccount& account) {
    auto& achievements = account.userAchievements;
    for (const DSWhale_Achievements& row : TableDataManager::TableOf<DSWhale_Achievements>())
        if (std::ranges::find(achievements, row.Key(), &ServerParameter::Achievements::achievementsID) ==
            achievements.end())
            achievements.push_back({.achievementsID = row.Key(), .level = 1});
}
