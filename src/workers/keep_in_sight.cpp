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
#include "engine/picture/camera.h"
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
constexpr const char* Watch = "KeepInSight";  // the camera's, while somebody is looked at

// A direction, and how steep it is.
glm::vec3 Towards(float heading, float up) {
    return {std::sin(heading) * std::cos(up), std::sin(up), std::cos(heading) * std::cos(up)};
}

// How much of somebody is hidden from there, from hat to shoes, and of the ground before them. It gives up at the
// limit.
int HiddenParts(const glm::vec3& feet, const glm::vec3& eye, int limit) {
    struct Part {
        glm::vec3 place;  // aside, above the feet, and ahead
        int weight;
    };
    // Across chest and belly so close together that no lamp post or ladder is between them, and legs, which don't all
    // look through the planks of a bench.
    static const std::vector<Part> Parts = [] {
        std::vector<Part> parts{{{0, 0.8f, 0}, 3},      {{0, 1.6f, 0}, 2},      {{1, 0.1f, 1.5f}, 4},
                                {{-1, 0.1f, 1.5f}, 4},  {{0.25f, 0.1f, 0}, 1},  {{-0.25f, 0.1f, 0}, 1},
                                {{0.25f, 0.25f, 0}, 1}, {{-0.25f, 0.25f, 0}, 1}};
        for (int column = -5; column <= 5; ++column)
            parts.push_back({{0.1f * static_cast<float>(column), column % 2 ? 0.5f : 1.1f, 0}, 2});
        return parts;
    }();
    struct Room {
        float share;  // of the way to the eye
        float radius;
        int weight;
        float below = 0;  // that way, where a photograph still shows what stands there
    };
    constexpr Room Rooms[]{{1, 0.7f, 4},    {0.86f, 0.45f, 3},       {0.73f, 0.5f, 3},
                           {0.6f, 0.6f, 2}, {0.75f, 0.45f, 2, 0.6f}, {0.6f, 0.5f, 2, 0.8f}};
    constexpr glm::vec3 Waist{0, 0.8f, 0};
    constexpr float Shins = 0.3f;  // what is lower touches the ground anyway
    const glm::quat front = glm::angleAxis(std::atan2(eye.x - feet.x, eye.z - feet.z), glm::vec3(0, 1, 0));
    int hidden = 0;
    for (const auto& [place, weight] : Parts) {
        const glm::vec3 part = feet + front * place, way = eye - part;  // an eye inside a house doesn't meet its walls
        const int layers = place.y > Shins ? InTheWay | 1 << Layers::Ground : InTheWay;
        if (std::ranges::any_of(Physics::RaycastAll({part, glm::normalize(way)}, glm::length(way), layers), HidesOthers,
                                &RayHit::collider))
            hidden += weight;
        if (hidden >= limit) return hidden;
    }
    const float halfPicture = glm::length(eye - feet - Waist) / Camera::Main()->Projection()[0][0];
    for (const auto& [share, radius, weight, below] : Rooms) {  // a post close to the eye fills the picture
        const glm::vec3 middle = glm::mix(feet + Waist, eye, share) - glm::vec3(0, below, 0);
        const auto isTaken = [&middle, &front, radius](float aside) {
            return std::ranges::any_of(Physics::Overlap(middle + front * glm::vec3(aside, 0, 0), radius, InTheWay),
                                       HidesOthers);
        };
        if (isTaken(0)) hidden += weight;
        const float side = halfPicture * (1 - share) - radius;  // and one beside it a corner of a wide window
        if (side > radius) hidden += weight / 2 * (isTaken(side) + isTaken(-side));
    }
    return hidden;
}

// What is behind them: a village, or the sea and the sky, but not bare ground alone.
bool IsBare(const glm::vec3& feet, const glm::vec3& eye) {
    constexpr float Far = 16;
    constexpr glm::vec3 Head{0, 1.4f, 0}, Sky{0, 20, 0}, Down{0, -1, 0};
    const glm::vec3 away = glm::normalize(glm::vec3(feet.x - eye.x, 0, feet.z - eye.z));
    return !Physics::Raycast({feet + Head, away}, Far, 1 << Layers::Houses) &&
           Physics::Raycast({feet + away * Far + Sky, Down}, Physics::Unlimited, 1 << Layers::Ground);
}

bool ShowsFace(const SceneObject& body, const glm::vec3& eye) {
    return glm::dot(body.Forward(), eye - body.Position()) > 0;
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

// From where the camera sees somebody.
struct View {
    glm::vec3 side{0};
    float distance = 0;
};

// The best one, as KeepInSight means it.
View BestView(const SceneObject& body, const glm::vec3& target, const glm::vec3& way, float usualDistance,
              std::optional<glm::vec3> goal, bool turnsToCamera) {
    // What each has to be worth: looking down, and coming close.
    constexpr std::pair<float, int> Rises[]{{0.17f, 0}, {0.42f, 8}, {0.77f, 18}}, Shares[]{{1, 0}, {0.75f, 6}};
    constexpr int Back = 10, Bare = 5;
    const glm::vec3 feet = body.Position();
    const float heading = std::atan2(way.x, way.z);
    std::vector<glm::vec3> others;
    for (const CharacterBaseModel* each : CharacterManager::Instance().GetAll<CharacterBaseModel>(true))
        if (each->Owner() != &body && each->AI()) std::ranges::copy(NextSteps(*each), std::back_inserter(others));
    std::vector<glm::vec3> workers;  // who don't make way
    for (const WorkerBase* worker : WorkerBase::All())
        if (worker->IsActive() && &*worker->m_controller != &body) workers.push_back(worker->m_controller->Position());
    View best;
    int least = 1000;  // more than anything costs
    const auto tryView = [&](const View& view, int cost) {
        const glm::vec3 eye = target + view.side * view.distance;
        if (cost < least) cost += Crowding(eye, feet, others) + 4 * Crowding(eye, feet, workers);
        if (cost < least) cost += Bare * IsBare(feet, eye);
        if (cost < least) cost += 2 * HiddenParts(feet, eye, (least - cost + 1) / 2);
        if (cost < least && goal) cost += HiddenParts(*goal, eye + *goal - feet, least - cost);
        if (cost < least) least = cost, best = view;
    };
    for (const auto& [share, closeness] : Shares)
        for (const auto& [rise, height] : Rises)
            for (const float turn :
                 {0.0f, 0.4f, -0.4f, 0.8f, -0.8f, 1.2f, -1.2f, 1.6f, -1.6f, 2.0f, -2.0f, 2.4f, -2.4f, 2.8f, -2.8f}) {
                const float distance = share * usualDistance, up = std::max(rise, std::asin(1 / distance));
                const glm::vec3 side = Towards(heading + turn, up);
                const int turned = turnsToCamera ? 0 : (std::abs(turn) > 1) + (std::abs(turn) > 1.5f);
                tryView({side, distance}, closeness + height + Back * turned);
            }
    return best;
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
    constexpr glm::vec3 Places[]{{0, 0, 0},         {0.92f, 0, 0.16f}, {-0.92f, 0, 0.16f}, {1.5f, 0, 0.92f},
                                 {-1.5f, 0, 0.92f}, {0, 0, -0.9f},     {0, 0, 1.2f}};  // guests, and what is put up
    constexpr int OffGround = 20, InWall = 12, Hidden = 7;  // which is worth every step that there may be
    constexpr float Body = 0.45f, Slope = 0.6f, HalfGroup = 1.8f, HalfPicture = 2.5f, Post = 0.18f;
    constexpr glm::vec3 Knees{0, 0.25f, 0}, Waist{0, 0.8f, 0};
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
        trouble += Hidden * isBetween(feet + Waist, eye);
        if (trouble >= limit) return trouble;
    }
    // Bodies and legs, close enough together that no lamp post is missed, and the tops of hats.
    for (const float height : {0.9f, 0.3f})
        for (float aside = -HalfGroup; aside <= HalfGroup && trouble < limit; aside += Post)
            trouble += Hidden * isBetween(middle + front * glm::vec3(aside, height, 0.5f), eye);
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

glm::vec3 KeepInSight(const SceneObject& body, const SceneObject& target, const glm::vec3& way,
                      std::optional<glm::vec3> goal, bool turnsToCamera) {
    constexpr float Every = 0.5f, Step = 1;
    constexpr int Hidden = 4, Unlimited = 1000, Patience = 4;
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    const float usual = camera.CameraDistance();
    const View best = BestView(body, target.Position(), way, usual, goal, turnsToCamera);
    camera.SetCameraDistance(best.distance);
    camera.ApproachFrom(best.side);

    // Whoever goes on with what they do may get behind something, or something may come before them, or they turn their
    // back for a while. Then it comes around.
    const auto watch = [&camera, who = Ref(&body), seen = Ref(&target), usual, turnsToCamera, place = body.Position(),
                        known = 0, turnedAway = 0]() mutable {
        const auto isInFocus = [&camera](const auto& thing) { return thing && camera.IsFocusingObject(thing->Id()); };
        if (!isInFocus(who) && !isInFocus(seen)) return camera.CancelCall(Watch);
        const glm::vec3 eye = camera.Owner()->Position();
        if (!camera.MayComeAround()) return;
        const int hidden = HiddenParts(who->Position(), eye, Unlimited);
        known = std::min(known, hidden);
        turnedAway = turnsToCamera || ShowsFace(*who, eye) ? 0 : turnedAway + 1;
        const bool isBack = turnedAway >= Patience;
        const bool isHidden =
            hidden >= Hidden && (hidden >= known + Hidden || glm::distance(who->Position(), place) >= Step);
        if (!isHidden && !isBack) return;
        turnedAway = 0;
        place = who->Position();
        known = hidden;
        const glm::vec3 way = turnsToCamera ? eye - place : who->Forward();
        const View better = BestView(*who, seen->Position(), way, usual, {}, turnsToCamera);
        const glm::vec3 goal = seen->Position() + better.side * camera.CameraDistance();
        if (isBack ? ShowsFace(*who, goal) : HiddenParts(place, goal, hidden) <= hidden / 2)
            camera.ComeAround(better.side);
    };
    camera.CancelCall(Watch);
    camera.CallLater(Watch, Every, watch, Every);
    return best.side;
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
            const glm::vec3 side = Towards(heading + turn, up);
            const int all = trouble + (turn != 0) + GroupTrouble(place, side, cameraDistance, taken, least - trouble);
            if (all < least) least = all, bestPlace = place, bestSide = side;
        }
    };
    tryPlace(feet, 0);
    for (const int steps : {1, 2, 3, 4, 5, 6})
        for (float turn = 0; turn < 7.5f * Eighth; turn += Eighth) {
            if (least <= steps) break;  // it wouldn't be worth the way
            const glm::vec3 aside = Towards(heading + turn, 0);
            const glm::vec3 goal = feet + aside * (Step * static_cast<float>(steps));
            const auto place = GameUtil::GroundAround(goal);
            if (place && glm::distance(*place, goal) < Step) tryPlace(*place, steps);
        }
    host.Owner()->SetPosition(bestPlace);
    host.Owner()->SetRotation(glm::angleAxis(std::atan2(bestSide.x, bestSide.z), glm::vec3(0, 1, 0)));
    constexpr glm::vec2 Range = GameDefine::CharacterFocusRange;
    camera.CancelCall(Watch);
    camera.OnFocusing(host.m_pivot.Get(), Range.x, Range.y, host.Owner(), false, true);
    camera.Owner()->SetPosition(host.m_pivot->Position() + bestSide * cameraDistance);
    camera.Owner()->LookAt(host.m_pivot->Position());
    camera.SetCameraDistance(cameraDistance);
}
