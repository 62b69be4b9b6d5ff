#include <gtest/gtest.h>

#include "core/mono_singleton.h"
#include "core/resource_manager.h"
#include "engine/text_template.h"
#include "engine/world.h"

namespace {
struct SceneService : MonoSingleton<SceneService> {};
struct LastingService : MonoSingletonDontDestroy<LastingService> {};
}  // namespace

class MonoSingletonTest : public testing::Test {
protected:
    void SetUp() override {
        World::Reset();
        Scenes::Replace("First");
    }
    void TearDown() override { World::Reset(); }
};

TEST_F(MonoSingletonTest, IsFoundInTheSceneBeforeOneIsMade) {
    EXPECT_FALSE(SceneService::IsInstaniated());
    auto* authored = SceneObject::Create("Services")->Add<SceneService>();
    EXPECT_EQ(&SceneService::Instance(), authored);
    Scenes::Replace("Second");
    EXPECT_FALSE(SceneService::IsInstaniated());
    EXPECT_EQ(SceneService::Instance().Owner()->Name(), "SceneService");
}

TEST_F(MonoSingletonTest, OutlivesItsSceneWhenKept) {
    LastingService* service = &LastingService::Instance();
    Scenes::Replace("Second");
    EXPECT_EQ(&LastingService::Instance(), service);
    MonoSingletonDontDestroyManager::DestroyAll();
    EXPECT_FALSE(LastingService::IsInstaniated());
}

TEST_F(MonoSingletonTest, EffectsGoAfterTheirLifeTime) {
    Resources::Add("Prefab/FX/Sparkle", Template::Parse("Sparkle  position=1,0,0\n", "Sparkle.txt"));
    SceneObject* parent = SceneObject::Create("Parent");
    parent->SetPosition({0, 5, 0});
    const Ref<SceneObject> brief = ResourceManager::SpawnEffect("Prefab/FX/Sparkle", 0.05f, parent);
    const Ref<SceneObject> lasting = ResourceManager::SpawnEffect("Prefab/FX/Sparkle", {9, 9, 9}, 0, parent);
    EXPECT_EQ(brief->Position(), glm::vec3(1, 5, 0));
    EXPECT_EQ(lasting->Position(), glm::vec3(9, 9, 9));
    for (int i = 0; i < 3; ++i) World::Frame(1 / 30.0);
    EXPECT_FALSE(brief);
    EXPECT_TRUE(lasting);
    EXPECT_EQ(ResourceManager::LoadAssetResource<Template>(""), nullptr);
}
