/*
 * Tests the server from outside: it runs as a process of its own, is talked to over its socket,
 * killed, started again and asked once more. A TestGame signs in, Write turns a request into a
 * Letter and Post sends it, so that a test can change, repeat or reorder letters in between.
 * Orders given through LocalServer change its replies or the account. What is still known after
 * Kill and Start must have come from its files.
 */
#include "server_test.h"

#include <algorithm>
#include <csignal>

#include <gmock/gmock.h>
#include <sys/wait.h>

#include "../prices.h"
#include "common/account/guide_field.h"
#include "common/big_int.h"
#include "common/date_time.h"
#include "common/wire/account_operations.h"
#include "common/wire/event_operations.h"
#include "common/wire/facility_operations.h"
#include "common/wire/quest_operations.h"
#include "common/wire/service_maintenance_config.h"
#include "common/wire/tutorial_operations.h"
#include "engine/files.h"

using testing::HasSubstr;
using testing::SizeIs;

namespace {
// It has the fields of SyncData, so that Make and Write handle it like other requests; its
// endpoint is one that the server refuses.
struct Unknown : WebRequest::SyncData {
    static constexpr auto Endpoint = WebRequest::Put("api/v1/Unknown");
};

constexpr int32_t Gold = 2, Stone = 3;
}  // namespace

TEST(Server, OpensAnAccountForANewPlayerAndKnowsItAgain) {
    TestServer home(false);
    TestGame game(home.server.Address());
    ASSERT_TRUE(game.SignIn().newUserAccount);
    const auto created = game.Send(game.Make<WebRequest::CreateUserAccount>());
    ASSERT_EQ(created.result, 0) << created.errorMessage;
    EXPECT_EQ(created.user.level, 1);
    EXPECT_FALSE(created.user.completedTutorial);
    EXPECT_THAT(created.user.userFacilities, SizeIs(1));
    EXPECT_THAT(created.user.userQuest, SizeIs(2));

    game.Send(game.Make<WebRequest::CompleteTutorial>());
    // A guide is one bit of completedGuideField: 0 has none and 3 has two. Of these values 4 alone
    // is taken, and so the field is 4 in the end.
    for (const int32_t guide : {0, 3, 4, AllGuides + 1, -1}) {
        auto request = game.Make<WebRequest::CompleteGuide>();
        request.guideID = guide;
        EXPECT_EQ(game.Send(request).result == 0, guide == 4) << guide;
    }
    // The restart empties the server's memory, and the game made after it shares only player ID
    // and token with the first, so its answers show what was stored.
    home.server.Kill();
    home.server.Start();
    TestGame returned(home.server.Address());
    EXPECT_FALSE(returned.SignIn().newUserAccount);
    EXPECT_EQ(returned.Account().uid, created.user.uid);
    EXPECT_TRUE(returned.Account().completedTutorial);
    EXPECT_EQ(returned.Account().completedGuideField, 4);
}

TEST(Server, IsReachedByItsGameAlone) {
    TestServer home;
    const std::string& address = home.server.Address();
    // The name of its socket, which everybody can read.
    sockaddr_un name{};
    socklen_t size = sizeof name;
    const int connection = ConnectTo(address);
    ASSERT_EQ(getpeername(connection, reinterpret_cast<sockaddr*>(&name), &size), 0);
    close(connection);
    const std::filesystem::path file = name.sun_path;
    EXPECT_EQ(ConnectTo("http://unix:" + file.string() + ":"), -1);
    if (geteuid() == 0) {
        const pid_t another = fork();
        // The child gives up root and exits with 0 only if that worked and ConnectTo then failed.
        // _exit ends the copied test program at once, without its exit handlers.
        if (another == 0) _exit(setuid(65534) != 0 || ConnectTo(address) >= 0);
        int status = 1;
        waitpid(another, &status, 0);
        EXPECT_EQ(status, 0) << "another user gets in";
    }

    // Somebody takes its place when it has died.
    home.server.Kill();
    std::filesystem::create_directory(file.parent_path());
    // It doesn't block, so accept returns -1 at once when nobody has connected; otherwise the
    // checks below would wait forever.
    const int stranger = ::socket(AF_UNIX, SOCK_STREAM | SOCK_NONBLOCK, 0);
    EXPECT_EQ(bind(stranger, reinterpret_cast<const sockaddr*>(&name), size), 0);
    EXPECT_EQ(listen(stranger, 5), 0);
    TestGame game(address);
    game.SignIn();
    EXPECT_EQ(game.status, 0);
    EXPECT_EQ(accept(stranger, nullptr, nullptr), -1) << "and is sent the player's token";
    home.server.Start();
    EXPECT_EQ(game.SignIn().errorMessage, "");
    EXPECT_EQ(accept(stranger, nullptr, nullptr), -1);
    close(stranger);
    std::filesystem::remove_all(file.parent_path());
}

// The disk was full, say.
TEST(Server, StartsAsSoonAsItCan) {
    // A file stands where the server's folder should be, so it can't start, and the first sign-in
    // gets no answer.
    Files::WritePrivate("players", "no folder");
    LocalServer server({.home = Files::Home() / "players"});
    TestGame game(server.Address());
    game.SignIn();
    EXPECT_EQ(game.status, 0);
    Files::RemovePrivate("players");
    // Start fails while the process of the first attempt is still ending. The loop has no limit,
    // so a server that never starts makes the test hang.
    while (!server.Start()) {  // it is about to end
    }
    EXPECT_EQ(game.SignIn().errorMessage, "");
    EXPECT_EQ(game.status, 200);
}

TEST_F(ServerTest, BeginsAnewAfterAnAccountIsDeleted) {
    const std::string before = game.Account().uid;
    const auto letters = [&] { return game.Send(game.Make<WebRequest::Services>()).userMailBox; };
    const auto welcome = letters();
    ASSERT_EQ(welcome.size(), 1u);
    // Written once and posted twice, as after a lost reply: the second must succeed too, though
    // the account is gone by then.
    const TestGame::Letter deletion = game.Write(game.Make<WebRequest::DeleteUserAccount>());
    for (int i = 0; i < 2; ++i) EXPECT_EQ(game.Post<WebResponse::Response>(deletion).errorMessage, "");
    game.SignIn();
    EXPECT_NE(game.Account().uid, before) << "the game would find the old account's files";
    const auto next = letters();
    ASSERT_EQ(next.size(), 1u);
    EXPECT_NE(next[0].id, welcome[0].id) << "a letter to the old account";
}

TEST(Server, LetsOnlyTheOwnerSignIn) {
    TestServer home;
    TestGame owner(home.server.Address());
    ASSERT_EQ(owner.SignIn().result, 0);
    // The same player ID with a wrong token. The owner's request after it shows that a refused
    // sign-in doesn't end the one that goes on.
    EXPECT_NE(TestGame(home.server.Address(), 7, "guess").SignIn().result, 0);
    EXPECT_EQ(owner.Account().userCharacter.size(), 8);

    TestGame sameOwner(home.server.Address());
    ASSERT_EQ(sameOwner.SignIn().result, 0);
    EXPECT_NE(owner.Send(owner.Make<WebRequest::RefreshQuest>()).result, 0) << "the older sign-in goes on";
}

TEST(Server, RefusesWhatAnHonestGameNeverSends) {
    TestServer home;
    TestGame game(home.server.Address()), other(home.server.Address(), 8);
    other.SignIn();

    const auto refuses = [&](const char* why, auto&& change) {
        // Each case signs in anew, since the one before may have changed the mark or spent the
        // key. The letter is in order until the case changes one thing, which must then be the
        // cause of the refusal.
        game.SignIn();
        TestGame::Letter letter = game.Write(game.Make<WebRequest::SyncUserData>());
        change(letter);
        const auto reply = game.Post<WebResponse::Response>(letter);
        EXPECT_NE(reply.result, 0) << why;
        EXPECT_NE(reply.errorMessage, "") << why;
        EXPECT_NE(reply.serverTime, "") << why;
    };
    // The space goes before the last character, which leaves the JSON as readable as before; only
    // the signature and the proof no longer fit.
    refuses("another body", [](TestGame::Letter& letter) { letter.body.insert(letter.body.size() - 1, " "); });
    refuses("another path", [](TestGame::Letter& letter) { letter.path = "/api/v1/CompleteTutorial"; });
    // Sign replaces the signature alone. The proof covers mark, verb, path and body, so it still
    // fits, and the key itself must be refused.
    refuses("an invented key", [](TestGame::Letter& letter) { TestGame::Sign(letter, "e30=.e30="); });
    refuses("no proof", [](TestGame::Letter& letter) { letter.headers.erase(Signing::ProofHeader); });
    refuses("another mark", [&](TestGame::Letter& letter) {
        TestGame::Replace(letter, Signing::MarkHeader, WriteJson(RequestMark{game.mark.number + 1, {}}));
    });
    refuses("the mark of another sign-in", [&](TestGame::Letter& letter) {
        // Prove runs again here, so the proof fits and the number alone is out of place.
        game.mark.number += 1'000'000'000;
        game.Prove(letter);
    });
    refuses("another player", [&](TestGame::Letter& letter) {
        // Writing the first letter has spent the key. The new sign-in brings another, so that only
        // the player named in the request is wrong.
        game.SignIn();
        WebRequest::SyncUserData request;
        WebRequest::Address(request, other.userID);
        letter = game.Write(request);
    });
    refuses("another player's account", [&](TestGame::Letter& letter) {
        game.SignIn();
        letter = game.Write(other.Make<WebRequest::GetUserAccount>());
    });
    refuses("what a later game asks for", [&](TestGame::Letter& letter) {
        game.SignIn();
        letter = game.Write(game.Make<Unknown>());
    });
}

TEST_F(ServerTest, AppliesARequestOnceHoweverOftenItComes) {
    const int64_t before = std::stoll(CountOf(game.Account(), Stone));

    auto buy = game.Make<WebRequest::SalepriceItemBuy>();
    buy.itemID = 3221001;
    const TestGame::Letter letter = game.Write(buy);
    EXPECT_EQ(home.server.Order("drop"), "");
    game.Post<WebResponse::Response>(letter);
    EXPECT_EQ(game.status, 0) << "the reply was to be lost";
    // The game can't tell whether it has paid. After the restart the server must still know a
    // purchase that it has carried out, or the repeat would cost the price again.
    home.server.Kill();
    home.server.Start();
    EXPECT_EQ(game.Post<WebResponse::Response>(letter).result, 0);
    const std::string key = game.key;
    EXPECT_EQ(game.Post<WebResponse::Response>(letter).result, 0);
    EXPECT_EQ(game.key, key) << "it is the same reply";

    const WebResponse::UserAccount after = game.Account();
    EXPECT_EQ(CountOf(after, Stone), std::to_string(before - PriceOf(3221001)));
    EXPECT_EQ(CountOf(after, 3221001), "1");

    // With the same key, but for something else.
    const std::string signature = letter.headers.find(Signing::SecretHeader)->second;
    buy.itemID = 3221002;
    TestGame::Letter forged = game.Write(buy);
    // What stands before the last dot is the key. Signed with it, the other purchase fits its own
    // path and body, so the refusal comes from the key's earlier use.
    TestGame::Sign(forged, signature.substr(0, signature.rfind('.')));
    EXPECT_THAT(game.Post<WebResponse::Response>(forged).errorMessage, HasSubstr("used before"));
}

// The game sends several at once, and has a key for the first. They come in any order.
TEST_F(ServerTest, TakesTheNewestCountsAndWhatTheyDoNotHold) {
    auto quest = game.Make<WebRequest::CompleteQuest>();
    quest.questID = game.Account().userQuest[0].questID;
    quest.quest = {{quest.questID, 1000, false}};
    quest.items = {{Gold, "900"}};
    auto sync = game.Make<WebRequest::SyncUserData>();

    // Written first and posted last. Its mark is the lower one, so its 900 gold must not replace
    // the newer 800, while the quest's reward still counts: 800 + 500 = 1300.
    const TestGame::Letter older = game.Write(quest);
    // Tells the server that the reply to the quest is still awaited, so the counts in later
    // letters lack its reward. That is why another 800 leaves 1300. Once the list is cleared, 800
    // includes the reward and is taken as it stands.
    game.mark.awaited = {game.mark.number};
    sync.items = {{Gold, "800"}};
    const TestGame::Letter newer = game.Write(sync);
    EXPECT_EQ(game.Post<WebResponse::Response>(newer).errorMessage, "");
    EXPECT_EQ(game.Post<WebResponse::Response>(older).errorMessage, "");
    EXPECT_EQ(CountOf(game.Account(), Gold), "1300") << "with the 500 of the quest";
    EXPECT_EQ(game.Send(sync).errorMessage, "");
    EXPECT_EQ(CountOf(game.Account(), Gold), "1300") << "which the game still hasn't seen";
    game.mark.awaited.clear();
    EXPECT_EQ(game.Send(sync).errorMessage, "");
    EXPECT_EQ(CountOf(game.Account(), Gold), "800");
}

TEST_F(ServerTest, KeepsWhatTheGameCountsItselfAndNothingElse) {
    const WebResponse::UserAccount before = game.Account();
    // Read before the clock moves on, so that the 100 seconds tell the key's time from that of the
    // request.
    const std::string keyGiven = Signing::ReadKey(game.key)->Datetime;
    home.clock.Advance(100);

    auto sync = game.Make<WebRequest::SyncUserData>();
    // Gold is kept as the game counts it, even far above 64 bits. A count of stones from the game
    // is ignored, and so is a negative count; both items stay as they were.
    sync.items = {{Gold, "1000000000000000000000000000000"}, {Stone, "999999"}, {4, "-5"}};
    // Levels 5 and 3 of facility 2 are kept, while facility 19 must add nothing to the list.
    sync.facilities = {{2, 5, 2, 3}, {19, 50, 1, 1}};
    // The count of 4 is kept, but the game can't declare the quest completed this way.
    sync.quest = {{before.userQuest[0].questID, 4, true}};
    sync.completedGuideField = 1 << 20;
    sync.lastSyncAccumulatedTime = 33;
    ASSERT_EQ(game.Send(sync).result, 0);

    const WebResponse::UserAccount after = game.Account();
    EXPECT_EQ(CountOf(after, Gold), "1000000000000000000000000000000");
    EXPECT_EQ(CountOf(after, Stone), CountOf(before, Stone));
    EXPECT_EQ(CountOf(after, 4), CountOf(before, 4));
    ASSERT_EQ(after.userFacilities.size(), before.userFacilities.size());
    EXPECT_EQ(after.userFacilities[1].facilitiesLevel, 5);
    EXPECT_EQ(after.userFacilities[1].workerLevel, 3);
    EXPECT_EQ(after.userQuest[0].count, 4);
    EXPECT_FALSE(after.userQuest[0].completed);
    EXPECT_TRUE(after.completedGuideField & 1 << 20);
    EXPECT_EQ(after.lastSyncAccumulatedTime, 33);
    // The moment when the key was handed out, not when the state came.
    EXPECT_EQ(after.lastSyncDate, keyGiven);
}

TEST_F(ServerTest, GivesPlayersWhatTestsOrderAtTheirNextSignIn) {
    const WebResponse::UserAccount before = game.Account();
    // Items and facilities go by id or by English name. The gold exceeds 64 bits, so the
    // difference below is taken with BigInt.
    for (const char* line : {"give gold 1000000000000000000000", "give 3 500", "level 4", "facility 2 12",
                             "facility \"Hatchery\" 1", "quest 7"})
        EXPECT_EQ(home.server.Order(line), "") << line;
    EXPECT_EQ(CountOf(game.Account(), Stone), CountOf(before, Stone)) << "not yet";

    home.clock.Advance(60);
    game.SignIn();
    const WebResponse::UserAccount after = game.Account();
    const auto given = [&](int32_t item) {
        return BigInt::FromText(CountOf(after, item)) - BigInt::FromText(CountOf(before, item));
    };
    EXPECT_GE(given(Gold), BigInt::Power(10, 21));
    EXPECT_EQ(after.lastSyncDate, before.lastSyncDate) << "or the game would drop what it has earned since";
    EXPECT_EQ(given(Stone), 500);
    EXPECT_EQ(after.level, 4);
    const auto facility = [&](int32_t id) {
        const auto found = std::ranges::find(after.userFacilities, id, &ServerParameter::Facilities::facilitiesID);
        return found == after.userFacilities.end() ? ServerParameter::Facilities() : *found;
    };
    EXPECT_EQ(facility(2).facilitiesLevel, 12);
    EXPECT_EQ(facility(2).facilitiesGrade, 2) << "its shape from level 10 on";
    EXPECT_EQ(facility(3).workerLevel, 1) << "a new one comes with its worker";
    // The order names the quest that the player is to be at: those below 7 are completed, and 7 is
    // open.
    for (const ServerParameter::Quest& quest : after.userQuest) EXPECT_EQ(quest.completed, quest.questID < 7);
    EXPECT_GT(after.userQuest.size(), 6u);

    game.SignIn();
    EXPECT_EQ(CountOf(game.Account(), Stone), CountOf(after, Stone)) << "once";

    const std::pair<const char*, const char*> mistakes[] = {
        {"give 3", "give ITEM COUNT"},
        {"give 3 0", "a count above 0"},
        {"give 3 many", "a count above 0"},
        {"give nonsense 1", "the id of an item, or the English name that only one has"},
        {"facility 99 1", "the id of a facility, or its English name"},
        {"facility 2 0", "a level from 1 to 10000"},
        {"level 99", "a level from 1 to "},
        {"quest 0", "a quest from 1 to "},
    };
    for (const auto& [line, expected] : mistakes) EXPECT_THAT(home.server.Order(line), HasSubstr(expected)) << line;
}

TEST(Server, ComesBackAfterACrash) {
    TestServer home;
    pid_t process = 0;  // the youngest of this thread's
    // The file lists the children of this thread, the youngest last. At its end the extraction
    // fails before it parses a number, so the last one read stays in the variable.
    for (std::ifstream children("/proc/thread-self/children"); children >> process;) {
    }
    ASSERT_GT(process, 0);
    kill(process, SIGKILL);
    siginfo_t end;
    // WNOWAIT waits for the death but leaves the process to be reaped, so that LocalServer can
    // still find out for itself that its server has ended.
    waitid(P_PID, static_cast<id_t>(process), &end, WEXITED | WNOWAIT);
    EXPECT_EQ(home.server.Order("cards"), "a running server");
    home.server.Start();
    EXPECT_EQ(home.server.Order("cards"), "");
}

TEST(Server, DoesWhatTestsOrder) {
    TestServer home;
    TestGame game(home.server.Address());
    LocalServer& server = home.server;
    EXPECT_EQ(server.Order("status 500"), "");
    game.SignIn();
    EXPECT_EQ(game.status, 500);
    EXPECT_EQ(server.Order("result 7 \"No fish today.\""), "");
    EXPECT_EQ(game.SignIn().errorMessage, "No fish today.");
    EXPECT_EQ(server.Order("account blocked"), "");
    EXPECT_EQ(game.SignIn().status, "block");
    EXPECT_EQ(server.Order("account deleted"), "");
    game.SignIn();
    EXPECT_TRUE(game.Account().deletedAccount);
    EXPECT_EQ(server.Order("account lost"), "open, blocked or deleted");
    EXPECT_EQ(home.ReadPlayers("select count(*) from players where state like '%\"deletedAccount\":true%'"), "0")
        << "an order is nothing to keep";

    // Asks without a sign-in or a key. As it returns a value it can't use ASSERT_TRUE, which needs
    // a void function; after a failure the caller compares a default configuration.
    const auto configuration = [&] {
        ServiceMaintenanceConfig config;
        LocalClient client(server.Address());
        const auto reply = client.Get(ServiceMaintenanceConfig::Path);
        EXPECT_TRUE(reply && ReadJson(reply->body, config));
        return config;
    };
    EXPECT_EQ(configuration().GameDNSList["GooglePlay"]["0"], server.Address());
    EXPECT_EQ(configuration().MaintainInfo.end_dt, DateTime::Min());
    EXPECT_EQ(server.Order("maintenance on"), "");
    EXPECT_EQ(server.Order("version 9 3"), "");
    // Maintenance shows in its end: Min while it is off, Max once it is ordered.
    EXPECT_EQ(configuration().MaintainInfo.end_dt, DateTime::Max());
    EXPECT_EQ(configuration().Last_App_Versions["GooglePlay"], "9");
    EXPECT_EQ(configuration().Valid_App_Versions["GooglePlay"], "3");
}

TEST(Server, SaysWhatItExpectedInsteadOfAWrongOrder) {
    TestServer home;
    const std::pair<const char*, const char*> orders[]{{"status 200", "an HTTP status from 400 to 599"},
                                                       {"result 0", "a result above 0"},
                                                       {"version new", "the number of a patch"},
                                                       {"tutorial", "on or off"},
                                                       {"disk half", "full or free"},
                                                       {"seed -1", "a number"},
                                                       {"give", "give ITEM COUNT"}};
    for (const auto& [order, expected] : orders) EXPECT_EQ(home.server.Order(order), expected) << order;
    EXPECT_THAT(home.server.Order("dance"), HasSubstr("drop, status, result, "));
    TestGame game(home.server.Address());
    game.SignIn();
    EXPECT_EQ(game.status, 200) << "a wrong order changes nothing";
}
