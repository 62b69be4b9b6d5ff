/*
 * Follows the events that come and go over several weeks, and what can be bought while they run.
 * The tests move the clock by hand and compare what the server tells before and after. Services
 * does more than read: it is the request with which a new day begins for the account, so it
 * matters whether a purchase comes before or after it.
 */
#include "server_test.h"

#include <map>

#include "common/date_time.h"
#include "common/wire/event_operations.h"
#include "common/wire/shop_operations.h"

namespace {
constexpr int32_t Season = 3, Surprise = 4, Keys = 105001, Chest = 205001, Bottles = 106001;
constexpr double Day = 24 * 3600;

class LiveEventsTest : public ServerTest {
protected:
    // Stones to pay with are ordered first. The account is read after the sign-in because a season
    // begins only once both have happened.
    LiveEventsTest() {
        home.server.Order("give Moonstone 500");
        game.SignIn();
        game.Account();
    }
    WebResponse::Services Services() { return game.Send(game.Make<WebRequest::Services>()); }
    // Those that run, and until when.
    std::map<int32_t, DateTime> Running() {
        std::map<int32_t, DateTime> running;
        for (const ServerParameter::Event& event : Services().userEvent)
            if (event.open) running[event.eventID] = DateTime::FromText(event.expire);
        return running;
    }
    // Tells only whether the purchase went through; the reason for a refusal is dropped.
    bool Buys(int32_t product, const char* payment) {
        WebRequest::Purchase request;
        WebRequest::Address(request, game.userID, product);
        request.PaymentType = payment;
        return game.Send(request).result == 0;
    }
};

TEST_F(LiveEventsTest, AtLeastThreeAreAlwaysThere) {
    std::map<int32_t, int> days;
    std::map<int32_t, DateTime> yesterday = Running();
    EXPECT_EQ(yesterday.size(), 4u) << "on the first morning";
    for (int day = 1; day <= 27; ++day) {
        home.clock.Advance(Day);
        const auto today = Running();
        EXPECT_GE(today.size(), 3u) << "day " << day;
        const DateTime now = DateTime::FromText(Services().serverTime);
        // An event must still be there today exactly if the end it gave yesterday hasn't passed.
        for (const auto& [event, end] : yesterday) {
            ++days[event];
            EXPECT_EQ(today.contains(event), now < end) << "event " << event << ", day " << day;
            // Events end with the last second of a day, 23:59:59.
            EXPECT_EQ(end, end.Midnight().AddDays(1).AddSeconds(-1));
        }
        yesterday = today;
    }
    // 27 days are counted, from the first to the last but one. The season may miss none of them,
    // the others up to four.
    for (const auto& [event, count] : days) EXPECT_GE(count, event == Season ? 27 : 23) << "event " << event;
}

TEST_F(LiveEventsTest, ASeasonBeginsWithASignIn) {
    // An event that isn't running would give a default date here, which is why contains is asked
    // first further down.
    const DateTime end = Running()[Season];
    home.clock.Advance(28 * Day);
    EXPECT_FALSE(Running().contains(Season));
    game.SignIn();
    EXPECT_FALSE(Running().contains(Season)) << "before the account can take anything back";
    game.Account();
    EXPECT_EQ(Running()[Season], end.AddDays(28));
}

// What was bought before opens the chest all the same.
TEST_F(LiveEventsTest, SellNothingAfterTheirEnd) {
    EXPECT_TRUE(Buys(Keys, "stone"));
    while (Running().contains(Surprise)) home.clock.Advance(Day);
    EXPECT_FALSE(Buys(Keys, "stone"));
    EXPECT_FALSE(Buys(Chest, "stone"));
    // Stones no longer buy the chest, but this other payment uses the key from the first purchase.
    EXPECT_TRUE(Buys(Chest, "substitute"));
    while (!Running().contains(Surprise)) home.clock.Advance(Day);
    EXPECT_TRUE(Buys(Keys, "stone"));
}

TEST_F(LiveEventsTest, OnlyServicesBeginsADay) {
    Services();
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(Buys(Keys, "stone"));
    for (int i = 0; i < 3; ++i) EXPECT_TRUE(Buys(Bottles, "advertisement"));
    for (const auto& [product, payment] : {std::pair(Keys, "stone"), {Bottles, "advertisement"}})
        EXPECT_FALSE(Buys(product, payment)) << product << ": that was all for today";
    EXPECT_EQ(Services().userEventSurpriseShop->count, 3);
    // The two counters differ: the shop tells of today, this one of the day before, so it shows
    // the three films only tomorrow.
    EXPECT_EQ(Services().userLooting->watchingAdvertisementCount, 0);

    home.clock.Advance(Day);
    // The clock alone doesn't free the purchases of a new day; Services has to be asked first.
    EXPECT_FALSE(Buys(Keys, "stone")) << "the game still shows the day before";
    const WebResponse::Services morning = Services();
    EXPECT_EQ(morning.userEventSurpriseShop->count, 0);
    EXPECT_EQ(morning.userLooting->watchingAdvertisementCount, 3) << "of the day before";
    EXPECT_EQ(morning.userFlipCard->flipCount, 0);
    EXPECT_TRUE(morning.userFlipCard->availableFlip);
    EXPECT_TRUE(Buys(Bottles, "advertisement"));
    EXPECT_TRUE(Buys(Keys, "stone"));
    EXPECT_EQ(Services().userEventSurpriseShop->count, 1);
}
}  // namespace
