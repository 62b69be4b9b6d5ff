/*
 * Holds triangles with a tree over their bounds, and finds where a ray first meets them and which
 * point of a triangle is nearest to another. The constructor puts the indices in order once, so
 * that Triangle() can read vertices without checking. Raycast() tests the triangles that the tree
 * offers and narrows the search with each nearer hit.
 */
#include "engine/world/collision_mesh.h"

namespace {
// How many times the direction away a ray meets a triangle, from either side; infinity for never.
float MeetTriangle(const glm::vec3& origin, const glm::vec3& direction, const std::array<glm::vec3, 3>& corners) {
    constexpr float never = std::numeric_limits<float>::infinity();
    const glm::vec3 first = corners[1] - corners[0], second = corners[2] - corners[0];
    const glm::vec3 across = glm::cross(direction, second);
    const float slope = glm::dot(first, across);
    // The ray runs along the triangle's plane, or the triangle has no area. Other slopes may have
    // either sign, which is why both sides can be hit.
    if (slope == 0) return never;
    const glm::vec3 from = origin - corners[0];
    const float u = glm::dot(from, across) / slope;
    // Written as a negation so that NaN is turned away, too.
    if (!(u >= 0 && u <= 1)) return never;
    const glm::vec3 up = glm::cross(from, first);
    const float v = glm::dot(direction, up) / slope;
    // u and v are the shares of the second and third corner, and the first has the rest. So 0.7
    // and 0.5 lie outside, though each is within range.
    if (!(v >= 0 && u + v <= 1)) return never;
    const float times = glm::dot(second, up) / slope;
    return times > 0 ? times : never;
}
}  // namespace

CollisionMesh::CollisionMesh(std::vector<glm::vec3> vertices, std::vector<uint32_t> indices)
    : m_vertices(std::move(vertices)), m_indices(std::move(indices)) {
    // Drops an unfinished triangle: 8 indices become 6. Without vertices not even index 0 would be
    // valid, so none are kept.
    m_indices.resize(m_vertices.empty() ? 0 : m_indices.size() / 3 * 3);
    std::vector<BoundsTree::Item> items(TriangleCount());
    for (size_t i = 0; i < items.size(); ++i) {
        const auto corners = std::span(m_indices).subspan(i * 3, 3);
        // The span looks into m_indices itself, so filling it makes all three corners vertex 0.
        if (std::ranges::any_of(corners, [&](uint32_t vertex) { return vertex >= m_vertices.size(); }))
            std::ranges::fill(corners, 0);
        for (const glm::vec3& corner : Triangle(static_cast<int>(i))) items[i].bounds.Add(corner);
        m_bounds.Add(items[i].bounds);
    }
    m_tree.Build(items);
}

std::array<glm::vec3, 3> CollisionMesh::Triangle(int number) const {
    const uint32_t* corner = &m_indices[static_cast<size_t>(number) * 3];
    return {m_vertices[corner[0]], m_vertices[corner[1]], m_vertices[corner[2]]};
}

int CollisionMesh::Raycast(const glm::vec3& origin, const glm::vec3& direction, float& times) const {
    int best = -1;
    m_tree.AlongRay(origin, direction, times, 1, [&](int number, float& limit) {
        const float at = MeetTriangle(origin, direction, Triangle(number));
        // A miss is infinity and ends here as well, even under an infinite limit. Without a hit,
        // times keeps the value it came with.
        if (at >= limit) return;
        limit = times = at;
        best = number;
    });
    return best;
}

glm::vec3 ClosestOnTriangle(const glm::vec3& point, const std::array<glm::vec3, 3>& triangle) {
    // Goes through the regions around the triangle: its corners, its sides, its face.
    const auto& [a, b, c] = triangle;
    const glm::vec3 ab = b - a, ac = c - a, ap = point - a;
    const float d1 = glm::dot(ab, ap), d2 = glm::dot(ac, ap);
    // Also catches a triangle shrunk to a point, where both products are 0, before anything is
    // divided.
    if (d1 <= 0 && d2 <= 0) return a;
    const glm::vec3 bp = point - b;
    const float d3 = glm::dot(ab, bp), d4 = glm::dot(ac, bp);
    if (d3 >= 0 && d4 <= d3) return b;
    // areaC, areaB and areaA are the unscaled weights of c, b and a. One that isn't positive means
    // that the point lies beyond the side opposite that corner.
    const float areaC = d1 * d4 - d3 * d2;
    // With d1 = 3 and d3 = -1 the nearest point is 3 / 4 of the way from a to b.
    if (areaC <= 0 && d1 >= 0 && d3 <= 0) return a + ab * (d1 / (d1 - d3));
    const glm::vec3 cp = point - c;
    const float d5 = glm::dot(ab, cp), d6 = glm::dot(ac, cp);
    if (d6 >= 0 && d5 <= d6) return c;
    const float areaB = d5 * d2 - d1 * d6;
    if (areaB <= 0 && d2 >= 0 && d6 <= 0) return a + ac * (d2 / (d2 - d6));
    const float areaA = d3 * d6 - d5 * d4;
    if (areaA <= 0 && d4 >= d3 && d5 >= d6) return b + (c - b) * ((d4 - d3) / ((d4 - d3) + (d5 - d6)));
    return a + (ab * areaB + ac * areaC) / (areaA + areaB + areaC);
}
