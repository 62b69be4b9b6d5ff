/*
 * Lets the workers of the island go about their routines and checks where they walk, what the
 * camera shows of them, how they rest and what the player is told meanwhile. The fixture loads the
 * main scene with an account that owns the facilities, but starts none of them: a test calls Begin
 * for the houses that it needs and only then asks for their workers. Many camera tests use a lone
 * figure far away at x = 500 instead, and put walls of their own before it, so that no house
 * disturbs them. Time moves only through Pass, Frames and Play.
 */
#include <set>

#include "../ui/screen_test.h"

#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "bubbles/floating_ui.h"
#include "common/account/guide_field.h"
#include "common/account/new_account.h"
#include "common/tables/facility_rows.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/item_rows.h"
#include "core/camera_manager.h"
#include "core/game_util_ground.h"
#include "core/keep_in_sight.h"
#include "core/layers.h"
#include "core/outline_effect.h"
#include "data/signed_in.h"
#include "engine/interface/interface.h"
#include "engine/picture/camera.h"
#include "engine/random.h"
#include "engine/sound/mixer.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_clip.h"
#include "engine/text_template.h"
#include "engine/world/collider.h"
#include "engine/world/collision_mesh.h"
#include "engine/world/physics.h"
#include "events/looting_event_model.h"
#include "facilities/altar.h"
#include "facilities/aquarium.h"
#include "facilities/magic_school.h"
#include "facilities/nest.h"
#include "facilities/nursery.h"
#include "facilities/statue.h"
#include "facilities/store.h"
#include "hud/ui_content_unlock.h"
#include "kitchen/restaurant.h"
#include "player/capability_rebuild.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/nest_reward_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "scenes/main_controller.h"
#include "tutorial/guide.h"
#include "workers/ui_facilities_worker_focusing.h"
#include "workers/worker_base.h"

namespace {
// The island with all facilities, where everybody has just begun to work.
class AtWork : public ScreenTest {
protected:
    // The account gets its facilities before the scene is loaded. Whoever adds a test must still
    // call Begin for a house before asking it for its worker.
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        for (const DSFacilities& row : TableDataManager::Instance().m_tableFacilities)
            UserData::UserFacilities->Add(row.Key(), 1, 1, 1, Now());
        Scenes::Load("Main");
        Pass(0.2f);
        Screens().FadeOff(0);
        m_main = MainController::Instance();
    }
    // Finds the house by its type. Where several houses share a type, as the nests do, a test that
    // needs a certain one finds it by name and calls the other Begin.
    template<class T> T& Begin() {
        T& facility = *m_main->GetFacilities<T>();
        Begin(facility);
        return facility;
    }
    void Begin(FacilitiesBase& facility) {
        facility.Init(m_main->WorldSpaceCanvas());
        facility.OnMainSceneStart();
    }

    SceneObject* Somebody() const {
        return Template::Parse("Somebody ModelRenderer model=Model/Resident", "somebody")->Build(m_main->Owner());
    }
    // Far from all houses, with the camera on the side that it has chosen.
    std::pair<SceneObject*, glm::vec3> SomebodyInSight() const {
        SceneObject* somebody = Somebody();
        somebody->SetPosition({500, 0, 0});
        CameraManager::Instance().m_worldCamera->OnFocusing(somebody, 6, 6, somebody);
        // The side points from them towards the camera, so a test that adds a part of it to their
        // position gets a place between the two. It is known at once, but the camera needs the
        // three seconds to get there.
        const glm::vec3 side = KeepInSight(*somebody, *somebody);
        Pass(3);
        return {somebody, side};
    }

    MainController* m_main = nullptr;
};

TEST_F(AtWork, EverybodyGoesAboutTheirYardAndIntoNoWall) {
    struct Trail {
        const char* house;
        float least;  // how far they get from where they were first
    };
    // A least of 0 asks for no walk at all. Those workers are here only for the checks on walls
    // and on the distance from the house.
    constexpr Trail Trails[]{{"Store", 1},      {"MagicSchool", 1}, {"Quarry", 1.5f},   {"Library", 1},
                             {"Restaurant", 0}, {"Altar", 0},       {"FishingHole", 0}, {"Hatchery", 0.4f}};
    const Log::Capture log;
    // The keys are compared as pointers and not as text. That works because each look-up uses the
    // very pointer that stands in Trails.
    std::map<const char*, float> farthest;
    for (const Trail& trail : Trails) Begin(*Scenes::Find(trail.house)->Get<FacilitiesBase>());
    for (int i = 0; i < 900; ++i) {
        Frames(8);
        for (const Trail& trail : Trails) {
            const SceneObject* house = Scenes::Find(trail.house);
            const WorkerBase* worker = house->Get<FacilitiesBase>()->Worker();
            const glm::vec3 feet = worker->m_controller->Position();
            ASSERT_LT(glm::distance(feet, house->Position()), 3.2f) << trail.house;
            // A small ball 0.7 above the feet, so that the ground and low things which they may
            // step beside don't count as a wall.
            const auto inTheWay = Physics::Overlap(feet + glm::vec3(0, 0.7f, 0), 0.05f, 1 << Layers::Obstacles);
            // The message is put together only when this fails, so there is a first entry to name.
            ASSERT_TRUE(inTheWay.empty()) << trail.house << ": in " << inTheWay[0]->Owner()->Path();
            // Measured from the pivot of the worker and not from the house, since it is about how
            // far they move and not about where they stand.
            farthest[trail.house] = std::max(farthest[trail.house], glm::distance(feet, worker->m_pivot));
        }
    }
    for (const Trail& trail : Trails) EXPECT_GE(farthest[trail.house], trail.least) << trail.house;
    EXPECT_THAT(log.Errors(), testing::IsEmpty());
}

TEST_F(AtWork, NobodyComesWithinAStepOfAHiddenTreasure) {
    constexpr float Step = 1.2f;  // half a chest, and half of whoever passes
    // Who works there goes on from wherever they are, as far as chance takes them.
    const std::set<std::string> strays{"PhotosynthesisSquare", "BotanicalGarden"};
    std::vector<const WorkerBase*> workers;
    for (const SceneObject* house : m_main->Houses()) {
        if (strays.contains(house->Name())) continue;
        auto& facility = house->Need<FacilitiesBase>();
        Begin(facility);
        // Some houses have nobody to watch. They are started all the same, but give no pointer to
        // the loops below.
        if (facility.Worker()) workers.push_back(facility.Worker());
    }
    const std::vector<LootingEventModel*> places = Scenes::FindAll<LootingEventModel>(true);
    // With no places the loops below would compare nothing, and the test would pass without having
    // looked at anything.
    ASSERT_FALSE(places.empty());
    // A set, because one meeting can last for many looks, and each pair of worker and place should
    // be named once.
    std::set<std::string> met;
    for (int i = 0; i < 300; ++i) {
        Frames(8);
        for (const WorkerBase* worker : workers)
            for (const LootingEventModel* place : places)
                if (glm::distance(worker->m_controller->Position(), place->Owner()->Position()) < Step)
                    met.insert(worker->Owner()->Parent()->Name() + " at " + place->Owner()->Path());
    }
    EXPECT_THAT(met, testing::IsEmpty());
}

TEST_F(AtWork, NoTreasureLiesBehindItsOwnHouse) {
    // Aims above the ground on which the place lies, or the ray could end in the soil before it.
    constexpr glm::vec3 Middle{0, 0.8f, 0};
    constexpr int Touchable = 1;
    const glm::vec3 eye = m_main->Home()->Position();
    for (const LootingEventModel* place : Scenes::FindAll<LootingEventModel>(true)) {
        const glm::vec3 way = place->Owner()->Position() + Middle - eye;
        // The ray is just as long as the way to the treasure, so whatever stands behind it can't
        // be hit.
        const auto first = Physics::Raycast({eye, glm::normalize(way)}, glm::length(way), Touchable);
        const std::string& house = place->Owner()->Parent()->Name();
        // Only the house to which the place belongs counts. A hit on something else passes, and so
        // does a ray that meets nothing.
        EXPECT_FALSE(first && first->collider->Owner()->IsBelow(Scenes::Find(house))) << house;
    }
}

TEST_F(AtWork, TheCameraDoesNotLookThroughWhatStandsBesideAHouse) {
    auto& kitchen = Begin<Restaurant>();
    SceneObject* somebody = Somebody();
    // The headings are whole radians from 0 to 5, about 57 degrees apart, which goes once around
    // the thing because a full circle is about 6.28.
    for (const char* thing : {"Pile", "Table2"})
        for (float heading = 0; heading < 6; ++heading) {
            const glm::vec3 way{std::sin(heading), 0, std::cos(heading)};
            // They stand 1.6 before the thing, on the ground, so a camera that got its wish and
            // stood along this way would have the thing between itself and them.
            const auto feet = GameUtil::GroundAround(kitchen.Owner()->Need(thing).Position() - way * 1.6f);
            ASSERT_TRUE(feet);
            somebody->SetPosition(*feet);
            CameraManager::Instance().m_worldCamera->OnFocusing(somebody, 2, 11);
            // The last argument is the side that is wished for. The answer must differ from it by
            // more than about 23 degrees, whose cosine is 0.92.
            EXPECT_LT(glm::dot(KeepInSight(*somebody, *somebody, way), way), 0.92f) << thing << " from " << heading;
        }
}

TEST_F(AtWork, TheCameraDoesNotStandInWhatIsYetToBeBuilt) {
    constexpr float Distance = 4;
    SceneObject* somebody = Somebody();
    for (const char* house : {"Altar", "PhotosynthesisSquare", "HotSpring", "SoundHall"}) {
        // Swaps the finished house for its building site, as the player sees it before it is
        // unlocked.
        Scenes::Find(house)->Need("Object").SetActive(false);
        SceneObject& site = Scenes::Find(house)->Need("Lock");
        site.SetActive(true);
        for (float heading = 0; heading < 6; ++heading) {
            const glm::vec3 way{std::sin(heading), 0, std::cos(heading)};
            const auto feet = GameUtil::GroundAround(site.Position() - way * Distance);
            // There isn't ground on all sides of a site, and nobody could stand there, so that
            // heading is passed over.
            if (!feet) continue;
            somebody->SetPosition(*feet);
            // Nearest and farthest are both 4, and the site lies 4 along the way from them. The
            // wished place of the camera is therefore in the site itself, not merely behind it.
            CameraManager::Instance().m_worldCamera->OnFocusing(somebody, Distance, Distance);
            EXPECT_LT(glm::dot(KeepInSight(*somebody, *somebody, way), way), 0.92f) << house << " from " << heading;
        }
    }
}

TEST_F(AtWork, TheCameraComesAroundWhenSomebodyTurnsTheirBack) {
    constexpr int Seconds = 60;
    const GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    constexpr const char* Houses[]{"MagicSchool", "PhotosynthesisSquare", "Nest_01"};
    for (const char* house : Houses) Begin(*Scenes::Find(house)->Get<FacilitiesBase>());
    int all = 0;
    for (const char* house : Houses) {
        WorkerBase& worker = *Scenes::Find(house)->Get<FacilitiesBase>()->Worker();
        UIFacilitiesWorkerFocusing::Open(worker, UIFacilitiesWorkerFocusing::Mode::Info);
        Pass(3);
        const SceneObject& body = *worker.m_controller;
        int faces = 0;
        for (int i = 0; i < Seconds; ++i) {
            Pass(1);
            // More than 0 means that the camera is somewhere in the half before them, so a look
            // from the side still counts as seeing their face.
            faces += glm::dot(body.Forward(), camera.Owner()->Position() - body.Position()) > 0;
        }
        EXPECT_GT(faces, Seconds / 2) << house;
        all += faces;
    }
    // The three houses together must do better than one alone: 3 * 60 * 2 / 3 = 120, so more than
    // 120 of the 180 looks have to show a face, against more than 30 of 60 for a single house.
    EXPECT_GT(all, static_cast<int>(std::size(Houses)) * Seconds * 2 / 3);
}

TEST(FigureTest, WhoeverLiesHidesTheirFaceBehindTheirBelly) {
    constexpr glm::vec3 FromAbove{0, 4, 2}, FromTheirFeet{0, 0.5f, 6};
    // The gaze alone doesn't decide. From their feet it makes (0.87 * 0.5 + 0.5 * 6) / 6.02, about
    // 0.57, which would pass for a good view. The crown gives about -0.83 there, as the head lies
    // away from the eye, and this must turn the result negative.
    const Figure standing, lying{.gaze = {0, 0.87f, 0.5f}, .crown = {0, 0.5f, -0.87f}};
    EXPECT_GT(standing.LooksAt(FromTheirFeet), 0.5f);
    EXPECT_GT(lying.LooksAt(FromAbove), 0.5f);
    EXPECT_LT(lying.LooksAt(FromTheirFeet), 0);
}

// Their routine goes on behind the scenes, and leads them elsewhere.
TEST_F(AtWork, WhoeverRestsIsSeenAndNotTheirHiddenSelf) {
    for (const char* house : {"MagicSchool", "Store", "PhotosynthesisSquare"}) {
        SCOPED_TRACE(house);
        auto& facility = *Scenes::Find(house)->Get<FacilitiesBase>();
        Begin(facility);
        WorkerBase& worker = *facility.Worker();
        UIFacilitiesWorkerFocusing::Open(worker, UIFacilitiesWorkerFocusing::Mode::Info);
        Pass(3);
        worker.SetRelaxing();
        // Read after SetRelaxing, because from then on the handler hangs from the figure that
        // rests and no longer leads to the worker who goes on behind the scenes.
        const SceneObject& resting = *worker.m_handler->Parent();
        const Camera& camera = *CameraManager::Instance().m_mainCamera;
        Pass(0.1f);
        EXPECT_EQ(worker.Owner()->Layer(), Layers::Unseen) << "takes the finger from whoever stands there";
        int faces = 0;
        for (int second = 1; second < 9; ++second) {
            Pass(1);
            // The camera must keep the view free for the figure that rests. If it still cleared
            // the way to the worker, walls would vanish in the wrong place.
            EXPECT_EQ(camera.ItsClearing().of, &resting) << second;
            EXPECT_EQ(camera.ItsClearing().strength, 1) << second;
            faces += Figure::Of(resting).LooksAt(camera.Eye()) > 0;
        }
        // Half of the eight looks, one a second, have to show the face.
        EXPECT_GE(faces, 4);
        // Ends the look and gives the camera time to leave, so that the next house begins without
        // a focus left over from this one.
        m_main->OnResetCamera();
        Pass(3);
    }
}

// With what stays beside them, and nobody's hidden self.
TEST_F(AtWork, WhoeverRestsIsWholeAndHasTheOutline) {
    for (const auto& [house, name] :
         {std::pair("FishingHole", "Bucket"), {"FishingHole", "SpareRod"}, {"Nursery", "Toys"}}) {
        SCOPED_TRACE(house);
        auto& facility = *Scenes::Find(house)->Get<FacilitiesBase>();
        Begin(facility);
        WorkerBase& worker = *facility.Worker();
        const SceneObject& thing = *worker.m_animation->Owner()->FindChild(name);
        // Remembered before the rest begins, to see at the end that the thing hangs again where it
        // belongs.
        const SceneObject* usual = thing.Parent();
        UIFacilitiesWorkerFocusing::Open(worker, UIFacilitiesWorkerFocusing::Mode::Info);
        Pass(3);
        EXPECT_TRUE(worker.m_controller->Get<OutlineEffect>());
        worker.SetRelaxing();
        Pass(1);
        const SceneObject& resting = *worker.m_handler->Parent();
        EXPECT_TRUE(resting.Get<OutlineEffect>());
        // The outline moves over with the rest. If both kept it, a line would be drawn around
        // somebody who is hidden.
        EXPECT_FALSE(worker.m_controller->Get<OutlineEffect>());
        EXPECT_TRUE(CameraManager::Instance().m_mainCamera->ItsClearing().LeavesWhole(*thing.FindChild("Body")));
        const glm::vec3 place = thing.Position();
        Pass(4);
        // Five seconds into the rest the thing must still lie where it lay after the first. The
        // hidden worker's routine goes on meanwhile and mustn't carry it along.
        EXPECT_EQ(thing.Position(), place) << "it goes about by itself";
        Pass(6);
        // Eleven seconds after SetRelaxing the rest is over, and the thing is back with its old
        // parent.
        EXPECT_EQ(thing.Parent(), usual);
        EXPECT_FALSE(worker.m_controller->Get<OutlineEffect>()) << "the look at them is over";
        m_main->OnResetCamera();
        Pass(3);
    }
}

TEST_F(AtWork, ThingsBesideAWorkerMayBeCutForAViewOfSomebodyElse) {
    // Spares only the layer of the inhabitants. The worker's own body is in it but the thing
    // beside them isn't, so a view of somebody else may cut the thing away. The test above wants
    // the opposite while the worker is the one looked at.
    const Camera::Clearing people{.whole = 1 << Layers::Inhabitants};
    const std::pair<const char*, const char*> things[]{{"FishingHole", "Bucket"}, {"Nursery", "Toys"}};
    for (const auto& [house, name] : things) {
        auto& facility = *Scenes::Find(house)->Get<FacilitiesBase>();
        Begin(facility);
        Pass(0.1f);
        SceneObject& model = *facility.Worker()->m_animation->Owner();
        EXPECT_TRUE(people.LeavesWhole(*model.FindChild("Body"))) << house;
        EXPECT_FALSE(people.LeavesWhole(*model.FindChild(name)->FindChild("Body"))) << name;
    }
}

TEST_F(AtWork, TheCameraComesOutFromBehindAWallByTheShortWay) {
    constexpr glm::vec3 Up{0, 1, 0};
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    SceneObject* somebody = Somebody();
    somebody->SetPosition({500, 0, 0});  // far from all houses
    camera.OnFocusing(somebody, 4, 4, somebody);
    KeepInSight(*somebody, *somebody);
    Pass(3);
    const auto way = [&] { return glm::normalize(camera.Owner()->Position() - somebody->Position()); };
    for (int i = 0; i < 4; ++i) {  // it learns to wait for them
        // A half turn on the spot, which shows the camera their back. Within seven seconds it has
        // to be before them again.
        somebody->SetRotation(glm::angleAxis(glm::pi<float>(), Up) * somebody->Rotation());
        Pass(7);
        ASSERT_GT(glm::dot(somebody->Forward(), way()), 0.5f) << i;
    }

    SceneObject* wall = SceneObject::Create("Wall");
    wall->SetLayer(Layers::Houses);
    wall->Add<BoxCollider>()->SetSize({2, 8, 0.2f});
    // Stands across the line on which they look at the camera, 1.5 before them, and is only 0.2
    // thick.
    wall->SetPosition(somebody->Position() + somebody->Forward() * 1.5f);
    wall->SetRotation(somebody->Rotation());
    // Looks from one metre above their feet along the way to the camera. The length of 4 is the
    // distance that OnFocusing was given, so a wall behind the camera doesn't count.
    const auto isHidden = [&] { return Physics::Raycast({somebody->Position() + Up, way()}, 4, 1 << Layers::Houses); };
    ASSERT_TRUE(isHidden());
    float turned = 0;
    for (int i = 0; i < 270; ++i) {
        const glm::vec3 before = way();
        Frames();
        // Adds up the angle of every frame, so swinging to and fro costs as much as going the long
        // way around. The min is needed because rounding can lift the product of two unit vectors
        // just above 1, for which acos gives no number.
        turned += std::acos(std::min(glm::dot(before, way()), 1.0f));
    }
    EXPECT_FALSE(isHidden());
    EXPECT_LT(turned, glm::pi<float>());
}

// Level, and to the side of that way.
glm::vec3 Aside(const glm::vec3& way) { return glm::normalize(glm::vec3(way.z, 0, -way.x)); }

// Stands across a way, and is so wide to both sides.
SceneObject* Wall(const glm::vec3& aside, float half) {
    // The corners are worked out along the given side, so the wall needs a position but no
    // rotation. It reaches from 1 below that position to 9 above it.
    SceneObject* wall = SceneObject::Create("Wall");
    wall->SetLayer(Layers::Houses);
    const glm::vec3 through = glm::cross(aside, glm::vec3(0, 1, 0));
    std::vector<glm::vec3> corners;
    for (const float depth : {-0.05f, 0.05f})
        for (const glm::vec3& corner : {glm::vec3(-half, -1, 0), {half, -1, 0}, {-half, 9, 0}, {half, 9, 0}})
            corners.push_back(aside * corner.x + glm::vec3(0, corner.y, 0) + through * depth);
    // Two sheets 0.1 apart: corners 0 to 3 are the one and 4 to 7 the other. Their triangles run
    // in opposite directions, so one of the two faces a ray from whichever side it comes.
    wall->Add<MeshCollider>()->SetMesh(std::make_shared<CollisionMesh>(
        corners, std::vector<uint32_t>{0, 1, 2, 1, 3, 2, 4, 6, 5, 5, 6, 7}));  // seen from either side
    return wall;
}

TEST_F(AtWork, NoWallStaysBeforeSomebodyWhoWalksPastIt) {
    constexpr float Speed = 1, Half = 3;
    constexpr int Blink = 9;  // frames
    constexpr glm::vec3 Middle{0, 0.5f, 0};
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    const auto [somebody, side] = SomebodyInSight();
    const glm::vec3 aside = Aside(side);
    SceneObject* wall = Wall(aside, Half);
    // The middle of the wall is 3 + 2 = 5 metres along their way, so it begins after 2 metres and
    // ends after 8. They walk 2 * 3 + 3 = 9 metres and come out at its far end.
    wall->SetPosition(somebody->Position() + aside * (Half + 2) + glm::vec3(side.x, 0, side.z) * 3.5f);
    int covered = 0, longest = 0;
    for (float way = 0; way < 2 * Half + 3; way += Speed / 30) {
        somebody->SetPosition(somebody->Position() + aside * (Speed / 30));
        Frames();
        const glm::vec3 eye = camera.Owner()->Position(), there = somebody->Position() + Middle - eye;
        const bool isCovered =
            Physics::Raycast({eye, glm::normalize(there)}, glm::length(there), 1 << Layers::Houses).has_value();
        // A wall that the camera leaves out of the picture covers nobody, though the ray still
        // hits it.
        const bool isDrawn = CameraManager::Instance().m_mainCamera->ItsClearing().width < 0.5f;
        // Counts frames in a row and starts again at 0 as soon as they are seen, so several short
        // moments don't add up to a long one.
        covered = isCovered && isDrawn ? covered + 1 : 0;
        longest = std::max(longest, covered);
    }
    EXPECT_LE(longest, Blink);
}

TEST_F(AtWork, TheCameraStaysCalmWhenSomebodyPassesSomethingNarrow) {
    constexpr float Half = 0.5f, Ahead = 2;
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    const auto [somebody, side] = SomebodyInSight();
    const glm::vec3 aside = Aside(side);
    // One metre wide and 2 metres ahead, it lies between 1.5 and 2.5 metres of a walk of 4, seen
    // from the middle of that walk's line. They are soon past it by themselves, and the camera has
    // no reason to set off.
    Wall(aside, Half)->SetPosition(somebody->Position() + aside * Ahead + glm::vec3(side.x, 0, side.z) * 1.5f);
    for (float way = 0; way < 2 * Ahead; way += 1.0f / 30) {
        somebody->SetPosition(somebody->Position() + aside / 30.0f);
        Frames();
        ASSERT_FALSE(camera.IsOnItsWay()) << "after " << way << " metres";
    }
}

TEST_F(AtWork, AWallThatWouldFillThePictureIsntDrawnAtAll) {
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    SceneObject* somebody = Somebody();
    somebody->SetPosition({500, 0, 0});           // far from all houses
    camera.OnFocusing(somebody, 6, 6, somebody);  // from a side where it stays
    Pass(3);
    const glm::vec3 way = camera.Owner()->Position() - somebody->Position();
    const glm::vec3 aside = Aside(way);
    struct {
        float half, beside;
        // What counts is whether the wall lies across the line of sight and is wide enough. With a
        // half of 3 and 3.2 beside, its edge is 0.2 away from the line, so it stays. With 1
        // beside, it reaches from -2 to 4 and covers them. The first is in the way too, but is
        // only 0.2 wide.
        bool isLeftOut;
    } const walls[]{{0.1f, 0, false}, {3, 0, true}, {3, 3.2f, false}, {3, -3.2f, false}, {3, 1, true}};
    for (const auto& [half, beside, isLeftOut] : walls) {
        SceneObject* wall = Wall(aside, half);
        wall->SetPosition(somebody->Position() + way / 2.0f + aside * beside);
        Pass(0.5f);
        // The width must be exactly 1 or 0 after half a second, not somewhere on the way between
        // them.
        EXPECT_EQ(CameraManager::Instance().m_mainCamera->ItsClearing().width, isLeftOut) << half << ", " << beside;
        wall->Destroy();
        Pass(0.5f);
    }
}

TEST_F(AtWork, APostIsLeftOutOnlyWhileItStaysBeforeSomebody) {
    const auto [somebody, side] = SomebodyInSight();
    const glm::vec3 way = CameraManager::Instance().m_worldCamera->Owner()->Position() - somebody->Position();
    const auto isLeftOut = [] { return CameraManager::Instance().m_mainCamera->ItsClearing().width == 1; };
    SceneObject* post = Wall(Aside(way), 0.1f);
    post->SetPosition(somebody->Position() + way / 2.0f);
    Pass(0.7f);
    EXPECT_FALSE(isLeftOut()) << "they may only be passing it";
    // Makes 1.3 seconds in all. A narrow thing is left out somewhere between 0.7 and 1.3 seconds,
    // while a wide wall is gone after 0.5 in the test above.
    Pass(0.6f);
    EXPECT_TRUE(isLeftOut());
    // One metre to the side is enough, as the post reaches only 0.1 to either side of its middle.
    post->SetPosition(post->Position() + Aside(way));
    Pass(2);
    EXPECT_FALSE(isLeftOut());
}

TEST_F(AtWork, AWallComesBackOnceTheCameraHasLeftIt) {
    SceneObject* eye = CameraManager::Instance().m_worldCamera->Owner();
    eye->SetPosition({500, 20, -30});  // where it returns to
    const auto [somebody, side] = SomebodyInSight();
    const glm::vec3 way = eye->Position() - somebody->Position();
    Wall(Aside(way), 3)->SetPosition(somebody->Position() + way / 2.0f);
    Pass(0.5f);
    const Camera& camera = *CameraManager::Instance().m_mainCamera;
    ASSERT_EQ(camera.ItsClearing().width, 1);
    // With nobody to look at, the camera sets off for the place that it had before the focus. That
    // is why the place was set before SomebodyInSight.
    CameraManager::Instance().m_worldCamera->OnFocusing(nullptr, 0, 0);
    // True while the wall still lies close before the lens on the line to them. For that long it
    // has to stay cut, or it would fill the picture as the camera passes.
    const auto isBehind = [&] {
        constexpr float BeforeLens = 3;  // what is farther away belongs to the village again
        const glm::vec3 there = glm::normalize(somebody->Position() - camera.Eye());
        return Physics::Raycast({camera.Eye(), there}, BeforeLens, 1 << Layers::Houses);
    };
    int frames = 0;
    // The limit of 60 ends the loop even if the camera stays where it is.
    for (; isBehind() && frames < 60; ++frames) {
        EXPECT_GT(camera.ItsClearing().strength, 0.9f) << frames;
        Frames();
    }
    // Makes sure that the loop really saw some frames with the wall before the lens, as it would
    // otherwise have checked nothing.
    EXPECT_GT(frames, 3);
    Pass(2);
    EXPECT_EQ(camera.ItsClearing().strength, 0);
}

TEST_F(AtWork, AWallBeforeWhomAShowIsAboutIsGoneFromItsFirstPictureOn) {
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    const auto clearing = [] { return CameraManager::Instance().m_mainCamera->ItsClearing(); };
    SceneObject* somebody = Somebody();
    somebody->SetPosition({500, 0, 0});
    SceneObject* view = SceneObject::Create("View");
    view->SetPosition({500, 2, -14});
    Wall({1, 0, 0}, 3)->SetPosition({500, 0, -7});
    camera.OnFixedCamera(view);
    // Comes after OnFixedCamera, which begins a show about nobody, as the end of this test shows.
    camera.SetHero(somebody);
    // A single frame, with no time for the wall to fade: the first picture must already be free.
    Frames();
    EXPECT_EQ(clearing().strength, 1);
    EXPECT_EQ(clearing().width, 1);
    somebody->DestroyNow();
    Pass(1);
    EXPECT_EQ(clearing().strength, 1) << "it would jump into the picture while the show goes on";
    camera.OnFixedCamera(view);
    Frames();
    EXPECT_EQ(clearing().strength, 0) << "the next show is about nobody";
}

TEST_F(AtWork, AVillageThatTheCameraFliesOverStaysWhole) {
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    SceneObject* somebody = Somebody();
    somebody->SetPosition({500, 0, 0});
    // The wall below is 20 metres wide and stands right in the way. At a distance of 6 such a wall
    // would be left out, but at 20 the view is of the village, and no house may vanish from it.
    camera.OnFocusing(somebody, 20, 20, somebody);  // as far away as on the way there
    camera.ApproachFrom(glm::normalize(glm::vec3(1, 0.2f, 0)));
    Pass(3);
    const glm::vec3 way = camera.Owner()->Position() - somebody->Position();
    Wall(Aside(way), 10)->SetPosition(somebody->Position() + way / 2.0f);
    Pass(0.5f);
    EXPECT_EQ(CameraManager::Instance().m_mainCamera->ItsClearing().width, 0);
}

TEST_F(AtWork, TheCameraRisesOverASlopeUnlessThePlayerHasTurnedIt) {
    // The ray goes to just above their feet, so a slope that hides only their legs is noticed as
    // well.
    constexpr glm::vec3 Shins{0, 0.15f, 0};
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    SceneObject* somebody = Somebody();
    somebody->SetPosition({500, 0, 0});  // far from all houses
    for (const bool turns : {false, true}) {
        camera.OnFocusing(somebody, 6, 6, somebody);
        camera.ApproachFrom(glm::normalize(glm::vec3(1, 0.2f, 0)));
        Pass(3);
        // The same scene twice, and only this drag differs. Once the player has chosen a view, the
        // camera mustn't rise by itself.
        if (turns) Play({"drag 400 900 100 0 0.2", "wait 0.5"});
        const glm::vec3 way = camera.Owner()->Position() - somebody->Position();
        SceneObject* slope = Wall(Aside(way), 3);
        slope->SetLayer(Layers::Ground);
        // Puts the foot of the wall at -16 / 2 = -8. Its top is 9 above that, so it stands just 1
        // metre out of the ground, halfway to the camera, and a camera that rises can look over
        // it.
        slope->SetPosition(somebody->Position() + glm::vec3(way.x, -16, way.z) / 2.0f);
        const auto isHidden = [&] {
            const glm::vec3 sight = somebody->Position() + Shins - camera.Owner()->Position();
            return Physics::Raycast({camera.Owner()->Position(), glm::normalize(sight)}, glm::length(sight),
                                    1 << Layers::Ground)
                .has_value();
        };
        ASSERT_TRUE(isHidden());
        Pass(0.7f);
        EXPECT_EQ(isHidden(), turns);
        slope->Destroy();
    }
}

TEST_F(AtWork, WhoeverHasTurnedTheCameraSeesTheirBackForAsLongAsTheyLike) {
    auto& school = Begin<MagicSchool>();
    UIFacilitiesWorkerFocusing::Open(*school.Worker(), UIFacilitiesWorkerFocusing::Mode::Info);
    Pass(3);
    const SceneObject &eye = *CameraManager::Instance().m_worldCamera->Owner(), &body = *school.Worker()->m_controller;
    const auto way = [&] { return glm::normalize(eye.Position() - body.Position()); };
    // Drags until the camera is more than 120 degrees away from where they look, which is well
    // behind them. Twenty tries are the limit, and the ASSERT below tells whether they were
    // enough.
    for (int i = 0; i < 20 && glm::dot(body.Forward(), way()) > -0.5f; ++i)
        Play({"drag 300 1300 400 0 0.2", "wait 0.3"});
    const glm::vec3 chosen = way();
    ASSERT_LT(glm::dot(body.Forward(), chosen), -0.5f);
    Pass(10);
    // Still within about 18 degrees of the chosen view after ten seconds, in which a camera left
    // to itself would have begun to come around.
    EXPECT_GT(glm::dot(way(), chosen), 0.95f);
}

// A routine that took no time while its worker is hidden would never come to an end.
TEST_F(AtWork, WorkersAreSeenWhenNothingHidesThemAndWorkOnMeanwhile) {
    auto& store = Begin<Store>();
    Begin<Altar>();
    const SceneObject* figure = store.m_worker->m_controller->FindChild("Figure");
    store.SetStoreMode(true);
    store.m_worker->SetRelaxing();
    m_main->GetFacilities<Altar>()->m_worker->OnHide();
    // Long enough for the rest to end while the store mode lasts. Two things hide the keeper then,
    // and the end of one mustn't show them while the other goes on.
    Pass(20);
    EXPECT_FALSE(figure->IsActive()) << "the end of the rest isn't that of the store mode";
    EXPECT_TRUE(store.IsStoreMode());
    store.SetStoreMode(false);
    EXPECT_TRUE(figure->IsActive());
    EXPECT_FALSE(store.IsStoreMode());

    // The other order: here the rest comes first, and the store mode has to end it.
    store.m_worker->SetRelaxing();
    store.SetStoreMode(true);
    EXPECT_FALSE(store.m_worker->m_relaxing) << "nobody rests beside their own counter";
    store.SetStoreMode(false);
    EXPECT_TRUE(figure->IsActive());
}

TEST_F(AtWork, TheCounterIsSeenUntilTheLookEndsOrSomebodyIsTapped) {
    auto& store = Begin<Store>();
    const GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    const auto end = store.LookInside();
    Pass(0.2f);
    EXPECT_EQ(camera.m_mode, GameCamera3D::Mode::Fixed);
    const glm::vec3 eye = camera.Owner()->Position(), keeper = store.Owner()->Need("LookAt").Position();
    // Whatever is hit first on the way to the keeper's place must be a part of the store, or
    // something else would stand before the counter.
    const auto seen = Physics::Raycast({eye, glm::normalize(keeper - eye)}, 10);
    ASSERT_TRUE(seen);
    EXPECT_TRUE(seen->collider->Owner()->IsBelow(store.Owner())) << seen->collider->Owner()->Path();
    end();
    Pass(3);
    EXPECT_EQ(camera.m_mode, GameCamera3D::Mode::Local);

    // What this returns isn't kept, so the end below is still that of the first look, which is
    // long over.
    store.LookInside();
    store.SetStoreMode(true);
    const auto residents = CharacterManager::Instance().GetAll<CharacterModel>(false);
    ASSERT_FALSE(residents.empty());
    // The tap on a resident succeeds and closes the store mode. The same tap again reports false,
    // as there is nothing left to change.
    EXPECT_TRUE(m_main->OnFocusIn(*residents.front()));
    EXPECT_FALSE(store.IsStoreMode());
    EXPECT_FALSE(m_main->OnFocusIn(*residents.front()));
    end();  // a screen that closes late ends nothing else
    EXPECT_EQ(camera.m_mode, GameCamera3D::Mode::Focus);
}

TEST_F(AtWork, WhatIsNewIsToldAndShownBeforeTheNextIsTold) {
    constexpr int32_t RainBoots = 2042001;
    UserData::UserInventory->Set(RainBoots, 1);
    UserData::CompletedGuideField = 0;
    // Comes before the facilities begin, with the boots already in the inventory and no guide
    // marked as done, so the news is there when they start.
    m_main->SetSurroundings(true);
    Begin<Store>();
    Begin<Aquarium>();
    Begin<Altar>();
    m_main->StartAquaPetGuide();  // as the scene does, too
    std::vector<std::string> told;
    const auto read = [&] {
        Play({"until UIContentUnlock within 6"});  // the toasts go first
        auto* news = Screens().GetUI<UIContentUnlock>();
        // The text is read before Hide, while the screen is still there to be asked.
        told.push_back(Interface::TextOf(news->Owner()->Find("NameText")));
        news->Hide();
        Play({"until UIHighlight within 5"});
    };
    for (const GuideField shown : {GuideField::FootParts, GuideField::SpecialSkin}) {
        // A guide counts as done only once its news was told. If it were marked while still
        // waiting behind another, the player would miss it.
        EXPECT_FALSE(UserData::HasCompletedGuide(shown));
        read();
        EXPECT_TRUE(UserData::HasCompletedGuide(shown));
        Play({"expect UICharacterFocusing"});
        // Breaks off the guide that has begun and frees the camera, since the next news waits
        // until nothing else is going on.
        Guide::Hush();
        UserData::PlayingGuide = false;
        m_main->OnResetCamera();
        Pass(2);
    }
    read();
    EXPECT_THAT(told, testing::ElementsAre("Shoes", "Special skins", "Fishbowl"));
}

// Before that a guide would lead to an empty list.
TEST_F(AtWork, ShoesAndSpecialSkinsAreToldOfWithTheFirstOne) {
    constexpr int32_t RainBoots = 2042001, Galaxy = 2111009;
    ItemContainer& wardrobe = *UserData::UserInventory;
    for (const ItemData& item : wardrobe.GetAll())
        if (item.Data->Type.starts_with("character")) wardrobe.Set(item.Key, 0);
    // Marks the other guides as done and leaves these two open, so that no other news can come
    // between.
    UserData::CompletedGuideField =
        AllGuides - static_cast<int32_t>(GuideField::SpecialSkin) - static_cast<int32_t>(GuideField::FootParts);
    m_main->SetSurroundings(true);
    Begin<Store>();
    Begin<Aquarium>();
    Pass(10);
    Play({"expect no UIContentUnlock"});
    // They come in a box that is still shut.
    OpenSample("UIShopRandomboxRewardGet", "");
    // The boots are owned from here on, but the box that holds them is still on the screen, and
    // the news would give away what is inside.
    wardrobe.Set(RainBoots, 1);
    Play({"wait 3", "expect no UIContentUnlock"});
    Screens().Hide("UIShopRandomboxRewardGet");
    Play({"until UIContentUnlock/FootParts within 3"});
    Screens().Hide<UIContentUnlock>();
    // And right into the guide that follows.
    Play({"until UIHighlight within 5"});
    // Now a guide is under way, and the second news has to wait for its end.
    wardrobe.Set(Galaxy, 1);
    Play({"wait 3", "expect no UIContentUnlock"});
    Guide::Hush();
    Guide::End();
    Play({"wait 2", "back", "until UIContentUnlock/SpecialSkin within 5"});
}

TEST_F(AtWork, ChildrenAreHeardToCryOnlyInACloseLookAndNowAndThen) {
    struct Cries : Ear {
        void HearVoice(const SoundClip& clip, bool begins, std::span<const float>) override {
            // Counts only the moment at which a voice begins. Without that, one long cry would be
            // counted again with later pieces of sound.
            count += begins && clip.Name() == "Cry";
        }
        void HearAll(std::span<const float>) override {}
        int count = 0;
    } cries;
    SceneObject* nanny = Begin<Nursery>().Worker()->m_controller.Get();
    SceneObject* passer = Somebody();
    // Stands in the same place as the nanny. The camera is just as close in both halves of the
    // test, and only whom it looks at differs.
    passer->SetPosition(nanny->Position());
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    Sound::SetEar(&cries);
    camera.OnFocusing(passer, 3, 5, passer);
    Pass(60);
    EXPECT_EQ(cries.count, 0);
    camera.OnFocusing(nanny, 3, 5, nanny);
    Pass(240);
    EXPECT_GE(cries.count, 2);
    // At most 24 in 240 seconds, or one in ten seconds on average, so that it doesn't become a
    // nuisance.
    EXPECT_LE(cries.count, 24);
    // The ear lives on the stack of this test and has to be taken off before it goes.
    Sound::SetEar(nullptr);
}

TEST_F(AtWork, TheMagicSchoolWorksItsMagicOnce) {
    UserData::AppliedMysticability = UserData::RefreshCapability = false;
    auto& school = Begin<MagicSchool>();
    EXPECT_TRUE(UserData::AppliedMysticability);
    // Reads the flag and clears it in one step, so that the check below sees only what Play itself
    // does.
    EXPECT_TRUE(std::exchange(UserData::RefreshCapability, false));
    school.Play();
    EXPECT_FALSE(UserData::RefreshCapability);
}

// The draw of what to do next always ends with the feeder here.
TEST_F(AtWork, KeepersWaitBeforeTheirNestsAndClimbToTheFeeders) {
    struct Day {
        Nest* nest;
        float highest = 0, farthest = 0;
        bool hadGuests = false, cameDown = false;
    };
    Random::SetSecureSource([](std::span<uint8_t> bytes) { std::ranges::fill(bytes, uint8_t(255)); });
    std::vector<Day> days;
    for (const char* name : {"Nest_01", "Nest_02", "Nest_03", "Nest_04"}) {
        days.push_back({.nest = Scenes::Find(name)->Get<Nest>()});
        Begin(*days.back().nest);
    }
    const Log::Capture log;
    for (int i = 0; i < 400; ++i) {
        Frames(8);
        for (Day& day : days) {
            const NestWorker& keeper = *day.nest->m_worker;
            const glm::vec3 way = keeper.m_controller->Position() - keeper.m_start->Position();
            // At the start both heights are 0, so standing at the foot doesn't count. Only
            // somebody who was more than 1 metre up in an earlier look, and is below 0.6 now, has
            // come down.
            day.cameDown |= day.highest > 1 && way.y < 0.6f;
            day.highest = std::max(day.highest, way.y);
            // The height is left out, so climbing alone doesn't pass for walking away from the
            // start.
            day.farthest = std::max(day.farthest, glm::length(glm::vec2(way.x, way.z)));
            day.hadGuests |= keeper.m_birds->Owner()->IsActive();
        }
    }
    for (const Day& day : days) {
        SCOPED_TRACE(day.nest->Owner()->Name());
        EXPECT_GT(day.farthest, 1.5f);
        EXPECT_GT(day.highest, 1);
        EXPECT_TRUE(day.cameDown);
        EXPECT_TRUE(day.hadGuests);
    }
    EXPECT_THAT(log.Errors(), testing::IsEmpty());
}

TEST_F(AtWork, NobodyRestsOnALadder) {
    Random::SetSecureSource([](std::span<uint8_t> bytes) { std::ranges::fill(bytes, uint8_t(255)); });
    for (const char* name : {"Nest_01", "Nest_02", "Nest_03", "Nest_04"}) {
        SCOPED_TRACE(name);
        auto& nest = *Scenes::Find(name)->Get<Nest>();
        Begin(nest);
        NestWorker& keeper = *nest.m_worker;
        const auto height = [&] { return keeper.m_controller->Position().y - keeper.m_start->Position().y; };
        // Waits for the climb, for at most 300 * 8 = 2400 frames, so that the rest begins in the
        // middle of the ladder.
        for (int i = 0; i < 300 && height() < 1; ++i) Frames(8);
        ASSERT_GE(height(), 1);
        keeper.SetRelaxing();
        const glm::vec3 seat = keeper.m_handler->Parent()->Position();
        const auto ground = GameUtil::GroundAround(seat);
        ASSERT_TRUE(ground);
        // The seat must be on the ground and near the foot of the ladder, not in the air where the
        // keeper was when the rest began.
        EXPECT_LT(glm::distance(seat, *ground), 0.3f);
        EXPECT_LT(glm::distance(seat, keeper.m_start->Position()), 2);
    }
}

TEST_F(AtWork, ANestIsFullUntilItWasEmptiedToday) {
    auto& nest = Begin<Nest>();
    // No time passes with 0. The call only makes the nest look at its state and put up its bubble
    // or take it down.
    nest.OnUpdate(0);
    ASSERT_TRUE(nest.m_floatingUI);
    // Kept apart from m_floatingUI, which is empty after the next update, so that the bubble
    // itself can still be asked whether it is hidden.
    const Ref bubble = nest.m_floatingUI->Owner();
    EXPECT_TRUE(bubble->IsActive());
    UserData::UserNestReward->Add(NestRewardData::Create(nest.m_facilitiesId, Now()));
    nest.OnUpdate(0);
    EXPECT_FALSE(nest.m_floatingUI);
    EXPECT_FALSE(bubble->IsActive());
    // The same nest, but emptied 24 * 60 = 1440 minutes ago, which is yesterday. That no longer
    // counts, so the bubble has to come back.
    UserData::UserNestReward->Add(NestRewardData::Create(nest.m_facilitiesId, Now().AddMinutes(-24 * 60)));
    nest.OnUpdate(0);
    EXPECT_TRUE(nest.m_floatingUI);
}
}  // namespace
