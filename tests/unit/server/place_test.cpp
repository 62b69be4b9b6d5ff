// A day of the game begins at midnight where the server runs, also after a journey.
#include "server_test.h"

#include <set>

#include <gmock/gmock.h>

#include "common/date_time.h"
#include "common/wire/event_operations.h"
#include "common/wire/mail_operations.h"
#include "common/wire/present_operations.h"

using testing::HasSubstr;

namespace {
constexpr double Hour = 3600;
constexpr int32_t NewYork = -300, Berlin = 60, Kolkata = 330, Kiritimati = 840;

class PlaceTest : public testing::Test {
protected:
    void Travel(int32_t place) { home.server.Order(fmt::format("zone {}", place)); }

    TestServer home;  // where it is nine o'clock by UTC, on a Monday
    TestGame game{home.server.Address()};
};

TEST_F(PlaceTest, IsWhereTheMachineSays) {
    home.server.Kill();
    const std::string before = std::getenv("TZ");
    setenv("TZ", "EST5", 1);
    home.server.Start();
    setenv("TZ", before.c_str(), 1);
    game.SignIn();
    EXPECT_EQ(game.dayOffset, NewYork);
}

TEST_F(PlaceTest, BreakfastIsThereInTheMorning) {
    constexpr int32_t Breakfast = 1;
    const struct {
        double passes;  // hours
        int32_t place;
        bool isMorning;
    } cases[] = {{0, NewYork, false}, {0, Berlin, true},     {3, NewYork, true}, {0, Kolkata, false},
                 {2, Berlin, false},  {4, Kiritimati, true}, {0, NewYork, true}, {2, NewYork, false}};
    for (const auto& each : cases) {
        SCOPED_TRACE(fmt::format("case {}", &each - cases));
        home.clock.Advance(each.passes * Hour);
        Travel(each.place);
        TestGame newcomer(home.server.Address(), 10 + (&each - cases));
        newcomer.SignIn();
        EXPECT_EQ(newcomer.dayOffset, each.place);
        newcomer.Account();
        WebRequest::GetRewardedMail request;
        WebRequest::Address(request, newcomer.userID, Breakfast, 0);
        EXPECT_THAT(newcomer.Send(request).errorMessage, HasSubstr(each.isMorning ? "" : "no such letter"));
    }
}

TEST_F(PlaceTest, NoDayIsLostOrHadTwiceOnTheWay) {
    constexpr int32_t Robins = 9;
    home.server.Order("facility 9 1");
    const struct {
        double passes;  // hours
        int32_t place, day;
        bool isFull;
    } visits[] = {
        {0, NewYork, NewYork, true},    // four in the morning
        {18, NewYork, NewYork, false},  // ten in the evening
        {6, Berlin, NewYork, true},     // ten in the morning: there it was night, too, when they played last
        {13, Berlin, NewYork, false},   // eleven in the evening
        {2, Berlin, NewYork, false},    // one in the morning, seven in the evening at home
        {32, Berlin, Berlin, true},     // nine in the morning
        {14, Berlin, Berlin, false},    // eleven in the evening
        {2, Berlin, Berlin, true},      // one in the morning
        {3, NewYork, Berlin, false},    // ten in the evening of the day before
        {12, NewYork, Berlin, false},   // ten in the morning
        {24, NewYork, NewYork, true},
    };
    for (const auto& each : visits) {
        SCOPED_TRACE(fmt::format("visit {}", &each - visits));
        home.clock.Advance(each.passes * Hour);
        Travel(each.place);
        game.SignIn();
        EXPECT_EQ(game.dayOffset, each.day);
        auto request = game.Make<WebRequest::NestRewardGet>();
        request.nestID = Robins;
        EXPECT_THAT(game.Send(request).errorMessage, HasSubstr(each.isFull ? "" : "empty until tomorrow"));
    }
}

// It may have been Monday already where they were, and still Sunday where they are now, or the other way round.
TEST_F(PlaceTest, MondaysLetterComesOnceOnTheWay) {
    const struct {
        double sunday;  // hours from the first Monday, nine o'clock
        int32_t place;
    } ways[] = {{6 * 24 + 16, NewYork}, {6 * 24 + 14.5, Berlin}};  // one o'clock, or half past eleven in the evening
    for (const auto& way : ways) {
        SCOPED_TRACE(way.place);
        TestServer there;
        TestGame newcomer(there.server.Address());
        std::set<std::string> letters;
        const auto look = [&](double passes, int32_t place) {
            there.clock.Advance(passes * Hour);
            there.server.Order(fmt::format("zone {}", place));
            newcomer.SignIn();
            newcomer.Account();
            for (const auto& letter : newcomer.Send(newcomer.Make<WebRequest::Services>()).userMailBox)
                letters.insert(letter.id);
        };
        look(0, 0);
        look(way.sunday, 0);
        look(34, way.place);
        EXPECT_EQ(newcomer.dayOffset, way.place);
        EXPECT_EQ(letters.size(), 2u) << "the welcome, and one of Monday";
    }
}

// The version before this one began every day by UTC, and didn't keep when somebody was seen last.
TEST_F(PlaceTest, NoDayIsHadTwiceWithTheFirstOffset) {
    Travel(0);
    game.SignIn();
    home.server.Kill();
    home.ChangePlayers("update players set state = json_remove(state, '$.dayOffset')");
    home.ChangePlayers("update sessions set state = json_remove(state, '$.lastSeen')");
    home.server.Start();
    home.clock.Advance(Hour);
    Travel(Kiritimati);
    game.SignIn();
    EXPECT_NE(game.dayOffset, Kiritimati) << "it is still the same day";
    home.clock.Advance(24 * Hour);
    game.SignIn();
    EXPECT_EQ(game.dayOffset, Kiritimati);
}

TEST_F(PlaceTest, MondaysLetterComesOnMonday) {
    for (const int32_t place : {NewYork, Kiritimati, -720}) {
        SCOPED_TRACE(place);
        Travel(place);
        TestGame newcomer(home.server.Address(), 1000 + place);
        newcomer.SignIn();
        newcomer.Account();
        size_t count = 0;
        for (int hour = 0; hour < 24 * 8; ++hour) {
            const auto reply = newcomer.Send(newcomer.Make<WebRequest::Services>());
            const DateTime there = DateTime::FromText(reply.serverTime).AddMinutes(place);
            if (const size_t now = reply.userMailBox.size(); now > count && hour > 0)
                EXPECT_TRUE(there.DayOfWeek() == 1 && there.Hour() == 0) << there.ToText();
            count = reply.userMailBox.size();
            home.clock.Advance(Hour);
        }
    }
}
}  // namespace
