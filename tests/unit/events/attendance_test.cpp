/*
 * Tests the attendance calendars against a running test server, from two sides.
 * AttendanceOfServerTest sends single requests and compares the presents and counters in the
 * replies, and the letters that come once a calendar has ended. AttendanceRequestsTest uses the
 * game's own request functions and looks at the player's data after losses and restarts. Days pass
 * when a test advances home.clock. The expected presents are read from the tables through
 * Presents, so no amounts are written down here.
 */
#include <gmock/gmock.h>

#include "../server/device_test.h"
#include "../server/presents.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/wire/attendance_operations.h"
#include "common/wire/event_operations.h"
#include "common/wire/mail_operations.h"
#include "common/wire/shop_operations.h"
#include "common/wire/store_receipt.h"
#include "events/attendance_requests.h"
#include "net/server_sync_time.h"
#include "player/attendance_container.h"
#include "player/item_container.h"
#include "shop/purchase_requests.h"

using testing::HasSubstr;

namespace {
// The first three are calendars, the next two are products for Buy, and Stone is an item in the
// inventory.
constexpr int32_t Morning = 1, Welcome = 2, BottleCalendar = 3, EarlyBirdPass = 107001, Bottle = 110001, Stone = 3;
constexpr double Day = 24 * 3600;

// Days count from 1 and rows from 0, so day 1 reads row 0. The day must exist in the calendar, and
// its rows must lie in the order of their days.
const DSAttendance_Setting& DayOf(int32_t calendar, int32_t day) {
    return RowsOf<DSAttendance_Setting>(calendar)[day - 1];
}
// What these days of a calendar bring, and what the second presents of others do.
std::string Presents(int32_t calendar, const std::vector<int32_t>& days, const std::vector<int32_t>& extra = {}) {
    // The order matters, because callers compare whole texts: the days' own presents come first,
    // then the second ones.
    std::string text;
    for (const int32_t day : days) text += InPackage(DayOf(calendar, day).PackageID);
    for (const int32_t day : extra) text += InPackage(DayOf(calendar, day).ExtraPackageID);
    return text;
}

class AttendanceOfServerTest : public testing::Test {
protected:
    AttendanceOfServerTest() {
        TableDataManager::Instance().Load();
        // Day passes are paid for with these.
        home.server.Order("give Moonstone 500");
        game.SignIn();
        game.Account();
    }
    // Turns a reply into one line that can be held against Presents. Two items might give "100x41
    // 1x401 day 2 extra 1": each count with its item, then the counters. A refusal gives its error
    // message alone.
    template<class Request> std::string Ask(int32_t calendar) {
        auto request = game.Make<Request>();
        request.attendanceID = calendar;
        const auto reply = game.Send(request);
        if (reply.result != 0) return reply.errorMessage;
        std::string text;
        for (const ServerParameter::Item& item : reply.given) text += fmt::format("{}x{} ", item.count, item.itemID);
        return text + fmt::format("day {} extra {}", reply.day, reply.extra);
    }
    // Returns the error message, which is empty when the purchase went through. The receipt has to
    // name the product by its PaymentValue, not by its key.
    std::string Buy(int32_t product) {
        WebRequest::PurchaseKit request;
        WebRequest::Address(request, game.userID, product);
        const std::string pid = RowOf<DSProducts>(product)->PaymentValue;
        request.purchase_bypass_info = StoreReceipt{"paid for " + pid, pid}.Sign();
        return game.Send(request).errorMessage;
    }
    // Those of that title, as whoever comes back finds them.
    std::vector<ServerParameter::Mail> Letters(const char* title) {
        game.SignIn();
        game.Account();
        auto box = game.Send(game.Make<WebRequest::Services>()).userMailBox;
        std::erase_if(box, [title](const auto& letter) { return letter.title.find(title) == std::string::npos; });
        return box;
    }
    // Writes items in the same form as Ask, so that a letter can be compared with Presents as
    // well.
    static std::string Inside(const ServerParameter::Mail& letter) {
        std::string inside;
        for (const ServerParameter::Item& item : letter.items) inside += fmt::format("{}x{} ", item.count, item.itemID);
        return inside;
    }

    // Must stay above game, which needs its address when it is built. Members are destroyed in
    // reverse, so the server also outlives its client.
    TestServer home;
    TestGame game{home.server.Address()};
};

// All steps share one server, so each builds on those before it. A day pass is refused with "still
// there" as long as a present waits, be it from an unused pass or because a new day has come.
// Welcome ends after its seventh day with "day 8", while Morning goes from day 7 back to day 1.
TEST_F(AttendanceOfServerTest, GivesWhatEachCalendarOffersThatDay) {
    enum Act { Take, Pass, BuyExtra };
    // The counters name the next present of each kind. The first Take brings day 1 and answers
    // "day 2 extra 1". Once the second presents are bought after three days, the next Take brings
    // those of days 1 to 3 together and answers "day 4 extra 4".
    const struct {
        double passes;  // days before it
        Act act;
        // For BuyExtra this holds the product to buy.
        int32_t calendar;
        std::vector<int32_t> days, extra;  // whose presents come
        const char* answer;
    } steps[] = {
        {0, Take, Morning, {1}, {}, "day 2 extra 1"},
        {0, Take, Morning, {}, {}, "day 2 extra 1"},  // had today
        {0, Take, Welcome, {1}, {}, "day 2 extra 1"},
        {0, Pass, Welcome, {}, {}, "day 2 extra 1"},
        {0, Pass, Welcome, {}, {}, "still there"},  // one at a time
        {0, Take, Welcome, {2}, {}, "day 3 extra 1"},
        {1, Pass, Welcome, {}, {}, "still there"},
        {0, Take, Welcome, {3}, {}, "day 4 extra 1"},
        {0, BuyExtra, EarlyBirdPass, {}, {}, ""},
        {0, Take, Welcome, {}, {1, 2, 3}, "day 4 extra 4"},
        {0, Take, Welcome, {}, {}, "day 4 extra 4"},
        {5, Take, Welcome, {4}, {4}, "day 5 extra 5"},  // days aren't lost
        {1, Take, Welcome, {5}, {5}, "day 6 extra 6"},
        {1, Take, Welcome, {6}, {6}, "day 7 extra 7"},
        {1, Take, Welcome, {7}, {7}, "day 8 extra 8"},
        {1, Take, Welcome, {}, {}, "day 8 extra 8"},
        {0, Pass, Welcome, {}, {}, "No day"},
        {0, Take, Morning, {2}, {}, "day 3 extra 1"},
        {1, Take, Morning, {3}, {}, "day 4 extra 1"},
        {1, Take, Morning, {4}, {}, "day 5 extra 1"},
        {1, Take, Morning, {5}, {}, "day 6 extra 1"},
        {1, Take, Morning, {6}, {}, "day 7 extra 1"},
        {1, Take, Morning, {7}, {}, "day 1 extra 1"},  // and from the beginning
        {1, Take, Morning, {1}, {}, "day 2 extra 1"},
        {0, Take, 77, {}, {}, "no such calendar"},
    };
    for (const auto& step : steps) {
        // The distance from the start of the array is the step's index, counted from 0. This needs
        // step to be a reference, since a copy would have an address of its own.
        SCOPED_TRACE(fmt::format("step {}", &step - steps));
        home.clock.Advance(step.passes * Day);
        const std::string answer = step.act == Take   ? Ask<WebRequest::AttendanceCheck>(step.calendar)
                                   : step.act == Pass ? Ask<WebRequest::AttendanceDayPass>(step.calendar)
                                                      : Buy(step.calendar);
        // A reply with counters must match to the letter, presents included, while a refusal is
        // only searched for its phrase. Both words are asked for because a refusal such as "No
        // day" can contain the first.
        if (answer.find("day ") != std::string::npos && answer.find("extra") != std::string::npos)
            EXPECT_EQ(answer, Presents(step.calendar, step.days, step.extra) + step.answer);
        else
            EXPECT_THAT(answer, HasSubstr(step.answer));
    }
}

// It isn't lost at midnight: the day that it was bought for comes together with that one's own.
TEST_F(AttendanceOfServerTest, ADayPassWaitsUntilItIsUsed) {
    enum Act { Take, Pass };
    // The pass bought after day 1 is still unused the next day, so another is refused and Take
    // brings days 2 and 3: one for the pass, one for the date. Used on the day of its purchase, a
    // pass brings only day 4. Near the end three days go by, yet only 6 and 7 come, because missed
    // dates don't add up.
    const struct {
        double passes;  // days before it
        Act act;
        std::vector<int32_t> days;  // whose presents come
        const char* answer;
    } steps[] = {
        {0, Take, {1}, "day 2 extra 1"},    {0, Pass, {}, "day 2 extra 1"}, {1, Pass, {}, "still there"},
        {0, Take, {2, 3}, "day 4 extra 1"}, {0, Take, {}, "day 4 extra 1"}, {0, Pass, {}, "day 4 extra 1"},
        {0, Take, {4}, "day 5 extra 1"},  // used at once, it brings one
        {1, Take, {5}, "day 6 extra 1"},    {0, Pass, {}, "day 6 extra 1"}, {3, Take, {6, 7}, "day 8 extra 1"},
        {1, Take, {}, "day 8 extra 1"},
    };
    for (const auto& step : steps) {
        SCOPED_TRACE(fmt::format("step {}", &step - steps));
        home.clock.Advance(step.passes * Day);
        EXPECT_THAT(step.act == Take ? Ask<WebRequest::AttendanceCheck>(Welcome)
                                     : Ask<WebRequest::AttendanceDayPass>(Welcome),
                    HasSubstr(Presents(Welcome, step.days) + step.answer));
    }
}

TEST_F(AttendanceOfServerTest, ADayPassAlsoBringsAPresentOnceTheClockWasSetBack) {
    home.clock.Advance(Day);
    Ask<WebRequest::AttendanceCheck>(Welcome);
    // The last claim now lies a day in the future. The pass must bring day 2 all the same.
    home.clock.Advance(-Day);
    Ask<WebRequest::AttendanceDayPass>(Welcome);
    EXPECT_EQ(Ask<WebRequest::AttendanceCheck>(Welcome), Presents(Welcome, {2}) + "day 3 extra 1");
}

// A day that was paid for, and all second presents.
TEST_F(AttendanceOfServerTest, WhatACalendarOwesAtItsEndComesAsALetterThatWaits) {
    Ask<WebRequest::AttendanceCheck>(Welcome);
    Ask<WebRequest::AttendanceDayPass>(Welcome);
    EXPECT_EQ(Buy(EarlyBirdPass), "");
    const auto letters = [this] { return Letters("A warm welcome"); };
    // Thirteen days on, the calendar is still open, and with the two days added below it is over.
    home.clock.Advance(13 * Day);
    EXPECT_EQ(letters().size(), 0u) << "it can still be taken";
    // Looks on day 15 and again on day 415: the letter must neither vanish nor come a second time.
    for (const double days : {2.0, 400.0}) {
        home.clock.Advance(days * Day);
        ASSERT_EQ(letters().size(), 1u);
    }
    const auto letter = letters()[0];
    EXPECT_EQ(Inside(letter), Presents(Welcome, {2}, {1, 2, 3, 4, 5, 6, 7}));
    // The letter has settled everything. The counters stand behind what it holds, and the claim
    // itself brings nothing.
    EXPECT_EQ(Ask<WebRequest::AttendanceCheck>(Welcome), "day 3 extra 8");

    const auto owned = [&] { return std::stoll(CountOf(game.Account(), letter.items[0].itemID)); };
    const int64_t before = owned();
    WebRequest::MailBox open;
    WebRequest::Address(open, game.userID, letter.id, 0);
    EXPECT_EQ(game.Send(open).errorMessage, "");
    // At least that many, since further items in the letter may have the same id and add to the
    // sum.
    EXPECT_GE(owned(), before + std::stoll(letter.items[0].count));
    // Letters signs in again, so this also shows that an opened letter isn't sent anew.
    EXPECT_EQ(letters().size(), 0u);
}

TEST_F(AttendanceOfServerTest, WhoeverPaidAndStayedAwayGetsAllSecondPresents) {
    EXPECT_EQ(Buy(EarlyBirdPass), "");
    home.clock.Advance(15 * Day);
    // The second round signs in once more, to see that the letter isn't doubled. No day was taken,
    // and the missed days' own presents aren't in it.
    for (int again = 0; again < 2; ++again) {
        const auto letters = Letters("A warm welcome");
        ASSERT_EQ(letters.size(), 1u);
        EXPECT_EQ(Inside(letters[0]), Presents(Welcome, {}, {1, 2, 3, 4, 5, 6, 7}));
    }
}

TEST_F(AttendanceOfServerTest, ABoughtCalendarLosesNoPresentAtItsEnd) {
    EXPECT_EQ(Buy(Bottle), "");
    game.SignIn();
    game.Account();
    Ask<WebRequest::AttendanceCheck>(BottleCalendar);
    home.clock.Advance(29 * Day);
    EXPECT_EQ(Letters("bottle").size(), 0u) << "they can still be taken";
    home.clock.Advance(2 * Day);
    for (int again = 0; again < 2; ++again) {
        const auto letters = Letters("bottle");
        ASSERT_EQ(letters.size(), 1u);
        // Here the untaken days themselves are sent, unlike those of Welcome. Day 1 was claimed,
        // which leaves 2 and 3.
        EXPECT_EQ(Inside(letters[0]), Presents(BottleCalendar, {2, 3}));
    }
}

// Runs the game's side of the calendars. Requests need frames to get their reply, so the tests let
// some pass before they look at the result.
class AttendanceRequestsTest : public DeviceTest {
protected:
    void SetUp() override {
        DeviceTest::SetUp();
        Open();
    }
    // As the island does when the player arrives.
    static void Open() {
        // Only a missing calendar is created, so one that came with the account keeps its day and
        // its last claim.
        for (const int32_t id : {Morning, Welcome})
            if (!UserData::UserAttendance->Has(id)) UserData::UserAttendance->Add(AttendanceData::Create(id));
    }
    static AttendanceData& Calendar(int32_t id) { return *UserData::UserAttendance->Get(id); }
    static BigInt Stones() { return UserData::UserInventory->GetCount(Stone); }
    // How many the player has of what that day of the welcome brings, and how many it brings.
    static BigInt Owned(int32_t day) { return UserData::UserInventory->GetCount(PresentOf(day).ItemID); }
    static BigInt Given(int32_t day) { return BigInt::FromText(PresentOf(day).Count); }

private:
    // Looks at the first item of the day's package only, which is enough to tell whether a present
    // came once, twice or not at all.
    static const DSPackage_Setting& PresentOf(int32_t day) {
        return RowsOf<DSPackage_Setting>(DayOf(Welcome, day).PackageID)[0];
    }
};

// The game gives what a claim has brought when it hears of it, or at its next start.
TEST_F(AttendanceRequestsTest, APresentIsHadOnceWhateverGetsLost) {
    const auto claim = [] {
        WebRequestAPI::AttendanceCheck(Welcome, [](const WebRequestAPI::Items& given) {
            for (const ServerParameter::Item& item : given)
                UserData::UserInventory->Increase(item.itemID, BigInt::FromText(item.count), false);
        });
    };
    const BigInt before = Owned(1);
    home.server.Order("drop");
    claim();
    // Sixty frames leave time to recover from the loss. The sum must then hold the present exactly
    // once.
    Frames(60);
    EXPECT_EQ(Owned(1), before + Given(1));
    EXPECT_EQ(Calendar(Welcome).m_day, 2);
    EXPECT_FALSE(Calendar(Welcome).IsDue());

    home.clock.Advance(Day);
    const BigInt second = Owned(2);
    home.server.Order("drop");
    claim();
    // After a single frame the game dies, and its callback with it. The present of day 2 must be
    // there after the next start without the callback's help.
    Frames(1);
    DieAndStart();
    Open();
    EXPECT_EQ(Owned(2), second + Given(2));
    EXPECT_FALSE(Calendar(Welcome).IsDue());
    // Day 2 has been had, so a further claim must leave the count as it is.
    claim();
    Frames(2);
    EXPECT_EQ(Owned(2), second + Given(2));
}

// Who has paid for the second presents gets them whenever they come. Days that weren't taken by then are over.
TEST_F(AttendanceRequestsTest, SecondPresentsOutliveTheirCalendar) {
    std::string given;
    const auto claim = [&] {
        // Emptied first, so that a claim which brings nothing doesn't show the presents of the one
        // before.
        given.clear();
        WebRequestAPI::AttendanceCheck(Welcome, [&](const WebRequestAPI::Items& items) {
            for (const ServerParameter::Item& item : items) given += fmt::format("{}x{} ", item.count, item.itemID);
        });
        Frames(2);
    };
    claim();
    EXPECT_EQ(given, Presents(Welcome, {1}));
    home.clock.Advance(15 * Day);
    DieAndStart();
    EXPECT_FALSE(Calendar(Welcome).IsDue());
    claim();
    EXPECT_EQ(given, "");

    WebRequestAPI::PurchaseKit(EarlyBirdPass, StoreReceipt{"paid", "brinefold.earlybird"}.Sign(), {});
    Frames(2);
    // Something can be claimed although the calendar has no present for today: the second present
    // of day 1, the only day that was taken. Days 2 to 7 bring nothing, neither their own presents
    // nor the second ones.
    EXPECT_TRUE(Calendar(Welcome).IsDue());
    EXPECT_FALSE(Calendar(Welcome).HasToday());
    claim();
    EXPECT_EQ(given, Presents(Welcome, {}, {1}));
    EXPECT_FALSE(Calendar(Welcome).IsDue());
}

TEST_F(AttendanceRequestsTest, ADayPassIsPaidOnceAndBringsTomorrow) {
    home.server.Order("give Moonstone 1000");
    // The stones were given on the server, so the game starts anew to have them in its own count.
    DieAndStart();
    Open();
    // Without a callback nothing adds the presents here. The restart below fetches them, so that
    // what is left is reckoned from the full sum.
    WebRequestAPI::AttendanceCheck(Welcome, {});
    Frames(2);
    DieAndStart();  // with what it has brought
    Open();
    const BigInt left = Stones() - GameSetting::Int("AttendanceDayPassItemCount");
    home.server.Order("drop");
    WebRequestAPI::AttendanceDayPass(Welcome);
    Frames(60);
    // A second charge for the repeated request would bring the sum below this.
    EXPECT_EQ(Stones(), left);
    EXPECT_TRUE(Calendar(Welcome).IsDue());
    // After a restart the price must still have been paid just once, and the pass must still be
    // waiting.
    DieAndStart();
    EXPECT_EQ(Stones(), left);
    EXPECT_TRUE(Calendar(Welcome).IsDue());
}
}  // namespace
