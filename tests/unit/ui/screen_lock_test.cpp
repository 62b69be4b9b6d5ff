#include "ui/screen_lock.h"

#include "actors/special_requests.h"
#include "economy/quest_requests.h"
#include "economy/services_requests.h"
#include "facilities/whale_growth_requests.h"
#include "net/health_requests.h"
#include "screen_test.h"
#include "tutorial/tutorial_requests.h"

namespace {
class ScreenLockTest : public ScreenTest {
protected:
    static constexpr const char* Refusal =
        R"({"result":3,"errorMessage":"No.","serverTime":"2026-03-05T10:00:00+00:00"})";
};

TEST_F(ScreenLockTest, EndsWithWhoeverHoldsIt) {
    ScreenLock none;
    EXPECT_FALSE(Screens().IsScreenLock());
    ScreenLock first = ScreenLock::Take();
    {
        const ScreenLock second = ScreenLock::Take();
        none = std::move(first);
        Screens().SetScreenLock(0.2f);
        Pass(0.5f);
        Screens().SetScreenUnlock();
    }
    EXPECT_TRUE(Screens().IsScreenLock()) << "the one that was handed on";
    Screens().SetScreenLock();
    none = {};
    EXPECT_TRUE(Screens().IsScreenLock()) << "by the switch";
    Screens().SetScreenUnlock();
    EXPECT_FALSE(Screens().IsScreenLock());
}

TEST_F(ScreenLockTest, EndsWithItsScene) {
    EnterIsland();
    ScreenLock before = ScreenLock::Take();
    WebRequestAPI::SkillUpgrade(1, {});
    Scenes::Load("Main");
    Pass(0.2f);
    EXPECT_FALSE(Screens().IsScreenLock());
    const ScreenLock now = ScreenLock::Take();
    before = {};
    m_http.Answer(Refusal);
    EXPECT_TRUE(Screens().IsScreenLock()) << "that of another scene has ended";
}

TEST_F(ScreenLockTest, LetsAMessageBeAnswered) {
    int answers = 0;
    const auto ask = [&] { UIMessagePopup::Ask({.m_titleText = "Stay?", .m_positive = [&] { ++answers; }}); };
    OpenSample("UINotEnoughItemPopup", "");
    Pass(0.5f);
    {
        const ScreenLock lock = ScreenLock::Take();
        ask();
        Play({"wait 0.5", "tap PositiveBtn", "until no UIMessagePopup within 1"});
        EXPECT_EQ(answers, 1);
        EXPECT_FALSE(m_hand.Do("tap UINotEnoughItemPopup/Btn_Close").held);
    }
    ask();
    Pass(0.5f);
    const ScreenLock later = ScreenLock::Take();
    EXPECT_FALSE(m_hand.Do("tap PositiveBtn").held) << "it was asked before";
}

TEST_F(ScreenLockTest, IsHeldForWhatThePlayerAsks) {
    EnterIsland();
    for (const auto& [ask, isLocked] : std::initializer_list<std::pair<WebTask (*)(), bool>>{
             {[] { return WebRequestAPI::SkillUpgrade(1, {}); }, true},
             {[] { return WebRequestAPI::CompleteQuest(1, {}, {}); }, true},
             {[] { return WebRequestAPI::RefreshQuest(); }, false},
             {[] { return WebRequestAPI::RefreshServices({}); }, false},
             {[] { return WebRequestAPI::HealthCheck({}); }, false},
             {[] { return WebRequestAPI::CompleteGuide(1); }, false},
             {[] { return WebRequestAPI::SpecialRewardGet(1, {}); }, false}}) {
        ask();
        EXPECT_EQ(Screens().IsScreenLock(), isLocked) << m_http.requests.back().url;
        m_http.Answer(Refusal);
        EXPECT_FALSE(Screens().IsScreenLock()) << m_http.requests.back().url;
    }
}
}  // namespace
