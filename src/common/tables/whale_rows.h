#pragma once

#include "common/tables/game_data.h"

// The whale: its levels and skills, its kitchen, its moods, and what it asks for.

// A level of the whale: its look, what the next level costs, and how often it finds foodstuff. The ratios of normal,
// rare and special finds are in hundredths of a percent.
struct DSWhale_Level : GameData_IntKey {
    std::string Model;
    int32_t VisualChangeAnimation = 0, NextLevelRequiredItemID = 0, NextLevelRequiredBaseValue = 0, FoodStuffSize = 0,
            FoodStuffDuration = 0;
    std::array<int32_t, 3> FoodStuffRatio{};
    std::string LandMark;
    FIELDS(Model, VisualChangeAnimation, NextLevelRequiredItemID, NextLevelRequiredBaseValue, FoodStuffSize,
           FoodStuffDuration, FoodStuffRatio, LandMark)
    static constexpr TableInfo Table{Rows::Unique, 0xD9727649, Refers("NextLevelRequiredItemID", "Item"),
                                     Resource("Model")};
};

// A skill that can be raised at a level of the whale, and how far.
struct DSWhale_Level_Setting : GameData_IntKey {
    int32_t MinLevel = 0, MaxLevel = 0, whaleStatusID = 0;
    FIELDS(MinLevel, MaxLevel, whaleStatusID)
    static constexpr TableInfo Table{Rows::Grouped, 0xF566A620, Refers("Key", "Whale_Level"),
                                     Refers("whaleStatusID", "Whale_Status")};
};

// A skill of the whale, and what each level of it adds.
struct DSWhale_Status : GameData_IntKey {
    std::string Icon;
    int32_t Max = 0;
    std::array<int32_t, 5> CapabilityID{}, CapabilityValue{};
    LocalizedText Title_, Desc_;
    FIELDS(Icon, Max, CapabilityID, CapabilityValue, Title_, Desc_)
    static constexpr TableInfo Table{Rows::Unique, 0xC117D14A, Refers("CapabilityID", "Capability"),
                                     Refers("Key", "Whale_Status_Setting"), Resource("Icon")};
};

// What raising a skill from a level costs.
struct DSWhale_Status_Setting : GameData_IntKey {
    int32_t Level = 0, UpgradeCostItemID = 0, UpgradeCostItemValue = 0;
    FIELDS(Level, UpgradeCostItemID, UpgradeCostItemValue)
    static constexpr TableInfo Table{Rows::Grouped, 0x0DC60DE3, Refers("Key", "Whale_Status"),
                                     Refers("UpgradeCostItemID", "Item")};
};

// A dish: the skill that it raises, or the buff that it starts.
struct DSWhale_Food : GameData_IntKey {
    int32_t Grade = 0, statusID = 0, BuffID = 0, BuffIncreaseCount = 0;
    LocalizedText Desc_;
    FIELDS(Grade, statusID, BuffID, BuffIncreaseCount, Desc_)
    static constexpr TableInfo Table{Rows::Unique, 0x3647518E, Refers("Key", "Item"),
                                     Refers("statusID", "Whale_Status"), Refers("BuffID", "Buff")};
};

// A dish that the whale asks for, paid with the gold of RewardTime seconds.
struct DSWhale_Foodquest : GameData_IntKey {
    int32_t FoodID = 0, RewardTime = 0;
    LocalizedText Message_;
    FIELDS(FoodID, RewardTime, Message_)
    static constexpr TableInfo Table{Rows::Unique, 0xD21E9C65, Refers("FoodID", "Whale_Food")};
};

// Something that the whale finds, by how rare it is. The groups stand in the order Normal, Rare, Special.
struct DSWhale_Foodstuff : GameData_StrKey {
    int32_t ItemID = 0, Count = 0, Weight = 0, ExchangeItemID = 0, ExchangeItemValue = 0;
    FIELDS(ItemID, Count, Weight, ExchangeItemID, ExchangeItemValue)
    static constexpr TableInfo Table{Rows::Grouped, 0xB3726FAC, Exactly("Key", "Normal Rare Special"),
                                     Refers("ItemID ExchangeItemID", "Item")};
};

// What a dish is cooked from.
struct DSWhale_Recipe : GameData_IntKey {
    int32_t RecipeItemID = 0, RecipeItemCount = 0;
    std::array<int32_t, 5> IngredientItemID{}, IngredientItemCount{};
    LocalizedText Title_, Desc_;
    FIELDS(RecipeItemID, RecipeItemCount, IngredientItemID, IngredientItemCount, Title_, Desc_)
    static constexpr TableInfo Table{Rows::Unique, 0x3DDC1825, Refers("RecipeItemID", "Whale_Food"),
                                     Refers("IngredientItemID", "Item")};
};

// An icon of the whale's mood.
struct DSWhale_Emotion : GameData_StrKey {
    std::string Icon;
    FIELDS(Icon)
    static constexpr TableInfo Table{Rows::Grouped, 0x8072B434, Exactly("Key", "good normal bad"), Resource("Icon")};
};

// Something that the whale says now and then.
struct DSWhale_Message : GameData_IntKey {
    LocalizedText Text_;
    FIELDS(Text_)
    static constexpr TableInfo Table{Rows::Unique, 0x4C575E2E};
};

// A decoration for the whale's back. Owning the item of the same id means having it.
struct DSWhale_Prop : GameData_IntKey {
    std::string Group, Model;
    FIELDS(Group, Model)
    static constexpr TableInfo Table{Rows::Unique, 0x99F7E8C8, Refers("Key", "Item"), Exactly("Group", "common text"),
                                     Resource("Model")};
};

// A colour of the whale, and of the sea around it. Owning the item of the same id means having it.
struct DSWhale_Color : GameData_IntKey {
    std::string Color, Environment_Base, Environment_Deep;
    FIELDS(Color, Environment_Base, Environment_Deep)
    static constexpr TableInfo Table{Rows::Unique, 0x681F9E9D, Refers("Key", "Item"),
                                     Colour("Color Environment_Base Environment_Deep")};
};

// A kind of quest (quest_type.h). {0} in its title is the goal.
struct DSWhale_Quest : GameData_IntKey {
    std::string Type;
    LocalizedText Title_, NavigationError_;
    FIELDS(Type, Title_, NavigationError_)
    static constexpr TableInfo Table{Rows::Unique, 0xD81027DF};
};

// A quest.
struct DSWhale_Questlist : GameData_IntKey {
    int32_t QuestID = 0, Value = 0, RewardItemID = 0, RewardItemCount = 0;
    FIELDS(QuestID, Value, RewardItemID, RewardItemCount)
    static constexpr TableInfo Table{Rows::Unique, 0xF2212A6A, Refers("QuestID", "Whale_Quest"),
                                     Refers("RewardItemID", "Item")};
};

// A kind of achievement.
struct DSWhale_Achievements : GameData_IntKey {
    int32_t Order = 0;
    std::string Type;
    LocalizedText Title_;
    FIELDS(Order, Type, Title_)
    static constexpr TableInfo Table{
        Rows::Unique, 0x96C10B62,
        OneOf("Type", "fountainshow groupphotosynthesis facilitieslevelup cameraquest whalelevel createchild feeding "
                      "aquapetcollection altarlevelup ticketredemption openshopramdombox equipaquapet equipaquaprop"),
        Refers("Type", "Whale_Achievementslist")};
};

// A level of an achievement.
struct DSWhale_Achievementslist : GameData_StrKey {
    int32_t Level = 0, Value = 0, RewardItemID = 0, RewardItemCount = 0;
    FIELDS(Level, Value, RewardItemID, RewardItemCount)
    static constexpr TableInfo Table{Rows::Grouped, 0x19879A49, Refers("Key", "Whale_Achievements.Type"),
                                     Refers("RewardItemID", "Item")};
};
