#pragma once

#include <glm/glm.hpp>

#include "common/big_int.h"
#include "common/wire/server_parameter.h"
#include "data/container_base.h"

class MissedChanges;

// So many of an item.
class ItemData : public TableData<int32_t, DSItem> {
public:
    static std::unique_ptr<ItemData> Create(int32_t id, BigInt count);
    void Set(BigInt count) { Count = std::move(count); }

    // Whether the player has yet to look at it. The mark outlives the item.
    bool IsNew() const;
    void SetIsNew(bool isNew);

    // Colours are owned once; everything else can be collected.
    static bool Stackable(int32_t itemID);
    static bool Stackable(const DSItem& data);
    // Whether lists show it. What was withdrawn can still be worn.
    static bool IsLive(int32_t itemID);
    // What residents can wear, by where it goes.
    static bool IsSkinParts(int32_t itemID);
    static bool IsHeadParts(int32_t itemID);
    static bool IsFaceParts(int32_t itemID);
    static bool IsBackParts(int32_t itemID);
    static bool IsFootParts(int32_t itemID);
    static glm::vec4 GetIconColor(const DSItem& data);

    BigInt Count;
};

// Everything that the player owns, the six currencies included. An item is held while there is more than 0 of it.
// Game rules give and take through ItemLogic, which knows bonuses, caps and notices; this only keeps count.
class ItemContainer : public ContainerBase<int32_t, ItemData> {
public:
    enum class CostType { Water, Gold, Stone, Heart, ShellFish, AdvertisementPoint };

    BigInt Water() const { return GetCount(GetCostItemID(CostType::Water)); }
    BigInt Gold() const { return GetCount(GoldID()); }
    BigInt Stone() const { return GetCount(StoneID()); }
    BigInt Heart() const { return GetCount(HeartID()); }
    BigInt ShellFish() const { return GetCount(ShellFishID()); }
    BigInt AdvertisementPoint() const { return GetCount(AdvertisementPointID()); }
    int32_t GoldID() const { return GetCostItemID(CostType::Gold); }
    int32_t StoneID() const { return GetCostItemID(CostType::Stone); }
    int32_t HeartID() const { return GetCostItemID(CostType::Heart); }
    int32_t ShellFishID() const { return GetCostItemID(CostType::ShellFish); }
    int32_t AdvertisementPointID() const { return GetCostItemID(CostType::AdvertisementPoint); }
    int32_t GetCostItemID(CostType type) const;  // 0 when the tables have no such currency

    BigInt GetCount(int32_t itemID) const;
    bool Has(const int32_t& itemID) const override;
    bool Have(int32_t itemID, const BigInt& value) const;  // never of an item that isn't held, not even 0
    bool Have(CostType type, const BigInt& value) const;
    bool Have(std::string_view type) const;  // any item of a type, in lower case: "mood"
    bool HasPass() const;                    // that stands in for a film

    void Increase(int32_t itemID, const BigInt& value, bool isNew);
    bool Decrease(int32_t itemID, const BigInt& value);  // false, and nothing taken, when there is too little
    using ContainerBase::Set;
    void Set(int32_t itemID, const BigInt& value);

    // The marks of what came since the player last opened the list that shows it. Types in any case.
    void SetNew(int32_t itemID);
    bool IsNew(int32_t itemID) const;
    bool IsNew(std::string_view type) const;
    using ContainerBase::GetAll;
    std::vector<ItemData*> GetAll(std::string_view type) const;  // the new ones
    void Check(std::string_view type);                           // the list was opened

    // What the wardrobe of the residents holds.
    bool HasHeadParts() const;
    bool HasFaceParts() const;
    bool HasBackParts() const;
    bool HasFootParts() const;
    bool HasSkinParts() const;
    bool IsNewHeadParts() const;
    bool IsNewFaceParts() const;
    bool IsNewBackParts() const;
    bool IsNewFootParts() const;
    bool IsNewColorParts() const;
    bool IsNewSpecialSkinParts() const;
    BigInt GetHeadPartsCount() const;
    BigInt GetFacePartsCount() const;
    BigInt GetBackPartsCount() const;
    BigInt GetFootPartsCount() const;
    BigInt GetColorPartsCount(int32_t ignore) const;
    BigInt GetAnimationPartsCount(std::span<const int32_t> ignore) const;

    // The server's counts. Of what the game itself counts, those that MissedChanges names, with what they miss. Where
    // that isn't known, the save file's where they are higher and no older than lastSync (whole seconds since 1970; 0
    // takes them in any case).
    void Load(uint64_t lastSync, const std::vector<ServerParameter::Item>& datas,
              const MissedChanges* missed = nullptr);
    // The server's counts after something that it was asked with these counts of what the game counts itself. What the
    // game has earned and spent of those since then holds as well.
    void Replace(const std::vector<ServerParameter::Item>& datas, const std::vector<ServerParameter::Item>& told);
    void Save() const;

    // The items of the currencies, in the order of the table.
    std::vector<std::pair<CostType, int32_t>> m_costTypeItems;

private:
    void InitCostData();
    void Note(int32_t itemID) const;  // that there is more or less of it
};

namespace UserData {
extern std::shared_ptr<ItemContainer> UserInventory;
}
