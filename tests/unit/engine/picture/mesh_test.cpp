/*
 * Tries three ways in which a Mesh is rearranged: numbering its vertices by first use, ordering
 * its triangles by height, and making a coarser copy. The meshes are built by hand, and the checks
 * ask whether what hangs on the old numbers or order, such as blend shape pulls, see-through
 * triangles and joints, still fits afterwards.
 */
#include "engine/picture/mesh.h"

#include <gmock/gmock.h>

namespace {
TEST(Mesh, SortedVerticesKeepTheirTrianglesAndWhatPullsThem) {
    Mesh mesh;
    for (int i = 0; i < 5; ++i) mesh.vertices.push_back({.position = {i, 0, 0}});
    mesh.indices = {4, 1, 3, 3, 1, 0};
    mesh.blendShapes = {{"Smile", {{0, {0, 9, 0}, {}}, {3, {0, 7, 0}, {}}}}};
    mesh.SortVertices();

    // Vertices are numbered in the order in which the indices first name them: 4, 1, 3, 0 become
    // 0, 1, 2, 3. Vertex 2 is in no triangle.
    EXPECT_THAT(mesh.indices, testing::ElementsAre(0, 1, 2, 2, 1, 3));
    std::vector<float> places;
    for (const uint32_t index : mesh.indices) places.push_back(mesh.vertices[index].position.x);
    EXPECT_THAT(places, testing::ElementsAre(4, 1, 3, 3, 1, 0));
    // The pulls on the old vertices 0 and 3 have to follow them to 3 and 2, and the x of a vertex
    // tells which one it was.
    for (const auto& pull : mesh.blendShapes[0].pulls)
        EXPECT_EQ(mesh.vertices[pull.vertex].position.x, pull.position.y == 9 ? 0 : 3);
}

TEST(Mesh, HighLumpsComeFirstAndInOnePiece) {
    Mesh mesh;
    const auto add = [&](float x, float y, float z) { mesh.vertices.push_back({.position = {x, y, z}}); };
    for (const float x : {0, 1, 2}) add(x, x, 0);         // a low triangle
    for (const float x : {10, 11, 12}) add(x, 2 * x, 0);  // half of a high one
    for (const float x : {20, 21, 22}) add(x, 5, 0);      // one between
    for (const float x : {10, 11, 13}) add(x, 2 * x, 0);  // the other half, which touches the first by its place alone
    for (const float x : {30, 31, 32}) add(x, 90, 0);     // seen through
    for (uint32_t i = 0; i < 15; ++i) mesh.indices.push_back(i);
    // The last triangle lies beyond opaqueIndices, so it stays last although it is the highest.
    mesh.opaqueIndices = 12;
    mesh.SortTriangles();
    EXPECT_THAT(mesh.indices, testing::ElementsAre(3, 4, 5, 9, 10, 11, 6, 7, 8, 0, 1, 2, 12, 13, 14));
}

TEST(Mesh, CoarsenedKeepsItsOutlineInFarFewerTriangles) {
    Mesh mesh;  // a ball, of which every face has corners of its own; the upper half follows another joint
    constexpr int Rows = 40;
    const auto corner = [](int row, int column) {
        const float up = static_cast<float>(row) * 3.14159f / Rows,
                    around = static_cast<float>(column) * 6.28319f / Rows;
        return glm::vec3(std::sin(up) * std::cos(around), std::cos(up), std::sin(up) * std::sin(around));
    };
    for (int row = 0; row < Rows; ++row)
        for (int column = 0; column < Rows; ++column)
            for (const auto& [down, right] : {std::pair(0, 0), {0, 1}, {1, 0}, {1, 0}, {0, 1}, {1, 1}}) {
                mesh.indices.push_back(static_cast<uint32_t>(mesh.vertices.size()));
                mesh.vertices.push_back({.position = corner(row + down, column + right),
                                         .joints = {row < Rows / 2 ? 1 : 2, 0, 0, 0},
                                         .weights = {255, 0, 0, 0}});
            }
    // Rows come from the top down, so the first half of the indices, 40 * 40 * 6 / 2 = 4800, is
    // the upper half of the ball.
    mesh.opaqueIndices = mesh.indices.size() / 2;
    mesh.MeasureBox();

    const Mesh coarse = mesh.Coarsened(8);
    EXPECT_LT(coarse.indices.size(), mesh.indices.size() / 4);
    EXPECT_GT(coarse.opaqueIndices, 0u);
    EXPECT_LT(coarse.opaqueIndices, coarse.indices.size());
    EXPECT_LT(glm::distance(coarse.low, mesh.low), 0.2f);
    EXPECT_LT(glm::distance(coarse.high, mesh.high), 0.2f);
    for (size_t i = 0; i < coarse.indices.size(); ++i) {
        const Mesh::Vertex& vertex = coarse.vertices[coarse.indices[i]];
        EXPECT_NEAR(glm::length(vertex.position), 1, 0.15f);
        // Corners of both halves meet at the equator, so near it either joint will do.
        if (std::abs(vertex.position.y) > 0.3f) {
            EXPECT_EQ(vertex.joints[0], vertex.position.y > 0 ? 1 : 2);
        }
    }
}
}  // namespace
