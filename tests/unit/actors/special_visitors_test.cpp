/*
 * Checks the special visitors of the main scene: the gifts they hand out, the screen that shows
 * one of them from close by, and how they behave meanwhile. The first fixture sets clock and
 * account, loads the scene and then drops the web requests, so that a test sees just those it
 * causes. Gifts are answered by a fake connection with a fixed reply, and the screens are worked
 * through short scripts of taps and waits. The last test plays against a real server that loses a
 * reply, and follows the gold through a new start.
 */
#include "../server/device_test.h"
#include "../ui/screen_test.h"

#include "actors/character_manager.h"
#include "actors/special_base_model.h"
#include "actors/special_requests.h"
#include "common/account/new_account.h"
#include "core/camera_manager.h"
#include "player/item_container.h"
#include "player/special_container.h"
#include "scenes/main_controller.h"

namespace {
constexpr int32_t Gold = 2, SirSparkle = 6001, MadameLedger = 6002, BaronVelvet = 6004, GrannyTick = 6005;
constexpr const char* Never = "0001-01-01T00:00:00";

// The main scene with four of them.
class SpecialVisitorsTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        const DateTime today = DateTime::FromDate(2026, 5, 1, 10);
        // The clock comes first, then the account that is dated by it, then the scene that is
        // filled from the account. It is 10:00, so the four visitors may stay until 11:00.
        ServerSyncTime::Instance().Set(today);
        WebResponse::UserAccount account = NewAccountAfterTutorial("ann", today);
        for (const int32_t id : {SirSparkle, MadameLedger, BaronVelvet, GrannyTick})
            account.userSpecial.push_back({id, today.AddMinutes(60).ToText(), Never});
        UserData::Init(account);
        Scenes::Load("Main");
        Pass(0.5f);
        Screens().FadeOff(0);                              // which the scene does when the server has answered
        WebRequestManager::Instance().DestroySingleton();  // nothing else is under way then
    }
    template<class T = SpecialBaseModel> static T* Find(const char* key) {
        return CharacterManager::Instance().Get<T>(key);
    }
    // The server's answer to a gift, after which Sir Sparkle's time is over.
    static std::string Given() {
        // The server's clock says 12:00 here, an hour after Sir Sparkle's time ran out, while
        // Baron Velvet's reward is dated 12:00. The other two visitors are not mentioned.
        return R"({"result":0,"serverTime":"2026-05-01T12:00:00Z","userInventory":[{"itemID":2,"count":"777"}],)"
               R"("given":[{"itemID":2,"count":"700"}],"userSpecial":[)"
               R"({"specialID":6001,"expiredDate":"2026-05-01T11:00:00Z","lastRewardDate":"0001-01-01T00:00:00"},)"
               R"({"specialID":6004,"expiredDate":"","lastRewardDate":"2026-05-01T12:00:00Z"}]})";
    }
};

TEST_F(SpecialVisitorsTest, TwoQuickTapsTakeOneGift) {
    auto* baron = Find<SpecialGiftModel>("luxury-6004");
    ASSERT_TRUE(baron && baron->m_floatingUI);
    EXPECT_TRUE(Find<SpecialGiftModel>("bling-6001")->m_floatingUI);
    // Kept only to be compared: the reply puts another record in its place, so this pointer must
    // not be followed afterwards.
    const SpecialData* record = baron->GetData();
    // Held separately, because the baron lets go of his bubble with the reply, and the test still
    // has to ask whether it was hidden.
    const Ref<FloatingUI> bubble = baron->m_floatingUI;
    FakeHttp http;
    bubble->OnClick();
    bubble->OnClick();
    // The second tap falls into the time before the reply and must not send anything.
    ASSERT_EQ(http.requests.size(), 1u);
    EXPECT_TRUE(bubble->Owner()->IsActive()) << "until the reply";
    http.Answer(Given());
    EXPECT_FALSE(bubble->Owner()->IsActive());
    EXPECT_FALSE(baron->m_floatingUI);
    EXPECT_NE(baron->GetData(), record);

    // The record of who has to leave is gone, but not their present, nor they themselves before the next start.
    auto* sparkle = Find<SpecialGiftModel>("bling-6001");
    EXPECT_FALSE(sparkle->GetData());
    // An update without a record must not take away the bubble that is tapped next.
    CharacterManager::Instance().OnUpdate(1 / 30.0f);
    sparkle->m_floatingUI->OnClick();
    // The list goes on growing, so this is the baron's request and one more.
    EXPECT_EQ(http.requests.size(), 2u);
    http.Answer(Given());
    EXPECT_FALSE(sparkle->m_floatingUI);
    MainController::Instance()->OnFocusIn(*sparkle);
    Play({"until SpecialName \"Sir Sparkle\" within 1", "tap Mortal", "until TimeText \"0 days left\" within 1"});
}

TEST_F(SpecialVisitorsTest, ArrowsPassOverThoseForWhomThereWasNoRoom) {
    // Madame Ledger keeps her record but has no figure in the scene.
    Find("business-6002")->Owner()->DestroyNow();
    MainController::Instance()->OnFocusIn(*Find("bling-6001"));
    // Next goes from Sir Sparkle past the missing Madame Ledger to the baron. Going back from Sir
    // Sparkle, who is the first, leads round to Granny Tick, the last.
    Play({"until SpecialName \"Sir Sparkle\" within 1", "wait 0.5", "tap Btn_Next",
          "until SpecialName \"Baron Velvet\" within 1", "wait 0.5", "tap Btn_Prev",
          "until SpecialName \"Sir Sparkle\" within 1", "wait 0.5", "tap Btn_Prev",
          "until SpecialName \"Granny Tick\" within 1"});
}

TEST_F(SpecialVisitorsTest, ATapLeadsToThemUnlessTheCameraLooksCloselyAlready) {
    Find("time-6005")->OnTouchEvent({});
    Play({"until SpecialName \"Granny Tick\" within 1", "expect no UIHeader"});
    Pass(2);
    Find("bling-6001")->OnTouchEvent({});
    // The wait gives a wrong change of the name time to show; without it the check would pass too
    // early.
    Play({"wait 0.5", "expect SpecialName \"Granny Tick\"", "back", "until UIHeader within 1"});
    Pass(3);
    CameraManager::Instance().m_worldCamera->OnFixedCamera(MainController::Instance()->Owner());  // as at the statue
    Find("bling-6001")->OnTouchEvent({});
    Play({"wait 0.5", "expect no SpecialName"});
}

// They would lead the camera into a wall otherwise.
TEST_F(SpecialVisitorsTest, StayAndTurnToThePlayerWhileTheyAreLookedAt) {
    const SceneObject* eye = CameraManager::Instance().m_worldCamera->Owner();
    // The characters are updated by hand, in 30 ticks a second, and the scene moves on by the same
    // time after each, so 12 seconds are 360 ticks.
    const auto live = [](int seconds) {
        for (int tick = 0; tick < 30 * seconds; ++tick) {
            CharacterManager::Instance().OnUpdate(1 / 30.0f);
            Pass(1 / 30.0f);
        }
    };
    for (const char* name : {"bling-6001", "business-6002", "luxury-6004", "time-6005"}) {
        auto* visitor = Find(name);
        visitor->AI()->ResetDoingNow(true);
        // With walking as the only choice they would surely set off, so standing still can only
        // come from being looked at.
        visitor->AI()->m_weightTable = {{CharacterBehaviorUnit::BehaviorType::Walk, 1}};
        live(2);
        MainController::Instance()->OnFocusIn(*visitor);
        // Taken after the focus begins, as they may have walked during the two seconds before.
        const glm::vec3 place = visitor->Owner()->Position();
        live(12);
        EXPECT_LT(glm::distance(visitor->Owner()->Position(), place), 0.01f) << name;
        // A product above 0.6 means less than about 53 degrees off. The direction to the camera
        // includes its height, so somebody who stands upright need not reach 1.
        EXPECT_GT(glm::dot(visitor->Owner()->Forward(), glm::normalize(eye->Position() - place)), 0.6f) << name;
        MainController::Instance()->OnResetCamera();
        Screens().Hide<class UISpecialCharacterFocusing>();
        // The greatest of twelve distances, taken once a second, counts.
        float farthest = 0;  // they may come back
        for (int second = 0; second < 12; ++second) {
            live(1);
            farthest = std::max(farthest, glm::distance(visitor->Owner()->Position(), place));
        }
        EXPECT_GT(farthest, 0.5f) << name << " goes on";
    }
}

TEST_F(SpecialVisitorsTest, WhatIsToldOfOneIsntToldOfTheNext) {
    MainController::Instance()->OnFocusIn(*Find("bling-6001"));
    // Back closes only the text and leaves the visitor on the screen. The text is then opened
    // again, so that the whole screen is hidden with it still open.
    Play({"until SpecialName \"Sir Sparkle\" within 1", "tap Mortal", "until TimeText within 1", "back",
          "until no TimeText within 1", "expect SpecialName", "wait 0.5", "tap Mortal", "until TimeText within 1"});
    Screens().Hide<class UISpecialCharacterFocusing>();
    Pass(0.5f);
    MainController::Instance()->OnFocusIn(*Find("business-6002"));
    Play({"until SpecialName \"Madame Ledger\" within 1", "expect no TimeText", "tap Btn_Favor"});
}

// A player with a real server.
class SpecialGiftsTest : public DeviceTest {};

TEST_F(SpecialGiftsTest, AReplyThatGetsLostPaysOnce) {
    home.server.Order("give 6004 1");
    EndAndStart();
    std::vector<std::pair<int32_t, BigInt>> owned;
    // The gift is gold, so the counts of all other items are noted to show that the repeated
    // exchange leaves them alone.
    for (const ItemData& item : UserData::UserInventory->GetAll())
        if (item.Key != Gold) owned.emplace_back(item.Key, item.Count);
    UserData::UserInventory->Set(Gold, 1'000);
    // The server loses its reply to the next request, so the reward has to be asked for again.
    home.server.Order("drop");
    BigInt gift;
    WebRequestAPI::SpecialRewardGet(BaronVelvet, [&](const auto& given) { gift = BigInt::FromText(given[0].count); });
    // Earned while the request is still under way. The gift has to be added to it: 1000 + 50 +
    // gift, where paying twice would give the gift twice and taking over an older count would lose
    // the 50.
    UserData::UserInventory->Increase(Gold, 50, false);
    Frames(60);
    // Shows that the callback did run, without which the sum below would prove little.
    EXPECT_GT(gift, 0);
    EXPECT_EQ(UserData::UserInventory->GetCount(Gold), gift + 1'050);
    for (const auto& [id, count] : owned)
        EXPECT_EQ(UserData::UserInventory->GetCount(id), count) << id << ", which somebody may wear";
    EXPECT_GT(UserData::UserSpecial->Get(BaronVelvet)->m_lastRewardDate, DateTime::Min());
    // The total must also survive a new start, not just stand in the memory of this one.
    EndAndStart();
    EXPECT_EQ(UserData::UserInventory->GetCount(Gold), gift + 1'050);
}
}  // namespace
