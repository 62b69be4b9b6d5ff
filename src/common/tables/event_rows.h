#pragma once

#include "common/tables/game_data.h"

// Live events, attendance, gifts, mail and the season pass.

// A live event that the server may run.
struct DSGameevent : GameData_IntKey {
    std::string EventType;
    FIELDS(EventType)
    static constexpr TableInfo Table{Rows::Unique, 0xD20ABE19,
                                     OneOf("EventType", "flipcard looting seasonpass surpriseshop")};
};

// A drifting treasure. It appears after a number of seconds from SpawnTimeMin up to but not including SpawnTimeMax.
struct DSLooting_Setting : GameData_IntKey {
    int32_t Weight = 0;
    std::string Model;
    int32_t SpawnTimeMin = 0, SpawnTimeMax = 0, RewardItemValue = 0;
    FIELDS(Weight, Model, SpawnTimeMin, SpawnTimeMax, RewardItemValue)
    static constexpr TableInfo Table{Rows::Unique, 0x0E515F32, Resource("Model")};
};

// A calendar of daily presents.
struct DSAttendance : GameData_IntKey {
    std::string Type;
    int32_t UnlockProductID = 0, Repeat = 0, ExpiredDays = 0, ExtraRewardUnlockProductID = 0;
    LocalizedText Title_;
    FIELDS(Type, UnlockProductID, Repeat, ExpiredDays, ExtraRewardUnlockProductID, Title_)
    static constexpr TableInfo Table{Rows::Unique, 0x8EBF140C, OneOf("Type", "repeat firstuser relay"),
                                     Refers("UnlockProductID ExtraRewardUnlockProductID", "Products"),
                                     Refers("Key", "Attendance_Setting")};
};

// A day of a calendar.
struct DSAttendance_Setting : GameData_IntKey {
    int32_t Day = 0, PackageID = 0, ExtraPackageID = 0;
    FIELDS(Day, PackageID, ExtraPackageID)
    static constexpr TableInfo Table{Rows::Grouped, 0x613CC231, Refers("Key", "Attendance"),
                                     Refers("PackageID", "Package"), Refers("ExtraPackageID", "Package_Setting")};
};

// A kind of present that appears in the world.
struct DSPlaygift : GameData_IntKey {
    int32_t ActiveWitght = 0;
    std::string Icon, Model;
    int32_t SpawnTime = 0, GoldTimeRewardActiveWitght = 0, GoldTimeRewardValue = 0, HeartTimeRewardActiveWitght = 0,
            HeartTimeRewardValue = 0;
    std::string GuaranteedRewardType;
    LocalizedText Title_, Desc_;
    FIELDS(ActiveWitght, Icon, Model, SpawnTime, GoldTimeRewardActiveWitght, GoldTimeRewardValue,
           HeartTimeRewardActiveWitght, HeartTimeRewardValue, GuaranteedRewardType, Title_, Desc_)
    static constexpr TableInfo Table{Rows::Unique, 0x68F20F44, Refers("GuaranteedRewardType", "Randomrewards"),
                                     Resource("Icon Model")};
};

// A mail that comes every day.
struct DSMail : GameData_IntKey {
    int32_t Advertisement = 0, PackageID = 0, StartHour = 0, ValidHour = 0;
    LocalizedText Title_;
    FIELDS(Advertisement, PackageID, StartHour, ValidHour, Title_)
    static constexpr TableInfo Table{Rows::Unique, 0x2A58C786, Refers("PackageID", "Package_Setting"),
                                     Refers("Key", "Mail_Notification")};
};

// How a mail is announced.
struct DSMail_Notification : GameData_IntKey {
    LocalizedText Title_, Desc_;
    FIELDS(Title_, Desc_)
    static constexpr TableInfo Table{Rows::Unique, 0x2797C1BB, Refers("Key", "Mail")};
};

// A level of the season pass, and its free and paid presents.
struct DSSeasonpass_Setting : GameData_IntKey {
    int32_t RequiredItemValue = 0, Free = 0, Pay = 0;
    FIELDS(RequiredItemValue, Free, Pay)
    static constexpr TableInfo Table{Rows::Unique, 0xBACE2FE1, Refers("Free Pay", "Package_Setting")};
};

// A quest of the season pass.
struct DSSeasonpass_Questlist : GameData_IntKey {
    int32_t QuestID = 0, Value = 0, RewardItemID = 0, RewardItemCount = 0;
    FIELDS(QuestID, Value, RewardItemID, RewardItemCount)
    static constexpr TableInfo Table{Rows::Unique, 0xF2212A6A, Refers("QuestID", "Whale_Quest"),
                                     Refers("RewardItemID", "Item")};
};

// A good reason to buy the season pass.
struct DSSeasonpass_Display : GameData_IntKey {
    std::string DisplayIcon;
    LocalizedText Title_;
    FIELDS(DisplayIcon, Title_)
    static constexpr TableInfo Table{Rows::Unique, 0xDAC2A5DE, Resource("DisplayIcon")};
};
