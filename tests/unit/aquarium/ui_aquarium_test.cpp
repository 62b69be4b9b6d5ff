/*
 * Walks through the aquarium screen with scripted taps and checks the outcome in the player's
 * data, the sound manager and the world camera. The fixture prepares an account, changes its
 * inventory and then loads the scene, so a test begins with the screen already open. Play runs its
 * steps in order, and the expectations between two calls read the same singletons that the screen
 * has just changed. Volumes, music and camera mode are shared state, which is why tests compare
 * them before, during and after a visit.
 */
#include "../ui/screen_test.h"
#include "aquarium/aquarium_controller.h"
#include "aquarium/aquarium_prop_agent.h"
#include "aquarium/ui_aquarium.h"
#include "common/account/new_account.h"
#include "core/camera_manager.h"
#include "core/scene_controller.h"
#include "core/sound_manager.h"
#include "player/item_container.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "scenes/main_controller.h"

namespace {
constexpr int32_t Waves = 5111001, Rain = 5111002, Puffer = 5021002, Tank = 5011002, Coral = 5031001;

// Before the bowl, with two sounds to choose from.
class UIAquariumTest : public ScreenTest {
protected:
    // The order matters: Init makes the account whose inventory is changed next, and the scene is
    // loaded last because the first test expects the notices for these items as soon as the screen
    // is open.
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        UserData::UserInventory->Increase(Rain, 1, true);
        UserData::UserInventory->SetNew(Puffer);
        Scenes::Load("Aquarium");
        Pass(1);
        Screens().FadeOff(0);
    }
    // Three pairs occur below: 0.5 and 0.2 before the bowl, 1 and 0.05 in rest mode, 1 and 1 once
    // the aquarium is left.
    static void ExpectVolumes(float music, float mainTheme) {
        EXPECT_FLOAT_EQ(SoundManager::Instance().GetBGMVolume(), music);
        EXPECT_FLOAT_EQ(SoundManager::Instance().GetMAINVolume(), mainTheme);
    }
    // Asks for this very clip, not just for some music, so a change of sound can be told from one
    // that went on.
    static bool Plays(const char* path) {
        return SoundManager::Instance().IsPlayingBGM(Resources::Load<SoundClip>(path));
    }
    static GameCamera3D::Mode Mode() { return CameraManager::Instance().m_worldCamera->m_mode; }
};

TEST_F(UIAquariumTest, SaysWhatIsNewAndLeadsThere) {
    Play({"expect UIAquarium/NameText \"Round Bowl\"", "expect AquaPetNew_Noti", "expect SoundNew_Noti",
          "expect no FieldPropNew_Noti"});
    // There was no notice for this kind a moment ago. It has to appear while the screen stays
    // open, not only when it is opened again.
    UserData::UserInventory->Increase(Coral, 1, true);
    Play({"until FieldPropNew_Noti within 0.1"});
    // Only the first entry spells out its type, since the others are converted to it. The way back
    // from each screen has to end at UIAquarium, or the next tap would find no button.
    for (const auto& [button, screen] : {std::pair("Btn_AquaPet", "UIAquariumAquapet"),
                                         {"Btn_FieldProp", "UIAquariumDecorating"},
                                         {"Btn_Photo", "UICamera"},
                                         {"Btn_Sound", "UIAquariumSound"}}) {
        SCOPED_TRACE(screen);
        Play({(std::string("tap UIAquarium/") + button).c_str(), "wait 1", "expect no UIAquarium",
              (std::string("expect ") + screen).c_str(), "back", "wait 1", "expect UIAquarium"});
    }
    // Both notices were there at the beginning, so it is the visits in the loop that have taken
    // them away.
    Play({"expect no AquaPetNew_Noti", "expect no SoundNew_Noti"});
}

TEST_F(UIAquariumTest, RemindsOfAPhotograph) {
    // Due in one second: after 0.1 s there is no notice yet, and after 0.1 + 1.5 = 1.6 s there is.
    UserData::UserQuest->m_nextCameraQuest = Now().AddSeconds(1);
    Play({"wait 0.1", "expect no CameraQuest_Noti", "wait 1.5", "expect CameraQuest_Noti"});
}

TEST_F(UIAquariumTest, RestsBeforeTheWater) {
    ExpectVolumes(0.5f, 0.2f);
    Play({"tap Btn_Look", "wait 1", "expect no UIAquarium"});
    EXPECT_EQ(Mode(), GameCamera3D::Mode::AquariumRest);
    // Resting turns the music up from 0.5 to 1 and the main theme down from 0.2 to 0.05.
    ExpectVolumes(1, 0.05f);

    // The list of sounds is opened on top of rest mode here, so going back must lead to rest mode,
    // with its camera and volumes, while the chosen sound plays on.
    Play({"tap UIAquariumRestMode/Btn_Sound", "wait 1", "tap UIAquariumSoundActiveSlot/Btn_Play", "wait 0.2", "back",
          "wait 1", "expect no UIAquariumSound", "expect UIAquariumRestMode"});
    EXPECT_TRUE(Plays("Music/Aquarium/RainOnGlass"));
    EXPECT_EQ(Mode(), GameCamera3D::Mode::AquariumRest);
    ExpectVolumes(1, 0.05f);

    Play({"back", "wait 1", "expect no UIAquariumRestMode", "expect UIAquarium"});
    EXPECT_EQ(Mode(), GameCamera3D::Mode::Aquarium);
    ExpectVolumes(0.5f, 0.2f);
}

TEST_F(UIAquariumTest, PlaysTheSoundThatWasChosen) {
    EXPECT_TRUE(Plays("Music/Aquarium/GentleWaves"));
    // The second sound from SetUp fills the one slot that can be played; two more stay locked.
    // Playing it moves its title into the slot of what plays now.
    Play({"tap UIAquarium/Btn_Sound", "wait 1", "expect UIAquariumSoundPlayNowSlot/TitleText \"Gentle Waves\"",
          "expect UIAquariumSoundActiveSlot/TitleText \"Rain on Glass\"", "expect UIAquariumSoundLockSlot count 2",
          "tap UIAquariumSoundActiveSlot/Btn_Play", "wait 0.2",
          "expect UIAquariumSoundPlayNowSlot/TitleText \"Rain on Glass\""});
    EXPECT_EQ(UserData::UserAquarium->m_soundID, Rain);
    EXPECT_TRUE(Plays("Music/Aquarium/RainOnGlass"));
    // The value in memory is overwritten after saving, so only what Save has written can bring
    // Rain back.
    UserData::UserAquarium->Save();
    UserData::UserAquarium->m_soundID = Waves;
    UserData::UserAquarium->Load({});
    EXPECT_EQ(UserData::UserAquarium->m_soundID, Rain);
}

TEST_F(UIAquariumTest, TriesTheBigTank) {
    Play({"tap Btn_Test", "wait 0.5", "expect UIAquarium/NameText \"Big Tank\""});
    EXPECT_EQ(AquariumController::Instance()->m_fishbowl->Key, Tank);
    EXPECT_EQ(AquariumController::Instance()->m_propAgent->Owner()->Name(), "BigTank");
    // Tapping once more must not leave a third entry behind.
    Play({"tap Btn_Test", "wait 0.5"});
    EXPECT_EQ(UserData::UserAquarium->Count(), 2u);
}

TEST_F(UIAquariumTest, GivesTheIslandItsMusicBack) {
    // Six seconds are enough for the change of scene, after which the main controller exists. Both
    // volumes are back at 1 and the aquarium's sound has stopped.
    Play({"back", "wait 6"});
    EXPECT_TRUE(MainController::Instance());
    ExpectVolumes(1, 1);
    EXPECT_FALSE(SoundManager::Instance().IsPlayingBGM());
}

TEST_F(UIAquariumTest, LeavesTheTitleItsMusicWhenTheGameHasToBeginAnew) {
    // Here nobody taps the way out, yet the lowered volumes have to be restored all the same.
    SceneController::Restart();
    Pass(6);
    ExpectVolumes(1, 1);
}
}  // namespace
