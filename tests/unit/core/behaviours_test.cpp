/*
 * Runs small behaviours on objects frame by frame and looks at what became of the objects. SetUp
 * adds a clip of 2 seconds that moves x from 0 to 2, and Build makes an object with a player for
 * that clip and the behaviour named in the line. Frames are counted at 30 a second, and the checks
 * on time stand a few frames before and after the moment that matters.
 */
#include "../engine/world_test.h"
#include "core/clip_behaviours.h"
#include "core/reservation_destroyed.h"
#include "engine/clip_player.h"
#include "engine/picture/camera.h"
#include "engine/text_template.h"

namespace {
using testing::ElementsAre;

class BehavioursTest : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        auto clip = std::make_unique<Clip>();
        std::string mistake;
        ASSERT_TRUE(Clip::Read("length 2\n. position\n  0  0, 0, 0\n  2  2, 0, 0\n", *clip, mistake)) << mistake;
        clip->name = "Behaviour";
        Resources::Add("Animation/Behaviour", std::move(clip));
    }
    static Ref<SceneObject> Build(const std::string& line) {
        return Template::Parse("Thing ClipPlayer clips=Animation/Behaviour " + line + "\n", "Thing.txt")->Build();
    }
};
}  // namespace

TEST_F(BehavioursTest, ObjectsGoAfterTheirClip) {
    const Ref<SceneObject> thing = Build("default=Behaviour AnimationAutoDestroyed");
    // The object outlives the 2 seconds of its clip: it is there after 208 frames and gone after
    // 212, so it goes about 7 seconds after it was built.
    Frames(30 * 7 - 2);
    EXPECT_TRUE(thing);
    Frames(4);
    EXPECT_FALSE(thing);
}

TEST_F(BehavioursTest, ObjectsSwitchThemselvesOffAfterTheirClip) {
    const Ref<SceneObject> thing = Build("default=Behaviour AnimationAutoDisable");
    for (int i = 0; i < 2; ++i) {
        Frames(58);
        EXPECT_TRUE(thing->IsActive());
        Frames(4);
        EXPECT_FALSE(thing->IsActive());
        // Switched on again, it has to play the clip from the start and go off once more.
        thing->SetActive(true);
    }
}

TEST_F(BehavioursTest, ClipsCanBeMovedOnByHand) {
    const Ref<SceneObject> thing = Build("default=Behaviour auto=off AnimationAutoSample");
    Frames(75);  // 2.5 seconds of 2
    // The clip starts over after 2 seconds, and 0.5 seconds into it x is 0.5.
    EXPECT_NEAR(thing->LocalPosition().x, 0.5f, 0.01f);
}

TEST_F(BehavioursTest, SleepersSnoreReadablyWhereverOneStands) {
    const SceneObject* camera = SceneObject::Create("Eye")->Add<Camera>()->Owner();
    SceneObject* sleeper = SceneObject::Create("Sleeper");
    sleeper->SetPosition({0, 0, 10});
    for (const char* effect : {"Prefab/FX/FX_CH_ZZZ", "Prefab/FX/Nap"}) {
        const SceneObject* letter = CreateFrom(effect, sleeper)->Find("Z2");
        for (const float turned : {0, 90, 180, 270}) {
            sleeper->SetRotation(glm::angleAxis(glm::radians(turned), glm::vec3(0, 1, 0)));
            Frames(1);
            // Below -0.9 the letter looks nearly straight against the camera's view, however the
            // sleeper it hangs on is turned.
            EXPECT_LT(glm::dot(letter->Forward(), camera->Forward()), -0.9f) << effect << " at " << turned;
        }
    }
}

TEST_F(BehavioursTest, OnlyTheLastWhoAskedIsToldOfTheEnd) {
    auto* reservation = SceneObject::Create("Guest")->Add<ReservationDestroyed>();
    reservation->OnReservation([] { Note("first"); });
    reservation->OnReservation([] { Note("second"); });
    reservation->Owner()->DestroyNow();
    EXPECT_THAT(Notes(), ElementsAre("second"));
}
