/*
 * Opens the two attendance screens with five minutes of their calendar left, lets the time run out
 * and checks what they still sell and say. Open() makes the account and shows the screen,
 * LetItEnd() moves the server's clock on, and Play() runs a script of taps and expectations. The
 * clock has to be set first, since the account's dates are reckoned from it.
 */
#include "../ui/screen_test.h"
#include "common/account/new_account.h"
#include "common/wire/user_account.h"
#include "events/attendance_argument.h"
#include "player/item_container.h"
#include "player/user_data.h"

namespace {
constexpr int32_t Welcome = 2, Bottle = 3;

// Somebody looks at a calendar five minutes before its end. They have had today's present.
class CalendarScreensTest : public ScreenTest {
protected:
    void Open(std::string_view screen, int32_t calendar, int32_t lastsDays) {
        ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, 1, 10));
        // With 14 days the account dates from 17 April, 10:05, so a calendar of 14 days from then
        // ends at 10:05 on 1 May.
        WebResponse::UserAccount account = NewAccountAfterTutorial("ann", Now().AddDays(-lastsDays).AddMinutes(5));
        account.userAttendance = {{calendar, 3, 1, Now().ToText()}};
        UserData::Init(account);
        EnterIsland();
        Screens().ShowUI(screen, AttendanceArgument{.m_attendanceID = calendar});
        Pass(0.5f);
    }
    static void LetItEnd() {
        ServerSyncTime::Instance().Set(Now().AddMinutes(5));
        Pass(2);
    }
};

TEST_F(CalendarScreensTest, TheWelcomeSellsNothingMoreAndSaysWhy) {
    Open("UIAttendanceFirstUser", Welcome, 14);
    Play({"expect Expired \"Until 1 May\"", "expect Day3/Btn_DayPass", "expect Btn_UnlockExtraRewards",
          "expect no NextReward"});
    LetItEnd();
    Play({"expect Expired \"Its last day is over\"", "expect no Btn_DayPass", "expect no Btn_UnlockExtraRewards",
          "expect Btn_Ok"});
}

TEST_F(CalendarScreensTest, NeitherDoesTheBottle) {
    Open("UIAttendanceRelay", Bottle, 30);
    Play({"expect RemainTimeText \"Open until 1 May\"", "expect Btn_Purchase"});
    LetItEnd();
    Play({"expect RemainTimeText \"Its last day is over\"", "expect no Btn_Purchase", "expect Btn_Ok"});
}

// The screen may show it a moment longer.
TEST_F(CalendarScreensTest, NobodyPaysForTheDayThatHasJustBegun) {
    // Four days in, the calendar itself goes on, so it is midnight that has to take the button
    // away.
    Open("UIAttendanceFirstUser", Welcome, 4);
    // There are stones enough, so their lack isn't why nothing is asked.
    UserData::UserInventory->Set(UserData::UserInventory->StoneID(), 500);
    Pass(1);
    const size_t before = m_http.requests.size();
    ServerSyncTime::Instance().Set(Now().AddDays(1).Midnight());
    Play({"tap Day3/Btn_DayPass", "wait 0.5", "until UIAttendanceFirstUser/Btn_Attendance within 1",
          "expect no Day3/Btn_DayPass"});
    EXPECT_EQ(m_http.requests.size(), before);
}

TEST_F(CalendarScreensTest, ThePriceOfADayCoversNoPresent) {
    Open("UIAttendanceFirstUser", Welcome, 14);
    SceneObject& day = Screens().GetUI("UIAttendanceFirstUser")->Owner()->Need("Day3");
    const Area price = PlaceOf(day.Need("Btn_DayPass"));
    for (const char* owner : {"Free", "Extra1"})
        for (const char* part : {"RewardItemIcon", "RewardItemText", "Lock"})
            if (const SceneObject* shown = day.Need(owner).Find(part); shown && shown->IsActive())
                EXPECT_TRUE(PlaceOf(*shown).Common(price).IsEmpty()) << owner << " " << part;
}
}  // namespace
