#pragma once

#include "common/tables/game_data.h"

// What stands on the whale, who works there and what grows there.

// A facility. Its upgrades start at NextLevelRequiredBaseValue and grow by a fifth each; it makes ManufacturingCount
// of its item in each production cycle.
struct DSFacilities : GameData_IntKey {
    std::string Type;
    int32_t UnlockLevel = 0, IncresePopulation = 0;
    std::string Icon;
    int32_t InitRequiredItemID = 0;
    std::string InitRequiredValue;
    int32_t InitRewardPackageID = 0, InitWorkerID = 0, NextLevelRequiredItemID = 0;
    std::string NextLevelRequiredBaseValue;
    int32_t LevelCapabilityID = 0, LevelCapabilityValue = 0, ManufacturingItemID = 0;
    std::string ManufacturingCount;
    int32_t GradeCapabilityID = 0, GradeCapabilityValue = 0;
    LocalizedText Title_, Desc_, UnlockDesc_;
    FIELDS(Type, UnlockLevel, IncresePopulation, Icon, InitRequiredItemID, InitRequiredValue, InitRewardPackageID,
           InitWorkerID, NextLevelRequiredItemID, NextLevelRequiredBaseValue, LevelCapabilityID, LevelCapabilityValue,
           ManufacturingItemID, ManufacturingCount, GradeCapabilityID, GradeCapabilityValue, Title_, Desc_, UnlockDesc_)
    static constexpr TableInfo Table{
        Rows::Unique,
        0x5A0B48F4,
        Exactly("Type", "Blowhole Aquarium FishingHole Hatchery MagicSchool Altar Nursery Restaurant Store Landmark "
                        "BotanicalGarden Quarry HotSpring PhotosynthesisSquare SoundHall Cafe Library Nest_01 Nest_02 "
                        "Nest_03 Nest_04"),
        Refers("Type", "Facilities_Setting"),
        Refers("InitRequiredItemID NextLevelRequiredItemID ManufacturingItemID", "Item"),
        Amount("InitRequiredValue NextLevelRequiredBaseValue ManufacturingCount"),
        Refers("InitRewardPackageID", "Package_Setting"),
        Refers("InitWorkerID", "Facilities_Worker"),
        Refers("LevelCapabilityID GradeCapabilityID", "Capability"),
        Resource("Icon")};
};

// How a facility looks and works from a level on. ManufacturingTime is the seconds of a production cycle.
struct DSFacilities_Setting : GameData_StrKey {
    std::string BaseBlockObject;
    int32_t ConditionLevel = 0, Grade = 0;
    std::string ProductionMethod;
    int32_t ManufacturingTime = 0;
    std::string UnloadkedObjectGroup;
    FIELDS(BaseBlockObject, ConditionLevel, Grade, ProductionMethod, ManufacturingTime, UnloadkedObjectGroup)
    static constexpr TableInfo Table{Rows::Grouped,
                                     0x63D04C18,
                                     Refers("Key", "Facilities.Type"),
                                     Exactly("BaseBlockObject", "Base_1 -"),
                                     OneOf("ProductionMethod", "auto manual uipopulationmanager -"),
                                     Exactly("UnloadkedObjectGroup", "Grade_2 Grade_3 Grade_4 -")};
};

// What must be there before a facility reaches a level: so many residents, or another facility at a level.
struct DSFacilities_Unlockconditions : GameData_StrKey {
    int32_t Level = 0;
    std::string UnlockConditions;
    std::array<int32_t, 2> Value{};
    FIELDS(Level, UnlockConditions, Value)
    static constexpr TableInfo Table{Rows::Grouped, 0x0CC97CE6, Refers("Key", "Facilities.Type"),
                                     OneOf("UnlockConditions", "character facilities")};
};

// Who runs a facility.
struct DSFacilities_Worker : GameData_IntKey {
    std::string Type, Icon;
    int32_t LoopingBGM = 0;
    std::string BGM;
    int32_t NextLevelRequiredItemID = 0;
    std::string NextLevelRequiredBaseValue, Function;
    LocalizedText Title_, Desc_;
    FIELDS(Type, Icon, LoopingBGM, BGM, NextLevelRequiredItemID, NextLevelRequiredBaseValue, Function, Title_, Desc_)
    static constexpr TableInfo Table{Rows::Unique,
                                     0x68127996,
                                     Refers("Type", "Facilities_Worker_Setting"),
                                     Refers("NextLevelRequiredItemID", "Item"),
                                     Amount("NextLevelRequiredBaseValue"),
                                     Refers("Key", "Facilities_Worker_Feed"),
                                     Resource("Icon BGM")};
};

// What a worker adds from a level on. The last row gives the highest level.
struct DSFacilities_Worker_Setting : GameData_StrKey {
    int32_t Level = 0;
    std::array<int32_t, 5> CapabilityID{}, CapabilityValue{};
    FIELDS(Level, CapabilityID, CapabilityValue)
    static constexpr TableInfo Table{Rows::Grouped, 0x7555C971, Refers("Key", "Facilities_Worker.Type"),
                                     Refers("CapabilityID", "Capability")};
};

// A worker's page in the collection.
struct DSFacilities_Worker_Info : GameData_IntKey {
    LocalizedText Title_, Desc_;
    FIELDS(Title_, Desc_)
    static constexpr TableInfo Table{Rows::Unique, 0x2797C1BB, Refers("Key", "Facilities_Worker")};
};

// A line a day that a worker posts.
struct DSFacilities_Worker_Feed : GameData_IntKey {
    int32_t Day = 0;
    LocalizedText Title_, Desc_;
    FIELDS(Day, Title_, Desc_)
    static constexpr TableInfo Table{Rows::Grouped, 0x731ACEA1, Refers("Key", "Facilities_Worker")};
};

// The story of a worker.
struct DSFacilities_Worker_Scenario : GameData_IntKey {
    std::string Thumbnail;
    LocalizedText HashTag_, Title_, Story_;
    FIELDS(Thumbnail, HashTag_, Title_, Story_)
    static constexpr TableInfo Table{Rows::Unique, 0xA3410DF0, Refers("Key", "Facilities_Worker"),
                                     Resource("Thumbnail")};
};

// A plant of the botanical garden.
struct DSPlant : GameData_IntKey {
    std::string Type;
    FIELDS(Type)
    static constexpr TableInfo Table{Rows::Unique, 0x807806F5, Refers("Key", "Plant_Setting")};
};

// A stage of a plant: the growth that it takes, and the layer of its model that shows it.
struct DSPlant_Setting : GameData_IntKey {
    int32_t Level = 0, NextRequiredEXP = 0;
    std::string Layer;
    FIELDS(Level, NextRequiredEXP, Layer)
    static constexpr TableInfo Table{Rows::Grouped, 0x6606D3CF, Refers("Key", "Plant"),
                                     OneOf("Layer", "stage1 stage2 stage3 stage4 stage5")};
};

// What a nest may hold each day.
struct DSNest_Reward : GameData_IntKey {
    std::string Icon, Model, RandomRewardType;
    LocalizedText Title_, Desc_;
    FIELDS(Icon, Model, RandomRewardType, Title_, Desc_)
    static constexpr TableInfo Table{Rows::Unique, 0x4E3E3404, Refers("RandomRewardType", "Randomrewards"),
                                     Resource("Icon Model")};
};
