/*
 * Plays the event in which pairs are sought among twelve cards, from the first flip to the boards
 * that follow. The fixture keeps a copy of the board, which Look and each accepted Turn replace,
 * and from which the tests choose their next card. A test therefore has to call Look before it
 * picks one. The clock is moved by hand to get new flips or to reach the end of the event.
 */
#include "server_test.h"

#include <map>

#include <gmock/gmock.h>

#include "common/date_time.h"
#include "common/tables/item_rows.h"
#include "common/wire/event_operations.h"

using testing::HasSubstr;

namespace {
constexpr int32_t Reel = 6, Pass = 8, Cape = 2032005, DaySeconds = 86'400;

// Cards are known by their index, which setting and flipped share. Two cards with the same package
// in setting are a pair; in flipped, 0 is face down, 1 is open and 2 belongs to a pair that was
// found.
class FlipCardsTest : public ServerTest {
protected:
    using Board = ServerParameter::EventFlipCard;

    // As the game hears of it when it asks what is going on.
    Board Look() { return board = game.Send(game.Make<WebRequest::Services>()).userFlipCard.value(); }
    // Kept apart from Turn so that a test can also write it as a letter and post that twice. The
    // largest size_t becomes -1 here.
    WebRequest::FlipCard Turning(size_t card) {
        auto request = game.Make<WebRequest::FlipCard>();
        request.index = static_cast<int32_t>(card);
        return request;
    }
    // A refusal leaves the board as it was, but given is replaced either way.
    std::string Turn(size_t card) {
        const WebResponse::FlipCard reply = game.Send(Turning(card));
        if (reply.errorMessage.empty()) board = reply.userFlipCard;
        given = reply.given;
        return reply.errorMessage;
    }
    // Returns only the refusal, so the board isn't brought up to date: availableFlip stays as it
    // was after a film or a pass.
    template<class T> std::string Ask() { return game.Send(game.Make<T>()).errorMessage; }
    std::string Watch() { return Ask<WebRequest::WatchingAdvertisementFlipCardEvent>(); }
    std::string SpendPass() { return Ask<WebRequest::AdvertisementPassFlipCardEvent>(); }
    int Count(int32_t item) { return std::stoi(CountOf(game.Account(), item)); }

    size_t TwinOf(size_t card) const {
        for (size_t i = 0; i < board.setting.size(); ++i)
            if (i != card && board.setting[i] == board.setting[card]) return i;
        throw std::runtime_error("a card has no twin");
    }
    // Three cards that all differ.
    std::array<size_t, 3> Different() const {
        // Since emplace keeps the first index of a package and the map is sorted by package, 8003,
        // 8001, 8003, 8002 would give the cards 1, 3 and 0. It takes at least three packages.
        std::map<int32_t, size_t> first;
        for (size_t i = 0; i < board.setting.size(); ++i) first.emplace(board.setting[i], i);
        auto card = first.begin();
        const size_t a = card++->second, b = card++->second;
        return {a, b, card->second};
    }
    // Waits for the next morning where no flip is left.
    void TurnSomeday(size_t card) {
        // A film is watched only if the board shows no flip left. If that is refused too, a day
        // passes, and Look fetches the new flips.
        if (!board.availableFlip && !Watch().empty()) {
            home.clock.Advance(DaySeconds);
            Look();
        }
        // A failed ASSERT leaves only this helper; the test that called it goes on.
        ASSERT_EQ(Turn(card), "");
    }

    Board board;
    std::vector<ServerParameter::Item> given;
};

TEST_F(FlipCardsTest, TurnsOneCardAfterTheOther) {
    Look();
    std::map<int32_t, int> cards;
    for (const int32_t package : board.setting) ++cards[package];
    EXPECT_EQ(cards, (std::map<int32_t, int>{{8001, 2}, {8002, 2}, {8003, 2}, {8004, 2}, {8005, 2}, {8006, 2}}));
    EXPECT_FALSE(std::ranges::is_sorted(board.setting)) << "they aren't shuffled";

    const auto [a, b, c] = Different();
    EXPECT_EQ(Turn(a), "");
    EXPECT_EQ(board.flipped[a], 1);
    EXPECT_THAT(Turn(a), HasSubstr("face down"));
    // The indices end at 11, so this is the first one past the board.
    EXPECT_THAT(Turn(12), HasSubstr("face down"));
    EXPECT_THAT(Turn(static_cast<size_t>(-1)), HasSubstr("face down"));
    EXPECT_EQ(Turn(b), "");
    EXPECT_EQ((std::array{board.flipped[a], board.flipped[b]}), (std::array{1, 1})) << "both can be seen";
    EXPECT_EQ(Turn(c), "");
    // Two open cards that differ stay open until a third is turned, which covers them both.
    EXPECT_EQ((std::array{board.flipped[a], board.flipped[b], board.flipped[c]}), (std::array{0, 0, 1}));
    EXPECT_TRUE(given.empty());
    EXPECT_THAT(Ask<WebRequest::RefreshFlipCardSetting>(), HasSubstr("still cards"));
}

TEST_F(FlipCardsTest, GivesThreeFlipsADayAndThreeMoreForFilmsAndPasses) {
    Look();
    const int reels = Count(Reel), passes = Count(Pass);
    ASSERT_GE(passes, 2);
    // As long as a flip is left, neither a film nor a pass can bring another.
    EXPECT_THAT(Watch(), HasSubstr("already"));
    EXPECT_THAT(SpendPass(), HasSubstr("already"));
    // Two that differ, again and again: no pair is found.
    const auto [a, b, c] = Different();
    for (const size_t card : {a, b, c}) ASSERT_EQ(Turn(card), "");
    // The third card has covered this one again, so it is the flips that are missing and not a
    // card that lies face down.
    EXPECT_THAT(Turn(a), HasSubstr("No card can be turned now"));
    EXPECT_EQ(Watch(), "");
    EXPECT_EQ(Turn(a), "");
    EXPECT_FALSE(board.availableFlip);
    EXPECT_EQ(SpendPass(), "");
    EXPECT_EQ(Turn(b), "");
    EXPECT_EQ(SpendPass(), "");
    EXPECT_EQ(Turn(c), "");
    EXPECT_THAT(Watch(), HasSubstr("No more"));
    EXPECT_THAT(SpendPass(), HasSubstr("No more"));
    // The film and both passes bring one each; the refused attempts bring and cost nothing.
    EXPECT_EQ(Count(Reel), reels + 3);
    EXPECT_EQ(Count(Pass), passes - 2);

    // Only the flips begin anew in the morning. The cards stay where they are, and what was open
    // stays open.
    const Board evening = Look();
    home.clock.Advance(DaySeconds);
    const Board morning = Look();
    EXPECT_EQ(morning.flipCount, 0);
    EXPECT_TRUE(morning.availableFlip);
    EXPECT_EQ(morning.setting, evening.setting);
    EXPECT_EQ(morning.flipped, evening.flipped);
}

// The game hears no more of the cards then, and goes on offering what it did.
TEST_F(FlipCardsTest, BringsNoFreeFlipsOnceTheEventIsOver) {
    const auto reply = game.Send(game.Make<WebRequest::Services>());
    const auto cards = std::ranges::find(reply.userEvent, 1, &ServerParameter::Event::eventID);
    ASSERT_NE(cards, reply.userEvent.end());
    // Stops a minute before the end, so that the 120 seconds further down lead to a minute after
    // it.
    home.clock.Advance(DateTime::FromText(cards->expire).SecondsSince(DateTime::FromText(reply.serverTime)) - 60);
    Look();
    for (const size_t card : Different()) ASSERT_EQ(Turn(card), "");
    home.clock.Advance(120);
    EXPECT_EQ(Look().flipCount, 3);
    EXPECT_EQ(Watch(), "");
    home.clock.Advance(2 * DaySeconds);
    EXPECT_EQ(Look().flipCount, 0);
}

// The reply to the second card of a pair gets lost: the game sends the same once more.
TEST_F(FlipCardsTest, PaysAPairOnce) {
    constexpr int32_t Stones = 8003;
    const std::string inside = RowsOf<DSPackage_Setting>(Stones)[0].Count;
    Look();
    const size_t stones = static_cast<size_t>(std::ranges::find(board.setting, Stones) - board.setting.begin());
    const int before = Count(3);
    EXPECT_EQ(Turn(stones), "");
    // The pair is completed by one letter, posted twice. The second reply has to repeat the first,
    // with the same gift and still two flips, while the stock grows only once.
    const TestGame::Letter letter = game.Write(Turning(TwinOf(stones)));
    for (int sent = 0; sent < 2; ++sent) {
        const auto reply = game.Post<WebResponse::FlipCard>(letter);
        ASSERT_EQ(reply.given.size(), 1);
        EXPECT_EQ(reply.given[0].count, inside);
        EXPECT_EQ(reply.userFlipCard.flipCount, 2);
        EXPECT_EQ(std::ranges::count(reply.userFlipCard.flipped, 2), 2);
    }
    EXPECT_EQ(Count(3), before + std::stoi(inside));
}

TEST_F(FlipCardsTest, DealsTheNextBoardOnceAllPairsAreFound) {
    Look();
    const int capes = Count(Cape);
    for (int32_t cleared = 1; cleared <= 2; ++cleared) {
        for (size_t card = 0; card < board.setting.size(); ++card) {
            // Found already as the twin of an earlier card: if 0 and 7 are a pair, 7 is passed
            // over.
            if (board.flipped[card] == 2) continue;
            // A board takes twelve flips and a day has six at most, so days go by here, also
            // between the two cards of a pair.
            TurnSomeday(card);
            TurnSomeday(TwinOf(card));
            ASSERT_EQ(given.size(), 1);
        }
        // The last pair alone doesn't raise the count; only the request for new cards does.
        EXPECT_EQ(board.clear, cleared - 1) << "which chooses the list of what was found";
        board = game.Send(game.Make<WebRequest::RefreshFlipCardSetting>()).userFlipCard;
        EXPECT_EQ(board.clear, cleared);
        EXPECT_EQ(std::ranges::count(board.flipped, 0), 12);
        EXPECT_EQ(std::ranges::min(board.setting), 8021);
    }
    EXPECT_EQ(Count(Cape), capes + 1) << "which only the first board has";
}
}  // namespace
