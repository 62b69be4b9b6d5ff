/*
 * Checks where PosedMesh puts the vertices and normals of a MeshRenderer, once by the place of its
 * object and once by two joints and a blend shape. The fixture makes a mesh of three vertices in a
 * row, and the expected places are worked out by hand. At gives a single vertex, All the whole
 * mesh.
 */
#include "engine/picture/posed_mesh.h"

#include <gmock/gmock.h>

#include "../world_test.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/scene_object.h"

namespace {
void ExpectNear(const glm::vec3& is, const glm::vec3& wanted) {
    // The tolerance covers weights kept in bytes: 127 and 128 of 255 are not quite a half, which
    // moves the middle vertex by about 0.004.
    EXPECT_LT(glm::distance(is, wanted), 0.01f) << is.x << " " << is.y << " " << is.z;
}

struct PosedMeshTest : WorldTest {
    PosedMeshTest() {
        // The first follows one joint, the second both alike, the third the other one.
        const uint32_t up = Mesh::PackNormal({0, 1, 0});
        shape->vertices = {{.position = {0, 1, 0}, .normal = up, .joints = {0, 1, 0, 0}, .weights = {255, 0, 0, 0}},
                           {.position = {1, 1, 0}, .normal = up, .joints = {0, 1, 0, 0}, .weights = {127, 128, 0, 0}},
                           {.position = {2, 1, 0}, .normal = up, .joints = {0, 1, 0, 0}, .weights = {0, 255, 0, 0}}};
        shape->blendShapes = {{"Smile", {{2, {0, 2, 0}, {1, -1, 0}}}}};
        renderer->SetMesh(shape);
    }

    std::shared_ptr<Mesh> shape = std::make_shared<Mesh>();
    MeshRenderer* renderer = SceneObject::Create("Shape")->Add<MeshRenderer>();
};

TEST_F(PosedMeshTest, AStiffOneStandsWhereItsObjectDoes) {
    renderer->Owner()->SetPosition({10, 0, 0});
    renderer->Owner()->SetRotation(glm::angleAxis(glm::radians(90.0f), glm::vec3(0, 0, 1)));
    const PosedMesh::Vertex vertex = PosedMesh(*renderer).At(2);
    // The turn takes (2, 1) to (-1, 2), and the object's place adds 10 to x.
    ExpectNear(vertex.position, {9, 2, 0});
    ExpectNear(vertex.normal, {-1, 0, 0});
}

TEST_F(PosedMeshTest, JointsBendItAndBlendShapesPullItBefore) {
    SceneObject* still = SceneObject::Create("Still");
    SceneObject* turned = SceneObject::Create("Turned");
    const std::vector<glm::mat4> toJoint{glm::mat4(1), glm::translate(glm::mat4(1), glm::vec3(-2, 0, 0))};
    renderer->SetSkeleton({still, turned}, &toJoint);
    renderer->Owner()->SetPosition({50, 50, 50});  // means nothing to it now
    turned->SetPosition({2, 0, 0});
    turned->SetRotation(glm::angleAxis(glm::radians(90.0f), glm::vec3(0, 0, 1)));

    const std::vector<PosedMesh::Vertex> bent = PosedMesh(*renderer).All();
    ASSERT_EQ(bent.size(), 3u);
    ExpectNear(bent[0].position, {0, 1, 0});
    ExpectNear(bent[1].position, {1, 0, 0});  // half way between (1, 1) and (1, -1)
    ExpectNear(bent[1].normal, glm::normalize(glm::vec3(-1, 1, 0)));
    // The matrix takes (2, 1) to (0, 1) in the joint's space, the turn makes it (-1, 0), and the
    // joint's place brings it to (1, 0).
    ExpectNear(bent[2].position, {1, 0, 0});
    ExpectNear(bent[2].normal, {-1, 0, 0});

    *renderer->FindWeight("Smile") = 0.5f;
    // The pull comes first: half of 2 lifts (2, 1) to (2, 2), which then goes by (0, 2) and (-2,
    // 0) to (0, 0). Pulled after the joint, it would end at (1, 1).
    const PosedMesh::Vertex pulled = PosedMesh(*renderer).At(2);
    ExpectNear(pulled.position, {0, 0, 0});
    ExpectNear(pulled.normal, glm::normalize(glm::vec3(-1, 1, 0)));
}
}  // namespace
