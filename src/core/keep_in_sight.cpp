#include "core/keep_in_sight.h"

#include "core/camera_manager.h"
#include "core/clear_view.h"
#include "core/layers.h"
#include "engine/world/physics.h"

namespace {
constexpr int InTheWay = 1 << Layers::Houses | 1 << Layers::Obstacles;
constexpr const char* Watch = "KeepInSight";  // the camera's, while somebody is looked at

// A direction, and how steep it is.
glm::vec3 Towards(float heading, float up) {
    return {std::sin(heading) * std::cos(up), std::sin(up), std::cos(heading) * std::cos(up)};
}

// How much stands between the eye and somebody with a little around them. None of it is drawn right before them, and
// a large wall not at all, but the less of the village has to go, the better. Ground is never left out, so that hides
// them truly.
int Hidden(const Figure& figure, const glm::vec3& eye) {
    constexpr int Thing = 2, Hill = 12, Rim = 1;
    const glm::vec3& feet = figure.feet;
    const glm::quat front = glm::angleAxis(std::atan2(eye.x - feet.x, eye.z - feet.z), glm::vec3(0, 1, 0));
    int hidden = 0;
    for (const float aside : {-1.4f, -0.7f, -0.25f, 0.25f, 0.7f, 1.4f})
        for (const float above : {0.25f, 0.6f, 1.0f}) {
            const glm::vec3 part = feet + front * glm::vec3(aside, above * figure.height, 0), way = eye - part;
            const Ray ray{part, glm::normalize(way)};
            const bool isBuried = Physics::Raycast(ray, glm::length(way), 1 << Layers::Ground).has_value();
            const bool isCovered = isBuried || std::ranges::any_of(Physics::RaycastAll(ray, glm::length(way), InTheWay),
                                                                   HidesOthers, &RayHit::collider);
            if (std::abs(aside) > 0.5f)
                hidden += Rim * isCovered;
            else if (isCovered)
                hidden += isBuried ? Hill : Thing;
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

constexpr int Back = 30;  // how bad it is to see somebody's

// What is missing of their face.
int TurnedAway(const Figure& figure, const glm::vec3& eye) {
    constexpr int Profile = 12;
    const float towards = figure.LooksAt(eye);
    return towards > 0.55f ? 0 : towards > 0.34f ? Profile : Back;
}

// How bad it is to look at somebody from there, whichever way they are turned.
int Trouble(const Figure& figure, const glm::vec3& eye) {
    constexpr int Bare = 4;
    return Hidden(figure, eye) + Bare * IsBare(figure.feet, eye);
}

// The best side of somebody, and how bad it is.
struct View {
    glm::vec3 side{0};
    int trouble = 1000;
};

// Looks for it around their face, or around another way where that doesn't matter.
View BestView(const Figure& figure, const glm::vec3& target, float distance, std::optional<glm::vec3> anyFaceFrom) {
    // How high, and what it costs to look down. From above one sees over walls.
    constexpr std::pair<float, int> Rises[]{{0.2f, 0}, {0.5f, 4}, {0.85f, 10}, {1.2f, 16}};
    const glm::vec3 way = anyFaceFrom.value_or(figure.gaze);
    const float heading = std::atan2(way.x, way.z);
    View best;
    for (const auto& [rise, height] : Rises)
        for (const float turn :
             {0.0f, 0.4f, -0.4f, 0.8f, -0.8f, 1.2f, -1.2f, 1.6f, -1.6f, 2.0f, -2.0f, 2.4f, -2.4f, 2.8f, -2.8f}) {
            const glm::vec3 side = Towards(heading + turn, std::max(rise, std::asin(1 / distance)));
            const glm::vec3 eye = target + side * distance;
            int trouble = height + (anyFaceFrom ? 0 : TurnedAway(figure, eye));
            if (trouble < best.trouble) trouble += Trouble(figure, eye);
            if (trouble < best.trouble) best = {side, trouble};
        }
    return best;
}

// The way around somebody on which the camera meets the least, though never most of a round.
GameCamera3D::Arc WayAround(const Figure& figure, const glm::vec3& target, const glm::vec3& eye,
                            const glm::vec3& side) {
    constexpr int Steps = 8, Detour = 6;
    constexpr float Longest = 4.2f;  // an angle
    const glm::vec3 from = glm::normalize(eye - target);
    const float distance = glm::distance(eye, target);
    GameCamera3D::Arc best;
    int least = std::numeric_limits<int>::max();
    for (const auto& [isLonger, over, cost] : {std::tuple(false, 0.0f, 0),
                                               {false, 0.5f, Detour},
                                               {false, 1.0f, 2 * Detour},
                                               {true, 0.0f, 2 * Detour},
                                               {true, 0.5f, 3 * Detour}}) {
        const GameCamera3D::Arc arc{from, side, isLonger, over};
        if (arc.Length() > Longest) continue;
        int trouble = cost;
        for (int step = 1; step < Steps && trouble < least; ++step)
            trouble += Hidden(figure, target + arc.At(static_cast<float>(step) / Steps) * distance);
        if (trouble < least) least = trouble, best = arc;
    }
    return best;
}

}  // namespace

glm::vec3 KeepInSight(const SceneObject& body, const SceneObject& target, std::optional<glm::vec3> turnsTo) {
    constexpr float Every = 0.25f, ShortPatience = 1, LongPatience = 4, Calm = 8;
    // Those who turn to the camera by themselves don't do so at once, and would show their back in between.
    const int much = turnsTo ? Back : 10;
    GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
    const glm::vec3 side = BestView(Figure::Of(body), target.Position(), camera.CameraDistance(), turnsTo).side;
    camera.ApproachFrom(side);

    // Whoever goes on with what they do may get behind something, or turn their back. When that lasts it comes around.
    // Those who walk to and fro will soon turn again, so it has more patience each time. A side that the player has
    // chosen may show a back, but no wall.
    const auto watch = [&camera, who = Ref(&body), seen = Ref(&target), good = 0.0f, bad = 0.0f,
                        patience = ShortPatience, much, turns = turnsTo.has_value()]() mutable {
        const auto isInFocus = [&camera](const auto& thing) { return thing && camera.IsFocusingObject(thing->Id()); };
        const SceneObject* somebody = WhoIsSeen(who.Get(), seen.Get());
        if (!somebody || (!isInFocus(who) && !isInFocus(seen))) return camera.CancelCall(Watch);
        const glm::vec3 eye = camera.Owner()->Position(), way = eye - seen->Position();
        const Figure figure = Figure::Of(*somebody);
        const bool wantsFace = !turns && !camera.IsSteered();
        const int trouble = Trouble(figure, eye) + (wantsFace ? TurnedAway(figure, eye) : 0);
        good = trouble < much ? good + Every : 0;
        bad = trouble < much || !camera.MayComeAround() ? 0 : bad + Every * static_cast<float>(trouble) / Back;
        if (good > Calm) patience = ShortPatience;
        if (bad < patience) return;
        bad = 0;
        const View best =
            BestView(figure, seen->Position(), camera.CameraDistance(), wantsFace ? std::nullopt : std::optional(way));
        if (best.trouble + much > trouble) return;
        camera.ComeAround(WayAround(figure, seen->Position(), eye, best.side));
        if (patience < LongPatience) patience *= 2;
    };
    camera.CancelCall(Watch);
    camera.CallLater(Watch, Every, watch, Every);
    return side;
}

void StopKeepingInSight() { CameraManager::Instance().m_worldCamera->CancelCall(Watch); }
