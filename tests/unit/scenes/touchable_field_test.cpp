/*
 * Puts seven residents near a ground, sets off one touch effect at the origin and counts how many
 * are interacting right away, shortly before the end and after it.
 */
#include "scenes/touchable_field.h"

#include "../engine/world_test.h"
#include "actors/character_ai.h"
#include "core/layers.h"
#include "engine/world/collider.h"

namespace {
using TouchableFieldTest = WorldTest;

TEST_F(TouchableFieldTest, FiveWhoAreNearLookUpForThreeSeconds) {
    std::vector<CharacterAI*> folk;
    for (int i = 0; i < 7; ++i) {
        SceneObject* one = SceneObject::Create("Resident");
        // Six stand from 0 to 2.5 along x, one more than may look up, and the seventh at 20 is too
        // far away.
        one->SetPosition({i < 6 ? i * 0.5f : 20, 0, 0});
        one->SetLayer(Layers::Inhabitants);
        one->Add<SphereCollider>();
        folk.push_back(one->Add<CharacterAI>());
    }
    const auto interacting = [&] {
        return std::ranges::count_if(folk, [](const CharacterAI* ai) { return ai->m_interacting; });
    };
    SceneObject::Create("Ground")->Add<TouchableField>()->SpawnTouchEffect({0, 0, 0});
    EXPECT_EQ(interacting(), 5);
    EXPECT_FALSE(folk[6]->m_interacting);
    // They still look after 85 frames and have stopped by 95.
    Frames(85);
    EXPECT_EQ(interacting(), 5);
    Frames(10);
    EXPECT_EQ(interacting(), 0);
}
}  // namespace
