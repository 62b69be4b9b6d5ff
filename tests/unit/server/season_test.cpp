/*
 * These tests play seasons against a real server whose clock they move, and check points, quests,
 * levels, the season pass and the letters that bring presents nobody took. Requests go through the
 * fixture's helpers, which answer with the server's error message, empty on success. The sheet of
 * the season is kept from the last look at it, so a test that moves the clock must sign in or look
 * again before it reads quests or progress. A season gives way to the next at a sign-in, not at
 * the moment when its 28 days are over. The last test needs no server and checks the arithmetic of
 * levels.
 */
#include "server_test.h"

#include <map>
#include <numeric>
#include <set>

#include <gmock/gmock.h>

#include "common/season_progress.h"
#include "common/tables/event_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/account_operations.h"
#include "common/wire/event_operations.h"
#include "common/wire/mail_operations.h"
#include "common/wire/shop_operations.h"
#include "common/wire/store_receipt.h"

using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace {
// Season is the ID of an event, Pass that of a product and TogetherInTheSun that of a quest; the
// others are items. Sunbeams are the points of the season: ten of them reach level 1.
constexpr int32_t Season = 3, HeartTicket = 22, Stone = 3, Sunbeam = 32, Pass = 104001, TogetherInTheSun = 10;
// In seconds, as the clock is advanced.
constexpr double Day = 24 * 3600;

class SeasonTest : public ServerTest {
protected:
    SeasonTest() {
        home.server.Order("facility Restaurant 1");
        home.server.Order("give Moonstone 100");
        SignIn();
    }
    // Goes through a whole start: sign-in, account, then the sheet. Look alone doesn't bring the
    // next season, so tests that cross the end of one come through here.
    void SignIn() {
        game.SignIn();
        game.Account();
        Look();
    }
    // Signs in but doesn't look, so `season` stays as it was before the gift.
    void Give(const char* item, int32_t count) {
        home.server.Order(fmt::format("give \"{}\" {}", item, count));
        game.SignIn();
    }
    // What the game hears of the season.
    ServerParameter::EventSeasonPass Look() {
        const auto reply = game.Send(game.Make<WebRequest::Services>());
        isThere =
            std::ranges::any_of(reply.userEvent, [](const auto& each) { return each.eventID == Season && each.open; });
        // The sheet is expected even when the event is no longer open, as an open game goes on
        // with it; value() throws if there is none.
        return season = reply.userEventSeasonPass.value();
    }
    std::set<int32_t> Quests() const {
        std::set<int32_t> quests;
        for (const auto& quest : season.doing) quests.insert(quest.id);
        return quests;
    }
    // The count travels with the claim, since it is the game that counts. The server compares it
    // with the goal, and keeps no more than that.
    std::string Claim(int32_t quest, int32_t count) {
        auto request = game.Make<WebRequest::CompleteSeasonPassQuest>();
        request.completeID = quest;
        request.doing = {{quest, false, count}};
        return game.Send(request).errorMessage;
    }
    // With `pay` it asks for the present that needs the pass, otherwise for the free one of the
    // same level.
    std::string Take(int32_t level, bool pay) {
        auto request = game.Make<WebRequest::SeasonPassRewardGet>();
        request.level = level;
        request.pay = pay;
        return game.Send(request).errorMessage;
    }
    std::string DealAnew() {
        const auto reply = game.Send(game.Make<WebRequest::RefreshSeasonPassQuest>());
        // A refusal leaves `season` alone, so that Quests() still answers those from before.
        if (reply.result == 0) season = reply.userEventSeasonPass;
        return reply.errorMessage;
    }
    // With money that was paid just now, or then.
    std::string BuyPass(DateTime paid = {}) {
        WebRequest::PurchaseKit request;
        WebRequest::Address(request, game.userID, Pass);
        // A new number makes each receipt a payment of its own. Setting `receipts` back hands in
        // an old one again.
        request.purchase_bypass_info =
            StoreReceipt{std::to_string(++receipts), "brinefold.season", paid == DateTime() ? "" : paid.ToText()}
                .Sign();
        return game.Send(request).errorMessage;
    }
    // Asks the server anew, and so doesn't depend on when `season` was last read.
    bool HasPass() {
        return std::ranges::count(game.Account().userPurchaseRecord, Pass, &ServerParameter::PurchaseRecord::productId);
    }
    std::string Count(int32_t item) { return CountOf(game.Account(), item); }
    // The letters that wait until somebody takes them.
    std::vector<ServerParameter::Mail> Waiting() {
        auto letters = game.Send(game.Make<WebRequest::Services>()).userMailBox;
        // The presents of a season have no end. Letters that expire are dropped, lest they be
        // counted among them.
        std::erase_if(letters, [](const auto& each) { return DateTime::FromText(each.expire) != DateTime::Max(); });
        return letters;
    }

    using Counts = std::map<int32_t, int64_t>;
    // Sums up, because several levels may hold the same item: 2 and 3 of one make 5.
    static void Add(Counts& presents, int32_t package) {
        for (const DSPackage_Setting& item : RowsOf<DSPackage_Setting>(package))
            presents[item.ItemID] += std::stoll(item.Count);
    }
    // Takes the letters, and answers what was in them.
    Counts TakeLetters() {
        Counts presents;
        for (const auto& letter : Waiting()) {
            // Counted from the list, before the letter is opened. Afterwards the box is empty, and
            // what a test finds next is new.
            for (const auto& item : letter.items) presents[item.itemID] += std::stoll(item.count);
            WebRequest::MailBox open;
            WebRequest::Address(open, game.userID, letter.id, 0);
            EXPECT_EQ(game.Send(open).errorMessage, "");
        }
        return presents;
    }

    // As of the last Look, or of the last DealAnew that wasn't refused.
    ServerParameter::EventSeasonPass season;
    // Whether the last Look found the event open. The sheet may outlast it.
    bool isThere = false;
    int receipts = 0;
};

TEST_F(SeasonTest, PaysForWhatIsReachedOnce) {
    const DSSeasonpass_Questlist& quest = *TableDataManager::GetData<DSSeasonpass_Questlist>(season.doing[0].id);
    // The order matters, as each step builds on what those before it have changed. An empty
    // refusal stands for success.
    const struct {
        std::function<std::string()> ask;
        const char* refusal;
    } steps[] = {
        {[&] { return Claim(quest.Key(), quest.Value - 1); }, "isn't done yet"},
        {[&] { return Claim(TogetherInTheSun, 1000); }, "isn't one of today's"},
        {[&] { return Claim(quest.Key(), 1000); }, ""},
        {[&] { return Claim(quest.Key(), 1000); }, "already done"},
        {[&] { return Take(2, false); }, "isn't reached"},
        {[&] { return Give("Sunbeam", 10), Take(1, false); }, ""},
        {[&] { return Take(1, false); }, "already taken"},
        {[&] { return Take(1, true); }, "with the season pass"},
        {[&] { return Take(99, false); }, "isn't reached"},
        {[&] { return BuyPass(); }, ""},
        {[&] { return Take(1, true); }, ""},
        {[&] { return Take(1, true); }, "already taken"},
    };
    const int64_t tickets = std::stoll(Count(HeartTicket));
    for (const auto& step : steps) {
        SCOPED_TRACE(fmt::format("step {}", &step - steps));
        const std::string refusal = step.ask();
        EXPECT_THAT(refusal, HasSubstr(step.refusal));
        // An empty text is part of any other, so the check above passes for every step that should
        // succeed. This one makes sure that it really did.
        EXPECT_EQ(refusal.empty(), !*step.refusal) << refusal;
    }
    // Of all the steps, repeated ones included, a single ticket remains.
    EXPECT_EQ(std::stoll(Count(HeartTicket)), tickets + 1);
    Look();
    ASSERT_EQ(season.progress.size(), 1u);
    EXPECT_TRUE(season.progress[0].free && season.progress[0].pay);
    EXPECT_TRUE(season.doing[0].completed);
    EXPECT_EQ(season.doing[0].count, quest.Value) << "no more than there is to do";
}

TEST_F(SeasonTest, OutlivesAClockThatIsWrongForAWhile) {
    Give("Sunbeam", 10);
    EXPECT_EQ(Take(1, false), "");
    EXPECT_EQ(BuyPass(), "");
    // Jumps made one after the other, with a sign-in after each. The last detour looks in at 60
    // days ahead and then at 30 behind; its sum is -30 days, so the way home is 30 days forward.
    const std::vector<double> detours[]{{-400 * Day}, {30 * Day}, {30 * Day, 30 * Day}, {60 * Day, -90 * Day}};
    for (const std::vector<double>& detour : detours) {
        SCOPED_TRACE(fmt::format("detour {}", &detour - detours));
        for (const double jump : detour) {
            home.clock.Advance(jump);
            SignIn();
            // Another season shows nothing of this one, but mustn't wipe it out either: points,
            // pass and taken levels are back below.
            EXPECT_EQ(Count(Sunbeam), "0");
            EXPECT_FALSE(HasPass());
        }
        home.clock.Advance(-std::accumulate(detour.begin(), detour.end(), 0.0));
        SignIn();
        EXPECT_TRUE(HasPass());
        EXPECT_EQ(Count(Sunbeam), "10");
        EXPECT_THAT(Take(1, false), HasSubstr("already taken"));
    }
}

// Those that were paid for with money as well.
TEST_F(SeasonTest, SendsThePresentsThatNobodyTook) {
    enum Purchase { None, InTime, JustThen };  // when the season has ended, and the game still shows it
    const auto& levels = TableDataManager::TableOf<DSSeasonpass_Setting>();
    // The first levels need 10, 15 and 20 points, so they are reached at 10, 25 and 45. That is
    // why 44 points bring level 2 but not 3, and 9 bring nothing. The free lists begin with 2,
    // because the test takes the free present of level 1 itself.
    const struct {
        int points;
        Purchase pass;
        std::vector<int32_t> free, paid;  // the levels whose presents come
        const char* finest;
    } cases[] = {
        {9, InTime, {}, {}, ""},
        {70, None, {2, 3, 4}, {}, "Moonstone"},
        {70, InTime, {2, 3, 4}, {1, 2, 3, 4}, "Pirate Hat"},
        {325, InTime, {2, 3, 4, 5, 6, 7, 8, 9, 10}, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10}, "Galaxy"},
        {44, JustThen, {2}, {1, 2}, "Gold Ticket"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(fmt::format("case {}", &each - cases));
        Give("Sunbeam", each.points);
        if (each.points >= 10) EXPECT_EQ(Take(1, false), "");
        if (each.pass == InTime) EXPECT_EQ(BuyPass(), "");
        home.clock.Advance(28 * Day);
        // Paid after the end but before the sign-in, while the game still shows the old season, so
        // the pass counts for that one.
        if (each.pass == JustThen) EXPECT_EQ(BuyPass(), "");
        SignIn();
        SignIn();  // once
        const auto letters = Waiting();
        // One letter holds everything, however many levels were reached, and none comes if nothing
        // is due.
        ASSERT_THAT(letters, SizeIs(*each.finest ? 1 : 0));
        if (letters.empty()) continue;

        Counts expected;
        for (const int32_t level : each.free) Add(expected, levels.Find(level)->Free);
        for (const int32_t level : each.paid) Add(expected, levels.Find(level)->Pay);
        EXPECT_EQ(TakeLetters(), expected);
        // The finest present lies on top, as the first item of the letter.
        EXPECT_EQ(RowOf<DSItem>(letters[0].items[0].itemID)->Title_.In(Language::ENG), each.finest);
    }
}

// Only the game has counted them, and tells it with the request that comes after its account.
TEST_F(SeasonTest, CountsTheLastDaysQuestsForTheirSeason) {
    const struct {
        const char* what;
        bool isOpenAtMidnight;
        double daysAway;
        int starts;  // until one gets so far
    } cases[] = {{"the next morning", false, 1, 1},
                 {"open past midnight", true, 0, 1},
                 {"two seasons later", false, 60, 1},
                 {"dies while it starts", false, 1, 2},
                 {"dies in one season, and comes back in another", false, 28, 2}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        home.clock.Advance(28 * Day);
        SignIn();
        auto services = game.Make<WebRequest::Services>();
        int32_t points = 0;
        // Takes all quests of the day as done, without claiming them, and adds up the points they
        // are worth.
        for (const auto& quest : season.doing) {
            const auto& goal = *RowOf<DSSeasonpass_Questlist>(quest.id);
            services.doing.push_back({quest.id, false, goal.Value});
            points += goal.RewardItemCount;
        }
        if (each.isOpenAtMidnight) {
            home.clock.Advance(28 * Day);
            // The old sheet is still open and the player can claim them there, so nothing may be
            // given yet.
            EXPECT_THAT(game.Send(services).given, IsEmpty()) << "its sheet still offers them";
        }
        for (int start = 0; start < each.starts; ++start) {
            // Each start moves the clock again. The next morning is 27 + 1 = 28 days on; the last
            // case makes two starts of 27 + 28 days, 110 in all. A game that was open has crossed
            // the end already and moves no further.
            home.clock.Advance(each.daysAway * Day + (each.isOpenAtMidnight ? 0 : 27 * Day));
            // A start that dies here has fetched the account but not told its counts. They mustn't
            // be lost by that.
            game.SignIn();
            game.Account();
        }
        auto after = game.Make<WebRequest::Services>();
        after.doing = services.doing;
        game.Send(after);
        // The points belong to the season in which they were earned, and not to the one that runs
        // now.
        EXPECT_EQ(Count(Sunbeam), "0");

        Counts expected;
        // There is no pass, so just the free presents of the levels that these points reach are
        // due.
        for (const DSSeasonpass_Setting& level : TableDataManager::TableOf<DSSeasonpass_Setting>())
            if (SeasonProgress::Of(points).IsReached(level.Key())) Add(expected, level.Free);
        EXPECT_EQ(TakeLetters(), expected);
    }
}

// Whoever comes back to a season by a clock that was wrong finds its presents taken, and goes on from there.
TEST_F(SeasonTest, SendsEachPresentOnceWhateverTheClockDoes) {
    // Looks without opening, so the tickets in the box add up from step to step.
    const auto inLetters = [&] {
        int64_t tickets = 0;  // of hearts, as on the first level
        for (const auto& letter : Waiting())
            for (const auto& item : letter.items) tickets += item.itemID == HeartTicket ? std::stoll(item.count) : 0;
        return tickets;
    };
    // The clock stands at days 0, 28, 0, 28, 0, 84, 0 and 400. The 10 points of day 0 bring one
    // ticket by day 28. The 35 that are added on a later visit make 45 there, and two more tickets
    // have come by day 84. Nothing comes twice after that.
    const struct {
        double days;
        int points;       // collected there
        int64_t tickets;  // that have come by letter until then
    } steps[] = {{0, 10, 0}, {28, 10, 1}, {-28, 0, 1}, {28, 0, 1}, {-28, 35, 1}, {84, 0, 3}, {-84, 0, 3}, {400, 0, 3}};
    for (const auto& step : steps) {
        SCOPED_TRACE(fmt::format("step {}", &step - steps));
        home.clock.Advance(step.days * Day);
        SignIn();
        EXPECT_EQ(inLetters(), step.tickets);
        if (step.points > 0) Give("Sunbeam", step.points);
        if (step.days < 0) EXPECT_THAT(Take(1, false), HasSubstr("already taken"));
    }
}

// It kept one past season only, under another name.
TEST_F(SeasonTest, GivesBackWhatAnOlderVersionTook) {
    EXPECT_EQ(BuyPass(), "");
    // A season must lie behind, or there would be no past one to rewrite below.
    home.clock.Advance(30 * Day);
    SignIn();
    home.server.Kill();
    // Puts the record into its older form: the last of the past seasons becomes the single one,
    // and the members that came later are removed. The server is dead meanwhile, so it reads this
    // at its start.
    home.ChangePlayers(
        "update players set state = json_remove(json_set(state, '$.pastSeason', "
        "json_extract(state, '$.pastSeasons[#-1]')), '$.pastSeasons', '$.seasonBegan', '$.uncountedSeason')");
    home.server.Start();
    home.clock.Advance(-30 * Day);
    SignIn();
    EXPECT_TRUE(HasPass());
}

TEST_F(SeasonTest, EndsAlsoByAClockThatIsYearsBehind) {
    home.clock.Advance(-27 * 365 * Day);
    SignIn();
    Give("Sunbeam", 10);
    // A season lasts 28 days, so this is the next one wherever in it the clock stood.
    home.clock.Advance(28 * Day);
    SignIn();
    EXPECT_EQ(Count(Sunbeam), "0");
}

TEST_F(SeasonTest, DealsOtherQuestsThatCanBeDone) {
    std::set<int32_t> seen;
    const auto check = [&](const std::set<int32_t>& before) {
        const std::set<int32_t> now = Quests();
        // A set, so three also means that no quest was dealt twice on one day.
        EXPECT_EQ(now.size(), 3u);
        // Compared with the day before alone; older quests may return.
        for (const int32_t quest : now) EXPECT_FALSE(before.contains(quest)) << quest;
        seen.insert(now.begin(), now.end());
    };
    const auto live = [&](int days) {
        for (int day = 0; day < days; ++day) {
            const std::set<int32_t> before = Quests();
            home.clock.Advance(Day);
            SignIn();
            check(before);
        }
    };
    // Without its facility the quest can't be done and mustn't turn up in 25 days. Once the square
    // is there, 40 days must bring it at least once.
    live(25);
    EXPECT_FALSE(seen.contains(TogetherInTheSun));
    home.server.Order("facility \"Sunny Square\" 1");
    live(40);
    EXPECT_TRUE(seen.contains(TogetherInTheSun));
}

TEST_F(SeasonTest, DealsAnewForMoonstonesOrFreeOnceWithThePass) {
    const auto deal = [&](const char* stones, const char* refusal = "") {
        const std::set<int32_t> before = Quests();
        EXPECT_THAT(DealAnew(), HasSubstr(refusal));
        // The quests change exactly when there is no refusal.
        EXPECT_EQ(Quests() == before, *refusal != 0);
        EXPECT_EQ(Count(Stone), stones);
    };
    int64_t stones = std::stoll(Count(Stone));
    // Holds `stones` by reference, so that reading them anew moves the base of the later checks.
    const auto after = [&](int64_t change) { return std::to_string(stones + change); };
    // These are running totals: each deal costs 10, and after three the day has no more.
    for (const int price : {10, 20, 30}) deal(after(-price).c_str());
    deal(after(-30).c_str(), "no more new quests");
    EXPECT_EQ(BuyPass(), "");  // with moonstones
    // The pass has brought moonstones of its own, so the counting starts again from here.
    stones = std::stoll(Count(Stone));
    home.clock.Advance(Day);
    Look();
    // With the pass the first deal of the day is free and the other two cost 10 each. It is still
    // three a day.
    for (const int price : {0, 10, 20}) deal(after(-price).c_str());
    deal(after(-20).c_str(), "no more new quests");
}

// Until the next sign-in, a game that is open goes on with what it shows.
TEST_F(SeasonTest, EndsWithTheNextSignIn) {
    Give("Sunbeam", 30);
    // Joined, so that both messages must be empty.
    EXPECT_EQ(BuyPass() + Take(1, false), "");
    home.clock.Advance(28 * Day);
    const std::set<int32_t> before = Quests();
    Look();
    EXPECT_FALSE(isThere);
    EXPECT_EQ(Quests(), before);
    // The old season still pays in an open game: 30 points are past the 25 that level 2 needs. New
    // quests, however, are refused.
    EXPECT_EQ(Claim(*before.begin(), 1000) + Take(2, true), "");
    EXPECT_THAT(DealAnew(), HasSubstr("is over"));

    SignIn();
    EXPECT_TRUE(isThere);
    EXPECT_EQ(Count(Sunbeam), "0");
    EXPECT_FALSE(HasPass());
    EXPECT_TRUE(game.Account().hasPaidMoney) << "so that the thanks for it stay";
    EXPECT_THAT(season.progress, IsEmpty());
    EXPECT_TRUE(std::ranges::none_of(season.doing, &ServerParameter::EventSeasonPassQuest::completed));
    EXPECT_THAT(Take(1, false), HasSubstr("isn't reached"));
}

// The game may have ended between the payment and its receipt.
TEST_F(SeasonTest, APassIsForTheSeasonThatThePlayerSaw) {
    const auto now = [&] { return DateTime::FromText(game.Send(game.Make<WebRequest::Services>()).serverTime); };
    Counts itsPresent;
    Add(itsPresent, RowOf<DSSeasonpass_Setting>(1)->Pay);
    // How many seasons further the player is when the receipt arrives.
    for (const int seasons : {1, 3}) {
        SCOPED_TRACE(seasons);
        Give("Sunbeam", 10);
        home.clock.Advance(28 * Day);
        const DateTime paid = now();  // just after the end
        for (int i = 0; i < seasons; ++i) {
            // The first step is one minute, just enough to sign in after the payment. For 3 it
            // goes on by twice 28 days.
            home.clock.Advance(i == 0 ? 60 : 28 * Day);
            SignIn();
        }
        // Clears away the free present of level 1, so that below only what the pass brings is
        // left.
        TakeLetters();
        EXPECT_EQ(BuyPass(paid), "");
        EXPECT_FALSE(HasPass());
        // The late pass pays for the old season's level 1, the one that 10 points reach, and
        // leaves the running season without a pass.
        EXPECT_EQ(TakeLetters(), itsPresent);
    }
    EXPECT_EQ(BuyPass(now()), "");
    EXPECT_TRUE(HasPass());
}

// The clock was wrong for one start between the payment and its receipt.
TEST_F(SeasonTest, APassIsForItsSeasonAlsoAfterAWrongClock) {
    home.clock.Advance(28 * Day);
    SignIn();  // a season lies behind
    Give("Sunbeam", 10);
    home.clock.Advance(Day);
    for (const int wrong : {-9000, 30}) {
        const DateTime paid = DateTime::FromText(game.Send(game.Make<WebRequest::Services>()).serverTime);
        // The minute stays when the jump is taken back, so the receipt still comes after the
        // payment.
        home.clock.Advance(60 + wrong * Day);
        SignIn();
        home.clock.Advance(-wrong * Day);
        SignIn();
        EXPECT_EQ(BuyPass(paid), "") << wrong;
        EXPECT_TRUE(HasPass()) << wrong;
        EXPECT_EQ(Take(1, true), "") << wrong;
        // On to a fresh season with 10 points, so that the next round can take level 1 again.
        home.clock.Advance(28 * Day);
        SignIn();
        Give("Sunbeam", 10);
    }
}

// Once entered by a clock that was ahead, it really begins later.
TEST_F(SeasonTest, APassIsForItsSeasonAlsoIfTheNextOneWasSeenBefore) {
    Counts itsPresent;
    Add(itsPresent, RowOf<DSSeasonpass_Setting>(1)->Pay);
    home.clock.Advance(35 * Day);
    SignIn();
    home.clock.Advance(-35 * Day);
    SignIn();
    Give("Sunbeam", 10);
    TakeLetters();
    const DateTime paid = DateTime::FromText(game.Send(game.Make<WebRequest::Services>()).serverTime);
    // The next season was seen at 35 days ahead and is now entered at 28, earlier than that. The
    // payment must still count for the season before it.
    home.clock.Advance(28 * Day);
    SignIn();
    TakeLetters();
    EXPECT_EQ(BuyPass(paid), "");
    EXPECT_FALSE(HasPass());
    EXPECT_EQ(TakeLetters(), itsPresent);
}

TEST_F(SeasonTest, APassThatWasBoughtByAnEmptyClockIsForTheRealSeason) {
    const auto now = [&] { return DateTime::FromText(game.Send(game.Make<WebRequest::Services>()).serverTime); };
    // The receipt is handed in either while the clock is 9000 days behind or after it is right
    // again. Both must give the pass to the season that is then running, and for no longer than
    // that.
    for (const bool isLate : {false, true}) {
        SCOPED_TRACE(isLate);
        home.clock.Advance(-9000 * Day);
        SignIn();
        const DateTime paid = now();
        if (!isLate) EXPECT_EQ(BuyPass(paid), "");
        home.clock.Advance(9000 * Day);
        SignIn();
        if (isLate) EXPECT_EQ(BuyPass(paid), "");
        EXPECT_TRUE(HasPass());
        home.clock.Advance(28 * Day);
        SignIn();
        EXPECT_FALSE(HasPass());
    }
}

TEST_F(SeasonTest, BeginsAnewWithTheNextAccount) {
    Give("Sunbeam", 10);
    EXPECT_EQ(BuyPass() + Take(1, false) + Claim(*Quests().begin(), 1000), "");
    game.Send(game.Make<WebRequest::DeleteUserAccount>());
    SignIn();
    EXPECT_THAT(season.progress, IsEmpty());
    EXPECT_TRUE(std::ranges::none_of(season.doing, &ServerParameter::EventSeasonPassQuest::completed));
    // The next receipt bears number 1 again, like the one that the deleted account used. It is
    // accepted without an error, but brings no second pass.
    receipts = 0;
    EXPECT_EQ(BuyPass(), "");
    EXPECT_FALSE(HasPass()) << "paid once, had twice";
}

TEST(SeasonProgress, ClimbsFromLevelToLevel) {
    TableDataManager::Instance().Load();  // 10, 15 and 20 for the first three, 600 for all
    // `further` is what lies beyond the level reached, `needed` what the next one takes: 24 points
    // are level 1 and 14 of 15. Above the last level nothing is needed, and the surplus is still
    // counted: 9999 - 600 = 9399.
    const struct {
        int32_t points, level, further, needed;
    } cases[] = {{0, 0, 0, 10},  {9, 0, 9, 10},     {10, 1, 0, 15},  {24, 1, 14, 15},
                 {25, 2, 0, 20}, {599, 14, 54, 55}, {600, 15, 0, 0}, {9999, 15, 9399, 0}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.points);
        const auto progress = SeasonProgress::Of(each.points);
        EXPECT_EQ(progress.level, each.level);
        EXPECT_EQ(progress.points, each.further);
        EXPECT_EQ(progress.needed, each.needed);
    }
}
}  // namespace
