/*
 * These tests ruin the server's player database or its second copy, or kill the server in the
 * middle of requests, and check that the player comes back unchanged. The pattern is to kill the
 * server, harm the files while nobody has them open, start it and sign in. The same uid afterwards
 * means that the player was recovered, since a new account would have another.
 */
#include "common/wire/facility_operations.h"
#include "server_test.h"

#include <functional>
#include <thread>

#include "../prices.h"

namespace fs = std::filesystem;

namespace {
constexpr int32_t Stone = 3;
}  // namespace

TEST_F(ServerTest, TheSecondCopyStepsInWhateverHappensToTheFirst) {
    const std::string uid = game.Account().uid;
    home.KeepCopy();
    const auto players = home.Folder() / "players.db";
    const std::function<void()> accidents[] = {
        [&] { home.Damage(); },
        [&] { fs::resize_file(players, 0); },
        [&] { fs::resize_file(players, fs::file_size(players) / 2); },
        [&] { fs::remove(players); },
        [&] {
            // The file must go before a directory can take its name. With something inside, the
            // directory can't be cleared by a plain remove either.
            fs::remove(players);
            fs::create_directories(players / "x");
        },
        [&] { home.ChangePlayers("update players set state = replace(state, ':[', ':')"); },
    };
    for (const auto& accident : accidents) {
        home.server.Kill();
        accident();
        fs::remove(players.string() + "-wal");  // last: the file alone may be torn
        home.server.Start();
        EXPECT_EQ(game.SignIn().errorMessage, "");
        EXPECT_EQ(game.Account().uid, uid) << &accident - accidents;
    }
    // Now the other way round: the players are sound and their copy is torn.
    home.server.Kill();
    home.Damage("players.copy.db");
    home.server.Start();
    game.SignIn();
    EXPECT_EQ(game.Account().uid, uid) << "a damaged copy does no harm";
}

TEST_F(ServerTest, ItsSecondCopyFollows) {
    const std::string uid = game.Account().uid;
    home.AwaitCopy();
    home.server.Kill();
    home.Damage();
    home.server.Start();
    game.SignIn();
    EXPECT_EQ(game.Account().uid, uid);
}

TEST(Server, ACopyFromBeforeThereWerePlayersIsNone) {
    TestServer home;
    const auto copy = home.Folder() / "players.copy.db";
    home.server.Kill();
    // Nobody has signed in to this server yet, so the copy is a sound database without a player.
    fs::copy_file(home.Folder() / "players.db", copy);
    home.Damage();
    home.server.Start();
    EXPECT_EQ(TestGame(home.server.Address()).SignIn().result, WebResponse::Response::AnotherPlayer);
}

TEST_F(ServerTest, AsksForAChoiceWhenNeitherCopyHelps) {
    const std::string uid = game.Account().uid;
    home.KeepCopy();
    home.server.Kill();
    const auto sound = home.Folder() / "sound";
    const auto copy = home.Folder() / "players.copy.db";
    fs::copy_file(copy, sound);
    home.Damage();
    home.Damage("players.copy.db");
    home.server.Start();
    // Asked twice, because the first refusal mustn't quietly make a new player.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(game.SignIn().result, WebResponse::Response::AnotherPlayer);
    // The server keeps running: a copy that is put back helps at the next sign-in, without a new
    // start.
    fs::copy_file(sound, copy, fs::copy_options::overwrite_existing);
    EXPECT_EQ(game.SignIn().result, 0);
    EXPECT_EQ(game.Account().uid, uid);

    home.server.Kill();
    home.Damage();
    home.Damage("players.copy.db");
    home.server.Start();
    // Another player may begin here. The useless copy is then kept under another name.
    TestGame other(home.server.Address(), 8, "new");
    EXPECT_NE(game.SignIn().result, 0);
    EXPECT_EQ(other.SignIn().result, 0);
    EXPECT_NE(other.Account().uid, uid);
    EXPECT_TRUE(fs::exists(home.Folder() / "players.copy.db.aside-1"));
}

// Requests come while the server dies at any moment: each is done once or not at all, and coming again puts it right.
TEST_F(ServerTest, LosesNothingWhenKilled) {
    int64_t left = std::stoll(CountOf(game.Account(), Stone));
    constexpr int Bought = 8;
    for (int i = 0; i < Bought; ++i) {
        auto buy = game.Make<WebRequest::SalepriceItemBuy>();
        buy.itemID = 3221001 + i;
        left -= PriceOf(buy.itemID);
        // Written once and posted twice, so that the server can tell the repetition from a second
        // purchase.
        const TestGame::Letter letter = game.Write(buy);
        std::thread death([&] {
            // From 0 to 2100 microseconds, to hit different moments of the work.
            std::this_thread::sleep_for(std::chrono::microseconds(300 * i));
            home.server.Kill();
        });
        game.Post<WebResponse::Response>(letter);
        // Kill runs in the other thread and must be over before the next Start.
        death.join();
        home.server.Start();
        EXPECT_EQ(game.Post<WebResponse::Response>(letter).errorMessage, "") << i;
    }
    const WebResponse::UserAccount after = game.Account();
    EXPECT_EQ(CountOf(after, Stone), std::to_string(left));
    for (int i = 0; i < Bought; ++i) EXPECT_EQ(CountOf(after, 3221001 + i), "1") << i;
}
