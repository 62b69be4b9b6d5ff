/*
 * Builds the models that the aquarium tables name and checks them as a player meets them: glass
 * and water through a camera, the ways of the pets, the places of the decorations.
 * AquariumPropAgent puts pets and things into a bowl, then the tests let time pass and measure.
 * Models stay in the world until they are destroyed, so the tests clear away what would disturb
 * the next round.
 */
#include "../ui/screen_test.h"
#include "aquarium/aquarium_prop_agent.h"
#include "common/account/new_account.h"
#include "common/tables/aquarium_rows.h"
#include "engine/clip_player.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/picture/material.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/pixels.h"
#include "engine/text_template.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"
#include "player/aquarium_container.h"
#include "player/user_data.h"
#include "whale/axis_and_center.h"

namespace {
// What the tables put behind the glass, as it really is.
class GlassWorldTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("guest", ServerSyncTime::Instance().GetSyncTime()));
    }
    // Creates a bowl for each row at once; a test that needs one bowl alone has to create them one
    // by one.
    static std::vector<SceneObject*> Bowls() {
        std::vector<SceneObject*> bowls;
        for (const DSAquarium& row : TableDataManager::TableOf<DSAquarium>()) bowls.push_back(CreateFrom(row.Model));
        return bowls;
    }
};

TEST_F(GlassWorldTest, WhatIsMirroredInTheGlassLeavesACloseLookFree) {
    SceneObject* eye = SceneObject::Create("Eye");
    eye->Add<Camera>();
    for (SceneObject* place : Bowls()) {
        // Moves the eye, gives the glass a moment to follow and reads how opaque the gleam is. It
        // must be gone at one metre and have its old value again at three.
        const auto gleam = [&](float distance) {
            eye->SetPosition({0, 0.4f, distance});
            Pass(0.1f);
            return place->Need("Gleams").Need<MeshRenderer>().SharedMaterial().Colour(Material::BaseColour).a;
        };
        const float whole = gleam(3);
        EXPECT_GT(whole, 0.2f) << place->Name();
        EXPECT_EQ(gleam(1), 0) << place->Name();
        EXPECT_EQ(gleam(3), whole) << place->Name();
    }
}

// Or the bright windows draw their edges across it.
TEST_F(GlassWorldTest, ItsWaterHidesWhatStandsBehind) {
    constexpr int Side = 200;
    // Opens a picture device only if none is open yet, and skips the test where that fails.
    if (!Device::IsOpen() && !Device::Open({Side, Side}, false, "")) GTEST_SKIP() << "no picture here";
    Device::SetSize({Side, Side});
    SceneObject* eye = SceneObject::Create("Eye");
    eye->SetPosition({0, 0.5f, 3});
    // Half a turn about y, so that the eye at z = 3 looks through the bowl at the window at z =
    // -4.
    eye->SetRotation(glm::angleAxis(glm::pi<float>(), glm::vec3(0, 1, 0)));
    eye->Add<Camera>();
    SceneObject* window = Template::Parse("Window ModelRenderer model=Model/Stage", "window")->Build();
    window->SetLocalScale(glm::vec3(4));
    window->SetPosition({0, 0.5f, -4});
    for (const DSAquarium& row : TableDataManager::TableOf<DSAquarium>()) {
        SceneObject* place = CreateFrom(row.Model);
        std::vector<glm::u8vec4> seen[2];
        for (const bool isThere : {false, true}) {
            window->SetActive(isThere);
            // A frame of no length shows the new state without letting time pass, so that the
            // window is the only difference between the two pictures.
            World::Frame(0);
            const Pixels picture = Device::Capture();
            for (const glm::vec3& water : {glm::vec3(-0.5f, 0.5f, 0), {0, 0.6f, 0}, {0.5f, 0.5f, 0}}) {
                const glm::ivec2 at(eye->Get<Camera>()->WorldToScreen(water));
                seen[isThere].push_back(picture.At(at.x, at.y));
            }
        }
        EXPECT_EQ(seen[0], seen[1]) << place->Name();
        place->DestroyNow();
    }
}

TEST_F(GlassWorldTest, EveryPetIsAtHomeInEveryBowl) {
    for (SceneObject* place : Bowls()) {
        SCOPED_TRACE(place->Name());
        auto& bowl = place->Need<AquariumPropAgent>();
        const float water = place->Name() == "BigTank" ? 1.0f : 0.8f;
        EXPECT_TRUE(place->Find("Look") && place->Find("RestPivot"));
        for (const DSAquarium_Pet& row : TableDataManager::TableOf<DSAquarium_Pet>()) {
            SCOPED_TRACE(row.Model);
            ASSERT_TRUE(bowl.HasPath(row));
            SceneObject* pet = bowl.AddPet(row);
            ASSERT_TRUE(pet);
            const glm::vec3 start = pet->Position();
            float way = 0;
            for (int second = 0; second < 70; ++second) {
                Pass(1);
                for (const auto* part : pet->GetAllInChildren<MeshRenderer>()) {
                    // Only the middle of each part is checked: less than 0.68 from the upright
                    // axis, above the ground and below the water. Its edges may reach further.
                    const auto ball = part->Around();
                    EXPECT_LT(glm::length(glm::vec2(ball.middle.x, ball.middle.z)), 0.68f);
                    EXPECT_GT(ball.middle.y, 0);
                    EXPECT_LT(ball.middle.y, water);
                }
                // The farthest it has been from its start, so a pet that circles back to where it
                // began still counts as having moved.
                way = std::max(way, glm::distance(pet->Position(), start));
            }
            EXPECT_GT(way, 0.1f);  // each has gone somewhere
            EXPECT_TRUE(pet->GetInChildren<ClipPlayer>()->DefaultClip());
        }
        place->DestroyNow();
    }
}

TEST_F(GlassWorldTest, DecorationsStandOnTheSandAndNotOnEachOther) {
    const std::vector<SceneObject*> bowls = Bowls();
    auto& bowl = bowls.front()->Need<AquariumPropAgent>();
    for (const DSAquarium_Prop& row : TableDataManager::TableOf<DSAquarium_Prop>()) {
        SCOPED_TRACE(row.Model);
        const ActiveProp* placed = nullptr;
        ActiveProp prop;
        // Copied, because the callback's argument is only sure to exist during the call; placed
        // tells whether the call came.
        bowl.SetProp(row, [&](const ActiveProp& each) { prop = each, placed = &prop; });
        ASSERT_TRUE(placed);
        EXPECT_EQ(prop.m_tf->Position(), glm::vec3(0));

        const auto* ways = prop.m_tf->Get<AxisAndCenter>();
        ASSERT_TRUE(ways && prop.m_tf->Find("Pivot"));
        EXPECT_TRUE(!ways->m_useAxisX && ways->m_useAxisY && !ways->m_useAxisZ);
        const auto hit = Physics::Raycast({{0.02f, 0.15f, 3}, {0, 0, -1}});  // a finger, through the glass
        ASSERT_TRUE(hit);
        EXPECT_EQ(hit->collider->Owner()->GetInParents<AxisAndCenter>(), ways);
        // Taken away so that the next one finds the middle free and the ray can't hit this one
        // instead.
        prop.m_tf->DestroyNow();
    }
}

// However many a bowl takes in, and wherever others were dragged.
TEST_F(GlassWorldTest, NewDecorationsDontHideInOthers) {
    constexpr int32_t LastLevel = 8;
    const auto& kinds = TableDataManager::TableOf<DSAquarium_Prop>();
    for (const DSAquarium& row : TableDataManager::TableOf<DSAquarium>()) {
        SCOPED_TRACE(row.Model);
        SceneObject* place = CreateFrom(row.Model);
        auto& bowl = place->Need<AquariumPropAgent>();
        const auto most = static_cast<size_t>(AquariumData::Create(row.Key(), LastLevel)->GetDecoSlotSize());
        for (size_t count = 1; count <= most; ++count) {
            // The remainder lets the kinds take turns, however few they are.
            bowl.SetProp(kinds.Rows()[count % kinds.size()], [&](const ActiveProp& placed) {
                // Places leaves out the thing it is given, or the distance to itself would be 0.
                // The first six have to keep 0.3 apart; later ones, in a fuller bowl, only 0.18.
                for (const glm::vec3& other : bowl.m_activeProps.Places(&*placed.m_tf))
                    EXPECT_GT(glm::distance(placed.m_tf->Position(), other), count <= 6 ? 0.3f : 0.18f) << count;
                // Moves the first one through its record, as if dragged, so that those after it
                // must keep clear of its new place.
                if (count == 1) placed.m_data->m_position = glm::vec3(0.3f, 0, 0);
            });
            Pass(0.1f);
        }
        EXPECT_EQ(bowl.m_activeProps.Places().size(), most);
        place->DestroyNow();
    }
}
}  // namespace
