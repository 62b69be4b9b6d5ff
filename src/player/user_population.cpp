#include "player/user_population.h"

#include "common/tables/game_setting.h"
#include "player/facilities_container.h"

int32_t UserData::Population::GetPopulationCount() const {
    return GameSetting::Int("DefaultPopulationCount") + GameSetting::Int("PopulationUnlockCount") * m_unlockStack +
           UserFacilities->GetIncreasedPopulation();
}
