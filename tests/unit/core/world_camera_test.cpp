/*
 * Flies the world camera with fed touches, wheel notches and direct calls, and checks its place
 * and view frame by frame. The fixture lays a surface whose top is at height 20 and starts the
 * camera in free flight at 70. From there tests let it glide to a place, focus on a target, come
 * around it or follow a moving object, and return to where it was. Many of them check every frame
 * of a flight, since a camera that ends well can still cut through a house or lose the village on
 * its way. Colliders on chosen layers stand for ground and houses.
 */
#include "../engine/world_test.h"
#include "core/camera_manager.h"
#include "core/clear_view.h"
#include "core/layers.h"
#include "core/outline_effect.h"
#include "engine/input.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/text_template.h"
#include "engine/world/collider.h"
#include "engine/world/collision_mesh.h"
#include "engine/world/physics.h"
#include "net/server_sync_time.h"

namespace {
using Mode = GameCamera3D::Mode;
using testing::Each;
using testing::Gt;
using testing::Lt;

// The camera over an empty sea, 50 metres above the surface that it keeps off.
class WorldCamera : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        SceneObject* surface = SceneObject::Create("Surface");
        surface->SetLayer(Layers::CameraSurface);
        surface->Add<BoxCollider>()->SetSize({200, 1, 300});
        // The box is 1 metre thick, so its top lies at 19.5 + 0.5 = 20. Tests give heights above
        // the surface as 20 + height.
        surface->SetPosition({0, 19.5f, 0});
        Start({0, 70, 0});
    }

    // Puts the camera on a new point in free flight; tests also call it again to begin anew. A
    // positive angle looks down, as the turn is around the x axis, and at 0 the view goes along z.
    void Start(const glm::vec3& place, float degreesDown = 0) {
        SceneObject* point = SceneObject::Create("Start");
        point->SetPosition(place);
        point->SetRotation(glm::angleAxis(glm::radians(degreesDown), glm::vec3(1, 0, 0)));
        CameraManager::Instance().Init(point, Mode::Local);
    }
    static GameCamera3D& Rig() { return *CameraManager::Instance().m_worldCamera; }
    static glm::vec3 Place() { return Rig().Owner()->Position(); }
    // The sine of the angle is how far the view vector points down: a forward y of -0.5 gives 30
    // degrees.
    static float DegreesDown() { return glm::degrees(std::asin(-Rig().Owner()->Forward().y)); }
    static void Wheel(float notches) {
        Input::FeedWheel(notches, {540, 960});
        // A notch moves the camera over several frames, so a third of a second passes before
        // anyone looks at the place.
        Frames(10);
    }
    static SceneObject* Target(const glm::vec3& place) {
        SceneObject* target = SceneObject::Create("Target");
        target->SetPosition(place);
        return target;
    }
    static SceneObject* BuildVillage() {
        SceneObject* village = SceneObject::Create("Village");
        village->SetLayer(Layers::Ground);
        village->Add<BoxCollider>()->SetSize({40, 1, 40});
        village->SetPosition({0, 20, 0});
        return village;
    }
    // 12 metres wide and 13 high.
    static void BuildHouse() {
        SceneObject* house =
            Template::Parse("House  MeshCollider model=Model/HouseBlue  scale=4,5.7,4.7", "house")->Build();
        house->SetLayer(Layers::Houses);
        house->SetPosition({0, 17, 0});
    }
    // Leads a finger along the way in equal steps, one a frame: {-200, 0} in 4 frames moves it 50
    // to the left each time. A way of {0, 0} is a finger that merely rests, which some tests use
    // to hurry a flight. From the first touch to the end it takes frames + 3 frames.
    static void Swipe(const glm::vec2& way, int frames) {
        const glm::vec2 start(540, 960);
        Input::FeedTouch(1, Input::Touch::Phase::Began, start);
        Frames();
        for (int i = 1; i <= frames; ++i) {
            Input::FeedTouch(1, Input::Touch::Phase::Moved,
                             start + way * (static_cast<float>(i) / static_cast<float>(frames)));
            Frames();
        }
        Input::FeedTouch(1, Input::Touch::Phase::Ended, start + way);
        Frames(2);
    }
};

TEST_F(WorldCamera, FollowsTheFingerAndSlowsDownNearTheSurface) {
    const auto wayFrom = [this](float height) {
        Start({0, 20 + height, 0});
        Swipe({-200, 0}, 4);
        return Place().x;
    };
    const float full = wayFrom(40);
    EXPECT_GT(full, 1);
    EXPECT_NEAR(wayFrom(20), full, 0.01f);
    // From 20 metres up the swipe has its full effect. Below that it shrinks with the height: 2 /
    // 20 is a tenth. It doesn't shrink to nothing, since 0.1 / 20 would be 1 / 200, but an 80th is
    // left, so the camera can still get away.
    EXPECT_NEAR(wayFrom(2), full / 10, 0.01f);
    EXPECT_NEAR(wayFrom(0.1f), full / 80, 0.01f);
}

TEST_F(WorldCamera, ComesBackWhenItGlidesOut) {
    const float edge = Rig().Owner()->GetInParents<BoxCollider>()->Around().high.x;
    Start({edge - 1, 70, 0});
    // The swipe starts 1 metre before the edge and carries the camera beyond it for a moment. It
    // has to be back inside within 20 frames and then rest at exactly one place.
    Swipe({-900, 0}, 3);
    EXPECT_GT(Place().x, edge);
    Frames(20);
    EXPECT_LE(Place().x, edge);
    const glm::vec3 home = Place();
    Frames(30);
    EXPECT_EQ(Place(), home);
    Swipe({300, 0}, 3);  // and it listens again
    EXPECT_LT(Place().x, home.x);
}

// From above the village is a map, and among its houses there is sky behind them.
TEST_F(WorldCamera, LooksTheFlatterTheNearerItFlies) {
    Start({0, 64, -100}, 29);
    float before = DegreesDown();
    int notches = 0;
    // The limit of 30 notches ends the loop even if the camera never gets down, and the count
    // below then fails.
    for (; notches < 30 && Place().y > 25; ++notches) {
        Wheel(1);
        EXPECT_LE(DegreesDown(), before + 0.01f) << "at " << Place().y;
        before = DegreesDown();
    }
    EXPECT_NEAR(notches, 16, 2);
    EXPECT_NEAR(DegreesDown(), 15, 2);
    for (notches = 0; notches < 30 && Place().y < 60; ++notches) Wheel(-1);
    EXPECT_NEAR(notches, 16, 2);
    EXPECT_NEAR(DegreesDown(), 29, 1);

    // The view of a place stays while nothing moves, and wears off on the way.
    Start({0, 40, 0}, 50);
    Frames(30);
    EXPECT_NEAR(DegreesDown(), 50, 0.01f);
    Swipe({300, 0}, 8);
    EXPECT_LT(DegreesDown(), 49);
    EXPECT_GT(DegreesDown(), 25);
}

TEST_F(WorldCamera, FliesAsFarWithEachNotchOfTheWheelWhateverTheFrames) {
    struct Turn {
        const char* what;
        std::vector<float> notches;  // in one frame after the other
        std::vector<double> seconds;
        // The expected distance from the start after one second, and the height above the surface.
        float metres, height = 50;
    };
    const Turn turns[] = {{"a notch", {1}, {1 / 30.0}, 10},
                          {"on a quick screen", {1}, {1 / 144.0}, 10},
                          {"while frames are uneven", {1}, {0.1, 0.01, 0.03}, 10},
                          {"three in one frame", {3}, {1 / 60.0}, 30},
                          {"a fine wheel", std::vector<float>(20, 0.1f), {1 / 60.0}, 20},
                          {"forth and back", {2, 0, 0, -2}, {1 / 60.0}, 0},
                          {"near the surface", {1}, {1 / 60.0}, 1, 2}};
    for (const Turn& turn : turns) {
        Start({0, 20 + turn.height, 0}, turn.height > 20 ? 29 : 15);
        const glm::vec3 start = Place();
        double passed = 0;
        for (size_t frame = 0; passed < 1; ++frame) {
            if (frame < turn.notches.size()) Input::FeedWheel(turn.notches[frame], {540, 960});
            // The frame times are repeated in turn until a second has passed, while each notch is
            // fed just once.
            const double seconds = turn.seconds[frame % turn.seconds.size()];
            Frames(1, seconds);
            passed += seconds;
        }
        // Five percent of the way is allowed, and a centimetre on top, so that the turn forth and
        // back, with 0 metres, can pass as well.
        EXPECT_NEAR(glm::distance(Place(), start), turn.metres, 0.01f + turn.metres / 20) << turn.what;
    }
}

TEST_F(WorldCamera, TheWheelLeadsUpToTheEdgeOfTheWorldAndBackAtOnce) {
    const float edge = Rig().Owner()->GetInParents<BoxCollider>()->Around().high.z;
    Start({0, 70, edge - 25});
    // Six notches are worth about 60 metres, but the edge is 25 away. What goes beyond it must not
    // be saved up, or the notch back would first have to use that up before the camera moved.
    for (int notch = 0; notch < 6; ++notch) Wheel(1);
    Frames(20);
    const glm::vec3 end = Place();
    EXPECT_LE(end.z, edge);
    EXPECT_GT(end.z, edge - 1);
    Wheel(-1);
    EXPECT_NEAR(glm::distance(Place(), end), 10, 0.5f);
}

// The way home from a place that looks elsewhere leads around the village, and not out over the sea, and so does the
// way back from who was looked at.
TEST_F(WorldCamera, KeepsInThePictureWhatItGlidesAround) {
    const SceneObject* village = BuildVillage();
    SceneObject* home = Target({0, 60, 80});
    home->LookAt({0, 20, 0});
    for (const glm::vec3& start : {glm::vec3(0, 30, -15), glm::vec3(18, 30, -3), glm::vec3(-3, 28, 15)}) {
        Start(start);
        Rig().Owner()->LookAt({0, 20, 0});
        Rig().OnGliding(*home, 1);
        // The glide takes one second, which is 30 frames; two more let it settle. A dot product
        // above 0.97 keeps the village within about 14 degrees of the middle of the picture.
        for (int frame = 0; frame < 32; ++frame) {
            Frames();
            const glm::vec3 way = glm::normalize(village->Position() - Place());
            EXPECT_GT(glm::dot(Rig().Owner()->Forward(), way), 0.97f) << start.x << ' ' << start.z << ' ' << frame;
        }
        EXPECT_EQ(Place(), home->Position());
        EXPECT_EQ(Rig().Owner()->Rotation(), home->Rotation());
    }

    for (const glm::vec3& side : {glm::vec3(0, 0.2f, -1), glm::vec3(1, 0.2f, 0), glm::vec3(-1, 0.2f, 0)}) {
        Rig().OnFocusing(Target({0, 21.5f, 10}), 2, 6);
        // The three sides let the way back begin with a view away from home or across it, where a
        // plain turn would swing out over the sea.
        Rig().ApproachFrom(side);
        Frames(65);
        Rig().OnFocusing(nullptr, 0, 0);
        for (int frame = 0; frame < 65; ++frame) {
            Frames();
            const Ray ahead{Place(), Rig().Owner()->Forward()};
            // The ray ahead has to meet the village's block in every frame; over the open sea it
            // would hit nothing on this layer.
            EXPECT_TRUE(Physics::Raycast(ahead, Physics::Unlimited, 1 << Layers::Ground)) << side.x << ' ' << frame;
        }
        EXPECT_EQ(Place(), home->Position());
        EXPECT_TRUE(Rig().IsFlyingFreely());
    }
}

// From a lane to where a show looks at all of it. Turning on the way for itself, it showed seconds of empty sea.
TEST_F(WorldCamera, KeepsTheVillageInThePictureOnItsWayToAViewPoint) {
    BuildVillage();
    SceneObject* view = Target({-47, 79, 133});
    view->LookAt({0, 20, 0});
    const glm::vec3 place = view->Position();
    const glm::quat rotation = view->Rotation();
    Start({0, 30, -15});
    Rig().Owner()->LookAt({0, 20, 0});
    bool isThere = false;
    const Tween flight = Rig().OnFlyingTo(*view, 100, [&] { isThere = true; });
    // The call itself doesn't move the camera, the first step comes with the next frame.
    EXPECT_EQ(Place(), glm::vec3(0, 30, -15));
    for (int frame = 0; flight.IsRunning() && frame < 90; ++frame) {
        Frames();
        const Ray ahead{Place(), Rig().Owner()->Forward()};
        EXPECT_TRUE(Physics::Raycast(ahead, Physics::Unlimited, 1 << Layers::Ground)) << frame;
    }
    EXPECT_TRUE(isThere);
    // The view point is only a goal: the flight must leave its place and rotation as they were.
    EXPECT_EQ(view->Position(), place);
    EXPECT_EQ(view->Rotation(), rotation);
}

TEST_F(WorldCamera, GlidesToAPlaceAndHurriesWhenTouched) {
    SceneObject* place = Target({10, 60, 30});
    place->SetRotation(glm::angleAxis(0.5f, glm::vec3(0, 1, 0)));
    Rig().OnGliding(*place, 2);
    Frames(30);
    EXPECT_GT(glm::distance(Place(), place->Position()), 5);
    // Half of the 60 frames have passed. A resting finger brings the camera to the end within 11
    // frames instead of the 30 that were left.
    Swipe({0, 0}, 8);
    EXPECT_EQ(Place(), place->Position());
    EXPECT_EQ(Rig().Owner()->Rotation(), place->Rotation());

    // Whoever taps a thing on the way comes back to where the glide was going.
    Start({0, 70, 0});
    Rig().OnGliding(*place, 2);
    Frames(10);
    Rig().OnFocusing(Target({-10, 20, 0}), 2, 10);
    Frames(65);
    // No frame passes before the check, so with the last argument set the return happens at once.
    // It leads to the goal of the glide and not to the point where the glide was broken off.
    Rig().OnFocusing(nullptr, 0, 0, nullptr, false, true);
    EXPECT_EQ(Place(), place->Position());

    // On the way back from a thing, too, the glide ends in the free flight.
    Rig().OnFocusing(Target({-10, 20, 0}), 2, 10);
    Frames(65);
    Rig().OnFocusing(nullptr, 0, 0);
    Frames(10);
    EXPECT_FALSE(Rig().IsTaken());
    // This glide replaces the flight back from the thing, and free flight has to follow it all the
    // same.
    Rig().OnGliding(*place, 1);
    Frames(35);
    EXPECT_TRUE(Rig().IsFlyingFreely());
}

TEST_F(WorldCamera, FliesToATargetAndBackToWhereItWas) {
    const glm::vec3 home = Place();
    SceneObject* target = Target({10, 20, 30});
    Rig().OnFocusing(target, 2, 10);
    Frames(65);
    // The camera comes to rest 6 metres away, the middle between the 2 and 10 that were passed.
    EXPECT_NEAR(glm::distance(Place(), target->Position()), 6, 0.01f);
    EXPECT_GT(glm::dot(Rig().Owner()->Forward(), glm::normalize(target->Position() - Place())), 0.999f);

    // A show in between doesn't change the way home.
    Rig().OnFixedCamera(Target({0, 30, 0}));
    Frames();
    EXPECT_EQ(Place(), glm::vec3(0, 30, 0));
    Rig().OnFocusing(nullptr, 0, 0);
    Frames(10);
    EXPECT_GT(glm::distance(Place(), home), 1);
    Swipe({0, 0}, 8);  // hurries it
    EXPECT_EQ(Place(), home);
    EXPECT_TRUE(Rig().IsFlyingFreely());
}

TEST_F(WorldCamera, ASideToApproachFromHoldsUntilTheArrival) {
    SceneObject* target = Target({10, 20, 30});
    Rig().OnFocusing(target, 2, 10);
    Rig().ApproachFrom({1, 0, 0});
    Frames(65);
    // The side {1, 0, 0} puts the camera 6 metres along x from the target, at 10 + 6 = 16.
    EXPECT_GT(Place().x, 15);
    Rig().ApproachFrom({-1, 0, 0});  // too late: the view belongs to the player's finger
    Swipe({400, 0}, 8);
    EXPECT_GT(Place().x, 10);
    EXPECT_GT(std::abs(Place().z - 30), 1);

    Rig().OnFocusing(target, 2, 10);
    Rig().ApproachFrom({1, 0, 0});
    Frames(25);
    Swipe({400, 0}, 8);
    EXPECT_GT(std::abs(Place().z - 30), 1) << "a finger turns it on the way as well";
    EXPECT_GT(Place().x, 10);
}

TEST_F(WorldCamera, WhoTurnsToItWhileItIsOnItsWayFacesItInTheEnd) {
    SceneObject* target = Target({10, 20, 30});
    const auto expectFace = [target](const char* what) {
        Frames(10);
        // Asked during the flight, FrontAt must answer for the place where the camera will end.
        // Whoever turns that way at once then looks straight into the arriving camera, so the two
        // directions are opposite and their dot product is near -1.
        const glm::vec3 ahead = Rig().FrontAt(target->Position()) * glm::vec3(0, 0, 1);
        Frames(65);
        EXPECT_LT(glm::dot(ahead, Rig().Owner()->Forward()), -0.97f) << what;
    };
    Rig().OnFocusing(target, 2, 10);
    Rig().ApproachFrom({1, 0, 0});
    expectFace("it flies");
    Rig().ComeAround({{1, 0, 0}, glm::normalize(glm::vec3(0, 0.2f, 1))});
    expectFace("it comes around");
}

TEST_F(WorldCamera, ComesAroundUnlessAFingerHoldsIt) {
    SceneObject* target = Target({10, 20, 30});
    Rig().OnFocusing(target, 2, 10);
    Rig().ApproachFrom({1, 0, 0});
    Frames(65);
    Wheel(2);
    EXPECT_FALSE(Rig().IsSteered()) << "whoever comes nearer has chosen no side";
    Rig().ComeAround({{1, 0, 0}, glm::normalize(glm::vec3(0, 0.2f, 1))});
    Frames(65);
    // Coming around ends at about 30 + 6 * 0.98 = 35.9 on z.
    EXPECT_GT(Place().z, 35);
    Swipe({400, 0}, 8);
    EXPECT_TRUE(Rig().IsSteered());
    Frames(30);
    // The finger stays down without moving. While it holds the picture, the call to come around
    // must have no effect.
    Input::FeedTouch(1, Input::Touch::Phase::Began, {540, 960});
    Frames();
    const glm::vec3 chosen = Place();
    Rig().ComeAround({{1, 0, 0}, glm::normalize(glm::vec3(0, 0.2f, -1))});
    Frames(65);
    EXPECT_LT(glm::distance(Place(), chosen), 1);
    Input::FeedTouch(1, Input::Touch::Phase::Ended, {540, 960});
    Frames();
}

TEST_F(WorldCamera, GoesAroundSomebodyAndNotThroughThem) {
    SceneObject* target = Target({10, 20, 30});
    // Brings the camera to one side and then sends it around to the far side, either the shorter
    // or the longer way.
    const auto begin = [target](bool isLonger) {
        Rig().OnFocusing(target, 2, 10);
        Rig().ApproachFrom({1, 0.2f, 0});
        Frames(65);
        Rig().ComeAround(
            {glm::normalize(Place() - target->Position()), glm::normalize(glm::vec3(-1, 0.4f, 1)), isLonger});
    };
    for (const bool isLonger : {false, true}) {
        begin(isLonger);
        for (int frame = 0; frame < 65; ++frame) {
            Frames();
            const glm::vec3 way = target->Position() - Place();
            // A straight line between the two sides would pass close by the target; the distance
            // of 6 in every frame shows that the camera keeps to a circle.
            EXPECT_NEAR(glm::length(way), 6, 0.1f) << frame;
            EXPECT_GT(glm::dot(Rig().Owner()->Forward(), glm::normalize(way)), 0.999f) << frame;
            // The goal lies at greater z, so halfway along the shorter turn z is above 30, and on
            // the longer one below.
            if (frame == 30) EXPECT_EQ(Place().z < 30, isLonger);
        }
        EXPECT_LT(Place().x, 7);
        EXPECT_GT(Place().z, 33);
    }

    begin(false);
    Frames(20);
    Swipe({0, 100}, 8);
    Frames(65);
    EXPECT_GT(Place().x, 10) << "a finger takes over";
}

// A slow one, too, which it would take a while to follow; but no finger on a button.
TEST_F(WorldCamera, StopsComingAroundAtATouchOfThePicture) {
    SceneObject* button = Target({0, 0, 0});
    // Places above 500 count as a button here. The finder that was set before is kept and put back
    // at the end, since this one refers to an object of this test.
    const auto before =
        Gestures::SetControlFinder([button](glm::vec2 place) { return place.y < 500 ? button : nullptr; });
    Rig().OnFocusing(Target({10, 20, 30}), 2, 10);
    Rig().ApproachFrom({1, 0.2f, 0});
    Frames(65);
    for (const auto& [place, stops] : {std::pair(glm::vec2(540, 960), true), {glm::vec2(540, 100), false}}) {
        const glm::vec3 way = Place() - glm::vec3(10, 20, 30);
        Rig().ComeAround({glm::normalize(way), glm::normalize(glm::vec3(-way.x, 1, -way.z))});
        Frames(15);
        Input::FeedTouch(1, Input::Touch::Phase::Began, place);
        Frames();
        const glm::vec3 touched = Place();
        for (int frame = 1; frame <= 20; ++frame) {
            // The finger moves by one pixel a frame, so little that the camera can't be told to
            // follow it yet. The turn has to stop at the touch and not wait for a swipe.
            Input::FeedTouch(1, Input::Touch::Phase::Moved, place + glm::vec2(frame, 0));
            Frames();
        }
        EXPECT_EQ(glm::distance(Place(), touched) < 0.01f, stops) << place.y;
        Input::FeedTouch(1, Input::Touch::Phase::Ended, place);
        Frames(60);
    }
    Gestures::SetControlFinder(before);
}

TEST_F(WorldCamera, DoesNotSpinWhenAFingerPullsItAboveSomebody) {
    Rig().OnFocusing(Target({10, 20, 30}), 2, 10);
    Rig().ApproachFrom({1, 0, 0});
    Frames(65);
    const glm::vec3 ahead = Rig().Owner()->Forward();
    for (int i = 0; i < 20; ++i) {
        Swipe({0, -800}, 8);
        // Looking down from above, the camera's upper side points where it looked at first. If it
        // tipped over the top, this would change its sign.
        EXPECT_GT(glm::dot(Rig().Owner()->Up(), ahead), 0.5f) << i;
    }
    EXPECT_GT(Place().y, 25.5f);
}

TEST_F(WorldCamera, PhotographsShowNoLines) {
    const auto& camera = Rig().Need<Camera>();
    const float usual = camera.Shift();
    SceneObject* guest = Target({10, 20, 30});
    Rig().OnFocusing(guest, 2, 10, guest);
    EXPECT_TRUE(camera.ShowsOutlines());
    Rig().OnPhotographing(true);
    EXPECT_FALSE(camera.ShowsOutlines());
    SceneObject* next = Target({0, 20, 30});
    Rig().OnFocusing(next, 2, 10, next);
    // A new focus during the photograph must not bring the lines back; they return when the
    // photograph ends.
    EXPECT_FALSE(camera.ShowsOutlines());
    Frames(10);
    EXPECT_LT(camera.Shift(), 0);
    Rig().OnPhotographing(false);
    EXPECT_TRUE(camera.ShowsOutlines());
    Rig().OnPhotographing(true);
    Rig().OnFocusing(nullptr, 0, 0);
    Frames(10);
    EXPECT_FLOAT_EQ(camera.Shift(), usual);

    // A photograph of the island begins and ends while it is still on its way back.
    Rig().OnPhotographing(true);
    Frames(10);
    // A photograph without anybody in focus has no shift, whatever the flight home is still doing,
    // and the usual one comes back after it.
    EXPECT_FLOAT_EQ(camera.Shift(), 0);
    Rig().OnPhotographing(false);
    Frames(10);
    EXPECT_FLOAT_EQ(camera.Shift(), usual);
    Rig().OnFocusing(guest, 2, 10, guest);
    EXPECT_TRUE(camera.ShowsOutlines());
}

TEST_F(WorldCamera, FliesOverTheRoofsFromOneToTheNext) {
    BuildHouse();
    const auto blur = [] { return Rig().Need<Camera>().DepthOfField().blur; };
    for (const glm::vec3& place : {glm::vec3(-20, 21, -5), glm::vec3(20, 21, -5), glm::vec3(-3, 21, 20)}) {
        SceneObject* target = Target(place);
        Rig().OnFocusing(target, 2, 10);
        const glm::vec3 side = glm::normalize(glm::vec3(0, 0.3f, 1));
        Rig().ApproachFrom(side);
        EXPECT_EQ(blur(), 0) << "nothing is so on the way";
        // The step of each frame is tested as a ray from the old place to the new one, so a wall
        // that is jumped over between two frames is found too. A step of no length can't be
        // normalized and is left out.
        for (int frame = 0; frame < 62; ++frame) {
            const glm::vec3 before = Place();
            Frames();
            const glm::vec3 way = Place() - before;
            EXPECT_FALSE(glm::length(way) > 0 &&
                         Physics::Raycast({before, glm::normalize(way)}, glm::length(way), 1 << Layers::Houses))
                << place.x << " after " << frame;
        }
        EXPECT_LT(glm::distance(Place(), place + side * 6.0f), 0.1f);
        Frames(10);
        EXPECT_GT(blur(), 0);
    }
}

// Leaves before somebody aren't drawn when it gets there, but a wall on the way is.
TEST_F(WorldCamera, FliesRatherThroughATreeWhereItLandsThanThroughAHouse) {
    const auto build = [](const char* name, const glm::vec3& place, const glm::vec3& size) {
        SceneObject* block = SceneObject::Create(name);
        block->SetLayer(Layers::Houses);
        block->Add<BoxCollider>()->SetSize(size);
        block->SetPosition(place);
    };
    build("House", {0, 22, 6}, {4, 6, 8});
    build("Crown", {12, 25.5f, 6}, {7, 2, 7});
    const glm::vec3 side = glm::normalize(glm::vec3(0, 0.2f, 1));
    const auto at = [&](float x) { return Orbit(glm::vec3(x, 21, 0) + side * 6.0f, {x, 21, 0}); };
    const CameraFlight flight(at(-12), at(12));
    // The house reaches from 19 to 25, so above 25 halfway means over its roof. The crown hangs
    // from 24.5 to 26.5 above the landing place, which is at about 22.2, and must not keep the
    // flight from climbing.
    EXPECT_GT(flight.At(0.5f, at(12)).Eye().y, 25);
}

TEST_F(WorldCamera, ClimbsOverNothingOnAFewFreeMetres) {
    BuildHouse();
    for (const float z : {0.0f, 3.0f}) {
        Rig().OnFocusing(Target({-7, 21, z}), 1, 3);
        Rig().ApproachFrom({-1, 0, 0});
        for (int frame = 0; frame < 62; ++frame) {
            Frames();
            // The first flight comes down from the start at 70, so its height says nothing. The
            // second goes 3 metres along the house and has to stay low.
            if (z > 0) EXPECT_LT(Place().y, 24) << frame;
        }
    }
}

// What stands there isn't drawn. Turning around that threw the camera up, and they were out of the picture at once.
TEST_F(WorldCamera, LeavesSomebodySoftlyWhateverStandsBeforeThem) {
    BuildHouse();  // on the way home
    SceneObject* target = Target({0, 21, 20});
    Rig().OnFocusing(target, 6, 6);
    Rig().ApproachFrom(glm::normalize(glm::vec3(0, 0.2f, 1)));
    Frames(65);
    SceneObject* wall = SceneObject::Create("Wall");
    wall->SetLayer(Layers::Houses);
    wall->Add<BoxCollider>()->SetSize({4, 8, 0.1f});
    // The wall stands one metre before the camera, between it and the target, and is added only
    // after the arrival.
    wall->SetPosition(Place() - glm::vec3(0, 0, 1));
    Rig().OnFocusing(nullptr, 0, 0);
    for (int frame = 0; frame < 8; ++frame) {
        const glm::vec3 before = Place();
        Frames();
        // The steps may grow but not jump: at most 0.3 metres in the first frame and 2.4 in the
        // eighth. Meanwhile the target stays within about 18 degrees of the middle.
        EXPECT_LT(glm::distance(Place(), before), 0.3f * static_cast<float>(frame + 1)) << frame;
        EXPECT_GT(glm::dot(Rig().Owner()->Forward(), glm::normalize(target->Position() - Place())), 0.95f) << frame;
    }
}

// Whose inner sides aren't drawn.
TEST_F(WorldCamera, ComesStraightOutOfAHouseInWhichAShowHasPutIt) {
    BuildHouse();
    SceneObject* view = Target({0, 22, 5});
    Rig().OnFixedCamera(view);
    Rig().OnFocusing(Target({1, 20.5f, 9}), 1, 5);
    Rig().ApproachFrom(glm::normalize(glm::vec3(0.6f, 0.2f, -0.8f)));
    for (int frame = 0; frame < 62; ++frame) {
        Frames();
        // The flight starts inside at height 22. Staying below 23 shows that it doesn't climb out
        // over the roof.
        EXPECT_LT(Place().y, 23) << frame;
    }
}

TEST_F(WorldCamera, AShowThatLooksAtSomethingForgetsWhoWasInFocus) {
    SceneObject* guest = Target({10, 20, 30});
    Rig().OnFocusing(guest, 2, 10, guest);
    Frames(65);
    // Given something to look at, the show ends the focus as well, and the outline goes from the
    // guest with it.
    Rig().OnFixedCamera(Target({0, 30, 0}), Target({0, 30, 5}));
    Frames(2);
    EXPECT_EQ(Place(), glm::vec3(0, 30, 0));
    EXPECT_FALSE(Rig().IsFocusingObject(guest->Id()));
    EXPECT_FALSE(guest->Get<OutlineEffect>());
}

TEST_F(WorldCamera, AFlightThatIsReplacedLeavesNothingBehind) {
    Rig().OnFocusing(Target({10, 20, 30}), 2, 10);
    Frames(65);
    Rig().OnFocusing(nullptr, 0, 0);
    Frames(10);
    SceneObject* other = Target({-30, 20, 0});
    Rig().OnFocusing(other, 2, 10);
    // 90 frames outlast the flight home that was replaced. If its end still had an effect, the
    // mode would no longer be Focus.
    Frames(90);
    EXPECT_EQ(Rig().m_mode, Mode::Focus);
    EXPECT_NEAR(glm::distance(Place(), other->Position()), 6, 0.01f);
}

TEST_F(WorldCamera, RidesOnWhatMoves) {
    SceneObject* boat = Target({0, 30, 0});
    CameraManager::Instance().Init(boat, Mode::Trace, boat);
    // The camera goes along with the boat, and a swipe can't pull it away.
    boat->SetPosition({5, 30, 2});
    Swipe({300, 300}, 3);
    EXPECT_EQ(Place(), boat->Position());
}

TEST_F(WorldCamera, FindsAWallFromWithinAnotherPartOfTheSameHouse) {
    constexpr float Porch = 1, Wall = 3;
    std::vector<glm::vec3> corners;
    for (const float distance : {Porch, Wall})
        for (const glm::vec2 corner : {glm::vec2(-1, -1), {1, -1}, {-1, 1}, {1, 1}})
            corners.emplace_back(corner, distance);
    SceneObject* house = SceneObject::Create("House");
    house->SetLayer(Layers::Houses);
    // Corners 0 to 3 make the porch at 1 metre, 4 to 7 the wall at 3. Their triangles are wound in
    // opposite ways, which is what makes one a way out and the other a way in.
    house->Add<MeshCollider>()->SetMesh(std::make_shared<CollisionMesh>(
        corners, std::vector<uint32_t>{0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6}));  // out of one, into the other
    // A little off the middle, so that the ray doesn't run through the edge that the two triangles
    // of a square share.
    const Ray ahead{{0.1f, 0.2f, 0}, {0, 0, 1}};
    // Up to 2.5 metres there is just the porch, which is left from within and doesn't count as a
    // wall.
    EXPECT_FALSE(DistanceOfWall(ahead, Wall - 0.5f));
    EXPECT_NEAR(DistanceOfWall(ahead, 10).value_or(0), Wall, 1e-3f);
}
}  // namespace
