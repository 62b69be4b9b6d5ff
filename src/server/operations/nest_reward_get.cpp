/*
 * Empties a nest that the player has built, at most once in a game day. The record of the last
 * emptying decides whether it is full; then a package is drawn, granted and told to the game.
 */
#include "common/find_in.h"
#include "common/game_day.h"
#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/present_operations.h"
#include "server/server_steps.h"

namespace {
// Empties a nest, which fills again overnight.
WebResponse::NestRewardGet NestRewardGet(Call& call, const WebRequest::NestRewardGet& request) {
    const auto* nest = RowOf<DSNest_Reward>(request.nestID);
    if (!nest) throw Refusal("There is no such nest.");
    if (!FindIn(call.account.userFacilities, nest->Key(), &ServerParameter::Facilities::facilitiesID))
        throw Refusal("The player has no such nest.");
    auto& emptied = call.account.userRewardedNests;
    auto* record = FindIn(emptied, nest->Key(), &ServerParameter::RewardedNest::nestID);
    // A nest without a record has never been emptied, so it gets one and skips the check of the
    // day.
    if (!record)
        record = &emptied.emplace_back(ServerParameter::RewardedNest{.nestID = nest->Key()});
    else if (!IsAnotherGameDay(DateTime::FromText(record->lastRewardDate), call.now))
        throw Refusal("This nest is empty until tomorrow.");
    record->lastRewardDate = call.now.ToText();
    HonourPass(call);

    WebResponse::NestRewardGet reply;
    // Drawn once and kept in the reply, so that the game shows just what the account receives.
    reply.rewards = ContentsOf(DrawPackage(nest->RandomRewardType));
    GrantItems(call, reply.rewards);
    return reply;
}
const Operation operation(NestRewardGet);
}  // namespace
