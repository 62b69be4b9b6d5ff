/*
 * Chooses where somebody goes from a waypoint and where around it they stand, and reads the ways
 * that PathFinderManager has stored. Links are IDs and not pointers, so they are looked up at each
 * use and may lead to nothing. A PathGroup gathers its waypoints once, when it is created.
 */
#include "actors/path_point.h"

#include <algorithm>

#include "actors/character_manager.h"
#include "actors/path_finder_manager.h"
#include "common/lottery_logic.h"
#include "core/game_util_ground.h"
#include "engine/random.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(PathPoint);
REGISTER_COMPONENT(PathGroup);

namespace {
constexpr int32_t Onwards = 5000, Back = 1000;  // how likely one goes there
constexpr float Elbowroom = 1.2f;               // from one to the next …
constexpr int Glances = 12;                     // … and how often one looks for it

float DistanceFromAbove(const glm::vec3& a, const glm::vec3& b) {
    return glm::distance(glm::vec2(a.x, a.z), {b.x, b.z});
}
}  // namespace

int32_t PathPoint::ID() const { return Owner()->Id(); }

int32_t PathPoint::GetNext(const glm::vec3& direction, PathType type, bool ignoreLock) const {
    if (m_link.empty()) return 0;
    LotteryLogic::Weights<int32_t> weights;
    for (const int32_t id : m_link) {
        const PathPoint* next = PathFinderManager::Instance().GetPathPoint(id);
        if (!next || next->m_type != type || (next->m_lock && !ignoreLock)) continue;
        const glm::vec3 place = next->Owner()->Position();
        if (!GameUtil::GroundAround(place)) continue;
        // With one neighbour ahead and one behind, the one ahead is chosen five times in six.
        // Exactly sideways counts as ahead.
        weights.emplace_back(id, glm::dot(direction, place - Owner()->Position()) >= 0 ? Onwards : Back);
    }
    int32_t choice = 0;
    if (LotteryLogic::Choice(weights, choice)) return choice;
    // When the draw gives nothing, any neighbour will do, whatever its type, its lock or the
    // ground there.
    return m_link[Random::Between(0, static_cast<int>(m_link.size()))];
}

glm::vec3 PathPoint::PlaceFor(const CharacterBaseAI& somebody) const {
    const glm::vec3 middle = Owner()->Position();
    std::vector<glm::vec3> taken;
    for (const auto& [key, other] : CharacterManager::Instance().m_cached) {
        // Neither they themselves nor their own guests are in their way.
        if (!other || other->AI() == &somebody || other->AI()->m_pairingHost.m_transform == somebody.Owner()) continue;
        const glm::vec3 place = other->AI()->Goal();
        // Whoever is further off can't come too close to any spot in the disc: with a radius of 1
        // that is 2.2 from the middle.
        if (DistanceFromAbove(place, middle) < m_radius + Elbowroom) taken.push_back(place);
    }
    glm::vec3 best = middle;
    // Below any real distance, so that the first spot is taken even when it has no room at all.
    float mostRoom = -1;
    for (int i = 0; i < Glances && mostRoom < Elbowroom; ++i) {
        const glm::vec2 aside = Random::InDisc() * m_radius;
        const glm::vec3 place = middle + glm::vec3(aside.x, 0, aside.y);
        // Room beyond the elbowroom doesn't count, so the first spot with enough of it ends the
        // search.
        float room = Elbowroom;
        for (const glm::vec3& other : taken) room = std::min(room, DistanceFromAbove(place, other));
        if (room > mostRoom) mostRoom = room, best = place;
    }
    return best;
}

bool PathPoint::GetNavigation(int32_t end, std::vector<int32_t>& navigation) const {
    navigation.clear();
    if (!m_cachePathInfo.contains(end)) return false;
    // Runs backwards: for A, B, C it collects C and B, adds A and turns the list round. A waypoint
    // isn't in its own cache, so a way to itself is refused above.
    for (int32_t id = end; id != ID(); id = m_cachePathInfo.at(id)) navigation.push_back(id);
    navigation.push_back(ID());
    std::ranges::reverse(navigation);
    return true;
}

// The markers themselves are never shown.
void PathGroup::OnCreate() {
    for (PathPoint* point : Owner()->GetAllInChildren<PathPoint>()) m_points.emplace_back(point);
    for (const auto& point : m_points) point->Owner()->SetActive(false);
}

std::vector<PathPoint*> PathGroup::GetPoints(bool all) const {
    std::vector<PathPoint*> points;
    for (const auto& point : m_points)
        if (point && (all || !point->m_lock)) points.push_back(point.Get());
    return points;
}
