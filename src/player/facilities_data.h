#pragma once

#include <map>

#include "common/date_time.h"
#include "player/capability_data.h"
#include "player/item_container.h"

struct DSFacilities_Setting;
struct DSFacilities_Worker_Setting;

// Who runs a facility, and how well.
class FacilitiesWorkerData : public TableData<int32_t, DSFacilities_Worker> {
public:
    static std::unique_ptr<FacilitiesWorkerData> Create(int32_t id, int32_t level);

    int32_t GetMaxLevel() const;
    bool IsMaxLevel() const { return Level >= GetMaxLevel(); }
    const DSFacilities_Worker_Setting* NextSetting() const;  // none at the last level
    void Setting(std::vector<const DSFacilities_Worker_Setting*> setting) { m_setting = std::move(setting); }
    BigInt GetNextRequiredValue() const;
    bool LevelUp(int32_t level);

    int32_t Level = 0;
    std::vector<const DSFacilities_Worker_Setting*> m_setting;  // all that the worker has learned so far
    std::map<int32_t, BigInt> m_nextRequiredValue;              // by level, what the next one costs
};

// A facility that stands on the whale. What it makes and costs follows from its level, its grade and the modifiers.
class FacilitiesData : public TableData<int32_t, DSFacilities> {
public:
    enum class ProductionMethod { None, Auto, Manual, Functional };

    static std::unique_ptr<FacilitiesData> Create(int32_t id, int32_t facilitiesLevel, int32_t facilitiesGrade,
                                                  int32_t workerLevel, DateTime receptionDt);

    // Derives what follows from the level, the grade and the modifiers in force.
    void Rebuild();
    const BigInt& GetNextRequiredValue() const { return m_nextRequiredValue; }
    bool LevelUp(int32_t level);
    bool GradeUp(int32_t grade);
    // What it makes of a currency in a second; 0 without a production cycle.
    BigInt RegenPerCost(ItemContainer::CostType type) const;
    int32_t ManufacturingTime() const;  // the seconds of a production cycle
    bool HasFinishedCycle() const;
    // What one more of a modifier would add to a production cycle: nothing where something else is made.
    BigInt GetNextGain(int32_t capabilityID, int32_t capabilityValue) const;
    // For the player: "+15", or the modifier's own words when the cycle gains nothing. Empty without a modifier.
    std::string NextGainText(int32_t capabilityID, int32_t capabilityValue) const;
    // Its level allows a higher grade, which is free, and comes before the next level.
    bool IsGradeDue() const;
    // The grade of its level brings a part that the island is to show. Others only make it better.
    bool HasNewPart() const;
    // Modifiers name the kind of a facility like this.
    CapabilityData::CoverageType GetCoverage() const { return m_coverage; }

    std::unique_ptr<FacilitiesWorkerData> Worker;  // none where nobody works
    DateTime m_receptionDt;                        // when the production cycle under way began
    const DSFacilities_Setting* m_setting = nullptr;
    ProductionMethod m_productionMethod = ProductionMethod::None;
    std::vector<std::string> m_unlockedGameObjects;  // the parts of its model that show
    int32_t Level = 0, Grade = 0;

private:
    void Setting(const DSFacilities_Setting& setting);
    void CalculatorNextRequiredValue();

    BigInt m_nextRequiredValue;
    CapabilityData::CoverageType m_coverage = CapabilityData::CoverageType::Failities;
};
