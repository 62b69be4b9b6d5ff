/*
 * Checks effect spawning and the ways to load a resource: at once, queued, through the cache or
 * past it. The fixture registers a small effect template and builds a parent that is moved and
 * turned, so that local and world placement give different results. Each effect records its
 * position as it is created, which lets the tests see where it was at that moment and not merely
 * where it ended up.
 */
#include "core/resource_manager.h"

#include "../engine/world_test.h"
#include "core/effect_spawner.h"
#include "engine/log.h"
#include "engine/scene_object.h"
#include "engine/sound/sound_clip.h"
#include "engine/text_template.h"

namespace {
using testing::ElementsAre;

// Notes where it comes to life.
class Firework : public Component {
public:
    // Read during creation on purpose: an effect that was created first and moved afterwards would
    // leave the wrong place here.
    void OnCreate() override { s_places.push_back(Owner()->Position()); }
    static inline std::vector<glm::vec3> s_places;
};
REGISTER_COMPONENT(Firework);

class ResourceManagerTest : public WorldTest {
protected:
    void SetUp() override {
        WorldTest::SetUp();
        // The list is static and outlives each test, so it must start empty for the counts to
        // hold.
        Firework::s_places.clear();
        m_effect =
            Resources::Add("Prefab/FX/Firework",
                           Template::Parse("Firework  Firework position=1,0,0 rotation=0,30,0\n", "Firework.txt"));
        m_parent = Template::Parse("Parent  position=0,5,0 rotation=0,-90,0 EffectSpawner listOfEffects.0.effectPoint=."
                                   " listOfEffects.0.effect=Prefab/FX/Firework\n",
                                   "Parent.txt")
                       ->Build();
    }
    static float Turn(const SceneObject& object) { return glm::degrees(glm::yaw(object.Rotation())); }

    const Template* m_effect = nullptr;
    SceneObject* m_parent = nullptr;
};
}  // namespace

TEST_F(ResourceManagerTest, EffectsGoAfterTheirLifeTime) {
    const Ref<SceneObject> brief = ResourceManager::SpawnEffect("Prefab/FX/Firework", 0.05f, m_parent);
    // A lifetime of 0 means that the effect stays, whereas the 0.05 seconds above are over within
    // three frames.
    const Ref<SceneObject> lasting = ResourceManager::SpawnEffect("Prefab/FX/Firework", 0, m_parent);
    Frames(3);
    EXPECT_FALSE(brief);
    EXPECT_TRUE(lasting);
}

TEST_F(ResourceManagerTest, EffectsComeToLifeWhereTheyShallBe) {
    const glm::vec3 place(9, 9, 9);
    const glm::quat aside = glm::angleAxis(glm::radians(-20.0f), glm::vec3(0, 1, 0));
    const SceneObject* attached = ResourceManager::SpawnEffect("Prefab/FX/Firework", 0, m_parent);
    // Without a place the effect's own transform is taken relative to the parent: -90 + 30 = -60
    // degrees.
    EXPECT_NEAR(Turn(*attached), -60, 0.01f);
    const SceneObject* placed = ResourceManager::SpawnEffect("Prefab/FX/Firework", place, 0, m_parent);
    // With a place given, the parent's turn is left out and the effect keeps its own 30 degrees in
    // the world, though it still becomes a child.
    EXPECT_NEAR(Turn(*placed), 30, 0.01f);
    EXPECT_EQ(placed->Parent(), m_parent);
    EXPECT_NEAR(Turn(*ResourceManager::SpawnEffect("Prefab/FX/Firework", place, aside, 0, m_parent)), -20, 0.01f);

    m_parent->Get<EffectSpawner>()->Spawn(0);

    ASSERT_EQ(Firework::s_places.size(), 4u);
    for (size_t i = 0; i < 4; ++i) {
        // The first is the local offset (1, 0, 0) turned by -90 degrees into (0, 0, 1) and added
        // to the parent's (0, 5, 0). The last comes from the spawner, whose effect point is the
        // parent itself.
        const glm::vec3 expected[] = {{0, 5, 1}, place, place, m_parent->Position()};
        EXPECT_LT(glm::distance(Firework::s_places[i], expected[i]), 1e-4f) << i;
    }
}

TEST_F(ResourceManagerTest, WhatIsMissingIsLoggedOnceAndOnlyForItsType) {
    Log::Capture log;
    // The name exists, but as a Template, so asking for another type finds nothing; three tries
    // leave one error.
    for (int i = 0; i < 3; ++i) EXPECT_FALSE(ResourceManager::LoadAssetResource<SoundClip>("Prefab/FX/Firework"));
    EXPECT_THAT(log.Errors(), ElementsAre("there is no SoundClip \"Prefab/FX/Firework\""));
    EXPECT_EQ(ResourceManager::LoadAssetResource<Template>("Prefab/FX/Firework"), m_effect);
    EXPECT_FALSE(ResourceManager::LoadAssetResource<Template>(""));
}

TEST_F(ResourceManagerTest, QueuedLoadsComeOneAFrameInTheirOrder) {
    Log::Capture log;
    std::string came;
    const auto note = [&](const char* name) {
        return [&came, name](const auto& found) { came += found ? name : "-"; };
    };
    // A resource that is already there is handed over within the call, without waiting for a
    // frame.
    ResourceManager::LoadAssetResourceAsync<Template>("Prefab/FX/Firework", note("cached "), true, true);
    EXPECT_EQ(came, "cached ");
    AssetBundleLoader::Instance().AddLoadDataSync<Template>("Prefab/FX/Petals", note("a"));
    // A missing resource uses up its frame too and calls back with nothing. By then "b" is already
    // queued, so "c", asked for in here, comes after it.
    AssetBundleLoader::Instance().AddLoadDataSync<Template>("Prefab/FX/None", [&](const auto& found) {
        came += found ? "?" : "-";
        AssetBundleLoader::Instance().AddLoadDataSync<Template>("Prefab/FX/Wake", note("c"));
    });
    AssetBundleLoader::Instance().AddLoadDataSync<Template>("Prefab/FX/Spray", note("b"));
    for (const char* expected : {"cached a", "cached a-", "cached a-b", "cached a-bc", "cached a-bc"}) {
        Frames();
        EXPECT_EQ(came, expected);
    }
}

TEST_F(ResourceManagerTest, WhatIsLoadedPastTheCacheIsItsOwners) {
    using Resources::Bytes;
    constexpr const char* Path = "Prefab/FX/Petals.txt";
    std::shared_ptr<const Bytes> own;
    ResourceManager::LoadAssetResourceAsync<Bytes>(Path, [&](const auto& found) { own = found; }, false);
    Frames(2);
    ASSERT_TRUE(own);
    // The callback's pointer is the sole owner, which shows that no cache holds on to it.
    EXPECT_EQ(own.use_count(), 1);
    EXPECT_EQ(ResourceManager::CheckCache<Bytes>(Path), nullptr);
    EXPECT_NE(Resources::LoadOwn<Bytes>(Path), own);

    // Without the last argument the result does go into the cache.
    ResourceManager::LoadAssetResourceAsync<Bytes>(Path, [&](const auto& found) { own = found; });
    Frames(2);
    EXPECT_EQ(ResourceManager::CheckCache<Bytes>(Path), own.get());

    const auto* made = ResourceManager::AddToCacheList("Made", std::make_unique<Bytes>());
    EXPECT_EQ(ResourceManager::LoadAssetResource<Bytes>("Made"), made);
}
