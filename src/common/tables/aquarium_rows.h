#pragma once

#include "common/tables/game_data.h"

// The aquarium, and the capabilities and buffs that everything else grants.

// A bowl of the aquarium.
struct DSAquarium : GameData_IntKey {
    std::string Model;
    int32_t DefaultAquaPetSize = 0, DefaultPropSize = 0;
    FIELDS(Model, DefaultAquaPetSize, DefaultPropSize)
    static constexpr TableInfo Table{Rows::Unique, 0xD6D837C3, Resource("Model")};
};

// An enlargement of a bowl.
struct DSAquarium_Setting : GameData_IntKey {
    int32_t Level = 0, IncreaseAquaPetSize = 0, IncreasePropSize = 0, RequiredItemID = 0, RequiredItemValue = 0;
    FIELDS(Level, IncreaseAquaPetSize, IncreasePropSize, RequiredItemID, RequiredItemValue)
    static constexpr TableInfo Table{Rows::Grouped, 0x4AA4DA73, Refers("Key", "Aquarium"),
                                     Refers("RequiredItemID", "Item")};
};

// A pet; without a path it roams freely. Owning the item of the same id means having it.
struct DSAquarium_Pet : GameData_IntKey {
    std::string PathType, Model;
    FIELDS(PathType, Model)
    static constexpr TableInfo Table{Rows::Unique, 0x3C00B95E, Refers("Key", "Item"), Resource("Model")};
};

// A decoration of a bowl. Owning the item of the same id means having it.
struct DSAquarium_Prop : GameData_IntKey {
    std::string Model;
    FIELDS(Model)
    static constexpr TableInfo Table{Rows::Unique, 0x3B57267F, Refers("Key", "Item"), Resource("Model")};
};

// What so many pets or decorations in the bowls are worth.
struct DSAquarium_Rewards : GameData_IntKey {
    std::string Type;
    int32_t ActiveCount = 0, CapabilityValue = 0;
    FIELDS(Type, ActiveCount, CapabilityValue)
    static constexpr TableInfo Table{Rows::Unique, 0x500A5125, OneOf("Type", "aquarium_pet aquarium_prop")};
};

// Something that makes the game kinder: what it does, to what, and for which item.
struct DSCapability : GameData_IntKey {
    std::string CapabilityGroup, CapabilityType, CoverageType;
    int32_t Value = 0, Base = 0;
    LocalizedText Desc_;
    FIELDS(CapabilityGroup, CapabilityType, CoverageType, Value, Base, Desc_)
    static constexpr TableInfo Table{
        Rows::Unique,
        0xBFB150AD,
        OneOf("CapabilityGroup", "item character facilities system"),
        OneOf("CapabilityType",
              "increase_probability increase2x_change decrease_production_cycle decrease_production_auto_acquire "
              "decrease_create_cost decrease_upgrade_cost increase_offline_time increase_fountain_rewards"),
        OneOf("CoverageType", "all character facilities photo feed playgift blowhole aquarium fishinghole hatchery "
                              "magicschool altar nursery restaurant store landmark botanicalgarden quarry hotspring "
                              "photosynthesissquare soundhall cafe library nest_01 nest_02 nest_03 nest_04 -"),
        Refers("Value", "Item")};
};

// A capability for a while.
struct DSBuff : GameData_IntKey {
    std::string Icon, FX;
    int32_t Duration = 0, StackableCapability = 0, MaxStackCount = 0, StackableDuration = 0, ResetProductionCycle = 0;
    LocalizedText Title_, Desc_;
    FIELDS(Icon, FX, Duration, StackableCapability, MaxStackCount, StackableDuration, ResetProductionCycle, Title_,
           Desc_)
    static constexpr TableInfo Table{Rows::Unique, 0x40EF6AA9, Resource("Icon FX")};
};

// What a buff grants.
struct DSBuff_Setting : GameData_IntKey {
    int32_t CapabilityID = 0, CapabilityValue = 0;
    FIELDS(CapabilityID, CapabilityValue)
    static constexpr TableInfo Table{Rows::Grouped, 0x3262946B, Refers("Key", "Buff"),
                                     Refers("CapabilityID", "Capability")};
};
