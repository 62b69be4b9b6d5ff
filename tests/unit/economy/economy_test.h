#pragma once

#include "../../empty_player.h"
#include "../data/player_test.h"

#include "player/achievements_container.h"
#include "player/food_quest.h"
#include "player/quest_container.h"
#include "player/user_duration.h"

// A player who has finished the tutorial and owns nothing yet, in a game that has currencies.
class EconomyTest : public PlayerTest {
protected:
    using HitInfo = CapabilityData::HitInfo;
    enum Items : int32_t { Water = 1, Gold, Stone, Heart, ShellFish, Point, Gauge, Hat = 20, Growth = 41 };

    void SetUp() override {
        PlayerTest::SetUp();
        Rows<DSItem>("Key,Origin,Type\n1,0,water\n2,0,Gold\n3,1,stone\n4,0,heart\n5,1,shellfish\n"
                     "6,0,advertisement_point\n7,0,gauge\n20,1,character_prop\n41,0,growth\n");
        MakeEmptyPlayer();
        UserData::UserQuest = std::make_shared<QuestContainer>();
        UserData::UserAchievements = std::make_shared<AchievementsContainer>();
        UserData::UserDuration = std::make_shared<UserData::Duration>();
        UserData::CompetedTutorial = true;
        UserData::PlayingGuide = UserData::RefreshCapability = UserData::AppliedMysticability = false;
        UserData::IncreaseQuestSlot = UserData::OfflineAllowableIncreasedTime = 0;
        UserData::LastSyncAccumulatedTime = 0;
        UserData::LastSyncDate = Now();
        Inventory().Load(0, {});
    }

    static ItemContainer& Inventory() { return *UserData::UserInventory; }
    static CapabilityContainer& Capabilities() { return *UserData::UserCapability; }
    static FacilitiesContainer& Facilities() { return *UserData::UserFacilities; }
    static void Later(double seconds) { SetNow(Now().AddSeconds(seconds)); }
};
