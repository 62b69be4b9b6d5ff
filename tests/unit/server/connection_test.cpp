/*
 * Signs the game's client in to a test server, makes it lose the reply to a purchase and checks
 * that the repeated request is answered without a second purchase. The game's view comes from the
 * callback and the log, the server's from a separate test client that signs in as the same player.
 */
#include "../engine/world_test.h"
#include "common/wire/facility_operations.h"
#include "data/signed_in.h"
#include "engine/log.h"
#include "net/web_request_manager.h"
#include "player/account_requests.h"
#include "server_test.h"

// The game's own client against the real server.

namespace {
class ConnectionTest : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        Server().ServerDNS = m_home.server.Address();
        WebRequestAPI::AuthenticationKit("app", "key", "secret", "device", 7, [](bool) {});
        Frames(2);
        // The test client takes over the ID the game was given, so that both look at one account.
        // Without an ID the tests would have nothing to compare.
        m_player.userID = UserData::UserID;
        ASSERT_NE(m_player.userID, "");
    }
    static WebRequestManager& Server() { return WebRequestManager::Instance(); }

    Log::Capture m_log;
    TestServer m_home;
    // Has to stay below m_home, since members are made in this order and this one needs the
    // server's address.
    TestGame m_player{m_home.server.Address()};
};

TEST_F(ConnectionTest, APurchaseWhoseReplyGotLostIsRepeatedAndHappensOnce) {
    auto buy = m_player.Make<WebRequest::SalepriceItemBuy>();
    buy.itemID = 3221001;
    int bought = 0;
    EXPECT_EQ(m_home.server.Order("drop"), "");
    Server().Request(buy, [&] { ++bought; });
    // After 27 frames the loss has been noticed and logged but the callback hasn't run; six more
    // bring the repeated request and its reply.
    Frames(27);
    EXPECT_EQ(bought, 0) << "it came again before the game repeated it";
    EXPECT_THAT(m_log.Warnings(), testing::ElementsAre(testing::StartsWith("Retry #1")));
    Frames(6);
    EXPECT_EQ(bought, 1);

    m_player.SignIn();
    const WebResponse::UserAccount account = m_player.Account();
    const auto item = std::ranges::find(account.userInventory, buy.itemID, &ServerParameter::Item::itemID);
    ASSERT_NE(item, account.userInventory.end());
    EXPECT_EQ(item->count, "1");
}
}  // namespace
