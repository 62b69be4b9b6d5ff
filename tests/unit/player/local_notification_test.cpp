/*
 * Checks which reminders are planned when the player leaves the game and which of them are later
 * shown. Losing the focus or quitting plans them from the idle reward, the mail tables and the
 * guide, and coming back clears the list. Planned reads that list back in minutes from the present
 * moment, while ShowDue writes whatever is due to the log, where the tests look for it.
 */
#include "../economy/economy_test.h"

#include "common/account/guide_field.h"
#include "engine/preferences.h"
#include "player/local_notification_manager.h"
#include "player/offline_manager.h"
#include "player/user_guides.h"

namespace {
using testing::ElementsAre;
using testing::IsEmpty;

// It is 10:00. The idle reward is full in two hours, and a present comes each day at 9:00.
class LocalNotificationTest : public EconomyTest {
protected:
    void SetUp() override {
        EconomyTest::SetUp();
        // The minute before idling starts and the 7140 seconds that are credited make 7200, the
        // two hours until the reward is full.
        Settings("OfflineEntryTime,60\nOfflineAllowableTime,7140\nFoodQuestUpadateDuration,60\n");
        Rows<DSStringtable>("Key,Text_Kor\n30001,Full\n30003,New day\n30004,Wishes\n");
        // The present can be taken from 9:00 until 15:00, six hours later.
        Rows<DSMail>("Key,StartHour,ValidHour\n3,9,6\n");
        Rows<DSMail_Notification>("Key,Title_Kor,Desc_Kor\n3,Breakfast,It is ready\n");
        OfflineManager::Instance().Init(Now());
    }
    static LocalNotificationManager& Manager() { return LocalNotificationManager::Instance(); }
    // What the device shall show, and in how many minutes.
    static std::vector<std::string> Planned() {
        std::vector<std::string> planned;
        for (const Reminders::Reminder& each : Reminders::Planned())
            planned.push_back(fmt::format("{} in {:.0f}", each.text, (each.due - Time::Running()) / 60));
        return planned;
    }
};

TEST_F(LocalNotificationTest, WhoLeavesIsRemindedOfWhatBecomesReady) {
    Manager().OnFocus(false);
    // Each reminder comes two minutes after its event: the reward is full at 12:00 and announced
    // at 12:02, 122 minutes away. Midnight gives 842 and the next morning 1382, followed by four
    // more presents at steps of 1440.
    EXPECT_THAT(Planned(), ElementsAre("Full in 122", "New day in 842", "It is ready in 1382", "It is ready in 2822",
                                       "It is ready in 4262", "It is ready in 5702", "It is ready in 7142"));
    Manager().OnFocus(true);
    EXPECT_THAT(Planned(), IsEmpty());

    // Once feeding has been learnt, the reminder of wishes joins the other seven.
    UserData::CompletedGuideField = static_cast<int32_t>(GuideField::Feeding);
    Later(3600);
    Manager().OnFocus(false);
    EXPECT_EQ(Planned().size(), 8u);
    EXPECT_EQ(Planned()[0], "Full in 62") << "planned anew in place of the first one";
    EXPECT_THAT(Planned(), testing::Contains(testing::StartsWith("Wishes")));
    Manager().OnFocus(true);

    // It is 13:00 now, an hour after the reward became full, and 662 minutes lead to 0:02.
    Later(7200);
    Manager().OnFocus(false);
    EXPECT_EQ(Planned()[0], "New day in 662") << "a reward that is full already needs no reminder";
}

TEST_F(LocalNotificationTest, QuittingPlansTheSameAgainAndOnlyForThoseWhoWantIt) {
    Manager().OnFocus(false);
    // After 123 minutes the reminder due at 122 lies in the past, so quitting must not plan it
    // again.
    Later(7200 + 180);
    Manager().OnQuit();
    EXPECT_EQ(Planned()[0], "New day in 719") << "the first one has been shown";

    // With this value quitting empties the list and losing the focus no longer fills it.
    Preferences::SetInt("PUSH", 1);
    Manager().OnQuit();
    EXPECT_THAT(Planned(), IsEmpty());
    Manager().OnFocus(false);
    EXPECT_THAT(Planned(), IsEmpty());
}

TEST_F(LocalNotificationTest, TheDeviceShowsEachOnceWhenItIsDue) {
    Manager().OnFocus(false);
    // The reminder is due after 7320 seconds. This stops at 7260, and the 61 seconds below pass it
    // by one.
    World::Pause(false, 121 * 60);
    const Log::Capture log;
    Reminders::ShowDue();
    EXPECT_THAT(log.Infos(), IsEmpty());
    World::Pause(false, 61);
    Reminders::ShowDue();
    Reminders::ShowDue();
    EXPECT_THAT(log.Infos(), ElementsAre("reminds: Brinefold: Full"));
}

TEST_F(LocalNotificationTest, AMachineThatHasSleptTellsOnlyOfWhatIsStillThere) {
    // The present of the first morning ended at 15:00, so at 20:00 it is left out. Twelve hours
    // later it is 8:00 and nothing new is due; at 10:00 the next present is there.
    const std::pair<double, std::vector<std::string>> sleeps[]{
        {34, {"reminds: Brinefold: Full", "reminds: Brinefold: New day"}},  // until 20:00 on the next day
        {12, {}},
        {2, {"reminds: Breakfast: It is ready"}},
    };
    Manager().OnFocus(false);
    for (const auto& [hours, shown] : sleeps) {
        const Log::Capture log;
        World::Pause(false, hours * 3600);
        Reminders::ShowDue();
        EXPECT_EQ(log.Infos(), shown) << hours;
    }
}
}  // namespace
