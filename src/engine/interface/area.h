#pragma once

#include <glm/glm.hpp>

// An upright rectangle of the interface, y up.
struct Area {
    glm::vec2 min{0};
    glm::vec2 max{0};

    glm::vec2 Size() const { return max - min; }
    glm::vec2 Centre() const { return (min + max) * 0.5f; }
    bool IsEmpty() const { return max.x <= min.x || max.y <= min.y; }
    bool Contains(glm::vec2 p) const { return p.x >= min.x && p.y >= min.y && p.x <= max.x && p.y <= max.y; }
    bool Contains(const Area& o) const {
        return o.min.x >= min.x && o.min.y >= min.y && o.max.x <= max.x && o.max.y <= max.y;
    }
    Area Common(const Area& o) const { return {glm::max(min, o.min), glm::min(max, o.max)}; }
    Area Grown(float by) const { return {min - by, max + by}; }
    Area Moved(glm::vec2 by) const { return {min + by, max + by}; }
    bool operator==(const Area&) const = default;

    static constexpr float Far = 1e7f;
    static Area Everywhere() { return {glm::vec2(-Far), glm::vec2(Far)}; }
};

// Where a flat thing lies on its canvas: two axes and an origin, as the columns of a matrix.
using Placement = glm::mat3x2;
inline glm::vec2 Apply(const Placement& m, glm::vec2 p) { return m[0] * p.x + m[1] * p.y + m[2]; }
inline Placement Combine(const Placement& outer, const Placement& inner) {
    return Placement(outer[0] * inner[0].x + outer[1] * inner[0].y, outer[0] * inner[1].x + outer[1] * inner[1].y,
                     Apply(outer, inner[2]));
}
// How many units of the canvas a unit of the thing covers.
inline float ScaleOf(const Placement& m) { return std::sqrt(std::abs(m[0].x * m[1].y - m[0].y * m[1].x)); }
// The point of the thing that lies there; far away when the thing is seen from its edge.
glm::vec2 Unapply(const Placement& m, glm::vec2 p);
// The smallest upright rectangle around an area that was placed.
Area Around(const Placement& m, const Area& area);
