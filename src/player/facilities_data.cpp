/*
 * Works out what a facility and its worker can do at their levels. Create, LevelUp and GradeUp set
 * the plain values and then call Rebuild, which picks the table row in force, the visible parts,
 * the production method and the next price. Cycle time, due grades and new parts are read from
 * that row afterwards. The price is stored with the modifiers of that moment, so a change of
 * modifiers shows in it only after another Rebuild, while production applies them at each call.
 */
#include "player/facilities_data.h"

#include "common/game_util.h"
#include "common/grown_cost.h"
#include "common/tables/aquarium_rows.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "core/changes.h"
#include "net/server_sync_time.h"
#include "player/capability_container.h"
#include "player/capability_rebuild.h"

namespace {
using Coverage = CapabilityData::CoverageType;
using Effect = CapabilityData::CapabilityType;
using Group = CapabilityData::CapabilityGroup;

RowList<DSFacilities_Worker_Setting> LevelsOf(const FacilitiesWorkerData& worker) {
    return RowsOf<DSFacilities_Worker_Setting>(worker.Data->Type);
}
}  // namespace

// Setup has to come first, because LevelUp finds its rows through the type in Data.
std::unique_ptr<FacilitiesWorkerData> FacilitiesWorkerData::Create(int32_t id, int32_t level) {
    auto worker = std::make_unique<FacilitiesWorkerData>();
    worker->Setup(id);
    worker->LevelUp(level);
    const int32_t growth = GameSetting::Int("WorkerLevelUpCostIncreaseBase");
    // Prices are filed under the level that is left behind, from the starting level on. A worker
    // created at level 3 with a maximum of 5 gets prices for 3 and 4; there is none for 5.
    for (int32_t each = level; each < worker->GetMaxLevel(); ++each)
        worker->m_nextRequiredValue[each] = GrownCost(worker->Data->NextLevelRequiredBaseValue, growth, each);
    return worker;
}

// Trusts the last row to be the highest level, so the rows must be in ascending order. A type
// without rows has a maximum of 0, which makes its worker count as fully trained.
int32_t FacilitiesWorkerData::GetMaxLevel() const {
    const auto levels = LevelsOf(*this);
    return levels.empty() ? 0 : levels.back().Level;
}

const DSFacilities_Worker_Setting* FacilitiesWorkerData::NextSetting() const {
    return LevelsOf(*this).AtLevel(Level + 1);
}

BigInt FacilitiesWorkerData::GetNextRequiredValue() const {
    const auto cost = m_nextRequiredValue.find(Level);
    return cost == m_nextRequiredValue.end() ? BigInt() : cost->second;
}

// Collects the rows anew rather than adding one, so it works for any jump, also downwards: level 3
// holds the rows of levels 1 to 3. The pointers lead to the rows that the list yields, which must
// therefore outlive it. Neither the maximum nor the price is checked here.
bool FacilitiesWorkerData::LevelUp(int32_t level) {
    Level = level;
    m_setting.clear();
    for (const DSFacilities_Worker_Setting& setting : LevelsOf(*this))
        if (setting.Level <= level) m_setting.push_back(&setting);
    return true;
}

std::unique_ptr<FacilitiesData> FacilitiesData::Create(int32_t id, int32_t facilitiesLevel, int32_t facilitiesGrade,
                                                       int32_t workerLevel, DateTime receptionDt) {
    auto facility = std::make_unique<FacilitiesData>();
    facility->Setup(id);
    facility->m_coverage = GameUtil::EnumOf(facility->Data->Type, Coverage::Failities);
    // A worker ID of 0 means that nobody works there. Otherwise the worker starts at level 1 at
    // least, even when 0 was saved.
    if (const int32_t worker = facility->Data->InitWorkerID)
        facility->Worker = FacilitiesWorkerData::Create(worker, std::max(workerLevel, 1));
    facility->Level = facilitiesLevel;
    facility->Grade = facilitiesGrade;
    facility->m_receptionDt = receptionDt;
    // Needs the type, the coverage, the level and the grade, so it stays behind all of them.
    facility->Rebuild();
    return facility;
}

// Applies every row up to the level in table order, each replacing the one before, so the rows
// must ascend. With rows for levels 1, 10 and 20, a facility at level 12 ends with that of level
// 10. The parts are cleared first because Setting appends to them.
void FacilitiesData::Rebuild() {
    m_unlockedGameObjects.clear();
    for (const DSFacilities_Setting& setting : RowsOf<DSFacilities_Setting>(Data->Type))
        if (setting.ConditionLevel <= Level) Setting(setting);
    CalculatorNextRequiredValue();
}

// The row takes effect by level alone, but its part shows only once the grade is reached. At grade
// 1 with a row of grade 2, the part stays hidden and IsGradeDue is true; GradeUp(2) rebuilds and
// brings it out.
void FacilitiesData::Setting(const DSFacilities_Setting& setting) {
    m_setting = &setting;
    if (Grade >= setting.Grade && !setting.UnloadkedObjectGroup.empty())
        m_unlockedGameObjects.push_back(setting.UnloadkedObjectGroup);
    m_productionMethod = setting.ProductionMethod.empty()
                             ? ProductionMethod::None
                             : GameUtil::EnumOf(setting.ProductionMethod, ProductionMethod::Functional);
}

void FacilitiesData::CalculatorNextRequiredValue() {
    m_nextRequiredValue = GrownCost(Data->NextLevelRequiredBaseValue, FacilityCostGrowth, Level);
    // The modifiers for all facilities come first, and those for this kind then work on the
    // result.
    for (const Coverage coverage : {Coverage::All, m_coverage})
        m_nextRequiredValue = UserData::UserCapability->Apply(m_nextRequiredValue, Group::Failities, coverage,
                                                              Effect::Decrease_Upgrade_Cost);
}

// Takes the level as given; conditions and payment are the caller's business. The change is noted
// after Rebuild, when the derived values fit the new level.
bool FacilitiesData::LevelUp(int32_t level) {
    Level = level;
    Rebuild();
    Changes::Note(Change::Facilities);
    return true;
}

bool FacilitiesData::GradeUp(int32_t grade) {
    Grade = grade;
    Rebuild();
    Changes::Note(Change::Facilities);
    return true;
}

bool FacilitiesData::HasNewPart() const { return m_setting && !m_setting->UnloadkedObjectGroup.empty(); }

int32_t FacilitiesData::ManufacturingTime() const { return m_setting ? m_setting->ManufacturingTime : 0; }
bool FacilitiesData::HasFinishedCycle() const { return HavePassed(ManufacturingTime(), m_receptionDt); }

// Turns a gain per second into one per cycle: 3 with a cycle of 60 seconds gives 180. A modifier
// whose item isn't the one made here gives 0, and NextGainText then falls back to the modifier's
// description.
BigInt FacilitiesData::GetNextGain(int32_t capabilityID, int32_t capabilityValue) const {
    const auto* capability = RowOf<DSCapability>(capabilityID);
    if (!capability || capability->Value != Data->ManufacturingItemID) return 0;
    return UserData::GetNextRegenPerCost(capabilityID, capabilityValue) * ManufacturingTime();
}

std::string FacilitiesData::NextGainText(int32_t capabilityID, int32_t capabilityValue) const {
    if (capabilityID == 0 || capabilityValue == 0) return "";
    const BigInt gain = GetNextGain(capabilityID, capabilityValue);
    if (gain != 0) return "+" + GameUtil::BigInteger::GetUnit(gain);
    return CapabilityData::Create(capabilityID, capabilityValue)->Description();
}

bool FacilitiesData::IsGradeDue() const { return m_setting && Grade < m_setting->Grade; }

BigInt FacilitiesData::RegenPerCost(ItemContainer::CostType type) const {
    // Facilities without a cycle would divide by zero below.
    if (ManufacturingTime() <= 0) return 0;
    const int32_t itemID = UserData::UserInventory->GetCostItemID(type);
    // The modifiers act on the amount of a whole cycle, and the division comes last: 600 after
    // modifiers in 60 seconds is 10 a second.
    return UserData::UserCapability->ApplyToItem(BigInt::FromText(Data->ManufacturingCount), itemID,
                                                 {Coverage::All, Coverage::Failities, m_coverage}) /
           ManufacturingTime();
}
