#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "common/big_int.h"

namespace UserData {
// Room for inhabitants.
struct Population {
    // A child that has its name and was paid for, but isn't there before the server has answered.
    struct ChildOnItsWay {
        int32_t m_characterID = 0;
        std::string m_nickName;
        bool operator==(const ChildOnItsWay&) const = default;
    };

    int32_t m_unlockStack = 0;  // extensions bought
    std::vector<ChildOnItsWay> m_onTheirWay;

    void Load(int32_t unlockStack) { m_unlockStack = unlockStack; }
    // How many fit on the island.
    int32_t GetPopulationCount() const;
};
extern std::shared_ptr<Population> UserPopulation;

int32_t PopulationCount();
// A child on its way has a bed already, and the next one costs accordingly.
int32_t TakenBeds();
bool HasFreeBed();
// What the next inhabitant costs, and what one costs at that population.
BigInt GetCharacterCreateCost();
BigInt GetCharacterCreateCost(int32_t populationCount);
}  // namespace UserData
