// The server under power cuts and hostile requests.
#include "../server/server_test.h"
#include "../trial.h"
#include "common/wire/facility_operations.h"

#include <algorithm>
#include <thread>

#include "../prices.h"

namespace {
// One server serves a whole trial, so whatever an earlier request has done to it is still there
// for the next one.
class ServerTrial : public testing::Test {
protected:
    static constexpr int32_t Stone = 3;

    // An honest player gets through: nothing before has hurt the server.
    void ExpectAtWork() {
        TestGame game(home.server.Address(), 1000);
        EXPECT_EQ(game.SignIn().errorMessage, "");
        EXPECT_EQ(game.status, 200);
    }

    TestServer home;
};
}  // namespace

// The power fails at any moment of a purchase, the reply gets lost, and the game asks again.
TRIAL(ServerTrial, SellsOnceHoweverOftenItDies) {
    TestGame game(home.server.Address());
    game.SignIn();
    // The test keeps its own account of the balance from the price list and compares it with the
    // server's only at the end.
    int64_t left = std::stoll(CountOf(game.Account(), Stone));
    constexpr int Bought = 6;
    for (int i = 0; i < Bought; ++i) {
        auto buy = game.Make<WebRequest::SalepriceItemBuy>();
        // Each item is bought once, 3221001 to 3221006, so a purchase carried out twice shows as a
        // count of 2 or a balance too low.
        buy.itemID = 3221001 + i;
        left -= PriceOf(buy.itemID);
        // Written once and posted twice: the second post repeats the same request instead of
        // making a new purchase.
        const TestGame::Letter letter = game.Write(buy);
        if (luck.OneIn(3)) home.server.Order("drop");
        // The wait, 0 to 3999 microseconds, is drawn while the lambda is made, so `luck` is not
        // used from the second thread.
        std::thread death([&, wait = std::chrono::microseconds(luck.Below(4000))] {
            std::this_thread::sleep_for(wait);
            home.server.Kill();
        });
        // What comes back is ignored, as the server may die before, during or after its work.
        game.Post<WebResponse::Response>(letter);
        // Joined before the restart, or a late kill would hit the new server.
        death.join();
        home.server.Start();
        Trials::Count("power cuts of the server");
        EXPECT_EQ(game.Post<WebResponse::Response>(letter).errorMessage, "") << i;
    }
    const WebResponse::UserAccount after = game.Account();
    EXPECT_EQ(CountOf(after, Stone), std::to_string(left));
    for (int i = 0; i < Bought; ++i) EXPECT_EQ(CountOf(after, 3221001 + i), "1") << i;
}

TRIAL(ServerTrial, StandsDamagedRequests) {
    for (int i = 0; i < 30; ++i) {
        TestGame game(home.server.Address());
        game.SignIn();
        auto sync = game.Make<WebRequest::SyncUserData>();
        sync.items = {{2, "1000"}};
        sync.facilities = {{2, 5, 2, 3}};
        TestGame::Letter letter = game.Write(sync);
        letter.body = luck.Damage(letter.body);
        if (luck.OneIn(2)) {  // from somebody who has a key, as every player has
            game.SignIn();
            // The second sign-in has changed token and key, so the letter needs both anew. It is
            // signed after the damage, so the signature fits the damaged body, and the number goes
            // up before the proof is made.
            TestGame::Replace(letter, Signing::OverlapHeader, game.overlapToken);
            TestGame::Sign(letter, game.key);
            ++game.mark.number;
            game.Prove(letter);
        }
        game.Post<WebResponse::Response>(letter);
        EXPECT_NE(game.status, 0) << letter.body;
        Trials::Count("damaged requests");
    }
    ExpectAtWork();
    // Asked again after a restart, since something harmful may have been stored that only shows
    // when it is loaded.
    home.server.Kill();
    home.server.Start();
    ExpectAtWork();
}
