/*
 * Runs a ParticleSystem through whole world frames and looks at the particles that Collect hands
 * out: how many are in the air, when a burst is over, and whether a new world repeats the same
 * picture.
 */
#include "engine/picture/particle_system.h"

#include <gtest/gtest.h>

#include "engine/scene.h"
#include "engine/world.h"

namespace {
// Fields are authored, so a test sets them as a template does.
template<class T> void Author(ParticleSystem* system, std::string_view field, T value) {
    *static_cast<T*>(system->Kind().fields->Find(field)->In(static_cast<void*>(system))) = value;
}

TEST(ParticleSystem, KeepsAsManyInTheAirAsItsRateAndTheirLifeSay) {
    auto* snow = SceneObject::Create("Snow")->Add<ParticleSystem>();
    // Author casts without a check, so the value has to have the field's own type: a float here,
    // an int for m_burst.
    Author(snow, "m_rate", 20.0f);
    Author(snow, "m_life", 2.0f);
    std::vector<ParticleSystem::Particle> flakes;
    // Three seconds are longer than one life, so births and deaths balance at 20 * 2 = 40.
    for (int frame = 0; frame < 90; ++frame) World::Frame(1 / 30.0);
    snow->Collect(flakes);
    EXPECT_NEAR(flakes.size(), 40, 1);
}

TEST(ParticleSystem, ABurstTakesItsObjectWithIt) {
    const Ref<SceneObject> object = SceneObject::Create("Burst");
    auto* burst = object->Add<ParticleSystem>();
    Author(burst, "m_rate", 0.0f);
    Author(burst, "m_burst", 12);
    Author(burst, "m_duration", 0.1f);
    Author(burst, "m_life", 0.5f);
    World::Frame(0.1);
    std::vector<ParticleSystem::Particle> sparks;
    burst->Collect(sparks);
    EXPECT_EQ(sparks.size(), 12u);
    // By the end 0.9 seconds have passed, more than duration and life together, 0.1 + 0.5.
    for (int frame = 0; frame < 8; ++frame) World::Frame(0.1);
    EXPECT_FALSE(object);
}

TEST(ParticleSystem, LooksTheSameInEachNewWorld) {
    std::vector<float> heights;
    for (int world = 0; world < 2; ++world) {
        World::Reset();
        auto* snow = SceneObject::Create("Snow")->Add<ParticleSystem>();
        Author(snow, "m_spread", 1.0f);
        World::Frame(0.5);
        std::vector<ParticleSystem::Particle> flakes;
        snow->Collect(flakes);
        heights.push_back(flakes.at(0).position.y);
    }
    EXPECT_EQ(heights[0], heights[1]);
}
}  // namespace
