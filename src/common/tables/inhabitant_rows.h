#pragma once

#include "common/tables/game_data.h"

// Who lives on the whale or comes by.

// A kind of resident. MaxCount is how many of the kind may live here.
struct DSCharacter : GameData_IntKey {
    std::string Type;
    int32_t UnlockFacilitesID = 0;
    std::string Icon, Model, ChildModel;
    int32_t DefaultPropID = 0, MaxCount = 0;
    LocalizedText Title_, Desc_, UnlockDesc_;
    FIELDS(Type, UnlockFacilitesID, Icon, Model, ChildModel, DefaultPropID, MaxCount, Title_, Desc_, UnlockDesc_)
    static constexpr TableInfo Table{Rows::Unique,
                                     0x24849AB0,
                                     Refers("Type", "Character_Setting"),
                                     Refers("UnlockFacilitesID", "Facilities"),
                                     Refers("DefaultPropID", "Character_Prop"),
                                     Resource("Icon Model ChildModel")};
};

// What a resident gives at a photosynthesis level. Pairs of capability and value; 0 is an empty slot.
struct DSCharacter_Setting : GameData_StrKey {
    int32_t PhotosynthesisLevel = 0, Increase2xChange = 0, DecreasePproductionCycle = 0,
            DecreaseProductionAutoAcquire = 0;
    std::array<int32_t, 5> CapabilityID{}, CapabilityValue{};
    FIELDS(PhotosynthesisLevel, Increase2xChange, DecreasePproductionCycle, DecreaseProductionAutoAcquire, CapabilityID,
           CapabilityValue)
    static constexpr TableInfo Table{Rows::Grouped, 0x9D66C9A4, Refers("Key", "Character.Type"),
                                     Refers("CapabilityID", "Capability")};
};

// A move that residents learn from the item of that id. Its state is Name; nobody reads the clips Body and Antenna.
struct DSCharacter_Animation : GameData_IntKey {
    int32_t Selectable = 0;
    std::string Name, Body, Antenna, FX, SFX;
    FIELDS(Selectable, Name, Body, Antenna, FX, SFX)
    static constexpr TableInfo Table{Rows::Unique, 0x96B7068E, Refers("Key", "Item"), Resource("FX SFX")};
};

// A skin colour, or a special skin. Owning the item of the same id means having it.
struct DSCharacter_Color : GameData_IntKey {
    int32_t Special = 0;
    std::string Material, Color, IconColor;
    FIELDS(Special, Material, Color, IconColor)
    static constexpr TableInfo Table{Rows::Unique, 0xD0D7E40C, Refers("Key", "Item"), Colour("Color IconColor"),
                                     Resource("Material")};
};

// A thing to wear. Owning the item of the same id means having it.
struct DSCharacter_Prop : GameData_IntKey {
    std::string Thumbnail, Type;
    int32_t DisableAntenna = 0;
    std::string Model, FX;
    FIELDS(Thumbnail, Type, DisableAntenna, Model, FX)
    static constexpr TableInfo Table{Rows::Unique, 0x0B8D27BC, Refers("Key", "Item"),
                                     OneOf("Type", "head hand_l hand_r back foot face"),
                                     Resource("Thumbnail Model FX")};
};

// What goes well with a thing to wear or with a colour.
struct DSCharacter_Prop_Recommend : GameData_IntKey {
    std::array<int32_t, 4> PropID{};
    FIELDS(PropID)
    static constexpr TableInfo Table{Rows::Unique, 0xF39377DD, Refers("Key PropID", "Item")};
};

// The affection that a resident gains by something done for it: a number from Min to Max.
struct DSCharacter_Affection_Doing : GameData_StrKey {
    int32_t Min = 0, Max = 0;
    FIELDS(Min, Max)
    static constexpr TableInfo Table{
        Rows::Unique, 0x172A91AC,
        OneOf("Key", "gain_heart take_photo make_friends equip_parts recommended_equip_parts change_nickname "
                     "touch_animation force_charge pet_feeding")};
};

// A level of affection, and the points from the level before to it. The last row is the highest.
struct DSCharacter_Affection_Level : GameData_IntKey {
    int32_t Exp = 0, PhotosynthesisWeight = 0;
    FIELDS(Exp, PhotosynthesisWeight)
    static constexpr TableInfo Table{Rows::Unique, 0x0DF89473};
};

// What a resident says. The key is the width of the band of affection in which it says so.
struct DSCharacter_Affection_Message : GameData_IntKey {
    LocalizedText Text_;
    FIELDS(Text_)
    static constexpr TableInfo Table{Rows::Unique, 0x97CA4B10};
};

// A present for the affection of all residents together; Affection is counted from the reward before.
struct DSCharacter_Affection_Rewards : GameData_IntKey {
    int32_t Affection = 0, RewardPackageID = 0;
    FIELDS(Affection, RewardPackageID)
    static constexpr TableInfo Table{Rows::Unique, 0xCF8356E9, Refers("RewardPackageID", "Package_Setting")};
};

// A kind of small helper on the whale.
struct DSNpc : GameData_IntKey {
    std::string Type, Icon, Model;
    int32_t InitRequiredItemID = 0, InitRequiredValue = 0;
    LocalizedText Title_, Desc_;
    FIELDS(Type, Icon, Model, InitRequiredItemID, InitRequiredValue, Title_, Desc_)
    static constexpr TableInfo Table{Rows::Unique, 0xDD77C753, Refers("Type", "Npc_Setting"),
                                     Refers("InitRequiredItemID", "Item"), Resource("Icon Model")};
};

// A level of a kind of helper: what the next one costs, and how many more may come.
struct DSNpc_Setting : GameData_StrKey {
    int32_t Level = 0, NextLevelRequiredItemID = 0, NextLevelRequiredValue = 0, IncreaseMaxCount = 0,
            IncreaseCountRequiredItemID = 0, IncreaseCountRequiredValue = 0;
    std::array<int32_t, 5> CapabilityID{}, CapabilityValue{};
    FIELDS(Level, NextLevelRequiredItemID, NextLevelRequiredValue, IncreaseMaxCount, IncreaseCountRequiredItemID,
           IncreaseCountRequiredValue, CapabilityID, CapabilityValue)
    static constexpr TableInfo Table{Rows::Grouped, 0xC9BA0C9E, Refers("Key", "Npc.Type"),
                                     Refers("NextLevelRequiredItemID IncreaseCountRequiredItemID", "Item"),
                                     Refers("CapabilityID", "Capability")};
};

// What is given for growth items that a fully grown helper has no use for.
struct DSNpc_Replacement : GameData_IntKey {
    int32_t NpcID = 0, ReplacementItemID = 0, ReplacementItemValue = 0;
    FIELDS(NpcID, ReplacementItemID, ReplacementItemValue)
    static constexpr TableInfo Table{Rows::Unique, 0x7702AF31, Refers("Key ReplacementItemID", "Item"),
                                     Refers("NpcID", "Npc")};
};

// A special visitor, who comes with a product and may leave after ExpiredValue minutes.
struct DSSpecial : GameData_IntKey {
    int32_t ProductID = 0;
    std::string Thumbnail, Model;
    int32_t UseExpired = 0, ExpiredValue = 0;
    std::string Function;
    LocalizedText Title_, Desc_;
    FIELDS(ProductID, Thumbnail, Model, UseExpired, ExpiredValue, Function, Title_, Desc_)
    static constexpr TableInfo Table{Rows::Unique,
                                     0xDF9FEF23,
                                     Refers("ProductID", "Products"),
                                     OneOf("Function", "bling business lovely luxury time"),
                                     Refers("Function", "Special_Setting"),
                                     Refers("Key", "Special_Feed"),
                                     Resource("Thumbnail Model")};
};

// What a special visitor does. CoolDown is in minutes.
struct DSSpecial_Setting : GameData_StrKey {
    int32_t Value = 0, DailyContents = 0, CoolDown = 0;
    LocalizedText Title_;
    FIELDS(Value, DailyContents, CoolDown, Title_)
    static constexpr TableInfo Table{Rows::Unique, 0x9E2F2EDD};
};

// A line a day that a special visitor posts.
struct DSSpecial_Feed : GameData_IntKey {
    int32_t Day = 0;
    LocalizedText Title_, Desc_;
    FIELDS(Day, Title_, Desc_)
    static constexpr TableInfo Table{Rows::Grouped, 0x731ACEA1, Refers("Key", "Special")};
};

// The story of a special visitor.
struct DSSpecial_Scenario : GameData_IntKey {
    std::string Thumbnail;
    LocalizedText HashTag_, Title_, Story_;
    FIELDS(Thumbnail, HashTag_, Title_, Story_)
    static constexpr TableInfo Table{Rows::Unique, 0xA3410DF0, Refers("Key", "Special"), Resource("Thumbnail")};
};

// A guest who passes through.
struct DSTraveler : GameData_StrKey {
    LocalizedText Title_, Desc_, Tooltip_;
    FIELDS(Title_, Desc_, Tooltip_)
    static constexpr TableInfo Table{Rows::Unique, 0x95FE6330};
};
