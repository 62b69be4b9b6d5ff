/*
 * Keeps the facilities of the player and answers questions about all of them together. Load merges
 * the server's list with the save file and builds each facility through Add; Save writes the
 * present state back for the next Load. The queries keep no totals of their own: they walk the
 * facilities at each call and ask the inventory or the inhabitants where they need to, so their
 * answers follow every change at once.
 */
#include "player/facilities_container.h"

#include <algorithm>

#include "common/account/facilities.h"
#include "common/facility_conditions.h"
#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "net/server_sync_time.h"
#include "player/character_container.h"

namespace {
// Load and Save have to use the same section and version, or the saved levels aren't found again.
constexpr std::string_view Section = "FacilitiesContainer";
constexpr int32_t Version = 1;

// The zeros matter: Load takes a default entry for a facility that the save file doesn't know, and
// a zero never wins against the server's level.
struct LocalSaveData {
    int32_t m_id = 0, m_facilitiesLevel = 0, m_facilitiesGrade = 0, m_workerLevel = 0;
    uint64_t m_receptionDt = 0;
    FIELDS(m_id, m_facilitiesLevel, m_facilitiesGrade, m_workerLevel, m_receptionDt)
};
struct ContainerPrefs {
    std::vector<LocalSaveData> m_localDatas;
    FIELDS(m_localDatas)
};

// An ID of 0 stands for anybody, so it counts all inhabitants.
int64_t CountResidents(int32_t characterID) {
    return std::ranges::count_if(UserData::UserCharacter->GetAll(), [=](const CharacterData& resident) {
        return characterID == 0 || resident.m_characterID == characterID;
    });
}
}  // namespace

std::shared_ptr<FacilitiesContainer> UserData::UserFacilities = OfPlayer(UserFacilities);

// Asks for the level after the present one. A facility at level 4 is checked for level 5, and one
// not built yet counts as level 0 and is checked for level 1. Other facilities that the conditions
// name count as 0 too while they are missing. An ID without a row is refused.
bool FacilitiesContainer::UnlockConditionsCheck(int32_t id) const {
    const auto* data = RowOf<DSFacilities>(id);
    if (!data) return false;
    const FacilitiesData* owned = Get(id);
    const auto levelOf = [this](int32_t facility) {
        const FacilitiesData* built = Get(facility);
        return built ? built->Level : 0;
    };
    return AreFacilityConditionsMet(*data, (owned ? owned->Level : 0) + 1, levelOf, &CountResidents);
}

bool FacilitiesContainer::HasType(std::string_view type) const {
    return std::ranges::any_of(GetAll(), [type](const FacilitiesData& facility) {
        return facility.Data && GameUtil::IsSameWord(facility.Data->Type, type);
    });
}

int32_t FacilitiesContainer::GetIncreasedPopulation() const {
    int32_t population = 0;
    for (const FacilitiesData& facility : GetAll()) population += facility.Data->IncresePopulation;
    return population;
}

// Compares prices with the inventory and nothing else. Whether the conditions of the next level
// are met is up to UnlockConditionsCheck.
int32_t FacilitiesContainer::AbleLevelUpCount() const {
    return static_cast<int32_t>(std::ranges::count_if(GetAll(), [](const FacilitiesData& facility) {
        return UserData::UserInventory->Have(facility.Data->NextLevelRequiredItemID, facility.GetNextRequiredValue());
    }));
}

int32_t FacilitiesContainer::AbleWorkerLevelUpCount() const {
    return static_cast<int32_t>(std::ranges::count_if(GetAll(), [](const FacilitiesData& facility) {
        const FacilitiesWorkerData* worker = facility.Worker.get();
        // The last level has no entry among the worker's prices, and GetNextRequiredValue then
        // returns a default value instead of a price. So the maximum is ruled out before the
        // inventory is asked.
        return worker && !worker->IsMaxLevel() &&
               UserData::UserInventory->Have(worker->Data->NextLevelRequiredItemID, worker->GetNextRequiredValue());
    }));
}

std::string FacilitiesContainer::GetPathGroup() const {
    std::string group;
    // Runs to the end on purpose: the last match wins, and that is the newest. Built in the order
    // nest, A, B, nest, the result is B.
    for (const FacilitiesData& facility : GetAll())
        if (!GameUtil::ToLower(facility.Data->Type).starts_with("nest")) group = facility.Data->Type;
    return group;
}

FacilitiesData& FacilitiesContainer::Add(int32_t id, int32_t facilitiesLevel, int32_t facilitiesGrade,
                                         int32_t workerLevel, DateTime receptionDt) {
    return Add(FacilitiesData::Create(id, facilitiesLevel, facilitiesGrade, workerLevel, receptionDt));
}

// Each value is merged by itself: level 5 and grade 2 from the server with level 7 and grade 1
// from the save file give level 7 and grade 2. The server's list decides what exists, so a saved
// facility that is absent from it isn't built.
void FacilitiesContainer::Load(const std::vector<ServerParameter::Facilities>& datas) {
    Clear();
    const auto locals = UserPrefs::LoadPref<ContainerPrefs>(Section, Version).m_localDatas;
    for (const ServerParameter::Facilities& data : datas) {
        const auto found = std::ranges::find(locals, data.facilitiesID, &LocalSaveData::m_id);
        const LocalSaveData local = found == locals.end() ? LocalSaveData() : *found;
        ServerParameter::Facilities owned{data.facilitiesID, std::max(data.facilitiesLevel, local.m_facilitiesLevel),
                                          std::max(data.facilitiesGrade, local.m_facilitiesGrade),
                                          std::max(data.workerLevel, local.m_workerLevel)};
        // Comes after the merge, so that levels from the save file go through it as well as the
        // server's.
        KeepWithinLevels(owned);
        // A cycle that began while the clock was wrong, and ahead, would end only when the time has come.
        const DateTime began = std::min(DateTime::FromSaved(local.m_receptionDt, Now()), Now());
        Add(owned.facilitiesID, owned.facilitiesLevel, owned.facilitiesGrade, owned.workerLevel, began);
    }
}

// Without a worker, level 0 is written. That does no harm on the way back, as the merge takes the
// higher value.
void FacilitiesContainer::Save() const {
    ContainerPrefs prefs;
    for (const FacilitiesData& facility : GetAll())
        prefs.m_localDatas.push_back({facility.Key, facility.Level, facility.Grade,
                                      facility.Worker ? facility.Worker->Level : 0, facility.m_receptionDt.ToSaved()});
    UserPrefs::SavePref(Section, prefs, Version);
}
