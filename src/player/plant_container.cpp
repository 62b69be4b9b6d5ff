/*
 * Grows the garden's plants by experience and keeps them in the user prefs. Just the key, the
 * plant and its experience are saved; Load passes them through Create, where SetExp finds level
 * and stage again from the tables.
 */
#include "player/plant_container.h"

#include "data/signed_in.h"
#include "data/user_prefs.h"

namespace {
constexpr const char* Key = "PlantContainer";
constexpr int32_t Version = 1;

struct LocalSaveData {
    std::string m_id;
    int32_t m_plantID = 0, m_exp = 0;
    FIELDS(m_id, m_plantID, m_exp)
};
struct ContainerPrefs {
    std::vector<LocalSaveData> m_localDatas;
    FIELDS(m_localDatas)
};

RowList<DSPlant_Setting> StagesOf(int32_t plantId) { return RowsOf<DSPlant_Setting>(plantId); }
}  // namespace

std::shared_ptr<PlantContainer> UserData::UserPlant = OfPlayer(UserPlant);

std::unique_ptr<PlantData> PlantData::Create(const std::string& key, int32_t plantId, int32_t exp) {
    auto plant = std::make_unique<PlantData>();
    plant->Setup(key, plantId);
    // SetExp looks up the stages by this id, so it has to be set first.
    plant->m_plantId = plantId;
    plant->SetExp(exp);
    return plant;
}

bool PlantData::SetExp(int32_t exp) {
    m_exp = exp;
    // Cleared first, so that a plant without stages doesn't keep an old one.
    m_setting = nullptr;
    const RowList<DSPlant_Setting> stages = StagesOf(m_plantId);
    if (stages.empty()) return false;

    bool isReached = false;
    for (int32_t level = stages.front().Level; level <= stages.back().Level; ++level) {
        int32_t need = 0;
        // NextRequiredEXP is the step from one stage to the next, so the steps below a level are
        // summed. With steps of 10 and 20 from level 1, 15 experience passes level 2 at 10 and
        // stops before level 3 at 30.
        for (const DSPlant_Setting& stage : stages)
            if (stage.Level < level) need += stage.NextRequiredEXP;
        if (m_exp < need) break;
        m_level = level;
        isReached = true;
    }
    m_setting = stages.AtLevel(m_level);
    return isReached;
}

bool PlantData::IsMaxLevel() const {
    const RowList<DSPlant_Setting> stages = StagesOf(m_plantId);
    // Without stages there is nothing to grow into, which counts as the end.
    return stages.empty() || m_level >= stages.back().Level;
}

void PlantContainer::Load() {
    Clear();
    for (const LocalSaveData& local : UserPrefs::LoadPref<ContainerPrefs>(Key, Version).m_localDatas)
        Add(PlantData::Create(local.m_id, local.m_plantID, local.m_exp));
}

void PlantContainer::Save() const {
    ContainerPrefs prefs;
    for (const PlantData& plant : GetAll()) prefs.m_localDatas.push_back({plant.Key, plant.m_plantId, plant.m_exp});
    UserPrefs::SavePref(Key, prefs, Version);
}
