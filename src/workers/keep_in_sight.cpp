#include "workers/keep_in_sight.h"

#include "actors/character_base_ai.h"
#include "actors/character_base_model.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "common/tables/game_define.h"
#include "core/camera_manager.h"
#include "core/game_util_ground.h"
#include "core/island.h"
#include "core/layers.h"
#include "engine/picture/sea.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"
#include "workers/worker_base.h"

namespace {
// The boxes around houses, which feet go around, hide nobody.
bool HidesOthers(const Collider* thing) {
    return thing->Owner()->Layer() == Layers::Houses || dynamic_cast<const MeshCollider*>(thing);
}

constexpr int InTheWay = 1 << Layers::Houses | 1 << Layers::Obstacles;

// How much of somebody is hidden from there, from hat to shoes, and of the ground before them.
int HiddenParts(const glm::vec3& feet, const glm::vec3& eye) {
    constexpr glm::vec3 Waist{0, 0.8f, 0}, Hat{0, 1.6f, 0}, Shoes{0, 0.1f, 0};
    const auto isCramped = [&](float share, float room) {  // a post close to the eye fills the picture
        return std::ranges::any_of(Physics::Overlap(glm::mix(feet + Waist, eye, share), room, InTheWay), HidesOthers);
    };
    const glm::vec3 ahead = glm::normalize(glm::vec3(eye.x - feet.x, 0, eye.z - feet.z));
    const glm::vec3 aside{ahead.z, 0, -ahead.x};
    const auto isHidden = [&](const glm::vec3& part) {
        const glm::vec3 way = eye - feet - part;  // from there, since an eye inside a house doesn't meet its walls
        return std::ranges::any_of(Physics::RaycastAll({feet + part, glm::normalize(way)}, glm::length(way), InTheWay),
                                   HidesOthers, &RayHit::collider);
    };
    int legs = 0;  // close enough together that they don't all look through between the planks of a bench
    for (const float up : {0.0f, 0.2f, 0.4f})
        for (const float side : {-0.25f, 0.25f}) legs += isHidden(Shoes + glm::vec3(0, up, 0) + aside * side);
    return 2 * (isCramped(1, 0.7f) + isCramped(0.8f, 0.4f) + isCramped(0.6f, 0.6f) + 2 * isHidden(Waist) +
                isHidden(Hat) + isHidden(Waist + aside * 0.6f) + isHidden(Waist - aside * 0.6f)) +
           legs + 4 * (isHidden(Shoes + ahead * 1.5f + aside) + isHidden(Shoes + ahead * 1.5f - aside));
}

// Where somebody is, and where their way leads them in the next seconds.
std::vector<glm::vec3> NextSteps(const CharacterBaseModel& somebody) {
    constexpr size_t Count = 6;
    std::vector<glm::vec3> steps{somebody.Owner()->Position()};
    const CharacterBaseAI& ai = *somebody.AI();
    if (!ai.m_doingNow || ai.BehaviorStatus != CharacterBaseAI::BehaviorType::Walk) return steps;
    const auto goTo = [&steps](const glm::vec3& corner) {
        while (steps.size() < Count && steps.back() != corner) {
            const glm::vec3 way = corner - steps.back();
            steps.push_back(glm::length(way) > 1 ? steps.back() + glm::normalize(way) : corner);
        }
    };
    goTo(ai.m_doingNow->m_nextPosition);
    for (const glm::vec3& corner : ai.m_navigation) goTo(corner);
    return steps;
}

// How much it disturbs that these steps lead before them: right before them, or through the picture beside them.
int Crowding(const glm::vec3& eye, const glm::vec3& feet, std::span<const glm::vec3> steps) {
    constexpr glm::vec3 Waist{0, 0.8f, 0};
    constexpr float Body = 0.4f, HalfPicture = 1.3f;  // how far it reaches to either side of who is looked at
    const glm::vec3 way = feet + Waist - eye;
    int crowding = 0;
    for (const glm::vec3& step : steps) {
        const glm::vec3 body = step + Waist - eye;
        const float share = glm::dot(body, way) / glm::dot(way, way);
        if (share <= 0 || share >= 1) continue;
        const float aside = glm::distance(body, way * share);
        if (aside < 2 * Body) return 4;
        if (share < 0.85f && aside < Body + HalfPicture * share) crowding = 1;
    }
    return crowding;
}

// A place with no room for anybody else: a worker's, or a site on which something can be built.
struct Taken {
    glm::vec3 middle;
    float radius;
};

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
    constexpr glm::vec3 Places[]{{0, 0, 0},     {1, 0, 0.1f},  {-1, 0, 0.1f}, {1.6f, 0, 1},
                                 {-1.6f, 0, 1}, {0, 0, -0.9f}, {0, 0, 1.2f}};  // guests, and what is put up for them
    constexpr int OffGround = 20, InWall = 12;
    constexpr float Body = 0.45f, Slope = 0.6f, HalfGroup = 1.8f, HalfPicture = 2.5f, Post = 0.18f;
    constexpr glm::vec3 Knees{0, 0.25f, 0};
    const auto isTaken = [&](const glm::vec3& place) {
        return std::ranges::any_of(taken,
                                   [&](const Taken& each) { return glm::distance(each.middle, place) < each.radius; });
    };
    const auto isBetween = [](const glm::vec3& from, const glm::vec3& to) {
        const float length = glm::distance(from, to);
        return length > 0 && Physics::Raycast({from, (to - from) / length}, length, InTheWay);
    };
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
        if (trouble >= limit) return trouble;
    }
    // Bodies and legs, close enough together that no lamp post is missed, and the tops of hats.
    for (const float height : {0.9f, 0.3f})
        for (float aside = -HalfGroup; aside <= HalfGroup && trouble < limit; aside += Post)
            trouble += isBetween(middle + front * glm::vec3(aside, height, 0.5f), eye);
    for (float aside = -HalfGroup; aside <= HalfGroup && trouble < limit; aside += 2 * Body)
        trouble += isBetween(middle + front * glm::vec3(aside, 1.8f, 0), eye);
    // Nor does anything else fill the lower half of the picture.
    for (const float ahead : {1.5f, 2.5f, 4.0f, 5.5f, 7.0f})
        for (float column = -1; column <= 1 && trouble < limit; column += 0.2f) {
            const float aside = column * HalfPicture * (1 - ahead / cameraDistance);
            const glm::vec3 before = middle + front * glm::vec3(aside, 0.3f, ahead);
            trouble += isTaken(before) || isBetween(before, eye);
        }
    return trouble;
}
}  // namespace

glm::vec3 KeepInSight(const SceneObject& body, const glm::vec3& target, const glm::vec3& way,
                      std::optional<glm::vec3> goal, bool turnsToCamera) {
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    const float arm = (GameDefine::CharacterFocusRange.x + GameDefine::CharacterFocusRange.y) / 2;
    const glm::vec3 feet = body.Position();
    const float heading = std::atan2(way.x, way.z), height = std::asin(way.y / glm::length(way));
    std::vector<glm::vec3> others;
    for (const CharacterBaseModel* each : CharacterManager::Instance().GetAll<CharacterBaseModel>(true))
        if (each->Owner() != &body && each->AI()) std::ranges::copy(NextSteps(*each), std::back_inserter(others));
    for (const WorkerBase* worker : WorkerBase::All())
        if (worker->IsActive() && &*worker->m_controller != &body) others.push_back(worker->m_controller->Position());
    glm::vec3 best{0};
    int leastHidden = std::numeric_limits<int>::max();
    for (const float turn : {0.0f, 0.4f, -0.4f, 0.8f, -0.8f, 1.2f, -1.2f, 1.8f, -1.8f, 2.5f, -2.5f})
        for (const float rise : {0.0f, 0.25f, 0.6f}) {
            const float up = std::clamp(height + rise, 0.2f, 1.2f);
            const glm::vec3 side{std::sin(heading + turn) * std::cos(up), std::sin(up),
                                 std::cos(heading + turn) * std::cos(up)};
            const glm::vec3 eye = target + side * arm;
            int hidden = rise > 0.5f ? 2 : 0;
            if (!turnsToCamera) hidden += 6 * ((std::abs(turn) > 1) + (std::abs(turn) > 1.5f));
            if (hidden < leastHidden) hidden += 2 * (HiddenParts(feet, eye) + Crowding(eye, feet, others));
            if (goal && hidden < leastHidden) hidden += HiddenParts(*goal, eye + *goal - feet);
            if (hidden < leastHidden) leastHidden = hidden, best = side;
        }
    camera.ApproachFrom(best);
    return best;
}

void MakeRoomForGroup(CharacterModel& host, float cameraDistance) {
    constexpr float Eighth = 0.7854f, Step = 1.5f;
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    const glm::vec3 feet = host.Owner()->Position(), way = camera.Owner()->Position() - host.m_pivot->Position();
    const float heading = std::atan2(way.x, way.z);
    const float up = std::clamp(std::asin(way.y / glm::length(way)), 0.2f, 0.6f);
    glm::vec3 bestPlace = feet, bestSide = glm::normalize(way);
    int least = std::numeric_limits<int>::max();
    const std::vector<Taken> taken = TakenPlaces();
    const auto tryPlace = [&](const glm::vec3& place, int trouble) {
        for (const float turn : {0.0f, 0.4f, -0.4f, 0.8f, -0.8f, 1.2f, -1.2f, 1.8f, -1.8f, 2.5f, -2.5f}) {
            const glm::vec3 side{std::sin(heading + turn) * std::cos(up), std::sin(up),
                                 std::cos(heading + turn) * std::cos(up)};
            const int all = trouble + (turn != 0) + GroupTrouble(place, side, cameraDistance, taken, least - trouble);
            if (all < least) least = all, bestPlace = place, bestSide = side;
        }
    };
    tryPlace(feet, 0);
    for (const int steps : {1, 2, 3, 4, 5, 6})
        for (float turn = 0; turn < 7.5f * Eighth; turn += Eighth) {
            if (least <= steps) break;  // it wouldn't be worth the way
            const glm::vec3 aside(std::sin(heading + turn), 0, std::cos(heading + turn));
            const glm::vec3 goal = feet + aside * (Step * static_cast<float>(steps));
            const auto place = GameUtil::GroundAround(goal);
            if (place && glm::distance(*place, goal) < Step) tryPlace(*place, steps);
        }
    host.Owner()->SetPosition(bestPlace);
    host.Owner()->SetRotation(glm::angleAxis(std::atan2(bestSide.x, bestSide.z), glm::vec3(0, 1, 0)));
    constexpr glm::vec2 Range = GameDefine::CharacterFocusRange;
    camera.OnFocusing(host.m_pivot.Get(), Range.x, Range.y, host.Owner(), false, true);
    camera.Owner()->SetPosition(host.m_pivot->Position() + bestSide * cameraDistance);
    camera.Owner()->LookAt(host.m_pivot->Position());
    camera.SetCameraDistance(cameraDistance);
}
