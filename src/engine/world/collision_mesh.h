#pragma once

#include <vector>

#include <glm/glm.hpp>

#include "engine/world/bounds.h"

// Triangles that can be hit, in the space of their object, anticlockwise seen from outside. Doesn't change once it is
// made; colliders can share it.
class CollisionMesh {
public:
    // Three indices of vertices a triangle. A triangle that names vertices that aren't there shrinks to nothing; the
    // others keep their numbers.
    CollisionMesh(std::vector<glm::vec3> vertices, std::vector<uint32_t> indices);

    const std::vector<glm::vec3>& Vertices() const { return m_vertices; }
    const std::vector<uint32_t>& Indices() const { return m_indices; }
    int TriangleCount() const { return static_cast<int>(m_indices.size() / 3); }
    std::array<glm::vec3, 3> Triangle(int number) const;
    const Bounds& Around() const { return m_bounds; }
    const BoundsTree& Tree() const { return m_tree; }

    // The first triangle hit, and how many times the direction away; -1 for none. The direction may have any length.
    int Raycast(const glm::vec3& origin, const glm::vec3& direction, float& times) const;

private:
    std::vector<glm::vec3> m_vertices;
    std::vector<uint32_t> m_indices;
    BoundsTree m_tree;
    Bounds m_bounds;
};

// The point of a triangle that is nearest to a point.
glm::vec3 ClosestOnTriangle(const glm::vec3& point, const std::array<glm::vec3, 3>& triangle);
