#pragma once

#include <limits>
#include <span>
#include <vector>

#include <glm/glm.hpp>

#include "engine/world/ray.h"

// A box along the axes of the world. Starts empty.
struct Bounds {
    glm::vec3 low{std::numeric_limits<float>::infinity()};
    glm::vec3 high{-std::numeric_limits<float>::infinity()};

    void Add(const glm::vec3& point) {
        low = glm::min(low, point);
        high = glm::max(high, point);
    }
    void Add(const Bounds& other) {
        low = glm::min(low, other.low);
        high = glm::max(high, other.high);
    }
    glm::vec3 Center() const { return (low + high) * 0.5f; }
    glm::vec3 Size() const { return high - low; }
    bool Contains(const glm::vec3& p) const {
        return glm::all(glm::lessThanEqual(low, p)) && glm::all(glm::lessThanEqual(p, high));
    }
    bool Touches(const Bounds& other) const {
        return glm::all(glm::lessThanEqual(low, other.high)) && glm::all(glm::lessThanEqual(other.low, high));
    }
    float SquaredDistance(const glm::vec3& p) const {
        const glm::vec3 gap = glm::max(glm::max(low - p, p - high), glm::vec3(0));
        return glm::dot(gap, gap);
    }
};

// Finds boxes along a ray, in a region or near a point without looking at all of them. Each box has a number, its place
// in the list that the tree was built from, and a mask of layers; one without layers is never found.
class BoundsTree {
public:
    struct Item {
        Bounds bounds;
        uint32_t layers = ~0u;
    };

    void Build(std::span<const Item> items);
    // Takes over boxes that have moved, in the same order. Cheaper than Build; the tree gets slower the farther things
    // have moved from where they were, so it answers false when it is time to build anew.
    bool Refit(std::span<const Item> items);
    bool IsEmpty() const { return m_nodes.empty(); }

    // Calls visit(number, limit) for the boxes that the ray meets before the limit, roughly nearest first. The visitor
    // may shorten the limit.
    template<class F>
    void AlongRay(const glm::vec3& origin, const glm::vec3& direction, float limit, uint32_t layers, F&& visit) const {
        if (m_nodes.empty()) return;
        glm::vec3 inverse;
        for (int axis = 0; axis < 3; ++axis)
            inverse[axis] = 1.0f / (direction[axis] != 0 ? direction[axis] : AlmostNothing);
        const auto enter = [&](const Node& node) {
            if (!(node.layers & layers)) return Never;
            const glm::vec3 a = (node.bounds.low - origin) * inverse, b = (node.bounds.high - origin) * inverse;
            float from = 0, to = limit;
            for (int axis = 0; axis < 3; ++axis) {
                from = std::max(from, std::min(a[axis], b[axis]));
                to = std::min(to, std::max(a[axis], b[axis]));
            }
            return from <= to ? from : Never;
        };
        struct Open {
            int node;
            float at;
        };
        Open open[Deepest];
        int count = 0;
        if (const float at = enter(m_nodes[0]); at < Never) open[count++] = {0, at};
        while (count > 0) {
            const Open next = open[--count];
            if (next.at > limit) continue;
            const Node& node = m_nodes[next.node];
            if (node.count > 0) {
                for (int i = node.first; i < node.first + node.count; ++i) visit(m_order[i], limit);
                continue;
            }
            Open near{next.node + 1, enter(m_nodes[next.node + 1])}, far{node.first, enter(m_nodes[node.first])};
            if (far.at < near.at) std::swap(near, far);
            if (far.at < Never) open[count++] = far;
            if (near.at < Never) open[count++] = near;
        }
    }

    // Calls visit(number) for the boxes that touch the region.
    template<class F> void Inside(const Bounds& region, uint32_t layers, F&& visit) const {
        Walk([&](const Node& node) { return (node.layers & layers) && node.bounds.Touches(region); }, visit);
    }

    // Calls visit(number, squaredLimit) for the boxes within a distance of a point. The visitor may shorten it.
    template<class F> void Near(const glm::vec3& point, float squaredLimit, uint32_t layers, F&& visit) const {
        Walk(
            [&](const Node& node) {
                return (node.layers & layers) && node.bounds.SquaredDistance(point) <= squaredLimit;
            },
            [&](int number) { visit(number, squaredLimit); });
    }

private:
    static constexpr int Deepest = 64;              // the halves are equal, so 2^60 boxes would do
    static constexpr float AlmostNothing = 1e-30f;  // instead of 0: a ray along the side of a box meets it
    static constexpr float Never = std::numeric_limits<float>::infinity();

    struct Node {
        Bounds bounds;
        uint32_t layers = 0;
        int first = 0;  // of a leaf: in m_order; else the second child (the first one follows its parent)
        int count = 0;  // of a leaf
    };

    template<class Enter, class F> void Walk(Enter&& enter, F&& visit) const {
        if (m_nodes.empty()) return;
        int open[Deepest];
        int count = 0;
        open[count++] = 0;
        while (count > 0) {
            const int index = open[--count];
            const Node& node = m_nodes[index];
            if (!enter(node)) continue;
            if (node.count > 0) {
                for (int i = node.first; i < node.first + node.count; ++i) visit(m_order[i]);
            } else {
                open[count++] = node.first;
                open[count++] = index + 1;
            }
        }
    }
    void Split(std::span<const Item> items, int begin, int end);
    float Fit(std::span<const Item> items);  // answers the sum of the boxes' surfaces

    std::vector<Node> m_nodes;
    std::vector<int> m_order;
    float m_surface = 0;  // when it was built
};
