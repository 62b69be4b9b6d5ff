/*
 * Counts the people of the player and derives from it what the next one costs; dummy children do
 * not count.
 */
#include "actors/character_container.h"
#include "actors/character_manager.h"
#include "actors/child_container.h"
#include "data/user_data.h"
#include "economy/capability_container.h"

int32_t UserData::PopulationCount() {
    const auto isReal = [](const ChildData& child) { return !child.m_dummy; };
    return static_cast<int32_t>(UserCharacter->Count()) +
           static_cast<int32_t>(std::ranges::count_if(UserChildren->GetAll(), isReal));
}

BigInt UserData::GetCharacterCreateCost() { return GetCharacterCreateCost(PopulationCount()); }

BigInt UserData::GetCharacterCreateCost(int32_t populationCount) {
    const CharacterManager& manager = CharacterManager::Instance();
    // The cast drops any fraction: a ratio of 250 gives 2. With three people the cost is then 2 to
    // the power of 3, or 8 times the default; with none it is the default itself.
    const auto factor = static_cast<int32_t>(manager.CharacterUnlockRatio / 100);
    BigInt cost = BigInt::Power(factor, static_cast<uint32_t>(populationCount)) * manager.DefaultCharacterUnlockCost;
    for (const CapabilityData* capability :
         UserCapability->GetCapability(CapabilityData::CapabilityGroup::Character, CapabilityData::CoverageType::All,
                                       CapabilityData::CapabilityType::Decrease_Create_Cost))
        cost = capability->Calculator(cost);
    return cost;
}
