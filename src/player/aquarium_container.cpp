/*
 * Holds the player's aquariums: their levels come from the server, their decorations, pets and the
 * chosen sound from the save file. Creating an aquarium loads its contents by its ID, and saving
 * the container writes them all back. Slot sizes and free items are worked out on request from the
 * level, the tables and the inventory.
 */
#include "player/aquarium_container.h"

#include "common/tables/game_setting.h"
#include "common/wire/server_parameter.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "player/item_container.h"

namespace {
// Shared by all sections here, for loading and saving alike.
constexpr int32_t Version = 1;

// The sections of a bowl.
std::string DecoKey(int32_t id) { return fmt::format("AquariumDecoPrefs-{}", id); }
// Each aquarium has its own section: number 3 keeps its pets under "AquariumPetPrefs-3".
std::string PetKey(int32_t id) { return fmt::format("AquariumPetPrefs-{}", id); }

struct DecoLocalData {
    int32_t m_key = 0;
    std::vector<PropBase> m_localPropData;
    FIELDS(m_key, m_localPropData)
};
struct AquariumDecoPrefs {
    std::vector<DecoLocalData> m_localPropData;
    FIELDS(m_localPropData)
};
struct PetLocalData {
    int32_t m_key = 0, m_count = 0;
    FIELDS(m_key, m_count)
};
struct AquariumPetPrefs {
    std::vector<PetLocalData> m_localPropData;
    FIELDS(m_localPropData)
};

// Names the container's section. In the methods of AquariumData, its own Key, the aquarium's ID,
// hides this one.
constexpr const char* Key = "AquariumContainer";
struct ContainerPrefs {
    int32_t m_soundID = 0;
    FIELDS(m_soundID)
};
}  // namespace

std::shared_ptr<AquariumContainer> UserData::UserAquarium = OfPlayer(UserAquarium);

void AquariumDeco::Load(int32_t id) {
    m_datas.FromSaved(UserPrefs::LoadPref<AquariumDecoPrefs>(DecoKey(id), Version).m_localPropData);
}

void AquariumDeco::Save(int32_t id) const {
    UserPrefs::SavePref(DecoKey(id), AquariumDecoPrefs{m_datas.ToSaved<DecoLocalData>()}, Version);
}

void AquariumPet::Load(int32_t id) {
    // Emptied first, so that loading again leaves no pets from before; saved counts of zero or
    // less are dropped.
    m_datas.clear();
    for (const PetLocalData& pets : UserPrefs::LoadPref<AquariumPetPrefs>(PetKey(id), Version).m_localPropData)
        if (pets.m_count > 0) m_datas.Set(pets.m_key, pets.m_count);
}

void AquariumPet::Save(int32_t id) const {
    AquariumPetPrefs prefs;
    for (const auto& [kind, count] : m_datas) prefs.m_localPropData.push_back({kind, count});
    UserPrefs::SavePref(PetKey(id), prefs, Version);
}

std::unique_ptr<AquariumData> AquariumData::Create(int32_t id, int32_t level) {
    auto aquarium = std::make_unique<AquariumData>();
    aquarium->Setup(id);
    aquarium->Level = level;
    aquarium->m_deco.Load(id);
    aquarium->m_pet.Load(id);
    return aquarium;
}

RowList<DSAquarium_Setting> AquariumData::Settings() const { return RowsOf<DSAquarium_Setting>(Key); }

// An enlargement is in force above the level at which it is bought.
int32_t AquariumData::SumOfEnlargements(int32_t DSAquarium_Setting::* size) const {
    int32_t sum = 0;
    for (const DSAquarium_Setting& setting : Settings())
        if (setting.Level < Level) sum += setting.*size;
    return sum;
}

int32_t AquariumData::GetPetSlotSize() const {
    return Data->DefaultAquaPetSize + SumOfEnlargements(&DSAquarium_Setting::IncreaseAquaPetSize);
}
int32_t AquariumData::GetDecoSlotSize() const {
    return Data->DefaultPropSize + SumOfEnlargements(&DSAquarium_Setting::IncreasePropSize);
}

int32_t AquariumData::GetActivePetCount() const {
    int32_t sum = 0;
    for (const auto& [kind, count] : m_pet.m_datas) sum += count;
    return sum;
}
int32_t AquariumData::GetActivePetCount(int32_t key) const {
    const int32_t* count = m_pet.m_datas.Find(key);
    // A kind that is not in the aquarium counts as 0.
    return count ? *count : 0;
}

BigInt AquariumData::GetFreeCount(int32_t itemID) const {
    const int32_t placed = GetActiveDecoCount(itemID) + GetActivePetCount(itemID);
    // Owned less placed: 5 owned and 2 placed leave 3. It stops at 0 should more be placed than
    // the inventory holds.
    return std::max(BigInt(0), UserData::UserInventory->GetCount(itemID) - placed);
}

bool AquariumData::IsMaxLevel() const {
    // With rows for levels 1 to 4, level 5 is the highest. Without rows, any level is.
    return std::ranges::none_of(Settings(), [this](const DSAquarium_Setting& each) { return each.Level >= Level; });
}

// The row of the current level describes the step to the next one, in keeping with
// SumOfEnlargements.
const DSAquarium_Setting* AquariumData::GetNextSetting() const { return Settings().AtLevel(Level); }

void AquariumData::LevelUp() {
    // Stops one above the last row, so the level never runs on past the table.
    if (!IsMaxLevel()) ++Level;
}

void AquariumContainer::Load(const std::vector<ServerParameter::Aquarium>& datas) {
    Clear();
    m_soundID = UserPrefs::LoadPref<ContainerPrefs>(Key, Version).m_soundID;
    // 0 stands for no choice saved, and the default from the settings takes its place.
    if (m_soundID == 0) m_soundID = GameSetting::Int("DefaultAquariumSoundID");
    for (const ServerParameter::Aquarium& data : datas) Add(AquariumData::Create(data.aquariumID, data.level));
}

void AquariumContainer::Save() const {
    for (const AquariumData& aquarium : GetAll()) {
        // Contents go into a section for each aquarium; only the sound is kept in the container's
        // own. Levels are not saved, since Load takes them from the server.
        aquarium.m_deco.Save(aquarium.Key);
        aquarium.m_pet.Save(aquarium.Key);
    }
    UserPrefs::SavePref(Key, ContainerPrefs{m_soundID}, Version);
}

int32_t AquariumContainer::TotalActivePets() const {
    int32_t sum = 0;
    // Adds up pets, not kinds: 3 of one kind and 2 of another make 5.
    for (const AquariumData& aquarium : GetAll()) sum += aquarium.GetActivePetCount();
    return sum;
}
int32_t AquariumContainer::TotalActiveProps() const {
    int32_t sum = 0;
    for (const AquariumData& aquarium : GetAll()) sum += aquarium.GetActiveDecoCount();
    return sum;
}
