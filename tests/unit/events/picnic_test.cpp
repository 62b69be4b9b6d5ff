/*
 * Plays the flip-card board through its screen with scripted taps, and checks both what the screen
 * shows and what GameEvent::UserFlipCard holds. SetUp opens the screen; Turn flips one card,
 * FindPair builds on it to match two, and FindLastPair takes a shortcut to the end of a board.
 * Frames of 1/30 second drive the game, while a new day comes by moving the clock and then sending
 * a health check.
 */
#include "../server/requests_test.h"

#include <set>

#include "common/flip_board.h"
#include "common/game_day.h"
#include "common/tables/item_rows.h"
#include "data/localization.h"
#include "economy/item_logic.h"
#include "economy/services_requests.h"
#include "engine/play/play_hand.h"
#include "events/ui_flip_card_game.h"
#include "net/health_requests.h"
#include "net/server_sync_time.h"
#include "player/game_event.h"
#include "player/item_container.h"
#include "plays/open_sample.h"
#include "ui/ui_manager.h"

namespace {
// The picnic on the screen, with the real server behind it.
class PicnicTest : public RequestsTest {
protected:
    PicnicTest() { m_home.server.Order("give 8 9"); }  // passes
    void SetUp() override {
        RequestsTest::SetUp();
        Localization::SetLanguageType(Language::ENG);
        WebRequestAPI::RefreshServices({});
        Pass(0.2f);
        UIManager::Instance().ShowUI<UIFlipCardGame>();
        Pass(0.5f);
    }

    static void Pass(float seconds) {
        // The millisecond taken off absorbs the rounding of the summed floats, which could
        // otherwise add a frame: 0.2 seconds are 6 frames, 0.5 are 15.
        for (float time = 0; time < seconds - 0.001f; time += 1 / 30.0f) World::Frame(1 / 30.0);
    }
    void Play(const std::vector<std::string>& lines) {
        for (const std::string& line : lines) {
            const PlayResult result = m_hand.Do(line);
            // A line that fails is reported and the script goes on, so later failures may merely
            // follow from the first.
            EXPECT_TRUE(result.held) << line << "\nexpected: " << result.expected << "\nfound: " << result.found;
        }
    }
    static const GameEvent::EventFlipCardData& Board() { return *GameEvent::UserFlipCard; }
    static bool IsShown(const char* button) {
        return UIManager::Instance().GetUI<UIFlipCardGame>()->GetButton(button)->Owner()->IsActive();
    }
    static size_t TwinOf(size_t card) {
        const auto& packages = Board().m_setting;
        size_t twin = card;
        // The search starts behind the card and has no end of its own, so the card must be the
        // first of its pair. With packages 7, 3, 7, 3, card 0 gives 2.
        while (packages[++twin] != packages[card]) {
        }
        return twin;
    }
    void PassMidnight() {
        // 86,400 seconds are a whole day, so a midnight is crossed whatever the hour was. The
        // health check has to come after that, and the frames give its answer time to arrive.
        m_home.clock.Advance(86'400);
        WebRequestAPI::HealthCheck({});
        Pass(0.5f);
    }
    void Turn(size_t card) {
        // With Btn_Ok on the screen a day has to pass before there is a button to flip with. The
        // buttons count cards from one, so card 0 is tapped as Card1.
        if (IsShown("Btn_Ok")) PassMidnight();
        Play({IsShown("Btn_FlipCard") ? "tap Btn_FlipCard" : "tap Btn_AdvertisementPass", "until DescText within 1",
              "tap Card" + std::to_string(card + 1) + "/Btn_Flip", "wait 0.5"});
    }
    void FindPair(size_t card) {
        const size_t twin = TwinOf(card);
        Turn(card);
        Turn(twin);
        // The next Turn taps at once, so the popup has to be closed and the lock gone before this
        // returns.
        Play({"until UIRewardItemPopup within 3", "wait 0.5", "tap UIRewardItemPopup/Btn_Ok",
              "until no UIRewardItemPopup within 2", "wait 0.3", "until no LockScreen within 5"});
    }
    // As if they were the last two. What they bring is looked at, and flies to its counter after that.
    void FindLastPair() {
        size_t card = 0;
        while (!ItemLogic::IsCurrency(RowsOf<DSPackage_Setting>(Board().m_setting[card]).front().ItemID)) ++card;
        // The search above stopped at the first card with a currency, so its twin lies behind it,
        // as TwinOf needs.
        Turn(card);
        Turn(TwinOf(card));
        // The whole board is marked before the popup is confirmed, so that closing it finds
        // nothing left to flip. This changes the client's board without asking the server.
        std::ranges::fill(GameEvent::UserFlipCard->m_flipped, FlipBoard::Matched);
        Play({"until UIRewardItemPopup within 3", "wait 0.5"});
    }

    PlayHand m_hand{[] { World::Frame(1 / 30.0); }, &OpenSample};
};

TEST_F(PicnicTest, PlaysABoardToItsFeastAndGetsTheNextOne) {
    // Cards matched as somebody's twin are skipped, so FindPair gets the first of each pair.
    // Twelve cards make six pairs, hence the six Rewarded below.
    for (size_t card = 0; card < Board().m_setting.size(); ++card)
        if (Board().m_flipped[card] != FlipBoard::Matched) {
            Play({"expect no Feast"});
            FindPair(card);
        }
    Play({"until Feast within 2", "expect Rewarded count 6", "expect no Btn_Ok", "expect no Btn_FlipCard"});
    EXPECT_FALSE(UIManager::Instance().IsScreenLock());
    Play({"tap Btn_RefreshFlipCardSetting", "wait 0.5", "expect no Feast", "expect no Rewarded",
          "expect Btn_Flip count 12"});
    EXPECT_EQ(Board().m_clear, 1);
}

// The day is over while a pass is offered: the new one has brought free flips.
TEST_F(PicnicTest, TakesNothingForAFlipThatIsFreeSinceMidnight) {
    std::set<int32_t> seen;  // three that differ
    // A package seen before is passed over, so no pair is completed on the way: of 7, 7, 3, 5 the
    // cards 0, 2 and 3 are turned.
    for (size_t card = 0; seen.size() < 3; ++card)
        if (seen.insert(Board().m_setting[card]).second) Turn(card);
    // Counted after the three flips, so that a pass spent on them does not blur the comparison.
    const BigInt passes = UserData::UserInventory->GetCount(8);
    PassMidnight();
    Play({"tap Btn_AdvertisementPass", "wait 0.5", "expect Btn_FlipCard", "expect no DescText"});
    EXPECT_EQ(UserData::UserInventory->GetCount(8), passes);
}

TEST_F(PicnicTest, PromisesNoCardsBehindItsLastDay) {
    // The hours run from the beginning of the current game day: 72 leave further days, 24 end
    // together with this one, and 0 are over already.
    for (const auto& [hours, words] : {std::pair(72, "expect RemainText ~ \"Next card in\""),
                                       {24, "expect RemainText \"That was all!\""},
                                       {0, "expect RemainText \"Its last day is over\""}}) {
        for (GameEvent::GameEventData& event : GameEvent::Data)
            event.m_expire = BeginningOfGameDay(Now()).AddHours(hours);
        GameEvent::UserFlipCard->m_flipCount = FlipBoard::FlipsOfDay();
        Play({"wait 1.1", words});
    }
}

TEST_F(PicnicTest, FreesTheScreenWhereNobodySeesTheFeast) {
    FindLastPair();
    UIManager::Instance().Hide<UIFlipCardGame>();
    Play({"tap UIRewardItemPopup/Btn_Ok", "until LockScreen within 1", "until no LockScreen within 5"});
}

TEST_F(PicnicTest, FeastsWhenAllThatHasComeMeanwhileIsTaken) {
    FindLastPair();
    // Another popup opens while the first one's reward is under way. Four seconds without a feast
    // are twice what it is given to appear once that popup is taken.
    Play({"tap UIRewardItemPopup/Btn_Ok", "until no UIRewardItemPopup within 2", "open UIRewardItemPopup", "wait 4",
          "expect no Feast", "tap UIRewardItemPopup/Btn_Ok", "until Feast within 2"});
}
}  // namespace
