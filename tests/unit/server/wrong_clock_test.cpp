// The machine's clock is wrong for a while, and then right again.
#include "server_test.h"

#include <gmock/gmock.h>

#include "common/date_time.h"
#include "common/wire/attendance_operations.h"
#include "common/wire/event_operations.h"
#include "common/wire/mail_operations.h"
#include "common/wire/shop_operations.h"
#include "common/wire/store_receipt.h"

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {
constexpr double Day = 24 * 3600;
constexpr int32_t Welcome = 2, Bottle = 3;                                               // calendars
constexpr int32_t SeasonPass = 104001, SecondPresents = 107001, BottleProduct = 110001;  // for money
constexpr int32_t SirSparkle = 6001, SirSparklesDays = 30;

class WrongClockTest : public testing::Test {
protected:
    // The clock moves first, so that the sign-in and the account belong to the new time. Negative
    // values turn it back.
    void Come(double passes) {
        home.clock.Advance(passes);
        game.SignIn();
        account = game.Account();
    }
    // Those that players see, as the game does it.
    std::vector<std::string> Letters() {
        // The server sends letters that aren't to be seen yet or any more as well, so they are
        // filtered by the server's own time; both ends of the span count as inside.
        const auto reply = game.Send(game.Make<WebRequest::Services>());
        const DateTime now = DateTime::FromText(reply.serverTime);
        std::vector<std::string> seen;
        for (const ServerParameter::Mail& letter : reply.userMailBox)
            if (DateTime::FromText(letter.sent) <= now && now <= DateTime::FromText(letter.expire))
                seen.push_back(letter.id);
        return seen;
    }
    std::string Open(const std::string& letter) {
        WebRequest::MailBox request;
        WebRequest::Address(request, game.userID, letter, 0);
        return game.Send(request).errorMessage;
    }
    std::string Buy(int32_t product, const char* name) {
        WebRequest::PurchaseKit request;
        WebRequest::Address(request, game.userID, product);
        request.purchase_bypass_info = StoreReceipt{name, name}.Sign();
        return game.Send(request).errorMessage;
    }
    // Only a claim that brought something gives an empty text. Results can therefore be joined
    // with + and compared with "" once: if any part failed, its words remain.
    std::string Claim(int32_t calendar) {
        auto request = game.Make<WebRequest::AttendanceCheck>();
        request.attendanceID = calendar;
        const auto reply = game.Send(request);
        return reply.result != 0 ? reply.errorMessage : reply.given.empty() ? "nothing" : "";
    }

    TestServer home;
    TestGame game{home.server.Address()};
    WebResponse::UserAccount account;
};

// Each detour ends where it began, so whatever was seen before or during it must still be there. A
// letter that was sent 400 days ahead would otherwise stay hidden until then, and one that ended
// during the detour would be lost.
TEST_F(WrongClockTest, TakesNoLetterAndHidesNone) {
    Come(0);
    std::vector<std::string> all = Letters();
    ASSERT_EQ(all.size(), 1u);
    for (const double detour : {10 * Day, 400 * Day, -400 * Day}) {
        Come(detour);
        // Letters first seen on a detour join the list, so later rounds ask for them too; all[1]
        // below is the first of these.
        for (const std::string& letter : Letters())
            if (std::ranges::find(all, letter) == all.end()) all.push_back(letter);
        Come(-detour);
        EXPECT_THAT(Letters(), testing::IsSupersetOf(all)) << detour / Day;
    }
    EXPECT_EQ(Open(all[0]), "");
    Come(30 * Day);
    EXPECT_THAT(Letters(), Not(Contains(all[1]))) << "its time is over";
    EXPECT_THAT(Open(all[1]), HasSubstr("no such letter"));
}

TEST_F(WrongClockTest, BringsMondaysLetterOnce) {
    // The clock stands at day 0, 7.1, 6.6 and 7.1 again. The week's beginning may be passed twice,
    // but its letter must not come twice.
    for (const double passes : {0 * Day, 7.1 * Day, -0.5 * Day, 0.5 * Day}) {
        Come(passes);
        Letters();
    }
    EXPECT_EQ(Letters().size(), 1u) << "the welcome is over";
}

// The calendar was over by then, and its letter waits until somebody takes it.
TEST_F(WrongClockTest, GivesNoLetterAnEndThatHasNone) {
    Come(0);
    EXPECT_EQ(Claim(Welcome) + Buy(SecondPresents, "brinefold.earlybird"), "");
    Come(400 * Day);
    Come(-400 * Day);
    // The raw mail is searched here, because Letters gives only ids and the end of the letter is
    // what counts.
    EXPECT_THAT(game.Send(game.Make<WebRequest::Services>()).userMailBox,
                Contains(testing::Field(&ServerParameter::Mail::expire, DateTime::Max().ToText())));
}

// The letter arrives while the clock is an hour ahead. If it kept that sending time, Letters would
// hide it after the clock is put right, because sent would lie after now.
TEST_F(WrongClockTest, HidesNoLetterForAnHourEither) {
    Come(3600);
    const std::vector<std::string> letters = Letters();
    ASSERT_EQ(letters.size(), 1u);
    Come(-3600);
    EXPECT_EQ(Letters(), letters);
}

// Of what was bought in the year 2000, by a clock that had lost its battery, nothing is over yet.
TEST_F(WrongClockTest, WhatBeganBeforeThereWasThisGameBeginsOnTheFirstRightDay) {
    home.server.Order(fmt::format("give {} 1", SirSparkle));
    // 27 * 365 = 9,855 days, which leads from 2027 back to about 2000.
    constexpr double Years = 27 * 365 * Day;
    Come(-Years);
    const std::vector<std::string> letters = Letters();
    EXPECT_EQ(Buy(BottleProduct, "brinefold.bottle") + Buy(SeasonPass, "brinefold.season"), "");
    EXPECT_EQ(Claim(Welcome) + Claim(Bottle), "");

    Come(Years);
    // Come has fetched the account anew, so this is the date after the clock was put right, no
    // longer the one from 2000.
    const DateTime firstDay = DateTime::FromText(account.regDate);
    EXPECT_GT(firstDay, DateTime::FromDate(2027, 1, 1));
    Come(2 * Day);
    EXPECT_EQ(DateTime::FromText(account.regDate), firstDay) << "and no other";
    EXPECT_EQ(Claim(Welcome) + Claim(Bottle), "");
    ASSERT_EQ(account.userSpecial.size(), 1u);
    // His 30 days, 2,592,000 seconds, count from the first right day and not from the day he was
    // given. The minute of tolerance covers what passes between the requests.
    EXPECT_NEAR(DateTime::FromText(account.userSpecial[0].expiredDate).SecondsSince(firstDay), SirSparklesDays * Day,
                60);
    EXPECT_THAT(account.userPurchaseRecord,
                Contains(testing::Field(&ServerParameter::PurchaseRecord::productId, SeasonPass)));
    EXPECT_THAT(Letters(), testing::IsSupersetOf(letters));
}
}  // namespace
