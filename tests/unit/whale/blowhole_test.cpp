/*
 * Plays the blowhole against small made-up tables: its heart gauge, the fountain, the charges a
 * tap spends, the bubbles that show them and the camera lock during a flight. The fixture builds a
 * scene with one Blowhole and a canvas, then calls the touch and update handlers directly, so
 * tests decide how many frames pass. Points, hearts and charges live in the user data, which tests
 * set beforehand and read afterwards. Shown turns the state of the gauge into a string that can be
 * compared.
 */
#include "whale/blowhole.h"

#include "../economy/economy_test.h"
#include "core/app_controller.h"
#include "core/camera_manager.h"
#include "data/user_prefs.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/text_template.h"
#include "player/blow_hole_interaction_reward_contoller.h"
#include "player/whale_emotion.h"
#include "tutorial/guide.h"
#include "whale/blowhole_ui.h"

// The head of a scene with room for widgets.
class BlowholeStage : public AppController {
public:
    FIELDS_AFTER(AppController)
};
// The template in SetUp asks for this component by name, so it has to be registered.
REGISTER_COMPONENT(BlowholeStage);

namespace {
class BlowholeTest : public EconomyTest {
protected:
    // The tables are filled in the constructor, so they stand before any SetUp runs. The expected
    // numbers below come from these settings.
    BlowholeTest() {
        Rows<DSFacilities>("Key,Type,ManufacturingItemID,ManufacturingCount\n1,Blowhole,7,1\n2,FishingHole,2,100\n");
        Rows<DSFacilities_Setting>(
            "Key,BaseBlockObject,ConditionLevel,Grade,ProductionMethod,ManufacturingTime,UnloadkedObjectGroup\n"
            "Blowhole,Base_1,1,1,manual,0,\nFishingHole,Base_1,1,1,auto,10,\n");
        Settings("MaxHeartGaugePoint,30\nHeartGaugeLevel1,10\nHeartGaugeLevel2,20\nHeartGaugeLevel3,30\n"
                 "HeartGaugeDecreaseTime,30\nMaxFountainGaugePoint,180\nMaxHeartRewardItemCount,15\n"
                 "ResetHeartGaugePoint,0\nMaxHeartRewardFountainGaugePoint,30\nBlowTabIncreaseEmotionPoint,20\n"
                 "MaxEmotionPoint,100\nBlowHoleInteractionRewardLimitCount,10\nBlowHoleInteractionCooldown,10\n"
                 "BlowHoleInteractionRewardDivider,1\nOfflineEntryTime,60\n");
    }

    void SetUp() override {
        EconomyTest::SetUp();
        UserPrefs::SetBool("Tutorial_Guide29", true);
        // The fountain counts from this moment, which makes the seconds that pass in a test add up
        // from zero.
        UserData::UserDuration->m_fountain = Now();
        Facilities().Add(1, 1, 1, 1, Now());
        SceneObject* scene = Template::Parse("Scene   BlowholeStage worldSpaceCanvas=Widgets\n"
                                             "  Blowhole  use=Prefab/Facilities/Blowhole\n"
                                             "    Hole\n"
                                             "  Widgets   Rect at=fill  Canvas\n",
                                             "test")
                                 ->Build();
        m_hole = scene->GetInChildren<Blowhole>();
        m_widgets = scene->Find("Widgets");
        CameraManager::Instance().m_worldCamera->m_mode = GameCamera3D::Mode::Local;
        m_hole->Init(m_widgets.Get());
        m_hole->Play();
        // The template has no gauge of its own, so it can be looked up only after the hole has
        // been given the widgets. The search includes inactive objects, as the gauge may be
        // hidden.
        m_gauge = m_widgets->GetInChildren<BlowholeUI>(true);
    }

    void Tap() { m_hole->OnTouchEvent({}); }
    static void Fill(int points) { Inventory().Set(Items::Gauge, points); }
    // The pictures of the gauge that show.
    std::string Shown() {
        // One frame has to pass first, or the pictures would still show the state before the last
        // change.
        m_gauge->OnUpdate(1 / 30.0f);
        std::string shown;
        for (const char* part : {"HeartBg", "Level1", "Level2", "Level3", "MaxHeartGauge", "MaxFountainGauge"})
            if (m_gauge->Owner()->Find(part)->IsActiveSelf()) shown += std::string(part) + " ";
        return shown;
    }

    Ref<Blowhole> m_hole;
    Ref<SceneObject> m_widgets;
    Ref<BlowholeUI> m_gauge;
};

TEST_F(BlowholeTest, ItsHeartFillsBurstsAndGivesWayToTheFountain) {
    EXPECT_EQ(Shown(), "HeartBg Level1 ");
    // Each level includes its upper bound: 10 points are still Level1 and 11 are Level2. At 30 the
    // full heart takes the place of Level3.
    for (const auto& [points, pictures] : std::map<int, std::string>{{10, "HeartBg Level1 "},
                                                                     {11, "HeartBg Level2 "},
                                                                     {21, "HeartBg Level3 "},
                                                                     {30, "HeartBg MaxHeartGauge "}}) {
        Fill(points);
        EXPECT_EQ(Shown(), pictures);
    }
    Later(100);
    EXPECT_EQ(Shown(), "HeartBg MaxHeartGauge ") << "a full one doesn't empty";
    // The tap on a full heart pays 15 hearts, puts the gauge back to 0 and raises the emotion by
    // 20, as the settings say.
    Tap();
    EXPECT_EQ(Inventory().GetCount(Items::Heart), 15);
    EXPECT_EQ(Inventory().GetCount(Items::Gauge), 0);
    EXPECT_EQ(UserData::UserWhaleEmotion->m_emotionPoint, 20);
    EXPECT_EQ(Shown(), "") << "it takes a breath";

    // 100 and 50 seconds have passed and the burst adds 30, which makes the 180 that
    // MaxFountainGaugePoint asks for.
    Later(50);  // the burst has brought the fountain nearer by 30 seconds
    EXPECT_EQ(Shown(), "MaxFountainGauge ");
    Tap();
    // The tap still adds a point to the heart, but the full fountain keeps its picture.
    EXPECT_EQ(Inventory().GetCount(Items::Gauge), 1);
    EXPECT_EQ(Shown(), "MaxFountainGauge ");
}

TEST_F(BlowholeTest, NoGuideLaysItsVeilOverTheFountainAndItsRainbow) {
    EXPECT_TRUE(Guide::MayBegin());
    m_hole->OnFountain();
    // At 30 frames a second guides are held back after 17 seconds and free again after 19.
    Frames(17 * 30);
    EXPECT_FALSE(Guide::MayBegin());
    Frames(2 * 30);
    EXPECT_TRUE(Guide::MayBegin());
}

TEST_F(BlowholeTest, EachTapSpendsAChargeButNotRightAfterAReward) {
    UserData::CurrentBlowHoleInteractionRewardCount = 3;
    Tap();
    Tap();
    EXPECT_EQ(UserData::CurrentBlowHoleInteractionRewardCount, 1);
    Fill(30);
    // The first of these taps bursts the heart and the second adds a point to the new one. Neither
    // takes a charge.
    Tap();
    Tap();
    EXPECT_EQ(Inventory().GetCount(Items::Gauge), 1);
    EXPECT_EQ(UserData::CurrentBlowHoleInteractionRewardCount, 1);
    // 31 frames are just over a second, after which a tap costs a charge again.
    for (int i = 0; i < 31; ++i) m_gauge->OnUpdate(1 / 30.0f);
    Tap();
    EXPECT_EQ(UserData::CurrentBlowHoleInteractionRewardCount, 0);
}

TEST_F(BlowholeTest, ABubbleMakesWayForWhoeverStandsInIt) {
    UserData::CurrentBlowHoleInteractionRewardCount = 6;
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    const SceneObject& bubble = *m_hole->Owner()->Find("Charge1");
    SceneObject* somebody = Template::Parse("Somebody ModelRenderer model=Model/Resident", "somebody")->Build();
    // Half a unit below the bubble, so that the body reaches into it.
    somebody->SetPosition(bubble.Position() - glm::vec3(0, 0.5f, 0));
    // Runs 90 frames, three seconds, so that a fade has come to its end before the opacity is
    // read.
    const auto opacity = [&](const char* name) {
        for (int frame = 0; frame < 90; ++frame) {
            Frames();
            m_hole->OnUpdate(1 / 30.0f);
        }
        return m_hole->Owner()->Find(name)->GetInChildren<MeshRenderer>(true)->Opacity();
    };
    EXPECT_EQ(opacity("Charge1"), 1);
    // Only the bubble around the person in focus fades. Charge6 stays, and Charge1 comes back once
    // nobody is in focus.
    camera.OnFocusing(somebody, 4, 4, somebody);
    EXPECT_EQ(opacity("Charge1"), 0);
    EXPECT_EQ(opacity("Charge6"), 1);
    camera.OnFocusing(nullptr, 0, 0);
    EXPECT_EQ(opacity("Charge1"), 1);
}

// Whoever taps a resident hides all widgets, also a heart on its way.
TEST_F(BlowholeTest, TheCameraIsFreeAgainHoweverAFlightEnds) {
    // A reference, so each check below reads the lock as it is at that moment.
    const bool& isLocked = CameraManager::Instance().m_worldCamera->m_lock;
    Tap();
    Frames(3);
    // The second heart sets off while the first is still flying. The lock has to outlast both
    // starts and be gone when the flights are over.
    Tap();
    Frames(7);
    EXPECT_TRUE(isLocked);
    Frames(30);
    EXPECT_FALSE(isLocked);

    Tap();
    Frames(3);
    EXPECT_TRUE(isLocked);
    // Hiding the widgets cuts the flight short, and the lock has to go at once because nothing
    // would land to release it. The tap after that shows that a later flight still locks and frees
    // as usual.
    m_widgets->SetActive(false);
    EXPECT_FALSE(isLocked);
    m_widgets->SetActive(true);
    Tap();
    Frames(40);
    EXPECT_FALSE(isLocked);
}
}  // namespace
