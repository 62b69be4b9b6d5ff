#pragma once

#include "player/capability_data.h"

struct DSWhale_Foodstuff;

// Building, raising and harvesting facilities, and what the whale gives by itself. Each rule answers whether it was
// carried out; when it wasn't, nothing has changed. They read the server's clock.
class FacilitiesLogic {
public:
    using HitInfo = CapabilityData::HitInfo;

    static bool OnCreateFacilities(int32_t id);
    static BigInt GetCreateCost(const DSFacilities& data);
    // Raises the grade, which is free, when a higher one is due; else the level.
    static bool OnUpgradeFacilities(int32_t id);
    static bool OnUpgradeWorker(int32_t id);

    // Collects a finished production cycle; of several only one is paid. gain is what came in.
    static bool OnManufactured(int32_t id, BigInt& gain, HitInfo& info);
    static bool OnManufactured(int32_t id, int32_t itemID, const BigInt& count, BigInt& gain, HitInfo& info);

    // For scenes in which nobody can tap on facilities: collects from all that don't wait for it.
    static void CollectFinishedCycles();

    // The blowhole's gauge, which empties by itself and pays hearts when it is full.
    static void DecreaseHeartGauge(int32_t id);
    static bool OnHeartMaximumReward(int32_t id, BigInt& gain, HitInfo& info);

    static bool OnLifeGivingWater();
    // So many seconds (a setting) of a rate, with what makes fountains generous.
    static BigInt FountainReward(std::string_view seconds, const BigInt& rate);
    struct FountainRewards {
        BigInt gold, hearts;
    };
    static FountainRewards GetFountainRewards();  // what a show pays now
    static bool HasPossibleFountainShow();
    static bool OnFountainShow();
    // gain is what the whale found, or none.
    static bool OnFoodStuff(const DSWhale_Foodstuff*& gain);
};
