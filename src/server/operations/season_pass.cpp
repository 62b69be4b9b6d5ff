/*
 * Handles three requests about the season pass: dealing new quests, paying for a finished one, and
 * giving the present of a level. They share the season state in the player's record. A reward is
 * marked there before it is given, and the mark is what refuses the same request the next time.
 */
#include "common/account/inventory.h"
#include "common/find_in.h"
#include "common/season_progress.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/event_operations.h"
#include "server/live_events.h"
#include "server/season.h"
#include "server/selling.h"
#include "server/server_steps.h"

namespace {
bool HasPass(const Call& call) { return FindRecord(call.account, GameSetting::EventInt("SeasonPassProductID")); }

// Deals other quests for the rest of the day. The first time is free with the pass.
WebResponse::RefreshSeasonPassQuest RefreshSeasonPassQuest(Call& call, const WebRequest::RefreshSeasonPassQuest&) {
    ServerParameter::EventSeasonPass& season = call.player.seasonPass;
    if (!HasThisSeason(call)) throw Refusal("This season is over.");
    if (season.refreshCount >= GameSetting::EventInt("SeasonPassDailyRefreshLimitedCount"))
        throw Refusal("There are no more new quests today.");
    // With the pass, the first one at a refreshCount of 0 is free and the second costs. Without it
    // both cost.
    if (season.refreshCount > 0 || !HasPass(call))
        TakeCost(call, GameSetting::EventInt("SeasonPassDailyRefreshItemID"),
                 GameSetting::EventInt("SeasonPassDailyRefreshItemValue"));
    ++season.refreshCount;
    season.lastRefreshQuest = call.now.ToText();
    DealSeasonQuests(call);
    return {{}, season};
}
const Operation refresh(RefreshSeasonPassQuest);

// Pays for a quest whose goal is reached.
WebResponse::Response CompleteSeasonPassQuest(Call& call, const WebRequest::CompleteSeasonPassQuest& request) {
    // What the request has counted goes in first, since the comparison with the goal below needs
    // it.
    CountSeasonQuests(call, request.doing);
    // The player's record tells how far the quest is, the table row what it asks and pays. Both
    // have to be there.
    auto* quest = FindIn(call.player.seasonPass.doing, request.completeID, &ServerParameter::EventSeasonPassQuest::id);
    const auto* goal = RowOf<DSSeasonpass_Questlist>(request.completeID);
    if (!quest || !goal) throw Refusal("This quest isn't one of today's.");
    if (quest->completed) throw Refusal("This quest is already done.");
    // Reaching the goal exactly is enough: with a Value of 5, a count of 4 is refused and 5 pays.
    if (quest->count < goal->Value) throw Refusal("This quest isn't done yet.");
    quest->completed = true;
    Inventory::Give(call.account, goal->RewardItemID, goal->RewardItemCount);
    return {};
}
const Operation complete(CompleteSeasonPassQuest);

// Gives one of the two presents of a level that is reached.
WebResponse::Response SeasonPassRewardGet(Call& call, const WebRequest::SeasonPassRewardGet& request) {
    const auto* step = RowOf<DSSeasonpass_Setting>(request.level);
    const BigInt points = Inventory::Count(call.account, GameSetting::EventInt("SeasonPassRequiredItemID"));
    if (!step || !SeasonProgress::Of(points).IsReached(request.level)) throw Refusal("This level isn't reached yet.");
    if (request.pay && !HasPass(call)) throw Refusal("This present comes with the season pass.");
    // Sets the mark and looks at what it was in one step. It has to come after the other refusals,
    // or one of them would leave a present marked as taken that was never given.
    if (std::exchange(TakenMark(call.player.seasonPass.progress, request.level, request.pay), true))
        throw Refusal("This present was already taken.");
    GrantPackage(call, request.pay ? step->Pay : step->Free);
    return {};
}
const Operation take(SeasonPassRewardGet);
}  // namespace
