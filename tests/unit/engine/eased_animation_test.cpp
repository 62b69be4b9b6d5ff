/*
 * Runs property animations and tweened routines by hand-fed World frames, so each expected
 * position follows from duration and elapsed time alone. Two objects are built from one-line text
 * templates, one animation started by call and the other by itself; the third test awaits a tween
 * inside a routine. Frame lengths are chosen so that values can be worked out exactly.
 */
#include "engine/eased_animation.h"

#include <gmock/gmock.h>

#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "engine/world.h"

TEST(EasedAnimation, PlaysWhatATemplateSays) {
    const auto made =
        Template::Parse("Panel  position=5,0,0  EasedAnimation id=Show property=position from=0,0,0 to=10,0,0 "
                        "duration=1 ease=Linear",
                        "panel");
    SceneObject* panel = made->Build();
    auto* show = panel->Get<EasedAnimation>();
    EXPECT_EQ(show->AnimationId(), "Show");
    EXPECT_EQ(panel->LocalPosition().x, 5) << "it waits to be started";
    show->Restart();
    // A tenth of a one-second linear run from 0 to 10 gives 1. Position 5 from the template plays
    // no part once the run starts.
    World::Frame(0.1);
    EXPECT_NEAR(panel->LocalPosition().x, 1, 1e-4);
    show->Rewind();
    World::Frame(0.1);
    EXPECT_EQ(panel->LocalPosition().x, 0);
    show->Restart();
    show->Stop(Finish::Complete);
    EXPECT_EQ(panel->LocalPosition().x, 10);
}

TEST(EasedAnimation, RelativeOnesCountFromWhereTheObjectStands) {
    const auto made =
        Template::Parse("Buoy  position=0,2,0  EasedAnimation property=position to=0,1,0 relative=on duration=0.1 "
                        "ease=Linear rounds=0 yoyo=on auto=on",
                        "buoy");
    SceneObject* buoy = made->Build();
    World::Frame(0.05);
    EXPECT_NEAR(buoy->LocalPosition().y, 2.5f, 1e-4);
    // The target is an offset: 2 rises to 3 in 0.1 s and yoyo brings it back. At 0.15 s the way
    // back is half done, 2.5 again, and at 0.2 s it is at 2.
    World::Frame(0.1);
    EXPECT_NEAR(buoy->LocalPosition().y, 2.5f, 1e-4);
    World::Frame(0.05);
    EXPECT_NEAR(buoy->LocalPosition().y, 2, 1e-4);
}

TEST(EasedAnimation, RoutinesWaitForTweens) {
    auto* host = SceneObject::Create("Door")->Add<EasedAnimation>();
    bool isOpen = false;
    host->StartRoutine([&]() -> Routine {
        co_await Tweens::Move(host->Owner(), {0, 1, 0}, 0.2f);
        isOpen = true;
    });
    World::Frame(0.1);
    EXPECT_FALSE(isOpen);
    World::Frame(0.1);
    // Two frames fill the 0.2 s of the move; the third leaves room for the routine to be resumed
    // after it.
    World::Frame(0.1);
    EXPECT_TRUE(isOpen);
}
