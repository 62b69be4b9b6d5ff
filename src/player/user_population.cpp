/*
 * Weighs the beds taken against the room on the island, and works out the price of the next
 * inhabitant from the same number of beds. It reads several parts of the player, so it needs a
 * finished sign-in.
 */
#include "player/user_population.h"

#include "common/population.h"
#include "common/tables/game_setting.h"
#include "data/signed_in.h"
#include "player/capability_container.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/facilities_container.h"

std::shared_ptr<UserData::Population> UserData::UserPopulation = OfPlayer(UserPopulation);

int32_t UserData::Population::GetPopulationCount() const {
    return PopulationRoom(m_unlockStack, UserFacilities->GetIncreasedPopulation());
}

int32_t UserData::PopulationCount() {
    // Dummy children take no bed.
    const auto isReal = [](const ChildData& child) { return !child.m_dummy; };
    return static_cast<int32_t>(UserCharacter->Count()) +
           static_cast<int32_t>(std::ranges::count_if(UserChildren->GetAll(), isReal));
}

int32_t UserData::TakenBeds() { return PopulationCount() + static_cast<int32_t>(UserPopulation->m_onTheirWay.size()); }
bool UserData::HasFreeBed() { return TakenBeds() < UserPopulation->GetPopulationCount(); }

BigInt UserData::GetCharacterCreateCost() { return GetCharacterCreateCost(TakenBeds()); }

BigInt UserData::GetCharacterCreateCost(int32_t populationCount) {
    // The ratio is a percentage, and the fraction is dropped. A ratio of 200 gives factor 2; with
    // a default cost of 50 and 3 beds taken, that makes 2^3 * 50 = 400, before capabilities lower
    // it.
    const auto factor = static_cast<int32_t>(GameSetting::Float("CharacterUnlockRatio") / 100);
    const BigInt cost =
        BigInt::Power(factor, static_cast<uint32_t>(populationCount)) * GameSetting::Int("DefaultCharacterUnlockCost");
    return UserCapability->Apply(cost, CapabilityData::CapabilityGroup::Character, CapabilityData::CoverageType::All,
                                 CapabilityData::CapabilityType::Decrease_Create_Cost);
}
