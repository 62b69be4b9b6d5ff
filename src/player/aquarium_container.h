#pragma once

#include "common/big_int.h"
#include "common/tables/aquarium_rows.h"
#include "data/container_base.h"
#include "player/prop_data.h"

namespace ServerParameter {
struct Aquarium;
}

// The decorations in a bowl.
struct AquariumDeco {
    PlacedProps<PropBase> m_datas;

    void Load(int32_t id);  // of the bowl
    void Save(int32_t id) const;
};

// The pets in a bowl: how many of each kind. Kinds without pets are not there.
struct AquariumPet {
    OrderedMap<int32_t, int32_t> m_datas;

    void Load(int32_t id);
    void Save(int32_t id) const;
};

// A bowl of the aquarium. The server knows its level, this device what is in it.
class AquariumData : public TableData<int32_t, DSAquarium> {
public:
    static std::unique_ptr<AquariumData> Create(int32_t id, int32_t level);

    AquariumDeco m_deco;
    AquariumPet m_pet;
    int32_t Level = 0;

    // How much fits in, and how much there is.
    int32_t GetPetSlotSize() const;
    int32_t GetDecoSlotSize() const;
    int32_t GetActivePetCount() const;
    int32_t GetActivePetCount(int32_t key) const;
    int32_t GetActiveDecoCount() const { return m_deco.m_datas.Count(); }
    int32_t GetActiveDecoCount(int32_t key) const { return m_deco.m_datas.Count(key); }
    // How many of an item the player has that aren't in this bowl. Another one may show the same.
    BigInt GetFreeCount(int32_t itemID) const;

    bool IsMaxLevel() const;
    const DSAquarium_Setting* GetNextSetting() const;  // the next enlargement; null when there is none
    void LevelUp();

private:
    RowList<DSAquarium_Setting> Settings() const;
    int32_t SumOfEnlargements(int32_t DSAquarium_Setting::* size) const;
};

// The bowls, and the sound of the aquarium.
class AquariumContainer : public ContainerBase<int32_t, AquariumData> {
public:
    int32_t m_soundID = 0;

    void Load(const std::vector<ServerParameter::Aquarium>& datas);
    void Save() const;
    int32_t TotalActivePets() const;
    int32_t TotalActiveProps() const;
};

namespace UserData {
extern std::shared_ptr<AquariumContainer> UserAquarium;
}
