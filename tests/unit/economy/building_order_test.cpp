/*
 * Holds the game's real tables and requests against rules of balance: how many building sites are
 * open at a time, how much a feast may raise the income and what room for more inhabitants costs.
 * The first test plays the building order through by itself, without a player. The others take a
 * player from the request fixture, change the inventory or the buffs and compare the state before
 * and after, for the purchase also at the server.
 */
#include "../server/requests_test.h"

#include "common/facility_conditions.h"
#include "common/population.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/whale_rows.h"
#include "economy/facility_requests.h"
#include "player/buff_container.h"
#include "player/capability_rebuild.h"
#include "player/item_container.h"
#include "player/user_population.h"

namespace {
// Two or three sites stand at a time, as the whale grows, and none waits for ever.
TEST(BuildingOrder, OffersAFewSitesAtATime) {
    TableDataManager::Instance().Load();
    const auto& all = TableDataManager::TableOf<DSFacilities>();
    for (const bool likesNests : {false, true}) {
        // Levels by facility key. The loop below ends when this map is as large as the table, so
        // the three keys must be rows of it.
        std::map<int32_t, int32_t> levels{{1, 1}, {2, 10}, {4, 1}};
        // Asks with contains first, since the index operator would insert the key and make an
        // unbuilt facility count as built.
        const auto levelOf = [&](int32_t id) { return levels.contains(id) ? levels[id] : 0; };
        while (levels.size() < all.size()) {
            std::vector<const DSFacilities*> sites;
            for (const DSFacilities& each : all)
                if (!levels.contains(each.Key()) &&
                    AreFacilityConditionsMet(each, 1, levelOf, [](int32_t) { return 8; }))
                    sites.push_back(&each);
            // Stops the test here, as there would be no smallest element to build and the loop
            // would never end.
            ASSERT_FALSE(sites.empty()) << levels.size() << " are built";
            EXPECT_LE(sites.size(), 3u) << "from " << sites[0]->Type << " to " << sites.back()->Type;
            // When one facility is left, a single site is enough: the smaller of 2 and 1.
            EXPECT_GE(sites.size(), std::min<size_t>(2, all.size() - levels.size())) << "only " << sites[0]->Type;
            // Builds the site with the lowest level first. Among equals false sorts before true:
            // for a player who likes nests a nest gives true != true, so false, and is taken;
            // otherwise it comes last.
            const DSFacilities* next = *std::ranges::min_element(sites, {}, [&](const DSFacilities* site) {
                return std::pair(site->UnlockLevel, site->Type.starts_with("Nest") != likesNests);
            });
            levels[next->Key()] = 1;
        }
    }
}

using BonusTest = RequestsTest;

TEST_F(BonusTest, TenOfEachDishBringThreeTimesTheIncomeAtMost) {
    // Taken before the buffs are added, as BuildCapability replaces these rates below.
    const BigInt gold = UserData::RegenPerGold, hearts = UserData::RegenPerHeart;
    constexpr int32_t CutOff = 6;  // by rounding, of what each house brings
    // A dish with a buff is eaten ten times over, and each time adds its BuffIncreaseCount; one
    // without a buff ends the inner loop at once.
    for (const DSWhale_Food& dish : TableDataManager::TableOf<DSWhale_Food>())
        for (int32_t i = 0; dish.BuffID != 0 && i < 10 * dish.BuffIncreaseCount; ++i)
            UserData::UserBuff->Add(dish.BuffID);
    UserData::BuildCapability();
    EXPECT_GE(UserData::RegenPerGold, gold * 2) << "a feast";
    EXPECT_LE(UserData::RegenPerGold, gold * 3 + CutOff);
    EXPECT_GE(UserData::RegenPerHeart, hearts * 2);
    EXPECT_LE(UserData::RegenPerHeart, hearts * 3 + CutOff);
}

using PopulationRequestsTest = RequestsTest;

TEST_F(PopulationRequestsTest, SellRoomForMoreAtAPriceThatGrows) {
    constexpr int32_t Gold = 2;
    UserData::UserInventory->Set(Gold, 100'000);
    const int32_t before = UserData::UserPopulation->m_unlockStack;
    const BigInt price = PopulationUnlockCost(before);
    // Each step costs three times the one before.
    EXPECT_EQ(PopulationUnlockCost(before + 1), price * 3);
    const int32_t room = UserData::UserPopulation->GetPopulationCount();
    EXPECT_EQ(PopulationUnlockCost(0), GameSetting::Int("DefaultPopulationUnlockCost"));

    WebRequestAPI::PopulationUnlock();
    // The answer needs some frames to arrive; what the player owns is checked after it.
    Frames(3);
    EXPECT_EQ(UserData::UserPopulation->m_unlockStack, before + 1);
    EXPECT_GT(UserData::UserPopulation->GetPopulationCount(), room);
    EXPECT_EQ(UserData::UserInventory->GetCount(Gold), 100'000 - price);
    EXPECT_EQ(AtServer().populationUnlockStack, before + 1);

    // This would have paid for the first step, but the next one costs three times as much, so the
    // request fails and the server's count stays.
    UserData::UserInventory->Set(Gold, price);
    const WebTask tooDear = WebRequestAPI::PopulationUnlock();
    Frames(3);
    EXPECT_THAT(tooDear.Error(), testing::HasSubstr("too little"));
    EXPECT_EQ(AtServer().populationUnlockStack, before + 1);
}
}  // namespace
