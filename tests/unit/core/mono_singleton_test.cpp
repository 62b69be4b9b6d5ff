/*
 * Checks when a singleton comes into being and when it goes: checkInstance and IsInstaniated only
 * report, while Instance looks for one in the scene and makes one if there is none. A scene change
 * ends the plain kind but not the kept kind.
 */
#include <gtest/gtest.h>

#include "core/mono_singleton.h"
#include "engine/scene.h"

namespace {
struct SceneService : MonoSingleton<SceneService> {};
struct LastingService : MonoSingletonDontDestroy<LastingService> {};
}  // namespace

TEST(MonoSingleton, IsFoundInTheSceneBeforeOneIsMade) {
    EXPECT_FALSE(SceneService::IsInstaniated());
    auto* authored = SceneObject::Create("Services")->Add<SceneService>();
    EXPECT_EQ(SceneService::checkInstance(), nullptr) << "nobody has asked for it yet";
    EXPECT_EQ(&SceneService::Instance(), authored);
    EXPECT_EQ(SceneService::checkInstance(), authored);
    Scenes::Replace("Second");
    EXPECT_FALSE(SceneService::IsInstaniated());
    // The authored one went with its scene, so this one is new and its object bears the type's
    // name.
    EXPECT_EQ(SceneService::Instance().Owner()->Name(), "SceneService");
}

TEST(MonoSingleton, OutlivesItsSceneWhenKept) {
    LastingService* service = &LastingService::Instance();
    Scenes::Replace("Second");
    EXPECT_EQ(&LastingService::Instance(), service);
    MonoSingletonDontDestroyManager::DestroyAll();
    EXPECT_FALSE(LastingService::IsInstaniated());
}
