/*
 * Fills an account's open quest slots and its list of achievements from the tables, and judges
 * whether a goal fits the facilities that the player owns. NextQuests walks the chain in table
 * order and knows the player only through the test it is given; FillQuests supplies that test and
 * stores what comes back. Both fill functions only append, so calling them again changes nothing
 * until a slot comes free or a table has a new row.
 */
#include "common/account/quests.h"

#include <algorithm>
#include <string_view>

#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "common/wire/user_account.h"

namespace {
// Where something is done, if it isn't done everywhere.
struct Place {
    std::string_view quest, facility;
};
constexpr Place Places[]{{"GroupPhotosynthesis", "PhotosynthesisSquare"},
                         {"FoodCraft", "Restaurant"},
                         {"FoodQuestDone", "Restaurant"},
                         {"FoodStuffSell", "Restaurant"},
                         {"PlayGift", "Hatchery"},  // the first present comes after the first child
                         {"RotationProductBuy", "Store"}};

bool Owns(const WebResponse::UserAccount& account, std::string_view type) {
    return std::ranges::any_of(account.userFacilities, [type](const ServerParameter::Facilities& owned) {
        const DSFacilities* facility = RowOf<DSFacilities>(owned.facilitiesID);
        return facility && GameUtil::IsSameWord(facility->Type, type);
    });
}
}  // namespace

// Stops as soon as enough are found, so a count of 0 or less gives an empty list. The pointers
// lead to the table's own rows.
std::vector<const DSWhale_Questlist*> NextQuests(const std::function<bool(int32_t id)>& hasHad, int64_t count) {
    std::vector<const DSWhale_Questlist*> next;
    for (const DSWhale_Questlist& quest : TableDataManager::TableOf<DSWhale_Questlist>()) {
        if (std::ssize(next) >= count) break;
        if (!hasHad(quest.Key())) next.push_back(&quest);
    }
    return next;
}

void FillQuests(WebResponse::UserAccount& account) {
    // Two levels of the whale open a slot each, which the game counts by itself: the account has only those beyond.
    const int byLevel = (account.level >= GameSetting::Int("FirstSlotIncreaseLevel") ? 1 : 0) +
                        (account.level >= GameSetting::Int("SecondSlotIncreaseLevel") ? 1 : 0);
    auto& quests = account.userQuest;
    // Only quests that aren't completed take a slot. With 3 slots by default, one level reached,
    // an increaseQuestSlot of 1 and 4 open quests, 3 + 1 + 1 - 4 leaves 1 to fill.
    const int64_t free = GameSetting::Int("DefaultQuestSlotSize") + byLevel + account.increaseQuestSlot -
                         std::ranges::count(quests, false, &ServerParameter::Quest::completed);
    // Completed quests count as had, too: without their entries the chain would hand them out
    // again.
    const auto hasHad = [&quests](int32_t id) {
        return std::ranges::find(quests, id, &ServerParameter::Quest::questID) != quests.end();
    };
    for (const DSWhale_Questlist* next : NextQuests(hasHad, free)) quests.push_back({.questID = next->Key()});
}

bool CanBeDone(const WebResponse::UserAccount& account, int32_t goalID) {
    const DSWhale_Quest* goal = RowOf<DSWhale_Quest>(goalID);
    if (!goal) return false;
    // A type that isn't among the Places passes everywhere. FoodCraft passes only with a
    // Restaurant.
    return std::ranges::all_of(Places, [&](const Place& place) {
        return !GameUtil::IsSameWord(place.quest, goal->Type) || Owns(account, place.facility);
    });
}

void FillAchievements(WebResponse::UserAccount& account) {
    auto& achievements = account.userAchievements;
    for (const DSWhale_Achievements& row : TableDataManager::TableOf<DSWhale_Achievements>())
        if (std::ranges::find(achievements, row.Key(), &ServerParameter::Achievements::achievementsID) ==
            achievements.end())
            achievements.push_back({.achievementsID = row.Key(), .level = 1});
}
