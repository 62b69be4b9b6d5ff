#include "../engine/world_test.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/text_template.h"
#include "engine/world/collider.h"
#include "whale/axis_and_center.h"

namespace {
glm::vec3 Rounded(const glm::vec3& way) { return glm::round(way * 100.0f) / 100.0f; }

// Whatever its row is, the whale turns it by three objects, a finger finds it, and the preview raises it.
TEST_F(WorldTest, AllThingsForTheWhaleCanBeTurnedTouchedAndPreviewed) {
    TableDataManager::Instance().Load();
    for (const DSWhale_Prop& row : TableDataManager::TableOf<DSWhale_Prop>()) {
        SCOPED_TRACE(row.Model);
        SceneObject* thing = CreateFrom(row.Model);
        ASSERT_TRUE(thing);
        const auto* mesh = thing->GetInChildren<MeshRenderer>();
        const auto* touch = thing->GetInChildren<Collider>();
        const auto* ways = thing->Get<AxisAndCenter>();
        ASSERT_TRUE(mesh && touch && ways);

        // It stands along the axis that leads out of the skin, and a finger has two metres to hit.
        EXPECT_EQ(Rounded(mesh->Owner()->Up()), glm::vec3(0, 0, 1));
        for (const glm::vec3 place : {glm::vec3(-1, 0, 1), glm::vec3(1, 0, 1), glm::vec3(0, 0, 2)})
            EXPECT_EQ(Rounded(touch->ClosestPoint(place)), place);
        EXPECT_TRUE(ways->m_useAxisZ);

        // All three turns add up.
        const glm::quat x = glm::angleAxis(0.3f, glm::vec3(1, 0, 0)), y = glm::angleAxis(0.4f, glm::vec3(0, 1, 0)),
                        z = glm::angleAxis(0.5f, glm::vec3(0, 0, 1));
        thing->Need("Right").SetLocalRotation(x);
        thing->Need("Up").SetLocalRotation(y);
        thing->Need("Forward").SetLocalRotation(z);
        EXPECT_EQ(Rounded(mesh->Owner()->Up()), Rounded(x * y * z * glm::vec3(0, 0, 1)));
        EXPECT_EQ(Rounded(touch->Owner()->Up()), Rounded(x * y * z * glm::vec3(0, 0, 1)));
        for (const char* name : {"Right", "Up", "Forward"}) thing->Need(name).SetLocalRotation({1, 0, 0, 0});

        mesh->Owner()->SetLocalRotation({1, 0, 0, 0});
        thing->SetLocalRotation(ways->m_axis);
        EXPECT_EQ(Rounded(mesh->Owner()->Up()), glm::vec3(0, 1, 0));
        EXPECT_EQ(Rounded(mesh->Owner()->Forward()), glm::vec3(0, 0, 1));
        thing->Destroy();
    }
}
}  // namespace
