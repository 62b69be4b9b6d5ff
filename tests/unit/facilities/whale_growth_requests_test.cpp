#include "../server/device_test.h"

#include <gmock/gmock.h>

#include "economy/facility_requests.h"
#include "facilities/whale_growth_requests.h"
#include "player/item_container.h"
#include "player/quest_container.h"
#include "player/whale_deco.h"
#include "player/whale_status_contanier.h"

namespace {
constexpr int32_t Water = 1, Heart = 4, Appetite = 1, Gentleness = 2, Wisdom = 5;
constexpr int32_t LastLevel = 10;

// A whale that learns and grows at the real server, with 100 of its water and hearts.
class WhaleGrowthRequestsTest : public DeviceTest {
protected:
    void SetUp() override {
        DeviceTest::SetUp();
        for (const int32_t item : {Water, Heart}) UserData::UserInventory->Set(item, 100);
        WebRequestAPI::SyncUserData({});
        Frames(2);
    }
    std::string Teach(int32_t skill, int times = 1) {
        std::string error;
        for (int i = 0; i < times; ++i) error = Await(WebRequestAPI::SkillUpgrade(skill, [this] { ++m_done; }));
        return error;
    }
    std::string Grow() {
        return Await(WebRequestAPI::LevelUp([this] { ++m_done; }));
    }
    void Graduate() {
        Teach(Appetite, 2);
        Teach(Gentleness, 2);
        m_done = 0;
    }
    static std::string Await(const WebTask& task) {
        for (int i = 0; i < 100 && !task.IsOver(); ++i) Frames(1);
        return task.Error();
    }
    static std::string Left(int32_t item) { return UserData::UserInventory->GetCount(item).ToString(); }
    static int32_t LevelOf(int32_t skill) { return UserData::UserWhaleStatus->Get(skill)->Level; }

    int m_done = 0;
};

TEST_F(WhaleGrowthRequestsTest, ASkillCostsWhatItsPresentLevelSays) {
    EXPECT_EQ(Teach(Appetite), "");
    EXPECT_EQ(Left(Water), "99");
    EXPECT_EQ(Teach(Appetite), "");
    EXPECT_EQ(Left(Water), "97");
    EXPECT_EQ(m_done, 2);
    EXPECT_TRUE(UserData::RefreshCapability);
    EndAndStart();
    EXPECT_EQ(LevelOf(Appetite), 3);
    EXPECT_EQ(Left(Water), "97");
}

TEST_F(WhaleGrowthRequestsTest, ASkillWaitsForTheWhaleAndForItsPrice) {
    EXPECT_THAT(Teach(Appetite, 3), testing::HasSubstr("has to grow")) << "beyond what this level allows";
    EndAndStart();
    EXPECT_THAT(Teach(Wisdom), testing::HasSubstr("has to grow")) << "at a level that doesn't know it";
    EndAndStart();
    UserData::UserInventory->Set(Water, 0);
    EXPECT_THAT(Teach(Gentleness), testing::HasSubstr("too little"));
    EndAndStart();
    EXPECT_EQ(LevelOf(Appetite), 3);
    EXPECT_EQ(LevelOf(Gentleness), 1);
}

TEST_F(WhaleGrowthRequestsTest, TheWhaleGrowsWhenItHasLearnedEnough) {
    EXPECT_THAT(Grow(), testing::HasSubstr("more to learn"));
    EndAndStart();
    Graduate();
    EXPECT_EQ(Grow(), "");
    EXPECT_EQ(UserData::Level, 2);
    EXPECT_EQ(Left(Heart), "80");
    EXPECT_FALSE(UserData::UserWhaleDeco->m_visualChanged) << "its body is the same";

    const size_t quests = UserData::UserQuest->Count();
    Graduate();
    EXPECT_EQ(Grow(), "");
    Frames(3);
    EXPECT_EQ(UserData::UserQuest->Count(), quests + 1) << "this level opens a place for one more";

    home.server.Order("level " + std::to_string(LastLevel));
    EndAndStart();
    for (const int32_t skill : {Appetite, Gentleness, 3, 4, Wisdom})
        while (NextSkillPrice(LastLevel, skill, LevelOf(skill))) {
            UserData::UserInventory->Set(Water, 1000);
            ASSERT_EQ(Teach(skill), "");
        }
    EXPECT_THAT(Grow(), testing::HasSubstr("fully grown"));
}

TEST_F(WhaleGrowthRequestsTest, LearnsAndGrowsOnceWhenTheReplyGetsLost) {
    home.server.Order("drop");
    EXPECT_EQ(Teach(Appetite), "");
    EXPECT_EQ(LevelOf(Appetite), 2);
    EXPECT_EQ(Left(Water), "99");
    Teach(Appetite);
    Teach(Gentleness, 2);

    home.server.Order("drop");
    m_done = 0;
    EXPECT_EQ(Grow(), "");
    EXPECT_EQ(m_done, 1);
    EXPECT_EQ(UserData::Level, 2);
    EXPECT_EQ(Left(Heart), "80");
    EndAndStart();
    EXPECT_EQ(UserData::Level, 2);
    EXPECT_EQ(Left(Heart), "80");
}

// A level-up tells the server nothing of the hearts that were earned since the last snapshot.
TEST_F(WhaleGrowthRequestsTest, GrowsByHeartsThatTheServerHasNotHeardOf) {
    UserData::UserInventory->Set(Heart, 5);
    Graduate();
    UserData::UserInventory->Set(Heart, 50);
    EXPECT_EQ(Grow(), "");
    EXPECT_EQ(Left(Heart), "30");
    EndAndStart();
    EXPECT_EQ(Left(Heart), "30");

    UserData::UserInventory->Set(Heart, 5);
    Graduate();
    UserData::UserInventory->Set(Heart, 120);
    const size_t quests = UserData::UserQuest->Count();
    home.server.Order("drop");
    WebRequestAPI::LevelUp({});
    Frames(2);
    EndAndStart();
    EXPECT_EQ(UserData::Level, 3);
    EXPECT_EQ(UserData::UserQuest->Count(), quests + 1) << "this level opens a place for one more";
    EXPECT_EQ(Left(Heart), "40") << "the game died before it could pay, and pays the whole price";
}
}  // namespace
