/*
 * Tests how the island grows with the player's level: which layers of land are shown, the clips
 * that raise them, and the show that plays when a level is reached. Grow sets the level, reports
 * it to the main controller and calls PlayNext until the show has begun, which a missing UIHeader
 * tells. Watch lets the time pass until the header is back. Around that the tests check that
 * messages and guides wait for the show, and that the camera is free again after it.
 */
#include "facilities/land_mark.h"

#include "../ui/screen_test.h"
#include "common/account/guide_field.h"
#include "common/account/new_account.h"
#include "common/tables/whale_rows.h"
#include "core/camera_manager.h"
#include "engine/clip_player.h"
#include "engine/picture/mesh.h"
#include "engine/picture/mesh_renderer.h"
#include "facilities/ui_facilities_upgrade_popup.h"
#include "hud/island_shows.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "player/whale_status_contanier.h"
#include "scenes/main_controller.h"

namespace {
// Somebody on the main scene, whose whale has just grown.
class LandMarkTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        Scenes::Load("Main");
        Pass(0.5f);
        Screens().FadeOff(0);
        CameraManager::Instance().Init(Main().Home(), GameCamera3D::Mode::Local);
        Main().SetSurroundings(true);
        // Leaves nothing over from entering the scene, so a message seen later is one that the
        // test has sent.
        GameNotificationManager::Instance().Clear();
        Screens().Hide("UIBasicNotification");
    }

    static MainController& Main() { return *MainController::Instance(); }
    static LandMark& Land() { return *Main().m_landMark; }
    static std::set<std::string> Shown() {
        std::set<std::string> shown;
        for (const auto& layer : Land().m_layer)
            if (layer->IsActiveSelf()) shown.insert(layer->Name());
        return shown;
    }
    // Takes the number of rows for the highest level, which holds as long as the levels count from
    // 1 without a gap.
    static int32_t LastLevel() { return static_cast<int32_t>(TableDataManager::TableOf<DSWhale_Level>().size()); }
    // The level has to be set before the expansion is reported. The number of tries is bounded, so
    // a show that doesn't begin can't hang the test.
    static void Grow(int32_t level) {
        UserData::Level = level;
        Main().OnLandMarkExpansion();
        for (int i = 0; i < 50 && !IsPlaying(); ++i) IslandShows::PlayNext();  // after the breath of an earlier one
    }
    static bool IsPlaying() { return !Screens().IsShowUI("UIHeader"); }
    // To the end of the show, past the news of the new level.
    static void Watch() {
        // At most 60 steps of half a second, so 30 seconds. The popup with the news is hidden in
        // each step, as nobody is there to tap it away.
        for (int i = 0; i < 60 && IsPlaying(); ++i) {
            Pass(0.5f);
            Screens().Hide("UIWhaleUpgrade");
        }
    }
};

TEST_F(LandMarkTest, ShowsWhatTheLevelsBeforeHaveBrought) {
    // Layers add up: level 4 still shows the one of level 2, besides two more. Rebuild sets them
    // without a show.
    const std::map<int32_t, std::set<std::string>> levels{
        {1, {}},
        {2, {"Meadow"}},
        {4, {"Meadow", "Grove", "Pier"}},
        {LastLevel(), {"Meadow", "Grove", "Pier", "Hill", "Lagoon", "Lighthouse", "Orchard", "Falls", "Castle"}}};
    for (const auto& [level, layers] : levels) {
        UserData::Level = level;
        Land().Rebuild();
        EXPECT_EQ(Shown(), layers) << level;
    }
}

// After a restart no clip is played, so its end has to be what the template shows.
TEST_F(LandMarkTest, EachLayerGrowsFromNothingToWhatItIs) {
    UserData::Level = LastLevel();
    Land().Rebuild();
    ClipPlayer& player = *Land().m_animation;
    ASSERT_TRUE(player.Find("default"));
    EXPECT_GT(player.Find("default")->Length(), 1);
    for (const DSWhale_Level& row : TableDataManager::TableOf<DSWhale_Level>()) {
        // Not every level brings land; its row then names no layer.
        if (row.LandMark.empty()) continue;
        SCOPED_TRACE(row.LandMark);
        const SceneObject* layer = Land().Owner()->FindChild("Object/" + row.LandMark);
        const std::string rise = row.LandMark + "Rises";
        ASSERT_TRUE(layer && player.Find(rise) && player.Find(row.LandMark));
        auto& body = layer->Need<MeshRenderer>();
        // At the start of the rise all shapes have their full weight, which is the land before it
        // has grown. IsGrown has to hold at the end of the clip.
        player.Sample(rise, 0);
        for (const Mesh::BlendShape& piece : body.ItsMesh()->blendShapes) EXPECT_EQ(*body.FindWeight(piece.name), 1);
        // The layer has two clips, the rise and one with its own name. Both have to end with the
        // land grown, whichever was played last.
        for (const std::string& name : {rise, row.LandMark}) {
            const ClipState& clip = *player.Find(name);
            // A clip may move its own layer only, or it would disturb land that stands already.
            for (const ClipTrack& track : clip.Source().tracks) EXPECT_TRUE(track.target.ends_with(row.LandMark));
            player.Sample(name, clip.Length());
            EXPECT_TRUE(Land().IsGrown(row.LandMark)) << name;
        }
    }
}

// A tenth of a second into the show the meadow mustn't be finished, but it has to be when the
// popup opens. After the show it stays so, and the camera is free.
TEST_F(LandMarkTest, TheLandStandsBeforeItsNewsAreTold) {
    Grow(2);
    Pass(0.1f);
    EXPECT_FALSE(Land().IsGrown("Meadow"));
    Play({"until UIWhaleUpgrade within 15"});
    EXPECT_TRUE(Land().IsGrown("Meadow"));
    Play({"tap 540 1500", "wait 0.4", "tap 540 1500", "wait 1", "expect Building count 2",
          "expect Buildings/Name \"Nursery\"", "tap UIWhaleUpgrade/Btn_Ok"});
    Watch();
    Pass(2);
    EXPECT_TRUE(Land().IsGrown("Meadow"));
    EXPECT_TRUE(CameraManager::Instance().m_worldCamera->IsFlyingFreely());

    Grow(20);  // neither land nor buildings
    Play({"until UIWhaleUpgrade within 15", "wait 1", "expect no Buildings"});
}

TEST_F(LandMarkTest, MessagesWaitUntilTheShowIsOver) {
    Grow(2);
    // The layer is switched on as soon as the show begins, though it has yet to rise.
    EXPECT_THAT(Shown(), testing::ElementsAre("Meadow"));
    GameNotificationManager::Toast("The otter has brought a shell.");
    Pass(3);
    EXPECT_TRUE(IsPlaying());
    EXPECT_FALSE(GameNotificationManager::Instance().IsShow());
    Watch();
    Pass(2);
    EXPECT_TRUE(GameNotificationManager::Instance().IsShow());
    EXPECT_TRUE(CameraManager::Instance().m_worldCamera->IsFlyingFreely());
}

// Its first skills may let it grow at once, in the list where a guide has led the player.
TEST_F(LandMarkTest, WhatTheWhaleHasLearnedIsExplainedAfterItHasGrown) {
    // Clears the bit of one guide and leaves the others set, so that no other guide can come up
    // here.
    UserData::CompletedGuideField = AllGuides & ~static_cast<int32_t>(GuideField::Research);
    auto* list = Screens().ShowUI<UIFacilitiesUpgradePopup>();
    Pass(1);
    list->SetMode(UIFacilitiesUpgradePopup::UpgradeType::Whale);
    list->StartResearchGuide();
    Pass(0.5f);
    (*UserData::UserWhaleStatus->GetAll().begin()).Level = 2;
    Pass(0.5f);
    // The level rises while the list is still open. Once it is closed, the pages mustn't appear
    // ahead of the show.
    UserData::Level = 2;
    Main().OnLandMarkExpansion();
    Screens().Hide<UIFacilitiesUpgradePopup>();
    Play({"wait 1", "expect no UITutorialGuidePopup"});
    Grow(2);
    Play({"until UIWhaleUpgrade within 15"});
    Watch();
    Pass(2);
    // The explanation waits for its turn behind the show, so the queue has to be moved on by hand.
    for (int tick = 0; tick < 50; ++tick) IslandShows::PlayNext();
    Play({"until UITutorialGuidePopup/TitleText \"Skills\" within 5"});
}

// The show moves this view object itself, as the check in the middle proves. Skipping has to put
// it back, or the next look from it would start from the wrong place.
TEST_F(LandMarkTest, AShowThatIsSkippedLeavesTheSameIslandAndView) {
    const SceneObject* view = Land().Owner()->FindChild("Views/Meadow");
    const glm::vec3 place = view->Position();
    Grow(2);
    Pass(1);
    EXPECT_NE(view->Position(), place);
    Play({"back", "until UIHeader within 1", "wait 2.5"});
    EXPECT_EQ(view->Position(), place);
    EXPECT_TRUE(Land().IsGrown("Meadow"));
    EXPECT_TRUE(CameraManager::Instance().m_worldCamera->IsFlyingFreely());
    // The show pauses messages, and a skipped one has to lift that pause as well.
    EXPECT_FALSE(GameNotificationManager::Instance().IsPause(NotificationType::Basic));
}

TEST_F(LandMarkTest, AWhaleWithANewBodyCallsThePlayerOut) {
    // Only the row of level 2 gets another body. So the step to 2 is a change, the step to 3
    // changes it once more, and the step from 3 to 5 brings none.
    const_cast<DSWhale_Level*>(TableDataManager::GetData<DSWhale_Level>(2))->Model = "Model/Other";
    Grow(2);
    Pass(1);
    Play({"back", "until UIWhaleMessage within 1"});
    Screens().Hide("UIWhaleMessage");
    // Leaves time for the pause that follows a show, before the next one is asked for.
    Pass(2.5f);
    Grow(3);  // another one again
    Pass(1);
    Play({"back", "until UIWhaleMessage within 1"});
    Screens().Hide("UIWhaleMessage");
    Pass(2.5f);
    Grow(5);  // the same body
    Pass(1);
    Play({"back", "until UIHeader within 1", "expect no UIWhaleMessage"});
}
}  // namespace
