/*
 * Checks how a resident's m_photosynthesis decides what they show and do: the status of their
 * sprout, the rest in the sun under a bubble, and further down the hearts that they produce. The
 * fixture keeps one resident, gives them 50 points and loads the island. A test writes into the
 * resident's data, lets time pass with Live and reads the outcome from the data, the AI, the
 * bubble or the inventory. The accessors look the resident up on each call, so they still work
 * after a scene has been loaded again.
 */
#include "../ui/screen_test.h"
#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_photosynthesis_updater.h"
#include "actors/character_ui.h"
#include "actors/path_finder_manager.h"
#include "bubbles/floating_ui.h"
#include "common/account/new_account.h"
#include "common/wire/user_account.h"
#include "economy/item_logic.h"
#include "engine/interface/opacity_group.h"
#include "engine/picture/material.h"
#include "engine/picture/renderer.h"
#include "player/character_container.h"
#include "player/item_container.h"
#include "player/offline_manager.h"
#include "player/user_data.h"
#include "scenes/main_controller.h"
#include "ui/button_event_listener.h"

namespace {
using Status = CharacterPhotosynthesisUpdater::AntenaStatus;

// One resident on the island, whose time only a test moves on.
class EnergyTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        WebResponse::UserAccount account = NewAccountAfterTutorial("ann", DateTime::FromDate(2026, 5, 1));
        // Leaves the first character alone in the account, which is the one that Data() finds.
        account.userCharacter.resize(1);
        UserData::Init(account);
        Data().m_photosynthesis = 50;
        Scenes::Load("Main");
        Pass(0.5f);
    }
    static CharacterData& Data() { return *UserData::UserCharacter->GetAll().begin(); }
    static CharacterModel& Resident() { return *CharacterManager::Instance().Get<CharacterModel>(Data().Key); }
    static CharacterPhotosynthesisUpdater& Energy() { return *Resident().m_photosynthesisUpdater; }
    // Counts in whole steps, so even 0.1 seconds or less make at least one. The world goes first,
    // then the resident, then their UI, which thereby shows what the resident has just decided.
    static void Live(float seconds) {
        for (float passed = 0; passed < seconds; passed += MainController::UpdateStep) {
            World::Frame(MainController::UpdateStep);
            Resident().Process(MainController::UpdateStep);
            Resident().m_ui->OnUpdate(MainController::UpdateStep);
        }
    }
    static BigInt Hearts() { return UserData::UserInventory->GetCount(4); }
};

TEST_F(EnergyTest, TheSproutShowsHowMuchIsLeft) {
    // Both sides of each border: 0 and below is Charging, 1 to 30 Starvation, 31 to 70 Satiation,
    // and from 71 on Full.
    const std::pair<int32_t, Status> cases[]{{31, Status::Satiation}, {30, Status::Starvation}, {1, Status::Starvation},
                                             {70, Status::Satiation}, {71, Status::Full},       {100, Status::Full},
                                             {0, Status::Charging},   {-2, Status::Charging}};
    for (const auto& [points, status] : cases) {
        Energy().UpdateAntenaStatus(points);
        EXPECT_EQ(Energy().m_currentStatus, status) << points;
    }
}

TEST_F(EnergyTest, WhoArrivesFullGlows) {
    // The points are set before the scene loads again, and nobody calls UpdateAntenaStatus here.
    // The glow has to come from the arrival itself.
    Data().m_photosynthesis = 90;
    Scenes::Load("Main");
    Pass(0.5f);
    EXPECT_GT(Energy().m_antena->GetInChildren<Renderer>(true)->SharedMaterial().Glow(), 0);
}

TEST_F(EnergyTest, WhoIsTiredSitsInTheSunUntilTheyAreCalledAwayOrFull) {
    Data().m_photosynthesis = 0;
    Energy().UpdateAntenaStatus(0);
    Live(1);
    // The UI drops its own reference when the rest ends, so the test keeps one to see that the
    // bubble has been switched off.
    const Ref<FloatingUI> bubble = Resident().m_ui->m_floatingUI;
    ASSERT_TRUE(bubble);
    EXPECT_EQ(bubble->m_type, FloatingUI::Charging);
    EXPECT_EQ(Resident().m_ui->Get<OpacityGroup>()->Opacity(), 0);
    Brush::Context look;
    Resident().m_ui->Get<OpacityGroup>()->Enter(look, {});
    EXPECT_FALSE(look.stopsTouch) << "it would keep fingers from the one below it";

    // Calling them away ends the rest at once, without a step of time in between.
    Resident().AI()->ResetDoingNow(true);
    EXPECT_FALSE(Resident().m_ui->m_floatingUI);
    EXPECT_FALSE(bubble->Owner()->IsActive());
    CharacterBehaviorUnit::OnIdle(Resident().AI(), 2, CharacterAnimationState::Idle, false);
    Live(1);
    EXPECT_EQ(Resident().m_ui->Get<OpacityGroup>()->Opacity(), 1);
    // The rest that was broken off gave nothing. The points are there once the resident has had
    // time to sit down again.
    Live(20);
    EXPECT_EQ(Data().m_photosynthesis, 90);
}

TEST_F(EnergyTest, ATapOnTheBubbleEndsTheWait) {
    Data().m_photosynthesis = 0;
    Energy().UpdateAntenaStatus(0);
    Live(1);
    ASSERT_TRUE(Resident().m_ui->m_floatingUI);
    // The tap takes effect in the next steps, so a tenth of a second is enough to go from 0 to 90.
    Resident().m_ui->m_floatingUI->OnClick();
    Live(0.1f);
    EXPECT_EQ(Data().m_photosynthesis, 90);
    EXPECT_FALSE(Resident().m_ui->m_floatingUI);
}

TEST_F(EnergyTest, ATapThatComesTooLateCostsNothing) {
    Data().m_photosynthesis = 0;
    Energy().UpdateAntenaStatus(0);
    Live(1);
    const Ref<FloatingUI> bubble = Resident().m_ui->m_floatingUI;
    ASSERT_TRUE(bubble);
    // Goes on one step at a time to stop in the very step that brings the points, when a tap on
    // the bubble is already too late. The limit of 1000 steps keeps a failure from running
    // forever.
    for (int i = 0; i < 1000 && Data().m_photosynthesis == 0; ++i) Live(MainController::UpdateStep);
    bubble->OnClick();
    Live(MainController::UpdateStep);
    EXPECT_FALSE(bubble->Owner()->IsActive());
    Live(25);  // the first ten seconds after the rest have not passed
    EXPECT_EQ(Data().m_photosynthesis, 90);
}

TEST_F(EnergyTest, SomethingBuiltLetsThemGoOnCharging) {
    Data().m_photosynthesis = 0;
    Energy().UpdateAntenaStatus(0);
    Live(1);
    // Paths are set up anew and everybody is placed again in the middle of the rest, which has to
    // go on afterwards.
    PathFinderManager::Instance().Init();
    CharacterManager::Instance().RespawnAll();
    Live(0.2f);
    EXPECT_FALSE(Resident().AI()->Interactable()) << "a show could call them";
    EXPECT_EQ(Resident().AI()->BehaviorStatus, CharacterBehaviorUnit::BehaviorType::Charging);
    EXPECT_TRUE(Resident().m_ui->m_floatingUI);
    Live(19);
    EXPECT_EQ(Data().m_photosynthesis, 90);
}

TEST_F(EnergyTest, AHeartIsCollectedOnce) {
    // A cycle of 0 means that a heart is due. The 60 seconds keep it from being collected by
    // itself during the two seconds of this test.
    Data().m_productionCycle = 0;
    Data().m_productionAutoAcquire = 60;
    Live(0.1f);
    auto& heart = Resident().m_ui->Owner()->Need("Harvested").Need<ButtonEventListener>();
    ASSERT_TRUE(heart.Owner()->IsActiveSelf());
    const BigInt before = Hearts();
    // Two taps before any time passes, and a third one a second later, may bring no more than a
    // single tap.
    heart.OnPointerClick({});
    heart.OnPointerClick({});
    Live(1);
    const BigInt after = Hearts();
    EXPECT_GT(after, before);
    heart.OnPointerClick({});
    Live(1);
    EXPECT_EQ(Hearts(), after);
    EXPECT_GT(Data().m_productionCycle, 0);
}

TEST_F(EnergyTest, AHeartThatWasDueAtSeaIsCollectedOnTheIsland) {
    UserData::NickName = "Moby";  // or the whale asks for one first
    // The heart is due after 1 second and collected by itself 3 seconds later, so both moments lie
    // within the 8 seconds at sea. The count is taken after those, which proves that the gain
    // comes on the island.
    Data().m_productionCycle = 1;
    Data().m_productionAutoAcquire = 3;
    Scenes::Load("Landscape");
    Pass(8);
    const BigInt before = Hearts();
    Scenes::Load("Main");
    Pass(0.5f);
    Live(2);
    EXPECT_GT(Hearts(), before);
}

TEST_F(EnergyTest, AHeartWaitsWhileTheGameRests) {
    Data().m_productionCycle = 0;
    // Half a second is over long before the second of offline time ends. Neither that nor the tap
    // may collect the heart until the mode is switched off.
    Data().m_productionAutoAcquire = 0.5f;
    Live(0.1f);
    const BigInt before = Hearts();
    OfflineManager::Instance().OfflineMode = true;
    Live(1);
    auto& heart = Resident().m_ui->Owner()->Need("Harvested").Need<ButtonEventListener>();
    heart.OnPointerClick({});
    EXPECT_TRUE(heart.Owner()->IsActiveSelf());
    EXPECT_EQ(Hearts(), before);
    OfflineManager::Instance().OfflineMode = false;
    Live(0.1f);
    EXPECT_GT(Hearts(), before);
}
}  // namespace
