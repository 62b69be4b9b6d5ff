/*
 * Rebuilds the player's rewarded nests from the server's list, turning each entry's date text into
 * a DateTime.
 */
#include "player/nest_reward_container.h"

#include "common/tables/facility_rows.h"
#include "data/signed_in.h"

std::shared_ptr<NestRewardContainer> UserData::UserNestReward = OfPlayer(UserNestReward);

std::unique_ptr<NestRewardData> NestRewardData::Create(int32_t id, DateTime lastRewardDate) {
    auto nest = std::make_unique<NestRewardData>();
    nest->Setup(id);
    nest->m_lastRewardDate = lastRewardDate;
    return nest;
}

void NestRewardContainer::Load(const std::vector<ServerParameter::RewardedNest>& datas) {
    // The list replaces what was there, so nests of an earlier load don't linger beside it.
    Clear();
    for (const ServerParameter::RewardedNest& data : datas)
        Add(NestRewardData::Create(data.nestID, DateTime::FromText(data.lastRewardDate)));
}
