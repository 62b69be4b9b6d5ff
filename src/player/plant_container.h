#pragma once

#include "common/tables/facility_rows.h"
#include "data/container_base.h"

// The growth of a garden bed. Its key is the bed's own.
class PlantData : public TableData<std::string, DSPlant> {
public:
    static std::unique_ptr<PlantData> Create(const std::string& key, int32_t plantId, int32_t exp);

    int32_t m_plantId = 0;
    int32_t m_exp = 0;
    int32_t m_level = 0;
    const DSPlant_Setting* m_setting = nullptr;  // the stage on show; null for a plant without stages

    // Answers whether the plant stands at a stage now.
    bool SetExp(int32_t exp);
    bool IsMaxLevel() const;
};

// The beds of the garden. Only this device knows them.
class PlantContainer : public ContainerBase<std::string, PlantData> {
public:
    void Load();
    void Save() const;
};

namespace UserData {
extern std::shared_ptr<PlantContainer> UserPlant;
}
