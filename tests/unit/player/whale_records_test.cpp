/*
 * Checks four records of the whale: its props, its mood, the dishes it wishes for and its
 * statuses. The first three are written with Save and read back with Load, and for the mood and
 * the wishes Load also works out what the time since the last visit has changed. So these tests
 * move a stored time into the past, save, load and look at the result. The statuses are instead
 * counted against the gold in the inventory and the level in UserData, which are shared state that
 * each case sets anew.
 */
#include "player_test.h"

#include "common/account/guide_field.h"
#include "player/food_quest.h"
#include "player/user_guides.h"
#include "player/whale_deco.h"
#include "player/whale_emotion.h"
#include "player/whale_status_contanier.h"
#include "ui/game_notification_manager.h"

using testing::HasSubstr;

namespace {
using WhaleDecoTest = PlayerTest;
TEST_F(WhaleDecoTest, KeepsEveryPropWhereItWasPinned) {
    UserData::WhaleDeco deco;
    deco.m_skinID = 7;
    const auto prop = std::make_shared<PropData>();
    prop->m_name = "Lamp";
    prop->m_guid = "x-1";
    prop->m_position = glm::vec3(1, 2.5f, -3);
    prop->m_p2 = 12;
    prop->m_distance = 0.5f;
    deco.m_datas.Add(40, prop);
    deco.Save();
    // The saved text is compared word for word, so the names and the order of the fields are part
    // of the format. Props are grouped by kind: the outer list has one entry with m_key 40, and
    // the prop lies in that entry's own m_localPropData.
    EXPECT_THAT(SavedText(),
                HasSubstr(R"({"m_skinID":7,"m_visualChanged":false,"m_localPropData":[{"m_key":40,"m_skinID":0,)"
                          R"("m_visualChanged":false,"m_localPropData":[{"m_name":"Lamp","m_guid":"x-1",)"
                          R"("m_position":{"x":1,"y":2.5,"z":-3},"m_angle":{"x":0,"y":0,"z":0},)"
                          R"("m_p0":0,"m_p1":0,"m_p2":12,"m_direction":{"x":0,"y":0,"z":0},)"
                          R"("m_distance":0.5}]}]})"));
    UserData::WhaleDeco again;
    again.Load();
    EXPECT_EQ(again.m_skinID, 7);
    EXPECT_EQ(again.FindProp("x-1")->m_position.y, 2.5f);
    EXPECT_TRUE(again.m_datas.Remove("x-1"));
    EXPECT_TRUE(again.m_datas.empty()) << "a kind goes with its last prop";

    // The copy starts out equal to the prop, so m_p2 is 12 on both sides. The call through
    // PropBase has to bring the new angle over and still leave 12 in place.
    PropData edited;
    edited.Set(*prop);
    edited.m_angle.x = 90;
    static_cast<PropBase&>(*prop).Set(edited);
    EXPECT_EQ(prop->m_angle.x, 90);
    EXPECT_EQ(prop->m_p2, 12);
}

using WhaleEmotionTest = PlayerTest;
TEST_F(WhaleEmotionTest, IsBadADayAfterTheLastHappyTime) {
    Settings("MaxEmotionPoint,100\nGoodEmotionHoldingTime,300");
    // The limit lies between 23 and 24.1 hours. The negative row puts the last update an hour
    // ahead of ten o'clock, which must not count as a long absence.
    const struct {
        double hoursAgo;
        WhaleEmotionState state;
    } cases[] = {{-1, WhaleEmotionState::Normal}, {23, WhaleEmotionState::Normal}, {24.1, WhaleEmotionState::Bad}};
    UserData::WhaleEmotion emotion;
    emotion.Load();
    EXPECT_EQ(emotion.m_status, WhaleEmotionState::Normal) << "a new player's";
    EXPECT_EQ(emotion.m_lastRandomMessageTime, DateTime::FromUnixSeconds(0));
    for (const auto& each : cases) {
        emotion.m_lastUpdateTime = Today(10).AddHours(-each.hoursAgo);
        emotion.Save();
        // The mood is worked out anew by Load from m_lastUpdateTime, so the same object can serve
        // for each row.
        emotion.Load();
        EXPECT_EQ(emotion.m_status, each.state) << each.hoursAgo;
    }
    // 95 points stay below the maximum of 100, and 10 more make 105. Reaching the maximum returns
    // true, turns the mood to Good and sets the points back to 0; the 5 left over are not kept.
    EXPECT_FALSE(emotion.IncreaseEmotionPoint(95));
    EXPECT_TRUE(emotion.IncreaseEmotionPoint(10));
    EXPECT_EQ(emotion.m_emotionPoint, 0);
    EXPECT_EQ(emotion.m_status, WhaleEmotionState::Good);
}

// There is one dish in the table, so all wishes are for food 401, and 600 seconds lie between two
// of them. The guide counts as done up to feeding, without which the whale gathers no wishes.
struct FoodQuestTest : PlayerTest {
    FoodQuestTest() {
        Rows<DSWhale_Foodquest>("Key,FoodID,RewardTime\n1,401,120");
        Settings("FoodQuestUpadateDuration,600");
        UserData::CompletedGuideField = static_cast<int32_t>(GuideField::Feeding);
    }
};

TEST_F(FoodQuestTest, ThinksOfDishesWhileThePlayerIsAway) {
    // One wish is added for each full 600 seconds since m_nextUpdateTime, up to three in all: 1900
    // seconds give 3, and 700 seconds turn 1 into 2. With 1 held, 1900 seconds still end at 3. A
    // time yet to come adds nothing. Before feeding is learnt, a list of two is emptied, but a
    // full one is kept.
    const struct {
        size_t held;
        int secondsAway;
        bool canFeed;
        size_t found;
    } cases[] = {{0, 300, true, 0}, {0, 1900, true, 3},  {1, 1900, true, 3}, {1, 700, true, 2},
                 {1, -50, true, 1}, {2, 5000, false, 0}, {3, 5000, false, 3}};
    for (const auto& each : cases) {
        UserData::CompletedGuideField = each.canFeed ? static_cast<int32_t>(GuideField::Feeding) : 0;
        FoodQuest quests;
        for (size_t i = 0; i < each.held; ++i) quests.m_datas.Set(static_cast<int32_t>(i), {1});
        quests.m_nextUpdateTime = Today(10).AddSeconds(-each.secondsAway);
        quests.Save();
        quests.Load();
        EXPECT_EQ(quests.m_datas.size(), each.found) << each.held << " " << each.secondsAway;
    }
}

TEST_F(FoodQuestTest, FreesAPlaceForALaterWish) {
    FoodQuest quests;
    for (int32_t i = 0; i < FoodQuest::MaxSlotSize; ++i) quests.AddQuest(i);
    EXPECT_TRUE(GameNotificationManager::Instance().Any()) << "the player hears that the whale waits";
    EXPECT_TRUE(quests.HasQuestFood(401));
    // The clock moves on before the wish is granted, because the next one is counted from that
    // moment: 12:00 and 600 seconds make 12:10.
    SetNow(Today(12));
    EXPECT_TRUE(quests.Done(1));
    EXPECT_EQ(quests.m_datas.size(), 2u) << "of two equal wishes one is granted";
    EXPECT_EQ(quests.m_nextUpdateTime, Today(12, 10));
    EXPECT_FALSE(quests.Done(5));
}

using WhaleStatusTest = PlayerTest;
TEST_F(WhaleStatusTest, CountsWhatCanBeRaised) {
    Rows<DSItem>("Key,Type\n2,gold");
    Rows<DSWhale_Status>("Key,Icon\n1,a\n2,b");
    Rows<DSWhale_Status_Setting>("Key,Level,UpgradeCostItemID,UpgradeCostItemValue\n1,1,2,10\n1,2,2,30\n2,1,2,20");
    Rows<DSWhale_Level>("Key,NextLevelRequiredItemID,NextLevelRequiredBaseValue\n1,2,100\n2,2,0");
    Rows<DSWhale_Level_Setting>("Key,MinLevel,MaxLevel,whaleStatusID\n1,1,2,1\n1,1,2,2");
    UserData::Level = 1;
    // Each status is held against the gold by itself: 20 pays for the first (10) or the second
    // (20), not for both, and still counts 2. A status at its MaxLevel of 2 no longer counts. Once
    // both are there, the whale's own next level counts instead, for 100 gold: 99 gives 0 and 100
    // gives 1.
    const struct {
        int32_t first, second, gold, count;
    } cases[] = {{1, 1, 9, 0}, {1, 1, 10, 1}, {1, 1, 20, 2}, {2, 1, 100, 1}, {2, 2, 99, 0}, {2, 2, 100, 1}};
    for (const auto& each : cases) {
        WhaleStatusContanier statuses;
        statuses.Load({{1, each.first}, {2, each.second}});
        UserData::UserInventory->Set(2, each.gold);
        EXPECT_EQ(statuses.AbleStatusLevelUpCount(), each.count) << each.first << each.second << " " << each.gold;
    }
    // DSWhale_Level_Setting has no row for level 2, so there is no status to raise.
    UserData::Level = 2;
    EXPECT_EQ(WhaleStatusContanier().AbleStatusLevelUpCount(), 0) << "at a level that lets nothing grow";
}
}  // namespace
