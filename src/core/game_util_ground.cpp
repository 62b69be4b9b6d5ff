/*
 * Finds places on the ground by casting rays straight down from high above, and builds on that
 * random places and walking routes that follow the height of the ground. Routes take their corners
 * from the navigation mesh and are then filled with points in between. Apart from that, it tests a
 * ray against a triangle and plays animation clips by path.
 */
#include "core/game_util_ground.h"

#include <cmath>
#include <limits>

#include "common/tables/game_define.h"
#include "core/layers.h"
#include "engine/clip_player.h"
#include "engine/picture/camera.h"
#include "engine/random.h"
#include "engine/scene_object.h"
#include "engine/world/navigation.h"
#include "engine/world/physics.h"

namespace {
constexpr float StepLength = 0.5f;
constexpr glm::vec3 Up{0, 1, 0};

bool FindGround(const glm::vec3& under, glm::vec3& position, bool useNavMesh) {
    glm::vec3 normal;
    return GameUtil::RaycastPointAndNormal(under, position, normal, useNavMesh, 1 << Layers::Ground);
}
}  // namespace

// The position serves as the start of the ray before it holds the hit, so after a miss it is left
// high above the ground. Use it only when this returns true.
bool GameUtil::RaycastPointAndNormal(const glm::vec3& origin, glm::vec3& position, glm::vec3& normal, bool useNavMesh,
                                     int layerMask) {
    position = origin + Up * GameDefine::MaxHeight;
    normal = Up;
    if (useNavMesh) {
        const auto nearest = Navigation::Nearest(position);
        if (!nearest) return false;
        position = *nearest + Up * GameDefine::MaxHeight;
    }
    const auto hit = Physics::Raycast({position, -Up}, Physics::Unlimited, layerMask);
    if (!hit) return false;
    position = hit->point;
    normal = hit->normal;
    return true;
}

bool GameUtil::RandomPointAndNormal(const glm::vec3& origin, float dist, glm::vec3& position, glm::vec3& normal,
                                    bool useNavMesh, int layerMask) {
    const glm::vec2 aside = Random::InDisc() * dist;
    // The disc's second axis becomes z, so the height stays that of the origin. With the mesh, the
    // place then moves to the nearest walkable one, which may lie outside the disc.
    return RaycastPointAndNormal(origin + glm::vec3(aside.x, 0, aside.y), position, normal, useNavMesh, layerMask);
}

std::optional<glm::vec3> GameUtil::GroundAround(const glm::vec3& place, float distance) {
    glm::vec3 ground, normal;
    const bool isFound = RandomPointAndNormal(place, distance, ground, normal, true, 1 << Layers::Ground);
    return isFound ? std::optional(ground) : std::nullopt;
}

bool GameUtil::CalculatePath(NavigationPath& path, const glm::vec3& position, const SceneObject& transform,
                             std::deque<glm::vec3>& navigation) {
    glm::vec3 goal;
    if (!FindGround(position, goal, true)) return false;
    // Cleared only once the goal has ground: a failure before this keeps the old route, a later
    // one leaves it empty or partly filled.
    navigation.clear();
    if (!Navigation::FindPath(transform.Position(), goal, path)) return false;

    // The corners and what lies between them can be walked on, so only the height is asked for. On a slope, the nearest
    // walkable place to a point above the ground would be one beside it.
    glm::vec3 from, to;
    if (!FindGround(path.corners.front(), from, false)) return false;
    for (size_t i = 1; i < path.corners.size(); ++i, from = to) {
        if (!FindGround(path.corners[i], to, false)) return false;
        navigation.push_back(from);
        float distance = glm::distance(from, to);
        if (distance <= StepLength) {
            navigation.push_back(to);
            continue;
        }
        const glm::vec3 step = (to - from) / distance * StepLength;
        // A stretch of 1.2 gets points at 0, 0.5 and 1.0. Its far corner is added as the start of
        // the next stretch.
        for (; distance > StepLength; distance -= StepLength)
            if (glm::vec3 next; FindGround(from + step, next, false)) navigation.push_back(from = next);
    }
    // A path with a single corner never enters the loop and counts as no route.
    return !navigation.empty();
}

// The Möller-Trumbore test: u and v are the shares of the two sides at the hit, and the last
// quotient is the way along the ray, which must lead forward. A determinant of either sign passes,
// so both faces count; zero means that the ray runs parallel to the triangle.
bool GameUtil::Intersect(const Ray& ray, const glm::vec3& p1, const glm::vec3& p2, const glm::vec3& p3) {
    constexpr float least = std::numeric_limits<float>::denorm_min();
    const glm::vec3 side1 = p2 - p1;
    const glm::vec3 side2 = p3 - p1;
    const glm::vec3 across = glm::cross(ray.direction, side2);
    const float determinant = glm::dot(side1, across);
    if (std::abs(determinant) < least) return false;
    const glm::vec3 toOrigin = ray.origin - p1;
    const float u = glm::dot(toOrigin, across) / determinant;
    if (u < 0 || u > 1) return false;
    const glm::vec3 other = glm::cross(toOrigin, side1);
    const float v = glm::dot(ray.direction, other) / determinant;
    if (v < 0 || u + v > 1) return false;
    return glm::dot(side2, other) / determinant > least;
}

// One infinite component is enough; NaN doesn't count.
bool GameUtil::IsInfinity(const glm::vec3& vector) {
    return std::isinf(vector.x) || std::isinf(vector.y) || std::isinf(vector.z);
}

glm::vec3 GameUtil::WorldToScreenPoint(const Camera& camera, const glm::vec3& point) {
    return camera.WorldToScreen(point);
}

void GameUtil::LoadAndPlayAnimation(ClipPlayer& animation, Wrap wrapMode, std::string_view path) {
    ClipState* state = nullptr;
    // The first state whose name ends the path wins, so a clip that is already there isn't loaded
    // again.
    for (const auto& each : animation.States())
        if (!state && path.ends_with(each->Name())) state = each.get();
    if (!state) {
        const auto* clip = Resources::Load<Clip>(path);
        if (!clip) return;
        state = &animation.Add(clip);
    }
    state->wrap = wrapMode;
    animation.Play(state->Name());
}
