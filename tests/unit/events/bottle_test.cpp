/*
 * Follows the bottle on the beach, its screen and its button in the header through the days of its
 * calendar. Arrive builds a player with a given history and enters the island, Live lets time pass
 * for the model, and Beach puts what can be seen into one string. Tests that change something
 * midway write to the live records in UserData or move the clock, and then let the bottle or the
 * header catch up.
 */
#include "../ui/screen_test.h"
#include "bubbles/floating_ui.h"
#include "common/account/new_account.h"
#include "common/wire/user_account.h"
#include "core/layers.h"
#include "engine/interface/carousel.h"
#include "engine/interface/rounded_rectangle.h"
#include "engine/world/physics.h"
#include "events/attendance_argument.h"
#include "events/relay_attendance_model.h"
#include "player/attendance_container.h"
#include "player/purchase_record.h"
#include "player/user_data.h"
#include "scenes/main_controller.h"

namespace {
constexpr int32_t Bottle = 3, Product = 110001;

class BottleTest : public ScreenTest {
protected:
    // With a whale of that level, so many days after the player came and after they bought it (-1: never).
    void Arrive(int32_t level, int32_t came, int32_t bought, int32_t day, int32_t claimedBefore) {
        // Ten in the morning on 1 May. It is set before the account is made, since all dates below
        // count back from Now().
        ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, 1).AddMinutes(600));
        WebResponse::UserAccount account = NewAccountAfterTutorial("ann", Now().AddDays(-came));
        // Zero means bought today, and only a negative number leaves the record without a
        // purchase.
        if (bought >= 0) account.userPurchaseRecord = {{Product, 1, Now().AddDays(-bought).ToText()}};
        // The day is the next one to be opened: 1 when none has been, 4 when all three have.
        account.userAttendance = {{Bottle, day, 1, Now().AddDays(-claimedBefore).ToText()}};
        UserData::Init(account);
        UserData::Level = level;
        EnterIsland();
        m_bottle = MainController::Instance()->GetInChildren<RelayAttendanceModel>(true);
    }

    // The model that lies there, and the colour of the bubble over it.
    std::string Beach() const {
        // Keel, Hull and Sails stand for the first, second and third day. Ashore shows while the
        // bottle is washed in, Glint once it lies there. The bubble is teal while the bottle is
        // for sale and gold once it is bought, told apart by the red in its rim. Each word ends
        // with a space, which the expected texts need too.
        std::string seen;
        for (const char* part : {"Keel", "Hull", "Sails", "Ashore", "Glint"})
            if (m_bottle->Owner()->FindChild(part)->IsActive()) seen += std::string(part) + " ";
        for (const auto* bubble : MainController::Instance()->WorldSpaceCanvas()->GetAllInChildren<FloatingUI>(false))
            if (bubble->m_type == FloatingUI::RelayAttendance)
                seen += bubble->Owner()->Need("Rim").Need<RoundedRectangle>().Color().r > 0.9f ? "gold " : "teal ";
        return seen;
    }
    // Updates the model by hand and lets the scene run for the same step, so that both keep pace.
    // Any time above zero gives at least one update.
    void Live(float seconds) {
        for (float time = 0; time < seconds; time += MainController::UpdateStep) {
            m_bottle->OnUpdate(MainController::UpdateStep);
            Pass(MainController::UpdateStep);
        }
    }

    Ref<RelayAttendanceModel> m_bottle;
};

TEST_F(BottleTest, LiesOnTheBeachWhileItHasSomethingToOffer) {
    // So many days back that the last claim can't be taken for one of today.
    constexpr int32_t Never = 10000;
    // The time to buy runs from the player's arrival: after 29 days the bottle still invites,
    // after 31 it is gone. Once bought, the purchase counts instead, so 12 days after it the
    // bottle lies there even though the player came 40 days ago.
    const struct {
        const char* when;
        int32_t level, came, bought, day, claimedBefore;
        const char* beach;
    } cases[] = {
        {"the whale is small", 1, 0, -1, 1, Never, ""},
        {"it invites", 2, 29, -1, 1, Never, "Keel Glint teal "},
        {"it has drifted on", 2, 31, -1, 1, Never, ""},
        {"bought late", 2, 40, 12, 1, Never, "Keel Glint gold "},
        {"the second day", 2, 1, 1, 2, 1, "Hull Glint gold "},
        {"the third day", 2, 2, 2, 3, 1, "Sails Glint gold "},
        {"had today", 2, 2, 2, 3, 0, ""},
        {"all had", 2, 3, 3, 4, 1, ""},
        {"bought long ago", 2, 60, 31, 2, 9, ""},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.when);
        Arrive(each.level, each.came, each.bought, each.day, each.claimedBefore);
        Live(4);
        EXPECT_EQ(Beach(), each.beach);
    }
}

// What lies in it would be seen through the glass.
TEST_F(BottleTest, LiesOnTheSandAndNotInIt) {
    Arrive(2, 0, -1, 1, 10000);
    for (const float along : {-0.9f, 0.0f, 0.5f}) {
        // Three points along the bottle, which rises by 0.12 per unit: for -0.9 the height is 0.5
        // - 0.108 = 0.392, for 0.5 it is 0.56. The 1 at the end makes the matrix apply the
        // object's position too.
        const glm::vec3 middle = m_bottle->Owner()->ToWorld() * glm::vec4(-along, 0.5f + 0.12f * along, 0, 1);
        // Starts two units above the point and reaches two below it, so sand is found on either
        // side. The mask admits the ground layer alone.
        const auto sand = Physics::Raycast({middle + glm::vec3(0, 2, 0), {0, -1, 0}}, 4, 1 << Layers::Ground);
        ASSERT_TRUE(sand);
        EXPECT_GT(middle.y - sand->point.y, 0.5f) << along;
    }
}

TEST_F(BottleTest, ComesAshoreOnceTheWhaleHasGrown) {
    Arrive(1, 0, -1, 1, 10000);
    Live(0.1f);
    EXPECT_EQ(Beach(), "");
    // A touch while nothing lies there must not disturb the arrival that follows.
    m_bottle->OnTouchEvent({});
    UserData::Level = 2;
    Live(0.1f);
    EXPECT_EQ(Beach(), "Keel Ashore ");
    Live(4);
    EXPECT_EQ(Beach(), "Keel Glint teal ");
}

// Also while it is still being washed ashore.
TEST_F(BottleTest, GoesWithAllThatBelongsToItAndReturnsTheNextDay) {
    Arrive(2, 0, 0, 1, 10000);
    Live(1);
    // The bubble is already there while the bottle is still coming in, so the change below meets
    // both.
    EXPECT_EQ(Beach(), "Keel Ashore gold ");
    AttendanceData& record = *UserData::UserAttendance->Get(Bottle);
    // Together with the date below, this is the state after day 1 was claimed today.
    record.m_day = 2;
    record.m_lastAttendanceRewardDate = Now();
    Live(4);
    EXPECT_EQ(Beach(), "");
    ServerSyncTime::Instance().Set(Now().AddDays(1));
    Live(4);
    EXPECT_EQ(Beach(), "Hull Glint gold ");
}

TEST_F(BottleTest, ItsScreenOffersWhatCanBeDone) {
    // The date is thirty days after the arrival, or after the purchase once there is one. Arriving
    // on 1 May gives 31 May, and a purchase one day earlier, on 30 April, gives 30 May. The page
    // is the day that can be opened now, or else the last one opened: with all three had, it stays
    // at Sails.
    const struct {
        const char* when;
        int32_t bought, day, claimedBefore;
        const char *button, *page, *until;
    } cases[] = {
        {"for sale", -1, 1, 10000, "Btn_Purchase", "Keel", "Open until 31 May"},
        {"to be opened", 0, 1, 10000, "Btn_Attendance", "Keel", "Yours until 31 May"},
        {"had today", 1, 2, 0, "Btn_Ok", "Keel", "Yours until 30 May"},
        {"the next day", 1, 2, 1, "Btn_Attendance", "Hull", "Yours until 30 May"},
        {"all had", 3, 4, 1, "Btn_Ok", "Sails", "Yours until 28 May"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.when);
        Arrive(2, 0, each.bought, each.day, each.claimedBefore);
        auto* screen = Screens().ShowUI("UIAttendanceRelay", AttendanceArgument{.m_attendanceID = Bottle});
        // Gives the carousel time to settle before its nearest page is asked for.
        Pass(2.5f);
        for (const char* button : {"Btn_Purchase", "Btn_Attendance", "Btn_Ok"})
            EXPECT_EQ(screen->GetButton(button)->Owner()->IsActive(), std::string_view(button) == each.button)
                << button;
        Play({fmt::format("expect RemainTimeText \"{}\"", each.until).c_str()});
        const auto* days = screen->GetInChildren<Carousel>(true);
        SceneObject* page = days->ItemAt(days->NearestIndex());
        EXPECT_EQ(page->Find("Thumbnail")->Get<Image>()->ItsSprite(),
                  UIComponent::GetSprite(fmt::format("Sprites/Packages/Bottle{}", each.page)));
        EXPECT_EQ(page->Find("Now")->IsActive(), std::string_view(each.button) == "Btn_Attendance");
    }
}

// Before it was opened for the first time, it only invites.
TEST_F(BottleTest, ItsButtonTellsOfTheNextDay) {
    Arrive(2, 0, -1, 1, 1);
    AttendanceData& record = *UserData::UserAttendance->Get(Bottle);
    // The date in 1970 stands for a bottle that was never opened, so it gets no badge. A claim
    // yesterday brings one, and a claim today takes it away again.
    const struct {
        DateTime claimed;
        const char* badge;
    } cases[] = {{DateTime::FromDate(1970, 1, 1), "expect no Bottle/Attendance_Noti"},
                 {Now().AddDays(-1), "expect Bottle/Attendance_Noti"},
                 {Now(), "expect no Bottle/Attendance_Noti"}};
    PurchaseRecord::Load({{Product, 1, Now().ToText()}});
    for (const auto& each : cases) {
        record.m_lastAttendanceRewardDate = each.claimed;
        // The record is changed directly, so the header has to be told to look again.
        Screens().Refresh<class UIHeader>();
        Play({"wait 0.1", each.badge});
    }
    record.m_day = 4;  // all were opened
    // With this date the badge would show if a day were left. The button itself stays.
    record.m_lastAttendanceRewardDate = Now().AddDays(-1);
    Screens().Refresh<class UIHeader>();
    Play({"wait 0.1", "expect Bottle", "expect no Bottle/Attendance_Noti"});
}
}  // namespace
