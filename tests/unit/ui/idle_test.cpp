/*
 * Checks what the first touch or key does once the game has gone idle. The fixture opens a dialog,
 * notes where its button lies and lets more than a minute pass. The tests then send taps, keys and
 * gestures, and look at whether the game is still idle and how often the dialog's callback ran.
 */
#include "engine/input.h"
#include "engine/world/gesture.h"
#include "player/offline_manager.h"
#include "player/user_guides.h"
#include "screen_test.h"

namespace {
// Nobody has touched the game for a minute: its screens are gone, but a dialog is open.
class IdleTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::CompetedTutorial = true;
        ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, 1));
        // Init is handed the time set just above, so the clock has to come first.
        OfflineManager::Instance().Init(ServerSyncTime::Instance().GetSyncTime());
        Screens().ShowUI<UIMessagePopup>({{}, {.m_positive = [this] { ++m_answers; }}});
        Pass(0.5f);
        // Looked up while the dialog is still showing, because the taps go to this place after the
        // screens are gone.
        m_button = *Interface::PlaceOf(*Scenes::Find("PositiveBtn"));
        Pass(61);
        EXPECT_TRUE(IsIdle());
    }
    static bool IsIdle() { return OfflineManager::Instance().OfflineMode; }
    void Tap() { Play({fmt::format("tap {} {}", m_button.x, m_button.y).c_str(), "wait 1"}); }

    int m_answers = 0;
    glm::vec2 m_button{0};
};

// The second tap goes to the same place and counts, which proves that the first didn't merely miss
// the button.
TEST_F(IdleTest, TheTapThatWakesTheGamePressesNothing) {
    Tap();
    EXPECT_FALSE(IsIdle());
    EXPECT_EQ(m_answers, 0);
    Tap();
    EXPECT_EQ(m_answers, 1);
}

// The second is over when the dialog can be seen already.
TEST_F(IdleTest, NorDoesTheSecondOfTwo) {
    const auto touch = [this](Input::Touch::Phase phase) { Input::FeedTouch(1, phase, m_button); };
    for (int tap = 0; tap < 2; ++tap) {
        touch(Input::Touch::Phase::Began);
        Pass(0.1f);
        touch(Input::Touch::Phase::Ended);
        Pass(0.25f);
    }
    // Gives a late answer time to arrive before the count is checked.
    Pass(1);
    EXPECT_FALSE(IsIdle());
    EXPECT_EQ(m_answers, 0);
}

TEST_F(IdleTest, TheBackKeyThatWakesTheGameAnswersNothing) {
    Play({"back", "wait 1"});
    EXPECT_FALSE(IsIdle());
    EXPECT_EQ(m_answers, 0);
    Play({"back", "wait 1"});
    EXPECT_EQ(m_answers, 1);
}

TEST_F(IdleTest, ADragThatWakesTheGameMovesTheWorldAtOnce) {
    PanGesture pan;  // as the camera has it, although an invisible dialog lies in between
    PinchGesture pinch;
    int pans = 0, pinches = 0;
    pan.OnChange = [&](Gesture& each) { pans += each.Now() == Gesture::State::Executing; };
    pinch.OnChange = [&](Gesture& each) { pinches += each.Now() == Gesture::State::Executing; };
    Play({"drag 540 960 300 0 0.5"});
    EXPECT_GT(pans, 5);
    // The wait makes the game idle again, so that the pinch is a waking gesture as well.
    Play({"wait 62", "pinch 2"});
    EXPECT_GT(pinches, 5);
    pans = pinches = 0;
    Play({"drag 540 960 300 0 0.5", "pinch 2"});
    EXPECT_EQ(pans + pinches, 0) << "now the dialog is there";
}

// The drag and the hold each outlast the minute, yet the game stays awake; it takes 62 seconds
// without a touch to make it idle.
TEST_F(IdleTest, WhoeverTouchesTheScreenIsThere) {
    Tap();
    Play({"drag 540 960 300 0 70", "hold UIMessagePopup 70"});
    EXPECT_FALSE(IsIdle());
    Play({"wait 62"});
    EXPECT_TRUE(IsIdle());
}
}  // namespace
