#include "player/user_population.h"

#include "common/population.h"
#include "player/facilities_container.h"

int32_t UserData::Population::GetPopulationCount() const {
    return PopulationRoom(m_unlockStack, UserFacilities->GetIncreasedPopulation());
}
