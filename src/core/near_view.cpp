#include "core/near_view.h"

#include <algorithm>

#include "core/layers.h"
#include "engine/time.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"

namespace {
// How much of what one sees from there above their feet is something else before them. From inside, a thing isn't
// drawn.
float WallBefore(const glm::vec3& feet, const glm::vec3& eye) {
    constexpr int Things = 1 << Layers::Houses | 1 << Layers::Obstacles;
    constexpr float Nearby = 0.5f;
    const glm::vec3 way = feet - eye;
    const glm::quat view = glm::quatLookAtLH(glm::normalize(way), glm::vec3(0, 1, 0));
    int all = 0, walls = 0;
    for (const float aside : {-0.17f, -0.06f, 0.06f, 0.17f})
        for (const float above : {0.05f, 0.15f, 0.25f, 0.35f}) {
            const Ray ray{eye, view * glm::normalize(glm::vec3(aside, above, 1))};
            const auto hits = Physics::RaycastAll(ray, glm::length(way) - Nearby, Things);
            const auto isWall = [](const RayHit& hit) {
                return !hit.isInner && dynamic_cast<const MeshCollider*>(hit.collider);
            };
            ++all, walls += std::ranges::any_of(hits, isWall);
        }
    return static_cast<float>(walls) / static_cast<float>(all);
}

// The nearer, the lower: a slope or the rim of a pool may hide them then.
bool IsBehindGround(const glm::vec3& feet, const glm::vec3& eye) {
    constexpr glm::vec3 Shins{0, 0.15f, 0};
    const glm::vec3 way = feet + Shins - eye;
    return Physics::Raycast({eye, glm::normalize(way)}, glm::length(way), 1 << Layers::Ground).has_value();
}

// The most of the way on which one sees little else, or else the least.
float FreeShare(const glm::vec3& feet, const glm::vec3& target, const glm::vec3& way, float nearest) {
    constexpr float Step = 0.15f, Little = 0.3f, Better = 0.1f;
    float best = 1, least = 1;
    for (float share = 1; share > nearest; share -= Step) {
        const glm::vec3 eye = target + way * share;
        if (share < 1 && IsBehindGround(feet, eye)) break;
        const float wall = WallBefore(feet, eye);
        if (wall < Little) return share;
        if (wall < least - Better) least = wall, best = share;
    }
    return best;
}
}  // namespace

void NearView::Update(const Figure& somebody, const glm::vec3& target, const glm::vec3& way) {
    constexpr float Foresight[]{0, 0.25f, 0.5f};            // seconds
    constexpr float SecondsNearer = 0.2f, SecondsBack = 1;  // for most of the way
    const float dt = Time::Delta();
    if (dt <= 0) return;
    m_walking.Note(target, dt);
    const float distance = glm::length(way);
    const glm::vec3 side = way / distance;
    m_turning.Note(side, dt);
    m_height = std::max(m_height, somebody.height);
    const float nearest = (2.5f * m_height + 0.2f) / distance;  // all of them is in the picture
    float share = 1;
    for (const float soon : Foresight) {
        const glm::vec3 there = glm::normalize(side + m_turning.Velocity() * soon) * distance;
        const glm::vec3 step = m_walking.Velocity() * soon;
        share = std::min(share, FreeShare(somebody.feet + step, target + step, there, nearest));
    }
    m_share += (share - m_share) * std::min(dt / (share < m_share ? SecondsNearer : SecondsBack), 1.0f);
}
