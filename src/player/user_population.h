#pragma once

#include <cstdint>
#include <memory>

#include "common/big_int.h"

namespace UserData {
// Room for inhabitants.
struct Population {
    int32_t m_unlockStack = 0;  // extensions bought

    void Load(int32_t unlockStack) { m_unlockStack = unlockStack; }
    // How many fit on the island.
    int32_t GetPopulationCount() const;
};
extern std::shared_ptr<Population> UserPopulation;

int32_t PopulationCount();
// What the next inhabitant costs, and what one costs at that population.
BigInt GetCharacterCreateCost();
BigInt GetCharacterCreateCost(int32_t populationCount);
}  // namespace UserData
