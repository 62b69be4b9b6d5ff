#pragma once

#include <optional>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/world/bounds.h"

class CollisionMesh;

// A solid as it stands in the world: points with a rounding around them all. One point is a ball, two are a capsule and
// eight are a box, which is not rounded.
struct Solid {
    std::array<glm::vec3, 8> points;
    int count = 0;
    float radius = 0;

    glm::vec3 Farthest(const glm::vec3& direction) const;  // of the points
};

// What a collider looks like in the world.
struct Shape {
    enum class Kind { Ball, Capsule, Box, Mesh };

    Kind kind = Kind::Ball;
    glm::vec3 center{0};
    glm::quat rotation{1, 0, 0, 0};
    glm::vec3 half{0};  // of a box: half its sides; of a capsule: y is half the way between its caps
    float radius = 0;   // of a ball or a capsule

    const CollisionMesh* mesh = nullptr;
    glm::mat4 toWorld{1};  // of a mesh
    glm::mat4 toMesh{1};

    static Shape OfMesh(const CollisionMesh& mesh, const glm::mat4& toWorld);

    Bounds Around() const;
    Solid AsSolid() const;  // not of a mesh

    struct Hit {
        float distance;
        glm::vec3 normal;
        bool isInner = false;
    };
    // The first hit within a length.
    std::optional<Hit> Raycast(const Ray& ray, float length) const;
    // The nearest point of it; the point itself when it lies inside.
    glm::vec3 Closest(const glm::vec3& point) const;
    bool Touches(const Shape& other) const;
    bool Touches(const Solid& solid) const;
};

// Whether two solids overlap or touch.
bool Touch(const Solid& a, const Solid& b);
