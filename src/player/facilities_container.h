#pragma once

#include "player/facilities_data.h"

// The facilities that the player has built, in the order of their building.
class FacilitiesContainer : public ContainerBase<int32_t, FacilitiesData> {
public:
    bool IsLock(int32_t id) const { return !Has(id); }
    // Whether there is one of that type of the tables, in any case of letters.
    bool HasType(std::string_view type) const;
    // Whether it may be built, or raised to its next level.
    bool UnlockConditionsCheck(int32_t id) const;
    int32_t GetIncreasedPopulation() const;
    // How many facilities, and how many of those who work there, the player could pay the next level of.
    int32_t AbleLevelUpCount() const;
    int32_t AbleWorkerLevelUpCount() const;
    // The kind of the newest facility that is no nest: the ways across the whale follow it. Empty without any.
    std::string GetPathGroup() const;

    using ContainerBase::Add;
    FacilitiesData& Add(int32_t id, int32_t facilitiesLevel, int32_t facilitiesGrade, int32_t workerLevel,
                        DateTime receptionDt);

    // The server's facilities, with the levels and the production cycles of the save file where they are ahead.
    void Load(const std::vector<ServerParameter::Facilities>& datas);
    void Save() const;
};

namespace UserData {
extern std::shared_ptr<FacilitiesContainer> UserFacilities;
}
