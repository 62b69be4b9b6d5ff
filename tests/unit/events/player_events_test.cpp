/*
 * Checks how the containers for achievements, play gifts and attendance combine what the server or
 * a save tells them with the tables. Each test writes its own few table rows first, because
 * loading looks entries up there, and then reads the result back. Ids without a row are given on
 * purpose: achievements drop them, while gifts and calendars keep them.
 */
#include "../player/player_test.h"

#include "common/wire/server_parameter.h"
#include "economy/achievements_manager.h"
#include "player/attendance_container.h"
#include "player/play_gift_container.h"
#include "player/user_guides.h"
#include "ui/game_notification_manager.h"

using testing::SizeIs;
using Achievement = AchievementsData::AchievementsType;

namespace {
struct AchievementsTest : PlayerTest {
    AchievementsTest() {
        // Feeding has two levels, at 5 and 10, and whalelevel a single one at 3. The {0} in a
        // title is filled with the value of the current level.
        Rows<DSWhale_Achievements>("Key,Type,Title_Kor\n1,Feeding,{0}그릇\n2,whalelevel,레벨 {0}");
        Rows<DSWhale_Achievementslist>("Key,Level,Value\nFeeding,1,5\nFeeding,2,10\nwhalelevel,1,3");
    }

    // Whether a toast came since the last call.
    static bool WasTold() {
        const bool any = GameNotificationManager::Instance().Any();
        // Looking also clears, so each call answers for the events since the one before, and
        // leaving one out would mix two steps.
        GameNotificationManager::Instance().Clear();
        return any;
    }
};

TEST_F(AchievementsTest, FollowTheLevelThatTheServerTells) {
    AchievementsContainer& achievements = *UserData::UserAchievements;
    EXPECT_TRUE(achievements.HasExpired());
    const struct {
        int32_t level, count;
        bool claimable, isMax;
        const char* title;
    } cases[] = {{1, 4, false, false, "5그릇"},
                 {1, 5, true, false, "5그릇"},
                 {2, 9, false, false, "10그릇"},
                 {3, 99, false, true, "10그릇"}};
    for (const auto& each : cases) {
        achievements.Load({{1, each.level, each.count}, {2, 1, 0}, {77, 1, 1}});
        const AchievementsData& feeding = *achievements.Get(Achievement::Feeding);
        EXPECT_EQ(feeding.IsClaimable(), each.claimable) << each.level;
        EXPECT_EQ(feeding.IsMaxLevel(), each.isMax) << each.level;
        EXPECT_EQ(feeding.Title(), each.title);
    }
    EXPECT_EQ(achievements.Count(), 2u) << "one that nobody knows is left out";
    EXPECT_FALSE(achievements.HasExpired());
}

TEST_F(AchievementsTest, AreToldOnceWhenTheyAreReached) {
    AchievementsContainer& achievements = *UserData::UserAchievements;
    achievements.Load({{1, 1, 3}, {2, 1, 1}});
    AchievementsManager& manager = AchievementsManager::Instance();
    // The level starts at 1 and its goal is 3, so 2 is silent, 4 passes the goal and 5 comes after
    // it. A level replaces the count, which is why 5 remains and not a sum.
    manager.Event(Achievement::WhaleLevel, 2);
    EXPECT_FALSE(WasTold());
    manager.Event(Achievement::WhaleLevel, 4);
    EXPECT_TRUE(WasTold());
    manager.Event(Achievement::WhaleLevel, 5);
    EXPECT_FALSE(WasTold());
    EXPECT_EQ(achievements[2]->m_count, 5);

    manager.Event(Achievement::Feeding);
    EXPECT_FALSE(WasTold());
    UserData::CompetedTutorial = false;
    manager.Event(Achievement::Feeding);
    EXPECT_FALSE(WasTold()) << "the tutorial is not disturbed";
    manager.Count(Achievement::Feeding, 100);
    // Feedings add up instead: 3 loaded, two events of one each, and 100 make 105. The goal of 5
    // was passed by the second event, during the tutorial.
    EXPECT_EQ(achievements[1]->m_count, 105);
    // This achievement has no row and was not loaded, and the event has to get by without it.
    manager.Event(Achievement::AltarLevelUp);

    UserData::CompetedTutorial = true;
    // Saved before the server's older level is loaded, so that reaching level 5 again is known to
    // have been told.
    achievements.Save();
    achievements.Load({{1, 2, 110}, {2, 1, 1}});  // the server has heard of feedings, but not of the level
    EXPECT_EQ(achievements[1]->m_count, 110);
    manager.Event(Achievement::WhaleLevel, 5);
    EXPECT_FALSE(WasTold()) << "at the last start";
}

using PlayGiftTest = PlayerTest;
TEST_F(PlayGiftTest, RemembersWhatComesWhere) {
    const Log::Capture quiet;
    Rows<DSPlaygift>("Key,SpawnTime\n3,60");
    PlayGiftContainer gifts;
    // The half second is there to be lost: times are kept in whole seconds, so 11:00:00.5 comes
    // back as 11:00:00.
    gifts.Add(PlayGiftData::Create(0, 3, Today(11).AddSeconds(0.5)));
    gifts.Add(PlayGiftData::Create(1, 99, Today(12)));
    gifts.Save();
    gifts.Load();
    EXPECT_EQ(gifts[0]->m_nextSpawnTime, Today(11));
    EXPECT_EQ(gifts[0]->Data->SpawnTime, 60);
    EXPECT_EQ(gifts[1]->m_playGiftID, 99) << "a gift that nobody knows keeps its turn";
}

using AttendanceTest = PlayerTest;
TEST_F(AttendanceTest, TakesTheServersCalendars) {
    const Log::Capture quiet;
    Rows<DSAttendance>("Key,Type\n1,repeat");
    Rows<DSAttendance_Setting>("Key,Day\n1,1\n1,2");
    AttendanceContainer calendars;
    calendars.Load({{1, 2, 1, "2026-03-04T09:00:00+09:00"}, {5, 1, 1, ""}});
    EXPECT_THAT(calendars[1]->m_settings, SizeIs(2));
    // 09:00 at an offset of nine hours is midnight UTC, so the date comes out as the plain 4
    // March.
    EXPECT_EQ(calendars[1]->m_lastAttendanceRewardDate, DateTime::FromDate(2026, 3, 4));
    EXPECT_TRUE(calendars[5]->m_settings.empty());
}
}  // namespace
