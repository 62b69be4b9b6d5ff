/*
 * Carries out a typed order on a player, using a table that ties its first word to a word count
 * and a function. FollowAccountOrder finds the entry, checks the count and passes on the rest, so
 * words[0] in a function is the first word after the order's name. A function answers with an
 * empty string when it has done its work, or else with what it expected. Its checks come before
 * its first change, which is what leaves the player alone after a wrong line.
 */
#include "server/account_orders.h"

#include <algorithm>
#include <ranges>

#include <fmt/format.h>

#include "common/account/affection.h"
#include "common/account/facilities.h"
#include "common/account/guide_field.h"
#include "common/account/inventory.h"
#include "common/account/quests.h"
#include "common/find_in.h"
#include "common/game_util.h"
#include "common/tables/event_rows.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "engine/words.h"
#include "server/flip_cards.h"
#include "server/fresh_colour.h"
#include "server/letters.h"
#include "server/server_steps.h"

namespace {
using Words = std::span<const std::string>;

// Null for none, and for a name that several have.
template<class Row> const Row* FindNamed(const std::string& name) {
    int32_t id = 0;
    // A word that reads as a number counts as an id and is not compared with names.
    if (ReadNumber(name, id)) return RowOf<Row>(id);
    const Row* found = nullptr;
    for (const Row& row : TableDataManager::TableOf<Row>())
        if (GameUtil::IsSameWord(row.Title_.Eng, name)) {
            if (found) return nullptr;
            found = &row;
        }
    return found;
}

template<class Row> const Row* FindNumbered(const std::string& number) {
    int32_t id = 0;
    return ReadNumber(number, id) ? RowOf<Row>(id) : nullptr;
}

// UpTo("a level", 30) gives "a level from 1 to 30".
std::string UpTo(const char* what, size_t last) { return what + std::string(" from 1 to ") + std::to_string(last); }

template<bool isGift> std::string ChangeCount(Words words, Player& player, DateTime now) {
    const DSItem* item = FindNamed<DSItem>(words[0]);
    if (!item) return "the id of an item, or the English name that only one has";
    BigInt count;
    if (!BigInt::Parse(words[1], count) || count <= 0) return "a count above 0";
    if (isGift) {
        Inventory::Give(player.account, item->Key(), count);
        WelcomeSpecial(player.account, {{.itemID = item->Key()}}, now);
    } else if (!Inventory::Take(player.account, item->Key(), count)) {
        // Take has refused, so all that is left goes: with 30 there, an order to take 50 ends at
        // 0.
        Inventory::Set(player.account, item->Key(), 0);
    }
    return {};
}

std::string SetLevel(Words words, Player& player, DateTime /*now*/) {
    const DSWhale_Level* level = FindNumbered<DSWhale_Level>(words[0]);
    // The number of rows serves as the highest level, which fits as long as the ids run from 1
    // without a gap.
    if (!level) return UpTo("a level", TableDataManager::TableOf<DSWhale_Level>().size());
    player.account.level = level->Key();
    // Lifts skills to the least level that goes with this one and lowers none: with a MinLevel of
    // 5, a 3 becomes 5 and an 8 stays.
    for (const DSWhale_Level_Setting& limit : RowsOf<DSWhale_Level_Setting>(level->Key()))
        for (ServerParameter::WhaleStatus& skill : player.account.userWhaleStatus)
            if (skill.whaleStatusID == limit.whaleStatusID) skill.level = std::max(skill.level, limit.MinLevel);
    FillQuests(player.account);  // some levels open a slot
    return {};
}

std::string SetFacility(Words words, Player& player, DateTime /*now*/) {
    const DSFacilities* facility = FindNamed<DSFacilities>(words[0]);
    if (!facility) return "the id of a facility, or its English name";
    int32_t level = 0;
    if (!ReadNumber(words[1], level) || level < 1 || level > HighestFacilityLevel)
        return UpTo("a level", HighestFacilityLevel);
    auto& built = player.account.userFacilities;
    // Searches anew at each call, because AddFacility may grow the list and leave an earlier
    // pointer dangling.
    const auto find = [&] { return FindIn(built, facility->Key(), &ServerParameter::Facilities::facilitiesID); };
    if (!find()) {
        AddFacility(player.account, *facility);
        Inventory::GivePackage(player.account, facility->InitRewardPackageID);
    }
    // Relies on AddFacility having entered the facility under this key.
    ServerParameter::Facilities& owned = *find();
    // An order for level 3 leaves a facility at level 5 as it is.
    owned.facilitiesLevel = std::max(owned.facilitiesLevel, level);
    // The grade follows from the level reached, not from the one ordered. If grades 1, 2 and 3
    // need levels 1, 10 and 20, level 12 gives grade 2.
    for (const DSFacilities_Setting& setting : RowsOf<DSFacilities_Setting>(facility->Type))
        if (setting.ConditionLevel <= owned.facilitiesLevel)
            owned.facilitiesGrade = std::max(owned.facilitiesGrade, setting.Grade);
    return {};
}

std::string SetQuest(Words words, Player& player, DateTime /*now*/) {
    const auto& quests = TableDataManager::TableOf<DSWhale_Questlist>();
    const DSWhale_Questlist* next = FindNumbered<DSWhale_Questlist>(words[0]);
    if (!next) return UpTo("a quest", quests.size());
    // The list is built from nothing, so progress on later quests is dropped. For quest 4, those
    // with ids below 4 go in with their full Value, and FillQuests comes after them so that it
    // finds them there.
    player.account.userQuest.clear();
    for (const DSWhale_Questlist& quest : quests)
        if (quest.Key() < next->Key()) player.account.userQuest.push_back({quest.Key(), quest.Value, true});
    FillQuests(player.account);
    return {};
}

std::string DealQuest(Words words, Player& player, DateTime /*now*/) {
    const DSSeasonpass_Questlist* quest = FindNumbered<DSSeasonpass_Questlist>(words[0]);
    if (!quest) return UpTo("a quest of the season", TableDataManager::TableOf<DSSeasonpass_Questlist>().size());
    auto& today = player.seasonPass.doing;
    // Taken out first, so a quest dealt before moves to the end with a fresh entry instead of
    // standing there twice.
    std::erase_if(today, [quest](const auto& dealt) { return dealt.id == quest->Key(); });
    today.push_back({.id = quest->Key()});
    // At most one entry has been added, so removing one makes up for it: with room for three, A B
    // C and a new D become B C D.
    if (std::ssize(today) > GameSetting::EventInt("SeasonPassQuestCount")) today.erase(today.begin());
    return {};
}

std::string ReachQuests(Words words, Player& player, DateTime /*now*/) {
    if (words[0] != "reached") return "\"reached\"";
    // A quest whose row is missing keeps its count.
    for (ServerParameter::EventSeasonPassQuest& quest : player.seasonPass.doing)
        if (const auto* goal = RowOf<DSSeasonpass_Questlist>(quest.id)) quest.count = goal->Value;
    return {};
}

// More of each kind, dressed as whoever grows up.
std::string SetResidents(Words words, Player& player, DateTime /*now*/) {
    auto& residents = player.account.userCharacter;
    const auto& kinds = TableDataManager::TableOf<DSCharacter>();
    // How many more of a kind may come: a MaxCount of 5 with 2 there gives 3.
    const auto room = [&residents](const DSCharacter& kind) {
        return kind.MaxCount - std::ranges::count(residents, kind.Key(), &ServerParameter::Character::characterID);
    };
    size_t most = 0;
    for (const DSCharacter& kind : kinds) most += static_cast<size_t>(kind.MaxCount);
    int32_t count = 0;
    if (!ReadNumber(words[0], count) || count < 1 || count > static_cast<int32_t>(most))
        return UpTo("a number of residents", most);
    // Nobody moves out: if there are already as many as asked for, the loop doesn't run.
    while (residents.size() < static_cast<size_t>(count)) {
        // Takes the kind with the most room, the first of them on a tie. The room of all kinds
        // adds up to at least most minus the residents there, which is above 0 inside this loop,
        // so the chosen kind isn't full.
        const int32_t kind = std::ranges::max_element(kinds, {}, room)->Key();
        // The number comes from the size before the push: with four residents, the fifth gets the
        // account's uid and "-5".
        residents.push_back({.uid = player.account.uid + "-" + std::to_string(residents.size() + 1),
                             .skinID = FreshColour(player.account, kind),
                             .characterID = kind});
    }
    return {};
}

std::string SetAffection(Words words, Player& player, DateTime /*now*/) {
    int32_t points = 0;
    if (!ReadNumber(words[0], points) || points < 0) return "a number of points";
    // The points count from 0, not on top of what a resident has, and the higher value stays.
    for (ServerParameter::Character& resident : player.account.userCharacter)
        resident.affection = std::max(resident.affection, RaiseAffection(0, points));
    return {};
}

// Can be doubled, too.
std::string AddLetter(Words words, Player& player, DateTime now) {
    const DSItem* item = FindNamed<DSItem>(words[1]);
    if (!item) return "a title, and the id of an item, or the English name that only one has";
    BigInt count;
    if (!BigInt::Parse(words[2], count) || count <= 0) return "a count above 0";
    SendLetter(player, {.title = words[0], .advertisement = true, .items = {{item->Key(), count.ToString()}}}, now);
    return {};
}

std::string LayOutCards(Words /*words*/, Player& player, DateTime /*now*/) {
    DealFlipCards(player.flipCard);
    // Sorting brings equal cards together: 2 1 2 1 becomes 1 1 2 2.
    std::ranges::sort(player.flipCard.setting);
    return {};
}

std::string OpenGuides(Words words, Player& player, DateTime /*now*/) {
    int32_t ahead = AllGuides;
    if (words[0] != "all" && (!ReadNumber(words[0], ahead) || ahead < 0 || ahead > AllGuides))
        return "all, or the sum of their bits";
    // The order names the guides still ahead, while the field holds the completed ones, hence the
    // complement. If AllGuides were 7, then 5 would leave 2 completed, and "all" would leave 0.
    player.account.completedGuideField = AllGuides & ~ahead;
    return {};
}

struct Order {
    std::string_view name, usage;
    // Counts the order's own name, so "give ITEM COUNT" has 3. The functions index their words
    // without looking at the size, so a new entry needs a number that covers each index its
    // function uses.
    size_t words;
    std::string (*follow)(Words words, Player& player, DateTime now);
};
constexpr Order Orders[]{{"give", "give ITEM COUNT", 3, &ChangeCount<true>},
                         {"take", "take ITEM COUNT", 3, &ChangeCount<false>},
                         {"level", "level NUMBER", 2, &SetLevel},
                         {"facility", "facility FACILITY LEVEL", 3, &SetFacility},
                         {"residents", "residents NUMBER", 2, &SetResidents},
                         {"affection", "affection NUMBER", 2, &SetAffection},
                         {"quest", "quest NUMBER", 2, &SetQuest},
                         {"deal", "deal NUMBER", 2, &DealQuest},
                         {"quests", "quests reached", 2, &ReachQuests},
                         {"letter", "letter TITLE ITEM COUNT", 4, &AddLetter},
                         {"cards", "cards", 1, &LayOutCards},
                         {"guides", "guides BITS", 2, &OpenGuides}};
}  // namespace

bool IsAccountOrder(std::string_view word) { return std::ranges::find(Orders, word, &Order::name) != std::end(Orders); }

std::string AccountOrders() { return fmt::format("{}", fmt::join(Orders | std::views::transform(&Order::name), ", ")); }

std::string FollowAccountOrder(Words words, Player& player, DateTime now) {
    // The result is dereferenced at once: words mustn't be empty, and its first has to be one that
    // IsAccountOrder accepts.
    const Order& order = *std::ranges::find(Orders, words[0], &Order::name);
    if (words.size() != order.words) return std::string(order.usage);
    return order.follow(words.subspan(1), player, now);
}
