/*
 * Takes presents for affection through the game's own requests and through a bare test client, and
 * compares what the game believes with what the server has stored. The first test loses a reply on
 * purpose and expects nothing to be given twice; the second walks through the server's refusals.
 */
#include "presents.h"
#include "requests_test.h"

#include <gmock/gmock.h>

#include "actors/character_requests.h"
#include "common/tables/inhabitant_rows.h"
#include "common/wire/resident_operations.h"
#include "player/character_container.h"
#include "player/item_container.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
// Eight residents with a heart each: enough for the first three presents.
class AffectionRewardTest : public RequestsTest {
protected:
    AffectionRewardTest() { m_home.server.Order("affection 30"); }

    // Which both sides have to agree on.
    static std::string CountOf(const WebResponse::UserAccount& account, int32_t itemID) {
        // An item that the account doesn't list counts as "0", so that it can be compared with the
        // game's count of it.
        const auto item = std::ranges::find(account.userInventory, itemID, &ServerParameter::Item::itemID);
        const std::string count = item == account.userInventory.end() ? "0" : item->count;
        EXPECT_EQ(UserData::UserInventory->GetCount(itemID), BigInt::FromText(count)) << itemID;
        return count;
    }
};

TEST_F(AffectionRewardTest, GameAndServerGiveAPresentOnceAlsoWhenTheReplyGetsLost) {
    std::map<int32_t, BigInt> expected;
    for (const int32_t reward : {1, 2})
        for (const DSPackage_Setting& content : RowsOf<DSPackage_Setting>(
                 TableDataManager::GetData<DSCharacter_Affection_Rewards>(reward)->RewardPackageID)) {
            // Both packages may hold the same item. What the player had before is read just the
            // first time, and the contents of both are then added to it.
            const auto [count, isNew] = expected.try_emplace(content.ItemID);
            if (isNew) count->second = UserData::UserInventory->GetCount(content.ItemID);
            count->second += BigInt::FromText(content.Count);
        }
    int taken = 0;
    WebRequestAPI::GetAffectionReward(1, [&] { ++taken; });
    Frames(2);
    // Ordered after the first present has had two frames to arrive, so that it hits the second
    // one.
    m_home.server.Order("drop");
    WebRequestAPI::GetAffectionReward(2, [&] { ++taken; });
    // Time enough for the lost request to be repeated; each callback must still have run once.
    Frames(60);
    EXPECT_EQ(taken, 2);
    for (const auto& [item, count] : expected) EXPECT_EQ(CountOf(AtServer(), item), count.ToString());
    EXPECT_THAT(UserData::UserRewardedAffection, ElementsAre(1, 2));
    EXPECT_THAT(AtServer().userRewardedAffection, ElementsAre(1, 2));
}

TEST_F(AffectionRewardTest, TheServerRefusesWhatIsTakenOrTooFarAway) {
    TestGame game(m_home.server.Address());
    game.SignIn();
    // The order matters: the second request is refused because the first has succeeded.
    const struct {
        int32_t reward;
        const char* answer;
    } requests[] = {
        {3, ""},  // they come in any order
        {3, "has taken this"},
        {4, "aren't that fond"},
        {0, "no such present"},
        {21, "no such present"},
    };
    for (const auto& each : requests) {
        auto request = game.Make<WebRequest::GetAffectionReward>();
        request.rewardID = each.reward;
        const std::string refusal = game.Send(request).errorMessage;
        // Any text contains the empty one, so for the request that should succeed this proves
        // nothing. The next check does, as it wants an empty refusal exactly where the expected
        // answer is empty.
        EXPECT_THAT(refusal, HasSubstr(each.answer)) << each.reward;
        EXPECT_EQ(refusal.empty(), !*each.answer) << refusal;
    }
    EXPECT_THAT(AtServer().userRewardedAffection, ElementsAre(3));
}
}  // namespace
