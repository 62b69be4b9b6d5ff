/*
 * Plays the camera screen as a player would, with taps and waits written as short scripts, and
 * checks who is told of its end, when a picture is taken and how the portrait quest is paid.
 * Callbacks append to a string or count, so both a missing call and a second one are noticed. The
 * fixture signs somebody in and puts the next portrait off. Tests about the portrait make it due
 * again or open its screen themselves.
 */
#include "photographs/ui_camera.h"

#include "../ui/screen_test.h"
#include "actors/character_manager.h"
#include "common/tables/game_setting.h"
#include "core/camera_manager.h"
#include "engine/files.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/sharing.h"
#include "photographs/ui_camera_quest.h"
#include "player/capability_container.h"
#include "player/capability_rebuild.h"
#include "player/item_container.h"
#include "player/quest_container.h"

namespace {
using Touch = Input::Touch::Phase;

class UICameraTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        OpenSample("UICamera", "");  // signs somebody in
        Screens().Hide<UICamera>();
        // With the portrait 100 seconds away, the quest doesn't appear over the camera in tests
        // that aren't about it.
        UserData::UserQuest->m_nextCameraQuest = Now().AddSeconds(100);
        Pass(0.5f);
    }

    static BigInt Gold() { return UserData::UserInventory->GetCount(UserData::UserInventory->GoldID()); }
};

// The order counts too: the callback given on opening runs before the one added later. Each
// belongs to one showing, so the "c" of the third opening must not bring back "a" or "b".
TEST_F(UICameraTest, AnswersAllThatWaitForItsEndOnce) {
    std::string ended;
    auto* camera = Screens().ShowUI<UICamera>({.m_callback = [&] { ended += "a"; }});
    camera->AddCallback([&] { ended += "b"; });
    Play({"tap Btn_Close", "wait 1", "expect no UICamera"});
    EXPECT_EQ(ended, "ab");
    const UICamera::UIArgument third{.m_callback = [&] { ended += "c"; }};
    Screens().ShowUI<UICamera>(third);
    Play({"back"});
    EXPECT_EQ(ended, "abc");

    // Who takes the view over has a way back of their own, also later.
    Screens().ShowUI<UICamera>(third);
    // Hidden from outside, the screen drops its callback without calling it. Were it kept, the
    // next way back would give "abccd" or the like instead of "abcd".
    Screens().Hide<UICamera>();
    Pass(1);
    Screens().ShowUI<UICamera>({.m_callback = [&] { ended += "d"; }});
    Play({"back"});
    EXPECT_EQ(ended, "abcd");
}

TEST_F(UICameraTest, HiddenPeopleStaySoForAPictureAndComeBackAfterwards) {
    // A reference, so the checks below read the current state and not the one at the start.
    const bool& isShow = CharacterManager::Instance().IsShow;
    Screens().ShowUI<UICamera>();
    Play({"tap Btn_Toggle", "wait 0.5", "tap Btn_TakeShot", "wait 0.5"});
    EXPECT_FALSE(isShow);
    EXPECT_TRUE(std::filesystem::is_empty(Files::Home() / PrivateCopies::Folder)) << "nobody needs the file";
    Screens().Hide<UICamera>();
    Pass(0.5f);
    EXPECT_TRUE(isShow);
}

TEST_F(UICameraTest, WaitsForTheCameraToArriveAtSomebodyAndNotAnywhereElse) {
    SceneObject* somebody = SceneObject::Create("Somebody");
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    // Makes the flight long enough for the taps and checks below to happen while the camera is
    // still moving.
    camera.m_focusPlayDt = 4;
    const auto fly = [&](SceneObject* target) {
        Screens().ShowUI<UICamera>();
        camera.OnFocusing(target, 3, 5);
    };
    // Tapping twice during the flight leads to one waiting shot. The screenshot appears after the
    // arrival, and the sign for waiting goes away.
    fly(somebody);
    Play({"wait 0.3", "tap twice Btn_TakeShot", "wait 1", "expect Waits", "expect no UIScreenShot",
          "until UIScreenShot within 4", "expect no Waits"});
    EXPECT_FALSE(camera.IsOnItsWay());
    Play({"wait 0.5", "back", "until no UIScreenShot", "until no UICamera"});

    // Whoever changes their mind has no picture taken.
    for (const auto& [change, undo] :
         {std::pair("back", "wait 0"), {"tap Btn_Photo", "tap Btn_Rec"}, {"open UIShop", "back"}}) {
        // Each round changes something while the shot is waiting, then undoes it. The final five
        // seconds outlast the flight of four, so a shot that was merely postponed would show up.
        fly(somebody);
        Play({"wait 0.3", "tap Btn_TakeShot", "wait 0.3", change, "wait 1", "expect no Waits", undo, "wait 5",
              "expect no UIScreenShot"});
    }
    // The same call without a target leaves nothing to wait for, so the picture has to come within
    // half a second.
    fly(nullptr);
    Play({"wait 0.3", "tap Btn_TakeShot", "until UIScreenShot within 0.5"});
}

TEST_F(UICameraTest, SaysThatThereIsNoRoomForAPicture) {
    const Log::Capture quiet;
    Screens().ShowUI<UICamera>();
    // Set after the camera is open, so that what fails is keeping the picture and not opening the
    // screen.
    Files::SetHome("/proc/nowhere");
    Play({"tap Btn_TakeShot", "until ToastMsg ~ \"could not be saved\" within 1", "expect UICamera",
          "expect no UIScreenShot"});
}

TEST_F(UICameraTest, ThePortraitIsWantedWhileItIsDueAndNotInAFilm) {
    // Due from this moment on. Switching to film hides the quest, and switching back brings it up
    // again.
    UserData::UserQuest->m_nextCameraQuest = Now();
    Screens().ShowUI<UICamera>();
    Play({"expect UICameraQuest/Bubble", "tap Btn_Photo", "wait 0.5", "expect no UICameraQuest",  //
          "tap Btn_Rec", "wait 0.5", "expect UICameraQuest", "back", "wait 0.5", "expect no UICamera",
          "expect no UICameraQuest"});
    UserData::UserQuest->m_nextCameraQuest = Now().AddSeconds(10);
    Screens().ShowUI<UICamera>();
    Play({"expect no UICameraQuest"});
}

TEST_F(UICameraTest, EnterTakesThePay) {
    int ended = 0;
    Screens().ShowUI<UICameraQuest>()->CompleteQuest([&] { ++ended; });
    Pass(0.5f);
    Input::FeedStroke({.key = Input::Key::Enter});
    Pass(3);
    EXPECT_EQ(ended, 1);
}

// Three ways of losing the quest screen have to end alike: the callback runs once, no gold is
// added and the portrait stays due. That is also why the rounds can follow each other on the same
// state.
TEST_F(UICameraTest, WhoWaitsForThePortraitGoesOnWithoutThePayWhenSomethingElseHidesIt) {
    UserData::UserQuest->m_nextCameraQuest = Now();
    const BigInt before = Gold();
    const std::pair<const char*, std::function<void()>> ways[]{
        {"another screen", [] { Screens().Hide<UICameraQuest>(); }},
        {"all are cleared", [] { Screens().ClearAll(); }},
        {"the scene ends", [] { Scenes::Load("Main"); }}};
    for (const auto& [what, hide] : ways) {
        int ended = 0;
        Screens().ShowUI<UICameraQuest>()->CompleteQuest([&] { ++ended; });
        Pass(0.5f);
        hide();
        Pass(2);
        EXPECT_EQ(ended, 1) << what;
        EXPECT_FALSE(Screens().IsShowUI<UICameraQuest>()) << what;
    }
    EXPECT_EQ(Gold(), before);
    EXPECT_EQ(UserData::LastSyncCameraRewardCount, 0);
    EXPECT_TRUE(UserData::UserQuest->IsCameraQuestDue());
}

TEST_F(UICameraTest, APortraitIsPaidOnceHoweverOftenOneTaps) {
    // A fixed rate and no capabilities keep the expected pay free of what the sample player has.
    UserData::RegenPerGoldNotContainBuff = 10;
    UserData::UserCapability->Clear();
    const BigInt before = Gold();
    int ended = 0;
    Screens().ShowUI<UICameraQuest>()->CompleteQuest([&] { ++ended; });
    Play({"wait 0.5"});
    // Looked up once beforehand, since the taps are fed as raw touches. Three of them take about
    // 0.18 seconds, less than the screen needs to go away.
    const glm::vec2 button = *Interface::PlaceOf(*Scenes::Find("Btn_Reward"));
    for (const auto phase : {Touch::Began, Touch::Ended, Touch::Began, Touch::Ended, Touch::Began, Touch::Ended}) {
        Input::FeedTouch(1, phase, button);
        Pass(0.03f);
    }
    Play({"back", "wait 2", "expect no UICameraQuest"});
    // The next portrait counts from the payment, and the script runs on for over two seconds after
    // that, hence the tolerance of 3.
    EXPECT_NEAR(UserData::UserQuest->m_nextCameraQuest.SecondsSince(Now()), GameSetting::Int("CameraQuestDuration"), 3);
    EXPECT_EQ(Gold() - before,
              UserData::NormalizedRegenPerGoldNotContainBuff() * GameSetting::Int("CameraQuestRewardTime"));
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(UserData::LastSyncCameraRewardCount, 1);
}
}  // namespace
