/*
 * Hands out a present once the affection levels of the residents add up to what it asks for. The
 * keys of taken presents stay in userRewardedAffection, which is searched first, so each present
 * comes once.
 */
#include <algorithm>

#include "common/account/affection.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/resident_operations.h"
#include "server/server_steps.h"

namespace {
// A present of the album, for the affection of all residents together.
WebResponse::Response GetAffectionReward(Call& call, const WebRequest::GetAffectionReward& request) {
    const auto* reward = RowOf<DSCharacter_Affection_Rewards>(request.rewardID);
    if (!reward) throw Refusal("There is no such present.");
    auto& taken = call.account.userRewardedAffection;
    if (std::ranges::find(taken, reward->Key()) != taken.end()) throw Refusal("The player has taken this present.");
    // Levels are added up, not affection points: residents at levels 2 and 3 make 5. Without
    // residents the sum stays 0.
    int32_t levels = 0;
    for (const ServerParameter::Character& resident : call.account.userCharacter)
        levels += AffectionLevel(resident.affection);
    if (levels < LevelsForReward(reward->Key())) throw Refusal("The residents aren't that fond of the player yet.");
    taken.push_back(reward->Key());
    GrantPackage(call, reward->RewardPackageID);
    return {};
}
const Operation operation(GetAffectionReward);
}  // namespace
