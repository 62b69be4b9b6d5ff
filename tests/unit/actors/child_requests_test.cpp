/*
 * These tests follow the birth of a child between client and server. WebRequestAPI::CreateChild
 * takes the hearts and reserves a bed at once, while the population grows only when the reply is
 * in, so the tests compare the figures before and after Frames. The last test sends bare requests
 * through Ask and looks at the server's own rules.
 */
#include "../server/requests_test.h"

#include "actors/character_logic.h"
#include "actors/child_requests.h"
#include "common/tables/inhabitant_rows.h"
#include "common/wire/account_operations.h"
#include "common/wire/resident_operations.h"
#include "data/user_prefs.h"
#include "net/server_sync_time.h"
#include "player/child_container.h"
#include "player/item_container.h"
#include "player/user_population.h"

namespace {
constexpr int32_t Hearts = 4, Pip = 1001, Lulu = 1004;  // Lulu asks for a nursery

// Goes past the client's bookkeeping, so a refusal seen through it comes from the server.
WebResponse::CreateChild Ask(TestGame& game, int32_t kind, std::string name = "Momo") {
    auto request = game.Make<WebRequest::CreateChild>();
    request.characterID = kind;
    request.nickName = std::move(name);
    return game.Send(request);
}

// A player of the real server with a hatchery, and hearts for more than one child.
class ChildRequestsTest : public RequestsTest {
protected:
    // A constructor runs before SetUp, so the server has the hatchery and the hearts by the time
    // any SetUp begins.
    ChildRequestsTest() {
        m_home.server.Order("facility 3 1");
        m_home.server.Order("give 4 100000");
    }
};

TEST_F(ChildRequestsTest, BringAChildThatGrowsForTenMinutesAndIsPaidOnceThoughTheReplyGetsLost) {
    // Both are read before asking, because the request itself lowers the stock and raises the next
    // price.
    const BigInt before = UserData::UserInventory->GetCount(Hearts), price = UserData::GetCharacterCreateCost();
    const int32_t population = UserData::PopulationCount();
    int born = 0;
    // The reply is lost, so the request has to be repeated without a second birth or payment: one
    // callback, one child at the server and one price taken.
    m_home.server.Order("drop");
    WebRequestAPI::CreateChild(Pip, "Momo", [&] { ++born; });
    Frames(60);
    EXPECT_EQ(born, 1);
    EXPECT_EQ(UserData::PopulationCount(), population + 1);
    const WebResponse::UserAccount account = AtServer();
    ASSERT_EQ(account.userChildren.size(), 1u);
    const ChildData* momo = UserData::UserChildren->Get(account.userChildren[0].uid);
    ASSERT_TRUE(momo);
    EXPECT_EQ(momo->m_nickName, "Momo");
    EXPECT_NEAR(momo->m_remainTime.SecondsSince(Now()), 600, 5);
    EXPECT_EQ(UserData::UserInventory->GetCount(Hearts), before - price);
    EXPECT_THAT(m_log.Errors(), testing::IsEmpty());
}

TEST_F(ChildRequestsTest, HaveTheirBedsAndAreCountedInThePriceWhileTheyAreOnTheirWay) {
    const BigInt before = UserData::UserInventory->GetCount(Hearts);
    const int32_t population = UserData::PopulationCount();
    BigInt paid;
    for (const char* name : {"Momo", "Pim"}) {
        const BigInt price = UserData::GetCharacterCreateCost();
        WebRequestAPI::CreateChild(Pip, name, {});
        // Each child under way doubles the price. If the first costs p, the second costs 2p, and
        // 3p are paid in all.
        EXPECT_EQ(UserData::GetCharacterCreateCost(), price * 2);
        EXPECT_NE(CharacterLogic::SuggestName(*RowOf<DSCharacter>(Pip)), name);
        paid += price;
    }
    EXPECT_EQ(UserData::PopulationCount(), population);
    // Beds count children still on their way and the population does not; the two agree again once
    // the replies are in.
    EXPECT_EQ(UserData::TakenBeds(), population + 2);
    Frames(60);
    EXPECT_EQ(UserData::PopulationCount(), population + 2);
    EXPECT_EQ(UserData::TakenBeds(), population + 2);
    EXPECT_EQ(UserData::UserInventory->GetCount(Hearts), before - paid);
}

// What was agreed to is taken, whatever the next one costs by then.
TEST_F(ChildRequestsTest, BringBedAndHeartsBackWhenTheyAreRefused) {
    const BigInt before = UserData::UserInventory->GetCount(Hearts);
    const int32_t beds = UserData::TakenBeds();
    m_home.server.Order("result 7 No.");
    // The last argument is the agreed price, so exactly 77 hearts go, not the current cost.
    const WebTask birth = WebRequestAPI::CreateChild(Pip, "Momo", {}, 77);
    EXPECT_EQ(UserData::UserInventory->GetCount(Hearts), before - 77);
    Frames(60);
    EXPECT_TRUE(birth.IsFaulted());
    // Saving and signing in again makes the check cover the restored state and not just what was
    // in memory.
    UserPrefs::Save();
    SignIn();
    EXPECT_EQ(UserData::UserInventory->GetCount(Hearts), before);
    EXPECT_EQ(UserData::TakenBeds(), beds);
}

TEST(ChildAtServer, IsBornOnlyWhereThereIsAHatcheryAndRoomForItsKind) {
    TableDataManager::Instance().Load();
    TestServer home;
    TestGame game(home.server.Address());
    game.SignIn();
    game.Send(game.Make<WebRequest::CreateUserAccount>());
    EXPECT_NE(Ask(game, Pip).errorMessage, "") << "no hatchery";

    // The order changes the server only, so the game signs in again. From here each refusal has a
    // single cause.
    home.server.Order("facility 3 1");
    game.SignIn();
    EXPECT_NE(Ask(game, Lulu).errorMessage, "") << "no nursery";
    EXPECT_NE(Ask(game, 1).errorMessage, "") << "no such kind";
    EXPECT_NE(Ask(game, Pip, "Thirteen long").errorMessage, "") << "too long a name";
    const int32_t most = RowOf<DSCharacter>(Pip)->MaxCount;
    // The limit of 50 ends the loop even if the server never refuses. Staying below MaxCount shows
    // that room ran out, not the allowance for the kind.
    int born = 0;
    while (born < 50 && Ask(game, Pip).result == 0) ++born;
    const WebResponse::UserAccount account = game.Account();
    EXPECT_EQ(account.userChildren.size(), static_cast<size_t>(born));
    EXPECT_GT(born, 0);
    EXPECT_LT(born, most) << "the island is full before that";
}
}  // namespace
