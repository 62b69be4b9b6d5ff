/*
 * Teaches skills to a whale and raises its level through requests to a test server, then compares
 * levels, prices and callbacks. Teach and Grow send a request, run frames until it is over and
 * return its error, empty on success. Many tests then call EndAndStart to see what is still true
 * after the game restarts. Orders to the server make replies get lost or set the level, which
 * shows that nothing is paid or learned twice.
 */
#include "../server/device_test.h"

#include <gmock/gmock.h>

#include "common/tables/whale_rows.h"
#include "economy/facility_requests.h"
#include "facilities/whale_growth_requests.h"
#include "player/capability_rebuild.h"
#include "player/item_container.h"
#include "player/quest_container.h"
#include "player/whale_deco.h"
#include "player/whale_status_contanier.h"

namespace {
// Water and Heart are items, the other three are skills. The two kinds are numbered separately, so
// the same 1 is water for the inventory and Appetite for the whale.
constexpr int32_t Water = 1, Heart = 4, Appetite = 1, Gentleness = 2, Wisdom = 5;

// What the whale's next level costs.
int32_t PriceAt(int32_t level) { return TableDataManager::GetData<DSWhale_Level>(level)->NextLevelRequiredBaseValue; }

// A whale that learns and grows at the real server, with 100 of its water and hearts.
class WhaleGrowthRequestsTest : public DeviceTest {
protected:
    // The amounts are first set on the device only. The sync tells the server of them before a
    // test sends its first request, and the frames give it time to arrive.
    void SetUp() override {
        DeviceTest::SetUp();
        for (const int32_t item : {Water, Heart}) UserData::UserInventory->Set(item, 100);
        WebRequestAPI::SyncUserData({});
        Frames(2);
    }
    // Lessons go one after another, each awaited. Only the last error is returned, so an earlier
    // failure is hidden if a later lesson succeeds. m_done counts the callbacks.
    std::string Teach(int32_t skill, int times = 1) {
        std::string error;
        for (int i = 0; i < times; ++i) error = Await(WebRequestAPI::SkillUpgrade(skill, [this] { ++m_done; }));
        return error;
    }
    std::string Grow() {
        return Await(WebRequestAPI::LevelUp([this] { ++m_done; }));
    }
    // Two lessons in each of two skills are what the whale needs at level 1, and again at level 2.
    // The errors are dropped, and a failed lesson shows when Grow is refused. The count starts
    // anew for whatever follows.
    void Graduate() {
        Teach(Appetite, 2);
        Teach(Gentleness, 2);
        m_done = 0;
    }
    // Requests move on only while frames run. The limit of 100 keeps a request that never ends
    // from hanging the test.
    static std::string Await(const WebTask& task) {
        for (int i = 0; i < 100 && !task.IsOver(); ++i) Frames(1);
        return task.Error();
    }
    // The water that is left when Appetite has risen by so many levels.
    static std::string LeftAfter(int levels) {
        // Starts from the 100 that SetUp gives, so the two numbers must change together. Each step
        // costs what the row of the level left behind says: with costs of 5 and 7, two levels
        // leave 88.
        int32_t left = 100;
        for (int level = 1; level <= levels; ++level) left -= SkillLevel(Appetite, level)->UpgradeCostItemValue;
        return std::to_string(left);
    }
    static std::string Left(int32_t item) { return UserData::UserInventory->GetCount(item).ToString(); }
    static int32_t LevelOf(int32_t skill) { return UserData::UserWhaleStatus->Get(skill)->Level; }

    int m_done = 0;
};

TEST_F(WhaleGrowthRequestsTest, ASkillCostsWhatItsPresentLevelSays) {
    EXPECT_EQ(Teach(Appetite), "");
    EXPECT_EQ(Left(Water), LeftAfter(1));
    EXPECT_EQ(Teach(Appetite), "");
    EXPECT_EQ(Left(Water), LeftAfter(2));
    EXPECT_EQ(m_done, 2);
    EXPECT_TRUE(UserData::RefreshCapability);
    EndAndStart();
    EXPECT_EQ(LevelOf(Appetite), 3);
    EXPECT_EQ(Left(Water), LeftAfter(2));
}

TEST_F(WhaleGrowthRequestsTest, ASkillWaitsForTheWhaleAndForItsPrice) {
    // The first two lessons succeed and bring Appetite to 3. The third is refused, and its error
    // is the one returned.
    EXPECT_THAT(Teach(Appetite, 3), testing::HasSubstr("has to grow")) << "beyond what this level allows";
    EndAndStart();
    EXPECT_THAT(Teach(Wisdom), testing::HasSubstr("has to grow")) << "at a level that doesn't know it";
    EndAndStart();
    UserData::UserInventory->Set(Water, 0);
    EXPECT_THAT(Teach(Gentleness), testing::HasSubstr("too little"));
    EndAndStart();
    // The refused lessons changed nothing, even after restarts: Appetite keeps its two paid levels
    // and Gentleness is where it began.
    EXPECT_EQ(LevelOf(Appetite), 3);
    EXPECT_EQ(LevelOf(Gentleness), 1);
}

TEST_F(WhaleGrowthRequestsTest, TheWhaleGrowsWhenItHasLearnedEnough) {
    EXPECT_THAT(Grow(), testing::HasSubstr("more to learn"));
    EndAndStart();
    Graduate();
    EXPECT_EQ(Grow(), "");
    EXPECT_EQ(UserData::Level, 2);
    EXPECT_EQ(Left(Heart), std::to_string(100 - PriceAt(1)));
    EXPECT_FALSE(UserData::UserWhaleDeco->m_visualChanged) << "its body is the same";

    // Counted at level 2, because it is the step to level 3 that opens the place for another
    // quest.
    const size_t quests = UserData::UserQuest->Count();
    Graduate();
    EXPECT_EQ(Grow(), "");
    Frames(3);
    EXPECT_EQ(UserData::UserQuest->Count(), quests + 1) << "this level opens a place for one more";

    const auto last = static_cast<int32_t>(TableDataManager::TableOf<DSWhale_Level>().size());
    // Only the server is told of the new level, and the restart brings it to the device.
    home.server.Order("level " + std::to_string(last));
    EndAndStart();
    for (const int32_t skill : {Appetite, Gentleness, 3, 4, Wisdom})
        while (const DSWhale_Status_Setting* price = NextSkillPrice(last, skill, LevelOf(skill))) {
            // Gives exactly the price of the next lesson, so 100 water need not last for all of
            // them.
            UserData::UserInventory->Set(Water, price->UpgradeCostItemValue);
            // Has to be an ASSERT: after a refused lesson the level stays the same, NextSkillPrice
            // finds the same row again, and the loop would never end.
            ASSERT_EQ(Teach(skill), "");
        }
    EXPECT_THAT(Grow(), testing::HasSubstr("fully grown"));
}

TEST_F(WhaleGrowthRequestsTest, LearnsAndGrowsOnceWhenTheReplyGetsLost) {
    // The server's reply is lost, and still the lesson must end without an error, one level higher
    // and paid for once.
    home.server.Order("drop");
    EXPECT_EQ(Teach(Appetite), "");
    EXPECT_EQ(LevelOf(Appetite), 2);
    EXPECT_EQ(Left(Water), LeftAfter(1));
    // With the lesson above, this makes the same two lessons in each skill that Graduate gives.
    Teach(Appetite);
    Teach(Gentleness, 2);

    home.server.Order("drop");
    m_done = 0;
    EXPECT_EQ(Grow(), "");
    EXPECT_EQ(m_done, 1);
    EXPECT_EQ(UserData::Level, 2);
    EXPECT_EQ(Left(Heart), std::to_string(100 - PriceAt(1)));
    EndAndStart();
    EXPECT_EQ(UserData::Level, 2);
    EXPECT_EQ(Left(Heart), std::to_string(100 - PriceAt(1)));
}

// A level-up tells the server nothing of the hearts that were earned since the last snapshot.
TEST_F(WhaleGrowthRequestsTest, GrowsByHeartsThatTheServerHasNotHeardOf) {
    // The small number is there during the lessons and the large one is set after them, so only
    // the device knows of it when Grow is sent. The price comes off the large number, which leaves
    // 30.
    UserData::UserInventory->Set(Heart, 5);
    Graduate();
    UserData::UserInventory->Set(Heart, PriceAt(1) + 30);
    EXPECT_EQ(Grow(), "");
    EXPECT_EQ(Left(Heart), "30");
    EndAndStart();
    EXPECT_EQ(Left(Heart), "30");

    UserData::UserInventory->Set(Heart, 5);
    Graduate();
    UserData::UserInventory->Set(Heart, PriceAt(2) + 40);
    const size_t quests = UserData::UserQuest->Count();
    home.server.Order("drop");
    // Isn't awaited: two frames let the request go out, and then the game ends with the reply
    // lost. After the restart the level must be there and the price must still be paid, which
    // leaves 40.
    WebRequestAPI::LevelUp({});
    Frames(2);
    EndAndStart();
    EXPECT_EQ(UserData::Level, 3);
    EXPECT_EQ(UserData::UserQuest->Count(), quests + 1) << "this level opens a place for one more";
    EXPECT_EQ(Left(Heart), "40") << "the game died before it could pay, and pays the whole price";
}
}  // namespace
