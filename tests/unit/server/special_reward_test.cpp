/*
 * Asks a test server for visitors' rewards through SpecialRewardGet and checks what comes and
 * when. The fixture gives the account four visitors before it signs in, and Take sends the same
 * income and 1,000 gold with each request. The server's clock is moved by hand, so waits of hours
 * or days take no time. Requests within a test share one account, so a reward taken in one case
 * decides the answer to later ones.
 */
#include "server_test.h"

#include <gmock/gmock.h>

#include "common/big_int.h"
#include "common/wire/present_operations.h"

using testing::HasSubstr;
using testing::SizeIs;

namespace {
constexpr int32_t Gold = 2, Stone = 3;
constexpr int32_t SirSparkle = 6001, MadameLedger = 6002, CousinRosy = 6003, BaronVelvet = 6004, GrannyTick = 6005;
constexpr double Hour = 3600, Day = 24 * Hour;

class SpecialRewardTest : public testing::Test {
protected:
    SpecialRewardTest() {
        for (const int32_t visitor : {SirSparkle, MadameLedger, CousinRosy, BaronVelvet})
            home.server.Order("give " + std::to_string(visitor) + " 1");
        game.SignIn();
    }
    WebResponse::SpecialRewardGet Take(int32_t visitor) {
        auto request = game.Make<WebRequest::SpecialRewardGet>();
        request.SpecialID = visitor;
        request.RegenPerGold = "1.5A";
        request.RegenPerHeart = "2";
        request.items = {{Gold, "1000"}};
        return game.Send(request);
    }

    TestServer home;
    TestGame game{home.server.Address()};
};

TEST_F(SpecialRewardTest, EachBringsWhatTheyAreHereForWhenItIsTime) {
    const BigInt stones = BigInt::FromText(CountOf(game.Account(), Stone));
    const struct {
        double passes;  // before, in seconds
        int32_t visitor;
        const char* answer;  // what was given, or a part of the refusal
    } requests[] = {
        {0, SirSparkle, "5 of 3"},
        {0, SirSparkle, "nothing to give"},
        {0, CousinRosy, "7200 of 4"},      // an hour of 2 hearts a second
        {0, BaronVelvet, "5400000 of 2"},  // an hour of 1,500 gold
        {3 * Hour, BaronVelvet, "nothing to give"},
        {2 * Hour, BaronVelvet, "5400000 of 2"},
        {0, MadameLedger, "nothing to give"},
        {0, GrannyTick, "no such visitor"},
        {Day, SirSparkle, "5 of 3"},
        {40 * Day, SirSparkle, "5 of 3"},  // which waited when the stay was over
        {2 * Day, SirSparkle, "nothing to give"},
    };
    // The cases must stay in this order, because the waits add up: the Baron is refused 3 hours
    // after his gift and gives again after 3 + 2 = 5.
    for (const auto& each : requests) {
        SCOPED_TRACE(fmt::format("case {}", &each - requests));
        home.clock.Advance(each.passes);
        const auto reply = Take(each.visitor);
        const std::string given =
            reply.given.empty() ? "" : fmt::format("{} of {}", reply.given[0].count, reply.given[0].itemID);
        EXPECT_THAT(given + reply.errorMessage, HasSubstr(each.answer));
    }
    // Sir Sparkle gave three times, 3 * 5 = 15, so the refusals in between must have added
    // nothing.
    EXPECT_EQ(CountOf(game.Account(), Stone), (stones + 15).ToString());
}

TEST_F(SpecialRewardTest, TellsAllThatTheGameReplaces) {
    const auto before = game.Account();
    const auto reply = Take(BaronVelvet);
    EXPECT_THAT(reply.userInventory, SizeIs(before.userInventory.size()));
    // The 1,000 gold told in the request plus 1,500 * 3,600 = 5,400,000 makes 5,401,000.
    for (const ServerParameter::Item& item : reply.userInventory)
        if (item.itemID == Gold) EXPECT_EQ(item.count, "5401000") << "what the game has told, and the gift";
    // Asserted, not just expected, because index 3 is read next; the Baron was the fourth to be
    // given.
    ASSERT_THAT(reply.userSpecial, SizeIs(4));
    EXPECT_EQ(reply.userSpecial[3].specialID, BaronVelvet);
    EXPECT_GT(reply.userSpecial[3].lastRewardDate, before.userSpecial[3].lastRewardDate);
}
}  // namespace
