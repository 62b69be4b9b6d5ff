/*
 * Builds a small scene from a text template, switches it between day and night, and checks which
 * objects are active and the sun's colour. The time of day has to outlive the scene that was
 * switched.
 */
#include "scenes/day_and_night.h"

#include "../engine/world_test.h"
#include "engine/picture/sun.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"

namespace {
class DayAndNightTest : public WorldTest {
protected:
    static SceneObject* Build() {
        return Template::Parse(
                   "Hours  DayAndNight light=Sunlight renderer=Heaven Day.Object=Kites Night.Object=Lanterns "
                   "Day.Light=#ffffff Night.Light=#000000\n"
                   "  Sunlight Sun\n  Heaven Sky\n  Kites\n  Lanterns\n",
                   "test")
            ->Build();
    }
    static void ExpectNight(const SceneObject* scene, bool isNight) {
        EXPECT_EQ(scene->FindChild("Lanterns")->IsActive(), isNight);
        EXPECT_EQ(scene->FindChild("Kites")->IsActive(), !isNight);
        EXPECT_EQ(scene->GetInChildren<Sun>()->Colour(), glm::vec3(isNight ? 0 : 1));
    }
};

TEST_F(DayAndNightTest, TheNextSceneKeepsTheNight) {
    SceneObject* scene = Build();
    ExpectNight(scene, false);
    scene->Need<DayAndNight>().SetNight();
    ExpectNight(scene, true);
    // The first scene is gone before the second is built, so the night can only come from what
    // DayAndNight keeps outside a scene.
    scene->DestroyNow();
    scene = Build();
    ExpectNight(scene, true);
    // Leaves day behind, which the test also expects at its start.
    scene->Need<DayAndNight>().SetDay();
    ExpectNight(scene, false);
}
}  // namespace
