/*
 * Keeps the points, pass and taken presents of the player's season, sets them aside in pastSeasons
 * when the season changes, and brings them back if the player returns to it. The quests in
 * seasonPass.doing stay where they are meanwhile, so uncountedSeason remembers which season they
 * belong to. CountSeasonQuests has to run before EndSeason, and both before DealSeasonQuests,
 * which clears the quests. EndSeason adds the last points to the season that was left and sends
 * its untaken presents in a letter. The marks in each season's progress keep a present from being
 * sent twice.
 */
#include "server/season.h"

#include <algorithm>
#include <map>

#include "common/account/inventory.h"
#include "common/account/quests.h"
#include "common/find_in.h"
#include "common/kept_dates.h"
#include "common/lottery_logic.h"
#include "common/season_progress.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "server/letters.h"
#include "server/live_events.h"
#include "server/selling.h"
#include "server/server_steps.h"

namespace {
using PastSeason = Player::PastSeason;

constexpr size_t MostPastSeasons = 12;
constexpr int32_t PresentsText = 20225;

int32_t PassID() { return GameSetting::EventInt("SeasonPassProductID"); }
int32_t PointsID() { return GameSetting::EventInt("SeasonPassRequiredItemID"); }

PastSeason TakeBack(Call& call) {
    Player& player = call.player;
    PastSeason past{.season = player.season,
                    .points = Inventory::Count(call.account, PointsID()).ToString(),
                    .pass = {},
                    .progress = {},
                    .began = player.seasonBegan};
    // Every record of the pass moves out of the account, so the next season starts without one.
    // Whether past.pass holds anything later decides about the paid presents.
    std::erase_if(call.account.userPurchaseRecord, [&](const ServerParameter::PurchaseRecord& record) {
        if (record.productId != PassID()) return false;
        past.pass.push_back(record);
        return true;
    });
    Inventory::Set(call.account, PointsID(), 0);
    past.progress = std::exchange(player.seasonPass.progress, {});
    return past;
}

// Overwrites points and progress but appends the pass records. TakeBack has to empty the account
// first, or the season being left would lose its points and its pass would carry over.
void GiveBack(Call& call, const PastSeason& past) {
    Inventory::Set(call.account, PointsID(), BigInt::FromText(past.points));
    std::ranges::copy(past.pass, std::back_inserter(call.account.userPurchaseRecord));
    call.player.seasonPass.progress = past.progress;
    call.player.seasonBegan = past.began;
}

using Counts = std::map<int32_t, BigInt>;

// What was reached and not taken counts as taken from now on.
void TakeReached(PastSeason& past, Counts& presents) {
    const auto take = [&](int32_t level, bool pay, int32_t packageID) {
        // Sets the mark and reads its old value in one step, so a second run adds nothing.
        if (std::exchange(TakenMark(past.progress, level, pay), true)) return;
        for (const ServerParameter::Item& item : ContentsOf(packageID))
            presents[item.itemID] += BigInt::FromText(item.count);
    };
    const auto progress = SeasonProgress::Of(BigInt::FromText(past.points));
    for (const DSSeasonpass_Setting& step : TableDataManager::TableOf<DSSeasonpass_Setting>()) {
        // Stops at the first level out of reach, which relies on the table listing the levels in
        // rising order.
        if (!progress.IsReached(step.Key())) return;
        take(step.Key(), false, step.Free);
        // Without a pass the paid present stays unmarked, so a pass that turns up later still
        // brings it, while the free one isn't sent again.
        if (!past.pass.empty()) take(step.Key(), true, step.Pay);
    }
}

// What one of it costs in moonstones, if they buy it.
BigInt PriceOf(int32_t itemID) {
    const int32_t stone = CurrencyID("stone");
    if (itemID == stone) return 1;
    const auto* price = RowOf<DSItem_Saleprice>(itemID);
    // Whatever isn't sold for moonstones ranks as 0.
    return price && price->SalePriceItemID == stone ? BigInt::FromText(price->SalePriceValue) : 0;
}

// The finest one comes first, since a letter shows no other.
std::vector<ServerParameter::Item> FinestFirst(const Counts& presents) {
    std::vector<ServerParameter::Item> items;
    for (const auto& [itemID, count] : presents) items.push_back({itemID, count.ToString()});
    // Among equals the first wins, which is the lowest ID, as the map is sorted. The rotation
    // moves only that one: A, B, C with C as the finest becomes C, A, B. An empty list has no
    // finest + 1, hence the check.
    const auto finest = std::ranges::max_element(items, {}, [](const auto& item) { return PriceOf(item.itemID); });
    if (finest != items.end()) std::rotate(items.begin(), finest, finest + 1);
    return items;
}

// What the player has left behind in the seasons before this one comes in a letter.
void SendWhatSeasonsOwe(Call& call) {
    Counts presents;
    // Seasons numbered above the current one, as after a clock was set back, are passed over: they
    // may still come.
    for (PastSeason& past : call.player.pastSeasons)
        if (past.season < call.player.season) TakeReached(past, presents);
    if (!presents.empty())
        SendLetter(call.player,
                   {.title = TitleOf(PresentsText), .expire = DateTime::Max().ToText(), .items = FinestFirst(presents)},
                   call.now);
}

// The one that the player was in at that moment. Null for the one that they have, and while the clock can't tell.
PastSeason* PastSeasonAt(Player& player, DateTime then, DateTime now) {
    if (then >= player.seasonBegan || now < player.seasonBegan || IsBeforeGame(then)) return nullptr;
    PastSeason* found = nullptr;
    // The latest to begin among those that had begun by then. With starts on days 1, 30 and 60,
    // day 45 finds that of day 30.
    for (PastSeason& past : player.pastSeasons)
        if (past.began <= then && (!found || past.began >= found->began)) found = &past;
    return found;
}
}  // namespace

bool& TakenMark(std::vector<ServerParameter::EventSeasonPassLevel>& progress, int32_t level, bool pay) {
    auto* taken = FindIn(progress, level, &ServerParameter::EventSeasonPassLevel::level);
    // The answer refers into the vector, so it has to be used before another call adds a level and
    // moves the entries.
    if (!taken) taken = &progress.emplace_back(ServerParameter::EventSeasonPassLevel{.level = level});
    return pay ? taken->pay : taken->free;
}

void DealSeasonQuests(Call& call) {
    auto& quests = call.player.seasonPass.doing;
    std::vector<int32_t> fresh, stale;
    for (const DSSeasonpass_Questlist& quest : TableDataManager::TableOf<DSSeasonpass_Questlist>()) {
        if (!CanBeDone(call.account, quest.QuestID)) continue;
        // Looks through the last deal, which is why quests is cleared only after this loop.
        const auto dealt = std::ranges::find(quests, quest.Key(), &ServerParameter::EventSeasonPassQuest::id);
        (dealt == quests.end() ? fresh : stale).push_back(quest.Key());
    }
    quests.clear();
    // Falls back on the last deal once the fresh ones run out: with 3 to deal and 2 fresh, both of
    // these come and one stale. Each one drawn leaves its list, so it can't come twice. When both
    // lists are empty, the player gets fewer.
    for (int32_t left = GameSetting::EventInt("SeasonPassQuestCount"); left > 0; --left) {
        auto& from = fresh.empty() ? stale : fresh;  // a young island can do few
        if (from.empty()) return;
        const auto drawn = from.begin() + RandomGenerater::GetNumber(0, static_cast<int32_t>(from.size()) - 1);
        quests.push_back({.id = *drawn});
        from.erase(drawn);
    }
}

void CountSeasonQuests(Call& call, const std::vector<ServerParameter::EventSeasonPassQuest>& told) {
    for (ServerParameter::EventSeasonPassQuest& quest : call.player.seasonPass.doing) {
        const auto* counted = FindIn(told, quest.id, &ServerParameter::EventSeasonPassQuest::id);
        const auto* goal = RowOf<DSSeasonpass_Questlist>(quest.id);
        // For a goal of 10, a told 15 becomes 10 and -3 becomes 0. The inner max keeps the upper
        // bound from falling below the lower, which std::clamp doesn't allow. A quest that wasn't
        // told keeps its count.
        if (counted && goal) quest.count = std::clamp(counted->count, 0, std::max(goal->Value, 0));
    }
}

std::vector<ServerParameter::Item> TakeSeasonRewards(Call& call) {
    std::vector<ServerParameter::Item> rewards;
    for (ServerParameter::EventSeasonPassQuest& quest : call.player.seasonPass.doing) {
        const auto* goal = RowOf<DSSeasonpass_Questlist>(quest.id);
        if (!goal || quest.completed || quest.count < goal->Value) continue;
        quest.completed = true;
        rewards.push_back({goal->RewardItemID, std::to_string(goal->RewardItemCount)});
    }
    return rewards;
}

std::vector<ServerParameter::Item> EndSeason(Call& call) {
    // There must be an uncounted season when this is called. It is cleared at once, so that it is
    // settled only once.
    const int32_t season = *std::exchange(call.player.uncountedSeason, {});
    auto rewards = TakeSeasonRewards(call);
    // If that season isn't among the past ones, for instance because the player is back in it, the
    // points stay in the answer.
    if (PastSeason* past = FindIn(call.player.pastSeasons, season, &PastSeason::season))
        std::erase_if(rewards, [past](const ServerParameter::Item& reward) {
            if (reward.itemID != PointsID()) return false;
            past->points = (BigInt::FromText(past->points) + BigInt::FromText(reward.count)).ToString();
            return true;
        });
    // Comes after the points were added, since these may reach another level.
    SendWhatSeasonsOwe(call);
    return rewards;
}

void BeginDayOfSeason(Call& call) {
    // The game isn't told of a season that is over: it would ask for quests that the server no longer has.
    if (!HasThisSeason(call)) return;
    call.player.seasonPass.refreshCount = 0;
    call.player.seasonPass.lastRefreshQuest = call.now.ToText();
    DealSeasonQuests(call);
}

bool HasSeason(const Call& call, int32_t season) {
    return std::ranges::count(call.player.pastSeasons, season, &PastSeason::season) > 0;
}

void ChangeSeason(Call& call, int32_t next) {
    auto& past = call.player.pastSeasons;
    // After two changes in a row the quests are still those of the first season, so that one is
    // kept.
    if (!call.player.uncountedSeason) call.player.uncountedSeason = call.player.season;
    // Pushed before the search, so that past.back() is the season just left and known stays valid.
    past.push_back(TakeBack(call));
    const auto known = std::ranges::find(past, next, &PastSeason::season);
    if (known != past.end()) {
        // What was bought by a clock that was years behind is for the season that it really was.
        if (IsBeforeGame(past.back().began) && known->pass.empty()) std::swap(known->pass, past.back().pass);
        GiveBack(call, *known);
        // It is the current season again, and would otherwise be listed twice once it is left.
        past.erase(known);
    }
    // A call adds one at most, so dropping one is enough: the entry that was put aside first.
    if (past.size() > MostPastSeasons) past.erase(past.begin());
}

void KeepPassInItsSeason(Call& call, int32_t productID, DateTime paid) {
    PastSeason* past = productID == PassID() ? PastSeasonAt(call.player, paid, call.now) : nullptr;
    if (!past || !past->pass.empty()) return;
    auto& records = call.account.userPurchaseRecord;
    // Relies on Deliver having noted the purchase, as the record is used without a check.
    const auto record = std::ranges::find(records, productID, &ServerParameter::PurchaseRecord::productId);
    past->pass.push_back({productID, 1, record->lastPurchase});
    // Undoes what Deliver counted for the current season. A count of 2 becomes 1, which leaves the
    // current season its own pass; at 0 the record has to go, because TakeBack takes any record
    // for a pass.
    if (--record->count == 0) records.erase(record);
    SendWhatSeasonsOwe(call);
}
