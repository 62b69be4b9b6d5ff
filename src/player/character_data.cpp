#include "player/character_data.h"

#include "common/tables/game_setting.h"
#include "player/harvest_timers.h"

std::unique_ptr<CharacterData> CharacterData::Create(const std::string& uid, int32_t characterID) {
    auto character = std::make_unique<CharacterData>();
    character->Setup(uid, characterID);
    character->m_characterID = characterID;
    return character;
}

const DSCharacter_Setting* CharacterData::GetSetting() const {
    const auto energy = static_cast<float>(m_photosynthesis);
    int32_t level = 1;
    if (energy >= GameSetting::Float("PhotosynthesisLevel2")) level = 2;
    if (energy >= GameSetting::Float("PhotosynthesisLevel3")) level = 3;
    return FindSetting(*Data, level);
}

void CharacterData::SetProductionCycle() {
    RenewHarvestTimers(m_productionCycle, m_productionAutoAcquire, GetSetting());
}

int32_t CharacterData::EquippedPropCount() const {
    return static_cast<int32_t>(std::ranges::count_if(m_inventory, [](int32_t itemID) {
        return TableDataManager::HasData<DSCharacter_Prop>(itemID) ||
               TableDataManager::HasData<DSCharacter_Color>(itemID);
    }));
}

int32_t CharacterData::GetAffectionLevel() const {
    int32_t level = 0;
    int64_t needed = 0;
    for (const auto& row : TableDataManager::TableOf<DSCharacter_Affection_Level>()) {
        needed += row.Exp;
        if (m_affection < needed) break;
        level = row.Key();
    }
    return level;
}

const DSCharacter_Setting* CharacterData::FindSetting(const DSCharacter& kind, int32_t photosynthesisLevel) {
    for (const DSCharacter_Setting& setting : TableDataManager::TableOf<DSCharacter_Setting>().Find(kind.Type))
        if (setting.PhotosynthesisLevel == photosynthesisLevel) return &setting;
    return nullptr;
}
