/*
 * Sends requests of many kinds to a running server: for building, quests, helpers, residents,
 * advertisements, the shop and the kitchen. Most tests order what they need, sign in, send a
 * request and then read the account again, because the reply alone doesn't show what was kept.
 * Refusals are recognised by a part of their text, and an empty errorMessage means success. Make
 * and Send give a new request each time, while a letter that is written once can be posted again
 * as the very same one.
 */
#include "server_test.h"

#include <gmock/gmock.h>

#include "common/big_int.h"
#include "common/tables/event_rows.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/whale_rows.h"
#include "common/wire/event_operations.h"
#include "common/wire/facility_operations.h"
#include "common/wire/npc_operations.h"
#include "common/wire/present_operations.h"
#include "common/wire/quest_operations.h"
#include "common/wire/resident_operations.h"
#include "common/wire/shop_operations.h"
#include "common/wire/whale_operations.h"

using testing::HasSubstr;

namespace {
constexpr int32_t Gold = 2, Stone = 3;
}  // namespace

TEST_F(ServerTest, BuildsFacilitiesInTheirOrder) {
    auto build = game.Make<WebRequest::CreateFacilities>();
    build.facilitiesID = 3;
    EXPECT_THAT(game.Send(build).errorMessage, HasSubstr("can't be built yet"));

    game.SignIn();
    // The request carries the facilities along, and with this entry in it the same order to build
    // is accepted.
    build.facilities = {{2, 5, 1, 1}};  // which the hatchery waits for
    EXPECT_EQ(game.Send(build).errorMessage, "");
    EXPECT_EQ(game.Account().userFacilities.back().facilitiesID, 3);
    EXPECT_THAT(game.Send(build).errorMessage, HasSubstr("already built"));

    build.facilitiesID = 5;  // which a larger whale could carry
    EXPECT_THAT(game.Send(build).errorMessage, HasSubstr("too small"));
    // The refusal above leaves nothing behind: the unchanged request passes once the whale has
    // grown.
    home.server.Order("level 2");
    game.SignIn();
    EXPECT_EQ(game.Send(build).errorMessage, "");
}

TEST_F(ServerTest, PaysForQuestsAndHandsOutTheNext) {
    const WebResponse::UserAccount before = game.Account();
    auto complete = game.Make<WebRequest::CompleteQuest>();
    complete.questID = before.userQuest[0].questID;
    // Kept to be posted twice. Its second reply is still the refusal, though the quest is done by
    // then, because a letter that was answered gets the same answer again.
    const TestGame::Letter early = game.Write(complete);
    EXPECT_THAT(game.Post<WebResponse::Response>(early).errorMessage, HasSubstr("isn't done"));
    auto sync = game.Make<WebRequest::SyncUserData>();
    sync.quest = {{complete.questID, 1000, false}};
    EXPECT_EQ(game.Send(sync).errorMessage, "");
    EXPECT_THAT(game.Post<WebResponse::Response>(early).errorMessage, HasSubstr("isn't done")) << "it was answered";

    game.SignIn();
    const auto reply = game.Send(complete);
    ASSERT_EQ(reply.errorMessage, "");
    // The finished quest stays in the list, marked as completed, and the next one joins it.
    ASSERT_EQ(reply.userQuest.size(), before.userQuest.size() + 1);
    EXPECT_TRUE(reply.userQuest[0].completed);
    EXPECT_EQ(std::stoll(CountOf(game.Account(), Gold)),
              std::stoll(CountOf(before, Gold)) +
                  TableDataManager::GetData<DSWhale_Questlist>(complete.questID)->RewardItemCount);
}

TEST_F(ServerTest, TakesTheGamesWordForATreasure) {
    constexpr int32_t Barrel = 2, Bottles = 31;
    auto find = game.Make<WebRequest::LootingEventGet>();
    find.Id = Barrel;
    EXPECT_EQ(game.Send(find).errorMessage, "");
    // Equal to the reward alone, so the account had no bottles before.
    EXPECT_EQ(CountOf(game.Account(), Bottles),
              std::to_string(TableDataManager::GetData<DSLooting_Setting>(Barrel)->RewardItemValue));
    find.Id = 99;
    EXPECT_THAT(game.Send(find).errorMessage, testing::HasSubstr("no such treasure"));
}
TEST(Server, SellsHelpersAndGrowsThemToTheTop) {
    TestServer home;
    TestGame game(home.server.Address());
    constexpr int32_t Crab = 4011002, Button = 42, Heart = 4;
    game.SignIn();
    const BigInt hearts = BigInt::FromText(CountOf(game.Account(), Heart));
    // Takes any request that has an npcID, so buying and raising share one way to send and to
    // report.
    const auto ask = [&]<class T>(T request, int32_t npcID) {
        request.npcID = npcID;
        return game.Send(request).errorMessage;
    };
    const auto buy = [&](int32_t npcID = Crab) { return ask(game.Make<WebRequest::CreateNpc>(), npcID); };
    const auto raise = [&] { return ask(game.Make<WebRequest::NpcLevelUp>(), Crab); };
    const auto has = [&](int32_t level, int32_t count, const char* buttons) {
        const WebResponse::UserAccount account = game.Account();
        // Looks at the last helper in the list, which is the crab as long as no other is bought
        // after it.
        const ServerParameter::Npc& crabs = account.userNpc.back();
        EXPECT_EQ(crabs.npcID, Crab);
        EXPECT_EQ(crabs.level, level);
        EXPECT_EQ(crabs.count, count);
        EXPECT_EQ(CountOf(account, Button), buttons);
    };
    EXPECT_THAT(buy(17), HasSubstr("no such helper"));
    EXPECT_THAT(raise(), HasSubstr("no such helper"));
    EXPECT_THAT(buy(), HasSubstr("too little"));
    home.server.Order("give 42 100");
    home.server.Order("give 5 240");
    game.SignIn();
    EXPECT_EQ(buy(), "");
    // Of the 100 buttons 5 go with the purchase, 75 stay and the 20 beyond that are turned into
    // hearts.
    has(1, 1, "75");  // all that a crab can use in its life
    EXPECT_EQ(BigInt::FromText(CountOf(game.Account(), Heart)),
              hearts + 20 * TableDataManager::GetData<DSNpc_Replacement>(Button)->ReplacementItemValue)
        << "for the other 20";
    EXPECT_THAT(buy(), HasSubstr("no room"));
    // The refusals are joined, so a single one among these calls would make the text differ from
    // the empty one.
    EXPECT_EQ(raise() + raise() + buy(), "");
    EXPECT_EQ(raise() + buy(), "");
    // Three raises lead from level 1 to 4, two more purchases make three crabs, and 35 of the 75
    // buttons are used up.
    has(4, 3, "40");
    EXPECT_EQ(raise(), "");
    // The last raise takes the remaining 40, so the 75 kept at the start were exactly enough.
    has(5, 3, "0");
    EXPECT_THAT(raise(), HasSubstr("fully grown"));
    EXPECT_THAT(buy(), HasSubstr("no room"));
}

TEST(Server, CountsTheAffectionOfThePlayersResidentsUpToTheLastLevel) {
    TestServer home;
    TestGame game(home.server.Address()), other(home.server.Address(), 8);
    game.SignIn();
    other.SignIn();
    // Returns a copy, as the account it is taken from is gone when the lambda ends.
    const auto first = [](TestGame& of) { return of.Account().userCharacter.front(); };
    const auto like = [&](const std::string& uid, int32_t doing) {
        auto request = game.Make<WebRequest::UpdateCharacterAffection>();
        request.characterID = uid;
        request.doing = doing;
        return game.Send(request).errorMessage;
    };
    const std::string mine = first(game).uid;
    const int32_t before = first(game).affection;
    // The uid is real but belongs to the other player, so it has to be refused like an unknown
    // one.
    EXPECT_THAT(like(first(other).uid, 12), HasSubstr("no such resident"));
    EXPECT_THAT(like(mine, -12), HasSubstr("never shrinks"));
    EXPECT_EQ(first(game).affection, before);
    EXPECT_EQ(like(mine, 12), "");
    EXPECT_EQ(first(game).affection, before + 12);
    // Added to what is there, this would overflow 32 bits. The sum has to stop at the top value
    // instead, and a further request at the top is still accepted.
    for (int i = 0; i < 2; ++i) EXPECT_EQ(like(mine, std::numeric_limits<int32_t>::max()), "");
    EXPECT_EQ(first(game).affection, 930);
}

TEST_F(ServerTest, CreditsAdvertisementsAndTakesPassesForThem) {
    const auto ask = [&]<class T>(T request) {
        WebRequest::Address(request, game.userID, 1);
        return game.Send(request).errorMessage;
    };
    EXPECT_EQ(ask(WebRequest::WatchingAdvertisement()), "");
    constexpr int32_t Pass = 8, Point = 6;
    const int passes = std::stoi(CountOf(game.Account(), Pass));
    // Without a pass the loop below would test nothing.
    ASSERT_GT(passes, 0);
    for (int i = 0; i < passes; ++i) EXPECT_EQ(ask(WebRequest::AdvertisementPass()), "");
    EXPECT_THAT(ask(WebRequest::AdvertisementPass()), HasSubstr("too little"));
    game.SignIn();
    EXPECT_EQ(CountOf(game.Account(), Pass), "0");
    // One point for the film and one for each pass; the pass that was refused brings none.
    EXPECT_EQ(CountOf(game.Account(), Point), std::to_string(1 + passes));
}

// The game dies between the pass and what it was for, or just after.
TEST(Server, ReturnsAPassThatBroughtNothing) {
    constexpr int32_t Pass = 8, Point = 6, Robins = 9;
    TestServer home;
    TestGame game(home.server.Address());
    home.server.Order("facility 9 1");
    game.SignIn();
    const int before = std::stoi(CountOf(game.Account(), Pass));
    // The pass that brought nothing comes first: it is returned, so the second round starts from
    // the same number again.
    for (const bool isHonoured : {false, true}) {
        WebRequest::AdvertisementPass pass;
        WebRequest::Address(pass, game.userID, 0);
        EXPECT_EQ(game.Send(pass).errorMessage, "");
        EXPECT_EQ(CountOf(game.Account(), Pass), std::to_string(before - 1));
        // Fetching the nest's reward is what the pass was for; after that it stays spent.
        if (isHonoured) {
            auto reward = game.Make<WebRequest::NestRewardGet>();
            reward.nestID = Robins;
            EXPECT_EQ(game.Send(reward).errorMessage, "");
        }
        // The second sign-in shows that a pass isn't returned twice.
        for (int signIn = 0; signIn < 2; ++signIn) {
            game.SignIn();
            // isHonoured counts as 0 or 1 here, so one pass is missing only if it was used.
            EXPECT_EQ(CountOf(game.Account(), Pass), std::to_string(before - isHonoured));
            // The point that came with the pass is taken back together with it.
            if (!isHonoured) EXPECT_EQ(CountOf(game.Account(), Point), "0");
        }
    }
}

TEST_F(ServerTest, SellsOnlyWhatIsPaidAndNothingInVain) {
    const auto buy = [&](int32_t itemID) {
        auto request = game.Make<WebRequest::SalepriceItemBuy>();
        request.itemID = itemID;
        return game.Send(request).errorMessage;
    };
    home.server.Order("give Moonstone 1000");
    game.SignIn();
    constexpr int32_t Mood = 3311004, Sleep = 2121006;  // somebody's move, which all can learn
    EXPECT_EQ(buy(Mood), "");
    const std::string left = CountOf(game.Account(), Stone);
    // One was bought just now and the other is known to all from the start. Both are refused, and
    // the stones stay the same.
    for (const int32_t itemID : {Mood, Sleep}) EXPECT_THAT(buy(itemID), HasSubstr("has this already")) << itemID;
    EXPECT_EQ(CountOf(game.Account(), Stone), left);

    // Takes exactly what is left, so that the next purchase fails for want of stones, and nothing
    // may be handed out for it.
    home.server.Order("take Moonstone " + left);
    game.SignIn();
    game.Account();
    EXPECT_THAT(buy(3221001), HasSubstr("too little"));
    EXPECT_EQ(CountOf(game.Account(), 3221001), "0");
}

TEST_F(ServerTest, CooksAsOftenAsTheStockAllows) {
    constexpr int32_t Seaweed = 302, SeaSalt = 304, Crisps = 410;
    home.server.Order("give 302 7");  // enough for three, at two a dish
    home.server.Order("give 304 20");
    game.SignIn();
    auto cook = game.Make<WebRequest::FoodCraft>();
    cook.recipeID = 10;
    // None and fewer than none are refused like too many. Four would need eight seaweed of the
    // seven; two thousand million would need four thousand million, which no longer fits into 32
    // bits and would turn negative there.
    for (const int32_t count : {0, -1, 4, 2000000000}) {
        cook.craftCount = count;
        EXPECT_THAT(game.Send(cook).errorMessage, HasSubstr("suffice")) << count;
        game.SignIn();
    }
    cook.craftCount = 3;
    EXPECT_EQ(game.Send(cook).errorMessage, "");
    const WebResponse::UserAccount after = game.Account();
    // Three dishes take six of the seven seaweed and three of the twenty salt.
    EXPECT_EQ(CountOf(after, Seaweed), "1");
    EXPECT_EQ(CountOf(after, SeaSalt), "17");
    EXPECT_EQ(CountOf(after, Crisps), "3");
}

// What comes again doesn't wait until that time has come.
TEST_F(ServerTest, ForgivesAClockThatWasAYearAhead) {
    constexpr double Year = 365 * 24 * 3600.0;
    constexpr int32_t Pip = 1001, CousinRosy = 6003, WardrobeBox = 200001;
    // The birth, the gift, the box and the first letter all get times that lie a year ahead.
    home.clock.Advance(Year);
    for (const char* order : {"facility 3 1", "give 6003 1"}) home.server.Order(order);
    game.SignIn();
    auto birth = game.Make<WebRequest::CreateChild>();
    birth.characterID = Pip;
    EXPECT_EQ(game.Send(birth).errorMessage, "");
    const auto take = [&] {
        auto gift = game.Make<WebRequest::SpecialRewardGet>();
        gift.SpecialID = CousinRosy;
        gift.RegenPerGold = gift.RegenPerHeart = "1";
        return game.Send(gift).errorMessage;
    };
    const auto open = [&] {
        WebRequest::Purchase box;
        WebRequest::Address(box, game.userID, WardrobeBox);
        box.PaymentType = "advertisement";
        box.RegenPerGold = box.RegenPerHeart = "1";
        return game.Send(box).errorMessage;
    };
    const auto letters = [&] { return game.Send(game.Make<WebRequest::Services>()).userMailBox.size(); };
    EXPECT_EQ(take(), "");
    EXPECT_EQ(open(), "");
    EXPECT_EQ(letters(), 1u);

    // The clock goes back before the player signs in again. If the times from the year ahead still
    // held, the child couldn't grow, and neither gift, box nor letter would come again for a year.
    home.clock.Advance(-Year);
    game.SignIn();
    game.Account();
    // Long enough after the return for all four to be due again.
    home.clock.Advance(7 * 24 * 3600);
    auto growth = game.Make<WebRequest::GrowthUp>();
    // at throws if the child is missing, so the test fails here and doesn't read past the end.
    growth.childID = game.Account().userChildren.at(0).uid;
    EXPECT_EQ(game.Send(growth).errorMessage, "");
    EXPECT_EQ(take(), "");
    EXPECT_EQ(open(), "");
    EXPECT_EQ(letters(), 2u);
}
