/*
 * Buys and raises helpers through WebRequestAPI and checks that the player's data and the server's
 * account agree afterwards. The constructor has the server hand out the things to pay with. A test
 * sends a request, runs frames until the reply is in and calls Owned, which reads both sides,
 * compares them and returns the player's side as text. The second test loses replies on the way
 * and expects the same result as without the loss.
 */
#include "../server/requests_test.h"

#include "actors/npc_requests.h"
#include "player/capability_rebuild.h"
#include "player/item_container.h"
#include "player/npc_container.h"

namespace {
constexpr int32_t Chick = 4011001, Crab = 4011002, Shells = 5, Crumbs = 41, Buttons = 42;

// A player of the real server who has begun with a chick, and collected for more.
class NpcRequestsTest : public RequestsTest {
protected:
    NpcRequestsTest() {
        m_home.server.Order("give 41 60");
        m_home.server.Order("give 42 60");
        m_home.server.Order("give 5 80");
    }
    // The helpers of a kind and what is left to pay with, which both sides have to agree on.
    std::string Owned(int32_t npcID, int32_t itemID) const {
        const auto text = [](int32_t level, int32_t count, const BigInt& left) {
            return fmt::format("level {}, {} of them, {} left", level, count, left.ToString());
        };
        const WebResponse::UserAccount account = AtServer();
        const auto there = std::ranges::find(account.userNpc, npcID, &ServerParameter::Npc::npcID);
        const auto item = std::ranges::find(account.userInventory, itemID, &ServerParameter::Item::itemID);
        const NpcData* here = UserData::UserNpc->Get(npcID);
        if (there == account.userNpc.end() || item == account.userInventory.end() || !here) return "none";
        const std::string known = text(here->m_level, here->m_count, UserData::UserInventory->GetCount(itemID));
        EXPECT_EQ(known, text(there->level, there->count, BigInt::FromText(item->count)));
        // The count and the list of single helpers are kept apart, so they could drift without
        // this.
        EXPECT_EQ(here->m_npcInfo.size(), static_cast<size_t>(here->m_count));
        return known;
    }
};

TEST_F(NpcRequestsTest, SellAHelperAndOneMoreOnceTheirKindHasGrown) {
    std::vector<std::string> keys;
    const auto buy = [&] {
        WebRequestAPI::CreateNPC(Crab, [&](const std::string& key) { keys.push_back(key); });
        Frames(2);
    };
    const auto raise = [&] {
        WebRequestAPI::NPCLevelUp(Crab, {});
        Frames(2);
    };
    buy();
    EXPECT_EQ(Owned(Crab, Buttons), "level 1, 1 of them, 55 left");
    // Cleared after the purchase, so that the flag can only come from the levels.
    UserData::RefreshCapability = false;
    raise();
    raise();
    EXPECT_TRUE(UserData::RefreshCapability);
    buy();
    // The first helper took 5 of the 60 buttons. Two levels take 15 more, from 55 to 40, and the
    // second helper none.
    EXPECT_EQ(Owned(Crab, Buttons), "level 3, 2 of them, 40 left") << "that is for the levels alone";
    EXPECT_EQ(Owned(Crab, Shells), "level 3, 2 of them, 30 left");
    ASSERT_EQ(keys.size(), 2u);
    // The callback has to hand over the key of the helper that was just added, here the second
    // one.
    EXPECT_EQ(keys[1], UserData::UserNpc->Get(Crab)->m_npcInfo[1].m_key);
    EXPECT_THAT(m_log.Errors(), testing::IsEmpty());
}

TEST_F(NpcRequestsTest, AreDoneAndPaidOnceWhenTheReplyGetsLost) {
    int done = 0;
    // The server does the work but its reply is dropped. The 60 frames leave time to ask again,
    // and 55 buttons instead of 50 show that the repeat wasn't charged.
    m_home.server.Order("drop");
    WebRequestAPI::CreateNPC(Crab, [&](const std::string&) { ++done; });
    Frames(60);
    EXPECT_EQ(Owned(Crab, Buttons), "level 1, 1 of them, 55 left");
    m_home.server.Order("drop");
    WebRequestAPI::NPCLevelUp(Chick, [&] { ++done; });
    Frames(60);
    EXPECT_EQ(Owned(Chick, Crumbs), "level 2, 1 of them, 60 left");
    // One call for each of the two requests, in spite of the lost replies.
    EXPECT_EQ(done, 2);
}
}  // namespace
