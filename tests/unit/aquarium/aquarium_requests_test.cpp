/*
 * Plays against a running server and checks that game and server hold the same account after a
 * bowl is enlarged, refunded or refused. Enlarge sends a request and gives back its error text;
 * Owned compares level and moonstones in UserData with the server's account. A test that changes
 * the server's side later on signs in again before it compares.
 */
#include "../server/requests_test.h"

#include "aquarium/aquarium_requests.h"
#include "player/aquarium_container.h"
#include "player/item_container.h"

namespace {
constexpr int32_t Bowl = 5011001, OtherBowl = 5011002, Stone = 3, LastLevel = 8;

// A player of the real server, with moonstones for the whole bowl.
class AquariumRequestsTest : public RequestsTest {
protected:
    AquariumRequestsTest() { m_home.server.Order("give 3 500"); }

    // What server and game agree on.
    std::string Owned() const {
        // Kept in a local because stones points into its inventory.
        const WebResponse::UserAccount account = AtServer();
        const auto stones = std::ranges::find(account.userInventory, Stone, &ServerParameter::Item::itemID);
        const auto text = [](int32_t level, const std::string& left) {
            return fmt::format("level {}, {} left", level, left);
        };
        const std::string here =
            text(UserData::UserAquarium->Get(Bowl)->Level, UserData::UserInventory->GetCount(Stone).ToString());
        EXPECT_EQ(here, text(account.userAquarium.at(0).level, stones->count));
        return here;
    }
    // An empty result means that it was sold. m_done is reset first, so after a refusal it is
    // false even if an earlier call succeeded.
    std::string Enlarge(int32_t bowl = Bowl) {
        m_done = false;
        const WebTask task = WebRequestAPI::AquariumExpansion(bowl, [this] { m_done = true; });
        Frames(3);
        return task.Error();
    }

    bool m_done = false;
};

TEST_F(AquariumRequestsTest, SellTheNextSizeOfABowl) {
    const BigInt before = UserData::UserInventory->GetCount(Stone);
    EXPECT_EQ(Enlarge(), "");
    EXPECT_TRUE(m_done);
    EXPECT_EQ(Owned(), fmt::format("level 2, {} left", before.ToString())) << "the first one is free";
    while (UserData::UserAquarium->Get(Bowl)->Level < LastLevel) ASSERT_EQ(Enlarge(), "");
    // The six steps from level 2 to 8 cost 245 together.
    EXPECT_EQ(Owned(), fmt::format("level 8, {} left", (before - 245).ToString()));

    const std::string atTheTop = Enlarge();
    EXPECT_THAT(atTheTop, testing::HasSubstr("as large as can be"));
    EXPECT_FALSE(m_done);
}

// An older version brought it, and sold its sizes.
TEST_F(AquariumRequestsTest, TakeBackTheTankForWhatItHasCost) {
    constexpr int32_t Puffer = 5021002;
    UserData::UserAquarium->Add(AquariumData::Create(OtherBowl, 4));
    UserData::UserAquarium->Get(OtherBowl)->m_pet.m_datas.Set(Puffer, 1);
    UserData::UserAquarium->Save();
    const BigInt before = UserData::UserInventory->GetCount(Stone);
    // The account is changed while the server is down; '[#]' appends the tank behind the first
    // bowl.
    m_home.server.Kill();
    m_home.ChangePlayers("update players set state = json_set(state, '$.account.userAquarium[#]', "
                         "json('{\"aquariumID\":5011002,\"level\":4}'))");
    ASSERT_EQ(AtServer().userAquarium.size(), 2u);
    m_home.server.Start();
    // The second round shows that the 30 stones for a tank of level 4 are paid back once, not at
    // each sign-in.
    for (int i = 0; i < 2; ++i) {
        TestGame game(m_home.server.Address());
        game.SignIn();
        game.Account();
        SignIn();
        EXPECT_EQ(Owned(), fmt::format("level 1, {} left", (before + 30).ToString()));
        EXPECT_EQ(AtServer().userAquarium.size(), 1u);
        EXPECT_EQ(UserData::UserAquarium->TotalActivePets(), 0);
        EXPECT_EQ(UserData::UserAquarium->Get(Bowl)->GetFreeCount(Puffer), 1);
    }
}

TEST_F(AquariumRequestsTest, SellNothingOnCredit) {
    m_home.server.Order("take 3 100000");
    SignIn();
    // The free step works without stones, so only the second call is refused and the level stays
    // at 2.
    EXPECT_EQ(Enlarge(), "");
    EXPECT_THAT(Enlarge(), testing::HasSubstr("too little"));
    EXPECT_EQ(UserData::UserAquarium->Get(Bowl)->Level, 2);
    EXPECT_THAT(Enlarge(OtherBowl), testing::HasSubstr("no such bowl"));
}
}  // namespace
