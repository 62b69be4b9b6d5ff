/*
 * Checks how time away becomes a reward. Init credits the time since the last save or sync,
 * World's pause and focus events cover absences while the game runs, and Refresh stands for a
 * touch that ends idling. All of them add to AccumulatedTime, less the first minute and up to a
 * limit, until GetRewards pays it out. The main rule is that one absence is credited once, however
 * many of these events it sets off.
 */
#include "../economy/economy_test.h"

#include "core/scene_controller.h"
#include "player/capability_rebuild.h"
#include "player/offline_manager.h"

namespace {
class OfflineTest : public EconomyTest {
protected:
    void SetUp() override {
        EconomyTest::SetUp();
        Settings("OfflineEntryTime,60\nOfflineAllowableTime,3600\nOfflineAdvertisementRewardCycle,2\n");
    }
    static OfflineManager& Manager() { return OfflineManager::Instance(); }
};

TEST_F(OfflineTest, TimeAwayIsCreditedButForTheFirstMinute) {
    struct {
        double away;
        // Of 600 seconds the first 60 are not credited, which leaves 540, added to what was there
        // before. A whole day is cut to the limit of 3600, and an absence under a minute leaves
        // the old sum alone.
        int32_t before, credited;
    } const cases[] = {{59, 0, 0}, {600, 0, 540}, {600, 100, 640}, {86'400, 0, 3600}, {59, 100, 100}};
    for (const auto& each : cases) {
        UserData::LastSyncAccumulatedTime = each.before;
        UserData::LastSyncDate = Now().AddSeconds(-each.away);
        Manager().Init(Now());
        EXPECT_EQ(Manager().AccumulatedTime, each.credited) << each.away;
    }
}

TEST_F(OfflineTest, TheSaveFileRemembersAndADamagedOneLeavesItToTheServer) {
    Manager().Init(Now());
    Manager().AccumulatedTime = 50;
    Manager().Save();
    // The file knows 50 seconds, and 160 - 60 = 100 more are credited. The server's 7 must not
    // replace them while the file can be read.
    Later(160);
    UserData::LastSyncAccumulatedTime = 7;
    UserData::LastSyncDate = Now();
    Manager().Init(Now());
    EXPECT_EQ(Manager().AccumulatedTime, 150);

    // A list in place of the saved section can't be read, so the server's 7 seconds and its sync
    // date count instead.
    UserPrefs::SavePref("OfflineManager", std::vector{1}, 1);
    Manager().Init(Now());
    EXPECT_EQ(Manager().AccumulatedTime, 7) << "not a full reward";
}

TEST_F(OfflineTest, WhoStopsTouchingGoesIdleAndIsCreditedOnReturn) {
    std::vector<bool> changes;
    SceneObject* gone = SceneObject::Create("Gone");
    // A listener goes with its owner: this one must not be called after its object has been
    // destroyed.
    Manager().OnChangeStatusEvent.Add(gone, [](bool) { FAIL() << "nobody is there to hear it"; });
    gone->DestroyNow();
    for (int listener = 0; listener < 2; ++listener)
        Manager().OnChangeStatusEvent.Add(&Manager(), [&](bool isOffline) { changes.push_back(isOffline); });
    Manager().Init(Now());
    // 590 frames of 0.1 make 59 seconds. Refresh starts the minute anew, so another 59 don't reach
    // it, but the 2 seconds after them do.
    Frames(590, 0.1);
    Manager().Refresh(Now());
    Frames(590, 0.1);
    EXPECT_FALSE(Manager().OfflineMode);
    Frames(20, 0.1);
    EXPECT_TRUE(Manager().OfflineMode);
    Later(1000);
    Manager().Refresh(Now());
    EXPECT_FALSE(Manager().OfflineMode);
    // Idling began about a second before the 1000 seconds, and the minute that led to it is not
    // credited.
    EXPECT_NEAR(Manager().AccumulatedTime, 1001, 1);
    // Both listeners hear each change once, first the start of idling and then its end.
    EXPECT_THAT(changes, testing::ElementsAre(true, true, false, false));

    UserData::PlayingGuide = true;
    Frames(610, 0.1);
    EXPECT_FALSE(Manager().OfflineMode) << "a guide waits as long as it takes";
    UserData::PlayingGuide = false;
    SceneController::AppFirst = true;
    // The guide's 61 seconds must not count towards the next check, so the minute starts anew
    // here.
    Manager().Refresh(Now());
    Frames(610, 0.1);
    EXPECT_FALSE(Manager().OfflineMode) << "so does the title";
}

// Whatever the cause, time away is credited once, and whoever comes back finds the screens as they were.
TEST_F(OfflineTest, TimeAwayIsCreditedOnceWhateverTheCause) {
    const auto minimised = [](double seconds) {
        World::Pause(true);
        World::Pause(false, seconds);
    };
    struct {
        const char* what;
        std::function<void()> isAway;
        int32_t credited;
    } const cases[] = {
        {"minimised",
         [&] {
             World::Focus(false);
             minimised(600);
             World::Focus(true);
         },
         540},
        {"the machine slept, and no window had the focus", [&] { minimised(600); }, 540},
        {"behind another program, where the island goes on for a minute",
         [] {
             World::Focus(false);
             Frames(6000, 0.1);
             EXPECT_TRUE(Manager().OfflineMode);
             World::Focus(true);
         },
         540},
        {"behind, and then asleep",
         [&] {
             World::Focus(false);
             Frames(3000, 0.1);
             minimised(300);
             World::Focus(true);
         },
         540},
        {"a look elsewhere", [&] { minimised(59); }, 0},
        {"on a machine that is too slow for the island's clock", [] { Frames(600, 1); }, 540},
    };
    for (const auto& each : cases) {
        UserData::LastSyncDate = Now();
        Manager().Init(Now());
        // Only the difference is checked. Even if the sums carry over, the five cases of 540 make
        // 2700 and stay under the limit of 3600.
        const int32_t before = Manager().AccumulatedTime;
        each.isAway();
        Manager().Refresh(Now());
        // A second touch at the same moment must not credit anything more.
        Manager().Refresh(Now());
        EXPECT_FALSE(Manager().OfflineMode) << each.what;
        EXPECT_NEAR(Manager().AccumulatedTime - before, each.credited, 1) << each.what;
    }
}

// A guide waits as long as it takes. The island goes on meanwhile, unless the game stands still.
TEST_F(OfflineTest, AGuideOwesNothingButTimeAway) {
    Manager().Init(Now());
    UserData::PlayingGuide = true;
    Frames(6000, 0.1);
    Manager().Refresh(Now());
    EXPECT_EQ(Manager().AccumulatedTime, 0);
    // Sleep is credited even during a guide, as soon as the machine wakes and without a touch,
    // whereas the 600 seconds of frames before it gave nothing.
    World::Pause(false, 600);
    EXPECT_FALSE(Manager().OfflineMode);
    EXPECT_NEAR(Manager().AccumulatedTime, 540, 1);
}

TEST_F(OfflineTest, RewardsPayTheSecondsOnce) {
    UserData::RegenPerGoldNotContainBuff = 1099;
    UserData::RegenPerHeartNotContainBuff = 3;
    Manager().Init(Now());
    Manager().AccumulatedTime = 100;
    // The rate of 1099 is cut to 1000 before it is multiplied by 100 seconds. Paying sets the time
    // back to 0, so the next call brings nothing.
    Manager().GetRewards(false);
    EXPECT_EQ(Inventory().Gold(), 100'000) << "as players see the rate: 1.0A";
    EXPECT_EQ(Inventory().Heart(), 300);
    Manager().GetRewards(true);
    EXPECT_EQ(Inventory().Heart(), 300);
    Manager().AccumulatedTime = 100;
    // With true the reward is doubled: 100 seconds at 3 hearts give 600, on top of the 300 from
    // before.
    Manager().GetRewards(true);
    EXPECT_EQ(Inventory().Heart(), 900);
}
}  // namespace
