/*
 * Gives tests a player together with a small table of items, shorthands for the containers and a
 * clock that can be moved. Tests derive from the fixture and add the rows of their own tables in
 * SetUp.
 */
#pragma once

#include "../player/player_test.h"

#include "player/achievements_container.h"
#include "player/aquarium_container.h"
#include "player/capability_container.h"
#include "player/character_container.h"
#include "player/child_container.h"
#include "player/facilities_container.h"
#include "player/food_quest.h"
#include "player/npc_container.h"
#include "player/quest_container.h"
#include "player/special_container.h"
#include "player/user_duration.h"
#include "player/whale_status_contanier.h"

// A player in a game that has currencies.
class EconomyTest : public PlayerTest {
protected:
    using HitInfo = CapabilityData::HitInfo;
    // The values are the keys of the rows below, so both have to change together: Growth is 41 in
    // either place.
    enum Items : int32_t { Water = 1, Gold, Stone, Heart, ShellFish, Point, Gauge, Hat = 20, Growth = 41 };

    EconomyTest() {
        Rows<DSItem>("Key,Origin,Type\n1,0,water\n2,0,Gold\n3,1,stone\n4,0,heart\n5,1,shellfish\n"
                     "6,0,advertisement_point\n7,0,gauge\n20,1,character_prop\n41,0,growth\n");
    }

    // These look the container up at each call, so they follow when UserData gets another one.
    static ItemContainer& Inventory() { return *UserData::UserInventory; }
    static CapabilityContainer& Capabilities() { return *UserData::UserCapability; }
    static FacilitiesContainer& Facilities() { return *UserData::UserFacilities; }
    // Negative seconds set the clock back.
    static void Later(double seconds) { SetNow(Now().AddSeconds(seconds)); }
};
