#include "engine/picture/mesh.h"

#include <gmock/gmock.h>

namespace {
TEST(Mesh, SortedVerticesKeepTheirTrianglesAndWhatPullsThem) {
    Mesh mesh;
    for (int i = 0; i < 5; ++i) mesh.vertices.push_back({.position = {i, 0, 0}});
    mesh.indices = {4, 1, 3, 3, 1, 0};
    mesh.blendShapes = {{"Smile", {{0, {0, 9, 0}, {}}, {3, {0, 7, 0}, {}}}}};
    mesh.SortVertices();

    EXPECT_THAT(mesh.indices, testing::ElementsAre(0, 1, 2, 2, 1, 3));
    std::vector<float> places;
    for (const uint32_t index : mesh.indices) places.push_back(mesh.vertices[index].position.x);
    EXPECT_THAT(places, testing::ElementsAre(4, 1, 3, 3, 1, 0));
    for (const auto& pull : mesh.blendShapes[0].pulls)
        EXPECT_EQ(mesh.vertices[pull.vertex].position.x, pull.position.y == 9 ? 0 : 3);
}
}  // namespace
