/*
 * Checks how two helpers walk the objects below a given one. The component search settles on the
 * first active child and answers for that child alone, while the particle helper hands the canvas
 * object's layer to particle systems below, including inactive ones.
 */
#include "core/game_object_util.h"

#include "../engine/world_test.h"
#include "core/layers.h"
#include "engine/picture/camera.h"

namespace {
TEST_F(WorldTest, OnlyTheFirstActiveChildIsAskedForAPart) {
    SceneObject* shelf = SceneObject::Create("Shelf");
    EXPECT_FALSE(GameObjectUtil::GetComponentOnlyInChildren<Camera>(shelf));
    SceneObject* hidden = SceneObject::Create("Hidden", shelf);
    hidden->Add<Camera>();
    hidden->SetActive(false);
    SceneObject* first = SceneObject::Create("First", shelf);
    SceneObject::Create("Second", shelf)->Add<Camera>();
    // The camera on Second does not count: Hidden is skipped as inactive, First becomes the child
    // that is asked, and it has none yet.
    EXPECT_FALSE(GameObjectUtil::GetComponentOnlyInChildren<Camera>(shelf));
    auto* camera = first->Add<Camera>();
    EXPECT_EQ(GameObjectUtil::GetComponentOnlyInChildren<Camera>(shelf), camera);
}

TEST_F(WorldTest, ParticlesOfAFigureAppearWithItsScreen) {
    SceneObject* screen = SceneObject::Create("Screen");
    screen->SetLayer(Layers::Stage);
    SceneObject* figure = SceneObject::Create("Figure", screen);
    SceneObject* sparks = SceneObject::Create("Sparks", figure);
    sparks->Add<ParticleSystem>();
    sparks->SetActive(false);  // it begins later
    GameObjectUtil::SetLayerAllParticle(figure, screen->Add<Canvas>());
    EXPECT_EQ(sparks->Layer(), Layers::Stage);
    // The figure has no particle system of its own, so it keeps its layer.
    EXPECT_NE(figure->Layer(), Layers::Stage);
}
}  // namespace
