/*
 * Tests the request that empties a nest, against a server whose clock and lost replies the test
 * controls. Empty sends the request, lets frames pass until the reply is in, and returns what was
 * found. SignIn after a change of the clock brings the player's data up to the new time.
 */
#include "../server/requests_test.h"

#include "common/tables/facility_rows.h"
#include "common/tables/item_rows.h"
#include "facilities/nest_requests.h"
#include "net/server_sync_time.h"
#include "player/daily_reset.h"
#include "player/item_container.h"
#include "player/nest_reward_container.h"

namespace {
constexpr int32_t Robins = 9, Owls = 14, Heart = 4;

class NestRequestsTest : public RequestsTest {
protected:
    // Only facility 9, the robins, is given to the player. The first test relies on 14 being
    // absent.
    NestRequestsTest() { m_home.server.Order("facility 9 1"); }

    // What was in it: "3 of 41".
    std::string Empty(int32_t nestID, int frames = 2) {
        std::string found;
        // Both lists run side by side: previous has the count before the reward, given what came
        // on top, and the inventory must hold their sum.
        WebRequestAPI::NestRewardGet(nestID, [&](const auto& previous, const auto& given) {
            EXPECT_EQ(previous.size(), given.size());
            for (size_t i = 0; i < given.size(); ++i) {
                found += given[i].count + " of " + std::to_string(given[i].itemID);
                EXPECT_EQ(UserData::UserInventory->GetCount(given[i].itemID),
                          BigInt::FromText(previous[i].count) + BigInt::FromText(given[i].count));
            }
        });
        Frames(frames);
        return found;
    }
};

TEST_F(NestRequestsTest, EmptyANestOnceADay) {
    const std::string found = Empty(Robins);
    // The reward is drawn at random, so any content of any package that this nest can give is
    // accepted.
    bool isInside = false;
    for (const DSRandomrewards& reward : RowsOf<DSRandomrewards>("Nest_01"))
        for (const DSPackage_Setting& content : RowsOf<DSPackage_Setting>(reward.PackageID))
            isInside |= found == content.Count + " of " + std::to_string(content.ItemID);
    EXPECT_TRUE(isInside) << found;
    const NestRewardData* nest = UserData::UserNestReward->Get(Robins);
    ASSERT_TRUE(nest);
    EXPECT_FALSE(UserData::DailyContentsResetCheck(nest->m_lastRewardDate));
    EXPECT_THAT(m_log.Errors(), testing::IsEmpty());

    EXPECT_EQ(Empty(Robins), "") << "until tomorrow";
    SignIn();
    EXPECT_EQ(Empty(Owls), "") << "which the player doesn't have";
    m_home.clock.Advance(24 * 3600);
    SignIn();
    EXPECT_TRUE(UserData::DailyContentsResetCheck(UserData::UserNestReward->Get(Robins)->m_lastRewardDate));
    EXPECT_NE(Empty(Robins), "");
}

TEST_F(NestRequestsTest, EmptyItOnceWhenTheReplyGetsLost) {
    m_home.server.Order("drop");
    // Sixty frames instead of two leave time to ask again after the lost reply.
    EXPECT_NE(Empty(Robins, 60), "");
    // Compares with the server's own count: a nest emptied twice, or a reward booked twice by one
    // side, would make them differ.
    EXPECT_EQ(UserData::UserInventory->GetCount(Heart).ToString(), [this] {
        const WebResponse::UserAccount account = AtServer();
        return std::ranges::find(account.userInventory, Heart, &ServerParameter::Item::itemID)->count;
    }());
    EXPECT_THAT(m_log.Errors(), testing::IsEmpty());
}

TEST_F(NestRequestsTest, CountWhatWasInItToTheDayBeforeMidnight) {
    // Stops half a second short of midnight. The reply is lost, so the answer arrives on the next
    // day, but the reward belongs to the day before and the nest may be emptied again.
    m_home.clock.Advance(15 * 3600 - 0.5);
    SignIn();
    m_home.server.Order("drop");
    EXPECT_NE(Empty(Robins, 60), "");
    EXPECT_EQ(Now().Hour(), 0);
    EXPECT_TRUE(UserData::DailyContentsResetCheck(UserData::UserNestReward->Get(Robins)->m_lastRewardDate));
}
}  // namespace
