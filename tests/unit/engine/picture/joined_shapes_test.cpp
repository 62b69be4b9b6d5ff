/*
 * Builds a house from a template and compares the triangles of the joined mesh with those of its
 * parts. After enough quiet frames the two counts agree. A part that is switched off, scaled or
 * bent by a blend weight makes the joined mesh vanish within a frame, and it comes back after
 * another rest.
 */
#include "engine/picture/joined_shapes.h"

#include "../world_test.h"
#include "engine/picture/mesh.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/text_template.h"

namespace {
using JoinedShapesTest = WorldTest;

TEST_F(JoinedShapesTest, AreOneWhileTheyRestAndApartAtOnceWhenAnythingChanges) {
    SceneObject* house =
        Template::Parse("House  ModelRenderer model=Model/Store\n  Object  JoinedShapes\n", "House.txt")->Build();
    SceneObject* object = house->Find("Object");
    const auto triangles = [&] {
        const auto* whole = object->Get<MeshRenderer>();
        // No renderer or no mesh counts as 0, which is how the test sees that the parts stand
        // apart.
        return whole && whole->ItsMesh() ? whole->ItsMesh()->indices.size() / 3 : 0;
    };
    const auto sum = [&] {
        size_t count = 0;
        for (const SceneObject* part : object->Children())
            if (part->IsActive()) count += part->Get<MeshRenderer>()->ItsMesh()->indices.size() / 3;
        return count;
    };
    Frames(20);
    EXPECT_EQ(triangles(), sum());

    const struct {
        const char* what;
        std::function<void()> change, undo;
    } changes[] = {
        {"a part goes", [&] { object->Find("Grade_4")->SetActive(false); }, [] {}},
        {"a clip moves one", [&] { object->Find("Grade_2")->SetLocalScale(glm::vec3(1, 0.9f, 1)); },
         [&] { object->Find("Grade_2")->SetLocalScale(glm::vec3(1)); }},
        {"a piece springs up", [&] { *object->Find("Base_1")->Get<MeshRenderer>()->FindWeight("Roof") = 0.5f; },
         [&] { *object->Find("Base_1")->Get<MeshRenderer>()->FindWeight("Roof") = 0; }},
    };
    // The changes build on each other: the first undo is empty, so Grade_4 stays off from then on
    // and sum() leaves it out.
    for (const auto& each : changes) {
        each.change();
        Frames(1);
        EXPECT_EQ(triangles(), 0u) << each.what;
        each.undo();
        Frames(20);
        EXPECT_EQ(triangles(), sum()) << each.what;
    }
}
}  // namespace
