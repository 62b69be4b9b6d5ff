#pragma once

#include "common/date_time.h"
#include "common/wire/server_parameter.h"
#include "data/container_base.h"

// When the daily present of a nest was taken last.
class NestRewardData : public TableData<int32_t, DSNest_Reward> {
public:
    static std::unique_ptr<NestRewardData> Create(int32_t id, DateTime lastRewardDate);

    DateTime m_lastRewardDate;
};

// The nests that ever gave something. Only the server remembers them.
class NestRewardContainer : public ContainerBase<int32_t, NestRewardData> {
public:
    void Load(const std::vector<ServerParameter::RewardedNest>& datas);
};

namespace UserData {
extern std::shared_ptr<NestRewardContainer> UserNestReward;
}
