/*
 * Finds the spot and the camera side that suit a group best, then moves host and camera there.
 * MakeRoomForGroup tries the host's own place and then rings of goals around it, each with eleven
 * camera directions. GroupTrouble scores a try with rays against ground, houses and obstacles and
 * with the circles from TakenPlaces; the lowest sum of way, turn and trouble wins. The best sum so
 * far is handed down as a limit, which cuts hopeless tries short.
 */
#include "residents_ui/room_for_group.h"

#include "actors/character_model.h"
#include "common/tables/game_define.h"
#include "core/camera_manager.h"
#include "core/game_util_ground.h"
#include "core/island.h"
#include "core/keep_in_sight.h"
#include "core/layers.h"
#include "engine/picture/sea.h"
#include "engine/world/physics.h"
#include "workers/worker_base.h"

namespace {
constexpr int InTheWay = 1 << Layers::Houses | 1 << Layers::Obstacles;

// A direction, and how steep it is.
glm::vec3 Towards(float heading, float up) {
    // A vector of length 1. Heading 0 is along z and a quarter turn along x, which matches the
    // atan2(x, z) used for headings below.
    return {std::sin(heading) * std::cos(up), std::sin(up), std::cos(heading) * std::cos(up)};
}

// A place with no room for anybody else: a worker's, or a site on which something can be built.
struct Taken {
    glm::vec3 middle;
    float radius;
};

// Gathered once for a whole search, since GroupTrouble goes through the list for each point it
// tests.
std::vector<Taken> TakenPlaces() {
    std::vector<Taken> places;
    for (SceneObject* house : Island::Here().Houses())
        if (const SceneObject* site = house->Find("Lock"); site && site->IsActive())
            places.emplace_back(site->Position(), 2.4f);
    for (const WorkerBase* worker : WorkerBase::All())
        if (worker->IsActive()) places.emplace_back(worker->m_controller->Position(), 1.1f);
    return places;
}

// How badly a group would stand there before that side: in a wall, off the ground, in the sea, or behind something. It
// gives up at the limit.
int GroupTrouble(const glm::vec3& middle, const glm::vec3& side, float cameraDistance, std::span<const Taken> taken,
                 int limit) {
    // In the group's own frame, where z points to the camera: {0, 0, 1.2} lies before the host,
    // {0, 0, -0.9} behind them.
    constexpr glm::vec3 Places[]{{0, 0, 0},         {0.92f, 0, 0.16f}, {-0.92f, 0, 0.16f}, {1.5f, 0, 0.92f},
                                 {-1.5f, 0, 0.92f}, {0, 0, -0.9f},     {0, 0, 1.2f}};  // guests, and what is put up
    // The farthest ring costs 6. A faultless place there, seen without a turn, still beats the
    // host's own place with one guest hidden at 7.
    constexpr int OffGround = 20, InWall = 12, Hidden = 7;  // which is worth every step that there may be
    constexpr float Body = 0.45f, Slope = 0.6f, HalfGroup = 1.8f, HalfPicture = 2.5f, Post = 0.18f;
    constexpr glm::vec3 Knees{0, 0.25f, 0}, Waist{0, 0.8f, 0};
    const auto isTaken = [&](const glm::vec3& place) {
        return std::ranges::any_of(taken,
                                   [&](const Taken& each) { return glm::distance(each.middle, place) < each.radius; });
    };
    const auto isBetween = [](const glm::vec3& from, const glm::vec3& to) {
        const float length = glm::distance(from, to);
        // On level ground the host's own place gives two equal points, and the check for length
        // keeps that from dividing by zero.
        return length > 0 && Physics::Raycast({from, (to - from) / length}, length, InTheWay);
    };
    // Turns about the upright axis alone, so a steep view doesn't tilt the group.
    const glm::quat front = glm::angleAxis(std::atan2(side.x, side.z), glm::vec3(0, 1, 0));
    const glm::vec3 eye = middle + side * cameraDistance;
    const Sea* sea = Sea::Current();
    int trouble = 0;
    for (const glm::vec3& place : Places) {
        glm::vec3 feet, normal;
        if (!GameUtil::RaycastPointAndNormal(middle + front * place, feet, normal, false, 1 << Layers::Ground))
            trouble += OffGround;
        else if (isTaken(feet) || isBetween(middle + Knees, feet + Knees))
            trouble += InWall;
        else if (std::abs(feet.y - middle.y) > Slope || (sea && feet.y < sea->Owner()->Position().y))
            trouble += 6;
        trouble += Hidden * isBetween(feet + Waist, eye);
        // Trouble can only grow, so a try at the limit has lost already. What is returned then is
        // enough to lose by, not the full score.
        if (trouble >= limit) return trouble;
    }
    // Bodies and legs, close enough together that no lamp post is missed, and the tops of hats.
    for (const float height : {0.9f, 0.3f})
        for (float aside = -HalfGroup; aside <= HalfGroup && trouble < limit; aside += Post)
            trouble += Hidden * isBetween(middle + front * glm::vec3(aside, height, 0.5f), eye);
    // At most five rays, 0.9 apart. A hidden hat costs 1 where a hidden body costs 7.
    for (float aside = -HalfGroup; aside <= HalfGroup && trouble < limit; aside += 2 * Body)
        trouble += isBetween(middle + front * glm::vec3(aside, 1.8f, 0), eye);
    // Nor does anything else fill the lower half of the picture.
    for (const float ahead : {1.5f, 2.5f, 4.0f, 5.5f, 7.0f})
        for (float column = -1; column <= 1 && trouble < limit; column += 0.2f) {
            // The picture narrows towards the camera. With the camera 10 away, the outermost
            // column is 2.5 * 0.75 = 1.875 aside at 2.5 ahead, and 0.75 aside at 7 ahead.
            const float aside = column * HalfPicture * (1 - ahead / cameraDistance);
            const glm::vec3 before = middle + front * glm::vec3(aside, 0.3f, ahead);
            trouble += isTaken(before) || isBetween(before, eye);
        }
    return trouble;
}
}  // namespace

void MakeRoomForGroup(CharacterModel& host, float cameraDistance) {
    // An eighth of a full turn in radians. The loop below ends at 7.5 of them, so rounding can't
    // add a ninth direction.
    constexpr float Eighth = 0.7854f, Step = 1.5f;
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    const glm::vec3 feet = host.Owner()->Position(), way = camera.Owner()->Position() - host.m_pivot->Position();
    const float heading = std::atan2(way.x, way.z);
    // The camera keeps its slope within about 11 to 34 degrees: from 45 degrees, or 0.785, it
    // comes down to 0.6.
    const float up = std::clamp(std::asin(way.y / glm::length(way)), 0.2f, 0.6f);
    glm::vec3 bestPlace = feet, bestSide = glm::normalize(way);
    int least = std::numeric_limits<int>::max();
    const std::vector<Taken> taken = TakenPlaces();
    const auto tryPlace = [&](const glm::vec3& place, int trouble) {
        for (const float turn : {0.0f, 0.4f, -0.4f, 0.8f, -0.8f, 1.2f, -1.2f, 1.8f, -1.8f, 2.5f, -2.5f}) {
            const glm::vec3 side = Towards(heading + turn, up);
            // A turned camera costs 1, so 3 steps with a turn and no trouble make 4. A tie doesn't
            // replace the best, which favours the nearer place and the smaller turn, as these come
            // first.
            const int all = trouble + (turn != 0) + GroupTrouble(place, side, cameraDistance, taken, least - trouble);
            if (all < least) least = all, bestPlace = place, bestSide = side;
        }
    };
    tryPlace(feet, 0);
    for (const int steps : {1, 2, 3, 4, 5, 6})
        for (float turn = 0; turn < 7.5f * Eighth; turn += Eighth) {
            // A place costs at least its steps, so once least is down to that number no place in
            // this ring can win, nor in a wider one, where the same test ends the loop at once.
            if (least <= steps) break;  // it wouldn't be worth the way
            const glm::vec3 aside = Towards(heading + turn, 0);
            const glm::vec3 goal = feet + aside * (Step * static_cast<float>(steps));
            const auto place = GameUtil::GroundAround(goal);
            // The ground found may lie far from the goal, and then the cost in steps would no
            // longer fit the way.
            if (place && glm::distance(*place, goal) < Step) tryPlace(*place, steps);
        }
    // The host moves before the camera, whose place and aim are taken from m_pivot afterwards.
    host.Owner()->SetPosition(bestPlace);
    host.Owner()->SetRotation(glm::angleAxis(std::atan2(bestSide.x, bestSide.z), glm::vec3(0, 1, 0)));
    constexpr glm::vec2 Range = GameDefine::CharacterFocusRange;
    StopKeepingInSight();
    camera.OnFocusing(host.m_pivot.Get(), Range.x, Range.y, host.Owner(), false, true);
    camera.Owner()->SetPosition(host.m_pivot->Position() + bestSide * cameraDistance);
    camera.Owner()->LookAt(host.m_pivot->Position());
    camera.SetCameraDistance(cameraDistance);
}
