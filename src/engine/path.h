#pragma once

#include <span>
#include <vector>

#include <glm/glm.hpp>

// A Catmull-Rom curve through points, walked at constant speed.
class Path {
public:
    static constexpr int DefaultSamples = 10;

    Path() = default;
    // Samples: into how many straight pieces the way between two points is cut.
    explicit Path(std::span<const glm::vec3> points, int samples = DefaultSamples);

    float Length() const { return m_reached.empty() ? 0 : m_reached.back(); }
    size_t PointCount() const { return m_points; }

    // Where one is after this share (0..1) of the length, and in which direction it goes on there (a unit vector, or
    // zero when all points are one).
    glm::vec3 At(float share) const;
    glm::vec3 DirectionAt(float share) const;
    // The number of the last given point that has been reached after this share of the length.
    size_t PointReached(float share) const;

private:
    size_t PieceAt(float length) const;

    size_t m_points = 0;
    int m_samples = DefaultSamples;
    std::vector<glm::vec3> m_line;
    std::vector<float> m_reached;  // the length up to each point of the line
};
