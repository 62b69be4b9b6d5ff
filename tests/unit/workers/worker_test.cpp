/*
 * Tests how a worker turns, walks, hides and fades, and how the two shows about workers run,
 * counted in frames. One fixture puts a snail as the worker's figure on flat ground with a
 * navigation mesh, and the tests start its routines by hand. The other builds a bare show with a
 * clip of one second and watches which objects are active. The counts rest on thirty frames a
 * second and leave a few frames' room around the moment in question.
 */
#include "../player/player_test.h"

#include "actors/character_anim.h"
#include "core/camera_manager.h"
#include "core/layers.h"
#include "engine/picture/camera.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "engine/world/collider.h"
#include "engine/world/navigation.h"
#include "workers/worker_base.h"
#include "workers/worker_create.h"
#include "workers/worker_level_up.h"

namespace {
using State = CharacterAnimationState;

class WorkerTest : public PlayerTest {
protected:
    // Somebody at home at a place of flat ground, whose facility looks to the right.
    void SetUp() override {
        PlayerTest::SetUp();
        m_ground = SceneObject::Create("Ground");
        m_ground->SetLayer(Layers::Ground);
        // The box is one unit high around the origin, so its top lies at 0.5, the height of the
        // facility and of the goals below.
        m_ground->Add<BoxCollider>()->SetSize({20, 1, 20});
        ASSERT_TRUE(m_ground->Add<NavigationMesh>()->Build());
        // Turned by 90 degrees, the facility has +x ahead of it, so the controller, one unit ahead
        // of (1, 0.5, 0), stands at (2, 0.5, 0).
        m_worker = Template::Parse("Facility position=1,0.5,0 rotation=0,90,0\n"
                                   "  Worker WorkerBase workerID=10002\n"
                                   "    Controller position=0,0,1\n"
                                   "      Figure ModelRenderer model=Model/Snail  ClipPlayer default=Snail_Idle01\n",
                                   "test")
                       ->Build()
                       ->GetInChildren<WorkerBase>();
        // The snail's clips have names of their own. With a single choice for each state it is
        // certain which one plays.
        m_worker->m_animation->m_stateNames[State::Walk] = {{"Snail_Move", 1}};
        m_worker->m_animation->m_stateNames[State::Turn] = {{"Snail_Look", 1}};
        m_worker->m_animation->m_stateNames[State::Event1] = {{"Snail_Eat", 1}};
        Frames();
    }
    glm::vec3 Place() const { return m_worker->m_controller->Position(); }
    // The cosine of the angle between the two: 1 is straight there, 0.999 is within three degrees
    // and 0.95 within about eighteen.
    float LooksTo(const glm::vec3& way) const {
        return glm::dot(m_worker->m_controller->Forward(), glm::normalize(way));
    }
    SceneObject* Figure() const { return m_worker->m_animation->Owner(); }

    SceneObject* m_ground = nullptr;
    WorkerBase* m_worker = nullptr;
};

TEST_F(WorkerTest, IsAtHomeAndNeverStandsStill) {
    EXPECT_LT(glm::distance(m_worker->m_pivot, {2, 0.5f, 0}), 1e-4f);
    // Looks twenty times, twenty frames apart, which covers more than twelve seconds.
    for (int i = 0; i < 20; ++i, Frames(20)) EXPECT_TRUE(m_worker->m_animation->IsPlaying(0, State::Idle)) << i;
}

TEST_F(WorkerTest, WaitsForTheEndOfWhatTheyDo) {
    const RoutineHandle eats = m_worker->StartRoutine(m_worker->OnAnimation(State::Event1));
    // The length can only be asked after the start, when the clip is the current one. The routine
    // still runs three frames before the clip's end and is over three frames after it.
    const float seconds = m_worker->m_animation->GetCurState(0)->Length();
    Frames(static_cast<int>(seconds * 30) - 3);
    EXPECT_TRUE(eats);
    Frames(6);
    EXPECT_FALSE(eats);
}

TEST_F(WorkerTest, TurnsOnTheGround) {
    // A way straight up, or one of no length, has no direction on the ground: the turn takes 0
    // seconds and the worker goes on looking along x.
    EXPECT_EQ(m_worker->OnTurn({0, 3, 0}), 0);
    EXPECT_EQ(m_worker->OnTurn({0, 0, 0}), 0);
    Frames(10);
    EXPECT_GT(LooksTo({1, 0, 0}), 0.999f);
    // The height in the way plays no part. Three frames are a tenth of a second, so this turn of
    // 0.25 seconds is still going on when the next one begins.
    EXPECT_EQ(m_worker->OnTurn({0, 5, -1}), 0.25f);
    Frames(3);
    EXPECT_EQ(m_worker->OnTurn({0, 0, 1}), 0.25f);  // the one before is over at once
    EXPECT_GT(LooksTo({0, 0, -1}), 0.99f);
    Frames(10);
    EXPECT_GT(LooksTo({0, 0, 1}), 0.999f);
}

TEST_F(WorkerTest, WalksInTime) {
    const glm::vec3 goal{-4, 0.5f, 3};
    // The turn of 0.25 seconds takes 7.5 frames, so 8, and the walk of three seconds takes 90.
    // After 93 frames the routine still runs, after 103 it is over.
    const RoutineHandle walk = m_worker->StartRoutine(m_worker->OnMove(goal, 3));
    Frames(8 + 85);  // a turn, and then nearly all of it
    EXPECT_TRUE(walk);
    EXPECT_GT(LooksTo(goal - m_worker->m_pivot), 0.95f);
    Frames(10);
    EXPECT_FALSE(walk);
    EXPECT_LT(glm::distance(Place(), goal), 0.6f);  // a way may end a step short
    EXPECT_TRUE(m_worker->m_animation->IsCurrentStateType(State::Walk));
    // The collider sits on the worker, but it is the controller that walks, so the collider has to
    // follow. The closest point to a place inside a collider is that place itself.
    const auto* touched = m_worker->Get<CapsuleCollider>();
    EXPECT_LT(glm::distance(touched->ClosestPoint(Place()), Place()), 0.01f);
}

TEST_F(WorkerTest, StaysWhereNoWayLeadsAnywhere) {
    // The navigation mesh is part of the ground and goes with it. Without a way the routine has to
    // end by itself and leave the worker where they were.
    m_ground->Destroy();
    Frames();
    const RoutineHandle walk = m_worker->StartRoutine(m_worker->OnMove({-4, 0.5f, 3}, 3));
    Frames(2);
    EXPECT_FALSE(walk);
    EXPECT_LT(glm::distance(Place(), m_worker->m_pivot), 0.01f);
}

TEST_F(WorkerTest, LeavesItsThingsWhenHidden) {
    m_worker->OnHide();
    EXPECT_FALSE(Figure()->IsActive());
    m_worker->OnShow();
    EXPECT_TRUE(Figure()->IsActive());
    // The id decides what is hidden: 10001 loses only the mesh of the body while the figure stays
    // active, so that the things on it remain in sight.
    m_worker->m_workerID = 10001;
    m_worker->OnHide();
    EXPECT_TRUE(Figure()->IsActive());
    EXPECT_FALSE(Figure()->GetInChildren<MeshRenderer>()->IsEnabled());
    m_worker->OnShow();
    EXPECT_TRUE(Figure()->GetInChildren<MeshRenderer>()->IsEnabled());
}

TEST_F(WorkerTest, IsNotDrawnBeforeSomebodyElse) {
    SceneObject* start = SceneObject::Create("Start");
    // Start, worker and guest lie on a line along z, at 6, 0 and -3 as seen from the worker, who
    // is therefore in the way when the camera looks at the guest.
    start->SetPosition(Place() + glm::vec3(0, 1, 6));
    SceneObject* guest = Template::Parse("Guest ModelRenderer model=Model/Snail", "test")->Build();
    guest->SetPosition(Place() + glm::vec3(0, 0, -3));
    const auto opacity = [this] { return Figure()->GetInChildren<MeshRenderer>()->Opacity(); };
    CameraManager::Instance().Init(start, GameCamera3D::Mode::Local);
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    camera.OnFocusing(guest, 8, 10, guest);
    // Seventy frames are a little more than two seconds, enough for the camera to arrive and the
    // fading to end.
    Frames(70);
    EXPECT_EQ(opacity(), 0);
    EXPECT_EQ(m_worker->Owner()->Layer(), Layers::Unseen) << "a finger reaches whoever is behind";
    camera.OnFocusing(&*m_worker->m_handler, 8, 10, &*m_worker->m_controller);
    Frames(70);
    EXPECT_EQ(opacity(), 1);
    camera.OnFocusing(guest, 8, 10, guest);
    Frames(70);
    EXPECT_EQ(opacity(), 0);
    camera.OnFocusing(nullptr, 0, 0);
    Frames(70);
    EXPECT_EQ(opacity(), 1);
    EXPECT_EQ(m_worker->Owner()->Layer(), Layers::Inhabitants);
}

// The model of a show with two workers and a way of one second.
class WorkerShowTest : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        // This clip moves nothing: its length alone gives the shows their time.
        auto way = std::make_unique<Clip>(Clip{.name = "Way", .length = 1});
        Resources::Add("Animation/Way", std::move(way));
    }
    // The Ref turns false when the show is destroyed, which is how the tests notice its end.
    static Ref<SceneObject> Build(const std::string& component) {
        return Template::Parse("Show " + component + " viewPoint=ViewPoint\n" +
                                   "  ViewPoint ClipPlayer clips=Animation/Way auto=off\n"
                                   "  Dandelion ClipPlayer clips=Animation/Way auto=off\n"
                                   "  Worker\n"
                                   "    10001\n"
                                   "    10002\n",
                               "test")
            ->Build();
    }
    static bool Shows(SceneObject& show, const char* worker) { return show.Find(worker)->IsActive(); }
    // The shift binds before the "and", so this asks for one bit of the camera's mask.
    static bool OthersAreSeen() { return CameraManager::Instance().m_mainCamera->Layers() & 1 << Layers::Inhabitants; }
};

TEST_F(WorkerShowTest, SomebodyArrivesAndIsGlad) {
    const Ref show = Build("WorkerCreate dandelion=Dandelion");
    show->Get<WorkerCreate>()->StartRoutine(show->Get<WorkerCreate>()->Intro(10002));
    // The dandelion's way takes thirty frames: at 28 it is still there, at 32 the worker has taken
    // its place. The show itself ends between the frames 118 and 122, after about four seconds.
    Frames(28);
    EXPECT_TRUE(show->Find("Dandelion")->IsActive());
    EXPECT_FALSE(Shows(*show, "10002"));
    Frames(4);
    EXPECT_FALSE(show->Find("Dandelion")->IsActive());
    EXPECT_TRUE(Shows(*show, "10002"));
    EXPECT_FALSE(Shows(*show, "10001"));
    Frames(86);
    EXPECT_TRUE(show);
    Frames(4);
    EXPECT_FALSE(show);
}

TEST_F(WorkerShowTest, SomebodyHasLearnedAndStaysUntilToldOtherwise) {
    for (const bool goes : {false, true}) {
        const Ref show = Build("WorkerLevelUp");
        auto* levelUp = show->Get<WorkerLevelUp>();
        levelUp->StartRoutine(levelUp->LevelUp(10001));
        EXPECT_TRUE(Shows(*show, "10001"));
        EXPECT_FALSE(OthersAreSeen());
        levelUp->m_autoDestroy = goes;
        // Hiding removes the worker and brings the others back at once. The show as a whole goes
        // only with m_autoDestroy, and 33 frames leave it a little over a second for that.
        levelUp->OnHide();
        EXPECT_FALSE(Shows(*show, "10001"));
        EXPECT_TRUE(OthersAreSeen());
        Frames(33);
        EXPECT_EQ(bool(show), !goes);
    }
}
}  // namespace
